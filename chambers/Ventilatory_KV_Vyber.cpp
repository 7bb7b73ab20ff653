/*
 * Chooses the speed and type of a radial fan by trying out candidates against the flow and
 * pressure required at its winter point. Speeds are judged by the pressure curve, types by their
 * greatest flow after each has been run in a copy of the fan. UrciTyp collects the candidates,
 * takes over the best and ends in DokonciZmenuTypu, which renews the best speed and the
 * accessories. A synchronous speed belongs to a type, so changing it leads through UrciTyp as
 * well. A frequency goes together with its place, counted from 1, and the two have to be set as a
 * pair.
 */
#include "Cursor.h"
#include "Datafile.h"
#include "qrv_Arrays.h"
#include "Rady.h"
#include "Ventilatory_KV.h"
#include "VentilatoryVypocty.h"

// The speeds and types among which a radial fan is chosen.

// What reaches the aim with the least excess is best, or else what comes nearest to it.
static bool JeLepsiRozdil(double ARozdil, double ANejlepsi)
{
    // A best of -20 gives way to -10, and that to 5; 5 then gives way to 3, but not to 8 or -1.
    // Among equals the earlier one stays.
    return ARozdil >= 0 ? ANejlepsi < 0 || ARozdil < ANejlepsi : ARozdil > ANejlepsi;
}

// --- Speeds

std::vector<double> TVentilatorKV::DejMozneFrekvenceVentilatoru(const QString &ATypID) const
{
    return TTypVentilatoru(DataElementu, ATypID.isEmpty() ? TypID : ATypID).DejFrekvence();
}

// The first type of each synchronous speed that the fan may have with whatever motor.
QStringList TVentilatorKV::DejTypySynchronnichOtacek() const
{
    TPozadovaneParametryElementu Parametry = DejPozadovaneParametry();
    // With these two left in, the list would be narrowed to the motor that the fan has now.
    Parametry.PozadovaneOtacky = Parametry.PozadovanyVykon = -1;
    QStringList Typy;
    std::vector<double> Zname;
    for (const QString &ID : DejSeznamTypu(Parametry))
        if (const double Synchronni = DataElementu->GetValueFloat(ID, "OT_50_HZ");
            !ArrayContains(Zname, Synchronni)) {
            Zname.push_back(Synchronni);
            Typy += ID;
        }
    return Typy;
}

std::vector<double> TVentilatorKV::DejMozneSynchronniOtackyVentilatoru() const
{
    std::vector<double> Otacky;
    for (const QString &ID : DejTypySynchronnichOtacek())
        Otacky.push_back(DataElementu->GetValueFloat(ID, "OT_50_HZ"));
    return Otacky;
}

// Compares exactly, so the speed should come from the list itself: among 30, 40 and 50, 40 gives 2
// and 45 gives 0.
int TVentilatorKV::DejStupenOtacek(double AOtacky) const
{
    const std::vector<double> Frekvence = DejMozneFrekvenceVentilatoru();
    const auto Stupen = std::find(Frekvence.begin(), Frekvence.end(), AOtacky);
    return Stupen == Frekvence.end() ? 0 : int(Stupen - Frekvence.begin()) + 1;
}

void TVentilatorKV::NastavOtacky(double AOtacky, int AOtackyStupen)
{
    Otacky = AOtacky;
    OtackyStupen = AOtackyStupen;
    SpoctiPracovniBod();
}

TVentilatorKV::TOptimalniOtacky TVentilatorKV::DejOptimalniOtacky() const
{
    if (TypID.isEmpty())
        return {};
    // The second way leaves Synchronni at 0, by which UrciOptimalniOtacky knows that the type is
    // to stay.
    return Rada == _radaKVS_PR && NastavovatOptimalniJmenoviteOtacky->JeZvoleno()
               ? DejOptimalniSynchronniOtacky()
               : DejOptimalniFrekvenci();
}

// The lowest speed of the present type that does the job, or else its highest.
TVentilatorKV::TOptimalniOtacky TVentilatorKV::DejOptimalniFrekvenci() const
{
    const TPracovniBodJednotka &Bod = DejZimniBod();
    const std::vector<double> Frekvence = DejMozneFrekvenceVentilatoru();
    const auto Funkce = Create<TKrivka>();
    TOptimalniOtacky Nejvyssi;
    for (const double F : Frekvence) {
        // Set before the test, so that after the loop it holds the first speed that is enough or
        // else the last one. This needs frequencies in rising order: of 30, 40 and 50, it gives 40
        // with place 2 if 40 is enough, and 50 with place 3 if none is.
        Nejvyssi = {F, Nejvyssi.Stupen + 1};
        VytvorFunkciTlakuVentilatoru(*Funkce, F);
        // The flow is tested first, so the pressure is read only where the curve reaches that far.
        // A pressure just equal to the required one is not enough here.
        if (Funkce->GetMaximumX() >= Bod.PozadovanyPrutokVzduchu &&
            Funkce->DejY(Bod.PozadovanyPrutokVzduchu, {.Nahore = true}) > Bod.PozadovanyExterniTlak)
            break;
    }
    return Nejvyssi;
}

// Of all synchronous speeds and frequencies that carry the flow, those that reach the pressure with the least
// excess, or else come nearest to it.
TVentilatorKV::TOptimalniOtacky TVentilatorKV::DejOptimalniSynchronniOtacky() const
{
    const TPracovniBodJednotka &Bod = DejZimniBod();
    const std::vector<double> Frekvence = DejMozneFrekvenceVentilatoru();
    const auto Funkce = Create<TKrivka>();
    TOptimalniOtacky Nejlepsi;
    // Lower than any real difference, so the first candidate that carries the flow is taken even
    // if it falls short in pressure.
    double NejlepsiRozdil = -INFINITY;
    double Synchronni = 0;
    for (const QString &ID : DejTypySynchronnichOtacek()) {
        Synchronni = DataElementu->GetValueFloat(ID, "OT_50_HZ");
        for (std::size_t I = 0; I < Frekvence.size(); ++I) {
            VytvorFunkciTlakuVentilatoru(*Funkce, Frekvence[I], ID);
            if (Funkce->GetMaximumX() < Bod.PozadovanyPrutokVzduchu)
                continue;
            // With 300 Pa required, 280 gives -20, 340 gives 40 and 310 gives 10, which wins.
            const double Rozdil =
                Funkce->DejY(Bod.PozadovanyPrutokVzduchu, {.Nahore = true}) - Bod.PozadovanyExterniTlak;
            if (!JeLepsiRozdil(Rozdil, NejlepsiRozdil))
                continue;
            NejlepsiRozdil = Rozdil;
            Nejlepsi = {Frekvence[I], int(I) + 1, Synchronni};
        }
    }
    // Nothing carries the flow: the last frequency is taken with the last synchronous speed tried.
    // That speed is 0 when there was no type to try, and the caller then keeps the type.
    if (Nejlepsi.Otacky == 0 && !Frekvence.empty())
        return {Frekvence.back(), int(Frekvence.size()), Synchronni};
    return Nejlepsi;
}

void TVentilatorKV::UrciOptimalniOtacky()
{
    const TOptimalniOtacky Optimalni = DejOptimalniOtacky();
    const bool Synchronni = Optimalni.Synchronni > 0;
    // The type has to change first, because UrciTyp sets a speed and a best speed of its own. The
    // lines below then put those found here in their place.
    if (Synchronni && Optimalni.Synchronni != MotorJmenoviteOtacky)
        NastavSynchronniOtacky(Optimalni.Synchronni);
    OptimalniOtacky = Optimalni.Otacky;
    OptimalniOtackyStupen = Optimalni.Stupen;
    // Both branches reckon the working points, so a changed flow takes effect even when the speed
    // stays.
    if (Synchronni || NastavovatOptimalniOtacky)
        NastavOtacky(OptimalniOtacky, OptimalniOtackyStupen);
    else
        SpoctiPracovniBod();
}

void TVentilatorKV::ZmenPrutokVzduchu()
{
    const QString Puvodni = TypID;
    PrepniNaDruhZarizeni(
        DruhZarizeni); // a fan for exhaust air from an older file worked with the supply point
    UrciOptimalniOtacky();
    if (TypID != Puvodni)
        SpoctiCenu();
}

void TVentilatorKV::NastavSynchronniOtacky(double AOtacky)
{
    // Both fields have to be set before UrciTyp, which without parameters goes by the fan's own
    // ones.
    MotorJmenoviteOtacky = AOtacky;
    MotorVykon = 0; // the motor of the former speed is often not made for the new one
    UrciTyp();
}

// --- Types

TMozneVentilatory
TVentilatorKV::DejMozneVentilatory(const TPozadovaneParametryElementu &APozadovaneParametry) const
{
    TMozneVentilatory Mozne;
    const auto V = CreateCopy(this, Owner); // tries out one type after the other
    for (const QString &ID : DejSeznamTypu(APozadovaneParametry)) {
        // The speed is still that of the type before, so the working point waits for NastavOtacky
        // below.
        V->NastavTyp(ID, /*ASpocitatPracovniBod=*/false);
        const std::vector<double> Frekvence = V->DejMozneFrekvenceVentilatoru();
        TOptimalniOtacky Chod;
        // Asks for the frequency alone, as DejOptimalniOtacky might go through other types, while
        // here one given type is tried.
        if (NastavovatOptimalniOtacky)
            Chod = V->DejOptimalniFrekvenci();
        else if (!Frekvence.empty())
            Chod = {Frekvence.back(), int(Frekvence.size())};
        // A type without frequencies gets speed 0 and place 0, and is still listed.
        V->NastavOtacky(Chod.Otacky, Chod.Stupen);
        const TPracovniBodJednotka &Bod = V->DejZimniBod();
        Mozne.push_back({.TypID = ID,
                         .Typ = V->Typ,
                         .Otacky = Chod.Otacky,
                         .OtackyStupen = Chod.Stupen,
                         .NejvetsiPrutok = V->FunkceTlakuVentilatoruMaxOtacky->GetMaximumX(),
                         .Prutok = Bod.PrutokVzduchu,
                         .Tlak = Bod.TlakVentilatoru,
                         .MotorVykon = V->MotorVykon,
                         .SkutecnyVykon = V->ZimniProvozVentilator->SkutecnyVykon,
                         .AkustickyTlakOkoliLpA = Bod.AkustickyTlakOkoliLpA,
                         .AkustickyVykonVytlakLwA = V->ZimniProvozVentilator->AkustickyVykonVytlakLwA,
                         .MotorKryti = V->MotorKryti});
    }
    return Mozne;
}

TMozneVentilatory TVentilatorKV::VytvorSeznamTypuProPozadavky() const
{
    // Starts from empty parameters and not from the fan's own, which leaves size, motor and speed
    // open.
    TPozadovaneParametryElementu Parametry;
    Parametry.PozadovanyDruh = DejDruhID();
    Parametry.PozadovanaRada = DejRadaID();
    Parametry.PozadovanyPocetFazi = MotorPocetFazi > 0 ? MotorPocetFazi : 3;
    Parametry.PozadovanaStranaObsluhy = ProvedeniPrave ? "P" : "L";
    // A casing not chosen yet is 0, while the choices in VolbyPlasteKV start at 1.
    Parametry.PozadovaneProvedeniPlaste = std::max(ProvedeniPlaste, 1);
    Parametry.PozadovaneProstredi = ProvedeniProProstredi;
    Parametry.PozadovaneHorizontalniSani = SaniProvedeni;
    return DejMozneVentilatory(Parametry);
}

QString TVentilatorKV::UrciVhodneTypy(const TMozneVentilatory &AMozne, TMozneVentilatory *OVhodne,
                                      bool AVybratVzdy) const
{
    const double Prutok = DejZimniBod().PozadovanyPrutokVzduchu;
    const TMoznyVentilator *Nejlepsi = nullptr;
    for (const TMoznyVentilator &V : AMozne)
        if (!Nejlepsi || JeLepsiRozdil(V.NejvetsiPrutok - Prutok, Nejlepsi->NejvetsiPrutok - Prutok))
            Nejlepsi = &V;
    if (OVhodne) {
        OVhodne->clear();
        std::copy_if(AMozne.begin(), AMozne.end(), std::back_inserter(*OVhodne),
                     [Prutok](const TMoznyVentilator &V) {
                         // For 1000 m³/h this keeps greatest flows from about 909 to 2000, so a
                         // type may fall slightly short.
                         return Prutok >= 0.5 * V.NejvetsiPrutok && Prutok <= 1.1 * V.NejvetsiPrutok;
                     });
        if (OVhodne->empty() && AVybratVzdy && Nejlepsi)
            OVhodne->push_back(*Nejlepsi);
    }
    // Does not depend on OVhodne: the best one is returned even when it lies outside that range.
    return Nejlepsi ? Nejlepsi->TypID : QString();
}

void TVentilatorKV::UrciTyp(const TPozadovaneParametryElementu *APozadovaneParametry)
{
    const THourglass Hourglass;
    PrevezmiNejlepsi(
        DejMozneVentilatory(APozadovaneParametry ? *APozadovaneParametry : DejPozadovaneParametry()));
}

void TVentilatorKV::PrevezmiNejlepsi(const TMozneVentilatory &AMozne)
{
    const QString Nejlepsi = UrciVhodneTypy(AMozne, nullptr, /*AVybratVzdy=*/true);
    for (const TMoznyVentilator &V : AMozne)
        if (V.TypID == Nejlepsi)
            return PrevezmiTyp(V);
    // Reached when there are no candidates. The accessories have to follow this change too.
    NastavTyp({});
    DokonciZmenuTypu();
}

void TVentilatorKV::PrevezmiTyp(const TMoznyVentilator &AVentilator)
{
    // Type before speed, as NastavOtacky reckons the working point with the type that is set by
    // then.
    NastavTyp(AVentilator.TypID, /*ASpocitatPracovniBod=*/false);
    NastavOtacky(AVentilator.Otacky, AVentilator.OtackyStupen);
    DokonciZmenuTypu();
}

void TVentilatorKV::DokonciZmenuTypu()
{
    // Records the best speed without setting it. UrciOptimalniOtacky must not be called from here,
    // since it may choose a type through UrciTyp and so come back to this method.
    const TOptimalniOtacky Optimalni = DejOptimalniOtacky();
    OptimalniOtacky = Optimalni.Otacky;
    OptimalniOtackyStupen = Optimalni.Stupen;
    UrciTypyPrislusenstvi();
}
