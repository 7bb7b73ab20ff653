#include "PracovniBod.h"

// A spectrum is stored with its total behind it.
static void NactiHlukSCelkem(TReader &R, THluk &OHluk, double &OCelkem)
{
    NactiHluk(R, OHluk);
    OCelkem = R.ReadFloat();
}

static void ZapisHlukSCelkem(TWriter &W, const THluk &AHluk, double ACelkem)
{
    ZapisHluk(W, AHluk);
    W.WriteFloat(ACelkem);
}

// --- TPracovniBod

void TPracovniBod::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    if (const auto *Source = CorrectSource<TPracovniBod>(ASource))
        TPracovniBodHodnoty::operator=(*Source);
}

void TPracovniBod::NactiHodnoty(TReader &R)
{
    for (double *Hodnota :
         {&PrutokVzduchu, &TlakovaZtrata, &PrurezovaRychlost, &VstupniTeplota, &VystupniTeplota,
          &VstupniVlhkost, &VystupniVlhkost, &KoeficientTlakuA, &KoeficientTlakuB})
        *Hodnota = R.ReadFloat();
    NactiHlukSCelkem(R, AkustickyVykon, AkustickyVykonLwA);
}

bool TPracovniBod::Load(TReader &R)
{
    if (!Tqrv_Persistent::Load(R))
        return false;
    if (GlobalVerzeSouboru < 500)
        return R.Guarded([&] { NactiHodnoty(R); });
    return R.Record([&] {
        R.Block(501, [&] { NactiHodnoty(R); });
        R.Block(514, [&] {
            PozadovanyPrutokVzduchu = R.ReadFloat();
            TlakovaZtrataPriPozadovanemPrutoku = R.ReadFloat();
        });
    });
}

bool TPracovniBod::Save(TWriter &W) const
{
    return Tqrv_Persistent::Save(W) && W.Record([&] {
        W.Block(501, [&] {
            for (double Hodnota :
                 {PrutokVzduchu, TlakovaZtrata, PrurezovaRychlost, VstupniTeplota, VystupniTeplota,
                  VstupniVlhkost, VystupniVlhkost, KoeficientTlakuA, KoeficientTlakuB})
                W.WriteFloat(Hodnota);
            ZapisHlukSCelkem(W, AkustickyVykon, AkustickyVykonLwA);
        });
        W.Block(514, [&] {
            W.WriteFloat(PozadovanyPrutokVzduchu);
            W.WriteFloat(TlakovaZtrataPriPozadovanemPrutoku);
        });
    });
}

void TPracovniBod::NastavVystup(const TStavVzduchu &AStav)
{
    VystupniTeplota = AStav.Teplota;
    VystupniVlhkost = AStav.RelativniVlhkost.Hodnota;
}

void TPracovniBod::ZkopirujVstup(const TPracovniBod *ISource)
{
    if (!ISource)
        return;
    VstupniTeplota = ISource->VstupniTeplota;
    VstupniVlhkost = ISource->VstupniVlhkost;
}

void TPracovniBod::SpoctiTlakovouZtratu()
{
    // Rounded once, so that recalculated projects keep their losses to the last digit.
    const auto Ztrata = [&](long double Q) {
        return double(KoeficientTlakuA * Q / 3600 * Q / 3600 + KoeficientTlakuB * Q / 3600);
    };
    TlakovaZtrata = Ztrata(PrutokVzduchu);
    TlakovaZtrataPriPozadovanemPrutoku = Ztrata(PozadovanyPrutokVzduchu);
}

void TPracovniBod::SpoctiKoeficientyTlakuZpetne()
{
    KoeficientTlakuA = PrutokVzduchu > 0 ? TlakovaZtrata / PrutokVzduchu * 3600 / PrutokVzduchu * 3600 : 0;
}

// --- TPracovniBodJednotka

void TPracovniBodJednotka::Assign(const Tqrv_Persistent *ASource)
{
    TPracovniBod::Assign(ASource);
    if (const auto *Source = CorrectSource<TPracovniBodJednotka>(ASource))
        TPracovniBodJednotkaHodnoty::operator=(*Source);
}

void TPracovniBodJednotka::NactiHodnoty(TReader &R)
{
    PozadovanyPrutokVzduchu = R.ReadFloat();
    PozadovanyExterniTlak = R.ReadFloat();
    if (GlobalVerzeSouboru >= 512) {
        SmesovanyPrutokVzduchu = R.ReadFloat();
        CastecnyPrutokVzduchu = R.ReadFloat();
    }
    for (double *Hodnota :
         {&TlakVentilatoru, &TlakovaRezerva, &VystupniTlak, &TlakovaZtrataZarizeni, &CelkovaTlakovaZtrata})
        *Hodnota = R.ReadFloat();

    // Two spectra that are no longer used, and one that stands there twice
    THluk Nepouzity;
    double NepouzityCelkem;
    NactiHlukSCelkem(R, Nepouzity, NepouzityCelkem);
    NactiHlukSCelkem(R, Nepouzity, NepouzityCelkem);
    NactiHlukSCelkem(R, AkustickyTlakOkoli, AkustickyTlakOkoliLpA);
    AkustickyTlakOkoliVzdalenost = R.ReadFloat();
    NactiHlukSCelkem(R, AkustickyTlakOkoli, AkustickyTlakOkoliLpA);
    PasmoHluku = R.ReadInteger();
}

bool TPracovniBodJednotka::Load(TReader &R)
{
    if (!TPracovniBod::Load(R))
        return false;
    if (GlobalVerzeSouboru < 512)
        return R.Guarded([&] { NactiHodnoty(R); });
    return R.Record([&] { R.Block(512, [&] { NactiHodnoty(R); }); });
}

bool TPracovniBodJednotka::Save(TWriter &W) const
{
    return TPracovniBod::Save(W) && W.Record([&] {
        W.Block(512, [&] {
            for (double Hodnota : {PozadovanyPrutokVzduchu, PozadovanyExterniTlak, SmesovanyPrutokVzduchu,
                                   CastecnyPrutokVzduchu, TlakVentilatoru, TlakovaRezerva, VystupniTlak,
                                   TlakovaZtrataZarizeni, CelkovaTlakovaZtrata})
                W.WriteFloat(Hodnota);
            ZapisHlukSCelkem(W, {}, 0);
            ZapisHlukSCelkem(W, {}, 0);
            ZapisHlukSCelkem(W, AkustickyTlakOkoli, AkustickyTlakOkoliLpA);
            W.WriteFloat(AkustickyTlakOkoliVzdalenost);
            ZapisHlukSCelkem(W, AkustickyTlakOkoli, AkustickyTlakOkoliLpA);
            W.WriteInteger(PasmoHluku);
        });
    });
}

void TPracovniBodJednotka::DopoctiTlak()
{
    CelkovaTlakovaZtrata = TlakovaZtrataZarizeni + PozadovanyExterniTlak;
    VystupniTlak = std::max(TlakVentilatoru - TlakovaZtrataZarizeni, 0.0);
    TlakovaRezerva = std::max(TlakVentilatoru - CelkovaTlakovaZtrata, 0.0);
}

// --- TPracovniBodVentilator

void TPracovniBodVentilator::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    if (const auto *Source = CorrectSource<TPracovniBodVentilator>(ASource))
        TPracovniBodVentilatorHodnoty::operator=(*Source);
}

void TPracovniBodVentilator::NactiHluky(TReader &R)
{
    NactiHlukSCelkem(R, AkustickyVykonVytlak, AkustickyVykonVytlakLwA);
    NactiHlukSCelkem(R, AkustickyVykonSani, AkustickyVykonSaniLwA);
    NactiHlukSCelkem(R, AkustickyTlakOkoli, AkustickyTlakOkoliLpA);
}

bool TPracovniBodVentilator::Load(TReader &R)
{
    if (!Tqrv_Persistent::Load(R))
        return false;
    if (GlobalVerzeSouboru < 512)
        return R.Guarded([&] { NactiHluky(R); });
    return R.Record([&] {
        R.Block(512, [&] { NactiHluky(R); });
        R.Block(579, [&] {
            SkutecnyPrikon = R.ReadFloat();
            SkutecnyVykon = R.ReadFloat();
            Ucinnost = R.ReadFloat();
        });
        R.Block(983, [&] {
            NactiHlukSCelkem(R, AkustickyVykonVytlak_VentilatorZdroj,
                             AkustickyVykonVytlak_VentilatorZdrojLwA);
            NactiHlukSCelkem(R, AkustickyVykonSani_VentilatorZdroj, AkustickyVykonSani_VentilatorZdrojLwA);
            NactiHlukSCelkem(R, AkustickyVykonOkoli_VentilatorZdroj, AkustickyVykonOkoli_VentilatorZdrojLwA);
            NactiHluk(R, AkustickyVykonVytlak_Korekce);
            NactiHluk(R, AkustickyVykonSani_Korekce);
            NactiHluk(R, AkustickyVykonOkoli_Korekce);
            NactiHlukSCelkem(R, AkustickyVykonOkoliVne, AkustickyVykonOkoliVneLwA);
        });
    });
}

bool TPracovniBodVentilator::Save(TWriter &W) const
{
    return Tqrv_Persistent::Save(W) && W.Record([&] {
        W.Block(512, [&] {
            ZapisHlukSCelkem(W, AkustickyVykonVytlak, AkustickyVykonVytlakLwA);
            ZapisHlukSCelkem(W, AkustickyVykonSani, AkustickyVykonSaniLwA);
            ZapisHlukSCelkem(W, AkustickyTlakOkoli, AkustickyTlakOkoliLpA);
        });
        W.Block(579, [&] {
            W.WriteFloat(SkutecnyPrikon);
            W.WriteFloat(SkutecnyVykon);
            W.WriteFloat(Ucinnost);
        });
        W.Block(983, [&] {
            ZapisHlukSCelkem(W, AkustickyVykonVytlak_VentilatorZdroj,
                             AkustickyVykonVytlak_VentilatorZdrojLwA);
            ZapisHlukSCelkem(W, AkustickyVykonSani_VentilatorZdroj, AkustickyVykonSani_VentilatorZdrojLwA);
            ZapisHlukSCelkem(W, AkustickyVykonOkoli_VentilatorZdroj, AkustickyVykonOkoli_VentilatorZdrojLwA);
            ZapisHluk(W, AkustickyVykonVytlak_Korekce);
            ZapisHluk(W, AkustickyVykonSani_Korekce);
            ZapisHluk(W, AkustickyVykonOkoli_Korekce);
            ZapisHlukSCelkem(W, AkustickyVykonOkoliVne, AkustickyVykonOkoliVneLwA);
        });
    });
}

// --- TPracovniBodRekuperator

void TPracovniBodRekuperator::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    if (const auto *Source = CorrectSource<TPracovniBodRekuperator>(ASource))
        TPracovniBodRekuperatorHodnoty::operator=(*Source);
}

void TPracovniBodRekuperator::NactiHodnoty(TReader &R)
{
    for (double *Hodnota : {&TepelnyZisk, &UcinnostRekuperace, &Odvlhceni, &KondenzaceVody})
        *Hodnota = R.ReadFloat();
}

bool TPracovniBodRekuperator::Load(TReader &R)
{
    if (!Tqrv_Persistent::Load(R))
        return false;
    if (GlobalVerzeSouboru < 512)
        return R.Guarded([&] { NactiHodnoty(R); });
    return R.Record([&] {
        R.Block(512, [&] { NactiHodnoty(R); });
        R.Block(672, [&] { UcinnostRekuperaceEN308 = R.ReadFloat(); });
    });
}

bool TPracovniBodRekuperator::Save(TWriter &W) const
{
    return Tqrv_Persistent::Save(W) && W.Record([&] {
        W.Block(512, [&] {
            for (double Hodnota : {TepelnyZisk, UcinnostRekuperace, Odvlhceni, KondenzaceVody})
                W.WriteFloat(Hodnota);
        });
        W.Block(672, [&] { W.WriteFloat(UcinnostRekuperaceEN308); });
    });
}
