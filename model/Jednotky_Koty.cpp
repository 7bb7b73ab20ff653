#include "Jednotky.h"
#include "NakresPopisy.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"

#include <set>

// --- Which lines there are

// A line along this axis at the same place, which can be seen.
static bool ExistujeKota(const TListObjects &ASeznam, const TJednotkaKota &AKota)
{
    const auto MeriTotez = [&](const TJednotkaKota *K) {
        switch (AKota.OsaRozmeru) {
        case _osaX:
            return K->X1 == AKota.X1 && K->X2 == AKota.X2;
        case _osaY:
            return K->Y1 == AKota.Y1 && K->Y2 == AKota.Y2;
        default:
            return K->Z1 == AKota.Z1 && K->Z2 == AKota.Z2;
        }
    };
    for (const TJednotkaKota *Kota : ASeznam.Items<TJednotkaKota>())
        if (Kota->Viditelna && Kota->Pohled == AKota.Pohled && Kota->OsaRozmeru == AKota.OsaRozmeru &&
            MeriTotez(Kota))
            return true;
    return false;
}

static void PridejKotyJednotky(TListObjects &OSeznam, TJednotka &AJednotka)
{
    struct TKotaJednotky {
        TPohled Pohled;
        TOsa Osa;
        TMistoPripojeni Strana;
        double Rozmer;
    };
    const TJednotka &J = AJednotka;
    for (const auto &[Pohled, Osa, Strana, Rozmer] : {TKotaJednotky{_pohledZpredu, _osaX, _stD, J.Delka},
                                                      {_pohledShora, _osaX, _stKS, J.Delka},
                                                      {_pohledShora, _osaY, _stL, J.Sirka},
                                                      {_pohledZpredu, _osaZ, _stL, J.Vyska},
                                                      {_pohledZBoku, _osaY, _stD, J.Sirka},
                                                      {_pohledZBoku, _osaZ, _stKS, J.Vyska}}) {
        // Files know the height in the front view as that of no element.
        const bool BezElementu = Pohled == _pohledZpredu && Osa == _osaZ;
        auto Kota = Create<TJednotkaKota>(&AJednotka);
        Kota->TJednotkaKotaHodnoty::operator=({.ZarizeniID = J.ID,
                                               .ElementID = BezElementu ? 0 : J.ID,
                                               .ElementDruh = BezElementu ? TDruhElementu() : _deJednotka,
                                               .Pohled = Pohled,
                                               .Priorita = 20,
                                               .StranaKoty = Strana,
                                               .OsaRozmeru = Osa,
                                               .X1 = J.XV1,
                                               .Y1 = J.YV1,
                                               .Z1 = J.ZV1,
                                               .X2 = J.XV2,
                                               .Y2 = J.YV2,
                                               .Z2 = J.ZV2,
                                               .Text = RealToText(Rozmer, 0)});
        Kota->NastavSouradniceKoty();
        if (!ExistujeKota(OSeznam, *Kota))
            OSeznam.Add(std::move(Kota));
    }
}

// --- What the user has set

// IDs of devices do not count, for a copied device gets a new one. Lines of ducts are numbered for
// themselves.
static bool MeriStejnyRozmer(const TJednotkaKota &A, const TJednotkaKota &B)
{
    return A.ElementDruh == B.ElementDruh && (A.ElementID == B.ElementID || A.ElementDruh == _deJednotka) &&
           A.Pohled == B.Pohled && A.OsaRozmeru == B.OsaRozmeru && A.IndexRozmeru == B.IndexRozmeru &&
           (A.StranaRozmeru == _stNezvoleno) == (B.StranaRozmeru == _stNezvoleno);
}

void TJednotka::ZkopirujNastaveniKot(const TListObjects &APuvodni)
{
    for (TJednotkaKota *Kota : SeznamKot.Items<TJednotkaKota>())
        for (const TJednotkaKota *Puvodni : APuvodni.Items<TJednotkaKota>())
            if (Puvodni->ZadanoUzivatelem && MeriStejnyRozmer(*Puvodni, *Kota)) {
                Kota->ZkopirujNastaveniUzivatele(*Puvodni);
                Kota->NastavSouradniceKoty();
                break;
            }
}

void TJednotka::NastavStejneKotyDle(const TJednotkaKota &AKotaPuvodni, const TJednotkaKota &AKotaNova)
{
    for (TJednotkaKota *Kota : SeznamKot.Items<TJednotkaKota>()) {
        if (Kota == &AKotaPuvodni || Kota == &AKotaNova || !JsouKotyStejne(*Kota, AKotaPuvodni))
            continue;
        Kota->ZadanoUzivatelem = AKotaNova.ZadanoUzivatelem;
        Kota->Viditelna = AKotaNova.Viditelna;
        Kota->StranaKoty = AKotaNova.StranaKoty;
        Kota->Odstup = AKotaNova.Odstup;
        Kota->KotovatKElementu = AKotaNova.KotovatKElementu;
        Kota->NastavSouradniceKoty();
    }
}

// --- Where the others stand

// The side towards which the chamber is open, for lines across the way there; otherwise none.
static TMistoPripojeni DejOtevrenouStranu(const TKomora &AKomora, const TJednotkaKota &AKota)
{
    if (AKomora.JeKoncovyElement() && DejOsuMista(AKomora.DejPolohuPripojeni()) != AKota.OsaRozmeru)
        return DejProtilehleMisto(AKomora.DejPolohuPripojeni());
    if (AKota.StranaRozmeru != _stNezvoleno && DejOsuMista(AKota.StranaRozmeru) != AKota.OsaRozmeru)
        return AKota.StranaRozmeru; // of the duct
    return _stNezvoleno;
}

namespace {

// A chamber as a view shows it: which of the two long sides of the unit it is near.
struct TKomoraVPohledu {
    bool JeVidet;
    bool UDolniStrany, UHorniStrany;
    bool VolnoDole, VolnoNahore;
    TMistoPripojeni Dole, Nahore;
};

} // namespace

static TKomoraVPohledu DejKomoruVPohledu(const TKomora &K, int APohled)
{
    if (APohled == _pohledZpredu)
        return {K.JeVolnoPredKomorou,
                K.JeVDolniRade(),
                K.JeVHorniRade(),
                K.JeVolnoPodKomorou,
                K.JeVolnoNadKomorou,
                _stD,
                _stH};
    return {K.JeVolnoNadKomorou,
            K.JeVPredniRade(),
            K.JeVZadniRade(),
            K.JeVolnoPredKomorou,
            K.JeVolnoZaKomorou,
            _stKS,
            _stOS};
}

// None for a line that has no place in its view.
static TMistoPripojeni DejStranuKoty(const TKomora &AKomora, const TJednotkaKota &AKota)
{
    const TKomoraVPohledu K = DejKomoruVPohledu(AKomora, AKota.Pohled);
    if (!K.JeVidet)
        return _stNezvoleno;
    if (AKota.OsaRozmeru == _osaX) {
        if (K.UDolniStrany || K.UHorniStrany)
            return K.UDolniStrany ? K.Dole : K.Nahore;
        return K.VolnoDole ? K.Dole : K.VolnoNahore ? K.Nahore : _stNezvoleno;
    }
    const TMistoPripojeni Otevrena = DejOtevrenouStranu(AKomora, AKota);
    const TOsa OsaPohledu = AKota.Pohled == _pohledZpredu ? _osaY : _osaZ;
    const bool Vlevo =
        Otevrena == _stNezvoleno || (AKota.OsaRozmeru != OsaPohledu && DejOsuMista(Otevrena) == OsaPohledu);
    return Vlevo ? _stL : Otevrena;
}

void TJednotka::NastavStranuKoty(TJednotkaKota &AKota) const
{
    const TKomora *Komora = DejKomoru(AKota.ElementID);
    if (!AKota.NastavovatStranuAutomaticky || !Komora || Komora->DruhElementu != AKota.ElementDruh)
        return;
    const TMistoPripojeni Strana = DejStranuKoty(*Komora, AKota);
    AKota.Viditelna = Strana != _stNezvoleno;
    if (!AKota.Viditelna)
        return;
    AKota.StranaKoty = Strana;
    AKota.NastavSouradniceKoty();
}

// The first of equal lines is shown.
static void OznacDuplicitni(const TListObjects &ASeznam)
{
    std::vector<const TJednotkaKota *> Zobrazene;
    for (TJednotkaKota *Kota : ASeznam.Items<TJednotkaKota>()) {
        Kota->Duplicitni =
            Kota->Viditelna && std::any_of(Zobrazene.begin(), Zobrazene.end(),
                                           [&](const TJednotkaKota *K) { return JsouKotyStejne(*K, *Kota); });
        if (Kota->Viditelna && !Kota->Duplicitni)
            Zobrazene.push_back(Kota);
    }
}

// On each side of each view, lines of one priority stand in one row, without gaps between the rows.
static void NastavOdstupy(const TListObjects &ASeznam)
{
    std::map<std::pair<int, TMistoPripojeni>, std::set<int>> Priority;
    for (const TJednotkaKota *Kota : ASeznam.Items<TJednotkaKota>())
        if (Kota->Viditelna && !Kota->Duplicitni)
            Priority[{Kota->Pohled, Kota->StranaKoty}].insert(Kota->Priorita);
    for (TJednotkaKota *Kota : ASeznam.Items<TJednotkaKota>()) {
        if (!Kota->Viditelna || Kota->ZadanoUzivatelem)
            continue;
        const std::set<int> &Rady = Priority[{Kota->Pohled, Kota->StranaKoty}];
        const auto Rada = Rady.find(Kota->Priorita);
        Kota->Odstup = Rada == Rady.end() ? 5 : 5 * (2 + std::distance(Rady.begin(), Rada));
    }
}

void TJednotka::NastavUmisteniKot()
{
    const TListObjects Puvodni = std::move(SeznamKot);
    if (SeznamKomor.Count() == 0)
        return;
    for (TKomora *Komora : SeznamKomor.Items<TKomora>())
        Komora->VytvorKoty(SeznamKot);
    Ram->VytvorKoty(SeznamKot);
    Striska->VytvorKoty(SeznamKot);
    for (TJednotkaKota *Kota : SeznamKot.Items<TJednotkaKota>())
        NastavStranuKoty(*Kota);
    PridejKotyJednotky(SeznamKot, *this);
    ZkopirujNastaveniKot(Puvodni);
    OznacDuplicitni(SeznamKot);
    NastavOdstupy(SeznamKot);
}

// --- Labels of the air

void TJednotka::NastavPripojeniNaVzduchPopisy()
{
    PripojeniNaVzduchPopisy.Clear();
    for (const TKomora *Komora : SeznamKomor.Items<TKomora>())
        Komora->NastavPripojeniNaVzduchPopisy(PripojeniNaVzduchPopisy);
}

TJednotka::TPoctyPripojeni TJednotka::DejPocetDruhuVzduchuPodlePopisu() const
{
    TPoctyPripojeni Pocty;
    for (const auto *Popis : PripojeniNaVzduchPopisy.Items<TNakresPopisPripojeni>())
        ++(Popis->Cirkulace ? Pocty.CirkulaceSani
           : Popis->Privod  ? (Popis->VzduchVen ? Pocty.PrivodVytlak : Pocty.PrivodSani)
                            : (Popis->VzduchVen ? Pocty.OdvodVytlak : Pocty.OdvodSani));
    return Pocty;
}
