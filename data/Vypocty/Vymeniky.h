#pragma once

#include <functional>

// What the sample calculators reckon with: coils and heat recovery exchangers whose figures are normal, but
// which nobody makes. Temperatures are in °C; a state of the air is kg of water per kg of dry air beside its
// temperature.

struct TStav {
    double t;
    double x;
};

struct TVzduch {
    double Prutok; // kg of dry air per s
    TStav Stav;
};

// --- Moist air at sea level

TStav DejStav(double t, double ARelativniVlhkost); // 0 to 1
double DejRelativniVlhkost(const TStav &AStav);
double DejHustotu(const TStav &AStav); // kg of dry air per m³

// The share of the possible heat that an exchanger transfers
double DejUcinnost(double ANTU);

// --- Coils

// Their flows are those of standard air, as the program reckons for electric heaters too.
constexpr double StandardniHustota = 1.2; // kg/m³

struct TVymenik {
    double Delka = 0; // of the face, m
    double Vyska = 0; // m
    double PocetRad = 0;
    double RoztecLamel = 0;  // mm
    double PocetCest = 0;    // through which the medium flows side by side
    double TrubekVCeste = 0; // one after another

    bool JeCely() const;
};

// Of flow and outlet temperature, the one that is not given follows from the other.
struct TMedium {
    double Vstup = 0;
    double Vystup = 0;
    double Prutok = 0;      // m³/s
    double Koncentrace = 0; // of glycol, %
    bool ZadanPrutok = false;
};

double DejZtratuVzduchu(const TVymenik &AVymenik, double ARychlost); // Pa, from the air's m/s
double DejZtratuMedia(const TVymenik &AVymenik, double APrutok);     // Pa, from m³/s

// The share for a coil, or for what is required of one. It may depend on the temperature of the surface.
using TPodil = std::function<double(double APovrch)>;
TPodil PodilVymeniku(const TVymenik &AVymenik, double ARychlost);
TPodil PodilProVykon(const TVzduch &AVzduch, double AVykon); // W
TPodil PodilProTeplotu(const TVzduch &AVzduch, double AVystup);

// Why a coil cannot be calculated. Results.dat holds the texts.
enum TChyba { chZadna = 0, chPrutokVzduchu = 14, chVymenik = 21, chMedium = 31, chVystupMedia = 32 };
TChyba DejChybu(const TVzduch &AVzduch, const TMedium &AMedium);

struct TVysledekVymeniku {
    TStav Vystup;
    double Vykon; // W, above 0 for heating and for cooling
    TMedium Medium;
};
TVysledekVymeniku SpoctiVymenik(const TVzduch &AVzduch, TMedium AMedium, const TPodil &APodil);

// --- Heat recovery

struct TVymenaTepla {
    TStav A;
    TStav B;
    double Teplo;     // W that stream A takes up
    double Kondenzat; // kg/s
};

// Plates keep the streams apart. A wheel carries along the water that condenses from stream B, and an
// enthalpy wheel, whose surface takes up vapour, also that of dry air.
TVymenaTepla SpoctiDesky(const TVzduch &A, const TVzduch &B, double AUcinnost);
TVymenaTepla SpoctiKolo(const TVzduch &A, const TVzduch &B, double AUcinnost, bool AEntalpicke);
