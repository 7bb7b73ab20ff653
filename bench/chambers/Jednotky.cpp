/*
 * Times two questions to a unit of chambers: whether a chamber of some kind may be connected, and
 * the whole recalculation. DejJednotku builds the unit on its first call and both benchmarks then
 * share it, so the loading of the data is never timed. Parameters, data and kinds of chambers are
 * loaded in this order before the unit is created.
 */
#include "Jednotky.h"

#include "DruhyKomor.h"
#include "Kontext.h"

#include <benchmark/benchmark.h>
#include <QCoreApplication>

// A unit of 12 chambers, made of the sample catalogue.
static TJednotka &DejJednotku()
{
    static const auto Jednotka = [] {
        int Pocet = 1;
        char Program[] = "bench";
        char *Parametry[] = {Program};
        // Needed only for applicationDirPath() below, and gone once the unit is made.
        const QCoreApplication Aplikace(Pocet, Parametry);
        TKontext &K = Kontext();
        K.DataPath = K.VypoctyDataPath = QCoreApplication::applicationDirPath() + "/Data/";
        QStringList Neprectene;
        ParametryInit();
        DataInit(skVse, Neprectene);
        RegistrujDruhyKomor();
        auto Nova = Create<TJednotka>();
        Nova->Rada = _radaGURAN;
        Nova->Velikost = 25;
        Nova->Zaloz();
        // Filters and silencers take turns, beginning with a filter, each put in at the chamber
        // that is active just then.
        for (int I = 0; I < 12; ++I)
            Nova->VlozKomoru(I % 2 ? _deTlumic : _deFiltr, 0, Nova->DejAktivniKomoru(), _stP, false);
        return Nova;
    }();
    return *Jednotka;
}

// A drag asks it for every chamber that it passes.
static void LzePripojitKomoru(benchmark::State &AState)
{
    TJednotka &Jednotka = DejJednotku();
    TKomora *Komora = Jednotka.DejAktivniKomoru();
    for (auto _ : AState)
        for (const TDruhElementu Druh : {_deFiltr, _deTlumic, _deVentilator, _deOhrivacVodni})
            benchmark::DoNotOptimize(Jednotka.LzePripojitKomoru({.Druh = Druh}, Komora, _stP));
    // One round asks about four kinds, so the rate is per question.
    AState.SetItemsProcessed(4 * AState.iterations());
    AState.SetLabel(std::to_string(Jednotka.SeznamKomor.Count()) + " chambers");
}
BENCHMARK(LzePripojitKomoru)->Unit(benchmark::kMillisecond);

static void ProvedVypocty(benchmark::State &AState)
{
    TJednotka &Jednotka = DejJednotku();
    for (auto _ : AState)
        Jednotka.ProvedVypocty();
}
BENCHMARK(ProvedVypocty)->Unit(benchmark::kMillisecond);
