#pragma once

#include "KomoryPruchozi.h"
#include "qrv_UserChoice.h"

struct TKomoraTlumicHodnoty { // lengths in mm
    double DelkaTlumice = 0;
    double ZakladniVyska = 0;             // without higher splitters
    double Rozmer_C = 0;                  // height with them; 0 when the type has none
    TMistoPripojeni UmisteniKulis = _stH; // they stand out there, or at _stD
};

// Silencer with splitters. In the product line GURAN a diffuser can spread the air that a fan blows into it.
class TKomoraTlumic : public Tqrv_WithValues<TPruchoziKomora, TKomoraTlumicHodnoty> {
public:
    TKomoraTlumic() : Tqrv_WithValues(_deTlumic) {}
    void InitData() override;
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    TVysledekUpravy NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                       bool ASpocitatPracovniBod) override;
    TVysledekUpravy NastavPredEditaci() override;
    bool VolejPopisKomory() override;

    QString DejDruhID() const override { return "TLUMIC"; }
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    // Without the type that the user wants it takes one with the other design.
    void UrciTyp(bool AZachovatVelikost, bool ASpocitatPracovniBod,
                 const TPozadovaneParametryElementu *APozadovaneParametry = nullptr) override;
    void NastavRozmery() override;
    void NastavPokracovani() override;
    void NastavProvedeni() override; // whether there can be a diffuser
    void ZmenSmerVzduchu(bool APrivod, bool AOdvod) override;

    QString DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry = {},
                       const QString &ALangVersionID = {}) const override;
    std::unique_ptr<TElementSceny> DejNakres() const override;

    std::unique_ptr<Tqrv_UserChoice> ProvedeniDifusorove;

private:
    void NastavPozadavkyProvedeni(TPozadovaneParametryElementu &AParametry, bool ADifusorove) const;
    bool ExistujeTyp(bool ADifusorove) const;
    bool JeNaPotrubi(TMistoPripojeni AMisto) const;
};
