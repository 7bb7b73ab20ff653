#pragma once

#include "FrameVymeniku.h"
#include "OknoKomory.h"

class TKomoraOhrivacChladic;

// What the dialogs of all heaters and coolers share: the air, the choice of the type, the sides.
class TOknoOhrivaceChladice : public TOknoKomory {
public:
    void NastavParametry() override;

    TFrameTeplotaVzduchu *FrameTeplotaVzduchu;
    Tqrv_vcl_CheckBox *CheckNastavovatOptimalniVymenik; // whenever something changes

protected:
    TOknoOhrivaceChladice();
    void ZmenTyp(const QString &ATypID) override;
    void ZmenProvedeni() override;

    // Casing, sides and neighbours: the end of a constructor, for Tab follows it.
    void PridejStrany();

    QVBoxLayout *Uprostred; // between the air and the sides: where the heat comes from or goes to
};

// Of those with a finned coil: in BRIMO the air may leave upwards.
class TOknoVymeniku : public TOknoOhrivaceChladice {
public:
    void NastavParametry() override;

protected:
    void PridejStranyAVytlak();
};
