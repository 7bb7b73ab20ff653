#include "UserInput.h"

#include "qrv_Forms.h"

#include <gtest/gtest.h>
#include <QApplication>
#include <QTest>
#include <QTimer>

void Press(const QWidget &AForm, Qt::Key AKey, Qt::KeyboardModifiers AModifiers)
{
    QTest::keyClick(AForm.windowHandle(), AKey, AModifiers);
}

void Type(const QWidget &AForm, const char *AText)
{
    for (; *AText; ++AText)
        QTest::keyClick(AForm.windowHandle(), *AText);
}

void Click(const QWidget &AControl)
{
    Click(AControl, AControl.rect().center());
}

void Click(const QWidget &AControl, const QPoint &APlace)
{
    const QWidget *Window = AControl.window();
    QTest::mouseClick(Window->windowHandle(), Qt::LeftButton, {}, AControl.mapTo(Window, APlace));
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

int ShowModal(Tqrv_Form &AForm, const std::function<void()> &AAct)
{
    QTimer::singleShot(0, [&] {
        EXPECT_TRUE(BecomesActive(AForm));
        AAct();
    });
    return AForm.ShowModal();
}
