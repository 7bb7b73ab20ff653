#pragma once

#include "Event.h"
#include "qrv_Forms.h"
#include "qrv_Radky.h"

#include <QCheckBox>
#include <QComboBox>
#include <QFrame>
#include <QLineEdit>
#include <QRadioButton>

// A dialog as the program has them, and the controls that it needs, each as small as it goes.

class TZkusebniEdit : public QLineEdit, public Tqrv_Component {
public:
    TZkusebniEdit();

    void BeforeCloseQuery() override { FZmena.Finish(); }
    bool TakesLanguageFont() const override { return false; }

    int EditPrecision = 0;
    int ValueChangeDelay = 0; // ms
    TEvent<> OnValueChange;

protected:
    void focusOutEvent(QFocusEvent *AEvent) override;

private:
    TDelayedEvent FZmena{[this] { OnValueChange(); }};
};

class TZkusebniCheck : public QCheckBox, public Tqrv_Component {
public:
    TZkusebniCheck();

    TEvent<> OnUserClick;
};

class TZkusebniRadio : public QRadioButton, public Tqrv_Component {};

class TFrameProvedeni : public Tqrv_Frame {
public:
    TFrameProvedeni();

    TZkusebniRadio *RadioPozink, *RadioLak;
};

class TFOhrivac : public Tqrv_Form {
public:
    TFOhrivac();

    TZkusebniEdit *EditPrutok, *EditVystup, *EditVykon;
    QComboBox *ComboNapeti;
    TZkusebniCheck *CheckOptimalni;
    TFrameProvedeni *FrameProvedeni;
    QFrame *Graf;
    QPushButton *ButOK, *ButCancel;
};
