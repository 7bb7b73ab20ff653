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

// Fans first, then what treats the air; chambers of a rank as they stand in the unit.
static std::vector<const TElement *> DejPoradiVRozpisu(const TJednotka &AJednotka)
{
    std::vector<const TElement *> Elementy;
    for (const TKomora *Komora : AJednotka.SeznamKomor.Items<TKomora>())
        Elementy.push_back(Komora);
    std::stable_sort(Elementy.begin(), Elementy.end(), [](const TElement *A, const TElement *B) {
        return PoradiKomoryVRozpisu(A->DruhElementu) < PoradiKomoryVRozpisu(B->DruhElementu);
    });
    Elementy.push_back(AJednotka.Striska.get());
    Elementy.push_back(AJednotka.Ram.get());
    return Elementy;
}

// The line that stood in its place. Equal lines of an element are told by their order, so each is found once.
static const TCenaPolozka *VyjmiPuvodni(std::vector<const TCenaPolozka *> &APuvodni,
                                        const TCenaPolozka &APolozka)
{
    const auto Nalezena = std::find_if(APuvodni.begin(), APuvodni.end(), [&](const TCenaPolozka *P) {
        return P->ElementID == APolozka.ElementID && P->CenikID == APolozka.CenikID;
    });
    if (Nalezena == APuvodni.end())
        return nullptr;
    const TCenaPolozka *Polozka = *Nalezena;
    APuvodni.erase(Nalezena);
    return Polozka;
}

void TJednotka::SpoctiCenu()
{
    TListObjects Puvodni = std::move(CenovyRozpis);
    std::vector<const TCenaPolozka *> Spoctene;
    for (const TCenaPolozka *Polozka : Puvodni.Items<TCenaPolozka>())
        if (!Polozka->PolozkuPridalUzivatel)
            Spoctene.push_back(Polozka);

    for (const TElement *Element : DejPoradiVRozpisu(*this)) {
        TListObjects Polozky;
        Element->ZapisDoCenovehoRozpisu(Polozky);
        Element->UpravSloucenePolozkyVCenovemRozpisu(Polozky);
        for (TCenaPolozka *Polozka : Polozky.Items<TCenaPolozka>())
            if (const TCenaPolozka *Predchozi = VyjmiPuvodni(Spoctene, *Polozka)) {
                Polozka->ZkopirujNastaveniUzivatele(*Predchozi);
                if (!Element->UchovavaTextyPolozek())
                    Polozka->ZkopirujParametryUzivatele(*Predchozi);
            }
        PresunPolozky(Polozky, CenovyRozpis, this);
    }

    for (int I = 0; I < Puvodni.Count();) {
        const auto *Polozka = Puvodni.GetObjectAt<TCenaPolozka>(I);
        if (Polozka && Polozka->PolozkuPridalUzivatel)
            CenovyRozpis.Add(Puvodni.Take(I));
        else
            ++I;
    }
    SpoctiCelkovouCenu();
}
