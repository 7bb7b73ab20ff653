/*
 * Holds what graphics objects have in common, whatever their shape. DejGeometrii hands out
 * pointers to an object's own points and vectors, and placing, mirroring, bounds and the check for
 * valid numbers work through these lists alone. Points are turned and moved, vectors only turned.
 * Drawing and export do nothing at this level.
 */
#include "qrv_CAD_GraphicsObject.h"

#include "qrv_StringBaseUtils.h"

Tqrv_ArrayOfPoints2D ProjectPointsToView(Tqrv_CAD_ViewDirection APohled, const Tqrv_ArrayOfPoints3D &ABody)
{
    Tqrv_ArrayOfPoints2D VPohledu;
    for (const Tqrv_Point3D &Bod : ABody)
        VPohledu.push_back(ProjectToView(APohled, Bod));
    return VPohledu;
}

// Corners keep their index, so neighbours stay neighbours in the view.
TQuadrAngleD::TBody ProjectPointsToView(Tqrv_CAD_ViewDirection APohled, const TRohy &ARohy)
{
    TQuadrAngleD::TBody VPohledu;
    for (std::size_t I = 0; I < ARohy.size(); ++I)
        VPohledu[I] = ProjectToView(APohled, ARohy[I]);
    return VPohledu;
}

// The layer that a user parameter names; the last one wins.
static void PrevezmiHladinu(const Tqrv_StringList &AUzivatelskeParametry, QString &AHladina)
{
    for (const QString &Radek : AUzivatelskeParametry.Lines()) {
        const int Rovnitko = Radek.indexOf('=');
        const QString Nazev = UpperCaseAscii(Radek.left(Rovnitko));
        // Above 0 rules out both a line without "=" (-1) and one without a name (0). $Layer=walls
        // gives WALLS, and an empty value empties the layer.
        if (Rovnitko > 0 && (Nazev == "$HLADINA" || Nazev == "$LAYER"))
            AHladina = UpperCaseAscii(Radek.mid(Rovnitko + 1));
    }
}

Tqrv_CAD_GraphicsObject::Tqrv_CAD_GraphicsObject(const Tqrv_CAD_GraphicsParams &AParametry,
                                                 const Tqrv_StringList &AUzivatelskeParametry)
    : ZarizeniID(AParametry.ID), Parametry(AParametry), UzivatelskeParametry(AUzivatelskeParametry)
{
    // Changes the object's own copy. Parameters taken from a finished object already contain the
    // basic label and would get it a second time.
    Parametry.Nalepka += Parametry.ZakladniNalepka;
    PrevezmiHladinu(UzivatelskeParametry, Parametry.Hladina);
}

void Tqrv_CAD_GraphicsObject::Umisteni(const Tqrv_Point3D &APosun, const Tqrv_Rotation3D &ANatoceni)
{
    // Rounded, so that after a quarter turn faces still meet and level lines are level.
    Tqrv_Rotation3D Natoceni = ANatoceni;
    Natoceni.Step = 0.001;
    // Each point must be listed once, since one listed twice would be turned and moved twice.
    const TGeometrie Geometrie = DejGeometrii();
    for (Tqrv_Point3D *Bod : Geometrie.Body)
        *Bod = MovePoint3D(RotatePoint3D(*Bod, Natoceni), APosun);
    for (Tqrv_Point3D *Vektor : Geometrie.Vektory)
        *Vektor = RotatePoint3D(*Vektor, Natoceni);
}

void Tqrv_CAD_GraphicsObject::MirrorX()
{
    const TGeometrie Geometrie = DejGeometrii();
    for (Tqrv_Point3D *Bod : Geometrie.Body)
        Bod->X = -Bod->X;
    for (Tqrv_Point3D *Vektor : Geometrie.Vektory)
        Vektor->X = -Vektor->X;
}

void Tqrv_CAD_GraphicsObject::Transformace(Tqrv_CAD_ViewDirection, Tqrv_CAD_Commands &) const {}

void Tqrv_CAD_GraphicsObject::WriteToDXF(Iqrv_DXF_Output &) const {}

void Tqrv_CAD_GraphicsObject::WriteToIFC(Iqrv_IFC_Export &) const {}

// Only widens, so several objects can share one AMeze. Vectors don't count, and an object without
// points changes nothing.
void Tqrv_CAD_GraphicsObject::SetBorders(Tqrv_Bounds3D &AMeze) const
{
    for (const Tqrv_Point3D &Bod : DejBody())
        AMeze.Widen(Bod);
}

void Tqrv_CAD_GraphicsObject::NajdiNejblizsiSouradnice(const Tqrv_Point3D &, Tqrv_Point3D &) const {}

Tqrv_ArrayOfPoints3D Tqrv_CAD_GraphicsObject::GetPolygon() const
{
    return {};
}

// One infinite or NaN coordinate is enough to fail; an object without points and vectors passes.
bool Tqrv_CAD_GraphicsObject::JePlatny() const
{
    const auto JeCislo = [](const Tqrv_Point3D *ABod) {
        return std::isfinite(ABod->X) && std::isfinite(ABod->Y) && std::isfinite(ABod->Z);
    };
    const TGeometrie Geometrie = CtiGeometrii();
    return std::ranges::all_of(Geometrie.Body, JeCislo) && std::ranges::all_of(Geometrie.Vektory, JeCislo);
}

QString Tqrv_CAD_GraphicsObject::GetName() const
{
    // typeid looks at the actual object, so a derived class gets its own name.
    return ClassNameOf(typeid(*this));
}

QString Tqrv_CAD_GraphicsObject::GetTextDescription() const
{
    return {};
}

// The lists serve those who change the points too; here they are only read.
Tqrv_CAD_GraphicsObject::TGeometrie Tqrv_CAD_GraphicsObject::CtiGeometrii() const
{
    // Const methods come through here, so DejGeometrii must do no more than collect addresses.
    return const_cast<Tqrv_CAD_GraphicsObject *>(this)->DejGeometrii();
}

Tqrv_ArrayOfPoints3D Tqrv_CAD_GraphicsObject::DejBody() const
{
    Tqrv_ArrayOfPoints3D Body;
    // Binding to the member Body keeps the whole temporary TGeometrie alive during the loop.
    for (const Tqrv_Point3D *Bod : CtiGeometrii().Body)
        Body.push_back(*Bod);
    return Body;
}

// The pointers hold only while the points stay where they are; a vector that grows makes them
// dangle.
std::vector<Tqrv_Point3D *> Tqrv_CAD_GraphicsObject::UkazateleNa(std::span<Tqrv_Point3D> ABody)
{
    std::vector<Tqrv_Point3D *> Ukazatele;
    for (Tqrv_Point3D &Bod : ABody)
        Ukazatele.push_back(&Bod);
    return Ukazatele;
}
