#pragma once

#include <QString>

// Coils of the maker TCHKL. Their calculator runs anew for each request, so every answer is kept until the
// program ends.

// What is asked. Fields without a unit hold codes of the calculator.
struct TVstupyTCHKL {
    int mode = 0; // 1 water heater, 2 water cooler, 4 direct-expansion cooler

    // The coil, from its code
    int Geometry = 0;
    int tubesType = 0;
    int finSpacing = 0;
    double freeFinSpacing = 0;
    int finType = 0;
    int turboFins = 0;
    int headerValue1 = 0;
    int headerValue2 = 0;
    int circuitsType = 0;
    int notUsedTubes = 0;
    double length = 0; // mm
    double height = 0; // mm
    double nRows = 0;  // 0: what the required capacity or outlet temperature takes
    double nCircuits = 0;
    int headerConfiguration = 0;

    double amsl = 0; // altitude, m
    double foulingFactor = 0;
    double safetyFactor = 0;
    double percentageDehumidification = 0;
    double airProperties = 0;

    // The air
    double airFlowRate = 0; // m³/s
    double airVelocity = 0;
    double airInletTemperature = 0;  // °C
    double airInletHumidity = 0;     // 0 to 1
    double airOutletTemperature = 0; // °C, required
    double capacity = 0;             // W, required

    // The medium: either its flow or its outlet temperature
    int fluid = 0;
    double fluidSpecification = 0;     // concentration, %
    double fluidInletTemperature = 0;  // °C
    double fluidOutletTemperature = 0; // °C
    double fluidFlowRate = 0;          // m³/s
    double userDefinedFluidSpecificHeat = 0;
    double userDefinedFluidSpecificWeight = 0;
    double userDefinedFluidViscosity = 0;
    double userDefinedFluidConductivity = 0;

    // The refrigerant
    double fluidSuperheating = 0;          // K
    double fluidSubcooling = 0;            // K
    double tEvaporationOrCondensation = 0; // °C
    double tCondensation = 0;              // °C
};

// What the calculator answers, by the names of its members.
struct TVymenikyTCHKL_Vysledky {
    double _airFlowRate = 0; // m³/s
    double _airVelocity = 0;
    double _airInletTemperature = 0;
    double _airInletHumidity = 0;
    double _airOutletTemperature = 0; // °C
    double _airOutletHumidity = 0;    // 0 to 1
    double _airPressureDrop = 0;      // Pa
    double _SHF = 0;
    double _condensedWater = 0;
    double _fluidInletTemperature = 0;
    double _fluidOutletTemperature = 0; // °C
    double _fluidSuperheating = 0;
    double _fluidSubcooling = 0;
    double _tEvaporationOrCondensation = 0;
    double _fluidFlowRate = 0; // m³/s
    double _fluidVelocity = 0;
    double _fluidPressureDrop = 0; // Pa
    QString _fluidName;
    double _fluidSpecificHeat = 0;
    double _fluidSpecificWeight = 0;
    double _fluidViscosity = 0;
    double _fluidConductivity = 0;
    double _nominalCapacity = 0; // W
    double _maxCapacity = 0;
    double _length = 0;
    double _height = 0;
    double _nRows = 0;
    double _nCircuits = 0;
    double _primarySurface = 0;
    double _secondarySurface = 0;
    double _volume = 0;
    double _weight = 0;
    double _airPressure = 0;
    double _headerPressureDrop = 0;
    double _airMassFlowRate = 0;
    double _fluidMassFlowRate = 0;
    double _inletWaterOnAir = 0;
    double _outletWaterOnAir = 0;
    double _inletVaporFraction = 0;
    QString _code;
    int _warnings = 0;
    double _evaporationOrCondensationPressure = 0;
    double _reynoldsNumber = 0;

    int _Result = 0; // 0 calculated, -1 no answer, others are the calculator's own
};

struct TVypocetTCHKL : TVstupyTCHKL, TVymenikyTCHKL_Vysledky {};

// The coil of a catalogue code, such as 5.35.CU.12.AL.12.4.1000.25.x.x.x.6.x.x.T. The caller adds the air and
// the medium. What follows a part that is not known stays empty.
TVypocetTCHKL InitVypocetTCHKL(int AMode, const QString &AKodVymeniku);

// Fills in the results. False when there are none.
bool SpoctiVymenikTCHKL(TVypocetTCHKL &AVypocet);

QString DejPozadavekTCHKL(const TVstupyTCHKL &AVstupy); // as the calculator reads it
void UvolniVymenikyTCHKL();                             // for the end of the program: the kept answers
