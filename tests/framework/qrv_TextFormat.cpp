#include "qrv_TextFormat.h"

#include <gtest/gtest.h>

// Character codes in angle brackets, so that the codes can be read here.
static QString Coded(const char *AText)
{
    return DecodeCodeGroups(AText, "<", 0);
}

TEST(TextFormat, ReadsCodesUpToTheirLastCharacter)
{
    const std::tuple<const char *, int, int> Cases[] = {
        {"<5>a", fcBoldOn, 1},
        {"<21><20><21><22>a", fcFontSize, 4},
        {"<21><21><22>ab", fcFontSize, 3}, // a digit is missing; the letters are text
        {"<22><20><20><20>a", 22, 4},
        {"<19><16>a", 1916, 2},
        {"<19><20><15>a", 1920, 2}, // a continued table cell
        {"<19><20><23><15>a", fcWebStart, 4},
        {"<19><20><23><16>a", fcLinkEnd, 4},
        {"<19><23><17>a", fcEmailStart, 3},
        {"<19><28><20><20><20><20><20><20><20><22><25><25>1", fcColor, 12},
        {"<19><19><28><20><20><20><20><20><20><20><22><25><25>1", fcColor, 13},
        {"<19><19>a", 1919, 2},
        {"<19><29><22><23><28>1", fcCharset, 5},
        {"<19><24>a", fcNone, 2},
        {"<19>a", fcNone, 1},
        {"<19>", fcNone, 1},
        {"a", 'a', 1},
        {"ą", 0x105, 1}, // not the 5 of its low byte
        {"", fcNone, 1}};
    for (const auto &[Text, Code, End] : Cases) {
        int Position = 1;
        EXPECT_EQ(ReadFormatCode(Coded(Text), Position), Code) << Text;
        EXPECT_EQ(Position, End) << Text;
    }
}

TEST(TextFormat, CutsRunsAndAppliesTheirCodes)
{
    QString Text = Coded("<5><11><21><20><21><22>Bold<6>") + MakeColorFormatCode(clNavy) +
                   Coded("blue<13><10><19><20><23><15>www.a.cz<19><20><23><16>.<19><23><17>a@b.cz");
    TFont Font;
    TColor Color = clBlack;

    EXPECT_EQ(FormatCodesToFont(Text, Font, Color).Text, "Bold");
    EXPECT_EQ(Font.Style, fsBold | fsUnderline);
    EXPECT_EQ(Font.Size, 12);
    EXPECT_EQ(Color, clBlack);

    EXPECT_EQ(FormatCodesToFont(Text, Font, Color).Text, "blue");
    EXPECT_EQ(Font.Style, fsUnderline);
    EXPECT_EQ(Color, clNavy);

    EXPECT_EQ(FormatCodesToFont(Text, Font, Color).WebAddress, "www.a.cz");
    const TTextRun Dot = FormatCodesToFont(Text, Font, Color);
    EXPECT_EQ(Dot.Text + Dot.WebAddress + Dot.EmailAddress, ".");
    EXPECT_EQ(FormatCodesToFont(Text, Font, Color).EmailAddress, "a@b.cz");
    EXPECT_EQ(Text, "");
}

TEST(TextFormat, CodesHoldNumbers)
{
    EXPECT_EQ(MakeColorFormatCode(RGB(255, 0, 0)),
              Coded("<19><19><28><20><20><20><20><20><20><20><22><25><25>"));
    EXPECT_EQ(DecodeCodeInteger(Coded("<20><21><22>")), 12);
    EXPECT_EQ(DecodeCodeInteger("a"), -1);
    EXPECT_EQ(DecodeCodeInteger(Coded("<29><29><29><29><29><29><29><29><29><29>")), -1); // too large
    EXPECT_EQ(DecodeCodeDigits("a"), 0);
    int Length = 0;
    EXPECT_EQ(DecodeCodeReal(Coded("<19><19><30><20><21><22><25><20>x"), &Length), 12.5);
    EXPECT_EQ(Length, 8);
}

TEST(TextFormat, BecomesHtml)
{
    const std::pair<const char *, const char *> Cases[] = {
        {"<5>a<6> <7>b<8> <11>c<12><13><10>", "<b>a</b> <i>b</i> <u>c</u><br>"},
        {"a<13>b<10>c<13><10>d<13><13>", "a<br>b<br>c<br>d<br><br>"}, // editor, plain text, both
        {"č 😀 <60>p> &", "&#269; &#128512; <p> &"},
        {"a|b <19><20><23><15>Web|www.a.cz<19><20><23><16>.", "a|b <a href=\"www.a.cz\">Web</a>."}};
    for (const auto &[Text, Html] : Cases)
        EXPECT_EQ(FormatCodesToHtml(Coded(Text)), Html) << Text;

    const QString NoTarget = Coded("<19><20><23><15>Web<19><20><23><16>");
    const QString Link = Coded("<19><20><23><15>W|w<19><20><23><16>");
    EXPECT_EQ(FormatLinksToHtml(NoTarget + Link), NoTarget + "<a href=\"w\">W</a>");
}

TEST(TextFormat, BecomesRtf)
{
    const std::tuple<const char *, TRtfOptions, QByteArray> Cases[] = {
        {"<5>a<6> b<7><8>", {}, "\\b1 a\\b0  b\\i1\\i0"},
        {"č<13>x", {}, "\\u269 \\par x"},
        {"č", {.ExtraBlank = true}, "\\u269  "},
        {"<5>a<13>b<13>c", {.CloseAtParagraph = true}, "\\b1 a\\par\\b0 b\\par c"},
        {"a",
         {.DocumentFont = "Arial"},
         "{\\rtf1\\ansi\\deff0{\\fonttbl{\\f0\\fnil\\fcharset0 Arial;}}\ra}"}};
    for (const auto &[Text, Options, Rtf] : Cases)
        EXPECT_EQ(FormatCodesToRtf(Coded(Text), Options), Rtf) << Text;
}

TEST(TextFormat, LaysTablesOutInColumns)
{
    const std::vector<TTextColumn> Columns = {{4}, {3, TTextAlign::Right}, {3, TTextAlign::Center}};
    EXPECT_EQ(FormatTableText({Coded("<1>-"), "a\t12\tx", Coded("b<13>2\t<5>3\t")}, Columns),
              QStringList({"----------", "a    12 x ", "b     3   ", "2         "}));

    // Only a marked cell covers its neighbours.
    EXPECT_EQ(FormatTableText({Coded("<20><16><15>heading\t\tx"), "heading\t1\tx"}, Columns),
              QStringList({"heading x ", "heading  1 x "}));
}

TEST(TextFormat, EscapesSurviveStorage)
{
    const TCharSet Controls = TCharSet::Range(0, 9) | TCharSet::Range(11, 12) | TCharSet::Range(14, 31);
    for (const char *Text : {"a<5>b<13><10>c<0>", "<60>#<60>13>", "#<60>b", "##<60>", "#<5>", "#<35><60>35>"})
        EXPECT_EQ(DecodeCharEscapes(EncodeCharEscapes(Coded(Text), Controls)), Coded(Text)) << Text;

    const std::pair<const char *, QString> Cases[] = {
        {"a#<9>b", "a\tb"}, {"pipe #<b> 5", "pipe #<b> 5"},       {"#<", "#<"},          {"#<12", "#<12"},
        {"#<>", "#<>"},     {"#<99999999999>", "#<99999999999>"}, {"#<35><13>", "#<13>"}};
    for (const auto &[Text, Decoded] : Cases)
        EXPECT_EQ(DecodeCharEscapes(Text), Decoded) << Text;
}
