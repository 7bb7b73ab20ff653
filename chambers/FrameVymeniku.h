#pragma once

#include "FrameKomory.h"

class TKomoraOhrivacChladic;

// Parts of the dialogs of heaters and coolers. What is typed in them changes the chamber's working point, and
// with it perhaps its type.

// The air before and behind, and the capacity. What the chamber does not reach is red.
class TFrameTeplotaVzduchu : public TFrameKomory {
public:
    TFrameTeplotaVzduchu();
    bool UrcujeTyp() const override { return false; }

    Tqrv_vcl_Edit *EditVstupniTeplota, *EditVstupniVlhkost, *EditVystupniTeplota, *EditVystupniVlhkost;
    Tqrv_vcl_Edit *EditVykon, *EditOdvlhceni, *EditKondenzaceVody;
    Tqrv_vcl_Label *LabelMaxTeplota, *LabelMaxVykon;

protected:
    void Zobraz() override;

private:
    TKomoraOhrivacChladic &DejVymenik() const;
    QString DejTextMaxVykonu() const;
};

// The water or glycol of heaters and coolers
class TFrameMediumTeplotyPrutok : public TFrameKomory {
public:
    TFrameMediumTeplotyPrutok();
    bool UrcujeTyp() const override { return false; }

    Tqrv_vcl_ComboBox *ComboMediumDruh;
    Tqrv_vcl_Edit *EditMediumKoncentrace, *EditMediumVstupniTeplota, *EditMediumVystupniTeplota;
    Tqrv_vcl_Edit *EditMediumPrutok, *EditMediumPrutokKg_S, *EditMediumTlakovaZtrata;
    Tqrv_vcl_CheckBox *CheckVlastniVypocet; // the user's own values instead of calculated ones

protected:
    void Zobraz() override;
};

// The refrigerant of evaporators
class TFramePrimyVyparnikChladivo : public TFrameKomory {
public:
    TFramePrimyVyparnikChladivo();
    bool UrcujeTyp() const override { return false; }

    Tqrv_vcl_ComboBox *ComboMedium;
    Tqrv_vcl_Edit *EditMediumVyparovaciTeplota;

protected:
    void Zobraz() override;
};

// Of coolers: the reserve for condensation, and why the coil could not be calculated.
class TFrameChladic : public TFrameKomory {
public:
    TFrameChladic();
    bool UrcujeTyp() const override { return false; }

    Tqrv_vcl_ComboBox *ComboTlakovaRezerva;
    Tqrv_vcl_Label *LabelVypocetVysledek;

protected:
    void Zobraz() override;
};
