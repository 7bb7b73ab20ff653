/*
 * Keeps the cells, columns and rows of a table and works out where each of them lies. Callers
 * count rows and columns from 1 while the vectors start at 0, and the lookups give null outside
 * the table, which much of the code uses as its range check. CalcDimensions runs the steps in the
 * order they need: column widths give the cells their edges, the edges decide how texts wrap, the
 * lines give the row heights, and these the vertical positions. A merged block is a chain of
 * cells, each flagged as joined to the next, and its first cell holds the text that is measured.
 */
#include "qrv_Table.h"

#include "qrv_TextWrap.h"
#include "qrv_VCL_GraphicsUtils.h"

static constexpr double ScreenPixelsPerInch = 96;
static constexpr double PointsPerInch = 72;

// Setting a width in one unit clears the other, so GetWidthMM finds at most one of them in use.
void Tqrv_TableLine::SetWidth(double AWidth, TWidthUnit AUnit)
{
    PenWidthTabLine = AUnit == TabLine ? AWidth : 0;
    PenWidthMM = AUnit == MM ? AWidth : 0;
}

double Tqrv_TableLine::GetWidthMM(const Tqrv_Table &ATable) const
{
    // A width in millimetres goes first; otherwise the width is a multiple of the table's default
    // line. A negative multiple means no line.
    return PenWidthMM > 0 ? PenWidthMM : std::max(0.0, PenWidthTabLine * ATable.DefaultLineWidthMM);
}

int Tqrv_TableLine::GetWidthPixels(const Tqrv_Table &ATable, int ADPI) const
{
    const double Width = GetWidthMM(ATable);
    // A thin line might round to 0 pixels and vanish, so any line with a width gets at least one.
    return Width > 0 ? std::max(1, MMToPixels(Width, {ADPI})) : 0;
}

// --- Grid

bool Tqrv_Table::IsInside(int ARow, int ACol) const
{
    return ARow >= 1 && ARow <= RowCount() && ACol >= 1 && ACol <= ColCount();
}

const Tqrv_TableCell *Tqrv_Table::Cell(int ARow, int ACol) const
{
    return IsInside(ARow, ACol) ? &FCells[ARow - 1][ACol - 1] : nullptr;
}

Tqrv_TableCell *Tqrv_Table::Cell(int ARow, int ACol)
{
    return IsInside(ARow, ACol) ? &FCells[ARow - 1][ACol - 1] : nullptr;
}

const Tqrv_TableColumn *Tqrv_Table::Column(int ACol) const
{
    return ACol >= 1 && ACol <= ColCount() ? &FColumns[ACol - 1] : nullptr;
}

Tqrv_TableColumn *Tqrv_Table::Column(int ACol)
{
    return ACol >= 1 && ACol <= ColCount() ? &FColumns[ACol - 1] : nullptr;
}

const Tqrv_TableRow *Tqrv_Table::Row(int ARow) const
{
    return ARow >= 1 && ARow <= RowCount() ? &FRows[ARow - 1] : nullptr;
}

Tqrv_TableRow *Tqrv_Table::Row(int ARow)
{
    return ARow >= 1 && ARow <= RowCount() ? &FRows[ARow - 1] : nullptr;
}

// Looking one cell back is enough, because each cell of a block except the last carries the flag:
// with columns 1 to 3 merged, 1 covers 2 and 2 covers 3. In the first row or column the lookup
// gives null, which covers nothing.
bool Tqrv_Table::IsCovered(int ARow, int ACol) const
{
    const Tqrv_TableCell *LeftCell = Cell(ARow, ACol - 1), *UpperCell = Cell(ARow - 1, ACol);
    return (LeftCell && LeftCell->MergeToRight) || (UpperCell && UpperCell->MergeToDown);
}

void Tqrv_Table::SetCellDefaultParameters(Tqrv_TableCell &ACell) const
{
    ACell.Font = DefaultFont;
    ACell.BrushColor = DefaultBarvaBunky;
    ACell.WordWrap = DefaultWordWrap;
}

Tqrv_TableCell Tqrv_Table::NewCell() const
{
    Tqrv_TableCell Cell;
    SetCellDefaultParameters(Cell);
    return Cell;
}

void Tqrv_Table::SetRowCount(int ACount)
{
    FRows.resize(std::max(0, ACount));
    // FCells must keep as many rows as FRows, and each row as many cells as FColumns. Only added
    // cells get the present defaults; existing ones stay as they are.
    FCells.resize(FRows.size(), std::vector(FColumns.size(), NewCell()));
}

void Tqrv_Table::SetColCount(int ACount)
{
    FColumns.resize(std::max(0, ACount));
    for (auto &Cells : FCells)
        Cells.resize(FColumns.size(), NewCell());
}

void Tqrv_Table::ClearContent()
{
    SetRowCount(0);
    SetColCount(0);
}

void Tqrv_Table::DeleteRows(int ARow, int ACount)
{
    // The next row moves up into the same place, so ARow does not advance. A count that goes
    // beyond the end just stops there.
    for (; ACount > 0 && Row(ARow); --ACount) {
        FRows.erase(FRows.begin() + ARow - 1);
        FCells.erase(FCells.begin() + ARow - 1);
    }
}

// With columns 2 and 3 merged, deleting 3 clears the flag of 2, which would otherwise join the old
// column 4. With 2 to 4 merged, deleting 3 leaves 2 joined to 4.
void Tqrv_Table::DeleteCols(int ACol, int ACount)
{
    for (; ACount > 0 && Column(ACol); --ACount) {
        for (auto &Cells : FCells) {
            // What was merged with the deleted cell is now merged with what that one was merged with.
            if (ACol > 1 && !Cells[ACol - 1].MergeToRight)
                Cells[ACol - 2].MergeToRight = false;
            Cells.erase(Cells.begin() + ACol - 1);
        }
        FColumns.erase(FColumns.begin() + ACol - 1);
    }
}

// --- Geometry

void Tqrv_Table::CalcDimensions()
{
    CalcTotalWidth();
    SetRowsHeight();
    CalcTotalHeight();
}

void Tqrv_Table::CalcTotalWidth()
{
    double X = 0;
    for (Tqrv_TableColumn &Column : FColumns) {
        Column.Left = X;
        Column.Right = X += Column.Width;
    }
    for (auto &Cells : FCells) {
        // From right to left, so that the neighbour's right edge is already that of its whole
        // block. Widths 20, 30 and 40 with the first two cells merged give the first cell a right
        // edge of 50. A flag in the last column has nothing to join and is ignored.
        for (int j = ColCount() - 1; j >= 0; --j) {
            const bool Merged = Cells[j].MergeToRight && j + 1 < ColCount();
            Cells[j].Left = FColumns[j].Left;
            Cells[j].Right = Merged ? Cells[j + 1].Right : FColumns[j].Right;
        }
    }
    Left = 0;
    Right = X;
}

double Tqrv_Table::FMeasure(double AMM) const
{
    return MeasurementMM ? AMM : AMM / 25.4 * ScreenPixelsPerInch;
}

double Tqrv_Table::GetCalcTextHeight(int ARow, int ACol) const
{
    const Tqrv_TableCell *const TextCell = Cell(ARow, ACol);
    // A font of 12 points gives 12 / 72 * 25.4 = 4.23 mm, or 16 pixels.
    return TextCell ? FMeasure(TextCell->Font.Size / PointsPerInch * 25.4) : 0;
}

// The value in lines, as they fit between the cell's borders.
QStringList Tqrv_Table::FMakeLines(const Tqrv_TableCell &ACell) const
{
    QStringList Result;
    // The pair is replaced first; otherwise "\r\n" would become two breaks with an empty line
    // between them.
    const QString Value = QString(ACell.Value).replace("\r\n", "\r").replace('\n', '\r');
    for (QString Part : Value.split('\r')) {
        if (!ACell.WordWrap) {
            Result += Part;
            continue;
        }
        // FMeasure(1) is the number of table units in a millimetre, so dividing by it gives the
        // wrapping width in millimetres, whatever the table's unit.
        const double Width = (ACell.Right - ACell.Left - 2 * OdstupTextuX) / FMeasure(1);
        const double Indent = ACell.WordWrap_NewLineIntendation / FMeasure(1);
        QString Mark;
        // Marks already in the text are taken out before wrapping. Each line after the first gets
        // a new one and has less width, by the indent.
        for (const TWrappedLine &Line :
             WrapFormattedText(Part.remove(IndentedLine), ACell.Font, {Width, Width - Indent})) {
            Result += Mark + Line.Text;
            Mark = IndentedLine;
        }
    }
    return Result;
}

// Needs the cell edges from CalcTotalWidth. A text that fits on one line goes back into Value and
// leaves Lines empty, so Lines is filled only for several lines.
void Tqrv_Table::CalcTextLinesCount()
{
    for (auto &Cells : FCells) {
        for (Tqrv_TableCell &Cell : Cells) {
            Cell.Lines = Cell.Value.isEmpty() ? QStringList() : FMakeLines(Cell);
            if (Cell.Lines.size() == 1)
                Cell.Value = Cell.Lines.takeFirst();
        }
    }
}

void Tqrv_Table::SetRowsHeight()
{
    CalcTextLinesCount();
    const auto TextHeight = [&](int ARow, int ACol) {
        const int Lines = Cell(ARow, ACol)->LinesCount();
        // There is a gap above, below and between the lines: 2 lines of height 5 with gaps of 1
        // take 10 + 3 = 13.
        return GetCalcTextHeight(ARow, ACol) * Lines + (Lines + 1) * OdstupTextuY;
    };
    for (int i = 1; i <= RowCount(); ++i) {
        Row(i)->Height = 0;
        // Cells merged downwards are left out here, as their text may spread over several rows;
        // the second pass sees to them.
        for (int j = 1; j <= ColCount(); ++j)
            if (!Cell(i, j)->MergeToDown && !IsCovered(i, j))
                Row(i)->Height = std::max(Row(i)->Height, TextHeight(i, j));
    }
    // The last of merged rows makes room for what the others have not.
    for (int i = 1; i <= RowCount(); ++i) {
        for (int j = 1; j <= ColCount(); ++j) {
            if (!Cell(i, j)->MergeToDown || IsCovered(i, j))
                continue;
            int Last = i;
            double Height = Row(i)->Height;
            while (Last < RowCount() && Cell(Last, j)->MergeToDown)
                Height += Row(++Last)->Height;
            // If the text needs 30 and the merged rows have 10 and 12, the last one grows by 8.
            // What earlier blocks have added to these rows is already counted in.
            Row(Last)->Height += std::max(0.0, TextHeight(i, j) - Height);
        }
    }
}

void Tqrv_Table::CalcTotalHeight()
{
    double Y = 0;
    for (Tqrv_TableRow &Row : FRows) {
        Row.Top = Y;
        Row.Bottom = Y += Row.Height;
    }
    // From the bottom up, so that a merged cell takes over the final lower edge of its block. It
    // also takes the bottom line of the block's last cell, since that is where the block ends.
    for (int i = RowCount() - 1; i >= 0; --i) {
        for (int j = 0; j < ColCount(); ++j) {
            Tqrv_TableCell &Cell = FCells[i][j];
            Cell.Top = FRows[i].Top;
            Cell.Bottom = FRows[i].Bottom;
            if (Cell.MergeToDown && i + 1 < RowCount()) {
                Cell.Bottom = FCells[i + 1][j].Bottom;
                Cell.LineBottom = FCells[i + 1][j].LineBottom;
            }
        }
    }
    Top = 0;
    Bottom = Y;
}

double Tqrv_Table::CalcNecesseryCellWidth(int ARow, int ACol, const QString &AText) const
{
    const Tqrv_TableCell *const TextCell = Cell(ARow, ACol);
    if (!TextCell)
        return 0;
    TFont Font = TextCell->Font;
    return 2 * OdstupTextuX + FMeasure(GetRunsSize(SplitFormattedText(AText, Font)).width()) + 1;
}

// Fits the columns to their texts, first from unmerged cells, then widening them where a merged
// text needs more. It sets just the widths; the edges stay as they were until CalcTotalWidth or
// CalcDimensions is called.
void Tqrv_Table::SetColumnsWidth()
{
    for (int j = 1; j <= ColCount(); ++j) {
        Column(j)->Width = 0;
        for (int i = 1; i <= RowCount(); ++i)
            if (!Cell(i, j)->MergeToRight && !IsCovered(i, j))
                Column(j)->Width =
                    std::max(Column(j)->Width, CalcNecesseryCellWidth(i, j, Cell(i, j)->Value));
    }
    for (int i = 1; i <= RowCount(); ++i) {
        for (int j = 1; j <= ColCount(); ++j) {
            if (!Cell(i, j)->MergeToRight || IsCovered(i, j))
                continue;
            int Last = j;
            double Sum = Column(j)->Width;
            while (Last < ColCount() && Cell(i, Last)->MergeToRight)
                Sum += Column(++Last)->Width;
            const double Needed = CalcNecesseryCellWidth(i, j, Cell(i, j)->Value);
            if (Needed <= Sum)
                continue;
            double Rest = Needed;
            // The columns grow in proportion: widths 20 and 30 for a text of 75 become 30 and 45.
            // The last one takes the rest, so rounding to tenths loses nothing, and it takes
            // everything if all were 0.
            for (int k = j; k < Last; ++k) {
                double &Width = Column(k)->Width;
                Width = Sum > 0 ? std::nearbyint(Width * Needed / Sum * 10) / 10 : 0;
                Rest -= Width;
            }
            Column(Last)->Width = Rest;
        }
    }
}

// Gives the column what the others leave of the total: 100 with 70 in the others makes 30, and
// never less than 0. Texts are not wrapped again here, so row heights still fit the old width.
void Tqrv_Table::CalcColumnWidthFromTotal(int ACol, double ATotalWidth)
{
    if (!Column(ACol))
        return;
    double Others = 0;
    for (int j = 1; j <= ColCount(); ++j)
        Others += j == ACol ? 0 : Column(j)->Width;
    Column(ACol)->Width = std::max(0.0, ATotalWidth - Others);
    CalcTotalWidth();
}

// The rows below shift with it. The height lasts until SetRowsHeight, and so CalcDimensions, works
// it out anew from the texts.
void Tqrv_Table::SetRowHeight(int ARow, double AHeight)
{
    if (!Row(ARow) || AHeight < 0)
        return;
    Row(ARow)->Height = AHeight;
    CalcTotalHeight();
}

// Can only enlarge the table, and counts on Bottom being up to date. With the bottom at 80 and a
// last row of 10, asking for 100 makes that row 30.
void Tqrv_Table::SetBottom(double ABottom)
{
    if (ABottom > Bottom && RowCount() > 0)
        SetRowHeight(RowCount(), FRows.back().Height + ABottom - Bottom);
}

// Row 0 stands for the line above the first row, any other for the line below that row. A row
// outside the table changes nothing.
void Tqrv_Table::SetHorizontalLine(int ARow, int AWidth)
{
    for (int j = 1; j <= ColCount(); ++j) {
        if (ARow == 0 && RowCount() > 0)
            Cell(1, j)->LineTop.SetWidth(AWidth, Tqrv_TableLine::TabLine);
        else if (Row(ARow))
            Cell(ARow, j)->LineBottom.SetWidth(AWidth, Tqrv_TableLine::TabLine);
    }
}

void Tqrv_Table::SetCell(int ARow, int ACol, const TCellContent &AContent)
{
    if (ARow < 1 || ACol < 1)
        return;
    // The table grows as needed and does not shrink. Target is taken after this, because resizing
    // may move the cells in memory.
    SetRowCount(std::max(ARow, RowCount()));
    SetColCount(std::max(ACol, ColCount()));
    Tqrv_TableCell &Target = *Cell(ARow, ACol);
    Target.Value = AContent.Text;
    Target.LineLeft.SetWidth(AContent.LeftLine, Tqrv_TableLine::TabLine);
    Target.LineRight.SetWidth(AContent.RightLine, Tqrv_TableLine::TabLine);
    Target.LineTop.SetWidth(AContent.TopLine, Tqrv_TableLine::TabLine);
    Target.LineBottom.SetWidth(AContent.BottomLine, Tqrv_TableLine::TabLine);
    // An alignment that is not given keeps the cell's own, whereas text and lines are overwritten
    // each time.
    Target.AlignmentHorizontal = AContent.AlignHoriz.value_or(Target.AlignmentHorizontal);
    Target.AlignmentVertical = AContent.AlignVert.value_or(Target.AlignmentVertical);
}
