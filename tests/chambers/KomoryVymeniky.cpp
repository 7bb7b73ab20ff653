/*
 * Checks the chambers that heat or cool the air of a unit: which coil or direct heater is chosen,
 * what it does to the air and the medium, and what becomes of the choice when the size, the
 * catalogue, the calculators or the file version changes. The tests insert chambers into the
 * fixture's unit, change an input and read back type, capacity, temperatures and losses. After a
 * chamber's setter the results are read at once, while outdoor air and catalogue changes go
 * through ProvedVypocty or PrevezmiKatalog. The catalogues belong to Kontext and not to the unit,
 * so tests that alter them case by case call SetUp again.
 */
#include "Datafile.h"
#include "Kom_003_OhrivacVodni.h"
#include "Kom_004_ChladicVodni.h"
#include "Kom_005_ChladicPrimyVyparnik.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_StringBaseUtils.h"
#include "TovarnaKomor.h"
#include "Ulozeni.h"
#include "Vymeniky.h"

// Heaters and coolers with coils. The usual flow of GURAN 010 is 1000 m³/h; its coils have 1 to 4 rows for
// heating, 4 to 8 for cooling.
class KomoryVymeniky : public Vymeniky {
protected:
    void SetUp() override
    {
        // The unit is built on what the base class prepares, so the base comes first. Tests that
        // need another series, size or flow replace this unit with their own NovaJednotka.
        Vymeniky::SetUp();
        NovaJednotka(_radaGURAN, 10, _druhZarizeniPrivod, 1000);
    }
    // As the user chooses it, by the end of the type's ID
    static void ZvolTyp(TKomoraVymeniku *AKomora, const QString &AKonec)
    {
        // The first three parts of the ID stay and the last is replaced: OHV_GURAN_010_L2 with T4
        // becomes OHV_GURAN_010_T4. So series and size remain those of the chamber.
        AKomora->ZvolTyp(AKomora->TypID.section('_', 0, 2) + '_' + AKonec);
        // A failed ASSERT leaves only this helper; the calling test goes on with whatever type the
        // chamber has. As a coil code is demanded too, a type without a coil has to be chosen on
        // the chamber directly.
        ASSERT_TRUE(AKomora->TypID.endsWith(AKonec));
        ASSERT_FALSE(AKomora->KodVymeniku.isEmpty());
    }
};

TEST_F(KomoryVymeniky, EverySizeHasACoilThatIsEnough)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        for (const int Velikost : DejSeznamVelikosti(Rada))
            for (const TDruhElementu Druh : {_deOhrivacVodni, _deChladicVodni, _deChladicPrimyVyparnik,
                                             _deOhrivacElektricky, _deOhrivacPlynovy}) {
                // This pair is left out, so nothing is claimed here about gas heaters in DAVLA.
                if (Druh == _deOhrivacPlynovy && Rada == _radaDAVLA)
                    continue;
                // The flow grows with the size, so that the air load stays comparable: size 10
                // gets 1000 m³/h, size 25 gets 2500.
                NovaJednotka(Rada, Velikost, _druhZarizeniPrivod, Velikost * 100);
                const auto *Komora = VlozVymenik<TKomoraOhrivacChladic>(Druh);
                // A chamber that could not be inserted ends the whole test, as the pointer is used
                // below. The later checks only report the type and let the other sizes run.
                ASSERT_TRUE(Komora);
                EXPECT_TRUE(Komora->VymenikVyhovuje) << qPrintable(Komora->TypID);
                EXPECT_NEAR(Komora->DejProvoz().VystupniTeplota, 20, 1e-6) << qPrintable(Komora->TypID);
            }
}

TEST_F(KomoryVymeniky, TheSmallestCoilThatIsEnoughIsChosen)
{
    // More rows are needed the further the outlet is from the incoming air, so the temperatures
    // rise for heaters and fall for coolers. In the two cases with false even the coil with the
    // most rows does not reach the temperature: it is still chosen, but marked as not enough.
    const struct {
        TDruhElementu Druh;
        double Teplota;
        const char *Typ;
        bool Vyhovuje;
    } Cases[] = {
        {_deOhrivacVodni, 5, "OHV_GURAN_010_L1", true},
        {_deOhrivacVodni, 20, "OHV_GURAN_010_L2", true},
        {_deOhrivacVodni, 32, "OHV_GURAN_010_L3", true},
        {_deOhrivacVodni, 60, "OHV_GURAN_010_L4", false},
        {_deChladicVodni, 20, "CHV_GURAN_010_L4", true},
        {_deChladicVodni, 13, "CHV_GURAN_010_L6", true},
        {_deChladicVodni, 5, "CHV_GURAN_010_L8", false},
        {_deChladicPrimyVyparnik, 20, "CHF_GURAN_010_L4", true},
        {_deChladicPrimyVyparnik, 12, "CHF_GURAN_010_L6", true},
    };
    for (const auto &[Druh, Teplota, Typ, Vyhovuje] : Cases) {
        // Each case starts from a new unit, so that the coil chosen in the case before cannot
        // influence it.
        NovaJednotka(_radaGURAN, 10, _druhZarizeniPrivod, 1000);
        auto *Komora = VlozVymenik<TKomoraVymeniku>(Druh);
        Komora->NastavVystupniTeplotu(Teplota);
        EXPECT_EQ(Komora->TypID, Typ);
        EXPECT_EQ(Komora->VymenikVyhovuje, Vyhovuje) << Typ;

        // The capacity that goes with the temperature leads to the same coil.
        const double Vykon = Komora->PozadovanyVykon;
        // Going back to 20 °C first makes the capacity do the choosing. In the first case L1 was
        // chosen for 5 °C, 20 °C brings L2, and the capacity noted above must lead back to L1. It
        // had to be copied before, because the new temperature changes PozadovanyVykon.
        Komora->NastavVystupniTeplotu(20);
        Komora->NastavVykon(Vykon);
        EXPECT_EQ(Komora->TypID, Typ);
        // The temperature is now derived from the capacity, hence a tolerance instead of equality.
        EXPECT_NEAR(Komora->PozadovanaVystupniTeplota, Teplota, 0.01) << Typ;
    }
}

TEST_F(KomoryVymeniky, AChamberWithoutItsCoilIsOfferedWithoutACapacity)
{
    auto *Komora = VlozVymenik<TKomoraVymeniku>(_deChladicPrimyVyparnik);
    // Shows that the text does name the refrigerant while there is a coil; otherwise the empty
    // text below would prove little.
    EXPECT_TRUE(Komora->DejHodnotu("PARAMETRY").contains("R407C"));
    // Called on the chamber itself, because the fixture's ZvolTyp insists on a coil code. Without
    // a coil the chamber's text must be empty, and the text of the whole unit must not show a
    // capacity either.
    Komora->ZvolTyp("CHF_GURAN_010_P");
    EXPECT_EQ(Komora->DejHodnotu("PARAMETRY"), "");
    EXPECT_FALSE(Jednotka->DejHodnotu("PARAMETRY").contains("kW"));
}

// A heater has to warm warmer air too, and a cooler to cool colder air. What the user wants stays.
TEST_F(KomoryVymeniky, AnOutdoorTemperatureThatWasMistypedLeavesNothingBehind)
{
    for (const TDruhElementu Druh : {_deOhrivacVodni, _deOhrivacElektricky, _deOhrivacPlynovy,
                                     _deChladicVodni, _deChladicPrimyVyparnik}) {
        SCOPED_TRACE(Druh);
        NovaJednotka(_radaGURAN, 10, _druhZarizeniPrivod, 1000);
        // Only the ID is kept and the chamber is looked up for each use, so the test does not
        // depend on the same object surviving a recalculation. The cast to a reference throws if
        // the ID belongs to another kind of chamber.
        const int ID = VlozVymenik<TKomoraOhrivacChladic>(Druh)->ID;
        const auto DejKomoru = [&]() -> TKomoraOhrivacChladic & {
            return dynamic_cast<TKomoraOhrivacChladic &>(*Jednotka->DejKomoru(ID));
        };
        const bool Ohriva = DejKomoru().Ohriva();
        // A reference into the unit's own working point, so that writing to it changes the input
        // of the next ProvedVypocty. Heaters are tried with the winter air and coolers with the
        // summer air.
        double &Venku = Jednotka->DejPracovniBod(/*APrivod=*/true, /*ALetni=*/!Ohriva)->VstupniTeplota;
        // This has to be a copy: Venku is overwritten below and the right value is needed to put
        // it back.
        const double Spravna = Venku;
        // Type, wanted capacity and outlet temperature go into one text, so that a single
        // comparison shows whether any of them was left changed.
        const auto Popis = [&] {
            const TKomoraOhrivacChladic &K = DejKomoru();
            return K.TypID + RealToText(K.PozadovanyVykon, 3) + ' ' +
                   RealToText(K.DejProvoz().VystupniTeplota, 3);
        };
        const QString Puvodni = Popis();
        // Both values lie on the wrong side of the 20 °C wanted: air of 35 °C needs no heating to
        // 20, air of 5 °C no cooling. The wanted temperature then gives way to one degree beyond
        // the incoming air, 36 or 4.
        Venku = Ohriva ? 35 : 5;
        Jednotka->ProvedVypocty();
        EXPECT_EQ(DejKomoru().DejPozadovanouVystupniTeplotu(), Ohriva ? 36 : 4);
        // Only the outdoor temperature is put back, not the wanted one. The chamber must return to
        // the user's wish by itself, so the 36 or 4 must not have replaced it for good.
        Venku = Spravna;
        Jednotka->ProvedVypocty();
        EXPECT_EQ(Popis(), Puvodni);
    }
}

// Required are 20 °C; half of that capacity brings half of the change.
TEST_F(KomoryVymeniky, PartLoadKeepsItsShare)
{
    for (const TDruhElementu Druh : {_deOhrivacVodni, _deChladicVodni, _deChladicPrimyVyparnik})
        for (const char *Typ : {"L4", "T4"}) {
            SCOPED_TRACE(qPrintable(QString("%1 %2").arg(Druh).arg(Typ)));
            auto *Komora = VlozVymenik<TKomoraVymeniku>(Druh);
            ZvolTyp(Komora, Typ);
            // A reference, so the checks further down read the result of the latest setter, while
            // Vstup keeps the inlet temperature as a number.
            const TPracovniBod &Provoz = Komora->DejProvoz();
            const double Vstup = Provoz.VstupniTeplota;
            EXPECT_TRUE(Komora->VymenikVyhovuje);
            EXPECT_NEAR(Provoz.VystupniTeplota, 20, 1e-6);
            EXPECT_LT(Komora->SkutecnyVykon, Komora->MaximalniVykon);
            EXPECT_GT(Provoz.TlakovaZtrata, 0);
            EXPECT_GT(Provoz.TlakovaZtrataPriPozadovanemPrutoku, 0);
            // Water condenses in the coolers only; a heater that reports condensate fails here as
            // well as a cooler without any.
            EXPECT_EQ(Komora->KondenzaceVody > 0, !Komora->Ohriva());
            EXPECT_EQ(Komora->VypocetVysledek, 0);

            const double Vykon = Komora->SkutecnyVykon;
            // With air entering at 10 °C, for instance, half the capacity should give about (10 +
            // 20) / 2 = 15 °C. The tolerance is wide because a cooler also spends capacity on
            // condensate, so its temperature does not follow the capacity exactly.
            Komora->NastavVykon(Vykon / 2);
            EXPECT_EQ(Komora->SkutecnyVykon, Vykon / 2);
            EXPECT_NEAR(Provoz.VystupniTeplota, (Vstup + 20) / 2, 1.5);

            // Far more than the coil can give. The real capacity stops at the maximum and the
            // outlet at the extreme temperature, and the chamber says that the coil is not enough.
            Komora->NastavVykon(1000);
            EXPECT_FALSE(Komora->VymenikVyhovuje);
            EXPECT_EQ(Komora->SkutecnyVykon, Komora->MaximalniVykon);
            EXPECT_EQ(Provoz.VystupniTeplota, Komora->KrajniVystupniTeplota);

            // Nothing is heated or cooled now, so temperature and humidity pass unchanged. The
            // coil still stands in the air, though, and its pressure loss must not vanish with the
            // capacity.
            Komora->NastavVykon(0);
            EXPECT_EQ(Provoz.VystupniTeplota, Vstup);
            EXPECT_EQ(Provoz.VystupniVlhkost, Provoz.VstupniVlhkost);
            EXPECT_GT(Provoz.TlakovaZtrata, 0);
        }
}

TEST_F(KomoryVymeniky, AGivenFlowOfTheMediumStays)
{
    for (const TDruhElementu Druh : {_deOhrivacVodni, _deChladicVodni})
        for (const char *Typ : {"L4", "T4"}) {
            SCOPED_TRACE(qPrintable(QString("%1 %2").arg(Druh).arg(Typ)));
            auto *Komora = VlozVymenik<TKomoraVodnihoVymeniku>(Druh);
            ZvolTyp(Komora, Typ);
            const double Vstup = Komora->MediumVstupniTeplota;
            const double Vystup = Komora->MediumVystupniTeplota;
            const double Prutok = Komora->MediumPrutok;
            // P = V * c * dt
            EXPECT_NEAR(Komora->SkutecnyVykon, Prutok / 3600 * 4.186 * std::abs(Vstup - Vystup), 0.01);

            // While the user's own values are on, doubling the flow leaves the outlet temperature
            // of the medium alone. Switching them off starts the calculation, which must keep the
            // given flow and adapt the temperature instead.
            Komora->NastavVlastniVypocet(true);
            Komora->NastavPrutokMedia(2 * Prutok);
            EXPECT_EQ(Komora->MediumVystupniTeplota, Vystup);
            Komora->NastavVlastniVypocet(false);
            EXPECT_EQ(Komora->MediumPrutok, 2 * Prutok);
            // Twice the flow carries the same capacity with half the difference: water of 80/60 °C
            // becomes about 80/70 °C.
            EXPECT_NEAR(Komora->MediumVystupniTeplota, (Vstup + Vystup) / 2, 0.5);
            EXPECT_GT(Komora->MediumTlakovaZtrata, 0);

            // A negative flow is taken as zero. Without any medium there is no capacity, and so
            // the coil cannot be enough.
            Komora->NastavPrutokMedia(-1);
            EXPECT_EQ(Komora->MediumPrutok, 0);
            EXPECT_EQ(Komora->MaximalniVykon, 0);
            EXPECT_FALSE(Komora->VymenikVyhovuje);

            // An outlet temperature given by the user turns the dependence round: the flow is
            // derived from it again, even though it was zero before.
            Komora->NastavVystupniTeplotuMedia(Vystup);
            EXPECT_NEAR(Komora->MediumPrutok, Prutok, 0.01);
        }
}

TEST_F(KomoryVymeniky, TheUsersOwnValuesGoOnToTheNextChamber)
{
    auto *Komora = VlozVymenik<TKomoraOhrivacVodni>(_deOhrivacVodni);
    // With own values neither setter derives the other quantity. Otherwise NastavVykon would
    // replace the 33 °C by the temperature that belongs to a capacity of 17.
    Komora->NastavVlastniVypocet(true);
    Komora->NastavVystupniTeplotu(33);
    Komora->NastavVykon(17);
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Komora->SkutecnyVykon, 17);
    // The connection at the air outlet is what the next chamber takes its air from, so the user's
    // temperature has to arrive there and not only in the chamber.
    EXPECT_EQ(Komora->DejPropojku(Komora->PolohaVystupuVzduchu)->TeplotaZimni, 33);
    Jednotka->PracovniBodLetniPrivod->VstupniTeplota = 35; // it does not run then
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Komora->DejPropojku(Komora->PolohaVystupuVzduchu)->TeplotaLetni, 35);

    // Without them the coil is chosen at once, and not only behind OK.
    Komora->NastavVystupniTeplotu(33);
    // Switching own values off must itself start the choice of a coil for 33 °C: there is no
    // ProvedVypocty before the check.
    Komora->NastavVlastniVypocet(false);
    EXPECT_TRUE(Komora->VymenikVyhovuje);
}

// A unit from a file keeps its coils and their powers, but these only for its air: without the calculators,
// and with new ones that do not know them. LEEL's coils and Techniklima's
TEST_F(KomoryVymeniky, WithoutCalculatorsTheyKeepWhatWasCalculatedForTheirAir)
{
    // One line for each coil, with what the user sees and what the calculation found. The lines
    // are sorted, so that the order of the chambers in the unit does not matter for the
    // comparison.
    const auto Popis = [this] {
        QStringList Komory;
        for (const auto *K : Jednotka->SeznamKomor.Items<TKomoraVymeniku>())
            Komory += QString("%1 %2 %3 %4")
                          .arg(K->TypID, K->DejHodnotu("PARAMETRY"))
                          .arg(K->DejProvoz().TlakovaZtrata)
                          .arg(K->VymenikVyhovuje);
        Komory.sort();
        return Komory.join('\n').toStdString();
    };
    // Both makers are tried in two ways: with the calculators removed, and with calculators
    // present that refuse the coils.
    for (const auto &[Typ, Chybeji] :
         {std::pair("L4", true), std::pair("L4", false), std::pair("T4", true), std::pair("T4", false)}) {
        SCOPED_TRACE(Typ + std::string(Chybeji ? " missing" : " refused"));
        NovaJednotka(_radaGURAN, 10, _druhZarizeniPrivod, 1000);
        // Each chamber goes behind the active one. The edits further down address the three by the
        // IDs 1 to 3, so nothing else may be inserted before them.
        for (const TDruhElementu Druh : {_deOhrivacVodni, _deChladicVodni, _deChladicPrimyVyparnik})
            ZvolTyp(VlozVymenik<TKomoraVymeniku>(Druh, Jednotka->DejAktivniKomoru()), Typ);
        Jednotka->ProvedVypocty();
        const std::string Puvodni = Popis();
        TWriter W;
        // Saved while the calculators still work, so that the file holds real results for this
        // outdoor air.
        ASSERT_TRUE(Jednotka->Save(W));
        // Copies of the paths, needed at the end of the pass to bring the calculators back.
        const auto [ReCalc, LLC] = std::pair(Kontext().REcalcPath, Kontext().LLCPath);
        if (Chybeji)
            OdstranKalkulatory();
        else
            OdmitejVymeniky();

        Jednotka = Create<TJednotka>();
        TReader R(W.Bytes());
        ASSERT_TRUE(Jednotka->Load(R));
        for (auto *K : Jednotka->SeznamKomor.Items<TKomoraVymeniku>())
            K->NastavovatOptimalniVymenik = true; // among coils of which nobody knows what they do
        // Opening each chamber and confirming with Enter changes no input, so neither the coil nor
        // its results may change, in spite of the automatic choice switched on above.
        for (const int ID : {1, 2, 3})
            EXPECT_EQ(Edituj<TOknoKomory>(ID, [](auto &F) { Press(F, Qt::Key_Return); }),
                      TVysledekUpravy::Hotovo);
        EXPECT_EQ(Popis(), Puvodni);

        const std::array Venku = {&Jednotka->PracovniBodZimniPrivod->VstupniTeplota,
                                  &Jednotka->PracovniBodLetniPrivod->VstupniTeplota};
        // One degree is enough to make the stored results invalid. They must not be shown for
        // other air: the capacity drops to zero and the coil is not enough, but its type stays.
        for (double *Teplota : Venku)
            *Teplota += 1;
        Jednotka->ProvedVypocty();
        for (const auto *K : Jednotka->SeznamKomor.Items<TKomoraVymeniku>()) {
            EXPECT_EQ(K->SkutecnyVykon, 0) << qPrintable(K->TypID);
            EXPECT_FALSE(K->VymenikVyhovuje);
            EXPECT_TRUE(K->TypID.endsWith(Typ));
        }
        // With the former air the stored results have to come back, so they were only set aside
        // above and not erased.
        for (double *Teplota : Venku)
            *Teplota -= 1;
        Jednotka->ProvedVypocty();
        EXPECT_EQ(Popis(), Puvodni);
        // The next pass must calculate its own original values first. So the calculators of this
        // pass, refusing ones included, are taken away before the saved paths are restored.
        OdstranKalkulatory();
        Kontext().REcalcPath = ReCalc;
        Kontext().LLCPath = LLC;
    }
}

TEST_F(KomoryVymeniky, WithoutCalculatorsTheAirPassesUnchanged)
{
    // Removed before any chamber is inserted, so there are no earlier results that a coil could
    // fall back on.
    OdstranKalkulatory();
    for (const TDruhElementu Druh : {_deOhrivacVodni, _deChladicVodni, _deChladicPrimyVyparnik})
        for (const char *Typ : {"L4", "T4"}) {
            auto *Komora = VlozVymenik<TKomoraVymeniku>(Druh);
            ZvolTyp(Komora, Typ);
            const TPracovniBod &Provoz = Komora->DejProvoz();
            Komora->NastavVykon(0);
            // The first round checks a wanted capacity of zero, the second a wanted 20 °C. Without
            // a calculator both give the same: air unchanged and a coil not known to be enough,
            // even when nothing is asked of it. A pressure loss at the required flow is still
            // there.
            for (int I = 0; I < 2; ++I) {
                EXPECT_FALSE(Komora->VymenikVyhovuje);
                EXPECT_EQ(Komora->SkutecnyVykon, 0);
                EXPECT_EQ(Komora->KrajniVystupniTeplota, Provoz.VstupniTeplota);
                EXPECT_EQ(Provoz.VystupniTeplota, Provoz.VstupniTeplota);
                EXPECT_EQ(Provoz.VystupniVlhkost, Provoz.VstupniVlhkost);
                EXPECT_EQ(Komora->KondenzaceVody, 0);
                EXPECT_GT(Provoz.TlakovaZtrataPriPozadovanemPrutoku, 0);
                Komora->NastavVystupniTeplotu(20);
            }
        }
}

// The fan is chosen by the loss at the required flow.
TEST_F(KomoryVymeniky, ACalculatedLossHoldsForEveryFlow)
{
    auto *Komora = VlozVymenik<TKomoraOhrivacVodni>(_deOhrivacVodni);
    TPracovniBod &Provoz = Komora->DejProvoz();
    // Written straight into the working point, so SpoctiPracovniBod has to be called to take it
    // over. The loss grows with the square of the flow: from 1000 to 2000 m³/h it is (2000 /
    // 1000)² = 4 times as high.
    Provoz.PozadovanyPrutokVzduchu = 2000;
    Komora->SpoctiPracovniBod();
    EXPECT_NEAR(Provoz.TlakovaZtrataPriPozadovanemPrutoku, 4 * Provoz.TlakovaZtrata, 0.01);
    EXPECT_EQ(Komora->LetniProvoz->TlakovaZtrata, Provoz.TlakovaZtrata);

    // With the reserve for condensate, whoever calculates it
    for (const char *Typ : {"L4", "T4"}) {
        auto *Chladic = VlozVymenik<TKomoraChladicVodni>(_deChladicVodni, Komora);
        ZvolTyp(Chladic, Typ);
        // Both are copied before the reserve is set. One is the loss at the real flow in winter,
        // the other that at the required flow in summer, so the reserve is checked in both fields
        // and both seasons.
        const double Ztrata = Chladic->ZimniProvoz->TlakovaZtrata;
        const double Pozadovana = Chladic->LetniProvoz->TlakovaZtrataPriPozadovanemPrutoku;
        // The reserve is a percentage: 20 turns a loss of 50 into 60. It must be added once only,
        // for L4 and for T4.
        Chladic->TlakovaRezerva = 20;
        Chladic->SpoctiPracovniBod();
        EXPECT_NEAR(Chladic->ZimniProvoz->TlakovaZtrata, 1.2 * Ztrata, 0.01) << Typ;
        EXPECT_NEAR(Chladic->LetniProvoz->TlakovaZtrataPriPozadovanemPrutoku, 1.2 * Pozadovana, 0.01) << Typ;
    }
}

// The user's coil keeps its maker, and its rows where the size has such a one.
TEST_F(KomoryVymeniky, AnotherSizeHasACoilToo)
{
    auto *Komora = VlozVymenik<TKomoraOhrivacVodni>(_deOhrivacVodni);
    ZvolTyp(Komora, "T3");
    // Only the size is set here; NastavPoZmeneVelikosti has to find the type that belongs to it.
    // Each step starts from the coil the step before has left.
    const auto ZmenVelikost = [&](int AVelikost) {
        Komora->Velikost = AVelikost;
        Komora->NastavPoZmeneVelikosti();
        return Komora->TypID;
    };
    EXPECT_EQ(ZmenVelikost(16), "OHV_GURAN_016_T3");
    const auto Odstran = [](const QString &ATyp) { Kontext().OhrivaceVodni->OdstranIdentifikator(ATyp); };
    // Without a T3 in this size the maker is kept rather than the rows: T1 follows, and not L3.
    Odstran("OHV_GURAN_025_T3");
    EXPECT_EQ(ZmenVelikost(25), "OHV_GURAN_025_T1");
    // Now the size has no coil of this maker at all, so the other one has to do. The rows are kept
    // from the T1 chosen just before, which gives L1.
    for (const char *Rady : {"1", "2", "3", "4"})
        Odstran(QString("OHV_GURAN_040_T") + Rady);
    EXPECT_EQ(ZmenVelikost(40), "OHV_GURAN_040_L1");
    ZvolTyp(Komora, "L3");
    // The same in the other direction: from L3, with no L left in the size, to T3.
    for (const char *Rady : {"1", "2", "3", "4"})
        Odstran(QString("OHV_GURAN_063_L") + Rady);
    EXPECT_EQ(ZmenVelikost(63), "OHV_GURAN_063_T3");
}

// No size has the types of another one, and the weakest would not do.
TEST_F(KomoryVymeniky, ADirectHeaterIsChosenAgainForAnotherSize)
{
    const struct {
        TDruhElementu Druh;
        const char *Typ;
        bool ZaPrechodem; // otherwise the whole unit is resized
    } Cases[] = {{_deOhrivacElektricky, "OHE_FENKO_025_P55", false},
                 {_deOhrivacElektricky, "OHE_FENKO_025_P55", true},
                 {_deOhrivacPlynovy, "OHP_FENKO_025_45", false}};
    for (const auto &[Druh, Typ, ZaPrechodem] : Cases) {
        // The flow of 1600 m³/h suits size 16, to which the chamber changes below, by the same
        // hundred times the size as in the first test.
        NovaJednotka(_radaFENKO, 25, _druhZarizeniPrivod, 1600);
        TKomora *Filtr = Vloz(_deFiltr);
        auto *Komora = VlozVymenik<TKomoraOhrivacChladic>(Druh, Filtr);
        Komora->ZvolTyp(Typ);
        // Put behind the filter, the transition comes before the heater, so the heater gets the
        // smaller size while the unit began with 25. The other way resizes the whole unit. Both
        // must end in size 16 with a type that is enough.
        if (ZaPrechodem)
            Vloz(_dePrechod, Filtr);
        else
            Jednotka->PrepniNaVelikost(16);
        EXPECT_EQ(Komora->Velikost, 16) << Typ;
        EXPECT_TRUE(Komora->VymenikVyhovuje) << qPrintable(Komora->TypID);
        // The user's type does not exist in the new size, so the choice goes back to the program.
        EXPECT_TRUE(Komora->NastavovatOptimalniVymenik) << Typ;
    }
}

TEST_F(KomoryVymeniky, TheMediumIsConnectedBesideTheAir)
{
    auto *Komora = VlozVymenik<TKomoraOhrivacVodni>(_deOhrivacVodni);
    // In the first case the air enters at _stL and the medium sits at _stP, on the air's own axis,
    // so it moves to _stOS. The place also depends on whether the unit is turned: _stD gives way
    // to _stKS in the second case, _stKS to _stD in the third.
    const struct {
        TMistoPripojeni Vstup, Predtim, Potom;
        bool Otocena;
    } Cases[] = {{_stL, _stP, _stOS, false}, {_stP, _stD, _stKS, false}, {_stL, _stKS, _stD, true},
                 {_stL, _stH, _stH, true},   {_stKS, _stD, _stL, false}, {_stOS, _stOS, _stP, false},
                 {_stD, _stL, _stKS, false}, {_stH, _stH, _stOS, false}};
    for (const auto &[Vstup, Predtim, Potom, Otocena] : Cases) {
        Jednotka->JednotkaOtocena_X90 = Otocena;
        Komora->PolohaVstupuVzduchu = Vstup;
        Komora->PolohaVystupuVzduchu = DejProtilehleMisto(Vstup);
        Komora->MediumPolohaPripojky = Predtim;
        Komora->NastavPokracovani();
        EXPECT_EQ(Komora->MediumPolohaPripojky, Potom) << Vstup << ' ' << Predtim;
        Komora->PrevezmiTypZKatalogu(); // as every recalculation does
        // The catalogue may choose another place for the connection, but it must not lie on the
        // axis along which the air flows.
        EXPECT_NE(DejOsuMista(Komora->MediumPolohaPripojky), DejOsuMista(Vstup)) << Vstup;
    }
}

// In DAVLA it is the fan behind it.
TEST_F(KomoryVymeniky, AHeaterIsBuiltAsOneWithTheFilterBeforeIt)
{
    TKomora *Filtr = Vloz(_deFiltr);
    auto *Komora = VlozVymenik<TKomoraOhrivacVodni>(_deOhrivacVodni, Filtr);
    // Goes through the same order as an edit: prepare, change, finish, then recalculate the unit.
    // It returns the length of the unit, which shows whether the two chambers were really joined.
    const auto Spoj = [&](bool ASpojit) {
        Komora->NastavPredEditaci();
        EXPECT_TRUE(Komora->LzeZkompaktnit());
        Komora->NastavZkompaktneniSeSousedem(ASpojit);
        Komora->NastavPoEditaci();
        Jednotka->ProvedVypocty();
        ZkontrolujPripojeni();
        return Jednotka->X2 - Jednotka->X1;
    };
    const double Delka = Spoj(false);
    EXPECT_FALSE(Komora->JeKompaktVzduchove);
    // Joined, the unit is shorter by 100, and both chambers must know that they belong to a block.
    EXPECT_EQ(Spoj(true), Delka - 100);
    EXPECT_TRUE(Komora->JeKompaktVzduchove && Filtr->JeKompaktVzduchove);

    // Another coil is another block.
    const QString Blok = Komora->KompaktVzduchoveTypID;
    // For 5 °C the smaller coil L1 is chosen. The block has to change with it, and the filter must
    // carry the same new ID as the heater, or the two halves would belong to different blocks.
    Komora->NastavVystupniTeplotu(5);
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Komora->TypID, "OHV_GURAN_010_L1");
    EXPECT_NE(Komora->KompaktVzduchoveTypID, Blok);
    EXPECT_EQ(Komora->KompaktVzduchoveTypID, Filtr->KompaktVzduchoveTypID);
    EXPECT_EQ(Spoj(false), Delka);
}

TEST_F(KomoryVymeniky, WorkThroughAllEditsOfAUnit)
{
    // Run after every kind of edit: connections must fit, heaters and coolers must be enough and
    // have the unit's size, and each needs at least one price line with a price above zero.
    const auto Zkontroluj = [this](const char *APo) {
        SCOPED_TRACE(APo);
        ZkontrolujPripojeni();
        for (const auto *Komora : Jednotka->SeznamKomor.Items<TKomora>()) {
            const auto *Vymenik = dynamic_cast<const TKomoraOhrivacChladic *>(Komora);
            if (!Vymenik)
                continue;
            EXPECT_TRUE(Vymenik->VymenikVyhovuje) << qPrintable(Vymenik->TypID);
            EXPECT_EQ(Vymenik->Velikost, Jednotka->Velikost);
            // A new list for each chamber, so the count shows what this one has written and not
            // what others did before.
            TListObjects Ceny;
            Komora->ZapisDoCenovehoRozpisu(Ceny);
            EXPECT_GT(Ceny.Count(), 0) << qPrintable(Vymenik->TypID);
            for (const TCenaPolozka *Polozka : Ceny.Items<TCenaPolozka>())
                EXPECT_GT(Polozka->Cena, 0) << qPrintable(Polozka->CenikID);
        }
    };
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO}) {
        SCOPED_TRACE(qPrintable(DejNazevRady(Rada)));
        NovaJednotka(Rada, 25, _druhZarizeniPrivod, 1000);
        // The first and last chambers are remembered by ID and looked up again for the move,
        // because several edits lie between.
        const int Prvni = Vloz(_deFiltr)->ID;
        TKomora *Posledni = Jednotka->DejKomoru(Prvni);
        // The kinds come from what the unit itself offers, so a series without one of them needs
        // no exception here. Each is placed behind the one before.
        for (const TDruhElementu Druh : DejSeznamDruhuKomor(*Jednotka))
            if (Druh == _deOhrivacVodni || Druh == _deOhrivacPlynovy || Druh == _deChladicVodni ||
                Druh == _deOhrivacElektricky || Druh == _deChladicPrimyVyparnik) {
                Posledni = Vloz(Druh, Posledni);
                ASSERT_TRUE(Posledni) << Druh;
            }
        const int PosledniID = Posledni->ID;
        Zkontroluj("new");
        Jednotka->ZmenSmerVzduchu(true, true);
        Zkontroluj("reversed");
        Jednotka->ZrcadloveOtoc();
        Zkontroluj("mirrored");
        EXPECT_EQ(Jednotka->PresunKomoru(Jednotka->DejKomoru(PosledniID), Jednotka->DejKomoru(Prvni), _stP),
                  TVysledekUpravy::Hotovo);
        Zkontroluj("moved");

        ZkontrolujUlozeniJednotky();

        // The sizes follow one another in the same unit, already reversed, mirrored and moved, so
        // errors left by an earlier edit show up here too.
        for (const int Velikost : DejSeznamVelikosti(Rada)) {
            Jednotka->PrepniNaVelikost(Velikost);
            Zkontroluj("resized");
        }
    }
}

TEST_F(KomoryVymeniky, AreStored)
{
    ZkontrolujUlozeni<TKomoraOhrivacVodni>("501 5f 2b i v 5f e b 2v; 526 f; 605 b; 657 2s 3f i");
    ZkontrolujUlozeni<TKomoraChladicVodni>("501 7f 2b 2i 5f e b 2v; 518 f; 526 f; 605 b; 659 2s 3f i; 987 s");
    ZkontrolujUlozeni<TKomoraChladicPrimyVyparnik>(
        "501 7f 2b 3i s f e b 2v; 518 f; 607 3s; 631 b; 649 s i; 988 s");
}

template<class T>
static std::unique_ptr<T> NactiVerzi(const T &AKomora, int AVerze)
{
    // Holds for both saving and loading, and ends when the function returns. It has to be a named
    // object: a temporary would be gone after this line.
    const TVerzeSouboruScope Verze(AVerze);
    TWriter W;
    // EXPECT, because ASSERT can only be used in functions that return void. The caller owns the
    // chamber that is returned.
    EXPECT_TRUE(AKomora.Save(W));
    auto Nactena = Create<T>(AKomora.Owner);
    TReader R(W.Bytes());
    EXPECT_TRUE(Nactena->Load(R));
    return Nactena;
}

TEST_F(KomoryVymeniky, OldFilesGetWhatTheyLack)
{
    auto *Ohrivac = VlozVymenik<TKomoraOhrivacVodni>(_deOhrivacVodni);
    ZvolTyp(Ohrivac, "T2");
    Ohrivac->NastavMedium("ETYLEN");
    // The medium is written from version 657 on; a file of 656 or older gives water, whatever the
    // heater had. The rest must be complete in any of them.
    for (const auto &[Verze, Medium] : {std::pair(520, "WATER"), {656, "WATER"}, {657, "ETYLEN"}}) {
        const auto Nacteny = NactiVerzi(*Ohrivac, Verze);
        EXPECT_EQ(Nacteny->MediumID, Medium) << Verze;
        EXPECT_EQ(Nacteny->MediumPripojkaPrumer, Ohrivac->MediumPripojkaPrumer) << Verze;
        EXPECT_EQ(Nacteny->VyrobceElementuID, vvTechniklima) << Verze;
        EXPECT_GT(Nacteny->MaximalniVykon, 0) << Verze;
    }

    // The code is read from the catalogue, and so is the maker who knows it. What is no longer made stays.
    for (const int Verze : {520, 986, 988}) {
        for (const char *Typ : {"L2", "T2"}) {
            ZvolTyp(Ohrivac, Typ);
            const int Vyrobce = Ohrivac->VyrobceElementuID;
            // The numbers of the two makers add up to 9, so the subtraction swaps them. The file
            // thus carries a wrong maker, and loading has to correct it by the type's row in the
            // catalogue.
            Ohrivac->VyrobceElementuID = 9 - Vyrobce; // the other one
            const auto Nacteny = NactiVerzi(*Ohrivac, Verze);
            EXPECT_EQ(Nacteny->VyrobceElementuID, Vyrobce) << Verze << Typ;
            EXPECT_NEAR(Nacteny->MaximalniVykon, Ohrivac->MaximalniVykon, 0.1) << Verze << Typ;
        }
        // The ID is set directly and not by ZvolTyp, so code and capacity remain those of T2 under
        // a type the catalogue does not know. Loading must then keep what the file says.
        Ohrivac->TypID = "OHV_GURAN_010_T5";
        EXPECT_EQ(NactiVerzi(*Ohrivac, Verze)->MaximalniVykon, Ohrivac->MaximalniVykon) << Verze;
        Ohrivac->TypID = "OHV_GURAN_010_T2";
    }

    auto *Chladic = VlozVymenik<TKomoraChladicVodni>(_deChladicVodni);
    // Zero rows stand for a file that does not know them. The coil chosen for 20 °C is L4, so 4
    // must come back.
    Chladic->PocetRad = 0;
    Chladic->NastavMedium("ETYLEN");
    Chladic->VyrobceElementuID = vvTechniklima; // until some years ago
    const auto Nacteny = NactiVerzi(*Chladic, 620);
    EXPECT_EQ(Nacteny->MediumID, "WATER");
    EXPECT_EQ(Nacteny->PocetRad, 4);
    EXPECT_EQ(Nacteny->KodVymeniku, Chladic->KodVymeniku);
    EXPECT_EQ(NactiVerzi(*Chladic, 986)->VyrobceElementuID, vvLeelCoils);

    auto *Vyparnik = VlozVymenik<TKomoraChladicPrimyVyparnik>(_deChladicPrimyVyparnik);
    Vyparnik->NastavMedium("R410A");
    Vyparnik->VyrobceElementuID = vvTechniklima;
    EXPECT_EQ(NactiVerzi(*Vyparnik, 987)->VyrobceElementuID, vvLeelCoils);
    // Version 642 still gives R407C, whereas 645 already keeps the refrigerant chosen.
    for (const auto &[Verze, Medium] : {std::pair(642, "R407C"), {645, "R410A"}, {649, "R410A"}}) {
        const auto NactenyVyparnik = NactiVerzi(*Vyparnik, Verze);
        EXPECT_EQ(NactenyVyparnik->MediumID, Medium) << Verze;
        EXPECT_EQ(NactenyVyparnik->MediumPripojka2PrumerText, Vyparnik->MediumPripojka2PrumerText) << Verze;
        EXPECT_EQ(NactenyVyparnik->KodVymeniku, Vyparnik->KodVymeniku) << Verze;
    }
}

// The same coil comes from another maker now, whose calculator alone can read its code.
TEST_F(KomoryVymeniky, TheMakerIsThatOfTheRow)
{
    const struct {
        TDruhElementu Druh;
        // A pointer to a member of the context, so that one loop can work on three different
        // catalogues.
        std::unique_ptr<TTabulkaHodnot> TKontext::*Tabulka;
        const char *Leel, *Techniklima;
    } Cases[] = {{_deOhrivacVodni, &TKontext::OhrivaceVodni, "L2", "T3"},
                 {_deChladicVodni, &TKontext::ChladiceVodni, "L6", "T4"},
                 {_deChladicPrimyVyparnik, &TKontext::ChladiceVypar, "L4", "T4"}};
    for (const auto &[Druh, Tabulka, Leel, Techniklima] : Cases)
        for (const auto &[Puvodni, Novy] : {std::pair(Leel, Techniklima), std::pair(Techniklima, Leel)}) {
            SCOPED_TRACE(QString("%1 %2").arg(Druh).arg(Puvodni).toStdString());
            SetUp();
            auto *Komora = VlozVymenik<TKomoraVymeniku>(Druh);
            // The second type is chosen only to note its ID and capacity. Then the chamber returns
            // to the type whose row will be changed.
            ZvolTyp(Komora, Novy);
            const QString NovyID = Komora->TypID;
            const double Vykon = Komora->MaximalniVykon;
            EXPECT_GT(Vykon, 0);
            ZvolTyp(Komora, Puvodni);
            TTabulkaHodnot &Katalog = *(Kontext().*Tabulka);
            // Maker and code are copied together, since a code makes sense only to its maker's
            // calculator. With both taken over, the chamber must reach the other coil's capacity
            // while its own type stays.
            for (const char *Sloupec : {"VYROBCE", "KOD_VYMENIKU"})
                Katalog.SetValue(Komora->TypID, Sloupec, Katalog.GetValue(NovyID, Sloupec));
            Jednotka->PrevezmiKatalog();
            EXPECT_NEAR(Komora->MaximalniVykon, Vykon, 1e-6);
        }
}

TEST_F(KomoryVymeniky, AMediumThatIsNoLongerSoldIsStillCalculated)
{
    const struct {
        TDruhElementu Druh;
        std::unique_ptr<TTabulkaHodnot> TKontext::*Tabulka;
        const char *Medium;
    } Cases[] = {{_deOhrivacVodni, &TKontext::MediaVody, "ETYLEN"},
                 {_deChladicVodni, &TKontext::MediaVody, "ETYLEN"},
                 {_deChladicPrimyVyparnik, &TKontext::Chladiva, "R410A"}};
    for (const auto &[Druh, Tabulka, Medium] : Cases) {
        SCOPED_TRACE(Druh);
        SetUp();
        auto *Komora = VlozVymenik<TKomoraVymeniku>(Druh);
        ZvolTyp(Komora, "T4");
        Komora->NastavMedium(Medium);
        // Calculated once with the medium still in the catalogue, to have values to compare with.
        // Afterwards the chamber must go by the index it keeps, as the row is gone.
        Jednotka->ProvedVypocty();
        const int Index = Komora->MediumIndexDLL;
        const double Vykon = Komora->MaximalniVykon;
        const QString Parametry = Komora->DejHodnotu("PARAMETRY");
        EXPECT_GT(Vykon, 0);
        (Kontext().*Tabulka)->OdstranIdentifikator(Medium);
        Jednotka->ProvedVypocty();
        EXPECT_EQ(Komora->MediumIndexDLL, Index);
        EXPECT_EQ(Komora->MaximalniVykon, Vykon);
        EXPECT_EQ(Komora->DejHodnotu("PARAMETRY"), Parametry);
    }
}

// The user wants a stronger one than is needed. Its maker's next one follows, and another maker's where he
// has only weaker ones left.
TEST_F(KomoryVymeniky, ALostTypeGivesWayToOneThatIsAsStrong)
{
    // Read as the user's type, what is removed, and what must follow. L4 has no stronger L after
    // it, so T4 follows; with T3 and L3 both gone, T4 comes before the other maker's L4.
    const struct {
        TDruhElementu Druh;
        const char *Typ, *Odstranene, *Novy;
    } Cases[] = {{_deOhrivacVodni, "L2", "L2", "L3"},          {_deOhrivacVodni, "L2", "L1 L2 L3 L4", "T2"},
                 {_deOhrivacVodni, "L4", "L4", "T4"},          {_deOhrivacVodni, "T3", "T3 L3", "T4"},
                 {_deOhrivacVodni, "T3", "T1 T2 T3 T4", "L3"}, {_deOhrivacElektricky, "P20", "P20", "P30"}};
    for (const auto &[Druh, Typ, Odstranene, Novy] : Cases) {
        SCOPED_TRACE(QString("%1 %2").arg(Typ, Odstranene).toStdString());
        SetUp();
        auto *Komora = VlozVymenik<TKomoraOhrivacChladic>(Druh);
        // Warming from 0 to 5 °C asks for little, so a weaker type could do. That shows the
        // successor is measured by the strength of the user's type and not by the need.
        Komora->NastavVstupniTeplotu(0);
        Komora->NastavVystupniTeplotu(5);
        const QString Zacatek = Komora->TypID.section('_', 0, 2) + '_';
        Komora->ZvolTyp(Zacatek + Typ);
        Jednotka->ProvedVypocty();
        TCenaPolozka &Polozka = *Jednotka->CenovyRozpis.GetObjectAt<TCenaPolozka>(0);
        // A price entered by the user has to survive the change of type. The line is fetched again
        // for the check, since the recalculation may have replaced it.
        Polozka.Cena = 11111;
        Polozka.CenuZadalUzivatelPrimo = true;
        TTabulkaHodnot &Katalog =
            Druh == _deOhrivacVodni ? *Kontext().OhrivaceVodni : *Kontext().OhrivaceElektricke;
        for (const QString &Konec : QString(Odstranene).split(' '))
            Katalog.OdstranIdentifikator(Zacatek + Konec);
        Jednotka->ProvedVypocty();
        EXPECT_EQ(Komora->TypID, Zacatek + Novy);
        EXPECT_TRUE(Komora->VymenikVyhovuje);
        EXPECT_FALSE(Komora->NastavovatOptimalniVymenik);
        EXPECT_EQ(Jednotka->CenovyRozpis.GetObjectAt<TCenaPolozka>(0)->Cena, 11111);
    }

    // It stays his choice when nobody can say whether it is enough.
    SetUp();
    auto *Komora = VlozVymenik<TKomoraVymeniku>(_deOhrivacVodni);
    ZvolTyp(Komora, "L4");
    ASSERT_TRUE(Komora->VymenikVyhovuje);
    // Now nothing can confirm that T4 is enough. It must follow all the same, and the program must
    // not take over the choice.
    OdstranKalkulatory();
    Kontext().OhrivaceVodni->OdstranIdentifikator("OHV_GURAN_010_L4");
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Komora->TypID, "OHV_GURAN_010_T4");
    EXPECT_FALSE(Komora->NastavovatOptimalniVymenik);
}

// That of another maker may do less with as many rows.
TEST_F(KomoryVymeniky, TheProgramChoosesWhereTheUsersCoilHasNoSuccessorThatIsEnough)
{
    TTabulkaHodnot &Katalog = *Kontext().OhrivaceVodni;
    auto *Komora = VlozVymenik<TKomoraVymeniku>(_deOhrivacVodni);
    ZvolTyp(Komora, "T3");
    // L3 gets the code of L1 and so only its capacity, which is too little for 20 °C. It has as
    // many rows as the lost T3 but cannot replace it.
    Katalog.SetValue("OHV_GURAN_010_L3", "KOD_VYMENIKU",
                     Katalog.GetValue("OHV_GURAN_010_L1", "KOD_VYMENIKU"));
    // What remains is L1, the weakened L3 and L4, so L4 is the only coil that is enough.
    for (const char *Typ : {"T1", "T2", "T3", "T4", "L2"})
        Katalog.OdstranIdentifikator(QString("OHV_GURAN_010_") + Typ);
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Komora->TypID, "OHV_GURAN_010_L4");
    EXPECT_TRUE(Komora->VymenikVyhovuje);
}

// There the calculator solves one task and refuses the next, which differs by less than anybody sees.
TEST_F(KomoryVymeniky, ACoilAtItsLimitIsStillKnown)
{
    NovaJednotka(_radaGURAN, 10, _druhZarizeniPrivod, 1000);
    auto *Komora = VlozVymenik<TKomoraChladicPrimyVyparnik>(_deChladicPrimyVyparnik);
    ZvolTyp(Komora, "L4");
    for (const double Rozdil : {0.04, 1e-12}) {
        // The air is barely warmer than the evaporating refrigerant. With 0.04 K the calculator
        // still finds a capacity, with 1e-12 it gives none. The second must count as a calculated
        // result of zero, not as a coil that nobody could calculate.
        Jednotka->PracovniBodLetniPrivod->VstupniTeplota = Komora->MediumVyparovaciTeplota + Rozdil;
        Jednotka->ProvedVypocty();
        EXPECT_EQ(Komora->MaximalniVykon > 0, Rozdil > 0.01);
        EXPECT_TRUE(Komora->JeSpocteno);
    }
}
