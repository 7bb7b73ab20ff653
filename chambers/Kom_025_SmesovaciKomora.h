#pragma once

#include "KomorySeStenami.h"

struct TSmesovaciKomoraJednoPokracovaniHodnoty {
    bool PovolenaKlapka = false;
    bool PovolenaZmenaSmeruVzduchu = false;
};

class TSmesovaciKomoraJednoPokracovani
    : public Tqrv_WithValues<TJednoPokracovani, TSmesovaciKomoraJednoPokracovaniHodnoty> {
public:
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

private:
    static void Bloky(auto &S, auto &O);
};

struct TKomoraSmesovaciHodnoty {
    int PolohaIndex = 0; // 10 x axis between two panels + place of the third panel
    double Rozmer_A = 0; // height and width of the duct, as the box stands; mm
    double Rozmer_B = 0;
    double Rozmer_C = 0; // length along the duct
    double Rozmer_D = 0; // of the damper at the third opening
    double Propojka_A = 0;
    double Propojka_B = 0;
};

// Mixing box: a duct with a third opening at its side, and dampers there and at one of its ends.
class TKomoraSmesovaci : public Tqrv_WithValues<TKomoraSeStenami, TKomoraSmesovaciHodnoty> {
public:
    TKomoraSmesovaci() : Tqrv_WithValues(_deSmesovaciKomora) {}
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    TVysledekUpravy NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                       bool ASpocitatPracovniBod) override;
    void DoplnPozadavkyDleSouseda(TPozadovaneParametryElementu &OParametry,
                                  const TJednoPropojeni &APropojka) override;
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    void NastavRozmery() override;
    void NastavParametry() override;
    void NastavPoZmeneVelikosti() override;
    void NastavParametryPropojek() override;
    void NastavSmerVzduchuNaPropojce(TMistoPripojeni AMisto, bool AVzduchVen) override;
    void MezeRozmeru(TMeze &OMeze, bool AVnitrek) const override;
    void ZrcadloveOtoc(int AOsa) override;

    bool VolejPopisKomory() override;
    void ZapisDoCenovehoRozpisu(TListObjects &OCenovyRozpis) const override;
    std::unique_ptr<TElementSceny> DejNakres() const override;
    int DejPriorituKoty() const override { return 3; }
    // For the dialog: the box alone, with its arrows and a point 100 + place at each opening that can be
    // clicked in the view.
    void NastavNakresMoznePokracovani(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const;

    // --- How it stands

    struct TPoloha {
        int Osa = -1; // -1: no two panels face each other
        TMistoPripojeni MistoPanelu = _stP;
        int Index = 0;
    };
    TPoloha DejOsuPolohu() const;
    TMistoPripojeni DejPolohuKlapky1() const; // the ends of the duct; _stNezvoleno when it has none
    TMistoPripojeni DejPolohuKlapky2() const;
    TKlapka *DejKlapku() const; // the first one, null without any
    void NastavKlapkyDle(const TKlapka &AKlapka);

    // --- What the user chooses

    void PresunKlapku(TMistoPripojeni AMisto); // to that end of the duct
    // A quarter turn. Not when a panel would come before a neighbour; then it stays as it was.
    bool LzeOtocit(int AOsa, bool ADopredu) const;
    bool Otoc(int AOsa, bool ADopredu);
    void ZmenSmerVzduchuSteny(TMistoPripojeni AMisto);
    void ZmenVetev(bool APrivod);

protected:
    std::unique_ptr<TJednoPokracovani> VytvorPokracovani() override;
    bool DejVetevOtvoru(TMistoPripojeni AMisto) const override;
    bool DejVetevSteny(TMistoPripojeni) const override { return Privod; }
    bool JeStenaCirkulace(TMistoPripojeni AMisto) const override // at the side of the duct
    {
        return AMisto != DejPolohuKlapky1() && AMisto != DejPolohuKlapky2();
    }
    Tqrv_Point3D DejPosunStredu() const override;

private:
    void NastavNovouPolohu();
};
