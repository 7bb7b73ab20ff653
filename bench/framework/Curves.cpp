#include "Krivky.h"

#include <benchmark/benchmark.h>
#include <random>

// The unit's calculation asks its curves thousands of times, for flows in no order.
static void CurveDejY(benchmark::State &AState)
{
    const auto Krivka = Create<TKrivka>();
    for (int I = 0; I < AState.range(0); ++I)
        Krivka->PridejBod(50 * I, 900 - 0.01 * I * I);
    std::mt19937 Random(1);
    std::uniform_real_distribution<double> Prutok(0, Krivka->GetMaximumX());
    std::vector<double> Prutoky(4096);
    for (double &X : Prutoky)
        X = Prutok(Random);
    size_t I = 0;
    for (auto _ : AState)
        benchmark::DoNotOptimize(Krivka->DejY(Prutoky[I++ % 4096]));
}
BENCHMARK(CurveDejY)->Arg(10)->Arg(100)->Arg(1000);
