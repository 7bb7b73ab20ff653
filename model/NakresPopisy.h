#pragma once

#include "qrv_Persistent.h"

class TCAD_Nakres;
class TParametryKresleni;

struct TNakresPopisHodnoty {
    QString Popis;
    double X = 0, Y = 0, Z = 0;    // mm in the unit
    double DX = 0, DY = 0, DZ = 0; // where the text leads, -1 to 1
    int ZarovnaniX = 0, ZarovnaniY = 0, ZarovnaniZ = 0;
    int KomoraID = 0;
    bool ZobrazitVNarysu = false;
    bool ZobrazitVPudorysu = false;
    bool ZobrazitVBokorysu = false;
    bool LeziNaKomore = false; // and hides what it lies on; not stored
};

// A caption in a unit's drawing.
class TNakresPopis : public Tqrv_WithValues<Tqrv_Persistent, TNakresPopisHodnoty> {
public:
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    virtual void NastavNakres(TCAD_Nakres &, const TParametryKresleni &) const {}
};

struct TNakresPopisPripojeniHodnoty {
    bool Privod = false;
    bool VzduchVen = false;
    bool Cirkulace = false;
    int Provedeni = 0;
    int IndexPripojeni = 0; // among the openings of its kind
    bool ZobrazitIndex = false;
    bool ZobrazitRozmer = false;
    double Rozmer_S = 0; // mm
    double Rozmer_V = 0;
};

// Names the air at an opening of the unit.
class TNakresPopisPripojeni : public Tqrv_WithValues<TNakresPopis, TNakresPopisPripojeniHodnoty> {
public:
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    void NastavNakres(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const override;
};
