/*
 * Works out the state of moist air that is heated, cooled or mixed. The free functions convert
 * between temperature, humidity and enthalpy with one enthalpy formula, its inverses and a
 * saturation curve taken from DejVzduchotechniku(). THX_Diagram keeps an inlet built with them;
 * its heating and cooling methods find an outlet temperature and enthalpy and pass both to
 * ZapisVystup, which stores outlet, power and condensate together. The air flow, the medium's
 * temperature and the inlet must be set before such a call, as results do not follow later
 * changes.
 */
#include "HX_Diagram.h"

#include "_Vzduchotechnika.h"
#include "qrv_MathUtils.h"

static constexpr double HustotaVzduchu = 1.239; // kg/m³, wherever a flow becomes a mass

// Specific heats of air and of vapour, kJ/(kg K), and the heat of evaporation, kJ/kg
static constexpr double TeploVzduchu = 1.01;
static constexpr double TeploPary = 1.84;
static constexpr double TeploVyparovani = 2500;

// --- Quantities from each other

TEntalpie EntalpieZAbsolutniVlhkosti(TAbsolutniVlhkost x, double t)
{
    // Heat of the dry air plus that of its vapour: 20 °C and 0.01 kg/kg give 20.2 + 25.37 = 45.57
    // kJ/kg.
    return TEntalpie(TeploVzduchu * t + (TeploVyparovani + TeploPary * t) * x.Hodnota);
}

TAbsolutniVlhkost AbsolutniVlhkostZEntalpie(TEntalpie h, double t)
{
    const double x = (h.Hodnota - TeploVzduchu * t) / (TeploPary * t + TeploVyparovani);
    // An enthalpy below that of dry air at t would need negative water, so it counts as dry.
    return TAbsolutniVlhkost(x < 0 ? 0 : x);
}

double TeplotaZEntalpie(TAbsolutniVlhkost x, TEntalpie h)
{
    return (h.Hodnota - TeploVyparovani * x.Hodnota) / (TeploPary * x.Hodnota + TeploVzduchu);
}

TAbsolutniVlhkost AbsolutniVlhkostZRelativni(const TStavVzduchu &AStav)
{
    // Relative humidity is taken here as a share of the saturated water content, not of vapour
    // pressures: 50 % of 0.015 kg/kg is 0.0075.
    const double x = AbsolutniVlhkostNaMezniKrivce(AStav.Teplota).Hodnota;
    return TAbsolutniVlhkost(std::max(x * AStav.RelativniVlhkost.Hodnota / 100, 0.0));
}

TRelativniVlhkost RelativniVlhkostZAbsolutni(double t, TAbsolutniVlhkost x)
{
    const double Nasycena = AbsolutniVlhkostNaMezniKrivce(t).Hodnota;
    // Where saturated air holds no water the answer is 0, which avoids the division. The upper
    // limit hides oversaturation, so that has to be tested on the absolute humidity.
    return TRelativniVlhkost(Nasycena > 0 ? ClampReal(100 * x.Hodnota / Nasycena, 0, 100) : 0);
}

TEntalpie EntalpieNaMezniKrivce(double t)
{
    return TEntalpie(DejVzduchotechniku().EntalpieMezniKrivka.DejY(t));
}

std::optional<double> TeplotaNaMezniKrivce(TEntalpie h)
{
    const Tqrv_ArrayOfReal Teploty = DejVzduchotechniku().EntalpieMezniKrivka.Krivka->NajdiX(h.Hodnota, {});
    return Teploty.empty() ? std::nullopt : std::optional(Teploty.front());
}

TAbsolutniVlhkost AbsolutniVlhkostNaMezniKrivce(double t)
{
    // The curve is stored as enthalpy, so the water content is derived from it; where it runs
    // below dry air this gives 0.
    return AbsolutniVlhkostZEntalpie(EntalpieNaMezniKrivce(t), t);
}

double HustotaVody(double t)
{
    return 1000 - (t - 4) * 0.097 + (t / 2 - 4) * 0.036;
}

// --- Air that changes its state

TRelativniVlhkost RelativniVlhkostPoOhrevu(const TStavVzduchu &AVstup, double AVystupniTeplota)
{
    if (AVstup.Teplota >= AVystupniTeplota)
        return AVstup.RelativniVlhkost;
    return RelativniVlhkostZAbsolutni(AVystupniTeplota, AbsolutniVlhkostZRelativni(AVstup));
}

TRelativniVlhkost RelativniVlhkostPoChlazeni(const TChlazeniKPovrchu &AChlazeni)
{
    const auto &[Vstup, Povrch, VystupniTeplota] = AChlazeni;
    if (Vstup.Teplota <= Povrch.Teplota)
        return Vstup.RelativniVlhkost;
    const double x1 = AbsolutniVlhkostZRelativni(Vstup).Hodnota;
    const double x2 = AbsolutniVlhkostZRelativni(Povrch).Hodnota;
    // How far the air has come towards the surface: from 30 °C to 20 °C with the surface at 10 °C
    // is 0.5, so half of the difference in water is gone.
    const double Podil = (Vstup.Teplota - VystupniTeplota) / (Vstup.Teplota - Povrch.Teplota);
    return RelativniVlhkostZAbsolutni(VystupniTeplota, TAbsolutniVlhkost(x1 - (x1 - x2) * Podil));
}

TAbsolutniVlhkost SnizeniAbsolutniVlhkosti(const TZmenaStavu &AZmena)
{
    if (AZmena.Vstup.Teplota < AZmena.Vystup.Teplota)
        return {};
    const double Snizeni =
        AbsolutniVlhkostZRelativni(AZmena.Vstup).Hodnota - AbsolutniVlhkostZRelativni(AZmena.Vystup).Hodnota;
    return TAbsolutniVlhkost(std::max(Snizeni, 0.0));
}

// l/h
static double Kondenzat(double APrutokVzduchu, double ASnizeniVlhkosti, double ATeplotaVody)
{
    const double Hustota = HustotaVody(ATeplotaVody);
    // kg/kg times m³/h times kg/m³ is kg of water per hour, and the density turns it into litres:
    // 0.002 at 1000 m³/h is 2.478 kg/h, about 2.48 l/h.
    return Hustota > 0 ? ASnizeniVlhkosti * APrutokVzduchu * HustotaVzduchu * 1000 / Hustota : 0;
}

double MnozstviKondenzatu(double APrutokVzduchu, const TZmenaStavu &AZmena)
{
    // The water is taken at the mean air temperature, whereas ZapisVystup uses the outlet's, so
    // the two results can differ slightly.
    return Kondenzat(APrutokVzduchu, SnizeniAbsolutniVlhkosti(AZmena).Hodnota,
                     (AZmena.Vstup.Teplota + AZmena.Vystup.Teplota) / 2);
}

std::optional<TStavVzduchu> SmesejProudyVzduchu(const TProudVzduchu &A1, const TProudVzduchu &A2)
{
    const auto JePlatny = [](const TProudVzduchu &A) {
        return A.Prutok >= 0 && IsInRangeReal(A.Stav.RelativniVlhkost.Hodnota, 0, 100);
    };
    const double Prutok = A1.Prutok + A2.Prutok;
    if (!JePlatny(A1) || !JePlatny(A2) || Prutok <= 0)
        return {};

    // Temperature and absolute humidity mix in proportion to the flows, relative humidity does
    // not. 100 m³/h at 0 °C with 300 m³/h at 20 °C give 20 * 300 / 400 = 15 °C.
    const auto Smisene = [&](double a, double b) { return a + (b - a) * (A2.Prutok / Prutok); };
    double t = Smisene(A1.Stav.Teplota, A2.Stav.Teplota);
    TAbsolutniVlhkost x(
        Smisene(AbsolutniVlhkostZRelativni(A1.Stav).Hodnota, AbsolutniVlhkostZRelativni(A2.Stav).Hodnota));
    if (x > AbsolutniVlhkostNaMezniKrivce(t)) { // the fog's water gives its heat to the air
        // The enthalpy is held while the mixture moves to the saturated state that has it, which
        // is warmer and holds less water.
        const TEntalpie h = EntalpieZAbsolutniVlhkosti(x, t);
        const std::optional<double> Nasycena = TeplotaNaMezniKrivce(h);
        if (!Nasycena)
            return {};
        // Below -29 °C air holds no water, and the curve lies under that of dry air.
        t = std::min(*Nasycena, h.Hodnota / TeploVzduchu);
        x = AbsolutniVlhkostZEntalpie(h, t);
    }
    if (!std::isfinite(t))
        return {};
    return TStavVzduchu{t, RelativniVlhkostZAbsolutni(t, x)};
}

// --- Inlet

THX_Diagram::TBod THX_Diagram::BodZEntalpie(double t, TEntalpie h)
{
    const TAbsolutniVlhkost x = AbsolutniVlhkostZEntalpie(h, t);
    // The enthalpy is kept as given, even where the humidity had to be raised to 0.
    return {{t, RelativniVlhkostZAbsolutni(t, x)}, x, h};
}

void THX_Diagram::OmezVstupNasycenim()
{
    // Keeps the inlet on or below the saturation curve: the temperature stays and the surplus
    // water is dropped. The enthalpy must be renewed first, as the setters change only the other
    // quantities.
    FVstup.Entalpie = EntalpieZAbsolutniVlhkosti(FVstup.AbsolutniVlhkost, FVstup.Teplota);
    const TEntalpie Nasycena = EntalpieNaMezniKrivce(FVstup.Teplota);
    if (FVstup.Entalpie > Nasycena)
        FVstup = BodZEntalpie(FVstup.Teplota, Nasycena);
}

void THX_Diagram::SetVstup(const TStavVzduchu &AStav)
{
    // This order matters: the relative humidity is turned into water content at the temperature
    // stored just before.
    SetVstupniTeplota(AStav.Teplota);
    SetVstupniRelativniVlhkost(AStav.RelativniVlhkost);
}

void THX_Diagram::SetVstupniTeplota(double t)
{
    FVstup.Teplota = t;
    OmezVstupNasycenim();
}

void THX_Diagram::SetVstupniRelativniVlhkost(TRelativniVlhkost ARelativniVlhkost)
{
    FVstup.RelativniVlhkost = ARelativniVlhkost;
    FVstup.AbsolutniVlhkost = AbsolutniVlhkostZRelativni(FVstup);
    OmezVstupNasycenim();
}

void THX_Diagram::SetVstupniAbsolutniVlhkost(TAbsolutniVlhkost x)
{
    FVstup.AbsolutniVlhkost = x;
    FVstup.RelativniVlhkost = RelativniVlhkostZAbsolutni(FVstup.Teplota, x);
    OmezVstupNasycenim();
}

void THX_Diagram::SetVstupniEntalpie(TEntalpie h)
{
    // Air too cold to hold this enthalpy is warmed to its saturation temperature; otherwise, or
    // when the curve has no such point, the temperature stays.
    const double Nasycena = TeplotaNaMezniKrivce(h).value_or(FVstup.Teplota);
    FVstup = BodZEntalpie(std::max(FVstup.Teplota, Nasycena), h);
}

// --- Heating and cooling

// A result that is no finite number, as a division by zero leaves it, is refused whole.
bool THX_Diagram::ZapisVystup(double t, TEntalpie h)
{
    const TBod Vystup = BodZEntalpie(t, h);
    // Positive when the air gives off heat, negative when it is heated. 3600 m³/h is 1.239 kg/s,
    // so a drop of 10 kJ/kg makes 12.39 kW.
    const double Vykon = PrutokVzduchu * HustotaVzduchu / 3600 * (FVstup.Entalpie.Hodnota - h.Hodnota);
    const double Voda =
        Kondenzat(PrutokVzduchu, FVstup.AbsolutniVlhkost.Hodnota - Vystup.AbsolutniVlhkost.Hodnota, t);
    if (!std::isfinite(t) || !std::isfinite(Vykon) || !std::isfinite(Voda))
        return false;
    // Written only after the check, so a refusal leaves the previous results standing.
    FVystup = Vystup;
    FVykon = Vykon;
    FKondenzaceVody = Voda;
    return true;
}

// Air that is drier than the saturated air at the coil gives off no water.
TZpusobChlazeni THX_Diagram::UrciZpusob(TZpusobChlazeni AZpusob) const
{
    const bool JeSuchy = AbsolutniVlhkostNaMezniKrivce(StredniTeplotaMedia) > FVstup.AbsolutniVlhkost;
    return AZpusob == TZpusobChlazeni::PoPrimce && JeSuchy ? TZpusobChlazeni::BezKondenzace : AZpusob;
}

bool THX_Diagram::OhrejNaTeplotu(double AVystupniTeplota)
{
    return ZapisVystup(AVystupniTeplota,
                       EntalpieZAbsolutniVlhkosti(FVstup.AbsolutniVlhkost, AVystupniTeplota));
}

bool THX_Diagram::OchladNaTeplotu(double AVystupniTeplota, TZpusobChlazeni AZpusob)
{
    const double t1 = FVstup.Teplota;
    const double h1 = FVstup.Entalpie.Hodnota;
    // Written as a negation so that a temperature that is not a number is refused too. Equal
    // temperatures would divide by zero below.
    if (!(t1 > StredniTeplotaMedia))
        return false;
    TEntalpie h = EntalpieZAbsolutniVlhkosti(FVstup.AbsolutniVlhkost, AVystupniTeplota);
    // Enthalpy falls evenly with temperature along the line. From 30 °C and 60 kJ/kg towards 10 °C
    // and 29 kJ/kg, an outlet of 20 °C has 60 - 10 * 31 / 20 = 44.5. Vazeny keeps to constant
    // humidity here.
    if (UrciZpusob(AZpusob) == TZpusobChlazeni::PoPrimce)
        h = TEntalpie(h1 - (t1 - AVystupniTeplota) * (h1 - GetEntalpieMedia().Hodnota) /
                               (t1 - StredniTeplotaMedia));
    // Below the dew point constant humidity would lie above the curve, so the limit applies and
    // water condenses even with BezKondenzace.
    return ZapisVystup(AVystupniTeplota, std::min(h, EntalpieNaMezniKrivce(AVystupniTeplota)));
}

bool THX_Diagram::OchladNaEntalpii(TEntalpie AVystupniEntalpie, TZpusobChlazeni AZpusob)
{
    const double t1 = FVstup.Teplota;
    const double h1 = FVstup.Entalpie.Hodnota;
    const std::optional<double> Nasycena = TeplotaNaMezniKrivce(AVystupniEntalpie);
    // Air that cannot be cooled leaves as it came.
    if (!ZapisVystup(t1, FVstup.Entalpie) || !(t1 > StredniTeplotaMedia) || !Nasycena)
        return false;

    // The line of OchladNaTeplotu solved for temperature: 44.5 kJ/kg in its example leads back to
    // 20 °C. Equal enthalpies of air and medium leave no finite number, which the last line
    // refuses if this value is used.
    const double Primka = t1 - (t1 - StredniTeplotaMedia) * (h1 - AVystupniEntalpie.Hodnota) /
                                   (h1 - GetEntalpieMedia().Hodnota);
    const double Sucha = TeplotaZEntalpie(FVstup.AbsolutniVlhkost, AVystupniEntalpie);
    const auto Teplota = [&] {
        switch (UrciZpusob(AZpusob)) {
        case TZpusobChlazeni::PoPrimce:
            return Primka;
        case TZpusobChlazeni::BezKondenzace:
            return Sucha;
        case TZpusobChlazeni::Vazeny:
            break;
        }
        // Two parts constant humidity, held at saturation or above, and one part line: with 14 °C
        // saturated, 18 °C dry and 15 °C on the line, (2 * 18 + 15) / 3 = 17 °C.
        return (2 * std::max(*Nasycena, Sucha) + Primka) / 3;
    }();
    // A colder outlet with this enthalpy would be oversaturated, so the temperature is raised to
    // the curve.
    return std::isfinite(Teplota) && ZapisVystup(std::max(Teplota, *Nasycena), AVystupniEntalpie);
}

bool THX_Diagram::OchladVykonem(double AVykon, TZpusobChlazeni AZpusob)
{
    if (!(PrutokVzduchu > 0))
        return false;
    // The power formula of ZapisVystup turned round: 12.39 kW at 3600 m³/h is a drop of 10 kJ/kg.
    const double Spad = AVykon / HustotaVzduchu / PrutokVzduchu * 3600;
    return OchladNaEntalpii(TEntalpie(FVstup.Entalpie.Hodnota - Spad), AZpusob);
}
