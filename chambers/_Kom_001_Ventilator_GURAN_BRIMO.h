#pragma once

#include "OknoVentilatoru.h"

// Fans of the lines GURAN and BRIMO.
class TFKomoraVentilator : public TOknoVentilatoru {
public:
    TFKomoraVentilator();
    void NastavParametry() override;

    Tqrv_vcl_Panel *PanelOtacky; // of our own fans,
    Tqrv_vcl_CheckBox *CheckOtackyOptimalni;
    Tqrv_vcl_Edit *EditOtackyOptimalni;
    Tqrv_vcl_Panel *PanelOtacky2; // and of those that the outside library selects
    Tqrv_vcl_Edit *EditOtackyPracBod, *EditOtackyMax;
    Tqrv_vcl_Panel *PanelVykonOptimalni;
    Tqrv_vcl_Edit *EditVykonOptimalni;
    Tqrv_vcl_CheckBox *CheckVykonOptimalni;

private:
    void NastavSaniVytlak();
};
