#include "Vymeniky.h"

#include <cctype>
#include <cmath>
#include <cstdlib>

// Heat recovery exchangers for a caller that brings its arrays: 20 numbers ask, 50 answer.

static TVzduch DejProud(const double *P)
{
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
    return (Hrana >= 100 ? Hrana : 500) / 1000;
}

static void ZapisTlak(double AZtrata, double &OVstup, double &OVystup)
{
    OVstup = 101325;
    OVystup = 101325 - AZtrata;
}

extern "C" void GET_CALCULATION(const void *, const void *, const double *P, const char *AModel, char *,
                                char *, double *O)
{
    const TVzduch B = DejProud(P + 1);
    const TVzduch A = DejProud(P + 5);
    const double Hrana = DejHranu(AModel);
    const double Plocha = Hrana * P[9] * P[10];
    if (!JsouProudy(A, B) || !(Plocha > 0)) {
        O[0] = 1;
        return;
    }
    const double vA = DejRychlost(A, Plocha);
    const double vB = DejRychlost(B, Plocha);
    const double Ucinnost = DejUcinnost(1.1 * std::sqrt(Hrana / 0.5) * std::pow(5 / (vA + vB), 0.4));
    const TVysledekRekuperace V = SpoctiDesky(A, B, Ucinnost);
    ZapisTlak(24 * Hrana / 0.5 * vB * vB, O[2], O[22]);
    ZapisTlak(24 * Hrana / 0.5 * vA * vA, O[6], O[26]);
    O[23] = V.B.t;
    O[24] = V.B.x;
    O[27] = V.A.t;
    O[28] = V.A.x;
    O[29] = V.Teplo;
    O[31] = V.Kondenzat;
    O[33] = B.Stav.t != A.Stav.t ? (V.A.t - A.Stav.t) / (B.Stav.t - A.Stav.t) : 0;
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
    const TVysledekRekuperace V = SpoctiKolo(A, B, Ucinnost);
    ZapisTlak(14 * Hloubka / Kanalek * vB * vB, O[2], O[22]);
    ZapisTlak(14 * Hloubka / Kanalek * vA * vA, O[6], O[26]);
    O[23] = V.B.t;
    O[41] = V.B.x;
    O[27] = V.A.t;
    O[28] = V.A.x;
    O[29] = V.Teplo;
    O[30] = V.Kondenzat;
    O[32] = B.Stav.t != A.Stav.t ? (V.A.t - A.Stav.t) / (B.Stav.t - A.Stav.t) : 0;
    O[33] = V.B.t;
}
