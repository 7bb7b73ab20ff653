/*
 * Sorts lists of drawing commands by depth, by what covers what and by a textual plan, and
 * compares the orders that come out. Each case gives rectangles by two corners, Prikazy turns them
 * into commands with their bodies set for one view, a sort function rearranges the list in place,
 * and Poradi writes the IDs as text such as "2 4 3 1 ". In the front view a larger Y is farther
 * away, and farther things are expected first, so that nearer ones are painted over them.
 */
#include "qrv_CAD_Order.h"

#include "qrv_CAD_Commands.h"
#include "qrv_CAD_TextCommands.h"

#include <gtest/gtest.h>

using enum Tqrv_CAD_ViewDirection;

namespace {

struct TPlocha {
    int ID;
    Tqrv_Point3D Roh1;
    Tqrv_Point3D Roh2;
    int Nalepka = 0;
};

Tqrv_CAD_Commands Prikazy(const std::vector<TPlocha> &APlochy,
                          Tqrv_CAD_ViewDirection APohled = _qrv_ViewFront)
{
    Tqrv_CAD_Commands Prikazy;
    for (const TPlocha &P : APlochy) {
        Tqrv_CAD_GraphicsParams Parametry;
        Parametry.ID = P.ID;
        Parametry.Nalepka = P.Nalepka;
        Prikazy.push_back(
            std::make_unique<TQuadrAngleD>(TQuadrAngleD::TBody(), Parametry, Tqrv_StringList()));
        // The first two corners take Y and Z from Roh1, the last two from Roh2. A face whose
        // corners differ in both therefore leans: {0, 20, 0} and {100, 40, 100} give a lower edge
        // at depth 20 and an upper one at 40.
        Prikazy.back()->NastavBody(
            APohled, {P.Roh1, {P.Roh2.X, P.Roh1.Y, P.Roh1.Z}, P.Roh2, {P.Roh1.X, P.Roh2.Y, P.Roh2.Z}});
    }
    return Prikazy;
}

std::string Poradi(const Tqrv_CAD_Commands &APrikazy)
{
    std::string Text;
    for (const auto &Prikaz : APrikazy)
        Text += std::to_string(Prikaz->Parametry.ID) + " ";
    return Text;
}

} // namespace

TEST(Order, FarThingsComeFirst)
{
    Tqrv_CAD_Commands P = Prikazy({{1, {0, 0, 0}, {100, 0, 100}},
                                   {2, {0, 50, 0}, {100, 50, 100}},
                                   {3, {0, 20, 0}, {100, 40, 100}},   // crosses the next one
                                   {4, {0, 10, 0}, {100, 60, 100}}}); // whose middle is farther
    // The middles lie at the depths 0, 50, 30 and 35 for the IDs 1 to 4, hence 2, 4, 3, 1.
    SeradPodleHloubky(P);
    EXPECT_EQ(Poradi(P), "2 4 3 1 ");
}

TEST(Order, LabelsLieOverEachOther)
{
    // On one face, but for what is lost in rounding.
    Tqrv_CAD_Commands P = Prikazy({{1, {0, 0, 0}, {100, 0.01, 100}, 3},
                                   {2, {0, 0, 0}, {100, 0.01, 100}, 1},
                                   {3, {0, 0, 0}, {100, 0.01, 100}, 2}});
    // The three bodies are equal, so only Nalepka can decide. Its values 1, 2, 3 belong to the IDs
    // 2, 3, 1, and the highest comes last, on top.
    SeradPodleHloubky(P);
    EXPECT_EQ(Poradi(P), "2 3 1 ");
}

TEST(Order, TheRoofLiesOverItsChamberWhicheverCameFirst)
{
    // 1 a chamber, 2 its sign, 3 its roof, 4 a chamber behind the first, beside the roof
    std::vector<TPlocha> Plochy = {{1, {0, 0, 100}, {100, 100, 100}},
                                   {2, {20, 20, 100}, {80, 80, 100}},
                                   {3, {-10, -10, 110}, {110, 110, 110}},
                                   {4, {120, 105, 0}, {220, 105, 200}}};
    // The list starts sorted by ID, so next_permutation passes through all 24 orders before it
    // returns false.
    const auto PodleID = [](const TPlocha &A, const TPlocha &B) { return A.ID < B.ID; };
    do {
        Tqrv_CAD_Commands P = Prikazy(Plochy, _qrv_ViewAxonometry);
        const std::string Vlozene = Poradi(P);
        SeradPodleHloubky(P);
        std::string Pod = Poradi(P);
        Pod.erase(Pod.find("4 "), 2); // stands alone
        // Faces 1 and 2 share the plane Z = 100 and have the same Nalepka, so the one inserted
        // first stays first. The roof at Z = 110 must follow both in any case.
        EXPECT_EQ(Pod, Vlozene.find('1') < Vlozene.find('2') ? "1 2 3 " : "2 1 3 ") << Vlozene;
    } while (std::next_permutation(Plochy.begin(), Plochy.end(), PodleID));
}

// The sections in which the commands are kept must not show.
TEST(Order, HoldsForManyCommands)
{
    std::vector<TPlocha> Plochy;
    std::string Ocekavane;
    for (int I = 0; I < 500; ++I) {
        // 7919 shares no factor with 500, so the remainders are a permutation of 0 to 499: I = 1
        // gives 419. The ID equals the depth, which makes the expected order simply 499 down to 0.
        const double Y = I * 7919 % 500; // each depth once
        Plochy.push_back({int(Y), {0, Y, 0}, {100, Y, 100}});
        Ocekavane += std::to_string(499 - I) + " ";
    }
    Tqrv_CAD_Commands P = Prikazy(Plochy);
    SeradPodleHloubky(P);
    EXPECT_EQ(Poradi(P), Ocekavane);
    P = Prikazy({{1, {0, 0, 0}, {10, 0, 10}}, {2, {20, 9, 0}, {30, 9, 10}}, {3, {0, 5, 0}, {10, 5, 10}}});
    SeradPodleZakryti(P);
    EXPECT_EQ(Poradi(P), "2 1 "); // 1 hides 3

    // A text is never left out: it tells what lies behind.
    P = Prikazy({{1, {0, 0, 0}, {10, 0, 10}}});
    Tqrv_CAD_GraphicsParams Parametry;
    Parametry.ID = 2;
    P.push_back(std::make_unique<TTextOutD>(Tqrv_Point2D{5, 5}, Tqrv_Point2D(), 0, 0, "G4", Parametry,
                                            Tqrv_StringList()));
    P.back()->NastavBody(_qrv_ViewFront, {{5, 5, 5}});
    // Shows that the text at depth 5 does count as covered by the face at depth 0, so it stays
    // below because it is a text and not because of where it lies.
    EXPECT_TRUE(P[0]->ZakryvaPrikaz(*P[1]));
    SeradPodleZakryti(P);
    EXPECT_EQ(Poradi(P), "2 1 ");
}

TEST(Order, FollowsAPlan)
{
    const std::vector<TPlocha> Plochy = {{30, {0, 0, 0}, {10, 0, 10}}, {12, {0, 1, 0}, {10, 1, 10}},
                                         {11, {0, 5, 0}, {10, 5, 10}}, {2, {0, 3, 0}, {10, 3, 10}},
                                         {1, {0, 4, 0}, {10, 4, 10}},  {13, {50, 0, 0}, {60, 0, 10}}};
    Tqrv_CAD_Commands P = Prikazy(Plochy);
    // The last two numbers of a group bound its IDs. In 0~1~10 face 1 stays although 2 lies before
    // it with the same outline, while in 2~11~20 the covered face 11 is dropped.
    SeradPodlePlanu(P, "0~1~10; 2~11~20");
    EXPECT_EQ(Poradi(P), "1 2 12 13 "); // 12 hides 11, and 30 is in no group
}
