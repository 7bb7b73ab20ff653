/*
 * Times the drawing of whole scenes into an image. NakresliPokazde does the measured work for
 * both: in each round it makes a new scene, has it filled by the function it was given, and draws
 * it from the view in the benchmark's argument. The library is loaded before that and shared by
 * the rounds, so reading the sources is not counted. StartApplication has to come first, as Qt
 * needs an application object for fonts.
 */
#include "Picture.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_CAD_Nakres.h"

#include <benchmark/benchmark.h>
#include <QApplication>

// A unit of 40 chambers in two rows, on two levels: 2,000 commands, 60 of them texts and dimensions. Every
// click on a chamber draws the unit anew.

static const char Komora[] = R"(component KOMORA is
var BARVA: real input; I: real;
begin
  setbrushcolor(BARVA);
  setparameter('MARK_LAYER', '0');
  cube(0, 0, 0, 500, 400, 600);
  setparameter('MARK_LAYER', '1');
  rectangle_xz(0, 30, 30, 470, 570);
  setparameter('MARK_LAYER', '2');
  for I, 1, 41, 1 do line(50, 0, 50 + 12 * I, 450, 0, 56 + 12 * I); endfor;
  dimension(0, 0, 0, 500, 0, 0, 0, 0, -1, 'NA', 10, 500);
endcomp)";

// QApplication keeps a reference to the count and uses the names as long as it lives, so neither
// may be a local variable.
static int Argc = 1;
static char *Argv[] = {const_cast<char *>("bench_cad"), nullptr};

static void NaplnJednotku(TCAD_Nakres &ONakres)
{
    for (int I = 0; I < 40; ++I) {
        auto Element = std::make_unique<TElementSceny>("KOMORA");
        Element->NastavParametrR("BARVA", I == 7 ? 0xC0E0FF : 0xF0F0F0);
        // The tens choose the level and the twenties the row: chamber 37 stands at 3500, 400, 600,
        // chamber 27 below it at 3500, 400, 0.
        const Tqrv_Point3D Bod = {500.0 * (I % 10), 400.0 * (I / 20), 600.0 * (I / 10 % 2)};
        Element->Poloha(Bod);
        // The scene takes the element over, so its parameters and position are set before this.
        ONakres.PridejElementSceny(std::move(Element));
        // Only the front row gets a text: 20 of them, with one dimension in each of the 40
        // chambers, make the 60.
        if (I < 20)
            ONakres.PridejElementSceny(std::make_unique<TText>(
                Bod, Tqrv_Vector_3D{0, 0, 5}, TTextOut::TZarovnani(), "NA", "Komora", clBlack, clWhite));
    }
}

static void StartApplication()
{
    // Qt reads the variable when the application is made, so it is set before. Later calls find
    // the application ready.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    static QApplication Application(Argc, Argv);
}

static void NakresliPokazde(benchmark::State &AState, const TKnihovnaElementu &AKnihovna,
                            void (*ANapln)(TCAD_Nakres &))
{
    QImage Obraz(1920, 1080, QImage::Format_RGB32);
    std::size_t Prikazu = 0;
    for (auto _ : AState) {
        // A new scene in each round, so nothing that an earlier one kept can shorten the
        // translation.
        TCAD_Nakres Nakres(&AKnihovna);
        ANapln(Nakres);
        TCanvas Canvas(&Obraz, 96);
        Tqrv_CAD_PaintInfo PI;
        // The scene's own settings come first; the view, the canvas and the size then replace
        // theirs. In the opposite order they could be lost.
        PI.Assign(Nakres.PaintInfo());
        PI.Pohled = Tqrv_CAD_ViewDirection(AState.range(0));
        PI.Canvas = &Canvas;
        PI.Width = Obraz.width();
        PI.Height = Obraz.height();
        Nakres.NakresliPlochu(PI);
        // A failed element is known by its name, which is asked for after the drawing.
        if (!Nakres.ErrorElementName().isEmpty())
            AState.SkipWithError(qPrintable(Nakres.GetError().TextChyba()));
        // Taken out here because PI ends with the round; the counter shows the last one.
        Prikazu = PI.VystupniPrikazy.size();
    }
    AState.counters["commands"] = double(Prikazu);
}

static void DrawUnit(benchmark::State &AState)
{
    StartApplication();
    TKnihovnaElementu Knihovna;
    Knihovna.NastavPopisElementu("KOMORA", Komora, "");
    NakresliPokazde(AState, Knihovna, NaplnJednotku);
}
BENCHMARK(DrawUnit)->Arg(0)->Arg(4)->Unit(benchmark::kMillisecond);

// One of 12 chambers from the library that the program opens: 20 ms.

static void NaplnKomory(TCAD_Nakres &ONakres)
{
    double X = 0;
    // Twelve chambers, with kinds 6 and 7 twice. Each consists of two elements at the same place,
    // so the scene has 24 elements, the last pair at X = 6600.
    for (const int Druh : {26, 6, 7, 3, 4, 1, 5, 17, 20, 7, 6, 40}) {
        for (const char *Nazev : {"KOMORA", "KOMORA_PRIPOJENI_NA_POTRUBI"}) {
            auto Element = std::make_unique<TElementSceny>(Nazev);
            Element->NastavParametrR("X", 600);
            Element->NastavParametrR("TYP_KOMORY", Druh);
            Element->NastavParametrR("STRANA_OBSLUHY", 3);
            Element->NastavParametrR("STRANA_1_PANEL", 2);
            Element->NastavParametrR("STRANA_2_PANEL", 2);
            Element->Poloha({X, 0, 0});
            ONakres.PridejElementSceny(std::move(Element));
        }
        X += 600;
    }
}

static void DrawChambers(benchmark::State &AState)
{
    StartApplication();
    TKnihovnaElementu Knihovna;
    Knihovna.NactiSouborLexikalnichSymbolu(BitmapResourcePath() + "../nakresy.ppl");
    NakresliPokazde(AState, Knihovna, NaplnKomory);
}
BENCHMARK(DrawChambers)->Arg(0)->Arg(4)->Unit(benchmark::kMillisecond);
