/*
 * Lays out texts with control characters as labels inside a window and checks where they land, how
 * they look and what size is reported back. The fixture holds an empty window, and a test reads
 * the result from its children, either as label objects or as one string with a line per row.
 * Labels stay in the window until they are deleted.
 */
#include "qrv_TextLabels.h"

#include "qrv_TextSize.h"
#include "qrv_vcl_Label.h"
#include "UserInput.h"

#include <gtest/gtest.h>

namespace {

class TextLabels : public testing::Test {
protected:
    // Children come in the order in which they were added, which the tests take as reading order.
    // A child that is no label would give a null entry, and Rows() reads the entries without a
    // check.
    QList<Tqrv_vcl_Label *> Labels() const
    {
        QList<Tqrv_vcl_Label *> Result;
        for (QObject *Child : Window.children())
            Result.append(dynamic_cast<Tqrv_vcl_Label *>(Child));
        return Result;
    }

    // A line per row of labels, "|" between its labels.
    QString Rows() const
    {
        QString Result;
        int Bottom = 0;
        for (const Tqrv_vcl_Label *Label : Labels()) {
            // A row is known by the common bottom edge of its labels; their tops may differ when
            // their heights do.
            const int LabelBottom = Label->y() + Label->height();
            if (!Result.isEmpty())
                Result += LabelBottom == Bottom ? '|' : '\n';
            Result += Label->text();
            Bottom = LabelBottom;
        }
        return Result;
    }

    QWidget Window;
};

} // namespace

TEST_F(TextLabels, ShowRunsSideBySide)
{
    const QSize Needed =
        LayoutFormattedText(&Window, "Soubor \x05R&D.nvr\x06 chybí.\r\n\x15\x14\x15\x18Konec", {});
    EXPECT_EQ(Rows(), "Soubor |R&D.nvr| chybí.\nKonec");
    const auto L = Labels();
    EXPECT_EQ(L[1]->x(), L[0]->width());
    EXPECT_TRUE(L[1]->font().bold());
    EXPECT_FALSE(L[2]->font().bold());
    EXPECT_GT(L[3]->height(), L[2]->height());
    EXPECT_EQ(Needed, QSize(L[2]->x() + L[2]->width(), L[3]->y() + L[3]->height()));
}

TEST_F(TextLabels, WrapLongLines)
{
    const QString Text =
        "Jednotka pro přívod vzduchu má filtr, ohřívač, chladič a ventilátor s volným kolem.";
    const int Width = GetTextWidthByFont(Text, {}) / 4;
    const QSize Needed = LayoutFormattedText(&Window, Text, {.MaxWidth = Width});
    EXPECT_GE(Labels().size(), 4);
    EXPECT_EQ(Rows().replace('\n', ' '), Text); // no word lost, no blank at the start of a line
    EXPECT_LE(Needed.width(), Width + 2);
}

TEST_F(TextLabels, DoNotTearAWordFromTheSignAfterIt)
{
    // The limit is two pixels short of the text before the full stop, yet the first row is
    // expected to hold the name and the full stop: the sign stays with its word, and the break
    // comes at the next blank.
    const int Width = GetTextWidthByFont("Chybí soubor Texty.xls", {}) - 2;
    LayoutFormattedText(&Window, "Chybí soubor \x0BTexty.xls\x0C. Program končí.", {.MaxWidth = Width});
    EXPECT_EQ(Rows(), "Chybí soubor |Texty.xls|.\nProgram končí.");
}

TEST_F(TextLabels, AlignLinesAndStandInTheMiddle)
{
    for (const auto &[Align, Part] :
         {std::pair(TTextAlign::Left, 0), {TTextAlign::Center, 1}, {TTextAlign::Right, 2}}) {
        // Without this, Labels()[0] would still be the label of the previous pass.
        qDeleteAll(Labels());
        const TTextLayout Layout{.Align = Align, .MinWidth = 300, .MinHeight = 100, .Place = QPoint(20, 10)};
        EXPECT_EQ(LayoutFormattedText(&Window, "Filtr", Layout), QSize(300, 100));
        const QRect Label = Labels()[0]->geometry();
        // Part counts halves of the free width: a label 40 wide leaves 260, so x is 20, 150 or
        // 280.
        EXPECT_EQ(Label.x(), 20 + (300 - Label.width()) * Part / 2);
        EXPECT_EQ(Label.y(), 10 + (100 - Label.height()) / 2);
    }
}

TEST_F(TextLabels, LinksTellTheirTarget)
{
    QStringList Clicked;
    LayoutFormattedText(&Window,
                        "Viz \x13\x14\x17\x0Fwww.example.com\x13\x14\x17\x10 nebo \x13\x14\x17\x11"
                        "a@example.com\x13\x14\x17\x10.",
                        {}, [&](Tqrv_vcl_Label &ALabel) { Clicked.append(ALabel.TagString); });
    Window.resize(400, 50);
    Show(Window);
    for (const Tqrv_vcl_Label *Label : Labels())
        Click(*Label);
    // Plain runs between the links are labels too, and clicking them adds an empty tag, hence five
    // entries for two links.
    EXPECT_EQ(Clicked, QStringList({"", "WWW|www.example.com", "", "EMAIL|a@example.com", ""}));
    EXPECT_EQ(Labels()[1]->cursor().shape(), Qt::PointingHandCursor);
}
