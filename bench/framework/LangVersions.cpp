/*
 * Times text lookups, the expansion of a text reference and the loading of a table, all through
 * the one store behind GlobalLangVersions(). Keys() fills that store on its first call and returns
 * the IDs, so every benchmark here depends on it. LoadTable saves the filled store to a file and
 * loads it back.
 */
#include "qrv_LangStore.h"

#include <benchmark/benchmark.h>
#include <QTemporaryDir>

// Looking up texts among 3,000, each of which was asked for before. Documents and grids do it thousands of
// times; a lookup should take less than 1 µs.

static const std::vector<QString> &Keys()
{
    static const std::vector<QString> Result = [] {
        std::vector<QString> Keys;
        Tqrv_LangTable Table;
        Table.VersionIDs = {"CZ", "EN"};
        for (int i = 0; i < 3000; ++i) {
            auto Text = Create<Tqrv_Text>();
            // 7919 shares no factor with 3,000, so the IDs are all different but out of order: 0,
            // 1919, 838 and so on.
            Text->ID = QString("TextChceteObnovitSoubor%1_m").arg(i * 7919 % 3000);
            Text->Values = {"Chcete obnovit soubor ?", i % 2 ? "Do you want to restore the file?" : ""};
            Keys.push_back(Text->ID);
            Table.Add(std::move(Text));
        }
        const QTemporaryDir Folder;
        Table.Save(Folder.filePath("Texty.xls"), ftXls);
        GlobalLangVersions().Load(Folder.filePath("Texty.xls"));
        GlobalLangVersions().SetVersion("EN");
        for (const QString &Key : Keys)
            GetLangText(Key);
        return Keys;
    }();
    return Result;
}

static void LookUp(benchmark::State &AState)
{
    std::size_t i = 0;
    for (auto _ : AState)
        benchmark::DoNotOptimize(GetLangText(Keys()[i++ % Keys().size()], "Chcete obnovit soubor ?"));
}
BENCHMARK(LookUp);

static void LookUpMissing(benchmark::State &AState)
{
    // Load the table before the loop, or the first lookup would be timed with it.
    Keys();
    for (auto _ : AState)
        benchmark::DoNotOptimize(GetLangText("TextNeznamyKlic", "Chcete obnovit soubor ?"));
}
BENCHMARK(LookUpMissing);

static void ExpandReference(benchmark::State &AState)
{
    // The first ID ends in 0_m, so the text is $(TextChceteObnovitSoubor0_m:Soubor) [mm].
    const QString Text = "$(" + Keys().front() + ":Soubor) [mm]";
    for (auto _ : AState)
        benchmark::DoNotOptimize(ExpandTextTemplates(Text));
}
BENCHMARK(ExpandReference);

static void LoadTable(benchmark::State &AState)
{
    Keys();
    const QTemporaryDir Folder;
    GlobalLangVersions().Save(Folder.filePath("Texty.xls"), 2);
    for (auto _ : AState)
        GlobalLangVersions().Load(Folder.filePath("Texty.xls"));
}
BENCHMARK(LoadTable)->Unit(benchmark::kMillisecond);
