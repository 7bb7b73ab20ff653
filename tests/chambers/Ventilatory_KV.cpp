/*
 * Tests a fan from the choice of its type to its prices, storage, drawings and dialog. The fixture
 * makes a project, and most tests take from it a fan with a required flow and pressure but no type
 * yet. UrciTyp then picks the type, and speeds, accessories, prices and drawings are worked out
 * from it, so it comes first unless the dialog is to do it. The dialog tests go through one
 * helper, which registers what the user does before the dialog opens and returns whether the
 * changes were accepted.
 */
#include "Ventilatory_KV.h"

#include "_HlukJednotky.h"
#include "_Ventilator_KV.h"
#include "Akce.h"
#include "Datafile.h"
#include "GrafTlaku.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "OknaKomor.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_Annotations.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_GridData.h"
#include "qrv_IniFile.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "RadioNew.h"
#include "Ulozeni.h"

#include <QScrollArea>
#include <QScrollBar>
#include <QTemporaryDir>

// Radial fans of the delivered catalogue.
class VentilatorKV : public OknaKomor {
protected:
    // The drawings are read from the data beside the test program, while the ini file lies in a
    // temporary folder, so that no test finds settings left by another.
    void SetUp() override
    {
        OknaKomor::SetUp();
        Kontext().DXFPath = QCoreApplication::applicationDirPath() + "/Data/DXF/";
        Kontext().IniWin = std::make_unique<Tqrv_IniFile>(Slozka.filePath("okna.ini"));
        Akce = Create<TAkce>();
    }

    // Returns a fan owned by the project, so the reference is valid as long as the project keeps
    // the fan. It has no type yet: the caller calls UrciTyp or leaves that to the dialog.
    TVentilatorKV &Novy(int ARada = _radaKVS, double APrutok = 1500, double ATlak = 150,
                        TDruhZarizeni ADruh = _druhZarizeniPrivod)
    {
        auto V = Create<TVentilatorKV>(Akce.get());
        V->Zaloz();
        V->NastavRadu(ARada);
        V->PrepniNaDruhZarizeni(ADruh);
        // The winter and the summer point get the same demand, so neither of them asks for more
        // than the other.
        for (const bool Letni : {false, true}) {
            V->DejPracovniBod(V->Privod, Letni)->PozadovanyPrutokVzduchu = APrutok;
            V->DejPracovniBod(V->Privod, Letni)->PozadovanyExterniTlak = ATlak;
        }
        // The reference has to be taken before the move, which leaves V empty; the fan itself
        // stays where it is.
        TVentilatorKV &Ventilator = *V;
        Akce->PridejZarizeni(std::move(V));
        return Ventilator;
    }

    QTemporaryDir Slozka;
    std::unique_ptr<TAkce> Akce;
};

TEST_F(VentilatorKV, ComesBackFromItsStoredForm)
{
    ZkontrolujUlozeni<TVentilatorKV>("501 b 2o f b 2f b 2i s i i s i s 2f 2s f b o s o i 2o; 584 i; 586 7o;"
                                     "593 f; 963 s");
}

TEST_F(VentilatorKV, TakesTheTypeWithTheLeastExcess)
{
    for (const int Rada : {_radaKVS, _radaKVT, _radaKVS_PR})
        for (const TDruhZarizeni Druh : {_druhZarizeniPrivod, _druhZarizeniOdvod}) {
            TVentilatorKV &V = Novy(Rada, 1500, 150, Druh);
            V.UrciTyp();
            ASSERT_FALSE(V.TypID.isEmpty()) << Rada << ' ' << Druh;
            // The excess is what the fan can deliver at its highest speed beyond the 1500 asked
            // for.
            const double Prebytek = V.FunkceTlakuVentilatoruMaxOtacky->GetMaximumX() - 1500;
            EXPECT_GE(Prebytek, 0);
            // Types that cannot reach 1500 do not count. If the chosen one reaches 1800, its
            // excess is 300: a candidate with 1700 fails the test, one with 1400 is passed over.
            for (const TMoznyVentilator &Jiny : V.VytvorSeznamTypuProPozadavky())
                EXPECT_FALSE(Jiny.NejvetsiPrutok >= 1500 && Jiny.NejvetsiPrutok - 1500 < Prebytek)
                    << qPrintable(Jiny.TypID);
            EXPECT_EQ(V.DejZimniBod().PrutokVzduchu, 1500);
            EXPECT_GT(V.DejZimniBod().TlakVentilatoru, 0);
            // The power taken in has to exceed the power given out, because of the losses in
            // between.
            EXPECT_GT(V.ZimniProvozVentilator->SkutecnyPrikon, V.ZimniProvozVentilator->SkutecnyVykon);
            // The fan serves one direction of air, so its noise is listed there once and the other
            // direction stays empty.
            EXPECT_EQ(V.DejHluky(/*APrivod=*/Druh == _druhZarizeniPrivod, /*AVytlak=*/true).size(), 1u);
            EXPECT_TRUE(V.DejHluky(/*APrivod=*/Druh != _druhZarizeniPrivod, /*AVytlak=*/true).empty());
        }
}

TEST_F(VentilatorKV, FindsTheBestSpeed)
{
    TVentilatorKV &V = Novy(_radaKVS, 900, 60);
    V.UrciTyp();
    const std::vector<double> Frekvence = V.DejMozneFrekvenceVentilatoru();
    ASSERT_GT(Frekvence.size(), 2u);
    // Leaves the fan at the speed tried. A speed that does not reach the flow of 900 counts as
    // pressure 0, so it can never pass the limit of 60 below.
    const auto Tlak = [&](double AOtacky) {
        V.NastavOtacky(AOtacky, V.DejStupenOtacek(AOtacky));
        return V.DejZimniBod().PrutokVzduchu < 900 ? 0 : V.DejZimniBod().TlakVentilatoru;
    };
    // The search stops at the first speed that is enough, which is the lowest one only because the
    // list rises.
    const auto Nejnizsi =
        std::find_if(Frekvence.begin(), Frekvence.end(), [&](double AOtacky) { return Tlak(AOtacky) > 60; });
    ASSERT_NE(Nejnizsi, Frekvence.end());
    EXPECT_EQ(V.DejOptimalniOtacky().Otacky, *Nejnizsi);
    // Stages count from 1: the first speed of the list has index 0 and stage 1.
    EXPECT_EQ(V.DejOptimalniOtacky().Stupen, Nejnizsi - Frekvence.begin() + 1);
    V.DejZimniBod().PozadovanyPrutokVzduchu = 1e6; // nothing does that
    EXPECT_EQ(V.DejOptimalniOtacky().Otacky, Frekvence.back());

    // With a belt the synchronous speed is chosen too, and has to carry the flow.
    TVentilatorKV &PR = Novy(_radaKVS_PR, 1300, 10);
    PR.UrciTyp();
    PR.NastavovatOptimalniJmenoviteOtacky->NastavUzivatelPozaduje(true);
    // The low flow comes first, so a synchronous speed chosen for 400 must not be kept when 1300
    // is asked for.
    for (const double Prutok : {400.0, 1300.0}) {
        PR.DejZimniBod().PozadovanyPrutokVzduchu = Prutok;
        PR.UrciOptimalniOtacky();
        EXPECT_EQ(PR.DejZimniBod().PrutokVzduchu, Prutok) << PR.MotorJmenoviteOtacky << ' ' << PR.Otacky;
    }

    // Whoever chooses it himself cannot set the frequency: the fan runs as the list of types shows it.
    PR.NastavovatOptimalniJmenoviteOtacky->NastavUzivatelPozaduje(false);
    // Starts from the lowest frequency, so that the highest one found below must have been set by
    // the change of the synchronous speed.
    PR.NastavOtacky(PR.DejMozneFrekvenceVentilatoru().front(), 1);
    PR.NastavSynchronniOtacky(PR.DejMozneSynchronniOtackyVentilatoru().back());
    EXPECT_EQ(PR.Otacky, PR.DejMozneFrekvenceVentilatoru().back());
}

TEST_F(VentilatorKV, FollowsAnotherFlow)
{
    TVentilatorKV &V = Novy(_radaKVS, 500, 30, _druhZarizeniOdvod);
    V.UrciTyp();
    // With this switched on, a change of flow also looks for a new speed. The first call gives the
    // speed for a flow of 500, to compare with later.
    V.NastavovatOptimalniOtacky = true;
    V.ZmenPrutokVzduchu();
    const double Otacky = V.Otacky;
    // The fan was made for exhaust air, and only its exhaust point gets the huge flow below. The
    // speed can rise only if the fan does not go by this flag.
    V.Privod = true; // as in older files
    V.PracovniBodZimniOdvod->PozadovanyPrutokVzduchu = 1e6;
    V.ZmenPrutokVzduchu();
    EXPECT_GT(V.Otacky, Otacky);
    EXPECT_EQ(V.Otacky, V.DejMozneFrekvenceVentilatoru().back());
}

TEST_F(VentilatorKV, KeepsWhatTheUserSetInItsPrices)
{
    TVentilatorKV &V = Novy();
    V.UrciTyp();
    V.RegulatorOtacek->NastavOsazeno(true);
    V.MotorKryt->NastavOsazeno(true);
    V.UrciTypyPrislusenstvi();
    EXPECT_FALSE(V.MotorKryt->TypID.isEmpty());
    // Two types joined by "; " in one accessory stand for two pieces, and each of them gets its
    // own price line.
    V.RegulatorOtacek->TypID += "; " + V.RegulatorOtacek->TypID;
    V.SpoctiCenu();
    ASSERT_EQ(V.CenovyRozpis.Count(), 4); // the fan, twice the controller, the cover
    double Cena = 0;
    for (TCenaPolozka *Polozka : V.CenovyRozpis.Items<TCenaPolozka>()) {
        EXPECT_GT(Polozka->Cena, 0) << qPrintable(Polozka->CenikID);
        Cena += Polozka->CenaCelkem;
    }
    // The sum is compared without a tolerance, so the fan has to add up the same totals as the
    // loop above.
    EXPECT_EQ(V.Cena, Cena);
    // The cover is the last of the four lines, at index 3. Its price is marked as entered by the
    // user and has to outlast the next calculation.
    auto *Kryt = V.CenovyRozpis.GetObjectAt<TCenaPolozka>(3);
    Kryt->Cena = 7;
    Kryt->CenuZadalUzivatelPrimo = true;
    V.CenovyRozpis.Add(Create<TCenaPolozka>(&V))->PolozkuPridalUzivatel = true;
    V.SpoctiCenu();
    EXPECT_EQ(V.CenovyRozpis.GetObjectAt<TCenaPolozka>(3)->Cena, 7);
    // The four lines are made again and not doubled, and the one added by the user stays: 4 + 1 =
    // 5.
    EXPECT_EQ(V.CenovyRozpis.Count(), 5);
}

TEST_F(VentilatorKV, TellsInTheOfferWhatIsPaidFor)
{
    // The text expected below is Czech, so the language must not depend on what ran before.
    GlobalLangVersions().SetVersion(QString("CZ"));
    TVentilatorKV &V = Novy(_radaKVT);
    V.ProvedeniPlaste = 3;
    V.UrciTyp();
    V.SpoctiCenu();
    // The summary of the project is put together from the prices of its fans, so the fan has to be
    // priced first.
    Akce->SpoctiCelkovouCenu();
    EXPECT_EQ(V.DejHodnotu("TYP"), V.Typ + ", nerezový plech");
    EXPECT_EQ(Akce->CenovyRozpisSouhrnny.GetObjectAt<TCenaPolozka>(0)->Typ, V.DejHodnotu("TYP"));
}

// A new fan and a copy get an ID of their own. The lines name the fan by it, but not its accessories.
TEST_F(VentilatorKV, AnotherIDKeepsThePricesOfTheUser)
{
    auto Nova = Create<TVentilatorKV>(Akce.get());
    Nova->Zaloz();
    Nova->NastavRadu(_radaKVS);
    Nova->UrciTyp();
    Nova->MotorKryt->NastavOsazeno(true);
    Nova->UrciTypyPrislusenstvi();
    // Priced while the fan is not yet in the project, so its lines carry the ID it had before it
    // was added.
    Nova->SpoctiCenu();
    const TZarizeni *V = Akce->PridejZarizeni(std::move(Nova));
    ASSERT_EQ(V->CenovyRozpis.Count(), 2);
    for (TCenaPolozka *Polozka : V->CenovyRozpis.Items<TCenaPolozka>()) {
        Polozka->Cena = 9999;
        Polozka->CenuZadalUzivatelPrimo = true;
    }
    TZarizeni &Kopie = *Akce->PridejZarizeni(CreateCopy(V, Akce.get()));
    Kopie.SpoctiCenu();
    // Both lines were set to 9999, so the copy costs 19998 only if each is matched in spite of its
    // new ID.
    EXPECT_EQ(Kopie.Cena, 2 * 9999);
}

TEST_F(VentilatorKV, AccessoriesFollowTheFan)
{
    TVentilatorKV &V = Novy();
    V.UrciTyp();
    for (TElement *Element : V.DejPrislusenstvi())
        Element->NastavOsazeno(true);
    V.UrciTypyPrislusenstvi();
    // Starts from the weight of the fan alone, as its table gives it, and adds each accessory; the
    // fan must hold the whole sum.
    double Hmotnost = V.DataElementu->GetValueFloat(V.TypID, "HM");
    for (TElement *Element : V.DejPrislusenstvi()) {
        EXPECT_TRUE(Element->TypID.contains(QString::number(V.Velikost))) << qPrintable(Element->TypID);
        EXPECT_GT(Element->Hmotnost, 0);
        Hmotnost += Element->Hmotnost;
    }
    EXPECT_EQ(V.Hmotnost, Hmotnost);
    V.SaniProvedeni = 1;
    V.UrciTypyPrislusenstvi();
    // With this inlet the base plate is not allowed: it loses its type although it was marked as
    // fitted above.
    EXPECT_TRUE(V.MotorPodstavnaDeska->ElementNepovoleny && V.MotorPodstavnaDeska->TypID.isEmpty());
}

TEST_F(VentilatorKV, OldFilesHaveTheUsualInletAndTheWholeWeight)
{
    TVentilatorKV &V = Novy();
    V.UrciTyp();
    V.NastavProvedeniPrave(true);
    EXPECT_EQ(V.PolohaSani, "6");
    V.MotorKryt->NastavOsazeno(true);
    V.UrciTypyPrislusenstvi();
    // Keeps the right weight aside and puts 1 in its place, so that the file holds a wrong one and
    // loading has to work it out again.
    const double Hmotnost = std::exchange(V.Hmotnost, 1); // they had that of the fan alone
    // Both saving and loading have to happen while this object lives, as it makes them use the
    // format of version 962.
    const TVerzeSouboruScope Verze(962);
    TWriter W;
    ASSERT_TRUE(V.Save(W));
    TReader R(W.Bytes());
    const auto Nacteny = Create<TVentilatorKV>(Akce.get());
    ASSERT_TRUE(Nacteny->Load(R));
    EXPECT_EQ(Nacteny->PolohaSani, "6");
    EXPECT_EQ(Nacteny->TypID, V.TypID);
    EXPECT_EQ(Nacteny->Hmotnost, Hmotnost);
}

// --- Drawing

static QStringList DejTexty(const TCAD_Nakres &ANakres)
{
    // Objects that are not texts are skipped by the cast, so a drawing without labels gives an
    // empty list.
    QStringList Texty;
    for (const Tqrv_CAD_ObjectPtr &Objekt : ANakres.DejVsechnyGrafickeObjekty())
        if (const auto *Text = dynamic_cast<const Tqrv_GO_Text *>(Objekt.get()))
            Texty += Text->SText;
    return Texty;
}

// For looking at it.
static void VyfotNakres(TCAD_Nakres &ANakres, Tqrv_CAD_ViewDirection APohled, const QString &ANazev)
{
    // Without this variable nothing is painted or written, and the tests that call this lose no
    // check of their own.
    const QString Slozka = qEnvironmentVariable("PICTURES");
    if (Slozka.isEmpty())
        return;
    ANakres.SetVelikost({1200, 800});
    ANakres.SetSirkaOkraje(20);
    ANakres.SetPohled(APohled);
    QImage Obraz(1200, 800, QImage::Format_RGB32);
    TCanvas Canvas(&Obraz, 96);
    Tqrv_CAD_PaintInfo PI;
    // The paint settings are copied after size, margin and view are set, and the canvas goes into
    // the copy, so the drawing keeps no pointer to the local one.
    PI.Assign(ANakres.PaintInfo());
    PI.Canvas = &Canvas;
    ANakres.NakresliPlochu(PI);
    EXPECT_TRUE(Obraz.save(Slozka + "/" + ANazev + ".png"));
}

TEST_F(VentilatorKV, DrawsItselfWithItsAccessories)
{
    for (const int Rada : {_radaKVS, _radaKVT, _radaKVS_PR})
        for (const char *Jazyk : {"CZ", "EN"}) {
            TVentilatorKV &V = Novy(Rada);
            V.UrciTyp();
            for (TElement *Element : V.DejPrislusenstvi())
                Element->NastavOsazeno(true);
            // One accessory is taken off again, to see that a part not fitted is not drawn either.
            V.SaniNastavec->NastavOsazeno(false);
            V.UrciTypyPrislusenstvi();
            TCAD_Nakres Nakres(&DejKnihovnu());
            const auto Parametry = Create<TParametryKresleni>();
            Parametry->LangVersionID = Jazyk;
            V.NastavNakres(Nakres, *Parametry);
            const QStringList Texty = DejTexty(Nakres);
            EXPECT_TRUE(Texty.contains(V.Typ)) << qPrintable(Texty.join('\n'));
            // A new fan is left-handed with its inlet at 5, and the label follows the language of
            // the parameters.
            EXPECT_TRUE(Texty.contains(QString(Jazyk) == "CZ" ? "Levé provedení, zvolená poloha sání: 5"
                                                              : "Left-hand design, chosen inlet position: 5"))
                << qPrintable(Texty.join('\n'));
            EXPECT_TRUE(Texty.contains(QString(Jazyk) == "CZ" ? "Podstavná deska" : "Base plate"));
            // A $ begins a name to be replaced by a value, so one left in a label means that the
            // value was not found.
            EXPECT_TRUE(Texty.filter("$").isEmpty() && Texty.filter("#").isEmpty())
                << qPrintable(Texty.join('\n'));
            const auto JeNakres = [&](int AID) {
                const auto &Objekty = Nakres.DejVsechnyGrafickeObjekty();
                return std::any_of(Objekty.begin(), Objekty.end(),
                                   [&](const auto &O) { return O->ZarizeniID == AID; });
            };
            EXPECT_TRUE(JeNakres(100000) && JeNakres(200000) && JeNakres(800000));
            EXPECT_FALSE(JeNakres(500000));

            VyfotNakres(Nakres, V.DejHlavniPohled(), QString("KV_nakres_%1_%2").arg(V.DejRadaID(), Jazyk));

            TCAD_Nakres DXF(&DejKnihovnu());
            V.NastavNakresProDXF(DXF, *Create<TObsahExportuDXF>());
            EXPECT_GT(DXF.DejPocetGrafickychObjektu(), 10);
            // The export carries shapes alone: the labels checked above must not get into it.
            EXPECT_TRUE(DejTexty(DXF).isEmpty());
        }
}

// It goes into an engineer's own drawing. Seen from the side, its length begins at 0.
TEST_F(VentilatorKV, GoesOutAsDXFInItsTrueSize)
{
    for (const int Rada : {_radaKVS, _radaKVT, _radaKVS_PR}) {
        TVentilatorKV &V = Novy(Rada);
        for (const QString &Typ : V.DataElementu->GetRowIDs()) {
            // Only the shape matters here, so the working point is not calculated for each type of
            // the table.
            V.NastavTyp(Typ, /*ASpocitatPracovniBod=*/false);
            TCAD_Nakres DXF(&DejKnihovnu());
            V.NastavNakresProDXF(DXF, *Create<TObsahExportuDXF>());
            VyfotNakres(DXF, V.DejHlavniPohled(), V.DXF_FileName);
            Tqrv_Bounds3D Meze;
            // Each object widens the same bounds, so in the end they enclose the whole drawing.
            for (const Tqrv_CAD_ObjectPtr &Objekt : DXF.DejVsechnyGrafickeObjekty())
                Objekt->SetBorders(Meze);
            EXPECT_NEAR(Meze.MaxX, V.DataElementu->GetValueFloat(Typ, "RL"), 0.01) << qPrintable(Typ);
            // The height is taken as a difference, since the drawing need not begin at 0 in this
            // direction.
            EXPECT_NEAR(Meze.MaxY - Meze.MinY, V.DataElementu->GetValueFloat(Typ, "RH"), 0.01);
        }
    }
}

// A value may name itself, and a project may name any file.
TEST_F(VentilatorKV, DrawingsFromForeignProjectsDoNoHarm)
{
    TVentilatorKV &V = Novy();
    V.UrciTyp();
    TTabulkaHodnot Tabulka;
    // Replacing $TYP by this very text turns one name into two, then four, then eight, so
    // replacing until none is left would never end.
    Tabulka.NactiObsah({"ID\tRTYP", "A\t$TYP $TYP"});
    V.DataElementu = &Tabulka;
    V.TypID = "A";
    TCAD_Nakres Nakres(&DejKnihovnu());
    const auto Parametry = Create<TParametryKresleni>();
    V.NastavNakres(Nakres, *Parametry);
    EXPECT_GT(Nakres.DejPocetGrafickychObjektu(), 10);

    // The relative names lead out of the drawing folder and back into it, with either kind of
    // slash, with and without the extension. They must be refused for their form, even where they
    // lead to the right folder.
    for (const char *Nazev : {"../DXF/KVS_1.dxf", "..\\DXF\\KVS_1.dxf", "x/../../DXF/KVS_1", "/etc/passwd"}) {
        V.DXF_FileName = V.DXF_NakresFileName = Nazev;
        TCAD_Nakres Jiny(&DejKnihovnu());
        V.NastavNakres(Jiny, *Parametry);
        V.NastavNakresProDXF(Jiny, *Create<TObsahExportuDXF>());
        // Both the drawing and the export went into Jiny, so 0 covers the two of them.
        EXPECT_EQ(Jiny.DejPocetGrafickychObjektu(), 0) << Nazev;
    }
}

// --- Dialog

// The user acts in the dialog and closes it.
static bool EditujVentilator(TVentilatorKV &AVentilator, const std::function<void(TFVentilatorKV &F)> &AAct)
{
    // Registered before Edituj, which does not return until the dialog closes. AAct therefore has
    // to end by closing it, with Return to accept or Escape to cancel.
    WhenOpen<TFVentilatorKV>([AAct](TFVentilatorKV &F) {
        F.setGeometry({{820, 40}, QSize(1270, 675)}); // on the larger monitor all of it shows
        // The new size reaches the layout through events, so they have to run before the scroll
        // bars are read.
        QApplication::processEvents();
        const auto *Obsah = F.findChild<QScrollArea *>();
        // A maximum of 0 means that there is nothing to scroll, so all the contents fit.
        EXPECT_EQ(Obsah->horizontalScrollBar()->maximum(), 0);
        EXPECT_EQ(Obsah->verticalScrollBar()->maximum(), 0);
        AAct(F);
    });
    return AVentilator.Edituj();
}

TEST_F(VentilatorKV, ANewFanHasItsTypeAlready)
{
    for (const TDruhZarizeni Druh : {_druhZarizeniPrivod, _druhZarizeniOdvod}) {
        TVentilatorKV &V = Novy(_radaKVS, 1500, 150, Druh);
        // UrciTyp was not called, so the type and the price checked below come from opening and
        // accepting the dialog.
        EXPECT_TRUE(EditujVentilator(V, [](TFVentilatorKV &F) {
            EXPECT_EQ(F.EditPozadovanyPrutokVzduchu->GetValueInteger(), 1500);
            Press(F, Qt::Key_Return);
        }));
        const QString Typ = V.TypID;
        EXPECT_FALSE(Typ.isEmpty());
        EXPECT_GT(V.CenaCelkem, 0);
        // Another series is chosen and then cancelled: the fan must keep both its type and its
        // series.
        EXPECT_FALSE(EditujVentilator(V, [](TFVentilatorKV &F) {
            Zvol(*F.PanelVentilatorRada->findChild<QRadioButton *>("RadioVentilatorTypKVT"));
            Press(F, Qt::Key_Escape);
        }));
        EXPECT_EQ(V.TypID, Typ);
        EXPECT_EQ(V.Rada, _radaKVS);
    }
}

TEST_F(VentilatorKV, FollowsWhatTheUserAsksFor)
{
    TVentilatorKV &V = Novy();
    V.UrciTyp();
    V.Mnozstvi = 3;
    EXPECT_TRUE(EditujVentilator(V, [&](TFVentilatorKV &F) {
        // The result is dereferenced at once, so the name has to be that of a radio button in the
        // dialog.
        const auto Radio = [&](const char *AName) -> QRadioButton & {
            return *F.findChild<QRadioButton *>(AName);
        };
        Zvol(Radio("RadioVentilatorTypKVT"));
        EXPECT_FALSE(Radio("Radio1Fazove").isEnabled());
        Zvol(Radio("RadioPlastAKV1"));
        Zvol(Radio("RadioProstrediEX1"));
        EXPECT_FALSE(F.CheckFrekvencniMenic->isEnabled()); // its speed cannot be controlled
        Zvol(Radio("RadioProstrediEX1_FM"));
        EXPECT_TRUE(F.CheckFrekvencniMenic->isEnabled());
        Zvol(Radio("RadioProcedeniPrave"));
        // Nobody chose position 6: it comes with the right-hand design. The choice of 4a has to
        // come after it, or it would be replaced.
        EXPECT_TRUE(Radio("RadioPoloha6").isChecked());
        Zvol(Radio("RadioPoloha4a"));
        Zvol(*F.CheckFrekvencniMenic);
        EXPECT_TRUE(F.CheckFrekvencniMenidVDodavce->isChecked());
        Zvol(*F.Prislusenstvi[1].Check);
        EXPECT_EQ(F.Prislusenstvi[1].Combo->count(), 1);

        F.EditPozadovanyPrutokVzduchu->setFocus();
        Type(F, "2500");
        // Leaving the field is what takes over the typed flow and enables the button below.
        Press(F, Qt::Key_Tab);
        EXPECT_TRUE(F.ButUrcitVhodneVentilatory->isEnabled());
        Click(*F.ButUrcitVhodneVentilatory);
        EXPECT_FALSE(F.ButUrcitVhodneVentilatory->isEnabled());
        // The items are indexed by their speed and not by their order, so 50 is the speed itself,
        // and the key Up leads to a lower one.
        EXPECT_EQ(F.ComboOtacky->GetIndexedItemIndex(), 50);
        F.ComboOtacky->setFocus();
        Press(F, Qt::Key_Up);
        EXPECT_LT(F.ComboOtacky->GetIndexedItemIndex(), 50);
        Zvol(*F.CheckZobrazitVsechnyOtacky);
        EXPECT_GT(F.GrafTlak->DejPocetKrivek(), 2);
        Press(F, Qt::Key_Return);
    }));
    EXPECT_EQ(V.Rada, _radaKVT);
    EXPECT_TRUE(V.TypID.contains("E1F") && V.TypID.endsWith("_AKV1")) << qPrintable(V.TypID);
    EXPECT_TRUE(V.ProvedeniPrave && V.PolohaSani == "4a");
    // The flow was typed once, but the summer point has to get it as well.
    EXPECT_EQ(V.DejPracovniBod(true, /*ALetni=*/true)->PozadovanyPrutokVzduchu, 2500);
    EXPECT_LT(V.Otacky, 50);
    EXPECT_EQ(V.Mnozstvi, 3);
    EXPECT_EQ(V.CenovyRozpis.Count(), 3);
}

TEST_F(VentilatorKV, PicksATypeFromTheList)
{
    TVentilatorKV &V = Novy(_radaKVS_PR);
    V.UrciTyp();
    const QString Puvodni = V.TypID;
    EXPECT_TRUE(EditujVentilator(V, [&](TFVentilatorKV &F) {
        EXPECT_GT(F.GridVentilatory->GetRow(), 0);
        F.GridVentilatory->setFocus();
        // Row 0 is not a type, so from row 1 the only way is down; from any other row Up gives a
        // different type.
        Press(F, F.GridVentilatory->GetRow() > 1 ? Qt::Key_Up : Qt::Key_Down);
        Press(F, Qt::Key_Return);
    }));
    EXPECT_NE(V.TypID, Puvodni);

    // The synchronous speed belongs to a type of the same size.
    const int Velikost = V.Velikost;
    const std::vector<double> Otacky = V.DejMozneSynchronniOtackyVentilatoru();
    // With a single speed the key below would change nothing and the test would prove nothing.
    ASSERT_GT(Otacky.size(), 1u);
    EXPECT_TRUE(EditujVentilator(V, [&](TFVentilatorKV &F) {
        F.ComboSynchronniOtacky->setFocus();
        Press(F, F.ComboSynchronniOtacky->currentIndex() > 0 ? Qt::Key_Up : Qt::Key_Down);
        Press(F, Qt::Key_Return);
    }));
    EXPECT_EQ(V.Velikost, Velikost);
}

TEST_F(VentilatorKV, ListsTheNoiseAtTheDistanceOfTheUser)
{
    TVentilatorKV &V = Novy();
    V.UrciTyp();
    EXPECT_TRUE(EditujVentilator(V, [](TFVentilatorKV &F) {
        // The inner dialog opens within the click on the button further down, so its actions have
        // to be registered before that.
        WhenOpen<TFHlukJednotky>([](TFHlukJednotky &A) {
            Type(A, "9");
            Press(A, Qt::Key_Tab);
            A.ButOK->setFocus();
            Press(A, Qt::Key_Return);
        });
        // Reads the cell again at each call, as the list is filled anew after the distance
        // changes.
        const auto DejHluk = [&] {
            return TextToReal(F.GridVentilatory->GetCell(6, F.GridVentilatory->GetRow()));
        };
        const double Puvodni = DejHluk();
        Click(*F.ButAkustickeUdaje);
        EXPECT_LT(DejHluk(), Puvodni);
        F.ButOK->setFocus();
        Press(F, Qt::Key_Return);
    }));
}

TEST_F(VentilatorKV, KeepsTheBestSynchronousSpeed)
{
    // The demand is low, so that the best speed lies below the highest one and the two can be told
    // apart.
    TVentilatorKV &V = Novy(_radaKVS_PR, 400, 10);
    V.UrciTyp();
    EXPECT_TRUE(EditujVentilator(V, [](TFVentilatorKV &F) {
        Zvol(*F.CheckSynchronniOtackyOptimalni);
        // Another casing means another list of types; the best speed has to be found again for it
        // and a row has to stay selected.
        Zvol(*F.findChild<QRadioButton *>("RadioPlastE"));
        EXPECT_GT(F.GridVentilatory->GetRow(), 0);
        Press(F, Qt::Key_Return);
    }));
    EXPECT_EQ(V.ProvedeniPlaste, 2);
    EXPECT_LT(V.Otacky, V.DejMozneFrekvenceVentilatoru().back());
    // Asking the fan again must give the speeds that the dialog stored, both the set one and the
    // synchronous one.
    EXPECT_EQ(V.Otacky, V.DejOptimalniOtacky().Otacky);
    EXPECT_EQ(V.MotorJmenoviteOtacky, V.DejOptimalniOtacky().Synchronni);
}

TEST_F(VentilatorKV, FitsItsTexts)
{
    TVentilatorKV &V = Novy();
    V.UrciTyp();
    VKazdemJazyce([&] {
        for (const int Rada : {_radaKVS, _radaKVS_PR}) {
            V.NastavRadu(Rada);
            // Clearing the type makes the dialog choose one of the new series, as the same fan
            // serves all languages.
            V.NastavTyp({});
            // The check that texts fit is the one for scroll bars in the helper. The result is not
            // used, since Escape cancels each time.
            EditujVentilator(V, [&](TFVentilatorKV &F) {
                Zvol(*F.CheckZobrazitVsechnyOtacky);
                Zvol(*F.Prislusenstvi[0].Check);
                Vyfot(F, "VentilatorKV_" + V.DejRadaID());
                Press(F, Qt::Key_Escape);
            });
        }
    });
}
