/*
 * Tests how chambers are joined into a block with a common length and price, first by the plain
 * rules and then on chambers in a unit. Beside each other, chambers are joined by a flag in
 * Zkompaktneni at the face they share; NastavZkompaktneni then brings the partner, the lengths and
 * the price codes in line. Above each other, they are joined by lists of ids and an axis, and the
 * pair has to be in the Kompakty table. The last test moves a whole branch to another face of a
 * chamber.
 */
#include "Kompakty.h"

#include "Kontext.h"
#include "qrv_Data.h"
#include "Tabulky.h"
#include "ZkusebniJednotka.h"

// --- Rules

TEST(Kompakty, DependOnTheLineAndTheAir)
{
    // What counts is the order of the kinds along the air. Swapping the two kinds swaps the two
    // answers: on _radaGURAN a filter before a water heater is allowed, whichever of them is named
    // first.
    const struct {
        TRada Rada;
        TDruhElementu Druh;
        TDruhElementu Soused;
        bool VzduchVen, VzduchDovnitr; // whether it is allowed with the air going so from the first one
    } Cases[] = {
        {_radaDAVLA, _deVentilator, _deOhrivacVodni, false, true},
        {_radaDAVLA, _deOhrivacVodni, _deVentilator, true, false},
        {_radaGURAN, _deOhrivacVodni, _deVentilator, false, false},
        {_radaGURAN, _deFiltr, _deOhrivacVodni, true, false},
        {_radaGURAN, _deOhrivacVodni, _deFiltr, false, true},
        {_radaGURAN, _deFiltr, _deVolnyProstor, true, true},
        {_radaGURAN, _deVolnyProstor, _deOhrivacVodni, true, false},
        {_radaBRIMO, _deFiltr, _deVolnyProstor, false, false},
        {_radaBRIMO, _deVolnyProstor, _deVolnyProstor, true, true},
        {_radaGURAN, _deFiltr, _deChladicVodni, false, false},
    };
    for (const auto &[Rada, Druh, Soused, VzduchVen, VzduchDovnitr] : Cases) {
        // The third member is true when the air goes from Druh to Soused, so the two calls check
        // both columns of the row.
        EXPECT_EQ(LzeZkompaktnitDruhy(Rada, {Druh, Soused, true}), VzduchVen) << Druh << ' ' << Soused;
        EXPECT_EQ(LzeZkompaktnitDruhy(Rada, {Druh, Soused, false}), VzduchDovnitr) << Druh << ' ' << Soused;
    }
}

TEST(Kompakty, ShareOutTheirLength)
{
    // The parts add up to 2000, so each is multiplied by 1800 / 2000 = 0.9.
    EXPECT_EQ(RozdelDelkuKompaktu(1800, {400, 600, 1000}), (std::vector<double>{360, 540, 900}));
    // 600 * 433.3 / 733.3 is 354.5, and the last one takes the rest
    EXPECT_EQ(RozdelDelkuKompaktu(600.5, {433.3, 300}), (std::vector<double>{355, 245.5}));
}

// --- Chambers beside each other

class Kompakt : public ZkusebniJednotka {
protected:
    // "F7 C-FO 355/600": its type and the code of its price, its length and that of its block; "-" when the
    // chamber stands alone.
    static QString Popis(const TKomora *AKomora)
    {
        // For a chamber that stands alone both lengths are its own, as in "433.3/433.3". A block
        // member without a price leaves its code empty, which shows as two spaces before the
        // length.
        return QString("%1 %2 %3/%4")
            .arg(AKomora->JeKompaktVzduchove ? AKomora->KompaktTyp : "-", AKomora->DejOdkazDoCenikuCV())
            .arg(AKomora->XX)
            .arg(AKomora->CelkovyRozmerKompaktu);
    }
};

TEST_F(Kompakt, HasOneLengthAndOnePrice)
{
    TKomora *Filtr = Vloz(_deFiltr);
    TKomora *Ohrivac = Vloz(_deOhrivacVodni, Filtr);
    EXPECT_TRUE(Filtr->LzeZkompaktnit());
    // The second argument is the kind to be joined at that face. Nothing stands at _stL, and two
    // filters make no pair, so the next two answers are no.
    EXPECT_TRUE(Filtr->LzeZkompaktnit(_stP, _deOhrivacVodni));
    EXPECT_FALSE(Filtr->LzeZkompaktnit(_stL));
    EXPECT_FALSE(Filtr->LzeZkompaktnit(_stP, _deFiltr));

    // Whichever of the two is asked
    for (auto [Komora, Misto] : {std::pair(Filtr, _stP), std::pair(Ohrivac, _stL)}) {
        // The flag is set on one chamber only; the call carries the joining, and later its end,
        // over to the partner.
        Komora->Zkompaktneni[Misto] = true;
        Komora->NastavZkompaktneni();
        EXPECT_TRUE(Komora->ZnovuPripojit);
        // The block is 600 long instead of 433.3 + 300. The filter gets 354.5 rounded to 355 and
        // the heater the remaining 245. The first chamber carries the price of the block and the
        // second has none.
        EXPECT_EQ(Popis(Filtr), "F7 + OHV C-FO 355/600");
        EXPECT_EQ(Popis(Ohrivac), "OHV + F7  245/600");
        EXPECT_EQ(Ohrivac->DejPrvniKomoruVKompaktu(), Filtr);

        Komora->Zkompaktneni[Misto] = false;
        Komora->NastavZkompaktneni();
        EXPECT_EQ(Popis(Filtr), "- C-F7 433.3/433.3");
        EXPECT_EQ(Popis(Ohrivac), "- C-OHV 300/300");
    }
}

TEST_F(Kompakt, IsChosenInTheDialogOfANewChamber)
{
    // Stands in for the user, who joins the new chamber to the one on its left and accepts. It
    // runs for the insertion with ADialog set; the type is set again so that the choice takes
    // effect.
    TZkusebniKomora::Dialog = [](TZkusebniKomora &AKomora) {
        AKomora.Zkompaktneni[_stL] = true;
        AKomora.NastavTyp(AKomora.TypID);
        return true;
    };
    TKomora *Filtr = Vloz(_deFiltr);
    TKomora *Ohrivac = Vloz(_deOhrivacVodni, Filtr, _stP, /*ADialog=*/true);
    EXPECT_EQ(Popis(Filtr), "F7 + OHV C-FO 355/600");
    EXPECT_EQ(Popis(Ohrivac), "OHV + F7  245/600");

    // Nobody calls NastavZkompaktneni here, so the insertion itself has to end the block and give
    // both chambers their own length and price back.
    Vloz(_deFiltr, Filtr); // comes between them
    EXPECT_EQ(Popis(Filtr), "- C-F7 433.3/433.3");
    EXPECT_EQ(Popis(Ohrivac), "- C-OHV 300/300");
}

TEST_F(Kompakt, WithoutATypeIsPricedByItsChambers)
{
    TKomora *Filtr = Vloz(_deFiltr);
    TKomora *Ohrivac = Vloz(_deOhrivacVodni, Filtr);
    Filtr->Zkompaktneni[_stP] = true;
    Filtr->NastavZkompaktneni();
    // The new type leaves the flags alone, so the pair stays joined although it has no row. Each
    // chamber then keeps its own length and price, and the block is their sum, 333.1 + 300 =
    // 633.1.
    Filtr->NastavTyp("F10_G4");
    Filtr->NastavZkompaktneni();
    EXPECT_EQ(Popis(Filtr), "G4 + OHV C-G4 333.1/633.1");
    EXPECT_EQ(Popis(Ohrivac), "OHV + G4 C-OHV 300/633.1");

    // The catalogue does not know this pair, so the next check ends it.
    Ohrivac->ZkontrolujZkompaktneni();
    EXPECT_EQ(Popis(Filtr), "- C-G4 333.1/333.1");
    EXPECT_EQ(Popis(Ohrivac), "- C-OHV 300/300");
    EXPECT_TRUE(Ohrivac->ZnovuPripojit);
}

TEST_F(Kompakt, IsAPair)
{
    std::vector<TKomora *> Komory = {Vloz(_deFiltr)};
    // Each new chamber is attached to the last one, which gives a row of filter, heater, filter,
    // heater.
    for (const TDruhElementu Druh : {_deOhrivacVodni, _deFiltr, _deOhrivacVodni})
        Komory.push_back(Vloz(Druh, Komory.back()));
    const auto Bloky = [&] {
        QStringList Typy;
        for (const TKomora *Komora : Komory)
            Typy += Komora->JeKompaktVzduchove ? Komora->KompaktTyp : "-";
        return Typy.join(", ");
    };
    Komory[0]->Zkompaktneni[_stP] = true;
    Komory[0]->NastavZkompaktneni();
    Komory[2]->Zkompaktneni[_stP] = true;
    Komory[2]->NastavZkompaktneni();
    EXPECT_EQ(Bloky(), "F7 + OHV, OHV + F7, F7 + OHV, OHV + F7");

    // The two in the middle find each other, and their former partners are alone, whoever is asked last.
    for (TKomora *Komora : Komory)
        Komora->ZnovuPripojit = false;
    // Chamber 1 drops its link to chamber 0 and takes chamber 2, which has to leave chamber 3.
    // Asking each chamber again must not bring an old pair back.
    Komory[1]->Zkompaktneni = {};
    Komory[1]->Zkompaktneni[_stP] = true;
    Komory[1]->NastavZkompaktneni();
    for (TKomora *Komora : Komory) {
        EXPECT_TRUE(Komora->ZnovuPripojit);
        Komora->NastavZkompaktneni();
        EXPECT_EQ(Bloky(), "-, OHV + F7, F7 + OHV, -");
    }
    EXPECT_EQ(Popis(Komory[0]), "- C-F7 433.3/433.3");
}

TEST_F(Kompakt, FromOldFilesMayBeLongerOrDamaged)
{
    std::vector<TKomora *> Komory = {Vloz(_deFiltr)};
    Komory.push_back(Vloz(_deOhrivacVodni, Komory[0]));
    Komory.push_back(Vloz(_deFiltr, Komory[1]));
    for (TKomora *Komora : Komory) {
        // The fields are filled by hand, as loading would do, because NastavZkompaktneni makes
        // pairs and this block has three members. Each inner face is flagged from both sides; the
        // outer two stay free.
        Komora->Zkompaktneni[_stP] = Komora != Komory[2];
        Komora->Zkompaktneni[_stL] = Komora != Komory[0];
        Komora->JeKompaktVzduchove = true;
        Komora->KompaktVzduchoveTypID = "FO10";
    }
    // Asked of the middle chamber, it has to reach both ends. The parts add up to 1166.6, so the
    // first gets 222.9, rounded to 223, the second 154.3, rounded to 154, and the last 600 - 223 -
    // 154 = 223.
    Komory[1]->NastavDelkuKompaktnihoBloku();
    // 600 mm for 433.3 + 300 + 433.3
    EXPECT_EQ((std::vector{Komory[0]->XX, Komory[1]->XX, Komory[2]->XX}),
              (std::vector<double>{223, 154, 223}));
    EXPECT_EQ(Komory[2]->DejPrvniKomoruVKompaktu(), Komory[0]);

    // In a ring there is no first one.
    Komory[0]->Zkompaktneni[_stL] = Komory[2]->Zkompaktneni[_stP] = true;
    Komory[0]->DejPropojku(_stL)->SousedniKomoraID = Komory[2]->ID;
    Komory[2]->DejPropojku(_stP)->SousedniKomoraID = Komory[0]->ID;
    Komory[1]->NastavDelkuKompaktnihoBloku();
    EXPECT_NE(Komory[1]->DejPrvniKomoruVKompaktu(), nullptr);
    EXPECT_EQ(Komory[1]->XX, 154);
}

// --- Chambers on top of each other

TEST_F(Kompakt, OfTwoStoreysIsPricedOnce)
{
    TKomora *Dolni = Vloz(_deFiltr);
    TKomora *Horni = Vloz(_deOhrivacVodni);
    Horni->XX = Dolni->XX;
    // The upper chamber starts where the lower one ends and has the same length. Even so there is
    // no partner until the table holds a row for the two types.
    Horni->Z1 = Dolni->Z2;
    Horni->NastavOkraje(true, true, true);
    EXPECT_EQ(Horni->DejKomoruProKonstrukcniZkompaktneni(/*ADole=*/true), nullptr);
    Kontext().Kompakty->ReadFromLines(Radky("ID|ID_KOM_1|ID_KOM_2|DELKA|CV\nOF10|O10|F10_F7|450|C-OF"));
    EXPECT_EQ(Horni->DejKomoruProKonstrukcniZkompaktneni(/*ADole=*/true), Dolni);
    EXPECT_EQ(Dolni->DejKomoruProKonstrukcniZkompaktneni(/*ADole=*/false), Horni);
    EXPECT_EQ(Dolni->DejKomoruProKonstrukcniZkompaktneni(/*ADole=*/true), nullptr);

    // Each of the two holds the id of the other, and both have the same axis; the calls below
    // start from this state.
    Horni->KonstrukcneSpojeneKomoryIDs = {Dolni->ID};
    Dolni->KonstrukcneSpojeneKomoryIDs = {Horni->ID};
    Horni->KompaktOsa = Dolni->KompaktOsa = _osaZ;
    TKomora *Treti = Vloz(_deFiltr);
    // Puts Treti right under Horni, so the refusal below does not come from a missing neighbour.
    Treti->Z2 = Horni->Z1;
    EXPECT_EQ(Jednotka->DejKomoruNadKomorou(Treti), Horni);
    EXPECT_EQ(Treti->DejKomoruProKonstrukcniZkompaktneni(/*ADole=*/false), nullptr) << "it has no price";
    Horni->NastavZkompaktneni();
    Dolni->NastavZkompaktneni();
    EXPECT_EQ(Dolni->KompaktTyp, "OHV + F7");
    EXPECT_EQ(Horni->DejOdkazDoCenikuCV(), "C-OF"); // that was asked first
    EXPECT_EQ(Dolni->DejOdkazDoCenikuCV(), "");
    // Setting the dimensions of one storey also sets the other, so both get the 450 from the row.
    Horni->NastavRozmery();
    EXPECT_EQ(Dolni->XX, 450);
    Dolni->NastavZkompaktneni();
    EXPECT_EQ(Dolni->CelkovyRozmerKompaktu, 450); // along the unit, whatever joins the two

    // In another size the upper one is still the upper one, whichever changes first.
    Kontext().Kompakty->ReadFromLines(Radky("ID|ID_KOM_1|ID_KOM_2|DELKA|CV\nOF10|O10|F10_F7|450|C-OF\n"
                                            "OF16|O16|F16_F7|500|C-OF16"));
    for (const int Velikost : {16, 10}) {
        Jednotka->Velikost = Velikost;
        // Between the two steps one chamber has the new size and the other still the old one. The
        // pair has to come through this and end with the row of the new size.
        for (TKomora *Komora : {Horni, Dolni}) {
            Komora->Velikost = Velikost;
            Komora->NastavPoZmeneVelikosti();
        }
        EXPECT_EQ(Horni->KompaktKonstrukcneTypID, QString("OF%1").arg(Velikost));
        // Swaps the names, so the second round changes the lower chamber first.
        std::swap(Horni, Dolni);
    }
}

// --- A branch on the other side of a heat exchanger

TEST_F(Kompakt, ABranchMovesToTheOtherSide)
{
    TKomora *Vymenik = Vloz(_deFiltr);
    TKomora *Prvni = Vloz(_deOhrivacVodni, Vymenik, _stP);
    TKomora *Druha = Vloz(_deFiltr, Prvni, _stP);
    // The order matters: the link at _stL has to move away before the one from _stP takes its
    // place.
    Vymenik->Propojeni[_stKS] = std::move(Vymenik->Propojeni[_stL]); // its opening there is free now
    Vymenik->Propojeni[_stL] = std::move(Vymenik->Propojeni[_stP]);
    Vymenik->PresunVetevNaJinouStranu(Prvni, _stP, _stL);
    EXPECT_EQ(Vymenik->DejSousedniKomoru(_stL), Prvni);
    // The branch is turned as well as moved: Prvni now touches with its _stP, and Druha follows on
    // its left, ending where Prvni begins.
    EXPECT_EQ(Vymenik->DejMistoPripojeniSouseda(_stL), _stP);
    EXPECT_EQ(Prvni->DejSousedniKomoru(_stP), Vymenik);
    EXPECT_EQ(Prvni->DejSousedniKomoru(_stL), Druha);
    EXPECT_EQ(Druha->DejSousedniKomoru(_stP), Prvni);
    EXPECT_EQ(Druha->X2, Prvni->X1);
    EXPECT_TRUE(Druha->PriznakPresunu);
    EXPECT_FALSE(Vymenik->PriznakPresunu);

    Jednotka->Y2 = 1000;
    // The side of service depends on where the chamber lies across the unit. Its first position
    // gives _stKS; from 600 to 1000 it reaches the edge Y2 of the unit and gets _stOS.
    Druha->NastavPoPresunuNaJinouStranu();
    EXPECT_EQ(Druha->StranaObsluhy, _stKS);
    Druha->Y1 = 600;
    Druha->Y2 = 1000;
    Druha->NastavPoPresunuNaJinouStranu();
    EXPECT_EQ(Druha->StranaObsluhy, _stOS);
}
