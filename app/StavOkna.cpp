/*
 * Takes a snapshot of what the main window shows and has selected, so that commands can be judged
 * by one set of flags. DejStavOkna goes from the installation to the project, then to its active
 * device and its lists, and returns at the first of these that is missing. Fields not reached by
 * then keep their defaults, False or 0.
 */
#include "StavOkna.h"

#include "Akce.h"
#include "FrameAkce.h"
#include "FrameKonstrukce.h"
#include "FrameSpecifikace.h"
#include "Hlavni.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "qrv_Types.h"
#include "qrv_vcl_Check.h"
#include "UpravaPolozky.h"

// No row, as in an empty list, gives both flags False.
static TRadekRozpisu DejRadek(const TCenaPolozka *APolozka)
{
    return APolozka ? TRadekRozpisu{APolozka->PolozkuPridalUzivatel, APolozka->CenuZadalUzivatelPrimo}
                    : TRadekRozpisu{};
}

static void ZapisRozpisAkce(TStavOkna &S, Tqrv_DataDirect &AData)
{
    S.RadekAkce = DejRadek(AData.GetActiveObject<TCenaPolozka>());
    if (AData.GetList())
        for (const TCenaPolozka *Polozka : AData.GetList()->Items<TCenaPolozka>())
            S.AkceMaRucniCenu |= Polozka->CenuZadalUzivatelPrimo;
}

// Rows are counted from 1 here, so that 0 can mean none. With two lines of the price list and two
// added ones, PrvniPridana is 3: row 3 is the first, row 4 the last.
static void ZapisSpecifikaci(TStavOkna &S, const TListObjects &ARozpis, Tqrv_DataDirect &AData)
{
    int PrvniPridana = 0;
    for (int I = 1; I <= ARozpis.Count(); ++I) {
        const auto *Polozka = ARozpis.GetObjectAt<TCenaPolozka>(I - 1);
        if (!Polozka)
            continue;
        if (Polozka->PolozkuPridalUzivatel && !PrvniPridana)
            PrvniPridana = I;
        S.SpecifikaceMaRucniHodnoty |= MaRucniHodnotu(*Polozka);
    }
    const int Radek = AData.GetActiveRecord();
    S.RadekSpecifikace = DejRadek(ARozpis.GetObjectAt<TCenaPolozka>(Radek - 1));
    // Without the test of Radek, an empty list would give 0 == 0 here and below, and both flags
    // would be True.
    S.RadekSpecifikacePrvni = Radek && Radek == PrvniPridana;
    S.RadekSpecifikacePosledni = Radek && Radek == ARozpis.Count();
    S.SpecifikaceMaPridane = PrvniPridana;
}

TStavOkna DejStavOkna(TFHlavni &AHlavni, const QWidget *AStranka)
{
    const TKontext &K = Kontext();
    TStavOkna S;
    S.VerzeVyrobce = K.VerzeVyrobce;
    S.NazvyAutomaticky = K.NazevSouboruAutomaticky;
    S.ExportDatabaze = K.ImportRavexMode;
    S.Vyvojar = FrameworkUser;
    // Set before the early returns, so it holds without a project or device too.
    S.StrankaKonstrukce = AStranka == AHlavni.PageZarizeniKonstrukce;
    const TAkce *Akce = K.AktualniAkce;
    if (!Akce)
        return S;
    S.Akce = true;
    S.PocetZarizeni = Akce->DejPocetZarizeni();
    S.CisloNabidky = !Akce->ParametryAkce->CisloNabidky.isEmpty();

    const TZarizeni *Zarizeni = AHlavni.AktivniZarizeni;
    if (!Zarizeni)
        return S;
    // Counted from 1. A device alone in the offer is both first and last.
    const int Poradi = Akce->DejIndexZarizeniVNabidce(Zarizeni->ID);
    S.Zarizeni = true;
    S.LzeZpet = !Akce->DejPredchoziOperaci(Zarizeni, 1).isEmpty();
    S.PlnyVypocet = Zarizeni->RozsahVypoctu == 0;
    S.PrvniVNabidce = Poradi == 1;
    S.PosledniVNabidce = Poradi == Akce->CenovyRozpisSouhrnny.Count();
    S.StrankaAkce = AStranka == AHlavni.PageAkce;
    S.StrankaSpecifikace = AStranka == AHlavni.PageZarizeniSpecifikace;
    S.DetailniRozpis = S.StrankaAkce && AHlavni.PageAkce->CheckAkceZobrazitDetailniRozpis->isChecked();

    ZapisRozpisAkce(S, AHlavni.PageAkce->DataAkceZarizeni);
    ZapisSpecifikaci(S, Zarizeni->CenovyRozpis, AHlavni.PageZarizeniSpecifikace->DataZarizeniSpecifikace);

    if (const TJednotka *Jednotka = AHlavni.AktivniJednotka) {
        // A unit outside the full design counts as none, and so does its active chamber.
        S.Jednotka = S.PlnyVypocet;
        S.AktivniKomora = S.Jednotka && Jednotka->DejAktivniKomoru();
    }
    return S;
}
