/*
 * Chooses the fan type, motor and speed of a chamber and works out its winter and summer working
 * points with pressure, efficiency and sound. UrciOptimalniHodnoty drives the choice: it lists the
 * candidate types once, searches speed and power against the required flow and pressure, and
 * recalculates as they change. DejProvozy ties the data of unit, chamber and fan for one season
 * together by reference, so the calculations write straight into them. Fans for which
 * JeVentilatorZA() holds go another way: a library supplies speed and results, and its last good
 * answer is kept for when it fails. For the others SpoctiHluk needs the flow and pressure that
 * SpoctiPracovniBod leaves behind.
 */
#include "Datafile.h"
#include "Jednotky.h"
#include "Kalkulator.h"
#include "Kom_001_Ventilator.h"
#include "Rady.h"
#include "VentilatoryVypocty.h"

// --- What the fan is asked for

namespace {

struct TUkol {
    double Prutok = 0; // m³/h
    double Tlak = 0;   // Pa
};

// Reads the pressure curves of types that the chamber may get.
class TTlakTypu {
public:
    // The table is held as a bare pointer and must outlive this object.
    explicit TTlakTypu(const TTabulkaHodnot *ATabulka) : FTabulka(ATabulka) {}

    // Pa. Beyond its last point the curve goes on straight.
    double operator()(const QString &ATypID, double AFrekvence, double APrutok) const
    {
        // The curve is rebuilt only when type or frequency differs from the last call. Asking for
        // two flows of one type at one speed, as DejOptimalniVykon does, costs one build.
        if (FTypID != ATypID || FFrekvence != AFrekvence) {
            TTypVentilatoru(FTabulka, ATypID).VytvorFunkciTlaku(*FFunkce, AFrekvence);
            FTypID = ATypID;
            FFrekvence = AFrekvence;
        }
        return FFunkce->DejY(APrutok, {.Nahore = true});
    }

private:
    const TTabulkaHodnot *FTabulka;
    // The const fixes the pointer, not the curve behind it, so the const operator() can still
    // refill it.
    const std::unique_ptr<TKrivka> FFunkce = Create<TKrivka>();
    // This and FFrekvence tell what FFunkce holds now. They must change together with it, or a
    // later call would read the curve of another type or speed.
    mutable QString FTypID;
    mutable double FFrekvence = 0;
};

} // namespace

static TUkol DejUkol(const TPracovniBodJednotka &AProvoz)
{
    // The fan has to cover the unit's own loss at the required flow and the pressure wanted
    // outside it: 300 Pa and 200 Pa make a task of 500 Pa.
    return {AProvoz.PozadovanyPrutokVzduchu,
            AProvoz.TlakovaZtrataPriPozadovanemPrutoku + AProvoz.PozadovanyExterniTlak};
}

// One fan serves both seasons, so the greater requirement counts: 4000 and 5000 m³/h give 5000. An
// empty list gives 0.
static double DejNejvetsiPrutok(const std::vector<TProvozVentilatoru> &AProvozy)
{
    double Prutok = 0;
    for (const TProvozVentilatoru &Provoz : AProvozy)
        Prutok = std::max(Prutok, DejUkol(Provoz.Jednotka).Prutok);
    return Prutok;
}

// --- The types among which the search goes

static bool JeMotorPodleOtacek(int ARada)
{
    return ARada == _radaFENKO || ARada == _radaDAVLA;
}

TKomoraVentilator::TMozneTypy TKomoraVentilator::DejMozneTypy() const
{
    // Works on a copy whose power and speed requirements are overwritten, so the motor held at
    // present does not enter the request and the search can compare others.
    TPozadovaneParametryElementu Parametry = DejPozadovaneParametry();
    Parametry.PozadovanyVykon = 0;
    Parametry.PozadovaneOtacky = -1;
    TMozneTypy Typy;
    for (const QString &TypID : DejSeznamTypu(Parametry))
        Typy.push_back({TypID, DataElementu->GetValueFloat(TypID, "VYK"),
                        DataElementu->GetValueFloat(TypID, "OT_50_HZ")});
    return Typy;
}

TKomoraVentilator::TMozneTypy TKomoraVentilator::DejTypyJmenovitychOtacek(const TMozneTypy &ATypy) const
{
    // Only the series that choose a motor by nominal speed are narrowed, and only once such a
    // speed is set; otherwise the list comes back whole. The comparison is exact, so a speed that
    // no type has gives an empty list.
    if (!JeMotorPodleOtacek(DejRaduJednotky()) || MotorJmenoviteOtacky <= 0)
        return ATypy;
    TMozneTypy Typy;
    std::copy_if(ATypy.begin(), ATypy.end(), std::back_inserter(Typy),
                 [this](const TMoznyTyp &T) { return T.JmenoviteOtacky == MotorJmenoviteOtacky; });
    return Typy;
}

QString TKomoraVentilator::DejNejsilnejsiTyp(const TMozneTypy &ATypy) const
{
    const TMozneTypy Typy = DejTypyJmenovitychOtacek(ATypy);
    // Of equally strong types the first wins. An empty list gives an empty ID, which
    // DejOptimalniOtacky takes as a sign to stay with the present type.
    const auto Nejsilnejsi = std::max_element(
        Typy.begin(), Typy.end(), [](const TMoznyTyp &A, const TMoznyTyp &B) { return A.Vykon < B.Vykon; });
    return Nejsilnejsi == Typy.end() ? QString() : Nejsilnejsi->ID;
}

// --- Speeds

std::vector<double> TKomoraVentilator::DejMozneFrekvenceVentilatoru(const QString &ATypID) const
{
    if (!DataElementu)
        return {};
    // A library fan has no steps to choose from; its one speed is the one last calculated. For the
    // others an empty ATypID stands for the chamber's own type.
    if (JeVentilatorZA())
        return {Otacky};
    return TTypVentilatoru(DataElementu, ATypID.isEmpty() ? TypID : ATypID).DejFrekvence();
}

// Each nominal speed appears once, in the order in which the types bring it; the result is not
// sorted.
std::vector<double> TKomoraVentilator::DejMozneSynchronniOtackyVentilatoru() const
{
    std::vector<double> Rychlosti;
    for (const TMoznyTyp &Typ : DejMozneTypy())
        if (std::find(Rychlosti.begin(), Rychlosti.end(), Typ.JmenoviteOtacky) == Rychlosti.end())
            Rychlosti.push_back(Typ.JmenoviteOtacky);
    return Rychlosti;
}

// Steps count from 1, and 0 means that the speed is not among the possible ones. With frequencies
// 30, 40 and 50, the speed 40 gives 2 and 45 gives 0, as only an exact match counts.
int TKomoraVentilator::DejStupenOtacek(double AOtacky) const
{
    const std::vector<double> Frekvence = DejMozneFrekvenceVentilatoru();
    const auto Stupen = std::find(Frekvence.begin(), Frekvence.end(), AOtacky);
    return Stupen == Frekvence.end() ? 0 : int(Stupen - Frekvence.begin()) + 1;
}

std::vector<double> TKomoraVentilator::DejFrekvenceTypu(const QString &ATypID) const
{
    // This series is searched at 50 alone, whatever frequencies its type lists, so its speed can
    // change only through the nominal speed of the motor.
    return DejRaduJednotky() == _radaDAVLA ? std::vector<double>{50} : DejMozneFrekvenceVentilatoru(ATypID);
}

TKomoraVentilator::TOptimalniOtacky TKomoraVentilator::DejOptimalniOtacky(TOptimalniHodnoty AVolne) const
{
    return DejOptimalniOtacky(DejMozneTypy(), AVolne);
}

TKomoraVentilator::TOptimalniOtacky TKomoraVentilator::DejOptimalniOtacky(const TMozneTypy &ATypy,
                                                                          TOptimalniHodnoty AVolne) const
{
    const std::vector<TProvozVentilatoru> Provozy = DejProvozy();
    const int Rada = DejRaduJednotky();
    // Both tests guard what follows: the searches call Provozy.front(), which needs at least one
    // entry. The default result returned here carries no usable speed.
    if (TypID.isEmpty() || Provozy.empty())
        return {};
    if (AVolne.JmenoviteOtacky && JeMotorPodleOtacek(Rada))
        return DejOptimalniJmenoviteOtacky(ATypy);

    // While the power is still open, the speed is sought with the strongest motor, so that a weak
    // present one does not limit it. The power is then fitted to that speed by DejOptimalniVykon.
    const QString Nejsilnejsi = AVolne.Vykon && JeMotorPodleVykonu() ? DejNejsilnejsiTyp(ATypy) : QString();
    const QString HledanyTyp = Nejsilnejsi.isEmpty() ? TypID : Nejsilnejsi;
    const std::vector<double> Frekvence = DejFrekvenceTypu(HledanyTyp);
    if (Frekvence.empty())
        return {};
    const TTlakTypu Tlak(DataElementu);
    // The pressure is taken from the front entry, which is winter, while the flow limit below
    // covers both seasons.
    const TUkol Ukol = DejUkol(Provozy.front().Jednotka);
    const double NejvetsiPrutok = DejNejvetsiPrutok(Provozy);
    const TTypVentilatoru Typ(DataElementu, HledanyTyp);
    // Takes the first frequency in list order whose curve reaches the greatest flow and lies
    // strictly above the required pressure. With 350, 600 and 900 Pa at 30, 40 and 50 and a task
    // of 500 Pa, the result is 40, step 2.
    auto Nejlepsi = std::find_if(Frekvence.begin(), Frekvence.end(), [&](double AFrekvence) {
        return Typ.DejNejvetsiPrutok(AFrekvence) >= NejvetsiPrutok &&
               Tlak(HledanyTyp, AFrekvence, Ukol.Prutok) > Ukol.Tlak;
    });
    // Nothing suffices, so the last frequency is taken. Stepping back from the end is allowed
    // because an empty list has already returned.
    if (Nejlepsi == Frekvence.end())
        --Nejlepsi;
    return {*Nejlepsi, int(Nejlepsi - Frekvence.begin()) + 1};
}

// Of all nominal speeds and frequencies those that reach the pressure with the least excess, or else come
// nearest to it.
TKomoraVentilator::TOptimalniOtacky
TKomoraVentilator::DejOptimalniJmenoviteOtacky(const TMozneTypy &ATypy) const
{
    // Provozy must not be empty here, since front() is read below; DejOptimalniOtacky checks it
    // before calling.
    const std::vector<TProvozVentilatoru> Provozy = DejProvozy();
    // The frequencies of the present type are tried with the candidates of every nominal speed,
    // and the step returned is an index into this list.
    const std::vector<double> Frekvence = DejFrekvenceTypu(TypID);
    const TUkol Ukol = DejUkol(Provozy.front().Jednotka);
    const double NejvetsiPrutok = DejNejvetsiPrutok(Provozy);
    const TTlakTypu Tlak(DataElementu);

    TOptimalniOtacky Nejlepsi;
    // Minus infinity lets the first finite difference win, even one far below the requirement.
    double NejlepsiRozdil = -INFINITY;
    const auto JeLepsi = [&](double ARozdil) {
        // A difference of zero or more beats any shortfall, and among those the smallest wins;
        // among shortfalls the one nearest zero wins. Differences of -40, -10, 60 and 20 Pa, met
        // in this order, are each taken in turn, and 20 stays.
        return ARozdil >= 0 ? NejlepsiRozdil < 0 || ARozdil < NejlepsiRozdil : ARozdil > NejlepsiRozdil;
    };
    std::vector<double> Zname; // the first type of each nominal speed stands for all
    for (const TMoznyTyp &Typ : ATypy) {
        if (std::find(Zname.begin(), Zname.end(), Typ.JmenoviteOtacky) != Zname.end())
            continue;
        Zname.push_back(Typ.JmenoviteOtacky);
        for (size_t I = 0; I < Frekvence.size(); ++I) {
            // A type that cannot carry the flow at this frequency is left out before its pressure
            // is compared, because the curve goes on straight beyond its last point and would
            // still give a number there.
            if (TTypVentilatoru(DataElementu, Typ.ID).DejNejvetsiPrutok(Frekvence[I]) < NejvetsiPrutok)
                continue;
            const double Rozdil = Tlak(Typ.ID, Frekvence[I], Ukol.Prutok) - Ukol.Tlak;
            if (!JeLepsi(Rozdil))
                continue;
            NejlepsiRozdil = Rozdil;
            Nejlepsi = {Frekvence[I], int(I) + 1, Typ.JmenoviteOtacky};
        }
    }
    // No pair carries the flow, so the last frequency goes with the last nominal speed met. If
    // there are no frequencies or types at all, the default result is returned and nothing is
    // changed by it.
    if (Nejlepsi.Otacky == 0 && !Frekvence.empty() && !Zname.empty())
        return {Frekvence.back(), int(Frekvence.size()), Zname.back()};
    return Nejlepsi;
}

// --- Motor

double TKomoraVentilator::DejOptimalniVykon() const
{
    if (JeVentilatorZA()) // the library knows its motor
        return MotorVykon;
    return DejOptimalniVykon(DejMozneTypy());
}

double TKomoraVentilator::DejOptimalniVykon(const TMozneTypy &ATypy) const
{
    const std::vector<TProvozVentilatoru> Provozy = DejProvozy();
    // The results -1 (nothing to calculate with) and 0 (no type of the nominal speed) are not
    // powers. UrciOptimalniHodnoty sets a power only when it is above zero.
    if (!DataElementu || Provozy.empty())
        return -1;
    TMozneTypy Typy = DejTypyJmenovitychOtacek(ATypy);
    if (Typy.empty())
        return 0;
    // Sorting by power makes the first type that passes the weakest sufficient one. The stable
    // sort keeps the list order among equal powers.
    std::stable_sort(Typy.begin(), Typy.end(),
                     [](const TMoznyTyp &A, const TMoznyTyp &B) { return A.Vykon < B.Vykon; });

    const double NejvetsiPrutok = DejNejvetsiPrutok(Provozy);
    double NejvetsiTlak = 0;
    for (const TProvozVentilatoru &Provoz : Provozy)
        NejvetsiTlak = std::max(NejvetsiTlak, DejUkol(Provoz.Jednotka).Tlak);
    const TTlakTypu Tlak(DataElementu);
    // The flow is tested at the present speed Otacky, so a speed must be set before this search.
    // The pressure is tested at the type's last frequency, at the flow of each season, against the
    // greater of the two required pressures.
    const auto Staci = [&](const TMoznyTyp &ATyp) {
        const std::vector<double> Frekvence = DejFrekvenceTypu(ATyp.ID);
        if (Frekvence.empty() ||
            TTypVentilatoru(DataElementu, ATyp.ID).DejNejvetsiPrutok(Otacky) < NejvetsiPrutok)
            return false;
        return std::all_of(Provozy.begin(), Provozy.end(), [&](const TProvozVentilatoru &AProvoz) {
            return Tlak(ATyp.ID, Frekvence.back(), DejUkol(AProvoz.Jednotka).Prutok) > NejvetsiTlak;
        });
    };
    // A single type is taken without a test. If of the powers 1.1, 1.5 and 2.2 the first fails and
    // the second passes, 1.5 is returned; if all fail, the strongest, 2.2.
    const auto Prvni = Typy.size() == 1 ? Typy.begin() : std::find_if(Typy.begin(), Typy.end(), Staci);
    return Prvni == Typy.end() ? Typy.back().Vykon : Prvni->Vykon;
}

// --- Choosing them

void TKomoraVentilator::UrciOptimalniHodnoty(TOptimalniHodnoty ANastavovat)
{
    NastavVolbuJmenovitychOtacek();
    if (JeVentilatorZA()) // the library finds its speed, and the type brings its motor
        return SpoctiPracovniBod();
    if (TypID.isEmpty())
        return;
    // Listed once and handed to each search below, so they all choose from the same candidates
    // even after the nominal speed, type or motor has changed.
    const TMozneTypy Typy = DejMozneTypy();
    // Jmenovite is filled only by the search over nominal speeds; in the other cases the block
    // below is skipped.
    TOptimalniOtacky Optimalni = DejOptimalniOtacky(Typy, ANastavovat);
    if (Optimalni.Jmenovite > 0) {
        MotorJmenoviteOtacky = Optimalni.Jmenovite;
        TPozadovaneParametryElementu Parametry = DejPozadovaneParametry();
        Parametry.PozadovanyVykon = 0; // the motor of the former speed is often not made for the new one
        UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true, &Parametry);
        // The type may be another one now, so frequency and step are sought anew. Leaving
        // JmenoviteOtacky out of the request keeps this search from going over the nominal speeds
        // again.
        Optimalni = DejOptimalniOtacky(Typy, {.Vykon = ANastavovat.Vykon});
    }

    // Without a speed no motor would be strong enough.
    const auto UpravOtacky = [&] {
        // A speed that need not be set is left alone as long as the present type can run at it;
        // otherwise the optimal one replaces it. Optimalni is captured by reference, so each call
        // uses its latest value.
        const bool MaOtacky = TTypVentilatoru(DataElementu, TypID).DejOtacky(Otacky) > 0;
        if (ANastavovat.Otacky || !MaOtacky)
            NastavOtacky(Optimalni.Otacky, Optimalni.Stupen);
        else
            SpoctiPracovniBod();
    };
    if (ANastavovat.Vykon && JeMotorPodleVykonu()) {
        // Must come before DejOptimalniVykon, which tests the flow of each type at Otacky.
        UpravOtacky();
        OptimalniVykon = DejOptimalniVykon(Typy);
        if (OptimalniVykon > 0 && OptimalniVykon != MotorVykon)
            NastavVykon(OptimalniVykon);
        // The new motor may have brought another type, so the speed is sought once more, now for
        // the type really chosen instead of the strongest.
        Optimalni = DejOptimalniOtacky(Typy, {});
    }
    // The optimum is recorded even when the user's own speed stays in force.
    OptimalniOtacky = Optimalni.Otacky;
    OptimalniOtackyStupen = Optimalni.Stupen;
    UpravOtacky();
}

void TKomoraVentilator::NastavOtacky(double AOtacky, int AOtackyStupen)
{
    // Speed and step are stored first, because the working point calculated at the end reads
    // Otacky.
    Otacky = AOtacky;
    OtackyStupen = AOtackyStupen;
    NastavParametry();
    SpoctiPracovniBod();
}

void TKomoraVentilator::NastavVykon(double AVykon)
{
    // The power has to be in place before UrciTyp looks for the type that goes with it.
    MotorVykon = AVykon;
    UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
    SpoctiPracovniBod();
}

// --- Working point

TPracovniBodVentilator *TKomoraVentilator::DejPracovniBodVentilator(bool ALetni) const
{
    // The object stays owned by the chamber; the caller gets only a view of it.
    return ALetni ? LetniProvozHluk.get() : ZimniProvozHluk.get();
}

// Winter comes first, and the searches rely on that when they take front(). Without a unit the
// list is empty, so loops over it do nothing and never touch a missing unit.
std::vector<TProvozVentilatoru> TKomoraVentilator::DejProvozy() const
{
    const TJednotka *Jednotka = DejJednotku();
    if (!Jednotka)
        return {};
    return {{*Jednotka->DejPracovniBod(Privod, /*ALetni=*/false), *ZimniProvoz, *ZimniProvozHluk},
            {*Jednotka->DejPracovniBod(Privod, /*ALetni=*/true), *LetniProvoz, *LetniProvozHluk}};
}

void TKomoraVentilator::SpoctiPracovniBod()
{
    // The entries hold references: whatever is written through them lands in the unit and the
    // chamber, although the list itself is const.
    const std::vector<TProvozVentilatoru> Provozy = DejProvozy();
    if (JeVentilatorZA()) {
        SpoctiProvozyZA(Provozy);
    } else {
        MaximalniOtacky = 0;
        for (const auto &[Jednotka, Komora, Ventilator] : Provozy) {
            // The flow is capped by what the fan can move and given to unit and chamber alike:
            // with 5000 m³/h required and 4000 possible, both get 4000.
            Komora.PrutokVzduchu = Jednotka.PrutokVzduchu =
                std::min(MaximalniMoznyPrutok, Jednotka.PozadovanyPrutokVzduchu);
            // Assigns only the base part, so the calculated values start afresh while the other
            // members of the working point stay.
            Ventilator.TPracovniBodVentilatorHodnoty::operator=({});
        }
    }
    // For library fans the source sound must already be written, which is why this follows
    // SpoctiProvozyZA.
    for (const TProvozVentilatoru &Provoz : Provozy)
        SpoctiAkustickeVykony(Provoz);
    TVentilatorJednotky::SpoctiPracovniBod();
    if (JeVentilatorZA())
        return;
    // Comes after the base calculation, because it reads the pressure in Komora.TlakovaZtrata.
    // Library fans have left by now; their figures come with the library's answer.
    for (const auto &[Jednotka, Komora, Ventilator] : Provozy) {
        const TVykonVentilatoru V =
            TTypVentilatoru(DataElementu, TypID)
                .SpoctiVykon(
                    {.Frekvence = Otacky, .Prutok = Komora.PrutokVzduchu, .Tlak = Komora.TlakovaZtrata},
                    MotorVykon);
        // Kept in percent here: 0.62 becomes 62.
        Ventilator.Ucinnost = 100 * V.Ucinnost;
        Ventilator.SkutecnyVykon = V.Vykon;
        Ventilator.SkutecnyPrikon = V.Prikon;
    }
}

void TKomoraVentilator::SpoctiTlakovouZtratu()
{
    if (JeVentilatorZA()) // the library has told it
        return;
    const std::vector<double> Frekvence = DejMozneFrekvenceVentilatoru();
    // Two curves are kept, one at the present speed and one at the last frequency of the type.
    // Only the first gives the working point.
    VytvorFunkciTlakuVentilatoru(*FunkceTlakuVentilatoru, TypID, Otacky);
    VytvorFunkciTlakuVentilatoru(*FunkceTlakuVentilatoruMaxOtacky, TypID,
                                 Frekvence.empty() ? 0 : Frekvence.back());
    // For a fan the "loss" is the pressure it delivers, read from its curve at the flow of each
    // season. The flow must therefore be set beforehand, as SpoctiPracovniBod does.
    for (TPracovniBod *Provoz : {ZimniProvoz.get(), LetniProvoz.get()})
        Provoz->TlakovaZtrata = FunkceTlakuVentilatoru->DejY(Provoz->PrutokVzduchu);
}

void TKomoraVentilator::VytvorFunkciTlakuVentilatoru(TKrivka &OFunkce, const QString &ATypID,
                                                     double AOtacky) const
{
    TTypVentilatoru(DejJednotku() ? DataElementu : nullptr, ATypID).VytvorFunkciTlaku(OFunkce, AOtacky);
}

std::unique_ptr<TPracovniBodJednotka> TKomoraVentilator::DejBodVetve() const
{
    const TJednotka *Jednotka = DejJednotku();
    if (!Jednotka)
        return nullptr;
    // Works on a copy that belongs to the caller, so the unit's winter point stays as it was while
    // the flow and pressure of this fan are put in.
    auto Bod = CreateCopy(Jednotka->DejPracovniBod(Privod, /*ALetni=*/false), nullptr);
    Bod->PrutokVzduchu = ZimniProvoz->PrutokVzduchu;
    Bod->TlakVentilatoru = ZimniProvoz->TlakovaZtrata;
    // A fan that is too weak has less air against it, and less resistance.
    Bod->TlakovaZtrataZarizeni = Bod->TlakovaZtrataPriPozadovanemPrutoku;
    Bod->SpoctiTlakovouZtratu();
    // Scales the resistance by the ratio of the loss at the real flow to that at the required one.
    // The test avoids a division by zero when nothing resists.
    if (Bod->TlakovaZtrataPriPozadovanemPrutoku > 0)
        Bod->TlakovaZtrataZarizeni *= Bod->TlakovaZtrata / Bod->TlakovaZtrataPriPozadovanemPrutoku;
    Bod->DopoctiTlak();
    return Bod;
}

// Files had the efficiency at the pressure of another moment.
void TKomoraVentilator::SpoctiUcinnost_V581()
{
    // Unlike SpoctiPracovniBod, this takes the pressure stored with the unit, not the one on the
    // present curve.
    for (const auto &[Jednotka, Komora, Ventilator] : DejProvozy()) {
        const TVykonVentilatoru V =
            TTypVentilatoru(DataElementu, TypID)
                .SpoctiVykon(
                    {.Frekvence = Otacky, .Prutok = Komora.PrutokVzduchu, .Tlak = Jednotka.TlakVentilatoru},
                    MotorVykon);
        Ventilator.Ucinnost = V.Ucinnost; // a fraction, as in all these files
        Ventilator.SkutecnyVykon = V.Vykon;
        Ventilator.SkutecnyPrikon = V.Prikon;
    }
}

// --- Fans of the maker ZA

TDotazVentilatoruZA TKomoraVentilator::DejDotazVentilatoruZA() const
{
    // The method is const, yet it has the unit recalculate its total loss, so calling it changes
    // the unit. An empty query, with no article number, tells DejVentilatorZA that there is
    // nothing to ask.
    TJednotka *Jednotka = DejJednotku();
    if (!Jednotka || !DataElementu || !JeVentilatorZA())
        return {};
    // Asked with the loss at the flow that it reaches, a fan that is too weak would suit the next time.
    Jednotka->SpoctiCelkovouTlakovouZtratu();
    const TUkol Ukol = DejUkol(*Jednotka->DejPracovniBod(Privod, /*ALetni=*/false));
    const auto Korekce = [this](const char *ASloupec) {
        return DataElementu->GetValueFloat(TypID, ASloupec);
    };
    // Only the winter task is asked. The size is the inner cross-section of the unit, adjusted by
    // corrections from the type's row.
    return {.Clanek = DataElementu->GetValue(TypID, "DLL_ART_NO"),
            .Prutok = Ukol.Prutok,
            .Tlak = Ukol.Tlak,
            .Sirka = Jednotka->VnitrniPrurezovaSirka + Korekce("DLL_KOREKCE_SIRKA"),
            .Vyska = Jednotka->VnitrniPrurezovaVyska + Korekce("DLL_KOREKCE_VYSKA")};
}

// What is required of the fan. The library is asked in whole numbers, so half a pascal is no other task.
TPosledniVypocet::TZadani TKomoraVentilator::DejZadaniZA() const
{
    const TJednotka *Jednotka = DejJednotku();
    const TUkol Ukol = Jednotka ? DejUkol(*Jednotka->DejPracovniBod(Privod, /*ALetni=*/false)) : TUkol();
    // This is the key under which answers are stored and found, so both must build it here. 5000
    // m³/h and 500 Pa are entered as 500 and 50.
    return {{DataElementu ? DataElementu->GetValue(TypID, "DLL_ART_NO") : QString()},
            {Ukol.Prutok / 10, Ukol.Tlak / 10}};
}

// All that the working points need
static void Vysledky(auto &S, auto &V)
{
    // The same function serves the writer and the reader, so both keep one order of fields.
    // Changing it would misread bytes already stored.
    S.Fields(V.MaximalniPrutok, V.CelkovyTlak, V.Frekvence, V.Otacky, V.MaximalniOtacky, V.Prikon,
             V.UcinnostVentilatoru);
    S.Fields(V.AkustickyVykonVytlak, V.AkustickyVykonSani, V.AkustickyVykonOkoli);
}

void TKomoraVentilator::ZapamatujVypocet(const TVentilatorZA &AVentilator)
{
    // Written as a negation so that NaN is refused as well as zero and negative values.
    if (!(AVentilator.MaximalniPrutok > 0))
        return;
    TWriter W;
    Vysledky(W, AVentilator);
    PosledniVypocet.Zapamatuj(DejZadaniZA(), W.Bytes());
}

void TKomoraVentilator::ZapamatujUlozeny()
{
    const TPracovniBodVentilator &Bod = *ZimniProvozHluk;
    // Rebuilds a library answer from the chamber's stored results, the reverse of SpoctiProvozyZA.
    // That is why Frekvence comes from OptimalniOtacky, where that method puts it.
    if (JeVentilatorZA())
        ZapamatujVypocet({.MaximalniPrutok = ZimniProvoz->PrutokVzduchu, // in summer it may need less
                          .MaximalniOtacky = MaximalniOtacky,
                          .CelkovyTlak = ZimniProvoz->TlakovaZtrata,
                          .Frekvence = OptimalniOtacky,
                          .Prikon = Bod.SkutecnyPrikon,
                          .Otacky = Otacky,
                          .UcinnostVentilatoru = Bod.Ucinnost,
                          .AkustickyVykonVytlak = Bod.AkustickyVykonVytlak_VentilatorZdroj,
                          .AkustickyVykonSani = Bod.AkustickyVykonSani_VentilatorZdroj,
                          .AkustickyVykonOkoli = Bod.AkustickyVykonOkoli_VentilatorZdroj});
}

// Moderate air against a moderate loss, which every fan of that size carries
static bool ZnaVentilatorZA(TDotazVentilatoruZA ADotaz)
{
    constexpr double Rychlost = 2; // m/s
    // Sizes are in mm, hence the 1e6: an opening of 1000 × 1000 mm at 2 m/s gives 7200 m³/h.
    // ADotaz is passed by value, so the caller's query keeps its own flow and pressure.
    ADotaz.Prutok = 3600 * Rychlost * ADotaz.Sirka * ADotaz.Vyska / 1e6;
    ADotaz.Tlak = 100;
    return VyberVentilatorZA(ADotaz).has_value();
}

static bool JeCely(const TVentilatorZA &V)
{
    const auto JeCislo = [](double A) { return std::isfinite(A); };
    // NaN fails the comparisons with zero too. The sound to the surroundings is not tested, so an
    // answer lacking it still counts as complete.
    return V.CelkovyTlak > 0 && V.Otacky > 0 && V.Prikon > 0 && JeCislo(V.UcinnostVentilatoru) &&
           std::ranges::all_of(V.AkustickyVykonVytlak, JeCislo) &&
           std::ranges::all_of(V.AkustickyVykonSani, JeCislo);
}

// The last one while the library is silent or no longer knows it, but only for the same air.
std::optional<TVentilatorZA> TKomoraVentilator::DejVentilatorZA()
{
    // The query comes first because building it refreshes the unit's losses, from whose winter
    // point the key is then made.
    const TDotazVentilatoruZA Dotaz = DejDotazVentilatoruZA();
    const TPosledniVypocet::TZadani Zadani = DejZadaniZA();
    std::optional<TVentilatorZA> Ventilator = VyberVentilatorZA(Dotaz);
    // An answer counts if it is complete. No answer counts as a result only if there was no
    // article to ask for or the refusal is held valid; the probe with moderate air helps to tell a
    // refusal from a library that fails.
    JeSpocteno = Ventilator
                     ? JeCely(*Ventilator)
                     : Dotaz.Clanek.isEmpty() ||
                           PosledniVypocet.PlatiOdmitnuti(Zadani, [&] { return ZnaVentilatorZA(Dotaz); });
    if (JeSpocteno) {
        if (Ventilator)
            ZapamatujVypocet(*Ventilator);
        return Ventilator;
    }
    // From here on JeSpocteno stays false, even if a remembered answer is returned, so the two
    // cases can be told apart.
    DejSpolehlivostFANselect().ZapisNespocteny(DejTypNazev());
    const QByteArray *Posledni = PosledniVypocet.Najdi(Zadani);
    if (!Posledni)
        return {};
    TReader R(*Posledni);
    // emplace() discards an incomplete answer before the remembered values are read in, so the two
    // never mix.
    Vysledky(R, Ventilator.emplace());
    return Ventilator;
}

void TKomoraVentilator::SpoctiProvozyZA(const std::vector<TProvozVentilatoru> &AProvozy)
{
    const std::optional<TVentilatorZA> Nalezeny = DejVentilatorZA();
    const double UcinnostMotoru = DataElementu ? DataElementu->GetValueFloat(TypID, "NYMO") : 0;
    // Both seasons receive the same answer, which was asked for winter.
    for (const TProvozVentilatoru &Provoz : AProvozy) {
        MaximalniMoznyPrutok = ZapisVentilatorZA(Nalezeny, UcinnostMotoru, Provoz);
        Provoz.Komora.TlakovaZtrata = Nalezeny ? Nalezeny->CelkovyTlak : 0;
    }
    // Holds the library's frequency, while Otacky holds its speed; ZapamatujUlozeny depends on
    // this split.
    OptimalniOtacky = Nalezeny ? Nalezeny->Frekvence : 0;
    // After a valid refusal the former speeds stay. They become 0 only when the calculation failed
    // and nothing was remembered.
    if (Nalezeny || !JeSpocteno) { // nobody knows them then; those of before were for other air
        Otacky = Nalezeny ? Nalezeny->Otacky : 0;
        MaximalniOtacky = Nalezeny ? Nalezeny->MaximalniOtacky : 0;
    }
}

// --- Sound

// A silent source is none: there is no fan, or SpoctiHluk finds its sound later.
static void OpravHluk(const THluk &AZdroj, const THluk &AKorekce, THluk &OHluk, double &OHladinaA)
{
    const bool JeTicho = AZdroj == THluk();
    // Without this case, subtracting a correction from an all-zero spectrum would produce figures
    // for a sound that does not exist.
    OHluk = JeTicho ? THluk() : RozdilHluku(AZdroj, AKorekce);
    OHladinaA = JeTicho ? 0 : DejHladinuA(OHluk);
}

// What is left of the fan's own sound where it is built in.
void TKomoraVentilator::SpoctiAkustickeVykony(const TProvozVentilatoru &AProvoz) const
{
    // Reads one correction per band from columns named by a prefix and the short band name.
    // Without data the spectrum stays as constructed.
    const auto Korekce = [this](const QString &AZacatek) {
        THluk Hluk;
        for (int I = 0; DataElementu && I < PocetPasem; ++I)
            Hluk[I] = DataElementu->GetValueFloat(TypID, AZacatek + NazvyPasemKratce[I]);
        return Hluk;
    };
    TPracovniBodVentilator &V = AProvoz.Ventilator;
    V.AkustickyVykonVytlak_Korekce = Korekce("KOV_");
    V.AkustickyVykonSani_Korekce = Korekce("KOS_");
    V.AkustickyVykonOkoli_Korekce = Korekce("KOO_");
    OpravHluk(V.AkustickyVykonVytlak_VentilatorZdroj, V.AkustickyVykonVytlak_Korekce, V.AkustickyVykonVytlak,
              V.AkustickyVykonVytlakLwA);
    OpravHluk(V.AkustickyVykonSani_VentilatorZdroj, V.AkustickyVykonSani_Korekce, V.AkustickyVykonSani,
              V.AkustickyVykonSaniLwA);
    OpravHluk(V.AkustickyVykonOkoli_VentilatorZdroj, V.AkustickyVykonOkoli_Korekce,
              V.AkustickyVykonOkoliVKomore, V.AkustickyVykonOkoliVKomoreLwA);
    // The sound to the surroundings goes through a chain: source, inside the chamber, outside
    // behind the panels, then pressure at the given distance. Each step needs the one before. The
    // unit is used unchecked, which holds because callers loop over DejProvozy, empty without a
    // unit.
    OpravHluk(V.AkustickyVykonOkoliVKomore, DejJednotku()->UtlumPanelu, V.AkustickyVykonOkoliVne,
              V.AkustickyVykonOkoliVneLwA);
    const bool JeTicho = V.AkustickyVykonOkoliVne == THluk();
    V.AkustickyTlakOkoli =
        JeTicho ? THluk()
                : DejHlukVeVzdalenosti(V.AkustickyVykonOkoliVne,
                                       {.Q = 1, .r = AProvoz.Jednotka.AkustickyTlakOkoliVzdalenost});
    V.AkustickyTlakOkoliLpA = JeTicho ? 0 : DejHladinuA(V.AkustickyTlakOkoli);
}

void TKomoraVentilator::SpoctiHluk()
{
    if (JeVentilatorZA())
        return;
    // Run this after SpoctiPracovniBod, which clears the fan's values and sets flow and pressure;
    // the results here replace the silence it leaves.
    const TTypVentilatoru Typ(DataElementu, TypID);
    for (const auto &[Jednotka, Komora, Ventilator] : DejProvozy()) {
        // The unit knows the pressure of one fan in each branch, which may be another.
        const TChodVentilatoru Chod = {
            .Frekvence = Otacky, .Prutok = Komora.PrutokVzduchu, .Tlak = ZimniProvoz->TlakovaZtrata};
        const THlukVentilatoru Vytlak = Typ.SpoctiVykonVytlak(Chod, Jednotka.PasmoHluku);
        const THlukVentilatoru Sani = Typ.SpoctiVykonSani(Chod, Jednotka.PasmoHluku);
        const THlukVentilatoru Okoli =
            Typ.SpoctiTlakOkoli(Chod, Jednotka.PasmoHluku, Jednotka.AkustickyTlakOkoliVzdalenost);
        TPracovniBodVentilator &V = Ventilator;
        // Source and built-in sound get the same values here: the catalogue corrections are not
        // subtracted for these fans.
        V.AkustickyVykonVytlak = V.AkustickyVykonVytlak_VentilatorZdroj = Vytlak.Hluk;
        V.AkustickyVykonVytlakLwA = V.AkustickyVykonVytlak_VentilatorZdrojLwA = Vytlak.HladinaA;
        V.AkustickyVykonSani = V.AkustickyVykonSani_VentilatorZdroj = Sani.Hluk;
        V.AkustickyVykonSaniLwA = V.AkustickyVykonSani_VentilatorZdrojLwA = Sani.HladinaA;
        V.AkustickyTlakOkoli = Okoli.Hluk;
        V.AkustickyTlakOkoliLpA = Okoli.HladinaA;
    }
}
