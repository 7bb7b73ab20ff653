#include "Prikazy.h"

TPrikaz PrikazyPohled()
{
    return {.Nazev = "Pohled1", .Popisek = "Pohled", .Polozky = {}};
}
