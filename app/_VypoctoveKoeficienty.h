#pragma once

#include "qrv_Forms.h"

class TFHlavni;
class TJednotka;
class Tqrv_vcl_Edit;

// The coefficients with which the coolers of one unit are calculated.
class TFVypoctoveKoeficienty : public Tqrv_Form {
public:
    explicit TFVypoctoveKoeficienty(const TJednotka &AJednotka);

    Tqrv_vcl_Edit *EditKOCHV, *EditKOCH;
    TButtonNew *ButOK, *ButCancel;
};

bool EditujVypoctoveKoeficienty(TJednotka &AJednotka); // False: the user went back
void ZmenVypoctoveKoeficienty(TFHlavni &AHlavni);      // of the active unit, which is calculated anew
