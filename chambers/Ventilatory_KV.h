#pragma once

#include "Krivky.h"
#include "Ventilatory.h"
#include "Zarizeni.h"

struct TVentilatorKVHodnoty {
    bool Privod = true;              // the branch that it serves, whose working points it has
    double MaximalniMoznyPrutok = 0; // m³/h at the present speed

    bool ProvedeniPrave = false;
    QString PolohaSani = "5"; // 1, 1a, 3, 3a, 5 of left-hand fans; 2, 2a, 4, 4a, 6 of right-hand ones
    int SaniProvedeni = 0;    // 0 horizontal; upright on a neck (1, "H") or on feet with springs (2, "HL")
    int ProvedeniPlaste = 0;  // place in KodyProvedeni
    int ProvedeniProProstredi = 0; // as DejProstredi has it, but -1 for an unknown one

    double Otacky = 50;   // Hz
    int OtackyStupen = 0; // its place among those of the type, from 1
    double OptimalniOtacky = 0;
    int OptimalniOtackyStupen = 0;
    bool NastavovatOptimalniOtacky = false;

    QString MotorTyp;
    QString MotorNapetiText;
    int MotorNapeti = 400; // V
    int MotorPocetFazi = 3;
    QString MotorProudText;
    double MotorProud = 0; // A
    double MotorVykon = 0; // kW
    QString MotorKryti;
    double MotorOsovaVyska = 0; // mm
    QString MotorJmenoviteOtackyText;
    double MotorJmenoviteOtacky = 0; // 1/min at 50 Hz
    bool MotorDvouOtackovy = false;
    QString DoporuceneJisteni;
};

// What a line may offer: its column in the table of lines, and the value that the fan has for it.
struct TVolbaRadyKV {
    const char *Sloupec;
    int Hodnota;
};
using TVolbyRadKV = std::vector<TVolbaRadyKV>;
inline const TVolbyRadKV VolbyPocetFaziKV = {{"VOLBA_3F", 3}, {"VOLBA_1F", 1}};
inline const TVolbyRadKV VolbyPlasteKV = {
    {"VOLBA_POZINK", 1}, {"VOLBA_RAL_7035", 2}, {"VOLBA_AKV1", 3}, {"VOLBA_AKV2", 4}};
inline const TVolbyRadKV VolbyProstrediKV = {
    {"VOLBA_BNV", 0}, {"VOLBA_EX1", 1}, {"VOLBA_EX1_FM", 2}, {"VOLBA_EX2_FM", 3}};
inline const TVolbyRadKV VolbySvislehoSaniKV = {{"VOLBA_SANI_HORIZONTALNI", 1},
                                                {"VOLBA_SANI_HORIZONTALNI", 2}};

// A type on offer, and what the fan does with it at the speed at which it would run there.
struct TMoznyVentilator {
    QString TypID;
    QString Typ;
    double Otacky = 0; // Hz
    int OtackyStupen = 0;
    double NejvetsiPrutok = 0; // m³/h, at the highest speed
    double Prutok = 0;         // m³/h
    double Tlak = 0;           // Pa
    double MotorVykon = 0;     // kW
    double SkutecnyVykon = 0;
    double AkustickyTlakOkoliLpA = 0; // dB(A)
    double AkustickyVykonVytlakLwA = 0;
    QString MotorKryti;
};
using TMozneVentilatory = std::vector<TMoznyVentilator>;

// A radial fan that is a device of its own, of the lines KVS, KVT and KVS_PR.
//
// _Vyber chooses type and speed, _Nakres draws it.
class TVentilatorKV : public Tqrv_WithValues<TZarizeni, TVentilatorKVHodnoty>, public IVentilator {
public:
    void InitData() override;
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;
    bool Edituj() override;

    // --- What the user asks for

    // The new line may not offer all of it.
    void NastavRadu(int ARada);
    std::vector<int> DejVolby(const TVolbyRadKV &AVolby) const; // the line's usual one first
    void PrepniNaDruhZarizeni(TDruhZarizeni ADruh) override;    // one for both branches serves supply air
    void NastavProvedeniPrave(bool APrave);                     // with the inlet position that it usually has

    // --- Type. Without one, the fan keeps what the user has asked for.

    QString DejDruhID() const override { return "VENT"; }
    int DejVelikostPrislusenstvi() const override { return Velikost; }
    void NastavTyp(const QString &AID, bool ASpocitatPracovniBod = true) override;
    void NactiParametryZDat() override;
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    // The one that carries the required flow with the least excess, of those that fit the parameters, or else
    // the fan's own ones.
    void UrciTyp(const TPozadovaneParametryElementu *APozadovaneParametry = nullptr);

    // Those of any size, motor and speed with the line, phases, design, casing, environment and inlet that
    // the user has asked for.
    TMozneVentilatory VytvorSeznamTypuProPozadavky() const;
    // The best of them, empty when there is none. OVhodne gets those that are neither too small nor much too
    // large; with AVybratVzdy at least the best one.
    QString UrciVhodneTypy(const TMozneVentilatory &AMozne, TMozneVentilatory *OVhodne,
                           bool AVybratVzdy) const;
    void PrevezmiTyp(const TMoznyVentilator &AVentilator); // with its speed; all else stays

    void PrevezmiKatalog() override;

    // --- Speed

    struct TOptimalniOtacky {
        double Otacky = 0; // Hz
        int Stupen = 0;
        double Synchronni = 0; // 1/min; 0 unless it is to be chosen too
    };
    TOptimalniOtacky DejOptimalniOtacky() const;
    void UrciOptimalniOtacky(); // finds it, and sets what is always to be the best one
    void ZmenPrutokVzduchu();   // after flow or pressure of its working points have been changed
    void NastavOtacky(double AOtacky, int AOtackyStupen);
    void NastavSynchronniOtacky(double AOtacky); // 1/min; chooses the type that has them
    int DejStupenOtacek(double AOtacky) const;   // 0 when the type does not have them
    std::vector<double> DejMozneFrekvenceVentilatoru(const QString &ATypID = {}) const override;
    std::vector<double> DejMozneSynchronniOtackyVentilatoru() const override;
    void VytvorFunkciTlakuVentilatoru(TKrivka &OFunkce, double AOtacky, const QString &ATypID = {}) const;

    // --- Working point and sound

    TPracovniBodJednotka &DejZimniBod() const { return *DejPracovniBod(Privod, /*ALetni=*/false); }
    void SpoctiPracovniBod() override;
    void SpoctiHluk() override;
    const TPracovniBodJednotka &DejBodHluku() const override { return DejZimniBod(); }
    std::vector<THlukVystupZJednotky> DejHluky(bool APrivod, bool AVytlak) const override;

    // --- Accessories

    std::vector<TElement *> DejPrislusenstvi() const; // in the order in which they are stored and drawn
    void NastavPozadovaneParametryPrislusenstvi(TPozadovaneParametryElementu &AParametry) const;
    void UrciTypyPrislusenstvi(); // after every change of the fan

    // --- Price, texts and drawing

    void NastavID(int AID) override; // also in its price lines, which it finds again by that
    void ZapisDoCenovehoRozpisu(TListObjects &OCenovyRozpis) const override;
    void SpoctiCenu() override;
    QString DejOznaceni(TOznaceni AOznaceni, const QString &ALangVersionID = {}) const override;
    QString DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry = {},
                       const QString &ALangVersionID = {}) const override;
    Tqrv_CAD_ViewDirection DejHlavniPohled() const override;
    void NastavNakres(TCAD_Nakres &ANakres, TParametryKresleni &AParametry) override;
    void NastavNakresProDXF(TCAD_Nakres &ANakres, const TObsahExportuDXF &AObsah) override;

    std::unique_ptr<TPracovniBodVentilator> ZimniProvozVentilator; // its efficiency is a fraction
    std::unique_ptr<TPracovniBodVentilator> LetniProvozVentilator;
    std::unique_ptr<Tqrv_UserChoice> NastavovatOptimalniJmenoviteOtacky; // of a fan that is driven by a belt
    std::unique_ptr<TKrivka> FunkceTlakuVentilatoru;          // Pa over m³/h at the present speed,
    std::unique_ptr<TKrivka> FunkceTlakuVentilatoruMaxOtacky; // and at the highest

    std::unique_ptr<TElement> RegulatorOtacek; // its type is one or several codes of the price list
    std::unique_ptr<TElement> MotorPodstavnaDeska;
    std::unique_ptr<TElement> MotorKryt;
    std::unique_ptr<TElement> SaniPruznaVlozka;
    std::unique_ptr<TElement> SaniNastavec;
    std::unique_ptr<TElement> SaniKryciMrizka;
    std::unique_ptr<TElement> VytlakPruznaVlozka;
    std::unique_ptr<TElement> VytlakNastavec;

protected:
    void NahradTyp() override;
    TPredchoziTypy DejTypy() const override;
    bool CteRadkySCenikem() const override { return true; } // its motor and speeds may be others

private:
    void DoplnStareSoubory();
    void PrevezmiNejlepsi(const TMozneVentilatory &AMozne); // or no type, when there is none
    void DokonciZmenuTypu();
    void SpoctiHmotnost(); // with the accessories
    QStringList DejTypySynchronnichOtacek() const;
    TOptimalniOtacky DejOptimalniFrekvenci() const;
    TOptimalniOtacky DejOptimalniSynchronniOtacky() const;
    TMozneVentilatory DejMozneVentilatory(const TPozadovaneParametryElementu &APozadovaneParametry) const;

    struct TProvoz {
        TPracovniBodJednotka &Zarizeni;
        TPracovniBodVentilator &Ventilator;
    };
    std::array<TProvoz, 2> DejProvozy() const; // winter and summer
};

// The drawing of that name. The name may come out of a project file: empty when it leads out of the folder of
// the drawings.
QString DejSouborDXF(const QString &ANazev);
