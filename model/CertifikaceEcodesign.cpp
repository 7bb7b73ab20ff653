#include "CertifikaceEcodesign.h"

#include "qrv_LangVersions.h"

// --- TEcodesign_ParametryVetve

void TEcodesign_ParametryVetve::ClearContent()
{
    TEcodesign_ParametryVetveHodnoty::operator=({});
}

void TEcodesign_ParametryVetve::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    if (const auto *Source = CorrectSource<TEcodesign_ParametryVetve>(ASource))
        TEcodesign_ParametryVetveHodnoty::operator=(*Source);
}

bool TEcodesign_ParametryVetve::Load(TReader &R)
{
    return Tqrv_Persistent::Load(R) && R.Record([&] {
        R.Block(920, [&] {
            VentilatorPrikon = R.ReadFloat();
            VentilatorUcinnost = R.ReadFloat();
            FiltrStupenFiltrace = R.ReadInteger();
            for (double *Hodnota : {&VentilatorTlakovaZtrata, &FiltrTlakovaZtrata, &RekuperatorTlakovaZtrata,
                                    &CelkovaTlakovaZtrata, &SFP})
                *Hodnota = R.ReadFloat();
        });
    });
}

bool TEcodesign_ParametryVetve::Save(TWriter &W) const
{
    return Tqrv_Persistent::Save(W) && W.Record([&] {
        W.Block(920, [&] {
            W.WriteFloat(VentilatorPrikon);
            W.WriteFloat(VentilatorUcinnost);
            W.WriteInteger(FiltrStupenFiltrace);
            for (double Hodnota : {VentilatorTlakovaZtrata, FiltrTlakovaZtrata, RekuperatorTlakovaZtrata,
                                   CelkovaTlakovaZtrata, SFP})
                W.WriteFloat(Hodnota);
        });
    });
}

// --- TEcodesign_Hodnoceni

void TEcodesign_Hodnoceni::ClearContent()
{
    TEcodesign_HodnoceniHodnoty::operator=({});
}

void TEcodesign_Hodnoceni::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    if (const auto *Source = CorrectSource<TEcodesign_Hodnoceni>(ASource))
        TEcodesign_HodnoceniHodnoty::operator=(*Source);
}

bool TEcodesign_Hodnoceni::Load(TReader &R)
{
    return Tqrv_Persistent::Load(R) && R.Record([&] {
        R.Block(920, [&] {
            for (double *Hodnota :
                 {&RekuperatorPozadovanaMinimalniUcinnost, &VentilatorPrivodPozadovanaMinimalniUcinnost,
                  &VentilatorOdvodPozadovanaMinimalniUcinnost, &BonusUcinnost, &KorekcePrutok, &KorekceFiltry,
                  &BonusyOstatni, &SFP_Limit})
                *Hodnota = R.ReadFloat();
            for (bool *Verdikt : {&VyhovujeUcinnostRekuperace, &VyhovujeUcinnostVentilatoruPrivod,
                                  &VyhovujeUcinnostVentilatoruOdvod, &VyhovujeStupenFiltracePrivod,
                                  &VyhovujeStupenFiltraceOdvod, &VyhovujeSFP})
                *Verdikt = R.ReadBoolean();
        });
    });
}

bool TEcodesign_Hodnoceni::Save(TWriter &W) const
{
    return Tqrv_Persistent::Save(W) && W.Record([&] {
        W.Block(920, [&] {
            for (double Hodnota :
                 {RekuperatorPozadovanaMinimalniUcinnost, VentilatorPrivodPozadovanaMinimalniUcinnost,
                  VentilatorOdvodPozadovanaMinimalniUcinnost, BonusUcinnost, KorekcePrutok, KorekceFiltry,
                  BonusyOstatni, SFP_Limit})
                W.WriteFloat(Hodnota);
            for (bool Verdikt : {VyhovujeUcinnostRekuperace, VyhovujeUcinnostVentilatoruPrivod,
                                 VyhovujeUcinnostVentilatoruOdvod, VyhovujeStupenFiltracePrivod,
                                 VyhovujeStupenFiltraceOdvod, VyhovujeSFP})
                W.WriteBoolean(Verdikt);
        });
    });
}

// --- TCertifikaceEcodesign

void TCertifikaceEcodesign::InitData()
{
    ZimniProvozPrivod = Create<TPracovniBod>(this);
    ZimniProvozOdvod = Create<TPracovniBod>(this);
    ParametryPrivod = Create<TEcodesign_ParametryVetve>(this);
    ParametryOdvod = Create<TEcodesign_ParametryVetve>(this);
    Hodnoceni_2016 = Create<TEcodesign_Hodnoceni>(this);
    Hodnoceni_2018 = Create<TEcodesign_Hodnoceni>(this);
}

void TCertifikaceEcodesign::ClearContent()
{
    TCertifikaceEcodesignHodnoty::operator=({});
}

void TCertifikaceEcodesign::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    const auto *Source = CorrectSource<TCertifikaceEcodesign>(ASource);
    if (!Source)
        return;
    ZimniProvozPrivod->Assign(Source->ZimniProvozPrivod.get());
    ZimniProvozOdvod->Assign(Source->ZimniProvozOdvod.get());
    ParametryPrivod->Assign(Source->ParametryPrivod.get());
    ParametryOdvod->Assign(Source->ParametryOdvod.get());
    Hodnoceni_2016->Assign(Source->Hodnoceni_2016.get());
    Hodnoceni_2018->Assign(Source->Hodnoceni_2018.get());
    TCertifikaceEcodesignHodnoty::operator=(*Source);
}

bool TCertifikaceEcodesign::Load(TReader &R)
{
    return Tqrv_Persistent::Load(R) && R.Record([&] {
        R.Block(904, [] {});
        R.Block(920, [&] {
            R.ReadObject(*ZimniProvozPrivod);
            R.ReadObject(*ZimniProvozOdvod);
            R.ReadObject(*ParametryPrivod);
            R.ReadObject(*ParametryOdvod);
            UcinnostRekuperace = R.ReadFloat();
            JednotkaJeSRekuperaci = R.ReadBoolean();
            JednotkaJeSeSamostatnymPrivodemOdvodem = R.ReadBoolean();
            Jednotka_SFP = R.ReadFloat();
            R.ReadObject(*Hodnoceni_2016);
            R.ReadObject(*Hodnoceni_2018);
            Hodnoceni = R.ReadInteger();
            HodnoceniText = R.ReadString();
        });
        R.Block(922, [&] { JednotkaRekuperaceDruh = R.ReadInteger(); });
        R.Block(981, [&] { UvazovatVentilatoryUcinnost = R.ReadBoolean(); });
    });
}

bool TCertifikaceEcodesign::Save(TWriter &W) const
{
    return Tqrv_Persistent::Save(W) && W.Record([&] {
        W.Block(904, [] {});
        W.Block(920, [&] {
            W.WriteObject(*ZimniProvozPrivod);
            W.WriteObject(*ZimniProvozOdvod);
            W.WriteObject(*ParametryPrivod);
            W.WriteObject(*ParametryOdvod);
            W.WriteFloat(UcinnostRekuperace);
            W.WriteBoolean(JednotkaJeSRekuperaci);
            W.WriteBoolean(JednotkaJeSeSamostatnymPrivodemOdvodem);
            W.WriteFloat(Jednotka_SFP);
            W.WriteObject(*Hodnoceni_2016);
            W.WriteObject(*Hodnoceni_2018);
            W.WriteInteger(Hodnoceni);
            W.WriteString(HodnoceniText);
        });
        W.Block(922, [&] { W.WriteInteger(JednotkaRekuperaceDruh); });
        W.Block(981, [&] { W.WriteBoolean(UvazovatVentilatoryUcinnost); });
    });
}

TEcodesign_Hodnoceni *TCertifikaceEcodesign::DejVypocet_ErP(int IHodnoceni) const
{
    switch (IHodnoceni) {
    case 1:
        return Hodnoceni_2016.get();
    case 2:
        return Hodnoceni_2018.get();
    default:
        return nullptr;
    }
}

TEcodesign_ParametryVetve *TCertifikaceEcodesign::DejVypocet_SFP(bool IPrivod) const
{
    return (IPrivod ? ParametryPrivod : ParametryOdvod).get();
}

int TCertifikaceEcodesign::DejHodnoceni_RLT(int IHodnoceni)
{
    return IHodnoceni >= 0 && IHodnoceni <= 2 ? 3 - IHodnoceni : 255;
}

static QString Prelozeny(const QString &AText, const TCertifikaceEcodesign::TJazykTextu &AJazyk)
{
    return AJazyk.PouzeKlic ? AText : ExpandTextTemplatesIn(AText, AJazyk.LangVersionID);
}

QString TCertifikaceEcodesign::DejTextHodnoceni(bool IVcetneVyhovuje, const TJazykTextu &AJazyk) const
{
    if (!IVcetneVyhovuje)
        return Prelozeny(HodnoceniText, AJazyk);
    return Prelozeny(Hodnoceni ? "$(TextErP_Vyhovuje_m) - " + HodnoceniText : "$(TextErP_Nevyhovuje_m)",
                     AJazyk);
}

QString TCertifikaceEcodesign::DejTextTypZarizeni(const TJazykTextu &AJazyk) const
{
    return Prelozeny(JednotkaJeSRekuperaci ? "$(TextObousmernaVetraciJednotka_m)"
                                           : "$(TextJednosmernaVetraciJednotka_m)",
                     AJazyk);
}

QString TCertifikaceEcodesign::DejTextTypZZT(const TJazykTextu &AJazyk) const
{
    switch (JednotkaRekuperaceDruh) {
    case 1:
        return Prelozeny("$(TextDeskovyRekuperacniVymenik_m)", AJazyk);
    case 2:
        return Prelozeny("$(TextRotacniRegeneracniVymenik_m)", AJazyk);
    case 3:
        return Prelozeny("$(TextObehovySystemZpetnehoZiskavaniTepla_m)", AJazyk);
    default:
        return {};
    }
}
