/*
 * Turns stored integer colours into QColor and back, with the system's named ones looked up in the
 * application's palette.
 */
#include "Colors.h"

#include <QGuiApplication>
#include <QPalette>

QColor ToQColor(TColor AColor)
{
    // clNavy is 0x800000, which gives red 0, green 0 and blue 128.
    if (AColor >= 0)
        return QColor(AColor & 0xFF, AColor >> 8 & 0xFF, AColor >> 16 & 0xFF);

    // Taken once, because documents are also drawn on a second thread.
    static const QPalette System = QGuiApplication::palette();
    switch (AColor) {
    case clActiveCaption:
        return System.color(QPalette::Highlight);
    case clWindow:
        return System.color(QPalette::Base);
    case clBtnFace:
        return System.color(QPalette::Button);
    case clBtnHighlight:
        return System.color(QPalette::Light);
    default:
        // Other negative numbers also end here.
        return System.color(QPalette::WindowText);
    }
}

TColor ColorToRGB(TColor AColor)
{
    const QColor Color = ToQColor(AColor);
    return RGB(Color.red(), Color.green(), Color.blue());
}
