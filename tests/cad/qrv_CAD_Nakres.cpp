/*
 * Checks how a scene becomes a drawing: its elements are translated into graphic objects, these
 * into drawing commands placed on a surface, and the commands are painted or the objects written
 * to a DXF file. Most tests fill a TCAD_Nakres with the sample assembly or with plain rectangles,
 * then look at dots, bounds, counts or the reported error. The sheet helper paints into a picture
 * in memory and keeps the placement that the drawing worked out, so a model point can be looked up
 * in the picture afterwards.
 */
#include "qrv_CAD_Nakres.h"

#include "Files.h"
#include "qrv_CAD_Curves.h"
#include "qrv_CAD_Lines.h"
#include "Sestava.h"

#include <gtest/gtest.h>
#include <QTemporaryDir>
#include <thread>

using enum Tqrv_CAD_ViewDirection;

namespace {

// A sheet with a drawing.
class TList {
public:
    TList(int AWidth, int AHeight)
    {
        PI.Width = AWidth;
        PI.Height = AHeight;
        PI.X_DPI = PI.Y_DPI = 96;
        PI.SirkaOkraje = 20;
    }

    // The picture covers the shift as well as the surface, so a shifted drawing still fits in. The
    // odd pen width 7 shows whether drawing puts the caller's pen back. Canvas lives only in this
    // method, hence PI lets go of it at the end.
    void Nakresli(TCAD_Nakres &ANakres)
    {
        Obraz = QImage(PI.PosunX + PI.Width, PI.PosunY + PI.Height, QImage::Format_RGB32);
        Obraz.fill(Qt::white);
        TCanvas Canvas(&Obraz, PI.Y_DPI);
        Canvas.Pen.Width = 7;
        PI.Canvas = &Canvas;
        ANakres.NakresliPlochu(PI);
        PI.Canvas = nullptr;
        EXPECT_EQ(Canvas.Pen.Width, 7); // the caller's
    }

    // Needs a finished Nakresli, which fills both Obraz and PI.Umisteni. The model point is
    // projected into the view, turned into dots of the surface and then moved by the shift of the
    // surface within the picture.
    TColor DejBarvu(const Tqrv_Point3D &ABod) const
    {
        const QColor Barva = Obraz.pixelColor(
            RoundToPoint(PI.Umisteni.ToDots(ProjectToView(PI.Pohled, ABod))) + QPoint(PI.PosunX, PI.PosunY));
        return RGB(Barva.red(), Barva.green(), Barva.blue());
    }

    Tqrv_CAD_PaintInfo PI;
    QImage Obraz;
};

// An upright rectangle at y = 0 with its lower left corner at AX, AZ. Its layer PLOCHY is the one
// ChangesItsObjects hides, and AID is the number by which objects are found, moved or selected.
Tqrv_CAD_ObjectPtr Plocha(double AX, double AZ, double ASirka, double AVyska, int AID = 0)
{
    Tqrv_CAD_GraphicsParams Parametry;
    Parametry.ID = AID;
    Parametry.Hladina = "PLOCHY";
    return std::make_unique<TRectangle>(
        TRectangle::RohyVRovine(Tqrv_Axis::Y, 0, {AX, AZ}, {AX + ASirka, AZ + AVyska}), true, Parametry,
        Tqrv_StringList());
}

} // namespace

TEST(Nakres, NumbersItsElements)
{
    TCAD_Nakres Nakres;
    for (int I = 1; I <= 3; ++I)
        EXPECT_EQ(Nakres.PridejElementSceny(std::make_unique<TElementSceny>("SKRIN")), I);
    EXPECT_EQ(Nakres.PridejElementSceny(nullptr), 0);
    Nakres.OdstranElementSceny(2);
    // Places count from 1 and close up after a removal, while an ID stays with its element: the
    // second place now holds ID 3.
    EXPECT_EQ(Nakres.DejElementSceny(2)->ID, 3);
    EXPECT_EQ(Nakres.DejElementSceny(3), nullptr);
    EXPECT_EQ(Nakres.DejElementScenyDleID(2), nullptr);
}

// On the second thread as on the first one.
TEST(Nakres, DrawsEveryView)
{
    constexpr TColor Komora = RGB(240, 240, 240);
    constexpr TColor Zvolena = RGB(255, 225, 200);
    const struct {
        Tqrv_CAD_ViewDirection Pohled;
        std::vector<std::pair<Tqrv_Point3D, TColor>> Barvy;
    } Cases[] = {
        {_qrv_ViewFront, {{{850, 0, 350}, Zvolena}, {{1700, 0, 350}, clBlack}, {{-75, 0, 400}, 0xD0D0D0}}},
        {_qrv_ViewTop, {{{850, 300, 700}, Zvolena}, {{1700, 300, 700}, Komora}}},
        {_qrv_ViewLeft, {{{2200, 300, 350}, Komora}}},
        {_qrv_ViewAxonometry,
         {{{850, 0, 350}, Zvolena}, {{1700, 0, 350}, clBlack}, {{2200, 300, 150}, Komora}}},
    };
    for (const auto &Case : Cases) {
        SCOPED_TRACE(int(Case.Pohled));
        TList Prvni(800, 500), Druhy(800, 500);
        const auto Nakresli = [&](TList &AList) {
            TCAD_Nakres Nakres;
            NaplnSestavu(Nakres);
            AList.PI.Pohled = Case.Pohled;
            AList.Nakresli(Nakres);
            EXPECT_EQ(Nakres.ErrorElementName(), "") << Nakres.GetError().TextChyba().toStdString();
            EXPECT_EQ(Nakres.GetError().ErrorNumber, _chNeni);
        };
        // std::thread copies its arguments, so std::ref is needed to draw into Druhy itself. The
        // join below has to come before Druhy is read and before the lambda's captured variables
        // go out of scope.
        std::thread Vlakno(Nakresli, std::ref(Druhy));
        Nakresli(Prvni);
        Vlakno.join();
        for (const auto &[Bod, Barva] : Case.Barvy)
            EXPECT_EQ(Prvni.DejBarvu(Bod), Barva) << Bod.X;
        EXPECT_EQ(Prvni.Obraz, Druhy.Obraz);
    }
}

TEST(Nakres, ABrokenElementLeavesTheOthers)
{
    TCAD_Nakres Nakres;
    NaplnSestavu(Nakres);
    Nakres.PrekladScenyDoGrafickychObjektu();
    const int Pocet = Nakres.DejPocetGrafickychObjektu();
    for (const char *Nazev : {"ROZBITY", "NEZNAMY"})
        Nakres.PridejElementSceny(std::make_unique<TElementSceny>(Nazev));
    Nakres.PridejElementSceny(std::make_unique<TPointElement>(Tqrv_Point3D(), Tqrv_Vector_3D(), 9));
    // The translation starts afresh and does not add to the objects of the first one. The two
    // faulty elements give nothing and the point gives one object, hence Pocet + 1. The error kept
    // is that of the first faulty element.
    Nakres.PrekladScenyDoGrafickychObjektu();
    EXPECT_EQ(Nakres.DejPocetGrafickychObjektu(), Pocet + 1);
    EXPECT_EQ(Nakres.ErrorElementName(), "ROZBITY");
    EXPECT_EQ(Nakres.GetError().ErrorNumber, _chNeniInicializovana);
}

TEST(Nakres, LeavesOutWhatHasNoPlace)
{
    const double NeniCislo = std::nan("");
    const QTemporaryDir Slozka;
    const QString Soubor = Slozka.filePath("a.dxf");
    TCAD_Nakres Nakres(&DejKnihovnuSestavy());
    Nakres.PridejGrafickyObjekt(Plocha(0, 0, 100, 50));
    Nakres.PridejElementSceny(
        std::make_unique<TPointElement>(Tqrv_Point3D{0, NeniCislo, 0}, Tqrv_Vector_3D(), 9));
    Nakres.PridejGrafickyObjekt(Plocha(0, NeniCislo, 100, 50));
    ASSERT_TRUE(Nakres.VystupDoDXF({.VystupniSoubor = Soubor, .OpenFile = false}));
    QByteArray Obsah;
    ASSERT_TRUE(ReadWholeFile(Soubor, Obsah));
    EXPECT_FALSE(Obsah.toLower().contains("nan"));
    EXPECT_EQ(Nakres.DejPocetGrafickychObjektu(), 1);
    EXPECT_EQ(Nakres.ErrorElementName(), "Čtyřúhelník");
    EXPECT_EQ(Nakres.DejMezeGrafickychObjektu(), (Tqrv_Bounds3D{0, 0, 0, 100, 0, 50}));

    // With the scene emptied, the next translation meets only the point without a place, and its
    // name replaces that of the rectangle as the reported error.
    Nakres.SmazVsechnyElementySceny();
    Nakres.PridejElementSceny(
        std::make_unique<TPointElement>(Tqrv_Point3D{0, NeniCislo, 0}, Tqrv_Vector_3D(), 9));
    Nakres.PrekladScenyDoGrafickychObjektu();
    EXPECT_EQ(Nakres.ErrorElementName(), "POINT");
}

// The end of a pipe or prism is a line from the side. Longer than the body is wide, it looks like a flange.
TEST(Nakres, EndsDoNotStickOut)
{
    Tqrv_CAD_GraphicsParams Parametry;
    Parametry.WidthPen = 8;
    TCAD_Nakres Nakres;
    Nakres.PridejGrafickyObjekt(Plocha(0, -90, 180, 180));
    Nakres.PridejGrafickyObjekt(std::make_unique<TCircle>(Tqrv_Point3D{60, 0, 0}, Tqrv_Point3D{1, 0, 0}, 90,
                                                          Parametry, Tqrv_StringList()));
    Nakres.PridejGrafickyObjekt(std::make_unique<TPolygon>(
        Tqrv_ArrayOfPoints3D{{120, 0, -90}, {120, 0, 90}, {120, 50, 90}, {120, 50, -90}}, Parametry,
        Tqrv_StringList()));
    TList List(400, 400);
    List.Nakresli(Nakres);
    // The square takes (400 - 2 * 20) / 180 = 2 dots per unit and so fills the sheet from 20 to
    // 380. The circle and the polygon are seen edge-on with the same height. A band of 5 dots
    // beyond the border leaves room for half the pen width, but not for longer ends.
    const QRect Okraj = List.Obraz.rect().adjusted(15, 15, -15, -15);
    for (int Y = 0; Y < 400; ++Y)
        for (int X = 0; X < 400; ++X)
            ASSERT_TRUE(Okraj.contains(X, Y) || List.Obraz.pixel(X, Y) == List.Obraz.pixel(0, 0))
                << X << ' ' << Y;
}

TEST(Nakres, FitsIntoItsSurface)
{
    TCAD_Nakres Nakres;
    Nakres.PridejGrafickyObjekt(Plocha(1000, 0, 520, 130));
    TList List(300, 300);
    // Reads the first drawing command instead of dots, and returns the upper left and lower right
    // corners. Commands are kept in PI, so after a change of settings PrelozenyVystupniPrikazy has
    // to be cleared before the next call.
    const auto Pixely = [&] {
        Nakres.NakresliPlochu(List.PI);
        const auto &Prikaz = dynamic_cast<const TQuadrAngleD &>(*List.PI.VystupniPrikazy[0]);
        const auto &[VlevoDole, VlevoNahore, VpravoNahore, VpravoDole] = Prikaz.GBody;
        return std::array{VlevoNahore.x(), VlevoNahore.y(), VpravoDole.x(), VpravoDole.y()};
    };
    // The width leaves 300 - 2 * 20 = 260 dots for 520 units, so the scale is 0.5 and the height
    // 65 dots. Centred, the top lies at (300 - 65) / 2 = 117.5, rounded to 118.
    EXPECT_EQ(Pixely(), (std::array{20, 118, 280, 182})); // a dot is 2 mm
    List.PI.CentrovatUmisteni = false;
    List.PI.PosunX = 1000;
    List.PI.PrelozenyVystupniPrikazy = false;
    EXPECT_EQ(Pixely(), (std::array{1020, 20, 1280, 85}));
    List.PI.AutomatickeMeritko = false;
    // A given placement is used as it stands, without border or fitting. The left edge is (1000 -
    // 1000) * 1 plus the shift of 1000; the top at z = 130 counts as -130 downwards, which gives
    // 0. The right edge may leave the surface.
    List.PI.Umisteni = {1000, -130, 1};
    List.PI.PrelozenyVystupniPrikazy = false;
    EXPECT_EQ(Pixely(), (std::array{1000, 0, 1520, 130}));
}

// Dimensions and texts are as large on paper at every scale.
TEST(Nakres, HasRoomForItsTexts)
{
    for (const QSize &Velikost : {QSize(1200, 800), QSize(400, 250), QSize(250, 600)}) {
        TCAD_Nakres Nakres;
        NaplnSestavu(Nakres);
        TList List(Velikost.width(), Velikost.height());
        List.Nakresli(Nakres);
        // Grows to enclose each dot that differs from the corner dot, which counts as background.
        QRect Kresba;
        for (int Y = 0; Y < List.Obraz.height(); ++Y)
            for (int X = 0; X < List.Obraz.width(); ++X)
                if (List.Obraz.pixel(X, Y) != List.Obraz.pixel(0, 0))
                    Kresba |= QRect(X, Y, 1, 1);
        EXPECT_TRUE(List.Obraz.rect().adjusted(15, 15, -15, -15).contains(Kresba));
    }
}

TEST(Nakres, PaperHasColoursOfItsOwn)
{
    TCAD_Nakres Nakres;
    NaplnSestavu(Nakres);
    TList List(800, 500);
    List.PI.VlastniBarvy = true;
    List.PI.BarvaCary = clBlack;
    List.PI.BarvaVyplne = List.PI.BarvaPodkladu = clWhite;
    List.Nakresli(Nakres);
    for (int Y = 0; Y < List.Obraz.height(); ++Y)
        for (int X = 0; X < List.Obraz.width(); ++X)
            ASSERT_TRUE(List.Obraz.pixelColor(X, Y).saturation() == 0) << X << ' ' << Y;
    // The same place is tinted in DrawsEveryView, so the fill colour given here has replaced the
    // element's own. Greys pass the loop above because their saturation is 0 too.
    EXPECT_EQ(List.DejBarvu({850, 0, 350}), clWhite);
}

TEST(Nakres, FindsWhatLiesAtAPlace)
{
    TCAD_Nakres Nakres;
    Nakres.PridejGrafickyObjekt(Plocha(0, 0, 100, 100, 1));
    Nakres.PridejGrafickyObjekt(Plocha(150, 0, 100, 100, 2));
    // Without a border, 250 by 100 units fill 250 by 100 dots exactly. One dot is one unit and z =
    // 100 - y, so the dot 200,25 is z = 75.
    Nakres.SetSirkaOkraje(0);
    Nakres.SetVelikost({250, 100});
    EXPECT_EQ(Nakres.UrciElementScenyID(50, 50), 1);
    EXPECT_EQ(Nakres.UrciElementScenyID(120, 50), -1);
    // The place is 20 dots from the first rectangle and 30 from the second, so a reach of 25 finds
    // only the first.
    EXPECT_EQ(Nakres.UrciElementScenyID(120, 50, 25), 1);
    EXPECT_EQ(Nakres.UrciElementScenyID(120, 50, 10), -1);
    EXPECT_EQ(Nakres.UrciElementSceny<TPointD>(50, 50), nullptr);
    EXPECT_EQ(Nakres.UrciSouradniceSceny({200, 25}), (Tqrv_Point3D{200, 0, 75}));
    EXPECT_EQ(Nakres.UrciSouradnicePlochy({200, 0, 75}), (Tqrv_Point2D{200, 25}));

    NaplnSestavu(Nakres);
    const TPointD *Ventilator = Nakres.NajdiPoint(-1, 3);
    ASSERT_TRUE(Ventilator);
    EXPECT_EQ(Nakres.NajdiNejblizsiPoint(-1, Ventilator->GBod.x() + 3, Ventilator->GBod.y()), Ventilator);
    // The point is 3 dots away and a limit of 3 does not find it: the distance has to be smaller
    // than the limit.
    EXPECT_EQ(Nakres.NajdiNejblizsiPoint(-1, Ventilator->GBod.x() + 3, Ventilator->GBod.y(), 3), nullptr);
    EXPECT_EQ(Nakres.NajdiPoint(/*AID_Element=*/1, 3), nullptr);

    Nakres.SetSirkaOkraje(50); // leaves no height
    // A scale of 0 marks a surface without room, and the conversion back then gives the zero point
    // instead of dividing by it.
    EXPECT_EQ(Nakres.PaintInfo().Umisteni.Meritko, 0);
    EXPECT_EQ(Nakres.UrciSouradniceSceny({200, 25}), Tqrv_Point3D());
}

TEST(Nakres, ChangesItsObjects)
{
    TCAD_Nakres Nakres;
    EXPECT_EQ(Nakres.DejMezeGrafickychObjektu(), (Tqrv_Bounds3D{0, 0, 0, 0, 0, 0}));
    for (int ID : {1, 20, 25})
        Nakres.PridejGrafickyObjekt(Plocha(100 * ID, -20, 10, 10, ID));
    EXPECT_EQ(Nakres.DejMezeGrafickychObjektu(), (Tqrv_Bounds3D{100, 0, -20, 2510, 0, -10}));

    const auto Meze = [&](int I) {
        Tqrv_Bounds3D Meze;
        Nakres.DejGrafickyObjekt(I)->SetBorders(Meze);
        return Meze;
    };
    Nakres.DodatecneUmistiGrafickeObjekty(20, 29, {0, 5, 0});
    EXPECT_EQ(Meze(1), (Tqrv_Bounds3D{100, 0, -20, 110, 0, -10}));
    EXPECT_EQ(Meze(3), (Tqrv_Bounds3D{2500, 5, -20, 2510, 5, -10}));

    // Only objects wholly inside the box are selected. The second, moved to y = 5, spans x from
    // 2000 to 2010 and is removed; the third ends at 2510, beyond 2505, and stays.
    Nakres.ProvedVyberGrafickychObjektu({2000, 0, -100, 2505, 10, 0}); // the third one reaches out
    Nakres.OdstranVybraneGrafickeObjekty();
    EXPECT_EQ(Nakres.DejPocetGrafickychObjektu(), 2);

    Nakres.SetLayerVisible("PLOCHY", false);
    TList List(100, 100);
    List.Nakresli(Nakres);
    EXPECT_EQ(List.DejBarvu({105, 0, -15}), Nakres.Vzhled().BarvaPodklad);
}

// The drawing of a bought-in part names its sizes; the values come from the catalogue.
TEST(Nakres, FillsInTheTextsOfADrawing)
{
    const QTemporaryDir Slozka;
    const QString Soubor = Slozka.filePath("dil.dxf");
    {
        TCAD_Nakres Nakres(&DejKnihovnuSestavy());
        EXPECT_FALSE(Nakres.VystupDoDXF({.VystupniSoubor = Soubor, .OpenFile = false}));
        Nakres.PridejGrafickyObjekt(Plocha(0, 0, 100, 50));
        Nakres.PridejElementSceny(std::make_unique<TText>(
            Tqrv_Point3D{50, 0, 50}, Tqrv_Vector_3D(), TTextOut::TZarovnani(), "N", "TYP", clBlack, clWhite));
        Nakres.DejElementSceny(1)->UzivatelskeParametry.SetValue("SCALE", "1");
        ASSERT_TRUE(Nakres.VystupDoDXF(
            {.VystupniSoubor = Soubor, .OpenFile = false, .Pohled = _qrv_ViewFront, .Vystup3D = false}));
    }
    TCAD_Nakres Nakres;
    Nakres.SmazVsechnyElementySceny();
    EXPECT_EQ(Nakres.LoadFromDXFFile(Slozka.filePath("jiny.dxf")), -1);
    // Loading returns 0 on success and -1 for a file that does not exist. The 5 is the ID by which
    // the loaded texts are addressed below.
    ASSERT_EQ(Nakres.LoadFromDXFFile(Soubor, 5), 0);
    EXPECT_EQ(Nakres.SourceType(), TCADSourceType::sourceDXF);
    const Tqrv_CAD_GraphicsParams P;
    Nakres.PridejGrafickyObjekt(std::make_unique<TDimension>(
        Tqrv_Point3D(), Tqrv_Point3D{9, 0, 0}, Tqrv_Vector_3D(), 0, "N", "PR. D", P, Tqrv_StringList()));

    Nakres.NahradTextyTextu(5, QStringList{"Typ=RVK 315"});
    // Here -1 means no particular ID, so the dimension added without one is reached too. D is
    // replaced inside the longer text "PR. D", while H does not occur in it and changes nothing.
    Nakres.NahradTextyKot(-1, QStringList{"D=315", "H=0"});
    TList List(300, 300);
    List.Nakresli(Nakres);
    // The member pointer decides the class searched for: T is deduced from it, and the text of the
    // first object of that type is returned, or an empty one if there is none.
    const auto Najdi = [&]<class T>(QString T::*AText) {
        for (const Tqrv_CAD_ObjectPtr &Objekt : Nakres.DejVsechnyGrafickeObjekty())
            if (const auto *Popis = dynamic_cast<const T *>(Objekt.get()))
                return Popis->*AText;
        return QString();
    };
    EXPECT_EQ(Najdi(&Tqrv_GO_Text::SText), "RVK 315");
    EXPECT_EQ(Najdi(&TDimension::KotaText), "pr. 315");
}
