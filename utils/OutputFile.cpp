/*
 * Records a report instead of painting it. The base class does the layout, and the overrides catch
 * its texts, tables, lines and pictures and put them into the last page of FPages, in the band
 * that FBand picks. Charts and drawings are painted into bitmaps of their own and kept as PNG.
 * When the document ends, FMakeFile turns the pages into the content of the file.
 */
#include "OutputFile.h"

#include "Files.h"
#include "qrv_FileUtils.h"
#include "qrv_LangVersions.h"
#include "UserInterface.h"

#include <QBuffer>
#include <QRegularExpression>

static constexpr int PictureDPI = 300;

// --- Document

bool TOutputFile::BeginPrint(const QString &ATitle)
{
    FPages.clear();
    FTitle = ATitle;
    return TOutputBMP::BeginPrint(ATitle);
}

bool TOutputFile::EndPrint()
{
    TOutputBMP::EndPrint();
    // A cancelled print returns false before Error or ErrorText is set here.
    if (IsCancelled())
        return false;
    // Documents count from 1. One without a name is not saved here and still succeeds; its pages
    // stay in FPages until the next BeginPrint, so SaveToFile can write them later.
    const QString FileName = FileNames.value(DocCount() - 1);
    if (FPages.empty())
        ErrorText = GetLangText("TextDokumentNemaZadnouStranku", "Dokument nemá žádnou stránku.");
    Error = FPages.empty() || (!FileName.isEmpty() && !SaveToFile(FileName));
    return !Error;
}

bool TOutputFile::SaveToFile(const QString &AFileName)
{
    try {
        // The content is made before ReplaceFile is called, so an exception from FMakeFile leaves
        // an existing file as it was.
        if (ReplaceFile(AFileName, FMakeFile(FPages)))
            return true;
    } catch (const std::exception &E) {
        TUserInterface::Get().WriteError(E.what());
    }
    ShowFileSaveError(AFileName);
    return false;
}

// --- Pages

void TOutputFile::FDoAddNewPage()
{
    TOutputBMP::FDoAddNewPage();
    FPages.push_back({.IsContinuous = PageContinuous()});
}

void TOutputFile::FFinishPage()
{
    TOutputBMP::FFinishPage();
    // Read when the page is finished; until then Size holds only its defaults.
    FPages.back().Size = {.Orientation = PaperOrientation(),
                          .Width = PaperWidth(),
                          .Height = PaperHeight(),
                          .Borders = {LeftBorder(), TopBorder(), RightBorder(), BottomBorder()},
                          .HeaderHeight = HeaderHeight,
                          .FooterHeight = FooterHeight};
}

TRecordedBand &TOutputFile::FBand()
{
    // Makes sure that there is a last page. The result points into FPages, so it must not be used
    // after another page has been added.
    FNeedPage();
    TRecordedPage &Page = FPages.back();
    return FIsPrintingHeader ? Page.Header : FIsPrintingFooter ? Page.Footer : Page.Body;
}

// --- Texts

// The reader of the file always knows how many pages there are.
QString TOutputFile::CorrectPageText(const QString &AText) const
{
    const auto Field = [](QChar AMark, int ANumber) {
        return AMark + QString::number(ANumber) + TPageField::End;
    };
    static const QRegularExpression Delimiter("%spgdelim\\(([^)]*)\\)");
    QString Text = AText;
    Text.replace("%spage", Field(TPageField::Page, Page()));
    // The count may still be behind while pages are being added, so it is at least the current
    // page: on page 3 with a count of 0 it becomes 3.
    Text.replace("%scount", Field(TPageField::Count, std::max(PageCount(), Page())));
    // Only the brackets go and their content stays. "%spage%spgdelim(/)%scount" on page 2 of 5
    // becomes the field 2, a slash and the field 5.
    return Text.replace(Delimiter, "\\1");
}

void TOutputFile::FPrintRuns(double AX, double AY, const std::vector<TFormattedRun> &ARuns,
                             TTextAlign AJustifyX)
{
    if (!ARuns.empty())
        FBand().Texts.push_back({.X = AX,
                                 .Y = AY,
                                 .Size = GetRunsSize(ARuns),
                                 .Runs = ARuns,
                                 .Align = AJustifyX,
                                 .Paragraph = FParagraph});
}

bool TOutputFile::FPrintParagraph(const QString &AText, const TParagraph &AParagraph)
{
    // Lines that arrive in FPrintRuns during the call below share this pointer, which shows that
    // they are one paragraph. With RTF_SeparateStrings it stays null and each line stands alone.
    if (!AParagraph.RTF_SeparateStrings)
        FParagraph = std::make_shared<TRecordedParagraph>(
            TRecordedParagraph{AParagraph, QString(AText).removeIf(IsControlChar)});
    const bool GoesOn = TOutputBMP::FPrintParagraph(AText, AParagraph);
    FParagraph.reset();
    return GoesOn;
}

void TOutputFile::PrintTextRotate90(double AX, double AY, const QString &AText, TTextAlign AAlignX,
                                    TTextAlignY AAlignY)
{
    const std::vector<TFormattedRun> Runs = FSplit(AText);
    const QSizeF Size = GetRunsSize(Runs);
    // Size is that of the text before turning, so its height counts across the page and its width
    // along it. A text 40 wide and 5 high, centred both ways, moves by 2.5 in X and 20 in Y.
    if (!Runs.empty())
        FBand().Texts.push_back({.X = AX - Size.height() * int(AAlignX) / 2,
                                 .Y = AY - Size.width() * int(AAlignY) / 2,
                                 .Size = Size,
                                 .Runs = Runs,
                                 .IsTurned = true});
}

// --- Lines and tables

void TOutputFile::PrintLineSeparating(double AStepY)
{
    TRecordedBand &Band = FBand(); // which may begin a page
    // Recorded before the base class is called, so that Y is the place where the line begins. A
    // pen of 3 dots at 300 DPI gives 0.254 mm.
    Band.SeparatingLines.push_back(
        {.Y = PositionY, .Width = FTools.Pen.Width * 25.4 / X_DPI(), .Color = FTools.Pen.Color});
    TOutputBMP::PrintLineSeparating(AStepY);
}

void TOutputFile::PrintTable(double AX, double AY, Tqrv_Table &ATable, const TTableFlow &AFlow)
{
    TOutputBMP::PrintTable(AX, AY, ATable, AFlow); // splits it across pages
    if (ATable.RowCount() == 0)
        return;
    const auto Table = std::make_shared<Tqrv_Table>(ATable);
    for (int i = 1; i <= Table->RowCount(); ++i) {
        for (int j = 1; j <= Table->ColCount(); ++j) {
            Tqrv_TableCell &Cell = *Table->Cell(i, j);
            // Value and the wrapped Lines both hold text of the cell, so both get page fields.
            Cell.Value = CorrectPageText(Cell.Value);
            for (QString &Line : Cell.Lines)
                Line = CorrectPageText(Line);
        }
    }
    const TRecordedTable Recorded = {.X = AX, .EndPage = int(FPages.size()) - 1, .Table = Table};
    if (FIsInHeaderOrFooter())
        FBand().Tables.push_back(Recorded);
    else
        FPages[FPages.size() - ATable.Printing_ProcessedPageCount].Body.Tables.push_back(Recorded);
}

// --- Pictures

void TOutputFile::FRecordPicture(const Tqrv_RectFloat &APlace, const QImage &ABitmap)
{
    const auto Dots = [](double AMM) { return std::max(1, int(std::nearbyint(AMM / 25.4 * PictureDPI))); };
    const QSize Size(Dots(APlace.X2 - APlace.X1), Dots(APlace.Y2 - APlace.Y1));
    // The key holds the size too, as the same image may be stored in several resolutions. A place
    // 50.8 mm wide gives 600 dots.
    QByteArray &PNG = FPNGs[{ABitmap.cacheKey(), Size.width(), Size.height()}];
    if (PNG.isEmpty()) {
        QImage Bitmap = ABitmap;
        // Images are only made smaller. One that is below the target in either direction keeps its
        // own dots.
        if (Bitmap.width() > Size.width() && Bitmap.height() > Size.height())
            Bitmap = Bitmap.scaled(Size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
        QBuffer Buffer(&PNG);
        Bitmap.save(&Buffer, "PNG");
    }
    FBand().Pictures.push_back({APlace, PNG});
}

// Paints dots of the page into a picture of its own.
void TOutputFile::FPaintPicture(const Tqrv_RectFloat &APlace, const std::function<void()> &APaint)
{
    FNeedPage();
    const QRect Place = FToDots(APlace);
    QImage Bitmap(Place.size() * PictureDPI / X_DPI(), QImage::Format_RGB32);
    if (IsCancelled() || Bitmap.isNull())
        return;
    Bitmap.fill(Qt::white);
    {
        TCanvas Canvas(&Bitmap, X_DPI());
        Canvas.SmallestPenWidth = X_DPI() / PictureDPI;
        // Scaling and shifting let APaint use the dots of the page: the corner of Place falls on
        // the corner of the bitmap.
        Canvas.Painter()->scale(double(PictureDPI) / X_DPI(), double(PictureDPI) / Y_DPI());
        Canvas.Painter()->translate(-Place.topLeft());
        // While this is set, the base class paints into the bitmap. It must be cleared before
        // Canvas goes out of scope.
        FPageCanvas = &Canvas;
        APaint();
        FPageCanvas = nullptr;
    }
    FRecordPicture(APlace, Bitmap.allGray() ? Bitmap.convertToFormat(QImage::Format_Grayscale8) : Bitmap);
}

Tqrv_RectFloat TOutputFile::PrintImage(const TPicture &APicture, const TImagePlace &APlace)
{
    const Tqrv_RectFloat Place = TOutputBMP::PrintImage(APicture, APlace);
    if (Place.X2 <= Place.X1)
        return Place;
    // Without a bitmap the picture can only be had by painting, so the base class is called again,
    // this time with a canvas.
    if (APicture.Bitmap.isNull())
        FPaintPicture(Place, [&] { TOutputBMP::PrintImage(APicture, APlace); });
    else
        FRecordPicture(Place, APicture.Bitmap);
    return Place;
}

void TOutputFile::PrintGraf(double AX1, double AY1, double AX2, double AY2, const TGraf &AGraf)
{
    FPaintPicture({AX1, AY1, AX2, AY2}, [&] { TOutputBMP::PrintGraf(AX1, AY1, AX2, AY2, AGraf); });
}

void TOutputFile::PrintImage(TCAD_Nakres &ANakres, Tqrv_CAD_PaintInfo &PI, bool ABackground)
{
    FPaintPicture(PI.TargetPrintArea, [&] { TOutputBMP::PrintImage(ANakres, PI, ABackground); });
}
