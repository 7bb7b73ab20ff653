#include "Zarizeni.h"

#include <ranges>

// A line that is made anew continues the one of its element that stands for the same thing: it has the same
// order number, first of all with the same type, or else is of the same type, or else has the same name in
// the price list. Otherwise it is another thing, and has nothing of those before.

// Without a price list, the numbers of roof and frame are not known, nor is one that has been forgotten.
static bool JeCisloZname(const TCenaPolozka &APolozka)
{
    return !APolozka.DatabazeCenikID.isEmpty() || !APolozka.PolozkaNenalezenaVCeniku;
}

static bool MaStejneCislo(const TCenaPolozka &ANova, const TCenaPolozka &APuvodni)
{
    return JeCisloZname(ANova) && ANova.DejKodCeniku() == APuvodni.DejKodCeniku();
}

static bool MaStejneCisloITyp(const TCenaPolozka &ANova, const TCenaPolozka &APuvodni)
{
    return MaStejneCislo(ANova, APuvodni) && ANova.TypID == APuvodni.TypID;
}

// An exchanger and its actuator may share a number that the price list lacks. Their places tell them apart.
static bool MaStejneCisloIMisto(const TCenaPolozka &ANova, const TCenaPolozka &APuvodni)
{
    return MaStejneCislo(ANova, APuvodni) &&
           (!APuvodni.PolozkaNenalezenaVCeniku || ANova.ElementIndex == APuvodni.ElementIndex);
}

// Earlier versions left the type of roof and frame empty.
static bool MaStejnyTyp(const TCenaPolozka &ANova, const TCenaPolozka &APuvodni)
{
    return APuvodni.TypID.isEmpty() ? !JeCisloZname(ANova) : ANova.TypID == APuvodni.TypID;
}

static bool MaStejnyNazev(const TCenaPolozka &ANova, const TCenaPolozka &APuvodni)
{
    return !ANova.PolozkaNenalezenaVCeniku && !ANova.DatabazeTyp.isEmpty() &&
           ANova.DatabazeTyp == APuvodni.DatabazeTyp;
}

namespace {

// A line that was made anew, and the one that it continues, if there is one.
struct TObnovenaPolozka {
    TCenaPolozka *Polozka = nullptr;
    TCenaPolozka *Puvodni = nullptr;
};

} // namespace

// Equal lines of an element are told by their order, so each is continued once, and leaves the list.
static std::vector<TObnovenaPolozka> NajdiPuvodni(const TListObjects &ANove,
                                                  std::vector<TCenaPolozka *> &APuvodni, bool APodleTypu)
{
    std::vector<TObnovenaPolozka> Obnovene;
    for (TCenaPolozka *Nova : DejSpoctene(ANove))
        Obnovene.push_back({Nova});
    for (const auto JeStejna : {MaStejneCisloITyp, MaStejneCisloIMisto, MaStejnyTyp, MaStejnyNazev})
        for (auto &[Nova, Puvodni] : Obnovene) {
            if (Puvodni)
                continue;
            const auto Nalezena = std::ranges::find_if(APuvodni, [&](const TCenaPolozka *P) {
                const bool Plati = JeStejna != MaStejnyTyp || APodleTypu || !JeCisloZname(*P);
                return Plati && P->ElementID == Nova->ElementID && JeStejna(*Nova, *P);
            });
            if (Nalezena == APuvodni.end())
                continue;
            Puvodni = *Nalezena;
            APuvodni.erase(Nalezena);
        }
    return Obnovene;
}

// A group that the device doesn't know is mostly one with a new name: it gives what the lines had before.
static void NastavRabaty(const std::vector<TObnovenaPolozka> &AObnovene, TZarizeni &AZarizeni)
{
    TRabatoveSkupiny &Rabaty = AZarizeni.RabatoveSkupiny;
    const TRabatoveSkupiny Drivejsi = Rabaty;
    for (const auto &[Polozka, Puvodni] : AObnovene)
        if (Puvodni && !Puvodni->RabatovaSkupina.isEmpty())
            Rabaty.Dopln(Polozka->RabatovaSkupina, Drivejsi.DejRabat(Puvodni->RabatovaSkupina));
    for (const auto &[Polozka, Puvodni] : AObnovene) {
        Rabaty.Dopln(Polozka->RabatovaSkupina, 0);
        Polozka->Rabat = AZarizeni.DejRabat(Polozka->RabatovaSkupina);
        if (Puvodni)
            Polozka->ZkopirujNastaveniUzivatele(*Puvodni, Drivejsi.DejRabat(Puvodni->RabatovaSkupina));
        Polozka->SpoctiCenuPoRabatu();
        Polozka->SpoctiCenuCelkem();
    }
}

void TZarizeni::SestavCenovyRozpis(const std::vector<const TElement *> &AElementy)
{
    const TListObjects Drivejsi = std::move(CenovyRozpis);
    std::vector<TCenaPolozka *> Spoctene = DejSpoctene(Drivejsi);
    std::vector<TObnovenaPolozka> Obnovene;
    for (const TElement *Element : AElementy) {
        TListObjects Polozky;
        Element->ZapisDoCenovehoRozpisu(Polozky);
        TElement::DoplnKodyChybejicichTypu(Polozky, Spoctene);
        Element->UpravSloucenePolozkyVCenovemRozpisu(Polozky);
        for (const auto &[Polozka, Puvodni] : NajdiPuvodni(Polozky, Spoctene, Element->MaCenuPodleTypu())) {
            Obnovene.push_back({Polozka, Puvodni});
            if (!Puvodni)
                continue;
            Polozka->DoplnZPuvodni(*Puvodni);
            if (MaJineOznaceni(*Polozka)) // as the data sheet, until the device is edited
                Polozka->ZachovejTyp(*Puvodni);
            if (!Element->UchovavaTextyPolozek())
                Polozka->ZkopirujParametryUzivatele(*Puvodni);
        }
        PresunPolozky(Polozky, CenovyRozpis, this);
    }
    for (TCenaPolozka *Pridana : Drivejsi.Items<TCenaPolozka>()) {
        if (!Pridana->PolozkuPridalUzivatel)
            continue;
        TCenaPolozka *Polozka = CenovyRozpis.Add(CreateCopy(Pridana, this));
        if (!Polozka->PolozkaJeZCeniku || !JeCenik())
            continue;
        Polozka->PolozkaNenalezenaVCeniku = !Polozka->PrevezmiZCeniku(ucCena | ucRabatovaSkupina);
        Obnovene.push_back({Polozka, Pridana});
    }
    NastavRabaty(Obnovene, *this);
    SpoctiCelkovouCenu();
}

// What another type has cost is no price for this one, unless the user has typed it.
void TZarizeni::PrenesPolozky(const TPredchoziTypy &APredchozi)
{
    for (TCenaPolozka *Polozka : DejSpoctene(CenovyRozpis)) {
        const auto Predchozi = std::ranges::find_if(APredchozi, [&](const TPredchoziTyp &P) {
            return P.ElementID == Polozka->ElementID && P.PolozkaTypID == Polozka->TypID;
        });
        if (Predchozi == APredchozi.end() || Polozka->TypID.isEmpty())
            continue;
        const TElement &Element = *Predchozi->Element;
        const QString TypID = Element.DejTypIDVRozpisu(), Typ = Element.DejTypVRozpisu();
        if (TypID.isEmpty())
            continue;
        const bool BylKompakt = Predchozi->PolozkaTypID != Predchozi->TypID;
        if (BylKompakt && TypID == Element.TypID) { // his price was for both chambers
            Polozka->CenuZadalUzivatelPrimo = false;
            Polozka->Nazev = Polozka->DatabazeNazev = QString();
        }
        const QString Kod = Polozka->DejKodCeniku();
        const bool MaJineCislo = (TypID != Polozka->TypID || !Element.MaCenuPodleTypu()) && !Kod.isEmpty() &&
                                 !Element.MaKodCeniku(Kod);
        if (MaJineCislo || Polozka->DatabazeTyp == Predchozi->PolozkaTyp)
            Polozka->Typ = Polozka->DatabazeTyp = Typ;
        if (MaJineCislo) {
            Polozka->ZapomenKodCeniku();
            if (!Polozka->CenuZadalUzivatelPrimo)
                Polozka->Cena = 0;
        }
        Polozka->TypID = TypID;
    }
}

void TZarizeni::PrevezmiCenik()
{
    if (CteRadkySCenikem()) {
        const auto Kopie = CreateCopy(this, Owner);
        Kopie->PrevezmiKatalog();
        if (Kopie->DejSlozeni() == DejSlozeni())
            PrevezmiKatalog();
    }
    SpoctiCenu();
}

// The first state is that before the edit: what it has goes on by itself. A new chamber may have the ID of
// one that has been taken out.
void TZarizeni::VratNastaveniCen(std::span<TZarizeni *const> AStavy)
{
    std::map<TCenaPolozka *, const TCenaPolozka *> Vracene;
    for (const TZarizeni *Stav : AStavy | std::views::reverse) {
        std::vector<TCenaPolozka *> Drivejsi = DejSpoctene(Stav->CenovyRozpis);
        for (const auto &[Nova, Puvodni] : NajdiPuvodni(CenovyRozpis, Drivejsi, /*APodleTypu=*/false))
            if (Puvodni && Stav != AStavy.front())
                Vracene[Nova] = Puvodni;
            else if (Puvodni || (DejKomoru(Nova->ElementID) && !Stav->DejKomoru(Nova->ElementID)))
                Vracene.erase(Nova);
    }
    for (const auto &[Nova, Puvodni] : Vracene)
        CenovyRozpis.SetItem(CenovyRozpis.IndexOf(Nova), CreateCopy(Puvodni, this));
    if (!Vracene.empty())
        SpoctiCenu();
}

void TZarizeni::AktualizujCeny()
{
    for (TCenaPolozka *Polozka : CenovyRozpis.Items<TCenaPolozka>())
        Polozka->PrevezmiZCeniku(ucCena); // the user's own item keeps its price
    SpoctiCelkovouCenu();
}

// A copy makes its lines anew and gives their texts, so the prices here stay.
void TZarizeni::AktualizujTexty()
{
    const auto Kopie = CreateCopy(this, Owner);
    Kopie->SpoctiCenu();
    std::vector<TCenaPolozka *> Spoctene = DejSpoctene(CenovyRozpis);
    for (const auto &[Nova, Puvodni] : NajdiPuvodni(Kopie->CenovyRozpis, Spoctene, /*APodleTypu=*/true))
        if (Puvodni)
            Puvodni->ZkopirujTexty(*Nova);
    for (TCenaPolozka *Polozka : CenovyRozpis.Items<TCenaPolozka>())
        if (Polozka->PolozkuPridalUzivatel && Polozka->Parametry == Polozka->DatabazeParametry)
            Polozka->PrevezmiZCeniku(ucParametry);
}

void TZarizeni::PreNastavRabaty()
{
    for (TCenaPolozka *Polozka : CenovyRozpis.Items<TCenaPolozka>()) {
        Polozka->Rabat = DejRabat(Polozka->RabatovaSkupina);
        Polozka->SpoctiCenuPoRabatu();
        Polozka->SpoctiCenuCelkem();
    }
    SpoctiCelkovouCenu();
}

void TZarizeni::OdstranCenovouPolozku(const TCenaPolozka *APolozka)
{
    if (!APolozka)
        return;
    CenovyRozpis.FreeItem(APolozka);
    SpoctiCelkovouCenu();
}

void TZarizeni::SpoctiCelkovouCenu()
{
    Cena = CenaPoRabatu = 0;
    for (const TCenaPolozka *Polozka : CenovyRozpis.Items<TCenaPolozka>()) {
        Cena += Polozka->CenaCelkem;
        CenaPoRabatu += Polozka->CenaCelkemPoRabatu;
    }
    TElement::SpoctiCelkovouCenu();
}
