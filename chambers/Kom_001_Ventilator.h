#pragma once

#include "Kom_040_PruznaVlozka.h"
#include "Krivky.h"
#include "PosledniVypocet.h"
#include "Ventilatory.h"
#include "VentilatoryZA.h"

struct TKomoraVentilatorHodnoty {
    double MaximalniOtacky = 0;        // 1/min, of fans that the outside library selects
    bool PouzivatOtackyStupen = false; // speeds are offered as steps
    int OtackyStupen = 0;              // place of the speed among those of the type, from 1
    double MaximalniMoznyPrutok = 0;   // m³/h at the present speed

    QString MotorTyp;
    QString MotorNapetiText;
    int MotorNapeti = 0; // V
    QString MotorProudText;
    double MotorProud = 0; // A
    QString MotorKryti;
    QString MotorJmenoviteOtackyText;
    bool MotorDvouOtackovy = false;
    bool MotorVne = false; // it stands on the casing, on this side
    TMistoPripojeni MotorVneStrana = _stP;
    double MotorVnejsiVyska = 0; // mm
    double MotorVnitrniVyska = 0;
    double MotorVnePrumer = 0;
    QString DoporuceneJisteni;

    // By the main places: where the user may let the air in and out
    std::array<bool, std::size(HlavniMista)> SaniSmerMozny = {};
    std::array<bool, std::size(HlavniMista)> VytlakSmerMozny = {};
    double Fenko_DelkaManzeta = 0; // mm, of the cuffs at both openings of a corner fan

    // --- Not stored: of fans that the outside library selects

    bool JeSpocteno = true; // the library answers, and knows the fan
    TPosledniVypocet PosledniVypocet;
};

// A fan with its motor. Those of our own are calculated from their rows of the catalogue, those of the maker
// ZA by the outside library.
//
// _Vypocty holds the search for speed and motor, the working points and the sound, _Nakres the shape.
class TKomoraVentilator : public Tqrv_WithValues<TVentilatorJednotky, TKomoraVentilatorHodnoty> {
public:
    TKomoraVentilator() : Tqrv_WithValues(_deVentilator) {}
    void InitData() override;
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    void Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda) override;
    TVysledekUpravy NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                       bool ASpocitatPracovniBod) override;
    TVysledekUpravy NastavPredEditaci() override;
    bool VolejPopisKomory() override;

    // --- Type

    QString DejDruhID() const override { return "VENT"; }
    bool JeVentilatorZA() const;
    // The outside library answers that it does not reach what is required.
    bool JeOdmitnut() const { return JeVentilatorZA() && JeSpocteno && MaximalniMoznyPrutok == 0; }
    void NastavTyp(const QString &AID, bool ASpocitatPracovniBod = true) override;
    void NastavVyrobce(int AID) override; // finds a type of that maker
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    void NastavParametry() override;
    void NastavPoZmeneVelikosti() override;
    bool LzeNevybusneProvedeni() const override { return MotorNapeti == 400; }
    bool LzeMotorVne() const { return !NevybusneProvedeni && MotorNapeti == 400; }
    void NastavManzetuNaVytlaku(bool AOsazeno);
    bool JeVytlakVolny() const; // only then there is room for the cuff
    bool MaManzetu() const { return ManzetaNaVytlaku->ElementOsazen && JeVytlakVolny(); }

    // --- Speed and motor

    // The best speed of the present type; with the flags that of the strongest motor, or of the best nominal
    // speed, which is 0 otherwise.
    struct TOptimalniOtacky {
        double Otacky = 0;    // Hz
        int Stupen = 0;       // its place among those of the type, from 1
        double Jmenovite = 0; // 1/min
    };
    TOptimalniOtacky DejOptimalniOtacky(TOptimalniHodnoty AVolne) const;
    double DejOptimalniVykon() const override; // kW; 0 without types, -1 without a unit
    void UrciOptimalniHodnoty(TOptimalniHodnoty ANastavovat) override;
    void NastavOtacky(double AOtacky, int AOtackyStupen) override;
    void NastavVykon(double AVykon) override;
    bool JeOptimalizaceJmenovitychOtacek() const override
    {
        return NastavovatOptimalniJmenoviteOtacky->JeZvoleno();
    }
    int DejStupenOtacek(double AOtacky) const; // 0 when the type does not have them
    std::vector<double> DejMozneFrekvenceVentilatoru(const QString &ATypID = {}) const override;
    std::vector<double> DejMozneSynchronniOtackyVentilatoru() const override;
    void VytvorFunkciTlakuVentilatoru(TKrivka &OFunkce, const QString &ATypID, double AOtacky) const;

    // --- Working point and sound

    TPracovniBodVentilator *DejPracovniBodVentilator(bool ALetni) const override;
    void SpoctiPracovniBod() override;
    void SpoctiTlakovouZtratu() override;
    void SpoctiHluk() override;
    // The winter point of its branch with this fan, which need not stand in the unit; null without one.
    std::unique_ptr<TPracovniBodJednotka> DejBodVetve() const;
    // What the outside library is asked; without an article when the fan is none of its own.
    TDotazVentilatoruZA DejDotazVentilatoruZA() const;

    // --- Shape and place

    void NastavRozmery() override;
    void NastavRozmeryDokonci() override;
    void MezeRozmeru(TMeze &OMeze, bool AVnitrek) const override;
    std::optional<TKvadr> DejManzetu() const override;
    void ZrcadloveOtoc(int AOsa) override;
    void NatocOkoloZ(int APocetOtoceni90) override;
    void NastavPokracovani() override;
    void NastavMozneSaniVytlak() override;
    void ZmenSmerVzduchu(bool APrivod, bool AOdvod) override;
    TMistoPripojeni DejStranuMotoru() const; // where an outside motor stands, unless the user turns it round
    // The opposite side when only that one has room for the motor
    TMistoPripojeni DejVolnouStranuMotoru(TMistoPripojeni AStrana) const;
    using TVentilatorJednotky::JeProvedeniPrave;
    bool JeProvedeniPrave() const; // of a corner fan

    // --- Price, texts and drawing

    std::vector<TElement *> DejPrislusenstvi() const override;
    void ZapisDoCenovehoRozpisu(TListObjects &OCenovyRozpis) const override;
    QString DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry = {},
                       const QString &ALangVersionID = {}) const override;
    std::unique_ptr<TElementSceny> DejNakres() const override;
    void NastavPripojeniNaVzduchPopisy(TListObjects &OSeznam) const override;
    void VytvorKoty(TListObjects &OSeznamKot) override;
    int DejPriorituKoty() const override { return 5; }

    std::unique_ptr<TPracovniBodVentilator> ZimniProvozHluk;
    std::unique_ptr<TPracovniBodVentilator> LetniProvozHluk;
    std::unique_ptr<Tqrv_UserChoice> NastavovatOptimalniJmenoviteOtacky;
    std::unique_ptr<TElement> RegulatorOtacek; // its type is one or several codes of the price list
    std::unique_ptr<TKomoraPruznaVlozka> ManzetaNaVytlaku;
    std::unique_ptr<TKrivka> FunkceTlakuVentilatoru;          // Pa over m³/h at the present speed,
    std::unique_ptr<TKrivka> FunkceTlakuVentilatoruMaxOtacky; // and at the highest

protected:
    void NahradTyp() override;
    void NechVybratTyp() override { NastavovatOptimalniVykon = true; }

private:
    void DoplnStareSoubory();
    void SpoctiUcinnost_V581();
    void NastavMotorRozmery();
    void NastavVolbuJmenovitychOtacek();
    void UrciTypManzety();
    void NastavRozmeryManzety();

    // A type that fits the chamber with whatever motor.
    struct TMoznyTyp {
        QString ID;
        double Vykon;           // kW
        double JmenoviteOtacky; // 1/min
    };
    using TMozneTypy = std::vector<TMoznyTyp>;
    TMozneTypy DejMozneTypy() const;
    TMozneTypy DejTypyJmenovitychOtacek(const TMozneTypy &ATypy) const; // those of the present nominal speed
    QString DejNejsilnejsiTyp(const TMozneTypy &ATypy) const;
    TOptimalniOtacky DejOptimalniOtacky(const TMozneTypy &ATypy, TOptimalniHodnoty AVolne) const;
    TOptimalniOtacky DejOptimalniJmenoviteOtacky(const TMozneTypy &ATypy) const;
    double DejOptimalniVykon(const TMozneTypy &ATypy) const;
    std::vector<double> DejFrekvenceTypu(const QString &ATypID) const; // among which the best one is sought

    std::vector<TProvozVentilatoru> DejProvozy() const; // winter and summer; none without a unit
    void SpoctiProvozyZA(const std::vector<TProvozVentilatoru> &AProvozy);
    std::optional<TVentilatorZA> DejVentilatorZA();
    TPosledniVypocet::TZadani DejZadaniZA() const;
    void ZapamatujVypocet(const TVentilatorZA &AVentilator);
    void ZapamatujUlozeny(); // what the file holds was calculated once
    void SpoctiAkustickeVykony(const TProvozVentilatoru &AProvoz) const;

    bool JeRohovy() const { return Fenko_DelkaManzeta > 0 && JeVzduchZalomeny(); }
    bool JeVzduchZalomeny() const; // it leaves round the corner
    TKvadr DejTelo() const;        // the casing between the cuffs, from the lower corner of the chamber
    TKvadr DejMotor(TMistoPripojeni AStrana) const; // as it would stand on that side
    void PridejKotyOtvoru(TListObjects &OKoty, TMistoPripojeni AMisto) const;
    void PridejKotuMotoru(TListObjects &OKoty) const;
};
