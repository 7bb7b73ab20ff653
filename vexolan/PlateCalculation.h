#pragma once

#include "Products.h"

#include <array>
#include <cstdint>

namespace vexolan {

enum class CalculationStatus {
    New,
    Calculated,
    CalculatedWithWarnings,
    Refused,       // an input
    DividedByZero, // caught on the way
    Running
};

enum ErrorCode : std::int16_t {
    ErrorNone = -1,
    ErrorDivisionByZero = 0,
    ErrorVelocityRatio = 3,
    ErrorRekWidth = 9,
    ErrorActualFlow1 = 12,
    ErrorStandardFlow1 = 13,
    ErrorActualFlow2 = 14,
    ErrorStandardFlow2 = 15,
    ErrorHumidityRatio1 = 16,
    ErrorRelativeHumidity1 = 17,
    ErrorHumidityRatio2 = 18,
    ErrorRelativeHumidity2 = 19,
    ErrorTemperature1 = 20,
    ErrorTemperature2 = 21,
    ErrorAltitude = 22,
    ErrorAirPressure = 23
};

enum WarningCode : std::int16_t {
    WarningCondensation = 1,
    WarningFrostRisk = 2,
    WarningEqualTemperatures = 4,
    WarningTemperature1 = 5,
    WarningTemperature2 = 6,
    WarningPressureDrop = 7,
    WarningRekWidth = 8
};

// The codes in the order in which they were raised; those that no longer fit are dropped.
template<class TCode, int Size>
class CodeList {
public:
    void Add(TCode Code)
    {
        if (FCount < Size)
            FCodes[FCount++] = Code;
    }
    void Clear() { FCount = 0; }
    bool IsEmpty() const { return FCount == 0; }
    const TCode *begin() const { return FCodes.data(); }
    const TCode *end() const { return FCodes.data() + FCount; }

private:
    std::array<TCode, Size> FCodes;
    int FCount = 0;
};

// The codes that tell which stream is meant
struct StreamCodes {
    ErrorCode ActualFlow;
    ErrorCode StandardFlow;
    ErrorCode HumidityRatio;
    ErrorCode RelativeHumidity;
    ErrorCode Temperature;
    WarningCode TemperatureWarning;
};

// What the calculation finds out about a stream
struct StreamResults {
    double MassFlow = 0;               // kg/h
    double DewPoint = 0;               // at the inlet, degC
    double PressureDrop = 0;           // Pa
    double OutletFlow = 0;             // m3/h
    double OutletTemperature = 0;      // degC
    double OutletRelativeHumidity = 0; // %
    double OutletHumidityRatio = 0;    // g/kg
    double OutletEnthalpy = 0;         // kJ/kg
    double OutletVelocity = 0;         // m/s
    double Efficiency = 0;             // %
    double DryEfficiency = 0;          // %, without condensation
    double HeatFlow = 0;               // taken up, kW
    double Condensate = 0;             // kg/h, negative
    double CondensateRate = 0;         // g/s, negative
};

// One of the two air streams; either may be the warm one.
struct AirStream : StreamResults {
    explicit AirStream(const StreamCodes &ACodes) : Codes(ACodes) {}

    void ResetResults() { static_cast<StreamResults &>(*this) = {}; }

    const StreamCodes &Codes;
    double StandardFlow = 0;         // m3/h at the standard state
    double ActualFlow = 0;           // m3/h
    bool ActualFlowGiven = false;    // the standard flow follows from it, otherwise the other way round
    double Temperature = 0;          // degC
    double RelativeHumidity = 0;     // %
    double HumidityRatio = 0;        // g/kg
    bool HumidityRatioGiven = false; // the relative humidity follows from it, or the other way round
    double Enthalpy = 0;             // kJ/kg
    double Velocity = 0;             // at the face of the exchanger, m/s
};

// One calculation of one exchanger: the inputs, what follows from them at once, and the results.
//
// A setter answers whether the calculation may go on. A refused value is not stored and leaves its code in
// Errors. An accepted one brings everything that depends on it up to date, whatever the order of the inputs.
class PlateCalculation {
public:
    explicit PlateCalculation(const Product &AModel);

    bool SetRekWidth(double Width); // 100 to 3000 mm
    bool SetAirPressure(double p);  // Pa
    bool SetAltitude(double h);     // 0 to 3000 m
    bool SetStandardFlow(AirStream &Stream, double q);
    bool SetActualFlow(AirStream &Stream, double q);
    bool SetHumidityRatio(AirStream &Stream, double x);
    bool SetRelativeHumidity(AirStream &Stream, double rh);
    bool SetTemperature(AirStream &Stream, double t);

    void ResetResults();
    bool IsCalculated() const
    {
        return Status == CalculationStatus::Calculated || Status == CalculationStatus::CalculatedWithWarnings;
    }

    // Each ends the calculation with its code and answers False.
    bool Refuse(ErrorCode Code);
    bool StopAtDivisionByZero();

    const Product &Model;
    double RekWidth = 750;       // mm
    double AirPressure = 100140; // Pa
    double Altitude = 100;       // m
    AirStream Stream1;
    AirStream Stream2;
    double Weight = 0; // kg

    CalculationStatus Status = CalculationStatus::New;
    CodeList<ErrorCode, 20> Errors;
    CodeList<WarningCode, 30> Warnings;

private:
    // Runs what follows from an accepted input.
    template<class TUpdate>
    bool Guarded(TUpdate Update);
    void UpdateStream(AirStream &Stream);
    void UpdateHumidity(AirStream &Stream);
    void UpdateFlows(AirStream &Stream);
    void UpdateVelocity(AirStream &Stream);
};

} // namespace vexolan
