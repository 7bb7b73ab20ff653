#include "OutputFilePDF.h"
#include "BenchApplication.h"

#include <benchmark/benchmark.h>
#include <QPdfWriter>

// 20 pages with 500 texts each.
static constexpr int Pages = 20;
static constexpr int Texts = 500;

static QString TextOf(int APage, int AText)
{
    return QString("Tlaková ztráta %1 Pa").arg(APage * Texts + AText);
}

// As a data sheet does it: labels in one font, values in another, at the left and at the right.
static void Report(benchmark::State &AState)
{
    Application();
    for (auto _ : AState) {
        TOutputFilePDF Output;
        Output.BeginPrint("Report");
        Output.SetBorders(10, 10, 10, 10);
        Output.SetFont("Arial", 7);
        for (int Page = 0; Page < Pages; ++Page) {
            for (int i = 0; i < Texts; ++i)
                Output.PrintTextAt(i % 5 * 38, i / 5 * 2.7, TextOf(Page, i),
                                   i % 2 ? TTextAlign::Right : TTextAlign::Left);
            Output.NewPage();
        }
        benchmark::DoNotOptimize(Output.EndPrint());
    }
}
BENCHMARK(Report)->Unit(benchmark::kMillisecond);

// What the device needs for the same texts.
static void BareTexts(benchmark::State &AState)
{
    Application();
    for (auto _ : AState) {
        QBuffer Buffer;
        Buffer.open(QIODevice::WriteOnly);
        QPdfWriter Writer(&Buffer);
        Writer.setResolution(1200);
        TCanvas Canvas(&Writer);
        Canvas.Font = {.Name = "Arial", .Size = 7};
        Canvas.Brush.Style = bsClear;
        for (int Page = 0; Page < Pages; ++Page) {
            if (Page > 0)
                Writer.newPage();
            for (int i = 0; i < Texts; ++i)
                Canvas.TextOut(i % 5 * 1800, i / 5 * 128, TextOf(Page, i));
        }
    }
}
BENCHMARK(BareTexts)->Unit(benchmark::kMillisecond);
