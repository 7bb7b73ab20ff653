#include <cmath>

// A new version of the libraries of heat exchangers that knows none of them: it refuses, answers nonsense, or
// only with the heat and the losses.

static void Odpovez(double *O)
{
    static int Poradi = 0;
    Poradi = (Poradi + 1) % 3;
    O[0] = Poradi == 0;
    for (int I = 1; I < 50; ++I)
        O[I] = Poradi == 1 ? NAN : 0;
    if (Poradi == 2)
        O[2] = O[6] = O[25] = O[29] = O[34] = O[37] = 100;
}

extern "C" void GET_CALCULATION(const void *, const void *, const double *, const char *, void *, void *,
                                double *O)
{
    Odpovez(O);
}

extern "C" void GET_CALCULATION_COMBI(const void *, const void *, const double *, const char *, void *,
                                      void *, double *O)
{
    Odpovez(O);
}

extern "C" void GET_WHEELCALC(const void *, const void *, const double *, const char *, void *, void *,
                              double *O)
{
    Odpovez(O);
}
