/*
 * Keeps the inputs of a calculation and the quantities that follow from them. A setter checks its
 * value, stores it, notes which of two interchangeable quantities was given and runs the matching
 * update inside Guarded, which turns a division by zero into an error and False. Updates run from
 * humidity to flows to face velocity, because density needs the humidity and velocity needs the
 * actual flow.
 */
#include "PlateCalculation.h"

#include "DivideByZeroException.h"
#include "HeatExchange.h"
#include "MoistAir.h"

#include <cmath>

namespace vexolan {

// The state of the air at which standard flows are given
static constexpr double PressureStdPhysical = 101325;    // Pa
static constexpr double TemperatureStdPhysical = 293.15; // K

// The entries must follow the field order of StreamCodes. Five of them share one type, so a swap
// would compile. The streams keep references to these tables, which therefore need static
// lifetime.
static constexpr StreamCodes CodesOfStream1 = {ErrorActualFlow1,    ErrorStandardFlow1,
                                               ErrorHumidityRatio1, ErrorRelativeHumidity1,
                                               ErrorTemperature1,   WarningTemperature1};
static constexpr StreamCodes CodesOfStream2 = {ErrorActualFlow2,    ErrorStandardFlow2,
                                               ErrorHumidityRatio2, ErrorRelativeHumidity2,
                                               ErrorTemperature2,   WarningTemperature2};

// The product is held by reference and must outlive the calculation.
PlateCalculation::PlateCalculation(const Product &AModel)
    : Model(AModel), Stream1(CodesOfStream1), Stream2(CodesOfStream2)
{
}

bool PlateCalculation::SetRekWidth(double Width)
{
    // Written as a negation so that NaN, which fails every comparison, is refused too. The other
    // range checks here use the same form.
    if (!(Width >= 100 && Width <= 3000))
        return Refuse(ErrorRekWidth);
    RekWidth = std::round(Width);
    // Width affects neither density nor flow, so the velocities are all that needs renewing.
    return Guarded([&] {
        UpdateVelocity(Stream1);
        UpdateVelocity(Stream2);
    });
}

bool PlateCalculation::SetAirPressure(double p)
{
    if (!(p > 0))
        return Refuse(ErrorAirPressure);
    return Guarded([&] {
        AirPressure = p;
        // Pressure and altitude are kept as a pair: whichever is set, the other is derived. This
        // formula wants kPa, hence the division.
        Altitude = AltitudeFromPressure(p / 1000);
        UpdateStream(Stream1);
        UpdateStream(Stream2);
    });
}

bool PlateCalculation::SetAltitude(double h)
{
    if (!(h >= 0 && h <= 3000))
        return Refuse(ErrorAltitude);
    return Guarded([&] {
        Altitude = h;
        AirPressure = PressureFromAltitude(h);
        UpdateStream(Stream1);
        UpdateStream(Stream2);
    });
}

bool PlateCalculation::SetStandardFlow(AirStream &Stream, double q)
{
    if (!(q > 0))
        return Refuse(Stream.Codes.StandardFlow);
    Stream.StandardFlow = q;
    // The flag decides which flow is kept and which is derived when temperature or pressure
    // changes later.
    Stream.ActualFlowGiven = false;
    return Guarded([&] { UpdateFlows(Stream); });
}

bool PlateCalculation::SetActualFlow(AirStream &Stream, double q)
{
    if (!(q > 0))
        return Refuse(Stream.Codes.ActualFlow);
    Stream.ActualFlow = q;
    Stream.ActualFlowGiven = true;
    return Guarded([&] { UpdateFlows(Stream); });
}

bool PlateCalculation::SetHumidityRatio(AirStream &Stream, double x)
{
    if (!(x >= 0))
        return Refuse(Stream.Codes.HumidityRatio);
    Stream.HumidityRatio = x;
    Stream.HumidityRatioGiven = true;
    return Guarded([&] { UpdateHumidity(Stream); });
}

bool PlateCalculation::SetRelativeHumidity(AirStream &Stream, double rh)
{
    if (!(rh >= 0 && rh <= 100))
        return Refuse(Stream.Codes.RelativeHumidity);
    Stream.RelativeHumidity = rh;
    Stream.HumidityRatioGiven = false;
    return Guarded([&] { UpdateHumidity(Stream); });
}

bool PlateCalculation::SetTemperature(AirStream &Stream, double t)
{
    // There is no range check, so False can come only from a division by zero. 1.23456789 is
    // stored as 1.234568.
    Stream.Temperature = RoundToDecimals(t, 6);
    return Guarded([&] { UpdateStream(Stream); });
}

// Inputs and Status are left alone; a caller that resets has to set Status itself.
void PlateCalculation::ResetResults()
{
    Stream1.ResetResults();
    Stream2.ResetResults();
    Weight = 0;
    Errors.Clear();
    Warnings.Clear();
}

// Returns False so that a setter can return the call directly. A later accepted input does not
// clear the code or the status.
bool PlateCalculation::Refuse(ErrorCode Code)
{
    Errors.Add(Code);
    Status = CalculationStatus::Refused;
    return false;
}

bool PlateCalculation::StopAtDivisionByZero()
{
    Errors.Add(ErrorDivisionByZero);
    Status = CalculationStatus::DividedByZero;
    return false;
}

// Values assigned before the exception stay as they are; nothing is rolled back.
template<class TUpdate>
bool PlateCalculation::Guarded(TUpdate Update)
{
    try {
        Update();
        return true;
    } catch (const DivideByZeroException &) {
        return StopAtDivisionByZero();
    }
}

void PlateCalculation::UpdateStream(AirStream &Stream)
{
    // Humidity has to come first, since UpdateFlows takes the density from the humidity ratio.
    UpdateHumidity(Stream);
    UpdateFlows(Stream);
}

void PlateCalculation::UpdateHumidity(AirStream &Stream)
{
    const double t = Stream.Temperature;
    // Stored values are in g/kg and %, while the formulas take kg/kg and fractions, hence the
    // factors 1000 and 100.
    if (Stream.HumidityRatioGiven)
        Stream.RelativeHumidity =
            RelativeHumidityFromRatio(t, AirPressure, Stream.HumidityRatio / 1000) * 100;
    else
        Stream.HumidityRatio =
            HumidityRatioFromRelative(t, AirPressure, Stream.RelativeHumidity / 100) * 1000;

    const double x = Stream.HumidityRatio / 1000;
    Stream.Enthalpy = MoistAirEnthalpy(t, MoistAirSpecificHeat(x), VapourSpecificHeat, x) / 1000;
}

void PlateCalculation::UpdateFlows(AirStream &Stream)
{
    // Starting from the given flow each time leaves it unchanged, so repeated updates add up no
    // rounding errors.
    const double Given = Stream.ActualFlowGiven ? Stream.ActualFlow : Stream.StandardFlow;
    if (!(Given > 0))
        return; // not given yet

    const double t = Stream.Temperature;
    const double DryDensity = MoistAirDensity(AirPressure, t, 0);
    const double Density = MoistAirDensity(AirPressure, t, Stream.HumidityRatio / 1000);
    // The two branches are inverses. For dry air at 20 degC and 101325 Pa the factors cancel and
    // both flows are equal.
    if (Stream.ActualFlowGiven)
        Stream.StandardFlow = TemperatureStdPhysical * AirPressure * Given /
                              ((t + 273.15) * PressureStdPhysical) * Density / DryDensity;
    else
        Stream.ActualFlow = (t + 273.15) * Given * PressureStdPhysical /
                            (TemperatureStdPhysical * AirPressure) * DryDensity / Density;
    UpdateVelocity(Stream);
}

void PlateCalculation::UpdateVelocity(AirStream &Stream)
{
    // A flow of zero means that none is known yet, and the velocity then keeps its value. This
    // lets the width be set before the flows.
    if (Stream.ActualFlow > 0)
        Stream.Velocity = FaceVelocity(Stream.ActualFlow, RekWidth, Model.VstupniDelka);
}

} // namespace vexolan
