/*
 * Plays a user in the windows of silencer, humidifier, damper, flexible connector, spacer,
 * transition and filter, and in three helper windows for fitting types, recirculation and
 * specification texts. The steps mostly use the keyboard: a control gets the focus, End takes its
 * last item and Return confirms. Afterwards the chamber or the unit is read to see what arrived.
 * Inserted chambers become the active one, which is what the removal at the end of a language
 * round relies on.
 */
#include "_DebugSeznamTypu.h"
#include "_ElementParametryDoSpecifikace.h"
#include "_Kom_006_Filtr.h"
#include "_Kom_007_Tlumic.h"
#include "_Kom_017_Zvlhcovac.h"
#include "_Kom_026_Klapka.h"
#include "_Kom_040_PruznaVlozka.h"
#include "_Kom_041_Prechod.h"
#include "_Kom_044_Mezikus.h"
#include "_Smesovani.h"
#include "Datafile.h"
#include "KomoryRekuperacni.h"
#include "Kontext.h"
#include "Messages.h"
#include "OknaKomor.h"
#include "qrv_AliGrid.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_GridData.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"
#include "SpeedButtonNew.h"

#include <QClipboard>

using OknaPasivnichKomor = OknaKomor;

TEST_F(OknaPasivnichKomor, SilencerWithADiffuserBehindAFan)
{
    const int Ventilator = Vloz(_deVentilator)->ID;
    // The outlet side depends on the fan, so it is asked for instead of being fixed.
    const TMistoPripojeni Vytlak = Jednotka->DejKomoru(Ventilator)->DejSmerVzduchu();
    VKazdemJazyce([&] {
        const auto Vysledek =
            VlozSOknem<TFKomoraTlumic>(_deTlumic, Jednotka->DejKomoru(Ventilator), Vytlak, [](auto &F) {
                Vyfot(F, "Tlumic");
                EXPECT_TRUE(F.PanelProvedeni->isEnabled());
                Zvol(*F.RadioDifusorove);
                // Checked again after the click, because a choice that is not available could jump
                // back.
                EXPECT_TRUE(F.RadioDifusorove->isChecked());
                EXPECT_GT(F.GridUtlum->GetCell(5, 1).toInt(), 0); // at 250 Hz
                Press(F, Qt::Key_Return);
            });
        EXPECT_EQ(Vysledek, TVysledekUpravy::Hotovo);
        const auto &Tlumic = dynamic_cast<TKomoraTlumic &>(*Jednotka->DejAktivniKomoru());
        EXPECT_TRUE(Tlumic.ProvedeniDifusorove->JeZvoleno());
        // The diffuser version must show in the type as the ending _D, not just as a flag.
        EXPECT_TRUE(Tlumic.TypID.endsWith("_D")) << qPrintable(Tlumic.TypID);
        // Removes the silencer, the last one inserted. The fan stays for the next language.
        Jednotka->OdstranAktivniKomoru();
    });
}

TEST_F(OknaPasivnichKomor, SilencerTakesTheTypeForItsConnections)
{
    TTabulkaHodnot &Tlumice = *Kontext().Tlumice;
    // The table is changed so that only the connections can decide. The 600 type gets T4, and the
    // 900 type gets the length 600, which makes it a candidate of the same length. With a duct on
    // the left the choice has to move from the first to the second.
    Tlumice.SetValue("TLUMIC_GURAN_010_600", "PRIPOJENI", "T4");
    Tlumice.SetValue("TLUMIC_GURAN_010_900", "DELKA", "600");
    const int ID = Vloz(_deTlumic)->ID;
    // Without this starting type the comparison at the end would show no change, so a mismatch
    // stops the test.
    ASSERT_EQ(Jednotka->DejKomoru(ID)->TypID, "TLUMIC_GURAN_010_600");
    Edituj<TFKomoraTlumic>(ID, [](auto &F) {
        Zvol(*F.FramePokracovani->RadioLevaPotrubi);
        Press(F, Qt::Key_Return);
    });
    EXPECT_EQ(Jednotka->DejKomoru(ID)->TypID, "TLUMIC_GURAN_010_900");
}

TEST_F(OknaPasivnichKomor, HumidifierWithSteamOnly)
{
    TMessageRecorder Hlaseni;
    VKazdemJazyce([&] {
        const int ID = Vloz(_deZvlhcovac)->ID;
        Edituj<TFKomoraZvlhcovac>(ID, [](auto &F) {
            Vyfot(F, "Zvlhcovac");
            // Water is clicked but refused: steam stays chosen, and one message is recorded in
            // each language.
            Zvol(*F.RadioVodni);
            EXPECT_TRUE(F.RadioParni->isChecked());
            F.ComboDelka->setFocus();
            Press(F, Qt::Key_End);
            F.EditVlhceni->setFocus();
            Type(F, "40");
            Press(F, Qt::Key_Return);
        });
        const auto &Zvlhcovac = dynamic_cast<TKomoraZvlhcovac &>(*Jednotka->DejKomoru(ID));
        EXPECT_EQ(Zvlhcovac.MediumVlhceni, 40);
        EXPECT_EQ(Zvlhcovac.ZpusobZvlhcovani, 1);
        // The last length offered has to match the chamber's own DX.
        EXPECT_EQ(Zvlhcovac.Delka, Zvlhcovac.DX);
        EXPECT_TRUE(Zvlhcovac.VyrobniKod.contains("-40-")) << qPrintable(Zvlhcovac.VyrobniKod);
        Jednotka->OdstranAktivniKomoru();
    });
    // One entry for each refused click, in the order of the languages, English before Czech.
    EXPECT_EQ(Hlaseni.Messages, QStringList({"On request", "Na dotaz"}));
}

TEST_F(OknaPasivnichKomor, DamperWithoutAnActuator)
{
    NovaJednotka(_radaFENKO, 25);
    VKazdemJazyce([&] {
        const int ID = Vloz(_deKlapka)->ID;
        // The weight with the actuator, kept as a number for the comparison after the edit.
        const double Hmotnost = Jednotka->DejKomoru(ID)->Hmotnost;
        Edituj<TFKomoraKlapka>(ID, [](auto &F) {
            Vyfot(F, "Klapka");
            Zvol(*F.FrameKlapkaServo->RadioOsaKlapky2);
            F.FrameKlapkaServo->ComboServopohon->setFocus();
            Press(F, Qt::Key_End);
            Press(F, Qt::Key_Return);
        });
        const auto &Klapka = dynamic_cast<TKomoraKlapka &>(*Jednotka->DejKomoru(ID));
        // The second of the two axis buttons is stored as true.
        EXPECT_TRUE(Klapka.Klapka->StranaOsy);
        EXPECT_FALSE(Klapka.Klapka->Servo->ElementOsazen);
        // Choosing the last item removes the actuator, and the weight has to be calculated again
        // without it.
        EXPECT_LT(Klapka.Hmotnost, Hmotnost);
        Jednotka->OdstranAktivniKomoru();
    });
}

TEST_F(OknaPasivnichKomor, ConnectorOfAnotherSize)
{
    NovaJednotka(_radaDAVLA, 16);
    VKazdemJazyce([&] {
        const int ID = Vloz(_dePruznaVlozka)->ID;
        const auto &Vlozka = dynamic_cast<TKomoraPruznaVlozka &>(*Jednotka->DejKomoru(ID));
        // Read before the window opens. The last entries of both lists together are the size that
        // End picks in the combo below.
        const double Sirka = Vlozka.MozneRozmery_A.back(), Vyska = Vlozka.MozneRozmery_B.back();
        Edituj<TFKomoraPruznaVlozka>(ID, [](auto &F) {
            Vyfot(F, "PruznaVlozka");
            F.ComboRozmer->setFocus();
            Press(F, Qt::Key_End);
            Press(F, Qt::Key_Return);
        });
        EXPECT_EQ(Jednotka->DejKomoru(ID)->Sirka, Sirka);
        EXPECT_EQ(Jednotka->DejKomoru(ID)->Vyska, Vyska);
        Jednotka->OdstranAktivniKomoru();
    });
}

TEST_F(OknaPasivnichKomor, SpacerOfAnotherLength)
{
    NovaJednotka(_radaFENKO, 25);
    VKazdemJazyce([&] {
        const int ID = Vloz(_deMezikus)->ID;
        const double Delka = Jednotka->DejKomoru(ID)->Delka;
        Edituj<TFKomoraMezikus>(ID, [](auto &F) {
            Vyfot(F, "Mezikus");
            F.ComboDelka->setFocus();
            Press(F, Qt::Key_End);
            Press(F, Qt::Key_Return);
        });
        // Holds only as long as the initial length is not already the last one in the combo.
        EXPECT_GT(Jednotka->DejKomoru(ID)->Delka, Delka);
        Jednotka->OdstranAktivniKomoru();
    });
}

TEST_F(OknaPasivnichKomor, TransitionTurnsRound)
{
    // The plain fixture does not load the drawing symbols, so this test does it before the first
    // transition is drawn.
    Kontext().KnihovnaElementu = std::make_unique<TKnihovnaElementu>();
    Kontext().KnihovnaElementu->NactiSouborLexikalnichSymbolu(Kontext().DataPath + "nakresy.ppl");
    NovaJednotka(_radaFENKO, 25);
    VKazdemJazyce([&] {
        const int ID = Vloz(_dePrechod)->ID;
        // Looks the chamber up on every call, so nothing is held across the edit.
        const auto Prechod = [&]() -> TKomoraPrechod & {
            return dynamic_cast<TKomoraPrechod &>(*Jednotka->DejKomoru(ID));
        };
        const auto OtocOkoloZ = [](auto &F) {
            Vyfot(F, "Prechod");
            EXPECT_TRUE(F.FrameSeznamTypu->DejTlacitko("PRECHOD_FENKO_040_25"));
            // A type that does not belong here has no button, and DejTlacitko returns null for it.
            EXPECT_FALSE(F.FrameSeznamTypu->DejTlacitko("PRECHOD_P_FENKO_025")); // of gas heaters
            Click(*F.FrameOtoceni->Otoceni[_osaZ].Dopredu);
            F.ButOK->setFocus();
            Press(F, Qt::Key_Return);
        };
        Edituj<TFKomoraPrechod>(ID, OtocOkoloZ);
        // One turn about Z must bring the larger side onto the Y axis.
        EXPECT_EQ(DejOsuMista(Prechod().PolohaVetsiStrana), _osaY);
        Jednotka->OdstranAktivniKomoru();
    });
}

TEST_F(OknaPasivnichKomor, ListTheTypesThatDoNotFit)
{
    // Set before the silencer's window opens, because the list of types is opened from it.
    Kontext().VerzeVyrobce = 2;
    VKazdemJazyce([&] {
        const int ID = Vloz(_deTlumic)->ID;
        Edituj<TFKomoraTlumic>(ID, [&](auto &F) {
            WhenOpen<Tqrv_Form>([&](Tqrv_Form &Seznam) {
                Vyfot(Seznam, "SeznamTypu");
                Press(Seznam, Qt::Key_Tab);
                // The list is known here only as a general form, so its button is found by object
                // name. The name must match, because the result is dereferenced.
                auto *Vlozit = Seznam.findChild<QPushButton *>("ButVlozitID_DoSchranky");
                Click(*Vlozit);
                Press(Seznam, Qt::Key_Escape);
            });
            Click(*F.FrameZahlavi->LabelTyp, {8, 8});
            // The button in the list must have copied the same type that the header shows.
            EXPECT_EQ(QApplication::clipboard()->text(), F.FrameZahlavi->LabelTyp->GetCaption());
            Press(F, Qt::Key_Escape);
        });
        Jednotka->OdstranAktivniKomoru();
    });
}

TEST_F(OknaPasivnichKomor, SetRecirculation)
{
    NovaJednotka(_radaGURAN, 16, _druhZarizeniPrivodOdvod);
    VKazdemJazyce([&] {
        // The window edits this separate value. The unit changes only when NastavSmesovani writes
        // it back.
        TSmesovani Smesovani = DejSmesovani(*Jednotka);
        WhenOpen<Tqrv_Form>([&](Tqrv_Form &F) {
            Vyfot(F, "Smesovani");
            Type(F, "-15"); // the first edit has the focus
            Press(F, Qt::Key_Tab);
            Type(F, "120");
            Press(F, Qt::Key_Tab);
            // Too large on purpose. The humidity of 120 must end as 100, and this temperature as
            // 40.
            Type(F, "99999999999999999999");
            Press(F, Qt::Key_Return);
        });
        EXPECT_TRUE(EditujSmesovani(Smesovani));
        NastavSmesovani(*Jednotka, Smesovani);
        EXPECT_EQ(Jednotka->PracovniBodZimniPrivod->VstupniTeplota, -15);
        EXPECT_EQ(Jednotka->PracovniBodZimniPrivod->VstupniVlhkost, 100);
        EXPECT_EQ(Jednotka->PracovniBodZimniOdvod->VstupniTeplota, 40); // as in the exchangers' dialogs
    });
}

TEST_F(OknaPasivnichKomor, SetTheTextsOfTheSpecification)
{
    TKomora &Filtr = *Vloz(_deFiltr);
    // Without a chamber the function must return false, and no window is expected.
    EXPECT_FALSE(EditujParametryDoSpecifikace(nullptr));
    Filtr.SpecifikaceTyp = "GURAN 25 VP - 600"; // as a free space names itself
    // First a number, then none. The second round starts with 123 still stored, so it also shows
    // that a number can be taken away.
    for (const char *Cislo : {"123", ""})
        VKazdemJazyce([&] {
            WhenOpen<Tqrv_Form>([&](Tqrv_Form &F) {
                Vyfot(F, "ParametryDoSpecifikace");
                // Select all and delete clear what the round before left in the edit. Otherwise
                // the new text could be added to it.
                Press(F, Qt::Key_A, Qt::ControlModifier);
                Press(F, Qt::Key_Delete);
                Type(F, Cislo);
                Press(F, Qt::Key_Return);
            });
            EXPECT_TRUE(EditujParametryDoSpecifikace(&Filtr));
            EXPECT_EQ(Filtr.SpecifikaceObjednaciCislo, Cislo);
            // Only a number that is not empty counts as the user's own. The type was not touched,
            // so it must not be marked either.
            EXPECT_EQ(Filtr.SpecifikaceObjednaciCisloVlastni, *Cislo != '\0');
            EXPECT_FALSE(Filtr.SpecifikaceTypVlastni);
        });
}

// A heater stands beside it.
TEST_F(OknaPasivnichKomor, AFilterMakesABlockWithTheFilterAboveOrBelowIt)
{
    NovaJednotka(_radaBRIMO, 25, _druhZarizeniPrivodOdvod, 2500);
    const int VymenikID = Vloz(_deRekuperatorDeskovy)->ID;
    // One flag picks both branch and end: true gives the outlet of the supply air, false the inlet
    // of the exhaust air. The heater is thus put at the same outlet as the supply filter before
    // it.
    const auto VlozKVymeniku = [&](TDruhElementu ADruh, bool APrivod) {
        auto *Vymenik = dynamic_cast<TKomoraRekuperacni *>(Jednotka->DejKomoru(VymenikID));
        return Vloz(ADruh, Vymenik, Vymenik->Dej(APrivod, /*AVystup=*/APrivod))->ID;
    };
    const int OdvodniID = VlozKVymeniku(_deFiltr, /*APrivod=*/false);
    const int PrivodniID = VlozKVymeniku(_deFiltr, /*APrivod=*/true);
    const int OhrivacID = VlozKVymeniku(_deOhrivacVodni, /*APrivod=*/true);
    // Six windows in all: three starting chambers before the filters are joined and the same three
    // after. The result must not depend on where the walk through the connections began.
    for (const bool Spojene : {false, true})
        for (const int UpravenaID : {OhrivacID, PrivodniID, OdvodniID}) {
            Jednotka->ProjdiPripojeniOdKomory(Jednotka->DejKomoru(UpravenaID));
            Edituj<TFKomoraFiltr>(OdvodniID, [&](auto &F) {
                // Which of the two boxes applies depends on the filter that lies lower, so the
                // positions are compared first.
                const bool Dole = Jednotka->DejKomoru(PrivodniID)->Z1 < Jednotka->DejKomoru(OdvodniID)->Z1;
                const auto &Check = Dole ? *F.FrameKompaktVertikalni->CheckZkompaktneniV_Dole
                                         : *F.FrameKompaktVertikalni->CheckZkompaktneniV_Nahore;
                EXPECT_TRUE(Check.isEnabled()) << UpravenaID;
                EXPECT_EQ(Check.isChecked(), Spojene) << UpravenaID;
                // Ticked only in the last window of the first round. The three before joining
                // therefore all see an empty box and the three after it a ticked one.
                if (!Spojene && UpravenaID == OdvodniID)
                    Zvol(Check);
                Press(F, Qt::Key_Return);
            });
        }
    // Just the supply filter may be in the list. The heater must not become part of the block.
    EXPECT_EQ(Jednotka->DejKomoru(OdvodniID)->KonstrukcneSpojeneKomoryIDs, std::vector{PrivodniID});
}
