/*
 * Turns bodies into drawing commands for a view and into output for DXF and IFC. For a view,
 * Transformace asks the body for its faces through DejPlochy and adds a quadrangle for each; a
 * sphere does without faces. A box keeps its eight corners, while bodies along an axis keep A, B
 * and their sizes and work out their points anew at each request, so the faces follow when A and B
 * move. A frustum has to be shaped before it is placed, because shaping counts on edges parallel
 * to the axes.
 */
#include "qrv_CAD_Solids.h"

#include "qrv_CAD_Export.h"

// --- TTeleso

// Whether the view shows a face as a mere line.
static bool JeZHrany(const TQuadrAngleD::TBody &ABody)
{
    // The cross product of the diagonals is twice the area. For (0,0), (10,0), (10,5), (0,5) it is
    // 10 * 5 - 5 * (-10) = 100; a face seen from its edge gives about 0.
    const auto &[P1, P2, P3, P4] = ABody;
    return std::abs((P3.X - P1.X) * (P4.Y - P2.Y) - (P3.Y - P1.Y) * (P4.X - P2.X)) < 0.01;
}

void TTeleso::Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const
{
    for (const TPlocha &Plocha : DejPlochy()) {
        auto &Prikaz = PridejPrikaz<TQuadrAngleD>(OTarget, ProjectPointsToView(APohled, Plocha.Rohy));
        Prikaz.NastavBody(APohled, {Plocha.Rohy.begin(), Plocha.Rohy.end()});
        // The two edges between neighbouring segments take the fill colour and vanish in the face.
        // A face seen from its edge keeps the pen on all sides, or the fill colour would run along
        // the one line that is left of it.
        if (Plocha.JenObvody && !JeZHrany(Prikaz.Body))
            Prikaz.Line_Color[1] = Prikaz.Line_Color[3] = Parametry.ColorFill;
    }
}

// --- TCube

// Where the corners P1 to P8 lie: at the second coordinate of the box, or at the first one.
struct TRohKvadru {
    bool X2;
    bool Y2;
    bool Z2;
};
// P1 takes all its coordinates from the first corner and P7 all from the second, so P[0] and P[6]
// are ends of a diagonal. SetPyramide and WriteToIFC rely on that.
static constexpr std::array<TRohKvadru, 8> RohyKvadru = {
    {{0, 0, 0}, {0, 0, 1}, {1, 0, 1}, {1, 0, 0}, {0, 1, 0}, {0, 1, 1}, {1, 1, 1}, {1, 1, 0}}};

struct TStranaKvadru {
    std::array<int, 4> Rohy; // from 0
    Tqrv_Axis Osa;           // across it
};
// The index is the side number that SetPyramide and the bits of CreateSides use. The corners go
// round the face, so neighbours in the list share an edge.
static constexpr std::array<TStranaKvadru, 6> StranyKvadru = {{{{3, 2, 6, 7}, Tqrv_Axis::X},
                                                               {{1, 2, 6, 5}, Tqrv_Axis::Z},
                                                               {{0, 1, 5, 4}, Tqrv_Axis::X},
                                                               {{0, 3, 7, 4}, Tqrv_Axis::Z},
                                                               {{4, 5, 6, 7}, Tqrv_Axis::Y},
                                                               {{0, 1, 2, 3}, Tqrv_Axis::Y}}};

TCube::TCube(const Tqrv_Point3D &AP1, const Tqrv_Point3D &AP7, const Tqrv_CAD_GraphicsParams &AParametry,
             const Tqrv_StringList &AUzivatelskeParametry)
    : TTeleso(AParametry, AUzivatelskeParametry)
{
    // The two corners are not sorted. If AP1.X is greater than AP7.X, side 0 lies at the lower X.
    for (std::size_t I = 0; I < P.size(); ++I) {
        const TRohKvadru &Roh = RohyKvadru[I];
        P[I] = {Roh.X2 ? AP7.X : AP1.X, Roh.Y2 ? AP7.Y : AP1.Y, Roh.Z2 ? AP7.Z : AP1.Z};
    }
}

void TCube::SetPyramide(int AStrana, double AR1, double AR2)
{
    PyramideSide = AStrana;
    if (!IsInRangeInteger(AStrana, 0, int(StranyKvadru.size()) - 1))
        return;
    const TStranaKvadru &Strana = StranyKvadru[AStrana];
    // The middle has to be known before the loop: each side contains either P1 or P7, so the loop
    // moves one of the two. For the same reason a second call would start from a shifted middle.
    const Tqrv_Point3D Stred = {(P[0].X + P[6].X) / 2, (P[0].Y + P[6].Y) / 2, (P[0].Z + P[6].Z) / 2};
    for (int I : Strana.Rohy) {
        const TRohKvadru &Roh = RohyKvadru[I];
        // AR1 belongs to the first of the two axes that lie in the side, AR2 to the other. In a
        // box from 0 to 10 with side 1, AR1 = 2 and AR2 = 3, corner P3 goes from (10, 0, 10) to
        // (7, 2, 10); the coordinate across the side stays.
        const double RY = Strana.Osa == Tqrv_Axis::X ? AR1 : AR2;
        if (Strana.Osa != Tqrv_Axis::X)
            P[I].X = Stred.X + (Roh.X2 ? AR1 : -AR1);
        if (Strana.Osa != Tqrv_Axis::Y)
            P[I].Y = Stred.Y + (Roh.Y2 ? RY : -RY);
        // Upside down: a positive size twists the body. Stored elements are drawn for it.
        if (Strana.Osa != Tqrv_Axis::Z)
            P[I].Z = Stred.Z + (Roh.Z2 ? -AR2 : AR2);
    }
}

TTeleso::TPlochy TCube::DejPlochy() const
{
    TPlochy Plochy;
    // Faces reach the view, and IFC for a frustum, in this order. The numbers are still those of
    // StranyKvadru, so the bits of CreateSides don't depend on it.
    for (int Strana : {5, 4, 2, 0, 1, 3}) {
        const auto &[I1, I2, I3, I4] = StranyKvadru[Strana].Rohy;
        if (CreateSides[Strana])
            Plochy.push_back({{P[I1], P[I2], P[I3], P[I4]}});
    }
    return Plochy;
}

void TCube::WriteToDXF(Iqrv_DXF_Output &OTarget) const
{
    OTarget.DXFCube(Parametry.Hladina, P, Parametry.WidthPen);
}

void TCube::WriteToIFC(Iqrv_IFC_Export &OTarget) const
{
    // Two opposite corners are enough for a box. A frustum goes out face by face, without the
    // sides that are switched off and without the user parameters.
    if (PyramideSide == -1) {
        OTarget.IFC_Cube(P[0], P[6], UzivatelskeParametry);
        return;
    }
    for (const TPlocha &Plocha : DejPlochy())
        OTarget.IFC_Polygon({Plocha.Rohy.begin(), Plocha.Rohy.end()});
}

Tqrv_ArrayOfPoints3D TCube::GetPolygon() const
{
    // Taken from the bounds and not from P, since placement may have turned the corners. The
    // rectangle then lies along the axes and can be larger than the body.
    Tqrv_Bounds3D Meze;
    SetBorders(Meze);
    return {{Meze.MinX, Meze.MinY, Meze.MaxZ},
            {Meze.MinX, Meze.MaxY, Meze.MaxZ},
            {Meze.MaxX, Meze.MaxY, Meze.MaxZ},
            {Meze.MaxX, Meze.MinY, Meze.MaxZ}};
}

// --- TOsoveTeleso

TOsoveTeleso::TOsoveTeleso(const Tqrv_Point3D &AA, const Tqrv_Point3D &AB,
                           const Tqrv_CAD_GraphicsParams &AParametry,
                           const Tqrv_StringList &AUzivatelskeParametry)
    : TTeleso(AParametry, AUzivatelskeParametry), A(AA), B(AB)
{
}

double TOsoveTeleso::DejDelku() const
{
    return VectorLength3D(VectorBetween(A, B));
}

TTeleso::TPlochy TOsoveTeleso::DejBoky(const Tqrv_ArrayOfPoints3D &AKruhA, const Tqrv_ArrayOfPoints3D &AKruhB)
{
    TPlochy Plochy;
    for (std::size_t I = 0; I < AKruhA.size(); ++I)
        Plochy.push_back({DejBok(AKruhA, AKruhB, I)});
    return Plochy;
}

static int DejPocetBodu(int APointsCount)
{
    // The default 0 and any other number below 16 become 16; 24 stays 24.
    return std::max(APointsCount, 16);
}

// --- TCylinder

TCylinder::TCylinder(const Tqrv_Point3D &AA, const Tqrv_Point3D &AB, double AR1, double AR2,
                     const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry,
                     int APointsCount)
    : TOsoveTeleso(AA, AB, AParametry, AUzivatelskeParametry),
      R1(AR1),
      R2(AR2),
      PointsCount(DejPocetBodu(APointsCount))
{
}

TTeleso::TPlochy TCylinder::DejPlochy() const
{
    // Both rings come from one plane, the second only shifted by the length. Their points
    // therefore lie opposite each other and the sides don't twist.
    const TRovina Rovina = DejRovinu();
    return DejBoky(Rovina.Kruznice(R1, PointsCount), Rovina.Kruznice(R2, PointsCount, DejDelku()));
}

void TCylinder::WriteToDXF(Iqrv_DXF_Output &OTarget) const
{
    OTarget.DXFCylinder(Parametry.Hladina, A, B, {R1, R2}, 16);
}

void TCylinder::WriteToIFC(Iqrv_IFC_Export &OTarget) const
{
    OTarget.IFC_Cylinder(A, B, R1, UzivatelskeParametry);
}

// --- TTube

TTube::TTube(const Tqrv_Point3D &AA, const Tqrv_Point3D &AB, double AR1, double AR2, double AR3, double AR4,
             const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry,
             int APointsCount)
    : TOsoveTeleso(AA, AB, AParametry, AUzivatelskeParametry),
      R1(AR1),
      R2(AR2),
      R3(AR3),
      R4(AR4),
      PointsCount(DejPocetBodu(APointsCount))
{
}

TTeleso::TPlochy TTube::DejPlochy() const
{
    const TRovina Rovina = DejRovinu();
    const double Delka = DejDelku();
    const Tqrv_ArrayOfPoints3D VnejsiA = Rovina.Kruznice(R1, PointsCount);
    const Tqrv_ArrayOfPoints3D VnejsiB = Rovina.Kruznice(R2, PointsCount, Delka);
    const Tqrv_ArrayOfPoints3D VnitrniA = Rovina.Kruznice(R3, PointsCount);
    const Tqrv_ArrayOfPoints3D VnitrniB = Rovina.Kruznice(R4, PointsCount, Delka);

    TPlochy Plochy;
    // Each step adds a piece of the outer wall, the inner wall and the rings at B and A, so 16
    // points make 64 faces. The rings show just their circles, not the joints between the pieces.
    for (int I = 0; I < PointsCount; ++I) {
        Plochy.push_back({DejBok(VnejsiA, VnejsiB, I)});
        Plochy.push_back({DejBok(VnitrniA, VnitrniB, I)});
        Plochy.push_back({DejBok(VnejsiB, VnitrniB, I), /*JenObvody=*/true});
        Plochy.push_back({DejBok(VnitrniA, VnejsiA, I), /*JenObvody=*/true});
    }
    return Plochy;
}

void TTube::WriteToDXF(Iqrv_DXF_Output &OTarget) const
{
    OTarget.DXFTube(Parametry.Hladina, A, B, {R1, R2}, {R3, R4}, PointsCount);
}

// --- TRotationBody

TRotationBody::TRotationBody(const Tqrv_Point3D &AA, const Tqrv_Point3D &AB,
                             const Tqrv_ArrayOfPoints2D &APoints, const Tqrv_CAD_GraphicsParams &AParametry,
                             const Tqrv_StringList &AUzivatelskeParametry, int APointsCount)
    : TOsoveTeleso(AA, AB, AParametry, AUzivatelskeParametry),
      Points(APoints),
      PointsCount(DejPocetBodu(APointsCount))
{
}

TTeleso::TPlochy TRotationBody::DejPlochy() const
{
    const TRovina Rovina = DejRovinu();
    TPlochy Plochy;
    // Empty for the first point of the profile, which therefore adds no faces. Three points with
    // 16 around make 2 * 16 = 32 faces; a profile of one point makes none.
    Tqrv_ArrayOfPoints3D Predchozi;
    for (const Tqrv_Point2D &Bod : Points) {
        const Tqrv_ArrayOfPoints3D Kruh = Rovina.Kruznice(Bod.X, PointsCount, Bod.Y);
        for (std::size_t I = 0; I < Predchozi.size(); ++I)
            Plochy.push_back({DejBok(Predchozi, Kruh, I)});
        Predchozi = Kruh;
    }
    return Plochy;
}

void TRotationBody::WriteToDXF(Iqrv_DXF_Output &OTarget) const
{
    for (const TPlocha &Plocha : DejPlochy())
        OTarget.DXFRectangle(Parametry.Hladina, Plocha.Rohy, Parametry.WidthPen);
}

// --- TPyramide_N

TPyramide_N::TPyramide_N(const Tqrv_Point3D &AA, const Tqrv_Point3D &AB, double AR1, double AR2, double AR3,
                         double AR4, const Tqrv_CAD_GraphicsParams &AParametry,
                         const Tqrv_StringList &AUzivatelskeParametry)
    : TOsoveTeleso(AA, AB, AParametry, AUzivatelskeParametry), R1(AR1), R2(AR2), R3(AR3), R4(AR4)
{
}

void TPyramide_N::Umisteni(const Tqrv_Point3D &APosun, const Tqrv_Rotation3D &ANatoceni)
{
    // This places the axis; the half-sizes are plain numbers and have to be swapped by hand. Two
    // placements with a nonzero Z angle swap them back.
    TOsoveTeleso::Umisteni(APosun, ANatoceni);
    if (ANatoceni.Z != 0) { // whatever the angle: stored elements are drawn for it
        std::swap(R1, R2);
        std::swap(R3, R4);
    }
}

TTeleso::TPlochy TPyramide_N::DejPlochy() const
{
    const TRovina Rovina = DejRovinu();
    // Both rectangles start at the same corner and go round the same way, so that DejBoky joins
    // the corners that belong together.
    const auto Obdelnik = [&](double ARX, double ARY, double AVyska) -> Tqrv_ArrayOfPoints3D {
        return {Rovina.DejBod({ARX, ARY, AVyska}), Rovina.DejBod({-ARX, ARY, AVyska}),
                Rovina.DejBod({-ARX, -ARY, AVyska}), Rovina.DejBod({ARX, -ARY, AVyska})};
    };
    // With half-sizes 1, 2, 3 and 4 the first corner is (2, 1) at A and (3, 4) at B: R2 and R3
    // share one direction, R1 and R4 the other.
    return DejBoky(Obdelnik(R2, R1, 0), Obdelnik(R3, R4, DejDelku()));
}

void TPyramide_N::WriteToDXF(Iqrv_DXF_Output &OTarget) const
{
    OTarget.DXFCylinder(Parametry.Hladina, A, B, {R1, R2}, 16);
}

void TPyramide_N::WriteToIFC(Iqrv_IFC_Export &OTarget) const
{
    OTarget.IFC_Pyramide(A, B, {R1, R2}, {R3, R4}, UzivatelskeParametry);
}

// --- TSphere

TSphere::TSphere(const Tqrv_Point3D &AStred, double AR, const Tqrv_CAD_GraphicsParams &AParametry,
                 const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_CAD_GraphicsObject(AParametry, AUzivatelskeParametry), Stred(AStred), R(AR)
{
}

void TSphere::Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const
{
    // A sphere looks the same from all directions, so its projected middle and radius are enough.
    // Its depth is that of the middle, not of the nearest point.
    PridejPrikaz<TEllipseD>(OTarget, ProjectToView(APohled, Stred), R, 0.0, 0.0).Hloubka =
        DistanceFromViewer(APohled, Stred);
}
