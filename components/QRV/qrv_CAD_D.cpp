/*
 * Puts the drawing on a child surface, with an optional frame and scroll bars around it. The
 * surface passes its paint, mouse and drag events to the control, which offers them as its own
 * events, in coordinates of the surface. Rozmisti places the children and tells the drawing its
 * size; it runs on resizing, on changes to the drawing and when a scroll bar is shown or hidden.
 * Painting goes through Nakresli, which lends the drawing a canvas for just one run and refuses to
 * be entered twice.
 */
#include "qrv_CAD_D.h"

#include "Drag.h"
#include "qrv_CAD_DebugInfo.h"

#include <QMouseEvent>
#include <QScopedValueRollback>

class TCAD_D::TPlocha : public QWidget, public TDragTarget {
public:
    // Without mouse tracking, Qt would report moves only while a button is pressed.
    explicit TPlocha(TCAD_D *ANakres) : QWidget(ANakres), FNakres(*ANakres) { setMouseTracking(true); }

    bool DragOver(QWidget &ASource, const QPoint &APlace) override
    {
        bool Accept = false;
        FNakres.OnDragOver(ASource, APlace, Accept);
        return Accept;
    }
    void DragDrop(QWidget &ASource, const QPoint &APlace) override { FNakres.OnDragDrop(ASource, APlace); }

    // Drops a remembered press, so that the release that follows does not count as a click.
    void ZapomenStisk() { FKlik = {}; }

protected:
    void paintEvent(QPaintEvent *) override { FNakres.Nakresli(*this); }
    void mousePressEvent(QMouseEvent *AEvent) override
    {
        FKlik.Stiskni(*AEvent);
        FNakres.OnMouseDown(*AEvent);
    }
    void mouseMoveEvent(QMouseEvent *AEvent) override { FNakres.OnMouseMove(*AEvent); }
    void mouseReleaseEvent(QMouseEvent *AEvent) override
    {
        // A handler may delete the surface along with the control, so Self is checked before
        // members are used again.
        const QPointer<QWidget> Self = this;
        // Asked even when a drag is on, because asking also clears the remembered press.
        const bool Klik = FKlik.Pust(*AEvent, *this);
        if (IsDragging())
            return;
        if (Klik)
            FNakres.OnClick();
        if (Self)
            FNakres.OnMouseUp(*AEvent);
        if (Self && Klik && (FNakres.ShowDebugInfoOnClick || FNakres.ShowElementInEditorOnClick))
            ShowDebugInfo(FNakres, AEvent->pos(), FNakres.ShowDebugInfoOnClick,
                          FNakres.ShowElementInEditorOnClick);
    }
    void mouseDoubleClickEvent(QMouseEvent *AEvent) override
    {
        // Qt sends this event in place of the second press, so OnMouseDown is fired here too.
        // FKlik is not told, and the second release therefore fires OnMouseUp but no second
        // OnClick.
        const QPointer<QWidget> Self = this;
        if (AEvent->button() == Qt::LeftButton)
            FNakres.OnDblClick();
        if (Self)
            FNakres.OnMouseDown(*AEvent);
    }

private:
    TCAD_D &FNakres;
    TKlik FKlik;
};

TCAD_D::TCAD_D(QWidget *AParent)
    : QWidget(AParent),
      FKresliciPlocha(new TPlocha(this)),
      FScrollBarX(new QScrollBar(Qt::Horizontal, this)),
      FScrollBarY(new QScrollBar(Qt::Vertical, this))
{
    for (QScrollBar *Posuvnik : {FScrollBarX, FScrollBarY}) {
        Posuvnik->setRange(0, 100);
        Posuvnik->hide();
    }
    resize(sizeHint());
    // Qt holds back the resize event of a control that is not shown yet, so the first layout is
    // made directly.
    Rozmisti();
}

// --- Layout

void TCAD_D::Rozmisti()
{
    constexpr int Posuvnik = 16;
    const int Ramecek = Vzhled().SirkaRamecku;
    const QRect Uvnitr = rect().adjusted(Ramecek, Ramecek, -Ramecek, -Ramecek);
    // Asks isHidden and not isVisible, which would also be false for a shown bar while the window
    // itself is not on screen. With a frame of 1 and only the vertical bar, a control of 100 by 50
    // gets a surface of 82 by 48 and the bar at x = 83.
    const QRect Plocha = Uvnitr.adjusted(0, 0, FScrollBarY->isHidden() ? 0 : -Posuvnik,
                                         FScrollBarX->isHidden() ? 0 : -Posuvnik);
    FKresliciPlocha->setGeometry(Plocha);
    FScrollBarX->setGeometry(Plocha.x(), Plocha.y() + Plocha.height(), Plocha.width(), Posuvnik);
    FScrollBarY->setGeometry(Plocha.x() + Plocha.width(), Plocha.y(), Posuvnik, Plocha.height());
    SetVelikost(Plocha.size(), logicalDpiX());
}

void TCAD_D::UkazPosuvnik(QScrollBar &APosuvnik, bool AVisible)
{
    APosuvnik.setVisible(AVisible);
    Rozmisti();
}

void TCAD_D::resizeEvent(QResizeEvent *)
{
    Rozmisti();
}

void TCAD_D::SetTextKomponenta(QWidget *AKomponenta)
{
    FTextKomponenta = AKomponenta;
    Zmeneno();
}

void TCAD_D::Zmeneno()
{
    Rozmisti();
    if (FTextKomponenta)
        if (const auto Text = FindTextProperty(FTextKomponenta, "Caption"))
            Text->Set(0, GetNazevPohledu());
    // Between BeginUpDate and EndUpDate only the repainting is held back; layout and title still
    // follow the change.
    if (FRefreshing)
        update();
}

// --- Painting

void TCAD_D::paintEvent(QPaintEvent *)
{
    const int Ramecek = Vzhled().SirkaRamecku;
    if (Ramecek == 0)
        return;
    TCanvas Canvas(this);
    Canvas.Brush.Color = Vzhled().BarvaRamecku;
    Canvas.FillRect(rect());
    Canvas.Brush.Color = clBtnFace;
    Canvas.FillRect(rect().adjusted(Ramecek, Ramecek, -Ramecek, -Ramecek));
}

void TCAD_D::Nakresli(QWidget &APlocha)
{
    // A handler that lets events go on may come here again. The running painting cannot wait for that one.
    if (FIsPainting) {
        // Remembers the refused painting. However many are refused in one run, a single repaint is
        // requested afterwards.
        FKreslitZnovu = true;
        return;
    }
    {
        // Resets the flag on the early return below as well, or the control would never paint
        // again.
        const QScopedValueRollback IsPainting(FIsPainting, true);
        OnBeforePaint();
        if (APlocha.width() < 2 || APlocha.height() < 2)
            return;
        TCanvas Canvas(&APlocha);
        // The canvas lives only in this block. The rollback is declared after it and so runs
        // before it is destroyed, which keeps FPaintInfo from holding a dangling pointer.
        const QScopedValueRollback PICanvas(FPaintInfo.Canvas, &Canvas);
        NakresliPlochu(FPaintInfo);
        OnAfterPaint();
    }
    if (std::exchange(FKreslitZnovu, false))
        update();
}

// --- Input

// A scroll box around would take the arrow keys, which belong to OnKeyUp.
void TCAD_D::keyPressEvent(QKeyEvent *AEvent)
{
    // Qt numbers the arrow keys in sequence: left, up, right, down. Other keys stay unaccepted and
    // go on to the parent.
    AEvent->setAccepted(AEvent->key() >= Qt::Key_Left && AEvent->key() <= Qt::Key_Down);
}

void TCAD_D::keyReleaseEvent(QKeyEvent *AEvent)
{
    OnKeyUp(*AEvent);
}

void TCAD_D::BeginDrag()
{
    FKresliciPlocha->ZapomenStisk(); // what is dragged or cancelled is no click
    ::BeginDrag(*this, [Self = QPointer(this)] {
        if (Self)
            Self->OnEndDrag();
    });
}
