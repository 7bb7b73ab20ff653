/*
 * Declares two windows over one chamber class, separate because their sets of endings and further
 * controls differ. Both leave the rules to TKomoraKoncovyElement and hold only pointers to
 * controls, which their constructors set.
 */
#pragma once

#include "Kom_009_KoncovyElement.h"
#include "OknoKomory.h"

// The lines GURAN and BRIMO
class TFKomoraKoncovyElement : public TFKomora<TKomoraKoncovyElement> {
public:
    TFKomoraKoncovyElement();
    void NastavParametry() override;

    Tqrv_vcl_Panel *PanelTypUkonceni;
    Tqrv_vcl_RadioButton *RadioKlapka, *RadioKlapkaManzeta, *RadioManzeta, *RadioKryt, *RadioKrytKlapka;
    Tqrv_vcl_ComboBox *ComboRozmer;
    TFrameKlapkaServo *FrameKlapkaServo;
};

// The line FENKO
class TFKomoraKoncovyElement_FENKO : public TFKomora<TKomoraKoncovyElement> {
public:
    TFKomoraKoncovyElement_FENKO();
    void NastavParametry() override;

    Tqrv_vcl_Panel *PanelTypUkonceni, *PanelPoloha;
    Tqrv_vcl_RadioButton *RadioButtonKlapka, *RadioButtonKlapkaManzeta; // louvre and grille
    Tqrv_vcl_RadioButton *RadioPolohaVertikalni, *RadioPolohaHorizontalni;
};
