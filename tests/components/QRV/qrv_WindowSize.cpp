/*
 * Saves a window's place, size and state to an ini section, loads them into new forms and checks
 * that the result suits the monitors at hand. The section is filled either by saving another form
 * or by hand. Loading comes before showing, because the final place is settled only when the
 * window and its content are shown. The fixed coordinates count on two monitors, with the second
 * beginning at x 800.
 */
#include "qrv_WindowSize.h"

#include "qrv_Forms.h"
#include "qrv_IniFile.h"
#include "UserInput.h"

#include <gtest/gtest.h>
#include <QGuiApplication>
#include <QScreen>
#include <QTemporaryDir>
#include <QVBoxLayout>

namespace {

// A window that the user can size.
struct TFVelke : Tqrv_Form {
    TFVelke()
    {
        // With the constraint that the form brings along, the window would keep the size of its
        // content, as TFPevne does, and the resize below would not hold.
        layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
        resize(400, 300);
    }
};

// It leaves the form's own size constraint in place, so its size follows from the content and not
// from the ini file.
struct TFPevne : Tqrv_Form {
    TFPevne() { Okno->addWidget(new QWidget, 0, 0); }
};

// What it shows is known only after it has been measured for the first time.
struct TFPlnene : Tqrv_Form {
    struct TFrame : Tqrv_Frame {
        // ARadek sits in a nested layout inside the frame, so a later change of its minimum width
        // has to travel through the frame's layouts before the form learns of it.
        explicit TFrame(QWidget *ARadek)
        {
            auto *Radky = new QVBoxLayout;
            Radky->addWidget(ARadek);
            Okno->addLayout(Radky, 0, 0);
        }
    };
    TFPlnene() { Okno->addWidget(new TFrame(Radek), 0, 0); }
    // The initialiser runs before the constructor's body, so the frame already gets a real widget
    // although the member stands below the constructor.
    QWidget *Radek = new QWidget;
};

class WindowSize : public testing::Test {
protected:
    void SetUp() override
    {
        // A fatal failure here keeps the test body from running, so the indexes below are not used
        // without a second screen.
        ASSERT_EQ(QGuiApplication::screens().size(), 2);
        First = QGuiApplication::screens()[0]->geometry();
        Second = QGuiApplication::screens()[1]->geometry();
        Show(Other);
    }

    // Writes the section anew: "LEFT=10 TOP=20".
    void Store(const QString &AValues)
    {
        // The values are parted by a comma and a blank. Splitting an empty text would give one
        // empty entry, so that case writes an empty list instead.
        Ini.WriteSection("OKNO", AValues.isEmpty() ? QStringList() : AValues.split(", "));
    }

    QTemporaryDir Folder;
    Tqrv_IniFile Ini{Folder.filePath("Okna.ini")};
    QRect First, Second;
    QWidget Other; // it tells how wide the desktop's frames are
};

} // namespace

TEST_F(WindowSize, AWindowOpensAsItWasLeft)
{
    const QRect Left(900, 70, 500, 350); // on the second monitor
    {
        const auto F = Tqrv_Form::Create<TFVelke>();
        Show(*F);
        F->move(Left.topLeft());
        F->resize(Left.size());
        SaveWindowSize(*F, Ini, "OKNO");
    }
    for (int i = 0; i < 2; ++i) { // it does not wander
        const auto F = Tqrv_Form::Create<TFVelke>();
        LoadWindowSize(*F, Ini, "OKNO");
        Show(*F);
        EXPECT_EQ(QRect(F->pos(), F->size()), Left);
        // The next pass loads what this one saved, so an error as small as the width of a frame
        // would show up as a shift.
        SaveWindowSize(*F, Ini, "OKNO");
    }
    {
        const auto F = Tqrv_Form::Create<TFVelke>();
        LoadWindowSize(*F, Ini, "OKNO");
        Show(*F);
        // Maximizing comes after the stored geometry was applied; saving must keep that geometry
        // beside the new state, as the end of the test reads both.
        F->showMaximized();
        SaveWindowSize(*F, Ini, "OKNO");
    }
    const auto F = Tqrv_Form::Create<TFVelke>();
    LoadWindowSize(*F, Ini, "OKNO");
    Show(*F);
    EXPECT_TRUE(F->isMaximized());
    EXPECT_EQ(F->frameGeometry(), Second);
    EXPECT_EQ(F->normalGeometry(), Left); // which it takes when the user ends that state
}

TEST_F(WindowSize, AWindowOpensInsideTheMonitors)
{
    enum { Inside, Centered };
    // A row gives the stored values, whether the window must be centred or merely lie within a
    // monitor, and which monitor that is. A place without a size, a size without room and a place
    // on no monitor are among them.
    const std::tuple<const char *, int, QRect> Cases[] = {
        {"", Centered, First},
        {"LEFT=100, TOP=80, WIDTH=300, HEIGHT=200", Inside, First},
        {"LEFT=-30, TOP=-20", Inside, First}, // near the corner of the first monitor
        {"LEFT=1900, TOP=900, WIDTH=700, HEIGHT=400", Inside, Second},
        {"LEFT=900, TOP=10, WIDTH=5000, HEIGHT=5000", Inside, Second},
        {"LEFT=5000, TOP=80, WIDTH=900, HEIGHT=900", Centered, First}, // that monitor has gone
        {"STATE=1, LEFT=900, TOP=10", Inside, Second},
        {"STATE=2, MONITOR LEFT=800, MONITOR TOP=0", Centered, Second},
        {"STATE=2, MONITOR LEFT=800, MONITOR TOP=0, LEFT=10, TOP=10", Inside, Second},
    };
    for (const auto &[Values, Place, Monitor] : Cases) {
        SCOPED_TRACE(Values);
        Store(Values);
        const auto F = Tqrv_Form::Create<TFVelke>();
        LoadWindowSize(*F, Ini, "OKNO");
        Show(*F);
        // This works because the rows with that state begin with it; a stored STATE=1 must open
        // neither maximized nor minimized.
        EXPECT_EQ(F->isMaximized(), QString(Values).startsWith("STATE=2"));
        EXPECT_FALSE(F->isMinimized());
        // The place is judged in the normal state, so a maximized window has to leave that state
        // first, and the events must be handled before its frame is read.
        F->showNormal();
        QCoreApplication::processEvents();
        const QRect Window = F->frameGeometry();
        EXPECT_TRUE(Monitor.contains(Window)) << Window.x() << " " << Window.y() << " " << Window.width();
        if (Place == Centered) {
            // Halving an odd size can cost a pixel on each axis, which makes a distance of two.
            EXPECT_LE((Window.center() - Monitor.center()).manhattanLength(), 2);
        }
    }
}

TEST_F(WindowSize, AWindowIsCentredWithAllItsContent)
{
    for (const bool Sizeable : {false, true}) {
        const auto F = Tqrv_Form::Create<TFPlnene>();
        if (Sizeable)
            F->layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
        LoadWindowSize(*F, Ini, "OKNO");
        // Asking for the hint measures the form while its content is still narrow, so the minimum
        // set next makes it grow after loading.
        EXPECT_LT(F->sizeHint().width(), 700);
        F->Radek->setMinimumWidth(700);
        Show(*F);
        EXPECT_GE(F->width(), 700);
        EXPECT_LE((F->frameGeometry().center() - First.center()).manhattanLength(), 2) << Sizeable;
    }
}

// It may have been left in another language, with shorter texts.
TEST_F(WindowSize, AWindowThatHasGrownKeepsItsPlaceAsFarAsItFits)
{
    enum { Stays, MovesIn };
    // The content needs 700 pixels. From 40 it ends near 740 and fits before x 800; from 300 it
    // would end near 1000, so it is moved left until its right edge meets the monitor's; from 900
    // it lies on the second monitor.
    const std::tuple<int, int, int> Cases[] = {{40, 80, Stays}, {300, 80, MovesIn}, {900, 80, Stays}};
    for (const auto &[Left, Top, Expected] : Cases) {
        SCOPED_TRACE(Left);
        Store(QString("LEFT=%1, TOP=%2, WIDTH=300, HEIGHT=200").arg(Left).arg(Top));
        for (int i = 0; i < 3; ++i) { // nor does it wander
            const auto F = Tqrv_Form::Create<TFPlnene>();
            F->layout()->setSizeConstraint(QLayout::SetDefaultConstraint);
            LoadWindowSize(*F, Ini, "OKNO");
            F->Radek->setMinimumWidth(700);
            ShowModal(*F, [&] {
                EXPECT_GE(F->width(), 700);
                if (Expected == Stays) {
                    EXPECT_EQ(F->frameGeometry().topLeft(), QPoint(Left, Top));
                } else {
                    EXPECT_EQ(F->frameGeometry().topRight(), QPoint(First.right(), Top));
                }
                F->close();
            });
            // Saved after closing, so the next pass starts from the grown size and the place
            // actually taken, no longer from the 300 by 200 written above.
            SaveWindowSize(*F, Ini, "OKNO");
        }
    }
}

TEST_F(WindowSize, AWindowCanTakeItsSizeAlone)
{
    for (const bool Maximized : {false, true}) {
        Store(QString("LEFT=900, TOP=80, WIDTH=300, HEIGHT=200, STATE=%1").arg(Maximized ? 2 : 0));
        const auto F = Tqrv_Form::Create<TFVelke>();
        // The stored place on the second monitor is to be ignored, so the window is centred on the
        // first one, while size and state still count.
        LoadWindowSize(*F, Ini, "OKNO", /*ASetPosition=*/false);
        Show(*F);
        EXPECT_EQ(F->isMaximized(), Maximized);
        EXPECT_LE((F->frameGeometry().center() - First.center()).manhattanLength(), 2);
        // For a maximized window this is the size it will return to, otherwise its present one, so
        // one check serves both passes.
        EXPECT_EQ(F->normalGeometry().size(), QSize(300, 200));
    }
}

TEST_F(WindowSize, AWindowOfFixedSizeKeepsIt)
{
    Store("LEFT=900, TOP=80, WIDTH=700, HEIGHT=500");
    const auto F = Tqrv_Form::Create<TFPevne>();
    // Taken before loading, to prove that the stored 700 by 500 changes nothing while the stored
    // place is used.
    const QSize Size = F->sizeHint();
    LoadWindowSize(*F, Ini, "OKNO");
    Show(*F);
    EXPECT_EQ(F->size(), Size);
    EXPECT_EQ(F->pos(), QPoint(900, 80));
}

TEST_F(WindowSize, ADialogOpensInTheMiddleOfTheMonitorInUse)
{
    const auto Main = Tqrv_Form::Create<TFVelke>();
    Tqrv_Form::MainForm = Main.get();
    // With its own placing switched off, the main form stays at x 1000 on the second monitor,
    // which the first two cases below rely on.
    Main->Creating_SetPosition = false;
    Main->move(1000, 100);
    Show(*Main);

    const std::pair<TDefaultMonitor, QRect> Cases[] = {
        {dmActiveForm, Second}, {dmMainForm, Second}, {dmPrimary, First}, {dmDesktop, First}};
    for (const auto &[Default, Monitor] : Cases) {
        const auto F = Tqrv_Form::Create<TFPevne>();
        F->DefaultMonitor = Default;
        ShowModal(*F, [&] {
            EXPECT_LE((F->frameGeometry().center() - Monitor.center()).manhattanLength(), 2) << Default;
            F->move(5, 6);
            F->close();
        });
        // The same form is shown a second time: the default monitor decides the first opening, not
        // the later ones.
        ShowModal(*F, [&] { // where the user left it
            EXPECT_EQ(F->pos(), QPoint(5, 6));
            F->close();
        });
    }
}

TEST_F(WindowSize, ParametersNameTheFileAndSection)
{
    const auto F = Tqrv_Form::Create<TFVelke>();
    F->move(900, 10);
    Tqrv_WindowSizeParams Params{.WindowIniFileName = Ini.FileName()};
    Params.Save(*F);
    // As long as no section is named, saving writes nothing, not even an empty section.
    EXPECT_EQ(Ini.ReadSections(), QStringList());
    Params.WindowSection = "EDITOR";
    Params.Save(*F);
    const auto Next = Tqrv_Form::Create<TFVelke>();
    Params.Load(*Next);
    EXPECT_EQ(Next->pos(), F->pos());
}
