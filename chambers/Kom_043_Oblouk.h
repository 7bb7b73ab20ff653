#pragma once

#include "KomoryPruchozi.h"

struct TKomoraObloukHodnoty { // lengths in mm
    int TypOblouku = 0;       // only stored
    double Rozmer_A = 0;      // height
    double Rozmer_B = 0;      // width
    double Rozmer_R = 0;
    double Rozmer_Priruba_A = 0;
    double Rozmer_Priruba_B = 0;
    double Uhel = 0; // °
};

// Bend at the connections of a plate heat exchanger. No unit offers it by itself.
class TKomoraOblouk : public Tqrv_WithValues<TPruchoziKomora, TKomoraObloukHodnoty> {
public:
    TKomoraOblouk() : Tqrv_WithValues(_deOblouk) {}
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    QString DejDruhID() const override { return "OBLOUK"; }
    double DejPlochuPlaste() override { return 0; }
    void NactiParametryZDat() override;
};
