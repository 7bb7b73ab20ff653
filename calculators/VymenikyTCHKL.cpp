/*
 * Calculates coils by passing a JSON request to a calculator and reading its JSON answer.
 * InitVypocetTCHKL translates a catalogue code into the calculator's codes; the caller completes
 * the inputs, and SpoctiVymenikTCHKL turns them into the request text, which is also the key under
 * which answers are kept. ProVysledky is the one list of the result members, walked both when the
 * request is written and when the answer is read.
 */
#include "VymenikyTCHKL.h"

#include "Kalkulator.h"
#include "qrv_Debug.h"
#include "UJsonExe.h"

#include <QHash>

// --- The coil's code

namespace {

using TKody = QHash<QString, int>;

struct TGeometrie {
    int Kod;
    double Roztec; // of the tubes, mm
};

} // namespace

// The codes in this table and in those for tubes, fins and fin spacing start at 1, because a
// failed lookup returns 0 and RozlozKod takes 0 for an unknown part.
static const QHash<QString, TGeometrie> Geometrie = {{"5", {1, 25}}, {"6", {2, 25}}, {"8", {3, 35}}};
static const TKody Trubky = {{"28.CU", 1},  {"30.CU", 2},  {"35.CU", 3},  {"50.CU", 4},
                             {"36.CX", 6},  {"40.CR", 8},  {"32.CU", 11}, {"32.CR", 14},
                             {"35.CR", 15}, {"50.CR", 16}, {"60.AL", 17}, {"80.AL", 18}};
static const TKody Lamely = {{"10.AL", 1},  {"11.AL", 2},  {"12.AL", 3}, {"15.AL", 4}, {"18.AL", 5},
                             {"10.AP", 6},  {"12.AP", 7},  {"15.AP", 8}, {"10.CU", 9}, {"11.CS", 10},
                             {"20.AL", 24}, {"23.AL", 25}, {"25.AL", 26}};
static const TKody RoztecLamel = {{"16", 1},  {"18", 2},  {"20", 3},  {"21", 4},  {"23", 5},
                                  {"25", 6},  {"28", 7},  {"30", 8},  {"32", 9},  {"36", 10},
                                  {"40", 11}, {"42", 12}, {"50", 13}, {"55", 14}, {"60", 15}};
// Here 0 is a real code, so an unknown header part gives the same result as L.
static const TKody Sberace = {{"L", 0}, {"T", 1}, {"1/3", 2}};

static void RozlozKod(const QString &AKod, TVstupyTCHKL &O)
{
    const QStringList Casti = AKod.split('.');
    const auto Cast = [&](int N) { return Casti.value(N - 1); };
    // Tubes and fins take two parts joined again by the dot, as the tables have them. Their
    // letters may be of either case; the other parts must match exactly.
    const auto Dvojice = [&](int N) { return UpperCaseAscii(Cast(N) + '.' + Cast(N + 1)); };

    const TGeometrie Rozmery = Geometrie.value(Cast(1));
    O.Geometry = Rozmery.Kod;
    // The assignments inside the condition run from left to right, so an unknown tube type leaves
    // the fin type at 0 too.
    if (!O.Geometry || !(O.tubesType = Trubky.value(Dvojice(2))) || !(O.finType = Lamely.value(Dvojice(4))))
        return;
    O.height = double(TextToInteger(Cast(6))) * Rozmery.Roztec;
    O.nRows = double(TextToInteger(Cast(7)));
    O.length = double(TextToInteger(Cast(8)));
    if (!(O.finSpacing = RoztecLamel.value(Cast(9))))
        return;
    O.circuitsType = 3;
    O.nCircuits = double(TextToInteger(Cast(13)));
    // Depends on the mode, so InitVypocetTCHKL has to set that before it calls this.
    O.headerValue1 = O.mode <= 2 ? 2 : 10;
    O.headerValue2 = O.mode <= 2 ? -1 : 10;
    O.headerConfiguration = Sberace.value(Cast(16));
    O.percentageDehumidification = 1;
    O.airProperties = 2;
}

TVypocetTCHKL InitVypocetTCHKL(int AMode, const QString &AKodVymeniku)
{
    TVypocetTCHKL Vypocet;
    // Without a code even the mode stays 0.
    if (!AKodVymeniku.isEmpty()) {
        Vypocet.mode = AMode;
        RozlozKod(AKodVymeniku, Vypocet);
    }
    return Vypocet;
}

// --- Request and answer

// Lists the results in the order of the calculator.
static void ProVysledky(auto &V, auto AKrok)
{
    AKrok("_airFlowRate", V._airFlowRate);
    AKrok("_airVelocity", V._airVelocity);
    AKrok("_airInletTemperature", V._airInletTemperature);
    AKrok("_airInletHumidity", V._airInletHumidity);
    AKrok("_airOutletTemperature", V._airOutletTemperature);
    AKrok("_airOutletHumidity", V._airOutletHumidity);
    AKrok("_airPressureDrop", V._airPressureDrop);
    AKrok("_SHF", V._SHF);
    AKrok("_condensedWater", V._condensedWater);
    AKrok("_fluidInletTemperature", V._fluidInletTemperature);
    AKrok("_fluidOutletTemperature", V._fluidOutletTemperature);
    AKrok("_fluidSuperheating", V._fluidSuperheating);
    AKrok("_fluidSubcooling", V._fluidSubcooling);
    AKrok("_tEvaporationOrCondensation", V._tEvaporationOrCondensation);
    AKrok("_fluidFlowRate", V._fluidFlowRate);
    AKrok("_fluidVelocity", V._fluidVelocity);
    AKrok("_fluidPressureDrop", V._fluidPressureDrop);
    AKrok("_fluidName", V._fluidName);
    AKrok("_fluidSpecificHeat", V._fluidSpecificHeat);
    AKrok("_fluidSpecificWeight", V._fluidSpecificWeight);
    AKrok("_fluidViscosity", V._fluidViscosity);
    AKrok("_fluidConductivity", V._fluidConductivity);
    AKrok("_nominalCapacity", V._nominalCapacity);
    AKrok("_maxCapacity", V._maxCapacity);
    AKrok("_length", V._length);
    AKrok("_height", V._height);
    AKrok("_nRows", V._nRows);
    AKrok("_nCircuits", V._nCircuits);
    AKrok("_primarySurface", V._primarySurface);
    AKrok("_secondarySurface", V._secondarySurface);
    AKrok("_volume", V._volume);
    AKrok("_weight", V._weight);
    AKrok("_airPressure", V._airPressure);
    AKrok("_headerPressureDrop", V._headerPressureDrop);
    AKrok("_airMassFlowRate", V._airMassFlowRate);
    AKrok("_fluidMassFlowRate", V._fluidMassFlowRate);
    AKrok("_inletWaterOnAir", V._inletWaterOnAir);
    AKrok("_outletWaterOnAir", V._outletWaterOnAir);
    AKrok("_inletVaporFraction", V._inletVaporFraction);
    AKrok("_code", V._code);
    AKrok("_warnings", V._warnings);
    AKrok("_evaporationOrCondensationPressure", V._evaporationOrCondensationPressure);
    AKrok("_reynoldsNumber", V._reynoldsNumber);
}

static QString CisloJson(double AHodnota, int ADesetinna)
{
    // JSON knows no decimal separator but the point, whatever the language of the program uses.
    return RealToText(AHodnota, -ADesetinna, {.Separator = "."});
}

// The calculator wants every member, and it reads them by these spellings.
QString DejPozadavekTCHKL(const TVstupyTCHKL &V)
{
    QStringList Cleny;
    const auto Text = [&](const char *ANazev, const QString &AHodnota) {
        Cleny += QString("\"%1\":%2").arg(ANazev, AHodnota);
    };
    const auto Cislo = [&](const char *ANazev, double AHodnota, int ADesetinna = 3) {
        Text(ANazev, CisloJson(AHodnota, ADesetinna));
    };
    Cislo("mode", V.mode);
    Cislo("geometry", V.Geometry);
    Cislo("tubesType", V.tubesType);
    Cislo("finSpacing", V.finSpacing);
    Cislo("freeFinSpacing", V.freeFinSpacing);
    Cislo("finType", V.finType);
    Cislo("turboFins", V.turboFins);
    Cislo("fluid", V.fluid);
    Cislo("fluidSpecification", V.fluidSpecification);
    Cislo("headerValue1", V.headerValue1);
    Cislo("headerValue2", V.headerValue2);
    Cislo("circuitsType", V.circuitsType);
    Cislo("notUsedTubes", V.notUsedTubes);
    Cislo("maxAllowFluidPressureDrop", 100000);
    Cislo("amsl", V.amsl);
    Cislo("foulingFactor", V.foulingFactor);
    Cislo("safetyFactor", V.safetyFactor);
    Cislo("airFlowRate", V.airFlowRate, 6);
    Cislo("airVelocity", V.airVelocity, 6);
    Cislo("airInletTemperature", V.airInletTemperature);
    Cislo("airInletHumidity", V.airInletHumidity);
    Cislo("airOutletTemperature", V.airOutletTemperature);
    Cislo("fluidInletTemperature", V.fluidInletTemperature);
    Cislo("fluidoutletTemperature", V.fluidOutletTemperature);
    // Flows in m³/s are small numbers and need more places than the usual three: 0.36 m³/h of
    // water is 0.0001 m³/s.
    Cislo("fluidFlowRate", V.fluidFlowRate, 9);
    Cislo("fluidSuperheating", V.fluidSuperheating);
    Cislo("fluidSubcooling", V.fluidSubcooling);
    Cislo("tEvaporationOrCondensation", V.tEvaporationOrCondensation);
    Cislo("tCondensation", V.tCondensation);
    Cislo("capacity", V.capacity);
    Cislo("length", V.length);
    Cislo("height", V.height);
    Cislo("nRows", std::nearbyint(V.nRows));
    Cislo("nCircuits", std::nearbyint(V.nCircuits));
    Cislo("headerConfiguration", V.headerConfiguration);
    Cislo("percentageDehumidication", V.percentageDehumidification);
    Cislo("airProperties", std::nearbyint(V.airProperties));
    Text("userDefinedFluidName", "null");
    Cislo("userDefinedFluidSpecificHeat", V.userDefinedFluidSpecificHeat);
    Cislo("userDefinedFluidSpecificWeight", V.userDefinedFluidSpecificWeight);
    Cislo("userDefinedFluidViscosity", V.userDefinedFluidViscosity);
    Cislo("userDefinedFluidConductivity", V.userDefinedFluidConductivity);
    Cislo("inverse", 1);
    Cislo("timeOutMilliSeconds", 10000);
    Cislo("chechkInput", 0);
    // The result members are sent as well, with empty values: "" for texts and 0 for numbers. T is
    // deduced without the const of Prazdne, so the comparison with QString holds.
    const TVymenikyTCHKL_Vysledky Prazdne;
    ProVysledky(Prazdne, [&]<class T>(const char *ANazev, const T &) {
        Text(ANazev, std::is_same_v<T, QString> ? "\"\"" : "0");
    });
    return '{' + Cleny.join(',') + '}';
}

// ProvedVypocet calls PrectiHodnotu for each listed member, and the type of the field picks the
// overload.
static void PrectiHodnotu(const QString &AText, double &O)
{
    O = DejCisloOdpovedi(AText);
}

static void PrectiHodnotu(const QString &AText, int &O)
{
    O = int(TextToInteger(AText));
}

static void PrectiHodnotu(const QString &AText, QString &O)
{
    O = AText;
}

// --- Calculation

// Returns the result's code.
static int Vymenik_TCHKL_ProvedVypocet(const QString &APozadavek, TVymenikyTCHKL_Vysledky &O)
{
    TLogProc Log("Vymenik_TCHKL_ProvedVypocet");
    const std::optional<QJsonObject> Odpoved =
        TJsonExe::Call(APozadavek, {"_nominalCapacity", "_airOutletTemperature"});
    // Nothing has been written to O yet, so without an answer the results stay as the caller had
    // them.
    if (!Odpoved)
        return Log.Result(-1);
    ProVysledky(O, [&](const char *ANazev, auto &OHodnota) {
        PrectiHodnotu(DejTextJson(Odpoved->value(QLatin1String(ANazev))), OHodnota);
    });
    return Log.Result(int(TextToInteger(DejTextJson(Odpoved->value("result")))));
}

// The key is the text after rounding, so inputs that differ by less than the places written share
// one answer.
static QHash<QString, TVymenikyTCHKL_Vysledky> Vysledky; // by request

bool SpoctiVymenikTCHKL(TVypocetTCHKL &AVypocet)
{
    const QString Pozadavek = DejPozadavekTCHKL(AVypocet);
    // Refers to the results alone, so assigning a kept answer leaves the inputs of AVypocet
    // untouched. The kept copy carries _Result too, and a refusal by the calculator, which is any
    // code other than 0 and -1, is therefore repeated from memory without another run.
    TVymenikyTCHKL_Vysledky &O = AVypocet;
    if (const auto Znamy = Vysledky.constFind(Pozadavek); Znamy != Vysledky.constEnd()) {
        O = *Znamy;
    } else {
        O._Result = Vymenik_TCHKL_ProvedVypocet(Pozadavek, O);
        if (O._Result != -1) // the next time there may be an answer
            Vysledky.insert(Pozadavek, O);
    }
    return O._Result == 0;
}

void UvolniVymenikyTCHKL()
{
    Vysledky.clear();
    TSpolehlivost::Zapomen();
}
