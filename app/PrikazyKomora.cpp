#include "Prikazy.h"

TPrikaz PrikazyKomora()
{
    return {.Nazev = "MenuItemKomora", .Popisek = "Komora", .Povolen = &TStavOkna::Jednotka, .Polozky = {}};
}
