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

struct TRozmeryStrisky {
    double Presah = 0;
    double Vyska = 0;
};

// The parts of a roof over boxes, for each top that lies free: level by level from the lowest, from the left.
//
// Boxes of one height lie under one part, as wide as all of them together, unless the gap between them has
// room for both overhangs. Higher boxes stand out of it, and lower ones in another row keep a roof of their
// own alone. A strip beside higher boxes that is no wider than the overhang of their own roof gets none.
std::vector<TKvadr> RozdelStrisku(const std::vector<TKvadr> &AKvadry, const TRozmeryStrisky &AStriska);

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

    // ElementOsazen is always set, and a roof that is not fitted has its parts and its height too.
    bool JeOsazena() const { return Provedeni != 0; }
    void NastavProvedeni(int IProvedeni);
    void NastavRozmery(); // the parts, from the chambers of the unit
    void SpoctiPlochuDelkuObvodu();

    void VytvorKoty(TListObjects &ISeznamKot) override;
    void NastavNakres(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const;
    void ZapisDoCenovehoRozpisu(TListObjects &ICenovyRozpis) const override;

    using TStriskaHodnoty::Provedeni; // not the text of the catalogue
    TListObjects SamostatneCasti;     // TStriskaCast
};
