#pragma once

#include "KomoryPruchozi.h"

struct TKomoraZvlhcovacHodnoty {
    double DX = 0;             // length, mm
    int ZpusobZvlhcovani = -1; // 0 water, 1 steam, -1 not chosen yet
    double MediumVlhceni = 0;  // water or steam, kg/h
    QString VyrobniKod;
};

// Humidifier. It carries a code by which it is made.
class TKomoraZvlhcovac : public Tqrv_WithValues<TPruchoziKomora, TKomoraZvlhcovacHodnoty> {
public:
    TKomoraZvlhcovac() : Tqrv_WithValues(_deZvlhcovac) {}
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    TVysledekUpravy NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                       bool ASpocitatPracovniBod) override;
    bool VolejPopisKomory() override;

    QString DejDruhID() const override;
    void NactiParametryZDat() override;
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    void UrciTyp(bool AZachovatVelikost, bool ASpocitatPracovniBod,
                 const TPozadovaneParametryElementu *APozadovaneParametry = nullptr) override;
    void NastavRozmery() override;
    void NastavPoZmeneSmeruVzduchu() override;

    void UrciVyrobniKod();
    QString DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry = {},
                       const QString &ALangVersionID = {}) const override;
    std::vector<TMistoPripojeni> DejMozneStranyProPrivodEnergie() const override { return {_stL, _stP}; }
    std::vector<TMistoPripojeni> DejMozneStranyProObsluhu() const override { return {_stL, _stP}; }
};
