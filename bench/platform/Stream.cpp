/*
 * Times writing and reading 100,000 records of six fields in memory. WriteRecords() sets the order
 * of the fields for both benchmarks, and StreamRead has to ask for them in that same order.
 */
#include "Stream.h"

#include <benchmark/benchmark.h>

// The fields of a typical record: integers, reals, Booleans and short texts.
static constexpr int Records = 100'000;

static void WriteRecords(TWriter &AWriter)
{
    const QString Texts[] = {"F7", "OK-30", "Ohřívač vodní"};
    for (int I = 0; I < Records; ++I) {
        AWriter.WriteInteger(I);
        // Small numbers from 0 to 127, beside the growing ones: record 130 writes 130 and 2.
        AWriter.WriteInteger(I & 127);
        AWriter.WriteFloat(I * 0.1);
        AWriter.WriteFloat(I);
        AWriter.WriteBoolean(I & 1);
        AWriter.WriteString(Texts[I % 3]);
    }
}

// 64 bytes for each record, 6.4 MB in all.
static constexpr qsizetype Reserved = 64 * Records;

static void StreamWrite(benchmark::State &AState)
{
    qsizetype Size = 0;
    for (auto _ : AState) {
        TWriter Writer(Reserved);
        WriteRecords(Writer);
        Size = Writer.Bytes().size();
    }
    AState.SetBytesProcessed(AState.iterations() * Size);
}
BENCHMARK(StreamWrite);

static void StreamRead(benchmark::State &AState)
{
    TWriter Writer(Reserved);
    WriteRecords(Writer);
    const QByteArray Bytes = Writer.Bytes();
    for (auto _ : AState) {
        // A new reader starts at the first record again.
        TReader Reader(Bytes);
        for (int I = 0; I < Records; ++I) {
            benchmark::DoNotOptimize(Reader.ReadInteger());
            benchmark::DoNotOptimize(Reader.ReadInteger());
            benchmark::DoNotOptimize(Reader.ReadFloat());
            benchmark::DoNotOptimize(Reader.ReadFloat());
            benchmark::DoNotOptimize(Reader.ReadBoolean());
            benchmark::DoNotOptimize(Reader.ReadString());
        }
    }
    // Turns the time into bytes per second.
    AState.SetBytesProcessed(AState.iterations() * Bytes.size());
}
BENCHMARK(StreamRead);
