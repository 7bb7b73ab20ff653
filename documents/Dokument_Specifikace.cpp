/*
 * Prints the price specification as a table, either of the whole project or of one device. Both
 * printouts describe their columns as a list of headings with functions that turn a line into a
 * cell, hand the list to TRozpis, then add lines, sums and addenda and call Tiskni last. A missing
 * price travels beside the amount as a flag, from ChybiCena through TCastka to TextCastky, so it
 * shows in the sums as well. A breakdown is for one piece: the project's table multiplies it by
 * the quantity, the device's table brings the quantity in only at its sums.
 */
#include "Akce.h"
#include "CenovaTabulka.h"
#include "Dokument.h"
#include "Rady.h"
#include "Zarizeni.h"

#include <QRegularExpression>
#include <QScopeGuard>

// --- Prices

namespace {

// An amount of money. What the price list has no price for is offered on request, not for nothing.
struct TCastka {
    double Cena = 0;
    bool ChybiCena = false;

    // One missing price marks the whole sum, and known amounts added later do not clear the mark:
    // 100 plus a missing price stays 100 with ChybiCena set.
    TCastka &operator+=(const TCastka &A)
    {
        Cena += A.Cena;
        ChybiCena |= A.ChybiCena;
        return *this;
    }
};

} // namespace

// With ChybiCena set, an amount of 0 gives the on-request text alone, without a currency, and 500
// gives the 500 with that text on a second line after a plus. Otherwise the amount stands by
// itself, also when it is 0.
static QString TextCastky(const TCastka &ACastka, const QString &AMena = {})
{
    const QString Text = AppendWithDelimiter(FormatujCislo(ACastka.Cena), AMena, " ");
    if (!ACastka.ChybiCena)
        return Text;
    const QString NaDotaz = TextDokumentu("TextNaDotaz_m");
    return ACastka.Cena == 0 ? NaDotaz : Text + "\r+ " + NaDotaz;
}

// A 0 that the user has given stays, also for an item of his own.
static bool ChybiCena(const TCenaPolozka &APolozka)
{
    // An item that the user added from the price list is not his own in this sense, so its 0
    // counts as missing unless he typed the price himself.
    const bool Vlastni = APolozka.PolozkuPridalUzivatel && !APolozka.PolozkaJeZCeniku;
    return APolozka.Cena == 0 && !APolozka.CenuZadalUzivatelPrimo && !Vlastni && !APolozka.PolozkaJePoznamka;
}

// One unpriced item is enough for the whole device to lack its price. So is a breakdown that is
// empty or holds nothing but notes, since then there is nothing the price could come from.
static bool ChybiCena(const TZarizeni &AZarizeni)
{
    bool MaPolozky = false;
    for (const TCenaPolozka *Polozka : AZarizeni.CenovyRozpis.Items<TCenaPolozka>()) {
        if (ChybiCena(*Polozka))
            return true;
        MaPolozky |= !Polozka->PolozkaJePoznamka;
    }
    return !MaPolozky;
}

static QString Prelozeny(const QString &AText)
{
    return ExpandTextTemplates(AText, lvSecondary);
}

// No line ends between a number and its unit.
static QString SpojTyp(const QString &ATyp, QString AParametry, bool AVcetneParametru)
{
    // Matches a space after a digit and before a letter or a degree sign, without taking either of
    // them. In "230 V, 50 Hz" the spaces after 230 and 50 become non-breaking, while the one after
    // the comma may still end a line.
    static const QRegularExpression PredJednotkou(R"((?<=\d) (?=[\p{L}°]))");
    return AVcetneParametru
               ? AppendWithDelimiter(ATyp, AParametry.replace(PredJednotkou, QString(QChar::Nbsp)), "\r")
               : ATyp;
}

// Types may name local settings.
static QString DejTyp(const TZarizeni &AZarizeni, bool AVcetneParametru)
{
    // Local values go in before the translation, so templates that they bring along are expanded
    // too.
    return SpojTyp(Prelozeny(NahradLokalniHodnoty(AZarizeni.DejHodnotu("TYP"))),
                   Prelozeny(AZarizeni.DejHodnotu("PARAMETRY")), AVcetneParametru);
}

// What the user wrote into the column ASloupec is printed as it is, the rest is translated. The
// text comes as a separate argument because the caller may have changed it first, as DejTyp does
// with local values.
static QString DejText(const TCenaPolozka &APolozka, const char *ASloupec, const QString &AText)
{
    return APolozka.JeTextUzivatele(ASloupec) ? AText : Prelozeny(AText);
}

static QString DejTyp(const TCenaPolozka &A, bool AVcetneParametru)
{
    return SpojTyp(DejText(A, "TYP", NahradLokalniHodnoty(A.Typ)), DejText(A, "PARAMETRY", A.Parametry),
                   AVcetneParametru);
}

static QString TextMnozstvi(double AMnozstvi)
{
    return RealToText(AMnozstvi, -3);
}

static QString TextRabatu(double ARabat)
{
    return TextDesetin(ARabat) + " %";
}

static QString TextMeny(const TAkce &AAkce)
{
    // The key is put together from MenaID, so a search for a complete key does not lead here.
    return TextDokumentu("TextMena_" + AAkce.ParametryAkce->MenaID);
}

namespace {

// A column with what it says of each line. Those that are not shown are left out.
template<class TRadek>
struct TSloupecRozpisu {
    TSloupecCen Sloupec;
    // Called for each added line. It returns a finished cell, so the line itself need not outlive
    // the call.
    std::function<TCenovaTabulka::TBunka(const TRadek &)> DejText;
    bool Zobrazit = true;
};

// Ties the columns to the functions that fill them, so that a line is added whole and its cells
// cannot get out of step with the headings.
template<class TRadek>
class TRozpis : public TCenovaTabulka {
public:
    // The order matters: the base is initialised first, and DejSloupce drops the hidden columns
    // from ASloupce itself. Only then is the shortened list moved into FSloupce. If it were moved
    // or copied earlier, the cells would no longer match the headings.
    TRozpis(TOutput &AOutput, std::vector<TSloupecRozpisu<TRadek>> ASloupce, double APodilNazvu)
        : TCenovaTabulka(AOutput, DejSloupce(ASloupce), APodilNazvu), FSloupce(std::move(ASloupce))
    {
    }

    void Pridej(const TRadek &ARadek, bool ATucne)
    {
        std::vector<TBunka> Bunky;
        for (const auto &Sloupec : FSloupce)
            Bunky.push_back(Sloupec.DejText(ARadek));
        PridejRadek(Bunky, ATucne);
    }

private:
    static std::vector<TSloupecCen> DejSloupce(std::vector<TSloupecRozpisu<TRadek>> &ASloupce)
    {
        // Changes the caller's list on purpose, see the constructor.
        std::erase_if(ASloupce, [](const auto &ASloupec) { return !ASloupec.Zobrazit; });
        std::vector<TSloupecCen> Sloupce;
        for (const auto &Sloupec : ASloupce)
            Sloupce.push_back(Sloupec.Sloupec);
        return Sloupce;
    }

    // Has the same columns in the same order as the base was given.
    std::vector<TSloupecRozpisu<TRadek>> FSloupce;
};

// A line of the project's table: a device, or below it one of its breakdown.
struct TRadekAkce {
    // "3" for the third printed device, "3.2" for the second item of its breakdown.
    QString Cislo;
    // Set for lines of the breakdown too, so only Polozka tells the two kinds apart.
    const TZarizeni *Zarizeni;
    const TCenaPolozka *Polozka = nullptr; // for all its pieces; null for the device itself
    bool ChybiCena = false;
};

// Holds the item by reference and with the values of one piece, unlike TRadekAkce.
struct TRadekZarizeni {
    int Cislo;
    const TCenaPolozka &Polozka;
};

} // namespace

// Without it "1" and "104 202 Kč" beside each other read as one number.
template<class TRadek>
static TSloupecRozpisu<TRadek> MezeraZaPoctem(bool AZobrazit)
{
    return {{}, [](const TRadek &) { return TCenovaTabulka::TBunka(); }, AZobrazit};
}

// --- The project

static std::vector<TSloupecRozpisu<TRadekAkce>> DejSloupceAkce(const TObsahSpecifikace &AObsah,
                                                               const QString &AMena)
{
    using R = const TRadekAkce &;
    // Rabaty already implies Ceny, so the conditions below need not ask for both.
    const bool Ceny = AObsah.VcetneCen, Rabaty = Ceny && AObsah.VcetneRabatu;
    const bool JednotkoveCeny = Ceny && !AObsah.PouzeKonecneCeny;
    const bool Parametry = AObsah.VcetneParametru;
    const auto Cena = [](double ACena, bool AChybi) {
        return TCenovaTabulka::TBunka{TextCastky({ACena, AChybi})};
    };
    // Takes a pointer to a member of TZarizeni and leaves the cell blank in lines of the
    // breakdown. CenaPolozky is its opposite, so the totals of items and of devices stand in two
    // columns and are not read as one sum.
    const auto CenaZarizeni = [Cena](auto AClen) {
        return
            [=](R A) { return A.Polozka ? TCenovaTabulka::TBunka() : Cena(A.Zarizeni->*AClen, A.ChybiCena); };
    };
    const auto CenaPolozky = [Cena](auto AClen) {
        return
            [=](R A) { return A.Polozka ? Cena(A.Polozka->*AClen, A.ChybiCena) : TCenovaTabulka::TBunka(); };
    };
    const QString Celkem = TextDokumentu("TextCenaCelkem") + "\r/ " + AMena;
    const auto Vpravo = TTextAlign::Right;
    // Of the four total columns at most two are shown. Prices with discounts and details give the
    // discounted totals of items and then of devices; without details only the device column is
    // left, and without discounts the same pair shows full prices.
    return {
        {{TextDokumentu("TextPoradoveCislo_K"), 13}, [](R A) { return TCenovaTabulka::TBunka{A.Cislo}; }},
        {{TextDokumentu("TextPozice"), 45, TTextAlign::Left, TSloupecCen::Pozice},
         [](R A) { return TCenovaTabulka::TBunka{A.Polozka ? QString() : A.Zarizeni->PoziceVProjektu}; }},
        {{TextDokumentu("TextObjednaciCislo_K"), 12},
         [](R A) { return TCenovaTabulka::TBunka{A.Polozka ? A.Polozka->CenikID : QString()}; },
         AObsah.VcetneDetailu},
        {{TextDokumentu("TextNazev"), 0, TTextAlign::Left, TSloupecCen::Nazev},
         [](R A) {
             return TCenovaTabulka::TBunka{A.Polozka ? DejText(*A.Polozka, "NAZEV", A.Polozka->Nazev)
                                                     : Prelozeny(A.Zarizeni->Nazev)};
         }},
        {{TextDokumentu("TextTyp"), 0, TTextAlign::Left, TSloupecCen::Typ},
         [=](R A) {
             return TCenovaTabulka::TBunka{A.Polozka ? DejTyp(*A.Polozka, Parametry)
                                                     : DejTyp(*A.Zarizeni, Parametry)};
         }},
        {{TextDokumentu("TextCena") + " / " + AMena, 18, Vpravo},
         [=](R A) { return Cena(A.Polozka ? A.Polozka->Cena : A.Zarizeni->Cena, A.ChybiCena); },
         JednotkoveCeny},
        {{TextDokumentu("TextPocet"), 10, Vpravo},
         [](R A) {
             return TCenovaTabulka::TBunka{
                 TextMnozstvi(A.Polozka ? A.Polozka->Mnozstvi : A.Zarizeni->Mnozstvi)};
         }},
        MezeraZaPoctem<TRadekAkce>(Ceny),
        {{TextDokumentu("TextRabat"), 20, Vpravo},
         [=](R A) {
             // An item has its discount as a percentage, aligned left against the column's
             // setting; a device has the amount saved, aligned right.
             if (A.Polozka)
                 return TCenovaTabulka::TBunka{TextRabatu(A.Polozka->Rabat), TTextAlign::Left};
             // Without a price there is no saving to state, so the cell stays blank instead of
             // showing 0.
             if (A.Zarizeni->CenaCelkem == 0)
                 return TCenovaTabulka::TBunka();
             // Rounded to whole units and without a sign: 1000 reduced to 850.4 gives -149.6, then
             // -150, and prints as 150. The absolute value also turns a negative zero into a plain
             // one.
             const double Sleva =
                 std::abs(std::nearbyint(A.Zarizeni->CenaCelkemPoRabatu - A.Zarizeni->CenaCelkem));
             return TCenovaTabulka::TBunka{FormatujCislo(Sleva) + " " + AMena};
         },
         Rabaty && JednotkoveCeny},
        {{Celkem, 20, Vpravo},
         CenaPolozky(&TCenaPolozka::CenaCelkem),
         Ceny && !Rabaty && AObsah.VcetneDetailu},
        {{Celkem, 20, Vpravo},
         CenaPolozky(&TCenaPolozka::CenaCelkemPoRabatu),
         Rabaty && AObsah.VcetneDetailu},
        {{Celkem, 20, Vpravo}, CenaZarizeni(&TZarizeni::CenaCelkem), Ceny && !Rabaty},
        {{Celkem, 20, Vpravo}, CenaZarizeni(&TZarizeni::CenaCelkemPoRabatu), Rabaty},
    };
}

// Devices that are not chosen for printing are left out of the numbering and of the sums. The sums
// are taken from the devices, not from the items, so they are the same with and without details.
void TDokument::TiskniSpecifikaciAkce(const TObsahSpecifikace &AObsah)
{
    TiskniHlavickuVelka(/*APozice=*/{}, DejTitulekSpecifikace(AObsah));
    T.PositionY += 2;
    T.SetFont(8, {});
    const QString Mena = TextMeny(Akce);
    TRozpis<TRadekAkce> Tabulka(T, DejSloupceAkce(AObsah, Mena), /*APodilNazvu=*/0.45);
    TCastka Celkem, CelkemPoRabatu;
    int Cislo = 0;
    for (const TZarizeni *Zarizeni : Akce.DejSeznamZarizeni()) {
        if (!Zarizeni->ElementZvolenProTisk)
            continue;
        const TRadekAkce Radek = {QString::number(++Cislo), Zarizeni, nullptr, ChybiCena(*Zarizeni)};
        Celkem += {Zarizeni->CenaCelkem, Radek.ChybiCena};
        CelkemPoRabatu += {Zarizeni->CenaCelkemPoRabatu, Radek.ChybiCena};
        // The device stands out in bold only when its breakdown follows below it.
        Tabulka.Pridej(Radek, /*ATucne=*/AObsah.VcetneDetailu);
        if (!AObsah.VcetneDetailu)
            continue;
        // Starts again for each device. Notes take no number, so an item after a note continues
        // the row.
        int Detail = 0;
        for (const TCenaPolozka *Polozka : Zarizeni->CenovyRozpis.Items<TCenaPolozka>()) {
            if (Polozka->PolozkaJePoznamka) {
                Tabulka.PridejPoznamku(DejTyp(*Polozka, /*AVcetneParametru=*/false));
                continue;
            }
            // VynasobProZarizeni changes the item, so it works on a copy and the breakdown keeps
            // its values for one piece. The copy lives to the end of this pass, which is long
            // enough, as Pridej makes the cells at once.
            const auto VAkci = CreateCopy(Polozka, nullptr);
            VAkci->VynasobProZarizeni(Zarizeni->Mnozstvi);
            Tabulka.Pridej(
                {QString("%1.%2").arg(Cislo).arg(++Detail), Zarizeni, VAkci.get(), ChybiCena(*VAkci)},
                /*ATucne=*/false);
        }
    }
    Tabulka.PridejCaru();
    if (AObsah.VcetneCen) {
        // Discounts with final prices only give a single sum, the reduced one. Discounts with unit
        // prices give two, the full sum here and the reduced one below. Without discounts there is
        // just the full sum.
        const bool PoRabatu = AObsah.VcetneRabatu && AObsah.PouzeKonecneCeny;
        Tabulka.PridejSoucet(TextDokumentu("TextCenaCelkem"),
                             TextCastky(PoRabatu ? CelkemPoRabatu : Celkem, Mena), /*ASloupcuHodnoty=*/2);
        if (AObsah.VcetneRabatu && !AObsah.PouzeKonecneCeny)
            Tabulka.PridejSoucet(TextDokumentu("TextCenaCelkemPoSleve"), TextCastky(CelkemPoRabatu, Mena),
                                 /*ASloupcuHodnoty=*/2);
        Tabulka.PridejCaru();
        Tabulka.PridejDodatek(TextDokumentu("TextUvedeneCenyJsouBezDPH"));
    }
    Tabulka.Tiskni();
    T.PositionY += 1;
    TiskniPoznamku(Akce.ParametryAkce->PoznamkaTiskSpecifikace);
    T.NewPage();
}

// In a frame, on the next page when it does not fit on this one. Of a longer one each page has its part.
void TDokument::TiskniPoznamku(const QString &APoznamka)
{
    // A note of nothing but white space gets no frame either.
    if (APoznamka.trimmed().isEmpty())
        return;
    constexpr double Okraj = 2.5, Odstup = 1.5;
    const double W = T.ClientPaperWidth(), H = T.ClientPaperHeight(), VyskaRadku = T.GetStandardLineHeight();
    // MaxBottomPos limits where a line may begin. A line of standard height that begins right
    // there ends Odstup above the bottom, and the frame closes exactly at H.
    const TParagraph Odstavec = {.LevyOkraj1R = Okraj,
                                 .LevyOkraj = Okraj,
                                 .PravyOkraj = W - Okraj,
                                 .MaxBottomPos = H - Odstup - VyskaRadku};
    std::vector<TParagraphLine> Radky;
    // The call also fills Radky, which the frame needs later, so it has to run even when the
    // answer is known. Of the 9, 7 are used: 2 above the frame, 1.5 and 2 around the heading and
    // 1.5 below the text.
    if (T.PositionY + VyskaRadku + 9 + T.GetTextPrintedHeight(APoznamka, Odstavec, &Radky) > H)
        T.AddNewPage();
    else
        T.PositionY += 2;

    // The frame is drawn first, so it has to know which lines the page will take.
    auto Dalsi = Radky.begin();
    // Bottom of the last line taken so far, measured from the start of the whole note and not of
    // the page.
    double Hotovo = 0;
    const auto TiskniRamPoznamky = [&](double ANahore) {
        const double Posun = T.PositionY - Hotovo;
        for (; Dalsi != Radky.end() && Posun + Hotovo <= Odstavec.MaxBottomPos; ++Dalsi)
            Hotovo = Dalsi->Bottom;
        T.SetColorLine(clBlack);
        T.SetPenWidth(SirkaCaryDokumentu);
        T.PrintRectangle(0, ANahore, W, Posun + Hotovo + Odstup);
    };
    const double Nahore = T.PositionY;
    T.PrintTextAt(Okraj, Nahore + Odstup, Tucne(TextDokumentu("TextPoznamka") + ":"));
    // Has to be set before the frame is drawn, which reads the start of the text from it.
    T.PositionY = Nahore + Odstup + VyskaRadku + 2;
    TiskniRamPoznamky(Nahore);
    // The handler refers to local variables, so it must be gone before they are, also when
    // printing throws. It is cleared, not replaced by an earlier one.
    const auto Uklid = qScopeGuard([&] { T.OnNewPage = nullptr; });
    // Set only now, so the page added above does not draw a frame. On each further page the frame
    // comes before that page's lines and starts at the very top.
    T.OnNewPage = [&](TOutput &) {
        T.PositionY = Odstup;
        TiskniRamPoznamky(0);
    };
    T.PrintParagraph(APoznamka, Odstavec);
    T.PositionY += Odstup;
}

// --- A device

void TDokument::TiskniSpecifikaci(TZarizeni &AZarizeni, const TObsahSpecifikace &AObsah)
{
    // Only the heading is printed here; the table is a method of its own because the document of a
    // fan puts it under a different heading.
    TiskniHlavickuVelka(AZarizeni.PoziceVProjektu, DejTitulekSpecifikace(AObsah));
    TiskniPruh();
    TiskniZarizeniSpecifikace(AZarizeni, AObsah);
}

// Shows the breakdown as it is stored, for one piece, with notes among the lines but outside the
// numbering.
void TDokument::TiskniZarizeniSpecifikace(const TZarizeni &AZarizeni, const TObsahSpecifikace &AObsah)
{
    using R = const TRadekZarizeni &;
    using TBunka = TCenovaTabulka::TBunka;
    const bool Ceny = AObsah.VcetneCen, Rabaty = Ceny && AObsah.VcetneRabatu;
    const QString Mena = TextMeny(Akce);
    // With discounts the totals and the sums go without a currency, which the column's heading
    // names anyway.
    const QString MenaCelkem = Rabaty ? QString() : Mena;
    const auto Vpravo = TTextAlign::Right;
    T.SetFont(8, {});
    // Some of the functions refer to AObsah, Rabaty and MenaCelkem, which therefore have to
    // outlive the table.
    TRozpis<TRadekZarizeni> Tabulka(
        T,
        {
            {{TextDokumentu("TextPoradoveCislo_K"), 8}, [](R A) { return TBunka{QString::number(A.Cislo)}; }},
            {{TextDokumentu("TextObjednaciCislo_K"), 16}, [](R A) { return TBunka{A.Polozka.CenikID}; }},
            {{TextDokumentu("TextNazev"), 0, TTextAlign::Left, TSloupecCen::Nazev},
             [](R A) { return TBunka{DejText(A.Polozka, "NAZEV", A.Polozka.Nazev)}; }},
            {{TextDokumentu("TextTyp"), 0, TTextAlign::Left, TSloupecCen::Typ},
             [&](R A) { return TBunka{DejTyp(A.Polozka, AObsah.VcetneParametru)}; }},
            {{TextDokumentu("TextCena") + " / " + Mena, 24, Vpravo},
             [](R A) {
                 return TBunka{TextCastky({A.Polozka.Cena, ChybiCena(A.Polozka)})};
             },
             Ceny},
            {{TextDokumentu("TextPocet"), 12, Vpravo},
             [](R A) { return TBunka{TextMnozstvi(A.Polozka.Mnozstvi)}; }},
            MezeraZaPoctem<TRadekZarizeni>(Ceny),
            {{TextDokumentu("TextRabat"), 15, Vpravo},
             [](R A) { return TBunka{TextRabatu(A.Polozka.Rabat)}; },
             Rabaty},
            {{TextDokumentu("TextRabatovaSkupina"), 15, TTextAlign::Center},
             [](R A) { return TBunka{A.Polozka.RabatovaSkupina}; },
             Rabaty},
            {{TextDokumentu("TextCenaCelkem") + "\r/ " + Mena, 24, Vpravo},
             [&](R A) {
                 const double Cena = Rabaty ? A.Polozka.CenaCelkemPoRabatu : A.Polozka.CenaCelkem;
                 return TBunka{TextCastky({Cena, ChybiCena(A.Polozka)}, MenaCelkem)};
             },
             Ceny},
        },
        /*APodilNazvu=*/0.5);
    int Cislo = 0;
    for (const TCenaPolozka *Polozka : AZarizeni.CenovyRozpis.Items<TCenaPolozka>()) {
        if (Polozka->PolozkaJePoznamka)
            Tabulka.PridejPoznamku(DejTyp(*Polozka, /*AVcetneParametru=*/false));
        else
            Tabulka.Pridej({++Cislo, *Polozka}, /*ATucne=*/false);
    }
    Tabulka.PridejCaru();
    if (Ceny) {
        const bool Chybi = ChybiCena(AZarizeni);
        // The lines are those of one piece.
        const auto Soucet = [&](const QString &APopis, double AKus, double ACelkem) {
            // For 3 pieces the label gets "3 x" and the price of one; for a single piece it would
            // only repeat the total.
            const QString Kusy = AZarizeni.Mnozstvi == 1
                                     ? QString()
                                     : TextMnozstvi(AZarizeni.Mnozstvi) + " x " + FormatujCislo(AKus);
            Tabulka.PridejSoucet(AppendWithDelimiter(APopis, Kusy, ": "),
                                 TextCastky({ACelkem, Chybi}, MenaCelkem), /*ASloupcuHodnoty=*/1);
        };
        const QString Celkem = TextDokumentu("TextCenaCelkem");
        // The device's own stored totals are used, not a sum of the lines above.
        Soucet(Celkem, AZarizeni.Cena, AZarizeni.CenaCelkem);
        if (Rabaty)
            Soucet(Celkem + " (" + TextDokumentu("TextPoRabatu_m") + ")", AZarizeni.CenaPoRabatu,
                   AZarizeni.CenaCelkemPoRabatu);
        Tabulka.PridejCaru();
        Tabulka.PridejDodatek(TextDokumentu("TextUvedeneCenyJsouBezDPH"));
    }
    Tabulka.Tiskni();
}
