/*
 * Checks how SpoctiRozmery works out the body size, the whole size and the drawing edges of a unit
 * from its chambers, its Striska and its Ram. Both tests swap in a filter class that counts as an
 * end element, so that Delka, which leaves such elements out, and CelaDelka, which takes them in,
 * come apart.
 */
#include "TovarnaKomor.h"
#include "ZkusebniJednotka.h"

namespace {

class TZkusebniKonec : public TZkusebniFiltr {
public:
    bool JeKoncovyElement() const override { return true; }
};

} // namespace

static std::vector<double> Celky(const TJednotka &AJednotka)
{
    const TJednotka &J = AJednotka;
    return {
        J.X1, J.X2, J.Z1, J.Z2, J.GrafickyOkrajX1, J.GrafickyOkrajX2, J.GrafickyOkrajZ1, J.GrafickyOkrajZ2};
}

TEST_F(ZkusebniJednotka, SizesOfTheUnit)
{
    Jednotka->X2 = Jednotka->Delka = 5;
    Jednotka->SpoctiRozmery();
    EXPECT_EQ(Celky(*Jednotka), std::vector<double>(8));
    EXPECT_EQ(Jednotka->Delka, 0);

    TKomora *Filtr = Vloz(_deFiltr);
    TKomora *Ohrivac = Vloz(_deOhrivacVodni, Filtr, _stP);
    // Filters made from here on are end elements; the first one, already in the unit, still counts
    // in Delka.
    RegistrujDruhKomory<TZkusebniKonec>(_deFiltr);
    Vloz(_deFiltr, Ohrivac, _stP); // no part of the body
    Jednotka->SpoctiRozmery();
    EXPECT_NEAR(Jednotka->Delka, 433.3 + 300, 1e-9);
    EXPECT_NEAR(Jednotka->CelaDelka, 433.3 + 300 + 433.3, 1e-9);
    EXPECT_EQ(Jednotka->Sirka, 457.8);
    EXPECT_EQ(Jednotka->CelaVyska, 407.3);

    TStriska &Striska = *Jednotka->Striska;
    Striska.Vyska = 50;
    Striska.SamostatneCasti.Add(Create<TStriskaCast>(&Striska))
        ->TKvadr::operator=({-60, -60, 407.3, 1300, 520, 457.3});
    Jednotka->Ram->Vyska = 100;
    Jednotka->SpoctiRozmery();
    EXPECT_EQ(Jednotka->CelaVyska, 407.3); // neither is fitted
    Striska.Provedeni = Jednotka->Ram->Provedeni = 1;
    Jednotka->SpoctiRozmery();
    // The body top of 407.3 plus 50 gives 457.3, and the height of Ram puts the bottom at -100.
    // The overhang from -60 to 1300 moves the drawing edges alone.
    EXPECT_EQ(Celky(*Jednotka),
              (std::vector<double>{0, 433.3 + 300 + 433.3, -100, 457.3, -60, 1300, -100, 457.3}));
    EXPECT_EQ(Jednotka->Vyska, 407.3);
}

TEST_F(ZkusebniJednotka, EndElementsAloneAreABodyWithoutLength)
{
    RegistrujDruhKomory<TZkusebniKonec>(_deFiltr);
    Vloz(_deFiltr);
    Jednotka->SpoctiRozmery();
    EXPECT_EQ((std::vector{Jednotka->Delka, Jednotka->Sirka, Jednotka->Vyska, Jednotka->CelaDelka}),
              (std::vector{0.0, 457.8, 407.3, 433.3}));
}
