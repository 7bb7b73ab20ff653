/*
 * Checks a grid of texts inside a small dialog: keys, mouse, wheel, clipboard and help events are
 * sent in, then the selection, cells, colours and sizes are read back. The fixture gives each test
 * a new form, shown and with the focus in the grid, and records the end of each edit in Events.
 * Within a test the current cell, the texts and the options carry over from step to step, so a
 * step put in between changes what the later ones start from. Places are written as column;row,
 * and the selection is a QRect counted in cells.
 */
#include "qrv_AliGrid.h"
#include "qrv_Forms.h"
#include "Stream.h"
#include "TestMain.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QApplication>
#include <QClipboard>
#include <QPushButton>
#include <QTest>
#include <QToolTip>
#include <QWheelEvent>

namespace {

// A dialog with a grid of 20 rows, whose cells hold their own place: "2;5".
struct TFMrizka : Tqrv_Form {
    TFMrizka()
    {
        // With the default constraint the layout sets just a minimum size, so the fixture can
        // resize the form.
        layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
        Okno->addWidget(Grid = new Tqrv_StringAlignGrid, 0, 0);
        PridejTlacitko(ButOK, "ButOK", "&OK", mrOk);
        PridejTlacitko(ButCancel, "ButCancel", "&Zpět", mrCancel);
        Grid->SetRowCount(20);
        // Runs after SetRowCount, because the bounds are read from the grid. The header row and
        // column are filled too.
        for (int Col = 0; Col < Grid->GetColCount(); ++Col)
            for (int Row = 0; Row < Grid->GetRowCount(); ++Row)
                Grid->SetCell(Col, Row, QString("%1;%2").arg(Col).arg(Row));
    }

    Tqrv_StringAlignGrid *Grid;
    QPushButton *ButOK, *ButCancel;
};

class AliGrid : public testing::Test {
protected:
    void SetUp() override
    {
        Form = Tqrv_Form::Create<TFMrizka>();
        Grid = Form->Grid;
        Form->resize(400, 300);
        Show(*Form);
        Grid->setFocus();
        // An edit is recorded as place, editor's text, cell's text and 1 or 0 for confirmed;
        // "closed" follows from the second handler.
        Grid->OnEditorClose = [this](int ACol, int ARow, const QString &AEditor, const QString &ACell,
                                     bool AConfirmed) {
            Events += QString("%1;%2 %3 %4 %5").arg(ACol).arg(ARow).arg(AEditor, ACell).arg(AConfirmed);
        };
        Grid->OnEditorClosed = [this] { Events += "closed"; };
    }
    QString Current() const { return QString("%1;%2").arg(Grid->GetCol()).arg(Grid->GetRow()); }
    QPoint Place(int ACol, int ARow) const { return PlaceOf(*Grid, ACol, ARow); }
    // Empties the list while handing it over, so each check sees just what has happened since the
    // last one.
    QStringList TakeEvents() { return std::exchange(Events, {}); }

    std::unique_ptr<TFMrizka> Form;
    Tqrv_StringAlignGrid *Grid;
    QStringList Events;
};

} // namespace

TEST_F(AliGrid, IsWalkedThroughByKeys)
{
    // Whole steps of 25 pixels that fit into the view, less one for the header: a height of 274
    // gives 275 / 25 - 1 = 10, and Page Down goes from row 2 to row 12.
    const int Page = (Grid->viewport()->height() + 1) / 25 - 1; // rows below the header
    // Each key starts where the previous one ended, the first at 1;1. Row 0 and column 0 are not
    // entered, and a key pressed at the edge leaves the cell as it is.
    const std::tuple<Qt::Key, Qt::KeyboardModifiers, QString> Keys[] = {
        {Qt::Key_Down, {}, "1;2"},
        {Qt::Key_Right, {}, "2;2"},
        {Qt::Key_End, {}, "4;2"},
        {Qt::Key_Right, {}, "4;2"},
        {Qt::Key_PageDown, {}, QString("4;%1").arg(2 + Page)},
        {Qt::Key_PageUp, {}, "4;2"},
        {Qt::Key_Home, {}, "1;2"},
        {Qt::Key_End, Qt::ControlModifier, "4;19"},
        {Qt::Key_Down, {}, "4;19"},
        {Qt::Key_Up, Qt::ControlModifier, "4;1"},
        {Qt::Key_Left, Qt::ControlModifier, "1;1"},
        {Qt::Key_Up, {}, "1;1"},
    };
    for (const auto &[Key, Modifiers, Expected] : Keys) {
        Press(*Form, Key, Modifiers);
        EXPECT_EQ(Current(), Expected) << Key;
        // The cell reached must have a rectangle as well, even in row 19, which is not in view
        // until the grid scrolls.
        EXPECT_FALSE(Grid->GetCellRect(Grid->GetCol(), Grid->GetRow()).isNull()) << Key;
    }
    // A width of -1 hides a column. Keys skip it, and Home goes to the first column that is shown,
    // here 3.
    Grid->SetColWidth(2, -1);
    Press(*Form, Qt::Key_Right);
    EXPECT_EQ(Current(), "3;1"); // not into the hidden one
    Grid->SetColWidth(1, -1);
    Press(*Form, Qt::Key_Home);
    EXPECT_EQ(Current(), "3;1");

    // Shift keeps 3;1 as the fixed corner while the other one moves to 4;2, which makes two
    // columns and two rows.
    Press(*Form, Qt::Key_Right, Qt::ShiftModifier);
    Press(*Form, Qt::Key_Down, Qt::ShiftModifier);
    EXPECT_EQ(Grid->GetSelection(), QRect(3, 1, 2, 2));

    // When whole rows are selected, End goes to the last row instead of the last column. The
    // selection spans columns 1 to 4, the hidden ones included.
    Grid->SetOption(goRowSelect, true);
    Press(*Form, Qt::Key_End);
    EXPECT_EQ(Grid->GetSelection(), QRect(1, 19, 4, 1));
}

TEST_F(AliGrid, IsUsedWithTheMouse)
{
    Drag(*Grid->viewport(), Place(1, 2), Place(3, 4));
    EXPECT_EQ(Grid->GetSelection(), QRect(1, 2, 3, 3));
    // Shift stretches the block from the cell where the drag began, 1;2, to 4;5.
    Click(*Grid->viewport(), Place(4, 5), Qt::ShiftModifier);
    EXPECT_EQ(Grid->GetSelection(), QRect(1, 2, 4, 4));
    Click(*Grid->viewport(), Place(2, 0)); // the header
    EXPECT_EQ(Current(), "4;5");

    QTest::mousePress(Grid->viewport(), Qt::LeftButton, {}, Place(1, 3)); // a block beyond the lower edge
    // The mouse then stays still 20 pixels below the view, so the grid has to go on scrolling by
    // itself until row 19. The block from row 3 has 19 - 3 + 1 = 17 rows.
    QTest::mouseMove(Grid->viewport(), Grid->viewport()->rect().bottomLeft() + QPoint(80, 20));
    EXPECT_TRUE(QTest::qWaitFor([&] { return Grid->GetRow() == 19; }));
    QTest::mouseRelease(Grid->viewport(), Qt::LeftButton, {}, Place(1, 19));
    EXPECT_EQ(Grid->GetSelection(), QRect(1, 3, 1, 17));
    // The wheel steps below count from top row 1 and expect 4;5 to remain the current cell.
    Grid->SetSelection(QRect(4, 5, 1, 1));
    Grid->SetTopRow(1);

    // Half a width from the middle of the header cell is its right border. Dragging that by 30
    // pixels widens the column from 64 to 94.
    const QPoint Border = Place(2, 0) + QPoint(Grid->GetColWidth(2) / 2, 0);
    Drag(*Grid->viewport(), Border, Border + QPoint(30, 0));
    EXPECT_EQ(Grid->GetColWidth(2), 94);

    const auto Turn = [&](int ADelta) {
        const QPointF At = Grid->viewport()->rect().center();
        QWheelEvent Wheel(At, Grid->mapToGlobal(At), {}, {0, ADelta}, {}, {}, Qt::NoScrollPhase, false);
        QApplication::sendEvent(Grid->viewport(), &Wheel);
    };
    Turn(-120);
    EXPECT_EQ(Grid->GetTopRow(), 4); // three rows a notch
    // One notch is 120 and moves three rows, so 20 is half a row. The grid must keep the remainder
    // for the two turns to make one row, from 4 to 5.
    Turn(-20), Turn(-20);            // a touchpad
    EXPECT_EQ(Grid->GetTopRow(), 5);
    // Ten notches up would be thirty rows, but scrolling stops at row 1, below the header. The
    // current cell does not move with the view.
    Turn(1200);
    EXPECT_EQ(Grid->GetTopRow(), 1);
    EXPECT_EQ(Current(), "4;5");
    EXPECT_EQ(Grid->UrciRadek(100000), -1);
    // Near a border the flag makes the answer -1: 3 pixels from the edge of column 0 belong to no
    // column, 10 pixels are inside it.
    EXPECT_EQ(Grid->UrciSloupec(64 - 3, /*IIgnoreNearlyGridLine=*/true), -1);
    EXPECT_EQ(Grid->UrciSloupec(64 - 10, /*IIgnoreNearlyGridLine=*/true), 0);
}

TEST_F(AliGrid, EditsACellInPlace)
{
    Press(*Form, Qt::Key_F2);
    EXPECT_FALSE(Grid->IsEditing());
    Grid->SetOption(goEditing, true);

    Press(*Form, Qt::Key_F2);
    Press(*Form, Qt::Key_End); // keeps the text, which typing would replace
    Type(*Form, "ž");
    Press(*Form, Qt::Key_Return);
    // The cell already holds the new text when the handler runs, so the editor's text and the
    // cell's are the same.
    EXPECT_EQ(TakeEvents(), QStringList({"1;1 1;1ž 1;1ž 1", "closed"}));

    // Typing opens the editor without F2. As it now holds text, Left moves within it and the 0
    // lands between 1 and 2, giving 102. Down confirms and goes to the next row.
    Type(*Form, "12"); // replaces it
    Press(*Form, Qt::Key_Left);
    Type(*Form, "0");
    Press(*Form, Qt::Key_Down);
    EXPECT_EQ(TakeEvents(), QStringList({"1;1 102 102 1", "closed"}));
    EXPECT_EQ(Current(), "1;2");

    Press(*Form, Qt::Key_Return);
    EXPECT_TRUE(Grid->IsEditing());
    Type(*Form, "x");
    Press(*Form, Qt::Key_Escape);
    // After Escape the handler gets the old text for the editor too, not the typed "x", and 0 for
    // confirmed.
    EXPECT_EQ(TakeEvents(), QStringList({"1;2 1;2 1;2 0", "closed"}));

    // What counts is that the cell was empty before the edit. Above, where it had a text, Left
    // moved the cursor; here Right confirms the 7 and goes on to 2;2.
    Grid->SetCell(1, 2, {});
    Type(*Form, "7");
    Press(*Form, Qt::Key_Right); // in an empty cell the arrows are for the grid
    EXPECT_EQ(TakeEvents(), QStringList({"1;2 7 7 1", "closed"}));
    EXPECT_EQ(Current(), "2;2");

    Type(*Form, "8");
    // A click on another cell confirms the edit but opens no new one. The second click, on what is
    // now the current cell, does.
    Click(*Grid->viewport(), Place(3, 3));
    EXPECT_EQ(TakeEvents(), QStringList({"2;2 8 8 1", "closed"}));
    Click(*Grid->viewport(), Place(3, 3));
    EXPECT_TRUE(Grid->IsEditing());
    Type(*Form, "!");
    Press(*Form, Qt::Key_Tab);
    EXPECT_TRUE(Form->ButOK->hasFocus());
    EXPECT_EQ(TakeEvents(), QStringList({"3;3 ! ! 1", "closed"}));
    EXPECT_EQ(Grid->GetCell(3, 3), "!");
    EXPECT_TRUE(Form->isVisible()); // no key has pressed a button

    Click(*Grid->viewport(), Place(3, 3)); // from elsewhere it only selects, so that typing replaces
    Type(*Form, "9");
    // The editor does not lose the focus first, so closing the form must itself bring the text
    // into the cell.
    Form->done(mrOk); // by its short cut, so the focus stays
    EXPECT_EQ(Grid->GetCell(3, 3), "9");
}

TEST_F(AliGrid, AnEditMayEndWithAMessage)
{
    Grid->SetOption(goEditing, true);
    Grid->OnEditorClose = [&](int, int, const QString &, const QString &, bool) {
        QDialog Message(Form.get());
        // The timer has to be set before exec, which returns only once the message is accepted.
        QTimer::singleShot(0, &Message, &QDialog::accept);
        Message.exec();
    };
    Press(*Form, Qt::Key_F2);
    // The press ends the edit, which opens the message while the grid is still handling that
    // press. The grid gets no release.
    Click(*Grid->viewport(), Place(2, 3)); // whose release the message gets
    // No button is held during these moves. If the grid still believed in its press, they would
    // stretch the selection from 2;3.
    for (int Row : {4, 5})
        QTest::mouseMove(Form->windowHandle(), Grid->viewport()->mapTo(Form.get(), Place(3, Row)));
    EXPECT_EQ(Grid->GetSelection(), QRect(2, 3, 1, 1));
}

TEST_F(AliGrid, EditsOnlyWhatTheFormAllows)
{
    Grid->SetOption(goEditing, true);
    Grid->DblClickInputToEditing = true;
    Grid->OnCanEdit = [](int ACol, int, bool &ACanEdit) { ACanEdit = ACol == 2; };
    // Counts in how many ways the editor opens. The cell is clicked first because the keys act on
    // the current one, and each edit is cancelled so that the next way starts from a closed editor
    // and an unchanged text.
    const auto TryAll = [&](int ACol) {
        Click(*Grid->viewport(), Place(ACol, 1));
        int Opened = 0;
        const std::function<void()> Ways[] = {
            [&] { Press(*Form, Qt::Key_F2); },
            [&] { Press(*Form, Qt::Key_Return); },
            [&] { Press(*Form, Qt::Key_Backspace); },
            [&] { Type(*Form, "x"); },
            [&] { Grid->EditCell(ACol, 1); },
            [&] { QTest::mouseDClick(Grid->viewport(), Qt::LeftButton, {}, Place(ACol, 1)); },
        };
        for (const auto &Open : Ways) {
            Open();
            Opened += Grid->IsEditing();
            Grid->CancelEditing();
        }
        return Opened;
    };
    EXPECT_EQ(TryAll(1), 0);
    EXPECT_EQ(TryAll(2), 6);
    // The two texts are joined, "1;1" and "2;1", so one comparison shows that neither cell was
    // changed.
    EXPECT_EQ(Grid->GetCell(1, 1) + Grid->GetCell(2, 1), "1;12;1");

    for (const QPoint &Cell : {Place(2, 2), Place(2, 2)}) { // then it is the current one
        // Sent through the window, so that each part of the double click goes to whatever lies
        // there at that moment, the editor included once it has opened.
        QTest::mouseDClick(Form->windowHandle(), Qt::LeftButton, {},
                           Grid->viewport()->mapTo(Form.get(), Cell));
        ASSERT_TRUE(Grid->IsEditing());
        EXPECT_EQ(Grid->GetInplaceEditor()->selectedText(), "2;2");
        Grid->CancelEditing();
    }

    // Once it is open: numbers whole, texts by word. Clicks at one place would count together.
    const struct {
        const char *Text, *Selected;
        int X;
    } Cases[] = {{"9 450,5", "9 450,5", 46}, {"Filtr G4", "Filtr", 12}};
    for (const auto &[Text, Selected, X] : Cases) {
        Grid->SetCell(2, 3, Text);
        Grid->EditCell(2, 3);
        // Drops the selection the editor opens with, so that the one checked comes from the double
        // click. The number is taken across its space, the text just up to it.
        Press(*Form, Qt::Key_End);
        QTest::mouseDClick(Form->windowHandle(), Qt::LeftButton, {},
                           Grid->GetInplaceEditor()->mapTo(Form.get(), QPoint(X, 8)));
        EXPECT_EQ(Grid->GetInplaceEditor()->selectedText().toStdString(), Selected);
        Grid->CancelEditing();
    }

    // With this on, confirming an edit switches the grid from editing to selecting whole rows. The
    // keypad's Enter is another key than Return and must confirm too.
    Grid->AutoSetAfterEditing = true;
    Grid->EditCell(2, 4);
    Type(*Form, "5");
    Press(*Form, Qt::Key_Enter, Qt::KeypadModifier);
    EXPECT_EQ(Grid->GetCell(2, 4), "5");
    EXPECT_TRUE(Grid->HasOption(goRowSelect));
    EXPECT_FALSE(Grid->HasOption(goEditing));
}

TEST_F(AliGrid, ExchangesBlocksWithSpreadsheetPrograms)
{
    QClipboard &Clipboard = *QGuiApplication::clipboard();
    Grid->SetSelection(QRect(1, 1, 2, 2));
    Press(*Form, Qt::Key_C, Qt::ControlModifier);
    // Tabs part the columns and \r\n the rows, with no line end after the last one.
    EXPECT_EQ(Clipboard.text(), "1;1\t2;1\r\n1;2\t2;2");

    // Clipboard, selected block and the result, with commas between columns and bars between rows.
    // One value fills the block and a smaller table repeats: two columns pasted into three give
    // 1,2,1. A line end at the close adds no row, and a cell missing in a line, as after "c",
    // becomes empty.
    const std::tuple<QString, QRect, QString> Blocks[] = {
        {"x\n", {1, 1, 3, 2}, "x,x,x|x,x,x"},
        {"a\tb\r\nc\r\n", {1, 1, 2, 2}, "a,b|c,"},
        {"1\t2\n3\t4", {1, 1, 3, 3}, "1,2,1|3,4,3|1,2,1"},
        {"1\t2\n3\t4", {2, 2, 1, 1}, "1"},
    };
    for (const auto &[Text, Block, Expected] : Blocks) {
        Clipboard.setText(Text);
        Grid->SetSelection(Block);
        Press(*Form, Qt::Key_V, Qt::ControlModifier);
        QStringList Lines;
        for (int Row = Block.top(); Row <= Block.bottom(); ++Row) {
            QStringList Cells;
            for (int Col = Block.left(); Col <= Block.right(); ++Col)
                Cells += Grid->GetCell(Col, Row);
            Lines += Cells.join(',');
        }
        EXPECT_EQ(Lines.join('|'), Expected);
    }

    Grid->OnClipBoardPaste = [&](int ACol, int ARow, const QString &AValue) {
        Events += QString("%1;%2 %3").arg(ACol).arg(ARow).arg(AValue);
    };
    // The handler changes the text and forbids writing it. OnClipBoardPaste is still called for
    // the selected cell, with the 1 it held before and not with "y".
    Grid->OnClipBoardPasteOwn = [](int, int, QString &AText, bool &AWriteCells, bool &) {
        AText = "y";
        AWriteCells = false;
    };
    Press(*Form, Qt::Key_Insert, Qt::ShiftModifier);
    EXPECT_EQ(TakeEvents(), QStringList("2;2 1"));

    Grid->SetOption(goEditing, true);
    // The line end that comes along with a single cell must not get into the text.
    Clipboard.setText("12\n"); // one copied cell, into the editor
    Press(*Form, Qt::Key_F2);
    Press(*Form, Qt::Key_V, Qt::ControlModifier);
    Press(*Form, Qt::Key_Return);
    EXPECT_EQ(Grid->GetCell(2, 2), "12");

    // Delete leaves the cells alone until KeyDeleteClearSelected is set.
    Press(*Form, Qt::Key_Delete);
    EXPECT_EQ(Grid->GetCell(2, 2), "12");
    Grid->KeyDeleteClearSelected = true;
    Press(*Form, Qt::Key_Delete);
    EXPECT_EQ(Grid->GetCell(2, 2), "");

    // While whole rows are selected, copying does nothing and the clipboard keeps its text.
    Grid->SetOption(goRowSelect, true);
    Press(*Form, Qt::Key_C, Qt::ControlModifier);
    EXPECT_EQ(Clipboard.text(), "12\n");
}

TEST_F(AliGrid, ACellTakesTheNearestLook)
{
    // The cell's own, then that of the column, the row, the grid; the header has columns and rows of its own.
    Grid->Color = 1;
    EXPECT_EQ(Grid->GetDrawColor(2, 2), 1);
    EXPECT_EQ(Grid->GetDrawColor(2, 0), clBtnFace);
    // The numbers just tell the levels apart. They are set from the weakest up, so each new one
    // must win over those before it, and the header must not take the colours of the plain cells.
    Grid->ColorRow.Set(2, 2);
    Grid->FixColorRow.Set(0, 3);
    EXPECT_EQ(Grid->GetDrawColor(2, 2), 2);
    EXPECT_EQ(Grid->GetDrawColor(2, 0), 3);
    Grid->ColorCol.Set(2, 4);
    Grid->FixColorCol.Set(2, 5);
    EXPECT_EQ(Grid->GetDrawColor(2, 2), 4);
    EXPECT_EQ(Grid->GetDrawColor(2, 0), 5);
    Grid->ColorCell.Set({2, 2}, 6);
    EXPECT_EQ(Grid->GetDrawColor(2, 2), 6);
    // Taking the cell's own colour away uncovers the column's 4, not the row's 2.
    Grid->ColorCell.Reset({2, 2});
    EXPECT_EQ(Grid->GetDrawColor(2, 2), 4);

    EXPECT_EQ(Grid->GetDrawFont(1, 0), Grid->GetFont());
    // Setting the font to its own value does have an effect: until then the header is drawn in the
    // grid's font, afterwards in the fixed one, which is blue.
    Grid->SetFontFixed(Grid->GetFontFixed());
    EXPECT_EQ(Grid->GetDrawFont(1, 0).Color, clBlue);
    EXPECT_EQ(Grid->GetDrawFont(0, 5).Color, clBlue);
    EXPECT_EQ(Grid->GetDrawFont(1, 1), Grid->GetFont());
}

TEST_F(AliGrid, LooksAndTextsGoAlongWithTheirRowsAndColumns)
{
    Grid->ColorCell.Set({2, 2}, clRed);
    Grid->HintCell.Set({2, 2}, "hint");
    Grid->AlignCol.Set(2, Tqrv_MyAlign::alRight);
    Grid->SetRowHeight(2, 40);
    // Looks for all the marks of the cell that began at 2;2. The alignment is read in row 1, since
    // it belongs to the column and not to the cell.
    const auto IsAt = [&](int ACol, int ARow) {
        return Grid->GetCell(ACol, ARow) == "2;2" && Grid->GetDrawColor(ACol, ARow) == clRed &&
               Grid->HintCell.Find({ACol, ARow}) && Grid->GetRowHeight(ARow) == 40 &&
               Grid->GetDrawAlign(ACol, 1) == Tqrv_MyAlign::alRight;
    };
    // The new row goes in as row 1. The header keeps "2;0", row 1 is empty and the former row 1
    // follows, which joins to "2;02;1".
    Grid->InsertRow(0); // not into the header
    EXPECT_TRUE(IsAt(2, 3));
    EXPECT_EQ(Grid->GetCell(2, 0) + Grid->GetCell(2, 1) + Grid->GetCell(2, 2), "2;02;1");
    Grid->InsertCol(1);
    EXPECT_TRUE(IsAt(3, 3));
    // Column 0 is fixed and stays, so only the second removal counts: 5 + 1 - 1 = 5 columns, and
    // the mark goes from column 3 back to 2.
    Grid->RemoveCol(0);
    Grid->RemoveCol(1);
    Grid->RemoveRow(1);
    EXPECT_TRUE(IsAt(2, 2));
    EXPECT_EQ(Grid->GetColCount(), 5);

    Grid->SetOption(goColMoving, true);
    Grid->SetOption(goRowMoving, true);
    // Dragging a header moves its column. The mark goes from 2 to 4, while columns 3 and 4 each
    // move one to the left.
    Drag(*Grid->viewport(), Place(2, 0), Place(4, 0));
    EXPECT_TRUE(IsAt(4, 2));
    EXPECT_EQ(Grid->GetCell(2, 1) + Grid->GetCell(3, 1), "3;14;1");
    Drag(*Grid->viewport(), Place(0, 2), Place(0, 5));
    EXPECT_TRUE(IsAt(4, 5));
}

TEST_F(AliGrid, TakesAndGivesATableAsText)
{
    // The second line has one value for two columns, so the cell without one keeps its old "1;1".
    Grid->SetText("a\tb\r\nc", /*ISetRowCount=*/true, /*ISetColCount=*/true);
    EXPECT_EQ(Grid->GetText(), "a\tb\rc\t1;1");
    Grid->ClearContent();
    // Without the flags the grid stays two by two, and the third value and the third line are
    // dropped.
    Grid->SetText("1\t2\t3\r4\r5\r"); // only what has a place
    EXPECT_EQ(Grid->GetText(), "1\t2\r4\t");
    EXPECT_EQ(Grid->FindValueInCol("4", 0), 1);
    // An empty value is not found although cell 1;1 is empty. A column outside the grid gives -1
    // as well.
    EXPECT_EQ(Grid->FindValueInCol("", 1), -1);
    EXPECT_EQ(Grid->FindValueInCol("4", 7), -1);

    // The index is kept by row and read back for the current one. A row without an index gives -1.
    Grid->SetRowIndexedItemIndexes(1, 30);
    EXPECT_EQ(Grid->GetRowIndexedItemIndex(), 30);
    EXPECT_EQ(Grid->GetRowIndexedItemIndexes(0), -1);
}

TEST_F(AliGrid, FitsItsSizes)
{
    // The width -1 takes what the others leave of 400: 400 - 100 - 50 = 250. Relative widths are
    // shares of it, so 0.25 is 100 and 300 remain. A column beyond the list gets 0.
    const auto Widths = [&](Tqrv_ArrayOfReal AWidths, bool ARelative) {
        Grid->SetColWidths(AWidths, 400, ARelative);
        Tqrv_ArrayOfInteger Result;
        for (int Col = 0; Col < 3; ++Col)
            Result.push_back(Grid->GetColWidth(Col));
        return Result;
    };
    EXPECT_EQ(Widths({100, -1, 50}, false), Tqrv_ArrayOfInteger({100, 250, 50}));
    EXPECT_EQ(Widths({0.25, -1}, true), Tqrv_ArrayOfInteger({100, 300, 0}));

    // The \r breaks the text into two lines, so the row becomes twice as high as one with a single
    // line.
    Grid->SetCell(1, 1, "a\rb");
    Grid->SetDefaultRowHeight(10);
    Grid->OptimizeRowHeight();
    EXPECT_EQ(Grid->GetRowHeight(1), 2 * Grid->GetRowHeight(2));
    const int Height = Grid->GetRowHeight(2);
    // Rows and columns grow with the font: column 0 goes from 100 to 200. Heights may differ by
    // rounding, hence the tolerance of 2.
    Grid->ChangeFontSize(2 * Grid->GetFont().Size);
    EXPECT_NEAR(Grid->GetRowHeight(2), 2 * Height, 2);
    EXPECT_EQ(Grid->GetColWidth(0), 200);
}

TEST_F(AliGrid, PaintsCells)
{
    const auto ColorOf = [&](int ACol, int ARow) {
        const QImage Image = Grid->viewport()->grab().toImage();
        // A point just inside the corner, away from the text. The picture may have more pixels
        // than the widget has units, so the place is multiplied by the ratio.
        const QPoint Corner = Grid->GetCellRect(ACol, ARow).bottomRight() - QPoint(2, 2);
        const QColor Color = Image.pixelColor(Corner * Image.devicePixelRatio());
        return RGB(Color.red(), Color.green(), Color.blue());
    };
    Grid->ColorCell.Set({1, 1}, clYellow);
    Grid->SetFontFixed(Grid->GetFontFixed());
    Grid->AlignCol.Set(2, Tqrv_MyAlign::alRight);
    Grid->SetCell(2, 3, "1 234 567,50");
    Grid->SetCell(1, 3, "Žluťoučký kůň\rúpěl");
    Grid->ImageIndexCell.Set({3, 2}, -1102);
    Grid->ImagePropCell.Set({3, 2}, {.HorizontalAlignment = 2});
    Grid->SetSelection(QRect(1, 1, 2, 2));
    SavePicture(*Form, "AliGrid");
    Grid->SetSelection(QRect(1, 1, 1, 1));
    Grid->SelectedCellColor = clNavy;
    EXPECT_EQ(ColorOf(1, 1), clNavy);
    // The cell's own yellow shows again although the cell is still selected.
    Grid->SelectedDrawing = false;
    Grid->SetRow(1); // repaints
    EXPECT_EQ(ColorOf(1, 1), clYellow);
    // The handler has the last word: its colours replace the yellow set for 1;1, and ASelected
    // tells the two cells apart.
    Grid->OnCellProperties = [](int ACol, int ARow, bool ASelected, TFont &, TColor &ACellColor,
                                Tqrv_MyAlign &) {
        if (ACol == 1 && ARow <= 2)
            ACellColor = ASelected ? clRed : clSilver;
    };
    EXPECT_EQ(ColorOf(1, 1), clRed);
    EXPECT_EQ(ColorOf(1, 2), clSilver);
}

TEST_F(AliGrid, ShowsHintsUnderTheMouse)
{
    Grid->HintCell.Set({1, 1}, "a < b\rc");
    const auto Hint = [&](int ACol, int ARow) {
        // An earlier hint does not vanish at once. Without the wait it would be taken for the
        // answer to this event.
        QToolTip::hideText();
        EXPECT_TRUE(QTest::qWaitFor([] { return !QToolTip::isVisible(); }));
        QHelpEvent Event(QEvent::ToolTip, Place(ACol, ARow), Grid->mapToGlobal(Place(ACol, ARow)));
        QApplication::sendEvent(Grid->viewport(), &Event);
        return QToolTip::isVisible() ? QToolTip::text() : QString();
    };
    EXPECT_EQ(Hint(1, 1), "");
    Grid->HintValues = true;
    // The hint is shown as rich text, so "<" has to be escaped and \r turned into a line break.
    // The header cell below has no hint and does not offer its text instead.
    EXPECT_EQ(Hint(1, 1), "<qt>a &lt; b<br>c</qt>");
    EXPECT_EQ(Hint(1, 0), "");
}

TEST_F(AliGrid, IsStoredWithAForm)
{
    Grid->SetRowCount(6);
    Grid->ClearContent();
    Grid->AlignCell.Set({2, 5}, Tqrv_MyAlign::alCenter);
    Grid->AlignCol.Set(1, Tqrv_MyAlign::alRight);
    Grid->AlignCol.Set(9, Tqrv_MyAlign::alRight); // outside the grid
    Grid->HintCell.Set({0, 1}, "abc");
    Grid->FixColorRow.Set(0, clYellow);
    Grid->FontCell.Set({1, 1}, {.Name = "Arial", .Size = 12, .Color = clRed, .Style = fsBold | fsItalic});
    Grid->SetCell(8 - 4, 0, "8k");
    TWriter Writer;
    ASSERT_TRUE(Grid->Save(Writer));
    // Looks for a property by its name, with its length before it and its value right behind. The
    // values are given with their sizes because they contain zero bytes, at which a plain literal
    // would end.
    const auto Holds = [&](const QByteArray &AName, const QByteArray &AValue) {
        return Writer.Bytes().contains('\6' + QByteArray(1, char(AName.size())) + AName + AValue);
    };
    EXPECT_TRUE(Holds("AlignCell", QByteArray("\xA\5\0\0\0\2\0\5\0\2", 10)));
    EXPECT_TRUE(Holds("AlignCol", QByteArray("\xA\3\0\0\0\1\0\0", 8)));
    EXPECT_TRUE(Holds("HintCell", QByteArray("\1\2\0\2\1\6\5\"abc\"\0", 13)));
    EXPECT_TRUE(Holds("Cells", QByteArray("\1\2\4\2\0\6\2"
                                          "8k\0",
                                          10)));

    // The other grid starts with 20 rows full of texts, so the empty 1;1 at the end shows that
    // loading also clears what was there.
    const auto Other = Tqrv_Form::Create<TFMrizka>();
    TReader Reader(Writer.Bytes());
    ASSERT_TRUE(Other->Grid->Load(Reader));
    EXPECT_EQ(Other->Grid->GetDrawAlign(2, 5), Tqrv_MyAlign::alCenter);
    EXPECT_EQ(*Other->Grid->HintCell.Find({0, 1}), "abc");
    EXPECT_EQ(Other->Grid->GetDrawColor(3, 0), clYellow);
    EXPECT_EQ(Other->Grid->GetDrawFont(1, 1), Grid->GetDrawFont(1, 1));
    EXPECT_EQ(Other->Grid->GetCell(4, 0) + Other->Grid->GetCell(1, 1), "8k");
}
