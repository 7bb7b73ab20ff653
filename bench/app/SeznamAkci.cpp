#include "SeznamAkci.h"

#include "../../tests/app/VzorAkce.h"
#include "_SpravceAkci.h"
#include "Okno.h"
#include "qrv_GridData.h"
#include "qrv_IniFile.h"
#include "qrv_vcl_Edit.h"

#include <benchmark/benchmark.h>
#include <QTemporaryDir>

// A register of 5,000 projects with three devices each.
static void Priprav()
{
    static const QTemporaryDir Slozka;
    TKontext &K = Kontext();
    if (K.DataAkce)
        return;
    K.DataInterniPath = K.AkcePath = Slozka.path() + '/';
    K.VerzeVyrobce = 1;
    K.IniSeznamAkci = std::make_unique<Tqrv_IniFile>(QString());
    K.IniSeznamAkci->ReadOnly = true;
    K.IniSeznamAkci->SetContent({"[Akce cislovani]", "predpona=P"});
    SeznamAkciInit();

    QStringList Radky = {K.DataAkce->GetFields().Lines().join('\t')};
    for (int I = 1; I <= 5000; ++I)
        for (int Zarizeni = 0; Zarizeni <= 3; ++Zarizeni) {
            const QString Index = Zarizeni ? QString::number(Zarizeni) : QString();
            const QString Cislo = QString("P%1").arg(I);
            const QString Datum = QString("%1.%2.20%3").arg(I % 28 + 1).arg(I % 12 + 1).arg(I % 9 + 18);
            Radky +=
                QStringList{Cislo + (Zarizeni ? ".." + Index : QString()),
                            Cislo,
                            Cislo + "-00",
                            QString("Základní škola %1").arg(I * 7919 % 5000),
                            I % 2 ? "N" + Cislo : QString(),
                            Datum,
                            Datum,
                            QString("Stavby U Lípy %1, Dlouhá 5, 591 01, Žďár, $(TextICO_k):1").arg(I % 300),
                            QString("Projekce %1").arg(I % 50),
                            "Korvel",
                            Index,
                            Zarizeni ? "VZT " + Index + " - GURAN 10" : QString(),
                            "Project_" + Cislo + ".nvr",
                            "PC-5"}
                    .join('\t');
        }
    QFile Soubor(K.DataAkce->FileName);
    if (Soubor.open(QIODevice::WriteOnly))
        Soubor.write(Radky.join("\r\n").toUtf8());
}

// Entering a saved project: under 0.8 s.
static void RegisterProject(benchmark::State &AState)
{
    Okno();
    Priprav();
    const auto Akce = TAkce::Nova();
    QString Soubor = Kontext().AkcePath + "Project_P2500.nvr";
    bool Zapsano = true;
    for (auto _ : AState)
        Zapsano = UlozAkciDoSeznamu(*Akce, Soubor, {.Uloz = [](const QString &) {}}) && Zapsano;
    if (!Zapsano)
        AState.SkipWithError("not entered");
    AState.counters["Radku"] = Kontext().DataAkce->GetRecordCount();
}
BENCHMARK(RegisterProject)->Unit(benchmark::kMillisecond);

// The manager opens with what others have entered.
static void ReadRegister(benchmark::State &AState)
{
    Okno();
    Priprav();
    for (auto _ : AState)
        OtevriSeznamAkci();
}
BENCHMARK(ReadRegister)->Unit(benchmark::kMillisecond);

// A letter typed into the filter, with the list on the screen: under 0.15 s.
static void FilterProjects(benchmark::State &AState)
{
    Okno();
    Priprav();
    OtevriSeznamAkci();
    const auto Spravce = Tqrv_Form::Create<TFSpravceAkci>();
    Spravce->resize(1920, 1000);
    Spravce->show();
    int Delka = 0;
    for (auto _ : AState) {
        Spravce->EditHledat->SetText(QString("škola 12").left(Delka = Delka % 8 + 1));
        Spravce->EditHledat->OnValueChange();
        Spravce->GridAkce->viewport()->repaint();
    }
}
BENCHMARK(FilterProjects)->Unit(benchmark::kMillisecond);
