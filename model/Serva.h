#pragma once

#include "Elementy.h"

struct TServoHodnoty { // of the catalogue type
    int Napeti = 0;    // V
    QString Ovladani;
    bool Pruzina = false; // closes the damper without current
    double Moment = 0;    // Nm
};

// The actuator of a damper.
class TServo : public Tqrv_WithValues<TElement, TServoHodnoty> {
public:
    void InitData() override;
    bool Load(TReader &R) override;
    bool Save(TWriter &W) const override;

    void NactiParametryZDat() override;
    // Keeps the type while it fits the size of the unit, then takes one with the same voltage, control and
    // spring. Without a type it takes the first that fits.
    void UrciTyp();
    QStringList DejTypyProVelikost() const; // all that fit the size of the unit, in the catalogue's order

    // The column of the catalogue with the sizes that a type fits. The owner sets it in its InitData; it is
    // neither copied nor stored, so copy and load into the actuator that is there.
    QString DataElementuSloupecVelikost;

protected:
    void NahradTyp() override;

private:
    QStringList DejVhodneTypy() const;
};
