/*
 * Declares the editing window of a plate heat exchanger unit, with widgets for shape, position,
 * number of exchangers, operating side and condensate drain, and with a checkbox and a servo frame
 * for both the bypass and the mixing damper. Mixing parameters are held in the window as an
 * optional value, apart from the unit, so an empty one can be told from an edited one.
 */
#pragma once

#include "_Smesovani.h"
#include "FrameRekuperace.h"
#include "Kom_011_RekuperatorDeskovy.h"
#include "OknoKomory.h"

class TFKomoraRekuperatorDeskovy : public TFKomora<TKomoraRekuperatorDeskovy> {
public:
    TFKomoraRekuperatorDeskovy();
    void NastavParametry() override;
    void Potvrd() override;

    TFrameRekuperaceGrafy *FrameGrafy;
    TFrameRekuperaceCesty *FrameCesty;
    TFrameRekuperacePrutokTeploty *FrameRekuperacePrutokTeplotyZimni, *FrameRekuperacePrutokTeplotyLetni;

    Tqrv_vcl_Panel *PanelTvar, *PanelKonstrukcePoloha;
    Tqrv_vcl_RadioButton *RadioKrizovy, *RadioProtiproudy;
    Tqrv_vcl_RadioButton *RadioKonstrukcePolohaVertikalni, *RadioKonstrukcePolohaHorizontalni;
    Tqrv_vcl_ComboBox *ComboPocetVymeniku;

    Tqrv_vcl_Panel *PanelKriz, *PanelKonstrukceStranaObsluhy, *PanelKonstrukcePolohaOdvoduKondenzatu;
    Tqrv_vcl_CheckBox *CheckOblouky45;
    Tqrv_vcl_RadioButton *RadioKonstrukceStranaObsluhyD, *RadioKonstrukceStranaObsluhyH;
    Tqrv_vcl_RadioButton *RadioOdvodKondenzatuPoloha1, *RadioOdvodKondenzatuPoloha2;

    Tqrv_vcl_Panel *PanelByPass, *PanelSmesovani;
    Tqrv_vcl_CheckBox *CheckBypass, *CheckSmesovani;
    TFrameKlapkaServo *FrameKlapkaBypassServo, *FrameKlapkaSmesovaniServo;
    TButtonNew *ButSmesovani;

private:
    void PridejVymeniky(TRadky &ARadky);
    void PridejStrany(TRadky &ARadky);
    void PridejBypass(TRadky &ARadky);
    void PridejSmesovani(TRadky &ARadky);
    using TUkazatelKlapky = std::unique_ptr<TKlapka> TKomoraRekuperatorDeskovy::*;
    // AFrame is a reference to the pointer, so the method can fill in the member its caller
    // passes. AKlapka points to a member of the unit's class and not into a unit, so it can be
    // named before there is a unit and be resolved later.
    void PridejKlapku(TRadky &ARadky, Tqrv_vcl_CheckBox &ACheck, TFrameKlapkaServo *&AFrame,
                      TUkazatelKlapky AKlapka);
    void NastavVymeniky();
    void NastavStrany();
    void NastavKlapky();
    void UpravSmesovani();

    std::optional<TSmesovani> Smesovani; // what the unit gets after OK
};
