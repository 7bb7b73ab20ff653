/*
 * Checks what chambers work out for themselves and what they pass on to their neighbours: pressure
 * loss, attenuation, sound, casing area, makers, mirroring and position in the unit, and finally
 * which kinds the factory builds. The tests work on Jednotka from the shared fixture, either with
 * chambers placed in a row by Vloz or with single ones made by Create. Where a type matters, a
 * small catalogue is first read from lines of text.
 */
#include "Datafile.h"
#include "Kontext.h"
#include "Tabulky.h"
#include "TovarnaKomor.h"
#include "ZkusebniJednotka.h"

// --- Air and noise

TEST_F(ZkusebniJednotka, PressureLossAndAttenuationComeFromTheType)
{
    Kontext().Filtry->NactiObsah(Radky("ID|PZ|PZL|DA63|DB63|63|DA1k\nA|2|30|5|6|7|8"));
    const auto Filtr = Create<TZkusebniFiltr>(Jednotka.get());
    // A percentage on top of the catalogue: PZ 2 becomes 2.2 and PZL 30 becomes 33. It is set
    // before the type, from which the coefficients come.
    Filtr->TlakovaRezerva = 10;
    Filtr->ZimniProvoz->VstupniTeplota = -12;
    // The flow is per hour and the formula works per second, so 3600 counts as 1.
    Filtr->ZimniProvoz->PrutokVzduchu = 3600;
    Filtr->NastavTyp("A");
    Filtr->SpoctiPracovniBod();
    EXPECT_EQ(Filtr->ZimniProvoz->VystupniTeplota, -12);
    EXPECT_DOUBLE_EQ(Filtr->ZimniProvoz->KoeficientTlakuA, 2.2);
    // The summer point gets the coefficients too, although only the winter one was given a flow.
    EXPECT_DOUBLE_EQ(Filtr->LetniProvoz->KoeficientTlakuB, 33);
    EXPECT_DOUBLE_EQ(Filtr->ZimniProvoz->TlakovaZtrata, 35.2); // 2.2 * 1² + 33 * 1
    EXPECT_EQ(Filtr->Tlumeni[_fr1000], 8);

    // Band 1 reads column DA63, band 2 reads DB63 and band 0 the plain column 63.
    for (const auto &[Pasmo, Tlumeni] : {std::pair(1, 5), std::pair(2, 6), std::pair(0, 7)}) {
        Jednotka->DejPracovniBod(/*APrivod=*/true, /*ALetni=*/false)->PasmoHluku = Pasmo;
        Filtr->SpoctiTlumeni();
        EXPECT_EQ(Filtr->Tlumeni[_fr63], Tlumeni);
    }
    Filtr->NastavTyp("");
    EXPECT_EQ(Filtr->ZimniProvoz->TlakovaZtrata, 0);
}

TEST_F(ZkusebniJednotka, SoundGoesOnWithTheAir)
{
    TKomora *Prvni = Vloz(_deFiltr);
    TKomora *Druha = Vloz(_deFiltr, Prvni);
    TKomora *Treti = Vloz(_deFiltr, Druha);
    for (TKomora *Komora : {Prvni, Druha, Treti})
        Komora->Tlumeni = THluk{{0, 5}};
    // With an attenuation of 5 in the second band, the winter sound falls from 80 to 75 in Druha
    // and to 70 in Treti. The summer value of 3 would become -2, so the 0 already there stays.
    const TKomora::THlukVzduchu Hluk = {
        .Zimni = {{80, 80}}, .Letni = {{0, 3}}, .Vytlak = true, .Privod = true};

    // False means that nothing was taken over: sound blown with the supply air must come in where
    // the air does.
    EXPECT_FALSE(Druha->NastavHlukVKomore(Hluk, _stP));  // there the air leaves
    EXPECT_FALSE(Druha->NastavHlukVKomore(Hluk, _stKS)); // no opening
    TKomora::THlukVzduchu Odvod = Hluk;
    Odvod.Privod = false;
    EXPECT_FALSE(Druha->NastavHlukVKomore(Odvod, _stL));

    EXPECT_TRUE(Druha->NastavHlukVKomore(Hluk, _stL));
    EXPECT_EQ(Druha->ZimniProvoz->AkustickyVykon, (THluk{{80, 75}}));
    EXPECT_EQ(Treti->ZimniProvoz->AkustickyVykon, (THluk{{80, 70}}));
    EXPECT_EQ(Treti->LetniProvoz->AkustickyVykon, THluk{}); // never below what was there
    EXPECT_EQ(Treti->LetniProvoz->AkustickyVykonLwA, 0);
    EXPECT_EQ(Treti->ZimniProvoz->AkustickyVykonLwA, DejHladinuA(THluk{{80, 70}}));
    EXPECT_EQ(Treti->PriznakHluk, 2);
    EXPECT_EQ(Prvni->ZimniProvoz->AkustickyVykon, THluk{});
    // Equal values change nothing, so the call reports false and the sound is not passed on again.
    EXPECT_FALSE(Druha->NastavHlukVKomore(Hluk, _stL)); // nothing new

    // Against the air it stops at the fan from which it comes.
    Prvni->PriznakHluk = 3;
    TKomora::THlukVzduchu Sani = Hluk;
    // Sound on the suction side runs the other way: it enters Treti on the right and reaches Druha
    // with 90 - 5 - 5 = 80.
    Sani.Vytlak = false;
    Sani.Zimni = {{90, 90}};
    EXPECT_TRUE(Treti->NastavHlukVKomore(Sani, _stP));
    EXPECT_EQ(Druha->ZimniProvoz->AkustickyVykon, (THluk{{90, 80}}));
    EXPECT_EQ(Prvni->ZimniProvoz->AkustickyVykon, THluk{});
}

// --- Casing, makers and texts

TEST_F(ZkusebniJednotka, OnlyClosedSidesHaveACasing)
{
    const auto Komora = Create<TKomora>(Jednotka.get());
    Komora->XX = 2;
    Komora->YY = 3;
    Komora->ZZ = 5;
    // All six faces of a box of 2 by 3 by 5, which makes 62. An opening takes away its whole end
    // face of 3 * 5, so two open ends leave 32.
    EXPECT_EQ(Komora->DejPlochuPlaste(), 2 * (2 * 3 + 2 * 5 + 3 * 5));
    Komora->NastavPropojku(_stP, {});
    Komora->NastavPropojku(_stLD, {}); // a second opening of the left end
    EXPECT_EQ(Komora->DejPlochuPlaste(), 2 * (2 * 3 + 2 * 5));

    // Galvanised by default, or painted
    EXPECT_TRUE(Komora->LzeProvedeniPlaste(2));
    EXPECT_FALSE(Komora->LzeProvedeniPlaste(3));
    Komora->ProvedeniPlaste = 3;
    // False tells that the finish had to be replaced; the second call finds the allowed 1 and
    // returns true.
    EXPECT_FALSE(Komora->ZkontrolujPovrchovouUpravu());
    EXPECT_EQ(Komora->ProvedeniPlaste, 1);
    EXPECT_TRUE(Komora->ZkontrolujPovrchovouUpravu());
    Komora->DruhElementu = _deOhrivacElektricky;
    EXPECT_TRUE(Komora->LzeProvedeniPlaste(1));
    EXPECT_FALSE(Komora->LzeProvedeniPlaste(2));
}

TEST_F(ZkusebniJednotka, MakersAreThoseOfTheCatalogue)
{
    Kontext().Filtry->NactiObsah(Radky("ID|VYROBCE\nA|HEAT\nB|\nC|NVR\nD|XYZ\nE|HEAT"));
    // Five rows give two numbers: the blank name and XYZ have none, and the name found in rows A
    // and E counts once.
    EXPECT_EQ(Create<TZkusebniFiltr>(Jednotka.get())->DejMozneVyrobce(), (std::vector{4, 1}));
    EXPECT_TRUE(Create<TKomora>()->DejMozneVyrobce().empty());
}

// --- Place in the unit

TEST_F(ZkusebniJednotka, AMirroredChamberTurnsWithAllItHas)
{
    TKomora *Filtr = Vloz(_deFiltr);
    Filtr->Zkompaktneni[_stP] = true;
    Filtr->KotaVyskaNarys->Umisteni = 1;
    Filtr->ZrcadloveOtoc(_osaX);
    EXPECT_TRUE(Filtr->Zkompaktneni[_stL] && !Filtr->Zkompaktneni[_stP]);
    EXPECT_EQ(Filtr->KotaVyskaNarys->Umisteni, 3);
    EXPECT_EQ(Filtr->KotaSirkaPudorys->Umisteni, 255); // not set
    // The outlet moves to the other end together with its air direction.
    EXPECT_TRUE(Filtr->DejPropojku(_stL)->VzduchVen);

    Filtr->ZrcadloveOtoc(_osaY);
    // The bounds change sign and also places, so that Y1 stays the smaller one. X was already
    // turned by the first call and is not touched by the second.
    EXPECT_EQ(std::pair(Filtr->Y1, Filtr->Y2), std::pair(-457.8, 0.0));
    EXPECT_EQ(std::pair(Filtr->X1, Filtr->X2), std::pair(-433.3, 0.0));
}

TEST_F(ZkusebniJednotka, RowsAreThoseOfTheBody)
{
    Jednotka->YV2 = Jednotka->ZV2 = 1000;
    const auto Komora = Create<TKomora>(Jednotka.get());
    // Gives the chamber new bounds and asks for all four rows. It belongs to a row when it reaches
    // that side of the body, so one from 0 to 1000 in Z is in both the bottom and the top row.
    const auto Popis = [&](double AY1, double AY2, double AZ1, double AZ2) {
        Komora->Y1 = AY1;
        Komora->Y2 = AY2;
        Komora->Z1 = AZ1;
        Komora->Z2 = AZ2;
        return std::vector<bool>{Komora->JeVPredniRade(), Komora->JeVZadniRade(), Komora->JeVDolniRade(),
                                 Komora->JeVHorniRade()};
    };
    EXPECT_EQ(Popis(0, 500, 0, 1000), (std::vector<bool>{true, false, true, true}));
    EXPECT_EQ(Popis(500, 1000, 200, 600), (std::vector<bool>{false, true, false, false}));
}

// --- Factory

TEST_F(ZkusebniJednotka, OnlyKnownKindsAreOffered)
{
    // A kind that is not a chamber gives nullptr, so callers have to test the result before using
    // it.
    EXPECT_EQ(VytvorKomoru(_deRam, 0, Jednotka.get(), nullptr, _stP), nullptr);
    EXPECT_EQ(VytvorKomoru(_deFiltr, 0, Jednotka.get(), nullptr, _stP)->DruhElementu, _deFiltr);

    using TDruhy = std::vector<TDruhElementu>;
    EXPECT_EQ(DejSeznamDruhuKomor(*Jednotka), (TDruhy{_deOhrivacVodni, _deFiltr}));
    // The list depends on the unit: exhaust air drops the water heater, and the series set below
    // leaves nothing to offer.
    Jednotka->DruhZarizeni = _druhZarizeniOdvod;
    EXPECT_EQ(DejSeznamDruhuKomor(*Jednotka), (TDruhy{_deFiltr}));
    Jednotka->Rada = _radaKVS;
    EXPECT_TRUE(DejSeznamDruhuKomor(*Jednotka).empty());
}
