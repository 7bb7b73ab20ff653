#pragma once

#include "KomoryPruchozi.h"

struct TKomoraFiltrHodnoty { // of the catalogue type
    QString StupenFiltrace1; // such as "F7"
    QString StupenFiltrace2; // empty without a second stage
    int DruhFiltru1 = 0;     // see DejDruhFiltru
    int DruhFiltru2 = 0;
    int ManProstorStrana = 0;    // where there is room to change the filter
    double MaximalniTeplota = 0; // of the air, °C
};

// Filter with one or two stages.
class TKomoraFiltr : public Tqrv_WithValues<TPruchoziKomora, TKomoraFiltrHodnoty> {
public:
    TKomoraFiltr() : Tqrv_WithValues(_deFiltr) {}
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    QString DejDruhID() const override { return "FILTR"; }
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    // Rather takes a filter of another kind than one of another class.
    void UrciTyp(bool AZachovatVelikost, bool ASpocitatPracovniBod,
                 const TPozadovaneParametryElementu *APozadovaneParametry = nullptr) override;
    void NastavMozneSaniVytlak() override;
    bool VolejPopisKomory() override;
    void NastavParametry() override;

    int DejTriduFiltrace() const override; // that of its finer stage
    QString DejTextTridaFiltrace() const;  // "M5 / F7"
    static QString DejTextDruhFiltru(int ADruh, const QString &ALangVersionID = {});
    QString DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry = {},
                       const QString &ALangVersionID = {}) const override;

private:
    void Load_V499(TReader &R);
    void NactiDruhFiltru();
    void NactiManProstor();
};
