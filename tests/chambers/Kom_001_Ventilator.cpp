/*
 * Tests fan chambers inside a whole unit: choice of type and speed, geometry, drawings, price
 * items and storage. A test builds a unit with NovaJednotka or NovyVentilator, changes the fan or
 * the required air, has the unit calculated and then reads the fan and the working point. Results
 * are valid only after ProvedVypocty, which NastavExterniTlak and NastavVzduch call themselves.
 * Some tests alter the loaded catalogue or the FANselect hook, both of them global; the fixture
 * resets them after the test. Inserting chambers or replacing the unit can make fan pointers
 * stale, so longer tests look the fan up again by ID or kind.
 */
#include "Kom_001_Ventilator.h"

#include "Datafile.h"
#include "JednotkaVzorku.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "TovarnaKomor.h"
#include "Ulozeni.h"

#include <QCoreApplication>

namespace {

constexpr TRada RadyJednotek[] = {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO};

class Ventilatory : public JednotkaVzorku {
protected:
    void TearDown() override
    {
        // The hook is global and would otherwise answer for the fans of the next test.
        NastavFANselect(nullptr);
        JednotkaVzorku::TearDown();
    }

    // Filter, silencer and fan, in the direction of the air.
    TKomoraVentilator *NovyVentilator(TRada ARada, int AVelikost, double AExterniTlak = 100)
    {
        // The flow grows with the size: size 25 gets 2500 m³/h and size 40 gets 4000. That keeps
        // the duty reasonable for each size the tests go through.
        NovaJednotka(ARada, AVelikost, _druhZarizeniPrivod, AVelikost * 100, AExterniTlak);
        TKomora *Tlumic = Vloz(_deTlumic, Vloz(_deFiltr), _stP);
        // A refused fan comes back as null, and the cast keeps it null, so a caller can test the
        // result.
        return static_cast<TKomoraVentilator *>(Vloz(_deVentilator, Tlumic, _stP));
    }
    const TPracovniBodJednotka &Bod() const
    {
        // Winter supply is the point the tests judge by. The reference leads into the current
        // unit, so the values are those of the last calculation.
        return *Jednotka->DejPracovniBod(/*APrivod=*/true, /*ALetni=*/false);
    }
    void NastavExterniTlak(double ATlak)
    {
        // Both seasons get the same pressure, so that the fan is not selected for an older summer
        // value.
        for (const bool Letni : {false, true})
            Jednotka->DejPracovniBod(/*APrivod=*/true, Letni)->PozadovanyExterniTlak = ATlak;
        Jednotka->ProvedVypocty();
    }

    // As the dialog of FENKO does it.
    void NastavVzduch(TKomoraVentilator &AVentilator, TMistoPripojeni AVstup, TMistoPripojeni AVystup,
                      bool AMotorVne)
    {
        // The order matters: the new sides are set between the two editing calls, UrciTyp finds a
        // type that suits them, then the neighbours are laid out again from this fan, and the
        // calculation comes last because it needs the final geometry.
        AVentilator.NastavPredEditaci();
        AVentilator.PolohaVstupuVzduchu = AVstup;
        AVentilator.PolohaVystupuVzduchu = AVystup;
        AVentilator.MotorVne = AMotorVne;
        AVentilator.UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
        AVentilator.NastavPoEditaci();
        Jednotka->ProjdiPripojeniOdKomory(&AVentilator);
        Jednotka->ProvedVypocty();
    }
};

QByteArray Uloz(const TJednotka &AJednotka)
{
    TWriter W;
    // EXPECT and not ASSERT, because ASSERT can stand only in functions that return void.
    EXPECT_TRUE(AJednotka.Save(W));
    return W.Bytes();
}

} // namespace

TEST_F(Ventilatory, ReachFlowAndPressureInEverySize)
{
    for (const TRada Rada : RadyJednotek)
        for (const int Velikost : DejSeznamVelikosti(Rada)) {
            SCOPED_TRACE(qPrintable(QString("%1 %2").arg(DejNazevRady(Rada)).arg(Velikost)));
            const TKomoraVentilator *V = NovyVentilator(Rada, Velikost);
            ASSERT_TRUE(V);
            ASSERT_NE(V->TypID, "");
            Jednotka->ProvedeniCertifikovaneEcodesign->NastavPovinnaNepovolena(true);
            const double JmenoviteOtacky = V->MotorJmenoviteOtacky;
            // The values of the previous pressure. Speed, motor power and consumption must not
            // fall as the pressure rises from 50 to 300.
            double Otacky = 0, Vykon = 0, Prikon = 0;
            for (const double Tlak : {50, 150, 300}) {
                SCOPED_TRACE(Tlak);
                NastavExterniTlak(Tlak);
                EXPECT_TRUE(Bod().PrutokVyhovuje());
                EXPECT_TRUE(Bod().TlakVyhovuje());
                // Equality is allowed, since motors come in steps and two pressures may end with
                // the same one.
                EXPECT_GE(V->Otacky, Otacky);
                EXPECT_GE(V->MotorVykon, Vykon);
                EXPECT_GE(V->ZimniProvozHluk->SkutecnyPrikon, Prikon);
                EXPECT_LT(V->ZimniProvozHluk->SkutecnyVykon, V->MotorVykon);
                // The limit of 40 also tells that efficiency is held in percent; a fraction such
                // as 0.6 would fail.
                EXPECT_GT(V->ZimniProvozHluk->Ucinnost, 40);
                EXPECT_EQ(Jednotka->CertifikaceEcodesignParametry->DejVypocet_SFP(true)->VentilatorUcinnost,
                          V->ZimniProvozHluk->Ucinnost);
                EXPECT_GT(V->ZimniProvozHluk->AkustickyVykonVytlakLwA, 60);
                // On the suction side the sound of the fan itself passes on without a correction.
                EXPECT_EQ(V->ZimniProvozHluk->AkustickyVykonSani,
                          V->ZimniProvozHluk->AkustickyVykonSani_VentilatorZdroj);
                Otacky = V->Otacky;
                Vykon = V->MotorVykon;
                Prikon = V->ZimniProvozHluk->SkutecnyPrikon;
            }
            // Far beyond what these fans reach: the speed must stop at the last frequency on
            // offer, and the nominal revolutions of the motor must be the same as at the start.
            NastavExterniTlak(3000);
            EXPECT_FALSE(Bod().TlakVyhovuje());
            EXPECT_EQ(V->Otacky, V->DejMozneFrekvenceVentilatoru().back());
            EXPECT_EQ(V->MotorJmenoviteOtacky, JmenoviteOtacky);
            ZkontrolujPripojeni();
        }
}

TEST_F(Ventilatory, LeaveAloneAUnitThatOnlyAsksForThem)
{
    NovaJednotka(_radaGURAN, 10, _druhZarizeniPrivod, 1e4, 100); // more air than any fan of this size carries
    TKomora *Filtr = Vloz(_deFiltr);
    // Taken before the questions, as the state that each of them must leave untouched byte for
    // byte.
    const QByteArray Puvodni = Uloz(*Jednotka);
    for (const TDruhElementu Druh : DejSeznamDruhuKomor(*Jednotka)) {
        // The answer must be yes for a fan too, although none could carry 10000 here: whether a
        // chamber can be attached does not depend on finding a suitable type.
        EXPECT_TRUE(Jednotka->LzePripojitKomoru({.Druh = Druh}, Filtr, _stP)) << Druh;
        EXPECT_TRUE(Uloz(*Jednotka) == Puvodni) << Druh;
    }
}

TEST_F(Ventilatory, KeepWhatTheUserHasChosen)
{
    TKomoraVentilator *V = NovyVentilator(_radaGURAN, 40);
    // Switched off first, otherwise the next calculation could replace the chosen 50 with the
    // optimal speed.
    V->NastavovatOptimalniOtacky = false;
    V->NastavOtacky(50, V->DejStupenOtacek(50));
    Jednotka->ProvedVypocty();
    EXPECT_EQ(V->Otacky, 50);
    // The optimum is still calculated beside the chosen speed, it is just not applied.
    EXPECT_LT(V->OptimalniOtacky, 50);

    // Another size has other motors, but no other kind of them.
    V = NovyVentilator(_radaFENKO, 40);
    V->NevybusneProvedeni = true;
    V->UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
    EXPECT_TRUE(V->TypID.contains("V4E")) << qPrintable(V->TypID);
    Jednotka->PrepniNaVelikost(16);
    EXPECT_TRUE(V->NevybusneProvedeni && V->TypID.startsWith("VENT_FENKO_016")) << qPrintable(V->TypID);
    // Where no such fan is made, it gets none rather than another.
    for (const QString &Typ : QStringList(V->DataElementu->GetRowIDs()))
        if (Typ.contains("025") && Typ.contains("V4E"))
            Kontext().Ventilatory[_radaFENKO]->OdstranIdentifikator(Typ);
    // The rows were taken out of the loaded catalogue, so the switch to size 25 finds no
    // explosion-proof fan and must leave the type empty. SetUp loads the catalogue anew for the
    // next test.
    Jednotka->PrepniNaVelikost(25);
    EXPECT_EQ(V->TypID.toStdString(), "");

    V = NovyVentilator(_radaDAVLA, 25);
    V->MotorDvouOtackovy = true;
    V->UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
    // Down from 25 to 10 and back up again, so the choice of two speeds must survive changes in
    // both directions.
    for (const int Velikost : {10, 16, 25}) {
        Jednotka->PrepniNaVelikost(Velikost);
        EXPECT_TRUE(V->MotorDvouOtackovy && V->Velikost == Velikost) << qPrintable(V->TypID);
    }
}

// The unit knows the pressure of the one added last.
TEST_F(Ventilatory, KeepTheirPressureAndSoundBesideAnother)
{
    NovaJednotka(_radaGURAN, 25, _druhZarizeniPrivod, 1500);
    auto *V = static_cast<TKomoraVentilator *>(Vloz(_deVentilator));
    V->NastavovatOptimalniOtacky = false;
    // A fixed speed keeps this fan at its own duty, so that a change after the second one arrives
    // can come only from mixed up data.
    V->NastavOtacky(50, V->DejStupenOtacek(50));
    Jednotka->ProvedVypocty();
    const auto DejUdaje = [&] {
        return std::pair(V->DejHodnotu("PARAMETRY"),
                         V->DejPracovniBodVentilator(/*ALetni=*/false)->AkustickyVykonVytlak.Hladiny);
    };
    const auto Sam = DejUdaje();
    const auto *Dalsi = static_cast<TKomoraVentilator *>(Vloz(_deVentilator, V, _stP));
    // The second fan must run at another speed, or equal values below would not show whose they
    // are.
    ASSERT_LT(Dalsi->Otacky, 50);
    EXPECT_EQ(DejUdaje(), Sam);
}

// PICTURES=/tmp saves the fan in every position.
TEST_F(Ventilatory, BlowRoundACornerInEveryPosition)
{
    for (const bool MotorVne : {true, false})
        for (const TMistoPripojeni Vstup : HlavniMista)
            for (const TMistoPripojeni Vystup : HlavniMista) {
                // Skips inlet and outlet on one axis, that is the same side or opposite sides;
                // what remains turns the air by 90 degrees.
                if (DejOsuMista(Vstup) == DejOsuMista(Vystup))
                    continue;
                const QString Nazev =
                    QString("Rohovy_%1_%2_%3").arg(Vstup).arg(Vystup).arg(MotorVne ? "vne" : "uvnitr");
                SCOPED_TRACE(qPrintable(Nazev));
                NovaJednotka(_radaFENKO, 40, _druhZarizeniPrivod, 4000, 100);
                auto *V = static_cast<TKomoraVentilator *>(Vloz(_deVentilator));
                NastavVzduch(*V, Vstup, Vystup, MotorVne);
                // The ID is kept because the chamber is looked up again after its neighbours are
                // inserted.
                const int ID = V->ID;
                // Makes sure that a corner type was really found, since the sizes below hold for
                // such a fan only.
                ASSERT_TRUE(V->DataElementu->GetValueBool(V->TypID, "ROHOVY")) << qPrintable(V->TypID);
                EXPECT_EQ(V->MotorVne, MotorVne);
                ASSERT_TRUE(Vloz(_deFiltr, Jednotka->DejKomoru(ID), Vstup));
                ASSERT_TRUE(Vloz(_deTlumic, Jednotka->DejKomoru(ID), Vystup));
                V = static_cast<TKomoraVentilator *>(Jednotka->DejKomoru(ID));
                EXPECT_EQ(V->PolohaVstupuVzduchu, Vstup);
                EXPECT_EQ(V->PolohaVystupuVzduchu, Vystup);
                ZkontrolujPripojeni();

                // A casing of 900 x 900 x 650 with cuffs of 150, and the motor across both.
                const TOsa Osy[] = {DejOsuMista(Vstup), DejOsuMista(Vystup)};
                // Adds one cuff on an axis the air uses. With inlet along X and outlet along Z the
                // result is 1050 x 900 x 800.
                const auto Rozmer = [&](double ATelo, TOsa AOsa) {
                    return ATelo + 150 * (Osy[0] == AOsa || Osy[1] == AOsa);
                };
                EXPECT_EQ(V->XX, Rozmer(900, _osaX));
                EXPECT_EQ(V->YY, Rozmer(900, _osaY));
                EXPECT_EQ(V->ZZ, Rozmer(650, _osaZ));
                // Inlet and outlet take two axes, so the motor has to face along the third one.
                EXPECT_NE(DejOsuMista(V->MotorVneStrana), Osy[0]);
                EXPECT_NE(DejOsuMista(V->MotorVneStrana), Osy[1]);
                EXPECT_TRUE(Bod().PrutokVyhovuje() && Bod().TlakVyhovuje());
                // Besides the picture this runs the checks that texts and dimension lines do not
                // lie on each other.
                Nakresli(Nazev);
            }
}

TEST_F(Ventilatory, CornerFansAreDimensioned)
{
    NovaJednotka(_radaFENKO, 40, _druhZarizeniPrivod, 4000, 100);
    auto *V = static_cast<TKomoraVentilator *>(Vloz(_deVentilator));
    // Writes each dimension as view, axis, side number and text: "NX 6 1050" is the front view,
    // along X, on side 6. The letter is picked by the value of OsaRozmeru, so X, Y and Z must stay
    // 0, 1 and 2. The order of the list is compared too.
    const auto Koty = [&] {
        TListObjects Seznam;
        V->VytvorKoty(Seznam);
        QStringList Popisy;
        for (const TJednotkaKota *K : Seznam.Items<TJednotkaKota>())
            Popisy += QString("%1%2 %3 %4")
                          .arg(K->Pohled == _pohledZpredu ? 'N' : 'P')
                          .arg("XYZ"[K->OsaRozmeru])
                          .arg(DejCisloStrany(K->StranaKoty))
                          .arg(K->Text);
        return Popisy.join(", ");
    };
    // The whole, then the openings, then with the motor
    NastavVzduch(*V, _stL, _stOS, /*AMotorVne=*/true);
    // Air leaves along Y here, so X and Y measure 900 + 150 = 1050. The motor stands along Z and
    // adds 290 to the casing: 650 + 290 = 940.
    EXPECT_EQ(Koty(), "NX 6 1050, PX 3 1050, NZ 1 650, PY 1 1050, PY 1 900, NX 6 900, PX 4 900, NZ 1 940");
    NastavVzduch(*V, _stL, _stH, /*AMotorVne=*/true);
    // With the outlet along Z the cuff makes 650 + 150 = 800, and the motor moves to Y: 900 + 290
    // = 1190.
    EXPECT_EQ(Koty(), "NX 6 1050, PX 3 1050, NZ 1 800, PY 1 900, NZ 1 650, NX 5 900, PX 3 900, PY 1 1190");
    NastavVzduch(*V, _stL, _stP, /*AMotorVne=*/false);
    // Straight flow with the motor inside: no dimension with a motor and none for openings.
    EXPECT_EQ(Koty(), "NX 6 850, PX 3 850, NZ 1 650, PY 1 900");
}

TEST_F(Ventilatory, StayWhatTheyAreThroughAllEdits)
{
    for (const TRada Rada : RadyJednotek)
        for (const bool Rohovy : {false, true}) {
            // Corner fans are tried in FENKO alone, the other series go through the edits with a
            // straight one.
            if (Rohovy && Rada != _radaFENKO)
                continue;
            SCOPED_TRACE(qPrintable(DejNazevRady(Rada)));
            TKomoraVentilator *V = NovyVentilator(Rada, 25);
            const int ID = V->ID;
            if (Rohovy)
                NastavVzduch(*V, _stL, _stKS, /*AMotorVne=*/true);
            const QString Typ = V->TypID;
            const auto Zkontroluj = [&](const char *APo) {
                SCOPED_TRACE(APo);
                ZkontrolujPripojeni();
                // Each check renews V, so the edits that follow work with the chamber as it is
                // now. The ASSERT below leaves just this lambda.
                V = static_cast<TKomoraVentilator *>(Jednotka->DejKomoru(ID));
                ASSERT_TRUE(V);
                EXPECT_EQ(V->TypID, Typ);
                EXPECT_TRUE(Bod().PrutokVyhovuje() && Bod().TlakVyhovuje());
                EXPECT_NE(DejOsuMista(V->MotorVneStrana), DejOsuMista(V->PolohaVstupuVzduchu));
            };
            Zkontroluj("new");
            Jednotka->ZmenSmerVzduchu(true, true);
            Zkontroluj("reversed");
            Jednotka->ZrcadloveOtoc();
            Zkontroluj("mirrored");
            // The outlet is asked for at this moment, because reversing and mirroring have moved
            // it since the fan was made.
            ASSERT_TRUE(Vloz(_deTlumic, V, V->PolohaVystupuVzduchu));
            Zkontroluj("with a silencer behind it");
            // Through a smaller size and back: the fan must return to the very type it started
            // with, not merely to one that suffices.
            Jednotka->PrepniNaVelikost(16);
            Jednotka->PrepniNaVelikost(25);
            Zkontroluj("resized");

            // The stored form is taken after all the edits, so it covers a unit that has been
            // reversed, mirrored, extended and resized.
            const QByteArray Ulozena = Uloz(*Jednotka);
            const auto Nactena = Create<TJednotka>();
            TReader R(Ulozena);
            ASSERT_TRUE(Nactena->Load(R));
            EXPECT_EQ(Uloz(*Nactena), Ulozena);
            EXPECT_EQ(Uloz(*CreateCopy(Jednotka.get(), nullptr)), Ulozena);
        }
}

TEST_F(Ventilatory, OfTheMakerZAComeFromTheLibrary)
{
    constexpr int ZA = 2;
    ASSERT_TRUE(NactiKnihovnuFANselect(Kontext().VypoctyDataPath + "Fans_za/FANselect.dll"));
    TKomoraVentilator *V = NovyVentilator(_radaGURAN, 40, 200);
    V->NastavVyrobce(ZA);
    Jednotka->ProvedVypocty();
    EXPECT_EQ(V->TypID, "VENT_GURAN_040_EC");
    EXPECT_TRUE(Bod().PrutokVyhovuje() && Bod().TlakVyhovuje());
    // Fans from the library hold revolutions per minute in the field where our own hold frequency
    // in Hz.
    EXPECT_GT(V->Otacky, 500); // 1/min
    EXPECT_LT(V->Otacky, V->MaximalniOtacky);
    const double Prikon = V->ZimniProvozHluk->SkutecnyPrikon;
    EXPECT_GT(Prikon, 0.3);
    EXPECT_NEAR(V->ZimniProvozHluk->AkustickyVykonVytlak[_fr1000],
                V->ZimniProvozHluk->AkustickyVykonVytlak_VentilatorZdroj[_fr1000] - 3, 1e-9); // KOV_1k
    EXPECT_GT(V->ZimniProvozHluk->AkustickyTlakOkoliLpA, 20);
    V->NastavovatOptimalniOtacky = V->NastavovatOptimalniVykon = true;
    // More pressure at the same flow: the type stays the same, even with both automatic choices
    // on, and the consumption has to rise.
    NastavExterniTlak(300);
    EXPECT_EQ(V->TypID, "VENT_GURAN_040_EC");
    EXPECT_TRUE(Bod().TlakVyhovuje());
    EXPECT_GT(V->ZimniProvozHluk->SkutecnyPrikon, Prikon);

    // This is the loaded catalogue itself, so the correction applies at once. It widens the
    // section by 50 in the query and leaves the height alone.
    TTabulkaHodnot &Tabulka = *Kontext().Ventilatory[_radaGURAN];
    Tabulka.AddCol("DLL_KOREKCE_SIRKA");
    Tabulka.SetValueFloat(V->TypID, "DLL_KOREKCE_SIRKA", 50);
    const TDotazVentilatoruZA Dotaz = V->DejDotazVentilatoruZA();
    EXPECT_EQ(Dotaz.Sirka, Jednotka->VnitrniPrurezovaSirka + 50);
    EXPECT_EQ(Dotaz.Vyska, Jednotka->VnitrniPrurezovaVyska);
    // The fan is asked for the loss inside the unit at the required flow plus the external 300,
    // not for the external pressure alone.
    EXPECT_EQ(Dotaz.Tlak, Bod().TlakovaZtrataPriPozadovanemPrutoku + 300);

    // One that is too weak stays so.
    NastavExterniTlak(3000);
    // Repeated, because a calculation starts from the results of the one before and must not drift
    // into a false success.
    for (int I = 0; I < 3; ++I) {
        Jednotka->ProvedVypocty();
        EXPECT_FALSE(Bod().PrutokVyhovuje());
    }

    // Without the library nobody knows what the fan does then, and back to our own.
    NastavFANselect(nullptr);
    NastavExterniTlak(250);
    // One sum for three values: none of them is negative, so 0 means that all three were cleared.
    EXPECT_EQ(Bod().TlakVentilatoru + Bod().PrutokVzduchu + V->ZimniProvozHluk->AkustickyVykonVytlakLwA, 0);
    V->NastavTyp("VENT_GURAN_040_1");
    Jednotka->ProvedVypocty();
    EXPECT_TRUE(Bod().PrutokVyhovuje() && Bod().TlakVyhovuje());
    EXPECT_LE(V->Otacky, 70); // Hz again
    // The limit in revolutions belongs to fans from the library and must be gone after the return
    // to our own.
    EXPECT_EQ(V->MaximalniOtacky, 0);
}

// Under the same ID comes a fan that runs by revolutions in place of frequencies, or the other way round.
TEST_F(Ventilatory, MayComeFromAnotherMaker)
{
    ASSERT_TRUE(NactiKnihovnuFANselect(Kontext().VypoctyDataPath + "Fans_za/FANselect.dll"));
    const QString NVR = "VENT_GURAN_040_1", ZA = "VENT_GURAN_040_EC";
    for (const auto &[Typ, Novy] : {std::pair(NVR, ZA), std::pair(ZA, NVR)}) {
        SCOPED_TRACE(Typ.toStdString());
        // Loads the catalogue again, because the previous pass has overwritten a row in it.
        SetUp();
        TKomoraVentilator *V = NovyVentilator(_radaGURAN, 40, 200);
        const auto DejPopis = [&](const QString &AID) {
            EXPECT_EQ(V->TypID, AID);
            return QString("%1 %2 %3 %4")
                .arg(V->MotorTyp)
                .arg(V->Otacky)
                .arg(V->ZimniProvozHluk->SkutecnyPrikon)
                .arg(Bod().TlakVentilatoru)
                .toStdString();
        };
        V->NastavTyp(Novy);
        Jednotka->ProvedVypocty();
        const std::string Popis = DejPopis(Novy);
        V->NastavTyp(Typ);
        Jednotka->ProvedVypocty();
        // The two fans must differ at first, otherwise the equality at the end would prove
        // nothing.
        EXPECT_NE(DejPopis(Typ), Popis);
        TTabulkaHodnot &Katalog = *Kontext().Ventilatory[_radaGURAN];
        for (const QString &Sloupec : QStringList(Katalog.GetColIDs()))
            if (Sloupec != "ID")
                Katalog.SetValue(Typ, Sloupec, Katalog.GetValue(Novy, Sloupec));
        // The unit still names the old ID, but its row now describes the other fan. After this
        // call the results must be those of the other one, with no separate ProvedVypocty.
        Jednotka->PrevezmiKatalog();
        EXPECT_EQ(DejPopis(Typ), Popis);
        EXPECT_TRUE(Bod().PrutokVyhovuje() && Bod().TlakVyhovuje());
    }
}

// A unit from a file keeps its fan, but only for the same air: without the library, and with a new one that
// does not know it or answers nonsense.
TEST_F(Ventilatory, KeepWhatTheLibraryHasOnceSelected)
{
    const QString Knihovna = Kontext().VypoctyDataPath + "Fans_za/FANselect.dll";
    const auto Popis = [this] {
        // Found by kind in the current unit, because the loop below replaces the whole unit.
        const auto &V = *static_cast<TKomoraVentilator *>(Jednotka->DejKomoruPodleDruhu(_deVentilator));
        return QString("%1 %2 %3 %4 %5 %6")
            .arg(V.TypID, V.DejHodnotu("PARAMETRY"))
            .arg(V.Otacky)
            .arg(V.ZimniProvozHluk->SkutecnyPrikon)
            .arg(V.ZimniProvozHluk->AkustickyVykonVytlakLwA)
            .arg(Bod().VystupniTlak)
            .toStdString();
    };
    for (const double Tlak : {200, 1500}) { // that one is too weak
        // Loaded again for each pressure, since the answers tried below have replaced the hook.
        ASSERT_TRUE(NactiKnihovnuFANselect(Knihovna));
        NovyVentilator(_radaGURAN, 40, Tlak)->NastavVyrobce(/*ZA=*/2);
        // Summer asks for 3000 and winter for 4000, so the unit has to keep two different
        // selections.
        Jednotka->DejPracovniBod(/*APrivod=*/true, /*ALetni=*/true)->PozadovanyPrutokVzduchu = 3000;
        Jednotka->ProvedVypocty();
        EXPECT_EQ(Bod().PrutokVyhovuje(), Tlak == 200);
        const std::string Puvodni = Popis();
        const QByteArray Ulozena = Uloz(*Jednotka);
        for (const char *Odpoved : {"", "[]", R"([{"ZA_PSF":"9999","ZA_PF":"nan","IS_VALID":"1"}])"}) {
            SCOPED_TRACE(Odpoved);
            // This hook ignores the query and returns the same text for any fan, so a correct
            // result can come only from the stored selection.
            NastavFANselect([=](const QString &) { return Odpoved; });
            Jednotka = Create<TJednotka>();
            TReader R(Ulozena);
            ASSERT_TRUE(Jednotka->Load(R));
            Jednotka->ProvedVypocty();
            EXPECT_EQ(Popis(), Puvodni);
            // 50 Pa more is another duty: the stored selection no longer applies and the hook
            // offers nothing usable, so the values are cleared.
            NastavExterniTlak(Tlak + 50);
            const auto &V = *static_cast<TKomoraVentilator *>(Jednotka->DejKomoruPodleDruhu(_deVentilator));
            EXPECT_EQ(Bod().TlakVentilatoru + Bod().PrutokVzduchu + V.Otacky + V.MaximalniOtacky, 0);
            // Back at the old pressure the stored selection must serve again, so it may not be
            // thrown away in between.
            NastavExterniTlak(Tlak);
            EXPECT_EQ(Popis(), Puvodni);
        }
    }
}

TEST_F(Ventilatory, AreStored)
{
    ZkontrolujUlozeni<TKomoraVentilator>(
        "501 2o 2f b f b f 2s i s f s 2f v v s o v 2v 2o; 505 2v; 520 v; 521 b; 522 b 2i; 541 s; 546 v; "
        "547 e 2f; 559 b; 560 v 2v; 561 2v; 570 f; 588 4v; 591 f; 962 f");
    TKomoraVentilator *V = NovyVentilator(_radaDAVLA, 25);
    // The cuff and the speed controller are switched on so that the stored form holds the optional
    // parts as well.
    V->NastavManzetuNaVytlaku(true);
    V->RegulatorOtacek->NastavOsazeno(true);
    V->NastavParametry();
    const QByteArray Ulozena = Uloz(*Jednotka);
    const auto Nactena = Create<TJednotka>();
    TReader R(Ulozena);
    ASSERT_TRUE(Nactena->Load(R));
    EXPECT_EQ(Uloz(*Nactena), Ulozena);
    EXPECT_EQ(Uloz(*CreateCopy(Jednotka.get(), nullptr)), Ulozena);
}

TEST_F(Ventilatory, OldFilesGetWhatTheyLack)
{
    TKomoraVentilator *V = NovyVentilator(_radaDAVLA, 25);
    V->NastavManzetuNaVytlaku(true);
    const double Ucinnost = V->ZimniProvozHluk->Ucinnost;
    // Save writes the efficiency as it is now, in percent, while loading 587 or 672 takes it for a
    // fraction: 60 comes back as 6000. Version 560 calculates it and 673 reads it unchanged.
    for (const int Verze : {560, 587, 672, 673}) {
        SCOPED_TRACE(Verze);
        // Holds for both Save and Load within one pass, so the file is written and read by the
        // same rules.
        const TVerzeSouboruScope Scope(Verze);
        TWriter W;
        ASSERT_TRUE(V->Save(W));
        const auto Stary = Create<TKomoraVentilator>(Jednotka.get());
        TReader R(W.Bytes());
        ASSERT_TRUE(Stary->Load(R));
        // A fraction up to version 672; up to 581 it is calculated anew.
        EXPECT_NEAR(Stary->ZimniProvozHluk->Ucinnost, Ucinnost * (Verze > 581 && Verze <= 672 ? 100 : 1),
                    1e-6);
        EXPECT_EQ(Stary->ManzetaNaVytlaku->TypID, V->ManzetaNaVytlaku->TypID);
        EXPECT_EQ(Stary->ManzetaNaVytlaku->Rozmer_A, V->ManzetaNaVytlaku->Rozmer_A);
        EXPECT_EQ(Stary->MotorKryti, V->MotorKryti);
        EXPECT_FALSE(Stary->JeOptimalizaceJmenovitychOtacek());
    }

    // A click on a motor left the option of the best one switched on. In DAVLA stronger ones ran faster.
    for (const auto &[Rada, Typ, Rychleji] :
         {std::tuple(_radaBRIMO, "VENT_BRIMO_025_1", 1.0), std::tuple(_radaBRIMO, "VENT_BRIMO_025_3", 1.0),
          std::tuple(_radaDAVLA, "VENT_DAVLA_025_1_1", 1.0),
          std::tuple(_radaDAVLA, "VENT_DAVLA_025_1_1", 1.03), // as this year's catalogue may tell it
          std::tuple(_radaDAVLA, "VENT_DAVLA_025_1_1", 0.8),
          std::tuple(_radaDAVLA, "VENT_DAVLA_025_3_1_1", 1.25)}) {
        SCOPED_TRACE(Typ);
        V = NovyVentilator(Rada, 25);
        V->NastavTyp(Typ);
        // Changed after the type is set and before saving, so the file holds other revolutions
        // than the catalogue does.
        V->MotorJmenoviteOtacky *= Rychleji;
        TWriter W;
        ASSERT_TRUE(V->Save(W));
        const auto Stary = Create<TKomoraVentilator>(Jednotka.get());
        TReader R(W.Bytes());
        ASSERT_TRUE(Stary->Load(R));
        // Loading decides whether the automatic choice was meant: it stays on for the types ending
        // in 1 or 1_1, also with revolutions 3 percent higher or 20 percent lower, and goes off
        // for both types with 025_3.
        EXPECT_EQ(Stary->NastavovatOptimalniVykon, !QString(Typ).contains("025_3"));
    }
}

TEST_F(Ventilatory, BringTheirPartsIntoThePrice)
{
    TKomoraVentilator *V = NovyVentilator(_radaDAVLA, 25);
    V->NastavManzetuNaVytlaku(true);
    V->RegulatorOtacek->NastavOsazeno(true);
    V->NastavParametry();
    // Doubles the type as "x; x", which stands for two controllers and must give two price items.
    V->RegulatorOtacek->TypID += "; " + V->RegulatorOtacek->TypID;
    TListObjects Polozky;
    V->ZapisDoCenovehoRozpisu(Polozky);
    QStringList Radky;
    for (const TCenaPolozka *P : Polozky.Items<TCenaPolozka>()) {
        EXPECT_EQ(P->ElementID, V->ID);
        EXPECT_GT(P->CenaCelkem, 0) << qPrintable(P->CenikID);
        Radky += QString("%1 %2").arg(P->ElementIndex).arg(P->CenikID.left(3));
    }
    // The items are numbered from 1 in the order they are written: D40 belongs to the cuff, and
    // the doubled controller gives Z94 twice.
    EXPECT_EQ(Radky.join(", "), "1 D01, 2 D40, 3 Z94, 4 Z94");
    EXPECT_EQ(V->DejHodnotu("PARAMETRY"), QString("2500 m³/h, %1 Pa").arg(std::round(Bod().TlakVentilatoru)));
}

TEST_F(Ventilatory, HaveACuffOnlyWhereTheAirLeavesTheUnit)
{
    TKomoraVentilator *V = NovyVentilator(_radaDAVLA, 25);
    const auto Zkontroluj = [&](bool AManzeta) {
        Jednotka->ProvedVypocty();
        // The cuff sticks out of the unit: it adds 150 to the whole length and nothing to Delka.
        EXPECT_EQ(Jednotka->CelaDelka - Jednotka->Delka, AManzeta ? 150 : 0);
        QStringList Kody;
        for (const TCenaPolozka *P : Jednotka->CenovyRozpis.Items<TCenaPolozka>())
            Kody += P->CenikID.left(3);
        EXPECT_EQ(Kody.contains("D40"), AManzeta);
    };
    Zkontroluj(false);
    V->NastavManzetuNaVytlaku(true);
    Zkontroluj(true);
    Nakresli("Manzeta");
    // With a silencer behind the fan the air no longer leaves the unit there, so length and price
    // must drop the cuff although it was never switched off.
    ASSERT_TRUE(Vloz(_deTlumic, V, V->PolohaVystupuVzduchu));
    Zkontroluj(false);
    // The active chamber is the silencer just inserted. Once it is gone, the cuff must come back
    // by itself.
    Jednotka->OdstranAktivniKomoru();
    Zkontroluj(true);
}

TEST_F(Ventilatory, MotorsKeepOutOfTheOtherStorey)
{
    for (const int Velikost : DejSeznamVelikosti(_radaFENKO)) {
        SCOPED_TRACE(Velikost);
        NovaJednotka(_radaFENKO, Velikost, _druhZarizeniPrivodOdvod, Velikost * 100, 100);
        TKomora *Kolo = Vloz(_deRekuperatorRotacni);
        ASSERT_TRUE(Kolo);
        // IDs are kept in place of pointers, as each later step changes the set of chambers.
        const int KoloID = Kolo->ID;
        const int DolniID = Vloz(_deVentilator, Kolo, _stP)->ID;
        const auto DejStranu = [&] {
            // A cast to a reference throws when the chamber is not a fan, so a wrong ID cannot
            // pass unnoticed.
            const auto &V = dynamic_cast<TKomoraVentilator &>(*Jednotka->DejKomoru(DolniID));
            return V.DejVolnouStranuMotoru(V.MotorVneStrana);
        };
        // Nothing stands above the lower fan yet, so its motor may go on top.
        EXPECT_EQ(DejStranu(), _stH);
        ASSERT_TRUE(Vloz(_deVentilator, Jednotka->DejKomoru(KoloID), _stPH));
        // The second fan now takes the upper storey, so the motor of the lower one must turn down.
        EXPECT_EQ(DejStranu(), _stD);
        Nakresli(QString("Motory_%1").arg(Velikost));
        // Removes the upper fan, which was inserted last and is active; the side above must be
        // free again.
        Jednotka->OdstranAktivniKomoru();
        EXPECT_EQ(DejStranu(), _stH);
    }
}
