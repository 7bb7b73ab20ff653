#include "Jednotky.h"

void TJednotka::ZmenPrutokVzduchu() {}

void TJednotka::PrepniNaDruhZarizeni(TDruhZarizeni ADruh)
{
    Tqrv_WithValues::PrepniNaDruhZarizeni(ADruh);
}

void TJednotka::PrepniNaVelikost(int AVelikost)
{
    Tqrv_WithValues::PrepniNaVelikost(AVelikost);
}

void TJednotka::UrciVelikost() {}

void TJednotka::SpoctiPracovniBod() {}

void TJednotka::RozesliPrutoky(bool, bool) {}

void TJednotka::SpoctiCelkovouTlakovouZtratu() {}

void TJednotka::SpoctiPrurezovouRychlost() {}

double TJednotka::DejMaximalniPrutok() const
{
    return 0;
}

void TJednotka::SpoctiHluk() {}

std::vector<THlukVystupZJednotky> TJednotka::DejHluky(bool, bool) const
{
    return {};
}
