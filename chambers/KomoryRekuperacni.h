#pragma once

#include "Jednotky.h"
#include "Krivky.h"
#include "Parametry.h"
#include "PosledniVypocet.h"
#include "qrv_UserChoice.h"
#include "VymenikyRekuperace.h"

// The openings of both paths of the air.
struct TPolohyCest {
    TMistoPripojeni PolohaVstupuVzduchuPrivod = _stL;
    TMistoPripojeni PolohaVystupuVzduchuPrivod = _stPH;
    TMistoPripojeni PolohaVstupuVzduchuOdvod = _stP;
    TMistoPripojeni PolohaVystupuVzduchuOdvod = _stLD;

    TMistoPripojeni Dej(bool APrivod, bool AVystup) const
    {
        return APrivod ? (AVystup ? PolohaVystupuVzduchuPrivod : PolohaVstupuVzduchuPrivod)
                       : (AVystup ? PolohaVystupuVzduchuOdvod : PolohaVstupuVzduchuOdvod);
    }
    void Nastav(bool APrivod, bool AVystup, TMistoPripojeni AMisto)
    {
        (APrivod ? (AVystup ? PolohaVystupuVzduchuPrivod : PolohaVstupuVzduchuPrivod)
                 : (AVystup ? PolohaVystupuVzduchuOdvod : PolohaVstupuVzduchuOdvod)) = AMisto;
    }
    bool operator==(const TPolohyCest &) const = default;
};

struct TKomoraRekuperacniHodnoty : TPolohyCest {
    // --- Not stored: what adding and editing remember

    TPolohyCest PuvodniPolohy;
    // At which opening the neighbour stands: 0 and 1 inlet and outlet of the supply air, 2 and 3 of the
    // exhaust air, 255 at none
    int TypMistaPripojeniKSousedovi = 255;
    // What the user has entered, by branch and season. The unit gets it when the edit is done.
    struct TZadanyVstup {
        std::optional<double> Teplota;
        std::optional<double> Vlhkost;
    };
    std::array<std::array<TZadanyVstup, 2>, 2> ZadaneVstupy;
    // Where he may enter it: no other chamber has changed the air before it comes here.
    std::array<std::array<bool, 2>, 2> PriznakyZapisovatVstup = {{{true, true}, {true, true}}};

    // --- Not stored, by season: for when the library of the maker is missing or does not know the exchanger

    std::array<bool, 2> Odmitnuto = {}; // it was asked, and has no result
    std::array<TPosledniVypocet, 2> PosledniVypocet;
    std::array<TPosledniVypocet, 2> PosledniZtraty; // those hold for other air too
};

// Heat recovery: supply and exhaust air pass through one chamber, each on a path of its own. The working
// points that every chamber has are those of the supply air.
class TKomoraRekuperacni : public Tqrv_WithValues<TKomora, TKomoraRekuperacniHodnoty> {
public:
    using Tqrv_WithValues::Tqrv_WithValues;

    void InitData() override;
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    // --- Life

    void Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda) override;
    TVysledekUpravy NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                       bool ASpocitatPracovniBod) override;
    TVysledekUpravy NastavPoPridani(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda) override;
    TVysledekUpravy NastavPredEditaci() override;
    TVysledekUpravy NastavPoEditaci() override; // the branches follow the openings

    // --- Both paths

    bool JeVObouVetvich() const override { return true; }
    TMistoPripojeni DejVystupPrivodu() const override { return PolohaVystupuVzduchuPrivod; }
    // The other end of the path that has one end there.
    virtual TMistoPripojeni OdpovidajiciPropojka(TMistoPripojeni /*AMisto*/) const { return _stP; }
    TMistoPripojeni DejKonecCesty(TMistoPripojeni AMisto) const override;
    virtual void ZamenPrivodOdvod() {}
    virtual bool MajiCestySpolecnySmer() const { return false; } // they are only reversed together
    void ZmenSmerPrivodu() { ZmenSmerCesty(/*APrivod=*/true); }
    void ZmenSmerOdvodu() { ZmenSmerCesty(/*APrivod=*/false); }
    void NastavPoZmeneSmeruVzduchu() override;
    void ZrcadloveOtoc(int AOsa) override;
    void NatocOkoloZ(int APocetOtoceni90) override;

    void NastavPokracovani() override;
    void NastavParametryPropojek() override {} // each has a branch and a place of its own
    virtual void NastavPolohyPropojek();       // places the openings on their faces
    // 0 when each opening has a face of its own, 1 when two share one.
    virtual int DejTvarKomory() const { return 1; }
    TMistoPripojeni DejSousedniPropojku(TMistoPripojeni AMisto, int AOsa, bool ADopredu) const override;
    TMistoPripojeni DejZrcadlovouPropojku(int AOsa, TMistoPripojeni AMisto) const override;

    // --- Air

    TPracovniBod *DejPracovniBod(bool APrivod, bool ALetni) const override;
    const TPracovniBodRekuperator *DejPracovniBodRekuperace(bool ALetni) const override
    {
        return (ALetni ? LetniProvozRekuperace : ZimniProvozRekuperace).get();
    }
    // By the user, within the limits of the calculator. Once the chamber is in the unit, they are those of
    // the whole unit.
    void NastavVstupniTeplotu(bool APrivod, bool ALetni, double ATeplota);
    void NastavVstupniVlhkost(bool APrivod, bool ALetni, double AVlhkost);

    void SpoctiPracovniBod() override;
    void SpoctiTlakovouZtratu() override;
    bool NastavHlukVKomore(const THlukVzduchu &AHluk, TMistoPripojeni AMistoVstupu) override;

    int DejPriorituKoty() const override { return 8; }
    // For the dialog: the ways of the air
    virtual void NastavNakresSmerVzduchu(TCAD_Nakres &, const TParametryKresleni &) const {}

    QString DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry = {},
                       const QString &ALangVersionID = {}) const override;

    std::unique_ptr<Tqrv_UserChoice> PolohaVertikalni; // the paths lie above each other, not side by side
    std::unique_ptr<TPracovniBod> ZimniProvozOdvod;
    std::unique_ptr<TPracovniBod> LetniProvozOdvod;
    std::unique_ptr<TPracovniBodRekuperator> ZimniProvozRekuperace;
    std::unique_ptr<TPracovniBodRekuperator> LetniProvozRekuperace;
    // Over the flow of supply air, m³/h
    std::unique_ptr<TKrivka> FunkceUcinnostRekuperace; // %
    std::unique_ptr<TKrivka> FunkceTepelnyZiskZimni;   // kW
    std::unique_ptr<TKrivka> FunkceTepelnyZiskLetni;

protected:
    virtual const TMezeRekuperace &DejMezeVstupu() const;

    // --- The calculation. Here it uses coefficients of the catalogue; kinds with a calculator replace
    // these four.

    virtual bool JeKnihovna() const { return true; }
    virtual void ZapisNespocteny() const {} // tells the user that the library has no result
    virtual void SpoctiRekuperaci(bool ALetni);
    // Values of the curves at other flows; nothing where a curve has no point
    virtual std::optional<double> DejUcinnost(const TProudyRekuperace &AProudy) const;
    virtual std::optional<double> DejTepelnyZisk(bool ALetni, const TProudyRekuperace &AProudy) const;

    TProudyRekuperace DejProudy(bool ALetni, bool APozadovane = false) const; // at the required flows
    void NastavVysledek(bool ALetni, const TVysledekRekuperace &AVysledek);   // all but the pressure losses
    // At the required flows, by which fans are chosen, they are calculated apart where these differ.
    void NastavTlakoveZtraty(bool ALetni, const TVysledekRekuperace &AVysledek,
                             const std::function<TVysledekRekuperace(const TProudyRekuperace &)> &ASpocti);

    void ZapamatujVypocet(); // also after loading: what the file holds was calculated once

    // The path that has an opening of that kind leads to the place, and the other one follows it.
    virtual void NastavCestyDleSouseda(bool /*APrivod*/, bool /*AVystup*/, TMistoPripojeni /*AMisto*/) {}
    virtual void NastavPoZmeneCest() {} // the user has changed the openings

    // A path that begins there, and one that ends there
    void NastavCestuOd(bool APrivod, TMistoPripojeni AVstup);
    void NastavCestuDo(bool APrivod, TMistoPripojeni AVystup);
    void PresunSousedy(); // where openings have changed their places since PuvodniPolohy

private:
    void PrizpusobSeSousedovi(const TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda);
    void PrevezmiPrutoky();
    TMistoKomory NajdiCekajiciRadu(const TMistoKomory &ASoused, TMistoPripojeni AMisto,
                                   double &OVzdalenost) const;
    struct TCekajiciRada {
        TMistoPripojeni Misto; // for the row, and where it ends
        TMistoKomory Konec;
        Tqrv_Point3D Posun = {};
    };
    std::vector<TCekajiciRada> DejCekajiciRady(const TMistoKomory &ASoused);
    void PripojCekajiciRady(const TMistoKomory &ASoused);
    void PrevezmiVzduchRad();
    void ZmenSmerCesty(bool APrivod);
    void NastavPriznakyVstupu(bool APrivod, TKomora *APredchoziKomora);
    void ZapisZadaneVstupy();
    double DejPodilCerstvehoVzduchu(bool ALetni) const;
    void SmesejVzduch(bool ALetni);
    bool PlatiOdmitnuti(bool ALetni) const;
    TPosledniVypocet::TZadani DejZadani(bool ALetni) const;
    void ZapamatujVypocet(bool ALetni);
    void PouzijPosledniVypocet(bool ALetni);
    void VytvorFunkciUcinnostiRekuperace();
    void VytvorFunkciTepelnehoZisku();
    using TDejHodnotu = std::function<std::optional<double>(const TProudyRekuperace &AProudy)>;
    void VytvorFunkci(bool ALetni, TKrivka &OFunkce, const TDejHodnotu &ADejHodnotu) const;
};

// To what the calculators take
double OmezTeplotu(const TMezeRekuperace &AMeze, bool APrivod, bool ALetni, double ATeplota);
int DejMistoVNakresu(TMistoPripojeni AMisto); // how the element library counts the openings; 0 for others
