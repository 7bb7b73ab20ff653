/*
 * Types, pastes and clicks into an edit in a real window and checks its text, its numeric value
 * and the events it reports. The text has two forms, a plain one while the user edits and a
 * formatted one once the focus is elsewhere, so many tests move the focus to a second edit. Values
 * set by the program are rounded for display and not reported; values typed by the user are, at
 * once or after a delay. Leaving the edit or closing the window must bring out a report still
 * waiting.
 */
#include "qrv_vcl_Edit.h"

#include "qrv_Forms.h"
#include "qrv_Menu.h"
#include "qrv_StringBaseUtils.h"
#include "SpeedButtonNew.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QApplication>
#include <QClipboard>
#include <QTest>

using enum Tqrv_EditTypes;
using enum Tqrv_EditState;

// A window with the edit under test, which has the focus, and another one to go to.
class Edits : public testing::Test {
protected:
    struct TF : Tqrv_Form {
        TF()
        {
            Okno->addWidget(Edit = new Tqrv_vcl_Edit, 0, 0);
            Okno->addWidget(Jiny = new Tqrv_vcl_Edit, 1, 0);
        }
        Tqrv_vcl_Edit *Edit, *Jiny;
    };

    void SetUp() override
    {
        // The separator is global, so TearDown has to put the point back for tests that run later.
        NumberTextDecimalSeparator = ',';
        F = Tqrv_Form::Create<TF>();
        Edit = F->Edit;
        Show(*F);
    }
    void TearDown() override { NumberTextDecimalSeparator = '.'; }

    // Goes through the clipboard and the keys, so the text meets the same checks as one pasted by
    // the user.
    void Paste(const QString &AText)
    {
        QApplication::clipboard()->setText(AText);
        Press(*F, Qt::Key_V, Qt::ControlModifier);
    }
    // Replaces the present OnValueChange handler; from then on the value at the time of the event
    // is noted, in order.
    void CountChanges()
    {
        Edit->OnValueChange = [this] { Values.push_back(Edit->GetValueFloat()); };
    }

    std::unique_ptr<TF> F;
    // Belongs to the form F, which deletes it together with its other children.
    Tqrv_vcl_Edit *Edit = nullptr;
    std::vector<double> Values;
};

TEST_F(Edits, TakeOnlyNumbersAndShowThemInTheirForm)
{
    // Typed is sent key by key, Text is what the edit lets through, and After is its form once
    // left. With precision 2, "-1,234" loses its minus in a positive type, counts as 1.234 and
    // ends as "1,23".
    static constexpr struct {
        Tqrv_EditTypes Type;
        int Precision;
        const char *Thousands, *Typed, *Text;
        double Value;
        const char *After; // once the user is elsewhere
    } Cases[] = {
        {_etPositiveReal, 1, " ", "1234,5", "1234,5", 1234.5, "1 234,5"},
        {_etPositiveReal, 1, ".", "1234.5", "1234.5", 1234.5, "1.234,5"},
        {_etPositiveReal, 0, "", "0.05", "0.05", 0.05, "0.05"},
        {_etPositiveReal, 2, "", "-1,234", "1,234", 1.234, "1,23"},
        {_etReal, 1, "", "-5-", "-5", -5, "-5,0"},
        {_etReal, 0, "", "12,-", "12,-", 12, "12"}, // an amount without pennies
        {_etReal, 0, "", "-", "-", 0, ""},
        {_etInteger, 0, " ", "-12a#$%'34,5", "-12345", -12345, "-12 345"},
        {_etPositiveInteger, 0, "", "-3 600", "3600", 3600, "3600"},
        {_etString, 0, " ", "12 kW", "12 kW", 0, "12 kW"},
    };
    for (const auto &Case : Cases) {
        Edit->EditType = Case.Type;
        Edit->EditPrecision = Case.Precision;
        Edit->EditNumberThousendSeperator = Case.Thousands;
        Edit->SetText("");
        Edit->setFocus();
        Type(*F, Case.Typed);
        EXPECT_EQ(Edit->text(), Case.Text);
        EXPECT_EQ(Edit->GetValueFloat(), Case.Value);
        Press(*F, Qt::Key_Tab);
        EXPECT_EQ(Edit->text(), Case.After);
        // After leaving, the value is that of the shown text: "1.234,5" without its thousands sign
        // gives 1234.5.
        EXPECT_EQ(Edit->GetValueFloat(), TextToReal(QString(Case.After).remove(Case.Thousands)));
    }
}

TEST_F(Edits, TakeAPastedNumberWholeOrNotAtAll)
{
    // Blanks inside and around a number are dropped, and so is a minus that the type does not
    // take. What is still no number of that type is refused whole: "12,5" does not become 12 in an
    // integer edit.
    static constexpr struct {
        Tqrv_EditTypes Type;
        const char *Pasted, *Text;
    } Cases[] = {
        {_etReal, " -1\u00a0234,5\t", "-1234,5"},
        {_etReal, "12 kW", "7"},
        {_etPositiveReal, "-12,5", "12,5"},
        {_etInteger, "12,5", "7"},
        {_etInteger, "-12", "-12"},
        {_etString, " 12 kW", " 12 kW"},
        {_etString, "Novák\r\n", "Novák"},
        {_etString, "a\tb\nc\n", "a b c"},
    };
    CountChanges();
    for (const auto &Case : Cases) {
        Edit->EditType = Case.Type;
        Edit->SetText("7");
        Edit->ValueAccept();
        // The old text is selected, so an accepted paste replaces it, while a refused one must
        // leave the 7 standing.
        Edit->selectAll();
        Values.clear();
        Paste(Case.Pasted);
        EXPECT_EQ(Edit->text(), Case.Text);
        // The comparison gives 1 or 0: one report for a changed text, none for a refused one.
        EXPECT_EQ(Values.size(), Edit->text() != "7");
    }
}

TEST_F(Edits, CountOnlyWhatIsANumberAsAWhole)
{
    Edit->EditPrecision = 1;
    Edit->EditNumberThousendSeperator = " ";
    F->Jiny->setFocus();
    Edit->SetValueFloat(1500);
    CountChanges();
    Edit->setFocus();
    Type(*F, "1.234,5");
    EXPECT_EQ(Edit->text(), "1.234,5");
    EXPECT_EQ(Edit->GetValueFloat(), 1500);
    // The point first counts as a decimal sign, giving 1.2 to 1.234. With the comma as well the
    // text is no number, so the value falls back to 1500 and that is reported.
    EXPECT_EQ(Values, std::vector<double>({1, 1.2, 1.23, 1.234, 1500})); // a dialog goes back too
    Press(*F, Qt::Key_Tab);
    EXPECT_EQ(Edit->text(), "1 500,0");
    EXPECT_EQ(Values.size(), 5u);
}

TEST_F(Edits, KeepASelectedNumberFromWrongKeys)
{
    Edit->EditType = _etPositiveReal;
    Edit->SetText("12,5");
    Edit->selectAll();
    // None of these keys fits a positive number, so they must not replace the selection as
    // ordinary typing would.
    Type(*F, " x-#");
    EXPECT_EQ(Edit->selectedText(), "12,5");
    Type(*F, ",5"); // the separator is selected too
    EXPECT_EQ(Edit->text(), ",5");
    // One undo takes back both typed keys and the replaced selection.
    Press(*F, Qt::Key_Z, Qt::ControlModifier);
    EXPECT_EQ(Edit->text(), "12,5");
    Edit->selectAll();
    Press(*F, Qt::Key_C, Qt::ControlModifier);
    EXPECT_EQ(QApplication::clipboard()->text(), "12,5");
}

// Typing then replaces all of it, and no rest of the old number.
TEST_F(Edits, SelectANumberWholeByADoubleClick)
{
    const auto DoubleClick = [this](const QString &AText) {
        Edit->EditType = _etString;
        Edit->SetText(AText);
        Click(*Edit, {8, 8});
        Click(*Edit, {8, 8});
        // The event is sent to the window and not to the edit, so the point has to be mapped to
        // the form.
        QTest::mouseDClick(F->windowHandle(), Qt::LeftButton, {}, Edit->mapTo(F.get(), QPoint(8, 8)));
        return Edit->selectedText().toStdString();
    };
    // Blanks, points, commas and a leading minus belong to a number here, whereas a word ends at
    // the first blank or comma, even one with a digit such as "G4".
    for (const char *Whole : {"21,5", "1.1.2027", "9 450", "-3.5", "602 111 222"})
        EXPECT_EQ(DoubleClick(Whole), Whole);
    EXPECT_EQ(DoubleClick("Žďár nad Sázavou"), "Žďár");
    EXPECT_EQ(DoubleClick("G4, 592"), "G4");
}

TEST_F(Edits, ShowTheProgramsNumbersRounded)
{
    Edit->EditPrecision = 1;
    Edit->EditNumberThousendSeperator = ".";
    F->Jiny->setFocus();
    Edit->SetValueFloat(-1234.56);
    EXPECT_EQ(Edit->EditType, _etReal); // so that the user can change the number and keep its sign
    EXPECT_EQ(Edit->text(), "-1.234,6");
    // With precision 1 the value read back is the rounded one, the same as shown.
    EXPECT_EQ(Edit->GetValueFloat(), -1234.6);

    Click(*Edit);
    // Entering the edit removes the thousands sign but keeps the rounding.
    EXPECT_EQ(Edit->selectedText(), "-1234,6");
    Press(*F, Qt::Key_Tab);
    EXPECT_EQ(Edit->text(), "-1.234,6");

    // The factor applies to the display alone: -1234.6 is shown times 1000, and reading the value
    // divides it out again.
    Edit->SetReCalcValueKoef_K(1000);
    EXPECT_EQ(Edit->text(), "-1.234.600,0");
    EXPECT_EQ(Edit->GetValueFloat(), -1234.6);
    Edit->SetMaxLength(4); // for the user only
    Edit->SetValueFloat(2500);
    EXPECT_EQ(Edit->text(), "2.500.000,0");
    Edit->SetText({});
    Click(*Edit);
    Type(*F, "123456");
    EXPECT_EQ(Edit->text(), "1234");
    F->Jiny->setFocus();

    Edit->SetValueFloat(std::nan(""));
    EXPECT_EQ(Edit->text(), "");

    Edit->SetReCalcValueKoef_K(1);
    // Until EndUpDate() the display waits and the value stays unrounded. So the precision can be
    // set after the value: with the earlier precision of 1 the second decimal of 2.25 would be
    // lost.
    Edit->BeginUpDate();
    Edit->SetValueFloat(2.25);
    Edit->EditPrecision = 2;
    EXPECT_EQ(Edit->text(), "");
    EXPECT_EQ(Edit->GetValueFloat(), 2.25);
    Edit->EndUpDate();
    EXPECT_EQ(Edit->text(), "2,25");

    // Halves go to the even neighbour, and values beyond the range of int stop at its limits
    // instead of overflowing.
    for (const auto &[Value, Integer] : {std::pair(2.5, 2), {3.5, 4}, {1e12, INT_MAX}, {-1e12, INT_MIN}}) {
        Edit->SetValueFloat(Value);
        EXPECT_EQ(Edit->GetValueInteger(), Integer);
    }
    Edit->SetValueInteger(1200);
    EXPECT_EQ(Edit->EditType, _etPositiveInteger);
    EXPECT_EQ(Edit->text(), "1.200");
}

TEST_F(Edits, ReportEachChangeOfTheUserOnce)
{
    Edit->EditType = _etReal;
    Edit->EditPrecision = 1;
    CountChanges();
    Edit->SetValueFloat(1);
    Edit->SetText("2");
    EXPECT_EQ(Values, std::vector<double>());

    // The same handler now also hears of changes on leaving, so a value reported twice would show
    // up as a fourth entry.
    Edit->OnValueChangeExit = Edit->OnValueChange; // knows it already
    Edit->selectAll();
    Type(*F, "1,");
    Type(*F, "25");
    Press(*F, Qt::Key_Tab);
    EXPECT_EQ(Edit->text(), "1,3");
    EXPECT_EQ(Values, std::vector<double>({1, 1.2, 1.25})); // neither the comma nor rounding changes it

    Edit->OnValueChangeExit = nullptr;
    Values.clear();
    Edit->ValueChangeDelay = 60000;
    Edit->setFocus();
    Type(*F, "1234");
    EXPECT_TRUE(Values.empty());
    // The new delay applies from the next key on. The four digits typed before were still waiting,
    // so a single report covers all five.
    Edit->ValueChangeDelay = 1;
    Type(*F, "5");
    EXPECT_TRUE(QTest::qWaitFor([&] { return !Values.empty(); }));
    Press(*F, Qt::Key_Tab);
    // Long enough for a leftover timer of 1 ms to fire, which would add a second entry.
    QTest::qWait(20);
    EXPECT_EQ(Values, std::vector<double>({12345}));

    // As it was typed, also when the edit is left or the window closed at once.
    Values.clear();
    Edit->EditNumberThousendSeperator = ".";
    Edit->ValueChangeDelay = 60000;
    Edit->setFocus();
    Type(*F, "1234.56");
    // Leaving must report the waiting value before the text is rounded: 1234.56 is noted although
    // "1.234,6" is shown. Closing the window below does the same for 0.25.
    Press(*F, Qt::Key_Tab);
    EXPECT_EQ(Edit->text(), "1.234,6");
    Edit->setFocus();
    Type(*F, "0.25");
    F->done(mrOk);
    EXPECT_EQ(Values, std::vector<double>({1234.56, 0.25}));
}

TEST_F(Edits, ReportATypedValueBeforeTheNextActOfTheUser)
{
    std::vector<double> Saved;
    // As the button takes no focus, the edit is not left by the click, and the waiting value has
    // to be reported for another reason.
    auto *Button = new TSpeedButtonNew("Uložit"); // takes no focus
    F->layout()->addWidget(Button);
    TMenuItem Item("Uložit");
    Item.setShortcut(QKeySequence("Ctrl+S"));
    F->addAction(&Item);
    // Reads the last reported value, so the report must come before the click or shortcut is
    // carried out; with an empty list back() would have nothing to return.
    Button->OnClick = Item.OnClick = [&] { Saved.push_back(Values.back()); };
    QCoreApplication::processEvents();

    Edit->EditType = _etReal;
    Edit->ValueChangeDelay = 60000;
    CountChanges();
    Type(*F, "12");
    Click(*Button);
    Type(*F, "3");
    Press(*F, Qt::Key_S, Qt::ControlModifier);
    EXPECT_EQ(Saved, std::vector<double>({12, 123}));
    Type(*F, "4");
    Press(*F, Qt::Key_Return);
    EXPECT_EQ(Values, std::vector<double>({12, 123, 1234}));
}

// A dialog that fills its edits after every change must not take what is half typed.
TEST_F(Edits, LeaveTheTypedTextWhenTheSameNumberComesBack)
{
    Edit->EditType = _etPositiveReal;
    Edit->EditPrecision = 1;
    // After "10," the value 10 comes back. Formatting it as "10,0" at that moment would spoil the
    // keys still to come, so an equal number leaves the text alone.
    Edit->OnValueChange = [this] { Edit->SetValueFloat(Edit->GetValueFloat()); };
    Type(*F, "10,05");
    EXPECT_EQ(Edit->text(), "10,05");
    F->done(mrOk); // as Enter does
    // Closing ends the typing, and 10.05 is rounded to the one decimal of EditPrecision.
    EXPECT_EQ(Edit->GetValueFloat(), 10.1);
}

TEST_F(Edits, ReportAChangeOnLeavingAndOnClosing)
{
    QStringList Events;
    Edit->OnEnter = [&] { Events += "enter"; };
    Edit->OnExit = [&] { Events += "exit"; };
    Edit->OnValueChangeExit = [&] { Events += Edit->text(); };
    F->Jiny->setFocus();
    Edit->setFocus();
    F->Jiny->setFocus();
    // Passing through without typing gives no report of a change.
    EXPECT_EQ(Events, QStringList({"exit", "enter", "exit"}));

    Events.clear();
    Edit->setFocus();
    Type(*F, "a");
    F->Jiny->setFocus();
    Edit->setFocus();
    Type(*F, "b");
    F->done(mrOk);
    // The two ways of ending differ in order: when the focus moves, the exit comes before the
    // change; when the window closes, the change comes first.
    EXPECT_EQ(Events, QStringList({"enter", "exit", "a", "enter", "b", "exit"}));
}

TEST_F(Edits, MayBeDeletedByTheirOwnEvent)
{
    const QPointer<QWidget> Deleted = Edit;
    // The edit's own code is still running when the handler deletes it, so nothing of the edit may
    // be touched after the handler returns.
    Edit->OnValueChange = [this] { delete Edit; };
    Type(*F, "1");
    EXPECT_FALSE(Deleted);
}

TEST_F(Edits, LeaveUntouchedTextsAsTheyAre)
{
    Edit->EditType = _etPositiveReal;
    Edit->EditPrecision = 2;
    // The user only passes through, so a text that is no number stays, and "1,2345" is not rounded
    // to two decimals.
    for (const char *Text : {"", "na dotaz", "1,2345"}) {
        Edit->SetText(Text);
        Edit->setFocus();
        Press(*F, Qt::Key_Tab);
        EXPECT_EQ(Edit->text(), Text);
    }
}

TEST_F(Edits, HaveKeysOfTheirOwn)
{
    Edit->FirstCharUpper = true;
    Type(*F, "ing. novak");
    EXPECT_EQ(Edit->text(), "Ing. novak");

    Edit->WantTab = true;
    Press(*F, Qt::Key_Tab);
    EXPECT_TRUE(Edit->hasFocus());
    // This key now does the work of Tab: it moves the focus on and is not entered into the text.
    Edit->EditKeyByTab = ';';
    Type(*F, ";");
    EXPECT_TRUE(F->Jiny->hasFocus());
    EXPECT_EQ(Edit->text(), "Ing. novak");
}

TEST_F(Edits, ShowTheirStateByColour)
{
    const auto Color = [this] { return Edit->palette().color(QPalette::Base); };
    Edit->EditType = _etReal;
    Edit->ColorOnLowValueState = clBlue;
    Edit->ColorOnHighValueState = clRed;
    Edit->ColorOnEmptyState = clSilver;
    // Between 10 and 20 a value is normal, so 5 is low and 25 is high. Zero has a state of its
    // own, though it is also below 10, and shows the colour for empty.
    Edit->SetStateReferenceValueLow(10);
    Edit->SetStateReferenceValueHigh(20);
    Edit->SetAutoState(true);
    EXPECT_EQ(Edit->GetState(), _stateEmpty);
    const std::tuple<double, Tqrv_EditState, TColor> Cases[] = {{0, _stateZero, clSilver},
                                                                {5, _stateLowValue, clBlue},
                                                                {15, _stateNormal, clWhite},
                                                                {25, _stateHighValue, clRed}};
    for (const auto &[Value, State, Expected] : Cases) {
        Edit->SetValueFloat(Value);
        EXPECT_EQ(Edit->GetState(), State);
        EXPECT_EQ(Color(), ToQColor(Expected));
    }
    Edit->SetAutoStateReadOnlyNormal(true);
    // The value is still 25, but the yellow of a required edit replaces the red of a high value,
    // and read-only in turn replaces the yellow.
    Edit->SetRequired(true);
    EXPECT_EQ(Color(), QColor(Qt::yellow));
    Edit->SetReadOnly(true);
    EXPECT_EQ(Color(), ToQColor(clSilver));
}

TEST_F(Edits, JudgeAValueByARequiredOne)
{
    // The factors spread a softer band around the required value: for 100 it reaches from 90 to
    // 110. So 95 is softly low and 89 low, 105 softly high and 111 high.
    Edit->SoftLowValueKoef = 0.9;
    Edit->SoftHighValueKoef = 1.1;
    static constexpr struct {
        double Value;
        bool Greater, CanBeEqual;
        Tqrv_EditState State;
    } Cases[] = {
        {101, true, false, _stateNormal},     {100, true, true, _stateNormal},
        {95, true, true, _stateSoftLowValue}, {89, true, true, _stateLowValue},
        {99, false, true, _stateNormal},      {105, false, true, _stateSoftHighValue},
        {111, false, true, _stateHighValue},  {100, false, false, _stateHighValue}, // as it was
    };
    for (const auto &[Value, Greater, CanBeEqual, State] : Cases) {
        // Greater tells on which side of 100 the value has to lie, CanBeEqual whether 100 itself
        // will do.
        Edit->SetValue(Value, 100, Greater, CanBeEqual);
        EXPECT_EQ(Edit->GetState(), State) << Value;
    }
}
