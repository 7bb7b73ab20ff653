/*
 * Builds the dimension lines of a unit, decides which are shown and on which side, and stacks them
 * in rows; it also collects and counts the labels of the air connections. NastavUmisteniKot runs
 * the steps for the lines in a fixed order over the shared list SeznamKot. Viditelna and
 * Duplicitni carry decisions from one step to the next, and lines that are hidden or duplicate
 * take no place in the rows. Each run builds the lines anew, so what the user has set survives
 * only where an old line matches a new one.
 */
#include "Jednotky.h"
#include "NakresPopisy.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"

#include <set>

// --- Which lines there are

// A line along this axis at the same place, which can be seen.
static bool ExistujeKota(const TListObjects &ASeznam, const TJednotkaKota &AKota)
{
    // Only the two ends along the measured axis are compared, and exactly; the position across it
    // does not matter.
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

// Needs the visibility of the lines already in the list to be settled, since only visible ones can
// make a line of the unit unnecessary.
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
        // If a visible line in the same view already runs from XV1 to XV2, for instance, the
        // length of the unit is not added again.
        if (!ExistujeKota(OSeznam, *Kota))
            OSeznam.Add(std::move(Kota));
    }
}

// --- What the user has set

// IDs of devices do not count, for a copied device gets a new one. Lines of ducts are numbered for
// themselves.
static bool MeriStejnyRozmer(const TJednotkaKota &A, const TJednotkaKota &B)
{
    // Of StranaRozmeru only whether it is set counts: _stL matches _stP, but neither matches
    // _stNezvoleno.
    return A.ElementDruh == B.ElementDruh && (A.ElementID == B.ElementID || A.ElementDruh == _deJednotka) &&
           A.Pohled == B.Pohled && A.OsaRozmeru == B.OsaRozmeru && A.IndexRozmeru == B.IndexRozmeru &&
           (A.StranaRozmeru == _stNezvoleno) == (B.StranaRozmeru == _stNezvoleno);
}

// The first old line that the user has set and that measures the same wins; new lines without such
// a match keep their automatic settings.
void TJednotka::ZkopirujNastaveniKot(const TListObjects &APuvodni)
{
    for (TJednotkaKota *Kota : SeznamKot.Items<TJednotkaKota>())
        for (const TJednotkaKota *Puvodni : APuvodni.Items<TJednotkaKota>())
            if (Puvodni->ZadanoUzivatelem && MeriStejnyRozmer(*Puvodni, *Kota)) {
                Kota->ZkopirujNastaveniUzivatele(*Puvodni);
                // The side and offset may have changed, so the coordinates are set again.
                Kota->NastavSouradniceKoty();
                break;
            }
}

// Passes an edit of one line on to its equals. They are found by comparison with AKotaPuvodni,
// which must therefore still hold the state before the edit; both lines of the edit are left out.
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
    // An end element is open opposite its connection. This helps only a line that runs across that
    // direction; a line along it cannot stand on that side.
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

// Lower and upper mean bottom and top in the front view, front and back otherwise. A chamber can
// be seen if nothing stands before it, or above it in the other case.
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
    const TMistoPripojeni Otevrena = DejOtevrenouStranu(AKomora, AKota);
    // A line along the unit goes to the open side if the view shows it above or below, then to the
    // side of its row, then to a free side. The lower side wins where both would do; with none
    // left the line is hidden.
    if (AKota.OsaRozmeru == _osaX) {
        if (Otevrena != _stNezvoleno && (Otevrena == K.Dole || Otevrena == K.Nahore))
            return Otevrena;
        if (K.UDolniStrany || K.UHorniStrany)
            return K.UDolniStrany ? K.Dole : K.Nahore;
        return K.VolnoDole ? K.Dole : K.VolnoNahore ? K.Nahore : _stNezvoleno;
    }
    // The axis along which the view looks. An open side on this axis points at the viewer or away,
    // so the line goes to the left instead, unless it measures along this very axis.
    const TOsa OsaPohledu = AKota.Pohled == _pohledZpredu ? _osaY : _osaZ;
    const bool Vlevo =
        Otevrena == _stNezvoleno || (AKota.OsaRozmeru != OsaPohledu && DejOsuMista(Otevrena) == OsaPohledu);
    return Vlevo ? _stL : Otevrena;
}

// An axis other than X and Y is taken as Z.
static std::pair<double, double> DejMeze(const TKvadr &K, int AOsa)
{
    return AOsa == _osaX   ? std::pair(K.X1, K.X2)
           : AOsa == _osaY ? std::pair(K.Y1, K.Y2)
                           : std::pair(K.Z1, K.Z2);
}

// Whether other chambers reach farther to the side of the line, which would then lie on them.
static bool LeziNaKomorach(const TSeznamKomor &AKomory, const TKomora &AKomora, const TJednotkaKota &AKota)
{
    const TOsa Osa = DejOsuMista(AKota.StranaKoty);
    const bool Dopredu = JeNaKonciOsy(AKota.StranaKoty);
    const auto [A1, A2] = DejMeze(AKomora.DejKvadr(), Osa);
    const auto [B1, B2] = DejMeze(AKomora.DejKvadr(), AKota.OsaRozmeru);
    for (const TKomora *K : AKomory.Items<TKomora>()) {
        const auto [Od, Do] = DejMeze(K->DejKvadr(), Osa);
        const auto [NapricOd, NapricDo] = DejMeze(K->DejKvadr(), AKota.OsaRozmeru);
        // Both comparisons across are strict, so chambers that only touch do not count. With
        // AKomora ending at 500 along the side axis and another at 800, a line on the far side
        // would lie on the other if their extents along the line overlap. AKomora never counts
        // against itself, as its end is not beyond its own.
        if ((Dopredu ? Do > A2 : Od < A1) && NapricOd < B2 && NapricDo > B1)
            return true;
    }
    return false;
}

// Leaves alone lines whose side is not automatic and those of elements other than chambers. The
// kind is compared as well as the ID, so a line of another element with the same number is not
// taken for one of the chamber.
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
    // Comes after the side is set, because the test looks towards StranaKoty. It can only switch
    // the setting off, never on.
    AKota.KotovatKElementu = AKota.KotovatKElementu && !LeziNaKomorach(SeznamKomor, *Komora, AKota);
    AKota.NastavSouradniceKoty();
}

// The first of equal lines is shown.
static void OznacDuplicitni(const TListObjects &ASeznam)
{
    std::vector<const TJednotkaKota *> Zobrazene;
    for (TJednotkaKota *Kota : ASeznam.Items<TJednotkaKota>()) {
        // Set anew for each line, so an old mark does not remain. A hidden line is not a duplicate
        // and does not make others duplicates.
        Kota->Duplicitni =
            Kota->Viditelna && std::any_of(Zobrazene.begin(), Zobrazene.end(),
                                           [&](const TJednotkaKota *K) { return JsouKotyStejne(*K, *Kota); });
        if (Kota->Viditelna && !Kota->Duplicitni)
            Zobrazene.push_back(Kota);
    }
}

// --- Rows

static TKvadr DejKotu(const TJednotkaKota &K) // where it is drawn
{
    return {K.KotaX1, K.KotaY1, K.KotaZ1, K.KotaX2, K.KotaY2, K.KotaZ2};
}

// Two lines of one side would lie on each other, or their texts, which stand at their middles.
static bool KryjiSe(const TJednotkaKota &A, const TJednotkaKota &B)
{
    constexpr double SirkaTextu = 180; // mm of the unit, where a sheet shows all three views
    const auto [A1, A2] = DejMeze(DejKotu(A), A.OsaRozmeru);
    const auto [B1, B2] = DejMeze(DejKotu(B), B.OsaRozmeru);
    const TOsa Napric = DejOsuMista(A.StranaKoty);
    // Lines from 0 to 100 and from 100 to 200 only touch, but their middles are 100 apart, less
    // than 180, so the texts would collide. From 0 to 200 and from 200 to 400 the middles are 200
    // apart and both fit in one row. Lines at different places across do not clash.
    return ((A1 < B2 && B1 < A2) || std::abs(A1 + A2 - B1 - B2) / 2 < SirkaTextu) &&
           DejMeze(DejKotu(A), Napric) == DejMeze(DejKotu(B), Napric);
}

// On each side of each view, lines of one priority stand in one row where they can, short ones nearer to the
// unit, and there are no gaps between the rows.
static void NastavOdstupy(const TListObjects &ASeznam)
{
    std::vector<TJednotkaKota *> Koty;
    for (TJednotkaKota *Kota : ASeznam.Items<TJednotkaKota>())
        if (Kota->Viditelna && !Kota->Duplicitni)
            Koty.push_back(Kota);
    // Priority comes before length, so rows of a lower number are opened first and stand nearer to
    // the unit. Lines equal in both keep the order of the list.
    std::stable_sort(Koty.begin(), Koty.end(), [](const TJednotkaKota *A, const TJednotkaKota *B) {
        const auto [A1, A2] = DejMeze(DejKotu(*A), A->OsaRozmeru);
        const auto [B1, B2] = DejMeze(DejKotu(*B), B->OsaRozmeru);
        return std::pair(A->Priorita, A2 - A1) < std::pair(B->Priorita, B2 - B1);
    });

    using TRada = std::vector<const TJednotkaKota *>;
    std::map<std::pair<int, TMistoPripojeni>, std::vector<TRada>> Strany;
    for (TJednotkaKota *Kota : Koty) {
        std::vector<TRada> &Rady = Strany[{Kota->Pohled, Kota->StranaKoty}];
        // The first row of the same priority without a clash is taken. If there is none, the end
        // of the list stands for a new row.
        const auto Rada = std::find_if(Rady.begin(), Rady.end(), [Kota](const TRada &ARada) {
            return ARada.front()->Priorita == Kota->Priorita &&
                   std::none_of(ARada.begin(), ARada.end(),
                                [Kota](const TJednotkaKota *K) { return KryjiSe(*K, *Kota); });
        });
        // On the right their texts stand before the lines, where the labels of the air are.
        const int Prvni = Kota->StranaKoty == _stP ? 3 : 2;
        // The first row gets 10, the next 15; on the right they get 15 and 20. For a new row the
        // index equals the number of rows so far. It is worked out before a row is added, which
        // would make the iterator invalid. A line set by the user keeps its offset but still fills
        // a place in its row.
        if (!Kota->ZadanoUzivatelem)
            Kota->Odstup = 5 * (Prvni + int(Rada - Rady.begin()));
        (Rada == Rady.end() ? Rady.emplace_back() : *Rada).push_back(Kota);
    }
}

void TJednotka::NastavUmisteniKot()
{
    // The old lines are kept aside until their settings have been copied to the new ones.
    const TListObjects Puvodni = std::move(SeznamKot);
    if (SeznamKomor.Count() == 0)
        return;
    for (TKomora *Komora : SeznamKomor.DejPodleID())
        Komora->VytvorKoty(SeznamKot);
    Ram->VytvorKoty(SeznamKot);
    Striska->VytvorKoty(SeznamKot);
    for (TJednotkaKota *Kota : SeznamKot.Items<TJednotkaKota>())
        NastavStranuKoty(*Kota);
    // The order matters from here on. The lines of the unit need the visibility set above, the
    // user's settings must reach these lines too, duplicates depend on the final visibility, and
    // the rows leave duplicates out.
    PridejKotyJednotky(SeznamKot, *this);
    ZkopirujNastaveniKot(Puvodni);
    OznacDuplicitni(SeznamKot);
    NastavOdstupy(SeznamKot);
}

// --- Labels of the air

void TJednotka::NastavPripojeniNaVzduchPopisy()
{
    // Emptied first, so that repeated calls do not pile up labels.
    PripojeniNaVzduchPopisy.Clear();
    for (const TKomora *Komora : SeznamKomor.DejPodleID())
        Komora->NastavPripojeniNaVzduchPopisy(PripojeniNaVzduchPopisy);
}

// Counts what NastavPripojeniNaVzduchPopisy has collected, so that must have run before.
// Recirculation is tested first and counted once, whatever its branch; the rest are split by
// branch and direction of the air.
TJednotka::TPoctyPripojeni TJednotka::DejPocetDruhuVzduchuPodlePopisu() const
{
    TPoctyPripojeni Pocty;
    for (const auto *Popis : PripojeniNaVzduchPopisy.Items<TNakresPopisPripojeni>())
        ++(Popis->Cirkulace ? Pocty.CirkulaceSani
           : Popis->Privod  ? (Popis->VzduchVen ? Pocty.PrivodVytlak : Pocty.PrivodSani)
                            : (Popis->VzduchVen ? Pocty.OdvodVytlak : Pocty.OdvodSani));
    return Pocty;
}
