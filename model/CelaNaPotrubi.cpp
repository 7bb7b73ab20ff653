/*
 * Gives a duct end plate its data table and adds to the base requirements the size of the owning
 * device and the casing of the owning chamber.
 */
#include "CelaNaPotrubi.h"

#include "Jednotky.h"
#include "Kontext.h"

void TCeloNaPotrubi::InitData()
{
    TElement::InitData();
    DataElementu = Kontext().MezikusyPruzneVlozky.get();
}

void TCeloNaPotrubi::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    TElement::NastavPozadovaneParametry(AParametry);
    if (const auto *Jednotka = FindOwnerOfClass<TJednotka>(Owner))
        AParametry.PozadovanaVelikost = Jednotka->Velikost;
    // Without a chamber, or with a casing of 0 or less, the base class's requirement stands.
    if (const auto *Komora = ObjectAsClassOrNil<TKomora>(Owner); Komora && Komora->ProvedeniPlaste > 0)
        AParametry.PozadovaneProvedeniPlaste = Komora->ProvedeniPlaste;
}
