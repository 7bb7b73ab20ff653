#pragma once

#include "Serva.h"

struct TKlapkaHodnoty {
    bool StranaOsy = false; // the actuator sits at the right, back or top end of the axis
    int Osa = _osaX;        // of the blades
};

// A damper in a chamber.
class TKlapka : public Tqrv_WithValues<TElement, TKlapkaHodnoty> {
public:
    void InitData() override;
    void Assign(const Tqrv_Persistent *ASource) override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    void UrciTyp() { Servo->UrciTyp(); }
    QString DejNazevStrany(bool AStrana, const QString &ALangVersionID = {}) const; // of an end of the axis

    std::unique_ptr<TServo> Servo; // always the same one, see DataElementuSloupecVelikost
};
