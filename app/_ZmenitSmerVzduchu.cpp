/*
 * Asks for the branches with two check boxes, preset from the caller's values. OK is enabled only
 * while at least one is checked, so an accepted answer is never empty.
 */
#include "_ZmenitSmerVzduchu.h"

#include "qrv_Radky.h"
#include "qrv_vcl_Check.h"

TFZmenitSmerVzduchu::TFZmenitSmerVzduchu(bool APrivod, bool AOdvod)
{
    setWindowTitle("Změnit směr vzduchu");
    auto *Radky = new TRadky;
    Radky->Pridej(CheckPrivod, "CheckPrivod", "v &přívodní větvi")->setChecked(APrivod);
    Radky->Pridej(CheckOdvod, "CheckOdvod", "v o&dvodní větvi")->setChecked(AOdvod);
    for (Tqrv_vcl_CheckBox *Check : {CheckPrivod, CheckOdvod})
        Check->OnUserClick = [this] { NastavTlacitkoOK(); };
    Okno->addLayout(Radky, 0, 0);
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
    NastavTlacitkoOK();
    CheckPrivod->setFocus();
}

void TFZmenitSmerVzduchu::NastavTlacitkoOK()
{
    ButOK->setEnabled(CheckPrivod->isChecked() || CheckOdvod->isChecked());
}

bool VyberSmerVzduchu(bool &APrivod, bool &AOdvod)
{
    const auto F = Tqrv_Form::Create<TFZmenitSmerVzduchu>(APrivod, AOdvod);
    if (F->ShowModal() != mrOk)
        return false;
    // The caller's variables are written only after OK, and read from the form while F still keeps
    // it alive.
    APrivod = F->CheckPrivod->isChecked();
    AOdvod = F->CheckOdvod->isChecked();
    return true;
}
