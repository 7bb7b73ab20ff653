/*
 * Tests a grid that shows the records of a table through a view, mostly with key and mouse events
 * sent to an open window. TFSeznam holds the table, the view and the grid, and the fixture opens
 * such a window with a settings file in a temporary folder. The tests change the table, the view
 * or the options, call ReLoad where the grid has to read anew, and compare what it shows (Column)
 * with what the table holds (Stored). Row 0 is the header, so rows and records both count from 1;
 * their numbers agree as long as no index sorts the table.
 */
#include "qrv_GridData.h"
#include "Pathes.h"
#include "qrv_Forms.h"
#include "qrv_Menu.h"
#include "qrv_TextSize.h"
#include "TestMain.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QApplication>
#include <QClipboard>
#include <QTemporaryDir>
#include <QTest>

// A window with a list of devices.
struct TFSeznam : Tqrv_Form {
    TFSeznam()
    {
        Data.InsertFields({"TYP", "NAZEV", "CENA", "MNOZSTVI", "POZNAMKA"});
        // The cells follow the order of the fields above. In a note the part after "|" is its
        // hint, and "\r" begins a second line.
        Data.InsertRecords(
            {{"KJ-3", "Přívodní jednotka", "128450", "2", "Ztížený přístup|jen ze dvora"},
             {"KJ-1", "Odvodní jednotka", "98000", "1", ""},
             {"VO-12", "Ohřívač vodní třířadý s příslušenstvím", "12345678", "2", "včetně\rservopohonu"},
             {"TL-4", "Tlumič hluku", "8900", "4", ""}});
        Data.CreateIndex("TYP");
        Data.CreateIndex("NAZEV");
        // The empty name goes back to the order of the table, so KJ-3, record 1, stands first and
        // First makes it the active record.
        Data.SetIndex({});
        Data.First();
        View.InsertField("TYP", "Typ", 9);
        View.InsertField("NAZEV", "Název\rzařízení\1podle ceníku|Název z ceníku", 22);
        View.InsertField("CENA", "Cena\1Kč", 8, 2);
        View.InsertField("MNOZSTVI", "Množství\1ks", 6, 1);
        View.InsertField("POZNAMKA", "Poznámka", 20);
        View.Data = &Data;
        layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
        resize(620, 260);
        Okno->addWidget(Grid = new Tqrv_GridData, 0, 0);
        Grid->setObjectName("GridSeznam");
        Grid->ColumnWidthTypeSave = true;
        Grid->ColumnWidthTypeFileName = "$(KonfigWin)";
        Grid->SetView(&View);
    }

    // The view points to the table, so it is declared later and destroyed first. The grid goes
    // last, with the window's other children, and has to bear that its view is already gone.
    Tqrv_Data Data;
    Tqrv_View View;
    Tqrv_GridData *Grid;
};

namespace {

class GridData : public testing::Test {
protected:
    void SetUp() override
    {
        // TFSeznam gives its grid the file name "$(KonfigWin)", so the path has to be known before
        // the window opens.
        GlobalUsedPathes().SetValue("KonfigWin", Folder.filePath("okna.ini"));
        Open();
    }
    void TearDown() override { GlobalUsedPathes().DeleteValue("KonfigWin"); }

    // Also called within a test to open the window again: the new form is made first, then the
    // assignment destroys the old one, so Grid has to be fetched anew.
    void Open()
    {
        Form = Tqrv_Form::Create<TFSeznam>();
        Grid = Form->Grid;
        Show(*Form);
        Grid->setFocus();
    }
    QString Column(int ACol) const // all rows but the header
    {
        QStringList Texts;
        for (int Row = 1; Row < Grid->GetRowCount(); ++Row)
            Texts += Grid->GetCell(ACol, Row);
        return Texts.join(' ');
    }
    QString Stored(const QString &AField) const // in the order of the table
    {
        QStringList Texts;
        for (int Record = 1; Record <= Form->Data.GetRecordCount(); ++Record)
            Texts += Form->Data.GetValueAbs(Record, AField);
        return Texts.join(' ');
    }
    void ClickCell(int ACol, int ARow) { Click(*Grid->viewport(), PlaceOf(*Grid, ACol, ARow)); }
    void EditCells()
    {
        Grid->SetOption(goRowSelect, false);
        Grid->SetOption(goRangeSelect, true);
        Grid->SetOption(goEditing, true);
    }

    QTemporaryDir Folder;
    std::unique_ptr<TFSeznam> Form;
    Tqrv_GridData *Grid;
};

} // namespace

TEST_F(GridData, ShowsTheRecordsOfAView)
{
    Form->View.OnGetCellProperties = [](int ARecord, const QString &AField, Tqrv_CellProperties &ACell) {
        if (ARecord > 2)
            ACell.CellColor = RGB(255, 240, 170);
        if (AField == "CENA")
            ACell.Font.Style |= fsBold;
    };
    Grid->SetColors = true;
    Form->Data.SetIndex("TYP");
    Grid->ReLoad();
    SavePicture(*Form, "GridData");

    EXPECT_EQ(Column(0), "KJ-1 KJ-3 TL-4 VO-12");
    EXPECT_EQ(Grid->GetRow(), 2); // the active record
    EXPECT_EQ(Grid->GetCell(4, 2), "Ztížený přístup");
    EXPECT_EQ(*Grid->HintCell.Find({4, 2}), "jen ze dvora");
    // Row 4 is VO-12, whose note takes two lines; TL-4 in row 3 has none.
    EXPECT_EQ(Grid->GetRowHeight(4), 2 * Grid->GetRowHeight(3));

    // Groups begin on the same line.
    EXPECT_EQ(Grid->GetCell(1, 0), "Název\rzařízení\rpodle ceníku");
    EXPECT_EQ(Grid->GetCell(2, 0), "Cena\r\rKč");
    EXPECT_EQ(Grid->GetRowHeight(0), 3 * Grid->GetDefaultRowHeight());

    EXPECT_TRUE(Grid->EditujHodnotu(3, "MNOZSTVI"));
    SavePicture(*Form, "GridData-edit");
    EXPECT_FALSE(Grid->EditujHodnotu(3, "NENI"));
}

TEST_F(GridData, FollowsItsTableAndView)
{
    Form->Data.DeleteAllRecords();
    Grid->ReLoad();
    EXPECT_EQ(Grid->GetRowCount(), 2);
    EXPECT_EQ(Column(0), "");
    Form->Data.InsertRecord({"TYP=A"});
    Form->View.DeleteField("NAZEV");
    Grid->TranslateHeaders();
    Grid->ReLoad();
    EXPECT_EQ(Grid->GetColCount(), 4);
    EXPECT_EQ(Column(0), "A");
    Form->View.DeleteField("TYP"); // seen by the next painting
    Grid->grab();
    EXPECT_EQ(Grid->GetColCount(), 3);
    {
        // Lives just to the end of the block. The grid then has to let go of it by itself, or
        // GetView would give a dangling pointer.
        Tqrv_View View;
        View.InsertField("TYP", "", 5);
        View.Data = &Form->Data;
        Grid->SetNewView(&View);
        EXPECT_EQ(Column(0), "A");
    }
    EXPECT_EQ(Grid->GetView(), nullptr);
    EXPECT_EQ(Grid->GetText(), "\r");
}

TEST_F(GridData, ReadsARecordWhenItComesIntoView)
{
    int Values = 0;
    // With the 4 records of the window that makes 5004, or 25020 values in 5 columns. The bound
    // below allows 151 rows, so reading the whole table fails the test.
    Form->Data.InsertRecords(std::vector<QStringList>(5000, {"X"}));
    Form->View.OnGetFieldValue = [&](const Tqrv_DataPlace &, QString &) { ++Values; };
    Grid->ReLoad();
    Grid->grab();
    EXPECT_LT(Values, 151 * 5);
    EXPECT_FALSE(Grid->GetCellRect(0, Grid->GetRow()).isNull());
    Values = 0;
    Press(*Form, Qt::Key_Home);
    Grid->grab();
    EXPECT_GT(Values, 0);
    EXPECT_LT(Values, 151 * 5);
    EXPECT_EQ(Grid->GetCell(0, 3000), "X"); // also when only its text is asked for

    // A handler that throws while the grid reads its values must not leave the updates of the
    // viewport switched off, or the picture would freeze.
    Form->View.OnGetFieldValue = [](const Tqrv_DataPlace &, QString &) { throw std::runtime_error("test"); };
    Grid->ReLoad();
    Grid->grab();
    EXPECT_TRUE(Grid->viewport()->updatesEnabled());
}

TEST_F(GridData, SortsByAClickOnAHeader)
{
    QStringList Sorted;
    Grid->OnDataSortingChanged = [&](const QString &AField) { Sorted += AField; };
    ClickCell(1, 0);
    // By name: Odvodní, Ohřívač, Přívodní, Tlumič. The active KJ-3 goes from row 1 to row 3 and
    // stays active.
    EXPECT_EQ(Column(0), "KJ-1 VO-12 KJ-3 TL-4");
    EXPECT_EQ(Grid->GetRow(), 3); // still the same record
    ClickCell(2, 0);              // has no index
    EXPECT_EQ(Column(0), "KJ-1 VO-12 KJ-3 TL-4");
    EXPECT_EQ(Form->Data.GetActiveIndexName(), "NAZEV");
    Click(*Grid->viewport(), Grid->viewport()->rect().bottomLeft() + QPoint(9, -9)); // below the last row
    EXPECT_EQ(Sorted, QStringList("NAZEV"));
}

TEST_F(GridData, TheActiveRecordFollows)
{
    QList<int> Records;
    Grid->OnDataSetActiveRecord = [&](int ARecord) { Records += ARecord; };
    Press(*Form, Qt::Key_Down);
    ClickCell(0, 4);
    ClickCell(0, 4);
    EXPECT_EQ(Records, QList({2, 4}));
    EXPECT_EQ(Form->Data.GetActiveRecord(), 4);

    // While an arrow is held, only its end counts; the next key finds the right record.
    for (bool Repeated : {false, true, true})
        QTest::simulateEvent(Form->windowHandle(), true, Qt::Key_Up, {}, {}, Repeated);
    // The cursor has gone from row 4 by 3 and 2 to row 1, yet the handler has heard nothing so
    // far.
    EXPECT_EQ(Records, QList({2, 4}));
    QTest::sendKeyEvent(QTest::Press, Form->windowHandle(), Qt::Key_Return, QChar('\r'), {});
    EXPECT_EQ(Records, QList({2, 4, 1}));

    // So does a shortcut, and the menu of a right click.
    TMenuItem Item("Smazat");
    Item.setShortcut(QKeySequence("Del"));
    Form->addAction(&Item);
    int Deleted = 0;
    Item.OnClick = [&] { Deleted = Form->Data.GetActiveRecord(); };
    for (bool Repeated : {false, true})
        QTest::simulateEvent(Form->windowHandle(), true, Qt::Key_Down, {}, {}, Repeated);
    // Down and its repeat have led from row 1 to row 3. The grid has to make that record active
    // before the action of the shortcut runs.
    Press(*Form, Qt::Key_Delete);
    EXPECT_EQ(Deleted, 3);
    Grid->OnMouseDown = [&](const QMouseEvent &AEvent) {
        EXPECT_EQ(AEvent.button(), Qt::RightButton);
        EXPECT_EQ(Form->Data.GetActiveRecord(), 2);
    };
    Grid->OnMouseUp = [&](const QMouseEvent &AEvent) {
        Grid->OnMouseDown = nullptr;
        EXPECT_EQ(Grid->UrciRadek(AEvent.pos().y()), 2);
    };
    QTest::mouseClick(Form->windowHandle(), Qt::RightButton, {},
                      Grid->viewport()->mapTo(Form.get(), PlaceOf(*Grid, 0, 2)));
    EXPECT_FALSE(Grid->OnMouseDown);
    Grid->OnMouseUp = nullptr;
    Records = {2, 4, 1};

    Grid->SetActiveRecordByPaint = true;
    Grid->SetRow(3);
    Grid->grab();
    QCoreApplication::processEvents();
    EXPECT_EQ(Records, QList({2, 4, 1, 3}));
}

TEST_F(GridData, WritesToTheRecordThatTheUserSees)
{
    EditCells();
    Form->Data.SetIndex("TYP");
    Grid->ReLoad();
    ClickCell(0, 1); // KJ-1
    Type(*Form, "Z");
    // Down ends the editing and writes Z to KJ-1, which sorts it last. The cursor goes to KJ-3,
    // the row that stood below, though that is now row 1.
    Press(*Form, Qt::Key_Down); // the record moves to the end
    EXPECT_EQ(Stored("TYP"), "KJ-3 Z VO-12 TL-4");
    EXPECT_EQ(Column(0), "KJ-3 TL-4 VO-12 Z");
    EXPECT_EQ(Grid->GetCell(0, Grid->GetRow()), "KJ-3");
    Type(*Form, "Y");
    Press(*Form, Qt::Key_Return);
    EXPECT_EQ(Stored("TYP"), "Y Z VO-12 TL-4");
    EXPECT_EQ(Grid->GetCell(0, Grid->GetRow()), "Y"); // the cursor went along

    QGuiApplication::clipboard()->setText("4\r\n3\r\n2\r\n1\r\n");
    Grid->SetSelection(QRect(0, 1, 1, 4));
    Press(*Form, Qt::Key_V, Qt::ControlModifier);
    // Before the paste the rows are TL-4, VO-12, Y, Z, and they get 4, 3, 2, 1 in that order.
    // Sorting again after each value would send the next one to a wrong record.
    EXPECT_EQ(Stored("TYP"), "2 1 3 4");
    EXPECT_EQ(Column(0), "1 2 3 4");

    Grid->KeyDeleteClearSelected = true;
    Grid->SetSelection(QRect(0, 2, 1, 2));
    Press(*Form, Qt::Key_Delete);
    EXPECT_EQ(Stored("TYP"), " 1  4");
}

TEST_F(GridData, KeepsWhatTheUserDoesNotChange)
{
    EditCells();
    ClickCell(4, 1);
    // Return without a change must write nothing: the cell shows just the part before "|", and
    // writing that back would lose the hint.
    Press(*Form, Qt::Key_F2);
    Press(*Form, Qt::Key_Return);
    EXPECT_EQ(Form->Data.GetValue(1, "POZNAMKA"), "Ztížený přístup|jen ze dvora");
    QGuiApplication::clipboard()->setText("Ztížený přístup\r\n");
    Press(*Form, Qt::Key_F2);
    Press(*Form, Qt::Key_V, Qt::ControlModifier);
    Press(*Form, Qt::Key_Return);
    EXPECT_EQ(Form->Data.GetValue(1, "POZNAMKA"), "Ztížený přístup"); // what shows is all that he has given

    Grid->DblClickInputToEditing = true;
    Grid->OnBeforeEditField = [](const QString &, int, QString &AValue) { AValue = "návrh"; };
    Grid->EditCell(4, 2);
    Press(*Form, Qt::Key_Escape);
    EXPECT_EQ(Grid->GetCell(4, 2), "");
    Grid->EditCell(4, 2);
    Press(*Form, Qt::Key_End);
    Type(*Form, "!");
    Press(*Form, Qt::Key_Return);
    EXPECT_EQ(Form->Data.GetValue(2, "POZNAMKA"), "návrh!");
}

TEST_F(GridData, MovesToTheNextFieldThatMayBeEdited)
{
    EditCells();
    Grid->OnCanEditField = [](const QString &AField, int ARecord, bool &ACanEdit) {
        ACanEdit = (AField == "TYP" || AField == "MNOZSTVI") && ARecord != 2;
    };
    const auto Go = [&](bool AVertical, bool ANext) {
        Grid->MoveToNextEditableField(AVertical, ANext);
        return QPoint(Grid->GetCol(), Grid->GetRow());
    };
    EXPECT_EQ(Go(false, true), QPoint(3, 1));
    // Column 4 may not be edited and the search does not go on in the next row, so the cursor
    // stays.
    EXPECT_EQ(Go(false, true), QPoint(3, 1));
    EXPECT_EQ(Go(true, true), QPoint(3, 3));
    EXPECT_EQ(Form->Data.GetActiveRecord(), 3);
    EXPECT_EQ(Go(true, false), QPoint(3, 1));
    EXPECT_EQ(Go(false, false), QPoint(0, 1));
    ClickCell(1, 1);
    Press(*Form, Qt::Key_F2);
    EXPECT_FALSE(Grid->IsEditing());

    // Nor is such a field pasted into or emptied.
    const QString Names = Stored("NAZEV");
    QGuiApplication::clipboard()->setText("X");
    Grid->SetSelection(QRect(0, 1, 2, 3));
    Press(*Form, Qt::Key_V, Qt::ControlModifier);
    // One value on the clipboard fills the whole selection of 2 x 3 cells, except where
    // OnCanEditField forbids it; here it gets to records 1 and 3.
    EXPECT_EQ(Stored("TYP"), "X KJ-1 X TL-4");
    Grid->KeyDeleteClearSelected = true;
    Press(*Form, Qt::Key_Delete);
    EXPECT_EQ(Stored("TYP"), " KJ-1  TL-4");
    EXPECT_EQ(Stored("NAZEV"), Names);

    Grid->SetOption(goRowSelect, true);
    EXPECT_FALSE(Grid->EditujHodnotu(2, "TYP"));
    EXPECT_TRUE(Grid->HasOption(goRowSelect));
}

TEST_F(GridData, GivesItsOwnTextToTheEditor)
{
    EditCells();
    Form->Data.SetValue(1, "CENA", "1500,00 *)");
    Grid->ReLoad();
    Grid->OnBeforeEditField = [](const QString &, int, QString &AValue) { AValue.remove(" *)"); };
    Grid->DblClickInputToEditing = true;
    // Makes the cell current, so that the click among the ways below is the second one, which
    // opens the editor.
    ClickCell(2, 1);
    const std::function<void()> Ways[] = {
        [&] { Press(*Form, Qt::Key_F2); },
        [&] { ClickCell(2, 1); },
        [&] { Grid->EditujHodnotu(1, "CENA"); },
        [&] { Grid->EditCell(2, 1); },
    };
    for (const auto &Open : Ways) {
        Open();
        ASSERT_TRUE(Grid->IsEditing());
        EXPECT_EQ(Grid->GetInplaceEditor()->text(), "1500,00");
        Press(*Form, Qt::Key_Escape);
        EXPECT_EQ(Grid->GetCell(2, 1), "1500,00 *)");
    }
}

TEST_F(GridData, FindsItsColumnsAsWideAsTheUserLeftThem)
{
    Tqrv_IniFile Settings(Folder.filePath("okna.ini")); // as the program keeps it open
    Settings.WriteString("OKNO", "Left", "5");
    // Reckons with PlaceOf giving the middle of the header cell: half a width further is the
    // border to drag.
    const QPoint Border = PlaceOf(*Grid, 1, 0) + QPoint(Grid->GetColWidth(1) / 2, 0);
    const int Width = Grid->GetColWidth(1);
    Drag(*Grid->viewport(), Border, Border + QPoint(40, 0));
    EXPECT_EQ(Grid->GetColWidth(1), Width + 40);
    Form->close();
    Settings.WriteString("OKNO", "Left", "6");
    const int Letter = GetTextWidthByFont("s", Grid->GetFont());
    // Too narrow for "Množství", so the grid has to widen the column when it opens.
    Settings.WriteInteger("FSeznam.GridSeznam", "MNOZSTVI.Width", 6 * Letter); // by an earlier version

    Open();
    EXPECT_GT(Grid->GetColWidth(3), 6 * Letter); // the header fits
    EXPECT_EQ(Grid->GetColWidth(1), Width + 40);
    EXPECT_EQ(Settings.ReadInteger("FSeznam.GridSeznam", "NAZEV.Width"), Width + 40);
    EXPECT_EQ(Settings.ReadInteger("FSeznam.GridSeznam", "TYP.Width"), 0); // as wide as the next header needs

    // The name still holds a "$", so the grid must not take it for a file and save there.
    Grid->ColumnWidthTypeFileName = Folder.filePath("$x.ini");
    Form->close();
    EXPECT_FALSE(QFile::exists(Folder.filePath("$x.ini")));
}

TEST_F(GridData, ShowsLongTextsUnderTheMouse)
{
    struct TGrid : Tqrv_GridData {
        using Tqrv_GridData::GetHint;
    } Long;
    Long.SetView(&Form->View);
    // 38 characters in a column for 22: the whole text is the hint. The 17 characters of row 1
    // fit, so there is none.
    EXPECT_EQ(Long.GetHint(1, 3), "Ohřívač vodní třířadý s příslušenstvím");
    EXPECT_EQ(Long.GetHint(1, 1), "");
    EXPECT_EQ(Long.GetHint(4, 1), "jen ze dvora");
    EXPECT_EQ(Long.GetHint(1, 0), "Název z ceníku");
    Long.SetColWidth(1, 400);
    EXPECT_EQ(Long.GetHint(1, 3), "");
}
