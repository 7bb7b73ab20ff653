/*
 * Measures texts by drawing metrics. The pixel functions use the font's own resolution, the
 * millimetre ones a much finer one, and both go through a canvas that each thread keeps and that
 * gets its font anew for every measurement. Wrapping and wrapped height build on the pixel widths.
 * Only the control function uses the metrics of a widget instead.
 */
#include "qrv_TextSize.h"

#include "Canvas.h"

#include <QFontMetrics>

// Fine enough for millimetres: a pixel is a thousandth of one.
static constexpr int MMPixels = 1000;
// An inch has 25.4 mm, so 25.4 * 1000 pixels.
static constexpr int MMPixelsPerInch = 25400;

// The millimetre functions ask this too, so a font without resolution gives 0 there as well,
// although they measure at MMPixelsPerInch.
static bool IsUsable(const TFont &AFont)
{
    return !AFont.Name.isEmpty() && AFont.Size > 0 && AFont.PixelsPerInch > 0;
}

// Making a canvas and its letters takes as long as measuring a text, so each thread keeps its last one.
static TCanvas &CanvasFor(const TFont &AFont, int APixelsPerInch)
{
    thread_local std::unique_ptr<TCanvas> Canvas;
    // The resolution is fixed when the canvas is made, so another one needs a new canvas. This
    // also ends the reference from an earlier call on the same thread.
    if (!Canvas || Canvas->PixelsPerInch() != APixelsPerInch)
        Canvas = std::make_unique<TCanvas>(nullptr, APixelsPerInch);
    Canvas->Font = AFont;
    return *Canvas;
}

static int TextWidth(const QString &AText, const TFont &AFont, int APixelsPerInch)
{
    if (!IsUsable(AFont))
        return 0;
    const TCanvas &Canvas = CanvasFor(AFont, APixelsPerInch);
    int Width = 0;
    for (const QString &Line : AText.split('\r'))
        Width = std::max(Width, Canvas.TextWidth(Line));
    return Width;
}

static int TextHeight(const TFont &AFont, int APixelsPerInch)
{
    return IsUsable(AFont) ? CanvasFor(AFont, APixelsPerInch).TextHeight() : 0;
}

int GetTextWidthByFont(const QString &AText, const TFont &AFont)
{
    return TextWidth(AText, AFont, AFont.PixelsPerInch);
}

int GetTextHeightByFont(const TFont &AFont)
{
    return TextHeight(AFont, AFont.PixelsPerInch);
}

QSize GetTextSizeByFont(const QString &AText, const TFont &AFont)
{
    return QSize(GetTextWidthByFont(AText, AFont), GetTextHeightByFont(AFont));
}

double GetTextWidthMMByFont(const QString &AText, const TFont &AFont)
{
    return double(TextWidth(AText, AFont, MMPixelsPerInch)) / MMPixels;
}

double GetTextHeightMMByFont(const TFont &AFont)
{
    return double(TextHeight(AFont, MMPixelsPerInch)) / MMPixels;
}

QSizeF GetTextSizeMMByFont(const QString &AText, const TFont &AFont)
{
    return QSizeF(GetTextWidthMMByFont(AText, AFont), GetTextHeightMMByFont(AFont));
}

QSize GetControlTextSize(const QWidget &AControl, const QString &AText)
{
    // Takes the text as a single line; CR does not split it here.
    const QFontMetrics Metrics = AControl.fontMetrics();
    return QSize(Metrics.horizontalAdvance(AText), Metrics.height());
}

QString WrapTextToWidth(const QString &AText, const TFont &AFont, int AWidth)
{
    QStringList Words = AText.split(' ');
    // split() returns at least one part, even for an empty text, so there is always a first word.
    QStringList Lines = {Words.takeFirst()};
    for (const QString &Word : Words) {
        const QString Longer = Lines.last() + ' ' + Word;
        // A line exactly AWidth wide already breaks. A single word that is too wide stays whole on
        // its own line.
        if (GetTextWidthByFont(Longer, AFont) < AWidth)
            Lines.last() = Longer;
        else
            Lines.append(Word);
    }
    return Lines.join('\r');
}

int GetWrappedTextHeight(const QString &AText, const TFont &AFont, int AWidth, int AGap)
{
    // "a\rb\r" splits into three parts, of which the last is empty: -1 + 3 = 2 lines.
    qsizetype Lines = AText.isEmpty() || AText.endsWith('\r') ? -1 : 0; // an empty last line does not count
    // CR has to be split off first, because the wrapping would treat lines joined by it as one
    // word.
    for (const QString &Line : AText.split('\r'))
        Lines += WrapTextToWidth(Line, AFont, AWidth).count('\r') + 1;
    // There is one gap less than lines: 3 lines of height 10 with gap 2 give 3 * 12 - 2 = 34. An
    // empty text would give -AGap, hence the lower limit of 0.
    return std::max(0, int(Lines) * (GetTextHeightByFont(AFont) + AGap) - AGap);
}
