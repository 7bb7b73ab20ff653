/*
 * Declares a chamber dialog with a perspective drawing and controls that rotate the chamber.
 */
#pragma once

#include "Kom_041_Prechod.h"
#include "OknoKomory.h"

class TCAD_D;

class TFKomoraPrechod : public TFKomora<TKomoraPrechod> {
public:
    TFKomoraPrechod();
    void NastavParametry() override;

    TCAD_D *NakresPerspektiva;
    TFrameOtoceni *FrameOtoceni;
};
