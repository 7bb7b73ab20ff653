#include "PrikazyTisk.h"

#include "Hlavni.h"
#include "Jednotky.h"
#include "TiskoveVystupy.h"

void TiskAkce(TFHlavni &)
{
    TTiskoveVystupy().DotazTiskAkce();
}

void TiskZarizeni(TFHlavni &F)
{
    TTiskoveVystupy().DotazTiskJednotky(F.AktivniJednotka);
}

void TiskStitku(TFHlavni &F)
{
    if (!F.AktivniJednotka)
        return;
    F.AktivniJednotka->ProvedVypocty();
    TTiskoveVystupy().DotazTiskStitkuJednotky(F.AktivniJednotka);
}

void TiskRozmeru(TFHlavni &F)
{
    TTiskoveVystupy().DotazTiskRozmerovyNakres(F.AktivniZarizeni);
}

void TiskSpecifikace(TFHlavni &F)
{
    TTiskoveVystupy().DotazTiskZarizeniSpecifikace(F.AktivniZarizeni);
}
