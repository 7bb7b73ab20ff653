#pragma once

#include "KomoryVymeniky.h"

struct TKomoraChladicPrimyVyparnikHodnoty {
    int PocetOkruhu = 0;                // of the refrigerant
    bool PouzePriprava = false;         // the chamber is prepared for a coil
    double MediumVyparovaciTeplota = 7; // °C
    QString MediumPripojkaPrumerText;   // both diameters, mm
    QString MediumPripojka1PrumerText;
    QString MediumPripojka2PrumerText;
    double KoeficientKOCH = 0; // of the unit when it was calculated
    int MediumTyp = 102;       // only stored
};

// Direct-expansion cooler: a refrigerant evaporates in it.
class TKomoraChladicPrimyVyparnik
    : public Tqrv_WithValues<TKomoraVymeniku, TKomoraChladicPrimyVyparnikHodnoty> {
public:
    TKomoraChladicPrimyVyparnik();
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    bool Ohriva() const override { return false; }
    QString DejDruhID() const override { return "CHLADIC_CHF"; }
    bool VolejPopisKomory() override;
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    void NastavParametry() override;
    void SpoctiPracovniBod() override;
    bool VyhovujePracovniBod(const TVykonVymeniku &AVykon) const override;
    QString DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry,
                       const QString &ALangVersionID) const override;
    std::unique_ptr<TElementSceny> DejNakres() const override;

    void NastavVyparovaciTeplotu(double ATeplota); // in the dialog

protected:
    const TTabulkaHodnot &DejMedia() const override;
    TUlohaVymeniku DejUlohu() const override;
    QString DejTextMedia(const QString &ALangVersionID) const override;

private:
    void NastavPrumeryPripojek();
};
