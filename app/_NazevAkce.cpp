#include "_NazevAkce.h"

#include "Akce.h"
#include "Ovladace.h"
#include "qrv_Radky.h"
#include "qrv_RichEdit.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"

TFNazevAkce::TFNazevAkce(TParametryAkce &AParametry) : Parametry(AParametry)
{
    setWindowTitle("Zpracovávaná akce");
    auto *Radky = new TRadky;
    Radky->setColumnStretch(0, 0);
    Radky->setColumnStretch(1, 1);
    Radky->setColumnMinimumWidth(1, 380);
    Radky->Pridej(EditNazev, "EditNazev", "Název");
    Radky->Pridej(EditCislo, "EditCislo", "Číslo akce");
    Radky->Pridej(EditDatum, "EditDatum", "Datum vytvoření");
    Radky->Pridej(EditNavrhar, "EditNavrhar", "Navrhar");
    Radky->Pridej(EditKurs, "EditKurs", "Kurs měny");
    Radky->Pridej(RichPoznamka, "RichPoznamka", "Poznámka");
    Radky->itemAtPosition(Radky->rowCount() - 1, 0)->setAlignment(Qt::AlignTop);
    auto *LabelNetiskneSe = new Tqrv_vcl_Label("(netiskne se)");
    LabelNetiskneSe->setObjectName("LabelNetiskneSe");
    Radky->addWidget(LabelNetiskneSe, Radky->rowCount(), 1);
    Okno->addLayout(Radky, 0, 0);
    EditKurs->EditType = Tqrv_EditTypes::_etPositiveReal;
    EditKurs->EditPrecision = 2;
    EditNavrhar->SetReadOnly(true);
    RichPoznamka->UseFontHotKey = true;

    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
    Napln();
    const auto Pripoj = [this](Tqrv_vcl_Edit *AEdit, QString TParametryAkceHodnoty::*AUdaj) {
        AEdit->OnValueChange = [=, this] { Parametry.*AUdaj = AEdit->text(); };
    };
    Pripoj(EditNazev, &TParametryAkceHodnoty::NazevAkce);
    Pripoj(EditCislo, &TParametryAkceHodnoty::CisloAkce);
    Pripoj(EditDatum, &TParametryAkceHodnoty::DatumAkce);
    EditKurs->OnValueChange = [this] { Parametry.MenaKurs = EditKurs->GetValueFloat(); };
    RichPoznamka->OnUserChange = [this] {
        Parametry.Poznamka = RichEditToFormatCodes(*RichPoznamka, /*AResetAtLineBreak=*/false);
    };
}

void TFNazevAkce::Napln()
{
    EditNazev->SetText(Parametry.NazevAkce);
    EditCislo->SetText(Parametry.CisloAkce);
    EditDatum->SetText(Parametry.DatumAkce);
    ZobrazAdresuFirmy(*EditNavrhar, *Parametry.Navrhar);
    EditKurs->SetValueFloat(Parametry.MenaKurs);
    FormatCodesToRichEdit(*RichPoznamka, Parametry.Poznamka, /*ARepeatBaseFormat=*/false);
}

bool EditujNazevAkce(TAkce &AAkce)
{
    const auto Parametry = CreateCopy(AAkce.ParametryAkce.get(), &AAkce);
    if (Tqrv_Form::Create<TFNazevAkce>(*Parametry)->ShowModal() != mrOk)
        return false;
    AAkce.ParametryAkce->Assign(Parametry.get());
    return true;
}
