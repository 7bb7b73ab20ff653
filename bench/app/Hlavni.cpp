#include "Hlavni.h"

#include "../model/VelkaAkce.h"
#include "Application.h"
#include "FrameAkce.h"
#include "qrv_GridData.h"
#include "qrv_IniFile.h"
#include "qrv_vcl_Check.h"

#include <benchmark/benchmark.h>

// The main window with a large project, in its detailed list.
static TFHlavni &Hlavni()
{
    static const bool Offscreen = qputenv("QT_QPA_PLATFORM", "offscreen");
    static int Count = Offscreen;
    static char Name[] = "bench", *Names[] = {Name, nullptr};
    static auto *Application = new TApplication(Count, Names);
    static auto *Okno = [] {
        Kontext().IniUziv = std::make_unique<Tqrv_IniFile>(QString());
        Kontext().IniWin = std::make_unique<Tqrv_IniFile>(QString());
        TFHlavni *F = Application ? Tqrv_Form::Create<TFHlavni>().release() : nullptr; // lives on
        F->VymenAkci(VelkaAkce());
        F->resize(1920, 1000);
        F->show();
        F->PageAkce->CheckAkceZobrazitDetailniRozpis->click();
        QCoreApplication::processEvents();
        return F;
    }();
    return *Okno;
}

// Runs after every edit: under 40 ms.
static void RefreshProjectPage(benchmark::State &AState)
{
    TFHlavni &F = Hlavni();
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
    TFHlavni &F = Hlavni();
    for (auto _ : AState) {
        F.ZmenaAkce();
        F.PageAkce->GridAkceZarizeni->viewport()->repaint();
    }
}
BENCHMARK(EditProject)->Unit(benchmark::kMillisecond);
