/*
 * Joins the chambers of a unit into one layout and answers questions about the room around them. A
 * link is stored twice, in the opening of each chamber, as the ID and place of the other. The walk
 * follows these links, settles types on the way, then places the boxes in the order found and
 * sorts the list by it. The checks for free room read the finished boxes, so they belong after the
 * placing.
 */
#include "Jednotky.h"

#include "qrv_VCL_GraphicsUtils.h"
#include "Rady.h"

#include <deque>

// --- Placing

static void SpojPropojky(TKomora &A, TMistoPripojeni AMistoA, TKomora &B, TMistoPripojeni AMistoB)
{
    // Both openings must exist, so callers have to check first, as PripojKomory does.
    TJednoPropojeni &PropojkaA = *A.DejPropojku(AMistoA);
    TJednoPropojeni &PropojkaB = *B.DejPropojku(AMistoB);
    PropojkaA.SousedniKomoraID = B.ID;
    PropojkaA.MistoSouseda = AMistoB;
    PropojkaB.SousedniKomoraID = A.ID;
    PropojkaB.MistoSouseda = AMistoA;
}

// The checks precede the first change, so a refused call leaves both chambers untouched. Only the
// second one moves.
TVysledekUpravy TJednotka::PripojKomory(TKomora *AKomora1, TMistoPripojeni AMisto1, TKomora *AKomora2,
                                        TMistoPripojeni AMisto2, bool APropojit)
{
    if (!AKomora1 || !AKomora2)
        return TVysledekUpravy::ChybiKomora;
    if (DejStranuMista(AMisto1) != DejProtilehleMisto(AMisto2))
        return TVysledekUpravy::MistaNejsouProtilehla;
    if (!AKomora1->DejPropojku(AMisto1) || !AKomora2->DejPropojku(AMisto2))
        return TVysledekUpravy::NeniPropojka;

    // The openings lie on each other, and the second chamber keeps the side that touches the first one.
    TKomora &K2 = *AKomora2;
    const Tqrv_Point3D Bod1 = AKomora1->DejSouradnicePropojky(AMisto1);
    // With its box collapsed to the origin, the second chamber reports its opening as an offset.
    // An opening of the first at X 1200 and an offset of 50 put the corner at 1150; without the
    // reset the old position would still be in Bod2.
    K2.X1 = K2.Y1 = K2.Z1 = K2.X2 = K2.Y2 = K2.Z2 = 0;
    const Tqrv_Point3D Bod2 = K2.DejSouradnicePropojky(AMisto2);
    K2.X1 = K2.X2 = Bod1.X - Bod2.X;
    K2.Y1 = K2.Y2 = Bod1.Y - Bod2.Y;
    K2.Z1 = K2.Z2 = Bod1.Z - Bod2.Z;
    const TMistoPripojeni Strana = DejStranuMista(AMisto1);
    K2.NastavOkraje(Strana != _stL, Strana != _stKS, Strana != _stD);

    if (APropojit)
        SpojPropojky(*AKomora1, AMisto1, K2, AMisto2);
    return TVysledekUpravy::Hotovo;
}

void TJednotka::PripojVsechnySousedy(TKomora *AKomora)
{
    if (!AKomora)
        return;
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (const auto [Soused, MistoSouseda] = NajdiDotyk(*AKomora, Misto); Soused)
            PropojMista(*AKomora, Misto, *Soused, MistoSouseda);
}

// The first match in list order wins; the empty result carries a null chamber, which the caller
// tests.
TMistoKomory TJednotka::NajdiDotyk(const TKomora &AKomora, TMistoPripojeni AMisto) const
{
    for (TKomora *Soused : SeznamKomor.Items<TKomora>())
        for (const TMistoPripojeni MistoSouseda : MistaPripojeni)
            if (Soused != &AKomora && LzePropojitMista(AKomora, AMisto, *Soused, MistoSouseda))
                return {Soused, MistoSouseda};
    return {};
}

bool TJednotka::LzePropojitMista(const TKomora &A, TMistoPripojeni AMistoA, const TKomora &B,
                                 TMistoPripojeni AMistoB)
{
    if (DejStranuMista(AMistoA) != DejProtilehleMisto(AMistoB) || !A.VolnaPropojka(AMistoA) ||
        !B.VolnaPropojka(AMistoB))
        return false;
    // A face with two openings belongs to both branches, and so does what stands against it.
    const auto MaDveMista = [](const TKomora &AKomora, TMistoPripojeni AMisto) {
        return AKomora.DejPropojku(AKomora.DejDalsiPropojkuNaStejneStrane(AMisto)) != nullptr;
    };
    if ((MaDveMista(A, AMistoA) || MaDveMista(B, AMistoB)) &&
        A.DejPropojku(AMistoA)->Privod != B.DejPropojku(AMistoB)->Privod)
        return false;

    // Contact is exact along the axis and inclusive across it. With A ending at X 1200, B must
    // begin at 1200 for _stP, yet spans of Y 0 to 700 and 700 to 1400 still overlap.
    const bool PrekryvajiX = A.X1 <= B.X2 && B.X1 <= A.X2;
    const bool PrekryvajiY = A.Y1 <= B.Y2 && B.Y1 <= A.Y2;
    const bool PrekryvajiZ = A.Z1 <= B.Z2 && B.Z1 <= A.Z2;
    switch (DejStranuMista(AMistoA)) {
    case _stP:
        return A.X2 == B.X1 && PrekryvajiY && PrekryvajiZ;
    case _stL:
        return A.X1 == B.X2 && PrekryvajiY && PrekryvajiZ;
    case _stH:
        return A.Z2 == B.Z1 && PrekryvajiX && PrekryvajiY;
    case _stD:
        return A.Z1 == B.Z2 && PrekryvajiX && PrekryvajiY;
    case _stOS:
        return A.Y2 == B.Y1 && PrekryvajiX && PrekryvajiZ;
    default:
        return A.Y1 == B.Y2 && PrekryvajiX && PrekryvajiZ;
    }
}

void TJednotka::PropojMista(TKomora &A, TMistoPripojeni AMistoA, TKomora &B, TMistoPripojeni AMistoB)
{
    SpojPropojky(A, AMistoA, B, AMistoB);
    // The row that has waited there turns with its opening.
    const bool VzduchVen = A.DejPropojku(AMistoA)->VzduchVen;
    // Equal flags would let both openings blow out or both take in; A keeps its direction and B
    // gives way.
    if (B.DejPropojku(AMistoB)->VzduchVen == VzduchVen)
        ZmenSmerVzduchu(&B, AMistoB, VzduchVen);
}

// --- Walks

void TJednotka::ProjdiPripojeni()
{
    ProjdiPripojeniOdKomory(SeznamKomor.GetObjectAt<TKomora>(0));
}

// Where they meet, the air of one branch enters the other one.
static bool JsouZRuznychVetvi(const TKomora &A, const TKomora &B)
{
    return !A.PatriDoVetve(B.Privod) && !B.PatriDoVetve(A.Privod);
}

// Two phases: a depth-first walk visits each chamber once and notes the step to it in Kroky, then
// the boxes are placed in that order. A step is noted after that of its predecessor, so the
// chamber it leans on already stands.
void TJednotka::ProjdiPripojeniOdKomory(TKomora *AKomora)
{
    if (!AKomora)
        return;
    struct TKrok {
        TKomora *Komora = nullptr;
        TMistoPripojeni Misto = _stP;
        TKomora *Predchozi = nullptr; // null where a walk begins
        TMistoPripojeni MistoPredchozi = _stP;
    };
    std::vector<TKrok> Kroky;
    // Rows come first. A way between supply and exhaust places only what no row leads to, and where none
    // leads a walk begins anew.
    std::deque<TKrok> Cekajici = {{AKomora}};
    // Every chamber is queued as a possible beginning, so those not linked to AKomora are reached
    // too. Marks left at 1 would keep chambers out.
    for (TKomora *Komora : SeznamKomor.Items<TKomora>()) {
        Komora->PriznakPripojeni = 0;
        Cekajici.push_back({Komora});
    }

    // All types before all places: a new type may change the length of a block that has begun before it.
    const std::function<void(const TKrok &)> JdiNaKomoru = [&](const TKrok &AKrok) {
        TKomora &Komora = *AKrok.Komora;
        if (std::exchange(Komora.PriznakPripojeni, 1))
            return;
        Kroky.push_back(AKrok);
        if (AKrok.Predchozi) {
            Komora.UrciTypPodleSouseda(AKrok.Predchozi, AKrok.MistoPredchozi);
            Komora.NastavPokracovani();
            Komora.NastavPolohuDleSouseda(*AKrok.Predchozi, AKrok.MistoPredchozi, AKrok.Misto);
        }
        for (const TMistoPripojeni Misto : MistaPripojeni)
            if (TKomora *Soused = Komora.DejSousedniKomoru(Misto)) {
                const TKrok Dalsi = {Soused, Komora.DejMistoPripojeniSouseda(Misto), &Komora, Misto};
                // A step within the branch is followed at once. One into the other branch goes to
                // the front of the queue, after the current row but before the plain beginnings.
                if (JsouZRuznychVetvi(Komora, *Soused))
                    Cekajici.push_front(Dalsi);
                else
                    JdiNaKomoru(Dalsi);
            }
    };
    while (!Cekajici.empty()) {
        const TKrok Krok = Cekajici.front();
        Cekajici.pop_front();
        JdiNaKomoru(Krok);
    }

    int Index = 0;
    for (const auto &[Komora, Misto, Predchozi, MistoPredchozi] : Kroky) {
        Komora->NastavPokracovani();
        // A chamber without a predecessor, or one that PripojKomory refuses, stays at its own
        // corner.
        if (!Predchozi || PripojKomory(Predchozi, MistoPredchozi, Komora, Misto, /*APropojit=*/true) !=
                              TVysledekUpravy::Hotovo)
            Komora->NastavOkraje(true, true, true);
        Komora->ZnovuPripojit = false;
        Komora->PriznakIndexu = ++Index;
    }
    SeznamKomor.SortBy([](const Tqrv_Persistent *A, const Tqrv_Persistent *B) {
        const auto DejPoradi = [](auto *K) { return static_cast<const TKomora *>(K)->PriznakIndexu; };
        return DejPoradi(A) < DejPoradi(B) ? -1 : 1;
    });
}

void TJednotka::ProjdiRozmery()
{
    for (TKomora *Komora : SeznamKomor.Items<TKomora>()) {
        Komora->NastavRozmery();
        Komora->NastavPokracovani();
    }
}

void TJednotka::NastavVsechnyPokracovani()
{
    for (TKomora *Komora : SeznamKomor.Items<TKomora>())
        Komora->NastavPokracovani();
}

// --- Room between the chambers

// Seen along an axis, one lies over the other.
static bool PrekryvajiSe(const TKvadr &A, const TKvadr &B, int AOsa)
{
    const auto Prumet = [AOsa](const TKvadr &K) {
        return AOsa == _osaX   ? Tqrv_RectFloat{K.Y1, K.Z1, K.Y2, K.Z2}
               : AOsa == _osaY ? Tqrv_RectFloat{K.X1, K.Z1, K.X2, K.Z2}
                               : Tqrv_RectFloat{K.X1, K.Y1, K.X2, K.Y2};
    };
    return RectanglesOverlap(Prumet(A), Prumet(B), Tqrv_Overlap::Strict);
}

// Two projections suffice: the one along X compares Y and Z, the one along Y compares X and Z,
// which covers all three axes. A chamber at X 200 to 300 beside a box at X 0 to 100 may overlap it
// along X but not along Y, so the room is free.
bool TJednotka::JeVolnyProstor(const TKvadr &AKvadr, const TKomora *AMimo) const
{
    for (const TKomora *Komora : SeznamKomor.Items<TKomora>())
        if (Komora != AMimo && PrekryvajiSe(AKvadr, Komora->DejKvadr(), _osaX) &&
            PrekryvajiSe(AKvadr, Komora->DejKvadr(), _osaY))
            return false;
    return true;
}

// Fails only for a link along Y or Z between different branches whose rows along X share a
// chamber, that is, where links along X already join the two.
bool TJednotka::JeMistoMeziKomorami(const TKomora &AKomora, TMistoPripojeni AMisto)
{
    const TKomora *Soused = AKomora.DejSousedniKomoru(AMisto);
    if (!Soused || DejOsuMista(AMisto) == _osaX || !JsouZRuznychVetvi(AKomora, *Soused))
        return true;
    const auto DejRadu = [](const TKomora &AClen) {
        return DejDosazitelneKomory(&AClen, [](const TJednoPropojeni &APropojka) {
            return DejOsuMista(APropojka.MistoSouseda) == _osaX;
        });
    };
    const std::vector<const TKomora *> Rada = DejRadu(AKomora);
    return std::ranges::find_first_of(Rada, DejRadu(*Soused)) == Rada.end();
}

// With ANahore and a Z2 of 700 in AKvadr, an overlapping chamber with Z2 600 gives false; without
// it, one with 900 does. Equal sides pass both ways, and the X axis passes unchecked.
bool TJednotka::JeZakrytaPlocha(const TKomora *AKomora, const TKvadr &AKvadr, int AOsa, bool ANahore) const
{
    if (AOsa != _osaY && AOsa != _osaZ)
        return true;
    const auto DejHorniStranu = [AOsa](const TKvadr &K) { return AOsa == _osaY ? K.Y2 : K.Z2; };
    const double Strana = DejHorniStranu(AKvadr);
    for (const TKomora *Komora : SeznamKomor.Items<TKomora>()) {
        const TKvadr Kvadr = Komora->DejKvadr();
        if (Komora == AKomora || !PrekryvajiSe(AKvadr, Kvadr, AOsa))
            continue;
        if (ANahore ? DejHorniStranu(Kvadr) < Strana : DejHorniStranu(Kvadr) > Strana)
            return false;
    }
    return true;
}

void TJednotka::NastavVolnoOkoloKomor()
{
    // Flags start true and are only cleared: the first when the other chamber ends lower, the
    // second when it ends higher. With A ending at X 1200 and B at 1800, the right side is taken;
    // equal ends clear neither.
    const auto NastavVolno = [](bool &OPred, bool &OZa, double AStrana, double AStranaDruhe) {
        OPred = OPred && AStranaDruhe >= AStrana;
        OZa = OZa && AStranaDruhe <= AStrana;
    };
    for (TKomora *A : SeznamKomor.Items<TKomora>()) {
        A->JeVolnoVlevoOdKomory = A->JeVolnoVpravoOdKomory = true;
        A->JeVolnoPredKomorou = A->JeVolnoZaKomorou = true;
        A->JeVolnoPodKomorou = A->JeVolnoNadKomorou = true;
        for (const TKomora *B : SeznamKomor.Items<TKomora>()) {
            if (B == A)
                continue;
            if (PrekryvajiSe(A->DejKvadr(), B->DejKvadr(), _osaX))
                NastavVolno(A->JeVolnoVlevoOdKomory, A->JeVolnoVpravoOdKomory, A->X2, B->X2);
            if (PrekryvajiSe(A->DejKvadr(), B->DejKvadr(), _osaY))
                NastavVolno(A->JeVolnoPredKomorou, A->JeVolnoZaKomorou, A->Y2, B->Y2);
            if (PrekryvajiSe(A->DejKvadr(), B->DejKvadr(), _osaZ))
                NastavVolno(A->JeVolnoPodKomorou, A->JeVolnoNadKomorou, A->Z2, B->Z2);
        }
    }
}
