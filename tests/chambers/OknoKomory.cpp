/*
 * Checks what the dialogs of the various chambers have in common, mostly on the filter: edits
 * count only when confirmed, a type can be chosen by mouse or keys, and air and sides can be set.
 * A chamber is put in by Vloz and opened by Edituj, or created together with its window by
 * VlozSOknem. In the list of types the focus moves at once, while the choice follows only when the
 * key has come to rest or something forces it. Several tests therefore compare the focused button
 * with the type shown in the header.
 */
#include "_Kom_006_Filtr.h"
#include "Kontext.h"
#include "OknaKomor.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"
#include "SpeedButtonNew.h"
#include "TovarnaKomor.h"

#include <QTest>

using OknoKomory = OknaKomor;

TEST_F(OknoKomory, ChangesTheChamberOnlyWhenConfirmed)
{
    const int ID = Vloz(_deFiltr)->ID;
    const QString Puvodni = Jednotka->DejKomoru(ID)->TypID;
    const double Cena = Jednotka->CenaCelkem;
    // Shared by both passes, so that they differ only in the closing key. Escape goes first, while
    // the chamber still has the type it is compared with.
    const auto ZvolTyp = [](TFKomoraFiltr &F) {
        Click(*F.FrameSeznamTypu->DejTlacitko("FILTR_GURAN_010_M5_F9"));
        EXPECT_EQ(F.EditFiltrace2->text(), "kapsový F9");
        EXPECT_TRUE(F.FrameSeznamTypu->DejTlacitko("FILTR_GURAN_010_M5_F9")->GetDown());
    };
    EXPECT_EQ(Edituj<TFKomoraFiltr>(ID, [&](auto &F) { ZvolTyp(F), Press(F, Qt::Key_Escape); }),
              TVysledekUpravy::Zruseno);
    EXPECT_EQ(Jednotka->DejKomoru(ID)->TypID, Puvodni);
    EXPECT_EQ(Edituj<TFKomoraFiltr>(ID, [&](auto &F) { ZvolTyp(F), Press(F, Qt::Key_Return); }),
              TVysledekUpravy::Hotovo);
    EXPECT_EQ(Jednotka->DejKomoru(ID)->TypID, "FILTR_GURAN_010_M5_F9");
    EXPECT_GT(Jednotka->CenaCelkem, Cena);

    EXPECT_EQ(VlozSOknem<TFKomoraFiltr>(_deFiltr, Jednotka->DejKomoru(ID), _stP,
                                        [&](auto &F) { Press(F, Qt::Key_Escape); }),
              TVysledekUpravy::Zruseno);
    // Cancelling the window of a new chamber has to take the chamber out again, which leaves only
    // the first filter.
    EXPECT_EQ(Jednotka->SeznamKomor.Count(), 1);
}

// The typed value takes effect with the next press of the mouse, and fills the window anew.
TEST_F(OknoKomory, TakesAValueTypedBeforeAClickOnAType)
{
    struct TFZkouska : TFKomora<TKomoraFiltr> {
        TFZkouska()
        {
            PridejSeznamTypu();
            auto *Radky = new TRadky;
            // Creates the edit and sets the pointer, which has no value before, so the lines that
            // use EditRezerva have to come after it.
            Radky->Pridej(EditRezerva, "EditRezerva", {});
            EditRezerva->EditType = Tqrv_EditTypes::_etPositiveInteger;
            // Holds OnValueChange back for a while after typing. The 35 is thus still pending when
            // the test clicks on a type.
            EditRezerva->ValueChangeDelay = ZpozdeniVypoctu;
            EditRezerva->OnValueChange = [this] {
                Uprav([&] {
                    Komora->TlakovaRezerva = EditRezerva->GetValueFloat();
                    // Chooses a type by itself. If the pending value were applied only after the
                    // click, this could replace the type that was clicked.
                    Komora->UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
                });
            };
            Vlevo->addLayout(Radky);
        }
        void NastavParametry() override
        {
            TFKomora::NastavParametry();
            // Writes the reserve of the chamber over the edit. A refill that came before the typed
            // value had reached the chamber would lose it.
            EditRezerva->SetValueFloat(Komora->TlakovaRezerva);
        }
        Tqrv_vcl_Edit *EditRezerva;
    };
    auto &Filtr = static_cast<TKomoraFiltr &>(*Vloz(_deFiltr));
    // Has to be registered before PopisKomory, which opens the window and returns only when it is
    // closed.
    WhenOpen<TFZkouska>([](TFZkouska &F) {
        F.EditRezerva->setFocus();
        Type(F, "35");
        Click(*F.FrameSeznamTypu->DejTlacitko("FILTR_GURAN_010_F9"));
        Press(F, Qt::Key_Return);
    });
    EXPECT_TRUE(PopisKomory<TFZkouska>(Filtr));
    EXPECT_EQ(Filtr.TlakovaRezerva, 35);
    EXPECT_EQ(Filtr.TypID, "FILTR_GURAN_010_F9");
}

TEST_F(OknoKomory, ListsTheTypesForKeysToo)
{
    auto &Filtr = static_cast<TKomoraFiltr &>(*Vloz(_deFiltr));
    Filtr.NastavTyp("FILTR_GURAN_010_G4");
    Edituj<TFKomoraFiltr>(Filtr.ID, [](TFKomoraFiltr &F) {
        const TFrameKomoraSeznamTypu &Typy = *F.FrameSeznamTypu;
        Click(*Typy.DejTlacitko("FILTR_GURAN_010_G4"));
        EXPECT_TRUE(Typy.DejTlacitko("FILTR_GURAN_010_G4")->GetDown());
        Press(F, Qt::Key_Down); // the chosen one has the focus
        EXPECT_TRUE(Typy.DejTlacitko("FILTR_GURAN_010_G4K")->GetDown());
        EXPECT_FALSE(Typy.DejTlacitko("FILTR_GURAN_010_G4")->GetDown());
        EXPECT_TRUE(Typy.DejTlacitko("FILTR_GURAN_010_G4K")->hasFocus());
        QStringList Zastavky; // Tab leaves the list
        // Ends at the Cancel button, or after 30 stops if the order of the fields never leads
        // there.
        do {
            Press(F, Qt::Key_Tab);
            Zastavky += F.focusWidget()->objectName();
        } while (Zastavky.last() != "ButCancel" && Zastavky.size() < 30);
        // No type is among the stops, so one Tab leaves the whole list. A group of radio buttons
        // gives one stop, at the button that is checked.
        EXPECT_EQ(Zastavky.join(' '),
                  "ComboTlakovaRezerva RadioPozink RadioDoleva RadioMediumPripojkaPredniStrana "
                  "RadioLevaKomora RadioPravaKomora ButOK ButCancel");
        // After the last button Tab starts again at the top, and there it must meet the chosen
        // type and not simply the first of the list.
        Press(F, Qt::Key_Tab);
        EXPECT_TRUE(Typy.DejTlacitko("FILTR_GURAN_010_G4K")->hasFocus());
        Click(*F.ButOK);
    });
    EXPECT_EQ(Jednotka->DejAktivniKomoru()->TypID, "FILTR_GURAN_010_G4K");
}

// A type that is passed on the way is not worth its calculation.
TEST_F(OknoKomory, ChoosesTheTypeAtWhichAHeldKeyEnds)
{
    auto &Filtr = static_cast<TKomoraFiltr &>(*Vloz(_deFiltr));
    Edituj<TFKomoraFiltr>(Filtr.ID, [](TFKomoraFiltr &F) {
        const auto Zvoleny = [&] { return F.FrameZahlavi->LabelTyp->GetCaption(); };
        // Returns the type under the focus after waiting for the header to show it too. The cast
        // to a reference throws if the focus is not on a button of the list.
        const auto Typ = [&] { // at which the key has ended, once it is chosen
            const QString Typ = dynamic_cast<TSpeedButtonNew &>(*F.focusWidget()).TagString;
            EXPECT_TRUE(QTest::qWaitFor([&] { return Zvoleny() == Typ; }));
            return Typ;
        };
        Press(F, Qt::Key_Home);
        const QString Prvni = Typ();
        // At the first type Up has nowhere to go: the list must neither wrap round to the last one
        // nor lose its choice.
        Press(F, Qt::Key_Up);
        EXPECT_EQ(Typ(), Prvni);
        Press(F, Qt::Key_End);
        const QString Posledni = Typ();
        EXPECT_NE(Posledni, Prvni);

        // Only presses the key; the release is left to the caller, which Press would not allow.
        const auto Drz = [&](Qt::Key AKlavesa) { QTest::keyPress(F.windowHandle(), AKlavesa); };
        for (int I = 0; I < 50; ++I) {
            Drz(Qt::Key_Up);
            // The event does not say that it belongs to a repeat, as the flag for that is false by
            // default. Only the press that follows at once tells the list that the key is still
            // held.
            QKeyEvent Pusteni(QEvent::KeyRelease, Qt::Key_Up, {}); // as X11 has it, at once before the next
            QApplication::sendEvent(F.focusWidget(), &Pusteni);
        }
        Drz(Qt::Key_Up);
        QTest::qWait(100);
        // The focus has already reached the first type, but the header still shows the last one,
        // because the key is down. Only the real release below makes the choice.
        EXPECT_EQ(Zvoleny(), Posledni);
        EXPECT_TRUE(F.FrameSeznamTypu->DejTlacitko(Prvni)->hasFocus());
        QTest::keyRelease(F.windowHandle(), Qt::Key_Up);
        EXPECT_EQ(Typ(), Prvni);
        EXPECT_TRUE(F.FrameSeznamTypu->DejTlacitko(Prvni)->hasFocus());
        Drz(Qt::Key_Down);
        // Down has moved the focus from the first type to G4K and is still held. Return has to
        // choose that type before it closes the window, without waiting for the key.
        Press(F, Qt::Key_Return); // nobody waits for the release
    });
    EXPECT_EQ(Jednotka->DejAktivniKomoru()->TypID, "FILTR_GURAN_010_G4K");
}

// A choice that the dialog took back would hold the arrow up.
TEST_F(OknoKomory, TheArrowReachesEveryTypeOfEveryKind)
{
    Kontext().REcalcPath = Kontext().DataPath + "ReCalc/";
    Kontext().LLCPath = Kontext().DataPath + "LLC/";
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        for (const TDruhElementu Druh :
             {_deVentilator, _deOhrivacVodni, _deChladicVodni, _deChladicPrimyVyparnik, _deFiltr, _deTlumic,
              _deRekuperatorDeskovy, _deRekuperatorRotacni, _deOhrivacElektricky, _deOhrivacPlynovy}) {
            NovaJednotka(Rada, DejSeznamVelikosti(Rada)[1], _druhZarizeniPrivodOdvod);
            const TKomora *Komora = Vloz(Druh);
            if (!Komora || Komora->TypID.isEmpty())
                continue; // the line has none
            Edituj<TOknoKomory>(Komora->ID, [&](TOknoKomory &F) {
                const auto Popis = testing::Message() << "line " << Rada << " kind " << Druh;
                Press(F, Qt::Key_Home);
                QString Cesta;
                // Declared outside the loop, because its condition and the check after End need
                // the last button reached.
                const QWidget *Typ;
                do {
                    Typ = F.focusWidget();
                    const auto *Tlacitko = dynamic_cast<const TSpeedButtonNew *>(Typ);
                    ASSERT_TRUE(Tlacitko) << Popis;
                    // Forces the pending choice now. Without it the next Down would merely pass
                    // this type, and a choice that the dialog takes back would go unnoticed.
                    F.FrameSeznamTypu->BeforeCloseQuery(); // as if the user waited a moment
                    EXPECT_TRUE(Tlacitko->hasFocus() && Tlacitko->GetDown()) << Popis;
                    Cesta += ' ' + Tlacitko->TagString;
                    Press(F, Qt::Key_Down);
                } while (F.focusWidget() != Typ && Cesta.size() < 3000);
                Press(F, Qt::Key_End);
                // End goes straight to the last type. If Down stopped at another one, the arrow
                // was held up on the way, and the path in the message shows where.
                EXPECT_EQ(F.focusWidget(), Typ) << Popis << qPrintable(Cesta);
                Press(F, Qt::Key_Escape);
            });
        }
}

TEST_F(OknoKomory, EnterIsOKAsSoonAsTheWindowOpens)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO}) {
        const auto Nova = [&] { NovaJednotka(Rada, DejSeznamVelikosti(Rada)[1], _druhZarizeniPrivodOdvod); };
        // Needed before the loop, because the list of kinds is asked of a unit. Inside it each
        // kind gets an empty unit of its own.
        Nova();
        for (const TDruhElementu Druh : DejSeznamDruhuKomor(*Jednotka)) {
            Nova();
            Edituj<TOknoKomory>(Vloz(Druh)->ID, [&](TOknoKomory &F) {
                // In a Qt dialog Return goes to the default button, so OK has to be it before
                // anything is touched.
                EXPECT_TRUE(F.ButOK->isDefault()) << "line " << Rada << " kind " << Druh;
                Press(F, Qt::Key_Escape);
            });
        }
    }
}

TEST_F(OknoKomory, SetsAirAndSides)
{
    NovaJednotka(_radaGURAN, 10, _druhZarizeniPrivodOdvod);
    const auto Nastav = [](TFKomoraFiltr &F) {
        const TFrameKomoraNastaveniVzduchu &Vzduch = *F.FrameNastaveniVzduchu;
        EXPECT_TRUE(Vzduch.RadioPrivod->isChecked() && Vzduch.RadioDoprava->isChecked());
        Zvol(*Vzduch.RadioOdvod);
        Zvol(*Vzduch.RadioDoleva);
        EXPECT_TRUE(Vzduch.RadioDoleva->isChecked());
        Zvol(*Vzduch.RadioMediumPripojkaZadniStrana);
        // With the connections on the back the unit is seen from behind, so what lies left in the
        // window is the right side. The duct set by RadioLevaPotrubi therefore ends up at _stP.
        EXPECT_EQ(F.FramePokracovani->LabelLevaStrana->GetCaption(), "Pravá strana");
        Zvol(*F.FramePokracovani->RadioLevaPotrubi);
        Press(F, Qt::Key_Return);
    };
    EXPECT_EQ(VlozSOknem<TFKomoraFiltr>(_deFiltr, nullptr, _stP, Nastav), TVysledekUpravy::Hotovo);
    const TKomora &Filtr = *Jednotka->DejAktivniKomoru();
    EXPECT_FALSE(Filtr.Privod || Filtr.JeSmerVzduchuDoprava());
    EXPECT_EQ(Filtr.StranaObsluhy, _stOS);
    EXPECT_TRUE(Filtr.DejPropojku(_stP)->PripojeniNaPotrubi);
    EXPECT_FALSE(Filtr.TypID.isEmpty());
}
