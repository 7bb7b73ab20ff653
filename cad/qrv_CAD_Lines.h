#pragma once

#include "qrv_CAD_GraphicsObject.h"

// Lines, faces and polygons.

// What consists of its corners: they hide what lies behind, and the cursor snaps to them.
class TObrys : public Tqrv_CAD_GraphicsObject {
public:
    using Tqrv_CAD_GraphicsObject::Tqrv_CAD_GraphicsObject;

    void NajdiNejblizsiSouradnice(const Tqrv_Point3D &ABod, Tqrv_Point3D &ANejblizsi) const override;
    Tqrv_ArrayOfPoints3D GetPolygon() const override { return DejBody(); }
    QString GetTextDescription() const override; // the corners
};

class TLine : public TObrys {
public:
    TLine(const Tqrv_Point3D &ABod1, const Tqrv_Point3D &ABod2, const Tqrv_CAD_GraphicsParams &AParametry,
          const Tqrv_StringList &AUzivatelskeParametry);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TLine>(*this); }

    void Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const override;
    void WriteToDXF(Iqrv_DXF_Output &OTarget) const override;
    void WriteToIFC(Iqrv_IFC_Export &OTarget) const override;
    QString GetName() const override { return "Úsečka"; }

    Tqrv_Point3D Bod1;
    Tqrv_Point3D Bod2;

protected:
    TGeometrie DejGeometrii() override { return {{&Bod1, &Bod2}}; }
};

// A face of four corners.
class TRectangle : public TObrys {
public:
    TRectangle(const TRohy &ARohy, bool ASolid3D, const Tqrv_CAD_GraphicsParams &AParametry,
               const Tqrv_StringList &AUzivatelskeParametry);
    // The corners of a rectangle across an axis, at that level of it.
    static TRohy RohyVRovine(Tqrv_Axis AOsa, double AUroven, const Tqrv_Point2D &ARoh1,
                             const Tqrv_Point2D &ARoh3);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TRectangle>(*this); }

    void Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const override;
    void WriteToDXF(Iqrv_DXF_Output &OTarget) const override;
    void WriteToIFC(Iqrv_IFC_Export &OTarget) const override;
    QString GetName() const override { return "Čtyřúhelník"; }

    TRohy Rohy;
    bool Solid3D; // in exchange files a face in space, otherwise a flat area

protected:
    TGeometrie DejGeometrii() override { return {UkazateleNa(Rohy)}; }
};

class TPolygon : public TObrys {
public:
    TPolygon(const Tqrv_ArrayOfPoints3D &AShapePoints, const Tqrv_CAD_GraphicsParams &AParametry,
             const Tqrv_StringList &AUzivatelskeParametry);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TPolygon>(*this); }

    void Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const override;
    void WriteToDXF(Iqrv_DXF_Output &OTarget) const override;
    void WriteToIFC(Iqrv_IFC_Export &OTarget) const override;
    QString GetTextDescription() const override { return {}; } // there may be hundreds

    Tqrv_ArrayOfPoints3D ShapePoints;

protected:
    TGeometrie DejGeometrii() override { return {UkazateleNa(ShapePoints)}; }
};

// The axis along which a profile is drawn out, and across which it lies; none for a body without length.
std::optional<Tqrv_Axis> DejOsu(const Tqrv_Vector_3D &ASmer);

// A polygon that is drawn out along an axis. Only the IFC file knows it; drawings have its faces instead.
class TPolygon3D : public Tqrv_CAD_GraphicsObject {
public:
    TPolygon3D(Tqrv_Axis AOsa, double AUroven1, double AUroven2, const Tqrv_ArrayOfPoints2D &APoints,
               const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TPolygon3D>(*this); }

    void WriteToIFC(Iqrv_IFC_Export &OTarget) const override;

    Tqrv_Point3D StartPoint; // of the axis
    Tqrv_Point3D EndPoint;
    Tqrv_ArrayOfPoints3D ShapePoints; // at its start

protected:
    TGeometrie DejGeometrii() override;
};
