#pragma once

#include "FrameVentilatoru.h"
#include "Kom_001_Ventilator.h"
#include "OknoKomory.h"

// What the dialogs of fan chambers share. After every change the fan gets the speed and the motor that the
// unit will give it, so the window shows what comes after OK.
class TOknoVentilatoru : public TFKomora<TKomoraVentilator> {
public:
    void NastavParametry() override;
    void done(int AResult) override;

    Tqrv_vcl_Edit *EditVykon; // of the motor, as it is named
    TFrameVentilatorMotorUcinnost *FrameMotorUcinnost;
    TFrameVentilatorGraf *FrameGraf;

    // Null in a dialog that has not made them
    Tqrv_vcl_ComboBox *ComboOtacky = nullptr;
    Tqrv_vcl_Edit *EditSynchronniOtacky = nullptr;

protected:
    TOknoVentilatoru();
    void ZmenTyp(const QString &ATypID) override;
    void ZmenProvedeni() override;
    void UpravVentilator(const std::function<void()> &AZmena);

    void PridejOtacky(TRadky &ARadky, const QString &APopis, const QString &AJednotka = {});

    // The values stand at the left, the chart at the right of them with what the dialog puts below it.
    QVBoxLayout *Hodnoty, *PodGrafem;

private:
    void NastavOtacky();
    void ZmenOtacky();
};
