/*
 * Connects the controls of four dialog parts for heaters and coolers with the chamber: air, water,
 * refrigerant, and the pressure reserve of coolers. The constructors build the rows and attach
 * handlers, which cast Komora to the class they need, hand over the typed value and mostly call
 * OnZmena. Values that are merely kept are stored without that call. Zobraz goes the other way: it
 * copies the chamber into the controls and decides what is read-only, hidden or red.
 */
#include "FrameVymeniku.h"

#include "Kom_005_ChladicPrimyVyparnik.h"
#include "Kom_021_OhrivacPlynovy.h"
#include "KomoryVymeniky.h"
#include "OknoKomory.h"
#include "OvladaceKomor.h"
#include "qrv_FormUtils.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"

// ValueChangeDelay is set here for all number fields of these frames, since a change in many of
// them starts a calculation.
static void NastavCislo(Tqrv_vcl_Edit &AEdit, int APresnost, Tqrv_EditTypes ATyp)
{
    AEdit.EditType = ATyp;
    AEdit.EditPrecision = APresnost;
    AEdit.ValueChangeDelay = ZpozdeniVypoctu;
}

// --- Air

TFrameTeplotaVzduchu::TFrameTeplotaVzduchu()
{
    auto *Radky = new TRadky;
    // Adds the label of a limit in a row of its own. The row is rowCount() at the moment of the
    // call, so Mez must be called right after the field that the limit belongs to. The label comes
    // as a reference to the pointer, so that the member itself is set.
    const auto Mez = [Radky](Tqrv_vcl_Label *&ALabel, const char *ANazev) {
        ALabel = new Tqrv_vcl_Label;
        ALabel->setObjectName(ANazev);
        Radky->addWidget(ALabel, Radky->rowCount(), 0, 1, -1, Qt::AlignRight);
    };
    Radky->Pridej(EditVstupniTeplota, "EditVstupniTeplota", "Vstupní teplota", "°C");
    Radky->Pridej(EditVstupniVlhkost, "EditVstupniVlhkost", "Vstupní vlhkost", "%");
    Radky->Pridej(EditVystupniTeplota, "EditVystupniTeplota", "Výstupní teplota", "°C");
    Mez(LabelMaxTeplota, "LabelMaxTeplota");
    Radky->Pridej(EditVystupniVlhkost, "EditVystupniVlhkost", "Výstupní vlhkost", "%");
    Radky->Pridej(EditVykon, "EditVykon", "Výkon", "kW");
    Mez(LabelMaxVykon, "LabelMaxVykon");
    Radky->Pridej(EditOdvlhceni, "EditOdvlhceni", "Odvlhčení", "g/kg");
    Radky->Pridej(EditKondenzaceVody, "EditKondenzaceVody", "Kondenzace vody", "l/h");
    Okno->addLayout(Radky, 0, 0);

    // Temperatures can lie below zero and need _etReal. Humidity, capacity and condensate cannot,
    // and get _etPositiveReal.
    for (Tqrv_vcl_Edit *Edit : {EditVstupniTeplota, EditVystupniTeplota})
        NastavCislo(*Edit, 1, Tqrv_EditTypes::_etReal);
    for (Tqrv_vcl_Edit *Edit :
         {EditVstupniVlhkost, EditVystupniVlhkost, EditVykon, EditOdvlhceni, EditKondenzaceVody})
        NastavCislo(*Edit, 1, Tqrv_EditTypes::_etPositiveReal);

    // One handler serves four fields; the pointer to a method says which setter gets the value.
    // The chamber is looked up when the value changes and not here, so the handler works with the
    // chamber that Komora points to at that time. AEdit refers to the control itself, which
    // outlives this constructor.
    const auto Prepocitej = [this](Tqrv_vcl_Edit &AEdit, void (TKomoraOhrivacChladic::*ANastav)(double)) {
        AEdit.OnValueChange = [this, &AEdit, ANastav] {
            (DejVymenik().*ANastav)(AEdit.GetValueFloat());
            OnZmena();
        };
    };
    Prepocitej(*EditVstupniTeplota, &TKomoraOhrivacChladic::NastavVstupniTeplotu);
    Prepocitej(*EditVstupniVlhkost, &TKomoraOhrivacChladic::NastavVstupniVlhkost);
    Prepocitej(*EditVystupniTeplota, &TKomoraOhrivacChladic::NastavVystupniTeplotu);
    Prepocitej(*EditVykon, &TKomoraOhrivacChladic::NastavVykon);

    // These are only kept: nothing is calculated while they can be typed.
    EditVystupniVlhkost->OnValueChange = [this] {
        DejVymenik().DejProvoz().VystupniVlhkost = EditVystupniVlhkost->GetValueFloat();
    };
    EditOdvlhceni->OnValueChange = [this] {
        // Odvlhceni belongs to TKomoraVymeniku and not to the class that DejVymenik returns, hence
        // the other cast. It would throw for a chamber without it, but there Zobraz hides this
        // field and the next one.
        dynamic_cast<TKomoraVymeniku &>(*Komora).Odvlhceni = EditOdvlhceni->GetValueFloat();
    };
    EditKondenzaceVody->OnValueChange = [this] {
        dynamic_cast<TKomoraVymeniku &>(*Komora).KondenzaceVody = EditKondenzaceVody->GetValueFloat();
    };
}

TKomoraOhrivacChladic &TFrameTeplotaVzduchu::DejVymenik() const
{
    return dynamic_cast<TKomoraOhrivacChladic &>(*Komora);
}

// Joins the parts with spaces: "max.", "45" and "°C" give "max. 45 °C".
static QString DejMez(const QString &APopis, const QString &AHodnota, const QString &AJednotka)
{
    return APopis + ' ' + AHodnota + ' ' + AJednotka;
}

// Gives the text beside the capacity. A gas heater whose ZpusobRegulace is not 0 has a lower limit
// too and gets a range, such as "rozsah 12 - 45 kW"; the other chambers get "max. 45 kW".
QString TFrameTeplotaVzduchu::DejTextMaxVykonu() const
{
    // The others have whole kilowatts, but for a few small ones.
    const int Mista = dynamic_cast<const TKomoraVymeniku *>(Komora) ? 1 : -1;
    const QString Maximum = RealToText(DejVymenik().MaximalniVykon, Mista);
    const QString KW = GetLangText("TextKW_m", "kW");
    const auto *Plynovy = dynamic_cast<const TKomoraOhrivacPlynovy *>(Komora);
    if (Plynovy && Plynovy->ZpusobRegulace != 0)
        return DejMez(GetLangText("TextRozsah_m", "rozsah"),
                      RealToText(Plynovy->MinimalniVykon, Mista) + " - " + Maximum, KW);
    return DejMez(GetLangText("TextMax_m", "max."), Maximum, KW);
}

void TFrameTeplotaVzduchu::Zobraz()
{
    const TKomoraOhrivacChladic &V = DejVymenik();
    // Null for heaters that are not a TKomoraVymeniku. They have no values for condensate, and
    // their limit temperature is shown without decimals.
    const auto *Vymenik = dynamic_cast<const TKomoraVymeniku *>(Komora);
    const TPracovniBod &Provoz = V.DejProvoz();
    EditVstupniTeplota->SetValueFloat(Provoz.VstupniTeplota);
    EditVstupniVlhkost->SetValueFloat(Provoz.VstupniVlhkost);
    // The required temperature is shown and not the one reached, so that what the user typed stays
    // in the field even if the chamber falls short of it. The red colour below tells of the
    // difference.
    EditVystupniTeplota->SetValueFloat(V.DejPozadovanouVystupniTeplotu());
    EditVystupniVlhkost->SetValueFloat(Provoz.VystupniVlhkost);
    EditVykon->SetValueFloat(V.PozadovanyVykon);
    // The entering air can be typed only if the chamber allows it by
    // PriznakZapisovatVstupniHodnoty.
    for (Tqrv_vcl_Edit *Edit : {EditVstupniTeplota, EditVstupniVlhkost})
        Edit->SetReadOnly(!V.PriznakZapisovatVstupniHodnoty);
    // These are results of the calculation, and can be typed only while the user gives his own
    // values. This is what lets their handlers store them without calculating.
    for (Tqrv_vcl_Edit *Edit : {EditVystupniVlhkost, EditOdvlhceni, EditKondenzaceVody})
        Edit->SetReadOnly(!V.VlastniVypocet);

    // Water condenses only where air is cooled, so both fields are hidden for heaters. The test of
    // Vymenik comes first and also guards its use below.
    const bool Chladi = Vymenik && !V.Ohriva();
    for (Tqrv_vcl_Edit *Edit : {EditOdvlhceni, EditKondenzaceVody})
        Edit->setVisible(Chladi);
    if (Chladi) {
        EditOdvlhceni->SetValueFloat(Vymenik->Odvlhceni);
        EditKondenzaceVody->SetValueFloat(Vymenik->KondenzaceVody);
    }

    // The extreme outlet temperature is an upper limit for a heater and a lower one for a cooler:
    // "max. 40 °C", but "min. 12,5 °C".
    LabelMaxTeplota->SetCaption(
        DejMez(V.Ohriva() ? GetLangText("TextMax_m", "max.") : GetLangText("TextMin_m", "min."),
               RealToText(V.KrajniVystupniTeplota, Vymenik ? 1 : 0), GetLangText("TextstC", "°C")));
    LabelMaxVykon->SetCaption(DejTextMaxVykonu());
    // One flag colours both limits and both fields, since temperature and capacity are two ways to
    // state the same demand.
    for (Tqrv_vcl_Label *Label : {LabelMaxTeplota, LabelMaxVykon})
        NastavBarvuPopisku(*Label, !V.VymenikVyhovuje);
    for (Tqrv_vcl_Edit *Edit : {EditVystupniTeplota, EditVykon})
        NastavBarvuEditu(*Edit, !V.VymenikVyhovuje);
}

// --- Water

TFrameMediumTeplotyPrutok::TFrameMediumTeplotyPrutok()
{
    auto *Radky = new TRadky;
    Radky->Nadpis("LabelMedium", "Médium");
    Radky->Pridej(ComboMediumDruh, "ComboMediumDruh", "Druh");
    Radky->Pridej(EditMediumKoncentrace, "EditMediumKoncentrace", "Koncentrace", "%");
    Radky->Pridej(EditMediumVstupniTeplota, "EditMediumVstupniTeplota", "Vstupní teplota", "°C");
    Radky->Pridej(EditMediumVystupniTeplota, "EditMediumVystupniTeplota", "Výstupní teplota", "°C");
    Radky->Pridej(EditMediumPrutok, "EditMediumPrutok", "Průtok", "l/h");
    Radky->Pridej(EditMediumPrutokKg_S, "EditMediumPrutokKg_S", "Průtok", "kg/s");
    Radky->Pridej(EditMediumTlakovaZtrata, "EditMediumTlakovaZtrata", "Tlaková ztráta", "kPa");
    Radky->Pridej(CheckVlastniVypocet, "CheckVlastniVypocet", "Vlastní hodnoty");
    Okno->addLayout(Radky, 0, 0);

    // The handlers below take a copy of this lambda, because they run long after the constructor
    // has ended. The cast is made on each call, and throws if the chamber has no water coil.
    const auto DejVymenik = [this]() -> TKomoraVodnihoVymeniku & {
        return dynamic_cast<TKomoraVodnihoVymeniku &>(*Komora);
    };
    // The medium has to be set before Prepocitej, which would otherwise calculate with the former
    // one. OnZmena comes last, when the results are there.
    ComboMediumDruh->OnUserClick = [this, DejVymenik] {
        DejVymenik().NastavMedium(ComboMediumDruh->GetStringIndexedItemIndex());
        DejVymenik().Prepocitej();
        OnZmena();
    };
    // This lambda may capture everything by reference, as it is called only inside the
    // constructor. The handler it creates lives longer, and so copies DejVymenik and the pointer
    // to the setter.
    const auto Prepocitej = [&](Tqrv_vcl_Edit &AEdit, int APresnost,
                                void (TKomoraVodnihoVymeniku::*ANastav)(double)) {
        NastavCislo(AEdit, APresnost, Tqrv_EditTypes::_etReal);
        AEdit.OnValueChange = [this, DejVymenik, &AEdit, ANastav] {
            (DejVymenik().*ANastav)(AEdit.GetValueFloat());
            OnZmena();
        };
    };
    Prepocitej(*EditMediumKoncentrace, 0, &TKomoraVodnihoVymeniku::NastavKoncentraci);
    Prepocitej(*EditMediumVstupniTeplota, 1, &TKomoraVodnihoVymeniku::NastavVstupniTeplotuMedia);
    Prepocitej(*EditMediumVystupniTeplota, 1, &TKomoraVodnihoVymeniku::NastavVystupniTeplotuMedia);
    Prepocitej(*EditMediumPrutok, 0, &TKomoraVodnihoVymeniku::NastavPrutokMedia);

    // These are only kept: nothing is calculated while they can be typed.
    const auto Uloz = [&](Tqrv_vcl_Edit &AEdit, int APresnost,
                          double TKomoraVodnihoVymenikuHodnoty::*AHodnota) {
        NastavCislo(AEdit, APresnost, Tqrv_EditTypes::_etPositiveReal);
        AEdit.OnValueChange = [DejVymenik, &AEdit, AHodnota] {
            // Negative input is stored as 0. The pointer to a member selects the field, so the two
            // values share one handler.
            DejVymenik().*AHodnota = std::max(AEdit.GetValueFloat(), 0.0);
        };
    };
    Uloz(*EditMediumPrutokKg_S, 2, &TKomoraVodnihoVymenikuHodnoty::MediumPrutokKg_S);
    Uloz(*EditMediumTlakovaZtrata, 1, &TKomoraVodnihoVymenikuHodnoty::MediumTlakovaZtrata);
    CheckVlastniVypocet->OnUserClick = [this, DejVymenik] {
        // The flag also decides in Zobraz whether the flow and the pressure loss can be typed.
        DejVymenik().NastavVlastniVypocet(CheckVlastniVypocet->isChecked());
        OnZmena();
    };
}

void TFrameMediumTeplotyPrutok::Zobraz()
{
    const auto &V = dynamic_cast<const TKomoraVodnihoVymeniku &>(*Komora);
    NastavComboMediumVody(*ComboMediumDruh, V.MediumID, V.MediumNazev);
    EditMediumKoncentrace->SetValueFloat(V.MediumKoncentrace);
    // Pure water has no concentration to set, so the field is locked for it.
    EditMediumKoncentrace->SetReadOnly(V.MediumID == "WATER");
    EditMediumVstupniTeplota->SetValueFloat(V.MediumVstupniTeplota);
    EditMediumVystupniTeplota->SetValueFloat(V.MediumVystupniTeplota);
    EditMediumPrutok->SetValueFloat(V.MediumPrutok);
    EditMediumPrutokKg_S->SetValueFloat(V.MediumPrutokKg_S);
    EditMediumTlakovaZtrata->SetValueFloat(V.MediumTlakovaZtrata);
    // The three fields open together but act differently: the flow in l/h goes through
    // NastavPrutokMedia and OnZmena, while kg/s and the pressure loss are just stored.
    for (Tqrv_vcl_Edit *Edit : {EditMediumPrutok, EditMediumPrutokKg_S, EditMediumTlakovaZtrata})
        Edit->SetReadOnly(!V.VlastniVypocet);
    CheckVlastniVypocet->setChecked(V.VlastniVypocet);
}

// --- Refrigerant

TFramePrimyVyparnikChladivo::TFramePrimyVyparnikChladivo()
{
    auto *Radky = new TRadky;
    Radky->Nadpis("LabelChladivo", "Chladivo");
    Radky->Pridej(ComboMedium, "ComboMedium", "Typ");
    Radky->Pridej(EditMediumVyparovaciTeplota, "EditMediumVyparovaciTeplota", "Vypařovací teplota", "°C");
    Okno->addLayout(Radky, 0, 0);

    NastavCislo(*EditMediumVyparovaciTeplota, 1, Tqrv_EditTypes::_etReal);
    const auto DejVyparnik = [this]() -> TKomoraChladicPrimyVyparnik & {
        return dynamic_cast<TKomoraChladicPrimyVyparnik &>(*Komora);
    };
    // The same order as for water: the refrigerant first, then the calculation with it, then the
    // notice to the dialog.
    ComboMedium->OnUserClick = [this, DejVyparnik] {
        DejVyparnik().NastavMedium(ComboMedium->GetStringIndexedItemIndex());
        DejVyparnik().Prepocitej();
        OnZmena();
    };
    EditMediumVyparovaciTeplota->OnValueChange = [this, DejVyparnik] {
        DejVyparnik().NastavVyparovaciTeplotu(EditMediumVyparovaciTeplota->GetValueFloat());
        OnZmena();
    };
}

void TFramePrimyVyparnikChladivo::Zobraz()
{
    const auto &V = dynamic_cast<const TKomoraChladicPrimyVyparnik &>(*Komora);
    NastavComboChladivo(*ComboMedium, V.MediumID, V.MediumNazev);
    EditMediumVyparovaciTeplota->SetValueFloat(V.MediumVyparovaciTeplota);
}

// --- Coolers

TFrameChladic::TFrameChladic()
{
    auto *Radky = new TRadky;
    Radky->Pridej(ComboTlakovaRezerva, "ComboTlakovaRezerva", "Tlaková rezerva na kondenzaci vody", "%");
    // The percentage itself serves as the index of the item, so the handler can store the index as
    // the reserve: choosing "20" gives 20.
    for (const int Procent : {0, 20})
        ComboTlakovaRezerva->AddIndexed(QString::number(Procent), Procent);
    LabelVypocetVysledek = new Tqrv_vcl_Label;
    LabelVypocetVysledek->setObjectName("LabelVypocetVysledek");
    LabelVypocetVysledek->setWordWrap(true);
    Radky->addWidget(LabelVypocetVysledek, Radky->rowCount(), 0, 1, -1);
    Okno->addLayout(Radky, 0, 0);

    ComboTlakovaRezerva->OnUserClick = [this] {
        Komora->TlakovaRezerva = ComboTlakovaRezerva->GetIndexedItemIndex();
        // Calculated again after the reserve has changed, so that the working point does not keep
        // the former one.
        Komora->SpoctiPracovniBod();
        OnZmena();
    };
}

void TFrameChladic::Zobraz()
{
    const auto &V = dynamic_cast<const TKomoraVymeniku &>(*Komora);
    // The reserve is a real number and the index a whole one. Rounding finds the item even for
    // 19,9999, where cutting off would look for 19.
    ComboTlakovaRezerva->SetIndexedItemIndex(int(std::nearbyint(V.TlakovaRezerva)));
    // A negative result means that the calculation failed; the label is hidden otherwise.
    LabelVypocetVysledek->setVisible(V.VypocetVysledek < 0);
    LabelVypocetVysledek->SetCaption(V.DejTextVysledekVypoctu());
    LabelVypocetVysledek->setToolTip(V.DejTextVysledekVypoctu());
}
