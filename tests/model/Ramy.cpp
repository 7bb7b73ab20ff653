/*
 * Checks the roof and the base frame of a unit: their measures, price items, drawing elements and
 * dimension lines. The fixture fills the size table and the price list and places the chambers;
 * Osad then chooses a roof and a frame with feet, which works out their measures from those
 * chambers. Rozpis, Prvky and Koty turn the results into lines of text, roof first and frame
 * second, so that a test can compare whole lists. A test that changes the size afterwards has to
 * choose the same design again to get new measures.
 */
#include "Datafile.h"
#include "Kontext.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_Data.h"
#include "qrv_LangStore.h"
#include "Tabulky.h"
#include "ZkusebniJednotka.h"

#include <QCoreApplication>

namespace {

// A unit with roof and frame: three chambers on the bottom, the last two joined to a block, and a fourth one
// on top of the first. An end element closes it.
class StriskaARam : public ZkusebniJednotka {
protected:
    void SetUp() override
    {
        ZkusebniJednotka::SetUp();
        // An empty cell means that this size has no such foot: size 10 has three heights, size 16
        // has two and size 25 none.
        Kontext().Rozmery->NactiObsah(Radky("ID|GURAN_010|GURAN_016|GURAN_025\n"
                                            "STRISKA_PRESAH|50|50|50\n"
                                            "STRISKA_VYSKA|60|60|60\n"
                                            "STRISKA_HMOTNOST_M|10|10|10\n"
                                            "RAM_VYSKA|120|160|160\n"
                                            "RAM_HMOTNOST_M|5|5|5\n"
                                            "RAM_NOZICKY_VYSKA_1|100|150|\n"
                                            "RAM_NOZICKY_VYSKA_2|200|250|\n"
                                            "RAM_NOZICKY_VYSKA_3|300||\n"
                                            "RAM_NOZICKY_HMOTNOST_300_KS|2||"));
        // An item is found by its last column, which joins the height, the product line and the
        // size. Each foot or frame height therefore needs its own row.
        Kontext().Cenik->ReadFromLines(Radky("CV|CENA|NAZEV_CZ|NAZEV_EN|RABAT|PARAMETRY_VYBER\n"
                                             "S|1000|Stříška|Roof|A|STRISKA_GURAN\n"
                                             "R|500|Rám|Base frame|A|RAM_120_GURAN_010\n"
                                             "R2|600|Rám|Base frame|A|RAM_160_GURAN_016\n"
                                             "N|250|Nožička|Foot|B|NOZICKY_300_GURAN_010\n"
                                             "N2|240|Nožička|Foot|B|NOZICKY_250_GURAN_016"));
        // Only group A has a discount, so the feet in group B keep their full price.
        Jednotka->RabatoveSkupiny.Skupiny = {{"A", 10}};
        Postav({0, 0, 0, 1000, 1000, 400});
        TKomora *Prvni = Postav({1000, 0, 0, 1500, 1000, 400});
        TKomora *Druha = Postav({1500, 0, 0, 2200, 1000, 400});
        // Both chambers carry the mark of the block and its whole length, 500 + 700 = 1200, but
        // only one is its first chamber. The frame counts the block as one part.
        Prvni->JeKompaktVzduchove = Druha->JeKompaktVzduchove = Prvni->JePrvniKompaktniKomora = true;
        Prvni->CelkovyRozmerKompaktu = Druha->CelkovyRozmerKompaktu = 1200;
        Postav({0, 0, 400, 1000, 1000, 800});
        // The end element lies within the length of the unit, yet neither roof nor frame reaches
        // over it: both are measured up to 2200.
        Postav({2200, 0, 0, 2300, 1000, 400})->DruhElementu = _deKoncovyElement;
        Jednotka->X2 = 2300;
        Jednotka->Y2 = 1000;
        Jednotka->ZV2 = 800;
    }

    // Takes the two corners of a box and stores them as a position and a size. The list owns the
    // chamber; the returned pointer is for setting further fields.
    TKomora *Postav(const TKvadr &AKvadr)
    {
        TKomora *K = Jednotka->SeznamKomor.PridejKomoru(Create<TZkusebniFiltr>(Jednotka.get()));
        K->X1 = AKvadr.X1, K->Y1 = AKvadr.Y1, K->Z1 = AKvadr.Z1;
        K->XX = AKvadr.X2 - AKvadr.X1, K->YY = AKvadr.Y2 - AKvadr.Y1, K->ZZ = AKvadr.Z2 - AKvadr.Z1;
        K->NastavOkraje(true, true, true);
        return K;
    }

    // The chambers must stand before this is called. The foot index comes before the design,
    // because NastavProvedeni works out height, weight and number of feet from the state it finds.
    void Osad()
    {
        Jednotka->Striska->NastavProvedeni(1);
        Jednotka->Ram->VyskaNozickyIndex = 3;
        Jednotka->Ram->NastavProvedeni(2);
    }

    // "index code name (parameters) quantity total, after discount"
    QStringList Rozpis() const
    {
        TListObjects Polozky;
        Jednotka->Striska->ZapisDoCenovehoRozpisu(Polozky);
        Jednotka->Ram->ZapisDoCenovehoRozpisu(Polozky);
        QStringList Popisy;
        for (const TCenaPolozka *P : Polozky.Items<TCenaPolozka>()) {
            Popisy += QString("%1 %2 %3 (%4) %5x %6, %7")
                          .arg(P->ElementIndex)
                          .arg(P->CenikID, P->Nazev, P->Parametry)
                          .arg(P->Mnozstvi)
                          .arg(P->CenaCelkem)
                          .arg(P->CenaCelkemPoRabatu);
            EXPECT_EQ(P->DatabazeParametry, P->Parametry); // the user has not typed it
        }
        return Popisy;
    }

    QStringList Prvky() const
    {
        TCAD_Nakres Nakres;
        const auto Parametry = Create<TParametryKresleni>();
        Jednotka->Striska->NastavNakres(Nakres, *Parametry);
        Jednotka->Ram->NastavNakres(Nakres, *Parametry);
        QStringList Popisy;
        // Scene elements are numbered from 1 to the count, inclusive.
        for (int I = 1; I <= Nakres.DejPocetElementuSceny(); ++I) {
            const TElementSceny &Prvek = *Nakres.DejElementSceny(I);
            Popisy += QString("%1 %2 %3 %4").arg(Prvek.Nazev).arg(Prvek.X).arg(Prvek.Y).arg(Prvek.Z);
        }
        return Popisy;
    }

    QStringList Koty() const
    {
        TListObjects Seznam;
        Jednotka->Striska->VytvorKoty(Seznam);
        Jednotka->Ram->VytvorKoty(Seznam);
        QStringList Popisy;
        for (const TJednotkaKota *K : Seznam.Items<TJednotkaKota>())
            Popisy += QString("%1 %2 %3..%4 %5")
                          .arg(K->ElementDruh)
                          .arg(K->KotaX2)
                          .arg(K->KotaZ1)
                          .arg(K->KotaZ2)
                          .arg(K->Text);
        return Popisy;
    }
};

} // namespace

TEST_F(StriskaARam, FollowTheChambers)
{
    Osad();
    const TStriska &S = *Jednotka->Striska;
    // Beside the upper chamber 1200 + 50 mm, on top of it 1000 + 2 * 50; 1000 + 2 * 50 deep
    EXPECT_EQ(S.SamostatneCasti.Count(), 2);
    // The parts have 1.375 and 1.21 square metres, 2.585 together. The charged area is rounded up
    // to 3 whole square metres, but the weight uses the true area: 10 * 2.585 = 25.85.
    EXPECT_EQ(S.Plocha, 1250 * 1100 + 1100 * 1100);
    EXPECT_EQ(S.DelkaObvodu, 2 * (1250 + 1100) + 2 * (1100 + 1100));
    EXPECT_EQ(S.PlochaUctovana, 3e6);
    EXPECT_NEAR(S.Hmotnost, 25.85, 1e-9);

    const TRam &R = *Jednotka->Ram;
    EXPECT_EQ(R.PocetCasti, 2);
    EXPECT_EQ(R.PocetNozicek, 8);
    // The perimeters are 4000 and 4400 mm. Of these 8.4 m, 9 are charged, while the weight is 5 *
    // 8.4 for the frame and 8 * 2 for the feet.
    EXPECT_EQ(R.DelkaObvodu, 2 * (1000 + 1000) + 2 * (1200 + 1000));
    EXPECT_EQ(R.DelkaObvoduUctovana, 9000);
    EXPECT_NEAR(R.Hmotnost, 5 * 8.4 + 8 * 2, 1e-9);
    EXPECT_EQ(R.Vyska, 420);
}

TEST_F(StriskaARam, ArePriced)
{
    ASSERT_TRUE(GlobalLangVersions().Load(QCoreApplication::applicationDirPath() + "/Data/Texty.xls"));
    Osad();
    GlobalLangVersions().SetVersion("CZ");
    // The roof costs 3 * 1000 and the frame 9 * 500, each less ten percent; the 8 feet cost 250
    // each without discount. The index starts again at 1 with the frame, whose feet are its second
    // item.
    EXPECT_EQ(Rozpis(),
              QStringList({"1 S Stříška (počet částí: 2) 3x 3000, 2700",
                           "1 R Rám (počet částí: 2) 9x 4500, 4050", "2 N Nožička () 8x 2000, 2000"}));
    GlobalLangVersions().SetVersion("EN");
    EXPECT_EQ(Rozpis(), QStringList({"1 S Roof (number of parts: 2) 3x 3000, 2700",
                                     "1 R Base frame (number of parts: 2) 9x 4500, 4050",
                                     "2 N Foot () 8x 2000, 2000"}));
    // The fields are changed directly, without a new calculation. The quantities 3 and 9 therefore
    // stay, only the text about the parts changes, and the item for the feet disappears with
    // design 1.
    Jednotka->Striska->SamostatneCasti.FreeItem(0);
    Jednotka->Ram->PocetCasti = 1;
    Jednotka->Ram->Provedeni = 1;
    EXPECT_EQ(Rozpis(), QStringList({"1 S Roof (in one part) 3x 3000, 2700",
                                     "1 R Base frame (in one part) 9x 4500, 4050"}));
    GlobalLangVersions().ClearData();
}

TEST_F(StriskaARam, AreDrawnWithTheirHeights)
{
    Osad();
    // Positions are the middle of a part. The lower roof runs from 1000 to 2250, so X is 1625, and
    // its Z is 400 plus half of the height 60. The block's frame runs from 1000 to 2200, which
    // gives 1600.
    EXPECT_EQ(Prvky(), QStringList({"STRISKA 1625 500 430", "STRISKA 500 500 830", "RAM 500 500 0",
                                    "RAM 1600 500 0"}));
    // Two roof parts get just one dimension, above the highest chamber. The frame reaches down
    // from 0, so its height of 420 is measured below zero.
    EXPECT_EQ(Koty(), QStringList({"91 0 860..800 60", "90 0 -420..0 420"}));
}

TEST_F(StriskaARam, NothingIsLeftOfThemWhenTheyAreTakenAway)
{
    // Roof and frame are put on first, so that values left over from them would show.
    Osad();
    Jednotka->Striska->NastavProvedeni(0);
    Jednotka->Ram->NastavProvedeni(0);
    EXPECT_EQ(Rozpis() + Prvky() + Koty(), QStringList());
    EXPECT_EQ(Jednotka->Striska->Hmotnost + Jednotka->Striska->Plocha, 0);
    EXPECT_EQ(Jednotka->Ram->Hmotnost + Jednotka->Ram->Vyska + Jednotka->Ram->PocetNozicek, 0);

    // Without chambers even a chosen roof and frame have nothing to cover or carry, and no item is
    // written.
    Jednotka->SeznamKomor.Clear();
    Osad();
    EXPECT_EQ(Rozpis(), QStringList());
}

TEST_F(StriskaARam, AnotherSizeHasOtherFeet)
{
    Osad();
    TRam &Ram = *Jednotka->Ram;
    EXPECT_EQ(Ram.DejMozneVysky(1), std::vector<double>({120}));
    // With feet, each height is the frame's 120 plus one foot: 100, 200 or 300.
    EXPECT_EQ(Ram.DejMozneVysky(2), std::vector<double>({220, 320, 420}));
    Jednotka->Velikost = 16; // two heights in place of three
    // Choosing the same design again recalculates it for the new size. Index 3 has no foot there
    // and falls back to 2, the highest left.
    Ram.NastavProvedeni(Ram.Provedeni);
    EXPECT_EQ(Ram.VyskaNozickyIndex, 2);
    EXPECT_EQ(Ram.Vyska, 160 + 250);
    EXPECT_EQ(Rozpis().last().left(4), "2 N2");
    Jednotka->Velikost = 25; // none
    // With no foot at all, the design itself falls back to 1, the frame alone.
    Ram.NastavProvedeni(Ram.Provedeni);
    EXPECT_EQ(Ram.DejMozneVysky(2), std::vector<double>());
    EXPECT_EQ(Ram.Provedeni, 1);
    EXPECT_EQ(Ram.Vyska, 160);
}
