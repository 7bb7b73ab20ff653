/*
 * Tests the chart from its bounds and ownership up to painting, printing and the mouse. Popis
 * turns an axis into one line of text, so bounds and captions are compared together. Paintings are
 * checked in three ways: Obrazek compares whole images, Nakres draws small charts as characters,
 * and Misto finds the rectangle a colour covers. NastavHolyGraf strips a chart down to one value
 * per pixel, which makes the expected drawings countable by hand.
 */
#include "Grafy.h"
#include "Pixels.h"
#include "TestMain.h"

#include <gtest/gtest.h>
#include <limits>
#include <QPdfWriter>
#include <QProcess>
#include <QTemporaryDir>
#include <QTest>

static constexpr double Nekonecno = std::numeric_limits<double>::infinity();

// "0..1000: 0 200 400 600 800 1000"
static std::string Popis(const TGrafOsa &AOsa)
{
    QStringList Texty;
    for (const QString &Text : AOsa.SouradniceHodnota)
        Texty += Text;
    // An axis without captions ends in a colon and a space, as LogarithmicAxis expects; an empty
    // caption shows as two spaces in a row.
    return QString("%1..%2: %3").arg(AOsa.DolniMez).arg(AOsa.HorniMez).arg(Texty.join(' ')).toStdString();
}

TEST(Graf, RoundsBoundsToASeries)
{
    using enum TZaokrouhleni;
    // Negative numbers are rounded by their magnitude: -33 goes up to -40 and down to -25. A finer
    // series stops nearer, so 3.3 gives 4 in series 2 but 3.5 in series 3. Series 4 leaves 3.3 as
    // it is.
    const struct {
        double X;
        TZaokrouhleni Zaokrouhleni;
        int Rada;
        double Mez;
    } Cases[] = {
        {3.3, Nahoru, 1, 4},   {3.3, Nahoru, 2, 4},  {3.3, Nahoru, 3, 3.5}, {870, Nahoru, 1, 1000},
        {870, Dolu, 1, 800},   {0.01, Nahoru, 1, 0}, {0, Dolu, 1, 1},       {120, Nahoru, 1, 120},
        {-33, Nahoru, 1, -40}, {-33, Dolu, 1, -25},  {1.1, Dolu, 1, 1},     {3.3, Nahoru, 4, 3.3},
    };
    for (const auto &Case : Cases)
        EXPECT_DOUBLE_EQ(ZaradMezDoRady(Case.X, Case.Zaokrouhleni, Case.Rada), Case.Mez) << Case.X;
}

TEST(Graf, BoundsFollowTheCurves)
{
    TGraf Graf;
    EXPECT_EQ(Popis(Graf.OsaX()), "0..100: 0 20 40 60 80 100");
    // The largest X, 870, rounds up to 1000 and the largest Y, 95, to 100. The eleven grid
    // positions against six captions leave room for a line between each two captions.
    Graf.PridejKrivku(Krivka({{0, 95}, {870, 12}}));
    EXPECT_EQ(Popis(Graf.OsaX()), "0..1000: 0 200 400 600 800 1000");
    EXPECT_EQ(Popis(Graf.OsaY()), "0..100: 0 20 40 60 80 100");
    EXPECT_EQ(Graf.OsaX().GridPositions.size(), 11u);

    TKrivka *Dalsi = Graf.PridejKrivku(Krivka({{0, -35}, {100, 40}}));
    // The new curve goes down to -35, yet the automatic lower bound stays at 0.
    EXPECT_EQ(Graf.OsaY().DolniMez, 0);
    // The limit is a parameter of the curve, not of the chart. Setting the automatic bounds after
    // it makes sure that the axis has taken it up: 150, although the data end at 95.
    Dalsi->ZapisParametrS("axe_y_max_range", "150");
    Graf.SetAutomatickeMeze(true);
    EXPECT_EQ(Popis(Graf.OsaY()), "0..150: 0 25 50 75 100 125 150");

    Graf.SetHorniMezY(1.5); // a text says what its line means
    EXPECT_EQ(Popis(Graf.OsaY()), "0..1.5: 0 0.25 0.5 0.75 1 1.25 1.5");
    Graf.SetDolniMezY(-1.5);
    EXPECT_EQ(Popis(Graf.OsaY()), "-1.5..1.5: -1.5 -1 -0.5 0 0.5 1 1.5");
    // A lower bound of 2 would lie above the upper 1.5, so the upper one moves to 2 + 100 = 102.
    // The infinite bound after it is ignored.
    Graf.SetDolniMezY(2);
    EXPECT_EQ(Graf.OsaY().HorniMez, 102);
    Graf.SetHorniMezY(Nekonecno);
    EXPECT_EQ(Graf.OsaY().HorniMez, 102);

    Graf.SmazVsechnyKrivky();
    EXPECT_EQ(Popis(Graf.OsaY()), "0..100: 0 20 40 60 80 100");
    Graf.CiselnaRadaX = 2;
    Graf.PridejKrivku(Krivka({{0, 0}, {90, 0}}));
    EXPECT_EQ(Popis(Graf.OsaX()), "0..100: 0 20 40 60 80 100");
    // A curve lying wholly at 0 still gets an axis up to 1, so that the range isn't empty.
    EXPECT_EQ(Graf.OsaY().HorniMez, 1);
}

TEST(Graf, BoundsLeaveOutWhatIsNoNumber)
{
    TWriter W;
    W.Record([&] {
        W.Block(10, [&] {
            // Three points follow as pairs of X and Y: (0, 10), (5, infinity) and (8, 30). The
            // infinite one must not stretch the bounds, which leaves X from 0 to 8 and Y from 10
            // to 30.
            W.WriteInteger(3);
            for (double Hodnota : {0.0, 10.0, 5.0, Nekonecno, 8.0, 30.0, 0.0, 0.0, 0.0, 0.0})
                W.WriteFloat(Hodnota);
            W.WriteObject(Tqrv_StringList());
        });
    });
    auto Nactena = Create<TKrivka>();
    TReader R(W.Bytes());
    ASSERT_TRUE(Nactena->Load(R));
    TGraf Graf;
    Graf.PridejKrivku(std::move(Nactena));
    EXPECT_EQ(Graf.DejCelkoveMezeKrivek(), (Tqrv_RectFloat{0, 10, 8, 30}));

    // Negative data can leave no range; everything then lies at its bound.
    Graf.SmazVsechnyKrivky();
    Graf.PridejKrivku(Krivka({{-50, 1}, {-48, 1}}));
    EXPECT_EQ(Graf.OsaX().DolniMez, Graf.OsaX().HorniMez);
    // With equal bounds the share would be a division by zero; 0 is returned instead.
    EXPECT_EQ(Graf.OsaX().DejPodil(-50), 0);
    Graf.SetPocetDeleniX(0, 0);
    EXPECT_TRUE(Graf.OsaX().GridPositions.empty());
}

TEST(Graf, LogarithmicAxis)
{
    TGraf Graf;
    // A logarithm needs bounds above 0. Neither 0 nor -50 will do, so the axis falls back to
    // 1..10.
    Graf.SetHorniMezX(0);
    Graf.SetDolniMezX(-50);
    Graf.SetAxisX_Logarithmic(true);
    EXPECT_EQ(Popis(Graf.OsaX()), "1..10: ");
    EXPECT_TRUE(Graf.OsaX().GridPositions.empty());
    Graf.PridejKrivku(Krivka({{0, 0}, {870, 5}})); // its automatic bounds begin above 0 too
    EXPECT_EQ(Popis(Graf.OsaX()), "100..1000: ");
    // Semicolons part the values, spaces around them are dropped, a decimal comma is read as a
    // point, and the x is skipped.
    Graf.SetCoordinatesX("100; 200;x;500,5");
    EXPECT_EQ(Popis(Graf.OsaX()), "100..1000: 100 200 500.5");
    // These texts replace captions by position: the blank second one hides 200, while the empty
    // third one keeps 500.5.
    Graf.SetCoordinatesX_Values("malý; ;");
    EXPECT_EQ(Popis(Graf.OsaX()), "100..1000: malý  500.5");
    // 316.228 is about 10 to the power 2.5, halfway between the exponents 2 and 3 of the bounds.
    // DejHodnotu goes the other way.
    EXPECT_NEAR(Graf.OsaX().DejPodil(316.228), 0.5, 1e-6);
    EXPECT_NEAR(Graf.OsaX().DejHodnotu(0.5), 316.228, 1e-3);
}

TEST(Graf, ExtraAxesDivideLikeTheChart)
{
    TGraf Graf;
    auto Vykon = Create<TGrafSouradnice>();
    // The extra axis takes over the number of steps of the Y axis. Y from 0 to 100 has five, so
    // 2.3 becomes five steps of 0.5, up to 2.5.
    Vykon->Maximum = 2.3;
    const TGrafSouradnice *Osa = Graf.PridejPridavneSouradnice(std::move(Vykon));
    EXPECT_EQ(Osa->HorniMez, 2.5);
    EXPECT_EQ(Osa->SouradniceHodnota, (Tqrv_ArrayOfString{"0", "0.5", "1", "1.5", "2", "2.5"}));
    // Y now has six steps, and the extra axis follows at once through the pointer kept from
    // before: six steps of 0.5 make 3.
    Graf.SetHorniMezY(120);
    EXPECT_EQ(Osa->HorniMez, 3);
    EXPECT_EQ(Osa->SouradniceHodnota.size(), 7u);
}

TEST(Graf, OwnsItsContent)
{
    TGraf Graf;
    auto Kratka = Krivka({{1, 1}});
    // std::move alone moves nothing. The chart empties the caller's pointer when it accepts the
    // curve, and a curve of one point is refused.
    EXPECT_FALSE(Graf.PridejKrivku(std::move(Kratka)));
    EXPECT_TRUE(Kratka); // stays the caller's
    for (const char *ID : {"A", "B", "B"})
        Graf.PridejKrivku(Krivka({{0, 0}, {10, 10}}))->ID = ID;
    // Curves are counted from 1 and a search by ID returns the first match, so the second B isn't
    // found this way. An index past the end gives null.
    EXPECT_EQ(Graf.DejIndexKrivky(Graf.DejKrivku("B")), 2);
    EXPECT_EQ(Graf.DejKrivku(4), nullptr);
    Graf.AktivniKrivka = Graf.DejKrivku(3);
    // Deleting the first curve shifts the active one from index 3 to 2, but the pointer still
    // means the same curve. Deleting that curve must clear the pointer, or it would dangle.
    EXPECT_TRUE(Graf.SmazKrivku(1));
    EXPECT_EQ(Graf.AktivniKrivka, Graf.DejKrivku(2));
    EXPECT_TRUE(Graf.SmazKrivku(2));
    EXPECT_EQ(Graf.AktivniKrivka, nullptr);
    EXPECT_FALSE(Graf.SmazKrivku(2));

    EXPECT_FALSE(Graf.PridejKurzor(nullptr));
    EXPECT_EQ(Graf.DejPocetKurzoru(), 0);

    auto Nova = Create<TGrafOblast>();
    Nova->KrivkaDolni->PridejBody({0, 10}, {0, 0});
    Nova->KrivkaHorni->PridejBody({0, 10}, {5, 5});
    const TGrafOblast *Oblast = Graf.PridejOblast(std::move(Nova));
    // The area reaches from X 0 to 10 and from Y 0 to 5. Its borders belong to it, so the corner
    // (10, 5) is a hit.
    EXPECT_EQ(Graf.GetArea(10, 5), Oblast);
    EXPECT_EQ(Graf.GetArea(5, 6), nullptr);
    EXPECT_TRUE(Oblast->PointIsIn(5, 2) && Oblast->PointIsIn(10, 5));
    EXPECT_FALSE(Oblast->PointIsIn(5, 6));

    Graf.Clear();
    EXPECT_EQ(Graf.DejPocetKrivek() + Graf.GetAreasCount(), 0);
}

static QImage Obrazek(const TGraf &AGraf)
{
    // A new QImage has undefined pixels, so comparing two of them relies on the chart painting its
    // whole surface.
    QImage Image(AGraf.GetSize(), QImage::Format_RGB32);
    TCanvas Canvas(&Image);
    AGraf.PaintToCanvas(Canvas, 0, 0);
    return Image;
}

TEST(Graf, CopiesLookTheSameAndStandAlone)
{
    TGraf Kopie;
    QImage Original;
    {
        TGraf Graf;
        Graf.SetSize({460, 330});
        NaplnGrafVentilatoru(Graf);
        Graf.AktivniKrivka = Graf.DejKrivku("SIT");
        // The source chart is destroyed at the end of this block. Pointers inside the copy, such
        // as the active curve and a curve's axis, must therefore lead to the copy's own objects.
        Kopie.Assign(Graf);
        Original = Obrazek(Graf);
    }
    EXPECT_EQ(Kopie.AktivniKrivka, Kopie.DejKrivku("SIT"));
    EXPECT_EQ(Kopie.DejKrivku("PRIKON")->Souradnice, Kopie.DejPridavneSouradnice(1));
    EXPECT_EQ(Obrazek(Kopie), Original);
    // Curves refer to the extra axes without owning them, so removing the axes must reset these
    // pointers.
    Kopie.SmazVsechnyPridavneSouradnice();
    EXPECT_EQ(Kopie.DejKrivku("PRIKON")->Souradnice, nullptr);
}

// A chart of bare lines. The plot area has 20 x 10 pixels and the values 0 to 19 and 0 to 9.
static void NastavHolyGraf(TGraf &AGraf)
{
    AGraf.SetSize({24, 14});
    AGraf.SetVzhled({.OkrajLevy = 2,
                     .OkrajPravy = 2,
                     .OkrajDolni = 2,
                     .OkrajHorni = 2,
                     .BarvaRamecek = clWhite,
                     .BarvaMrizkaRamecek = clWhite,
                     .PaintGridX = false,
                     .PaintGridY = false,
                     .PaintCoordsX = false,
                     .PaintCoordsY = false});
    // Fixed bounds keep the scale when a test adds curves; automatic ones would change it and move
    // the drawing.
    AGraf.SetAutomatickeMeze(false);
    AGraf.SetAutomatickeDeleniMrizky(false);
    AGraf.SetHorniMezX(19);
    AGraf.SetHorniMezY(9);
}

static std::string Nakres(const TGraf &AGraf)
{
    return Pixels(AGraf.GetSize(), [&](TCanvas &C) { AGraf.PaintToCanvas(C, 0, 0); });
}

TEST(Graf, CutsCurvesAtTheEdges)
{
    TGraf Graf;
    NastavHolyGraf(Graf);
    for (double Y : {8, 4}) {
        // The ends lie far beyond what an int pixel coordinate can hold, so the curve must be cut
        // at the edges first. Value X falls in column 2 + X and Y in row 12 - Y, counted from 0: Y
        // 8 is row 4 and Y 4 is row 8.
        TKrivka *Rovna = Graf.PridejKrivku(Krivka({{-1e12, Y}, {1e12, Y}}));
        Rovna->Barva = clBlack;
        Rovna->StylCary = Y == 4 ? psDash : psSolid; // 11 and 4 pixels; begins with a gap
    }
    // The last segment comes back down at about X 30, beyond the bound 19, so it must leave no
    // trace.
    TKrivka *Svisla = Graf.PridejKrivku(Krivka({{17, -1e12}, {17, 1e12}, {30, 5}}));
    Svisla->Barva = clRed;
    EXPECT_EQ(Nakres(Graf), R"(
........................
........................
........................
...................+....
...################+#...
...................+....
...................+....
...................+....
......###########..+....
...................+....
...................+....
........................
........................
........................
)");
}

TEST(Graf, CursorsAndMarks)
{
    TGraf Graf;
    NastavHolyGraf(Graf);
    // Less the margins of 2, this leaves 40 x 20 pixels for the values 0 to 39 and 0 to 19, again
    // one pixel for each. The lines of the first cursor, at (8, 12), thus meet in column 10, row
    // 10.
    Graf.SetSize({44, 24});
    Graf.SetHorniMezX(39);
    Graf.SetHorniMezY(19);
    const struct {
        TGrafKurzor::TStyl Styl;
        double X, Y;
        TPenStyle StylCary;
    } Kurzory[] = {
        {TGrafKurzor::Cary, 8, 12, psSolid},       {TGrafKurzor::Kriz, 14, 5, psSolid},
        {TGrafKurzor::Kolecko, 20, 5, psSolid},    {TGrafKurzor::Svisla, 27, 12, psSolid},
        {TGrafKurzor::Vodorovna, 32, 16, psSolid}, {TGrafKurzor::Svisla, -9, 9, psDash}, // its mark stays
        {TGrafKurzor::Kriz, 60, 5, psSolid},       {TGrafKurzor::Cary, 14, Nekonecno, psDash},
    };
    for (const auto &[Styl, X, Y, StylCary] : Kurzory) {
        TGrafKurzor *Kurzor = Graf.PridejKurzor(Create<TGrafKurzor>());
        Kurzor->PolohaX = X;
        Kurzor->PolohaY = Y;
        Kurzor->Styl = Styl;
        Kurzor->StylCary = StylCary;
        Kurzor->Barva = clBlack;
        Kurzor->Presah = 3;
    }
    // The line is hidden and the points are shown. The point at Y 9 is marked in column 36, row
    // 13; the one at 900 lies above the range and isn't painted.
    TKrivka *Body = Graf.PridejKrivku(Krivka({{34, 9}, {34, 900}}));
    Body->Barva = clBlack;
    Body->Zobrazovat = false;
    Body->ZobrazovatBody = true;
    EXPECT_EQ(Nakres(Graf), R"(
............................................
............................................
............................................
............................................
............................................
............................................
..###################################.......
............................................
..........#..................#..............
..........#..................#......#.......
..###########................#......#.......
..#.......#..................#......#.......
..#.......#..................#......#.......
#####.....#..................#..########....
..#.......#.....#...+++++....#......#.......
..#.......#.....#..++###++...#......#.......
..#.......#.....#..+#####+...#......#.......
..#.......#..######+#####+...#..............
..#.......#.....#..+#####+...#..............
..........#.....#..++###++...#..............
..........#.........+++++....#..............
............................................
............................................
............................................
)");
}

// The place of a colour in the chart.
static QRect Misto(const TGraf &AGraf, TColor ABarva)
{
    const QImage Image = Obrazek(AGraf);
    // Uniting a null rectangle with a pixel gives that pixel, so no start value is needed. A
    // colour that doesn't occur leaves the result null, which NotesStayInside takes as not
    // painted.
    QRect Misto;
    for (int Y = 0; Y < Image.height(); ++Y)
        for (int X = 0; X < Image.width(); ++X)
            if (Image.pixelColor(X, Y) == ToQColor(ABarva))
                Misto |= QRect(X, Y, 1, 1);
    return Misto;
}

TEST(Graf, NotesStayInside)
{
    TGraf Graf;
    NastavHolyGraf(Graf);
    Graf.SetSize({200, 100});
    TGrafLegenda *Legenda = Graf.PridejLegendu(Create<TGrafLegenda>());
    Legenda->Text = "Přívod\rvzduchu";
    Legenda->KreslitPodklad = true;
    Legenda->BarvaPodklad = clYellow;
    Legenda->SirkaCaryOkraje = 0;
    Legenda->SirkaOkrajePodklad = 2;
    // The size of the text depends on the font, so it is measured from a first painting and the
    // expected corners are derived from it.
    const QSize Rozmer = Misto(Graf, clYellow).size();
    const int Vpravo = 200 - Rozmer.width();
    const int Dole = 100 - Rozmer.height();

    // The background reaches 2 pixels past the text, so a note starting at (50, 30) has its corner
    // at (48, 28), and one ending at 150 ends at 152. The last two would cross an edge and are
    // pushed back inside.
    const struct {
        double X, Y;
        TGrafLegenda::TZarovnani Zarovnani;
        QPoint Roh;
    } Cases[] = {
        {50, 30, TGrafLegenda::NaZacatek, {48, 28}},
        {150, 80, TGrafLegenda::NaKonec, {152 - Rozmer.width(), 82 - Rozmer.height()}},
        {190, 90, TGrafLegenda::NaZacatek, {Vpravo, Dole}},
        {5, 5, TGrafLegenda::NaStred, {0, 0}},
    };
    for (const auto &Case : Cases) {
        Legenda->X = Case.X;
        Legenda->Y = Case.Y;
        Legenda->ZarovnaniX = Legenda->ZarovnaniY = Case.Zarovnani;
        EXPECT_EQ(Misto(Graf, clYellow), QRect(Case.Roh, Rozmer)) << Case.X;
    }
    // Such notes are left out, not pulled to the edge. Infinity minus infinity gives NaN.
    for (double X : {250.0, -200.0, 1e12, Nekonecno, Nekonecno - Nekonecno}) { // wholly outside
        Legenda->X = X;
        EXPECT_TRUE(Misto(Graf, clYellow).isNull()) << X;
    }
}

TEST(Graf, AreasEndAtTheEdges)
{
    TGraf Graf;
    NastavHolyGraf(Graf);
    auto Oblast = Create<TGrafOblast>();
    Oblast->KrivkaDolni->PridejBody({5, 15}, {-100, -100});
    // The upper border rises by 1.8 for each X and passes the top value 9 at X 10, so the shape is
    // cut flat there. The lower border at -100 is cut at the bottom.
    Oblast->KrivkaHorni->PridejBody({5, 15}, {0, 18});
    Oblast->BarvaPodklad = Oblast->BarvaCaryOkraje = clBlack;
    Graf.PridejOblast(std::move(Oblast));
    EXPECT_EQ(Nakres(Graf), R"(
........................
........................
........................
........................
...........+######......
...........++#####......
..........++######......
.........+++######......
.........++#######......
........++########......
........++########......
........................
........................
........................
)");
}

// As a report prints a chart: larger by as much as the paper is finer than the screen.
static void Vytiskni(const TGraf &AGraf, TCanvas &ACanvas)
{
    // The work is done on a copy, so the caller's chart keeps its screen size.
    TGraf Tisk;
    Tisk.Assign(AGraf);
    // At 600 dots per inch the factor is 600 / 96 = 6.25, which makes a width of 460 into 2875.
    // The margins grow by the same factor, or the texts in them would lose their room.
    const double Zvetseni = ACanvas.PixelsPerInch() / 96.0;
    const TGrafVzhled &Vzhled = AGraf.Vzhled();
    Tisk.NastavRozmery(AGraf.GetSize() * Zvetseni,
                       QMarginsF(Vzhled.OkrajLevy, Vzhled.OkrajHorni, Vzhled.OkrajPravy, Vzhled.OkrajDolni) *
                           Zvetseni);
    Tisk.X_DPI = Tisk.Y_DPI = ACanvas.PixelsPerInch();
    Tisk.PaintToCanvas(ACanvas, 0, 0);
}

static QString Vystup(const QString &AProgram, const QStringList &AParametry)
{
    QProcess Program;
    Program.start(AProgram, AParametry);
    // A program that can't be started fails here too; the test then goes on with an empty text.
    EXPECT_TRUE(Program.waitForFinished());
    return QString::fromUtf8(Program.readAllStandardOutput());
}

TEST(Graf, PrintsLinesAndTexts)
{
    const QTemporaryDir Temporary;
    // With PICTURES set, the file is kept there for viewing. Otherwise it goes with the temporary
    // directory.
    const QString Pictures = qEnvironmentVariable("PICTURES");
    const QString FileName = (Pictures.isEmpty() ? Temporary.path() : Pictures) + "/Grafy.pdf";
    {
        // The block ends the canvas and then the writer, which completes the file before the
        // programs below read it.
        QPdfWriter Writer(FileName);
        Writer.setResolution(600);
        TCanvas Canvas(&Writer);
        for (const auto &Napln : {NaplnGrafVentilatoru, NaplnGrafZtrat}) {
            TGraf Graf;
            Graf.SetSize({460, 330});
            Napln(Graf);
            Vytiskni(Graf, Canvas);
            Writer.newPage();
        }
    }
    const QString Texty = Vystup("pdftotext", {"-layout", FileName, "-"});
    for (const char *Text : {"Pracovní bod", "Průtok vzduchu [m³/h]", "2.5", "5000"})
        EXPECT_TRUE(Texty.contains(Text)) << Text;
    // An embedded picture would add a line to the list, so this shows that the charts are drawn as
    // lines and text.
    EXPECT_EQ(Vystup("pdfimages", {"-list", FileName}).count('\n'), 2); // only the heading
}

TEST(GrafNew, CaptionsAreTranslated)
{
    TGrafNew Graf;
    const auto Popis = FindTextProperty(&Graf, "PopisOsyY");
    ASSERT_TRUE(Popis);
    // Writing through the property found by name must reach the look that the chart paints from.
    Popis->Set(0, "Pressure [Pa]");
    EXPECT_EQ(Graf.Vzhled().PopisOsyY, "Pressure [Pa]");
    EXPECT_EQ(Popis->Get(0), "Pressure [Pa]");
}

TEST(GrafNew, Picture)
{
    const auto F = Tqrv_Form::Create<TFGrafy>();
    F->show();
    SavePicture(*F, "Grafy");
}

TEST(GrafNew, MouseTellsChartValues)
{
    TGrafNew Graf;
    QStringList Udalosti;
    const auto Zapis = [&](const char *ANazev) {
        // The name is captured by value because the returned handler outlives the call of Zapis;
        // the list is shared by reference.
        return [&Udalosti, ANazev](const TGrafMys &M) {
            Udalosti += QString("%1 %2 %3 = %4 %5").arg(ANazev).arg(M.X).arg(M.Y).arg(M.ValueX).arg(M.ValueY);
        };
    };
    Graf.OnGrafMouseDown = Zapis("dolů");
    Graf.OnGrafMouseMove = Zapis("pohyb");
    Graf.OnGrafMouseUp = Zapis("nahoru");
    Graf.OnGrafClick = [&] { Udalosti += "klik"; };
    Graf.OnGrafDblClick = [&] { Udalosti += "dvojklik"; };
    Graf.OnClick = [&] { Udalosti += "klik vedle"; };
    // The bounds 0 to 100 then fall one to a pixel, with X starting at 30 and Y counted up from
    // 110: the point (40, 30) means 10 and 80.
    Graf.NastavRozmery(QSizeF(151, 131), QMarginsF(30, 10, 20, 20)); // a plot area of 101 x 101 pixels
    Graf.show();

    // The window handle exists once the form is shown. Events sent to it pass through Qt's own
    // delivery to widgets.
    QWindow *Okno = Graf.windowHandle();
    QTest::mouseMove(Okno, {40, 30});
    QTest::mouseClick(Okno, Qt::LeftButton, {}, {130, 10});
    QTest::mouseDClick(Okno, Qt::LeftButton, {}, {30, 110});
    // This point lies in the left margin, so it raises the plain OnClick and none of the chart's
    // events.
    QTest::mouseClick(Okno, Qt::LeftButton, {}, {10, 5});
    // A click is reported before the release that completes it. In a double click, the second
    // press gives the double click first, and its release adds no further click.
    EXPECT_EQ(Udalosti, QStringList({"pohyb 40 30 = 10 80", "pohyb 130 10 = 100 100", "dolů 130 10 = 100 100",
                                     "klik", "nahoru 130 10 = 100 100", "pohyb 30 110 = 0 0",
                                     "dolů 30 110 = 0 0", "klik", "nahoru 30 110 = 0 0", "dvojklik",
                                     "dolů 30 110 = 0 0", "nahoru 30 110 = 0 0", "klik vedle"}));
}
