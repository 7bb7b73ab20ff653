#include "Elementy.h"

#include "Datafile.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_LangStore.h"
#include "qrv_StringBaseUtils.h"

static QStringList DejKody(const QString &ASeznam)
{
    QStringList Kody;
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

// "12345" or "2x12345". Codes may hold an X themselves, such as "EX-110".
static TOdkazDoCeniku RozdelOdkaz(const QString &AOdkaz)
{
    const qsizetype X = AOdkaz.indexOf('X', 0, Qt::CaseInsensitive);
    const QString Mnozstvi = AOdkaz.left(std::max<qsizetype>(X, 0));
    if (!IsValidNumber(Mnozstvi))
        return {AOdkaz};
    return {TrimText(AOdkaz.mid(X + 1)), TextToReal(Mnozstvi)};
}

QString TElement::DejOdkazDoCenikuCV() const
{
    return DataElementu ? DataElementu->GetValue(TypID, "CV") : QString();
}

std::unique_ptr<TCenaPolozka> TElement::VytvorPolozkuCeniku(const QString &ICenikID, double IMnozstvi) const
{
    auto Polozka = Create<TCenaPolozka>();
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
    TListObjects Polozky;
    for (const QString &Odkaz : DejKody(DejOdkazDoCenikuCV())) {
        const auto [Kod, Mnozstvi] = RozdelOdkaz(Odkaz);
        TCenaPolozka *Polozka = Polozky.Add(VytvorPolozkuCeniku(Kod, Mnozstvi));
        Polozka->ElementIndex = Polozky.Count();
        Polozka->TypID = DejTypIDVRozpisu();
        if (Polozka->Typ.isEmpty())
            Polozka->Typ = DejTypVRozpisu();
        Polozka->Parametry = DejHodnotu("PARAMETRY");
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

// The lines with these codes in ascending order, for each code one of its own; none when one is missing.
static std::vector<int> NajdiRadky(const TListObjects &ACenovyRozpis, QStringList AKody)
{
    std::vector<int> Radky;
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
    const auto *Vlastnik = dynamic_cast<const TVlastnikRabatu *>(this);
    if (!Vlastnik)
        Vlastnik = FindOwnerOfClass<TVlastnikRabatu>(Owner);
    return Vlastnik ? Vlastnik->RabatoveSkupiny.DejRabat(ISkupina) : 0;
}

void TElement::SpoctiCenu()
{
    TListObjects Polozky;
    ZapisDoCenovehoRozpisu(Polozky);
    UpravSloucenePolozkyVCenovemRozpisu(Polozky);

    Cena = CenaPoRabatu = 0;
    CenaNaDotaz = Polozky.Count() == 0;
    for (const TCenaPolozka *Polozka : Polozky.Items<TCenaPolozka>()) {
        Cena += Polozka->CenaCelkem;
        CenaPoRabatu += Polozka->CenaCelkemPoRabatu;
        CenaNaDotaz = CenaNaDotaz || Polozka->Cena == 0;
    }
    SpoctiCelkovouCenu();
}

void TElement::SpoctiCelkovouCenu()
{
    CenaCelkem = std::nearbyint(Mnozstvi * Cena);
    CenaCelkemPoRabatu = std::nearbyint(Mnozstvi * CenaPoRabatu);
}
