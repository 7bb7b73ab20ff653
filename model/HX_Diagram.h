#pragma once

#include <optional>

// Moist air at sea level. Temperatures are in °C, air flows in m³/h. The other quantities are types of their
// own, so that a call with two of them exchanged does not compile: TRelativniVlhkost(50).
template<class TDruh>
struct TVelicina {
    constexpr TVelicina() = default;
    explicit constexpr TVelicina(double AHodnota) : Hodnota(AHodnota) {}
    auto operator<=>(const TVelicina &) const = default;

    double Hodnota = 0;
};
using TRelativniVlhkost = TVelicina<struct TDruhRelativniVlhkost>; // %
using TAbsolutniVlhkost = TVelicina<struct TDruhAbsolutniVlhkost>; // kg of water per kg of dry air
using TEntalpie = TVelicina<struct TDruhEntalpie>;                 // kJ per kg of dry air

struct TStavVzduchu {
    double Teplota = 0;
    TRelativniVlhkost RelativniVlhkost;
};

// --- Quantities from each other

TEntalpie EntalpieZAbsolutniVlhkosti(TAbsolutniVlhkost x, double t);
TAbsolutniVlhkost AbsolutniVlhkostZEntalpie(TEntalpie h, double t);
double TeplotaZEntalpie(TAbsolutniVlhkost x, TEntalpie h);
TAbsolutniVlhkost AbsolutniVlhkostZRelativni(const TStavVzduchu &AStav);
TRelativniVlhkost RelativniVlhkostZAbsolutni(double t, TAbsolutniVlhkost x);

// Saturated air. It holds no water below some -29 °C.
TEntalpie EntalpieNaMezniKrivce(double t);
std::optional<double> TeplotaNaMezniKrivce(TEntalpie h); // nothing outside -50 to 50 °C
TAbsolutniVlhkost AbsolutniVlhkostNaMezniKrivce(double t);

double HustotaVody(double t); // kg/m³

// --- Air that changes its state

TRelativniVlhkost RelativniVlhkostPoOhrevu(const TStavVzduchu &AVstup, double AVystupniTeplota);

// Cooling goes straight from the inlet towards the state at the coil's surface.
struct TChlazeniKPovrchu {
    TStavVzduchu Vstup;
    TStavVzduchu Povrch;
    double VystupniTeplota;
};
TRelativniVlhkost RelativniVlhkostPoChlazeni(const TChlazeniKPovrchu &AChlazeni);

struct TZmenaStavu {
    TStavVzduchu Vstup;
    TStavVzduchu Vystup;
};
TAbsolutniVlhkost SnizeniAbsolutniVlhkosti(const TZmenaStavu &AZmena);       // 0 when the air gets warmer
double MnozstviKondenzatu(double APrutokVzduchu, const TZmenaStavu &AZmena); // l/h

struct TProudVzduchu {
    double Prutok = 0;
    TStavVzduchu Stav;
};
// Nothing without a flow, or when the mixture lies outside the saturation curve.
std::optional<TStavVzduchu> SmesejProudyVzduchu(const TProudVzduchu &A1, const TProudVzduchu &A2);

enum class TZpusobChlazeni {
    PoPrimce = 1,      // towards the saturated air at the medium's temperature
    BezKondenzace = 2, // at constant absolute humidity
    Vazeny = 3         // between the two; for cooling to an enthalpy
};

// One coil in the diagram of moist air: takes the inlet state, heats or cools it once, and holds the outlet.
class THX_Diagram {
public:
    struct TBod : TStavVzduchu {
        TAbsolutniVlhkost AbsolutniVlhkost;
        TEntalpie Entalpie;
    };

    double PrutokVzduchu = 0;
    double StredniTeplotaMedia = 0; // of the coil's surface

    void SetVstup(const TStavVzduchu &AStav);

    // One quantity of the inlet; the others follow, and no air gets wetter than saturated. The temperature
    // comes first: it leaves the relative humidity as it was.
    void SetVstupniTeplota(double t);
    void SetVstupniRelativniVlhkost(TRelativniVlhkost ARelativniVlhkost);
    void SetVstupniAbsolutniVlhkost(TAbsolutniVlhkost x);
    void SetVstupniEntalpie(TEntalpie h);

    // False when there is no such outlet state, for example when the medium is warmer than the air.
    [[nodiscard]] bool OhrejNaTeplotu(double AVystupniTeplota);
    [[nodiscard]] bool OchladNaTeplotu(double AVystupniTeplota, TZpusobChlazeni AZpusob);
    [[nodiscard]] bool OchladNaEntalpii(TEntalpie AVystupniEntalpie, TZpusobChlazeni AZpusob);
    [[nodiscard]] bool OchladVykonem(double AVykon, TZpusobChlazeni AZpusob); // kW

    const TBod &GetVstup() const { return FVstup; }
    const TBod &GetVystup() const { return FVystup; }
    double GetVykon() const { return FVykon; }                   // kW taken from the air
    double GetKondenzaceVody() const { return FKondenzaceVody; } // l/h
    TEntalpie GetEntalpieMedia() const { return EntalpieNaMezniKrivce(StredniTeplotaMedia); }

private:
    static TBod BodZEntalpie(double t, TEntalpie h);
    void OmezVstupNasycenim();
    TZpusobChlazeni UrciZpusob(TZpusobChlazeni AZpusob) const;
    bool ZapisVystup(double t, TEntalpie h);

    TBod FVstup;
    TBod FVystup;
    double FVykon = 0;
    double FKondenzaceVody = 0;
};
