/*
 * Edits a damper unit: each refresh hands its Klapka to the servo frame, and a change in the frame
 * selects the present type again.
 */
#include "_Kom_026_Klapka.h"

TFKomoraKlapka::TFKomoraKlapka()
{
    setWindowTitle("Klapka");
    Vlevo->addWidget(FrameKlapkaServo = new TFrameKlapkaServo);
    FrameKlapkaServo->OnZmena = [this] { Uprav([&] { ZmenTyp(Komora->TypID); }); }; // weight and price
    PridejFrame(FrameNastaveniVzduchu, Vpravo);
    FrameNastaveniVzduchu->SkryjStranuObsluhy();
}

void TFKomoraKlapka::NastavParametry()
{
    TFKomora::NastavParametry();
    FrameKlapkaServo->NastavKlapku(*Komora->Klapka);
}
