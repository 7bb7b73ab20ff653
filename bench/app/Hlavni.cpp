#include "FrameAkce.h"
#include "Okno.h"
#include "qrv_GridData.h"

#include <benchmark/benchmark.h>

// Runs after every edit: under 40 ms.
static void RefreshProjectPage(benchmark::State &AState)
{
    TFHlavni &F = Okno();
    for (auto _ : AState) {
        F.AktualizujObsah();
        F.PageAkce->GridAkceZarizeni->viewport()->repaint();
    }
    AState.counters["Polozek"] = F.PageAkce->DataAkceZarizeni.GetRecordCount();
}
BENCHMARK(RefreshProjectPage)->Unit(benchmark::kMillisecond);

// With the new totals.
static void EditProject(benchmark::State &AState)
{
    TFHlavni &F = Okno();
    for (auto _ : AState) {
        F.ZmenaAkce();
        F.PageAkce->GridAkceZarizeni->viewport()->repaint();
    }
}
BENCHMARK(EditProject)->Unit(benchmark::kMillisecond);
