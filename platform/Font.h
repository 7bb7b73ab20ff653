#pragma once

#include "Colors.h"

#include <QFont>
#include <QString>

enum TFontStyle { fsBold = 1, fsItalic = 2, fsUnderline = 4, fsStrikeOut = 8 };
Q_DECLARE_FLAGS(TFontStyles, TFontStyle)
Q_DECLARE_OPERATORS_FOR_FLAGS(TFontStyles)

// A font as it is stored and handed about.
struct TFont {
    QString Name = "Tahoma";
    int Charset = 1; // stored and written into documents; texts are Unicode
    double Size = 8; // points
    int PixelsPerInch = 96;
    TColor Color = clBlack;
    TFontStyles Style = {};

    bool operator==(const TFont &) const = default;
};

// For controls. Qt rounds their fonts to whole pixels: 8 points become 11 pixels, which are 8.25 points. So
// whoever measures a control's text with the functions for TFont converts the control's own font back first.
QFont ToQFont(const TFont &AFont);
TFont ToTFont(const QFont &AFont);
