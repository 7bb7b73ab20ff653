#include "PrikazyTisk.h"

#include "Akce.h"
#include "Hlavni.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "TiskoveVystupy.h"
#include "Ventilatory_KV.h"

void TiskAkce(TFHlavni &)
{
    TTiskoveVystupy().DotazTiskAkce();
}

void TiskZarizeni(TFHlavni &F)
{
    TTiskoveVystupy Vystupy;
    Vystupy.DotazTiskJednotky(F.AktivniJednotka);
    Vystupy.DotazTiskVentilatoruKV(dynamic_cast<const TVentilatorKV *>(F.AktivniZarizeni));
}

void TiskStitku(TFHlavni &F)
{
    if (!F.AktivniJednotka)
        return;
    F.AktivniJednotka->ProvedVypocty();
    Kontext().AktualniAkce->SpoctiCelkovouCenu(); // it has made the price lines that the pages show anew
    F.AktualizujObsah();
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
