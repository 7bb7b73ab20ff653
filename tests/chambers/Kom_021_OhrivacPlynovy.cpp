/*
 * Exercises a gas heater whose body can carry a transition at either end. The power and the way of
 * regulation decide which type is taken and whether it is enough. The transitions determine the
 * total length, the openings for the neighbours and a price item of their own. After ZvolPrechod,
 * NastavPoEditaci or NastavRozmery has to run before the dimensions are read, and ProvedVypocty
 * brings the whole unit and its price up to date.
 */
#include "Kom_021_OhrivacPlynovy.h"

#include "Datafile.h"
#include "JednotkaVzorku.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "ParametryKresleni.h"
#include "Picture.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_CAD_Nakres.h"
#include "Ulozeni.h"

// GURAN 010 is 500 x 400 mm; the body of its gas heater is 800 mm long, with a transition of 250 mm at each
// end. The two types reach 10 and 15 kW, and go down to 4 and 6 kW.
class OhrivacPlynovy : public JednotkaVzorku {
protected:
    void SetUp() override
    {
        JednotkaVzorku::SetUp();
        NovaJednotka(_radaGURAN, 10, _druhZarizeniPrivod, 1000);
        Komora = dynamic_cast<TKomoraOhrivacPlynovy *>(Vloz(_deOhrivacPlynovy));
        // GoogleTest skips the test body after a fatal failure in SetUp, so the tests may use
        // Komora without a check.
        ASSERT_TRUE(Komora);
    }

    TKomoraOhrivacPlynovy *Komora = nullptr;
};

TEST_F(OhrivacPlynovy, TakesTheFirstWhoseRangeFits)
{
    // Regulation 0 ignores the lower limit, so 3 kW suit the 10 kW type; with 1 they lie under its
    // 4 kW. 10.5 kW exceed the first type and take the second, while 100 kW also end at the second
    // but count as not met.
    const struct {
        double Vykon;
        int ZpusobRegulace;
        const char *Typ;
        bool Vyhovuje;
    } Cases[] = {{3, 0, "OHP_GURAN_010_25", true},
                 {3, 1, "OHP_GURAN_010_25", false},
                 {10, 1, "OHP_GURAN_010_25", true},
                 {10.5, 1, "OHP_GURAN_010_45", true},
                 {100, 0, "OHP_GURAN_010_45", false}};
    for (const auto &[Vykon, ZpusobRegulace, Typ, Vyhovuje] : Cases) {
        // Set first, because NastavVykon chooses with it.
        Komora->ZpusobRegulace = ZpusobRegulace;
        Komora->NastavVykon(Vykon);
        EXPECT_EQ(Komora->TypID, Typ) << Vykon;
        EXPECT_EQ(Komora->VymenikVyhovuje, Vyhovuje) << Vykon;
    }
    Komora->ZimniProvoz->PrutokVzduchu = 0; // nothing takes up the heat
    Komora->SpoctiPracovniBod();
    EXPECT_EQ(Komora->SkutecnyVykon, 0);
}

TEST_F(OhrivacPlynovy, ItsTransitionsJoinTheNeighbours)
{
    TKomora *Vpravo = Vloz(_deFiltr, Komora, _stP);
    TKomora *Vlevo = Vloz(_deTlumic, Komora, _stL);
    ASSERT_TRUE(Vlevo && Vpravo);
    EXPECT_EQ(Komora->XX, 800 + 2 * 250);
    EXPECT_EQ(std::pair(Komora->YY, Komora->ZZ), std::pair(500.0, 400.0));
    EXPECT_EQ(std::pair(Vpravo->YY, Vpravo->ZZ), std::pair(500.0, 400.0));
    ZkontrolujPripojeni();

    TListObjects Ceny;
    Komora->ZapisDoCenovehoRozpisu(Ceny);
    ASSERT_EQ(Ceny.Count(), 2); // the heater and two equal transitions
    const auto *Prechody = Ceny.GetObjectAt<TCenaPolozka>(1);
    EXPECT_EQ(Prechody->Mnozstvi, 2);
    EXPECT_EQ(Prechody->CenaCelkem, 2 * Prechody->Cena);
    EXPECT_EQ(std::pair(Prechody->ElementID, Prechody->ElementIndex), std::pair(Komora->ID, 2));

    // Transitions that the catalogue has lost are needed all the same.
    const double Cena = Jednotka->CenaCelkem;
    Kontext().Prechody->OdstranIdentifikator(Komora->Prechod1->TypID);
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Komora->XX, 800 + 2 * 250);
    EXPECT_EQ(Jednotka->CenaCelkem, Cena);

    // "-" stands for no transition: 250 mm go, and so does the connection on the right, while the
    // left one stays.
    Komora->ZvolPrechod(*Komora->Prechod2, "-");
    Komora->NastavPoEditaci();
    EXPECT_EQ(Komora->XX, 800 + 250);
    EXPECT_FALSE(Komora->DejPropojku(_stP));
    EXPECT_TRUE(Komora->DejPropojku(_stL));
}

// In FENKO it can lead to another size.
TEST_F(OhrivacPlynovy, NeighboursTakeTheSizeBehindTheTransition)
{
    NovaJednotka(_radaFENKO, 25, _druhZarizeniPrivod, 2000);
    TKomora *Vlevo = Vloz(_deFiltr);
    // NovaJednotka starts another unit, so Komora has to be pointed at the heater of this one.
    Komora = dynamic_cast<TKomoraOhrivacPlynovy *>(Vloz(_deOhrivacPlynovy, Vlevo));
    TKomora *Vpravo = Vloz(_deTlumic, Komora);
    ASSERT_TRUE(Komora && Vpravo);
    EXPECT_EQ(Komora->DejSeznamPrechodu(), QStringList({"PRECHOD_P_FENKO_025", "PRECHOD_P_FENKO_025_16"}));
    Komora->NastavPredEditaci();
    Komora->ZvolPrechod(*Komora->Prechod2, "PRECHOD_P_FENKO_025_16");
    Komora->NastavPoEditaci();
    // Starting the walk at each chamber in turn shows that the sizes do not depend on where it
    // begins.
    for (TKomora *Prvni : {Vlevo, static_cast<TKomora *>(Komora), Vpravo}) {
        Jednotka->ProjdiPripojeniOdKomory(Prvni);
        Jednotka->ProvedVypocty();
        EXPECT_EQ((std::vector{Vlevo->Velikost, Komora->Velikost, Vpravo->Velikost}),
                  (std::vector{25, 25, 16}));
        EXPECT_TRUE(Komora->VymenikVyhovuje);
        ZkontrolujPripojeni();
    }

    // Each transition stays at its neighbour.
    const double Cena = Jednotka->CenaCelkem;
    Jednotka->ZrcadloveOtoc();
    // The pointers name chambers, not sides, so Vpravo is still expected to have size 16 in the
    // mirrored unit.
    EXPECT_EQ((std::vector{Vlevo->Velikost, Komora->Velikost, Vpravo->Velikost}), (std::vector{25, 25, 16}));
    EXPECT_EQ(Jednotka->CenaCelkem, Cena);
    ZkontrolujPripojeni();

    // A newer catalogue has it under another name.
    TTabulkaHodnot &Prechody = *Kontext().Prechody;
    Prechody.OdstranIdentifikator("PRECHOD_P_FENKO_025_16");
    Prechody.SetValue("NOVY", "VELIKOST2", "16", /*ICreateRowID=*/true);
    // The heater has to list NOVY as well. With the old name gone, the size in VELIKOST2 is what
    // ties the new row to the former choice.
    Kontext().OhrivacePlynove->SetValue(Komora->TypID, "PRECHOD_ID", "PRECHOD_P_FENKO_025; NOVY");
    Jednotka->ProvedVypocty();
    EXPECT_EQ((std::vector{Vlevo->Velikost, Komora->Velikost, Vpravo->Velikost}), (std::vector{25, 25, 16}));
}

// PICTURES=/tmp saves the pictures.
TEST_F(OhrivacPlynovy, IsDrawnAsTheAirFlows)
{
    TKnihovnaElementu Knihovna;
    Knihovna.NactiSouborLexikalnichSymbolu(BitmapResourcePath() + "../nakresy.ppl");
    const QString Slozka = qEnvironmentVariable("PICTURES");
    // Leaves one transition, so the heater is 800 + 250 mm long along the air and its two ends
    // differ.
    Komora->ZvolPrechod(*Komora->Prechod2, "-");
    for (const TMistoPripojeni Vstup : HlavniMista) {
        SCOPED_TRACE(Vstup);
        Komora->PolohaVstupuVzduchu = Vstup;
        Komora->PolohaVystupuVzduchu = DejProtilehleMisto(Vstup);
        // The inlet and outlet were changed directly, so the box has to be worked out again before
        // the drawing is compared with it.
        Komora->NastavRozmery();
        Komora->NastavOkraje(true, true, true);
        TCAD_Nakres Nakres(&Knihovna);
        Nakres.SetVelikost({500, 400});
        Nakres.SetSirkaOkraje(30);
        Nakres.PridejElementSceny(Komora->DejNakres());
        Nakres.ProvedKompletniPreklad();
        EXPECT_EQ(Nakres.GetError().TextChyba(), "");

        // It fills its box, and only the first transition is there: at the left, below or in front.
        const Tqrv_Bounds3D Meze = Nakres.DejMezeGrafickychObjektu();
        EXPECT_NEAR(Meze.MaxX - Meze.MinX, Komora->XX, 1);
        EXPECT_NEAR(Meze.MaxY - Meze.MinY, Komora->YY, 1);
        EXPECT_NEAR(Meze.MaxZ - Meze.MinZ, Komora->ZZ, 1);
        // Without PICTURES only the extents are compared; the rest of the loop needs a folder to
        // save to.
        if (Slozka.isEmpty())
            continue;
        QImage Obraz(500, 400, QImage::Format_RGB32);
        TCanvas Canvas(&Obraz, 96);
        Tqrv_CAD_PaintInfo PI;
        // The copied settings come first, so that they do not overwrite the canvas and the view
        // chosen below.
        PI.Assign(Nakres.PaintInfo());
        PI.Canvas = &Canvas;
        PI.Pohled = Tqrv_CAD_ViewDirection::_qrv_ViewAxonometry;
        Nakres.NakresliPlochu(PI);
        EXPECT_TRUE(Obraz.save(QString("%1/plynovy_%2.png").arg(Slozka).arg(Vstup)));
    }
}

TEST_F(OhrivacPlynovy, IsStored)
{
    ZkontrolujUlozeni<TKomoraOhrivacPlynovy>("523 6f 2b v; 528 f; 533 3o v 3o v; 542 b; 543 i; 604 4f");
}
