/*
 * Ties the shared exchanger window to the water cooler's chamber and adds its two frames.
 */
#pragma once

#include "Kom_004_ChladicVodni.h"
#include "OknoVymeniku.h"

class TFKomoraChladicVodni : public TFKomora<TKomoraChladicVodni, TOknoVymeniku> {
public:
    TFKomoraChladicVodni();
    void NastavParametry() override;

    TFrameMediumTeplotyPrutok *FrameMediumTeplotyPrutok;
    TFrameChladic *FrameChladic;
};
