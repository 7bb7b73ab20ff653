/*
 * Checks the damper and its actuator: their stored form, the names of the sides and the choice of
 * an actuator type for the size of the unit. TKomoraSKlapkou owns a damper and names the catalogue
 * column with the sizes. UrciTyp then keeps a type that still fits, looks for a similar one when
 * it does not, and ends with an empty type when nothing fits.
 */
#include "Klapky.h"

#include "Datafile.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "Tabulky.h"
#include "Ulozeni.h"
#include "ZkusebniJednotka.h"

TEST(Klapka, IsStored)
{
    ZkontrolujUlozeni<TServo>("501 i s b f");
    ZkontrolujUlozeni<TKlapka>("501 b i 2o"); // the actuator has two levels
}

TEST(Klapka, SidesAreNamedByTheAxis)
{
    const auto Klapka = Create<TKlapka>();
    const auto Strany = [&](int AOsa) {
        Klapka->Osa = AOsa;
        return Klapka->DejNazevStrany(false) + " " + Klapka->DejNazevStrany(true);
    };
    EXPECT_EQ(Strany(_osaX), "vlevo vpravo");
    EXPECT_EQ(Strany(_osaY), "vpředu vzadu");
    EXPECT_EQ(Strany(_osaZ), "dole nahoře");
    // There is no axis 3; both names are empty and only the space between them is left.
    EXPECT_EQ(Strany(3), " ");
}

namespace {

// A chamber with a damper.
class TKomoraSKlapkou : public TKomora {
public:
    void InitData() override
    {
        TKomora::InitData();
        Klapka = Create<TKlapka>(this);
        // This is the column of Serva in which the search looks for the size of the unit.
        Klapka->Servo->DataElementuSloupecVelikost = "KLAPKA";
    }
    std::unique_ptr<TKlapka> Klapka;
};

} // namespace

TEST_F(ZkusebniJednotka, ADamperKeepsAnActuator)
{
    Kontext().Serva->NactiObsah(Radky("ID|KLAPKA|NAPETI|OVLADANI|PRUZINA|MOMENT|CV\n"
                                      "JINE|GURAN_100|230|3B||5|\n"
                                      "A|GURAN_010; GURAN_016|230|3B||5|C-A\n"
                                      "B|GURAN_010; GURAN_016|24|3B||5|C-B\n"
                                      "C|GURAN_025|230|3B||10|C-C\n"
                                      "D|GURAN_025|24|3B|1|10|C-D\n"
                                      "E|GURAN_025|24|3B||10|C-E"));
    const auto Komora = Create<TKomoraSKlapkou>(Jednotka.get());
    TKlapka &Klapka = *Komora->Klapka;
    const auto UrciTyp = [&](int AVelikost) {
        Jednotka->Velikost = AVelikost;
        Klapka.UrciTyp();
        return Klapka.Servo->TypID;
    };
    EXPECT_EQ(UrciTyp(10), "A"); // the first of its size; GURAN_100 is another one
    Klapka.Servo->NastavTyp("B");
    // Row B lists size 16 too, so the chosen type stays although A comes first.
    EXPECT_EQ(UrciTyp(16), "B");
    // B does not list size 25. Of the rows that do, C has another voltage and D has a spring,
    // which leaves E.
    EXPECT_EQ(UrciTyp(25), "E"); // 24 V without a spring, as before

    // After a copy and a reload it still finds the next one.
    const auto Nova = Create<TKomoraSKlapkou>(Jednotka.get());
    // The type goes from Klapka to the copy, through the file and back, so both dampers have been
    // filled from outside when the search runs again.
    Nova->Klapka->Assign(&Klapka);
    TWriter W;
    EXPECT_TRUE(Nova->Klapka->Save(W));
    TReader R(W.Bytes());
    EXPECT_TRUE(Klapka.Load(R));
    for (const TKlapka *K : {&Klapka, Nova->Klapka.get()}) {
        Jednotka->Velikost = 10;
        K->Servo->UrciTyp();
        EXPECT_EQ(K->Servo->TypID, "B");
        // Neither copying nor loading may leave the actuator with the other damper as its owner.
        EXPECT_EQ(K->Servo->Owner, K);
    }
    TListObjects Polozky;
    PridejPolozkyServa(Polozky, Komora->ID, Klapka.Servo.get());
    ASSERT_EQ(Polozky.Count(), 1);
    EXPECT_EQ(Polozky.GetObjectAt<TCenaPolozka>(0)->CenikID, "C-B");

    // With no type for the size the old choice is lost, so size 10 starts again from the first
    // fitting row, A and not B.
    EXPECT_EQ(UrciTyp(99), "");
    EXPECT_EQ(UrciTyp(10), "A");
}
