/*
 * Works out how a cell looks, paints it, and keeps the looks in step with columns and rows that
 * are inserted, moved or removed. FindLook picks the value that counts, the GetDraw methods add
 * the defaults, and DrawCell passes the result through DoCellProperties before it draws. Row
 * heights and FitsCell measure with the same GetDrawFont. Moving a line first confirms an open
 * edit, then renumbers the looks, and last calls the base class.
 */
#include "qrv_AliGrid.h"

#include "qrv_Arrays.h"
#include "qrv_TextSize.h"
#include "qrv_VCL_GraphicsUtils.h"

#include <QHelpEvent>
#include <QToolTip>

Tqrv_StringAlignGrid::Tqrv_StringAlignGrid()
{
    SetOption(goColSizing, true);
    setAttribute(Qt::WA_InputMethodEnabled); // accents typed with two keys
    FFontFixed = GetFont();
    FFontFixed.Style |= fsBold;
    FFontFixed.Color = clBlue;
}

// --- Looks

template<class T>
static const T *FindLook(int ACol, int ARow, const TCellLook<T> &ACells, const TLineLook<T> &ACols,
                         const TLineLook<T> &ARows)
{
    // Null means that no level has a value, and the caller supplies the default. With ColorCol set
    // for 2 and ColorRow for 0, cell {2, 0} takes the column's colour unless ColorCell has one for
    // it.
    const T *Look = ACells.Find({ACol, ARow});
    if (!Look)
        Look = ACols.Find(ACol);
    return Look ? Look : ARows.Find(ARow);
}

Tqrv_MyAlign Tqrv_StringAlignGrid::GetDrawAlign(int ACol, int ARow) const
{
    const bool Fixed = IsFixedCell(ACol, ARow);
    const Tqrv_MyAlign *Align =
        FindLook(ACol, ARow, AlignCell, Fixed ? FixAlignCol : AlignCol, Fixed ? FixAlignRow : AlignRow);
    return Align ? *Align : Alignment;
}

TColor Tqrv_StringAlignGrid::GetDrawColor(int ACol, int ARow) const
{
    const bool Fixed = IsFixedCell(ACol, ARow);
    const TColor *Found =
        FindLook(ACol, ARow, ColorCell, Fixed ? FixColorCol : ColorCol, Fixed ? FixColorRow : ColorRow);
    return Found ? *Found : Fixed ? clBtnFace : Color;
}

TFont Tqrv_StringAlignGrid::GetDrawFont(int ACol, int ARow) const
{
    const bool Fixed = IsFixedCell(ACol, ARow);
    const TFont *Font =
        FindLook(ACol, ARow, FontCell, Fixed ? FontColFixed : FontCol, Fixed ? FontRowFixed : FontRow);
    return Font ? *Font : GetFont();
}

QImage Tqrv_StringAlignGrid::GetDrawImage(int ACol, int ARow) const
{
    // A picture from any level goes before a number from any level, so an ImageRow hides even an
    // ImageIndexCell in that row.
    if (const QImage *Image = FindLook(ACol, ARow, ImageCell, ImageCol, ImageRow))
        return *Image;
    const int *Index = FindLook(ACol, ARow, ImageIndexCell, ImageIndexCol, ImageIndexRow);
    const int Side = GetRowHeight(ARow) - 2;
    return Index ? CreateGlyphBitmap(*Index, Side, Side) : QImage();
}

std::optional<Tqrv_GridImageProperties> Tqrv_StringAlignGrid::GetDrawImageProperties(int ACol, int ARow) const
{
    const auto *Properties = FindLook(ACol, ARow, ImagePropCell, ImagePropCol, ImagePropRow);
    return Properties ? std::optional(*Properties) : std::nullopt;
}

static void ClearLooks(auto &...ALooks)
{
    (ALooks.Clear(), ...);
}

void Tqrv_StringAlignGrid::ResetImages()
{
    ClearLooks(ImageCell, ImageCol, ImageRow, ImageIndexCell, ImageIndexCol, ImageIndexRow, ImagePropCell,
               ImagePropCol, ImagePropRow);
}

static void ResetLine(int ALine, int TGridCell::*AIndex, auto &ACells, auto &ALines)
{
    // Move serves as a filter here: the callback leaves the place unchanged and returns false for
    // cells to drop. AIndex selects whether ALine is a column or a row.
    ACells.Move([&](TGridCell &ACell) { return ACell.*AIndex != ALine; });
    ALines.Reset(ALine);
}

void Tqrv_StringAlignGrid::ResetImagesCol(int ACol)
{
    ResetLine(ACol, &TGridCell::Col, ImageCell, ImageCol);
    ResetLine(ACol, &TGridCell::Col, ImageIndexCell, ImageIndexCol);
    ResetLine(ACol, &TGridCell::Col, ImagePropCell, ImagePropCol);
}

void Tqrv_StringAlignGrid::ResetImagesRow(int ARow)
{
    ResetLine(ARow, &TGridCell::Row, ImageCell, ImageRow);
    ResetLine(ARow, &TGridCell::Row, ImageIndexCell, ImageIndexRow);
    ResetLine(ARow, &TGridCell::Row, ImagePropCell, ImagePropRow);
}

// --- Fonts

TFont Tqrv_StringAlignGrid::GetFont() const
{
    TFont Font = ToTFont(font());
    const QColor Text = palette().color(QPalette::Text);
    Font.Color = RGB(Text.red(), Text.green(), Text.blue());
    return Font;
}

void Tqrv_StringAlignGrid::SetFontFixed(const TFont &AFont)
{
    FFontFixed = AFont;
    // A heading above a body column finds nothing set here in FontColFixed and gets its font from
    // FontRowFixed, so both loops are needed.
    for (int Col = 0; Col < GetFixedCols(); ++Col) {
        FontCol.Set(Col, AFont);
        FontColFixed.Set(Col, AFont);
    }
    for (int Row = 0; Row < GetFixedRows(); ++Row) {
        FontRow.Set(Row, AFont);
        FontRowFixed.Set(Row, AFont);
    }
}

static int LineHeight(const TFont &AFont)
{
    return GetTextHeightByFont(AFont) + 2;
}

void Tqrv_StringAlignGrid::SetFont(const TFont &AFont)
{
    ::SetFont(this, AFont);
    // This drops the header's font looks too, so SetFontFixed has to be called after SetFont for
    // its fonts to last.
    ClearLooks(FontCell, FontCol, FontRow, FontColFixed, FontRowFixed);
    SetDefaultRowHeight(LineHeight(AFont));
}

void Tqrv_StringAlignGrid::ChangeFontSize(double ASize, Tqrv_GridFonts AFonts)
{
    TFont Font = GetFont();
    if (Font.Size <= 0 || ASize <= 0 || Font.Size == ASize)
        return;
    const double Ratio = ASize / Font.Size;
    Font.Size = ASize;
    ::SetFont(this, Font);
    const auto Resize = [&](auto &ALook) {
        // Goes over a copy, since Set writes to the look during the loop.
        for (auto [Place, Old] : std::map(ALook.Values())) {
            Old.Size = ASize;
            ALook.Set(Place, Old);
        }
    };
    if (AFonts.Rows)
        Resize(FontRow);
    if (AFonts.Cols)
        Resize(FontCol);
    if (AFonts.Cells)
        Resize(FontCell);
    SetDefaultRowHeight(LineHeight(Font));
    OptimizeRowHeight();
    // From size 8 to 12 the ratio is 1.5, so a width of 64 becomes 96. Columns of width 0 keep it.
    for (int Col = 0; Col < GetColCount(); ++Col)
        if (GetColWidth(Col) > 0)
            SetColWidth(Col, int(std::nearbyint(GetColWidth(Col) * Ratio)));
}

// --- Columns and rows

void Tqrv_StringAlignGrid::InsertCol(int ACol)
{
    // Outside as the source stands for a new column. With 5 columns, 1 of them fixed, 0 becomes 1,
    // and 9 becomes 5, behind the last one.
    MoveCol({TGridMove::Outside, std::clamp(ACol, GetFixedCols(), GetColCount())});
}

void Tqrv_StringAlignGrid::InsertRow(int ARow)
{
    MoveRow({TGridMove::Outside, std::clamp(ARow, GetFixedRows(), GetRowCount())});
}

void Tqrv_StringAlignGrid::RemoveCol(int ACol)
{
    if (ACol >= GetFixedCols() && ACol < GetColCount())
        MoveCol({ACol, TGridMove::Outside});
}

void Tqrv_StringAlignGrid::RemoveRow(int ARow)
{
    if (ARow >= GetFixedRows() && ARow < GetRowCount())
        MoveRow({ARow, TGridMove::Outside});
}

// Gives each look the new number of its line, and drops it when NewPlace returns Outside because
// the line is removed.
static void MoveLines(TGridMove AMove, auto &...ALooks)
{
    (ALooks.Move([&](int &AIndex) { return (AIndex = AMove.NewPlace(AIndex)) != TGridMove::Outside; }), ...);
}

static void MoveCells(TGridMove AMove, int TGridCell::*AIndex, auto &...ALooks)
{
    const auto Move = [&](TGridCell &ACell) {
        return (ACell.*AIndex = AMove.NewPlace(ACell.*AIndex)) != TGridMove::Outside;
    };
    (ALooks.Move(Move), ...);
}

void Tqrv_StringAlignGrid::MoveCol(TGridMove AMove)
{
    // FEditedCell holds the old column, so the edited text has to be written before the columns
    // change places.
    ConfirmEditing();
    MoveLines(AMove, AlignCol, FixAlignCol, ColorCol, FixColorCol, FontCol, FontColFixed);
    MoveCells(AMove, &TGridCell::Col, AlignCell, ColorCell, FontCell, HintCell);
    Tqrv_StringGrid::MoveCol(AMove);
}

void Tqrv_StringAlignGrid::MoveRow(TGridMove AMove)
{
    ConfirmEditing();
    MoveLines(AMove, AlignRow, FixAlignRow, ColorRow, FixColorRow, FontRow, FontRowFixed);
    MoveCells(AMove, &TGridCell::Row, AlignCell, ColorCell, FontCell, HintCell);
    // The list may be shorter than the grid, as it isn't resized along with the row count. It gets
    // its full length before the move, while GetRowCount still gives the old number.
    FRowIndexedItemIndexes.resize(GetRowCount(), -1);
    MoveItem(FRowIndexedItemIndexes, AMove, -1);
    Tqrv_StringGrid::MoveRow(AMove);
}

int Tqrv_StringAlignGrid::GetRowIndexedItemIndexes(int ARow) const
{
    return ARow >= 0 && ARow < int(FRowIndexedItemIndexes.size()) ? FRowIndexedItemIndexes[ARow] : -1;
}

void Tqrv_StringAlignGrid::SetRowIndexedItemIndexes(int ARow, int AIndex)
{
    FRowIndexedItemIndexes.resize(GetRowCount(), -1);
    if (ARow >= 0 && ARow < GetRowCount())
        FRowIndexedItemIndexes[ARow] = AIndex;
}

void Tqrv_StringAlignGrid::SetRowIndexedItemIndex(int AIndex)
{
    // The max keeps the current row out of the header: when no row below it has AIndex, the first
    // body row is chosen.
    SetRow(std::max(ArrayIndexOf(FRowIndexedItemIndexes, AIndex), GetFixedRows()));
}

// --- Texts

void Tqrv_StringAlignGrid::SetText(const QString &AText, bool ISetRowCount, bool ISetColCount)
{
    QStringList Lines = QString(AText).replace("\r\n", "\r").split('\r');
    // A line end after the last line adds no row. An empty text gives no lines at all and leaves
    // the grid as it is.
    if (Lines.last().isEmpty())
        Lines.removeLast();
    int Cols = 0;
    for (int Row = 0; Row < Lines.size(); ++Row) {
        // The grid grows before its cells are written and is cut to size after the loop, when the
        // widest line is known. Cells that a shorter line doesn't reach keep their text.
        if (ISetRowCount && Row >= GetRowCount())
            SetRowCount(Row + 1);
        const QStringList Cells = Lines[Row].split('\t');
        Cols = std::max(Cols, int(Cells.size()));
        if (ISetColCount && Cols > GetColCount())
            SetColCount(Cols);
        for (int Col = 0; Col < Cells.size(); ++Col)
            SetCell(Col, Row, Cells[Col]);
    }
    if (ISetRowCount && !Lines.isEmpty())
        SetRowCount(int(Lines.size()));
    if (ISetColCount && Cols > 0)
        SetColCount(Cols);
}

QString Tqrv_StringAlignGrid::GetText() const
{
    QStringList Lines;
    for (int Row = 0; Row < GetRowCount(); ++Row) {
        QStringList Cells;
        for (int Col = 0; Col < GetColCount(); ++Col)
            Cells += GetCell(Col, Row);
        Lines += Cells.join('\t');
    }
    return Lines.join('\r');
}

void Tqrv_StringAlignGrid::ClearContent()
{
    for (int Row = 0; Row < GetRowCount(); ++Row)
        for (int Col = 0; Col < GetColCount(); ++Col)
            SetCell(Col, Row, {});
}

int Tqrv_StringAlignGrid::FindValueInCol(const QString &AValue, int ACol) const
{
    // An empty AValue ends the loop at once and gives -1, even where cells are empty.
    for (int Row = 0; !AValue.isEmpty() && Row < GetRowCount(); ++Row)
        if (GetCell(ACol, Row) == AValue)
            return Row;
    return -1;
}

// --- Sizes

void Tqrv_StringAlignGrid::OptimizeRowHeight(int ARow)
{
    // The default is the least height. If it is 18, a cell with three lines of 20 each makes the
    // row 60 high.
    int Height = GetDefaultRowHeight();
    for (int Col = 0; Col < GetColCount(); ++Col)
        Height =
            std::max(Height, int(GetCell(Col, ARow).count('\r') + 1) * LineHeight(GetDrawFont(Col, ARow)));
    SetRowHeight(ARow, Height);
}

void Tqrv_StringAlignGrid::OptimizeRowHeight()
{
    for (int Row = 0; Row < GetRowCount(); ++Row)
        OptimizeRowHeight(Row);
}

int Tqrv_StringAlignGrid::GetOptimalHeight()
{
    OptimizeRowHeight();
    return CalcTotalHeight();
}

void Tqrv_StringAlignGrid::OptimizeHeight()
{
    setFixedHeight(GetOptimalHeight());
}

void Tqrv_StringAlignGrid::SetColWidths(Tqrv_ArrayOfReal AWidths, double ATotalWidth, bool ARelative)
{
    const double Total =
        ATotalWidth != 0 ? ATotalWidth : viewport()->width() - GetColCount() * TGridAxis::GridLineWidth;
    double Sum = 0;
    double *Rest = nullptr;
    for (double &Width : AWidths) {
        // The test for a positive width leaves -1 as it is. With a total of 200, {0.25, -1, 0.5}
        // becomes 50, -1 and 100, and the middle column then gets the remaining 50.
        if (ARelative && Width > 0)
            Width = std::nearbyint(Total * Width);
        if (Width == -1)
            Rest = &Width;
        else
            Sum += Width;
    }
    if (Rest)
        *Rest = Total - Sum;
    for (int Col = 0; Col < GetColCount(); ++Col)
        SetColWidth(Col, int(std::nearbyint(ArrayItemOrDefault(AWidths, Col, 0))));
}

// --- Painting

void Tqrv_StringAlignGrid::DoCellProperties(int ACol, int ARow, bool ASelected, TFont &AFont,
                                            TColor &ACellColor, Tqrv_MyAlign &AAlign)
{
    OnCellProperties(ACol, ARow, ASelected, AFont, ACellColor, AAlign);
}

void Tqrv_StringAlignGrid::DrawCell(TCanvas &ACanvas, int ACol, int ARow, const QRect &ARect, bool ASelected)
{
    // Each step may replace what the one before chose: the looks, then the selection colours, then
    // DoCellProperties, so a handler of OnCellProperties can recolour selected cells too.
    TColor CellColor = GetDrawColor(ACol, ARow);
    Tqrv_MyAlign Align = GetDrawAlign(ACol, ARow);
    ACanvas.Font = GetDrawFont(ACol, ARow);
    if (ASelected && SelectedDrawing) {
        CellColor = SelectedCellColor;
        ACanvas.Font.Color = SelectedFontColor;
    }
    DoCellProperties(ACol, ARow, ASelected, ACanvas.Font, CellColor, Align);
    ACanvas.Brush = {CellColor};
    ACanvas.FillRect(ARect);
    ACanvas.Brush.Style = bsClear;

    // DrawImage may narrow TextRect to make room for the picture, so it has to run before
    // DrawText.
    QRect TextRect = ARect;
    DrawImage(ACanvas, ACol, ARow, TextRect);
    DrawText(ACanvas, TextRect, ARow, GetCell(ACol, ARow), Align);
}

void Tqrv_StringAlignGrid::DrawImage(TCanvas &ACanvas, int ACol, int ARow, QRect &ATextRect) const
{
    const QImage Image = GetDrawImage(ACol, ARow);
    if (Image.isNull())
        return;
    const auto Properties = GetDrawImageProperties(ACol, ARow);
    int X = ATextRect.left();
    // Without properties the picture stands on the left too, but ATextRect keeps its width and the
    // text is drawn over the picture, as with a centred one.
    if (Properties && Properties->HorizontalAlignment == 0) {
        ATextRect.adjust(Image.width(), 0, 0, 0);
    } else if (Properties && Properties->HorizontalAlignment == 1) {
        X += (ATextRect.width() - Image.width()) / 2;
    } else if (Properties && Properties->HorizontalAlignment == 2) {
        X += ATextRect.width() - Image.width();
        ATextRect.setRight(X - 1);
    }
    ACanvas.Draw(X, ATextRect.top(), Image);
}

void Tqrv_StringAlignGrid::DrawText(TCanvas &ACanvas, const QRect &ARect, int ARow, const QString &AText,
                                    Tqrv_MyAlign AAlign) const
{
    if (AText.isEmpty())
        return;
    const int Height = ACanvas.TextHeight() + 2;
    const int Room = TextRoom(ARect.width(), ARow);
    int Y = ARect.top() + 2;
    for (QString Line : AText.split('\r')) {
        int Width = ACanvas.TextWidth(Line);
        if (Width > Room) { // a number without its last digits would pass for another one
            Line = ACanvas.ElidedText(Line, Room);
            Width = ACanvas.TextWidth(Line);
        }
        // In a body cell from 0 to 99 with both distances 0, a text 30 wide starts at 2 when
        // aligned left, at 68 when right and at 35 when centred, where TextMargin isn't used. The
        // + 1 is needed because QRect::right() is the last pixel inside.
        int X = ARect.left() + TextMargin(ARow) + CellLeftDistance;
        if (AAlign == Tqrv_MyAlign::alRight)
            X = ARect.right() + 1 - Width - TextMargin(ARow) - CellRightDistance;
        else if (AAlign == Tqrv_MyAlign::alCenter)
            X = ARect.left() + CellLeftDistance +
                (ARect.width() - Width - CellLeftDistance - CellRightDistance) / 2;
        // The 3 lets a single line go unclipped in a rectangle just Height tall: with top 0 and
        // Height 18, Y + Height is 20, and so is bottom() + 3.
        if (Y + Height <= ARect.bottom() + 3) // clipping takes time
            ACanvas.TextOut(X, Y, Line);
        else
            ACanvas.TextRect(ARect, X, Y, Line);
        Y += Height;
    }
}

// --- Hints

int Tqrv_StringAlignGrid::TextRoom(int AWidth, int ARow) const
{
    // DrawText shortens lines to this room and FitsCell compares with it, so a change here affects
    // both.
    return AWidth - TextMargin(ARow) - CellLeftDistance - CellRightDistance;
}

bool Tqrv_StringAlignGrid::FitsCell(int ACol, int ARow) const
{
    return GetTextWidthByFont(GetCell(ACol, ARow), GetDrawFont(ACol, ARow)) <=
           TextRoom(GetColWidth(ACol), ARow);
}

QString Tqrv_StringAlignGrid::GetHint(int ACol, int ARow) const
{
    const QString *Hint = HintCell.Find({ACol, ARow});
    return Hint ? *Hint : QString();
}

bool Tqrv_StringAlignGrid::viewportEvent(QEvent *AEvent)
{
    if (AEvent->type() != QEvent::ToolTip || !(HintHeaders || HintValues))
        return Tqrv_StringGrid::viewportEvent(AEvent);
    const auto &Help = static_cast<QHelpEvent &>(*AEvent);
    const int Col = UrciSloupec(Help.x());
    const int Row = UrciRadek(Help.y());
    // The row alone decides between the flags: a fixed column below the header rows counts as a
    // value.
    const bool Shows = Col >= 0 && Row >= 0 && (Row < GetFixedRows() ? HintHeaders : HintValues);
    // As rich text, so that long ones are wrapped.
    const QString Text = Shows ? GetHint(Col, Row).toHtmlEscaped().replace('\r', "<br>") : QString();
    // The break tags go in after the escaping, or they would show as text. An empty text is passed
    // bare, because showText hides the hint only when it gets an empty string.
    QToolTip::showText(Help.globalPos(), Text.isEmpty() ? Text : "<qt>" + Text + "</qt>", viewport(),
                       CellRect(Col, Row)); // and goes when the mouse leaves the cell
    return true;
}
