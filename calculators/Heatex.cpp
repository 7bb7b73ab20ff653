/*
 * Calculates heat recovery exchangers through two functions of an outside library, one for plates
 * and one for wheels. Both paths turn the two air streams into mass flows, put these into a flat
 * array of numbers, call the library and read its answer by fixed positions. The function pointers
 * and the path are static state shared by all calculations: NactiKnihovnuHeatex fills them, and
 * without the pointer it needs a calculation returns early, with nothing from the library.
 */
#include "Heatex.h"

#include "Kalkulator.h"
#include "Library.h"
#include "qrv_StringBaseUtils.h"

#include <array>

// Request, model name, two bytes that nobody reads and result
using TVypocet = void(const void *, const void *, const double *, const char *, char *, char *, double *);

static TVypocet *GET_CALCULATION = nullptr;
static TVypocet *GET_WHEELCALC = nullptr;
static QString Soubor;

bool NactiKnihovnuHeatex(const QString &AFileName)
{
    Soubor = AFileName;
    const TLibrary Knihovna(Soubor);
    GET_CALCULATION = Knihovna.Function<TVypocet>("GET_CALCULATION");
    GET_WHEELCALC = Knihovna.Function<TVypocet>("GET_WHEELCALC");
    return GET_CALCULATION && GET_WHEELCALC;
}

TSpolehlivost &DejSpolehlivostHeatex()
{
    return TSpolehlivost::Dej(TLibrary::FilePath(Soubor));
}

// The calculations do not try to load the library themselves, so a caller who wants the retry asks
// here first. It reuses the path of the last load, so NactiKnihovnuHeatex has to have run before.
bool JeKnihovnaHeatex()
{
    return (GET_CALCULATION && GET_WHEELCALC) ||
           DejSpolehlivostHeatex().NactiZnovu([] { return NactiKnihovnuHeatex(Soubor); });
}

using TPozadavek = std::array<double, 20>;
using TOdpoved = std::array<double, 50>;

namespace {

struct THmotnostniPrutoky { // kg/s
    double A;
    double B;
};

// Where an answer holds what differs between plates and wheels
struct TMistaOdpovedi {
    int VlhkostB;
    int Kondenzat; // kg/s
    int Ucinnost;  // 0 to 1
    int TeplotaKondenzatu;
};

} // namespace

static THmotnostniPrutoky DejHmotnostniPrutoky(const TProudyRekuperace &AProudy,
                                               const TZpusobRekuperace &AZpusob)
{
    const double A = DejHmotnostniPrutok(AProudy.A, AZpusob.StandardniPrutok);
    const double B = DejHmotnostniPrutok(AProudy.B, AZpusob.StandardniPrutok);
    // Balanced streams both get the mean: 1.0 and 1.4 kg/s become 1.2 and 1.2.
    return AZpusob.Vyrovnane ? THmotnostniPrutoky{(A + B) / 2, (A + B) / 2} : THmotnostniPrutoky{A, B};
}

static TPozadavek DejPozadavek(const TProudyRekuperace &AProudy, const THmotnostniPrutoky &APrutoky)
{
    // Stream B takes places 1 to 4 and stream A places 5 to 8; what nobody fills stays zero. From
    // 9 on the meaning differs between plates and wheels (13 is a length for wheels alone), so the
    // callers fill those.
    TPozadavek P{};
    P[1] = APrutoky.B;
    P[2] = 1000;
    P[3] = AProudy.B.Stav.Teplota;
    P[4] = AbsolutniVlhkostZRelativni(AProudy.B.Stav).Hodnota;
    P[5] = APrutoky.A;
    P[6] = 1000;
    P[7] = AProudy.A.Stav.Teplota;
    P[8] = AbsolutniVlhkostZRelativni(AProudy.A.Stav).Hodnota;
    return P;
}

static TOdpoved Zavolej(TVypocet *AVypocet, const TPozadavek &APozadavek, const QString &ATyp)
{
    TOdpoved Odpoved{};
    char Bajty[2] = {};
    // The bytes made from ATyp are a temporary that lives to the end of this statement, so the
    // pointer is valid for this call only.
    AVypocet(nullptr, nullptr, APozadavek.data(), TextToLowBytes(ATyp).constData(), &Bajty[0], &Bajty[1],
             Odpoved.data());
    return Odpoved;
}

static void PrectiOdpoved(const TOdpoved &R, const TMistaOdpovedi &AMista, double AHmotnostniPrutokB,
                          TVysledekRekuperace &O)
{
    const auto Stav = [](double t, double x) {
        return TStavVzduchu{t, RelativniVlhkostZAbsolutni(t, TAbsolutniVlhkost(x))};
    };
    O.Spocteno = true;
    O.VystupA = Stav(R[27], R[28]);
    O.VystupB = Stav(R[23], R[AMista.VlhkostB]);
    O.TlakovaZtrataA = R[6] - R[26];
    O.TlakovaZtrataB = R[2] - R[22];
    O.TepelnyZisk = std::abs(R[29]) / 1000;
    O.Ucinnost = R[AMista.Ucinnost] * 100;
    // The callers let only positive flows through, so this never divides by zero. 0.001 kg/s of
    // condensate from 0.5 kg/s of air gives 2 g/kg.
    O.Odvlhceni = 1000 * R[AMista.Kondenzat] / AHmotnostniPrutokB;
    const double HustotaKondenzatu = HustotaVody(R[AMista.TeplotaKondenzatu]);
    // From kg/s to litres per hour: 0.001 kg/s at a density of 1000 gives 3.6. A density that is
    // not positive gives 0 instead of a division by zero.
    O.Kondenzat = HustotaKondenzatu > 0 ? 3600000 * R[AMista.Kondenzat] / HustotaKondenzatu : 0;
}

TVysledekRekuperace SpoctiDeskovyRekuperacniVymenikHeatex(const TDeskovyVymenik &AVymenik,
                                                          const TProudyRekuperace &AProudy,
                                                          const TZpusobRekuperace &AZpusob)
{
    TVysledekRekuperace Vysledek(AProudy);
    const THmotnostniPrutoky Prutoky = DejHmotnostniPrutoky(AProudy, AZpusob);
    // Written as !(x > 0) so that NaN is turned away as well as zero and negative flows.
    if (!GET_CALCULATION || !(Prutoky.A > 0) || !(Prutoky.B > 0))
        return Vysledek;

    TPozadavek P = DejPozadavek(AProudy, Prutoky);
    P[9] = AVymenik.Delka / 1000;
    P[10] = AVymenik.Pocet;
    P[13] = 101325;
    const TOdpoved R = Zavolej(GET_CALCULATION, P, AVymenik.Typ);
    // The code 1102 still comes with an answer that is read; others except 0 are a refusal.
    if (R[0] != 0 && R[0] != 1102)
        return DejOdmitnuty(AProudy);
    PrectiOdpoved(
        R, {.VlhkostB = 24, .Kondenzat = 31, .Ucinnost = AZpusob.EN308 ? 42 : 33, .TeplotaKondenzatu = 34},
        Prutoky.B, Vysledek);
    if (!JeVysledek(Vysledek))
        return DejOdmitnuty(AProudy);
    // Corrected only after the check, so a refused answer never reaches the coefficient.
    OpravUcinnost(AVymenik.Koeficient, AProudy, /*ALeto=*/false, Vysledek);
    return Vysledek;
}

// The library takes only a stream A that is the colder one.
static TVysledekRekuperace SpoctiKolo(const TRotacniVymenik &AVymenik, const TProudyRekuperace &AProudy,
                                      const TZpusobRekuperace &AZpusob)
{
    TVysledekRekuperace Vysledek(AProudy);
    const THmotnostniPrutoky Prutoky = DejHmotnostniPrutoky(AProudy, AZpusob);
    // Binds by position: the names must keep the order in which TRotacniVymenik declares its
    // members.
    const auto [Typ, Material, Prumer, PrumerKanalku, Delka, Otacky] = AVymenik;
    const bool JeCelyZadan =
        Prutoky.A > 0 && Prutoky.B > 0 && Prumer > 0 && PrumerKanalku > 0 && Delka > 0 && Otacky > 0;
    if (!GET_WHEELCALC || !JeCelyZadan)
        return Vysledek;

    TPozadavek P = DejPozadavek(AProudy, Prutoky);
    P[9] = Material;
    P[10] = Prumer / 1000;
    P[11] = Otacky;
    P[12] = PrumerKanalku / 1000;
    P[13] = Delka / 1000;
    P[14] = 1;
    P[15] = 0.00007;
    P[16] = 101325;
    P[18] = Typ.startsWith('O') ? 3 : 0;
    const TOdpoved R = Zavolej(GET_WHEELCALC, P, Typ);
    if (R[0] != 0 && !(R[0] >= 1301 && R[0] <= 1304))
        return DejOdmitnuty(AProudy);
    PrectiOdpoved(R, {.VlhkostB = 41, .Kondenzat = 30, .Ucinnost = 32, .TeplotaKondenzatu = 33}, Prutoky.B,
                  Vysledek);
    return JeVysledek(Vysledek) ? Vysledek : DejOdmitnuty(AProudy);
}

TVysledekRekuperace SpoctiRotacniRegeneracniVymenikHeatex(const TRotacniVymenik &AVymenik,
                                                          const TProudyRekuperace &AProudy,
                                                          const TZpusobRekuperace &AZpusob)
{
    // Equal temperatures take the path below too, as A is then not the colder one.
    if (AProudy.A.Stav.Teplota < AProudy.B.Stav.Teplota)
        return SpoctiKolo(AVymenik, AProudy, AZpusob);
    // There is no heat to recover, but the wheel resists as ever.
    TProudyRekuperace Teplejsi = AProudy;
    // B is made one degree warmer than A, just enough for the library to accept the order: with A
    // at 25 and B at 20 it is asked with B at 26.
    Teplejsi.B.Stav.Teplota = AProudy.A.Stav.Teplota + 1;
    const TVysledekRekuperace Ztraty = SpoctiKolo(AVymenik, Teplejsi, AZpusob);
    // Starts again from the real streams, because the outlet states and the heat gain in Ztraty
    // belong to the invented temperature. Only the refusal and the pressure losses are taken over.
    TVysledekRekuperace Vysledek(AProudy);
    Vysledek.Odmitnuto = Ztraty.Odmitnuto;
    Vysledek.TlakovaZtrataA = Ztraty.TlakovaZtrataA;
    Vysledek.TlakovaZtrataB = Ztraty.TlakovaZtrataB;
    return Vysledek;
}
