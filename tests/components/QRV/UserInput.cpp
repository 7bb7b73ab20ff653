/*
 * Plays the user for the tests: key and mouse events are simulated with QTest on the native window
 * of a form, and Qt finds the control that gets them. Places are given relative to a control and
 * mapped to its window first. The form must have been shown before, because a widget has no window
 * handle until its native window exists.
 */
#include "UserInput.h"

#include "qrv_Forms.h"
#include "qrv_StringGrid.h"

#include <gtest/gtest.h>
#include <QApplication>
#include <QScrollArea>
#include <QTest>
#include <QTimer>

// Qt counts those of the last event as held, also in the next test. The window may be closed by now.
static void ReleaseModifiers()
{
    // The release carries no modifiers, so Qt then counts none as held. It is sent to no window,
    // hence it works after the key or click has closed the form.
    QTest::simulateEvent(static_cast<QWindow *>(nullptr), /*press=*/false, Qt::Key_Control, {}, {},
                         /*repeat=*/false);
}

void Press(const QWidget &AForm, Qt::Key AKey, Qt::KeyboardModifiers AModifiers)
{
    QTest::keyClick(AForm.windowHandle(), AKey, AModifiers);
    if (AModifiers)
        ReleaseModifiers();
}

void Type(const QWidget &AForm, const QString &AText)
{
    // A letter such as 'č' has no code in asciiToKey, so it goes as Key_unknown and only the text
    // of the event says what was typed.
    for (QChar Char : AText) {
        const Qt::Key Key = Char.unicode() < 128 ? QTest::asciiToKey(Char.toLatin1()) : Qt::Key_unknown;
        QTest::sendKeyEvent(QTest::Click, AForm.windowHandle(), Key, QString(Char), {});
    }
}

void Click(const QWidget &AControl)
{
    Click(AControl, AControl.rect().center());
}

void Click(const QWidget &AControl, const QPoint &APlace, Qt::KeyboardModifiers AModifiers)
{
    // Where the window does not fit the monitor, the user scrolls there first.
    for (QWidget *Parent = AControl.parentWidget(); Parent; Parent = Parent->parentWidget())
        if (auto *Area = qobject_cast<QScrollArea *>(Parent))
            Area->ensureWidgetVisible(const_cast<QWidget *>(&AControl));
    const QWidget *Window = AControl.window();
    QTest::mouseClick(Window->windowHandle(), Qt::LeftButton, AModifiers, AControl.mapTo(Window, APlace));
    if (AModifiers)
        ReleaseModifiers();
}

void Drag(const QWidget &AControl, const QPoint &AFrom, const QPoint &ATo)
{
    const QWidget *Window = AControl.window();
    const QPoint From = AControl.mapTo(Window, AFrom);
    const QPoint To = AControl.mapTo(Window, ATo);
    QTest::mousePress(Window->windowHandle(), Qt::LeftButton, {}, From);
    // Two moves with the button held, so that the control sees a path and not just its end.
    QTest::mouseMove(Window->windowHandle(), (From + To) / 2);
    QTest::mouseMove(Window->windowHandle(), To);
    QTest::mouseRelease(Window->windowHandle(), Qt::LeftButton, {}, To);
}

QPoint PlaceOf(const Tqrv_StringGrid &AGrid, int ACol, int ARow)
{
    QPoint Place;
    // Walks pixel by pixel until the grid reports the column, then likewise for the row. With a
    // column that starts at 120 and is 60 wide and a row that starts at 20 and is 24 high, the
    // result is (150, 32). For a cell out of sight the walk ends at the edge of the grid, and the
    // place returned is not in that cell.
    while (AGrid.UrciSloupec(Place.x()) != ACol && Place.x() < AGrid.width())
        ++Place.rx();
    while (AGrid.UrciRadek(Place.y()) != ARow && Place.y() < AGrid.height())
        ++Place.ry();
    return Place + QPoint(AGrid.GetColWidth(ACol), AGrid.GetRowHeight(ARow)) / 2;
}

bool BecomesActive(const QWidget &AForm)
{
    // The desktop activates a window some time after it is asked to, so events are handled while
    // waiting.
    return QTest::qWaitFor([&] { return QApplication::activeWindow() == &AForm; });
}

void Show(QWidget &AForm)
{
    AForm.show();
    AForm.activateWindow();
    // A failure here leaves only this function; the calling test goes on.
    ASSERT_TRUE(BecomesActive(AForm));
}

int ShowModal(Tqrv_Form &AForm, const std::function<void()> &AAct)
{
    // Queued first, because ShowModal blocks and the timer fires in its event loop. AAct has to
    // close the form, or ShowModal does not return.
    QTimer::singleShot(0, [&] {
        EXPECT_TRUE(BecomesActive(AForm));
        AAct();
    });
    return AForm.ShowModal();
}
