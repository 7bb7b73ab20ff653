/*
 * Times two calculators of heat exchangers on one heater, and the start and end of the first one's
 * wrapper by itself. Each calculator runs as New, where the air gets 0.001 warmer in every round,
 * and as Repeated, where the request stays the same; the difference shows what a known request
 * saves. Starting and releasing the calculators lie outside the loop, except in StartAndEnd, which
 * measures just that. Real time is used because waiting for an answer takes no processor time in
 * this thread.
 */
#include "Kontext.h"
#include "LeelCoilObject.h"
#include "LeelCoilsWrapper.h"
#include "VymenikyLeelCoils_Utils.h"
#include "VymenikyTCHKL.h"

#include <benchmark/benchmark.h>
#include <QApplication>

// One heater, asked for with the sample calculators. New requests differ in the air's temperature.

static void Priprav()
{
    static const auto Program = [] {
        qputenv("QT_QPA_PLATFORM", "offscreen");
        // The count and the names are static because QApplication refers to them as long as it
        // lives.
        static int Pocet = 1;
        static char Nazev[] = "bench_calculators";
        static char *Parametry[] = {Nazev, nullptr};
        return std::make_unique<QApplication>(Pocet, Parametry);
    }();
    // Asked for only now, as applicationDirPath() needs an existing application.
    const QString Data = QCoreApplication::applicationDirPath() + "/Data/";
    Kontext().REcalcPath = Data + "ReCalc/";
    Kontext().LLCPath = Data + "LLC/";
}

static void LeelCoils(benchmark::State &AState, double AZmena)
{
    Priprav();
    SpustLeelCoilsWrapper();
    double t = -12;
    for (auto _ : AState) {
        TLeelCoilFluid Ohrivac;
        NastavKonstrukciLeelCoil(Ohrivac, RozlozKodLeelCoils("XG25A041010002500062ALXG"));
        // Raised before use: New asks for -11.999, then -11.998, while Repeated stays at -12.
        Ohrivac.PARAM36 = t += AZmena;
        Ohrivac.PARAM39 = 90;
        Ohrivac.PARAM54 = 2250;
        Ohrivac.PARAM40 = 80;
        Ohrivac.PARAM45 = 60;
        QString Odpoved;
        int Chyba;
        if (!TLeelCoilsWrapper::Calculate(Ohrivac.GetAsJSON(), Odpoved, Chyba))
            AState.SkipWithError("no answer");
        // Taking the answer apart belongs to the measured time, as does putting the request
        // together.
        Ohrivac.SetAsJSON(Odpoved);
    }
    UkonciLeelCoilsWrapper();
}
BENCHMARK_CAPTURE(LeelCoils, New, 0.001)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LeelCoils, Repeated, 0)->UseRealTime()->Unit(benchmark::kMillisecond);

static void TCHKL(benchmark::State &AState, double AZmena)
{
    Priprav();
    double t = -12;
    for (auto _ : AState) {
        TVypocetTCHKL Ohrivac = InitVypocetTCHKL(1, "5.35.CU.12.AL.12.4.1000.25.x.x.x.6.x.x.T");
        Ohrivac.airFlowRate = 0.75;
        Ohrivac.airInletTemperature = t += AZmena;
        Ohrivac.airInletHumidity = 0.9;
        Ohrivac.fluidInletTemperature = 80;
        Ohrivac.fluidOutletTemperature = 60;
        if (!SpoctiVymenikTCHKL(Ohrivac))
            AState.SkipWithError("no answer");
    }
    // After the loop, so the release is not timed and the rounds share what the calculator holds.
    UvolniVymenikyTCHKL();
}
BENCHMARK_CAPTURE(TCHKL, New, 0.001)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(TCHKL, Repeated, 0)->UseRealTime()->Unit(benchmark::kMillisecond);

static void StartAndEnd(benchmark::State &AState)
{
    Priprav();
    for (auto _ : AState) {
        SpustLeelCoilsWrapper();
        UkonciLeelCoilsWrapper();
    }
}
BENCHMARK(StartAndEnd)->UseRealTime()->Unit(benchmark::kMillisecond);
