/*
 * Checks the functions that cut texts into tokens and that turn text into numbers and back,
 * largely by tables of input and expected result. Bad input has a defined answer too: a token that
 * does not exist is empty, and a text that is no number reads as 0. The default decimal sign is a
 * global variable, which the last test changes and sets back.
 */
#include "qrv_StringBaseUtils.h"

#include <gtest/gtest.h>

TEST(Texts, CutsTokens)
{
    // CutToken shortens the text it is given, so the lambda works on its own copy. The call needs
    // a statement of its own because Text must be read after it. The result shows the token, then
    // the rest.
    const auto Cut = [](QString Text, const QString &Delimiter, TCutOptions Options = {}) {
        const QString Token = CutToken(Text, Delimiter, Options);
        return Token + " : " + Text;
    };
    // One delimiter is used up for each cut, so the second one of "a;;b" begins the rest.
    EXPECT_EQ(Cut("a;;b", ";"), "a : ;b");
    EXPECT_EQ(Cut(";b", ";"), " : b");
    // Without a delimiter the whole text is the token and nothing is left, so a loop that cuts
    // until the text is empty comes to an end.
    EXPECT_EQ(Cut("b", ";"), "b : ");
    EXPECT_EQ(Cut("a, b, c", ", "), "a : b, c");
    EXPECT_EQ(Cut("a;b;c", ";", {.FromEnd = true}), "c : a;b");
    EXPECT_EQ(Cut("\"x;y\";z", ";", {.Quoted = true}), "x;y : z");
    // Inside quotes a delimiter is ordinary text and a doubled quote stands for one. The enclosing
    // quotes are removed.
    EXPECT_EQ(Cut("\"3\"\" x;y\";z", ";", {.Quoted = true}), "3\" x;y : z");
    EXPECT_EQ(Cut("a;\"x;y\"", ";", {.Quoted = true, .FromEnd = true}), "x;y : a");
    // A quote that is never closed stays in the token, and the delimiter after it does not cut.
    EXPECT_EQ(Cut("\"a;b", ";", {.Quoted = true}), "\"a;b : ");
    EXPECT_EQ(Cut("a;b", ""), "a;b : ");
}

TEST(Texts, FindsAndReplacesTokens)
{
    // Tokens count from 1, or from -1 at the end. For 0 and for numbers beyond either end the
    // result is empty. In "a." the last token is the empty one after the dot.
    const std::tuple<const char *, int, const char *> Cases[] = {
        {"a.b.c", 1, "a"}, {"a.b.c", 3, "c"}, {"a.b.c", -1, "c"}, {"a.b.c", -3, "a"}, {"a.b.c", -4, ""},
        {"a.b", 3, ""},    {"a.b", 0, ""},    {"a.", -1, ""},     {"", 1, ""}};
    for (const auto &[Text, N, Token] : Cases)
        EXPECT_EQ(GetNthToken(Text, N, "."), Token) << Text << ' ' << N;

    EXPECT_EQ(ReplaceNthToken("a;b;c", 2, ";", "X"), "a;X;c");
    EXPECT_EQ(ReplaceNthToken("a;b;", 1, ";", "X"), "X;b;");
    // Missing tokens are added empty: X as the fourth token after "a" needs three delimiters. An
    // empty text counts as one empty token, so X as the second needs one.
    EXPECT_EQ(ReplaceNthToken("a", 4, ";", "X"), "a;;;X");
    EXPECT_EQ(ReplaceNthToken("", 2, ";", "X"), ";X");
    EXPECT_EQ(ReplaceNthToken("a;b", 0, ";", "X"), "a;b");
}

TEST(Texts, ReadNumbersAsPeopleWriteThem)
{
    // Comma and dot are both decimal signs, but not together in one number. Spaces and enclosing
    // quotes are ignored, and dashes may stand in for the decimals. What is not a finite number
    // gives 0, just as a written zero does; IsValidNumber can tell the two apart.
    const std::pair<const char *, double> Reals[] = {{"1,5", 1.5},
                                                     {"1.5", 1.5},
                                                     {" 1 234,50 ", 1234.5},
                                                     {"12,--", 12},
                                                     {"12.-", 12},
                                                     {"1,234.5", 0},
                                                     {"\"7,25\"", 7.25},
                                                     {"-3", -3},
                                                     {"+3", 3},
                                                     {"1e3", 1000},
                                                     {".5", 0.5},
                                                     {"5.", 5},
                                                     {"", 0},
                                                     {"abc", 0},
                                                     {"nan", 0},
                                                     {"inf", 0},
                                                     {"0x10", 0},
                                                     {"+-5", 0},
                                                     {"1e999", 0},
                                                     {"12 mm", 0}};
    for (const auto &[Text, Value] : Reals)
        EXPECT_EQ(TextToReal(Text), Value) << Text;

    // A text with decimals is refused, not rounded. The last two cases are the largest 64-bit
    // value and the one after it, which no longer fits and gives 0.
    const std::pair<const char *, qint64> Integers[] = {{" 1 000 ", 1000},
                                                        {"1.5", 0},
                                                        {"1,5", 0},
                                                        {"-12", -12},
                                                        {"\"8\"", 8},
                                                        {"", 0},
                                                        {"9223372036854775807", INT64_MAX},
                                                        {"9223372036854775808", 0}};
    for (const auto &[Text, Value] : Integers)
        EXPECT_EQ(TextToInteger(Text), Value) << Text;

    using enum TNumberKind;
    // Whole goes by the value and not by the spelling: 3,0 passes and 3,5 does not.
    const std::tuple<const char *, TNumberKind, bool> Kinds[] = {{"-3", WholeNotNegative, false},
                                                                 {"3,0", Whole, true},
                                                                 {"3,5", Whole, false},
                                                                 {"-3", Whole, true},
                                                                 {"-0,5", NotNegative, false},
                                                                 {"0", NotNegative, true},
                                                                 {"-0,5", Any, true},
                                                                 {"", Any, false},
                                                                 {"nan", Any, false},
                                                                 {"inf", Any, false}};
    for (const auto &[Text, Kind, Valid] : Kinds)
        EXPECT_EQ(IsValidNumber(Text, Kind), Valid) << Text;
}

TEST(Texts, WriteWholeNumbers)
{
    // Width is a minimum that includes the sign: a positive one pads with blanks, a negative one
    // with zeros after the sign. With Thousands the text can become longer than that: -1234 at
    // width 8 takes ten characters. EmptyForOne drops the suffix as well, and Plus marks positive
    // numbers but not 0.
    const std::tuple<qint64, TNumberFormat, const char *> Cases[] = {
        {1234567, {}, "1234567"},
        {7, {.Width = -3}, "007"},
        {-7, {.Width = -3}, "-07"},
        {-7, {.Width = 4}, "  -7"},
        {12345, {.Width = 3}, "12345"},
        {1234567, {.Thousands = " "}, "1 234 567"},
        {-123456, {.Thousands = " "}, "-123 456"},
        {-1234, {.Width = 8, .Thousands = "."}, "    -1.234"},
        {1, {.Suffix = " ks", .EmptyForOne = true}, ""},
        {5, {.Suffix = " ks", .EmptyForOne = true}, "5 ks"},
        {5, {.Plus = true}, "+5"},
        {0, {.Plus = true}, "0"}};
    for (const auto &[Value, Format, Text] : Cases)
        EXPECT_EQ(IntegerToText(Value, Format), Text);
}

TEST(Texts, WriteReals)
{
    // Negative Decimals are an upper limit: -6 writes 2.5 without trailing zeros, while the zeros
    // of 100 stay. Rounding can carry into the whole part, as 9.996 to 10.00. An empty Separator
    // means the default one.
    const std::tuple<double, int, TNumberFormat, const char *> Cases[] = {
        {1.5, 2, {}, "1.50"},
        {2.5, -6, {}, "2.5"},
        {3, -6, {}, "3"},
        {100, -2, {}, "100"},
        {0, -2, {}, "0"},
        {0.125, 2, {}, "0.13"}, // halves go away from zero
        {-0.125, 2, {}, "-0.13"},
        {2.5, 0, {}, "3"},
        {2.675, 2, {}, "2.68"}, // stored as 2.67499999999999982
        {9.996, 2, {}, "10.00"},
        {0.996, 2, {}, "1.00"},
        {0.5, 0, {}, "1"},
        {0.05, 0, {}, "0"},
        {0.004, 2, {}, "0.00"},
        {-0.004, 2, {}, "0.00"}, // no "-0.00"
        {1e21, 1, {}, "1000000000000000000000.0"},
        {1e-7, 8, {}, "0.00000010"},
        {-1.5, 1, {.Width = -6}, "-001.5"},
        {1.5, 1, {.Width = 6}, "   1.5"},
        {1234567.891, 2, {.Separator = ",", .Thousands = " "}, "1 234 567,89"},
        {-123456, 0, {.Thousands = " "}, "-123 456"},
        {1.5, 1, {.Separator = ""}, "1.5"},
        {1, 2, {.EmptyForOne = true}, ""},
        {5, 0, {.Suffix = " %", .Plus = true}, "+5 %"}};
    for (const auto &[Value, Decimals, Format, Text] : Cases)
        EXPECT_EQ(RealToText(Value, Decimals, Format), Text) << Value;

    // This is global, so it is set back at the end; otherwise later tests in the same run would
    // get commas. A Separator in the format takes precedence over it.
    NumberTextDecimalSeparator = ',';
    EXPECT_EQ(RealToText(1.5, 2), "1,50");
    EXPECT_EQ(RealToText(1.5, 2, {.Separator = "."}), "1.50");
    NumberTextDecimalSeparator = '.';
}
