/*
 * Switches the main form between its three pages and turns dimension lines of the construction
 * drawing on and off. The settings live in the drawing area alone: the commands change them there,
 * and the menu reads them back from there.
 */
#include "FrameAkce.h"
#include "FrameKonstrukce.h"
#include "FrameSpecifikace.h"
#include "Hlavni.h"
#include "KonstrukcniPlocha.h"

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

// --- Dimension lines

static auto PrepniKoty(bool TKonstrukcniPlocha::TKoty::*AKoty)
{
    // Captures which flag to turn, so one function serves both menu rows. The whole set is read,
    // one flag reversed and the set written back, which keeps the other flag as it was.
    return [AKoty](TFHlavni &F) {
        TKonstrukcniPlocha &Plocha = *F.PageZarizeniKonstrukce->Plocha;
        TKonstrukcniPlocha::TKoty Koty = Plocha.GetKoty();
        Koty.*AKoty = !(Koty.*AKoty);
        Plocha.SetKoty(Koty);
        F.AktualizujObsah();
    };
}

static auto MaKoty(bool TKonstrukcniPlocha::TKoty::*AKoty)
{
    // A menu row must give this the same flag as PrepniKoty, or it would show the state of other
    // dimension lines than it switches.
    return [AKoty](TFHlavni &F) { return F.PageZarizeniKonstrukce->Plocha->GetKoty().*AKoty; };
}

TPrikaz PrikazyZobrazit()
{
    return {.Nazev = "Zobrazit1",
            .Popisek = "Zobrazit",
            .Polozky = {
                {"MenuItemZobrazitAkci", "Akci", "Ctrl+F2", &TStavOkna::Akce, Akci},
                {"MenuItemZobrazitKonstrukci", "Konstrukci zařízení", "Ctrl+F3", &TStavOkna::PlnyVypocet,
                 Konstrukci},
                {"MenuItemZobrazitSpecifikaciZarizeni", "Specifikaci zařízení", "Ctrl+F4",
                 &TStavOkna::Zarizeni, Specifikaci},
                {},
                {"MenuItemZobrazitKotyKomor",
                 "Kóty komor",
                 {},
                 &TStavOkna::Jednotka,
                 PrepniKoty(&TKonstrukcniPlocha::TKoty::Komory),
                 {},
                 {},
                 MaKoty(&TKonstrukcniPlocha::TKoty::Komory)},
                {"MenuItemZobrazitKotyZarizeni",
                 "Kóty zařízení",
                 {},
                 &TStavOkna::Jednotka,
                 PrepniKoty(&TKonstrukcniPlocha::TKoty::Zarizeni),
                 {},
                 {},
                 MaKoty(&TKonstrukcniPlocha::TKoty::Zarizeni)},
            }};
}
