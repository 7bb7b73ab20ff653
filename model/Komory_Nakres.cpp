/*
 * Turns a chamber into drawing elements and dimension lines. NastavNakresZarizeni first asks for
 * the library component; if the series of the unit has none, nothing of the chamber is drawn.
 * Otherwise it hands over the component, connection points, duct parts, arrows and spigots in that
 * order, each through AParametry into ANakres. VytvorKoty is a separate path that fills a list
 * given by the caller. Both read the corners X1 to Z2 and the openings from DejPropojku, so these
 * must be set beforehand.
 */
#include "Komory.h"

#include "Jednotky.h"
#include "ParametryKresleni.h"
#include "PripojovaciHrdla.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"

// --- The chamber and its openings

static Tqrv_Point3D DejStred(const TKomora &AKomora)
{
    return {(AKomora.X1 + AKomora.X2) / 2, (AKomora.Y1 + AKomora.Y2) / 2, (AKomora.Z1 + AKomora.Z2) / 2};
}

// The component of the element library; empty in lines that are no units.
static QString DejNazevPrvku(const TKomora &AKomora)
{
    switch (AKomora.DejRaduJednotky()) {
    case _radaGURAN:
    case _radaBRIMO:
        return "KOMORA";
    case _radaFENKO:
        return "KOMORA_FENKO";
    case _radaDAVLA:
        // Without insulation a DAVLA chamber shares the component of FENKO, so a change to that
        // component shows in both series.
        return AKomora.TepelneIzolovana ? "KOMORA_DAVLA" : "KOMORA_FENKO";
    default:
        return {};
    }
}

// Common base of the chamber component and of its duct parts. Both get the same centre and sizes,
// which keeps them aligned when one is laid over the other.
static std::unique_ptr<TElementSceny> VytvorPrvek(const TKomora &AKomora, const QString &ANazev)
{
    auto Prvek = std::make_unique<TElementSceny>(ANazev);
    Prvek->Poloha(DejStred(AKomora));
    // The position comes from the corners but the size from XX, YY and ZZ, so the two sets must
    // agree or the component will not fill its box.
    Prvek->NastavParametrR("X", AKomora.XX);
    Prvek->NastavParametrR("Y", AKomora.YY);
    Prvek->NastavParametrR("Z", AKomora.ZZ);
    return Prvek;
}

// Returns null when the series has no component, and the caller has to test for it.
std::unique_ptr<TElementSceny> TKomora::DejNakres() const
{
    const QString Nazev = DejNazevPrvku(*this);
    if (Nazev.isEmpty())
        return nullptr;
    auto Prvek = VytvorPrvek(*this, Nazev);
    Prvek->NastavParametrR("TYP_KOMORY", DruhElementu);
    Prvek->NastavParametrS("DRUH_KOMORY", DejDruhID());
    Prvek->NastavParametrR("PRIRUBA_F", Priruba_Sirka);
    Prvek->NastavParametrR("STRANA_OBSLUHY", DejCisloStrany(StranaObsluhy));
    return Prvek;
}

// NastavNakresZarizeni draws through this method, so a change made here alone alters the device
// drawing and leaves DejNakres as it was.
std::unique_ptr<TElementSceny> TKomora::DejNakresDetail() const
{
    return DejNakres();
}

// The axis along which a view looks.
static int DejOsuPohledu(int APohled)
{
    switch (APohled) {
    case _pohledZpredu:
        return _osaY;
    case _pohledShora:
        return _osaZ;
    case _pohledZBoku:
        return _osaX;
    default:
        // Stands for no axis, so that in other views NastavNakresZarizeni leaves out no connection
        // point.
        return -1;
    }
}

// The result is never null: a chamber without ducts still gives an element, just with no duct
// parameters set. The number of the side is part of each parameter name, so side 2 fills
// POTRUBI_2, A_2 and B_2.
static std::unique_ptr<TElementSceny> DejNakresPripojeniNaPotrubi(const TKomora &AKomora)
{
    auto Prvek = VytvorPrvek(AKomora, "KOMORA_PRIPOJENI_NA_POTRUBI");
    for (const TMistoPripojeni Misto : HlavniMista) {
        const TJednoPropojeni *Propojka = AKomora.DejPropojku(Misto);
        if (!Propojka || !Propojka->PripojeniNaPotrubi)
            continue;
        const QString Strana = QString::number(DejCisloStrany(Misto));
        Prvek->NastavParametrB("POTRUBI_" + Strana, true);
        Prvek->NastavParametrR("A_" + Strana, Propojka->Rozmer_A);
        Prvek->NastavParametrR("B_" + Strana, Propojka->Rozmer_B);
    }
    return Prvek;
}

void TKomora::NastavNakresZarizeni(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const
{
    auto Prvek = DejNakresDetail();
    if (!Prvek)
        return;
    const TJednotka *Jednotka = DejJednotku();
    // A chamber may have no unit, and then it is drawn as not active.
    const bool Aktivni = Jednotka && Jednotka->AktivniKomoraID == ID;
    // Prvek is empty after this move and must not be used below.
    AParametry.PridejElementDoNakresu(ANakres, std::move(Prvek), Aktivni, ID);

    // Openings in the faces that the view looks at get no point. In the front view the axis is Y,
    // so those in _stOS and _stKS are left out and those at the sides, top and bottom are kept.
    if (AParametry.JeObsah(_obsahBodyPripojeni))
        for (const TMistoPripojeni Misto : MistaPripojeni)
            if (DejPropojku(Misto) && DejOsuMista(Misto) != DejOsuPohledu(AParametry.PohledDilci))
                AParametry.PridejElementDoNakresu(
                    ANakres,
                    std::make_unique<TPointElement>(DejSouradnicePropojky(Misto), Tqrv_Vector_3D(),
                                                    /*APointID=*/0),
                    /*AAktivni=*/false, ID);
    // These are the two series drawn with the KOMORA component; the others get no separate duct
    // element.
    if (const int Rada = DejRaduJednotky(); Rada == _radaGURAN || Rada == _radaBRIMO)
        AParametry.PridejElementDoNakresu(ANakres, DejNakresPripojeniNaPotrubi(*this), Aktivni, ID);
    NastavVnitrniSipky(ANakres, AParametry);
    for (const TPripojovaciHrdlo *Hrdlo : PripojovaciHrdla.Items<TPripojovaciHrdlo>())
        Hrdlo->NastavNakres(ANakres, AParametry);
}

// --- Arrows that show where the air flows

std::optional<TKomora::TVnitrniSipka> TKomora::DejVnitrniSipku(TMistoPripojeni AMisto) const
{
    const TJednoPropojeni *Propojka = DejPropojku(AMisto);
    if (!Propojka)
        return {};
    return TVnitrniSipka{Propojka->VzduchVen, Propojka->Umisteni_A, Propojka->Umisteni_B,
                         Propojka->Umisteni_C};
}

namespace {

// Bod is in the coordinates of the device while Smer is a length on paper, so the two must not be
// added together.
struct TPolohaSipky {
    Tqrv_Point3D Bod;
    Tqrv_Vector_3D Smer; // from the face into the chamber, mm of paper
};

} // namespace

// In front of the chamber, so that it does not cover them.
static std::optional<TPolohaSipky> DejPolohuVNarysu(const TKomora &K, TMistoPripojeni AMisto,
                                                    const TKomora::TVnitrniSipka &S)
{
    const double Y = -0.005 * K.Y1;
    // Only faces seen edge-on have a place here; the front and back ones end in default and get no
    // arrow. With X1 = 1000, Z1 = 0 and S.B = 300, an opening in _stL starts at X 1000, Z 300 and
    // points 5 along +X, into the chamber.
    switch (DejStranuMista(AMisto)) {
    case _stP:
        return TPolohaSipky{{K.X2, K.Y1, K.Z1 + S.B}, {-5, 0, 0}};
    case _stL:
        return TPolohaSipky{{K.X1, Y, K.Z1 + S.B}, {5, 0, 0}};
    case _stH:
        return TPolohaSipky{{K.X1 + S.A, Y, K.Z2}, {0, 0, -5}};
    case _stD:
        return TPolohaSipky{{K.X1 + S.A, Y, K.Z1}, {0, 0, 5}};
    default:
        return {};
    }
}

static std::optional<TPolohaSipky> DejPolohuVPudorysu(const TKomora &K, TMistoPripojeni AMisto,
                                                      const TKomora::TVnitrniSipka &S)
{
    // Just above the top face, so that the chamber seen from above does not hide the arrow: Z2 =
    // 1000 gives 1005.
    const double Z = 1.005 * K.Z2;
    switch (DejStranuMista(AMisto)) {
    case _stP:
        return TPolohaSipky{{K.X2 + S.C, K.Y1 + S.A, Z}, {-5, 0, 0}};
    case _stL:
        return TPolohaSipky{{K.X1 - S.C, K.Y1 + S.A, Z}, {5, 0, 0}};
    case _stOS:
        return TPolohaSipky{{K.X1 + S.A, K.Y2, Z}, {0, -5, 0}};
    case _stKS:
        return TPolohaSipky{{K.X1 + S.A, K.Y1, Z}, {0, 5, 0}};
    default:
        return {};
    }
}

void TKomora::NastavVnitrniSipky(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const
{
    const bool Vzdy = AParametry.JeObsah(_obsahVnitrniSipkyVzdy);
    // Vzdy only lifts the demand for free space in front of or above the chamber;
    // _obsahVnitrniSipky is still needed. Narys and Pudorys exclude each other because there is
    // one view, so below "not Narys" means the plan.
    const bool Narys = AParametry.PohledDilci == _pohledZpredu && (JeVolnoPredKomorou || Vzdy);
    const bool Pudorys = AParametry.PohledDilci == _pohledShora && (JeVolnoNadKomorou || Vzdy);
    if (!AParametry.JeObsah(_obsahVnitrniSipky) || (!Narys && !Pudorys))
        return;
    for (const TMistoPripojeni Misto : MistaPripojeni) {
        const std::optional<TVnitrniSipka> Sipka = DejVnitrniSipku(Misto);
        if (!Sipka)
            continue;
        const auto Poloha =
            Narys ? DejPolohuVNarysu(*this, Misto, *Sipka) : DejPolohuVPudorysu(*this, Misto, *Sipka);
        // Smer points into the chamber for inlets and outlets alike; Orientace alone tells them
        // apart, 0 for air going out and 1 for air coming in.
        if (Poloha)
            AParametry.PridejElementDoNakresu(
                ANakres,
                std::make_unique<TSipka>(
                    Poloha->Bod, TArrow::TTvar{.Smer = Poloha->Smer, .Orientace = Sipka->VzduchVen ? 0 : 1},
                    "NPR", clWhite, clWhite));
    }
}

// --- Dimension lines

TJednotkaKota *TKomora::VytvorKotu(TListObjects &OSeznamKot, const TKvadr &ARozmer,
                                   const TJednotkaKotaHodnoty &AKota) const
{
    // Lines belong to the device, which outlives its chambers.
    TJednotkaKota *Kota = OSeznamKot.Add(Create<TJednotkaKota>(Owner));
    // Assigns only the base part of the line; its owner, element and box are filled in below.
    Kota->TJednotkaKotaHodnoty::operator=(AKota);
    if (const auto *Zarizeni = dynamic_cast<const TZarizeni *>(Owner))
        Kota->ZarizeniID = Zarizeni->ID;
    Kota->ElementID = ID;
    Kota->ElementDruh = DruhElementu;
    Kota->X1 = ARozmer.X1, Kota->Y1 = ARozmer.Y1, Kota->Z1 = ARozmer.Z1;
    Kota->X2 = ARozmer.X2, Kota->Y2 = ARozmer.Y2, Kota->Z2 = ARozmer.Z2;
    // Comes last, when the values and the box of the line are complete.
    Kota->NastavSouradniceKoty();
    return Kota;
}

static QString DejText(double AVelikost)
{
    return RealToText(AVelikost, 0);
}

// Sizes 500 and 300 give "500x300". Callers pass first the size that the line itself measures, so
// the same duct reads the other way round in another view.
static QString DejText(double A, double B)
{
    return DejText(A) + "x" + DejText(B);
}

// The duct at a face, from its opening to the face; with AHloubka 0 the opening alone.
static TKvadr DejKvadrPotrubi(const TKomora &K, TMistoPripojeni AMisto, const TJednoPropojeni &P,
                              double AHloubka)
{
    // Ducts are centred on the chamber; Umisteni_A and Umisteni_B play no part here, only the
    // offset C does.
    const Tqrv_Point3D S = DejStred(K);
    const double A = P.Rozmer_A / 2;
    const double B = P.Rozmer_B / 2;
    const double C = P.Umisteni_C;
    // With X2 = 1000 and C = 50, _stP gives a flat box at X 1050 for depth 0 and a box from 1000
    // to 1050 for depth 50. Faces not handled here give the box of the whole chamber.
    switch (AMisto) {
    case _stP:
        return {K.X2 + C - AHloubka, S.Y - A, S.Z - B, K.X2 + C, S.Y + A, S.Z + B};
    case _stL:
        return {K.X1 - C, S.Y - A, S.Z - B, K.X1 - C + AHloubka, S.Y + A, S.Z + B};
    case _stH:
        return {S.X - A, S.Y - B, K.Z2 + C - AHloubka, S.X + A, S.Y + B, K.Z2 + C};
    case _stKS:
        return {S.X - A, K.Y1 - C, S.Z - B, S.X + A, K.Y1 - C + AHloubka, S.Z + B};
    default:
        return K.DejKvadr();
    }
}

// The lines of a duct stand beside the chamber. OIndex counts those of all ducts.
void TKomora::VytvorKotyPotrubi(TListObjects &OSeznamKot, TMistoPripojeni AMisto, int &OIndex) const
{
    // The opening must exist, as it is not tested here; VytvorKoty checks it before the call.
    const TJednoPropojeni &P = *DejPropojku(AMisto);
    const double C = P.Umisteni_C;
    const TKvadr Otvor = DejKvadrPotrubi(*this, AMisto, P, /*AHloubka=*/0);
    const TKvadr Nastavec = DejKvadrPotrubi(*this, AMisto, P, C);
    const auto Kota = DejKotovaniPotrubi(OSeznamKot, AMisto);
    switch (AMisto) {
    case _stP:
        Kota(Otvor, _pohledZpredu, _osaZ, _stP, DejText(P.Rozmer_B, P.Rozmer_A), OIndex++);
        Kota(Otvor, _pohledShora, _osaY, _stP, DejText(P.Rozmer_A, P.Rozmer_B), OIndex++);
        break;
    case _stL:
        // Both views of the neck share one index, which moves on after the second. Starting from
        // 0, the neck takes 0 and the opening 1 and 2; without a neck the opening takes 0 and 1.
        if (C > 0) {
            Kota(Nastavec, _pohledZpredu, _osaX, _stD, DejText(C), OIndex, /*APriorita=*/2);
            Kota(Nastavec, _pohledShora, _osaX, _stKS, DejText(C), OIndex++, /*APriorita=*/2);
        }
        Kota(Otvor, _pohledZpredu, _osaZ, _stL, DejText(P.Rozmer_B, P.Rozmer_A), OIndex++);
        Kota(Otvor, _pohledShora, _osaY, _stL, DejText(P.Rozmer_A, P.Rozmer_B), OIndex++);
        break;
    case _stH:
        if (C > 0)
            Kota(Nastavec, _pohledZpredu, _osaZ, _stH, DejText(C), OIndex, /*APriorita=*/2);
        Kota(Otvor, _pohledZpredu, _osaX, _stP, DejText(P.Rozmer_A, P.Rozmer_B), OIndex++);
        // From above the top opening is seen whole, so each of its sizes gets its own line and the
        // text holds one number.
        Kota(Otvor, _pohledShora, _osaX, _stKS, DejText(P.Rozmer_A), OIndex++);
        Kota(Otvor, _pohledShora, _osaY, _stL, DejText(P.Rozmer_B), OIndex++);
        break;
    case _stKS:
        // No other line made here for the plan stands on the _stOS side, so index 0 is free there
        // and OIndex stays untouched.
        Kota(Otvor, _pohledShora, _osaX, _stOS, DejText(P.Rozmer_A, P.Rozmer_B), /*AIndex=*/0);
        break;
    default:
        break;
    }
}

void TKomora::VytvorKoty(TListObjects &OSeznamKot)
{
    if (!dynamic_cast<const TZarizeni *>(Owner))
        return;
    // Runs on through all the openings, so that the lines of one duct do not take the index of
    // another.
    int Index = 0;
    for (const TMistoPripojeni Misto : HlavniMista) {
        const TJednoPropojeni *P = DejPropojku(Misto);
        // A duct with a zero size has nothing to measure, and an opening taken by a neighbour is
        // not open to a duct.
        if (P && P->PripojeniNaPotrubi && P->Rozmer_A != 0 && P->Rozmer_B != 0 && VolnaPropojka(Misto))
            VytvorKotyPotrubi(OSeznamKot, Misto, Index);
    }

    const auto Kota = [&](const TKvadr &AKvadr, int APohled, TOsa AOsa, TMistoPripojeni AStrana,
                          double ADelka, int APriorita) {
        VytvorKotu(OSeznamKot, AKvadr,
                   {.Pohled = APohled,
                    .Priorita = APriorita,
                    .StranaKoty = AStrana,
                    .OsaRozmeru = AOsa,
                    .Text = DejText(ADelka)});
    };
    if (!Zkompaktneni[_stL]) { // the first chamber of a block has the length of all
        // With CelkovyRozmerKompaktu = 1500 and X1 = 0, the first chamber of a block gets a line
        // from 0 to 1500, whatever its own XX; the following ones get none. A chamber on its own
        // uses XX.
        const double Delka = Zkompaktneni[_stP] ? CelkovyRozmerKompaktu : XX;
        TKvadr Blok = DejKvadr();
        Blok.X2 = Blok.X1 + Delka;
        Kota(Blok, _pohledZpredu, _osaX, _stD, Delka, /*APriorita=*/3);
        Kota(Blok, _pohledShora, _osaX, _stKS, Delka, /*APriorita=*/3);
    }
    // Height and depth are added for each chamber, also inside a block, where DejPriorituKoty sets
    // their priority.
    Kota(DejKvadr(), _pohledZpredu, _osaZ, _stL, ZZ, DejPriorituKoty());
    Kota(DejKvadr(), _pohledShora, _osaY, _stL, YY, DejPriorituKoty());
}
