#pragma once

#include "KomoryPruchozi.h"

struct TKomoraPrechodHodnoty { // lengths in mm, as the transition lies in the unit
    double Rozmer_A = 0;       // height and width of its larger end
    double Rozmer_B = 0;
    double Rozmer_C = 0; // … and of the smaller one
    double Rozmer_D = 0;
    double Rozmer_AS = 0; // the same with the flanges
    double Rozmer_BS = 0;
    double Rozmer_CS = 0;
    double Rozmer_DS = 0;
    double Rozmer_Priruba_A = 0;
    double Rozmer_Priruba_B = 0;
    TMistoPripojeni PolohaVetsiStrana = _stP;
    bool LzeMenitOsu = false; // there is no neighbour yet
};

// Transition between chambers of two unit sizes. Gas heaters have two of their own.
class TKomoraPrechod : public Tqrv_WithValues<TPruchoziKomora, TKomoraPrechodHodnoty> {
public:
    TKomoraPrechod() : Tqrv_WithValues(_dePrechod) {}
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    void Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda) override;
    TVysledekUpravy NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                       bool ASpocitatPracovniBod) override;
    TVysledekUpravy NastavPoPridani(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda) override;
    TVysledekUpravy NastavPredEditaci() override;
    TVysledekUpravy NastavPoEditaci() override;
    bool VolejPopisKomory() override;

    QString DejDruhID() const override { return "PRECHOD"; }
    double DejPlochuPlaste() override { return 0; }
    int DejPriorituKoty() const override { return 3; }
    void NastavRozmery() override;
    void NastavParametryPropojek() override;
    void NastavPolohuDleSouseda(const TKomora &ASoused, TMistoPripojeni AMistoSouseda,
                                TMistoPripojeni AMisto) override;
    void ZrcadloveOtoc(int AOsa) override;
    void NatocOkoloZ(int APocetOtoceni90) override;
    // A quarter turn; with a neighbour the ends only change places.
    void Otoc(int AOsa, bool ADopredu);
    std::unique_ptr<TElementSceny> DejNakres() const override;

    void OpravVelikostiPropojek_V656() override;

protected:
    void NahradTyp() override;

private:
    std::pair<int, int> DejVelikosti() const; // the larger one first; 0 without a type
    void NastavVetsiStranu(TMistoPripojeni AMisto, int AVelikostSouseda);
    void NastavVelikostiPropojek();
    void NastavLzeMenitOsu();
};
