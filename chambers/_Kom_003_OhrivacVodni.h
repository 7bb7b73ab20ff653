#pragma once

#include "Kom_003_OhrivacVodni.h"
#include "OknoVymeniku.h"

class TFKomoraOhrivacVodni : public TFKomora<TKomoraOhrivacVodni, TOknoVymeniku> {
public:
    TFKomoraOhrivacVodni();
    void NastavParametry() override;

    TFrameMediumTeplotyPrutok *FrameMediumTeplotyPrutok;
    Tqrv_vcl_CheckBox *CheckZkompaktneni; // with the neighbour that the product line has for it
};
