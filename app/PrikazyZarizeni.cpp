#include "Prikazy.h"
#include "PrikazyTisk.h"

static bool MimoSpecifikaci(const TStavOkna &S)
{
    return !S.StrankaSpecifikace;
}

TPrikaz PrikazyZarizeni()
{
    return {.Nazev = "MenuItemZarizeni",
            .Popisek = "&Zařízení",
            .Povolen = &TStavOkna::Akce,
            .Polozky = {
                {"MenuItemZarizeniTisk", "Tisk ...", "Shift+Ctrl+P", &TStavOkna::Zarizeni, TiskZarizeni},
                {"MenuItemTiskStitku", "Tisk štítku", {}, &TStavOkna::Zarizeni, TiskStitku},
                {"MenuItemZarizeniTiskRozmery", "Tisk rozměrového nákresu ...", "Shift+Ctrl+R",
                 &TStavOkna::Zarizeni, TiskRozmeru},
                {"MenuItemZarizeniTiskSpecifikace",
                 "Tisk specifikace ...",
                 "Shift+Ctrl+K",
                 &TStavOkna::Zarizeni,
                 TiskSpecifikace,
                 {},
                 MimoSpecifikaci},
            }};
}
