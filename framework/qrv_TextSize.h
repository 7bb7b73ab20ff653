#pragma once

#include "Font.h"

#include <QSize>
#include <QWidget>

// How much room texts take. Any thread may ask, except about controls.

// In pixels at the font's own resolution: the widest of the lines, which end in CR, and the height of one
// line. All is 0 for a font without name, size or resolution.
int GetTextWidthByFont(const QString &AText, const TFont &AFont);
int GetTextHeightByFont(const TFont &AFont);
QSize GetTextSizeByFont(const QString &AText, const TFont &AFont);

// The same in millimetres, not rounded to pixels.
double GetTextWidthMMByFont(const QString &AText, const TFont &AFont);
double GetTextHeightMMByFont(const TFont &AFont);
QSizeF GetTextSizeMMByFont(const QString &AText, const TFont &AFont);

// In the font with which the control draws.
QSize GetControlTextSize(const QWidget &AControl, const QString &AText);

// The text with CR in place of blanks, so that its lines fit into AWidth pixels as far as its words do.
QString WrapTextToWidth(const QString &AText, const TFont &AFont, int AWidth);
// Its height then, with a gap between the lines.
int GetWrappedTextHeight(const QString &AText, const TFont &AFont, int AWidth, int AGap);
