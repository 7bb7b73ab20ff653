/*
 * Follows a damper chamber through its price list and weight: with an actuator, without it and
 * after a change of size.
 */
#include "Kom_026_Klapka.h"

#include "Datafile.h"
#include "JednotkaVzorku.h"
#include "Kontext.h"

using Klapka = JednotkaVzorku;

TEST_F(Klapka, ComesWithItsActuator)
{
    NovaJednotka(_radaFENKO, 25);
    const int ID = Vloz(_deKlapka)->ID;
    const auto Dej = [&]() -> TKomoraKlapka & {
        return static_cast<TKomoraKlapka &>(*Jednotka->DejKomoru(ID));
    };
    const auto Ceny = [&] {
        TListObjects Polozky;
        Dej().ZapisDoCenovehoRozpisu(Polozky);
        QStringList Texty;
        // Each item reads as ElementID/ElementIndex and CenikID, so an actuator that is gone shows
        // as a missing 1/2.
        for (const TCenaPolozka *P : Polozky.Items<TCenaPolozka>())
            Texty += QString("%1/%2 %3").arg(P->ElementID).arg(P->ElementIndex).arg(P->CenikID);
        return Texty.join(", ");
    };
    const double Hmotnost = Kontext().Klapky->GetValueFloat("KL_FENKO_025", "HM");
    EXPECT_EQ(Ceny(), "1/1 F26-025-01, 1/2 Z93-005-A");
    EXPECT_DOUBLE_EQ(Dej().Hmotnost, Hmotnost + 0.8);

    // Without one
    Dej().Klapka->Servo->NastavTyp("-");
    Dej().NastavParametry();
    EXPECT_EQ(Ceny(), "1/1 F26-025-01");
    EXPECT_DOUBLE_EQ(Dej().Hmotnost, Hmotnost);

    // Another size may need a stronger one.
    Dej().Klapka->Servo->NastavTyp("SERVO_5_C");
    // Each of the two actuators is tied to one size, so at 40 SERVO_5_C no longer fits and
    // SERVO_10_C takes over.
    Kontext().Serva->SetValue("SERVO_5_C", "KLAPKA", "FENKO_025");
    Kontext().Serva->SetValue("SERVO_10_C", "KLAPKA", "FENKO_040");
    Jednotka->PrepniNaVelikost(40);
    EXPECT_EQ(Ceny(), "1/1 F26-040-01, 1/2 Z93-010-C");
}
