/*
 * Tests the message boxes: the result of each way to answer them, controls added by the caller,
 * calls through TUserInterface, links in labels, and size and look. ShowMessageMovie blocks until
 * the box is closed, so the user's act is always queued first, mostly by Ask, which then returns
 * the result. Key and ClickOn make such acts for the table of cases. The box finds its buttons'
 * results from the mb flags, or from the pairs in ExtraControls.
 */
#include "_MovMes.h"

#include "Cianimat.h"
#include "qrv_Forms.h"
#include "qrv_LangStore.h"
#include "qrv_UserInterface.h"
#include "qrv_vcl_Label.h"
#include "SampleDesktop.h"
#include "TestMain.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QCheckBox>
#include <QLabel>
#include <QScreen>

namespace {

class MessageBox : public testing::Test {
protected:
    // Shows a box, lets the user act and returns the result.
    static int Ask(int AButtons, const std::function<void(QWidget &)> &AAct, const QString &AText = "Uložit?",
                   const TMessageOptions &AOptions = {})
    {
        // Has to come before the box is shown, as the next line returns only when the box is
        // closed.
        WhenOpen(AAct);
        return ShowMessageMovie(AText, mtConfirmation, AButtons, AOptions);
    }

    static QPushButton *Button(QWidget &ABox, const char *AName)
    {
        // Null if the box has no such button.
        return ABox.findChild<QPushButton *>(AName);
    }
};

std::function<void(QWidget &)> Key(Qt::Key AKey, Qt::KeyboardModifiers AModifiers = {})
{
    // Captures by copy, as the act runs long after Key has returned.
    return [=](QWidget &ABox) { Press(ABox, AKey, AModifiers); };
}

std::function<void(QWidget &)> ClickOn(const char *AName)
{
    // The button is looked up only when the act runs, since no box exists yet while the table of
    // cases is built.
    return [=](QWidget &ABox) { Click(*ABox.findChild<QPushButton *>(AName)); };
}

} // namespace

TEST_F(MessageBox, IsAnsweredByMouseLetterEnterAndEscape)
{
    // Return presses the first button unless the focus was moved: Tab takes it from Yes to No.
    // Escape takes Cancel if there is one, otherwise No, No to all or Ignore. Closing the window
    // gives mrCancel even where there is no such button, and so does CloseMessageMovie for a box
    // without any. A letter answers with or without Alt.
    const struct {
        int Buttons;
        std::function<void(QWidget &)> Act;
        int Result;
    } Cases[] = {
        {mbYes | mbNo, ClickOn("ButYes"), mrYes},
        {mbYes | mbNo, ClickOn("ButNo"), mrNo},
        {mbYes | mbNo, Key(Qt::Key_N, Qt::AltModifier), mrNo},
        {mbYes | mbNo, Key(Qt::Key_N), mrNo},
        {mbYes | mbNo, Key(Qt::Key_Return), mrYes},
        {mbYes | mbNo, Key(Qt::Key_Escape), mrNo},
        {mbYes | mbNo | mbCancel, Key(Qt::Key_Escape), mrCancel},
        {mbYes | mbNo, [](QWidget &ABox) { Press(ABox, Qt::Key_Tab), Press(ABox, Qt::Key_Return); }, mrNo},
        {mbYes | mbNo, [](QWidget &ABox) { ABox.close(); }, mrCancel},
        {mbCancel, Key(Qt::Key_Return), mrCancel}, // an error
        {mbCancel, Key(Qt::Key_Escape), mrCancel},
        {mbOK | mbCancel, Key(Qt::Key_Return), mrOk},
        {mbRetry | mbIgnore | mbAbort, Key(Qt::Key_Return), mrRetry},
        {mbRetry | mbIgnore | mbAbort, Key(Qt::Key_Escape), mrIgnore},
        {mbYesToAll | mbNoToAll, Key(Qt::Key_Escape), mrNoToAll},
        {0, [](QWidget &) { CloseMessageMovie(); }, mrCancel},
    };
    // The index is printed on failure, as the cases have no names.
    for (size_t i = 0; i < std::size(Cases); ++i)
        EXPECT_EQ(Ask(Cases[i].Buttons, Cases[i].Act), Cases[i].Result) << i;
}

TEST_F(MessageBox, TakesControlsOfTheCaller)
{
    // No standard buttons at all: the added button is the one Return presses, and its paired
    // result is returned.
    const TMessageOptions Dale{.ExtraControls = {{new TButtonNew("Dále"), mrOk}}};
    EXPECT_EQ(Ask(0, Key(Qt::Key_Return), "Text není uložen.", Dale), mrOk);

    auto *ButVlozit = new TButtonNew("Vložit ID");
    ButVlozit->setObjectName("ButVlozit");
    auto *CheckPriste = new QCheckBox("Příště neukazovat");
    // The button comes with a result and closes the box. The check box comes without one, so
    // clicking it must leave the box open.
    const TMessageOptions Options{.ShowIcon = false, .ExtraControls = {{ButVlozit, mrYes}, {CheckPriste}}};
    const auto Act = [&](QWidget &ABox) {
        // The animated icon would otherwise be at this place.
        EXPECT_FALSE(dynamic_cast<TciAnimated *>(ABox.childAt(20, 20)));
        // Clicks near the left edge, on the box itself. A check box stretched wider than its text
        // does not react to a click in its empty part, where the middle may be.
        Click(*CheckPriste, QPoint(8, CheckPriste->height() / 2));
        EXPECT_TRUE(CheckPriste->isChecked());
        Click(*ButVlozit);
    };
    EXPECT_EQ(Ask(0, Act, "Text není uložen.", Options), mrYes);
    // The same keys gave mrYes in the test above; DefaultButton moves Return to No.
    EXPECT_EQ(Ask(mbYes | mbNo, Key(Qt::Key_Return), "Smazat?", {.DefaultButton = mbNo}), mrNo);
}

TEST_F(MessageBox, AnswersCodeOfEarlierFolders)
{
    struct TF : Tqrv_Form {
        // TF is known only to this test, so the interface can reach the label only by way of the
        // main form, such as by its object name.
        TF() { StatusPanel.setObjectName("StatusPanel"); }
        QLabel StatusPanel{this};
    };
    const auto F = Tqrv_Form::Create<TF>();
    InstallUserInterface();
    // With no window to show the text, the call just has to pass without harm.
    TUserInterface::Get().SetStatusText("Uloženo"); // no main window yet
    Tqrv_Form::MainForm = F.get();
    TUserInterface::Get().SetStatusText("Uloženo");
    EXPECT_EQ(F->StatusPanel.text(), "Uloženo");

    WhenOpen(Key(Qt::Key_Escape));
    EXPECT_EQ(TUserInterface::Get().MessageMovieDlg("Uložit?", mtConfirmation, mbYes | mbNo), mrNo);
    // Takes out what InstallUserInterface put in, so that later tests start without it.
    TUserInterface::Install(nullptr);
}

TEST_F(MessageBox, OpensItsLinksAsOneArgument)
{
    TSampleDesktop Desktop;
    // Takes the place of the desktop's program for links and records the arguments it was started
    // with.
    Desktop.AddProgram("xdg-open", "text/html", "%u");
    const auto Open = [](const QString &AAddress) {
        Tqrv_vcl_Label Label;
        Label.TagString = "WWW|" + AAddress;
        Tqrv_Form::WWW_LabelClick(Label);
    };
    for (const char *Refused : {"", "file:///etc/passwd", "javascript:alert(1)", "smb://host/x"})
        Open(Refused);
    const std::pair<const char *, const char *> Cases[] = {
        {"www.example.com/a b\" --x", "http://www.example.com/a%20b%22%20--x"},
        {"https://example.com/?q=1", "https://example.com/?q=1"},
    };
    for (const auto &[Address, Argument] : Cases) {
        Open(Address);
        // Compared with a list of one, so a second argument would fail too.
        EXPECT_EQ(Desktop.ArgumentsOf("xdg-open"), QStringList(Argument));
    }
}

TEST_F(MessageBox, FitsOnItsMonitorHoweverLongTheText)
{
    const auto Act = [](QWidget &ABox) {
        const QRect Area = ABox.screen()->availableGeometry();
        // The frame counts as well, so the title bar must not be off the monitor.
        EXPECT_TRUE(Area.contains(ABox.frameGeometry()));
        Click(*Button(ABox, "ButCancel"));
    };
    // 200 lines would be too high for the monitor, and 2000 characters without a blank too wide.
    // In both cases the Cancel button must still be there to be clicked.
    EXPECT_EQ(Ask(mbCancel, Act, QString("Soubor chybí\r").repeated(200)), mrCancel);
    EXPECT_EQ(Ask(mbCancel, Act, QString(2000, 'X')), mrCancel);
}

TEST_F(MessageBox, LooksWellInBothLanguages)
{
    ASSERT_TRUE(GlobalLangVersions().Load(QCoreApplication::applicationDirPath() + "/Data/Texty.xls"));
    const struct {
        const char *Name, *Text;
        TMsgDlgType Type;
        int Buttons;
    } Cases[] = {
        {"Chyba", "Při ukládání souboru###13###13/home/projekty/Hala 12.nvr###13###13došlo k chybě !",
         mtError, mbCancel},
        {"Dotaz", "Uložit změny?", mtConfirmation, mbYes | mbNo | mbCancel},
        {"Vse", "Soubor Hala 12.nvr již existuje.\rChcete jej přepsat ?", mtWarning,
         mbYes | mbYesToAll | mbNo | mbNoToAll | mbCancel | mbHelp},
        {"Opakovat", "Soubor nelze smazat.", mtError, mbRetry | mbIgnore | mbAbort},
        {"Informace",
         "Nová verze je na \x13\x14\x17\x0Fwww.example.com\x13\x14\x17\x10. \x05"
         "Děkujeme\x06!",
         mtInformation, mbOK},
    };
    for (const char *Language : {"CZ", "EN"}) {
        GlobalLangVersions().SetVersion(QString(Language));
        for (const auto &[Name, Text, Type, Buttons] : Cases) {
            // Capturing by reference is enough here, as the box is closed before the loop goes on.
            WhenOpen<QWidget>([&](QWidget &ABox) {
                // The cases with Retry or only OK have no Cancel button, so there is nothing to
                // compare.
                if (const auto *ButCancel = Button(ABox, "ButCancel")) {
                    EXPECT_EQ(ButCancel->text(), *Language == 'E' ? "&Cancel" : "&Zpět");
                }
                SavePicture(ABox, QString("MovMes_%1_%2").arg(Name, Language));
                // Closes each box with mrCancel, whatever buttons it has, so one expected result
                // serves all cases.
                CloseMessageMovie();
            });
            // "###13" in the table stands for a line break and is replaced before the text is
            // shown.
            EXPECT_EQ(ShowMessageMovie(QString(Text).replace("###13", "\r"), Type, Buttons), mrCancel);
        }
    }
    // The texts are global, so they are unloaded for the tests that follow.
    GlobalLangVersions().ClearData();
}
