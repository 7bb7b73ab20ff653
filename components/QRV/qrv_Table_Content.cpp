/*
 * Turns lines of text, with TABs between the fields and control codes inside them, into a grid of
 * cells with widths, borders, fonts, colours and merges. The layout first becomes one width per
 * column; then each line is a rule, a new row, or a further layer over the last row. Every field
 * passes through one table of codes, which changes the cell directly and leaves its text behind.
 * Merges are only collected on the way and applied once all rows exist. A view takes a shorter
 * path: its values are copied without reading codes.
 */
#include "qrv_Arrays.h"
#include "qrv_Table.h"
#include "qrv_TextFormat.h"
#include "qrv_View.h"

// Codes in a cell's text. What follows the code is told by its name; numbers are written in shifted digits,
// as in qrv_TextFormat.h.

static QString Code(std::initializer_list<int> AChars)
{
    QString Result;
    for (int Char : AChars)
        Result += QChar(Char);
    return Result;
}

// It may stand anywhere in the line, and it is removed before the fields are read.
static const QString ContinuedRow = Code({19, 20, 15}); // the line belongs to the row above
static const QString TableBegin = Code({20, 1});
static const QString TableEnd = Code({20, 2});
static const QString Rule = Code({1});
static const QString LinkEnd = Code({19, 20, 23, 16});

namespace {

// A field of a line while it becomes a cell.
struct TField {
    // The order is fixed: the values index the array in SetLine and LineRepeats, and the code with
    // a side number counts the same way from 1.
    enum TSide { SideLeft, SideRight, SideTop, SideBottom };

    // Stops at ADigits or at the first character outside 20 to 29. Many codes begin with character
    // 20 too, so a shorter number must not stand right before one of them: its beginning would be
    // read as further digits.
    int TakeNumber(int ADigits) // -1 when there is none
    {
        QString Digits;
        while (Digits.size() < ADigits && At < Source.size() && Source[At] >= QChar(20) &&
               Source[At] <= QChar(29))
            Digits += Source[At++];
        return DecodeCodeInteger(Digits);
    }

    QString TakeValue() // up to the next code
    {
        const int Start = At;
        while (At < Source.size() && !IsControlChar(Source[At]))
            ++At;
        return Source.mid(Start, At - Start);
    }

    // Units are those of DefaultLineWidthMM, and a later call for the same side replaces the
    // width.
    void SetLine(TSide ASide, double AWidth)
    {
        static constexpr Tqrv_TableLine Tqrv_TableCell::*Lines[] = {
            &Tqrv_TableCell::LineLeft, &Tqrv_TableCell::LineRight, &Tqrv_TableCell::LineTop,
            &Tqrv_TableCell::LineBottom};
        (Cell.*Lines[ASide]).SetWidth(AWidth, Tqrv_TableLine::TabLine);
    }

    // The first colour code of a field sets the background and the following ones the font.
    // HasBackground is set even without a number, so a bare code skips the background and lets the
    // next one reach the font.
    void TakeColor() // the first one is the background's
    {
        if (const int Color = TakeNumber(10); Color >= 0)
            (HasBackground ? Cell.Font.Color : Cell.BrushColor) = Color;
        HasBackground = true;
        ReplacesText = true;
    }

    // The target goes up to LinkEnd and does not become text. Without LinkEnd the rest of the
    // field is the target and no text is left. The whole font is replaced, so a font colour has to
    // come after this code.
    void TakeLink()
    {
        const int End = int(Source.indexOf(LinkEnd, At));
        Cell.IsLink = true;
        Cell.LinkTarget = Source.mid(At, End < 0 ? -1 : End - At);
        Cell.Cursor = Table.DefaultLinkCursor;
        Cell.Font = Table.DefaultLinkFont;
        At = End < 0 ? int(Source.size()) : End + int(LinkEnd.size());
    }

    // HasBackground stays as it is, so a first colour code behind this one still replaces the
    // background set here.
    void SetEditable()
    {
        Cell.IsEditable = true;
        Cell.Cursor = Table.DefaultEditCursor;
        Cell.Font = Table.DefaultEditFont;
        Cell.BrushColor = Table.DefaultEditBackgroundColor;
    }

    const Tqrv_Table &Table;
    Tqrv_TableCell &Cell;
    Tqrv_TableRow &Row;
    const QString Source;
    int At = 0;        // behind the code that is read
    QString Text = {}; // without the table's codes

    int LineRepeats[4] = {};
    bool HasBackground = false;
    // Set by the colour and line width codes that carry numbers. Without it a continued row
    // changes the cell's properties but keeps its text.
    bool ReplacesText = false; // in a continued row too
    bool RemoveBlanks = false;
    int MergeToRight = 0; // with so many cells
    int MergeToDown = 0;
};

} // namespace

// More than any table has columns or rows, yet small enough to be added to a position without
// overflow; FFinishContent cuts it down to the grid.
static constexpr int ToLastCell = 1 << 20;

// Each repetition overwrites the width with the new count: three codes in a row set 1, 2 and then
// 3 units. The count starts again with every field.
template<TField::TSide Side>
static void RepeatLine(TField &F)
{
    F.SetLine(Side, ++F.LineRepeats[Side]);
}

// ReadCodes takes the first entry that the text begins with. No entry is the beginning of another
// one, so their order is free; a new one that breaks this must stand behind the longer one.
static const struct {
    QString Code;
    void (*Apply)(TField &F);
} Codes[] = {
    {Code({19, 19, 21}), [](TField &F) { F.Cell.AlignmentHorizontal = TTextAlign::Left; }},
    {Code({19, 19, 22}), [](TField &F) { F.Cell.AlignmentHorizontal = TTextAlign::Center; }},
    {Code({19, 19, 23}), [](TField &F) { F.Cell.AlignmentHorizontal = TTextAlign::Right; }},
    {Code({19, 19, 24}), [](TField &F) { F.Cell.AlignmentVertical = TTextAlignY::Top; }},
    {Code({19, 19, 25}), [](TField &F) { F.Cell.AlignmentVertical = TTextAlignY::Center; }},
    {Code({19, 19, 26}), [](TField &F) { F.Cell.AlignmentVertical = TTextAlignY::Bottom; }},

    {Code({20, 17, 22}), [](TField &F) { F.SetLine(TField::SideRight, 0); }},
    {Code({20, 17, 15}), RepeatLine<TField::SideLeft>}, // as wide as often it stands there
    {Code({20, 17, 16}), RepeatLine<TField::SideRight>},
    {Code({20, 17, 17}), RepeatLine<TField::SideTop>},
    {Code({20, 17, 18}), RepeatLine<TField::SideBottom>},
    {Code({20, 17, 19, 15}),
     [](TField &F) {
         // The sides are written 1 to 4, so 3 with width 2 gives a top line of 2 units. Both
         // numbers are read before they are checked, which moves At past them even when they are
         // refused.
         const int Side = F.TakeNumber(1) - 1;
         const int Width = F.TakeNumber(4);
         if (Side >= TField::SideLeft && Side <= TField::SideBottom && Width >= 0)
             F.SetLine(TField::TSide(Side), Width);
         F.ReplacesText = true;
     }},

    {Code({20, 16, 17}), [](TField &F) { F.Cell.WordWrap = true; }},
    {Tqrv_Table::IndentedLine,
     [](TField &F) { F.Cell.WordWrap_NewLineIntendation = std::max(0, F.TakeNumber(5)) / 100.0; }},
    {Code({20, 18, 20}), [](TField &F) { F.RemoveBlanks = true; }},

    {Code({20, 16, 18}), [](TField &F) { F.TakeColor(); }},
    {Code({19, 19, 28}),
     [](TField &F) {
         // Unlike TakeColor this leaves HasBackground alone, so the next colour code may still be
         // the background's.
         if (const int Color = F.TakeNumber(10); Color >= 0)
             F.Cell.Font.Color = Color;
     }},

    {Code({20, 18, 15}), [](TField &F) { ++F.MergeToRight; }},
    {Code({20, 18, 16}), [](TField &F) { ++F.MergeToDown; }},
    {Code({20, 18, 21}), [](TField &F) { F.MergeToRight = ToLastCell; }},
    {Code({20, 18, 22}), [](TField &F) { F.MergeToDown = ToLastCell; }},

    {Code({20, 18, 18}), [](TField &F) { F.Row.Header = true; }},
    {Code({20, 18, 19}), [](TField &F) { F.Row.Footer = true; }},

    {Code({19, 20, 23, 15}), [](TField &F) { F.TakeLink(); }},
    {Code({19, 20, 23, 18}), [](TField &F) { F.SetEditable(); }},
    {Code({19, 20, 23, 19}), [](TField &F) { F.Cell.Tag = int(TextToInteger(F.TakeValue())); }},
    {Code({19, 20, 23, 20}), [](TField &F) { F.Cell.TagString = F.TakeValue(); }},
};

// Applies the table's codes to the cell and leaves those of the text in it.
static void ReadCodes(TField &F)
{
    while (F.At < F.Source.size()) {
        const auto Rest = QStringView(F.Source).mid(F.At);
        const auto Found = std::find_if(std::begin(Codes), std::end(Codes),
                                        [&](const auto &ACode) { return Rest.startsWith(ACode.Code); });
        if (Found != std::end(Codes)) {
            // At has to be behind the code before Apply runs, because the handlers read their
            // numbers and values from there.
            F.At += int(Found->Code.size());
            Found->Apply(F);
            continue;
        }
        // Counted from 1, this character's position equals the index behind it counted from 0. So
        // Last - At is the length to copy: 1 for an ordinary character, more when ReadFormatCode
        // moves Last along a longer code.
        int Last = F.At + 1; // counts from 1
        if (IsControlChar(F.Source[F.At]))
            ReadFormatCode(F.Source, Last);
        F.Text += F.Source.mid(F.At, Last - F.At);
        F.At = Last;
    }
}

// The font behind all codes of a text.
static TFont FontAfter(QString AText, TFont AFont)
{
    // The colour is collected in a variable of its own and dropped. The loop ends only because
    // FormatCodesToFont shortens AText with each call.
    TColor Color = AFont.Color;
    while (!AText.isEmpty())
        FormatCodesToFont(AText, AFont, Color);
    return AFont;
}

// --- Layout

// Parts of the total width become whole millimetres.
static void ScaleToTotal(std::vector<double> &AWidths, double ATotalWidth)
{
    // With a column of -1 or less the others are fractions of the total: 0.25, 0.5 and -1 of 180
    // give 45, 90 and the remaining 45. Without one they are shares of their sum: 1 and 2 of 180
    // give 60 and 120. The test for Sum avoids a division by zero.
    double Sum = 0;
    double *Rest = nullptr;
    for (double &Width : AWidths) {
        if (Width > -1)
            Sum += Width;
        else
            Rest = &Width;
    }
    double Free = ATotalWidth;
    for (double &Width : AWidths) {
        if (Width <= -1)
            continue;
        Width = std::nearbyint(ATotalWidth * (Rest || Sum <= 0 ? Width : Width / Sum));
        Free -= Width;
    }
    if (Rest)
        *Rest = Free;
}

// Gives 60, 20 and 100 for 60, 20 and -1 with a total of 180. A single -20 with five fields gives
// five columns of 20. Of several negative widths the last takes the rest and the others become 0.
static std::vector<double> CalcColumnWidths(std::vector<double> AWidths, double ATotalWidth, int AFieldCount)
{
    if (AWidths.size() == 1 && AWidths[0] < 0)
        return std::vector(AFieldCount, -AWidths[0]);
    double *Rest = nullptr;
    for (double &Width : AWidths) {
        if (Width >= 0) {
            ATotalWidth -= Width;
        } else {
            Rest = &Width;
            Width = 0;
        }
    }
    if (Rest)
        *Rest = ATotalWidth;
    return AWidths;
}

// --- Lines

void Tqrv_Table::SetContent(const QStringList &ABlock)
{
    // One line cannot begin with both marks, so a block that passes has at least two lines and the
    // search below finds an end.
    if (ABlock.isEmpty() || !ABlock.first().startsWith(TableBegin) || !ABlock.last().startsWith(TableEnd))
        return;
    const QString Head = ABlock.first().mid(TableBegin.size());
    // Character 8 separates the three lists of the head, and TABs separate the numbers within a
    // list.
    const auto Item = [&](int AItem) { return GetNthToken(Head, AItem, QChar(8)); };
    const QStringList Body = ABlock.mid(1);
    const auto End = std::find_if(Body.begin(), Body.end(),
                                  [](const QString &ALine) { return ALine.startsWith(TableEnd); });
    SetContent(QStringList(Body.begin(), End), {.ColumnWidths = SplitTextToArray<double>(Item(1), "\t"),
                                                .Alignments = SplitTextToArray<int>(Item(2), "\t"),
                                                .LineWidths = SplitTextToArray<double>(Item(3), "\t")});
}

void Tqrv_Table::SetContent(const QStringList &ALines, const Tqrv_TableLayout &ALayout)
{
    // Leaves before anything is cleared, so the table keeps its former content.
    if (ALines.isEmpty() || ALayout.ColumnWidths.empty())
        return;
    std::vector<double> Widths = ALayout.ColumnWidths;
    if (ALayout.ScaleToTotal && ALayout.TotalWidth > 0)
        ScaleToTotal(Widths, ALayout.TotalWidth);
    // Only matters when a single negative width stands for all columns. Otherwise the number of
    // widths decides, and surplus fields are ignored.
    qsizetype FieldCount = 0;
    for (const QString &Line : ALines)
        FieldCount = std::max(FieldCount, Line.count('\t') + 1);
    Widths = CalcColumnWidths(Widths, ALayout.TotalWidth, int(FieldCount));

    ClearContent();
    // The columns come before the rows, so that each row added below already has all its cells.
    SetColCount(int(Widths.size()));
    for (int j = 1; j <= ColCount(); ++j)
        Column(j)->Width = Widths[j - 1];

    FMerges.clear();
    for (const QString &Line : ALines) {
        if (Line.startsWith(Rule))
            FAddRule(Line);
        else if (!Line.contains(ContinuedRow))
            FAddRow(Line, ALayout);
        else if (RowCount() > 0)
            FReadFields(QString(Line).remove(ContinuedRow), /*AIsNewRow=*/false);
    }
    // A rule at the very beginning finds no row to carry it and FAddRule does nothing, so it is
    // drawn above the first row at the end.
    FFinishContent(/*ARuleAbove=*/ALines.first().startsWith(Rule));
    // Comes last because the codes, and the colour running on from the left, have written to
    // BrushColor until now.
    if (ALayout.BackgroundColor)
        for (auto &Cells : FCells)
            for (Tqrv_TableCell &Cell : Cells)
                Cell.BrushColor = *ALayout.BackgroundColor;
}

void Tqrv_Table::FAddRule(const QString &ALine)
{
    int Style = 0;
    // The style is written in characters 0 to 9 themselves, not in shifted digits. A rule without
    // a number has style 0, and one beyond psClear is drawn solid.
    for (QChar Digit : QStringView(ALine).mid(1))
        if (Digit.unicode() <= 9)
            Style = Style * 10 + Digit.unicode();
    for (int j = 1; j <= ColCount() && RowCount() > 0; ++j) {
        Tqrv_TableLine &Line = Cell(RowCount(), j)->LineBottom;
        Line.SetWidth(DefaultLineWidth, Tqrv_TableLine::TabLine);
        Line.PenStyle = Style <= psClear ? TPenStyle(Style) : psSolid;
    }
}

void Tqrv_Table::FAddRow(const QString &ALine, const Tqrv_TableLayout &ALayout)
{
    SetRowCount(RowCount() + 1);
    const bool SameLines = !ALayout.LineWidths.empty() && ALayout.LineWidths[0] < 0;
    // Width 0 is the table's left edge and width j the right edge of column j: 1, 0, 2 with two
    // columns draws the outer lines only. Missing widths are 0.
    const auto LineWidth = [&](int ALine) {
        return SameLines ? -ALayout.LineWidths[0] : ArrayItemOrDefault(ALayout.LineWidths, ALine, 0);
    };
    for (int j = 1; j <= ColCount(); ++j) {
        Tqrv_TableCell &New = *Cell(RowCount(), j);
        if (j == 1)
            New.LineLeft.SetWidth(LineWidth(0), ALayout.LineWidthUnit);
        New.LineRight.SetWidth(LineWidth(j), ALayout.LineWidthUnit);
        New.AlignmentHorizontal =
            TTextAlign(std::clamp(ArrayItemOrDefault(ALayout.Alignments, j - 1, 0), 0, 2));
    }
    // Runs after the layout's lines and alignment are set, so that codes in the fields can
    // override them.
    FReadFields(ALine, /*AIsNewRow=*/true);
}

// Background and font run on from cell to cell until a code changes them.
void Tqrv_Table::FReadFields(const QString &ALine, bool AIsNewRow)
{
    const QStringList Fields = ALine.split('\t');
    for (int j = 1; j <= ColCount(); ++j) {
        Tqrv_TableCell &Target = *Cell(RowCount(), j);
        // Null for the first column, which therefore starts with its own defaults. The background
        // is taken over in a continued row as well, the font only in a new one and without its
        // colour.
        if (const Tqrv_TableCell *Before = Cell(RowCount(), j - 1)) {
            Target.BrushColor = Before->BrushColor;
            if (AIsNewRow) {
                const TFont Font = FontAfter(Before->Value, Before->Font);
                Target.Font.Name = Font.Name;
                Target.Font.Style = Font.Style;
                Target.Font.Size = Font.Size;
            }
        }
        // A missing field reads as empty text, so a short line still fills its row to the last
        // column.
        TField Field{*this, Target, FRows.back(), Fields.value(j - 1)};
        ReadCodes(Field);
        if (AIsNewRow || (Field.ReplacesText && !Field.Text.isEmpty()))
            Target.Value = Field.Text;
        // Blanks go one by one from the left until the text fits, with a tolerance of 1: "1 234
        // 567" becomes "1234 567", then "1234567".
        if (Field.RemoveBlanks && !Target.WordWrap)
            while (CalcNecesseryCellWidth(RowCount(), j, Target.Value) - 1 > Column(j)->Width &&
                   Target.Value.contains(' '))
                Target.Value.remove(Target.Value.indexOf(' '), 1);
        if (AIsNewRow) {
            // Codes at the beginning hold for the whole cell, so also for its height.
            QString Text = Target.Value;
            TColor Color = Target.Font.Color;
            FormatCodesToFont(Text, Target.Font, Color);
        }
        if (Field.MergeToRight > 0 || Field.MergeToDown > 0)
            FMerges.push_back({RowCount(), j, Field.MergeToRight, Field.MergeToDown});
    }
}

void Tqrv_Table::FFinishContent(bool ARuleAbove)
{
    // Only now all cells are there.
    for (const TMerge &Merge : FMerges) {
        // The flag means "one with the next", so the last cell of a merge has none: from column 2
        // with 2 more, columns 2 and 3 are flagged and 4 is joined. The limit keeps the last
        // column free of it.
        for (int j = Merge.Col; j < std::min(Merge.Col + Merge.ToRight, ColCount()); ++j)
            Cell(Merge.Row, j)->MergeToRight = true;
        for (int i = Merge.Row; i < std::min(Merge.Row + Merge.ToDown, RowCount()); ++i)
            Cell(i, Merge.Col)->MergeToDown = true;
    }
    FMerges.clear();
    if (ARuleAbove)
        SetHorizontalLine(0, DefaultLineWidth);
    for (auto &Cells : FCells) {
        for (size_t j = 0; j < Cells.size(); ++j) {
            Tqrv_TableCell &Cell = Cells[j];
            for (Tqrv_TableLine *Line : {&Cell.LineLeft, &Cell.LineRight, &Cell.LineTop, &Cell.LineBottom})
                Line->PenColor = DefaultLineColor;
            if (!Cell.MergeToRight)
                continue;
            // Exists, because the last column is not flagged above. Going from left to right hands
            // the link and tags on through the whole merge.
            Tqrv_TableCell &Next = Cells[j + 1];
            Next.IsLink = Cell.IsLink;
            Next.IsEditable = Cell.IsEditable;
            Next.LinkTarget = Cell.LinkTarget;
            Next.Cursor = Cell.Cursor;
            Next.Tag = Cell.Tag;
            Next.TagString = Cell.TagString;
        }
    }
}

// --- Views

void Tqrv_Table::SetContent(const Tqrv_View &AView, const Tqrv_TableLayout &ALayout)
{
    std::vector<double> Widths = ALayout.ColumnWidths;
    if (Widths.empty())
        return;
    // A lone -1 means 20 for each field here; another lone negative width is left to
    // CalcColumnWidths.
    if (Widths.size() == 1 && Widths[0] == -1)
        Widths.assign(AView.GetFieldCount(), 20);
    if (ALayout.ScaleToTotal && ALayout.TotalWidth > 0) {
        double Rest = ALayout.TotalWidth;
        for (size_t j = 0; j + 1 < Widths.size(); ++j)
            Rest -= Widths[j] = std::nearbyint(ALayout.TotalWidth * Widths[j]);
        // The last column takes what rounding left over: 0.3, 0.3 and 0.4 of 101 give 30, 30 and
        // 41. A last width of 0 stays 0, as it marks a column left out.
        if (!Widths.empty() && Widths.back() > 0)
            Widths.back() = Rest;
    }
    Widths = CalcColumnWidths(Widths, ALayout.TotalWidth, AView.GetFieldCount());
    // The widths are those of the table behind the view, with 0 for columns that the view leaves out.
    std::vector<double> Used;
    // Asks the layout and not the calculated widths, since those may be 0 for a column that is
    // shown. From 40, 0, 60 the view's two fields get 40 and 60.
    for (int j = 0; j < int(Widths.size()); ++j)
        if (ArrayItemOrDefault(ALayout.ColumnWidths, j, 1) != 0)
            Used.push_back(Widths[j]);

    ClearContent();
    SetColCount(AView.GetFieldCount());
    const int HeaderRows = AView.GetHeaderRowCount();
    SetRowCount(HeaderRows + AView.GetRecordCount());
    for (int j = 1; j <= ColCount(); ++j) {
        Column(j)->Width = ArrayItemOrDefault(Used, j - 1, 0);
        // Each header row shows one line of the field's heading.
        for (int i = 1; i <= HeaderRows; ++i)
            Cell(i, j)->Value = GetTextLine(AView.GetField(j)->HeaderName, i);
        for (int i = 1; i <= AView.GetRecordCount(); ++i)
            Cell(HeaderRows + i, j)->Value = AView.GetValue(i, AView.GetFieldName(j));
    }
    for (int i = 1; i <= HeaderRows; ++i)
        Row(i)->Header = true;
}
