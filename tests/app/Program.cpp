#include "Program.h"

#include <gtest/gtest.h>
#include <QApplication>
#include <QTimer>

TEST(Program, ShowsItsMainWindowAndEndsWhenItCloses)
{
    QString Title;
    QTimer::singleShot(0, [&] {
        for (QWidget *Window : QApplication::topLevelWidgets())
            if (Window->isVisible()) {
                Title = Window->windowTitle();
                Window->close();
            }
    });
    EXPECT_EQ(RunProgram(*qApp), 0);
    EXPECT_EQ(Title, "Návrhový program Navrhar-S");
}
