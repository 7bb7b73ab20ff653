/*
 * Turns lines of text samples into scene elements, puts them in a drawing and checks the result.
 * The drawing takes over each element and then goes one of two ways: Nakresli paints it into a
 * part of an image, or PrekladScenyDoGrafickychObjektu turns it into graphic objects whose bounds,
 * layers and pens are compared. All drawings share one element library.
 */
#include "Files.h"
#include "Picture.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_CAD_Nakres.h"

#include <gtest/gtest.h>

// What drawings are made of, as chambers ask for it. PICTURES=/tmp ./test -R Prvky saves sheets with every
// element and with whole units: on the left as on the screen, on the right as on paper.

using enum Tqrv_CAD_ViewDirection;

namespace {

// The position here is also the position on the sheets: a column for single elements, a row for
// units.
constexpr Tqrv_CAD_ViewDirection Pohledy[] = {_qrv_ViewFront, _qrv_ViewTop, _qrv_ViewLeft,
                                              _qrv_ViewAxonometry};

const TKnihovnaElementu &DejKnihovnu()
{
    // Loaded on the first call and kept until the program ends, so the pointer handed to each
    // drawing outlives it.
    static const std::unique_ptr<TKnihovnaElementu> Knihovna = [] {
        auto K = std::make_unique<TKnihovnaElementu>();
        K->NactiSouborLexikalnichSymbolu(BitmapResourcePath() + "../nakresy.ppl");
        return K;
    }();
    return *Knihovna;
}

// A line of a sample: the element, then NAME=VALUE for each parameter. AT is its place and FI its rotation,
// both X;Y;Z.
std::vector<QString> CtiVzorek(const QString &AFileName)
{
    // A failed read is reported but does not stop the test. The list is then empty and loops over
    // it check nothing more.
    QByteArray Bytes;
    EXPECT_TRUE(ReadWholeFile(AFileName, Bytes)) << qPrintable(AFileName);
    std::vector<QString> Radky;
    for (const QString &Radek : QString::fromUtf8(Bytes).split('\n', Qt::SkipEmptyParts))
        if (!Radek.startsWith('#'))
            Radky.push_back(Radek);
    return Radky;
}

// The space before the name keeps "X" from matching inside "BOX=". From "… X=1300 AT=0;0;5", "X"
// gives "1300". A missing parameter gives an empty string, which later reads as 0 or as an empty
// list.
QString DejParametr(const QString &ARadek, const QString &ANazev)
{
    return ARadek.section(' ' + ANazev + '=', 1).section(' ', 0, 0);
}

// Numbers between ";".
std::vector<double> DejCisla(const QString &AText)
{
    // Empty parts are skipped, not read as 0, so "0;;5" gives two numbers and the 5 moves to
    // second place.
    std::vector<double> Cisla;
    for (const QString &Cislo : AText.split(';', Qt::SkipEmptyParts))
        Cisla.push_back(Cislo.toDouble());
    return Cisla;
}

struct TBarvy {
    TColor Cara;
    TColor Podklad;
};
constexpr TBarvy Obrazovka = {clWhite, 128};
// For the second line of a unit in MakeUnits, on the screen side only.
constexpr TBarvy Aktivni = {clWhite, 255};
constexpr TBarvy Papir = {clBlack, clWhite};

// Sets the common values first and those of the line after them, so that a sample can replace a
// default.
std::unique_ptr<TElementSceny> Prvek(const QString &ARadek, const TBarvy &ABarvy)
{
    auto Prvek = std::make_unique<TElementSceny>(ARadek.section(' ', 0, 0));
    Prvek->NastavParametrR("BARVA_CARY", ABarvy.Cara);
    Prvek->NastavParametrR("BARVA_PODKLADU", ABarvy.Podklad);
    Prvek->NastavParametrR("BARVA_PLOCHY", 0xAAAAAA);
    Prvek->NastavParametrR("SIRKA_CARY_OBRYSY", 1);
    Prvek->NastavParametrR("SIRKA_CARY_ZNACKY", 1);
    // Each of these gets its own name as its value, which is what the layer test compares with.
    for (const char *Nazev : {"BLOK", "HLADINA_ZARIZENI", "HLADINA_DETAILY", "HLADINA_KOTY"})
        Prvek->NastavParametrS(Nazev, Nazev);
    Prvek->NastavParametrB("KRESLIT_DETAILY", true);
    Prvek->NastavParametrB("KRESLIT_KOTY", true);
    // The text decides the type: 1300 is set as a number, true as a logical value, anything else
    // as a string. AT and FI pass through here too, besides being used for the position below.
    for (const QString &Parametr : ARadek.section(' ', 1).split(' ', Qt::SkipEmptyParts)) {
        const QString Nazev = Parametr.section('=', 0, 0), Hodnota = Parametr.section('=', 1);
        bool JeCislo;
        const double Cislo = Hodnota.toDouble(&JeCislo);
        if (JeCislo)
            Prvek->NastavParametrR(Nazev, Cislo);
        else if (Hodnota == "true" || Hodnota == "false")
            Prvek->NastavParametrB(Nazev, Hodnota == "true");
        else
            Prvek->NastavParametrS(Nazev, Hodnota);
    }
    std::vector<double> At = DejCisla(DejParametr(ARadek, "AT")), Fi = DejCisla(DejParametr(ARadek, "FI"));
    // Pads with zeros or cuts to three, so the indexes below are valid: no AT means the origin,
    // and "500" means 500;0;0.
    At.resize(3);
    Fi.resize(3);
    Prvek->Poloha({At[0], At[1], At[2]}, {.X = Fi[0], .Y = Fi[1], .Z = Fi[2]});
    return Prvek;
}

// With the details off, what remains to be measured is the casing.
std::unique_ptr<TElementSceny> Plast(const QString &ARadek)
{
    auto Plast = Prvek(ARadek, Papir);
    Plast->NastavParametrB("KRESLIT_DETAILY", false);
    return Plast;
}

// Paints one view into the rectangle AMisto of the image and leaves its other fields to other
// calls, so one drawing can be painted several times side by side.
void Nakresli(TCAD_Nakres &ANakres, QImage &AObraz, const QRect &AMisto, Tqrv_CAD_ViewDirection APohled,
              bool ANaPapire)
{
    TCanvas Canvas(&AObraz, 96);
    Tqrv_CAD_PaintInfo PI;
    // Must come first, as it takes over the drawing's own settings and the lines below replace
    // some of them.
    PI.Assign(ANakres.PaintInfo());
    PI.Canvas = &Canvas;
    PI.Pohled = APohled;
    PI.PosunX = AMisto.x();
    PI.PosunY = AMisto.y();
    PI.Width = AMisto.width();
    PI.Height = AMisto.height();
    PI.X_DPI = PI.Y_DPI = 96;
    PI.SirkaOkraje = 10;
    PI.NazevPohleduZobrazovat = false;
    PI.VlastniBarvy = ANaPapire;
    PI.BarvaPodkladu = PI.BarvaVyplne = clWhite;
    PI.BarvaCary = clBlack;
    ANakres.NakresliPlochu(PI);
    // A view that produced no commands would otherwise pass unnoticed as an empty field.
    EXPECT_FALSE(PI.VystupniPrikazy.empty());
}

// Does nothing unless PICTURES is set. The folder must exist already, since saving does not create
// it and the check would fail.
void Uloz(const QImage &AObraz, const QString &ANazev)
{
    const QString Slozka = qEnvironmentVariable("PICTURES");
    if (!Slozka.isEmpty()) {
        EXPECT_TRUE(AObraz.save(Slozka + "/" + ANazev + ".png"));
    }
}

} // namespace

TEST(Prvky, AreDrawnInEveryView)
{
    constexpr int Pole = 200;
    constexpr int Radku = 9; // on a sheet
    const std::vector<QString> Vzorky = CtiVzorek(SAMPLES "Prvky/Prvky.txt");
    // Eight columns are four views for the screen and four for paper.
    QImage List(8 * Pole, Radku * Pole, QImage::Format_RGB32);
    for (int V = 0; V < int(Vzorky.size()); ++V) {
        SCOPED_TRACE(qPrintable(Vzorky[V]));
        // The same image serves for all sheets. Clearing it at the start of each keeps the
        // previous one from showing through on a last sheet that is not full.
        if (V % Radku == 0)
            List.fill(Qt::white);
        for (const bool NaPapire : {false, true}) {
            TCAD_Nakres Nakres(&DejKnihovnu());
            Nakres.PridejElementSceny(Prvek(Vzorky[V], NaPapire ? Papir : Obrazovka));
            // For sample V = 10 on paper and view I = 2 the field starts at x = (2 + 4) * 200 =
            // 1200 and y = 10 % 9 * 200 = 200.
            for (int I = 0; I < 4; ++I)
                Nakresli(Nakres, List, {(I + 4 * NaPapire) * Pole, V % Radku * Pole, Pole, Pole}, Pohledy[I],
                         NaPapire);
            EXPECT_EQ(Nakres.GetError().TextChyba().toStdString(), "");
        }
        // Saved when full or after the last sample. With 20 samples, V = 8, 17 and 19 write
        // Prvky1, Prvky2 and Prvky3.
        if (V % Radku == Radku - 1 || V == int(Vzorky.size()) - 1)
            Uloz(List, "Prvky" + QString::number(V / Radku + 1));
    }
}

// Neighbours, openings and dimension lines go by the casing. Layers tell it from what is drawn on it.
TEST(Prvky, FillTheirBoxWithTheCasing)
{
    for (const QString &Vzorek : CtiVzorek(SAMPLES "Prvky/Prvky.txt")) {
        SCOPED_TRACE(qPrintable(Vzorek));
        if (Vzorek.startsWith("KOMORA_PRIPOJENI_NA_POTRUBI"))
            continue; // nothing but details
        TCAD_Nakres Nakres(&DejKnihovnu());
        Nakres.PridejElementSceny(Plast(Vzorek));
        // The bounds and the objects read below come from this translation, so it has to run after
        // the element is added.
        Nakres.PrekladScenyDoGrafickychObjektu();

        const auto Polovina = [&](const char *ANazev) { return DejParametr(Vzorek, ANazev).toDouble() / 2; };
        // BOX holds six numbers, the three minima before the three maxima, as in Skutecny below.
        // Without it the box is centred on the origin: X=1300 gives -650 to 650.
        std::vector<double> Box = DejCisla(DejParametr(Vzorek, "BOX"));
        if (Box.empty())
            Box = {-Polovina("X"), -Polovina("Y"), -Polovina("Z"),
                   Polovina("X"),  Polovina("Y"),  Polovina("Z")};
        const Tqrv_Bounds3D Meze = Nakres.DejMezeGrafickychObjektu();
        const double Skutecny[] = {Meze.MinX, Meze.MinY, Meze.MinZ, Meze.MaxX, Meze.MaxY, Meze.MaxZ};
        for (std::size_t I = 0; I < std::size(Skutecny); ++I)
            EXPECT_NEAR(Skutecny[I], Box.at(I), 0.01) << I;

        if (Vzorek.startsWith("ROTACNI_REKUPERATOR_NAKRES"))
            continue; // for a dialog
        for (const Tqrv_CAD_ObjectPtr &Objekt : Nakres.DejVsechnyGrafickeObjekty()) {
            EXPECT_EQ(Objekt->Parametry.Hladina, "HLADINA_ZARIZENI");
            EXPECT_EQ(Objekt->Parametry.Blok, "BLOK");
        }
    }
}

TEST(Prvky, APlateExchangerHoldsItsTray)
{
    for (const double X : {1300, 2100, 3300})
        for (const int Poloha : {1, 2, 3, 4}) {
            TCAD_Nakres Nakres(&DejKnihovnu());
            // Prvek, unlike Plast, leaves the details on, so they count in the bounds as well. For
            // X = 2100 these must still be -1050 to 1050 in each tray position.
            Nakres.PridejElementSceny(Prvek(
                QString("KOMORA_REKUPERATOR_DESKOVY X=%1 POLOHA_VANICKA=%2").arg(X).arg(Poloha), Papir));
            Nakres.PrekladScenyDoGrafickychObjektu();
            const Tqrv_Bounds3D Meze = Nakres.DejMezeGrafickychObjektu();
            EXPECT_NEAR(Meze.MinX, -X / 2, 0.01) << Poloha;
            EXPECT_NEAR(Meze.MaxX, X / 2, 0.01) << Poloha;
        }
}

// Whatever stood before them, and they leave no dashed lines, clear fills or wide outlines to the next one.
// That may be a dimension line.
TEST(Prvky, DoNotDependOnEachOther)
{
    // Adds a plain text behind the given samples and returns the look of the last object. An empty
    // list gives the look of the text alone, with which each sample is compared.
    const auto DejVzhled = [](const std::vector<QString> &AVzorky) {
        TCAD_Nakres Nakres(&DejKnihovnu());
        for (const QString &Vzorek : AVzorky) {
            auto P = Prvek(Vzorek, Papir);
            // Replaces the width of 1 set by Prvek, so that an outline width left behind would
            // show in the result.
            P->NastavParametrR("SIRKA_CARY_OBRYSY", 4);
            Nakres.PridejElementSceny(std::move(P));
        }
        Nakres.PridejElementSceny(
            std::make_unique<TText>(Tqrv_Point3D(), Tqrv_Vector_3D(), TTextOut::TZarovnani(), "N", "", 0, 0));
        Nakres.PrekladScenyDoGrafickychObjektu();
        const Tqrv_CAD_GraphicsParams &P = Nakres.DejVsechnyGrafickeObjekty().back()->Parametry;
        // The tuple holds copies, as the drawing and its objects are gone after the return.
        return std::tuple(P.StylePen, P.StyleBrush, P.Viditelny, P.WidthPen);
    };
    for (const QString &Vzorek : CtiVzorek(SAMPLES "Prvky/Prvky.txt"))
        EXPECT_EQ(DejVzhled({Vzorek}), DejVzhled({})) << qPrintable(Vzorek);
}

TEST(Prvky, MakeUnits)
{
    constexpr QSize Pole = {800, 330};
    for (const char *Nazev : {"Mala", "Velka", "Potrubni", "Dlouha", "Otocena", "Oblouky"}) {
        const std::vector<QString> Jednotka = CtiVzorek(SAMPLES "Prvky/" + QString(Nazev) + ".txt");
        QImage List(2 * Pole.width(), 4 * Pole.height(), QImage::Format_RGB32);
        for (const bool NaPapire : {false, true}) {
            TCAD_Nakres Nakres(&DejKnihovnu());
            // Must stay a reference: the active element is found by comparing addresses with the
            // second line, and a copy would never match.
            for (const QString &Radek : Jednotka)
                Nakres.PridejElementSceny(Prvek(Radek, NaPapire                 ? Papir
                                                       : &Radek == &Jednotka[1] ? Aktivni
                                                                                : Obrazovka));
            // Screen on the left, paper on the right, one view below another: view 2 on paper
            // starts at x = 800, y = 660.
            for (int I = 0; I < 4; ++I)
                Nakresli(Nakres, List, {{NaPapire * Pole.width(), I * Pole.height()}, Pole}, Pohledy[I],
                         NaPapire);
            EXPECT_EQ(Nakres.GetError().TextChyba().toStdString(), "") << Nazev;
        }
        Uloz(List, QString("Jednotka") + Nazev);
    }
}
