#pragma once

#include "qrv_Forms.h"

class TFHlavni;
class TFramePracovniBod;
class TKonstrukcniPlocha;
class TPanelKomor;
struct TStavOkna;

// The construction of the active device. The grid "Okno" has the chambers to insert at the left, the drawing
// in the middle, and below both what the device can do.
class TFrameKonstrukce : public Tqrv_Frame {
public:
    explicit TFrameKonstrukce(TFHlavni &AHlavni);

    void PrepniNaZarizeniKonstrukce(); // shows the active device anew
    void NastavTlacitka(const TStavOkna &AStav);
    void PrelozNazvy(); // that the drawing shows

    TPanelKomor *PanelKomoryIkony;
    TKonstrukcniPlocha *Plocha;
    TFramePracovniBod *PanelSpodni;

private:
    TFHlavni &FHlavni;
};
