/*
 * Tests the path of a drawing element from source text to symbols and files. The lexer turns text
 * into numeric symbols, and the library keeps elements by name, checks them, and writes and reads
 * them either as source or as symbols. A library may also read its source file again when that
 * changes, even while another thread uses it. The last test covers the typed parameters: their
 * text, conversions and binary form.
 */
#include "qrv_CAD_ElementLibrary.h"
#include "Files.h"
#include "qrv_CAD_Lexer.h"
#include "qrv_CAD_Parameters.h"
#include "qrv_FileUtils.h"

#include <future>
#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QTemporaryDir>

// Gives 24 symbols: 5 keywords, 4 letters of the name, 7 digits, 5 commas, 2 brackets and a
// semicolon.
static const char *const Zdroj = "component TEST is begin line(0,0,0,10,0,0); endcomp";

TEST(ElementLexer, Symbols)
{
    // Keywords match in either case but only as whole words, so sinx falls apart into four
    // letters. Spaces vanish outside quotes and stay as 32 inside them, while a tab is kept as 9.
    // A text of comments and line ends alone succeeds with no symbols.
    const struct {
        const char *Vstup;
        Tqrv_ArrayOfInteger Symboly;
        Tqrv_ArrayOfInteger ZdrojovePozice = {};
    } Cases[] = {
        {"Line(0,0 , 1);", {261, 264, 48, 266, 48, 266, 49, 265, 267}, {1, 4, 5, 6, 7, 9, 11, 12, 13}},
        {"a<=b", {97, 312, 98}, {1, 2, 4}},
        {"a=<b", {97, 61, 60, 98}, {1, 2, 3, 4}},
        {"x1 SIN sin sinx", {120, 49, 316, 316, 115, 105, 110, 120}},
        {"{ a }{b}\r\n", {}},
        {"'a b'", {296, 97, 32, 98, 296}, {0, 1, 2, 3, 4}},
        {"\t-12.5", {9, 45, 49, 50, 46, 53}},
        {"polygon_3d_xy pyramide_n", {318, 348}},
    };
    for (const auto &Case : Cases) {
        const auto Vystup = ProvedLexikalniAnalyzu(Case.Vstup);
        ASSERT_TRUE(Vystup) << Case.Vstup;
        EXPECT_EQ(Vystup->Symboly, Case.Symboly) << Case.Vstup;
        // Positions are compared only in the rows that list them.
        if (!Case.ZdrojovePozice.empty()) {
            EXPECT_EQ(Vystup->ZdrojovePozice, Case.ZdrojovePozice) << Case.Vstup;
        }
    }
    // An empty input fails just as an unclosed comment or quote does.
    for (const char *Neuzavreny : {"", "a { b", "'a", "'a' '"})
        EXPECT_FALSE(ProvedLexikalniAnalyzu(Neuzavreny)) << Neuzavreny;
}

TEST(ElementLibrary, ElementsByNameAndPlace)
{
    TKnihovnaElementu Knihovna;
    // A library without elements refuses to write a file.
    EXPECT_FALSE(Knihovna.ZapisSouborZdrojovychTextu("nic"));
    Knihovna.NastavPopisElementu("test", Zdroj, "Skupina");
    Knihovna.NastavPopisElementu("Krabice", Zdroj, "");
    Knihovna.NastavPopisElementu("TEST", Zdroj, "Jina"); // the group stays
    Knihovna.NastavPopisElementu("", Zdroj, "");
    // Names that differ only in case are one element, and the empty name adds none.
    EXPECT_EQ(Knihovna.DejPocetElementu(), 2);
    // Places count from 1 in the order of names, so KRABICE is 1 and TEST is 2.
    EXPECT_EQ(Knihovna.DejNazevElementu(2), "TEST");
    // Both places lie just outside the range, and each must give an empty name.
    EXPECT_EQ(Knihovna.DejNazevElementu(0) + Knihovna.DejNazevElementu(3), "");
    EXPECT_EQ(Knihovna.DejIndexElementu("krabice"), 1);
    // Zero means not found, which is why places cannot begin there.
    EXPECT_EQ(Knihovna.DejIndexElementu("X"), 0);
    EXPECT_EQ(Knihovna.GetGroupList(), QStringList({"", "Skupina"}));

    Knihovna.ChangeElementName("test", "Krabice"); // which exists
    // Works only if the refused rename above left the element under its old name.
    Knihovna.ChangeElementName("test", "Auto");
    EXPECT_EQ(Knihovna.DejNazevElementu(1), "Auto");
    EXPECT_EQ(Knihovna.DejPopisElementu("AUTO"), Zdroj);
    Knihovna.OdstranElement("auto");
    EXPECT_EQ(Knihovna.DejPocetElementu(), 1);

    // Splits into symbols without trouble, but line lacks its arguments, so only the check of the
    // syntax finds it. KRABICE passes although its source names the component TEST.
    Knihovna.NastavPopisElementu("Vadny", "component X is begin line; endcomp", "");
    EXPECT_EQ(Knihovna.ProvedKontroluVsechElementu(), QStringList("VADNY"));
}

TEST(ElementLibrary, SymbolFiles)
{
    const QTemporaryDir Slozka;
    const QString Soubor = Slozka.filePath("nakresy.ppl");
    TKnihovnaElementu Knihovna;
    Knihovna.NastavPopisElementu("TEST", Zdroj, "");
    const TSymboly Symboly = Knihovna.DejLexikalniPopisElementu("TEST");
    EXPECT_EQ(Symboly->size(), 24);

    // With false the file carries symbols alone: the description comes back empty, yet the element
    // can still be used through its symbols.
    for (const bool UkladatPopis : {true, false}) {
        ASSERT_TRUE(Knihovna.ZapisSouborLexikalnichSymbolu(Soubor, UkladatPopis));
        TKnihovnaElementu Nactena;
        Nactena.Active = true;
        Nactena.SouborLexikalnichSymbolu = Soubor + "| " + Soubor; // one replaces the other
        Nactena.Loaded();
        EXPECT_TRUE(Nactena.Active);
        EXPECT_EQ(Nactena.DejPocetElementu(), 1);
        // The element was stored without a group and is put in this one on loading.
        EXPECT_EQ(Nactena.GetElement("TEST").Skupina, "Main");
        EXPECT_EQ(Nactena.DejPopisElementu("TEST"), UkladatPopis ? Zdroj : "");
        EXPECT_EQ(*Nactena.DejLexikalniPopisElementu("TEST"), *Symboly);
    }

    // The relative path is completed from the program's folder even though the library is not
    // active.
    TKnihovnaElementu Neaktivni;
    Neaktivni.SouborLexikalnichSymbolu = "Data/nakresy.ppl";
    Neaktivni.Loaded();
    EXPECT_EQ(Neaktivni.SouborLexikalnichSymbolu,
              QCoreApplication::applicationDirPath() + "/Data/nakresy.ppl");

    // The oldest files begin with the number of elements. What was read before an error counts.
    TWriter W;
    // Promises two elements while the list holds one, so reading fails after the first has been
    // taken over.
    W.WriteInteger(2);
    W.List([&] {
        W.WriteString("starý");
        W.WriteString("");
        W.WriteInteger(1);
        W.WriteInteger(257);
    });
    ASSERT_TRUE(ReplaceFile(Soubor, W.Bytes()));
    EXPECT_FALSE(Knihovna.NactiSouborLexikalnichSymbolu(Soubor));
    EXPECT_EQ(*Knihovna.DejLexikalniPopisElementu("STARÝ"), Tqrv_ArrayOfInteger({257}));
    // TEST from before and the one element that was read.
    EXPECT_EQ(Knihovna.DejPocetElementu(), 2);
    EXPECT_FALSE(Knihovna.NactiSouborLexikalnichSymbolu(Slozka.filePath("chybi")));
}

TEST(ElementLibrary, SourceFiles)
{
    const QTemporaryDir Slozka;
    const QString Soubor = Slozka.filePath("nakresy.txt");
    // Text before the first component is skipped, and so are a component without a name and one
    // without an end. The byte E8 is not valid UTF-8 here and must still survive writing and
    // reading.
    ASSERT_TRUE(ReplaceFile(Soubor, "Components for the test\n"
                                    "  component kom_isolace is begin\r\n   EndComp { end }\n"
                                    "COMPONENT\nendcomp\n"
                                    "component B is { \xE8 }\nbegin endcomp\nendcomp\n"
                                    "component BEZ_KONCE is begin\n"));
    TKnihovnaElementu Knihovna;
    ASSERT_TRUE(Knihovna.NactiSouborZdrojovychTextu(Soubor));
    EXPECT_EQ(Knihovna.DejPocetElementu(), 2);
    // The indent and the comment after the end belong to the description, and a bare line feed
    // becomes CR LF.
    EXPECT_EQ(Knihovna.DejPopisElementu("KOM_ISOLACE"),
              "  component kom_isolace is begin\r\n   EndComp { end }\r\n");
    EXPECT_EQ(Knihovna.ProvedKontroluVsechElementu(), QStringList());

    ASSERT_TRUE(Knihovna.ZapisSouborZdrojovychTextu(Soubor));
    TKnihovnaElementu Nactena;
    ASSERT_TRUE(Nactena.NactiSouborZdrojovychTextu(Soubor));
    EXPECT_EQ(Nactena.DejPopisElementu("B"), Knihovna.DejPopisElementu("B"));
}

TEST(ElementLibrary, ReadsAChangedFileAgain)
{
    const QTemporaryDir Slozka;
    const QString Soubor = Slozka.filePath("nakresy.txt");
    // Sets the file time itself, because writes in quick succession could otherwise carry the same
    // time and the change would go unnoticed.
    const auto Zapis = [&](const QByteArray &ANazev, int ASekund) {
        ASSERT_TRUE(ReplaceFile(Soubor, "component " + ANazev + " is begin\nendcomp\n"));
        SetFileDateTime(Soubor, QDateTime::currentDateTime().addSecs(ASekund));
    };
    Zapis("A", -10);
    TKnihovnaElementu Knihovna;
    ASSERT_TRUE(Knihovna.NactiSouborZdrojovychTextu(Soubor));
    Zapis("B", -5);
    // The file already holds B, but without synchronized reading the library keeps what it has.
    EXPECT_EQ(Knihovna.DejPocetElementu(), 1);
    Knihovna.SynchronizedRead = true;
    // Reading again adds B and leaves A, although the file no longer contains it.
    EXPECT_EQ(Knihovna.DejPocetElementu(), 2);

    // While another thread draws.
    std::atomic<bool> Konec = false;
    // The future's destructor waits for the thread. It is declared after the flag and the library,
    // so both outlive the thread's use of them.
    const auto Kresli = std::async(std::launch::async, [&] {
        while (!Konec)
            EXPECT_EQ(Knihovna.ProvedKontroluVsechElementu(), QStringList());
    });
    for (int I = 0; I < 30; ++I)
        Zapis("A", I);
    // Without this the thread would never end and the test would hang on leaving.
    Konec = true;
}

TEST(ElementLibrary, Parameters)
{
    // A number is true when positive, not merely when it differs from zero: -0.5 gives false. Text
    // is true for Ano in exactly this case or for a number such as 1,5, whose decimal comma is
    // accepted. An array has neither a type name nor a value in the text.
    const struct {
        THodnota Hodnota;
        const char *Text;
        double Real;
        bool Boolean;
    } Cases[] = {
        {12.3456, "P=real:12.3456", 12.3456, true},
        {-0.5, "P=real:-0.5", -0.5, false},
        {QString("Ano"), "P=string:Ano", 0, true},
        {QString("ano"), "P=string:ano", 0, false},
        {QString("1,5"), "P=string:1,5", 1.5, true},
        {QString(), "P=string:", 0, false},
        {true, "P=boolean:1", 1, true},
        {THodnota(_t1D_points_array, {{1}}), "P=:", 0, false},
    };
    for (const auto &Case : Cases) {
        const TParametr Parametr = {"P", Case.Hodnota};
        EXPECT_EQ(Parametr.Text(), Case.Text);
        EXPECT_EQ(Case.Hodnota.ConvertHodnota(_tReal).HReal, Case.Real) << Case.Text;
        EXPECT_EQ(Case.Hodnota.ConvertHodnota(_tBoolean).HBoolean, Case.Boolean) << Case.Text;

        TWriter W;
        ASSERT_TRUE(Parametr.Save(W));
        TReader R(W.Bytes());
        TParametr Nacteny;
        ASSERT_TRUE(Nacteny.Load(R));
        EXPECT_EQ(Nacteny.Text(), Case.Text);
        // Loading must use up exactly what was saved, or whatever follows in a file would be read
        // from the wrong place.
        EXPECT_EQ(R.Position(), W.Bytes().size());
    }

    TSeznamParametru Parametry;
    Parametry.NastavParametr("Sirka", 5.0);
    // The same name in another case replaces both the value and its type.
    Parametry.NastavParametr("SIRKA", QString("x"));
    EXPECT_EQ(std::distance(Parametry.begin(), Parametry.end()), 1);
    EXPECT_EQ(Parametry.DejParametr("sirka")->Text(), "SIRKA=string:x");
    EXPECT_EQ(Parametry.DejParametr("X"), nullptr);
    EXPECT_EQ(DejBarvu(-12), clRed);
    // Negating INT_MIN overflows an int, so this value needs an answer of its own.
    EXPECT_EQ(DejBarvu(INT_MIN), clBlack);
}
