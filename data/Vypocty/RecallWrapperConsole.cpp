/*
 * Calculates one coil from a request on the command line and prints the answer as one object.
 * Spocti has two ways: with rows given, the coil's geometry decides what share of the possible
 * heat is transferred; without them, the required capacity or air temperature decides it. Both go
 * through the same checks and the same SpoctiVymenik. A refused request gets an object with the
 * error number alone as its result.
 */
#include "Json.h"
#include "Vymeniky.h"

#include <cstdio>
#include <iterator>

// Calculates one coil: RecallWrapperConsole.exe -j REQUEST

// Modes; the other one is the water cooler.
static constexpr int Ohrivac = 1;
static constexpr int PrimyVyparnik = 4;

static TVymenik DejVymenik(const TPozadavek &P, double APocetRad)
{
    // Indexed by the code in the request: 6 means 2.5 mm. Code 0 and codes past the end give 0,
    // which JeCely refuses.
    static constexpr double RoztecLamel[] = {0,   1.6, 1.8, 2.0, 2.1, 2.3, 2.5, 2.8,
                                             3.0, 3.2, 3.6, 4.0, 4.2, 5.0, 5.5, 6.0};
    const double RoztecTrubek = P.Cislo("geometry") == 3 ? 35 : 25;
    const auto Kod = size_t(P.Cislo("finSpacing"));
    TVymenik Vymenik = {.Delka = P.Cislo("length") / 1000,
                        .Vyska = P.Cislo("height") / 1000,
                        .PocetRad = APocetRad,
                        .RoztecLamel = Kod < std::size(RoztecLamel) ? RoztecLamel[Kod] : 0,
                        .PocetCest = P.Cislo("nCircuits")};
    // Height over tube pitch is the number of tubes in a row: 4 rows, 500 mm and a pitch of 25 mm
    // make 80 tubes, or 8 in each of 10 circuits.
    if (Vymenik.PocetCest > 0)
        Vymenik.TrubekVCeste = Vymenik.PocetRad * P.Cislo("height") / RoztecTrubek / Vymenik.PocetCest;
    return Vymenik;
}

static TMedium DejMedium(const TPozadavek &P)
{
    // An evaporator has one temperature at both ends and no given flow, which DejChybu accepts and
    // SpoctiVymenik leaves at 0.
    if (P.Cislo("mode") == PrimyVyparnik)
        return {.Vstup = P.Cislo("tEvaporationOrCondensation"),
                .Vystup = P.Cislo("tEvaporationOrCondensation")};
    return {.Vstup = P.Cislo("fluidInletTemperature"),
            .Vystup = P.Cislo("fluidoutletTemperature"),
            .Prutok = P.Cislo("fluidFlowRate"),
            .Koncentrace = P.Cislo("fluidSpecification"),
            .ZadanPrutok = P.Cislo("fluidFlowRate") > 0};
}

// Without rows the coil is not chosen yet: what does the requirement take?
static TPodil DejPodilPozadavku(const TPozadavek &P, const TVzduch &AVzduch)
{
    // A capacity takes precedence; the outlet temperature counts only without one.
    return P.Cislo("capacity") > 0 ? PodilProVykon(AVzduch, P.Cislo("capacity"))
                                   : PodilProTeplotu(AVzduch, P.Cislo("airOutletTemperature"));
}

static std::string Spocti(const TPozadavek &P)
{
    const TStav Vstup = DejStav(P.Cislo("airInletTemperature"), P.Cislo("airInletHumidity"));
    const TVzduch Vzduch = {P.Cislo("airFlowRate") * StandardniHustota, Vstup};
    const TMedium Medium = DejMedium(P);
    const bool JeZnamy = P.Cislo("nRows") > 0; // a requirement lacks the rows alone
    // One row stands in for the unknown number so that JeCely can check the rest. The share and
    // the pressure losses must not use it, hence the tests of JeZnamy below.
    const TVymenik Vymenik = DejVymenik(P, JeZnamy ? P.Cislo("nRows") : 1);

    TChyba Chyba = Vymenik.JeCely() ? DejChybu(Vzduch, Medium) : chVymenik;
    // A heater needs a medium warmer than the air, and the other modes one that is not.
    // SpoctiVymenik itself takes the direction from the temperatures and would calculate heating
    // for a cooler.
    if (!Chyba && (P.Cislo("mode") == Ohrivac) != (Medium.Vstup > Vstup.t))
        Chyba = chMedium;
    if (Chyba)
        return DejJson({{"result", Chyba}});

    // Needs the checks above, as it divides by the length and the height.
    const double Rychlost = P.Cislo("airFlowRate") / Vymenik.Delka / Vymenik.Vyska;
    const TVysledekVymeniku V = SpoctiVymenik(
        Vzduch, Medium, JeZnamy ? PodilVymeniku(Vymenik, Rychlost) : DejPodilPozadavku(P, Vzduch));
    return DejJson({
        {"result", chZadna},
        {"_airFlowRate", P.Cislo("airFlowRate")},
        {"_airVelocity", Rychlost},
        {"_airInletTemperature", Vstup.t},
        {"_airInletHumidity", P.Cislo("airInletHumidity")},
        {"_airOutletTemperature", V.Vystup.t},
        {"_airOutletHumidity", DejRelativniVlhkost(V.Vystup)},
        {"_airPressureDrop", JeZnamy ? DejZtratuVzduchu(Vymenik, Rychlost) : 0},
        {"_condensedWater", Vzduch.Prutok * (Vstup.x - V.Vystup.x)},
        {"_fluidInletTemperature", V.Medium.Vstup},
        {"_fluidOutletTemperature", V.Medium.Vystup},
        {"_fluidFlowRate", V.Medium.Prutok},
        {"_fluidPressureDrop", JeZnamy ? DejZtratuMedia(Vymenik, V.Medium.Prutok) : 0},
        {"_nominalCapacity", V.Vykon},
    });
}

int main(int argc, char **argv)
{
    if (argc != 3)
        return 1;
    std::puts(Spocti(TPozadavek(argv[2])).c_str());
}
