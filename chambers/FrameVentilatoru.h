#pragma once

#include "FrameKomory.h"
#include "GrafTlaku.h"
#include "VentilatoryZA.h"

class TKomoraVentilator;
class Tqrv_vcl_Image;

// Frames that the dialogs of fan chambers share.

constexpr int PresnostVykonu = -2; // of motors in kW: "0,75", "1,1"

// What the motor takes and gives at the working point, and what belongs to it.
class TFrameVentilatorMotorUcinnost : public TFrameKomory {
public:
    TFrameVentilatorMotorUcinnost();
    bool UrcujeTyp() const override { return false; }

    Tqrv_vcl_Edit *EditSkutecnyPrikon, *EditSkutecnyVykon;
    Tqrv_vcl_Panel *PanelVykonMotoru;
    Tqrv_vcl_Edit *EditKryti, *EditDoporuceneJisteni;
    Tqrv_vcl_Panel *PanelFrekvencniMenic;
    Tqrv_vcl_CheckBox *CheckFrekvencniMenidVDodavce;

protected:
    void Zobraz() override;
};

// The pressure over the flow. For a fan of the maker ZA the outside library draws it.
class TFrameVentilatorGraf : public TFrameKomory {
public:
    TFrameVentilatorGraf();

    TGrafTlaku *GrafTlak;
    Tqrv_vcl_Panel *PanelGrafZA;
    Tqrv_vcl_Image *ImageGrafZA;
    Tqrv_vcl_Label *LabelNevyhovujeZA; // why there is no chart

    // The curves that are compared: the fan at its other speeds, unless the dialog has others. Without a
    // working point it fills that in.
    std::function<std::optional<TTlakVentilatoru>(const TKomoraVentilator &)> DejKrivky;

protected:
    void Zobraz() override;

private:
    void ZobrazZA(const TKomoraVentilator &AVentilator);

    std::optional<TDotazVentilatoruZA> Dotaz; // whose picture is shown
};
