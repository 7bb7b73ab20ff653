/*
 * Declares the editing window of a humidifier unit, which overrides ZmenProvedeni to keep the
 * energy connection on the operating side.
 */
#pragma once

#include "Kom_017_Zvlhcovac.h"
#include "OknoKomory.h"

class TFKomoraZvlhcovac : public TFKomora<TKomoraZvlhcovac> {
public:
    TFKomoraZvlhcovac();
    void NastavParametry() override;

    Tqrv_vcl_Panel *PanelZpusobZvlhcovani;
    Tqrv_vcl_RadioButton *RadioVodni, *RadioParni;
    Tqrv_vcl_ComboBox *ComboDelka;
    Tqrv_vcl_Edit *EditVlhceni, *EditVyrobniKod;
    Tqrv_vcl_Label *LabelVlhceniMnozstvi;

protected:
    void ZmenProvedeni() override;

private:
    void ZmenZpusob();
    void NastavSeznamDelek();
};
