/*
 * Places silencers among fans and filters and checks which catalogue type they get and where they
 * sit. UrciTyp chooses the type from the unit size, the wish for a diffuser and the rows the
 * catalogue offers; a switch of size chooses again. Table edits made by a test come before the
 * choice they are meant to steer. The last two tests cover the geometry beside a neighbour and the
 * attenuation text.
 */
#include "Kom_007_Tlumic.h"

#include "Datafile.h"
#include "JednotkaVzorku.h"
#include "Kontext.h"

class Tlumic : public JednotkaVzorku {
protected:
    // The cast is unchecked, so AID must belong to a silencer.
    TKomoraTlumic &Dej(int AID) { return static_cast<TKomoraTlumic &>(*Jednotka->DejKomoru(AID)); }
};

TEST_F(Tlumic, HasADiffuserOnlyBehindAFan)
{
    const struct {
        TDruhElementu Pred, Za;
        bool Volitelne;
    } Cases[] = {
        {_deVentilator, _deFiltr, true}, {_deFiltr, _deFiltr, false}, {_deFiltr, _deVentilator, false}};
    for (const auto &Case : Cases) {
        SCOPED_TRACE(Case.Pred * 100 + Case.Za);
        NovaJednotka(_radaGURAN, 25);
        const int Pred = Vloz(Case.Pred)->ID;
        const TMistoPripojeni Vystup = Jednotka->DejKomoru(Pred)->DejSmerVzduchu();
        Vloz(Case.Za, Jednotka->DejKomoru(Pred), Vystup);
        // Inserted at the same outlet after the other chamber, the silencer ends up between Pred
        // and Za.
        const int ID = Vloz(_deTlumic, Jednotka->DejKomoru(Pred), Vystup)->ID;
        EXPECT_EQ(Dej(ID).ProvedeniDifusorove->JeVolitelna(), Case.Volitelne);
        EXPECT_EQ(Dej(ID).TypID, "TLUMIC_GURAN_025_600");
        // The wish is set in each case, yet only the silencer between a fan and a filter gets the
        // _D type.
        Dej(ID).ProvedeniDifusorove->NastavUzivatelPozaduje(true);
        Dej(ID).UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
        EXPECT_EQ(Dej(ID).TypID, Case.Volitelne ? "TLUMIC_GURAN_025_600_D" : "TLUMIC_GURAN_025_600");
    }
}

TEST_F(Tlumic, TakesTheOtherDesignWhenItsOwnIsMissing)
{
    NovaJednotka(_radaGURAN, 25);
    TKomora *Ventilator = Vloz(_deVentilator);
    const int ID = Vloz(_deTlumic, Ventilator, Ventilator->DejSmerVzduchu())->ID;
    // Size 99 takes the plain 600 rows out of reach for 025, which leaves the diffuser design
    // although nobody asked for it.
    for (const char *Pripona : {"", "_EMAIL", "_AKV1"})
        Kontext().Tlumice->SetValue("TLUMIC_GURAN_025_600" + QString(Pripona), "VELIKOST", "99");
    Dej(ID).UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
    EXPECT_EQ(Dej(ID).TypID, "TLUMIC_GURAN_025_600_D");
    Dej(ID).NastavProvedeni();
    EXPECT_TRUE(Dej(ID).ProvedeniDifusorove->VolbaPovinna);
}

TEST_F(Tlumic, ComesBackFromASizeThatLacksIt)
{
    for (const QString &Typ : Kontext().Tlumice->GetRowIDs())
        if (Typ.contains("_016_1200"))
            Kontext().Tlumice->SetValue(Typ, "VELIKOST", "99");
    for (const QString Typ :
         {"TLUMIC_GURAN_025_1200", "TLUMIC_GURAN_025_1200_D", "TLUMIC_FENKO_025_1200_V"}) {
        SCOPED_TRACE(qPrintable(Typ));
        NovaJednotka(Typ.contains("GURAN") ? _radaGURAN : _radaFENKO, 25);
        TKomora *Ventilator = Vloz(_deVentilator);
        const int ID = Vloz(_deTlumic, Ventilator, Ventilator->DejSmerVzduchu())->ID;
        Dej(ID).ProvedeniDifusorove->NastavUzivatelPozaduje(Typ.endsWith("_D"));
        Dej(ID).NastavTyp(Typ);
        // Size 16 has no 1200 silencer left, so 25 follows an empty type and must still restore
        // the former length and design.
        for (const int Velikost : {40, 16, 25}) {
            Jednotka->PrepniNaVelikost(Velikost);
            const QString Ocekavany =
                Velikost == 16 ? QString() : QString(Typ).replace("025", QString("0%1").arg(Velikost));
            EXPECT_EQ(Dej(ID).TypID.toStdString(), Ocekavany.toStdString());
        }
    }
}

// Splitters that are higher than the unit stand out at the top or at the bottom.
TEST_F(Tlumic, StaysInLineWithItsNeighbours)
{
    for (const bool Otocena : {false, true})
        for (const TMistoPripojeni Kulisy : {_stH, _stD}) {
            SCOPED_TRACE(Kulisy * 10 + Otocena);
            NovaJednotka(_radaFENKO, 25); // 700 x 550
            Jednotka->JednotkaOtocena_X90 = Otocena;
            const int Filtr = Vloz(_deFiltr)->ID;
            const int ID = Vloz(_deTlumic, Jednotka->DejKomoru(Filtr))->ID;
            Dej(ID).UmisteniKulis = Kulisy;
            Dej(ID).NastavTyp("TLUMIC_FENKO_025_900_V");
            Jednotka->ProvedVypocty();
            ZkontrolujPripojeni();
            const TKomora &F = *Jednotka->DejKomoru(Filtr), &T = Dej(ID);
            // The silencer measures 750 against the 550 of the unit. With _stD the surplus of 200
            // lies on the side of the lower coordinates, with _stH on the other one.
            const double Posun = Kulisy == _stH ? 0 : 200;
            if (Otocena) {
                EXPECT_EQ(std::tuple(T.Y2 - T.Y1, T.Z2 - T.Z1), std::tuple(750, 700));
                EXPECT_EQ(F.Y1 - T.Y1, Posun);
            } else {
                EXPECT_EQ(std::tuple(T.Y2 - T.Y1, T.Z2 - T.Z1), std::tuple(700, 750));
                EXPECT_EQ(F.Z1 - T.Z1, Posun);
            }
            // Whatever stands out, the shared opening must have equal dimensions on both sides.
            EXPECT_EQ(T.DejPropojku(_stL)->Rozmer_A, F.DejPropojku(_stP)->Rozmer_A);
            EXPECT_EQ(T.DejPropojku(_stL)->Rozmer_B, F.DejPropojku(_stP)->Rozmer_B);
            Nakresli(QString("Tlumic%1%2").arg(Kulisy).arg(Otocena));
        }
}

TEST_F(Tlumic, TellsItsAttenuation)
{
    auto &T = static_cast<TKomoraTlumic &>(*Vloz(_deTlumic));
    // The text shows whole numbers: 8.4 becomes 8.
    T.Tlumeni = {{2, 4, 8.4, 17, 27, 30, 24, 16, 11}};
    EXPECT_EQ(T.DejHodnotu("PARAMETRY", {}, "EN"), "Attenuation: 2; 4; 8; 17; 27; 30; 24; 16; 11");
}
