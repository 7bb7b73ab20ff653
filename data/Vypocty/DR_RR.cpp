/*
 * Calculates plate and wheel exchangers for callers that pass plain arrays. Both exported
 * functions read stream B from P[1] on and stream A from P[5] on, get the face speeds and an
 * effectiveness, and let SpoctiDesky or SpoctiKolo work out the exchange. ZapisProudy fills the
 * places they share, then each adds its own, which differ: V.B.x goes to O[24] for plates but
 * O[41] for wheels. On unusable input only O[0] is set, to 1; on success it is not touched.
 */
#include "Vymeniky.h"

#include <cctype>
#include <cmath>
#include <cstdlib>

// Heat recovery exchangers for a caller that brings its arrays: 20 numbers ask, 50 answer.

static TVzduch DejProud(const double *P)
{
    // P[1] of the block is skipped.
    return {P[0], {P[2], P[3]}};
}

static bool JsouProudy(const TVzduch &A, const TVzduch &B)
{
    return A.Prutok > 0 && B.Prutok > 0;
}

// Through a face in m²
static double DejRychlost(const TVzduch &AVzduch, double APlocha)
{
    return AVzduch.Prutok / DejHustotu(AVzduch.Stav) / APlocha;
}

// The edge of the plates in mm stands in the name of the model: "P500".
static double DejHranu(const char *AModel)
{
    while (*AModel && !std::isdigit(static_cast<unsigned char>(*AModel)))
        ++AModel;
    const double Hrana = std::atoi(AModel);
    // Without digits, or with a number below 100, the edge counts as 500 mm; "P500" gives 0.5 m.
    return (Hrana >= 100 ? Hrana : 500) / 1000;
}

// What plates and wheels answer at the same places; the resistance is that at 1 m/s, Pa.
static void ZapisProudy(const TVymenaTepla &V, double AOdpor, double ARychlostA, double ARychlostB, double *O)
{
    constexpr double Tlak = 101325;
    O[2] = O[6] = Tlak;
    // The loss grows with the square of the speed: 24 Pa at 1 m/s are 96 Pa at 2 m/s.
    O[22] = Tlak - AOdpor * ARychlostB * ARychlostB;
    O[26] = Tlak - AOdpor * ARychlostA * ARychlostA;
    O[23] = V.B.t;
    O[27] = V.A.t;
    O[28] = V.A.x;
    O[29] = V.Teplo;
}

static double DejTeplotniUcinnost(const TVzduch &A, const TVzduch &B, const TVymenaTepla &V)
{
    const double Rozdil = B.Stav.t - A.Stav.t;
    // The share of the inlet difference that A gains: from -10 to 11 against 20 is 21/30 = 0.7.
    // Equal inlets give 0 instead of a division by zero.
    return Rozdil != 0 ? (V.A.t - A.Stav.t) / Rozdil : 0;
}

extern "C" void GET_CALCULATION(const void *, const void *, const double *P, const char *AModel, char *,
                                char *, double *O)
{
    const TVzduch B = DejProud(P + 1);
    const TVzduch A = DejProud(P + 5);
    const double Hrana = DejHranu(AModel);
    const double Plocha = Hrana * P[9] * P[10];
    // Written as a negation so that a NaN is refused too.
    if (!JsouProudy(A, B) || !(Plocha > 0)) {
        O[0] = 1;
        return;
    }
    const double vA = DejRychlost(A, Plocha);
    const double vB = DejRychlost(B, Plocha);
    // An edge of 0.5 m and speeds that add up to 5 m/s make both factors 1 and leave 1.1.
    const double Ucinnost = DejUcinnost(1.1 * std::sqrt(Hrana / 0.5) * std::pow(5 / (vA + vB), 0.4));
    const TVymenaTepla V = SpoctiDesky(A, B, Ucinnost);
    ZapisProudy(V, 24 * Hrana / 0.5, vA, vB, O);
    O[24] = V.B.x;
    O[31] = V.Kondenzat;
    O[33] = DejTeplotniUcinnost(A, B, V);
    O[34] = V.B.t;
    O[42] = Ucinnost;
}

extern "C" void GET_WHEELCALC(const void *, const void *, const double *P, const char *, char *, char *,
                              double *O)
{
    const TVzduch B = DejProud(P + 1);
    const TVzduch A = DejProud(P + 5);
    const double Plocha = M_PI / 8 * P[10] * P[10]; // each stream has half of the wheel
    const double Otacky = P[11];
    const double Kanalek = P[12] / 0.0016;
    const double Hloubka = P[13] / 0.2;
    if (!JsouProudy(A, B) || !(Plocha > 0) || !(Otacky > 0) || !(Kanalek > 0) || !(Hloubka > 0)) {
        O[0] = 1;
        return;
    }
    const double vA = DejRychlost(A, Plocha);
    const double vB = DejRychlost(B, Plocha);
    const double Ucinnost =
        DejUcinnost(1.5 * Hloubka / Kanalek * std::pow(6 / (vA + vB), 0.4)) * DejUcinnost(Otacky / 3);
    constexpr double Entalpicky = 2; // material
    const TVymenaTepla V = SpoctiKolo(A, B, Ucinnost, P[9] == Entalpicky);
    ZapisProudy(V, 14 * Hloubka / Kanalek, vA, vB, O);
    O[41] = V.B.x;
    O[30] = V.Kondenzat;
    O[32] = DejTeplotniUcinnost(A, B, V);
    O[33] = V.B.t;
}
