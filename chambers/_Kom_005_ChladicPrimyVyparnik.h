/*
 * Extends the chamber window template, with TOknoVymeniku as its second argument, by two frames
 * for this cooler.
 */
#pragma once

#include "Kom_005_ChladicPrimyVyparnik.h"
#include "OknoVymeniku.h"

class TFKomoraChladicPrimyVyparnik : public TFKomora<TKomoraChladicPrimyVyparnik, TOknoVymeniku> {
public:
    TFKomoraChladicPrimyVyparnik();

    TFramePrimyVyparnikChladivo *FramePrimyVyparnikChladivo;
    TFrameChladic *FrameChladic;
};
