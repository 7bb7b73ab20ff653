/*
 * Tests the graphics objects of a drawing from their geometry to each output. An object is placed,
 * turned or mirrored in model coordinates and then yields flat commands for one view, or writes
 * itself to DXF or IFC. Most tests compare these results as short texts made by the helpers.
 * Commands must be recalculated for a scale before they can be hit by a click. The last part
 * paints a whole sheet on two threads at once and can save it as pictures.
 */
#include "qrv_CAD_Annotations.h"
#include "qrv_CAD_Lines.h"
#include "qrv_CAD_Solids.h"
#include "Vzornik.h"
#include "Zapis.h"

#include <future>
#include <gtest/gtest.h>
#include <QPageSize>
#include <QPdfWriter>

using enum Tqrv_CAD_ViewDirection;

static const Tqrv_CAD_GraphicsParams P;
static const Tqrv_StringList U;

TEST(GraphicsObject, Views)
{
    // Its ends differ on all three axes, so a view that mixes up two axes or a sign shows at once.
    const TLine Cara({0, 0, 0}, {100, 20, 50}, P, U);
    const TCube Kvadr({0, 0, 0}, {100, 200, 300}, P, U);
    const TPolygon Polygon({{0, 0, 0}, {10, 0, 0}, {10, 20, 30}}, P, U);
    const TSphere Koule({10, 20, 30}, 5, P, U);
    const TDimension Kota({0, 0, 0}, {1000, 0, 0}, {0, 0, -1}, 200, "nb", "1000", P, U);
    const TDimension Vyska({0, 0, 0}, {0, 0, 500}, {-1, -1, -1}, 8, "NLA", "500", P, U);
    const TArrow Sipka({10, 20, 30}, {{1, 2, 3}, {4, 5, 6}}, "na", P, U);
    const TArrow SipkaB({10, 20, 30}, {{1, 2, 3}, {4, 5, 6}}, "PB", P, U);
    const TTextOut Text({10, 20, 30}, {1, 2, 3}, {0, 1, 2}, "NPLA", "Text", P, U);
    // The second point is the opposite corner, not an offset: the depth from the left is minus the
    // mean of X 10 and 0, which is -5.
    const TTextTo Vypln({10, 0, 5}, {0, 20, 0}, 1, 1, {}, "L", "Text", P, U);
    const TPointID Bod({10, 20, 30}, {1, 2, 3}, 7, P, U);

    const struct {
        const Tqrv_CAD_GraphicsObject &Objekt;
        // The letters of an annotation, in either case, choose the views that show it: N front, P
        // top, L left and A axonometry. B means the left view for an arrow. In a view that is not
        // chosen the annotation yields nothing.
        Tqrv_CAD_ViewDirection Pohled;
        // After @ stands the rounded mean depth of the first command and after + the number of
        // further ones, so a cube of six faces ends with +5. Notes such as dimensions and arrows
        // stay at depth 0. In axonometry an arrow or a text is anchored at the projected point,
        // but its offset is that of the front view: 1,-3 and not 2,-4. A text's alignment holds
        // one digit for each axis, and a view takes the two it shows.
        const char *Prikazy;
    } Cases[] = {
        {Cara, _qrv_ViewFront, "line 0,0 100,-50 @10"},
        {Cara, _qrv_ViewTop, "line 0,0 100,-20 @-25"},
        {Cara, _qrv_ViewLeft, "line 0,0 20,-50 @-50"},
        {Cara, _qrv_ViewThrough, "line 0,0 0,0 @0"},
        {Cara, _qrv_ViewAxonometry, "line 0,0 110,-60 @-38"}, // 0.577 * (20 - 100 - 50) / 2

        {Kvadr, _qrv_ViewFront, "face 0,0 0,-300 100,-300 100,0 @0 +5"},
        {Kvadr, _qrv_ViewAxonometry, "face 0,0 0,-300 100,-300 100,0 @-115 +5"},
        {Polygon, _qrv_ViewTop, "polygon 0,0 10,0 10,-20 @-10"},
        {Koule, _qrv_ViewLeft, "circle 20,-30 r5 @-10"},

        // The dimension line keeps off across what it measures, and B is the section for it alone.
        {Kota, _qrv_ViewFront, "dimension 0,0 1000,0 line 1000,0 moved 0,200 @0"},
        {Kota, _qrv_ViewThrough, "dimension 0,0 0,0 line 0,0 moved 0,0 @0"},
        {Kota, _qrv_ViewLeft, ""},
        {Kota, _qrv_ViewTop, ""},
        {Vyska, _qrv_ViewFront, "dimension 0,0 0,-500 line 0,-500 moved -8,0 @0"},
        {Vyska, _qrv_ViewLeft, "dimension 0,0 0,-500 line 0,-500 moved -8,0 @0"},

        {Sipka, _qrv_ViewFront, "arrow 10,-30 to 1,-3 moved 4,-6 @0"},
        {Sipka, _qrv_ViewAxonometry, "arrow 20,-40 to 1,-3 moved 4,-6 @0"},
        {Sipka, _qrv_ViewTop, ""},
        {SipkaB, _qrv_ViewTop, "arrow 10,-20 to 1,-2 moved 4,-5 @0"},
        {SipkaB, _qrv_ViewLeft, "arrow 20,-30 to 2,-3 moved 5,-6 @0"},
        {SipkaB, _qrv_ViewThrough, ""},

        {Text, _qrv_ViewFront, "text 10,-30 moved 1,-3 aligned 02 @20"},
        {Text, _qrv_ViewTop, "text 10,-20 moved 1,-2 aligned 01 @-30"},
        {Text, _qrv_ViewLeft, "text 20,-30 moved 2,-3 aligned 12 @-10"},
        {Text, _qrv_ViewAxonometry, "text 20,-40 moved 1,-3 aligned 02 @-12"},
        {Vypln, _qrv_ViewLeft, "text in 0,-5 20,0 @-5"},
        {Vypln, _qrv_ViewFront, ""},
        {Bod, _qrv_ViewAxonometry, "point 20,-40 moved 2,-4 #7 @0"},
    };
    for (const auto &Case : Cases)
        EXPECT_EQ(Prikazy(Case.Objekt, Case.Pohled), Case.Prikazy) << "view " << int(Case.Pohled);
}

TEST(GraphicsObject, Looks)
{
    Tqrv_CAD_GraphicsParams Parametry;
    Parametry.ID = 12;
    Parametry.ZakladniNalepka = 5;
    Parametry.Nalepka = 2;
    // Builds a throwaway object, since the layer is read from the user parameters in the
    // constructor.
    const auto Hladina = [&](const QStringList &AParametry) {
        return TSphere({}, 1, Parametry, Tqrv_StringList(AParametry)).Parametry.Hladina;
    };
    // The later of two layer parameters wins, and only the first equals sign separates, so the
    // rest stays in the value.
    EXPECT_EQ(Hladina({"$layer=walls", "$HLADINA=Frame=1"}), "FRAME=1");
    // None of these counts: the dollar sign, a value and the exact name are all required.
    EXPECT_EQ(Hladina({"HLADINA=X", "$HLADINA", "", "$HLADINY=X"}), "");

    const TSphere Koule({}, 1, Parametry, U);
    EXPECT_EQ(Koule.ZarizeniID, 12);
    // The base 5 and the object's own 2 are added on construction.
    EXPECT_EQ(Koule.Parametry.Nalepka, 7);
    const Tqrv_CAD_ObjectPtr Kopie = Koule.CreateCopy();
    EXPECT_EQ(Kopie->Parametry.Nalepka, 7); // not counted twice
    EXPECT_EQ(Kopie->GetName(), "TSphere");
}

TEST(GraphicsObject, PlacingAndMirroring)
{
    // Turns go about X, then Y, then Z, and the shift comes last. A point at X 10 turned by 90
    // about Z lies at Y 10, and the shift takes it to 100,10.
    const struct {
        Tqrv_Point3D Posun;
        Tqrv_Rotation3D Natoceni;
        Tqrv_Point3D Bod, Umisteny;
    } Cases[] = {
        {{}, {.X = 90}, {0, 10, 0}, {0, 0, 10}},
        {{100, 0, 0}, {.Z = 90}, {10, 0, 0}, {100, 10, 0}},
        {{1, 2, 3}, {.X = 90, .Y = 90, .Z = 90}, {0, 10, 0}, {1, 12, 3}}, // Y to Z to X to Y
        {{0.0004, 0, 0}, {}, {1.23456, 0, 0}, {1.2354, 0, 0}},            // rounded, then moved
    };
    for (const auto &Case : Cases) {
        TLine Cara({}, Case.Bod, P, U);
        Cara.Umisteni(Case.Posun, Case.Natoceni);
        EXPECT_NEAR(Cara.Bod2.X, Case.Umisteny.X, 1e-9);
        EXPECT_NEAR(Cara.Bod2.Y, Case.Umisteny.Y, 1e-9);
        EXPECT_NEAR(Cara.Bod2.Z, Case.Umisteny.Z, 1e-9);
    }

    // What points somewhere turns, but is not moved.
    TDimension Kota({10, 0, 0}, {20, 0, 0}, {0, 1, 0}, 8, "P", "", P, U);
    TTextOut Text({10, 0, 0}, {5, 0, 0}, {0, 1, 1}, "P", "", P, U);
    Kota.Umisteni({0, 0, 7}, {.Z = 90});
    Text.Umisteni({0, 0, 7}, {.Z = 90});
    EXPECT_EQ(Prikazy(Kota, _qrv_ViewTop), "dimension 0,-10 0,-20 line 0,-20 moved -8,0 @0");
    // The alignment turns with the text: the 0 along X goes to Y, and the middle 1 takes its
    // place.
    EXPECT_EQ(Prikazy(Text, _qrv_ViewTop), "text 0,-10 moved 0,-5 aligned 10 @-7");

    // A duct piece exchanges its sides for every angle.
    TPyramide_N Prechod({0, 0, 0}, {0, 0, 100}, 1, 2, 3, 4, P, U);
    Prechod.Umisteni({}, {.Z = 180});
    // Unturned, these sizes show half widths 2 and 3 from the front. After the turn they show 1
    // and 4.
    EXPECT_EQ(Prikazy(Prechod, _qrv_ViewFront), "face 1,0 -1,0 -4,-100 4,-100 @2 +3");

    // The mirrored drawing is that of a mirror.
    TTextOut Zrcadleny({10, 0, 0}, {5, 0, 0}, {0, 1, 1}, "P", "", P, U);
    TArrow Sipka({10, 0, 0}, {{5, 0, 0}, {2, 0, 0}}, "P", P, U);
    Zrcadleny.MirrorX();
    Sipka.MirrorX();
    // The alignment across the mirror flips from 0 to 2, while the middle 1 along Y stays.
    EXPECT_EQ(Prikazy(Zrcadleny, _qrv_ViewTop), "text -10,0 moved -5,0 aligned 21 @0");
    EXPECT_EQ(Prikazy(Sipka, _qrv_ViewTop), "arrow -10,0 to -5,0 moved -2,0 @0");
}

TEST(GraphicsObject, ExtentAndNearestCoordinates)
{
    const TLine Cara({10, 0, 40}, {30, 5, 0}, P, U);
    const TPointID Bod({500, 500, 500}, {}, 1, P, U);
    Tqrv_Bounds3D Meze;
    Cara.SetBorders(Meze);
    // A point number must not widen the extent, or it would reach to 500.
    Bod.SetBorders(Meze); // its element has an extent
    EXPECT_EQ(Meze, (Tqrv_Bounds3D{10, 0, 0, 30, 5, 40}));

    // Every axis for itself.
    Tqrv_Point3D Nejblizsi = {1e10, 1e10, 4};
    Cara.NajdiNejblizsiSouradnice({12, 4, 3}, Nejblizsi);
    // X takes 10 from one end and Y takes 5 from the other. Z keeps 4, which is 1 away from 3,
    // while the ends are 3 and 37 away.
    EXPECT_EQ(Nejblizsi, (Tqrv_Point3D{10, 5, 4}));

    EXPECT_EQ(Cara.GetTextDescription(), "< 10; 0; 40 > - < 30; 5; 0 >");
    EXPECT_EQ(TLine({12.4, -3.6, 0}, {}, P, U).GetTextDescription(), "< 12; -4; 0 > - < 0; 0; 0 >");
}

TEST(GraphicsObject, Circles)
{
    // Counts the line pieces of an arc seen from above, where it lies flat.
    const auto PocetSegmentu = [](double AStartFi, double AEndFi) {
        Tqrv_CAD_Commands Prikazy;
        TArc({}, {0, 0, 1}, 10, AStartFi, AEndFi, P, U).Transformace(_qrv_ViewTop, Prikazy);
        return Prikazy.size();
    };
    // A full circle has 32 pieces of 11.25 degrees, so 90 degrees take 8. Short arcs get at least
    // 2, and one of no length gets none.
    EXPECT_EQ(PocetSegmentu(0, 90), 8);
    EXPECT_EQ(PocetSegmentu(0, 5), 2);
    EXPECT_EQ(PocetSegmentu(10, 10), 0);
    EXPECT_EQ(PocetSegmentu(0, 360), 32);
    // The end lies below the start, so the arc runs on through 360 and spans 20 degrees: 1.8
    // pieces, rounded up.
    EXPECT_EQ(PocetSegmentu(350, 10), 2);

    // Whatever its direction, the disc stands across the normal.
    for (const Tqrv_Vector_3D &Normala : {Tqrv_Vector_3D{0, 0, 1},
                                          {0, 0, -5},
                                          {1, 0, 0},
                                          {0, 1, 0},
                                          {0, -1, 0},
                                          {1, 2, 3},
                                          {-1, 2, -3},
                                          {0, 1, -1},
                                          {0, -1, -1}}) {
        const TRovina Rovina({7, 8, 9}, Normala);
        for (const Tqrv_Point3D &Bod : Rovina.Kruznice(100, 32)) {
            const Tqrv_Vector_3D Smer = {Bod.X - 7, Bod.Y - 8, Bod.Z - 9};
            // The product with the normal is zero only for a direction that lies in the plane of
            // the disc. The normals include some that are not of unit length, which must not
            // change the radius.
            EXPECT_NEAR(Smer.X * Normala.X + Smer.Y * Normala.Y + Smer.Z * Normala.Z, 0, 0.01);
            EXPECT_NEAR(std::hypot(Smer.X, Smer.Y, Smer.Z), 100, 0.01);
        }
    }
}

// An arc turns and mirrors as its ends do.
TEST(GraphicsObject, ArcsStayWhereTheyBelong)
{
    // The ends are compared as points and not as angles, because a new normal also moves the
    // direction from which the angles count.
    const auto Konce = [](const TArc &AOblouk) {
        const TRovina Rovina(AOblouk.Stred, AOblouk.Normala);
        return Tqrv_ArrayOfPoints3D{Rovina.BodKruznice(AOblouk.R, AOblouk.StartFi),
                                    Rovina.BodKruznice(AOblouk.R, AOblouk.EndFi)};
    };
    const auto ExpectNear = [](const Tqrv_Point3D &A, const Tqrv_Point3D &B) {
        EXPECT_NEAR(A.X, B.X, 0.05);
        EXPECT_NEAR(A.Y, B.Y, 0.05);
        EXPECT_NEAR(A.Z, B.Z, 0.05);
    };
    const TArc Oblouk({100, 0, 0}, {0, 0, 1}, 50, 350, 80, P, U);
    // The end is kept above the start: 80 + 360.
    EXPECT_EQ(Oblouk.EndFi, 440);
    for (const Tqrv_Rotation3D &Natoceni : {Tqrv_Rotation3D{.Z = 270},
                                            {.X = 90},
                                            {.X = 90, .Z = 270},
                                            {.X = 180},
                                            {.Y = 180},
                                            {.Y = 90},
                                            {.X = 30, .Y = 40, .Z = 50}}) {
        TArc Otoceny = Oblouk;
        Otoceny.Umisteni({1, 2, 3}, Natoceni);
        for (int I = 0; I < 2; ++I)
            ExpectNear(Konce(Otoceny)[I], MovePoint3D(RotatePoint3D(Konce(Oblouk)[I], Natoceni), {1, 2, 3}));

        TArc Zrcadleny = Otoceny;
        Zrcadleny.MirrorX();
        for (int I = 0; I < 2; ++I) {
            // Mirroring reverses the sense of rotation, so start and end change places.
            const Tqrv_Point3D Bod = Konce(Otoceny)[1 - I];
            ExpectNear(Konce(Zrcadleny)[I], {-Bod.X, Bod.Y, Bod.Z});
        }
    }
    Tqrv_Bounds3D Meze;
    TArc({}, {0, 0, 1}, 10, -180, 90, P, U).SetBorders(Meze);
    // The ends are at -10,0 and 0,10 alone. The other limits come from the passages through -90
    // and 0 degrees.
    EXPECT_EQ(Meze, (Tqrv_Bounds3D{-10, -10, 0, 10, 10, 0}));
}

// Joins the extents of all commands. These are in model coordinates, so the front view serves for
// depth as well.
static Tqrv_Bounds3D DejMeze(const Tqrv_CAD_GraphicsObject &AObjekt)
{
    Tqrv_CAD_Commands Prikazy;
    AObjekt.Transformace(_qrv_ViewFront, Prikazy);
    Tqrv_Bounds3D Meze;
    for (const auto &Prikaz : Prikazy) {
        Meze.Widen({Prikaz->Meze.MinX, Prikaz->Meze.MinY, Prikaz->Meze.MinZ});
        Meze.Widen({Prikaz->Meze.MaxX, Prikaz->Meze.MaxY, Prikaz->Meze.MaxZ});
    }
    return Meze;
}

TEST(GraphicsObject, Solids)
{
    EXPECT_EQ(DejMeze(TCylinder({0, 0, 0}, {0, 0, -100}, 20, 10, P, U)),
              (Tqrv_Bounds3D{-20, -20, -100, 20, 20, 0}));
    // Each profile pair is a radius and a distance along the axis. The axis points to negative X,
    // so 100 lies at -100.
    EXPECT_EQ(DejMeze(TRotationBody({0, 0, 0}, {-1, 0, 0}, {{20, 0}, {10, 100}}, P, U)),
              (Tqrv_Bounds3D{-100, -20, -20, 0, 20, 20}));

    TCube Kvadr({0, 0, 0}, {100, 100, 100}, P, U);
    // Bits 0 and 5 leave two of the six sides.
    Kvadr.SetSides(0b100001);
    const struct {
        const Tqrv_CAD_GraphicsObject &Objekt;
        // The cylinder asked for 10 sides gets 16, and 24 are kept. With 16 the second corner is
        // at 20 * cos 22.5 = 18, with 24 at 20 * cos 15 = 19. A tube has four faces for each of 16
        // parts, hence 64. A profile of one point encloses nothing and draws nothing.
        const char *Prikazy;
    } Cases[] = {
        {Kvadr, "face 0,0 0,-100 100,-100 100,0 @0 +1"},
        {TCylinder({0, 0, 0}, {0, 0, 10}, 20, 20, P, U, 10), "face 20,0 18,0 18,-10 20,-10 @4 +15"},
        {TCylinder({0, 0, 0}, {0, 0, 10}, 20, 20, P, U, 24), "face 20,0 19,0 19,-10 20,-10 @3 +23"},
        {TTube({0, 0, 0}, {0, 0, 10}, 20, 20, 0, 0, P, U), "face 20,0 18,0 18,-10 20,-10 @4 +63"},
        {TRotationBody({0, 0, 0}, {0, 0, 10}, {{20, 5}}, P, U), ""},
        {TPyramide_N({0, 0, 0}, {0, 0, 10}, 1, 2, 3, 4, P, U), "face 2,0 -2,0 -3,-10 3,-10 @2 +3"},
        {TEllipse({0, 0, 0}, {1, 1, 1}, P, U), ""},
    };
    for (const auto &Case : Cases)
        EXPECT_EQ(Prikazy(Case.Objekt, _qrv_ViewFront), Case.Prikazy);

    // The ends of a tube show their rims alone, and from the side a whole line.
    Tqrv_CAD_Commands Trubka;
    for (const auto Pohled : {_qrv_ViewTop, _qrv_ViewFront})
        TTube({0, 0, 0}, {0, 0, 10}, 20, 20, 10, 10, P, U).Transformace(Pohled, Trubka);
    // The tube gives 64 commands in each view, so those of the front view begin at 64.
    const auto Hrany = [&](int AIndex) {
        return dynamic_cast<const TQuadrAngleD &>(*Trubka[AIndex]).Line_Color;
    };
    // Edges between neighbouring parts take the fill colour and vanish, which leaves the two rims.
    EXPECT_EQ(Hrany(2), (std::array<TColor, 4>{P.ColorPen, P.ColorFill, P.ColorPen, P.ColorFill}));
    EXPECT_EQ(Hrany(64 + 2), (std::array<TColor, 4>{P.ColorPen, P.ColorPen, P.ColorPen, P.ColorPen}));

    // The smaller side of a frustum. Those that span Z stand upside down.
    const struct {
        int Strana;
        int Roh;
        // The sizes 10 and 20 reach both ways from the middle at 50, which gives 40 to 60 and 30
        // to 70. Side 6 does not exist and leaves the corner where it was.
        Tqrv_Point3D Bod;
    } Jehlany[] = {
        {0, 2, {100, 40, 30}}, {0, 3, {100, 40, 70}}, {1, 1, {40, 30, 100}}, {2, 0, {0, 40, 70}},
        {3, 7, {60, 70, 0}},   {4, 5, {40, 100, 30}}, {5, 0, {40, 0, 70}},   {6, 0, {0, 0, 0}},
    };
    for (const auto &Case : Jehlany) {
        TCube Jehlan({0, 0, 0}, {100, 100, 100}, P, U);
        Jehlan.SetPyramide(Case.Strana, 10, 20);
        EXPECT_EQ(Jehlan.P[Case.Roh], Case.Bod) << Case.Strana;
    }
}

TEST(GraphicsObject, DXF)
{
    // Arrows and texts have sizes on paper, so DXF needs the scale: an arrow of 50 becomes 100
    // long in the model.
    const Tqrv_StringList Meritko({"SCALE=2", "TEXT_SIZE=10"});
    const TRohy Rohy = TRectangle::RohyVRovine(Tqrv_Axis::Z, 100, {0, 0}, {50, 20});
    const TArrow Sipka({0, 0, 0}, {{50, 0, 0}, {}, 1}, "P", P, Meritko);
    // Two lines of height 10 follow each other 15 apart. The first hangs down from Y 100 and so
    // stands on 90, the second on 75.
    const TTextOut Text({0, 100, 0}, {}, {0, 0, 0}, "P", "A\rB", P, Meritko);

    const struct {
        const Tqrv_CAD_GraphicsObject &Objekt;
        // Geometry is written in model coordinates whatever the view. The view only decides
        // whether arrows and texts appear.
        Tqrv_CAD_ViewDirection Pohled;
        const char *Zapis;
    } Cases[] = {
        {TLine({0, 0, 0}, {100, 0, 50}, P, U), _qrv_ViewFront, "line 0,0,0 100,0,50\n"},
        {TRectangle(Rohy, true, P, U), _qrv_ViewFront, "face 0,0,100 0,20,100 50,20,100 50,0,100\n"},
        {TRectangle(Rohy, false, P, U), _qrv_ViewFront, "solid 0,0,100 0,20,100 50,20,100 50,0,100\n"},
        {TCube({0, 0, 0}, {1, 2, 3}, P, U), _qrv_ViewFront, "cube 0,0,0 1,2,3\n"},
        {TCircle({1, 2, 3}, {0, 0, 5}, 4, P, U), _qrv_ViewFront, "circle 1,2,3 across 0,0,5 r4\n"},
        {TArc({1, 2, 3}, {0, 0, 1}, 4, 350, 10, P, U), _qrv_ViewTop,
         "arc 1,2,3 across 0,0,1 r4 from 350 to 370\n"},
        {TCylinder({0, 0, 0}, {0, 0, 9}, 2, 1, P, U, 24), _qrv_ViewTop, "cylinder 0,0,0 0,0,9 r2,1 n16\n"},
        {TTube({0, 0, 0}, {0, 0, 9}, 4, 3, 2, 1, P, U, 24), _qrv_ViewTop, "tube 0,0,0 0,0,9 r4,3,2,1 n24\n"},
        {Sipka, _qrv_ViewTop, "line 0,0,0 100,0,0\nline 100,0,0 50,-25,0\nline 100,0,0 50,25,0\n"},
        {Sipka, _qrv_ViewFront, ""},
        {TArrow({0, 0, 0}, {{50, 0, 0}}, "P", P, U), _qrv_ViewTop, ""}, // without a scale
        {Text, _qrv_ViewTop, "text 0,90,0 6,100,0 A\ntext 0,75,0 6,85,0 B\n"},
        {Text, _qrv_ViewFront, ""},
    };
    for (const auto &Case : Cases) {
        TZapisDXF Zapis(Case.Pohled);
        Case.Objekt.WriteToDXF(Zapis);
        EXPECT_EQ(Zapis.Text(), Case.Zapis);
    }
}

TEST(GraphicsObject, IFC)
{
    const Tqrv_ArrayOfPoints2D Profil = {{0, 0}, {10, 0}, {10, 20}};
    TPolygon3D Telo(Tqrv_Axis::Y, 5, 105, Profil, P, U);
    // Placing moves both levels, 5 to 7 and 105 to 107, and leaves the profile as it was given.
    Telo.Umisteni({1, 2, 3}, {});
    TCube Jehlan({0, 0, 0}, {100, 100, 100}, P, U);
    // Sizes of zero bring the side at the top to a point. Only the base is then left visible, so
    // the result is one polygon and not a cube.
    Jehlan.SetPyramide(1, 0, 0);
    Jehlan.SetSides(0b1000);

    const struct {
        const Tqrv_CAD_GraphicsObject &Objekt;
        // A body whose two levels are equal has no volume and is not written, and neither is an
        // arc.
        const char *Zapis;
    } Cases[] = {
        {Telo, "body 1,7,3 1,107,3 of 0,0 10,0 10,20\n"},
        {TPolygon3D(Tqrv_Axis::Y, 5, 5, Profil, P, U), ""},
        {TCube({0, 0, 0}, {1, 2, 3}, P, U), "cube 0,0,0 1,2,3\n"},
        {Jehlan, "polygon 0,0,0 100,0,0 100,100,0 0,100,0\n"},
        {TPyramide_N({0, 0, 0}, {0, 0, 9}, 1, 2, 3, 4, P, U), "pyramid 0,0,0 0,0,9 r1,2 3,4\n"},
        {TArc({}, {0, 0, 1}, 4, 0, 90, P, U), ""},
    };
    for (const auto &Case : Cases) {
        TZapisIFC Zapis;
        Case.Objekt.WriteToIFC(Zapis);
        EXPECT_EQ(Zapis.Text(), Case.Zapis);
    }
}

TEST(GraphicsObject, ClickFindsTheElement)
{
    Tqrv_CAD_PaintInfo PI;
    // Two cylinders, from X 0 to 100 and from 200 to 300, with a gap between them where nothing
    // may be hit.
    for (const auto &[ID, X] : {std::pair(1, 0.0), {2, 200.0}}) {
        Tqrv_CAD_GraphicsParams Parametry;
        Parametry.ID = ID;
        TCylinder({X, 0, 50}, {X + 100, 0, 50}, 50, 50, Parametry, U)
            .Transformace(_qrv_ViewFront, PI.VystupniPrikazy);
    }
    const auto Najdi = [&](int AX, int AY) {
        for (const auto &Prikaz : PI.VystupniPrikazy)
            if (Prikaz->PatriXY(AX, AY))
                return Prikaz->Parametry.ID;
        // Zero stands for no element, so the numbers here begin at 1.
        return 0;
    };
    for (const double Meritko : {0.5, 2.0}) {
        for (const auto &Prikaz : PI.VystupniPrikazy)
            Prikaz->Prepocti(PI, {.PocatekY = -100, .Meritko = Meritko});
        EXPECT_EQ(Najdi(int(30 * Meritko), int(60 * Meritko)), 1);
        EXPECT_EQ(Najdi(int(150 * Meritko), int(60 * Meritko)), 0);
        EXPECT_EQ(Najdi(int(230 * Meritko), int(60 * Meritko)), 2);
    }
}

// --- Pictures

static QImage NakresliVzornik(int ADPI)
{
    const TVzornik Vzornik;
    QImage Image(Vzornik.DejVelikost(ADPI), QImage::Format_RGB32);
    // A new image holds undefined pixels, and those would spoil the comparison.
    Image.fill(Qt::white);
    Vzornik.Nakresli(Image, ADPI);
    return Image;
}

// To be looked at: saves the sheet in the folder that the environment variable PICTURES names.
static void UlozVzornik()
{
    const QString Folder = qEnvironmentVariable("PICTURES");
    if (Folder.isEmpty())
        return;
    EXPECT_TRUE(NakresliVzornik(96).save(Folder + "/GraphicsObjects_100.png"));
    EXPECT_TRUE(NakresliVzornik(192).save(Folder + "/GraphicsObjects_200.png"));

    const TVzornik Vzornik;
    QPdfWriter Pdf(Folder + "/GraphicsObjects.pdf");
    // Must agree with the resolution given to the painting below, or the sheet would not fit its
    // page.
    Pdf.setResolution(600);
    Pdf.setPageMargins({});
    // At 72 dots per inch a dot equals a point, so the page is exactly as large as the sheet.
    Pdf.setPageSize(QPageSize(QSizeF(Vzornik.DejVelikost(72)), QPageSize::Point));
    Vzornik.Nakresli(Pdf, 600);
}

TEST(GraphicsObject, WorkerThreadPaintsTheSame)
{
    // Painting in both threads at once would show any state they share as a difference between the
    // pictures.
    std::future<QImage> Jinde = std::async(std::launch::async, NakresliVzornik, 96);
    const QImage Tady = NakresliVzornik(96); // at the same time
    EXPECT_EQ(Jinde.get(), Tady);
    UlozVzornik();
}
