#include "UserInput.h"

#include "qrv_StringGrid.h"

#include <gtest/gtest.h>
#include <QApplication>
#include <QTest>

static QWindow *WindowOf(const QWidget &AControl)
{
    return AControl.window()->windowHandle();
}

void Press(const QWidget &AControl, Qt::Key AKey, Qt::KeyboardModifiers AModifiers)
{
    QTest::keyClick(WindowOf(AControl), AKey, AModifiers);
}

void Type(const QWidget &AControl, const QString &AText)
{
    for (QChar Char : AText) {
        QTest::sendKeyEvent(QTest::Press, WindowOf(AControl), Qt::Key_unknown, Char, {});
        QTest::sendKeyEvent(QTest::Release, WindowOf(AControl), Qt::Key_unknown, Char, {});
    }
}

void Click(const QWidget &AControl)
{
    ClickAt(AControl, AControl.rect().center());
}

void ClickAt(const QWidget &AControl, const QPoint &APlace, Qt::KeyboardModifiers AModifiers)
{
    QTest::mouseClick(WindowOf(AControl), Qt::LeftButton, AModifiers,
                      AControl.mapTo(AControl.window(), APlace));
}

void Drag(const QWidget &AControl, const QPoint &AFrom, const QPoint &ATo)
{
    const auto InWindow = [&](const QPoint &APlace) { return AControl.mapTo(AControl.window(), APlace); };
    QTest::mousePress(WindowOf(AControl), Qt::LeftButton, {}, InWindow(AFrom));
    QTest::mouseMove(WindowOf(AControl), InWindow((AFrom + ATo) / 2));
    QTest::mouseMove(WindowOf(AControl), InWindow(ATo));
    QTest::mouseRelease(WindowOf(AControl), Qt::LeftButton, {}, InWindow(ATo));
}

bool BecomesActive(const QWidget &AForm)
{
    return QTest::qWaitFor([&] { return QApplication::activeWindow() == &AForm; });
}

void Show(QWidget &AForm)
{
    AForm.show();
    AForm.activateWindow();
    ASSERT_TRUE(BecomesActive(AForm));
}

QPoint PlaceOf(const Tqrv_StringGrid &AGrid, int ACol, int ARow)
{
    QPoint Place;
    while (AGrid.UrciSloupec(Place.x()) != ACol && Place.x() < AGrid.width())
        ++Place.rx();
    while (AGrid.UrciRadek(Place.y()) != ARow && Place.y() < AGrid.height())
        ++Place.ry();
    return Place + QPoint(AGrid.GetColWidth(ACol), AGrid.GetRowHeight(ARow)) / 2;
}
