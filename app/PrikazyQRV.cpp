#include "FrameSpecifikace.h"
#include "Hlavni.h"

static bool MaDetailniPolozky(const TFHlavni &F)
{
    return F.PageZarizeniSpecifikace->MaDetailniSloupce();
}

static void DetailniPolozky(TFHlavni &F)
{
    F.PageZarizeniSpecifikace->ZobrazDetailniSloupce(!MaDetailniPolozky(F));
    F.NastavTlacitka();
}

// For the developers of the framework.
TPrikaz PrikazyQRV()
{
    return {.Nazev = "MenuItemQRV",
            .Popisek = "QRV",
            .Viditelny = &TStavOkna::Vyvojar,
            .Polozky = {
                {.Nazev = "MenuItemZobrazovatDetailniPolokySpecifikace",
                 .Popisek = "Zobrazovat detailní položky specifikace",
                 .Proved = DetailniPolozky,
                 .Zaskrtnuty = MaDetailniPolozky},
            }};
}
