#pragma once

#include "Defin.h"
#include "qrv_Persistent.h"

class TCAD_Nakres;
class TParametryKresleni;

struct TPripojovaciHrdloHodnoty { // lengths in mm
    TMistoPripojeni Strana = _stP;
    double Rozmer_A = 0;
    double Rozmer_B = 0;
    double Delka = 0;
    double PrirubaDelka = 0;
    double PrirubaSirka = 0;
    double ManzetaDelka = 0;
    double Umisteni_A = 0; // its middle along the face, in the unit
    double Umisteni_B = 0;
    bool PrirubaOsazena = false;
    bool ManzetaOsazena = false;
};

// A rectangular spigot on a face of a chamber.
class TPripojovaciHrdlo : public Tqrv_WithValues<Tqrv_Persistent, TPripojovaciHrdloHodnoty> {
public:
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    void NastavNakres(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const;
};
