/*
 * Holds the commands that choose the view of the drawing and change its magnification. The
 * functions here return the actions and check functions, each with its view or change built in, so
 * that a row of the table needs only the value. They all work on the drawing area of the
 * construction page.
 */
#include "FrameKonstrukce.h"
#include "Hlavni.h"
#include "KonstrukcniPlocha.h"

// The view is set before the area is set up again, and the buttons come last, because the check
// marks read the view through JePohled.
static auto ZvolPohled(int APohled)
{
    return [APohled](TFHlavni &F) {
        F.PageZarizeniKonstrukce->Plocha->NastavPohled(APohled);
        F.PageZarizeniKonstrukce->Plocha->NastavKonstrukcniPlochu();
        F.NastavTlacitka();
    };
}

static auto JePohled(int APohled)
{
    return [APohled](TFHlavni &F) { return F.PageZarizeniKonstrukce->Plocha->GetPohled() == APohled; };
}

// No check mark depends on the magnification, so the buttons are not refreshed.
static auto ZmenZvetseni(TKonstrukcniPlocha::TZvetseni AZmena)
{
    return [AZmena](TFHlavni &F) { F.PageZarizeniKonstrukce->Plocha->ZmenZvetseni(AZmena); };
}

TPrikaz PrikazyPohled()
{
    using enum TKonstrukcniPlocha::TZvetseni;
    // The two empty braces before JePohled skip the visibility and shortcut conditions, so that it
    // lands in Zaskrtnuty. The views need a unit, the magnification only a device.
    return {.Nazev = "Pohled1",
            .Popisek = "Pohled",
            .Polozky = {
                {"MenuItemPohledZpredu",
                 "Pohled zpředu",
                 "Ctrl+F5",
                 &TStavOkna::Jednotka,
                 ZvolPohled(_pohledZpredu),
                 {},
                 {},
                 JePohled(_pohledZpredu)},
                {"MenuItemPohledShora",
                 "Pohled shora",
                 "Ctrl+F6",
                 &TStavOkna::Jednotka,
                 ZvolPohled(_pohledShora),
                 {},
                 {},
                 JePohled(_pohledShora)},
                {"MenuItemPohledZPerspektivy",
                 "Pohled z perspektivy",
                 "Ctrl+F9",
                 &TStavOkna::Jednotka,
                 ZvolPohled(_pohledPerspektiva),
                 {},
                 {},
                 JePohled(_pohledPerspektiva)},
                {},
                {"ButPohledZmensit", "Zmenšit nákres", {}, &TStavOkna::Zarizeni, ZmenZvetseni(Zmensit)},
                {"ButPohledZvetsit", "Zvětšit nákres", {}, &TStavOkna::Zarizeni, ZmenZvetseni(Zvetsit)},
                {"ButPohledPrizpusobit",
                 "Přizpůsobit nákres",
                 {},
                 &TStavOkna::Zarizeni,
                 ZmenZvetseni(Prizpusobit)},
            }};
}
