#pragma once

#include "PlateCalculation.h"

namespace vexolan {

struct ProductCoefficients;

// One stream while the exchanger is computed, in SI units but for the temperatures in degC
struct StreamRun {
    AirStream &Air;
    double T;        // inlet temperature
    double x;        // inlet humidity ratio, kg/kg
    double cp;       // specific heat, J/(kg K)
    double hin;      // inlet enthalpy, J/kg
    double MassFlow; // kg/h
    double rho;      // density for the heat transfer, kg/m3

    // What the product block finds out
    double m = 0;         // mass flow for the heat transfer, kg/s
    double Td = 0;        // inlet dew point
    double DryOutlet = 0; // outlet temperature without condensation
    double Q = 0;         // heat taken up, W
    double Eff = 0;       // temperature efficiency, %
    double DryEff = 0;    // the same without condensation
};

struct CalculationRun {
    StreamRun Stream1;
    StreamRun Stream2;
    double Wc = 0; // condensate, kg/s
    int Steps = 0; // taken in search of the outlet state
};

// The physical model of the exchanger. It is the same for all products; what differs is measured.
void RunProductBlock(PlateCalculation &Calculation, CalculationRun &Run,
                     const ProductCoefficients &Coefficients);

} // namespace vexolan
