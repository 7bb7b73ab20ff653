#include "_Kom_006_Filtr.h"
#include "OknaKomor.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"
#include "SpeedButtonNew.h"

using OknoKomory = OknaKomor;

TEST_F(OknoKomory, ChangesTheChamberOnlyWhenConfirmed)
{
    const int ID = Vloz(_deFiltr)->ID;
    const QString Puvodni = Jednotka->DejKomoru(ID)->TypID;
    const double Cena = Jednotka->CenaCelkem;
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
            Radky->Pridej(EditRezerva, "EditRezerva", {});
            EditRezerva->EditType = Tqrv_EditTypes::_etPositiveInteger;
            EditRezerva->ValueChangeDelay = ZpozdeniVypoctu;
            EditRezerva->OnValueChange = [this] {
                Uprav([&] {
                    Komora->TlakovaRezerva = EditRezerva->GetValueFloat();
                    Komora->UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
                });
            };
            Vlevo->addLayout(Radky);
        }
        void NastavParametry() override
        {
            TFKomora::NastavParametry();
            EditRezerva->SetValueFloat(Komora->TlakovaRezerva);
        }
        Tqrv_vcl_Edit *EditRezerva;
    };
    auto &Filtr = static_cast<TKomoraFiltr &>(*Vloz(_deFiltr));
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
        Press(F, Qt::Key_Space);
        EXPECT_TRUE(Typy.DejTlacitko("FILTR_GURAN_010_G4K")->GetDown());
        EXPECT_FALSE(Typy.DejTlacitko("FILTR_GURAN_010_G4")->GetDown());
        EXPECT_TRUE(Typy.DejTlacitko("FILTR_GURAN_010_G4K")->hasFocus());
        QStringList Zastavky; // Tab leaves the list
        do {
            Press(F, Qt::Key_Tab);
            Zastavky += F.focusWidget()->objectName();
        } while (Zastavky.last() != "ButCancel" && Zastavky.size() < 30);
        EXPECT_EQ(Zastavky.join(' '),
                  "ComboTlakovaRezerva RadioPozink RadioDoleva RadioMediumPripojkaPredniStrana "
                  "RadioLevaKomora RadioPravaKomora ButOK ButCancel");
        Press(F, Qt::Key_Tab);
        EXPECT_TRUE(Typy.DejTlacitko("FILTR_GURAN_010_G4K")->hasFocus());
        Click(*F.ButOK);
    });
    EXPECT_EQ(Jednotka->DejAktivniKomoru()->TypID, "FILTR_GURAN_010_G4K");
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
