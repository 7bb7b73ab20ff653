#pragma once

#include "Event.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_Component.h"

#include <QScrollBar>

// The drawing as a control. A window refills it and has it drawn once:
//
//     KonstrukcniPlocha->BeginUpDate();
//     KonstrukcniPlocha->SmazVsechnyElementySceny();
//     Jednotka->NastavNakres(*KonstrukcniPlocha, KonstrukcniPlocha->PaintInfo(), Parametry);
//     KonstrukcniPlocha->EndUpDate();
//     KonstrukcniPlocha->update();
class TCAD_D : public QWidget, public Tqrv_Component, public TCAD_Nakres {
public:
    explicit TCAD_D(QWidget *AParent = nullptr);

    QSize sizeHint() const override { return {100, 50}; }

    void BeginUpDate() { FRefreshing = false; } // changes wait for the next painting
    void EndUpDate() { FRefreshing = true; }

    // They stand beside the drawing; what they move is up to the window.
    QScrollBar &ScrollBarX() const { return *FScrollBarX; }
    QScrollBar &ScrollBarY() const { return *FScrollBarY; }
    void SetVisibleScrollBarX(bool AVisible) { UkazPosuvnik(*FScrollBarX, AVisible); }
    void SetVisibleScrollBarY(bool AVisible) { UkazPosuvnik(*FScrollBarY, AVisible); }

    // A label, edit or panel that shows the title of the view.
    void SetTextKomponenta(QWidget *AKomponenta);

    // --- Events. Places are those of the drawing, without frame and scroll bars.

    TEvent<const QMouseEvent &> OnMouseDown;
    TEvent<const QMouseEvent &> OnMouseMove; // also without a pressed button
    TEvent<const QMouseEvent &> OnMouseUp;   // not at the end of a drag
    TEvent<> OnClick;
    TEvent<> OnDblClick;
    TEvent<const QKeyEvent &> OnKeyUp;

    // Takes the control along with the pointer, see Drag.h.
    void BeginDrag();
    TEvent<> OnEndDrag;                                   // after the drop too
    TEvent<QWidget &, const QPoint &, bool &> OnDragOver; // (Source, Place, Accept)
    TEvent<QWidget &, const QPoint &> OnDragDrop;

    TEvent<> OnBeforePaint;
    TEvent<> OnAfterPaint;

    // For developers: a click shows the element's parameters, or opens it in the element editor.
    bool ShowDebugInfoOnClick = false;
    bool ShowElementInEditorOnClick = false;

protected:
    void Zmeneno() override;
    QString GetName() const override { return objectName(); }
    void paintEvent(QPaintEvent *AEvent) override;
    void resizeEvent(QResizeEvent *AEvent) override;
    void keyPressEvent(QKeyEvent *AEvent) override;
    void keyReleaseEvent(QKeyEvent *AEvent) override;

private:
    class TPlocha;

    void Rozmisti();
    void UkazPosuvnik(QScrollBar &APosuvnik, bool AVisible);
    void Nakresli(QWidget &APlocha);

    TPlocha *FKresliciPlocha;
    QScrollBar *FScrollBarX;
    QScrollBar *FScrollBarY;
    QPointer<QWidget> FTextKomponenta;
    bool FRefreshing = true;
    bool FIsPainting = false;
    bool FKreslitZnovu = false;
};
