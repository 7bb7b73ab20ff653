#pragma once

#include "CelaNaPotrubi.h"
#include "Komory.h"

struct TPruchoziKomoraHodnoty {
    // Inlet and outlet may lie at the top or bottom; all but the third are up to the kinds
    bool SaniSmerH_Mozny = false;
    bool SaniSmerD_Mozny = false;
    bool VytlakSmerH_Mozny = false;
    bool VytlakSmerD_Mozny = false;
    TMistoPripojeni PolohaVstupuVzduchu = _stL;
    TMistoPripojeni PolohaVystupuVzduchu = _stP;
    TMistoPripojeni PuvodniPolohaVstupuVzduchu = _stL; // before the edit
    bool ZmenaPolohyPovolena = true;                   // there is no neighbour yet
};

// A chamber through which one stream of air passes, from an inlet to an outlet.
class TPruchoziKomora : public Tqrv_WithValues<TKomora, TPruchoziKomoraHodnoty> {
public:
    using Tqrv_WithValues::Tqrv_WithValues;

    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    void Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda) override;
    TVysledekUpravy NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                       bool ASpocitatPracovniBod) override;
    TVysledekUpravy NastavPredEditaci() override;

    void NastavRozmeryDokonci() override;
    void MezeRozmeru(TMeze &OMeze, bool AVnitrek) const override;
    void ZrcadloveOtoc(int AOsa) override;
    void NatocOkoloZ(int APocetOtoceni90) override;

    void NastavParametry() override;
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    void NastavMozneSaniVytlak() override;
    void ZkontrolujMozneSaniVytlak() override;
    void NastavPoZmeneSousedniKomory() override;
    void NastavPoZmeneSmeruVzduchu() override;
    void NastavPokracovani() override;
    TMistoPripojeni DejVstupVzduchu() const override { return PolohaVstupuVzduchu; }
    TMistoPripojeni DejSmerVzduchu() const override { return PolohaVystupuVzduchu; }
    TMistoPripojeni DejKonecCesty(TMistoPripojeni AMisto) const override;

    // --- Inlet and outlet as the user sees them: while a turn of the air waits for his OK, as they will be
    // after it.

    TMistoPripojeni DejOtvor(bool AVytlak) const
    {
        return AVytlak != ZmenitSmerVzduchu ? PolohaVystupuVzduchu : PolohaVstupuVzduchu;
    }
    void PresunOtvor(bool AVytlak, TMistoPripojeni AMisto); // to that side, or with _stNezvoleno level
    void NastavOtvory(TMistoPripojeni AVstup, TMistoPripojeni AVystup); // both lead to a duct as before
    TCeloNaPotrubi *DejCelo(bool AVytlak) const;                        // null but in the product line DAVLA

    // Seen with the air, the connections lie at the right: those of the one side, or of a given one.
    virtual bool JeProvedeniPrave(bool APolohaPripojky) const;
    virtual bool JeProvedeniPrave(TMistoPripojeni APolohaPripojky) const;

    std::vector<TElement *> DejPrislusenstvi() const override;
    std::unique_ptr<TElementSceny> DejNakres() const override;
    std::optional<TVnitrniSipka> DejVnitrniSipku(TMistoPripojeni AMisto) const override;

    // In the product line DAVLA, otherwise null
    std::unique_ptr<TCeloNaPotrubi> CeloProPripojeniNaPotrubiSani;
    std::unique_ptr<TCeloNaPotrubi> CeloProPripojeniNaPotrubiVytlak;

protected:
    void Load_V499(TReader &R); // some kinds have stored inlet and outlet once more

private:
    void ZarovnejSeSousedem(const TKomora &ASousedniKomora, TMistoPripojeni AMistoSouseda);
    void NastavCelaProPripojeniNaPotrubi();
    void NastavCelo(std::unique_ptr<TCeloNaPotrubi> &ACelo, TMistoPripojeni AMisto, bool APovolene);
    void NastavOtvor(TMistoPripojeni AMisto, bool AVzduchVen);
    // When the air turns, each end keeps its plate. A fan has one only where it sucks.
    bool DrziCelaNaKoncich() const { return DruhElementu != _deVentilator; }
};
