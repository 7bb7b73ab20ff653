/*
 * Times the printing of a whole offer to PDF. The project is made and priced once; each round then
 * runs the same print procedure twice, first into an output that serves to count the pages, then
 * into the PDF.
 */
#include "../../tests/documents/VzorNabidky.h"
#include "../utils/BenchApplication.h"
#include "DruhyKomor.h"
#include "OutputFilePDF.h"
#include "RegisterClasses.h"
#include "TiskoveVystupy.h"

#include <benchmark/benchmark.h>

// The offer of five units, each with data sheet, drawing and specification, as a PDF file.
static void Nabidka(benchmark::State &AState)
{
    Application();
    RegisterModelClasses();
    RegistrujDruhyKomor();
    const TVzorNabidky Vzor;
    const auto Akce = Vzor.NovaAkce();
    for (int I = 1; I <= 5; ++I)
        Vzor.PridejSRekuperaci(*Akce, QString("VZT %1").arg(I));
    Akce->SpoctiCelkovouCenu();
    int Stranek = 0;
    for (auto _ : AState) {
        const TTiskProc Tisk = TiskAkce(*Akce, {});
        TOutputBMP Pocitani;
        Tisk(Pocitani);
        TOutputFilePDF PDF;
        // The counts are known only after a full pass, so they are handed over before the second
        // one begins.
        PDF.SetPageCounts(Pocitani.PageCounts());
        Tisk(PDF);
        Stranek = PDF.TotalPageCount();
    }
    AState.SetLabel(std::to_string(Stranek) + " pages");
}
BENCHMARK(Nabidka)->Unit(benchmark::kMillisecond);
