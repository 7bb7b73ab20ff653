/*
 * Times reading the delivered catalogue in two ways: opening only its workbooks, and loading
 * everything through DataInit. The first is the yardstick for the second.
 */
#include "Katalog.h"
#include "../utils/BenchApplication.h"
#include "Kontext.h"
#include "Workbook.h"

#include <benchmark/benchmark.h>

// The delivered catalogue, as the program reads it when it starts: in four times the time of its workbooks.

static void Pripoj()
{
    // applicationDirPath needs an application object, so this must come first.
    Application();
    Kontext().DataPath = QCoreApplication::applicationDirPath() + "/Data/";
}

static void OpenWorkbooks(benchmark::State &AState)
{
    Pripoj();
    // Internal tables are passed over, as they are not opened from a file here.
    for (auto _ : AState)
        for (const TTabulkaKatalogu &Tabulka : Kontext().DejTabulky())
            if (TWorkbook Sesit;
                !Tabulka.Interni && Sesit.Open(Kontext().DataPath + Tabulka.Soubor) != TWorkbookResult::Ok)
                AState.SkipWithError("A workbook does not open");
}
BENCHMARK(OpenWorkbooks)->Unit(benchmark::kMillisecond);

static void LoadCatalogue(benchmark::State &AState)
{
    Pripoj();
    for (auto _ : AState)
        if (QStringList Neprectene; !DataInit(skVse, Neprectene))
            AState.SkipWithError("The catalogue is not read");
}
BENCHMARK(LoadCatalogue)->Unit(benchmark::kMillisecond);
