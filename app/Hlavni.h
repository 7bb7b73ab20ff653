#pragma once

#include "qrv_Forms.h"

// The main window: stays open for the whole run of the program.
class TFHlavni : public Tqrv_Form {
public:
    TFHlavni();
};
