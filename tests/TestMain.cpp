#include "TestMain.h"

#include <gtest/gtest.h>
#include <QApplication>

int TestMain(int argc, char **argv, void (*RegisterClasses)())
{
    testing::InitGoogleTest(&argc, argv);
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    QApplication Application(argc, argv);
    if (RegisterClasses)
        RegisterClasses();
    return RUN_ALL_TESTS();
}
