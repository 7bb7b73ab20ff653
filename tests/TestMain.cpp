#include "TestMain.h"

#include "Application.h"

#include <gtest/gtest.h>

int TestMain(int argc, char **argv, void (*RegisterClasses)())
{
    testing::InitGoogleTest(&argc, argv);
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    TApplication Application(argc, argv);
    if (RegisterClasses)
        RegisterClasses();
    return RUN_ALL_TESTS();
}
