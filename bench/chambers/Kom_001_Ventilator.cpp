/*
 * Times the choice of the best fan from a catalogue lengthened to 5000 types. The unit gets its
 * line, size and air flow first, then one fan chamber; each round changes the pressure at both
 * working points and lets the fan choose its output and speed again.
 */
#include "Kom_001_Ventilator.h"

#include "Jednotky.h"
#include "KatalogVentilatoru.h"

#include <benchmark/benchmark.h>

// Two fans run it in every recalculation, which has 50 ms: under 8 ms. Each time another pressure is asked
// for.
static void UrciOptimalniHodnoty(benchmark::State &AState)
{
    NactiKatalog(_radaGURAN, 5000);
    const auto Jednotka = Create<TJednotka>();
    Jednotka->Rada = _radaGURAN;
    Jednotka->Velikost = 40;
    Jednotka->Zaloz();
    TPracovniBodJednotka *const Body[] = {Jednotka->DejPracovniBod(/*APrivod=*/true, /*ALetni=*/false),
                                          Jednotka->DejPracovniBod(/*APrivod=*/true, /*ALetni=*/true)};
    for (TPracovniBodJednotka *Bod : Body)
        Bod->PozadovanyPrutokVzduchu = 4000;
    // Without the chamber there would be no fan to ask below, so the benchmark ends here.
    if (Jednotka->VlozKomoru(_deVentilator, 0, nullptr, _stP, /*ADialog=*/false) != TVysledekUpravy::Hotovo)
        return AState.SkipWithError("there is no fan");
    auto *Ventilator = Jednotka->DejVentilator(/*APrivod=*/true);
    double Tlak = 0;
    for (auto _ : AState) {
        // Goes 150, 300 and so on to 1050, then repeatedly from 100 to 1150, so no round has the
        // pressure of the one before.
        Tlak = Tlak > 1000 ? 100 : Tlak + 150;
        for (TPracovniBodJednotka *Bod : Body)
            Bod->PozadovanyExterniTlak = Tlak;
        Ventilator->UrciOptimalniHodnoty({.Vykon = true, .Otacky = true});
    }
    AState.counters["Typu"] = double(Ventilator->DataElementu->GetRowIDs().size());
    AState.SetLabel((Ventilator->TypID + " " + QString::number(Ventilator->Otacky)).toStdString());
}
BENCHMARK(UrciOptimalniHodnoty)->Unit(benchmark::kMillisecond);
