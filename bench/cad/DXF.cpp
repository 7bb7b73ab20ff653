/*
 * Times the reading and writing of DXF on a generated drawing of lines and cubes. CtiMegabyte
 * writes the drawing once, in memory, and then reads the same bytes in each round. Zapis builds
 * and runs the output anew each time, flat or as a model by its argument.
 */
#include "qrv_CAD_DXF_Import.h"
#include "qrv_CAD_DXF_Output.h"
#include "qrv_CAD_Lines.h"
#include "qrv_CAD_Solids.h"

#include <benchmark/benchmark.h>
#include <random>

// A fan's drawing is read anew whenever its page is shown: 1 MB within 40 ms.

static double Nahodne()
{
    // One generator with a fixed seed serves the whole run, so a drawing's coordinates depend on
    // how many were made before it. They lie between 0 and 999.99.
    static std::mt19937 Random(1);
    return Random() % 100'000 / 100.0;
}

static Tqrv_CAD_Objects DejVykres(int APocet)
{
    Tqrv_CAD_Objects Vykres;
    for (int I = 0; I < APocet; ++I) {
        Tqrv_CAD_GraphicsParams P;
        P.Hladina = I % 2 ? "Skříň" : "Detaily";
        // Only indices divisible by four get a block; these are even, so it occurs on the layer
        // Detaily alone.
        P.Blok = I % 4 ? "" : "Ventilátor";
        const Tqrv_Point3D A = {Nahodne(), Nahodne(), Nahodne()};
        const Tqrv_Point3D B = {A.X + 50, A.Y + 80, A.Z + 20};
        // Of 5400 objects 540 are cubes, the rest lines.
        if (I % 10)
            Vykres.push_back(std::make_unique<TLine>(A, B, P, Tqrv_StringList()));
        else
            Vykres.push_back(std::make_unique<TCube>(A, B, P, Tqrv_StringList()));
    }
    return Vykres;
}

static void CtiMegabyte(benchmark::State &AState)
{
    const Tqrv_CAD_Objects Vykres = DejVykres(5400);
    Tqrv_DXF_Output Vystup({.Prikazy = &Vykres});
    Vystup.Execute();
    for (auto _ : AState) {
        Tqrv_CAD_Objects Objekty;
        benchmark::DoNotOptimize(TImportDXF().LoadFromBytes(Vystup.GetVystup(), Objekty));
    }
    AState.SetBytesProcessed(AState.iterations() * Vystup.GetVystup().size());
    AState.counters["MB"] = double(Vystup.GetVystup().size()) / 1e6;
}
BENCHMARK(CtiMegabyte)->Unit(benchmark::kMillisecond);

// Flat, every object is compared with every other one.
static void Zapis(benchmark::State &AState)
{
    const Tqrv_CAD_Objects Vykres = DejVykres(5400);
    for (auto _ : AState) {
        Tqrv_DXF_Output Vystup({.Prikazy = &Vykres, .Vystup3D = AState.range(0) == 1});
        Vystup.Execute();
    }
}
BENCHMARK(Zapis)->Name("ZapisPlochy")->Arg(0)->Unit(benchmark::kMillisecond);
BENCHMARK(Zapis)->Name("ZapisModel")->Arg(1)->Unit(benchmark::kMillisecond);
