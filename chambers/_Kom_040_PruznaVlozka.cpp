/*
 * Edits a flexible connector: its size, picked from the pairs the unit offers, and its standard or
 * Ex design. NastavParametry rebuilds the list of sizes from the unit, and ZmenRozmer turns the
 * chosen row back into a pair. Both rely on the row's key being the index into the two lists of
 * sizes.
 */
#include "_Kom_040_PruznaVlozka.h"

#include "qrv_LangVersions.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Panel.h"
#include "RadioNew.h"

TFKomoraPruznaVlozka::TFKomoraPruznaVlozka()
{
    setWindowTitle("Pružná vložka");
    auto *Radky = new TRadky;
    Radky->Pridej(ComboRozmer, "ComboRozmer", "Rozměr");
    Vlevo->addLayout(Radky);
    Radky = new TRadky;
    Radky->Nadpis("LabelProstredi", "Provedení");
    TRadky *Prostredi = Radky->PridejPanel(PanelProstredi, "PanelProstredi");
    Prostredi->Pridej(RadioStandardni, "RadioStandardni", "standardní");
    Prostredi->Pridej(RadioEx, "RadioEx", "Ex");
    Vlevo->addLayout(Radky);
    PridejFrame(FrameNastaveniVzduchu, Vpravo);

    ComboRozmer->OnUserClick = [this] { ZmenRozmer(); };
    RadioStandardni->OnUserClick = RadioEx->OnUserClick = [this] {
        Uprav([&] {
            Komora->NevybusneProvedeni = RadioEx->isChecked();
            ZmenProvedeni();
        });
    };
}

void TFKomoraPruznaVlozka::NastavParametry()
{
    TFKomora::NastavParametry();
    // The flag serves as the index: false selects the first button, standard, and true the second,
    // Ex.
    PanelProstredi->SetRadioItemIndex(Komora->NevybusneProvedeni);
    const auto Popis = [](double AVyska, double ASirka) {
        return QString("%1 x %2 %3")
            .arg(std::nearbyint(AVyska))
            .arg(std::nearbyint(ASirka))
            .arg(GetLangText("TextMM_m", "mm"));
    };
    ComboRozmer->clear();
    int Zvoleny = -1;
    // The lists run in parallel, one index giving one size, so the shorter one sets the limit.
    const size_t Pocet = std::min(Komora->MozneRozmery_A.size(), Komora->MozneRozmery_B.size());
    for (size_t I = 0; I < Pocet; ++I) {
        const double A = Komora->MozneRozmery_A[I], B = Komora->MozneRozmery_B[I];
        // Height comes first in the text: A = 600 and B = 400 read as 400 x 600 mm.
        ComboRozmer->AddIndexed(Popis(B, A), int(I));
        // Exact comparison works for a size chosen here, since ZmenRozmer copies it from these
        // same lists.
        if (A == Komora->Rozmer_A && B == Komora->Rozmer_B)
            Zvoleny = int(I);
    }
    // One from an old file, which the unit no longer offers
    if (Zvoleny < 0 && Komora->Rozmer_A > 0 && Komora->Rozmer_B > 0)
        ComboRozmer->AddIndexed(Popis(Komora->Rozmer_B, Komora->Rozmer_A), Zvoleny = int(Pocet));
    // With five sizes on offer, their keys are 0 to 4 and an added old size has 5. Without a match
    // or a valid old size, -1 is passed.
    ComboRozmer->SetIndexedItemIndex(Zvoleny);
}

void TFKomoraPruznaVlozka::ZmenRozmer()
{
    // A negative key becomes a huge unsigned number, and the key of an old size equals the length
    // of the list. Both fail the test below, so the unit keeps its size.
    const size_t I = ComboRozmer->GetIndexedItemIndex();
    if (I >= std::min(Komora->MozneRozmery_A.size(), Komora->MozneRozmery_B.size()))
        return;
    Uprav([&] {
        // Both sides are set from one index before UrciTyp, so the type is never determined from
        // half of a new size.
        Komora->Rozmer_A = Komora->MozneRozmery_A[I];
        Komora->Rozmer_B = Komora->MozneRozmery_B[I];
        Komora->UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
        Komora->NastavRozmery(); // also when the type has stayed
    });
}
