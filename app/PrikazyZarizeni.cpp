#include "Prikazy.h"

TPrikaz PrikazyZarizeni()
{
    return {.Nazev = "MenuItemZarizeni", .Popisek = "&Zařízení", .Povolen = &TStavOkna::Akce, .Polozky = {}};
}
