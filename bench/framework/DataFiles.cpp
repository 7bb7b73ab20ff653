/*
 * Times the opening and saving of a large table as a workbook and as text, next to the workbook
 * reader alone as the yardstick. PriceListFile() makes the file on its first call and gives the
 * others its name. Each benchmark asks for it before its loop, so making it is not timed.
 */
#include "qrv_Data.h"
#include "Workbook.h"

#include <benchmark/benchmark.h>
#include <QApplication>
#include <QTemporaryDir>
#include <random>

// A price list of 100,000 rows by 12 columns, with texts of some ten characters, as XLSX. The table may take
// twice the time of the workbook reader alone.

static QString PriceListFile()
{
    // The folder is static like the name, so the file lasts for all the benchmarks and is deleted
    // when the process ends.
    static const QTemporaryDir Folder;
    static const QString FileName = [] {
        std::mt19937 Random(1);
        Tqrv_Data Data(Folder.filePath("Cenik.xlsx"), ftXlsx);
        Data.InsertFields({"CV", "TYP", "NAZEV", "CENA", "RABAT", "A", "B", "C", "D", "E", "F", "G"});
        std::vector<QStringList> Records(100'000);
        for (QStringList &Record : Records)
            for (int I = 0; I < 12; ++I)
                Record += QString("Díl %1").arg(Random() % 1'000'000, 6, 10, QChar('0'));
        Data.InsertRecords(std::move(Records));
        Data.Save();
        return Data.FileName;
    }();
    return FileName;
}

static void OpenWorkbookAlone(benchmark::State &AState)
{
    const QString FileName = PriceListFile();
    for (auto _ : AState) {
        // Inside the loop, so releasing the workbook is part of the time.
        TWorkbook Workbook;
        if (Workbook.Open(FileName) != TWorkbookResult::Ok)
            AState.SkipWithError("The workbook does not open");
    }
}
BENCHMARK(OpenWorkbookAlone)->Unit(benchmark::kMillisecond);

static void OpenTable(benchmark::State &AState)
{
    // Events are processed after each row.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    int ArgumentCount = 0;
    const QApplication Application(ArgumentCount, nullptr);
    Tqrv_Data Data(PriceListFile());
    // The number of records is checked in each round, so a partly read table cannot pass for a
    // fast one.
    for (auto _ : AState)
        if (!Data.Open() || Data.GetRecordCount() != 100'000)
            AState.SkipWithError("The table does not open");
}
BENCHMARK(OpenTable)->Unit(benchmark::kMillisecond);

static void OpenTextTable(benchmark::State &AState)
{
    const QString FileName = PriceListFile() + ".tab";
    Tqrv_Data Data(PriceListFile());
    // The text file is made from the workbook, so this benchmark and OpenTable read the same
    // records and can be compared.
    Data.Open();
    Data.SaveToTAB(FileName);
    for (auto _ : AState)
        if (!Data.LoadFromTAB(FileName) || Data.GetRecordCount() != 100'000)
            AState.SkipWithError("The table does not open");
}
BENCHMARK(OpenTextTable)->Unit(benchmark::kMillisecond);

static void SaveTable(benchmark::State &AState)
{
    Tqrv_Data Data(PriceListFile());
    Data.Open();
    // Changed only after the opening, which reads XLSX; from here on it chooses the kind that is
    // written, as the ending .copy does not tell it. The price list itself stays as it is for the
    // other benchmarks.
    Data.FileType = int(AState.range(0));
    for (auto _ : AState)
        Data.SaveToFile(PriceListFile() + ".copy");
}
BENCHMARK(SaveTable)->Unit(benchmark::kMillisecond)->ArgName("kind")->Arg(ftText)->Arg(ftXlsx);
