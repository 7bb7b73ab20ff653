#pragma once

#include "KomoryPruchozi.h"

struct TKomoraPruznaVlozkaHodnoty {
    double Rozmer_B = 0; // height of its opening, mm
    double Rozmer_A = 0; // width
    // The openings that its unit offers, pairwise
    std::vector<double> MozneRozmery_A;
    std::vector<double> MozneRozmery_B;
};

// Flexible connector: keeps the vibrations of the unit from the duct. Fans have one of their own at the
// outlet; that one takes its opening from the fan.
class TKomoraPruznaVlozka : public Tqrv_WithValues<TPruchoziKomora, TKomoraPruznaVlozkaHodnoty> {
public:
    TKomoraPruznaVlozka() : Tqrv_WithValues(_dePruznaVlozka) {}
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;
    bool VolejPopisKomory() override;

    QString DejDruhID() const override { return "PRUZNA_VLOZKA"; }
    double DejPlochuPlaste() override { return 0; }
    int DejPriorituKoty() const override { return 2; }
    void NastavTyp(const QString &AID, bool ASpocitatPracovniBod = true) override;
    void NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const override;
    void NastavRozmery() override;
    void NastavPoZmeneVelikosti() override;

private:
    void NastavMozneRozmeryManzety(); // and the first of them, while there is none
    void NastavRozmeryManzety();      // the first one again, when the present one is not possible
    void NastavPrvniRozmeryManzety();
};
