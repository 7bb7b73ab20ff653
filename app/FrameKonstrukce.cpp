#include "FrameKonstrukce.h"

#include "FramePracovniBod.h"
#include "Hlavni.h"

TFrameKonstrukce::TFrameKonstrukce(TFHlavni &AHlavni) : FHlavni(AHlavni)
{
    setWindowTitle("Konstrukce zařízení");
    Okno->setContentsMargins(8, 8, 8, 4);
    Okno->setRowStretch(0, 1);
    Okno->setColumnStretch(1, 1);
    Okno->addWidget(PanelSpodni = new TFramePracovniBod, 1, 0, 1, 2);
}

void TFrameKonstrukce::PrepniNaZarizeniKonstrukce()
{
    if (FHlavni.AktivniZarizeni)
        PanelSpodni->NastavPanelPracovniBod(*FHlavni.AktivniZarizeni);
}

void TFrameKonstrukce::NastavTlacitka(const TStavOkna &AStav)
{
    PanelSpodni->setVisible(AStav.Zarizeni);
}
