#include "PosledniVypocet.h"

#include <algorithm>
#include <cmath>

void TPosledniVypocet::Zapamatuj(const TZadani &AZadani, const QByteArray &AVysledky)
{
    FZadani = AZadani;
    FVysledky = AVysledky;
}

const QByteArray *TPosledniVypocet::Najdi(const TZadani &AZadani) const
{
    // As the user sees them: the air of a ring never settles to the last digit.
    const auto JeStejne = [](double A, double B) { return std::abs(A - B) < 0.05; };
    const bool Nalezeno = !FVysledky.isEmpty() && AZadani.Texty == FZadani.Texty &&
                          std::ranges::equal(AZadani.Cisla, FZadani.Cisla, JeStejne);
    return Nalezeno ? &FVysledky : nullptr;
}
