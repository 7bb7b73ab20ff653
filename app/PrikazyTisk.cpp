/*
 * Passes the form's active unit or device to a temporary print object; the project command needs
 * nothing from the form.
 */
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
    // The cast gives null for a device of another type, and the call is made all the same.
    Vystupy.DotazTiskVentilatoruKV(dynamic_cast<const TVentilatorKV *>(F.AktivniZarizeni));
}

void TiskStitku(TFHlavni &F)
{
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
