#include <cmath>

// A new version of the libraries of heat exchangers that knows none of them: it refuses, or answers nonsense.

static void Odpovez(double *O)
{
    static bool Odmitni = false;
    Odmitni = !Odmitni;
    O[0] = Odmitni;
    for (int I = 1; I < 50; ++I)
        O[I] = NAN;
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
