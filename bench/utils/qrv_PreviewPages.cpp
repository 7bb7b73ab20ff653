/*
 * Times painting one preview page of 500 texts into an image of 1920 by 1080, at two zoom
 * settings.
 */
#include "qrv_PreviewPages.h"
#include "BenchApplication.h"

#include <benchmark/benchmark.h>

// A page with 500 texts, shown as high as a screen: what paging and zooming feel like.
static void ShowPage(benchmark::State &AState)
{
    Application();
    const auto Preview = std::make_shared<Tqrv_OutputPreview>();
    Preview->BeginPrint("Report");
    Preview->SetBorders(10, 10, 10, 10);
    Preview->SetFont("Arial", 7);
    // Five columns, 38 apart, in 100 rows, 2.7 apart: text 499 stands at 152 and 267.3.
    for (int i = 0; i < 500; ++i)
        Preview->PrintTextAt(i % 5 * 38, i / 5 * 2.7, QString("Tlaková ztráta %1 Pa").arg(i),
                             i % 2 ? TTextAlign::Right : TTextAlign::Left);
    Preview->EndPrint();

    Tqrv_PreviewPages Pages;
    Pages.resize(1920, 1080);
    Pages.SetPreview(Preview);
    Pages.SetZoom(int(AState.range()));
    // render() paints into this image without the widget being shown, so no screen is needed.
    QImage Screen(Pages.size(), QImage::Format_RGB32);
    for (auto _ : AState)
        Pages.render(&Screen);
}
BENCHMARK(ShowPage)->Arg(0)->Arg(3)->Unit(benchmark::kMillisecond);
