/*
 * Checks how a unit orders its chambers into supply and exhaust branches, searches them along
 * their links and passes temperatures from one to the next. TUzel is a chamber with simple,
 * predictable physics, and the fixture VetveJednotky builds networks from it: Pridej adds a
 * chamber, Otevri makes an opening and Spoj links two of them. The links are set by hand, without
 * placing the chambers in space, so the tests depend on the network alone.
 */
#include "ZkusebniJednotka.h"

namespace {

// A chamber with the openings that the test gives it. Heaters heat by at least 1 K, with a longer coil when
// they have to; heat recovery hands on the exhaust air 10 K colder.
class TUzel : public TKomora {
public:
    using TKomora::TKomora;

    // The exhaust points are made for chambers of every kind, because SpoctiPracovniBod writes
    // into ZimniOdvod without asking for the kind.
    void InitData() override
    {
        TKomora::InitData();
        ZimniOdvod = Create<TPracovniBod>(this);
        LetniOdvod = Create<TPracovniBod>(this);
    }
    bool JeVObouVetvich() const override { return DruhElementu == _deRekuperatorDeskovy; }
    bool JeKoncovyElement() const override { return DruhElementu == _deKoncovyElement; }
    TMistoPripojeni DejPolohuPripojeni() const override { return _stP; }
    // Only heat recovery has exhaust points of its own to hand out. An exhaust filter therefore
    // keeps its values in the same ZimniProvoz as a supply one.
    TPracovniBod *DejPracovniBod(bool APrivod, bool ALetni) const override
    {
        if (!JeVObouVetvich() || APrivod)
            return TKomora::DejPracovniBod(APrivod, ALetni);
        return (ALetni ? LetniOdvod : ZimniOdvod).get();
    }
    void PrizpusobVstupu() override
    {
        // With 15 wanted, air of -12 changes nothing. Air of 20 raises the wanted temperature to
        // 21 and makes the heater 100 longer.
        if (DruhElementu != _deOhrivacVodni || Pozadovana > ZimniProvoz->VstupniTeplota)
            return;
        Pozadovana = ZimniProvoz->VstupniTeplota + 1;
        XX += 100;
    }
    void SpoctiPracovniBod() override
    {
        TKomora::SpoctiPracovniBod();
        if (DruhElementu == _deOhrivacVodni)
            ZimniProvoz->VystupniTeplota = Pozadovana;
        ZimniOdvod->VystupniTeplota = ZimniOdvod->VstupniTeplota - 10;
    }
    void NastavPokracovani() override
    {
        TKomora::NastavPokracovani();
        // The exhaust outlet of heat recovery has to carry the temperature of the exhaust point:
        // air that came in at 22 goes on at 12.
        for (const auto &P : Propojeni)
            if (P && P->VzduchVen && !P->Privod && JeVObouVetvich())
                P->TeplotaZimni = ZimniOdvod->VystupniTeplota;
    }

    double Pozadovana = 15;
    std::unique_ptr<TPracovniBod> ZimniOdvod, LetniOdvod;
};

class VetveJednotky : public ZkusebniJednotka {
protected:
    TUzel *Pridej(TDruhElementu ADruh, bool APrivod = true)
    {
        // The cast holds because the list hands back the very chamber it was given. IDs run from 1
        // in the order of the calls.
        auto *Uzel =
            static_cast<TUzel *>(Jednotka->SeznamKomor.PridejKomoru(Create<TUzel>(Jednotka.get(), ADruh)));
        Uzel->Privod = APrivod;
        return Uzel;
    }

    TJednoPropojeni &Otevri(TUzel *AUzel, TMistoPripojeni AMisto, bool AVzduchVen, bool APrivod)
    {
        // The opening has to be made first; only then is there one whose branch can be set.
        AUzel->NastavPropojku(AMisto, {.VzduchVen = AVzduchVen});
        AUzel->DejPropojku(AMisto)->Privod = APrivod;
        return *AUzel->DejPropojku(AMisto);
    }

    // The air goes from the first to the second.
    void Spoj(TUzel *AOdkud, TMistoPripojeni AMistoOdkud, TUzel *AKam, TMistoPripojeni AMistoKam,
              bool APrivod = true)
    {
        TJednoPropojeni &Odkud = Otevri(AOdkud, AMistoOdkud, /*AVzduchVen=*/true, APrivod);
        TJednoPropojeni &Kam = Otevri(AKam, AMistoKam, /*AVzduchVen=*/false, APrivod);
        // A link is stored at both ends, each naming the ID and the place of the other, so the
        // network can be followed with the air and against it.
        Odkud.SousedniKomoraID = AKam->ID;
        Odkud.MistoSouseda = AMistoKam;
        Kam.SousedniKomoraID = AOdkud->ID;
        Kam.MistoSouseda = AMistoOdkud;
    }

    QString Vetev(bool APrivod)
    {
        QStringList Komory;
        for (const TKomora *Komora : Jednotka->SeznamKomor.DejVetev(APrivod))
            Komory += QString::number(Komora->ID);
        return Komory.join(' ');
    }
};

} // namespace

TEST_F(VetveJednotky, RunWithTheAir)
{
    // The mixing box stands first in the list, as after an edit of it.
    TUzel *Smesovaci = Pridej(_deVolnyProstor);              // 1
    TUzel *Filtr = Pridej(_deFiltr);                         // 2
    TUzel *Rekuperator = Pridej(_deRekuperatorDeskovy);      // 3
    TUzel *DruhyFiltr = Pridej(_deFiltr);                    // 4
    TUzel *Ventilator = Pridej(_deVentilator);               // 5
    TUzel *OdvodniVentilator = Pridej(_deVentilator, false); // 6
    TUzel *OdvodniFiltr = Pridej(_deFiltr, false);           // 7
    Otevri(Filtr, _stL, /*AVzduchVen=*/false, /*APrivod=*/true);
    Otevri(DruhyFiltr, _stH, /*AVzduchVen=*/false, /*APrivod=*/true);
    Spoj(Filtr, _stP, Rekuperator, _stL);
    Spoj(Rekuperator, _stP, Smesovaci, _stL);
    Spoj(DruhyFiltr, _stD, Smesovaci, _stH);
    Spoj(Smesovaci, _stP, Ventilator, _stL);
    Otevri(OdvodniFiltr, _stP, /*AVzduchVen=*/false, /*APrivod=*/false);
    Spoj(OdvodniFiltr, _stL, Rekuperator, _stPH, /*APrivod=*/false);
    Spoj(Rekuperator, _stLD, OdvodniVentilator, _stP, /*APrivod=*/false);

    Jednotka->SeradKomoryVeVetvich();
    // Chamber 1 takes air from both 3 and 4, so it has to wait for the two of them although it is
    // first in the list.
    EXPECT_EQ(Vetev(true), "2 3 4 1 5");
    // Heat recovery, chamber 3, belongs to both branches and appears in each.
    EXPECT_EQ(Vetev(false), "7 3 6");
    // The mixing box goes from the first position to the last; the order in the branch must not
    // follow the list.
    Jednotka->SeznamKomor.Move(0, 6);
    Jednotka->SeradKomoryVeVetvich();
    EXPECT_EQ(Vetev(true), "2 3 4 1 5");

    // Recirculation closes a ring; and one chamber stands alone.
    Spoj(Ventilator, _stP, Filtr, _stL);
    Pridej(_deFiltr, false); // 8
    Jednotka->SeradKomoryVeVetvich();
    // The ring is 2, 3, 1, 5 and back to 2, so only 4 still takes air from outside. The row starts
    // there, enters the ring at 1 and goes round it once.
    EXPECT_EQ(Vetev(true), "4 1 5 2 3");
    // The new filter has no links and comes after the connected chambers.
    EXPECT_EQ(Vetev(false), "7 3 6 8");
}

TEST_F(VetveJednotky, AreSearchedForChambers)
{
    TUzel *Filtr = Pridej(_deFiltr);
    TUzel *Ohrivac = Pridej(_deOhrivacVodni);
    TUzel *DruhyFiltr = Pridej(_deFiltr, false);
    TUzel *Zvlast = Pridej(_deFiltr);
    Spoj(Filtr, _stP, Ohrivac, _stL);
    Spoj(Ohrivac, _stP, DruhyFiltr, _stL);

    EXPECT_TRUE(Jednotka->ExistujeCesta(DruhyFiltr, Filtr)); // also against the air
    EXPECT_FALSE(Jednotka->ExistujeCesta(Filtr, Zvlast));
    // Two null pointers are equal, yet there is no way between them.
    EXPECT_FALSE(Jednotka->ExistujeCesta(nullptr, nullptr));

    // From the heater in the middle the count goes both ways and includes the heater itself: 3.
    // With VzduchVen it goes only with the air, which leaves the heater and the second filter.
    // Zvlast has no link and is never counted.
    EXPECT_EQ(Jednotka->DejPocetKomorNaTrase(Ohrivac, {}), 3);
    EXPECT_EQ(Jednotka->DejPocetKomorNaTrase(Ohrivac, {.VzduchVen = true}), 2);
    EXPECT_EQ(Jednotka->DejPocetKomorNaTrase(Filtr, {.Druh = _deFiltr}), 2);
    EXPECT_EQ(Jednotka->DejPocetKomorNaTrase(Filtr, {.Druh = _deFiltr, .Privod = true}), 1);
}

TEST_F(VetveJednotky, HandOnTheAir)
{
    TUzel *Vstup = Pridej(_deKoncovyElement);
    TUzel *Rekuperator = Pridej(_deRekuperatorDeskovy);
    TUzel *Ohrivac = Pridej(_deOhrivacVodni);
    TUzel *Filtr = Pridej(_deFiltr);
    TUzel *OdvodniFiltr = Pridej(_deFiltr, false);
    TUzel *Vystup = Pridej(_deFiltr, false);
    Spoj(Vstup, _stP, Rekuperator, _stL);
    Spoj(Rekuperator, _stP, Ohrivac, _stL);
    Spoj(Ohrivac, _stP, Filtr, _stL);
    Otevri(OdvodniFiltr, _stP, /*AVzduchVen=*/false, /*APrivod=*/false);
    Spoj(OdvodniFiltr, _stL, Rekuperator, _stPH, /*APrivod=*/false);
    Spoj(Rekuperator, _stLD, Vystup, _stP, /*APrivod=*/false);
    // The starting temperatures have to be set before the walks. The exhaust side is walked from
    // its own first chamber, because the walk that starts at Vstup brings only the supply air.
    const auto NastavVzduch = [&](double APrivod, double AOdvod) {
        Jednotka->PracovniBodZimniPrivod->VstupniTeplota = APrivod;
        Jednotka->PracovniBodZimniOdvod->VstupniTeplota = AOdvod;
        Jednotka->NastavVychoziTeploty();
        Jednotka->ProjdiTeploty(Vstup);
        Jednotka->ProjdiTeploty(OdvodniFiltr);
    };

    NastavVzduch(-12, 22);
    EXPECT_EQ(Rekuperator->ZimniProvoz->VstupniTeplota, -12);
    EXPECT_EQ(Rekuperator->ZimniOdvod->VstupniTeplota, 22);
    // Heat recovery lowers 22 by 10, and the next exhaust chamber receives 12.
    EXPECT_EQ(Vystup->ZimniProvoz->VstupniTeplota, 12);
    EXPECT_EQ(Filtr->ZimniProvoz->VystupniTeplota, 15);
    EXPECT_FALSE(Vstup->ZnovuPripojit);

    // Behind warmer air the heater still heats, and the filter gets the air of the new coil at once.
    NastavVzduch(20, 22);
    // The heater raised its wanted temperature to 20 + 1 during the walk, and the filter has the
    // new value already after this one pass.
    EXPECT_EQ(Filtr->ZimniProvoz->VstupniTeplota, 21);
    // The longer heater no longer fits its place. The request to join the chambers again is
    // expected at the chamber where the walk started.
    EXPECT_TRUE(Vstup->ZnovuPripojit);

    // A state that is not known yet spoils no heater.
    NastavVzduch(TeplotaNenastavena, 22);
    // The unset temperature is not handed on; the chambers keep the 20 of the walk before, and the
    // heater has no reason to grow again.
    EXPECT_EQ(Rekuperator->ZimniProvoz->VstupniTeplota, 20);
    EXPECT_EQ(Ohrivac->ZimniProvoz->VstupniTeplota, 20);
}

TEST_F(VetveJednotky, HandOnTheAirOfTheLastWayToo)
{
    TUzel *Rozdeleni = Pridej(_deVolnyProstor);
    TUzel *Ohrivac = Pridej(_deOhrivacVodni);
    TUzel *Spojeni = Pridej(_deVolnyProstor);
    TUzel *Filtr = Pridej(_deFiltr);
    Otevri(Rozdeleni, _stL, /*AVzduchVen=*/false, /*APrivod=*/true);
    Spoj(Rozdeleni, _stP, Spojeni, _stL);
    Spoj(Rozdeleni, _stD, Ohrivac, _stH);
    Spoj(Ohrivac, _stP, Spojeni, _stD);
    Spoj(Spojeni, _stP, Filtr, _stL);
    Jednotka->PracovniBodZimniPrivod->VstupniTeplota = -12;
    Jednotka->NastavVychoziTeploty();
    Jednotka->ProjdiTeploty(Rozdeleni);
    // Spojeni is reached straight from Rozdeleni with -12 and through the heater with 15. The
    // filter has to end with the air of the heated way, so one visit to Spojeni is not enough.
    EXPECT_EQ(Filtr->ZimniProvoz->VstupniTeplota, 15);

    Spoj(Filtr, _stP, Rozdeleni, _stL); // a ring comes to an end
    Jednotka->ProjdiTeploty(Rozdeleni);
    // The walk has to return in spite of the ring, with PriznakTeploty still within its limit.
    EXPECT_LE(Filtr->PriznakTeploty, 50);
}
