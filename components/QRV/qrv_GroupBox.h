#pragma once

#include "qrv_RadioSelection.h"

#include <QGroupBox>

class Tqrv_GroupBox : public QGroupBox, public Tqrv_RadioSelection {
public:
    int GetItemIndex() const { return GetRadioButtonIndex(this); } // of the checked radio button
    void SetItemIndex(int AIndex) { SetRadioButtonIndex(this, AIndex); }
};
