#include "DruhyKomor.h"
#include "FrameAkce.h"
#include "FrameKonstrukce.h"
#include "KonstrukcniPlocha.h"
#include "Okno.h"
#include "PageNew.h"
#include "qrv_CAD_D.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_GridData.h"
#include "SouborAkce.h"

#include <benchmark/benchmark.h>
#include <QKeyEvent>
#include <QTemporaryDir>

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

// Without the register. Beside the writing, the file is read twice: a colleague may have saved it.
static void SaveProject(benchmark::State &AState)
{
    TFHlavni &F = Okno();
    Kontext().IniUziv->ReadOnly = true; // it has no file
    const QTemporaryDir Slozka;
    TAkce &Akce = *Kontext().AktualniAkce;
    bool Ulozeno = Akce.Save(Slozka.filePath("Akce.nvr"));
    for (auto _ : AState)
        Ulozeno = UlozitAkci(F) && Ulozeno;
    if (!Ulozeno)
        AState.SkipWithError("not saved");
    AState.counters["Bytes"] = double(QFileInfo(Akce.FileName).size());
}
BENCHMARK(SaveProject)->Unit(benchmark::kMillisecond)->UseRealTime();

// The same window with the construction of a unit of 12 chambers.
static TFHlavni &HlavniSJednotkou()
{
    TFHlavni &F = Okno();
    F.VymenAkci(nullptr);
    TKontext &K = Kontext();
    K.DataPath = K.VypoctyDataPath = QCoreApplication::applicationDirPath() + "/Data/";
    QStringList Neprectene;
    ParametryInit();
    DataInit(skVse, Neprectene);
    RegistrujDruhyKomor();
    auto Knihovna = std::make_unique<TKnihovnaElementu>();
    Knihovna->NactiSouborLexikalnichSymbolu(K.DataPath + "nakresy.ppl");
    K.KnihovnaElementu = std::move(Knihovna);

    auto Akce = TAkce::Nova();
    auto Jednotka = Create<TJednotka>(Akce.get());
    Jednotka->Rada = _radaGURAN;
    Jednotka->Velikost = 25;
    Jednotka->Zaloz();
    for (int I = 0; I < 12; ++I)
        Jednotka->VlozKomoru(I % 2 ? _deTlumic : _deFiltr, 0, Jednotka->DejAktivniKomoru(), _stP, false);
    Akce->PridejZarizeni(std::move(Jednotka));
    F.VymenAkci(std::move(Akce));
    F.ZobrazStranku(F.PageZarizeniKonstrukce);
    QCoreApplication::processEvents();
    return F;
}

// A held arrow key does it again and again: under 40 ms.
static void SelectChamber(benchmark::State &AState)
{
    TFHlavni &F = HlavniSJednotkou();
    TCAD_D &Nakres = *F.PageZarizeniKonstrukce->Plocha->KonstrukcniPlocha;
    Qt::Key Klavesa = Qt::Key_Left;
    for (auto _ : AState) {
        const int Puvodni = F.AktivniJednotka->AktivniKomoraID;
        Nakres.OnKeyUp(QKeyEvent(QEvent::KeyRelease, Klavesa, {}));
        if (F.AktivniJednotka->AktivniKomoraID == Puvodni) // the end of the unit
            Klavesa = Klavesa == Qt::Key_Left ? Qt::Key_Right : Qt::Key_Left;
        Nakres.repaint();
    }
    AState.counters["Komor"] = F.AktivniJednotka->SeznamKomor.Count();
}
BENCHMARK(SelectChamber)->Unit(benchmark::kMillisecond);

// From one page to the next, until it is on the screen.
static void ChangePage(benchmark::State &AState)
{
    TFHlavni &F = HlavniSJednotkou();
    F.resize(1280, 720);
    for (auto _ : AState) {
        F.Pages->SelectNextPage(/*AGoForward=*/true);
        QCoreApplication::processEvents();
    }
    AState.counters["Komor"] = F.AktivniJednotka->SeznamKomor.Count();
}
BENCHMARK(ChangePage)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime(); // Qt paints with threads
