/*
 * Tests of text helpers: cutting and replacing tokens, reading and writing numbers and dates,
 * searching, padding, quoting and encoding. Tables of inputs and expected results cover the
 * functions with many cases, and single calls cover the rest. Positions in texts are counted from
 * 1, and 0 means not found. NumberTextDecimalSeparator is state shared by the whole process, so
 * the test that changes it has to put it back.
 */
#include "qrv_StringBaseUtils.h"

#include <gtest/gtest.h>

TEST(Texts, CutsTokens)
{
    // Text is taken by value because CutToken shortens the text it is given. The token is stored
    // first, as the order in which operands of + are evaluated is not fixed and the rest must be
    // read after the cut.
    const auto Cut = [](QString Text, const QString &Delimiter, TCutOptions Options = {}) {
        const QString Token = CutToken(Text, Delimiter, Options);
        return Token + " : " + Text;
    };
    // One cut removes one delimiter, so the second ";" stays and the next token would be empty.
    // Without a delimiter the whole text is the token and nothing remains.
    EXPECT_EQ(Cut("a;;b", ";"), "a : ;b");
    EXPECT_EQ(Cut(";b", ";"), " : b");
    EXPECT_EQ(Cut("b", ";"), "b : ");
    EXPECT_EQ(Cut("a, b, c", ", "), "a : b, c");
    EXPECT_EQ(Cut("a;b;c", ";", {.FromEnd = true}), "c : a;b");
    EXPECT_EQ(Cut("\"x;y\";z", ";", {.Quoted = true}), "x;y : z");
    // Delimiters inside quotes don't cut, the outer quotes go, and a doubled quote becomes a
    // single one. An opening quote without its partner stays in the token, which then runs to the
    // end of the text.
    EXPECT_EQ(Cut("\"3\"\" x;y\";z", ";", {.Quoted = true}), "3\" x;y : z");
    EXPECT_EQ(Cut("a;\"x;y\"", ";", {.Quoted = true, .FromEnd = true}), "x;y : a");
    EXPECT_EQ(Cut("\"a;b", ";", {.Quoted = true}), "\"a;b : ");
    EXPECT_EQ(Cut("a;b", ""), "a;b : ");
}

TEST(Texts, FindsAndReplacesTokens)
{
    // Tokens count from 1, or from the end with negative numbers. Zero and numbers beyond either
    // end give an empty text, as does the empty token behind a final delimiter.
    const std::tuple<const char *, int, const char *> Cases[] = {
        {"a.b.c", 1, "a"}, {"a.b.c", 3, "c"}, {"a.b.c", -1, "c"}, {"a.b.c", -3, "a"}, {"a.b.c", -4, ""},
        {"a.b", 3, ""},    {"a.b", 0, ""},    {"a.", -1, ""},     {"", 1, ""}};
    for (const auto &[Text, N, Token] : Cases)
        EXPECT_EQ(GetNthToken(Text, N, "."), Token) << Text << ' ' << N;

    EXPECT_EQ(ReplaceNthToken("a;b;c", 2, ";", "X"), "a;X;c");
    EXPECT_EQ(ReplaceNthToken("a;b;", 1, ";", "X"), "X;b;");
    // A token beyond the end is made by adding delimiters: the fourth of "a" needs three. Number 0
    // changes nothing.
    EXPECT_EQ(ReplaceNthToken("a", 4, ";", "X"), "a;;;X");
    EXPECT_EQ(ReplaceNthToken("", 2, ";", "X"), ";X");
    EXPECT_EQ(ReplaceNthToken("a;b", 0, ";", "X"), "a;b");
}

TEST(Texts, ReadNumbersAsPeopleWriteThem)
{
    // Comma and point both serve as the decimal sign, but not together: "1,234.5" is refused.
    // Blanks may group digits, and dashes may stand for the decimals of a price. What cannot be
    // read as a whole gives 0, also "nan", "inf" and hexadecimal numbers, which the C library
    // would accept.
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

    EXPECT_EQ(TextToReal({}), 0);

    // No-break spaces group digits like plain ones. A broken number gives 0 and is not cut to its
    // whole part, and one more than the 64-bit maximum gives 0 instead of wrapping round.
    const std::pair<const char *, qint64> Integers[] = {
        {" 1 000 ", 1000},
        {"1\u00A0234\u202F567", 1234567}, // from a spreadsheet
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
    // Tells a real 0 from a text that cannot be read, which the value 0 alone does not. "3,0" is
    // whole by its value, and an empty text is no number of any kind.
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
    // A negative width pads with zeros and a positive one with blanks. The sign takes up a place,
    // so -7 in three places is "-07". Longer numbers are not cut. EmptyForOne drops the suffix
    // along with the 1, and Plus leaves zero without a sign.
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
    // Negative decimals mean at most that many, so final zeros of the fraction go, while those of
    // 100 stay. Rounding follows the number as it is written and not its stored value, hence 2.68.
    // Carrying may add a digit, as 9.996 becomes 10.00. An empty separator falls back to the
    // default one and is not left out.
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

    // The checks are EXPECT and not ASSERT, so the line that restores the point is reached even if
    // one fails. A separator given in the format goes before this setting.
    NumberTextDecimalSeparator = ',';
    EXPECT_EQ(RealToText(1.5, 2), "1,50");
    EXPECT_EQ(RealToText(1.5, 2, {.Separator = "."}), "1.50");
    NumberTextDecimalSeparator = '.';
}

TEST(Texts, FindItemsOfLists)
{
    // Keys match without regard to case, and blanks around key and value are dropped. In quotes a
    // value may contain the delimiter.
    EXPECT_EQ(GetDelimitedValue("HP=1; hmotnost = 12,5 ;HP=3", "HMOTNOST"), "12,5");
    EXPECT_EQ(GetDelimitedValue("A=\"x;y\";B=\"3\"\" x\"", "b"), "3\" x");
    EXPECT_EQ(GetDelimitedValue("A:1|B:2", "B", {.Items = "|", .Keys = ":"}), "2");
    EXPECT_EQ(GetDelimitedValue("A=1", "C"), "");

    EXPECT_TRUE(ContainsAnyItem("KV; kh ", "x;KH", ";"));
    EXPECT_FALSE(ContainsAnyItem("KV;KH", "x;y", ";"));
    EXPECT_FALSE(ContainsAnyItem("KV;KH", "kh", ";", {.CaseSensitive = true}));
    // The second text is one item here, "KV;KH", and the first list has no such item.
    EXPECT_FALSE(ContainsAnyItem("KV;KH", "KV;KH", ";", {.SplitSecond = false}));
    EXPECT_FALSE(ContainsAnyItem("ČÍ", "čí", ";")); // accented letters keep their case

    // The literal is split because "\x135" would be read as one hex escape. The value ends at the
    // next control character, \x01, which stays in the text even when marker and value are
    // deleted.
    QString Text = "a\x13"
                   "5 mm\x01 b";
    EXPECT_EQ(TakeValueAfterMarker(Text, "\x13"), "5 mm");
    EXPECT_EQ(TakeValueAfterMarker(Text, "\x13", {.DeleteMarker = true, .DeleteValue = true}), "5 mm");
    EXPECT_EQ(Text, "a\x01 b");
    EXPECT_EQ(TakeValueAfterMarker(Text, "\x13"), "");

    // The delimiter appears only between two texts that are not empty.
    EXPECT_EQ(AppendWithDelimiter("a", "b", " - "), "a - b");
    EXPECT_EQ(AppendWithDelimiter("", "b", " - "), "b");
    EXPECT_EQ(JoinWithSeparator("a", "", " - "), "a");
}

TEST(Texts, SearchAndCount)
{
    EXPECT_EQ(PosFrom("a", "banana"), 2);
    EXPECT_EQ(PosFrom("a", "banana", 3), 4);
    // A start behind the end finds nothing here, while PosFromCase with a start of 99 still
    // reports the last letter.
    EXPECT_EQ(PosFrom("a", "banana", 7), 0);
    EXPECT_EQ(PosFrom("", "banana"), 0);
    EXPECT_EQ(PosFromCase("ANA", "banana", 3), 4);
    EXPECT_EQ(PosFromCase("A", "banana", 99), 6);
    EXPECT_EQ(PosFromCase("ANA", "banana", 1, Qt::CaseSensitive), 0);
    // The result is the place of the match's last letter: the last "an" takes up 4 and 5, so it is
    // 5 from the start and 2 from the end.
    EXPECT_EQ(LastPos("an", "banana"), 5);
    EXPECT_EQ(LastPos("an", "banana", TCountedFrom::End), 2);
    EXPECT_EQ(LastPos("x", "banana"), 0);
    // NthPos counts overlapping matches, at 2 and 4, whereas CountSubstring goes on behind a match
    // and finds one.
    EXPECT_EQ(NthPos("ana", "banana", 2), 4);
    EXPECT_EQ(NthPos("ana", "banana", 3), 0);
    EXPECT_EQ(CountSubstring("banana", "ana"), 1);
    EXPECT_EQ(CountSubstring("banana", ""), 0);
    // LF followed by CR is a single break, just like CR LF, which makes five lines and not six.
    EXPECT_EQ(CountLines("a\r\nb\rc\nd\n\re"), 5);
    EXPECT_EQ(CountLines(""), 0);
}

TEST(Texts, ReplaceAndFilter)
{
    int Count = 1;
    // The text is gone through once: "aaa" becomes "aa", and the result is not searched again. The
    // count is added to the 1 already there. With an empty search text nothing happens, not even
    // the collapsing of blanks.
    EXPECT_EQ(ReplaceAll("aaa  b", "aa", "a", TBlanks::Collapse, &Count), "aa b");
    EXPECT_EQ(Count, 2);
    EXPECT_EQ(ReplaceAll("a  b", "", "x", TBlanks::Collapse), "a  b");
    EXPECT_EQ(ReplaceEachOf("a-b_c", {"-", "_"}, "."), "a.b.c");
    EXPECT_EQ(ReplaceFirst("%s and %s", "%S", "x"), "%s and %s");
    EXPECT_EQ(ReplaceFirst("%s and %s", "%S", "x", Qt::CaseInsensitive), "x and %s");
    EXPECT_EQ(CollapseRepeatedChar("a--b---", '-'), "a-b-");
    EXPECT_EQ(RemoveCharsInSet("a*b/ž", "*/"), "abž");
    EXPECT_EQ(KeepCharsInSet("12 ks ž", TCharSet::Range('0', '9')), "12");
    // A single "&" goes, also at the end, but a doubled one stays doubled.
    EXPECT_EQ(StripHotkeyMarks("&Ulo&&žit&"), "Ulo&&žit");
}

TEST(Texts, PadAndCut)
{
    using enum TTextAlign;
    // When centring, the odd blank goes to the left. Too long a text loses its end, or its
    // beginning when aligned right. A negative length counts as 0.
    const std::tuple<const char *, int, TTextAlign, const char *> Cases[] = {
        {"ab", 5, Left, "ab   "},
        {"ab", 5, Center, "  ab "},
        {"ab", 5, Right, "   ab"},
        {"abcd", 2, Left, "ab"},
        {"abcd", 2, Center, "ab"},
        {"abcd", 2, Right, "cd"},
        {"\5ab\6", 3, Left, "\5ab\6 "},
        {"\5abc\6", 2, Left, "\5ab\6"}, // codes don't count, and stay
        {"a", -1, Left, ""}};
    for (const auto &[Text, Length, Align, Padded] : Cases)
        EXPECT_EQ(PadText(Text, Length, Align), Padded) << Text;

    // Blanks alone are trimmed, so the tab stays, and the blank behind it goes.
    EXPECT_EQ(TrimSpaces("  a\t "), "a\t");
    EXPECT_EQ(TrimSpaces(" a ", TTextEnds::End), " a");
    EXPECT_EQ(TrimLeadingSpaces("  a "), "a ");
    // Both ends are included, and negative places count from the end. A start behind the end gives
    // an empty text.
    EXPECT_EQ(CopyFromTo("abcde", 2, 3), "bc");
    EXPECT_EQ(CopyFromTo("abcde", -2, -1), "de");
    EXPECT_EQ(CopyFromTo("abcde", 4, 3), "");
    EXPECT_EQ(CopyFromToEnd("abcde", 3), "cde");
    EXPECT_EQ(CopyFromToEnd("abcde", 3, 2), "cd");
    EXPECT_EQ(CharAtOrBlank("ab", 2), 'b');
    EXPECT_EQ(CharAtOrBlank("ab", 3), ' ');
    EXPECT_EQ(InsertBlanksBetweenChars("CENA"), "C E N A");

    const auto Split = [](const TWordBreak &Parts) {
        return Parts.Word + ":" + Parts.Rest + ":" + Parts.Break;
    };
    // A blank at the break belongs to neither part, but a hyphen stays with the word before it. A
    // hyphen at the very end is no break, as nothing follows it: so the last word of "a b-c-" is
    // "c-".
    EXPECT_EQ(Split(SplitAtWordBreak("dva tři")), "dva:tři: ");
    EXPECT_EQ(Split(SplitAtWordBreak("dva-tři")), "dva-:tři:-");
    EXPECT_EQ(Split(SplitAtWordBreak("a b-c-", TBreakPlace::Last)), "c-:a b-:-");
    EXPECT_EQ(SplitAtWordBreak("dva").Word, "dva");
    EXPECT_TRUE(SplitAtWordBreak("dva").Break.isNull());
}

TEST(Texts, QuoteAndEncode)
{
    // Also halves the doubled quotes inside, while StripQuotes takes off the outer pair and
    // nothing else. A lone quote is no pair and stays.
    EXPECT_EQ(UnquoteText("\"3\"\" x\""), "3\" x");
    EXPECT_EQ(StripQuotes("\"3\"\" x\""), "3\"\" x");
    EXPECT_EQ(StripQuotes("\""), "\"");
    EXPECT_EQ(StripDelimiters("(a)", '(', ')'), "a");
    // A quote already present at an end is not added again, and an empty text stays empty.
    EXPECT_EQ(AddQuotes("a\""), "\"a\"");
    EXPECT_EQ(AddQuotes(""), "");

    const QString Text = "<13> a\rb\t> ž";
    // "<" and ">" are encoded too, as <60> and <62>. Otherwise the literal "<13>" in the text
    // would come back as a carriage return.
    EXPECT_EQ(EncodeCharCodes(Text, "\r\t"), "<60>13<62> a<13>b<9><62> ž");
    EXPECT_EQ(DecodeCharCodes(EncodeCharCodes(Text, "\r\t")), Text);
    // Only a complete code is decoded. <b>, <0>, "<1x" and the unclosed "<13" remain as they are.
    EXPECT_EQ(DecodeCharCodes("x < y <9><b><0><1x<13"), "x < y \t<b><0><1x<13");

    // Accents are taken off letters. A character without a plain form becomes the given
    // substitute, or stays if there is none.
    EXPECT_EQ(ReduceToAscii("Příliš žluťoučký ½", '_'), "Prilis zlutoucky _");
    EXPECT_EQ(ReduceToAscii("½"), "½");
    // Keeps the low byte of each character: "č" is U+010D, so 0D is left.
    EXPECT_EQ(TextToLowBytes("ač"), "a\x0D");
}

TEST(Texts, CompareVersions)
{
    // Parts are compared as numbers, so 10 is above 9, and absent parts count as 0. A tail such as
    // "-beta3" is ignored, and "_" or ", " divide like a point.
    const std::tuple<const char *, const char *, int> Cases[] = {
        {"2.10", "2.9", 1},      {"2.1", "2.1.1", -1},   {"2.1", "2.1.0", 0},
        {"2.1-beta3", "2.1", 0}, {"2_1, 3", "2.1.3", 0}, {"", "1", -1}};
    for (const auto &[Version1, Version2, Result] : Cases)
        EXPECT_EQ(CompareVersionTexts(Version1, Version2), Result) << Version1;
}

TEST(Texts, ReadAndWriteDates)
{
    const QDate Date(2026, 3, 5);
    // One letter writes the number as it is, two letters fill it up to two digits. An invalid date
    // gives an empty text.
    EXPECT_EQ(DateToTextAs("d.m.yyyy", Date), "5.3.2026");
    EXPECT_EQ(DateToTextAs("yyyy-mm-dd", Date), "2026-03-05");
    EXPECT_EQ(DateToTextAs("dd_mm_yy", Date), "05_03_26");
    EXPECT_EQ(DateToTextAs("d.m.yyyy", {}), "");
    EXPECT_EQ(TimeToTextAs("hh:mm", QTime(7, 5)), "07:05");
    EXPECT_EQ(TimeToTextAs("h-mm-ss", QTime(7, 5, 9)), "7-05-09");

    // Reading is more lenient than writing: zeros and blanks in front are accepted for a single
    // letter, single digits for two, and a year of 26 is 2026. Days that don't exist, text behind
    // the date and years of five digits or with a sign give an invalid date.
    const std::tuple<const char *, const char *, QDate> Cases[] = {
        {"5.3.2026", "d.m.yyyy", Date}, {" 05. 03. 2026", "d.m.yyyy", Date}, {"2026.3.5", "yyyy.mm.dd", Date},
        {"", "d.m.yyyy", {}},           {"5.3.26", "d.m.yyyy", Date},        {"31.2.2026", "d.m.yyyy", {}},
        {"5.3.2026 x", "d.m.yyyy", {}}, {"5.3.20226", "d.m.yyyy", {}},       {"5.3.-2026", "d.m.yyyy", {}}};
    for (const auto &[Text, Format, Read] : Cases)
        EXPECT_EQ(TextToDateAs(Text, Format), Read) << Text;
}
