#pragma once

#include "KomoryVymeniky.h"

// Water heater
class TKomoraOhrivacVodni : public TKomoraVodnihoVymeniku {
public:
    TKomoraOhrivacVodni();
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    bool Ohriva() const override { return true; }
    QString DejDruhID() const override { return "OHREV_OHV"; }
    bool VolejPopisKomory() override;
    void NastavPokracovani() override;
    void NastavParametry() override;
    void SpoctiPracovniBod() override;
    void SpoctiTlakovouZtratu() override;

    // In the dialog: one block with the filter before it, in DAVLA with the fan behind it.
    void NastavZkompaktneniSeSousedem(bool AZkompaktnit);

protected:
    bool DopoctiPozadavek(const TVykonVymeniku &APlny) override;

private:
    bool JeZtrataSpoctena() const;
    void NastavPolohuPripojkyMedia();
};
