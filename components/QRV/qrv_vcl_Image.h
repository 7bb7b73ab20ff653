#pragma once

#include "Event.h"
#include "Picture.h"
#include "qrv_Component.h"
#include "qrv_Types.h"

#include <mutex>

class QAbstractButton;
class Tqrv_vcl_Shape;

// Pictures by file name: each is read once, however many controls and documents show it. Any thread may ask.
class Tqrv_vcl_ImagesList {
public:
    explicit Tqrv_vcl_ImagesList(const QString &APicturePath = {}) : PicturePath(APicturePath) {}

    // The picture stays as long as the list. Null when there is none; a missing file is looked for again the
    // next time, a damaged one only when it is a JPEG: that is an EJPEGException each time.
    const TPicture *GetImage(const QString &AFileName);

    QString PicturePath;                                       // of names without a folder
    QString AvailableExtenstions = "bmp;jpg;jpeg;gif;png;wmf"; // tried in this order for names without one

private:
    QString FindPicture(const QString &AFileName) const;

    std::mutex FMutex;
    std::map<QString, TPicture> FPictures;
};

// The one list of the program. Names without a folder are the program's own pictures, see data/Obrazky.
Tqrv_vcl_ImagesList &GlobalImagesList();

// Shows a bitmap on a button, or none when the list has no bitmap of that name.
void LoadGlyph(QAbstractButton &AButton, const QString &AImageName,
               Tqrv_vcl_ImagesList &AList = GlobalImagesList());

// A picture in a window. With a RadioShape it lets the user choose: one of several pictures that share the
// shape, or one of the options that stand side by side in this picture.
class Tqrv_vcl_Image : public QWidget, public Tqrv_Component {
public:
    // The picture comes with LoadImage, or with AutoLoad when it is first painted.
    void SetFileName(const QString &AFileName);
    QString GetFileName() const { return FFileName; }
    void LoadImage();
    bool AutoLoad = false;

    void SetPicture(const TPicture &APicture);
    const TPicture &GetPicture() const { return FPicture; }

    // How it lies in the control; otherwise at the top left in its own size.
    bool Center = false;
    bool Stretch = false;
    bool Proportional = false;

    QPointer<Tqrv_vcl_Shape> RadioShape; // marks the choice, and has its Tag and TagString
    void SetRadioShapePosition();        // chooses this picture

    // Options side by side: where they begin and the last one ends, in percent of the picture's width, and
    // their tags. An index counts from 0; without a match nothing is chosen.
    bool RadioMultiImage = false;
    Tqrv_ArrayOfReal RadioSections = {0};
    Tqrv_ArrayOfInteger RadioTagIndexes;
    Tqrv_ArrayOfString RadioTagStringIndexes;
    void SetRadioShapeIndex(int AIndex);
    void SetRadioShapeTagIndex(int ATag);
    void SetRadioShapeTagStringIndex(const QString &ATagString);

    TEvent<> OnClick;

    QSize sizeHint() const override { return FPicture.Size(); }
    bool IsGraphic() const override { return true; }

protected:
    void mousePressEvent(QMouseEvent *AEvent) override;
    void mouseReleaseEvent(QMouseEvent *AEvent) override;
    void moveEvent(QMoveEvent *AEvent) override;
    void resizeEvent(QResizeEvent *AEvent) override;
    void paintEvent(QPaintEvent *AEvent) override;

private:
    QRect PictureRect() const;
    int SectionStart(int AIndex) const;
    void Choose(int AX);
    void MoveRadioShape();

    QString FFileName;
    TPicture FPicture;
    bool FLoadTried = false;
    TKlik FKlik;
    int FMouseDownX = 0;
};
