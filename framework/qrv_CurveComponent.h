#pragma once

#include "Krivky.h"

// A fixed table between whose points the calculations interpolate, such as the density of air over its
// temperature.
class TKrivkaComp {
public:
    TKrivkaComp(const Tqrv_ArrayOfPoints2D &ABody = {});

    double DejY(double X) const; // beyond the ends the curve goes on straight

    // The points alone. What can be read before an error stays.
    bool Load(TReader &R);
    bool Save(TWriter &W) const;

    const std::unique_ptr<TKrivka> Krivka = Create<TKrivka>();
};
