#pragma once

#include "qrv_Persistent.h"

struct TKotaUmisteniHodnoty {
    int Umisteni = 255; // 255 is not set
    bool ZadanaUzivatelem = false;
    double Odstup = 5; // mm
};

// Where a chamber or a device has one of its own dimension lines.
class TKotaUmisteni : public Tqrv_WithValues<Tqrv_Persistent, TKotaUmisteniHodnoty> {
public:
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;
};
