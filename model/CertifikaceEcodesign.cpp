/*
 * Stores and copies the Ecodesign results of a device and turns them into texts. The main object
 * owns two operating points, the values of two air branches and two evaluations, and these must
 * exist before it is loaded or copied. Plain values are reset and assigned as whole structs, the
 * owned objects one by one. Loading and saving share templates, so both sides keep the same order
 * of fields. The texts are built from template keys, which can be expanded at once or left for
 * later.
 */
#include "CertifikaceEcodesign.h"

#include "qrv_LangVersions.h"

// --- TEcodesign_ParametryVetve

void TEcodesign_ParametryVetve::ClearContent()
{
    // Assigning a default struct resets the values together, so a field added to the struct is
    // cleared without a change here.
    TEcodesign_ParametryVetveHodnoty::operator=({});
}

static void BlokyVetve(auto &S, auto &O)
{
    S.Block(920, [&] {
        S.Fields(O.VentilatorPrikon, O.VentilatorUcinnost, O.FiltrStupenFiltrace, O.VentilatorTlakovaZtrata,
                 O.FiltrTlakovaZtrata, O.RekuperatorTlakovaZtrata, O.CelkovaTlakovaZtrata, O.SFP);
    });
}

bool TEcodesign_ParametryVetve::Load(TReader &R)
{
    return R.Record([&] { BlokyVetve(R, *this); });
}

bool TEcodesign_ParametryVetve::Save(TWriter &W) const
{
    return W.Record([&] { BlokyVetve(W, *this); });
}

// --- TEcodesign_Hodnoceni

void TEcodesign_Hodnoceni::ClearContent()
{
    TEcodesign_HodnoceniHodnoty::operator=({});
}

// The order of the fields is the stored format; coefficients and Vyhovuje are left out, so after
// loading they do not come from the file.
static void BlokyHodnoceni(auto &S, auto &O)
{
    S.Block(920, [&] {
        S.Fields(O.RekuperatorPozadovanaMinimalniUcinnost, O.VentilatorPrivodPozadovanaMinimalniUcinnost,
                 O.VentilatorOdvodPozadovanaMinimalniUcinnost, O.BonusUcinnost, O.KorekcePrutok,
                 O.KorekceFiltry, O.BonusyOstatni, O.SFP_Limit);
        S.Fields(O.VyhovujeUcinnostRekuperace, O.VyhovujeUcinnostVentilatoruPrivod,
                 O.VyhovujeUcinnostVentilatoruOdvod, O.VyhovujeStupenFiltracePrivod,
                 O.VyhovujeStupenFiltraceOdvod, O.VyhovujeSFP);
    });
}

bool TEcodesign_Hodnoceni::Load(TReader &R)
{
    return R.Record([&] { BlokyHodnoceni(R, *this); });
}

bool TEcodesign_Hodnoceni::Save(TWriter &W) const
{
    return W.Record([&] { BlokyHodnoceni(W, *this); });
}

// --- TCertifikaceEcodesign

void TCertifikaceEcodesign::InitData()
{
    // Created once and owned here; Load, Assign and the getters work through these pointers
    // without testing them.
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
    // The base class copies the value struct only. The owned objects are copied into the existing
    // ones below, so pointers to them stay valid and the two certificates share nothing. A new
    // owned object needs its own line here.
    Tqrv_WithValues::Assign(ASource);
    const auto *Source = CorrectSource<TCertifikaceEcodesign>(ASource);
    // A source of another class leaves the owned objects as they are.
    if (!Source)
        return;
    ZimniProvozPrivod->Assign(Source->ZimniProvozPrivod.get());
    ZimniProvozOdvod->Assign(Source->ZimniProvozOdvod.get());
    ParametryPrivod->Assign(Source->ParametryPrivod.get());
    ParametryOdvod->Assign(Source->ParametryOdvod.get());
    Hodnoceni_2016->Assign(Source->Hodnoceni_2016.get());
    Hodnoceni_2018->Assign(Source->Hodnoceni_2018.get());
}

static void Bloky(auto &S, auto &O)
{
    S.Block(904, [] {});
    S.Block(920, [&] {
        S.Fields(O.ZimniProvozPrivod, O.ZimniProvozOdvod, O.ParametryPrivod, O.ParametryOdvod,
                 O.UcinnostRekuperace, O.JednotkaJeSRekuperaci, O.JednotkaJeSeSamostatnymPrivodemOdvodem,
                 O.Jednotka_SFP, O.Hodnoceni_2016, O.Hodnoceni_2018, O.Hodnoceni, O.HodnoceniText);
    });
    // A value added later gets a block of its own, which leaves the layout of the earlier blocks
    // unchanged.
    S.Block(922, [&] { S.Fields(O.JednotkaRekuperaceDruh); });
    S.Block(981, [&] { S.Fields(O.UvazovatVentilatoryUcinnost); });
}

bool TCertifikaceEcodesign::Load(TReader &R)
{
    return R.Record([&] { Bloky(R, *this); });
}

bool TCertifikaceEcodesign::Save(TWriter &W) const
{
    return W.Record([&] { Bloky(W, *this); });
}

// The result still belongs to this object and must not be deleted by the caller. Numbers other
// than 1 and 2 give null.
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

bool TCertifikaceEcodesign::PodlehaEcodesignu() const
{
    // A filter class of 0 stands for no filter, and one filter in either branch is enough.
    return JednotkaJeSRekuperaci || ParametryPrivod->FiltrStupenFiltrace != 0 ||
           ParametryOdvod->FiltrStupenFiltrace != 0;
}

int TCertifikaceEcodesign::DejHodnoceni_RLT(int IHodnoceni)
{
    // Turns the order round: stage 2 gives 1, stage 1 gives 2, and 0, none passed, gives 3.
    // Numbers such as -1 or 3 give 255.
    return IHodnoceni >= 0 && IHodnoceni <= 2 ? 3 - IHodnoceni : 255;
}

static QString Prelozeny(const QString &AText, const TCertifikaceEcodesign::TJazykTextu &AJazyk)
{
    // As a key the text keeps its $(...) templates, and the language is then not used.
    return AJazyk.PouzeKlic ? AText : ExpandTextTemplatesIn(AText, AJazyk.LangVersionID);
}

QString TCertifikaceEcodesign::DejTextHodnoceni(bool IVcetneVyhovuje, const TJazykTextu &AJazyk) const
{
    if (!IVcetneVyhovuje)
        return Prelozeny(HodnoceniText, AJazyk);
    // The parts are joined before expansion, so templates inside HodnoceniText are resolved too.
    // If no stage passed, HodnoceniText is left out.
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
    // Without heat recovery, or for an unknown kind, the text is empty even when keys are asked
    // for.
    default:
        return {};
    }
}
