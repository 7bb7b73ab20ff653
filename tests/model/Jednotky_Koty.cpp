/*
 * Checks the dimension lines of a unit: which are drawn in a view, on which side and how far out,
 * and what happens to lines the user has changed. The fixture builds chambers from boxes, then
 * calculates sizes, free room and line positions, in that order. Tests read the lines back as
 * short strings or pick out one line object, change chambers or lines, and run the same
 * calculation again. The last test uses the plain base fixture and counts air connection labels.
 */
#include "NakresPopisy.h"
#include "ZkusebniJednotka.h"

namespace {

// Two chambers on the floor and one on top of the first.
class KotyJednotky : public ZkusebniJednotka {
protected:
    void SetUp() override
    {
        ZkusebniJednotka::SetUp();
        Jednotka->ID = 1; // as its first chamber
        Postav({0, 0, 0, 1000, 800, 400});
        Postav({1000, 0, 0, 1500, 800, 400});
        Postav({0, 0, 400, 1000, 800, 900});
        Spocti();
    }

    // Turns two corners into an origin and lengths: {1000, 0, 0, 1500, 800, 400} starts at X 1000
    // and is 500 long. The chamber numbers in the expected texts follow the order of these calls.
    void Postav(const TKvadr &AKvadr)
    {
        TKomora *K = Jednotka->SeznamKomor.PridejKomoru(Create<TZkusebniFiltr>(Jednotka.get()));
        K->X1 = AKvadr.X1, K->Y1 = AKvadr.Y1, K->Z1 = AKvadr.Z1;
        K->XX = AKvadr.X2 - AKvadr.X1, K->YY = AKvadr.Y2 - AKvadr.Y1, K->ZZ = AKvadr.Z2 - AKvadr.Z1;
        K->NastavOkraje(true, true, true);
    }

    // Has to be called again after chambers are added or cleared, before the lines are read.
    void Spocti()
    {
        Jednotka->SpoctiRozmery();
        Jednotka->NastavVolnoOkoloKomor();
        Jednotka->NastavUmisteniKot();
    }

    // The lines that are drawn: "element text side distance"
    QStringList Koty(int APohled) const
    {
        // Indexed by StranaKoty, so the order has to match the values of that type; an index
        // outside the list gives an empty text.
        static const QStringList Strany = {"right", "top", "left", "bottom", "back", "front"};
        QStringList Popisy;
        for (const TJednotkaKota *K : Jednotka->SeznamKot.Items<TJednotkaKota>())
            if (K->Pohled == APohled && K->Viditelna && !K->Duplicitni)
                Popisy += QString("%1 %2 %3 %4")
                              .arg(K->ElementDruh == _deFiltr ? QString::number(K->ElementID) : "unit",
                                   K->Text, Strany.value(K->StranaKoty))
                              .arg(K->Odstup);
        return Popisy;
    }

    // Unlike Koty, this also finds hidden and duplicate lines. It returns null when nothing
    // matches, so tests ask for lines that exist.
    TJednotkaKota *Kota(TDruhElementu ADruh, int AElementID, int APohled, TOsa AOsa) const
    {
        for (TJednotkaKota *K : Jednotka->SeznamKot.Items<TJednotkaKota>())
            if (K->ElementDruh == ADruh && K->ElementID == AElementID && K->Pohled == APohled &&
                K->OsaRozmeru == AOsa)
                return K;
        return nullptr;
    }
};

} // namespace

TEST_F(KotyJednotky, StandInRowsOutsideTheUnit)
{
    EXPECT_EQ(Koty(_pohledZpredu),
              (QStringList{"1 1000 bottom 10", "1 400 left 10", "2 500 bottom 10", "3 1000 top 10",
                           "3 500 left 10", "unit 1500 bottom 15", "unit 900 left 15"}));
    // The first chamber cannot be seen from above, and the depth of the unit is that of its chambers.
    EXPECT_EQ(Koty(_pohledShora),
              (QStringList{"2 500 front 10", "2 800 left 10", "3 1000 front 10", "unit 1500 front 15"}));
    // No chamber line is drawn from the side, so the lines of the unit stand in the first row at
    // 10 instead of 15.
    EXPECT_EQ(Koty(_pohledZBoku), (QStringList{"unit 800 bottom 10", "unit 900 front 10"}));

    // A chamber that cannot be seen does not show the depth of the unit.
    Postav({1500, 0, 0, 2000, 900, 400});
    // Covers the chamber that is 900 deep but is only 800 deep itself. From above no visible
    // chamber then shows 900, and the unit needs its own line.
    Postav({1500, 0, 400, 2000, 800, 900});
    Spocti();
    EXPECT_TRUE(Koty(_pohledShora).contains("unit 900 left 15")) << qPrintable(Koty(_pohledShora).join('\n'));

    Jednotka->SeznamKomor.Clear();
    Spocti();
    EXPECT_EQ(Jednotka->SeznamKot.Count(), 0);
}

// "130150" would be read as one number.
TEST_F(KotyJednotky, TextsOfShortNeighboursStandApart)
{
    Postav({1500, 0, 0, 1630, 800, 400});
    Postav({1630, 0, 0, 1780, 800, 400});
    Postav({1780, 0, 0, 1960, 800, 400});
    Spocti();
    const QStringList Zpredu = Koty(_pohledZpredu);
    // The middle text moves out to 15, which leaves room for both neighbours to stay at 10.
    EXPECT_TRUE(Zpredu.contains("4 130 bottom 10") && Zpredu.contains("5 150 bottom 15") &&
                Zpredu.contains("6 180 bottom 10"))
        << qPrintable(Zpredu.join('\n'));
}

TEST_F(KotyJednotky, WhatTheUserHasSetSurvives)
{
    const auto Zmen = [&](TJednotkaKota *AKota, bool AViditelna, TMistoPripojeni AStrana) {
        // The state before the change is kept because equal lines are looked up by it, while the
        // new values come from the changed line.
        const auto Puvodni = CreateCopy(AKota, Jednotka.get());
        AKota->ZadanoUzivatelem = true;
        AKota->Viditelna = AViditelna;
        AKota->StranaKoty = AStrana;
        AKota->Odstup = 33;
        AKota->NastavSouradniceKoty();
        Jednotka->NastavStejneKotyDle(*Puvodni, *AKota);
    };
    Zmen(Kota(_deJednotka, 1, _pohledZpredu, _osaX), true, _stH);
    Zmen(Kota(_deFiltr, 2, _pohledZpredu, _osaX), false, _stD);
    Zmen(Kota(_deFiltr, 3, _pohledZpredu, _osaZ), true, _stP);
    const QStringList Ocekavane = {"1 1000 bottom 10", "1 400 left 10",    "3 1000 top 10",
                                   "3 500 right 33",   "unit 1500 top 33", "unit 900 left 15"};
    Spocti();
    EXPECT_EQ(Koty(_pohledZpredu), Ocekavane);

    const auto Kopie = CreateCopy(Jednotka.get(), nullptr);
    Jednotka->Assign(Kopie.get());
    // The line of the unit was found under ID 1 above; the user's settings must still apply to it
    // under another number.
    Jednotka->ID = 8; // as a copy in the project
    Spocti();
    EXPECT_EQ(Koty(_pohledZpredu), Ocekavane);
}

TEST_F(KotyJednotky, EqualLinesChangeTogether)
{
    TJednotkaKota *Prvni = Kota(_deFiltr, 1, _pohledShora, _osaX);
    TJednotkaKota *Treti = Kota(_deFiltr, 3, _pohledShora, _osaX); // on top of it
    // Both lines measure X from 0 to 1000, so on the same side they coincide.
    Prvni->StranaKoty = Treti->StranaKoty;
    Prvni->NastavSouradniceKoty();
    ASSERT_TRUE(JsouKotyStejne(*Prvni, *Treti));
    const auto Nova = CreateCopy(Treti, Jednotka.get());
    Nova->ZadanoUzivatelem = true;
    Nova->Viditelna = false;
    Nova->StranaKoty = _stOS;
    Jednotka->NastavStejneKotyDle(*Treti, *Nova);
    EXPECT_FALSE(Prvni->Viditelna);
    // The position has to follow the new side, not just the side itself.
    EXPECT_EQ(Prvni->KotaY1, Jednotka->GrafickyOkrajY2);
    EXPECT_TRUE(Treti->Viditelna); // the caller changes it himself
    EXPECT_TRUE(Kota(_deFiltr, 2, _pohledShora, _osaX)->Viditelna);
}

TEST_F(ZkusebniJednotka, CountsTheLabelsOfItsAir)
{
    Vloz(_deFiltr);
    Jednotka->NastavPripojeniNaVzduchPopisy();
    Jednotka->NastavPripojeniNaVzduchPopisy(); // anew, not once more
    const auto Pocty = Jednotka->DejPocetDruhuVzduchuPodlePopisu();
    EXPECT_EQ(Pocty.PrivodSani, 1);
    EXPECT_EQ(Pocty.PrivodVytlak, 1);
    EXPECT_EQ(Pocty.OdvodSani + Pocty.OdvodVytlak + Pocty.CirkulaceSani, 0);
    Jednotka->PripojeniNaVzduchPopisy.Add(Create<TNakresPopisPripojeni>())->Cirkulace = true;
    EXPECT_EQ(Jednotka->DejPocetDruhuVzduchuPodlePopisu().CirkulaceSani, 1);
}
