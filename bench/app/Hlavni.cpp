#include "Hlavni.h"

#include "../model/VelkaAkce.h"
#include "Application.h"
#include "DruhyKomor.h"
#include "FrameAkce.h"
#include "FrameKonstrukce.h"
#include "KonstrukcniPlocha.h"
#include "qrv_CAD_D.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_GridData.h"
#include "qrv_IniFile.h"
#include "qrv_vcl_Check.h"

#include <benchmark/benchmark.h>
#include <QKeyEvent>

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

// The same window with the construction of a unit of 12 chambers.
static TFHlavni &HlavniSJednotkou()
{
    TFHlavni &F = Hlavni();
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
