#include "Programs.h"

#include <gtest/gtest.h>
#include <QDir>
#include <QTemporaryDir>

TEST(Programs, RunInTheirOwnFolder)
{
    const QTemporaryDir Folder;
    const QString OwnFolder = QDir::currentPath();
    EXPECT_TRUE(ExecuteProgram("touch", {"a b", "$c;d"}, {.WorkDir = Folder.path(), .Wait = true}));
    EXPECT_EQ(QDir(Folder.path()).entryList(QDir::Files).join('|'), "$c;d|a b");
    EXPECT_EQ(QDir::currentPath(), OwnFolder);
    EXPECT_FALSE(ExecuteProgram("missing-program"));
    EXPECT_FALSE(ExecuteProgram("missing-program", {}, {.Wait = true}));
}
