/*
 * Lets the user pick the Ecodesign stage a device has to meet and shows its values beside the
 * limits of 2016 and 2018. The form works on a copy of the device: a click on a stage writes it
 * into the copy, recalculates the copy and fills the controls from it again. The rows of the grid
 * come from DejRadky, as label, unit, decimals, value and optional limits. After OK the copy is
 * assigned to the caller's device; otherwise it is dropped.
 */
#include "_CertifikaceEcodesign.h"

#include "Cursor.h"
#include "qrv_AliGrid.h"
#include "qrv_GroupBox.h"
#include "qrv_LangVersions.h"
#include "qrv_RichEdit.h"
#include "qrv_StringBaseUtils.h"
#include "RadioNew.h"
#include "Zarizeni.h"

#include <QHBoxLayout>

// The order is that of the grid's columns. PocetSloupcu must stay last, as it serves as their
// count, and the columns from SloupecZarizeni on hold numbers and are aligned to the right.
enum { SloupecPopis, SloupecJednotka, SloupecZarizeni, Sloupec2016, Sloupec2018, PocetSloupcu };

// A layout gives no room to a hidden widget unless its size policy says so. Without this the form
// would change its size whenever the grid comes or goes.
static void PonechMisto(QWidget &AControl) // also while it is hidden
{
    // sizePolicy returns a copy, so the change has no effect until it is set back.
    QSizePolicy Policy = AControl.sizePolicy();
    Policy.setRetainSizeWhenHidden(true);
    AControl.setSizePolicy(Policy);
}

// The device is held by reference and written to by the clicks, so it must outlive the form.
TFCertifikaceEcodesign::TFCertifikaceEcodesign(TZarizeni &AZarizeni) : Zarizeni(AZarizeni)
{
    setWindowTitle("Ecodesign");
    GroupEcodesign = new Tqrv_GroupBox;
    GroupEcodesign->setObjectName("GroupEcodesign");
    GroupEcodesign->setTitle("Požadovaná ErP");
    auto *Stupne = new QHBoxLayout(GroupEcodesign);
    // The tags 0, 1 and 2 follow the order of the calls below and are stored in the device as the
    // wanted stage: none, 2016, 2018. A button put in between would change the meaning of the
    // stored numbers.
    int Tag = 0;
    const auto PridejStupen = [&](Tqrv_vcl_RadioButton *&ARadio, const char *AName, const QString &ACaption) {
        ARadio = new Tqrv_vcl_RadioButton;
        ARadio->setObjectName(AName);
        ARadio->setText(ACaption);
        ARadio->Tag = Tag++;
        // Captures only this, because the locals that the outer lambda refers to are gone once the
        // constructor ends.
        ARadio->OnUserClick = [this] { ZmenPozadavek(GroupEcodesign->GetTagRadioItemIndex()); };
        Stupne->addWidget(ARadio);
    };
    PridejStupen(RadioEcodesignNepozadovano, "RadioEcodesignNepozadovano", "&není požadováno");
    PridejStupen(RadioEcodesign2016, "RadioEcodesign2016", "ErP 201&6");
    PridejStupen(RadioEcodesign2018, "RadioEcodesign2018", "ErP 201&8");
    Okno->addWidget(GroupEcodesign, 0, 0);

    GridHodnoty = new Tqrv_StringAlignGrid;
    GridHodnoty->setObjectName("GridHodnoty");
    GridHodnoty->SetFixedCols(0);
    GridHodnoty->SetColCount(PocetSloupcu);
    GridHodnoty->SetDefaultRowHeight(20);
    // The header is taller than the other rows because its limit headings have a second part after
    // a "\r".
    GridHodnoty->SetRowHeight(0, 33);
    GridHodnoty->SetOption(goRangeSelect, false);
    GridHodnoty->SelectedDrawing = false;
    TFont Hlavicka = GridHodnoty->GetFontFixed();
    Hlavicka.Color = clBlue;
    Hlavicka.Style = fsBold;
    GridHodnoty->FontRowFixed.Set(0, Hlavicka);
    GridHodnoty->SetColWidth(SloupecPopis, 230);
    for (int I = SloupecJednotka; I < PocetSloupcu; ++I)
        GridHodnoty->SetColWidth(I, 70);
    for (int I = SloupecZarizeni; I < PocetSloupcu; ++I)
        GridHodnoty->AlignCol.Set(I, Tqrv_MyAlign::alRight);
    PonechMisto(*GridHodnoty);
    Okno->addWidget(GridHodnoty, 1, 0);

    MemoHlaseni = new Tqrv_RichEdit;
    MemoHlaseni->setObjectName("MemoHlaseni");
    MemoHlaseni->SetReadOnly(true);
    MemoHlaseni->setTabChangesFocus(true);
    MemoHlaseni->setFixedHeight(56);
    Okno->addWidget(MemoHlaseni, 2, 0);
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);

    // Must come before the size is taken, as it sets the number of rows. The size can then stay
    // fixed, since DejRadky gives the same 18 rows for any device and stage.
    NastavParametry();
    GridHodnoty->setFixedSize(GridHodnoty->CalcTotalWidth(), GridHodnoty->CalcTotalHeight());
    for (Tqrv_vcl_RadioButton *Radio : {RadioEcodesignNepozadovano, RadioEcodesign2016, RadioEcodesign2018})
        if (Radio->isChecked())
            Radio->setFocus();
}

// Brings the controls in line with the device. It runs at the start, after a click on a stage and
// after a change of language, so it must be able to run repeatedly.
void TFCertifikaceEcodesign::NastavParametry()
{
    GroupEcodesign->SetTagRadioItemIndex(Zarizeni.CertifikaceEcodesignPozadovane);
    GridHodnoty->setVisible(Zarizeni.ProvedeniCertifikovaneEcodesign->JeZvoleno());
    // The grid is filled even while it is hidden; the constructor needs its contents to work out
    // the size.
    NastavGrid();
    QStringList Hlaseni;
    const Tqrv_StringList &Radky = Zarizeni.CertifikaceEcodesignParametry->EcoDesignHlaseni;
    for (int I = 0; I < Radky.Count(); ++I)
        Hlaseni += Radky.GetStringAt(I);
    MemoHlaseni->setPlainText(Hlaseni.join('\n'));
}

namespace {

// The default verdict is true, so a limit without a verdict never colours its cell.
struct TLimit {
    double Hodnota = 0;
    bool Vyhovuje = true;
};

// Desetin holds for the value and for both of its limits.
struct TRadek {
    QString Popis;
    QString Jednotka;
    int Desetin;
    double Hodnota;
    std::optional<std::pair<TLimit, TLimit>> Limity = {}; // 2016 and 2018
};

} // namespace

// Gives the rows in the order in which they are shown. Both evaluations and both branches of the
// record must exist, because they are dereferenced straight away.
static std::vector<TRadek> DejRadky(const TCertifikaceEcodesign &AZaznam)
{
    const TEcodesign_Hodnoceni &H16 = *AZaznam.Hodnoceni_2016, &H18 = *AZaznam.Hodnoceni_2018;
    const TEcodesign_ParametryVetve &P = *AZaznam.ParametryPrivod, &O = *AZaznam.ParametryOdvod;
    // Pointers to members let one call read the same field from both evaluations. The pair is 2016
    // first, then 2018, and NastavGrid unpacks it in that order.
    const auto Limity = [&](double TEcodesign_HodnoceniHodnoty::*ALimit,
                            bool TEcodesign_HodnoceniHodnoty::*AVyhovuje) {
        return std::pair(TLimit{H16.*ALimit, H16.*AVyhovuje}, TLimit{H18.*ALimit, H18.*AVyhovuje});
    };
    // For fields that have a number for each stage but no verdict.
    const auto BezVerdiktu = [&](double TEcodesign_HodnoceniHodnoty::*ALimit) {
        return std::pair(TLimit{H16.*ALimit}, TLimit{H18.*ALimit});
    };
    using H = TEcodesign_HodnoceniHodnoty;
    const QString SFP = "W/(m³/s)";
    // The bonus and the filter correction are read from the evaluations only, so their value for
    // the device is a fixed 0. The pressure losses of the filters lose their sign: -80 is shown as
    // 80.
    return {
        {GetLangText("TextEcodesign_SFP", "SFP"), SFP, 0, AZaznam.Jednotka_SFP,
         Limity(&H::SFP_Limit, &H::VyhovujeSFP)},
        {GetLangText("TextEcodesign_UcinnostRekuperace", "Účinnost rekuperace"), "%", 1,
         AZaznam.UcinnostRekuperace,
         Limity(&H::RekuperatorPozadovanaMinimalniUcinnost, &H::VyhovujeUcinnostRekuperace)},
        {GetLangText("TextEcodesign_UcinnostVentilatoruPrivod", "Účinnost ventilátoru přívod"), "%", 1,
         P.VentilatorUcinnost,
         Limity(&H::VentilatorPrivodPozadovanaMinimalniUcinnost, &H::VyhovujeUcinnostVentilatoruPrivod)},
        {GetLangText("TextEcodesign_UcinnostVentilatoruOdvod", "Účinnost ventilátoru odvod"), "%", 1,
         O.VentilatorUcinnost,
         Limity(&H::VentilatorOdvodPozadovanaMinimalniUcinnost, &H::VyhovujeUcinnostVentilatoruOdvod)},
        {GetLangText("TextEcodesign_BonusUcinnost", "Bonus účinnost"), SFP, 0, 0,
         BezVerdiktu(&H::BonusUcinnost)},
        {GetLangText("TextEcodesign_KorekceFiltry", "Korekce filtry"), SFP, 0, 0,
         BezVerdiktu(&H::KorekceFiltry)},
        {GetLangText("TextEcodesign_SFPPrivod", "SFP přívod"), SFP, 0, P.SFP},
        {GetLangText("TextEcodesign_SFPOdvod", "SFP odvod"), SFP, 0, O.SFP},
        {GetLangText("TextEcodesign_InterniZtrataPrivod", "Interní tlaková ztráta přívod"), "Pa", 0,
         P.CelkovaTlakovaZtrata},
        {GetLangText("TextEcodesign_InterniZtrataOdvod", "Interní tlaková ztráta odvod"), "Pa", 0,
         O.CelkovaTlakovaZtrata},
        {GetLangText("TextEcodesign_ZtrataRekuperatoruPrivod", "Tlaková ztráta rekuperátoru přívod"), "Pa", 0,
         P.RekuperatorTlakovaZtrata},
        {GetLangText("TextEcodesign_ZtrataRekuperatoruOdvod", "Tlaková ztráta rekuperátoru odvod"), "Pa", 0,
         O.RekuperatorTlakovaZtrata},
        {GetLangText("TextEcodesign_ZtrataFiltruPrivod", "Tlaková ztráta filtru přívod"), "Pa", 0,
         std::abs(P.FiltrTlakovaZtrata)},
        {GetLangText("TextEcodesign_ZtrataFiltruOdvod", "Tlaková ztráta filtru odvod"), "Pa", 0,
         std::abs(O.FiltrTlakovaZtrata)},
        {GetLangText("TextEcodesign_ZtrataVentilatoruPrivod", "Tlaková ztráta ventilátoru přívod"), "Pa", 0,
         P.VentilatorTlakovaZtrata},
        {GetLangText("TextEcodesign_ZtrataVentilatoruOdvod", "Tlaková ztráta ventilátoru odvod"), "Pa", 0,
         O.VentilatorTlakovaZtrata},
        {GetLangText("TextEcodesign_PrikonVentilatoruPrivod", "Příkon ventilátoru přívod"), "kW", 2,
         P.VentilatorPrikon},
        {GetLangText("TextEcodesign_PrikonVentilatoruOdvod", "Příkon ventilátoru odvod"), "kW", 2,
         O.VentilatorPrikon},
    };
}

void TFCertifikaceEcodesign::NastavGrid()
{
    Tqrv_StringAlignGrid &G = *GridHodnoty;
    const QString Limit = "\r" + GetLangText("TextLimit", "Limit");
    G.SetCell(SloupecZarizeni, 0, GetLangText("TextZarizeni", "Zařízení"));
    G.SetCell(Sloupec2016, 0, "ErP 2016" + Limit);
    G.SetCell(Sloupec2018, 0, "ErP 2018" + Limit);
    const std::vector<TRadek> Radky = DejRadky(*Zarizeni.CertifikaceEcodesignParametry);
    G.SetRowCount(int(Radky.size()) + 1);
    for (int I = 0; I < int(Radky.size()); ++I) {
        const TRadek &Radek = Radky[I];
        const auto Zapis = [&](int ASloupec, const TLimit &ALimit) {
            G.SetCell(ASloupec, I + 1, Radek.Limity ? RealToText(ALimit.Hodnota, Radek.Desetin) : QString());
            // White is set as well as red, because the grid is filled again after each
            // recalculation and a cell could still be red from the time before.
            G.ColorCell.Set({ASloupec, I + 1}, ALimit.Vyhovuje ? clWhite : RGB(255, 136, 136));
        };
        G.SetCell(SloupecPopis, I + 1, Radek.Popis);
        G.SetCell(SloupecJednotka, I + 1, Radek.Jednotka);
        G.SetCell(SloupecZarizeni, I + 1, RealToText(Radek.Hodnota, Radek.Desetin));
        // A row without limits gets two default ones. Their verdict is true, so the cells turn
        // white, and Zapis looks at Radek.Limity and writes an empty text instead of their 0.
        const auto [L16, L18] = Radek.Limity.value_or(std::pair<TLimit, TLimit>());
        Zapis(Sloupec2016, L16);
        Zapis(Sloupec2018, L18);
    }
}

// The order matters: the stage and the request must be in the device before it is recalculated,
// and the controls can only then show the result.
void TFCertifikaceEcodesign::ZmenPozadavek(int AStupen)
{
    const THourglass Hourglass;
    Zarizeni.CertifikaceEcodesignPozadovane = AStupen;
    // Stage 0 withdraws the request, 1 and 2 make it.
    Zarizeni.ProvedeniCertifikovaneEcodesign->NastavUzivatelPozaduje(AStupen > 0);
    Zarizeni.SpoctiCertifikaciEcodesign();
    NastavParametry();
}

bool ZobrazCertifikaciEcodesign(TZarizeni &AZarizeni)
{
    // The clicks change and recalculate only this copy, so going back needs no undoing. The copy
    // is declared outside the condition because the form refers to it while it is open.
    const auto Kopie = CreateCopy(&AZarizeni, AZarizeni.Owner);
    if (Tqrv_Form::Create<TFCertifikaceEcodesign>(*Kopie)->ShowModal() != mrOk)
        return false;
    AZarizeni.Assign(Kopie.get());
    return true;
}
