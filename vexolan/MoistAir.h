#pragma once

// Properties of moist air. Everywhere t is a temperature in degC, p a pressure in Pa and x a humidity ratio
// in kg of water per kg of dry air. Formulas that divide by zero throw DivideByZeroException.
namespace vexolan {

// Specific heat of water vapour, J/(kg K)
constexpr double VapourSpecificHeat = 1840;

double MoistAirSpecificHeat(double x);                // J/(kg K)
double MoistAirDensity(double p, double t, double x); // kg/m3

// Enthalpy in J/kg and its inverses; cp and cpv are the specific heats of the air and of the vapour.
double MoistAirEnthalpy(double t, double cp, double cpv, double x);
double TemperatureFromEnthalpy(double h, double x, double cp, double cpv);
double HumidityRatioFromEnthalpy(double h, double t, double cp, double cpv);

// Relative humidity phi as a fraction
double RelativeHumidityFromRatio(double t, double p, double x);
double HumidityRatioFromRelative(double t, double p, double phi);

struct DewPointAndVapour {
    double DewPoint;      // degC
    double VapourContent; // g of water per kg of air
};
// The relative humidity rh is in %, rho1000 the density of the air in g/m3.
DewPointAndVapour DewPointAndVapourDensity(double t, double rh, double rho1000);
// The relative humidity, in %, whose dew point is the given one
double RelativeHumidityFromDewPoint(double t, double DewPoint);

double PressureFromAltitude(double h);   // Pa, from m
double AltitudeFromPressure(double kPa); // m

} // namespace vexolan
