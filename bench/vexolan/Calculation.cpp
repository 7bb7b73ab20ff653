/*
 * Times GET_CALCULATION on 5,000 requests that all lead to condensation. CondensingCalls() draws
 * them at random from a fixed seed before the loop, and the benchmark goes round them.
 */
#include "Vexolan.h"

#include <benchmark/benchmark.h>
#include <random>
#include <vector>

struct TCall {
    const char *Model;
    // 18 values are filled in below; the last two stay 0.
    double Request[20];
};

// Winter days of ordinary units: all models that condense, over their widths, flows and air states
static std::vector<TCall> CondensingCalls()
{
    static const char *const Models[] = {
        "VOX+23", "VOX+27", "VOX+31", "VOX+17", "VOX+81", "VOX+67", "VOX+95",    "VOX+53",    "VOX+39",
        "VUD+27", "VUD+31", "VUD+39", "VUD+53", "VUD+67", "VUD+81", "VUD+95",    "VYN+10",    "VYN+20",
        "VYN+30", "VYN+16", "VYN+5",  "VOT+17", "VOT+23", "VOT+27", "VYN+10_29", "VYN+16_29", "VOT+15"};
    std::mt19937 Random(1);
    const auto Between = [&](double Low, double High) {
        return std::uniform_real_distribution<>(Low, High)(Random);
    };

    std::vector<TCall> Calls;
    // The model changes only when a call is accepted, so each of the 27 is tried until it
    // condenses and gets 185 or 186 calls. A model that never condenses would keep this loop from
    // ending.
    while (Calls.size() < 5000) {
        const char *Model = Models[Calls.size() % std::size(Models)];
        double Standards[5];
        GET_STANDARDS(nullptr, nullptr, Model, nullptr, nullptr, Standards);
        const double Width = Between(200, 1000);                               // mm
        // 3.6e-3 turns m/s times mm2 into m3/h. With a width of 500, a Standards[1] of 400 and 2
        // m/s this is 2 * 3.6e-3 * 500 * 400 / 2 = 720.
        const double Flow = Between(1, 3) * 3.6e-3 * Width * Standards[1] / 2; // 1 to 3 m/s, in m3/h
        const TCall Call = {Model,
                            {Width, 1, 0, 100,                                                        //
                             1, 0, Flow * Between(0.75, 1.3), 1, 0, Between(50, 95), Between(-20, 5), //
                             1, 0, Flow, 1, 0, Between(30, 70), Between(20, 26)}};
        double Result[ResultSize];
        GET_CALCULATION(nullptr, nullptr, Call.Request, Model, nullptr, nullptr, Result);
        if (Result[FlagCondensation] != 0)
            Calls.push_back(Call);
    }
    return Calls;
}

static void CondensingCalculation(benchmark::State &State)
{
    const std::vector<TCall> Calls = CondensingCalls();
    std::size_t Next = 0;
    double Result[ResultSize];
    for (auto _ : State) {
        const TCall &Call = Calls[Next];
        Next = Next + 1 < Calls.size() ? Next + 1 : 0;
        GET_CALCULATION(nullptr, nullptr, Call.Request, Call.Model, nullptr, nullptr, Result);
        benchmark::DoNotOptimize(Result);
    }
    State.SetItemsProcessed(State.iterations());
}
BENCHMARK(CondensingCalculation);
