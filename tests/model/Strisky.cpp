/*
 * Checks how RozdelStrisku splits the roof over a set of chambers into boxes. The first test
 * compares named layouts with the exact parts expected. The second builds random layouts and
 * checks only a rule that must hold for each of them, so it also reaches combinations nobody has
 * listed.
 */
#include "Strisky.h"

#include <gtest/gtest.h>
#include <random>

namespace {

// A row of chambers in front (Y 0 to 500) and one behind it (500 to 1000); 60 mm of overhang.
constexpr TRozmeryStrisky Rozmery = {.Presah = 60, .Vyska = 50};

// The bottom AZ1 comes last because it is 0 except for a chamber on an upper storey.
TKvadr Vpredu(double AX1, double AX2, double AZ2, double AZ1 = 0)
{
    return {AX1, 0, AZ1, AX2, 500, AZ2};
}

TKvadr Vzadu(double AX1, double AX2, double AZ2, double AZ1 = 0)
{
    return {AX1, 500, AZ1, AX2, 1000, AZ2};
}

// "X1..X2 Y1..Y2 Z1"
QStringList Popis(const std::vector<TKvadr> &ACasti)
{
    QStringList Popisy;
    for (const TKvadr &C : ACasti) {
        Popisy += QString("%1..%2 %3..%4 %5").arg(C.X1).arg(C.X2).arg(C.Y1).arg(C.Y2).arg(C.Z1);
        // The text leaves out the top of a part, so the height of 50 is checked here.
        EXPECT_EQ(C.Z2, C.Z1 + 50);
    }
    return Popisy;
}

} // namespace

TEST(Strisky, PartsOfARoof)
{
    // An overhang of 60 on both sides fills a gap of 120 exactly, and the parts stay apart,
    // meeting at 560; a gap of 119 joins them. Against a higher chamber the lower part ends flush,
    // at 300 and 600, while the upper one keeps its overhang, 240 to 660. The parts are expected
    // from the lowest to the highest and by X within one height, whatever the order of the
    // chambers.
    const struct {
        const char *Nazev;
        std::vector<TKvadr> Komory;
        QStringList Casti;
    } Cases[] = {
        {"nothing", {}, {}},
        {"a gap that both overhangs fill",
         {Vpredu(620, 900, 400), Vpredu(0, 500, 400)},
         {"-60..560 -60..560 400", "560..960 -60..560 400"}},
        {"a smaller gap", {Vpredu(0, 500, 400), Vpredu(619, 900, 400)}, {"-60..960 -60..560 400"}},
        {"a second storey in the middle",
         {Vpredu(0, 1000, 400), Vpredu(300, 600, 800, 400)},
         {"-60..300 -60..560 400", "600..1060 -60..560 400", "240..660 -60..560 800"}},
        {"a second storey over two chambers with a gap",
         {Vpredu(0, 500, 400), Vpredu(700, 1000, 400), Vpredu(400, 800, 800, 400)},
         {"-60..400 -60..560 400", "800..1060 -60..560 400", "340..860 -60..560 800"}},
        {"beside a higher chamber",
         {Vpredu(0, 500, 400), Vpredu(500, 900, 800)},
         {"-60..500 -60..560 400", "440..960 -60..560 800"}},
        {"beside the highest of three",
         {Vpredu(0, 500, 400), Vpredu(500, 900, 800), Vpredu(-300, 0, 600)},
         {"0..500 -60..560 400", "-360..60 -60..560 600", "440..960 -60..560 800"}},
        {"two rows, the first chamber reaches furthest",
         {Vpredu(0, 1000, 400), Vzadu(100, 300, 400), Vzadu(1050, 1300, 400)},
         {"-60..1360 -60..1060 400"}},
        {"two rows of different height",
         {Vpredu(0, 1000, 400), Vzadu(0, 1000, 800)},
         {"-60..1060 -60..560 400", "-60..1060 440..1060 800"}},
        {"two rows, a second storey on one of them",
         {Vpredu(0, 1000, 400), Vzadu(0, 1000, 400), Vzadu(600, 1000, 800, 400)},
         {"-60..600 -60..1060 400", "600..1060 -60..500 400", "540..1060 440..1060 800"}},
        {"a narrower second storey covers what it leaves free",
         {Vpredu(0, 1000, 400), {400, 50, 400, 1000, 450, 800}},
         {"-60..400 -60..560 400", "340..1060 -10..510 800"}},
    };
    for (const auto &Case : Cases)
        EXPECT_EQ(Popis(RozdelStrisku(Case.Komory, Rozmery)), Case.Casti) << Case.Nazev;
}

// Two rows with gaps and storeys, and exchangers that are as deep as both, on a grid of 50 mm.
static std::vector<TKvadr> NahodneKomory(std::mt19937 &AGenerator)
{
    // Both ends of the range can be drawn.
    const auto Vyber = [&](int AOd, int ADo) { return std::uniform_int_distribution(AOd, ADo)(AGenerator); };
    std::vector<TKvadr> Komory;
    const auto Rada = [&](double AX1, double AX2, double AY1, double AY2) {
        for (double X = AX1; X < AX2;) {
            // A pile is 100 to 600 mm wide and cut off at the end of its row, so all edges stay on
            // the grid.
            const double Konec = std::min(AX2, X + 50 * Vyber(2, 12));
            double Z = 0;
            // Zero storeys leave an empty place, which is a second way to get a gap.
            for (int Patro = Vyber(0, 3); Patro > 0; --Patro) {
                const double Vyska = 100 * Vyber(3, 4);
                Komory.push_back({X, AY1, Z, Konec, AY2, Z + Vyska});
                Z += Vyska;
            }
            // Draws from -4 to 0 all give no gap, so more than half of the piles touch their
            // neighbour. The others stand 50 to 200 mm apart.
            X = Konec + 50 * std::max(0, Vyber(-4, 4));
        }
    };
    Rada(0, 1500, 0, 500);
    Rada(0, 1500, 500, 1000);
    Rada(1500, 2000, 0, 1000);
    Rada(2000, 3000, 0, 500);
    Rada(2000, 3000, 500, 1000);
    // The order of the chambers must not matter to the result.
    std::shuffle(Komory.begin(), Komory.end(), AGenerator);
    return Komory;
}

// Counted point by point: one part lies on every free top, none inside a pile of chambers.
TEST(Strisky, EveryFreeTopIsCoveredOnce)
{
    // The fixed seed gives the same layouts on each run, so a failure can be repeated by its
    // number.
    std::mt19937 Generator(27);
    const auto JeNad = [](const TKvadr &K, double AX, double AY) {
        return K.X1 < AX && AX < K.X2 && K.Y1 < AY && AY < K.Y2;
    };
    for (int Pokus = 0; Pokus < 300; ++Pokus) {
        const std::vector<TKvadr> Komory = NahodneKomory(Generator);
        const std::vector<TKvadr> Casti = RozdelStrisku(Komory, Rozmery);
        // The points lie 25 mm off the grid lines and so never on an edge, where the strict
        // comparisons of JeNad would count nothing. Being closer to the edge than the overhang of
        // 60, they would also show a neighbour's part that wrongly overlaps.
        for (const TKvadr &Komora : Komory)
            for (double X = Komora.X1 + 25; X < Komora.X2; X += 50)
                for (const double Y : {Komora.Y1 + 25, Komora.Y2 - 25}) {
                    const bool Volno = std::none_of(Komory.begin(), Komory.end(), [&](const TKvadr &K) {
                        return K.Z2 > Komora.Z2 && JeNad(K, X, Y);
                    });
                    const auto Pocet = std::count_if(Casti.begin(), Casti.end(), [&](const TKvadr &C) {
                        return C.Z1 == Komora.Z2 && JeNad(C, X, Y);
                    });
                    // Volno counts as 1 or 0: exactly one part on a free top, and none at that
                    // height where a higher chamber covers the point.
                    ASSERT_EQ(Pocet, Volno) << Pokus << ": " << X << ", " << Y << ", " << Komora.Z2;
                }
    }
}
