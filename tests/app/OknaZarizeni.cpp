/*
 * Drives the main window the way a user does, by menu commands, keys and mouse, and checks what
 * the device windows do to the unit, its price and its drawing. Tests build their project inside
 * the function given to Spust and end by calling VymenAkci(nullptr). A handler for a window is
 * registered with WhenOpen before the action that opens it, and a window that follows from another
 * is registered inside the first one's handler. Whether something changed is mostly judged by
 * comparing the serialised bytes of the active device before and after.
 */
#include "_CertifikaceEcodesign.h"
#include "_HlukJednotky.h"
#include "_KotaUmisteni.h"
#include "_MemoMsg.h"
#include "_RamStriska.h"
#include "_ZarizeniVelikost.h"
#include "_ZarizeniZadani.h"
#include "_ZmenitSmerVzduchu.h"
#include "Datafile.h"
#include "FrameAkce.h"
#include "FrameKonstrukce.h"
#include "FramePracovniBod.h"
#include "FrameSpecifikace.h"
#include "Hlavni.h"
#include "Instalace.h"
#include "KonstrukcniPlocha.h"
#include "qrv_AliGrid.h"
#include "qrv_CAD_D.h"
#include "qrv_GridData.h"
#include "qrv_GroupBox.h"
#include "qrv_LangStore.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"
#include "Rady.h"
#include "SouborAkce.h"
#include "TestMain.h"
#include "UpravyKomor.h"
#include "UserInput.h"
#include "Ventilatory_KV.h"
#include "VzorAkce.h"

#include <QTest>
#include <QTextEdit>

// The windows that change a whole device.
class OknaZarizeni : public Instalace {
protected:
    // A plate exchanger with a filter and a fan in each branch
    static TJednotka &Postav(TFHlavni &F)
    {
        F.setGeometry(800, 0, 1280, 680); // on the large monitor, which cuts nothing off
        F.VymenAkci(VzorAkce(1));
        // The unit belongs to the project loaded just above, so the reference may be taken only
        // after VymenAkci and must not be used once another project has replaced this one.
        TJednotka &J = *F.AktivniJednotka;
        J.Rada = _radaGURAN;
        J.Velikost = 40;
        J.PrepniNaDruhZarizeni(_druhZarizeniPrivodOdvod);
        // All four working points get the same flow and pressure: supply and exhaust, each for
        // summer and winter. Required and actual flow are both set to 3600 before the first
        // chamber goes in.
        for (const bool Privod : {true, false})
            for (const bool Letni : {true, false}) {
                TPracovniBodJednotka &Bod = *J.DejPracovniBod(Privod, Letni);
                Bod.PozadovanyPrutokVzduchu = Bod.PrutokVzduchu = 3600;
                Bod.PozadovanyExterniTlak = 200;
            }
        // Inserts without a dialog, so no handler is needed here. The check is a soft one: a
        // refused insertion is reported with the kind of chamber and building goes on.
        const auto Vloz = [&](TDruhElementu ADruh, TKomora *ASoused, TMistoPripojeni AMisto) {
            EXPECT_EQ(J.VlozKomoru(ADruh, 0, ASoused, AMisto, /*ADialog=*/false), TVysledekUpravy::Hotovo)
                << ADruh;
        };
        Vloz(_deRekuperatorDeskovy, nullptr, _stP);
        // A chamber just inserted is the active one, so its number must be read now, before the
        // next insertion moves the activity on.
        const int VymenikID = J.AktivniKomoraID;
        // Fills the exchanger's free ports branch by branch, supply first. Where air leaves (Ven
        // is true) a fan is attached, where it enters a filter. For each branch that gives a fan,
        // then a filter, so the filter of the exhaust branch is inserted last.
        for (const bool Privod : {true, false})
            for (const bool Ven : {true, false})
                for (const TMistoPripojeni Misto : MistaPripojeni) {
                    // Looked up again by number for each port, so that no pointer is held across
                    // an insertion. A port without a connection, of the other branch or direction,
                    // or with a neighbour already, is skipped.
                    TKomora *Vymenik = J.DejKomoru(VymenikID);
                    const TJednoPropojeni *P = Vymenik->DejPropojku(Misto);
                    if (P && P->Privod == Privod && P->VzduchVen == Ven && !Vymenik->DejSousedniKomoru(Misto))
                        Vloz(Ven ? _deVentilator : _deFiltr, Vymenik, Misto);
                }
        F.ZmenaAkce();
        F.ZobrazStranku(F.PageZarizeniKonstrukce);
        return J;
    }

    static QByteArray Obsah(const TFHlavni &F)
    {
        // Two results are equal only if everything that Save writes is equal, which makes this a
        // check for unwanted changes anywhere in the saved device, not just in the field a test is
        // about.
        TWriter W;
        F.AktivniZarizeni->Save(W);
        return W.Bytes();
    }
    static double Cena() { return Kontext().AktualniAkce->ParametryAkce->CenaCelkem; }

    static void Vyfot(QWidget &AOkno, const QString &ANazev)
    {
        // The language is part of the picture's name, otherwise the second language would
        // overwrite the pictures of the first.
        SavePicture(AOkno, ANazev + '_' + GlobalLangVersions().Current().VersionID);
        // The limits are the size that Postav gives the main window, 1280 by 680. A translation
        // that makes a window grow beyond that fails here.
        EXPECT_LE(AOkno.width(), 1280) << qPrintable(ANazev);
        EXPECT_LE(AOkno.height(), 680) << qPrintable(ANazev);
    }

    // Where the drawing shows a dimension line of that length
    static QPoint NajdiKotu(TFHlavni &F, const QString &AText)
    {
        // Lets pending events be handled first, so that the drawing is up to date when it is asked
        // what lies at a point.
        QCoreApplication::processEvents();
        TCAD_D &Plocha = *F.PageZarizeniKonstrukce->Plocha->KonstrukcniPlocha;
        // Probes the drawing row by row, every 2 pixels down and every 8 across, and returns the
        // first hit in the drawing's own coordinates. Callers must map it to the main window
        // before sending mouse events there. If nothing matches, the test is marked as failed and
        // the point (0, 0) is returned.
        for (int Y = 0; Y < Plocha.height(); Y += 2)
            for (int X = 0; X < Plocha.width(); X += 8)
                if (const TJednotkaKota *Kota =
                        F.AktivniJednotka->DejKotuDleGrafickehoID(Plocha.UrciVybratelnyElementID(X, Y));
                    Kota && Kota->Text == AText)
                    return {X, Y};
        ADD_FAILURE() << "no line " << qPrintable(AText);
        return {};
    }
    static bool SmerVetve(const TJednotka &AJednotka, bool APrivod) // whether its fan blows to the right
    {
        // The fan's connection on its _stP side tells the direction: true if air leaves there,
        // false if it enters there or there is no connection. The unit must have a fan in that
        // branch.
        const TKomora *V = AJednotka.DejKomoruPodleDruhu(_deVentilator, APrivod);
        const TJednoPropojeni *P = V->DejPropojku(_stP);
        return P && P->VzduchVen;
    }
};

TEST_F(OknaZarizeni, FitTheirTextsAndChangeNothingWhenCancelled)
{
    Spust([](TFHlavni &F) {
        // A global switch, so it has to be set back at the end of the test, or the tests after it
        // would run with it too.
        FrameworkUser = true;
        // CZ comes last, so the loop itself leaves Czech set. Other tests here compare Czech texts
        // such as "před jednotkou".
        for (const char *Jazyk : {"EN", "CZ"}) {
            GlobalLangVersions().SetVersion(QString(Jazyk));
            Postav(F);
            const QByteArray Puvodni = Obsah(F);
            // The window's type is passed as an empty std::type_identity object, from which the
            // compiler deduces T; a lambda's template parameter can't be named comfortably in a
            // call. Each window is photographed, left with Escape, and the device must then have
            // exactly the bytes it had before.
            const auto Zkus = [&]<class T>(std::type_identity<T>, const QString &ANazev, auto AOtevri) {
                WhenOpen<T>([&](T &AOkno) {
                    Vyfot(AOkno, ANazev);
                    Press(AOkno, Qt::Key_Escape);
                });
                AOtevri();
                EXPECT_EQ(Obsah(F), Puvodni) << qPrintable(ANazev);
            };
            const auto Prikaz = [&](const char *ANazev) {
                // The name is captured by value because the returned function outlives this call
                // and its parameter.
                return [&F, ANazev] { EXPECT_TRUE(F.Prikazy.Proved(ANazev)) << ANazev; };
            };
            Zkus(std::type_identity<TFZarizeniRam>(), "Ram", Prikaz("MenuItemZarizeniRam"));
            Zkus(std::type_identity<TFZarizeniStriska>(), "Striska", Prikaz("MenuItemZarizeniStriska"));
            Zkus(std::type_identity<TFZmenitSmerVzduchu>(), "SmerVzduchu",
                 Prikaz("MenuItemZarizeniZmenSmerVzduchu"));
            Zkus(std::type_identity<TFHlukJednotky>(), "Hluk", Prikaz("MenuItemAkustickeUdaje"));
            Zkus(std::type_identity<TFCertifikaceEcodesign>(), "Ecodesign",
                 Prikaz("MenuItemZarizeniEcodesign"));
            Zkus(std::type_identity<TFKomoraKotyUmisteni>(), "KotyKomory",
                 Prikaz("MenuItemKomoraUmisteniKot"));
            // Opened by a direct call for the first dimension line of the unit, where the other
            // windows are reached by a command or a key.
            Zkus(std::type_identity<TFKotaUmisteni>(), "Kota", [&] {
                EditujKotyJednotky(*F.AktivniJednotka,
                                   *F.AktivniJednotka->SeznamKot.GetObjectAt<TJednotkaKota>(0));
            });
            Zkus(std::type_identity<Tqrv_Form>(), "InterniParametry", [&] { Press(F, Qt::Key_F3); });
        }
        FrameworkUser = false;
        F.VymenAkci(nullptr);
    });
}

// Before the exchanger, where they stand meanwhile, or without one, they need a stronger type, with another
// price.
TEST_F(OknaZarizeni, HeatersKeepTheirPriceWhenTheAirIsTurnedOrTheExchangerReplaced)
{
    Spust([](TFHlavni &F) {
        TJednotka &J = Postav(F);
        TKomora *Vymenik = J.DejKomoruPodleDruhu(_deRekuperatorDeskovy);
        // Placed where the supply air leaves the exchanger, so the heater gets air that is already
        // warmed and a weaker type will do. That type and its price are what the rest of the test
        // expects to come back.
        EXPECT_EQ(J.VlozKomoru(_deOhrivacElektricky, 0, Vymenik, Vymenik->DejVystupPrivodu(), false),
                  TVysledekUpravy::Hotovo);
        const int ID = J.AktivniKomoraID;
        // Finds the heater's price item by the chamber's number, anew on each call, so no pointer
        // is kept while chambers come and go. The result is null if there is no such item; the
        // callers below count on there being one.
        const auto DejPolozku = [&] {
            TCenaPolozka *Nalezena = nullptr;
            for (TCenaPolozka *Polozka : J.CenovyRozpis.Items<TCenaPolozka>())
                if (Polozka->ElementID == ID)
                    Nalezena = Polozka;
            return Nalezena;
        };
        // Values the program would hardly arrive at itself: an odd price marked as entered by the
        // user, and a handwritten description. Finding them again later shows that they were kept
        // or restored, not calculated.
        DejPolozku()->Cena = 5601;
        DejPolozku()->CenuZadalUzivatelPrimo = true;
        DejPolozku()->Parametry = "psáno rukou";
        const QString Typ = J.DejKomoru(ID)->TypID;
        const auto ZkontrolujPuvodni = [&] {
            EXPECT_EQ(J.DejKomoru(ID)->TypID, Typ);
            EXPECT_EQ(DejPolozku()->Cena, 5601);
            EXPECT_EQ(DejPolozku()->Parametry, "psáno rukou");
        };

        bool Presunuty = false;
        // Return brings up a question, so its handler is registered before the key is pressed.
        // Presunuty records that the question really came; without it the test could pass without
        // the heater ever having been moved.
        WhenOpen<TFZmenitSmerVzduchu>([&](TFZmenitSmerVzduchu &A) {
            WhenOpen<QWidget>([&](QWidget &ADotaz) {
                Presunuty = true;
                Click(*ADotaz.findChild<QWidget *>("ButYes"));
            });
            Press(A, Qt::Key_Return);
        });
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemZarizeniZmenSmerVzduchu"));
        EXPECT_TRUE(Presunuty);
        ZkontrolujPuvodni();

        // The removal command works on the active chamber, so the chamber is made active first.
        // The question that follows is answered with yes.
        const auto Odstranit = [&](int AID) {
            J.NastavAktivniKomoru(AID);
            WhenOpen<QWidget>([](QWidget &ADotaz) { Click(*ADotaz.findChild<QWidget *>("ButYes")); });
            OdstranitKomoru(F);
        };
        // Takes out whichever exchanger is present, plate or wheel. The return ends the loop right
        // after the removal, which matters because the collection being walked through has just
        // lost a chamber.
        const auto OdstranitVymenik = [&] {
            for (const TKomora *K : J.SeznamKomor.DejPodleID())
                if (JeRekuperator(K->DruhElementu))
                    return Odstranit(K->ID);
        };
        OdstranitVymenik();
        // Without the exchanger the heater must have another, dearer type, and its price must no
        // longer count as entered by the user.
        const auto ZkontrolujBezVymeniku = [&] {
            EXPECT_NE(J.DejKomoru(ID)->TypID, Typ);
            EXPECT_GT(DejPolozku()->Cena, 5601);
            EXPECT_FALSE(DejPolozku()->CenuZadalUzivatelPrimo);
        };
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemZarizeniZrcadloveOtoc")); // what comes between doesn't matter
        ZkontrolujBezVymeniku();
        // Puts the new chamber at the air inlet of ASoused, that is upstream of it, and accepts
        // the chamber's window as it stands. An exchanger added to the heater this way warms its
        // air again.
        const auto Pridat = [&](TDruhElementu ADruh, TKomora *ASoused) {
            WhenOpen<Tqrv_Form>([](Tqrv_Form &AKomora) { Press(AKomora, Qt::Key_Return); });
            EXPECT_TRUE(PridatKomoru(F, {ASoused, ASoused->DejVstupVzduchu()}, ADruh));
        };
        const auto PridatVymenik = [&] { Pridat(_deRekuperatorDeskovy, J.DejKomoru(ID)); };
        // The first pass adds the exchanger, finds the old price back, and undoes the step, which
        // must bring back the state without exchanger. The second pass adds it again and leaves it
        // in, as the next part needs it.
        for (const bool Vratit : {true, false}) {
            PridatVymenik();
            ZkontrolujPuvodni();
            if (Vratit) {
                EXPECT_TRUE(F.Prikazy.Proved("MenuItemZpetOperace"));
                ZkontrolujBezVymeniku();
            }
        }

        // What is agreed meanwhile belongs to the type of then, and a wheel is only tried.
        const auto ZadejCenu = [&](const char *ACena) {
            // Enters the price through the table of the specification page, as a user would, so
            // that it counts as set by hand. List index 0 is row 1 there. Afterwards the
            // construction page is shown again for the steps that follow.
            F.ZobrazStranku(F.PageZarizeniSpecifikace);
            F.PageZarizeniSpecifikace->DataZarizeniSpecifikace.SetValue(
                J.CenovyRozpis.IndexOf(DejPolozku()) + 1, "CENA", ACena);
            F.ZobrazStranku(F.PageZarizeniKonstrukce);
        };
        // 5602 is agreed for the type behind the exchanger, 7001 for the type without one. Adding
        // and removing the wheel must leave 7001 in place, and the plate exchanger must bring back
        // 5602, not 7001.
        ZadejCenu("5602");
        OdstranitVymenik();
        ZadejCenu("7001");
        Pridat(_deRekuperatorRotacni, J.DejKomoru(ID));
        OdstranitVymenik();
        EXPECT_EQ(DejPolozku()->Cena, 7001);
        PridatVymenik();
        EXPECT_EQ(DejPolozku()->Cena, 5602);

        // Whoever has set all prices or discounts anew meanwhile doesn't get this one back.
        for (const bool Ceny : {true, false}) {
            ZadejCenu("5603");
            OdstranitVymenik();
            // One pass updates all prices by command, the other enters a discount on the project
            // page. After either, the returning exchanger must not revive 5603 as a price set by
            // hand. Each pass ends with the exchanger in place, so the next starts alike.
            if (Ceny) {
                WhenOpen<QWidget>([](QWidget &ADotaz) { Click(*ADotaz.findChild<QWidget *>("ButYes")); });
                EXPECT_TRUE(F.Prikazy.Proved("MenuItemAktualizovatCeny"));
            } else {
                F.ZobrazStranku(F.PageAkce);
                F.PageAkce->DataAkceZarizeni.SetValue(1, "RABAT", "0");
                F.ZobrazStranku(F.PageZarizeniKonstrukce);
            }
            PridatVymenik();
            EXPECT_FALSE(DejPolozku()->CenuZadalUzivatelPrimo) << Ceny;
        }

        // Nor does a new heater that has the number of the old one.
        OdstranitVymenik();
        ZadejCenu("7002");
        Odstranit(ID);
        Pridat(_deOhrivacElektricky, J.DejKomoruPodleDruhu(_deVentilator, /*APrivod=*/true));
        // The condition for the check below: only if the new heater really got the old number does
        // it show that a remembered price isn't tied to the number alone. DejPolozku also finds
        // the new item by this number.
        EXPECT_EQ(J.AktivniKomoraID, ID);
        EXPECT_FALSE(DejPolozku()->CenuZadalUzivatelPrimo);

        // Types that share an order number are one thing to the customer.
        ZadejCenu("7003");
        // Gives the original type the order number of the present one, so that the change of type
        // caused by the exchanger no longer changes the article. The 7004 entered with the
        // exchanger must then survive its removal; with different numbers 7003 would return, as
        // 5602 did above.
        Kontext().OhrivaceElektricke->SetValue(
            Typ, "CV", Kontext().OhrivaceElektricke->GetValue(J.DejKomoru(ID)->TypID, "CV"));
        PridatVymenik();
        ZadejCenu("7004");
        OdstranitVymenik();
        EXPECT_EQ(DejPolozku()->Cena, 7004);
        F.VymenAkci(nullptr);
    });
}

// Goes through a whole unit in one session, so each step starts from what the earlier ones left.
// Prices, height and directions are therefore noted just before the step that changes them.
TEST_F(OknaZarizeni, AUserFinishesAUnitWithTheKeys)
{
    Spust([this](TFHlavni &F) {
        TJednotka &J = Postav(F);
        const TFramePracovniBod &Panel = *F.PageZarizeniKonstrukce->PanelSpodni;
        const auto Nakres = [&] {
            return F.PageZarizeniKonstrukce->Plocha->KonstrukcniPlocha->GetElementsOnScene();
        };

        // A frame with the second height of feet
        const double BezRamu = Cena(), Hmotnost = J.Hmotnost, Vyska = J.CelaVyska;
        const QString HmotnostNaPanelu = Panel.EditHmotnost->text();
        // The first Down selects a frame with a single height, the second one with several. Tab
        // then goes to the list of heights and Down takes the second. This runs twice, because the
        // first frame is taken back with Ctrl+Z and the next step needs one that stays.
        const auto ZvolRam = [&] {
            WhenOpen<TFZarizeniRam>([](TFZarizeniRam &A) {
                EXPECT_FALSE(A.PanelVyska->isVisible());
                Press(A, Qt::Key_Down);
                EXPECT_EQ(A.ComboVyska->count(), 1);
                Press(A, Qt::Key_Down);
                EXPECT_GT(A.ComboVyska->count(), 1);
                Press(A, Qt::Key_Tab);
                Press(A, Qt::Key_Down);
                Press(A, Qt::Key_Return);
            });
            Press(F, Qt::Key_R, Qt::ControlModifier);
            EXPECT_TRUE(J.Ram->MaNozicky());
            // The index counts from 1 and the list of possible heights from 0, so index 2 belongs
            // to element [1], which is what the total height must grow by.
            EXPECT_EQ(J.Ram->VyskaNozickyIndex, 2);
            EXPECT_EQ(J.CelaVyska, Vyska + J.Ram->DejMozneVysky(2)[1]);
            EXPECT_GT(J.Hmotnost, Hmotnost);
            EXPECT_GT(Cena(), BezRamu);
            EXPECT_NE(Panel.EditHmotnost->text(), HmotnostNaPanelu);
            EXPECT_TRUE(Nakres().join(' ').contains("RAM"));
        };
        ZvolRam();
        // One undo must remove the frame together with its price, to exactly the earlier sum.
        Press(F, Qt::Key_Z, Qt::ControlModifier);
        EXPECT_FALSE(J.Ram->JeOsazen());
        EXPECT_EQ(Cena(), BezRamu);
        ZvolRam();

        const double BezStrisky = Cena();
        WhenOpen<TFZarizeniStriska>([](TFZarizeniStriska &A) {
            Press(A, Qt::Key_Down);
            Press(A, Qt::Key_Return);
        });
        Press(F, Qt::Key_T, Qt::ControlModifier);
        EXPECT_TRUE(J.Striska->JeOsazena());
        EXPECT_GT(Cena(), BezStrisky);

        const bool Privod = SmerVetve(J, true), Odvod = SmerVetve(J, false);
        // Both branches start out chosen. The first Space drops supply, the second drops exhaust,
        // and with nothing chosen OK is disabled. The third Space chooses exhaust again, so only
        // that fan may change its direction.
        WhenOpen<TFZmenitSmerVzduchu>([](TFZmenitSmerVzduchu &A) {
            Press(A, Qt::Key_Space);
            Press(A, Qt::Key_Tab);
            Press(A, Qt::Key_Space);
            EXPECT_FALSE(A.ButOK->isEnabled());
            Press(A, Qt::Key_Space);
            Press(A, Qt::Key_Return);
        });
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemZarizeniZmenSmerVzduchu"));
        EXPECT_EQ(SmerVetve(J, true), Privod);
        EXPECT_NE(SmerVetve(J, false), Odvod);

        WhenOpen<TFCertifikaceEcodesign>([](TFCertifikaceEcodesign &A) {
            // Space selects the option without requirements, number 0, which hides the table of
            // values. Two steps to the right lead to number 2, the value expected in the unit
            // below.
            A.RadioEcodesignNepozadovano->setFocus();
            Press(A, Qt::Key_Space);
            EXPECT_FALSE(A.GridHodnoty->isVisible());
            Press(A, Qt::Key_Right);
            Press(A, Qt::Key_Right);
            EXPECT_TRUE(A.GridHodnoty->isVisible());
            EXPECT_EQ(A.GridHodnoty->GetRowCount(), 19);
            Press(A, Qt::Key_Return);
        });
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemZarizeniEcodesign"));
        EXPECT_EQ(J.CertifikaceEcodesignPozadovane, 2);
        EXPECT_TRUE(Panel.EditPracovniBodErP_Pozadovane->text().contains("2018"));

        // At 0 m there is no sound pressure.
        const double Tlak = J.PracovniBodZimniPrivod->AkustickyTlakOkoliLpA;
        WhenOpen<TFHlukJednotky>([&](TFHlukJednotky &A) {
            // Sound power belongs to the source and must stay the same when the distance changes;
            // only the pressure may fall. At 3 m it is lower by 20 · log10(3), about 9.5 dB, than
            // the level noted before, which is taken as the one at 1 m.
            const QString Vykon = A.AkustickyVykon.Data.GetValue(1, "LWA_LPA");
            Type(A, "3");
            Press(A, Qt::Key_Tab);
            EXPECT_NEAR(A.AkustickyTlak.Radky[0].HladinaHluku, Tlak - 20 * std::log10(3), 0.1);
            EXPECT_EQ(A.AkustickyVykon.Data.GetValue(1, "LWA_LPA"), Vykon);
            A.EditAkustickyTlakOkoliVzdalenost->setFocus();
            Type(A, "0");
            // Leaving the field is what has the entry checked: the 0 is refused and the last valid
            // distance, 3,0, comes back.
            Press(A, Qt::Key_Tab);
            EXPECT_EQ(A.EditAkustickyTlakOkoliVzdalenost->text(), "3,0");
            A.ButOK->setFocus();
            Press(A, Qt::Key_Return);
        });
        Press(F, Qt::Key_H, Qt::ControlModifier);
        // The distance holds for the whole unit, so it must have reached the summer point of
        // exhaust air too, though the level above was compared with the winter point of supply
        // air.
        EXPECT_EQ(J.PracovniBodLetniOdvod->AkustickyTlakOkoliVzdalenost, 3);

        // One line is hidden, another one moved.
        const auto DejKoty = [&](TDruhElementu ADruh, TOsa AOsa) {
            // Describes a dimension line of the front view as text: visible, side, gap, set by the
            // user. For a chamber only the active one's line counts, for the unit the number
            // doesn't matter. F.AktivniJednotka is asked anew instead of J, because the last call
            // comes after the project was opened again from its file. The text is empty if no line
            // fits.
            for (const TJednotkaKota *K : F.AktivniJednotka->SeznamKot.Items<TJednotkaKota>())
                if (K->ElementDruh == ADruh && K->Pohled == _pohledZpredu && K->OsaRozmeru == AOsa &&
                    (ADruh == _deJednotka || K->ElementID == F.AktivniJednotka->AktivniKomoraID))
                    return QString("%1 %2 %3 %4")
                        .arg(K->Viditelna)
                        .arg(K->StranaKoty)
                        .arg(K->Odstup)
                        .arg(K->ZadanoUzivatelem);
            return QString();
        };
        const TDruhElementu Komora = J.DejAktivniKomoru()->DruhElementu;
        const QString Automaticky = DejKoty(Komora, _osaX), Celkem = DejKoty(_deJednotka, _osaX);
        WhenOpen<TFKomoraKotyUmisteni>([](TFKomoraKotyUmisteni &A) {
            // From above, the length stands below the unit: in front of it.
            EXPECT_TRUE(A.FrameKoty[2]->RadioNadJednotkou->isChecked());
            EXPECT_EQ(A.FrameKoty[2]->RadioNadJednotkou->text(), "před jednotkou");
            TFrameKotaUmisteni &Delka = *A.FrameKoty[0];
            EXPECT_FALSE(Delka.RadioNekresliSe->isEnabled());
            // The choices are locked as long as the program places the line itself. Space unticks
            // that box, and only then can the line be set not to be drawn.
            Press(A, Qt::Key_Space);
            EXPECT_TRUE(Delka.RadioNekresliSe->isEnabled());
            Delka.RadioNekresliSe->setFocus();
            Press(A, Qt::Key_Space);
            Press(A, Qt::Key_Return);
        });
        Press(F, Qt::Key_T, Qt::ControlModifier | Qt::ShiftModifier);
        EXPECT_TRUE(DejKoty(Komora, _osaX).startsWith("0 ")) << qPrintable(DejKoty(Komora, _osaX));
        // Hiding the chamber's line must leave the total length of the unit as it was.
        EXPECT_EQ(DejKoty(_deJednotka, _osaX), Celkem);

        WhenOpen<TFKotaUmisteni>([](TFKotaUmisteni &A) {
            Press(A, Qt::Key_Space);
            Click(*A.FrameKota->RadioNadJednotkou, {8, 8});
            A.FrameKota->EditOdstup->setFocus();
            Type(A, "40");
            Press(A, Qt::Key_Return);
        });
        // The line is found by its text, the unit's length. Mouse events go to the main window, so
        // the point has to be mapped from the drawing to it.
        const QPoint Misto = NajdiKotu(F, QString::number(J.Delka));
        const QWidget &Plocha = *F.PageZarizeniKonstrukce->Plocha->KonstrukcniPlocha;
        QTest::mouseDClick(F.windowHandle(), Qt::LeftButton, {}, Plocha.mapTo(&F, Misto));
        // Reads as visible, on side _stH, gap 30, set by the user. The 40 typed in the window is
        // thus expected to be stored as 30.
        EXPECT_EQ(DejKoty(_deJednotka, _osaX), QString("1 %1 30 1").arg(_stH));

        SavePicture(F, "Konstrukce_hotova");
        const QByteArray Hotova = Obsah(F);
        // The file must be named before Ctrl+S asks for it. The name is given without an ending
        // and opened with .nvr, so saving has to add it. The device read back must match the saved
        // one byte for byte.
        VyberSoubor(Soubor("Škola"));
        Press(F, Qt::Key_S, Qt::ControlModifier);
        OtevritAkci(F, {.FileName = Soubor("Škola.nvr")});
        EXPECT_EQ(Obsah(F), Hotova);

        // All lines of the chamber are placed by the program again.
        F.ZobrazStranku(F.PageZarizeniKonstrukce);
        WhenOpen<TFKomoraKotyUmisteni>([](TFKomoraKotyUmisteni &A) {
            // 0 is the choice not to draw the line, so the hidden line has survived the file. The
            // button must change that choice and tick the automatic box again.
            EXPECT_EQ(A.FrameKoty[0]->GroupKota->GetTagRadioItemIndex(), 0);
            Click(*A.ButAutomatickyVse);
            EXPECT_NE(A.FrameKoty[0]->GroupKota->GetTagRadioItemIndex(), 0);
            EXPECT_TRUE(A.FrameKoty[0]->CheckAutomaticky->isChecked());
            A.ButOK->setFocus();
            Press(A, Qt::Key_Return);
        });
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemKomoraUmisteniKot"));
        // Compared with the text noted before the line was hidden, so side and gap must be back as
        // well, not just its visibility.
        EXPECT_EQ(DejKoty(Komora, _osaX), Automaticky);
        F.VymenAkci(nullptr);
    });
}

// Otherwise Ctrl+Z would take them along with the change before them.
TEST_F(OknaZarizeni, FlowAndDimensionLinesAreTakenBackByThemselves)
{
    Spust([](TFHlavni &F) {
        const TJednotka &J = Postav(F);
        const QWidget &Plocha = *F.PageZarizeniKonstrukce->Plocha->KonstrukcniPlocha;
        // Searched for again at each use, since the line may have moved, and given in main window
        // coordinates, ready for mouse events.
        const auto Kota = [&] { return Plocha.mapTo(&F, NajdiKotu(F, QString::number(J.Delka))); };
        // The automatic box must go first, because the other choice is disabled while it is
        // ticked. The clicks aim near the left edge, at the box and the button themselves.
        const auto Skryj = [](TFrameKotaUmisteni &AKota) {
            Click(*AKota.CheckAutomaticky, {8, 8});
            Click(*AKota.RadioNekresliSe, {8, 8});
        };
        // Four ways to change the unit: the flow, a chamber's line hidden in its window, the
        // unit's line hidden after a double click, and that line dragged with the mouse.
        const std::function<void()> Zmeny[] = {
            [&] {
                WhenOpen<TFZarizeniZadani>([](TFZarizeniZadani &A) {
                    A.Privod.EditPrutok->setFocus();
                    Type(A, "3500");
                    Press(A, Qt::Key_Return);
                });
                Press(F, Qt::Key_D, Qt::ControlModifier);
            },
            [&] {
                WhenOpen<TFKomoraKotyUmisteni>(
                    [&](TFKomoraKotyUmisteni &A) { Skryj(*A.FrameKoty[0]), Press(A, Qt::Key_Return); });
                Press(F, Qt::Key_T, Qt::ControlModifier | Qt::ShiftModifier);
            },
            [&] {
                WhenOpen<TFKotaUmisteni>(
                    [&](TFKotaUmisteni &A) { Skryj(*A.FrameKota), Press(A, Qt::Key_Return); });
                QTest::mouseDClick(F.windowHandle(), Qt::LeftButton, {}, Kota());
            },
            [&] {
                const QPoint Misto = Kota();
                QTest::mousePress(F.windowHandle(), Qt::LeftButton, {}, Misto);
                QTest::qWait(450); // a shorter press moves nothing
                // A small move starts the drag, the next goes to 20 pixels below the top of the
                // drawing. X stays the same, so the line is only shifted across its own direction.
                QTest::mouseMove(F.windowHandle(), Misto + QPoint(0, 10));
                QTest::mouseMove(F.windowHandle(), {Misto.x(), Plocha.mapTo(&F, QPoint(0, 20)).y()});
                QTest::mouseRelease(F.windowHandle(), Qt::LeftButton, {},
                                    {Misto.x(), Plocha.mapTo(&F, QPoint(0, 20)).y()});
            },
        };
        // Each change must alter the device and a single Ctrl+Z must restore it exactly. As this
        // leaves the original state, each change starts from the same unit. The trace shows the
        // index of the one that failed.
        for (const std::function<void()> &Zmen : Zmeny) {
            SCOPED_TRACE(&Zmen - Zmeny);
            const QByteArray Puvodni = Obsah(F);
            Zmen();
            EXPECT_NE(Obsah(F), Puvodni);
            Press(F, Qt::Key_Z, Qt::ControlModifier);
            EXPECT_EQ(Obsah(F), Puvodni);
        }
        F.VymenAkci(nullptr);
    });
}

// Makers deliver new tables every year.
TEST_F(OknaZarizeni, AUserIsToldWhatIsNoLongerMade)
{
    Spust([](TFHlavni &F) {
        const TJednotka &J = Postav(F);
        const QByteArray Puvodni = Obsah(F);
        const QString Typ = J.DejKomoruPodleDruhu(_deFiltr)->TypID;
        // APak runs after the flow is typed and before Return, the place to register a handler for
        // a message that Return brings up. The functions are captured by copy, since the handlers
        // run after this call has returned and its arguments may be gone.
        const auto ZmenPrutok = [](const std::function<void()> &APak = [] {}) {
            WhenOpen<TFZarizeniZadani>([=](TFZarizeniZadani &A) {
                A.Privod.EditPrutok->setFocus();
                Type(A, "3500");
                APak();
                Press(A, Qt::Key_Return);
            });
        };
        const auto CekejHlaseni = [](const QString &AText, const std::function<void()> &APak) {
            WhenOpen<TFMemoMessage>([=](TFMemoMessage &A) {
                const QString Text = A.findChild<QTextEdit *>()->toPlainText();
                EXPECT_TRUE(Text.contains(AText)) << qPrintable(Text);
                APak();
                Press(A, Qt::Key_Escape);
            });
        };
        Kontext().Filtry->OdstranIdentifikator(Typ);
        // Here the message comes first, as soon as Ctrl+D is pressed. Its handler prepares for the
        // flow window, which follows once the message is closed.
        CekejHlaseni("GFI 40 F7 → GFI 40 G4", [=] { ZmenPrutok(); });
        Press(F, Qt::Key_D, Qt::ControlModifier);
        EXPECT_NE(J.DejKomoruPodleDruhu(_deFiltr)->TypID, Typ);
        EXPECT_EQ(J.PracovniBodZimniPrivod->PozadovanyPrutokVzduchu, 3500);
        // A single undo takes back both the new flow and the replaced filter, even though the
        // table no longer contains the old type.
        Press(F, Qt::Key_Z, Qt::ControlModifier);
        EXPECT_EQ(Obsah(F), Puvodni);

        // Without any filter a changed flow would be offered with 0 m³/h.
        for (const QString &ID : QStringList(Kontext().Filtry->GetRowIDs()))
            Kontext().Filtry->OdstranIdentifikator(ID.startsWith("FILTR_GURAN_040") ? ID : "");
        // Now the order is the other way round: the flow window opens first and the message comes
        // only after Return, so it is awaited from within that window. The change must then be
        // dropped as a whole.
        ZmenPrutok([=] { CekejHlaseni("nevyrábějí", [] {}); });
        Press(F, Qt::Key_D, Qt::ControlModifier);
        EXPECT_EQ(Obsah(F), Puvodni);
        F.VymenAkci(nullptr);
    });
}

// Such a fan has its sound pressure in the working point of its own branch, one of an older file in that of
// supply air.
TEST_F(OknaZarizeni, ShowTheSoundOfAFanForExhaustAir)
{
    Spust([](TFHlavni &F) {
        F.VymenAkci(VzorAkce(1));
        // The second pass imitates a fan from an older file: a device for exhaust air whose fan is
        // still marked as belonging to supply air.
        for (const bool Stary : {false, true}) {
            const auto V = Create<TVentilatorKV>(Kontext().AktualniAkce);
            V->Zaloz();
            V->NastavRadu(_radaKVS);
            V->PrepniNaDruhZarizeni(_druhZarizeniOdvod);
            V->Privod = Stary;
            V->DejZimniBod().PozadovanyPrutokVzduchu = 1500;
            V->DejZimniBod().PozadovanyExterniTlak = 100;
            // The type is chosen from the required flow and pressure, so these must be set before,
            // and the working point can be calculated only once the type is known.
            V->UrciTyp();
            V->SpoctiPracovniBod();
            const auto Okno = Tqrv_Form::Create<TFHlukJednotky>(*V);
            EXPECT_EQ(Okno->AkustickyVykon.Radky.size(), 2);
            // Both passes must give a real level. A window that read the point of the wrong branch
            // would not find this fan's calculated sound there.
            EXPECT_GT(Okno->AkustickyTlak.Radky[0].HladinaHluku, 25);
            EXPECT_FALSE(Okno->ButDetailVypoctu->isEnabled());
        }
        F.VymenAkci(nullptr);
    });
}

TEST_F(OknaZarizeni, TheKeysChooseTheSizeOfAUnit)
{
    Spust([](TFHlavni &F) {
        F.VymenAkci(VzorAkce(1));
        TJednotka &J = *F.AktivniJednotka;
        J.Rada = _radaGURAN;
        J.Velikost = 63;
        // Opens the window with Ctrl+L, lets the given function act on it and returns the size the
        // unit has afterwards. Return is pressed only if the window is still open, as a key may
        // already have chosen and closed it.
        const auto Vyber = [&](const std::function<void(TFZarizeniVelikost &)> &AUzivatel) {
            WhenOpen<TFZarizeniVelikost>([=](TFZarizeniVelikost &A) {
                AUzivatel(A);
                if (A.isVisible())
                    Press(A, Qt::Key_Return);
            });
            Press(F, Qt::Key_L, Qt::ControlModifier);
            return J.Velikost;
        };
        // Asks the grid how it would draw the first cell of a row, as not selected, so that the
        // result depends on the bold type alone and not on the colours of a selection.
        const auto JeTucny = [](const TFZarizeniVelikost &A, int ARadek) {
            TFont Font;
            TColor Barva;
            Tqrv_MyAlign Zarovnani;
            A.GridZarizeni->OnCellProperties(0, ARadek, /*ASelected=*/false, Font, Barva, Zarovnani);
            return Font.Style == fsBold;
        };
        EXPECT_EQ(Vyber([](auto &) {}), 63);
        EXPECT_EQ(Vyber([&](auto &A) {
                      const int Radek = A.GridZarizeni->GetRow();
                      // Press and release are sent separately so that the grid can be checked in
                      // between: the bold type must move to the next row while the key is still
                      // down. From 63 this leads to size 100.
                      QTest::keyPress(A.windowHandle(), Qt::Key_Down); // and holds it
                      EXPECT_FALSE(JeTucny(A, Radek));
                      EXPECT_TRUE(JeTucny(A, Radek + 1));
                      QTest::keyRelease(A.windowHandle(), Qt::Key_Down);
                  }),
                  100);
        // The first key of a Czech keyboard types a plus.
        EXPECT_EQ(Vyber([](auto &A) {
                      // Built by hand because QTest's key functions take no native scan code. 10
                      // is that code and "+" the text, so the grid can recognise the key by its
                      // position though its character is no digit. Size 40 is expected.
                      QKeyEvent Klavesa(QEvent::KeyPress, Qt::Key_Plus, {}, 10, 0, 0, "+");
                      QCoreApplication::sendEvent(A.GridZarizeni, &Klavesa);
                  }),
                  40);

        // Where the present size cannot carry the flow, the best one is proposed.
        J.Velikost = 10;
        // With size 10 set and 5000 required, the window must open with 63 selected, and Return
        // alone accepts it.
        J.PracovniBodZimniPrivod->PozadovanyPrutokVzduchu = 5000;
        EXPECT_EQ(Vyber([](auto &) {}), 63);
        F.VymenAkci(nullptr);
    });
}
