#pragma once

#include "HX_Diagram.h"

#include <QString>

class TSpolehlivost;

// Finned coils, as the programs of their makers calculate them. Temperatures are in °C, air flows in m³/h.

enum TVyrobceVymeniku { vvTechniklima = 3, vvLeelCoils = 6 }; // as KodyVyrobcu has them
enum class TDruhVymeniku { Ohrivac = 1, Chladic = 2, Vyparnik = 4 };

struct TMediumVymeniku {
    QString ID;                // of the catalogue
    int IndexDLL = 0;          // with the maker's program
    double Koncentrace = 0;    // %
    double VstupniTeplota = 0; // of a refrigerant the evaporating one
    bool ZadanPrutok = false;  // otherwise the outlet temperature is given
    double VystupniTeplota = 0;
    double Prutok = 0; // l/h
};

struct TUlohaVymeniku {
    TDruhVymeniku Druh = TDruhVymeniku::Ohrivac;
    int Vyrobce = 0;
    QString KodVymeniku;
    int PocetOkruhu = 0; // of an evaporator
    double PrutokVzduchu = 0;
    TStavVzduchu Vstup;
    TMediumVymeniku Medium;
};

constexpr int BezOdpovedi = -1;          // the calculator is missing, hangs or writes nonsense
constexpr int LeelNeplatnyKod = -100001; // of the coil; the calculator was not asked

struct TVykonVymeniku {
    double Vykon = 0; // kW; 0 when it could not be calculated, and then the air passes unchanged
    TStavVzduchu Vystup;
    double TlakovaZtrata = 0;       // of the air, Pa
    double MediumTlakovaZtrata = 0; // kPa
    double MediumVystupniTeplota = 0;
    double MediumPrutok = 0;       // l/h
    bool ZeSlabsihoProudu = false; // the calculator knows only what the coil does with less air than flows
    int Vysledek = 0;              // code of the calculator
    bool Zeptano = false;          // the calculator, and not only the program

    bool JeOdpoved() const { return Vysledek != BezOdpovedi; }
    bool JeOdmitnuti() const { return Zeptano && JeOdpoved() && !(Vykon > 0); }
    bool MuzeStacit() const { return Vykon > 0 && !ZeSlabsihoProudu; }
};

// The whole power of the coil.
TVykonVymeniku SpoctiVymenik(const TUlohaVymeniku &AUloha);
// Whether the calculator solves an easy task for the coil.
bool ZnaVymenik(TUlohaVymeniku AUloha);
TSpolehlivost &DejSpolehlivost(const TUlohaVymeniku &AUloha); // of the calculator that is asked
// The air and the medium of a coil that does nothing.
TVykonVymeniku DejBezVykonu(const TUlohaVymeniku &AUloha);

// What a Techniklima heater must have for an outlet temperature, or what temperature a capacity gives,
// whatever coil that takes.
TVykonVymeniku SpoctiProTeplotu(const TUlohaVymeniku &AUloha, double AVystupniTeplota);
TVykonVymeniku SpoctiProVykon(const TUlohaVymeniku &AUloha, double AVykon);
