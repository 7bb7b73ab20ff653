/*
 * Edits one price item directly, so that its totals can be shown while the user types. Two tables
 * tie the edits to members of the item; Zapis copies from the edits into the item and Napln the
 * other way. A change of quantity, discount group, discount or price runs both in this order, so
 * the window shows the recalculated item. The price stands outside the tables, as it is read from
 * free text.
 */
#include "_PolozkaSpecifikace.h"

#include "Navrhar_S_Ceny.h"
#include "qrv_Radky.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_vcl_Edit.h"
#include "UpravaPolozky.h"

TFPolozkaSpecifikace::TFPolozkaSpecifikace(TCenaPolozka &APolozka) : Polozka(APolozka)
{
    setWindowTitle("Položka specifikace");
    auto *Radky = new TRadky;
    Radky->setColumnStretch(0, 0);
    Radky->setColumnStretch(1, 1);
    Radky->setColumnMinimumWidth(1, 300);
    Radky->Pridej(EditCenikID, "EditCenikID", "Objednací číslo");
    Radky->Pridej(EditTyp, "EditTyp", "Typ");
    Radky->Pridej(EditNazev, "EditNazev", "Název");
    Radky->Pridej(EditParametry, "EditParametry", "Parametry");
    Radky->Pridej(EditRabatovaSkupina, "EditRabatovaSkupina", "Rabatová skupina");
    Radky->Pridej(EditRabat, "EditRabat", "Rabat", "%");
    Radky->Pridej(EditCena, "EditCena", "Cena", "Kč");
    Radky->Pridej(EditMnozstvi, "EditMnozstvi", "Počet kusů");
    Radky->Pridej(EditCenaCelkem, "EditCenaCelkem", "Cena celkem", "Kč");
    Radky->Pridej(EditCenaCelkemPoRabatu, "EditCenaCelkemPoRabatu", "Cena celkem po rabatu", "Kč");
    Okno->addLayout(Radky, 0, 0);
    PridejTlacitko(ButOK, "ButOK", bkOK);
    PridejTlacitko(ButCancel, "ButCancel", bkCancel);

    // A plain text or number needs only a line in these tables to be both loaded and stored.
    FTexty = {{EditCenikID, &TCenaPolozkaHodnoty::CenikID},
              {EditTyp, &TCenaPolozkaHodnoty::Typ},
              {EditNazev, &TCenaPolozkaHodnoty::Nazev},
              {EditParametry, &TCenaPolozkaHodnoty::Parametry},
              {EditRabatovaSkupina, &TCenaPolozkaHodnoty::RabatovaSkupina}};
    FCisla = {{EditRabat, &TCenaPolozkaHodnoty::Rabat},
              {EditMnozstvi, &TCenaPolozkaHodnoty::Mnozstvi},
              {EditCenaCelkem, &TCenaPolozkaHodnoty::CenaCelkem},
              {EditCenaCelkemPoRabatu, &TCenaPolozkaHodnoty::CenaCelkemPoRabatu}};
    for (const auto &[Edit, Cislo] : FCisla) {
        Edit->EditType = Tqrv_EditTypes::_etReal;
        Edit->EditPrecision = VsechnaMista;
        Edit->EditNumberThousendSeperator = " ";
        Edit->SetEditAlign(Tqrv_EditAlign::_alignRight);
    }
    // These override what the loop has just set for all numbers, so they have to follow it.
    EditRabat->EditType = Tqrv_EditTypes::_etPositiveReal;
    EditMnozstvi->EditType = Tqrv_EditTypes::_etPositiveReal;
    EditMnozstvi->EditPrecision = -3; // as it is printed
    EditCena->SetEditAlign(Tqrv_EditAlign::_alignRight);
    EditCenaCelkem->SetReadOnly(true);
    EditCenaCelkemPoRabatu->SetReadOnly(true);
    // Before the handlers are attached: they write every edit into the item, and edits not yet
    // filled would wipe its texts.
    Napln();
    const auto Prepocti = [this] {
        Zapis(); // first, or what was typed into the texts would be lost
        Napln();
    };
    for (Tqrv_vcl_Edit *Edit : {EditMnozstvi, EditRabatovaSkupina, EditRabat})
        Edit->OnValueChange = Edit->OnExit = Prepocti; // on leaving with the number as it shows then
    // A text for the edit: people write prices in more ways than other numbers.
    EditCena->OnValueChange = [this, Prepocti] {
        // A text that cannot be read as a price keeps the last valid one, so a half-typed entry
        // does not spoil the totals.
        Polozka.Cena = PrectiCenu(EditCena->text()).value_or(Polozka.Cena);
        Prepocti();
    };
    EditCena->OnExit = Prepocti;
}

void TFPolozkaSpecifikace::Zapis()
{
    for (const auto &[Edit, Text] : FTexty)
        Polozka.*Text = Edit->text();
    // Read-only edits show calculated totals; storing them would put back the old, displayed
    // values.
    for (const auto &[Edit, Cislo] : FCisla)
        if (!Edit->isReadOnly())
            Polozka.*Cislo = Edit->GetValueFloat();
    // Comes last, when the item already has the new quantity, group and discount. The discount is
    // passed as it stands.
    NastavRabat(Polozka, Polozka.Rabat);
}

// The edit with the focus is skipped, because rewriting it in its display format would disturb the
// user in the middle of a number.
void TFPolozkaSpecifikace::Napln()
{
    for (const auto &[Edit, Text] : FTexty)
        if (!Edit->hasFocus())
            Edit->SetText(Polozka.*Text);
    for (const auto &[Edit, Cislo] : FCisla)
        if (!Edit->hasFocus())
            Edit->SetValueFloat(Polozka.*Cislo);
    if (!EditCena->hasFocus())
        EditCena->SetText(RealToText(Polozka.Cena, VsechnaMista, {.Thousands = " "}));
}

bool EditujPolozkuSpecifikace(TCenaPolozka &APolozka)
{
    const auto F = Tqrv_Form::Create<TFPolozkaSpecifikace>(APolozka);
    if (F->ShowModal() != mrOk)
        return false;
    // Needed although many changes are stored at once: the order number, type, name and parameters
    // have no handler of their own, so a change to them alone gets into the item only here.
    F->Zapis();
    return true;
}
