/*
 * Builds the large TAkce for benchmarks, together with the price list it draws on in the shared
 * Kontext().
 */
#pragma once

#include "Akce.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "qrv_Data.h"

// 50 devices of 100 price lines, with a price list of 10,000.
inline std::unique_ptr<TAkce> VelkaAkce()
{
    QStringList Cenik = {"CV\tTYP\tCENA"};
    for (int I = 0; I < 10000; ++I)
        Cenik += QString("G06-%1\t\t1000").arg(I);
    // The version A in the last line matches CenikVerze below.
    Kontext().Cenik->ReadFromLines(Cenik + QStringList("CENIK_VERZE\tA"));

    auto Akce = TAkce::Nova();
    Akce->ParametryAkce->CenikVerze = "A";
    for (int I = 0; I < 50; ++I) {
        auto Zarizeni = Create<TJednotka>(Akce.get());
        for (int J = 0; J < 100; ++J) {
            TCenaPolozka *Polozka = Zarizeni->CenovyRozpis.Add(Create<TCenaPolozka>(Zarizeni.get()));
            // Each device uses the same first 100 entries of the price list, G06-0 to G06-99,
            // which makes 5,000 lines in all.
            Polozka->CenikID = QString("G06-%1").arg(J);
            Polozka->Typ = Polozka->DatabazeTyp = QString("Typ %1").arg(J);
            Polozka->Nazev = Polozka->DatabazeNazev = QString("Filtr %1").arg(J);
            Polozka->Cena = 1000;
            Polozka->Mnozstvi = 1;
        }
        Akce->PridejZarizeni(std::move(Zarizeni));
    }
    return Akce;
}
