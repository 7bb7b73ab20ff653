/*
 * Checks which openings a flexible connector offers and takes. MozneRozmery_A and MozneRozmery_B
 * hold the choices for the unit's size, and UrciTyp turns the chosen Rozmer_A and Rozmer_B into a
 * type. A change of size starts from the first opening again. Connectors made for a fan or loaded
 * from older data are covered as well.
 */
#include "Kom_040_PruznaVlozka.h"

#include "Datafile.h"
#include "JednotkaVzorku.h"
#include "Kontext.h"

class PruznaVlozka : public JednotkaVzorku {
protected:
    TKomoraPruznaVlozka &Dej(int AID)
    {
        return static_cast<TKomoraPruznaVlozka &>(*Jednotka->DejKomoru(AID));
    }
};

TEST_F(PruznaVlozka, FitsTheDuctsOfItsUnit)
{
    using TRozmery = std::vector<double>;
    NovaJednotka(_radaDAVLA, 25); // 950 x 400, panels of 25
    const int ID = Vloz(_dePruznaVlozka)->ID;
    // The largest opening is the unit without its panels: 950 - 2 * 25 = 900, and 400 - 2 * 25 =
    // 350 the other way.
    EXPECT_EQ(Dej(ID).MozneRozmery_A, TRozmery({900, 800, 700}));
    EXPECT_EQ(Dej(ID).MozneRozmery_B, TRozmery({350, 300, 250}));

    Dej(ID).Rozmer_A = 700;
    Dej(ID).Rozmer_B = 250;
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Dej(ID).TypID, "PV_DAVLA_025_1"); // nothing has asked for another one yet
    // ProvedVypocty left the type alone; this call searches by 700 x 250 and finds the third.
    Dej(ID).UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
    EXPECT_EQ(Dej(ID).TypID, "PV_DAVLA_025_3");
    EXPECT_EQ(std::tuple(Dej(ID).XX, Dej(ID).YY, Dej(ID).ZZ), std::tuple(150, 700, 250));
    TJednoPropojeni &Otvor = *Dej(ID).DejPropojku(_stP);
    Otvor.PripojeniNaPotrubi = true;
    Dej(ID).NastavPokracovani();
    EXPECT_EQ(std::tuple(Otvor.Rozmer_A, Otvor.Rozmer_B), std::tuple(700, 250));

    Jednotka->PrepniNaVelikost(16); // it begins with the first one again
    EXPECT_EQ(Dej(ID).TypID, "PV_DAVLA_016_1");
    EXPECT_EQ(std::tuple(Dej(ID).YY, Dej(ID).ZZ), std::tuple(650, 300));

    Kontext().Rozmery->SetValue("ROZMER_B_MANZETA_2", "DAVLA_016", "0");
    // No opening offers 999, so Rozmer_B falls back to 300 when the type is set.
    Dej(ID).Rozmer_B = 999; // the width alone is possible
    Dej(ID).NastavTyp("PV_DAVLA_016_1");
    EXPECT_EQ(Dej(ID).MozneRozmery_A, TRozmery({650, 450}));
    EXPECT_EQ(Dej(ID).Rozmer_B, 300);
}

TEST_F(PruznaVlozka, StaysExplosionProof)
{
    // Puts the 1E row out of reach for 016. The type must then be empty at 16, not a plain one,
    // and come back at 25.
    Kontext().MezikusyPruzneVlozky->SetValue("PV_FENKO_016_1E", "VELIKOST", "99");
    NovaJednotka(_radaFENKO, 25);
    const int ID = Vloz(_dePruznaVlozka)->ID;
    Dej(ID).NastavTyp("PV_FENKO_025_1E");
    for (const auto &[Velikost, Typ] : {std::pair(16, ""), std::pair(25, "PV_FENKO_025_1E")}) {
        Jednotka->PrepniNaVelikost(Velikost);
        EXPECT_EQ(Dej(ID).TypID.toStdString(), Typ);
    }
}

// A fan takes the opening of its connector from the catalogue.
TEST_F(PruznaVlozka, OfAFanHasEveryOpening)
{
    NovaJednotka(_radaDAVLA, 25);
    TKomora *Ventilator = Vloz(_deVentilator);
    const auto Vlozka = Create<TKomoraPruznaVlozka>(Ventilator);
    // Not inserted through Vloz, this connector gets its size by hand.
    Vlozka->Velikost = 25;
    TPozadovaneParametryElementu Parametry;
    Vlozka->NastavPozadovaneParametry(Parametry);
    EXPECT_EQ(Vlozka->DejSeznamTypu(Parametry),
              QStringList({"PV_DAVLA_025_1", "PV_DAVLA_025_2", "PV_DAVLA_025_3"}));
    Vlozka->NastavTyp("PV_DAVLA_025_2");
    EXPECT_EQ(std::tuple(Vlozka->Delka, Vlozka->Rozmer_A), std::tuple(150, 0));
}

TEST_F(PruznaVlozka, OfAnOldFileGetsAnOpening)
{
    NovaJednotka(_radaDAVLA, 25);
    const auto Stara = Create<TKomoraPruznaVlozka>(Jednotka.get());
    TWriter W;
    // Save and Load both run within this scope, so they agree on the version.
    const TVerzeSouboruScope Scope(628);
    EXPECT_TRUE(Stara->Save(W));
    TReader R(W.Bytes());
    EXPECT_TRUE(Stara->Load(R));
    EXPECT_EQ(std::tuple(Stara->YY, Stara->ZZ), std::tuple(900, 350));
}
