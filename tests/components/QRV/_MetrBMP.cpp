/*
 * Tests the window that shows how far a long operation is and lets the user stop it. The fixture
 * installs a user interface that replies to questions with Answer and counts them in Questions, so
 * a test sets the reply in advance and then checks whether the user was asked. Further tests cover
 * how the window blocks the rest of the program, how it breaks its text into lines and how it
 * keeps a log.
 */
#include "_MetrBMP.h"
#include "Cianimat.h"
#include "qrv_RichEdit.h"
#include "qrv_vcl_Label.h"
#include "SpeedButtonNew.h"
#include "TestMain.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QTest>

namespace {

// The window of the program from which an operation is started.
struct TFProgram : Tqrv_Form {
    TFProgram()
    {
        // ButUlozit has no value until this call sets it, so OnClick can be assigned only
        // afterwards.
        PridejTlacitko(ButUlozit, "ButUlozit", "Uložit");
        ButUlozit->OnClick = [this] { ++Clicks; };
    }
    TButtonNew *ButUlozit;
    int Clicks = 0;
};

class WaitWindow : public testing::Test {
protected:
    // Holds a reference to the test, so TearDown takes it out while the test still exists.
    struct TAnswers : TUserInterface {
        explicit TAnswers(WaitWindow &ATest) : Test(ATest) {}
        int MessageMovieDlg(const QString &, TMsgDlgType, int AButtons) override
        {
            EXPECT_EQ(AButtons, mbYes | mbNo);
            // The animation has to stand still while the question is open; the first test checks
            // that it goes on after a No.
            EXPECT_FALSE(Test.F->Image->GetPlay());
            ++Test.Questions;
            return Test.Answer;
        }
        WaitWindow &Test;
    };
    void SetUp() override { TUserInterface::Install(std::make_unique<TAnswers>(*this)); }
    void TearDown() override { TUserInterface::Install(nullptr); }

    int Answer = mrNo;
    int Questions = 0;
    // Created before SetUp runs. A test may destroy it early by reset().
    std::unique_ptr<TFMetrBMP> F = Tqrv_Form::Create<TFMetrBMP>();
};

} // namespace

TEST_F(WaitWindow, ShowsHowFarItIsAndIsStoppedOnlyAfterAQuestion)
{
    F->Show("Procházím soubory", 20, /*ICanCancel=*/true, "INFORM");
    ASSERT_TRUE(BecomesActive(*F));
    F->AddProgress(5);
    F->AddProgress(5);
    EXPECT_EQ(F->GetCurValue(), 10);
    SavePicture(*F, "MetrBMP");
    // Escape and close() each ask, and the No given to both leaves the window open and the
    // operation running: two questions so far.
    Press(*F, Qt::Key_Escape);
    EXPECT_FALSE(F->Stopped());
    EXPECT_TRUE(F->Image->GetPlay());
    F->close(); // as the desktop does
    EXPECT_TRUE(F->isVisible());
    EXPECT_EQ(Questions, 2);
    Answer = mrYes;
    Click(*F->CancelSBtn);
    EXPECT_TRUE(F->Stopped());
    // The click was the third question. Once stopped, Escape asks no more, so the count stays 3.
    Press(*F, Qt::Key_Escape);
    EXPECT_EQ(Questions, 3);

    // ShowText clears the stop of the operation before and hides the gauge. This operation cannot
    // be cancelled, so Escape asks nothing.
    F->ShowText("Ukládám"); // the next operation
    EXPECT_FALSE(F->Stopped());
    EXPECT_FALSE(F->Gauge->isVisible());
    Press(*F, Qt::Key_Escape);
    EXPECT_EQ(Questions, 3);
    SavePicture(*F, "MetrBMP-text");
}

TEST_F(WaitWindow, NothingElseStartsUntilItCloses)
{
    const auto Program = Tqrv_Form::Create<TFProgram>();
    ShowModal(*Program, [&] {
        F->Show("Ukládám", 2, /*ICanCancel=*/true);
        ASSERT_TRUE(BecomesActive(*F));
        // Neither the click nor close() may have an effect on the program while the wait window is
        // open.
        Click(*Program->ButUlozit);
        Program->close();
        F->AddProgress(1);
        EXPECT_TRUE(Program->isVisible());
        EXPECT_EQ(Program->Clicks, 0);
        Answer = mrYes;
        Click(*F->CancelSBtn); // though a modal window is below
        EXPECT_TRUE(F->Stopped());
        // The wait window is destroyed before the same click is tried again: it counted 0 before
        // and counts 1 now.
        F.reset();
        Click(*Program->ButUlozit);
        EXPECT_EQ(Program->Clicks, 1);
        Program->done(mrOk);
    });
}

TEST_F(WaitWindow, IsAsWideAsItsText)
{
    // The caption holds the text as it was broken into lines, separated by '\r'.
    const auto Lines = [&] { return F->LabelText->GetCaption().split('\r'); };
    const auto Fits = [&] { return F->LabelText->width() >= F->LabelText->sizeHint().width(); };
    const QString Name = "Klimatizační jednotka pro výrobní halu číslo ";

    F->ShowText("Soubor 1\r\rSoubor 2");
    // The empty line between the two is dropped.
    EXPECT_EQ(Lines(), QStringList({"Soubor 1", "Soubor 2"}));
    const QSize Small = F->size();

    F->ChangeText(Name.repeated(3)); // somewhat too wide for one line
    ASSERT_EQ(Lines().size(), 2);
    // The text of about 135 characters must break near its middle: lines of 70 and 65 pass, 80 and
    // 55 do not.
    EXPECT_NEAR(double(Lines()[0].size()) / double(Lines()[1].size()), 1, 0.25);
    EXPECT_TRUE(Fits());
    const QSize Large = F->size();
    EXPECT_GT(Large.width(), Small.width());
    F->ChangeText("Soubor 3");
    EXPECT_EQ(F->size(), Large); // it does not jump

    F->ShowText(QString(300, 'W')); // without a blank
    // A word too long for a line is broken inside, and no character may get lost.
    EXPECT_EQ(Lines().join(""), QString(300, 'W'));
    EXPECT_LT(F->width(), 800);
    EXPECT_TRUE(Fits());
}

TEST_F(WaitWindow, KeepsALogToBeRead)
{
    F->ShowProgressText("Převádím databázi", 3, QSize(420, 120));
    // There is no line yet to add to, so the text is dropped.
    F->AddToLastProgressText("nic");
    EXPECT_EQ(F->RichProgress->toPlainText(), "");
    for (int i = 1; i < 20; ++i)
        F->AddProgressText("Tabulka " + QString::number(i) + " …");
    F->AddToLastProgressText(" hotovo");
    EXPECT_TRUE(F->RichProgress->toPlainText().endsWith("18 …\nTabulka 19 … hotovo"));
    // The log must have scrolled to its newest line.
    EXPECT_TRUE(F->RichProgress->viewport()->rect().contains(F->RichProgress->cursorRect().center()));
    SavePicture(*F, "MetrBMP-log");

    // Set before the call below, which waits for the user to close the window; Return is what ends
    // it.
    QTimer::singleShot(50, [&] {
        SavePicture(*F, "MetrBMP-end");
        Press(*F, Qt::Key_Return);
    });
    F->ActivateCancelButton();
    EXPECT_FALSE(F->isVisible());
}
