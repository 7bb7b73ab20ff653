/*
 * Checks the calculation of heat exchangers by an external calculator. InitVypocetTCHKL turns a
 * coil code into the fields of a request; SpoctiVymenikTCHKL sends them as JSON and fills the
 * fields that begin with an underscore from the answer. Some tests put a shell script in the
 * calculator's place with Zapis, to look at requests, remembered answers, failures and messages.
 * Those of the sample calculator compare its results with heat balances, which must hold whatever
 * the coil.
 */
#include "VymenikyTCHKL.h"

#include "Kalkulatory.h"
#include "Messages.h"
#include "UJsonExe.h"

#include <QJsonDocument>
#include <QJsonObject>

// Counted from 1, part 6 is the number of tubes in the height, 7 the rows, 8 the length and 13 the
// circuits. With 16 as part 6 the height becomes 16 * 25 = 400 mm.
static const QString Kod = "5.35.CU.12.AL.12.4.1000.25.x.x.x.6.x.x.T";

// Winter air of 2700 m³/h in a heater with water of 80 °C
static TVypocetTCHKL Ohrivac(const QString &AKod = Kod)
{
    TVypocetTCHKL V = InitVypocetTCHKL(1, AKod);
    V.airFlowRate = 0.75;
    V.airInletTemperature = -12;
    V.airInletHumidity = 0.9;
    V.fluidInletTemperature = 80;
    V.fluidOutletTemperature = 60;
    return V;
}

TEST(VymenikyTCHKL_Kod, DescribesTheCoil)
{
    const TVypocetTCHKL V = InitVypocetTCHKL(1, Kod);
    const auto Codes = [](const TVypocetTCHKL &A) {
        return std::vector<int>{A.mode,       A.Geometry,     A.tubesType,    A.finType,
                                A.finSpacing, A.headerValue1, A.headerValue2, A.headerConfiguration};
    };
    EXPECT_EQ(Codes(V), (std::vector<int>{1, 1, 3, 3, 6, 2, -1, 1}));
    EXPECT_EQ(V.height, 300); // 12 tubes, 25 mm apart
    EXPECT_EQ(V.nRows, 4);
    EXPECT_EQ(V.length, 1000);
    EXPECT_EQ(V.nCircuits, 6);

    // From an unknown part on everything stays empty.
    EXPECT_EQ(Codes(InitVypocetTCHKL(4, "7" + Kod.mid(1))), (std::vector<int>{4, 0, 0, 0, 0, 0, 0, 0}));
    // The ninth part is unknown here, so the thirteenth, the circuits, is not taken over any more.
    EXPECT_EQ(InitVypocetTCHKL(4, QString(Kod).replace(".25.", ".26.")).nCircuits, 0);
    EXPECT_EQ(InitVypocetTCHKL(4, "").mode, 0);
}

TEST_F(Kalkulatory, TCHKL_AsksOnceForEachRequest)
{
    // Each run adds a line to volani, and the request, which is the second argument, lands in
    // pozadavek. The answer mixes a quoted number with a decimal comma, an exponent and a byte
    // that is not valid UTF-8.
    Zapis("echo x >>volani\n"
          "printf '%s' \"$2\" >pozadavek\n"
          "echo "
          "'{\"_airOutletTemperature\":\"21,5\",\"_nominalCapacity\":1.2e4,\"_fluidName\":\"p\xe1ra\"}'\n");
    TVypocetTCHKL V = Ohrivac();
    V.fluidFlowRate = 0.000012;
    V.tEvaporationOrCondensation = 7.5;
    // The second pass starts from an unsolved copy with the same input, so it must be filled from
    // the remembered answer.
    for (int I = 0; I < 2; ++I) {
        TVypocetTCHKL Znovu = V;
        ASSERT_TRUE(SpoctiVymenikTCHKL(Znovu));
        EXPECT_EQ(Znovu._airOutletTemperature, 21.5);
        EXPECT_EQ(Znovu._nominalCapacity, 12000);
        EXPECT_EQ(Znovu._fluidName, "p?ra");
    }
    EXPECT_EQ(Precti("volani"), "x\n");

    const QByteArray Pozadavek = Precti("pozadavek");
    EXPECT_TRUE(Pozadavek.startsWith("{\"mode\":1,\"geometry\":1,\"tubesType\":3,\"finSpacing\":6,"));
    // The keys are compared to the letter, odd spellings included, and the small flow must appear
    // in plain digits, not as 1.2e-05.
    for (const char *Clen :
         {"\"airInletTemperature\":-12,", "\"fluidoutletTemperature\":60,", "\"fluidFlowRate\":0.000012,",
          "\"tEvaporationOrCondensation\":7.5,", "\"userDefinedFluidName\":null,",
          "\"chechkInput\":0,\"_airFlowRate\":0,", "\"_code\":\"\",\"_warnings\":0,"})
        EXPECT_TRUE(Pozadavek.contains(Clen)) << Clen;
    EXPECT_EQ(QJsonDocument::fromJson(Pozadavek).object().size(), 45 + 43);
}

TEST_F(Kalkulatory, TCHKL_SaysWhenThereIsNoAnswer)
{
    // -1 stands for no usable answer, a number above 0 for a refusal by the calculator itself.
    // 240000 blanks ahead of the answer are still read through, ten times as many are not.
    const struct {
        const char *Skript;
        int Vysledek;
    } Cases[] = {
        {"", -1},
        {"echo nic", -1},
        {"echo '[1]'", -1},
        {"echo '{\"_airOutletTemperature\":20,\"_nominalCapacity\":\"\"}'", -1},
        {"echo '{\"_nominalCapacity\":1}'", -1}, // it would count as 0 °C
        {"echo '{\"result\":7}'", 7},
        {"head -c 240000 /dev/zero | tr '\\0' ' '; echo '{\"result\":8}'", 8},
        {"head -c 2400000 /dev/zero | tr '\\0' ' '; echo '{\"result\":8}'", -1}, // perhaps without end
    };
    for (const auto &[Skript, Vysledek] : Cases) {
        Zapis(Skript);
        TVypocetTCHKL V = Ohrivac();
        EXPECT_FALSE(SpoctiVymenikTCHKL(V));
        EXPECT_EQ(V._Result, Vysledek) << Skript;
        Zapis("echo '{\"_airOutletTemperature\":20,\"_nominalCapacity\":1}'"); // a missing answer is asked
                                                                               // for again
        EXPECT_EQ(SpoctiVymenikTCHKL(V), Vysledek == -1) << Skript;
        // The next case sends the same request; without this, the good answer that ends the first
        // case would be served for the second.
        UvolniVymenikyTCHKL();
    }
}

TEST_F(Kalkulatory, TCHKL_WaitsTwiceForOneThatHangs)
{
    // $! is the process of sleep, not of the script, so the last check shows that children of a
    // stopped calculator end too.
    Zapis("sleep 1000 & echo $! >>procesy; wait");
    TSpolehlivost::Limit = 1500;
    // Fifty requests may start no more than two processes; the later ones must fail without a
    // start, or each would wait for the limit again.
    for (int I = 0; I < 50; ++I) {
        TVypocetTCHKL V = Ohrivac();
        EXPECT_FALSE(SpoctiVymenikTCHKL(V));
        EXPECT_EQ(V._Result, -1);
    }
    const QList<QByteArray> Procesy = Precti("procesy").trimmed().split('\n');
    EXPECT_LE(Procesy.size(), 2);
    for (const QByteArray &Proces : Procesy)
        EXPECT_TRUE(Skoncil(Proces));
}

// After an edit, and again only when it has worked meanwhile.
TEST_F(Kalkulatory, TheUserHearsOfAFailureOnce)
{
    TMessageRecorder Hlaseni;
    // Counts on across the calls, so no request has been answered before and each one is new to
    // the script.
    double Teplota = 0;
    const auto DejHlaseniPoUprave = [&](const QByteArray &ASkript) {
        Zapis(ASkript);
        for (int I = 0; I < 3; ++I) {
            TVypocetTCHKL V = Ohrivac();
            V.airInletTemperature = ++Teplota; // a new request
            SpoctiVymenikTCHKL(V);
        }
        // Failures are only gathered while calculating; OhlasVypadkyKalkulatoru reports them, and
        // the exchange empties the recorder for the next call.
        EXPECT_TRUE(Hlaseni.Messages.isEmpty());
        OhlasVypadkyKalkulatoru();
        return std::exchange(Hlaseni.Messages, {}).join('|');
    };
    const QByteArray Odpoved = "echo '{\"_airOutletTemperature\":20,\"_nominalCapacity\":1}'";
    EXPECT_EQ(DejHlaseniPoUprave(Odpoved), "");
    EXPECT_TRUE(DejHlaseniPoUprave("exit 1").contains(Soubor("RecallWrapperConsole.exe")));
    EXPECT_EQ(DejHlaseniPoUprave("exit 1"), "");
    EXPECT_EQ(DejHlaseniPoUprave(Odpoved), "");
    EXPECT_NE(DejHlaseniPoUprave("exit 1"), "");

    // One that answers, but no longer knows a type
    const auto DejHlaseniONeznamem = [&](const char *ATyp) {
        TJsonExe::DejSpolehlivost().ZapisOdpoved();
        TJsonExe::DejSpolehlivost().ZapisNespocteny(ATyp);
        OhlasVypadkyKalkulatoru();
        return std::exchange(Hlaseni.Messages, {}).join('|');
    };
    EXPECT_TRUE(DejHlaseniONeznamem("GOV 10 1T").contains("GOV 10 1T"));
    EXPECT_EQ(DejHlaseniONeznamem("GOV 10 1T"), "");
    EXPECT_TRUE(DejHlaseniONeznamem("GOV 10 2T").contains("GOV 10 2T"));
}

// --- The sample calculator

// W; the same on both sides
static double DejVykonMedia(const TVypocetTCHKL &V)
{
    // 4186 J/(kg K) * 1000 kg/m³, with the flow in m³/s: 0.0005 m³/s cooled by 20 K gives 41860 W.
    // The absolute value serves cooling coils too, where the water gets warmer.
    return V._fluidFlowRate * 4186000 * std::abs(V._fluidInletTemperature - V._fluidOutletTemperature);
}

TEST_F(Kalkulatory, TCHKL_SampleHeats)
{
    TVypocetTCHKL Plny = Ohrivac();
    ASSERT_TRUE(SpoctiVymenikTCHKL(Plny));
    EXPECT_GT(Plny._airOutletTemperature, 30);
    EXPECT_LT(Plny._airOutletTemperature, 80);
    // 1.2 kg/m³ and 1010 J/(kg K)
    EXPECT_NEAR(Plny._nominalCapacity, 0.75 * 1.2 * 1010 * (Plny._airOutletTemperature + 12), 1000);
    EXPECT_NEAR(DejVykonMedia(Plny), Plny._nominalCapacity, 1);

    // The flow that it found leads back to the same outlet temperature.
    TVypocetTCHKL Prutok = Ohrivac();
    // 0 marks the outlet temperature as unknown; with the flow given, the calculator solves the
    // other way round.
    Prutok.fluidOutletTemperature = 0;
    Prutok.fluidFlowRate = Plny._fluidFlowRate;
    ASSERT_TRUE(SpoctiVymenikTCHKL(Prutok));
    EXPECT_NEAR(Prutok._fluidOutletTemperature, 60, 0.01);
    EXPECT_NEAR(Prutok._nominalCapacity, Plny._nominalCapacity, 10);

    // A trickle leaves as cold as the air came.
    Prutok.fluidFlowRate = 0.00001;
    // 0.00001 m³/s * 4186000 * 92 K = 3851 W is all that this water can give.
    ASSERT_TRUE(SpoctiVymenikTCHKL(Prutok));
    EXPECT_NEAR(Prutok._fluidOutletTemperature, -12, 0.01);
    EXPECT_NEAR(DejVykonMedia(Prutok), Prutok._nominalCapacity, 1);

    // More rows and a larger face give more; twice the air has four times the pressure drop.
    for (const char *Vetsi : {"5.35.CU.12.AL.12.6.1000.25.x.x.x.6", "5.35.CU.12.AL.16.4.1000.25.x.x.x.6"}) {
        TVypocetTCHKL V = Ohrivac(Vetsi);
        ASSERT_TRUE(SpoctiVymenikTCHKL(V));
        EXPECT_GT(V._nominalCapacity, Plny._nominalCapacity * 1.03) << Vetsi;
    }
    TVypocetTCHKL Rychly = Ohrivac();
    Rychly.airFlowRate *= 2;
    ASSERT_TRUE(SpoctiVymenikTCHKL(Rychly));
    EXPECT_LT(Rychly._airOutletTemperature, Plny._airOutletTemperature);
    EXPECT_NEAR(Rychly._airPressureDrop / Plny._airPressureDrop, 4, 1e-6);
}

TEST_F(Kalkulatory, TCHKL_SampleTellsWhatARequirementTakes)
{
    TVypocetTCHKL Teplota = Ohrivac();
    // 0 leaves the number of rows open, so the calculator meets the requested temperature instead
    // of rating the four rows of the code.
    Teplota.nRows = 0;
    Teplota.airOutletTemperature = 20;
    ASSERT_TRUE(SpoctiVymenikTCHKL(Teplota));
    EXPECT_NEAR(Teplota._airOutletTemperature, 20, 1e-6);

    TVypocetTCHKL Vykon = Ohrivac();
    Vykon.nRows = 0;
    Vykon.capacity = Teplota._nominalCapacity;
    ASSERT_TRUE(SpoctiVymenikTCHKL(Vykon));
    EXPECT_NEAR(Vykon._airOutletTemperature, 20, 0.001);

    Vykon.capacity = 1e9; // no coil makes the air warmer than its medium
    ASSERT_TRUE(SpoctiVymenikTCHKL(Vykon));
    EXPECT_LT(Vykon._airOutletTemperature, 80);
    EXPECT_NEAR(DejVykonMedia(Vykon), Vykon._nominalCapacity, 1);
}

TEST_F(Kalkulatory, TCHKL_SampleCoolsAndDries)
{
    for (const int Druh : {2, 4}) {
        TVypocetTCHKL V = InitVypocetTCHKL(Druh, Kod);
        V.airFlowRate = 0.75;
        V.airInletTemperature = 32;
        V.airInletHumidity = 0.4;
        V.fluidInletTemperature = 6;
        V.fluidOutletTemperature = 12;
        V.tEvaporationOrCondensation = 6;
        ASSERT_TRUE(SpoctiVymenikTCHKL(V));
        EXPECT_GT(V._airOutletTemperature, 6);
        EXPECT_LT(V._airOutletTemperature, 18);
        EXPECT_GT(V._airOutletHumidity, 0.8);
        EXPECT_LE(V._airOutletHumidity, 1 + 1e-6);
        EXPECT_GT(V._condensedWater, 0);
        // Condensing water gives off heat as well, so the capacity must exceed what cooling the
        // air alone takes: with air leaving at 15 °C, 871 W/K * 17 K = 14.8 kW.
        EXPECT_GT(V._nominalCapacity, 0.75 * 1.15 * 1010 * (32 - V._airOutletTemperature)); // and the water's
        if (Druh == 2) {
            EXPECT_NEAR(DejVykonMedia(V), V._nominalCapacity, 1);
        }
    }
}

TEST_F(Kalkulatory, TCHKL_SampleRefusesWhatCannotBe)
{
    TVypocetTCHKL Studeny = Ohrivac();
    Studeny.fluidInletTemperature = -20;
    TVypocetTCHKL BezVzduchu = Ohrivac();
    BezVzduchu.airFlowRate = 0;
    for (TVypocetTCHKL V : {Studeny, BezVzduchu, Ohrivac("7" + Kod.mid(1)), Ohrivac("")}) {
        EXPECT_FALSE(SpoctiVymenikTCHKL(V));
        // Above 0 means that the calculator answered and refused, unlike the -1 for no usable
        // answer.
        EXPECT_GT(V._Result, 0);
    }
}
