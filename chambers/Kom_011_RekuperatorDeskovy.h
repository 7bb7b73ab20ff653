#pragma once

#include "Klapky.h"
#include "Kom_043_Oblouk.h"
#include "KomoryRekuperacni.h"

enum TTvarVymeniku { _tvarNeurcen = -1, _tvarKrizovy = 0, _tvarProtiproudy = 1 }; // places in TvaryVymeniku

// Where the bend at one opening lies, from the middle of the chamber, mm and °.
struct TRekuperatorDeskovySouradniceOblouk {
    double ObloukStred_X = 0;
    double ObloukStred_Y = 0;
    double ObloukUhel = 0;
    double Propojka_X = 0; // these two are only stored
    double Propojka_Y = 0;

    bool Load(TReader &R);
    bool Save(TWriter &W) const;
};

struct TKomoraRekuperatorDeskovyHodnoty {
    int Tvar = _tvarNeurcen;
    QString VymenikTyp; // how its calculator calls it
    double VymenikDelka = 0;
    int VymenikyPocet = 1; // the second one follows the first
    double VymenikKoeficient = 1;
    TMistoPripojeni OdvodKondenzatuPoloha = _stNezvoleno;
    double OdvodKondenzatuDelka = 0;
    double OdvodKondenzatuPrumer = 0;

    // Lengths of a lying exchanger, mm: its sides C and D, the openings A and B in them, and the edges E, E2
    // and F beside these; the flange W; the radius R of the bends; what the openings span when it is turned
    // by 45°
    double Rozmer_A = 0, Rozmer_B = 0, Rozmer_C = 0, Rozmer_D = 0;
    double Rozmer_E = 0, Rozmer_E2 = 0, Rozmer_F = 0, Rozmer_W = 0, Rozmer_R = 0;
    double Rozmer_RXX = 0, Rozmer_RYY = 0;
    TRekuperatorDeskovySouradniceOblouk Propojka_stL, Propojka_stLD, Propojka_stP, Propojka_stPH;
};

// Plate heat exchanger: supply and exhaust air cross each other between plates. What depends on the product
// line stands in Kom_011_Usporadani.
class TKomoraRekuperatorDeskovy
    : public Tqrv_WithValues<TKomoraRekuperacni, TKomoraRekuperatorDeskovyHodnoty> {
public:
    TKomoraRekuperatorDeskovy() : Tqrv_WithValues(_deRekuperatorDeskovy) {}
    void InitData() override;
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;
    bool NastavRekuperator_V991() override;

    void Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda) override;
    TVysledekUpravy NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                       bool ASpocitatPracovniBod) override;

    // --- What the user changes. The type, the sizes and the results follow.

    bool LzeNastavitTvar(int ATvar, bool AZobrazitHlaseni) const;
    void NastavTvarVymeniku(int ATvar);
    void NastavPocetVymeniku(int APocet);
    std::vector<int> DejPoctyVymeniku() const; // of the types of this kind
    void ZamenPrivodOdvod() override;
    bool MajiCestySpolecnySmer() const override { return VymenikyPocet == 2; }
    void PouzijOblouky(bool APouzit);
    void NastavPoZmeneKonstrukce(); // after any other field
    bool VolejPopisKomory() override;

    // --- Type

    void NastavTyp(const QString &AID, bool ASpocitatPracovniBod = true) override;
    void UrciTyp(bool AZachovatVelikost, bool ASpocitatPracovniBod,
                 const TPozadovaneParametryElementu *APozadovaneParametry = nullptr) override;
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    void NastavParametry() override;
    void NastavPoZmeneVelikosti() override;

    // --- Shape

    void NastavRozmery() override;
    void NastavPolohyPropojek() override;
    TMistoPripojeni OdpovidajiciPropojka(TMistoPripojeni AMisto) const override;
    int DejTvarKomory() const override;
    bool JeProvedeniPrave() const;
    bool JeOdvodKondenzatuVpravo() const;
    bool JeSmesovaciKomora() const override { return SmesovaciKlapka->ElementOsazen; }

    // --- Air, price and drawing

    void SpoctiTlakovouZtratu() override;
    std::vector<TElement *> DejPrislusenstvi() const override;
    void ZapisDoCenovehoRozpisu(TListObjects &OCenovyRozpis) const override;
    std::unique_ptr<TElementSceny> DejNakres() const override; // null in a line without units
    void NastavNakresZarizeni(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const override;
    void NastavNakresSmerVzduchu(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const override;

    std::unique_ptr<TKlapka> BypassovaKlapka; // lets the supply air past the exchanger
    std::unique_ptr<TKlapka> SmesovaciKlapka; // lets exhaust air into the supply air
    std::unique_ptr<Tqrv_UserChoice> PouzitOblouky45;
    std::unique_ptr<TKomoraOblouk> Oblouk; // one of the four that are alike

protected:
    void NactiTypZnovu() override;
    void NahradTyp() override;
    bool JeKnihovna() const override;
    void ZapisNespocteny() const override;
    void SpoctiRekuperaci(bool ALetni) override;
    std::optional<double> DejUcinnost(const TProudyRekuperace &AProudy) const override;
    std::optional<double> DejTepelnyZisk(bool ALetni, const TProudyRekuperace &AProudy) const override;
    void NastavCestyDleSouseda(bool APrivod, bool AVystup, TMistoPripojeni AMisto) override;
    void NastavPoZmeneCest() override;

private:
    TVysledekRekuperace Spocti(const TProudyRekuperace &AProudy, const TZpusobRekuperace &AZpusob) const;
    QStringList DejTypyTvaru(int ATvar) const;
    void NastavPoZmenePoctu();
    void NastavKlapky(bool ANastavitVychozi);
    void NastavOblouky();
    void NastavStranyPropojekPoZmeneOblouku();
    void DoplnStareSoubory();
    std::vector<std::unique_ptr<TElementSceny>> DejNakresOblouku() const;
};
