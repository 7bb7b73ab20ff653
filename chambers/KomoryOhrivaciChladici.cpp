/*
 * Keeps a heater or cooler chamber consistent: its inlet air, the required outlet or capacity, and
 * the type of its coil. The setters store what was entered, note whether the temperature or the
 * capacity leads, and end in Prepocitej, which calculates first and then, while
 * NastavovatOptimalniVymenik is set, lets the derived class choose another type. A type picked by
 * hand clears that flag, and losing the type sets it again. The direct heaters work their outlet
 * out from power and air flow alone.
 */
#include "KomoryOhrivaciChladici.h"

#include "Jednotky.h"
#include "Kontext.h"
#include "qrv_MathUtils.h"

bool JeDost(double AHodnota, double APozadovana)
{
    // Both sides are rounded before they are compared, so 9.96 meets 10.04, as both become 10.0. A
    // plain comparison would call such a coil too weak although the user sees equal numbers.
    return RoundToMultiple(AHodnota, {.Step = 0.1}) >= RoundToMultiple(APozadovana, {.Step = 0.1});
}

const TMezeVodnihoVymeniku &TKomoraOhrivacChladic::DejMeze() const
{
    return Ohriva() ? Kontext().Parametry.VO : Kontext().Parametry.VCH;
}

// --- Life

void TKomoraOhrivacChladic::InitData()
{
    Tqrv_WithValues::InitData();
    const TParametry &P = Kontext().Parametry;
    TPracovniBod &Provoz = DejProvoz();
    // Fills only the season in which the chamber works: winter for a heater, summer for a cooler.
    Provoz.VstupniTeplota =
        Ohriva() ? P.Teplota_Zimni_Privod_Vstup_Default : P.Teplota_Letni_Privod_Vstup_Default;
    Provoz.VstupniVlhkost =
        Ohriva() ? P.Vlhkost_Zimni_Privod_Vstup_Default : P.Vlhkost_Letni_Privod_Vstup_Default;
}

TVysledekUpravy TKomoraOhrivacChladic::NastavPredPridanim(TKomora *ASousedniKomora,
                                                          TMistoPripojeni AMistoSouseda,
                                                          bool ASpocitatPracovniBod)
{
    const TVysledekUpravy Vysledek =
        Tqrv_WithValues::NastavPredPridanim(ASousedniKomora, AMistoSouseda, ASpocitatPracovniBod);
    NastavPriznakVstupu();
    // Choosing needs calculated capacities, so it is left out when the caller wants no
    // calculation.
    if (NastavovatOptimalniVymenik && ASpocitatPracovniBod)
        NastavOptimalniVymenik();
    return Vysledek;
}

TVysledekUpravy TKomoraOhrivacChladic::NastavPredEditaci()
{
    const TVysledekUpravy Vysledek = Tqrv_WithValues::NastavPredEditaci();
    NastavPriznakVstupu();
    return Vysledek;
}

void TKomoraOhrivacChladic::NastavPriznakVstupu()
{
    NastavPriznakZapisovatVstupniHodnoty(Ohriva() ? JeOhrivac : JeChladic);
    // Recirculated air may have been added too.
    if (const TPracovniBod *Vstup = DejVstupJednotky())
        PriznakZapisovatVstupniHodnoty = DejProvoz().MaStejnyVstup(*Vstup);
}

// --- Reactions

void TKomoraOhrivacChladic::NastavPoZmenePrutoku()
{
    Tqrv_WithValues::NastavPoZmenePrutoku();
    if (NastavovatOptimalniVymenik)
        NastavOptimalniVymenik();
}

void TKomoraOhrivacChladic::NastavPoZmeneVelikosti()
{
    using P = TPozadovaneParametryElementu;
    const P Parametry = DejPozadovaneParametry(); // a lost type takes them along
    Tqrv_WithValues::NastavPoZmeneVelikosti();
    if (TypID.isEmpty()) { // the size has no such coil
        NastavovatOptimalniVymenik = true;
        const TUstupek Rady = {&P::PozadovanyPocetRad, &P::PozadovanyPocetOkruhu};
        // Rows and circuits are given up together as one concession, while the maker is still
        // kept. The second try gives up the maker too.
        UrciTypSUstupky(Parametry, {Rady}, /*AZachovatVelikost=*/false);
        if (TypID.isEmpty()) // nor any of that maker
            UrciTypSUstupky(Parametry, {{&P::PozadovanyVyrobce}, Rady}, /*AZachovatVelikost=*/false);
    }
    Prepocitej();
}

void TKomoraOhrivacChladic::PrizpusobVstupu()
{
    if (NastavovatOptimalniVymenik)
        NastavOptimalniVymenik();
}

// --- Choice of the type

QStringList TKomoraOhrivacChladic::DejNabidkuVymeniku() const
{
    TPozadovaneParametryElementu Parametry;
    NastavPozadovaneParametry(Parametry);
    Parametry.PouzeReprezentantyTypu = true;
    // Rows and capacity are cleared so that the values of the present coil do not narrow the
    // offer.
    Parametry.PozadovanyPocetRad = 0;
    Parametry.PozadovanyVykon = 0;
    return DejSeznamTypu(Parametry);
}

// The first candidate that meets the requirement wins, so "smallest" rests on the order of the
// list. When none does, capacities of 3, 7 and 5 kW lead to the one with 7. When all are 0,
// Nejsilnejsi stays empty and VymenTyp changes nothing.
void TKomoraOhrivacChladic::VyberVymenik(
    const std::function<std::optional<TNabidka>(const QString &AID)> &AOcen)
{
    QString Nejsilnejsi;
    double NejvyssiVykon = 0;
    for (const QString &ID : DejNabidkuVymeniku()) {
        const std::optional<TNabidka> Nabidka = AOcen(ID);
        if (!Nabidka)
            return;
        if (Nabidka->Vykon > 0 && Nabidka->Vyhovuje)
            return VymenTyp(ID);
        if (Nabidka->Vykon > NejvyssiVykon) {
            NejvyssiVykon = Nabidka->Vykon;
            Nejsilnejsi = ID;
        }
    }
    VymenTyp(Nejsilnejsi);
}

void TKomoraOhrivacChladic::VymenTyp(const QString &AID)
{
    if (AID.isEmpty() || AID == TypID)
        return;
    NastavTyp(AID);
    SpoctiPracovniBod();
}

// A weaker one would not do. Where the maker has none left that is as strong, another one's comes nearest.
QString TKomoraOhrivacChladic::DejStejneSilnyTyp() const
{
    TPozadovaneParametryElementu Parametry = DejPozadovaneParametry();
    Parametry.PozadovanyPocetRad = 0;
    Parametry.PozadovanyVykon = 0;
    for (const int Vyrobce : {VyrobceElementuID, 0}) {
        Parametry.PozadovanyVyrobce = Vyrobce;
        for (const QString &ID : DejSeznamTypu(Parametry))
            if (!JeSlabsi(ID))
                return ID;
    }
    return {};
}

// What the user has chosen stays his choice, unless it is no longer enough.
void TKomoraOhrivacChladic::NahradTyp()
{
    const QString Novy = DejStejneSilnyTyp();
    if (Novy.isEmpty()) {
        NechVybratTyp();
        return Tqrv_WithValues::NahradTyp();
    }
    // Read before the type changes, since the calculation may overwrite it. Automatic choice
    // returns only when the old type was enough and the new one, really calculated, is not. A type
    // that was already too weak remains the user's choice.
    const bool Stacil = VymenikVyhovuje;
    NastavTyp(Novy);
    if (NastavovatOptimalniVymenik)
        return;
    SpoctiPracovniBod();
    if (Stacil && JeSpocteno && !VymenikVyhovuje)
        NechVybratTyp();
}

// --- Capacity

double TKomoraOhrivacChladic::DejPozadovanouVystupniTeplotu() const
{
    // With a given capacity the temperature is a result and is not adjusted. Otherwise, at an
    // inlet of 20 °C, a heater asked for 15 gets 21, and a cooler asked for 25 gets 19.
    if (ZadanPozadovanyVykon)
        return PozadovanaVystupniTeplota;
    const double Vstup = DejProvoz().VstupniTeplota;
    return Ohriva() ? std::max(PozadovanaVystupniTeplota, Vstup + 1)
                    : std::min(PozadovanaVystupniTeplota, Vstup - 1);
}

void TKomoraOhrivacChladic::NastavSkutecnyVykon()
{
    TPracovniBod &Provoz = DejProvoz();
    // The limit lies above the inlet for a heater and below it for a cooler, and clamp needs its
    // bounds in order. With an inlet of -12, a limit of 18 and a wish of 22, the outlet is 18.
    const auto [Od, Do] = std::minmax(Provoz.VstupniTeplota, KrajniVystupniTeplota);
    Provoz.VystupniTeplota = std::clamp(DejPozadovanouVystupniTeplotu(), Od, Do);
    // When the limit equals the inlet, the air can't be changed, and the capacity is 0 whatever
    // the coil could give.
    SkutecnyVykon = std::clamp(PozadovanyVykon, 0.0, Od < Do ? MaximalniVykon : 0);
}

// No size has the types of another one. Where a type is lost so, the program chooses again.
void TKomoraPrimyOhrivac::UrciTyp(bool AZachovatVelikost, bool ASpocitatPracovniBod,
                                  const TPozadovaneParametryElementu *APozadovaneParametry)
{
    const QString PuvodniTypID = TypID;
    TKomoraOhrivacChladic::UrciTyp(AZachovatVelikost, ASpocitatPracovniBod, APozadovaneParametry);
    if (!AZachovatVelikost && TypID != PuvodniTypID)
        NastavovatOptimalniVymenik = true;
}

double TKomoraPrimyOhrivac::DejVykonNaStupen() const
{
    // A flow of 3600 m³/h takes 1.2 kW for each degree. A negative flow counts as none.
    return 1.2 * std::max(ZimniProvoz->PrutokVzduchu, 0.0) / 3600;
}

double TKomoraPrimyOhrivac::DejPotrebnyVykon() const
{
    return ZadanPozadovanyVykon
               ? PozadovanyVykon
               : DejVykonNaStupen() * (DejPozadovanouVystupniTeplotu() - ZimniProvoz->VstupniTeplota);
}

void TKomoraPrimyOhrivac::SpoctiOhrev()
{
    const double NaStupen = DejVykonNaStupen();
    const double Vstup = ZimniProvoz->VstupniTeplota;
    // The order matters: the temperature follows from this capacity, NastavSkutecnyVykon reads the
    // limit, and the humidity needs the final outlet. At 3600 m³/h, 12 kW given by the user warm
    // air of 5 °C to 15 °C. Without flow the limit is the inlet, so the actual capacity becomes 0.
    PozadovanyVykon = DejPotrebnyVykon();
    if (ZadanPozadovanyVykon)
        PozadovanaVystupniTeplota = NaStupen > 0 ? Vstup + PozadovanyVykon / NaStupen : 0;
    KrajniVystupniTeplota = NaStupen > 0 ? Vstup + MaximalniVykon / NaStupen : Vstup;
    NastavSkutecnyVykon();
    ZimniProvoz->VystupniVlhkost =
        RelativniVlhkostPoOhrevu(ZimniProvoz->DejVstup(), ZimniProvoz->VystupniTeplota).Hodnota;
    VymenikVyhovuje = JeDost(MaximalniVykon, PozadovanyVykon);
}

// --- The dialog

// Null when its air is changed before it comes here.
TPracovniBod *TKomoraOhrivacChladic::DejVstupJednotky() const
{
    const TJednotka *Jednotka = PriznakZapisovatVstupniHodnoty ? DejJednotku() : nullptr;
    return Jednotka ? Jednotka->DejPracovniBod(Privod, /*ALetni=*/!Ohriva()) : nullptr;
}

void TKomoraOhrivacChladic::NastavVstupniTeplotu(double ATeplota)
{
    const TMezeVodnihoVymeniku &Meze = DejMeze();
    DejProvoz().VstupniTeplota = std::clamp(ATeplota, Meze.Teplota_Vstup_Min, Meze.Teplota_Vstup_Max);
    // Without this the two inlets would differ, and NastavPriznakVstupu would clear the flag the
    // next time.
    if (TPracovniBod *Vstup = DejVstupJednotky())
        Vstup->VstupniTeplota = DejProvoz().VstupniTeplota;
    Prepocitej();
}

void TKomoraOhrivacChladic::NastavVstupniVlhkost(double AVlhkost)
{
    DejProvoz().VstupniVlhkost = std::clamp(AVlhkost, 0.0, 100.0);
    if (TPracovniBod *Vstup = DejVstupJednotky())
        Vstup->VstupniVlhkost = DejProvoz().VstupniVlhkost;
    Prepocitej();
}

void TKomoraOhrivacChladic::NastavVystupniTeplotu(double ATeplota)
{
    const TMezeVodnihoVymeniku &Meze = DejMeze();
    const double Vystup = std::clamp(ATeplota, Meze.Teplota_Vystup_Min, Meze.Teplota_Vystup_Max);
    TPracovniBod &Provoz = DejProvoz();
    PozadovanaVystupniTeplota = Vystup;
    ZadanPozadovanyVykon = false;
    // The inlet gives way to the outlet: a heater with an inlet of 20 °C that is to deliver 15
    // gets an inlet of 14, which leaves the degree that DejPozadovanouVystupniTeplotu asks for.
    if (PriznakZapisovatVstupniHodnoty) // otherwise it is that of the chamber before
        Provoz.VstupniTeplota = Ohriva() ? std::min(Provoz.VstupniTeplota, Vystup - 1)
                                         : std::max(Provoz.VstupniTeplota, Vystup + 1);
    if (VlastniVypocet)
        Provoz.VystupniTeplota = Vystup;
    Prepocitej();
}

void TKomoraOhrivacChladic::NastavVykon(double AVykon)
{
    PozadovanyVykon = AVykon;
    ZadanPozadovanyVykon = true;
    if (VlastniVypocet)
        SkutecnyVykon = AVykon;
    Prepocitej();
}

void TKomoraOhrivacChladic::ZvolTyp(const QString &AID)
{
    if (AID.isEmpty() || AID == TypID)
        return;
    // Cleared first, or the next recalculation could replace what the user has just picked.
    NastavovatOptimalniVymenik = false;
    NastavTyp(AID);
    if (Ohriva() && !LzeZkompaktnit())
        ZrusZkompaktneni();
    SpoctiPracovniBod();
}

void TKomoraOhrivacChladic::NastavVzdyOptimalni(bool AVzdy)
{
    NastavovatOptimalniVymenik = AVzdy;
    if (AVzdy)
        NastavOptimalniVymenik();
}

void TKomoraOhrivacChladic::Prepocitej()
{
    // Needed even when a choice follows: that choice may keep the present type, and VymenTyp then
    // calculates nothing.
    SpoctiPracovniBod();
    if (NastavovatOptimalniVymenik)
        NastavOptimalniVymenik();
}
