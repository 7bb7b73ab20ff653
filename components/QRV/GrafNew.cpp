/*
 * Puts a TGraf into a Qt widget and turns mouse input into the chart's events. A child widget
 * covers exactly the plot area, so Qt itself sorts out which presses belong to the plot and which
 * to the margins around it. Changes of the chart arrive in Zmeneno, which places the child anew
 * and asks for a repaint; paintEvent then leaves all drawing to PaintToCanvas.
 */
#include "GrafNew.h"

#include "Cursor.h"

#include <QMouseEvent>

class TGrafNew::TPlocha : public QWidget {
public:
    explicit TPlocha(TGrafNew *AGraf) : QWidget(AGraf), FGraf(*AGraf)
    {
        setMouseTracking(true);
        setCursor(GetCursor(crChartCross));
    }

protected:
    void mousePressEvent(QMouseEvent *AEvent) override
    {
        FKlik.Stiskni(*AEvent);
        FGraf.OnGrafMouseDown(Mys(*AEvent));
    }
    void mouseMoveEvent(QMouseEvent *AEvent) override { FGraf.OnGrafMouseMove(Mys(*AEvent)); }
    void mouseReleaseEvent(QMouseEvent *AEvent) override
    {
        // A handler may delete the chart and this child with it. The pointer is null then, and
        // FGraf must not be touched any more.
        const QPointer<QWidget> Self = this;
        if (FKlik.Pust(*AEvent, *this))
            FGraf.OnGrafClick();
        if (Self)
            FGraf.OnGrafMouseUp(Mys(*AEvent));
    }
    void mouseDoubleClickEvent(QMouseEvent *AEvent) override
    {
        const QPointer<QWidget> Self = this;
        if (AEvent->button() == Qt::LeftButton)
            FGraf.OnGrafDblClick();
        // Qt delivers the second press of a double click as this event instead of a press, so the
        // press is reported from here.
        if (Self)
            FGraf.OnGrafMouseDown(Mys(*AEvent));
    }

private:
    TGrafMys Mys(const QMouseEvent &AEvent) const
    {
        // Event positions count from the plot area. X and Y are shifted to the chart's corner,
        // while the chart values need the unshifted ones.
        const QPoint Misto = mapToParent(AEvent.pos());
        return {.Button = AEvent.button(),
                .Buttons = AEvent.buttons(),
                .Modifiers = AEvent.modifiers(),
                .X = Misto.x(),
                .Y = Misto.y(),
                .ValueX = FGraf.PixelNaHodnotuX(AEvent.pos().x()),
                .ValueY = FGraf.PixelNaHodnotuY(AEvent.pos().y())};
    }

    TGrafNew &FGraf;
    TKlik FKlik;
};

TGrafNew::TGrafNew(QWidget *AParent) : QWidget(AParent), FKresliciPlocha(new TPlocha(this))
{
    resize(sizeHint());
    Zmeneno();
}

void TGrafNew::Assign(const TGrafNew &ASource)
{
    move(ASource.pos());
    TGraf::Assign(ASource);
    OnGrafMouseDown = ASource.OnGrafMouseDown;
}

std::optional<TTextProperty> TGrafNew::FindOwnText(const QString &AName)
{
    if (AName != "POPISOSYX" && AName != "POPISOSYY")
        return {};
    const auto Popis = AName == "POPISOSYX" ? &TGrafVzhled::PopisOsyX : &TGrafVzhled::PopisOsyY;
    return TTextProperty{[this, Popis](int) { return Vzhled().*Popis; },
                         [this, Popis](int, const QString &AText) {
                             // Vzhled is read-only, so a changed copy goes through SetVzhled.
                             TGrafVzhled Novy = Vzhled();
                             Novy.*Popis = AText;
                             SetVzhled(Novy);
                         }};
}

QCursor TGrafNew::GetGrafCursor() const
{
    return FKresliciPlocha->cursor();
}

void TGrafNew::SetGrafCursor(const QCursor &ACursor)
{
    FKresliciPlocha->setCursor(ACursor);
}

void TGrafNew::Zmeneno()
{
    // The child follows at once even between BeginUpDate and EndUpDate; only the repaint is held
    // back.
    FKresliciPlocha->setGeometry(Plocha());
    if (FRefreshing)
        update();
}

void TGrafNew::resizeEvent(QResizeEvent *)
{
    Zmeneno();
}

void TGrafNew::paintEvent(QPaintEvent *)
{
    TCanvas Canvas(this);
    // Read at each painting, because the window may have moved to a screen of another resolution.
    X_DPI = logicalDpiX();
    Y_DPI = logicalDpiY();
    Redukce = 1;
    PaintToCanvas(Canvas, 0, 0, TOrez::Plocha);
}

void TGrafNew::mousePressEvent(QMouseEvent *AEvent)
{
    FKlik.Stiskni(*AEvent);
}

void TGrafNew::mouseReleaseEvent(QMouseEvent *AEvent)
{
    if (FKlik.Pust(*AEvent, *this))
        OnClick();
}

void TGrafNew::mouseDoubleClickEvent(QMouseEvent *AEvent)
{
    if (AEvent->button() == Qt::LeftButton)
        OnDblClick();
}
