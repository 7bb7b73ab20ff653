#pragma once

#include "KomoryPruchozi.h"

struct TKomoraPrechodHranateKulateHodnoty { // mm
    double Rozmer_A = 0;
    double Rozmer_B = 0;
    double Rozmer_R = 0;
    double Rozmer_AS = 0;
    double Rozmer_BS = 0;
    double Rozmer_RS = 0;
    double Rozmer_Priruba_A = 0;
    double Rozmer_Priruba_B = 0;
};

// Transition to a round duct. No unit offers it; it keeps what projects hold of it.
class TKomoraPrechodHranateKulate
    : public Tqrv_WithValues<TPruchoziKomora, TKomoraPrechodHranateKulateHodnoty> {
public:
    TKomoraPrechodHranateKulate() : Tqrv_WithValues(_dePrechodHranateKulate) {}
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    QString DejDruhID() const override { return "PRECHOD_HK"; }
    double DejPlochuPlaste() override { return 0; }
};
