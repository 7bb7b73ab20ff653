/*
 * Declares the editing window of an electric heater, built on the common heater window and
 * extended with electrical data and a description.
 */
#pragma once

#include "Kom_020_OhrivacElektricky.h"
#include "OknoVymeniku.h"

class TFKomoraOhrivacElektricky : public TFKomora<TKomoraOhrivacElektricky, TOknoOhrivaceChladice> {
public:
    TFKomoraOhrivacElektricky();
    void NastavParametry() override;

    Tqrv_vcl_Edit *EditJmenoviteNapeti, *EditJmenovityPrikon;
    Tqrv_vcl_CheckBox *CheckVcetneVykonovychPrvku, *CheckPouzeStandardni;
    Tqrv_vcl_Panel *PanelPopis;
    Tqrv_vcl_Label *LabelPopis;
};
