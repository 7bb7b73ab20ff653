#pragma once

#include "Canvas.h"
#include "qrv_Persistent.h"
#include "qrv_Types.h"

#include <optional>
#include <QIODevice>

// Geometry in the plane and in space, and drawing that is built from a canvas's lines and shapes. Angles are
// in degrees.

// --- Space. A view looks along an axis: along X it shows the plane Y-Z, along Y X-Z, along Z X-Y.

enum class Tqrv_Axis { X, Y, Z };

Tqrv_Point3D MovePoint3D(const Tqrv_Point3D &APoint, const Tqrv_Point3D &AOffset);

// Turns about X (from Y towards Z), then about Y (from Z towards X), then about Z (from X towards Y).
struct Tqrv_Rotation3D {
    double X = 0;
    double Y = 0;
    double Z = 0;
    Tqrv_Point3D Center = {};
    double Step = 0; // rounds the coordinates to its multiples
};
Tqrv_Point3D RotatePoint3D(const Tqrv_Point3D &APoint, const Tqrv_Rotation3D &ARotation);

Tqrv_Point2D ProjectPoint3DTo2D(const Tqrv_Point3D &APoint, Tqrv_Axis AAxis);
Tqrv_ArrayOfPoints2D ProjectPoints3DTo2D(const Tqrv_ArrayOfPoints3D &APoints, Tqrv_Axis AAxis);

// Back into space, at that level of the axis.
Tqrv_Point3D Point2DTo3D(const Tqrv_Point2D &APoint, Tqrv_Axis AAxis, double ALevel);
Tqrv_ArrayOfPoints3D Points2DTo3D(const Tqrv_ArrayOfPoints2D &APoints, Tqrv_Axis AAxis, double ALevel);

// --- Lines in the plane

struct Tqrv_Line2D {
    Tqrv_Point2D A;
    Tqrv_Point2D B;
};

// Where two lines meet, and whether that lies between their ends. Parallel ones and those without length meet
// nowhere.
struct Tqrv_Intersection2D {
    Tqrv_Point2D Point;
    bool OnFirst = false;
    bool OnSecond = false;
};
Tqrv_Intersection2D IntersectLines(const Tqrv_Line2D &AFirst, const Tqrv_Line2D &ASecond);

// 1e10 for a line without length: nothing is that far away.
double DistancePointToSegment(const Tqrv_Point2D &APoint, const Tqrv_Line2D &ASegment);
double DistancePointToLine(const Tqrv_Point2D &APoint, const Tqrv_Line2D &ALine); // beyond its ends too

Tqrv_Point2D PointAtDistanceOnLine(const Tqrv_Line2D &ALine, double ADistance); // from A towards B
Tqrv_Point2D PerpendicularPoint(const Tqrv_Line2D &ALine); // B turned by -90 degrees about A
// The foot of the perpendicular; none on a line without length.
std::optional<Tqrv_Point2D> ProjectPointOnLine(const Tqrv_Point2D &APoint, const Tqrv_Line2D &ALine);

// --- Areas in the plane

bool PointInBox(const Tqrv_Point2D &APoint, const Tqrv_RectFloat &ABox); // or on its border

enum class Tqrv_Overlap { Strict, OrTouch };
bool RectanglesOverlap(const Tqrv_RectFloat &ARect1, const Tqrv_RectFloat &ARect2, Tqrv_Overlap AOverlap);

// The ray runs from the point towards +X. It is inside a polygon when it crosses an odd number of edges.
bool EdgeCrossesRay(const Tqrv_Point2D &APoint, const Tqrv_Line2D &AEdge);
bool PointInPolygon2D(const Tqrv_Point2D &APoint, const Tqrv_ArrayOfPoints2D &APolygon, bool AOnBoundary);

// Whether the second polygon hides the first one, which has smaller Z.
bool PolygonCoversPolygon(const Tqrv_ArrayOfPoints3D &AHidden, const Tqrv_ArrayOfPoints3D &ACover);

// --- Pixels

struct TDpi {
    int Value;
};
int MMToPixels(double AMM, TDpi ADpi);     // MMToPixels(2.5, {X_DPI})
double PixelsToMM(int APixels, TDpi ADpi); // whole millimetres

// The outline of an arrow. Empty without length.
Tqrv_ArrayOfPoints_2D MakeArrowPolygon(const QPoint &ATip, const QPoint &ATail);
// A triangle that fills the box and points right (0), up (1), left (2) or down (3). Empty for other
// directions.
Tqrv_ArrayOfPoints_2D MakeTrianglePolygon(const QPoint &ATopLeft, const QPoint &ABottomRight, int ADirection);

// --- Drawing

struct TDashes {
    int Dash;
    int Gap;
    bool Mark = false; // a stroke as long as a gap in the middle of the line
};
// The last dash reaches to the end of the line.
void DrawDashedLine(TCanvas &ACanvas, const QPoint &AFrom, const QPoint &ATo, const TDashes &ADashes);

void FillTriangle(TCanvas &ACanvas, const QPoint &A, const QPoint &B, const QPoint &C); // in the brush colour

// Barbs run from the point at AAngle from the direction, and a shaft along it. A length of 0 leaves them out.
struct TArrowHead {
    double Angle;
    double HeadLength;
    double LineLength = 0;
};
void DrawArrowHead(TCanvas &ACanvas, const QPoint &APoint, const Tqrv_Point2D &ADirection,
                   const TArrowHead &AArrow);

struct TCrossMarker {
    TColor Color; // which the pen keeps
    int Size;     // from the middle to an end
    bool Diagonal = false;
};
void DrawCrossMarker(TCanvas &ACanvas, const QPoint &APoint, const TCrossMarker &AMarker);

// The picture of a button: its face (-1001), with a triangle (-1101) or three dots (-1102). Null for others.
QImage CreateGlyphBitmap(int AID, int AWidth, int AHeight);

enum class Tqrv_BitmapFormat { BMP = 0, GIF = 1, PNG = 3, JPEG = 4 };
bool SaveBitmapToStream(const QImage &ABitmap, QIODevice &AStream, Tqrv_BitmapFormat AFormat);

// --- Colours

// A palette of 16 colours, from black (0) to white (15).
TColor PaletteIndexToColor(int AIndex); // black for other numbers
int ColorToPaletteIndex(TColor AColor);

// --- Fonts, pens and brushes

// As rich text documents describe a font. The family is 16 with serifs, 32 without, 48 of fixed pitch, 64
// script, 80 decorative or 0 unknown, the pitch 2 fixed or 1 variable.
int GetFontFamilyBits(const TFont &AFont);
int GetFontPitchKind(const TFont &AFont);

// On the object stream. Strike-out, colour and resolution of a font are not stored and stay as they are,
// except that a font that was read is not struck out.
bool ReadFont(TReader &AReader, TFont &AFont);
bool WriteFont(TWriter &AWriter, const TFont &AFont);
bool ReadCanvasTools(TReader &AReader, TCanvasTools &ATools);
bool WriteCanvasTools(TWriter &AWriter, const TCanvasTools &ATools);
