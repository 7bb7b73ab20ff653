/*
 * Converts text to single-byte text and back, first with a character set number and then with the
 * two functions that take none.
 */
#include "CodePage.h"

#include <gtest/gtest.h>

TEST(CodePage, EachLetterIsOneByte)
{
    // A character that the set lacks becomes one '?', and the emoji two, as it takes two UTF-16
    // units.
    const std::tuple<int, const char *, QByteArray> Cases[] = {
        {238, "Kč 5", "K\xE8 5"},
        {0, "für č", "f\xFCr ?"}, // western letters only
        {204, "Фен", "\xD4\xE5\xED"},
        {161, "Ω", "\xD9"},
        {1, "Kč", "K\xE8"}, // a set without a code page
        {238, "€ 😀 \x1A", "\x80 ?? \x1A"}};
    for (const auto &[Charset, Text, Bytes] : Cases)
        EXPECT_EQ(UnicodeToAnsiByCharset(Charset, Text), Bytes) << Text;

    EXPECT_EQ(AnsiToUnicodeByCharset(204, "\xD4\xE5\xED"), "Фен");
    EXPECT_EQ(TextFromAnsi("Pr\xF9tok \x8A"), "Průtok Š");
}

TEST(CodePage, GivesBackEveryByte)
{
    QByteArray Bytes;
    for (int Code = 0; Code < 256; ++Code)
        Bytes += char(Code);
    EXPECT_EQ(TextToAnsi(TextFromAnsi(Bytes)), Bytes);
}
