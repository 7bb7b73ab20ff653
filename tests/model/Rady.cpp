/*
 * Checks the lookups that turn product lines, catalogue codes, numbers and texts into what the
 * program shows or sorts by. Sizes and local settings come from tables in the global context,
 * which each test fills as it needs and the fixture empties again. Texts in a language come from a
 * second global store, which the last test loads and clears itself.
 */
#include "Rady.h"

#include "Datafile.h"
#include "Kontext.h"
#include "Navrhar_S_LokalniNastaveni.h"
#include "qrv_LangStore.h"

#include <gtest/gtest.h>
#include <QCoreApplication>

class Rady : public testing::Test {
protected:
    // The context is global, so tables left in it would change the results of the next test.
    void TearDown() override { Kontext() = TKontext(); }
};

TEST_F(Rady, HaveTheSizesOfTheirTables)
{
    // For these lines the sizes are read from the column names, in column order. GURAN_X has no
    // number and GURANT_5 belongs to another prefix, so 16 and 10 remain.
    Kontext().Rozmery->NactiObsah({"ID\tGURAN_016\tFENKO_010\tGURAN_010\tGURAN_X\tGURANT_5"});
    // Here the sizes come from the rows, in order of first appearance, and the second 400 is
    // dropped.
    Kontext().Ventilatory[_radaKVS]->NactiObsah({"ID\tVELIKOST", "B\t400", "A\t315", "C\t400"});
    EXPECT_EQ(DejSeznamVelikosti(_radaGURAN), std::vector({16, 10}));
    EXPECT_EQ(DejSeznamVelikosti(_radaFENKO), std::vector({10}));
    EXPECT_EQ(DejSeznamVelikosti(_radaKVS), std::vector({400, 315}));
    for (int Neznama : {-1, 0, 8})
        EXPECT_EQ(DejSeznamVelikosti(Neznama), std::vector<int>());
    EXPECT_EQ(DejTabulkuRady(_radaKVS), Kontext().Ventilatory[_radaKVS].get());
    EXPECT_EQ(DejTabulkuRady(8), nullptr);
}

TEST_F(Rady, KnowTheCodesOfTheCatalogue)
{
    EXPECT_EQ(DejDruhFiltru("desk_v"), 2);
    EXPECT_EQ(DejDruhFiltru("jiny"), 0);
    EXPECT_EQ(DejProstredi("Ex1-FM"), 2);
    EXPECT_EQ(DejProstredi(""), 255);
    EXPECT_EQ(DejIndexProvedeni("akv2"), 4);
    EXPECT_EQ(DejIndexProvedeni("nerez"), 0);
    EXPECT_EQ(DejMistoZPismene("r"), _stOS);
    EXPECT_EQ(DejMistoZPismene("PS"), _stNezvoleno); // a second place
    EXPECT_EQ(DejMistoZPismene(""), _stNezvoleno);
    EXPECT_EQ(DejPismenoMista(_stPH), "PH");
    EXPECT_EQ(DejPismenoMista(_stNezvoleno), "");

    const std::pair<TMistoPripojeni, int> Osy[] = {{_stL, 0},  {_stP, 0}, {_stKS, 1},
                                                   {_stOS, 1}, {_stH, 2}, {_stD, 2}};
    // Sides count from 1 while the array counts from 0. Number and place must lead to each other
    // both ways; an edge such as _stHL is no side and gives 0.
    for (int Strana = 1; Strana <= 6; ++Strana) {
        const auto [Misto, Osa] = Osy[Strana - 1];
        EXPECT_EQ(DejMistoStrany(Strana), Misto);
        EXPECT_EQ(DejCisloStrany(Misto), Strana);
        EXPECT_EQ(DejOsuMista(Misto), Osa);
    }
    EXPECT_EQ(DejMistoStrany(7), _stNezvoleno);
    EXPECT_EQ(DejCisloStrany(_stHL), 0);
    EXPECT_EQ(DejCisloZTextu("G 1-0"), 10);
}

TEST_F(Rady, NumbersHaveABlankBetweenThousands)
{
    // Whole numbers show no decimals, others two. A small negative value that rounds to zero must
    // lose its sign as well.
    const std::pair<double, const char *> Cisla[] = {
        {999, "999"},         {1000, "1 000"}, {1234567, "1 234 567"}, {-123456, "-123 456"},
        {1234.5, "1 234.50"}, {0.5, "0.50"},   {-0.001, "0.00"},
    };
    for (const auto &[Cislo, Text] : Cisla)
        EXPECT_EQ(FormatujCislo(Cislo), Text);
}

TEST_F(Rady, PositionsStandInNaturalOrder)
{
    // A run of digits counts as one number, so 9 stands before 10. Case is ignored, digits precede
    // letters, and a text precedes its own continuation.
    const std::tuple<const char *, const char *, int> Pozice[] = {
        {"P9", "P10", -1},  {"p2", "P2", 0},   {"AB", "A1", 1}, {"A10B", "A9C", 1}, {"A10", "A010", 1},
        {"A010", "A10", 1}, {"A9", "A10", -1}, {"", "A", -1},   {"A1", "A", 1},     {"1A", "A", -1},
    };
    for (const auto &[A, B, Vysledek] : Pozice)
        EXPECT_EQ(PorovnejPrirozene(A, B), Vysledek) << A << ' ' << B;
}

TEST_F(Rady, TextsTakeValuesOfLocalSettings)
{
    // Without any local settings a placeholder simply vanishes.
    EXPECT_EQ(NahradLokalniHodnoty("a#(Firma)"), "a");
    Kontext().LokalniHodnoty = std::make_unique<TLokalniHodnotyData>();
    // Values may hold placeholders themselves: Firma becomes "Vzduch #(Sidlo)" and then "Vzduch
    // Brno". Kruh leads back to itself and Rust grows by an x each time, so replacing needs a
    // limit to come to an end.
    Kontext().LokalniHodnoty->ReadFromLines({"ID\tVALUE_CZ\tVALUE_SK", "Firma\tVzduch #(Sidlo)\tSK",
                                             "Sidlo\tBrno\t", "Kruh\t#(Kruh)\t", "Rust\tx#(Rust)\t"});
    Kontext().LokalniHodnoty->ZvoleneLokalniNastaveniID = "CZ";
    // An unknown name leaves nothing behind, but a placeholder that is not closed stays as typed.
    EXPECT_EQ(NahradLokalniHodnoty("#(Firma), #(Nic)#(Sidlo) #(Firma"), "Vzduch Brno, Brno #(Firma");
    EXPECT_EQ(NahradLokalniHodnoty("#(Firma)", "VALUE_SK"), "SK");
    EXPECT_EQ(NahradLokalniHodnoty("#(Kruh)"), "#(Kruh)");
    EXPECT_LE(NahradLokalniHodnoty("#(Rust)").size(), 2000);
}

TEST_F(Rady, TextsOfLinesViewsAndAir)
{
    ASSERT_TRUE(GlobalLangVersions().Load(QCoreApplication::applicationDirPath() + "/Data/Texty.xls"));
    EXPECT_EQ(DejOznaceniRady(_radaKVS_PR, "EN"), "KVS-PR");
    EXPECT_EQ(DejNazevPohledu(4, "EN"), "Perspective view");
    EXPECT_EQ(DejNazevPohledu(3, "EN"), "");
    EXPECT_EQ(DejTextOznaceniVzduchu(/*IPrivod=*/true, /*IVzduchVen=*/false, /*ICirkulace=*/false), "ODA");
    EXPECT_EQ(DejTextPopisuVzduchu(/*IPrivod=*/false, /*IVzduchVen=*/true, /*ICirkulace=*/false, "EN"),
              "exhaust air");
    EXPECT_EQ(DejTextPopisuVzduchu(/*IPrivod=*/false, /*IVzduchVen=*/false, /*ICirkulace=*/true, "EN"),
              "recirculation air");
    GlobalLangVersions().ClearData();
}
