#include "Files.h"

#include "FullDisk.h"

#include <gtest/gtest.h>
#include <QDir>
#include <QTemporaryDir>

TEST(Files, AreFoundByStoredNames)
{
    const QTemporaryDir Temp;
    const QString Folder = Temp.path() + "/";
    QDir().mkpath(Folder + "Data/Ceník");
    ASSERT_TRUE(ReplaceFile(Folder + "data\\CENÍK\\Ceny [2].tab", "old"));
    ASSERT_TRUE(ReplaceFile(Folder + "DATA/ceník/ceny [2].TAB", "new"));

    const std::pair<QString, QString> Cases[] = {{"Data/Ceník/Ceny [2].tab", "Data/Ceník/Ceny [2].tab"},
                                                 {"data\\ceník\\CENY [2].TAB", "Data/Ceník/Ceny [2].tab"},
                                                 {"DATA\\CENÍK\\", "Data/Ceník/"},
                                                 {"data\\New\\File.tab", "Data/New/File.tab"}};
    for (const auto &[Stored, Name] : Cases)
        EXPECT_EQ(FindFile(Folder + Stored), Folder + Name);
    EXPECT_EQ(FindFile(""), "");
    EXPECT_EQ(FindFile("missing\\File.tab"), "missing/File.tab");

    QByteArray Bytes;
    EXPECT_TRUE(ReadWholeFile(Folder + "data\\ceník\\ceny [2].tab", Bytes));
    EXPECT_FALSE(ReadWholeFile(Folder + "data", Bytes));
    EXPECT_EQ(Bytes, "new");
}

TEST(Files, OldOnesSurviveAFullDisk)
{
    const QTemporaryDir Temp;
    const QString Name = Temp.filePath("Akce.nvr");
    ASSERT_TRUE(ReplaceFile(Name, "old"));
    for (const int Size : {101, 1000000}) {
        const TFullDisk Full(100);
        EXPECT_FALSE(ReplaceFile(Name, QByteArray(Size, 'x'))) << Size;
    }
    QByteArray Bytes;
    EXPECT_TRUE(ReadWholeFile(Name, Bytes));
    EXPECT_EQ(Bytes, "old");
    EXPECT_EQ(QDir(Temp.path()).entryList(QDir::Files).size(), 1);
}
