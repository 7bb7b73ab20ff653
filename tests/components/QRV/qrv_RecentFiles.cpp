/*
 * Checks the list of recently used files kept in an ini file and the menu items made from it. Each
 * test has a fresh temporary folder, where small files are created, added to the list and compared
 * with the expected order or captions.
 */
#include "qrv_RecentFiles.h"

#include "Files.h"
#include "qrv_IniFile.h"
#include "qrv_Menu.h"

#include <gtest/gtest.h>
#include <QFileInfo>
#include <QTemporaryDir>

namespace {

class RecentFiles : public testing::Test {
protected:
    QString Create(const QString &AName)
    {
        const QString Name = Folder.filePath(AName);
        EXPECT_TRUE(ReplaceFile(Name, "x"));
        return Name;
    }

    QString List() const
    {
        // Entries count from 1 and an empty name ends the list. Lower case makes D.NVR and d.nvr
        // read alike.
        QStringList Names;
        for (int i = 1; !GetRecentFile(Ini, i).isEmpty(); ++i)
            Names.append(QFileInfo(GetRecentFile(Ini, i)).baseName().toLower());
        return Names.join(' ');
    }

    // Must stay above Ini, whose path is taken from it: members are initialised in the order of
    // declaration.
    QTemporaryDir Folder;
    Tqrv_IniFile Ini{Folder.filePath("Uzivatel.ini")};
};

} // namespace

TEST_F(RecentFiles, TheNewestComesFirst)
{
    for (const char *Name : {"a.nvr", "b.nvr", "c.nvr", "d.nvr", "e.nvr"})
        AddToRecentFiles(Ini, Create(Name), "Akce");
    EXPECT_EQ(List(), "e d c b a");
    AddToRecentFiles(Ini, Folder.filePath("D.NVR"), "Akce"); // as Windows users write it
    EXPECT_EQ(List(), "d e c b a");
    // The list holds five, so with f in front a falls off the end.
    AddToRecentFiles(Ini, Create("f.nvr"), "Akce");
    EXPECT_EQ(List(), "f d e c b");
    AddToRecentFiles(Ini, "", "Akce"); // never saved
    EXPECT_EQ(List(), "f d e c b");

    // The next addition drops e, whose file is gone, and so b keeps its place.
    QFile::remove(Folder.filePath("e.nvr"));
    AddToRecentFiles(Ini, Create("g.nvr"), "Akce");
    EXPECT_EQ(List(), "g f d c b");
}

TEST_F(RecentFiles, TheMenuOffersThem)
{
    const QString B = Create("b & c.nvr");
    AddToRecentFiles(Ini, B, "Škola");
    AddToRecentFiles(Ini, Create("a.nvr"), "");
    AddToRecentFiles(Ini, Create("gone.nvr"), "");
    QFile::remove(Folder.filePath("gone.nvr"));

    TMenu Menu;
    Menu.Pridej("Konec");
    QString Opened;
    const int Options = rfHintFileName | rfHintDescription | rfNumbers | rfSeparator | rfOnlyExisting;
    const auto Fill = [&](int AOptions) {
        FillRecentFilesMenu(Menu, Ini, 9, AOptions, [&](const QString &AFileName) { Opened = AFileName; });
        QStringList Captions;
        for (const QAction *Item : Menu.actions())
            Captions.append(Item->isSeparator() ? "-" : Item->text());
        return Captions.join('|');
    };
    EXPECT_EQ(Fill(Options), "Konec|-|&1. a.nvr|&2. b && c.nvr");
    // A second fill replaces the earlier items instead of adding to them.
    EXPECT_EQ(Fill(Options), "Konec|-|&1. a.nvr|&2. b && c.nvr");
    EXPECT_EQ(Menu.actions()[3]->toolTip(), B + "-Škola");
    Menu.actions()[3]->trigger();
    EXPECT_EQ(Opened, B);
    // Without rfOnlyExisting the deleted file is offered too.
    EXPECT_EQ(Fill(rfDescription), "Konec|gone.nvr|a.nvr|b && c.nvr - Škola");
}
