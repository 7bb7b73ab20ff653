/*
 * Checks the workbook in memory, apart from the details of its file formats. Cells are set by row
 * and column, both counted from 1, and are read back as text; the used range follows from the
 * cells that hold a value. The last tests tie this to files: Open and OpenBytes replace the
 * content on success alone, and a failed Save leaves the earlier file readable.
 */
#include "Workbook.h"

#include "UserInterface.h"
#include "WorkbookFormats.h"

#include <gtest/gtest.h>
#include <QFile>
#include <QTemporaryDir>

TEST(Workbook, TurnsCellsIntoText)
{
    using C = TWorkbookCell;
    // Numbers show at most 15 significant digits, so 0.1 + 0.2, really 0.30000000000000004,
    // becomes 0,3. Dates are days with a fraction: 0.573 of 86400 seconds is 49507, or 13:45:07.
    // Just before midnight 45355.9999999 rounds up to the next day, but 0.9999999 has no day to
    // move to and stays at 23:59:59. Serial 60 is the 29.2.1900 that never was, which is why 59
    // and 61 are neighbouring days.
    const std::tuple<C::TKind, double, const char *> Cells[] = {
        {C::Number, 0.05, "0,05"},
        {C::Number, 0.1 + 0.2, "0,3"},
        {C::Number, 1.0 / 3, "0,333333333333333"},
        {C::Number, -1234567.891, "-1234567,891"},
        {C::Number, 8594001234567, "8594001234567"},
        {C::Number, 1e15, "1E+15"},
        {C::Number, 0.00001, "1E-05"},
        {C::Number, -0.0, "0"},
        {C::Boolean, 1, "TRUE"},
        {C::Boolean, 0, "FALSE"},
        {C::Date, 45356, "5.3.2024"},
        {C::Date, 45356.573, "5.3.2024 13:45:07"},
        {C::Date, 45355.9999999, "5.3.2024"},
        {C::Date, 0.25, "6:00:00"},
        {C::Date, 0.9999999, "23:59:59"},
        {C::Date, 0, "0:00:00"},
        {C::Date, 1, "1.1.1900"},
        {C::Date, 59, "28.2.1900"},
        {C::Date, 61, "1.3.1900"},
        {C::Date, -1, "-1"}, // no date
    };
    // The parentheses around the cell are needed: braces do not keep their commas from splitting
    // the macro's arguments.
    for (const auto &[Kind, Value, Text] : Cells)
        EXPECT_EQ((C{1, Kind, {}, Value, {}}.AsText()), Text);
}

TEST(Workbook, UsedRangeEndsAtTheLastValue)
{
    TWorkbook Workbook;
    auto &Sheet = Workbook.Sheet(1);
    EXPECT_EQ(Sheet.RowCount(), 0);
    Sheet.SetText(5, 2, "b");
    Sheet.SetNumber(3, 4, 1.5);
    Sheet.SetText(3, 1, "a");
    // A style without a value does not widen the range, so row 9 and column 9 do not count below.
    Sheet.SetStyle(9, 9, {.Bold = true});
    EXPECT_EQ(Sheet.RowCount(), 5);
    EXPECT_EQ(Sheet.ColumnCount(), 4);
    EXPECT_EQ(Sheet.GetText(3, 1) + Sheet.GetText(3, 4) + Sheet.GetText(5, 2), "a1,5b");
    // Reading an empty place, even far outside the range, gives an empty text.
    EXPECT_EQ(Sheet.GetText(9, 9) + Sheet.GetText(3, 2) + Sheet.GetText(4, 1) + Sheet.GetText(100, 1), "");

    // An empty text takes the value away, and the range shrinks from row 5 to row 3.
    Sheet.SetText(5, 2, "");
    EXPECT_EQ(Sheet.RowCount(), 3);
}

TEST(Workbook, GathersCellsInAnyOrder)
{
    // Rows and columns come out sorted, and of two cells in one place the later wins: 2:1 is "d",
    // not "a".
    TCellCollector Collector;
    const std::tuple<int, int, const char *> Cells[] = {{2, 1, "a"}, {1, 3, "b"}, {1, 1, "c"},
                                                        {2, 1, "d"}, {1, 2, "e"}, {3, 1, "f"}};
    for (const auto &[Row, Column, Text] : Cells)
        Collector.Add(Row, {Column, TWorkbookCell::Text, {}, 0, Text});
    QString Result;
    for (const auto &Row : Collector.TakeRows()) {
        for (const auto &Cell : Row.Cells)
            Result += QString("%1:%2%3 ").arg(Row.Row).arg(Cell.Column).arg(Cell.TextValue);
    }
    EXPECT_EQ(Result, "1:1c 1:2e 1:3b 2:1d 3:1f ");
}

TEST(Workbook, KnowsNumberFormatsOfDates)
{
    // A letter of a date or time decides, but only outside quotes, colour or locale brackets and
    // escapes; [hh] is the bracket that does count.
    for (const char *Code :
         {"d.m.yyyy", "[$-405]D. MMMM YYYY;@", "h:mm", "[hh]:mm", "[Red]mm\\:ss", "\"den\" d"})
        EXPECT_TRUE(IsDateFormat(QString(Code))) << Code;
    // The d in "den", in [Red] and behind the backslash is no day, and the dd after the semicolon
    // belongs to a second section, which does not decide.
    for (const char *Code : {"General", "0.00", "0%", "# ##0,00 \"Kč den\"", "[Red]0.00;dd", "0\\d",
                             "0.00E+00", "[$Kč-405]0", "\"nikdy", "@", ""})
        EXPECT_FALSE(IsDateFormat(QString(Code))) << Code;
}

TEST(Workbook, KeepsItsContentWhenOpeningFails)
{
    TWorkbook Workbook;
    Workbook.Sheet(1).SetText(1, 1, "old");
    EXPECT_EQ(Workbook.Open("/nowhere.xls"), TWorkbookResult::CannotOpen);
    EXPECT_EQ(Workbook.OpenBytes("ID\tNAZEV\n"), TWorkbookResult::Broken);
    EXPECT_EQ(Workbook.OpenBytes({}), TWorkbookResult::Broken);
    EXPECT_EQ(Workbook.Sheet(1).GetText(1, 1), "old");
}

// A file that cannot be written whole leaves the old one in its place.
TEST(Workbook, DoesNotSaveWhatTheFormatCannotHold)
{
    // One past each limit: 65536 rows, 256 columns and 32767 characters for Xls; 1048576, 16384
    // and 32767 for Xlsx.
    const std::tuple<TWorkbookKind, int, int, int> Cases[] = {
        {TWorkbookKind::Xls, 65537, 1, 1},  {TWorkbookKind::Xls, 1, 257, 1},
        {TWorkbookKind::Xls, 1, 1, 32768},  {TWorkbookKind::Xlsx, 1048577, 1, 1},
        {TWorkbookKind::Xlsx, 1, 16385, 1}, {TWorkbookKind::Xlsx, 1, 1, 32768},
    };
    // Static, so the lambda reaches it without a capture, and it outlives the test should an
    // ASSERT leave before ErrorLog is reset.
    static QStringList Errors;
    TUserInterface::ErrorLog = [](const QString &AText) { Errors += AText; };
    const QTemporaryDir Folder;
    for (const auto &[Kind, Row, Column, Length] : Cases) {
        const auto FileName = Folder.filePath("Table");
        TWorkbook Workbook;
        Workbook.Sheet(1).SetText(1, 1, "old");
        ASSERT_TRUE(Workbook.Save(FileName, Kind));
        Workbook.Sheet(1).SetText(Row, Column, QString(Length, 'x'));
        EXPECT_FALSE(Workbook.Save(FileName, Kind));
        ASSERT_EQ(Workbook.Open(FileName), TWorkbookResult::Ok);
        EXPECT_EQ(Workbook.Sheet(1).GetText(1, 1), "old");
    }
    TUserInterface::ErrorLog = nullptr;
    // One message per failed save, in the order of Cases, which is what the indexes below rely on.
    ASSERT_EQ(Errors.size(), qsizetype(std::size(Cases)));
    EXPECT_TRUE(Errors[0].contains("Too many rows")); // the user looks there for the reason
    EXPECT_TRUE(Errors[2].contains("Text too long"));
}
