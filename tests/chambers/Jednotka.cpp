/*
 * Checks whole units: saving and loading, also in older file versions, and the order and place of
 * what a drawing and an offer show. The tests start a unit with NovaJednotka or Postav, add
 * chambers with Vloz, and after changing roof, frame or joined casings they call ProvedVypocty
 * before they read dimensions or save.
 */
#include "JednotkaVzorku.h"
#include "Kom_010_VolnyProstor.h"
#include "NakresPopisy.h"
#include "Stream.h"

static QByteArray Ulozena(const TJednotka &AJednotka)
{
    TWriter W;
    EXPECT_TRUE(AJednotka.Save(W));
    return W.Bytes();
}

// In each line as many chambers in a row as it takes.
class RadaKomor : public JednotkaVzorku {
protected:
    void Postav(TRada ARada)
    {
        NovaJednotka(ARada, 10);
        // A line may lack a kind; Vloz then gives null, and the next chamber follows the last one
        // that stands.
        TKomora *Posledni = nullptr;
        for (const TDruhElementu Druh : {_dePruznaVlozka, _deKlapka, _deFiltr, _deVentilator, _deTlumic})
            if (TKomora *Nova = Vloz(Druh, Posledni))
                Posledni = Nova;
        // A failed ASSERT_GE leaves only this helper; the calling test goes on.
        ASSERT_GE(Jednotka->SeznamKomor.Count(), 3);
        ZkontrolujPripojeni();
    }
};

TEST_F(RadaKomor, ComesBackFromItsFileAsItWas)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO}) {
        SCOPED_TRACE(Rada);
        Postav(Rada);
        const QByteArray Obsah = Ulozena(*Jednotka);
        const auto Nova = Create<TJednotka>();
        TReader R(Obsah);
        ASSERT_TRUE(Nova->Load(R));
        EXPECT_TRUE(Ulozena(*Nova) == Obsah) << "after loading";
        // The results stored in the file must be what the calculation finds again, or a unit would
        // change by being opened and recalculated.
        Nova->ProvedVypocty();
        EXPECT_TRUE(Ulozena(*Nova) == Obsah) << "after a recalculation";
    }
}

// Whichever chamber was edited last: two of a kind keep their lines in the offer and in the drawing.
TEST_F(RadaKomor, KeepsItsOrderWhenNothingChanges)
{
    NovaJednotka(_radaGURAN, 25, _druhZarizeniPrivodOdvod, 2500);
    // Keeps the ID, not the pointer, and looks the chamber up for each insertion.
    const int Kolo = Vloz(_deRekuperatorDeskovy)->ID;
    for (const TMistoPripojeni Misto : {_stP, _stPH, _stL, _stLD})
        for (const TDruhElementu Druh : {_deFiltr, _deOhrivacVodni})
            ASSERT_TRUE(Vloz(Druh, Jednotka->DejKomoru(Kolo), Misto));
    // Collects what has an order: parameters, price items, drawn dimensions and labels. Lines are
    // compared by position, so two chambers of a kind that change places show up through their
    // IDs.
    const auto DejRadky = [&] {
        QStringList Radky = {Jednotka->DejHodnotu("PARAMETRY")};
        for (const TCenaPolozka *P : Jednotka->CenovyRozpis.Items<TCenaPolozka>())
            Radky += QString("%1 %2").arg(P->ElementID).arg(P->CenikID);
        for (const TJednotkaKota *K : Jednotka->SeznamKot.Items<TJednotkaKota>())
            if (K->Viditelna && !K->Duplicitni)
                Radky += QString("%1 %2 %3 %4").arg(K->ElementID).arg(K->Pohled).arg(K->Text).arg(K->Odstup);
        for (const TNakresPopis *P : Jednotka->PripojeniNaVzduchPopisy.Items<TNakresPopis>())
            Radky += QString::number(P->KomoraID);
        return Radky;
    };
    const QStringList Puvodni = DejRadky();
    // Walks the connections from each chamber in turn, which relies on IDs running from 1 to Count
    // without a gap.
    for (int ID = 1; ID <= Jednotka->SeznamKomor.Count(); ++ID) {
        Jednotka->ProjdiPripojeniOdKomory(Jednotka->DejKomoru(ID));
        Jednotka->ProvedVypocty();
        EXPECT_EQ(DejRadky(), Puvodni) << ID;
    }
}

// "1000x1350" is longer than its line on a small drawing.
TEST_F(RadaKomor, HeightOfTheRoofStandsBesideThatOfTheOpening)
{
    ASSERT_TRUE(Vloz(_deKoncovyElement, Vloz(_deFiltr), _stL));
    Jednotka->Striska->NastavProvedeni(1);
    Jednotka->ProvedVypocty();
    // Finds the first dimension of that kind on the left of the front view; 0 if there is none, so
    // a roof without a dimension fails the comparison.
    const auto DejOdstup = [&](TDruhElementu ADruh) {
        for (const TJednotkaKota *K : Jednotka->SeznamKot.Items<TJednotkaKota>())
            if (K->Pohled == _pohledZpredu && K->StranaKoty == _stL && K->ElementDruh == ADruh)
                return K->Odstup;
        return 0.0;
    };
    EXPECT_GT(DejOdstup(_deStriska), DejOdstup(_deKoncovyElement));
}

// Of this product line, the motor stands out above the roof, and flanges reach into roof and frame.
TEST_F(RadaKomor, HeightsOfRoofAndFrameStandWhereTheyLie)
{
    NovaJednotka(_radaFENKO, 25);
    // Taken before roof and frame are added, as both heights are measured from this casing.
    const TKvadr Ventilator = Vloz(_deVentilator)->DejKvadr();
    Jednotka->Striska->NastavProvedeni(1);
    Jednotka->Ram->NastavProvedeni(1);
    Jednotka->ProvedVypocty();
    // Makes sure that the motor does stand out. Only then does the test tell a roof measured from
    // the casing from one measured from the top of the unit.
    ASSERT_GT(Jednotka->Z2, Ventilator.Z2 + Jednotka->Striska->Vyska);
    std::map<int, std::pair<double, double>> Vysky;
    // The last dimension of each kind wins. Its ends are sorted, so a casing top of 1000 and a
    // roof of 50 must give 1000 and 1050, whichever end comes first.
    for (const TJednotkaKota *K : Jednotka->SeznamKot.Items<TJednotkaKota>())
        Vysky[K->ElementDruh] = std::minmax({K->KotaZ1, K->KotaZ2});
    EXPECT_EQ(Vysky[_deStriska], std::pair(Ventilator.Z2, Ventilator.Z2 + Jednotka->Striska->Vyska));
    EXPECT_EQ(Vysky[_deRam], std::pair(Ventilator.Z1 - Jednotka->Ram->Vyska, Ventilator.Z1));
}

TEST_F(RadaKomor, OldFilesKeepItsPlaces)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        for (const int VerzeSouboru : {512, 600, 655, 979}) {
            SCOPED_TRACE(QString("%1 %2").arg(Rada).arg(VerzeSouboru).toStdString());
            Postav(Rada);
            // Noted before loading, which overwrites the very same unit.
            const double Delka = Jednotka->CelaDelka;
            const int Pocet = Jednotka->SeznamKomor.Count();
            // The scope spans both saving and loading, so the two agree on the version.
            const TVerzeSouboruScope Verze(VerzeSouboru);
            TReader R(Ulozena(*Jednotka));
            ASSERT_TRUE(Jednotka->Load(R));
            EXPECT_EQ(Jednotka->SeznamKomor.Count(), Pocet);
            EXPECT_NEAR(Jednotka->CelaDelka, Delka, 0.1);
            ZkontrolujPripojeni();
        }
}

// A filter and a free space in one casing, under a roof.
TEST_F(RadaKomor, OldFilesKeepJoinedChambersAndTheRoof)
{
    const int Filtr = Vloz(_deFiltr)->ID;
    auto &Prostor = dynamic_cast<TKomoraVolnyProstor &>(*Vloz(_deVolnyProstor, Jednotka->DejKomoru(Filtr)));
    Prostor.NastavPredEditaci();
    Prostor.ZmenZkompaktneni(_stL, /*AZkompaktnit=*/true);
    Prostor.NastavPoEditaci();
    Jednotka->Striska->NastavProvedeni(1);
    Jednotka->ProvedVypocty();
    for (const int VerzeSouboru : {504, 600, 654, 655}) {
        SCOPED_TRACE(VerzeSouboru);
        const TVerzeSouboruScope Verze(VerzeSouboru);
        const auto Nova = Create<TJednotka>();
        TReader R(Ulozena(*Jednotka));
        ASSERT_TRUE(Nova->Load(R));
        EXPECT_EQ(Nova->CelaDelka, Jednotka->CelaDelka);
    }

    Jednotka->NastavAktivniKomoru(Prostor.ID); // its form was another one
    // With the free space gone the roof covers the filter alone, in one part, and version 501 must
    // bring it back with the same area.
    Jednotka->OdstranAktivniKomoru();
    const TVerzeSouboruScope Verze(501);
    const auto Nova = Create<TJednotka>();
    TReader R(Ulozena(*Jednotka));
    ASSERT_TRUE(Nova->Load(R));
    EXPECT_EQ(Nova->Striska->SamostatneCasti.Count(), 1);
    EXPECT_EQ(Nova->Striska->Plocha, Jednotka->Striska->Plocha);
}

// The lists of a project file name the classes of what they hold.
TEST(Jednotka, FilesMayHoldEveryStoredClass)
{
    // The names are plain text, so they do not follow when a class is renamed. Each piece but the
    // last needs its blank at the end, or two names would run together.
    const QString Tridy =
        "TElement TZarizeni TJednotka TKomora TKomoraVentilator TKomoraOhrivacVodni "
        "TKomoraOhrivacElektricky TKomoraOhrivacPlynovy TKomoraChladicVodni TKomoraChladicPrimyVyparnik "
        "TKomoraFiltr TKomoraTlumic TKomoraKoncovyElement TKomoraVolnyProstor TKomoraRekuperatorDeskovy "
        "TKomoraRekuperatorRotacni TKomoraZvlhcovac TKomoraSmesovaci TKomoraKlapka TKomoraPruznaVlozka "
        "TKomoraPrechod TKomoraPrechodHranateKulate TKomoraOblouk TKomoraMezikus TCeloNaPotrubi "
        "TVentilatorKV TPripojovaciHrdlo TCenaPolozka TStriskaCast TJednotkaKota TNakresPopis "
        "TNakresPopisPripojeni";
    for (const QString &Trida : Tridy.split(' '))
        EXPECT_TRUE(FindClass(Trida)) << qPrintable(Trida);
}
