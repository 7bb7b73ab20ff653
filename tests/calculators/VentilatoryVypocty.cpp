/*
 * Checks what is calculated for a round fan from one table row: pressure curve, power and noise.
 * The fixture fills row V and gives the table to FVentilator, which reads it again at each
 * calculation, so a test changes the fan by writing another value with Zapis and asking anew.
 * Expected values are worked out from the same coefficients.
 */
#include "VentilatoryVypocty.h"

#include "Datafile.h"
#include "Krivky.h"

#include <gtest/gtest.h>

// A round fan: 0.5 m, 1000 1/min and up to 1 m³/s at 50 Hz
class VentilatoryVypocty : public testing::Test {
protected:
    void SetUp() override
    {
        // The speed of 0 at 60 Hz and OT_X_HZ, whose name holds no number, are there for
        // DejFrekvence to pass over.
        const QMap<QString, double> Hodnoty = {
            {"D2", 0.5},        {"QM_50_HZ", 1}, {"OT_100_HZ", 2000}, {"QM_100_HZ", 1},
            {"OT_50_HZ", 1000}, {"OT_60_HZ", 0}, {"OT_X_HZ", 7},      {"A1FP", 1},
            {"A2FP", -1},       {"A1NY", 0.3},   {"A3NY", 1},         {"NYMO", 0.8},
            {"A1FL", 40},       {"IB1k", -7},    {"IIA63", -10},      {"IVA8k", -30}};
        FTabulka->NactiObsah({"ID\tOT_100_HZ\tOT_60_HZ\tOT_50_HZ\tOT_X_HZ"});
        for (const QString &Sloupec : Hodnoty.keys())
            Zapis(Sloupec, Hodnoty[Sloupec]);
    }

    void Zapis(const QString &ASloupec, double AHodnota)
    {
        FTabulka->AddCol(ASloupec);
        FTabulka->SetValueFloat("V", ASloupec, AHodnota, /*ICreateRowID=*/true);
    }
    const TKrivka &Krivka(double AFrekvence, std::optional<double> AReferencni = {})
    {
        // Each call refills the one FKrivka, so take a value out before asking for the next curve,
        // as is done with Tlak.
        FVentilator.VytvorFunkciTlaku(*FKrivka, AFrekvence, AReferencni);
        return *FKrivka;
    }

    // FVentilator keeps a pointer to the table, so FTabulka has to be declared first: members are
    // built in this order and destroyed in reverse.
    const std::unique_ptr<TTabulkaHodnot> FTabulka = Create<TTabulkaHodnot>(nullptr);
    const std::unique_ptr<TKrivka> FKrivka = Create<TKrivka>(nullptr);
    const TTypVentilatoru FVentilator{FTabulka.get(), "V"};
};

constexpr double FiNejvic = 1 / (0.0411 * 1000 * 0.125); // at 1 m³/s and 50 Hz

TEST_F(VentilatoryVypocty, CurveHasFortyPointsUpToTheLargestFlow)
{
    EXPECT_EQ(FVentilator.DejFrekvence(), Tqrv_ArrayOfReal({100, 50}));

    const TKrivka &K = Krivka(50);
    ASSERT_EQ(K.GetPocetBodu(), 40);
    EXPECT_EQ(K.GetMinimumX(), 90);
    EXPECT_EQ(K.GetMaximumX(), 3600);
    // 411.25 Pa * (1 - 0.1946) = 331.2 Pa. The points lie 3600 / 40 = 90 m³/h apart.
    EXPECT_NEAR(K.DejY(3600), 0.001645 * 500 * 500 * (1 - FiNejvic), 1e-6);

    // Point 20 has 0.1946 * 20 / 40 = 0.097 and still some pressure, point 21 has 0.102 and none.
    Zapis("A2FP", -10); // no pressure is left from a coefficient of 0.1 on
    EXPECT_EQ(Krivka(50).GetPocetBodu(), 20);
}

TEST_F(VentilatoryVypocty, PressureDropsAboveTheReferenceFrequency)
{
    const double Tlak = Krivka(100).DejY(3600);
    EXPECT_NEAR(Tlak, 0.001645 * 1000 * 1000 * (1 - FiNejvic / 2), 1e-6);
    // 1 m³/s against 7.14 * 1.35 * (1.98^-15 + 0.14) = 1.3498
    EXPECT_NEAR(Krivka(100, 50).DejY(3600) / Tlak, 1 / (1 + 1 / (1.3498 * 1.3498)), 1e-4);
    Zapis("F_REF", 50);
    EXPECT_NEAR(Krivka(100).DejY(3600) / Tlak, 0.6456, 1e-4);
    // A frequency passed in wins over F_REF, and 0 switches the drop off.
    EXPECT_EQ(Krivka(100, 0).DejY(3600), Tlak);
    EXPECT_EQ(Krivka(100, 5000).DejY(3600), Tlak); // where the formula has no value
}

TEST_F(VentilatoryVypocty, PowerIsLimitedByTheMotor)
{
    const TChodVentilatoru Chod = {.Frekvence = 50, .Prutok = 3600, .Tlak = 400};
    // 0.3 + 0.1946² = 0.338, so 0.4 kW of air takes 1.18 kW at the shaft and 1.48 kW of input.
    const double Ucinnost = 0.3 + FiNejvic * FiNejvic;
    const TVykonVentilatoru V = FVentilator.SpoctiVykon(Chod, 5);
    EXPECT_NEAR(V.Ucinnost, Ucinnost, 1e-12);
    EXPECT_NEAR(V.Vykon, 0.4 / Ucinnost, 1e-12);
    EXPECT_NEAR(V.Prikon, V.Vykon / 0.8, 1e-12);
    EXPECT_EQ(FVentilator.SpoctiVykon(Chod, 0.75).Vykon, 0.75);
    Zapis("NYMO", 1);
    EXPECT_EQ(FVentilator.SpoctiVykon(Chod, 5).Prikon, 0);
}

TEST_F(VentilatoryVypocty, NoiseComesFromFlowAndPressure)
{
    const TChodVentilatoru Chod = {.Frekvence = 50, .Prutok = 36000, .Tlak = 100};
    // 40 + 10 log 10 + 20 log 100 = 90
    const THlukVentilatoru Vytlak = FVentilator.SpoctiVykonVytlak(Chod, 2);
    // IB1k takes 7 dB off in this band; 500 Hz has no column and keeps the full 90.
    EXPECT_NEAR(Vytlak.Hluk[_fr1000], 83, 1e-9);
    EXPECT_NEAR(Vytlak.Hluk[_fr500], 90, 1e-9);
    EXPECT_EQ(Vytlak.HladinaA, DejHladinuA(Vytlak.Hluk));
    EXPECT_NEAR(FVentilator.SpoctiVykonSani(Chod, 1).Hluk[_fr63], 80, 1e-9);
    EXPECT_NEAR(FVentilator.SpoctiTlakOkoli(Chod, 1, 1).Hluk[_fr8000], 60, 1e-9);
    EXPECT_NEAR(FVentilator.SpoctiTlakOkoli(Chod, 1, 2).Hluk[_fr8000], 60 - 6.0206, 1e-4);

    EXPECT_EQ(FVentilator.SpoctiTlakOkoli(Chod, 1, 0).Hluk, THluk());
    const THlukVentilatoru Ticho = FVentilator.SpoctiVykonVytlak({.Frekvence = 50, .Prutok = 3600}, 1);
    EXPECT_EQ(Ticho.Hluk, THluk());
    EXPECT_EQ(Ticho.HladinaA, 0);
}

TEST_F(VentilatoryVypocty, WhatIsMissingGivesNothing)
{
    const TChodVentilatoru Chod = {.Frekvence = 50, .Prutok = 3600, .Tlak = 100};
    for (const TTypVentilatoru &Typ : {TTypVentilatoru(nullptr, "V"), TTypVentilatoru(FTabulka.get(), "")}) {
        // Fills the curve first, so that 0 points afterwards prove that VytvorFunkciTlaku also
        // empties it.
        Krivka(50);
        Typ.VytvorFunkciTlaku(*FKrivka, 50);
        EXPECT_EQ(FKrivka->GetPocetBodu(), 0);
        EXPECT_TRUE(Typ.DejFrekvence().empty());
        EXPECT_EQ(Typ.SpoctiVykon(Chod, 5).Ucinnost, 0);
        EXPECT_EQ(Typ.SpoctiVykonSani(Chod, 1).Hluk, THluk());
    }
    EXPECT_EQ(Krivka(0).GetPocetBodu(), 0);
    EXPECT_EQ(Krivka(60).GetPocetBodu(), 0); // its speed is 0
}
