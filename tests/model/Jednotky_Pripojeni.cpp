/*
 * Checks how a walk along the connections moves and reorders chambers, and what a unit knows about
 * the room around them. The walks start from a chosen chamber, which keeps its place while its
 * neighbours are drawn up to it. The last test places plain boxes by their corners and asks about
 * free space, covered faces and free sides.
 */
#include "ZkusebniJednotka.h"

TEST_F(ZkusebniJednotka, AWalkKeepsGroupsThatAreNotJoined)
{
    TKomora *Filtr = Vloz(_deFiltr);
    TKomora *Ohrivac = Vloz(_deOhrivacVodni, Filtr, _stP);
    TKomora *Zvlast = Vloz(_deFiltr);
    Zvlast->X1 = 5000;
    Zvlast->NastavOkraje(true, true, true);
    Vloz(_deOhrivacVodni, Zvlast, _stP);
    // Leaves a gap to the filter. The walk starts here, so the filter has to follow: 1000 - 433.3
    // = 566.7. The group at 5000 stays.
    Ohrivac->X1 = 1000;

    Jednotka->ProjdiPripojeniOdKomory(Ohrivac);
    EXPECT_EQ(Rada(), "1 566.7..1000, 2 1000..1300, 3 5000..5433.3, 4 5433.3..5733.3");
    const auto Poradi = [&] {
        QList<int> IDs;
        for (const TKomora *Komora : Jednotka->SeznamKomor.Items<TKomora>())
            IDs += Komora->ID;
        return IDs;
    };
    // The walked group comes to the front, beginning with the starting chamber; the others keep
    // their order, so 4 is still before 3.
    EXPECT_EQ(Poradi(), QList<int>({2, 1, 4, 3}));
    Jednotka->ProjdiPripojeniOdKomory(Zvlast);
    EXPECT_EQ(Poradi(), QList<int>({3, 4, 2, 1}));
    Jednotka->ProjdiPripojeniOdKomory(Ohrivac);
    EXPECT_EQ(Poradi(), QList<int>({2, 1, 3, 4}));
}

TEST_F(ZkusebniJednotka, AWalkClosesTheGapOfABlockThatGetsOtherTypes)
{
    TKomora *Filtr = Vloz(_deFiltr);
    TKomora *Ohrivac = Vloz(_deOhrivacVodni, Filtr, _stP);
    Uprav(Filtr, [](TKomora &K) { K.Zkompaktneni[_stP] = true; });
    Jednotka->ProjdiPripojeni();
    // Shorter than the 433.3 + 300 of the same pair when it is not compacted.
    EXPECT_EQ(Filtr->XX + Ohrivac->XX, 600);

    // The heater takes its size from the filter, and only then is there no such block any more.
    Jednotka->Velikost = Filtr->Velikost = 16;
    Filtr->NastavPoZmeneVelikosti();
    Jednotka->ProjdiPripojeniOdKomory(Filtr);
    EXPECT_EQ(Ohrivac->TypID, "O16");
    EXPECT_DOUBLE_EQ(Filtr->X2 - Filtr->X1, 500);
    // The filter changes its length during the walk, so the heater has to be placed by the final
    // one.
    EXPECT_EQ(Ohrivac->X1, Filtr->X2);
    EXPECT_DOUBLE_EQ(Ohrivac->X2 - Ohrivac->X1, 350);
}

TEST_F(ZkusebniJednotka, KnowsTheRoomAroundItsChambers)
{
    const auto Pridej = [&](const TKvadr &K) {
        TKomora *Komora = Jednotka->SeznamKomor.PridejKomoru(Create<TKomora>(Jednotka.get(), _deFiltr));
        std::tie(Komora->X1, Komora->Y1, Komora->Z1) = std::tie(K.X1, K.Y1, K.Z1);
        std::tie(Komora->X2, Komora->Y2, Komora->Z2) = std::tie(K.X2, K.Y2, K.Z2);
        return Komora;
    };
    const TKomora *Dolni = Pridej({0, 0, 0, 500, 400, 400});
    const TKomora *Horni = Pridej({0, 0, 400, 500, 400, 800});
    const TKomora *Vedle = Pridej({2000, 0, 0, 2500, 400, 400}); // far away, but in the same row

    // The box takes in the whole upper chamber.
    EXPECT_FALSE(Jednotka->JeVolnyProstor({0, 0, 400, 500, 400, 1400}));
    EXPECT_TRUE(Jednotka->JeVolnyProstor({0, 0, 800, 500, 400, 1800})); // touches the upper one
    EXPECT_TRUE(Jednotka->JeVolnyProstor({2000, 0, 400, 2500, 400, 1400}));

    EXPECT_TRUE(Jednotka->JeZakrytaPlocha(Dolni, Dolni->DejKvadr(), _osaZ, /*ANahore=*/true));
    EXPECT_FALSE(Jednotka->JeZakrytaPlocha(Dolni, Dolni->DejKvadr(), _osaZ, /*ANahore=*/false));
    EXPECT_FALSE(Jednotka->JeZakrytaPlocha(Horni, Horni->DejKvadr(), _osaZ, /*ANahore=*/true));
    EXPECT_TRUE(Jednotka->JeZakrytaPlocha(Vedle, Vedle->DejKvadr(), _osaZ, /*ANahore=*/false)); // alone

    Jednotka->NastavVolnoOkoloKomor();
    const auto Volno = [](const TKomora &K) {
        return QString(K.JeVolnoVlevoOdKomory ? "L" : "") + (K.JeVolnoVpravoOdKomory ? "P" : "") +
               (K.JeVolnoPredKomorou ? "V" : "") + (K.JeVolnoZaKomorou ? "Z" : "") +
               (K.JeVolnoPodKomorou ? "D" : "") + (K.JeVolnoNadKomorou ? "H" : "");
    };
    // No P, because Vedle stands in the same row even though 1500 away, and no H, because Horni
    // lies on top.
    EXPECT_EQ(Volno(*Dolni), "LVZD");
    EXPECT_EQ(Volno(*Horni), "LPVZH");
    EXPECT_EQ(Volno(*Vedle), "PVZDH");
}
