/*
 * Times the choice of filter types from a catalogue of 5,000 rows. Katalog() builds the table
 * once, Komora() and Vsechny() give a narrow and a wide request, and a TElement pointed at the
 * table answers them. TypVyhovuje checks one type that the narrow request found, instead of asking
 * for the whole list.
 */
#include "Elementy.h"

#include "Datafile.h"

#include <benchmark/benchmark.h>

// Filters of all product lines and sizes: 5,000 types by 60 columns.
static const TTabulkaHodnot &Katalog()
{
    static const auto Nacteny = [] {
        const QStringList Rady = {"GURAN", "FENKO", "GURAN;FENKO;DAVLA", "BRIMO", ""};
        const QStringList Plaste = {"POZINK;EMAIL", "AKV1;AKV2"};
        QStringList Radky = {"ID\tTYP\tVYROBCE\tSKUPINA_ID\tATYP\tRADA\tDRUH\tVELIKOST\tPRIPOJENI\tSTRANA\t"
                             "PROVEDENI\tFILTRACE_1\tPLAST\tEX"};
        for (int I = 14; I < 60; ++I)
            Radky[0] += QString("\tROZMER_%1").arg(I);
        // The columns change with different periods, so that a request has to combine them.
        // FILTR_16 gets group F2, RADA FENKO, VELIKOST 6;10;16, STRANA L, FILTRACE_1 F7 and PLAST
        // POZINK;EMAIL.
        for (int I = 0; I < 5000; ++I) {
            Radky += QString("FILTR_%1\tFiltr %1\tNVR\tF%2\t\t%3\tFILTR\t%4;%5;%6\tT1;T2\t%7\t\t%8\t%9\t0")
                         .arg(I)
                         .arg(I / 8)
                         .arg(Rady[I % 5])
                         .arg(6 + I % 4)
                         .arg(10 + I % 4)
                         .arg(16 + I % 4)
                         .arg(I % 2 ? "P" : "L", I % 3 ? "F7" : "G4", Plaste[I / 2 % 2]);
            for (int J = 14; J < 60; ++J)
                Radky.back() += QString("\t%1,5").arg(I * J);
        }
        auto Novy = Create<TTabulkaHodnot>();
        Novy->NactiObsah(Radky);
        return Novy;
    }();
    return *Nacteny;
}

static void DejSeznamTypu(benchmark::State &AState, const TPozadovaneParametryElementu &AParametry)
{
    const auto Filtr = Create<TElement>(nullptr, _deFiltr);
    // The element gets a plain pointer; the table is static and outlives it.
    Filtr->DataElementu = &Katalog();
    qsizetype Pocet = 0;
    for (auto _ : AState)
        benchmark::DoNotOptimize(Pocet = Filtr->DejSeznamTypu(AParametry).size());
    AState.counters["Typu"] = double(Pocet);
}

// What a chamber of a unit asks for.
static TPozadovaneParametryElementu Komora()
{
    TPozadovaneParametryElementu P;
    P.PozadovanaRada = "FENKO";
    P.PozadovanyDruh = "FILTR";
    // Size 16 is in the rows whose number divides by 4, and these all have side L.
    P.PozadovanaVelikost = 16;
    P.PozadovanePripojeni = "T2";
    P.PozadovanaStranaObsluhy = "L";
    P.PozadovanyStupenFiltrace1 = "F7";
    P.PozadovaneProvedeniPlaste = 1;
    P.PozadovaneNevybusneProvedeni = 0;
    return P;
}
BENCHMARK_CAPTURE(DejSeznamTypu, Komora, Komora())->Unit(benchmark::kMillisecond);

// Every type passes all checks.
static TPozadovaneParametryElementu Vsechny()
{
    TPozadovaneParametryElementu P;
    P.PozadovanyDruh = "FILTR";
    P.PozadovanePripojeni = "T2";
    P.PozadovaneNevybusneProvedeni = 0;
    P.PouzeReprezentantyTypu = true;
    return P;
}
BENCHMARK_CAPTURE(DejSeznamTypu, Vsechny, Vsechny())->Unit(benchmark::kMillisecond);

// The present type of a chamber nearly always still fits.
static void TypVyhovuje(benchmark::State &AState)
{
    const auto Filtr = Create<TElement>(nullptr, _deFiltr);
    Filtr->DataElementu = &Katalog();
    // value(0) gives an empty ID when nothing fits, instead of reading past the end of the list.
    const QString TypID = Filtr->DejSeznamTypu(Komora()).value(0);
    // Komora() is built anew in each pass, so its cost is part of the time.
    for (auto _ : AState)
        if (!Filtr->TypVyhovuje(TypID, Komora()))
            AState.SkipWithError("The type does not fit");
}
BENCHMARK(TypVyhovuje)->Unit(benchmark::kMicrosecond);
