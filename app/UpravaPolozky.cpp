/*
 * Turns what was typed into a price list line into stored values and tells which values differ
 * from the price list. Numbers are parsed first, and after a change of price, discount or quantity
 * Prepocti derives the other prices anew. Texts go by the table Texty, which writing, marking and
 * the search for manual values share, so a further text column needs one more row there.
 */
#include "UpravaPolozky.h"

#include "Komory.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_StringBaseUtils.h"
#include "Zarizeni.h"

#include <QRegularExpression>

// --- Numbers

std::optional<double> PrectiCenu(const QString &AText)
{
    if (AText.trimmed().isEmpty())
        return 0;
    // Ostatni must go first, so that Konec finds the end of the number: "12 500 Kč." becomes
    // "12500." and then "12500", and "1.200,-" becomes "1.200".
    static const QRegularExpression Ostatni("[^0-9,.-]"), Konec("[,.]-*$");
    QString Cislo = AText;
    Cislo.replace(QChar(0x2212), '-').remove(Ostatni).remove(Konec); // a minus sign, as tables write it

    // "1.200" is a price in thousands; there are none with three decimals.
    static const QRegularExpression Tisice(R"(^-?[1-9]\d{0,2}([,.]\d{3})+(?=[,.]\d{1,2}$|$))");
    // Separators are dropped from the matched thousands, while decimals behind them stay:
    // "1.234.567,5" gives "1234567" and ",5". A leading zero does not match, so "0.125" keeps its
    // decimals.
    if (const auto Cele = Tisice.match(Cislo); Cele.hasMatch())
        Cislo = Cele.captured().remove(',').remove('.') + Cislo.mid(Cele.capturedEnd());

    bool JeCislo;
    // Text without any digit is empty by now and fails here, as does "5-3"; a blank text has
    // returned 0 above.
    const double Cena = Cislo.replace(',', '.').toDouble(&JeCislo);
    return JeCislo ? std::optional(Cena) : std::nullopt;
}

std::optional<double> PrectiCislo(const QString &AText)
{
    // One number at the start, then anything but digits: "12,5 %" gives 12.5, while "2x3" gives
    // nothing. Thousands are not recognised as in a price, so "1.200" is 1.2.
    static const QRegularExpression Mezery(R"(\s)"), Tvar(R"(^(-?\d+(?:[,.]\d+)?)\D*$)");
    const QString Text = QString(AText).remove(Mezery);
    if (Text.isEmpty())
        return 0;
    const auto Cislo = Tvar.match(Text);
    return Cislo.hasMatch() ? std::optional(Cislo.captured(1).replace(',', '.').toDouble()) : std::nullopt;
}

static void Prepocti(TCenaPolozka &APolozka)
{
    APolozka.SpoctiCenuPoRabatu();
    APolozka.SpoctiCenuCelkem();
}

void NastavRabat(TCenaPolozka &APolozka, double ARabat)
{
    APolozka.Rabat = std::clamp(ARabat, 0.0, 100.0);
    Prepocti(APolozka);
}

bool ZapisHodnotu(TCenaPolozka &APolozka, const QString &ASloupec, const QString &AHodnota)
{
    // A discount or quantity that is no number, and a negative quantity, fall through to the last
    // branch, because the price branch also tests the column.
    const auto Cislo = PrectiCislo(AHodnota);
    if (ASloupec == "RABAT" && Cislo) {
        NastavRabat(APolozka, *Cislo);
    } else if (ASloupec == "MNOZSTVI" && Cislo && *Cislo >= 0) {
        // Whole pieces. In the default rounding mode halves go to the even number: 2.5 gives 2,
        // 3.5 gives 4.
        APolozka.Mnozstvi = std::nearbyint(*Cislo);
        Prepocti(APolozka);
    } else if (const auto Cena = PrectiCenu(AHodnota); ASloupec == "CENA" && Cena) {
        APolozka.Cena = *Cena;
        // Set for any price typed, also for an emptied cell, which stores 0, and for one equal to
        // the price list.
        APolozka.CenuZadalUzivatelPrimo = true;
        Prepocti(APolozka);
    } else {
        return false;
    }
    return true;
}

// --- Texts

namespace {

// Ties a column to the line's current text, the text of the price list, and the pair in the
// chamber that holds the user's own text and whether there is one.
struct TTextPolozky {
    const char *Sloupec;
    QString TCenaPolozkaHodnoty::*Text;
    QString TCenaPolozkaHodnoty::*Databaze;
    QString TElementHodnoty::*Vlastni; // in the chamber
    bool TElementHodnoty::*JeVlastni;
};

} // namespace

static constexpr TTextPolozky Texty[] = {
    {"OBJ_CISLO", &TCenaPolozkaHodnoty::CenikID, &TCenaPolozkaHodnoty::DatabazeCenikID,
     &TElementHodnoty::SpecifikaceObjednaciCislo, &TElementHodnoty::SpecifikaceObjednaciCisloVlastni},
    {"TYP", &TCenaPolozkaHodnoty::Typ, &TCenaPolozkaHodnoty::DatabazeTyp, &TElementHodnoty::SpecifikaceTyp,
     &TElementHodnoty::SpecifikaceTypVlastni},
    {"NAZEV", &TCenaPolozkaHodnoty::Nazev, &TCenaPolozkaHodnoty::DatabazeNazev,
     &TElementHodnoty::SpecifikaceNazev, &TElementHodnoty::SpecifikaceNazevVlastni},
    {"PARAMETRY", &TCenaPolozkaHodnoty::Parametry, &TCenaPolozkaHodnoty::DatabazeParametry,
     &TElementHodnoty::SpecifikaceParametry, &TElementHodnoty::SpecifikaceParametryVlastni},
};

static const TTextPolozky *NajdiText(const QString &ASloupec)
{
    const auto *Text = std::find_if(std::begin(Texty), std::end(Texty),
                                    [&](const TTextPolozky &T) { return ASloupec == T.Sloupec; });
    return Text == std::end(Texty) ? nullptr : Text;
}

TKomora *DejKomoruSTexty(const TZarizeni &AZarizeni, const TCenaPolozka &APolozka)
{
    // A line that the user added belongs to no chamber, so its ElementID is not looked up.
    TKomora *Komora = APolozka.PolozkuPridalUzivatel ? nullptr : AZarizeni.DejKomoru(APolozka.ElementID);
    return Komora && Komora->UchovavaTextyPolozek() ? Komora : nullptr;
}

bool ZapisText(const TZarizeni &AZarizeni, TCenaPolozka &APolozka, const QString &ASloupec,
               const QString &AText)
{
    const TTextPolozky *Text = NajdiText(ASloupec);
    if (!Text)
        return false;
    // The mark must be gone before the comparison below, or a copied price list text would count
    // as the user's own.
    const QString Novy = OdstranZnacku(AText); // copied from another cell
    APolozka.*Text->Text = Novy;
    if (TKomora *Komora = DejKomoruSTexty(AZarizeni, APolozka)) {
        // Typing the price list's text again withdraws the own one. With "A1" in the price list,
        // "A2" is kept in the chamber as own; "A1" then clears both the flag and the text.
        const bool Vlastni = Novy != APolozka.*Text->Databaze;
        Komora->*Text->JeVlastni = Vlastni;
        Komora->*Text->Vlastni = Vlastni ? Novy : QString();
    }
    return true;
}

// --- The mark

bool ZadalUzivatel(const TCenaPolozka &APolozka, const QString &ASloupec)
{
    // A price has a flag of its own; texts are compared with the price list instead.
    if (ASloupec == "CENA")
        return APolozka.CenuZadalUzivatelPrimo;
    const TTextPolozky *Text = NajdiText(ASloupec);
    return Text && APolozka.*Text->Text != APolozka.*Text->Databaze;
}

bool MaRucniHodnotu(const TCenaPolozka &APolozka)
{
    return APolozka.CenuZadalUzivatelPrimo ||
           std::any_of(std::begin(Texty), std::end(Texty),
                       [&](const TTextPolozky &T) { return APolozka.*T.Text != APolozka.*T.Databaze; });
}

QString OdstranZnacku(const QString &AHodnota)
{
    return TrimText(ReplaceFirst(AHodnota, "*)", {}));
}
