/*
 * Checks how MakeFlow turns recorded pages, where texts have fixed places, into sections of
 * paragraphs and tables for a word processor. A test prints into TTokStranek and then calls Lines,
 * which ends the report; that leads to FMakeFile, which stores the result in Sections. So Lines
 * has to come before Sections is read. The strings it returns show order, tabs and page breaks,
 * while heights and positions are read from Sections in twips.
 */
#include "OutputFlow.h"

#include <gtest/gtest.h>
#include <QTemporaryDir>

namespace {

// Keeps the flow of a report.
class TTokStranek : public TOutputFile {
public:
    TTokStranek() : TOutputFile(okWord)
    {
        FileNames = {FFolder.filePath("flow")};
        BeginPrint("");
        SetBorders(10, 10, 10, 10); // the body is 190 x 277 mm
        SetFont("Arial", 10);
    }

    // Ends the report. Texts with "|" for a tab, "=" where a page begins and "#" for a table.
    QStringList Lines()
    {
        EXPECT_TRUE(EndPrint());
        QStringList Result;
        for (const TFlowSection &Section : Sections) {
            for (const auto &Item : Section.Body) {
                const auto *Paragraph = std::get_if<TFlowParagraph>(&Item);
                QString Line = !Paragraph ? "#" : Paragraph->IsNewPage ? "=" : "";
                for (const TFlowText &Text : Paragraph ? Paragraph->Texts : std::vector<TFlowText>()) {
                    Line += Text.Tab > 0 ? "|" : "";
                    for (const TFormattedRun &Run : Text.Runs)
                        Line += TextWithoutFields(Run.Text);
                }
                // Empty paragraphs are left out, so the distances they make do not show. One that
                // begins a page still appears as "=".
                if (!Line.isEmpty())
                    Result += Line;
            }
            Result += "--";
        }
        return Result;
    }

    // FMakeFile is const in the base class and still has to store its result here.
    mutable std::vector<TFlowSection> Sections;

protected:
    QByteArray FMakeFile(const std::vector<TRecordedPage> &APages) const override
    {
        Sections = MakeFlow(APages);
        return "flow";
    }

private:
    QTemporaryDir FFolder;
};

// A paragraph counts as one line, so the sum is too small for one that the word processor wraps.
int HeightOf(const TFlow &AFlow)
{
    int Height = 0;
    for (const auto &Item : AFlow)
        if (const auto *Table = std::get_if<TFlowTable>(&Item))
            for (const TFlowRow &Row : Table->Rows)
                Height += Row.Height;
        else
            Height += std::get<TFlowParagraph>(Item).LineHeight;
    return Height;
}

} // namespace

TEST(OutputFlow, RowsStayWholeWhereColumnsAreNotLevel)
{
    TTokStranek T;
    T.PrintTextRotate90(0, 20, "zima", TTextAlign::Left, TTextAlignY::Bottom);
    for (int i = 0; i < 3; ++i) {
        const QString Row = QString::number(i);
        T.SetFont(7);
        // In 7 points a line is about 2.8 mm high, so d0 reaches from 11.2 to 14.0, past the start
        // of a1 at 13.8. It still belongs to the row of a0, where the texts stand by their place
        // and not in the order of printing.
        T.PrintTextAt(105, 11.2 + 4 * i, "d" + Row); // the right column is a little lower
        T.PrintTextAt(74, 10 + 4 * i, "b" + Row, TTextAlign::Right);
        T.PrintTextAt(75, 10 + 4 * i, "c" + Row);
        T.SetFont(9);
        T.PrintTextAt(20, 9.8 + 4 * i, "a" + Row);
    }
    EXPECT_EQ(T.Lines(), (QStringList{"zima|a0|b0|c0|d0", "|a1|b1|c1|d1", "|a2|b2|c2|d2", "--"}));
    const auto &Line = std::get<TFlowParagraph>(T.Sections[0].Body.back());
    EXPECT_EQ(Line.Texts[0].Tab, MmToTwips(20));
    EXPECT_EQ(Line.Texts[1].Tab, MmToTwips(74)); // grows to the left when it is changed
    EXPECT_EQ(Line.Texts[1].TabAlign, TTextAlign::Right);
    EXPECT_NEAR(HeightOf(T.Sections[0].Body), MmToTwips(9.8 + 8 + 3.6), 20); // in 9 points a line has 3.6 mm
}

TEST(OutputFlow, PagesBreakWhereTheReportHasBrokenThem)
{
    TTokStranek T;
    T.PageFooterProc = [](TOutput &AOutput) { AOutput.PrintTextLF("%spage%spgdelim( / )%scount"); };
    T.FooterHeight = 7;
    T.PrintTextLF("first");
    T.NewPage();
    T.PrintTextLF("second");
    for (int i = 0; i < 64; ++i)
        T.PrintTextLF("text"); // a page has room for 63 of 4.2 mm and one more
    // The page that filled up by itself gets no mark, as the 64 texts all come out without "=".
    // This break is asked for by the report and has to be kept, so "block" has one.
    T.TestNewPage(T.PositionY, 265);
    T.PrintTextLF("block");
    T.PrintRectangle(0, 0, 10, 10);
    T.NewPage();
    T.PrintRectangle(0, 0, 10, 10); // a page without texts
    // The new orientation starts a new section, which begins a page by itself, so "wide" has no
    // "=".
    T.SetPaperOrientation(poLandscape);
    T.PrintTextLF("wide");
    QStringList Lines = T.Lines();
    EXPECT_EQ(Lines.removeAll("text"), 64);
    EXPECT_EQ(Lines, (QStringList{"first", "=second", "=block", "=", "--", "wide", "--"}));

    ASSERT_EQ(T.Sections.size(), 2);
    const TFlowSection &Wide = T.Sections[1];
    EXPECT_TRUE(Wide.IsLandscape);
    EXPECT_EQ(Wide.Width, MmToTwips(297));
    EXPECT_EQ(HeightOf(Wide.Footer) + Wide.FooterBottom, Wide.Bottom);
    const auto &Footer = std::get<TFlowParagraph>(Wide.Footer[0]);
    const std::vector<TFlowPiece> Pieces = SplitPageFields(Footer.Texts[0].Runs[0].Text);
    ASSERT_EQ(Pieces.size(), 3);
    EXPECT_EQ(Pieces[0].Field, TPageField::Page);
    EXPECT_EQ(Pieces[1].Text, " / ");
    EXPECT_EQ(Pieces[2].Field, TPageField::Count);
}

TEST(OutputFlow, ParagraphsAreWrappedByTheWordProcessor)
{
    TTokStranek T;
    const QString Text = "Jednotka je určena pro větrání kuchyně a jídelny s průtokem 3 600 m³/h.";
    T.PrintParagraph(Text, {.LevyOkraj1R = 5, .LevyOkraj = 10, .PravyOkraj = 60});
    T.PrintParagraph(Text, {.PravyOkraj = 60, .RTF_SeparateStrings = true});
    const QStringList Lines = T.Lines();
    EXPECT_EQ(Lines.first(), Text);
    // The first text is one paragraph. The second keeps its three printed lines because of
    // RTF_SeparateStrings, and "--" closes the section.
    EXPECT_EQ(Lines.size(), 1 + 3 + 1);
    EXPECT_EQ(Lines.mid(1, 3).join(' '), Text);
    // The indent counts from the edge of the body: it is 5, not the 5 - 10 that it would be from
    // LevyOkraj.
    EXPECT_EQ(std::get<TFlowParagraph>(T.Sections[0].Body[0]).FirstIndent, MmToTwips(5));
}

// Lines end behind signs too, where the text has no blank, or has one.
TEST(OutputFlow, WrappedTextsGetNoOtherBlanks)
{
    const QString Text = "Filtr G4,F7/ F9 EC-motor - 400 V,AC/DC";
    TTokStranek T;
    QStringList Expected;
    // Fourteen widths move the line ends about. Put together again, the text must not gain a blank
    // behind "G4," or lose the one behind "F7/".
    for (int Width = 8; Width <= 60; Width += 4) {
        T.PrintParagraph(Text, {.PravyOkraj = double(Width)});
        Expected += Text;
    }
    Tqrv_Table Table;
    T.SetTable(Table);
    Table.DefaultWordWrap = true;
    Table.SetContent({Text}, {.ColumnWidths = {20}, .TotalWidth = 20});
    Table.CalcDimensions();
    T.PrintTable(0, T.PositionY, Table);
    // Zero width spaces (U+200B) may stand where a line can end behind a sign, so they are taken
    // out before comparing.
    EXPECT_EQ(T.Lines().replaceInStrings(QChar(0x200B), ""), Expected + QStringList({"#", "--"}));

    const auto IsTable = [](const auto &AItem) { return std::holds_alternative<TFlowTable>(AItem); };
    const TFlow &Flow = T.Sections[0].Body;
    const auto &Cell =
        std::get<TFlowTable>(*std::find_if(Flow.begin(), Flow.end(), IsTable)).Rows[0].Cells[0];
    ASSERT_GT(Cell.Cell->Lines.size(), 2);
    EXPECT_EQ(QString(Cell.Paragraphs[0].Texts[0].Runs[0].Text).remove(QChar(0x200B)), Text);
}

// All pages of a section get the room that the fullest needs.
TEST(OutputFlow, AFullPageLeavesTheOthersTheirBreaks)
{
    TTokStranek T;
    while (T.Page() < 2)
        T.PrintTextLF("text");
    // Ten lines of 10 points at 2.5 mm overlap on paper and need more height one below the other.
    // With the room that this page needs, page 1 could draw "text" back from page 2, so its break
    // has to be written out.
    for (int i = 0; i < 10; ++i)
        T.PrintTextAt(0, 250 + 2.5 * i, "dense");
    const QStringList Lines = T.Lines();
    EXPECT_EQ(Lines.count("=text"), 1);
    EXPECT_EQ(Lines.count("dense"), 10);
}

// The paragraph behind a table that fills the last page must not begin an empty one.
TEST(OutputFlow, AFullLastPageIsTheLast)
{
    const auto Print = [](TTokStranek &T, double AY) {
        T.PrintTable(0, AY, {"a\tb"}, {.ColumnWidths = {60, 30}, .TotalWidth = 90});
        T.Lines();
        return T.Sections[0];
    };
    TTokStranek Measured, Full;
    const TFlowSection First = Print(Measured, 100);
    // The first output measures the row, because a table that is to end just above the foot needs
    // its height before it is placed.
    const double Height = std::get<TFlowTable>(First.Body[1]).Table->Row(1)->Height;
    const TFlowSection Section = Print(Full, 277 - Height - 0.36); // the paragraph has 0.35 mm
    const int Body = Section.Height - Section.Top - Section.Bottom;
    EXPECT_GT(Body - HeightOf(Section.Body), 20 + 4); // the line above a footer, and rounded rows
}

TEST(OutputFlow, TablesKeepTheirRows)
{
    TTokStranek T;
    QStringList Rows = {"\x01", "\x14\x12\x12Název\tCena", "\x01"};
    for (int i = 0; i < 100; ++i)
        Rows += "komora\t1 250";
    T.PrintTextLF("above");
    T.PrintTable(0, T.PositionY, Rows, {.ColumnWidths = {60, 30}, .TotalWidth = 90});
    T.PrintTable(0, T.PositionY, {"a\tb"}, {.ColumnWidths = {60, 30}, .TotalWidth = 90});
    T.PrintTextLF("below");
    EXPECT_EQ(T.Lines(), (QStringList{"above", "#", "#", "below", "--"}));
    const auto &Table = std::get<TFlowTable>(T.Sections[0].Body[1]);
    // The two "\x01" entries stand for drawn lines and make no rows, which leaves the head and 100
    // others. Rows counts from 0 and Table->Row from 1, so Rows[1] to Rows[100] are Row(2) to
    // Row(101).
    ASSERT_EQ(Table.Rows.size(), 101);
    EXPECT_TRUE(Table.Rows[0].IsHeader);
    EXPECT_FALSE(Table.Rows[1].IsHeader);
    EXPECT_EQ(Table.Rows[5].Cells[1].Right, MmToTwips(90));
    // Their texts make them as high as in the report, so that pages end with the same one.
    int Height = 0;
    for (int i = 1; i < 101; ++i)
        Height += Table.Rows[i].Cells[0].Paragraphs[0].LineHeight + Table.Rows[i].Cells[0].BottomMargin;
    EXPECT_NEAR(Height, MmToTwips(Table.Table->Row(101)->Bottom - Table.Table->Row(2)->Top), 20);
}
