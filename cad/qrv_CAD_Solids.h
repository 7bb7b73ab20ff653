#pragma once

#include "qrv_CAD_Curves.h"

#include <bitset>

// Bodies. A view shows their faces.

class TTeleso : public Tqrv_CAD_GraphicsObject {
public:
    using Tqrv_CAD_GraphicsObject::Tqrv_CAD_GraphicsObject;

    void Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const override;

protected:
    struct TPlocha {
        TRohy Rohy;
        bool JenObvody = false; // shows only the edges from corner 1 to 2 and 3 to 4
    };
    using TPlochy = std::vector<TPlocha>;
    virtual TPlochy DejPlochy() const = 0;
};

// A box, or a frustum, one face of which is smaller.
//
//       P6-----P7
//      /|     /|      Z
//     P2-----P3|      |  Y      Sides: 0 right, 1 top, 2 left, 3 bottom, 4 back, 5 front
//     | P5---|P8      | /
//     |/     |/       |/
//     P1-----P4       +---- X
class TCube : public TTeleso {
public:
    TCube(const Tqrv_Point3D &AP1, const Tqrv_Point3D &AP7, const Tqrv_CAD_GraphicsParams &AParametry,
          const Tqrv_StringList &AUzivatelskeParametry);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TCube>(*this); }

    // Shrinks a side of a box that was not placed yet to half-sizes about its middle. Other numbers do
    // nothing.
    void SetPyramide(int AStrana, double AR1, double AR2);
    void SetSides(int ASides) { CreateSides = std::bitset<6>(ASides); } // bit 0 shows side 0

    void WriteToDXF(Iqrv_DXF_Output &OTarget) const override;
    void WriteToIFC(Iqrv_IFC_Export &OTarget) const override;
    Tqrv_ArrayOfPoints3D GetPolygon() const override; // the top of the box around it

    std::array<Tqrv_Point3D, 8> P;
    std::bitset<6> CreateSides = 0b111111;
    int PyramideSide = -1; // the smaller one; -1 for a box

protected:
    TGeometrie DejGeometrii() override { return {UkazateleNa(P)}; }
    TPlochy DejPlochy() const override;
};

// A body along an axis from A to B. Its ends are open; only a tube has rings there.
class TOsoveTeleso : public TTeleso {
public:
    TOsoveTeleso(const Tqrv_Point3D &AA, const Tqrv_Point3D &AB, const Tqrv_CAD_GraphicsParams &AParametry,
                 const Tqrv_StringList &AUzivatelskeParametry);

    Tqrv_ArrayOfPoints3D GetPolygon() const override { return DejBody(); }

    Tqrv_Point3D A;
    Tqrv_Point3D B;

protected:
    TGeometrie DejGeometrii() override { return {{&A, &B}}; }
    double DejDelku() const;
    TRovina DejRovinu() const { return TRovina(A, VectorBetween(A, B)); } // across the axis at A
    static TPlochy DejBoky(const Tqrv_ArrayOfPoints3D &AKruhA, const Tqrv_ArrayOfPoints3D &AKruhB);
};

// Round ones have at least 16 points in each ring.
class TCylinder : public TOsoveTeleso {
public:
    TCylinder(const Tqrv_Point3D &AA, const Tqrv_Point3D &AB, double AR1, double AR2,
              const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry,
              int APointsCount = 0);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TCylinder>(*this); }

    void WriteToDXF(Iqrv_DXF_Output &OTarget) const override;
    void WriteToIFC(Iqrv_IFC_Export &OTarget) const override;

    double R1; // at A
    double R2; // at B
    int PointsCount;

protected:
    TPlochy DejPlochy() const override;
};

class TTube : public TOsoveTeleso {
public:
    TTube(const Tqrv_Point3D &AA, const Tqrv_Point3D &AB, double AR1, double AR2, double AR3, double AR4,
          const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry,
          int APointsCount = 0);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TTube>(*this); }

    void WriteToDXF(Iqrv_DXF_Output &OTarget) const override;

    double R1; // outside at A
    double R2; // outside at B
    double R3; // inside at A
    double R4; // inside at B
    int PointsCount;

protected:
    TPlochy DejPlochy() const override;
};

// A profile that turns about the axis. B only gives the direction.
class TRotationBody : public TOsoveTeleso {
public:
    TRotationBody(const Tqrv_Point3D &AA, const Tqrv_Point3D &AB, const Tqrv_ArrayOfPoints2D &APoints,
                  const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry,
                  int APointsCount = 0);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TRotationBody>(*this); }

    void WriteToDXF(Iqrv_DXF_Output &OTarget) const override;

    Tqrv_ArrayOfPoints2D Points; // X from the axis, Y along it from A
    int PointsCount;

protected:
    TPlochy DejPlochy() const override;
};

// A duct piece with a rectangle at either end, given by half-sizes.
class TPyramide_N : public TOsoveTeleso {
public:
    TPyramide_N(const Tqrv_Point3D &AA, const Tqrv_Point3D &AB, double AR1, double AR2, double AR3,
                double AR4, const Tqrv_CAD_GraphicsParams &AParametry,
                const Tqrv_StringList &AUzivatelskeParametry);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TPyramide_N>(*this); }

    void Umisteni(const Tqrv_Point3D &APosun, const Tqrv_Rotation3D &ANatoceni) override;
    void WriteToDXF(Iqrv_DXF_Output &OTarget) const override; // as a cone
    void WriteToIFC(Iqrv_IFC_Export &OTarget) const override;

    double R1; // at A
    double R2;
    double R3; // at B, where R3 lies along R2
    double R4;

protected:
    TPlochy DejPlochy() const override;
};

class TSphere : public Tqrv_CAD_GraphicsObject {
public:
    TSphere(const Tqrv_Point3D &AStred, double AR, const Tqrv_CAD_GraphicsParams &AParametry,
            const Tqrv_StringList &AUzivatelskeParametry);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TSphere>(*this); }

    void Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const override;

    Tqrv_Point3D Stred;
    double R;

protected:
    TGeometrie DejGeometrii() override { return {{&Stred}}; }
};
