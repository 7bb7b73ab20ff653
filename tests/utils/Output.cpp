/*
 * Checks how reports are laid out on pages, with TZaznam as an output that keeps the printed texts
 * and lines with their page and place. A test prints through the calls that a report uses, then
 * asks Find, TextsOfPage, Texts or Lines where things have come to stand. The numbers rest on a
 * page body of 190 x 277 mm, which is A4 with borders of 10 mm. In the tables built from Rows, the
 * head is row 1.
 */
#include "Zaznam.h"

#include <gtest/gtest.h>

TEST(Output, PagesBeginWithWhatIsWrittenOnThem)
{
    // NewPage and the change of orientation leave the page at 0 until something is written. The
    // two calls behind "a" lead to page 2 together, and the last NewPage adds nothing, so the
    // count is 2.
    TZaznam T;
    T.NewPage();
    T.SetPaperOrientation(poLandscape);
    EXPECT_EQ(T.Page(), 0);
    T.PrintTextLF("a");
    T.NewPage();
    T.NewPage();
    T.PrintTextLF("b");
    T.SetPaperOrientation(poLandscape); // as it is
    T.PrintTextLF("c");
    T.NewPage();
    EXPECT_TRUE(T.EndPrint());
    EXPECT_EQ(T.PageCounts(), Tqrv_ArrayOfInteger{2});
    EXPECT_EQ(T.TextsOfPage(2), (QStringList{"b", "c"}));

    T.BeginPrint("empty");
    T.EndPrint();
    EXPECT_EQ(T.PageCounts(), (Tqrv_ArrayOfInteger{2, 0}));
}

TEST(Output, BordersAreAtLeastThoseOfTheDevice)
{
    TZaznam T;
    T.SetBorders(1, 20, 1, 1);
    EXPECT_EQ(T.LeftBorder(), T.SmallestBorder);
    EXPECT_EQ(T.RightBorder(), 20);
    EXPECT_EQ(T.ClientPaperWidth(), 190 - T.SmallestBorder);
}

TEST(Output, HeaderAndFooterStandInTheirBands)
{
    TZaznam T;
    T.HeaderHeight = 20;
    T.FooterHeight = 10;
    T.FooterPageText = "%spage%spgdelim( / )%scount";
    T.PageHeaderProc = [](TOutput &AOutput) {
        AOutput.SetFont(20);
        AOutput.SetColorLine(clRed);
        AOutput.PrintTextLF("head");
        AOutput.NewPage(); // has no say there
    };
    // The counts stand for those of an earlier run: the footers say 3 although this run prints two
    // pages. EndPrint replaces the first count by 2 and leaves the second, so the next document
    // begins at global page 2 + 1.
    T.SetPageCounts({3, 2});
    T.PrintTextLF("body");
    T.NewPage();
    T.PrintTextLF("body");
    EXPECT_EQ(T.OutputFont().Size, 10);
    T.EndPrint();
    EXPECT_EQ(T.TextsOfPage(1), (QStringList{"body", "head", "1 / 3"}));
    EXPECT_EQ(T.TextsOfPage(2), (QStringList{"body", "head", "2 / 3"}));
    EXPECT_EQ(T.PageCounts(), (Tqrv_ArrayOfInteger{2, 2})); // now it is known
    T.BeginPrint("");
    T.PrintTextLF("body");
    EXPECT_EQ(T.GetGlobalPage(), 3);
    EXPECT_EQ(T.CorrectPageText("%spage%spgdelim( / )%scount (m)"), "1 / 2 (m)");
    // Without a known count the delimiter goes too, and the text behind it stays.
    EXPECT_EQ(TZaznam().CorrectPageText("%spage%spgdelim( / )%scount (m)"), "0 (m)");
    T.SetPageCounts({5}); // of a run with one document
    EXPECT_EQ(T.PageCount(), 0);
}

TEST(Output, LinesGoToTheNextPageWhole)
{
    TZaznam T;
    const double Line = T.GetStandardLineHeight();
    // A line that ends exactly at 277 still fits. At 0.1 mm lower it moves on as a whole, which
    // brings "next" from page 2 to page 3.
    T.SetPosition(0, 277 - Line);
    T.PrintTextLF("fits");
    T.PrintTextLF("");
    EXPECT_EQ(T.PositionY, 0); // no page begins with a blank line
    T.PrintTextLF("second");
    T.SetPosition(50, 277 - Line + 0.1);
    T.PrintTextLF("next");
    EXPECT_EQ(T.Find("next").Page, 3);
    EXPECT_TRUE(T.PageContinuous());
    // Centred on this height, the line reaches from 277 - Line to 277 and stays. Printed from the
    // same height downwards it would end half a line too low, so "top" goes to the start of page
    // 4.
    T.PrintTextAt(0, 277 - Line / 2, "middle", TTextAlign::Left, TTextAlignY::Center);
    EXPECT_EQ(T.Find("middle").Page, 3);
    T.PrintTextAt(0, 277 - Line / 2, "top");
    EXPECT_EQ(T.Find("top").Page, 4);
    EXPECT_EQ(T.Find("top").Y, 0);
    T.EndPrint();
    EXPECT_EQ(T.TotalPageCount(), 4);
}

TEST(Output, LinesAreAligned)
{
    TZaznam T;
    const double Width = T.GetTextPrintedWidth("Výkon");
    T.NewLineStartPositionX = 5;
    T.NewLine();
    T.PrintTextLF("Výkon");
    T.PrintTextLF("\x13\x13\x16Výkon");
    T.PrintTextRightLF("Výkon");
    T.PrintTextAt(100, 0, "\x05Vý\x06kon", TTextAlign::Right);
    ASSERT_EQ(T.Texts.size(), 5);
    EXPECT_EQ(T.Texts[0].X, 5);
    EXPECT_NEAR(T.Texts[1].X, (190 - Width) / 2, 1e-6);
    EXPECT_NEAR(T.Texts[2].X, 190 - Width, 1e-6);
    EXPECT_NEAR(T.Texts[4].X, 100 - T.GetTextPrintedWidth("kon"), 1e-6); // the bold part before it is wider
    EXPECT_LT(T.Texts[3].X, 100 - Width);

    T.PrintTextLF("a\x01z");
    EXPECT_EQ(T.Lines.size(), 1);
    EXPECT_EQ(T.Texts.size(), 5);

    // A font shrinks by whole points, down to the smallest one.
    T.PrintTextLF("Ventilátorová komora", TTextAlign::Right,
                  T.GetTextPrintedWidth("Ventilátorová komora") * 0.75, 4);
    // Three quarters of the width would need 7.5 points, so the font goes down to 7 and the text
    // takes 0.7 of its full width. With room for 1 mm it stops at the given 6 points and runs past
    // that room.
    EXPECT_NEAR(190 - T.Texts.back().X, T.GetTextPrintedWidth("Ventilátorová komora") * 0.7, 0.1);
    T.PrintTextLF("Ventilátorová komora", TTextAlign::Right, 1, 6);
    EXPECT_NEAR(190 - T.Texts.back().X, T.GetTextPrintedWidth("Ventilátorová komora") * 0.6, 0.1);
    EXPECT_EQ(T.OutputFont().Size, 10);
}

TEST(Output, Paragraphs)
{
    const QString Text = "Jednotka má průtok vzduchu 3 600 m³/h.\r\n\rDruhý odstavec";
    TZaznam T;
    const TParagraph Margins = {
        .LevyOkraj1R = 20, .LevyOkraj = 10, .PravyOkraj = 20 + T.GetTextPrintedWidth("Jednotka má")};
    std::vector<TParagraphLine> Lines;
    const double Height = T.GetTextPrintedHeight(Text, Margins, &Lines);
    T.PrintParagraph(Text, Margins);
    EXPECT_EQ(T.TextsOfPage(1),
              (QStringList{"Jednotka má", "průtok vzduchu", "3 600 m³/h.", "Druhý", "odstavec"}));
    EXPECT_EQ(T.Texts[0].X, 20);
    EXPECT_EQ(T.Texts[1].X, 10);
    EXPECT_NEAR(T.PositionY, Height, 1e-6);
    ASSERT_EQ(Lines.size(), 6); // one is empty
    EXPECT_EQ(Lines.back().Bottom, Height);

    // What runs on below a line is left out, or goes to the next page.
    T.SetPosition(0, 0);
    T.Texts.clear();
    T.PrintParagraph(
        Text, {.LevyOkraj1R = 20, .LevyOkraj = 10, .PravyOkraj = 45, .MaxBottomPos = 1, .TrimIfLarge = true});
    EXPECT_EQ(T.TextsOfPage(1).size(), 1);
    // The flow already stands below 1 mm, so "a" moves to page 2. One letter fills the width of
    // 2.5 mm, and the line after it is again too low, which sends "b" to page 3.
    T.PrintParagraph("a b", {.PravyOkraj = 2.5, .MaxBottomPos = 1});
    EXPECT_EQ(T.Find("a").Page, 2);
    EXPECT_EQ(T.Find("b").Page, 3);

    // Beside other texts: the flow stays.
    T.PrintParagraph("vedle", {.PravyOkraj = 50, .Zarovnani = TTextAlign::Right}, 100);
    EXPECT_NEAR(T.Find("vedle").X, 50 - T.GetTextPrintedWidth("vedle"), 1e-6);
    EXPECT_LT(T.PositionY, 10);
    T.NewPage();
    T.PrintParagraph("první", {.PravyOkraj = 50}, 100); // also when it begins the page
    EXPECT_EQ(T.PositionY, 0);

    // A first word that is too wide begins below the text that stands before it.
    T.SetPosition(0, 0);
    T.PrintParagraph("Ventilátorová", {.LevyOkraj1R = 40, .LevyOkraj = 0, .PravyOkraj = 50});
    EXPECT_GT(T.Find("Ventilátorová").Y, 0);
}

TEST(Output, CountsWhatItDoesNotPrint)
{
    TZaznam T;
    // Pages that are not listed are laid out and counted but not recorded. Find answers page 0 for
    // a text that it does not have.
    T.PrintedPages = {2};
    for (int Page = 1; Page <= 3; ++Page) {
        T.PrintTextLF("text");
        T.PrintTable(0, 10, QStringList{QString::number(Page)}, {.ColumnWidths = {20}});
        T.NewPage();
    }
    T.EndPrint();
    EXPECT_EQ(T.TotalPageCount(), 3);
    EXPECT_EQ(T.Find("1").Page + T.Find("3").Page, 0);
    EXPECT_EQ(T.Find("2").Page, 2);
}

// --- Tables

static QStringList Rows(int ACount)
{
    QStringList Result = {"\x14\x12\x12Název\tCena"};
    for (int i = 1; i <= ACount; ++i)
        Result += QString("Komora %1\t%2").arg(i).arg(i * 100);
    return Result;
}

static Tqrv_Table MakeTable(const QStringList &ARows, double AWidth = 40)
{
    Tqrv_Table Table;
    Table.DefaultFont = {.Name = "Arial", .Size = 10};
    Table.SetContent(ARows, {.ColumnWidths = {AWidth, 30}, .LineWidths = {-1}});
    Table.CalcDimensions();
    return Table;
}

TEST(Output, LongTablesRepeatTheirHead)
{
    TZaznam T;
    Tqrv_Table Table = MakeTable(Rows(130));
    T.PrintTextLF("Ceník");
    T.PrintTable(0, 20, Table, {.DistanceY_After = 3});
    EXPECT_EQ(Table.Printing_ProcessedPageCount, 3);
    EXPECT_EQ(Table.Printing_EndPage, 3);
    EXPECT_EQ(T.PositionY, Table.Printing_Bottom + 3);
    QStringList Found;
    for (int Page = 1; Page <= 3; ++Page) {
        const QStringList Texts = T.TextsOfPage(Page);
        const qsizetype Head = Page == 1 ? 1 : 0;
        EXPECT_EQ(Texts.mid(Head, 2), (QStringList{"Název", "Cena"}));
        Found += Texts.mid(Head + 2);
    }
    QStringList Expected;
    for (const QString &Row : Rows(130).mid(1))
        Expected += Row.split('\t');
    EXPECT_EQ(Found, Expected); // each row once
    for (const auto &Line : T.Lines)
        EXPECT_LE(Line.Y, 277 + 1e-6);

    // The head does not stand alone at the foot of a page, nor does a row that belongs to the next one.
    T.PrintTable(0, 277 - 1.5 * Table.Row(1)->Height, Table, {.MovedPositionY = false});
    // Below the head there would be half a row left on page 3, so the table begins on page 4 and
    // takes pages 4 to 6.
    EXPECT_EQ(Table.Printing_EndPage, 6);
    Table = MakeTable(Rows(4));
    Table.Row(3)->KeepWithNext = true;
    T.NewPage();
    T.PrintTextLF("Ceník");
    T.PrintTable(0, 277 - 3.5 * Table.Row(1)->Height, Table);
    // The room of 3.5 rows holds the head and two more rows. Row 3 is bound to row 4, which no
    // longer fits, so both go on and the next page begins with row 3.
    EXPECT_EQ(Table.Printing_PageRows, std::vector<int>{3});

    // Nor does one that begins too low leave an empty page behind.
    TZaznam Empty;
    Tqrv_Table Short = MakeTable(Rows(1));
    // Two millimetres do not hold the table, but page 1 has nothing on it yet, so the table stays
    // there instead of starting page 2. The four texts are two rows of two cells, with the head
    // printed once.
    Empty.PrintTable(0, 275, Short);
    EXPECT_EQ(Short.Printing_EndPage, 1);
    EXPECT_EQ(Empty.Texts.size(), 4);
}

TEST(Output, RowsTallerThanAPageGoOnWithTheNext)
{
    QStringList Parameters;
    for (int i = 1; i <= 150; ++i)
        Parameters += QString("par%1").arg(i);
    Tqrv_Table Table = MakeTable(Rows(2));
    Table.Cell(2, 1)->Value = Parameters.join('\r');
    Table.CalcDimensions();
    TZaznam T;
    T.PrintTextLF("Ceník");
    T.PrintTable(0, 100, Table);
    EXPECT_EQ(Table.Printing_ProcessedPageCount, 3);
    QStringList Found;
    for (const auto &Text : T.Texts) {
        EXPECT_LT(Text.Y, 277);
        if (Text.Text.startsWith("par"))
            Found += Text.Text;
    }
    EXPECT_EQ(Found, Parameters);
    EXPECT_EQ(T.TextsOfPage(2).first(), "Název");
    EXPECT_EQ(T.TextsOfPage(3).last(), "200"); // the row below it
}

TEST(Output, JoinedRowsTallerThanAPageKeepTheirText)
{
    Tqrv_Table Table = MakeTable(Rows(100));
    // The last row has none below it, so the loop stops before it. Rows 2 to 101 become one cell,
    // whose bottom edge lies far below the page.
    for (int i = 2; i < Table.RowCount(); ++i)
        Table.Cell(i, 1)->MergeToDown = true;
    Table.Cell(2, 1)->AlignmentVertical = TTextAlignY::Bottom;
    Table.CalcDimensions();
    TZaznam T;
    T.PrintTable(0, 0, Table);
    EXPECT_EQ(T.Find("Komora 1").Page, 1);
    EXPECT_LT(T.Find("Komora 1").Y, 277);
}

TEST(Output, CellTextsAreCutAtTheirEdge)
{
    // A centred text loses characters at both ends by turns.
    const std::pair<const char *, const char *> Cases[] = {
        {"\x13\x13\x15", "1234"}, {"\x13\x13\x17", "6789"}, {"\x13\x13\x16", "4567"}};
    // The column has room for four of the nine digits. Aligned left the end is cut, aligned right
    // the beginning, and in the middle 1, 9, 2, 8 and 3 go in turn, which leaves 4567.
    for (const auto &[Alignment, Expected] : Cases) {
        TZaznam T;
        Tqrv_Table Table = MakeTable({QString(Alignment) + "123456789"}, T.GetTextPrintedWidth("1234") + 2.1);
        T.PrintTable(0, 0, Table);
        EXPECT_EQ(T.TextsOfPage(1), QStringList(Expected));
    }
    TZaznam T; // narrower than the room beside its text
    Tqrv_Table Table = MakeTable({"abc\td"}, 1.5);
    T.PrintTable(0, 0, Table);
    EXPECT_EQ(T.TextsOfPage(1), QStringList("d"));
}

TEST(Output, LinesOfTextMayHoldTables)
{
    TZaznam T;
    // The line with 30 and 20 opens a table with columns of these widths, and the one with "after"
    // ends it. The second table has no end, so its row is not printed. The literals are split
    // because a hex escape would take in the digits behind it.
    T.PrintText(QStringList{"before",
                            "\x14\x01"
                            "30\t20\x08"
                            "0\t2",
                            "a\tb",
                            "\x14\x02"
                            "after",
                            "\x14\x01"
                            "30",
                            "lost"});
    EXPECT_EQ(T.TextsOfPage(1), (QStringList{"before", "a", "b", "after"}));
    EXPECT_NEAR(T.Find("b").X, 50 - 2 - T.GetTextPrintedWidth("b"), 1e-6);
    EXPECT_GT(T.Find("after").Y, T.Find("b").Y);
}

// --- Pictures

TEST(Output, PicturesKeepTheirProportions)
{
    TPicture Picture;
    Picture.Bitmap = QImage(200, 100, QImage::Format_RGB32);
    // The picture is twice as wide as high. An edge left out or given as -1 is worked out from the
    // others: a height of 20 gives a width of 40. In a box of 50 x 50 the picture takes 50 x 25
    // and is centred, from 12.5 to 37.5.
    const std::pair<TImagePlace, Tqrv_RectFloat> Cases[] = {
        {{.X1 = 5, .Y1 = 5}, {5, 5, 205, 105}}, // a pixel is a millimetre
        {{.X1 = 5, .Y1 = 5, .X2 = 45}, {5, 5, 45, 25}},
        {{.X1 = 5, .Y1 = 5, .Y2 = 25}, {5, 5, 45, 25}},
        {{.X1 = -1, .Y1 = 5, .X2 = 45, .Y2 = 25}, {5, 5, 45, 25}},
        {{.X1 = 5, .Y1 = -1, .X2 = 45, .Y2 = 25}, {5, 5, 45, 25}},
        {{.X1 = 0, .Y1 = 0, .X2 = 50, .Y2 = 50}, {0, 12.5, 50, 37.5}},
        {{.X1 = 0, .Y1 = 0, .X2 = 50, .Y2 = 10}, {15, 0, 35, 10}},
        {{.X1 = 0, .Y1 = 0, .X2 = 50, .Y2 = 50, .KeepAspectRatio = false}, {0, 0, 50, 50}},
        {{.X1 = 50, .Y1 = 0, .X2 = 40, .Y2 = 10, .KeepAspectRatio = false}, {}},
    };
    TZaznam T;
    for (const auto &[Place, Expected] : Cases)
        EXPECT_EQ(T.PrintImage(Picture, Place), Expected) << Expected.X2;
    EXPECT_EQ(T.PrintImage("/missing.png", {}), Tqrv_RectFloat());
}
