/*
 * Times reading single values from a catalogue table and reloading the table from a file.
 * Katalog() makes the lines, Tabulka() turns them once into a table shared by the reading
 * benchmarks, and the two reloading ones first write the same content to a temporary folder. Cteni
 * walks through the row IDs, so that successive reads ask for different rows.
 */
#include "Datafile.h"

#include <benchmark/benchmark.h>
#include <QTemporaryDir>

// A catalogue table of 200 types by 80 columns.
static QStringList Katalog()
{
    QStringList Radky = {"ID"};
    for (int I = 1; I < 79; ++I)
        Radky[0] += QString("\tROZMER_%1").arg(I);
    Radky[0] += "\tKUSU";
    for (int I = 1; I <= 200; ++I) {
        Radky += QString("OHRIVAC_VODNI_%1").arg(I);
        // Every fourth column is text and the others are numbers with a decimal comma: row 2 has
        // 82,5 in ROZMER_41 and Typ 40 in ROZMER_40.
        for (int J = 1; J < 79; ++J)
            Radky.back() += J % 4 ? QString("\t%1,5").arg(I * J) : QString("\tTyp %1").arg(J);
        Radky.back() += "\t12";
    }
    return Radky;
}

static const TTabulkaHodnot &Tabulka()
{
    static const auto Nactena = [] {
        auto Nova = Create<TTabulkaHodnot>();
        Nova->NactiObsah(Katalog());
        return Nova;
    }();
    return *Nactena;
}

// As chambers ask: the type stands in the chamber, the column in the code.
template<class TCteni>
static void Cteni(benchmark::State &AState, TCteni ACteni)
{
    const QStringList IDs = Tabulka().GetRowIDs();
    int I = 0;
    for (auto _ : AState) {
        // Runs through 1 to 199 and then 0, so the table must have at least 200 rows.
        I = I < 199 ? I + 1 : 0;
        benchmark::DoNotOptimize(ACteni(IDs[I]));
    }
}
BENCHMARK_CAPTURE(Cteni, GetValueFloat,
                  [](const QString &ID) { return Tabulka().GetValueFloat(ID, "ROZMER_41"); });
BENCHMARK_CAPTURE(Cteni, GetValueInteger,
                  [](const QString &ID) { return Tabulka().GetValueInteger(ID, "KUSU"); });
BENCHMARK_CAPTURE(Cteni, GetValue, [](const QString &ID) { return Tabulka().GetValue(ID, "ROZMER_40"); });
BENCHMARK_CAPTURE(Cteni, CalcInterpolatedValue, [](const QString &) {
    // Both values lie halfway between neighbours, rows 100 and 101 and columns 41 and 42, and all
    // four cells hold numbers.
    return Tabulka().CalcInterpolatedValue({.Prefix = "OHRIVAC_VODNI_", .Hodnota = 100.5},
                                           {.Prefix = "ROZMER_", .Hodnota = 41.5});
});

static void ReLoadTAB(benchmark::State &AState)
{
    // The folder deletes its file when it goes, so it has to outlive the loop.
    const QTemporaryDir Slozka;
    const QString Soubor = Slozka.filePath("Katalog.tab");
    Tabulka().Save(Soubor);
    const auto Nactena = TTabulkaHodnot::LoadFile(Soubor);
    for (auto _ : AState)
        Nactena->ReLoad();
}
BENCHMARK(ReLoadTAB)->Unit(benchmark::kMillisecond);

static void ReLoadXLS(benchmark::State &AState)
{
    const QTemporaryDir Slozka;
    const QString Soubor = Slozka.filePath("Katalog.xls");
    Tqrv_Data Data;
    Data.ReadFromLines(Katalog());
    Data.SaveToXLS(Soubor, ftXls, "heslo");
    const auto Nactena = TTabulkaHodnot::LoadFile(Soubor, "heslo");
    for (auto _ : AState)
        Nactena->ReLoad();
}
BENCHMARK(ReLoadXLS)->Unit(benchmark::kMillisecond);
