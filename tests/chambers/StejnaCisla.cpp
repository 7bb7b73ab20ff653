/*
 * Builds small air units, takes a text of their main results and checks that calculating again,
 * starting from another chamber or mirroring twice leaves that text as it was. Cisla makes the
 * text and Zkontroluj compares it after each disturbance, so a test has to finish building its
 * unit before it calls Zkontroluj. Other tests check one rule directly: box sizes, pressure loss,
 * or the air read back from a saved unit.
 */
#include "Heatex.h"
#include "Kom_001_Ventilator.h"
#include "Kom_003_OhrivacVodni.h"
#include "KomoryRekuperacni.h"
#include "qrv_StringBaseUtils.h"
#include "Stream.h"
#include "Vymeniky.h"

namespace {

// A unit shows the same numbers, however often it is calculated and whatever was done on the way.
class StejnaCisla : public Vymeniky {
protected:
    // Of the unit and its chambers, by their IDs
    QString Cisla() const
    {
        const auto Text = [](std::initializer_list<double> ACisla) {
            QStringList Texty;
            for (const double Cislo : ACisla)
                Texty += RealToText(Cislo, 2);
            return Texty.join(' ');
        };
        QStringList Radky = {Text({Jednotka->CenaCelkem, Jednotka->CelaDelka, Jednotka->CelaVyska}) + " " +
                             Jednotka->EnergetickaKlasifikacePrivod};
        for (const bool Privod : {true, false}) {
            const TPracovniBodJednotka &Bod = *Jednotka->DejPracovniBod(Privod, /*ALetni=*/false);
            Radky += Text({Bod.PrutokVzduchu, Bod.TlakVentilatoru, Bod.CelkovaTlakovaZtrata,
                           Bod.AkustickyTlakOkoli[_fr8000]});
        }
        // Chambers are reached by ID from 1 to Count, so the IDs must have no gaps.
        for (int ID = 1; ID <= Jednotka->SeznamKomor.Count(); ++ID) {
            const TKomora &K = *Jednotka->DejKomoru(ID);
            const TPracovniBod &Bod = *K.ZimniProvoz;
            Radky += K.TypID + " " +
                     Text({K.XX, K.YY, K.ZZ, Bod.TlakovaZtrata, Bod.VstupniTeplota, Bod.VystupniTeplota});
        }
        return Radky.join('\n');
    }

    void Zkontroluj()
    {
        // The reference is what building the unit left behind. Nothing is calculated first, so
        // results that an insertion left unsettled show in the first comparison.
        const QString Puvodni = Cisla();
        Jednotka->ProvedVypocty();
        EXPECT_EQ(Cisla().toStdString(), Puvodni.toStdString()) << "calculated again";
        // Puvodni is not renewed between the rounds, so a small drift that adds up over several
        // starting chambers is caught too.
        for (int ID = 1; ID <= Jednotka->SeznamKomor.Count(); ++ID) { // as after its dialog
            Jednotka->ProjdiPripojeniOdKomory(Jednotka->DejKomoru(ID));
            Jednotka->ProvedVypocty();
            EXPECT_EQ(Cisla().toStdString(), Puvodni.toStdString()) << "begun from " << ID;
        }
        // No calculation follows the two turns; the numbers are compared just as ZrcadloveOtoc
        // left them.
        Jednotka->ZrcadloveOtoc();
        Jednotka->ZrcadloveOtoc();
        EXPECT_EQ(Cisla().toStdString(), Puvodni.toStdString()) << "mirrored twice";
    }
};

} // namespace

TEST_F(StejnaCisla, OfTwoFansInARow)
{
    NovaJednotka(_radaGURAN, 40);
    auto *Prvni = static_cast<TKomoraVentilator *>(Vloz(_deVentilator));
    Prvni->NastavovatOptimalniOtacky = false; // the user wants the highest speed
    const double Otacky = Prvni->DejMozneFrekvenceVentilatoru(Prvni->TypID).back();
    Prvni->NastavOtacky(Otacky, Prvni->DejStupenOtacek(Otacky));
    // The inner call runs first, so the row is fan, fan, filter.
    Vloz(_deFiltr, Vloz(_deVentilator, Prvni));
    Zkontroluj();
}

// In the highest band the exhaust fan stays below 0 dB.
TEST_F(StejnaCisla, OfFansInBothBranches)
{
    NovaJednotka(_radaFENKO, 16, _druhZarizeniPrivodOdvod, 1000, 50);
    // Set for winter and summer before any chamber is inserted, so each insertion already works
    // with this pressure.
    for (const bool Letni : {false, true})
        Jednotka->DejPracovniBod(/*APrivod=*/true, Letni)->PozadovanyExterniTlak = 400;
    const int ID = Vloz(_deRekuperatorDeskovy)->ID;
    for (const bool Privod : {true, false}) {
        // Looked up by its ID in each round, so no pointer is kept across an insertion. Each
        // branch gets its fan at its own outlet of the exchanger.
        auto *Vymenik = dynamic_cast<TKomoraRekuperacni *>(Jednotka->DejKomoru(ID));
        ASSERT_TRUE(Vloz(_deVentilator, Vymenik, Vymenik->Dej(Privod, /*AVystup=*/true)));
    }
    Zkontroluj();
}

TEST_F(StejnaCisla, OfTwoFilters)
{
    NovaJednotka(_radaBRIMO, 25);
    Jednotka->ProvedeniCertifikovaneEcodesign->NastavUzivatelPozaduje(true);
    TKomora *Hruby = Vloz(_deFiltr);
    Hruby->NastavTyp("FILTR_BRIMO_025_G4");
    // The row is Hruby, the second filter, then the fan; only Hruby has its type set by hand.
    Vloz(_deVentilator, Vloz(_deFiltr, Hruby));
    EXPECT_NE(Jednotka->EnergetickaKlasifikacePrivod, "");
    Zkontroluj();
}

TEST_F(StejnaCisla, OfExchangersInARow)
{
    ASSERT_TRUE(NactiKnihovnuHeatex(Kontext().VypoctyDataPath + "DR_RR/DR_RR.dll"));
    NovaJednotka(_radaGURAN, 25, _druhZarizeniPrivodOdvod, 2500);
    std::vector<int> IDs;
    // The first exchanger has no predecessor and goes to _stP; the next two go to the supply
    // outlet of the one before. The ID is stored after each insertion, so the loop ends with
    // three.
    for (TKomora *K = nullptr; IDs.size() < 3; IDs.push_back(K->ID))
        K = Vloz(_deRekuperatorRotacni, K, K ? K->DejVystupPrivodu() : _stP);
    Zkontroluj();

    const QString Puvodni = Cisla();
    // A reference into the unit: writing to it changes the entering air at once. The value is put
    // back and calculated again, so nothing of the detour through 18 may remain.
    double &Venku = Jednotka->PracovniBodZimniPrivod->VstupniTeplota;
    const double Teplota = std::exchange(Venku, 18);
    Jednotka->ProvedVypocty();
    Venku = Teplota;
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Cisla().toStdString(), Puvodni.toStdString());
    // Another round would change nothing: the air has settled.
    const TPracovniBod &Posledni = *Jednotka->DejKomoru(IDs.back())->ZimniProvoz;
    // Copied beforehand, because Posledni refers to the live working point and would show the new
    // value after the pass.
    const double Vystup = Posledni.VystupniTeplota;
    Jednotka->ProjdiTeploty(Jednotka->DejKomoru(IDs.front()));
    EXPECT_NEAR(Posledni.VystupniTeplota, Vystup, 0.01);
}

// The box lies along the inlet, which another edit may have turned round.
TEST_F(StejnaCisla, OfAFanWithItsOutletBelow)
{
    NovaJednotka(_radaGURAN, 40);
    auto *Ventilator = static_cast<TKomoraVentilator *>(Vloz(_deVentilator));
    Ventilator->NastavOtvory(Ventilator->PolohaVstupuVzduchu, _stD);
    Ventilator->NastavRozmery();
    Jednotka->ZmenSmerVzduchu(/*APrivod=*/true, /*AOdvod=*/true);
    // Makes sure that the turn really moved the inlet to where the outlet was; otherwise the
    // comparison below would prove nothing.
    ASSERT_EQ(Ventilator->PolohaVstupuVzduchu, _stD);
    // The tuple holds copies, so Puvodni keeps the sizes from before the second NastavRozmery.
    const auto DejRozmery = [&] { return std::tuple(Ventilator->XX, Ventilator->YY, Ventilator->ZZ); };
    const auto Puvodni = DejRozmery();
    Ventilator->NastavRozmery();
    EXPECT_EQ(DejRozmery(), Puvodni);
}

TEST_F(StejnaCisla, OfAHeaterWithTheUsersOwnValues)
{
    auto *Ohrivac = VlozVymenik<TKomoraOhrivacVodni>(_deOhrivacVodni);
    const double Ztrata = Ohrivac->ZimniProvoz->TlakovaZtrata;
    Ohrivac->NastavVlastniVypocet(true);
    // The loss goes with the square of the flow: at 0.5 the flow is 1800 and a quarter of Ztrata
    // is expected, at 1.0 it is 3600 and the whole of Ztrata again.
    for (const double Podil : {0.5, 1.0}) { // its loss still follows the flow
        for (const bool Letni : {false, true})
            Jednotka->DejPracovniBod(/*APrivod=*/true, Letni)->PozadovanyPrutokVzduchu = Podil * 3600;
        Jednotka->ZmenPrutokVzduchu();
        EXPECT_NEAR(Ohrivac->ZimniProvoz->TlakovaZtrata, Podil * Podil * Ztrata, 0.01);
    }
}

// They knew the air that enters the unit only from its chambers, of which several heat and cool it.
TEST_F(StejnaCisla, OfTheAirInOldFiles)
{
    ASSERT_TRUE(NactiKnihovnuHeatex(Kontext().VypoctyDataPath + "DR_RR/DR_RR.dll"));
    NovaJednotka(_radaDAVLA, 25, _druhZarizeniPrivodOdvod, 2500);
    TKomora *Posledni = nullptr;
    for (const TDruhElementu Druh :
         {_deOhrivacElektricky, _deChladicVodni, _deRekuperatorRotacni, _deOhrivacVodni, _deChladicVodni}) {
        // A chamber in both branches has separate outlets, so the next one must be told which
        // belongs to the supply.
        const bool ZaVymenikem = Posledni && Posledni->JeVObouVetvich();
        Posledni = Vloz(Druh, Posledni, ZaVymenikem ? Posledni->DejVystupPrivodu() : _stP);
        ASSERT_TRUE(Posledni) << Druh;
    }
    // Temperature and humidity for two branches and two seasons, eight numbers in a fixed order.
    // They are compared exactly, without a tolerance.
    const auto DejVzduch = [](const TJednotka &AJednotka) {
        std::vector<double> Vzduch;
        for (const bool Privod : {true, false})
            for (const bool Letni : {false, true}) {
                const TPracovniBod &Bod = *AJednotka.DejPracovniBod(Privod, Letni);
                Vzduch.insert(Vzduch.end(), {Bod.VstupniTeplota, Bod.VstupniVlhkost});
            }
        return Vzduch;
    };
    // In force until the end of the test, so both Save and Load below run under this version.
    const TVerzeSouboruScope Verze(596);
    for (int ID = 1; ID <= Jednotka->SeznamKomor.Count(); ++ID) {
        // Starting from a different chamber each time shows that the entering air read back does
        // not depend on where the last pass began.
        Jednotka->ProjdiPripojeniOdKomory(Jednotka->DejKomoru(ID));
        TWriter W;
        ASSERT_TRUE(Jednotka->Save(W));
        const auto Nova = Create<TJednotka>();
        TReader R(W.Bytes());
        ASSERT_TRUE(Nova->Load(R));
        EXPECT_EQ(DejVzduch(*Nova), DejVzduch(*Jednotka)) << ID;
    }
}
