/*
 * Tests the windows that ask for a text or a number and the one that shows a long message. Each
 * call blocks until its window closes, so the user's part is queued by Then or Enter before the
 * call and runs inside it. What the user did is then checked by the returned bool and by the
 * variable that was passed in. The last test only takes pictures of the input windows in two
 * languages.
 */
#include "_Input.h"

#include "_MemoMsg.h"
#include "qrv_LangStore.h"
#include "qrv_RichEdit.h"
#include "TestMain.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QLineEdit>
#include <QScreen>

namespace {

// Lets the user act in the next window that opens, and leave it.
void Then(const std::function<void(QWidget &)> &AAct)
{
    // Captures by copy, as the action runs after Then has returned. Escape follows only if the
    // action left the window open; without it the blocked call would not come back.
    WhenOpen<QWidget>([=](QWidget &AWindow) {
        AAct(AWindow);
        if (AWindow.isVisible())
            Press(AWindow, Qt::Key_Escape);
    });
}

// Writes over the value and confirms it.
void Enter(const char *AText)
{
    // Relies on the old value being selected when the window opens: "12" typed over 5 must give
    // 12, not 512. Only the pointer is captured, so the text has to live until the window opens,
    // as a literal does.
    Then([=](QWidget &AWindow) { Type(AWindow, AText), Press(AWindow, Qt::Key_Return); });
}

} // namespace

TEST(Input, AsksForATextThatMayNotBeEmpty)
{
    QString Name;
    Then([](QWidget &AWindow) {
        const auto *ButOK = AWindow.findChild<QPushButton *>("ButOK");
        EXPECT_FALSE(ButOK->isEnabled());
        // A blank alone counts as empty.
        Type(AWindow, " ");
        EXPECT_FALSE(ButOK->isEnabled());
        // With the button disabled Return must not confirm either.
        Press(AWindow, Qt::Key_Return);
        EXPECT_TRUE(AWindow.isVisible());
        Type(AWindow, "Hala");
        EXPECT_TRUE(ButOK->isEnabled());
    });
    // The window ended with "Hala" typed, but Then left it by Escape, so the result is false and
    // Name keeps its old value.
    EXPECT_FALSE(InputString("Nový projekt", "Název", Name));
    EXPECT_EQ(Name, "");
    Enter("Hala 12");
    EXPECT_TRUE(InputString("Nový projekt", "Název", Name));
    EXPECT_EQ(Name, "Hala 12");
    Enter("");
    // Enter("") types nothing, so the window has to open empty for CanEmpty to be what lets Return
    // through.
    Name.clear();
    EXPECT_TRUE(InputString("Nový projekt", "Název", Name, {.CanEmpty = true}));
}

TEST(Input, RefusesCharactersTypedOrPasted)
{
    QString Text = "1,5";
    Then([](QWidget &AWindow) {
        auto *Edit = AWindow.findChild<QLineEdit *>();
        // The cursor stands after the 1. The "a" is refused without moving it, the 2 goes in, and
        // "1,5" becomes "12,5" with the cursor at 2.
        Edit->setCursorPosition(1);
        Type(AWindow, "a2");
        EXPECT_EQ(Edit->text(), "12,5");
        EXPECT_EQ(Edit->cursorPosition(), 2);
        // Of the inserted text only 3 and 4 stay, which gives "1234,5"; Backspace then takes the 4
        // away.
        Edit->insert("č3x4");
        Press(AWindow, Qt::Key_Backspace);
        EXPECT_EQ(Edit->text(), "123,5");
        Edit->selectAll();
        // A refused character must not delete the selection it would have replaced.
        Type(AWindow, "x");
        EXPECT_EQ(Edit->selectedText(), "123,5");
        Press(AWindow, Qt::Key_Return);
    });
    EXPECT_TRUE(InputString("Rozměr", "Délka", Text, {.PossibleChars = "0123456789,"}));
    EXPECT_EQ(Text, "123,5");
}

TEST(Input, AsksForNumbers)
{
    using enum TTypHodnoty;
    // A character the kind does not allow is left out, so "-7" gives 7 for a positive integer and
    // "2.5" gives 25 for an integer. A number out of range becomes the nearest limit: 300 gives
    // 255 and -1 gives 0 for a byte, and 99999999999 gives INT_MAX.
    const struct {
        const char *Typed;
        TTypHodnoty Kind;
        int Value;
    } Cases[] = {
        {"12", _InputValuePositiveInteger, 12},
        {"-7", _InputValueInteger, -7},
        {"-7", _InputValuePositiveInteger, 7},
        {"2.5", _InputValueInteger, 25},
        {"300", _InputValueByte, 255},
        {"-1", _InputValueByte, 0},
        {"99999999999", _InputValueLongint, INT_MAX},
    };
    for (const auto &[Typed, Kind, Expected] : Cases) {
        // No case expects 5, so a value that was not written shows up.
        int Value = 5;
        Enter(Typed);
        EXPECT_TRUE(InputValue("Sleva", "Počet", Value, Kind));
        EXPECT_EQ(Value, Expected) << Typed;
    }
    double Sleva = 12.5;
    // Precision 2 shows 12.5 as "12.50". Then leaves by Escape, so the number stays untouched.
    Then([](QWidget &AWindow) { EXPECT_EQ(AWindow.findChild<QLineEdit *>()->text(), "12.50"); });
    EXPECT_FALSE(InputValue("Sleva", "Sleva", Sleva, _InputValuePositiveReal, {.Precision = 2}));
    EXPECT_EQ(Sleva, 12.5);
    // The value is shown with a dot, yet a typed comma is taken as the decimal separator too.
    Enter("7,25");
    EXPECT_TRUE(InputValue("Sleva", "Sleva", Sleva, _InputValuePositiveReal, {.Precision = 2}));
    EXPECT_EQ(Sleva, 7.25);
}

TEST(MemoMessage, ShowsItsTextOnTheMonitor)
{
    // The last text has 300 lines, to check that the window is kept within the monitor.
    const std::pair<const char *, QString> Cases[] = {
        {"Kratky", "Filtr"},
        {"Clanek",
         "\x05Ohřívač\x06\rVýkon 12 kW\rPrůtok 3600 m³/h\rTlaková ztráta výměníku při tomto průtoku 25 Pa"},
        {"Dlouhy", QString("Řádek, který se nevejde na obrazovku\r").repeated(300)},
    };
    for (const auto &[Name, Text] : Cases) {
        Then([&, Name = Name](QWidget &AWindow) {
            EXPECT_TRUE(AWindow.screen()->availableGeometry().contains(AWindow.frameGeometry()));
            // childAt gives the deepest widget at the place, which is the viewport; the edit is
            // its parent.
            auto *Edit = dynamic_cast<QTextEdit *>(AWindow.childAt(30, 30)->parentWidget());
            ASSERT_TRUE(Edit);
            SavePicture(AWindow, QString("MemoMsg_") + Name);
            Press(AWindow, Qt::Key_F4);
            // F4 was passed as the shortcut that selects the whole text. Only lengths are
            // compared, as Qt separates paragraphs by another character in selectedText than in
            // toPlainText.
            EXPECT_EQ(Edit->textCursor().selectedText().size(), Edit->toPlainText().size());
            Press(AWindow, Qt::Key_Return);
            EXPECT_FALSE(AWindow.isVisible());
        });
        ShowMemoMessage("Prvek", Text, /*AOKButton=*/true, TextToShortCut("F4"));
    }
}

TEST(Input, LooksWell)
{
    ASSERT_TRUE(GlobalLangVersions().Load(QCoreApplication::applicationDirPath() + "/Data/Texty.xls"));
    for (const char *Language : {"CZ", "EN"}) {
        GlobalLangVersions().SetVersion(QString(Language));
        const auto Save = [&](const char *AName) {
            // The action only takes the picture; Then closes the window by Escape, so Text and
            // Value are the same for each picture.
            Then(
                [=](QWidget &AWindow) { SavePicture(AWindow, QString("Input_%1_%2").arg(AName, Language)); });
        };
        QString Text = "Hala 12";
        double Value = 12.5;
        Save("Text");
        InputString("Nový projekt", "Název", Text);
        Save("Pozice");
        InputString("Zkopírovat zařízení", "Nová pozice", Text, {.MaxLength = 40});
        Save("Siroky");
        InputString("Přidat záznam", "Nový klíč", Text, {.Width = 800});
        Save("Cislo");
        InputValue("Sleva", "Sleva", Value, TTypHodnoty::_InputValuePositiveReal,
                   {.MaxLength = 5, .Align = Tqrv_EditAlign::_alignRight, .Precision = 1, .TextAfter = "%"});
    }
    // The texts are global and would otherwise stay loaded for the tests that follow.
    GlobalLangVersions().ClearData();
}
