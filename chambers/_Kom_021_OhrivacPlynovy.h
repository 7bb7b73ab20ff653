/*
 * Declares the editing window of a gas heater, built on the common heater window and extended with
 * regulation and transition pieces.
 */
#pragma once

#include "Kom_021_OhrivacPlynovy.h"
#include "OknoVymeniku.h"

class TFKomoraOhrivacPlynovy : public TFKomora<TKomoraOhrivacPlynovy, TOknoOhrivaceChladice> {
public:
    TFKomoraOhrivacPlynovy();
    void NastavParametry() override;

    Tqrv_vcl_Panel *PanelZpusobRegulace, *PanelPrechody;
    Tqrv_vcl_RadioButton *RadioButtonNew1, *RadioButtonNew2; // in steps and continuously, continuously only
    Tqrv_vcl_ComboBox *ComboPrechodLevy, *ComboPrechodPravy;
};
