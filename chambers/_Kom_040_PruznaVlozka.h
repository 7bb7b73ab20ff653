/*
 * Declares the dialog for an elastic insert chamber, adding a size combo and an environment choice
 * to TFKomora.
 */
#pragma once

#include "Kom_040_PruznaVlozka.h"
#include "OknoKomory.h"

class TFKomoraPruznaVlozka : public TFKomora<TKomoraPruznaVlozka> {
public:
    TFKomoraPruznaVlozka();
    void NastavParametry() override;

    Tqrv_vcl_ComboBox *ComboRozmer;
    Tqrv_vcl_Panel *PanelProstredi;
    Tqrv_vcl_RadioButton *RadioStandardni, *RadioEx;

private:
    void ZmenRozmer();
};
