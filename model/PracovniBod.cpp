/*
 * Stores working points and calculates their pressures. Each class lists its fields in templates
 * shared by Load and Save, so reading and writing follow one order; Load also hands Record a
 * second list, with the fields of the first block only. TPracovniBodJednotka stores the fields of
 * its base before its own. SpoctiTlakovouZtratu works from the coefficients, while DopoctiTlak
 * needs the fan pressure, the loss of the device and the required external pressure to be set
 * beforehand.
 */
#include "PracovniBod.h"

// The air, and the spectrum with its total behind it.
static void Vzduch(auto &S, auto &O)
{
    S.Fields(O.PrutokVzduchu, O.TlakovaZtrata, O.PrurezovaRychlost, O.VstupniTeplota, O.VystupniTeplota,
             O.VstupniVlhkost, O.VystupniVlhkost, O.KoeficientTlakuA, O.KoeficientTlakuB, O.AkustickyVykon,
             O.AkustickyVykonLwA);
}

static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] { Vzduch(S, O); });
    S.Block(514, [&] { S.Fields(O.PozadovanyPrutokVzduchu, O.TlakovaZtrataPriPozadovanemPrutoku); });
}

bool TPracovniBod::Load(TReader &R)
{
    return R.Record([&] { Bloky(R, *this); }, [&] { Vzduch(R, *this); });
}

bool TPracovniBod::Save(TWriter &W) const
{
    return W.Record([&] { Bloky(W, *this); });
}

void TPracovniBod::NastavVystup(const TStavVzduchu &AStav)
{
    VystupniTeplota = AStav.Teplota;
    VystupniVlhkost = AStav.RelativniVlhkost.Hodnota;
}

// Takes over only temperature and humidity; the flow and the output of this point stay.
void TPracovniBod::ZkopirujVstup(const TPracovniBod *ISource)
{
    if (!ISource)
        return;
    VstupniTeplota = ISource->VstupniTeplota;
    VstupniVlhkost = ISource->VstupniVlhkost;
}

bool TPracovniBod::MaStejnyVstup(const TPracovniBod &ABod) const
{
    // With this tolerance 20.00 and 20.04 count as equal, 20.00 and 20.06 do not. Equality does
    // not carry over a chain: 20.00 matches 20.04 and 20.04 matches 20.08, but the outer two
    // differ.
    const auto JeStejna = [](double A, double B) { return std::abs(A - B) < 0.05; };
    return JeStejna(VstupniTeplota, ABod.VstupniTeplota) && JeStejna(VstupniVlhkost, ABod.VstupniVlhkost);
}

void TPracovniBod::SpoctiTlakovouZtratu()
{
    // Rounded once, so that recalculated projects keep their losses to the last digit.
    const auto Ztrata = [&](long double Q) {
        // Dividing by 3600 turns m³/h into m³/s. With A 100, B 20 and Q 1800 the flow is 0.5 m³/s
        // and the loss 25 + 10 = 35 Pa.
        return double(KoeficientTlakuA * Q / 3600 * Q / 3600 + KoeficientTlakuB * Q / 3600);
    };
    TlakovaZtrata = Ztrata(PrutokVzduchu);
    TlakovaZtrataPriPozadovanemPrutoku = Ztrata(PozadovanyPrutokVzduchu);
}

void TPracovniBod::SpoctiKoeficientyTlakuZpetne()
{
    // A loss of 25 Pa at 1800 m³/h gives 100. A flow of zero or less gives 0 instead of a division
    // by zero. KoeficientTlakuB is left alone, so SpoctiTlakovouZtratu returns the same loss only
    // when it is 0.
    KoeficientTlakuA = PrutokVzduchu > 0 ? TlakovaZtrata / PrutokVzduchu * 3600 / PrutokVzduchu * 3600 : 0;
}

// --- TPracovniBodJednotka

static void Tlaky(auto &S, auto &O)
{
    S.Fields(O.PozadovanyPrutokVzduchu, O.PozadovanyExterniTlak);
    if (GlobalVerzeSouboru >= 512)
        S.Fields(O.SmesovanyPrutokVzduchu, O.CastecnyPrutokVzduchu);
    S.Fields(O.TlakVentilatoru, O.TlakovaRezerva, O.VystupniTlak, O.TlakovaZtrataZarizeni,
             O.CelkovaTlakovaZtrata);

    // Two spectra that are no longer used, and one that stands there twice
    THluk Nepouzity;
    double NepouzityCelkem = 0;
    // These locals hold the place of the fields in the order: loading reads past them, saving
    // writes their initial values.
    S.Fields(Nepouzity, NepouzityCelkem, Nepouzity, NepouzityCelkem);
    S.Fields(O.AkustickyTlakOkoli, O.AkustickyTlakOkoliLpA, O.AkustickyTlakOkoliVzdalenost);
    S.Fields(O.AkustickyTlakOkoli, O.AkustickyTlakOkoliLpA, O.PasmoHluku);
}

bool TPracovniBodJednotka::Load(TReader &R)
{
    const auto Pole = [&] { Tlaky(R, *this); };
    return TPracovniBod::Load(R) && R.Record([&] { R.Block(512, Pole); }, Pole, /*ARecordSince=*/512);
}

bool TPracovniBodJednotka::Save(TWriter &W) const
{
    if (!TPracovniBod::Save(W))
        return false;
    // For these versions the fields go out without a block, and Tlaky itself leaves out the mixed
    // and partial flows.
    if (GlobalVerzeSouboru < 512)
        return W.Guarded([&] { Tlaky(W, *this); });
    return W.Record([&] { W.Block(512, [&] { Tlaky(W, *this); }); });
}

void TPracovniBodJednotka::DopoctiTlak()
{
    // With a fan pressure of 400, a device loss of 300 and 150 required outside, the total is 450,
    // VystupniTlak 100 and TlakovaRezerva 0. The limit at zero hides the missing 50 Pa, so ask
    // TlakVyhovuje, which compares 100 with 150.
    CelkovaTlakovaZtrata = TlakovaZtrataZarizeni + PozadovanyExterniTlak;
    VystupniTlak = std::max(TlakVentilatoru - TlakovaZtrataZarizeni, 0.0);
    TlakovaRezerva = std::max(TlakVentilatoru - CelkovaTlakovaZtrata, 0.0);
}

// --- TPracovniBodVentilator

static void Hluky(auto &S, auto &O)
{
    S.Fields(O.AkustickyVykonVytlak, O.AkustickyVykonVytlakLwA, O.AkustickyVykonSani, O.AkustickyVykonSaniLwA,
             O.AkustickyTlakOkoli, O.AkustickyTlakOkoliLpA);
}

// AkustickyVykonOkoliVKomore and its total are in none of the blocks, so loading does not restore
// them.
static void BlokyVentilatoru(auto &S, auto &O)
{
    S.Block(512, [&] { Hluky(S, O); });
    S.Block(579, [&] { S.Fields(O.SkutecnyPrikon, O.SkutecnyVykon, O.Ucinnost); });
    S.Block(983, [&] {
        S.Fields(O.AkustickyVykonVytlak_VentilatorZdroj, O.AkustickyVykonVytlak_VentilatorZdrojLwA,
                 O.AkustickyVykonSani_VentilatorZdroj, O.AkustickyVykonSani_VentilatorZdrojLwA,
                 O.AkustickyVykonOkoli_VentilatorZdroj, O.AkustickyVykonOkoli_VentilatorZdrojLwA,
                 O.AkustickyVykonVytlak_Korekce, O.AkustickyVykonSani_Korekce, O.AkustickyVykonOkoli_Korekce,
                 O.AkustickyVykonOkoliVne, O.AkustickyVykonOkoliVneLwA);
    });
}

bool TPracovniBodVentilator::Load(TReader &R)
{
    return R.Record([&] { BlokyVentilatoru(R, *this); }, [&] { Hluky(R, *this); }, /*ARecordSince=*/512);
}

bool TPracovniBodVentilator::Save(TWriter &W) const
{
    return W.Record([&] { BlokyVentilatoru(W, *this); });
}

// --- TPracovniBodRekuperator

static void Zisk(auto &S, auto &O)
{
    S.Fields(O.TepelnyZisk, O.UcinnostRekuperace, O.Odvlhceni, O.KondenzaceVody);
}

static void BlokyRekuperatoru(auto &S, auto &O)
{
    S.Block(512, [&] { Zisk(S, O); });
    S.Block(672, [&] { S.Fields(O.UcinnostRekuperaceEN308); });
}

bool TPracovniBodRekuperator::Load(TReader &R)
{
    return R.Record([&] { BlokyRekuperatoru(R, *this); }, [&] { Zisk(R, *this); }, /*ARecordSince=*/512);
}

bool TPracovniBodRekuperator::Save(TWriter &W) const
{
    return W.Record([&] { BlokyRekuperatoru(W, *this); });
}
