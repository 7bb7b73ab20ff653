/*
 * Makes the output of graphics objects readable to tests as plain text. Prikazy shows what an
 * object puts out for a view. For the exchange files a test can gather objects with Objekty, let
 * them write into TZapisDXF or TZapisIFC in place of a real writer, and compare Text() afterwards.
 */
#pragma once

#include "qrv_CAD_Export.h"
#include "qrv_CAD_GraphicsObject.h"

#include <sstream>

// A drawing of copies of these objects.
template<class... TObjects>
Tqrv_CAD_Objects Objekty(const TObjects &...AObjects)
{
    // The copies are added in the order of the arguments, and the originals stay with the caller.
    // Without arguments the drawing is empty.
    Tqrv_CAD_Objects Result;
    (Result.push_back(AObjects.CreateCopy()), ...);
    return Result;
}

// What graphics objects put out, as text to compare. Numbers are whole.

// The first command of a view with its depth, and how many follow: "line 0,0 100,-50 @25 +7".
std::string Prikazy(const Tqrv_CAD_GraphicsObject &AObjekt, Tqrv_CAD_ViewDirection APohled);

// Writers of exchange files that write one word and its numbers for each call.
class TZapisDXF : public Iqrv_DXF_Output {
public:
    // The view and the choice of 3D hold for the whole life of the writer, which merely reports
    // them to those who ask. A test of another view needs another writer.
    explicit TZapisDXF(Tqrv_CAD_ViewDirection APohled, bool AVystup3D = false)
        : FPohled(APohled), FVystup3D(AVystup3D)
    {
    }
    // All lines since the writer was made, one for each call. Reading does not clear them, so a
    // second export into the same writer is added to the first.
    std::string Text() const { return FText.str(); }

    // Answers for the exporting side; the text itself does not depend on these two.
    Tqrv_CAD_ViewDirection GetPohled() const override { return FPohled; }
    bool GetVystup3D() const override { return FVystup3D; }
    void DXFLine(const QString &, const Tqrv_Point3D &, const Tqrv_Point3D &, double) override;
    void DXFRectangle(const QString &, const TRohy &, double) override;
    void DXFSolid(const QString &, const TRohy &) override;
    void DXFPolygon(const QString &, const Tqrv_ArrayOfPoints3D &) override;
    void DXFCube(const QString &, const TBoxCorners &, double) override;
    void DXFCylinder(const QString &, const Tqrv_Point3D &, const Tqrv_Point3D &, const TRadii &,
                     int) override;
    void DXFTube(const QString &, const Tqrv_Point3D &, const Tqrv_Point3D &, const TRadii &, const TRadii &,
                 int) override;
    void DXFCircle(const QString &, const Tqrv_Point3D &, const Tqrv_Point3D &, double) override;
    void DXFArc(const QString &, const Tqrv_Point3D &, const Tqrv_Point3D &, double, double, double) override;
    void DXF_Text_2(const QString &, const Tqrv_Point3D &, const Tqrv_Point3D &, double,
                    const QString &) override;

private:
    Tqrv_CAD_ViewDirection FPohled;
    bool FVystup3D;
    // Grows by a line with each call and is never emptied.
    std::ostringstream FText;
};

// Has no view or 3D switch to report, so it needs no constructor arguments.
class TZapisIFC : public Iqrv_IFC_Export {
public:
    // Like the text of the DXF writer, it gathers everything since construction.
    std::string Text() const { return FText.str(); }

    void IFC_Line(const Tqrv_Point3D &, const Tqrv_Point3D &, const Tqrv_StringList &) override;
    void IFC_Rectangle(const TRohy &, const Tqrv_StringList &) override;
    void IFC_Circle(const Tqrv_Point3D &, double, const Tqrv_Point3D &, const Tqrv_StringList &) override;
    void IFC_Polygon(const Tqrv_ArrayOfPoints3D &) override;
    void IFC_Polygon3D(const Tqrv_Point3D &, const Tqrv_Point3D &, const Tqrv_ArrayOfPoints2D &,
                       const Tqrv_StringList &) override;
    void IFC_Pyramide(const Tqrv_Point3D &, const Tqrv_Point3D &, const THalfSizes &, const THalfSizes &,
                      const Tqrv_StringList &) override;
    void IFC_Cube(const Tqrv_Point3D &, const Tqrv_Point3D &, const Tqrv_StringList &) override;
    void IFC_Cylinder(const Tqrv_Point3D &, const Tqrv_Point3D &, double, const Tqrv_StringList &) override;

private:
    std::ostringstream FText;
};
