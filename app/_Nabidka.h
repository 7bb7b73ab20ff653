#pragma once

#include "qrv_Forms.h"

class QListWidget;
class TAkce;
class TParametryAkce;
class Tqrv_vcl_Edit;

// How the user has left the dialog of the offer.
enum TUpravaNabidky { unZadna, unStavajici, unNova };

// What an offer sets in a project.
struct TNabidka {
    explicit TNabidka(const TAkce &AAkce); // as it is
    ~TNabidka();
    void Zapis(TAkce &AAkce) const;

    std::unique_ptr<TParametryAkce> Parametry; // only number, date, customer with the mail to him, and author
    std::vector<bool> Zvolena;                 // which devices it holds
};

// The offer that is made of a project: its number, customer and devices.
class TFNabidka : public Tqrv_Form {
public:
    TFNabidka(const TAkce &AAkce, TNabidka &ANabidka);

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
    TNabidka &Nabidka;
    TParametryAkce &Parametry;
};

// The window begins with ANabidka, and leaves there what the user has entered.
TUpravaNabidky EditujNabidku(const TAkce &AAkce, TNabidka &ANabidka);
