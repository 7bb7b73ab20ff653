/*
 * Measures text and prints it, at a given place, line by line or wrapped into paragraphs. A text
 * is split into runs, each with its font and size; their total size decides alignment and page
 * breaks, and FPrintRuns then draws them one after the other. The flowing methods share PositionX
 * and PositionY and leave them at the start of the next line. A page must be open before the
 * position is read, and a break tested before anything is drawn, for both may move it.
 */
#include "Output.h"

#include "qrv_TextSize.h"

std::vector<TFormattedRun> TOutput::FSplit(const QString &AText) const
{
    // A copy, so that font changes within the text leave the output's font alone.
    TFont Font = OutputFont();
    return SplitFormattedText(CorrectPageText(AText), Font);
}

// --- Room that texts take

double TOutput::GetStandardLineHeight() const
{
    return GetTextHeightMMByFont(OutputFont());
}

QSizeF TOutput::GetTextPrintedWidthHeight(const QString &AText) const
{
    return GetRunsSize(FSplit(AText));
}

// The paragraphs of a text.
static QStringList SplitParagraphs(QString AText)
{
    // The pair goes first, or "a\r\nb" would give an empty paragraph between its two.
    return AText.replace("\r\n", "\r").replace('\n', '\r').split('\r');
}

static std::vector<TWrappedLine> WrapParagraph(const QString &AText, const TFont &AFont,
                                               const TParagraph &AParagraph)
{
    // The first line has a left edge of its own: with edges at 30 and 20 and the right one at 190,
    // it gets 160 and the others 170.
    std::vector<TWrappedLine> Lines =
        WrapFormattedText(AText, AFont,
                          {.FirstLine = AParagraph.PravyOkraj - AParagraph.LevyOkraj1R,
                           .Lines = AParagraph.PravyOkraj - AParagraph.LevyOkraj,
                           .MayLeaveFirstEmpty = true});
    // A line in smaller type still takes the height of the output's font.
    for (TWrappedLine &Line : Lines)
        Line.Height = std::max(Line.Height, GetTextHeightMMByFont(AFont));
    return Lines;
}

// Wraps as FPrintParagraph does, so the heights agree with the print, page breaks aside. OLines is
// added to, not cleared, and gets the bottom of each line from the top of the text: lines of 5 and
// 6 give 5 and 11.
double TOutput::GetTextPrintedHeight(const QString &AText, const TParagraph &AParagraph,
                                     std::vector<TParagraphLine> *OLines) const
{
    double Height = 0;
    if (AText.isEmpty())
        return Height;
    for (const QString &Part : SplitParagraphs(CorrectPageText(AText))) {
        for (const TWrappedLine &Line : WrapParagraph(Part, OutputFont(), AParagraph)) {
            Height += Line.Height;
            if (OLines)
                OLines->push_back({Line.Text, Height});
        }
    }
    return Height;
}

// --- Flowing text

void TOutput::NewLine(double AStepY)
{
    FNeedPage();
    const double Step = AStepY == 0 ? GetStandardLineHeight() : AStepY;
    // A new page takes the place of the step.
    if (!TestNewPage(PositionY, Step))
        SetPosition(NewLineStartPositionX, PositionY + Step);
}

void TOutput::PrintTextLF(const QString &AText, TTextAlign AZarovnani, double AMaxWidth, int AMinFontSize)
{
    static const QString Centered = QStringLiteral("\x13\x13\x16"),
                         ToTheRight = QStringLiteral("\x13\x13\x17");
    FNeedPage();
    if (AText.contains(QChar(1))) {
        PrintLineSeparating(2);
        return;
    }
    QString Text = CorrectPageText(AText);
    // Such a mark at the start overrules the caller's alignment. Both have three characters, so
    // one size serves to remove either.
    if (Text.startsWith(Centered) || Text.startsWith(ToTheRight)) {
        AZarovnani = Text.startsWith(Centered) ? TTextAlign::Center : TTextAlign::Right;
        Text.remove(0, Centered.size());
    }

    const TFont Font = OutputFont();
    double Height = GetStandardLineHeight();
    if (Text.isEmpty()) {
        // No page begins with a blank line.
        if (FIsBelowBody(PositionY + Height))
            FAutoPageBreak();
        else
            SetPosition(NewLineStartPositionX, PositionY + Height);
        return;
    }

    std::vector<TFormattedRun> Runs = FSplit(Text);
    // Goes down a point at a time and stops at the smallest size, even if the text is still too
    // wide: from 10.5 with a minimum of 9 it tries 9.5, then 9. An AMaxWidth of 0 turns this off.
    while (AMaxWidth > 0 && GetRunsSize(Runs).width() > AMaxWidth && OutputFont().Size > AMinFontSize) {
        SetFont(std::max(OutputFont().Size - 1, double(AMinFontSize)));
        Runs = FSplit(Text);
    }
    SetFont(Font); // the next page's header may need it
    const QSizeF Size = GetRunsSize(Runs);
    Height = std::max(Height, Size.height());
    double X = PositionX;
    // Measured across the whole client width, whatever PositionX is: a text of 50 on 190 begins at
    // 70 when centred, at 140 when on the right.
    if (AZarovnani != TTextAlign::Left)
        X = (ClientPaperWidth() - Size.width()) / (AZarovnani == TTextAlign::Center ? 2 : 1);
    TestNewPage(PositionY, Height);
    FPrintRuns(X, PositionY, Runs, AZarovnani);
    SetPosition(NewLineStartPositionX, PositionY + Height);
}

void TOutput::PrintText(const QString &AText, TTextAlign AJustifyX, TTextAlignY AJustifyY)
{
    // PositionX moves on to where a neighbouring text would join: from 100, a width of 30 leads to
    // 130, or to 70 when right-aligned. A centred text leaves it.
    const double Width = PrintTextAt(PositionX, PositionY, AText, AJustifyX, AJustifyY).width();
    if (AJustifyX != TTextAlign::Center)
        PositionX += AJustifyX == TTextAlign::Left ? Width : -Width;
}

void TOutput::PrintText(const QStringList &ALines, TTextAlign AJustifyX)
{
    static const QString TableBegin = QStringLiteral("\x14\x01"), TableEnd = QStringLiteral("\x14\x02");
    for (qsizetype i = 0; i < ALines.size(); ++i) {
        QString Line = ALines[i];
        if (Line.startsWith(TableBegin)) {
            qsizetype End = i + 1;
            while (End < ALines.size() && !ALines[End].startsWith(TableEnd))
                ++End;
            // Without an end mark, neither the table nor anything after it is printed.
            if (End >= ALines.size())
                return;
            Tqrv_Table Table;
            SetTable(Table);
            // Both marked lines are included: from 2 to 5 that makes 4 lines.
            Table.SetContent(ALines.mid(i, End + 1 - i));
            Table.CalcDimensions();
            PrintTable(PositionX, PositionY, Table);
            i = End;
            // What follows the end mark is printed as a line of its own.
            Line = ALines[End].mid(TableEnd.size());
        }
        PrintTextLF(Line, AJustifyX);
    }
}

void TOutput::PrintParagraph(const QString &AText, const TParagraph &AParagraph, std::optional<double> AY)
{
    if (AText.isEmpty())
        return;
    FNeedPage(); // whose number tells below whether another one has begun
    const double Y = PositionY;
    const int Page = FPage;
    PositionY = AY.value_or(Y);
    for (const QString &Part : SplitParagraphs(CorrectPageText(AText)))
        if (!FPrintParagraph(Part, AParagraph))
            break;
    // A text set at AY gives the old height back, unless a page has begun, on which that height
    // would mean nothing.
    if (AY && Page == FPage)
        PositionY = Y;
}

bool TOutput::FPrintParagraph(const QString &AText, const TParagraph &AParagraph)
{
    double LeftEdge = AParagraph.LevyOkraj1R;
    for (const TWrappedLine &Line : WrapParagraph(AText, OutputFont(), AParagraph)) {
        // A limit of 0 is none. Beyond it the text is either cut off, which false tells the caller
        // so that it drops the remaining paragraphs too, or goes on overleaf.
        if (AParagraph.MaxBottomPos > 0 && PositionY > AParagraph.MaxBottomPos) {
            if (AParagraph.TrimIfLarge)
                return false;
            FAutoPageBreak();
        }
        double X = LeftEdge;
        // Shares out the room left in the line: from 20 to 190, a width of 100 leaves 70, so it
        // begins at 55 or 90.
        if (AParagraph.Zarovnani != TTextAlign::Left)
            X += (AParagraph.PravyOkraj - LeftEdge - Line.Width) /
                 (AParagraph.Zarovnani == TTextAlign::Center ? 2 : 1);
        FNeedPage();
        TestNewPage(PositionY, Line.Height);
        TFont Font = Line.Font;
        FPrintRuns(X, PositionY, SplitFormattedText(Line.Text, Font), AParagraph.Zarovnani);
        SetPosition(NewLineStartPositionX, PositionY + Line.Height);
        LeftEdge = AParagraph.LevyOkraj;
    }
    return true;
}

// --- Text at a place

void TOutput::FPrintRuns(double AX, double AY, const std::vector<TFormattedRun> &ARuns, TTextAlign)
{
    const TFont Font = OutputFont();
    for (const TFormattedRun &Run : ARuns) {
        SetFont(Run.Font);
        FPrintTextPart(AX, AY, Run.Text);
        AX += Run.Size.width();
    }
    SetFont(Font);
}

QSizeF TOutput::PrintTextAt(double AX, double AY, const QString &AText, TTextAlign AJustifyX,
                            TTextAlignY AJustifyY)
{
    FNeedPage();
    const std::vector<TFormattedRun> Runs = FSplit(AText);
    if (Runs.empty())
        return {0, 0};
    const QSizeF Size = GetRunsSize(Runs);
    // Tests only the part below AY: all, half or none of the height for an AJustifyY of 0, 1 or 2.
    // After a break AY belongs to the old page, so the new position replaces it.
    if (TestNewPage(AY, Size.height() * (2 - int(AJustifyY)) / 2))
        AY = PositionY;
    FPrintRuns(AX - Size.width() * int(AJustifyX) / 2, AY - GetStandardLineHeight() * int(AJustifyY) / 2,
               Runs, AJustifyX);
    return Size;
}

void TOutput::PrintTextColorAt(double AX, double AY, const QString &AText, TColor AColorText,
                               TColor AColorBackGround, TTextAlign AJustifyX, TTextAlignY AJustifyY)
{
    FTextColors = {AColorText, AColorBackGround};
    PrintTextAt(AX, AY, AText, AJustifyX, AJustifyY);
    FTextColors.reset();
}
