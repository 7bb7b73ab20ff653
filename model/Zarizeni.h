#pragma once

#include "CertifikaceEcodesign.h"
#include "Elementy.h"
#include "JednotkyKoty.h"
#include "KotyUmisteni.h"
#include "Navrhar_S_Ceny.h"
#include "PracovniBod.h"
#include "qrv_CAD_Defin.h"
#include "qrv_UserChoice.h"
#include "Ramy.h"
#include "Strisky.h"

#include <span>

class TAkce;
class TCAD_Nakres;
class TKomora;
class TObsahExportuDXF;
class TParametryKresleni;

struct TZarizeniHodnoty {
    TDruhZarizeni DruhZarizeni = _druhZarizeniPrivod;
    int Velikost = 0;
    int Rada = 1; // product line
    bool Smesovani = false;
    double SmesovaniMinimalniRozsahZimni = 0; // share of exhaust air, %
    double SmesovaniMinimalniRozsahLetni = 0;
    int RozsahVypoctu = 0; // 0 is the full design
    int DruhaVetevZarizeniID = -1;
    double KoeficientKOCHV = 5; // of water coolers
    double KoeficientKOCH = 5;  // of evaporators
    bool PrivodniVetevOsazena = true;
    bool OdvodniVetevOsazena = true;
    int CertifikaceEcodesignPozadovane = 1;
    QString PoznamkaZarizeni;  // printed with the device; the element has a note of its own
    QStringList NahrazeneTypy; // "old → new", until the user is told; not stored
};

// The sound that leaves a device at an opening.
struct THlukVystupZJednotky {
    const TKomora *Komora = nullptr;
    bool Privod = false;
    bool Vytlak = false;
    THluk Hluk;
    double HladinaHluku = 0; // dB(A)
};

// A device of a project: an air-handling unit or a fan. What a fan does not have does nothing here.
class TZarizeni : public Tqrv_WithValues<TElement, TZarizeniHodnoty>, public TVlastnikRabatu {
public:
    using Tqrv_WithValues::Tqrv_WithValues;
    void InitData() override;
    // A new device: discounts of its project, air states of the parameter table.
    virtual void Zaloz();
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;
    virtual bool Edituj() { return false; }      // its dialog, if it has one; False when the user went back
    virtual void NastavID(int AID) { ID = AID; } // in its project

    // --- Air

    TPracovniBodJednotka *DejPracovniBod(bool APrivod, bool ALetni) const;
    double DejPodilSmesovani(bool ALetni) const // %
    {
        return ALetni ? SmesovaniMinimalniRozsahLetni : SmesovaniMinimalniRozsahZimni;
    }
    virtual void PrepniNaDruhZarizeni(TDruhZarizeni ADruh) { DruhZarizeni = ADruh; }
    virtual void PrepniNaVelikost(int AVelikost) { Velikost = AVelikost; }
    virtual void SpoctiHluk() {}
    virtual const TPracovniBodJednotka &DejBodHluku() const // in winter, with the sound around the device
    {
        return *DejPracovniBod(DruhZarizeni != _druhZarizeniOdvod, /*ALetni=*/false);
    }
    virtual std::vector<THlukVystupZJednotky> DejHluky(bool /*APrivod*/, bool /*AVytlak*/) const
    {
        return {};
    }
    virtual void SpoctiCertifikaciEcodesign() {}

    // --- The other branch, which may be a device of its own

    TZarizeni *DejVetevZarizeni(bool APrivod); // null when there is none
    void PripojDruhouVetev(int AID);           // the user has chosen it for this device; the others follow
    void OdpojDruhouVetev() { PripojDruhouVetev(-1); }
    void ObnovDruhouVetev(); // with the device that an earlier state names, unless it has another partner now
    void NastavDruhouVetev(int AID); // here alone; -1 for none
    void UrciOsazeneVetve();         // by this device or the other one
    QString DejPoziciVProjektu();

    // --- A newer catalogue

    // The types of a stored device may be older than the catalogue. Before an edit they are read again, and
    // what is no longer made gives way.
    virtual void PrevezmiKatalog() {}
    // Types with those of accessories, and whatever else must stay while nobody edits the device.
    virtual QStringList DejSlozeni() const;
    // A type of the line has another designation in the catalogue now than in the device and its data sheet.
    bool MaJineOznaceni(const TCenaPolozka &APolozka) const;

    // --- Prices

    // Another price list has come. It brings prices, and chooses nothing anew: the types are read again only
    // when that changes nothing else.
    void PrevezmiCenik();
    void VratNastaveniCen(std::span<TZarizeni *const> AStavy); // see TAkce
    void AktualizujCeny();
    void AktualizujTexty(); // in the current language; parameters that the user has written stay
    void PreNastavRabaty();
    void OdstranCenovouPolozku(const TCenaPolozka *APolozka);
    void SpoctiCelkovouCenu() override;

    // --- Drawing

    virtual void NastavNakres(TCAD_Nakres &ANakres, TParametryKresleni &AParametry);
    virtual void NastavNakresProDXF(TCAD_Nakres &, const TObsahExportuDXF &) {}
    virtual void NastavUmisteniKot() {}
    virtual void NastavPripojeniNaVzduchPopisy() { PripojeniNaVzduchPopisy.Clear(); }
    virtual Tqrv_CAD_ViewDirection DejHlavniPohled() const { return Tqrv_CAD_ViewDirection::_qrv_ViewFront; }
    TJednotkaKota *DejKotuDleGrafickehoID(int AID) const;

    // --- Texts

    // With its product line and its size; ALangVersionID empty for the current language.
    struct TOznaceni {
        bool Rada = true;
        bool Velikost = true;
        bool VelikostVzdy = false; // also in lines whose designation goes without
    };
    virtual QString DejOznaceni(TOznaceni, const QString & /*ALangVersionID*/ = {}) const { return {}; }
    QString DejRadaID() const;
    QString DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry = {},
                       const QString &ALangVersionID = {}) const override;
    virtual void DejVypocetHluku(QStringList &, bool /*ALetni*/) const {}
    virtual void PrintElektrickeParametry(QStringList &) const {}
    virtual void PrintInstalacniPripojky(QStringList &) const {}

    // --- What only a unit has

    virtual TKomora *DejKomoru(int /*AID*/) const { return nullptr; }
    virtual bool OdstranKomoryBezID_V650() { return false; }          // True when there were any
    virtual std::optional<TKvadr> DejCelyKvadr() const { return {}; } // with roof and frame

    std::unique_ptr<TPracovniBodJednotka> PracovniBodZimniPrivod;
    std::unique_ptr<TPracovniBodJednotka> PracovniBodZimniOdvod;
    std::unique_ptr<TPracovniBodJednotka> PracovniBodLetniPrivod;
    std::unique_ptr<TPracovniBodJednotka> PracovniBodLetniOdvod;
    TListObjects CenovyRozpis; // TCenaPolozka
    std::unique_ptr<TStriska> Striska;
    std::unique_ptr<TRam> Ram;
    TListObjects PripojeniNaVzduchPopisy; // TNakresPopisPripojeni
    std::unique_ptr<TKotaUmisteni> KotaDelkaNarys;
    std::unique_ptr<TKotaUmisteni> KotaVyskaNarys;
    std::unique_ptr<TKotaUmisteni> KotaDelkaPudorys;
    std::unique_ptr<TKotaUmisteni> KotaSirkaPudorys;
    TListObjects SeznamKot; // TJednotkaKota
    std::unique_ptr<Tqrv_UserChoice> ProvedeniCertifikovaneEcodesign;
    std::unique_ptr<TCertifikaceEcodesign> CertifikaceEcodesignParametry;
    bool RekuperaceOsazena = false; // set by the unit, neither copied nor stored

protected:
    // Whether a new price list brings the rows of its types along, see PrevezmiCenik.
    virtual bool CteRadkySCenikem() const
    {
        return std::ranges::any_of(DejTypy(), &TPredchoziTyp::MaJineOznaceni);
    }

    // What has a type, with the one that it has now: a recalculation may choose another.
    struct TPredchoziTyp {
        TPredchoziTyp(const TElement *AElement, int AElementID);
        bool JeNahrazen() const { return Chybel && Element->TypID != TypID; }
        bool JeZmenen() const { return Element->TypID != TypID || Element->Typ != Typ; }
        bool MaJineOznaceni() const; // in the catalogue

        const TElement *Element;
        int ElementID; // of its price lines
        QString TypID;
        QString Typ;
        bool Chybel;          // in the catalogue
        QString PolozkaTypID; // what its price lines showed: a chamber may be sold in a block
        QString PolozkaTyp;
        std::vector<const TElement *> Nastupci; // which have its place: of a lost block all chambers
    };
    using TPredchoziTypy = std::vector<TPredchoziTyp>;
    virtual TPredchoziTypy DejTypy() const { return {}; }
    // When a newer catalogue has changed types, all of them keep what the user has set in their lines. Only
    // the price of a block that falls apart goes: it was for all of its chambers.
    void PrenesPolozky(const TPredchoziTypy &APredchozi);
    void OznamNahrazene(const TPredchoziTypy &APredchozi); // he is told of all of them
    // The breakdown anew, from the lines of these elements. What the user has set in it stays.
    void SestavCenovyRozpis(const std::vector<const TElement *> &AElementy);
    TAkce *DejAkci() const; // that owns the device, otherwise the current one

private:
    TZarizeni *DejDruhouVetev() const;
    void Load_V499(TReader &R);
    void DoplnStareSoubory();
};
