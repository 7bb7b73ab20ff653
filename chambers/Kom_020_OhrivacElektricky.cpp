/*
 * Models an electric heater whose ratings come from the catalogue row of its TypID.
 * NastavParametry copies that row into the members, SpoctiPracovniBod turns the rated power into
 * the available power and then has the heating computed, and the selection methods compare
 * catalogue powers with the needed one. Load and Save share one description of the stored blocks.
 * DataElementu is set in InitData, so that has to run before the catalogue is read.
 */
#include "_Kom_020_OhrivacElektricky.h"

#include "Datafile.h"
#include "Kontext.h"
#include "Krivky.h"

void TKomoraOhrivacElektricky::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().OhrivaceElektricke.get();
}

// --- Stored form

static void Bloky(auto &S, auto &O)
{
    // Reader and writer both pass through here, so the order of blocks and fields is the file
    // layout: moving one would make stored files load into the wrong members.
    S.Block(523, [&] {
        const auto Krivka = Create<TKrivka>(); // of the capacity; nothing fills it
        S.Fields(O.PozadovanaVystupniTeplota, O.KrajniVystupniTeplota, O.SkutecnaVystupniTeplota,
                 O.PozadovanyVykon, O.SkutecnyVykon, O.MaximalniVykon, O.VymenikVyhovuje);
        S.Fields(O.JmenoviteNapeti, O.JmenovityProud, O.JmenovityPrikon, O.Napeti, O.Proud, O.Prikon);
        S.Fields(O.ZadanPozadovanyVykon, Krivka);
    });
    S.Block(525, [&] { S.Fields(O.NastavovatOptimalniVymenik, O.VcetneVestavenychVykonovychPrvku); });
    S.Block(527, [&] { S.Fields(O.PouzitPouzeStandardniTypy); });
    S.Block(577, [&] { S.Fields(O.PocetSekci); });
    S.Block(974, [&] { S.Fields(O.JisteniText); });
}

bool TKomoraOhrivacElektricky::Load(TReader &R)
{
    if (!Tqrv_WithValues::Load(R) || !R.Record([&] { Bloky(R, *this); }))
        return false;
    if (GlobalVerzeSouboru <= 565)
        JmenovityPrikon = DataElementu->GetValue(TypID, "PRIKON_N");
    if (GlobalVerzeSouboru <= 572)
        Typ = DataElementu->GetValue(TypID, "TYP");
    // The member starts at 0 and block 577 would fill it; a file of version 576 or older gets one
    // section instead.
    if (GlobalVerzeSouboru <= 576)
        PocetSekci = 1;
    if (JisteniText.isEmpty())
        JisteniText = DataElementu->GetValue(TypID, "JISTENI");
    return true;
}

bool TKomoraOhrivacElektricky::Save(TWriter &W) const
{
    return Tqrv_WithValues::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Type

void TKomoraOhrivacElektricky::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    Tqrv_WithValues::NastavPozadovaneParametry(AParametry);
    AParametry.PozadovanyVykon = MaximalniVykon;
    AParametry.PozadovaneVestaveneVykonovePrvky_EO = VcetneVestavenychVykonovychPrvku;
    AParametry.PozadovanyPouzeStandardniTypy = PouzitPouzeStandardniTypy;
}

void TKomoraOhrivacElektricky::NastavParametry()
{
    Tqrv_WithValues::NastavParametry();
    JmenoviteNapeti = DataElementu->GetValue(TypID, "NAP");
    JmenovityProud = DataElementu->GetValue(TypID, "PROUD");
    JmenovityPrikon = DataElementu->GetValue(TypID, "PRIKON_N");
    JisteniText = DataElementu->GetValue(TypID, "JISTENI");
    Napeti = DataElementu->GetValueInteger(TypID, "NAP_N");
    Proud = DataElementu->GetValueFloat(TypID, "PROUD_N");
    Prikon = DataElementu->GetValueFloat(TypID, "PRIKON_N");
    if (!TypID.isEmpty()) // a lost type does not change what the user wants
        VcetneVestavenychVykonovychPrvku = DataElementu->GetValueBool(TypID, "VYKON_PRVKY");
}

bool TKomoraOhrivacElektricky::JeSlabsi(const QString &ATypID) const
{
    return DataElementu->GetValueFloat(ATypID, "PRIKON_N") < Prikon;
}

void TKomoraOhrivacElektricky::NastavOptimalniVymenik()
{
    if (ZimniProvoz->PrutokVzduchu <= 0)
        return;
    // An offered type is judged by its rated power against the need, which is worked out once,
    // when the lambda is made.
    VyberVymenik([this, Potrebny = DejPotrebnyVykon()](const QString &AID) {
        const double Vykon = DataElementu->GetValueFloat(AID, "PRIKON_N");
        return TNabidka{Vykon, JeDost(Vykon, Potrebny)};
    });
}

// --- Calculation

void TKomoraOhrivacElektricky::SpoctiPracovniBod()
{
    Tqrv_WithValues::SpoctiPracovniBod();
    // Without winter air flow the heater can give nothing, whatever its rating.
    // NastavPozadovaneParametry passes this value on as the wanted power, so it becomes 0 there
    // too.
    MaximalniVykon = ZimniProvoz->PrutokVzduchu > 0 ? Prikon : 0;
    SpoctiOhrev();
}

// The catalogue writes a number with a point, and may say more than a number.
QString TKomoraOhrivacElektricky::DejTextPrikonu() const
{
    return IsValidNumber(JmenovityPrikon) ? RealToText(TextToReal(JmenovityPrikon), -3) : JmenovityPrikon;
}

// --- The dialog

bool TKomoraOhrivacElektricky::VolejPopisKomory()
{
    return PopisKomory<TFKomoraOhrivacElektricky>(*this);
}

void TKomoraOhrivacElektricky::NastavVykonovePrvky(bool AVcetne)
{
    VcetneVestavenychVykonovychPrvku = AVcetne;
    UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
    SpoctiPracovniBod();
}

void TKomoraOhrivacElektricky::NastavPouzeStandardniTypy(bool APouze)
{
    PouzitPouzeStandardniTypy = APouze;
    // Switching the restriction on can rule out the present type, so it forces a new choice;
    // switching it off does so only when the optimal type is kept automatically.
    if (NastavovatOptimalniVymenik || APouze)
        NastavOptimalniVymenik();
}
