/*
 * Draws a scrollable grid of texts and turns keys and mouse into moves of its current cell. Two
 * axis objects, one for columns and one for rows, hold counts, sizes and the scroll position.
 * Changed counts pass through CountsChanged, which also puts the selection back inside; changed
 * sizes or positions pass through PlacesChanged, which sets the scroll bars and asks for painting.
 * Painting first lets a derived class prepare the rows in view, since their heights may change by
 * that, and then draws. A mouse press stores in FMouse what it began, and moving and releasing act
 * on that.
 */
#include "qrv_StringGrid.h"

#include <QApplication>
#include <QMouseEvent>
#include <QScopedValueRollback>
#include <QScopeGuard>
#include <QScrollBar>

static constexpr int BorderReach = 5; // pixels on both sides of a column's border
static constexpr int MinDraggedWidth = 8;
static constexpr TColor GridLineColor = RGB(208, 208, 208);

// Without mouse tracking, moves would arrive just while a button is held, and the cursor could not
// change over a border. With WA_OpaquePaintEvent Qt no longer clears the background, so paintEvent
// has to fill its whole area itself.
Tqrv_StringGrid::Tqrv_StringGrid()
{
    setFocusPolicy(Qt::StrongFocus);
    viewport()->setMouseTracking(true);
    viewport()->setAttribute(Qt::WA_OpaquePaintEvent);
}

// --- Size and content

void Tqrv_StringGrid::SetColCount(int ACount)
{
    if (ACount == GetColCount())
        return;
    // The axis comes first, because the loop below cuts the rows to the new count. Cutting keeps
    // old texts from showing up again when columns are added later; rows that are too short stay
    // so until SetCell or MoveCol fills them up.
    FCols.SetCount(ACount);
    for (QStringList &Row : FCells)
        if (Row.size() > GetColCount())
            Row.resize(GetColCount());
    CountsChanged();
}

void Tqrv_StringGrid::SetRowCount(int ACount)
{
    if (ACount == GetRowCount())
        return;
    FRows.SetCount(ACount);
    if (int(FCells.size()) > GetRowCount())
        FCells.resize(GetRowCount());
    CountsChanged();
}

void Tqrv_StringGrid::SetFixedCols(int ACount)
{
    FCols.SetFixed(ACount);
    CountsChanged();
}

void Tqrv_StringGrid::SetFixedRows(int ACount)
{
    FRows.SetFixed(ACount);
    CountsChanged();
}

// Puts both corners of the selected block back inside after counts or the header have changed.
// (-1, -1) stands for no selection and has to stay as it is, or a cleared selection would come
// back.
void Tqrv_StringGrid::CountsChanged()
{
    for (QPoint *Cell : {&FCurrent, &FAnchor})
        if (*Cell != QPoint(-1, -1))
            *Cell = QPoint(FCols.Inside(Cell->x()), FRows.Inside(Cell->y()));
    PlacesChanged();
}

QString Tqrv_StringGrid::GetCell(int ACol, int ARow) const
{
    if (!FCols.Contains(ACol) || !FRows.Contains(ARow))
        return {};
    const_cast<Tqrv_StringGrid *>(this)->PrepareRow(ARow); // what it was all along, only not read yet
    // Rows and columns that were never set may be missing in FCells; they read as empty texts.
    return ARow < int(FCells.size()) ? FCells[ARow].value(ACol) : QString();
}

void Tqrv_StringGrid::SetCell(int ACol, int ARow, const QString &AText)
{
    if (!FCols.Contains(ACol) || !FRows.Contains(ARow))
        return;
    // An override of PrepareRow that sets its texts through SetCell gets here again for the same
    // row, so it must note the row as done before it does so.
    PrepareRow(ARow); // or it would be read over the new text
    FCells.resize(GetRowCount());
    FCells[ARow].resize(GetColCount());
    FCells[ARow][ACol] = AText;
    viewport()->update();
}

void Tqrv_StringGrid::SetColWidth(int ACol, int AWidth)
{
    FCols.SetSize(ACol, AWidth);
    PlacesChanged();
}

void Tqrv_StringGrid::SetRowHeight(int ARow, int AHeight)
{
    // An unchanged height ends here, so PrepareRow may set the same height at every painting
    // without asking for another one.
    if (AHeight == GetRowHeight(ARow))
        return;
    FRows.SetSize(ARow, AHeight);
    PlacesChanged();
}

void Tqrv_StringGrid::SetDefaultRowHeight(int AHeight)
{
    FRows.SetDefaultSize(AHeight);
    PlacesChanged();
}

// Texts and widths move together, so a column keeps its width. The current cell keeps its
// position, not its content: after the move it may stand on another column's text.
void Tqrv_StringGrid::MoveCol(TGridMove AMove)
{
    for (QStringList &Row : FCells) {
        // A row set only in part is filled up first, so that both places of the move exist in it.
        Row.resize(GetColCount());
        MoveItem(Row, AMove);
    }
    FCols.Move(AMove);
    CountsChanged();
}

void Tqrv_StringGrid::MoveRow(TGridMove AMove)
{
    FCells.resize(GetRowCount());
    MoveItem(FCells, AMove);
    FRows.Move(AMove);
    CountsChanged();
}

// --- The current cell and the selected block

void Tqrv_StringGrid::SetCol(int ACol, bool IAddMissingCol)
{
    // With 5 columns, SetCol(7, true) makes 8 of them. Without the flag a column beyond the end is
    // ignored, as is one in the header; neither is replaced by the nearest one.
    if (IAddMissingCol && ACol >= GetColCount())
        SetColCount(ACol + 1);
    if (ACol >= GetFixedCols() && ACol < GetColCount())
        MoveTo(QPoint(ACol, GetRow()), /*AExtend=*/false);
}

void Tqrv_StringGrid::SetRow(int ARow, bool IAddMissingRow)
{
    if (IAddMissingRow && ARow >= GetRowCount())
        SetRowCount(ARow + 1);
    if (ARow >= GetFixedRows() && ARow < GetRowCount())
        MoveTo(QPoint(GetCol(), ARow), /*AExtend=*/false);
}

void Tqrv_StringGrid::MoveTo(const QPoint &ACell, bool AExtend)
{
    FCurrent = QPoint(FCols.Inside(ACell.x()), FRows.Inside(ACell.y()));
    // The anchor stays behind only while a block is being extended. After ClearSelection it is at
    // -1 and cannot serve as a corner, so the block starts anew at the current cell.
    if (!AExtend || !HasOption(goRangeSelect) || FAnchor.x() < 0)
        FAnchor = FCurrent;
    // From now on painting keeps the current cell in view, until scrollContentsBy clears this.
    FShowsCurrent = true;
    if (isVisible()) // before, the size is not yet known; painting sees to it
        ScrollToCurrent();
    PlacesChanged();
}

bool Tqrv_StringGrid::ScrollToCurrent()
{
    // Computed before the return, because || would skip the sideways scrolling once the rows had
    // moved. The result tells PrepareRows whether other rows may have come into view.
    const bool Sideways = !HasOption(goRowSelect) && FCols.ScrollTo(GetCol(), viewport()->width());
    return FRows.ScrollTo(GetRow(), viewport()->height()) || Sideways;
}

QRect Tqrv_StringGrid::GetSelection() const
{
    if (FCurrent.x() < 0)
        return {};
    // The anchor may lie on any side of the current cell: anchor (4, 5) and current cell (2, 7)
    // give columns 2 to 4 and rows 5 to 7. QRect counts both corners as inside.
    const QRect Block(QPoint(std::min(FAnchor.x(), FCurrent.x()), std::min(FAnchor.y(), FCurrent.y())),
                      QPoint(std::max(FAnchor.x(), FCurrent.x()), std::max(FAnchor.y(), FCurrent.y())));
    if (!HasOption(goRowSelect))
        return Block;
    return QRect(QPoint(GetFixedCols(), Block.top()), QPoint(GetColCount() - 1, Block.bottom()));
}

// The first move sets both corners to the top left, the second takes the current cell on to the
// bottom right. Without goRangeSelect the anchor follows, and just the bottom right cell remains
// selected.
void Tqrv_StringGrid::SetSelection(const QRect &ACells)
{
    MoveTo(ACells.topLeft(), /*AExtend=*/false);
    MoveTo(ACells.bottomRight(), /*AExtend=*/true);
}

void Tqrv_StringGrid::ClearSelection()
{
    FCurrent = FAnchor = QPoint(-1, -1);
    viewport()->update();
}

void Tqrv_StringGrid::SetOption(TGridOption AOption, bool AOn)
{
    FOptions.setFlag(AOption, AOn);
    viewport()->update();
}

// --- Places

void Tqrv_StringGrid::SetTopRow(int ARow)
{
    FRows.SetFirst(ARow, viewport()->height());
    PlacesChanged();
}

QRect Tqrv_StringGrid::GetCellRect(int ACol, int ARow) const
{
    return IsFixedCell(ACol, ARow) ? QRect() : CellRect(ACol, ARow);
}

QRect Tqrv_StringGrid::CellRect(int ACol, int ARow) const
{
    for (const TGridAxis::TShown &Row : FRows.Shown(viewport()->height()))
        for (const TGridAxis::TShown &Col : FCols.Shown(viewport()->width()))
            if (Row.Index == ARow && Col.Index == ACol)
                return QRect(Col.Start, Row.Start, Col.Size, Row.Size);
    return {};
}

int Tqrv_StringGrid::UrciSloupec(int AX, bool IIgnoreNearlyGridLine) const
{
    return FCols.At(AX, IIgnoreNearlyGridLine ? BorderReach : 0);
}

QPoint Tqrv_StringGrid::CellAt(const QPoint &APosition) const
{
    return QPoint(UrciSloupec(APosition.x()), UrciRadek(APosition.y()));
}

void Tqrv_StringGrid::PlacesChanged()
{
    PlaceChildren();
    viewport()->update();
}

void Tqrv_StringGrid::PlaceChildren()
{
    // Changing range or value makes Qt call scrollContentsBy. Unless that is held off, a half
    // updated bar would write its position back into the axes and count as scrolling by the user.
    const QScopedValueRollback Updating(FUpdatingScrollBars, true);
    const auto Update = [](QScrollBar &ABar, const TGridAxis &AAxis, int AExtent) {
        ABar.setRange(0, AAxis.LastFirst(AExtent) - AAxis.Fixed());
        ABar.setPageStep(AAxis.WholeCount(AExtent));
        // The bars leave out the header: with 2 fixed rows and row 7 as the first one below them
        // the value is 5. scrollContentsBy adds the 2 again.
        ABar.setValue(AAxis.First() - AAxis.Fixed());
    };
    Update(*horizontalScrollBar(), FCols, viewport()->width());
    Update(*verticalScrollBar(), FRows, viewport()->height());
}

void Tqrv_StringGrid::scrollContentsBy(int, int)
{
    if (FUpdatingScrollBars)
        return;
    FCols.SetFirst(GetFixedCols() + horizontalScrollBar()->value(), viewport()->width());
    FRows.SetFirst(GetFixedRows() + verticalScrollBar()->value(), viewport()->height());
    // The current cell may now be out of view, and painting must not bring it back.
    FShowsCurrent = false;
    PlacesChanged();
}

void Tqrv_StringGrid::resizeEvent(QResizeEvent *)
{
    // The same first index is set again so that the axis can fit it to the new size.
    FCols.SetFirst(FCols.First(), viewport()->width());
    FRows.SetFirst(FRows.First(), viewport()->height());
    PlacesChanged();
}

// --- Painting

void Tqrv_StringGrid::PrepareRows()
{
    // Whatever changes now is painted right away and needs no second painting.
    viewport()->setAttribute(Qt::WA_UpdatesDisabled, true);
    // The bare attribute is used because setUpdatesEnabled(true) would itself ask for a painting,
    // and as this runs in every painting there would be no end to it. The guard also resets it
    // when PrepareRow throws.
    const auto Enable = qScopeGuard([this] { viewport()->setAttribute(Qt::WA_UpdatesDisabled, false); });
    const int Height = viewport()->height();
    do { // rows may turn out higher than expected and push the current one out of view
        // The shown rows are asked for anew at each step, since PrepareRow may change a height and
        // with it how many rows fit.
        for (std::size_t I = 0; I < FRows.Shown(Height).size(); ++I)
            PrepareRow(FRows.Shown(Height)[I].Index);
    } while (FShowsCurrent && ScrollToCurrent());
}

void Tqrv_StringGrid::paintEvent(QPaintEvent *AEvent)
{
    PrepareRows();
    // The rows have their final heights only now, so the scroll bars are set here and not before.
    PlaceChildren();
    {
        const auto Cols = FCols.Shown(viewport()->width());
        const auto Rows = FRows.Shown(viewport()->height());
        const QRect Selection = GetSelection();
        TCanvas Canvas(viewport());
        Canvas.Painter()->fillRect(AEvent->rect(), palette().base());
        Canvas.Brush.Color = GridLineColor;
        // The area of the cells is filled with the line colour first; what DrawCell leaves
        // uncovered remains as grid lines.
        Canvas.FillRect(QRect(0, 0, Cols.back().End(), Rows.back().End()));
        for (const TGridAxis::TShown &Row : Rows)
            for (const TGridAxis::TShown &Col : Cols)
                if (const QRect Rect(Col.Start, Row.Start, Col.Size, Row.Size);
                    Rect.intersects(AEvent->rect()))
                    DrawCell(Canvas, Col.Index, Row.Index, Rect, Selection.contains(Col.Index, Row.Index));
    }
    // The block above has ended the canvas, so an override can paint on the viewport with one of
    // its own.
    AfterPaint();
}

// --- Keys

void Tqrv_StringGrid::keyPressEvent(QKeyEvent *AEvent)
{
    if (!MoveByKey(*AEvent))
        AEvent->ignore();
}

bool Tqrv_StringGrid::MoveByKey(const QKeyEvent &AEvent)
{
    if (AEvent.modifiers() & (Qt::AltModifier | Qt::MetaModifier))
        return false;
    const bool ToEnd = AEvent.modifiers() & Qt::ControlModifier;
    const bool Rows = HasOption(goRowSelect);
    // Next is asked from just outside either end, from the last header column forwards and from
    // the count backwards, so that the outermost columns can be found too.
    const int FirstCol = FCols.Next(GetFixedCols() - 1, 1);
    const int LastCol = FCols.Next(GetColCount(), -1);
    const int LastRow = GetRowCount() - 1;
    const int Page = FRows.WholeCount(viewport()->height());
    QPoint Cell = FCurrent;
    switch (AEvent.key()) {
    case Qt::Key_Up:
        // Row 0 may belong to the header, and paging may lead past either end. MoveTo brings such
        // targets to the nearest cell that can be current.
        Cell.setY(ToEnd ? 0 : FRows.Next(GetRow(), -1));
        break;
    case Qt::Key_Down:
        Cell.setY(ToEnd ? LastRow : FRows.Next(GetRow(), 1));
        break;
    case Qt::Key_PageUp:
        // View and current cell move by the same page, so the cell keeps its place on the screen:
        // with a page of 10, first row 21 and current row 25 become 11 and 15.
        FRows.SetFirst(FRows.First() - Page, viewport()->height());
        Cell.ry() -= Page;
        break;
    case Qt::Key_PageDown:
        FRows.SetFirst(FRows.First() + Page, viewport()->height());
        Cell.ry() += Page;
        break;
    case Qt::Key_Left:
    case Qt::Key_Right: {
        const int Step = AEvent.key() == Qt::Key_Left ? -1 : 1;
        if (Rows) { // whole rows are selected, so it scrolls
            horizontalScrollBar()->setValue(horizontalScrollBar()->value() + Step);
            return true;
        }
        Cell.setX(!ToEnd ? FCols.Next(GetCol(), Step) : Step < 0 ? FirstCol : LastCol);
        break;
    }
    case Qt::Key_Home:
        Cell = QPoint(Rows ? GetCol() : FirstCol, Rows || ToEnd ? 0 : GetRow());
        break;
    case Qt::Key_End:
        Cell = QPoint(Rows ? GetCol() : LastCol, Rows || ToEnd ? LastRow : GetRow());
        break;
    default:
        return false;
    }
    MoveTo(Cell, AEvent.modifiers() & Qt::ShiftModifier);
    return true;
}

// --- Mouse

int Tqrv_StringGrid::BorderAt(const QPoint &APosition) const
{
    const int Row = UrciRadek(APosition.y());
    if (!HasOption(goColSizing) || Row < 0 || Row >= GetFixedRows())
        return -1;
    // Columns are looked up to a little right of the mouse, as the border may lie there. A column
    // from 100 with width 64 is found from 160 to 168. Where two borders are that close, the right
    // one wins, and hidden columns are left out.
    int Result = -1;
    for (const TGridAxis::TShown &Col : FCols.Shown(APosition.x() + BorderReach))
        if (Col.Size > 0 && std::abs(APosition.x() - Col.Start - Col.Size) < BorderReach)
            Result = Col.Index;
    return Result;
}

void Tqrv_StringGrid::focusInEvent(QFocusEvent *AEvent)
{
    QAbstractScrollArea::focusInEvent(AEvent);
    // Qt gives the focus before it delivers the press, so mousePressEvent finds this set when the
    // same click brought the focus.
    FClickedInto = AEvent->reason() == Qt::MouseFocusReason;
}

void Tqrv_StringGrid::mousePressEvent(QMouseEvent *AEvent)
{
    const bool ClickedInto = std::exchange(FClickedInto, false);
    FMousePosition = AEvent->position().toPoint();
    FPressedCell = CellAt(FMousePosition);
    const bool Left = AEvent->button() == Qt::LeftButton;
    if (const int Border = BorderAt(FMousePosition); Left && Border >= 0) {
        FMouse = SizingCol;
        FPressedCell.setX(Border);
        // The column's left edge cancels out in this difference. Width 64 pressed at 163 gives
        // -99; dragged to 183, mouseMoveEvent gets 183 - 99 = 84, so 20 more.
        FToBorder = GetColWidth(Border) - FMousePosition.x();
    } else if (FPressedCell.x() < 0 || FPressedCell.y() < 0) {
        return;
    } else if (IsFixedCell(FPressedCell.x(), FPressedCell.y())) {
        FMouse = Left ? PressedHeader : Nothing;
    } else if (Left || !GetSelection().contains(FPressedCell)) { // a context menu is for the selected block
        // Has to be found out before MoveTo, which makes the pressed cell the current one.
        const bool Again = !ClickedInto && FPressedCell == FCurrent && !AEvent->modifiers();
        FMouse = !Left ? Nothing : Again ? ClickedAgain : Selecting;
        MoveTo(FPressedCell, AEvent->modifiers() & Qt::ShiftModifier);
    }
}

void Tqrv_StringGrid::mouseMoveEvent(QMouseEvent *AEvent)
{
    FMousePosition = AEvent->position().toPoint();
    if (!(AEvent->buttons() & Qt::LeftButton)) // a message box may have got the release
        FMouse = Nothing;
    switch (FMouse) {
    case Nothing:
        if (BorderAt(FMousePosition) >= 0)
            viewport()->setCursor(Qt::SplitHCursor);
        else
            viewport()->unsetCursor();
        break;
    case ClickedAgain:
        // Within the pressed cell it is still a click. Entering another cell turns it into a
        // selection for good, and the release no longer calls ClickCurrentCell.
        if (CellAt(FMousePosition) == FPressedCell)
            break;
        FMouse = Selecting;
        [[fallthrough]];
    case Selecting:
        DragTo(FMousePosition);
        // No move events come while the mouse stands still outside, so the timer keeps the block
        // growing.
        if (!viewport()->rect().contains(FMousePosition))
            FAutoScroll.start(50, this);
        break;
    case SizingCol:
        SetColWidth(FPressedCell.x(), std::max(FMousePosition.x() + FToBorder, MinDraggedWidth));
        break;
    case PressedHeader:
        break;
    }
}

// Extends the block to the cell under the mouse. Beyond the far edge the target is one past the
// last shown line, and before the near edge or over the header one before the first, so each call
// scrolls a step: with rows 10 to 19 shown, the mouse below them gives 20. The empty space after
// the last line counts as that line.
void Tqrv_StringGrid::DragTo(const QPoint &APosition)
{
    const auto Target = [](const TGridAxis &AAxis, int APixel, int AExtent) {
        const auto Lines = AAxis.Shown(AExtent);
        if (APixel >= AExtent)
            return Lines.back().Index + 1;
        const int Line = AAxis.At(APixel);
        if (APixel < 0 || (Line >= 0 && Line < AAxis.Fixed()))
            return AAxis.First() - 1;
        return Line < 0 ? AAxis.Count() - 1 : Line;
    };
    MoveTo(QPoint(Target(FCols, APosition.x(), viewport()->width()),
                  Target(FRows, APosition.y(), viewport()->height())),
           /*AExtend=*/true);
}

void Tqrv_StringGrid::timerEvent(QTimerEvent *AEvent)
{
    // The timer ends itself at the first tick after the release or after the mouse has come back
    // inside.
    if (AEvent->timerId() != FAutoScroll.timerId())
        return QAbstractScrollArea::timerEvent(AEvent);
    if (FMouse == Selecting && !viewport()->rect().contains(FMousePosition))
        DragTo(FMousePosition);
    else
        FAutoScroll.stop();
}

void Tqrv_StringGrid::mouseReleaseEvent(QMouseEvent *AEvent)
{
    if (AEvent->button() != Qt::LeftButton)
        return;
    // FMouse is reset before the handlers run, so one that opens a dialog leaves no half finished
    // action behind.
    const auto Mouse = std::exchange(FMouse, Nothing);
    if (Mouse == ClickedAgain)
        ClickCurrentCell();
    else if (Mouse == PressedHeader)
        DropHeader(AEvent->position().toPoint());
}

void Tqrv_StringGrid::DropHeader(const QPoint &APosition)
{
    const QPoint Cell = CellAt(APosition);
    // A drop outside the cells has index -1, and one on the header an index below the fixed count.
    // The minimum catches both, and nothing is moved then. Such a drop does not count as a click
    // on the header either.
    if (HasOption(goColMoving) && FPressedCell.y() < GetFixedRows() && FPressedCell.x() != Cell.x()) {
        if (std::min(FPressedCell.x(), Cell.x()) >= GetFixedCols())
            MoveCol({FPressedCell.x(), Cell.x()});
    } else if (HasOption(goRowMoving) && FPressedCell.x() < GetFixedCols() && FPressedCell.y() != Cell.y()) {
        if (std::min(FPressedCell.y(), Cell.y()) >= GetFixedRows())
            MoveRow({FPressedCell.y(), Cell.y()});
    } else if (Cell == FPressedCell && Cell.y() < GetFixedRows() &&
               UrciSloupec(APosition.x(), /*IIgnoreNearlyGridLine=*/true) >= 0) {
        ClickHeader(Cell.x());
    }
}

// Qt sends the second of two quick presses as a double click in place of a press. The header needs
// it as a press, or every other quick click would be lost. In a cell FMouse stays at Nothing, so
// the release that follows does not count as a click.
void Tqrv_StringGrid::mouseDoubleClickEvent(QMouseEvent *AEvent)
{
    const QPoint Cell = CellAt(AEvent->position().toPoint());
    if (Cell.x() < 0 || Cell.y() < 0 || IsFixedCell(Cell.x(), Cell.y()))
        mousePressEvent(AEvent); // two quick clicks
    else if (AEvent->button() == Qt::LeftButton)
        DblClick();
}

void Tqrv_StringGrid::wheelEvent(QWheelEvent *AEvent)
{
    bool Handled = false;
    OnMouseWheel(*AEvent, Handled);
    if (Handled)
        return;
    const bool Sideways = AEvent->modifiers() & Qt::ShiftModifier;
    // Fine wheels and touchpads send less than a cell at a time, so the remainder is kept. With 3
    // lines per notch a cell takes 40: a sum of 100 scrolls 2 cells and leaves 20, and -100
    // scrolls 2 the other way and leaves -20.
    FWheelRest += Sideways ? AEvent->angleDelta().transposed() : AEvent->angleDelta();
    const int PerCell = 120 / std::max(QApplication::wheelScrollLines(), 1); // 120 is a notch
    const QPoint Cells(FWheelRest.x() / PerCell, FWheelRest.y() / PerCell);
    FWheelRest -= Cells * PerCell;
    horizontalScrollBar()->setValue(horizontalScrollBar()->value() - Cells.x());
    verticalScrollBar()->setValue(verticalScrollBar()->value() - Cells.y());
    // Where nothing scrolls, the wheel is for what lies below the grid.
    AEvent->setAccepted(horizontalScrollBar()->maximum() + verticalScrollBar()->maximum() > 0);
}
