/*
 * Builds the water cooler's window from the medium and cooler frames, and captions the service
 * side as the water connection at each refresh.
 */
#include "_Kom_004_ChladicVodni.h"

#include "qrv_LangVersions.h"
#include "qrv_vcl_Label.h"

TFKomoraChladicVodni::TFKomoraChladicVodni()
{
    setWindowTitle("Chladič vodní");
    PridejFrame(FrameMediumTeplotyPrutok, Uprostred);
    PridejFrame(FrameChladic, Uprostred);
    PridejStranyAVytlak();
}

void TFKomoraChladicVodni::NastavParametry()
{
    TFKomora::NastavParametry();
    FrameNastaveniVzduchu->LabelStranaObsluhy->SetCaption(GetLangText("TextPripojkaVody", "Přípojka vody"));
}
