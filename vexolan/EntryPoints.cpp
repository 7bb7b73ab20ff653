/*
 * Turns the caller's flat arrays of doubles into a calculation and back. Respond clears the result
 * array, runs the single or the doubled computation inside a try block and stores the code it
 * returns. The computation looks up the model; Answer then feeds the request through the setters,
 * runs the calculation, copies the quantities out and raises the warning flags. Stream blocks are
 * addressed by adding their start offset to the array, so the same helpers serve both streams.
 */
#include "Calculation.h"
#include "PlateCalculation.h"
#include "Vexolan.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace vexolan {

// Translates internal error numbers to the codes the caller sees. Two are mapped by name; the run
// from ErrorRekWidth to ErrorAirPressure is shifted down by 6, so 9 becomes 3 and 23 becomes 17.
// Anything else, ErrorNone included, becomes CodeFailure.
static int MapErrorCode(int Error)
{
    switch (Error) {
    case ErrorDivisionByZero:
        return CodeDivisionByZero;
    case ErrorVelocityRatio:
        return CodeVelocityRatio;
    default:
        return Error >= ErrorRekWidth && Error <= ErrorAirPressure ? Error - 6 : CodeFailure;
    }
}

// Gives the index in the result array, not a value. WarningRekWidth leaves the switch and reaches
// the final return. Without a default label, a compiler can warn when a new WarningCode is not
// handled.
static int FlagOf(WarningCode Warning)
{
    switch (Warning) {
    case WarningCondensation:
        return FlagCondensation;
    case WarningFrostRisk:
        return FlagFrostRisk;
    case WarningEqualTemperatures:
        return FlagEqualTemperatures;
    case WarningTemperature1:
        return FlagTemperature1;
    case WarningTemperature2:
        return FlagTemperature2;
    case WarningPressureDrop:
        return FlagPressureDrop;
    case WarningRekWidth:
        break;
    }
    return FlagRekWidth;
}

// The first model with this name or number, null when there is none. Decimals of a number do not count.
static const Product *FindModel(const char *Name, double Number)
{
    // 12.7 is looked up as 12, and a number that is NaN matches no model. Name goes straight to
    // strcmp and must not be null, which Respond checks beforehand.
    const double WholeNumber = std::trunc(Number);
    for (const Product &Model : Products())
        if (std::strcmp(Model.Name, Name) == 0 || Model.Number == WholeNumber)
            return &Model;
    return nullptr;
}

// The flags in the input choose which flow and which humidity are read; the unused one is ignored.
// Temperature goes last because its setter recomputes humidity and flows together from the values
// stored before it. Keep that order.
static bool ApplyStream(PlateCalculation &Calculation, AirStream &Stream, const double *Input)
{
    return (Input[InputActualFlowGiven] == 0 ? Calculation.SetStandardFlow(Stream, Input[InputStandardFlow])
                                             : Calculation.SetActualFlow(Stream, Input[InputActualFlow])) &&
           (Input[InputRelativeHumidityGiven] == 0
                ? Calculation.SetHumidityRatio(Stream, Input[InputHumidityRatio])
                : Calculation.SetRelativeHumidity(Stream, Input[InputRelativeHumidity])) &&
           Calculation.SetTemperature(Stream, Input[InputTemperature]);
}

// False at the first input that is refused
static bool ApplyInputs(PlateCalculation &Calculation, const double *Request)
{
    // The && chain stops at the first refusal, so later inputs are not applied and the first entry
    // in Errors belongs to the input that failed.
    return Calculation.SetRekWidth(Request[RequestRekWidth]) &&
           (Request[RequestAltitudeGiven] == 0 ? Calculation.SetAirPressure(Request[RequestAirPressure])
                                               : Calculation.SetAltitude(Request[RequestAltitude])) &&
           ApplyStream(Calculation, Calculation.Stream1, Request + RequestStream1) &&
           ApplyStream(Calculation, Calculation.Stream2, Request + RequestStream2);
}

// Mass flow and dew point come from the calculation, not from the setters, so they are zero after
// ResetResults until a calculation fills them in.
static void CopyInlet(const AirStream &Stream, double *Inlet)
{
    Inlet[InletStandardFlow] = Stream.StandardFlow;
    Inlet[InletActualFlow] = Stream.ActualFlow;
    Inlet[InletTemperature] = Stream.Temperature;
    Inlet[InletRelativeHumidity] = Stream.RelativeHumidity;
    Inlet[InletHumidityRatio] = Stream.HumidityRatio;
    Inlet[InletEnthalpy] = Stream.Enthalpy;
    Inlet[InletVelocity] = Stream.Velocity;
    Inlet[InletMassFlow] = Stream.MassFlow;
    Inlet[InletDewPoint] = Stream.DewPoint;
}

static void CopyOutlet(const AirStream &Stream, double *Outlet)
{
    Outlet[OutletPressureDrop] = Stream.PressureDrop;
    Outlet[OutletFlow] = Stream.OutletFlow;
    Outlet[OutletTemperature] = Stream.OutletTemperature;
    Outlet[OutletRelativeHumidity] = Stream.OutletRelativeHumidity;
    Outlet[OutletHumidityRatio] = Stream.OutletHumidityRatio;
    Outlet[OutletEnthalpy] = Stream.OutletEnthalpy;
    Outlet[OutletVelocity] = Stream.OutletVelocity;
    Outlet[OutletEfficiency] = Stream.Efficiency;
    Outlet[OutletDryEfficiency] = Stream.DryEfficiency;
    Outlet[OutletHeatFlow] = Stream.HeatFlow;
    Outlet[OutletCondensate] = Stream.Condensate;
    Outlet[OutletCondensateRate] = Stream.CondensateRate;
}

// The width is the one stored in the calculation, rounded to whole millimetres, so 750.4 in the
// request comes back as 750. For a doubled stack it is the width of one pack, since CalculateCombi
// restores it before this runs.
static void CopyResults(const PlateCalculation &Calculation, double *Result)
{
    Result[ResultAirPressure] = Calculation.AirPressure;
    Result[ResultAltitude] = Calculation.Altitude;
    Result[ResultRekWidth] = Calculation.RekWidth;
    Result[ResultPlateA] = Calculation.Model.PlateA;
    Result[ResultPlateB] = Calculation.Model.PlateB;
    Result[ResultWeight] = Calculation.Weight;
    CopyInlet(Calculation.Stream1, Result + ResultInlet1);
    CopyInlet(Calculation.Stream2, Result + ResultInlet2);
    CopyOutlet(Calculation.Stream1, Result + ResultOutlet1);
    CopyOutlet(Calculation.Stream2, Result + ResultOutlet2);
}

// Later errors are not reported. An empty list still has to give a code, hence CodeFailure.
static int FirstErrorCode(const PlateCalculation &Calculation)
{
    return Calculation.Errors.IsEmpty() ? CodeFailure : MapErrorCode(*Calculation.Errors.begin());
}

// Applies the request, runs the calculation and copies what came of it. Returns the result code.
static int Answer(PlateCalculation &Calculation, const double *Request, void (*Run)(PlateCalculation &),
                  double *Result)
{
    // A refused input returns before anything is copied, so the quantities keep the zeros that
    // Respond wrote.
    if (!ApplyInputs(Calculation, Request))
        return FirstErrorCode(Calculation);

    Run(Calculation);
    // Copying comes before the status check, so a calculation that stops early still hands over
    // the inputs and whatever results it holds, next to its error code.
    CopyResults(Calculation, Result);
    if (!Calculation.IsCalculated())
        return FirstErrorCode(Calculation);
    // An endless flow or a temperature that is no number passes every check of a range.
    if (!std::all_of(Result + ResultAirPressure, Result + FlagCondensation,
                     [](double Value) { return std::isfinite(Value); }))
        return CodeFailure;
    // The flags were zeroed by Respond, so those not raised here read as 0. They are set after the
    // check for finite numbers and are absent when that check fails.
    for (const WarningCode Warning : Calculation.Warnings)
        Result[FlagOf(Warning)] = 1;
    return CodeCalculated;
}

static int ComputeSingle(const double *Request, const char *Name, double *Result)
{
    const Product *Model = FindModel(Name, Request[RequestProductNumber]);
    if (!Model)
        return CodeUnknownModel;
    PlateCalculation Calculation(*Model);
    return Answer(Calculation, Request, Calculate, Result);
}

static int ComputeDoubled(const double *Request, const char *Name, double *Result)
{
    const Product *Model = FindModel(Name, /*Number=*/0);
    // This call does not know the last model of the list.
    if (!Model || Model == &Products().back())
        return CodeUnknownModel;
    // Checked here because CalculateCombi passes on (width - 5) * 2 and SetRekWidth refuses more
    // than 3000: a pack of 1500 mm gives 2990. The negated form also refuses NaN.
    const double PackWidth = Request[RequestRekWidth];
    if (!(PackWidth >= 100 && PackWidth <= 1500))
        return CodeRekWidth;
    PlateCalculation Calculation(*Model);
    return Answer(Calculation, Request, CalculateCombi, Result);
}

// Fills the result. Exceptions end here.
static void Respond(const double *Request, const char *Name, double *Result,
                    int (*Compute)(const double *Request, const char *Name, double *Result))
{
    if (!Result)
        return;
    // Clearing first means that an early return leaves no values from an earlier call in the
    // array.
    std::fill_n(Result, ResultSize, 0);
    try {
        // Compute writes into the same array while it runs; its return value goes into the code
        // slot afterwards.
        Result[ResultCode] = Request && Name ? Compute(Request, Name, Result) : CodeFailure;
    } catch (const std::exception &) {
        Result[ResultCode] = CodeFailure;
    }
}

} // namespace vexolan

void GET_CALCULATION(const void *, const void *, const double *Request, const char *Model, const void *,
                     const void *, double *Result)
{
    vexolan::Respond(Request, Model, Result, vexolan::ComputeSingle);
}

void GET_CALCULATION_COMBI(const void *, const void *, const double *Request, const char *Model, const void *,
                           const void *, double *Result)
{
    vexolan::Respond(Request, Model, Result, vexolan::ComputeDoubled);
}
