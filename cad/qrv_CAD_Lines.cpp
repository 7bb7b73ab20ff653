/*
 * Implements the lines, faces, polygons and drawn-out profiles of a drawing, which can write
 * themselves to exchange files. For a view, Transformace projects the corners, adds a drawing
 * command with the flat points and then gives that command the points in space too. The shapes
 * made of corners share the snapping, which works on the points from DejBody. The drawn-out
 * polygon adds no drawing command here; it is written as a flat profile and the two ends of an
 * axis.
 */
#include "qrv_CAD_Lines.h"

#include "qrv_CAD_Export.h"
#include "qrv_StringBaseUtils.h"

// --- TObrys

static void PriblizSouradnici(double ABod, double ARoh, double &ANejblizsi)
{
    // The axes are compared separately, so the result can mix corners: from (0, 0, 0), the corners
    // (1, 9, 0) and (8, 2, 0) give (1, 2, 0). ANejblizsi brings in the best value so far, and on a
    // tie that one stays.
    if (std::abs(ARoh - ABod) < std::abs(ANejblizsi - ABod))
        ANejblizsi = ARoh;
}

void TObrys::NajdiNejblizsiSouradnice(const Tqrv_Point3D &ABod, Tqrv_Point3D &ANejblizsi) const
{
    for (const Tqrv_Point3D &Roh : DejBody()) {
        PriblizSouradnici(ABod.X, Roh.X, ANejblizsi.X);
        PriblizSouradnici(ABod.Y, Roh.Y, ANejblizsi.Y);
        PriblizSouradnici(ABod.Z, Roh.Z, ANejblizsi.Z);
    }
}

static QString GetTextPoint(const Tqrv_Point3D &ABod)
{
    return "< " + RealToText(ABod.X, 0) + "; " + RealToText(ABod.Y, 0) + "; " + RealToText(ABod.Z, 0) + " >";
}

QString TObrys::GetTextDescription() const
{
    QStringList Rohy;
    for (const Tqrv_Point3D &Roh : DejBody())
        Rohy += GetTextPoint(Roh);
    return Rohy.join(" - ");
}

// --- TLine

TLine::TLine(const Tqrv_Point3D &ABod1, const Tqrv_Point3D &ABod2, const Tqrv_CAD_GraphicsParams &AParametry,
             const Tqrv_StringList &AUzivatelskeParametry)
    : TObrys(AParametry, AUzivatelskeParametry), Bod1(ABod1), Bod2(ABod2)
{
}

void TLine::Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const
{
    PridejPrikaz<TLineD>(OTarget, ProjectToView(APohled, Bod1), ProjectToView(APohled, Bod2))
        .NastavBody(APohled, {Bod1, Bod2});
}

void TLine::WriteToDXF(Iqrv_DXF_Output &OTarget) const
{
    OTarget.DXFLine(Parametry.Hladina, Bod1, Bod2, Parametry.WidthPen);
}

void TLine::WriteToIFC(Iqrv_IFC_Export &OTarget) const
{
    OTarget.IFC_Line(Bod1, Bod2, UzivatelskeParametry);
}

// --- TRectangle

TRectangle::TRectangle(const TRohy &ARohy, bool ASolid3D, const Tqrv_CAD_GraphicsParams &AParametry,
                       const Tqrv_StringList &AUzivatelskeParametry)
    : TObrys(AParametry, AUzivatelskeParametry), Rohy(ARohy), Solid3D(ASolid3D)
{
}

// The corners go round the outline: (0, 0) and (4, 3) give (0, 0), (0, 3), (4, 3), (4, 0).
// Swapping two neighbours would make the sides cross.
TRohy TRectangle::RohyVRovine(Tqrv_Axis AOsa, double AUroven, const Tqrv_Point2D &ARoh1,
                              const Tqrv_Point2D &ARoh3)
{
    return {Point2DTo3D(ARoh1, AOsa, AUroven), Point2DTo3D({ARoh1.X, ARoh3.Y}, AOsa, AUroven),
            Point2DTo3D(ARoh3, AOsa, AUroven), Point2DTo3D({ARoh3.X, ARoh1.Y}, AOsa, AUroven)};
}

void TRectangle::Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const
{
    PridejPrikaz<TQuadrAngleD>(OTarget, ProjectPointsToView(APohled, Rohy))
        .NastavBody(APohled, {Rohy.begin(), Rohy.end()});
}

void TRectangle::WriteToDXF(Iqrv_DXF_Output &OTarget) const
{
    if (Solid3D)
        OTarget.DXFRectangle(Parametry.Hladina, Rohy, Parametry.WidthPen);
    else
        OTarget.DXFSolid(Parametry.Hladina, Rohy);
}

void TRectangle::WriteToIFC(Iqrv_IFC_Export &OTarget) const
{
    if (Solid3D)
        OTarget.IFC_Rectangle(Rohy, UzivatelskeParametry);
}

// --- TPolygon

TPolygon::TPolygon(const Tqrv_ArrayOfPoints3D &AShapePoints, const Tqrv_CAD_GraphicsParams &AParametry,
                   const Tqrv_StringList &AUzivatelskeParametry)
    : TObrys(AParametry, AUzivatelskeParametry), ShapePoints(AShapePoints)
{
}

void TPolygon::Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const
{
    PridejPrikaz<TPolygonD>(OTarget, ProjectPointsToView(APohled, ShapePoints))
        .NastavBody(APohled, ShapePoints);
}

void TPolygon::WriteToDXF(Iqrv_DXF_Output &OTarget) const
{
    OTarget.DXFPolygon(Parametry.Hladina, ShapePoints);
}

void TPolygon::WriteToIFC(Iqrv_IFC_Export &OTarget) const
{
    OTarget.IFC_Polygon(ShapePoints);
}

// --- TPolygon3D

TPolygon3D::TPolygon3D(Tqrv_Axis AOsa, double AUroven1, double AUroven2, const Tqrv_ArrayOfPoints2D &APoints,
                       const Tqrv_CAD_GraphicsParams &AParametry,
                       const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_CAD_GraphicsObject(AParametry, AUzivatelskeParametry),
      StartPoint(Point2DTo3D({}, AOsa, AUroven1)),
      EndPoint(Point2DTo3D({}, AOsa, AUroven2)),
      ShapePoints(Points2DTo3D(APoints, AOsa, AUroven1))
{
}

// Z is tried first, then X, then Y, and the first part longer than 1/64 decides, not the longest
// one: (5, 0, 0.1) gives Z. Parts up to 1/64 count as zero.
std::optional<Tqrv_Axis> DejOsu(const Tqrv_Vector_3D &ASmer)
{
    static constexpr double Nejmensi = 1.0 / 64;
    if (std::abs(ASmer.Z) > Nejmensi)
        return Tqrv_Axis::Z;
    if (std::abs(ASmer.X) > Nejmensi)
        return Tqrv_Axis::X;
    if (std::abs(ASmer.Y) > Nejmensi)
        return Tqrv_Axis::Y;
    return {};
}

void TPolygon3D::WriteToIFC(Iqrv_IFC_Export &OTarget) const
{
    // The axis is worked out from the points as they are now, since the body may have been turned
    // after it was made.
    const std::optional<Tqrv_Axis> Osa = DejOsu(VectorBetween(StartPoint, EndPoint));
    if (!Osa)
        return;
    Tqrv_ArrayOfPoints2D Profil;
    // The profile is measured from StartPoint, so the place of the body is carried by the axis
    // points alone.
    for (const Tqrv_Point3D &Bod : ShapePoints)
        Profil.push_back(ProjectPoint3DTo2D(VectorBetween(StartPoint, Bod), *Osa));
    OTarget.IFC_Polygon3D(StartPoint, EndPoint, Profil, UzivatelskeParametry);
}

Tqrv_CAD_GraphicsObject::TGeometrie TPolygon3D::DejGeometrii()
{
    TGeometrie Geometrie = {UkazateleNa(ShapePoints)};
    // The ends of the axis go along with the profile, so a move or turn made through these
    // pointers keeps them together.
    Geometrie.Body.insert(Geometrie.Body.end(), {&StartPoint, &EndPoint});
    return Geometrie;
}
