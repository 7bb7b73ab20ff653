#pragma once

#include "Akce.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "qrv_Data.h"

// A project with several units and lines of the sample price list. The program runs.
inline std::unique_ptr<TAkce> VzorAkce(int APocetZarizeni = 3)
{
    auto Akce = TAkce::Nova();
    Akce->ParametryAkce->NazevAkce = "Základní škola Žďár";
    Akce->ParametryAkce->CisloAkce = "27014";
    Akce->ParametryAkce->Zakaznik->Nazev = "Stavby U Lípy";
    Akce->ParametryAkce->Zakaznik->Mesto = "Žďár";
    Akce->PrevezmiCenik(); // whose first use would make the lines anew
    const Tqrv_Data &Cenik = *Kontext().Cenik;
    for (int I = 1; I <= APocetZarizeni; ++I) {
        auto Jednotka = Create<TJednotka>(Akce.get());
        Jednotka->Zaloz();
        Jednotka->PoziceVProjektu = QString("VZT %1").arg(I);
        Jednotka->Typ = "GURAN 10";
        Jednotka->PracovniBodZimniPrivod->PozadovanyPrutokVzduchu = 3600;
        for (const char *Druh : {"G06-010", "G03-010", "G01-010", "G07-010"}) {
            TCenaPolozka *Polozka = Jednotka->CenovyRozpis.Add(Create<TCenaPolozka>(Jednotka.get()));
            Polozka->NactiZCeniku(Cenik.GetValue(Cenik.FindValue(Druh, "CV"), "CV"));
            Polozka->Mnozstvi = 1;
            Polozka->SpoctiCenuPoRabatu();
            Polozka->SpoctiCenuCelkem();
        }
        Jednotka->SpoctiCelkovouCenu();
        Akce->PridejZarizeni(std::move(Jednotka));
    }
    return Akce;
}

// As if the project had been made with last year's price list: its items have been chosen there for 1 Kč
// each.
inline void ProdejZaLonskeCeny(TAkce &AAkce)
{
    AAkce.ParametryAkce->CenikVerze = "loni";
    for (TZarizeni *Zarizeni : AAkce.DejSeznamZarizeni()) {
        for (TCenaPolozka *Polozka : Zarizeni->CenovyRozpis.Items<TCenaPolozka>()) {
            Polozka->PolozkuPridalUzivatel = true;
            Polozka->Cena = 1;
            Polozka->SpoctiCenuPoRabatu();
            Polozka->SpoctiCenuCelkem();
        }
        Zarizeni->SpoctiCelkovouCenu();
    }
    AAkce.SpoctiCelkovouCenu();
}
