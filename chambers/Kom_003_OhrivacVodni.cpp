/*
 * Models a water heater chamber: its stored form, the side of its water connection, its pressure
 * loss and its required output. It builds on TKomoraVodnihoVymeniku, and most overrides call the
 * base first and then adjust its result. Where the loss was calculated and not taken from the
 * catalogue, SpoctiPracovniBod turns it into coefficients that serve other flows too. Load also
 * brings older files up to date, so the order of its steps matters.
 */
#include "_Kom_003_OhrivacVodni.h"

#include "Datafile.h"
#include "Kontext.h"
#include "Krivky.h"
#include "Rady.h"

TKomoraOhrivacVodni::TKomoraOhrivacVodni() : TKomoraVodnihoVymeniku(_deOhrivacVodni)
{
    // Starting values only; Load replaces both from the file.
    MediumVstupniTeplota = 80;
    MediumVystupniTeplota = 60;
}

void TKomoraOhrivacVodni::InitData()
{
    TKomoraVodnihoVymeniku::InitData();
    // The table stays owned by the context. Load reads through this pointer without a test, so
    // InitData has to run before it.
    DataElementu = Kontext().OhrivaceVodni.get();
}

// --- Stored form

static void Zaklad(auto &S, auto &O)
{
    // Nepouzity and the two curves only hold places in the stored sequence. Dropping one would
    // shift all fields after it when existing files are read.
    int Nepouzity = 0;
    const auto Krivka = Create<TKrivka>(); // of capacity and pressure loss; nothing fills them
    S.Fields(O.PozadovanaVystupniTeplota, O.KrajniVystupniTeplota, O.PozadovanyVykon, O.SkutecnyVykon,
             O.MaximalniVykon);
    S.Fields(O.ZadanPozadovanyVykon, O.VymenikVyhovuje, O.PocetRad, Nepouzity);
    S.Fields(O.MediumVstupniTeplota, O.MediumVystupniTeplota, O.MediumPrutokKg_S, O.MediumPrutok,
             O.MediumTlakovaZtrata);
    S.Fields(O.MediumPolohaPripojky, O.NastavovatOptimalniVymenik, Krivka, Krivka);
}

static void Bloky(auto &S, auto &O)
{
    // Reading and writing share this list, so a field added here goes both ways.
    S.Block(501, [&] { Zaklad(S, O); });
    S.Block(526, [&] { S.Fields(O.MediumPripojkaPrumer); });
    S.Block(605, [&] { S.Fields(O.MediumZadanaVystupniTeplota); });
    S.Block(657, [&] {
        S.Fields(O.MediumID, O.MediumNazev, O.MediumKoncentrace, O.MediumKoncentraceMin,
                 O.MediumKoncentraceMax, O.MediumIndexDLL);
    });
}

bool TKomoraOhrivacVodni::Load(TReader &R)
{
    // Reading has a second way, the bare basic fields without blocks; Save writes blocks only.
    if (!TKomoraVodnihoVymeniku::Load(R) || !R.Record([&] { Bloky(R, *this); }, [&] { Zaklad(R, *this); }))
        return false;
    KodVymeniku = DataElementu->GetValue(TypID, "KOD_VYMENIKU");
    // Files up to 525 take the diameter from the catalogue, while block 526 carries it in later
    // ones.
    if (GlobalVerzeSouboru <= 525)
        MediumPripojkaPrumer = DataElementu->GetValueFloat(TypID, "MEDIUM_PRIPOJKA_PRUMER");
    // A file of version 980 whose type is in the catalogue gets its maker from there and is
    // recalculated at the end. If the type is missing, it gets the fixed maker; at version 987 it
    // would keep the one loaded.
    const bool Prepocitat = GlobalVerzeSouboru <= 988 && MaTypVKatalogu();
    if (Prepocitat)
        NactiVyrobce();
    else if (GlobalVerzeSouboru <= 986)
        VyrobceElementuID = vvTechniklima;
    if (GlobalVerzeSouboru <= 657 && MediumID.isEmpty())
        NastavMedium("WATER");
    if (GlobalVerzeSouboru <= 994)
        NastavMediumIndexDLL();
    // The loaded results are remembered before SpoctiPracovniBod can replace them.
    ZapamatujVypocet();
    if (Prepocitat)
        SpoctiPracovniBod();
    return true;
}

bool TKomoraOhrivacVodni::Save(TWriter &W) const
{
    return TKomoraVodnihoVymeniku::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Openings and medium

void TKomoraOhrivacVodni::NastavPokracovani()
{
    TKomoraVodnihoVymeniku::NastavPokracovani();
    NastavPolohuPripojkyMedia();
}

void TKomoraOhrivacVodni::NastavParametry()
{
    TKomoraVodnihoVymeniku::NastavParametry();
    NastavPolohuPripojkyMedia();
}

// It lies beside the way of the air, at the side where it has been.
void TKomoraOhrivacVodni::NastavPolohuPripojkyMedia()
{
    // Sorts the six sides into two groups, and each branch below answers with a side of the same
    // group, so repeated calls or turns never swap it. From _stD, air through _stOS gives _stL,
    // and a later change to _stH gives _stKS.
    const bool Vpredu =
        MediumPolohaPripojky == _stL || MediumPolohaPripojky == _stD || MediumPolohaPripojky == _stKS;
    switch (PolohaVstupuVzduchu) {
    case _stOS:
    case _stKS:
        MediumPolohaPripojky = Vpredu ? _stL : _stP;
        break;
    case _stH:
    case _stD:
        MediumPolohaPripojky = Vpredu ? _stKS : _stOS;
        break;
    case _stP:
    case _stL:
        if (JednotkaOtocena_X90())
            MediumPolohaPripojky = Vpredu ? _stD : _stH;
        else
            MediumPolohaPripojky = Vpredu ? _stKS : _stOS;
        break;
    default:
        break;
    }
}

// --- Calculation

void TKomoraOhrivacVodni::SpoctiPracovniBod()
{
    TKomoraVodnihoVymeniku::SpoctiPracovniBod();
    // With its own calculation or a catalogue loss, the base result stands.
    if (VlastniVypocet || !JeZtrataSpoctena())
        return;
    // The fan is chosen by the loss at the required flow, so the calculated one must hold for every flow.
    for (TPracovniBod *Provoz : {ZimniProvoz.get(), LetniProvoz.get()}) {
        // B is cleared before the coefficients are derived back from the calculated loss; the loss
        // is then computed again from them.
        Provoz->KoeficientTlakuB = 0;
        Provoz->SpoctiKoeficientyTlakuZpetne();
    }
    SpoctiTlakovouZtratu();
}

// Otherwise it is that of the catalogue.
bool TKomoraOhrivacVodni::JeZtrataSpoctena() const
{
    // A maximum output above zero serves as the sign that a calculation has succeeded.
    return VyrobceElementuID == vvLeelCoils && MaximalniVykon > 0;
}

void TKomoraOhrivacVodni::SpoctiTlakovouZtratu()
{
    if (!JeZtrataSpoctena())
        return TKomoraVodnihoVymeniku::SpoctiTlakovouZtratu();
    ZimniProvoz->SpoctiTlakovouZtratu();
    LetniProvoz->SpoctiTlakovouZtratu();
}

bool TKomoraOhrivacVodni::DopoctiPozadavek(const TVykonVymeniku &APlny)
{
    TKomoraVodnihoVymeniku::DopoctiPozadavek(APlny);
    // Techniklima knows it better than by proportion. Without a requirement it would calculate full load.
    if (VyrobceElementuID != vvTechniklima || PozadovanyVykon <= 0)
        return true;
    // Asks by the quantity the user gave and fills in the other: a given power yields the outlet
    // temperature, a given temperature the power. Without a positive power in the answer, the
    // proportional values from the base stay.
    const TVykonVymeniku V = ZadanPozadovanyVykon
                                 ? SpoctiProVykon(DejUlohu(), PozadovanyVykon)
                                 : SpoctiProTeplotu(DejUlohu(), DejPozadovanouVystupniTeplotu());
    if (V.Vykon > 0 && ZadanPozadovanyVykon)
        PozadovanaVystupniTeplota = V.Vystup.Teplota;
    else if (V.Vykon > 0)
        PozadovanyVykon = V.Vykon;
    // Only a refusal makes the result incomplete; the return value tells separately whether an
    // answer came.
    JeUplny = !V.JeOdmitnuti();
    return V.JeOdpoved();
}

// --- The dialog

bool TKomoraOhrivacVodni::VolejPopisKomory()
{
    return PopisKomory<TFKomoraOhrivacVodni>(*this);
}

void TKomoraOhrivacVodni::NastavZkompaktneniSeSousedem(bool AZkompaktnit)
{
    // All marks are cleared first and the loop stops at the first match, so at most one connection
    // is marked, and none if no neighbour fits.
    Zkompaktneni = {};
    if (!AZkompaktnit)
        return;
    const bool VzduchVen = DejRaduJednotky() == _radaDAVLA;
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (const TJednoPropojeni *Propojka = DejPropojku(Misto);
            Propojka && Propojka->VzduchVen == VzduchVen) {
            Zkompaktneni[Misto] = true;
            return;
        }
}
