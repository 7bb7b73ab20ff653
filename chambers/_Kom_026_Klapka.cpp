#include "_Kom_026_Klapka.h"

#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"

TFKomoraKlapka::TFKomoraKlapka()
{
    setWindowTitle("Klapka");
    Vlevo->addWidget(FrameKlapkaServo = new TFrameKlapkaServo);
    FrameKlapkaServo->OnZmena = [this] { Uprav([&] { ZmenTyp(Komora->TypID); }); }; // weight and price
    PridejFrame(FrameNastaveniVzduchu, Vpravo);
    FrameNastaveniVzduchu->LabelStranaObsluhy->hide();
    FrameNastaveniVzduchu->PanelStranaObsluhy->hide();
}

void TFKomoraKlapka::NastavParametry()
{
    TFKomora::NastavParametry();
    FrameKlapkaServo->NastavKlapku(*Komora->Klapka);
}
