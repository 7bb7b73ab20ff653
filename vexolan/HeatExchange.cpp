/*
 * Holds the heat transfer and pressure drop formulas as pure functions without state. Flows come
 * in m3/h and lengths in mm, so they are converted before use, and Divisor guards the divisions
 * that could meet a zero.
 */
#include "HeatExchange.h"

#include "DivideByZeroException.h"

#include <cmath>

namespace vexolan {

double FaceVelocity(double q, double Width, double Length)
{
    // 3600 m3/h through 1000 by 500 mm is 1 / (1 * 0.5) = 2 m/s.
    return q / 3600 / (Divisor(Width / 1000) * Divisor(Length / 1000));
}

double CounterflowOutletTemperature(double t1, double q1, double cp1, double t2, double q2, double cp2,
                                    double Area, double rho1, double rho2, double k, double Factor)
{
    const double C1 = Divisor(q1 * rho1 / 3600) * Divisor(cp1); // heat capacity rates, W/K
    const double C2 = Divisor(q2 * rho2 / 3600) * Divisor(cp2);
    const double Exponent = Factor * Area * k * (1 / C2 - 1 / C1);
    // Little air in a wide stack: the power would overflow, and the stream with less capacity leaves with
    // the inlet temperature of the other.
    if (Exponent > 700)
        return t1 - (t1 - t2) * C2 / C1;
    const double Power = std::exp(Exponent);
    // A very negative exponent needs no branch of its own: Power goes to 0 and the result to t2.
    return t1 - (t1 - t2) * (Power - 1) / Divisor(Power * C1 / C2 - 1);
}

double EnergyBalanceOutletTemperature(double t1in, double t1out, double q1, double cp1, double t2in,
                                      double q2, double cp2, double rho1, double rho2)
{
    // Stream 1 stands in the numerator here, so its capacity rate may be zero; stream 2 then keeps
    // its inlet temperature.
    const double C1 = q1 * rho1 / 3600 * cp1;
    const double C2 = Divisor(q2 * rho2 / 3600) * Divisor(cp2);
    return t2in + C1 * (t1in - t1out) / C2;
}

double PressureDropPolynomial(double v, double a, double b, double c)
{
    const double Drop = a * v * v + b * v + c;
    return Drop < 0 ? 0 : Drop;
}

double PercentRatio(double Value, double Hundred)
{
    return Value / Divisor(Hundred / 100);
}

double RoundToDecimals(double x, unsigned n)
{
    double Power = 1;
    for (unsigned I = 0; I < n; ++I)
        Power *= 10;
    // With n = 0, 2.5 becomes 3 and -2.5 becomes -2.
    return std::floor(x * Power + 0.5) / Power;
}

} // namespace vexolan
