#pragma once

#include "KomoryRekuperacni.h"

struct TKomoraRekuperatorRotacniHodnoty {
    bool OsazenFrekvencniMenic = false; // room and wires for one
    QString VymenikTyp;                 // how its calculator calls it
    double VymenikDelka = 0;            // in the direction of the air, mm
    double VymenikPrumer = 0;
    double VymenikPrumerKanalku = 0;
    double VymenikOtacky = 0; // per minute
    int VymenikMaterial = 0;  // code of the calculator

    // Openings of the line FENKO, mm: width C and height D, H from the side and K from bottom and top; their
    // sockets M, with the flange W
    double Rozmer_C = 0, Rozmer_D = 0, Rozmer_H = 0, Rozmer_K = 0, Rozmer_M = 0, Rozmer_W = 0;
};

// Rotary heat exchanger: a wheel that turns through both streams.
class TKomoraRekuperatorRotacni
    : public Tqrv_WithValues<TKomoraRekuperacni, TKomoraRekuperatorRotacniHodnoty> {
public:
    TKomoraRekuperatorRotacni() : Tqrv_WithValues(_deRekuperatorRotacni) {}
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    void Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda) override;
    void ZamenPrivodOdvod() override;
    bool MajiCestySpolecnySmer() const override { return true; }
    bool VolejPopisKomory() override;

    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    void NastavParametry() override;

    void NastavRozmery() override;
    void NastavPolohyPropojek() override;
    TMistoPripojeni OdpovidajiciPropojka(TMistoPripojeni AMisto) const override;
    void MezeRozmeru(TMeze &OMeze, bool AVnitrek) const override;

    void SpoctiTlakovouZtratu() override {}                    // its calculator knows it
    std::unique_ptr<TElementSceny> DejNakres() const override; // null outside of a unit
    std::unique_ptr<TElementSceny> DejNakresDetail() const override;
    void NastavNakresSmerVzduchu(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const override;

protected:
    const TMezeRekuperace &DejMezeVstupu() const override;
    bool JeKnihovna() const override;
    void ZapisNespocteny() const override;
    void SpoctiRekuperaci(bool ALetni) override;
    std::optional<double> DejUcinnost(const TProudyRekuperace &AProudy) const override;
    std::optional<double> DejTepelnyZisk(bool ALetni, const TProudyRekuperace &AProudy) const override;
    void NastavCestyDleSouseda(bool APrivod, bool AVystup, TMistoPripojeni AMisto) override;

private:
    TVysledekRekuperace Spocti(const TProudyRekuperace &AProudy, const TZpusobRekuperace &AZpusob = {}) const;
    void NactiVymenik();
};
