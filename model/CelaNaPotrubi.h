#pragma once

#include "Elementy.h"

// The end plate with which an insulated chamber is connected to a duct or to a chamber without insulation.
class TCeloNaPotrubi : public TElement {
public:
    TCeloNaPotrubi() : TElement(_deCeloNaPotrubi) {}
    void InitData() override;
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    QString DejDruhID() const override { return "CELO"; }
};
