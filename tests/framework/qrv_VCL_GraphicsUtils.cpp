#include "qrv_VCL_GraphicsUtils.h"
#include "Pixels.h"

#include <gtest/gtest.h>
#include <QBuffer>

static void ExpectNear(const Tqrv_Point2D &A, const Tqrv_Point2D &B)
{
    EXPECT_NEAR(A.X, B.X, 1e-9);
    EXPECT_NEAR(A.Y, B.Y, 1e-9);
}

static void ExpectNear(const Tqrv_Point3D &A, const Tqrv_Point3D &B)
{
    EXPECT_NEAR(A.X, B.X, 1e-9);
    EXPECT_NEAR(A.Y, B.Y, 1e-9);
    EXPECT_NEAR(A.Z, B.Z, 1e-9);
}

TEST(GraphicsUtils, RotatePoint3D)
{
    const struct {
        Tqrv_Point3D Point;
        Tqrv_Rotation3D Rotation;
        Tqrv_Point3D Expected;
    } Cases[] = {
        {{0, 1, 0}, {.X = 90}, {0, 0, 1}},
        {{0, 0, 1}, {.Y = 90}, {1, 0, 0}},
        {{1, 0, 0}, {.Z = 90}, {0, 1, 0}},
        {{0, 1, 0}, {.X = 90, .Y = 90, .Z = 90}, {0, 1, 0}}, // over Z and X back to Y
        {{3, 1, 7}, {.Z = 180, .Center = {2, 1, 0}}, {1, 1, 7}},
        {{0.3, 0, 1000}, {.Step = 0.5}, {0.5, 0, 1000}},
    };
    for (const auto &Case : Cases)
        ExpectNear(RotatePoint3D(Case.Point, Case.Rotation), Case.Expected);
}

TEST(GraphicsUtils, ViewsOfSpace)
{
    const Tqrv_ArrayOfPoints3D Space = {{1, 2, 3}};
    const Tqrv_ArrayOfPoints2D Flat[] = {{{2, 3}}, {{1, 3}}, {{1, 2}}, {{0, 0}}};
    const Tqrv_ArrayOfPoints3D Back[] = {{{9, 2, 3}}, {{1, 9, 3}}, {{1, 2, 9}}, {{0, 0, 0}}};
    for (int I = 0; I < 4; ++I) {
        EXPECT_EQ(ProjectPoints3DTo2D(Space, Tqrv_Axis(I)), Flat[I]);
        EXPECT_EQ(Points2DTo3D(Flat[I], Tqrv_Axis(I), 9), Back[I]);
    }
}

TEST(GraphicsUtils, IntersectLines)
{
    const struct {
        Tqrv_Line2D First, Second;
        Tqrv_Point2D Point;
        bool OnFirst, OnSecond;
    } Cases[] = {
        {{{0, 0}, {4, 4}}, {{0, 4}, {4, 0}}, {2, 2}, true, true},
        {{{0, 0}, {1, 1}}, {{0, 4}, {4, 0}}, {2, 2}, false, true},
        {{{0, 0}, {4, 4}}, {{0, 2}, {1, 2}}, {2, 2}, true, false},
        {{{0, 0}, {4, 4}}, {{1, 0}, {5, 4}}, {0, 0}, false, false}, // parallel
        {{{0, 0}, {4, 4}}, {{1, 1}, {1, 1}}, {0, 0}, false, false}, // a point
    };
    for (const auto &Case : Cases) {
        const Tqrv_Intersection2D Found = IntersectLines(Case.First, Case.Second);
        ExpectNear(Found.Point, Case.Point);
        EXPECT_EQ(Found.OnFirst, Case.OnFirst);
        EXPECT_EQ(Found.OnSecond, Case.OnSecond);
    }
}

TEST(GraphicsUtils, PointsAndLines)
{
    const Tqrv_Line2D Line = {{1, 0}, {3, 0}};
    EXPECT_DOUBLE_EQ(DistancePointToSegment({0, 5}, Line), std::sqrt(26));
    EXPECT_DOUBLE_EQ(DistancePointToSegment({2, 5}, Line), 5);
    EXPECT_DOUBLE_EQ(DistancePointToLine({0, 5}, Line), 5);
    EXPECT_EQ(DistancePointToSegment({0, 5}, {{1, 0}, {1, 0}}), 1e10);

    ExpectNear(PointAtDistanceOnLine({{1, 1}, {4, 5}}, 10), {7, 9}); // 3, 4, 5
    ExpectNear(PointAtDistanceOnLine({{1, 1}, {1, 1}}, 10), {1, 1});
    ExpectNear(PerpendicularPoint({{1, 1}, {4, 5}}), {5, -2});
    ExpectNear(ProjectPointOnLine({7, 3}, {{0, 0}, {2, 2}}).value(), {5, 5});
    EXPECT_FALSE(ProjectPointOnLine({7, 3}, {{2, 2}, {2, 2}}));
}

TEST(GraphicsUtils, PointInPolygon2D)
{
    const Tqrv_ArrayOfPoints2D Square = {{0, 0}, {10, 0}, {10, 10}, {0, 10}};
    for (bool OnBoundary : {false, true}) {
        EXPECT_TRUE(PointInPolygon2D({5, 5}, Square, OnBoundary));
        for (Tqrv_Point2D Outside : {Tqrv_Point2D{11, 5}, {-1, 5}, {-1, 10}, {5, 11}})
            EXPECT_FALSE(PointInPolygon2D(Outside, Square, OnBoundary));
        for (Tqrv_Point2D Border : {Tqrv_Point2D{0, 0}, {10, 10}, {5, 1e-7}, {10, 5}})
            EXPECT_EQ(PointInPolygon2D(Border, Square, OnBoundary), OnBoundary);
        EXPECT_FALSE(PointInPolygon2D({0, 0}, {}, OnBoundary));
    }
}

TEST(GraphicsUtils, PolygonCoversPolygon)
{
    const auto Square = [](double AFrom, double ATo, double AZ) {
        return Tqrv_ArrayOfPoints3D{{AFrom, AFrom, AZ}, {ATo, AFrom, AZ}, {ATo, ATo, AZ}, {AFrom, ATo, AZ}};
    };
    EXPECT_TRUE(PolygonCoversPolygon(Square(2, 4, 0), Square(0, 10, 1)));
    EXPECT_TRUE(PolygonCoversPolygon(Square(0, 10, 0), Square(0, 10, 1)));
    EXPECT_FALSE(PolygonCoversPolygon(Square(2, 4, 1), Square(0, 10, 1))); // not behind it
    EXPECT_FALSE(PolygonCoversPolygon(Square(2, 14, 0), Square(0, 10, 1)));
    EXPECT_FALSE(PolygonCoversPolygon({}, Square(0, 10, 1)));

    // A notch leaves a part of the square in sight, though its corners lie behind the cover.
    const Tqrv_ArrayOfPoints3D Notched = {{0, 0, 1}, {5, 6, 1}, {10, 0, 1}, {10, 10, 1}, {0, 10, 1}};
    EXPECT_FALSE(PolygonCoversPolygon({{1, 5, 0}, {9, 5, 0}, {9, 9, 0}, {1, 9, 0}}, Notched));
}

TEST(GraphicsUtils, RectanglesOverlap)
{
    const struct {
        Tqrv_RectFloat Rect;
        bool Strict, OrTouch;
    } Cases[] = {
        {{5, 5, 20, 20}, true, true},
        {{10, 0, 20, 10}, false, true},
        {{0, 20, 10, 30}, false, false},
    };
    for (const auto &Case : Cases) {
        EXPECT_EQ(RectanglesOverlap({0, 0, 10, 10}, Case.Rect, Tqrv_Overlap::Strict), Case.Strict);
        EXPECT_EQ(RectanglesOverlap(Case.Rect, {0, 0, 10, 10}, Tqrv_Overlap::OrTouch), Case.OrTouch);
    }
}

TEST(GraphicsUtils, Pixels)
{
    EXPECT_EQ(MMToPixels(25.4, {96}), 96);
    EXPECT_EQ(PixelsToMM(96, {96}), 25);
    EXPECT_EQ(PixelsToMM(10, {0}), 0);
    EXPECT_EQ(RoundToPoint({2.5, -3.6}), QPoint(2, -4));
}

TEST(GraphicsUtils, GlyphPolygons)
{
    const Tqrv_ArrayOfPoints_2D Triangles[] = {{{2, 4}, {2, 10}, {12, 7}},
                                               {{2, 10}, {12, 10}, {7, 4}},
                                               {{12, 4}, {12, 10}, {2, 7}},
                                               {{2, 4}, {12, 4}, {7, 10}},
                                               {}};
    for (int Direction = 0; Direction < 5; ++Direction)
        EXPECT_EQ(MakeTrianglePolygon({2, 4}, {12, 10}, Direction), Triangles[Direction]) << Direction;

    // 80 long, so the shaft is 20 wide and the head 48.
    EXPECT_EQ(MakeArrowPolygon({80, 0}, {0, 0}),
              (Tqrv_ArrayOfPoints_2D{{80, 0}, {40, 24}, {40, 10}, {0, 10}, {0, -10}, {40, -10}, {40, -24}}));
    EXPECT_TRUE(MakeArrowPolygon({5, 5}, {5, 5}).empty());
}

TEST(GraphicsUtils, DrawDashedLine)
{
    EXPECT_EQ(Pixels({16, 9},
                     [](TCanvas &C) {
                         C.Pen.Style = psDot; // has no say
                         DrawDashedLine(C, {1, 0}, {11, 0}, {.Dash = 3, .Gap = 2});
                         DrawDashedLine(C, {12, 2}, {1, 2}, {.Dash = 3, .Gap = 2});
                         DrawDashedLine(C, {1, 4}, {11, 4}, {.Dash = 0, .Gap = 0});
                         DrawDashedLine(C, {1, 6}, {11, 6}, {.Dash = 30, .Gap = 2});
                         DrawDashedLine(C, {1, 8}, {15, 8}, {.Dash = 4, .Gap = 6, .Mark = true});
                         DrawDashedLine(C, {14, 0}, {14, 7}, {.Dash = 2, .Gap = 2});
                         EXPECT_EQ(C.Pen.Style, psDot);
                     }),
              R"(
.###..#####...#.
..............#.
..#..###..###...
................
.##########...#.
..............#.
.##########...#.
................
.##############.
)");
}

TEST(GraphicsUtils, ArrowHeadsAndMarkers)
{
    EXPECT_EQ(Pixels({19, 9},
                     [](TCanvas &C) {
                         DrawArrowHead(C, {1, 4}, {2, 0}, {.Angle = 90, .HeadLength = 4, .LineLength = 6});
                         DrawArrowHead(C, {1, 4}, {0, 0}, {.Angle = 90, .HeadLength = 4, .LineLength = 6});
                         DrawCrossMarker(C, {13, 4}, {.Color = clBlack, .Size = 4});
                     }),
              R"(
.............#.....
.#...........#.....
.#...........#.....
.#...........#.....
.######..########..
.#...........#.....
.#...........#.....
.#...........#.....
...................
)");
}

TEST(GraphicsUtils, FillTriangleKeepsTheTools)
{
    QImage Image(20, 20, QImage::Format_RGB32);
    Image.fill(Qt::white);
    TCanvas Canvas(&Image);
    Canvas.Pen.Color = clRed;
    Canvas.Brush = {clNavy, bsClear};
    FillTriangle(Canvas, {0, 0}, {20, 0}, {0, 20});
    EXPECT_EQ(Image.pixelColor(5, 5), ToQColor(clNavy));
    EXPECT_EQ(Image.pixelColor(15, 15), QColor(Qt::white));
    EXPECT_EQ(Canvas.Pen, (TPen{.Color = clRed}));
    EXPECT_EQ(Canvas.Brush, (TBrush{clNavy, bsClear}));
}

TEST(GraphicsUtils, CreateGlyphBitmap)
{
    const QImage Triangle = CreateGlyphBitmap(-1101, 40, 20);
    EXPECT_EQ(Triangle.size(), QSize(40, 20));
    EXPECT_EQ(Triangle.pixelColor(17, 8), QColor(68, 68, 68));
    EXPECT_EQ(CreateGlyphBitmap(-1001, 40, 20).pixelColor(17, 8), ToQColor(clBtnFace));
    EXPECT_EQ(CreateGlyphBitmap(-1102, 40, 20).pixelColor(30, 10), QColor(68, 68, 68));
    EXPECT_TRUE(CreateGlyphBitmap(-1, 40, 20).isNull());
    EXPECT_TRUE(CreateGlyphBitmap(-1101, 40, 0).isNull());
}

TEST(GraphicsUtils, SaveBitmapToStream)
{
    QImage Bitmap(30, 20, QImage::Format_ARGB32);
    Bitmap.fill(Qt::transparent);
    TCanvas Canvas(&Bitmap);
    Canvas.Brush.Color = clRed;
    Canvas.FillRect(QRect(0, 0, 10, 20));

    const struct {
        Tqrv_BitmapFormat Format;
        const char *Name;
    } Cases[] = {{Tqrv_BitmapFormat::BMP, "bmp"},
                 {Tqrv_BitmapFormat::GIF, "gif"},
                 {Tqrv_BitmapFormat::PNG, "png"},
                 {Tqrv_BitmapFormat::JPEG, "jpg"}};
    for (const auto &[Format, Name] : Cases) {
        QBuffer Stream;
        Stream.open(QIODevice::ReadWrite);
        ASSERT_TRUE(SaveBitmapToStream(Bitmap, Stream, Format)) << Name;
        const QImage Read = QImage::fromData(Stream.data(), Name);
        ASSERT_EQ(Read.size(), Bitmap.size()) << Name;
        EXPECT_NEAR(Read.pixelColor(5, 10).red(), 255, 1) << Name;
        EXPECT_NEAR(Read.pixelColor(5, 10).blue(), 0, 1) << Name;
        EXPECT_EQ(Read.pixelColor(20, 10), QColor(Qt::white)) << Name;
    }

    QBuffer Stream;
    Stream.open(QIODevice::ReadWrite);
    EXPECT_FALSE(SaveBitmapToStream(Bitmap, Stream, Tqrv_BitmapFormat(2)));
    EXPECT_FALSE(SaveBitmapToStream(QImage(), Stream, Tqrv_BitmapFormat::PNG));
    EXPECT_TRUE(Stream.data().isEmpty());
    for (const auto &Case : Cases) {
        QBuffer Full;
        Full.open(QIODevice::ReadOnly);
        EXPECT_FALSE(SaveBitmapToStream(Bitmap, Full, Case.Format)) << Case.Name;
    }
}

TEST(GraphicsUtils, FontKinds)
{
    const struct {
        const char *Name;
        int Family, Pitch;
    } Cases[] = {{"Arial", 32, 1}, {"Times New Roman", 16, 1}, {"Courier New", 48, 2}};
    for (const auto &Case : Cases) {
        EXPECT_EQ(GetFontFamilyBits({.Name = Case.Name}), Case.Family) << Case.Name;
        EXPECT_EQ(GetFontPitchKind({.Name = Case.Name}), Case.Pitch) << Case.Name;
    }
    EXPECT_EQ(GetFontFamilyBits({.Name = ""}), 0);
}

TEST(GraphicsUtils, StoredTools)
{
    TCanvasTools Tools;
    Tools.Font = {
        .Name = "Courier New", .Charset = 238, .Size = 11, .Style = fsBold | fsItalic | fsStrikeOut};
    Tools.Brush = {clBtnFace, bsDiagCross};
    Tools.Pen = {clNavy, psDashDot, 3};
    TWriter Writer;
    ASSERT_TRUE(WriteCanvasTools(Writer, Tools));

    TCanvasTools Read;
    Read.Font.PixelsPerInch = 300;
    Read.Font.Style = fsUnderline;
    TReader Reader(Writer.Bytes());
    ASSERT_TRUE(ReadCanvasTools(Reader, Read));
    EXPECT_EQ(Read.Font, (TFont{.Name = "Courier New",
                                .Charset = 238,
                                .Size = 11,
                                .PixelsPerInch = 300,
                                .Style = fsBold | fsItalic})); // strike-out is not stored
    EXPECT_EQ(Read.Brush, Tools.Brush);
    EXPECT_EQ(Read.Pen, Tools.Pen);

    // What breaks off changes nothing.
    TReader Short(Writer.Bytes().chopped(1));
    TCanvasTools Untouched;
    EXPECT_FALSE(ReadCanvasTools(Short, Untouched));
    EXPECT_EQ(Untouched.Font, TFont());
}
