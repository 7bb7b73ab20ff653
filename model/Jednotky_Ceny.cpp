#include "Jednotky.h"

// --- Weight

void TJednotka::SpoctiHmotnost()
{
    Hmotnost = 0;
    for (const TKomora *Komora : SeznamKomor.Items<TKomora>())
        Hmotnost += Komora->Hmotnost;
    if (Striska->JeOsazena())
        Hmotnost += Striska->Hmotnost;
    if (Ram->JeOsazen())
        Hmotnost += Ram->Hmotnost;
}

// --- Prices

// Fans first, then what treats the air; of a rank those first that were added first.
static std::vector<const TElement *> DejPoradiVRozpisu(const TJednotka &AJednotka)
{
    const std::vector<TKomora *> Komory = AJednotka.SeznamKomor.DejPodleID();
    std::vector<const TElement *> Elementy(Komory.begin(), Komory.end());
    std::stable_sort(Elementy.begin(), Elementy.end(), [](const TElement *A, const TElement *B) {
        return PoradiKomoryVRozpisu(A->DruhElementu) < PoradiKomoryVRozpisu(B->DruhElementu);
    });
    Elementy.push_back(AJednotka.Striska.get());
    Elementy.push_back(AJednotka.Ram.get());
    return Elementy;
}

void TJednotka::SpoctiCenu()
{
    // The line of a block goes with it to whichever chamber is the first one now, as in a mirror image.
    for (TCenaPolozka *Polozka : DejSpoctene(CenovyRozpis)) {
        const TKomora *Komora = DejKomoru(Polozka->ElementID);
        if (Komora && Polozka->TypID == Komora->DejTypIDVRozpisu())
            Polozka->ElementID = Komora->DejKomoruSCenou()->ID;
    }
    SestavCenovyRozpis(DejPoradiVRozpisu(*this));
}
