#include "qrv_TextSize.h"

#include <gtest/gtest.h>
#include <QLabel>

TEST(TextSize, MeasuresTheWidestLine)
{
    const TFont Font = {.Name = "Arial", .Size = 9, .PixelsPerInch = 300};
    const int Width = GetTextWidthByFont("Výměník tepla", Font);
    EXPECT_GT(Width, GetTextWidthByFont("Výměník", Font));
    EXPECT_EQ(GetTextWidthByFont("Filtr\rVýměník tepla\rKlapka", Font), Width);
    EXPECT_EQ(GetTextSizeByFont("Výměník tepla", Font), QSize(Width, GetTextHeightByFont(Font)));

    // The same on paper at every resolution.
    EXPECT_NEAR(GetTextWidthMMByFont("Výměník tepla", Font), Width * 25.4 / 300, 0.05);
    TFont Coarse = Font;
    Coarse.PixelsPerInch = 96;
    EXPECT_EQ(GetTextSizeMMByFont("Výměník tepla", Coarse), GetTextSizeMMByFont("Výměník tepla", Font));
}

TEST(TextSize, UnusableFontsGiveNoSize)
{
    for (const TFont &Font : {TFont{.Name = ""}, TFont{.Size = 0}, TFont{.PixelsPerInch = 0}}) {
        EXPECT_EQ(GetTextSizeByFont("Filtr", Font), QSize(0, 0));
        EXPECT_EQ(GetTextSizeMMByFont("Filtr", Font), QSizeF(0, 0));
    }
}

TEST(TextSize, GetControlTextSize)
{
    QLabel Label;
    Label.setFont(ToQFont({.Name = "Arial", .Size = 20}));
    const QSize Large = GetControlTextSize(Label, "XXXX");
    Label.setFont(ToQFont({.Name = "Arial", .Size = 10}));
    const QSize Small = GetControlTextSize(Label, "XXXX");
    EXPECT_NEAR(Large.width(), 2 * Small.width(), 4);
    EXPECT_NEAR(Large.height(), 2 * Small.height(), 4);
}

TEST(TextSize, WrapTextToWidth)
{
    const TFont Font;
    const QString Text = "Jednotka pro přívod vzduchu";
    const int Room = GetTextWidthByFont("Jednotka pro", Font) + 1;
    EXPECT_EQ(WrapTextToWidth(Text, Font, Room), "Jednotka pro\rpřívod\rvzduchu");
    EXPECT_EQ(WrapTextToWidth(Text, Font, Room - 1), "Jednotka\rpro přívod\rvzduchu");
    EXPECT_EQ(WrapTextToWidth(Text, Font, 10000), Text);
    EXPECT_EQ(WrapTextToWidth(Text, Font, 0), "Jednotka\rpro\rpřívod\rvzduchu"); // no empty line before them
    EXPECT_EQ(WrapTextToWidth("", Font, 100), "");
}

TEST(TextSize, GetWrappedTextHeight)
{
    const TFont Font;
    const int Line = GetTextHeightByFont(Font);
    const int Room = GetTextWidthByFont("Jednotka pro", Font) + 1;
    const std::pair<const char *, int> Cases[] = {
        {"", 0}, {"Jednotka", 1}, {"Jednotka pro přívod vzduchu", 3}, {"a\r\rb", 3}, {"a\r", 1}};
    for (const auto &[Text, Lines] : Cases)
        EXPECT_EQ(GetWrappedTextHeight(Text, Font, Room, 4), Lines ? Lines * Line + (Lines - 1) * 4 : 0)
            << Text;
}
