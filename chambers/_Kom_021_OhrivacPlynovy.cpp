/*
 * Edits a gas heater: its way of regulation and the transition pieces on its left and right. Both
 * combo boxes are filled from one list of type IDs that the unit supplies, in which a dash stands
 * for no piece. A choice goes to the unit inside Uprav, and NastavParametry rebuilds the boxes
 * from the unit.
 */
#include "_Kom_021_OhrivacPlynovy.h"

#include "Datafile.h"
#include "qrv_LangVersions.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"

static const QString BezPrechodu = "-"; // as the catalogue writes it

TFKomoraOhrivacPlynovy::TFKomoraOhrivacPlynovy()
{
    setWindowTitle("Ohřívač plynový");
    auto *Radky = new TRadky;
    Radky->Nadpis("LabelZpusobRegulace", "Způsob regulace");
    TRadky *Regulace = Radky->PridejPanel(PanelZpusobRegulace, "PanelZpusobRegulace");
    Regulace->Pridej(RadioButtonNew1, "RadioButtonNew1", "skoková + plynulá");
    Regulace->Pridej(RadioButtonNew2, "RadioButtonNew2", "plynulá");
    Uprostred->addLayout(Radky);
    Radky = new TRadky;
    TRadky *Prechody = Radky->PridejPanel(PanelPrechody, "PanelPrechody");
    Prechody->Nadpis("LabelPrechody", "Přechody na standardní rozměr");
    Prechody->Pridej(ComboPrechodLevy, "ComboPrechodLevy", "vlevo");
    Prechody->Pridej(ComboPrechodPravy, "ComboPrechodPravy", "vpravo");
    Uprostred->addLayout(Radky);
    Uprostred->addStretch(1);
    PridejFrame(FrameNastaveniVzduchu, Vpravo);

    RadioButtonNew1->OnUserClick = RadioButtonNew2->OnUserClick = [this] {
        Uprav([&] {
            // The index follows the order in which the buttons were added: 0 is stepped and
            // continuous, 1 is continuous alone.
            Komora->ZpusobRegulace = PanelZpusobRegulace->GetRadioItemIndex();
            Komora->Prepocitej();
        });
    };
    // Serves both boxes. APrechod points to a member, so Komora is looked up at the click and not
    // while the window is being built. The inner lambda copies ACombo and APrechod, since the
    // parameters are gone by then.
    const auto Zvol = [this](Tqrv_vcl_ComboBox *ACombo,
                             std::unique_ptr<TKomoraPrechod> TKomoraOhrivacPlynovy::*APrechod) {
        ACombo->OnUserClick = [this, ACombo, APrechod] {
            Uprav([&] { Komora->ZvolPrechod(*(Komora->*APrechod), ACombo->GetStringIndexedItemIndex()); });
        };
    };
    Zvol(ComboPrechodLevy, &TKomoraOhrivacPlynovy::Prechod1);
    Zvol(ComboPrechodPravy, &TKomoraOhrivacPlynovy::Prechod2);
}

// Each row shows the type's text but is keyed by its ID, which the click handler passes on. IDs
// with an empty TYP get no row. When no piece is fitted, the dash is selected, whatever TypID
// holds.
static void NastavComboPrechodu(Tqrv_vcl_ComboBox &ACombo, const TKomoraPrechod &APrechod,
                                const QStringList &ATypy)
{
    ACombo.clear();
    for (const QString &ID : ATypy)
        if (const QString Typ = ID == BezPrechodu ? GetLangText("TextNeni_m", "není")
                                                  : APrechod.DataElementu->GetValue(ID, "TYP");
            !Typ.isEmpty())
            ACombo.AddIndexed(ExpandTextTemplates(Typ), ID);
    ACombo.SetStringIndexedItemIndex(APrechod.ElementOsazen ? APrechod.TypID : BezPrechodu);
}

void TFKomoraOhrivacPlynovy::NastavParametry()
{
    TFKomora::NastavParametry();
    PanelZpusobRegulace->SetRadioItemIndex(Komora->ZpusobRegulace);
    const QStringList Typy = Komora->DejSeznamPrechodu();
    // A list with a single entry leaves nothing to choose, so the panel shows from two entries on.
    PanelPrechody->setVisible(Typy.size() > 1);
    NastavComboPrechodu(*ComboPrechodLevy, *Komora->Prechod1, Typy);
    NastavComboPrechodu(*ComboPrechodPravy, *Komora->Prechod2, Typy);
}
