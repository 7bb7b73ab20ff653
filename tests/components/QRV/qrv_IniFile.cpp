/*
 * Checks how a settings file is read: WriteFile puts a text with awkward lines into a temporary
 * folder, Tqrv_IniFile opens it, and a table of section, key and value is compared with the
 * answers, "?" standing for a missing key. A section header may name a parent in round brackets,
 * from which it takes the keys that it lacks.
 */
#include "qrv_IniFile.h"

#include "CodePage.h"
#include "qrv_Lists.h"
#include "qrv_Types.h"

#include <csignal>
#include <gtest/gtest.h>
#include <QFile>
#include <QTemporaryDir>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

class IniFile : public testing::Test {
protected:
    void WriteFile(const QString &AText) const
    {
        QFile File(FileName);
        ASSERT_TRUE(File.open(QIODevice::WriteOnly));
        File.write(TextToAnsi(AText));
    }
    QString FileText() const // lines end in "|"
    {
        Tqrv_StringList Lines;
        EXPECT_TRUE(Lines.LoadFromFile(FileName));
        return Lines.Text().replace("\r\n", "|");
    }

    const QTemporaryDir Folder;
    const QString FileName = Folder.filePath("Uživatel.ini");
};

// Takes something from the program for a while: here root too has no right to everything.
class TLimit {
public:
    TLimit(__rlimit_resource AResource, rlim_t ALimit) : FResource(AResource)
    {
        getrlimit(FResource, &FOld);
        // Changes the soft limit alone: a process without rights that lowers its hard limit cannot
        // raise it again, so the destructor could not restore it.
        const rlimit New = {ALimit, FOld.rlim_max};
        setrlimit(FResource, &New);
    }
    ~TLimit() { setrlimit(FResource, &FOld); }

private:
    __rlimit_resource FResource;
    rlimit FOld;
};

TEST_F(IniFile, FindsValues)
{
    WriteFile("Před=1\n"
              "[Tisk]\nKopie=3\nkopie=4\nŠířka = 7\nText=  a=b \n; Písmo=Arial\n[není hlavička=1\nLevý=$1F\n"
              "  [Náhled](TISK) \nMěřítko=1,5\nKopie=\n"
              "[A](B)\na=1\n[B](A)\nb=2\n");
    const Tqrv_IniFile Ini(FileName);
    // The first of two equal keys counts, section names lose outer blanks but keys keep theirs,
    // and A and B name each other as parents, so the search has to end by itself.
    const std::tuple<const char *, const char *, const char *> Cases[] = {
        {"tisk", "KOPIE", "3"},
        {" Tisk ", "Šířka", "?"}, // its key ends in a blank
        {"Tisk", "ŠÍŘKA ", " 7"},
        {"Tisk", "Text", "  a=b "},
        {"Tisk", "Levý", "$1F"},
        {"Tisk", "Měřítko", "?"},
        {"Náhled", "Měřítko", "1,5"},
        {"Náhled", "Kopie", ""},
        {"Náhled", "Text", "  a=b "},
        {"A", "b", "2"},
        {"B", "a", "1"},
        {"B", "c", "?"},
        {"", "Před", "?"},
    };
    for (const auto &[Section, Key, Value] : Cases) {
        EXPECT_EQ(Ini.ReadString(Section, Key, "?"), Value) << Section << Key;
        EXPECT_EQ(Ini.ValueExists(Section, Key), QString(Value) != "?") << Section << Key;
    }
    EXPECT_EQ(Ini.ReadInteger("Tisk", "Levý"), 0x1F);
    EXPECT_EQ(Ini.ReadFloat("Náhled", "Měřítko"), 1.5);
    EXPECT_EQ(Ini.ReadFloat("Náhled", "Kopie", 2), 2);
    EXPECT_EQ(Ini.ReadSections(), QStringList({"TISK", "NÁHLED", "A", "B"}));
    // The parent's keys come first, and Kopie, which both sections have, is listed once.
    EXPECT_EQ(Ini.ReadSection("Náhled").join('|'), "Kopie|Šířka |Text|; Písmo|[není hlavička|Levý|Měřítko");
    EXPECT_EQ(Ini.ReadSectionOrig("B").join('|'), "b|a|b=2");
}
