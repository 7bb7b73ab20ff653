/*
 * Turns the catalogue type of an element into price lines and sums them up. ZapisDoCenovehoRozpisu
 * splits the type's code list and makes one line per code, or a line without a code when the
 * type's row is gone. DoplnKodyChybejicichTypu then removes such lines and puts earlier codes in
 * their place, and UpravSloucenePolozkyVCenovemRozpisu joins codes that are sold as a whole.
 * SpoctiCenu runs the three in this order on a list of its own. They pass data through the list
 * itself, so the merge must come last: it needs the final codes and numbers the lines.
 */
#include "Elementy.h"

#include "Datafile.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_LangStore.h"
#include "qrv_StringBaseUtils.h"

static QStringList DejKody(const QString &ASeznam)
{
    QStringList Kody;
    // "12345; ;2x67890" gives "12345" and "2x67890": blank entries between semicolons are dropped,
    // so callers need not test for them.
    for (const QString &Kod : ASeznam.split(';'))
        if (const QString Orezany = TrimText(Kod); !Orezany.isEmpty())
            Kody += Orezany;
    return Kody;
}

namespace {

struct TOdkazDoCeniku {
    QString Kod;
    double Mnozstvi = 1;
};

} // namespace

// Marks a type whose row is missing. The quantity of 0 together with the empty code is what
// DoplnKodyChybejicichTypu recognises it by.
static const TOdkazDoCeniku BezKodu = {.Kod = {}, .Mnozstvi = 0};

// "12345" or "2x12345". Codes may hold an X themselves, such as "EX-110".
static TOdkazDoCeniku RozdelOdkaz(const QString &AOdkaz)
{
    const qsizetype X = AOdkaz.indexOf('X', 0, Qt::CaseInsensitive);
    // Without an X the index is -1, and left(-1) would return the whole text, so "12345" would be
    // read as a quantity. The lower bound of 0 gives an empty text instead.
    const QString Mnozstvi = AOdkaz.left(std::max<qsizetype>(X, 0));
    // "2x12345" has "2" before the X and becomes code 12345 with quantity 2. "EX-110" has "E"
    // there, which is no number, so the whole text is the code and the quantity stays 1.
    if (!IsValidNumber(Mnozstvi))
        return {AOdkaz};
    return {TrimText(AOdkaz.mid(X + 1)), TextToReal(Mnozstvi)};
}

QString TElement::DejOdkazDoCenikuCV() const
{
    return DataElementu ? DataElementu->GetValue(TypID, "CV") : QString();
}

bool TElement::MaKodCeniku(const QString &AKod) const
{
    // The quantity is split off first, so "67890" is found in "12345;2x67890".
    return std::ranges::any_of(DejKody(DejOdkazDoCenikuCV()),
                               [&](const QString &AOdkaz) { return RozdelOdkaz(AOdkaz).Kod == AKod; });
}

bool TElement::ChybiRadekSKody() const
{
    return DataElementu && !TypID.isEmpty() && !MaTypVKatalogu();
}

std::unique_ptr<TCenaPolozka> TElement::VytvorPolozkuCeniku(const QString &ICenikID, double IMnozstvi) const
{
    auto Polozka = Create<TCenaPolozka>();
    // The row of the price list comes first because it supplies the discount group that DejRabat
    // needs. The sums come last, when quantity and discount are set.
    Polozka->NactiZCeniku(ICenikID);
    Polozka->ElementID = ID;
    Polozka->Mnozstvi = IMnozstvi;
    Polozka->Rabat = DejRabat(Polozka->RabatovaSkupina);
    Polozka->SpoctiCenuPoRabatu();
    Polozka->SpoctiCenuCelkem();
    return Polozka;
}

void TElement::ZapisDoCenovehoRozpisu(TListObjects &ICenovyRozpis) const
{
    if (!DataElementu || !ElementOsazen)
        return;
    // The lines are gathered apart from the caller's list, so ElementIndex counts from 1 within
    // this element.
    TListObjects Polozky;
    std::vector<TOdkazDoCeniku> Odkazy;
    for (const QString &Odkaz : DejKody(DejOdkazDoCenikuCV()))
        Odkazy.push_back(RozdelOdkaz(Odkaz));
    // Keeps a line for a fitted element whose type has left the catalogue. Without it the element
    // would vanish from the list, and there would be nothing to put the old codes back into.
    if (Odkazy.empty() && ChybiRadekSKody())
        Odkazy = {BezKodu};
    for (const auto &[Kod, Mnozstvi] : Odkazy) {
        TCenaPolozka *Polozka = Polozky.Add(VytvorPolozkuCeniku(Kod, Mnozstvi));
        Polozka->ElementIndex = Polozky.Count();
        Polozka->TypID = DejTypIDVRozpisu();
        if (Polozka->Typ.isEmpty())
            Polozka->Typ = DejTypVRozpisu();
        Polozka->Parametry = DejHodnotu("PARAMETRY");
        // Must run before the user's own texts are written below, while the line still holds the
        // catalogue's values.
        Polozka->NastavDatabazoveHodnoty();

        if (SpecifikaceObjednaciCisloVlastni)
            Polozka->CenikID = SpecifikaceObjednaciCislo;
        if (SpecifikaceTypVlastni)
            Polozka->Typ = SpecifikaceTyp;
        if (SpecifikaceNazevVlastni)
            Polozka->Nazev = SpecifikaceNazev;
        if (SpecifikaceParametryVlastni)
            Polozka->Parametry = SpecifikaceParametry;
    }
    for (const TElement *Podrizeny : PodrizeneElementy.Items<TElement>())
        PridejPolozkyServa(Polozky, ID, Podrizeny);
    PresunPolozky(Polozky, ICenovyRozpis);
}

// The codes that are sold together as this one.
static QStringList DejSloucene(const QString &AKod)
{
    // The reverse of the merge: the code is looked up in CV_SLOUCENE and the parts are returned
    // from ID. The first row that names it wins.
    const Tqrv_Data &SlouceneKody = *Kontext().CenikSlouceneKody;
    for (int I = 1; I <= SlouceneKody.GetRecordCount(); ++I)
        if (DejKody(SlouceneKody.GetValue(I, "CV_SLOUCENE")).contains(AKod))
            return DejKody(SlouceneKody.GetValue(I, "ID"));
    return {};
}

void TElement::DoplnKodyChybejicichTypu(TListObjects &ICenovyRozpis,
                                        const std::vector<TCenaPolozka *> &IPuvodni)
{
    QStringList Kody, Typy;
    for (const TCenaPolozka *Polozka : ICenovyRozpis.Items<TCenaPolozka>())
        Kody += Polozka->DatabazeCenikID;
    // The index moves on only past a line that stays or was inserted. After FreeItem the next line
    // has slipped into the same place.
    for (int I = 0; I < ICenovyRozpis.Count();) {
        const auto *Polozka = ICenovyRozpis.GetObjectAt<TCenaPolozka>(I);
        if (!Polozka->DatabazeCenikID.isEmpty() || Polozka->Mnozstvi != BezKodu.Mnozstvi) {
            ++I;
            continue;
        }
        // The copy is needed because FreeItem removes the line, while its element, type and texts
        // serve as the pattern for the new ones.
        const auto Vzor = CreateCopy(Polozka, nullptr);
        ICenovyRozpis.FreeItem(I);
        if (Typy.contains(Vzor->TypID)) // an equal part of the chamber has found them
            continue;
        Typy += Vzor->TypID;
        const auto Pridej = [&](const QString &AKod, double AMnozstvi) {
            auto Nova = CreateCopy(Vzor.get(), nullptr);
            Nova->NactiZCeniku(AKod);
            Nova->Mnozstvi = AMnozstvi;
            ICenovyRozpis.InsertAt(I++, std::move(Nova));
            Kody += AKod;
        };
        // An old line of the same element and type returns with its code and quantity. An old line
        // without a type came from a merge, which sets none; it is broken up into its parts, and
        // those already in the list are left out.
        for (const TCenaPolozka *P : IPuvodni)
            if (P->ElementID == Vzor->ElementID && P->TypID == Vzor->TypID)
                Pridej(P->DejKodCeniku(), P->Mnozstvi);
            else if (P->ElementID == Vzor->ElementID && P->TypID.isEmpty())
                for (const QString &Kod : DejSloucene(P->DejKodCeniku())) // with other parts, which are there
                    if (!Kody.contains(Kod))
                        Pridej(Kod, 1);
    }
}

// The lines with these codes in ascending order, for each code one of its own; none when one is missing.
static std::vector<int> NajdiRadky(const TListObjects &ACenovyRozpis, QStringList AKody)
{
    std::vector<int> Radky;
    // removeOne takes away one occurrence, so a code named twice needs two lines. For "A;A;B" the
    // lines A, C, A, B give 0, 2, 3, while A, B give nothing.
    for (int I = 0; I < ACenovyRozpis.Count() && !AKody.isEmpty(); ++I)
        if (const auto *Polozka = ACenovyRozpis.GetObjectAt<TCenaPolozka>(I))
            if (AKody.removeOne(Polozka->CenikID))
                Radky.push_back(I);
    return AKody.isEmpty() ? Radky : std::vector<int>();
}

void TElement::UpravSloucenePolozkyVCenovemRozpisu(TListObjects &ICenovyRozpis) const
{
    const Tqrv_Data &SlouceneKody = *Kontext().CenikSlouceneKody;
    const QString ParametryID = "PARAMETRY_" + GlobalLangVersions().Current().VersionID;
    for (int I = 1; I <= SlouceneKody.GetRecordCount(); ++I) {
        const std::vector<int> Radky = NajdiRadky(ICenovyRozpis, DejKody(SlouceneKody.GetValue(I, "ID")));
        // Removed from the end, so that the remaining smaller indexes stay valid. The first one is
        // then still the right place for the merged line.
        for (auto Radek = Radky.rbegin(); Radek != Radky.rend(); ++Radek)
            ICenovyRozpis.FreeItem(*Radek);
        if (Radky.empty())
            continue;
        for (const QString &Kod : DejKody(SlouceneKody.GetValue(I, "CV_SLOUCENE"))) {
            auto Polozka = VytvorPolozkuCeniku(Kod);
            Polozka->Parametry = Polozka->DatabazeParametry = DejHodnotu(ParametryID);
            ICenovyRozpis.InsertAt(Radky.front(), std::move(Polozka));
        }
    }
    int Poradi = 0;
    for (TCenaPolozka *Polozka : ICenovyRozpis.Items<TCenaPolozka>())
        Polozka->ElementIndex = ++Poradi;
}

double TElement::DejRabat(const QString &ISkupina) const
{
    // An element that holds discount groups itself uses its own; otherwise the search goes up
    // through its owners. Without any holder the discount is 0.
    const auto *Vlastnik = dynamic_cast<const TVlastnikRabatu *>(this);
    if (!Vlastnik)
        Vlastnik = FindOwnerOfClass<TVlastnikRabatu>(Owner);
    return Vlastnik ? Vlastnik->RabatoveSkupiny.DejRabat(ISkupina) : 0;
}

void TElement::SpoctiCenu()
{
    TListObjects Polozky;
    ZapisDoCenovehoRozpisu(Polozky);
    // There are no earlier lines to take codes from here, so lines without a code just drop out.
    // If nothing else is left, the price is on request.
    DoplnKodyChybejicichTypu(Polozky, {});
    UpravSloucenePolozkyVCenovemRozpisu(Polozky);

    Cena = CenaPoRabatu = 0;
    CenaNaDotaz = Polozky.Count() == 0;
    for (const TCenaPolozka *Polozka : Polozky.Items<TCenaPolozka>()) {
        Cena += Polozka->CenaCelkem;
        CenaPoRabatu += Polozka->CenaCelkemPoRabatu;
        // One line without a price is enough to put the whole element on request, though the other
        // lines still count in the sum.
        CenaNaDotaz = CenaNaDotaz || Polozka->Cena == 0;
    }
    SpoctiCelkovouCenu();
}

void TElement::SpoctiCelkovouCenu()
{
    // Totals are whole numbers. In the default rounding mode halves go to the even neighbour: 2.5
    // × 333 = 832.5 gives 832.
    CenaCelkem = std::nearbyint(Mnozstvi * Cena);
    CenaCelkemPoRabatu = std::nearbyint(Mnozstvi * CenaPoRabatu);
}
