#pragma once

#include "Defin.h"
#include "qrv_Persistent.h"

class TCAD_Nakres;
class TElement;
class TJednotka;
class TListObjects;
class TParametryKresleni;

// All lengths in mm.
struct TJednotkaKotaHodnoty {
    QString ID = {};
    int ZarizeniID = 0;
    int ElementID = 0; // what is measured
    TDruhElementu ElementDruh = {};
    int Pohled = 0; // TPohled
    int Priorita = 0;
    TMistoPripojeni StranaKoty = _stNezvoleno; // where the line is drawn
    TMistoPripojeni StranaRozmeru = _stNezvoleno;
    TOsa OsaRozmeru = _osaX;
    int IndexRozmeru = 0; // among the dimensions of the element
    bool NastavovatStranuAutomaticky = true;

    double X1 = 0, Y1 = 0, Z1 = 0, X2 = 0, Y2 = 0, Z2 = 0;                         // the measured points
    double KotaX1 = 0, KotaX2 = 0, KotaY1 = 0, KotaY2 = 0, KotaZ1 = 0, KotaZ2 = 0; // the ends as drawn

    bool KotovatKElementu = false; // beside the element, otherwise outside the whole unit
    double Odstup = 5;
    double VynaseciCara1 = 0;
    double VynaseciCara2 = 0;
    QString Text = {};
    int UmisteniTextu = 0;
    bool ZadanoUzivatelem = false;
    bool Viditelna = true;
    bool Duplicitni = false; // another line shows the same
    int GrafickeID = 0;      // of the scene element drawn for it
};

// A dimension line of a unit's drawing.
class TJednotkaKota : public Tqrv_WithValues<Tqrv_Persistent, TJednotkaKotaHodnoty> {
public:
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    void NastavSouradniceKoty(); // the ends, from the measured points and the side
    void ZkopirujNastaveniUzivatele(const TJednotkaKota &AKota);
    // False when the drawing does not show the line.
    bool NastavNakres(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry, int AIndex);

private:
    bool JeVidet(const TParametryKresleni &AParametry) const;
    bool JeKotaKomory() const; // otherwise of the whole device, with roof and frame
    void OpravKoty_V659();
};

bool JsouKotyStejne(const TJednotkaKota &A, const TJednotkaKota &B);

// The height of a roof or frame, at the left end of its unit.
void PridejKotuVysky(TListObjects &OSeznamKot, const TElement &AElement, const TJednotka &AJednotka,
                     double AZ1, double AZ2);
