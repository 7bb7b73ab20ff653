#pragma once

#include "qrv_RadioSelection.h"

#include <QFrame>

class Tqrv_vcl_Panel : public QFrame, public Tqrv_RadioSelection {
public:
    int GetRadioItemIndex() const { return GetRadioButtonIndex(this); }
    void SetRadioItemIndex(int AIndex) { SetRadioButtonIndex(this, AIndex); }

    // Without a layout: down to the lowest visible control, and a border below it.
    void SetNeededHeight(int ABorderWidth);
};
