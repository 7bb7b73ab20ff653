#pragma once

// Formulas of the exchanger: temperatures t in degC, volume flows q in m3/h, specific heats cp in J/(kg K),
// densities rho in kg/m3. Formulas that divide by zero throw DivideByZeroException.
namespace vexolan {

// In m/s, through an opening of the given width and length in mm
double FaceVelocity(double q, double Width, double Length);

// Outlet temperature of stream 1. The area is in m2, the heat transfer coefficient k in W/(m2 K).
double CounterflowOutletTemperature(double t1, double q1, double cp1, double t2, double q2, double cp2,
                                    double Area, double rho1, double rho2, double k, double Factor);

// Outlet temperature of stream 2, which takes up what stream 1 gives
double EnergyBalanceOutletTemperature(double t1in, double t1out, double q1, double cp1, double t2in,
                                      double q2, double cp2, double rho1, double rho2);

// a v² + b v + c, but no negative pressure drop
double PressureDropPolynomial(double v, double a, double b, double c);

// What the value is in % of another
double PercentRatio(double Value, double Hundred);

// Halves go up.
double RoundToDecimals(double x, unsigned n);

} // namespace vexolan
