#pragma once

#include "Kom_041_Prechod.h"
#include "KomoryOhrivaciChladici.h"

struct TKomoraOhrivacPlynovyHodnoty {
    double MinimalniVykon = 0;  // kW, below which the burner has to go out
    int ZpusobRegulace = 0;     // 0 in steps and continuously, 1 continuously only
    double Prechod1_PosunY = 0; // of the transitions' axes, mm
    double Prechod1_PosunZ = 0;
    double Prechod2_PosunY = 0;
    double Prechod2_PosunZ = 0;
    double SkutecnaVystupniTeplota = 0; // only stored
};

// Gas heater. It is larger than the unit, and a transition at either end joins it.
class TKomoraOhrivacPlynovy : public Tqrv_WithValues<TKomoraPrimyOhrivac, TKomoraOhrivacPlynovyHodnoty> {
public:
    TKomoraOhrivacPlynovy() : Tqrv_WithValues(_deOhrivacPlynovy) {}
    void InitData() override;
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    QString DejDruhID() const override { return "OHREV_OHP"; }
    bool VolejPopisKomory() override;
    TVysledekUpravy NastavPoEditaci() override;
    void DoplnPozadavkyDleSouseda(TPozadovaneParametryElementu &AParametry,
                                  const TJednoPropojeni &APropojkaSouseda) override;
    void NastavRozmery() override;
    void ZrcadloveOtoc(int AOsa) override;
    void NatocOkoloZ(int APocetOtoceni90) override;
    void NastavParametry() override;
    void NastavPokracovani() override;
    void SpoctiPracovniBod() override;
    void NastavOptimalniVymenik() override;
    std::vector<TElement *> DejPrislusenstvi() const override;
    void ZapisDoCenovehoRozpisu(TListObjects &OCenovyRozpis) const override;
    std::unique_ptr<TElementSceny> DejNakres() const override;

    // --- Transitions: the second one at the right, at the top and at the service side

    QStringList DejSeznamPrechodu() const; // types that fit this heater; "-" for none
    TKomoraPrechod &DejPrechodProPropojku(TMistoPripojeni AMisto) const;
    void NastavPrechodNaVelikost(int AVelikost, TMistoPripojeni AMisto);
    void ZvolPrechod(TKomoraPrechod &APrechod, const QString &ATypID); // in the dialog

    std::unique_ptr<TKomoraPrechod> Prechod1;
    std::unique_ptr<TKomoraPrechod> Prechod2;

protected:
    bool JeSlabsi(const QString &ATypID) const override;

private:
    void NastavPrechody();
    void PresunPrechody(const TKomoraPrechod &AVstupni);
    void NastavVelikostiPropojek();
};
