#include "Kusovnik.h"

#include "Akce.h"
#include "Kontext.h"
#include "Zarizeni.h"

static QString DejNazevZarizeni(const TCenaPolozka &APolozka)
{
    const TAkce *Akce = FindOwnerOfClass<TAkce>(APolozka.Owner);
    if (!Akce)
        Akce = Kontext().AktualniAkce;
    const TZarizeni *Zarizeni = Akce ? Akce->DejZarizeniPodleID(APolozka.ZarizeniID) : nullptr;
    return Zarizeni ? Zarizeni->PoziceVProjektu : QString();
}

std::vector<TKusovnikPolozka> VytvorKusovnik(const TListObjects &ACenovyRozpis)
{
    std::vector<TKusovnikPolozka> Kusovnik;
    for (const TCenaPolozka *Polozka : ACenovyRozpis.Items<TCenaPolozka>())
        if (!Polozka->PolozkaJeZarizeni)
            Kusovnik.push_back({.CenikID = Polozka->CenikID,
                                .Nazev = Polozka->Nazev,
                                .Mnozstvi = Polozka->Mnozstvi,
                                .CenaCelkem = Polozka->CenaCelkem,
                                .Rabat = Polozka->Rabat,
                                .CenaCelkemPoRabatu = Polozka->CenaCelkemPoRabatu,
                                .NazevZarizeni = DejNazevZarizeni(*Polozka)});
    return Kusovnik;
}
