/*
 * Checks the moist air calculations: conversions between humidity, enthalpy and temperature, the
 * saturation curve, cooling, heating and mixing. A THX_Diagram is given the air flow, the
 * temperature of the medium and the inlet first; a cooling or heating call then computes the
 * outlet, from which power and condensed water are read. The inlet stays, so several calls can
 * follow one another on one object, each replacing the outlet. Expected values come from h = 1.01
 * t + x (2500 + 1.84 t) and from the program's own saturation curve, so a change to that curve
 * moves many of them.
 */
#include "HX_Diagram.h"

#include "_Vzduchotechnika.h"

#include <gtest/gtest.h>
#include <limits>

using enum TZpusobChlazeni;

// Ordered comparisons with NaN are false, so a check written the wrong way round would let it
// through; the refusal tests pass it in for that reason.
static constexpr double NeniCislo = std::numeric_limits<double>::quiet_NaN();

// Calls with exchanged arguments are refused by the compiler.
static_assert(!std::is_invocable_v<decltype(RelativniVlhkostZAbsolutni), TAbsolutniVlhkost, double>);
static_assert(!std::is_invocable_v<decltype(AbsolutniVlhkostZEntalpie), double, TEntalpie>);
static_assert(!std::is_constructible_v<TStavVzduchu, TRelativniVlhkost, double>);
static_assert(!std::is_convertible_v<double, TRelativniVlhkost>);

static TStavVzduchu Vzduch(double t, double AProcenta)
{
    // The percentage is wrapped by hand because a bare double does not convert to
    // TRelativniVlhkost.
    return {t, TRelativniVlhkost(AProcenta)};
}

// 3600 m³/h is 1 m³/s, so the power in kW is simply 1.239 times the enthalpy difference: 1.239 *
// (64.715 - 37.392) = 33.853.
static THX_Diagram Chladic(const TStavVzduchu &AVstup, double AStredniTeplotaMedia)
{
    THX_Diagram Chladic;
    Chladic.PrutokVzduchu = 3600;
    Chladic.StredniTeplotaMedia = AStredniTeplotaMedia;
    Chladic.SetVstup(AVstup);
    return Chladic;
}

TEST(HX_Diagram, Quantities)
{
    const TEntalpie h = EntalpieZAbsolutniVlhkosti(TAbsolutniVlhkost(0.01), 20);
    EXPECT_NEAR(h.Hodnota, 45.568, 1e-9); // 1.01 * 20 + 2500 * 0.01 + 1.84 * 20 * 0.01
    EXPECT_NEAR(AbsolutniVlhkostZEntalpie(h, 20).Hodnota, 0.01, 1e-12);
    EXPECT_NEAR(TeplotaZEntalpie(TAbsolutniVlhkost(0.01), h), 20, 1e-9);
    // Even dry air of 20 °C has 1.01 * 20 = 20.2 kJ/kg, so 10 would need a negative humidity; the
    // result stops at 0.
    EXPECT_EQ(AbsolutniVlhkostZEntalpie(TEntalpie(10), 20).Hodnota, 0);
    EXPECT_NEAR(HustotaVody(4), 999.928, 1e-9);

    EXPECT_NEAR(EntalpieNaMezniKrivce(12.5).Hodnota, 35.573, 5e-4); // between 12 and 15 °C
    EXPECT_NEAR(EntalpieNaMezniKrivce(55).Hodnota, 333.5, 1e-9);    // the last line goes on
    // This is already less than dry air of that temperature has, 1.01 * -35 = -35.35, which leaves
    // no room for water. A relative humidity in such cold has to come out as 0 and not as a
    // division by zero.
    EXPECT_NEAR(EntalpieNaMezniKrivce(-35).Hodnota, -36.31, 1e-9);
    EXPECT_EQ(RelativniVlhkostZAbsolutni(-50, TAbsolutniVlhkost(0.001)).Hodnota, 0);

    // Reading the curve backwards must give the temperature of each of its points, which are
    // numbered from 1. The 99 turns a missing result into a failed comparison instead of reading
    // an empty optional.
    const TKrivka &Krivka = *DejVzduchotechniku().EntalpieMezniKrivka.Krivka;
    for (int I = 1; I <= Krivka.GetPocetBodu(); ++I)
        EXPECT_NEAR(TeplotaNaMezniKrivce(TEntalpie(Krivka.FReadY(I))).value_or(99), Krivka.FReadX(I), 1e-9);
    // Beyond either end of the curve there is no temperature to return, so the optional is empty.
    EXPECT_FALSE(TeplotaNaMezniKrivce(TEntalpie(300)));
    EXPECT_FALSE(TeplotaNaMezniKrivce(TEntalpie(-55)));
}

TEST(HX_Diagram, SaturatedHumidityIsThatOfAirAtSeaLevel)
{
    const struct {
        double t;
        double TlakPary; // Pa, from the steam tables; below 0 °C over ice
        double Odchylka; // g/kg
    } Cases[] = {
        {-20, 103.2, 0.4}, {-10, 259.9, 0.4}, {0, 611.2, 0.4}, {10, 1228, 0.4}, {20, 2339, 0.4},
        {25, 3169, 0.4},   {30, 4247, 0.4},   {35, 5628, 1.2}, {40, 7384, 1.2},
    };
    // The humidity in g/kg follows from the vapour pressure: at 20 °C 622 * 2339 / (101325 - 2339)
    // = 14.70, against (57.43 - 20.2) / 2536.8 = 14.68 from the curve. The tolerance is wider from
    // 35 °C up.
    for (const auto &Case : Cases)
        EXPECT_NEAR(1000 * AbsolutniVlhkostNaMezniKrivce(Case.t).Hodnota,
                    622 * Case.TlakPary / (101325 - Case.TlakPary), Case.Odchylka)
            << Case.t;
}

TEST(HX_Diagram, InletNeverGetsWetterThanSaturated)
{
    THX_Diagram D;
    D.SetVstup(Vzduch(20, 100));
    const TAbsolutniVlhkost Nasycena = AbsolutniVlhkostNaMezniKrivce(20);
    EXPECT_DOUBLE_EQ(D.GetVstup().AbsolutniVlhkost.Hodnota, Nasycena.Hodnota);
    EXPECT_DOUBLE_EQ(D.GetVstup().Entalpie.Hodnota, 57.43);

    // Saturated air of 20 °C holds 0.01468 kg/kg, so 0.02 is cut down to that and the relative
    // humidity stays at 100.
    D.SetVstupniAbsolutniVlhkost(TAbsolutniVlhkost(0.02));
    EXPECT_DOUBLE_EQ(D.GetVstup().AbsolutniVlhkost.Hodnota, Nasycena.Hodnota);
    EXPECT_DOUBLE_EQ(D.GetVstup().RelativniVlhkost.Hodnota, 100);
    D.SetVstupniAbsolutniVlhkost(TAbsolutniVlhkost(Nasycena.Hodnota / 2));
    EXPECT_DOUBLE_EQ(D.GetVstup().RelativniVlhkost.Hodnota, 50);

    // The water left is 7.34 g/kg, but at 0 °C the limit is 9.55 / 2500 = 3.82 g/kg. Lowering the
    // temperature therefore has to lower the humidity too.
    D.SetVstupniTeplota(0); // half of the water of 20 °C is too much there
    EXPECT_DOUBLE_EQ(D.GetVstup().RelativniVlhkost.Hodnota, 100);
    EXPECT_DOUBLE_EQ(D.GetVstup().Entalpie.Hodnota, 9.55);

    // At 0 °C the air can have no more than 9.55 kJ/kg, so the temperature must rise along the
    // saturation curve until 57.43 fits. An enthalpy off the curve leaves it at 20.
    D.SetVstupniEntalpie(TEntalpie(57.43)); // the coldest air that holds it
    EXPECT_DOUBLE_EQ(D.GetVstup().Teplota, 20);
    D.SetVstupniEntalpie(TEntalpie(-60)); // no such saturated air
    EXPECT_EQ(D.GetVstup().Teplota, 20);
}

TEST(HX_Diagram, CoolingIsTheSameByTemperatureEnthalpyAndPower)
{
    const struct {
        TStavVzduchu Vstup;
        TZpusobChlazeni Zpusob;
        double VystupniTeplota;
        double Entalpie, Vykon, Voda; // kJ/kg, kW, l/h
    } Cases[] = {
        // x = 13.469 g/kg and h = 64.715 go towards h = 22.82 at 7 °C:
        // h = 64.715 - 15 / 23 * 41.895 = 37.392, x = (37.392 - 15.15) / 2527.6 = 8.800 g/kg
        {Vzduch(30, 50), PoPrimce, 15, 37.392, 33.853, 20.845},
        // 1.01 * 15 + 2527.6 * 0.013469 = 49.19 is more than air of 15 °C can hold, 42.14
        {Vzduch(30, 50), BezKondenzace, 15, 42.14, 27.970, 12.458},
        // x = 5.387 g/kg is less than at the coil, 6.268: no water either way
        {Vzduch(30, 20), PoPrimce, 15, 28.767, 18.955, 0},
        {Vzduch(30, 20), BezKondenzace, 15, 28.767, 18.955, 0},
    };
    for (const auto &Case : Cases) {
        SCOPED_TRACE(Case.Entalpie);
        THX_Diagram D = Chladic(Case.Vstup, 7);
        ASSERT_TRUE(D.OchladNaTeplotu(Case.VystupniTeplota, Case.Zpusob));
        // Kept as copies, because the calls below replace the outlet and are fed with these very
        // values. Going by enthalpy and by power must lead back to the same 15 °C.
        const THX_Diagram::TBod Vystup = D.GetVystup();
        const double Vykon = D.GetVykon();
        EXPECT_NEAR(Vystup.Entalpie.Hodnota, Case.Entalpie, 0.001);
        EXPECT_NEAR(Vykon, Case.Vykon, 0.001);
        EXPECT_NEAR(D.GetKondenzaceVody(), Case.Voda, 0.001);

        ASSERT_TRUE(D.OchladNaEntalpii(Vystup.Entalpie, Case.Zpusob));
        EXPECT_NEAR(D.GetVystup().Teplota, 15, 1e-9);
        ASSERT_TRUE(D.OchladVykonem(Vykon, Case.Zpusob));
        EXPECT_NEAR(D.GetVystup().Teplota, 15, 1e-9);
        EXPECT_NEAR(D.GetVystup().RelativniVlhkost.Hodnota, Vystup.RelativniVlhkost.Hodnota, 1e-6);
        EXPECT_NEAR(D.GetKondenzaceVody(), Case.Voda, 0.001);
    }

    // 20 °C on the straight line; the saturated air has 16.520 °C: (2 * 16.520 + 20) / 3
    THX_Diagram D = Chladic(Vzduch(30, 50), 7);
    // 20 °C is 10 of the 23 degrees from 30 down to 7, which fixes the enthalpy. Vazeny then
    // counts the saturated temperature twice and the one on the line once.
    EXPECT_TRUE(D.OchladNaEntalpii(TEntalpie(64.715 - 10.0 / 23 * 41.895), Vazeny));
    EXPECT_NEAR(D.GetVystup().Teplota, 17.680, 0.001);
}

TEST(HX_Diagram, HeatingKeepsTheWater)
{
    THX_Diagram D = Chladic(Vzduch(0, 80), 60);
    EXPECT_TRUE(D.OhrejNaTeplotu(20));
    EXPECT_DOUBLE_EQ(D.GetVystup().AbsolutniVlhkost.Hodnota, D.GetVstup().AbsolutniVlhkost.Hodnota);
    EXPECT_NEAR(D.GetVystup().RelativniVlhkost.Hodnota, RelativniVlhkostPoOhrevu(Vzduch(0, 80), 20).Hodnota,
                1e-9);
    // Power counts as positive when heat is taken from the air, so heating gives a negative value.
    EXPECT_NEAR(D.GetVykon(), -25.17, 0.01); // 1.239 kg/s * (20.2 + 1.84 * 20 * 0.003056)
}

TEST(HX_Diagram, RefusesWhatCannotBeCooled)
{
    // The two refusals leave different outlets: cooling to a temperature leaves the 0 of the new
    // object, while cooling by power sets the outlet to the inlet.
    THX_Diagram D = Chladic(Vzduch(10, 50), 12); // the medium is warmer
    EXPECT_FALSE(D.OchladNaTeplotu(5, PoPrimce));
    EXPECT_EQ(D.GetVystup().Teplota, 0);
    EXPECT_FALSE(D.OchladVykonem(1, PoPrimce));
    EXPECT_EQ(D.GetVystup().Teplota, 10); // leaves as it came

    D = Chladic(Vzduch(30, 50), 7);
    // 200 / 1.239 = 161 kJ/kg would have to be taken from air that has 64.715.
    EXPECT_FALSE(D.OchladVykonem(200, PoPrimce)); // below the saturation curve
    EXPECT_EQ(D.GetVystup().Teplota, 30);
    EXPECT_FALSE(D.OchladVykonem(NeniCislo, PoPrimce));
    EXPECT_FALSE(D.OchladNaTeplotu(NeniCislo, BezKondenzace));
    D.StredniTeplotaMedia = NeniCislo;
    EXPECT_FALSE(D.OchladNaTeplotu(20, BezKondenzace));
    D.PrutokVzduchu = 0;
    EXPECT_FALSE(D.OchladVykonem(1, PoPrimce));

    // Medium and inlet of equal enthalpy: no line leads from one to the other.
    D = Chladic(Vzduch(10, 50), 5);
    // The place on the line is a share of the enthalpy difference, and here that difference is 0,
    // so it cannot be computed.
    D.SetVstupniEntalpie(D.GetEntalpieMedia());
    EXPECT_FALSE(D.OchladNaEntalpii(TEntalpie(15), Vazeny));
    EXPECT_EQ(D.GetVystup().Teplota, 10);
}

TEST(HX_Diagram, ChangesOfState)
{
    // x = 13.469 g/kg towards 6.268 at 7 °C: 8.772 of 10.678 g/kg at 15 °C
    const TStavVzduchu Vstup = Vzduch(30, 50);
    // The water is shared out by temperature here, 13.469 - 15 / 23 * 7.201 = 8.772 g/kg. The
    // diagram shares out the enthalpy and gets 8.800, so the two results are close but not
    // interchangeable.
    EXPECT_NEAR(
        RelativniVlhkostPoChlazeni({.Vstup = Vstup, .Povrch = Vzduch(7, 100), .VystupniTeplota = 15}).Hodnota,
        82.15, 0.01);
    // A surface as warm as the inlet gives no direction to cool in, and the humidity of the inlet
    // comes back unchanged.
    EXPECT_EQ(
        RelativniVlhkostPoChlazeni({.Vstup = Vstup, .Povrch = Vzduch(30, 9), .VystupniTeplota = 15}).Hodnota,
        50);
    EXPECT_EQ(RelativniVlhkostPoOhrevu(Vstup, 30).Hodnota, 50);

    // 13.469 - 0.9 * 10.678 = 3.859 g/kg of 1000 m³/h * 1.239, in water of 22.5 °C with 998.3 kg/m³
    const TZmenaStavu Ochlazeni = {.Vstup = Vstup, .Vystup = Vzduch(15, 90)};
    EXPECT_NEAR(SnizeniAbsolutniVlhkosti(Ochlazeni).Hodnota, 0.003859, 1e-6);
    EXPECT_NEAR(MnozstviKondenzatu(1000, Ochlazeni), 4.79, 0.005);
    // An outlet with more water than the inlet gives 0, not a negative amount. In the second case
    // 5.387 g/kg stand against 0.9 * 10.678 = 9.610.
    EXPECT_EQ(MnozstviKondenzatu(1000, {.Vstup = Vzduch(15, 90), .Vystup = Vstup}), 0);
    EXPECT_EQ(MnozstviKondenzatu(1000, {.Vstup = Vzduch(30, 20), .Vystup = Vzduch(15, 90)}), 0);
}

TEST(HX_Diagram, Mixing)
{
    const auto Smes = [](double V1, TStavVzduchu A1, double V2, TStavVzduchu A2) {
        return SmesejProudyVzduchu({.Prutok = V1, .Stav = A1}, {.Prutok = V2, .Stav = A2});
    };
    // Temperature and water are averaged by volume flow: equal streams of 20 and 0 °C give 10 °C
    // and (0.007338 + 0.003056) / 2 = 0.005197 kg/kg.
    const auto Smisena = Smes(500, Vzduch(20, 50), 500, Vzduch(0, 80));
    ASSERT_TRUE(Smisena);
    EXPECT_DOUBLE_EQ(Smisena->Teplota, 10);
    EXPECT_NEAR(Smisena->RelativniVlhkost.Hodnota, 67.64, 0.01); // 0.005197 of 0.007683
    EXPECT_DOUBLE_EQ(Smes(3000, Vzduch(20, 50), 1000, Vzduch(0, 80))->Teplota, 15);

    // The averaged water is more than air of 10 °C can hold. The surplus condenses and gives off
    // heat, so the result moves along the saturation curve to about the mean enthalpy, 46.5 kJ/kg.
    const auto Mlha = Smes(500, Vzduch(30, 100), 500, Vzduch(-10, 100));
    ASSERT_TRUE(Mlha);
    EXPECT_GT(Mlha->Teplota, 10); // the fog warms the air
    EXPECT_NEAR(Mlha->RelativniVlhkost.Hodnota, 100, 1e-9);
    EXPECT_NEAR(EntalpieNaMezniKrivce(Mlha->Teplota).Hodnota, (99.13 - 6.08) / 2, 0.6);

    // Air of -34.455 °C holds no water. The 0.0727 g/kg that it got give it 0.0727 * 2.437 / 1.01 K.
    EXPECT_NEAR(Smes(10, Vzduch(20, 50), 1000, Vzduch(-35, 100))->Teplota, -34.280, 0.001);

    // The only stream stays as it is.
    for (double t : {-35.3, -30.1, 20.7})
        for (double Prutok : {333.0, 1234.5, 4100.7})
            EXPECT_NEAR(Smes(0, Vzduch(20, 50), Prutok, Vzduch(t, 100))->Teplota, t, 1e-6) << t;

    EXPECT_FALSE(Smes(0, Vzduch(20, 50), 0, Vzduch(0, 80)));
    // One unusable value in either stream is enough to get no result, even if the other stream is
    // in order.
    EXPECT_FALSE(Smes(-1, Vzduch(20, 50), 500, Vzduch(0, 80)));
    EXPECT_FALSE(Smes(500, Vzduch(20, 101), 500, Vzduch(0, 80)));
    EXPECT_FALSE(Smes(500, Vzduch(NeniCislo, 50), 500, Vzduch(0, 80)));
    EXPECT_FALSE(Smes(500, Vzduch(70, 100), 500, Vzduch(40, 100))); // fog beyond the saturation curve
}
