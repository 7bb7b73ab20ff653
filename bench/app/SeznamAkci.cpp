/*
 * Times the work on a register of projects: a plain rewrite of its file as the yardstick, entering
 * a project, opening the register and filtering the shown list. Each benchmark calls Okno() first
 * and then Priprav, which points the shared Kontext() at a folder for the wanted size. The
 * register is generated once per size and then reused, so a benchmark starts from whatever the
 * earlier ones left in that folder.
 */
#include "SeznamAkci.h"

#include "../../tests/app/VzorAkce.h"
#include "_SpravceAkci.h"
#include "CodePage.h"
#include "Files.h"
#include "Okno.h"
#include "qrv_GridData.h"
#include "qrv_IniFile.h"
#include "qrv_vcl_Edit.h"

#include <benchmark/benchmark.h>
#include <QDir>
#include <QTemporaryDir>

// A register of that many projects with three devices each.
static void Priprav(int APocet)
{
    // Static, so that the folders last from one benchmark to the next and are removed when the
    // process ends.
    static const QTemporaryDir Slozka;
    TKontext &K = Kontext();
    K.DataInterniPath = K.AkcePath = Slozka.filePath(QString::number(APocet)) + '/';
    // An existing folder stands for a finished register. Only the paths, set above, and the
    // initialization are then needed.
    if (QDir().exists(K.AkcePath))
        return SeznamAkciInit();
    QDir().mkpath(K.AkcePath);
    K.VerzeVyrobce = 1;
    K.IniSeznamAkci = std::make_unique<Tqrv_IniFile>(QString());
    K.IniSeznamAkci->ReadOnly = true;
    K.IniSeznamAkci->SetContent({"[Akce cislovani]", "predpona=P"});
    SeznamAkciInit();

    // The first line holds the field names, so the cells below have to keep the order of the
    // fields.
    QStringList Radky = {K.DataAkce->GetFields().Lines().join('\t')};
    // Device 0 is the project's own row, 1 to 3 are its devices: 5000 projects give 20,000 rows
    // and the header.
    for (int I = 1; I <= APocet; ++I)
        for (int Zarizeni = 0; Zarizeni <= 3; ++Zarizeni) {
            const QString Index = Zarizeni ? QString::number(Zarizeni) : QString();
            const QString Cislo = QString("P%1").arg(I);
            // Days stop at 28, so the date exists in each month. Project 1 gets 2.2.2019.
            const QString Datum = QString("%1.%2.20%3").arg(I % 28 + 1).arg(I % 12 + 1).arg(I % 9 + 18);
            // The factor 7919 scatters the school numbers, so the names do not follow the project
            // numbers: of 5000 projects, the first gets 2919 and the second 838.
            Radky +=
                QStringList{Cislo + (Zarizeni ? ".." + Index : QString()),
                            Cislo,
                            Cislo + "-00",
                            QString("Základní škola %1").arg(I * 7919 % APocet),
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
        Soubor.write(Tqrv_StringList(Radky).Text().toUtf8());
}

// What a save cannot do without: the register is read, taken apart, put together and written.
static void RewriteRegister(benchmark::State &AState)
{
    Okno();
    Priprav(int(AState.range(0)));
    const QString Kopie = Kontext().AkcePath + "kopie.tab";
    for (auto _ : AState) {
        Tqrv_StringList Radky;
        Radky.LoadFromFile(Kontext().DataAkce->FileName);
        QStringList Nove;
        for (const QString &Radek : Radky.Lines())
            Nove += Radek.split('\t').join('\t');
        // Written to a copy, so each round reads the same register.
        ReplaceFile(Kopie, TextToUtf16(Tqrv_StringList(Nove).Text()));
    }
}
BENCHMARK(RewriteRegister)->Arg(5000)->Arg(50000)->Unit(benchmark::kMillisecond);

// Entering a saved project: at most three times as long as RewriteRegister.
static void RegisterProject(benchmark::State &AState)
{
    Okno();
    Priprav(int(AState.range(0)));
    const auto Akce = TAkce::Nova();
    QString Soubor = Kontext().AkcePath + "Project_P2500.nvr";
    const auto Uloz = [&] { return UlozAkciDoSeznamu(*Akce, Soubor, {.Uloz = [](const QString &) {}}); };
    bool Zapsano = Uloz(); // makes the orders, which are there from then on
    // Uloz() stands before &&, so it runs in each round even after a failure, and one failure is
    // remembered to the end.
    for (auto _ : AState)
        Zapsano = Uloz() && Zapsano;
    if (!Zapsano)
        AState.SkipWithError("not entered");
    AState.counters["Radku"] = Kontext().DataAkce->GetRecordCount();
}
BENCHMARK(RegisterProject)->Arg(5000)->Arg(50000)->Unit(benchmark::kMillisecond);

// The manager opens with what others have entered.
static void ReadRegister(benchmark::State &AState)
{
    Okno();
    Priprav(int(AState.range(0)));
    for (auto _ : AState)
        OtevriSeznamAkci();
}
BENCHMARK(ReadRegister)->Arg(5000)->Arg(50000)->Unit(benchmark::kMillisecond);

// A letter typed into the filter, with the list on the screen: under 0.15 s.
static void FilterProjects(benchmark::State &AState)
{
    Okno();
    Priprav(5000);
    OtevriSeznamAkci();
    const auto Spravce = Tqrv_Form::Create<TFSpravceAkci>();
    Spravce->resize(1920, 1000);
    Spravce->show();
    int Delka = 0;
    for (auto _ : AState) {
        // The text grows from one character to all eight and then starts again with one, so each
        // round filters by another text.
        Spravce->EditHledat->SetText(QString("škola 12").left(Delka = Delka % 8 + 1));
        Spravce->EditHledat->OnValueChange();
        // repaint() paints at once, within the measured round; update() would only queue the
        // painting.
        Spravce->GridAkce->viewport()->repaint();
    }
}
BENCHMARK(FilterProjects)->Unit(benchmark::kMillisecond);
