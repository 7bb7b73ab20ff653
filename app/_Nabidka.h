#pragma once

#include "qrv_Forms.h"

class QListWidget;
class TAkce;
class TFHlavni;
class TParametryAkce;
class Tqrv_vcl_Edit;

// How the user has left the dialog of the offer.
enum TUpravaNabidky { unZadna, unStavajici, unNova };

// The offer that is made of a project: its number, customer and devices.
class TFNabidka : public Tqrv_Form {
public:
    TFNabidka(const TAkce &AAkce, TParametryAkce &AParametry);

    bool JeZvoleno(int AZarizeni) const; // from 1

    Tqrv_vcl_Edit *EditCislo, *EditDatum, *EditZakaznik, *EditVypracoval;
    QListWidget *CheckListZarizeni;
    TButtonNew *ButZakaznik, *ButVypracoval, *ButVytvoritNovou, *ButUpravitStavajici, *ButZpet;

private:
    void SestavUdaje();
    void SestavZarizeni();
    void NastavTlacitka();
    bool LisiSe() const; // from the project
    void Potvrd(TUpravaNabidky AUprava);

    const TAkce &AkcePuvodni;
    TParametryAkce &Parametry;
};

// A new offer begins with the question whether to save the project as it was.
TUpravaNabidky EditujNabidku(TFHlavni &AHlavni, TAkce &AAkce);
