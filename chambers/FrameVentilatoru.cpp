/*
 * Builds and refreshes two dialog parts for fan chambers, the motor values and the pressure chart.
 * A constructor creates the controls once, and Zobraz then copies the present state of the chamber
 * into them. User input comes in through the check box of the frequency converter, whose handler
 * changes the chamber before it calls OnZmena. The chart part has two views for one place: curves
 * drawn in GrafTlak, or a picture from the functions for ZA fans.
 */
#include "FrameVentilatoru.h"

#include "Datafile.h"
#include "Kom_001_Ventilator.h"
#include "OvladaceKomor.h"
#include "qrv_LangVersions.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Image.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"

#include <QVBoxLayout>

// AKomora must not be null. The cast to a reference throws std::bad_cast for another kind of
// chamber, so a wrong pairing of frame and chamber shows at once.
static TKomoraVentilator &DejVentilator(TKomora *AKomora)
{
    return dynamic_cast<TKomoraVentilator &>(*AKomora);
}

// --- Motor

TFrameVentilatorMotorUcinnost::TFrameVentilatorMotorUcinnost()
{
    auto *Radky = new TRadky;
    NastavJenKeCteni(
        *Radky->Pridej(EditSkutecnyPrikon, "EditSkutecnyPrikon", "Příkon motoru v prac. bodě", "kW"));
    // The output has a panel of its own, so that Zobraz can hide the whole row for fans whose
    // shaft output is not known.
    NastavJenKeCteni(
        *Radky->PridejPanel(PanelVykonMotoru, "PanelVykonMotoru")
             ->Pridej(EditSkutecnyVykon, "EditSkutecnyVykon", "Výkon motoru v prac. bodě", "kW"));
    NastavJenKeCteni(*Radky->Pridej(EditKryti, "EditKryti", "Krytí"));
    NastavJenKeCteni(*Radky->Pridej(EditDoporuceneJisteni, "EditDoporuceneJisteni", "Doporučené jištění"));
    Radky->PridejPanel(PanelFrekvencniMenic, "PanelFrekvencniMenic")
        ->Pridej(CheckFrekvencniMenidVDodavce, "CheckFrekvencniMenidVDodavce",
                 "frekvenční měnič součást dodávky");
    Okno->addLayout(Radky, 0, 0);
    for (Tqrv_vcl_Edit *Edit : {EditSkutecnyPrikon, EditSkutecnyVykon})
        Edit->EditPrecision = PresnostVykonu;

    CheckFrekvencniMenidVDodavce->OnUserClick = [this] {
        // This has to come before NastavParametry, which reads whether the regulator is fitted and
        // then either looks up its type or clears it.
        DejVentilator(Komora).RegulatorOtacek->NastavOsazeno(CheckFrekvencniMenidVDodavce->isChecked());
        Komora->NastavParametry(); // its type follows from that of the fan
        OnZmena();
    };
}

void TFrameVentilatorMotorUcinnost::Zobraz()
{
    const TKomoraVentilator &V = DejVentilator(Komora);
    EditSkutecnyPrikon->SetValueFloat(V.ZimniProvozHluk->SkutecnyPrikon);
    EditSkutecnyVykon->SetValueFloat(V.ZimniProvozHluk->SkutecnyVykon);
    EditKryti->SetText(V.MotorKryti);
    EditDoporuceneJisteni->SetText(V.DoporuceneJisteni);
    CheckFrekvencniMenidVDodavce->setChecked(V.RegulatorOtacek->ElementOsazen);

    // These come with electronics of their own, and their shaft is not known.
    const bool SElektronikou = V.DataElementu && V.DataElementu->GetValue(V.TypID, "DLL_RADA") == "BR_39";
    // Without a catalogue table SElektronikou is false, so both panels stay visible.
    PanelVykonMotoru->setVisible(!SElektronikou);
    PanelFrekvencniMenic->setVisible(!SElektronikou);
}

// --- Chart

static std::optional<TTlakVentilatoru> DejKrivkyOtacek(const TKomoraVentilator &AVentilator)
{
    const std::vector<double> Frekvence = AVentilator.DejMozneFrekvenceVentilatoru();
    if (Frekvence.empty())
        return {};
    // back() is taken as the highest speed, so the frequencies must come in ascending order.
    // VytvorFunkci keeps a reference to the fan, so the result must not outlive the chamber. Flow
    // and pressure stay 0 here; Zobraz fills them in.
    return TTlakVentilatoru{.Otacky = AVentilator.Otacky,
                            .JineOtacky = Frekvence,
                            .NejvyssiOtacky = Frekvence.back(),
                            .VytvorFunkci = [&AVentilator](double AOtacky) {
                                auto Funkce = Create<TKrivka>();
                                AVentilator.VytvorFunkciTlakuVentilatoru(*Funkce, AVentilator.TypID, AOtacky);
                                return Funkce;
                            }};
}

TFrameVentilatorGraf::TFrameVentilatorGraf() : DejKrivky(DejKrivkyOtacek)
{
    constexpr QSize Velikost = {420, 276}; // in the proportion of the library's pictures
    GrafTlak = new TGrafTlaku;
    GrafTlak->setObjectName("GrafTlak");
    GrafTlak->setMinimumSize(Velikost);
    Okno->addWidget(GrafTlak, 0, 0);

    PanelGrafZA = new Tqrv_vcl_Panel;
    PanelGrafZA->setObjectName("PanelGrafZA");
    PanelGrafZA->setMinimumSize(Velikost);
    auto *Radky = new QVBoxLayout(PanelGrafZA);
    Radky->setContentsMargins(0, 0, 0, 0);
    Radky->addWidget(ImageGrafZA = new Tqrv_vcl_Image);
    ImageGrafZA->setObjectName("ImageGrafZA");
    // The size of the picture must not drive the layout: the minimum size of the panel does, and
    // the picture is fitted into it.
    ImageGrafZA->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Ignored);
    ImageGrafZA->Center = ImageGrafZA->Stretch = ImageGrafZA->Proportional = true;
    Radky->addWidget(LabelNevyhovujeZA = new Tqrv_vcl_Label);
    LabelNevyhovujeZA->setObjectName("LabelNevyhovujeZA");
    LabelNevyhovujeZA->setAlignment(Qt::AlignCenter);
    NastavBarvuPopisku(*LabelNevyhovujeZA, /*AVarovani=*/true);
    // The panel lies in the same cell as GrafTlak. Zobraz makes exactly one of them visible.
    Okno->addWidget(PanelGrafZA, 0, 0);
}

void TFrameVentilatorGraf::Zobraz()
{
    const TKomoraVentilator &V = DejVentilator(Komora);
    const bool ZA = V.JeVentilatorZA();
    GrafTlak->setVisible(!ZA);
    PanelGrafZA->setVisible(ZA);
    if (ZA)
        return ZobrazZA(V);

    std::optional<TTlakVentilatoru> Tlak = DejKrivky(V);
    const auto Bod = V.DejBodVetve();
    // Curves without a working point, or the reverse, make no chart. Clearing it keeps the curves
    // of an earlier state from staying on the screen.
    if (!Tlak || !Bod) {
        GrafTlak->Clear();
        return;
    }
    Tlak->Prutok = Bod->PrutokVzduchu;
    Tlak->Tlak = Bod->CelkovaTlakovaZtrata;
    GrafTlak->Zobraz(*Tlak);
}

void TFrameVentilatorGraf::ZobrazZA(const TKomoraVentilator &AVentilator)
{
    const TDotazVentilatoruZA Novy = AVentilator.DejDotazVentilatoruZA();
    const bool Vyhovuje = VyberVentilatorZA(Novy).has_value(); // asked already, so this costs nothing
    ImageGrafZA->setVisible(Vyhovuje);
    LabelNevyhovujeZA->setVisible(!Vyhovuje);
    LabelNevyhovujeZA->SetCaption(AVentilator.JeOdmitnut()
                                      ? GetLangText("TextVentilatorNeniSchopenSplnitPozadovaneParametry",
                                                    "Ventilátor není schopen splnit požadované parametry !")
                                      : GetLangText("TextVypocetVentilatoruNeodpovida",
                                                    "Výpočet neodpovídá, nebo už ventilátor nezná."));
    // An equal query has the same picture, which is still in the control. Dotaz is left alone
    // while the fan does not suit, so going back to the former values shows that picture again
    // without drawing it anew.
    if (!Vyhovuje || Dotaz == Novy)
        return;
    ImageGrafZA->SetPicture(DejGrafVentilatoruZA(Novy));
    Dotaz = Novy;
}
