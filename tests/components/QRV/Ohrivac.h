/*
 * Declares the frame with a pair of radio buttons and the form that points to it, along with the
 * form's edits, boxes, buttons and a plain QFrame.
 */
#pragma once

#include "qrv_Forms.h"
#include "qrv_Radky.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "RadioNew.h"

// A dialog as the program has them.

class TFrameProvedeni : public Tqrv_Frame {
public:
    TFrameProvedeni();

    Tqrv_vcl_RadioButton *RadioPozink, *RadioLak;
};

class TFOhrivac : public Tqrv_Form {
public:
    TFOhrivac();

    Tqrv_vcl_Edit *EditPrutok, *EditVystup, *EditVykon;
    Tqrv_vcl_ComboBox *ComboNapeti;
    Tqrv_vcl_CheckBox *CheckOptimalni;
    TFrameProvedeni *FrameProvedeni;
    QFrame *Graf;
    TButtonNew *ButOK, *ButCancel;
};
