#include "Jednotky.h"

bool TJednotka::LzePripojitKomoru(const TNovaKomora &, TKomora *, TMistoPripojeni)
{
    return true;
}

bool TJednotka::LzePosunoutKomoru(const TKomora *) const
{
    return true;
}

bool TJednotka::LzePosunoutKomoruDoMista(const TKomora *, const TKomora *, TMistoPripojeni) const
{
    return true;
}

bool TJednotka::LzeVyjmoutKomoru(TKomora *, QStringList *)
{
    return true;
}

bool TJednotka::ZkontrolujTypyKomorPoZmene(QStringList *) const
{
    return true;
}

bool TJednotka::LzeNatocit_X90() const
{
    return false;
}

bool TJednotka::KontrolaOhrivacuChladicuPredRekuperaci(bool, bool)
{
    return true;
}
