#pragma once

#include "Defin.h"
#include "qrv_Lists.h"

class TKomora;

constexpr double TeplotaNenastavena = -255; // °C

struct TJednoPropojeniHodnoty {
    int SousedniKomoraID = -1; // -1 when the place is open
    TMistoPripojeni MistoSouseda = _stP;
    double Umisteni_A = 0; // middle of the opening on the face, and how far it lies in front of it; mm
    double Umisteni_B = 0;
    double Umisteni_C = 0;
    double Rozmer_A = 0;
    double Rozmer_B = 0;
    double PrutokVzduchu = 0;                 // m³/h
    bool VzduchVen = true;                    // air leaves the chamber here
    double TeplotaZimni = TeplotaNenastavena; // of the air that leaves
    double TeplotaLetni = TeplotaNenastavena;
    double VlhkostZimni = 0; // relative, %
    double VlhkostLetni = 0;
    int Velikost = 0; // of the chamber at this opening; 0 is none
    bool Privod = true;
    bool PripojeniNaPotrubi = false;
};

// An opening of a chamber and what it meets there.
class TJednoPropojeni : public Tqrv_WithValues<Tqrv_Persistent, TJednoPropojeniHodnoty> {
public:
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;
};

// One place of a chamber: where another one stands, or may be put.
struct TMistoKomory {
    TKomora *Komora = nullptr;
    TMistoPripojeni Misto = _stNezvoleno;
};

// --- How the places of a chamber lie to each other. Axes are those of TOsa. Heat exchangers have rings and
// mirror images of their own, so ask the chamber where there is one.

TMistoPripojeni DejStranuMista(TMistoPripojeni AMisto);     // the main place of its face
TMistoPripojeni DejProtilehleMisto(TMistoPripojeni AMisto); // the main place of the opposite face
TMistoPripojeni DejDalsiMisto(TMistoPripojeni AMisto, int AOsa, bool ADopredu); // a quarter turn on
TMistoPripojeni DejZrcadloveMisto(TMistoPripojeni AMisto, int AOsa);

// The chambers of a unit, and its two branches in the order of the air.
class TSeznamKomor : public TListObjects {
public:
    void Clear() override;
    TKomora *DejKomoru(int AID) const;         // null when there is none
    std::vector<TKomora *> DejPodleID() const; // for lists: the order of this one changes with each edit
    TKomora *PridejKomoru(std::unique_ptr<TKomora> AKomora); // gives it the next ID
    // The chamber leaves the list and both branches.
    std::unique_ptr<TKomora> VyjmiKomoru(const TKomora *AKomora);

    // Copies of all chambers for a copy of the unit, with its branches.
    void Assign(Tqrv_Persistent *AJednotka, const TSeznamKomor &ASeznam);
    // The branches of another list, whose chambers know their places in this one by PriznakIndexu.
    void AssignVetve(const TSeznamKomor &ASeznam);

    std::vector<TKomora *> &DejVetev(bool APrivod) { return APrivod ? PrivodniVetev : OdvodniVetev; }
    std::vector<TKomora *> PrivodniVetev;
    std::vector<TKomora *> OdvodniVetev;

private:
    // They would leave a freed chamber in a branch.
    using TListObjects::FreeItem;
    using TListObjects::SetItem;
    using TListObjects::Take;
};
