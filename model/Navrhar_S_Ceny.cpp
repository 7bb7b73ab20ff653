/*
 * Fills, prices, stores and merges the lines of price breakdowns, and keeps the discounts of their
 * groups. A line gets a code, takes texts, unit price and group from its row of the price list,
 * and then needs SpoctiCenuPoRabatu before SpoctiCenuCelkem, which multiplies the result of the
 * former. When a line replaces an older one, it inherits what the list can't tell and what the
 * user has set; the pairs of text and Databaze text show which is which. The price list in
 * Kontext() is shared, and several functions act differently while it has no records.
 */
#include "Navrhar_S_Ceny.h"

#include "Akce.h"
#include "Kontext.h"
#include "qrv_Data.h"
#include "qrv_LangStore.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"
#include "Zarizeni.h"

// --- TRabatoveSkupiny

static auto NajdiSkupinu(const TRabatoveSkupiny &ARabaty, const QString &ANazev)
{
    // Equal means the same letter for letter, case included. The result is an iterator into the
    // list passed in, so compare it with the end of that very list.
    return std::find_if(ARabaty.Skupiny.begin(), ARabaty.Skupiny.end(),
                        [&](const TRabatoveSkupiny::TSkupina &S) { return S.Nazev == ANazev; });
}

double TRabatoveSkupiny::DejRabat(const QString &ISkupina) const
{
    const auto Skupina = NajdiSkupinu(*this, ISkupina);
    return Skupina == Skupiny.end() ? 0 : Skupina->Rabat;
}

void TRabatoveSkupiny::Dopln(const QString &ISkupina, double IRabat)
{
    // A listed group keeps the discount it has, and a line without a group adds nothing.
    if (!ISkupina.isEmpty() && NajdiSkupinu(*this, ISkupina) == Skupiny.end())
        Skupiny.push_back({ISkupina, IRabat});
}

// First all names, then all discounts.
bool TRabatoveSkupiny::Load(TReader &R)
{
    return R.Guarded([&] {
        // Filled aside and moved over at the end, so a read that breaks off with an exception
        // leaves the present groups as they were.
        std::vector<TSkupina> Nactene;
        for (int Pocet = R.ReadInteger(); Pocet > 0; --Pocet)
            Nactene.push_back({.Nazev = R.ReadString()});
        const int PocetRabatu = R.ReadInteger();
        for (int I = 0; I < PocetRabatu; ++I) {
            const double Rabat = R.ReadFloat();
            // Surplus discounts are still read, to get past them, but dropped: with 2 names and 3
            // discounts the third is lost. A name without a discount keeps 0.
            if (I < int(Nactene.size()))
                Nactene[I].Rabat = Rabat;
        }
        Skupiny = std::move(Nactene);
    });
}

bool TRabatoveSkupiny::Save(TWriter &W) const
{
    W.WriteInteger(qint64(Skupiny.size()));
    for (const TSkupina &Skupina : Skupiny)
        W.WriteString(Skupina.Nazev);
    // The count is written again because Load reads one before each of the two lists.
    W.WriteInteger(qint64(Skupiny.size()));
    for (const TSkupina &Skupina : Skupiny)
        W.WriteFloat(Skupina.Rabat);
    return true;
}

// --- TCenaPolozka

static void Zaklad(auto &S, auto &O)
{
    // Load also uses these fields on their own, without block 501, so a change of their order
    // touches both layouts.
    S.Fields(O.PoziceVProjektu, O.CenikID, O.TypID, O.Typ, O.Nazev, O.Parametry, O.RabatovaSkupina);
    S.Fields(O.Cena, O.Mnozstvi, O.CenaCelkem, O.Rabat, O.CenaPoRabatu, O.CenaCelkemPoRabatu,
             O.RabatovaSlevaCelkem);
    S.Fields(O.PolozkaJeZarizeni, O.PolozkaJePoznamka, O.PolozkuPridalUzivatel);
    S.Fields(O.ElementID, O.ElementIndex, O.ZarizeniIndex, O.ZarizeniID);
}

static void Bloky(auto &S, auto &O)
{
    // No member keeps the text of block 556: what is read there is dropped.
    QString Nepouzity;
    S.Block(501, [&] { Zaklad(S, O); });
    S.Block(508, [&] { S.Fields(O.CenuZadalUzivatelPrimo); });
    S.Block(530, [&] { S.Fields(O.DatabazeCenikID, O.DatabazeTyp, O.DatabazeNazev, O.DatabazeParametry); });
    S.Block(534, [&] { S.Fields(O.PolozkaJeZCeniku); });
    S.Block(556, [&] { S.Fields(Nepouzity); });
    S.Block(558, [&] { S.Fields(O.KoeficientJednotkoveCeny); });
    S.Block(962, [&] { S.Fields(O.Poznamka); });
    S.Block(978, [&] { S.Fields(O.PolozkaNenalezenaVCeniku); });
}

bool TCenaPolozka::Load(TReader &R)
{
    return R.Record([&] { Bloky(R, *this); }, [&] { Zaklad(R, *this); });
}

bool TCenaPolozka::Save(TWriter &W) const
{
    return W.Record([&] { Bloky(W, *this); });
}

// Parameters are not asked for, so the ones the line has at this moment become DatabazeParametry.
// With an unknown code the present type and name are likewise taken as those of the database.
void TCenaPolozka::NactiZCeniku(const QString &ICenikID)
{
    CenikID = ICenikID;
    PolozkaJeZCeniku = true;
    PolozkaNenalezenaVCeniku = !PrevezmiZCeniku(ucNazvy | ucCena | ucRabatovaSkupina);
    NastavDatabazoveHodnoty();
}

bool TCenaPolozka::PrevezmiZCeniku(int AUdaje)
{
    const Tqrv_Data &Cenik = *Kontext().Cenik;
    // Row 0 means not found; the line is then left untouched.
    const int Radek = NajdiVCeniku(CenikID);
    if (!Radek)
        return false;
    const QString JazykID = GlobalLangVersions().Current().VersionID;
    // The column is the prefix with the language ID, so "NAZEV_" and an ID of "XY" read
    // "NAZEV_XY". An empty cell changes nothing; a filled one replaces both copies, also where the
    // user had a text of his own.
    const auto PrevezmiText = [&](const QString &ASloupec, QString &OText, QString &ODatabaze) {
        if (const QString Text = Cenik.GetValue(Radek, ASloupec + JazykID); !Text.isEmpty())
            OText = ODatabaze = Text;
    };
    if (AUdaje & ucNazvy) {
        PrevezmiText("TYP_", Typ, DatabazeTyp);
        PrevezmiText("NAZEV_", Nazev, DatabazeNazev);
    }
    if (AUdaje & ucParametry)
        PrevezmiText("PARAMETRY_", Parametry, DatabazeParametry);
    if (AUdaje & ucRabatovaSkupina)
        RabatovaSkupina = Cenik.GetValue(Radek, "RABAT");
    if (AUdaje & ucCena) {
        // A list price of 12.5 with a coefficient of 2 gives 25. The discounted price has to
        // follow before the totals, which are made from it.
        Cena = Cenik.GetValueFloat(Radek, "CENA") * KoeficientJednotkoveCeny;
        CenuZadalUzivatelPrimo = false;
        SpoctiCenuPoRabatu();
        SpoctiCenuCelkem();
    }
    return true;
}

void TCenaPolozka::NastavDatabazoveHodnoty()
{
    DatabazeCenikID = CenikID;
    DatabazeTyp = Typ;
    DatabazeNazev = Nazev;
    DatabazeParametry = Parametry;
}

QString TCenaPolozka::DejKodCeniku() const
{
    return DatabazeCenikID.isEmpty() ? CenikID : DatabazeCenikID;
}

void TCenaPolozka::ZapomenKodCeniku()
{
    // Both numbers go, because DejKodCeniku falls back from one to the other. Marked as not found
    // and without a database number, the line can take over its predecessor's number in
    // DoplnZPuvodni while there is no list.
    CenikID = DatabazeCenikID = QString();
    PolozkaNenalezenaVCeniku = true;
}

// Old files do not tell whose text it is.
static bool JeStara(const TCenaPolozka &APolozka)
{
    return APolozka.DatabazeCenikID.isEmpty() && APolozka.DatabazeTyp.isEmpty();
}

// Takes the database text of the earlier line, or its only text if that line is old. If this line
// has "C" in both copies and the earlier one has the user's "A" over "B", both become "B"; if this
// one has "X" over "C", "X" stays and only the database copy becomes "B". The comparison must come
// before ADatabaze is overwritten, or the user's text could no longer be told apart.
static void Zachovej(TCenaPolozka &APolozka, const TCenaPolozka &APuvodni,
                     QString TCenaPolozkaHodnoty::*AText, QString TCenaPolozkaHodnoty::*ADatabaze)
{
    const QString &Puvodni = JeStara(APuvodni) ? APuvodni.*AText : APuvodni.*ADatabaze;
    if (APolozka.*AText == APolozka.*ADatabaze) // not what the user has written
        APolozka.*AText = Puvodni;
    APolozka.*ADatabaze = Puvodni;
}

void TCenaPolozka::ZachovejTyp(const TCenaPolozka &APolozka)
{
    Zachovej(*this, APolozka, &TCenaPolozkaHodnoty::Typ, &TCenaPolozkaHodnoty::DatabazeTyp);
}

// Several types may share a number that the list lacks. While it can't be read, what it has said of a number
// holds for all of them. Lines of old files may have no type.
static bool PlatiOznaceni(const TCenaPolozka &APolozka, const TCenaPolozka &APuvodni)
{
    return APolozka.TypID == APuvodni.TypID || APuvodni.TypID.isEmpty() ||
           (!JeCenik() && !APuvodni.PolozkaNenalezenaVCeniku);
}

// Call it once the line has its own code and PolozkaNenalezenaVCeniku is set, since that flag
// decides what is inherited. Without a list only Cena is replaced, so CenaPoRabatu and the totals
// are out of date until they are calculated again.
void TCenaPolozka::DoplnZPuvodni(const TCenaPolozka &APolozka)
{
    if (PolozkaNenalezenaVCeniku) {
        if (PlatiOznaceni(*this, APolozka))
            ZachovejTyp(APolozka);
        Zachovej(*this, APolozka, &TCenaPolozkaHodnoty::Nazev, &TCenaPolozkaHodnoty::DatabazeNazev);
        RabatovaSkupina = APolozka.RabatovaSkupina;
    }
    if (JeCenik())
        return;
    if (PolozkaNenalezenaVCeniku && DatabazeCenikID.isEmpty())
        Zachovej(*this, APolozka, &TCenaPolozkaHodnoty::CenikID, &TCenaPolozkaHodnoty::DatabazeCenikID);
    // Comes after the number may have been inherited, because the codes are compared here. If the
    // earlier line was found under 100, this one counts as found with 100 and as not found with
    // 200.
    PolozkaNenalezenaVCeniku = APolozka.PolozkaNenalezenaVCeniku || DejKodCeniku() != APolozka.DejKodCeniku();
    Cena = APolozka.Cena;
    RabatovaSkupina = APolozka.RabatovaSkupina;
}

// A whole price is reduced to crowns. One with pennies keeps them: screws are sold by the thousand.
void TCenaPolozka::SpoctiCenuPoRabatu()
{
    // A price of 105 less 15 % is 89.25 and becomes 89. A price of 0.37 less 20 % is 29.6
    // hundredths, rounded to 30, so 0.30.
    const double Dilu = Cena == std::nearbyint(Cena) ? 1 : 100; // of a crown
    CenaPoRabatu = Rabat == 0 ? Cena : std::nearbyint(Dilu * Cena * (100 - Rabat) / 100) / Dilu;
}

void TCenaPolozka::SpoctiCenuCelkem()
{
    // The discounted total comes from the rounded unit price: 3 pieces at 105 and 89 give 315 and
    // 267, a discount of -48, whereas 15 % off 315 would give 268.
    CenaCelkem = std::nearbyint(Mnozstvi * Cena);
    CenaCelkemPoRabatu = std::nearbyint(Mnozstvi * CenaPoRabatu);
    RabatovaSlevaCelkem = CenaCelkemPoRabatu - CenaCelkem;
}

// The totals are not rounded anew, so that the lines add up to the devices also where an item has pennies.
void TCenaPolozka::VynasobProZarizeni(double APocet)
{
    // For 4 screws at 0.37 the total is 1.48, rounded to 1; three such devices give 3, while
    // SpoctiCenuCelkem run afterwards would make 4 of 12 screws. Each call multiplies again, so it
    // belongs once at the end.
    for (double *Hodnota : {&Mnozstvi, &CenaCelkem, &CenaCelkemPoRabatu, &RabatovaSlevaCelkem})
        *Hodnota *= APocet;
}

void TCenaPolozka::ZkopirujNastaveniUzivatele(const TCenaPolozka &APolozka, double ARabatSkupiny)
{
    CenuZadalUzivatelPrimo = APolozka.CenuZadalUzivatelPrimo;
    if (CenuZadalUzivatelPrimo)
        Cena = APolozka.Cena;
    // If the line has moved from a group with 10 % to another one, an old discount of 10 came from
    // the group and is not carried over, but 12 was typed and is. The prices are not recalculated
    // here.
    if (RabatovaSkupina == APolozka.RabatovaSkupina || RabatovaSkupina.isEmpty() ||
        APolozka.Rabat != ARabatSkupiny)
        Rabat = APolozka.Rabat;
}

void TCenaPolozka::ZkopirujParametryUzivatele(const TCenaPolozka &APolozka)
{
    if (JeStara(APolozka))
        return;
    // DatabazeParametry of this line must be set by now: it is used when the user has left the
    // earlier parameters alone, so that newly calculated ones show.
    const bool Vlastni = APolozka.Parametry != APolozka.DatabazeParametry;
    Parametry = Vlastni ? APolozka.Parametry : DatabazeParametry;
}

void TCenaPolozka::ZkopirujTexty(const TCenaPolozka &APolozka)
{
    // Texts go together with their database copies, so the user's own ones are still recognised in
    // the copy.
    Typ = APolozka.Typ;
    Nazev = APolozka.Nazev;
    Parametry = APolozka.Parametry;
    DatabazeTyp = APolozka.DatabazeTyp;
    DatabazeNazev = APolozka.DatabazeNazev;
    DatabazeParametry = APolozka.DatabazeParametry;
}

// A line outside a project, or with a device that the project doesn't know, counts as not in the
// offer.
static bool JeVNabidce(const TCenaPolozka &APolozka)
{
    const auto *Akce = FindOwnerOfClass<TAkce>(APolozka.Owner);
    const TZarizeni *Zarizeni = Akce ? Akce->DejZarizeniPodleID(APolozka.ZarizeniID) : nullptr;
    return Zarizeni && Zarizeni->ElementZvolenProTisk;
}

bool TCenaPolozka::JeTextUzivatele(const QString &IFieldName) const
{
    if (IFieldName == "POZICE" || IFieldName == "POZNAMKA")
        return true;
    const bool Stara = JeStara(*this); // or the head line of a device
    // A difference proves nothing in a line without database texts, unless the user added that
    // line himself. A text with "$(Text" is never taken as the user's, so that DejHodnotu expands
    // it.
    const auto Zadal = [&](const QString &AText, const QString &ADatabaze) {
        return AText != ADatabaze && (PolozkuPridalUzivatel || !Stara) &&
               !AText.contains("$(Text", Qt::CaseInsensitive); // some old files hold only this one
    };
    return (IFieldName == "TYP" && Zadal(Typ, DatabazeTyp)) ||
           (IFieldName == "NAZEV" && Zadal(Nazev, DatabazeNazev)) ||
           (IFieldName == "PARAMETRY" && Zadal(Parametry, DatabazeParametry));
}

QString TCenaPolozka::DejHodnotu(const QString &IFieldName, const QString &ILangVersionID) const
{
    using P = const TCenaPolozka &;
    // Built on the first call and then shared. CENA and CENA_ZARIZENI exclude each other, so a
    // grid can show both columns without repeating a price.
    static const QHash<QString, QString (*)(P)> Sloupce = {
        {"JE_VNABIDCE", [](P A) { return QString(JeVNabidce(A) ? "X" : ""); }},
        {"OBJ_CISLO", [](P A) { return A.CenikID; }},
        {"OBJ_CISLO_DATABAZE", [](P A) { return A.DatabazeCenikID; }},
        {"POZICE", [](P A) { return A.PoziceVProjektu; }},
        {"TYP", [](P A) { return A.Typ; }},
        {"TYP_ID", [](P A) { return A.TypID; }},
        {"NAZEV", [](P A) { return A.Nazev; }},
        {"PARAMETRY", [](P A) { return A.Parametry; }},
        {"RABAT", [](P A) { return RealToText(A.Rabat, A.PolozkaJeZarizeni ? -2 : VsechnaMista); }},
        {"RABATOVA_SKUPINA", [](P A) { return A.RabatovaSkupina; }},
        {"POZNAMKA", [](P A) { return A.PolozkaJeZarizeni ? A.Poznamka : QString(); }},
        {"CENA", [](P A) { return A.PolozkaJeZarizeni ? QString() : FormatujCislo(A.Cena); }},
        {"CENA_ZARIZENI", [](P A) { return A.PolozkaJeZarizeni ? FormatujCislo(A.Cena) : QString(); }},
        {"MNOZSTVI", [](P A) { return RealToText(A.Mnozstvi, -3); }},
        {"CENA_CELKEM", [](P A) { return FormatujCislo(A.CenaCelkem); }},
        {"CENA_PO_RABATU", [](P A) { return FormatujCislo(A.CenaPoRabatu); }},
        {"CENA_CELKEM_PO_RABATU", [](P A) { return FormatujCislo(A.CenaCelkemPoRabatu); }},
    };
    const auto Sloupec = Sloupce.find(IFieldName);
    if (Sloupec == Sloupce.end())
        return {};
    const QString Text = (*Sloupec)(*this);
    return JeTextUzivatele(IFieldName) ? Text : ExpandTextTemplatesIn(Text, ILangVersionID);
}

bool JeCenik()
{
    return Kontext().Cenik->GetRecordCount() > 0;
}

// An empty value is not searched for, so it can't hit a row whose cell is empty.
int NajdiVCeniku(const QString &AHodnota, const QString &ASloupec)
{
    return AHodnota.isEmpty()
               ? 0
               : Kontext().Cenik->FindValue(AHodnota, ASloupec, {.OnlyEqual = true, .FirstRecord = true});
}

// --- Breakdowns

std::vector<TCenaPolozka *> DejSpoctene(const TListObjects &ICenovyRozpis)
{
    // The list still owns these lines; the pointers are good only as long as they stay in it.
    std::vector<TCenaPolozka *> Spoctene;
    for (TCenaPolozka *Polozka : ICenovyRozpis.Items<TCenaPolozka>())
        if (!Polozka->PolozkuPridalUzivatel)
            Spoctene.push_back(Polozka);
    return Spoctene;
}

void PresunPolozky(TListObjects &IZdroj, TListObjects &ICil, Tqrv_Persistent *IVlastnik)
{
    // Taking from the front keeps the order. The two lists must differ, as the loop ends only when
    // the source is empty. Without IVlastnik the lines are left with no owner.
    while (auto Polozka = IZdroj.Take(0)) {
        Polozka->Owner = IVlastnik;
        ICil.Add(std::move(Polozka));
    }
}

static bool LzeSloucit(const TCenaPolozka &APolozka)
{
    return !APolozka.CenikID.isEmpty() && !APolozka.CenuZadalUzivatelPrimo && !APolozka.PolozkaJeZarizeni &&
           !APolozka.PolozkaJePoznamka && !APolozka.PolozkuPridalUzivatel;
}

// The type is compared as well, because different types may share an order number.
static bool JeStejna(const TCenaPolozka &A, const TCenaPolozka &B)
{
    return A.CenikID == B.CenikID && A.TypID == B.TypID && A.ZarizeniID == B.ZarizeniID &&
           A.ElementID == B.ElementID;
}

void SlucStejnePolozky(TListObjects &ICenovyRozpis)
{
    // The first line of its kind stays in place with its price and discount: quantities 2 and 3
    // make 5, and the totals are calculated anew, so CenaPoRabatu has to be right beforehand. The
    // others are freed only after the loop, so the list doesn't change while it is walked.
    // ElementIndex is not renumbered.
    std::vector<TCenaPolozka *> Ponechane;
    std::vector<TCenaPolozka *> Sloucene;
    for (TCenaPolozka *Polozka : ICenovyRozpis.Items<TCenaPolozka>()) {
        if (!LzeSloucit(*Polozka))
            continue;
        const auto Prvni = std::find_if(Ponechane.begin(), Ponechane.end(),
                                        [&](const TCenaPolozka *P) { return JeStejna(*P, *Polozka); });
        if (Prvni == Ponechane.end()) {
            Ponechane.push_back(Polozka);
            continue;
        }
        (*Prvni)->Mnozstvi += Polozka->Mnozstvi;
        (*Prvni)->SpoctiCenuCelkem();
        Sloucene.push_back(Polozka);
    }
    for (const TCenaPolozka *Polozka : Sloucene)
        ICenovyRozpis.FreeItem(Polozka);
}

void PridejPolozkyServa(TListObjects &ICenovyRozpis, int IKomoraID, const TElement *IServo)
{
    if (!IServo || !IServo->ElementOsazen)
        return;
    // Collected aside, so that only the new lines get the chamber's ID. Behind 4 present lines
    // they are numbered from 5.
    TListObjects Polozky;
    IServo->ZapisDoCenovehoRozpisu(Polozky);
    int Poradi = ICenovyRozpis.Count();
    for (TCenaPolozka *Polozka : Polozky.Items<TCenaPolozka>()) {
        Polozka->ElementID = IKomoraID;
        Polozka->ElementIndex = ++Poradi;
    }
    PresunPolozky(Polozky, ICenovyRozpis);
}

void PridejPolozkyRegulatoru(TListObjects &ICenovyRozpis, const TElement &IVentilator,
                             const TElement &IRegulator)
{
    if (!IRegulator.ElementOsazen)
        return;
    // A type of "A1; ;B2" gives two lines, as blank codes are skipped. The fan creates them, so
    // they are written as its own, and Count already includes the new line when the index is set.
    for (const QString &Kod : IRegulator.TypID.split(';'))
        if (const QString CenikID = TrimText(Kod); !CenikID.isEmpty()) {
            TCenaPolozka *Polozka = ICenovyRozpis.Add(IVentilator.VytvorPolozkuCeniku(CenikID));
            Polozka->ElementIndex = ICenovyRozpis.Count();
        }
}

void PridejPolozkuDleVyberu(TListObjects &ICenovyRozpis, const TElement &IElement, const QString &IVyber,
                            double IMnozstvi, const QString &IParametry)
{
    const int Radek = NajdiVCeniku(IVyber, "PARAMETRY_VYBER");
    // With a readable list an unknown key adds nothing. Without one the line is added all the
    // same, and its TypID lets DoplnZPuvodni match it with the earlier line.
    if ((!Radek && JeCenik()) || IMnozstvi == 0)
        return;
    TCenaPolozka *Polozka =
        ICenovyRozpis.Add(IElement.VytvorPolozkuCeniku(Kontext().Cenik->GetValue(Radek, "CV"), IMnozstvi));
    Polozka->ElementIndex = ICenovyRozpis.Count();
    Polozka->TypID = IVyber;
    Polozka->Parametry = IParametry;
    // Has to come before the element's own type and name are put in, otherwise these would pass
    // for database texts and no longer be seen as the user's.
    Polozka->NastavDatabazoveHodnoty();
    if (IElement.SpecifikaceTypVlastni)
        Polozka->Typ = IElement.SpecifikaceTyp;
    if (IElement.SpecifikaceNazevVlastni)
        Polozka->Nazev = IElement.SpecifikaceNazev;
}

// The three kinds of heaters share one place, and kinds not named here come last with 255.
int PoradiKomoryVRozpisu(TDruhElementu IDruhElementu)
{
    switch (IDruhElementu) {
    case _deVentilator:
        return 1;
    case _deFiltr:
        return 2;
    case _deOhrivacVodni:
    case _deOhrivacElektricky:
    case _deOhrivacPlynovy:
        return 3;
    case _deChladicVodni:
        return 4;
    case _deChladicPrimyVyparnik:
        return 5;
    case _deRekuperatorDeskovy:
        return 6;
    case _deRekuperatorRotacni:
        return 7;
    case _deVolnyProstor:
        return 8;
    case _deTlumic:
        return 9;
    case _deKoncovyElement:
        return 10;
    default:
        return 255;
    }
}
