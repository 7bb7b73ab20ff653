#include "FrameAkce.h"
#include "FrameKonstrukce.h"
#include "FrameSpecifikace.h"
#include "Hlavni.h"

static void Akci(TFHlavni &F)
{
    F.ZobrazStranku(F.PageAkce);
}

static void Konstrukci(TFHlavni &F)
{
    F.ZobrazStranku(F.PageZarizeniKonstrukce);
}

static void Specifikaci(TFHlavni &F)
{
    F.ZobrazStranku(F.PageZarizeniSpecifikace);
}

TPrikaz PrikazyZobrazit()
{
    return {.Nazev = "Zobrazit1",
            .Popisek = "Zobrazit",
            .Polozky = {
                {"MenuItemZobrazitAkci", "Akci", "Ctrl+F2", &TStavOkna::Akce, Akci},
                {"MenuItemZobrazitKonstrukci", "Konstrukci zařízení", "Ctrl+F3", &TStavOkna::Jednotka,
                 Konstrukci},
                {"MenuItemZobrazitSpecifikaciZarizeni", "Specifikaci zařízení", "Ctrl+F4",
                 &TStavOkna::Zarizeni, Specifikaci},
            }};
}
