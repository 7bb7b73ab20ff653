/*
 * Remembers a few calculations with the tasks that they belong to and finds them again within a
 * tolerance. Storing and finding share JeStejne, so a repeated task replaces its former result.
 * The pointer from Najdi leads into the list and holds only until the next Zapamatuj.
 */
#include "PosledniVypocet.h"

#include <algorithm>
#include <cmath>

static bool JeStejne(const TPosledniVypocet::TZadani &A, const TPosledniVypocet::TZadani &B)
{
    // As the user sees them: the air of a ring never settles to the last digit.
    return A.Texty == B.Texty &&
           std::ranges::equal(A.Cisla, B.Cisla, [](double X, double Y) { return std::abs(X - Y) < 0.05; });
}

void TPosledniVypocet::Zapamatuj(const TZadani &AZadani, const QByteArray &AVysledky, bool AVyreseno)
{
    constexpr size_t Pocet = 8; // one edit leads the air of a unit through several states
    std::erase_if(FVypocty, [&](const TVypocet &V) { return JeStejne(V.Zadani, AZadani); });
    FVypocty.insert(FVypocty.begin(), {AZadani, AVysledky, AVyreseno});
    if (FVypocty.size() > Pocet)
        FVypocty.pop_back();
}

const TPosledniVypocet::TVypocet *TPosledniVypocet::NajdiVypocet(const TZadani &AZadani) const
{
    // The tolerance may fit more than one entry: 20.03 matches both 20.00 and 20.06. The search
    // starts at the newest, so that one wins.
    const auto Vypocet =
        std::ranges::find_if(FVypocty, [&](const TVypocet &V) { return JeStejne(V.Zadani, AZadani); });
    return Vypocet == FVypocty.end() ? nullptr : &*Vypocet;
}

const QByteArray *TPosledniVypocet::Najdi(const TZadani &AZadani) const
{
    const TVypocet *Vypocet = NajdiVypocet(AZadani);
    return Vypocet ? &Vypocet->Vysledky : nullptr;
}

bool TPosledniVypocet::PlatiOdmitnuti(const TZadani &AZadani,
                                      const std::function<bool()> &AVyresiSnadne) const
{
    const TVypocet *Vypocet = NajdiVypocet(AZadani);
    return !(Vypocet && Vypocet->Vyreseno) && AVyresiSnadne();
}
