/*
 * Declares the electric heater as a direct heater plus a plain set of values, which
 * Tqrv_WithValues joins to it; the overrides fill those values from the catalogue and store them.
 */
#pragma once

#include "KomoryOhrivaciChladici.h"

struct TKomoraOhrivacElektrickyHodnoty {
    QString JmenoviteNapeti; // as the catalogue writes them
    QString JmenovityProud;
    QString JmenovityPrikon;
    QString JisteniText;
    double Napeti = 0; // V
    double Proud = 0;  // A
    // The number that JeSlabsi compares and SpoctiPracovniBod takes as capacity; JmenovityPrikon
    // holds the same column as text.
    double Prikon = 0; // kW
    // Load sets 1 for files up to version 576.
    int PocetSekci = 0;
    bool PouzitPouzeStandardniTypy = false;
    bool VcetneVestavenychVykonovychPrvku = true;
    double SkutecnaVystupniTeplota = 0; // only stored
};

// Electric heater
class TKomoraOhrivacElektricky
    : public Tqrv_WithValues<TKomoraPrimyOhrivac, TKomoraOhrivacElektrickyHodnoty> {
public:
    TKomoraOhrivacElektricky() : Tqrv_WithValues(_deOhrivacElektricky) {}
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    bool VolejPopisKomory() override;
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    void NastavParametry() override;
    void SpoctiPracovniBod() override;
    void NastavOptimalniVymenik() override;
    QString DejTextPrikonu() const; // kW

    // --- The dialog

    void NastavVykonovePrvky(bool AVcetne);
    void NastavPouzeStandardniTypy(bool APouze);

protected:
    bool JeSlabsi(const QString &ATypID) const override;
};
