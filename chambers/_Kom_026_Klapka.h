/*
 * Declares the editing window of a damper unit with its servo frame.
 */
#pragma once

#include "Kom_026_Klapka.h"
#include "OknoKomory.h"

class TFKomoraKlapka : public TFKomora<TKomoraKlapka> {
public:
    TFKomoraKlapka();
    void NastavParametry() override;

    TFrameKlapkaServo *FrameKlapkaServo;
};
