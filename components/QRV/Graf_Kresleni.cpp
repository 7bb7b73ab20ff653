/*
 * Draws a chart on a canvas in layers, each covering those before it. PaintToCanvas fixes their
 * order and creates one TKresleniGrafu, which holds the geometry for the whole painting. Chart
 * values become shares of an axis range, then pixels of the plot area, and finally places on the
 * canvas. Curves, areas and the lines that lead to notes are cut to their window by calculation,
 * so they also stay inside on a canvas where no clip is set.
 */
#include "Graf.h"

#include "qrv_MathUtils.h"
#include "qrv_VCL_GraphicsUtils.h"

#include <array>

// In captions; notes end their lines in CR.
static const QString KonecRadku = "###13";

static int Zaokrouhli(double AHodnota)
{
    // In the default rounding mode halves go to the even neighbour: 2.5 gives 2 and 3.5 gives 4.
    // The value has to be finite and fit an int.
    return int(std::nearbyint(AHodnota));
}

static QPointF Zaokrouhleny(const QPointF &ABod)
{
    return {std::nearbyint(ABod.x()), std::nearbyint(ABod.y())};
}

// False for points that DejPodil could not place on a logarithmic axis; they have to be sorted out
// before pixels become integers.
static bool MaMisto(const QPointF &ABod)
{
    return std::isfinite(ABod.x()) && std::isfinite(ABod.y());
}

// Draws the layers of a chart. Pixels are those of the plot area where nothing else is said.
class TKresleniGrafu {
public:
    TKresleniGrafu(const TGraf &AGraf, TCanvas &ACanvas, const QPoint &AMisto)
        : Graf(AGraf),
          Vzhled(AGraf.Vzhled()),
          Canvas(ACanvas),
          Misto(AMisto),
          Plocha(AGraf.Plocha().translated(AMisto)),
          W(Plocha.width()),
          H(Plocha.height())
    {
    }

    void KresliPodklad();
    void KresliRamecekMrizky(TBrushStyle AVypln);
    void KresliMrizku();
    void KresliSouradnice();
    void KresliPopisyOs();
    void KresliKrivky();
    void KresliKurzory();
    void KresliLegendy();
    enum class TCastOblasti { Vypln, Obrys };
    void KresliOblasti(TCastOblasti ACast);

private:
    // Places of lines and texts at the axes; none outside the plot area.
    std::optional<int> PixelCaryX(double AX) const;
    std::optional<int> PixelCaryY(double AY) const;
    // Where a point lies, perhaps far outside the plot area: a pixel lower than the line of the same value.
    // It is no number when the point has no place on a logarithmic axis.
    QPointF HodnotaNaPixel(double AX, double AY, const TGrafSouradnice *ASouradnice = nullptr) const;
    QPointF PixelMista(const TGrafMisto &AMisto) const; // from the corner of the chart

    // At 96 DPI and a Redukce of 1, 25.4 mm are 96 pixels, so 1 mm is about 3.8.
    double MMNaPixelyX(double AMM) const { return Graf.X_DPI * AMM / 25.4 * Graf.Redukce; }
    double MMNaPixelyY(double AMM) const { return Graf.Y_DPI * AMM / 25.4 * Graf.Redukce; }
    // Pixels of the screen: on paper as wide as there, or the values of the axes run into each other.
    int Mezera(int APixely) const { return std::max(APixely, Zaokrouhli(MMNaPixelyX(APixely * 25.4 / 96))); }
    int SirkaCary(double AMM, int APixely) const // millimetres come first
    {
        // At least one pixel, or a thin line would vanish: 0.1 mm at 96 DPI rounds to 0.
        return AMM > 0 ? std::max(1, Zaokrouhli(MMNaPixelyX(AMM))) : APixely;
    }

    void KresliSvisleCary(const Tqrv_ArrayOfReal &AHodnoty);
    void KresliVodorovneCary(const Tqrv_ArrayOfReal &AHodnoty);
    void KresliHodnotyX();
    // Holds references, so it serves only during the call for which it is built.
    struct TPopisY {
        const Tqrv_ArrayOfString &Hodnoty;
        const QString &Popis;
        const TFont &FontHodnot;
        const TFont &FontPopisu;
        bool Vpravo = false;
        int Odstup = 0;
    };
    void KresliHodnotyY(const TPopisY &APopis);
    void KresliKrivku(const TKrivka &AKrivka);
    void KresliKurzor(const TGrafKurzor &AKurzor);
    void KresliLegendu(const TGrafLegenda &ALegenda);
    Tqrv_ArrayOfPoints_2D ObrysOblasti(const TGrafOblast &AOblast) const; // on the canvas
    // A line of the plot area; its lowest pixels belong to the frame.
    void Cara(const QPointF &AOd, const QPointF &ADo);

    const TGraf &Graf;
    const TGrafVzhled &Vzhled;
    TCanvas &Canvas;
    const QPoint Misto; // of the chart on the canvas
    // Has to stand before W and H: members are initialized in the order of their declaration, and
    // those two read it.
    const QRect Plocha; // the plot area there
    const int W;
    const int H;
};

void TGraf::PaintToCanvas(TCanvas &ACanvas, int AX, int AY, TOrez AOrez) const
{
    const TCanvasState State(ACanvas);
    TKresleniGrafu Kresleni(*this, ACanvas, {AX, AY});
    // Runs a layer with the painter clipped to the plot area when TOrez::Plocha is asked for,
    // otherwise as it is. The clip is intersected with the one already set, and save and restore
    // keep it from reaching the captions and notes, which may lie outside the plot area.
    const auto VPlose = [&](const auto &AKresli) {
        QPainter *const Painter = AOrez == TOrez::Plocha ? ACanvas.Painter() : nullptr;
        if (Painter) {
            Painter->save();
            Painter->setClipRect(Plocha().translated(AX, AY), Qt::IntersectClip);
        }
        AKresli();
        if (Painter)
            Painter->restore();
    };
    using enum TKresleniGrafu::TCastOblasti;

    Kresleni.KresliPodklad();
    VPlose([&] { Kresleni.KresliRamecekMrizky(bsSolid); });
    // Below the grid and the curves, unless PaintAreasUp puts the fill above them further down.
    if (!FVzhled.PaintAreasUp)
        Kresleni.KresliOblasti(Vypln);
    VPlose([&] {
        Kresleni.KresliMrizku();
        Kresleni.KresliSouradnice();
    });
    Kresleni.KresliPopisyOs();
    VPlose([&] {
        Kresleni.KresliKrivky();
        // The curves may have covered the frame, so it is drawn again. It has to be without a fill
        // now, or it would wipe out the plot.
        Kresleni.KresliRamecekMrizky(bsClear);
    });
    if (FVzhled.PaintAreasUp)
        Kresleni.KresliOblasti(Vypln);
    // Outlines go over the curves in both cases; only the place of the fill depends on
    // PaintAreasUp.
    Kresleni.KresliOblasti(Obrys);
    VPlose([&] {
        Kresleni.KresliRamecekMrizky(bsClear);
        Kresleni.KresliKurzory();
    });
    Kresleni.KresliLegendy();
}

// --- Places

static std::optional<int> Uvnitr(double APixel, int ADelka)
{
    // The last pixel is ADelka - 1: in a width of 400 the share 0 falls on pixel 0 and the share 1
    // on pixel 399.
    return IsInRangeReal(APixel, 0, ADelka - 1) ? std::optional(Zaokrouhli(APixel)) : std::nullopt;
}

std::optional<int> TKresleniGrafu::PixelCaryX(double AX) const
{
    return Uvnitr(Graf.OsaX().DejPodil(AX) * (W - 1), W);
}

std::optional<int> TKresleniGrafu::PixelCaryY(double AY) const
{
    // Pixels count downwards, so the share is turned round: at a height of 300 the lower bound
    // lies at 299 and the upper one at 0.
    return Uvnitr((1 - Graf.OsaY().DejPodil(AY)) * (H - 1), H);
}

QPointF TKresleniGrafu::HodnotaNaPixel(double AX, double AY, const TGrafSouradnice *ASouradnice) const
{
    // Copies, so an extra axis can put its bounds in without changing the chart. Whether the scale
    // is logarithmic still comes from the chart's axis.
    TGrafMeze MezeX = Graf.OsaX();
    TGrafMeze MezeY = Graf.OsaY();
    if (ASouradnice) {
        // An extra axis at the side replaces the Y range, one above or below the X range.
        TGrafMeze &Meze = ASouradnice->JeSvisla() ? MezeY : MezeX;
        Meze.DolniMez = ASouradnice->DolniMez;
        Meze.HorniMez = ASouradnice->HorniMez;
    }
    // At a height of 300 the lower bound gives 300 and the upper one 1, where PixelCaryY gives 299
    // and 0.
    return {MezeX.DejPodil(AX) * (W - 1), H - MezeY.DejPodil(AY) * (H - 1)};
}

QPointF TKresleniGrafu::PixelMista(const TGrafMisto &AMisto) const
{
    const QPointF Pixel(AMisto.X + MMNaPixelyX(AMisto.X_MM), AMisto.Y + MMNaPixelyY(AMisto.Y_MM));
    if (!AMisto.VztazenoKPracovnimuBodu)
        return Pixel;
    // Uses the plot area within the chart, not the one on the canvas; callers add Misto
    // themselves.
    return Pixel + Graf.Plocha().topLeft() +
           Zaokrouhleny(HodnotaNaPixel(AMisto.PracovniBodX, AMisto.PracovniBodY));
}

// --- Background, grid and axes

void TKresleniGrafu::KresliPodklad()
{
    const QSize Rozmer = Graf.GetSize();
    Canvas.Pen = {.Color = Vzhled.BarvaRamecek};
    Canvas.Brush = {Vzhled.BarvaPodklad};
    Canvas.Rectangle(Misto.x(), Misto.y(), Misto.x() + Rozmer.width(), Misto.y() + Rozmer.height());
}

void TKresleniGrafu::KresliRamecekMrizky(TBrushStyle AVypln)
{
    const int Kraj = Vzhled.SirkaOkrajeMrizky == 2; // such a line covers the pixel before it too
    Canvas.Pen = {.Color = Vzhled.BarvaMrizkaRamecek, .Width = Vzhled.SirkaOkrajeMrizky};
    Canvas.Brush = {Vzhled.BarvaPodkladMrizky, AVypln};
    Canvas.Rectangle(Plocha.x() + Kraj, Plocha.y() + Kraj, Plocha.x() + W, Plocha.y() + H);
}

void TKresleniGrafu::KresliSvisleCary(const Tqrv_ArrayOfReal &AHodnoty)
{
    for (double Hodnota : AHodnoty)
        if (const auto X = PixelCaryX(Hodnota))
            Canvas.Line(Plocha.x() + *X, Plocha.y(), Plocha.x() + *X, Plocha.y() + H);
}

void TKresleniGrafu::KresliVodorovneCary(const Tqrv_ArrayOfReal &AHodnoty)
{
    for (double Hodnota : AHodnoty)
        if (const auto Y = PixelCaryY(Hodnota))
            Canvas.Line(Plocha.x(), Plocha.y() + *Y, Plocha.x() + W, Plocha.y() + *Y);
}

void TKresleniGrafu::KresliMrizku()
{
    Canvas.Pen = {.Color = Vzhled.BarvaMrizka};
    if (Vzhled.PaintGridX)
        KresliSvisleCary(Graf.OsaX().GridPositions);
    if (Vzhled.PaintGridY)
        KresliVodorovneCary(Graf.OsaY().GridPositions);
}

void TKresleniGrafu::KresliSouradnice()
{
    Canvas.Pen = {.Color = Vzhled.BarvaOsy};
    if (Vzhled.PaintCoordsX)
        KresliSvisleCary(Graf.OsaX().CoordinatePositions);
    if (Vzhled.PaintCoordsY)
        KresliVodorovneCary(Graf.OsaY().CoordinatePositions);
}

void TKresleniGrafu::KresliPopisyOs()
{
    Canvas.Brush = {Vzhled.BarvaPodklad};
    if (Vzhled.PaintCoordsX)
        KresliHodnotyX();
    Canvas.Brush.Style = bsClear; // or the lowest value would cut into those of the X axis
    if (Vzhled.PaintCoordsY)
        KresliHodnotyY({.Hodnoty = Graf.OsaY().SouradniceHodnota,
                        .Popis = Vzhled.PopisOsyY,
                        .FontHodnot = Vzhled.FontSouradniceY,
                        .FontPopisu = Vzhled.FontPopisOsY});
    for (int I = 1; I <= Graf.DejPocetPridavnychSouradnic(); ++I)
        if (const TGrafSouradnice &Osa = *Graf.DejPridavneSouradnice(I); Osa.JeSvisla())
            KresliHodnotyY({.Hodnoty = Osa.SouradniceHodnota,
                            .Popis = Osa.PopisOsy,
                            .FontHodnot = Osa.FontSouradnice ? *Osa.FontSouradnice : Vzhled.FontSouradniceY,
                            .FontPopisu = Osa.FontPopis ? *Osa.FontPopis : Vzhled.FontPopisOsY,
                            .Vpravo = Osa.Umisteni == TGrafSouradnice::Vpravo,
                            .Odstup = Osa.OdstupSouradnic});
}

void TKresleniGrafu::KresliHodnotyX()
{
    const TGrafOsa &Osa = Graf.OsaX();
    // Values end at least 2 pixels before the right edge of the chart.
    const int PravyKraj = Misto.x() + Graf.GetSize().width() - 2;
    int Y = Plocha.y() + H + Mezera(3);

    Canvas.Font = Vzhled.FontSouradnice;
    const int VyskaHodnot = Canvas.TextHeight();
    std::optional<int> KonecPredchozi;
    // Texts can be set apart from the positions, so the shorter list decides.
    for (size_t I = 0; I < std::min(Osa.CoordinatePositions.size(), Osa.SouradniceHodnota.size()); ++I) {
        const auto Pixel = PixelCaryX(Osa.CoordinatePositions[I]);
        if (!Pixel)
            continue;
        const QString &Text = Osa.SouradniceHodnota[I];
        const int Sirka = Canvas.TextWidth(Text);
        // Texts are centred under their lines, except the first one of the list, which starts at
        // its line. Near the edge they move left: with a line at 300, a width of 40 and a limit of
        // 310, the text starts at 270 instead of 280.
        const int X = std::min(Plocha.x() + *Pixel - (I > 0 ? Sirka / 2 : 0), PravyKraj - Sirka);
        // Compared with the last text that was drawn. One that was left out takes no room from the
        // next.
        if (Vzhled.CheckCoordinateTextPositionX && KonecPredchozi && X < *KonecPredchozi)
            continue;
        Canvas.TextOut(X, Y, Text);
        KonecPredchozi = X + Sirka;
    }

    // Without any value the caption moves up into their row.
    if (KonecPredchozi)
        Y += VyskaHodnot;
    Y += Zaokrouhli(MMNaPixelyX(1));
    Canvas.Font = Vzhled.FontPopisOs;
    // All lines of the caption start at the same place, chosen so that the caption without its
    // breaks would end at the right edge of the plot area.
    const int X = Plocha.x() + W - Canvas.TextWidth(QString(Vzhled.PopisOsyX).remove(KonecRadku));
    for (const QString &Radek : Vzhled.PopisOsyX.split(KonecRadku)) {
        if (!Radek.isEmpty())
            Canvas.TextOut(X, Y, Radek);
        // Empty lines advance too, so two breaks in a row leave a blank line.
        Y += Canvas.TextHeight() + Zaokrouhli(MMNaPixelyY(0.5));
    }
}

void TKresleniGrafu::KresliHodnotyY(const TPopisY &APopis)
{
    // Extra axes have no positions of their own: their texts stand in turn at the Y values of the
    // chart.
    const Tqrv_ArrayOfReal &Polohy = Graf.OsaY().CoordinatePositions;
    const int HodnotyOdPlochy = Mezera(6) + APopis.Odstup;
    int NejvetsiSirka = 0;

    Canvas.Font = APopis.FontHodnot;
    for (size_t I = 0; I < std::min(Polohy.size(), APopis.Hodnoty.size()); ++I) {
        const auto Pixel = PixelCaryY(Polohy[I]);
        if (!Pixel)
            continue;
        const int Sirka = Canvas.TextWidth(APopis.Hodnoty[I]);
        // The caption below is placed by the widest text, so all values have to be drawn first.
        NejvetsiSirka = std::max(NejvetsiSirka, Sirka);
        Canvas.TextOut(APopis.Vpravo ? Plocha.x() + W + HodnotyOdPlochy
                                     : Plocha.x() - Sirka - HodnotyOdPlochy,
                       Plocha.y() + *Pixel - Canvas.TextHeight() / 2, APopis.Hodnoty[I]);
    }

    // The caption reads upwards and ends at the top of the plot area. Its last line is next to the values on
    // the left, the first one on the right.
    Canvas.Font = APopis.FontPopisu;
    const QStringList Radky = APopis.Popis.split(KonecRadku);
    const int Roztec = Canvas.TextHeight() + Zaokrouhli(MMNaPixelyY(0.5));
    const int PopisOdPlochy = APopis.Odstup + NejvetsiSirka + Zaokrouhli(MMNaPixelyY(2));
    // Lines follow each other to the right. On the left, three lines with a pitch of 16 therefore
    // start 32 pixels further out than a single one. An empty caption splits into one empty line
    // and draws nothing.
    int X = APopis.Vpravo ? Plocha.x() + W + PopisOdPlochy
                          : Plocha.x() - PopisOdPlochy - Canvas.TextHeight() - Roztec * int(Radky.size() - 1);
    for (const QString &Radek : Radky) {
        if (!Radek.isEmpty())
            Canvas.TextOutRotated(X, Plocha.y() + Canvas.TextWidth(Radek), Radek, 90);
        X += Roztec;
    }
}

// --- Curves

// What a line is cut to: the side where Vzdalenost is not negative.
struct TStrana {
    double Koeficient; // of X or Y
    bool OsaX;
    double Posun;

    // With a right side at 400, a point at 410 gives -10 and one at 390 gives 10.
    double Vzdalenost(const QPointF &ABod) const { return Koeficient * (OsaX ? ABod.x() : ABod.y()) + Posun; }
};

static std::array<TStrana, 4> Strany(const QRectF &AOkno)
{
    return {{{1, true, -AOkno.left()},
             {-1, true, AOkno.right()},
             {1, false, -AOkno.top()},
             {-1, false, AOkno.bottom()}}};
}

// The part of a line that lies in the window; none when it passes it by.
static std::optional<QLineF> Oriznuta(const QLineF &ACara, const QRectF &AOkno)
{
    // Comparisons with something that is no number are false, so such an end would pass the tests
    // below as if it lay inside.
    if (!MaMisto(ACara.p1()) || !MaMisto(ACara.p2()))
        return {};
    // Od and Do are shares of the line's length, which each side can only narrow.
    double Od = 0;
    double Do = 1;
    for (const TStrana &Strana : Strany(AOkno)) {
        const double Zacatek = Strana.Vzdalenost(ACara.p1());
        const double Konec = Strana.Vzdalenost(ACara.p2());
        if (Zacatek < 0 && Konec < 0)
            return {};
        // Just one end is outside here, so the divisor is not 0. A line from X -10 to 30 crosses
        // the left side 0 at -10 / -40 = 0.25 of its length.
        if (Zacatek < 0)
            Od = std::max(Od, Zacatek / (Zacatek - Konec));
        if (Konec < 0)
            Do = std::min(Do, Zacatek / (Zacatek - Konec));
    }
    // The line passes a corner of the window although no single side has both ends beyond it.
    if (Od > Do)
        return {};
    const QLineF Cast(ACara.pointAt(Od), ACara.pointAt(Do));
    const bool Rovna = ACara.dx() == 0 || ACara.dy() == 0; // such a line would blur between two pixels
    return Rovna ? QLineF(Zaokrouhleny(Cast.p1()), Zaokrouhleny(Cast.p2())) : Cast;
}

// Dashes and gaps in turn, which go on from one line of a curve to the next.
class TCarkovani {
public:
    explicit TCarkovani(std::vector<int> ADelky) : FDelky(std::move(ADelky)) {}

    bool JePlna() const { return FDelky.empty(); }
    // Calls ACarka for the dashes of one line and keeps the unused rest for the next. With lengths
    // 11 and 4, a first line of 10 pixels gets a gap of 4 and a dash of 6; the next line begins
    // with the other 5 pixels of that dash. The list must not be empty, as its size is a divisor.
    void Kresli(const QLineF &ACara, const std::function<void(const QPointF &, const QPointF &)> &ACarka)
    {
        const double Delka = ACara.length();
        for (double Od = 0; Od < Delka;) {
            // A rest this small is only a rounding error and would give a speck of a dash.
            if (FZbyva < 0.01) {
                FCast = (FCast + 1) % FDelky.size();
                FZbyva = FDelky[FCast];
            }
            const double Do = std::min(Od + FZbyva, Delka);
            // Even entries are dashes, odd ones gaps.
            if (FCast % 2 == 0)
                ACarka(ACara.pointAt(Od / Delka), ACara.pointAt(Do / Delka));
            FZbyva -= Do - Od;
            Od = Do;
        }
    }

private:
    std::vector<int> FDelky; // pixels
    size_t FCast = 0;        // used up, so a curve begins with a gap
    double FZbyva = 0;
};

static std::vector<double> DelkyCarek(TPenStyle AStyl) // mm
{
    switch (AStyl) {
    case psDash:
        return {3, 1};
    case psDot:
        return {0.75, 0.75};
    case psDashDot:
        return {3, 0.75, 1.5, 0.75};
    default:
        return {}; // drawn by the pen
    }
}

void TKresleniGrafu::Cara(const QPointF &AOd, const QPointF &ADo)
{
    const auto NaPlochu = [&](const QPointF &ABod) {
        // A point at the lower bound lies at H, below the last row. At a height of 300 it is
        // raised to 298, so a curve along the bottom stays visible above the frame.
        return QPointF(Plocha.x() + ABod.x(), Plocha.y() + std::min(ABod.y(), H - 2.0));
    };
    Canvas.Line(NaPlochu(AOd), NaPlochu(ADo));
}

void TKresleniGrafu::KresliKrivky()
{
    for (int I = 1; I <= Graf.DejPocetKrivek(); ++I)
        KresliKrivku(*Graf.DejKrivku(I));
}

void TKresleniGrafu::KresliKrivku(const TKrivka &AKrivka)
{
    std::vector<int> Delky;
    // At least 2 pixels, so that dashes and gaps stay apart at low resolutions and each step of
    // TCarkovani moves on.
    for (double Delka : DelkyCarek(AKrivka.StylCary))
        Delky.push_back(std::max(2, Zaokrouhli(MMNaPixelyX(Delka))));
    // One object for the whole curve, or the pattern would start again at each of its points.
    TCarkovani Carkovani(Delky);
    // Dashes computed here need a solid pen, which would otherwise break them up once more.
    Canvas.Pen = {.Color = AKrivka.Barva,
                  .Style = Carkovani.JePlna() ? AKrivka.StylCary : psSolid,
                  .Width = SirkaCary(AKrivka.SirkaCaryMM, AKrivka.SirkaCary)};

    const QRectF Okno(0, 0, W, H);
    const QPointF Posun(AKrivka.PosunPixeluX, AKrivka.PosunPixeluY);
    std::vector<QPointF> Body;
    for (int I = 1; I <= AKrivka.GetPocetBodu(); ++I)
        Body.push_back(HodnotaNaPixel(AKrivka.FReadX(I), AKrivka.FReadY(I), AKrivka.Souradnice) + Posun);

    for (size_t I = 1; AKrivka.Zobrazovat && I < Body.size(); ++I) {
        // A point without a place drops the lines on both of its sides, which leaves a gap in the
        // curve.
        const auto Usek = Oriznuta({Body[I - 1], Body[I]}, Okno);
        if (Usek && Carkovani.JePlna())
            Cara(Usek->p1(), Usek->p2());
        else if (Usek)
            Carkovani.Kresli(*Usek, [&](const QPointF &AOd, const QPointF &ADo) { Cara(AOd, ADo); });
    }
    // Marks depend on ZobrazovatBody alone, so a curve can show its points while its line is
    // hidden.
    for (const QPointF &Bod : Body)
        if (AKrivka.ZobrazovatBody && MaMisto(Bod) && Okno.contains(Bod))
            DrawCrossMarker(Canvas, Plocha.topLeft() + Bod.toPoint(), {.Color = AKrivka.Barva, .Size = 4});
}

// --- Cursors

void TKresleniGrafu::KresliKurzory()
{
    for (int I = 1; I <= Graf.DejPocetKurzoru(); ++I)
        if (const TGrafKurzor &Kurzor = *Graf.DejKurzor(I); Kurzor.Zobrazovat)
            KresliKurzor(Kurzor);
}

void TKresleniGrafu::KresliKurzor(const TGrafKurzor &AKurzor)
{
    const QPointF Bod = Zaokrouhleny(HodnotaNaPixel(AKurzor.PolohaX, AKurzor.PolohaY)) +
                        QPointF(AKurzor.PosunX, AKurzor.PosunY);
    if (!MaMisto(Bod)) // also that of a failed calculation
        return;
    const int Presah = AKurzor.PresahMM > 0 ? Zaokrouhli(MMNaPixelyX(AKurzor.PresahMM)) : AKurzor.Presah;
    Canvas.Pen = {.Color = AKurzor.Barva,
                  .Style = AKurzor.StylCary,
                  .Width = SirkaCary(AKurzor.SirkaCaryMM, AKurzor.SirkaCary)};
    Canvas.Brush = {AKurzor.Barva};

    if (AKurzor.Styl == TGrafKurzor::Kriz || AKurzor.Styl == TGrafKurzor::Kolecko) {
        // A cross or circle shows only when its centre lies in the plot area; the lines below can
        // also point to a place outside.
        if (!QRectF(0, 0, W, H).contains(Bod))
            return;
        const QPoint Stred = Plocha.topLeft() + Bod.toPoint();
        if (AKurzor.Styl == TGrafKurzor::Kriz)
            DrawCrossMarker(Canvas, Stred, {.Color = AKurzor.Barva, .Size = Presah});
        else
            Canvas.Ellipse(Stred.x() - Presah, Stred.y() - Presah, Stred.x() + Presah + 1,
                           Stred.y() + Presah + 1);
        return;
    }

    // Lines end at the nearest edge when the point lies beyond it, then go on by Presah.
    const double X = ClampReal(Bod.x(), 0, W);
    const double Y = ClampReal(Bod.y(), 0, H);
    const bool Svisle = AKurzor.Styl != TGrafKurzor::Vodorovna;
    const bool Vodorovne = AKurzor.Styl != TGrafKurzor::Svisla;
    // Rises from the bottom to the point. A point above the plot area gives a line over its full
    // height, one below gives none.
    if (Svisle && IsInRangeReal(Bod.x(), 0, W) && Bod.y() <= H)
        Cara({X, double(H)}, {X, Y - Presah});
    // The same from the left: a point too far right gives the full width, one too far left
    // nothing.
    if (Vodorovne && IsInRangeReal(Bod.y(), 0, H) && Bod.x() >= 0)
        Cara({0, Y}, {X + Presah, Y});
    if (AKurzor.StylCary != psSolid) { // its dashes might leave out the point itself
        Canvas.Pen.Style = psSolid;
        Cara({X, Y + 5}, {X, Y - Presah});
        Cara({X - 5, Y}, {X + Presah, Y});
    }
}

// --- Notes

void TKresleniGrafu::KresliLegendy()
{
    for (int I = 1; I <= Graf.DejPocetLegend(); ++I)
        if (const TGrafLegenda &Legenda = *Graf.DejLegendu(I); !Legenda.Text.isEmpty())
            KresliLegendu(Legenda);
}

// How far a part of a length has to move to lie within ADelka. The end counts most.
static double PosunDovnitr(double AOd, double ADo, double ADelka)
{
    // In a length of 200, a part from -10 to 50 moves by 10 and one from 180 to 230 by -30. One
    // from -10 to 250 does not fit and moves by -50, so its beginning is cut off.
    const double Posun = AOd < 0 ? -AOd : 0;
    return ADo + Posun > ADelka ? ADelka - ADo : Posun;
}

void TKresleniGrafu::KresliLegendu(const TGrafLegenda &ALegenda)
{
    Canvas.Font = ALegenda.Font ? *ALegenda.Font : Vzhled.FontLegenda;
    const QStringList Radky = ALegenda.Text.split('\r');
    int Sirka = 0;
    for (const QString &Radek : Radky)
        Sirka = std::max(Sirka, Canvas.TextWidth(Radek));
    const int Vyska = Canvas.TextHeight();
    const int Roztec = Vyska + Zaokrouhli(0.15 * Vyska);
    // The last line adds only its own height: three lines of 20 with a pitch of 23 take 66 pixels.
    const int VyskaBloku = Vyska + Roztec * int(Radky.size() - 1);

    const QPointF Bod = PixelMista(ALegenda);
    // The alignments 0, 1 and 2 count halves of the size: a text 80 wide moves left by 0, 40 or
    // 80.
    const double Vlevo = std::nearbyint(Bod.x() - Sirka * ALegenda.ZarovnaniX / 2.0);
    const double Nahore = std::nearbyint(Bod.y() - VyskaBloku * ALegenda.ZarovnaniY / 2.0);
    const int Okraj = ALegenda.SirkaOkrajePodklad;
    const Tqrv_RectFloat Ramecek = {Vlevo - Okraj, Nahore - Okraj, Vlevo + Sirka + Okraj,
                                    Nahore + VyskaBloku + Okraj};
    const QSize Rozmer = Graf.GetSize();
    // Has to come before the shift below, which would pull in even a note whose place is far
    // outside the chart.
    if (!RectanglesOverlap(Ramecek, {0, 0, double(Rozmer.width()), double(Rozmer.height())},
                           Tqrv_Overlap::OrTouch))
        return;
    const QPoint Posun(Zaokrouhli(PosunDovnitr(Ramecek.X1, Ramecek.X2, Rozmer.width())),
                       Zaokrouhli(PosunDovnitr(Ramecek.Y1, Ramecek.Y2, Rozmer.height())));
    const QRect Podklad = QRect(QPoint(Zaokrouhli(Ramecek.X1), Zaokrouhli(Ramecek.Y1)),
                                QSize(Sirka + 2 * Okraj, VyskaBloku + 2 * Okraj))
                              .translated(Misto + Posun);

    // Without a frame the pen takes the colour of the background, since the rectangle is still
    // drawn with it.
    Canvas.Pen = ALegenda.SirkaCaryOkraje > 0
                     ? TPen{.Color = ALegenda.BarvaCaryOkraje, .Width = ALegenda.SirkaCaryOkraje}
                     : TPen{.Color = ALegenda.BarvaPodklad};
    Canvas.Brush = {ALegenda.BarvaPodklad};
    // Leads to the middle of the note and is drawn first, so that the background covers its inner
    // end. The cut is made in pixels of the chart, hence Misto is taken off and added again.
    if (ALegenda.KreslitOdkazovouCaru)
        if (const auto Cara = Oriznuta({PixelMista(ALegenda.OdkazovaCara), Podklad.center() - Misto},
                                       QRectF({0, 0}, Rozmer)))
            Canvas.Line(Misto + Cara->p1(), Misto + Cara->p2());
    if (ALegenda.KreslitPodklad)
        Canvas.Rectangle(Podklad.x(), Podklad.y(), Podklad.x() + Podklad.width(),
                         Podklad.y() + Podklad.height());

    // The texts must not paint a background of their own over what lies below.
    Canvas.Brush.Style = bsClear;
    int Y = Podklad.y() + Okraj;
    for (const QString &Radek : Radky) {
        // Lines are aligned within the block as the block is to its place: with 30 pixels free,
        // they move right by 0, 15 or 30.
        const int VolnaSirka = Sirka - Canvas.TextWidth(Radek);
        Canvas.TextOut(Podklad.x() + Okraj + VolnaSirka * ALegenda.ZarovnaniX / 2, Y, Radek);
        Y += Roztec;
    }
}

// --- Areas

// The outline within the window; along the sides where it leaves it.
static std::vector<QPointF> OriznutyObrys(std::vector<QPointF> ABody, const QRectF &AOkno)
{
    // Cuts off one side after the other, each working on the result of the one before.
    for (const TStrana &Strana : Strany(AOkno)) {
        std::vector<QPointF> Uvnitr;
        for (size_t I = 0; I < ABody.size(); ++I) {
            const QPointF &Bod = ABody[I];
            // The last corner is followed by the first, which closes the outline.
            const QPointF &Dalsi = ABody[(I + 1) % ABody.size()];
            const double Od = Strana.Vzdalenost(Bod);
            const double Do = Strana.Vzdalenost(Dalsi);
            if (Od >= 0)
                Uvnitr.push_back(Bod);
            // Adds the crossing after the corner it follows, so the order round the outline is
            // kept. The two distances differ in sign, so the divisor is not 0.
            if ((Od < 0) != (Do < 0))
                Uvnitr.push_back(QLineF(Bod, Dalsi).pointAt(Od / (Od - Do)));
        }
        ABody = std::move(Uvnitr);
    }
    return ABody;
}

Tqrv_ArrayOfPoints_2D TKresleniGrafu::ObrysOblasti(const TGrafOblast &AOblast) const
{
    std::vector<QPointF> Obrys;
    // DejObrys gives the lower curve first, so counting down its points tells which curve a corner
    // belongs to.
    int Dolnich = AOblast.KrivkaDolni->GetPocetBodu();
    for (const Tqrv_Point2D &Bod : AOblast.DejObrys()) {
        const int Dovnitr = Dolnich-- > 0 ? -1 : 1;
        // Pixels count downwards: corners of the lower curve move up by 1 and those of the upper
        // one down by 1, both into the area.
        const QPointF Pixel = HodnotaNaPixel(Bod.X, Bod.Y) + QPointF(0, AOblast.CorrectionY ? Dovnitr : 0);
        if (MaMisto(Pixel))
            Obrys.push_back(Pixel);
    }
    const int Okraj = Vzhled.SirkaOkrajeMrizky;
    // Keeps the outline inside the frame. A plot area of 400 by 300 with a frame of 1 leaves X
    // from 1 to 398 and Y from 2 to 299; Y starts lower because HodnotaNaPixel does.
    const QRectF Okno = QRectF(0, 1, W - 1, H - 1).adjusted(Okraj, Okraj, -Okraj, -Okraj);
    Tqrv_ArrayOfPoints_2D Body;
    for (const QPointF &Bod : OriznutyObrys(Obrys, Okno))
        Body.push_back(Plocha.topLeft() + Zaokrouhleny(Bod).toPoint());
    return Body;
}

void TKresleniGrafu::KresliOblasti(TCastOblasti ACast)
{
    for (int I = 1; I <= Graf.GetAreasCount(); ++I) {
        const TGrafOblast &Oblast = *Graf.GetArea(I);
        Tqrv_ArrayOfPoints_2D Obrys = ObrysOblasti(Oblast);
        // One curve alone encloses nothing, and an outline cut away completely has no first point
        // to close it with.
        if (Obrys.empty() || !Oblast.KrivkaDolni->GetPocetBodu() || !Oblast.KrivkaHorni->GetPocetBodu())
            continue;
        if (ACast == TCastOblasti::Vypln) {
            // The pen has the colour of the fill, so no edge shows until the outline is drawn.
            Canvas.Pen = {.Color = Oblast.BarvaPodklad};
            Canvas.Brush = {Oblast.BarvaPodklad, Oblast.StylPodklad};
            Canvas.Polygon(Obrys);
        } else {
            Canvas.Pen = {.Color = Oblast.BarvaCaryOkraje,
                          .Width = SirkaCary(Oblast.SirkaCaryOkrajeMM, std::max(1, Oblast.SirkaCaryOkraje))};
            // A polyline stays open by itself, so the first point is repeated at the end.
            Obrys.push_back(Obrys.front());
            Canvas.Polyline(Obrys);
        }
    }
}
