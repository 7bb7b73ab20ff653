#include "DeskoveRekuperacniVymenikyDorvatek.h"

#include "Kalkulator.h"
#include "Library.h"
#include "qrv_Debug.h"
#include "Vexolan.h"

#include <array>

// Request, model name and result; the others stay null.
using TVypocet = void(const void *, const void *, const double *, const char *, const void *, const void *,
                      double *);

static TVypocet *Vypocet = nullptr;
static TVypocet *VypocetCombi = nullptr; // two exchangers side by side
static QString Soubor;

bool NactiKnihovnuVexolan(const QString &AFileName)
{
    Soubor = AFileName;
    const TLibrary Knihovna(Soubor);
    Vypocet = Knihovna.Function<TVypocet>("GET_CALCULATION@28");
    VypocetCombi = Knihovna.Function<TVypocet>("GET_CALCULATION_COMBI@28");
    return Vypocet && VypocetCombi;
}

TSpolehlivost &DejSpolehlivostVexolan()
{
    return TSpolehlivost::Dej(TLibrary::FilePath(Soubor));
}

bool JeKnihovnaVexolan()
{
    return (Vypocet && VypocetCombi) ||
           DejSpolehlivostVexolan().NactiZnovu([] { return NactiKnihovnuVexolan(Soubor); });
}

// Elements of the requests and results have names in Vexolan.h.
using TPole = std::array<double, 101>;

static QByteArray DejModel(const QString &ATyp)
{
    return TextToLowBytes(ReplaceFirst(ATyp.section('-', 0, 0), "_PLUS_", "+"));
}

// Both streams with the mean of their mass flows. False when the density of one is not known.
static bool Vyrovnej(TProudyRekuperace &AProudy)
{
    auto &[A, B] = AProudy;
    const double HustotaA = DejHustotuVzduchu(A.Stav.Teplota);
    const double HustotaB = DejHustotuVzduchu(B.Stav.Teplota);
    if (!(HustotaA > 0) || !(HustotaB > 0))
        return false;
    const double Prutok = (DejHmotnostniPrutok(A) + DejHmotnostniPrutok(B)) / 2;
    A.Prutok = Prutok * 3600 / HustotaA;
    B.Prutok = Prutok * 3600 / HustotaB;
    return true;
}

static void ZapisProud(const TProudVzduchu &AProud, double *O)
{
    O[InputActualFlowGiven] = 1;
    O[InputActualFlow] = AProud.Prutok;
    O[InputRelativeHumidityGiven] = 1;
    O[InputRelativeHumidity] = AProud.Stav.RelativniVlhkost.Hodnota;
    O[InputTemperature] = AProud.Stav.Teplota;
}

static TPole DejPozadavek(double ADelka, const TProudyRekuperace &AProudy)
{
    TPole P{};
    P[RequestRekWidth] = ADelka;
    P[RequestAltitudeGiven] = 1;
    P[RequestAltitude] = 100;
    ZapisProud(AProudy.A, &P[RequestStream1]);
    ZapisProud(AProudy.B, &P[RequestStream2]);
    return P;
}

static TVypocet *DejFunkci(const QString &ATyp)
{
    return ATyp.contains("CXS") ? VypocetCombi : Vypocet;
}

static TPole Zavolej(const QString &ATyp, const TPole &APozadavek)
{
    TPole Odpoved{};
    GlobalDebugLog().Write("... volani GET_CALCULATION - knihovna Dorvatek - START");
    DejFunkci(ATyp)(nullptr, nullptr, APozadavek.data(), DejModel(ATyp).constData(), nullptr, nullptr,
                    Odpoved.data());
    GlobalDebugLog().Write("... volani GET_CALCULATION - knihovna Dorvatek - KONEC");
    return Odpoved;
}

static void PrectiTlakoveZtraty(const TPole &R, TVysledekRekuperace &O)
{
    O.TlakovaZtrataA = R[ResultOutlet1 + OutletPressureDrop];
    O.TlakovaZtrataB = R[ResultOutlet2 + OutletPressureDrop];
}

static double DejUcinnost(const TPole &R, const TZpusobRekuperace &AZpusob)
{
    if (AZpusob.Leto)
        return R[ResultOutlet2 + OutletEfficiency];
    return R[ResultOutlet1 + (AZpusob.EN308 ? OutletDryEfficiency : OutletEfficiency)];
}

static void PrectiOdpoved(const TPole &R, const TZpusobRekuperace &AZpusob, TVysledekRekuperace &O)
{
    const auto Vystup = [&](int AProud) {
        return TStavVzduchu{R[AProud + OutletTemperature],
                            TRelativniVlhkost(R[AProud + OutletRelativeHumidity])};
    };
    O.Spocteno = true;
    O.VystupA = Vystup(ResultOutlet1);
    O.VystupB = Vystup(ResultOutlet2);
    PrectiTlakoveZtraty(R, O);
    O.TepelnyZisk = R[ResultOutlet1 + OutletHeatFlow];
    O.Ucinnost = DejUcinnost(R, AZpusob);
    O.Kondenzat = std::abs(R[ResultOutlet2 + OutletCondensate]);
    O.Odvlhceni =
        std::max(R[ResultInlet2 + InletHumidityRatio] - R[ResultOutlet2 + OutletHumidityRatio], 0.0);
}

// The library knows no longer packs; two halves beside each other lose the same pressure.
static bool JeDlouhy(const TDeskovyVymenik &AVymenik)
{
    return AVymenik.Delka > 1500;
}

static TProudyRekuperace DejPolovinu(TProudyRekuperace AProudy)
{
    AProudy.A.Prutok /= 2;
    AProudy.B.Prutok /= 2;
    return AProudy;
}

TVysledekRekuperace SpoctiDeskovyRekuperacniVymenikDorvatek(const TDeskovyVymenik &AVymenik,
                                                            const TProudyRekuperace &AProudy,
                                                            const TZpusobRekuperace &AZpusob)
{
    TLogProc Log("SpoctiDeskovyRekuperacniVymenikDorvatek");
    TVysledekRekuperace Vysledek(AProudy);
    TProudyRekuperace Proudy = AProudy;
    if (!DejFunkci(AVymenik.Typ) || (AZpusob.Vyrovnane && !Vyrovnej(Proudy)))
        return Vysledek;

    const TPole R = Zavolej(AVymenik.Typ, DejPozadavek(AVymenik.Delka, Proudy));
    if (int(R[ResultCode]) != CodeCalculated)
        return DejOdmitnuty(AProudy);
    PrectiOdpoved(R, AZpusob, Vysledek);
    if (JeDlouhy(AVymenik))
        PrectiTlakoveZtraty(Zavolej(AVymenik.Typ, DejPozadavek(AVymenik.Delka / 2, DejPolovinu(Proudy))),
                            Vysledek);
    if (!JeVysledek(Vysledek)) // a model without data answers with zeros
        return DejOdmitnuty(AProudy);
    OpravUcinnost(AVymenik.Koeficient, Proudy, AZpusob.Leto, Vysledek);
    Log.Result(Vysledek.Ucinnost);
    return Vysledek;
}
