/*
 * Offers free functions for geometry, drawing, picture output, colour numbers and storing fonts,
 * with no state kept between calls. Points in space are projected onto a plane, where a few vector
 * helpers carry the line functions; the polygon test builds on the distance to a segment, and the
 * cover test builds on the polygon test. Shapes are computed in real numbers and rounded to pixels
 * late, so errors do not add up. Pictures are first painted onto white and then handed to the
 * writer of the chosen format. Reading and writing of fonts and tools are mirrored pairs, so a
 * change in the order of one has to be made in the other as well.
 */
#include "qrv_VCL_GraphicsUtils.h"

#include "JpgImg.h"
#include "qrv_MathUtils.h"
#include "qrv_TextSize.h"

#include <gif_lib.h>
#include <QRawFont>

// Points nearer than this are one point, and a point that near to an edge lies on it.
static constexpr double SamePoint = 1e-6;
// A line shorter than this has no usable direction. The distance functions then answer NoDistance
// instead of dividing by a length near zero.
static constexpr double NoLength = 1e-10;
static constexpr double NoDistance = 1e10;

static Tqrv_Point2D operator+(const Tqrv_Point2D &A, const Tqrv_Point2D &B)
{
    return {A.X + B.X, A.Y + B.Y};
}

static Tqrv_Point2D operator-(const Tqrv_Point2D &A, const Tqrv_Point2D &B)
{
    return {A.X - B.X, A.Y - B.Y};
}

static Tqrv_Point2D operator*(double AFactor, const Tqrv_Point2D &A)
{
    return {AFactor * A.X, AFactor * A.Y};
}

static double Length(const Tqrv_Point2D &A)
{
    return std::hypot(A.X, A.Y);
}

// Zero for parallel vectors, positive when B lies on the side to which X turns towards Y.
// IntersectLines takes both its test for parallel lines and its fractions from this.
static double Cross(const Tqrv_Point2D &A, const Tqrv_Point2D &B)
{
    return A.X * B.Y - A.Y * B.X;
}

static double Dot(const Tqrv_Point2D &A, const Tqrv_Point2D &B)
{
    return A.X * B.X + A.Y * B.Y;
}

// --- Space

Tqrv_Point3D MovePoint3D(const Tqrv_Point3D &APoint, const Tqrv_Point3D &AOffset)
{
    return {APoint.X + AOffset.X, APoint.Y + AOffset.Y, APoint.Z + AOffset.Z};
}

// Turns two coordinates of a point, from the first one towards the second one.
static void Turn(double &A, double &B, double AAngle)
{
    // Without an angle the coordinates stay exactly as they are, with no rounding error from sines
    // and cosines.
    if (AAngle == 0)
        return;
    const Tqrv_Point2D Turned = RotatePoint2D({A, B}, AAngle);
    A = Turned.X;
    B = Turned.Y;
}

Tqrv_Point3D RotatePoint3D(const Tqrv_Point3D &APoint, const Tqrv_Rotation3D &ARotation)
{
    const Tqrv_Point3D &C = ARotation.Center;
    Tqrv_Point3D P = MovePoint3D(APoint, {-C.X, -C.Y, -C.Z});
    // Each turn works on the result of the one before, so the order matters. With 90 degrees about
    // Y and about Z, the point (1, 0, 0) goes to (0, 0, -1) and stays there; turned about Z first
    // it would end at (0, 1, 0). The second pair is Z, X and not X, Z, because swapping them would
    // reverse the direction.
    Turn(P.Y, P.Z, ARotation.X);
    Turn(P.Z, P.X, ARotation.Y);
    Turn(P.X, P.Y, ARotation.Z);
    P = MovePoint3D(P, C);
    // Rounding comes after the move back, so the multiples count from the origin of space and not
    // from the centre of the rotation.
    const Tqrv_RoundOptions Round = {.Step = ARotation.Step};
    return {RoundToMultiple(P.X, Round), RoundToMultiple(P.Y, Round), RoundToMultiple(P.Z, Round)};
}

Tqrv_Point2D ProjectPoint3DTo2D(const Tqrv_Point3D &APoint, Tqrv_Axis AAxis)
{
    switch (AAxis) {
    case Tqrv_Axis::X:
        return {APoint.Y, APoint.Z};
    case Tqrv_Axis::Y:
        return {APoint.X, APoint.Z};
    case Tqrv_Axis::Z:
        return {APoint.X, APoint.Y};
    }
    return {}; // a stored number that is no axis
}

Tqrv_ArrayOfPoints2D ProjectPoints3DTo2D(const Tqrv_ArrayOfPoints3D &APoints, Tqrv_Axis AAxis)
{
    Tqrv_ArrayOfPoints2D Points;
    for (const Tqrv_Point3D &P : APoints)
        Points.push_back(ProjectPoint3DTo2D(P, AAxis));
    return Points;
}

// The reverse of ProjectPoint3DTo2D: both must pair the plane's coordinates with the same axes in
// the same order, or a point would not come back to its place.
Tqrv_Point3D Point2DTo3D(const Tqrv_Point2D &APoint, Tqrv_Axis AAxis, double ALevel)
{
    switch (AAxis) {
    case Tqrv_Axis::X:
        return {ALevel, APoint.X, APoint.Y};
    case Tqrv_Axis::Y:
        return {APoint.X, ALevel, APoint.Y};
    case Tqrv_Axis::Z:
        return {APoint.X, APoint.Y, ALevel};
    }
    return {};
}

Tqrv_ArrayOfPoints3D Points2DTo3D(const Tqrv_ArrayOfPoints2D &APoints, Tqrv_Axis AAxis, double ALevel)
{
    Tqrv_ArrayOfPoints3D Points;
    for (const Tqrv_Point2D &P : APoints)
        Points.push_back(Point2DTo3D(P, AAxis, ALevel));
    return Points;
}

// --- Lines in the plane

Tqrv_Intersection2D IntersectLines(const Tqrv_Line2D &AFirst, const Tqrv_Line2D &ASecond)
{
    const Tqrv_Point2D Way1 = AFirst.B - AFirst.A;
    const Tqrv_Point2D Way2 = ASecond.B - ASecond.A;
    const double Determinant = Cross(Way1, Way2);
    // Guards the divisions below. The empty result has both flags false, which a crossing beyond
    // the ends of both lines gives too, so the flags alone do not tell the two cases apart.
    if (Length(Way1) < NoLength || Length(Way2) < NoLength || Determinant == 0)
        return {};
    // Fractions of the way from A to B on each line. For (0,0)-(4,0) and (1,-1)-(1,1) the
    // determinant is 8, Part1 is 2 / 8 = 0.25 and Part2 is 4 / 8 = 0.5: they meet at (1, 0),
    // between the ends of both.
    const double Part1 = Cross(ASecond.A - AFirst.A, Way2) / Determinant;
    const double Part2 = Cross(ASecond.A - AFirst.A, Way1) / Determinant;
    return {AFirst.A + Part1 * Way1, IsInRangeReal(Part1, 0, 1), IsInRangeReal(Part2, 0, 1)};
}

// How far along the line the foot of the perpendicular lies: 0 at A, 1 at B.
static double FootOnLine(const Tqrv_Point2D &APoint, const Tqrv_Line2D &ALine)
{
    // Divides by the squared length, so a caller has to rule out a line without length first, as
    // the three below do.
    const Tqrv_Point2D Way = ALine.B - ALine.A;
    return Dot(APoint - ALine.A, Way) / Dot(Way, Way);
}

// Measures to the place at the fraction APart of the line, which may lie outside 0 to 1.
static double DistanceTo(const Tqrv_Point2D &APoint, const Tqrv_Line2D &ALine, double APart)
{
    return Length(APoint - (ALine.A + APart * (ALine.B - ALine.A)));
}

double DistancePointToSegment(const Tqrv_Point2D &APoint, const Tqrv_Line2D &ASegment)
{
    if (Length(ASegment.B - ASegment.A) < NoLength)
        return NoDistance;
    // Clamping moves a foot beyond an end back to that end. For the segment (0,0)-(10,0) and the
    // point (13,4) the foot 1.3 becomes 1 and the distance is 5, while DistancePointToLine gives
    // 4.
    return DistanceTo(APoint, ASegment, ClampReal(FootOnLine(APoint, ASegment), 0, 1));
}

double DistancePointToLine(const Tqrv_Point2D &APoint, const Tqrv_Line2D &ALine)
{
    if (Length(ALine.B - ALine.A) < NoLength)
        return NoDistance;
    return DistanceTo(APoint, ALine, FootOnLine(APoint, ALine));
}

Tqrv_Point2D PointAtDistanceOnLine(const Tqrv_Line2D &ALine, double ADistance)
{
    const Tqrv_Point2D Way = ALine.B - ALine.A;
    // The distance is not limited to the line: a negative one leads behind A, a large one past B.
    // Without a direction to follow, the answer is A.
    return Length(Way) < SamePoint ? ALine.A : ALine.A + ADistance / Length(Way) * Way;
}

Tqrv_Point2D PerpendicularPoint(const Tqrv_Line2D &ALine)
{
    const Tqrv_Point2D Way = ALine.B - ALine.A;
    // The result is as far from A as B is: for A (0,0) and B (3,0) it is (0,-3). A line without
    // length gives B itself.
    return Length(Way) < SamePoint ? ALine.B : ALine.A + Tqrv_Point2D{Way.Y, -Way.X};
}

std::optional<Tqrv_Point2D> ProjectPointOnLine(const Tqrv_Point2D &APoint, const Tqrv_Line2D &ALine)
{
    const Tqrv_Point2D Way = ALine.B - ALine.A;
    if (Length(Way) < SamePoint)
        return {};
    return ALine.A + FootOnLine(APoint, ALine) * Way;
}

// --- Areas in the plane

bool PointInBox(const Tqrv_Point2D &APoint, const Tqrv_RectFloat &ABox)
{
    // The corners may come in either order, as the smaller and larger coordinates are picked here.
    return IsInRangeReal(APoint.X, std::min(ABox.X1, ABox.X2), std::max(ABox.X1, ABox.X2)) &&
           IsInRangeReal(APoint.Y, std::min(ABox.Y1, ABox.Y2), std::max(ABox.Y1, ABox.Y2));
}

bool RectanglesOverlap(const Tqrv_RectFloat &ARect1, const Tqrv_RectFloat &ARect2, Tqrv_Overlap AOverlap)
{
    // The sides of the common part; a negative one is the gap between the rectangles, and 0 means
    // that they touch. Unlike PointInBox, this needs X1 <= X2 and Y1 <= Y2 in both.
    const double Width = std::min(ARect1.X2, ARect2.X2) - std::max(ARect1.X1, ARect2.X1);
    const double Height = std::min(ARect1.Y2, ARect2.Y2) - std::max(ARect1.Y1, ARect2.Y1);
    return AOverlap == Tqrv_Overlap::Strict ? Width > 0 && Height > 0 : Width >= 0 && Height >= 0;
}

bool EdgeCrossesRay(const Tqrv_Point2D &APoint, const Tqrv_Line2D &AEdge)
{
    const auto &[A, B] = AEdge;
    // The lower end of an edge does not count and the upper one does. Where the outline passes
    // through a vertex at the height of the ray, just one of the two edges counts; at a peak both
    // do and at a low point neither, so the parity stays right. Level edges are dropped here too,
    // which keeps the division below from dividing by zero.
    if (APoint.Y <= std::min(A.Y, B.Y) || APoint.Y > std::max(A.Y, B.Y))
        return false;
    return A.X + (B.X - A.X) / (B.Y - A.Y) * (APoint.Y - A.Y) >= APoint.X;
}

bool PointInPolygon2D(const Tqrv_Point2D &APoint, const Tqrv_ArrayOfPoints2D &APolygon, bool AOnBoundary)
{
    if (APolygon.empty())
        return false;
    bool Inside = false;
    // Starting from the last vertex closes the outline, so the polygon need not repeat its first
    // point.
    Tqrv_Point2D Previous = APolygon.back();
    for (const Tqrv_Point2D &Vertex : APolygon) {
        const Tqrv_Line2D Edge = {Previous, Vertex};
        const Tqrv_Point2D Way = APoint - Vertex;
        // The vertex has its own test because an edge without length, from a repeated vertex or a
        // polygon of one point, is reported as 1e10 away. The boundary is settled before the
        // parity, since the ray test alone would put points on an edge now inside, now outside.
        if ((std::abs(Way.X) < SamePoint && std::abs(Way.Y) < SamePoint) ||
            DistancePointToSegment(APoint, Edge) < SamePoint)
            return AOnBoundary;
        if (EdgeCrossesRay(APoint, Edge))
            Inside = !Inside;
        Previous = Vertex;
    }
    return Inside;
}

bool PolygonCoversPolygon(const Tqrv_ArrayOfPoints3D &AHidden, const Tqrv_ArrayOfPoints3D &ACover)
{
    if (AHidden.empty() || ACover.empty())
        return false;
    const Tqrv_ArrayOfPoints2D Hidden = ProjectPoints3DTo2D(AHidden, Tqrv_Axis::Z);
    const Tqrv_ArrayOfPoints2D Cover = ProjectPoints3DTo2D(ACover, Tqrv_Axis::Z);
    // The height of the cover is taken from its first point, so the cover is treated as level.
    const double Level = ACover.front().Z;
    // Corners of the hidden polygon within the cover are not enough: a cover with a notch can hold
    // them all and still leave a part open. A corner of the cover strictly inside the hidden
    // polygon reveals such a notch. Shared corners and edges do not spoil the result, as they
    // count as inside in the first test and as outside in the second.
    return std::all_of(AHidden.begin(), AHidden.end(), [&](const Tqrv_Point3D &P) { return P.Z < Level; }) &&
           std::all_of(
               Hidden.begin(), Hidden.end(),
               [&](const Tqrv_Point2D &P) { return PointInPolygon2D(P, Cover, /*AOnBoundary=*/true); }) &&
           std::none_of(Cover.begin(), Cover.end(), [&](const Tqrv_Point2D &P) {
               return PointInPolygon2D(P, Hidden, /*AOnBoundary=*/false);
           });
}

// --- Pixels

int MMToPixels(double AMM, TDpi ADpi)
{
    // An inch has 25.4 mm: 2.5 mm at 96 dpi are 9.45, so 9 pixels. PixelsToMM makes 2 mm of these
    // 9 pixels, so a length does not survive the way there and back.
    return int(std::nearbyint(AMM / 25.4 * ADpi.Value));
}

double PixelsToMM(int APixels, TDpi ADpi)
{
    // A resolution below 1 gives 0 instead of a division by zero or a negative length.
    return ADpi.Value < 1 ? 0 : std::nearbyint(double(APixels) / ADpi.Value * 25.4);
}

Tqrv_ArrayOfPoints_2D MakeArrowPolygon(const QPoint &ATip, const QPoint &ATail)
{
    const Tqrv_Point2D Tip = ToPoint2D(ATip);
    const Tqrv_Point2D Tail = ToPoint2D(ATail);
    const Tqrv_Point2D Way = Tip - Tail;
    if (ATip == ATail)
        return {};
    const Tqrv_Point2D Middle = 0.5 * (Tip + Tail);
    const Tqrv_Point2D Shaft = 0.125 * Tqrv_Point2D{-Way.Y, Way.X}; // half its width, across the arrow
    // With the shaft's half width of 1/8 of the length, the head gets a half width of 0.3. From
    // tail (0,0) to tip (40,0) the shaft reaches 5 to either side and the head 12, starting at the
    // middle (20,0).
    const Tqrv_Point2D Head = 2.4 * Shaft;

    Tqrv_ArrayOfPoints_2D Points;
    for (const Tqrv_Point2D &P :
         {Tip, Middle + Head, Middle + Shaft, Tail + Shaft, Tail - Shaft, Middle - Shaft, Middle - Head})
        Points.push_back(RoundToPoint(P));
    return Points;
}

Tqrv_ArrayOfPoints_2D MakeTrianglePolygon(const QPoint &ATopLeft, const QPoint &ABottomRight, int ADirection)
{
    const QPoint TopRight(ABottomRight.x(), ATopLeft.y());
    const QPoint BottomLeft(ATopLeft.x(), ABottomRight.y());
    // Rounded once and shared by the cases, so that opposite directions have their tips at the
    // same height or column.
    const QPoint Middle = RoundToPoint(0.5 * (ToPoint2D(ATopLeft) + ToPoint2D(ABottomRight)));
    switch (ADirection) {
    case 0:
        return {ATopLeft, BottomLeft, {ABottomRight.x(), Middle.y()}};
    case 1:
        return {BottomLeft, ABottomRight, {Middle.x(), ATopLeft.y()}};
    case 2:
        return {TopRight, ABottomRight, {ATopLeft.x(), Middle.y()}};
    case 3:
        return {ATopLeft, TopRight, {Middle.x(), ABottomRight.y()}};
    default:
        return {};
    }
}

// --- Drawing

static void DrawLine(TCanvas &ACanvas, const Tqrv_Point2D &AFrom, const Tqrv_Point2D &ATo)
{
    // Takes fractions of a pixel, so dashes and barbs are not bent by rounding their ends.
    ACanvas.Line(QPointF(AFrom.X, AFrom.Y), QPointF(ATo.X, ATo.Y));
}

void DrawDashedLine(TCanvas &ACanvas, const QPoint &AFrom, const QPoint &ATo, const TDashes &ADashes)
{
    const Tqrv_Point2D From = ToPoint2D(AFrom);
    const Tqrv_Point2D Way = ToPoint2D(ATo) - From;
    const double LineLength = std::nearbyint(Length(Way));
    const TCanvasState State(ACanvas);
    // The dashes are drawn here one by one; a pattern of the pen itself would break them up again.
    ACanvas.Pen.Style = psSolid;
    const auto DrawPart = [&](double AStart, double AEnd) {
        if (AStart < AEnd)
            DrawLine(ACanvas, From + AStart / LineLength * Way, From + AEnd / LineLength * Way);
    };

    double End = 0; // of the last dash
    // At a small scale dashes and gaps shrink to nothing, and the line is a plain one.
    if (ADashes.Dash > 0 && ADashes.Gap > 0) {
        // With a length of 18, dashes of 6 and gaps of 4, this draws 0-6 and 10-16, and the next
        // start at 20 ends the loop. A gap above 0 makes sure that the start moves on.
        for (double Start = 0; Start < LineLength; Start = End + ADashes.Gap) {
            End = std::min(Start + ADashes.Dash, LineLength);
            DrawPart(Start, End);
        }
    }
    // Fills what is left after the last dash, 16-18 in that example. If the loop did not run, End
    // is still 0 and this draws the whole line.
    DrawPart(End, LineLength);
    if (ADashes.Mark)
        DrawPart((LineLength - ADashes.Gap) / 2, (LineLength + ADashes.Gap) / 2);
}

void FillTriangle(TCanvas &ACanvas, const QPoint &A, const QPoint &B, const QPoint &C)
{
    const TCanvasState State(ACanvas);
    // Without a pen no outline is added around the filled area.
    ACanvas.Pen.Style = psClear;
    ACanvas.Brush.Style = bsSolid;
    ACanvas.Polygon({A, B, C});
}

void DrawArrowHead(TCanvas &ACanvas, const QPoint &APoint, const Tqrv_Point2D &ADirection,
                   const TArrowHead &AArrow)
{
    if (Length(ADirection) == 0)
        return;
    const Tqrv_Point2D Point = ToPoint2D(APoint);
    // Brought to length 1, so the lengths in AArrow hold whatever the length of ADirection:
    // (30,40) becomes (0.6,0.8), and a shaft of 10 ends 6 across and 8 down.
    const Tqrv_Point2D Direction = 1 / Length(ADirection) * ADirection;
    if (AArrow.LineLength > 0)
        DrawLine(ACanvas, Point, Point + AArrow.LineLength * Direction);
    if (AArrow.HeadLength > 0)
        for (double Angle : {AArrow.Angle, -AArrow.Angle})
            DrawLine(ACanvas, Point, Point + AArrow.HeadLength * RotatePoint2D(Direction, Angle));
}

void DrawCrossMarker(TCanvas &ACanvas, const QPoint &APoint, const TCrossMarker &AMarker)
{
    const int X = APoint.x();
    const int Y = APoint.y();
    ACanvas.Pen.Color = AMarker.Color;
    if (AMarker.Diagonal) {
        // About 1 / sqrt(2), which makes the slanted arms as long as the straight ones: a size of
        // 10 gives 7 in both directions, an arm of about 9.9.
        const int S = int(std::nearbyint(AMarker.Size * 0.71));
        ACanvas.Line(X - S, Y - S, X + S + 1, Y + S + 1);
        ACanvas.Line(X - S, Y + S, X + S + 1, Y - S - 1);
    } else {
        ACanvas.Line(X - AMarker.Size, Y, X + AMarker.Size, Y);
        ACanvas.Line(X, Y - AMarker.Size, X, Y + AMarker.Size);
    }
}

static void DrawButtonFace(TCanvas &ACanvas, int AWidth, int AHeight)
{
    const int Right = AWidth - 1;
    const int Bottom = AHeight - 1;
    const auto DrawCorner = [&](int AGrey, const Tqrv_ArrayOfPoints_2D &APoints) {
        ACanvas.Pen.Color = RGB(AGrey, AGrey, AGrey);
        ACanvas.Polyline(APoints);
    };
    ACanvas.Brush.Color = clBtnFace;
    ACanvas.Pen.Color = RGB(248, 248, 248);
    ACanvas.Rectangle(0, 0, AWidth, AHeight);
    // The strokes share pixels at their ends, so their order decides which grey shows: the darker
    // ones come later and cover the lighter ones at the corners.
    DrawCorner(224, {{Right, 1}, {1, 1}, {1, Bottom}});
    DrawCorner(119, {{0, Bottom - 1}, {Right - 1, Bottom - 1}, {Right - 1, 0}});
    DrawCorner(51, {{0, Bottom}, {Right, Bottom}, {Right, 0}});
}

QImage CreateGlyphBitmap(int AID, int AWidth, int AHeight)
{
    static constexpr int Face = -1001;
    static constexpr int Triangle = -1101;
    static constexpr int Dots = -1102;
    if (AID != Face && AID != Triangle && AID != Dots)
        return {};

    // A new QImage has undefined pixels, so the face is painted first and the sign on top of it.
    QImage Bitmap(AWidth, AHeight, QImage::Format_RGB32);
    TCanvas Canvas(&Bitmap);
    DrawButtonFace(Canvas, AWidth, AHeight);

    // Places are given as fractions of the size. At 20 x 20 the triangle gets (5,7), (12,7) and
    // (9,11), so it points down.
    const auto At = [&](double AX, double AY) { return RoundToPoint({AX * AWidth, AY * AHeight}); };
    Canvas.Brush.Color = RGB(68, 68, 68);
    Canvas.Pen.Style = psClear;
    if (AID == Triangle)
        FillTriangle(Canvas, At(0.25, 0.35), At(0.6, 0.35), At(0.45, 0.55));
    // The width of a dot follows the picture, its height is fixed at 2 pixels above and below the
    // middle. In a width of 20 the first dot spans 3 to 7.
    if (AID == Dots)
        for (double X : {0.25, 0.5, 0.75})
            Canvas.Ellipse(At(X - 0.1, 0).x(), At(0, 0.5).y() - 2, At(X + 0.1, 0).x(), At(0, 0.5).y() + 2);
    return Bitmap;
}

// --- Files

static bool SaveGIF(const QImage &ABitmap, QIODevice &AStream)
{
    // One byte for a pixel and at most 256 colours, so the colour table fits into Palette. Unused
    // entries stay black.
    const QImage Bitmap = ABitmap.convertToFormat(QImage::Format_Indexed8);
    const QList<QRgb> Colors = Bitmap.colorTable();
    GifColorType Palette[256] = {};
    for (int I = 0; I < Colors.size(); ++I)
        Palette[I] = {GifByteType(qRed(Colors[I])), GifByteType(qGreen(Colors[I])),
                      GifByteType(qBlue(Colors[I]))};

    // giflib hands back the pointer given to EGifOpen as UserData and takes a count other than
    // ASize as a failure.
    const auto Write = [](GifFileType *AFile, const GifByteType *ABytes, int ASize) {
        return int(
            static_cast<QIODevice *>(AFile->UserData)->write(reinterpret_cast<const char *>(ABytes), ASize));
    };
    GifFileType *File = EGifOpen(&AStream, Write, nullptr);
    if (!File)
        return false;
    // giflib makes its own copy of the map for the file, so this one stays ours and is freed on
    // leaving the function.
    const std::unique_ptr<ColorMapObject, void (*)(ColorMapObject *)> Map(GifMakeMapObject(256, Palette),
                                                                          GifFreeMapObject);
    bool Done = EGifPutScreenDesc(File, Bitmap.width(), Bitmap.height(), 8, 0, Map.get()) == GIF_OK &&
                EGifPutImageDesc(File, 0, 0, Bitmap.width(), Bitmap.height(), false, nullptr) == GIF_OK;
    for (int Y = 0; Done && Y < Bitmap.height(); ++Y) {
        // A copy, because EGifPutLine wants a buffer that it may change. Only the width is taken:
        // QImage pads its lines to 4 bytes, so 5 pixels occupy 8.
        QByteArray Line(reinterpret_cast<const char *>(Bitmap.constScanLine(Y)), Bitmap.width());
        Done = EGifPutLine(File, reinterpret_cast<GifPixelType *>(Line.data()), Bitmap.width()) == GIF_OK;
    }
    // Closing comes first in the condition because it also frees File; with Done in front, a
    // failed write would skip it.
    return EGifCloseFile(File, nullptr) == GIF_OK && Done;
}

static bool SaveJPEG(const QImage &ABitmap, QIODevice &AStream)
{
    TJPEGImage Image;
    Image.Bitmap = ABitmap;
    try {
        Image.SaveToStream(AStream);
        return true;
    } catch (const EJPEGException &) {
        return false;
    }
}

bool SaveBitmapToStream(const QImage &ABitmap, QIODevice &AStream, Tqrv_BitmapFormat AFormat)
{
    if (ABitmap.isNull())
        return false;
    // Stored pictures have no transparent places.
    QImage Bitmap(ABitmap.size(), QImage::Format_RGB888);
    // White has to be there before the picture is drawn, as it shows through wherever the picture
    // is transparent. Both have the same size, so nothing is scaled.
    Bitmap.fill(Qt::white);
    TCanvas(&Bitmap).StretchDraw(Bitmap.rect(), ABitmap);
    switch (AFormat) {
    case Tqrv_BitmapFormat::BMP:
        return Bitmap.save(&AStream, "BMP");
    case Tqrv_BitmapFormat::GIF:
        return SaveGIF(Bitmap, AStream);
    case Tqrv_BitmapFormat::PNG:
        return Bitmap.save(&AStream, "PNG");
    case Tqrv_BitmapFormat::JPEG:
        return SaveJPEG(Bitmap, AStream);
    }
    // Reached by a number that is no format, such as 2.
    return false;
}

// --- Colours

TColor PaletteIndexToColor(int AIndex)
{
    // Red is in the lowest byte and blue in the highest of the three, so 0x800000 at index 1 is
    // dark blue. Apart from the greys 7 and 8, the index is made of bits: 8 bright, 4 red, 2
    // green, 1 blue.
    static constexpr TColor Palette[] = {0x000000, 0x800000, 0x008000, 0x808000, 0x000080, 0x800080,
                                         0x008080, 0xC0C0C0, 0x808080, 0xFF0000, 0x00FF00, 0xFFFF00,
                                         0x0000FF, 0xFF00FF, 0x00FFFF, 0xFFFFFF};
    return IsInRangeInteger(AIndex, 0, 15) ? Palette[AIndex] : clBlack;
}

int ColorToPaletteIndex(TColor AColor)
{
    const int Red = AColor & 0xFF;
    const int Green = AColor >> 8 & 0xFF;
    const int Blue = AColor >> 16 & 0xFF;
    // Greys need their own steps, because 7 is lighter than 8, against the order of the bits. The
    // formula below would make 15 of 0xC0C0C0 and 7 of 0x808080.
    if (Red == Green && Green == Blue)
        return Red > 200 ? 15 : Red > 140 ? 7 : Red > 80 ? 8 : 0;
    // Red 255 with green 128 gives 8 + 4 + 2 = 14, yellow. The limits bring each coloured entry of
    // the palette back to its own index.
    return 8 * ((Red | Green | Blue) > 160) + 4 * (Red >= 64) + 2 * (Green >= 64) + (Blue >= 64);
}

// --- Fonts, pens and brushes

int GetFontFamilyBits(const TFont &AFont)
{
    // The font's own description: the table OS/2 holds ten bytes about its looks from byte 32 on.
    const QByteArray Table = QRawFont::fromFont(ToQFont(AFont)).fontTable("OS/2");
    // A font without this table, or with one too short for the ten bytes, counts as unknown.
    if (AFont.Name.isEmpty() || Table.size() < 42)
        return 0;
    const int Kind = Table[32];       // 2 text, 3 handwriting, 4 decorative
    const int Serifs = Table[33];     // 2 to 10 with, 11 to 15 without
    const int Proportion = Table[35]; // 9 fixed pitch
    if (Kind == 3)
        return 64;
    if (Kind == 4)
        return 80;
    // Serifs and Proportion have the meanings above only for text, so the other kinds have to
    // leave before they are used.
    if (Kind != 2)
        return 0;
    // Asked before the serifs, so a fixed pitch font with serifs gives 48 and not 16.
    if (Proportion == 9)
        return 48;
    return Serifs >= 11 ? 32 : Serifs >= 2 ? 16 : 0;
}

int GetFontPitchKind(const TFont &AFont)
{
    // Narrow and wide letters take the same room only in a fixed pitch font, so this works without
    // the font's tables.
    return GetTextWidthByFont("iji", AFont) == GetTextWidthByFont("wmx", AFont) ? 2 : 1;
}

// The stored forms begin with this version, which readers ignore.
static constexpr int StoredVersion = 1;

// Works on a copy of the caller's font, from which the fields that are not stored keep their
// values. The reads must follow the order of PutFont, and the version has to be read even though
// it is not used, or the following fields would shift.
static TFont TakeFont(TReader &AReader, TFont AFont)
{
    AReader.ReadInteger();
    AFont.Name = AReader.ReadString();
    AFont.Charset = AReader.ReadInteger();
    AFont.Size = AReader.ReadInteger();
    AFont.Style = {};
    AFont.Style.setFlag(fsBold, AReader.ReadBoolean());
    AFont.Style.setFlag(fsItalic, AReader.ReadBoolean());
    AFont.Style.setFlag(fsUnderline, AReader.ReadBoolean());
    return AFont;
}

static void PutFont(TWriter &AWriter, const TFont &AFont)
{
    AWriter.WriteInteger(StoredVersion);
    AWriter.WriteString(AFont.Name);
    AWriter.WriteInteger(AFont.Charset);
    // Stored as a whole number, so a size of 8.25 comes back as 8.
    AWriter.WriteInteger(qint64(std::nearbyint(AFont.Size)));
    AWriter.WriteBoolean(AFont.Style & fsBold);
    AWriter.WriteBoolean(AFont.Style & fsItalic);
    AWriter.WriteBoolean(AFont.Style & fsUnderline);
}

bool ReadFont(TReader &AReader, TFont &AFont)
{
    // The assignment comes after the last field is read, so a read broken off by an exception
    // leaves AFont unchanged.
    return AReader.Guarded([&] { AFont = TakeFont(AReader, AFont); });
}

bool WriteFont(TWriter &AWriter, const TFont &AFont)
{
    return AWriter.Guarded([&] { PutFont(AWriter, AFont); });
}

bool ReadCanvasTools(TReader &AReader, TCanvasTools &ATools)
{
    return AReader.Guarded([&] {
        TCanvasTools Tools;
        AReader.ReadInteger();
        // The font carries a version of its own after that of the tools. It starts from the
        // caller's font, whereas brush and pen start from a new TCanvasTools.
        Tools.Font = TakeFont(AReader, ATools.Font);
        Tools.Brush.Color = AReader.ReadInteger();
        Tools.Brush.Style = TBrushStyle(AReader.ReadInteger());
        Tools.Pen.Color = AReader.ReadInteger();
        Tools.Pen.Style = TPenStyle(AReader.ReadInteger());
        Tools.Pen.Width = AReader.ReadInteger();
        // Replaces the caller's tools in one step at the end, so they are not left half read.
        ATools = Tools;
    });
}

bool WriteCanvasTools(TWriter &AWriter, const TCanvasTools &ATools)
{
    return AWriter.Guarded([&] {
        AWriter.WriteInteger(StoredVersion);
        PutFont(AWriter, ATools.Font);
        AWriter.WriteInteger(ATools.Brush.Color);
        AWriter.WriteInteger(ATools.Brush.Style);
        AWriter.WriteInteger(ATools.Pen.Color);
        AWriter.WriteInteger(ATools.Pen.Style);
        AWriter.WriteInteger(ATools.Pen.Width);
    });
}
