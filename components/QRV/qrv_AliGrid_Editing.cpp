/*
 * Edits cells in place with one line edit that is kept and used again, and copies, pastes and
 * clears the selected block. Keys, input methods and clicks lead to SetEditorMode, which checks
 * the current cell and opens the editor over it. FEditedCell is the shared state that tells
 * whether an edit is going on and where. Confirming and cancelling both end in CloseEditor, which
 * writes the cell before it raises the events.
 */
#include "qrv_AliGrid.h"

#include "qrv_Lists.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Edit.h"

#include <QApplication>
#include <QClipboard>
#include <QFocusEvent>

// --- The editor

Tqrv_InplaceEditor::Tqrv_InplaceEditor(Tqrv_StringAlignGrid &AGrid)
    : QLineEdit(AGrid.viewport()), FGrid(AGrid)
{
    setFrame(false);
    // textEdited comes from the user's changes and not from setText, so RemoveLineEnds doesn't
    // call itself. Line ends that the old value had are allowed; a higher count means that new
    // ones came in.
    connect(this, &QLineEdit::textEdited, this, [this](const QString &AText) {
        if (AText.count('\n') > OldValue.count('\n'))
            RemoveLineEnds();
    });
}

void Tqrv_InplaceEditor::RemoveLineEnds()
{
    // Pasted text ends at the cursor, so the part behind it stays untouched. setText clears the
    // modified flag and moves the cursor to the end, hence the two calls that follow.
    const QString Before = ToOneLine(text().left(cursorPosition()));
    setText(Before + text().mid(cursorPosition()));
    setModified(true);
    setCursorPosition(int(Before.size()));
}

void Tqrv_InplaceEditor::paintEvent(QPaintEvent *AEvent)
{
    QLineEdit::paintEvent(AEvent);
    QPainter Painter(this);
    Painter.setPen(palette().color(QPalette::Highlight));
    Painter.drawRect(rect().adjusted(0, 0, -1, -1));
}

void Tqrv_InplaceEditor::keyPressEvent(QKeyEvent *AEvent)
{
    // Stored first, so that handlers called while EditorKeyDown closes the editor can already see
    // which key did it.
    LastPressedKeyCode = AEvent->key();
    LastPressedKeyShift = AEvent->modifiers();
    if (!FGrid.EditorKeyDown(*AEvent))
        QLineEdit::keyPressEvent(AEvent);
}

void Tqrv_InplaceEditor::focusOutEvent(QFocusEvent *AEvent)
{
    QLineEdit::focusOutEvent(AEvent);
    // A click into the grid ends the edit when it has chosen its cell.
    const bool IntoGrid = AEvent->reason() == Qt::MouseFocusReason && FGrid.hasFocus();
    if (IsLeaving(*AEvent) && !IntoGrid)
        FGrid.ConfirmEditing();
}

// A click on the current cell opens the editor. When a second one follows at once, it comes here, and would
// select only the word under the mouse.
void Tqrv_InplaceEditor::mouseDoubleClickEvent(QMouseEvent *AEvent)
{
    // Has to be read before the base class changes the selection; the release of the button then
    // uses it up.
    FSelectsWhole = selectedText() == text() || IsSelectedWhole(text());
    QLineEdit::mouseDoubleClickEvent(AEvent);
}

void Tqrv_InplaceEditor::mouseReleaseEvent(QMouseEvent *AEvent)
{
    QLineEdit::mouseReleaseEvent(AEvent);
    if (std::exchange(FSelectsWhole, false))
        selectAll();
}

bool Tqrv_StringAlignGrid::EditorKeyDown(QKeyEvent &AEvent)
{
    switch (AEvent.key()) {
    case Qt::Key_Escape:
        CancelEditing();
        return true;
    case Qt::Key_Return:
    case Qt::Key_Enter:
        if (!AEvent.isAutoRepeat()) // the key that opened the editor may still be held
            ConfirmEditing();
        return true;
    case Qt::Key_Left:
    case Qt::Key_Right:
    case Qt::Key_Home:
    case Qt::Key_End:
        // Plain keys move the cursor within an old text, but leave a cell that was empty when
        // editing began. With Shift or Ctrl they stay in the editor.
        if (!FEditor->OldValue.isEmpty() || AEvent.modifiers() & ~Qt::KeypadModifier)
            return false;
        [[fallthrough]];
    case Qt::Key_Up:
    case Qt::Key_Down:
    case Qt::Key_PageUp:
    case Qt::Key_PageDown:
        // Calls the base class directly, because the grid's own keyPressEvent ignores keys during
        // an edit. If the current cell changes, MoveTo confirms the edit; otherwise the editor
        // stays open.
        Tqrv_StringGrid::keyPressEvent(&AEvent);
        return true;
    default:
        SetRow(GetRow()); // the wheel may have scrolled away from it
        return false;
    }
}

// --- Opening and closing it

bool Tqrv_StringAlignGrid::CanEditCell(int ACol, int ARow)
{
    bool CanEdit = true;
    OnCanEdit(ACol, ARow, CanEdit);
    return CanEdit;
}

void Tqrv_StringAlignGrid::EditCell(int ACol, int ARow)
{
    // SetEditorMode refuses to open without goEditing or with goRowSelect, so both are set first.
    SetOption(goRowSelect, false);
    SetOption(goEditing, true);
    MoveTo(QPoint(ACol, ARow), /*AExtend=*/false);
    SetEditorMode(true);
}

void Tqrv_StringAlignGrid::SetEditorMode(bool AOn)
{
    if (!AOn)
        return ConfirmEditing();
    const int Col = GetCol();
    const int Row = GetRow();
    // CanEditCell comes last, so OnCanEdit is raised only when nothing else forbids the edit.
    if (IsEditing() || !HasOption(goEditing) || HasOption(goRowSelect) || Col < GetFixedCols() ||
        Row < GetFixedRows() || !CanEditCell(Col, Row))
        return;
    // Set before PlaceChildren, which positions the editor only while IsEditing is true.
    FEditedCell = TGridCell{Col, Row};
    if (!FEditor) {
        FEditor = new Tqrv_InplaceEditor(*this);
        setTabOrder(this, FEditor); // Tab goes on to what follows the grid
    }
    FEditor->OldValue = GetEditorText(Col, Row);
    FEditor->setText(FEditor->OldValue);
    TFont Font = GetDrawFont(Col, Row);
    TColor CellColor = GetDrawColor(Col, Row);
    Tqrv_MyAlign Align = GetDrawAlign(Col, Row);
    DoCellProperties(Col, Row, /*ASelected=*/false, Font, CellColor, Align);
    ::SetFont(FEditor, Font);
    SetColor(FEditor, QPalette::Base, CellColor);
    FEditor->setAlignment(Qt::AlignTop | (Align == Tqrv_MyAlign::alLeft    ? Qt::AlignLeft
                                          : Align == Tqrv_MyAlign::alRight ? Qt::AlignRight
                                                                           : Qt::AlignHCenter));
    FEditor->setTextMargins(CellLeftDistance + 1, 2, CellRightDistance + 1, 1);
    PlaceChildren();
    FEditor->show();
    FEditor->setFocus();
    if (EditorSelectAll)
        FEditor->selectAll();
    DoEditorOpened(Col, Row);
}

void Tqrv_StringAlignGrid::PlaceChildren()
{
    Tqrv_StringGrid::PlaceChildren();
    if (!IsEditing())
        return;
    const QRect Cell = GetCellRect(FEditedCell->Col, FEditedCell->Row);
    // When the cell is out of view, the editor is moved far to the left and not hidden, as hiding
    // would take its focus away.
    const QRect ScrolledAway = FEditor->rect().translated(-10000, 0);
    FEditor->setGeometry(Cell.isNull() ? ScrolledAway : Cell.adjusted(-1, -1, 1, 1)); // over the grid lines
}

void Tqrv_StringAlignGrid::CloseEditor(bool AConfirmed)
{
    if (!IsEditing())
        return;
    const auto [Col, Row] = *FEditedCell;
    // Cancelling takes the same way as confirming, but writes OldValue back.
    const QString Value = AConfirmed ? FEditor->text() : FEditor->OldValue;
    // Moving the focus and hiding the editor can lead to focusOutEvent and so back here; with
    // FEditedCell empty, that second call returns at once.
    FEditedCell.reset();
    if (FEditor->hasFocus())
        setFocus();
    FEditor->hide();
    SetCell(Col, Row, Value);

    // A handler may delete the grid, so it is checked before the next call.
    const QPointer<QWidget> Self = this;
    DoEditorClose(Col, Row, Value, GetCell(Col, Row), AConfirmed);
    if (Self)
        DoEditorClosed();
}

void Tqrv_StringAlignGrid::DoEditorClose(int ACol, int ARow, const QString &AEditorValue,
                                         const QString &ACellValue, bool AConfirmed)
{
    OnEditorClose(ACol, ARow, AEditorValue, ACellValue, AConfirmed);
}

void Tqrv_StringAlignGrid::DoEditorClosed()
{
    const QPointer<QWidget> Self = this;
    OnEditorClosed();
    if (!Self || !AutoSetAfterEditing)
        return;
    SetOption(goEditing, false);
    SetOption(goRowSelect, true);
}

void Tqrv_StringAlignGrid::MoveTo(const QPoint &ACell, bool AExtend)
{
    // The base class moves first; the text still goes to the old cell, which FEditedCell
    // remembers.
    Tqrv_StringGrid::MoveTo(ACell, AExtend);
    if (IsEditing() && *FEditedCell != TGridCell{GetCol(), GetRow()})
        ConfirmEditing();
}

// --- Keys and mouse

void Tqrv_StringAlignGrid::keyPressEvent(QKeyEvent *AEvent)
{
    // Passed on to the parent and not to KeyDown, which would take Ctrl+V, for example, as a paste
    // into the whole selection.
    if (IsEditing()) // the editor had no use for it
        AEvent->ignore();
    else if (!KeyDown(*AEvent))
        Tqrv_StringGrid::keyPressEvent(AEvent);
}

bool Tqrv_StringAlignGrid::KeyDown(QKeyEvent &AEvent)
{
    const auto Is = [&](Qt::KeyboardModifier AModifier, std::initializer_list<int> AKeys) {
        return (AEvent.modifiers() & ~Qt::KeypadModifier) == AModifier &&
               std::find(AKeys.begin(), AKeys.end(), AEvent.key()) != AKeys.end();
    };
    const auto Once = [&](auto AAction) { // however long the key is held
        // A repeated key also returns true, so it is swallowed and doesn't reach the base class.
        if (!AEvent.isAutoRepeat())
            AAction();
        return true;
    };
    if (Is(Qt::NoModifier, {Qt::Key_Delete}) && KeyDeleteClearSelected)
        return Once([&] { DoClearSelected(); });
    if (HasOption(goRowSelect))
        return false;
    if (Is(Qt::ControlModifier, {Qt::Key_C, Qt::Key_Insert}))
        return Once([&] { CopySelectionToClipboard(); });
    if (Is(Qt::ControlModifier, {Qt::Key_V}) || Is(Qt::ShiftModifier, {Qt::Key_Insert}))
        return Once([&] { PasteFromClipboard(); });
    if (!HasOption(goEditing))
        return false;
    if (Is(Qt::NoModifier, {Qt::Key_F2, Qt::Key_Return, Qt::Key_Enter}))
        return Once([&] { SetEditorMode(true); });
    if (!TypesText(AEvent) && !Is(Qt::NoModifier, {Qt::Key_Backspace}))
        return false;
    TypeIntoCell(AEvent);
    return true;
}

void Tqrv_StringAlignGrid::inputMethodEvent(QInputMethodEvent *AEvent)
{
    // Unfinished input is passed over; only committed text opens the editor.
    if (!AEvent->commitString().isEmpty())
        TypeIntoCell(*AEvent);
}

void Tqrv_StringAlignGrid::TypeIntoCell(QEvent &AEvent)
{
    SetEditorMode(true);
    if (!IsEditing())
        return;
    // Done whatever EditorSelectAll says, so the first character replaces the old text and
    // Backspace empties it. The event that opened the editor is then handed to it, or that
    // character would be lost.
    FEditor->selectAll();
    QCoreApplication::sendEvent(FEditor, &AEvent);
}

void Tqrv_StringAlignGrid::RememberClick(const QMouseEvent &AEvent)
{
    LastClickCol = UrciSloupec(int(AEvent.position().x()));
    LastClickRow = UrciRadek(int(AEvent.position().y()));
}

void Tqrv_StringAlignGrid::mousePressEvent(QMouseEvent *AEvent)
{
    const QPointer<QWidget> Self = this;
    // Stored before the base class runs, since DblClick relies on it.
    RememberClick(*AEvent);
    Tqrv_StringGrid::mousePressEvent(AEvent);
    if (Self) // a click on the header ends the edit too
        ConfirmEditing();
}

void Tqrv_StringAlignGrid::mouseReleaseEvent(QMouseEvent *AEvent)
{
    RememberClick(*AEvent);
    Tqrv_StringGrid::mouseReleaseEvent(AEvent);
}

void Tqrv_StringAlignGrid::DblClick()
{
    if (DblClickInputToEditing && !IsEditing() && CanEditCell(LastClickCol, LastClickRow))
        EditCell(LastClickCol, LastClickRow);
    else
        Tqrv_StringGrid::DblClick();
}

// --- Clipboard

void Tqrv_StringAlignGrid::CopySelectionToClipboard() const
{
    const QRect Cells = GetSelection();
    QStringList Lines;
    for (int Row = Cells.top(); Row <= Cells.bottom(); ++Row) {
        QStringList Values;
        for (int Col = Cells.left(); Col <= Cells.right(); ++Col)
            Values += GetCell(Col, Row).replace('\r', ' '); // or the rows below would move down
        Lines += Values.join('\t');
    }
    QGuiApplication::clipboard()->setText(Lines.join("\r\n"));
}

void Tqrv_StringAlignGrid::PasteFromClipboard()
{
    QString Text = QGuiApplication::clipboard()->text();
    if (Text.isEmpty())
        return;
    bool WriteCells = true;
    bool RaiseEvents = true;
    // The handler can change Text and both flags, so the text is split only afterwards.
    OnClipBoardPasteOwn(GetCol(), GetRow(), Text, WriteCells, RaiseEvents);

    Tqrv_StringList Lines; // spreadsheet programs end the last one too
    Lines.SetText(Text);
    if (!Lines.Count())
        return;
    std::vector<QStringList> Block;
    qsizetype Width = 0;
    for (const QString &Line : Lines.Lines()) {
        Block.push_back(Line.split('\t'));
        // split gives at least one part, so Width is never 0 in the modulo below.
        Width = std::max(Width, Block.back().size());
    }
    const QRect Cells = GetSelection();
    for (int Row = Cells.top(); Row <= Cells.bottom(); ++Row)
        for (int Col = Cells.left(); Col <= Cells.right(); ++Col) {
            if (!CanEditCell(Col, Row))
                continue;
            // Two copied lines over five selected rows are used as 0, 1, 0, 1, 0. A block larger
            // than the selection is cut off, and value() gives an empty text where a line is
            // shorter than Width.
            const QStringList &Line = Block[(Row - Cells.top()) % Block.size()];
            if (WriteCells)
                SetCell(Col, Row, Line.value((Col - Cells.left()) % Width));
            if (RaiseEvents)
                DoClipBoardPaste(Col, Row, GetCell(Col, Row));
        }
}

void Tqrv_StringAlignGrid::DoClipBoardPaste(int ACol, int ARow, const QString &AValue)
{
    OnClipBoardPaste(ACol, ARow, AValue);
}

void Tqrv_StringAlignGrid::DoClearSelected()
{
    OnClearSelectedBefore();
    ClearSelected();
    OnClearSelectedAfter();
}

void Tqrv_StringAlignGrid::ClearSelected()
{
    const QRect Cells = GetSelection();
    for (int Row = Cells.top(); Row <= Cells.bottom(); ++Row)
        for (int Col = Cells.left(); Col <= Cells.right(); ++Col)
            if (CanEditCell(Col, Row))
                SetCell(Col, Row, {});
}
