#pragma once

#include "Font.h"

#include <QSizeF>
#include <vector>

// Lays texts with format codes out for paper. Sizes are millimetres, the same for every device.

// A piece of text in one font.
struct TFormattedRun {
    QString Text;
    TFont Font;
    QSizeF Size;
};

// The font ends as the codes leave it.
std::vector<TFormattedRun> SplitFormattedText(QString AText, TFont &AFont);
QSizeF GetRunsSize(const std::vector<TFormattedRun> &ARuns); // side by side

struct TWrappedLine {
    QString Text;
    TFont Font; // in which it begins
    double Width;
    double Height;
};

struct TWrapWidths {
    double FirstLine;
    double Lines;                    // those after it
    bool MayLeaveFirstEmpty = false; // when the first word is too wide for it
};

// A line ends at a blank or behind one of the signs "*+,-/|", but never inside a number, and rather at the
// character 14 if it has one. A word that is too wide stands alone; an empty text is one empty line.
std::vector<TWrappedLine> WrapFormattedText(const QString &AText, TFont AFont, const TWrapWidths &AWidths);
