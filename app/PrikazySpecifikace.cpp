#include "Prikazy.h"
#include "PrikazyTisk.h"

TPrikaz PrikazySpecifikace()
{
    return {.Nazev = "MenuitemSpecifikace",
            .Popisek = "&Specifikace",
            .Povolen = &TStavOkna::Zarizeni,
            .Polozky = {
                {"MenuItemSpecifikaceTisk",
                 "Tisk ...",
                 "Shift+Ctrl+K",
                 &TStavOkna::Zarizeni,
                 TiskSpecifikace,
                 {},
                 &TStavOkna::StrankaSpecifikace},
            }};
}
