/*
 * Builds the dialog of a spacer chamber, where picking a length means picking the type that has
 * it.
 */
#include "_Kom_044_Mezikus.h"

#include "Datafile.h"
#include "qrv_vcl_Combo.h"

TFKomoraMezikus::TFKomoraMezikus()
{
    setWindowTitle("Mezikus");
    auto *Radky = new TRadky;
    Radky->Pridej(ComboDelka, "ComboDelka", "Délka", "mm");
    Vlevo->addLayout(Radky);
    PridejFrame(FrameNastaveniVzduchu, Vpravo);
    ComboDelka->OnUserClick = [this] { Uprav([&] { ZmenTyp(ComboDelka->GetStringIndexedItemIndex()); }); };
}

void TFKomoraMezikus::NastavParametry()
{
    TFKomora::NastavParametry();
    ComboDelka->clear();
    if (!Komora->DataElementu)
        return;
    TPozadovaneParametryElementu Parametry = Komora->DejPozadovaneParametry();
    // Cleared before the query, so the list is not tied to the length asked for now.
    Parametry.PozadovanaDelka = 0;
    // The entry shows DELKA but carries the type ID, which the click handler hands to ZmenTyp.
    for (const QString &ID : Komora->DejSeznamTypu(Parametry))
        ComboDelka->AddIndexed(Komora->DataElementu->GetValue(ID, "DELKA"), ID);
    ComboDelka->SetStringIndexedItemIndex(Komora->TypID);
}
