/*
 * Works out the geometry of a unit from its chambers. Three boxes are gathered in one pass over
 * the chamber list, widened by the roof and the frame where these are fitted, and copied into the
 * unit's coordinate fields, from which lengths, widths and heights follow. Panel thickness, inner
 * cross-section and damping come instead from a table, looked up by the unit's size.
 */
#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "Rady.h"

// --- From the table of sizes

void TJednotka::NactiRozmeryPanelu()
{
    const auto &Rozmery = *Kontext().Rozmery;
    const QString Velikost = VelikostID();
    // The suffix goes into the keys for width and height alone; thickness and damping have the
    // same keys in every series.
    const QString Pripona = Rada == _radaDAVLA ? "_IZO" : "";
    TloustkaPaneluSirka = Rozmery.GetValueFloat("TLOUSTKA_PANELU_H", Velikost);
    TloustkaPaneluVyska = Rozmery.GetValueFloat("TLOUSTKA_PANELU_V", Velikost);
    // A panel comes off on both sides: 1000 with panels of 50 leaves 900.
    VnitrniPrurezovaSirka = Rozmery.GetValueFloat("SIRKA" + Pripona, Velikost) - 2 * TloustkaPaneluSirka;
    VnitrniPrurezovaVyska = Rozmery.GetValueFloat("VYSKA" + Pripona, Velikost) - 2 * TloustkaPaneluVyska;
    for (int I = 0; I < PocetPasem; ++I)
        UtlumPanelu[I] = Rozmery.GetValueFloat("UTLUM_PANELU_" + NazvyPasemID[I], Velikost);
}

// --- From the chambers

namespace {

struct TRozmeryJednotky {
    TKvadr Cely;     // with end elements, roof and frame
    TKvadr Telo;     // without them
    TKvadr Graficky; // with all that is drawn
};

} // namespace

static TRozmeryJednotky DejRozmeryKomor(const TSeznamKomor &ASeznam)
{
    TMeze Cele, Telo, Graficke;
    for (const TKomora *Komora : ASeznam.Items<TKomora>()) {
        Komora->MezeRozmeru(Cele, /*AVnitrek=*/false);
        Komora->MezeRozmeru(Telo, /*AVnitrek=*/true);
        Komora->MezeGrafickychRozmeru(Graficke);
    }
    // An empty list ends here, before boxes that were not set are dereferenced.
    if (!Cele.Kvadr)
        return {};
    if (!Telo.Kvadr) { // end elements alone: a body without length
        // X runs from 0 to 0, so Delka becomes 0 while Sirka and Vyska follow the first chamber.
        const TKvadr Prvni = ASeznam.GetObjectAt<TKomora>(0)->DejKvadr();
        Telo.Pridej({0, Prvni.Y1, Prvni.Z1, 0, Prvni.Y2, Prvni.Z2});
    }
    return {*Cele.Kvadr, *Telo.Kvadr, *Graficke.Kvadr};
}

static void PridejStrisku(TRozmeryJednotky &ORozmery, const TStriska &AStriska)
{
    ORozmery.Cely.Z2 += AStriska.Vyska;
    // Starts from the box found so far, so the roof's parts can enlarge it but not shrink it.
    TMeze Graficke = {ORozmery.Graficky};
    for (const TStriskaCast *Cast : AStriska.SamostatneCasti.Items<TStriskaCast>())
        Graficke.Pridej(*Cast);
    ORozmery.Graficky = *Graficke.Kvadr;
}

static void PridejRam(TRozmeryJednotky &ORozmery, const TRam &ARam)
{
    ORozmery.Cely.Z1 -= ARam.Vyska;
    ORozmery.Graficky.Z1 -= ARam.Vyska;
}

void TJednotka::SpoctiRozmery()
{
    NactiRozmeryPanelu();
    TRozmeryJednotky Rozmery = DejRozmeryKomor(SeznamKomor);
    if (SeznamKomor.Count() > 0 && Striska->JeOsazena())
        PridejStrisku(Rozmery, *Striska);
    if (SeznamKomor.Count() > 0 && Ram->JeOsazen())
        PridejRam(Rozmery, *Ram);

    const auto &[Cely, Telo, Graficky] = Rozmery;
    std::tie(X1, Y1, Z1, X2, Y2, Z2) = std::tie(Cely.X1, Cely.Y1, Cely.Z1, Cely.X2, Cely.Y2, Cely.Z2);
    std::tie(XV1, YV1, ZV1, XV2, YV2, ZV2) = std::tie(Telo.X1, Telo.Y1, Telo.Z1, Telo.X2, Telo.Y2, Telo.Z2);
    std::tie(GrafickyOkrajX1, GrafickyOkrajY1, GrafickyOkrajZ1) =
        std::tie(Graficky.X1, Graficky.Y1, Graficky.Z1);
    std::tie(GrafickyOkrajX2, GrafickyOkrajY2, GrafickyOkrajZ2) =
        std::tie(Graficky.X2, Graficky.Y2, Graficky.Z2);
    // The short names measure the body, those with Cela the whole: a body of 2000 with end
    // elements of 150 at both ends gives Delka 2000 and CelaDelka 2300.
    Delka = XV2 - XV1;
    Sirka = YV2 - YV1;
    Vyska = ZV2 - ZV1;
    CelaDelka = X2 - X1;
    CelaSirka = Y2 - Y1;
    CelaVyska = Z2 - Z1;
}
