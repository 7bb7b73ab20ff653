/*
 * Holds a value between 0 and a maximum and paints it as a bar with a centered text. Both the bar
 * and the decision to repaint rest on the whole percent, while listeners get the value itself.
 */
#include "Drggauge.h"

#include "qrv_StringBaseUtils.h"
#include "Wait.h"

#include <QMouseEvent>
#include <QPainter>

TDragGauge::TDragGauge()
{
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
}

static double Clamp(double AValue, double AMax)
{
    return std::min(std::max(0.0, AValue), AMax);
}

void TDragGauge::SetMaxValue(double AValue)
{
    if (AValue == FMaxValue)
        return;
    FMaxValue = AValue;
    // Set directly, so a lower maximum cuts the value without calling OnChange or letting events
    // through.
    FCurValue = Clamp(FCurValue, FMaxValue);
    update();
}

void TDragGauge::SetCurValue(double AValue)
{
    if (AValue == FCurValue)
        return;
    const int Old = Percent();
    FCurValue = Clamp(AValue, FMaxValue);
    // With a maximum of 1000, going from 101 to 109 stays at 10 percent. repaint draws at once,
    // without waiting for the event loop.
    if (Percent() != Old) // most steps of a long operation change nothing that is seen
        repaint();
    OnChange(FCurValue);
    TWait().ProcessEvents();
}

void TDragGauge::mousePressEvent(QMouseEvent *AEvent)
{
    // In a width of 200, x = 98 gives 50. The added 2 lets the last pixel reach 100, where 199
    // alone would give 99. Positions outside are clamped by SetCurValue.
    if (AllowUserDrag && width() > 0)
        SetCurValue((AEvent->pos().x() + 2) * 100 / width());
}

int TDragGauge::Percent() const
{
    // Rounds down, so 99.9 of 100 still shows 99.
    return FMaxValue == 0 ? 0 : int(FCurValue * 100 / FMaxValue);
}

QString TDragGauge::Text() const
{
    if (TextStyle == tsNone)
        return {};
    const QString Value = TextStyle == tsPercent
                              ? QString::number(Percent())
                              : RealToText(FCurValue, 0) + " / " + RealToText(FMaxValue, 0);
    return TextPreffix + Value + TextSuffix;
}

void TDragGauge::paintEvent(QPaintEvent *)
{
    QPainter Painter(this);
    const bool IsSunken = BorderStyle == bsComplex;
    Painter.fillRect(rect(), IsSunken ? palette().dark() : palette().mid());
    // Leaves the dark color only on the top and left edges, which makes the frame look sunken.
    if (IsSunken)
        Painter.fillRect(rect().adjusted(1, 1, 0, 0), palette().light());

    const QRect Inside = rect().adjusted(1, 1, -1, -1);
    QRect Bar = Inside;
    Bar.setWidth(int(std::nearbyint(Inside.width() * Percent() / 100.0)));
    const QRect Rest = Inside.adjusted(Bar.width(), 0, 0, 0);
    // The whole text is drawn in the same place for both parts and clipped to each, so a letter
    // that the end of the bar crosses changes color there.
    const auto Draw = [&](const QRect &APart, const QColor &AColor, const QColor &ATextColor) {
        Painter.setClipRect(APart);
        Painter.fillRect(APart, AColor);
        Painter.setPen(ATextColor);
        Painter.drawText(rect(), Qt::AlignCenter, Text());
    };
    Draw(Bar, ToQColor(BarColor), palette().color(QPalette::WindowText));
    Draw(Rest, ToQColor(Color), ToQColor(BarColor));
}
