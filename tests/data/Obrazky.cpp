/*
 * Loads the PNG pair of each SVG drawing and checks that the two sizes agree, then lays the
 * pictures out on one widget that SavePicture gets at the end. A second test compares the width of
 * the animation strips with their frame counts.
 */
#include "qrv_vcl_Image.h"
#include "TestMain.h"

#include <gtest/gtest.h>
#include <QDir>
#include <QGridLayout>
#include <QLabel>
#include <QPushButton>

// The program's own pictures: PICTURES=/tmp ./test -R Obrazky saves a sheet of all.

TEST(Obrazky, AreBuiltForBothKindsOfScreen)
{
    QWidget Sheet;
    auto *Grid = new QGridLayout(&Sheet);
    auto *Signs = new QGridLayout;
    Grid->addLayout(Signs, 0, 0, 1, 2);
    for (const QFileInfo &Source : QDir(SAMPLES "../../data/Obrazky").entryInfoList({"*.svg"})) {
        const QString Name = Source.completeBaseName();
        const QImage Coarse(BitmapResourcePath() + Name + ".png");
        const QImage Fine(BitmapResourcePath() + Name + "@2x.png");
        EXPECT_FALSE(Coarse.isNull()) << qPrintable(Name);
        EXPECT_EQ(Fine.size(), Coarse.size() * 2) << qPrintable(Name);
        // The logical size is pixels divided by the device pixel ratio, so this also needs a ratio
        // of 2 on the fine image: 32 pixels / 2 = 16.
        EXPECT_EQ(Fine.deviceIndependentSize().toSize(), Coarse.size()) << qPrintable(Name);

        const int Row = Grid->rowCount();
        // Wider pictures go on labels, the square ones eight to a row. The rest become button
        // glyphs, enabled in column 0 and disabled in column 1.
        if (Coarse.width() > 16) {
            auto *Label = new QLabel;
            Label->setPixmap(QPixmap::fromImage(LoadBitmapResource(Name)));
            if (Coarse.width() == Coarse.height())
                Signs->addWidget(Label, Signs->count() / 8, Signs->count() % 8);
            else
                Grid->addWidget(Label, Row, 0, 1, 2);
            continue;
        }
        for (int Column : {0, 1}) {
            auto *Button = new QPushButton(Name);
            LoadGlyph(*Button, Name);
            EXPECT_FALSE(Button->icon().isNull()) << qPrintable(Name);
            Button->setEnabled(Column == 0);
            Grid->addWidget(Button, Row, Column);
        }
    }
    SavePicture(Sheet, "Obrazky");
}

// The message box counts them.
TEST(Obrazky, AnimationsHaveTheirFrames)
{
    const struct {
        const char *Name;
        int Frames;
    } Cases[] = {{"EXCLAM", 7}, {"ERROR", 8}, {"INFORM", 6}, {"INTERR", 5}};
    // Frames lie side by side, so 7 of them make 224 x 32.
    for (const auto &[Name, Frames] : Cases)
        EXPECT_EQ(LoadBitmapResource(Name).deviceIndependentSize(), QSizeF(32 * Frames, 32)) << Name;
}
