/*
 * Runs the build_data program and the settings script as separate processes in a temporary folder
 * and checks the files they leave behind. Build returns the program's exit code, 0 meaning
 * success.
 */
#include "CodePage.h"
#include "Files.h"
#include "FullDisk.h"
#include "qrv_Data.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QFile>
#include <QProcess>
#include <QTemporaryDir>

// What makes the program's files from their sources.
class BuildData : public testing::Test {
protected:
    QString Name(const char *AName) const { return Folder.filePath(AName); }
    static int Build(const QString &AFileName, const QString &ASource)
    {
        return QProcess::execute(QCoreApplication::applicationDirPath() + "/build_data",
                                 {AFileName, ASource});
    }
    QTemporaryDir Folder;
};

TEST_F(BuildData, ReadsSourcesHoweverTheyWereSaved)
{
    const QString Text = "ID | TEXT\nA | Ohřívač, žlutý";
    // The accented letters would come out wrong if an encoding were mistaken for another.
    for (const QByteArray &Bytes : {Text.toUtf8(), TextToAnsi(Text), TextToUtf16(Text)}) {
        ASSERT_TRUE(ReplaceFile(Name("a.txt"), Bytes));
        EXPECT_EQ(Build(Name("a.xls"), Name("a.txt")), 0);
        Tqrv_Data Data;
        EXPECT_TRUE(Data.LoadFromXLS(Name("a.xls")));
        EXPECT_EQ(Data.GetValue("A", "ID", "TEXT"), "Ohřívač, žlutý");
    }
}

TEST_F(BuildData, LeavesNoEmptyPictureOnAFullDisk)
{
    // This needs a name: an unnamed object would be destroyed before Build runs.
    const TFullDisk FullDisk(0);
    EXPECT_EQ(Build(Name("a.png"), SAMPLES "../../data/Obrazky/AkceNova.svg"), 1);
    EXPECT_FALSE(QFile::exists(Name("a.png")));
}

TEST_F(BuildData, SettingsStayUntilTheirSourceChanges)
{
    // Delivers a source and returns the settings that result. The user's edit survives a second
    // "1", although the source file was written anew, and gives way to "2": the content decides,
    // not the time.
    const auto Deliver = [&](const char *ASource) {
        EXPECT_TRUE(ReplaceFile(Name("source"), ASource)); // newer than the settings, as in a new clone
        EXPECT_EQ(QProcess::execute("sh", {SAMPLES "../../data/Nastaveni.sh", Name("source"),
                                           Name("settings"), Name("delivered")}),
                  0);
        QByteArray Settings;
        EXPECT_TRUE(ReadWholeFile(Name("settings"), Settings));
        return Settings;
    };
    EXPECT_EQ(Deliver("1"), "1");
    ASSERT_TRUE(ReplaceFile(Name("settings"), "1, the user's"));
    EXPECT_EQ(Deliver("1"), "1, the user's");
    EXPECT_EQ(Deliver("2"), "2");
}
