/*
 * Declares the water cooler as a shared water exchanger joined with a small struct of values,
 * which the chamber reads and stores as its own members; everything not overridden here comes from
 * the base.
 */
#pragma once

#include "KomoryVymeniky.h"

struct TKomoraChladicVodniHodnoty {
    double KoeficientKOCHV = 0; // of the unit when it was calculated
    int MediumTyp = 0;          // only stored
};

// Water cooler
class TKomoraChladicVodni : public Tqrv_WithValues<TKomoraVodnihoVymeniku, TKomoraChladicVodniHodnoty> {
public:
    TKomoraChladicVodni();
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    bool Ohriva() const override { return false; }
    QString DejDruhID() const override { return "CHLADIC_CHV"; }
    bool VolejPopisKomory() override;
    void SpoctiPracovniBod() override;
};
