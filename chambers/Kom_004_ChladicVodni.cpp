/*
 * Cools air with a water coil by adding data and stored form to the shared water exchanger.
 * InitData picks the catalogue, Load fills what older files lack, and SpoctiPracovniBod fixes the
 * coefficient before the base class calculates. Reading and writing go through the same two
 * templates, so both always use one field order.
 */
#include "_Kom_004_ChladicVodni.h"

#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "Krivky.h"

TKomoraChladicVodni::TKomoraChladicVodni() : Tqrv_WithValues(_deChladicVodni)
{
    MediumVstupniTeplota = 6;
    MediumVystupniTeplota = 12;
}

void TKomoraChladicVodni::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().ChladiceVodni.get();
}

// --- Stored form

static void Zaklad(auto &S, auto &O)
{
    // The one curve is passed twice below to keep both places in the stored order; no member of O
    // takes what is read into it.
    const auto Krivka = Create<TKrivka>(); // of capacity and pressure loss; nothing fills them
    S.Fields(O.PozadovanaVystupniTeplota, O.KrajniVystupniTeplota, O.Odvlhceni, O.KondenzaceVody);
    S.Fields(O.PozadovanyVykon, O.SkutecnyVykon, O.MaximalniVykon, O.ZadanPozadovanyVykon, O.VymenikVyhovuje);
    S.Fields(O.PocetRad, O.MediumTyp, O.MediumVstupniTeplota, O.MediumVystupniTeplota, O.MediumPrutokKg_S,
             O.MediumPrutok, O.MediumTlakovaZtrata);
    S.Fields(O.MediumPolohaPripojky, O.NastavovatOptimalniVymenik, Krivka, Krivka);
}

static void Bloky(auto &S, auto &O)
{
    // The order of fields inside a block is the file layout: moving one makes existing files read
    // wrongly.
    S.Block(501, [&] { Zaklad(S, O); });
    S.Block(518, [&] { S.Fields(O.KoeficientKOCHV); });
    S.Block(526, [&] { S.Fields(O.MediumPripojkaPrumer); });
    S.Block(605, [&] { S.Fields(O.MediumZadanaVystupniTeplota); });
    S.Block(659, [&] {
        S.Fields(O.MediumID, O.MediumNazev, O.MediumKoncentrace, O.MediumKoncentraceMin,
                 O.MediumKoncentraceMax, O.MediumIndexDLL);
    });
    S.Block(987, [&] { S.Fields(O.KodVymeniku); });
}

bool TKomoraChladicVodni::Load(TReader &R)
{
    if (!Tqrv_WithValues::Load(R) || !R.Record([&] { Bloky(R, *this); }, [&] { Zaklad(R, *this); }))
        return false;
    if (GlobalVerzeSouboru <= 525)
        MediumPripojkaPrumer = DataElementu->GetValueFloat(TypID, "MEDIUM_PRIPOJKA_PRUMER");
    if (GlobalVerzeSouboru <= 627)
        PocetRad = DataElementu->GetValueInteger(TypID, "POCET_RAD");
    if (GlobalVerzeSouboru <= 658)
        NastavMedium("WATER");
    // NastavParametry runs only after NactiVyrobce here, and both need the TypID already read by
    // the base class.
    if (GlobalVerzeSouboru <= 986) {
        NactiVyrobce();
        NastavParametry();
    }
    if (GlobalVerzeSouboru <= 994)
        NastavMediumIndexDLL();
    ZapamatujVypocet();
    return true;
}

bool TKomoraChladicVodni::Save(TWriter &W) const
{
    return Tqrv_WithValues::Save(W) && W.Record([&] { Bloky(W, *this); });
}

void TKomoraChladicVodni::SpoctiPracovniBod()
{
    // With VlastniVypocet set, or without a unit, the coefficient keeps its stored value.
    if (const TJednotka *Jednotka = DejJednotku(); Jednotka && !VlastniVypocet)
        KoeficientKOCHV = Jednotka->KoeficientKOCHV;
    Tqrv_WithValues::SpoctiPracovniBod();
}

// --- The dialog

bool TKomoraChladicVodni::VolejPopisKomory()
{
    return PopisKomory<TFKomoraChladicVodni>(*this);
}
