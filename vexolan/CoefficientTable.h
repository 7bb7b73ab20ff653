#pragma once

namespace vexolan {

struct Product;

struct CondensationCoefficients {
    double DewWeight; // of the dew point in the outlet temperature of a condensing stream; the rest is dry
    double ApproachSlope;   // of the approach margin over the inlet temperature difference, 1/K
    double ApproachMin;     // smallest approach margin, K
    double WetGainFactor;   // on the temperature that the other stream gains
    double WetDropFactor;   // pressure drop increase per unit of excess humidity
    double SaturationStep2; // K by which a supersaturated stream 2 is warmed
};

// What was measured on a model
struct ProductCoefficients {
    int ProductNumber;
    double AreaPerWidth;       // heat transfer area per stack width, m2/mm
    double ReferenceWidth;     // stack width to which the mass flows are scaled, mm
    double TransferSlope;      // of the heat transfer coefficient over the mass flows, W/(m2 K) per kg/s
    double TransferOffset;     // W/(m2 K)
    double TransferCorrection; // factors on the heat transfer coefficient
    double TransferFactor;
    double DropA, DropB, DropC; // pressure drop in Pa over the face velocity in m/s
    double DropFactors[2];
    double FinalDropFactor; // on the pressure drop after condensation
    CondensationCoefficients Condensation;
};

// Null for the three models that are listed, but compute nothing
const ProductCoefficients *FindCoefficients(const Product &Model);

} // namespace vexolan
