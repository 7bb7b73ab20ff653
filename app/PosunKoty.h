#pragma once

#include "qrv_Types.h"

class TJednotka;
class TJednotkaKota;

struct TMeritkoNakresu {
    double BoduNaMM = 0; // of the device
    int DPI = 96;
};

// From what it measures, on the drawing.
constexpr double NejmensiOdstupKoty = 5;  // mm
constexpr double NejvetsiOdstupKoty = 30; // further away, the printed unit would have to shrink

// Puts a dimension line where the user has dropped it: the side, whether it stands beside its element or
// outside the whole unit, and how far away.
void PosunKotu(TJednotkaKota &AKota, const TJednotka &AJednotka, const Tqrv_Point3D &AMisto,
               const TMeritkoNakresu &AMeritko);
