/*
 * Copies an extra axis but leaves OdstupSouradnic alone, so the target keeps its own distance from
 * the plot area.
 */
#include "GrafSouradnice.h"

void TGrafSouradnice::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_Persistent::Assign(ASource);
    const auto *Source = CorrectSource<TGrafSouradnice>(ASource);
    // Without a matching source the fields keep their values.
    if (!Source)
        return;
    Umisteni = Source->Umisteni;
    PopisOsy = Source->PopisOsy;
    DolniMez = Source->DolniMez;
    HorniMez = Source->HorniMez;
    Minimum = Source->Minimum;
    Maximum = Source->Maximum;
    SouradniceHodnota = Source->SouradniceHodnota;
    FontSouradnice = Source->FontSouradnice;
    FontPopis = Source->FontPopis;
}
