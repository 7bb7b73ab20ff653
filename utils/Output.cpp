/*
 * Keeps track of documents, pages, margins and drawing tools for a printed report, independent of
 * where it is drawn. A page begins only when something needs it and is finished by a break, which
 * prints header and footer last. One run may hold several documents with their own page numbers,
 * and the page counts of an earlier run can be handed in so that texts can name the total.
 * BeginPrint has to come before EndPrint, which finishes the last page and stores its count.
 */
#include "Output.h"

#include "Ensure.h"
#include "Graf.h"
#include "qrv_Debug.h"
#include "qrv_FileUtils.h"
#include "qrv_VCL_GraphicsUtils.h"

#include <QScopeGuard>

// --- Document

bool TOutput::BeginPrint(const QString &ATitle)
{
    const TLogProc Log("TOutput.BeginPrint: ", ATitle);
    Error = false;
    ErrorText.clear();
    FIsPrinting = true;
    FDonePrintAtPage = false;
    FPageContinuous = false;
    SetPosition(NewLineStartPositionX, 0);
    FTools.Pen = {};
    FTools.Brush = {};
    FBeginDocument();
    return true;
}

void TOutput::FBeginDocument()
{
    FPage = 0;
    ++FDocCount;
    // Adds an entry only if there is none yet, so counts handed in from an earlier run stay usable
    // while this document is printed.
    if (int(FPageCounts.size()) < FDocCount)
        FPageCounts.push_back(0);
}

void TOutput::FEndDocument()
{
    FPageCounts[FDocCount - 1] = FPage;
    FTotalPageCount += FPage;
}

bool TOutput::EndPrint()
{
    const TLogProc Log("TOutput.EndPrint");
    Ensure(FIsPrinting, "EndPrint without BeginPrint");
    // The last footer may ask for the page count, so the page is finished while the document is
    // still the current one.
    FBreakPage(/*AContinuous=*/false);
    FEndDocument();
    FIsPrinting = false;
    return true;
}

void TOutput::CancelPrint()
{
    const TLogProc Log("TOutput.CancelPrint");
    FIsCancelled = true;
}

void TOutput::NewStartPageCalculation()
{
    // The following page starts at number 1 again, in a document of its own.
    FBreakPage(/*AContinuous=*/false);
    FEndDocument();
    FBeginDocument();
}

// --- Paper

void TOutput::SetPaperOrientation(TPrinterOrientation AOrientace)
{
    const TLogProc Log("SetPaperOrientation");
    if (AOrientace == FPaperOrientation)
        return;
    // The break comes first, because the header and footer of the finished page still need the old
    // orientation.
    NewPage();
    FPaperOrientation = AOrientace;
    FRespectDevice();
}

void TOutput::SetBorders(double ALevyOkraj, double APravyOkraj, double AHorniOkraj, double ADolniOkraj)
{
    const TLogProc Log("TOutput.SetBorders");
    FReportBorders = {ALevyOkraj, AHorniOkraj, APravyOkraj, ADolniOkraj};
    FRespectDevice();
}

void TOutput::SetUnprintableBorders(const QMarginsF &ABorders)
{
    FUnprintableBorders = ABorders;
    FRespectDevice();
}

// Some drivers turn a page in landscape to the left, others to the right.
void TOutput::FRespectDevice()
{
    // Since the turn may go either way, the larger of two opposite margins is taken for landscape.
    // Unprintable margins of left 3, top 5, right 4 and bottom 12 become 12 at left and right and
    // 4 at top and bottom. The operator | then keeps the larger of this and the wanted border on
    // each side.
    const QMarginsF &B = FUnprintableBorders;
    const double X = std::max(B.left(), B.right()), Y = std::max(B.top(), B.bottom());
    FBorders = FReportBorders | (FPaperOrientation == poPortrait ? B : QMarginsF(Y, X, Y, X));
}

double TOutput::ClientPaperHeight() const
{
    return PaperHeight() - TopBorder() - BottomBorder() - HeaderHeight - FooterHeight;
}

// --- Pages

void TOutput::NewPage()
{
    FBreakPage(/*AContinuous=*/false);
}

void TOutput::AddNewPage()
{
    // NewPage alone only ends a page. FNeedPage begins the next one at once, so a page can come
    // out even if nothing else is printed on it.
    NewPage();
    FNeedPage();
}

void TOutput::FBreakPage(bool AContinuous)
{
    // A page that has not begun is not finished, so repeated breaks make no blank pages. Within
    // header or footer a break would start finishing the page again while it is being finished.
    if (!FDonePrintAtPage || FIsInHeaderOrFooter())
        return;
    // The flag is cleared only afterwards; otherwise an FNeedPage during header or footer would
    // begin another page.
    FFinishPage();
    FDonePrintAtPage = false;
    FPageContinuous = AContinuous;
    SetPosition(NewLineStartPositionX, 0);
}

void TOutput::FAutoPageBreak()
{
    FBreakPage(/*AContinuous=*/true);
}

void TOutput::FNeedPage()
{
    if (FDonePrintAtPage)
        return;
    FDoAddNewPage();
    // The page already counts as begun here, so a handler that prints does not get into this place
    // again.
    if (OnNewPage)
        OnNewPage(*this);
}

void TOutput::FDoAddNewPage()
{
    const TLogProc Log("TOutput.FDoAddNewPage");
    ++FPage;
    FDonePrintAtPage = true;
    if (OnProgress)
        OnProgress();
}

bool TOutput::FIsBelowBody(double AY) const
{
    static constexpr double Rounding = 1e-6; // what exactly fits must not depend on the order of sums
    return !FIsInHeaderOrFooter() && AY > ClientPaperHeight() + Rounding;
}

bool TOutput::TestNewPage(double AY, double AStepY)
{
    // With a body of 250, a step of 5 at 245 still fits. True means that the position has changed,
    // not that the step now fits: something taller than the body runs over on the new page too.
    if (!FIsBelowBody(AY + AStepY))
        return false;
    FAutoPageBreak();
    FNeedPage();
    return true;
}

// Header and footer leave no trace in what the page goes on with.
void TOutput::FPrintBand(bool &AIsPrinting, const std::function<void()> &APrint)
{
    // The copies are taken now, before anything is reset, and the guard puts them back even if
    // APrint throws. The position is not restored, since FBreakPage sets it afterwards.
    const auto Restore =
        qScopeGuard([&, Tools = FTools, Colors = FTextColors, LineStart = NewLineStartPositionX] {
            FTools = Tools;
            FTextColors = Colors;
            NewLineStartPositionX = LineStart;
            AIsPrinting = false;
        });
    AIsPrinting = true;
    FTextColors.reset();
    NewLineStartPositionX = 0;
    SetPosition(0, 0);
    APrint();
}

void TOutput::FFinishPage()
{
    if (PageHeaderProc)
        FPrintBand(FIsPrintingHeader, [&] { PageHeaderProc(*this); });
    FPrintBand(FIsPrintingFooter, [&] {
        if (PageFooterProc)
            PageFooterProc(*this);
        // Leaves only the lambda.
        if (FooterPageText.isEmpty())
            return;
        SetFont(8, {});
        for (const QString &Line : FooterPageText.split('\r'))
            PrintTextLF(Line);
    });
}

void TOutput::SetPageCounts(const Tqrv_ArrayOfInteger &APageCounts)
{
    FPageCounts = APageCounts;
    // PageCount and FEndDocument index by FDocCount - 1, so the list must not be shorter than
    // that.
    FPageCounts.resize(std::max(FPageCounts.size(), size_t(FDocCount))); // the run before may have had fewer
}

int TOutput::PageCount() const
{
    // 0 means not known yet, as in a first run.
    return FDocCount > 0 ? FPageCounts[FDocCount - 1] : 0;
}

int TOutput::GetGlobalPage() const
{
    // Adds the pages of the documents before: with counts of 3 and 2, page 1 of the third document
    // is 6.
    int Page = FPage;
    for (int i = 0; i + 1 < FDocCount; ++i)
        Page += FPageCounts[i];
    return Page;
}

bool TOutput::DoOutputPage(int APage) const
{
    return DoOutputAll() || std::find(PrintedPages.begin(), PrintedPages.end(), APage) != PrintedPages.end();
}

QString TOutput::CorrectPageText(const QString &AText) const
{
    // The short "%sp" covers both "%spage" and "%spgdelim(".
    if (!AText.contains("%sp") && !AText.contains("%scount"))
        return AText;
    QString Text = AText;
    Text.replace("%spage", QString::number(FPage));
    Text.replace("%scount", PageCount() > 0 ? QString::number(PageCount()) : QString());
    // The text in the brackets appears only if the count is known. "Page %spage%spgdelim( of
    // )%scount" becomes "Page 2 of 5", or just "Page 2" without a count. The first closing bracket
    // ends it, so the inner text cannot contain one.
    static const QString Delimiter = "%spgdelim(";
    const qsizetype Start = Text.indexOf(Delimiter), End = Text.indexOf(')', Start);
    if (Start >= 0 && End >= 0) {
        const qsizetype Inner = Start + Delimiter.size();
        Text.replace(Start, End + 1 - Start, PageCount() > 0 ? Text.mid(Inner, End - Inner) : QString());
    }
    return Text;
}

// --- Font, pen and brush

void TOutput::SetFont(const QString &AName, double ASize, TFontStyles AStyle)
{
    TFont Font = OutputFont();
    // An empty name or a size of 0 or less keeps the current value, but the style is replaced.
    Font.Name = AName.isEmpty() ? Font.Name : AName;
    Font.Size = ASize > 0 ? ASize : Font.Size;
    Font.Style = AStyle;
    SetFont(Font);
}

void TOutput::SetFont(double ASize, TFontStyles AStyle)
{
    SetFont(QString(), ASize, AStyle);
}

void TOutput::SetFont(double ASize)
{
    SetFont(QString(), ASize, OutputFont().Style);
}

int TOutput::MmToDots(double AWidthMM) const
{
    // At least one dot, so that a thin line does not vanish at a low resolution.
    return std::max(1, MMToPixels(AWidthMM, {X_DPI()}));
}

void TOutput::SetPenWidth(double AWidthMM)
{
    // A positive width is in millimetres, a negative one in dots: -3 gives 3 dots.
    FTools.Pen.Width = AWidthMM > 0 ? MmToDots(AWidthMM) : int(std::nearbyint(-AWidthMM));
}

void TOutput::SaveCanvasSettings(TPen &OPen, TBrush &OBrush) const
{
    OPen = FTools.Pen;
    OBrush = FTools.Brush;
}

void TOutput::RestoreCanvasSettings(const TPen &APen, const TBrush &ABrush)
{
    FTools.Pen = APen;
    FTools.Brush = ABrush;
}

// --- Shapes, tables and pictures, as far as they need no canvas

void TOutput::PrintLineSeparating(double AStepY)
{
    PrintLineHorizontal(0, ClientPaperWidth());
    PositionY += AStepY;
}

void TOutput::PrintRectangle(double AX1, double AY1, double AX2, double AY2)
{
    PrintLine(AX1, AY1, AX1, AY2);
    PrintLine(AX1, AY1, AX2, AY1);
    PrintLine(AX2, AY1, AX2, AY2);
    PrintLine(AX1, AY2, AX2, AY2);
}

void TOutput::PrintTable(double AX, double AY, const QStringList &ALines, const Tqrv_TableLayout &ALayout,
                         const TTableFlow &AFlow)
{
    Tqrv_Table Table;
    SetTable(Table);
    Table.SetContent(ALines, ALayout);
    Table.CalcDimensions();
    PrintTable(AX, AY, Table, AFlow);
}

Tqrv_RectFloat TOutput::PrintImage(const QString &ASoubor, const TImagePlace &APlace)
{
    // The same picture is stored once in a file.
    auto Picture = FPictures.find(ASoubor);
    if (Picture == FPictures.end()) {
        // The empty picture is stored before loading, so a file that cannot be read is not tried
        // again and printing goes on without it.
        Picture = FPictures.emplace(ASoubor, TPicture()).first;
        try {
            Picture->second = LoadPicture(ASoubor);
        } catch (const std::exception &) {
        }
    }
    TImagePlace Place = APlace;
    const QString Extension = GetFileNameExtension(ASoubor);
    // Decided by the file name alone, whatever the caller has set.
    Place.IsPhoto = SameTextAscii(Extension, u".jpg") || SameTextAscii(Extension, u".jpeg");
    return PrintImage(Picture->second, Place);
}

void TOutput::SetGraf(TGraf &AGraf) const
{
    AGraf.X_DPI = X_DPI();
    AGraf.Y_DPI = Y_DPI();
    AGraf.Redukce = 1;
    // The settings are changed in a copy and take effect with SetVzhled.
    TGrafVzhled Vzhled = AGraf.Vzhled();
    Vzhled.BarvaRamecek = FrameworkUser ? clSilver : clWhite;
    for (TFont *Font : {&Vzhled.FontPopisOs, &Vzhled.FontPopisOsY, &Vzhled.FontSouradnice,
                        &Vzhled.FontSouradniceY, &Vzhled.FontLegenda})
        *Font = OutputFont();
    AGraf.SetVzhled(Vzhled);
}

void TOutput::SetPaintInfo(Tqrv_CAD_PaintInfo &PI, const Tqrv_RectFloat &ARect, double AMarginWidth) const
{
    PI.TargetPrintArea = ARect;
    PI.X_DPI = X_DPI();
    PI.Y_DPI = Y_DPI();
    PI.Redukce = 1;
    // Width and height are converted separately, because the resolution may differ between the two
    // directions.
    PI.Width = MMToPixels(ARect.X2 - ARect.X1, {X_DPI()});
    PI.Height = MMToPixels(ARect.Y2 - ARect.Y1, {Y_DPI()});
    PI.SirkaOkraje = MMToPixels(AMarginWidth, {X_DPI()});
    PI.FontNadpisu = PI.FontTextu = PI.FontKot = OutputFont();
    PI.VlastniBarvy = true;
    PI.BarvaRamecku = PI.BarvaPodkladu = PI.BarvaVyplne = clWhite;
    PI.BarvaCary = clBlack;
}
