/*
 * Tests the link to the coil calculator from the code of a coil through the JSON exchange to the
 * process that stays running. The first tests need no process; the fixture LeelCoilsWrapper then
 * replaces the calculator by scripts that answer, fall silent, hang or write nonsense. Zeptej
 * sends one request and returns its error code, and the script's log volani shows which requests
 * really reached it. The last test asks the sample calculator and checks its results by heat
 * balances.
 */
#include "Kalkulatory.h"
#include "LeelCoilObject.h"
#include "qrv_StringBaseUtils.h"
#include "VymenikyLeelCoils_Utils.h"

#include <QTimer>

static const QString Kod = "XG25A041010002500062ALXG";

TEST(LeelCoils, ReadsTheCoilsCode)
{
    const TVymenikyLeelCoils_Konstrukce K = RozlozKodLeelCoils(Kod);
    EXPECT_TRUE(K.KodPlatny);
    EXPECT_EQ(K.GeometrieID + K.PovrchZeberID, "G25A");
    // The digits after G25A begin with 04 rows, 10 tubes in a row and 1000 of width.
    EXPECT_EQ((std::vector<int>{K.PocetRadTrubek, K.PocetTrubekVRade, K.PocetCest, K.PocetOkruhu,
                                K.MaterialZeber, K.PovrchTrubek, K.MaterialSkrine}),
              (std::vector<int>{4, 10, 6, 2, 1, 2, 0}));
    EXPECT_EQ(K.SirkaVymeniku, 1000);
    EXPECT_EQ(K.VzdalenostZeber, 2.5);

    // Spaces and small letters don't matter, and a code may be cut short: what can be read is
    // kept, and the missing numbers stay 0.
    const TVymenikyLeelCoils_Konstrukce Kratky = RozlozKodLeelCoils(" xg25a04 ");
    EXPECT_EQ(Kratky.GeometrieID, "G25");
    EXPECT_EQ(Kratky.PocetRadTrubek, 4);
    EXPECT_EQ(Kratky.PocetTrubekVRade, 0);
    EXPECT_FALSE(RozlozKodLeelCoils("X").KodPlatny);
}

TEST(LeelCoils, SendsWhatIsSet)
{
    TLeelCoilFluid V;
    V.PARAM43 = 1;
    V.PARAM61 = "only for the medium 99";
    // Numbers that aren't set go out as -999999. PARAM61 is sent empty although it was set,
    // because PARAM43 is 1 and not 99.
    EXPECT_EQ(V.GetAsJSON(), "{\"PARAM43\":1,\"PARAM42\":-999999,\"PARAM61\":\"\",\"PARAM90\":-999999,"
                             "\"PARAM91\":-999999,\"PARAM92\":-999999,\"PARAM93\":-999999,"
                             "\"PARAM89\":-999999,\"PARAM45\":-999999,\"PARAM55\":-999999,"
                             "\"PARAM30\":false,\"PARAM4\":false}");
    // The medium's flow takes the place of its outlet temperature.
    V.PARAM45 = 60;
    // So small a number must be written out in decimals, not as 1.2e-05.
    V.PARAM55 = 0.000012;
    V.PARAM36 = 20.5;
    V.PARAM39 = LeelNezadano;
    EXPECT_TRUE(V.GetAsJSON().contains("\"PARAM45\":-999999,\"PARAM55\":0.000012,\"PARAM47\":-999999,"));
    EXPECT_TRUE(V.GetAsJSON().endsWith("\"PARAM4\":false,\"PARAM36\":20.5}"));

    // Single quotes are accepted, and so are numbers with or without them. Only results are taken
    // over: PARAM36 keeps its 20.5 although the answer holds 7, and the missing OUT_08 reads as 0.
    V.SetAsJSON("{'OUT_05':'21.5','OUT_91':0.00001,'PARAM36':7}");
    EXPECT_EQ(TextToReal(V.OUT_05), 21.5);
    EXPECT_EQ(TextToReal(V.OUT_91), 0.00001);
    EXPECT_EQ(TextToReal(V.OUT_08), 0);
    EXPECT_EQ(V.PARAM36, 20.5);

    TLeelCoilEvaporator Vyparnik;
    Vyparnik.PARAM69 = "R32";
    Vyparnik.PARAM85 = 7.5;
    EXPECT_EQ(Vyparnik.GetAsJSON(), "{\"PARAM69\":\"R32\",\"PARAM86\":-999999,\"PARAM85\":7.5,"
                                    "\"PARAM30\":false,\"PARAM4\":false}");
    const QString Vypis = DejTextVlastnostiObjektu(Vyparnik, "\t", "\r");
    EXPECT_TRUE(Vypis.startsWith("\"PARAM69\"\t\"R32\"\r\"PARAM86\"\t-999999\r\"PARAM85\"\t7.5\r"));
    EXPECT_TRUE(Vypis.endsWith("\"PARAM69\"\t\"$$$\""));
}

TEST(LeelCoils, TellsAnswersFromErrors)
{
    const struct {
        QStringList Radky;
        QString Json;
        // 0 for an answer, otherwise the number found in the text, or -1 if there is none. Braces
        // in the wrong order, as in "} 313 {", don't make an answer.
        int Chyba;
    } Cases[] = {
        {{"{'OUT_05':1}"}, "{'OUT_05':1}", 0},
        {{"Calculated", "{'OUT_05':1}"}, "{'OUT_05':1}", 0},
        {{"Error 316 too much air", "x"}, "Error 316 too much air\r\nx", 316},
        {{"} 313 {"}, "} 313 {", 313},
        {{"nonsense"}, "nonsense", -1},
        {{}, "", -1},
    };
    for (const auto &[Radky, Json, Chyba] : Cases) {
        QString OJson;
        // Neither a valid result nor an expected code, so a case in which the code isn't set would
        // fail.
        int OChyba = 99;
        EXPECT_EQ(RozeberOdpovedLeelCoils(Radky, OJson, OChyba), Chyba == 0);
        EXPECT_EQ(OJson, Json);
        EXPECT_EQ(OChyba, Chyba);
    }
}

class LeelCoilsWrapper : public Kalkulatory {
protected:
    void SetUp() override
    {
        Kalkulatory::SetUp();
        // The folder of the exchange is created under this directory, which lets the tests count
        // it. The scripts are plain files and don't count.
        qputenv("XDG_RUNTIME_DIR", Soubor("").toUtf8());
    }
    // With the files of the exchange
    int DejPocetSlozek() const
    {
        return int(QDir(Soubor("")).entryList(QDir::Dirs | QDir::NoDotAndDotDot).size());
    }

    int Zeptej(const QString &APozadavek, QString &OOdpoved)
    {
        int Chyba = 0;
        const bool Spocteno = TLeelCoilsWrapper::Calculate(APozadavek, OOdpoved, Chyba);
        EXPECT_EQ(Spocteno, Chyba == 0);
        return Chyba;
    }
};

TEST_F(LeelCoilsWrapper, KeepsAnswersAndEndsWithTheProgram)
{
    // ${P%?} cuts off the last character of the request, the \r that remains after $(cat) has
    // dropped the line feed.
    ZapisRezidentni(
        "case $P in 2*) echo 'Error 316' >\"$2\";; *) echo \"{'OUT_05':20,'OUT_91':${P%?}}\" >\"$2\";; esac");
    SpustLeelCoilsWrapper();
    EXPECT_EQ(DejPocetSlozek(), 1);
    QString Odpoved;
    for (int I = 0; I < 2; ++I) {
        EXPECT_EQ(Zeptej("1", Odpoved), 0);
        EXPECT_EQ(Odpoved, "{'OUT_05':20,'OUT_91':1}");
        EXPECT_EQ(Zeptej("2", Odpoved), 316);
    }
    EXPECT_TRUE(UkonciLeelCoilsWrapper());
    EXPECT_EQ(DejPocetSlozek(), 0);
    // Each request was sent twice but reached the process once, so even the error 316 is kept. The
    // final konec shows that the process was asked to close and did so itself.
    EXPECT_EQ(Precti("volani").replace("\r", ""), "start\n1\n2\nkonec\n");
}

TEST_F(LeelCoilsWrapper, AnEventDuringTheWaitDoesNotDisturbTheRequest)
{
    ZapisRezidentni("echo \"{'OUT_05':20,'OUT_91':${P%?}}\" >\"$2\"");
    QString Odpoved;
    QString Jina;
    // Fires as soon as events are processed, which is during the wait for request 1. So request 2
    // is made inside the first one, and each must get its own answer.
    QTimer::singleShot(0, [&] { EXPECT_EQ(Zeptej("2", Jina), 0); });
    EXPECT_EQ(Zeptej("1", Odpoved), 0);
    EXPECT_EQ(Odpoved + Jina, "{'OUT_05':20,'OUT_91':1}{'OUT_05':20,'OUT_91':2}");
}

// A late answer must not be taken for that of the next request.
TEST_F(LeelCoilsWrapper, StartsAnewAfterASilence)
{
    ZapisRezidentni("case $P in 9*) sleep 1000;; esac; echo \"{'OUT_05':20,'OUT_91':${P%?}}\" >\"$2\"");
    QString Odpoved;
    const auto ZeptejMlcici = [&] {
        TSpolehlivost::Limit = 200; // too long for nobody: this one never answers
        EXPECT_EQ(Zeptej("9", Odpoved), -1);
        // Restored at once, or a slow start of the next process would also count as silence.
        TSpolehlivost::Limit = 30000;
    };
    ZeptejMlcici();
    // The silent process still sleeps, so this answer can only come from a new one. The success
    // also breaks the row of silences, which is why two more are needed below.
    EXPECT_EQ(Zeptej("1", Odpoved), 0);
    EXPECT_EQ(Odpoved, "{'OUT_05':20,'OUT_91':1}");
    ZeptejMlcici();
    ZeptejMlcici();
    EXPECT_EQ(Zeptej("2", Odpoved), -1); // silent twice in a row: it rests
    EXPECT_FALSE(UkonciLeelCoilsWrapper());
    EXPECT_EQ(DejPocetSlozek(), 0);

    // With no time to rest, two silences in a row no longer block the next request.
    TSpolehlivost::Odpocinek = 0;
    ZeptejMlcici();
    ZeptejMlcici();
    EXPECT_EQ(Zeptej("2", Odpoved), 0);
}

TEST_F(LeelCoilsWrapper, EndsOneThatHangs)
{
    // The script waits for a child and writes down the child's number. Ending only the shell would
    // leave the child running, and that is what the test looks for.
    Zapis("sleep 1000 & echo $! >proces; wait");
    SpustLeelCoilsWrapper();
    // The line feed shows that the number has been written whole before the process is ended.
    ASSERT_TRUE(QTest::qWaitFor([&] { return Precti("proces").endsWith('\n'); }));
    UkonciLeelCoilsWrapper();
    EXPECT_TRUE(Skoncil(Precti("proces")));
    EXPECT_EQ(DejPocetSlozek(), 0);
}

// A missing answer is not kept.
TEST_F(LeelCoilsWrapper, AsksAgainAfterAFailure)
{
    QString Odpoved;
    Kontext().LLCPath = "/nikde/";
    SpustLeelCoilsWrapper();
    EXPECT_EQ(Zeptej("1", Odpoved), -1);
    // In turn: a process that ends, text without JSON, an empty object, a value that is no number,
    // a missing OUT_05, one that is nan, and a valid answer after 2.4 MB of zeros. The request is
    // the same throughout, so a failure that was kept would spoil the successful one at the end.
    for (const char *Nesmysl :
         {"exit 3", "echo nic >\"$2\"", "echo '{}' >\"$2\"", "echo \"{'OUT_05':20,'OUT_91':'-'}\" >\"$2\"",
          "echo \"{'OUT_91':1}\" >\"$2\"", "echo \"{'OUT_05':'nan','OUT_91':1}\" >\"$2\"",
          "(head -c 2400000 /dev/zero; echo \"{'OUT_05':20,'OUT_91':1}\") >\"$2\""}) {
        ZapisRezidentni(Nesmysl);
        EXPECT_EQ(Zeptej("1", Odpoved), -1) << Nesmysl;
        // Ends the running script, so that the next one is started instead of the old one being
        // asked again.
        UkonciLeelCoilsWrapper();
    }
    // One that has ended by itself is started once more for the request that finds it out.
    ZapisRezidentni("[ $(grep -c start volani) = 1 ] && exit; echo \"{'OUT_05':20,'OUT_91':1}\" >\"$2\"");
    // The script counts its starts in this file, which still holds those of the earlier ones. Only
    // with an empty count does the first start end and the second answer.
    QFile::remove(Soubor("volani"));
    EXPECT_EQ(Zeptej("1", Odpoved), 0);
}

TEST_F(LeelCoilsWrapper, SampleHeatsAndCools)
{
    SpustLeelCoilsWrapper();
    NactiVysledkyLeelCoils();
    const auto Vymenik = [](TLeelCoil &O, double t, double AVlhkost) {
        NastavKonstrukciLeelCoil(O, RozlozKodLeelCoils(Kod));
        O.PARAM36 = t;
        O.PARAM39 = AVlhkost;
        O.PARAM54 = 2250; // 2.5 m/s
    };
    QString Odpoved;
    TLeelCoilFluid Ohrivac;
    Vymenik(Ohrivac, -12, 90);
    Ohrivac.PARAM3 = 1;
    Ohrivac.PARAM43 = 1;
    Ohrivac.PARAM40 = 80;
    Ohrivac.PARAM45 = 60;
    ASSERT_EQ(Zeptej(Ohrivac.GetAsJSON(), Odpoved), 0);
    Ohrivac.SetAsJSON(Odpoved);
    const double Vykon = TextToReal(Ohrivac.OUT_91);
    // Heat taken up by the air in kW: the flow in m3/s times density 1.2, specific heat 1.01 and
    // the warming from -12 °C.
    EXPECT_NEAR(Vykon, 2250 / 3600. * 1.2 * 1.01 * (TextToReal(Ohrivac.OUT_05) + 12), 1);
    // The same heat from the side of the water: m3/h divided by 3.6 gives kg/s, times 4.186 and
    // the cooling by 20 degrees.
    EXPECT_NEAR(Vykon, TextToReal(Ohrivac.OUT_17) / 3.6 * 4.186 * (80 - 60), 0.01);

    // Feeds the calculated flow back as input. It replaces the outlet temperature, which must then
    // come out as the original 60.
    Ohrivac.PARAM55 = TextToReal(Ohrivac.OUT_17);
    ASSERT_EQ(Zeptej(Ohrivac.GetAsJSON(), Odpoved), 0);
    Ohrivac.SetAsJSON(Odpoved);
    EXPECT_NEAR(TextToReal(Ohrivac.OUT_16), 60, 0.01);

    TLeelCoilEvaporator Vyparnik;
    Vymenik(Vyparnik, 32, 40);
    Vyparnik.PARAM3 = 3;
    Vyparnik.PARAM85 = 6;
    ASSERT_EQ(Zeptej(Vyparnik.GetAsJSON(), Odpoved), 0);
    Vyparnik.SetAsJSON(Odpoved);
    EXPECT_NEAR(TextToReal(Vyparnik.OUT_05), 12, 3);
    EXPECT_NEAR(TextToReal(Vyparnik.OUT_08), 88, 10);

    // Without air the calculator returns an error code, for which a text is found; an unknown code
    // gives an empty text.
    Vyparnik.PARAM54 = 0;
    EXPECT_EQ(DejHodnotuLeelCoils(Zeptej(Vyparnik.GetAsJSON(), Odpoved)), "No air flow");
    EXPECT_EQ(DejHodnotuLeelCoils(99999), "");
    UvolniVysledkyLeelCoils();
}
