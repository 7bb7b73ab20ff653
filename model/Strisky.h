#pragma once

#include "Elementy.h"

class TCAD_Nakres;
class TParametryKresleni;

struct TStriskaCastHodnoty {
    double X1 = 0, Y1 = 0, Z1 = 0, X2 = 0, Y2 = 0, Z2 = 0; // mm in the unit
};

// A rectangular part of a roof.
class TStriskaCast : public Tqrv_WithValues<Tqrv_Persistent, TStriskaCastHodnoty> {
public:
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;
};

struct TStriskaHodnoty {
    int Provedeni = 0;         // 0 not fitted, 1 fitted
    double Vyska = 0;          // mm
    double Presah = 0;         // beyond the chambers, mm
    double DelkaObvodu = 0;    // of all parts, mm
    double Plocha = 0;         // mm²
    double PlochaUctovana = 0; // whole m², in mm²
};

// The weather roof of a device.
class TStriska : public Tqrv_WithValues<TElement, TStriskaHodnoty> {
public:
    TStriska() : Tqrv_WithValues(_deStriska) {}
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    bool JeOsazena() const { return TStriskaHodnoty::Provedeni != 0; }

    TListObjects SamostatneCasti; // TStriskaCast
};
