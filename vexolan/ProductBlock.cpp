#include "ProductBlock.h"

#include "CoefficientTable.h"
#include "HeatExchange.h"
#include "MoistAir.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace vexolan {

// The heat transfer coefficient, W/(m2 K)
static double HeatTransferCoefficient(const ProductCoefficients &K, double RekWidth, double m1, double m2)
{
    const double Scale = K.ReferenceWidth / RekWidth;
    return ((Scale * m2 + Scale * m1) * K.TransferSlope + K.TransferOffset) * K.TransferCorrection *
           K.TransferFactor;
}

static double DryPressureDrop(const ProductCoefficients &K, double Velocity)
{
    return PressureDropPolynomial(Velocity, K.DropA, K.DropB, K.DropC) * K.DropFactors[0] * K.DropFactors[1];
}

// How far the stream comes from its inlet temperature towards that of the other, %
static double Efficiency(const StreamRun &Stream, const StreamRun &Other, double OutletTemperature)
{
    return PercentRatio(OutletTemperature - Stream.T, Other.T - Stream.T);
}

// Stores the outlet state, with the humidity ratio X in g/kg and the relative humidity phi as a fraction.
// Returns the enthalpy in J/kg.
static double StoreOutlet(StreamRun &Stream, double t, double X, double phi)
{
    const double h = MoistAirEnthalpy(t, Stream.cp, VapourSpecificHeat, X / 1000);
    Stream.Air.OutletTemperature = t;
    Stream.Air.OutletHumidityRatio = X;
    Stream.Air.OutletRelativeHumidity = 100 * std::min(phi, 1.0);
    Stream.Air.OutletEnthalpy = h / 1000;
    return h;
}

// Stores the outlet state of a stream that keeps its water. Returns the heat that it takes up, J/kg.
static double StoreDryOutlet(StreamRun &Stream, double t, double p)
{
    const double phi = RelativeHumidityFromRatio(t, p, Stream.x);
    const double Heat = StoreOutlet(Stream, t, Stream.Air.HumidityRatio, phi) - Stream.hin;
    Stream.Q = Heat * Stream.m;
    return Heat;
}

// By how much the condensing water warms the other stream, K. Excess is the relative humidity above the
// critical one, both as fractions.
static double CondensationGain(const CondensationCoefficients &K, const StreamRun &Condensing,
                               const StreamRun &Other, double Excess, double Critical)
{
    if (Excess == 0)
        return 0;
    const double Approach =
        std::min(std::max(3 - K.ApproachSlope * std::abs(Other.T - Condensing.T), K.ApproachMin), 1.2);
    const double Difference = std::max(Condensing.T - (Other.DryOutlet + Approach), 0.1);
    const double Gain = Excess * Difference / (1 - Critical);

    const auto [Less, More] = std::minmax(Condensing.Air.ActualFlow, Other.Air.ActualFlow);
    return K.WetGainFactor * (More / Less > 1.25 ? Gain * 0.7 * Less / More : Gain);
}

// The first of Value + Step, Value + 2 Step, ... for which Reached holds. It holds for all that follow too,
// so most values are passed over in strides.
template<class TReached>
static double StepUntil(double Value, double Step, int &Steps, TReached Reached)
{
    for (const int Stride : {16, 4, 1})
        for (;;) {
            double Next = Value;
            for (int I = 0; I < Stride; ++I)
                Next += Step;
            if (Reached(Next))
                break;
            Value = Next;
            // At air pressures barely above that of the vapour there is nothing to be found.
            if ((Steps += Stride) > 1000000)
                throw std::runtime_error("No outlet state found");
        }
    return Value + Step;
}

// Stores the outlet state of the condensing stream, which leaves with the enthalpy h. The search begins at
// the temperature t.
static void StoreWetOutlet(CalculationRun &Run, StreamRun &Stream, const StreamRun &Other, double p, double h,
                           double t, double SaturationStep)
{
    // X is a humidity ratio in g/kg, phi a relative humidity as a fraction.
    const auto XAt = [&](double t) {
        return 1000 * HumidityRatioFromEnthalpy(h, t, Stream.cp, VapourSpecificHeat);
    };
    const auto TemperatureAt = [&](double X) {
        return std::max(TemperatureFromEnthalpy(h, X / 1000, Stream.cp, VapourSpecificHeat),
                        Other.Air.Temperature);
    };
    const auto PhiAt = [&](double t, double X) { return RelativeHumidityFromRatio(t, p, X / 1000); };

    // Supersaturated air is warmed until it holds its water.
    const auto HoldsItsWater = [&](double t) { return !(PhiAt(t, XAt(t)) > 1); };
    if (!HoldsItsWater(t))
        t = StepUntil(t, SaturationStep, Run.Steps, HoldsItsWater);
    double X = XAt(t);
    double phi = PhiAt(t, X);

    // Air that is too dry keeps more water, and cools by it.
    const auto Moisten = [&](double Step, double Wanted) {
        X = StepUntil(X, Step, Run.Steps, [&](double X) { return PhiAt(TemperatureAt(X), X) >= Wanted; });
        t = TemperatureAt(X);
        phi = PhiAt(t, X);
    };
    if (phi < 0) {
        X = 0;
        Moisten(0.1, 0.9);
    }
    // This compares per cent with a fraction, so that it holds for all but the driest air. The measured
    // coefficients belong to it.
    if (Stream.Air.RelativeHumidity > phi)
        Moisten(0.025, std::max(0.95, std::min(1.08 * Stream.Air.RelativeHumidity, 99.0) / 100));

    StoreOutlet(Stream, t, X, phi);
}

// Water condenses in one stream, and the other takes up its heat.
static void Condense(PlateCalculation &Calculation, CalculationRun &Run, const CondensationCoefficients &K,
                     StreamRun &Condensing, StreamRun &Other, double SaturationStep)
{
    const double p = Calculation.AirPressure;
    AirStream &Air = Condensing.Air;

    // The first whole per cent at which the dew point lies above the dry outlet temperature
    const double Critical =
        std::min(std::floor(RelativeHumidityFromDewPoint(Condensing.T, Condensing.DryOutlet)) + 1, 101.0) /
        100;
    const double Excess = std::max(Air.RelativeHumidity / 100 - Critical, 0.0);
    const double Gain = CondensationGain(K, Condensing, Other, Excess, Critical);
    const double Heat = StoreDryOutlet(Other, std::min(Other.Air.OutletTemperature + Gain, Condensing.T), p);
    Condensing.Q = -Other.Q;
    if (Excess > 0)
        Air.PressureDrop += Excess / (1 - Critical) * K.WetDropFactor * Air.PressureDrop;

    const double h = Condensing.hin - Heat * Other.MassFlow / Condensing.MassFlow;
    const double t = K.DewWeight * Condensing.Td + (1 - K.DewWeight) * Condensing.DryOutlet;
    StoreWetOutlet(Run, Condensing, Other, p, h, t, SaturationStep);

    Run.Wc = (Condensing.x - Air.OutletHumidityRatio / 1000) * Condensing.m / (1 + Condensing.x);
    if ((Other.T + Air.OutletTemperature) / 2 < 0)
        Calculation.Warnings.Add(WarningFrostRisk);
}

// What both streams would do if no water condensed
static void ExchangeDryHeat(const PlateCalculation &Calculation, CalculationRun &Run,
                            const ProductCoefficients &K)
{
    StreamRun &S1 = Run.Stream1;
    StreamRun &S2 = Run.Stream2;
    for (StreamRun *Stream : {&S1, &S2}) {
        Stream->m = Stream->Air.ActualFlow * Stream->rho / 3600;
        Stream->Td =
            DewPointAndVapourDensity(Stream->T, Stream->Air.RelativeHumidity, Stream->rho * 1000).DewPoint;
        Stream->Air.PressureDrop = DryPressureDrop(K, Stream->Air.Velocity);
    }

    const double Area = Calculation.RekWidth * K.AreaPerWidth;
    const double k = HeatTransferCoefficient(K, Calculation.RekWidth, S1.m, S2.m);
    S1.DryOutlet = CounterflowOutletTemperature(S1.T, S1.Air.ActualFlow, S1.cp, S2.T, S2.Air.ActualFlow,
                                                S2.cp, Area, S1.rho, S2.rho, k, 1);
    S2.DryOutlet = EnergyBalanceOutletTemperature(S1.T, S1.DryOutlet, S1.Air.ActualFlow, S1.cp, S2.T,
                                                  S2.Air.ActualFlow, S2.cp, S1.rho, S2.rho);
    S1.DryEff = Efficiency(S1, S2, S1.DryOutlet);
    S2.DryEff = Efficiency(S2, S1, S2.DryOutlet);
    StoreDryOutlet(S1, S1.DryOutlet, Calculation.AirPressure);
    StoreDryOutlet(S2, S2.DryOutlet, Calculation.AirPressure);
}

void RunProductBlock(PlateCalculation &Calculation, CalculationRun &Run, const ProductCoefficients &K)
{
    StreamRun &S1 = Run.Stream1;
    StreamRun &S2 = Run.Stream2;
    ExchangeDryHeat(Calculation, Run, K);

    if (S1.Td > S1.DryOutlet || S2.Td > S2.DryOutlet)
        Calculation.Warnings.Add(WarningCondensation);
    if (S2.Td > S2.DryOutlet)
        Condense(Calculation, Run, K.Condensation, S2, S1, K.Condensation.SaturationStep2);
    // The heat from stream 2 may have lifted stream 1 above its dew point.
    if (S1.Td > S1.Air.OutletTemperature)
        Condense(Calculation, Run, K.Condensation, S1, S2, 0.1);

    S1.Eff = Efficiency(S1, S2, S1.Air.OutletTemperature);
    S2.Eff = Efficiency(S2, S1, S2.Air.OutletTemperature);
    S1.Air.PressureDrop *= K.FinalDropFactor;
    S2.Air.PressureDrop *= K.FinalDropFactor;
}

} // namespace vexolan
