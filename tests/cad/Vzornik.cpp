/*
 * Draws a table of graphics objects, one column for a group of objects and one row for a view. The
 * constructor fills Sloupce once; Nakresli then visits the cells and leaves each to NakresliPole,
 * which turns the objects into commands, sorts them by depth and paints them. DejVelikost gives
 * the size in dots that the target device needs at the same resolution.
 */
#include "Vzornik.h"

#include "qrv_CAD_Annotations.h"
#include "qrv_CAD_Lines.h"
#include "qrv_CAD_Solids.h"

using enum Tqrv_CAD_ViewDirection;

static constexpr int Pole = 40; // mm of paper
static constexpr Tqrv_CAD_ViewDirection Radky[] = {_qrv_ViewFront, _qrv_ViewTop, _qrv_ViewLeft,
                                                   _qrv_ViewAxonometry};

TVzornik::TVzornik()
{
    Tqrv_CAD_GraphicsParams P;
    P.ColorFill = RGB(200, 220, 240);
    Tqrv_CAD_GraphicsParams Srafovana = P;
    Srafovana.StyleBrush = bsBDiagonal;
    Tqrv_CAD_GraphicsParams Tlusta = P;
    // A negative width is in millimetres on paper, a positive one in dots.
    Tlusta.WidthPen = -0.5;
    Tqrv_CAD_GraphicsParams Carkovana = P;
    Carkovana.StylePen = psDash;

    // Takes raw pointers, which become Tqrv_CAD_ObjectPtr in the new column. The elements of an
    // initializer_list are const, so nothing could be moved out of a list of smart pointers.
    const auto Sloupec = [&](std::initializer_list<Tqrv_CAD_GraphicsObject *> AObjekty) {
        Sloupce.emplace_back(AObjekty.begin(), AObjekty.end());
    };
    Sloupec({new TLine({0, 0, 0}, {100, 100, 100}, Tlusta, {}),
             new TLine({0, 0, 100}, {100, 0, 0}, Carkovana, {})});
    Sloupec(
        {new TRectangle({{{0, 0, 0}, {100, 0, 0}, {100, 100, 100}, {0, 100, 100}}}, true, Srafovana, {})});
    Sloupec({new TPolygon({{0, 0, 0}, {100, 0, 0}, {100, 100, 50}, {50, 100, 100}}, P, {})});
    Sloupec({new TCircle({50, 50, 50}, {0, -1, -1}, 50, P, {})});
    Sloupec({new TArc({50, 50, 50}, {0, -1, 0}, 50, 0, 270, Tlusta, {})});

    Sloupec({new TCube({0, 0, 0}, {100, 100, 100}, P, {})});
    auto *Jehlan = new TCube({0, 0, 0}, {100, 100, 100}, P, {});
    Jehlan->SetPyramide(1, 20, 30);
    Sloupec({Jehlan});
    // The circles close the two ends: their normal (1, 1, -1) has the direction of the axis, (60,
    // 60, -60).
    Sloupec({new TCylinder({20, 20, 80}, {80, 80, 20}, 25, 25, P, {}),
             new TCircle({20, 20, 80}, {1, 1, -1}, 25, P, {}),
             new TCircle({80, 80, 20}, {1, 1, -1}, 25, P, {})});
    Sloupec({new TTube({50, 0, 50}, {50, 100, 50}, 50, 30, 40, 20, P, {}, 24)});
    Sloupec({new TRotationBody({50, 50, 0}, {50, 50, 1}, {{50, 0}, {20, 50}, {20, 80}, {0, 100}}, P, {})});
    Sloupec({new TPyramide_N({0, 50, 50}, {100, 50, 50}, 50, 30, 20, 40, P, {})});
    Sloupec({new TSphere({50, 50, 50}, 50, P, {})});

    Sloupec({new TDimension({0, 0, 0}, {100, 0, 0}, {0, -1, -1}, 5, "NPA", "délka", P, {}),
             new TDimension({0, 0, 0}, {0, 0, 100}, {-1, -1, 0}, 5, "NLA", "výška", P, {}),
             new TDimension({0, 0, 0}, {0, 100, 0}, {-1, 0, -1}, 5, "PL", "šířka", P, {}),
             new TCube({0, 0, 0}, {100, 100, 100}, P, {})});
    // The column must exist before the loop adds to the last one. The five arrows differ in style,
    // take orientations 0 and 1 in turn and climb the diagonal in steps of 25.
    Sloupec({});
    for (int Styl = 0; Styl < 5; ++Styl)
        Sloupce.back().emplace_back(
            new TArrow({25.0 * Styl, 25.0 * Styl, 50}, {{0, 5, 8}, {}, Styl % 2, Styl}, "NPLA", P, {}));
    auto *Popis = new TTextOut({50, 50, 50}, {2, 2, 2}, {0, 2, 2}, "NPLA", "Vpravo\rnahoře", P, {});
    Popis->Background.emplace().Shape = Tqrv_CAD_TextBackground::Rectangle;
    // The line ends in the anchor of the text and the point marks it, which makes the shift of the
    // text visible.
    Sloupec({Popis, new TLine({0, 50, 50}, {50, 50, 50}, P, {}), new TPointID({50, 50, 50}, {}, 1, P, {})});
    Sloupec({new TTextTo({0, 0, 0}, {100, 100, 100}, 1, 1, {}, "NPLA", "Skříň", P, {})});
}

QSize TVzornik::DejVelikost(int ADPI) const
{
    // Multiplied before it is divided, so it is rounded just once: 16 columns and 4 rows are 640 x
    // 160 mm, at 96 DPI 2419 x 605 dots.
    return QSize(Pole * int(Sloupce.size()), Pole * int(std::size(Radky))) * ADPI / 25.4;
}

void TVzornik::Nakresli(QPaintDevice &ACil, int ADPI) const
{
    TCanvas Canvas(&ACil, ADPI);
    for (int Sloupec = 0; Sloupec < int(Sloupce.size()); ++Sloupec)
        for (int Radek = 0; Radek < int(std::size(Radky)); ++Radek) {
            // New for every cell, as it gathers the commands; a shared one would paint those of
            // earlier cells again.
            Tqrv_CAD_PaintInfo PI;
            PI.Canvas = &Canvas;
            PI.X_DPI = PI.Y_DPI = ADPI;
            PI.Pohled = Radky[Radek];
            NakresliPole(PI, Sloupec, Radek);
        }
}

void TVzornik::NakresliPole(Tqrv_CAD_PaintInfo &PI, int ASloupec, int ARadek) const
{
    // The middle of the cube stands in the middle of the cell.
    const double MM = 6; // of the model on one of paper
    // The origin is in units of the view. In column 0 of the front view the middle has X 50, the
    // origin is 50 - 0.5 * 40 * 6 = -70, and the 120 between them are 20 mm of paper, half a cell.
    // The 0.45 puts the middle 18 mm below the top of its row.
    const Tqrv_Point2D Stred = ProjectToView(PI.Pohled, {50, 50, 50});
    PI.Umisteni = {Stred.X - (ASloupec + 0.5) * Pole * MM, Stred.Y - (ARadek + 0.45) * Pole * MM,
                   PI.X_DPI / 25.4 / MM};

    Tqrv_CAD_Commands &Prikazy = PI.VystupniPrikazy;
    for (const Tqrv_CAD_ObjectPtr &Objekt : Sloupce[ASloupec])
        Objekt->Transformace(PI.Pohled, Prikazy);
    // The farthest come first, so that nearer ones cover them. Commands of equal depth keep the
    // order in which their objects were added.
    std::stable_sort(Prikazy.begin(), Prikazy.end(),
                     [](const auto &A, const auto &B) { return A->Hloubka > B->Hloubka; });
    for (const auto &Prikaz : Prikazy) {
        // Works out the dots that Nakresli paints, so it has to come first.
        Prikaz->Prepocti(PI, PI.Umisteni);
        Prikaz->Nakresli(PI);
    }
}
