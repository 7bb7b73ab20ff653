#include "Program.h"

#include <gtest/gtest.h>
#include <QApplication>
#include <QDialog>
#include <QTimer>

TEST(Program, RunsUntilItsMainWindowCloses)
{
    QWidget *Hlavni = nullptr;
    bool DialogClosed = false;
    QTimer::singleShot(0, [&] {
        for (QWidget *Window : QApplication::topLevelWidgets())
            if (Window->isVisible())
                Hlavni = Window;
        EXPECT_EQ(Hlavni->windowTitle(), "Návrhový program Navrhar-S");

        // A dialog that closes while no other window shows does not end the program.
        Hlavni->hide();
        QDialog Dialog;
        QTimer::singleShot(0, &Dialog, &QWidget::close);
        Dialog.exec();
        QTimer::singleShot(20, [&] {
            DialogClosed = true;
            Hlavni->show();
            Hlavni->close();
        });
    });
    EXPECT_EQ(RunProgram(*qApp), 0);
    EXPECT_TRUE(DialogClosed);
}
