#include "DeskoveRekuperacniVymenikyDorvatek.h"

#include "Library.h"

// Request, model name and result; the others stay null.
using TVypocet = void(const void *, const void *, const double *, const char *, const void *, const void *,
                      double *);

static TVypocet *GET_CALCULATION = nullptr;
static TVypocet *GET_CALCULATION_COMBI = nullptr; // two exchangers side by side

bool NactiKnihovnuVexolan(const QString &AFileName)
{
    const TLibrary Knihovna(AFileName);
    GET_CALCULATION = Knihovna.Function<TVypocet>("GET_CALCULATION@28");
    GET_CALCULATION_COMBI = Knihovna.Function<TVypocet>("GET_CALCULATION_COMBI@28");
    return GET_CALCULATION && GET_CALCULATION_COMBI;
}
