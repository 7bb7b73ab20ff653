#pragma once

#include "HX_Diagram.h"

#include <optional>

class TZarizeni;

// The air that a unit mixes in one season. Without a branch there is no air of it.
struct TSmesovaniObdobi {
    std::optional<TStavVzduchu> Venkovni;
    std::optional<TStavVzduchu> Odsavany;
    double Podil = 0; // of recirculated air in the supplied air, at least, %
};

struct TSmesovani {
    TSmesovaniObdobi Zimni;
    TSmesovaniObdobi Letni;
};

TSmesovani DejSmesovani(const TZarizeni &AZarizeni);
void NastavSmesovani(TZarizeni &AZarizeni, const TSmesovani &ASmesovani); // the caller recalculates

// Lets the user edit both seasons; False when he went back. A chamber's dialog keeps the result until it is
// confirmed itself.
bool EditujSmesovani(TSmesovani &ASmesovani);
