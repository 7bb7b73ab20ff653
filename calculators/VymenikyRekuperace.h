#pragma once

#include "HX_Diagram.h"

#include <QString>

// Heat recovery exchangers: what their calculators are asked, and what they answer.

// A is the colder stream: in winter the supply air, in summer the exhaust air.
struct TProudyRekuperace {
    TProudVzduchu A;
    TProudVzduchu B;
};

struct TZpusobRekuperace {
    bool Leto = false;             // plate exchangers by vexolan only
    bool Vyrovnane = false;        // both streams with the mean of their mass flows
    bool StandardniPrutok = false; // flows at the standard density; not by vexolan
    bool EN308 = false;            // the efficiency by that standard; not of wheels
};

struct TDeskovyVymenik {
    QString Typ;
    int Pocet = 1;         // not by vexolan
    double Delka = 0;      // mm
    double Koeficient = 1; // by which the efficiency differs from the calculator's
};

struct TRotacniVymenik {
    QString Typ;
    int Material = 0;         // code of the calculator
    double Prumer = 0;        // mm
    double PrumerKanalku = 0; // mm
    double Delka = 0;         // in the direction of the air, mm
    double Otacky = 0;        // per minute
};

// What was not calculated lets the air pass unchanged.
struct TVysledekRekuperace {
    explicit TVysledekRekuperace(const TProudyRekuperace &AProudy)
        : VystupA(AProudy.A.Stav), VystupB(AProudy.B.Stav)
    {
    }

    bool Spocteno = false;
    bool Odmitnuto = false; // the calculator was asked, and has no result
    TStavVzduchu VystupA;
    TStavVzduchu VystupB;
    double TlakovaZtrataA = 0; // Pa
    double TlakovaZtrataB = 0; // Pa
    double TepelnyZisk = 0;    // kW
    double Ucinnost = 0;       // %
    double Kondenzat = 0;      // l/h
    double Odvlhceni = 0;      // g/kg
};

// False where the calculator has answered with what is no number, or with only a part.
bool JeVysledek(const TVysledekRekuperace &AVysledek);
TVysledekRekuperace DejOdmitnuty(const TProudyRekuperace &AProudy);

// --- Formulas

double DejHustotuVzduchu(double t);                                                // kg/m³
double DejHmotnostniPrutok(const TProudVzduchu &AProud, bool AStandardni = false); // kg/s

// Air at another temperature with the water that it had
TStavVzduchu DejStavPriTeplote(const TStavVzduchu &AStav, double t);

// Multiplies the efficiency by the coefficient, and brings the outlets, the heat and the water up to date.
void OpravUcinnost(double AKoeficient, const TProudyRekuperace &AProudy, bool ALeto, TVysledekRekuperace &O);
