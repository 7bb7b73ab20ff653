#pragma once

#include "KomorySeStenami.h"

struct TVolnyProstorJednoPokracovaniHodnoty {
    bool Privod = true; // branch of the air, where no neighbour decides it
    bool DverePrave = false;

    // What the type and the neighbours allow. Not stored
    std::vector<TOtvor> OtvorMozneRozmery;
    bool PovolenPanelSOtvorem = false;
    bool PovolenaKlapkaVnitrni = false;
    bool PovolenaKlapkaVnejsi = false;
    bool PovolenOtvorCtvercovy = false;
    bool PovolenOtvorObdelnikovy = false;
    bool VychoziOtvorCtvercovy = false;
    bool PovolenyDvere = false;
    bool PovolenaZmenaSmeruVzduchu = true;
};

class TVolnyProstorJednoPokracovani
    : public Tqrv_WithValues<TJednoPokracovani, TVolnyProstorJednoPokracovaniHodnoty> {
public:
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    TOtvor DejVychoziOtvor() const; // 0 x 0 when none is possible

private:
    static void Bloky(auto &S, auto &O);
};

struct TKomoraVolnyProstorHodnoty {
    QString VyrobniKod;       // names length and faces; the price goes by it
    double ZakladniDelka = 0; // of the type, mm
    bool VetevSten = true;    // that of the chamber, when the branches of its faces were set; not stored
};

// Free space: an empty section as plenum, inlet or outlet box, for access, or to mix the air of two branches.
class TKomoraVolnyProstor : public Tqrv_WithValues<TKomoraSeStenami, TKomoraVolnyProstorHodnoty> {
public:
    TKomoraVolnyProstor() : Tqrv_WithValues(_deVolnyProstor) {}
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    TVysledekUpravy NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                       bool ASpocitatPracovniBod) override;
    TVysledekUpravy NastavPredEditaci() override;

    bool JeTypNutny() const override { return false; }
    void NastavTyp(const QString &AID, bool ASpocitatPracovniBod = true) override;
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    void NastavRozmery() override;
    void NastavParametry() override;
    void NastavPokracovani() override;
    void NastavPoZmeneSousedniKomory() override;
    void NastavPoZmeneVelikosti() override;
    void NastavPoPresunuNaJinouStranu() override;
    void NastavSmerVzduchuNaPropojce(TMistoPripojeni AMisto, bool AVzduchVen) override;
    void ZrcadloveOtoc(int AOsa) override;
    void NastavPovolenePokracovani_V654() override;

    bool JeSmesovaciKomora() const override; // beside a free space of the other branch
    int DejPocetPokracovani() const override;
    std::vector<TMistoPripojeni> DejMozneStranyProPrivodEnergie() const override;
    std::vector<TMistoPripojeni> DejMozneStranyProObsluhu() const override;

    bool VolejPopisKomory() override;
    bool JeSoucastiCenyKompaktu() const override;
    QString DejOdkazDoCenikuCV() const override;
    void ZapisDoCenovehoRozpisu(TListObjects &OCenovyRozpis) const override;
    bool MaCenuPodleTypu() const override { return MaCenuKompaktu(); }
    bool UchovavaTextyPolozek() const override { return true; }
    std::unique_ptr<TElementSceny> DejNakres() const override;
    void VytvorKoty(TListObjects &OSeznamKot) override;

    TVolnyProstorJednoPokracovani &DejPokracovani(TMistoPripojeni AMisto) const
    {
        return static_cast<TVolnyProstorJednoPokracovani &>(*PokracovaniVzduchu[AMisto]);
    }
    // What each face may be beside its neighbours; one that no longer may gives way.
    void NastavPovolenePokracovani();
    void UrciVyrobniKod();
    static QString DejIdentifikatorZVyrobnihoKodu(const QString &AKod); // of its row in the table of prices
    void NactiMoznosti(); // the openings of the type; not stored
    // The opening that an end element finds at the face.
    TOtvor DejOtvorNaPotrubi(TMistoPripojeni AMisto) const;
    const std::vector<TOtvor> &DejMozneOtvory(TMistoPripojeni AMisto) const
    {
        return DejPokracovani(AMisto).OtvorMozneRozmery;
    }

    // --- What the user chooses

    QStringList DejTypyDelek() const; // one type for each length
    void ZmenDelku(const QString &ATypID);
    void ZmenVetev(bool APrivod);
    void ZmenMistoPrivoduEnergie(TMistoPripojeni AMisto);
    void ZmenStranuObsluhy(TMistoPripojeni AMisto);
    void ZmenDruhSteny(TMistoPripojeni AMisto, TTypPropojeni ATyp);
    void ZmenPripojeniNaPotrubi(TMistoPripojeni AMisto, bool APotrubi);
    void ZmenOtvor(TMistoPripojeni AMisto, const TOtvor &AOtvor);
    void ZmenZkompaktneni(TMistoPripojeni AMisto, bool AZkompaktnit);
    void ZkontrolujStranuObsluhy(); // a face that cannot serve gives way to the first that can
    QString DejChybu() const;       // why the space cannot be built so; empty when it can

protected:
    std::unique_ptr<TJednoPokracovani> VytvorPokracovani() override;
    bool DejVetevOtvoru(TMistoPripojeni AMisto) const override { return DejVetevSteny(AMisto); }
    bool DejVetevSteny(TMistoPripojeni AMisto) const override;
    bool JeStenaCirkulace(TMistoPripojeni AMisto) const override { return !DejVetevSteny(AMisto); }

private:
    void NastavPripojeniNaPotrubi();
    void NastavStenyDleKoncovychElementu();
    void NastavOtvory();
    bool VyhovujeTyp(const QString &ATypID) const;
    void UrciTypDleSten(double ANejmensiDelka);
    QString DejKodSteny(TMistoPripojeni AMisto) const;
};
