/*
 * Builds a small project in memory with values that are easy to follow. One loop creates each
 * device, gives it two price lines, hands it to the project and stores two states of it. The two
 * devices are joined and the project's total is taken only after the loop, when both are in place.
 */
#pragma once

#include "Akce.h"
#include "Zarizeni.h"

// A project with all that its file holds: two devices that serve the branches of one another, price lines and
// earlier states.
inline std::unique_ptr<TAkce> ZkusebniAkce()
{
    auto Akce = TAkce::Nova();
    Akce->ParametryAkce->NazevAkce = "Škola Žďár";
    Akce->ParametryAkce->Zakaznik->Nazev = "Stavby \"U Lípy\"";
    Akce->RabatoveSkupiny.Skupiny = {{"VENT", 10}, {"MOT", 0}};
    for (const TDruhZarizeni Druh : {_druhZarizeniPrivod, _druhZarizeniOdvod}) {
        auto Nove = Create<TZarizeni>(Akce.get());
        Nove->Zaloz();
        Nove->DruhZarizeni = Druh;
        Nove->PoziceVProjektu = Druh == _druhZarizeniPrivod ? "P1" : "O1";
        Nove->Mnozstvi = 2;
        for (const double Cena : {1000, 250}) {
            TCenaPolozka *Polozka = Nove->CenovyRozpis.Add(Create<TCenaPolozka>(Nove.get()));
            // The prices end up in the codes, G06-1000 and G06-250, so both devices hold the same
            // two.
            Polozka->CenikID = QString("G06-%1").arg(Cena);
            Polozka->Nazev = "Kapsový filtr";
            Polozka->Cena = Cena;
            Polozka->Mnozstvi = 1.5;
            Polozka->Rabat = 10;
            Polozka->SpoctiCenuPoRabatu();
            Polozka->SpoctiCenuCelkem();
        }
        Nove->SpoctiCelkovouCenu();
        // The project owns the device from here on and Nove is empty, so the rest goes through the
        // returned pointer.
        TZarizeni *Zarizeni = Akce->PridejZarizeni(std::move(Nove));
        Akce->UlozZArizeniDoHistorie(Zarizeni, "Vložení komory");
        // The device goes to the history first without this weight, then with 120, and leaves the
        // loop with 130.
        Zarizeni->Hmotnost = 120;
        Akce->UlozZArizeniDoHistorie(Zarizeni, "Změna směru vzduchu");
        Zarizeni->Hmotnost = 130;
    }
    Akce->DejZarizeni(1)->PripojDruhouVetev(2);
    Akce->SpoctiCelkovouCenu();
    return Akce;
}
