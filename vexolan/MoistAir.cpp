/*
 * Computes moist air properties from closed formulas without state. Humidity ratio, relative
 * humidity and enthalpy are converted through matching pairs of functions, so a change to one side
 * must be repeated in its inverse. Units differ between functions: pressures are in Pa, hPa or
 * kPa, and humidity is a fraction or a percentage.
 */
#include "MoistAir.h"

#include "DivideByZeroException.h"

#include <cmath>

namespace vexolan {

static constexpr double AbsoluteZero = -273.15;                   // degC
static constexpr double EvaporationHeat = 2500000;                // J/kg
static constexpr double VapourGasConstant = 461.5;                // J/(kg K)
static constexpr double GasConstantRatio = 0.622;                 // of dry air to vapour
static constexpr double PressureAtSeaLevel = 101.4;               // kPa
static constexpr double MagnusPressure = 6.1078;                  // hPa, saturation at 0 degC
static constexpr double VapourDensityFactor = 216.68691290908436; // g K/(m3 hPa)

double MoistAirSpecificHeat(double x)
{
    return (1000 + 1810 * x) / Divisor(1 + x);
}

double MoistAirDensity(double p, double t, double x)
{
    // Dry air at 101325 Pa and 20 degC gives 101325 / (293.15 * 461.5) / 0.622, about 1.204 kg/m3.
    return p / (Divisor(t - AbsoluteZero) * VapourGasConstant) * (x + 1) / Divisor(x + GasConstantRatio);
}

double MoistAirEnthalpy(double t, double cp, double cpv, double x)
{
    return t * cp + x * (EvaporationHeat + cpv * t);
}

double TemperatureFromEnthalpy(double h, double x, double cp, double cpv)
{
    return (h - EvaporationHeat * x) / (x * cpv + cp);
}

double HumidityRatioFromEnthalpy(double h, double t, double cp, double cpv)
{
    return (h - t * cp) / (t * cpv + EvaporationHeat);
}

static double SaturationPressure(double t)
{
    // The result is in Pa, about 611 at 0 degC.
    return std::exp(23.58 - 4044.2 / Divisor(t + 235.6));
}

double RelativeHumidityFromRatio(double t, double p, double x)
{
    return x * p / Divisor(SaturationPressure(t) * (GasConstantRatio + x));
}

double HumidityRatioFromRelative(double t, double p, double phi)
{
    const double VapourPressure = phi * SaturationPressure(t);
    // Throws when the vapour pressure equals the total pressure, as no dry air is left to relate
    // the water to.
    return GasConstantRatio * VapourPressure / Divisor(p - VapourPressure);
}

// Constants of the Magnus formula over water or, at 0 degC and below, over ice
struct MagnusConstants {
    double a;
    double b;
};

static MagnusConstants MagnusConstantsAt(double t)
{
    // Both sets give the same saturation pressure at 0 degC, where the exponent is 0, so the
    // switch makes no jump there.
    return t > 0 ? MagnusConstants{7.5, 237.3} : MagnusConstants{7.6, 240.7};
}

DewPointAndVapour DewPointAndVapourDensity(double t, double rh, double rho1000)
{
    const auto [a, b] = MagnusConstantsAt(t);
    // Perfectly dry air has no dew point; nearly dry air has.
    const double phi = rh == 0 ? 0.001 : rh / 100;
    const double VapourPressure = MagnusPressure * std::pow(10, a * t / Divisor(b + t)) * phi;
    const double L = std::log10(VapourPressure / MagnusPressure);
    // At 100 % the L above is a * t / (b + t), and the dew point comes out as t itself. The second
    // value divides g/m3 of vapour by g/m3 of air, and the factor 1000 makes it g/kg.
    return {b * L / Divisor(a - L),
            VapourPressure * VapourDensityFactor / Divisor(t - AbsoluteZero) / Divisor(rho1000) * 1000};
}

double RelativeHumidityFromDewPoint(double t, double DewPoint)
{
    const auto [a, b] = MagnusConstantsAt(t);
    // The constants follow t, as in DewPointAndVapourDensity, so that the two agree. A dew point
    // equal to t gives 100.
    return 100 * std::pow(10, a * DewPoint / Divisor(b + DewPoint) - a * t / Divisor(b + t));
}

double PressureFromAltitude(double h)
{
    // At 100 m this is 15900 / 16100 * 101400, about 100140 Pa.
    return (16000 - h) / Divisor(16000 + h) * PressureAtSeaLevel * 1000;
}

double AltitudeFromPressure(double kPa)
{
    // The formula above solved for h, but with the pressure in kPa. Numerator and denominator both
    // carry a minus sign, which cancels.
    return (16000 * kPa - 16000 * PressureAtSeaLevel) / Divisor(-kPa - PressureAtSeaLevel);
}

} // namespace vexolan
