/*
 * Tests the window that shows the debug log, and the forms based on Tqrv_fmx_Form. The debug
 * window is a single global object, opened by ShowDebugMessages either directly or through a
 * sequence of keys typed in any form of the tests that watches for it. Its check boxes switch
 * global flags and its memo shows what TLogProc writes. As all this state is global, the fixture
 * sets it up and puts it back around each test.
 */
#include "_qrv_DebugMessage.h"
#include "Ohrivac.h"
#include "qrv_fmx_Forms.h"
#include "qrv_Types.h"
#include "qrv_vcl_Check.h"
#include "SpeedButtonNew.h"
#include "TestMain.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QApplication>
#include <QClipboard>
#include <QPlainTextEdit>

class DebugWindow : public testing::Test {
protected:
    void SetUp() override
    {
        // Holds the keys with the last one first: the user has to type "ZVK75".
        DebugKeySequence = "57KVZ";
        // The forms call this when the sequence is complete.
        Tqrv_Form::ShowDebugMessages = ShowDebugMessages;
    }
    void TearDown() override
    {
        // The window outlives a test unless it is destroyed here, and the next test expects to
        // find none.
        GlobalDebugMessageWindow.reset();
        DebugKeySequence.clear();
        Tqrv_Form::ShowDebugMessages = nullptr;
        GlobalDebugLog().LogDetailed = true;
        FrameworkUser = false;
    }
};

TEST_F(DebugWindow, OpensByItsKeysAboveAModalWindow)
{
    const auto Dialog = Tqrv_Form::Create<TFOhrivac>();
    // Set before the window is created, so that its check box starts unchecked and one click turns
    // detailed logging on.
    Tqrv_DebugLog::LogDetailed = false;
    ShowModal(*Dialog, [&] {
        // Four of the five keys must not open it yet.
        Type(*Dialog, "ZVK7");
        EXPECT_FALSE(GlobalDebugMessageWindow);
        Type(*Dialog, "5");
        ASSERT_TRUE(GlobalDebugMessageWindow);
        TFqrv_DebugMessage &F = *GlobalDebugMessageWindow;
        // The debug window has to take the focus and clicks although the dialog below is modal.
        ASSERT_TRUE(BecomesActive(F));
        EXPECT_FALSE(F.CheckDetailedMessage->isChecked());
        Click(*F.CheckDetailedMessage);
        EXPECT_TRUE(Tqrv_DebugLog::LogDetailed);
        Click(*F.ButZpet);
        Dialog->done(mrOk);
    });
}

TEST_F(DebugWindow, ShowsTheLogAsItGrowsAndCopiesItsLastPart)
{
    ShowDebugMessages();
    TFqrv_DebugMessage &F = *GlobalDebugMessageWindow;
    ASSERT_TRUE(BecomesActive(F));
    // Writes a line of 80 dashes to the log; the copy made below starts after it.
    Click(*F.ButCommentAddSplitLine);
    Click(*F.ButZpet); // it goes on collecting
    {
        // Each object writes its line when it is created. Inner lives inside Outer, so its line is
        // indented by four more blanks.
        TLogProc Outer("TJednotka.Prepocti");
        TLogProc Inner("TJednotka.SpoctiPracovniBod");
    }
    ShowDebugMessages();
    ASSERT_TRUE(BecomesActive(F));
    QCoreApplication::processEvents();
    SavePicture(F, "DebugMessage");
    Click(*F.ButCommentGoToDown);
    Click(*F.ButCommentClipboard);
    const QStringList Copied = QGuiApplication::clipboard()->text().split('\n');
    // The expression allows for whatever stands in the line before the arrow.
    const qsizetype First = Copied.indexOf(QRegularExpression(".*   --> TJednotka.Prepocti"));
    ASSERT_GE(First, 0);
    EXPECT_TRUE(Copied.value(First + 1).endsWith("       --> TJednotka.SpoctiPracovniBod"));
    EXPECT_FALSE(Copied[0].startsWith("-----------"));
    // The copy lacks the dashes and all above them. With 10 lines in the memo and the dashes at
    // index 3, it has 6 lines, and 10 - 6 = 3 + 1.
    EXPECT_EQ(F.MemoComment->toPlainText().split('\n').size() - Copied.size(),
              F.MemoComment->toPlainText().split('\n').indexOf(QString(80, '-')) + 1);
}

TEST_F(DebugWindow, SwitchesToTheFrameworksDevelopers)
{
    struct TFMain : Tqrv_Form {
        int UpDateContent(qint64, qint64, const QString &, Tqrv_Persistent *) override { return ++Updates; }
        int Updates = 0;
    };
    const auto Main = Tqrv_Form::Create<TFMain>();
    // Set before the click, as the switch is to update the content of the main form, exactly once.
    Tqrv_Form::MainForm = Main.get();
    ShowDebugMessages();
    ASSERT_TRUE(BecomesActive(*GlobalDebugMessageWindow));
    Click(*GlobalDebugMessageWindow->CheckQRV_User);
    EXPECT_TRUE(FrameworkUser);
    EXPECT_EQ(Main->Updates, 1);
}

// --- The second family of windows

namespace {

struct TFmxOkno : Tqrv_fmx_Form {
    TFmxOkno() { setObjectName("FmxOkno"); }
    void AfterSetLangVersion() override { ++Translations; }
    int Translations = 0;
};

} // namespace

TEST(FmxForms, OpenInTheMiddleOfTheirMonitorOnce)
{
    // A window on a monitor moves to the middle of it, and one wider than the monitor is also cut
    // to its width of 800. A window on no monitor stays: 5000 + 400 / 2 = 5200 and 10 + 300 / 2 =
    // 160.
    const struct {
        QRect Place;
        QPoint Middle;
        const char *What;
    } Cases[] = {
        {{900, 10, 400, 300}, {1440, 512}, "the second monitor"},
        {{10, 10, 900, 300}, {400, 400}, "wider than its monitor"},
        {{5000, 10, 400, 300}, {5200, 160}, "on no monitor"},
    };
    for (const auto &[Place, Middle, What] : Cases) {
        SCOPED_TRACE(What);
        const auto F = Tqrv_fmx_Form::Create<TFmxOkno>();
        // Create translates the form once, before it is first shown.
        EXPECT_EQ(F->Translations, 1);
        F->setGeometry(Place);
        F->show();
        EXPECT_LT((F->frameGeometry().center() - Middle).manhattanLength(), 20);
        EXPECT_LE(F->width(), 800);
        F->hide();
        // Only the first show moves the window to the middle; a place given later must be kept.
        QCoreApplication::processEvents();
        F->move(30, 40);
        F->show();
        EXPECT_EQ(F->pos(), QPoint(30, 40));
    }
}

TEST_F(DebugWindow, ComesOnceAboveAModalWindowOfTheSecondFamily)
{
    ShowDebugMessages();
    const auto F = Tqrv_fmx_Form::Create<TFmxOkno>();
    F->setWindowModality(Qt::ApplicationModal);
    Show(*F);
    // The click is withheld by the modal form, so LogErrors stays true.
    Click(*GlobalDebugMessageWindow->CheckErrors); // below the modal window
    EXPECT_TRUE(GlobalDebugLog().LogErrors);
    // A key typed in the modal form brings the debug window above it. The form stays active, yet
    // the same click now gets through.
    Type(*F, "a");
    EXPECT_TRUE(BecomesActive(*F));
    Click(*GlobalDebugMessageWindow->CheckErrors);
    EXPECT_FALSE(GlobalDebugLog().LogErrors);
    // TearDown does not put this flag back.
    GlobalDebugLog().LogErrors = true;
}
