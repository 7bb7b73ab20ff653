#include "Prikazy.h"

// For the developers of the framework.
TPrikaz PrikazyQRV()
{
    return {.Nazev = "MenuItemQRV", .Popisek = "QRV", .Viditelny = &TStavOkna::Vyvojar, .Polozky = {}};
}
