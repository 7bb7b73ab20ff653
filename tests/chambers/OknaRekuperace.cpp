/*
 * Plays a user in the windows of the plate exchanger and the wheel: versions, paths of the air,
 * entering air, recirculation and results. The fixture loads the drawing symbols and two
 * calculation libraries before each test. Postav then builds a unit with both branches around one
 * exchanger, and Edituj opens its window with the user's steps. Many tests go through the same
 * window twice, first leaving with Escape and then confirming with Return. The Escape pass needs
 * the untouched state, so the order matters.
 */
#include "_Kom_011_RekuperatorDeskovy.h"
#include "_Kom_012_RekuperatorRotacni.h"
#include "DeskoveRekuperacniVymenikyDorvatek.h"
#include "GrafNew.h"
#include "Heatex.h"
#include "Kom_010_VolnyProstor.h"
#include "Kontext.h"
#include "Messages.h"
#include "OknaKomor.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"
#include "SpeedButtonNew.h"

class OknaRekuperace : public OknaKomor {
protected:
    void SetUp() override
    {
        OknaKomor::SetUp();
        Kontext().KnihovnaElementu = std::make_unique<TKnihovnaElementu>();
        Kontext().KnihovnaElementu->NactiSouborLexikalnichSymbolu(Kontext().DataPath + "nakresy.ppl");
        // The windows show calculated results, so a library that fails to load stops the set-up,
        // and the test body is not run.
        ASSERT_TRUE(NactiKnihovnuHeatex(Kontext().VypoctyDataPath + "DR_RR/DR_RR.dll"));
        ASSERT_TRUE(NactiKnihovnuVexolan("vexolan.dll"));
    }

    // Alone in a unit that is as large as its flow
    int Postav(TDruhElementu ADruh, TRada ARada, int AVelikost = 25)
    {
        // The flow is a hundred times the size: 25 gives 2500, and 160 gives 16000. The unit is
        // new on each call, so callers need not remove the chamber before.
        NovaJednotka(ARada, AVelikost, _druhZarizeniPrivodOdvod, AVelikost * 100);
        return Vloz(ADruh)->ID;
    }
    static void Potvrd(TOknoKomory &F)
    {
        F.ButOK->setFocus();
        Press(F, Qt::Key_Return);
    }
};

TEST_F(OknaRekuperace, FitTheirTextsInEveryLine)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        VKazdemJazyce([&] {
            // Postav runs before the window opens, so each language and each kind of exchanger
            // starts in a new unit.
            Edituj<TFKomoraRekuperatorDeskovy>(Postav(_deRekuperatorDeskovy, Rada), [&](auto &F) {
                Vyfot(F, "Deskovy_" + DejNazevRady(Rada));
                EXPECT_EQ(F.PanelByPass->isVisible(), Rada == _radaGURAN || Rada == _radaDAVLA);
                // Where the range offers a bypass, its box is ticked from the start. Where the
                // panel is hidden, it must be empty.
                EXPECT_EQ(F.CheckBypass->isChecked(), F.PanelByPass->isVisible()); // nobody has to buy one
                EXPECT_EQ(F.PanelSmesovani->isVisible(), Rada == _radaDAVLA);
                EXPECT_EQ(F.PanelKriz->isVisible(), Rada == _radaFENKO);
                Press(F, Qt::Key_Escape);
            });
            Edituj<TFKomoraRekuperatorRotacni>(Postav(_deRekuperatorRotacni, Rada), [&](auto &F) {
                Vyfot(F, "Rotacni_" + DejNazevRady(Rada));
                // DAVLA has no converter version, which is why the wheel test further down leaves
                // this range out.
                EXPECT_EQ(F.CheckUpravaProMontazFrekvencnihoMenice->isVisible(), Rada != _radaDAVLA);
                Press(F, Qt::Key_Escape);
            });
        });
}

// What is clicked, in one dialog after the other. Each time the user first goes back, then confirms.
TEST_F(OknaRekuperace, TheBranchesFollowWhatIsClicked)
{
    using TDeskovy = TFKomoraRekuperatorDeskovy;
    using TRotacni = TFKomoraRekuperatorRotacni;
    // Runs one change twice. After Escape the saved unit and the paths must be exactly as before.
    // After OK the saved unit must differ, while the same neighbours stay on the same ends of the
    // paths and the exchanger still has a type.
    const auto Zkus = [&]<class TOkno>(int AID, const char *ANazev,
                                       const std::function<void(TOkno &)> &AZmen) {
        SCOPED_TRACE(qPrintable(DejNazevRady(Jednotka->Rada) + ' ' + ANazev));
        // Looked up on every use, so that no pointer is kept across an edit.
        const auto DejVymenik = [&] { return static_cast<TKomoraRekuperacni *>(Jednotka->DejKomoru(AID)); };
        // Lists the neighbours as supply inlet, supply outlet, exhaust inlet, exhaust outlet, with
        // 0 where none stands. They are found by path and not by side, so the list stays equal
        // even when the paths move to other sides.
        const auto DejSousedy = [&] {
            std::vector<int> IDs;
            for (const bool Privod : {true, false})
                for (const bool Vystup : {false, true}) {
                    const TKomora *Soused =
                        DejVymenik()->DejSousedniKomoru(DejVymenik()->Dej(Privod, Vystup));
                    IDs.push_back(Soused ? Soused->ID : 0);
                }
            return IDs;
        };
        // The saved bytes stand for the whole unit, so an unexpected change in another chamber
        // shows up as well.
        const auto Uloz = [&] {
            TWriter W;
            EXPECT_TRUE(Jednotka->Save(W));
            return W.Bytes();
        };
        // The filters were inserted after the exchanger, so the exchanger has to be made active
        // again. This comes before saving, so that both savings are made with the same active
        // chamber.
        Jednotka->NastavAktivniKomoru(AID);
        const std::vector<int> Sousede = DejSousedy();
        const QByteArray Ulozena = Uloz();
        // Copies only the positions of the paths, not the chamber, so the later comparison has an
        // independent value.
        const TPolohyCest Polohy = *DejVymenik();
        Edituj<TOkno>(AID, [&](TOkno &F) {
            AZmen(F);
            Press(F, Qt::Key_Escape);
        });
        // The comparison stands inside EXPECT_TRUE, so a mismatch does not print the saved bytes.
        EXPECT_TRUE(Uloz() == Ulozena);
        EXPECT_TRUE(*DejVymenik() == Polohy);
        Edituj<TOkno>(AID, [&](TOkno &F) {
            AZmen(F);
            Potvrd(F);
        });
        // A change that leaves the unit as it was would fail here, so each entry in the list must
        // really alter something.
        EXPECT_FALSE(Uloz() == Ulozena);
        ZkontrolujPripojeni();
        EXPECT_EQ(DejSousedy(), Sousede);
        EXPECT_FALSE(DejVymenik()->TypID.isEmpty());
    };
    // Puts a filter on all four ends, so that every path has a neighbour that could get lost. A
    // failed ASSERT leaves only this lambda, not the test.
    const auto PridejVetve = [&](int AID) {
        for (const bool Privod : {true, false})
            for (const bool Vystup : {false, true}) {
                auto *Vymenik = static_cast<TKomoraRekuperacni *>(Jednotka->DejKomoru(AID));
                ASSERT_TRUE(Vloz(_deFiltr, Vymenik, Vymenik->Dej(Privod, Vystup)));
            }
    };

    // One step of the user with the name shown when it fails. JenGURAN limits it to the two ranges
    // whose windows offer the control.
    struct TZmena {
        const char *Nazev;
        std::function<void(TDeskovy &)> Zmen;
        bool JenGURAN = false; // and BRIMO
    };
    // Both helpers take a pointer to a member and return the step that clicks it: Klik for a
    // button in the frame of the paths, Radio for a control of the window itself.
    const auto Klik = [](auto TOvladac) { return [=](TDeskovy &F) { Click(*(F.FrameCesty->*TOvladac)); }; };
    const auto Radio = [](auto TOvladac) { return [=](TDeskovy &F) { Zvol(*(F.*TOvladac)); }; };
    // Builds the type from the size shown in the header: "GURAN 25" becomes "GURAN_025", and with
    // the ending _K1 the button is DV_GURAN_025_K1. The inserted zero fits sizes of two digits
    // only.
    const auto Typ = [](const char *AKonec) {
        return [=](TDeskovy &F) {
            auto *Tlacitko = F.FrameSeznamTypu->DejTlacitko(
                "DV_" + QString(F.FrameZahlavi->EditVelikost->text()).replace(" ", "_0") + AKonec);
            // A missing button stops the step before it is dereferenced.
            ASSERT_TRUE(Tlacitko);
            Click(*Tlacitko);
        };
    };
    // The order matters, because each confirmed change is the start of the next. Single by its
    // type undoes the doubling, so that doubled by its type changes something again, and
    // counterflow needs the crossed plates chosen before.
    const TZmena Zmeny[] = {
        {"swapped", Klik(&TFrameRekuperaceCesty::ButProhoditPrivodOdvod)},
        {"supply reversed", Klik(&TFrameRekuperaceCesty::ButSmerPrivodu)},
        {"exhaust reversed", Klik(&TFrameRekuperaceCesty::ButSmerOdvodu)},
        {"lying", Radio(&TDeskovy::RadioKonstrukcePolohaHorizontalni), true},
        {"standing", Radio(&TDeskovy::RadioKonstrukcePolohaVertikalni), true},
        {"crossed", Radio(&TDeskovy::RadioKrizovy)},
        {"doubled",
         [](TDeskovy &F) {
             F.ComboPocetVymeniku->setFocus();
             Press(F, Qt::Key_End);
             // End must have chosen two exchangers. The position can then no longer be picked, so
             // its panel is disabled.
             EXPECT_EQ(F.ComboPocetVymeniku->GetIndexedItemIndex(), 2);
             EXPECT_FALSE(F.PanelKonstrukcePoloha->isEnabled());
         },
         true},
        {"doubled and reversed", Klik(&TFrameRekuperaceCesty::ButSmerOdvodu), true},
        {"single by its type", Typ("_K1"), true},
        {"doubled by its type", Typ("_K2"), true},
        {"counterflow", Radio(&TDeskovy::RadioProtiproudy)},
    };
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO}) {
        // One plate exchanger goes through the whole list for its range. The wheel gets a new unit
        // afterwards.
        int ID = Postav(_deRekuperatorDeskovy, Rada);
        PridejVetve(ID);
        for (const TZmena &Zmena : Zmeny)
            if (!Zmena.JenGURAN || Rada == _radaGURAN || Rada == _radaBRIMO)
                Zkus.operator()<TDeskovy>(ID, Zmena.Nazev, Zmena.Zmen);
        ID = Postav(_deRekuperatorRotacni, Rada);
        PridejVetve(ID);
        // The wheel goes through the same check, but only for swapping the branches and for
        // turning one of them.
        Zkus.operator()<TRotacni>(ID, "wheel swapped",
                                  [](TRotacni &F) { Click(*F.FrameCesty->ButProhoditPrivodOdvod); });
        Zkus.operator()<TRotacni>(ID, "wheel reversed",
                                  [](TRotacni &F) { Click(*F.FrameCesty->ButSmerPrivodu); });
    }
}

TEST_F(OknaRekuperace, AWheelHasFillingAndRoomForAConverter)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaBRIMO}) {
        const int ID = Postav(_deRekuperatorRotacni, Rada);
        // Cuts off the first two parts of the type, so that all ranges compare alike:
        // RV_GURAN_025_A gives 025_A.
        const auto DejTyp = [&] { return Jednotka->DejKomoru(ID)->TypID.section('_', 2); };
        // The comma operator calculates the price first and then returns it. Reading Cena alone
        // could give the price from before the edit.
        const auto DejCenu = [&] { return Jednotka->SpoctiCelkovouCenu(), Jednotka->Cena; };
        EXPECT_EQ(DejTyp(), "025_A");
        const double Puvodni = DejCenu();
        Edituj<TFKomoraRekuperatorRotacni>(ID, [](auto &F) {
            Zvol(*F.CheckUpravaProMontazFrekvencnihoMenice);
            Potvrd(F);
        });
        // The converter adds F to the type, and the price below has to rise with it.
        EXPECT_EQ(DejTyp(), "025_AF");
        EXPECT_GT(DejCenu(), Puvodni);
        Edituj<TFKomoraRekuperatorRotacni>(ID, [&](auto &F) {
            // The button carries the plain type without F, but the box must stay ticked. The
            // result is therefore 025_BF and not 025_B.
            Click(*F.FrameSeznamTypu->DejTlacitko("RV_" + DejNazevRady(Rada) + "_025_B"));
            EXPECT_TRUE(F.CheckUpravaProMontazFrekvencnihoMenice->isChecked());
            Potvrd(F);
        });
        EXPECT_EQ(DejTyp(), "025_BF");
        // Changing the size of the unit must keep both the filling and the converter, so 025_BF
        // turns into 040_BF.
        Jednotka->PrepniNaVelikost(40);
        EXPECT_EQ(DejTyp(), "040_BF");
        Edituj<TFKomoraRekuperatorRotacni>(ID, [](auto &F) {
            // A second click on the same box clears it, and the F goes away.
            Zvol(*F.CheckUpravaProMontazFrekvencnihoMenice);
            Potvrd(F);
        });
        EXPECT_EQ(DejTyp(), "040_B");
    }
}

TEST_F(OknaRekuperace, FENKOHasBendsAndSides)
{
    const int ID = Postav(_deRekuperatorDeskovy, _radaFENKO);
    // Taken once and read after each window, so it relies on the edits changing this chamber in
    // place.
    const auto &Vymenik = dynamic_cast<const TKomoraRekuperatorDeskovy &>(*Jednotka->DejKomoru(ID));
    VKazdemJazyce([&] {
        Edituj<TFKomoraRekuperatorDeskovy>(ID, [](auto &F) {
            // An index of -1 would mean that no side is chosen when the window opens.
            EXPECT_NE(F.PanelKonstrukceStranaObsluhy->GetRadioItemIndex(), -1);
            Zvol(*F.RadioKonstrukceStranaObsluhyH);
            Zvol(*F.CheckOblouky45);
            Zvol(*F.RadioOdvodKondenzatuPoloha2);
            EXPECT_TRUE(F.RadioOdvodKondenzatuPoloha2->isChecked());
            Vyfot(F, "Deskovy_Oblouky");
            // Crossed plates hide the panel with the condensate position, which could still be
            // chosen a moment ago.
            Zvol(*F.RadioKrizovy);
            EXPECT_FALSE(F.PanelKonstrukcePolohaOdvoduKondenzatu->isVisible());
            Potvrd(F);
        });
        EXPECT_EQ(Vymenik.StranaObsluhy, _stD);
        EXPECT_TRUE(Vymenik.Oblouk->ElementOsazen);
        // Takes the bends off and returns to counterflow. The next language needs this, because a
        // click on a ticked box would clear it.
        Edituj<TFKomoraRekuperatorDeskovy>(ID, [](auto &F) {
            Zvol(*F.CheckOblouky45);
            Zvol(*F.RadioProtiproudy);
            Potvrd(F);
        });
        EXPECT_FALSE(Vymenik.Oblouk->ElementOsazen);
    });
    // With a chamber at the supply inlet the bends can no longer be chosen, so the box must be
    // disabled.
    ASSERT_TRUE(Vloz(_deFiltr, Jednotka->DejKomoru(ID), Vymenik.PolohaVstupuVzduchuPrivod));
    Edituj<TFKomoraRekuperatorDeskovy>(ID, [](auto &F) {
        EXPECT_FALSE(F.CheckOblouky45->isEnabled());
        EXPECT_EQ(F.FrameZahlavi->EditVelikost->text(), "FENKO 25");
        Press(F, Qt::Key_Escape);
    });
}

TEST_F(OknaRekuperace, TheEnteringAirIsThatOfTheUnitWithinLimits)
{
    // Tab leaves the edit, and only then are the limits and the recalculated gain checked. Without
    // it the typed text would still be under edit.
    const auto Napis = [](Tqrv_Form &F, Tqrv_vcl_Edit &AEdit, const QString &AText) {
        AEdit.setFocus();
        Type(F, AText);
        Press(F, Qt::Key_Tab);
    };
    const int ID = Postav(_deRekuperatorRotacni, _radaGURAN);
    // Refers to the air of the unit itself, so it shows whether the window wrote into it. The
    // initial temperature is copied, because the reference would follow the change.
    const TPracovniBod &Leto = *Jednotka->PracovniBodLetniPrivod;
    const double Puvodni = Leto.VstupniTeplota;
    for (const Qt::Key Klavesa : {Qt::Key_Escape, Qt::Key_Return}) {
        Edituj<TFKomoraRekuperatorRotacni>(ID, [&](auto &F) {
            auto &Frame = *F.FrameRekuperacePrutokTeplotyLetni;
            const double Zisk = Frame.EditTepelnyZisk->GetValueFloat();
            Napis(F, *Frame.EditPrivodVstupniTeplota, "35");
            EXPECT_GT(Frame.EditTepelnyZisk->GetValueFloat(), Zisk);
            // Below the lower limit, so 5 has to become 15. The humidity of 120 below is cut to
            // 100 in the same way.
            Napis(F, *Frame.EditPrivodVstupniTeplota, "5");
            EXPECT_EQ(Frame.EditPrivodVstupniTeplota->GetValueFloat(), 15);
            Napis(F, *Frame.EditOdvodVstupniVlhkost, "120");
            EXPECT_EQ(Frame.EditOdvodVstupniVlhkost->GetValueFloat(), 100);
            F.ButOK->setFocus();
            Press(F, Klavesa);
        });
        // After Return the unit holds the corrected 15 and not the 5 that was typed.
        EXPECT_EQ(Leto.VstupniTeplota, Klavesa == Qt::Key_Escape ? Puvodni : 15);
    }
}

// What a heater, a cooler, another exchanger or a mixing box hands on is no longer the air of the unit.
TEST_F(OknaRekuperace, OnlyTheAirOfTheUnitCanBeGiven)
{
    // "ZL zl": winter and summer of supply and exhaust air; "-" where it can only be read
    const auto DejPovolene = [](const TFKomoraRekuperatorRotacni &F) {
        // The branch is the outer loop and the season the inner one. "-LZL" thus means that only
        // the winter supply air is fixed, while the summer supply air and both rows of the exhaust
        // air can be given.
        QString Text;
        for (const bool Privod : {true, false})
            for (const auto *Frame :
                 {F.FrameRekuperacePrutokTeplotyZimni, F.FrameRekuperacePrutokTeplotyLetni}) {
                const auto *Teplota =
                    Privod ? Frame->EditPrivodVstupniTeplota : Frame->EditOdvodVstupniTeplota;
                const auto *Vlhkost =
                    Privod ? Frame->EditPrivodVstupniVlhkost : Frame->EditOdvodVstupniVlhkost;
                // Temperature and humidity of one row must be open or closed together, so one of
                // them is enough for the letter.
                EXPECT_EQ(Teplota->isReadOnly(), Vlhkost->isReadOnly());
                Text += Teplota->isReadOnly()                          ? '-'
                        : Frame == F.FrameRekuperacePrutokTeplotyZimni ? 'Z'
                                                                       : 'L';
            }
        return Text.toStdString();
    };
    // Reads the pattern in the window of a chamber that is already in the unit. It is stored
    // before Return, while the window still exists.
    const auto DejPovoleneKomory = [&](int AID) {
        std::string Povolene;
        Edituj<TFKomoraRekuperatorRotacni>(AID, [&](auto &F) {
            Povolene = DejPovolene(F);
            Press(F, Qt::Key_Return);
        });
        return Povolene;
    };
    // Inserts a wheel and expects the same pattern twice: while it is still new and when it is
    // opened again. Returns its ID for later checks.
    const auto VlozZa = [&](int ASousedID, const char *APovolene) {
        TKomora *Soused = Jednotka->DejKomoru(ASousedID);
        // Behind a chamber with both branches the wheel continues at the supply outlet, behind one
        // with a single branch on the right.
        const TMistoPripojeni Misto = Soused->JeVObouVetvich() ? Soused->DejVystupPrivodu() : _stP;
        VlozSOknem<TFKomoraRekuperatorRotacni>(_deRekuperatorRotacni, Soused, Misto, [&](auto &F) {
            EXPECT_EQ(DejPovolene(F), APovolene);
            Press(F, Qt::Key_Return);
        });
        const int ID = Jednotka->AktivniKomoraID;
        EXPECT_EQ(DejPovoleneKomory(ID), APovolene);
        return ID;
    };

    NovaJednotka(_radaGURAN, 25, _druhZarizeniPrivodOdvod, 2500);
    const int Ohrivac = Vloz(_deOhrivacElektricky, Vloz(_deFiltr))->ID;
    // The heater fixes the supply air in winter only. In summer the air of the unit still reaches
    // the wheel.
    const int Prvni = VlozZa(Ohrivac, "-LZL");
    // Behind another exchanger the supply air is fixed in both seasons, while the exhaust air
    // enters here first and stays open.
    const int Druhy = VlozZa(Prvni, "--ZL");
    EXPECT_EQ(DejPovoleneKomory(Prvni), "-L--"); // its exhaust air comes from the second one
    // The last wheel is active now, so the heater has to be chosen before it can be removed. The
    // supply air of the first wheel must then open again in winter too.
    Jednotka->NastavAktivniKomoru(Ohrivac);
    Jednotka->OdstranAktivniKomoru();
    EXPECT_EQ(DejPovoleneKomory(Prvni), "ZL--");
    EXPECT_EQ(DejPovoleneKomory(Druhy), "--ZL");

    // One that takes the place of another finds the rows of both branches.
    NovaJednotka(_radaGURAN, 25, _druhZarizeniPrivodOdvod, 2500);
    const int Puvodni = VlozZa(Vloz(_deOhrivacElektricky)->ID, "-LZL");
    const auto &Vymenik = dynamic_cast<const TKomoraRekuperacni &>(*Jednotka->DejKomoru(Puvodni));
    // The side of the exhaust outlet, the filter's own side facing it and the filter's ID are all
    // taken before the wheel is removed. The reference to it must not be used after that.
    const TMistoPripojeni Vystup = Vymenik.Dej(/*APrivod=*/false, /*AVystup=*/true);
    TKomora *Odvod = Vloz(_deFiltr, Jednotka->DejKomoru(Puvodni), Vystup);
    const TMistoPripojeni Misto = Jednotka->DejKomoru(Puvodni)->DejMistoPripojeniSouseda(Vystup);
    const int OdvodID = Odvod->ID;
    Jednotka->NastavAktivniKomoru(Puvodni);
    Jednotka->OdstranAktivniKomoru();
    // The new wheel is attached from the filter in the exhaust branch, yet it must also find the
    // heater in the supply branch and show the same pattern as the one it replaces.
    VlozSOknem<TFKomoraRekuperatorRotacni>(_deRekuperatorRotacni, Jednotka->DejKomoru(OdvodID), Misto,
                                           [&](auto &F) {
                                               EXPECT_EQ(DejPovolene(F), "-LZL");
                                               Press(F, Qt::Key_Return);
                                           });
    EXPECT_EQ(DejPovoleneKomory(Jednotka->AktivniKomoraID), "-LZL");

    NovaJednotka(_radaFENKO, 25, _druhZarizeniPrivodOdvod, 2500);
    TKomora *Smesovaci = Vloz(_deSmesovaciKomora);
    // Gives this opening to the exhaust branch, so the box can mix exhaust air into the supply
    // air.
    Smesovaci->DejPropojku(_stOS)->Privod = false;
    const int ID = VlozZa(Smesovaci->ID, "ZLZL");
    // With no share set, the box in front closed nothing and the pattern was ZLZL. A winter share
    // of 50 closes the winter supply air only, once the flows have been worked out again.
    Jednotka->SmesovaniMinimalniRozsahZimni = 50;
    Jednotka->ZmenPrutokVzduchu();
    EXPECT_EQ(DejPovoleneKomory(ID), "-LZL");
}

// The share is that of the unit, which gets it with the chamber.
TEST_F(OknaRekuperace, RecirculationIsSetWithTheDamper)
{
    const int ID = Postav(_deRekuperatorDeskovy, _radaDAVLA);
    for (const Qt::Key Klavesa : {Qt::Key_Escape, Qt::Key_Return}) {
        Edituj<TFKomoraRekuperatorDeskovy>(ID, [&](auto &F) {
            // The button appears only with the box below it ticked. In the second round this also
            // shows that Escape kept nothing from the first.
            EXPECT_FALSE(F.ButSmesovani->isVisible());
            Zvol(*F.CheckSmesovani);
            Vyfot(F, "Deskovy_Smesovani");
            for (const TFrameKlapkaServo *Klapka : {F.FrameKlapkaBypassServo, F.FrameKlapkaSmesovaniServo})
                EXPECT_GT(Klapka->ComboServopohon->width(), Klapka->ComboServopohon->GetNessesseryWidth());
            // Registered here but run only by the click on ButSmesovani further down.
            WhenOpen<Tqrv_Form>([](Tqrv_Form &S) {
                Type(S, "-8"); // the first edit has the focus
                // The form has no type of its own here, so the edit of the share is found by
                // object name.
                auto *Podil = S.findChild<QLineEdit *>("EditSmesovaniRozsah");
                Podil->setFocus();
                Type(S, "25");
                Press(S, Qt::Key_Return);
            });
            Click(*F.ButSmesovani);
            F.ButOK->setFocus();
            Press(F, Klavesa);
        });
        const bool Potvrzeno = Klavesa == Qt::Key_Return;
        // The share of 25, the -8 degrees and the mixing itself arrive together with OK or not at
        // all.
        EXPECT_EQ(Jednotka->SmesovaniMinimalniRozsahZimni, Potvrzeno ? 25 : 0);
        EXPECT_EQ(Jednotka->PracovniBodZimniPrivod->VstupniTeplota == -8, Potvrzeno);
        EXPECT_EQ(Jednotka->DejKomoru(ID)->JeSmesovaciKomora(), Potvrzeno);
    }
}

// Nothing for what is recirculated behind it, also while it is new.
TEST_F(OknaRekuperace, TheGainIsThatOfTheUnit)
{
    NovaJednotka(_radaGURAN, 25, _druhZarizeniPrivodOdvod, 2500);
    Jednotka->SmesovaniMinimalniRozsahZimni = 60;
    const int Filtr = Vloz(_deFiltr)->ID;
    auto &Prostor = dynamic_cast<TKomoraVolnyProstor &>(*Vloz(_deVolnyProstor, Jednotka->DejKomoru(Filtr)));
    // The top opening lets in air from the exhaust branch. Made an internal damper on the next
    // line, it is where recirculation enters.
    Prostor.DejPokracovani(_stH).VzduchVen = Prostor.DejPokracovani(_stH).Privod = false;
    Prostor.ZmenDruhSteny(_stH, _tpKlapkaVnitrni);
    // Used for the new exchanger and again for the inserted one. With 60 per cent recirculated
    // only 0.4 of the gain counts: 0.4 times 27.3 is 10.92, shown as 10.9.
    const auto Zkontroluj = [&](auto &F) {
        EXPECT_EQ(F.FrameRekuperacePrutokTeplotyZimni->EditTepelnyZisk->GetValueFloat(), 10.9); // 0.4 * 27.3
        Potvrd(F);
    };
    // Attaches the exchanger once from the right of the filter and once from the left of the free
    // space. The gain must be the same from either neighbour.
    for (const auto &[Soused, Misto] : {std::pair(Filtr, _stP), {Prostor.ID, _stL}}) {
        VlozSOknem<TFKomoraRekuperatorDeskovy>(_deRekuperatorDeskovy, Jednotka->DejKomoru(Soused), Misto,
                                               Zkontroluj);
        const int ID = Jednotka->DejAktivniKomoru()->ID;
        Edituj<TFKomoraRekuperatorDeskovy>(ID, Zkontroluj);
        // Removed by its ID, so that the second round finds the filter and the free space alone
        // again.
        Jednotka->NastavAktivniKomoru(ID);
        Jednotka->OdstranAktivniKomoru();
    }
}

// Large units have no counterflow plates, and a kind that no size has leaves the choice as it was.
TEST_F(OknaRekuperace, WhatIsNotMadeIsRefused)
{
    TMessageRecorder Recorder;
    Edituj<TFKomoraRekuperatorDeskovy>(Postav(_deRekuperatorDeskovy, _radaGURAN, 160), [](auto &F) {
        Zvol(*F.RadioProtiproudy);
        // The choice must jump back at once, while the window is still open. Each of the two
        // refusals gives one message, which the count at the end relies on.
        EXPECT_TRUE(F.RadioKrizovy->isChecked());
        Press(F, Qt::Key_Escape);
    });
    Edituj<TFKomoraRekuperatorDeskovy>(Postav(_deRekuperatorDeskovy, _radaGURAN, 100), [](auto &F) {
        Zvol(*F.RadioKonstrukcePolohaHorizontalni);
        EXPECT_TRUE(F.RadioKonstrukcePolohaVertikalni->isChecked());
        Press(F, Qt::Key_Escape);
    });
    EXPECT_EQ(Recorder.Messages.size(), 2);
}

TEST_F(OknaRekuperace, WithoutCalculatorsTheyShowNoCurves)
{
    // Names a file that does not exist, so the calculators loaded by the fixture are gone for this
    // test. The next set-up loads them again.
    NactiKnihovnuHeatex("neni.dll");
    NactiKnihovnuVexolan("neni.dll");
    // Serves both windows: without a calculator the efficiency is 0 and marked as low, and the
    // supply air leaves as warm as it came in. The window must still open and take Return.
    const auto Zkontroluj = [](auto &F) {
        Vyfot(F, "Rekuperace_BezVypoctu");
        EXPECT_EQ(F.FrameRekuperacePrutokTeplotyZimni->EditUcinnostRekuperace->GetValueFloat(), 0);
        EXPECT_EQ(F.FrameRekuperacePrutokTeplotyZimni->EditUcinnostRekuperace->GetState(),
                  Tqrv_EditState::_stateLowValue); // as a heater without its calculator
        EXPECT_EQ(F.FrameRekuperacePrutokTeplotyZimni->EditPrivodVystupniTeplota->GetValueFloat(),
                  F.FrameRekuperacePrutokTeplotyZimni->EditPrivodVstupniTeplota->GetValueFloat());
        Press(F, Qt::Key_Return);
    };
    Edituj<TFKomoraRekuperatorDeskovy>(Postav(_deRekuperatorDeskovy, _radaGURAN), [&](auto &F) {
        // With nothing calculated the graph must have neither curves nor legends, which shows that
        // no empty ones were added.
        EXPECT_EQ(F.FrameGrafy->GrafTepelnyZisk->DejPocetKrivek(), 0);
        EXPECT_EQ(F.FrameGrafy->GrafTepelnyZisk->DejPocetLegend(), 0);
        Zkontroluj(F);
    });
    Edituj<TFKomoraRekuperatorRotacni>(Postav(_deRekuperatorRotacni, _radaGURAN), Zkontroluj);
}
