/*
 * Tests the Ecodesign record by comparing it with content written field by field. Soubor lays out
 * the bytes that a given file version should hold, and Nacteny loads them into a record under that
 * same version. The tests then check the single fields, the bytes after saving again, copies and
 * texts. Almost each number in the content differs from its neighbours, so two fields read in the
 * wrong order show up as wrong values.
 */
#include "CertifikaceEcodesign.h"

#include "Ulozeni.h"

#include <gtest/gtest.h>

static QByteArray Ulozeny(const Tqrv_Persistent &AObjekt)
{
    TWriter W;
    EXPECT_TRUE(AObjekt.Save(W));
    return W.Bytes();
}

// The record as a file of that version holds it.
static QByteArray Soubor(int AVerze)
{
    TWriter W;
    // Numbers the fields of a branch from APrvni on. The integer 7 takes the place of the third
    // number, so a branch begun at 20 holds 20, 21, 7 and then 23 to 27.
    const auto ZapisVetev = [&](double APrvni) {
        W.Record([&] {
            W.Block(920, [&] {
                for (double Hodnota : {0, 1})
                    W.WriteFloat(APrvni + Hodnota);
                W.WriteInteger(7);
                for (double Hodnota : {3, 4, 5, 6, 7})
                    W.WriteFloat(APrvni + Hodnota);
            });
        });
    };
    const auto ZapisHodnoceni = [&](double APrvni) {
        W.Record([&] {
            W.Block(920, [&] {
                for (double Hodnota : {0, 1, 2, 3, 4, 5, 6, 7})
                    W.WriteFloat(APrvni + Hodnota);
                // Booleans cannot all differ, so they follow an uneven pattern in which most swaps
                // of neighbours would be noticed.
                for (bool Verdikt : {true, false, false, true, true, false})
                    W.WriteBoolean(Verdikt);
            });
        });
    };
    const auto Bod = Create<TPracovniBod>();
    Bod->PrutokVzduchu = 5000;
    W.List([&] {
        W.Block(904, [] {});
        // Each block is there only from its version on, as in a real file. Below 920 the record
        // consists of the empty block 904 alone.
        if (AVerze >= 920)
            W.Block(920, [&] {
                W.WriteObject(*Bod);
                W.WriteObject(*Create<TPracovniBod>());
                ZapisVetev(10);
                ZapisVetev(20);
                W.WriteFloat(76);
                W.WriteBoolean(true);
                W.WriteBoolean(false);
                W.WriteFloat(709);
                ZapisHodnoceni(30);
                ZapisHodnoceni(40);
                W.WriteInteger(1);
                W.WriteString("ErP 2016");
            });
        if (AVerze >= 922)
            W.Block(922, [&] { W.WriteInteger(2); });
        if (AVerze >= 981)
            W.Block(981, [&] { W.WriteBoolean(true); });
    });
    return W.Bytes();
}

static std::unique_ptr<TCertifikaceEcodesign> Nacteny(int AVerze)
{
    const TVerzeSouboruScope Scope(AVerze);
    auto Zaznam = Create<TCertifikaceEcodesign>();
    TReader R(Soubor(AVerze));
    EXPECT_TRUE(Zaznam->Load(R)) << AVerze;
    return Zaznam;
}

TEST(CertifikaceEcodesign, ComesBackFromTheFile)
{
    const auto Zaznam = Nacteny(990);
    EXPECT_EQ(Ulozeny(*Zaznam), Soubor(990));
    EXPECT_EQ(Zaznam->ZimniProvozPrivod->PrutokVzduchu, 5000);
    EXPECT_EQ(Zaznam->UcinnostRekuperace, 76);
    EXPECT_TRUE(Zaznam->JednotkaJeSRekuperaci);
    EXPECT_EQ(Zaznam->Jednotka_SFP, 709);

    // The extract branch is the second one written, hence the values from 20 on.
    const TEcodesign_ParametryVetve &Vetev = *Zaznam->DejVypocet_SFP(/*IPrivod=*/false);
    EXPECT_EQ((std::vector{Vetev.VentilatorPrikon, Vetev.VentilatorUcinnost, Vetev.VentilatorTlakovaZtrata,
                           Vetev.FiltrTlakovaZtrata, Vetev.RekuperatorTlakovaZtrata,
                           Vetev.CelkovaTlakovaZtrata, Vetev.SFP}),
              (std::vector<double>{20, 21, 23, 24, 25, 26, 27}));
    EXPECT_EQ(Vetev.FiltrStupenFiltrace, 7);

    // Evaluations are counted from 1, and the second begins at 40. The number 0 gives null.
    const TEcodesign_Hodnoceni &Stupen = *Zaznam->DejVypocet_ErP(2);
    EXPECT_EQ(
        (std::vector{Stupen.RekuperatorPozadovanaMinimalniUcinnost,
                     Stupen.VentilatorPrivodPozadovanaMinimalniUcinnost,
                     Stupen.VentilatorOdvodPozadovanaMinimalniUcinnost, Stupen.BonusUcinnost,
                     Stupen.KorekcePrutok, Stupen.KorekceFiltry, Stupen.BonusyOstatni, Stupen.SFP_Limit}),
        (std::vector<double>{40, 41, 42, 43, 44, 45, 46, 47}));
    EXPECT_EQ((std::vector{Stupen.VyhovujeUcinnostRekuperace, Stupen.VyhovujeUcinnostVentilatoruPrivod,
                           Stupen.VyhovujeUcinnostVentilatoruOdvod, Stupen.VyhovujeStupenFiltracePrivod,
                           Stupen.VyhovujeStupenFiltraceOdvod, Stupen.VyhovujeSFP}),
              (std::vector{true, false, false, true, true, false}));
    EXPECT_EQ(Zaznam->DejVypocet_ErP(0), nullptr);
}

TEST(CertifikaceEcodesign, LoadsEveryFileVersion)
{
    // The versions stand around the blocks: 910 has none with data and keeps the defaults, 921 has
    // the unit's values but not yet the kind of heat recovery, 980 adds that, and 981 adds the
    // last mark.
    const struct {
        int Verze;
        double SFP;
        int RekuperaceDruh;
        bool Uvazovat;
    } Cases[] = {{910, 0, 0, false}, {921, 709, 0, false}, {980, 709, 2, false}, {981, 709, 2, true}};
    for (const auto &Case : Cases) {
        const auto Zaznam = Nacteny(Case.Verze);
        EXPECT_EQ(Zaznam->Jednotka_SFP, Case.SFP);
        EXPECT_EQ(Zaznam->JednotkaRekuperaceDruh, Case.RekuperaceDruh);
        EXPECT_EQ(Zaznam->UvazovatVentilatoryUcinnost, Case.Uvazovat);
    }
}

TEST(CertifikaceEcodesign, CopiesHaveMoreThanTheFile)
{
    const auto Zaznam = Nacteny(990);
    // This coefficient and the message below are not part of the file, as the unchanged bytes of
    // the copy show. Only CreateCopy carries them over.
    Zaznam->Hodnoceni_2018->KorekceFiltryKoef[3] = 340;
    Zaznam->EcoDesignHlaseni.Add("Nenalezen rekuperator");
    const auto Kopie = CreateCopy(Zaznam.get(), nullptr);
    EXPECT_EQ(Ulozeny(*Kopie), Soubor(990));
    EXPECT_EQ(Kopie->Hodnoceni_2018->KorekceFiltryKoef[3], 340);
    EXPECT_EQ(Kopie->EcoDesignHlaseni.Count(), 1);

    Kopie->ClearContent();
    EXPECT_EQ(Kopie->UcinnostRekuperace, 0);
    EXPECT_EQ(Kopie->JednotkaRekuperaceDruh, 0);
    EXPECT_EQ(Kopie->EcoDesignHlaseni.Count(), 0);
    EXPECT_EQ(Kopie->ParametryOdvod->SFP, 27); // the evaluation clears it by itself
    Kopie->ParametryOdvod->ClearContent();
    EXPECT_EQ(Kopie->ParametryOdvod->SFP, 0);
}

TEST(CertifikaceEcodesign, Texts)
{
    const auto Zaznam = Nacteny(990);
    EXPECT_EQ(Zaznam->DejTextHodnoceni(/*IVcetneVyhovuje=*/false, {}), "ErP 2016");
    // With PouzeKlic the key of the text comes back in place of its translation, so the check does
    // not depend on the language.
    EXPECT_EQ(Zaznam->DejTextHodnoceni(/*IVcetneVyhovuje=*/true, {.PouzeKlic = true}),
              "$(TextErP_Vyhovuje_m) - ErP 2016");
    EXPECT_FALSE(Zaznam->DejTextHodnoceni(/*IVcetneVyhovuje=*/true, {}).contains("$("));
    EXPECT_EQ(Zaznam->DejTextTypZarizeni({.PouzeKlic = true}), "$(TextObousmernaVetraciJednotka_m)");
    // Follows from the kind 2 stored in block 922. After ClearContent the kind is 0 and the text
    // is empty.
    EXPECT_EQ(Zaznam->DejTextTypZZT({.PouzeKlic = true}), "$(TextRotacniRegeneracniVymenik_m)");
    Zaznam->ClearContent();
    EXPECT_EQ(Zaznam->DejTextHodnoceni(/*IVcetneVyhovuje=*/true, {.PouzeKlic = true}),
              "$(TextErP_Nevyhovuje_m)");
    EXPECT_EQ(Zaznam->DejTextTypZZT({}), "");

    // The class runs against the argument, 0 giving 3 and 2 giving 1; for 3 the answer is 255.
    EXPECT_EQ(TCertifikaceEcodesign::DejHodnoceni_RLT(0), 3);
    EXPECT_EQ(TCertifikaceEcodesign::DejHodnoceni_RLT(2), 1);
    EXPECT_EQ(TCertifikaceEcodesign::DejHodnoceni_RLT(3), 255);
}

TEST(CertifikaceEcodesign, EveryFieldIsCopiedAndStored)
{
    // Names the version of the block and then its fields: two floats, an integer and five floats,
    // just as ZapisVetev writes them.
    ZkontrolujUlozeni<TEcodesign_ParametryVetve>("920 2f i 5f");
    ZkontrolujUlozeni<TEcodesign_Hodnoceni>("920 8f 6b");
    ZkontrolujUlozeni<TCertifikaceEcodesign>("904; 920 4o f 2b f 2o i s; 922 i; 981 b");
}
