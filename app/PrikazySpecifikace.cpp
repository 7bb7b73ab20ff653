#include "Prikazy.h"

TPrikaz PrikazySpecifikace()
{
    return {.Nazev = "MenuitemSpecifikace",
            .Popisek = "&Specifikace",
            .Povolen = &TStavOkna::Zarizeni,
            .Polozky = {}};
}
