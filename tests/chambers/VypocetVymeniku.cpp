/*
 * Checks how SpoctiVymenik asks for a coil and what it makes of the answer. Each test writes a
 * shell script that answers in place of the calculator, starts the wrapper and sends a task made
 * by Uloha. The requests gather in the file "volani", from which both the scripts and DejDotazy
 * read how often and with what values the calculator was asked. A test that changes its script or
 * starts a new count has to stop the wrapper, or remove that file, between its cases.
 */
#include "VypocetVymeniku.h"
#include "Kalkulatory.h"

#include <QRegularExpression>

static const QString Kod = "XG25A041010002500062ALXG";

// A task that can be solved: the heater warms air of -15 °C with water of 80/60 °C, the coolers
// take air of 30 °C and a medium of 6/12 °C. The tests then change single members of it.
static TUlohaVymeniku Uloha(TDruhVymeniku ADruh)
{
    const bool Ohriva = ADruh == TDruhVymeniku::Ohrivac;
    return {.Druh = ADruh,
            .Vyrobce = vvLeelCoils,
            .KodVymeniku = Kod,
            .PocetOkruhu = 2,
            .PrutokVzduchu = 1000,
            .Vstup = {Ohriva ? -15.0 : 30.0, TRelativniVlhkost(50)},
            .Medium = {.ID = ADruh == TDruhVymeniku::Vyparnik ? "R407C" : "WATER",
                       .VstupniTeplota = Ohriva ? 80.0 : 6.0,
                       .VystupniTeplota = Ohriva ? 60.0 : 12.0}};
}

class VypocetVymeniku : public Kalkulatory {
protected:
    // The values of a member in the requests so far
    std::vector<double> DejDotazy(const QString &AClen) const
    {
        std::vector<double> Hodnoty;
        // The number has to follow the colon at once, without quotes. All requests since the file
        // was last removed are found, in the order in which they were sent.
        const QRegularExpression Clen('"' + AClen + "\":(-?[0-9.]+)");
        for (auto i = Clen.globalMatch(QString::fromUtf8(Precti("volani"))); i.hasNext();)
            Hodnoty.push_back(i.next().captured(1).toDouble());
        return Hodnoty;
    }
};

// The heater is tried with more air where the coolers get less. The last flow is tried until the eleventh
// attempt, but its answer is known by then.
TEST_F(VypocetVymeniku, TriesOtherAirFlows)
{
    const struct {
        TDruhVymeniku Druh;
        std::vector<double> Koeficienty; // until the error is another one
    } Cases[] = {
        {TDruhVymeniku::Ohrivac, {1, 1.1, 0.9, 1.2, 0.8, 0.65, 0.5, 0.33, 0.2, 0.1}},
        {TDruhVymeniku::Chladic, {1, 1.1}},
        {TDruhVymeniku::Vyparnik, {1, 1.1, 0.9, 1.2, 0.8}},
    };
    for (const auto &[Druh, Koeficienty] : Cases) {
        // The script counts the requests in this file, so each case has to begin without it.
        QFile::remove(Soubor("volani"));
        const int PocetPokusu = int(Koeficienty.size());
        // The request is already in the file when the script counts. With two coefficients the
        // first request sees N = 1 and gets 316, which asks for another flow; the second sees N =
        // 2 and gets 21, which ends the attempts.
        ZapisRezidentni("N=$(grep -c PARAM54 volani); [ $N -lt " + QByteArray::number(PocetPokusu) +
                        " ] && echo 'Error 316 }' >\"$2\" || echo 'Error 21 }' >\"$2\"");
        SpustLeelCoilsWrapper();
        TUlohaVymeniku U = Uloha(Druh);
        U.Medium.ZadanPrutok = true;
        U.Medium.Prutok = 3000;
        const TVykonVymeniku Vykon = SpoctiVymenik(U);
        // The last error is what remains, not the 316 before it, and the air leaves as it came.
        EXPECT_EQ(Vykon.Vysledek, 21);
        EXPECT_EQ(Vykon.Vykon, 0);
        EXPECT_EQ(Vykon.Vystup.Teplota, U.Vstup.Teplota);

        const std::vector<double> Vzduch = DejDotazy("PARAM54");
        const std::vector<double> Medium = DejDotazy("PARAM55");
        // Equal lengths are needed before the loop, which takes the coefficients by the index of
        // the request.
        ASSERT_EQ(Vzduch.size(), Koeficienty.size());
        for (size_t I = 0; I < Vzduch.size(); ++I) {
            const double K = Koeficienty[I];
            // With K = 1.1 the heater is asked for 1100 m³/h and the cooler for 909.09. The given
            // 3000 goes out as 3, and is divided by K for both: 2.727.
            EXPECT_NEAR(Vzduch[I], Druh == TDruhVymeniku::Ohrivac ? 1000 * K : 1000 / K, 0.01);
            if (Druh != TDruhVymeniku::Vyparnik) {
                EXPECT_NEAR(Medium[I], 3 / K, 0.001);
            }
        }
        UkonciLeelCoilsWrapper();
    }
}

// The heater is calculated with 1100 m³/h in place of 1000, the cooler with 1000 / 1.1.
TEST_F(VypocetVymeniku, BringsTheAnswerBackToTheRealFlow)
{
    const struct {
        TDruhVymeniku Druh;
        bool ZadanPrutok;
        TVykonVymeniku Vykon;
    } Cases[] = {
        {TDruhVymeniku::Ohrivac,
         false,
         {.Vykon = 11 / 1.1,
          .Vystup = {20, TRelativniVlhkost(0)},
          .TlakovaZtrata = 121 / 1.21,
          .MediumTlakovaZtrata = 12.1 / 1.21,
          .MediumVystupniTeplota = 60,
          .MediumPrutok = 1100 / 1.1}},
        {TDruhVymeniku::Ohrivac,
         true, // 3 m³/h, calculated with 3 / 1.1
         {.Vykon = 11 / 1.1,
          .Vystup = {20, TRelativniVlhkost(0)},
          .TlakovaZtrata = 121 / 1.21,
          .MediumTlakovaZtrata = 12.1 * 1.21,
          .MediumVystupniTeplota = 80 - (80 - 20) / 1.21,
          .MediumPrutok = 3000}},
        {TDruhVymeniku::Chladic,
         false,
         {.Vykon = 11,
          .Vystup = {(20 + 0.1 * 30) / 1.1, TRelativniVlhkost(0)},
          .TlakovaZtrata = 121 * 1.21,
          .MediumTlakovaZtrata = 12.1,
          .MediumVystupniTeplota = 12,
          .MediumPrutok = 1100,
          .ZeSlabsihoProudu = true}},
    };
    // Only the first request of a case fails, which makes the second flow the one that is
    // answered.
    ZapisRezidentni(
        "[ $(grep -c PARAM54 volani) = 1 ] && echo 'Error 313' >\"$2\" || echo \"{'OUT_91':11,"
        "'OUT_05':20,'OUT_08':10,'OUT_230':121,'OUT_21':12.1,'OUT_16':20,'OUT_17':1.1}\" >\"$2\"");
    for (const auto &[Druh, ZadanPrutok, Ocekavany] : Cases) {
        SCOPED_TRACE(ZadanPrutok ? "given flow" : Druh == TDruhVymeniku::Ohrivac ? "heater" : "cooler");
        QFile::remove(Soubor("volani"));
        SpustLeelCoilsWrapper();
        TUlohaVymeniku U = Uloha(Druh);
        U.Medium.ZadanPrutok = ZadanPrutok;
        U.Medium.Prutok = 3000;
        const TVykonVymeniku V = SpoctiVymenik(U);
        EXPECT_NEAR(V.Vykon, Ocekavany.Vykon, 1e-6);
        EXPECT_NEAR(V.Vystup.Teplota, Ocekavany.Vystup.Teplota, 1e-6);
        EXPECT_NEAR(V.TlakovaZtrata, Ocekavany.TlakovaZtrata, 1e-6);
        EXPECT_NEAR(V.MediumTlakovaZtrata, Ocekavany.MediumTlakovaZtrata, 1e-6);
        EXPECT_NEAR(V.MediumVystupniTeplota, Ocekavany.MediumVystupniTeplota, 1e-6);
        EXPECT_NEAR(V.MediumPrutok, Ocekavany.MediumPrutok, 1e-6);
        EXPECT_EQ(V.MuzeStacit(), !Ocekavany.ZeSlabsihoProudu);
        UkonciLeelCoilsWrapper();
    }
}

TEST_F(VypocetVymeniku, AsksOnlyWhatHasAnAnswer)
{
    const struct {
        const char *Popis;
        std::function<void(TUlohaVymeniku &)> Zmena;
        int Vysledek;
    } Cases[] = {
        {"no air", [](TUlohaVymeniku &U) { U.PrutokVzduchu = 0; }, 14},
        {"no coil", [](TUlohaVymeniku &U) { U.KodVymeniku = ""; }, 0},
        {"a code of another maker", [](TUlohaVymeniku &U) { U.KodVymeniku = "5.35.CU.12"; }, LeelNeplatnyKod},
        {"an unknown medium", [](TUlohaVymeniku &U) { U.Medium.IndexDLL = 3; }, LeelNeplatnyKod},
        {"a medium as warm as the air", [](TUlohaVymeniku &U) { U.Medium.VstupniTeplota = U.Vstup.Teplota; },
         0},
        {"no medium", [](TUlohaVymeniku &U) { U.Medium.ZadanPrutok = true; }, 0},
        {"another maker", [](TUlohaVymeniku &U) { U.Vyrobce = 1; }, 0},
    };
    // The script has a good answer for everything, so a zero below comes from the checks made
    // before asking.
    ZapisRezidentni("echo \"{'OUT_91':10,'OUT_05':20,'OUT_230':30}\" >\"$2\"");
    SpustLeelCoilsWrapper();
    for (const auto &[Popis, Zmena, Vysledek] : Cases) {
        SCOPED_TRACE(Popis);
        TUlohaVymeniku U = Uloha(TDruhVymeniku::Ohrivac);
        Zmena(U);
        const TVykonVymeniku Vykon = SpoctiVymenik(U);
        EXPECT_EQ(Vykon.Vykon, 0);
        EXPECT_EQ(Vykon.Vysledek, Vysledek);
        EXPECT_EQ(Vykon.Vystup.Teplota, U.Vstup.Teplota);
    }
    // None of the cases has reached the calculator. The valid task after them shows that it would
    // have answered.
    EXPECT_TRUE(DejDotazy("PARAM54").empty());
    TUlohaVymeniku U = Uloha(TDruhVymeniku::Ohrivac);
    EXPECT_EQ(SpoctiVymenik(U).Vykon, 10);
    U.Vstup.Teplota = 21; // warmer than the air that leaves
    EXPECT_EQ(SpoctiVymenik(U).Vykon, 0);
}

// It would count as 0 Pa, and too weak a fan would be chosen.
TEST_F(VypocetVymeniku, ALossThatIsNoNumberIsNoAnswer)
{
    // Only the loss differs between the cases; the power and the temperature are good in all of
    // them. The texts are the ways in which a C runtime prints a value that is not finite.
    for (const auto &[Ztrata, Vykon] :
         {std::pair("30", 10), {"''", 0}, {"'nan'", 0}, {"'-nan(ind)'", 0}, {"'1.#INF'", 0}}) {
        ZapisRezidentni("echo \"{'OUT_91':10,'OUT_05':20,'OUT_230':" + QByteArray(Ztrata) + "}\" >\"$2\"");
        SpustLeelCoilsWrapper();
        const TVykonVymeniku V = SpoctiVymenik(Uloha(TDruhVymeniku::Ohrivac));
        EXPECT_EQ(V.Vykon, Vykon) << Ztrata;
        EXPECT_EQ(V.JeOdmitnuti(), Vykon == 0) << Ztrata;
        UkonciLeelCoilsWrapper();
    }
}
