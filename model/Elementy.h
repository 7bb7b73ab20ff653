#pragma once

#include "Elementy_VyberTypu.h"
#include "qrv_Lists.h"
#include "qrv_UserChoice.h"

class TCenaPolozka;
class TTabulkaHodnot;

struct TParametryDejHodnotu {
    bool ZobrazovatJednotky = false; // the physical unit behind a number
};

struct TElementHodnoty {
    int ID = 0; // within the owner
    TDruhElementu DruhElementu = _deNeurcen;

    // The catalogue type: a row of the table of this kind. The table is not stored; a class sets it in
    // InitData, the owner of a plain TElement for it.
    const TTabulkaHodnot *DataElementu = nullptr;
    QString TypID; // empty: no type
    QString Typ;
    QString Nazev;
    QString Popis;
    QString Provedeni;
    int VyrobceElementuID = 0;
    double Hmotnost = 0; // kg
    bool NevybusneProvedeni = false;
    QString DXF_FileName;
    QString DXF_NakresFileName;
    QString VyberovyKlic;

    QString Poznamka;
    QString PoziceVProjektu;

    double Cena = 0;
    double Mnozstvi = 1;
    double CenaCelkem = 0;
    double CenaPoRabatu = 0;
    double CenaCelkemPoRabatu = 0;
    bool CenaNaDotaz = false;

    bool ElementOsazen = true;
    bool ElementNepovoleny = false;
    bool ElementPovinny = false;
    bool PuvodneOsazen = false; // these two come back after the element was forbidden or not fitted
    QString PuvodniTypID;

    // What the user wrote for the specification, and whether it holds
    QString SpecifikaceObjednaciCislo;
    QString SpecifikaceNazev;
    QString SpecifikaceTyp;
    QString SpecifikaceParametry;
    bool SpecifikaceObjednaciCisloVlastni = false;
    bool SpecifikaceTypVlastni = false;
    bool SpecifikaceNazevVlastni = false;
    bool SpecifikaceParametryVlastni = false;

    bool ElementZvolenProTisk = true;
};

// Whatever has a catalogue type and a price: devices, chambers, roofs, frames and their accessories.
class TElement : public Tqrv_WithValues<Tqrv_Persistent, TElementHodnoty> {
public:
    explicit TElement(TDruhElementu IDruhElementu = _deNeurcen) { DruhElementu = IDruhElementu; }

    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    // --- Type. An empty ID clears it.

    virtual void NastavTyp(const QString &IID, bool ASpocitatPracovniBod = true);
    virtual void NastavTypZCeniku(const QString &ICenikID); // for types that are a code of the price list
    virtual void NastavVyrobce(int IID) { VyrobceElementuID = IID; }
    virtual void UrciVychoziTyp() {}
    virtual void NactiParametryZDat(); // from the type's row
    virtual void ObnovPuvodniTyp();    // or takes the first that fits, when there is none
    // A type that no longer fits gives way to the first that does. One that the catalogue has lost stays when
    // there is none: the part is needed and has its price line.
    void ZkontrolujTyp() { ZkontrolujTyp(DejPozadovaneParametry()); }
    void ZkontrolujTyp(const TPozadovaneParametryElementu &APozadovaneParametry);
    // Reads the type's row again, which may be newer than the element. What is no longer made gives way.
    void PrevezmiTypZKatalogu();
    bool MaTypVKatalogu() const;
    bool ChybiTypVKatalogu() const; // its table was read, and no longer has it
    virtual void SpoctiPracovniBod() {}

    // Overrides call the inherited one and add what they ask for.
    virtual void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const;
    TPozadovaneParametryElementu DejPozadovaneParametry() const;

    // IDs of the types that fit, in the order of the catalogue. OSeznamParametru gets a TDebugTyp for every
    // type of the table.
    virtual QStringList DejSeznamTypu(const TPozadovaneParametryElementu &APozadovaneParametry,
                                      Tqrv_StringListObjects *OSeznamParametru = nullptr) const;
    QStringList DejSeznamTypu() const; // for the element's own parameters
    // One type alone, much faster than the list.
    bool TypVyhovuje(const QString &AID, const TPozadovaneParametryElementu &APozadovaneParametry) const;
    // A copy of the element for each of them.
    TListObjects DejSeznamElementu(const TPozadovaneParametryElementu &APozadovaneParametry) const;

    virtual QString DejDruhID() const; // the kind as the catalogue calls it
    virtual bool LzeNevybusneProvedeni() const { return false; }
    // The size that this element asks of its accessories; 0 for any.
    virtual int DejVelikostPrislusenstvi() const { return 0; }

    // --- Optional elements. With INastavTyp the type follows.

    void NastavOsazeno(bool IOsazeno);
    void NastavNepovoleny(bool INastavTyp = true);
    void NastavPovinny(bool INastavTyp = true);
    void NastavVolitelny(bool INastavTyp = true);
    void NastavNepovolenyVolitelny(bool IVolitelny);
    void NastavNepovolenyPovinny(bool IPovinny);
    void NastavVolitelnyPovinny(bool IPovinny);
    void NastavNepovolenyVolitelnyPovinny(bool INepovoleny, bool IPovinny);
    void NastavDleVolby(Tqrv_Volba IVolba, bool INastavitTyp, bool INastavitVychozi);
    bool ElementVolitelny() const { return !ElementNepovoleny && !ElementPovinny; }

    // --- Price

    // Appends the lines of the element and its fitted sub-elements, and changes nothing else.
    virtual void ZapisDoCenovehoRozpisu(TListObjects &ICenovyRozpis) const;
    virtual QString DejOdkazDoCenikuCV() const;                // codes of the price list: "12345;2x67890"
    bool MaKodCeniku(const QString &AKod) const;               // one of them
    virtual bool ChybiRadekSKody() const;                      // their row has left the catalogue
    virtual QString DejTypIDVRozpisu() const { return TypID; } // what its lines show: of a block that of both
    virtual QString DejTypVRozpisu() const { return Typ; }
    // False: its codes follow from the way it is built.
    virtual bool MaCenuPodleTypu() const { return true; }
    // A free space keeps the texts that the user gave its lines, for its dialog shows them. Otherwise each
    // line keeps its own.
    virtual bool UchovavaTextyPolozek() const { return false; }

    // A line for a code of the price list, with its texts, price and discount.
    std::unique_ptr<TCenaPolozka> VytvorPolozkuCeniku(const QString &ICenikID, double IMnozstvi = 1) const;

    // A type whose row is missing has written a line without a code. It gives way to lines with those codes
    // that the type had before; there may be none.
    static void DoplnKodyChybejicichTypu(TListObjects &ICenovyRozpis,
                                         const std::vector<TCenaPolozka *> &IPuvodni);

    // Codes that are sold together give way to the code of the whole. Then the lines are numbered.
    void UpravSloucenePolozkyVCenovemRozpisu(TListObjects &ICenovyRozpis) const;

    double DejRabat(const QString &ISkupina) const; // % of the device, or else of the project
    virtual void SpoctiCenu();
    virtual void SpoctiCelkovouCenu(); // the totals, from quantity and prices

    // --- Texts and drawing

    // The designation, by default the type's, with its references to local settings and language texts.
    virtual QString DejTypNazev(const QString &ITyp = {}, const QString &ILangVersionID = {},
                                const QString &ILokalniNastaveniID = {}) const;
    // A value for grids and documents, such as "CENA"; "PARAMETRY" is up to each kind.
    virtual QString DejHodnotu(const QString &IFieldName, const TParametryDejHodnotu &AParametry = {},
                               const QString &ILangVersionID = {}) const;
    virtual QString DejTextPozice() const;
    virtual void VytvorKoty(TListObjects &ISeznamKot) { static_cast<void>(ISeznamKot); }

    // Elements whose price lines follow its own. No kind has any here: chambers name theirs in
    // DejPrislusenstvi. Neither copied nor stored.
    virtual void NastavPodrizeneElementy() { PodrizeneElementy.Clear(); }
    Tqrv_List PodrizeneElementy;

protected:
    int DejVyrobceTypu() const;                            // that its row names, a place in KodyVyrobcu
    virtual void NactiTypZnovu() { NactiParametryZDat(); } // with all that follows from its row
    virtual void NahradTyp() { ZkontrolujTyp(); }          // by another one, if there is any

private:
    void DoplnStareSoubory(); // with what they lack and the catalogue has
};
