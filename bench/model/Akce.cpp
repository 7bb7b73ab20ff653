/*
 * Times the price calculation of the TAkce that VelkaAkce() builds and reports how many detailed
 * price lines it has afterwards.
 */
#include "VelkaAkce.h"

#include <benchmark/benchmark.h>

// Runs after every edit: under 20 ms.
static void SpoctiCelkovouCenu(benchmark::State &AState)
{
    const auto Akce = VelkaAkce();
    for (auto _ : AState)
        Akce->SpoctiCelkovouCenu();
    AState.counters["Polozek"] = Akce->CenovyRozpisDetailni.Count();
}
BENCHMARK(SpoctiCelkovouCenu)->Unit(benchmark::kMillisecond);
