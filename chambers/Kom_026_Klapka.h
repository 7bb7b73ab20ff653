/*
 * Declares a pass-through chamber that owns a single damper and includes its actuator in the
 * weight and the accessories.
 */
#pragma once

#include "Klapky.h"
#include "KomoryPruchozi.h"

// Damper chamber: shuts or throttles the air.
class TKomoraKlapka : public TPruchoziKomora {
public:
    TKomoraKlapka() : TPruchoziKomora(_deKlapka) {}
    void InitData() override;
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;
    bool VolejPopisKomory() override;

    QString DejDruhID() const override { return "KLAPKA"; }
    double DejPlochuPlaste() override { return 0; }
    int DejPriorituKoty() const override { return 2; }
    void NastavParametry() override;
    void NastavPoZmeneVelikosti() override;
    std::vector<TElement *> DejPrislusenstvi() const override;

    // Null until InitData has run; the methods use it without a check.
    std::unique_ptr<TKlapka> Klapka;
};
