/*
 * Tests the conversions that drawing rests on: a model point into the plane and depth of each
 * view, style letters into a font style, and millimetres on paper into dots or model units. A
 * paint context bases its lengths on resolution, scale and reduction, and loses its translated
 * commands when new settings are assigned.
 */
#include "qrv_CAD_Defin.h"

#include "qrv_CAD_Commands.h"

#include <gtest/gtest.h>

TEST(Views, ProjectTheModel)
{
    using enum Tqrv_CAD_ViewDirection;
    const Tqrv_Point3D Bod = {1, 20, 300}; // right, away from the viewer of the front view, up
    const struct {
        Tqrv_CAD_ViewDirection Pohled;
        // In axonometry half of Y goes right and up: 1 + 20/2 = 11 and -(300 + 20/2) = -310.
        Tqrv_Point2D VPohledu; // y grows downwards
        // In axonometry 20 - 1 - 300 = -281 is scaled by 0.577 but the nearness by 0.5, so there
        // one is not simply the other negated.
        double Distance;
        double Nearness;
    } Cases[] = {
        {_qrv_ViewFront, {1, -300}, 20, -20},
        {_qrv_ViewTop, {1, -20}, -300, 300},
        {_qrv_ViewLeft, {20, -300}, -1, 1},
        {_qrv_ViewThrough, {0, 0}, 0, 0},
        {_qrv_ViewAxonometry, {11, -310}, 0.577 * -281, 0.5 * 281},
    };
    for (const auto &Case : Cases) {
        SCOPED_TRACE(int(Case.Pohled));
        EXPECT_EQ(ProjectToView(Case.Pohled, Bod), Case.VPohledu);
        EXPECT_DOUBLE_EQ(DistanceFromViewer(Case.Pohled, Bod), Case.Distance);
        EXPECT_DOUBLE_EQ(NearnessToViewer(Case.Pohled, Bod), Case.Nearness);
    }
}

TEST(Fonts, TakeTheirStyleFromLetters)
{
    TFont Font = {.Style = fsItalic | fsStrikeOut};
    SetFontStyleFromText(Font, "bU");
    EXPECT_EQ(Font.Style, fsBold | fsUnderline);
    // The letters replace the whole style, so an empty text clears it.
    SetFontStyleFromText(Font, "");
    EXPECT_EQ(Font.Style, TFontStyles());
}

TEST(PaintContext, ConvertsLengthsOnPaper)
{
    Tqrv_CAD_PaintInfo PI;
    PI.X_DPI = PI.Y_DPI = 96;
    EXPECT_EQ(PI.LineWidth_MMToPixels(0.25, 1), 1); // 0.94
    EXPECT_EQ(PI.LineWidth_MMToPixels(0.1, 2), 2);
    // No scale has been set yet, and the result is then zero.
    EXPECT_EQ(PI.GetLengthInModelScene(25.4), 0);
    PI.Umisteni.Meritko = 2;
    PI.Redukce = 0.5;
    EXPECT_EQ(PI.MmToDots_X(25.4), 48);
    EXPECT_EQ(PI.LineWidth_MMToPixels(25.4, 1), 48);
    EXPECT_DOUBLE_EQ(PI.GetLengthInModelScene(25.4), 24); // 48 dots at 2 dots per millimetre
    // A reduction of zero counts as none, which gives the full 96 dots.
    PI.Redukce = 0;
    EXPECT_EQ(PI.LineWidth_MMToPixels(25.4, 1), 96);
}

TEST(PaintContext, FindsCommandsAndDropsThemWithItsSettings)
{
    Tqrv_CAD_PaintInfo PI;
    for (const char *Patro : {"1", "2"})
        PI.VystupniPrikazy.push_back(std::make_unique<TLineD>(Tqrv_Point2D(), Tqrv_Point2D(),
                                                              Tqrv_CAD_GraphicsParams(),
                                                              QStringList{QString("PATRO=") + Patro}));
    PI.PrelozenyVystupniPrikazy = true;
    EXPECT_EQ(PI.FindCommand("PATRO", "2"), PI.VystupniPrikazy[1].get());
    EXPECT_EQ(PI.FindCommand("PATRO", "3"), nullptr);
    // A parameter that the commands lack does not match even an empty value.
    EXPECT_EQ(PI.FindCommand("SLOUPEC", ""), nullptr);

    Tqrv_CAD_PaintSettings Pudorys;
    Pudorys.Pohled = Tqrv_CAD_ViewDirection::_qrv_ViewTop;
    PI.Assign(Pudorys);
    EXPECT_EQ(PI.Pohled, Tqrv_CAD_ViewDirection::_qrv_ViewTop);
    EXPECT_TRUE(PI.VystupniPrikazy.empty());
    EXPECT_FALSE(PI.PrelozenyVystupniPrikazy);
}
