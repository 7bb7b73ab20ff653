/*
 * Starts real programs and checks their folder, their arguments and how failures are reported.
 */
#include "Programs.h"

#include "Files.h"

#include <csignal>
#include <gtest/gtest.h>
#include <QDir>
#include <QTemporaryDir>
#include <QTest>

TEST(Programs, RunInTheirOwnFolder)
{
    const QTemporaryDir Folder;
    const QString OwnFolder = QDir::currentPath();
    EXPECT_TRUE(ExecuteProgram("touch", {"a b", "$c;d"}, {.WorkDir = Folder.path(), .Wait = true}));
    // Blanks, '$' and ';' arrive unchanged, so each argument reaches the program whole and without
    // a shell.
    EXPECT_EQ(QDir(Folder.path()).entryList(QDir::Files).join('|'), "$c;d|a b");
    EXPECT_EQ(QDir::currentPath(), OwnFolder);
    EXPECT_FALSE(ExecuteProgram("missing-program"));
    EXPECT_FALSE(ExecuteProgram("missing-program", {}, {.Wait = true}));
}

TEST(Programs, ToolsOfTheDesktopRefuseAfterTheirStart)
{
    EXPECT_TRUE(ExecuteDesktopTool("true", {}));
    EXPECT_FALSE(ExecuteDesktopTool("false", {}));
    EXPECT_FALSE(ExecuteDesktopTool("missing-program", {}));
    const QTemporaryDir Folder; // one that waits for the program it has started is not ended
    // The argument after the script becomes $0, so the shell writes its process number to that
    // file once the sleep is over.
    EXPECT_TRUE(ExecuteDesktopTool("sh", {"-c", "sleep 2.2; echo $$ >\"$0\"", Folder.filePath("a")}));
    QByteArray ID;
    // Signal 0 only asks whether the process exists. An ended one still does until its parent has
    // waited for it, so that must happen too.
    EXPECT_TRUE(QTest::qWaitFor(
        [&] { return ReadWholeFile(Folder.filePath("a"), ID) && kill(ID.trimmed().toInt(), 0) != 0; }));
}
