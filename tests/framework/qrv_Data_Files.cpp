/*
 * Checks how Tqrv_Data reads and writes its files: text, xls and xlsx workbooks, the clipboard and
 * the .ndx index file. A test builds its source, lets the table load or save it, and compares
 * Records, which shows the table in its active order, or the bytes on the disk. Several cases
 * depend on what the same table did before: whether it failed to read the file it wants to
 * overwrite, which sheet it came from, or whether a load is still running. The last test does its
 * writing in forked processes.
 */
#include "Files.h"
#include "qrv_Data.h"
#include "qrv_FileUtils.h"
#include "WorkbookFormats.h"

#include <gtest/gtest.h>
#include <QClipboard>
#include <QFile>
#include <QGuiApplication>
#include <QTemporaryDir>
#include <QTimer>
#include <sys/wait.h>
#include <unistd.h>

// Each record as "value|value", in the active order.
static QStringList Records(const Tqrv_Data &AData)
{
    QStringList Result;
    for (int I = 1; I <= AData.GetRecordCount(); ++I) {
        QStringList Values;
        for (const QString &Field : AData.GetFields().Lines())
            Values += AData.GetValue(I, Field);
        Result += Values.join('|');
    }
    return Result;
}

class DataFiles : public testing::Test {
protected:
    QString File(const QString &AName) const { return FFolder.filePath(AName); }

    void Write(const QString &AName, const QByteArray &ABytes) const
    {
        ASSERT_TRUE(ReplaceFile(File(AName), ABytes));
    }

private:
    QTemporaryDir FFolder;
};

TEST_F(DataFiles, GoFromWorkbookToTextAndBackWithoutAChangedValue)
{
    TWorkbook Workbook;
    // Values that a careless conversion would change: leading zeros, a tab, line breaks and
    // quotes, and text such as <9> that looks like the form in which a tab is stored in text
    // files.
    const QStringList Values = {
        "ID", "Cena\nv Kč", "1", "size <65>",     "2", "dva\tsloupce,\r\n\"dva\" řádky",
        "3",  "0012,50",    "4", "<9> <",         "5", "# 5 %",
        "6",  "",           "7", "  8 ≤ 9 🙂"};
    for (int I = 0; I < Values.size(); ++I)
        Workbook.Sheet(1).SetText(I / 2 + 1, I % 2 + 1, Values[I]);
    ASSERT_TRUE(Workbook.Save(File("1.xls"), TWorkbookKind::Xls));

    Tqrv_Data Data(File("1.xls"));
    ASSERT_TRUE(Data.Open());
    // Taken after the first load and not from Values, because loading already trims: the last
    // value comes back without its two leading spaces.
    const QStringList Expected = Records(Data);
    EXPECT_EQ(Expected.size(), 7);
    EXPECT_EQ(Data.GetValue("7", "ID", "CENA\nV Kč"), "8 ≤ 9 🙂");
    for (const auto &[Type, Name] :
         {std::pair(ftText, "2.tab"), {ftXlsx, "3.xlsx"}, {ftText, "4.tab"}, {ftXls, "5.xls"}}) {
        Data.FileType = Type;
        ASSERT_TRUE(Data.Save(File(Name)));
        ASSERT_TRUE(Data.Open()) << Name;
        EXPECT_EQ(Records(Data), Expected) << Name;
    }
}

TEST_F(DataFiles, TextBeginsWithRemarksAndAHeader)
{
    Tqrv_Data Data;
    Data.ReadFromLines(
        {"#", "", "  # remark", " ID\tCENA:v Kč\tPOPIS,x\t", "5\t\t", "\t\t", "# 6\t<9>a<60>\tc\td"});
    EXPECT_EQ(Data.GetFields().Lines(), QStringList({"ID", "CENA", "POPIS"}));
    // The blank line is skipped, but "# 6" is data because the header has passed. <9> and <60>
    // stand for a tab and "<"; the tab is then trimmed, which leaves a<. The d lies beyond the
    // last field and is dropped.
    EXPECT_EQ(Records(Data), QStringList({"5||", "# 6|a<|c"}));
    EXPECT_EQ(Data.GetSourceFileLineNumberAbs(2), 6);
    Data.ReadFromLines({"#"});
    EXPECT_EQ(Data.GetFieldCount(), 0);

    Write("a.CSV", "ID,A\n1,\"x,y\"\n");
    EXPECT_TRUE(Data.Load(File("A.csv")));
    EXPECT_EQ(Records(Data), QStringList("1|\"x"));
    EXPECT_FALSE(Data.Save(File("a.csv"))); // these are only read
    Data.FileType = ftText;
    EXPECT_TRUE(Data.Save(File("a.tab")) && Data.Open());
    EXPECT_EQ(Records(Data), QStringList("1|\"x"));
}

TEST_F(DataFiles, TextIsWrittenInTheActiveOrder)
{
    Tqrv_Data Data(File("a.tab"));
    Data.InsertFields({"ID", "NAME"});
    Data.InsertRecords({{"1", "b"}, {"2", " a\tb "}});
    Data.CreateIndex("NAME");
    Data.SetIndex("NAME");
    ASSERT_TRUE(Data.Save());
    QByteArray Bytes;
    ReadWholeFile(File("a.tab"), Bytes);
    const QString Text = "#\r\nID\tNAME\r\n2\ta<9>b\r\n1\tb\r\n";
    EXPECT_EQ(Bytes, "\xFF\xFE" + QByteArray(reinterpret_cast<const char *>(Text.utf16()), 2 * Text.size()));

    Data.SaveToClipBoard(/*AIncludeHeader=*/false, /*AIncludeCommentLine=*/false);
    // The tab inside the value goes to the clipboard as it is, whereas the file above has <9> for
    // it.
    EXPECT_EQ(QGuiApplication::clipboard()->text(), "2\ta\tb\r\n1\tb\r\n");

    // After loading, the index still describes the records that were there before.
    Data.ReadFromLines({"ID\tNAME", "1\tx", "2\ty", "3\tz"});
    QStringList Lines;
    Data.SaveToLines(Lines, /*AIncludeHeader=*/false, /*AIncludeCommentLine=*/false);
    // The index knows two records and the table now has three, so following it would lose one.
    EXPECT_EQ(Lines, QStringList({"1\tx", "2\ty", "3\tz"}));
}

TEST_F(DataFiles, SheetsHaveRemarksGapsAndRepeatedColumns)
{
    TWorkbookSheet Sheet;
    const std::vector<QStringList> Rows = {{},
                                           {"\"# remark"},
                                           {"ID:key", "", "ID", "A"},
                                           {"old", "unread", "1", " x "},
                                           {},
                                           {"", "", "#2", "y"},
                                           {"", "", "3"}};
    for (int Row = 0; Row < int(Rows.size()); ++Row)
        for (int Column = 0; Column < Rows[Row].size(); ++Column)
            Sheet.SetText(Row + 1, Column + 1, Rows[Row][Column]);

    Tqrv_Data Data;
    EXPECT_TRUE(Data.LoadFromXLS(Sheet));
    // Of the two ID columns the later one counts, so "old" is ignored, as is the column without a
    // name. Row 6 is taken for a remark because its ID begins with #, and row 5 is empty.
    EXPECT_EQ(Records(Data), QStringList({"1|x", "3|"}));
    // Sheet rows are counted from 1, unlike the lines of a text, which start at 0.
    EXPECT_EQ(Data.GetSourceFileLineNumberAbs(2), 7);

    Data.IgnoreEmptyLines = Data.IgnoreCommentLines = false;
    EXPECT_TRUE(Data.LoadFromXLS(Sheet, {.FirstRow = 3, .LastRow = 6})); // adds
    EXPECT_EQ(Records(Data), QStringList({"1|x", "3|", "1|x", "|", "#2|y"}));
    EXPECT_FALSE(Data.LoadFromXLS(Sheet, {.FirstRow = 8}));
    EXPECT_TRUE(Data.Active);
}

TEST_F(DataFiles, KeptWorkbooksLoseOnlyTheOldTable)
{
    TWorkbook Workbook;
    for (int Row = 1; Row <= 4; ++Row)
        Workbook.Sheet(1).SetText(Row, 1, Row == 1 ? "ID" : QString::number(Row));
    ASSERT_TRUE(Workbook.Save(File("a.xlsx"), TWorkbookKind::Xlsx));

    Tqrv_Data Data(File("a.xlsx"));
    Data.KeepOriginalFile = true;
    ASSERT_TRUE(Data.Open());
    Data.DeleteRecordAbs(1);
    ASSERT_TRUE(Data.Save());
    ASSERT_TRUE(Data.Open());
    // The save goes into the existing sheet, where 2, 3, 4 stood in rows 2 to 4. Two records fill
    // rows 2 and 3; had row 4 not been cleared, the result would be 3, 4, 4.
    EXPECT_EQ(Records(Data), QStringList({"3", "4"}));

    // That is its kind by the name too, but other programs want what the name says.
    EXPECT_EQ(Data.FileType, ftXls);
    QByteArray Bytes;
    ReadWholeFile(File("a.xlsx"), Bytes);
    EXPECT_TRUE(Bytes.startsWith("PK"));
}

TEST_F(DataFiles, GoBackIntoTheSheetTheyCameFrom)
{
    std::vector<TWorkbookSheet> Sheets(3);
    for (int I = 0; I < 3; ++I) {
        Sheets[I].Name = "List" + QString::number(I);
        Sheets[I].SetText(1, 1, "ID");
        Sheets[I].SetText(2, 1, QString::number(I));
    }
    Write("a.xls", WriteXls(Sheets, {}, nullptr));
    Write("a.xlsx", WriteXlsx(Sheets, {}, nullptr));
    for (const auto &[Name, Type] : {std::pair("a.xls", ftXls), {"a.xlsx", ftXlsx}}) {
        Tqrv_Data Data;
        Data.KeepOriginalFile = true;
        ASSERT_TRUE(Data.LoadFromXLS(File(Name), {}, "List1"));
        Data.SetValue(1, "ID", "new");
        // No sheet name is passed here, so the table has to remember List1 from loading. The
        // sheets beside it must keep their values.
        ASSERT_TRUE(Data.SaveToXLS(File(Name), Type));
        TWorkbook Workbook;
        ASSERT_EQ(Workbook.Open(File(Name)), TWorkbookResult::Ok);
        QStringList Values;
        for (int I = 1; I <= Workbook.SheetCount(); ++I)
            Values += Workbook.Sheet(I).GetText(2, 1);
        EXPECT_EQ(Values, QStringList({"0", "new", "2"})) << Name;
    }
}

TEST_F(DataFiles, BeginInAnEmptyWorkbook)
{
    ASSERT_TRUE(TWorkbook().Save(File("a.xls"), TWorkbookKind::Xls));
    Tqrv_Data Data(File("a.xls"));
    // A workbook without a header does not open as a table, but it holds nothing to lose, so the
    // save after it is allowed, unlike in the next test.
    EXPECT_FALSE(Data.Open());
    Data.InsertFields({"ID"});
    Data.InsertRecords({{"1"}});
    EXPECT_TRUE(Data.Save() && Data.Open());
    EXPECT_EQ(Records(Data), QStringList("1"));
}

// A register or contact table that is held by another program for a moment must not be replaced.
TEST_F(DataFiles, AreNotSavedOverWhatCouldNotBeRead)
{
    for (const QString Name : {"a.tab", "a.xls"}) {
        Tqrv_Data Users(File(Name));
        Users.InsertFields({"ID"});
        Users.InsertRecords({{"1"}, {"2"}});

        Tqrv_Data Data(File(Name));
        EXPECT_FALSE(Data.Open()); // not there yet
        ASSERT_TRUE(Users.Save());
        Data.InsertFields({"ID"});
        Data.InsertRecords({{"3"}});
        // Data failed to open the file, and since then Users has made it. Saving now would wipe
        // out records 1 and 2, which Data has not seen, so it is refused until an Open succeeds.
        EXPECT_FALSE(Data.Save());
        EXPECT_FALSE(Data.Close({.Save = true}));
        EXPECT_EQ(Records(Data), QStringList("3")); // a failed save loses nothing

        ASSERT_TRUE(Data.Open());
        Data.InsertRecords({{"3"}});
        EXPECT_TRUE(Data.Save());
        EXPECT_TRUE(Data.Close({.Save = true}));
        EXPECT_FALSE(Data.Close({.Save = true})); // nothing is left to save
        EXPECT_TRUE(Users.Open());
        EXPECT_EQ(Records(Users), QStringList({"1", "2", "3"}));
    }

    Write("b.xls", "no workbook");
    Tqrv_Data Broken(File("b.xls"));
    EXPECT_FALSE(Broken.Open());
    Broken.InsertFields({"ID"});
    EXPECT_FALSE(Broken.SaveToXLS(File("b.xls"), ftXls));
    QFile::remove(File("b.xls"));
    EXPECT_TRUE(Broken.SaveToXLS(File("b.xls"), ftXls));
    EXPECT_TRUE(Broken.SaveToXLS(File("b.xls"), ftXls)); // now it is the table's own
}

TEST_F(DataFiles, KnowWhetherTheirFileHasChanged)
{
    Write("a.tab", "ID\r\n1\r\n");
    Tqrv_Data Data(File("a.tab"));
    EXPECT_FALSE(Data.IsActual());
    EXPECT_TRUE(Data.Open());
    EXPECT_TRUE(Data.IsActual());
    SetFileDateTime(File("a.tab"), Data.FileNameDate.addSecs(1));
    EXPECT_FALSE(Data.IsActual());
}

TEST_F(DataFiles, IndexesFitTheRecordsAsTheyWereSaved)
{
    Tqrv_Data Data(File("SeznamAkci.tab"));
    Data.IndexesSaving = true;
    Data.InsertFields({"ID", "NAME"});
    Data.InsertRecords({{"1", "c"}, {"", ""}, {"2", "a"}, {"3", "b"}});
    Data.CreateIndex("NAME");
    Data.CreateIndex("ID");
    Data.SetIndex("NAME");
    ASSERT_TRUE(Data.Save());

    ASSERT_TRUE(Data.Open());
    ASSERT_TRUE(Data.LoadIndexes());
    // The empty second record is not kept in the file, so those behind it move up by one: a is
    // number 3 in memory and 2 in the file. Index numbers saved unshifted would show 3|b in the
    // place of 2|a.
    EXPECT_EQ(Records(Data), QStringList({"2|a", "3|b", "1|c"}));
    Data.SetIndex("ID");
    EXPECT_EQ(Records(Data), QStringList({"1|c", "2|a", "3|b"}));

    Data.DeleteAllRecords();
    EXPECT_TRUE(Data.Save() && Data.Open() && Data.LoadIndexes());
}

TEST_F(DataFiles, DamagedIndexFilesGiveNoIndex)
{
    Tqrv_Data Data(File("a.tab"));
    Data.InsertFields({"ID"});
    Data.InsertRecords({{"2"}, {"1"}});
    Data.CreateIndex("ID");
    ASSERT_TRUE(Data.SaveIndexes());
    QByteArray Bytes;
    ASSERT_TRUE(ReadWholeFile(File("a.ndx"), Bytes));
    const char Expected[] = "\1\0\0\0" // indexes
                            "\2\0\0\0I\0D\0\1\0\0\0\0\0\0\0"
                            "\2\0\0\0\2\0\0\0\1\0\0\0"
                            "\2\0\0\0\2\0\0\0\1\0\0";
    // sizeof counts the closing zero of the literal, and that is the last byte of the file; the
    // text above is one zero short for this reason.
    EXPECT_EQ(Bytes, QByteArray(Expected, sizeof Expected));

    const auto LoadIndexes = [&](const QByteArray &ABytes) {
        Write("a.ndx", ABytes);
        return Data.LoadIndexes();
    };
    EXPECT_TRUE(LoadIndexes(Bytes));
    EXPECT_EQ(Data.GetIndex("ID")->GetAbsRecordNumber(1), 2);
    // The new bytes contain no zero, so the literal is passed whole and the file keeps its length.
    // The copy leaves Bytes intact for the next cases.
    EXPECT_FALSE(LoadIndexes(QByteArray(Bytes).replace(24, 4, "\xFE\xFF\xFF\xFF"))); // a record
    EXPECT_FALSE(LoadIndexes(Bytes.chopped(1)));
    EXPECT_EQ(Data.GetIndexCount(), 0);
    EXPECT_FALSE(LoadIndexes(Bytes.replace(4, 4, "\xFF\xFF\xFF\x7F"))); // the length of a name
    EXPECT_FALSE(Data.LoadIndexes(File("none.ndx")));
}

TEST_F(DataFiles, EventsDuringALoadCannotDisturbIt)
{
    TWorkbookSheet Sheet;
    for (int Row = 1; Row <= 5; ++Row)
        Sheet.SetText(Row, 1, QString::number(Row));

    Tqrv_Data Data;
    QString Answers;
    QTimer::singleShot(0, [&] {
        for (bool Answer :
             {Data.LoadFromXLS(Sheet), Data.Open(), Data.Close(), Data.Save(File("a.tab")), Data.Active})
            Answers += Answer ? "1" : "0";
    });
    EXPECT_TRUE(Data.LoadFromXLS(Sheet));
    // The timer runs while the load handles events. Five zeros prove that it did, as Answers would
    // otherwise be empty, and that the calls made meanwhile were turned away.
    EXPECT_EQ(Answers, "00000");
    EXPECT_EQ(Records(Data), QStringList({"2", "3", "4", "5"}));

    // A closed window frees its tables.
    TWorkbook Workbook;
    Workbook.Sheet(1).SetRows(Sheet.Rows());
    ASSERT_TRUE(Workbook.Save(File("a.xls"), TWorkbookKind::Xls));
    auto Freed = std::make_unique<Tqrv_Data>(File("a.xls"));
    QTimer::singleShot(0, [&] { Freed.reset(); });
    // The timer frees the table in the middle of its own Open, which must notice this, touch no
    // member any more and return false.
    EXPECT_FALSE(Freed->Open());
    EXPECT_FALSE(Freed);
}

TEST_F(DataFiles, TwoProcessesNeverLeaveATornRegister)
{
    constexpr int Count = 2000;
    const auto SaveOften = [&](const QString &AValue) {
        Tqrv_Data Data(File("a.tab"));
        Data.InsertFields({"ID"});
        // Equal values within a writer, but of different length for the two writers, make a
        // mixture visible as a wrong count or a differing value. Save is accepted over the other's
        // file because this table has not failed to open it before.
        Data.InsertRecords(std::vector<QStringList>(Count, {AValue}));
        for (int I = 0; I < 50; ++I)
            if (!Data.Save())
                _exit(1);
        _exit(0);
    };
    std::vector<pid_t> Writers;
    for (const char *Value : {"1", "22222222"})
        if (const pid_t Writer = fork())
            Writers.push_back(Writer);
        else
            SaveOften(Value);

    const auto IsWhole = [&] {
        Tqrv_Data Data(File("a.tab"));
        return !QFile::exists(File("a.tab")) || (Data.Open() && Data.GetRecordCount() == Count &&
                                                 Records(Data).count(Data.GetValue(1, "ID")) == Count);
    };
    for (pid_t Writer : Writers) {
        int State = 0;
        // WNOHANG gives 0 while the writer still runs, so the file is read again and again during
        // the saves.
        while (waitpid(Writer, &State, WNOHANG) == 0)
            ASSERT_TRUE(IsWhole());
        EXPECT_EQ(State, 0);
    }
    EXPECT_TRUE(IsWhole());
}
