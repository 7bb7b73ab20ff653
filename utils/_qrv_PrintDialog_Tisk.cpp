/*
 * Carries out the print button of the dialog, from the choice of a target to the finished paper or
 * files. PrintToTarget leads the way: it creates an output for the printer or the chosen format,
 * asks for file names, counts the pages, lets the chosen ones through and then runs the report
 * once for each copy. Counting and printing both go through Run, which shows progress and turns
 * exceptions and errors into false. A step that returns false ends the whole run, and the global
 * PrintDialogLastResult keeps what was set before that step. FBusy spans all of it, because events
 * are processed while a report runs.
 */
#include "_qrv_PrintDialog.h"

#include "Cursor.h"
#include "OutputFilePDF.h"
#include "OutputFileText.h"
#include "OutputFileWord.h"
#include "OutputPrint.h"
#include "qrv_FileUtils.h"
#include "qrv_GroupBox.h"
#include "qrv_LangStore.h"
#include "qrv_Printer.h"
#include "qrv_PrintPreviewThread.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_WindowsUtils.h"
#include "Wait.h"

#include <numeric>
#include <QElapsedTimer>
#include <QFileDialog>
#include <QScopedValueRollback>
#include <QSpinBox>

static void ShowError(const QString &AText)
{
    TUserInterface::Get().MessageMovieDlg(AText, mtError, mbOK);
}

static void ShowPrintError(const QString &AReason)
{
    ShowError(GetLangText("TextPriTiskuNastalaChyba", "Při tisku nastala chyba") + " !" +
              (AReason.isEmpty() ? QString() : "\r\r" + AReason));
}

// --- The run

void TFqrv_PrintDialog::ButTiskClick()
{
    // The progress window lets events through, so a second click can arrive while the first one is
    // still printing.
    if (FBusy)
        return;
    // The lambda ends the life of Busy before done() closes the dialog or StartPreview() begins,
    // so neither of them runs with FBusy still set.
    const bool Done = [this] {
        const QScopedValueRollback Busy(FBusy, true);
        return PrintToTarget();
    }();
    if (Done)
        done(mrOk);
    else if (!FPreviewThread) // it was stopped for this
        StartPreview();
}

bool TFqrv_PrintDialog::PrintToTarget()
{
    // The result is set ahead of each step that may return early. A failure in CreateTarget thus
    // leaves prNoOutput, one in a later step leaves prCancelled, and prDone comes only after the
    // last copy.
    PrintDialogLastResult = prCancelled;
    if (!IsToFile() && !WaitForPrinter())
        return false;
    PrintDialogLastResult = prNoOutput;
    std::unique_ptr<TOutput> Output = CreateTarget();
    if (!Output)
        return false;
    PrintDialogLastResult = prCancelled;
    const bool ToFile = IsToFile();
    if (ToFile && !AskFileNames(*Output))
        return false;

    const THourglass Hourglass;
    const TTiskProc Report = Params.DejTiskProc();
    Tqrv_ArrayOfInteger PageCounts;
    TStranky Pages;
    // The sum is the number of pages the user can choose from: counts of 3 and 2 make pages 1 to
    // 5.
    if (!CountPages(Report, PageCounts) ||
        !ChoosePages(std::accumulate(PageCounts.begin(), PageCounts.end(), 0), Pages))
        return false;
    const QString Text = ToFile ? GetLangText("TextProbihaExportStrankyCss", "Probíhá export stránky č.%ss.")
                                : GetLangText("TextProbihaVystupStrankyCss", "Probíhá výstup stránky č.%ss");
    for (int Copy = 1; Copy <= EditPocetKopii->value(); ++Copy) {
        // An output serves one run of the report, so each further copy gets a fresh one with the
        // same page counts and the same choice of pages. The first copy uses the output that was
        // created before the questions.
        if (Copy > 1)
            Output = CreateTarget();
        Output->SetPageCounts(PageCounts);
        Output->PrintedPages = Pages;
        if (!Run(Report, *Output, Text))
            return false;
    }

    // AskFileNames leaves an empty name in the place of such a document. They must be gone before
    // the first name is taken as the target to remember: of "" and "/a/b.pdf" the second one
    // becomes the first.
    Output->FileNames.removeAll({}); // documents that were given up
    RememberTarget(*Output);
    PrintDialogLastResult = prDone;
    PrintDialogLastKind = Output->Kind;
    PrintDialogLastName = ToFile ? Output->FileNames.value(0) : GetPrinterObject().GetPrinterName();
    if (Params.Prednastaveni && Params.Prednastaveni->OpenFile)
        for (const QString &FileName : Output->FileNames)
            AskOpenFileInAssociatedProgram(FileName, /*AAsk=*/true);
    return true;
}

std::unique_ptr<TOutput> TFqrv_PrintDialog::CreateTarget() const
{
    std::unique_ptr<TOutput> Output;
    // The index held by the chosen item is compared with the output kinds. A format that matches
    // none of them brings the message and a null result, on which PrintToTarget stops.
    const int Format = ComboFormatVystupu->GetIndexedItemIndex();
    if (!IsToFile())
        Output = std::make_unique<TOutputPrint>();
    else if (Format == okPDF)
        Output = std::make_unique<TOutputFilePDF>();
    else if (Format == okWord || Format == okWord97)
        Output = std::make_unique<TOutputFileWord>(TOutputKind(Format));
    else if (Format == okRTF)
        Output = std::make_unique<TOutputFileRTF>();
    else if (Format == okPlainText)
        Output = std::make_unique<TOutputFileText>();
    else
        ShowError(GetLangText("TextZvolteNejprveFormatVystupnihoSouboru",
                              "Zvolte nejprve formát výstupního souboru") +
                  " !");
    if (Output)
        Output->ParametryAplikace = Params.ParametryAplikace;
    return Output;
}

// A complete preview has counted them. Another one is stopped, for reports take only fractions of a second.
bool TFqrv_PrintDialog::CountPages(const TTiskProc &AReport, Tqrv_ArrayOfInteger &OPageCounts)
{
    // For paper the counts of the preview hold only if it was laid out with the borders the
    // printer has now. For files this comparison is left out.
    const bool HasBorders = IsToFile() || FPreviewBorders == GetPrinterBorders();
    // A refresh that is still waiting in FRefresh means that the preview no longer matches the
    // settings, even if its thread has completed.
    if (FPreviewThread && FPreviewThread->IsComplete() && !FRefresh.isActive() && HasBorders) {
        OPageCounts = FPreview->PageCounts();
        return true;
    }
    StopPreview();
    // The pages of this output are thrown away; only its counts are kept. It runs here on the
    // calling thread, so the preview has to be stopped first.
    TOutputBMP Counting(okPreview);
    Prepare(Counting);
    if (!Run(AReport, Counting, GetLangText("TextPripravujiStranku", "Připravuji stránku č.%ss")))
        return false;
    OPageCounts = Counting.PageCounts();
    return true;
}

namespace {

// Tells how far a report has come, if it takes long enough to be read.
class TPageProgress {
public:
    TPageProgress(TOutput &AOutput, const QString &AText) : FOutput(AOutput), FText(AText)
    {
        FTime.start();
        // The handler holds a pointer to this object while the output lives longer, hence the
        // destructor takes it away again.
        FOutput.OnProgress = [this] { Step(); };
    }
    ~TPageProgress() { FOutput.OnProgress = nullptr; }

private:
    void Step()
    {
        constexpr int Patience = 500; // ms
        // A report that ends within half a second never shows a window: a page at 499 ms returns
        // here, one at 500 ms goes on and opens it.
        if (FTime.elapsed() < Patience)
            return;
        // The text is copied because replace() changes the string in place and "%ss" is needed
        // again for the next page. On page 12 "č.%ss." becomes "č.12.".
        const QString Text = QString(FText).replace("%ss", QString::number(FOutput.GetGlobalPage()));
        if (!FWindow)
            FWindow = TUserInterface::Get().ShowProgress(Text, /*AMax=*/-1, /*ACanCancel=*/true);
        if (!FWindow)
            return;
        FWindow->ChangeText(Text);
        // The report occupies this thread, so without this the window would not be redrawn and a
        // click on its cancel button would not arrive before Stopped() is asked.
        TWait().ProcessEvents();
        if (FWindow->Stopped())
            FOutput.CancelPrint();
    }

    TOutput &FOutput;
    const QString FText; // with "%ss" for the page
    QElapsedTimer FTime;
    std::unique_ptr<TProgressWindow> FWindow;
};

} // namespace

// False when it failed, which the user has been told, or when he has stopped it.
bool TFqrv_PrintDialog::Run(const TTiskProc &AReport, TOutput &AOutput, const QString &AText)
{
    try {
        // Being local to the try block, the progress window is closed before any error message
        // appears, also when the report throws.
        const TPageProgress Progress(AOutput, AText);
        AReport(AOutput);
    } catch (const std::exception &E) {
        TUserInterface::Get().WriteError(E.what());
        ShowPrintError({});
        return false;
    }
    // Cancelling is asked first, so that a run the user has stopped himself ends without an error
    // message.
    if (AOutput.IsCancelled())
        return false;
    if (AOutput.Error && !AOutput.ErrorText.isEmpty())
        ShowPrintError(AOutput.ErrorText);
    return !AOutput.Error;
}

// --- Pages

// "1; 3-5", in that order. What the document does not have is left out.
static TStranky ParsePageList(const QString &AText, int ACount)
{
    TStranky Pages;
    for (const QString &Item : QString(AText).replace(',', ';').split(';')) {
        const QStringList Ends = Item.split('-');
        // A single number is both the first and the last end. Text that is no number counts as 0,
        // so "-3" means 1 to 3, while "5-", "abc" and an empty item give nothing. With four pages
        // "1; 3-5" gives 1, 3, 4. Repeated pages stay repeated, and an item with more than one
        // dash is ignored.
        const int First = std::max(1, Ends.first().trimmed().toInt());
        const int Last = std::min(ACount, Ends.last().trimmed().toInt());
        for (int Page = First; Page <= Last && Ends.size() <= 2; ++Page)
            Pages.push_back(Page);
    }
    return Pages;
}

bool TFqrv_PrintDialog::ChoosePages(int ACount, TStranky &OPages) const
{
    if (ACount == 0) {
        ShowError(GetLangText("TextDokumentNemaZadnouStranku", "Dokument nemá žádnou stránku."));
        return false;
    }
    const int Range = GroupStranky->GetItemIndex();
    // The combo counts from 0 and has -1 when nothing is chosen, which becomes page 1. A page
    // beyond the end becomes the last one. The clamp needs ACount to be at least 1, which the
    // check above ensures.
    if (Range == 1)
        OPages = {std::clamp(ComboStranka->currentIndex() + 1, 1, ACount)};
    else if (Range == 2)
        OPages = ParsePageList(EditStranky->text(), ACount);
    // Other ranges leave OPages as it came, which is empty in PrintToTarget. A typed list that
    // yields no page would look just the same, so it is refused here.
    if (Range != 2 || !OPages.empty())
        return true;
    ShowError(GetLangText("TextZadaneStrankyNejsou", "Dokument nemá žádnou ze zadaných stránek."));
    EditStranky->setFocus();
    return false;
}

// --- Files

static QString &FolderOf(Tqrv_PrintSettings &ASettings, int AKind)
{
    switch (AKind) {
    case okPlainText:
        return ASettings.DefaultAsciiPath;
    case okRTF:
        return ASettings.DefaultRTFPath;
    case okPDF:
        return ASettings.DefaultPDFPath;
    default:
        return ASettings.DefaultWordPath;
    }
}

void TFqrv_PrintDialog::RememberTarget(const TOutput &AOutput)
{
    if (!Params.Prednastaveni)
        return;
    if (AOutput.Kind == okPrinter)
        Params.Prednastaveni->DefaultPrinter = GetPrinterObject().GetPrinterName();
    else
        FolderOf(*Params.Prednastaveni, AOutput.Kind) = QFileInfo(AOutput.FileNames.value(0)).path();
}

// The name may hold texts of the language and name the languages of the program and the document.
static QString GetDefaultName(const Tqrv_PrintSettings &ASettings)
{
    const Tqrv_LangVersions &Store = GlobalLangVersions();
    QString Name = QFileInfo(ASettings.DefaultFileName).fileName();
    if (ASettings.TranslateFileNameByLangVersion)
        Name = ExpandTextTemplates(Name, lvSecondary);
    // The languages are filled in after the templates, so a placeholder that comes in with an
    // expanded text is replaced too. With the version "de", "Nabidka%%%print_lang" becomes
    // "Nabidka-de".
    Name.replace("%%%program_lang", Store.Current().VersionID);
    Name.replace("%%%print_lang", '-' + Store.LastSecondary().VersionID);
    return ReplaceCharsNotInSet(ReduceFileNameToAscii(Name), {});
}

static QString WithExtension(const QString &AFileName, const TOutput &AOutput)
{
    const QString Extension = '.' + AOutput.DefaultKoncovka().toLower();
    // An empty name stays empty, for it marks a document given up. Only the output's own extension
    // counts: "a.PDF" stays, "a.v2" becomes "a.v2.pdf".
    return AFileName.isEmpty() || AFileName.endsWith(Extension, Qt::CaseInsensitive) ? AFileName
                                                                                     : AFileName + Extension;
}

// "Soubory PDF|*.PDF" as Qt wants it; small letters, as some desktops tell them apart.
static QString FileFilter(const TOutput &AOutput)
{
    return AOutput.FiltrKoncovky().section('|', 0, 0) + " (*." + AOutput.DefaultKoncovka().toLower() + ")";
}

// Empty when the user gives up this file, nothing when he gives up all.
std::optional<QString> TFqrv_PrintDialog::AskFileName(const TOutput &AOutput, const QString &AProposed)
{
    QFileDialog Dialog(this, windowTitle(), QFileInfo(AProposed).path());
    Dialog.setNameFilters(
        {FileFilter(AOutput), GetLangText("TextVsechnySoubory", "Všechny soubory") + " (*)"});
    Dialog.setAcceptMode(QFileDialog::AcceptSave);
    Dialog.setOption(QFileDialog::DontConfirmOverwrite); // the name has no extension yet
    Dialog.selectFile(QFileInfo(AProposed).fileName());
    // The dialog comes back after the answer No, so that another name can be chosen. Leaving the
    // dialog ends the loop and gives up this file alone.
    while (ShowDialog(Dialog) == QDialog::Accepted) {
        QString FileName = WithExtension(Dialog.selectedFiles().value(0), AOutput);
        if (Params.Prednastaveni && Params.Prednastaveni->TranslateFileNameByLangVersionReduceToAscii_0_127)
            FileName = ReduceFileNameToAscii(FileName);
        if (!QFileInfo::exists(FileName))
            return FileName;
        const QString Question = GetLangText("TextSoubors1JizExistuje13ChceteJejPrepsat",
                                             "Soubor %s1 již existuje.\rChcete jej přepsat ?")
                                     .replace("%s1", FileName);
        const int Answer =
            TUserInterface::Get().MessageMovieDlg(Question, mtConfirmation, mbYes | mbNo | mbCancel);
        if (Answer == mrYes)
            return FileName;
        // This is an optional without a value and stops everything, unlike the empty QString at
        // the end of the method.
        if (Answer != mrNo)
            return {};
    }
    return QString();
}

bool TFqrv_PrintDialog::AskFileNames(TOutput &AOutput)
{
    QString Folder, Name;
    if (Tqrv_PrintSettings *S = Params.Prednastaveni) {
        // A folder within the default name goes before the one remembered for this kind of file;
        // the documents folder is the last resort.
        const bool HasFolder = S->DefaultFileName.contains('/');
        Folder = HasFolder ? QFileInfo(S->DefaultFileName).path() : FolderOf(*S, AOutput.Kind);
        Name = GetDefaultName(*S);
    }
    if (Folder.isEmpty())
        Folder = GetDocumentsFolder();
    AOutput.FileNames = {IncludeBackslash(Folder) + Name};
    // The caller may put other names into the output here, also several for several documents, so
    // the loops below work on the list and not on Name.
    if (Params.FileNameSelectProc)
        Params.FileNameSelectProc(AOutput);
    for (QString &FileName : AOutput.FileNames)
        FileName = ReduceFileNameToAscii(FileName);
    // Where the user may not choose, the proposed names are used as they are, with the extension
    // but without a question about existing files.
    if (Params.Prednastaveni && !Params.Prednastaveni->PovolenVyberSouboru) {
        for (QString &FileName : AOutput.FileNames)
            FileName = WithExtension(FileName, AOutput);
        return true;
    }

    QStringList Chosen; // empty where a document was given up
    // Each further document is proposed in the folder chosen last. After "/a/x.pdf" the next
    // dialog opens in "/a"; a document given up does not change the folder.
    Folder = QFileInfo(AOutput.FileNames.value(0)).path();
    for (const QString &Proposed : AOutput.FileNames) {
        const std::optional<QString> FileName =
            AskFileName(AOutput, IncludeBackslash(Folder) + QFileInfo(Proposed).fileName());
        if (!FileName)
            return false;
        Chosen.append(*FileName);
        if (!FileName->isEmpty())
            Folder = QFileInfo(*FileName).path();
    }
    AOutput.FileNames = Chosen;
    // The joined text is empty only if every document was given up, and then there is nothing to
    // print.
    return !Chosen.join("").isEmpty();
}
