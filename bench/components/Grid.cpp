/*
 * Times a grid over a large table: loading it again, and paging through it. Seznam() makes the
 * application and one filled list on its first call, and both benchmarks use that same list, so
 * its position carries over from one to the other. Filling the table is not timed.
 */
#include "Application.h"
#include "qrv_GridData.h"

#include <benchmark/benchmark.h>
#include <QScrollBar>

namespace {

// A list that fills the screen, over 100,000 records with 12 columns.
struct TSeznam {
    TSeznam()
    {
        for (int Col = 1; Col <= 12; ++Col) {
            Data.InsertField(QString("F%1").arg(Col));
            View.InsertField(QString("F%1").arg(Col), QString("Sloupec %1").arg(Col), 25, Col % 3);
        }
        std::vector<QStringList> Records;
        for (int Record = 1; Record <= 100'000; ++Record) {
            QStringList Values;
            // The texts widen with the column: the first ends in one x, the twelfth in twelve.
            for (int Col = 1; Col <= 12; ++Col)
                Values += QString("Ohřívač %1 %2").arg(Record).arg(QString(Col, 'x'));
            Records.push_back(Values);
        }
        Data.InsertRecords(std::move(Records));
        Data.First();
        // The view gets its data before the grid gets the view, and the window is shown and its
        // events processed here, so the first measured round finds it laid out.
        View.Data = &Data;
        Grid.SetView(&View);
        Grid.resize(1920, 1000);
        Grid.show();
        QCoreApplication::processEvents();
    }

    // The grid points to the view and the view to the data, so the three have to stay together in
    // one object that does not move.
    Tqrv_Data Data;
    Tqrv_View View;
    Tqrv_GridData Grid;
};

} // namespace

static TSeznam &Seznam()
{
    static const bool Offscreen = qputenv("QT_QPA_PLATFORM", "offscreen");
    static int Count = Offscreen;
    static char Name[] = "bench", *Names[] = {Name, nullptr};
    static auto *Application = new TApplication(Count, Names);
    static auto *Result = Application ? new TSeznam : nullptr; // both live on: Qt ends before the statics do
    return *Result;
}

// The table has changed, and the list shows it.
static void ReLoadGrid(benchmark::State &AState)
{
    Tqrv_GridData &Grid = Seznam().Grid;
    for (auto _ : AState)
        Grid.ReLoad();
}
BENCHMARK(ReLoadGrid)->Unit(benchmark::kMillisecond);

// A page further, with the reading of its records.
static void ScrollGrid(benchmark::State &AState)
{
    Tqrv_GridData &Grid = Seznam().Grid;
    QScrollBar &Bar = *Grid.verticalScrollBar();
    for (auto _ : AState) {
        // At the end another page would change nothing, so the list is loaded again and starts
        // from the top; that round bears the cost of both.
        if (Bar.value() == Bar.maximum()) {
            Grid.ReLoad();
            Bar.setValue(0);
        }
        Bar.triggerAction(QScrollBar::SliderPageStepAdd);
        // Paints at once, so the painting counts in this round.
        Grid.viewport()->repaint();
    }
}
BENCHMARK(ScrollGrid)->Unit(benchmark::kMillisecond);
