#pragma once

#include "Klapky.h"
#include "Komory.h"
#include "KomorySeStenami.h"

// What closes the air path, by the numbers under which it is stored.
enum TTypUkonceni : int {
    _tuKlapka = 1,
    _tuKlapkaManzeta = 2,
    _tuManzeta = 3,
    _tuKryt = 4, // against the weather
    _tuKrytKlapka = 5,
    _tuZaluzie = 21,
    _tuMrizka = 22
};

struct TKomoraKoncovyElementHodnoty {
    int TypUkonceni = _tuKlapka;            // TTypUkonceni
    bool PolohaVertikalni = false;          // of a louvre
    bool VzduchVen = false;                 // air leaves it into the unit
    TMistoPripojeni PolohaPripojeni = _stP; // the face at which the unit stands
    double DelkaKlapka = 0;                 // mm
    double DelkaManzeta = 0;
    double PozadovanyRozmer_A = 0; // opening of the face on which it stands, mm
    double PozadovanyRozmer_B = 0;
    std::vector<TOtvor> OtvorMozneRozmery; // not stored
};

// End element: closes an air path of the unit towards a duct or the open air.
class TKomoraKoncovyElement : public Tqrv_WithValues<TKomora, TKomoraKoncovyElementHodnoty> {
public:
    TKomoraKoncovyElement() : Tqrv_WithValues(_deKoncovyElement) {}
    void InitData() override;
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    void Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda) override;
    void NastavVariantu(int AProvedeni) override { TypUkonceni = AProvedeni; }
    TVysledekUpravy NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                       bool ASpocitatPracovniBod) override;
    TVysledekUpravy NastavPredEditaci() override;

    bool VolejPopisKomory() override;
    QString DejDruhID() const override;
    double DejPlochuPlaste() override { return 0; }
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    void NastavRozmery() override;
    void NastavParametry() override;
    void NastavPokracovani() override;
    void NastavPoZmeneSousedniKomory() override;
    void NastavPoZmeneVelikosti() override;
    void ZmenSmerVzduchu(bool APrivod, bool AOdvod) override;
    void NastavSmerVzduchuNaPropojce(TMistoPripojeni AMisto, bool AVzduchVen) override;
    void ZrcadloveOtoc(int AOsa) override;
    void NatocOkoloZ(int APocetOtoceni90) override;

    bool JeKoncovyElement() const override { return true; }
    TMistoPripojeni DejPolohuPripojeni() const override { return PolohaPripojeni; }
    bool JePripojeniJednotkyNaVzduch(const TPripojeniNaVzduch &APripojeni) const override;
    TMistoPripojeni DejSmerVzduchu() const override;

    std::vector<TElement *> DejPrislusenstvi() const override;
    std::unique_ptr<TElementSceny> DejNakres() const override;
    void VytvorKoty(TListObjects &OSeznamKot) override;
    void NastavPripojeniNaVzduchPopisy(TListObjects &OSeznam) const override;

    void NastavOtvorMozneRozmery();   // those of the catalogue
    void NastavPovolenePokracovani(); // takes the opening of the face on which it stands

    // --- What the user chooses

    void ZmenUkonceni(int ATypUkonceni);
    void ZmenOtvor(const TOtvor &AOtvor);
    void ZmenPolohu(bool AVertikalni); // of a louvre

    std::unique_ptr<TKlapka> Klapka;

private:
    void PripojKSousedovi(const TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda);
    bool PrevezmiOtvorSteny(TKomora *ASoused, TMistoPripojeni AMistoSouseda);
    void NastavVychoziOtvor();
};
