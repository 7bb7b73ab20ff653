#pragma once

#include "Defin.h"
#include "qrv_Types.h"
#include "UpravyKomor.h"

#include <QDeadlineTimer>
#include <QPoint>
#include <QScrollArea>

class QKeyEvent;
class QMouseEvent;
class TCAD_D;
class TFHlavni;

// The drawing of the active device, on which the user chooses, moves and inserts chambers and moves dimension
// lines. Between events it keeps IDs: every change replaces what they belong to.
class TKonstrukcniPlocha : public QScrollArea {
public:
    explicit TKonstrukcniPlocha(TFHlavni &AHlavni);

    void NastavKonstrukcniPlochu(); // draws the active device anew
    void NastavNazvyPohledu();      // in the current language

    void NastavPohled(int APohled); // a TPohled; units keep theirs
    int GetPohled() const { return FTypNakresuJednotky; }

    enum class TZvetseni { Zmensit, Zvetsit, Prizpusobit };
    void ZmenZvetseni(TZvetseni AZmena);

    // Dimension lines of the chambers, and of the whole device; the user's choice is kept.
    struct TKoty {
        bool Komory = true;
        bool Zarizeni = true;
    };
    TKoty GetKoty() const { return FKoty; }
    void SetKoty(const TKoty &AKoty);

    void PresunoutAktivniKomoru(); // to where the user clicks next

    TCAD_D *KonstrukcniPlocha;

protected:
    void resizeEvent(QResizeEvent *AEvent) override;

private:
    void NastavVelikost();

    void MouseDown(const QMouseEvent &AEvent);
    void MouseMove(const QMouseEvent &AEvent);
    void DblClick();
    void KeyUp(const QKeyEvent &AEvent);
    TMistoPripojeni SkutecnySmer(int AKlavesa, bool AShift) const;

    TMistoKomory UrciKomoruPodKurzorem(const QPoint &AMisto) const;
    void ZacniPosun(int AID);
    void EndDrag();
    void DragOver(const QWidget &AZdroj, const QPoint &AMisto, bool &OPrijato);
    bool LzePustit(const QWidget &AZdroj, const QPoint &AMisto) const;
    void DragDrop(const QWidget &AZdroj, const QPoint &AMisto);
    void PustKotu(const QPoint &AMisto);

    TFHlavni &FHlavni;
    int FTypNakresuJednotky = _pohledZpredu;
    int FZvetseni = 0; // place in the table of factors; 0 fits into the window
    TKoty FKoty;

    // IDs of the drawing: those of chambers, and above them those of dimension lines. 0 is none.
    int FMouseDownElement = 0;
    int FPosunElementu = 0; // is being dragged
    QDeadlineTimer FPosunElementuStart;
    QPoint FPosunElementuMisto;
    bool FLzePosunout = false; // since the press no drag has begun

    // The last answer counts for the next few pixels too.
    const QWidget *FLastDragOverZdroj = nullptr;
    QPoint FLastDragOver;
    bool FLastDragOverAccept = false;
};
