#pragma once

#include "qrv_Types.h"

class TJednotka;
class TJednotkaKota;

struct TMeritkoNakresu {
    double BoduNaMM = 0; // of the device
    int DPI = 96;
};

// Puts a dimension line where the user has dropped it: the side, whether it stands beside its element or
// outside the whole unit, and how far away.
void PosunKotu(TJednotkaKota &AKota, const TJednotka &AJednotka, const Tqrv_Point3D &AMisto,
               const TMeritkoNakresu &AMeritko);
