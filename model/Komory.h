#pragma once

#include "Elementy.h"
#include "JednotkyKoty.h"
#include "KotyUmisteni.h"
#include "PracovniBod.h"
#include "Propojeni.h"
#include "qrv_Types.h"

#include <variant>

class TCAD_Nakres;
class TElementSceny;
class TJednotka;
class TParametryKresleni;
class TPripojovaciHrdlo;

// How an edit of a unit ended. Kinds of chambers return these too; TJednotka::TextChyby gives their texts.
enum class TVysledekUpravy {
    NicAktivni = -1,
    Hotovo = 0,
    Zruseno = 1, // by the user, in the dialog
    ChybiKomora = 2,
    MistaNejsouProtilehla = 3,
    NeniPropojka = 4,
    NesouhlasiSmerVzduchu = 5,
    NeniCoVlozit = 6,
    JednotkaJePrazdna = 8,
    JednotkaNeniUzavrena = 9,
    NeniPracovniBod = 12
};

// Bounds that grow with what is added.
struct TMeze {
    void Pridej(const TKvadr &AKvadr)
    {
        if (!Kvadr)
            Kvadr = AKvadr;
        const auto &[X1, Y1, Z1, X2, Y2, Z2] = AKvadr;
        const TKvadr &M = *Kvadr;
        Kvadr = {std::min(M.X1, X1), std::min(M.Y1, Y1), std::min(M.Z1, Z1),
                 std::max(M.X2, X2), std::max(M.Y2, Y2), std::max(M.Z2, Z2)};
    }
    std::optional<TKvadr> Kvadr;
};

template<class T>
using TPodleMist = std::array<T, PocetMistPripojeni>; // by TMistoPripojeni

// What a copy of a chamber takes along. Lengths in mm.
struct TKomoraHodnoty {
    double Delka = 0, Sirka = 0, Vyska = 0; // of the chamber itself
    double XX = 0, YY = 0, ZZ = 0;          // along the axes of the unit
    double PripojeniSirka = 0;              // of its air connection
    double PripojeniVyska = 0;
    double PripojeniPosunDelka = 0;
    double PripojeniPosunSirka = 0;
    double PripojeniPosunVyska = 0;
    double X1 = 0, Y1 = 0, Z1 = 0, X2 = 0, Y2 = 0, Z2 = 0;
    // With the flanges round the openings
    double GrafickyOkrajX1 = 0, GrafickyOkrajY1 = 0, GrafickyOkrajZ1 = 0;
    double GrafickyOkrajX2 = 0, GrafickyOkrajY2 = 0, GrafickyOkrajZ2 = 0;
    double Priruba_Delka = 0;
    double Priruba_Sirka = 0;
    int Velikost = 0; // unit size; 0 is none

    // Joined with a neighbour to one block, which has one type and one price
    double NezkompaktneneXX = 0, NezkompaktneneYY = 0, NezkompaktneneZZ = 0;
    double ZkompaktneneXX = 0, ZkompaktneneYY = 0, ZkompaktneneZZ = 0;
    double CelkovyRozmerKompaktu = 0;
    int KompaktOsa = _osaX; // -1 is none
    TPodleMist<bool> Zkompaktneni = {};
    bool JeKompaktVzduchove = false;
    bool JePrvniKompaktniKomora = false;
    QString KompaktVzduchoveTypID;
    // … or with one that stands on top of it
    std::vector<int> KonstrukcneSpojeneKomoryIDs;
    bool JeKompaktKonstrukcne = false;
    bool JeKompaktKonstrukcnePrvniKomora = false; // has the type and the price
    QString KompaktKonstrukcneTypID;
    QString KompaktTyp; // only written, for the files; DejTypyKompaktu tells the types

    double TlakovaRezerva = 0; // % on top of the catalogue's losses
    THluk Tlumeni;
    bool Privod = true;
    bool ZmenaPrivodOdvodPovolena = true;
    TMistoPripojeni StranaObsluhy = _stKS;
    TMistoPripojeni MistoPrivoduEnergie = _stKS; // 254 for no supply
    int ProvedeniPlaste = 0;
    bool TepelneIzolovana = false;
    bool VlastniVypocet = false; // the user's own results

    bool JeVolnoVlevoOdKomory = false;
    bool JeVolnoVpravoOdKomory = false;
    bool JeVolnoPredKomorou = false;
    bool JeVolnoZaKomorou = false;
    bool JeVolnoPodKomorou = false;
    bool JeVolnoNadKomorou = false;

    // --- Not stored: marks of the unit's walks, and what adding and editing remember

    int Priznak = 0;
    int PriznakHluk = 0;
    int PriznakPripojeni = 0;
    int PriznakIndexu = 0; // place of the copy in another list, from 1
    int PriznakTeploty = 0;
    bool PriznakPresunu = false;       // moved to the other side
    bool PriznakDelkaKompaktu = false; // the length of its block is set
    bool PriznakZapisovatVstupniHodnoty = false;
    bool ZmenitSmerVzduchu = false; // the unit has to set all air directions anew

    int PripojovanaKomoraID = -1; // the neighbour that is being attached to
    TMistoPripojeni MistoPripojeniKSousedovi = _stP;
    struct TSoused {
        int KomoraID = -1;
        TMistoPripojeni Misto = _stP;
    };
    std::optional<TPodleMist<TSoused>> Editace_SousedniKomory; // as they were before
};

// A chamber of an air-handling unit: a box in the unit with up to twelve openings.
//
// The factory makes it (TovarnaKomor.h), the unit adds, edits and recalculates it. Kinds override what they
// do otherwise; what a kind does not have does nothing here.
class TKomora : public Tqrv_WithValues<TElement, TKomoraHodnoty> {
public:
    explicit TKomora(TDruhElementu ADruhElementu = _deNeurcen) : Tqrv_WithValues(ADruhElementu) { ID = -1; }
    void InitData() override; // kinds set their table here
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    // --- Its unit; null, 0 and False outside of one, and for a part of another chamber.

    TJednotka *DejJednotku() const;
    int DejRaduJednotky() const;
    bool JednotkaOtocena_X90() const; // a part turns with its chamber
    QString VelikostID() const;       // column of the unit sizes

    // --- Type

    void NastavTyp(const QString &AID, bool ASpocitatPracovniBod = true) override;
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    // Keeps the present type when it still fits. Without parameters, those of the chamber hold.
    virtual void UrciTyp(bool AZachovatVelikost, bool ASpocitatPracovniBod,
                         const TPozadovaneParametryElementu *APozadovaneParametry = nullptr);
    // The requirements that a search gives up, such as &TPozadovaneParametryElementu::PozadovanyVykon
    template<class T>
    using TPozadavek = T TPozadovaneParametryElementu::*;
    using TUstupek = std::vector<std::variant<TPozadavek<int>, TPozadavek<double>, TPozadavek<QString>>>;
    // Searches until there is a type: first without the requirements of the first entry, then also without
    // those of the next one.
    void UrciTypSUstupky(TPozadovaneParametryElementu AParametry, const std::vector<TUstupek> &AUstupky,
                         bool AZachovatVelikost);
    void UrciTypPodleSouseda(const TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda);
    // What a mixing box and a gas heater ask for beside a neighbour with that opening.
    virtual void DoplnPozadavkyDleSouseda(TPozadovaneParametryElementu &, const TJednoPropojeni &) {}
    std::vector<int> DejMozneVyrobce() const;
    virtual bool JeTypNutny() const { return true; } // False: free spaces do without one

    // --- Life

    // A new chamber beside a neighbour, or alone; the factory calls it before the unit has the chamber.
    virtual void Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda);
    virtual void NastavVariantu(int /*AProvedeni*/) {} // end elements have several
    // The dialog, on a copy that is assigned back; False when the user went back.
    virtual bool VolejPopisKomory() { return false; }

    TVysledekUpravy PridejNovouKomoru(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda, bool ADialog);
    virtual TVysledekUpravy NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                               bool ASpocitatPracovniBod);
    virtual TVysledekUpravy NastavPoPridani(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda);
    TVysledekUpravy EditujKomoru();
    virtual TVysledekUpravy NastavPredEditaci();
    virtual TVysledekUpravy NastavPoEditaci();
    void UrciNastaveniPodlePripojovanehoSouseda(const TKomora *ASousedniKomora,
                                                TMistoPripojeni AMistoSouseda);
    void VytvorEditaceSousedniKomory(const TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda);
    void ZrusEditaceSousedniKomory() { Editace_SousedniKomory.reset(); }
    // Whether its inlet state is that of the unit: neither heat recovery nor such a chamber stands before it.
    void NastavPriznakZapisovatVstupniHodnoty(bool (*AJeDruh)(TDruhElementu));

    // --- Sizes and place

    virtual void NastavRozmery();
    virtual void NastavRozmeryDokonci(); // the sizes along the unit's axes are there
    void VynulujRozmery();               // the box shrinks to its lower corner
    void NastavRozmeryKompaktu();
    void NastavKonstrukcniZkompaktneniDelky();
    // The upper corner follows from the lower one and the size, or with False the lower one from the upper.
    void NastavOkraje(bool ALX, bool ALY, bool ALZ);
    void NastavNoveUmisteni();
    // Transitions find their place themselves.
    virtual void NastavPolohuDleSouseda(const TKomora &, TMistoPripojeni /*AMistoSouseda*/,
                                        TMistoPripojeni /*AMisto*/)
    {
    }
    TKvadr DejKvadr() const { return {X1, Y1, Z1, X2, Y2, Z2}; }
    // The box as far as it lies behind an opening, with AOkraj mm round it.
    TKvadr DejKvadrOtvoru(TMistoPripojeni AMisto, double AOkraj = 0) const;
    virtual void MezeRozmeru(TMeze &OMeze, bool AVnitrek) const;
    void MezeGrafickychRozmeru(TMeze &OMeze) const;
    virtual std::optional<TKvadr> DejManzetu() const { return {}; } // the cuff that stands out of the box
    virtual void ZrcadloveOtoc(int AOsa);
    virtual void NatocOkoloZ(int APocetOtoceni90); // with its openings; the unit then places it anew

    // --- Reactions. The unit calls them after what their names tell.

    virtual void NastavParametry();
    virtual void NastavProvedeni() {}
    virtual void NastavMozneSaniVytlak() {}
    virtual void ZkontrolujMozneSaniVytlak() { NastavMozneSaniVytlak(); }
    void NastavPropojkyPripojeniNaPotrubi();
    virtual void NastavPoZmeneSousedniKomory();
    virtual void ZmenSmerVzduchu(bool APrivod, bool AOdvod);
    virtual void NastavSmerVzduchuNaPropojce(TMistoPripojeni AMisto, bool AVzduchVen);
    void NastavSmerVzduchuSousedu(); // the rows beside the chamber follow its openings
    virtual void NastavPoZmeneSmeruVzduchu();
    virtual void NastavPoZmenePrutoku();
    virtual void NastavPoZmeneVelikosti();
    virtual void NastavPoPresunuNaJinouStranu();
    void NastavPrivodOdvod(); // of the openings

    // --- Openings. A place that the chamber does not have gives null, 0 or False.

    TJednoPropojeni *DejPropojku(TMistoPripojeni AMisto) const;
    struct TPropojka {
        bool VzduchVen = true;
        double Umisteni_A = 0, Umisteni_B = 0;
        double Rozmer_A = 0, Rozmer_B = 0;
        double Umisteni_C = 0;
    };
    void NastavPropojku(TMistoPripojeni AMisto, const TPropojka &APropojka); // made when missing
    void ZrusPropojku(TMistoPripojeni AMisto);
    void OdpojSouseda(TMistoPripojeni AMisto);        // both openings stay
    bool VolnaPropojka(TMistoPripojeni AMisto) const; // its neighbour is not in the unit
    Tqrv_Point3D DejSouradnicePropojky(TMistoPripojeni AMisto) const;
    std::pair<double, double> DejZakladniRozmeryPropojky(TMistoPripojeni AMisto) const;
    virtual void NastavPokracovani(); // the openings with their sizes, and the air that leaves them
    virtual void NastavParametryPropojek();
    virtual bool PrijimaSouseda(TMistoPripojeni) const { return true; } // a diffuser only at its outlet
    // Where the air that passes one opening passes another one
    virtual TMistoPripojeni DejKonecCesty(TMistoPripojeni AMisto) const
    {
        return DejProtilehlouPropojku(AMisto);
    }
    virtual int DejPocetPokracovani() const { return 0; } // sides on which a free space continues

    // With APouzitZEditace the neighbours as they were before the edit.
    TKomora *DejSousedniKomoru(TMistoPripojeni AMisto, bool APouzitZEditace = false) const;
    TMistoPripojeni DejMistoPripojeniSouseda(TMistoPripojeni AMisto, bool APouzitZEditace = false) const;

    int DejPocetPropojek() const;
    int DejPocetVolnychPropojek() const;
    int DejPocetSousedu() const;
    struct THledanySoused {
        std::optional<TDruhElementu> Druh = {};
        std::optional<bool> Privod = {};
        std::optional<bool> VzduchVen = {}; // of this chamber's opening
    };
    int DejPocetSousednichKomorTypu(const THledanySoused &ASoused) const;
    int DejPocetPropojekTypu(bool APrivod, bool AVzduchVen, bool AVcetneVolnychPropojek) const;

    TMistoPripojeni DejProtilehlouPropojku(TMistoPripojeni AMisto) const
    {
        return DejProtilehleMisto(AMisto);
    }
    TMistoPripojeni DejDalsiPropojkuNaStejneStrane(TMistoPripojeni AMisto) const;
    virtual TMistoPripojeni DejSousedniPropojku(TMistoPripojeni AMisto, int AOsa, bool ADopredu) const;
    TMistoPripojeni DejOtocenouPropojku(TMistoPripojeni AMisto, int APocetOtoceni90, int AOsa) const;
    virtual TMistoPripojeni DejZrcadlovouPropojku(int AOsa, TMistoPripojeni AMisto) const;

    // --- Branches and air

    bool PatriDoVetve(bool APrivod) const { return Privod == APrivod || JeVObouVetvich(); }
    virtual bool JeVObouVetvich() const { return false; } // heat recovery
    virtual bool JeKoncovyElement() const { return false; }
    // Where an end element is joined to the unit, and where supply air leaves a heat exchanger
    virtual TMistoPripojeni DejPolohuPripojeni() const { return _stNezvoleno; }
    virtual TMistoPripojeni DejVystupPrivodu() const { return _stNezvoleno; }
    bool JeKonecVetve(bool APrivod) const;
    virtual bool JeSmesovaciKomora() const { return false; }
    virtual bool PridavaOdvadenyVzduch() const { return JeSmesovaciKomora(); } // to the supply air
    struct TPripojeniNaVzduch {
        bool Privod = true;
        bool VzduchVen = false;
        bool PouzeStandardni = false;
        bool BezVzduchuZJineKomory = false;
    };
    virtual bool JePripojeniJednotkyNaVzduch(const TPripojeniNaVzduch &APripojeni) const;
    virtual TMistoPripojeni DejVstupVzduchu() const { return _stNezvoleno; } // of chambers with one inlet
    virtual TMistoPripojeni DejSmerVzduchu() const { return _stNezvoleno; }
    // The side to which the air runs. Round a corner the way along the unit counts, or else the level one.
    TMistoPripojeni DejHlavniSmerVzduchu() const;
    bool JeSmerVzduchuDoprava() const; // or to the service side, or upwards
    virtual double DejPrurezovouRychlost(bool /*APrivod*/) const { return 0; } // m/s

    virtual TPracovniBod *DejPracovniBod(bool APrivod, bool ALetni) const; // null for the other branch
    // Takes the air that leaves an opening of the chamber before this one, unless it is not known yet.
    void PrevezmiVzduch(const TJednoPropojeni &AVystup);
    void SpoctiPracovniBod() override;
    virtual void SpoctiTlakovouZtratu();
    virtual bool MaZtratuZKatalogu() const { return true; } // False: a calculator knows it
    virtual void SpoctiTlumeni();
    struct THlukVzduchu {
        THluk Zimni;
        THluk Letni;
        bool Vytlak = false; // goes with the air out of the fan, otherwise against it
        bool Privod = true;
    };
    virtual bool NastavHlukVKomore(const THlukVzduchu &AHluk, TMistoPripojeni AMistoVstupu);

    // --- What single kinds tell the unit

    virtual int DejTriduFiltrace() const { return 0; }    // the number in its class: 7 for F7
    virtual double DejSkutecnyVykon() const { return 0; } // of a heater or cooler, kW
    virtual const TPracovniBodRekuperator *DejPracovniBodRekuperace(bool /*ALetni*/) const { return nullptr; }
    // A heater heats and a cooler cools the air that it gets, also with another coil.
    virtual void PrizpusobVstupu() {}

    // --- Blocks of several chambers

    bool LzeZkompaktnitSKomorou(const TKomora *AKomora, TMistoPripojeni AMisto) const;
    bool LzeZkompaktnit(TMistoPripojeni AStrana = _stNezvoleno,
                        std::optional<TDruhElementu> ADruhSouseda = {}) const;
    TKomora *DejKomoruProKonstrukcniZkompaktneni(bool ADole) const; // null when it cannot be joined
    void NastavZkompaktneni();
    void NastavDelkuKompaktnihoBloku();
    void ZkontrolujZkompaktneni();
    void ZrusZkompaktneni();
    const TKomora *DejPrvniKomoruVKompaktu() const;
    QString DejKompaktTypID() const;                        // empty without a block
    std::vector<const TKomora *> DejKomoryKompaktu() const; // as one reads the drawing; alone only itself
    QString DejTypyKompaktu() const;                        // of all of them, in one text
    bool MaCenuKompaktu() const;                            // one for the block; otherwise each its own
    const TKomora *DejKomoruSCenou() const;                 // of its block; itself when it has its own price
    virtual bool JeSoucastiCenyKompaktu() const { return true; } // False: it has extras that cost more
    void PresunVetevNaJinouStranu(TKomora *AKomora, TMistoPripojeni APuvodni, TMistoPripojeni ANova);

    // --- Prices and texts

    virtual std::vector<TElement *> DejPrislusenstvi() const { return {}; }
    void ZapisDoCenovehoRozpisu(TListObjects &OCenovyRozpis) const override; // with those of its accessories
    QString DejOdkazDoCenikuCV() const override;
    bool ChybiRadekSKody() const override;
    QString DejTypIDVRozpisu() const override;
    QString DejTypVRozpisu() const override;
    virtual double DejPlochuPlaste(); // mm², kept in PlochaPlaste; 0 for kinds that do not count
    bool LzeProvedeniPlaste(int AProvedeni) const;
    bool ZkontrolujPovrchovouUpravu();
    void DejTextParametry(QStringList &OLines) const;
    virtual void PrintElektrickeParametry(QStringList &) const {}
    virtual void PrintInstalacniPripojky(QStringList &) const {}
    virtual std::vector<TMistoPripojeni> DejMozneStranyProPrivodEnergie() const { return {}; }
    virtual std::vector<TMistoPripojeni> DejMozneStranyProObsluhu() const { return {}; }

    // --- Drawing

    virtual std::unique_ptr<TElementSceny> DejNakres() const; // null in a line without units
    virtual std::unique_ptr<TElementSceny> DejNakresDetail() const;
    virtual void NastavNakresZarizeni(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const;
    struct TVnitrniSipka {
        bool VzduchVen = false;
        double A = 0, B = 0, C = 0;
    };
    virtual std::optional<TVnitrniSipka> DejVnitrniSipku(TMistoPripojeni AMisto) const;
    void VytvorKoty(TListObjects &OSeznamKot) override;
    virtual int DejPriorituKoty() const { return 4; } // the lower, the nearer height and width are drawn
    virtual void NastavPripojeniNaVzduchPopisy(TListObjects &OSeznam) const;
    bool JeVDolniRade() const;
    bool JeVHorniRade() const;
    bool JeVPredniRade() const;
    bool JeVZadniRade() const;
    TPripojovaciHrdlo *VytvorHrdlo(TMistoPripojeni AStrana, double ARozmer_A, double ARozmer_B, double ADelka,
                                   double AUmisteni_A, double AUmisteni_B);

    // --- Upgrades of old files that concern one kind

    virtual void OpravVelikostiPropojek_V656() {}           // transitions
    virtual void NastavPovolenePokracovani_V654() {}        // free spaces
    virtual bool NastavRekuperator_V991() { return false; } // plate exchangers with bends; True when changed

    TPodleMist<std::unique_ptr<TJednoPropojeni>> Propojeni;
    std::unique_ptr<TPracovniBod> ZimniProvoz;
    std::unique_ptr<TPracovniBod> LetniProvoz;
    TListObjects PripojovaciHrdla;
    std::unique_ptr<TKotaUmisteni> KotaDelkaNarys;
    std::unique_ptr<TKotaUmisteni> KotaVyskaNarys;
    std::unique_ptr<TKotaUmisteni> KotaDelkaPudorys;
    std::unique_ptr<TKotaUmisteni> KotaSirkaPudorys;

    // Neither copied nor stored
    bool ZnovuPripojit = false; // must be placed and linked again
    double PlochaPlaste = 0;    // mm²
    double OldXX = 0, OldYY = 0, OldZZ = 0;

protected:
    void NactiTypZnovu() override;
    void NahradTyp() override;
    virtual void NechVybratTyp() {} // the program chooses motor and coil again
    void NastavVnitrniSipky(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const;
    // A line along one axis of the box. The device, this chamber and the ends are filled in.
    TJednotkaKota *VytvorKotu(TListObjects &OSeznamKot, const TKvadr &ARozmer,
                              const TJednotkaKotaHodnoty &AKota) const;
    // Makes the lines of the duct at AMisto, whose texts tell its size.
    auto DejKotovaniPotrubi(TListObjects &OSeznamKot, TMistoPripojeni AMisto) const
    {
        return [this, &OSeznamKot, AMisto](const TKvadr &ARozmer, int APohled, TOsa AOsa,
                                           TMistoPripojeni AStrana, const QString &AText, int AIndex,
                                           int APriorita = 1) {
            VytvorKotu(OSeznamKot, ARozmer,
                       {.Pohled = APohled,
                        .Priorita = APriorita,
                        .StranaKoty = AStrana,
                        .StranaRozmeru = AMisto,
                        .OsaRozmeru = AOsa,
                        .IndexRozmeru = AIndex,
                        .KotovatKElementu = true,
                        .Text = AText});
        };
    }

private:
    void PremistiPropojky(
        const std::function<TMistoPripojeni(const TKomora &AKomora, TMistoPripojeni AMisto)> &ADejNoveMisto);
    TVysledekUpravy VlozMeziKomory(TKomora &APrvni, TMistoPripojeni AMistoPrvni, TKomora &ADruha);
    void NastavGrafickyOkraj();
    void DoplnStareSoubory(); // with what they lack
    int DejOsuZkompaktneni() const;
    void VytvorKotyPotrubi(TListObjects &OSeznamKot, TMistoPripojeni AMisto, int &OIndex) const;
};
