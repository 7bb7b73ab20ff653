/*
 * Calculates what a finned coil does with the given air and medium by asking the calculator of its
 * maker. SpoctiVymenik starts from a result without power, chooses the calculator by Vyrobce and
 * passes the answer on only if JePlatny accepts it. For LEEL coils the task is checked first, and
 * after some errors the question is repeated with other flows and the answer converted back to the
 * real ones. Techniklima is asked once for each task, and SpoctiProTeplotu and SpoctiProVykon ask
 * it directly for a wanted result. ZnaVymenik sends a simple task of its own through
 * SpoctiVymenik.
 */
#include "VypocetVymeniku.h"

#include "Kalkulator.h"
#include "LeelCoilObject.h"
#include "LeelCoilsWrapper.h"
#include "qrv_StringBaseUtils.h"
#include "UJsonExe.h"
#include "VymenikyLeelCoils_Utils.h"
#include "VymenikyTCHKL.h"

// The air flows, and the medium is warmer than the air that it heats, or colder than the one that it cools.
static bool MuzePusobit(const TUlohaVymeniku &U)
{
    const double Rozdil = U.Medium.VstupniTeplota - U.Vstup.Teplota;
    // Equal temperatures fail for every kind of coil. The flows that pass here are positive, which
    // PrevedNaSkutecnePrutoky relies on when it divides by them.
    return U.PrutokVzduchu > 0 && (U.Druh == TDruhVymeniku::Ohrivac ? Rozdil > 0 : Rozdil < 0) &&
           !(U.Medium.ZadanPrutok && U.Medium.Prutok <= 0);
}

// Both the starting point of a calculation and the answer when it fails. With a given medium flow
// the medium leaves as warm as it came; otherwise the wanted outlet temperature is kept and the
// flow is 0.
TVykonVymeniku DejBezVykonu(const TUlohaVymeniku &AUloha)
{
    const TMediumVymeniku &M = AUloha.Medium;
    return {.Vystup = AUloha.Vstup,
            .MediumVystupniTeplota = M.ZadanPrutok ? M.VstupniTeplota : M.VystupniTeplota,
            .MediumPrutok = M.ZadanPrutok ? M.Prutok : 0};
}

// --- LEEL

// What the coil does with its real flows, from the answer for others.
static void PrevedNaSkutecnePrutoky(const TUlohaVymeniku &ADotaz, const TUlohaVymeniku &U, TVykonVymeniku &O)
{
    // A heater asked with 1.1 times its air has the ratio 1 / 1.1 = 0.909 here; a cooler, whose
    // air was divided by 1.1, has 1.1.
    const double PomerVzduchu = U.PrutokVzduchu / ADotaz.PrutokVzduchu;
    // Less air than was asked for takes a proportional part of the power. More air adds none,
    // because the surplus is treated as passing beside the coil.
    const double PomerVykonu = std::min(PomerVzduchu, 1.0);
    // Without a given flow the medium keeps its outlet temperature, so its flow has to follow the
    // power.
    const double PomerMedia = U.Medium.ZadanPrutok ? U.Medium.Prutok / ADotaz.Medium.Prutok : PomerVykonu;
    if (PomerVzduchu > 1) { // the rest of the air passes unchanged
        O.ZeSlabsihoProudu = true;
        O.Vystup = SmesejProudyVzduchu({.Prutok = ADotaz.PrutokVzduchu, .Stav = O.Vystup},
                                       {.Prutok = U.PrutokVzduchu - ADotaz.PrutokVzduchu, .Stav = U.Vstup})
                       .value_or(U.Vstup);
    }
    O.Vykon *= PomerVykonu;
    // A loss goes with the square of the flow: a ratio of 0.909 leaves 0.826 of it.
    O.TlakovaZtrata *= PomerVzduchu * PomerVzduchu;
    O.MediumTlakovaZtrata *= PomerMedia * PomerMedia;
    // The temperature change of the medium is power over flow. A heater asked with the coefficient
    // 1.1 has 0.909 of the power and 1.1 times the medium, so 0.909 / 1.1 = 0.826 of the change
    // remains.
    if (U.Medium.ZadanPrutok) // it gives what the air takes up
        O.MediumVystupniTeplota =
            std::lerp(U.Medium.VstupniTeplota, O.MediumVystupniTeplota, PomerVykonu / PomerMedia);
    else
        O.MediumPrutok *= PomerMedia;
}

// Where the calculator finds no solution, it may find one for other flows. Returns its error.
static int ZkousejPrutoky(const TUlohaVymeniku &U, const std::vector<double> &AKoeficienty, TVykonVymeniku &O,
                          const std::function<int(const TUlohaVymeniku &ADotaz)> &AZeptej)
{
    constexpr int PocetPokusu = 11;
    int Chyba = 0;
    for (size_t I = 0; I < PocetPokusu; ++I) {
        // Once the list runs out, its last coefficient is used for the remaining attempts, so the
        // index never passes its end.
        const double Koeficient = AKoeficienty[std::min(I, AKoeficienty.size() - 1)];
        TUlohaVymeniku Dotaz = U;
        // With 1000 m³/h and the coefficient 0.8 a heater is asked for 800 and a cooler for 1250;
        // a medium flow of 500 l/h becomes 625 for both.
        Dotaz.PrutokVzduchu *= U.Druh == TDruhVymeniku::Ohrivac ? Koeficient : 1 / Koeficient;
        Dotaz.Medium.Prutok /= Koeficient;
        Chyba = AZeptej(Dotaz);
        // The answer belongs to the changed flows, so it is converted before anybody sees it. With
        // the coefficient 1 it already fits.
        if (Chyba == 0 && Koeficient != 1)
            PrevedNaSkutecnePrutoky(Dotaz, U, O);
        // Only 313 and 316 lead to another attempt. Success and all other codes end the search, so
        // at most one answer is ever converted.
        if (Chyba != 313 && Chyba != 316)
            break;
    }
    return Chyba;
}

// Sends the coil as JSON and reads the answer back into the same object, whose OUT fields then
// hold the results. O is written only after a successful call, so failed attempts leave it as it
// was; a missing pressure loss becomes NAN, which JePlatny later refuses.
static int Zeptej(TLeelCoil &AVymenik, TVykonVymeniku &O)
{
    QString Odpoved;
    int Chyba = 0;
    if (!TLeelCoilsWrapper::Calculate(AVymenik.GetAsJSON(), Odpoved, Chyba))
        return Chyba;
    AVymenik.SetAsJSON(Odpoved);
    O.Vykon = DejCisloOdpovedi(AVymenik.OUT_91);
    O.Vystup = {DejCisloOdpovedi(AVymenik.OUT_05),
                TRelativniVlhkost(std::clamp(DejCisloOdpovedi(AVymenik.OUT_08), 0.0, 100.0))};
    // Without a loss too weak a fan would be chosen.
    O.TlakovaZtrata = IsValidNumber(AVymenik.OUT_230) ? TextToReal(AVymenik.OUT_230) : NAN;
    return 0;
}

// The air inputs that water coils and evaporators share; each caller sets the rest itself.
static void NastavVzduch(TLeelCoil &AVymenik, const TUlohaVymeniku &U)
{
    AVymenik.PARAM4 = true;
    AVymenik.PARAM36 = U.Vstup.Teplota;
    AVymenik.PARAM39 = U.Vstup.RelativniVlhkost.Hodnota;
    AVymenik.PARAM54 = U.PrutokVzduchu;
    AVymenik.PARAM99 = 0;
    AVymenik.PARAM87 = 0;
}

// Either the flow or the outlet temperature of the medium goes in, and the other one is read from
// the answer.
static int ZeptejNaVodni(const TUlohaVymeniku &U, const TVymenikyLeelCoils_Konstrukce &AKonstrukce,
                         TVykonVymeniku &O)
{
    static const QStringList Media = {"WATER", "ETYLEN", "PROPYLEN"};
    const bool Ohriva = U.Druh == TDruhVymeniku::Ohrivac;
    TLeelCoilFluid V;
    NastavKonstrukciLeelCoil(V, AKonstrukce);
    V.PARAM3 = 1;
    V.PARAM49 = 7;
    V.PARAM52 = 0;
    NastavVzduch(V, U);
    // The calculator counts media from 1: WATER is 1, ETYLEN 2 and PROPYLEN 3. An ID outside the
    // list gives -1 + 1 = 0. Only the media above 1 have a concentration, sent as a whole number.
    V.PARAM43 = int(Media.indexOf(U.Medium.ID)) + 1;
    if (V.PARAM43 > 1)
        V.PARAM59 = int(std::nearbyint(U.Medium.Koncentrace));
    V.PARAM40 = U.Medium.VstupniTeplota;
    // Flows are in l/h here and a thousand times smaller there: 1500 l/h goes out as 1.5, and
    // OUT_17 is multiplied back.
    if (U.Medium.ZadanPrutok)
        V.PARAM55 = U.Medium.Prutok / 1000;
    else
        V.PARAM45 = U.Medium.VystupniTeplota;
    if (Ohriva)
        V.PARAM95 = 40;
    else
        V.OP_08 = 2;

    if (const int Chyba = Zeptej(V, O))
        return Chyba;
    O.MediumTlakovaZtrata = DejCisloOdpovedi(V.OUT_21);
    if (U.Medium.ZadanPrutok)
        O.MediumVystupniTeplota = DejCisloOdpovedi(V.OUT_16);
    else
        O.MediumPrutok = DejCisloOdpovedi(V.OUT_17) * 1000;
    return 0;
}

static int ZeptejNaVyparnik(const TUlohaVymeniku &U, const TVymenikyLeelCoils_Konstrukce &AKonstrukce,
                            TVykonVymeniku &O)
{
    TLeelCoilEvaporator V;
    NastavKonstrukciLeelCoil(V, AKonstrukce);
    V.PARAM3 = 3;
    V.PARAM9 = LeelNepouzito;
    V.PARAM57 = LeelNepouzito;
    V.OP_55 = U.PocetOkruhu;
    V.PARAM49 = 1;
    V.PARAM50 = LeelNepouzito;
    V.PARAM51 = LeelNepouzito;
    V.PARAM52 = LeelNepouzito;
    NastavVzduch(V, U);
    V.PARAM69 = U.Medium.ID.mid(1); // R407C is 407C there
    V.PARAM85 = U.Medium.VstupniTeplota;
    V.PARAM66 = 5;
    V.PARAM68 = 50;
    V.OP_68 = LeelNepouzito;
    V.PARAM82 = 3;
    V.PARAM19 = 31;
    V.PARAM95 = 42;
    V.OP_08 = 2;
    V.OP_67 = 1;
    V.OP_66 = 1;
    const int Chyba = Zeptej(V, O);
    // Written before the return, so the listing is stored for a failed calculation too.
    UlozLadiciVypisLeelCoils("cd", DejTextVlastnostiObjektu(V, "\t", "\r"));
    return Chyba;
}

// Finds tasks that are not worth a call and returns 0 for the others. The air is checked first, so
// a task with neither air flow nor a valid code reports the missing flow. The range of IndexDLL
// does not apply to evaporators.
static int ZkontrolujUlohu(const TUlohaVymeniku &U, const TVymenikyLeelCoils_Konstrukce &K)
{
    constexpr int BezPrutoku = 14;
    if (U.PrutokVzduchu <= 0)
        return BezPrutoku;
    const bool JeKod = K.KodPlatny && K.PocetTrubekVRade > 0 && K.PocetRadTrubek > 0 && K.PocetCest > 0;
    const bool JeMedium =
        U.Druh == TDruhVymeniku::Vyparnik || (U.Medium.IndexDLL >= 0 && U.Medium.IndexDLL <= 2);
    return JeKod && JeMedium ? 0 : LeelNeplatnyKod;
}

static void SpoctiLeelCoils(const TUlohaVymeniku &U, TVykonVymeniku &O)
{
    static const std::vector<double> Vodni = {1, 1.1, 0.9, 1.2, 0.8, 0.65, 0.5, 0.33, 0.2, 0.1};
    static const std::vector<double> Vyparnik = {1, 1.1, 0.9, 1.2, 0.8};
    const TVymenikyLeelCoils_Konstrukce K = RozlozKodLeelCoils(U.KodVymeniku);
    O.Vysledek = ZkontrolujUlohu(U, K);
    // Zeptano stays false here, so a task that was never sent does not count as a refusal by the
    // calculator.
    if (O.Vysledek != 0 || !MuzePusobit(U))
        return;
    const bool JeVyparnik = U.Druh == TDruhVymeniku::Vyparnik;
    // The lambda keeps the construction and the result, so ZkousejPrutoky needs to know only the
    // flows that it changes.
    O.Vysledek = ZkousejPrutoky(U, JeVyparnik ? Vyparnik : Vodni, O, [&](const TUlohaVymeniku &ADotaz) {
        return (JeVyparnik ? ZeptejNaVyparnik : ZeptejNaVodni)(ADotaz, K, O);
    });
    O.Zeptano = true;
}

// --- Techniklima

static TVypocetTCHKL VytvorVypocet(const TUlohaVymeniku &U)
{
    TVypocetTCHKL V = InitVypocetTCHKL(int(U.Druh), U.KodVymeniku);
    // The calculator takes flows per second and humidity as a fraction: 3600 m³/h becomes 1 and 50
    // % becomes 0.5.
    V.airFlowRate = U.PrutokVzduchu / 3600;
    V.airInletTemperature = U.Vstup.Teplota;
    V.airInletHumidity = U.Vstup.RelativniVlhkost.Hodnota / 100;
    V.fluid = U.Medium.IndexDLL;
    // An evaporator is described by its refrigerant temperatures alone, so it leaves before the
    // fluid inputs below.
    if (U.Druh == TDruhVymeniku::Vyparnik) {
        V.tEvaporationOrCondensation = U.Medium.VstupniTeplota;
        V.fluidSuperheating = 5;
        V.fluidSubcooling = 3;
        V.tCondensation = 50;
        return V;
    }
    V.fluidSpecification = U.Medium.IndexDLL != 0 ? U.Medium.Koncentrace : 0;
    V.fluidInletTemperature = U.Medium.VstupniTeplota;
    // From l/h to m³/s: 1800 l/h is 0.0005.
    if (U.Medium.ZadanPrutok)
        V.fluidFlowRate = U.Medium.Prutok / 3600 / 1000;
    else
        V.fluidOutletTemperature = U.Medium.VystupniTeplota;
    return V;
}

// The task comes by value because the calculation writes its results into it.
static TVykonVymeniku ZeptejTechniklimu(TVypocetTCHKL V, const TUlohaVymeniku &U)
{
    TVykonVymeniku O = DejBezVykonu(U);
    O.Zeptano = true;
    if (!SpoctiVymenikTCHKL(V)) {
        // Only a missing answer keeps its code. Any other failure is reported as 0 with Zeptano
        // set and no power, which JeOdmitnuti reads as a refusal.
        O.Vysledek = V._Result == BezOdpovedi ? BezOdpovedi : 0;
        return O;
    }
    O.Vykon = V._nominalCapacity / 1000;
    O.Vystup = {V._airOutletTemperature,
                TRelativniVlhkost(std::clamp(V._airOutletHumidity * 100, 0.0, 100.0))};
    O.MediumTlakovaZtrata = V._fluidPressureDrop / 1000;
    if (U.Medium.ZadanPrutok)
        O.MediumVystupniTeplota = V._fluidOutletTemperature;
    else
        O.MediumPrutok = V._fluidFlowRate * 3600 * 1000;
    return O;
}

// The wanted outlet temperature is an input here. Neither MuzePusobit nor JePlatny is applied, so
// the caller must check Vykon itself.
TVykonVymeniku SpoctiProTeplotu(const TUlohaVymeniku &AUloha, double AVystupniTeplota)
{
    TVypocetTCHKL V = VytvorVypocet(AUloha);
    V.airOutletTemperature = AVystupniTeplota;
    // Zeroed after VytvorVypocet has set the coil up from its code, so that no row count from
    // there binds the answer.
    V.nRows = 0;
    return ZeptejTechniklimu(V, AUloha);
}

// As SpoctiProTeplotu, but for a capacity in kW, which the calculator takes in watts.
TVykonVymeniku SpoctiProVykon(const TUlohaVymeniku &AUloha, double AVykon)
{
    TVypocetTCHKL V = VytvorVypocet(AUloha);
    V.capacity = AVykon * 1000;
    V.nRows = 0;
    return ZeptejTechniklimu(V, AUloha);
}

// --- Either

// A heater makes the air warmer; a cooler makes it colder, and never takes all of its water.
static bool JePlatny(const TVykonVymeniku &V, const TUlohaVymeniku &U)
{
    const double Rozdil = V.Vystup.Teplota - U.Vstup.Teplota;
    const double Vlhkost = V.Vystup.RelativniVlhkost.Hodnota;
    const std::array Cisla = {V.Vykon,         V.Vystup.Teplota,      Vlhkost,
                              V.TlakovaZtrata, V.MediumTlakovaZtrata, V.MediumVystupniTeplota,
                              V.MediumPrutok};
    // One NAN or infinite number spoils the whole result, as those numbers go on into further
    // calculations.
    return V.Vykon > 0 && std::ranges::all_of(Cisla, [](double A) { return std::isfinite(A); }) &&
           (U.Druh == TDruhVymeniku::Ohrivac ? Rozdil > 0 : Rozdil < 0 && Vlhkost > 0);
}

TVykonVymeniku SpoctiVymenik(const TUlohaVymeniku &AUloha)
{
    TVykonVymeniku Vykon = DejBezVykonu(AUloha);
    if (AUloha.KodVymeniku.isEmpty())
        return Vykon;
    if (AUloha.Vyrobce == vvLeelCoils)
        SpoctiLeelCoils(AUloha, Vykon);
    else if (AUloha.Vyrobce == vvTechniklima && MuzePusobit(AUloha))
        Vykon = ZeptejTechniklimu(VytvorVypocet(AUloha), AUloha);
    if (JePlatny(Vykon, AUloha))
        return Vykon;
    // A refused answer may have left temperatures or flows in Vykon, so a new empty result is
    // returned and only the code and Zeptano are carried over.
    TVykonVymeniku Zadny = DejBezVykonu(AUloha);
    Zadny.Vysledek = Vykon.Vysledek;
    Zadny.Zeptano = Vykon.Zeptano;
    return Zadny;
}

// m²; the tubes of a LEEL coil are some 25 mm apart.
static double DejPlochu(const TUlohaVymeniku &U)
{
    if (U.Vyrobce == vvLeelCoils) {
        const TVymenikyLeelCoils_Konstrukce K = RozlozKodLeelCoils(U.KodVymeniku);
        // A width of 1000 with 20 tubes in a row gives 1000 * 20 * 25 / 1e6 = 0.5 m².
        return K.SirkaVymeniku * K.PocetTrubekVRade * 25 / 1e6;
    }
    const TVypocetTCHKL V = InitVypocetTCHKL(int(U.Druh), U.KodVymeniku);
    return V.length * V.height / 1e6;
}

// Takes the task by value because it replaces the air and the medium with easy ones; the maker,
// the kind and the code of the coil stay.
bool ZnaVymenik(TUlohaVymeniku U)
{
    const bool Ohriva = U.Druh == TDruhVymeniku::Ohrivac;
    constexpr double Rychlost = 2; // m/s
    // 0.5 m² at 2 m/s is 3600 m³/h. An area of 0 gives no flow, and the answer is then false.
    U.PrutokVzduchu = 3600 * Rychlost * DejPlochu(U);
    U.Vstup = {Ohriva ? 0.0 : 30.0, TRelativniVlhkost(50)};
    // An evaporator keeps its own refrigerant and changes only the temperature. The other kinds
    // get a whole new medium, which also resets ZadanPrutok and IndexDLL, so the outlet
    // temperature is what is given.
    if (U.Druh == TDruhVymeniku::Vyparnik)
        U.Medium.VstupniTeplota = 6;
    else
        U.Medium = {
            .ID = "WATER", .VstupniTeplota = Ohriva ? 80.0 : 6.0, .VystupniTeplota = Ohriva ? 60.0 : 12.0};
    return SpoctiVymenik(U).Vykon > 0;
}

// Every maker other than vvLeelCoils gets the object of TJsonExe.
TSpolehlivost &DejSpolehlivost(const TUlohaVymeniku &AUloha)
{
    return AUloha.Vyrobce == vvLeelCoils ? TLeelCoilsWrapper::DejSpolehlivost() : TJsonExe::DejSpolehlivost();
}
