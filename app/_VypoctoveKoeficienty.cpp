/*
 * Lets the user edit the two cooler coefficients of a unit and recalculates the unit with them.
 * The dialog works on its own edits and writes into the unit after OK, while
 * ZmenVypoctoveKoeficienty() puts the whole step into one change of the design.
 */
#include "_VypoctoveKoeficienty.h"

#include "Cursor.h"
#include "Hlavni.h"
#include "Jednotky.h"
#include "qrv_GroupBox.h"
#include "qrv_Radky.h"
#include "qrv_vcl_Edit.h"
#include "ZmenaZarizeni.h"

TFVypoctoveKoeficienty::TFVypoctoveKoeficienty(const TJednotka &AJednotka)
{
    setWindowTitle("Nastavení");
    auto *GroupKoeficienty = new Tqrv_GroupBox;
    GroupKoeficienty->setObjectName("GroupKoeficienty");
    GroupKoeficienty->setTitle("Koeficienty pro toto zařízení");
    auto *Radky = new TRadky(GroupKoeficienty);
    Radky->Pridej(EditKOCHV, "EditKOCHV", "&vodní chladič KOCHV");
    Radky->Pridej(EditKOCH, "EditKOCH", "&přímý výparník KOCH");
    for (Tqrv_vcl_Edit *Edit : {EditKOCHV, EditKOCH}) {
        Edit->EditType = Tqrv_EditTypes::_etPositiveReal;
        Edit->EditPrecision = -6; // OK writes back what is shown
        Edit->SetEditAlign(Tqrv_EditAlign::_alignRight);
    }
    Okno->addWidget(GroupKoeficienty, 0, 0);
    EditKOCHV->SetValueFloat(AJednotka.KoeficientKOCHV);
    EditKOCH->SetValueFloat(AJednotka.KoeficientKOCH);
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
}

bool EditujVypoctoveKoeficienty(TJednotka &AJednotka)
{
    const auto F = Tqrv_Form::Create<TFVypoctoveKoeficienty>(AJednotka);
    if (F->ShowModal() != mrOk)
        return false;
    AJednotka.KoeficientKOCHV = F->EditKOCHV->GetValueFloat();
    AJednotka.KoeficientKOCH = F->EditKOCH->GetValueFloat();
    return true;
}

void ZmenVypoctoveKoeficienty(TFHlavni &AHlavni)
{
    // Dereferenced at once, so the caller has to make sure that a unit is active.
    TJednotka &Jednotka = *AHlavni.AktivniJednotka;
    // Opened before the dialog can write into the unit. Going back leaves it without Potvrd().
    TZmenaNavrhu Zmena(AHlavni, "$(TextZmenaVypoctovychKoeficientu)");
    if (!EditujVypoctoveKoeficienty(Jednotka))
        return;
    const THourglass Hourglass;
    // The coolers get their working points with the new coefficients first; the calculation of the
    // whole unit follows, and the change is confirmed after both.
    for (TKomora *Komora : Jednotka.SeznamKomor.Items<TKomora>())
        if (JeChladic(Komora->DruhElementu))
            Komora->SpoctiPracovniBod();
    Jednotka.ProvedVypocty();
    Zmena.Potvrd();
}
