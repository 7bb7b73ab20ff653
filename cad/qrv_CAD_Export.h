#pragma once

#include "qrv_CAD_Defin.h"

// What the writers of exchange files offer to the graphics objects, which write themselves through these
// operations. Everything comes in model axes and model millimetres; turning it into the axes and units of the
// file is the writer's work. What a file cannot express is left out there.

class Iqrv_DXF_Output {
public:
    using TBoxCorners = std::array<Tqrv_Point3D, 8>; // of two opposite faces, 5 beside 1
    struct TRadii {
        double Start;
        double End;
    };

    virtual ~Iqrv_DXF_Output() = default;

    // Texts and arrows show in some views only.
    virtual Tqrv_CAD_ViewDirection GetPohled() const = 0;
    virtual bool GetVystup3D() const = 0; // the model itself, not a flat view

    // A layer without a name is "0". A negative width is one in millimetres of paper.
    virtual void DXFLine(const QString &ALayerName, const Tqrv_Point3D &AFrom, const Tqrv_Point3D &ATo,
                         double AWidth) = 0;
    virtual void DXFRectangle(const QString &ALayerName, const TRohy &ACorners, double AWidth) = 0;
    virtual void DXFSolid(const QString &ALayerName, const TRohy &ACorners) = 0;
    virtual void DXFPolygon(const QString &ALayerName, const Tqrv_ArrayOfPoints3D &ABody) = 0;
    virtual void DXFCube(const QString &ALayerName, const TBoxCorners &ACorners, double AWidth) = 0;
    virtual void DXFCylinder(const QString &ALayerName, const Tqrv_Point3D &AStart, const Tqrv_Point3D &AEnd,
                             const TRadii &ARadii, int ANVertex) = 0;
    virtual void DXFTube(const QString &ALayerName, const Tqrv_Point3D &AStart, const Tqrv_Point3D &AEnd,
                         const TRadii &AOuter, const TRadii &AInner, int ANVertex) = 0;
    virtual void DXFCircle(const QString &ALayerName, const Tqrv_Point3D &ACenter,
                           const Tqrv_Point3D &ANormal, double AR) = 0;
    // From one angle to the other, in degrees, in the plane of the arc.
    virtual void DXFArc(const QString &ALayerName, const Tqrv_Point3D &ACenter, const Tqrv_Point3D &ANormal,
                        double AR, double AStartFi, double AEndFi) = 0;
    // One line of text, between two corners of its box.
    virtual void DXF_Text_2(const QString &ALayerName, const Tqrv_Point3D &ACorner1,
                            const Tqrv_Point3D &ACorner2, double AUhelNatoceni, const QString &AText) = 0;
};

// The lines of AUserParams choose profile type and colour, and may add entities of their own.
class Iqrv_IFC_Export {
public:
    virtual ~Iqrv_IFC_Export() = default;

    virtual void IFC_Line(const Tqrv_Point3D &AFrom, const Tqrv_Point3D &ATo,
                          const Tqrv_StringList &AUserParams) = 0;
    virtual void IFC_Rectangle(const TRohy &ACorners, const Tqrv_StringList &AUserParams) = 0;
    virtual void IFC_Circle(const Tqrv_Point3D &ACenter, double AR, const Tqrv_Point3D &ANormVector,
                            const Tqrv_StringList &AUserParams) = 0;
    virtual void IFC_Polygon(const Tqrv_ArrayOfPoints3D &APoints) = 0;
    // A profile, drawn out from the one point to the other.
    virtual void IFC_Polygon3D(const Tqrv_Point3D &AStartPoint, const Tqrv_Point3D &AEndPoint,
                               const Tqrv_ArrayOfPoints2D &APoints, const Tqrv_StringList &AUserParams) = 0;
    // Half the sides of the rectangles at both ends.
    struct THalfSizes {
        double R1;
        double R2;
    };
    virtual void IFC_Pyramide(const Tqrv_Point3D &AStart, const Tqrv_Point3D &AEnd,
                              const THalfSizes &AAtStart, const THalfSizes &AAtEnd,
                              const Tqrv_StringList &AUserParams) = 0;
    virtual void IFC_Cube(const Tqrv_Point3D &ACorner1, const Tqrv_Point3D &ACorner2,
                          const Tqrv_StringList &AUserParams) = 0;
    virtual void IFC_Cylinder(const Tqrv_Point3D &AStart, const Tqrv_Point3D &AEnd, double AR,
                              const Tqrv_StringList &AUserParams) = 0;
};
