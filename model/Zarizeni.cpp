/*
 * Holds what units and fans have in common: air states, roof, frame, dimension lines, price lines
 * and the link to a partner device. InitData creates the owned parts, which Zaloz and Load_V499
 * dereference, so it must have run before them. Saving and loading share one description of
 * numbered blocks; older files take a path of their own and have gaps filled afterwards. Two
 * devices form a pair when both store the other's ID, and a change of that link also renews the
 * branch flags and the certification.
 */
#include "Zarizeni.h"

#include "Akce.h"
#include "Datafile.h"
#include "Kontext.h"
#include "NakresPopisy.h"
#include "ParametryKresleni.h"
#include "qrv_Data.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"

void TZarizeni::InitData()
{
    Tqrv_WithValues::InitData();
    KoeficientKOCHV = Kontext().KoeficientKOCHV;
    KoeficientKOCH = Kontext().KoeficientKOCH;
    for (auto *Bod :
         {&PracovniBodZimniPrivod, &PracovniBodZimniOdvod, &PracovniBodLetniPrivod, &PracovniBodLetniOdvod})
        *Bod = Create<TPracovniBodJednotka>(this);
    Striska = Create<TStriska>(this);
    Ram = Create<TRam>(this);
    for (auto *Kota : {&KotaDelkaNarys, &KotaVyskaNarys, &KotaDelkaPudorys, &KotaSirkaPudorys})
        *Kota = Create<TKotaUmisteni>(this);
    ProvedeniCertifikovaneEcodesign =
        Create<Tqrv_UserChoice>(this, /*IVychoziVolba=*/Kontext().VypocetERP == 1);
    CertifikaceEcodesignParametry = Create<TCertifikaceEcodesign>(this);
}

static void NastavVstup(TPracovniBod &ABod, double ATeplota, double AVlhkost)
{
    ABod.VstupniTeplota = ATeplota;
    ABod.VstupniVlhkost = AVlhkost;
}

void TZarizeni::Zaloz()
{
    // Looks at the owner alone, without the fallback of DejAkci: a device outside a project gets
    // no discounts from the current one.
    if (const auto *Akce = FindOwnerOfClass<TAkce>(Owner))
        RabatoveSkupiny = Akce->RabatoveSkupiny;
    const TParametry &P = Kontext().Parametry;
    NastavVstup(*PracovniBodZimniPrivod, P.Teplota_Zimni_Privod_Vstup_Default,
                P.Vlhkost_Zimni_Privod_Vstup_Default);
    NastavVstup(*PracovniBodZimniOdvod, P.Teplota_Zimni_Odvod_Vstup_Default,
                P.Vlhkost_Zimni_Odvod_Vstup_Default);
    NastavVstup(*PracovniBodLetniPrivod, P.Teplota_Letni_Privod_Vstup_Default,
                P.Vlhkost_Letni_Privod_Vstup_Default);
    NastavVstup(*PracovniBodLetniOdvod, P.Teplota_Letni_Odvod_Vstup_Default,
                P.Vlhkost_Letni_Odvod_Vstup_Default);
}

void TZarizeni::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_WithValues::Assign(ASource);
    const auto *Source = CorrectSource<TZarizeni>(ASource);
    if (!Source)
        return;
    RabatoveSkupiny = Source->RabatoveSkupiny;
    const auto Prevezmi = [&](auto... AClen) {
        (AssignPersistentField(this->*AClen, (Source->*AClen).get(), this), ...);
    };
    Prevezmi(&TZarizeni::PracovniBodZimniPrivod, &TZarizeni::PracovniBodZimniOdvod,
             &TZarizeni::PracovniBodLetniPrivod, &TZarizeni::PracovniBodLetniOdvod);
    Prevezmi(&TZarizeni::Striska, &TZarizeni::Ram);
    Prevezmi(&TZarizeni::KotaDelkaNarys, &TZarizeni::KotaVyskaNarys, &TZarizeni::KotaDelkaPudorys,
             &TZarizeni::KotaSirkaPudorys);
    Prevezmi(&TZarizeni::ProvedeniCertifikovaneEcodesign, &TZarizeni::CertifikaceEcodesignParametry);
    for (auto Seznam : {&TZarizeni::CenovyRozpis, &TZarizeni::PripojeniNaVzduchPopisy, &TZarizeni::SeznamKot})
        (this->*Seznam).AssignWithNewObjects(&(Source->*Seznam), this);
}

// --- Stored form

static void Zaklad(auto &S, auto &O)
{
    // Also the start of the form that Load_V499 reads, so a field added or moved here would shift
    // everything after it in old files.
    S.Fields(O.DruhZarizeni, O.Smesovani, O.SmesovaniMinimalniRozsahZimni, O.RozsahVypoctu);
    S.Fields(O.PracovniBodZimniPrivod, O.PracovniBodZimniOdvod);
}

static void Bloky(auto &S, auto &O, const TListLoadOptions &ASeznamy = {})
{
    // A block number is the file version that brought it: 594 and 984 fit the limits 593 and 983
    // in DoplnStareSoubory. Reading and writing both run through here, so the order of fields is
    // the file format, and new data belongs in a new block.
    S.Block(501, [&] {
        Zaklad(S, O);
        S.Fields(O.PracovniBodLetniPrivod, O.PracovniBodLetniOdvod);
        S.Object(O.CenovyRozpis, ASeznamy);
        S.Fields(O.RabatoveSkupiny, O.Striska, O.Ram);
    });
    S.Block(516, [&] { S.Fields(O.DruhaVetevZarizeniID); });
    S.Block(519, [&] { S.Fields(O.KoeficientKOCHV, O.KoeficientKOCH); });
    S.Block(568, [&] {
        S.Fields(O.Velikost);
        RadaZarizeni(S, O.Rada);
    });
    S.Block(594, [&] { S.Fields(O.SmesovaniMinimalniRozsahLetni); });
    S.Block(613,
            [&] { S.Fields(O.KotaDelkaNarys, O.KotaVyskaNarys, O.KotaDelkaPudorys, O.KotaSirkaPudorys); });
    S.Block(620, [&] { S.Object(O.SeznamKot, ASeznamy); });
    S.Block(661, [&] { S.Object(O.PripojeniNaVzduchPopisy, ASeznamy); });
    S.Block(670, [&] {
        S.Fields(O.ProvedeniCertifikovaneEcodesign, O.CertifikaceEcodesignParametry,
                 O.CertifikaceEcodesignPozadovane);
    });
    S.Block(961, [&] { S.Fields(O.PoznamkaZarizeni); });
    S.Block(984, [&] { S.Fields(O.PrivodniVetevOsazena, O.OdvodniVetevOsazena); });
}

bool TZarizeni::Load(TReader &R)
{
    if (!TElement::Load(R))
        return false;
    const bool Nacteno = R.Record([&] { Bloky(R, *this, {.Owner = this}); }, [&] { Load_V499(R); });
    if (Nacteno)
        DoplnStareSoubory();
    return Nacteno;
}

bool TZarizeni::Save(TWriter &W) const
{
    return TElement::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// A roof or frame whose element has been read.
static void NactiPoElementu(TReader &R, const TElement &AElement, auto &OCast)
{
    // The assignment below overwrites the kind with the one from the file, so the part's own is
    // kept aside and put back. LoadZaElementem then continues behind the element, which the caller
    // has already consumed.
    const TDruhElementu Druh = OCast.DruhElementu;
    OCast.TElementHodnoty::operator=(AElement);
    OCast.DruhElementu = Druh;
    if (!OCast.LoadZaElementem(R))
        throw EStreamError("Object could not be loaded");
}

void TZarizeni::Load_V499(TReader &R)
{
    Zaklad(R, *this);
    if (GlobalVerzeSouboru >= 4) {
        R.Fields(PracovniBodLetniPrivod, PracovniBodLetniOdvod);
    } else {
        // Files before version 4 have no summer states; the winter ones stand in for them.
        PracovniBodLetniPrivod->Assign(PracovniBodZimniPrivod.get());
        PracovniBodLetniOdvod->Assign(PracovniBodZimniOdvod.get());
    }
    R.Object(CenovyRozpis, TListLoadOptions{.Owner = this});
    R.Fields(RabatoveSkupiny);

    if (GlobalVerzeSouboru <= 16)
        return R.Fields(Ram);
    // A roof may come before the frame, which only the element of the first of them tells.
    constexpr int DruhStrisky = 101;
    // The first object is read as a bare element to learn its kind. With 101 the roof is completed
    // and a whole frame follows; with another kind it was the frame itself, and the roof stays as
    // InitData made it.
    const auto Element = Create<TElement>(this);
    R.Fields(Element);
    if (Element->DruhElementu == DruhStrisky) {
        NactiPoElementu(R, *Element, *Striska);
        R.Fields(Ram);
    } else {
        NactiPoElementu(R, *Element, *Ram);
    }
}

void TZarizeni::DoplnStareSoubory()
{
    if (GlobalVerzeSouboru <= 593)
        SmesovaniMinimalniRozsahLetni = SmesovaniMinimalniRozsahZimni;
    // Needs the device kind and the partner's ID, so it runs after the fields are read; the ID
    // stays -1 in files without block 516.
    if (GlobalVerzeSouboru <= 983)
        UrciOsazeneVetve();
}

// --- Air

TPracovniBodJednotka *TZarizeni::DejPracovniBod(bool APrivod, bool ALetni) const
{
    if (ALetni)
        return (APrivod ? PracovniBodLetniPrivod : PracovniBodLetniOdvod).get();
    return (APrivod ? PracovniBodZimniPrivod : PracovniBodZimniOdvod).get();
}

// --- The other branch

TAkce *TZarizeni::DejAkci() const
{
    TAkce *Akce = FindOwnerOfClass<TAkce>(Owner);
    // Can still be null when there is no current project, so callers check it.
    return Akce ? Akce : Kontext().AktualniAkce;
}

// An ID alone can be out of date: the other device has found a new partner, or a new device got the ID of a
// deleted one. So both must name each other.
TZarizeni *TZarizeni::DejDruhouVetev() const
{
    const TAkce *Akce = DejAkci();
    TZarizeni *Druha =
        Akce && DruhaVetevZarizeniID > 0 ? Akce->DejZarizeniPodleID(DruhaVetevZarizeniID) : nullptr;
    // If 3 names 7 and 7 names 3, device 3 gets 7. If 7 names 5 meanwhile, it gets null.
    return Druha && Druha->DruhaVetevZarizeniID == ID ? Druha : nullptr;
}

TZarizeni *TZarizeni::DejVetevZarizeni(bool APrivod)
{
    // A combined device is its own branch in both directions. A supply device answers for supply,
    // and looks for its partner when asked for exhaust.
    const bool Vlastni = DruhZarizeni != (APrivod ? _druhZarizeniOdvod : _druhZarizeniPrivod);
    return Vlastni ? this : DejDruhouVetev();
}

void TZarizeni::PripojDruhouVetev(int AID)
{
    TAkce *Akce = DejAkci();
    const TZarizeni *Druha = Akce ? Akce->DejZarizeniPodleID(AID) : nullptr;
    // A combined device or one of the same kind is no partner, which also excludes the device
    // itself. Such an ID ends like -1: the link is dissolved.
    if (Druha && (Druha->DruhZarizeni == _druhZarizeniPrivodOdvod || Druha->DruhZarizeni == DruhZarizeni))
        Druha = nullptr;
    // Comes before the own link changes, so the project can still see the previous partner in
    // DruhaVetevZarizeniID.
    if (Akce)
        Akce->PrizpusobDruheVetve(*this, Druha);
    NastavDruhouVetev(Druha ? Druha->ID : -1);
}

void TZarizeni::ObnovDruhouVetev()
{
    const TAkce *Akce = DejAkci();
    const TZarizeni *Druha = Akce ? Akce->DejZarizeniPodleID(DruhaVetevZarizeniID) : nullptr;
    const TZarizeni *Jeji = Druha ? Druha->DejDruhouVetev() : nullptr;
    // Free means without a confirmed partner, or with this one. If 7 merely names 5 and 5 doesn't
    // name it back, Jeji is null and 7 can be joined again.
    const bool Volna = Druha && (!Jeji || Jeji == this) && DruhZarizeni != _druhZarizeniPrivodOdvod;
    PripojDruhouVetev(Volna ? Druha->ID : -1);
}

void TZarizeni::NastavDruhouVetev(int AID)
{
    if (AID == DruhaVetevZarizeniID)
        return;
    DruhaVetevZarizeniID = AID;
    UrciOsazeneVetve();
    SpoctiCertifikaciEcodesign(); // which asks for them
}

// The other device has the branch that this one lacks.
void TZarizeni::UrciOsazeneVetve()
{
    // Goes by the stored ID without looking the partner up, so it also works during loading, when
    // the project may not have that device yet. An exhaust device with -1 has no supply branch;
    // with 7 it has both.
    const bool MaDruhou = DruhaVetevZarizeniID >= 0;
    PrivodniVetevOsazena = MaDruhou || DruhZarizeni != _druhZarizeniOdvod;
    OdvodniVetevOsazena = MaDruhou || DruhZarizeni != _druhZarizeniPrivod;
}

QString TZarizeni::DejPoziciVProjektu()
{
    const TZarizeni *Privod = DejVetevZarizeni(/*APrivod=*/true);
    const TZarizeni *Odvod = DejVetevZarizeni(/*APrivod=*/false);
    const QString Pozice = Privod ? Privod->PoziceVProjektu : QString();
    // A combined device is both branches at once, and its position is written a single time.
    return Odvod && Odvod != Privod ? AppendWithDelimiter(Pozice, Odvod->PoziceVProjektu, ", ") : Pozice;
}

// --- A newer catalogue

QStringList TZarizeni::DejSlozeni() const
{
    QStringList Typy;
    for (const TPredchoziTyp &P : DejTypy())
        Typy += P.TypID;
    return Typy;
}

// What is sold as one names no type, and stands for several of its element.
bool TZarizeni::MaJineOznaceni(const TCenaPolozka &APolozka) const
{
    return !APolozka.PolozkuPridalUzivatel && std::ranges::any_of(DejTypy(), [&](const TPredchoziTyp &P) {
        return P.ElementID == APolozka.ElementID && (APolozka.TypID.isEmpty() || APolozka.TypID == P.TypID) &&
               P.MaJineOznaceni();
    });
}

// A snapshot before a recalculation: the texts are copies, while Element points to the living
// object. Comparing the two shows what has changed, so the element must outlive the snapshot.
TZarizeni::TPredchoziTyp::TPredchoziTyp(const TElement *AElement, int AElementID)
    : Element(AElement),
      ElementID(AElementID),
      TypID(AElement->TypID),
      Typ(AElement->Typ),
      Chybel(AElement->ChybiTypVKatalogu()),
      PolozkaTypID(AElement->DejTypIDVRozpisu()),
      PolozkaTyp(AElement->DejTypVRozpisu()),
      Nastupci({AElement})
{
}

bool TZarizeni::TPredchoziTyp::MaJineOznaceni() const
{
    return Element->MaTypVKatalogu() && Element->DataElementu->GetValue(TypID, "TYP") != Typ;
}

void TZarizeni::OznamNahrazene(const TPredchoziTypy &APredchozi)
{
    for (const TPredchoziTyp &P : APredchozi) {
        // Left out are types without an earlier designation, successors that the catalogue lacks,
        // and changes of the ID or the designation alone: both must differ.
        if (P.Typ.isEmpty() || !P.Element->MaTypVKatalogu() || P.Element->TypID == P.TypID ||
            P.Element->Typ == P.Typ)
            continue;
        QStringList Nove;
        for (const TElement *Element : P.Nastupci)
            Nove += Element->Typ;
        const QString Nahrada = P.Typ + " → " + Nove.join(", ");
        if (!NahrazeneTypy.contains(Nahrada))
            NahrazeneTypy += Nahrada;
    }
}

// --- Drawing

// How far the line reaches beyond the device, if it is drawn at its edge and not deeper inside.
static void ZapisVyuzityOdstup(const TJednotkaKota &AKota, const TKvadr &AKvadr,
                               TOdstupKot::TStrany &OVyuzite)
{
    const auto Zapis = [&](double AHloubka, double ARozmer, double &OStrana) {
        // Counts when the line lies within 15 % of the dimension from the edge, or outside it,
        // where the depth is negative. With a length of 2000, a depth of 250 counts and 350
        // doesn't. The largest offset per side wins.
        if (AHloubka < 0.15 * ARozmer)
            OStrana = std::max(OStrana, AKota.Odstup);
    };
    const double Delka = AKvadr.X2 - AKvadr.X1;
    const double Sirka = AKvadr.Y2 - AKvadr.Y1;
    const double Vyska = AKvadr.Z2 - AKvadr.Z1;
    switch (AKota.StranaKoty) {
    case _stL:
        return Zapis(AKota.KotaX1 - AKvadr.X1, Delka, OVyuzite.L1);
    case _stP:
        return Zapis(AKvadr.X2 - AKota.KotaX2, Delka, OVyuzite.L2);
    case _stKS:
        return Zapis(AKota.KotaY1 - AKvadr.Y1, Sirka, OVyuzite.B1);
    case _stOS:
        return Zapis(AKvadr.Y2 - AKota.KotaY2, Sirka, OVyuzite.B2);
    case _stD:
        return Zapis(AKota.KotaZ1 - AKvadr.Z1, Vyska, OVyuzite.H1);
    case _stH:
        return Zapis(AKvadr.Z2 - AKota.KotaZ2, Vyska, OVyuzite.H2);
    default:
        return;
    }
}

void TZarizeni::NastavNakres(TCAD_Nakres &ANakres, TParametryKresleni &AParametry)
{
    const std::optional<TKvadr> Kvadr = DejCelyKvadr();
    for (int I = 0; I < SeznamKot.Count(); ++I) {
        auto *Kota = SeznamKot.GetObjectAt<TJednotkaKota>(I);
        if (!Kota || !Kota->NastavNakres(ANakres, AParametry, I))
            continue;
        // Without a box there is no edge to measure from, and the loop ends after the first line
        // drawn.
        if (!Kvadr) // a fan shows one
            return;
        ZapisVyuzityOdstup(*Kota, *Kvadr, AParametry.OdstupKot.Vyuzite);
    }
}

TJednotkaKota *TZarizeni::DejKotuDleGrafickehoID(int AID) const
{
    for (TJednotkaKota *Kota : SeznamKot.Items<TJednotkaKota>())
        if (Kota->GrafickeID == AID)
            return Kota;
    return nullptr;
}

// --- Texts

QString TZarizeni::DejRadaID() const
{
    return DejNazevRady(Rada);
}

QString TZarizeni::DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry,
                              const QString &ALangVersionID) const
{
    const auto Rychlost = [&](const TPracovniBodJednotka &ABod) {
        const QString Text = RealToText(ABod.PrurezovaRychlost, 2);
        return AParametry.ZobrazovatJednotky ? Text + " " + GetLangText("TextMs_m", "m/s", ALangVersionID)
                                             : Text;
    };
    if (AFieldName == "POZNAMKA")
        return PoznamkaZarizeni;
    if (AFieldName == "VELIKOST")
        return DejOznaceni({});
    // Both velocities come from the winter states; there is no summer variant here.
    if (AFieldName == "PRUREZOVA_RYCHLOST_PRIVOD")
        return Rychlost(*PracovniBodZimniPrivod);
    if (AFieldName == "PRUREZOVA_RYCHLOST_ODVOD")
        return Rychlost(*PracovniBodZimniOdvod);
    return Tqrv_WithValues::DejHodnotu(AFieldName, AParametry, ALangVersionID);
}
