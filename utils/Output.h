#pragma once

#include "Picture.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_Table.h"
#include "qrv_TextWrap.h"

#include <atomic>
#include <functional>
#include <map>

class TGraf;
class TOutput;

// What comes out; settings and the print dialog hold these numbers.
enum TOutputKind : int {
    okNone = -1,
    okPrinter = 0,
    okPreview = 1,
    okPlainText = 11,
    okRTF = 12,
    okWord97 = 13,
    okPDF = 14,
    okWord = 16
};

enum TPrinterOrientation { poPortrait, poLandscape };

using TStranky = std::vector<int>;

// A report, or the header or footer of its pages. It writes the same whatever the output is.
using TTiskProc = std::function<void(TOutput &AOutput)>;

// The edges between which a paragraph runs, in millimetres of the page's body.
struct TParagraph {
    double LevyOkraj1R = 0; // left edge of the first line,
    double LevyOkraj = 0;   // of the others
    double PravyOkraj = 0;
    TTextAlign Zarovnani = TTextAlign::Left;
    double MaxBottomPos = -1;         // no line begins below it:
    bool TrimIfLarge = false;         // the rest is left out, or else goes to the next page
    bool RTF_SeparateStrings = false; // a word processor gets line by line and not the whole paragraph
};

struct TParagraphLine {
    QString Text;
    double Bottom; // from the top of the text
};

struct TTableFlow {
    bool MovedPositionY = true; // the page goes on below the table,
    double DistanceY_After = 0; // so far below it
};

// Where a picture goes. A coordinate of -1 follows from its proportions.
struct TImagePlace {
    double X1 = 0;
    double Y1 = 0;
    double X2 = -1;
    double Y2 = -1;
    int TypZobrazeni = -1;       // 0 and 1 leave the pixels sharp
    bool KeepAspectRatio = true; // in the middle of the place
    bool Background = false;     // a word processor gets it behind the text
    bool IsPhoto = false;        // a PDF may store it with small losses; known of files
};

// What every document writes into: pages of A4 with header, body and footer, on which texts flow. What is
// painted comes from the targets.
//
//     Output.BeginPrint("Nabídka");
//     Output.SetBorders(15, 10, 10, 10);
//     Output.FooterHeight = 8;
//     Output.FooterPageText = "%spage%spgdelim( / )%scount";
//     Output.SetFont("Arial", 10);
//     Output.PrintTextLF("Větrání kuchyně");
//     Output.EndPrint();
//
// Places and sizes are millimetres from the top left corner of the body; while the header or footer is
// printed, of that. A page begins when something is written on it, so there are no empty ones.
class TOutput {
public:
    explicit TOutput(TOutputKind AKind = okNone) : Kind(AKind), TargetKind(AKind) {}
    virtual ~TOutput() = default;
    TOutput(const TOutput &) = delete;
    TOutput &operator=(const TOutput &) = delete;

    // --- Document. One output may hold several.

    virtual bool BeginPrint(const QString &ATitle);
    virtual bool EndPrint();    // false when it could not be brought to its target
    virtual void CancelPrint(); // nothing is painted any more; any thread may call it
    bool IsPrinting() const { return FIsPrinting; }
    bool IsCancelled() const { return FIsCancelled; }

    // --- Paper

    virtual void SetPaperOrientation(TPrinterOrientation AOrientace); // ends the page
    TPrinterOrientation PaperOrientation() const { return FPaperOrientation; }
    double PaperWidth() const { return FPaperOrientation == poPortrait ? 210 : 297; }
    double PaperHeight() const { return FPaperOrientation == poPortrait ? 297 : 210; }
    // At least those that the target needs.
    virtual void SetBorders(double ALevyOkraj, double APravyOkraj, double AHorniOkraj, double ADolniOkraj);
    void SetUnprintableBorders(const QMarginsF &ABorders); // of the device, for an upright page
    double LeftBorder() const { return FBorders.left(); }
    double RightBorder() const { return FBorders.right(); }
    double TopBorder() const { return FBorders.top(); }
    double BottomBorder() const { return FBorders.bottom(); }
    double ClientPaperWidth() const { return PaperWidth() - LeftBorder() - RightBorder(); } // of the body
    double ClientPaperHeight() const;

    double HeaderHeight = 0;
    double FooterHeight = 0;
    TTiskProc PageHeaderProc;
    TTiskProc PageFooterProc;
    QString FooterPageText;           // lines end in CR
    TTiskProc OnNewPage;              // after each page has begun
    std::function<void()> OnProgress; // the same, for whoever waits for the report

    // --- Pages. Texts may hold fields: "%spage" is the number of the page, "%scount" that of all, and
    // "%spgdelim( / )" stands between them when the latter is known.

    virtual void NewPage();                                 // nothing on an empty one
    void AddNewPage();                                      // begins it now
    bool TestNewPage(double AY, double AStepY);             // begins one when the step does not fit below AY
    int Page() const { return FPage; }                      // within the document; 0 before the first
    int GetGlobalPage() const;                              // over all documents
    bool PageContinuous() const { return FPageContinuous; } // the text before it did not fit
    int PageCount() const;                                  // of the current document; 0 when not yet known
    int TotalPageCount() const { return FTotalPageCount; }  // of the finished documents
    const Tqrv_ArrayOfInteger &PageCounts() const { return FPageCounts; }
    // Those of an earlier run, so that the first page knows them.
    void SetPageCounts(const Tqrv_ArrayOfInteger &APageCounts);
    void NewStartPageCalculation(); // what follows counts as a document of its own
    virtual QString CorrectPageText(const QString &AText) const;

    TStranky PrintedPages; // over all documents; empty for all of them
    virtual bool DoOutputPage(int APage) const;
    bool DoOutputAll() const { return PrintedPages.empty(); }

    // Marks that only a preview keeps. True when it has such a page already.
    virtual bool SetPageID(const QString &) { return false; }
    virtual void ClearPageID(const QString &) {}
    virtual bool SetPageKeyword(const QString &) { return false; }
    virtual void ClearPageKeyword(const QString &) {}

    // --- Font, pen and brush

    const TFont &OutputFont() const { return FTools.Font; }
    virtual void SetFont(const TFont &AFont) { FTools.Font = AFont; }
    void SetFont(const QString &AName, double ASize, TFontStyles AStyle = {});
    void SetFont(double ASize, TFontStyles AStyle);
    void SetFont(double ASize); // keeps the style
    void SetColorText(TColor AColor) { FTools.Font.Color = AColor; }
    void SetColorLine(TColor AColor) { FTools.Pen.Color = AColor; }
    void SetColorBackground(TColor AColor) { FTools.Brush = {.Color = AColor}; }
    void SetPenWidth(double AWidthMM); // 0 is as thin as can be seen; a negative one is a number of dots
    void SetPenStyle(TPenStyle AStyle) { FTools.Pen.Style = AStyle; }
    TPenStyle GetPenStyle() const { return FTools.Pen.Style; }
    void SaveCanvasSettings(TPen &OPen, TBrush &OBrush) const;
    void RestoreCanvasSettings(const TPen &APen, const TBrush &ABrush);

    // The resolution for what is sized in dots, and a length in it; at least 1.
    virtual int X_DPI() const { return 1200; }
    virtual int Y_DPI() const { return 1200; }
    int MmToDots(double AWidthMM) const;

    // --- Flowing text. It carries format codes, see qrv_TextFormat.h.

    double PositionX = 0;
    double PositionY = 0;
    double NewLineStartPositionX = 0;
    void SetPosition(double AX, double AY) { PositionX = AX, PositionY = AY; }
    void NewLine(double AStepY = 0); // 0 is the height of a line

    // A line; an empty one too. When it is wider than AMaxWidth, its font shrinks.
    virtual void PrintTextLF(const QString &AText, TTextAlign AZarovnani = TTextAlign::Left,
                             double AMaxWidth = 0, int AMinFontSize = 4);
    void PrintTextCenterLF(const QString &AText) { PrintTextLF(AText, TTextAlign::Center); }
    void PrintTextRightLF(const QString &AText) { PrintTextLF(AText, TTextAlign::Right); }
    // At the position, which moves along.
    void PrintText(const QString &AText, TTextAlign AJustifyX = TTextAlign::Left,
                   TTextAlignY AJustifyY = TTextAlignY::Top);
    // Lines with tables between them, see Tqrv_Table::SetContent.
    void PrintText(const QStringList &ALines, TTextAlign AJustifyX = TTextAlign::Left);
    // At the position, which moves below it; with AY there, and the position stays.
    void PrintParagraph(const QString &AText, const TParagraph &AParagraph, std::optional<double> AY = {});

    // --- Text at a place, to which it is justified. Returns its size, empty when there is nothing to print.

    QSizeF PrintTextAt(double AX, double AY, const QString &AText, TTextAlign AJustifyX = TTextAlign::Left,
                       TTextAlignY AJustifyY = TTextAlignY::Top);
    void PrintTextColorAt(double AX, double AY, const QString &AText, TColor AColorText,
                          TColor AColorBackGround, TTextAlign AJustifyX = TTextAlign::Left,
                          TTextAlignY AJustifyY = TTextAlignY::Top);
    // Reads upwards.
    virtual void PrintTextRotate90(double AX, double AY, const QString &AText,
                                   TTextAlign AAlignX = TTextAlign::Left,
                                   TTextAlignY AAlignY = TTextAlignY::Top) = 0;

    // --- Room that texts take, the same on every target

    double GetStandardLineHeight() const;
    QSizeF GetTextPrintedWidthHeight(const QString &AText) const;
    double GetTextPrintedWidth(const QString &AText) const
    {
        return GetTextPrintedWidthHeight(AText).width();
    }
    double GetTextPrintedHeight(const QString &AText) const
    {
        return GetTextPrintedWidthHeight(AText).height();
    }
    double GetTextPrintedHeight(const QString &AText, const TParagraph &AParagraph,
                                std::vector<TParagraphLine> *OLines = nullptr) const;

    // --- Lines and shapes, with the pen and the brush

    virtual void PrintLine(double AX1, double AY1, double AX2, double AY2) = 0;
    void PrintLineHorizontal(double AX1, double AX2) { PrintLine(AX1, PositionY, AX2, PositionY); }
    virtual void PrintLineSeparating(double AStepY); // across the body, which goes on below it
    virtual void PrintRectangle(double AX1, double AY1, double AX2, double AY2); // four lines
    virtual void PrintRectangleColor(double AX1, double AY1, double AX2, double AY2, TColor AColorLine,
                                     TColor AColorBack) = 0;
    virtual void PrintRoundRectangle(double AX1, double AY1, double AX2, double AY2, double AR) = 0;
    virtual void PrintPolygon(const Tqrv_ArrayOfPoints2D &APoints) = 0;
    void PrintCircle(double AX, double AY, double AR) { PrintEllipse(AX, AY, AR, AR); }
    virtual void PrintEllipse(double AX, double AY, double ARX, double ARY) = 0;

    // --- Tables. They go on over several pages.

    void SetTable(Tqrv_Table &ATable) const { ATable.DefaultFont = OutputFont(); }
    virtual void PrintTable(double AX, double AY, Tqrv_Table &ATable, const TTableFlow &AFlow = {}) = 0;
    void PrintTable(double AX, double AY, const QStringList &ALines, const Tqrv_TableLayout &ALayout,
                    const TTableFlow &AFlow = {});

    // --- Pictures, charts and drawings

    // Return the place that the picture takes. A file that is missing or damaged prints nothing.
    virtual Tqrv_RectFloat PrintImage(const TPicture &APicture, const TImagePlace &APlace) = 0;
    Tqrv_RectFloat PrintImage(const QString &ASoubor, const TImagePlace &APlace);

    void SetGraf(TGraf &AGraf) const; // the output's font and colours
    virtual void PrintGraf(double AX1, double AY1, double AX2, double AY2, const TGraf &AGraf) = 0;

    //     Output.SetPaintInfo(PI, {0, 20, Output.ClientPaperWidth(), 120}, 10);
    //     Output.PrintImage(Nakres, PI);
    virtual void SetPaintInfo(Tqrv_CAD_PaintInfo &PI, const Tqrv_RectFloat &ARect, double AMarginWidth) const;
    // False where it would not be seen: the pages are only counted, or this one is not output.
    virtual bool NeedsDrawing() { return !IsCancelled(); }
    virtual void PrintImage(TCAD_Nakres &ANakres, Tqrv_CAD_PaintInfo &PI, bool ABackground = false) = 0;

    // --- Files. What the print dialog asks of a target that writes them.

    QStringList FileNames; // one for each document; an empty one writes nothing
    virtual QString DefaultKoncovka() const { return {}; }
    virtual QString FiltrKoncovky() const { return {}; } // "Soubory PDF|*.PDF"
    virtual bool SaveToFile(const QString &) { return false; }

    // ---

    const TOutputKind Kind;
    TOutputKind TargetKind;                       // what a preview stands for
    Tqrv_Persistent *ParametryAplikace = nullptr; // what the report is about; only looks
    bool Error = false;                           // since BeginPrint
    QString ErrorText;                            // why, when the user has not been told yet

protected:
    // --- What the targets add to

    virtual void FDoAddNewPage(); // a page begins
    virtual void FFinishPage();   // its header and footer are printed; nothing follows on it
    // One run of text in the output font, from its top left corner.
    virtual void FPrintTextPart(double AX, double AY, const QString &AText) = 0;
    // A paragraph without line ends; false when the rest is to be left out.
    virtual bool FPrintParagraph(const QString &AText, const TParagraph &AParagraph);

    void FNeedPage();                          // begins it if that is due
    void FAutoPageBreak();                     // the next one begins with what is written on it
    int DocCount() const { return FDocCount; } // begun so far
    bool FIsInHeaderOrFooter() const { return FIsPrintingHeader || FIsPrintingFooter; }
    bool FIsBelowBody(double AY) const;
    std::vector<TFormattedRun> FSplit(const QString &AText) const; // as it is printed
    // A line of text. AX is its left edge; AJustifyX tells which of its edges the report has set.
    virtual void FPrintRuns(double AX, double AY, const std::vector<TFormattedRun> &ARuns,
                            TTextAlign AJustifyX = TTextAlign::Left);

    TCanvasTools FTools = {.Font = {.Name = "Arial", .Size = 10}, .Pen = {}, .Brush = {}};
    struct TTextColors {
        TColor Text;
        TColor Background;
    };
    std::optional<TTextColors> FTextColors; // in place of that of the font, and of the box behind the text
    bool FIsPrintingHeader = false;
    bool FIsPrintingFooter = false;
    bool FDonePrintAtPage = false; // the page has begun

private:
    void FBeginDocument();
    void FEndDocument();
    void FBreakPage(bool AContinuous);
    void FPrintBand(bool &AIsPrinting, const std::function<void()> &APrint);
    void FRespectDevice();

    TPrinterOrientation FPaperOrientation = poPortrait;
    QMarginsF FReportBorders; // as the report has set them
    QMarginsF FUnprintableBorders;
    QMarginsF FBorders; // the larger of both
    bool FIsPrinting = false;
    std::atomic<bool> FIsCancelled = false;
    int FDocCount = 0;
    int FPage = 0;
    bool FPageContinuous = false;
    int FTotalPageCount = 0;
    Tqrv_ArrayOfInteger FPageCounts;
    std::map<QString, TPicture> FPictures; // by the names of their files
};
