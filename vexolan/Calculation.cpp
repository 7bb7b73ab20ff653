/*
 * Computes a heat exchanger between two streams of air from the inputs in a PlateCalculation and
 * writes the results back into it. Calculate resets the old results, refuses impossible inputs,
 * collects warnings and has ComputeExchanger do the work. There each stream gets a StreamRun with
 * its inlet state, the product block computes with both, and FinishStream carries the results
 * over. The status is settled last, as it depends on the warnings gathered on the way.
 */
#include "Calculation.h"

#include "CoefficientTable.h"
#include "DivideByZeroException.h"
#include "HeatExchange.h"
#include "MoistAir.h"
#include "ProductBlock.h"

#include <cmath>

namespace vexolan {

// The first input with which the exchanger cannot be computed. Width and pressure were checked when they were
// set; the rest may have become impossible through another input.
static ErrorCode FindInvalidInput(const PlateCalculation &Calculation)
{
    // The checks run in a fixed order over both streams, so with several bad inputs the flows are
    // reported before the humidity, the velocities and the temperatures.
    const AirStream *const Streams[] = {&Calculation.Stream1, &Calculation.Stream2};
    for (const AirStream *Stream : Streams) {
        if (Stream->ActualFlow <= 0)
            return Stream->Codes.ActualFlow;
        if (Stream->StandardFlow <= 0)
            return Stream->Codes.StandardFlow;
    }
    for (const AirStream *Stream : Streams) {
        if (Stream->HumidityRatio < 0)
            return Stream->Codes.HumidityRatio;
        if (Stream->RelativeHumidity < 0 || Stream->RelativeHumidity > 100)
            return Stream->Codes.RelativeHumidity;
    }
    const double Velocity2 = Calculation.Stream2.Velocity;
    const double VelocityRatio = Calculation.Stream1.Velocity / Velocity2;
    // The ratio is computed before the test for zero, but a zero velocity is refused whatever the
    // ratio came to. Both limits are allowed: 3 against 1.5 gives 2 and passes.
    if (Velocity2 == 0 || VelocityRatio < 0.5 || VelocityRatio > 2)
        return ErrorVelocityRatio;
    for (const AirStream *Stream : Streams)
        if (Stream->Temperature > 90 || Stream->Temperature < -50)
            return Stream->Codes.Temperature;
    return ErrorNone;
}

static bool HasEqualTemperatures(const PlateCalculation &Calculation)
{
    return std::abs(Calculation.Stream2.Temperature - Calculation.Stream1.Temperature) < 1e-6;
}

static void WarnOfTemperatures(PlateCalculation &Calculation)
{
    // These limits lie within those of FindInvalidInput: 85 is computed with a warning, 95 has
    // been refused before.
    for (const AirStream *Stream : {&Calculation.Stream1, &Calculation.Stream2})
        if (Stream->Temperature > 80 || Stream->Temperature < -40)
            Calculation.Warnings.Add(Stream->Codes.TemperatureWarning);
    if (HasEqualTemperatures(Calculation))
        Calculation.Warnings.Add(WarningEqualTemperatures);
}

// The inlet state T of a stream that meets another of the temperature TOther
static StreamRun PrepareStream(AirStream &Stream, double p, double T, double TOther)
{
    // The stream holds thousandths, the formulas want the plain ratio: 8 becomes 0.008. The
    // enthalpy below is likewise multiplied by 1000.
    const double x = Stream.HumidityRatio / 1000;
    return {.Air = Stream,
            .T = T,
            .x = x,
            .cp = MoistAirSpecificHeat(x),
            .hin = Stream.Enthalpy * 1000,
            .MassFlow = Stream.ActualFlow * MoistAirDensity(p, T, x),
            .rho = MoistAirDensity(p, 0.999 * T + 0.001 * TOther, x)};
}

static void FinishStream(const PlateCalculation &Calculation, const CalculationRun &Run,
                         const StreamRun &Stream)
{
    // A reference into the calculation, so the results are stored although the run itself is
    // constant here.
    AirStream &Air = Stream.Air;
    Air.MassFlow = Stream.MassFlow;
    Air.DewPoint = Stream.Td;
    // The flow follows the absolute temperature: 1000 cooled from 20 to 10 becomes about 966. The
    // outlet temperature must be known by now, and the velocity below needs this flow.
    Air.OutletFlow = (Air.OutletTemperature + 273.15) / (Stream.T + 273.15) * Air.ActualFlow;
    Air.OutletVelocity = FaceVelocity(Air.OutletFlow, Calculation.RekWidth, Calculation.Model.VstupniDelka);
    // Between equal temperatures an efficiency means nothing.
    if (!HasEqualTemperatures(Calculation)) {
        Air.Efficiency = Stream.Eff;
        Air.DryEfficiency = Stream.DryEff;
        Air.HeatFlow = Stream.Q / 1000;
    }
    // Water condenses only where the outlet is colder than the dew point. Wc is negative then:
    // -0.001 gives a Condensate of 3.6 and a CondensateRate of 1.
    if (Stream.Td > Air.OutletTemperature) {
        Air.Condensate = -Run.Wc * 3600;
        Air.CondensateRate = -Run.Wc * 1000;
    }
}

static void ComputeExchanger(PlateCalculation &Calculation)
{
    const double p = Calculation.AirPressure;
    const double T1 = Calculation.Stream1.Temperature;
    // The formulas divide by the difference of the temperatures.
    const double T2 = Calculation.Stream2.Temperature + (HasEqualTemperatures(Calculation) ? 1e-10 : 0);
    CalculationRun Run = {PrepareStream(Calculation.Stream1, p, T1, T2),
                          PrepareStream(Calculation.Stream2, p, T2, T1)};

    if (const ProductCoefficients *Coefficients = FindCoefficients(Calculation.Model))
        RunProductBlock(Calculation, Run, *Coefficients);

    FinishStream(Calculation, Run, Run.Stream1);
    FinishStream(Calculation, Run, Run.Stream2);
    if (Calculation.Stream1.PressureDrop > 400 || Calculation.Stream2.PressureDrop > 400)
        Calculation.Warnings.Add(WarningPressureDrop);
}

void Calculate(PlateCalculation &Calculation)
{
    // Comes first, so that a refused or stopped calculation does not show results of the one
    // before.
    Calculation.ResetResults();
    Calculation.Status = CalculationStatus::Running;
    if (const ErrorCode Error = FindInvalidInput(Calculation); Error != ErrorNone) {
        Calculation.Refuse(Error);
        return;
    }

    WarnOfTemperatures(Calculation);
    try {
        ComputeExchanger(Calculation);
    } catch (const DivideByZeroException &) {
        Calculation.StopAtDivisionByZero();
        return;
    }

    Calculation.Weight = Calculation.Model.Weight.WeightAt(Calculation.RekWidth);
    if (Calculation.RekWidth > 1000)
        Calculation.Warnings.Add(WarningRekWidth);
    // Has to follow the last possible warning, here the one for a width above 1000.
    Calculation.Status = Calculation.Warnings.IsEmpty() ? CalculationStatus::Calculated
                                                        : CalculationStatus::CalculatedWithWarnings;
}

} // namespace vexolan
