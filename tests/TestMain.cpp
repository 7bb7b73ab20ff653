#include "TestMain.h"

#include "Application.h"

#include <gtest/gtest.h>

int TestMain(int argc, char **argv, void (*RegisterClasses)())
{
    testing::InitGoogleTest(&argc, argv);
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen:configfile=" MONITORS);
    TApplication Application(argc, argv);
    if (RegisterClasses)
        RegisterClasses();
    return RUN_ALL_TESTS();
}

void SavePicture(QWidget &AWindow, const QString &AName)
{
    const QString Folder = qEnvironmentVariable("PICTURES");
    if (Folder.isEmpty())
        return;
    EXPECT_TRUE(AWindow.grab().save(Folder + "/" + AName + ".png"));
}
