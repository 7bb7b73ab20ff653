#pragma once

#include "FrameKomory.h"

class TButtonNew;
class TCAD_D;
class TGrafNew;
class TKomoraRekuperacni;

// Parts of the dialogs of heat recovery.
class TFrameRekuperace : public TFrameKomory {
public:
    bool UrcujeTyp() const override { return false; }

protected:
    TKomoraRekuperacni &DejRekuperator() const;
};

// The air of both paths in one season, and what is recovered. The user gives the air that enters, unless
// another chamber has changed it.
class TFrameRekuperacePrutokTeploty : public TFrameRekuperace {
public:
    explicit TFrameRekuperacePrutokTeploty(bool ALetni);

    Tqrv_vcl_Label *LabelObdobi;
    Tqrv_vcl_Edit *EditPrivodPrutok, *EditOdvodPrutok;
    Tqrv_vcl_Edit *EditPrivodTlakovaZtrata, *EditOdvodTlakovaZtrata;
    Tqrv_vcl_Edit *EditPrivodVstupniTeplota, *EditOdvodVstupniTeplota;
    Tqrv_vcl_Edit *EditPrivodVstupniVlhkost, *EditOdvodVstupniVlhkost;
    Tqrv_vcl_Edit *EditPrivodVystupniTeplota, *EditOdvodVystupniTeplota;
    Tqrv_vcl_Edit *EditPrivodVystupniVlhkost, *EditOdvodVystupniVlhkost;
    Tqrv_vcl_Edit *EditUcinnostRekuperace, *EditUcinnostRekuperaceSucha;
    Tqrv_vcl_Edit *EditTepelnyZisk, *EditOdvlhceni, *EditKondenzaceVody;
    Tqrv_vcl_Label *LabelVyvazenyPrutok; // to the dry efficiency

protected:
    void Zobraz() override;

private:
    const bool Letni;
};

// Efficiency and heat gain over the flow, with the working points.
class TFrameRekuperaceGrafy : public TFrameRekuperace {
public:
    TFrameRekuperaceGrafy();

    TGrafNew *GrafUcinnostRekuperace, *GrafTepelnyZisk;

protected:
    void Zobraz() override;
};

// The ways of the air, which can be exchanged and reversed.
class TFrameRekuperaceCesty : public TFrameRekuperace {
public:
    TFrameRekuperaceCesty();

    TCAD_D *Nakres;
    Tqrv_vcl_Label *LabelPohled;
    TButtonNew *ButProhoditPrivodOdvod, *ButSmerPrivodu, *ButSmerOdvodu;

protected:
    void Zobraz() override;

private:
    void ZmenSmer(bool APrivod);
};
