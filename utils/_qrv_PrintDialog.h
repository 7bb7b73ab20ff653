#pragma once

#include "Output.h"
#include "qrv_Forms.h"

#include <QPointer>
#include <QTimer>

class QProgressBar;
class QScrollArea;
class QSpinBox;
class Tqrv_GroupBox;
class Tqrv_OutputPreview;
class Tqrv_PreviewPages;
class Tqrv_vcl_CheckBox;
class Tqrv_vcl_ComboBox;
class Tqrv_vcl_Edit;
class Tqrv_vcl_Label;
class Tqrv_vcl_Panel;
class Tqrv_vcl_RadioButton;
class TSpeedButtonNew;
class TThread_PrintPreview;

// What is printed, and what the dialog offers for it.
struct TPrintDialogParams {
    // Makes the report with the options that are set now. Reports run on a thread of their own, where they
    // see neither controls nor the open project.
    std::function<TTiskProc()> DejTiskProc;
    Tqrv_Persistent *ParametryAplikace = nullptr; // for the outputs
    std::vector<QWidget *> PanelyVoleb = {};      // borrowed while the dialog is open
    Tqrv_PrintSettings *Prednastaveni = nullptr;  // remembers the printer and folder that are used
    int SirkaNastaveni = -1;                      // of the column with the options; -1 as they need
    QString Titulek = {};
    std::function<void(TOutput &)> FileNameSelectProc = {}; // may change the names of the files
    QWidget *PanelToEnlarge = nullptr;                      // one of the panels, which takes all free room
    bool ShowProgress = false;                              // of the preview
    bool ZakazatTisk = false;
};

// Lets the user choose a printer or a file, shows the document and prints it. True when that was done; more
// tell the variables below.
bool ExecutePrintDialog(const TPrintDialogParams &AParams);

// An option of the document has changed: an open dialog makes its preview anew, once the user has been silent
// for a while.
void RefreshActivePrintDialog();

inline Tqrv_WindowSizeParams PrintDialogWindowParams;

enum TPrintDialogResult { prNone = -1, prDone, prCancelled /* or failed */, prNoOutput };
inline int PrintDialogLastResult = prNone;
inline int PrintDialogLastKind = okNone; // TOutputKind
inline QString PrintDialogLastName;      // of the printer or the first file

// ExecutePrintDialog opens it.
class TFqrv_PrintDialog : public Tqrv_Form {
public:
    explicit TFqrv_PrintDialog(const TPrintDialogParams &AParams);
    ~TFqrv_PrintDialog() override;

    void RefreshContent(); // returns at once
    void AfterSetLangVersion() override;
    void done(int AResult) override;

    Tqrv_vcl_Panel *PanelPrinter;
    Tqrv_vcl_RadioButton *RadioPrintToPrinter;
    Tqrv_vcl_RadioButton *RadioExportToFile;
    Tqrv_vcl_ComboBox *ComboTiskarna;
    Tqrv_vcl_ComboBox *ComboFormatVystupu;
    TButtonNew *ButVlastnostiTiskarny;

    QScrollArea *ScrollContent;

    Tqrv_GroupBox *GroupStranky;
    Tqrv_vcl_RadioButton *RadioPagesAll;
    Tqrv_vcl_RadioButton *RadioPageCurrent;
    Tqrv_vcl_RadioButton *RadioPagesOnly;
    Tqrv_vcl_Edit *EditStranky;
    Tqrv_vcl_Label *Label3;
    QSpinBox *EditPocetKopii;
    Tqrv_vcl_CheckBox *CheckViewCreatedPage;

    Tqrv_PreviewPages *ScrollPreview;
    QWidget *PanelButtonsPage;
    TSpeedButtonNew *SpeedFirst;
    TSpeedButtonNew *SpeedPrevious;
    TSpeedButtonNew *SpeedNext;
    TSpeedButtonNew *SpeedLast;
    Tqrv_vcl_ComboBox *ComboStranka;
    TSpeedButtonNew *SpeedZvetsitFaktor;
    TSpeedButtonNew *SpeedZmensitFaktor;
    TSpeedButtonNew *SpeedUchytitFaktor;
    QWidget *PanelProgress;
    QProgressBar *GaugePrepare; // lets no events through: the report waits for it

    TButtonNew *ButTisk;
    TButtonNew *ButZpet;
    TButtonNew *ButNapoveda;

protected:
    bool KeyDown(QKeyEvent &AEvent) override;

private:
    class TBorrowedPanel;

    QWidget *MakePrinterPanel();
    QWidget *MakePageRange();
    QWidget *MakePreview();
    void BorrowPanels();
    void ChooseFirstTarget();

    // --- Target
    bool IsAllowed(int AKind) const;
    bool IsToFile() const;
    void EnableTargets();
    void FillPrinterList();
    void FillFormatList();
    void UpdateTargetControls();
    void TargetChanged();
    void PrinterChosen();
    void FormatChosen();
    void EditPrinterOptions();
    void TakePrinterAnswers();

    // --- Preview
    void StartPreview();
    void StopPreview();
    void Prepare(TOutput &AOutput) const;
    void PreviewPageFinished();
    void PreviewFinished();
    void FillPageList(int ACount);
    void ShowPage(int APage);
    bool ScrollByKey(const QKeyEvent &AEvent);

    // --- Printing
    void ButTiskClick();
    bool PrintToTarget();
    std::unique_ptr<TOutput> CreateTarget() const;
    bool CountPages(const TTiskProc &AReport, Tqrv_ArrayOfInteger &OPageCounts);
    bool ChoosePages(int ACount, TStranky &OPages) const;
    bool Run(const TTiskProc &AReport, TOutput &AOutput, const QString &AText);
    bool AskFileNames(TOutput &AOutput);
    std::optional<QString> AskFileName(const TOutput &AOutput, const QString &AProposed);
    void RememberTarget(const TOutput &AOutput);

    const TPrintDialogParams Params;
    int FFormat; // chosen for files
    std::vector<std::unique_ptr<TBorrowedPanel>> FBorrowed;

    std::shared_ptr<Tqrv_OutputPreview> FPreview;
    std::unique_ptr<TThread_PrintPreview> FPreviewThread;
    QMarginsF FPreviewBorders; // of the printer
    QTimer FRefresh;
    QTimer FPrinterAnswers;
    bool FBusy = false; // printing, or waiting for the preview's thread
};
