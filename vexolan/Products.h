#pragma once

#include <span>

namespace vexolan {

// Weight in kg over the stack width in mm
struct WeightLine {
    double Slope;
    double Offset;
    double Factor = 1;

    double WeightAt(double Width) const { return (Slope * Width + Offset) * Factor; }
};

// A model of the catalogue
struct Product {
    const char *Name;
    int Number;          // by which a request may choose the model
    int PlateA;          // mm
    int PlateB;          // mm
    double VstupniDelka; // edge length of the air inlet, mm
    double PlateSpacing; // mm
    WeightLine Weight;
    WeightLine DoubledWeight = {}; // over the width of one pack; zero: there is no doubled stack

    bool HasDoubledStack() const { return DoubledWeight.Slope > 0; }
};

// All models, in the order of the maker's list
std::span<const Product> Products();

} // namespace vexolan
