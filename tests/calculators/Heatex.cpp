/*
 * Checks the calculation of plate and wheel exchangers by physics rather than by stored results:
 * the heat gained by one stream must match that lost by the other, and efficiency, moisture and
 * pressure loss must behave plausibly. The tests vary copies of the same winter air, plates and
 * wheel. The fixture loads the library before each test, so one that ends without it doesn't spoil
 * the next. The mass flows at the end need no library.
 */
#include "Heatex.h"

#include <gtest/gtest.h>
#include <QCoreApplication>

static TProudVzduchu Proud(double APrutok, double t, double AVlhkost)
{
    return {APrutok, {t, TRelativniVlhkost(AVlhkost)}};
}

static const TProudyRekuperace Zima = {Proud(3000, -12, 90), Proud(3000, 22, 40)};
static const TDeskovyVymenik Desky = {.Typ = "P500", .Delka = 1000};
static const TRotacniVymenik Kolo = {
    .Typ = "R", .Material = 1, .Prumer = 1000, .PrumerKanalku = 1.6, .Delka = 200, .Otacky = 12};

// What can't be calculated must leave the air as it came in and report no heat, loss or water, so
// that later steps can go on with the outlet states.
static void ExpectNespocteno(const TVysledekRekuperace &V)
{
    EXPECT_FALSE(V.Spocteno);
    EXPECT_EQ(V.VystupA.Teplota, Zima.A.Stav.Teplota);
    EXPECT_EQ(V.VystupB.Teplota, Zima.B.Stav.Teplota);
    EXPECT_EQ(V.TepelnyZisk + V.Ucinnost + V.TlakovaZtrataA + V.Kondenzat, 0);
}

class Heatex : public testing::Test {
protected:
    void SetUp() override
    {
        ASSERT_TRUE(NactiKnihovnuHeatex(QCoreApplication::applicationDirPath() + "/Data/DR_RR/DR_RR.dll"));
    }
};

// kW
static double DejTeplo(const TProudVzduchu &AProud, const TStavVzduchu &AVystup)
{
    // Enthalpy needs absolute humidity, so the relative one is converted at the temperature of the
    // same state.
    const auto Entalpie = [](const TStavVzduchu &A) {
        return EntalpieZAbsolutniVlhkosti(AbsolutniVlhkostZRelativni(A), A.Teplota).Hodnota;
    };
    // kg/s times kJ/kg gives kW, positive for a stream that gains heat. This includes the heat of
    // the moisture, not only that of the temperature.
    return DejHmotnostniPrutok(AProud) * (Entalpie(AVystup) - Entalpie(AProud.Stav));
}

TEST_F(Heatex, PlatesAndWheelsRecoverHeat)
{
    for (const bool JeKolo : {false, true}) {
        SCOPED_TRACE(JeKolo);
        const auto Spocti = [&](const TZpusobRekuperace &AZpusob) {
            return JeKolo ? SpoctiRotacniRegeneracniVymenikHeatex(Kolo, Zima, AZpusob)
                          : SpoctiDeskovyRekuperacniVymenikHeatex(Desky, Zima, AZpusob);
        };
        const TVysledekRekuperace V = Spocti({});
        ASSERT_TRUE(V.Spocteno);
        EXPECT_GT(V.Ucinnost, 50);
        EXPECT_LT(V.Ucinnost, 90);
        // The efficiency is that of temperature: 34 is the difference between 22 and -12, so 50 %
        // would warm the cold air to 5 °C.
        EXPECT_NEAR(V.VystupA.Teplota, -12 + 34 * V.Ucinnost / 100, 0.01);
        EXPECT_GT(V.VystupB.Teplota, -12);
        EXPECT_NEAR(DejTeplo(Zima.A, V.VystupA), V.TepelnyZisk, 0.05 * V.TepelnyZisk);
        // The warm stream loses heat, hence the minus. Within 5 % both streams must agree with the
        // reported gain.
        EXPECT_NEAR(-DejTeplo(Zima.B, V.VystupB), V.TepelnyZisk, 0.05 * V.TepelnyZisk);
        EXPECT_GT(V.TlakovaZtrataA, 20);
        EXPECT_GT(V.TlakovaZtrataB, 20);
        // With balanced flows the cold stream, which is the heavier one, gets warmer.
        const double Norma = Spocti({.Vyrovnane = true, .StandardniPrutok = true, .EN308 = true}).Ucinnost;
        EXPECT_GT(Norma, V.Ucinnost);
        EXPECT_LT(Norma, 90);
    }
}

TEST_F(Heatex, AWheelCarriesWaterByItsFilling)
{
    const struct {
        int Material;
        double Vlhkost; // of the exhaust air; it condenses at 40 %
        bool PrenasiVodu;
    } Cases[] = {{1, 10, false}, {1, 40, true}, {1, 90, true}, {2, 10, true}, {2, 40, true}, {2, 90, true}};
    // Holds, for each humidity, the moisture gain of the first material, with which the second is
    // compared.
    std::map<double, double> Teplotni;
    for (const auto &[Material, Vlhkost, PrenasiVodu] : Cases) {
        TRotacniVymenik Vymenik = Kolo;
        Vymenik.Material = Material;
        const TProudyRekuperace Proudy = {Zima.A, Proud(3000, 22, Vlhkost)};
        const TVysledekRekuperace V = SpoctiRotacniRegeneracniVymenikHeatex(Vymenik, Proudy);
        const double Zvlhceni =
            AbsolutniVlhkostZRelativni(V.VystupA).Hodnota - AbsolutniVlhkostZRelativni(Proudy.A.Stav).Hodnota;
        // Checked in both directions: a wheel that should carry no water must not gain more than
        // the threshold either.
        EXPECT_EQ(Zvlhceni > 1e-4, PrenasiVodu) << Material << ' ' << Vlhkost << ' ' << Zvlhceni;
        // try_emplace stores the value only where the humidity is new and returns the stored one
        // either way. Material 1 must therefore come first in the cases: it is compared with
        // itself, and material 2 then has to carry at least as much.
        EXPECT_GE(Zvlhceni, Teplotni.try_emplace(Vlhkost, Zvlhceni).first->second) << Vlhkost;
    }
}

// Such as behind a heater
TEST_F(Heatex, AWheelResistsAlsoWithoutHeatToRecover)
{
    const TVysledekRekuperace Puvodni = SpoctiRotacniRegeneracniVymenikHeatex(Kolo, Zima);
    // 22 equals the temperature of the exhaust air, 30 exceeds it. In both cases the recovery must
    // be zero, not negative.
    for (const double t : {22, 30}) {
        TProudyRekuperace Ohraty = Zima;
        Ohraty.A.Stav.Teplota = t;
        const TVysledekRekuperace V = SpoctiRotacniRegeneracniVymenikHeatex(Kolo, Ohraty);
        EXPECT_EQ(V.TepelnyZisk + V.Ucinnost + V.Kondenzat, 0);
        EXPECT_EQ(V.VystupA.Teplota, t);
        EXPECT_EQ(V.VystupB.Teplota, 22);
        // The air still has to pass through the wheel, so the pressure loss stays within a tenth
        // of the usual one.
        EXPECT_NEAR(V.TlakovaZtrataA, Puvodni.TlakovaZtrataA, 0.1 * Puvodni.TlakovaZtrataA);
        EXPECT_NEAR(V.TlakovaZtrataB, Puvodni.TlakovaZtrataB, 0.1 * Puvodni.TlakovaZtrataB);
    }
}

TEST_F(Heatex, CalculatesOnlyWhatIsWhole)
{
    TRotacniVymenik Stojici = Kolo;
    Stojici.Otacky = 0;
    ExpectNespocteno(SpoctiRotacniRegeneracniVymenikHeatex(Stojici, Zima));
    ExpectNespocteno(SpoctiDeskovyRekuperacniVymenikHeatex({.Typ = "P500"}, Zima)); // refused by the library

    // This has to come last in the test, as after a failed load even complete exchangers aren't
    // calculated.
    EXPECT_FALSE(NactiKnihovnuHeatex("DR_RR_neni.dll"));
    ExpectNespocteno(SpoctiDeskovyRekuperacniVymenikHeatex(Desky, Zima));
    ExpectNespocteno(SpoctiRotacniRegeneracniVymenikHeatex(Kolo, Zima));
}

TEST_F(Heatex, CoefficientChangesTheEfficiency)
{
    const TVysledekRekuperace Puvodni = SpoctiDeskovyRekuperacniVymenikHeatex(Desky, Zima);
    for (const double Koeficient : {0.8, 1.1, 5.0}) {
        TDeskovyVymenik Upraveny = Desky;
        Upraveny.Koeficient = Koeficient;
        const TVysledekRekuperace V = SpoctiDeskovyRekuperacniVymenikHeatex(Upraveny, Zima);
        // The efficiency is capped at 100 %: with 60 % to begin with, 0.8 gives 48, 1.1 gives 66
        // and 5.0 gives 100 instead of 300. At 100 % the cold air leaves at the 22 °C of the warm
        // one.
        const double Ucinnost = std::min(Koeficient * Puvodni.Ucinnost, 100.0);
        EXPECT_NEAR(V.Ucinnost, Ucinnost, 1e-9);
        EXPECT_NEAR(V.VystupA.Teplota, -12 + 34 * Ucinnost / 100, 1e-9);
        // The heat must follow the capped efficiency, not the coefficient itself.
        EXPECT_NEAR(V.TepelnyZisk / Puvodni.TepelnyZisk, Ucinnost / Puvodni.Ucinnost, 1e-6);
        EXPECT_GE(V.VystupB.Teplota, -12);
        EXPECT_EQ(V.VystupB.Teplota<Puvodni.VystupB.Teplota, Koeficient> 1);
    }
}

TEST(VymenikyRekuperace, MassFlows)
{
    // 3600 m3/h are 1 m3/s, so the mass flow in kg/s equals the density.
    EXPECT_NEAR(DejHmotnostniPrutok(Proud(3600, 20, 50)), 1.2, 1e-12);
    EXPECT_NEAR(DejHmotnostniPrutok(Proud(3600, 20, 50), /*AStandardni=*/true), 1, 1e-12);
    EXPECT_NEAR(DejHustotuVzduchu(-25), 1.4181, 1e-9); // between -30 and -20 °C
}
