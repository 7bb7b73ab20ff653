/*
 * Drives the combo box, check box, label and button both from the program and with simulated keys,
 * clicks and wheel turns. Much of it is about keeping the two apart: what the program sets must
 * not be reported as a choice of the user. Controls whose focus, popup or layout matters are
 * placed in a form and shown; the others are tested on their own. Handlers mostly write to a local
 * list or counter, which is then compared with the expected events.
 */
#include "ButtonNew.h"
#include "qrv_Forms.h"
#include "qrv_UserChoice.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Image.h"
#include "qrv_vcl_Label.h"
#include "qrv_vcl_Shape.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QAbstractItemView>
#include <QApplication>
#include <QLineEdit>
#include <QTest>
#include <QWheelEvent>

// --- Combo box

TEST(ComboBox, SelectsByKeysThatStayWithTheirPositions)
{
    Tqrv_vcl_ComboBox Combo;
    // An item added without a key. A plain QComboBox would select the first item it gets; here
    // nothing is selected until it is asked for.
    Combo.addItem("neosazen");
    EXPECT_EQ(Combo.currentIndex(), -1);
    Combo.AddIndexed("voda", 7);
    Combo.AddIndexed("glykol", "ETG30");
    // An item can carry a text key and a number at once, and either of them finds it.
    Combo.AddIndexed("etanol", "eta", 9);

    Combo.SetIndexedItemIndex(9);
    EXPECT_EQ(Combo.currentText(), "etanol");
    EXPECT_EQ(Combo.GetStringIndexedItemIndex(), "eta");
    // The search by text key ignores case, while reading the key back gives it as it was added.
    Combo.SetStringIndexedItemIndex("etg30");
    EXPECT_EQ(Combo.currentText(), "glykol");
    // An item that has just a text key answers -1 for its number.
    EXPECT_EQ(Combo.GetIndexedItemIndex(), -1);
    EXPECT_EQ(Combo.GetStringIndexOf("etg30"), -1);
    EXPECT_EQ(Combo.GetIndexedValue("ETG30"), "glykol");
    EXPECT_EQ(Combo.GetIndexedValue(7), "voda");

    // Keys belong to the position, so a new text in the same row leaves them untouched.
    for (int i = 0; i < Combo.count(); ++i) // a change of language
        Combo.setItemText(i, QString::number(i));
    EXPECT_EQ(Combo.GetStringIndexedItemIndex(), "ETG30");

    // An unknown key deselects, but the number asked for is remembered and can be read back.
    Combo.SetIndexedItemIndex(5);
    EXPECT_EQ(Combo.currentIndex(), -1);
    EXPECT_EQ(Combo.GetPreviousIndexedItemIndex(), 5);
    Combo.clear();
    Combo.addItem("jiný");
    // The key 7 belonged to an item that is gone; clearing must drop the keys with the items, or a
    // new item might answer to an old one.
    Combo.SetIndexedItemIndex(7);
    EXPECT_EQ(Combo.currentIndex(), -1);
}

TEST(ComboBox, ReportsOnlyWhatTheUserChooses)
{
    struct TF : Tqrv_Form {
        TF() { Okno->addWidget(Combo = new Tqrv_vcl_ComboBox, 0, 0); }
        Tqrv_vcl_ComboBox *Combo;
    };
    const auto F = Tqrv_Form::Create<TF>();
    Tqrv_vcl_ComboBox &Combo = *F->Combo;
    std::vector<int> Clicks, Changes;
    // The handlers read the key during the event, so the lists also prove that the new selection
    // is in place before the report.
    Combo.OnUserClick = [&] { Clicks.push_back(Combo.GetIndexedItemIndex()); };
    Combo.OnUserChange = [&] { Changes.push_back(Combo.GetIndexedItemIndex()); };
    for (int Key : {10, 20, 30})
        Combo.AddIndexed(QString("Přívodní ventilátor s volným oběžným kolem %1").arg(Key), Key);
    Combo.SetIndexedItemIndex(10);
    Show(*F);
    EXPECT_TRUE(Clicks.empty());

    Press(*F, Qt::Key_Down);
    EXPECT_EQ(Clicks, std::vector({20}));
    EXPECT_EQ(Changes, std::vector({20}));

    // An angle of -120 is one notch towards the user, which selects the next item. The event goes
    // straight to the box, whether it has the focus or not.
    const auto Turn = [&] {
        const QPointF At = Combo.rect().center();
        QWheelEvent Wheel(At, Combo.mapToGlobal(At), {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
        QApplication::sendEvent(&Combo, &Wheel);
    };
    // Without the focus a turn of the wheel must leave the selection alone.
    Combo.clearFocus();
    Turn();
    EXPECT_EQ(Combo.GetIndexedItemIndex(), 20);
    Combo.setFocus();
    Turn();
    EXPECT_EQ(Changes, std::vector({20, 30}));
    Combo.SetIndexedItemIndex(20);
    // The list starts with the present key, so a cancelled popup must leave it at 20 and an
    // accepted one add 30.
    Changes = {20};

    Combo.AutoDroppedWidth = true;
    // The box is now much narrower than its texts, so the popup has to be wider than the box to
    // show them.
    Combo.setFixedWidth(80);
    Combo.showPopup();
    EXPECT_GE(Combo.view()->width(), Combo.GetNessesseryWidth());
    // An open popup is a window of its own, so the keys go there and not to the form. Moving the
    // highlight reports nothing until Return confirms it; Escape drops it.
    Press(*Combo.view()->window(), Qt::Key_Down);
    Press(*Combo.view()->window(), Qt::Key_Escape);
    EXPECT_FALSE(Combo.GetResultOK());
    EXPECT_EQ(Changes, std::vector({20}));
    Combo.showPopup();
    Press(*Combo.view()->window(), Qt::Key_Down);
    Press(*Combo.view()->window(), Qt::Key_Return);
    EXPECT_TRUE(Combo.GetResultOK());
    EXPECT_EQ(Changes, std::vector({20, 30}));
}

TEST(ComboBox, ShowsItsStateByColour)
{
    Tqrv_vcl_ComboBox Combo;
    Combo.SetColorOnEmptyState(clYellow);
    Combo.SetColorOnNotEnabled(clSilver);
    Combo.AddIndexed("voda", 1);
    const auto Color = [&] { return Combo.palette().color(QPalette::Button); };
    EXPECT_EQ(Color(), QColor(Qt::yellow));
    Combo.SetIndexedItemIndex(1);
    EXPECT_EQ(Color(), QPalette().color(QPalette::Button));
    // An item is selected, so the colour for the empty state is out of play and the one for a
    // disabled box shows.
    Combo.setEnabled(false);
    EXPECT_EQ(Color(), ToQColor(clSilver));
}

// --- Check box

TEST(CheckBox, ShowsAnOption)
{
    Tqrv_vcl_CheckBox Check;
    // Setting the box from an option is the program's act, so a report to this handler fails the
    // test.
    Check.OnUserClick = [] { ADD_FAILURE(); };
    // Codes are read without regard to case or blanks around them, as " def " shows. The last two
    // rows give an enabled, unchecked box.
    static constexpr struct {
        const char *Code;
        bool Enabled, Checked;
    } Cases[] = {{"POVIN", false, true}, {" def ", true, true}, {"NODEF", true, false},
                 {"HIDE", false, false}, {"1", true, false},    {"?", true, false}};
    for (const auto &[Code, Enabled, Checked] : Cases) {
        Check.NastavDleVolby(QString(Code));
        EXPECT_EQ(Check.isEnabled(), Enabled) << Code;
        EXPECT_EQ(Check.isChecked(), Checked) << Code;
    }
    const auto Choice = Create<Tqrv_UserChoice>(nullptr, true);
    Check.NastavDleVolby(Choice.get());
    EXPECT_TRUE(Check.isEnabled() && Check.isChecked());
    // The cast names the overload for a choice object; a null one gives a box that is disabled and
    // unchecked.
    Check.NastavDleVolby(static_cast<Tqrv_UserChoice *>(nullptr));
    EXPECT_FALSE(Check.isEnabled() || Check.isChecked());
}

TEST(CheckBox, IsAnOptionOfItsOwn)
{
    Tqrv_vcl_CheckBox Check;
    // This flag alone does not check the box; it takes effect once SetVolbaNastavovat has been
    // switched on too.
    Check.SetVolbaPovinna(true);
    EXPECT_FALSE(Check.isChecked());
    Check.SetVolbaNastavovat(true);
    EXPECT_TRUE(Check.isChecked() && !Check.isEnabled());
    // It overrides the two flags set before: the box is cleared and GetVolbaPovinna no longer
    // reports true.
    Check.SetVolbaNepovolena(true);
    EXPECT_FALSE(Check.isChecked() || Check.isEnabled() || Check.GetVolbaPovinna());
    Check.SetVolbaNepovolena(false);
    bool Wish = false;
    Check.OnUserClick = [&] { Wish = Check.GetVolbaUzivatelPozaduje(); };
    Check.click();
    EXPECT_TRUE(Wish);
    // Called with false it also takes away the check mark that the user has just set.
    Check.NastavVolbaNepovolenaPovinna(false);
    EXPECT_FALSE(Check.isChecked());
}

TEST(CheckBox, IsClickedOnItsCaptionWhichMayHaveSeveralLines)
{
    struct TF : Tqrv_Form {
        TF()
        {
            Okno->addWidget(Check = new Tqrv_vcl_CheckBox, 0, 0);
            Check->setText("Zvolit vždy optimální ohřívač podle požadované výstupní teploty");
            Check->LabelInc.WordWrap = true;
            Check->setMaximumWidth(160);
        }
        Tqrv_vcl_CheckBox *Check;
    };
    const auto F = Tqrv_Form::Create<TF>();
    Tqrv_vcl_CheckBox &Check = *F->Check;
    Show(*F);
    EXPECT_GE(Check.height(), 3 * Check.fontMetrics().height());
    int Clicks = 0;
    Check.OnUserClick = [&] { ++Clicks; };
    // 30 pixels from the left lies beyond the box itself, on the last line of the wrapped caption.
    const QPoint LastLine(30, Check.height() - 8);
    Click(Check, LastLine);
    EXPECT_TRUE(Check.isChecked());
    EXPECT_EQ(Clicks, 1);
    Check.setChecked(false);
    // Now the caption takes no clicks but the box still does. The first click below is ignored and
    // the second counts, which makes two together with the earlier one.
    Check.LabelInc.EnabledClick = false;
    Click(Check, LastLine);
    Click(Check, QPoint(8, Check.height() / 2));
    EXPECT_EQ(Clicks, 2);

    TWriter Writer;
    ASSERT_TRUE(Check.Save(Writer));
    Tqrv_vcl_CheckBox Loaded;
    TReader Reader(Writer.Bytes());
    // Set before loading and found unchanged after it: loading brings the settings of LabelInc and
    // leaves the text alone.
    Loaded.setText("Popis");
    ASSERT_TRUE(Loaded.Load(Reader));
    EXPECT_TRUE(Loaded.LabelInc.WordWrap && !Loaded.LabelInc.EnabledClick);
    EXPECT_EQ(Loaded.text(), "Popis");
}

// --- Label

TEST(Label, FollowsItsControl)
{
    QWidget Window;
    auto *Edit = new QLineEdit(&Window);
    Edit->setGeometry(100, 20, 80, 21);
    Tqrv_vcl_Label Label;
    Label.setParent(&Window);
    Label.resize(40, 15);
    Label.SetFocusControl(Edit);
    EXPECT_EQ(Label.pos(), QPoint(0, 0));
    Label.PositionFollowedByRun = true;
    Label.PositionOffsetX = -4;
    // With the edit at 100, 80 wide, a label 40 wide and an offset of -4, left to right gives 180
    // - 4 = 176 and the middle 100 + 20 - 4 = 116. Vertically it is centred: 20 + (21 - 15) / 2 =
    // 23.
    static constexpr std::pair<Tqrv_LabelPositionX, int> Cases[] = {
        {_labelPosXNone, 0},     {_labelPosXLeftToLeft, 96},    {_labelPosXLeftToRight, 176},
        {_labelPosXMiddle, 116}, {_labelPosXRightToRight, 136}, {_labelPosXRigthToLeft, 56}};
    for (const auto &[Alignment, X] : Cases) {
        Label.PositionAlignmentX = Alignment;
        Label.SetPosition();
        EXPECT_EQ(Label.pos(), QPoint(X, 23)) << Alignment;
    }
    // A hidden widget gets its move event only when it is shown, so the window must be visible for
    // the label to follow at once.
    Window.show();
    Edit->move(200, 40);
    EXPECT_EQ(Label.pos(), QPoint(156, 43));
    // The label does not own the edit and has to forget it when it is deleted.
    delete Edit;
    EXPECT_FALSE(Label.GetFollowedControl());
}

TEST(Label, ShowsItsCaptionAndTakesClicks)
{
    // A doubled "&" is shown as one, a single one is dropped and "\r" starts a new line, while
    // GetCaption() keeps the raw form.
    Tqrv_vcl_Label Label("Tlak && &průtok\rvzduchu");
    EXPECT_EQ(Label.text(), "Tlak & průtok\nvzduchu");
    Label.TranslateCompTexts();
    EXPECT_EQ(Label.GetCaption(), "Tlak && &průtok\rvzduchu");
    // The text after the colon takes the place of the bracketed part, and what stands outside the
    // brackets is kept.
    Label.CaptionKeys = "$(TextNeznamy:Průtok) [m³/h]";
    Label.TranslateCompTexts();
    EXPECT_EQ(Label.GetCaption(), "Průtok [m³/h]");

    int Clicks = 0;
    Label.OnClick = [&] { ++Clicks; };
    QTest::mouseClick(&Label, Qt::LeftButton);
    Label.EnabledClick = false;
    QTest::mouseClick(&Label, Qt::LeftButton);
    EXPECT_EQ(Clicks, 1);
}

TEST(Click, BeginsOnTheSameControl)
{
    const auto Check = [](auto &&AControl) {
        int Clicks = 0;
        AControl.OnClick = [&] { ++Clicks; };
        QTest::mouseRelease(&AControl, Qt::LeftButton); // the press has closed a window above it
        EXPECT_EQ(Clicks, 0);
        QTest::mouseClick(&AControl, Qt::LeftButton);
        EXPECT_EQ(Clicks, 1);
    };
    Check(Tqrv_vcl_Label("Tlak"));
    Check(Tqrv_vcl_Image());
    Check(Tqrv_vcl_Shape());
}

TEST(Label, DrawsLinesOfAFixedHeight)
{
    Tqrv_vcl_Label Label("HHH HHH\rHHH");
    Label.OwnPaint = true;
    Label.OwnPaintHeight = 30;
    Label.setAlignment(Qt::AlignBottom);
    // Room for "HHH HH" is too little for "HHH HHH", so the break at the blank turns two lines
    // into three.
    Label.resize(Label.fontMetrics().horizontalAdvance("HHH HH"), 100); // the first line has to be broken
    const QImage Image = Label.grab().toImage();
    std::vector<int> Lines; // where they begin
    bool WasInk = false;
    // A row of pixels counts as ink when one of them is dark. A line of text begins where ink
    // follows a row without it.
    for (int Y = 0; Y < Image.height(); ++Y) {
        bool Ink = false;
        for (int X = 0; X < Image.width(); ++X)
            Ink |= qGray(Image.pixel(X, Y)) < 128;
        if (Ink && !WasInk)
            Lines.push_back(Y);
        WasInk = Ink;
    }
    ASSERT_EQ(Lines.size(), 3u);
    EXPECT_EQ(Lines[1] - Lines[0], 30);
    EXPECT_EQ(Lines[2] - Lines[1], 30);
    // Three lines of 30 fill 90 of the 100 pixels, so text aligned to the bottom cannot begin
    // above 10.
    EXPECT_GE(Lines[0], 10);
}

// --- Button

TEST(Button, ShowsItsShortCutBesideTheCaption)
{
    TButtonNew Button("&Uložit");
    const TShortCut CtrlS = scCtrl + 'S';
    Button.SetShortCut(CtrlS);
    EXPECT_EQ(Button.text(), "(Ctrl+S)   &Uložit");
    // The shortcut is added to the shown text only; GetCaption() must not contain it, or setting
    // it again would add it twice.
    Button.SetShortCut(CtrlS, _shcPosRight);
    EXPECT_EQ(Button.text(), "&Uložit   (Ctrl+S)");
    EXPECT_EQ(Button.GetCaption(), "&Uložit");
    const QKeyEvent Key(QEvent::KeyPress, Qt::Key_S, Qt::ControlModifier, 0, 'S', 0);
    EXPECT_TRUE(Button.IsShortCut(Key));
    // Zero removes the shortcut from the text and from the keys the button answers to.
    Button.SetShortCut(0);
    EXPECT_EQ(Button.text(), "&Uložit");
    EXPECT_FALSE(Button.IsShortCut(Key));
}
