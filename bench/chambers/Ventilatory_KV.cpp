#include "Ventilatory_KV.h"

#include "Akce.h"
#include "KatalogVentilatoru.h"

#include <benchmark/benchmark.h>

// The list of the dialog, with the working points of 300 types: under 100 ms. It is made anew for each flow
// that the user asks for; with the argument each type runs at its best speed.
static void SeznamRadialnichVentilatoru(benchmark::State &AState)
{
    NactiKatalog(_radaKVS_PR, 600); // half of them are painted
    const auto Akce = Create<TAkce>();
    const auto Ventilator = Create<TVentilatorKV>(Akce.get());
    Ventilator->NastavRadu(_radaKVS_PR);
    Ventilator->NastavovatOptimalniOtacky = AState.range(0);
    double Prutok = 0;
    std::size_t Pocet = 0;
    for (auto _ : AState) {
        Prutok = Prutok > 4000 ? 500 : Prutok + 300;
        Ventilator->DejZimniBod().PozadovanyPrutokVzduchu = Prutok;
        Ventilator->DejZimniBod().PozadovanyExterniTlak = 150;
        Pocet = Ventilator->VytvorSeznamTypuProPozadavky().size();
    }
    AState.counters["Typu"] = double(Pocet);
}
BENCHMARK(SeznamRadialnichVentilatoru)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
