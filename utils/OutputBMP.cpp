/*
 * Turns calls in millimetres into drawing on the canvas of the current page. The painting methods
 * ask FPrepareCanvas for that canvas, which begins a page when one is due and loads the output's
 * font, pen and brush, and then convert their places with FToDots. They share FPageCanvas, set as
 * a page begins and cleared once it is closed; while it is null they paint nothing. The place of a
 * picture and the position below a table are still worked out then, so that a run which only
 * counts pages can follow the same layout.
 */
#include "OutputBMP.h"

#include "Graf.h"
#include "OutputBMP_Tabulky.h"
#include "qrv_VCL_GraphicsUtils.h"

static constexpr double SmallestPenWidthMM = 0.1;
static constexpr double ScreenDPI = 96; // of what charts and metafiles size in pixels

// --- Page

int TOutputBMP::PrevedNaPixelyX(double AX) const
{
    return MMToPixels(LeftBorder() + AX, {X_DPI()});
}

// AY counts from the top of the band being printed, so the same value lands elsewhere in header,
// body and footer. With a top border of 10 and a header of 15, AY = 20 in the body is 45 mm below
// the edge of the paper, but 30 mm in the header.
int TOutputBMP::PrevedNaPixelyY(double AY) const
{
    const double Band = FIsPrintingHeader   ? 0
                        : FIsPrintingFooter ? HeaderHeight + ClientPaperHeight()
                                            : HeaderHeight;
    return MMToPixels(TopBorder() + Band + AY, {Y_DPI()});
}

// The size is the difference of the converted corners and is not converted by itself, so places
// that share an edge in millimetres share it in dots too.
QRect TOutputBMP::FToDots(const Tqrv_RectFloat &ARect) const
{
    const QPoint TopLeft = FToDots(ARect.X1, ARect.Y1), BottomRight = FToDots(ARect.X2, ARect.Y2);
    return {TopLeft, QSize(BottomRight.x() - TopLeft.x(), BottomRight.y() - TopLeft.y())};
}

void TOutputBMP::FDoAddNewPage()
{
    TOutput::FDoAddNewPage();
    // A page left out of the output, or begun after a cancel, gets no canvas but still counts as a
    // page.
    FPageCanvas = !IsCancelled() && DoOutputPage(GetGlobalPage()) ? FOpenPage() : nullptr;
    if (FPageCanvas)
        FPageCanvas->SmallestPenWidth = MmToDots(SmallestPenWidthMM);
}

void TOutputBMP::FFinishPage()
{
    // Must come before FClosePage: the header and footer are printed in here and still need the
    // canvas.
    TOutput::FFinishPage();
    if (FPageCanvas)
        FClosePage();
    FPageCanvas = nullptr;
}

TCanvas *TOutputBMP::FPrepareCanvas()
{
    // Comes before the test, because beginning a page is what sets FPageCanvas. It also runs when
    // nothing will be painted, which keeps the page count right.
    FNeedPage();
    // The cancel is tested again because another thread may set it in the middle of a page whose
    // canvas is open.
    if (!FPageCanvas || IsCancelled())
        return nullptr;
    *FPageCanvas = FTools;
    return FPageCanvas;
}

// --- Texts

void TOutputBMP::FPrintTextPart(double AX, double AY, const QString &AText)
{
    if (TCanvas *const Canvas = FPrepareCanvas()) {
        // A solid brush wipes out what lies beside the text.
        Canvas->Brush.Style = FTextColors ? bsSolid : bsClear;
        if (FTextColors) {
            Canvas->Font.Color = FTextColors->Text;
            Canvas->Brush.Color = FTextColors->Background;
        }
        Canvas->TextOut(PrevedNaPixelyX(AX), PrevedNaPixelyY(AY), AText);
    }
}

void TOutputBMP::PrintTextRotate90(double AX, double AY, const QString &AText, TTextAlign AAlignX,
                                   TTextAlignY AAlignY)
{
    TCanvas *const Canvas = FPrepareCanvas();
    if (!Canvas)
        return;
    // The text runs upwards, so its height spreads along X and its width along Y, and AY has to
    // become the lower end, where reading starts. For a width of 40 and AY = 100, an AAlignY of 0
    // starts at 140 and ends at 100, 1 starts at 120, and 2 starts at 100.
    const std::vector<TFormattedRun> Runs = FSplit(AText);
    const QSizeF Size = GetRunsSize(Runs);
    AX -= Size.height() * int(AAlignX) / 2;
    AY += Size.width() * (2 - int(AAlignY)) / 2;
    Canvas->Brush.Style = bsClear;
    for (const TFormattedRun &Run : Runs) {
        Canvas->Font = Run.Font;
        Canvas->TextOutRotated(PrevedNaPixelyX(AX), PrevedNaPixelyY(AY), Run.Text, 90);
        // The next run starts where this one ended, further up the page.
        AY -= Run.Size.width();
    }
}

// --- Lines and shapes

void TOutputBMP::PrintLine(double AX1, double AY1, double AX2, double AY2)
{
    TCanvas *const Canvas = FPrepareCanvas();
    if (!Canvas)
        return;
    const QPoint From = FToDots(AX1, AY1), To = FToDots(AX2, AY2);
    // The ends of a dash reach half the pen's width beyond it.
    const int Ends = std::max(Canvas->Pen.Width, Canvas->SmallestPenWidth);
    const auto DrawDashes = [&](double ADashMM, double AGapMM) {
        DrawDashedLine(*Canvas, From, To,
                       {.Dash = std::max(1, MmToDots(ADashMM) - Ends), .Gap = MmToDots(AGapMM) + Ends});
    };
    if (GetPenStyle() == psDash)
        DrawDashes(5, 2);
    else if (GetPenStyle() == psDot)
        DrawDashes(0.5, 0.5);
    else
        Canvas->Line(From, To);
}

void TOutputBMP::PrintRectangleColor(double AX1, double AY1, double AX2, double AY2, TColor AColorLine,
                                     TColor AColorBack)
{
    if (TCanvas *const Canvas = FPrepareCanvas()) {
        // Changes only the canvas; FTools keeps the report's colours, and the next FPrepareCanvas
        // brings them back.
        Canvas->Pen.Color = AColorLine;
        Canvas->Brush = {.Color = AColorBack};
        const QPoint From = FToDots(AX1, AY1), To = FToDots(AX2, AY2);
        // By the VCL's convention the right and bottom edges are exclusive, hence one dot more.
        Canvas->Rectangle(From.x(), From.y(), To.x() + 1, To.y() + 1);
    }
}

void TOutputBMP::PrintRoundRectangle(double AX1, double AY1, double AX2, double AY2, double AR)
{
    if (TCanvas *const Canvas = FPrepareCanvas()) {
        const QPoint From = FToDots(AX1, AY1), To = FToDots(AX2, AY2);
        Canvas->RoundRect(From.x(), From.y(), To.x() + 1, To.y() + 1, MmToDots(AR), MmToDots(AR));
    }
}

void TOutputBMP::PrintPolygon(const Tqrv_ArrayOfPoints2D &APoints)
{
    if (TCanvas *const Canvas = FPrepareCanvas()) {
        Tqrv_ArrayOfPoints_2D Points;
        for (const Tqrv_Point2D &Point : APoints)
            Points.push_back(FToDots(Point.X, Point.Y));
        Canvas->Polygon(Points);
    }
}

void TOutputBMP::PrintEllipse(double AX, double AY, double ARX, double ARY)
{
    if (TCanvas *const Canvas = FPrepareCanvas()) {
        // Centre and half axes become the enclosing box: AX = 50 with ARX = 10 spans 40 to 60.
        const QPoint From = FToDots(AX - ARX, AY - ARY), To = FToDots(AX + ARX, AY + ARY);
        Canvas->Ellipse(From.x(), From.y(), To.x() + 1, To.y() + 1);
    }
}

void TOutputBMP::PrintTable(double AX, double AY, Tqrv_Table &ATable, const TTableFlow &AFlow)
{
    TTiskTabulky(*this, ATable, AX, AY).Tiskni();
    // Printing_Bottom is read only after Tiskni, when the table has been printed.
    if (AFlow.MovedPositionY)
        SetPosition(0, ATable.Printing_Bottom + AFlow.DistanceY_After);
}

// --- Pictures

// The coordinates that are not given follow from the picture's proportions.
static Tqrv_RectFloat CompletePlace(const TImagePlace &APlace, const QSizeF &ASize)
{
    // Either one coordinate may be -1, or X2 and Y2 together, which gives the picture its own
    // size. With a ratio of 2, X from 0 to 100 and Y1 = 10, a missing Y2 becomes 60.
    Tqrv_RectFloat R{APlace.X1, APlace.Y1, APlace.X2, APlace.Y2};
    const double Ratio = ASize.width() / ASize.height();
    if (R.X2 == -1 && R.Y2 == -1) {
        R.X2 = R.X1 + ASize.width();
        R.Y2 = R.Y1 + ASize.height();
    } else if (R.Y2 == -1) {
        R.Y2 = R.Y1 + (R.X2 - R.X1) / Ratio;
    } else if (R.X2 == -1) {
        R.X2 = R.X1 + (R.Y2 - R.Y1) * Ratio;
    } else if (R.X1 == -1) {
        R.X1 = R.X2 - (R.Y2 - R.Y1) * Ratio;
    } else if (R.Y1 == -1) {
        R.Y1 = R.Y2 - (R.X2 - R.X1) / Ratio;
    } else if (APlace.KeepAspectRatio) {
        // At most one of the two is above zero. A picture of ratio 2 in a place of 100 x 100
        // leaves FreeY = 50 and so runs from 25 to 75 in Y.
        const double FreeX = std::max(0.0, R.X2 - R.X1 - (R.Y2 - R.Y1) * Ratio);
        const double FreeY = std::max(0.0, R.Y2 - R.Y1 - (R.X2 - R.X1) / Ratio);
        R = {R.X1 + FreeX / 2, R.Y1 + FreeY / 2, R.X2 - FreeX / 2, R.Y2 - FreeY / 2};
    }
    return R;
}

// A screen shows an image ragged that has many more pixels than the screen there. 200 dots per inch are
// enough for a page of twice its size.
static TPicture ForScreen(const TPicture &APicture, const QSize &ADots, int ADPI)
{
    TPicture Picture = APicture;
    // A place 4800 dots wide at 1200 dots per inch is 4 inches, so a bitmap wider than 800 pixels
    // is reduced to that. Metafiles have no bitmap and pass unchanged.
    const QSize Size = ADots * 200 / ADPI;
    if (Picture.Bitmap.width() > Size.width() && !Size.isEmpty())
        Picture.Bitmap = Picture.Bitmap.scaled(Size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    return Picture;
}

Tqrv_RectFloat TOutputBMP::PrintImage(const TPicture &APicture, const TImagePlace &APlace)
{
    if (APicture.IsEmpty())
        return {};
    // A pixel of a bitmap is a millimetre; a metafile knows its size.
    const QSizeF Size =
        APicture.Bitmap.isNull() ? QSizeF(APicture.Size()) / ScreenDPI * 25.4 : QSizeF(APicture.Size());
    const Tqrv_RectFloat Place = CompletePlace(APlace, Size);
    if (Place.X2 <= Place.X1 || Place.Y2 <= Place.Y1)
        return {};
    // The place is already known here and is returned even without a canvas, so the caller can go
    // on below the picture in a counting run as well.
    TCanvas *const Canvas = FPrepareCanvas();
    if (QPainter *const Painter = Canvas ? Canvas->Painter() : nullptr) {
        // FPrepareCanvas resets only font, pen and brush; without save and restore the render
        // hints would carry over to later drawing.
        Painter->save();
        Painter->setRenderHint(QPainter::SmoothPixmapTransform, APlace.TypZobrazeni == -1);
        // Qt would make a JPEG of everything, with grey fringes around sharp edges.
        Painter->setRenderHint(QPainter::LosslessImageRendering, !APlace.IsPhoto);
        const QRect Target = FToDots(Place);
        (Kind == okPreview ? ForScreen(APicture, Target.size(), X_DPI()) : APicture).Draw(*Canvas, Target);
        Painter->restore();
    }
    return Place;
}

void TOutputBMP::PrintGraf(double AX1, double AY1, double AX2, double AY2, const TGraf &AGraf)
{
    TCanvas *const Canvas = FPrepareCanvas();
    const QRect Place = FToDots({AX1, AY1, AX2, AY2});
    const QSize Size = AGraf.GetSize();
    if (!Canvas || Place.isEmpty() || Size.isEmpty())
        return;
    // Dots per pixel of the chart: 4000 dots for a chart 400 pixels wide give FX = 10, and a left
    // margin of 30 becomes 300.
    const double FX = double(Place.width()) / Size.width(), FY = double(Place.height()) / Size.height();
    const TGrafVzhled &Vzhled = AGraf.Vzhled();
    TGraf Graf;
    Graf.Assign(AGraf);
    Graf.NastavRozmery(Place.size(), QMarginsF(Vzhled.OkrajLevy * FX, Vzhled.OkrajHorni * FY,
                                               Vzhled.OkrajPravy * FX, Vzhled.OkrajDolni * FY));
    for (int i = 1; i <= Graf.DejPocetLegend(); ++i) {
        TGrafLegenda &Legenda = *Graf.DejLegendu(i);
        Legenda.X *= FX;
        Legenda.Y *= FY;
        // Goes by resolution and not by the size of the place, 1200 / 96 = 12.5 times, so it stays
        // equally thick however large the chart is printed.
        Legenda.SirkaOkrajePodklad *= X_DPI() / ScreenDPI;
    }
    for (int i = 1; i <= Graf.DejPocetKurzoru(); ++i)
        Graf.DejKurzor(i)->Presah *= X_DPI() / ScreenDPI;
    Graf.PaintToCanvas(*Canvas, Place.x(), Place.y());
}

void TOutputBMP::SetPaintInfo(Tqrv_CAD_PaintInfo &PI, const Tqrv_RectFloat &ARect, double AMarginWidth) const
{
    TOutput::SetPaintInfo(PI, ARect, AMarginWidth);
    // Follows the base call so that the dots stand. They are counted from the corner of the page
    // and hold for the band being printed at the time of the call.
    const QRect Place = FToDots(ARect);
    PI.PosunX = Place.x();
    PI.PosunY = Place.y();
    PI.Width = Place.width();
    PI.Height = Place.height();
}

void TOutputBMP::PrintImage(TCAD_Nakres &ANakres, Tqrv_CAD_PaintInfo &PI, bool)
{
    // PI must have been through SetPaintInfo. Without a canvas the drawing is skipped and PI stays
    // as it was.
    if (TCanvas *const Canvas = FPrepareCanvas()) {
        PI.Canvas = Canvas;
        ANakres.NakresliPlochu(PI);
        PI.Canvas = nullptr; // it ends with the page
    }
}
