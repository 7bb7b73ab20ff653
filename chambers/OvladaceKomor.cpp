/*
 * Fills controls that several dialogs show alike, from the data of an accessory, chamber, fan or
 * table. The functions keep no state: a list is cleared, filled and, except for the speeds, set to
 * the present value, so they can be called after each change. Most entries carry a key by which
 * the caller reads the choice back. Openings have none and are found by their position, so filling
 * and reading need the same list.
 */
#include "OvladaceKomor.h"

#include "Datafile.h"
#include "Jednotky.h"
#include "KomorySeStenami.h"
#include "Kontext.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "Rady.h"
#include "Ventilatory.h"

// --- Accessories

static QString DejTextCeny(const TElement &AElement)
{
    return AElement.CenaNaDotaz ? GetLangText("TextNaDotaz_m", "na dotaz")
                                : FormatujCislo(AElement.CenaCelkem);
}

// AElement may be null, which counts as not fitted and not optional: the check box is cleared and
// disabled, the edits are emptied and so is the list of types. Controls that a dialog does not
// have stay null and are skipped.
void NastavOvladaceElementu(const TOvladaceElementu &AOvladace, const TElement *AElement,
                            const TPozadovaneParametryElementu &APozadovaneParametry)
{
    const bool Osazen = AElement && AElement->ElementOsazen;
    const bool Volitelny = AElement && AElement->ElementVolitelny();
    if (AOvladace.CheckOsazeno) {
        AOvladace.CheckOsazeno->setChecked(Osazen);
        // Two conditions have to meet: the accessory itself must be optional and the dialog must
        // allow the change.
        AOvladace.CheckOsazeno->setEnabled(Volitelny && AOvladace.CheckPovolen);
    }
    if (AOvladace.EditTyp)
        AOvladace.EditTyp->SetText(Osazen ? ExpandTextTemplates(AElement->Typ) : QString());
    if (AOvladace.EditCena)
        AOvladace.EditCena->SetText(Osazen ? DejTextCeny(*AElement) : QString());
    if (AOvladace.EditMnozstvi) {
        if (Osazen)
            AOvladace.EditMnozstvi->SetValueFloat(AElement->Mnozstvi);
        else
            AOvladace.EditMnozstvi->SetText({});
    }

    Tqrv_vcl_ComboBox *Combo = AOvladace.ComboTyp;
    if (!Combo)
        return;
    // An accessory that is not permitted offers no types, not even its present one, so this comes
    // before NastavComboTypu, which would put that one back.
    if (!AElement || AElement->ElementNepovoleny) {
        Combo->clear();
        Combo->setEnabled(false);
        return;
    }
    NastavComboTypu(*Combo, *AElement, AOvladace.ComboPovolen, APozadovaneParametry);
    // This has to follow NastavComboTypu, which clears the list and selects by TypID. The entry is
    // added last, so its index is count - 1: after three types it is 3.
    if (AOvladace.PridatNeosazeno && Volitelny) {
        Combo->AddIndexed(GetLangText("TextNeosazen_m", "neosazen"), QString());
        if (!Osazen)
            Combo->setCurrentIndex(Combo->count() - 1);
    }
}

void NastavComboTypu(Tqrv_vcl_ComboBox &ACombo, const TElement &AElement, bool APovolen,
                     const TPozadovaneParametryElementu &APozadovaneParametry)
{
    // The element adds its own demands to a copy, so the parameters of the caller stay as they
    // were and can serve for another accessory.
    TPozadovaneParametryElementu Parametry = APozadovaneParametry;
    AElement.NastavPozadovaneParametry(Parametry);
    ACombo.clear();
    for (const QString &ID : AElement.DejSeznamTypu(Parametry))
        ACombo.AddIndexed(ExpandTextTemplates(AElement.DataElementu->GetValue(ID, "TYP")), ID);
    // The present type stays on offer when it no longer fits.
    if (!AElement.TypID.isEmpty() && ACombo.GetStringIndexOf(AElement.TypID) < 0)
        ACombo.AddIndexed(ExpandTextTemplates(AElement.Typ), AElement.TypID);
    ACombo.SetStringIndexedItemIndex(AElement.TypID);
    ACombo.setEnabled(APovolen);
}

// --- Sides

static void PridejStrany(Tqrv_vcl_ComboBox &ACombo, const std::vector<TMistoPripojeni> &AStrany)
{
    for (const TMistoPripojeni Strana : AStrany)
        ACombo.AddIndexed(
            QString("%1 %2").arg(GetLangText("TextStrana", "Strana")).arg(DejCisloStrany(Strana)), Strana);
}

void NastavComboMistoPrivoduEnergie(Tqrv_vcl_ComboBox &ACombo, const TKomora &AKomora)
{
    ACombo.clear();
    // The entry for no supply comes first and has a key of its own, so that it can be selected by
    // MistoPrivoduEnergie like a side.
    ACombo.AddIndexed(GetLangText("TextNeni_m", "není"), BezPrivoduEnergie);
    PridejStrany(ACombo, AKomora.DejMozneStranyProPrivodEnergie());
    ACombo.SetIndexedItemIndex(AKomora.MistoPrivoduEnergie);
}

void NastavComboStranaObsluhy(Tqrv_vcl_ComboBox &ACombo, const TKomora &AKomora)
{
    ACombo.clear();
    PridejStrany(ACombo, AKomora.DejMozneStranyProObsluhu());
    ACombo.SetIndexedItemIndex(AKomora.StranaObsluhy);
}

// --- Openings

void NastavComboOtvoru(Tqrv_vcl_ComboBox &ACombo, const std::vector<TOtvor> &AMozne, const TOtvor &AZvoleny)
{
    ACombo.clear();
    for (const TOtvor &Otvor : AMozne)
        ACombo.addItem(
            QString("%1 x %2 %3")
                .arg(RealToText(Otvor.B, 0), RealToText(Otvor.A, 0), GetLangText("TextMM_m", "mm")));
    // The entries were added in the order of AMozne, so the position there is also the index in
    // the box: the third opening has index 2. An opening that is no longer possible gives -1, and
    // nothing is selected.
    const auto Zvoleny = std::find(AMozne.begin(), AMozne.end(), AZvoleny);
    ACombo.setCurrentIndex(Zvoleny == AMozne.end() ? -1 : int(Zvoleny - AMozne.begin()));
}

TOtvor DejZvolenyOtvor(const Tqrv_vcl_ComboBox &ACombo, const std::vector<TOtvor> &AMozne)
{
    const int I = ACombo.currentIndex();
    // AMozne has to be the list that filled the box. The check of the range covers a box without a
    // choice, whose index is -1, and a list that has become shorter since.
    return I >= 0 && I < int(AMozne.size()) ? AMozne[I] : TOtvor();
}

// --- Media

static void NastavComboZTabulky(Tqrv_vcl_ComboBox &ACombo, const TTabulkaHodnot &ATabulka, const QString &AID,
                                const QString &ANazev)
{
    ACombo.clear();
    for (const QString &ID : ATabulka.GetRowIDs())
        ACombo.AddIndexed(ExpandTextTemplates(ATabulka.GetValue(ID, "NAZEV")), ID);
    // An ID that the table does not have leaves the box without a selection, and only then does Qt
    // show the placeholder set below.
    ACombo.SetStringIndexedItemIndex(AID);
    ACombo.setPlaceholderText(ExpandTextTemplates(ANazev)); // when it is no longer sold
}

void NastavComboMediumVody(Tqrv_vcl_ComboBox &ACombo, const QString &AID, const QString &ANazev)
{
    NastavComboZTabulky(ACombo, *Kontext().MediaVody, AID, ANazev);
}

void NastavComboChladivo(Tqrv_vcl_ComboBox &ACombo, const QString &AID, const QString &ANazev)
{
    NastavComboZTabulky(ACombo, *Kontext().Chladiva, AID, ANazev);
}

// --- Speeds

static int Zaokrouhli(double AHodnota)
{
    return int(std::nearbyint(AHodnota));
}

// Text and key both come from the rounded frequency, so whoever selects an entry has to round too,
// as TOknoVentilatoru::NastavOtacky does. With AStupne the entries are also numbered in the order
// in which the fan gives them: 25 and 50 become "1. stupeň 25 Hz" and "2. stupeň 50 Hz".
void NastavComboFrekvence(Tqrv_vcl_ComboBox &ACombo, const IVentilator &AVentilator, bool AStupne)
{
    ACombo.clear();
    int Stupen = 0;
    for (const double Frekvence : AVentilator.DejMozneFrekvenceVentilatoru({})) {
        QString Text = QString::number(Zaokrouhli(Frekvence));
        if (AStupne)
            Text = QString("%1. %2 %3 %4")
                       .arg(++Stupen)
                       .arg(GetLangText("TextStupen_m", "stupeň"), Text, GetLangText("TextHz", "Hz"));
        ACombo.AddIndexed(Text, Zaokrouhli(Frekvence));
    }
}

void NastavComboSynchronniOtacky(Tqrv_vcl_ComboBox &ACombo, const IVentilator &AVentilator)
{
    ACombo.clear();
    for (const double Otacky : AVentilator.DejMozneSynchronniOtackyVentilatoru())
        ACombo.AddIndexed(QString::number(Zaokrouhli(Otacky)), Zaokrouhli(Otacky));
}

// --- Others

void NastavCheckBoxZkompaktneni(Tqrv_vcl_CheckBox &ACheck, const TKomora &AKomora, bool ADole)
{
    const TJednotka *Jednotka = AKomora.DejJednotku();
    // A chamber without a unit has no neighbours. Druha is then null, the text names no chamber
    // and the box is not checked.
    const TKomora *Druha = !Jednotka ? nullptr
                           : ADole   ? Jednotka->DejKomoruPodKomorou(&AKomora)
                                     : Jednotka->DejKomoruNadKomorou(&AKomora);
    const std::vector<int> &Spojene = AKomora.KonstrukcneSpojeneKomoryIDs;
    const QString Text =
        ADole ? GetLangText("TextZkompaktneniSeSpodniKomorous_m", "zkompaktnění se spodní komorou %s")
              : GetLangText("TextZkompaktneniSHorniKomorous_m", "zkompaktnění s horní komorou %s");
    const QString Komora =
        Druha ? "(" + GetLangTextItem("TextOznaceniKomory_m", Druha->DruhElementu) + ")" : QString();
    // Without a neighbour %s is replaced by nothing, and trimmed() removes the space that stood
    // before it.
    ACheck.setText(QString(Text).replace("%s", Komora).trimmed());
    ACheck.setVisible(AKomora.DejRaduJednotky() == _radaBRIMO);
    ACheck.setEnabled(AKomora.DejKomoruProKonstrukcniZkompaktneni(ADole));
    // The tick shows the stored connection with this very neighbour, so a connection with the
    // chamber on the other side does not set it.
    ACheck.setChecked(Druha && std::find(Spojene.begin(), Spojene.end(), Druha->ID) != Spojene.end());
}

void NastavBarvuPopisku(Tqrv_vcl_Label &ALabel, bool AVarovani)
{
    TFont Font = ToTFont(ALabel.font());
    // Style and colour are set in both cases, so a label that has warned once returns to normal.
    // The rest of the font is kept.
    Font.Style = AVarovani ? TFontStyles(fsBold) : TFontStyles();
    Font.Color = AVarovani ? RGB(170, 0, 0) : clBlack;
    SetFont(&ALabel, Font);
}
