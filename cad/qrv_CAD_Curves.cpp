/*
 * Works out circles and arcs in space and hands them on as drawing commands, DXF entities or IFC
 * objects. A circle keeps its centre, normal and radius, and builds a TRovina from them whenever
 * it needs points, so no stored plane can fall behind after a move. The normal alone decides where
 * angle 0 lies, so an arc has to find its angles anew when its normal is turned or mirrored.
 */
#include "qrv_CAD_Curves.h"

#include "qrv_CAD_Export.h"

static constexpr int SegmentyKruhu = 32;

// --- TRovina

TRovina::TRovina(const Tqrv_Point3D &APocatek, const Tqrv_Vector_3D &ANormala) : FPocatek(APocatek)
{
    const Tqrv_Spherical_3D Smer = CartesianToSpherical(ANormala);
    // The level plane is tilted about X, then turned about Z. The normal (1, 0, 0) gives 90 for
    // both, and angle 0 points along (0, 1, 0). A vertical normal has no azimuth: upwards nothing
    // turns, downwards both are 180 and angle 0 points along (-1, 0, 0).
    FNatoceni.X = 90 - Smer.Elevation;
    if (ANormala.X != 0 || ANormala.Y != 0)
        FNatoceni.Z = Smer.Azimuth + 90;
    else if (ANormala.Z < 0)
        FNatoceni.Z = 180;
}

Tqrv_Point3D TRovina::DejBod(const Tqrv_Point3D &AMistni) const
{
    Tqrv_Rotation3D Natoceni = FNatoceni;
    Natoceni.Step = 0.001;
    return MovePoint3D(RotatePoint3D(AMistni, Natoceni), FPocatek);
}

Tqrv_Point3D TRovina::BodKruznice(double AR, double AUhel, double AVyska) const
{
    return DejBod({AR * CosDeg(AUhel), AR * SinDeg(AUhel), AVyska});
}

Tqrv_ArrayOfPoints3D TRovina::Kruznice(double AR, int APocetBodu, double AVyska) const
{
    Tqrv_ArrayOfPoints3D Body;
    for (int I = 0; I < APocetBodu; ++I)
        Body.push_back(BodKruznice(AR, I * 360.0 / APocetBodu, AVyska));
    return Body;
}

Tqrv_Vector_3D TRovina::DejSmer(double AUhel) const
{
    return RotatePoint3D({CosDeg(AUhel), SinDeg(AUhel), 0}, FNatoceni);
}

double TRovina::DejUhel(const Tqrv_Vector_3D &ASmer) const
{
    // Undoes the turns of the plane in reverse order, Z before X.
    const Tqrv_Vector_3D VRovine =
        RotatePoint3D(RotatePoint3D(ASmer, {.Z = -FNatoceni.Z}), {.X = -FNatoceni.X});
    return CartesianToSpherical(VRovine).Azimuth;
}

// --- TCircle

TCircle::TCircle(const Tqrv_Point3D &AStred, const Tqrv_Vector_3D &ANormala, double AR,
                 const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_CAD_GraphicsObject(AParametry, AUzivatelskeParametry), Stred(AStred), Normala(ANormala), R(AR)
{
}

void TCircle::Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const
{
    const Tqrv_ArrayOfPoints3D Body = DejRovinu().Kruznice(R, SegmentyKruhu);
    PridejPrikaz<TPolygonD>(OTarget, ProjectPointsToView(APohled, Body)).NastavBody(APohled, Body);
}

void TCircle::WriteToDXF(Iqrv_DXF_Output &OTarget) const
{
    OTarget.DXFCircle(Parametry.Hladina, Stred, Normala, R);
}

void TCircle::WriteToIFC(Iqrv_IFC_Export &OTarget) const
{
    OTarget.IFC_Circle(Stred, R, Normala, UzivatelskeParametry);
}

// --- TArc

TArc::TArc(const Tqrv_Point3D &AStred, const Tqrv_Vector_3D &ANormala, double AR, double AStartFi,
           double AEndFi, const Tqrv_CAD_GraphicsParams &AParametry,
           const Tqrv_StringList &AUzivatelskeParametry)
    : TCircle(AStred, ANormala, AR, AParametry, AUzivatelskeParametry)
{
    NastavUhly(AStartFi, AEndFi);
}

void TArc::NastavUhly(double AStartFi, double AEndFi)
{
    // From 350 to 10 becomes 350 to 370. From 0 to 360 leaves the modulo as 0 and 0, and gets its
    // turn back below. Equal angles stay an arc of no length.
    StartFi = ModuloReal(AStartFi, 360);
    EndFi = ModuloReal(AEndFi, 360);
    if (EndFi < StartFi || (EndFi == StartFi && AEndFi != AStartFi)) // a whole turn stays one
        EndFi += 360;
}

void TArc::Umisteni(const Tqrv_Point3D &APosun, const Tqrv_Rotation3D &ANatoceni)
{
    // Taken before the base class turns the normal. In a level plane turned by 90 about Z, this
    // direction ends up at 90, so an arc from 0 to 90 becomes 90 to 180.
    const Tqrv_Vector_3D Pocatek = DejRovinu().DejSmer(0);
    TCircle::Umisteni(APosun, ANatoceni);
    // The plane, once turned, may count its angles from another line.
    const double Otoceni =
        RoundToMultiple(DejRovinu().DejUhel(RotatePoint3D(Pocatek, ANatoceni)), {.Step = 0.001});
    NastavUhly(StartFi + Otoceni, EndFi + Otoceni);
}

void TArc::MirrorX()
{
    TCircle::MirrorX();
    // Mirroring makes 180 - Fi of each angle and reverses the way round, so the ends change
    // places: 30 to 90 becomes 90 to 150.
    NastavUhly(180 - EndFi, 180 - StartFi);
}

void TArc::Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const
{
    const double Uhel = EndFi - StartFi;
    if (Uhel < 1e-10)
        return;
    const TRovina Rovina = DejRovinu();
    // A quarter turn gets 8 lines; 10 degrees would round to 1 and get 2, so that a short arc
    // still bends.
    const int Segmenty = std::max(2, int(std::nearbyint(Uhel / 360 * SegmentyKruhu)));
    Tqrv_Point3D Bod1 = Rovina.BodKruznice(R, StartFi);
    for (int I = 1; I <= Segmenty; ++I) {
        const Tqrv_Point3D Bod2 = Rovina.BodKruznice(R, StartFi + I * Uhel / Segmenty);
        PridejPrikaz<TLineD>(OTarget, ProjectToView(APohled, Bod1), ProjectToView(APohled, Bod2))
            .NastavBody(APohled, {Bod1, Bod2});
        Bod1 = Bod2;
    }
}

void TArc::WriteToDXF(Iqrv_DXF_Output &OTarget) const
{
    OTarget.DXFArc(Parametry.Hladina, Stred, Normala, R, StartFi, EndFi);
}

void TArc::SetBorders(Tqrv_Bounds3D &AMeze) const
{
    const TRovina Rovina = DejRovinu();
    AMeze.Widen(Rovina.BodKruznice(R, StartFi));
    AMeze.Widen(Rovina.BodKruznice(R, EndFi));
    // An arc can reach beyond both its ends, in a level plane at multiples of 90 degrees. From 30
    // to 200 these are 90 and 180.
    for (double Fi = 90 * std::ceil(StartFi / 90); Fi < EndFi; Fi += 90)
        AMeze.Widen(Rovina.BodKruznice(R, Fi));
}

// --- TEllipse

TEllipse::TEllipse(const Tqrv_Point3D &ABod1, const Tqrv_Point3D &ABod2,
                   const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_CAD_GraphicsObject(AParametry, AUzivatelskeParametry), Bod1(ABod1), Bod2(ABod2)
{
}
