/*
 * Declares the chamber dialog whose own control is a length combo.
 */
#pragma once

#include "Kom_044_Mezikus.h"
#include "OknoKomory.h"

class TFKomoraMezikus : public TFKomora<TKomoraMezikus> {
public:
    TFKomoraMezikus();
    void NastavParametry() override;

    Tqrv_vcl_ComboBox *ComboDelka;
};
