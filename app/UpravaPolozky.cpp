#include "UpravaPolozky.h"

#include "Navrhar_S_Ceny.h"

#include <QRegularExpression>

std::optional<double> PrectiCenu(const QString &AText)
{
    if (AText.trimmed().isEmpty())
        return 0;
    static const QRegularExpression Ostatni("[^0-9,.-]"), Konec("[,.]-*$");
    QString Cislo = AText;
    Cislo.replace(QChar(0x2212), '-').remove(Ostatni).remove(Konec); // a minus sign, as tables write it

    // "1.200" is a price in thousands; there are none with three decimals.
    static const QRegularExpression Tisice(R"(^-?[1-9]\d{0,2}([,.]\d{3})+(?=[,.]\d{1,2}$|$))");
    if (const auto Cele = Tisice.match(Cislo); Cele.hasMatch())
        Cislo = Cele.captured().remove(',').remove('.') + Cislo.mid(Cele.capturedEnd());

    bool JeCislo;
    const double Cena = Cislo.replace(',', '.').toDouble(&JeCislo);
    return JeCislo ? std::optional(Cena) : std::nullopt;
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

void NastavCenu(TCenaPolozka &APolozka, double ACena)
{
    APolozka.Cena = ACena;
    APolozka.CenuZadalUzivatelPrimo = true;
    Prepocti(APolozka);
}
