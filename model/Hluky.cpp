/*
 * Adds, compares and totals sound spectra band by band and converts them between a source and a
 * distance from it. Levels are logarithmic, so sums pass through Energie and return by log10. In
 * adding and in distance calculations a level of 0 stands for silence and is kept out of the
 * arithmetic.
 */
#include "Hluky.h"

#include "qrv_MathUtils.h"
#include "qrv_StringBaseUtils.h"
#include "Stream.h"

static double Energie(double AHladina)
{
    return std::pow(10, AHladina / 10);
}

template<class TOperace>
static THluk PoPasmech(const THluk &A, const THluk &B, TOperace AOperace)
{
    THluk Vysledek;
    for (int I = 0; I < PocetPasem; ++I)
        Vysledek[I] = AOperace(A[I], B[I]);
    return Vysledek;
}

THluk MaximumHluku(const THluk &A, const THluk &B)
{
    return PoPasmech(A, B, [](double a, double b) { return std::max(a, b); });
}

THluk RozdilHluku(const THluk &A, const THluk &B)
{
    return PoPasmech(A, B, std::minus());
}

THluk SectiHluky(const THluk &A, const THluk &B)
{
    return PoPasmech(A, B, [](double a, double b) {
        // Two sources of 60 dB give 63 dB, not 120.
        if (a != 0 && b != 0)
            return 10 * std::log10(Energie(a) + Energie(b));
        return std::max({a, b, 0.0}); // 0 is silence, not a sound of 0 dB
    });
}

double DejHodnotuHlukuFrekvence(const THluk &AHluk, double AFrekvence)
{
    const auto Pasmo = std::find(std::begin(FrekvencePasem), std::end(FrekvencePasem), AFrekvence);
    return Pasmo == std::end(FrekvencePasem) ? 0 : AHluk[int(Pasmo - FrekvencePasem)];
}

double DejHodnotuHlukuPasma(const THluk &AHluk, const QString &APasmo)
{
    // "1k" becomes "1K" and then "1000"; the frequency must match a band exactly.
    return DejHodnotuHlukuFrekvence(AHluk, TextToReal(ReplaceFirst(APasmo.toUpper(), "K", "000")));
}

double DejHladinuA(const THluk &AHluk)
{
    double Soucet = 0;
    // A band that could not be calculated ends the sum.
    for (int I = 0; I < PocetPasem && std::isfinite(AHluk[I]); ++I)
        Soucet += Energie(ClampReal(AHluk[I] + KorekcePasemA[I], 0, 400));
    // A sum of 0, when the first band is already not finite, has the logarithm minus infinity; the
    // floor makes it 1.
    return std::max(1.0, 10 * std::log10(Soucet));
}

THluk DejHlukVeVzdalenosti(const THluk &AHluk, TMistoPoslechu AMisto)
{
    if (AMisto.Q <= 0)
        return {};
    if (AMisto.r == 0)
        return AHluk;
    // For Q = 2 at 1 m this is about -8 dB. An audible band is held at 1 or more, so that distance
    // does not make it silent.
    const double Zmena = 10 * std::log10(AMisto.Q / (4 * std::numbers::pi * AMisto.r * AMisto.r));
    THluk Vysledek;
    for (int I = 0; I < PocetPasem; ++I)
        Vysledek[I] = AHluk[I] > 0 ? std::max(1.0, AHluk[I] + Zmena) : 0;
    return Vysledek;
}

double DejVykonSkrine(const THluk &ATlak, double AVzdalenost)
{
    if (AVzdalenost <= 0)
        return DejHladinuA(ATlak);
    // Band by band: the total counts none below 0 dB, and far away that is most of them.
    THluk Metr = ATlak; // what one hears there
    // Brings the pressure back to 1 m: 10 m adds 20 dB.
    for (double &Hladina : Metr)
        Hladina += Hladina == 0 ? 0 : 20 * std::log10(AVzdalenost);
    // Undoes the -8 dB between power and pressure at 1 m above a floor.
    return DejHladinuA(Metr) + 8;
}
