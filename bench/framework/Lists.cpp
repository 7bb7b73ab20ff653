/*
 * Sorts 100,000 texts and finds each of them, once with Tqrv_StringList and once with std::sort
 * and std::lower_bound. Both sides take the same entries, and the standard ones order them through
 * CompareLines, so the pairs of results can be compared.
 */
#include "qrv_Lists.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <random>

// Sorting and finding, beside the standard algorithms with the same comparison.

static const QStringList &Entries()
{
    static const QStringList Result = [] {
        // The fixed seed gives the same entries in each run.
        std::mt19937 Random(1);
        QStringList Lines;
        for (int I = 0; I < 100'000; ++I)
            Lines += QString("%1 Ohřívač %2").arg(Random() % 2 ? "VO" : "vo").arg(Random());
        return Lines;
    }();
    return Result;
}

static bool IsBefore(const QString &A, const QString &B)
{
    return CompareLines(A, B) < 0;
}

static void SortList(benchmark::State &AState)
{
    for (auto _ : AState) {
        // Sorting happens in place, so each pass starts from a fresh, unsorted copy. SortStandard
        // copies too, so both times include it.
        Tqrv_StringList List(Entries());
        List.Sort();
    }
}
BENCHMARK(SortList)->Unit(benchmark::kMillisecond);

static void SortStandard(benchmark::State &AState)
{
    for (auto _ : AState) {
        std::vector<QString> Lines(Entries().begin(), Entries().end());
        std::sort(Lines.begin(), Lines.end(), IsBefore);
    }
}
BENCHMARK(SortStandard)->Unit(benchmark::kMillisecond);

static void FindInList(benchmark::State &AState)
{
    Tqrv_StringList List(Entries());
    List.SetSorted(true);
    // One pass makes 100,000 searches, so 1 ms here is 10 ns for each.
    for (auto _ : AState)
        for (const QString &Line : Entries())
            benchmark::DoNotOptimize(List.IndexOf(Line));
}
BENCHMARK(FindInList)->Unit(benchmark::kMillisecond);

static void FindStandard(benchmark::State &AState)
{
    std::vector<QString> Lines(Entries().begin(), Entries().end());
    std::sort(Lines.begin(), Lines.end(), IsBefore);
    for (auto _ : AState)
        for (const QString &Line : Entries())
            benchmark::DoNotOptimize(std::lower_bound(Lines.begin(), Lines.end(), Line, IsBefore));
}
BENCHMARK(FindStandard)->Unit(benchmark::kMillisecond);
