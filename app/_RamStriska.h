#pragma once

#include "qrv_Forms.h"

class TJednotka;
class Tqrv_vcl_ComboBox;
class Tqrv_vcl_Panel;
class Tqrv_vcl_RadioButton;

// What a unit stands on.
class TFZarizeniRam : public Tqrv_Form {
public:
    explicit TFZarizeniRam(TJednotka &AJednotka); // a copy

    Tqrv_vcl_Panel *PanelProvedeni, *PanelVyska;
    Tqrv_vcl_RadioButton *RadioBezRamu, *RadioRam, *RadioRamNozicky;
    Tqrv_vcl_ComboBox *ComboVyska;
    TButtonNew *ButOK, *ButCancel;

private:
    void NastavOvladace();
    void NaplnVysky();

    TJednotka &Jednotka;
};

// Whether it carries a roof.
class TFZarizeniStriska : public Tqrv_Form {
public:
    TFZarizeniStriska();

    Tqrv_vcl_Panel *PanelStriska; // its buttons stand in the order of TStriska::Provedeni
    Tqrv_vcl_RadioButton *RadioNeniOsazena, *RadioJeOsazena;
    TButtonNew *ButOK, *ButCancel;
};

// False: the user went back.
bool EditujRam(TJednotka &AJednotka);
bool EditujStrisku(TJednotka &AJednotka);
