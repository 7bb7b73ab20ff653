/*
 * Turns the flat commands of one view into dots and paints them on a canvas. The base class keeps
 * the placement, the colours and the model outline, and each command adds Umisti, which works out
 * dots from view millimetres, and Kresli, which draws from them. Prepocti has to run before
 * Nakresli and before mouse queries, because these read the stored dots and do not compute them.
 * Extents come from the view coordinates, except that an arrow also converts its dots back to the
 * view.
 */
#include "qrv_CAD_Commands.h"

#include "qrv_Arrays.h"
#include "qrv_MathUtils.h"
#include "qrv_VCL_GraphicsUtils.h"

// --- What all commands share

Tqrv_vcl_CAD_GraphicsCommand::Tqrv_vcl_CAD_GraphicsCommand(const Tqrv_CAD_GraphicsParams &AParametry,
                                                           const Tqrv_StringList &AUzivatelskeParametry)
    : Parametry(AParametry), UzivatelskeParametry(AUzivatelskeParametry)
{
}

// Starts from nothing, so a second call replaces the earlier outline. An empty outline leaves the
// depth at 0, and the division by the number of points is then never reached.
void Tqrv_vcl_CAD_GraphicsCommand::NastavBody(Tqrv_CAD_ViewDirection APohled,
                                              const Tqrv_ArrayOfPoints3D &ABody)
{
    Prumet = {};
    Meze = {};
    Hloubka = 0;
    for (const Tqrv_Point3D &Bod : ABody) {
        const Tqrv_Point2D VPohledu = ProjectToView(APohled, Bod);
        Prumet.Pridej({VPohledu.X, VPohledu.Y, NearnessToViewer(APohled, Bod)});
        Meze.Widen(Bod);
        // Each point adds its share of the mean: distances of 10, 20 and 60 among three points add
        // up to 30.
        Hloubka += DistanceFromViewer(APohled, Bod) / double(ABody.size());
    }
}

void Tqrv_vcl_CAD_GraphicsCommand::Prepocti(const Tqrv_CAD_PaintInfo &PI, const Tqrv_CAD_Placement &AUmisteni)
{
    // The placement is stored first because the Umisti overrides read FUmisteni, not a parameter.
    FUmisteni = AUmisteni;
    Umisti(PI);
}

void Tqrv_vcl_CAD_GraphicsCommand::Nakresli(const Tqrv_CAD_PaintInfo &PI)
{
    if (!PI.Canvas)
        return;
    // Holds the canvas's state until the end of the scope. This is what lets the Kresli overrides
    // change pen and brush without putting them back.
    const TCanvasState State(*PI.Canvas);
    NastavPeroAStetec(PI);
    Kresli(PI);
}

bool Tqrv_vcl_CAD_GraphicsCommand::PatriXY(int, int) const
{
    return false;
}

double Tqrv_vcl_CAD_GraphicsCommand::DejVzdalenost(int, int) const
{
    // Polygons, ellipses, arrows and points keep this value, so a search by distance does not find
    // them. Polygons and most kinds of arrow answer through PatriXY instead.
    return 1e10;
}

void Tqrv_vcl_CAD_GraphicsCommand::NastavBarvy(TColor AColorPen, TColor AColorFill)
{
    Parametry.ColorPen = AColorPen;
    Parametry.ColorFill = AColorFill;
}

static TBrushStyle ToBrushStyle(int AStyleBrush)
{
    // Codes of 200 and more mean no fill and 100 to 199 a solid one, so 150 is solid and 250
    // clear. A lower code is cast as it stands and must be a valid TBrushStyle.
    return AStyleBrush >= 200 ? bsClear : AStyleBrush >= 100 ? bsSolid : TBrushStyle(AStyleBrush);
}

void Tqrv_vcl_CAD_GraphicsCommand::NastavPeroAStetec(const Tqrv_CAD_PaintInfo &PI) const
{
    // A width of 0 or more is in dots and gets rounded; a negative one is in millimetres of paper.
    // So 3 stays three dots on any target, while -0.5 becomes as many dots as half a millimetre
    // takes there.
    const double Width = Parametry.WidthPen;
    PI.Canvas->Pen = {.Color = DejBarvuCary(PI),
                      .Style = TPenStyle(Parametry.StylePen),
                      .Width = Width >= 0 ? int(std::nearbyint(Width)) : PI.MmToDots_X(-Width)};
    PI.Canvas->Brush = {.Color = DejBarvuVyplne(PI), .Style = ToBrushStyle(Parametry.StyleBrush)};
}

TColor Tqrv_vcl_CAD_GraphicsCommand::DejBarvuCary(const Tqrv_CAD_PaintInfo &PI) const
{
    // The context's colours replace the command's own only for this painting. Parametry stays as
    // it is, so the next painting can use the original colours again.
    return PI.VlastniBarvy ? PI.BarvaCary : Parametry.ColorPen;
}

TColor Tqrv_vcl_CAD_GraphicsCommand::DejBarvuVyplne(const Tqrv_CAD_PaintInfo &PI) const
{
    return PI.VlastniBarvy ? PI.BarvaVyplne : Parametry.ColorFill;
}

// A dashed or dotted line keeps its pattern's size on paper.
static void KresliHranu(const Tqrv_CAD_PaintInfo &PI, const QPoint &ABod1, const QPoint &ABod2)
{
    TCanvas &Canvas = *PI.Canvas;
    // The style is read from the canvas, so the pen must be set up before the call. The horizontal
    // resolution sizes the pattern whatever the direction of the line.
    if (Canvas.Pen.Style == psDash)
        DrawDashedLine(Canvas, ABod1, ABod2, {PI.MmToDots_X(5), PI.MmToDots_X(2), /*Mark=*/true});
    else if (Canvas.Pen.Style == psDot)
        DrawDashedLine(Canvas, ABod1, ABod2, {PI.MmToDots_X(1), PI.MmToDots_X(1), /*Mark=*/true});
    else
        Canvas.Line(ABod1, ABod2);
}

// --- The mouse. An outline holds the dots right of its left edges and left of its right ones.

static bool LeziUvnitr(int AX, int AY, const Tqrv_ArrayOfPoints_2D &AObrys)
{
    // Moves the dot right by the smallest possible step, so that it cannot lie exactly on a
    // vertical edge. At x = 10 it then falls inside a left edge at 10 and outside a right edge at
    // 10.
    const Tqrv_Point2D Bod = {std::nextafter(double(AX), 1e10), double(AY)};
    bool Uvnitr = false;
    // Every edge that the ray crosses flips the answer, so an odd number of crossings means
    // inside. The index wraps round to close the outline, and an empty outline holds nothing.
    for (std::size_t I = 0; I < AObrys.size(); ++I)
        if (EdgeCrossesRay(Bod, {ToPoint2D(AObrys[I]), ToPoint2D(AObrys[(I + 1) % AObrys.size()])}))
            Uvnitr = !Uvnitr;
    return Uvnitr;
}

// Faces and triangles leave out the dots on the left and lower border of their box too.
static bool LeziUvnitrPlochy(int AX, int AY, const Tqrv_ArrayOfPoints_2D &AObrys)
{
    const auto Any = [&](auto AIs) { return std::any_of(AObrys.begin(), AObrys.end(), AIs); };
    // Some corner must lie strictly left of the dot and some corner strictly below it. In a box
    // from (10,10) to (20,20), the dot (10,15) fails the first test and (15,20) the second.
    return Any([&](const QPoint &P) { return P.x() < AX; }) &&
           Any([&](const QPoint &P) { return P.y() > AY; }) && LeziUvnitr(AX, AY, AObrys);
}

// --- TLineD

TLineD::TLineD(const Tqrv_Point2D &ABod1, const Tqrv_Point2D &ABod2,
               const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_vcl_CAD_GraphicsCommand(AParametry, AUzivatelskeParametry), Bod1(ABod1), Bod2(ABod2)
{
}

void TLineD::Umisti(const Tqrv_CAD_PaintInfo &)
{
    GBod1 = RoundToPoint(FUmisteni.ToDots(Bod1));
    GBod2 = RoundToPoint(FUmisteni.ToDots(Bod2));
}

void TLineD::Kresli(const Tqrv_CAD_PaintInfo &PI)
{
    KresliHranu(PI, GBod1, GBod2);
}

void TLineD::ZjistiOkraje(const Tqrv_CAD_PaintInfo &, Tqrv_Bounds2D &AOkraje) const
{
    AOkraje.Widen(Bod1);
    AOkraje.Widen(Bod2);
}

double TLineD::DejVzdalenost(int AX, int AY) const
{
    // Measured to the segment, so beyond an end it is the distance to that end. Unlike that of a
    // face, it is not rounded.
    return DistancePointToSegment({double(AX), double(AY)}, {ToPoint2D(GBod1), ToPoint2D(GBod2)});
}

// --- TQuadrAngleD

TQuadrAngleD::TQuadrAngleD(const TBody &ABody, const Tqrv_CAD_GraphicsParams &AParametry,
                           const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_vcl_CAD_GraphicsCommand(AParametry, AUzivatelskeParametry), Body(ABody)
{
    // All edges start out visible in the pen's colour. To hide one, its entry is set to ColorFill
    // afterwards.
    Line_Color.fill(AParametry.ColorPen);
}

void TQuadrAngleD::Umisti(const Tqrv_CAD_PaintInfo &)
{
    for (std::size_t I = 0; I < Body.size(); ++I)
        GBody[I] = RoundToPoint(FUmisteni.ToDots(Body[I]));
}

// An unseen edge only closes the seam between two fills. It keeps off the edges that it meets.
static void ZacelSpoj(TCanvas &ACanvas, const Tqrv_Line2D &AHrana)
{
    // The gap at each end grows with the pen. A pen one dot wide leaves 2 dots free at either end,
    // and an edge of 4 dots or less gets no line at all.
    const double Odstup = ACanvas.Pen.Width + 1;
    const Tqrv_Point2D Od = PointAtDistanceOnLine(AHrana, Odstup);
    const Tqrv_Point2D Do = PointAtDistanceOnLine({AHrana.B, AHrana.A}, Odstup);
    if (std::hypot(AHrana.B.X - AHrana.A.X, AHrana.B.Y - AHrana.A.Y) > 2 * Odstup)
        ACanvas.Line(QPointF(Od.X, Od.Y), QPointF(Do.X, Do.Y));
}

// A line leaves out its last dot, which on fine screens opens the corners of a slanted face.
static QPoint ZaRohem(const QPoint &AOd, const QPoint &ARoh)
{
    const QPoint Cesta = ARoh - AOd;
    // Dividing by the longer axis makes the extension one dot: from (0,0) to the corner (10,4) the
    // line is drawn towards (11,4). The 1 in the list avoids a division by zero when both corners
    // fall on the same dot.
    const double Delka = std::max({std::abs(Cesta.x()), std::abs(Cesta.y()), 1});
    return RoundToPoint({ARoh.x() + Cesta.x() / Delka, ARoh.y() + Cesta.y() / Delka});
}

void TQuadrAngleD::Kresli(const Tqrv_CAD_PaintInfo &PI)
{
    TCanvas &Canvas = *PI.Canvas;
    // Kept because the fill is drawn without a border. The hatch and the edges below still need
    // the original colour, style and width.
    const TPen Pen = Canvas.Pen;
    Canvas.Pen.Style = psClear;
    // Styles above bsClear first get a solid ground in the fill's colour. Those up to bsDiagCross
    // then get their hatch over it in the pen's colour; higher codes stop at the ground.
    const bool Hatched = Parametry.StyleBrush > bsClear;
    if (Hatched)
        Canvas.Brush.Style = bsSolid;
    Canvas.Polygon({GBody.begin(), GBody.end()});
    if (Hatched && Parametry.StyleBrush <= bsDiagCross) {
        Canvas.Brush = {.Color = Pen.Color, .Style = TBrushStyle(Parametry.StyleBrush)};
        Canvas.Polygon({GBody.begin(), GBody.end()});
    }

    Canvas.Pen = Pen;
    for (std::size_t I = 0; I < GBody.size(); ++I) {
        // Substituted colours go through the same mapping as NastavBarvy, so an edge hidden in the
        // fill stays hidden, and Line_Color itself is not changed.
        Canvas.Pen.Color =
            PI.VlastniBarvy ? DejNovouBarvu(Line_Color[I], PI.BarvaCary, PI.BarvaVyplne) : Line_Color[I];
        const QPoint &Dalsi = GBody[(I + 1) % GBody.size()];
        // Only an edge that has the fill's colour and not the pen's is treated as a seam. Where
        // pen and fill are alike, every edge in that colour is drawn as a full line.
        if (Canvas.Pen.Color == Pen.Color || Canvas.Pen.Color != DejBarvuVyplne(PI))
            KresliHranu(PI, GBody[I], ZaRohem(GBody[I], Dalsi));
        else
            ZacelSpoj(Canvas, {ToPoint2D(GBody[I]), ToPoint2D(Dalsi)});
    }
}

void TQuadrAngleD::ZjistiOkraje(const Tqrv_CAD_PaintInfo &, Tqrv_Bounds2D &AOkraje) const
{
    for (const Tqrv_Point2D &Bod : Body)
        AOkraje.Widen(Bod);
}

bool TQuadrAngleD::PatriXY(int AX, int AY) const
{
    return LeziUvnitrPlochy(AX, AY, {GBody.begin(), GBody.end()});
}

double TQuadrAngleD::DejVzdalenost(int AX, int AY) const
{
    const Tqrv_Point2D Bod = {double(AX), double(AY)};
    // Counts from the nearest edge for dots within the face too, so the middle of a large face is
    // far away. PatriXY tells whether a dot is inside.
    double Vzdalenost = 1e10;
    for (std::size_t I = 0; I < GBody.size(); ++I)
        Vzdalenost = std::min(
            Vzdalenost,
            DistancePointToSegment(Bod, {ToPoint2D(GBody[I]), ToPoint2D(GBody[(I + 1) % GBody.size()])}));
    return std::nearbyint(Vzdalenost);
}

void TQuadrAngleD::NastavBarvy(TColor AColorPen, TColor AColorFill)
{
    // The edges come first: DejNovouBarvu compares them with the old colours in Parametry, which
    // the base method then overwrites.
    for (TColor &Color : Line_Color)
        Color = DejNovouBarvu(Color, AColorPen, AColorFill);
    Tqrv_vcl_CAD_GraphicsCommand::NastavBarvy(AColorPen, AColorFill);
}

// What could not be seen on the fill stays unseen.
TColor TQuadrAngleD::DejNovouBarvu(TColor AHrana, TColor AColorPen, TColor AColorFill) const
{
    // With a black pen and a white fill, a white edge takes the new fill colour, while a black or
    // red one takes the new pen colour.
    return AHrana == Parametry.ColorFill && AHrana != Parametry.ColorPen ? AColorFill : AColorPen;
}

// --- TPolygonD

TPolygonD::TPolygonD(const Tqrv_ArrayOfPoints2D &ABody, const Tqrv_CAD_GraphicsParams &AParametry,
                     const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_vcl_CAD_GraphicsCommand(AParametry, AUzivatelskeParametry), Body(ABody), GBody(ABody.size())
{
}

void TPolygonD::Umisti(const Tqrv_CAD_PaintInfo &)
{
    // GBody got its size from Body in the constructor, so Body must not grow afterwards.
    for (std::size_t I = 0; I < Body.size(); ++I)
        GBody[I] = RoundToPoint(FUmisteni.ToDots(Body[I]));
}

void TPolygonD::Kresli(const Tqrv_CAD_PaintInfo &PI)
{
    PI.Canvas->Polygon(GBody);
}

void TPolygonD::ZjistiOkraje(const Tqrv_CAD_PaintInfo &, Tqrv_Bounds2D &AOkraje) const
{
    for (const Tqrv_Point2D &Bod : Body)
        AOkraje.Widen(Bod);
}

bool TPolygonD::PatriXY(int AX, int AY) const
{
    // Fewer than three points enclose nothing. The box test made for faces is left out here, so
    // dots on a left border count as inside.
    return GBody.size() >= 3 && LeziUvnitr(AX, AY, GBody);
}

// --- TEllipseD

TEllipseD::TEllipseD(const Tqrv_Point2D &AStred, double AR, double AFi, double APSi,
                     const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_vcl_CAD_GraphicsCommand(AParametry, AUzivatelskeParametry),
      Stred(AStred),
      R(AR),
      Fi(AFi),
      PSi(APSi)
{
}

void TEllipseD::Umisti(const Tqrv_CAD_PaintInfo &)
{
    GStred = RoundToPoint(FUmisteni.ToDots(Stred));
    // One radius in dots serves both axes, and Kresli shortens it for a leaning circle.
    GR = int(std::nearbyint(FUmisteni.Meritko * R));
}

void TEllipseD::Kresli(const Tqrv_CAD_PaintInfo &PI)
{
    // Each angle shortens one half axis by its cosine: GR = 100 with Fi = 60 and PSi = 0 gives 100
    // across and 50 down. When Fi is 0, PSi is ignored.
    const QPoint Poloosy = Fi == 0 ? QPoint(GR, GR) : RoundToPoint({CosDeg(PSi) * GR, CosDeg(Fi) * GR});
    const QPoint LeviHorni = GStred - Poloosy;
    const QPoint PravyDolni = GStred + Poloosy;
    PI.Canvas->Ellipse(LeviHorni.x(), LeviHorni.y(), PravyDolni.x(), PravyDolni.y());
}

void TEllipseD::ZjistiOkraje(const Tqrv_CAD_PaintInfo &, Tqrv_Bounds2D &AOkraje) const
{
    const Tqrv_Point2D Poloosy = {CosDeg(PSi) * R, CosDeg(Fi) * R};
    AOkraje.Widen({Stred.X - Poloosy.X, Stred.Y - Poloosy.Y});
    AOkraje.Widen({Stred.X + Poloosy.X, Stred.Y + Poloosy.Y});
}

// --- TArrowD

TArrowD::TArrowD(const Tqrv_Point2D &ABod, const TTvar &ATvar, const Tqrv_CAD_GraphicsParams &AParametry,
                 const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_vcl_CAD_GraphicsCommand(AParametry, AUzivatelskeParametry), Bod(ABod), Tvar(ATvar)
{
}

static QPoint PosunNaPapire(const Tqrv_CAD_PaintInfo &PI, const Tqrv_Point2D &ADots,
                            const Tqrv_Point2D &APosun)
{
    // Only the anchor has been scaled with the view. The offset is converted by the resolution
    // alone, so it stays the same length on paper when the scale changes.
    return RoundToPoint({PI.MmToDots_X(APosun.X) + ADots.X, PI.MmToDots_Y(APosun.Y) + ADots.Y});
}

void TArrowD::Umisti(const Tqrv_CAD_PaintInfo &PI)
{
    GBod1 = PosunNaPapire(PI, FUmisteni.ToDots(Bod), Tvar.Posun);
    // Measured from the rounded GBod1 in whole dots, so rounding the anchor cannot alter the
    // arrow's length or direction.
    GBod2 = GBod1 + QPoint(PI.MmToDots_X(Tvar.Smer.X), PI.MmToDots_Y(Tvar.Smer.Y));
}

// The points that bound the arrow, the tip first; none for a flow symbol.
Tqrv_ArrayOfPoints_2D TArrowD::DejObrys() const
{
    const QPoint Sipka = GBod2 - GBod1;
    // The arrow turned by a right angle and just as long, so APart is a fraction of its length.
    // For an arrow from (0,0) to (40,0) with the tip at the start, the barbs of a Line end at
    // (20,-10) and (20,10), and a Triangle's base runs from (40,20) to (40,-20).
    const Tqrv_Point2D Napric = {double(Sipka.y()), double(-Sipka.x())};
    const auto Vedle = [&](const QPoint &ABod, double APart) {
        return RoundToPoint({ABod.x() + APart * Napric.X, ABod.y() + APart * Napric.Y});
    };
    // Kresli relies on the order of these points and takes the first as the tip. The fourth point
    // of a Line is not drawn from here but makes the extent reach the tail.
    switch (Tvar.Provedeni) {
    case Line: {
        const QPoint Stred((GBod1.x() + GBod2.x()) / 2, (GBod1.y() + GBod2.y()) / 2);
        return {DejSpicku(), Vedle(Stred, 0.25), Vedle(Stred, -0.25), DejKonec()};
    }
    case Triangle:
        return {DejSpicku(), Vedle(DejKonec(), -0.5), Vedle(DejKonec(), 0.5)};
    case Block:
    case Block2:
        return MakeArrowPolygon(DejSpicku(), DejKonec());
    default:
        return {};
    }
}

static void KresliZnackuProudeni(TCanvas &ACanvas, const QPoint &ABod1, const QPoint &ABod2, bool AKrizek)
{
    const QPoint Sipka = ABod2 - ABod1;
    // The larger component of the arrow is the diameter, so a slanted arrow gives a circle smaller
    // than its length.
    const double Prumer = std::max(std::abs(Sipka.x()), std::abs(Sipka.y()));
    const Tqrv_Point2D Stred = {(ABod1.x() + ABod2.x()) / 2.0, (ABod1.y() + ABod2.y()) / 2.0};
    const auto Bod = [&](double AX, double AY) { return RoundToPoint({Stred.X + AX, Stred.Y + AY}); };
    const auto Kruh = [&](double AR) {
        ACanvas.Ellipse(Bod(-AR, 0).x(), Bod(0, -AR).y(), Bod(AR, 0).x(), Bod(0, AR).y());
    };
    ACanvas.Pen.Width = 2;
    Kruh(Prumer / 2);
    if (AKrizek) {
        // Puts the ends of the cross on the circle: a diameter of 20 gives 7.07 along each axis,
        // which is 10 from the centre.
        const double D = 0.3535 * Prumer;
        ACanvas.Line(Bod(-D, -D), Bod(D, D));
        ACanvas.Line(Bod(-D, D), Bod(D, -D));
    } else {
        // Set only after the large circle is drawn, which would otherwise be filled in the pen's
        // colour as well. The dot takes 0.3 of the diameter but at least 2 dots.
        ACanvas.Brush.Color = ACanvas.Pen.Color;
        Kruh(std::max(0.3 * Prumer, 2.0) / 2);
    }
}

void TArrowD::Kresli(const Tqrv_CAD_PaintInfo &PI)
{
    TCanvas &Canvas = *PI.Canvas;
    const Tqrv_ArrayOfPoints_2D Obrys = DejObrys();
    switch (Tvar.Provedeni) {
    case Line:
        Canvas.Line(GBod1, GBod2);
        Canvas.Line(Obrys[0], Obrys[1]);
        Canvas.Line(Obrys[0], Obrys[2]);
        break;
    case Triangle:
        FillTriangle(Canvas, Obrys[0], Obrys[1], Obrys[2]);
        break;
    case Block:
    case Block2:
        // A block filled in its own border colour gets a thin border, since a wide one would only
        // make the whole shape fatter.
        if (Canvas.Brush.Color == Canvas.Pen.Color)
            Canvas.Pen.Width = 1;
        Canvas.Polygon(Obrys);
        break;
    case Flow:
        // For a flow symbol Orientace chooses between dot and cross; it has no tip to place.
        KresliZnackuProudeni(Canvas, GBod1, GBod2, /*AKrizek=*/Tvar.Orientace != 0);
        break;
    }
}

void TArrowD::ZjistiOkraje(const Tqrv_CAD_PaintInfo &, Tqrv_Bounds2D &AOkraje) const
{
    AOkraje.Widen(Bod);
    // The outline is in dots of the last placement, so it is converted back to the view. At half
    // the scale the same dots cover twice the millimetres, and the extent must be asked for again.
    if (FUmisteni.Meritko > 0)
        for (const QPoint &B : DejObrys())
            AOkraje.Widen(FUmisteni.ToView(ToPoint2D(B)));
}

bool TArrowD::PatriXY(int AX, int AY) const
{
    // Line arrows and flow symbols are never hit. A triangle follows the border rule of faces, a
    // block that of polygons.
    switch (Tvar.Provedeni) {
    case Triangle:
        return LeziUvnitrPlochy(AX, AY, DejObrys());
    case Block:
    case Block2:
        return LeziUvnitr(AX, AY, DejObrys());
    default:
        return false;
    }
}

// --- TPointD

TPointD::TPointD(const Tqrv_Point2D &ABod, const Tqrv_Point2D &APosun, int AID_Point,
                 const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_vcl_CAD_GraphicsCommand(AParametry, AUzivatelskeParametry),
      Bod(ABod),
      Posun(APosun),
      ID_Point(AID_Point)
{
}

void TPointD::Umisti(const Tqrv_CAD_PaintInfo &PI)
{
    // Nothing is painted for this command, so GBod is the only result of its placement.
    GBod = PosunNaPapire(PI, FUmisteni.ToDots(Bod), Posun);
}

void TPointD::ZjistiOkraje(const Tqrv_CAD_PaintInfo &, Tqrv_Bounds2D &AOkraje) const
{
    // Only the anchor counts, not the offset on paper, so this extent does not depend on the
    // scale.
    AOkraje.Widen(Bod);
}
