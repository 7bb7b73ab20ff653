/*
 * Lays out the page with the construction of a device: the chamber panel on the left, the drawing
 * plane beside it and the working point below both. The page passes switches of device, button
 * states and language on to these parts.
 */
#include "FrameKonstrukce.h"

#include "FramePracovniBod.h"
#include "Hlavni.h"
#include "Jednotky.h"
#include "KonstrukcniPlocha.h"
#include "PanelKomor.h"

TFrameKonstrukce::TFrameKonstrukce(TFHlavni &AHlavni) : FHlavni(AHlavni)
{
    setWindowTitle("Konstrukce zařízení");
    Okno->setContentsMargins(8, 8, 8, 4);
    Okno->setRowStretch(0, 1);
    Okno->setColumnStretch(1, 1);
    Okno->addWidget(PanelKomoryIkony = new TPanelKomor(AHlavni), 0, 0);
    Okno->addWidget(Plocha = new TKonstrukcniPlocha(AHlavni), 0, 1);
    setFocusProxy(Plocha);
    Okno->addWidget(PanelSpodni = new TFramePracovniBod, 1, 0, 1, 2);
}

void TFrameKonstrukce::PrepniNaZarizeniKonstrukce()
{
    // A view outside this range is not passed on, and the plane keeps the one it has. The view is
    // set before the plane is filled with the device.
    if (const TJednotka *Jednotka = FHlavni.AktivniJednotka;
        Jednotka && Jednotka->Pohled >= _pohledZpredu && Jednotka->Pohled <= _pohledPerspektiva)
        Plocha->NastavPohled(Jednotka->Pohled);
    PanelKomoryIkony->NastavPanelKomoryIkony();
    Plocha->NastavKonstrukcniPlochu();
    if (FHlavni.AktivniZarizeni)
        PanelSpodni->NastavPanelPracovniBod(*FHlavni.AktivniZarizeni);
}

void TFrameKonstrukce::NastavTlacitka(const TStavOkna &AStav)
{
    PanelKomoryIkony->setVisible(AStav.Jednotka);
    Plocha->setVisible(AStav.Zarizeni);
    PanelSpodni->setVisible(AStav.Zarizeni);
}

void TFrameKonstrukce::PrelozNazvy()
{
    Plocha->NastavNazvyPohledu();
}
