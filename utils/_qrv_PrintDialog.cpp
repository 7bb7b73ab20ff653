/*
 * Runs a modal window in which the user picks a printer or a file format and sees a preview laid
 * out for that target. A change of target, or a call from outside, restarts a timer; when it runs
 * out, the old report is stopped and a new one starts on its own thread. Finished pages come back
 * through two callbacks, which fill the page list and swap the new preview in for the old. The
 * radio buttons hold the target, while FFormat keeps the file format across rebuilds of its list.
 * FBusy blocks closing and new previews while the window prints or waits for the thread.
 */
#include "_qrv_PrintDialog.h"

#include "_qrv_PrinterProperties.h"
#include "OutputPrint.h"
#include "qrv_FormUtils.h"
#include "qrv_GroupBox.h"
#include "qrv_LangVersions.h"
#include "qrv_PreviewPages.h"
#include "qrv_Printer.h"
#include "qrv_PrintPreviewThread.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "qrv_vcl_Image.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Panel.h"
#include "qrv_WindowsUtils.h"
#include "RadioNew.h"
#include "SpeedButtonNew.h"

#include <QKeyEvent>
#include <QProgressBar>
#include <QScopedValueRollback>
#include <QScrollArea>
#include <QScrollBar>
#include <QSpinBox>

bool ExecutePrintDialog(const TPrintDialogParams &AParams)
{
    // Without a report there is nothing to show, and the PrintDialogLast variables are left as
    // they were.
    if (!AParams.DejTiskProc)
        return false;
    // Reset before the window opens, so that the caller doesn't read the outcome of an earlier
    // run.
    PrintDialogLastResult = prNone;
    PrintDialogLastKind = okNone;
    PrintDialogLastName.clear();

    const auto Form = Tqrv_Form::Create<TFqrv_PrintDialog>(AParams);
    PrintDialogWindowParams.Load(*Form);
    const bool Done = Form->ShowModal() == mrOk;
    // Overrides whatever result was set while the window was open: an end other than mrOk counts
    // as cancelled.
    if (!Done)
        PrintDialogLastResult = prCancelled;
    PrintDialogWindowParams.Save(*Form);
    return Done;
}

void RefreshActivePrintDialog()
{
    // The cast gives null when the active window is of another kind, and then nothing happens.
    if (auto *Form = dynamic_cast<TFqrv_PrintDialog *>(GetActiveForm()))
        Form->RefreshContent();
}

// --- The window

// A panel of another window, which gets it back.
class TFqrv_PrintDialog::TBorrowedPanel {
public:
    // Notes the present parent, so it has to be made before the panel goes into a layout here,
    // which gives it a new one.
    explicit TBorrowedPanel(QWidget *APanel) : FPanel(APanel), FParent(APanel->parentWidget()) {}
    // Runs when the window's members are destroyed, which comes before the base class deletes the
    // child widgets. Otherwise the panels would be deleted together with the window.
    ~TBorrowedPanel()
    {
        // The QPointer is null when the panel was deleted in the meantime. If just the former
        // parent is gone, the panel is left without a parent.
        if (FPanel)
            FPanel->setParent(FParent);
    }
    TBorrowedPanel(const TBorrowedPanel &) = delete;
    TBorrowedPanel &operator=(const TBorrowedPanel &) = delete;

private:
    QPointer<QWidget> FPanel, FParent;
};

// Creates a control, stores it in the given pointer and returns it, so that the call can stand
// inside addWidget. The control has no parent until a layout takes it over. A caption may be
// passed only for types that have a Caption property.
template<class T>
static T *Pridej(T *&AControl, const QString &AName, const QString &ACaption = {})
{
    AControl = new T;
    AControl->setObjectName(AName);
    if (!ACaption.isEmpty())
        FindTextProperty(AControl, "Caption")->Set(0, ACaption);
    return AControl;
}

// The controls are built first, then the printer and target are chosen, and last the timers and
// the first preview start, since the preview reads the target from the controls.
TFqrv_PrintDialog::TFqrv_PrintDialog(const TPrintDialogParams &AParams)
    : Params(AParams),
      FFormat(AParams.Prednastaveni ? AParams.Prednastaveni->DefaultFormatExportToFile : okPDF)
{
    setWindowTitle("Tisk");
    layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    resize(1200, 800);

    auto *PanelSettings = new QWidget;
    auto *Sloupec = new QVBoxLayout(PanelSettings);
    Sloupec->setContentsMargins(0, 0, 0, 0);
    Sloupec->setSpacing(12);
    Sloupec->addWidget(MakePrinterPanel());
    Sloupec->addWidget(Pridej(ScrollContent, "ScrollContent"), 1);
    BorrowPanels(); // in their place for Tab too
    Sloupec->addWidget(MakePageRange());
    Sloupec->addStretch();
    if (Params.SirkaNastaveni >= 0)
        PanelSettings->setFixedWidth(Params.SirkaNastaveni);
    Okno->addWidget(PanelSettings, 0, 0);
    Okno->addWidget(MakePreview(), 0, 1);
    Okno->setColumnStretch(1, 1);

    PridejTlacitko(ButTisk, "ButTisk", "&Tisk")->OnClick = [this] { ButTiskClick(); };
    ButTisk->setDefault(true);
    ButTisk->setEnabled(!Params.ZakazatTisk);
    PridejTlacitko(ButZpet, "ButZpet", "&Zpět", mrCancel);
    PridejTlacitko(ButNapoveda, "ButNapoveda", "&Nápověda")->OpenHelpOnClick();

    GetPrinterObject().Refresh();
    // The preset printer has to be selected before ChooseFirstTarget, which takes the list's
    // selection from the printer object.
    if (const Tqrv_PrintSettings *S = Params.Prednastaveni) {
        SelectPrinterByName(S->DefaultPrinter);
        PanelPrinter->setVisible(S->ShowTargetPanel);
        // The spin box has its range of 1 to 999 by now, so a preset of 0 becomes 1. If a file is
        // the first target, UpdateTargetControls sets 1 anyway.
        EditPocetKopii->setValue(S->DefaultPocetKopii);
    }
    ChooseFirstTarget();
    (IsToFile() ? ComboFormatVystupu : ComboTiskarna)->setFocus();

    FRefresh.setSingleShot(true);
    // Each start of the running timer begins the wait again: changes at 0, 1 and 2 seconds lead to
    // one preview, at 3.5 seconds.
    FRefresh.setInterval(1500);
    FRefresh.callOnTimeout(this, [this] { StartPreview(); });
    StartPreview();
    // Looks for late answers five times a second, but not while busy, so that the target doesn't
    // change under a running print.
    FPrinterAnswers.callOnTimeout(this, [this] {
        if (!FBusy)
            TakePrinterAnswers();
    });
    FPrinterAnswers.start(200);
}

// The preview's thread was given this window and its callbacks use it, so it has to end before the
// members go.
TFqrv_PrintDialog::~TFqrv_PrintDialog()
{
    FBusy = true; // a click that was on its way begins no further preview
    StopPreview();
}

// A close while busy is ignored, not postponed: the function that set FBusy is still running and
// needs the window afterwards.
void TFqrv_PrintDialog::done(int AResult)
{
    if (!FBusy)
        Tqrv_Form::done(AResult);
}

QWidget *TFqrv_PrintDialog::MakePrinterPanel()
{
    Pridej(PanelPrinter, "PanelPrinter");
    auto *Radky = new QGridLayout(PanelPrinter);
    Radky->setContentsMargins(0, 0, 0, 0);
    Radky->setColumnStretch(1, 1);
    Radky->addWidget(Pridej(RadioPrintToPrinter, "RadioPrintToPrinter", "Tisk"), 0, 0);
    Radky->addWidget(Pridej(ComboTiskarna, "ComboTiskarna"), 0, 1);
    Radky->addWidget(Pridej(ButVlastnostiTiskarny, "ButVlastnostiTiskarny", "&Vlastnosti"), 0, 2);
    Radky->addWidget(Pridej(RadioExportToFile, "RadioExportToFile", "Export do souboru"), 1, 0);
    Radky->addWidget(Pridej(ComboFormatVystupu, "ComboFormatVystupu"), 1, 1, 1, 2);
    // The width follows the 16 characters set below instead of the longest printer name, which
    // could widen the whole column.
    ComboTiskarna->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
    ComboTiskarna->setMinimumContentsLength(16);

    RadioPrintToPrinter->OnUserClick = RadioExportToFile->OnUserClick = [this] { TargetChanged(); };
    ComboTiskarna->OnUserChange = [this] { PrinterChosen(); };
    ComboFormatVystupu->OnUserChange = [this] { FormatChosen(); };
    ButVlastnostiTiskarny->OnClick = [this] { EditPrinterOptions(); };
    return PanelPrinter;
}

QWidget *TFqrv_PrintDialog::MakePageRange()
{
    auto *PanelPrintingRange = new QWidget;
    auto *Radky = new QGridLayout(PanelPrintingRange);
    Radky->setContentsMargins(0, 0, 0, 0);

    Radky->addWidget(Pridej(GroupStranky, "GroupStranky", "Rozsah tisku"), 0, 0, 1, 3);
    auto *Stranky = new QGridLayout(GroupStranky);
    Stranky->addWidget(Pridej(RadioPagesAll, "RadioPagesAll", "všechny stránky"), 0, 0, 1, 2);
    Stranky->addWidget(Pridej(RadioPageCurrent, "RadioPageCurrent", "aktuální stránka"), 1, 0, 1, 2);
    Stranky->addWidget(Pridej(RadioPagesOnly, "RadioPagesOnly", "pouze stránky"), 2, 0);
    Stranky->addWidget(Pridej(EditStranky, "EditStranky"), 2, 1);
    EditStranky->setPlaceholderText("1; 3-5");
    // Typing pages selects the third button and clearing the text goes back to the first: "3-5"
    // gives index 2, an empty text 0.
    EditStranky->OnValueChange = [this] {
        GroupStranky->SetItemIndex(EditStranky->text().isEmpty() ? 0 : 2);
    };

    Radky->addWidget(Pridej(Label3, "Label3", "&Počet kopií"), 1, 0);
    Radky->addWidget(Pridej(EditPocetKopii, "EditPocetKopii"), 1, 1);
    Label3->SetFocusControl(EditPocetKopii);
    EditPocetKopii->setRange(1, 999);
    EditPocetKopii->setFocusPolicy(Qt::StrongFocus); // not by the wheel
    Radky->addWidget(Pridej(CheckViewCreatedPage, "CheckViewCreatedPage", "Zobrazit vytvářené stránky"), 2, 0,
                     1, 3);
    Radky->setColumnStretch(2, 1);
    return PanelPrintingRange;
}

QWidget *TFqrv_PrintDialog::MakePreview()
{
    const auto Tlacitko = [this](TSpeedButtonNew *&AButton, const QString &AName, const QString &AHint,
                                 const QString &APicture, const std::function<void()> &AAction) {
        Pridej(AButton, AName)->setToolTip(AHint);
        LoadGlyph(*AButton, APicture);
        AButton->OnClick = AAction;
        return AButton;
    };
    auto *Nahled = new QWidget;
    auto *Svisle = new QVBoxLayout(Nahled);
    Svisle->setContentsMargins(0, 0, 0, 0);
    Svisle->addWidget(Pridej(ScrollPreview, "ScrollPreview"), 1);
    auto *Lista = new QHBoxLayout;
    Svisle->addLayout(Lista);

    Lista->addWidget(Pridej(PanelButtonsPage, "PanelButtonsPage"));
    auto *Stranky = new QHBoxLayout(PanelButtonsPage);
    Stranky->setContentsMargins(0, 0, 0, 0);
    // This and Zoom are copied into the actions of the buttons, which run long after this function
    // has returned; a capture by reference would dangle. They read the state at the time of the
    // click.
    const auto Page = [this] { return ScrollPreview->GetFirstPage(); };
    Stranky->addWidget(
        Tlacitko(SpeedFirst, "SpeedFirst", "První stránka", "PrvniStranka", [this] { ShowPage(1); }));
    // On page 1 this asks for page 0, which ShowPage turns back into 1, so the button needn't be
    // disabled there.
    Stranky->addWidget(Tlacitko(SpeedPrevious, "SpeedPrevious", "Předchozí stránka", "PredchoziZarizeni",
                                [=, this] { ShowPage(Page() - 1); }));
    Stranky->addWidget(Pridej(ComboStranka, "ComboStranka"));
    ComboStranka->OnUserChange = [this] { ShowPage(ComboStranka->currentIndex() + 1); };
    ComboStranka->setSizeAdjustPolicy(QComboBox::AdjustToContents);
    Stranky->addWidget(Tlacitko(SpeedNext, "SpeedNext", "Následující stránka", "NasledujiciZarizeni",
                                [=, this] { ShowPage(Page() + 1); }));
    Stranky->addWidget(Tlacitko(SpeedLast, "SpeedLast", "Poslední stránka", "PosledniStranka",
                                [this] { ShowPage(ComboStranka->count()); }));
    PanelButtonsPage->hide(); // until there are pages

    Lista->addWidget(Pridej(PanelProgress, "PanelProgress"));
    auto *Prubeh = new QHBoxLayout(PanelProgress);
    Tqrv_vcl_Label *LabelProgress;
    Prubeh->addWidget(Pridej(LabelProgress, "LabelProgress", "Připravuji tisk"));
    Prubeh->addWidget(Pridej(GaugePrepare, "GaugePrepare"));
    PanelProgress->hide();

    Lista->addStretch();
    const auto Zoom = [this] { return ScrollPreview->GetZoom(); };
    Lista->addWidget(Tlacitko(SpeedZvetsitFaktor, "SpeedZvetsitFaktor", "Zvětšit", "PohledZvetsit",
                              [=, this] { ScrollPreview->SetZoom(Zoom() + 1); }));
    Lista->addWidget(Tlacitko(SpeedZmensitFaktor, "SpeedZmensitFaktor", "Zmenšit", "PohledZmensit",
                              [=, this] { ScrollPreview->SetZoom(Zoom() - 1); }));
    // Zoom 0 stands for the whole page, as with the asterisk key in KeyDown.
    Lista->addWidget(Tlacitko(SpeedUchytitFaktor, "SpeedUchytitFaktor", "Celá stránka", "PohledPrizpusobit",
                              [this] { ScrollPreview->SetZoom(0); }));
    return Nahled;
}

void TFqrv_PrintDialog::BorrowPanels()
{
    auto *Content = new QWidget;
    auto *Svisle = new QVBoxLayout(Content);
    Svisle->setContentsMargins(0, 0, 0, 0);
    for (QWidget *Panel : Params.PanelyVoleb) {
        FBorrowed.push_back(std::make_unique<TBorrowedPanel>(Panel));
        Svisle->addWidget(Panel, Panel == Params.PanelToEnlarge ? 1 : 0);
        // A panel that is hidden in its own window has to appear here.
        Panel->show();
    }
    // Takes up the free height, so that the panels stay together at the top when none of them is
    // to grow.
    if (!Params.PanelToEnlarge)
        Svisle->addStretch();
    ScrollContent->setFrameShape(QFrame::NoFrame);
    ScrollContent->setFocusPolicy(Qt::NoFocus);
    ScrollContent->setWidgetResizable(true);
    // Without this bar nothing can be reached sideways, so AfterSetLangVersion makes the area wide
    // enough for the content.
    ScrollContent->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    // Set even when there are no panels, because AfterSetLangVersion asks the widget for its size.
    // The area then owns Content.
    ScrollContent->setWidget(Content);
    ScrollContent->setVisible(!Params.PanelyVoleb.empty());
}

// The texts have their length now.
void TFqrv_PrintDialog::AfterSetLangVersion()
{
    if (!Params.Titulek.isEmpty())
        setWindowTitle(Params.Titulek);
    const QSize Needed = ScrollContent->widget()->sizeHint();
    // Leaves room for the vertical bar too: content of 300 and a bar of 17 give at least 317.
    ScrollContent->setMinimumWidth(Needed.width() + ScrollContent->verticalScrollBar()->sizeHint().width());
    // Higher than its content the area would just show a gap. With a panel to enlarge there is no
    // limit, as that panel fills the height.
    if (!Params.PanelToEnlarge)
        ScrollContent->setMaximumHeight(Needed.height());
    // The names of the formats and the caption of ButTisk come from GetLangText, so both are built
    // again for the language now set.
    FillFormatList();
    UpdateTargetControls();
}

// --- Target

namespace {

// One entry of the format list. Key and Default give the translated name, and Suffix follows it
// untranslated. That is how both Word formats share a key: "formát Word" becomes "formát Word 97,
// *.doc" or "formát Word, *.docx".
struct TFormat {
    TOutputKind Kind;
    const char *Key;
    const char *Default;
    const char *Suffix;
};

} // namespace

// What can be written.
static constexpr TFormat Formats[] = {{okPlainText, "TextProstyText_m", "prostý text", ", *.txt"},
                                      {okRTF, "TextFormatRTF_m", "formát RTF", ", *.rtf"},
                                      {okWord97, "TextFormatWord_m", "formát Word", " 97, *.doc"},
                                      {okWord, "TextFormatWord_m", "formát Word", ", *.docx"},
                                      {okPDF, "TextFormatPDF_m", "formát PDF", ", *.pdf"}};

// The printer counts as a kind too. Without presets everything is allowed; with them, just what
// their set contains, so an empty set allows nothing.
bool TFqrv_PrintDialog::IsAllowed(int AKind) const
{
    return !Params.Prednastaveni || Params.Prednastaveni->PovoleneFormaty.contains(AKind);
}

bool TFqrv_PrintDialog::IsToFile() const
{
    return RadioExportToFile->isChecked();
}

// Many computers have no printer.
void TFqrv_PrintDialog::ChooseFirstTarget()
{
    const int Preset = Params.Prednastaveni ? Params.Prednastaveni->DefaultFormatVystupu : okPrinter;
    if (FFormat == okNone)
        FFormat = Preset;
    // Both lists have to be filled before EnableTargets, which decides by their counts.
    FillPrinterList();
    FillFormatList();
    EnableTargets();
    // The preset wins where it can be used. With okPrinter preset, no printer and some formats
    // allowed, export is chosen; if neither button is enabled, the printer's is checked, so that
    // one always is.
    const bool ToPrinter = RadioPrintToPrinter->isEnabled() && Preset == okPrinter;
    (ToPrinter || !RadioExportToFile->isEnabled() ? RadioPrintToPrinter : RadioExportToFile)
        ->setChecked(true);
    GroupStranky->SetItemIndex(0);
    UpdateTargetControls();
}

void TFqrv_PrintDialog::EnableTargets()
{
    const bool CanExport = ComboFormatVystupu->count() > 0;
    // With no printer installed, printing stays on offer if it is allowed and nothing can be
    // exported either.
    RadioPrintToPrinter->setEnabled(IsAllowed(okPrinter) && (ComboTiskarna->count() > 0 || !CanExport));
    RadioExportToFile->setEnabled(CanExport);
}

void TFqrv_PrintDialog::FillPrinterList()
{
    Tqrv_Printer &Printer = GetPrinterObject();
    ComboTiskarna->clear();
    ComboTiskarna->addItems(Printer.Printers());
    // Clearing the list lost the selection; the printer object still has it, because PrinterChosen
    // stores it there.
    ComboTiskarna->setCurrentIndex(Printer.GetPrinterIndex());
    ComboTiskarna->setEnabled(IsAllowed(okPrinter) && ComboTiskarna->count() > 0);
}

// Entries are found by their kind and not by position, since formats that aren't allowed are left
// out and the rest move up.
void TFqrv_PrintDialog::FillFormatList()
{
    ComboFormatVystupu->clear();
    for (const TFormat &Format : Formats)
        if (IsAllowed(Format.Kind))
            ComboFormatVystupu->AddIndexed(GetLangText(Format.Key, Format.Default) + Format.Suffix,
                                           Format.Kind);
    ComboFormatVystupu->SetIndexedItemIndex(FFormat);
    ComboFormatVystupu->setEnabled(ComboFormatVystupu->count() > 0);
}

void TFqrv_PrintDialog::UpdateTargetControls()
{
    const bool ToFile = IsToFile();
    // Pages and copies entered for a printer are dropped here and don't come back when the user
    // returns to the printer.
    if (ToFile) { // holds all pages once
        EditStranky->SetText({});
        GroupStranky->SetItemIndex(0);
        EditPocetKopii->setValue(1);
    }
    ButVlastnostiTiskarny->setEnabled(!ToFile && ComboTiskarna->count() > 0);
    GroupStranky->setEnabled(!ToFile);
    EditPocetKopii->setEnabled(!ToFile && (!Params.Prednastaveni || Params.Prednastaveni->PovolenPocetKopii));
    // The ampersand makes the first letter the shortcut, so it changes with the target: Alt+E for
    // "Export", Alt+T for "Tisk".
    ButTisk->SetCaption('&' +
                        (ToFile ? GetLangText("TextExport", "Export") : GetLangText("TextTisk", "Tisk")));
}

void TFqrv_PrintDialog::TargetChanged()
{
    UpdateTargetControls();
    RefreshContent();
}

void TFqrv_PrintDialog::PrinterChosen()
{
    // The printer object has to know the choice first, as the preview takes its borders from the
    // current printer.
    GetPrinterObject().SetPrinterIndex(ComboTiskarna->currentIndex());
    // Picking a printer also makes it the target, even if export was selected before; FormatChosen
    // does the same the other way round.
    RadioPrintToPrinter->setChecked(true);
    TargetChanged();
}

void TFqrv_PrintDialog::FormatChosen()
{
    FFormat = ComboFormatVystupu->GetIndexedItemIndex();
    RadioExportToFile->setChecked(true);
    TargetChanged();
}

void TFqrv_PrintDialog::EditPrinterOptions()
{
    if (EditPrinterProperties(GetPrinterObject()))
        RefreshContent();
}

// A printer, or the server of all, may answer only after the window is open.
void TFqrv_PrintDialog::TakePrinterAnswers()
{
    // The new answer may add or remove printers, so the list is filled first and the buttons are
    // enabled by its count.
    if (GetPrinterObject().TakeLateAnswer()) {
        FillPrinterList();
        EnableTargets();
        UpdateTargetControls();
        // Printing was the target but is no longer possible, so the window moves to export and
        // makes a new preview.
        if (!IsToFile() && !RadioPrintToPrinter->isEnabled()) {
            RadioExportToFile->setChecked(true);
            TargetChanged();
        }
    }
    // Checked on each tick, even without a late answer: other borders than at the last
    // StartPreview can break the pages elsewhere. The test of FRefresh is essential, as a restart
    // every 200 ms would keep its 1500 ms from ever running out.
    if (!IsToFile() && !FRefresh.isActive() && GetPrinterBorders() != FPreviewBorders)
        RefreshContent();
}

// --- Preview

void TFqrv_PrintDialog::RefreshContent()
{
    // Cancels at once, so that the outdated report doesn't work on during the wait, but leaves the
    // waiting for its end to StartPreview.
    if (FPreviewThread)
        FPreviewThread->CancelPrint();
    FRefresh.start();
}

void TFqrv_PrintDialog::StopPreview()
{
    FRefresh.stop();
    if (!FPreviewThread)
        return;
    // Cancelled before the wait, which would otherwise last until the whole report is done.
    FPreviewThread->CancelPrint();
    // Moved out first, so that FPreviewThread is already null for whatever looks at it during the
    // wait.
    std::unique_ptr<QThread> Thread = std::move(FPreviewThread);
    FreeThreadWaiting(Thread);
}

void TFqrv_PrintDialog::StartPreview()
{
    // Not lost, just tried again after another interval.
    if (FBusy)
        return FRefresh.start();
    {
        // Covers the wait for the old thread alone; the flag falls back at the end of the block,
        // before the new thread starts.
        const QScopedValueRollback Busy(FBusy, true);
        StopPreview();
    }
    // A new object for each run, because ScrollPreview still shows the pages of the former one.
    FPreview = std::make_shared<Tqrv_OutputPreview>();
    // Kept for TakePrinterAnswers to compare with. A file has no unprintable borders, hence the
    // empty margins.
    FPreviewBorders = IsToFile() ? QMarginsF() : GetPrinterBorders();
    auto Counting = std::make_unique<TOutputBMP>(okPreview);
    // Both outputs get the same settings, so that the pages counted are the pages shown.
    Prepare(*FPreview);
    Prepare(*Counting);
    // DejTiskProc is called here, before the thread starts, since the report can't read the
    // controls once it runs there.
    FPreviewThread =
        std::make_unique<TThread_PrintPreview>(*this, Params.DejTiskProc(), FPreview, std::move(Counting));
    // Both callbacks are in place before start, or the first pages could finish unnoticed.
    FPreviewThread->OnPageFinish = [this] { PreviewPageFinished(); };
    FPreviewThread->OnFinish = [this] { PreviewFinished(); };
    FPreviewThread->start();

    PanelProgress->setVisible(Params.ShowProgress);
    GaugePrepare->setValue(0);
}

// The pages break as on the target.
void TFqrv_PrintDialog::Prepare(TOutput &AOutput) const
{
    AOutput.ParametryAplikace = Params.ParametryAplikace;
    AOutput.TargetKind = IsToFile() ? TOutputKind(FFormat) : okPrinter;
    if (!IsToFile())
        AOutput.SetUnprintableBorders(GetPrinterBorders());
}

// The old pages stay on screen until there are new ones in their place.
void TFqrv_PrintDialog::PreviewPageFinished()
{
    const int Finished = FPreview->GetFinishedCount();
    // The list doesn't shrink yet: with 10 old pages and 3 new ones it keeps 10, so the user can
    // stay on page 8. PreviewFinished cuts it to the real count.
    FillPageList(std::max(Finished, ComboStranka->count()));
    GaugePrepare->setMaximum(FPreview->PageCount());
    GaugePrepare->setValue(Finished);
    if (CheckViewCreatedPage->isChecked())
        ShowPage(Finished);
    // Switches to the new preview when the page just finished is one of those on screen. With
    // pages 4 and 5 shown, the old ones stay through 1 to 3 and are replaced at 4.
    if (Finished >= ScrollPreview->GetFirstPage() && Finished <= ScrollPreview->GetLastPage())
        ScrollPreview->SetPreview(FPreview);
}

void TFqrv_PrintDialog::PreviewFinished()
{
    PanelProgress->hide();
    FillPageList(FPreview->GetFinishedCount());
    // Needed here too, for a new document that ends before the page on screen and so never met the
    // test in PreviewPageFinished.
    ScrollPreview->SetPreview(FPreview);
    // If page 8 was shown and 5 are left, this goes to 5. With no pages it passes 0, which
    // ShowPage raises to 1.
    ShowPage(std::min(ScrollPreview->GetFirstPage(), ComboStranka->count()));
}

// Adds or removes entries at the end alone, so the others stay untouched while pages keep
// arriving.
void TFqrv_PrintDialog::FillPageList(int ACount)
{
    const QString Text = GetLangText("TextStranka_m", "stránka") + ' ';
    while (ComboStranka->count() > ACount)
        ComboStranka->removeItem(ComboStranka->count() - 1);
    for (int i = ComboStranka->count() + 1; i <= ACount; ++i)
        ComboStranka->addItem(Text + QString::number(i));
    // Without pages this gives -1, which is no selection in a combo box.
    ComboStranka->setCurrentIndex(std::min(ScrollPreview->GetFirstPage(), ACount) - 1);
    PanelButtonsPage->setVisible(ACount > 0);
}

void TFqrv_PrintDialog::ShowPage(int APage)
{
    // Pages count from 1 and the list from 0. Of 5 pages, 0 becomes 1 and 9 becomes 5. The inner
    // max keeps the upper bound at 1 for an empty list, as std::clamp needs bounds in order.
    const int Page = std::clamp(APage, 1, std::max(1, ComboStranka->count()));
    ComboStranka->setCurrentIndex(Page - 1);
    if (Page != ScrollPreview->GetFirstPage())
        ScrollPreview->SetFirstPage(Page);
}

// --- Keys

bool TFqrv_PrintDialog::KeyDown(QKeyEvent &AEvent)
{
    const QWidget *Focused = focusWidget();
    // While something is being edited, the arrows, plus and minus belong to that control.
    if (IsFormEditing(this) || IsTextEditControl(Focused) || qobject_cast<const QSpinBox *>(Focused))
        return false;
    if (AEvent.key() == Qt::Key_F5 && AEvent.modifiers() == Qt::NoModifier && FrameworkUser) {
        RefreshContent();
        return true;
    }
    // Compared for equality, so that plus and minus of the main keyboard, or with Ctrl, don't
    // zoom. Other keys of the keypad go on to ScrollByKey.
    if (AEvent.modifiers() == Qt::KeypadModifier)
        switch (AEvent.key()) {
        case Qt::Key_Asterisk:
            ScrollPreview->SetZoom(0);
            return true;
        case Qt::Key_Plus:
            ScrollPreview->SetZoom(ScrollPreview->GetZoom() + 1);
            return true;
        case Qt::Key_Minus:
            ScrollPreview->SetZoom(ScrollPreview->GetZoom() - 1);
            return true;
        }
    return ScrollByKey(AEvent);
}

// A list or a group of radio buttons needs the arrows itself.
static bool NeedsArrows(const QWidget *AControl)
{
    return qobject_cast<const QComboBox *>(AControl) || qobject_cast<const QRadioButton *>(AControl);
}

bool TFqrv_PrintDialog::ScrollByKey(const QKeyEvent &AEvent)
{
    QScrollBar &X = *ScrollPreview->horizontalScrollBar(), &Y = *ScrollPreview->verticalScrollBar();
    const bool Shift = AEvent.modifiers() & Qt::ShiftModifier;
    // Combinations with Ctrl or Alt are left to others. The keypad's modifier is let through,
    // since its arrows and paging keys carry it.
    if (AEvent.modifiers() & ~(Qt::ShiftModifier | Qt::KeypadModifier))
        return false;
    const int Page = ScrollPreview->GetFirstPage();
    switch (AEvent.key()) {
    case Qt::Key_PageUp:
        // Scrolls up within the page and, once at its top, turns to the end of the previous page,
        // so that reading goes on without a gap. Shift never turns pages. A page that fits the
        // window has a range of 0, so there each press turns one.
        if (Shift || Y.value() > 0) {
            Y.triggerAction(QScrollBar::SliderPageStepSub);
        } else if (Page > 1) {
            ShowPage(Page - 1);
            Y.setValue(Y.maximum());
        }
        // Taken even on the first page, where nothing moves, so that the key has no other effect.
        return true;
    case Qt::Key_PageDown:
        if (Shift || Y.value() < Y.maximum()) {
            Y.triggerAction(QScrollBar::SliderPageStepAdd);
        } else if (Page < ComboStranka->count()) {
            ShowPage(Page + 1);
            // The next page is read from its top.
            Y.setValue(0);
        }
        return true;
    }
    // Stands after the paging keys on purpose: those move the preview even when a list has the
    // focus, while the keys below stay with the control.
    if (NeedsArrows(focusWidget()))
        return false;
    switch (AEvent.key()) {
    case Qt::Key_Home:
        // Home and End move sideways, to the edge of the page or, with Shift, by one window width.
        X.triggerAction(Shift ? QScrollBar::SliderPageStepSub : QScrollBar::SliderToMinimum);
        return true;
    case Qt::Key_End:
        X.triggerAction(Shift ? QScrollBar::SliderPageStepAdd : QScrollBar::SliderToMaximum);
        return true;
    case Qt::Key_Left:
        X.triggerAction(QScrollBar::SliderSingleStepSub);
        return true;
    case Qt::Key_Right:
        X.triggerAction(QScrollBar::SliderSingleStepAdd);
        return true;
    case Qt::Key_Up:
        Y.triggerAction(QScrollBar::SliderSingleStepSub);
        return true;
    case Qt::Key_Down:
        Y.triggerAction(QScrollBar::SliderSingleStepAdd);
        return true;
    }
    return false;
}
