/*
 * Tests TKrivka, a curve of points joined by straight lines Y = K * X + Q, and its wrapper
 * TKrivkaComp. The tests go from editing points, through reading Y from X and X from Y, cutting
 * and generating curves, to copying and storing them as bytes, as an INI section and as text
 * lines. Most results are compared as text from Body or as bytes from Ulozena, so one comparison
 * covers the number of points, their order and their values.
 */
#include "Krivky.h"

#include "qrv_CurveComponent.h"
#include "qrv_IniFile.h"
#include "SampleCurves.h"

#include <gtest/gtest.h>
#include <limits>
#include <QTemporaryDir>

static constexpr double Nekonecno = std::numeric_limits<double>::infinity();
static constexpr double NeniCislo = std::numeric_limits<double>::quiet_NaN();

static std::string Body(const TKrivka &AKrivka)
{
    return AKrivka.GetTextPoints(" ", ", ").toStdString();
}

static QByteArray Ulozena(const TKrivka &AKrivka)
{
    TWriter W;
    EXPECT_TRUE(AKrivka.Save(W));
    return W.Bytes();
}

TEST(Krivky, PointsStayInOrder)
{
    const auto K = Create<TKrivka>();
    // The lists are paired by position: 2 5, 0 1, 4 6, 2 7. The second point at X = 2 is dropped,
    // and the 9 has no Y, so it adds nothing.
    K->PridejBody({2, 0, 4, 2, 9}, {5, 1, 6, 7});
    EXPECT_EQ(Body(*K), "0 1, 2 5, 4 6"); // each X once
    // A coordinate that is not finite is refused, whichever method adds it and whether it is X or
    // Y.
    K->PridejBod(NeniCislo, 1);
    K->PridejBod(1, Nekonecno);
    K->PridejBodNaKonec(-Nekonecno, 1);
    EXPECT_EQ(K->GetPocetBodu(), 3);

    // Unlike PridejBod, adding at the end accepts an X that is already there. The third line then
    // runs from 4 6 to 4 9; being vertical it has no slope, so K is 0 and Q is the Y of its first
    // point.
    K->PridejBodNaKonec(4, 9);
    EXPECT_EQ(K->FReadK(3), 0);
    EXPECT_EQ(K->FReadQ(3), 6);
    // The first call takes away the fourth point, 4 9. The second finds only three points and must
    // change nothing: 4 6 is still there below.
    K->DeletePoint(4);
    K->DeletePoint(4);

    K->OpravBod(1, 3); // as near to 0 as to 2: the first one
    EXPECT_EQ(Body(*K), "1 3, 2 5, 4 6");
    // Only Y changes: the point nearest to X = 9 is 4 6, and it keeps its X. The line before it
    // must follow, with K = (9 - 5) / (4 - 2) = 2.
    K->OpravBodY(9, 9);
    EXPECT_EQ(Body(*K), "1 3, 2 5, 4 9");
    EXPECT_EQ(K->FReadK(2), 2);
    K->DeletePoint(2.2);
    EXPECT_EQ(Body(*K), "1 3, 4 9");
    // The neighbours of the deleted point are now joined: (9 - 3) / (4 - 1) = 2. Lines and points
    // are numbered from 1, and a number outside the range reads as 0.
    EXPECT_EQ(K->FReadK(1), 2);
    EXPECT_EQ(K->FReadK(2), 0);
    EXPECT_EQ(K->FReadX(0), 0);
}

TEST(Krivky, DejY)
{
    const auto K = Krivka({{0, 0}, {10, 100}, {20, 100}, {30, 0}});
    // The lines are 10 * X, then 100, then 300 - 10 * X. Outside the points the result is 0 unless
    // Dole extends the first line (-1 gives -10) or Nahore the last one (31 gives -10). LogX puts
    // ln X into the line, and LogY then returns the exponential of the result; LogY without LogX
    // gives 0.
    const struct {
        double X;
        TKrivka::TVypocetY Vypocet;
        double Y;
    } Cases[] = {
        {5, {}, 50},
        {10, {}, 100},
        {29, {}, 10},
        {30, {}, 0},
        {-1, {}, 0},
        {-1, {.Dole = true}, -10},
        {31, {.Dole = true}, 0},
        {31, {.Nahore = true}, -10},
        {5, {.LogX = true}, 10 * std::log(5)},
        {5, {.LogX = true, .LogY = true}, std::exp(10 * std::log(5))},
        {0, {.LogX = true}, 0},
        {5, {.LogY = true}, 0},
        {NeniCislo, {}, 0},
    };
    for (const auto &Case : Cases)
        EXPECT_DOUBLE_EQ(K->DejY(Case.X, Case.Vypocet), Case.Y) << Case.X;

    // The quick search finds the same line as walking along the curve.
    for (int Pocet = 2; Pocet < 40; ++Pocet) {
        const auto Dlouha = Create<TKrivka>();
        for (int I = 0; I < Pocet; ++I)
            Dlouha->PridejBod(I, I * I);
        for (int I = 0; I < Pocet - 1; ++I) {
            EXPECT_EQ(Dlouha->DejY(I), I * I);
            EXPECT_EQ(Dlouha->DejY(I + 0.5), I * I + I + 0.5);
        }
    }
    // Where a curve runs back, its first line counts, also after loading.
    const auto Zpetna = Krivka({{0, 0}, {20, 20}, {10, 0}, {25, 0}, {30, 60}});
    const auto Nactena = Create<TKrivka>();
    TReader R(Ulozena(*Zpetna));
    EXPECT_TRUE(Nactena->Load(R));
    for (const TKrivka *Krivka : {Zpetna.get(), Nactena.get()}) {
        EXPECT_EQ(Krivka->DejY(15), 15);
        EXPECT_EQ(Krivka->DejY(27.5), 30);
    }
    // A single point makes no line, so even its own X gives 0 and not 1.
    EXPECT_EQ(Krivka({{1, 1}})->DejY(1), 0);
}

TEST(Krivky, DejXAndNajdiX)
{
    const auto K = Krivka({{0, 0}, {10, 100}, {20, 100}, {30, 50}});
    // The first line that reaches the value decides. A value above the curve gives 0, and a flat
    // line gives its start.
    EXPECT_EQ(K->DejX(50), 5);
    EXPECT_EQ(K->DejX(101), 0);
    EXPECT_EQ(Krivka({{2, 7}, {4, 7}})->DejX(7), 2);
    EXPECT_DOUBLE_EQ(Krivka({{0, 900}, {7000, 0}})->DejX(0), 7000); // the line itself ends a little above 0

    // The search takes rising lines unless Vzestupne is false: 75 is reached at 7.5 going up and
    // at 25 going down. PodMin and NadMax extend the end lines: -10 is met at -1 on 10 * X and at
    // 42 on 100 - 5 * (X - 20). They add nothing when the value is found on the curve itself.
    const struct {
        double Y;
        TKrivka::THledaniX Hledani;
        Tqrv_ArrayOfReal X;
    } Cases[] = {
        {75, {}, {7.5}},
        {75, {.Vzestupne = false}, {25}},
        {100, {.Vzestupne = false}, {20}},
        {-10, {}, {}},
        {-10, {.PodMin = true, .NadMax = true}, {-1, 42}},
        {75, {.PodMin = true, .NadMax = true}, {7.5}},
    };
    for (const auto &Case : Cases)
        EXPECT_EQ(K->NajdiX(Case.Y, Case.Hledani), Case.X) << Case.Y;
    EXPECT_EQ(Krivka({{2, 7}, {4, 7}})->NajdiX(7, {}), (Tqrv_ArrayOfReal{2, 4}));
}

TEST(Krivky, BoundsAndCutting)
{
    const auto K = Krivka({{0, -5}, {10, 100}, {20, 40}});
    EXPECT_EQ(K->GetMinimumY(), -5);
    EXPECT_EQ(K->GetMaximumY(), 100);
    // The limits need not be points: at X = 15 the curve has 100 - 6 * 5 = 70. A range beyond the
    // curve or with its ends exchanged gives 0.
    EXPECT_EQ(K->GetMaximumY(15, 30), 70);
    EXPECT_EQ(K->GetMaximumY(5, 15), 100);
    EXPECT_EQ(K->GetMaximumY(21, 30), 0);
    EXPECT_EQ(K->GetMaximumY(15, 5), 0);

    K->SetMaximumX(15);
    EXPECT_EQ(Body(*K), "0 -5, 10 100, 15 70");
    // A limit beyond the last point extends the last line: 70 - 6 * 10 = 10. A limit inside cuts,
    // and an infinite one is ignored.
    K->SetMaximumX(25);
    K->SetMinimumX(10);
    EXPECT_EQ(Body(*K), "10 100, 15 70, 25 10");
    K->SetMinimumX(Nekonecno);
    K->SetMaximumX(-Nekonecno);
    EXPECT_EQ(K->GetPocetBodu(), 3);

    const auto Cast = Create<TKrivka>();
    // Only existing points are taken, with the upper limit included. No point is made up at 11,
    // where the curve has 94.
    Cast->AssignBody(*K, 11, 25);
    EXPECT_EQ(Body(*Cast), "15 70, 25 10");
}

TEST(Krivky, FromFormulas)
{
    const struct {
        double A, B, C, Min, Max;
        int Bodu; // 5 halvings on each side of the vertex: 2 * 32 lines
    } Cases[] = {
        {-2, 8, 3, 0, 4, 65},       {1, 0, 0, -1, 3, 65},     {1, 0, 0, 0, 3, 33},
        {1, 0, 1e17, -1, 1, 3},     {1, 0, 0, 3, 3, 0},       {0, 1, 0, 0, 3, 0},
        {NeniCislo, 0, 0, 0, 1, 0}, {1e-9, 0, 1e6, 0, 1, -1}, // within the rounding of Y: it ends
    };
    for (const auto &Case : Cases) {
        const auto K = Create<TKrivka>();
        K->VytvorParabolu(Case.A, Case.B, Case.C, Case.Min, Case.Max);
        // A count of -1 is not checked; that case only has to return. With C = 1e17 neighbouring
        // doubles are 16 apart, so X * X vanishes in the sum and just the ends and the vertex
        // remain.
        if (Case.Bodu >= 0) {
            EXPECT_EQ(K->GetPocetBodu(), Case.Bodu) << Case.A << " " << Case.C;
        }
        for (double X = Case.Min; Case.Bodu > 3 && X < Case.Max; X += 0.01)
            EXPECT_NEAR(K->DejY(X), Case.A * X * X + Case.B * X + Case.C, 0.005) << X;
    }

    const auto K = Create<TKrivka>();
    // Coefficients are paired with powers, so this is 2 * X * X + 1 and the 9 has no partner. MaxX
    // itself gets no point.
    K->CreateByPolynomial({2, 1, 9}, {2, 0}, {.MinX = 1, .MaxX = 4, .StepX = 1});
    EXPECT_EQ(Body(*K), "1 3, 2 9, 3 19");
    K->SmazVsechnyBody();
    K->CreateByPolynomial({1}, {1}, {.MinX = 1e17, .MaxX = 2e17, .StepX = 1}); // lost in the rounding
    // With a step of 0, X would never reach MaxX, so no points may come of it.
    K->CreateByPolynomial({1}, {1}, {.MinX = 0, .MaxX = 4, .StepX = 0});
    EXPECT_EQ(K->GetPocetBodu(), 0);
}

TEST(Krivky, CopiesHaveEveryField)
{
    const auto K = Krivka({{0, 1}, {2, 3}});
    K->Barva = clRed;
    K->StylCary = psDot;
    K->SirkaCaryMM = 0.3;
    K->ID = "TLAK";
    K->ZnackaPopis = "A";
    K->PosunPixeluY = 2;
    K->ZapisParametrR("Axe_Y_Max_Range", 150.5);
    const auto Kopie = CreateCopy(K.get(), nullptr);
    // Equal bytes cover whatever Save writes; the checks below name single fields.
    EXPECT_EQ(Ulozena(*Kopie), Ulozena(*K));
    EXPECT_EQ(Kopie->Barva, clRed);
    EXPECT_EQ(Kopie->StylCary, psDot);
    EXPECT_EQ(Kopie->ID, "TLAK");
    EXPECT_EQ(Kopie->PosunPixeluY, 2);
    EXPECT_EQ(Kopie->DejParametrR("AXE_Y_MAX_RANGE"), 150.5);
    // Parameter names ignore case, so this replaces the real number stored above instead of adding
    // a second parameter.
    Kopie->ZapisParametrI("AXE_Y_MAX_RANGE", 7);
    EXPECT_EQ(Kopie->Parametry.Count(), 1);
    EXPECT_EQ(Kopie->DejParametrI("axe_y_max_range"), 7);
}

TEST(Krivky, StoredBytes)
{
    const auto K = Krivka({{0, 1}, {2, 5}});
    K->ZapisParametrS("A", "B");
    // fromHex skips the spaces, which only group the bytes for the reader.
    const QByteArray Ocekavane = QByteArray::fromHex("01 01 020A 0202"
                                                     "05 00000000000000000000 05 0000000000000080FF3F"
                                                     "05 00000000000000800040 05 00000000000000A00140"
                                                     "05 00000000000000800040 05 0000000000000080FF3F"
                                                     "01 0201 0603413D42 00"
                                                     "00 00");
    EXPECT_EQ(Ulozena(*K).toHex(' '), Ocekavane.toHex(' '));

    const auto Nactena = Create<TKrivka>();
    TReader R(Ocekavane);
    EXPECT_TRUE(Nactena->Load(R));
    EXPECT_EQ(Nactena->DejY(1), 3);
    EXPECT_EQ(Ulozena(*Nactena), Ocekavane);

    EXPECT_EQ(Ulozena(*Create<TKrivka>()).toHex(), "0101020a0200010200000000");
}

TEST(Krivky, LoadsOlderAndNewerFormsAndSurvivesErrors)
{
    const struct {
        const char *Name;
        const char *Bytes; // reals may be stored as whole numbers
        bool Loads;
        const char *Body;
    } Cases[] = {
        {"without blocks", "01 0203 0202 0200 0201 0202 0205 0202 0201 01020000 00", true, "0 1, 2 5"},
        {"with a newer block", "01 01020A 0201 0203 0204 01020000 00 01020B0900 00", true, "3 4"},
        {"empty", "01 01020A 0200 01020000 00 00", true, ""},
        {"negative count", "01 01020A 02FF 01020000 00 00", true, ""},
        {"unknown block", "01 01020B 0200 01020000 00 00", false, ""},
        {"count without points", "01 01020A 04FFFFFF7F", false, ""},
        {"half a point", "01 01020A 0203 0200 0201 0202 0205 0204", false, "0 1, 2 5"},
        {"no lines", "01 01020A 0203 0200 0201 0202 0205 0204 0209 0202", false, "0 1, 2 5, 4 9"},
    };
    for (const auto &Case : Cases) {
        // The curve starts with four other points, so a load that fails must also have removed the
        // old ones. Whole points read before the failure stay.
        const auto K = Krivka({{7, 7}, {8, 8}, {9, 9}, {10, 10}});
        TReader R(QByteArray::fromHex(Case.Bytes));
        EXPECT_EQ(K->Load(R), Case.Loads) << Case.Name;
        EXPECT_EQ(Body(*K), Case.Body) << Case.Name;
        if (K->GetPocetBodu() > 1) {
            // The lines must fit the points even after a failed load: from 0 1 to 2 5, X = 1 gives
            // 3.
            EXPECT_EQ(K->DejY(1), 3) << Case.Name;
        }
    }
}

TEST(Krivky, IniSection)
{
    const QTemporaryDir Folder;
    Tqrv_IniFile Ini(Folder.filePath("krivky.ini"));
    // Items are paired by position, and a pair counts only if both are numbers: x spoils the third
    // and 4 has no Y. Spaces and a decimal comma are accepted.
    Ini.WriteString("Tlak", "POINTS_X", "1;2;x;4");
    Ini.WriteString("Tlak", "POINTS_Y", "10; 20,5 ;30");
    Ini.WriteString("Tlak", "STARY", "1");
    const auto K = Create<TKrivka>();
    K->Load(Ini, "Tlak");
    EXPECT_EQ(Body(*K), "1 10, 2 20.5");

    K->Nazev = "Tlak ventilátoru";
    K->PridejBod(3, 1.0 / 3);
    K->Save(Ini, "Tlak");
    EXPECT_EQ(Ini.ReadString("Tlak", "POINTS_Y"), "10;20.5;0.333333333");
    // Saving replaces the whole section, so a key the curve does not know is gone.
    EXPECT_FALSE(Ini.ValueExists("Tlak", "STARY"));
    const auto Nactena = Create<TKrivka>();
    Nactena->Load(Ini, "Tlak");
    EXPECT_EQ(Body(*Nactena), Body(*K));
    EXPECT_EQ(Nactena->Nazev, K->Nazev);
}

TEST(Krivky, TextLines)
{
    const auto K = Create<TKrivka>();
    // A name ends at the first equals sign, so MEZ keeps 5=6. Lines with an empty name, without a
    // value, with one number or with leading spaces before a point add nothing.
    K->Nacti({"NAZEV=Tlak", " BARVA_CARY=12", "STYL_CARY=1", "SIRKA_CARY_MM=0,35", "ZOBRAZOVAT_BODY=1",
              "MEZ=5=6", "=7", "bez hodnoty", "0 100", "-1,5 3.25", "  9 9", "1 x", "2"});
    EXPECT_EQ(Body(*K), "-1.5 3.25, 0 100");
    EXPECT_EQ(K->Nazev, "Tlak");
    EXPECT_EQ(K->Barva, clRed);
    EXPECT_EQ(K->StylCary, psDash);
    EXPECT_EQ(K->DejParametrS("mez"), "5=6");

    K->Parametry.Clear();
    K->ZapisParametrS("MEZ", "5");
    QStringList Lines = {"prvni"};
    // Lines are appended after those already in the list. DesetinyX = 2 pads to two places (0,00),
    // while -2 for Y adds no zeros (100). Points get a decimal comma, but parameters keep the
    // point.
    K->Zapis(Lines, {.Oddelovac = " ", .DesetinyX = 2, .DesetinyY = -2});
    EXPECT_EQ(Lines.join('|'), "prvni|NAZEV=Tlak|ZOBRAZOVAT_BODY=1|BARVA_CARY=12|STYL_CARY=1|"
                               "SIRKA_CARY_MM=0.35|MEZ=5|-1,50 3,25|0,00 100");
    Lines.clear();
    K->Zapis(Lines, {.Oddelovac = ";", .VcetneParametru = false});
    EXPECT_EQ(Lines.join('|'), "-1,5;3,25|0;100");
}

TEST(Krivky, Component)
{
    TKrivkaComp Hustota({{10, 1}, {0, 2}, {10, 3}});
    EXPECT_EQ(Body(*Hustota.Krivka), "0 2, 10 1");
    // The component extends its end lines without being asked: with the slope -0.1 it gives 0 at
    // 20 and 3 at -10.
    EXPECT_DOUBLE_EQ(Hustota.DejY(20), 0);
    EXPECT_DOUBLE_EQ(Hustota.DejY(-10), 3);

    TWriter W;
    EXPECT_TRUE(Hustota.Save(W));
    TKrivkaComp Nactena;
    TReader R(W.Bytes());
    EXPECT_TRUE(Nactena.Load(R));
    EXPECT_EQ(Body(*Nactena.Krivka), "0 2, 10 1");
    // Cut short by five bytes, the load fails but keeps the one point it could read whole.
    TReader Kratky(W.Bytes().chopped(5));
    EXPECT_FALSE(Nactena.Load(Kratky));
    EXPECT_EQ(Body(*Nactena.Krivka), "0 2");
}
