/*
 * Checks the calculated air flows, pressures and sound of a unit, and the choice of fan, motor and
 * size that goes with them. The fixture loads a fan catalogue, registers the mixing chamber and
 * asks for the same flow and pressure in supply and exhaust, winter and summer. Pridej inserts
 * through the unit, which recalculates, whereas Vloz places chambers without that, so tests using
 * it start the calculation themselves. Results are read from the working points of the unit and
 * from the operating data of its chambers.
 */
#include "Rady.h"
#include "TovarnaKomor.h"
#include "ZkusebniJednotka.h"
#include "ZkusebniVentilator.h"

namespace {

class TSmesovaciKomora : public TZkusebniKomora {
public:
    TSmesovaciKomora() : TZkusebniKomora(_deSmesovaciKomora) {}
    bool JeSmesovaciKomora() const override { return true; }
};

// Reaches half of the flow, and all of it as soon as the chambers have got less: so does one of the outside
// library near its limit.
class TNerozhodnyVentilator : public TZkusebniVentilator {
public:
    // The base result is halved just while chamber 1 still carries 3600. Once it has 1800, the
    // condition fails and the full flow is answered again, so repeated passes would swing between
    // the two.
    void SpoctiPracovniBod() override
    {
        TZkusebniVentilator::SpoctiPracovniBod();
        if (DejJednotku()->DejKomoru(1)->ZimniProvoz->PrutokVzduchu == 3600)
            ZimniProvoz->PrutokVzduchu = DejJednotku()->PracovniBodZimniPrivod->PrutokVzduchu = 1800;
    }
};

class PrutokyJednotky : public ZkusebniJednotka {
protected:
    void SetUp() override
    {
        ZkusebniJednotka::SetUp();
        TZkusebniVentilator::NactiKatalog();
        RegistrujDruhKomory<TSmesovaciKomora>(_deSmesovaciKomora);
        // 3600 m³/h is 1 m³/s, which makes the pressures below easy to work out by hand.
        NastavPozadavky(3600, 200);
    }

    // Sets what is required and calculates nothing; the values take effect with the next
    // recalculation.
    void NastavPozadavky(double APrutok, double AExterniTlak)
    {
        for (const bool Privod : {true, false})
            for (const bool Letni : {false, true}) {
                Jednotka->DejPracovniBod(Privod, Letni)->PozadovanyPrutokVzduchu = APrutok;
                Jednotka->DejPracovniBod(Privod, Letni)->PozadovanyExterniTlak = AExterniTlak;
            }
    }

    // Insertion reports just its outcome, so the new chamber is fetched as the active one. Without
    // a neighbour it starts a row of its own.
    TKomora *Pridej(TDruhElementu ADruh, TKomora *ASoused = nullptr, bool APrivod = true)
    {
        const auto Vysledek = Jednotka->VlozKomoru(ADruh, 0, ASoused, _stP, /*ADialog=*/false);
        EXPECT_EQ(Vysledek, TVysledekUpravy::Hotovo) << ADruh;
        TKomora *Komora = Jednotka->DejAktivniKomoru();
        Komora->Privod = APrivod;
        Komora->NastavPrivodOdvod();
        return Komora;
    }

    // All that a recalculation works out
    QByteArray DejStav() const
    {
        // Compares everything that is saved, in a fixed order: the four working points, then the
        // chambers as listed.
        TWriter W;
        for (const bool Privod : {true, false})
            for (const bool Letni : {false, true})
                Jednotka->DejPracovniBod(Privod, Letni)->Save(W);
        for (const TKomora *Komora : Jednotka->SeznamKomor.Items<TKomora>())
            Komora->Save(W);
        return W.Bytes();
    }

    const TPracovniBodJednotka &Zimni() const { return *Jednotka->PracovniBodZimniPrivod; }
    const TPracovniBodJednotka &Letni() const { return *Jednotka->PracovniBodLetniPrivod; }
};

} // namespace

TEST_F(PrutokyJednotky, FanFollowsWhatIsRequired)
{
    TKomora *Filtr = Pridej(_deFiltr);
    Pridej(_deVentilator, Pridej(_deOhrivacVodni, Filtr));

    // The filter loses 4 Pa per (m³/s)² and 60 Pa per m³/s, the heater 8 Pa per (m³/s)².
    const struct {
        double Prutok, ExterniTlak;
        // The fan pressures in the table fit 0.4 · speed² - 100 · Q², with Q in m³/s: speed 40
        // gives 640 - 100 = 540 Pa at 1 m³/s, speed 50 gives 1000 - 400 = 600 Pa at 2 m³/s.
        double Otacky, Vykon, Skutecny;
        double Ztrata, Tlak; // of the chambers and of the fan, at the actual flow
    } Pripady[] = {
        {3600, 100, 30, 1, 3600, 72, 260},  // 360 - 100 > 72 + 100
        {3600, 200, 40, 1, 3600, 72, 540},  // 260 Pa are not enough for 272
        {3600, 600, 50, 2, 3600, 72, 900},  // nor 540 for 672
        {3600, 900, 50, 2, 3600, 72, 900},  // too weak
        {9000, 100, 50, 2, 7200, 168, 600}, // it carries 2 m³/s: 12 · 4 + 60 · 2 = 168 Pa
        {3600, 100, 30, 1, 3600, 72, 260},
    };
    for (const auto &P : Pripady) {
        SCOPED_TRACE(testing::Message() << P.Prutok << " m³/h, " << P.ExterniTlak << " Pa");
        NastavPozadavky(P.Prutok, P.ExterniTlak);
        Jednotka->ZmenPrutokVzduchu();
        // Fetched anew for each case, because choosing another motor may exchange the chamber.
        const TVentilatorJednotky &Ventilator = *Jednotka->DejVentilator(/*APrivod=*/true);
        EXPECT_EQ(Ventilator.Otacky, P.Otacky);
        EXPECT_EQ(Ventilator.MotorVykon, P.Vykon);
        EXPECT_EQ(Ventilator.OptimalniVykon, P.Vykon);
        EXPECT_EQ(Ventilator.X2 - Ventilator.X1, P.Vykon == 2 ? 700 : 600);
        EXPECT_EQ(Jednotka->DejKomoru(1)->ZimniProvoz->PrutokVzduchu, P.Skutecny);
        for (const TPracovniBodJednotka *Bod : {&Zimni(), &Letni()}) {
            EXPECT_EQ(Bod->PrutokVzduchu, P.Skutecny);
            EXPECT_NEAR(Bod->TlakovaZtrataZarizeni, P.Ztrata, 1e-9);
            // This loss is taken at the required flow, even if the fan cannot reach it: 9000 m³/h
            // is 2.5 m³/s, and 12 · 6.25 + 60 · 2.5 = 225 Pa.
            EXPECT_NEAR(Bod->TlakovaZtrataPriPozadovanemPrutoku, P.Prutok == 9000 ? 225 : 72, 1e-9);
            EXPECT_NEAR(Bod->TlakVentilatoru, P.Tlak, 1e-9);
            EXPECT_NEAR(Bod->VystupniTlak, P.Tlak - P.Ztrata, 1e-9);
            // At 900 Pa required, 900 - 72 = 828 Pa are left, which is too little.
            EXPECT_EQ(Bod->TlakVyhovuje(), P.ExterniTlak < 900);
            EXPECT_EQ(Bod->PrutokVyhovuje(), P.Prutok < 9000);
        }
        // A recalculation has to start from its own result without changing it, or values would
        // drift each time.
        const QByteArray Stav = DejStav();
        Jednotka->ProvedVypocty();
        EXPECT_EQ(DejStav(), Stav) << "after a second recalculation";
    }

    // The user's own speed stays, also when another motor is chosen.
    auto *Ventilator = Jednotka->DejVentilator(/*APrivod=*/true);
    Ventilator->NastavovatOptimalniOtacky = false;
    NastavPozadavky(3600, 600);
    Jednotka->ZmenPrutokVzduchu();
    Ventilator = Jednotka->DejVentilator(/*APrivod=*/true);
    EXPECT_EQ(Ventilator->Otacky, 30);
    EXPECT_EQ(Ventilator->MotorVykon, 2);
    // Speed 30 gives 260 Pa, but 600 + 72 are needed.
    EXPECT_FALSE(Zimni().TlakVyhovuje());

    // Without a fan there is no pressure.
    Jednotka->NastavAktivniKomoru(Ventilator->ID);
    Jednotka->OdstranAktivniKomoru();
    EXPECT_EQ(Zimni().TlakVentilatoru, 0);
    // Zero, not the negative loss of the chambers that remain; the flow is then simply the
    // required one.
    EXPECT_EQ(Zimni().VystupniTlak, 0);
    EXPECT_EQ(Zimni().PrutokVzduchu, 3600);
}

TEST_F(PrutokyJednotky, AgreeWhenTheFanWouldTakeItsAnswerBack)
{
    // Replaces the fan kind for this test, so it has to precede the insertion.
    RegistrujDruhKomory<TNerozhodnyVentilator>(_deVentilator);
    Pridej(_deVentilator, Pridej(_deFiltr));
    EXPECT_EQ(Zimni().PrutokVzduchu, 1800);
    // The chambers and the unit must end with the same flow, although the fan would answer 3600 on
    // another pass.
    for (const TKomora *Komora : Jednotka->SeznamKomor.Items<TKomora>())
        EXPECT_EQ(Komora->ZimniProvoz->PrutokVzduchu, 1800) << Komora->ID;
}

TEST_F(PrutokyJednotky, AirComesFromEveryInlet)
{
    // Each turn places a pair of joined filters, so the outside temperature has to enter at two
    // places.
    for (int Rada = 0; Rada < 2; ++Rada) // two that stand apart
        Vloz(_deFiltr, Vloz(_deFiltr));
    Jednotka->PracovniBodZimniPrivod->VstupniTeplota = -15;
    Jednotka->ProvedVypocty();
    for (const TKomora *Komora : Jednotka->SeznamKomor.Items<TKomora>())
        EXPECT_EQ(Komora->ZimniProvoz->VystupniTeplota, -15) << Komora->ID;
}

TEST_F(PrutokyJednotky, MixedAirPassesPartOfTheChambers)
{
    Jednotka->DruhZarizeni = _druhZarizeniPrivodOdvod;
    TKomora *Pred = Vloz(_deFiltr); // placed without a recalculation
    TKomora *Smesovaci = Vloz(_deSmesovaciKomora, Pred);
    TKomora *Za = Vloz(_deFiltr, Smesovaci);
    TKomora *OdvodPred = Vloz(_deFiltr);
    TKomora *OdvodSmesovaci = Vloz(_deSmesovaciKomora, OdvodPred);
    TKomora *OdvodZa = Vloz(_deFiltr, OdvodSmesovaci);
    for (TKomora *Komora : {OdvodPred, OdvodSmesovaci, OdvodZa}) {
        Komora->Privod = false;
        Komora->NastavPrivodOdvod();
    }
    // The direction was changed by hand above, so the branches have to be sorted again before the
    // calculation.
    Jednotka->SeradKomoryVeVetvich();

    const auto Zkontroluj = [&](double APodil, const std::vector<double> &APrutoky) {
        // The share is in percent of the supply flow: 10 of 10000 m³/h is 1000 m³/h of mixed air.
        Jednotka->SmesovaniMinimalniRozsahZimni = APodil;
        Jednotka->PracovniBodZimniPrivod->PozadovanyPrutokVzduchu = 10000;
        Jednotka->PracovniBodZimniOdvod->PozadovanyPrutokVzduchu = 2000;
        Jednotka->SpoctiPracovniBod();
        std::vector<double> Prutoky;
        for (const TKomora *Komora : {Pred, Smesovaci, Za, OdvodPred, OdvodSmesovaci, OdvodZa}) {
            EXPECT_EQ(Komora->ZimniProvoz->PozadovanyPrutokVzduchu, Komora->ZimniProvoz->PrutokVzduchu);
            // Just the winter requirements are changed, so the summer flow stays at the 3600 of
            // the fixture.
            EXPECT_EQ(Komora->LetniProvoz->PrutokVzduchu, 3600);
            Prutoky.push_back(Komora->ZimniProvoz->PrutokVzduchu);
        }
        EXPECT_EQ(Prutoky, APrutoky) << APodil;
    };
    Zkontroluj(0, {10000, 10000, 10000, 2000, 2000, 2000});
    // The supply draws in 1000 less before mixing and is complete after it; the exhaust loses the
    // same 1000 behind its mixing chamber.
    Zkontroluj(10, {9000, 10000, 10000, 2000, 2000, 1000});
    Zkontroluj(30, {7000, 10000, 10000, 2000, 2000, 0}); // the exhaust has no more to give
    // The supply still counts the full 30 percent, while the exhaust is limited to the 2000 it
    // carries.
    EXPECT_EQ(Zimni().SmesovanyPrutokVzduchu, 3000);
    EXPECT_EQ(Jednotka->PracovniBodZimniOdvod->SmesovanyPrutokVzduchu, 2000);
}

TEST_F(PrutokyJednotky, SoundLeavesTheUnit)
{
    Pridej(_deFiltr, Pridej(_deVentilator, Pridej(_deFiltr)));
    const auto DejHluky = [&](bool AVytlak) {
        QStringList Popisy;
        for (const THlukVystupZJednotky &Hluk : Jednotka->DejHluky(/*APrivod=*/true, AVytlak))
            Popisy += QString("%1: %2").arg(Hluk.Komora->ID).arg(Hluk.Hluk[_fr63]);
        return Popisy.join(", ");
    };
    // At 63 Hz each filter takes 2 dB away.
    EXPECT_EQ(DejHluky(/*AVytlak=*/true), "3: 78");
    // The fan sends 70 dB towards the inlet and 80 dB towards the outlet, and the filter on each
    // side takes 2 dB of it.
    EXPECT_EQ(DejHluky(/*AVytlak=*/false), "1: 68");
    EXPECT_TRUE(Jednotka->DejHluky(/*APrivod=*/false, /*AVytlak=*/true).empty());
    EXPECT_EQ(Zimni().AkustickyTlakOkoli[_fr63], 50);
    // Sound to the surroundings belongs to the whole unit, so even the summer exhaust point has
    // the value found for the winter supply.
    EXPECT_EQ(Jednotka->PracovniBodLetniOdvod->AkustickyTlakOkoliLpA,
              DejHladinuA(Zimni().AkustickyTlakOkoli));

    Pridej(_deFiltr); // a second inlet, in the chamber that begins the list
    // The new filter is not joined to the fan, so its inlet is listed with no sound.
    EXPECT_EQ(DejHluky(/*AVytlak=*/false), "1: 68, 4: 0");

    // AB · Q² = 0.00001 · 3600² = 130 Pa, less than the 540 Pa of the fan
    EXPECT_EQ(Zimni().PasmoHluku, 1);
    // Ten times the coefficient gives 0.0001 · 3600² = 1296 Pa, now above the 540 Pa of the fan,
    // which moves it to the second band.
    Kontext().Ventilatory[_radaGURAN]->SetValueFloat("V10_1", "AB", 0.0001);
    Jednotka->SpoctiHluk();
    EXPECT_EQ(Zimni().PasmoHluku, 2);
    EXPECT_EQ(Jednotka->PracovniBodZimniOdvod->PasmoHluku, 1);
}

TEST_F(PrutokyJednotky, EachFanOfABranchIsHeardAtItsEnd)
{
    Pridej(_deFiltr, Pridej(_deVentilator, Pridej(_deFiltr, Pridej(_deVentilator))));
    EXPECT_EQ(Jednotka->DejHluky(/*APrivod=*/true, /*AVytlak=*/false).at(0).Hluk[_fr63], 70);
    EXPECT_EQ(Jednotka->DejHluky(/*APrivod=*/true, /*AVytlak=*/true).at(0).Hluk[_fr63], 78); // past a filter
    EXPECT_EQ(Jednotka->DejKomoru(2)->ZimniProvoz->AkustickyVykon[_fr63], 78); // the louder of both
    // Two equal sources add 10 · log10(2) = 3.01 dB.
    EXPECT_NEAR(Zimni().AkustickyTlakOkoli[_fr63], 53, 0.02);                  // twice 50 dB
    QStringList List;
    Jednotka->DejVypocetHluku(List, /*ALetni=*/false);
    EXPECT_EQ(List.count("Přívodní ventilátor - do okolí"), 2);
    EXPECT_EQ(List.filter(" - výsledný\t").size(), 2); // of that fan from which it comes
}

TEST_F(PrutokyJednotky, ChangeWithSizeAndKind)
{
    Pridej(_deVentilator, Pridej(_deFiltr));
    const auto DejTypy = [&] {
        QStringList Typy;
        for (const TKomora *Komora : Jednotka->SeznamKomor.Items<TKomora>())
            Typy += Komora->TypID;
        return Typy.join(' ');
    };
    // The chamber inserted last comes first in the list.
    EXPECT_EQ(DejTypy(), "V10_1 F10_F7");
    EXPECT_EQ(Jednotka->DejMaximalniPrutok(), 7200);

    Jednotka->PrepniNaVelikost(16);
    EXPECT_EQ(DejTypy(), "V16_1 F16_F7");
    EXPECT_EQ(Jednotka->DejMaximalniPrutok(), 10800);
    EXPECT_EQ(Jednotka->Sirka, 600);
    EXPECT_EQ(Jednotka->Delka, 1100); // 500 and 600
    EXPECT_EQ(Jednotka->DejKomoru(1)->X2, Jednotka->DejKomoru(2)->X1);
    EXPECT_NEAR(Zimni().PrurezovaRychlost, 1 / (0.6 * 0.5), 1e-9); // 1 m³/s

    // The fan decides about the size, but not in every line.
    Jednotka->Velikost = 10;
    // The size is taken back from the fan, which is still of size 16; with _radaDAVLA the 10 set
    // by hand stays.
    Jednotka->UrciVelikost();
    EXPECT_EQ(Jednotka->Velikost, 16);
    Jednotka->Velikost = 10;
    Jednotka->Rada = _radaDAVLA;
    Jednotka->UrciVelikost();
    EXPECT_EQ(Jednotka->Velikost, 10);
    EXPECT_EQ(Jednotka->DejMaximalniPrutok(), 0);

    Jednotka->PrepniNaDruhZarizeni(_druhZarizeniOdvod);
    EXPECT_TRUE(Jednotka->SeznamKomor.DejVetev(/*APrivod=*/true).empty());
    EXPECT_EQ(Jednotka->SeznamKomor.DejVetev(/*APrivod=*/false).size(), 2);
    // The coupling between the two chambers has to change its direction together with them.
    EXPECT_FALSE(Jednotka->DejKomoru(1)->DejPropojku(_stP)->Privod);
}
