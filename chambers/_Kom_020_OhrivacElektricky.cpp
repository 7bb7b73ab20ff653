/*
 * Edits an electric heater on top of the window it shares with the gas heater. Voltage and input
 * power are shown for reading only, because they come from the unit. The two checkboxes call
 * setters of the unit inside Uprav, and NastavParametry shows the outcome, along with a
 * description if there is one.
 */
#include "_Kom_020_OhrivacElektricky.h"

#include "qrv_LangVersions.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"

TFKomoraOhrivacElektricky::TFKomoraOhrivacElektricky()
{
    setWindowTitle("Ohřívač elektrický");
    auto *Radky = new TRadky;
    Radky->Nadpis("LabelElektrickeParametry", "Elektrické parametry");
    Radky->Pridej(EditJmenoviteNapeti, "EditJmenoviteNapeti", "Jmenovité napětí")->SetReadOnly(true);
    Radky->Pridej(EditJmenovityPrikon, "EditJmenovityPrikon", "Jmenovitý příkon", "kW")->SetReadOnly(true);
    Radky->Pridej(CheckVcetneVykonovychPrvku, "CheckVcetneVykonovychPrvku",
                  "včetně vestavěných výkonových prvků");
    Radky->Pridej(CheckPouzeStandardni, "CheckPouzeStandardni", "Použít pouze standardní typy");
    Uprostred->addLayout(Radky);
    Radky = new TRadky;
    TRadky *Popis = Radky->PridejPanel(PanelPopis, "PanelPopis");
    Popis->Nadpis("LabelPopisNadpis", "Popis");
    LabelPopis = new Tqrv_vcl_Label;
    LabelPopis->setObjectName("LabelPopis");
    LabelPopis->setWordWrap(true);
    // The row count is read before the label is added, so it names the next free row below the
    // heading. A column span of -1 stretches the label to the right edge.
    Popis->addWidget(LabelPopis, Popis->rowCount(), 0, 1, -1);
    Uprostred->addLayout(Radky);
    PridejStrany();

    CheckVcetneVykonovychPrvku->OnUserClick = [this] {
        Uprav([&] { Komora->NastavVykonovePrvky(CheckVcetneVykonovychPrvku->isChecked()); });
    };
    CheckPouzeStandardni->OnUserClick = [this] {
        Uprav([&] { Komora->NastavPouzeStandardniTypy(CheckPouzeStandardni->isChecked()); });
    };
}

void TFKomoraOhrivacElektricky::NastavParametry()
{
    TFKomora::NastavParametry();
    // This checkbox belongs to the base window; here its text is made to speak of a heater.
    CheckNastavovatOptimalniVymenik->setText(
        GetLangText("TextZvolitOptimalniOhrivac", "Zvolit vždy optimální ohřívač"));
    EditJmenoviteNapeti->SetText(Komora->JmenoviteNapeti);
    EditJmenovityPrikon->SetText(Komora->DejTextPrikonu());
    CheckVcetneVykonovychPrvku->setChecked(Komora->VcetneVestavenychVykonovychPrvku);
    CheckPouzeStandardni->setChecked(Komora->PouzitPouzeStandardniTypy);
    LabelPopis->SetCaption(Komora->Popis);
    // An empty description hides the whole panel, so the heading does not stand alone.
    PanelPopis->setVisible(!Komora->Popis.isEmpty());
}
