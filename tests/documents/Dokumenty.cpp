/*
 * Prints whole offers, data sheets, labels and drawings from a sample project into a recording
 * output, then checks the recorded texts for content, number and place. A test builds a project
 * through Vzor, changes it, and passes a print procedure to Tiskni, which runs it once to count
 * pages and once more to record. The record is read either as rectangles, to find overlaps, or as
 * one string with a line break after each text. Many expectations therefore put '\n' before a
 * value to pin it to the start of a text. Language, context and decimal separator are global, so
 * what a test changes there reaches later prints.
 */
#include "CenovaTabulka.h"
#include "Files.h"
#include "Kom_001_Ventilator.h"
#include "Kom_007_Tlumic.h"
#include "Kom_010_VolnyProstor.h"
#include "Kom_020_OhrivacElektricky.h"
#include "OutputBMP.h"
#include "OutputFilePDF.h"
#include "OutputFileText.h"
#include "OutputFileWord.h"
#include "TiskoveVystupy.h"
#include "VzorNabidky.h"
#include "XmlPackage.h"

#include <gtest/gtest.h>
#include <QTemporaryDir>

namespace {

// Keeps every text of a document with its place.
class TZapis : public TOutputBMP {
public:
    // One printed piece of text: its page, counted from 1, its box measured from the top left of
    // the printable area, and the font size in force when it was printed.
    struct TText {
        int Stranka;
        QRectF Misto; // mm
        QString Text;
        double Pismo;
    };
    // In the order of printing. ZkontrolujMista relies on the texts of one page lying next to each
    // other.
    std::vector<TText> Texty;

    // Pages count from 1 and the vector from 0, hence the subtraction. A page that was not opened
    // makes at() throw std::out_of_range.
    QRectF Plocha(int AStranka) const { return FPlochy.at(AStranka - 1); } // without the borders

    // Ends each text with '\n', so a search for "\n3,0 kW\n" finds a complete text and not a part
    // of a longer one. The first text has no '\n' before it and cannot be found that way.
    QString Stranka(int AStranka = 0) const // 0 for all
    {
        QString Vysledek;
        for (const TText &T : Texty)
            if (AStranka == 0 || T.Stranka == AStranka)
                Vysledek += T.Text + '\n';
        return Vysledek;
    }

protected:
    // Runs once for a page and notes its area, which keeps FPlochy in step with the page numbers.
    // The canvas handed back is a dummy, since texts are recorded instead of drawn.
    TCanvas *FOpenPage() override
    {
        // The client height leaves out the footer, so it is added to let footer texts count as
        // inside. The extra 0.1 mm keeps a text that ends exactly at the edge from failing through
        // rounding.
        FPlochy.push_back({0, 0, ClientPaperWidth() + 0.1, ClientPaperHeight() + FooterHeight + 0.1});
        return &FNikam;
    }
    void FPrintTextPart(double AX, double AY, const QString &AText) override
    {
        // Footer texts come with a Y counted from the top of the footer. Moved down by the client
        // height, they share one coordinate system with the body and can be compared with it.
        const double Posun = FIsPrintingFooter ? ClientPaperHeight() : 0;
        // The size has to be measured now, while the font that the text is printed with is still
        // set.
        Texty.push_back({Page(), QRectF(QPointF(AX, AY + Posun), GetTextPrintedWidthHeight(AText)), AText,
                         OutputFont().Size});
    }

private:
    TCanvas FNikam;
    std::vector<QRectF> FPlochy;
};

// Base of the tests that need the catalogue. GoogleTest makes a new object for each test, so the
// data are loaded before a test body and released after it.
class Dokumenty : public testing::Test {
protected:
    // PICTURES=/tmp saves it too.
    std::unique_ptr<TZapis> Tiskni(const QString &ANazev, const TTiskProc &ATisk)
    {
        // When the variable is unset or empty, the files are skipped and just the counting and the
        // recording run.
        const QString Slozka = qEnvironmentVariable("PICTURES");
        // The first pass finds the page counts. Later passes get them beforehand, so a total is
        // known while the first page is being printed. ATisk runs at least twice and must
        // therefore give the same document each time.
        TOutputBMP Pocitani;
        ATisk(Pocitani);
        if (!Slozka.isEmpty()) {
            // Takes an rvalue so that a temporary output of each format can be passed and is gone,
            // with its file, when the statement ends. The extension comes from the output itself.
            const auto Uloz = [&](TOutput &&ASoubor) {
                ASoubor.FileNames = {Slozka + '/' + ANazev + '.' + ASoubor.DefaultKoncovka()};
                ASoubor.SetPageCounts(Pocitani.PageCounts());
                ATisk(ASoubor);
                EXPECT_FALSE(ASoubor.Error);
            };
            Uloz(TOutputFilePDF());
            Uloz(TOutputFileWord());
            Uloz(TOutputFileRTF());
            Uloz(TOutputFileText());
        }
        auto Zapis = std::make_unique<TZapis>();
        Zapis->SetPageCounts(Pocitani.PageCounts());
        ATisk(*Zapis);
        return Zapis;
    }

    // Destroyed after the test body has ended, so projects held in local variables are gone before
    // the global context is reset.
    TVzorNabidky Vzor;
};

} // namespace

// Nothing lies on top of something else or beyond the page.
static void ZkontrolujMista(const TZapis &AZapis)
{
    constexpr double Dotyk = 0.4; // letters do not fill their boxes
    // Compares each text with those after it on the same page, so a pair is looked at once. The
    // inner loop stops at the first text of another page.
    for (size_t I = 0; I < AZapis.Texty.size(); ++I) {
        const TZapis::TText &A = AZapis.Texty[I];
        // Blank texts put no ink on the page, so neither their place nor their overlap matters.
        if (A.Text.trimmed().isEmpty())
            continue;
        EXPECT_TRUE(AZapis.Plocha(A.Stranka).contains(A.Misto)) << A.Stranka << ": " << qPrintable(A.Text);
        for (size_t J = I + 1; J < AZapis.Texty.size() && AZapis.Texty[J].Stranka == A.Stranka; ++J) {
            const TZapis::TText &B = AZapis.Texty[J];
            // The intersection is empty when the boxes do not meet. Both sides must exceed the
            // tolerance to fail: an overlap 20 mm wide and 0.3 mm high passes, one of 0.5 by 0.5
            // mm does not.
            const QRectF Spolecne = A.Misto & B.Misto;
            EXPECT_FALSE(!B.Text.trimmed().isEmpty() && Spolecne.width() > Dotyk && Spolecne.height() > Dotyk)
                << A.Stranka << ": " << qPrintable(A.Text + " | " + B.Text);
        }
    }
}

// Runs the main documents through the overlap check in both languages, since translated texts
// differ in length and a layout that fits one may not fit the other.
TEST_F(Dokumenty, HaveRoomForTheirTexts)
{
    for (const char *Jazyk : {"CZ", "EN"}) {
        SCOPED_TRACE(Jazyk);
        // The language is set before the project is built, so both building and printing run under
        // it.
        GlobalLangVersions().SetVersion(Jazyk);
        const auto Akce = Vzor.Nabidka();
        // Read right after building. A refused chamber would leave a shorter document, and the
        // checks below would pass without having tested the full one.
        EXPECT_TRUE(Vzor.Uplna);
        TObsahAkce Vse;
        Vse.Specifikace = {.VcetneRabatu = true, .VcetneParametru = true, .VcetneDetailu = true};
        Vse.Zarizeni.Nakres = {.Pudorys = true, .Bokorys = true, .KotyKomor = true};
        // The language becomes part of the file name, so the second pass does not overwrite the
        // saved files of the first.
        const auto Zkontroluj = [&](const QString &ANazev, const TTiskProc &ATisk) {
            SCOPED_TRACE(qPrintable(ANazev));
            ZkontrolujMista(*Tiskni(ANazev + '_' + Jazyk, ATisk));
        };
        Zkontroluj("Akce", TiskAkce(*Akce, {}));
        const QString Ceny = Tiskni("Ceny", TiskAkce(*Akce, {}))->Stranka(1);
        // The total must begin a text and be followed by a space within it, which shows that what
        // comes after the number was not wrapped away from it.
        EXPECT_TRUE(Ceny.contains('\n' + FormatujCislo(Akce->ParametryAkce->CenaCelkem) + ' '));
        Zkontroluj("AkceVse", TiskAkce(*Akce, Vse));
        Zkontroluj("Specifikace", TiskZarizeniSpecifikace(*Akce, 1, {.VcetneRabatu = true}));
        Zkontroluj("Stitek", TiskStitkuJednotky(*Akce, 1));
        Zkontroluj("Nakres", TiskRozmerovyNakres(*Akce, 1, {}));

        // At the maker's, with the other kind of heat recovery and with mixing
        Kontext().VerzeVyrobce = 2;
        const auto Vyrobce = Vzor.NovaAkce();
        TJednotka *Jednotka = Vzor.PridejSRekuperaci(*Vyrobce, "VZT 1", _deRekuperatorRotacni);
        Jednotka->SmesovaniMinimalniRozsahZimni = 30;
        Vzor.PridejVentilator(*Vyrobce, "VZT 2");
        Zkontroluj("Vyrobce", TiskAkce(*Vyrobce, {}));
        // Set back because the loop comes round again: the offer in the second language has to
        // start from the same setting as the first.
        Kontext().VerzeVyrobce = 0;
    }
}

// Long names, prices of eight digits, no logo and a note of more than a page.
TEST_F(Dokumenty, KeepWhatIsLong)
{
    const auto Akce = Vzor.Nabidka();
    const QString Dlouhy = "Rekonstrukce a přístavba nemocnice s poliklinikou, pavilon operačních sálů a JIP";
    TParametryAkce &P = *Akce->ParametryAkce;
    P.NazevAkce = P.Zakaznik->Nazev = P.Zakaznik->Ulice = P.Vypracoval->Nazev = P.Navrhar->Nazev = Dlouhy;
    // The sentence has 80 characters, 82 with the full stop and space, so 250 repeats give 20,500
    // characters.
    P.PoznamkaTiskSpecifikace = QString(Dlouhy + ". ").repeated(250);
    Kontext().LokalniHodnoty->SetValue(Kontext().LokalniHodnoty->FindValue("PrintLogo", "ID"), "VALUE_CZ",
                                       "neni.png");
    // Writes the prices straight into the breakdown and then recalculates by hand: first the
    // amounts of each line, and the sum of the device after all its lines are done. Without that
    // the document would print the old totals.
    for (TZarizeni *Zarizeni : Akce->DejSeznamZarizeni()) {
        Zarizeni->PoziceVProjektu += " zařízení pro větrání operačních sálů";
        for (TCenaPolozka *Polozka : Zarizeni->CenovyRozpis.Items<TCenaPolozka>()) {
            Polozka->Cena = 12345678.5;
            Polozka->CenuZadalUzivatelPrimo = true;
            Polozka->Nazev += "\tpro nemocnici";
            Polozka->SpoctiCenuPoRabatu();
            Polozka->SpoctiCenuCelkem();
        }
        Zarizeni->SpoctiCelkovouCenu();
    }
    // A cast to a reference throws std::bad_cast when device 1 is something else, so the test ends
    // there instead of going on with a null pointer.
    auto &Jednotka = dynamic_cast<TJednotka &>(*Akce->DejZarizeni(1));
    auto *Ventilator = dynamic_cast<TKomoraVentilator *>(Jednotka.DejVentilator(/*APrivod=*/true));
    Ventilator->MotorTyp = "AL 112M-4 s vestavěným měničem a termistory ve vinutí";
    Ventilator->MaximalniOtacky = 1976; // as projects have it from a fan of the maker ZA before it
    Ventilator->RegulatorOtacek->ElementOsazen = true;
    Ventilator->RegulatorOtacek->Typ = "FM 5,5 kW";
    TObsahAkce Vse;
    Vse.Specifikace = {.VcetneRabatu = true, .VcetneParametru = true, .VcetneDetailu = true};
    const auto Zapis = Tiskni("Dlouhe", TiskAkce(*Akce, Vse));
    ZkontrolujMista(*Zapis);
    // 12345678.5 has to appear with its thousands grouped, a decimal comma and two decimals, all
    // within one text.
    EXPECT_TRUE(Zapis->Stranka(1).contains("12 345 678,50"));
    EXPECT_TRUE(Zapis->Stranka(1).contains("G06-025-04"));
    // A recorded text that begins with the unit means that the line was broken between number and
    // unit.
    for (const char *Jednotka : {"\nkW", "\nPa", "\n°C"})
        EXPECT_FALSE(Zapis->Stranka(1).contains(Jednotka)) << Jednotka; // away from its number
    EXPECT_FALSE(Zapis->Stranka().contains("1976"));
}

// A unit of 20 chambers has several pages. Each of them is there once, and they are numbered throughout.
TEST_F(Dokumenty, HaveEachChamberOnce)
{
    // The row holds 5 filters, 7 silencers and 3 water heaters, and one of each other kind. Kinds
    // that repeat carry a number in their title, up to "Filtr 5" and "Tlumič hluku 7", while
    // single ones such as "Ventilátor" have none.
    const auto Akce = Vzor.NovaAkce();
    TJednotka *Jednotka = Vzor.PridejJednotku(*Akce, "VZT 1", _druhZarizeniPrivod);
    ASSERT_TRUE(Vzor.PridejRadu(*Jednotka, {_deFiltr,
                                            _deFiltr,
                                            _deFiltr,
                                            _deFiltr,
                                            _deTlumic,
                                            _deTlumic,
                                            _deTlumic,
                                            _deTlumic,
                                            _deOhrivacVodni,
                                            _deOhrivacElektricky,
                                            _deChladicVodni,
                                            _deOhrivacVodni,
                                            _deChladicPrimyVyparnik,
                                            _deOhrivacPlynovy,
                                            _deOhrivacVodni,
                                            _deFiltr,
                                            _deVentilator,
                                            _deTlumic,
                                            _deTlumic,
                                            _deTlumic}));
    const auto Zapis = Tiskni("Komory", TiskZarizeni(*Akce, Jednotka->ID, {.Nakres = {}, .Specifikace = {}}));
    ZkontrolujMista(*Zapis);
    // Split into whole texts, because the list counts equal entries. A count in the joined string
    // would also find a title inside a longer text.
    const QStringList Texty = Zapis->Stranka().split('\n');
    for (const char *Titulek :
         {"Filtr 1", "Filtr 5", "Tlumič hluku 1", "Tlumič hluku 7", "Vodní ohřívač 1", "Vodní ohřívač 3",
          "Elektrický ohřívač", "Plynový ohřívač", "Vodní chladič", "Přímý výparník", "Ventilátor"})
        EXPECT_EQ(Texty.count(Titulek), 1) << Titulek;
}

// Whatever the length of the table, its last page begins with a line of the breakdown.
TEST_F(Dokumenty, KeepTotalsWithTheLastLine)
{
    const auto Akce = Vzor.NovaAkce();
    TZarizeni &Zarizeni = *Vzor.PridejVentilator(*Akce, "VZT 1");
    TObsahAkce Obsah = {.Zarizeni = {false, {}, {}}};
    Obsah.Specifikace = {.VcetneRabatu = true, .VcetneDetailu = true};
    int Stranek = 0;
    // Adds one line per round and prints again, so the page break passes through each possible
    // place near the end of the table. The name of the newest line tells whether it is on the last
    // page with the totals.
    for (int Radku = 1; Radku <= 70; ++Radku) {
        const QString Posledni = QString("Položka %1").arg(Radku);
        auto Polozka = Create<TCenaPolozka>(&Zarizeni);
        Polozka->Nazev = Posledni;
        Polozka->Cena = 100;
        // The breakdown takes over the item, so Polozka must not be used after this.
        Zarizeni.CenovyRozpis.Add(std::move(Polozka));
        for (const TTiskProc &Tisk :
             {TiskAkce(*Akce, Obsah), TiskZarizeniSpecifikace(*Akce, 1, {.VcetneRabatu = true})}) {
            // Printed without the counting pass of Tiskni. The number of the last page is asked
            // for after the print, when it is final.
            TZapis Zapis;
            Tisk(Zapis);
            Stranek = Zapis.TotalPageCount();
            const QString Texty = Zapis.Stranka(Stranek);
            EXPECT_TRUE(Texty.contains('\n' + Posledni + '\n')) << Radku;
            EXPECT_TRUE(Texty.contains("Uvedené ceny jsou bez DPH.")) << Radku;
        }
    }
    // Holds the count of the last print, the one with all 70 lines added. Two pages prove that the
    // loop did cross a page break; with one page the checks above would mean nothing.
    EXPECT_EQ(Stranek, 2);
}

// What the price list does not know is not given away, unless the user has said so.
TEST_F(Dokumenty, OfferNothingForZeroByMistake)
{
    const auto Akce = Vzor.Nabidka();
    TZarizeni &Zarizeni = *Akce->DejZarizeni(1);
    // Prints anew at each call, so it shows the project as it is at that moment.
    const auto Tabulka = [&] { return Tiskni("NaDotaz", TiskZarizeniSpecifikace(*Akce, 1, {}))->Stranka(); };
    TCenaPolozka &Prvni = *Zarizeni.CenovyRozpis.GetObjectAt<TCenaPolozka>(0);
    // A zero without the user's flag stands for an unknown price. The amounts derived from it are
    // recalculated below so that the zero reaches the line total and the device total.
    Prvni.Cena = 0;
    for (TCenaPolozka *Polozka : Zarizeni.CenovyRozpis.Items<TCenaPolozka>()) {
        Polozka->SpoctiCenuPoRabatu();
        Polozka->SpoctiCenuCelkem();
    }
    Zarizeni.SpoctiCelkovouCenu();
    EXPECT_EQ(Tabulka().count("na dotaz"), 3); // price, total of the line, and that of all
    const auto Nabidka = Tiskni("NaDotazAkce", TiskAkce(*Akce, {.Zarizeni = {false, {}, {}}}));
    EXPECT_EQ(Nabidka->Stranka().count("na dotaz"), 3);
    // Nothing is recalculated after this, so the wording depends on the flag at the time of
    // printing and not on stored amounts.
    Prvni.CenuZadalUzivatelPrimo = true;
    EXPECT_EQ(Tabulka().count("na dotaz"), 0);
}

// A device that has prices only may be anything.
TEST_F(Dokumenty, CallNothingAUnitThatIsNone)
{
    const auto Akce = Vzor.NovaAkce();
    // A unit by type, but without a chamber or an air flow. Its name is the one thing the document
    // may say about it, so product line, kind and flow rate must all be missing.
    auto Zarizeni = Create<TJednotka>(Akce.get());
    Zarizeni->Zaloz();
    Zarizeni->RozsahVypoctu = 1;
    Zarizeni->PoziceVProjektu = "MaR";
    dynamic_cast<TJednotka &>(*Akce->PridejZarizeni(std::move(Zarizeni))).ProvedVypocty();
    const QString Texty =
        Tiskni("JenCeny",
               TiskAkce(*Akce, {.Specifikace = TObsahSpecifikace{.VcetneParametru = true}, .Zarizeni = {}}))
            ->Stranka();
    EXPECT_TRUE(Texty.contains("\nMaR\n"));
    for (const char *Udaj : {"GURAN", "jednotka", "m³/h"})
        EXPECT_FALSE(Texty.contains(Udaj)) << Udaj;
}

// A discount has at least one decimal and a second one where it is needed: 12.25 gives "12,25 %",
// 12 gives "12,0 %", and the 12.5 that NovaAkce sets for the groups gives "12,5 %".
TEST_F(Dokumenty, ShowDiscountsAsTheyCount)
{
    const auto Akce = Vzor.Nabidka();
    Akce->DejZarizeni(1)->CenovyRozpis.GetObjectAt<TCenaPolozka>(0)->Rabat = 12.25;
    Akce->DejZarizeni(1)->CenovyRozpis.GetObjectAt<TCenaPolozka>(1)->Rabat = 12;
    // Both totals are cleared by hand and not recalculated, so the device stands in the offer
    // without a price.
    Akce->DejZarizeni(2)->CenaCelkem = Akce->DejZarizeni(2)->CenaCelkemPoRabatu = 0;
    TObsahAkce Obsah = {.Zarizeni = {false, {}, {}}};
    Obsah.Specifikace = {.VcetneRabatu = true, .VcetneDetailu = true};
    const QString Texty = Tiskni("Rabaty", TiskAkce(*Akce, Obsah))->Stranka();
    for (const char *Text : {"\n12,25 %\n", "\n12,0 %\n", "\n12,5 %\n"})
        EXPECT_TRUE(Texty.contains(Text)) << Text;
    EXPECT_FALSE(Texty.contains("\n0 Kč")); // of a device without a price
}

// Devices that belong together share a data sheet, also when only the second one is in the offer.
TEST_F(Dokumenty, HaveOneDataSheetForBothBranches)
{
    const auto Akce = Vzor.NovaAkce();
    Vzor.PridejDvojici(*Akce, "VZT 2");
    // The heading of the sound data stands once on a data sheet, so its count is the number of
    // sheets. Each call also demands that both names stand together in one text.
    const auto PocetListu = [&] {
        const QString Texty =
            Tiskni("Dvojice", TiskAkce(*Akce, {.Specifikace = {}, .Zarizeni = {true, {}, {}}}))->Stranka();
        EXPECT_TRUE(Texty.contains("VZT 2a, VZT 2b"));
        return Texty.count("Hlukové údaje");
    };
    EXPECT_EQ(PocetListu(), 1);
    // Drawing and prices are those of one of them.
    const QString Jednotlive =
        Tiskni("DvojiceCeny", TiskAkce(*Akce, {.Specifikace = {}, .Zarizeni = {.TechnickeParametry = false}}))
            ->Stranka();
    EXPECT_EQ(Jednotlive.count("\nVZT 2a\n"), 2);
    EXPECT_EQ(Jednotlive.count("\nVZT 2b\n"), 2);
    // With the first device left out of the print, the shared sheet must still appear and still
    // name both.
    Akce->DejZarizeni(1)->ElementZvolenProTisk = false;
    EXPECT_EQ(PocetListu(), 1);

    // A radial fan has one of its own.
    Akce->DejZarizeni(1)->ElementZvolenProTisk = true;
    // The exhaust unit makes way for a fan named "VZT 2b" too, because PocetListu looks for that
    // name. The fan is switched to exhaust before it is joined to the supply unit.
    Akce->VymazZarizeni(2);
    TVentilatorKV *Ventilator = Vzor.PridejVentilator(*Akce, "VZT 2b");
    Ventilator->PrepniNaDruhZarizeni(_druhZarizeniOdvod);
    Ventilator->PripojDruhouVetev(Akce->DejZarizeni(1)->ID);
    EXPECT_EQ(PocetListu(), 2);
    // The number of sheets must not depend on which of the two stands first.
    Akce->ProhodZarizeni(1, 2);
    EXPECT_EQ(PocetListu(), 2);
}

// Needs no catalogue, so it is a plain TEST without the fixture. The print is begun first, because
// the column widths are derived from the paper.
TEST(CenovaTabulka, WrapsNoTypeBesideAnEmptyName)
{
    TZapis Zapis;
    Zapis.BeginPrint("");
    const QString Typ = "přívod 12000 m³/h, 318 Pa";
    // The price column takes all but 80 mm, which the other two share. The name is short, so the
    // long type has to get the room that the name leaves over.
    TCenovaTabulka Tabulka(Zapis,
                           {{.Nadpis = "Cena", .Sirka = Zapis.ClientPaperWidth() - 80},
                            {.Nadpis = "Název", .Druh = TSloupecCen::Nazev},
                            {.Nadpis = "Typ", .Druh = TSloupecCen::Typ}},
                           /*APodilNazvu=*/0.5);
    Tabulka.PridejRadek({{"12 500"}, {"Filtr"}, {Typ}});
    Tabulka.Tiskni();
    // The type is the last cell printed. Had it been wrapped, the last text would be just its
    // tail.
    EXPECT_EQ(Zapis.Texty.back().Text, Typ);
}

// What a customer would compare: pieces, sizes, powers, air.
TEST_F(Dokumenty, TellEachNumberOnceAndRight)
{
    const auto Akce = Vzor.NovaAkce();
    TJednotka &Jednotka = *Vzor.PridejSRekuperaci(*Akce, "VZT 1", _deRekuperatorRotacni);
    Jednotka.DejKomoru(1)->NastavTyp("RV_GURAN_025_B"); // takes up vapour too
    Jednotka.ProvedVypocty();
    // Three pieces of the device, so the number 3 must stand on the first page once for the device
    // and once for each line of its breakdown.
    Jednotka.Mnozstvi = 3;
    // The placeholder has to be replaced by the company name from the context, which is what the
    // count below looks for.
    Jednotka.CenovyRozpis.GetObjectAt<TCenaPolozka>(0)->Typ = "Filtr #(Company_Name)";
    auto &Maly = dynamic_cast<TKomoraVentilator &>(*Jednotka.DejVentilator(/*APrivod=*/true));
    // Both 0.75 and 0.746 read "0,75" with two decimals, hence the two matches below. One decimal
    // would turn them into 0,8 and 0,7. The 3 kW of the other fan needs just one decimal and reads
    // "3,0 kW".
    Maly.MotorVykon = 0.75;
    Maly.DejPracovniBodVentilator(/*ALetni=*/false)->SkutecnyPrikon = 0.746; // not 0,7 and not 0,8
    dynamic_cast<TKomoraVentilator *>(Jednotka.DejVentilator(/*APrivod=*/false))->MotorVykon = 3;
    Jednotka.Ram->NastavProvedeni(1);
    Jednotka.Striska->NastavProvedeni(1);
    // Frame and roof change the outer size, so it is calculated again after both are set. The
    // check that CelaVyska exceeds Vyska makes sure that they were counted at all.
    Jednotka.SpoctiRozmery();
    const auto Zapis = Tiskni(
        "Cisla", TiskAkce(*Akce, {.Specifikace = TObsahSpecifikace{.VcetneDetailu = true}, .Zarizeni = {}}));
    const QString Texty = Zapis->Stranka();
    // The device and each of its parts, all of which it has once
    EXPECT_EQ(Zapis->Stranka(1).split('\n').count("3"), 1 + Jednotka.CenovyRozpis.Count());
    EXPECT_EQ(Texty.count("Filtr " + Kontext().FirmaNazev + '\n'), 2);
    EXPECT_EQ(Texty.count("\n0,75 kW\n"), 2);
    EXPECT_TRUE(Texty.contains("\n3,0 kW\n"));
    EXPECT_GT(Jednotka.CelaVyska, Jednotka.Vyska);
    // The roof reaches out on both sides, so its overhang is added twice to length and width. The
    // height already contains frame and roof.
    EXPECT_TRUE(Texty.contains(QString("\n%1 x %2 x %3 mm\n")
                                   .arg(Jednotka.CelaDelka + 2 * Jednotka.Striska->Presah)
                                   .arg(Jednotka.CelaSirka + 2 * Jednotka.Striska->Presah)
                                   .arg(Jednotka.CelaVyska)));

    // The wheel gives the dry air of the winter water, and takes it from that of the summer.
    const QStringList Udaje = Texty.split("dx / ný\n").mid(1);
    ASSERT_EQ(Udaje.size(), 2);
    EXPECT_GT(TextToReal(Udaje[0].section('\n', 0, 0)), 1);
    EXPECT_LT(TextToReal(Udaje[1].section('\n', 0, 0)), -1);
}

// In this product line the supply air runs across the unit.
TEST_F(Dokumenty, TellWhatAChamberIsWhereverItStands)
{
    const auto Akce = Vzor.NovaAkce();
    TJednotka &Jednotka = *Vzor.PridejJednotku(*Akce, "VZT 1", _druhZarizeniPrivodOdvod, _radaFENKO);
    ASSERT_TRUE(Vzor.PridejRadu(Jednotka, {_deRekuperatorDeskovy}));
    const auto &Vymenik = dynamic_cast<const TKomoraRekuperacni &>(*Jednotka.DejAktivniKomoru());
    // The row starts at the supply outlet of the exchanger and not at the beginning of the unit,
    // which puts both chambers into the branch that runs across.
    ASSERT_TRUE(Vzor.PridejRadu(Jednotka, {_deTlumic, _deOhrivacElektricky}, Vymenik.ID,
                                Vymenik.Dej(/*APrivod=*/true, /*AVystup=*/true)));
    auto &Tlumic = dynamic_cast<TKomoraTlumic &>(*Jednotka.DejKomoruPodleDruhu(_deTlumic));
    // If these two were equal, the check of the printed length could not tell which of them the
    // sheet took.
    ASSERT_NE(Tlumic.XX, Tlumic.DelkaTlumice);
    dynamic_cast<TKomoraOhrivacElektricky &>(*Jednotka.DejKomoruPodleDruhu(_deOhrivacElektricky))
        .JmenovityPrikon = "25.5"; // as the catalogue writes it
    const QString List =
        Tiskni("Napric", TiskZarizeni(*Akce, 1, {.Nakres = {}, .Specifikace = {}}))->Stranka();
    EXPECT_TRUE(List.contains("\n" + RealToText(Tlumic.DelkaTlumice, 0) + " mm\n"));
    EXPECT_TRUE(List.contains("\n25,5 kW\n"));
    // Without a fan it makes no sound.
    EXPECT_FALSE(Tiskni("BezVentilatoru", TiskStitkuJednotky(*Akce, 1))->Stranka().contains("8,0"));

    // Its motor stands higher than the roof.
    TJednotka &Vyssi = *Vzor.PridejJednotku(*Akce, "VZT 2", _druhZarizeniPrivod, _radaFENKO);
    ASSERT_TRUE(Vzor.PridejRadu(Vyssi, {_deVentilator}));
    // Taken before the roof is put on. The drawing must still show this height afterwards, as the
    // motor remains the highest point.
    const double Vyska = Vyssi.CelaVyska;
    Vyssi.Striska->NastavProvedeni(1);
    Vyssi.ProvedVypocty();
    EXPECT_TRUE(Tiskni("Motor", TiskRozmerovyNakres(*Akce, Vyssi.ID, {}))
                    ->Stranka()
                    .contains(" x " + RealToText(Vyska, 0) + " mm\n"));

    // A damper stands outside of the free space.
    TJednotka &SKlapkou = *Vzor.PridejJednotku(*Akce, "VZT 3", _druhZarizeniPrivod);
    ASSERT_TRUE(Vzor.PridejRadu(SKlapkou, {_deFiltr, _deVolnyProstor}));
    // Inserting a chamber makes it the active one, so after the row this is its last member, the
    // free space.
    auto &Prostor = dynamic_cast<TKomoraVolnyProstor &>(*SKlapkou.DejAktivniKomoru());
    Prostor.ZmenDruhSteny(_stP, _tpKlapkaVnejsi);
    // The wall has changed, so the connections are gone through from this chamber before the unit
    // is calculated again. The drawing must then be 130 mm longer than the unit itself.
    SKlapkou.ProjdiPripojeniOdKomory(&Prostor);
    SKlapkou.ProvedVypocty();
    EXPECT_TRUE(Tiskni("Klapka", TiskRozmerovyNakres(*Akce, SKlapkou.ID, {}))
                    ->Stranka()
                    .contains("\n" + RealToText(SKlapkou.CelaDelka + 130, 0) + " x "));
}

// A word that the user adds there moves the others on.
TEST_F(Dokumenty, KeepParagraphsOfTheNoteInWord)
{
    const auto Akce = Vzor.Nabidka();
    // Each paragraph has 220 characters. Word must receive it as one piece of text: broken into
    // printed lines, it would no longer stand whole between '>' and '<' in the XML.
    const QString Odstavec = QString("Montáž a uvedení do provozu nejsou v ceně. ").repeated(5) + "Konec";
    Akce->ParametryAkce->PoznamkaTiskSpecifikace = Odstavec + "\r\n" + Odstavec;
    // Removes the folder and the document in it when the test ends.
    const QTemporaryDir Slozka;
    TOutputFileWord Soubor;
    Soubor.FileNames = {Slozka.filePath("a.docx")};
    TiskAkce(*Akce, {.Specifikace = TObsahSpecifikace(), .Zarizeni = {false, {}, {}}})(Soubor);
    QByteArray Obsah;
    ASSERT_TRUE(ReadWholeFile(Soubor.FileNames[0], Obsah));
    EXPECT_EQ(TXmlPackage(Obsah).ReadPart("word/document.xml").count('>' + Odstavec.toUtf8() + '<'), 2);
}

// Data sheet and label agree.
TEST_F(Dokumenty, SayTheSameOfEcodesign)
{
    const auto Akce = Vzor.NovaAkce();
    // The filter decides between the last two cases: an exhaust unit with filter and fan is
    // subject to Ecodesign, one with the fan alone is not.
    const struct {
        TDruhZarizeni Druh;
        std::vector<TDruhElementu> Komory;
        bool Podleha;
    } Pripady[] = {{_druhZarizeniPrivod, {_deFiltr, _deVentilator}, true},
                   {_druhZarizeniOdvod, {_deFiltr, _deVentilator}, true},
                   {_druhZarizeniOdvod, {_deVentilator}, false}};
    for (const auto &P : Pripady) {
        TJednotka &Jednotka = *Vzor.PridejJednotku(*Akce, "VZT", P.Druh);
        ASSERT_TRUE(Vzor.PridejRadu(Jednotka, P.Komory));
        // Both lambdas print again at each call, so they follow the changes made to the unit
        // further down. The unit is chosen by its ID, since all cases share one project and one
        // name.
        const auto List = [&] {
            return Tiskni("Ecodesign", TiskZarizeni(*Akce, Jednotka.ID, {.Nakres = {}, .Specifikace = {}}))
                ->Stranka();
        };
        const auto Stitek = [&] {
            return Tiskni("Stitek", TiskStitkuJednotky(*Akce, Jednotka.ID))->Stranka();
        };
        const QString Nepodleha = "Zařízení nepodléhá Ecodesignu";
        EXPECT_EQ(List().contains(Nepodleha), !P.Podleha);
        EXPECT_EQ(Stitek().contains(Nepodleha), !P.Podleha);
        // Only the branch that the unit has
        EXPECT_EQ(Stitek().contains("SUP"), P.Druh == _druhZarizeniPrivod);
        EXPECT_EQ(Stitek().contains("ETA"), P.Druh == _druhZarizeniOdvod);

        // Once the user does not ask for it and the certification is recalculated, all three units
        // must read as not subject, even those that were before.
        Jednotka.ProvedeniCertifikovaneEcodesign->NastavUzivatelPozaduje(false);
        Jednotka.SpoctiCertifikaciEcodesign();
        EXPECT_TRUE(List().contains(Nepodleha));
        EXPECT_TRUE(Stitek().contains(Nepodleha));
        // Set without a recalculation, so it is read at print time. At 0 the sheet does not
        // mention Ecodesign at all, which differs from saying that the unit is not subject to it.
        Jednotka.CertifikaceEcodesignPozadovane = 0;
        EXPECT_FALSE(List().contains("Ecodesign"));
        EXPECT_FALSE(Stitek().contains("vyhovuje"));
    }
}

// Its Ecodesign is that of the older one, whichever was edited last.
TEST_F(Dokumenty, DescribeTheOlderOfTwoHeatExchangers)
{
    const auto Akce = Vzor.NovaAkce();
    TJednotka &Jednotka = *Vzor.PridejSRekuperaci(*Akce, "VZT 1");
    // Kept because the second exchanger becomes the active chamber as soon as it is inserted.
    const int ID = Jednotka.DejKomoruPodleDruhu(_deRekuperatorDeskovy)->ID;
    ASSERT_TRUE(
        Vzor.PridejRadu(Jednotka, {_deRekuperatorRotacni}, ID, Jednotka.DejKomoru(ID)->DejVystupPrivodu()));
    // The list is filled before the first round, so the newer exchanger stays in it even if
    // walking the connections changes the active chamber.
    for (const int Upraveny : {Jednotka.AktivniKomoraID, ID}) {
        Jednotka.ProjdiPripojeniOdKomory(Jednotka.DejKomoru(Upraveny));
        const QString List =
            Tiskni("DvaRekuperatory", TiskZarizeni(*Akce, Jednotka.ID, {.Nakres = {}, .Specifikace = {}}))
                ->Stranka();
        EXPECT_TRUE(List.contains("Deskový rekuperátor") && !List.contains("Rotační rekuperátor"))
            << qPrintable(List);
    }
}

// Of two units that share a data sheet, each has a verdict.
TEST_F(Dokumenty, TellTheEcodesignOfEachUnit)
{
    const auto Akce = Vzor.NovaAkce();
    Vzor.PridejDvojici(*Akce, "VZT 2");
    auto &Odvod = dynamic_cast<TJednotka &>(*Akce->DejZarizeni(2));
    // Removal works on the active chamber, so the filter is made active first. What remains is a
    // fan and a silencer, an exhaust unit without a filter, which is not subject to Ecodesign.
    Odvod.NastavAktivniKomoru(Odvod.DejKomoruPodleDruhu(_deFiltr)->ID);
    Odvod.OdstranAktivniKomoru();
    // Either ID leads to the shared sheet, so both prints must carry both verdicts.
    for (const int ID : {1, 2}) {
        const QString List =
            Tiskni("EcodesignDvojice", TiskZarizeni(*Akce, ID, {.Nakres = {}, .Specifikace = {}}))->Stranka();
        // Takes what lies between the two headings, so the verdict of the second unit cannot
        // satisfy the check for the first.
        EXPECT_TRUE(
            List.section("Ecodesign - VZT 2a", 1).section("Ecodesign - VZT 2b", 0, 0).contains("splňuje"));
        EXPECT_TRUE(List.section("Ecodesign - VZT 2b", 1).contains("nepodléhá"));
    }
}

// Such a fan has its sound in the working point of its own branch, also beside a unit for supply air.
TEST_F(Dokumenty, TellTheSoundOfAFanForExhaustAir)
{
    const auto Akce = Vzor.NovaAkce();
    TVentilatorKV &Odvod = *Vzor.PridejVentilator(*Akce, "VZT 1b");
    Odvod.PrepniNaDruhZarizeni(_druhZarizeniOdvod);
    // PridejVentilator fills in the working points for supply air. The calculated winter point is
    // moved to the exhaust side, where a fan of this kind has to look for it.
    std::swap(Odvod.PracovniBodZimniPrivod, Odvod.PracovniBodZimniOdvod);
    TJednotka &Privod = *Vzor.PridejJednotku(*Akce, "VZT 1a", _druhZarizeniPrivod);
    ASSERT_TRUE(Vzor.PridejRadu(Privod, {_deFiltr, _deVentilator}));
    // Read from the fan itself, so the sheet of the fan and the one shared with the unit are held
    // to the same value.
    const QString Hladina = RealToText(Odvod.DejZimniBod().AkustickyTlakOkoliLpA, 1);
    const auto Zkontroluj = [&](const TZarizeni &AZarizeni) {
        const QStringList Texty =
            Tiskni("Hluk", TiskZarizeni(*Akce, AZarizeni.ID, {.Nakres = {}, .Specifikace = {}}))
                ->Stranka()
                .split('\n');
        EXPECT_TRUE(Texty.contains(Hladina)) << qPrintable(Texty.join('\n'));
        EXPECT_TRUE(Texty.contains("31.5"));
    };
    Zkontroluj(Odvod);
    Privod.PripojDruhouVetev(Odvod.ID);
    Zkontroluj(Privod);
}

TEST_F(Dokumenty, TellTheSameSoundPowerWhereverOneListens)
{
    const auto Akce = Vzor.NovaAkce();
    TJednotka &Jednotka = *Vzor.PridejJednotku(*Akce, "VZT 1", _druhZarizeniPrivod);
    ASSERT_TRUE(Vzor.PridejRadu(Jednotka, {_deFiltr, _deVentilator}));
    const double Tlak = Jednotka.DejBodHluku().AkustickyTlakOkoliLpA; // 1 m away
    // The pressure falls with the distance, but the power is a property of the unit. At 1 m the
    // level equals Tlak and is not lower; at 3 m it must be.
    for (const double Vzdalenost : {1, 3}) {
        Jednotka.PracovniBodZimniPrivod->AkustickyTlakOkoliVzdalenost = Vzdalenost;
        Jednotka.SpoctiHluk();
        const bool JeTissi = Jednotka.DejBodHluku().AkustickyTlakOkoliLpA < Tlak;
        EXPECT_EQ(JeTissi, Vzdalenost > 1);
        // The label has to show the pressure at 1 m plus 8 for both distances: 50 would read
        // "58,0". A pressure of 0 would read "8,0", the text that the label of a unit without a
        // fan must not contain.
        const QString Stitek = Tiskni("StitekHluk", TiskStitkuJednotky(*Akce, 1))->Stranka();
        EXPECT_TRUE(Stitek.contains('\n' + RealToText(Tlak + 8, 1) + '\n')) << qPrintable(Stitek);
    }
}

TEST_F(Dokumenty, StopBeforeTheNextDeviceWhenTheyAreCancelled)
{
    const auto Akce = Vzor.Nabidka();
    TOutputBMP Output;
    // Cancels at each report of progress, the first included, so the devices after the price page
    // must not be started.
    Output.OnProgress = [&] { Output.CancelPrint(); };
    TiskAkce(*Akce, {})(Output);
    EXPECT_EQ(Output.TotalPageCount(), 1); // that of the prices
}

// An error in the middle must not pass for half an offer.
TEST_F(Dokumenty, HandErrorsToTheDialog)
{
    // Fails at the first table, when the print has already begun and has its global settings in
    // place.
    class TPorucha : public TOutputBMP {
        void PrintTable(double, double, Tqrv_Table &, const TTableFlow &) override
        {
            throw std::runtime_error("full");
        }
    };
    const auto Akce = Vzor.Nabidka();
    TPorucha Output;
    EXPECT_THROW(TiskAkce(*Akce, {})(Output), std::runtime_error);
    // Both are set for the duration of a print and must be undone on an exception too. A footer
    // callback left behind would outlive the call that made it, and a second language would get
    // into the next document.
    EXPECT_FALSE(Output.PageFooterProc);
    EXPECT_TRUE(GlobalLangVersions().Secondary().VersionID.isEmpty());
}
