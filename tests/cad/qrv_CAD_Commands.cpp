/*
 * Tests drawing commands one by one: their bounds and depth, what they hide, where they are hit,
 * how far a place is from them and which dots they paint. Most tests draw a command on a TPlatno
 * first, since that turns its points into dots, and then ask the command or look at the picture.
 * The sheet has a scale of 1 and starts at 0, so numbers in the view are also dots unless a test
 * sets another placement or resolution.
 */
#include "qrv_CAD_Commands.h"

#include "Platno.h"

static const Tqrv_StringList Nic;
static constexpr TColor Modra = RGB(0, 0, 200);
static constexpr TColor Zelena = RGB(0, 200, 0);

// The corners go round the rectangle, so side 0 is the top one and side 1 the right one.
static TQuadrAngleD::TBody Obdelnik(double AX1, double AY1, double AX2, double AY2)
{
    return {{{AX1, AY1}, {AX2, AY1}, {AX2, AY2}, {AX1, AY2}}};
}

// The pen and the fill differ, so a dot tells whether it belongs to an edge or hatching, or to the
// fill.
static Tqrv_CAD_GraphicsParams Barvy(int AStyleBrush = bsSolid)
{
    Tqrv_CAD_GraphicsParams Parametry;
    Parametry.ColorPen = Modra;
    Parametry.ColorFill = Zelena;
    Parametry.StyleBrush = AStyleBrush;
    return Parametry;
}

TEST(Commands, KnowTheirPlaceInModelAndView)
{
    TLineD Cara({}, {}, {}, Nic);
    // Without points the bounds are those of a new Tqrv_Bounds3D.
    EXPECT_EQ(Cara.Meze, Tqrv_Bounds3D());
    Cara.NastavBody(Tqrv_CAD_ViewDirection::_qrv_ViewFront, {{10, 1, 5}, {20, 4, 7}});
    // The mean of the Y values 1 and 4. From the front X stays, Z turns into -Y and Y into -Z, so
    // (10, 1, 5) becomes (10, -5, -1) and a greater Y lies farther back.
    EXPECT_EQ(Cara.Hloubka, 2.5);
    EXPECT_EQ(Cara.Prumet.Body, (Tqrv_ArrayOfPoints3D{{10, -5, -1}, {20, -7, -4}}));
    EXPECT_EQ(Cara.Meze, (Tqrv_Bounds3D{10, 1, 5, 20, 4, 7}));
    EXPECT_EQ(Cara.Prumet.Meze, (Tqrv_Bounds3D{10, -7, -4, 20, -5, -1}));
}

// Of a face that runs from 0 to 100 in X and Z, seen from the front.
TEST(Commands, HideWhatLiesWhollyBehindThem)
{
    const auto Plocha = [](double AX1, double AX2, double AY) {
        auto P = std::make_unique<TQuadrAngleD>(TQuadrAngleD::TBody(), Tqrv_CAD_GraphicsParams(), Nic);
        P->NastavBody(Tqrv_CAD_ViewDirection::_qrv_ViewFront,
                      {{AX1, AY, 0}, {AX2, AY, 0}, {AX2, AY, 100}, {AX1, AY, 100}});
        return P;
    };
    const auto Predni = Plocha(0, 100, 0);
    EXPECT_TRUE(Predni->ZakryvaPrikaz(*Plocha(20, 80, 50)));
    // An equal outline counts as hidden; in the next case a single millimetre at the side is
    // enough to stay visible.
    EXPECT_TRUE(Predni->ZakryvaPrikaz(*Plocha(0, 100, 50)));
    EXPECT_FALSE(Predni->ZakryvaPrikaz(*Plocha(20, 101, 50)));
    EXPECT_FALSE(Predni->ZakryvaPrikaz(*Plocha(20, 80, -50))); // before it
    EXPECT_FALSE(Predni->ZakryvaPrikaz(TLineD({}, {}, {}, Nic)));
}

TEST(Commands, AreHitInsideTheirOutline)
{
    TPlatno Platno;
    // Draws before it asks, because PatriXY needs the dots. Each call gets a new command, which
    // lives until the answer is there.
    const auto JeZasazen = [&](Tqrv_vcl_CAD_GraphicsCommand &&APrikaz, int AX, int AY) {
        return Platno.Nakresli(APrikaz).PatriXY(AX, AY);
    };
    const auto Plocha = [] { return TQuadrAngleD(Obdelnik(10, 10, 50, 30), {}, Nic); };
    EXPECT_TRUE(JeZasazen(Plocha(), 11, 11));
    EXPECT_TRUE(JeZasazen(Plocha(), 49, 29));
    EXPECT_FALSE(JeZasazen(Plocha(), 10, 20)); // its edges belong to no one
    EXPECT_FALSE(JeZasazen(Plocha(), 50, 20));
    EXPECT_FALSE(JeZasazen(Plocha(), 30, 10));
    EXPECT_FALSE(JeZasazen(Plocha(), 30, 30));

    // A square with a notch from below up to (20, 10). At Y 20 the notch runs from about X 13 to
    // 27, so 5 is inside and 20 is outside, though within the bounds.
    const Tqrv_ArrayOfPoints2D Zarez = {{0, 0}, {40, 0}, {40, 40}, {20, 10}, {0, 40}};
    EXPECT_TRUE(JeZasazen(TPolygonD(Zarez, {}, Nic), 5, 20));
    EXPECT_FALSE(JeZasazen(TPolygonD(Zarez, {}, Nic), 20, 20));
    // Two points enclose nothing, even for a place right on their line.
    EXPECT_FALSE(JeZasazen(TPolygonD({{0, 0}, {40, 40}}, {}, Nic), 20, 20));

    // 10 mm of paper are 38 dots.
    const auto Sipka = [](int AOrientace, int AProvedeni) {
        // With orientation 0 the tip is at X 100 and the tail at 138, with 1 the other way round.
        // So 104 and 134 are both 4 dots from a tip, where 7 dots to the side is already outside.
        return TArrowD({100, 100}, {{10, 0}, {}, AOrientace, AProvedeni}, {}, Nic);
    };
    for (int Provedeni : {TArrowD::Triangle, TArrowD::Block, TArrowD::Block2}) {
        SCOPED_TRACE(Provedeni);
        EXPECT_TRUE(JeZasazen(Sipka(0, Provedeni), 120, 100));
        EXPECT_FALSE(JeZasazen(Sipka(0, Provedeni), 104, 107)); // beside the tip
        EXPECT_FALSE(JeZasazen(Sipka(1, Provedeni), 134, 107));
    }
    EXPECT_TRUE(JeZasazen(Sipka(0, TArrowD::Triangle), 134, 107));
    // An arrow of a mere line has no inside, not even on its axis.
    EXPECT_FALSE(JeZasazen(Sipka(0, TArrowD::Line), 120, 100));
}

TEST(Commands, TellTheDistanceFromTheirEdges)
{
    TPlatno Platno;
    TLineD Cara({10, 10}, {50, 10}, {}, Nic);
    EXPECT_EQ(Platno.Nakresli(Cara).DejVzdalenost(30, 15), 5);
    // Beyond the end of the line the distance is that to the end point: 3 across and 4 down make
    // 5.
    EXPECT_EQ(Cara.DejVzdalenost(53, 14), 5);
    TQuadrAngleD Plocha(Obdelnik(10, 10, 50, 40), {}, Nic);
    // Measured from inside to the nearest side, the lower one at Y 40; it is not negative there.
    EXPECT_EQ(Platno.Nakresli(Plocha).DejVzdalenost(30, 37), 3);
    // The answer when there is no edge to measure from: 1e10, farther than any real distance on a
    // sheet.
    EXPECT_EQ(TLineD({}, {}, {}, Nic).DejVzdalenost(0, 0), 1e10);
    EXPECT_EQ(TPolygonD({{0, 0}}, {}, Nic).DejVzdalenost(0, 0), 1e10);
}

TEST(Commands, MeasurePensInDotsOrOnPaper)
{
    TPlatno Platno;
    Platno.PI.X_DPI = 600;
    // Positive widths are dots whatever the resolution, with halves rounded to even. Negative ones
    // are millimetres: 0.5 / 25.4 * 600 is 11.8, so 12 dots.
    for (const auto &[Width, Dots] : {std::pair(2.5, 2), {3.5, 4}, {-0.5, 12}}) {
        SCOPED_TRACE(Width);
        Tqrv_CAD_GraphicsParams Parametry;
        Parametry.WidthPen = Width;
        // Wipes off the line of the previous case, so that the height of the ink is the width of
        // this pen alone.
        Platno.Canvas.FillRect({0, 0, 400, 400});
        TLineD Cara({100, 100}, {200, 100}, Parametry, Nic);
        Platno.Nakresli(Cara);
        EXPECT_EQ(Platno.DejInkoust().height(), Dots);
    }
}

TEST(Faces, AreFilledAndHatchedByTheirBrush)
{
    // Looks at 20 to 79 only, well inside the edges at 10 and 90, so the pen colour found here can
    // come from hatching alone.
    const auto Obsahuje = [](const TPlatno &APlatno, TColor ABarva) {
        for (int Y = 20; Y < 80; ++Y)
            for (int X = 20; X < 80; ++X)
                if (APlatno.DejBarvu(X, Y) == ABarva)
                    return true;
        return false;
    };
    const struct {
        int StyleBrush;
        bool Podklad;
        bool Srafy;
    } Cases[] = {
        {bsSolid, true, false}, {bsClear, false, false}, {bsVertical, true, true}, {150, true, false}};
    for (const auto &Case : Cases) {
        SCOPED_TRACE(Case.StyleBrush);
        TPlatno Platno;
        TQuadrAngleD Plocha(Obdelnik(10, 10, 90, 90), Barvy(Case.StyleBrush), Nic);
        Platno.Nakresli(Plocha);
        EXPECT_EQ(Obsahuje(Platno, Zelena), Case.Podklad);
        EXPECT_EQ(Obsahuje(Platno, Modra), Case.Srafy);
        // The edge is drawn with every one of these brushes, the clear one included.
        EXPECT_EQ(Platno.DejBarvu(50, 10), Modra);
    }

    TPlatno Platno;
    TPolygonD Prazdny({{10, 10}, {90, 10}, {90, 90}, {10, 90}}, Barvy(250), Nic);
    Platno.Nakresli(Prazdny);
    EXPECT_EQ(Platno.DejBarvu(50, 50), clWhite);
}

// An edge in the colour of the fill stays invisible on paper, whose colours are others.
TEST(Faces, KeepTheColoursOfTheirEdgesApart)
{
    const auto Zkontroluj = [](const TPlatno &APlatno, TColor ACara, TColor AVypln) {
        EXPECT_EQ(APlatno.DejBarvu(50, 10), ACara);
        EXPECT_EQ(APlatno.DejBarvu(90, 50), AVypln);
        EXPECT_EQ(APlatno.DejBarvu(50, 50), AVypln);
    };
    TPlatno Platno;
    TQuadrAngleD Plocha(Obdelnik(10, 10, 90, 90), Barvy(), Nic);
    // The right side, which Zkontroluj looks at in (90, 50); the top side in (50, 10) keeps the
    // pen colour.
    Plocha.Line_Color[1] = Zelena;
    Platno.Nakresli(Plocha);
    Zkontroluj(Platno, Modra, Zelena);

    // Now edges turn black and the fill takes BarvaVyplne. The right side had the colour of the
    // fill, so it follows the fill and not the pen.
    Platno.PI.VlastniBarvy = true;
    Platno.PI.BarvaVyplne = clSilver;
    Platno.Nakresli(Plocha);
    Zkontroluj(Platno, clBlack, clSilver);

    Platno.PI.VlastniBarvy = false;
    // New colours keep that bond as well: the right side turns yellow with the fill, the others
    // red.
    Plocha.NastavBarvy(clRed, clYellow);
    Platno.Nakresli(Plocha);
    Zkontroluj(Platno, clRed, clYellow);
}

TEST(Ellipses, LeanByTheirAngles)
{
    const auto Velikost = [](double AFi, double APSi) {
        TPlatno Platno;
        TEllipseD Elipsa({200, 200}, 100, AFi, APSi, {}, Nic);
        Platno.Nakresli(Elipsa);
        return Platno.DejInkoust().size();
    };
    // The second angle leaves the full circle of 200 dots; the first one flattens it, to 200 * cos
    // 60 = 100 in height.
    EXPECT_EQ(Velikost(0, 60), QSize(200, 200));
    EXPECT_EQ(Velikost(60, 0), QSize(200, 100));
}

TEST(Arrows, KeepTheirSizeOnPaper)
{
    TPlatno Platno;
    TArrowD Sipka({100, 100}, {{80 * 25.4 / 96, 0}, {}, 1, TArrowD::Block}, {}, Nic); // 80 dots
    EXPECT_TRUE(Sipka.JeZavislyNaMeritku());
    for (double Meritko : {0.5, 2.0}) {
        Tqrv_Bounds2D Okraje;
        // The size in dots is fixed, so in the view it shrinks as the scale grows: 80 dots are 160
        // units at 0.5 and 40 at 2. The origin of 8 and 10 does not move the bounds, which are in
        // view units.
        Sipka.Prepocti(Platno.PI, {.PocatekX = 8, .PocatekY = 10, .Meritko = Meritko});
        Sipka.ZjistiOkraje(Platno.PI, Okraje);
        // The head is 48 dots wide.
        EXPECT_EQ(Okraje, (Tqrv_Bounds2D{100, 100 - 24 / Meritko, 100 + 80 / Meritko, 100 + 24 / Meritko}));
    }
}

TEST(Points, AreFoundWhereTheyWereMovedTo)
{
    TPlatno Platno;
    TPointD Bod({100, 50}, {25.4, -25.4 / 2}, 7, {}, Nic);
    // The shift is in millimetres of paper: 25.4 are 96 dots to the right and half of that 48 up,
    // from (100, 50) to (196, 2).
    EXPECT_EQ(Platno.Nakresli(Bod).GBod, QPoint(196, 2));
    // The point can be found, but it leaves no ink on the sheet.
    EXPECT_TRUE(Platno.DejInkoust().isNull());
}
