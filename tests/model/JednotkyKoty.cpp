/*
 * Checks dimension lines and their drawing settings: storage, reading of an older file version,
 * placement around the unit, comparison within a view, spacing and the settings of the DXF export.
 * A line has the points it measures, X1 to Z2, and the points where it is drawn, KotaX1 to KotaZ2,
 * which NastavSouradniceKoty derives from the first ones and the chosen side.
 */
#include "KotyUmisteni.h"
#include "NakresPopisy.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_IniFile.h"
#include "Ulozeni.h"
#include "ZkusebniJednotka.h"

#include <QTemporaryDir>

TEST(Kota, IsStored)
{
    ZkontrolujUlozeni<TJednotkaKota>("621 s 5i 3e i 12f b 3f s i 2b; 625 b; 665 b");
    ZkontrolujUlozeni<TNakresPopis>("500 s 6f 4i 3b");
    ZkontrolujUlozeni<TNakresPopisPripojeni>("500 2b 2i 2b 2f; 666 b");

    const auto Umisteni = Create<TKotaUmisteni>();
    Umisteni->Umisteni = 3;
    Umisteni->ZadanaUzivatelem = true;
    Umisteni->Odstup = 7;
    TWriter W;
    // Saving a copy checks CreateCopy along with Save. The three values lie directly in the list,
    // in this order, so a new field must not come before them.
    EXPECT_TRUE(CreateCopy(Umisteni.get(), nullptr)->Save(W));
    TReader R(W.Bytes());
    R.List([&] { // no block
        EXPECT_EQ(R.ReadInteger(), 3);
        EXPECT_TRUE(R.ReadBoolean());
        EXPECT_EQ(R.ReadFloat(), 7);
    });
    // The first reader is used up, so loading needs a fresh one over the same bytes.
    TReader Znovu(W.Bytes());
    EXPECT_TRUE(Umisteni->Load(Znovu));
}

TEST(Kota, OldHeightsMoveToTheRight)
{
    // The scope covers both Save and Load, so the bytes are written and read as version 659.
    const TVerzeSouboruScope Verze(659);
    for (const TOsa Osa : {_osaX, _osaZ}) {
        const auto Kota = Create<TJednotkaKota>();
        Kota->OsaRozmeru = Osa;
        Kota->StranaKoty = _stKS;
        Kota->X2 = Kota->KotaX2 = 500;
        TWriter W;
        Kota->Save(W);
        TReader R(W.Bytes());
        ASSERT_TRUE(Kota->Load(R));
        // Only a line along the z axis changes: its side becomes _stP and X1 moves from 0 to the
        // 500 of X2. The one along x has to stay as stored.
        EXPECT_EQ(Kota->StranaKoty, Osa == _osaZ ? _stP : _stKS);
        EXPECT_EQ(Kota->X1, Osa == _osaZ ? 500 : 0);
    }
}

TEST_F(ZkusebniJednotka, DimensionLinesStandOutsideTheUnitOrAtTheElement)
{
    Jednotka->GrafickyOkrajX1 = Jednotka->GrafickyOkrajY1 = Jednotka->GrafickyOkrajZ1 = -100;
    Jednotka->GrafickyOkrajX2 = Jednotka->GrafickyOkrajY2 = Jednotka->GrafickyOkrajZ2 = 900;
    const auto Konce = [&](TMistoPripojeni AStrana, bool AKElementu) {
        const auto K = Create<TJednotkaKota>(Jednotka.get());
        // Six different numbers show which coordinate each result was taken from.
        K->X1 = 1, K->Y1 = 2, K->Z1 = 3, K->X2 = 11, K->Y2 = 12, K->Z2 = 13;
        K->StranaKoty = AStrana;
        K->KotovatKElementu = AKElementu;
        K->NastavSouradniceKoty();
        return std::vector{K->KotaX1, K->KotaY1, K->KotaZ1, K->KotaX2, K->KotaY2, K->KotaZ2};
    };
    EXPECT_EQ(Konce(_stP, false), (std::vector<double>{900, 2, 3, 900, 12, 13}));
    // Without the unit's margin of 900 both ends go to the larger x of the element, 11. For _stKS
    // it is the smaller y, 2.
    EXPECT_EQ(Konce(_stP, true), (std::vector<double>{11, 2, 3, 11, 12, 13}));
    EXPECT_EQ(Konce(_stD, false), (std::vector<double>{1, 2, -100, 11, 12, -100}));
    EXPECT_EQ(Konce(_stKS, true), (std::vector<double>{1, 2, 3, 11, 2, 13}));
    // With no side chosen the line is drawn at the measured points themselves.
    EXPECT_EQ(Konce(_stNezvoleno, false), (std::vector<double>{1, 2, 3, 11, 12, 13}));
}

TEST(Kota, EqualLinesLookTheSameInTheirView)
{
    const auto A = Create<TJednotkaKota>(), B = Create<TJednotkaKota>();
    const auto JsouStejne = [&](int APohled) {
        A->Pohled = B->Pohled = APohled;
        return JsouKotyStejne(*A, *B);
    };
    // A difference in depth cannot be seen from the front, but it can from above.
    B->KotaY1 = 5;
    EXPECT_TRUE(JsouStejne(_pohledZpredu));
    EXPECT_FALSE(JsouStejne(_pohledShora));
    B->KotaY1 = 0;
    EXPECT_TRUE(JsouStejne(_pohledShora));
    // The lines differ in nothing here, yet for the side view the answer is false.
    EXPECT_FALSE(JsouStejne(_pohledZBoku));
    B->OsaRozmeru = _osaZ;
    EXPECT_FALSE(JsouStejne(_pohledShora));
}

TEST(ParametryKresleni, RoomForDimensionLines)
{
    TOdstupKot Odstup;
    Odstup.Init(12, 8, 8, 6, 6);
    EXPECT_EQ((std::vector{Odstup.Odstupy.L1, Odstup.Odstupy.L2, Odstup.Odstupy.B1, Odstup.Odstupy.B2,
                           Odstup.Odstupy.H1, Odstup.Odstupy.H2}),
              (std::vector<double>{12, 8, 8, 12, 8, 12}));
    // L1 grows from 12 to 20, and the former 12 become used. L2 shrinks from 8 to 5, so nothing of
    // it counts as used.
    Odstup.Nove.L1 = 20;
    Odstup.Nove.L2 = 5;
    Odstup.NastavNoveOdstupy();
    EXPECT_EQ(Odstup.Vyuzite.L1, 12); // used up to where the next line goes
    EXPECT_EQ(Odstup.Vyuzite.L2, 0);
    EXPECT_EQ(Odstup.Odstupy.L1, 20);
    EXPECT_EQ(Odstup.Odstupy.L2, 5);
}

TEST(ParametryKresleni, SettingsOfTheDXFExportAreKept)
{
    const QTemporaryDir Slozka;
    const auto DXF = Create<TObsahExportuDXF>(), Nacteny = Create<TObsahExportuDXF>();
    DXF->HladinaKoty = "KOTY";
    DXF->KreslitDetaily = DXF->Pohled_Pudorys = DXF->Vystup3D = false;
    Tqrv_IniFile Ini(Slozka.filePath("uziv.ini"));
    // The file does not exist yet, so Nacti has to fill in its own defaults. The second call below
    // must replace them with what Zapis stored.
    Nacteny->Nacti(Ini);
    EXPECT_TRUE(Nacteny->KreslitKoty); // not as in a new object
    DXF->Zapis(Ini);
    Nacteny->Nacti(Ini);
    EXPECT_EQ(Nacteny->HladinaKoty, "KOTY");
    EXPECT_FALSE(Nacteny->KreslitDetaily || Nacteny->Pohled_Pudorys || Nacteny->Vystup3D);
    EXPECT_TRUE(Nacteny->Pohled_Narys);
}
