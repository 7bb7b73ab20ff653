/*
 * Draws shapes, texts and images through a QPainter, turning whole pixels into the positions that
 * an antialiasing painter needs. Pen, brush and font are read from the public fields at each call,
 * so a change takes effect with the next thing drawn. Boxes go through PrepareBox; texts are
 * measured and drawn with the same Letters and TextScale, so that both agree. The painter's state
 * is saved on construction and restored on destruction, so a borrowed painter comes back as it
 * was.
 */
#include "Canvas.h"

#include <QFontMetricsF>

// Texts are laid out in letters of this size and scaled down, because Qt has no fractions of a pixel in font
// sizes: at 96 dots per inch 8 points would become 8.25.
static constexpr int EmPixels = 100;

// Dashes and gaps, in widths of the pen. The square caps lengthen each dash by one and shorten the gap.
static QList<double> DashPattern(TPenStyle AStyle)
{
    // In widths of the pen, {5, 4} is seen as a dash of 6 and a gap of 3, and {1, 3} as 2 and 2.
    // The empty list makes PainterPen leave the line solid.
    switch (AStyle) {
    case psDash:
        return {5, 4};
    case psDot:
        return {1, 3};
    case psDashDot:
        return {5, 3, 1, 3};
    case psDashDotDot:
        return {5, 3, 1, 3, 1, 3};
    default:
        return {};
    }
}

// Qt's hatches are as fine as the dots of the device, on paper too fine to be seen.
static QBrush HatchForPaper(const TBrush &ABrush, int APixelsPerInch)
{
    const int Cell = 8 * APixelsPerInch / 96;
    QImage Image(Cell, Cell, QImage::Format_ARGB32_Premultiplied);
    Image.fill(Qt::transparent);
    QPainter Painter(&Image);
    Painter.setPen(QPen(ToQColor(ABrush.Color), Cell / 16.0));
    // A crossed style consists of both its lines, so each line is drawn for two styles.
    const auto Has = [&](TBrushStyle AStyle, TBrushStyle ACross) {
        return ABrush.Style == AStyle || ABrush.Style == ACross;
    };
    if (Has(bsHorizontal, bsCross))
        Painter.drawLine(0, Cell / 2, Cell, Cell / 2);
    if (Has(bsVertical, bsCross))
        Painter.drawLine(Cell / 2, 0, Cell / 2, Cell);
    for (int X : {-Cell, 0, Cell}) { // the neighbours' lines reach into the corners
        if (Has(bsFDiagonal, bsDiagCross))
            Painter.drawLine(X, 0, X + Cell, Cell);
        if (Has(bsBDiagonal, bsDiagCross))
            Painter.drawLine(X, Cell, X + Cell, 0);
    }
    return QBrush(Image);
}

static QBrush ToQBrush(const TBrush &ABrush, int APixelsPerInch)
{
    // Indexed by TBrushStyle, so the order has to be that of the enum.
    static constexpr Qt::BrushStyle Styles[] = {Qt::SolidPattern, Qt::NoBrush,         Qt::HorPattern,
                                                Qt::VerPattern,   Qt::FDiagPattern,    Qt::BDiagPattern,
                                                Qt::CrossPattern, Qt::DiagCrossPattern};
    // A number outside the enum must not index Styles; such a brush is solid.
    const bool Known = ABrush.Style >= bsSolid && ABrush.Style <= bsDiagCross;
    if (Known && ABrush.Style > bsClear && APixelsPerInch > 96)
        return HatchForPaper(ABrush, APixelsPerInch);
    return QBrush(ToQColor(ABrush.Color), Known ? Styles[ABrush.Style] : Qt::SolidPattern);
}

// Lines run through the middle of their pixels; one of even width runs between two pixels.
static double PixelMiddle(const TPen &APen)
{
    // Width 1 or 3 gives 0.5 and width 2 gives 0. Width 0 stands for one pixel, so it is moved
    // too.
    return APen.Style == psClear || (APen.Width > 0 && APen.Width % 2 == 0) ? 0 : 0.5;
}

// The end of a line without its last pixel. A hair remains of the shortest ones, or Qt would not draw them.
static QPointF EndBefore(const QPointF &AFrom, const QPointF &ATo)
{
    // The longer direction counts the pixels: from (0, 0) to (10, 5) there are 10, so the line
    // ends at 0.9 of the way, (9, 4.5). The two points must differ, or this divides by zero; Line
    // and Polyline see to that.
    const QPointF Way = ATo - AFrom;
    const double Pixels = std::max(std::abs(Way.x()), std::abs(Way.y()));
    return AFrom + std::max(Pixels - 1, 0.001) / Pixels * Way;
}

TCanvas::TCanvas(QPaintDevice *ADevice, int APixelsPerInch) : FOwnPainter(std::make_unique<QPainter>())
{
    // An empty image or a file that cannot be written is no device.
    if (ADevice && FOwnPainter->begin(ADevice)) {
        FPainter = FOwnPainter.get();
        PreparePainter();
    }
    // Comes after PreparePainter, which sets the resolution of the device. With neither a device
    // nor a number it stays 96.
    if (APixelsPerInch > 0)
        FPixelsPerInch = APixelsPerInch;
}

// The painter must be active and outlive the canvas, whose destructor still restores it.
TCanvas::TCanvas(QPainter *APainter) : FPainter(APainter)
{
    PreparePainter();
}

TCanvas::~TCanvas()
{
    // FOwnPainter is destroyed only after this body, so an own painter is still there.
    if (FPainter)
        FPainter->restore();
}

void TCanvas::PreparePainter()
{
    FPainter->save();
    FPainter->setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    FPixelsPerInch = FPainter->device()->logicalDpiY();
}

QPen TCanvas::PainterPen() const
{
    if (Pen.Style == psClear)
        return Qt::NoPen;
    // In a picture the thinnest lines are one pixel wide, however small it is drawn. Elsewhere they are a
    // hair wider, because Qt leaves the corners of a line of exactly one pixel pale.
    const bool IsPicture = FPainter->device()->devType() == QInternal::Picture;
    // Outside a picture, Pen.Width 0 or 1 becomes 1.0001, and with SmallestPenWidth 3 a pen of 2
    // becomes 3. Width 0 is Qt's cosmetic pen, which no scaling changes.
    const double Width = IsPicture && Pen.Width <= SmallestPenWidth
                             ? 0
                             : std::max({1.0001, double(Pen.Width), double(SmallestPenWidth)});
    QPen Result(ToQColor(Pen.Color), Width, Qt::SolidLine, Qt::SquareCap, Qt::SvgMiterJoin);
    if (const QList<double> Pattern = DashPattern(Pen.Style); !Pattern.isEmpty())
        Result.setDashPattern(Pattern);
    return Result;
}

void TCanvas::Line(const QPointF &AFrom, const QPointF &ATo)
{
    if (!FPainter || AFrom == ATo)
        return;
    const double Middle = PixelMiddle(Pen);
    FPainter->setPen(PainterPen());
    // With a pen of one pixel, a line from (0, 0) to (10, 0) runs from 0.5 to 9.5 and its square
    // caps reach 0 and 10. That covers pixels 0 to 9.
    FPainter->drawLine(QLineF(AFrom, EndBefore(AFrom, ATo)).translated(Middle, Middle));
}

void TCanvas::Polyline(const std::vector<QPoint> &APoints)
{
    if (!FPainter)
        return;
    const double Middle = PixelMiddle(Pen);
    QPolygonF Points;
    // A repeated point is dropped, because EndBefore needs two different points at the end.
    for (const QPoint &P : APoints)
        if (const QPointF Point(P.x() + Middle, P.y() + Middle); Points.isEmpty() || Points.last() != Point)
            Points.append(Point);
    if (Points.size() < 2)
        return;
    // Only the last piece is shortened; the corners before it stay whole.
    Points.last() = EndBefore(Points[Points.size() - 2], Points.last());
    FPainter->setPen(PainterPen());
    FPainter->drawPolyline(Points);
}

void TCanvas::Polygon(const std::vector<QPoint> &APoints)
{
    if (!FPainter)
        return;
    const double Middle = PixelMiddle(Pen);
    QPolygonF Points;
    for (const QPoint &P : APoints)
        Points.append(QPointF(P.x() + Middle, P.y() + Middle));
    FPainter->setPen(PainterPen());
    FPainter->setBrush(ToQBrush(Brush, FPixelsPerInch));
    FPainter->drawPolygon(Points);
}

// Sets pen and brush and tells whether the caller still has a box to draw. The corners may come in
// any order. False means that the box is empty, or was drawn here as a line.
bool TCanvas::PrepareBox(int AX1, int AY1, int AX2, int AY2, QRectF &ABox)
{
    ABox = QRectF(QPointF(AX1, AY1), QPointF(AX2, AY2)).normalized();
    if (!FPainter || ABox.isEmpty())
        return false;
    if (Pen.Style != psClear) {
        // An outlined box one pixel thin would have no extent once its edges are moved inwards. As
        // a line it keeps its length: 1 by 5 covers five pixels, and 1 by 1 becomes a dot.
        const QRect Thin = ABox.toRect();
        if (Thin.width() == 1 || Thin.height() == 1) {
            const QPoint End = Thin.width() == 1 ? QPoint(0, Thin.height()) : QPoint(Thin.width(), 0);
            Polyline({Thin.topLeft(), Thin.topLeft() + End});
            return false;
        }
        const double Middle = PixelMiddle(Pen);
        // From (0, 0) to (10, 5) with a pen of one pixel the outline runs from 0.5 to 9.5 and 4.5,
        // so it covers pixels 0 to 9 and 0 to 4. With a clear pen the fill takes the whole box
        // instead.
        ABox.adjust(Middle, Middle, Middle - 1, Middle - 1);
    }
    FPainter->setPen(PainterPen());
    FPainter->setBrush(ToQBrush(Brush, FPixelsPerInch));
    return true;
}

void TCanvas::Rectangle(int AX1, int AY1, int AX2, int AY2)
{
    if (QRectF Box; PrepareBox(AX1, AY1, AX2, AY2, Box))
        FPainter->drawRect(Box);
}

void TCanvas::RoundRect(int AX1, int AY1, int AX2, int AY2, int ACornerWidth, int ACornerHeight)
{
    // Qt wants radii, while the parameters are the full width and height of the corner's ellipse.
    if (QRectF Box; PrepareBox(AX1, AY1, AX2, AY2, Box))
        FPainter->drawRoundedRect(Box, ACornerWidth / 2.0, ACornerHeight / 2.0);
}

void TCanvas::Ellipse(int AX1, int AY1, int AX2, int AY2)
{
    if (QRectF Box; PrepareBox(AX1, AY1, AX2, AY2, Box))
        FPainter->drawEllipse(Box);
}

void TCanvas::FillRect(const QRect &ARect)
{
    if (FPainter)
        FPainter->fillRect(ARect, ToQBrush(Brush, FPixelsPerInch));
}

void TCanvas::TextOut(int AX, int AY, const QString &AText)
{
    TextOutRotated(AX, AY, AText, 0);
}

void TCanvas::TextRect(const QRect &AClip, int AX, int AY, const QString &AText)
{
    if (!FPainter)
        return;
    FPainter->save();
    // Intersecting keeps a clip that the painter had already, such as that of a cell.
    FPainter->setClipRect(AClip, Qt::IntersectClip);
    TextOut(AX, AY, AText);
    FPainter->restore();
}

void TCanvas::TextOutRotated(int AX, int AY, const QString &AText, double AAngle)
{
    const double Scale = TextScale();
    if (!FPainter || Scale <= 0)
        return;
    FPainter->save();
    FPainter->translate(AX, AY);
    // Qt turns clockwise for positive angles.
    FPainter->rotate(-AAngle);
    // Filled before the scaling below, because TextWidth and TextHeight are in pixels of the
    // device.
    if (Brush.Style == bsSolid)
        FPainter->fillRect(0, 0, TextWidth(AText), TextHeight(), ToQColor(Brush.Color));
    // drawText starts at the baseline, so the origin moves down by the ascent, in whole pixels.
    FPainter->translate(0, std::nearbyint(QFontMetricsF(Letters()).ascent() * Scale));
    FPainter->scale(Scale, Scale);
    FPainter->setFont(Letters());
    FPainter->setPen(ToQColor(Font.Color));
    FPainter->drawText(QPointF(0, 0), AText);
    FPainter->restore();
}

int TCanvas::TextWidth(const QString &AText) const
{
    return int(std::nearbyint(QFontMetricsF(Letters()).horizontalAdvance(AText) * TextScale()));
}

int TCanvas::TextHeight() const
{
    const QFontMetricsF Metrics(Letters());
    return int(std::nearbyint((Metrics.ascent() + Metrics.descent()) * TextScale()));
}

QString TCanvas::ElidedText(const QString &AText, int AWidth) const
{
    // The width is turned into the units of Letters: at a scale of 0.12, 90 pixels are 750.
    return QFontMetricsF(Letters()).elidedText(AText, Qt::ElideRight, AWidth / TextScale());
}

const QFont &TCanvas::Letters() const
{
    // Font can be changed from outside without notice, so it is compared at each use. The optional
    // is empty at first and differs from every font.
    if (FLettersFont != Font) {
        FLettersFont = Font;
        FLetters = ToQFont(Font);
        FLetters.setPixelSize(EmPixels);
    }
    return FLetters;
}

double TCanvas::TextScale() const
{
    // 9 points at 96 dots per inch are 12 pixels, which gives 0.12.
    return Font.Size * FPixelsPerInch / 72 / EmPixels;
}

void TCanvas::Draw(int AX, int AY, const QImage &AImage)
{
    if (FPainter)
        FPainter->drawImage(AX, AY, AImage);
}

void TCanvas::StretchDraw(const QRect &ATarget, const QImage &AImage)
{
    if (FPainter)
        FPainter->drawImage(ATarget, AImage);
}

void TCanvas::StretchDraw(const QRect &ATarget, const QPicture &APicture, const QSize &APictureSize)
{
    if (!FPainter || APictureSize.isEmpty())
        return;
    // A picture enlarges itself on a device that is finer than the screen.
    const double OwnX = double(FPainter->device()->logicalDpiX()) / APicture.logicalDpiX();
    const double OwnY = double(FPainter->device()->logicalDpiY()) / APicture.logicalDpiY();
    FPainter->save();
    FPainter->translate(ATarget.topLeft());
    // Dividing by OwnX and OwnY cancels that enlargement. A picture 200 wide, made at 96 dots per
    // inch, grows 6.25 times at 600; for a target of 1250 the scale is 1250 / 6.25 / 200 = 1.
    FPainter->scale(ATarget.width() / OwnX / APictureSize.width(),
                    ATarget.height() / OwnY / APictureSize.height());
    FPainter->drawPicture(0, 0, APicture);
    FPainter->restore();
}
