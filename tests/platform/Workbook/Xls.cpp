/*
 * Checks reading and writing of the binary XLS format against sample files and against its own
 * output. Sheets are flattened to lines of text by Content and compared as a whole. Where the text
 * cannot show a difference, the tests open the compound file itself and look at its streams,
 * mainly the one called Workbook, which holds the records. Damage is made there too, by cutting
 * that stream or overwriting counts in it.
 */
#include "Workbook.h"
#include "WorkbookFormats.h"
#include "WorkbookXlsRecords.h"

#include <gtest/gtest.h>
#include <QFile>
#include <QTemporaryDir>

static const QString Samples = SAMPLES "Workbook/";

static QByteArray FileBytes(const QString &AFileName)
{
    QFile File(AFileName);
    // ASSERT may stand only in a function that returns void, so a missing file is reported here
    // and the caller goes on with empty bytes.
    EXPECT_TRUE(File.open(QIODevice::ReadOnly)) << qPrintable(AFileName);
    return File.readAll();
}

// The rows of a sheet, their cells parted by "|".
static QStringList Content(const TWorkbookSheet &ASheet)
{
    QStringList Result;
    for (int Row = 1; Row <= ASheet.RowCount(); ++Row) {
        QStringList Cells;
        // Every row is filled up to the column count of the whole sheet, so a single value among
        // five columns ends in four bars.
        for (int Column = 1; Column <= ASheet.ColumnCount(); ++Column)
            Cells += ASheet.GetText(Row, Column);
        Result += Cells.join('|');
    }
    return Result;
}

// The same workbook, written by two spreadsheet programs.
TEST(Xls, ReadsFilesOfSpreadsheetPrograms)
{
    for (const char *Name : {"Calc.xls", "Gnumeric.xls"}) {
        TWorkbook Workbook;
        ASSERT_EQ(Workbook.Open(Samples + Name, "not looked at"), TWorkbookResult::Ok);
        ASSERT_EQ(Workbook.SheetCount(), 2);
        // The two long texts need at least 5000 + 4001 bytes, more than the 8224 a record can
        // carry, so the table of texts has to run on into another one.
        const QStringList Expected = {
            "Ventilátor č. 1||||",
            "1|2,5|-0,01|1E+20|0,333333333333333",
            "0,05|1234,5|||", // 5 % and a price
            "5.3.2024|5.3.2024 13:45:07|6:00:00||",
            "TRUE|#DIV/0!|abč|#N/A|7,5",                                                // results of formulas
            QString(5000, 'x') + '|' + QString(4000, 'x') + "č|tučné a ne|dva\nřádky|", // beyond one record
        };
        EXPECT_EQ(Content(Workbook.Sheet(1)), Expected) << Name;
        // ASSERT, because the pointer is used in the next line and FindSheet gives null for an
        // unknown name.
        ASSERT_TRUE(Workbook.FindSheet("druhý"));
        EXPECT_EQ(Content(*Workbook.FindSheet("druhý")), QStringList({"|", "|druhý list", "|5"})) << Name;
        EXPECT_FALSE(Workbook.FindSheet("Třetí"));
    }
}

TEST(Xls, ReadsBothFormsOfEncryption)
{
    const std::pair<const char *, QStringList> Files[] = {
        {"Password1904.xls", {"Heslo", "5.3.2024", "12:00:00"}}, // standard; has a chart in its sheet
        {"ProviderPassword.xls", {"Ventilátor č. 1", "1234,5"}},
    };
    for (const auto &[Name, Expected] : Files) {
        TWorkbook Workbook;
        // No password and one with a wrong capital give the same answer, and the same workbook
        // must still open afterwards.
        EXPECT_EQ(Workbook.Open(Samples + Name), TWorkbookResult::WrongPassword) << Name;
        EXPECT_EQ(Workbook.Open(Samples + Name, "Heslo"), TWorkbookResult::WrongPassword) << Name;
        ASSERT_EQ(Workbook.Open(Samples + Name, "heslo"), TWorkbookResult::Ok) << Name;
        EXPECT_EQ(Content(Workbook.Sheet(1)), Expected) << Name;
    }
}

TEST(Xls, GivesBackWhatWasWritten)
{
    const QTemporaryDir Folder;
    const auto FileName = Folder.filePath("Table.xls");
    TWorkbook Written;
    auto &Sheet = Written.Sheet(1);
    Sheet.SetText(1, 1, "\x05tučně\x06\r\n\t");
    // The last cell that the format has room for.
    Sheet.SetNumber(65536, 256, -1234.5678);
    Sheet.SetStyle(65536, 256, {.Bold = true, .WrapText = true});
    // Texts that end and begin at every place around the end of a record.
    for (int Row = 2; Row < 40; ++Row) {
        // These lengths run from 8192 to 8229 and so pass 8224, the size of a full record. The
        // wide texts below take two bytes per character and pass it at 4112 characters, in row 21.
        Sheet.SetText(Row, 1, QString(8190 + Row, 'a'));
        Sheet.SetText(Row, 2, QString(4090 + Row, QChar(0x10D)) + "a");
    }
    // The longest text of a cell: 65534 bytes, spread over at least eight records.
    Sheet.SetText(40, 1, QString(32767, QChar(0x10D)));

    for (const QString Password : {"", "heslo", "VelvetSweatshop"}) {
        ASSERT_TRUE(Written.Save(FileName, TWorkbookKind::Xls, Password));
        TWorkbook Read;
        // A file with the fixed password opens without one, and with any.
        ASSERT_EQ(Read.Open(FileName, Password == "heslo" ? "heslo" : "other"), TWorkbookResult::Ok);
        // Walking the stored cells spares a look at all 16777216 places; the row count below makes
        // sure that the far cell did not move.
        for (const auto &Row : Sheet.Rows()) {
            for (const auto &Cell : Row.Cells)
                EXPECT_EQ(Read.Sheet(1).GetText(Row.Row, Cell.Column), Cell.AsText());
        }
        EXPECT_EQ(Read.Sheet(1).RowCount(), 65536);
    }
}

TEST(Xls, WritesOverTheOriginal)
{
    const QTemporaryDir Folder;
    for (const char *Name : {"Calc.xls", "Gnumeric.xls", "Password1904.xls"}) {
        const auto FileName = Folder.filePath(Name);
        TWorkbook Workbook;
        Workbook.KeepOriginalFile = true;
        ASSERT_EQ(Workbook.Open(Samples + Name, "heslo"), TWorkbookResult::Ok);
        auto &Sheet = Workbook.Sheet(1);
        Sheet.Clear();
        Sheet.SetText(1, 1, "nový");
        // The table of texts is shared by the sheets, so dropping the old cells of this one must
        // not disturb the entry the other still uses.
        Sheet.SetText(2, 2, "druhý list"); // a text that the other sheet has too
        Sheet.SetStyle(1, 1, {.WrapText = true});
        Sheet.SetColumnWidth(1, 5000);
        ASSERT_TRUE(Workbook.Save(FileName, TWorkbookKind::Xls));

        TWorkbook Again;
        const bool Protected = QString(Name).startsWith("Password");
        // Save was given no password, yet the protected file stays protected with the one it was
        // opened with.
        EXPECT_EQ(Again.Open(FileName), Protected ? TWorkbookResult::WrongPassword : TWorkbookResult::Ok);
        ASSERT_EQ(Again.Open(FileName, "heslo"), TWorkbookResult::Ok) << Name;
        EXPECT_EQ(Content(Again.Sheet(1)), QStringList({"nový|", "|druhý list"})) << Name;
        if (!Protected) {
            EXPECT_EQ(Content(Again.Sheet(2)), QStringList({"|", "|druhý list", "|5"})) << Name;
        }

        // What the reader does not understand is still there, and nothing piles up with every save.
        const auto Old = ReadCompoundFile(FileBytes(Samples + Name));
        const auto New = ReadCompoundFile(FileBytes(FileName));
        EXPECT_EQ(New.size(), Old.size());
        EXPECT_EQ(New.at("\005SummaryInformation"), Old.at("\005SummaryInformation"));
        Again.KeepOriginalFile = true;
        ASSERT_EQ(Again.Open(FileName, "heslo"), TWorkbookResult::Ok);
        // The same style once more: it has to find the format stored by the first save. A new one
        // would make the Workbook stream longer than before.
        Again.Sheet(1).SetStyle(1, 1, {.WrapText = true});
        ASSERT_TRUE(Again.Save(FileName, TWorkbookKind::Xls));
        EXPECT_EQ(ReadCompoundFile(FileBytes(FileName)).at("Workbook").size(), New.at("Workbook").size())
            << Name;
    }
}

TEST(Xls, RefusesBrokenFiles)
{
    const auto Whole = FileBytes(Samples + "Calc.xls");
    const auto Stream = ReadCompoundFile(Whole).at("Workbook");
    TWorkbook Workbook;
    for (qsizetype Size = 0; Size < Stream.size(); Size += 97) {
        // The cut stream gets an intact container, so the damage has to be noticed while reading
        // records. The loop below cuts the container instead.
        const auto Cut = WriteCompoundFile({{"Workbook", Stream.first(Size)}});
        EXPECT_EQ(Workbook.OpenBytes(Cut), TWorkbookResult::Broken) << Size;
    }
    for (qsizetype Size = 0; Size < Stream.size(); Size += 2500)
        EXPECT_EQ(Workbook.OpenBytes(Whole.first(Size)), TWorkbookResult::Broken) << Size;

    // Counts that lie: of texts, in the SST record, and of a text's characters in the one behind it.
    auto Lying = Stream;
    // The walk goes over Stream while the bytes change in Lying, so the false counts cannot lead
    // the walk itself astray.
    ForEachRecord(Stream, [&](quint16 ARecord, qsizetype APlace, QByteArrayView) {
        // Ten bytes behind the header: two counts of four bytes each, then the two-byte length of
        // the first text.
        if (ARecord == xrSst)
            std::fill_n(Lying.data() + APlace + XlsHeaderSize, 10, char(0xFF));
        return true;
    });
    EXPECT_EQ(Workbook.OpenBytes(WriteCompoundFile({{"Workbook", Lying}})), TWorkbookResult::Broken);
}
