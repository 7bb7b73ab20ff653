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
// pointers. Each subject has a source of its own: Jednotky (life, lookups), _Editace, _Pripojeni (placing and
// walks), _Vetve (branches and ways of the air), _Prutoky (flows, pressures, sound), _Vypocty (the whole
// recalculation), _Kontroly, _Ecodesign, _Rozmery, _Ceny, _Texty, _Hluk (the sheet of its calculation),
// _Koty, _Nakres, _Ulozeni.
class TJednotka : public Tqrv_WithValues<TZarizeni, TJednotkaHodnoty> {
public:
    TJednotka() : Tqrv_WithValues(_deJednotka) {}
    void InitData() override;
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;
    bool OdstranKomoryBezID_V650() override;

    // --- Chambers. What is not there gives null.

    TKomora *DejAktivniKomoru() const;
    void NastavAktivniKomoru(int AID);
    TKomora *DejKomoru(int AID) const override;
    // Beyond the middle of its depth. What stands in the middle belongs to the front.
    bool JeVZadniPolovine(double AY) const { return AY > (Y1 + Y2) / 2 + 0.001; }
    // Of several the one with which it is a block counts, else one that could make a block, else the oldest.
    TKomora *DejKomoruPodKomorou(const TKomora *AKomora) const;
    TKomora *DejKomoruNadKomorou(const TKomora *AKomora) const;
    std::vector<TKomora *> NajdiCestuKVystupuVzduchu(TKomora *AKomora, bool APrivod, bool AVytlak) const;
    // Whether neither heat recovery nor a chamber of such a kind has treated the air that leaves this one.
    bool MaNeupravenyVzduch(TKomora *AKomora, bool APrivod, bool (*AJeDruh)(TDruhElementu)) const;

    TKomora *DejKomoruPodleDruhu(TDruhElementu ADruh, std::optional<bool> APrivod = {}) const; // the first
    bool MaKomoru(bool (*AJeDruh)(TDruhElementu)) const;    // such as JeChladic
    const TKomora *DejRekuperator() const;                  // of several the oldest
    TVentilatorJednotky *DejVentilator(bool APrivod) const; // of several the one added last
    std::vector<TVentilatorJednotky *>
    DejVentilatory() const; // those of the supply first, in a lasting order

    // --- Editing. After a refusal the unit is as it was. All end in ProvedVypocty but VyjmiKomoru,
    // OdstranPrechody, ZmenPrivodOdvod and the turning of a row, which are steps of other operations.

    TVysledekUpravy VlozKomoru(TDruhElementu ADruh, int AProvedeni, TKomora *ASousedniKomora,
                               TMistoPripojeni AMistoSouseda, bool ADialog);
    TVysledekUpravy PresunKomoru(TKomora *APresouvanaKomora, TKomora *ASousedniKomora,
                                 TMistoPripojeni AMistoSouseda);
    TVysledekUpravy EditujAktivniKomoru();
    std::unique_ptr<TKomora> VyjmiKomoru(TKomora *AKomora, bool ASpojitKomory);
    void OdstranAktivniKomoru();
    void OdstranPrechody();
    void OdstranVsechnyKomory();
    void ZmenSmerVzduchu(bool APrivod, bool AOdvod);                                 // of every chamber
    void ZmenSmerVzduchu(TKomora *AKomora, TMistoPripojeni AMisto, bool AVzduchVen); // along a row
    void ZrcadloveOtoc();
    enum class TZmenaVetve { Privod, Odvod, Prohodit };
    void ZmenPrivodOdvod(TZmenaVetve AZmena);
    bool PosunKurzor(TMistoPripojeni ASmer); // to the neighbour of the active chamber; False without one
    static QString TextChyby(TVysledekUpravy AVysledek);

    // --- The whole recalculation, and the steps of it that can be called alone

    // With ANovyKatalog another type comes from the newer catalogue, not from what the user has asked for.
    void ProvedVypocty(bool ANovyKatalog = false);
    void PrevezmiKatalog() override;
    QStringList DejSlozeni() const override; // with blocks and dimensions
    void NastavZkompaktneni();
    void NastavStranyObsluhyPoPresunu();
    void SpojKonstrukcneKomory(TKomora &AKomora1, TKomora &AKomora2, int AOsa);
    void OdpojKonstrukcneKomory(TKomora &AKomora1, TKomora &AKomora2);
    void SpoctiPlochuPlaste();
    void UrciKlasifikaciFiltru();
    bool JeBezNavrhu() const { return RozsahVypoctu != 0 && Velikost == 0; } // only prices: no type, no flows
    void UrciTypoveOznaceni();
    void NastavUmisteniKot() override;
    void NastavStejneKotyDle(const TJednotkaKota &AKotaPuvodni, const TJednotkaKota &AKotaNova);
    void NastavPripojeniNaVzduchPopisy() override;
    struct TPoctyPripojeni {
        int PrivodSani = 0;
        int PrivodVytlak = 0;
        int OdvodSani = 0;
        int OdvodVytlak = 0;
        int CirkulaceSani = 0;
    };
    TPoctyPripojeni DejPocetDruhuVzduchuPodlePopisu() const; // of the labels set before

    // --- Checks before and after an edit. They change nothing.

    struct TNovaKomora {
        TDruhElementu Druh = _deNeurcen;
        int Provedeni = 0;
        const TKomora *PosouvanaKomora = nullptr; // the one that is moved, in place of a new one
    };
    bool LzePripojitKomoru(const TNovaKomora &ANova, TKomora *AKomora, TMistoPripojeni AMisto);
    bool LzePosunoutKomoru(const TKomora *AKomora) const;
    bool LzePosunoutKomoruDoMista(const TKomora *APosouvanaKomora, const TKomora *ACilovaKomora,
                                  TMistoPripojeni AMistoCile) const;
    bool LzeVyjmoutKomoru(TKomora *AKomora, QStringList *OHlaseni = nullptr);
    bool ZkontrolujTypyKomorPoZmene(QStringList *OHlaseni = nullptr) const;
    bool ChybiVelikost() const; // that of the unit is no longer made
    bool LzeNatocit_X90() const;
    // Heaters and coolers stand behind the plate exchanger. With AHlaseni the user is told, and with AUpravit
    // asked whether to move them. False when one still stands before it.
    bool KontrolaOhrivacuChladicuPredRekuperaci(bool AHlaseni, bool AUpravit);

    // --- Flows, pressures and sound

    void ZmenPrutokVzduchu(); // after the required flows have changed
    void PrepniNaDruhZarizeni(TDruhZarizeni ADruh) override;
    void PrepniNaVelikost(int AVelikost) override;
    void UrciVelikost(); // from the fans, in some product lines
    void SpoctiPracovniBod() override;
    void RozesliPrutoky(bool AAktivniPrvky, bool APasivniPrvky); // to fans, and to all others
    // Of the supply air with which heat recovery is calculated. The rest is only added behind it.
    double DejPodilCerstvehoVzduchu(const TKomora &AKomora, bool ALetni) const;
    void SpoctiCelkovouTlakovouZtratu();
    void RozesliPozadovanePrutoky(); // the losses by which a fan is chosen, whatever the present one reaches
    void SpoctiPrurezovouRychlost();
    double DejMaximalniPrutok() const; // of the unit's size, m³/h
    void SpoctiHluk() override;
    std::vector<THlukVystupZJednotky> DejHluky(bool APrivod, bool AVytlak) const override;
    void SpoctiCertifikaciEcodesign() override;

    // --- Weight, prices and texts

    void SpoctiHmotnost();
    void SpoctiCenu() override;
    QString DejOznaceni(TOznaceni AOznaceni, const QString &ALangVersionID = {}) const override;
    QString DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry = {},
                       const QString &ALangVersionID = {}) const override;
    void PrintElektrickeParametry(QStringList &ALines) const override;
    void PrintInstalacniPripojky(QStringList &ALines) const override;
    // The sheet that shows how the sound comes about: lines of cells for FormatTableText.
    void DejVypocetHluku(QStringList &AVypocet, bool ALetni) const override;

    // --- Placing

    // Places the second chamber against the first, and links them when asked.
    TVysledekUpravy PripojKomory(TKomora *AKomora1, TMistoPripojeni AMisto1, TKomora *AKomora2,
                                 TMistoPripojeni AMisto2, bool APropojit);
    // Links every free opening to the chambers that touch it.
    void PripojVsechnySousedy(TKomora *AKomora);
    void PropojMista(TKomora &A, TMistoPripojeni AMistoA, TKomora &B, TMistoPripojeni AMistoB);
    // What it would link there
    TMistoKomory NajdiDotyk(const TKomora &AKomora, TMistoPripojeni AMisto) const;
    // Places all chambers anew, each against the one from which the walk has come: along the rows, so that
    // free spaces open to each other leave no gap in them. The list then has the order of the walk.
    void ProjdiPripojeni(); // from the first chamber
    void ProjdiPripojeniOdKomory(TKomora *AKomora);
    void ProjdiRozmery();
    void NastavVsechnyPokracovani();

    // --- Room between the chambers

    bool JeVolnyProstor(const TKvadr &AKvadr, const TKomora *AMimo = nullptr) const; // AMimo does not count
    // Whether what lies over the box, seen along Y or Z, ends beyond its upper side or, without ANahore,
    // before it. AKomora does not count.
    bool JeZakrytaPlocha(const TKomora *AKomora, const TKvadr &AKvadr, int AOsa, bool ANahore) const;
    void NastavVolnoOkoloKomor();

    // --- Branches and air

    void SeradKomoryVeVetvich(); // in the order of the air
    bool MaObeVetve() const;     // an opening for recirculated air alone is no branch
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

protected:
    TPredchoziTypy DejTypy() const override;

private:
    TPredchoziTypy DejZruseneKompakty() const;
    TPredchoziTypy PrevezmiTypy(); // of all chambers and their accessories
    bool LzePripojitVentilator(const TKomora *APosouvany, bool APrivod, bool ASmesuje) const;
    // A row makes room for another chamber. Between two rows, where free spaces mix the air of both branches,
    // there is none while heat recovery holds them together.
    static bool JeMistoMeziKomorami(const TKomora &AKomora, TMistoPripojeni AMisto);
    bool JeMistoNadSebou(const TNovaKomora &ANova, TKomora &AKomora, TMistoPripojeni AMisto);
    bool ExistujeTypProPripojeni(const TNovaKomora &ANova, TKomora &AKomora, TMistoPripojeni AMisto);
    void DokonciUpravu(TKomora &AKomora);
    void OdpojKomoru(TKomora &AKomora);
    void SpojRadu(TKomora &AKomora1, TMistoPripojeni AMisto1, TKomora &AKomora2, TMistoPripojeni AMisto2);
    void NastavDelkyKompaktu();
    bool OdpojVzdaleneKomory(); // that were built as one; True when there were any
    static bool StojiNaSobe(const TKomora &AHorni, const TKomora &ADolni);
    TKomora *DejKomoruProBlok(const TKomora &AKomora, bool ADole) const;

    // Sets the openings that meet, and the air on both sides.
    static bool LzePropojitMista(const TKomora &A, TMistoPripojeni AMistoA, const TKomora &B,
                                 TMistoPripojeni AMistoB);
    std::vector<TKomora *> NajdiVstupyVetve(bool APrivod) const;

    // Old files, by the last version that needs it
    void DoplnStareSoubory();
    void NastavTypyPolozekKompaktu();
    void NastavLetniPracovniBody_V506();
    void NastavVstupyPracovnichBodu_V596();
    void PrepocitejUmisteniKomor_V654();
    bool JePosunutySoused_V654(const TKomora &AKomora, TKomora &AKopie);
    void OpravRozmeryPrechodu_V659();
    void PrepocitejKomory_V979();
    void ZkontrolujPrimeVyparniky_V979();
    void NastavRekuperator_V991();
    void OpravPropojeni_V992();

    void ZkopirujNastaveniKot(const TListObjects &APuvodni);
    void NastavStranuKoty(TJednotkaKota &AKota) const;
    void NastavVentilator(bool APrivod); // its speed and motor, and the pressure of the branch

    void NactiRozmeryPanelu();
    bool MaRozmery() const { return CelaDelka > 0 && CelaSirka > 0 && CelaVyska > 0; }

    void NastavPohled(TCAD_Nakres &ANakres, TPohled APohled, TParametryKresleni *AParametry);
    void NastavNakresPopisy(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const;
    void NastavNakresNazevPohledu(TCAD_Nakres &ANakres, TParametryKresleni &AParametry) const;
};

// The chambers that can be reached from one, itself included, over openings through which ALzePres lets.
std::vector<const TKomora *>
DejDosazitelneKomory(const TKomora *AKomora,
                     const std::function<bool(const TJednoPropojeni &APropojka)> &ALzePres);
