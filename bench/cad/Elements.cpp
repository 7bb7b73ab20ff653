/*
 * Times the two halves of work with a component's source: ScanSource hands the text to the
 * library, TranslateUnit turns the stored component into drawing objects. The source goes in once
 * before the loop in TranslateUnit, so its time holds the translation alone. Both use the same
 * component, which has a condition, a loop, texts and solids.
 */
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_CAD_Interpreter.h"

#include <benchmark/benchmark.h>

// Translating a unit: 40 elements with 50 output commands each. Every click on a chamber does it anew, and
// ordering and painting need the most of the 20 ms that this may take.

static const char *const Komora = R"(
component KOMORA is
var
  DELKA : real input; SIRKA : real input; VYSKA : real input; NAZEV : string input;
  DVERE : boolean input default true; TLOUSTKA : real input default 50; LAMEL : real input default 20;
  I : real; ROZTEC : real;
begin
  setbrushcolor(-7);
  cube(0, 0, 0, DELKA, SIRKA, VYSKA);
  cube(TLOUSTKA, TLOUSTKA, TLOUSTKA, DELKA - TLOUSTKA, SIRKA - TLOUSTKA, VYSKA - TLOUSTKA);
  if DVERE and DELKA > 2 * TLOUSTKA then
    rectangle_xz(-1, TLOUSTKA, TLOUSTKA, DELKA - TLOUSTKA, VYSKA - TLOUSTKA);
    cylinder(TLOUSTKA + 30, -1, VYSKA / 2, TLOUSTKA + 30, -20, VYSKA / 2, 10, 2);
  else
    polygon_xz(-1, 0, 0, DELKA, 0, DELKA, VYSKA, 0, VYSKA);
  endif;
  set ROZTEC := (VYSKA - 2 * TLOUSTKA) / LAMEL;
  for I, 0, LAMEL - 1, 1 do
    line(TLOUSTKA, -2, TLOUSTKA + I * ROZTEC, DELKA - TLOUSTKA, -2, TLOUSTKA + (I + 1) * ROZTEC);
  endfor;
  textout(DELKA / 2, -3, VYSKA / 2, 0, 0, 0, 1, 1, 1, 'NA', NAZEV);
  dimension(0, 0, 0, DELKA, 0, 0, 0, -1, -1, 'NP', 10, DELKA);
endcomp
)";

static void TranslateUnit(benchmark::State &AState)
{
    TKnihovnaElementu Knihovna;
    Knihovna.NastavPopisElementu("KOMORA", Komora, "");
    TSoucastka Soucastka = {.Nazev = "KOMORA"};
    // With these sizes and the default thickness of 50 the length of 800 exceeds 100, so the
    // branch with the door is taken. The spacing is (900 - 100) / 20 = 40, and the loop draws 20
    // slanting lines.
    for (const auto &[Nazev, Hodnota] : {std::pair("DELKA", 800.0), {"SIRKA", 1200.0}, {"VYSKA", 900.0}})
        Soucastka.SeznamParametru.NastavParametr(Nazev, Hodnota);
    Soucastka.SeznamParametru.NastavParametr("NAZEV", QString("Filtr"));
    for (auto _ : AState) {
        // The analyser and the list are new in each round but shared by its 40 calls, as for one
        // unit.
        TPopisAnalyza Analyza(&Knihovna);
        Tqrv_CAD_Objects Objekty;
        for (int I = 0; I < 40; ++I)
            if (!Analyza.Analyzuj(Soucastka, Objekty))
                AState.SkipWithError(qPrintable(Analyza.GetError().TextChyba()));
    }
}
BENCHMARK(TranslateUnit)->Unit(benchmark::kMillisecond);

static void ScanSource(benchmark::State &AState)
{
    TKnihovnaElementu Knihovna;
    for (auto _ : AState)
        Knihovna.NastavPopisElementu("KOMORA", Komora, "");
}
BENCHMARK(ScanSource);
