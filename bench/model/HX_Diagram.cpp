/*
 * Times heating, two ways of cooling and the mixing of two air streams, with the inlet temperature
 * changing from pass to pass.
 */
#include "HX_Diagram.h"

#include <benchmark/benchmark.h>

// A full step, from the inlet state to the outlet state, as a chamber asks for it.
static THX_Diagram Vymenik(double t)
{
    THX_Diagram D;
    D.PrutokVzduchu = 5000;
    D.StredniTeplotaMedia = 7;
    D.SetVstup({t, TRelativniVlhkost(50)});
    return D;
}

template<class TKrok>
static void Krok(benchmark::State &AState, TKrok AKrok)
{
    double t = 25;
    for (auto _ : AState) {
        // Goes from 25 up to about 35 in steps of 0.01 and starts again. The inlet thus stays
        // below the 40 that heating aims at and above the 15 of cooling.
        t = t < 35 ? t + 0.01 : 25;
        benchmark::DoNotOptimize(AKrok(t));
    }
}

BENCHMARK_CAPTURE(Krok, Ohrev, [](double t) { return Vymenik(t).OhrejNaTeplotu(40); });
BENCHMARK_CAPTURE(Krok, ChlazeniNaTeplotu,
                  [](double t) { return Vymenik(t).OchladNaTeplotu(15, TZpusobChlazeni::PoPrimce); });
BENCHMARK_CAPTURE(Krok, ChlazeniVykonem,
                  [](double t) { return Vymenik(t).OchladVykonem(20, TZpusobChlazeni::PoPrimce); });
BENCHMARK_CAPTURE(Krok, Smesovani, [](double t) {
    return SmesejProudyVzduchu({.Prutok = 3000, .Stav = {t, TRelativniVlhkost(50)}},
                               {.Prutok = 2000, .Stav = {-12, TRelativniVlhkost(90)}});
});
