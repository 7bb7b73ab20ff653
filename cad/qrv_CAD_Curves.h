#pragma once

#include "qrv_CAD_GraphicsObject.h"

// Circles and arcs, and the planes in which round things lie.

// A plane across a direction. Its axes are those of an entity in a DXF file, so that angles mean the same.
class TRovina {
public:
    TRovina(const Tqrv_Point3D &APocatek, const Tqrv_Vector_3D &ANormala /* of any length */);

    Tqrv_Point3D DejBod(const Tqrv_Point3D &AMistni) const; // Z above the plane
    Tqrv_Point3D BodKruznice(double AR, double AUhel, double AVyska = 0) const;
    Tqrv_ArrayOfPoints3D Kruznice(double AR, int APocetBodu, double AVyska = 0) const;

    Tqrv_Vector_3D DejSmer(double AUhel) const;
    double DejUhel(const Tqrv_Vector_3D &ASmer) const;

private:
    Tqrv_Point3D FPocatek;
    Tqrv_Rotation3D FNatoceni; // of a level plane
};

class TCircle : public Tqrv_CAD_GraphicsObject {
public:
    TCircle(const Tqrv_Point3D &AStred, const Tqrv_Vector_3D &ANormala, double AR,
            const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TCircle>(*this); }

    void Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const override;
    void WriteToDXF(Iqrv_DXF_Output &OTarget) const override;
    void WriteToIFC(Iqrv_IFC_Export &OTarget) const override;
    Tqrv_ArrayOfPoints3D GetPolygon() const override { return {Stred}; } // it hides nothing

    Tqrv_Point3D Stred;
    Tqrv_Vector_3D Normala; // of any length
    double R;

protected:
    TGeometrie DejGeometrii() override { return {{&Stred}, {&Normala}}; }
    TRovina DejRovinu() const { return TRovina(Stred, Normala); }
};

class TArc : public TCircle {
public:
    TArc(const Tqrv_Point3D &AStred, const Tqrv_Vector_3D &ANormala, double AR, double AStartFi,
         double AEndFi, const Tqrv_CAD_GraphicsParams &AParametry,
         const Tqrv_StringList &AUzivatelskeParametry);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TArc>(*this); }

    void Umisteni(const Tqrv_Point3D &APosun, const Tqrv_Rotation3D &ANatoceni) override;
    void MirrorX() override;
    void Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const override;
    void WriteToDXF(Iqrv_DXF_Output &OTarget) const override;
    void WriteToIFC(Iqrv_IFC_Export &) const override {}
    void SetBorders(Tqrv_Bounds3D &AMeze) const override;

    double StartFi; // in the plane of the arc
    double EndFi;   // from StartFi up to a whole turn above it

private:
    void NastavUhly(double AStartFi, double AEndFi);
};

// Has its place in the drawing but shows nothing.
class TEllipse : public Tqrv_CAD_GraphicsObject {
public:
    TEllipse(const Tqrv_Point3D &ABod1, const Tqrv_Point3D &ABod2, const Tqrv_CAD_GraphicsParams &AParametry,
             const Tqrv_StringList &AUzivatelskeParametry);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TEllipse>(*this); }

    Tqrv_Point3D Bod1;
    Tqrv_Point3D Bod2;

protected:
    TGeometrie DejGeometrii() override { return {{&Bod1, &Bod2}}; }
};
