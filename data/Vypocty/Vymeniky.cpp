/*
 * Reckons air states, coils and heat recovery, with enthalpy and water content per kg of dry air
 * as the common currency. A coil is seen as a surface of one temperature, and a share of the air
 * takes on the state at that surface. SpoctiVymenik finds the surface temperature, and a TPodil
 * tells the share, either from the coil's geometry or from a requirement. Callers check the input
 * with DejChybu first, since the calculation divides by flows and temperature differences. Heat
 * recovery moves heat and water between two streams and gets the final states through
 * DejStavZEntalpie as well.
 */
#include "Vymeniky.h"

#include "MoistAir.h"

#include <algorithm>
#include <cmath>

// --- Moist air

static constexpr double Tlak = 101325;       // Pa
static constexpr double TeploVzduchu = 1006; // J/(kg K)

static double DejNasycenou(double t)
{
    // Towards boiling at 100 °C the saturated content grows beyond all bounds. Infinity makes the
    // comparisons say that the air holds whatever water it has.
    return t < 99 ? vexolan::HumidityRatioFromRelative(t, Tlak, 1) : HUGE_VAL;
}

TStav DejStav(double t, double ARelativniVlhkost)
{
    return {t, vexolan::HumidityRatioFromRelative(t, Tlak, ARelativniVlhkost)};
}

double DejRelativniVlhkost(const TStav &AStav)
{
    return vexolan::RelativeHumidityFromRatio(AStav.t, Tlak, AStav.x);
}

double DejHustotu(const TStav &AStav)
{
    // With 1 kg of dry air come x kg of water, so the mixture weighs 1 + x.
    return vexolan::MoistAirDensity(Tlak, AStav.t, AStav.x) / (1 + AStav.x);
}

// J per kg of dry air
static double DejEntalpii(const TStav &AStav)
{
    return vexolan::MoistAirEnthalpy(AStav.t, TeploVzduchu, vexolan::VapourSpecificHeat, AStav.x);
}

// Where a growing function passes zero
static double NajdiNulu(double AOd, double ADo, const std::function<double(double)> &AFunkce)
{
    // Halves the interval 60 times, which uses up the precision of a double for ordinary
    // temperatures. AOd is the end where the function is negative; it may be the larger number, as
    // it is for a cooling coil.
    for (int I = 0; I < 60; ++I) {
        const double Stred = (AOd + ADo) / 2;
        (AFunkce(Stred) < 0 ? AOd : ADo) = Stred;
    }
    return (AOd + ADo) / 2;
}

// Air with that enthalpy. The water that it cannot hold has left it.
static TStav DejStavZEntalpie(double AEntalpie, double x)
{
    const double t =
        vexolan::TemperatureFromEnthalpy(AEntalpie, x, TeploVzduchu, vexolan::VapourSpecificHeat);
    if (x <= DejNasycenou(t))
        return {t, x};
    // Here t is too low, because it counts all the water as vapour, and condensing releases heat.
    // The upper bound is the temperature that quite dry air would have with this enthalpy. Between
    // them lies the saturated state with the given enthalpy.
    const double Nasyceny = NajdiNulu(t, AEntalpie / TeploVzduchu, [&](double T) {
        return DejEntalpii({T, DejNasycenou(T)}) - AEntalpie;
    });
    return {Nasyceny, DejNasycenou(Nasyceny)};
}

double DejUcinnost(double ANTU)
{
    return 1 - std::exp(-ANTU);
}

// --- Coils

bool TVymenik::JeCely() const
{
    return Delka > 0 && Vyska > 0 && PocetRad > 0 && RoztecLamel > 0 && PocetCest > 0 && TrubekVCeste > 0;
}

// Four rows with fins 2.5 mm apart make three quarters of the possible at 2.5 m/s.
static double DejNTU(const TVymenik &AVymenik, double ARychlost)
{
    // At 4 rows, 2.5 mm and 2.5 m/s both powers are 1, so the NTU is 1.44 and DejUcinnost gives
    // 0.76. Faster air or wider gaps lower it.
    return 0.36 * AVymenik.PocetRad * std::pow(2.5 / AVymenik.RoztecLamel, 0.6) *
           std::pow(2.5 / ARychlost, 0.55);
}

double DejZtratuVzduchu(const TVymenik &AVymenik, double ARychlost)
{
    // 4 rows at 2.5 mm and 2.5 m/s lose 65 Pa.
    return 2.6 * AVymenik.PocetRad * 2.5 / AVymenik.RoztecLamel * ARychlost * ARychlost;
}

double DejZtratuMedia(const TVymenik &AVymenik, double APrutok)
{
    constexpr double Prumer = 0.0115; // inside the tubes, m
    constexpr double Treni = 0.04;    // with the bends
    // The flow is divided among the parallel paths, and the loss is that of one path. 0.001 m³/s
    // through 10 paths runs at 0.96 m/s and loses about 12.9 kPa in 8 tubes of 1 m.
    const double Rychlost = APrutok / AVymenik.PocetCest / (M_PI / 4 * Prumer * Prumer);
    return Treni * AVymenik.TrubekVCeste * AVymenik.Delka / Prumer * 1000 / 2 * Rychlost * Rychlost;
}

// J/(m³ K)
static double DejTeploMedia(double AKoncentrace)
{
    return 4186000 * (1 - 0.0028 * AKoncentrace);
}

// Of the medium, as the air meets it: its distance from the air's inlet temperature is the logarithmic mean.
static double DejStredniTeplotu(double AVstup, double AVystup, double AVzduch)
{
    const double a = AVstup - AVzduch;
    const double b = AVystup - AVzduch;
    // The medium would reach or cross the air's temperature, where the logarithm has no meaning.
    // The air's own temperature stands for no heat transferred.
    if (a * b <= 0)
        return AVzduch;
    // Equal distances, as in an evaporator, would give 0 / 0. For air of 20 °C and a medium going
    // from 50 to 30 °C, the mean of 30 and 10 is 18.2, so the result is 38.2 °C.
    return AVzduch + (std::abs(a - b) < 1e-6 ? a : (a - b) / std::log(a / b));
}

static TStav DejStavPovrchu(const TStav &AVstup, double APovrch)
{
    // A surface above the dew point leaves the water content alone; a colder one holds only the
    // saturated amount, and the rest condenses.
    return {APovrch, std::min(AVstup.x, DejNasycenou(APovrch))};
}

// Air of which a share has taken the state at the surface of the coil
static TStav DejStavZaVymenikem(const TStav &AVstup, double APovrch, double APodil)
{
    const TStav Povrch = DejStavPovrchu(AVstup, APovrch);
    return DejStavZEntalpie(std::lerp(DejEntalpii(AVstup), DejEntalpii(Povrch), APodil),
                            std::lerp(AVstup.x, Povrch.x, APodil));
}

TPodil PodilVymeniku(const TVymenik &AVymenik, double ARychlost)
{
    // The coil is captured by value, because the function outlives this call.
    return [=](double) { return DejUcinnost(DejNTU(AVymenik, ARychlost)); };
}

// More than all of it is not possible.
static double OmezPodil(double ACitatel, double AJmenovatel)
{
    // Without any difference to the surface there is nothing to divide by, and the share is taken
    // as whole. A requirement in the wrong direction gives 0.
    return AJmenovatel == 0 ? 1 : std::clamp(ACitatel / AJmenovatel, 0.0, 1.0);
}

TPodil PodilProVykon(const TVzduch &AVzduch, double AVykon)
{
    return [=](double APovrch) {
        const double Spad = DejEntalpii(DejStavPovrchu(AVzduch.Stav, APovrch)) - DejEntalpii(AVzduch.Stav);
        // 10 kW from 0.5 kg/s with 40 kJ/kg between inlet and surface needs a share of 0.5.
        return OmezPodil(AVykon, AVzduch.Prutok * std::abs(Spad));
    };
}

TPodil PodilProTeplotu(const TVzduch &AVzduch, double AVystup)
{
    // Cooling from 30 to 12 °C on a surface of 10 °C needs 18 / 20 = 0.9.
    return [=](double APovrch) { return OmezPodil(AVystup - AVzduch.Stav.t, APovrch - AVzduch.Stav.t); };
}

TChyba DejChybu(const TVzduch &AVzduch, const TMedium &AMedium)
{
    const double t = AVzduch.Stav.t;
    // Written as a negation so that NaN is refused too.
    if (!(AVzduch.Prutok > 0))
        return chPrutokVzduchu;
    if (AMedium.Vstup == t)
        return chMedium;
    // The outlet must lie between the air and the medium's inlet. For air of 30 °C, a medium going
    // from 7 to 12 °C gives 0.78, while 7 to 5 °C gives 1.09 and is refused.
    const double Podil = (AMedium.Vystup - t) / (AMedium.Vstup - t);
    return AMedium.ZadanPrutok || (Podil > 0 && Podil <= 1) ? chZadna : chVystupMedia;
}

TVysledekVymeniku SpoctiVymenik(const TVzduch &AVzduch, TMedium AMedium, const TPodil &APodil)
{
    const double t = AVzduch.Stav.t;
    const double Smer = AMedium.Vstup > t ? 1 : -1; // heating or cooling
    const double Teplo = DejTeploMedia(AMedium.Koncentrace);
    const auto Vystup = [&](double APovrch) {
        return DejStavZaVymenikem(AVzduch.Stav, APovrch, APodil(APovrch));
    };
    // What the air takes up, the medium gives.
    const auto Vykon = [&](const TStav &AVystup) {
        return AVzduch.Prutok * std::abs(DejEntalpii(AVystup) - DejEntalpii(AVzduch.Stav));
    };
    const auto VystupMedia = [&](double AVykon) {
        return AMedium.Vstup - Smer * AVykon / Teplo / AMedium.Prutok;
    };

    double Povrch = DejStredniTeplotu(AMedium.Vstup, AMedium.Vystup, t);
    // With a given flow the outlet is unknown: the surface sets the power, the power sets the
    // outlet, and the outlet sets the mean, which must again be the surface. The search runs from
    // the air's temperature to the medium's inlet.
    if (AMedium.ZadanPrutok)
        Povrch = NajdiNulu(t, AMedium.Vstup, [&](double AOdhad) {
            // Smer keeps this negative at the air's end for cooling as well as for heating, as
            // NajdiNulu requires.
            return Smer * (AOdhad - DejStredniTeplotu(AMedium.Vstup, VystupMedia(Vykon(Vystup(AOdhad))), t));
        });

    TVysledekVymeniku Vysledek{Vystup(Povrch), 0, AMedium};
    Vysledek.Vykon = Vykon(Vysledek.Vystup);
    // Fills in the figure that was not given. Equal temperatures tell nothing about the flow, so
    // an evaporator's stays as it came.
    if (AMedium.ZadanPrutok)
        Vysledek.Medium.Vystup = VystupMedia(Vysledek.Vykon);
    else if (AMedium.Vstup != AMedium.Vystup)
        Vysledek.Medium.Prutok = Vysledek.Vykon / Teplo / std::abs(AMedium.Vstup - AMedium.Vystup);
    return Vysledek;
}

// --- Heat recovery

static double DejKondenzat(const TVzduch &A, const TVzduch &B, const TVymenaTepla &AVysledek)
{
    // A stream that gained water counts as negative, so vapour passed from one to the other
    // cancels out and only the water that left both remains.
    return A.Prutok * (A.Stav.x - AVysledek.A.x) + B.Prutok * (B.Stav.x - AVysledek.B.x);
}

TVymenaTepla SpoctiDesky(const TVzduch &A, const TVzduch &B, double AUcinnost)
{
    // The smaller stream limits the heat. It is positive when B is the warmer one, and negative
    // heat cools A.
    const double Teplo = AUcinnost * std::min(A.Prutok, B.Prutok) * TeploVzduchu * (B.Stav.t - A.Stav.t);
    const auto Vystup = [](const TVzduch &AVzduch, double ATeplo) {
        return DejStavZEntalpie(DejEntalpii(AVzduch.Stav) + ATeplo / AVzduch.Prutok, AVzduch.Stav.x);
    };
    TVymenaTepla Vysledek{Vystup(A, Teplo), Vystup(B, -Teplo), Teplo, 0};
    Vysledek.Kondenzat = DejKondenzat(A, B, Vysledek);
    return Vysledek;
}

TVymenaTepla SpoctiKolo(const TVzduch &A, const TVzduch &B, double AUcinnost, bool AEntalpicke)
{
    // The efficiency applies to the smaller stream, so it is converted to B: with 1 kg/s of A, 2
    // kg/s of B and 0.8 the share is 0.4, and B goes from 20 to 12 °C against A at 0 °C.
    const double Podil = AUcinnost * std::min(A.Prutok, B.Prutok) / B.Prutok;
    const double t = std::lerp(B.Stav.t, A.Stav.t, Podil);
    const double x = AEntalpicke ? std::lerp(B.Stav.x, A.Stav.x, Podil) : B.Stav.x;
    const TStav VystupB = {t, std::min(x, DejNasycenou(t))};
    const double Teplo = B.Prutok * (DejEntalpii(B.Stav) - DejEntalpii(VystupB));
    // Whatever B loses, also by condensing on the wheel, is added to A below. DejStavZEntalpie
    // then drops what A cannot hold, and that is the condensate.
    const double Voda = B.Prutok * (B.Stav.x - VystupB.x);
    TVymenaTepla Vysledek{
        DejStavZEntalpie(DejEntalpii(A.Stav) + Teplo / A.Prutok, A.Stav.x + Voda / A.Prutok), VystupB, Teplo,
        0};
    Vysledek.Kondenzat = DejKondenzat(A, B, Vysledek);
    return Vysledek;
}
