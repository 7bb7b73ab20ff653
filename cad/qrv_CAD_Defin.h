#pragma once

#include "Canvas.h"
#include "qrv_Lists.h"
#include "qrv_Types.h"
#include "qrv_VCL_GraphicsUtils.h"

#include <array>
#include <memory>
#include <optional>
#include <vector>

// The vocabulary of the drawing engine. The model is in millimetres: X runs to the right of the front view, Y
// away from its viewer, Z upwards. A view is flat: x runs to the right, y downwards.

class Tqrv_vcl_CAD_GraphicsCommand;

// --- Views. Drawings and export options hold these numbers.

enum class Tqrv_CAD_ViewDirection {
    _qrv_ViewFront,
    _qrv_ViewTop,
    _qrv_ViewLeft,
    _qrv_ViewThrough, // a section: every point falls into one
    _qrv_ViewAxonometry
};
using Tqrv_CAD_ViewName = std::array<QString, 5>; // a title for each view

Tqrv_Point2D ProjectToView(Tqrv_CAD_ViewDirection APohled, const Tqrv_Point3D &ABod);

// Two measures of depth, which grow in opposite ways: the distance orders the commands of a view, the
// nearness tells which of them hide others.
double DistanceFromViewer(Tqrv_CAD_ViewDirection APohled, const Tqrv_Point3D &ABod);
double NearnessToViewer(Tqrv_CAD_ViewDirection APohled, const Tqrv_Point3D &ABod);

// What a drawing was last given to draw.
enum class TCADSourceType { sourceNone, sourceElements, sourceObjects, sourceDXF };

// --- Extents. They begin empty, with every minimum above its maximum, and are widened point by point.

struct Tqrv_Bounds2D {
    double MinX = 1e20;
    double MinY = 1e20;
    double MaxX = -1e20;
    double MaxY = -1e20;

    void Widen(const Tqrv_Point2D &ABod);
    bool Contains(const Tqrv_Point2D &ABod) const; // or touches
    bool operator==(const Tqrv_Bounds2D &) const = default;
};

struct Tqrv_Bounds3D {
    double MinX = 1e20;
    double MinY = 1e20;
    double MinZ = 1e20;
    double MaxX = -1e20;
    double MaxY = -1e20;
    double MaxZ = -1e20;

    void Widen(const Tqrv_Point3D &ABod);
    bool operator==(const Tqrv_Bounds3D &) const = default;
};

// --- Outlines

using TRohy = std::array<Tqrv_Point3D, 4>; // of a face, in order around it

// The side face of a body between two outlines with as many corners, from that corner to the next one.
TRohy DejBok(const Tqrv_ArrayOfPoints3D &AObrys1, const Tqrv_ArrayOfPoints3D &AObrys2, std::size_t ARoh);

// An outline as a view has it: x and y in the view, z the nearness to the viewer.
struct TPrumet {
    void Pridej(const Tqrv_Point3D &ABod);
    // Lies in front of all of it. Every pair in a drawing is asked, and the boxes answer for nearly all.
    bool Zakryva(const TPrumet &AJiny) const
    {
        static constexpr double Dotyk = 1e-6;
        const Tqrv_Bounds3D &Jeho = AJiny.Meze;
        return Jeho.MinX >= Meze.MinX - Dotyk && Jeho.MaxX <= Meze.MaxX + Dotyk &&
               Jeho.MinY >= Meze.MinY - Dotyk && Jeho.MaxY <= Meze.MaxY + Dotyk && Jeho.MaxZ < Meze.MaxZ &&
               PolygonCoversPolygon(AJiny.Body, Body);
    }

    Tqrv_ArrayOfPoints3D Body;
    Tqrv_Bounds3D Meze;
};

// --- Looks

// What every graphics object and every output command carries.
struct Tqrv_CAD_GraphicsParams {
    int ID = 0;     // of the scene element
    int IntID = -1; // its second number
    TColor ColorPen = clBlack;
    TColor ColorFill = clSilver;
    TColor ColorBackground = clSilver;
    double WidthPen = 1; // dots, or millimetres of paper when negative
    int StylePen = psSolid;
    int StyleBrush = bsSolid; // from 100 solid too; from 200 clear, but solid for faces
    // Whether nested elements take these over.
    bool WidthPenGlobal = true;
    bool StylePenGlobal = true;
    bool StyleBrushGlobal = true;
    int ZakladniNalepka = 0; // layer of labels that the enclosing element is on
    int Nalepka = 0;         // on top of it
    QString Blok;            // DXF block
    QString Hladina;         // layer
    bool Viditelny = true;
    double MezeraMeziRadkyTextu = 0.5; // mm of paper
    std::optional<TFont> Font;         // else that of the paint context
    bool TextTransparent = true;
    bool AllowTypeConversion = false; // element parameters take values of other types
};

// The shape behind a text. Lengths are in millimetres of paper.
struct Tqrv_CAD_TextBackground {
    enum TShape { None, Rectangle, Circle, Ellipse, BlockArrow, CallOut };
    // Of a block arrow: how much longer its head is, then the width and length of its shaft as parts of the
    // box. Of a call-out: the length of its pointer, then its side: 0 right, 1 below, 2 left, 3 above.
    struct Tqrv_BorderParam {
        double TopVertexL = 0;
        double FootRatioX = 0.5;
        double FootRatioY = 0.65;
    };

    int Shape = None;
    TBrush Brush = {};
    TPen Pen = {};
    double BorderX = 0; // room around the text
    double BorderY = 0;
    double Rotation = 0; // of a block arrow that points down, in degrees, clockwise
    Tqrv_BorderParam BorderParam = {};
};

// The look of a dimension. Lengths are in millimetres of paper where nothing else is said.
struct Tqrv_CAD_DimensionStyle {
    double VynaseciCara1Start = 0; // where the extension lines begin, from the measured points; model mm
    double VynaseciCara2Start = 0;
    double VynaseciCara1StartOdstup = 1; // further on
    double VynaseciCara2StartOdstup = 1;
    double DelkaSipky = 1.6;
    // The text stands 0 above or left of the line, 10 below it, 20 beyond its left or lower end, 22 beyond
    // the other one.
    int PoziceTextu = 0;
    int AlternativniPoziceTextu = -1; // where it doesn't fit; -1 for none
    bool FontSizeFit = false;         // a smaller font before that
    int FontSizeMin = 6;
    int FontSize = -1; // points; -1 for the font's own
    TFontStyles FontStyle = {};
};

// B, I, U and S in the text switch bold, italic, underline and strike-out on, and all others off.
void SetFontStyleFromText(TFont &AFont, const QString &AText);

// --- Painting

// Where the millimetres of a view fall on the target: dots are (mm - Pocatek) * Meritko.
struct Tqrv_CAD_Placement {
    double PocatekX = 0;
    double PocatekY = 0;
    double Meritko = 0; // dots per millimetre

    Tqrv_Point2D ToDots(const Tqrv_Point2D &ABod) const;
    Tqrv_Point2D ToView(const Tqrv_Point2D &ADots) const; // the scale must not be 0
};

// The target of one drawing pass with its resolution, fonts and colours, and what it shows.
struct Tqrv_CAD_PaintSettings {
    // Millimetres of paper in dots.
    int MmToDots_X(double AMM) const;
    int MmToDots_Y(double AMM) const;
    int LineWidth_MMToPixels(double AWidthMM, int AMinWidthPixels) const;
    double GetLengthInModelScene(double ATargetAreaMM) const; // 0 without a scale

    TCanvas *Canvas = nullptr; // only looks
    int Width = 0;             // of the area, in dots like all whole numbers below
    int Height = 0;
    int X_DPI = 0;
    int Y_DPI = 0;
    double Redukce = 1; // of all that is sized on paper: texts, arrows, lines

    Tqrv_CAD_ViewDirection Pohled = Tqrv_CAD_ViewDirection::_qrv_ViewFront;
    int SirkaOkraje = 0;
    bool CentrovatUmisteni = true;
    int PosunX = 0;
    int PosunY = 0;
    bool AutomatickeMeritko = true;
    Tqrv_CAD_Placement Umisteni;
    Tqrv_Bounds2D Okraje; // of the drawing

    bool VlastniBarvy = false; // these, in place of those of the drawing and its commands
    TColor BarvaRamecku = clBlack;
    TColor BarvaPodkladu = clBlack;
    TColor BarvaCary = clBlack;
    TColor BarvaVyplne = clBlack;
    bool KreslitPodklad = true;

    bool NazevPohleduZobrazovat = false;
    int NazevPohleduX = 0;
    int NazevPohleduY = 0;
    TFont FontNadpisu;
    TFont FontTextu;
    TFont FontKot;
};

using Tqrv_CAD_Commands = std::vector<std::unique_ptr<Tqrv_vcl_CAD_GraphicsCommand>>;

// The context of one drawing pass, with the output commands made for it. Whoever paints on another target or
// another thread brings a context of its own.
class Tqrv_CAD_PaintInfo : public Tqrv_CAD_PaintSettings {
public:
    Tqrv_CAD_PaintInfo();
    ~Tqrv_CAD_PaintInfo();

    void Assign(const Tqrv_CAD_PaintSettings &ASettings); // drops the commands, which fitted the old ones

    // The first command with that user parameter; null for none.
    Tqrv_vcl_CAD_GraphicsCommand *FindCommand(const QString &AName, const QString &AValue) const;

    Tqrv_CAD_Commands VystupniPrikazy;
    bool PrelozenyVystupniPrikazy = false; // they show the present scene
    Tqrv_RectFloat TargetPrintArea;        // of the page, in millimetres
};
