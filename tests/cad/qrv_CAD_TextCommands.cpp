/*
 * Paints dimensions, texts, fitted texts and arrows on a test canvas and measures where they end
 * up. Nakresli paints a command and returns the graphics whose PatriXY tells where the mouse hits
 * it; DejZasazitelne probes that dot by dot, while DejInkoust measures what was really painted. A
 * command must be painted before it can be probed, and its settings are changed before the
 * painting. The last tests put all kinds of labels through the same checks of extent and of
 * painting from another thread.
 */
#include "qrv_CAD_TextCommands.h"

#include "Platno.h"

#include <thread>

static const Tqrv_StringList Nic;
static const QString Text = "1234 mm";

// Where the mouse hits the command; null when it is never hit.
static QRect DejZasazitelne(const Tqrv_vcl_CAD_GraphicsCommand &APrikaz)
{
    QRect Box;
    // Only dots from 0 to 399 are probed, so a test must keep its command within them. The result
    // is the bounding box of the hits, so gaps inside it don't show.
    for (int Y = 0; Y < 400; ++Y)
        for (int X = 0; X < 400; ++X)
            if (APrikaz.PatriXY(X, Y))
                Box |= QRect(X, Y, 1, 1);
    return Box;
}

// From (200, 200) to the right or down, with the dimension line 38 dots below or right of the points.
static std::unique_ptr<TDimensionD> DejKotu(bool AVodorovna, double ADelka)
{
    const Tqrv_Point2D Konec = AVodorovna ? Tqrv_Point2D{200 + ADelka, 200} : Tqrv_Point2D{200, 200 + ADelka};
    auto Kota =
        std::make_unique<TDimensionD>(Tqrv_Point2D{200, 200}, Konec, Text, Tqrv_CAD_GraphicsParams(), Nic);
    Kota->KotovaciCaraOdstup = AVodorovna ? Tqrv_Point2D{0, 10} : Tqrv_Point2D{10, 0};
    return Kota;
}

TEST(Dimensions, PlaceTheirTextWhereItFits)
{
    const struct {
        bool Vodorovna;
        int Rezerva; // how much longer the line is than the text
        // 0 is the middle above the line, 10 the middle below it, 20 before its start and 22
        // beyond its end. An upright text reads from the bottom up, so there 22 means the upper
        // end and 20 the lower.
        int Pozice;
        // Takes effect only where the text doesn't fit, which is where Rezerva is -2. With -1
        // there is no other place, and the text stays in the middle although it is too long.
        int Alternativni;
        // Where the middle of the text lies from that of the line: -1 left or above, 1 right or below.
        int X;
        int Y;
    } Cases[] = {
        {true, 2, 0, 22, 0, -1},   {true, -2, 0, 22, 1, -1},  {true, -2, 0, 20, -1, -1},
        {true, -2, 0, -1, 0, -1},  {true, 2, 10, 22, 0, 1},   {true, 2, 20, -1, -1, -1},
        {true, 2, 22, -1, 1, -1},  {false, 2, 0, 22, -1, 0},  {false, -2, 0, 22, -1, -1},
        {false, -2, 0, 20, -1, 1}, {false, -2, 0, -1, -1, 0},
    };
    for (const auto &Case : Cases) {
        SCOPED_TRACE(testing::Message() << Case.Vodorovna << ' ' << Case.Rezerva << ' ' << Case.Pozice << ' '
                                        << Case.Alternativni);
        TPlatno Platno;
        // The font must be set before measuring, as the length of the dimension is derived from
        // the width of the text. So the cases hold whatever font the machine has.
        Platno.Canvas.Font = Platno.PI.FontKot;
        const int Sirka = Platno.Canvas.TextWidth(Text);
        const int Vyska = Platno.Canvas.TextHeight();
        const auto Kota = DejKotu(Case.Vodorovna, Sirka + Case.Rezerva);
        Kota->Styl.PoziceTextu = Case.Pozice;
        Kota->Styl.AlternativniPoziceTextu = Case.Alternativni;
        const QRect Box = DejZasazitelne(Platno.Nakresli(*Kota));

        const double Stred = 200 + (Sirka + Case.Rezerva) / 2.0;
        const QPointF Cara = Case.Vodorovna ? QPointF(Stred, 238) : QPointF(238, Stred);
        // Less than 3 dots off counts as the middle, which absorbs rounding; beyond that only the
        // side matters.
        const auto Strana = [](double APosun) { return std::abs(APosun) < 3 ? 0 : APosun < 0 ? -1 : 1; };
        EXPECT_EQ(Strana(QRectF(Box).center().x() - Cara.x()), Case.X);
        EXPECT_EQ(Strana(QRectF(Box).center().y() - Cara.y()), Case.Y);
        // An upright dimension has its text turned, so width and height change places.
        EXPECT_NEAR(Box.width(), Case.Vodorovna ? Sirka : Vyska, 1);
        EXPECT_NEAR(Box.height(), Case.Vodorovna ? Vyska : Sirka, 1);
    }
}

TEST(Dimensions, AboveOrLeftHaveRoomForTheirText)
{
    TPlatno Platno;
    const auto Nahore = DejKotu(true, 100);
    Nahore->KotovaciCaraOdstup = {0, -10};
    // The upper edge of the text, not its lower one, is expected at 200 - 38 = 162: the text finds
    // its room within the offset and doesn't reach beyond it.
    EXPECT_NEAR(DejZasazitelne(Platno.Nakresli(*Nahore)).top(), 162, 1);
    const auto Vlevo = DejKotu(false, 100);
    Vlevo->KotovaciCaraOdstup = {-10, 0};
    EXPECT_NEAR(DejZasazitelne(Platno.Nakresli(*Vlevo)).left(), 162, 1);
}

TEST(Dimensions, ShrinkTheirTextToFit)
{
    for (bool Vodorovna : {true, false}) {
        SCOPED_TRACE(Vodorovna);
        TPlatno Platno;
        // At this size the text is longer than the 70 dots of the line, so only shrinking can keep
        // it there.
        Platno.PI.FontKot.Size = 20;
        const auto Kota = DejKotu(Vodorovna, 70);
        Kota->Styl.FontSizeFit = true;
        Kota->Styl.AlternativniPoziceTextu = 22;
        QRect Box = DejZasazitelne(Platno.Nakresli(*Kota));
        EXPECT_LE(Vodorovna ? Box.width() : Box.height(), 70);
        // The lower bound catches a text that shrinks much more than it needs to.
        EXPECT_GE(Vodorovna ? Box.width() : Box.height(), 40);
        // The alternative place 22 would move the text off the line, so lying past 200 shows that
        // shrinking is tried before moving.
        EXPECT_TRUE(Vodorovna ? Box.left() >= 200 : Box.top() >= 200);

        Kota->Styl.FontSizeMin = 15; // with which it doesn't fit
        Box = DejZasazitelne(Platno.Nakresli(*Kota));
        // The minimum forbids the shrinking, so the alternative place is used after all: right of
        // the end at 200 + 70 = 270, or above the start at 200 when upright.
        EXPECT_TRUE(Vodorovna ? Box.left() >= 270 : Box.bottom() <= 200);
    }
}

TEST(Dimensions, OfNothingAreNotPainted)
{
    TPlatno Platno;
    const auto Kota = DejKotu(true, 0);
    EXPECT_TRUE(DejZasazitelne(Platno.Nakresli(*Kota)).isNull());
    EXPECT_TRUE(Platno.DejInkoust().isNull());

    const auto Svisla = DejKotu(false, 50);
    Svisla->Styl.PoziceTextu = 10; // only level ones have a place below
    EXPECT_TRUE(DejZasazitelne(Platno.Nakresli(*Svisla)).isNull());
}

// --- Texts

TEST(Texts, LieWhereTheirAlignmentSays)
{
    for (double Uhel : {0.0, 90.0})
        for (int X : {0, 1, 2})
            for (int Y : {0, 1, 2}) {
                SCOPED_TRACE(testing::Message() << Uhel << ' ' << X << ' ' << Y);
                TPlatno Platno;
                // The text has three lines, as \r separates them, so the alignment must count with
                // the height of the whole block.
                TTextOutD Radky({200, 200}, {}, X, Y, "Přívod\rodvod\rčerstvý", {}, Nic);
                Radky.UhelNatoceni = Uhel;
                const QRect Box = DejZasazitelne(Platno.Nakresli(Radky));
                // One dot of margin allows for rounding; otherwise all that is painted must also
                // be hit by the mouse.
                EXPECT_TRUE(Box.adjusted(-1, -1, 1, 1).contains(Platno.DejInkoust()));

                // Right of the point, around it or left of it.
                EXPECT_NEAR(Box.center().x(), 200 + (1 - X) * Box.width() / 2.0, 2);
                // An upright text begins at the point with 0, and so stands above it.
                const int Smer = Uhel == 90 ? -1 : 1;
                // For example, with Y = 0 and a box 60 dots high the middle is expected at 230 for
                // a level text and at 170 for an upright one; with Y = 1 it is at 200 for both.
                EXPECT_NEAR(Box.center().y(), 200 + Smer * (1 - Y) * Box.height() / 2.0, 2);
            }
}

TEST(Texts, AreAsHighAsTheDrawingWants)
{
    TPlatno Platno;
    Platno.Umisteni.Meritko = 3;
    TTextOutD Napis({20, 20}, {}, 0, 0, "H", {}, Nic);
    // The size is in units of the drawing and grows with the scale: 3 * 32 = 96 dots, of which a
    // capital letter takes about 0.7, that is 67.
    Napis.Velikost = 32;
    Platno.Nakresli(Napis);
    EXPECT_NEAR(Platno.DejInkoust().height(), 0.7 * 3 * 32, 5); // a capital letter
}

TEST(Texts, StandOnTheirBackground)
{
    using TPodklad = Tqrv_CAD_TextBackground;
    for (int Tvar : {TPodklad::Rectangle, TPodklad::Circle, TPodklad::Ellipse, TPodklad::BlockArrow,
                     TPodklad::CallOut}) {
        SCOPED_TRACE(Tvar);
        TPlatno Platno;
        TTextOutD Napis({200, 200}, {}, 1, 1, "ODA", {}, Nic);
        Napis.BackGround = {.Shape = Tvar,
                            .Brush = {.Color = clYellow},
                            .BorderX = 3,
                            .BorderY = 3,
                            .BorderParam = {.TopVertexL = 10}};
        const QRect Box = DejZasazitelne(Platno.Nakresli(Napis));
        // The box spans only the text. Three dots above it is still within the border of 3 mm, and
        // at X = 200, the middle of the text, even the round shapes have their background there.
        EXPECT_EQ(Platno.DejBarvu(200, Box.top() - 3), clYellow);
        // The painted area includes the background, so its excess over the box of the text shows
        // the tip. Both comparisons work in both directions: the shapes without a tip on that side
        // must not reach so far.
        const QRect Inkoust = Platno.DejInkoust();
        // 10 mm are 38 dots: the arrow points down, the call-out to the right.
        EXPECT_EQ(Inkoust.bottom() > Box.bottom() + 38, Tvar == TPodklad::BlockArrow);
        EXPECT_EQ(Inkoust.right() > Box.right() + 38, Tvar == TPodklad::CallOut);
    }
}

TEST(FittedTexts, FillTheirBox)
{
    for (double Uhel : {0.0, 89.6}) { // which is 90, to the degree
        SCOPED_TRACE(Uhel);
        TPlatno Platno;
        // The corners are given from the lower right to the upper left; the text must still fill
        // the box from (50, 80) to (150, 180).
        TTextToD Napis({150, 180}, {50, 80}, 1, 1, {}, "Ventilátor", {}, Nic);
        Napis.UhelNatoceni = Uhel;
        Platno.Nakresli(Napis);
        const QRect Inkoust = Platno.DejInkoust();
        EXPECT_TRUE(QRect(50, 80, 100, 100).contains(Inkoust));
        // The text is limited by its length, so it fills the box along its own direction: the
        // width when level, the height when turned.
        EXPECT_GT(Uhel == 0 ? Inkoust.width() : Inkoust.height(), 85);
        EXPECT_NEAR(Inkoust.center().x(), 100, 5);
        EXPECT_NEAR(Inkoust.center().y(), 130, 5);
    }

    TPlatno Platno;
    // In a box only 4 dots high the text would be too small, and nothing is painted.
    TTextToD Nizky({50, 80}, {150, 84}, 0, 0, {}, "Ventilátor", {}, Nic);
    Platno.Nakresli(Nizky);
    EXPECT_TRUE(Platno.DejInkoust().isNull());
}

// --- All that is sized on paper

static Tqrv_CAD_Commands DejPopisky()
{
    Tqrv_CAD_Commands Popisky;
    for (bool Vodorovna : {true, false})
        for (int Pozice : {0, 20, 22}) {
            auto Kota = DejKotu(Vodorovna, 40);
            Kota->Styl.PoziceTextu = Pozice;
            Popisky.push_back(std::move(Kota));
        }
    for (double Uhel : {0.0, 90.0}) {
        auto Napis = std::make_unique<TTextOutD>(Tqrv_Point2D{200, 200}, Tqrv_Point2D{5, -8}, 2, 1,
                                                 "Přívod\r20 °C", Tqrv_CAD_GraphicsParams(), Nic);
        Napis->UhelNatoceni = Uhel;
        Popisky.push_back(std::move(Napis));
    }
    for (int Provedeni : {TArrowD::Line, TArrowD::Triangle, TArrowD::Block})
        Popisky.push_back(std::make_unique<TArrowD>(Tqrv_Point2D{200, 200},
                                                    TArrowD::TTvar{{10, 5}, {2, 2}, 1, Provedeni},
                                                    Tqrv_CAD_GraphicsParams(), Nic));
    return Popisky;
}

// Or the drawing would not fit into its area.
TEST(Labels, LieInsideTheExtentThatTheyTell)
{
    // Labels sized on paper take up more of the drawing the smaller the scale is, so the extent
    // has to be right both below and above 1.
    for (double Meritko : {0.6, 1.3}) {
        const Tqrv_CAD_Commands Popisky = DejPopisky();
        for (std::size_t I = 0; I < Popisky.size(); ++I) {
            SCOPED_TRACE(testing::Message() << "label " << I << " at scale " << Meritko);
            TPlatno Platno;
            Platno.Umisteni = {.PocatekX = 50, .PocatekY = 60, .Meritko = Meritko};
            Platno.Nakresli(*Popisky[I]);
            Tqrv_Bounds2D Okraje;
            // The extent comes in units of the drawing, so it is turned into dots by the same
            // placement that the painting used before it is compared.
            Popisky[I]->ZjistiOkraje(Platno.PI, Okraje);
            const QRect Box(RoundToPoint(Platno.Umisteni.ToDots({Okraje.MinX, Okraje.MinY})),
                            RoundToPoint(Platno.Umisteni.ToDots({Okraje.MaxX, Okraje.MaxY})));
            const int Presah = Platno.PI.MmToDots_X(1) + 1; // of extension lines
            EXPECT_TRUE(Box.adjusted(-Presah, -Presah, Presah, Presah).contains(Platno.DejInkoust()));
        }
    }
}

TEST(Labels, LookTheSameFromAnotherThread)
{
    // The commands are created inside the function, so the other thread both builds and paints its
    // own set and shares none with this one.
    const auto Nakresli = [](TPlatno &APlatno) {
        for (const auto &Popisek : DejPopisky())
            APlatno.Nakresli(*Popisek);
    };
    TPlatno Zde;
    TPlatno Jinde;
    Nakresli(Zde);
    // Joined at once, so the second picture is finished before the two are compared.
    std::thread(Nakresli, std::ref(Jinde)).join();
    EXPECT_EQ(Zde.DejObraz(), Jinde.DejObraz());
}
