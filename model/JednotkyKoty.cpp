/*
 * Stores the dimension lines of a unit's drawing, places them and hands them to the scene. A line
 * keeps two sets of points: those it measures, and its ends as drawn, which NastavSouradniceKoty
 * derives from the measured points, the chosen side and a box. Drawing reads only the derived
 * ends, so they must be set again after a change of points or side. Visibility is decided while
 * drawing, from the content that the view asks for.
 */
#include "JednotkyKoty.h"

#include "Jednotky.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_StringBaseUtils.h"

// --- Stored form

static void Bloky(auto &S, auto &O)
{
    // Reading and writing share this list, so the order of the fields is the file format. The
    // measured points go point by point, the drawn ends in pairs for each axis. GrafickeID is left
    // out, because drawing assigns it anew.
    S.Block(621, [&] {
        S.Fields(O.ID, O.ZarizeniID, O.ElementID, O.ElementDruh, O.Pohled, O.Priorita, O.StranaKoty,
                 O.StranaRozmeru, O.OsaRozmeru, O.IndexRozmeru);
        S.Fields(O.X1, O.Y1, O.Z1, O.X2, O.Y2, O.Z2);
        S.Fields(O.KotaX1, O.KotaX2, O.KotaY1, O.KotaY2, O.KotaZ1, O.KotaZ2);
        S.Fields(O.KotovatKElementu, O.Odstup, O.VynaseciCara1, O.VynaseciCara2, O.Text, O.UmisteniTextu,
                 O.ZadanoUzivatelem, O.Viditelna);
    });
    S.Block(625, [&] { S.Fields(O.Duplicitni); });
    S.Block(665, [&] { S.Fields(O.NastavovatStranuAutomaticky); });
}

bool TJednotkaKota::Load(TReader &R)
{
    if (!R.Record([&] { Bloky(R, *this); }))
        return false;
    // Only after the whole record is read, since the repair depends on the axis and side that were
    // loaded.
    if (GlobalVerzeSouboru <= 659)
        OpravKoty_V659();
    return true;
}

bool TJednotkaKota::Save(TWriter &W) const
{
    return W.Record([&] { Bloky(W, *this); });
}

// Heights stood in front of the unit and behind it, where the front view does not show them.
void TJednotkaKota::OpravKoty_V659()
{
    // Only heights on the two sides across the depth are moved; lengths, widths and heights on
    // other sides stay as stored.
    if (OsaRozmeru != _osaZ || (StranaKoty != _stOS && StranaKoty != _stKS))
        return;
    StranaKoty = _stP;
    // Both points take the X of the second one, so the line remains vertical at that end. The
    // drawn ends are moved too, as nothing here derives them again.
    X1 = X2;
    KotaX1 = KotaX2;
}

// --- Placing

static Tqrv_Vector_3D DejSmerStrany(TMistoPripojeni AStrana)
{
    // The outward direction of a side as a unit vector: X to the right, Z up, Y towards _stOS. A
    // side that is not chosen gives the zero vector, which shifts nothing in NastavSouradniceKoty.
    switch (AStrana) {
    case _stP:
        return {1, 0, 0};
    case _stL:
        return {-1, 0, 0};
    case _stH:
        return {0, 0, 1};
    case _stD:
        return {0, 0, -1};
    case _stOS:
        return {0, 1, 0};
    case _stKS:
        return {0, -1, 0};
    default:
        return {};
    }
}

static std::optional<TKvadr> DejGrafickyOkraj(Tqrv_Persistent *AVlastnik)
{
    // The margin belongs to the unit found among the owners of the line. Without such a unit there
    // is no box.
    const auto *J = FindOwnerOfClass<TJednotka>(AVlastnik);
    if (!J)
        return {};
    return TKvadr{J->GrafickyOkrajX1, J->GrafickyOkrajY1, J->GrafickyOkrajZ1,
                  J->GrafickyOkrajX2, J->GrafickyOkrajY2, J->GrafickyOkrajZ2};
}

void TJednotkaKota::NastavSouradniceKoty()
{
    // The measured points come first, so the ends are usable even when no box is found. Only the
    // coordinate across the side is then replaced. With X1 = 0, X2 = 2000 and side _stL, both ends
    // get the left X of the box and keep their own Y and Z.
    KotaX1 = X1, KotaY1 = Y1, KotaZ1 = Z1;
    KotaX2 = X2, KotaY2 = Y2, KotaZ2 = Z2;
    // Beside an element, the measured points themselves are the box, so point 1 must hold the
    // lower coordinates; otherwise the line would land on the opposite side. Odstup is not part of
    // this and is added in drawing.
    const auto Kvadr = KotovatKElementu ? TKvadr{X1, Y1, Z1, X2, Y2, Z2} : DejGrafickyOkraj(Owner);
    if (!Kvadr)
        return;
    const Tqrv_Vector_3D Smer = DejSmerStrany(StranaKoty);
    if (Smer.X != 0)
        KotaX1 = KotaX2 = Smer.X > 0 ? Kvadr->X2 : Kvadr->X1;
    if (Smer.Y != 0)
        KotaY1 = KotaY2 = Smer.Y > 0 ? Kvadr->Y2 : Kvadr->Y1;
    if (Smer.Z != 0)
        KotaZ1 = KotaZ2 = Smer.Z > 0 ? Kvadr->Z2 : Kvadr->Z1;
}

void TJednotkaKota::ZkopirujNastaveniUzivatele(const TJednotkaKota &AKota)
{
    // Takes over the look and the side, not the points, text or drawn ends. Side and
    // KotovatKElementu decide where the ends lie, so NastavSouradniceKoty has to follow for them
    // to take effect.
    StranaKoty = AKota.StranaKoty;
    KotovatKElementu = AKota.KotovatKElementu;
    Odstup = AKota.Odstup;
    VynaseciCara1 = AKota.VynaseciCara1;
    VynaseciCara2 = AKota.VynaseciCara2;
    UmisteniTextu = AKota.UmisteniTextu;
    ZadanoUzivatelem = AKota.ZadanoUzivatelem;
    Viditelna = AKota.Viditelna;
}

bool JsouKotyStejne(const TJednotkaKota &A, const TJednotkaKota &B)
{
    // The ends as drawn are compared exactly, not the measured points, sides or texts. The
    // coordinate along the line of sight is ignored: Y from the front, Z from above. In other
    // views no two lines count as the same.
    if (A.Pohled != B.Pohled || A.OsaRozmeru != B.OsaRozmeru || A.KotaX1 != B.KotaX1 || A.KotaX2 != B.KotaX2)
        return false;
    if (A.Pohled == _pohledZpredu)
        return A.KotaZ1 == B.KotaZ1 && A.KotaZ2 == B.KotaZ2;
    return A.Pohled == _pohledShora && A.KotaY1 == B.KotaY1 && A.KotaY2 == B.KotaY2;
}

void PridejKotuVysky(TListObjects &OSeznamKot, const TElement &AElement, const TJednotka &AJednotka,
                     double AZ1, double AZ2)
{
    const TJednotka &J = AJednotka;
    TJednotkaKota *Kota = OSeznamKot.Add(Create<TJednotkaKota>(AElement.Owner));
    // The box spans the whole unit in X and Y, so the line stands at the unit's left end although
    // it measures another element. AZ1 and AZ2 may come in either order for the text, which shows
    // their distance.
    Kota->TJednotkaKotaHodnoty::operator=({.ZarizeniID = J.ID,
                                           .ElementID = AElement.ID,
                                           .ElementDruh = AElement.DruhElementu,
                                           .Pohled = _pohledZpredu,
                                           .Priorita = 2, // past the openings, whose texts need their row
                                           .StranaKoty = _stL,
                                           .OsaRozmeru = _osaZ,
                                           .X1 = J.X1,
                                           .Y1 = J.Y1,
                                           .Z1 = AZ1,
                                           .X2 = J.X2,
                                           .Y2 = J.Y2,
                                           .Z2 = AZ2,
                                           .KotovatKElementu = true,
                                           .Text = RealToText(std::abs(AZ2 - AZ1), 0)});
    Kota->NastavSouradniceKoty();
}

// --- Drawing

bool TJednotkaKota::JeKotaKomory() const
{
    // Relies on the order of the enum: kinds of chambers lie between 0 and _deRam. The default 0
    // therefore counts as a dimension of the device.
    return ElementDruh > 0 && ElementDruh < _deRam;
}

// A chamber as large as the unit has the dimension of both.
static bool MeriCelouJednotku(const TJednotkaKota &K)
{
    const auto *J = FindOwnerOfClass<TJednotka>(K.Owner);
    // Half a millimetre absorbs rounding: a difference of 0.3 is still the same size, 0.5 is not.
    // Only the ends along the measured axis are compared, with the box of the body.
    const auto JsouStejne = [](double A, double B) { return std::abs(A - B) < 0.5; };
    return J && (K.OsaRozmeru == _osaX   ? JsouStejne(K.X1, J->XV1) && JsouStejne(K.X2, J->XV2)
                 : K.OsaRozmeru == _osaY ? JsouStejne(K.Y1, J->YV1) && JsouStejne(K.Y2, J->YV2)
                                         : JsouStejne(K.Z1, J->ZV1) && JsouStejne(K.Z2, J->ZV2));
}

bool TJednotkaKota::JeVidet(const TParametryKresleni &AParametry) const
{
    // The content flags for X, Y and Z are neighbouring bits in the order of TOsa, so shifting the
    // X flag by the axis gives the flag of that axis. Reordering either would show the wrong
    // lines.
    const auto JeObsah = [&](quint64 APrvniOsa) { return AParametry.JeObsah(APrvniOsa << OsaRozmeru); };
    // A chamber that spans the unit passes under either content, so the overall size still appears
    // when chamber dimensions are switched off.
    return Pohled == AParametry.PohledDilci && Viditelna && !Duplicitni &&
           ((JeObsah(_obsahKotyKomorX) && JeKotaKomory()) ||
            (JeObsah(_obsahKotyJednotkyX) && (!JeKotaKomory() || MeriCelouJednotku(*this))));
}

bool TJednotkaKota::NastavNakres(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry, int AIndex)
{
    if (!JeVidet(AParametry))
        return false;
    // The text stands above a line or left of it. Where that is on the outer side, lines keep more distance.
    const bool TextVne = StranaKoty == _stH || StranaKoty == _stL || StranaKoty == _stOS;
    // With Odstup 5 a line on the left gets a distance of 10 and one on the right 5.
    const int I = ANakres.PridejElementSceny(std::make_unique<TKota>(
        Tqrv_Point3D{KotaX1, KotaY1, KotaZ1}, Tqrv_Point3D{KotaX2, KotaY2, KotaZ2}, DejSmerStrany(StranaKoty),
        Odstup + (TextVne ? 5 : 0), "NP", Text, clNavy, clWhite));
    // Indices 0 and 2 give offsets of 1000 and 3000. The added 1 keeps the first line's ID apart
    // from NakresID itself. A line that is not shown returns earlier and keeps its former
    // GrafickeID.
    GrafickeID = AParametry.NakresID + (AIndex + 1) * 1000;
    ANakres.DejElementSceny(I)->ID = GrafickeID;
    return true;
}
