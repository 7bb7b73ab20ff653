/*
 * Calculates the air, noise, price and casing data of a chamber and turns its connections when the
 * unit is mirrored or rotated. A recalculation passes the air through, then sets the pressure loss
 * and the attenuation; NastavHlukVKomore later uses that attenuation as sound spreads from chamber
 * to chamber. The price methods share one rule: if the block has the price, a single chamber
 * carries it. Most results stay in the chamber's own fields, above all in ZimniProvoz and
 * LetniProvoz.
 */
#include "Datafile.h"
#include "Jednotky.h"
#include "Kompakty.h"
#include "Kontext.h"
#include "qrv_Data.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"

// --- Air

TPracovniBod *TKomora::DejPracovniBod(bool APrivod, bool ALetni) const
{
    // A chamber belongs to one stream, so a question about the other gets null and callers have to
    // check for it.
    if (APrivod != Privod)
        return nullptr;
    return ALetni ? LetniProvoz.get() : ZimniProvoz.get();
}

void TKomora::SpoctiPracovniBod()
{
    TElement::SpoctiPracovniBod();
    // The outlet takes over the inlet state before the loss and the attenuation are worked out.
    ZimniProvoz->ZapisVstupNaVystup();
    LetniProvoz->ZapisVstupNaVystup();
    SpoctiTlakovouZtratu();
    SpoctiTlumeni();
}

void TKomora::SpoctiTlakovouZtratu()
{
    const auto DejKoeficient = [this](const QString &ASloupec) {
        // TlakovaRezerva is a percentage on top of the table value: at 100 the coefficient
        // doubles.
        return DataElementu ? DataElementu->GetValueFloat(TypID, ASloupec) * (1 + TlakovaRezerva / 100) : 0;
    };
    for (TPracovniBod *Provoz : {ZimniProvoz.get(), LetniProvoz.get()}) {
        Provoz->KoeficientTlakuA = DejKoeficient("PZ");
        Provoz->KoeficientTlakuB = DejKoeficient("PZL");
        Provoz->SpoctiTlakovouZtratu();
    }
}

// --- Noise

void TKomora::SpoctiTlumeni()
{
    // Cleared first, so a chamber without a type table or without a working point of its device
    // attenuates nothing instead of keeping old values.
    Tlumeni = {};
    const auto *Zarizeni = ObjectAsClassOrNil<TZarizeni>(Owner);
    const auto *Provoz = Zarizeni ? Zarizeni->DejPracovniBod(Privod, /*ALetni=*/false) : nullptr;
    if (!DataElementu || !Provoz)
        return;
    // The names are put together once: a recalculation asks some ten times for each chamber.
    static const auto DejSloupce = [](const QString &AZacatek) {
        std::array<QString, PocetPasem> Sloupce;
        for (int I = 0; I < PocetPasem; ++I)
            Sloupce[I] = AZacatek + NazvyPasemKratce[I];
        return Sloupce;
    };
    static const auto Bez = DejSloupce(""), DA = DejSloupce("DA"), DB = DejSloupce("DB");
    // The noise band of the device's winter point picks the column set: 1 reads DA, 2 reads DB,
    // any other value the names without a prefix.
    const auto &Sloupce = Provoz->PasmoHluku == 1 ? DA : Provoz->PasmoHluku == 2 ? DB : Bez;
    for (int I = 0; I < PocetPasem; ++I)
        Tlumeni[I] = DataElementu->GetValueFloat(TypID, Sloupce[I]);
}

// Takes in a sound at one connection and sends it on through the neighbours, recursively. It
// returns whether anything changed. Stored levels only rise, so the spreading stops once a chamber
// gains nothing, even in a loop.
bool TKomora::NastavHlukVKomore(const THlukVzduchu &AHluk, TMistoPripojeni AMistoVstupu)
{
    constexpr int JeZdroj = 3;
    const TJednoPropojeni *Vstup = DejPropojku(AMistoVstupu);
    // Sound with Vytlak travels along with the air and may enter only where air flows in; the
    // other kind travels against it. This also stops the sound from returning to the chamber it
    // came from. A source keeps its own levels.
    if (!Vstup || Vstup->VzduchVen == AHluk.Vytlak || PriznakHluk == JeZdroj || !PatriDoVetve(AHluk.Privod))
        return false;

    // Of the sounds that reach the chamber, the loudest counts in each band.
    const auto PridejHluk = [this](TPracovniBod &AProvoz, const THluk &ANovy) {
        // With 60 stored in a band, an arriving 70 and an attenuation of 5, the band becomes 65. A
        // later 66 yields 61 and changes nothing.
        const THluk Celkem = MaximumHluku(AProvoz.AkustickyVykon, RozdilHluku(ANovy, Tlumeni));
        const bool Zmena = !JsouHlukyStejne(AProvoz.AkustickyVykon, Celkem);
        AProvoz.AkustickyVykon = Celkem;
        AProvoz.AkustickyVykonLwA = Celkem == THluk() ? 0 : DejHladinuA(Celkem);
        return Zmena;
    };
    // Both seasons are evaluated before the test, as a joined condition would skip summer whenever
    // winter had changed.
    const bool ZmenaZimni = PridejHluk(*ZimniProvoz, AHluk.Zimni);
    const bool ZmenaLetni = PridejHluk(*LetniProvoz, AHluk.Letni);
    if (!ZmenaZimni && !ZmenaLetni)
        return false;

    PriznakHluk = AHluk.Vytlak ? 2 : 1;
    // The copy keeps the stream and direction but carries the levels as they are behind this
    // chamber.
    THlukVzduchu Dalsi = AHluk;
    Dalsi.Zimni = ZimniProvoz->AkustickyVykon;
    Dalsi.Letni = LetniProvoz->AkustickyVykon;
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (TKomora *Soused = DejSousedniKomoru(Misto))
            Soused->NastavHlukVKomore(Dalsi, DejMistoPripojeniSouseda(Misto));
    return true;
}

// --- Prices and casing

void TKomora::ZapisDoCenovehoRozpisu(TListObjects &OCenovyRozpis) const
{
    // The chamber's own items and those of its accessories are gathered apart and handed over
    // together, the latter under this chamber's ID.
    TListObjects Polozky;
    TElement::ZapisDoCenovehoRozpisu(Polozky);
    for (const TElement *Element : DejPrislusenstvi())
        PridejPolozkyServa(Polozky, ID, Element);
    PresunPolozky(Polozky, OCenovyRozpis);
}

QString TKomora::DejOdkazDoCenikuCV() const
{
    if (!MaCenuKompaktu()) // each chamber of the block keeps its own
        return TElement::DejOdkazDoCenikuCV();
    // Only one chamber of the block returns the price reference; the others return an empty text,
    // so the block is not charged twice.
    return DejKomoruSCenou() == this ? Kontext().Kompakty->GetValue(DejKompaktTypID(), "ID", "CV")
                                     : QString();
}

bool TKomora::ChybiRadekSKody() const
{
    // A missing block type is reported once, by the chamber with the price.
    return MaCenuKompaktu() ? DejKomoruSCenou() == this && ChybiTypKompaktu(DejKompaktTypID())
                            : TElement::ChybiRadekSKody();
}

QString TKomora::DejTypIDVRozpisu() const
{
    return MaCenuKompaktu() ? DejKompaktTypID() : TElement::DejTypIDVRozpisu();
}

QString TKomora::DejTypVRozpisu() const
{
    return MaCenuKompaktu() ? DejTypyKompaktu() : TElement::DejTypVRozpisu();
}

// Adds up the sides that have no connection, neither a main nor a second one. For a chamber of
// 1000 × 500 × 400, a closed side on the Z axis adds 1000 × 500 = 500000.
double TKomora::DejPlochuPlaste()
{
    PlochaPlaste = 0;
    for (const TMistoPripojeni Misto : HlavniMista) {
        if (DejPropojku(Misto) || DejPropojku(DejDalsiPropojkuNaStejneStrane(Misto)))
            continue;
        const int Osa = DejOsuMista(Misto);
        PlochaPlaste += (Osa == _osaX ? YY : XX) * (Osa == _osaZ ? YY : ZZ);
    }
    return PlochaPlaste;
}

// Returns whether the casing was allowed before the call; one that was not is replaced by the
// unit's default. Without a unit the answer is false and nothing changes.
bool TKomora::ZkontrolujPovrchovouUpravu()
{
    const TJednotka *Jednotka = DejJednotku();
    if (!Jednotka)
        return false;
    const auto [Mozna, Vychozi] = Jednotka->DejMoznaProvedeniPlaste();
    const bool JeMozna = std::find(Mozna.begin(), Mozna.end(), ProvedeniPlaste) != Mozna.end();
    if (!JeMozna)
        ProvedeniPlaste = Vychozi;
    return JeMozna;
}

std::vector<int> TKomora::DejMozneVyrobce() const
{
    std::vector<int> Vyrobci;
    if (!DataElementu)
        return Vyrobci;
    const auto Sloupec = DataElementu->NajdiSloupec("VYROBCE");
    for (int I = 0; I < DataElementu->GetRowIDs().size(); ++I) {
        // The position in KodyVyrobcu is the maker's number. An unknown code gives -1, and
        // position 0 is left out too; each maker appears once, in the order of the table.
        const int Vyrobce = int(KodyVyrobcu().indexOf(Sloupec.GetValue(I)));
        if (Vyrobce > 0 && std::find(Vyrobci.begin(), Vyrobci.end(), Vyrobce) == Vyrobci.end())
            Vyrobci.push_back(Vyrobce);
    }
    return Vyrobci;
}

// --- Texts

QString TKomora::VelikostID() const
{
    const TJednotka *Jednotka = DejJednotku();
    return Jednotka ? Jednotka->VelikostID(Velikost) : QString();
}

void TKomora::DejTextParametry(QStringList &OLines) const
{
    OLines += GetLangTextItem("TextOznaceniKomory", DruhElementu);
    OLines += Privod ? GetLangText("TextPrivod", "Přívod") : GetLangText("TextOdvod", "Odvod");
    OLines += GetLangText("TextPrutok", "Průtok") + ": " + RealToText(ZimniProvoz->PrutokVzduchu, 0);
}

// --- Place in the unit

bool TKomora::JeVDolniRade() const
{
    const TJednotka *Jednotka = DejJednotku();
    // A chamber that reaches both limits of the unit counts as being in the lower and the upper
    // row alike.
    return Jednotka && Z1 <= Jednotka->ZV1;
}

bool TKomora::JeVHorniRade() const
{
    const TJednotka *Jednotka = DejJednotku();
    return Jednotka && Z2 >= Jednotka->ZV2;
}

bool TKomora::JeVPredniRade() const
{
    const TJednotka *Jednotka = DejJednotku();
    return Jednotka && Y1 <= Jednotka->YV1;
}

bool TKomora::JeVZadniRade() const
{
    const TJednotka *Jednotka = DejJednotku();
    return Jednotka && Y2 >= Jednotka->YV2;
}

// Mirrors about the origin of coordinates, so 100 to 600 becomes -600 to -100 and the lower edge
// stays the smaller one. An unknown axis changes nothing, not even the connections.
void TKomora::ZrcadloveOtoc(int AOsa)
{
    const auto OtocOsu = [](double &A1, double &A2) {
        std::tie(A1, A2) = std::pair(0 - A2, 0 - A1); // 0 - 0 is no negative zero
    };
    switch (AOsa) {
    case _osaX:
        OtocOsu(X1, X2);
        std::swap(Zkompaktneni[_stP], Zkompaktneni[_stL]);
        for (TKotaUmisteni *Kota : {KotaVyskaNarys.get(), KotaSirkaPudorys.get()})
            if (Kota->Umisteni != 255) // is not set
                Kota->Umisteni = 4 - Kota->Umisteni;
        break;
    case _osaY:
        OtocOsu(Y1, Y2);
        std::swap(Zkompaktneni[_stOS], Zkompaktneni[_stKS]);
        break;
    case _osaZ:
        OtocOsu(Z1, Z2);
        std::swap(Zkompaktneni[_stH], Zkompaktneni[_stD]);
        break;
    default:
        return;
    }
    PremistiPropojky([AOsa](const TKomora &AKomora, TMistoPripojeni AMisto) {
        return AKomora.DejZrcadlovouPropojku(AOsa, AMisto);
    });
    // Has to follow the move of the connections, because the graphic outline includes them.
    NastavOkraje(true, true, true);
}

// Turns the connections only; the box, the sizes and the joining flags stay as they are.
void TKomora::NatocOkoloZ(int APocetOtoceni90)
{
    PremistiPropojky([APocetOtoceni90](const TKomora &AKomora, TMistoPripojeni AMisto) {
        return AKomora.DejOtocenouPropojku(AMisto, APocetOtoceni90, _osaZ);
    });
}

// The neighbours move as well.
void TKomora::PremistiPropojky(
    const std::function<TMistoPripojeni(const TKomora &AKomora, TMistoPripojeni AMisto)> &ADejNoveMisto)
{
    // A separate array is needed because the target may still hold a connection that has not been
    // moved, as when two opposite sides change places.
    TPodleMist<std::unique_ptr<TJednoPropojeni>> Premistene;
    for (const TMistoPripojeni Misto : MistaPripojeni) {
        if (!Propojeni[Misto])
            continue;
        // Must come before the move, which empties the slot. The neighbour is asked for its own
        // new place, since its connections are turned in the same way.
        if (const TKomora *Soused = DejSousedniKomoru(Misto))
            Propojeni[Misto]->MistoSouseda = ADejNoveMisto(*Soused, Propojeni[Misto]->MistoSouseda);
        Premistene[ADejNoveMisto(*this, Misto)] = std::move(Propojeni[Misto]);
    }
    Propojeni = std::move(Premistene);
}
