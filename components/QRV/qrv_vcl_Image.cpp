/*
 * Loads pictures by name, keeps them for reuse, and draws one in a widget that can also be a radio
 * choice. The widget fetches its picture from the global list when it is painted, if AutoLoad is
 * on. A click runs OnClick and then Choose, which puts RadioShape on the picture or on the clicked
 * section and copies the tags into it. MoveRadioShape later finds the choice again by those tags.
 */
#include "qrv_vcl_Image.h"

#include "Pathes.h"
#include "qrv_Arrays.h"
#include "qrv_FileUtils.h"
#include "qrv_FormUtils.h"
#include "qrv_vcl_Shape.h"

#include <QAbstractButton>
#include <QFileInfo>
#include <QMouseEvent>

const TPicture *Tqrv_vcl_ImagesList::GetImage(const QString &AFileName)
{
    // Held during loading too, so two threads don't load one picture twice. The returned pointer
    // leads into FPictures, so an entry must stay there after the lock is gone.
    const std::lock_guard Lock(FMutex);
    const QString Key = AFileName.toUpper();
    auto Picture = FPictures.find(Key);
    if (Picture == FPictures.end()) {
        const QString FileName = FindPicture(AFileName);
        // Not remembered, so a file that appears later is found. A file that gives an empty
        // picture is kept and not read again.
        if (FileName.isEmpty())
            return nullptr;
        Picture = FPictures.emplace(Key, LoadPicture(FileName)).first;
    }
    return Picture->second.IsEmpty() ? nullptr : &Picture->second;
}

QString Tqrv_vcl_ImagesList::FindPicture(const QString &AFileName) const
{
    QString Name = GlobalUsedPathes().TranslatePath(AFileName).replace('\\', '/');
    if (!Name.contains('/'))
        Name = PicturePath + Name;
    const bool HasExtension = !QFileInfo(Name).suffix().isEmpty();
    return FindFileByExtensions({}, Name, HasExtension ? QStringList("") : AvailableExtenstions.split(';'));
}

Tqrv_vcl_ImagesList &GlobalImagesList()
{
    static Tqrv_vcl_ImagesList List(BitmapResourcePath());
    return List;
}

void LoadGlyph(QAbstractButton &AButton, const QString &AImageName, Tqrv_vcl_ImagesList &AList)
{
    const TPicture *Picture = AImageName.isEmpty() ? nullptr : AList.GetImage(AImageName);
    if (!Picture || Picture->Bitmap.isNull()) {
        AButton.setIcon({});
        return;
    }
    AButton.setIcon(QPixmap::fromImage(Picture->Bitmap));
    AButton.setIconSize(Picture->Size());
}

void Tqrv_vcl_Image::SetFileName(const QString &AFileName)
{
    if (AFileName == FFileName)
        return;
    FFileName = AFileName;
    SetPicture(TPicture());
    FLoadTried = false;
}

void Tqrv_vcl_Image::LoadImage()
{
    // Set even if nothing is found, or each paint would search for the file again.
    FLoadTried = true;
    if (const TPicture *Picture = GlobalImagesList().GetImage(FFileName))
        SetPicture(*Picture);
}

void Tqrv_vcl_Image::SetPicture(const TPicture &APicture)
{
    FPicture = APicture;
    MoveRadioShape();
    updateGeometry();
    update();
}

QRect Tqrv_vcl_Image::PictureRect() const
{
    QSize Size = FPicture.Size();
    // A picture of 200 x 100 in a widget of 100 x 100 shrinks to 100 x 50 if Proportional, and
    // Center puts it at y = 25. Only Stretch enlarges.
    const bool TooLarge = Size.width() > width() || Size.height() > height();
    if (Stretch || (Proportional && TooLarge))
        Size.scale(size(), Proportional ? Qt::KeepAspectRatio : Qt::IgnoreAspectRatio);
    const QPoint Middle((width() - Size.width()) / 2, (height() - Size.height()) / 2);
    return QRect(Center ? Middle : QPoint(), Size);
}

void Tqrv_vcl_Image::paintEvent(QPaintEvent *)
{
    if (AutoLoad && !FLoadTried && !FFileName.isEmpty())
        LoadImage();
    TCanvas Canvas(this);
    FPicture.Draw(Canvas, PictureRect());
}

int Tqrv_vcl_Image::SectionStart(int AIndex) const
{
    // Sections are percentages of the drawn width: with the picture at 10 and 200 wide, 25 gives
    // 10 + 50 = 60. A section ends where the next entry starts.
    const QRect Picture = PictureRect();
    return Picture.left() +
           int(std::nearbyint(ArrayItemOrDefault(RadioSections, AIndex, 0) * Picture.width() / 100));
}

void Tqrv_vcl_Image::SetRadioShapeIndex(int AIndex)
{
    if (!RadioShape)
        return;
    if (RadioMultiImage && AIndex >= 0) {
        const int Left = SectionStart(AIndex);
        RadioShape->setGeometry(x() + Left, y(), SectionStart(AIndex + 1) - Left, height());
        RadioShape->Tag = ArrayItemOrDefault(RadioTagIndexes, AIndex, 0);
        RadioShape->TagString = ArrayItemOrDefault(RadioTagStringIndexes, AIndex, {});
    }
    RadioShape->setVisible(AIndex >= 0);
}

void Tqrv_vcl_Image::SetRadioShapeTagIndex(int ATag)
{
    SetRadioShapeIndex(ArrayIndexOf(RadioTagIndexes, ATag));
}

void Tqrv_vcl_Image::SetRadioShapeTagStringIndex(const QString &ATagString)
{
    SetRadioShapeIndex(ArrayIndexOf(RadioTagStringIndexes, ATagString));
}

void Tqrv_vcl_Image::SetRadioShapePosition()
{
    const Tqrv_vcl_Shape &Shape = *RadioShape;
    // With edges of 3 a widget of 100 x 50 gets a shape of 106 x 56, moved 3 left and up.
    RadioShape->resize(Shape.ShapeCursorEdgeLeft + width() + Shape.ShapeCursorEdgeRight,
                       Shape.ShapeCursorEdgeTop + height() + Shape.ShapeCursorEdgeBottom);
    PlaceControlOverControl(this, RadioShape, {-Shape.ShapeCursorEdgeLeft, -Shape.ShapeCursorEdgeTop});
    RadioShape->Tag = Tag;
    RadioShape->TagString = TagString;
    RadioShape->show();
}

// The shape stays on its choice when this picture moves or changes.
void Tqrv_vcl_Image::MoveRadioShape()
{
    if (!RadioShape || RadioShape->isHidden())
        return;
    if (!RadioMultiImage) {
        // The shape may stand on another picture with other tags, and then stays there.
        if (RadioShape->Tag == Tag && RadioShape->TagString == TagString)
            SetRadioShapePosition();
        return;
    }
    int Index = ArrayIndexOf(RadioTagIndexes, RadioShape->Tag);
    if (Index < 0)
        Index = ArrayIndexOf(RadioTagStringIndexes, RadioShape->TagString);
    SetRadioShapeIndex(Index < 0 ? RadioShape->Tag : Index);
}

void Tqrv_vcl_Image::moveEvent(QMoveEvent *)
{
    MoveRadioShape();
}

void Tqrv_vcl_Image::resizeEvent(QResizeEvent *)
{
    MoveRadioShape();
}

void Tqrv_vcl_Image::mousePressEvent(QMouseEvent *AEvent)
{
    FKlik.Stiskni(*AEvent);
    // The choice goes by where the button was pressed, not released.
    FMouseDownX = AEvent->pos().x();
}

void Tqrv_vcl_Image::mouseReleaseEvent(QMouseEvent *AEvent)
{
    if (!FKlik.Pust(*AEvent, *this))
        return;
    // OnClick may delete this widget. It runs before the shape moves, so its handler still finds
    // the former choice there.
    const QPointer<QWidget> This = this;
    OnClick();
    if (This && RadioShape)
        Choose(FMouseDownX);
}

void Tqrv_vcl_Image::Choose(int AX)
{
    if (!RadioMultiImage) {
        SetRadioShapePosition();
        return;
    }
    const QRect Picture = PictureRect();
    if (AX < Picture.left() || AX > Picture.left() + Picture.width())
        return;
    int Index = 0;
    // With sections 0, 30, 60, 100 on a picture 200 wide at 0, a press at 130 is beyond 60 and 120
    // and gives index 2, the last one; 100 only closes it.
    while (Index < int(RadioSections.size()) - 2 && AX > SectionStart(Index + 1))
        ++Index;
    SetRadioShapeIndex(Index);
    RadioShape->OnClick();
}
