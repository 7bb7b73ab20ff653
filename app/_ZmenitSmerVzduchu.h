#pragma once

#include "qrv_Forms.h"

class Tqrv_vcl_CheckBox;

// Asks in which branches of a unit the air is to turn round.
class TFZmenitSmerVzduchu : public Tqrv_Form {
public:
    TFZmenitSmerVzduchu(bool APrivod, bool AOdvod);

    Tqrv_vcl_CheckBox *CheckPrivod, *CheckOdvod;
    TButtonNew *ButOK, *ButCancel;

private:
    void NastavTlacitkoOK();
};

// False: the user went back, and both stay.
bool VyberSmerVzduchu(bool &APrivod, bool &AOdvod);
