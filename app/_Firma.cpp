/*
 * Edits a company, a contact person of it, or both in modal windows. Each window pairs its edits
 * with members of the record, so one loop fills them and another reads them back. The two
 * functions at the end fill the edits, show the window and copy the texts into the caller's record
 * after OK; any other result leaves the record as it was.
 */
#include "_Firma.h"

#include "qrv_LangVersions.h"
#include "qrv_Radky.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"

// The bodies of this template stand here and not in the header, so another source file cannot
// instantiate them for a new record type.
template<class T>
Tqrv_vcl_Edit *TEdityZaznamu<T>::Pridej(TRadky &ARadky, const QString &AName, const QString &ACaption,
                                        QString T::*AUdaj)
{
    // Left unset, because ARadky.Pridej takes it by reference and puts the new edit into it.
    Tqrv_vcl_Edit *Edit;
    ARadky.Pridej(Edit, AName, ACaption);
    FEdity.emplace_back(Edit, AUdaj);
    return Edit;
}

template<class T>
void TEdityZaznamu<T>::Napln(const T &AZaznam)
{
    for (const auto &[Edit, Udaj] : FEdity)
        Edit->SetText(AZaznam.*Udaj);
}

template<class T>
void TEdityZaznamu<T>::Prevezmi(T &OZaznam) const
{
    // Each text goes through TrimText, so a record can change even when the user typed nothing.
    for (const auto &[Edit, Udaj] : FEdity)
        OZaznam.*Udaj = TrimText(Edit->text());
}

// The layout has no parent yet; the caller must add it to its window.
static TRadky *NoveRadky()
{
    auto *Radky = new TRadky;
    Radky->setColumnStretch(0, 0);
    Radky->setColumnStretch(1, 1);
    Radky->setColumnMinimumWidth(1, 280);
    Radky->setColumnMinimumWidth(2, 0);
    return Radky;
}

// Static, because TFFirmaOsoba is no TFFirma but needs the same rows bound to its own list.
void TFFirma::PridejUdaje(TRadky &ARadky, TEdityZaznamu<TFirmaAdresa> &AFirma)
{
    AFirma.Pridej(ARadky, "EditUlice", "&Ulice:", &TFirmaAdresa::Ulice);
    AFirma.Pridej(ARadky, "EditMesto", "&Město:", &TFirmaAdresa::Mesto);
    AFirma.Pridej(ARadky, "EditPSC", "&PSČ:", &TFirmaAdresa::PSC);
    AFirma.Pridej(ARadky, "EditICO", "&IČO:", &TFirmaAdresa::ICO);
    AFirma.Pridej(ARadky, "EditDIC", "&DIČ:", &TFirmaAdresa::DIC);
    AFirma.Pridej(ARadky, "EditTelefon", "&Telefon:", &TFirmaAdresa::Tel);
    AFirma.Pridej(ARadky, "EditFax", "F&AX:", &TFirmaAdresa::Fax);
    AFirma.Pridej(ARadky, "EditEmail", "&E-Mail:", &TFirmaAdresa::Email);
    AFirma.Pridej(ARadky, "EditStat", "Stát:", &TFirmaAdresa::Stat);
}

TFFirma::TFFirma() : FRadky(NoveRadky())
{
    setWindowTitle("Firma");
    EditNazev = Firma.Pridej(*FRadky, "EditNazev", "&Firma:", &TFirmaAdresa::Nazev);
    FEditOddeleni = Firma.Pridej(*FRadky, "EditOddeleni", "&Oddělení:", &TFirmaAdresa::Oddeleni);
    PridejUdaje(*FRadky, Firma);
    Okno->addLayout(FRadky, 0, 0);
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButZpet, "ButZpet", bkCancel);
    PridejTlacitko(ButNapoveda, "ButNapoveda", bkHelp)->OpenHelpOnClick();
}

void TFFirma::AfterSetLangVersion()
{
    // Replaces the two captions given in the constructor; the label is found through its edit,
    // which is why FEditOddeleni is kept.
    FRadky->DejPopisek(EditNazev)->SetCaption(GetLangText("TextNazev", "Název"));
    FRadky->DejPopisek(FEditOddeleni)->SetCaption(GetLangText("TextKontaktOsoba", "Kontakt. osoba"));
}

// At least one flag must be true: the focus at the end goes to EditNazev or EditJmeno, and the one
// whose group is left out stays null.
TFFirmaOsoba::TFFirmaOsoba(bool AFirma, bool AOsoba)
{
    setWindowTitle("Firma");
    TRadky *Radky = NoveRadky();
    if (AFirma) {
        Radky->Nadpis("GroupFirma", "Firma");
        EditNazev = Firma.Pridej(*Radky, "EditNazev", "&Název", &TFirmaAdresa::Nazev);
        Firma.Pridej(*Radky, "EditOddeleni", "&Oddělení:", &TFirmaAdresa::Oddeleni);
        TFFirma::PridejUdaje(*Radky, Firma);
    }
    if (AOsoba) {
        Radky->Nadpis("GroupOsoba", "Kontaktní osoba");
        // The shortcut letters differ from those of the company, as both groups can share the
        // window: Telefon uses T there and F here.
        EditJmeno = Osoba.Pridej(*Radky, "EditOsobaJmeno", "&Jméno:", &TFirmaOsobaUdaje::Jmeno);
        Osoba.Pridej(*Radky, "EditOsobaTelefon", "Tele&fon:", &TFirmaOsobaUdaje::Tel);
        Osoba.Pridej(*Radky, "EditOsobaFax", "FA&X:", &TFirmaOsobaUdaje::Fax);
        Osoba.Pridej(*Radky, "EditOsobaEmail", "E-Mai&l:", &TFirmaOsobaUdaje::Email);
    }
    Okno->addLayout(Radky, 0, 0);
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButZpet, "ButZpet", bkCancel);
    (AFirma ? EditNazev : EditJmeno)->setFocus();
}

bool EditujFirmu(const QString &ACaption, TFirma &AFirma)
{
    const auto F = Tqrv_Form::Create<TFFirma>();
    // An empty caption keeps the title from the constructor.
    if (!ACaption.isEmpty())
        F->setWindowTitle(ACaption);
    F->Firma.Napln(AFirma);
    if (F->ShowModal() != mrOk)
        return false;
    F->Firma.Prevezmi(AFirma);
    return true;
}

bool EditujOsobuFirmy(const QString &ACaption, TFirma *AFirma, TFirmaOsobaUdaje *AOsoba)
{
    // With neither record there would be no edit to show or focus.
    if (!AFirma && !AOsoba)
        return false;
    const auto F = Tqrv_Form::Create<TFFirmaOsoba>(AFirma != nullptr, AOsoba != nullptr);
    if (!ACaption.isEmpty())
        F->setWindowTitle(ACaption);
    if (AFirma)
        F->Firma.Napln(*AFirma);
    if (AOsoba)
        F->Osoba.Napln(*AOsoba);
    if (F->ShowModal() != mrOk)
        return false;
    if (AFirma)
        F->Firma.Prevezmi(*AFirma);
    if (AOsoba)
        F->Osoba.Prevezmi(*AOsoba);
    return true;
}
