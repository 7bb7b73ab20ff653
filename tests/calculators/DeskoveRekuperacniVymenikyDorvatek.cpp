/*
 * Compares the calculation of plate exchangers with what the library vexolan.dll itself returns.
 * Spocti goes through the program's own function, while Zavolej fills the request by hand and
 * reads the raw reply, both for the same winter air. The fixture loads the library before each
 * test, which matters because the last test ends with a failed load. The numeric indexes in the
 * tests are positions in the library's reply.
 */
#include "DeskoveRekuperacniVymenikyDorvatek.h"

#include "../../vexolan/Vexolan.h"
#include "Library.h"

#include <gtest/gtest.h>

// A is the cold stream to be warmed, B the warm one that gives its heat. The expected values rest
// on their difference of 22 + 12 = 34 degrees.
static const TProudyRekuperace Zima = {{.Prutok = 1000, .Stav = {-12, TRelativniVlhkost(90)}},
                                       {.Prutok = 1100, .Stav = {22, TRelativniVlhkost(50)}}};

class DeskoveRekuperacniVymenikyDorvatek : public testing::Test {
protected:
    void SetUp() override { ASSERT_TRUE(NactiKnihovnuVexolan("vexolan.dll")); }

    static TVysledekRekuperace Spocti(const TDeskovyVymenik &AVymenik, const TZpusobRekuperace &AZpusob = {})
    {
        return SpoctiDeskovyRekuperacniVymenikDorvatek(AVymenik, Zima, AZpusob);
    }

    // The library itself, asked for one exchanger in the winter air
    static std::vector<double> Zavolej(const char *AModel, double ADelka, double ADil = 1,
                                       const char *AFunkce = "GET_CALCULATION")
    {
        // Both arrays start as zeros, so whatever isn't set below goes to the library as 0.
        std::vector<double> Pozadavek(101), Odpoved(101);
        const auto Zapis = [&](const TProudVzduchu &AProud, int AOd) {
            Pozadavek[AOd + InputActualFlowGiven] = Pozadavek[AOd + InputRelativeHumidityGiven] = 1;
            // ADil is the share of the air that passes through this exchanger: 0.5 stands for one
            // of two equal halves.
            Pozadavek[AOd + InputActualFlow] = AProud.Prutok * ADil;
            Pozadavek[AOd + InputRelativeHumidity] = AProud.Stav.RelativniVlhkost.Hodnota;
            Pozadavek[AOd + InputTemperature] = AProud.Stav.Teplota;
        };
        Pozadavek[RequestRekWidth] = ADelka;
        Pozadavek[RequestAltitudeGiven] = 1;
        Pozadavek[RequestAltitude] = 100;
        Zapis(Zima.A, RequestStream1);
        Zapis(Zima.B, RequestStream2);
        // Both functions are called with the signature of GET_CALCULATION. The temporary TLibrary
        // lives to the end of the whole statement, so it still exists during the call.
        TLibrary("vexolan.dll")
            .Function<decltype(GET_CALCULATION)>(AFunkce)(nullptr, nullptr, Pozadavek.data(), AModel, nullptr,
                                                          nullptr, Odpoved.data());
        return Odpoved;
    }
};

TEST_F(DeskoveRekuperacniVymenikyDorvatek, GivesWhatTheLibraryGives)
{
    const struct {
        // Different spellings lead to one model: _PLUS_ is read as +, and the -1000 at the end
        // doesn't change the length, which comes from Delka.
        const char *Typ;
        const char *Model;
        // A type ending in -CXS is calculated by another function of the library, although the
        // model stays the same.
        const char *Funkce;
    } Cases[] = {
        {"VOX+39", "VOX+39", "GET_CALCULATION"},
        {"VOX_PLUS_39-1000", "VOX+39", "GET_CALCULATION"},
        {"VOX+39-CXS", "VOX+39", "GET_CALCULATION_COMBI"},
    };
    for (const auto &[Typ, Model, Funkce] : Cases) {
        SCOPED_TRACE(Typ);
        const TVysledekRekuperace V = Spocti({.Typ = Typ, .Delka = 600});
        const std::vector<double> R = Zavolej(Model, 600, 1, Funkce);
        ASSERT_TRUE(V.Spocteno);
        // Compared exactly, as the values are handed over unchanged; only the condensate has its
        // sign turned.
        EXPECT_EQ(V.VystupA.Teplota, R[27]);
        EXPECT_EQ(V.VystupA.RelativniVlhkost.Hodnota, R[28]);
        EXPECT_EQ(V.VystupB.Teplota, R[39]);
        EXPECT_EQ(V.VystupB.RelativniVlhkost.Hodnota, R[40]);
        EXPECT_EQ(V.TlakovaZtrataA, R[25]);
        EXPECT_EQ(V.TlakovaZtrataB, R[37]);
        EXPECT_EQ(V.TepelnyZisk, R[34]);
        EXPECT_EQ(V.Ucinnost, R[32]);
        EXPECT_EQ(V.Kondenzat, -R[47]);
        EXPECT_GT(V.Kondenzat, 0);
        // kg/h of water from that much air
        EXPECT_NEAR(V.Odvlhceni, V.Kondenzat / (DejHmotnostniPrutok(Zima.B) * 3.6), 0.2);
        // The way of calculation only picks another entry of the reply as the efficiency: 32 by
        // default, 33 for EN308 and 44 for summer.
        EXPECT_EQ(Spocti({.Typ = Typ, .Delka = 600}, {.EN308 = true}).Ucinnost, R[33]);
        EXPECT_EQ(Spocti({.Typ = Typ, .Delka = 600}, {.Leto = true}).Ucinnost, R[44]);
    }
}

TEST_F(DeskoveRekuperacniVymenikyDorvatek, LongOnesLoseThePressureOfTheirHalves)
{
    EXPECT_EQ(Spocti({.Typ = "VOX+39", .Delka = 1500}).TlakovaZtrataA, Zavolej("VOX+39", 1500)[25]);
    const TVysledekRekuperace V = Spocti({.Typ = "VOX+39", .Delka = 1600});
    // At 1600 the exchanger counts as two of 800 side by side with half the air each, and the
    // pressure loss is that of one half. The temperature still comes from the whole length. At
    // 1500 nothing is divided yet.
    EXPECT_EQ(V.TlakovaZtrataA, Zavolej("VOX+39", 800, 0.5)[25]);
    EXPECT_EQ(V.VystupA.Teplota, Zavolej("VOX+39", 1600)[27]);
}

TEST_F(DeskoveRekuperacniVymenikyDorvatek, CoefficientInSummerChangesTheWarmStream)
{
    const TVysledekRekuperace Puvodni = Spocti({.Typ = "VOX+39", .Delka = 600}, {.Leto = true});
    const TVysledekRekuperace V = Spocti({.Typ = "VOX+39", .Delka = 600, .Koeficient = 0.9}, {.Leto = true});
    EXPECT_EQ(V.VystupA.Teplota, Puvodni.VystupA.Teplota);
    // The coefficient multiplies the efficiency, which is in percent: at 60 % it would give 22 -
    // 34 * 0.9 * 0.6 = 3.64 °C.
    EXPECT_NEAR(V.VystupB.Teplota, 22 - 34 * 0.9 * Puvodni.Ucinnost / 100, 1e-9);
}

// Otherwise the supply air would seem to leave at 0 °C.
TEST_F(DeskoveRekuperacniVymenikyDorvatek, WithoutDataTheAirPassesUnchanged)
{
    EXPECT_EQ(Zavolej("VOT+31", 600)[ResultCode], 0);
    for (const char *Typ : {"VOT+31", "VYN+10-CXS", "unknown"})
        EXPECT_EQ(Spocti({.Typ = Typ, .Delka = 600}).VystupA.Teplota, -12) << Typ;

    // A failed load also drops the library loaded before, so a type that otherwise works is no
    // longer calculated.
    EXPECT_FALSE(NactiKnihovnuVexolan("vexolan2.dll"));
    EXPECT_FALSE(Spocti({.Typ = "VOX+39", .Delka = 600}).Spocteno);
}
