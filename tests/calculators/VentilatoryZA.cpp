/*
 * Checks how a fan is chosen through a library that takes and returns JSON text. The fixture puts
 * a function in the library's place: it records each request in FPozadavky and lets FOdpovez
 * answer. VyberVentilatorZA first sends a search, then a select for one of the fans found, and
 * builds its result from both answers; ZapisVentilatorZA carries such a result into the working
 * points of unit, chamber and fan. The last test loads a sample library instead.
 */
#include "VentilatoryZA.h"

#include "Kontext.h"
#include "TestMain.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QJsonDocument>
#include <QJsonObject>
#include <QLabel>

// The fractions and the small letter matter: the request carries 3600, 300 and 116123/A, while
// MaximalniPrutok keeps 3600.4.
static const TDotazVentilatoruZA Dotaz = {
    .Clanek = "116123/a", .Prutok = 3600.4, .Tlak = 299.6, .Sirka = 700, .Vyska = 650};

// A library that records what it is asked and answers what a test tells it to.
class VentilatoryZA : public testing::Test {
protected:
    void SetUp() override
    {
        // Looks up FOdpovez at each request, so a test may set it later. The function holds this,
        // so TearDown must take it out before the fixture is gone.
        NastavFANselect([this](const QString &APozadavek) {
            FPozadavky += APozadavek;
            const QJsonObject Pozadavek = QJsonDocument::fromJson(APozadavek.toUtf8()).object();
            EXPECT_FALSE(Pozadavek.isEmpty()) << qPrintable(APozadavek);
            return FOdpovez(Pozadavek);
        });
    }
    void TearDown() override
    {
        NastavFANselect(nullptr);
        Kontext() = TKontext();
    }

    // Finds that, and each can be selected. Fans reach up to that flow.
    void Odpovidej(const QString &ANalezene, double ANejvetsiPrutok = 1e9)
    {
        // A select names no flow, so the function remembers that of the last search and answers
        // IS_VALID with 1 or 0 from it. It has to be mutable, as Prutok is its own copy.
        FOdpovez = [=, Prutok = 0.0](const QJsonObject &APozadavek) mutable -> QString {
            if (APozadavek["cmd"] == "search") {
                Prutok = APozadavek["qv"].toString().toDouble();
                return ANalezene;
            }
            return QString(
                       "[{\r\n  \"IS_VALID\" : \"%1\",\r\n \"POWER_INPUT_KW\": 1.5, \"MAX_CURRENT\":\"2,5\", "
                       "\"POWER_OUTPUT_KW\":1.1,\"NOMINAL_CURRENT\":2,"
                       "\"CALC_LW6_OKT\":\"61,62.5,63,64,65,66,67,68,99\",\"CALC_LW5_OKT\": \"51,52\"}]")
                .arg(Prutok <= ANejvetsiPrutok);
        };
    }

    QStringList FPozadavky;
    std::function<QString(const QJsonObject &)> FOdpovez = [](const QJsonObject &) { return QString(); };
};

TEST_F(VentilatoryZA, AsksInTheWordsOfTheLibrary)
{
    Kontext().FANselectUzivatel = "ABCD12345";
    Kontext().FANselectHeslo = "a\"b\\c";
    // For 299.6 Pa the fan with 299 is taken; 250 is too weak. It is the second one found, so the
    // select asks for index 1, counted from 0.
    Odpovidej("[{\"ZA_PSF\":\"250\"},{\"ZA_PSF\":\"299\",\"IS_EC\":\"1\"},{\"ZA_PSF\":\"400\"}]");
    ASSERT_TRUE(VyberVentilatorZA(Dotaz));
    const QString Prihlaseni = R"(,"username": "ABCD12345","password": "a\"b\\c"})";
    EXPECT_EQ(FPozadavky,
              QStringList({R"({"cmd": "search","qv": "3600","psf": "300","spec_products" : "PF_00",)"
                           R"("article_no": "116123/A","installation_width_mm": "700",)"
                           R"("installation_height_mm": "650","airflow_volume_reserve": "0",)"
                           R"("search_tolerance": "0")" +
                               Prihlaseni,
                           R"({"cmd": "select", "cmd_param": "1 ")" + Prihlaseni}));

    // The same question again costs nothing; another width does.
    EXPECT_EQ(VyberVentilatorZA(Dotaz)->StatickyTlak, 299);
    // Search and select make two requests for each new question, hence 2 and then 4.
    EXPECT_EQ(FPozadavky.size(), 2);
    TDotazVentilatoruZA Sirsi = Dotaz;
    Sirsi.Sirka = 800;
    VyberVentilatorZA(Sirsi);
    EXPECT_EQ(FPozadavky.size(), 4);
}

TEST_F(VentilatoryZA, SeveralFansShareTheirWork)
{
    Odpovidej("[{\"ARTICLE_NO\":\"116123\",\"IS_EC\":\"1\",\"ZA_PSF\":\"300\",\"ZA_PSYS\":\"1200\"}]");
    TDotazVentilatoruZA Dva = Dotaz;
    // The number before the star is the count of fans; it goes out as zawall_size, and the article
    // number goes without it.
    Dva.Clanek = "2*116123";
    const auto V = VyberVentilatorZA(Dva);
    ASSERT_TRUE(V);
    EXPECT_TRUE(FPozadavky[0].contains(
        R"("article_no": "116123","zawall_mode": "ZAWALL", "zawall_size": "2", "installation_width_mm")"));
    EXPECT_EQ(V->Pocet, 2);
    EXPECT_EQ(V->VyrobceObjCislo, "116123");
    // ZA_PSYS is in W and already covers both fans, 1200 / 1000 = 1.2, whereas the ratings are for
    // one fan and get doubled: 2 * 1.5 = 3 and 2 * 2.5 = 5.
    EXPECT_EQ(V->Prikon, 1.2);
    EXPECT_EQ(V->JmenovityPrikon, 3);
    EXPECT_EQ(V->JmenovityProud, 5);
    EXPECT_EQ(V->MaximalniPrutok, 3600.4);
    // The eight values start at the second band, a ninth is dropped, and bands without a value
    // stay 0.
    EXPECT_EQ(V->AkustickyVykonVytlak, THluk({0, 61, 62.5, 63, 64, 65, 66, 67, 68}));
    EXPECT_EQ(V->AkustickyVykonOkoli, V->AkustickyVykonVytlak);
    EXPECT_EQ(V->AkustickyVykonSani, THluk({0, 51, 52}));

    FPozadavky.clear();
    for (const char *Clanek : {"", "0*116123", "x*116123"}) {
        Dva.Clanek = Clanek;
        EXPECT_FALSE(VyberVentilatorZA(Dva));
    }
    EXPECT_TRUE(FPozadavky.isEmpty());
}

TEST_F(VentilatoryZA, AWeakFanTellsWhatItReaches)
{
    // 3600 and 1800 lie above 1300, 1200 does not. Each try costs a search and a select, so the
    // third search has index 4, and the flow it proves is 3600.4 / 3, not rounded.
    Odpovidej("[{\"ZA_PSF\":\"300\"}]", /*ANejvetsiPrutok=*/1300);
    const auto V = VyberVentilatorZA(Dotaz);
    ASSERT_TRUE(V);
    EXPECT_FALSE(V->VypocetPlatny);
    EXPECT_NEAR(V->MaximalniPrutok, 3600.4 / 3, 1e-9);
    EXPECT_EQ(V->JmenovityPrikon, 1.1); // no EC motor
    EXPECT_EQ(FPozadavky.size(), 6);    // as asked, half of it and a third
    EXPECT_TRUE(FPozadavky[4].contains(R"("qv": "1200","psf": "10",)"));
}

TEST_F(VentilatoryZA, WithoutAnAnswerThereIsNoFan)
{
    // A fan with 298 Pa is refused, whereas 299 still passes for 299.6 in the test of the
    // requests.
    for (const char *Odpoved : {"", "[]", "}{", "[{\"ZA_PSF\":\"298\"}]"}) {
        SCOPED_TRACE(Odpoved);
        NastavFANselect([=](const QString &) { return Odpoved; });
        EXPECT_FALSE(VyberVentilatorZA(Dotaz));
        EXPECT_TRUE(DejGrafVentilatoruZA(Dotaz).IsEmpty());
    }
    // A fan that cannot be selected is none.
    NastavFANselect([](const QString &A) { return A.contains("search") ? "[{\"ZA_PSF\":300}]" : "[]"; });
    EXPECT_FALSE(VyberVentilatorZA(Dotaz));
    EXPECT_FALSE(NactiKnihovnuFANselect("neni/FANselect.dll"));
    EXPECT_FALSE(VyberVentilatorZA(Dotaz));
}

TEST_F(VentilatoryZA, WorkingPointsFollowTheFan)
{
    const auto Jednotka = Create<TPracovniBodJednotka>(nullptr);
    const auto Komora = Create<TPracovniBod>(nullptr);
    const auto Ventilator = Create<TPracovniBodVentilator>(nullptr);
    const TProvozVentilatoru Provoz = {*Jednotka, *Komora, *Ventilator};
    Jednotka->PozadovanyPrutokVzduchu = 3000;
    Komora->AkustickyVykonLwA = 50;
    TVentilatorZA V{.MaximalniPrutok = 2000, .CelkovyTlak = 350, .Prikon = 2, .UcinnostVentilatoru = 60};
    // The A-weighting is 0 dB at 1000 Hz, so a single band of 70 also gives a level of 70.
    V.AkustickyVykonSani[_fr1000] = 70;

    EXPECT_EQ(ZapisVentilatorZA(V, 0.9, Provoz), 2000);
    EXPECT_EQ(Komora->PrutokVzduchu, 2000);
    EXPECT_EQ(Jednotka->PrutokVzduchu, 2000);
    EXPECT_EQ(Jednotka->TlakVentilatoru, 350);
    EXPECT_EQ(Komora->AkustickyVykonLwA, 50);
    EXPECT_EQ(Ventilator->Ucinnost, 60);
    EXPECT_EQ(Ventilator->SkutecnyPrikon, 2);
    EXPECT_EQ(Ventilator->SkutecnyVykon, 1.8);
    EXPECT_NEAR(Ventilator->AkustickyVykonSani_VentilatorZdrojLwA, 70, 0.01);

    // An empty fan must also wipe what the one before left, or the unit would go on showing its
    // flow and noise.
    EXPECT_EQ(ZapisVentilatorZA({}, 0.9, Provoz), 0);
    EXPECT_EQ(Jednotka->PrutokVzduchu + Jednotka->TlakVentilatoru + Komora->AkustickyVykonLwA, 0);
    EXPECT_EQ(Ventilator->SkutecnyPrikon + Ventilator->AkustickyVykonSani_VentilatorZdrojLwA, 0);
}

TEST_F(VentilatoryZA, SampleLibrarySelectsFans)
{
    ASSERT_TRUE(
        NactiKnihovnuFANselect(QCoreApplication::applicationDirPath() + "/Data/Fans_za/FANselect.dll"));
    // In a unit of the size GURAN_040
    const TDotazVentilatoruZA Jeden = {
        .Clanek = "900040", .Prutok = 4000, .Tlak = 350, .Sirka = 850, .Vyska = 600};
    const auto V = VyberVentilatorZA(Jeden);
    ASSERT_TRUE(V);
    EXPECT_TRUE(V->VypocetPlatny);
    EXPECT_EQ(V->StatickyTlak, 350);
    EXPECT_LT(V->Otacky, V->MaximalniOtacky);
    // 4000 m³/h against the total pressure
    EXPECT_NEAR(V->Prikon * V->UcinnostVentilatoru / 100, V->CelkovyTlak * 4000 / 3600 / 1000, 0.01);
    EXPECT_LT(V->Prikon, V->JmenovityPrikon);
    EXPECT_NEAR(DejHladinuA(V->AkustickyVykonVytlak), V->AkustickyVykonVytlakLwA, 0.1);

    TDotazVentilatoruZA Prilis = Jeden;
    Prilis.Tlak = 2000;
    EXPECT_FALSE(VyberVentilatorZA(Prilis)->VypocetPlatny);
    // In m³/h: half of the 4000 asked for, not the 2000 Pa set above.
    EXPECT_EQ(VyberVentilatorZA(Prilis)->MaximalniPrutok, 2000);

    const TPicture Graf = DejGrafVentilatoruZA(Jeden);
    EXPECT_EQ(Graf.Size(), QSize(620, 407));
    QLabel Okno;
    Okno.setPixmap(QPixmap::fromImage(Graf.Bitmap));
    Okno.resize(Graf.Size());
    SavePicture(Okno, "GrafZA");
}
