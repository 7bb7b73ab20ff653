/*
 * Drives the print dialog with keys and clicks and checks the jobs, files, messages and results
 * that come out. The fixture installs TTiskarny as the printing system and a user interface that
 * notes messages and answers them; a test then adapts Params, Settings and the printers and calls
 * Execute. Execute arranges for the test's action to run once the dialog is open, and returns
 * after the dialog has closed, so an action has to end in a finished print or in closing it.
 * Reports run outside the main thread, which is why flags they share with a test are atomic. One
 * test replaces TTiskarny with a real CUPS server.
 */
#include "_qrv_PrintDialog.h"

#include "_qrv_PrinterProperties.h"
#include "AskProgram.h"
#include "Files.h"
#include "qrv_GroupBox.h"
#include "qrv_OutputPreview.h"
#include "qrv_PreviewPages.h"
#include "qrv_Printer.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Edit.h"
#include "RadioNew.h"
#include "SpeedButtonNew.h"
#include "TestMain.h"
#include "Tiskarny.h"
#include "TiskovyServer.h"
#include "UserInput.h"
#include "Wait.h"

#include <gtest/gtest.h>
#include <QCheckBox>
#include <QScrollBar>
#include <QSpinBox>
#include <QTemporaryDir>
#include <QThread>

// The texts of each page of a PDF.
static QStringList PagesOf(const QByteArray &APDF)
{
    // pdftotext ends each page with a form feed, so five pages split into six pieces, the last of
    // them empty. Without that removal the counts would be one too high.
    QStringList Pages = Ask("pdftotext", {"-", "-"}, APDF).split('\f');
    Pages.removeLast();
    for (QString &Page : Pages)
        Page = Page.simplified();
    return Pages;
}

class PrintDialog : public testing::Test {
protected:
    // Plays the user. It writes into the fixture through a reference, so it has to be uninstalled
    // before the fixture goes, which TearDown does.
    struct TMessages : TUserInterface {
        explicit TMessages(PrintDialog &ATest) : Test(ATest) {}
        int MessageMovieDlg(const QString &AMsg, TMsgDlgType, int) override
        {
            Test.Messages.append(AMsg);
            // Read when the message comes, so a test may change Answer between two runs of the
            // dialog.
            return Test.Answer;
        }
        std::unique_ptr<TProgressWindow> ShowProgress(const QString &AText, double, bool) override
        {
            struct TWindow : TProgressWindow {
                explicit TWindow(bool AStops) : Stops(AStops) {}
                void SetMaxValue(double) override {}
                void SetCurValue(double) override {}
                void AddProgress(double) override {}
                double GetMaxValue() const override { return 0; }
                double GetCurValue() const override { return 0; }
                void ChangeText(const QString &) override {}
                bool Stopped() const override { return Stops; }
                const bool Stops;
            };
            Test.WaitTexts.append(AText);
            // UserStops is copied when the window is made; setting it later doesn't stop a print
            // that already shows its progress.
            return std::make_unique<TWindow>(Test.UserStops);
        }
        void WriteError(const QString &) override {}
        PrintDialog &Test;
    };

    void SetUp() override
    {
        // These members are static and would carry over from the test before. Mlci is not among
        // those reset, so a test that silences the printers has to let them answer again before it
        // ends. The second value marks Dilna as the default printer, which tests without a
        // DefaultPrinter get.
        TTiskarny::Tiskarny = {{"Kancelar", false}, {"Dilna", true}};
        TTiskarny::Volby.clear();
        TTiskarny::Okraje = {};
        TTiskarny::Chyba.clear();
        TTiskarny::Ulohy.clear();
        TPrinting::Install(std::make_unique<TTiskarny>());
        TUserInterface::Install(std::make_unique<TMessages>(*this));
        // Comes after Install, so that the list is read from the printing system just installed.
        // The index then takes back a choice that an earlier test made.
        GetPrinterObject().Refresh();
        GetPrinterObject().SetPrinterIndex(-1);
        // Asked for again whenever the report is to run, which makes Runs the number of previews
        // and prints begun. The count of pages is copied into the report, so one that is already
        // running isn't affected when a test changes Pages.
        Params.DejTiskProc = [this] {
            ++Runs;
            return [Count = Pages](TOutput &AOutput) { Report(AOutput, Count); };
        };
        Params.Prednastaveni = &Settings;
    }
    void TearDown() override
    {
        TPrinting::Install(nullptr);
        TUserInterface::Install(nullptr);
    }

    // Every second page in landscape.
    static void Report(TOutput &AOutput, int APages)
    {
        AOutput.BeginPrint("Nabídka");
        for (int i = 1; i <= APages; ++i) {
            AOutput.SetPaperOrientation(i % 2 ? poPortrait : poLandscape);
            AOutput.PrintTextLF("strana %spage%spgdelim(/)%scount");
            // The call after the last text leaves no empty page behind: five rounds give five
            // pages, the last reading "strana 5/5".
            AOutput.NewPage();
        }
        AOutput.EndPrint();
    }

    // The action has to be registered first, because ExecutePrintDialog doesn't return until the
    // dialog is closed. The result says whether something was printed.
    bool Execute(const std::function<void(TFqrv_PrintDialog &)> &AAct)
    {
        WhenOpen<TFqrv_PrintDialog>(AAct);
        return ExecutePrintDialog(Params);
    }
    static bool HasPreview(TFqrv_PrintDialog &F, int APages)
    {
        // The page list gets its entries from the preview, so its count tells when the preview is
        // complete. Waiting lets the dialog go on working; after ten seconds the answer is false.
        return TWait().Until([&] { return F.ComboStranka->count() == APages; }, 10000);
    }

    TPrintDialogParams Params;
    Tqrv_PrintSettings Settings;
    int Pages = 5;
    int Runs = 0;
    QStringList Messages;
    QStringList WaitTexts;
    bool UserStops = false; // whatever lets him
    int Answer = mrOk;
};

TEST_F(PrintDialog, PrintsTheChosenPagesAndCopies)
{
    // Parts of a range are separated by commas or semicolons. In "1, 3-5; 9-7; x" the backward 9-7
    // and the x are passed over, leaving 1, 3, 4 and 5. "4-999999999" is cut at the last page, 5.
    // "12" and "9-7" name no page at all, so nothing is printed and one message appears.
    const struct {
        const char *Range;
        int Copies;
        QStringList Pages; // empty: refused
    } Cases[] = {
        {"", 1, {"strana 1/5", "strana 2/5", "strana 3/5", "strana 4/5", "strana 5/5"}},
        {"2-3", 2, {"strana 2/5", "strana 3/5"}},
        {"1, 3-5; 9-7; x", 1, {"strana 1/5", "strana 3/5", "strana 4/5", "strana 5/5"}},
        {"4-999999999", 1, {"strana 4/5", "strana 5/5"}},
        {"12", 1, {}},
        {"9-7", 1, {}},
    };
    // Without the wait for the preview, Return comes while it may still be in the making; the
    // outcome has to be the same.
    for (const auto &Case : Cases)
        for (const bool WithPreview : {false, true}) {
            TTiskarny::Ulohy.clear();
            Messages.clear();
            const bool Done = Execute([&](TFqrv_PrintDialog &F) {
                EXPECT_TRUE(!WithPreview || HasPreview(F, 5));
                F.EditStranky->setFocus();
                Type(F, Case.Range);
                F.EditPocetKopii->setValue(Case.Copies);
                Press(F, Qt::Key_Return);
                // A refused range leaves the dialog open, and Execute would not return until it is
                // closed.
                if (F.isVisible())
                    F.close();
            });
            EXPECT_EQ(Done, !Case.Pages.isEmpty()) << Case.Range;
            EXPECT_EQ(Messages.size(), Done ? 0 : 1);
            EXPECT_EQ(PrintDialogLastResult, Done ? prDone : prCancelled);
            // Copies are sent as separate jobs: 2-3 in two copies gives two jobs of two pages
            // each.
            EXPECT_EQ(TTiskarny::Ulohy.size(), Done ? size_t(Case.Copies) : 0);
            for (const TPrintJob &Job : TTiskarny::Ulohy) {
                EXPECT_EQ(PagesOf(Job.PDF), Case.Pages) << Case.Range;
                EXPECT_EQ(Job.Printer, "Dilna");
                EXPECT_EQ(Job.Title, "Nabídka");
            }
        }
    // The printer used is stored in the settings for the next time.
    EXPECT_EQ(Settings.DefaultPrinter, "Dilna");
}

// Tab goes down the left column, on to the preview and ends at the buttons.
TEST_F(PrintDialog, TheOptionsOfTheDocumentStandInTheirPlaceForKeys)
{
    QCheckBox Volba;
    Volba.setObjectName("Volba");
    // The document's own option has to come up between the output format and the choice of pages,
    // as the expected list shows.
    Params.PanelyVoleb = {&Volba};
    Execute([&](TFqrv_PrintDialog &F) {
        EXPECT_TRUE(HasPreview(F, 5));
        QStringList Zastavky;
        do {
            Press(F, Qt::Key_Tab);
            Zastavky += F.focusWidget()->objectName();
        } while (Zastavky.last() != "ButZpet" && Zastavky.size() < 30);
        EXPECT_EQ(Zastavky.join(' '), "ButVlastnostiTiskarny RadioExportToFile ComboFormatVystupu Volba "
                                      "RadioPagesAll EditStranky EditPocetKopii CheckViewCreatedPage "
                                      "ScrollPreview ComboStranka ButTisk ButZpet");
        F.close();
    });
}

TEST_F(PrintDialog, SaysWhatFailedAndLetsTheUserTryAgain)
{
    // The first click meets this error: the dialog stays open, its result is still prCancelled,
    // and one message comes although two copies were asked for. Once the error is cleared, the
    // second click sends both.
    TTiskarny::Chyba = "Došel papír";
    const bool Done = Execute([&](TFqrv_PrintDialog &F) {
        F.EditPocetKopii->setValue(2);
        Click(*F.ButTisk);
        EXPECT_TRUE(F.isVisible());
        EXPECT_EQ(PrintDialogLastResult, prCancelled);
        EXPECT_EQ(Messages.size(), 1);
        EXPECT_TRUE(Messages.value(0).contains("Došel papír"));
        TTiskarny::Chyba.clear();
        EXPECT_TRUE(HasPreview(F, 5)); // it has begun anew
        Click(*F.ButTisk);
    });
    EXPECT_TRUE(Done);
    EXPECT_EQ(TTiskarny::Ulohy.size(), 2u);
    EXPECT_EQ(PrintDialogLastName, "Dilna");

    // A report that throws is treated like a failed printer: the dialog reports it and remains
    // open until Escape.
    Params.DejTiskProc = [] { return [](TOutput &) { throw std::runtime_error("mistake"); }; };
    EXPECT_FALSE(Execute([&](TFqrv_PrintDialog &F) {
        Click(*F.ButTisk);
        EXPECT_TRUE(F.isVisible());
        Press(F, Qt::Key_Escape);
    }));
    // Messages is not cleared between the two dialogs, so 2 means one message from each.
    EXPECT_EQ(Messages.size(), 2);
}

TEST_F(PrintDialog, BeginsWithAFileWhereThereIsNoPrinter)
{
    const QTemporaryDir Folder;
    TTiskarny::Tiskarny.clear();
    // The expected name shows what is done to this text: accents and the comma go, so does
    // everything from %%% on, and " č. 1" added by FileNameSelectProc becomes " c. 1". The
    // extension is added last.
    Settings.DefaultFileName = "Větrání, kuchyně%%%program_lang";
    Settings.DefaultPDFPath = Folder.path();
    Params.Titulek = "Tisk nabídky";
    Params.FileNameSelectProc = [](TOutput &AOutput) { AOutput.FileNames[0] += " č. 1"; };
    const QString FileName = Folder.filePath("Vetrani kuchyne c. 1.pdf");
    // In the second round the file exists, so the dialog asks before overwriting it and mrYes
    // agrees. That question is the single message counted after the loop. The loop variable hides
    // the member, hence this->.
    for (int Answer : {mrOk, mrYes}) { // the second time the file is there
        this->Answer = Answer;
        EXPECT_TRUE(Execute([&](TFqrv_PrintDialog &F) {
            EXPECT_TRUE(F.RadioExportToFile->isChecked());
            EXPECT_EQ(F.windowTitle(), "Tisk nabídky");
            // Set before the click, because the file dialog opens and closes while Click is still
            // running.
            WhenOpen<QDialog>([](QDialog &D) { D.accept(); });
            Click(*F.ButTisk);
            if (F.isVisible())
                F.close();
        }));
        EXPECT_EQ(PrintDialogLastName, FileName);
        EXPECT_EQ(PrintDialogLastKind, okPDF);
    }
    EXPECT_EQ(Messages.size(), 1);
    QFile File(FileName);
    EXPECT_TRUE(File.open(QIODevice::ReadOnly));
    EXPECT_EQ(PagesOf(File.readAll()).size(), 5);
}

TEST_F(PrintDialog, ADocumentThatIsGivenUpLeavesTheOthersTheirNames)
{
    const QTemporaryDir Folder;
    TTiskarny::Tiskarny.clear();
    Settings.DefaultPDFPath = Folder.path();
    // One name for each of the two documents that the report prints in a single run.
    Params.FileNameSelectProc = [&](TOutput &AOutput) {
        AOutput.FileNames = {Folder.filePath("1"), Folder.filePath("2")};
    };
    Params.DejTiskProc = [] {
        return [](TOutput &AOutput) {
            for (const char *Text : {"first", "second"}) {
                AOutput.BeginPrint("");
                AOutput.PrintTextLF(Text);
                AOutput.EndPrint();
            }
        };
    };
    EXPECT_TRUE(Execute([&](TFqrv_PrintDialog &F) {
        WhenOpen<QDialog>([](QDialog &D) {
            // The wait for the second file dialog has to begin before the first is rejected, as
            // the rejection lets the report go on to its next document. The first is given up, yet
            // "second" still goes to 2.pdf and doesn't move up to the free name 1.
            WhenOpen<QDialog>([](QDialog &D2) { D2.accept(); });
            D.reject();
        });
        Click(*F.ButTisk);
        if (F.isVisible())
            F.close();
    }));
    QFile File(Folder.filePath("2.pdf"));
    ASSERT_TRUE(File.open(QIODevice::ReadOnly));
    EXPECT_EQ(PagesOf(File.readAll()), QStringList("second"));
    EXPECT_EQ(PrintDialogLastName, File.fileName());
}

TEST_F(PrintDialog, APrintThatIsStoppedNeverReachesThePrinter)
{
    // Off while the preview is made, so that it is ready quickly. Switched on, it stretches the
    // seven pages to as much as 700 ms, which leaves time for the progress window to appear and
    // for the stop to reach the report.
    std::atomic<bool> Slow = false;
    Params.DejTiskProc = [&] {
        return [&](TOutput &AOutput) {
            AOutput.BeginPrint("");
            for (int i = 0; i < 7; ++i) {
                AOutput.AddNewPage();
                // After the cancellation the loop still runs to its end, but without the pauses.
                if (Slow && !AOutput.IsCancelled())
                    QThread::msleep(100);
            }
            AOutput.EndPrint();
        };
    };
    Execute([&](TFqrv_PrintDialog &F) {
        EXPECT_TRUE(HasPreview(F, 7));
        // Both are set before the click, since the progress window copies UserStops when it opens.
        Slow = UserStops = true;
        Click(*F.ButTisk);
        EXPECT_TRUE(F.isVisible());
        F.close();
    });
    // One progress window was shown, no job was sent, and a stop by the user gives no message, as
    // it isn't an error.
    EXPECT_EQ(WaitTexts.size(), 1);
    EXPECT_TRUE(TTiskarny::Ulohy.empty());
    EXPECT_TRUE(Messages.isEmpty());
}

TEST_F(PrintDialog, KeepsWithinWhatThePrinterCanPrint)
{
    TTiskarny::Okraje = {3, 5, 3, 18}; // and 2 mm each
    Params.DejTiskProc = [] {
        return [](TOutput &AOutput) {
            AOutput.BeginPrint("");
            for (const TPrinterOrientation Orientation : {poPortrait, poLandscape}) {
                AOutput.SetPaperOrientation(Orientation);
                // The report asks for 10 mm on the left and at the bottom and for nothing at the
                // top and on the right, so both kinds occur: borders that suffice and borders that
                // have to grow.
                AOutput.SetBorders(10, 0, 0, 10);
                AOutput.PrintTextLF(QString("%1 %2 %3 %4;")
                                        .arg(AOutput.LeftBorder())
                                        .arg(AOutput.TopBorder())
                                        .arg(AOutput.RightBorder())
                                        .arg(AOutput.BottomBorder()));
            }
            AOutput.EndPrint();
        };
    };
    Execute([&](TFqrv_PrintDialog &F) { Click(*F.ButTisk); });
    ASSERT_EQ(TTiskarny::Ulohy.size(), 1u);
    // With the 2 mm added the printer needs 5, 7, 5 and 20 mm from left to bottom. Upright, the
    // asked 10, 0, 0, 10 become 10, 7, 5, 20. In landscape the long edges lie at the top and
    // bottom and need 5; left and right both get 20, the greater of 7 and 20, so it doesn't matter
    // which way the page is turned.
    EXPECT_EQ(PagesOf(TTiskarny::Ulohy[0].PDF), QStringList({"10 7 5 20;", "20 5 20 10;"}));
}

// As when they are switched off; they answer after a minute, or never.
TEST_F(PrintDialog, OpensWithoutWaitingForPrinters)
{
    Settings.DefaultPrinter = "Kancelar";
    // While this is true, questions to the printers stay without an answer. The preview and the
    // name from the settings have to appear all the same.
    TTiskarny::Mlci = true;
    TTiskarny::Okraje = {3, 5, 3, 18};
    Execute([&](TFqrv_PrintDialog &F) {
        EXPECT_TRUE(HasPreview(F, 5));
        EXPECT_EQ(F.ComboTiskarna->currentText(), "Kancelar");
        Click(*F.ButVlastnostiTiskarny);
        // A click that needs the printer's answer gives a message and control returns to the
        // dialog.
        EXPECT_EQ(Messages.join('|'), "Tiskárna neodpovídá.");

        TTiskarny::Mlci = false;
        // Changing the value doesn't wake a thread that waits for it, so the call is needed after
        // the assignment.
        TTiskarny::Mlci.notify_all();
        // The first preview was made without knowing the borders. Their arrival makes it anew,
        // which is the second run.
        EXPECT_TRUE(TWait().Until([&] { return Runs == 2; }, 10000)); // within the printer's borders
        // The full list has arrived by now, and filling it in has not changed the chosen printer.
        EXPECT_EQ(F.ComboTiskarna->count(), 2);
        EXPECT_EQ(F.ComboTiskarna->currentText(), "Kancelar");
        Click(*F.ButTisk);
    });
    ASSERT_EQ(TTiskarny::Ulohy.size(), 1u);
    EXPECT_EQ(TTiskarny::Ulohy[0].Printer, "Kancelar");
}

TEST_F(PrintDialog, PrintsOnNoOtherPrinterThanTheOneShown)
{
    Settings.DefaultPrinter = "Kancelar";
    TTiskarny::Tiskarny = {{"Dilna", true}}; // the other one has been removed
    // The dialog opens with the name from the settings, as it can't know yet that the printer is
    // missing from the list.
    TTiskarny::Mlci = true;
    Execute([&](TFqrv_PrintDialog &F) {
        EXPECT_TRUE(HasPreview(F, 5));
        // Started before the click, so the printers begin to answer while the click is being
        // handled. The new list offers just Dilna, which is also the default, and the job still
        // has to be addressed to the printer that the user saw.
        QTimer::singleShot(300, [] {
            TTiskarny::Mlci = false;
            TTiskarny::Mlci.notify_all();
        });
        Click(*F.ButTisk);
    });
    ASSERT_EQ(TTiskarny::Ulohy.size(), 1u);
    EXPECT_EQ(TTiskarny::Ulohy[0].Printer, "Kancelar");
}

TEST_F(PrintDialog, MakesThePreviewAnewOnceAfterSeveralChanges)
{
    Execute([&](TFqrv_PrintDialog &F) {
        EXPECT_TRUE(HasPreview(F, 5));
        // Another count of pages makes the new preview distinguishable from the old one, so
        // HasPreview can wait for it.
        Pages = 2;
        for (int i = 0; i < 3; ++i)
            RefreshActivePrintDialog();
        // The requests are merely noted at first. The new run begins once events are processed,
        // inside the next HasPreview, and serves all three.
        EXPECT_EQ(Runs, 1);
        EXPECT_TRUE(HasPreview(F, 2));
        EXPECT_EQ(Runs, 2);
        F.close();
    });
}

TEST_F(PrintDialog, IsClosedWhileAReportIsRunning)
{
    std::atomic<bool> Running = false;
    Params.DejTiskProc = [&] {
        return [&](TOutput &AOutput) {
            AOutput.BeginPrint("");
            Running = true;
            // Without cancellation this report has no end, so the test would hang if Escape did
            // not cancel it.
            while (!AOutput.IsCancelled())
                AOutput.AddNewPage();
            AOutput.EndPrint();
            Running = false;
        };
    };
    EXPECT_FALSE(Execute([&](TFqrv_PrintDialog &F) {
        EXPECT_TRUE(TWait().Until([&] { return Running.load(); }, 10000));
        Press(F, Qt::Key_Escape);
    }));
    // The report has finished by the time Execute returns, so the dialog waited for it. Its
    // lambdas refer to variables of this test and must not outlive them.
    EXPECT_FALSE(Running);
    EXPECT_EQ(PrintDialogLastResult, prCancelled);
}

// The dialog waits for its preview when a click arrives that was made before the end.
TEST_F(PrintDialog, ALateClickDoesNothingWhenTheDesktopEnds)
{
    std::atomic<TFqrv_PrintDialog *> Dialog = nullptr;
    std::atomic<bool> Running = false;
    Params.DejTiskProc = [&] {
        ++Runs;
        return [&](TOutput &AOutput) {
            // A second report would mean that the late click had started a print. It is cancelled
            // at once, so the test fails on the count of runs and doesn't hang in the loop below.
            if (Running.exchange(true))
                return AOutput.CancelPrint();
            while (!AOutput.IsCancelled())
                QThread::msleep(1);
            // Runs the click in the main thread and holds the report until it has been handled.
            // From the main thread itself such a call would block forever.
            QMetaObject::invokeMethod(
                qApp, [&] { Click(*Dialog.load()->ButTisk); }, Qt::BlockingQueuedConnection);
        };
    };
    // The dialog has to be opened from inside the application's event loop, because exit has an
    // effect on loops that are already running.
    QTimer::singleShot(0, [&] {
        EXPECT_FALSE(Execute([&](TFqrv_PrintDialog &F) {
            EXPECT_TRUE(TWait().Until([&] { return Running.load(); }, 10000));
            // Stored before exit, since the end of the desktop cancels the report, which then uses
            // the pointer for its click.
            Dialog = &F;
            QCoreApplication::exit();
        }));
    });
    QApplication::exec();
    EXPECT_EQ(Runs, 1);
}

TEST_F(PrintDialog, PagesAreTurnedAndEnlargedByKeys)
{
    Execute([&](TFqrv_PrintDialog &F) {
        EXPECT_TRUE(HasPreview(F, 5));
        const Tqrv_PreviewPages &P = *F.ScrollPreview;
        F.ComboTiskarna->setFocus();
        // The printer list has the focus, yet PageDown turns the page of the preview. Down stays
        // with the list.
        Press(F, Qt::Key_PageDown);
        EXPECT_EQ(P.GetFirstPage(), 2);
        Press(F, Qt::Key_Down); // the list's own
        EXPECT_EQ(F.ComboTiskarna->currentText(), "Dilna");
        F.ButTisk->setFocus();
        Press(F, Qt::Key_Minus, Qt::KeypadModifier);
        Press(F, Qt::Key_Minus, Qt::KeypadModifier);
        SavePicture(F, "TiskCtyriStranky");
        // More presses than there are steps, so the zoom has to stop at its maximum.
        for (int i = 0; i < 9; ++i)
            Press(F, Qt::Key_Plus, Qt::KeypadModifier);
        EXPECT_EQ(P.GetZoom(), Tqrv_PreviewPages::MaxZoom);
        const QScrollBar &Y = *P.verticalScrollBar();
        EXPECT_GT(Y.maximum(), 0);
        Press(F, Qt::Key_PageUp);
        EXPECT_EQ(P.GetFirstPage(), 1);
        // Going back from an enlarged page shows the end of the previous one, as when reading
        // upwards, and not its top.
        EXPECT_EQ(Y.value(), Y.maximum());
        Press(F, Qt::Key_Asterisk, Qt::KeypadModifier);
        // The asterisk returns to the whole page, where nothing is left to scroll.
        EXPECT_EQ(Y.maximum(), 0);
        F.close();
    });
}

TEST_F(PrintDialog, KeepsThePropertiesOfAPrinterUntilAnotherIsChosen)
{
    // Each option lists the value sent to the printer and the text shown for it. There is none for
    // colour, so ComboColor has to stay hidden.
    TTiskarny::Volby = {{"sides", {{"one-sided", "Off"}, {"two-sided-long-edge", "Long"}}},
                        {"media-source", {{"top", "Upper"}, {"bottom", "Lower"}}}};
    Execute([&](TFqrv_PrintDialog &F) {
        WhenOpen<TFqrv_PrinterProperties>([](TFqrv_PrinterProperties &V) {
            EXPECT_FALSE(V.ComboColor->isVisible());
            V.ComboSides->setCurrentIndex(1);
            SavePicture(V, "TiskVlastnosti");
            Press(V, Qt::Key_Return);
        });
        Click(*F.ButVlastnostiTiskarny);
        // New properties can change the page, so closing their window with Return makes the
        // preview run a second time.
        EXPECT_TRUE(TWait().Until([&] { return Runs == 2; }, 10000)); // the preview's
        Click(*F.ButTisk);
    });
    ASSERT_EQ(TTiskarny::Ulohy.size(), 1u);
    // The paper source was left as it was, so just the changed option goes with the job.
    ASSERT_EQ(TTiskarny::Ulohy[0].Options.size(), 1u);
    EXPECT_EQ(TTiskarny::Ulohy[0].Options[0].Value, "two-sided-long-edge");
    // Names are compared without regard to case. Choosing the other printer drops the options
    // chosen for Dilna, and an unknown name gives false.
    EXPECT_TRUE(SelectPrinterByName("KANCELAR"));
    EXPECT_TRUE(GetPrinterObject().ChosenOptions.empty());
    EXPECT_FALSE(SelectPrinterByName("neni"));
}

TEST_F(PrintDialog, PrintsThroughTheSystemsServer)
{
    // Without an installed substitute the program talks to CUPS itself, which CUPS_SERVER directs
    // to the server created next.
    TPrinting::Install(nullptr);
    const TTiskovyServer Server;
    const QTemporaryDir Home;
    const QByteArray OldHome = qgetenv("HOME");
    // CUPS reads the user's options from .cups/lpoptions in the home folder. With a folder of the
    // test's own, the result doesn't depend on who runs it; the old value is put back at the end.
    qputenv("HOME", Home.path().toUtf8());
    // The user's own settings for all programs
    EXPECT_TRUE(
        MakeFolder(Home.filePath(".cups")) &&
        ReplaceFile(Home.filePath(".cups/lpoptions"),
                    "Dest Kancelar Duplex=DuplexTumble InputSlot=Lower PageSize=A5 page-border=single\n"));
    EXPECT_TRUE(Execute([&](TFqrv_PrintDialog &F) {
        // The printers must have answered before the address is spoiled, so that it is the
        // printing that fails and not the listing.
        EXPECT_TRUE(GetPrinterObject().WaitForAnswer());
        const QByteArray Address = qgetenv("CUPS_SERVER");
        qputenv("CUPS_SERVER", "/missing"); // it has been switched off
        Click(*F.ButTisk);
        EXPECT_EQ(Messages.size(), 1);
        qputenv("CUPS_SERVER", Address);

        EXPECT_EQ(F.ComboTiskarna->currentText(), "Kancelar");
        // The PPD's 595 - 583 and 842 - 830 are both 12 points, or 12 / 72 * 25.4 = 4.2 mm,
        // rounded to 4 here.
        EXPECT_EQ(GetPrinterObject().GetUnprintableMargins().toMargins(), QMargins(4, 4, 4, 13));
        WhenOpen<TFqrv_PrinterProperties>([](TFqrv_PrinterProperties &V) {
            // DuplexTumble and Lower from lpoptions are taken over as the starting choice. Both
            // are then changed, so that the job can show which of the two wins.
            EXPECT_EQ(V.ComboSides->GetStringIndexedItemIndex(), "two-sided-short-edge");
            EXPECT_EQ(V.ComboTray->currentText(), "Lower");
            V.ComboSides->SetStringIndexedItemIndex("two-sided-long-edge");
            V.ComboTray->setCurrentIndex(1);
            Press(V, Qt::Key_Return);
        });
        Click(*F.ButVlastnostiTiskarny);
        F.EditStranky->SetText("2-3");
        F.GroupStranky->SetItemIndex(2);
        F.EditPocetKopii->setValue(2);
        Click(*F.ButTisk);
        if (F.isVisible())
            F.close();
    })) << qPrintable(Messages.join('\n'));
    // The failed attempt left nothing in the spool; these are the two copies.
    EXPECT_EQ(Server.DejPDF().size(), 2);
    for (const QString &FileName : Server.DejPDF()) {
        // With -l pdfinfo lists the size of every page up to the ninth, or fewer if the document
        // is shorter. Page 2 of the report is in landscape and comes first here, hence 842 x 595
        // before 595 x 842.
        const QString Info = Ask("pdfinfo", {"-l", "9", FileName}).simplified();
        for (const char *Line : {"Pages: 2", "Page 1 size: 842 x 595", "Page 2 size: 595 x 842"})
            EXPECT_TRUE(Info.contains(Line)) << qPrintable(Info);
        // The numbers are those of the whole report, even though two pages were sent.
        EXPECT_EQ(Ask("pdftotext", {FileName, "-"}).simplified(), "strana 2/5 strana 3/5");
    }
    // The control file is binary, but names and values of the options stand in it as plain text,
    // so a search of the bytes is enough.
    const QByteArray Volby = Server.DejVolby(2);
    for (const char *Option : {"print-scaling", "none", "two-sided-long-edge", "media-source", "page-border"})
        EXPECT_TRUE(Volby.contains(Option)) << Option;
    // The user's file asked for these. The choices in the dialog replaced the first two and the
    // document's own size the third, while page-border, which the dialog doesn't touch, was passed
    // on above.
    for (const char *Option : {"DuplexTumble", "Lower", "A5"})
        EXPECT_FALSE(Volby.contains(Option)) << Option;

    Settings.DefaultPrinter = "Dopisy";
    EXPECT_TRUE(Execute([&](TFqrv_PrintDialog &F) { Click(*F.ButTisk); }));
    const QByteArray Dopis = Server.DejVolby(3);
    // This printer has no A4, so the job is the third on the server and asks for scaling to the
    // paper with "fit", where Kancelar got "none".
    EXPECT_TRUE(Dopis.contains("fit") && !Dopis.contains("iso_a4"));
    qputenv("HOME", OldHome);
}
