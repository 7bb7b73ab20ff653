/*
 * Checks how a unit is drawn: one view, two or three views on a sheet, and the blocks for a DXF
 * file. The fixture loads texts and symbols, builds a two-storey unit and reads the result back
 * from the shared drawing. Scene elements can be read once the unit has filled the scene, graphic
 * objects once it has been translated, which Uloz does before it checks for errors. Views are told
 * apart by the block of numbers their objects carry. Pictures are saved just when a folder is
 * given.
 */
#include "NakresPopisy.h"
#include "ParametryKresleni.h"
#include "Picture.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_LangStore.h"
#include "Rady.h"
#include "ZkusebniJednotka.h"

#include <QCoreApplication>

// PICTURES=/tmp saves the sheets.

namespace {

class NakresJednotky : public ZkusebniJednotka {
protected:
    void SetUp() override
    {
        ZkusebniJednotka::SetUp();
        // The title of a view and the labels are compared as texts, so they must be loaded. If
        // this fails, the body of the test is not run.
        ASSERT_TRUE(GlobalLangVersions().Load(QCoreApplication::applicationDirPath() + "/Data/Texty.xls"));
        Knihovna.NactiSouborLexikalnichSymbolu(BitmapResourcePath() + "../nakresy.ppl");
        Nakres.SetVelikost({1200, 800});
        Nakres.SetSirkaOkraje(20);
    }
    void TearDown() override
    {
        // The texts are global and would outlive the fixture.
        GlobalLangVersions().ClearData();
        ZkusebniJednotka::TearDown();
    }

    // Two storeys, away from the origin, with more than ten dimension lines.
    void PostavJednotku()
    {
        TKomora *Filtr = Vloz(_deFiltr);
        Filtr->X1 = 1000;
        Filtr->Y1 = 200;
        Filtr->Z1 = 300;
        Vloz(_deFiltr, Vloz(_deOhrivacVodni, Filtr, _stP), _stP);
        // The upper chamber is placed by X2 and Z2 of the filter, so the lower row has to be lined
        // up first.
        Jednotka->ProjdiPripojeni();
        TKomora *Horni = Vloz(_deOhrivacVodni);
        Horni->X1 = Filtr->X2;
        Horni->Y1 = Filtr->Y1;
        Horni->Z1 = Filtr->Z2;
        Horni->NastavOkraje(true, true, true);
        NastavKoty();
        // A failed ASSERT leaves just this function, not the test that called it, and it needs a
        // function that returns void.
        ASSERT_GT(Jednotka->SeznamKot.Count(), 10);
    }

    // The caller owns the result. The sheet functions take bare pointers to it, so it has to live
    // until they return.
    std::unique_ptr<TParametryKresleni> Parametry(TPohled APohled)
    {
        auto P = Create<TParametryKresleni>();
        P->PohledCelkovy = P->PohledDilci = APohled;
        P->Obsah = _obsahKoty | _obsahNazevPohledu | _obsahVnitrniSipky;
        P->BarvaCary = clBlack;
        return P;
    }

    // What the chambers of a view take on the sheet, from its block of numbers.
    Tqrv_Bounds3D DejMeze(int ABlok)
    {
        // Block 2, for example, takes the numbers 2000001 to 2000999. Objects of the same view
        // with higher numbers do not widen the bounds.
        Tqrv_Bounds3D Meze;
        for (const auto &Objekt : Nakres.DejVsechnyGrafickeObjekty())
            if (Objekt->ZarizeniID > ABlok * 1'000'000 && Objekt->ZarizeniID < ABlok * 1'000'000 + 1000)
                Objekt->SetBorders(Meze);
        return Meze;
    }

    // Each dimension line measures between points of its own view.
    int ZkontrolujKoty(int ABlok)
    {
        // Takes the whole million, unlike DejMeze: 2001500 / 1000000 is still 2. The count is
        // returned so that a test can tell that there were lines to check, as none would pass
        // unnoticed.
        const Tqrv_Bounds3D Meze = DejMeze(ABlok);
        int Pocet = 0;
        for (const auto &Objekt : Nakres.DejVsechnyGrafickeObjekty()) {
            const auto *Kota = dynamic_cast<const TDimension *>(Objekt.get());
            if (!Kota || Kota->ZarizeniID / 1'000'000 != ABlok)
                continue;
            ++Pocet;
            for (const Tqrv_Point3D &Bod : {Kota->Bod1, Kota->Bod2}) {
                EXPECT_TRUE(Bod.X > Meze.MinX - 1 && Bod.X < Meze.MaxX + 1) << Kota->KotaText.toStdString();
                EXPECT_TRUE(Bod.Z > Meze.MinZ - 1 && Bod.Z < Meze.MaxZ + 1) << Kota->KotaText.toStdString();
            }
        }
        return Pocet;
    }

    void Uloz(const QString &ANazev, Tqrv_CAD_ViewDirection APohled = Tqrv_CAD_ViewDirection::_qrv_ViewFront)
    {
        // Translated even when no picture is wanted, as the error check and the tests that read
        // graphic objects afterwards depend on it.
        Nakres.ProvedKompletniPreklad();
        EXPECT_EQ(Nakres.GetError().TextChyba(), "");
        const QString Slozka = qEnvironmentVariable("PICTURES");
        if (Slozka.isEmpty())
            return;
        QImage Obraz(Nakres.PaintInfo().Width, Nakres.PaintInfo().Height, QImage::Format_RGB32);
        // Declared after the image it paints on, so that it is destroyed before it.
        TCanvas Canvas(&Obraz, 96);
        Tqrv_CAD_PaintInfo PI;
        PI.Assign(Nakres.PaintInfo());
        PI.Canvas = &Canvas;
        PI.Pohled = APohled;
        Nakres.NakresliPlochu(PI);
        EXPECT_TRUE(Obraz.save(Slozka + "/" + ANazev + ".png"));
    }

    // Declared before the drawing, which gets its address when constructed and is destroyed first.
    TKnihovnaElementu Knihovna;
    TCAD_Nakres Nakres{&Knihovna};
};

} // namespace

TEST_F(NakresJednotky, OneView)
{
    PostavJednotku();
    const auto Narys = Parametry(_pohledZpredu);
    Jednotka->NastavNakres_1(Nakres, *Narys);
    const int Pocet = Nakres.DejPocetElementuSceny();
    Jednotka->NastavNakres_1(Nakres, *Narys);
    EXPECT_EQ(Nakres.DejPocetElementuSceny(), Pocet); // in place of the first
    // Elements are numbered from 1, so the count is also the number of the last one, and the title
    // has to be that one.
    const auto *Nazev = dynamic_cast<const TText *>(Nakres.DejElementSceny(Pocet));
    ASSERT_TRUE(Nazev);
    EXPECT_EQ(Nazev->SText, "Pohled zpředu");
    // Here the translation is asked for explicitly, since the lines are examined before Uloz is
    // called.
    Nakres.PrekladScenyDoGrafickychObjektu();
    EXPECT_GT(ZkontrolujKoty(_pohledZpredu), 3);
    Uloz("List1");
}

TEST_F(NakresJednotky, ThePlanLiesBelowTheFrontView)
{
    PostavJednotku();
    const auto Narys = Parametry(_pohledZpredu), Pudorys = Parametry(_pohledShora);
    Jednotka->NastavNakres_2(Nakres, Nakres.PaintInfo(), {.Narys = Narys.get(), .Pudorys = Pudorys.get()});
    const Tqrv_Bounds3D N = DejMeze(_pohledZpredu), P = DejMeze(_pohledShora);
    EXPECT_NEAR(N.MinX, P.MinX, 1);
    EXPECT_NEAR(N.MinZ, 0, 1);
    // Z grows upwards on the sheet: the top edge of the plan lies more than 50 below the bottom of
    // the front view.
    EXPECT_LT(P.MaxZ, N.MinZ - 50);
    EXPECT_GT(ZkontrolujKoty(_pohledZpredu), 3);
    EXPECT_GT(ZkontrolujKoty(_pohledShora), 3);
    Uloz("List2");

    for (TJednotkaKota *Kota : Jednotka->SeznamKot.Items<TJednotkaKota>())
        Kota->Odstup = 40;
    Jednotka->NastavNakres_2(Nakres, Nakres.PaintInfo(), {.Narys = Narys.get(), .Pudorys = Pudorys.get()});
    EXPECT_LT(DejMeze(_pohledShora).MaxZ, P.MaxZ); // makes room for them
    Uloz("List2_40");

    // With no width there is nothing to draw, and the scene of the previous call must not remain.
    Jednotka->CelaSirka = 0;
    Jednotka->NastavNakres_2(Nakres, Nakres.PaintInfo(), {.Narys = Narys.get(), .Pudorys = Pudorys.get()});
    EXPECT_EQ(Nakres.DejPocetElementuSceny(), 0);
}

TEST_F(NakresJednotky, ThreeViewsOnASheet)
{
    PostavJednotku();
    const auto Narys = Parametry(_pohledZpredu), Pudorys = Parametry(_pohledShora),
               Bokorys = Parametry(_pohledZBoku);
    const auto Nakresli = [&](const TPohledyNaListu &APohledy, const QString &ANazev) {
        Jednotka->NastavNakres_3(Nakres, Nakres.PaintInfo(), APohledy, {.Vychozi = 15, .Minimalni = 25});
        Uloz(ANazev);
    };
    Nakresli({Narys.get(), Pudorys.get(), Bokorys.get()}, "List3");
    const Tqrv_Bounds3D N = DejMeze(_pohledZpredu), P = DejMeze(_pohledShora), B = DejMeze(_pohledZBoku);
    EXPECT_NEAR(N.MinX, P.MinX, 1);
    EXPECT_LT(P.MaxZ, N.MinZ - 50);
    // The side view shares the base line of the front view and stands to its left, more than 50
    // away.
    EXPECT_NEAR(N.MinZ, B.MinZ, 1);
    EXPECT_LT(B.MaxX, N.MinX - 50);
    EXPECT_GT(ZkontrolujKoty(_pohledZpredu), 3);
    EXPECT_GT(ZkontrolujKoty(_pohledShora), 3);

    // Sheets that lack one or two views have to translate without an error as well.
    Nakresli({.Pudorys = Pudorys.get(), .Bokorys = Bokorys.get()}, "List3_PB");
    Nakresli({.Pudorys = Pudorys.get()}, "List3_P");
    Nakresli({.Narys = Narys.get(), .Pudorys = Pudorys.get()}, "List3_NP");
}

// Two openings one above the other, the upper one with its label in the middle, as that of a free space
TEST_F(NakresJednotky, TheLabelsOfAPlanCanBeRead)
{
    const TKomora *Dolni = Vloz(_deFiltr);
    TKomora *Horni = Vloz(_deFiltr);
    // Exactly above the lower one, so that seen from above the labels of both would fall on the
    // same place.
    Horni->X1 = Dolni->X1;
    Horni->Y1 = Dolni->Y1;
    Horni->Z1 = Dolni->Z2;
    Horni->NastavOkraje(true, true, true);
    NastavKoty();
    for (TNakresPopis *Popis : Jednotka->PripojeniNaVzduchPopisy.Items<TNakresPopis>())
        if (Popis->KomoraID == Horni->ID)
            Popis->Y = (Horni->Y1 + Horni->Y2) / 2;
    TStriska &Striska = *Jednotka->Striska;
    Striska.Provedeni = 1;
    // The roof reaches 60 beyond the chamber on each side, so a label placed at the chamber's edge
    // would miss the expected X by 60.
    const TKvadr Strecha = {Horni->X1 - 60, Horni->Y1 - 60, Horni->Z2,
                            Horni->X2 + 60, Horni->Y2 + 60, Horni->Z2 + 60};
    Striska.SamostatneCasti.Clear();
    // The qualified operator copies just the box into the new part and leaves its other members as
    // they were created.
    Striska.SamostatneCasti.Add(Create<TStriskaCast>(&Striska))->TKvadr::operator=(Strecha);

    Jednotka->NastavNakres_1(Nakres, *Parametry(_pohledShora));
    Uloz("Popisy", Tqrv_CAD_ViewDirection::_qrv_ViewTop);
    std::map<QString, std::vector<double>> Vysky;
    for (int I = 1; I <= Nakres.DejPocetElementuSceny(); ++I) {
        const auto *Text = dynamic_cast<const TText *>(Nakres.DejElementSceny(I));
        if (!Text || (Text->SText != "SUP" && Text->SText != "ODA"))
            continue;
        Vysky[Text->SText].push_back(Text->Bod.Y);
        EXPECT_NEAR(Text->Bod.X, Text->SText == "SUP" ? Strecha.X2 : Strecha.X1, 1); // outside of the roof
    }
    for (const char *Text : {"SUP", "ODA"}) {
        // Guards the two indexes below; a text that was not found gives an empty vector here.
        ASSERT_EQ(Vysky[Text].size(), 2) << Text;
        // For a depth of 400 the two labels have to be more than 160 apart.
        EXPECT_GT(std::abs(Vysky[Text][0] - Vysky[Text][1]), 0.4 * Horni->YY) << Text;
    }
}

TEST_F(NakresJednotky, ForADXFFile)
{
    PostavJednotku();
    // The block name has 30 characters. The 3D output keeps it whole and makes one block, whatever
    // views are set; a flat view keeps the first 26 and adds _N or _P, 28 in all. With no view
    // there is no block, and no dimension line even though lines are asked for.
    const struct {
        bool Vystup3D, Narys, Pudorys, Koty;
        QStringList Bloky;
        const char *Nazev;
    } Cases[] = {
        {true, true, true, false, {"ABCDEFGHIJKLMNOPQRSTUVWXYZ1234"}, "DXF_3D"},
        {false, true, true, true, {"ABCDEFGHIJKLMNOPQRSTUVWXYZ_N", "ABCDEFGHIJKLMNOPQRSTUVWXYZ_P"}, "DXF_NP"},
        {false, true, false, true, {"ABCDEFGHIJKLMNOPQRSTUVWXYZ_N"}, "DXF_N"},
        {false, false, true, false, {"ABCDEFGHIJKLMNOPQRSTUVWXYZ_P"}, "DXF_P"},
        {false, false, false, true, {}, "DXF"},
    };
    for (const auto &Case : Cases) {
        SCOPED_TRACE(Case.Nazev);
        const auto Obsah = Create<TObsahExportuDXF>();
        Obsah->NazevBloku = "ABCDEFGHIJKLMNOPQRSTUVWXYZ1234";
        Obsah->Vystup3D = Case.Vystup3D;
        Obsah->Pohled_Narys = Case.Narys;
        Obsah->Pohled_Pudorys = Case.Pudorys;
        Obsah->KreslitKoty = Case.Koty;
        Jednotka->NastavNakresProDXF(Nakres, *Obsah);
        Uloz(Case.Nazev, Case.Vystup3D ? Tqrv_CAD_ViewDirection::_qrv_ViewAxonometry
                                       : Tqrv_CAD_ViewDirection::_qrv_ViewTop);
        QStringList Bloky;
        int Koty = 0;
        for (const auto &Objekt : Nakres.DejVsechnyGrafickeObjekty()) {
            Koty += bool(dynamic_cast<const TDimension *>(Objekt.get()));
            // Names are collected in order of first appearance, so the front view has to come
            // before the plan.
            if (const QString &Blok = Objekt->Parametry.Blok; !Blok.isEmpty() && !Bloky.contains(Blok))
                Bloky += Blok;
        }
        EXPECT_EQ(Bloky, Case.Bloky);
        EXPECT_EQ(Koty > 0, Case.Koty && !Case.Bloky.isEmpty());
    }
}

TEST_F(ZkusebniJednotka, TheMainViewFollowsTheProductLine)
{
    using enum Tqrv_CAD_ViewDirection;
    // Turning the unit changes the view for _radaGURAN from front to top, while _radaBRIMO is seen
    // from the front even when turned.
    const struct {
        int Rada;
        bool Otocena;
        Tqrv_CAD_ViewDirection Pohled;
    } Cases[] = {
        {_radaGURAN, false, _qrv_ViewFront}, {_radaGURAN, true, _qrv_ViewTop},
        {_radaFENKO, false, _qrv_ViewTop},   {_radaDAVLA, false, _qrv_ViewTop},
        {_radaBRIMO, true, _qrv_ViewFront},
    };
    for (const auto &[Rada, Otocena, Pohled] : Cases) {
        Jednotka->Rada = Rada;
        Jednotka->JednotkaOtocena_X90 = Otocena;
        EXPECT_EQ(Jednotka->DejHlavniPohled(), Pohled) << Rada;
    }
}
