#pragma once

#include <optional>
#include <QString>

class TCenaPolozka;
class TKomora;
class TZarizeni;

// What the user writes into the lines of price lists, on the page of the project and in the specification.

// Of what was typed or pasted, digits, ",", "." and "-" count: "12 500,50 Kč", "1.200,-". An empty text is 0,
// and what is no number nothing.
std::optional<double> PrectiCenu(const QString &AText);
// A quantity or a discount, with its unit or without: "2 ks", "12,5 %".
std::optional<double> PrectiCislo(const QString &AText);

void NastavRabat(TCenaPolozka &APolozka, double ARabat); // %, limited to 0 … 100

// Stores what was typed as price, discount or quantity. False leaves the line as it is.
bool ZapisHodnotu(TCenaPolozka &APolozka, const QString &ASloupec, const QString &AHodnota);
// The same for order number, type, name and parameters, in a line of this device. A chamber that keeps the
// texts of its lines gets it too.
bool ZapisText(const TZarizeni &AZarizeni, TCenaPolozka &APolozka, const QString &ASloupec,
               const QString &AText);
// The chamber that does so; null for any other line.
TKomora *DejKomoruSTexty(const TZarizeni &AZarizeni, const TCenaPolozka &APolozka);

// --- The mark " *)" behind a value that is not that of the price list

bool ZadalUzivatel(const TCenaPolozka &APolozka, const QString &ASloupec);
bool MaRucniHodnotu(const TCenaPolozka &APolozka); // in any column
QString OdstranZnacku(const QString &AHodnota);    // to edit the value
