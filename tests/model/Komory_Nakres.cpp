/*
 * Checks what chambers, spigots and air labels put into a drawing. The fixture turns results into
 * values that are easy to compare: Koty writes dimension lines as text, Prvky lists the names of
 * scene elements, and Nakresli paints the whole unit into an image. Each test puts chambers into
 * Jednotka, changes Parametry or the unit, and builds a new scene to see the effect. Settings stay
 * in force until the end of a test, so later checks build on earlier lines.
 */
#include "NakresPopisy.h"
#include "ParametryKresleni.h"
#include "Picture.h"
#include "PripojovaciHrdla.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_LangStore.h"
#include "Rady.h"
#include "Ulozeni.h"
#include "ZkusebniJednotka.h"

#include <QCoreApplication>

// PICTURES=/tmp saves a row of chambers as it is drawn.

namespace {

// GoogleTest makes a new fixture object for each test, so a changed Parametry does not reach the
// next one. The language store is global, which is why the tests that load it also clear it.
class NakresKomor : public ZkusebniJednotka {
protected:
    // All lines of a chamber: view and axis, side, text, length.
    QStringList Koty(TKomora &AKomora)
    {
        TListObjects Seznam;
        AKomora.VytvorKoty(Seznam);
        QStringList Popisy;
        for (const TJednotkaKota *K : Seznam.Items<TJednotkaKota>()) {
            // OsaRozmeru picks the length here and the letter from "XYZ" below, so its values must
            // be 0, 1 and 2 in the order of the axes.
            const double Delky[] = {K->X2 - K->X1, K->Y2 - K->Y1, K->Z2 - K->Z1};
            // In "NX 6 300 300 #0" the 6 is the side, the first 300 the written text and the
            // second the measured length. A view other than the front one is printed as P.
            Popisy += QString("%1%2 %3 %4 %5 #%6")
                          .arg(K->Pohled == _pohledZpredu ? 'N' : 'P')
                          .arg("XYZ"[K->OsaRozmeru])
                          .arg(DejCisloStrany(K->StranaKoty))
                          .arg(K->Text)
                          .arg(Delky[K->OsaRozmeru])
                          .arg(K->IndexRozmeru);
            EXPECT_EQ(K->ElementID, AKomora.ID);
        }
        return Popisy;
    }

    QStringList Prvky(const TKomora &AKomora)
    {
        TCAD_Nakres Nakres;
        AKomora.NastavNakresZarizeni(Nakres, *Parametry);
        QStringList Nazvy;
        // Scene elements are numbered from 1, so the count itself is a valid index.
        for (int I = 1; I <= Nakres.DejPocetElementuSceny(); ++I)
            Nazvy += Nakres.DejElementSceny(I)->Nazev;
        return Nazvy;
    }

    void Nakresli(const TKnihovnaElementu &AKnihovna, int APohled, QImage &OObraz, int AY)
    {
        TCAD_Nakres Nakres(&AKnihovna);
        // Both settings replace those of the caller and are still there after the return.
        Parametry->PohledDilci = APohled;
        Parametry->Obsah = _obsahVnitrniSipky | _obsahVnitrniSipkyVzdy | _obsahKoty;
        for (const TKomora *Komora : Jednotka->SeznamKomor.Items<TKomora>())
            Komora->NastavNakresZarizeni(Nakres, *Parametry);
        for (const TNakresPopis *Popis : Jednotka->PripojeniNaVzduchPopisy.Items<TNakresPopis>())
            Popis->NastavNakres(Nakres, *Parametry);
        // The qualified name calls the version of TZarizeni itself, even if the class of the unit
        // overrides it. This is the step that adds the dimension lines.
        Jednotka->TZarizeni::NastavNakres(Nakres, *Parametry);

        TCanvas Canvas(&OObraz, 96);
        Tqrv_CAD_PaintInfo PI;
        // Comes before the assignments below, which change single values of what the drawing
        // supplies.
        PI.Assign(Nakres.PaintInfo());
        PI.Canvas = &Canvas;
        using enum Tqrv_CAD_ViewDirection;
        // Whatever is neither front nor top is drawn in axonometry, so the perspective needs no
        // case of its own.
        PI.Pohled = APohled == _pohledZpredu  ? _qrv_ViewFront
                    : APohled == _pohledShora ? _qrv_ViewTop
                                              : _qrv_ViewAxonometry;
        PI.PosunY = AY;
        PI.Width = OObraz.width();
        // The height of one strip, not of the image: with AY at 0, 700 and 1400 three views fill
        // 2100 rows without overlapping.
        PI.Height = 700;
        PI.X_DPI = PI.Y_DPI = 96;
        PI.SirkaOkraje = 120;
        Nakres.NakresliPlochu(PI);
        EXPECT_EQ(Nakres.GetError().TextChyba(), "");
    }

    std::unique_ptr<TParametryKresleni> Parametry = Create<TParametryKresleni>();
};

} // namespace

TEST_F(NakresKomor, WhatAChamberShows)
{
    TKomora *Filtr = Vloz(_deFiltr);
    EXPECT_EQ(Prvky(*Filtr), QStringList({"KOMORA", "KOMORA_PRIPOJENI_NA_POTRUBI"}));
    Parametry->Obsah = _obsahBodyPripojeni | _obsahVnitrniSipky;
    Filtr->JeVolnoPredKomorou = true;
    EXPECT_EQ(Prvky(*Filtr),
              QStringList({"KOMORA", "POINT", "POINT", "KOMORA_PRIPOJENI_NA_POTRUBI", "SIPKA", "SIPKA"}));
    // The points and arrows disappear although Obsah still asks for them.
    Parametry->PohledDilci = _pohledZBoku; // looks along the openings
    EXPECT_EQ(Prvky(*Filtr), QStringList({"KOMORA", "KOMORA_PRIPOJENI_NA_POTRUBI"}));

    // The first pair fixes the type, so the second can be written in bare braces. Both series
    // share one element, and the one for the duct connection is gone.
    for (const auto &[Rada, Nazev] : {std::pair(_radaFENKO, "KOMORA_FENKO"), {_radaDAVLA, "KOMORA_FENKO"}}) {
        Jednotka->Rada = Rada;
        EXPECT_EQ(Prvky(*Filtr), QStringList(Nazev));
    }
    // The series is still _radaDAVLA from the last pass of the loop; insulation changes the
    // element drawn for it.
    Filtr->TepelneIzolovana = true;
    EXPECT_EQ(Prvky(*Filtr), QStringList("KOMORA_DAVLA"));
    Jednotka->Rada = _radaKVS;
    EXPECT_EQ(Prvky(*Filtr), QStringList());
}

TEST_F(NakresKomor, TheActiveChamberIsRedButNotOnPaper)
{
    const TKomora *Filtr = Vloz(_deFiltr);
    Parametry->NakresID = 100000;
    // Builds a new scene on each call, because the colour is settled when the chamber is added.
    // NakresID is an offset: the element gets 100000 plus the ID of the chamber.
    const auto Podklad = [&] {
        TCAD_Nakres Nakres;
        Filtr->NastavNakresZarizeni(Nakres, *Parametry);
        EXPECT_EQ(Nakres.DejElementSceny(1)->ID, 100000 + Filtr->ID);
        return TColor(
            Nakres.DejElementSceny(1)->SeznamParametru.DejParametr("BARVA_PODKLADU")->Hodnota.HReal);
    };
    Jednotka->AktivniKomoraID = 0;
    EXPECT_EQ(Podklad(), RGB(128, 0, 0));
    Jednotka->AktivniKomoraID = Filtr->ID;
    EXPECT_EQ(Podklad(), RGB(255, 0, 0));
    // The chamber is still the active one here, so black and white takes precedence over the red.
    Parametry->Obsah = _obsahCernobile;
    EXPECT_EQ(Podklad(), clWhite);
}

TEST_F(NakresKomor, DimensionLines)
{
    TKomora *Filtr = Vloz(_deFiltr);
    TKomora *Ohrivac = Vloz(_deOhrivacVodni, Filtr, _stP);
    // The text is rounded to whole numbers while the line keeps its true length: 407 stands on a
    // line of 407.3, and 458 on one of 457.8.
    EXPECT_EQ(Koty(*Ohrivac),
              QStringList({"NX 6 300 300 #0", "PX 3 300 300 #0", "NZ 1 407 407.3 #0", "PY 1 458 457.8 #0"}));

    // The first chamber of a block has the length of all.
    Filtr->Zkompaktneni[_stP] = Ohrivac->Zkompaktneni[_stL] = true;
    // Set by hand to 300 + 300, the lengths of both chambers. The second chamber then has no X
    // lines at all, so its list begins with the height.
    Filtr->CelkovyRozmerKompaktu = 600;
    EXPECT_EQ(Koty(*Filtr)[0], "NX 6 600 600 #0");
    EXPECT_EQ(Koty(*Ohrivac)[0], "NZ 1 407 407.3 #0");

    // Ducts
    TKomora *Vystup = Vloz(_deFiltr, Ohrivac, _stP);
    TJednoPropojeni &Potrubi = *Vystup->DejPropojku(_stP);
    Potrubi.PripojeniNaPotrubi = true;
    Potrubi.Rozmer_A = 300;
    Potrubi.Rozmer_B = 200;
    // The first number of the text is the size along the line: 200x300 on the upright line of 200,
    // 300x200 on the depth line of 300.
    EXPECT_EQ(Koty(*Vystup).mid(0, 2), QStringList({"NZ 2 200x300 200 #0", "PY 2 300x200 300 #1"}));
    Vystup->NastavPropojku(_stH, {.Rozmer_A = 350, .Rozmer_B = 250, .Umisteni_C = 60});
    Vystup->DejPropojku(_stH)->PripojeniNaPotrubi = true;
    // Skips the two lines of the end opening. The top opening adds its offset of 60 and its sizes
    // 350 and 250, and the index goes on from #2.
    EXPECT_EQ(Koty(*Vystup).mid(2, 4),
              QStringList({"NZ 5 60 60 #2", "NX 2 350x250 350 #2", "PX 3 350 350 #3", "PY 1 250 250 #4"}));
}

TEST_F(NakresKomor, DimensionLinesAreChosenByAxisAndElement)
{
    Vloz(_deOhrivacVodni, Vloz(_deFiltr), _stP);
    NastavKoty();
    // Stands in for a frame: the unit holds only chambers, so without this line _deRam would not
    // occur among the dimensions.
    TJednotkaKota *Ram = Jednotka->SeznamKot.Add(Create<TJednotkaKota>(Jednotka.get()));
    Ram->Pohled = _pohledZpredu;
    Ram->OsaRozmeru = _osaZ;
    Ram->ElementDruh = _deRam;
    // The single counts add up to 6 but all together give 5, which fits the height line of the
    // chambers being wanted by two of the flags and drawn once.
    const std::pair<quint64, int> Cases[] = {
        {0, 0},
        {_obsahKotyKomorX, 2},
        {_obsahKotyKomorY, 0}, // not in the front view
        {_obsahKotyKomorZ, 1}, // both have the same height
        {_obsahKotyJednotkyX, 1},
        {_obsahKotyJednotkyZ, 2}, // the frame, and the chambers for the unit
        {_obsahKoty, 5},
    };
    for (const auto &[Obsah, Pocet] : Cases) {
        // A new drawing for each case, otherwise the counts would add up from one case to the
        // next.
        TCAD_Nakres Nakres;
        Parametry->Obsah = Obsah;
        Jednotka->TZarizeni::NastavNakres(Nakres, *Parametry);
        EXPECT_EQ(Nakres.DejPocetElementuSceny(), Pocet) << Obsah;
    }
}

TEST_F(NakresKomor, SpigotsPointAwayFromTheChamber)
{
    ZkontrolujUlozeni<TPripojovaciHrdlo>("501 e 8f 2b");
    TKomora *Filtr = Vloz(_deFiltr);
    // Each side with the direction that leads out of the chamber through it.
    const std::pair<TMistoPripojeni, Tqrv_Point3D> Cases[] = {
        {_stP, {1, 0, 0}},  {_stL, {-1, 0, 0}}, {_stH, {0, 0, 1}},
        {_stD, {0, 0, -1}}, {_stOS, {0, 1, 0}}, {_stKS, {0, -1, 0}},
    };
    for (const auto &[Strana, Smer] : Cases) {
        Filtr->PripojovaciHrdla.Clear();
        const TPripojovaciHrdlo *Hrdlo = Filtr->VytvorHrdlo(Strana, 300, 200, 100, 10, 20);
        TCAD_Nakres Nakres;
        Hrdlo->NastavNakres(Nakres, *Parametry);
        const TElementSceny &Prvek = *Nakres.DejElementSceny(1);
        // A spigot without rotation points along +X, so turning (1, 0, 0) by the angles of the
        // element gives its real direction. For _stL this must end at (-1, 0, 0).
        const Tqrv_Point3D Konec = RotatePoint3D({1, 0, 0}, {.X = Prvek.FiX, .Y = Prvek.FiY, .Z = Prvek.FiZ});
        // Sines and cosines seldom give an exact 0 or 1, hence the tolerance.
        EXPECT_NEAR(Konec.X, Smer.X, 1e-9) << Strana;
        EXPECT_NEAR(Konec.Y, Smer.Y, 1e-9) << Strana;
        EXPECT_NEAR(Konec.Z, Smer.Z, 1e-9) << Strana;
    }
}

TEST_F(NakresKomor, LabelsNameTheAir)
{
    ASSERT_TRUE(GlobalLangVersions().Load(QCoreApplication::applicationDirPath() + "/Data/Texty.xls"));
    const auto Popis = Create<TNakresPopisPripojeni>();
    const auto Text = [&] {
        TCAD_Nakres Nakres;
        Popis->NastavNakres(Nakres, *Parametry);
        // The cast to a reference throws if the first element is not a text, so a wrong kind of
        // element fails the test.
        return dynamic_cast<TText &>(*Nakres.DejElementSceny(1)).SText;
    };
    EXPECT_EQ(Text(), "ETA");
    Popis->Privod = Popis->ZobrazitIndex = true;
    Popis->IndexPripojeni = 2;
    EXPECT_EQ(Text(), "ODA2");
    GlobalLangVersions().ClearData();
}

TEST_F(NakresKomor, ARowWithItsLinesAndLabels)
{
    ASSERT_TRUE(GlobalLangVersions().Load(QCoreApplication::applicationDirPath() + "/Data/Texty.xls"));
    TKnihovnaElementu Knihovna;
    Knihovna.NactiSouborLexikalnichSymbolu(BitmapResourcePath() + "../nakresy.ppl");
    TKomora *Filtr = Vloz(_deFiltr);
    TKomora *Ohrivac = Vloz(_deOhrivacVodni, Filtr, _stP);
    TKomora *Posledni = Vloz(_deFiltr, Ohrivac, _stP);
    Posledni->DejPropojku(_stP)->PripojeniNaPotrubi = true;
    Posledni->VytvorHrdlo(_stH, 200, 150, 80, (Posledni->X1 + Posledni->X2) / 2, 200);
    Posledni->VytvorHrdlo(_stKS, 200, 150, 80, (Posledni->X1 + Posledni->X2) / 2, 200);
    // Called once the whole row stands, since the lines depend on the chambers and their places.
    NastavKoty();

    QImage Obraz(1200, 2100, QImage::Format_RGB32);
    // A new QImage holds undefined pixels until it is filled.
    Obraz.fill(Qt::white);
    Nakresli(Knihovna, _pohledZpredu, Obraz, 0);
    Nakresli(Knihovna, _pohledShora, Obraz, 700);
    Nakresli(Knihovna, _pohledPerspektiva, Obraz, 1400);
    // Heights and widths stand on the left, the duct on the right, lengths below and in front.
    const TOdstupKot::TStrany &Vyuzite = Parametry->OdstupKot.Vyuzite;
    // Read after all three views are drawn, through a reference into Parametry, so it shows the
    // distances that drawing has left there.
    EXPECT_EQ((std::vector{Vyuzite.L1, Vyuzite.L2, Vyuzite.H1, Vyuzite.H2, Vyuzite.B1, Vyuzite.B2}),
              (std::vector<double>{10, 15, 15, 0, 15, 0}));
    const QString Slozka = qEnvironmentVariable("PICTURES");
    if (!Slozka.isEmpty()) {
        EXPECT_TRUE(Obraz.save(Slozka + "/RadaKomor.png"));
    }
    GlobalLangVersions().ClearData();
}
