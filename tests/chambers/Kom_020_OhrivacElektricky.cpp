/*
 * Sizes an electric heater for 1000 m³/h of air from -15 °C and checks the type, real power and
 * outlet temperature that follow. NastavVykon chooses a type by the power asked for; the settings
 * for standard types and for power elements choose again at once. The fixture inserts a fresh
 * heater for each test and keeps it in Komora.
 */
#include "Kom_020_OhrivacElektricky.h"

#include "Datafile.h"
#include "JednotkaVzorku.h"
#include "Ulozeni.h"

class OhrivacElektricky : public JednotkaVzorku {
protected:
    void SetUp() override
    {
        JednotkaVzorku::SetUp();
        NovaJednotka(_radaGURAN, 10, _druhZarizeniPrivod, 1000);
        Komora = dynamic_cast<TKomoraOhrivacElektricky *>(Vloz(_deOhrivacElektricky));
        ASSERT_TRUE(Komora);
    }

    TKomoraOhrivacElektricky *Komora = nullptr;
};

TEST_F(OhrivacElektricky, TakesTheSmallestThatIsEnough)
{
    // From -15 °C, with 1.2 kW per m³/s and °C
    EXPECT_NEAR(Komora->PozadovanyVykon, 1000 / 3600.0 * 35 * 1.2, 1e-9);
    EXPECT_NEAR(Komora->ZimniProvoz->VystupniTeplota, 20, 1e-9);
    const struct {
        double Vykon;
        const char *Typ;
        bool Vyhovuje;
    } Cases[] = {{3, "OHE_GURAN_010_P10", true},
                 {3.04, "OHE_GURAN_010_P10", true}, // as it is shown
                 {3.1, "OHE_GURAN_010_P20", true},
                 {13.5, "OHE_GURAN_010_P40", true},
                 {100, "OHE_GURAN_010_P55", false}};
    for (const auto &[Vykon, Typ, Vyhovuje] : Cases) {
        Komora->NastavVykon(Vykon);
        EXPECT_EQ(Komora->TypID, Typ) << Vykon;
        EXPECT_EQ(Komora->VymenikVyhovuje, Vyhovuje) << Vykon;
        EXPECT_EQ(Komora->SkutecnyVykon, std::min(Vykon, Komora->Prikon));
        // At 1000 m³/h one kilowatt warms the air by 1 / (1000 / 3600 * 1.2) = 3 °C, so 3 kW of
        // real power lead to -6 °C.
        EXPECT_NEAR(Komora->ZimniProvoz->VystupniTeplota, -15 + Komora->SkutecnyVykon * 3, 1e-9);
    }
    // The power asked for is still 100 kW, so P40 takes over from P55 only because of this
    // restriction.
    Komora->NastavPouzeStandardniTypy(true);
    EXPECT_EQ(Komora->TypID, "OHE_GURAN_010_P40");
    Komora->NastavVykonovePrvky(false);
    EXPECT_EQ(Komora->TypID, "OHE_GURAN_010_B40");
    Komora->NastavVykon(6);
    EXPECT_EQ(Komora->TypID, "OHE_GURAN_010_B20");
}

TEST_F(OhrivacElektricky, WithoutAirItDoesNotHeat)
{
    for (const double Vykon : {0.0, 10.0}) {
        // In the first round no power is set by hand, and zero flow leaves nothing to meet; the 10
        // kW of the second cannot be delivered.
        if (Vykon > 0)
            Komora->NastavVykon(Vykon);
        Komora->ZimniProvoz->PrutokVzduchu = 0;
        Komora->SpoctiPracovniBod();
        EXPECT_EQ(Komora->SkutecnyVykon, 0);
        EXPECT_EQ(Komora->ZimniProvoz->VystupniTeplota, -15);
        EXPECT_EQ(Komora->VymenikVyhovuje, Vykon == 0);
    }
}

TEST_F(OhrivacElektricky, IsStored)
{
    ZkontrolujUlozeni<TKomoraOhrivacElektricky>("523 6f b 3s 3f b v; 525 2b; 527 b; 577 i; 974 s");

    const QString Typ = Komora->Typ;
    // With Typ emptied before saving, the loaded heater has to work it out from other stored data.
    Komora->Typ.clear();
    const TVerzeSouboruScope Verze(560);
    TWriter W;
    ASSERT_TRUE(Komora->Save(W));
    const auto Nacteny = Create<TKomoraOhrivacElektricky>(Jednotka.get());
    TReader R(W.Bytes());
    ASSERT_TRUE(Nacteny->Load(R));
    EXPECT_EQ(Nacteny->Typ, Typ);
    EXPECT_EQ(Nacteny->PocetSekci, 1);
    EXPECT_EQ(Nacteny->JisteniText, Komora->JisteniText);
}
