/*
 * Checks the language in which components are described. A test wraps a few statements in a
 * component, translates it into objects, and compares the final value of R, the drawn objects or
 * the error text with what is expected. One fixture holds the library, the translator that reads
 * it and the list that receives the objects. Settings outlive a translation, so the large tables
 * of statements take a fresh fixture for each row. The last test draws sample components on two
 * threads and compares the pictures.
 */
#include "qrv_CAD_Interpreter.h"
#include "qrv_CAD_Annotations.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_StringBaseUtils.h"
#include "Zapis.h"

#include <future>
#include <gtest/gtest.h>

using enum Tqrv_CAD_ViewDirection;

// A component of statements, with some variables.
class TZkouska {
public:
    explicit TZkouska(const QString &APrikazy, const QString &ADeklarace = {})
    {
        // R starts at 0, so a program that sets nothing ends with "0". Prazdna has no default and
        // serves to read a variable without a value. P1 starts with three points and P3 with none.
        // ADeklarace needs its own closing semicolon.
        Knihovna.NastavPopisElementu(
            "TEST",
            "component TEST is var R : real default 0; I : real; Prazdna : real;"
            "A : real default 12.4; S : string default 'ab'; B : boolean default true;"
            "P1 : points_array_1D default (1, -2.5, 3); P3 : points_array_3D;" +
                ADeklarace + "begin " + APrikazy + " endcomp",
            "");
    }

    // Returns false on a mistake, which is then in Analyza.GetError(). A failed translation leaves
    // Objekty as it was: PlacedComponents still counts 2 objects after five failures. The ID 5
    // reappears as ZarizeniID of the objects.
    bool Preloz(const TSeznamParametru &AParametry = {})
    {
        return Analyza.Analyzuj({.Nazev = "TEST", .ID = 5, .SeznamParametru = AParametry}, Objekty);
    }
    // What R and the block are in the end, or the error.
    std::string Vysledek(const TSeznamParametru &AParametry = {})
    {
        if (!Preloz(AParametry))
            return Analyza.GetError().TextChyba().toStdString();
        const double R = Analyza.DejPromenne().at("R").Hodnota.HReal;
        // The two parts are joined without a gap: "0x12.4ab" is R = 0 followed by the block
        // x12.4ab.
        return (RealToText(R, -6) + Analyza.ParametryPrekladu.Blok).toStdString();
    }
    // The objects, as they stand in a DXF file or in the front view, or the error.
    std::string Nakres()
    {
        if (!Preloz())
            return Analyza.GetError().TextChyba().toStdString();
        std::string Text;
        for (const Tqrv_CAD_ObjectPtr &Objekt : Objekty) {
            // A new TZapisDXF for each object shows whether this very object wrote anything. One
            // that did not is described by its front-view commands, where y is dropped and z
            // changes sign: 1,2,3 becomes 1,-3.
            TZapisDXF DXF(_qrv_ViewFront, /*AVystup3D=*/true);
            Objekt->WriteToDXF(DXF);
            Text += DXF.Text().empty() ? Prikazy(*Objekt, _qrv_ViewFront) + '\n' : DXF.Text();
        }
        return Text;
    }

    // Declared before Analyza, which is given its address, so the library exists first and is
    // destroyed later.
    TKnihovnaElementu Knihovna;
    TPopisAnalyza Analyza = TPopisAnalyza(&Knihovna);
    Tqrv_CAD_Objects Objekty;
};

TEST(ElementLanguage, ExpressionsAndControl)
{
    // Operators of equal rank go from left to right: 2 - 3 - 4 is -5, and 7 / 2 * 2 is 7 because
    // the division keeps its fraction. Angles are in degrees. Halves are rounded to the even
    // number, so round(2.5) + 10 * round(3.5) is 2 + 40.
    const struct {
        // A branch that is not taken is still read but not carried out: a missing operand in it is
        // an error, a division by zero or a loop step of 0 is not. The condition true or false and
        // false counts as true or (false and false).
        const char *Prikazy;
        // Writing P1(5) stretches the array to five points and is read back as P1(4): 7 + 10 * 5 =
        // 57. Reading outside an array gives 0; writing to index 0 changes nothing. A loop from 5
        // to 1 by 1 still runs its body once. From 0 to 0.3 by 0.1 there are four passes, although
        // 0.1 + 0.1 + 0.1 is slightly above 0.3 in binary.
        const char *Vysledek;
    } Cases[] = {
        {"set R := 2 - 3 - 4;", "-5"},
        {"set R := -2 * 3 + 1;", "-5"},
        {"set R := 7 / 2 * 2;", "7"},
        {"set R := 2 * (A - 0.4) / 3;", "8"},
        {"set R := 1 2.2 5;", "12.25"}, // symbols have no blanks between them
        {"set R := 1 / 0;", "Dělení nulou !"},
        {"if false then set R := 1 / 0; endif;", "0"},
        {"set R := 2 * -3;", "Neznámá chyba !"},
        {"set R := exp(10, 400);", "Neznámá chyba !"}, // beyond all numbers
        {"set R := round(2.5) + 10 * round(3.5);", "42"},
        {"set R := exp(2, 3) + exp(-2, 2);", "8"},
        {"set R := sin(30) + cos(60) + abs(-1);", "2"},
        {"set R := arcsin(0.5) + arcsin(-0.5) + arcsin(2);", "30"},
        {"set R := arccos(0) + arctg(1);", "135"},
        {"set R := min(3; 1, 2) + max(5);", "6"},
        {"set R := min 3;", "Byl očekáván symbol \"(\" !"},
        {"set R := count(P1) + count(P3);", "3"},
        {"set R := count(A);", "Nesoulad typů \"A: real x _t1D_points_array ; _t2D_points_array ; "
                               "_t3D_points_array\"  !"},
        {"set R := X;", "Neznámý identifikátor \"X\"  !"},
        {"set R := prazdna;", "Proměnná není inicializována \"PRAZDNA\"  !"},

        // An array is read from 0 and written from 1.
        {"set R := P1(1);", "-2.5"},
        {"set P1(5):x := 7; set R := P1(4) + 10 * count(P1);", "57"},
        {"set P3(2):Z := 7; set R := P3(1):Z + P3(1):X + P3(-1):Z + P3(9):Z;", "7"},
        {"set P3(0):X := 1; set P3(1):W := 1; set R := count(P3);", "0"},

        {"if A + 1 > 2 and not (A <= 2) then set R := 1; endif;", "1"},
        {"if (A + 1) > 2 then set R := 1; endif;", "Neznámá chyba !"},
        {"if true or false and false then set R := 1; else set R := 2; endif;", "1"},
        {"if A = 12.4 and 2 <> 2 then set R := 1; else set R := 2; endif;", "2"},
        {"if S = 'a' + 'b' and S <> 'AB' and B then set R := 1; endif;", "1"},
        {"if false then set R := ; endif;", "Neznámá chyba !"}, // read all the same

        {"for I, 1, 3, 1 do set R := 10 * R + I; endfor;", "123"},
        {"for I, 5, 1, 1 do set R := 10 * R + I; endfor;", "5"},
        {"for I, 3, 1, -1 do set R := 10 * R + I; endfor;", "3"},
        {"for I, 3, 9, -1 do set R := 10 * R + I; endfor;", "32"},
        {"for I, 0, 0.3, 0.1 do set R := R + 1; endfor;", "4"},
        {"for I, 1, 3, 0 do endfor;", "Krok cyklu je nula !"},
        {"if false then for I, 1, 3, 0 do endfor; endif;", "0"},
        {"for S, 1, 3, 1 do endfor;", "Nesoulad typů \"S\"  !"},

        {"setparameter('BLOCK', 'x' + A + S);", "0x12.4ab"},
        {"setparameter('Block', 'x'); setparameter('BLOCK', 12.4);", "012"},
        {"setparameter('BLOCK', B);", "Neznámá chyba !"},
    };
    for (const auto &Case : Cases)
        EXPECT_EQ(TZkouska(Case.Prikazy).Vysledek(), Case.Vysledek) << Case.Prikazy;
}

TEST(ElementLanguage, Inputs)
{
    // The value goes in under the small letter v while V is declared, so these checks also rely on
    // names being matched regardless of case. AllowTypeConversion has to be set before the
    // translation, which compares the types.
    const auto Vysledek = [](const char *ADeklarace, const THodnota &AHodnota, bool APrevadet = false) {
        TZkouska Zkouska("set R := V;", ADeklarace);
        Zkouska.Analyza.ParametryPrekladu.AllowTypeConversion = APrevadet;
        TSeznamParametru Parametry;
        Parametry.NastavParametr("v", AHodnota);
        return Zkouska.Vysledek(Parametry);
    };
    EXPECT_EQ(Vysledek("V : real input default 3;", 7.5), "7.5");
    // Without the word input, the value from outside is ignored and the default stays.
    EXPECT_EQ(Vysledek("V : real default -3;", 7.5), "-3");
    EXPECT_EQ(Vysledek("V : real input;", QString("8")), "Nesoulad typů \"V: string x real\"  !");
    EXPECT_EQ(Vysledek("V : real input;", QString("8"), true), "8");
    EXPECT_EQ(Vysledek("V : real; v : string;", 7.5), "Duplicitní identifikátor \"V\"  !");
    EXPECT_EQ(TZkouska("set R := V;", "V : real input;").Vysledek(), "Proměnná není inicializována \"V\"  !");
    // There are no statements here, so the error comes from the declaration itself: a single
    // number is no default for an array of 3D points.
    EXPECT_EQ(TZkouska("", "V : points_array_3D default (1);").Vysledek(), "Neznámá chyba !");

    const THodnota Pole(_t3D_points_array, {{1, 2, 3}, {4, 5, 6}});
    TZkouska Zkouska("polyline(V); polygon_p(V);", "V : points_array_3D input;");
    TSeznamParametru Parametry;
    Parametry.NastavParametr("V", Pole);
    EXPECT_TRUE(Zkouska.Preloz(Parametry));
    EXPECT_EQ(Zkouska.Objekty.size(), 2);
}

TEST(ElementLanguage, DrawingStatements)
{
    // The first number of a plane version is the coordinate across the plane: rectangle_xz(7, 0,0,
    // 100,50) lies at y = 7. A polyline joins neighbouring points, so one point gives no line,
    // whereas a polygon refuses a single point. polygon_3D_xy takes the two heights first, needs
    // three corners, and adds a side face for each edge, the last one leading back from 5,5 to
    // 0,0.
    const struct {
        // The number after the radius of a cylinder chooses its end circles: 3 draws both, 0 none.
        // The second radius follows and equals the first when left out. Parameters are counted
        // even in a branch that is not taken.
        const char *Prikazy;
        // In the front view the direction 0,-1,-1 of the dimension loses its y and points down.
        // The distance 4.6 along it is printed rounded, hence "moved 0,5".
        const char *Nakres;
    } Cases[] = {
        {"line(1, 2, 3, 4, 5, 6);", "line 1,2,3 4,5,6\n"},
        {"if false then line(1, 2, 3, 4, 5, 6); endif;", ""},
        {"if false then line(1, 2, 3, 4, 5); endif;", "Byl očekáván symbol \",\" !"},
        {"rectangle(0,0,0, 1,0,0, 1,0,2, 0,0,2);", "face 0,0,0 1,0,0 1,0,2 0,0,2\n"},
        {"solid(0,0,0, 1,0,0, 1,0,2, 0,0,2);", "solid 0,0,0 1,0,0 1,0,2 0,0,2\n"},
        {"rectangle_xy(7, 0,0, 100,50);", "face 0,0,7 0,50,7 100,50,7 100,0,7\n"},
        {"rectangle_xz(7, 0,0, 100,50);", "face 0,7,0 0,7,50 100,7,50 100,7,0\n"},
        {"rectangle_yz(7, 0,0, 100,50);", "face 7,0,0 7,0,50 7,100,50 7,100,0\n"},

        {"polyline(0,0,0, 10,0,0, 10,10,0);", "line 0,0,0 10,0,0\nline 10,0,0 10,10,0\n"},
        {"polyline(0,0,0); polyline_xz(5);", ""},
        {"polyline_yz(5, 0,0, 10,20);", "line 5,0,0 5,10,20\n"},
        {"polygon(0,0,0, 10,0,0, 10,10,0);", "polygon 0,0,0 10,0,0 10,10,0\n"},
        {"polygon_xz(5, 1,2, 3,4);", "polygon 1,5,2 3,5,4\n"},
        {"polygon_xz(5);", "Byl očekáván další parametr !"},
        {"polygon(P1);", "Byl očekáván symbol \"(\" !"},
        {"set P3(2):X := 5; polygon(P3); polyline_xy(P3);", "polygon 0,0,0 5,0,0\nline 0,0,0 5,0,0\n"},

        {"polygon_3D_xy(0, 9, 0,0, 5,0);", "Byl očekáván další parametr !"},
        {"polygon_3D_xy(0, 9, 0,0, 5,0, 5,5);", "polygon 0,0,0 5,0,0 5,5,0\npolygon 0,0,9 5,0,9 5,5,9\n"
                                                "face 0,0,0 5,0,0 5,0,9 0,0,9\n"
                                                "face 5,0,0 5,5,0 5,5,9 5,0,9\n"
                                                "face 5,5,0 0,0,0 0,0,9 5,5,9\n"},

        {"circle(1, 2, 3, 25, 0, 1, 0);", "circle 1,2,3 across 0,1,0 r25\n"},
        {"cylinder(0,0,0, 0,0,9, 5, 3);", "cylinder 0,0,0 0,0,9 r5,5 n16\n"
                                          "circle 0,0,0 across 0,0,9 r5\ncircle 0,0,9 across 0,0,9 r5\n"},
        {"cylinder(0,0,0, 0,0,9, 5, 0, 2);", "cylinder 0,0,0 0,0,9 r5,2 n16\n"},
        {"tube(0,0,0, 0,0,9, 4, 3, 2, 1, 24);", "tube 0,0,0 0,0,9 r4,3,2,1 n24\n"},
        {"cube(0,0,0, 1,2,3);", "cube 0,0,0 1,2,3\n"},

        {"dimension(0,0,0, 9,0,0, 0,-1,-1, 'N', 4.6, 'X');", "dimension 0,0 9,0 line 9,0 moved 0,5 @0\n"},
        {"arrow(1,2,3, 4,5,6, 7,8,9, 'N', 0, 2);", "arrow 1,-3 to 4,-6 moved 7,-9 @0\n"},
        {"textout(1,2,3, 4,5,6, 'N', S);", "Byl očekáván symbol \",\" !"},
        {"point(1,2,3, 7);", "point 1,-3 moved 0,0 #7 @0\n"},
        {"point(1,2,3, 4,5,6, 7);", "point 1,-3 moved 4,-6 #7 @0\n"},
    };
    for (const auto &Case : Cases)
        EXPECT_EQ(TZkouska(Case.Prikazy).Nakres(), Case.Nakres) << Case.Prikazy;
}

TEST(ElementLanguage, LooksOfObjects)
{
    // The order counts, as an object takes the settings in force when its statement runs: U is
    // cleared and VISIBLE turned off after the texts, just before the dimension.
    TZkouska Zkouska("setpencolor(-12); setparameter('LAYER', 'A'); setuserparameter('U', 1);"
                     "textout(0,0,0, 0,0,0, 1,1,1, 'N', 'x', 0, 12, 'b');"
                     "textto(0,0,0, 1,1,1, 1,1, 'N', 'x');"
                     "clearuserparameter('U'); setparameter('VISIBLE', '0');"
                     "dimension(0,0,0, 9,0,0, 0,-1,-1, 'N', 5, 12.34, 20, 2, 3, 4, 5);");
    ASSERT_TRUE(Zkouska.Preloz());
    ASSERT_EQ(Zkouska.Objekty.size(), 3);

    // A cast to a reference throws when the object is of another type, so a wrong type fails the
    // test.
    const auto &Text = dynamic_cast<TTextOut &>(*Zkouska.Objekty[0]);
    EXPECT_EQ(Text.ZarizeniID, 5);
    EXPECT_EQ(Text.Parametry.ColorPen, clRed);
    EXPECT_EQ(Text.Parametry.Hladina, "A");
    EXPECT_EQ(Text.UzivatelskeParametry.GetValue("U"), "1");
    EXPECT_FALSE(Text.Parametry.TextTransparent);
    EXPECT_EQ(*Text.Parametry.Font, (TFont{.Size = 12, .Style = fsBold}));

    EXPECT_EQ(dynamic_cast<TTextTo &>(*Zkouska.Objekty[1]).FontSizes.Min, -1);
    EXPECT_TRUE(Zkouska.Objekty[1]->Parametry.TextTransparent);

    const auto &Kota = dynamic_cast<TDimension &>(*Zkouska.Objekty[2]);
    // A number given as the text of a dimension is written with one decimal place.
    EXPECT_EQ(Kota.KotaText, "12.3");
    EXPECT_EQ(Kota.Styl.PoziceTextu, 20);
    EXPECT_EQ(Kota.Styl.VynaseciCara1StartOdstup, 2);
    EXPECT_EQ(Kota.Styl.VynaseciCara2Start, 5);
    EXPECT_EQ(Kota.UzivatelskeParametry.Count(), 0);
    EXPECT_FALSE(Kota.Parametry.Viditelny);

    // They stay for the next element.
    EXPECT_EQ(Zkouska.Analyza.ParametryPrekladu.Hladina, "A");
}

TEST(ElementLanguage, PlacedComponents)
{
    // VNITRNI is registered only below, because its name is looked up during the translation. The
    // last argument of setpenwidth and setbrushstyle decides whether the setting reaches placed
    // components: the pen width with 0 does not, the brush style with 1 does.
    TZkouska Zkouska("setpenwidth(3, 0); setbrushstyle(4, 1); setparameter('MARK_LAYER', 2);"
                     "put VNITRNI at 100, 0, 0, 0, 0, 90 where X is 5, T is S; line(0,0,0, 1,0,0);");
    Zkouska.Knihovna.NastavPopisElementu("VNITRNI",
                                         "component V is var X : real input; T : string input;"
                                         "begin setparameter('LAYER', T); line(0,0,0, X,0,0); endcomp",
                                         "");
    // The inner end 5,0,0 is first turned by 90 degrees about z into 0,5,0 and then moved by 100
    // in x, which gives 100,5,0. Objects come in the order of the statements.
    EXPECT_EQ(Zkouska.Nakres(), "line 100,0,0 100,5,0\nline 0,0,0 1,0,0\n");
    const Tqrv_CAD_GraphicsParams &Vnitrni = Zkouska.Objekty[0]->Parametry;
    EXPECT_EQ(Vnitrni.WidthPen, 1);
    EXPECT_EQ(Vnitrni.StyleBrush, 4);
    EXPECT_EQ(Vnitrni.Nalepka, 2);
    EXPECT_EQ(Vnitrni.Hladina, "ab");
    EXPECT_EQ(Zkouska.Objekty[1]->Parametry.Hladina, "");

    // Errors lie at the placed component, with the way down to the fault.
    const struct {
        const char *Vnitrni;
        const char *Chyba;
    } Cases[] = {
        {"line(0,0,0, Y,0,0);", "Neznámý identifikátor \"VNITRNI -> Y\"  !"},
        {"line(0,0,0, 1,0,0;", "Byl očekáván symbol \"VNITRNI, )\" !"},
        {"put CHYBI at 0,0,0,0,0,0;", "Nenalezen element \"VNITRNI -> CHYBI\"  !"},
        {"put TEST at 0,0,0,0,0,0;", "Došlo k zacyklení příkazu put \"TEST -> VNITRNI -> TEST\"  !"},
        {"'", "Neznámá chyba \"VNITRNI\"  !"},
    };
    // VNITRNI is replaced for each case while TEST keeps its text. TEST still passes X and T,
    // which the new VNITRNI does not declare, yet the expected errors are others.
    for (const auto &Case : Cases) {
        const QString Popis = QString("component V is begin ") + Case.Vnitrni + " endcomp";
        Zkouska.Knihovna.NastavPopisElementu("VNITRNI", Popis, "");
        EXPECT_EQ(Zkouska.Vysledek(), Case.Chyba);
        // This is the place of the name in the put statement of TEST. indexOf counts from 0 and
        // ErrorPosition from 1, hence the + 1.
        const int Pozice = int(Zkouska.Knihovna.DejPopisElementu("TEST").indexOf("VNITRNI"));
        EXPECT_EQ(Zkouska.Analyza.GetError().ErrorPosition, Pozice + 1);
    }
    EXPECT_EQ(Zkouska.Objekty.size(), 2); // nothing was added
}

// Mistakes in a component end it; the program goes on.
TEST(ElementLanguage, Limits)
{
    const QString Mnoho = QString(100'000, '(');
    // Each program has to end in the same error. Adding the tiny step to 1 leaves a double at 1,
    // so that loop would never reach 2. The loop with polygon_p has 100,000 passes, but its
    // polygons would hold about 5 billion points together. The brackets and the repeated if nest
    // 100,000 deep, which could exhaust the stack of a recursive reader.
    const QString Prikazy[] = {
        "for I, 1, 2, 0.00000000000000000001 do endfor;",
        "for I, 1, 1000000000, 1 do line(0,0,0,0,0,0); endfor;",
        "set P1(1000000000):X := 1;",
        "for I, 1, 100000, 1 do set P1(I):X := 1; polygon_p(P1); endfor;",
        "cylinder(0,0,0, 0,0,1, 1, 0, 1, 1000000000);",
        "set R := " + Mnoho + "1;",
        "if " + Mnoho + "true then endif;",
        "set R := 1" + QString("*1").repeated(100'000) + ";",
        QString("if true then ").repeated(100'000),
    };
    for (const QString &Prikaz : Prikazy)
        EXPECT_EQ(TZkouska(Prikaz).Vysledek(), "Popis součástky je příliš dlouhý !")
            << Prikaz.left(50).toStdString();

    // Every one places the next one twice.
    TZkouska Zkouska("put K0 at 0,0,0,0,0,0;");
    // No component contains itself, yet K100 would be placed 2 to the power of 100 times. As K100
    // is empty, no object comes of it, so a limit on the number of objects alone would not end
    // this.
    for (int I = 0; I < 100; ++I) {
        const QString Dalsi = QString("put K%1 at 0,0,0,0,0,0;").arg(I + 1);
        Zkouska.Knihovna.NastavPopisElementu(QString("K%1").arg(I),
                                             "component K is begin " + Dalsi + Dalsi + " endcomp", "");
    }
    Zkouska.Knihovna.NastavPopisElementu("K100", "component K is begin endcomp", "");
    EXPECT_FALSE(Zkouska.Preloz());
    EXPECT_EQ(Zkouska.Analyza.GetError().ErrorNumber, _chDlouhyVstup);
}

TEST(ElementLanguage, ElementsThatCannotBeTranslated)
{
    TZkouska Zkouska("");
    const auto Chyba = [](TPopisAnalyza Analyza, const QString &ANazev) {
        Tqrv_CAD_Objects Objekty;
        EXPECT_FALSE(Analyza.Analyzuj({.Nazev = ANazev}, Objekty));
        return Analyza.GetError().ErrorNumber;
    };
    EXPECT_EQ(Chyba(Zkouska.Analyza, ""), _qrv_CAD_err_ElementNoName);
    EXPECT_EQ(Chyba(Zkouska.Analyza, "X"), _qrv_CAD_err_ElementNotFound);
    EXPECT_EQ(Chyba(TPopisAnalyza(nullptr), "X"), _qrv_CAD_err_NoLibrary);
}

// --- The test components, one in each column and a view in each row

static void NakresliPole(const TKnihovnaElementu &AKnihovna, const QString &ANazev, Tqrv_CAD_PaintInfo &PI)
{
    TCAD_Nakres Nakres(&AKnihovna);
    Nakres.PridejElementSceny(std::make_unique<TElementSceny>(ANazev));
    Nakres.NakresliPlochu(PI);
    EXPECT_EQ(Nakres.ErrorElementName(), QString()) << Nakres.GetError().TextChyba().toStdString();
    EXPECT_EQ(Nakres.GetError().ErrorNumber, _chNeni);
}

static QImage NakresliSoucastky(const TKnihovnaElementu &AKnihovna)
{
    const QStringList Nazvy = {"SKRIN", "MRIZ", "JEDNOTKA", "PLOCHY", "TELESA", "POPISY", "VZHLED"};
    const Tqrv_CAD_ViewDirection Pohledy[] = {_qrv_ViewFront, _qrv_ViewTop, _qrv_ViewLeft,
                                              _qrv_ViewAxonometry};
    const int Pole = 240;
    QImage Image(Pole * int(Nazvy.size()), Pole * int(std::size(Pohledy)), QImage::Format_RGB32);
    TCanvas Canvas(&Image, 96);
    Tqrv_CAD_PaintInfo PI;
    PI.Canvas = &Canvas;
    PI.X_DPI = PI.Y_DPI = 96;
    PI.Width = PI.Height = Pole;
    PI.SirkaOkraje = 30;
    PI.FontTextu.Name = PI.FontKot.Name = "Arial";
    // The shifts are in dots and also give the indices: PosunX = 480 is column 480 / 240 = 2,
    // JEDNOTKA, and PosunY = 240 is row 1, the top view.
    for (PI.PosunX = 0; PI.PosunX < Image.width(); PI.PosunX += Pole)
        for (PI.PosunY = 0; PI.PosunY < Image.height(); PI.PosunY += Pole) {
            PI.Pohled = Pohledy[PI.PosunY / Pole];
            // PI is reused, so the commands kept from the field before have to be marked as out of
            // date.
            PI.PrelozenyVystupniPrikazy = false;
            NakresliPole(AKnihovna, Nazvy[PI.PosunX / Pole], PI);
        }
    return Image;
}

TEST(ElementLanguage, TestComponents)
{
    TKnihovnaElementu Knihovna;
    ASSERT_TRUE(Knihovna.NactiSouborZdrojovychTextu(SAMPLES "Soucastky.txt"));
    EXPECT_EQ(Knihovna.ProvedKontroluVsechElementu(), QStringList());

    // launch::async forces a thread of its own; by default the work might wait until get() and
    // nothing would overlap. Both threads read the same library.
    std::future<QImage> Jinde = std::async(std::launch::async, [&] { return NakresliSoucastky(Knihovna); });
    const QImage Tady = NakresliSoucastky(Knihovna); // at the same time
    EXPECT_EQ(Jinde.get(), Tady);

    // To be looked at.
    const QString Folder = qEnvironmentVariable("PICTURES");
    if (!Folder.isEmpty()) {
        EXPECT_TRUE(Tady.save(Folder + "/ElementLanguage.png"));
    }
}
