/*
 * Divides the roof over the chambers of a unit into rectangular parts, and from these gets its
 * area, mass, drawing and price. RozdelStrisku goes through the levels of box tops: SpojSousedy
 * joins boxes of one level, DejVolneCasti cuts out what other levels take, and PridejPresah adds
 * overhang and height. NastavRozmery stores the result in SamostatneCasti, which the later steps
 * read, so it must run before SpoctiPlochuDelkuObvodu. Heights and edges are compared exactly, so
 * two boxes share a level only if their tops are equal.
 */
#include "Strisky.h"

#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"

#include <map>
#include <set>

// --- Parts

namespace {

// A stretch between two places, used along the unit as well as across it.
struct TUsek {
    double Od, Do;
};

} // namespace

// What is left beside the cut counts only when it is longer than ANejmene.
static std::vector<TUsek> OdectiUsek(const std::vector<TUsek> &AUseky, const TUsek &ARez, double ANejmene)
{
    std::vector<TUsek> Zbytek;
    for (const TUsek &U : AUseky) {
        // A cut that only touches the stretch leaves it whole, and then its length is not tested
        // against ANejmene.
        if (ARez.Do <= U.Od || ARez.Od >= U.Do) {
            Zbytek.push_back(U);
            continue;
        }
        // With ANejmene 50, a cut of 300 to 400 in 0 to 1000 leaves 0 to 300 and 400 to 1000,
        // while a cut of 30 to 400 leaves only the second piece. A cut reaching past an end gives
        // a negative length there, which the same test drops.
        for (const TUsek &Kus : {TUsek{U.Od, ARez.Od}, TUsek{ARez.Do, U.Do}})
            if (Kus.Do - Kus.Od > ANejmene)
                Zbytek.push_back(Kus);
    }
    return Zbytek;
}

// The boxes around neighbours whose gap is smaller than AMezera.
static std::vector<TKvadr> SpojSousedy(std::vector<TKvadr> AKvadry, double AMezera)
{
    // Sorting by the left edge lets one pass find the groups: a box too far from the current group
    // is followed only by boxes that begin no earlier.
    std::stable_sort(AKvadry.begin(), AKvadry.end(),
                     [](const TKvadr &A, const TKvadr &B) { return A.X1 < B.X1; });
    std::vector<TKvadr> Spojene;
    TMeze Meze;
    for (const TKvadr &K : AKvadry) {
        // With AMezera 100 and a group ending at 1000, a box from 1080 joins it and a box from
        // 1100 starts a new one.
        if (Meze.Kvadr && Meze.Kvadr->X2 + AMezera <= K.X1) {
            Spojene.push_back(*Meze.Kvadr);
            Meze = {};
        }
        Meze.Pridej(K);
    }
    // The last group is still open after the loop. AKvadry must therefore not be empty;
    // RozdelStrisku creates a level only by putting a box into it.
    Spojene.push_back(*Meze.Kvadr);
    return Spojene;
}

// What is free of a top between two places along it. Higher boxes stand out of it, and lower ones keep their
// own roof, unless they lie under the overhang, as in a gap between two boxes.
static std::vector<TUsek> DejVolneUseky(const TKvadr &AVrch, const TUsek &APas,
                                        const std::vector<TKvadr> &AKvadry, double APresah)
{
    // Tests whether a box, widened by AOkraj at both ends, reaches into the strip. Touching its
    // edge does not count.
    const auto JeVPasu = [&](const TKvadr &K, double AOkraj) {
        return K.X1 - AOkraj < APas.Do && K.X2 + AOkraj > APas.Od;
    };
    std::vector<TUsek> Volne = {{AVrch.Y1, AVrch.Y2}};
    for (const TKvadr &K : AKvadry) {
        if (K.Z2 == AVrch.Z2 || !JeVPasu(K, 0))
            continue;
        // A higher box cuts its full width. A lower one cuts only what no box of this level covers
        // with its overhang: with an overhang of 50, a lower box at Y 0 to 1000 between two boxes
        // of the same width cuts nothing, so the roof runs on over it.
        std::vector<TUsek> Rezy = {{K.Y1, K.Y2}};
        if (K.Z2 < AVrch.Z2)
            for (const TKvadr &P : AKvadry)
                if (P.Z2 == AVrch.Z2 && JeVPasu(P, APresah))
                    Rezy = OdectiUsek(Rezy, {P.Y1 - APresah, P.Y2 + APresah}, /*ANejmene=*/0);
        // Here the least width is the overhang, so a strip of 40 beside a higher box is dropped
        // when the overhang is 50.
        for (const TUsek &Rez : Rezy)
            Volne = OdectiUsek(Volne, Rez, APresah);
    }
    return Volne;
}

// The free rectangles of a top, without overhang. They follow one another along it, between the places where
// other boxes begin or end.
static std::vector<TKvadr> DejVolneCasti(const TKvadr &AVrch, const std::vector<TKvadr> &AKvadry,
                                         double APresah)
{
    // The right end of the top closes the last strip. The set sorts the edges and drops equal
    // ones, so no strip is empty.
    std::set<double> Hrany = {AVrch.X2};
    for (const TKvadr &K : AKvadry) {
        // Boxes of this level count with their overhang, just as DejVolneUseky widens them. This
        // makes the free stretches the same along a whole strip, so one query for each strip is
        // enough.
        const double Okraj = K.Z2 == AVrch.Z2 ? APresah : 0;
        for (const double X : {K.X1 - Okraj, K.X2 + Okraj})
            if (X > AVrch.X1 && X < AVrch.X2)
                Hrany.insert(X);
    }
    std::vector<TKvadr> Casti;
    double Od = AVrch.X1;
    for (const double Do : Hrany) {
        for (const TUsek &U : DejVolneUseky(AVrch, {Od, Do}, AKvadry, APresah)) {
            // A stretch of the same width as a part that ends where this strip begins prolongs
            // that part. Strips 0 to 500 and 500 to 1200, both free from Y 0 to 1000, become one
            // part of 1200. Exact comparison works, as Od is the very value stored before as X2.
            const auto Predchozi = std::find_if(Casti.begin(), Casti.end(), [&](const TKvadr &C) {
                return C.X2 == Od && C.Y1 == U.Od && C.Y2 == U.Do;
            });
            if (Predchozi != Casti.end())
                Predchozi->X2 = Do;
            else
                Casti.push_back({Od, U.Od, AVrch.Z2, Do, U.Do, AVrch.Z2});
        }
        Od = Do;
    }
    return Casti;
}

// Boxes that only touch do not overlap, which lets PridejPresah test rectangles that share an edge
// with a part.
static bool PrekryvajiSePudorysem(const TKvadr &A, const TKvadr &B)
{
    return A.X1 < B.X2 && B.X1 < A.X2 && A.Y1 < B.Y2 && B.Y1 < A.Y2;
}

// At the outer edges of the top; at the ends of its parts only where no higher box stands in the way.
static TKvadr PridejPresah(const TKvadr &ACast, const std::vector<TKvadr> &ACasti, const TKvadr &AVrch,
                           const std::vector<TKvadr> &AVyssi, const TRozmeryStrisky &AStriska)
{
    const double P = AStriska.Presah;
    const auto &[X1, Y1, Z1, X2, Y2, Z2] = ACast;
    const double Horni = Z1 + AStriska.Vyska;
    const auto JeVolno = [&](const TKvadr &AMisto) {
        return std::none_of(AVyssi.begin(), AVyssi.end(), [&](const TKvadr &K) {
            // A higher box is in the way only if it begins below the upper face of the roof. Over
            // a top at 1000 with a roof of 100, a box from 1000 blocks the overhang and a box from
            // 1100 does not.
            return K.Z1 < Horni && PrekryvajiSePudorysem(K, AMisto);
        });
    };
    // Between two parts there is none, also where a box above hides the top without standing on it.
    const auto JeKrajni = [&](const TKvadr &AZbytek) {
        return std::none_of(ACasti.begin(), ACasti.end(),
                            [&](const TKvadr &C) { return PrekryvajiSePudorysem(C, AZbytek); });
    };
    // The first rectangle reaches from the end of the top to the part, the second covers just the
    // overhang. For a part that begins at the end of the top the first has no width, overlaps no
    // part and so counts as outer.
    const bool Vlevo =
        JeKrajni({AVrch.X1, Y1, Z1, X1, Y2, Horni}) && JeVolno({X1 - P, Y1, Z1, X1, Y2, Horni});
    const bool Vpravo =
        JeKrajni({X2, Y1, Z1, AVrch.X2, Y2, Horni}) && JeVolno({X2, Y1, Z1, X2 + P, Y2, Horni});
    // Across the unit the edge of the whole top decides alone, so a part that ends at a cut gets
    // no overhang on that side.
    return {X1 - (Vlevo ? P : 0),  Y1 - (Y1 == AVrch.Y1 ? P : 0), Z1,
            X2 + (Vpravo ? P : 0), Y2 + (Y2 == AVrch.Y2 ? P : 0), Horni};
}

std::vector<TKvadr> RozdelStrisku(const std::vector<TKvadr> &AKvadry, const TRozmeryStrisky &AStriska)
{
    // The map keeps the levels sorted, which gives the parts their order from the lowest. Without
    // boxes there are no levels and the result is empty.
    std::map<double, std::vector<TKvadr>> Patra; // by the height of their tops
    for (const TKvadr &K : AKvadry)
        Patra[K.Z2].push_back(K);

    std::vector<TKvadr> Casti;
    for (const auto &[Vyska, Patro] : Patra) {
        std::vector<TKvadr> Vyssi;
        std::copy_if(AKvadry.begin(), AKvadry.end(), std::back_inserter(Vyssi),
                     [Z = Vyska](const TKvadr &K) { return K.Z2 > Z; });
        for (const TKvadr &Vrch : SpojSousedy(Patro, 2 * AStriska.Presah)) {
            const std::vector<TKvadr> Volne = DejVolneCasti(Vrch, AKvadry, AStriska.Presah);
            // A joined top is the rectangle around its boxes and may cover places where none of
            // them stands; free parts there are left out. They remain in Volne, though, so a
            // neighbouring part still gets no overhang towards them.
            for (const TKvadr &Cast : Volne)
                if (std::any_of(Patro.begin(), Patro.end(),
                                [&](const TKvadr &K) { return PrekryvajiSePudorysem(K, Cast); }))
                    Casti.push_back(PridejPresah(Cast, Volne, Vrch, Vyssi, AStriska));
        }
    }
    return Casti;
}

// --- TStriskaCast

static void BlokyCasti(auto &S, auto &O)
{
    S.Block(501, [&] { S.Fields(O.X1, O.Y1, O.Z1, O.X2, O.Y2, O.Z2); });
}

bool TStriskaCast::Load(TReader &R)
{
    return R.Record([&] { BlokyCasti(R, *this); });
}

bool TStriskaCast::Save(TWriter &W) const
{
    return W.Record([&] { BlokyCasti(W, *this); });
}

// --- TStriska

void TStriska::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_WithValues::Assign(ASource);
    // The list of parts is not among the values that the base copies. The roof gets new objects of
    // its own, with itself as owner.
    if (const auto *Source = CorrectSource<TStriska>(ASource))
        SamostatneCasti.AssignWithNewObjects(&Source->SamostatneCasti, this);
}

static void Zaklad(auto &S, auto &O)
{
    S.Fields(O.Provedeni, O.Vyska, O.Presah, O.DelkaObvodu, O.Plocha);
}

// ACasti matters for reading, where LoadZaElementem names this roof as the owner of the parts;
// writing leaves it at its default.
static void Bloky(auto &S, auto &O, const TListLoadOptions &ACasti = {})
{
    S.Block(501, [&] { Zaklad(S, O); });
    S.Block(502, [&] { S.Object(O.SamostatneCasti, ACasti); });
    S.Block(609, [&] { S.Fields(O.PlochaUctovana); });
}

bool TStriska::Load(TReader &R)
{
    return TElement::Load(R) && LoadZaElementem(R);
}

bool TStriska::LoadZaElementem(TReader &R)
{
    const bool Nacteno = R.Record([&] { Bloky(R, *this, {.Owner = this}); }, [&] { Zaklad(R, *this); });
    // Files up to 608 have no charged area. It is derived from Plocha, which is in square
    // millimetres while the rounding works in square metres.
    if (Nacteno && GlobalVerzeSouboru <= 608)
        PlochaUctovana = DejUctovaneMnozstvi(Plocha / 1e6) * 1e6;
    return Nacteno;
}

bool TStriska::Save(TWriter &W) const
{
    return TElement::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Sizes

void TStriska::NastavProvedeni(int IProvedeni)
{
    Provedeni = IProvedeni;
    // The parts must be made first, since the area and the perimeter are summed from them.
    NastavRozmery();
    SpoctiPlochuDelkuObvodu();
}

void TStriska::NastavRozmery()
{
    // Perimeter and area stay zero until SpoctiPlochuDelkuObvodu runs, so a caller of this method
    // alone has to call that one next.
    Vyska = Presah = DelkaObvodu = Plocha = 0;
    SamostatneCasti.Clear();
    const auto *Jednotka = dynamic_cast<const TJednotka *>(Owner);
    if (!Jednotka)
        return;
    Presah = Kontext().Rozmery->GetValueFloat("STRISKA_PRESAH", Jednotka->VelikostID());
    Vyska = Kontext().Rozmery->GetValueFloat("STRISKA_VYSKA", Jednotka->VelikostID());

    std::vector<TKvadr> Komory;
    for (const TKomora *Komora : Jednotka->SeznamKomor.Items<TKomora>())
        if (Komora->DruhElementu != _deKoncovyElement)
            Komory.push_back(Komora->DejKvadr());
    // Assigning through TKvadr sets the six coordinates alone and leaves the rest of the new
    // object as Create made it.
    for (const TKvadr &Cast : RozdelStrisku(Komory, {.Presah = Presah, .Vyska = Vyska}))
        SamostatneCasti.Add(Create<TStriskaCast>(this))->TKvadr::operator=(Cast);
}

void TStriska::SpoctiPlochuDelkuObvodu()
{
    // Cleared before the checks, so that a roof that is not fitted weighs and costs nothing
    // although it keeps its parts.
    DelkaObvodu = Plocha = PlochaUctovana = Hmotnost = 0;
    const auto *Jednotka = dynamic_cast<const TJednotka *>(Owner);
    if (!Jednotka || !JeOsazena())
        return;
    for (const TStriskaCast *Cast : SamostatneCasti.Items<TStriskaCast>()) {
        const double Delka = Cast->X2 - Cast->X1;
        const double Sirka = Cast->Y2 - Cast->Y1;
        // The parts already include their overhang. One chamber of 1000 by 800 with an overhang of
        // 50 on all sides gives 1100 by 900, thus 990000 square millimetres and a perimeter of
        // 4000 mm.
        Plocha += Delka * Sirka;
        DelkaObvodu += 2 * (Delka + Sirka);
    }
    // The value from the catalogue is multiplied by square metres, so it has to be a mass per
    // square metre.
    Hmotnost = Kontext().Rozmery->GetValueFloat("STRISKA_HMOTNOST_M", Jednotka->VelikostID()) * Plocha / 1e6;
    PlochaUctovana = DejUctovaneMnozstvi(Plocha / 1e6) * 1e6;
}

// --- Drawing

void TStriska::VytvorKoty(TListObjects &ISeznamKot)
{
    const auto *Jednotka = dynamic_cast<const TJednotka *>(Owner);
    if (Jednotka && JeOsazena()) // motors may stand out of the body above it
        PridejKotuVysky(ISeznamKot, *this, *Jednotka, Jednotka->ZV2 + Vyska, Jednotka->ZV2);
}

void TStriska::NastavNakres(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const
{
    if (!JeOsazena() || !dynamic_cast<const TJednotka *>(Owner))
        return;
    for (const TStriskaCast *Cast : SamostatneCasti.Items<TStriskaCast>()) {
        const auto &[X1, Y1, Z1, X2, Y2, Z2] = static_cast<const TKvadr &>(*Cast);
        auto Prvek = std::make_unique<TElementSceny>("STRISKA");
        // The element is placed by its middle in all three axes. A part between Z 1000 and 1100 is
        // placed at 1050, as Z2 already includes the height of the roof.
        Prvek->Poloha({(X1 + X2) / 2, (Y1 + Y2) / 2, (Z1 + Z2) / 2});
        Prvek->NastavParametrR("X", X2 - X1);
        Prvek->NastavParametrR("Y", Y2 - Y1);
        Prvek->NastavParametrR("Z", Z2 - Z1);
        // Solid only in perspective; in the other views the roof must not hide what lies under it.
        Prvek->NastavParametrB("KRESLIT_PRUHLEDNE", AParametry.PohledCelkovy != _pohledPerspektiva);
        AParametry.PridejElementDoNakresu(ANakres, std::move(Prvek));
    }
}

// --- Price

static QString DejTextCasti(int APocet)
{
    if (APocet == 1)
        return GetLangText("TextStriskaSeSkladaZ1Casti_m", "z jedné části");
    return ReplaceFirst(GetLangText("TextStriskaSeSkladaZesCasti", "počet částí: %s"), "%s",
                        QString::number(APocet));
}

void TStriska::ZapisDoCenovehoRozpisu(TListObjects &ICenovyRozpis) const
{
    const auto *Jednotka = dynamic_cast<const TJednotka *>(Owner);
    if (!Jednotka || !JeOsazena())
        return;
    TListObjects Polozky;
    // The price row depends on the product line and not on the size of the unit; the size enters
    // through the charged area in square metres.
    PridejPolozkuDleVyberu(Polozky, *this, "STRISKA_" + Jednotka->DejRadaID(), PlochaUctovana / 1e6,
                           DejTextCasti(SamostatneCasti.Count()));
    PresunPolozky(Polozky, ICenovyRozpis);
}
