/*
 * Builds tables from lines of tab-separated cells with embedded codes and checks their layout,
 * looks, merging, wrapping, editing and storage. MakeTable decodes the codes, fills the table and
 * calculates its dimensions; the tests then ask its rows, columns and cells, which count from 1.
 * Codes that concern a cell end up in its properties, while those of the characters stay in its
 * text. Lengths are in millimetres and font sizes in points.
 */
#include "qrv_Table.h"

#include "qrv_Data.h"
#include "qrv_TextFormat.h"
#include "qrv_TextWrap.h"
#include "qrv_View.h"

#include <gtest/gtest.h>
#include <QTemporaryDir>

// Character codes in angle brackets, so that the codes can be read here.
static QString Coded(const QString &AText)
{
    return DecodeCodeGroups(AText, "<", 0);
}

static Tqrv_Table MakeTable(const QString &ALines, const Tqrv_TableLayout &ALayout)
{
    Tqrv_Table Table;
    Table.DefaultFont = {.Name = "Arial", .Size = 10};
    Table.SetContent(Coded(ALines).split('\n'), ALayout);
    Table.CalcDimensions();
    return Table;
}

TEST(Table, ColumnsShareTheWidth)
{
    // The rows have one, three and two cells, but a list of widths also fixes the number of
    // columns. A -1 takes what is left: 190 - 50 - 20 = 120. Scaled widths are shares of the
    // total, so 1 and 3 out of 200 give 50 and 150. The single -30 gives that width to as many
    // columns as the longest row has cells.
    const std::pair<Tqrv_TableLayout, std::vector<double>> Cases[] = {
        {{.ColumnWidths = {50, -1}}, {50, -50}},
        {{.ColumnWidths = {50, -1, 20}, .TotalWidth = 190}, {50, 120, 20}},
        {{.ColumnWidths = {0.25, 0.25, -1}, .TotalWidth = 200, .ScaleToTotal = true}, {50, 50, 100}},
        {{.ColumnWidths = {1, 3}, .TotalWidth = 200, .ScaleToTotal = true}, {50, 150}},
        {{.ColumnWidths = {-30}}, {30, 30, 30}}};
    for (const auto &[Layout, Expected] : Cases) {
        const Tqrv_Table Table = MakeTable("a\na\tb\tc\na\tb", Layout);
        std::vector<double> Widths;
        for (int j = 1; j <= Table.ColCount(); ++j)
            Widths.push_back(Table.Column(j)->Width);
        EXPECT_EQ(Widths, Expected);
    }
}

TEST(Table, CodesLeaveTheText)
{
    using TCheck = bool (*)(const Tqrv_TableCell &ACell);
    // Digits inside the codes are stored 28 lower, so <20> is 0 and <25> is 5. The indentation has
    // the digits 00250, in hundredths, which makes 2.5. In the Tag case <5> separates the number
    // from the text; without it 12 would run into the 10 that follows.
    const std::pair<const char *, TCheck> Cases[] = {
        {"<19><19><23>", [](const Tqrv_TableCell &C) { return C.AlignmentHorizontal == TTextAlign::Right; }},
        {"<19><19><25>", [](const Tqrv_TableCell &C) { return C.AlignmentVertical == TTextAlignY::Center; }},
        {"<20><17><22>", [](const Tqrv_TableCell &C) { return C.LineRight.PenWidthTabLine == 0; }},
        {"<20><17><17><20><17><17>", [](const Tqrv_TableCell &C) { return C.LineTop.PenWidthTabLine == 2; }},
        {"<20><17><19><15><24><20><20><20><23>",
         [](const Tqrv_TableCell &C) { return C.LineBottom.PenWidthTabLine == 3; }},
        {"<20><16><17>", [](const Tqrv_TableCell &C) { return C.WordWrap; }},
        {"<20><16><18><20><20><20><20><20><20><20><22><25><25>",
         [](const Tqrv_TableCell &C) { return C.BrushColor == clRed; }},
        {"<19><19><28><20><20><20><20><20><20><20><22><25><25>",
         [](const Tqrv_TableCell &C) { return C.Font.Color == clRed && C.BrushColor == clWhite; }},
        {"<19><19><30><20><20><22><25><20>",
         [](const Tqrv_TableCell &C) { return C.WordWrap_NewLineIntendation == 2.5; }},
        {"<19><20><23><15>www.a.cz<19><20><23><16>",
         [](const Tqrv_TableCell &C) { return C.IsLink && C.LinkTarget == "www.a.cz"; }},
        {"<19><20><23><18>", [](const Tqrv_TableCell &C) { return C.IsEditable; }},
        {"<19><20><23><19>12<5>", [](const Tqrv_TableCell &C) { return C.Tag == 12; }},
        {"<20><18><15>", [](const Tqrv_TableCell &C) { return C.MergeToRight; }},
        {"<20><18><22>", [](const Tqrv_TableCell &C) { return C.MergeToDown; }},
    };
    for (const auto &[Codes, Check] : Cases) {
        const Tqrv_Table Table =
            MakeTable(QString(Codes) + "10,0 %\tb\nc\td", {.ColumnWidths = {30, 30}, .LineWidths = {-1}});
        const Tqrv_TableCell &Cell = *Table.Cell(1, 1);
        EXPECT_TRUE(Check(Cell)) << Codes;
        // removeIf changes the string it is called on, so it gets a copy of the const cell's text.
        EXPECT_EQ(QString(Cell.Value).removeIf(IsControlChar), "10,0 %") << Codes;
        // Bold belongs to the characters, so <5> stays in Value, unlike the codes of the cell.
        EXPECT_EQ(Cell.Value.startsWith(QChar(5)), QString(Codes).endsWith("<5>")) << Codes;
    }
}

TEST(Table, LooksRunOnAcrossTheRow)
{
    const Tqrv_Table Table =
        MakeTable("<1><2>\n"
                  "<20><18><18><5><20><16><18><20><20><20><20><20><20><20><22><25><25>a\tb\t<6>c\n"
                  "d\te\n"
                  "<1>\n"
                  "<19><20><15><19><19><23>\t",
                  {.ColumnWidths = {30, 30, 30}, .LineWidths = {1, 0, 2}});
    // Five lines give two rows, because those with just <1><2> or <1> and the last one do not
    // count as rows.
    ASSERT_EQ(Table.RowCount(), 2);
    EXPECT_TRUE(Table.Row(1)->Header);
    // The colour set in the first cell holds to the end of the row, and bold until <6>. The next
    // row starts afresh.
    EXPECT_EQ(Table.Cell(1, 3)->BrushColor, clRed);
    EXPECT_EQ(Table.Cell(1, 2)->Font.Style, fsBold);
    EXPECT_EQ(Table.Cell(1, 3)->Font.Style, TFontStyles());
    EXPECT_EQ(Table.Cell(2, 1)->BrushColor, clWhite);
    EXPECT_EQ(Table.Cell(1, 1)->LineLeft.PenWidthTabLine, 1);
    EXPECT_EQ(Table.Cell(1, 2)->LineRight.PenWidthTabLine, 2);
    EXPECT_EQ(Table.Cell(1, 1)->LineTop.PenWidthTabLine, 1);
    EXPECT_EQ(Table.Cell(2, 3)->LineBottom.PenWidthTabLine, 1);
    // The last line belongs to the row above.
    EXPECT_EQ(Table.Cell(2, 1)->AlignmentHorizontal, TTextAlign::Right);
    EXPECT_EQ(Table.Cell(2, 1)->Value, "d");
}

TEST(Table, CellsMerge)
{
    const Tqrv_Table Table = MakeTable("a\t<20><18><15><20><18><15>b\tc\td\t<20><18><15>e\n"
                                       "<20><18><16><20><18><16>f\n\n\n",
                                       {.ColumnWidths = {-10}});
    ASSERT_EQ(Table.RowCount(), 5);
    // The code stands twice, so b takes in two neighbours: columns 2 to 4 of 10 mm each, from 10
    // to 40.
    EXPECT_EQ(Table.Cell(1, 2)->Left, 10);
    EXPECT_EQ(Table.Cell(1, 2)->Right, 40);
    EXPECT_TRUE(Table.IsCovered(1, 4));
    EXPECT_FALSE(Table.Cell(1, 5)->MergeToRight); // nothing is there
    // Downwards it works alike: f covers rows 2 to 4. The empty lines at the end of the text
    // supply rows 3 to 5.
    EXPECT_EQ(Table.Cell(2, 1)->Bottom, Table.Row(4)->Bottom);
}

TEST(Table, WrappedTexts)
{
    const auto Wrap = [](const char *AText, double AWidth) {
        QStringList Lines;
        for (const TWrappedLine &Line :
             WrapFormattedText(AText, {.Name = "Arial", .Size = 10}, {AWidth, AWidth}))
            Lines += Line.Text;
        return Lines.join('|');
    };
    // A number stays with its unit and its groups of thousands as long as they fit, and a minus
    // with its digits. A line may also break after a slash. A word wider than the line is left
    // whole, and spaces at a break are dropped.
    const std::tuple<const char *, double, const char *> Cases[] = {
        {"Motor 1,5 kW", 12, "Motor|1,5 kW"},
        {"Motor 1,5 kW", 10, "Motor|1,5|kW"},
        {"cena 12 500,50 Kč", 20, "cena|12 500,50|Kč"},
        {"od -12 do 21", 11, "od -12|do 21"},
        {"přívod/odvod", 15, "přívod/|odvod"},
        {"Ventilátorová komora", 10, "Ventilátorová|komora"},
        {"pod  sebou", 10, "pod|sebou"},
        {"a b\x0e c d", 7, "a b|c d"},
        {"Typ 2\t500 Kč", 30, "Typ 2 500 Kč"},
        {"", 10, ""}};
    for (const auto &[Text, Width, Expected] : Cases)
        EXPECT_EQ(Wrap(Text, Width), Expected) << Text;

    // The lines after the first are marked and have less room.
    const Tqrv_Table Table = MakeTable("<20><16><17><19><19><30><20><21><20><20><20>Motor Motor Motor\tb",
                                       {.ColumnWidths = {28, 20}});
    // The digits 01000 in the code are an indentation of 10 mm, which the second line loses from
    // the column's 28.
    EXPECT_EQ(Table.Cell(1, 1)->Lines, (QStringList{"Motor Motor", Table.IndentedLine + "Motor"}));
    // Two lines of 10 points, at 25.4 / 72 mm a point, are 7.06 mm; with three times 0.5 mm the
    // row is 8.56 mm high.
    EXPECT_NEAR(Table.Row(1)->Height, 2 * 10 / 72.0 * 25.4 + 3 * 0.5, 1e-9);
    // This cell has no code for wrapping, so its Lines are not filled.
    EXPECT_TRUE(Table.Cell(1, 2)->Lines.isEmpty());
}

TEST(Table, RowsAndColumnsChange)
{
    Tqrv_Table Table = MakeTable("a\tb\tc\nd\te\tf\ng\th\ti", {.ColumnWidths = {-10}});
    const double Height = Table.Row(1)->Height;
    Table.SetRowHeight(2, Height + 5);
    // Rows 1 and 2 lie above this one, with Height and Height + 5.
    EXPECT_DOUBLE_EQ(Table.Cell(3, 1)->Top, 2 * Height + 5);
    Table.SetBottom(100);
    EXPECT_DOUBLE_EQ(Table.Cell(3, 1)->Bottom, 100);
    // Called without widths, it fits the columns to their text: 4 + 1 + 1.96 = 6.96 mm, where 1.96
    // is 0.556 * 10 / 72 * 25.4.
    Table.SetColumnsWidth();
    EXPECT_NEAR(Table.Column(1)->Width, 2 * 2 + 1 + 1.96, 0.01); // "a" is 0.556 of 10 points wide
    // The merge must end when the column it reaches into is deleted, or a would spread over c.
    Table.Cell(1, 1)->MergeToRight = true;
    Table.DeleteCols(2, 1);
    EXPECT_EQ(Table.Cell(2, 2)->Value, "f");
    EXPECT_FALSE(Table.Cell(1, 1)->MergeToRight);
    // The second number is a count: rows 1 and 2 go, and the row of g moves up.
    Table.DeleteRows(1, 2);
    EXPECT_EQ(Table.Cell(1, 1)->Value, "g");
    // One row of two cells is left. Writing to row 3, column 4 extends the table to 3 * 4 = 12
    // cells, whereas asking for a cell outside it gives a null pointer and adds nothing.
    Table.SetCell(3, 4, {.Text = "new", .TopLine = 2});
    EXPECT_EQ(Table.RowCount() * Table.ColCount(), 12);
    EXPECT_EQ(Table.Cell(3, 4)->LineTop.GetWidthMM(Table), 0.5);
    EXPECT_EQ(Table.Cell(3, 5), nullptr);
}

TEST(Table, Files)
{
    const QTemporaryDir Folder;
    Tqrv_Table Table =
        MakeTable("ID\tNÁZEV\t\n#remark\nK1\t5\" hadice\t\n\tOhřívač\t\n\t\t", {.ColumnWidths = {-10}});
    // The extension selects the format, in upper or lower case. An unknown one such as .txt makes
    // saving fail.
    for (const char *Name : {"/t.qrv_Tab", "/t.XLS"}) {
        EXPECT_TRUE(Table.SaveToFile(Folder.path() + Name));
        Tqrv_Table Read;
        EXPECT_TRUE(Read.LoadFromFile(Folder.path() + Name));
        const bool IsText = Name == std::string("/t.qrv_Tab"); // it is read as it stands there
        // In the text file a value that contains a quote is enclosed in quotes and its own quote
        // is doubled; loading does not undo this.
        EXPECT_EQ(Read.Cell(3, 2)->Value, IsText ? "\"5\"\" hadice\"" : "5\" hadice");
        EXPECT_EQ(Read.Cell(4, 1)->Value, IsText ? "\"\"" : "");
        // The third column is empty in every row and does not come back.
        EXPECT_EQ(Read.ColCount(), 2);
    }
    EXPECT_FALSE(Table.SaveToFile(Folder.path() + "/t.txt"));
    EXPECT_FALSE(Table.LoadFromFile(Folder.path() + "/missing.xls"));

    Tqrv_Data Data;
    Table.WriteToData(Data);
    // The first row has supplied the field names, so the record is found by K1 in ID.
    EXPECT_EQ(Data.GetValue("K1", "ID", "NÁZEV"), "5\" hadice");

    Tqrv_View View;
    View.InsertField("NÁZEV", "Název\rkomory", 20);
    View.Data = &Data;
    Table.SetContent(View, {.ColumnWidths = {-1}});
    // Without a total width, -1 takes the 20 given to the field in the view.
    EXPECT_EQ(Table.Column(1)->Width, 20);
    Table.SetContent(View, {.ColumnWidths = {0, -1}, .TotalWidth = 180}); // without the first column
    EXPECT_EQ(Table.Column(1)->Width, 180);
    // The header rows come first, so this is the first record. It is K1: the #remark line has not
    // become a record before it.
    EXPECT_EQ(Table.Cell(1 + View.GetHeaderRowCount(), 1)->Value, "5\" hadice");
}
