/*
 * Pins down what TCanvas puts on images, pictures and PDF pages. Small drawings are compared pixel
 * by pixel with maps of characters, while larger ones are judged by counted lines, boxes of one
 * colour or measured text widths. For PDF, one drawing is written both directly and by way of a
 * recorded picture, and pdftotext reports where its words lie, so both ways must lead to the same
 * places.
 */
#include "Canvas.h"
#include "Pixels.h"

#include <gtest/gtest.h>
#include <QGuiApplication>
#include <QPdfWriter>
#include <QProcess>
#include <QRegularExpression>
#include <QTemporaryDir>
#include <thread>

TEST(Canvas, LinesLeaveOutTheirLastPixel)
{
    EXPECT_EQ(Pixels({12, 7},
                     [](TCanvas &C) {
                         C.Line(1, 1, 6, 1);
                         // Direction matters: from 1 to 6 the pixels 1 to 5 are drawn, from 6 to 1
                         // the pixels 6 to 2.
                         C.Line(6, 3, 1, 3);
                         C.Line(8, 1, 8, 4);
                         C.Line(10, 4, 10, 1);
                         C.Line(1, 5, 2, 5);
                         // A line that ends where it starts has only its last pixel, so nothing
                         // appears.
                         C.Line(4, 5, 4, 5);
                         // Width 0 still draws one pixel. The corner at 11, 5 is filled because
                         // the second segment starts there.
                         C.Pen.Width = 0;
                         C.Polyline({{6, 5}, {11, 5}, {11, 7}});
                     }),
              R"(
............
.#####..#...
........#.#.
..#####.#.#.
..........#.
.#....######
...........#
)");
}

TEST(Canvas, ShapesLeaveOutTheirRightAndBottomEdge)
{
    EXPECT_EQ(Pixels({20, 6},
                     [](TCanvas &C) {
                         C.Brush.Color = clSilver;
                         // From 1 to 5 covers the pixels 1 to 4, border included.
                         C.Rectangle(1, 1, 5, 5);
                         C.Rectangle(7, 5, 6, 1); // from any corner
                         C.Pen.Style = psClear;
                         // Without a pen the fill takes the same room that the border would:
                         // columns 8 to 10.
                         C.Rectangle(8, 1, 11, 5);
                         C.Polygon({{12, 1}, {14, 1}, {14, 5}, {12, 5}});
                         C.Pen = {.Width = 2};
                         C.Brush.Style = bsClear;
                         // A pen of 2 straddles the edge, so the border reaches one pixel out to
                         // column 15 and row 1 and still ends at 19 and 5. The clear brush leaves
                         // the middle as it was.
                         C.Rectangle(16, 2, 20, 6);
                     }),
              R"(
....................
.####.#.+++.++.#####
.#++#.#.+++.++.#####
.#++#.#.+++.++.##.##
.####.#.+++.++.#####
...............#####
)");
}

TEST(Canvas, HatchesAreAsWideOnPaperAsOnTheScreen)
{
    for (int Scale : {1, 2, 5}) {
        for (TBrushStyle Style : {bsVertical, bsFDiagonal, bsBDiagonal}) {
            QImage Image(80 * Scale, 80 * Scale, QImage::Format_RGB32);
            Image.fill(Qt::white);
            TCanvas Canvas(&Image, 96 * Scale);
            Canvas.Brush = {clBlack, Style};
            Canvas.FillRect(Image.rect());
            int Lines = 0;
            // Only a step from white to ink counts, so a line several pixels thick counts once.
            // One that starts at column 0 is missed, hence the tolerance.
            for (int X = 1; X < Image.width(); ++X)
                if (Image.pixelColor(X, 3).black() > 0 && Image.pixelColor(X - 1, 3).black() == 0)
                    ++Lines;
            EXPECT_NEAR(Lines, 10, 1) << "at " << 96 * Scale << " dots per inch, style " << Style;
        }
    }
}

// Where the image is not white.
static QRect Ink(const QImage &AImage, QRgb AColor)
{
    // Stays null when no pixel has exactly this colour, which the check with the clear brush
    // relies on. Blended pixels at the edges of letters do not count.
    QRect Box;
    for (int Y = 0; Y < AImage.height(); ++Y)
        for (int X = 0; X < AImage.width(); ++X)
            if (AImage.pixel(X, Y) == AColor)
                Box |= QRect(X, Y, 1, 1);
    return Box;
}

TEST(Canvas, TextHangsFromItsCornerOnABoxOfTheBrush)
{
    QImage Image(200, 200, QImage::Format_RGB32);
    for (int Angle : {0, 90, 180, 270}) {
        Image.fill(Qt::white);
        TCanvas Canvas(&Image);
        Canvas.Font = {.Name = "Arial", .Size = 12};
        Canvas.Brush.Color = clYellow;
        Canvas.TextOutRotated(100, 100, " Výfuk ", Angle);

        const QSize Text(Canvas.TextWidth(" Výfuk "), Canvas.TextHeight());
        EXPECT_EQ(Text.height(), 18); // 16 pixels and the room for accents
        // The text turns counterclockwise about 100, 100. At 90 degrees it runs upwards, so the
        // box stands above the point with its sides swapped; at 180 it lies to the left and above,
        // at 270 to the left and below.
        const QRect Boxes[] = {{{100, 100}, Text},
                               {{100, 100 - Text.width()}, Text.transposed()},
                               {{100 - Text.width(), 100 - Text.height()}, Text},
                               {{100 - Text.height(), 100}, Text.transposed()}};
        EXPECT_EQ(Ink(Image, 0xFFFFFF00), Boxes[Angle / 90]) << Angle;
        EXPECT_TRUE(Boxes[Angle / 90].contains(Ink(Image, 0xFF000000))) << Angle;

        Canvas.Brush.Style = bsClear;
        Image.fill(Qt::white);
        Canvas.TextOutRotated(100, 100, " Výfuk ", Angle);
        EXPECT_TRUE(Ink(Image, 0xFFFFFF00).isNull());
    }
}

TEST(Canvas, TextsAreAsWideAtEveryResolution)
{
    const QString Text = "Jednotka pro přívod a odvod vzduchu 3600 m³/h";
    for (double Size : {7, 8, 10, 11}) {
        // At 9600 dots per inch rounding hardly matters, so this serves as the true width. A text
        // of 30000 dots here must take 300 at 96, give or take the rounding to whole pixels.
        TCanvas Fine(nullptr, 9600);
        Fine.Font.Size = Size;
        for (int PixelsPerInch : {96, 300, 1200}) {
            TCanvas Canvas(nullptr, PixelsPerInch);
            Canvas.Font.Size = Size;
            EXPECT_NEAR(Canvas.TextWidth(Text), Fine.TextWidth(Text) / 9600.0 * PixelsPerInch, 0.6);
            // A text may be put together from parts: each part is rounded by itself, so the sum
            // may be off by one.
            EXPECT_NEAR(
                Canvas.TextWidth(Text),
                Canvas.TextWidth("Jednotka pro přívod") + Canvas.TextWidth(" a odvod vzduchu 3600 m³/h"), 1);
        }
    }
}

TEST(Canvas, ControlsShowTheirFontAsItIsMeasured)
{
    const QFont Control = ToQFont({.Name = "Tahoma", .Size = 8, .Style = fsBold | fsItalic});
    // 8 points are 10.67 pixels at 96 dots per inch, rounded to 11. On the way back 11 pixels make
    // 8.25 points, which is why the size below differs from the one given.
    EXPECT_EQ(Control.pixelSize(), 11);
    EXPECT_EQ(QFontInfo(Control).family(), "Liberation Sans");

    TCanvas Canvas;
    Canvas.Font = ToTFont(Control);
    EXPECT_EQ(Canvas.Font, (TFont{.Name = "Arial", .Size = 8.25, .Style = fsBold | fsItalic}));
    EXPECT_NEAR(Canvas.TextWidth("Teplota vzduchu"),
                QFontMetrics(Control).horizontalAdvance("Teplota vzduchu"), 1);
}

TEST(Canvas, Colours)
{
    // Red is in the lowest byte, the reverse of the order in QRgb.
    EXPECT_EQ(ToQColor(0x0000FF), QColor(255, 0, 0));
    EXPECT_EQ(ToQColor(clNavy), QColor(0, 0, 128));
    EXPECT_EQ(ToQColor(clBtnFace), QGuiApplication::palette().color(QPalette::Button));
    EXPECT_EQ(ToQColor(ColorToRGB(clWindow)), ToQColor(clWindow));
}

// A drawing of 100 x 60 mm. The texts lie at the marked places in millimetres.
static void DrawTexts(TCanvas &ACanvas)
{
    // Rounds to the nearest dot: 10 mm are 118.1 dots at 300 per inch and become 118.
    const auto Dots = [&](double AMM) { return int(std::nearbyint(AMM / 25.4 * ACanvas.PixelsPerInch())); };
    ACanvas.Font = {.Name = "Arial", .Size = 10};
    ACanvas.TextOut(Dots(10), Dots(20), "Přívod");
    ACanvas.TextOutRotated(Dots(60), Dots(50), "1250", 90);
}

// What pdftotext finds in a PDF of 100 x 60 mm, in millimetres.
static std::map<QString, QRectF> TextsOfPDF(int AResolution, const std::function<void(TCanvas &)> &ADraw)
{
    QTemporaryDir Folder;
    const QString FileName = Folder.filePath("canvas.pdf");
    {
        // The block closes the canvas and then the writer, so the file is complete before
        // pdftotext opens it.
        QPdfWriter Writer(FileName);
        Writer.setResolution(AResolution);
        Writer.setPageSize(QPageSize(QSizeF(100, 60), QPageSize::Millimeter));
        Writer.setPageMargins({});
        TCanvas Canvas(&Writer);
        ADraw(Canvas);
    }
    QProcess Reader;
    Reader.start("pdftotext", {"-bbox", FileName, "-"});
    // If pdftotext cannot be run, the output is empty and so is the map; the ASSERT in the test
    // below then fails.
    Reader.waitForFinished();

    std::map<QString, QRectF> Texts;
    static const QRegularExpression Word(
        R"re(xMin="([\d.]+)" yMin="([\d.]+)" xMax="([\d.]+)" yMax="([\d.]+)">(.*)</word>)re");
    for (auto Words = Word.globalMatch(QString::fromUtf8(Reader.readAll())); Words.hasNext();) {
        const QRegularExpressionMatch Match = Words.next();
        // pdftotext measures in points, 72 to an inch of 25.4 mm.
        const auto MM = [&](int AIndex) { return Match.captured(AIndex).toDouble() / 72 * 25.4; };
        Texts[Match.captured(5)] = QRectF(QPointF(MM(1), MM(2)), QPointF(MM(3), MM(4)));
    }
    return Texts;
}

TEST(Canvas, PDFHoldsTheTextsInTheirPlaces)
{
    QPicture Picture;
    {
        TCanvas Canvas(&Picture, 1200);
        DrawTexts(Canvas);
    }
    // At 1200 dots per inch. The page it is drawn on has 600, so StretchDraw gets half of each
    // side.
    const QSize PictureSize(4724, 2835); // 100 x 60 mm
    const auto DrawPicture = [&](TCanvas &ACanvas) {
        ACanvas.StretchDraw(QRect(0, 0, PictureSize.width() / 2, PictureSize.height() / 2), Picture,
                            PictureSize);
    };

    TCanvas Fine(nullptr, 25400); // 1000 dots are a millimetre
    Fine.Font = {.Name = "Arial", .Size = 10};
    const double Width = Fine.TextWidth("Přívod") / 1000.0;
    const double Length = Fine.TextWidth("1250") / 1000.0;

    for (const auto &Texts : {TextsOfPDF(300, DrawTexts), TextsOfPDF(600, DrawPicture)}) {
        ASSERT_TRUE(Texts.contains("Přívod") && Texts.contains("1250"));
        const QRectF Straight = Texts.at("Přívod");
        EXPECT_NEAR(Straight.left(), 10, 0.1);
        EXPECT_NEAR(Straight.top(), 20, 0.1);
        EXPECT_NEAR(Straight.width(), Width, 0.1);
        const QRectF Upright = Texts.at("1250");
        EXPECT_NEAR(Upright.left(), 60, 0.1);
        // The text turned by 90 degrees starts at the bottom and runs up, so its start is the
        // lower edge and its length the height.
        EXPECT_NEAR(Upright.bottom(), 50, 0.1);
        EXPECT_NEAR(Upright.height(), Length, 0.1);
    }
}

TEST(Canvas, ThinLinesOfAPictureStayVisible)
{
    QPicture Picture;
    // The temporary canvas ends with this statement, so the recording is finished before it is
    // drawn. Scaled down, the line would be far thinner than a pixel; it must still fill row 1, as
    // 500 * 3 / 1000 = 1.5.
    TCanvas(&Picture, 1200).Line(0, 500, 1000, 500);
    EXPECT_EQ(
        Pixels({10, 3}, [&](TCanvas &C) { C.StretchDraw(QRect(0, 0, 10, 3), Picture, QSize(1000, 1000)); }),
        R"(
..........
##########
..........
)");
}

TEST(Canvas, NoLineIsThinnerThanTheSmallestPen)
{
    const auto Draw = [](TCanvas &ACanvas) {
        ACanvas.SmallestPenWidth = 3;
        ACanvas.Line(2, 2, 7, 2);
        // The default pen is widened to 3, while the 5 below stays. Thick lines also grow
        // lengthwise by half their width: 2 to 6 becomes 1 to 7, and 12 to 16 becomes 10 to 18.
        ACanvas.Pen.Width = 5;
        ACanvas.Line(12, 2, 17, 2);
    };
    EXPECT_EQ(Pixels({20, 6}, Draw), R"(
..........#########.
.#######..#########.
.#######..#########.
.#######..#########.
..........#########.
....................
)");
}

TEST(Canvas, WorksOnASecondThread)
{
    const auto Draw = [] {
        QImage Image(400, 240, QImage::Format_RGB32);
        Image.fill(clWhite);
        TCanvas Canvas(&Image);
        Canvas.Brush.Color = clBtnFace;
        Canvas.Rectangle(5, 5, 200, 50);
        DrawTexts(Canvas);
        return Image;
    };
    QImage Image;
    std::thread Thread([&] { Image = Draw(); });
    // Drawn here while the other thread may still be at work, so fonts and system colours are used
    // from both at once. Image may be read only after the join.
    const QImage Expected = Draw();
    Thread.join();
    EXPECT_EQ(Image, Expected);
}
