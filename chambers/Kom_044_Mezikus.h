/*
 * Declares a pass-through chamber whose only values of its own are a length in millimetres, and
 * which answers a fixed type name and zero for DejPlochuPlaste. The sizes follow from
 * NastavRozmery.
 */
#pragma once

#include "KomoryPruchozi.h"

struct TKomoraMezikusHodnoty {
    double DX = 0; // length, mm
};

// Spacer: a piece of empty casing.
class TKomoraMezikus : public Tqrv_WithValues<TPruchoziKomora, TKomoraMezikusHodnoty> {
public:
    TKomoraMezikus() : Tqrv_WithValues(_deMezikus) {}
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;
    bool VolejPopisKomory() override;

    QString DejDruhID() const override { return "MEZIKUS"; }
    double DejPlochuPlaste() override { return 0; }
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    void NastavRozmery() override;
};
