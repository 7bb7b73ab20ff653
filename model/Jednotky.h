#pragma once

#include "Komory.h"
#include "Ventilatory.h"
#include "Zarizeni.h"

struct TJednotkaHodnoty {
    double Delka = 0, Sirka = 0, Vyska = 0;             // of the body, mm
    double CelaDelka = 0, CelaSirka = 0, CelaVyska = 0; // with end elements, roof and frame
    double X1 = 0, Y1 = 0, Z1 = 0, X2 = 0, Y2 = 0, Z2 = 0;
    double XV1 = 0, YV1 = 0, ZV1 = 0, XV2 = 0, YV2 = 0, ZV2 = 0; // the box of the body
    double GrafickyOkrajX1 = 0, GrafickyOkrajY1 = 0, GrafickyOkrajZ1 = 0;
    double GrafickyOkrajX2 = 0, GrafickyOkrajY2 = 0, GrafickyOkrajZ2 = 0;
    bool JednotkaOtocena_X90 = false;
    double VnitrniPrurezovaSirka = 0;
    double VnitrniPrurezovaVyska = 0;
    double TloustkaPaneluSirka = 0;
    double TloustkaPaneluVyska = 0;
    THluk UtlumPanelu;
    double HmotnostJednotky = 0; // kg
    int Pohled = 0;
    int AktivniKomoraID = 0;
    int PredchoziAktivniKomoraID = 0;
};

// What a sheet shows, each with what its view draws; null leaves the view out.
struct TPohledyNaListu {
    TParametryKresleni *Narys = nullptr;
    TParametryKresleni *Pudorys = nullptr;
    TParametryKresleni *Bokorys = nullptr;
};

struct TMezeryNaListu { // between the views, mm of paper
    double Vychozi = 0; // besides their dimension lines
    double Minimalni = 0;
};

// An air-handling unit: chambers that stand against each other, in a supply and an exhaust branch.
//
// An edit may take out chambers, and undoing it replaces them all. So keep IDs across an operation, not
// pointers. Each subject has a source of its own: Jednotky (life, lookups), _Pripojeni (placing and walks),
// _Vetve (branches and ways of the air), _Rozmery, _Nakres.
class TJednotka : public Tqrv_WithValues<TZarizeni, TJednotkaHodnoty> {
public:
    TJednotka() : Tqrv_WithValues(_deJednotka) {}
    void InitData() override;
    void Assign(const Tqrv_Persistent *ASource) override;

    // --- Chambers. What is not there gives null.

    TKomora *DejAktivniKomoru() const;
    void NastavAktivniKomoru(int AID);
    TKomora *DejKomoru(int AID) const override;
    // Beyond the middle of its depth. What stands in the middle belongs to the front.
    bool JeVZadniPolovine(double AY) const { return AY > (Y1 + Y2) / 2 + 0.001; }
    TKomora *DejKomoruPodKomorou(const TKomora *AKomora) const;
    TKomora *DejKomoruNadKomorou(const TKomora *AKomora) const;
    std::vector<TKomora *> NajdiCestuKVystupuVzduchu(TKomora *AKomora, bool APrivod, bool AVytlak) const;

    // --- Placing

    // Places the second chamber against the first, and links them when asked.
    TVysledekUpravy PripojKomory(TKomora *AKomora1, TMistoPripojeni AMisto1, TKomora *AKomora2,
                                 TMistoPripojeni AMisto2, bool APropojit);
    // Links every free opening to the chambers that touch it.
    void PripojVsechnySousedy(TKomora *AKomora);
    // Places all chambers anew, each against the one from which the walk has come. They then stand in the
    // list in the order of the walk.
    void ProjdiPripojeni(); // from the first chamber
    void ProjdiPripojeniOdKomory(TKomora *AKomora);
    void ProjdiRozmery();
    void NastavVsechnyPokracovani();

    // --- Room between the chambers

    bool JeVolnyProstor(const TKvadr &AKvadr) const;
    // Whether what lies over the box, seen along Y or Z, ends beyond its upper side or, without ANahore,
    // before it. AKomora does not count.
    bool JeZakrytaPlocha(const TKomora *AKomora, const TKvadr &AKvadr, int AOsa, bool ANahore) const;
    void NastavVolnoOkoloKomor();

    // --- Branches and air

    void SeradKomoryVeVetvich(); // in the order of the air
    bool ExistujeCesta(const TKomora *AKomora1, const TKomora *AKomora2) const;
    // Along the openings with AVzduchVen, the first chamber included.
    int DejPocetKomorNaTrase(const TKomora *AKomora, const TKomora::THledanySoused &AHledane) const;
    void NastavVychoziTeploty(); // the unit's air enters its open inlets
    // Hands the air on from chamber to chamber. The first one gets ZnovuPripojit when another coil has
    // changed the size of any.
    void ProjdiTeploty(TKomora *AKomora);

    // --- The unit's size and casing

    void SpoctiRozmery();
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    std::optional<TKvadr> DejCelyKvadr() const override { return TKvadr{X1, Y1, Z1, X2, Y2, Z2}; }
    QString VelikostID(int AVelikost = 0) const; // column of the unit sizes; 0 is that of the unit
    double DejSirku() const;
    double DejVysku() const;
    struct TProvedeniPlaste {
        std::vector<int> Mozna;
        int Vychozi = 0;
    };
    TProvedeniPlaste DejMoznaProvedeniPlaste() const;

    // --- Drawing

    void NastavNakres(TCAD_Nakres &ANakres, TParametryKresleni &AParametry) override;
    // Sheets with one view, with front view and plan, and with up to three that keep room for their dimension
    // lines. They replace what is in the drawing.
    void NastavNakres_1(TCAD_Nakres &ANakres, TParametryKresleni &AParametry);
    void NastavNakres_2(TCAD_Nakres &ANakres, const Tqrv_CAD_PaintSettings &PI,
                        const TPohledyNaListu &APohledy);
    void NastavNakres_3(TCAD_Nakres &ANakres, const Tqrv_CAD_PaintSettings &PI,
                        const TPohledyNaListu &APohledy, const TMezeryNaListu &AMezery);
    void NastavNakresProDXF(TCAD_Nakres &ANakres, const TObsahExportuDXF &AObsah) override;
    Tqrv_CAD_ViewDirection DejHlavniPohled() const override;

    TSeznamKomor SeznamKomor;

    // Neither copied nor stored; recalculated
    double PlochaPlaste = 0; // mm²
    QString EnergetickaKlasifikacePrivod;
    QString EnergetickaKlasifikaceOdvod;
    int Priznak = 0; // 1 when an edit changed the box of a chamber

private:
    // Sets the openings that meet, and the air on both sides.
    void PropojMista(TKomora &A, TMistoPripojeni AMistoA, TKomora &B, TMistoPripojeni AMistoB);
    static bool LzePropojitMista(const TKomora &A, TMistoPripojeni AMistoA, const TKomora &B,
                                 TMistoPripojeni AMistoB);
    std::vector<TKomora *> NajdiVstupyVetve(bool APrivod) const;
    void ProjdiTeplotyOdKomory(TKomora &AKomora, bool &OZmenaRozmeru);

    void NactiRozmeryPanelu();
    bool MaRozmery() const { return CelaDelka > 0 && CelaSirka > 0 && CelaVyska > 0; }

    void NastavPohled(TCAD_Nakres &ANakres, TPohled APohled, TParametryKresleni *AParametry);
    void NastavNakresPopisy(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const;
    void NastavNakresNazevPohledu(TCAD_Nakres &ANakres, TParametryKresleni &AParametry) const;
};
