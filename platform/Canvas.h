#pragma once

#include "Font.h"

#include <memory>
#include <optional>
#include <QPainter>
#include <QPicture>
#include <vector>

// The numbers of the styles are stored.
enum TPenStyle : int { psSolid, psDash, psDot, psDashDot, psDashDotDot, psClear };
enum TBrushStyle : int {
    bsSolid,
    bsClear,
    bsHorizontal,
    bsVertical,
    bsFDiagonal, // falls to the right
    bsBDiagonal, // rises to the right
    bsCross,
    bsDiagCross
};

struct TPen {
    TColor Color = clBlack;
    TPenStyle Style = psSolid;
    int Width = 1; // pixels; 0 is one pixel too

    bool operator==(const TPen &) const = default;
};

struct TBrush {
    TColor Color = clWhite;
    TBrushStyle Style = bsSolid;

    bool operator==(const TBrush &) const = default;
};

struct TCanvasTools {
    TFont Font;
    TPen Pen;
    TBrush Brush;
};

// Draws in whole pixels on an image, a picture, a printer, a PDF page or a control, with the font, pen and
// brush that it holds. A line leaves out its last pixel, a rectangle its right and bottom edge.
class TCanvas : public TCanvasTools {
public:
    // Without a device nothing is drawn, but texts can be measured. Images and pictures take any resolution.
    explicit TCanvas(QPaintDevice *ADevice = nullptr, int APixelsPerInch = 0 /* that of the device */);
    // With a painter that is at work already, such as that of a table's cell.
    explicit TCanvas(QPainter *APainter);
    ~TCanvas();
    TCanvas(const TCanvas &) = delete;
    TCanvas &operator=(const TCanvas &) = delete;
    using TCanvasTools::operator=; // takes over font, pen and brush

    // Texts are drawn and measured at this resolution, whatever Font.PixelsPerInch says. They are not hinted,
    // so a width measured at one resolution holds at every other.
    int PixelsPerInch() const { return FPixelsPerInch; }

    // Thinner lines are drawn as wide. On paper a single dot can hardly be seen.
    int SmallestPenWidth = 1;

    void Line(int AX1, int AY1, int AX2, int AY2) { Line(QPointF(AX1, AY1), QPointF(AX2, AY2)); }
    void Line(const QPointF &AFrom, const QPointF &ATo); // for slanted ones, whose pieces end between pixels
    void Polyline(const std::vector<QPoint> &APoints);

    // These are filled with the brush and outlined with the pen.
    void Polygon(const std::vector<QPoint> &APoints);
    void Rectangle(int AX1, int AY1, int AX2, int AY2);
    void RoundRect(int AX1, int AY1, int AX2, int AY2, int ACornerWidth, int ACornerHeight);
    void Ellipse(int AX1, int AY1, int AX2, int AY2);

    void FillRect(const QRect &ARect); // with the brush alone

    // A text hangs from its top left corner, and a solid brush fills its box.
    void TextOut(int AX, int AY, const QString &AText);
    void TextRect(const QRect &AClip, int AX, int AY, const QString &AText); // only what lies in AClip
    // Turned anticlockwise about that corner, in degrees.
    void TextOutRotated(int AX, int AY, const QString &AText, double AAngle);
    int TextWidth(const QString &AText) const;
    int TextHeight() const;                                     // of a line, whatever it says
    QString ElidedText(const QString &AText, int AWidth) const; // with dots for what does not fit

    void Draw(int AX, int AY, const QImage &AImage);
    void StretchDraw(const QRect &ATarget, const QImage &AImage);
    void StretchDraw(const QRect &ATarget, const QPicture &APicture, const QSize &APictureSize);

    // For what the canvas doesn't do: styles, clipping. Null without a device.
    QPainter *Painter() const { return FPainter; }

private:
    void PreparePainter();
    QPen PainterPen() const;
    bool PrepareBox(int AX1, int AY1, int AX2, int AY2, QRectF &ABox);
    double TextScale() const;
    const QFont &Letters() const;

    std::unique_ptr<QPainter> FOwnPainter;
    QPainter *FPainter = nullptr;
    int FPixelsPerInch = 96;
    mutable std::optional<TFont> FLettersFont; // that of FLetters, which takes longer to make than a text
    mutable QFont FLetters;
};

// Puts the canvas's font, pen and brush back at the end of the block.
class TCanvasState {
public:
    explicit TCanvasState(TCanvas &ACanvas) : FCanvas(ACanvas), FTools(ACanvas) {}
    ~TCanvasState() { FCanvas = FTools; }
    TCanvasState(const TCanvasState &) = delete;
    TCanvasState &operator=(const TCanvasState &) = delete;

private:
    TCanvas &FCanvas;
    TCanvasTools FTools;
};
