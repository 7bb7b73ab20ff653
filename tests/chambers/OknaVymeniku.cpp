/*
 * Drives the dialogs of the heaters and coolers as a user would, by focus, typed text, keys and
 * clicks, and checks both what a window shows and what the chamber holds once it is closed. Every
 * test starts from a new GURAN unit; where another line, size or flow matters, NovaJednotka
 * replaces that unit before a chamber goes in. VlozSOknem opens the window for a new chamber,
 * Edituj for one already in the unit, found by its ID. The function handed to them acts while the
 * window is open and ends with Return or Escape, which decides whether the edits are kept.
 */
#include "_Kom_003_OhrivacVodni.h"
#include "_Kom_004_ChladicVodni.h"
#include "_Kom_005_ChladicPrimyVyparnik.h"
#include "_Kom_020_OhrivacElektricky.h"
#include "_Kom_021_OhrivacPlynovy.h"
#include "KomoryRekuperacni.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"
#include "SpeedButtonNew.h"
#include "Vymeniky.h"
#include "VymenikyLeelCoils_Utils.h"

// The usual flow of GURAN 010 is 1000 m³/h; see KomoryVymeniky for its coils.
class OknaVymeniku : public Vymeniky {
protected:
    void SetUp() override
    {
        Vymeniky::SetUp();
        NovaJednotka(_radaGURAN, 10, _druhZarizeniPrivod, 1000);
    }

    // The focus has to be set first, because Type is given the window and not the edit. The
    // closing Tab leaves the field, so a caller can read the recalculated fields straight
    // afterwards.
    static void Napis(Tqrv_Form &AOkno, Tqrv_vcl_Edit &AEdit, const QString &AText)
    {
        AEdit.setFocus();
        Type(AOkno, AText);
        Press(AOkno, Qt::Key_Tab);
    }
    template<class T>
    T &DejAktivni() const
    {
        return dynamic_cast<T &>(*Jednotka->DejAktivniKomoru());
    }
    // Takes the kinds one after another through a window for a new chamber and hands window and
    // kind to AAct. AAct has to confirm the window, since a result other than Hotovo counts as a
    // failure. It sees the window as the common base type, so one function serves water,
    // refrigerant, electricity and gas.
    void OtevriVsechna(const std::function<void(TOknoOhrivaceChladice &AOkno, TDruhElementu ADruh)> &AAct)
    {
        for (const TDruhElementu Druh : {_deOhrivacVodni, _deChladicVodni, _deChladicPrimyVyparnik,
                                         _deOhrivacElektricky, _deOhrivacPlynovy})
            if (Druh != _deOhrivacPlynovy || Jednotka->Rada != _radaDAVLA) { // DAVLA has none
                EXPECT_EQ(
                    VlozSOknem<TOknoOhrivaceChladice>(Druh, nullptr, _stP, [&](auto &F) { AAct(F, Druh); }),
                    TVysledekUpravy::Hotovo)
                    << Druh;
                // Without this the next kind would be inserted beside the one just confirmed and
                // would no longer meet the air of the unit.
                Jednotka->OdstranAktivniKomoru();
            }
    }
};

TEST_F(OknaVymeniku, FitTheirTextsInEveryLine)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        VKazdemJazyce([&] {
            // Takes the second size of the line, so the list needs at least two. The flow is a
            // hundred times the size: size 10 gets 1000, the same as in SetUp.
            const int Velikost = DejSeznamVelikosti(Rada)[1];
            NovaJednotka(Rada, Velikost, _druhZarizeniPrivod, Velikost * 100);
            OtevriVsechna([&](TOknoOhrivaceChladice &F, TDruhElementu Druh) {
                Vyfot(F, QString("Vymenik_%1_%2").arg(Druh).arg(DejNazevRady(Rada)));
                // Only the two coolers can take water out of the air, so the field has to be
                // hidden for the heaters. In Qt isVisible is also false while a parent is hidden,
                // so this holds only in a window that is really shown.
                EXPECT_EQ(F.FrameTeplotaVzduchu->EditOdvlhceni->isVisible(),
                          Druh == _deChladicVodni || Druh == _deChladicPrimyVyparnik);
                Press(F, Qt::Key_Return);
            });
        });
}

// The one that is on offer last is the strongest.
TEST_F(OknaVymeniku, ATypedTemperatureLeadsToTheSmallestTypeThatReachesIt)
{
    OtevriVsechna([&](TOknoOhrivaceChladice &F, TDruhElementu Druh) {
        SCOPED_TRACE(Druh);
        const bool Chladi = Druh == _deChladicVodni || Druh == _deChladicPrimyVyparnik;
        TFrameTeplotaVzduchu &Vzduch = *F.FrameTeplotaVzduchu;
        Napis(F, *Vzduch.EditVystupniTeplota, Chladi ? "24" : "5");
        EXPECT_EQ(Vzduch.EditVykon->GetState(), Tqrv_EditState::_stateNormal);
        // Kept to go the opposite way below: the temperature gave this power, and typing the power
        // has to give the temperature back.
        const double Vykon = Vzduch.EditVykon->GetValueFloat();
        EXPECT_GT(Vykon, 0);

        // A power out of reach is marked as _stateLowValue. The automatic choice of the type stays
        // on, so the next value within reach can find its type again.
        Napis(F, *Vzduch.EditVykon, "100");
        EXPECT_EQ(Vzduch.EditVykon->GetState(), Tqrv_EditState::_stateLowValue);
        EXPECT_TRUE(F.CheckNastavovatOptimalniVymenik->isChecked());
        // QString::number writes a decimal point whatever the language, while the text typed here
        // has a comma: 12.34 becomes "12,3". The rounding to one place is a reason why the
        // temperature need only come back within 0.5.
        Napis(F, *Vzduch.EditVykon, QString::number(Vykon, 'f', 1).replace('.', ','));
        EXPECT_EQ(Vzduch.EditVykon->GetState(), Tqrv_EditState::_stateNormal);
        EXPECT_NEAR(Vzduch.EditVystupniTeplota->GetValueFloat(), Chladi ? 24 : 5, 0.5);
        F.ButOK->setFocus();
        Press(F, Qt::Key_Return);
    });
}

TEST_F(OknaVymeniku, WithoutCalculatorsTheyOpenAndCanBeConfirmed)
{
    // Paired with UvolniVysledkyLeelCoils at the end. The checks in between are EXPECT and not
    // ASSERT, so a failed one does not skip the release.
    NactiVysledkyLeelCoils();
    OdstranKalkulatory();
    VKazdemJazyce([&] {
        OtevriVsechna([&](TOknoOhrivaceChladice &F, TDruhElementu Druh) {
            // The water coils and the evaporator show a maximum of 0.0 kW when nothing can
            // calculate them; the electric and gas heaters are left out of this check. Return must
            // still give Hotovo for all of them, which OtevriVsechna verifies.
            if (Druh != _deOhrivacElektricky && Druh != _deOhrivacPlynovy) {
                Vyfot(F, QString("Vymenik_%1_BezVypoctu").arg(Druh));
                EXPECT_TRUE(F.FrameTeplotaVzduchu->LabelMaxVykon->GetCaption().contains("0.0 kW"))
                    << qPrintable(F.FrameTeplotaVzduchu->LabelMaxVykon->GetCaption());
            }
            Press(F, Qt::Key_Return);
        });
    });
    UvolniVysledkyLeelCoils();
}

TEST_F(OknaVymeniku, AClickedTypeStays)
{
    const int ID = Vloz(_deOhrivacVodni)->ID;
    Edituj<TFKomoraOhrivacVodni>(ID, [](auto &F) {
        // A click on a type switches the automatic choice off. The temperature typed next is then
        // worked out for L4 and does not select another type.
        Click(*F.FrameSeznamTypu->DejTlacitko("OHV_GURAN_010_L4"));
        EXPECT_FALSE(F.CheckNastavovatOptimalniVymenik->isChecked());
        Napis(F, *F.FrameTeplotaVzduchu->EditVystupniTeplota, "5");
        Press(F, Qt::Key_Return);
    });
    EXPECT_EQ(Jednotka->DejKomoru(ID)->TypID, "OHV_GURAN_010_L4");
    Edituj<TFKomoraOhrivacVodni>(ID, [](auto &F) {
        // With the automatic choice on again the type falls from L4 to L1, which shows that only
        // the click had held L4.
        Zvol(*F.CheckNastavovatOptimalniVymenik);
        Press(F, Qt::Key_Return);
    });
    EXPECT_EQ(Jednotka->DejKomoru(ID)->TypID, "OHV_GURAN_010_L1");
}

TEST_F(OknaVymeniku, AnotherCasingIsCalculatedToo)
{
    const int ID = Vloz(_deChladicVodni)->ID;
    const QString Typ = Jednotka->DejKomoru(ID)->TypID;
    Edituj<TFKomoraChladicVodni>(ID, [](auto &F) {
        F.FrameChladic->ComboTlakovaRezerva->setFocus();
        Press(F, Qt::Key_End);
        // Read after the reserve has been changed, so the comparison below shows the effect of the
        // casing alone. It is an exact one: another casing must not alter the loss at all.
        const double Ztrata = F.FramePrutok->EditTlakovaZtrata->GetValueFloat();
        Zvol(*F.FrameProvedeniPlaste->RadioPozink_RAL_7035);
        EXPECT_EQ(F.FramePrutok->EditTlakovaZtrata->GetValueFloat(), Ztrata);
        Press(F, Qt::Key_Return);
    });
    EXPECT_NE(Jednotka->DejKomoru(ID)->TypID, Typ);
}

// Behind another heater the air is no longer that of the unit.
TEST_F(OknaVymeniku, TheInletIsThatOfTheUnit)
{
    const int ID = Vloz(_deOhrivacVodni)->ID;
    const int ID2 = Vloz(_deOhrivacElektricky, Jednotka->DejKomoru(ID))->ID;
    // Copied as a number before the first window opens, because the second pass overwrites the
    // value in the unit.
    const double Puvodni = Jednotka->PracovniBodZimniPrivod->VstupniTeplota;
    // Escape has to come first. It must leave the original temperature, which could not be told
    // from a kept edit once Return had stored -5.
    for (const Qt::Key Klavesa : {Qt::Key_Escape, Qt::Key_Return}) {
        Edituj<TFKomoraOhrivacVodni>(ID, [&](auto &F) {
            Napis(F, *F.FrameTeplotaVzduchu->EditVstupniTeplota, "-5");
            Press(F, Klavesa);
        });
        const double Vstup = Klavesa == Qt::Key_Escape ? Puvodni : -5;
        // The inlet belongs to the unit, so a confirmed -5 has to appear in its winter working
        // point as well as in the chamber. After Escape both still hold Puvodni.
        EXPECT_EQ(Jednotka->PracovniBodZimniPrivod->VstupniTeplota, Vstup);
        EXPECT_EQ(Jednotka->DejKomoru(ID)->ZimniProvoz->VstupniTeplota, Vstup);
    }
    Edituj<TFKomoraOhrivacElektricky>(ID2, [&](auto &F) {
        // This heater stands behind the water heater and receives its outlet air at 20, so the
        // inlet is a result here and cannot be typed.
        EXPECT_TRUE(F.FrameTeplotaVzduchu->EditVstupniTeplota->isReadOnly());
        EXPECT_EQ(F.FrameTeplotaVzduchu->EditVstupniTeplota->GetValueFloat(), 20);
        // A target of 10 lies below the inlet of 20, where no heater can get. The outlet ends at
        // 21, one degree above the inlet, and the inlet does not move.
        Napis(F, *F.FrameTeplotaVzduchu->EditVystupniTeplota, "10");
        EXPECT_EQ(F.FrameTeplotaVzduchu->EditVstupniTeplota->GetValueFloat(), 20);
        EXPECT_EQ(F.FrameTeplotaVzduchu->EditVystupniTeplota->GetValueFloat(), 21) << "what a heater does";
        Press(F, Qt::Key_Return);
    });
}

TEST_F(OknaVymeniku, ANewCoolerForExhaustAirBeginsWithIt)
{
    NovaJednotka(_radaGURAN, 25, _druhZarizeniPrivodOdvod, 2500);
    auto *Vymenik = dynamic_cast<TKomoraRekuperacni *>(Vloz(_deRekuperatorDeskovy));
    // Both arguments of Dej are false: the exhaust side, and there the inlet of the recuperator.
    // The air has not passed the exchanger yet, so the cooler starts with the summer exhaust air
    // of the unit and its inlet may be edited.
    VlozSOknem<TFKomoraChladicVodni>(
        _deChladicVodni, Vymenik, Vymenik->Dej(/*APrivod=*/false, /*AVystup=*/false), [&](auto &F) {
            EXPECT_EQ(F.FrameTeplotaVzduchu->EditVstupniTeplota->GetValueFloat(),
                      Jednotka->PracovniBodLetniOdvod->VstupniTeplota);
            EXPECT_FALSE(F.FrameTeplotaVzduchu->EditVstupniTeplota->isReadOnly());
            Press(F, Qt::Key_Return);
        });
}

TEST_F(OknaVymeniku, AMixtureIsNotTheAirOfTheUnit)
{
    NovaJednotka(_radaFENKO, 25, _druhZarizeniPrivodOdvod, 2500);
    TKomora *Smesovaci = Vloz(_deSmesovaciKomora);
    // Turns this connection into one for exhaust air, so that the chamber has a second kind of air
    // to mix with the supply.
    Smesovaci->DejPropojku(_stOS)->Privod = false;
    const int ID = Vloz(_deOhrivacElektricky, Smesovaci)->ID;
    for (const double Podil : {0, 50}) {
        Jednotka->SmesovaniMinimalniRozsahZimni = Podil;
        // Has to follow the new share and precede the window, so that the heater opens with the
        // air of the new mixture.
        Jednotka->ZmenPrutokVzduchu();
        Edituj<TFKomoraOhrivacElektricky>(ID, [&](auto &F) {
            // With no share the heater gets the outside air at about -15 and the inlet can be
            // edited. At 50 it gets 2.5, the middle between -15 and 20, and both fields are locked
            // because they are a result of the mixing.
            EXPECT_NEAR(F.FrameTeplotaVzduchu->EditVstupniTeplota->GetValueFloat(), Podil ? 2.5 : -15, 0.5);
            EXPECT_EQ(F.FrameTeplotaVzduchu->EditVstupniTeplota->isReadOnly(), Podil > 0);
            EXPECT_EQ(F.FrameTeplotaVzduchu->EditVstupniVlhkost->isReadOnly(), Podil > 0);
            Press(F, Qt::Key_Return);
        });
    }
}

TEST_F(OknaVymeniku, TheMediumCanBeChangedAndItsFlowGiven)
{
    const int ID = Vloz(_deOhrivacVodni)->ID;
    // Bound before the window opens and read after it has closed, so the edit has to change this
    // very object.
    const auto &Komora = dynamic_cast<const TKomoraOhrivacVodni &>(*Jednotka->DejKomoru(ID));
    Edituj<TFKomoraOhrivacVodni>(ID, [](auto &F) {
        TFrameMediumTeplotyPrutok &M = *F.FrameMediumTeplotyPrutok;
        // The first medium has no concentration to enter. The last one in the list is a mixture,
        // and choosing it unlocks the field.
        EXPECT_TRUE(M.EditMediumKoncentrace->isReadOnly());
        M.ComboMediumDruh->setFocus();
        Press(F, Qt::Key_End);
        EXPECT_FALSE(M.EditMediumKoncentrace->isReadOnly());
        Napis(F, *M.EditMediumKoncentrace, "30");
        Napis(F, *M.EditMediumVstupniTeplota, "70");

        EXPECT_TRUE(M.EditMediumPrutok->isReadOnly());
        // The flow can be typed only while this is checked. The second Zvol clears it again, and
        // the 500 must survive that and reach the chamber.
        Zvol(*M.CheckVlastniVypocet);
        Napis(F, *M.EditMediumPrutok, "500");
        Zvol(*M.CheckVlastniVypocet);
        EXPECT_EQ(M.EditMediumPrutok->GetValueFloat(), 500);
        Press(F, Qt::Key_Return);
    });
    EXPECT_EQ(Komora.MediumID, "PROPYLEN");
    EXPECT_EQ(Komora.MediumKoncentrace, 30);
    EXPECT_EQ(Komora.MediumVstupniTeplota, 70);
    EXPECT_EQ(Komora.MediumPrutok, 500);
    EXPECT_FALSE(Komora.MediumZadanaVystupniTeplota);
    // The compared text stops at the slash, because the outlet temperature after it is calculated
    // and not given.
    EXPECT_TRUE(Komora.DejHodnotu("PARAMETRY").contains(", Propylenglykol 30% 70/"));
    EXPECT_TRUE(Komora.DejHodnotu("PARAMETRY", {}, "EN").contains(", Propylene glycol 30% 70/"));
}

TEST_F(OknaVymeniku, EvaporatorWithAnotherRefrigerant)
{
    const int ID = Vloz(_deChladicPrimyVyparnik)->ID;
    const auto &Komora = dynamic_cast<const TKomoraChladicPrimyVyparnik &>(*Jednotka->DejKomoru(ID));
    const QString Chladivo = Komora.MediumID;
    Edituj<TFKomoraChladicPrimyVyparnik>(ID, [](auto &F) {
        F.FramePrimyVyparnikChladivo->ComboMedium->setFocus();
        Press(F, Qt::Key_End);
        Napis(F, *F.FramePrimyVyparnikChladivo->EditMediumVyparovaciTeplota, "14");
        F.FrameChladic->ComboTlakovaRezerva->setFocus();
        Press(F, Qt::Key_End);
        Press(F, Qt::Key_Return);
    });
    EXPECT_NE(Komora.MediumID, Chladivo);
    // 14 was typed and 10 is stored: the evaporating temperature is limited to 10.
    EXPECT_EQ(Komora.MediumVyparovaciTeplota, 10);
    EXPECT_EQ(Komora.TlakovaRezerva, 20);
}

TEST_F(OknaVymeniku, TheAirMayLeaveUpwards)
{
    NovaJednotka(_radaBRIMO, 25);
    const int ID = Vloz(_deOhrivacVodni)->ID;
    const TKomora &Komora = *Jednotka->DejKomoru(ID);
    // The two connections get opposite values, so a flag that is lost or mixed up on the turn
    // would show. Below, _stP is gone, _stH has taken over its true, and _stL keeps its false.
    Komora.DejPropojku(_stP)->PripojeniNaPotrubi = true;
    Komora.DejPropojku(_stL)->PripojeniNaPotrubi = false;
    Edituj<TFKomoraOhrivacVodni>(ID, [](auto &F) {
        Zvol(*F.FrameSaniVytlak->RadioVytlakVertikalniNahoru);
        EXPECT_TRUE(F.FrameSaniVytlak->RadioVytlakVertikalniNahoru->isChecked());
        Press(F, Qt::Key_Return);
    });
    EXPECT_EQ(Komora.DejSmerVzduchu(), _stH);
    EXPECT_FALSE(Komora.TypID.isEmpty());
    EXPECT_FALSE(Komora.DejPropojku(_stP));
    EXPECT_TRUE(Komora.DejPropojku(_stH)->PripojeniNaPotrubi);
    EXPECT_FALSE(Komora.DejPropojku(_stL)->PripojeniNaPotrubi);
}

TEST_F(OknaVymeniku, WaterHeaterIsBuiltAsOneWithTheFilter)
{
    const int Filtr = Vloz(_deFiltr)->ID;
    const int ID = Vloz(_deOhrivacVodni, Jednotka->DejKomoru(Filtr))->ID;
    // The first pass joins the chambers and the second parts them. Each opens with the opposite
    // state, and Zvol toggles it. Both chambers carry the flag and have to change together, though
    // only the heater is edited.
    for (const bool Spojit : {true, false}) {
        Edituj<TFKomoraOhrivacVodni>(ID, [&](auto &F) {
            EXPECT_EQ(F.CheckZkompaktneni->isChecked(), !Spojit);
            Zvol(*F.CheckZkompaktneni);
            EXPECT_EQ(F.CheckZkompaktneni->isChecked(), Spojit);
            Press(F, Qt::Key_Return);
        });
        EXPECT_EQ(Jednotka->DejKomoru(ID)->JeKompaktVzduchove, Spojit);
        EXPECT_EQ(Jednotka->DejKomoru(Filtr)->JeKompaktVzduchove, Spojit);
    }
}

TEST_F(OknaVymeniku, ElectricHeaterWithoutPowerElements)
{
    const int ID = Vloz(_deOhrivacElektricky)->ID;
    const QString Typ = Jednotka->DejKomoru(ID)->TypID;
    Edituj<TFKomoraOhrivacElektricky>(ID, [](auto &F) {
        Zvol(*F.CheckVcetneVykonovychPrvku);
        Zvol(*F.CheckPouzeStandardni);
        Press(F, Qt::Key_Return);
    });
    const auto &Komora = dynamic_cast<const TKomoraOhrivacElektricky &>(*Jednotka->DejKomoru(ID));
    // QString::replace works in place, hence the copy of the constant Typ. The type without power
    // elements differs from the first one only by _B instead of _P.
    EXPECT_EQ(Komora.TypID, QString(Typ).replace("_P", "_B"));
    EXPECT_TRUE(Komora.PouzitPouzeStandardniTypy);
    EXPECT_TRUE(Komora.VymenikVyhovuje);
}

TEST_F(OknaVymeniku, GasHeaterLeadsToAnotherSize)
{
    NovaJednotka(_radaFENKO, 25, _druhZarizeniPrivod, 2000);
    const int Vlevo = Vloz(_deFiltr)->ID;
    const int ID = Vloz(_deOhrivacPlynovy, Jednotka->DejKomoru(Vlevo))->ID;
    const int Vpravo = Vloz(_deTlumic, Jednotka->DejKomoru(ID))->ID;
    Edituj<TFKomoraOhrivacPlynovy>(ID, [](auto &F) {
        Zvol(*F.RadioButtonNew2);
        EXPECT_TRUE(F.FrameTeplotaVzduchu->LabelMaxVykon->GetCaption().startsWith("rozsah"));
        // The last entry of the right transition changes the size behind the heater. The filter on
        // the left stays at 25, the silencer on the right goes to 16, and the connections must
        // still fit.
        F.ComboPrechodPravy->setFocus();
        Press(F, Qt::Key_End);
        Press(F, Qt::Key_Return);
    });
    EXPECT_EQ(Jednotka->DejKomoru(Vlevo)->Velikost, 25);
    EXPECT_EQ(Jednotka->DejKomoru(Vpravo)->Velikost, 16);
    ZkontrolujPripojeni();
}
