/*
 * Turns the project's detailed price breakdown into plain records, one for each line that isn't
 * the head line of a device, in the same order. Notes and the user's own lines pass too, and the
 * name is the expanded column text.
 */
#include "Kusovnik.h"

#include "Akce.h"
#include "Zarizeni.h"

std::vector<TKusovnikPolozka> VytvorKusovnik(const TAkce &AAkce)
{
    std::vector<TKusovnikPolozka> Kusovnik;
    for (const TCenaPolozka *Polozka : AAkce.CenovyRozpisDetailni.Items<TCenaPolozka>()) {
        if (Polozka->PolozkaJeZarizeni)
            continue;
        // A line whose device isn't found is still listed, with an empty NazevZarizeni.
        const TZarizeni *Zarizeni = AAkce.DejZarizeniPodleID(Polozka->ZarizeniID);
        Kusovnik.push_back({.CenikID = Polozka->CenikID,
                            .Nazev = Polozka->DejHodnotu("NAZEV"),
                            .Mnozstvi = Polozka->Mnozstvi,
                            .CenaCelkem = Polozka->CenaCelkem,
                            .Rabat = Polozka->Rabat,
                            .CenaCelkemPoRabatu = Polozka->CenaCelkemPoRabatu,
                            .NazevZarizeni = Zarizeni ? Zarizeni->PoziceVProjektu : QString()});
    }
    return Kusovnik;
}
