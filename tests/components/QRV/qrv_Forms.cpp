/*
 * Drives forms with simulated keys, clicks and timers and checks how they answer. A modal test
 * hands ShowModal a callback that acts while the form is open, and then compares the result that
 * the call returns. Much of this is about who gets an input: the focused control, a shortcut, the
 * default button, or nobody while a TWait runs or a modal window is above. Handlers are assignable
 * functions, which the tests replace to count or record what fires and in what order. Later tests
 * turn to size, place, scrolling, fonts and rows of fields.
 */
#include "Cursor.h"
#include "Font.h"
#include "Messages.h"
#include "Ohrivac.h"
#include "qrv_FormUtils.h"
#include "qrv_Menu.h"
#include "qrv_RichEdit.h"
#include "SpeedButtonNew.h"
#include "TestMain.h"
#include "UserInput.h"
#include "Wait.h"

#include <gtest/gtest.h>
#include <QApplication>
#include <QComboBox>
#include <QGroupBox>
#include <QLabel>
#include <QMenuBar>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QScreen>
#include <QSpinBox>
#include <QTest>
#include <QToolButton>
#include <QWheelEvent>

// The recorder base supplies Messages, where the tests find the texts of exceptions that escaped
// from handlers.
class Forms : public testing::Test, protected TMessageRecorder {};

TEST_F(Forms, AreLeftByButtonsKeysAndClosing)
{
    const auto F = Tqrv_Form::Create<TFOhrivac>();
    EXPECT_EQ(F->objectName(), "FOhrivac");
    // Each action is paired with the result it must give. A focused Cancel button takes Enter for
    // itself, while from an edit the key goes to OK.
    const std::pair<std::function<void()>, int> Ways[] = {
        {[&] { Click(*F->ButOK); }, mrOk},
        {[&] { Click(*F->ButCancel); }, mrCancel},
        {[&] { Press(*F, Qt::Key_Return); }, mrOk}, // the first edit has the focus
        {[&] { Press(*F, Qt::Key_Enter, Qt::KeypadModifier); }, mrOk},
        {[&] { F->ButCancel->setFocus(), Press(*F, Qt::Key_Return); }, mrCancel},
        {[&] { Press(*F, Qt::Key_Escape); }, mrCancel},
        {[&] { F->close(); }, mrCancel},
    };
    for (const auto &[Act, Result] : Ways) {
        // The form is used again for each way, and one of them moves the focus to ButCancel, so
        // the start has to be restored.
        F->EditPrutok->setFocus();
        EXPECT_EQ(ShowModal(*F, Act), Result);
        EXPECT_FALSE(F->isVisible());
    }
}

TEST_F(Forms, EnterIsForTheDefaultButtonAndSpaceForWhatHasTheFocus)
{
    // Adds a group box with an edit and a speed button, because a key that a control ignores goes
    // on to its parent, here the group box.
    struct TF : TFOhrivac {
        TF()
        {
            auto *Group = new QGroupBox("Typ");
            auto *Layout = new QVBoxLayout(Group);
            Layout->addWidget(Edit = new QLineEdit);
            Layout->addWidget(Typ = new TSpeedButtonNew("3 kW"));
            Okno->addWidget(Group, 2, 0);
            Typ->OnClick = [this] { ++Clicks; };
            // All three buttons share one handler, so Clicks counts a click on whichever it was.
            CheckOptimalni->OnUserClick = FrameProvedeni->RadioLak->OnUserClick = Typ->OnClick;
        }
        QLineEdit *Edit;
        TSpeedButtonNew *Typ;
        int Clicks = 0;
    };
    const auto F = Tqrv_Form::Create<TF>();
    // The final close() gives mrCancel if the key has not ended the form already. The result
    // therefore tells whether the key reached the default button: mrOk if it did, mrCancel if not.
    const auto PressIn = [&](QWidget *AControl, Qt::Key AKey) {
        return ShowModal(*F, [&] {
            AControl->setFocus();
            Press(*F, AKey);
            F->close();
        });
    };
    QAbstractButton *const Buttons[] = {F->CheckOptimalni, F->FrameProvedeni->RadioLak, F->Typ};
    for (Qt::Key Enter : {Qt::Key_Return, Qt::Key_Enter}) {
        for (QWidget *Button : Buttons)
            EXPECT_EQ(PressIn(Button, Enter), mrOk);
        EXPECT_EQ(PressIn(F->ComboNapeti, Enter), mrOk);
        EXPECT_EQ(PressIn(F->Edit, Enter), mrOk); // its group box has the key next
    }
    EXPECT_EQ(F->Clicks, 0);
    // Space clicks the focused button and leaves the form open, so mrCancel comes from the close()
    // in PressIn, and three buttons make three clicks.
    for (QWidget *Button : Buttons)
        EXPECT_EQ(PressIn(Button, Qt::Key_Space), mrCancel);
    EXPECT_EQ(F->Clicks, 3);
}

TEST_F(Forms, EnterClicksNothingWithoutADefaultButton)
{
    struct TF : Tqrv_Form {
        TF()
        {
            Okno->addWidget(Edit = new QLineEdit, 0, 0);
            // The form's one button is neither a default nor a cancel button, so Enter and Escape
            // have nothing to click and must leave the form open.
            PridejTlacitko(ButHledat, "ButHledat", "Hledat");
            connect(ButHledat, &QPushButton::clicked, this, [this] { ++Clicks; });
        }
        QLineEdit *Edit;
        QPushButton *ButHledat;
        int Clicks = 0;
    };
    const auto F = Tqrv_Form::Create<TF>();
    Show(*F);
    F->Edit->setFocus();
    Press(*F, Qt::Key_Return);
    Press(*F, Qt::Key_Escape);
    EXPECT_EQ(F->Clicks, 0);
    EXPECT_TRUE(F->isVisible());
}

TEST_F(Forms, AreNotAnsweredByAKeyHeldFromTheWindowBefore)
{
    const auto F = Tqrv_Form::Create<TFOhrivac>();
    const auto Dotaz = Tqrv_Form::Create<TFOhrivac>();
    Show(*F);
    // An edit and a button are tried, since either could react to the key by itself when it has
    // the focus.
    for (QWidget *Control : {static_cast<QWidget *>(Dotaz->EditPrutok), static_cast<QWidget *>(Dotaz->ButOK)})
        for (const auto &[Key, Modifiers] : std::initializer_list<std::pair<Qt::Key, Qt::KeyboardModifiers>>{
                 {Qt::Key_Return, {}}, {Qt::Key_Escape, {}}, {Qt::Key_Z, Qt::AltModifier}}) {
            F->CheckOptimalni->setFocus();
            Press(*F, Qt::Key_F8);
            // K and M are copies, because not every compiler lets a lambda capture a structured
            // binding directly.
            const int Result = ShowModal(*Dotaz, [&, K = Key, M = Modifiers] {
                Control->setFocus();
                // A repeated press without a first one in this window means the key was already
                // down when the window opened. It must not answer the question; the fresh press
                // after it does.
                QTest::simulateEvent(Dotaz->windowHandle(), /*press=*/true, K, M, {}, /*repeat=*/true);
                EXPECT_TRUE(Dotaz->isVisible());
                Press(*Dotaz, K, M);
            });
            EXPECT_EQ(Result, Key == Qt::Key_Return ? mrOk : mrCancel);
            // The next round sends keys to F again, which needs it to be the active window. There
            // is no point in going on without that.
            ASSERT_TRUE(BecomesActive(*F));
        }
}

TEST_F(Forms, TabVisitsTheControlsInTheirOrder)
{
    const auto F = Tqrv_Form::Create<TFOhrivac>();
    Show(*F);
    QStringList Names;
    // The name is read before Tab is pressed, so nine rounds show eight stops and the return to
    // the first. RadioLak is not a stop of its own.
    for (int i = 0; i < 9; ++i, Press(*F, Qt::Key_Tab))
        Names.append(QApplication::focusWidget()->objectName());
    EXPECT_EQ(
        Names.join(' '),
        "EditPrutok EditVystup EditVykon ComboNapeti CheckOptimalni RadioPozink ButOK ButCancel EditPrutok");
}

TEST_F(Forms, FireAWaitingEventOnceWhenTheEditIsLeftOrTheWindowClosed)
{
    const auto F = Tqrv_Form::Create<TFOhrivac>();
    const auto Dotaz = Tqrv_Form::Create<TFOhrivac>();
    std::vector<double> Values;
    F->EditVykon->OnValueChange = [&] { Values.push_back(F->EditVykon->GetValueFloat()); };
    ShowModal(*F, [&] {
        F->EditVykon->setFocus();
        // The long delay keeps the timer from firing during the test, so whatever arrives in
        // Values was fired by something else.
        F->EditVykon->ValueChangeDelay = 60000;
        Press(*F, Qt::Key_1);
        EXPECT_EQ(Values, std::vector<double>());
        F->EditVykon->ValueChangeDelay = 1;
        // Both digits lead to a single event with 12, not to one event for 1 and another for 12.
        Press(*F, Qt::Key_2);
        EXPECT_TRUE(QTest::qWaitFor([&] { return !Values.empty(); }));
        EXPECT_EQ(Values, std::vector<double>({12}));

        F->EditVykon->ValueChangeDelay = 60000;
        Press(*F, Qt::Key_3);
        // Another window taking the focus doesn't count as leaving the edit, so the value 123 goes
        // on waiting.
        ShowModal(*Dotaz, [&] { Press(*Dotaz, Qt::Key_Escape); }); // takes the focus and gives it back
        EXPECT_EQ(Values, std::vector<double>({12}));
        ASSERT_TRUE(BecomesActive(*F));
        // Tab does leave the edit and fires the waiting event at once, long before its delay is
        // over.
        Press(*F, Qt::Key_Tab);
        EXPECT_EQ(Values, std::vector<double>({12, 123}));

        F->EditVykon->setFocus();
        Press(*F, Qt::Key_4); // writes over the selected text
        // Closing the form fires the waiting event too, even when the user cancels, which adds the
        // 4.
        Press(*F, Qt::Key_Escape);
    });
    EXPECT_EQ(Values, std::vector<double>({12, 123, 4}));
}

TEST_F(Forms, StayOpenWhenTheCloseQueryRefuses)
{
    struct TF : Tqrv_Form {
        // Refuses the first request and grants later ones, so close() leaves the form open while
        // the test can still end it with mrRetry.
        bool CloseQuery() override { return ++Asked > 1; }
        int Asked = 0;
    };
    const auto F = Tqrv_Form::Create<TF>();
    EXPECT_EQ(ShowModal(*F,
                        [&] {
                            F->close();
                            EXPECT_TRUE(F->isVisible());
                            F->done(mrRetry);
                        }),
              mrRetry);
}

namespace {

// A form with a command that can be given by menu, by Ctrl+S or by a button, and a language menu
// that rebuilds itself. The menu item and the button both raise Ulozeno, so a test can count
// commands whichever way they came.
struct TFSMenu : Tqrv_Form {
    TFSMenu()
    {
        auto *Lista = new QMenuBar;
        layout()->setMenuBar(Lista);
        Lista->addMenu(MenuAkce = new TMenu("&Akce", this));
        MenuAkce->Pridej(MenuItemUlozit, "MenuItemUlozit", "&Uložit", QKeySequence("Ctrl+S"));
        MenuItemUlozit->OnClick = [this] { ++Ulozeno; };
        Lista->addMenu(MenuJazyky = new TMenu("Jazyk", this));
        NaplnJazyky();
        Okno->addWidget(Tlacitko = new QPushButton("Uložit"), 0, 0);
        connect(Tlacitko, &QPushButton::clicked, this, [this] { ++Ulozeno; });
    }

    // Empties the menu and fills it anew. It also runs from the click handler of one of the items
    // it removes, so that item must survive until its handler has returned.
    void NaplnJazyky()
    {
        MenuJazyky->Clear();
        for (int i = 1; i <= 2; ++i) {
            TMenuItem *Item = MenuJazyky->Pridej(i == 1 ? "Čeština" : "English");
            Item->Tag = i;
            Item->OnClick = [this, Item] {
                // The tag has to be read first, as the next call takes Item out of the menu.
                Jazyk = Item->Tag;
                NaplnJazyky();
            };
        }
    }

    TMenu *MenuAkce, *MenuJazyky;
    TMenuItem *MenuItemUlozit;
    QPushButton *Tlacitko;
    int Ulozeno = 0;
    int Jazyk = 1;
};

} // namespace

TEST_F(Forms, ObeyShortCutsAndMenusUnlessAModalWindowIsAbove)
{
    const auto F = Tqrv_Form::Create<TFSMenu>();
    Show(*F);
    Press(*F, Qt::Key_S, Qt::ControlModifier);
    EXPECT_EQ(F->Ulozeno, 1);

    // Holds an override cursor for the rest of the test. A modal window must suspend it, because
    // the user is expected to act there, and bring it back afterwards.
    const THourglass Hourglass;
    const auto Nad = Tqrv_Form::Create<TFOhrivac>();
    ShowModal(*Nad, [&] {
        EXPECT_EQ(Nad->windowHandle()->transientParent(), F->windowHandle());
        EXPECT_FALSE(QApplication::overrideCursor());
        // Both inputs go to the form under the modal one, so neither the shortcut nor the click
        // may raise the count.
        Press(*F, Qt::Key_S, Qt::ControlModifier);
        Click(*F->Tlacitko);
        EXPECT_EQ(F->Ulozeno, 1);
        Press(*Nad, Qt::Key_Escape);
    });
    EXPECT_TRUE(BecomesActive(*F));
    // Component names are found regardless of upper and lower case.
    EXPECT_EQ(FindComponent(F.get(), "menuitemulozit"), F->MenuItemUlozit);
    EXPECT_TRUE(QApplication::overrideCursor());

    // An unavailable item must not answer its shortcut either, so the count stays at 1.
    SetMenuItemAvailable(F->MenuItemUlozit, false);
    Press(*F, Qt::Key_S, Qt::ControlModifier);
    EXPECT_EQ(F->Ulozeno, 1);
}

TEST_F(Forms, RebuildAMenuFromTheClickOfItsOwnItem)
{
    const auto F = Tqrv_Form::Create<TFSMenu>();
    Show(*F);
    auto &Lista = dynamic_cast<QMenuBar &>(*F->layout()->menuBar());
    // Chooses the second language and then the first, so the second round clicks an item that the
    // first round has created.
    for (int Jazyk : {2, 1}) {
        Click(Lista, Lista.actionGeometry(F->MenuJazyky->menuAction()).center());
        const QRect Place = F->MenuJazyky->actionGeometry(F->MenuJazyky->actions().value(Jazyk - 1));
        QTest::mouseClick(F->MenuJazyky->windowHandle(), Qt::LeftButton, {}, Place.center());
        // Carries out pending deletions now, so that an item deleted too early or used too late
        // shows up within this round.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        EXPECT_EQ(F->Jazyk, Jazyk);
        // Two items after each rebuild mean that the old ones are gone and not just joined by new
        // ones.
        EXPECT_EQ(F->MenuJazyky->actions().size(), 2);
    }
}

TEST_F(Forms, SurviveHandlersThatThrowOrDeleteTheirControl)
{
    const auto F = Tqrv_Form::Create<TFOhrivac>();
    Show(*F);
    // An exception must not pass through Qt's own code, so it is caught around the handler and its
    // text is reported from the event loop later.
    F->CheckOptimalni->OnUserClick = [] { throw std::runtime_error("Tabulka chybí"); };
    F->CheckOptimalni->click();
    EXPECT_TRUE(Messages.isEmpty()); // not before Qt is back in its loop
    QCoreApplication::processEvents();
    EXPECT_EQ(Messages, QStringList("Tabulka chybí"));

    int Done = 0;
    const QPointer<QWidget> Check = F->CheckOptimalni;
    // The handler clears the member it is stored in and deletes the control that is calling it.
    // The caller therefore has to run it from a copy, or the captured references would be gone
    // before Done is raised.
    F->CheckOptimalni->OnUserClick = [&F, &Done] {
        F->CheckOptimalni->OnUserClick = nullptr;
        delete F->CheckOptimalni;
        ++Done; // what the handler holds is still there
    };
    Click(*F->CheckOptimalni);
    EXPECT_FALSE(Check);
    EXPECT_EQ(Done, 1);

    const QPointer<QWidget> Edit = F->EditPrutok;
    // Here the control is deleted by an event that is still waiting when the form is left. The
    // QPointer turns null on deletion, while F->EditPrutok keeps its old address and must not be
    // used any more.
    F->EditPrutok->OnValueChange = [&] { delete F->EditPrutok; };
    F->EditPrutok->ValueChangeDelay = 1000;
    F->EditPrutok->setFocus();
    Press(*F, Qt::Key_1);
    F->done(mrOk); // the other controls still get their message
    EXPECT_FALSE(Edit);
}

TEST_F(Forms, EndWhatEventOverridesThrow)
{
    // Throws from overridden event methods, which Qt calls directly and no handler wrapper
    // surrounds.
    struct TVadny : QWidget {
        void keyPressEvent(QKeyEvent *) override { throw std::runtime_error("klávesa"); }
        void paintEvent(QPaintEvent *) override { throw std::runtime_error("kreslení"); }
    } Vadny;
    Show(Vadny);
    Vadny.grab();
    Vadny.grab();
    Press(Vadny, Qt::Key_1);
    Press(Vadny, Qt::Key_1);
    QCoreApplication::processEvents();
    // The widget is painted at least twice but its error is reported once, since a report for each
    // repaint could go on without end. Each key press gets its own report.
    EXPECT_EQ(Messages, QStringList({"kreslení", "klávesa", "klávesa"}));
}

TEST_F(Forms, TakeNoInputDuringAWait)
{
    const auto F = Tqrv_Form::Create<TFSMenu>();
    Show(*F);
    {
        // Input to windows that were already open is refused as long as this object lives, hence
        // the block around it.
        TWait Wait;
        int Steps = 0;
        // Until calls the function again and again until it returns true, here in the third step.
        // With a time limit it gives up and returns false, as the next check shows.
        EXPECT_TRUE(Wait.Until([&] {
            Click(*F->Tlacitko);
            Press(*F, Qt::Key_S, Qt::ControlModifier);
            return ++Steps == 3;
        }));
        EXPECT_FALSE(Wait.Until([] { return false; }, 20));

        const auto Cekani = Tqrv_Form::Create<TFSMenu>();  // the wait window with its button
        const auto Dotaz = Tqrv_Form::Create<TFOhrivac>(); // and the question that the button asks
        // Windows shown after the wait began do take input, otherwise nobody could press the
        // button of a wait window.
        Show(*Cekani);
        TWait().ProcessEvents(); // a step of the gauge
        Click(*Cekani->Tlacitko);
        EXPECT_EQ(Cekani->Ulozeno, 1);
        EXPECT_EQ(ShowModal(*Dotaz, [&] { Click(*Dotaz->ButOK); }), mrOk);
        // The answered question must not have lifted the wait for F, so its click is still
        // refused.
        Click(*F->Tlacitko);
        EXPECT_EQ(F->Ulozeno, 0);
    }
    // The wait is over and clicks work again. A count of 1 also shows that the refused ones were
    // dropped and not delivered late.
    Click(*F->Tlacitko);
    EXPECT_EQ(F->Ulozeno, 1);
}

// An edit that is left starts a calculation, while the user is already busy with the next control.
TEST_F(Forms, KeepWhatIsTypedAndTheClickThatBeganAWait)
{
    const auto F = Tqrv_Form::Create<TFOhrivac>();
    F->EditPrutok->ValueChangeDelay = 60000;
    // What the user does during the calculation; it is replaced between the two parts of the test.
    std::function<void()> Meanwhile;
    std::vector<double> Values;
    F->EditPrutok->OnValueChange = [&] {
        TWait Wait;
        Meanwhile();
        // Even when events are processed here, the typed keys must stay held back until the wait
        // ends. That is why the first recorded value is 0, from an output edit that is still
        // empty.
        Wait.ProcessEvents();
        Values.push_back(F->EditVystup->GetValueFloat());
    };
    const int Result = ShowModal(*F, [&] {
        Press(*F, Qt::Key_1);
        Meanwhile = [&] { Press(*F, Qt::Key_2), Press(*F, Qt::Key_3); };
        // Leaving the edit starts the handler, which types 2 and 3. They belong to the control
        // that gets the focus, so EditVystup shows 23 afterwards.
        Press(*F, Qt::Key_Tab);
        QCoreApplication::processEvents();
        EXPECT_EQ(F->EditVystup->text(), "23");

        F->EditPrutok->setFocus();
        Press(*F, Qt::Key_4);
        const QPoint Place = F->ButOK->mapTo(F.get(), F->ButOK->rect().center());
        // The press on OK takes the focus from the edit and so starts the wait, and the release
        // arrives during it. Both halves must still make a click, which ends the form with mrOk;
        // EditVystup holds 23 by then.
        Meanwhile = [&] { QTest::mouseRelease(F->windowHandle(), Qt::LeftButton, {}, Place); };
        QTest::mouseMove(F->windowHandle(), Place);
        QTest::mousePress(F->windowHandle(), Qt::LeftButton, {}, Place);
    });
    EXPECT_EQ(Result, mrOk);
    EXPECT_EQ(Values, std::vector<double>({0, 23}));
}

TEST_F(Forms, LeaveNoButtonPressedWhenAMessageTookTheRelease)
{
    const auto F = Tqrv_Form::Create<TFOhrivac>();
    const auto Dotaz = Tqrv_Form::Create<TFOhrivac>();
    Show(*F);
    F->EditPrutok->setFocus();
    // Pressing OK takes the focus from the edit, and the question opened here then receives the
    // mouse release that OK is waiting for.
    F->EditPrutok->OnExit = [&] {
        ShowModal(*Dotaz, [&] {
            QTest::mouseRelease(Dotaz->windowHandle(), Qt::LeftButton, {}, QPoint(1, 1));
            Press(*Dotaz, Qt::Key_Escape);
        });
    };
    QTest::mousePress(F->windowHandle(), Qt::LeftButton, {},
                      F->ButOK->mapTo(F.get(), F->ButOK->rect().center()));
    QCoreApplication::processEvents();
    // OK never sees the release. It must come up again without counting as clicked, so the form
    // stays open.
    EXPECT_FALSE(F->ButOK->isDown());
    EXPECT_TRUE(F->isVisible());
}

TEST_F(Forms, KeepTypedKeysFromAWindowBelowAQuestion)
{
    const auto F = Tqrv_Form::Create<TFOhrivac>();
    const auto Dotaz = Tqrv_Form::Create<TFOhrivac>();
    F->EditPrutok->OnValueChange = [&] {
        {
            TWait Wait;
            // Return is pressed while the wait holds keys back. It was meant for F, so it must
            // neither answer the question that follows nor close F beneath it.
            Press(*F, Qt::Key_Return);
        }
        ShowModal(*Dotaz, [&] {
            // Gives the event loop time to deliver whatever was kept, so that a wrongly delivered
            // key would be noticed.
            QTest::qWait(50);
            EXPECT_TRUE(F->isVisible());
            EXPECT_TRUE(Dotaz->isVisible());
            Press(*Dotaz, Qt::Key_Escape);
        });
    };
    ShowModal(*F, [&] {
        Press(*F, Qt::Key_1);
        // The same holds after the question is closed: the old Return must not accept F now.
        QTest::qWait(50);
        EXPECT_TRUE(F->isVisible());
        F->close();
    });
}

// Qt had read them before: a closed window's event loop hands on what is left.
TEST_F(Forms, RefuseClicksThatCameBeforeAModalWindowHadClosed)
{
    const auto F = Tqrv_Form::Create<TFSMenu>();
    const auto Okno = Tqrv_Form::Create<TFOhrivac>();
    const auto Dotaz = Tqrv_Form::Create<TFOhrivac>();
    Show(*F);
    ShowModal(*Okno, [&] {
        Click(*Okno->ButOK);
        // The click on OK has ended the modal form, but its callback is still running, so this
        // click counts as made before the form closed.
        Click(*F->Tlacitko);
        EXPECT_EQ(F->Ulozeno, 0);
        Press(*F, Qt::Key_S, Qt::ControlModifier); // keys aren't lost
        EXPECT_EQ(F->Ulozeno, 1);
        // A window opened in this state must still take clicks itself.
        EXPECT_EQ(ShowModal(*Dotaz, [&] { Click(*Dotaz->ButOK); }), mrOk); // the question of that command
    });
    // ShowModal has returned, so F takes clicks again: one command by key and one by click make 2.
    Click(*F->Tlacitko);
    EXPECT_EQ(F->Ulozeno, 2);
}

TEST_F(Forms, KnowTheirKeysWhenQtHasMissedThatTheyAreInFront)
{
    const auto F = Tqrv_Form::Create<TFSMenu>();
    Show(*F);
    {
        // A bare QWindow is no widget, so while it is in front, QApplication::activeWindow() is
        // null. It is destroyed in that state, and F must still recognise the next shortcut as its
        // own.
        QWindow Other; // gone while Qt takes it for the one in front
        Other.show();
        Other.requestActivate();
        ASSERT_TRUE(QTest::qWaitFor([] { return !QApplication::activeWindow(); }));
    }
    Press(*F, Qt::Key_S, Qt::ControlModifier);
    EXPECT_EQ(F->Ulozeno, 1);
}

TEST_F(Forms, AreLeftWhileTheyAreWholeWhenTheProgramEnds)
{
    const auto F = Tqrv_Form::Create<TFOhrivac>();
    int Left = 0;
    F->EditPrutok->OnExit = [&] { ++Left; };
    // exit() needs a running event loop to end, so the test body is started from within exec().
    QTimer::singleShot(0, [&] {
        // The end of the program counts as cancelling. OnExit has to run once during that, while
        // the form and its controls still exist.
        EXPECT_EQ(ShowModal(*F, [] { QCoreApplication::exit(); }), mrCancel);
        EXPECT_EQ(Left, 1);
    });
    QCoreApplication::exec();
}

TEST_F(Forms, SeeEachKeyOnceBeforeTheFocusedControl)
{
    struct TF : TFOhrivac {
        // Returning true keeps the key from the focused control: 2 is recorded in Keys but missing
        // from the text "13".
        bool KeyDown(QKeyEvent &AEvent) override
        {
            Keys += AEvent.text();
            return AEvent.key() == Qt::Key_2;
        }
        // Counts the release and returns false, which lets the key pass on.
        bool KeyUp(QKeyEvent &) override { return ++Releases, false; }
        QString Keys;
        int Releases = 0;
    };
    const auto F = Tqrv_Form::Create<TF>();
    Show(*F);
    for (Qt::Key Key : {Qt::Key_1, Qt::Key_2, Qt::Key_3})
        Press(*F, Key);
    EXPECT_EQ(F->EditPrutok->text(), "13");
    EXPECT_EQ(F->Keys, "123");

    F->CheckOptimalni->setFocus(); // it leaves letters to its parents
    // The ignored key travels up from the check box to the form, which has seen it already and
    // must not record it a second time.
    Press(*F, Qt::Key_4);
    EXPECT_EQ(F->Keys, "1234");
    EXPECT_EQ(F->Releases, 4);
    // While a key is held, some platforms send releases that are marked as repeated. They are no
    // real release, so the count stays at 4.
    QKeyEvent Repeated(QEvent::KeyRelease, Qt::Key_4, {}, "4", /*autorep=*/true);
    QCoreApplication::sendEvent(F->CheckOptimalni, &Repeated);
    EXPECT_EQ(F->Releases, 4);
}

TEST_F(Forms, ClickTheButtonThatAKeyBelongsTo)
{
    // Stands for a control that edits in place: while Editing is set, keys belong to it and not to
    // commands.
    struct TGrid : QWidget, Tqrv_Component {
        TGrid() { setFocusPolicy(Qt::StrongFocus); }
        bool IsEditing() const override { return Editing; }
        bool Editing = false;
    };
    struct TF : Tqrv_Form {
        TF()
        {
            Okno->addWidget(Grid = new TGrid, 0, 0);
            Okno->addWidget(Edit = new QLineEdit("ab"), 1, 0);
            PridejTlacitko(ButSmazat, "ButSmazat", "&Smazat")->SetShortCut(TextToShortCut("Del"));
            Menu.Pridej(MenuItemSmazat, "MenuItemSmazat", "Smazat", QKeySequence("F9"));
            // The menu is never opened here; adding its item to the form is what makes the
            // shortcut work there.
            addAction(MenuItemSmazat);
            Okno->addWidget(EditPocet = new Tqrv_vcl_Edit, 2, 0);
            // The long delay means that Pocet is up to date at a click only if the command fires
            // the waiting event first.
            EditPocet->ValueChangeDelay = 60000;
            EditPocet->OnValueChange = [this] { Pocet = EditPocet->GetValueInteger(); };
            ButSmazat->OnClick = [this] {
                ++Clicks;
                // Keeps the value that the command saw, to compare it with what was typed just
                // before.
                Smazano = Pocet;
            };
            MenuItemSmazat->OnClick = ButSmazat->OnClick;
        }
        TMenu Menu;
        TMenuItem *MenuItemSmazat;
        Tqrv_vcl_Edit *EditPocet;
        int Pocet = 0, Smazano = 0;
        TGrid *Grid;
        QLineEdit *Edit;
        TButtonNew *ButSmazat;
        int Clicks = 0;
    };
    const auto F = Tqrv_Form::Create<TF>();
    Show(*F);
    F->Grid->setFocus();
    Press(*F, Qt::Key_Delete);
    EXPECT_EQ(F->Clicks, 1);
    F->Grid->Editing = true;
    Press(*F, Qt::Key_Delete);
    Press(*F, Qt::Key_F9);
    EXPECT_EQ(F->Clicks, 1);
    F->Grid->Editing = false;
    F->Edit->setFocus();
    F->Edit->setCursorPosition(0);
    // Delete is a text key for an edit, so it removes the "a" and the button's shortcut gets
    // nothing.
    Press(*F, Qt::Key_Delete);
    EXPECT_EQ(F->Clicks, 1);
    EXPECT_EQ(F->Edit->text(), "b");

    F->ButSmazat->SetShortCut(TextToShortCut("F8"));
    F->EditPocet->setFocus();
    Press(*F, Qt::Key_7);
    Press(*F, Qt::Key_F8);
    EXPECT_EQ(F->Smazano, 7); // what was typed last counts
    Press(*F, Qt::Key_8);
    // The button's mnemonic must fire the waiting event just as its shortcut does. The 8 follows
    // the 7 in the edit, which makes 78.
    Press(*F, Qt::Key_S, Qt::AltModifier);
    EXPECT_EQ(F->Smazano, 78);

    F->Edit->setFocus();
    F->ButSmazat->SetShortCut(TextToShortCut("B")); // even a letter, and while the button is disabled
    F->ButSmazat->setEnabled(false);
    // The key belongs to the button even while that can't be clicked, so there is neither a click
    // nor a letter in the edit.
    Press(*F, Qt::Key_B);
    EXPECT_EQ(F->Clicks, 3);
    EXPECT_EQ(F->Edit->text(), "b");

    // The button's shortcut is B by now, so Delete belongs to the menu item alone. The read-only
    // edit still keeps the key, and the grid, which isn't editing, lets it through.
    F->MenuItemSmazat->setShortcut(QKeySequence("Del"));
    F->Edit->setReadOnly(true); // the key is still for its text
    Press(*F, Qt::Key_Delete);
    EXPECT_EQ(F->Clicks, 3);
    F->Grid->setFocus();
    Press(*F, Qt::Key_Delete);
    EXPECT_EQ(F->Clicks, 4);
}

// On Linux, Qt's edits take these keys before any command, to delete and to paste. Without a display they
// don't.
TEST_F(Forms, WithholdTheKeysOfCommandsFromEdits)
{
    struct TEdit : QLineEdit {
        using QLineEdit::QLineEdit;
        bool event(QEvent *AEvent) override
        {
            // An accepted ShortcutOverride tells Qt to deliver the key to this widget rather than
            // to a shortcut. Accepting each one imitates an edit that claims all keys.
            if (AEvent->type() == QEvent::ShortcutOverride)
                return AEvent->accept(), true;
            return QLineEdit::event(AEvent);
        }
        void keyPressEvent(QKeyEvent *AEvent) override
        {
            // Clearing the text makes it visible that one of these keys has reached the edit.
            if (AEvent->key() == Qt::Key_D || AEvent->key() == Qt::Key_U || AEvent->key() == Qt::Key_Insert)
                clear();
        }
    };
    struct TF : TFSMenu {
        TF() { Okno->addWidget(Edit = new TEdit("VZT 1"), 1, 0); }
        TEdit *Edit;
    };
    const auto F = Tqrv_Form::Create<TF>();
    Show(*F);
    F->Edit->setFocus();
    F->MenuItemUlozit->setShortcut(QKeySequence("Ctrl+U"));
    Press(*F, Qt::Key_U, Qt::ControlModifier);
    EXPECT_EQ(F->Ulozeno, 1);
    // These two combinations have no command in this form, yet they are withheld from the edit as
    // well, so the text survives.
    Press(*F, Qt::Key_D, Qt::ControlModifier);
    Press(*F, Qt::Key_Insert, Qt::ControlModifier | Qt::ShiftModifier);
    EXPECT_EQ(F->Edit->text(), "VZT 1");
    Press(*F, Qt::Key_Insert, Qt::ShiftModifier); // this one is for the edit
    EXPECT_EQ(F->Edit->text(), "");
}

TEST_F(Forms, MarkTheButtonThatEnterClicks)
{
    const auto F = Tqrv_Form::Create<TFOhrivac>();
    Show(*F);
    // The default mark follows the focus: Cancel has it while focused, since Enter would click it,
    // and OK gets it back when an edit is focused.
    for (QWidget *Focused : {static_cast<QWidget *>(F->ButCancel), static_cast<QWidget *>(F->EditPrutok)}) {
        Focused->setFocus();
        EXPECT_EQ(F->ButCancel->isDefault(), Focused == F->ButCancel);
        EXPECT_EQ(F->ButOK->isDefault(), Focused != F->ButCancel);
    }
}

TEST_F(Forms, OpenTheTextEditorAndTheDebugWindowByKeys)
{
    QStringList Opened;
    // Records the path of the control together with the number of the kind of text, for example
    // "FOhrivac.ButOK3".
    Tqrv_Form::EditLanguageTexts = [&](const QString &AKeyPath, Tqrv_Form::TEditedTexts ATexts) {
        Opened.append(AKeyPath + QString::number(ATexts));
        return true;
    };
    Tqrv_Form::ShowDebugMessages = [&] { Opened.append("debug"); };
    DebugKeySequence = "1QA";
    TextEditControlHotKey = TextToShortCut("Ctrl+F12");
    TextEditHistoryHotKey = TextToShortCut("Ctrl+F11");
    TextEditAllHotKey = TextToShortCut("Ctrl+F10");

    const auto F = Tqrv_Form::Create<TFOhrivac>();
    Show(*F);
    // In the first round the editor is switched off and the keys must open nothing, so the
    // expected list holds one set of entries.
    for (bool Enabled : {false, true}) {
        TextEditEnabled = Enabled;
        for (const QWidget *Control :
             {static_cast<QWidget *>(F->ButOK), static_cast<QWidget *>(F->FrameProvedeni->RadioLak)}) {
            // The control is chosen by the mouse position and not by the focus. History and all
            // texts are opened without a path, which leaves just "4" and "5".
            QCursor::setPos(Control->mapToGlobal(QPoint(5, 5)));
            Press(*F, Qt::Key_F12, Qt::ControlModifier);
        }
        Press(*F, Qt::Key_F11, Qt::ControlModifier);
        Press(*F, Qt::Key_F10, Qt::ControlModifier);
    }
    // The sequence is stored with the last key first and matches in either case: typing a, q, 1
    // fits "1QA".
    Type(*F, "aq1");
    EXPECT_EQ(Opened,
              QStringList({"FOhrivac.ButOK3", "FOhrivac.FrameProvedeni.RadioLak3", "4", "5", "debug"}));

    // These are static and the functions refer to the local list Opened, so they must not outlive
    // this test.
    Tqrv_Form::EditLanguageTexts = nullptr;
    Tqrv_Form::ShowDebugMessages = nullptr;
    TextEditEnabled = false;
    DebugKeySequence.clear();
    TextEditControlHotKey = TextEditHistoryHotKey = TextEditAllHotKey = 0;
}

TEST_F(Forms, TellOnceOfANewSizeAndState)
{
    const auto F = Tqrv_Form::Create<TFSMenu>();
    // With this constraint the layout lets the form be larger than its content, which the resizing
    // below relies on.
    F->layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
    int Sizes = 0;
    QList<Qt::WindowStates> States;
    F->ResizingDelay = 30;
    Show(*F);
    F->OnResizeDelay = [&] {
        ++Sizes;
        // The handler changes the size itself. That must not start the delay again, or the form
        // would grow by 10 without end.
        F->resize(F->width() + 10, F->height());
    };
    F->OnWindowStateChange = [&](Qt::WindowStates AOld, Qt::WindowStates ANew) { States << AOld << ANew; };
    // Three sizes in quick succession are to be told as one. The wait of 100 afterwards is longer
    // than the delay and would reveal a second call.
    for (int Width : {500, 520, 540})
        F->resize(Width, 300);
    EXPECT_TRUE(QTest::qWaitFor([&] { return Sizes > 0; }));
    QTest::qWait(100);
    EXPECT_EQ(Sizes, 1);
    F->showMaximized();
    F->showNormal();
    // Each change adds the old and the new state, so the list reads in pairs: none to maximized,
    // then maximized to none.
    EXPECT_EQ(States, QList<Qt::WindowStates>(
                          {Qt::WindowNoState, Qt::WindowMaximized, Qt::WindowMaximized, Qt::WindowNoState}));
}

TEST_F(Forms, HaveAPlaceOnTheTaskBarOnlyWithoutAMainWindow)
{
    const auto First = Tqrv_Form::Create<TFOhrivac>();
    const auto Second = Tqrv_Form::Create<TFOhrivac>();
    // First opens with no other form shown and becomes a window of its own. Second opens while
    // First is there and becomes a dialog.
    Show(*First);
    Show(*Second);
    EXPECT_EQ(First->windowType(), Qt::Window);
    EXPECT_EQ(Second->windowType(), Qt::Dialog);
}

TEST_F(Forms, TakeAPlaceWithinTheMonitors)
{
    const auto F = Tqrv_Form::Create<TFOhrivac>();
    const QRect Area = F->screen()->geometry();
    // Set before the form is shown, so showing it must not move it to some default place.
    F->SetPositionTo(Area.topLeft() + QPoint(30, 40));
    Show(*F);
    EXPECT_EQ(F->pos(), Area.topLeft() + QPoint(30, 40));
    // Just 20 pixels from the corner, most of the form lies outside, and the correction has to
    // bring it back including its frame.
    F->move(Area.bottomRight() - QPoint(20, 20));
    F->CorrectMarginsToScreen();
    QCoreApplication::processEvents();
    EXPECT_TRUE(Area.contains(F->frameGeometry()));
    // A position far outside is corrected by SetPositionTo itself, without a further call.
    F->SetPositionTo(QPoint(-9000, -9000));
    EXPECT_TRUE(Area.contains(F->frameGeometry()));
}

TEST_F(Forms, ScrollWhatTheMonitorHasNoRoomFor)
{
    struct TF : Tqrv_Form {
        explicit TF(bool ASizeable)
        {
            if (ASizeable)
                layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
            auto *Radky = new TRadky;
            // Sixty rows are meant to be higher than the screen, so the rows have to scroll.
            for (Tqrv_vcl_Edit *&Edit : Edits)
                Radky->Pridej(Edit, "EditDelka", "Délka", "mm");
            Okno->addLayout(Radky, 0, 0);
            PridejTlacitko(ButOK, "ButOK", bkOK);
        }
        std::array<Tqrv_vcl_Edit *, 60> Edits;
        TButtonNew *ButOK;
    };
    for (bool Sizeable : {false, true}) {
        const auto F = Tqrv_Form::Create<TF>(Sizeable);
        Show(*F);
        EXPECT_TRUE(F->screen()->availableGeometry().contains(F->frameGeometry()));
        // The button stays in view while the rows scroll, otherwise the form could not be
        // confirmed by mouse.
        EXPECT_FALSE(F->ButOK->visibleRegion().isEmpty());
        F->Edits[0]->setFocus();
        EXPECT_TRUE(F->Edits.back()->visibleRegion().isEmpty());
        SavePicture(*F, "Velke");
        // Going backwards from the first edit leads round to the OK button and then to the last
        // edit, which was out of view.
        Press(*F, Qt::Key_Backtab, Qt::ShiftModifier);
        Press(*F, Qt::Key_Backtab, Qt::ShiftModifier);
        EXPECT_TRUE(F->Edits.back()->hasFocus());
        EXPECT_FALSE(F->Edits.back()->visibleRegion().isEmpty()); // it came into view
        for (size_t i = 1; i < F->Edits.size(); ++i)
            F->Edits[i]->hide();
        // As large as its content again.
        EXPECT_TRUE(Sizeable || QTest::qWaitFor([&] { return F->height() < 200; }));
    }
}

TEST_F(Forms, KeepGraphicControlsBehindTheOthers)
{
    struct TSObraz : QWidget, Tqrv_Component {
        using QWidget::QWidget;
        bool IsGraphic() const override { return true; }
    };
    // The controls are members with the form as parent. They are destroyed before the base class
    // is, and so have left the form's child list by the time it deletes its children.
    struct TF : Tqrv_Form {
        QLineEdit Edit{this};
        QLabel Label{this};
        TSObraz Obraz{this};
        QToolButton Tlacitko{this};
    };
    const auto F = Tqrv_Form::Create<TF>();
    const QList<QWidget *> Controls = GetChildControls(F.get(), /*ARecursive=*/false);
    // Qt draws children in list order, so the first ones lie at the back. Edit was created first
    // but has to come after the three graphic ones, which keep their own order.
    EXPECT_EQ(Controls.first(3), QList<QWidget *>({&F->Label, &F->Obraz, &F->Tlacitko}));
    EXPECT_TRUE(Controls.contains(&F->Edit));
    EXPECT_EQ(F->Tlacitko.focusPolicy(), Qt::NoFocus);
}

TEST_F(Forms, ShowAFontWithItsColourUnlessDisabled)
{
    QLabel Label("max. 45 °C");
    TFont Font;
    Font.Color = clRed;
    Font.Style = fsBold;
    SetFont(&Label, Font);
    EXPECT_TRUE(Label.font().bold());
    EXPECT_EQ(Label.palette().color(QPalette::Inactive, QPalette::WindowText), QColor(Qt::red));
    // The colour is set for the active and inactive states; a disabled label must still look
    // disabled.
    EXPECT_NE(Label.palette().color(QPalette::Disabled, QPalette::WindowText), QColor(Qt::red));
}

TEST_F(Forms, RowsHideTheirLabelsAndCanGrowLater)
{
    struct TF : Tqrv_Form {
        TF() { Okno->addLayout(Radky, 0, 0); }
        TRadky *Radky = new TRadky;
        Tqrv_vcl_Edit *EditDelka, *EditSirka;
    };
    const auto F = Tqrv_Form::Create<TF>();
    F->Radky->Pridej(F->EditDelka, "EditDelka", "Délka", "mm");
    Show(*F);
    const int Height = F->height();
    // The row is added to a form already on screen, so its controls must be shown and the form
    // must grow without further calls.
    F->Radky->Pridej(F->EditSirka, "EditSirka", "Šířka", "mm");
    EXPECT_TRUE(QTest::qWaitFor([&] { return F->height() > Height; }));
    EXPECT_TRUE(F->EditSirka->isVisible());

    // Hiding the edit takes its label and its unit along, whose names derive from its own:
    // "EditDelka" gives "LabelDelka" and "LabelDelkaJednotka". One row remains, so the height is
    // that of the start.
    F->EditDelka->hide();
    QCoreApplication::processEvents();
    EXPECT_FALSE(F->findChild<QLabel *>("LabelDelka")->isVisible());
    EXPECT_FALSE(F->findChild<QLabel *>("LabelDelkaJednotka")->isVisible());
    EXPECT_TRUE(QTest::qWaitFor([&] { return F->height() == Height; }));
}

TEST_F(Forms, TheWheelChangesOnlyWhatIsInUse)
{
    QWidget Window;
    QComboBox Combo(&Window);
    QSpinBox Counter(&Window);
    QLineEdit Edit(&Window);
    Combo.addItems({"a", "b"});
    Show(Window);
    const auto Wheel = [](QWidget &AControl) {
        // One notch upwards, sent straight to the control, so the mouse position plays no part.
        QWheelEvent Event(QPointF(5, 5), QPointF(5, 5), {}, {0, 120}, Qt::NoButton, {}, Qt::NoScrollPhase,
                          false);
        QCoreApplication::sendEvent(&AControl, &Event);
    };
    const auto Values = [&] { return std::pair(Combo.currentIndex(), Counter.value()); };
    // Starts at the second entry so that a notch upwards has somewhere to go. It lowers the index
    // of the combo box but raises the number of the counter.
    Combo.setCurrentIndex(1);
    Edit.setFocus();
    // Neither control has the focus, so both must ignore the wheel. The window is a plain QWidget,
    // so the rule isn't tied to Tqrv_Form.
    Wheel(Combo);
    Wheel(Counter);
    EXPECT_EQ(Values(), std::pair(1, 0));
    Combo.setFocus();
    Wheel(Combo);
    EXPECT_EQ(Values(), std::pair(0, 0));
    Counter.setFocus();
    Wheel(Counter);
    EXPECT_EQ(Values(), std::pair(0, 1));
}

TEST_F(Forms, FieldsThatOnlyShowTheirTextTakeNoLetterWithAnAccent)
{
    const auto TypeAccent = [](QWidget &AField) {
        QInputMethodEvent Event;
        // Such a letter arrives as text committed by an input method and not as a key press, so
        // refusing keys alone would let it into a read-only field.
        Event.setCommitString("ř");
        QCoreApplication::sendEvent(&AField, &Event);
    };
    Tqrv_vcl_Edit Edit;
    Tqrv_RichEdit Note;
    QPlainTextEdit Log;
    Edit.SetReadOnly(true);
    Note.SetReadOnly(true);
    Log.setReadOnly(true);
    for (QWidget *Field : std::initializer_list<QWidget *>{&Edit, &Note, &Log})
        TypeAccent(*Field);
    EXPECT_EQ(Edit.text() + Note.toPlainText() + Log.toPlainText(), "");
    // Making the edit writable again must also bring back input of this kind.
    Edit.SetReadOnly(false);
    TypeAccent(Edit);
    EXPECT_EQ(Edit.text(), "ř");
}
