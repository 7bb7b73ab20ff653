#pragma once

#include "GrafNew.h"
#include "qrv_Forms.h"
#include "SampleCurves.h"

// Charts as the program has them.

// Pressure over flow at three speeds, power on an axis of its own, the permitted range, the working point.
void NaplnGrafVentilatoru(TGraf &AGraf);
// Pressure losses over flow, both logarithmic.
void NaplnGrafZtrat(TGraf &AGraf);

class TFGrafy : public Tqrv_Form {
public:
    TFGrafy();

    TGrafNew *GrafVentilator, *GrafZtraty;
};
