/*
 * Checks the waiting, thread, folder and registry helpers by what a caller sees of them. The
 * folder and registry tests set up a TSampleDesktop first and then prepare on it what the helpers
 * are to find.
 */
#include "qrv_WindowsUtils.h"

#include "Files.h"
#include "SampleDesktop.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QDir>
#include <QElapsedTimer>
#include <QThread>

TEST(WindowsUtils, WaitsUntilTheTimeHasPassed)
{
    QElapsedTimer Clock;
    Clock.start();
    // Stop is set from the start, so the wait has to end at once instead of after its 60 seconds.
    const bool Stop = true;
    WaitPumpingMessages(60000, &Stop);
    EXPECT_LT(Clock.elapsed(), 10000);
    Clock.start();
    WaitPumpingMessages(50);
    EXPECT_GE(Clock.elapsed(), 50);
}

TEST(WindowsUtils, ThreadsHandTheirWorkOverWhileTheyEnd)
{
    bool HandedOver = false;
    std::unique_ptr<QThread> Thread(QThread::create([&] {
        while (!QThread::currentThread()->isInterruptionRequested())
            QThread::msleep(1);
        // This call returns only when the application's thread has run the lambda.
        // FreeThreadWaiting must therefore handle events while it waits, or both threads would
        // wait for each other.
        QMetaObject::invokeMethod(
            QCoreApplication::instance(), [&] { HandedOver = true; }, Qt::BlockingQueuedConnection);
    }));
    Thread->start();
    FreeThreadWaiting(Thread);
    EXPECT_TRUE(HandedOver);
    EXPECT_FALSE(Thread);
    FreeThreadWaiting(Thread);
}

// A file dialog takes a folder that is missing for the name of a file.
TEST(WindowsUtils, DocumentsLieInAFolderThatIsThere)
{
    const TSampleDesktop Desktop;
    const QString Settings = qEnvironmentVariable("XDG_CONFIG_HOME"), Folder = Settings + "/Dokumenty";
    ASSERT_TRUE(
        ReplaceFile(Settings + "/user-dirs.dirs", ("XDG_DOCUMENTS_DIR=\"" + Folder + "\"\n").toLocal8Bit()));
    EXPECT_EQ(GetDocumentsFolder(), QDir::homePath());
    ASSERT_TRUE(QDir().mkdir(Folder));
    EXPECT_EQ(GetDocumentsFolder(), Folder);
}

TEST(WindowsUtils, RegistryKeepsTexts)
{
    TSampleDesktop Desktop;
    Desktop.AddProgram("postak", "x-scheme-handler/mailto", "--new %u");
    EXPECT_EQ(ReadRegistryString(HKEY_CLASSES_ROOT, "MailTo\\shell\\open\\command"), "postak --new %u");

    const auto Write = [](const QString &Value, bool CanCreate) {
        bool Changed;
        const bool Written = WriteRegistryString(HKEY_CLASSES_ROOT, ".nvr", {}, Value, CanCreate, &Changed);
        // Both results in one number, tens for written and units for changed: 11 is a new value,
        // 10 the same value again, 0 a refusal to create the key.
        return Written * 10 + Changed;
    };
    EXPECT_EQ(Write("Navrhar", /*CanCreate=*/false), 0);
    EXPECT_EQ(Write("Navrhar", /*CanCreate=*/true), 11);
    EXPECT_EQ(Write("Navrhar", /*CanCreate=*/false), 10);
    EXPECT_EQ(ReadRegistryString(HKEY_CLASSES_ROOT, ".NVR"), "Navrhar");
    EXPECT_EQ(ReadRegistryString(HKEY_CURRENT_USER, ".nvr"), "");
    EXPECT_EQ(ReadRegistryString(HKEY_CLASSES_ROOT, ".nvr", "Version"), "");
}
