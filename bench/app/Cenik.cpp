/*
 * Measures how long the price list takes to filter and repaint. It fills the shared price list
 * with made-up rows, opens the real form on it without a display, and times only the change of the
 * filter.
 */
#include "_Cenik.h"

#include "Application.h"
#include "Kontext.h"
#include "qrv_GridData.h"
#include "qrv_IniFile.h"
#include "qrv_LangStore.h"
#include "qrv_vcl_Edit.h"

#include <benchmark/benchmark.h>

// A letter more or less in the filter of a price list with 20,000 rows, until the result shows: under 50 ms.
static void FilterPriceList(benchmark::State &AState)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    // Qt keeps references to the count and the names, so they must live as long as the
    // application.
    static int Count = 1;
    static char Name[] = "bench", *Names[] = {Name, nullptr};
    if (!qApp)
        new TApplication(Count, Names); // lives on
    Kontext().IniWin = std::make_unique<Tqrv_IniFile>(QString());
    Tqrv_Data &Cenik = *Kontext().Cenik;
    Cenik.ClearAll();
    // The text columns carry the current language in their names.
    const QString Jazyk = GlobalLangVersions().Current().VersionID;
    Cenik.InsertFields({"CV", "SKUPINA", "TYP_" + Jazyk, "NAZEV_" + Jazyk, "PARAMETRY_" + Jazyk, "CENA"});
    std::vector<QStringList> Radky;
    for (int I = 0; I < 20000; ++I)
        Radky.push_back({QString("G%1").arg(I, 6, 10, QChar('0')), QString("GURAN|SKUPINA%1").arg(I % 50),
                         QString("GURAN %1 FILTR F%2").arg(I % 250).arg(I % 9),
                         QString("Kapsový filtr pro jednotku velikosti %1").arg(I % 250),
                         "592 x 592 x 600 mm", QString::number(I)});
    Cenik.InsertRecords(std::move(Radky));

    const auto Okno = Tqrv_Form::Create<TFCenik>();
    Okno->resize(1920, 1000);
    Okno->show();
    bool Delsi = false;
    for (auto _ : AState) {
        // Switching between two texts makes each pass filter anew; the same text twice could leave
        // nothing to do.
        Delsi = !Delsi;
        Okno->EditFiltr->SetText(Delsi ? "kapsový fi" : "kapsový f");
        Okno->NastavFiltry();
        Okno->GridCenik->viewport()->repaint();
    }
    AState.counters["Polozek"] = Okno->DataCenik.GetRecordCount();
}
BENCHMARK(FilterPriceList)->Unit(benchmark::kMillisecond);
