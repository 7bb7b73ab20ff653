#pragma once

#include "qrv_CAD_Commands.h"
#include "qrv_MathUtils.h"
#include "qrv_VCL_GraphicsUtils.h"

#include <span>

class Iqrv_DXF_Output;
class Iqrv_IFC_Export;
class Tqrv_CAD_GraphicsObject;

// The drawing model: objects in space, which make the output commands of every view.
//
//   auto Cara = std::make_unique<TLine>(A, B, Parametry, UzivatelskeParametry);
//   Cara->Umisteni({1000, 0, 0}, {.Z = 90});
//   Cara->Transformace(PI.Pohled, PI.VystupniPrikazy);
using Tqrv_CAD_ObjectPtr = std::unique_ptr<Tqrv_CAD_GraphicsObject>;
using Tqrv_CAD_Objects = std::vector<Tqrv_CAD_ObjectPtr>;

Tqrv_ArrayOfPoints2D ProjectPointsToView(Tqrv_CAD_ViewDirection APohled, const Tqrv_ArrayOfPoints3D &ABody);
TQuadrAngleD::TBody ProjectPointsToView(Tqrv_CAD_ViewDirection APohled, const TRohy &ARohy);

class Tqrv_CAD_GraphicsObject {
public:
    // The layer comes from the user parameter "$HLADINA" or "$LAYER", if there is one.
    Tqrv_CAD_GraphicsObject(const Tqrv_CAD_GraphicsParams &AParametry,
                            const Tqrv_StringList &AUzivatelskeParametry);
    virtual ~Tqrv_CAD_GraphicsObject() = default;
    Tqrv_CAD_GraphicsObject &operator=(const Tqrv_CAD_GraphicsObject &) = delete;
    virtual Tqrv_CAD_ObjectPtr CreateCopy() const = 0;

    // Turns the object about the origin and then moves it.
    virtual void Umisteni(const Tqrv_Point3D &APosun, const Tqrv_Rotation3D &ANatoceni);
    virtual void MirrorX(); // across the plane X = 0

    // These add nothing where the object shows nothing.
    virtual void Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const;
    virtual void WriteToDXF(Iqrv_DXF_Output &OTarget) const;
    virtual void WriteToIFC(Iqrv_IFC_Export &OTarget) const;

    // Widens the extent by the object's points; what is round counts without its radius.
    virtual void SetBorders(Tqrv_Bounds3D &AMeze) const;
    // Takes over each coordinate of a corner that is nearer to the point's.
    virtual void NajdiNejblizsiSouradnice(const Tqrv_Point3D &ABod, Tqrv_Point3D &ANejblizsi) const;
    virtual Tqrv_ArrayOfPoints3D GetPolygon() const; // what hides others in a flat exchange file

    bool JePlatny() const; // every coordinate is a number

    virtual QString GetName() const;
    virtual QString GetTextDescription() const;

    int ZarizeniID; // of the element that it was drawn for
    Tqrv_CAD_GraphicsParams Parametry;
    Tqrv_StringList UzivatelskeParametry;
    bool Vybrany = false;

protected:
    Tqrv_CAD_GraphicsObject(const Tqrv_CAD_GraphicsObject &) = default;

    // The points of the object, and the vectors that turn with it but do not move.
    struct TGeometrie {
        std::vector<Tqrv_Point3D *> Body;
        std::vector<Tqrv_Point3D *> Vektory = {};
    };
    virtual TGeometrie DejGeometrii() = 0;
    static std::vector<Tqrv_Point3D *> UkazateleNa(std::span<Tqrv_Point3D> ABody);
    Tqrv_ArrayOfPoints3D DejBody() const;

    // Adds an output command with the looks of this object.
    template<class T, class... TArgs>
    T &PridejPrikaz(Tqrv_CAD_Commands &OTarget, const TArgs &...AArgs) const
    {
        auto Prikaz = std::make_unique<T>(AArgs..., Parametry, UzivatelskeParametry);
        T &Result = *Prikaz;
        OTarget.push_back(std::move(Prikaz));
        return Result;
    }

private:
    TGeometrie CtiGeometrii() const;
};
