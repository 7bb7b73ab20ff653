/*
 * Declares the editing window of a rotary heat exchanger unit, which adds one checkbox to the heat
 * recovery frames and overrides ZmenTyp to refine the type the user picks.
 */
#pragma once

#include "FrameRekuperace.h"
#include "Kom_012_RekuperatorRotacni.h"
#include "OknoKomory.h"

class TFKomoraRekuperatorRotacni : public TFKomora<TKomoraRekuperatorRotacni> {
public:
    TFKomoraRekuperatorRotacni();
    void NastavParametry() override;

    TFrameRekuperaceGrafy *FrameGrafy;
    TFrameRekuperaceCesty *FrameCesty;
    TFrameRekuperacePrutokTeploty *FrameRekuperacePrutokTeplotyZimni, *FrameRekuperacePrutokTeplotyLetni;
    Tqrv_vcl_CheckBox *CheckUpravaProMontazFrekvencnihoMenice;

protected:
    void ZmenTyp(const QString &ATypID) override;
};
