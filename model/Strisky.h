#pragma once

#include "Elementy.h"

class TCAD_Nakres;
class TParametryKresleni;

// A rectangular part of a roof.
class TStriskaCast : public Tqrv_WithValues<Tqrv_Persistent, TKvadr> {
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
    bool LoadZaElementem(TReader &R); // the second half of Load
    bool Save(TWriter &W) const override;

    bool JeOsazena() const { return Provedeni != 0; }

    using TStriskaHodnoty::Provedeni; // not the text of the catalogue
    TListObjects SamostatneCasti;     // TStriskaCast
};
