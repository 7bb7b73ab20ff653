/*
 * Stores an element, fills it from the catalogue by its type, and keeps it optional, mandatory or
 * forbidden as its surroundings demand. TypID is the key: NastavTyp() sets it and reads the
 * dependent fields from DataElementu again, so an empty TypID clears them. When conditions change,
 * the required parameters narrow the list of types; the present type stays if it fits, otherwise
 * the first one listed replaces it. PuvodniTypID and PuvodneOsazen remember the type and the
 * choice, so that both can return once the element is optional again.
 */
#include "Elementy.h"

#include "Datafile.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_LangStore.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"

// --- Stored form

static void Zaklad(auto &S, auto &O)
{
    // Reading and writing share this list, so both keep the same order of fields. Load() also uses
    // it alone, outside block 501.
    S.Fields(O.ID, O.DruhElementu, O.TypID, O.Typ, O.Nazev, O.Poznamka, O.Popis, O.Hmotnost,
             O.PoziceVProjektu);
    S.Fields(O.Cena, O.Mnozstvi, O.CenaCelkem, O.CenaPoRabatu, O.CenaCelkemPoRabatu, O.CenaNaDotaz);
    S.Fields(O.VyberovyKlic, O.ElementOsazen, O.ElementNepovoleny, O.ElementPovinny, O.ElementZvolenProTisk);
}

static void Bloky(auto &S, auto &O)
{
    // Keeps block 555 in the record: an empty text is written there, and what is read from it is
    // dropped.
    QString Nepouzity;
    S.Block(501, [&] { Zaklad(S, O); });
    S.Block(521, [&] { S.Fields(O.NevybusneProvedeni); });
    S.Block(530, [&] {
        S.Fields(O.SpecifikaceObjednaciCislo, O.SpecifikaceNazev, O.SpecifikaceTyp, O.SpecifikaceParametry);
        S.Fields(O.SpecifikaceObjednaciCisloVlastni, O.SpecifikaceTypVlastni, O.SpecifikaceNazevVlastni,
                 O.SpecifikaceParametryVlastni);
    });
    S.Block(555, [&] { S.Fields(Nepouzity); });
    S.Block(585, [&] { S.Fields(O.DXF_FileName, O.DXF_NakresFileName); });
    S.Block(667, [&] { S.Fields(O.VyrobceElementuID); });
    S.Block(674, [&] { S.Fields(O.Provedeni); });
}

bool TElement::Load(TReader &R)
{
    const bool Nacteno = R.Record([&] { Bloky(R, *this); }, [&] { Zaklad(R, *this); });
    // Only after a successful read, because the catalogue is searched by the TypID that has just
    // been loaded.
    if (Nacteno)
        DoplnStareSoubory();
    return Nacteno;
}

bool TElement::Save(TWriter &W) const
{
    return W.Record([&] { Bloky(W, *this); });
}

// Position of the manufacturer's code in KodyVyrobcu(), from 0, or -1 when it is not listed.
// Records store this number, so reordering that list changes what they mean. DataElementu must be
// set; both callers check it first.
int TElement::DejVyrobceTypu() const
{
    return int(KodyVyrobcu().indexOf(DataElementu->GetValue(TypID, "VYROBCE")));
}

void TElement::DoplnStareSoubory()
{
    if (!DataElementu)
        return;
    // Each limit applies on its own. At version 600 the two DXF names stay as read, while the
    // manufacturer and Provedeni come from the catalogue.
    if (GlobalVerzeSouboru <= 587) {
        DXF_FileName = DataElementu->GetValue(TypID, "DXF_SOUBOR");
        DXF_NakresFileName = DataElementu->GetValue(TypID, "DXF_SOUBOR_NAKRES");
    }
    if (GlobalVerzeSouboru <= 666)
        VyrobceElementuID = DejVyrobceTypu();
    if (GlobalVerzeSouboru <= 673)
        Provedeni = DataElementu->GetValue(TypID, "PROVEDENI");
}

// --- Type

void TElement::NastavTyp(const QString &IID, bool /*ASpocitatPracovniBod*/)
{
    TypID = IID;
    NactiParametryZDat();
}

// Takes only Typ and Nazev, in the current language. Weight, Popis and the other catalogue fields
// stay as they were.
void TElement::NastavTypZCeniku(const QString &ICenikID)
{
    if (ICenikID == TypID && !NajdiVCeniku(ICenikID))
        return; // it keeps the name that it had there
    const QString JazykID = GlobalLangVersions().Current().VersionID;
    TypID = ICenikID;
    Typ = Kontext().Cenik->GetValue(ICenikID, "CV", "TYP_" + JazykID);
    Nazev = Kontext().Cenik->GetValue(ICenikID, "CV", "NAZEV_" + JazykID);
}

// An empty or unknown TypID overwrites the fields with empty texts, 0 and false. Without
// DataElementu they all keep their values.
void TElement::NactiParametryZDat()
{
    if (!DataElementu)
        return;
    Typ = DataElementu->GetValue(TypID, "TYP");
    Nazev = DataElementu->GetValue(TypID, "NAZEV");
    Popis = DataElementu->GetValue(TypID, "POPIS");
    Provedeni = DataElementu->GetValue(TypID, "PROVEDENI");
    VyrobceElementuID = DejVyrobceTypu();
    Hmotnost = DataElementu->GetValueFloat(TypID, "HM");
    NevybusneProvedeni = DataElementu->GetValueBool(TypID, "EX");
    DXF_FileName = DataElementu->GetValue(TypID, "DXF_SOUBOR");
    DXF_NakresFileName = DataElementu->GetValue(TypID, "DXF_SOUBOR_NAKRES");
}

// The remembered type wins if it is still offered, then the present one. The first of the list
// serves only an element without a type, and an empty list leaves it so.
void TElement::ObnovPuvodniTyp()
{
    const QStringList Typy = DejSeznamTypu();
    if (Typy.contains(PuvodniTypID, Qt::CaseInsensitive))
        NastavTyp(PuvodniTypID);
    else if (TypID.isEmpty())
        NastavTyp(Typy.value(0));
}

void TElement::ZkontrolujTyp(const TPozadovaneParametryElementu &APozadovaneParametry)
{
    // Nearly always the present type still fits, and the others need not be looked at.
    if (!ElementOsazen || !DataElementu || TypVyhovuje(TypID, APozadovaneParametry))
        return;
    const QStringList Typy = DejSeznamTypu(APozadovaneParametry);
    // When nothing fits, the type is cleared, except one that the catalogue does not know: its ID
    // and texts stay, since reading it again would blank them.
    if (!Typy.isEmpty() || !ChybiTypVKatalogu())
        NastavTyp(Typy.value(0));
}

bool TElement::MaTypVKatalogu() const
{
    return DataElementu && !TypID.isEmpty() && DataElementu->NajdiIdentifikator(TypID) >= 0;
}

// Not the opposite of MaTypVKatalogu(): both are false for an empty TypID and for a catalogue that
// is not set or has no rows.
bool TElement::ChybiTypVKatalogu() const
{
    return DataElementu && !DataElementu->GetRowIDs().isEmpty() && !TypID.isEmpty() && !MaTypVKatalogu();
}

void TElement::PrevezmiTypZKatalogu()
{
    if (MaTypVKatalogu())
        NactiTypZnovu();
    else if (ChybiTypVKatalogu())
        NahradTyp();
}

void TElement::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    AParametry.PozadovanyDruh = DejDruhID();
    // A type that is no longer offered stays with those who have it.
    if (DataElementu)
        AParametry.PozadovanyPouzeStandardniTypy = !DataElementu->GetValueBool(TypID, "ATYP");
    // Size 0 means that the owner prescribes none, so PozadovanaVelikost is left alone. The cast
    // also passes over a null owner or one that is no element.
    if (const auto *Nadrizeny = dynamic_cast<const TElement *>(Owner))
        if (const int Velikost = Nadrizeny->DejVelikostPrislusenstvi())
            AParametry.PozadovanaVelikost = Velikost;
}

TPozadovaneParametryElementu TElement::DejPozadovaneParametry() const
{
    TPozadovaneParametryElementu Parametry;
    NastavPozadovaneParametry(Parametry);
    return Parametry;
}

QStringList TElement::DejSeznamTypu() const
{
    return DejSeznamTypu(DejPozadovaneParametry());
}

TListObjects TElement::DejSeznamElementu(const TPozadovaneParametryElementu &APozadovaneParametry) const
{
    TListObjects Elementy;
    // The copies get the same Owner, because its accessory size is among their required
    // parameters.
    for (const QString &ID : DejSeznamTypu(APozadovaneParametry))
        Elementy.Add(CreateCopy(this, Owner))->NastavTyp(ID);
    return Elementy;
}

// Only the fan accessories, 51 to 57, have a text here; it becomes PozadovanyDruh, which is empty
// for other kinds.
QString TElement::DejDruhID() const
{
    switch (DruhElementu) {
    case _dePodstavnaDeska:
        return "POD_DESKA";
    case _deKrytMotoru:
        return "KRYT_MOTORU";
    case _deSaniPruznaVlozka:
        return "SANI_PV";
    case _deSaniNastavec:
        return "SANI_NASTAVEC";
    case _deSaniKryciMrizka:
        return "SANI_KRYCI_MRIZKA";
    case _deVytlakPruznaVlozka:
        return "VYTLAK_PV";
    case _deVytlakNastavec:
        return "VYTLAK_NASTAVEC";
    default:
        return {};
    }
}

// --- Optional elements

void TElement::NastavOsazeno(bool IOsazeno)
{
    if (IOsazeno == ElementOsazen)
        return ZkontrolujTyp();
    // Has to precede NastavTyp({}). Removing an element of type T1 leaves TypID empty and T1 in
    // PuvodniTypID; fitting it again restores T1 if the list still offers it.
    if (!IOsazeno)
        PuvodniTypID = TypID;
    ElementOsazen = PuvodneOsazen = IOsazeno;
    if (IOsazeno)
        ObnovPuvodniTyp();
    else
        NastavTyp({});
}

void TElement::NastavNepovoleny(bool INastavTyp)
{
    if (ElementNepovoleny)
        return;
    // Only an optional element's state is a choice worth remembering. One that is optional and not
    // fitted, then made mandatory, then forbidden, is again not fitted when it returns to
    // optional.
    if (ElementVolitelny())
        PuvodneOsazen = ElementOsazen;
    if (ElementOsazen)
        PuvodniTypID = TypID;
    ElementNepovoleny = true;
    ElementPovinny = ElementOsazen = false;
    if (INastavTyp && !TypID.isEmpty())
        NastavTyp({});
}

void TElement::NastavPovinny(bool INastavTyp)
{
    if (ElementVolitelny())
        PuvodneOsazen = ElementOsazen;
    ElementNepovoleny = false;
    ElementPovinny = ElementOsazen = true;
    // ElementOsazen must be true by now, as the type check passes over an element that is not
    // fitted.
    if (INastavTyp)
        ZkontrolujTyp();
}

void TElement::NastavVolitelny(bool INastavTyp)
{
    if (ElementVolitelny()) {
        if (INastavTyp)
            ZkontrolujTyp();
        return;
    }
    ElementNepovoleny = ElementPovinny = false;
    ElementOsazen = PuvodneOsazen;
    if (!INastavTyp)
        return;
    // A fitted element whose type was cleared while forbidden looks for its remembered type; one
    // that was mandatory usually still has a type, which is just checked.
    if (!ElementOsazen)
        NastavTyp({});
    else if (TypID.isEmpty())
        ObnovPuvodniTyp();
    else
        ZkontrolujTyp();
}

void TElement::NastavNepovolenyVolitelny(bool IVolitelny)
{
    NastavNepovolenyVolitelnyPovinny(/*INepovoleny=*/!IVolitelny, /*IPovinny=*/false);
}

void TElement::NastavNepovolenyPovinny(bool IPovinny)
{
    NastavNepovolenyVolitelnyPovinny(/*INepovoleny=*/!IPovinny, IPovinny);
}

void TElement::NastavVolitelnyPovinny(bool IPovinny)
{
    NastavNepovolenyVolitelnyPovinny(/*INepovoleny=*/false, IPovinny);
}

// Forbidden takes precedence when both flags are set.
void TElement::NastavNepovolenyVolitelnyPovinny(bool INepovoleny, bool IPovinny)
{
    if (INepovoleny)
        NastavNepovoleny();
    else if (IPovinny)
        NastavPovinny();
    else
        NastavVolitelny();
}

void TElement::NastavDleVolby(Tqrv_Volba IVolba, bool INastavitTyp, bool INastavitVychozi)
{
    if (IVolba == Tqrv_Volba::Nepovolena)
        return NastavNepovoleny();
    if (IVolba == Tqrv_Volba::Povinna)
        return NastavPovinny(INastavitTyp);
    NastavVolitelny(INastavitTyp);
    // Comes after NastavVolitelny(), which restores the earlier choice; the default then overrides
    // it.
    if (INastavitVychozi && (IVolba == Tqrv_Volba::VychoziZvolena || IVolba == Tqrv_Volba::VychoziNezvolena))
        NastavOsazeno(IVolba == Tqrv_Volba::VychoziZvolena);
}

// --- Texts

QString TElement::DejTypNazev(const QString &ITyp, const QString &ILangVersionID,
                              const QString &ILokalniNastaveniID) const
{
    // An empty ITyp stands for the element's own Typ. Templates are expanded in the text that
    // already holds the local values.
    const QString Text = NahradLokalniHodnoty(ITyp.isEmpty() ? Typ : ITyp, ILokalniNastaveniID);
    return ExpandTextTemplatesIn(Text, ILangVersionID);
}

// Names are compared with letter case, and an unknown one gives an empty text.
QString TElement::DejHodnotu(const QString &IFieldName, const TParametryDejHodnotu & /*AParametry*/,
                             const QString & /*ILangVersionID*/) const
{
    if (IFieldName == "POZICE")
        return PoziceVProjektu;
    if (IFieldName == "TYP")
        return Typ;
    if (IFieldName == "NAZEV")
        return Nazev;
    if (IFieldName == "CENA")
        return FormatujCislo(Cena);
    if (IFieldName == "MNOZSTVI")
        return RealToText(Mnozstvi, 0);
    if (IFieldName == "CENA_CELKEM")
        return FormatujCislo(CenaCelkem);
    if (IFieldName == "CENA_PO_RABATU")
        return FormatujCislo(CenaPoRabatu);
    if (IFieldName == "CENA_CELKEM_PO_RABATU")
        return FormatujCislo(CenaCelkemPoRabatu);
    if (IFieldName == "POZNAMKA")
        return Poznamka;
    return {};
}

// Unlike "POZICE" in DejHodnotu(), an empty position is replaced by a message in the user's
// language.
QString TElement::DejTextPozice() const
{
    return PoziceVProjektu.isEmpty() ? GetLangText("TextPoziceNezadana_m", "pozice nezadána")
                                     : PoziceVProjektu;
}
