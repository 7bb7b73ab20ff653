/*
 * Times a large table in memory: looking up values by key, indexing a column of texts, and the
 * memory that the table takes. PriceList() fills one table on its first call for all the
 * benchmarks, while HoldTable builds its own in each round to measure it.
 */
#include "qrv_Data.h"

#include <benchmark/benchmark.h>
#include <malloc.h>
#include <random>

// A price list of 100,000 rows by 12 columns, with texts of some ten characters.

constexpr int RowCount = 100'000;

static std::size_t UsedMemory()
{
    // Large blocks are mapped outside the heap and counted separately, so both numbers are needed.
    const struct mallinfo2 Info = mallinfo2();
    return Info.uordblks + Info.hblkhd;
}

static std::vector<QStringList> PriceRecords()
{
    // The fixed seed gives the same texts on each call.
    std::mt19937 Random(1);
    std::vector<QStringList> Records(RowCount);
    for (int I = 0; I < RowCount; ++I) {
        Records[I].reserve(12);
        // Padded to seven digits, so row 42 is CV-0000042 and each key occurs once.
        Records[I] += QString("CV-%1").arg(I, 7, 10, QChar('0'));
        for (int J = 1; J < 12; ++J)
            Records[I] += QString("Díl %1").arg(Random() % 1'000'000, 6, 10, QChar('0'));
    }
    return Records;
}

static Tqrv_Data &PriceList()
{
    static Tqrv_Data Data;
    if (!Data.GetRecordCount()) {
        Data.InsertFields({"CV", "TYP", "NAZEV", "CENA", "RABAT", "A", "B", "C", "D", "E", "F", "G"});
        Data.InsertRecords(PriceRecords());
    }
    return Data;
}

// Keys are asked for at random among that many.
static void LookUpKey(benchmark::State &AState)
{
    Tqrv_Data &Data = PriceList();
    std::mt19937 Random(2);
    std::vector<QString> Keys;
    for (int I = 0; I < AState.range(0); ++I)
        Keys.push_back(QString("CV-%1").arg(Random() % RowCount, 7, 10, QChar('0')));
    // One question before the loop, so that work done only for the first one is not timed.
    Data.GetValue(Keys[0], "CV", "CENA");
    std::size_t I = 0;
    for (auto _ : AState)
        benchmark::DoNotOptimize(Data.GetValue(Keys[I++ % Keys.size()], "CV", "CENA"));
}
BENCHMARK(LookUpKey)->Arg(100)->Arg(RowCount);

static void IndexTexts(benchmark::State &AState)
{
    Tqrv_Data &Data = PriceList();
    for (auto _ : AState)
        Data.CreateIndex("NAZEV");
    // The table is shared, so the index must not stay for the other benchmarks.
    Data.DeleteIndex("NAZEV");
}
BENCHMARK(IndexTexts)->Unit(benchmark::kMillisecond);

// With the keys of one field and one index.
static void HoldTable(benchmark::State &AState)
{
    for (auto _ : AState) {
        const std::size_t Before = UsedMemory();
        Tqrv_Data Data;
        Data.InsertFields(PriceList().GetFields().Lines());
        Data.InsertRecords(PriceRecords());
        Data.GetValue("CV-0000001", "CV", "CENA");
        Data.CreateIndex("NAZEV");
        // Read while Data still exists and the temporary records are gone. The growth is divided
        // by 1.2 million cells.
        AState.counters["bytes/cell"] = double(UsedMemory() - Before) / (12 * RowCount);
    }
}
BENCHMARK(HoldTable)->Unit(benchmark::kMillisecond);
