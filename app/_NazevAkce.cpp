/*
 * Edits the head of a project: names, numbers, date, designer, rate and note. EditujNazevAkce
 * opens the window on a copy of the parameters and assigns it back only after OK, so going back
 * leaves the project as it was. Most edits write into the copy as they change, while the suffix of
 * the number goes through ZmenaDodatku, which also resets the offer. Closing with OK passes
 * through done, where LzePotvrdit can refuse it and keep the window open.
 */
#include "_NazevAkce.h"

#include "_SeznamFirem.h"
#include "Akce.h"
#include "Files.h"
#include "Kontext.h"
#include "Ovladace.h"
#include "qrv_LangVersions.h"
#include "qrv_Radky.h"
#include "qrv_RichEdit.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Label.h"
#include "SeznamAkci.h"

#include <QFile>

TFNazevAkce::TFNazevAkce(TParametryAkce &AParametry, const TParametryAkce &APuvodni)
    : Parametry(AParametry), PuvodniParametry(APuvodni)
{
    setWindowTitle("Zpracovávaná akce");
    auto *Radky = new TRadky;
    Radky->setColumnStretch(0, 0);
    Radky->setColumnStretch(1, 1);
    Radky->setColumnMinimumWidth(1, 380);
    Radky->Pridej(EditNazev, "EditNazev", "Název");
    Radky->Pridej(EditCislo, "EditCislo", "Číslo akce");
    Radky->Pridej(EditCisloDodatek, "EditCisloDodatek", "Dodatek čísla akce");
    Radky->Pridej(EditDatum, "EditDatum", "Datum vytvoření");
    Radky->Pridej(EditCisloNabidky, "EditCisloNabidky", "Číslo nabídky");
    Radky->Pridej(EditNavrhar, "EditNavrhar", "Návrhář");
    ButNavrhar = PridejVyberFirmy(*Radky, *EditNavrhar, "ButNavrhar", [this] {
        if (VyberFirmu(rfNavrhar, *Parametry.Navrhar))
            ZobrazAdresuFirmy(*EditNavrhar, *Parametry.Navrhar);
    });
    Radky->Pridej(EditKurs, "EditKurs", "Kurs měny");
    Radky->Pridej(RichPoznamka, "RichPoznamka", "Poznámka");
    // The note is the last row at this point, so its label is found at rowCount() - 1. The line
    // must stay right after the note is added, before the label below opens another row.
    Radky->itemAtPosition(Radky->rowCount() - 1, 0)->setAlignment(Qt::AlignTop);
    auto *LabelNetiskneSe = new Tqrv_vcl_Label("(netiskne se)");
    LabelNetiskneSe->setObjectName("LabelNetiskneSe");
    Radky->addWidget(LabelNetiskneSe, Radky->rowCount(), 1);
    Okno->addLayout(Radky, 0, 0);
    // Elsewhere the two edits are hidden but still filled, so their values pass through unchanged.
    for (Tqrv_vcl_Edit *Edit : {EditCisloDodatek, EditCisloNabidky})
        Edit->setVisible(Kontext().VerzeVyrobce == 2);
    EditKurs->EditType = Tqrv_EditTypes::_etPositiveReal;
    EditKurs->EditPrecision = VsechnaMista;
    RichPoznamka->UseFontHotKey = true;

    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);
    // Filled before the handlers are attached, so that the first filling does not write back into
    // the parameters.
    Napln();
    const auto Pripoj = [this](Tqrv_vcl_Edit *AEdit, QString TParametryAkceHodnoty::*AUdaj) {
        AEdit->OnValueChange = [=, this] { Parametry.*AUdaj = AEdit->text(); };
    };
    Pripoj(EditNazev, &TParametryAkceHodnoty::NazevAkce);
    Pripoj(EditCislo, &TParametryAkceHodnoty::CisloAkce);
    Pripoj(EditDatum, &TParametryAkceHodnoty::DatumAkce);
    Pripoj(EditCisloNabidky, &TParametryAkceHodnoty::CisloNabidky);
    // Not stored directly like the others, since another suffix also clears the offer number and
    // resets the date.
    EditCisloDodatek->OnValueChangeExit = [this] { ZmenaDodatku(); };
    EditKurs->OnValueChange = [this] { Parametry.MenaKurs = EditKurs->GetValueFloat(); };
    RichPoznamka->OnUserChange = [this] {
        Parametry.Poznamka = RichEditToFormatCodes(*RichPoznamka, /*AResetAtLineBreak=*/false);
    };
}

void TFNazevAkce::Napln()
{
    EditNazev->SetText(Parametry.NazevAkce);
    EditCislo->SetText(Parametry.CisloAkce);
    EditCisloDodatek->SetText(Parametry.CisloAkceDodatek);
    EditDatum->SetText(Parametry.DatumAkce);
    EditCisloNabidky->SetText(Parametry.CisloNabidky);
    ZobrazAdresuFirmy(*EditNavrhar, *Parametry.Navrhar);
    EditKurs->SetValueFloat(Parametry.MenaKurs);
    FormatCodesToRichEdit(*RichPoznamka, Parametry.Poznamka, /*ARepeatBaseFormat=*/false);
}

// Another suffix begins another offer.
void TFNazevAkce::ZmenaDodatku()
{
    const QString Text = TrimText(EditCisloDodatek->text()), Puvodni = TrimText(Parametry.CisloAkceDodatek);
    const QString Dodatek = IntegerToText(TextToInteger(Text), {.Width = -2});
    // The suffix is compared both as typed and in its normalised form; either match means no
    // change. The first test matters for a project without a suffix: the empty text would be
    // converted to a number, differ from the empty original and wrongly begin another offer.
    if (Kontext().VerzeVyrobce != 2 || Text == Puvodni || Dodatek == Puvodni)
        return;
    Parametry.CisloAkceDodatek = Dodatek;
    Parametry.CisloNabidky.clear();
    Parametry.DatumAkce = DateToTextAs("d.m.yyyy", QDate::currentDate());
    // Shows the cleared number and the new date. The other edits lose nothing, as their handlers
    // have already stored what was typed.
    Napln();
}

bool TFNazevAkce::ZmenenoCislo() const
{
    return Parametry.CisloAkce != PuvodniParametry.CisloAkce ||
           Parametry.CisloAkceDodatek != PuvodniParametry.CisloAkceDodatek;
}

// At the maker's the number names the file.
bool TFNazevAkce::LzePotvrdit()
{
    if (Kontext().VerzeVyrobce != 2)
        return true;
    // OK can come while the cursor is still in the suffix, before its change was taken over. If it
    // was already, the call finds no difference and does nothing.
    ZmenaDodatku();
    // The name is wanted without being made unique, because a name that evades the existing file
    // would hide the clash looked for below.
    const QString Soubor = DejNazevSouboruAkce(Parametry, /*AUnikatni=*/false);
    // With an unchanged number the file found would be the project's own, so there is nothing to
    // ask.
    if (!ZmenenoCislo() || !QFile::exists(FindFile(Soubor)))
        return true;
    const QString Dotaz =
        GetLangText("TextSouborSTimtoCislemAkeJizExistuje", "Soubor s tímto číslem akce již existuje.") +
        '\r' + GetLangText("TextChceteJejPrepsat", "Chcete jej přepsat ?");
    if (TUserInterface::Get().MessageMovieDlg(Dotaz, mtConfirmation, mbYes | mbNo) == mrYes)
        return true;
    // The window stays open with the cursor in the suffix, where another number can be given.
    EditCisloDodatek->setFocus();
    return false;
}

// Not calling the inherited method is what keeps the dialog open. Results other than OK pass
// without the check, so the user can always go back.
void TFNazevAkce::done(int AResult)
{
    if (AResult != mrOk || LzePotvrdit())
        Tqrv_Form::done(AResult);
}

bool EditujNazevAkce(TAkce &AAkce)
{
    const auto Parametry = CreateCopy(AAkce.ParametryAkce.get(), &AAkce);
    const auto F = Tqrv_Form::Create<TFNazevAkce>(*Parametry, *AAkce.ParametryAkce);
    if (F->ShowModal() != mrOk)
        return false;
    // Must come before Assign: ZmenenoCislo compares the copy with the project's own parameters,
    // and after the assignment the two would be equal.
    if (Kontext().VerzeVyrobce == 2 && F->ZmenenoCislo())
        AAkce.FileName.clear(); // the next save names it anew
    AAkce.ParametryAkce->Assign(Parametry.get());
    return true;
}
