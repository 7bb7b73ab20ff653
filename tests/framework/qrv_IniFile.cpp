/*
 * Checks Tqrv_IniFile on real files: how values are found and converted, the exact text after each
 * change, and what happens when saving is hindered or other programs write too. A test usually
 * prepares the file with WriteFile, works through an ini object and compares the outcome with
 * FileText. The object keeps its content in memory, so a change that could not be saved stays
 * readable and goes out with the next successful save. The last tests store the ini object on a
 * stream and keep lists and print settings in it.
 */
#include "qrv_IniFile.h"

#include "CodePage.h"
#include "FullDisk.h"
#include "Messages.h"
#include "qrv_Lists.h"
#include "qrv_Types.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QDir>
#include <QElapsedTimer>
#include <QTemporaryDir>
#include <sys/fsuid.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

class IniFile : public testing::Test {
protected:
    // Writes in the ANSI code page, while the ini object saves UTF-16, so both encodings are read
    // in these tests.
    void WriteFile(const QString &AText) const
    {
        QFile File(FileName);
        ASSERT_TRUE(File.open(QIODevice::WriteOnly));
        File.write(TextToAnsi(AText));
    }
    QString FileText() const // lines end in "|"
    {
        Tqrv_StringList Lines;
        // EXPECT, because ASSERT cannot be used in a function that returns a value.
        EXPECT_TRUE(Lines.LoadFromFile(FileName));
        return Lines.Text().replace("\r\n", "|");
    }

    const QTemporaryDir Folder;
    const QString FileName = Folder.filePath("Uživatel.ini");
};

// While it lives, the program may write into the folder but not read the file. Root, who may read everything,
// looks at files as a user without rights.
class TNoReading {
public:
    explicit TNoReading(const QString &AFileName) : FFileName(AFileName)
    {
        QFile::setPermissions(FFileName, QFile::WriteOwner | QFile::WriteOther);
        // Opens the folder to everybody, so that the other user can still create and replace files
        // in it. Both rights must be set before the user changes, as only the owner or root may
        // set them.
        QFile::setPermissions(QFileInfo(FFileName).path(), QFile::Permissions(0x7777));
        // Changes the user for file access alone. Without root rights the call has no effect, and
        // the missing right to read is enough.
        setfsuid(65534);
    }
    ~TNoReading()
    {
        // Comes first, because the other user could not give the rights back.
        setfsuid(geteuid());
        QFile::setPermissions(FFileName, QFile::ReadOwner | QFile::WriteOwner);
    }
    TNoReading(const TNoReading &) = delete;
    TNoReading &operator=(const TNoReading &) = delete;

private:
    const QString FFileName;
};

TEST_F(IniFile, FindsValues)
{
    // "[Náhled](TISK)" takes from TISK what it lacks. A and B name each other, so a search for a
    // missing key must not go round forever.
    WriteFile("Před=1\n"
              "[Tisk]\nKopie=3\nkopie=4\nŠířka = 7\nText=  a=b \n; Písmo=Arial\n[není hlavička=1\nLevý=$1F\n"
              "  [Náhled](TISK) \nMěřítko=1,5\nKopie=\n"
              "[A](B)\na=1\n[B](A)\nb=2\n");
    const Tqrv_IniFile Ini(FileName);
    // Names match whatever their case, and the first of two equal keys wins: Kopie is 3, not 4.
    // The empty Kopie in Náhled counts as a value and hides the inherited one. Inheritance goes
    // one way, so Tisk has no Měřítko.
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
        // "?" is the default, so it tells a missing key from an empty value.
        EXPECT_EQ(Ini.ReadString(Section, Key, "?"), Value) << Section << Key;
        EXPECT_EQ(Ini.ValueExists(Section, Key), QString(Value) != "?") << Section << Key;
    }
    EXPECT_EQ(Ini.ReadInteger("Tisk", "Levý"), 0x1F);
    EXPECT_EQ(Ini.ReadFloat("Náhled", "Měřítko"), 1.5);
    // An empty value is no number, so the default 2 is returned.
    EXPECT_EQ(Ini.ReadFloat("Náhled", "Kopie", 2), 2);
    EXPECT_EQ(Ini.ReadSections(), QStringList({"TISK", "NÁHLED", "A", "B"}));
    // Inherited keys come first and are listed once. The line with ";" and the unclosed header
    // contain "=", so they count as keys too.
    EXPECT_EQ(Ini.ReadSection("Náhled").join('|'), "Kopie|Šířka |Text|; Písmo|[není hlavička|Levý|Měřítko");
    // The inherited key comes as a bare name, the section's own line whole.
    EXPECT_EQ(Ini.ReadSectionOrig("B").join('|'), "a|b=2");
}

TEST_F(IniFile, ConvertsValues)
{
    struct TCase {
        const char *Value;
        int Integer;
        bool Bool;
        double Float;
    };
    // 9 is the default for numbers and shows where a value cannot be converted. "$ffffffff" fills
    // 32 bits and reads as -1; 3000000000 is above 2147483647, so it fails as an integer but not
    // as a float.
    const TCase Cases[] = {{"1", 1, true, 1},       {" -5", -5, false, -5},
                           {"0", 0, false, 0},      {"$ffffffff", -1, false, 9},
                           {"0x10", 16, true, 9},   {"3000000000", 9, false, 3e9},
                           {"2.50", 9, false, 2.5}, {"Ano", 9, true, 9},
                           {"on", 9, true, 9},      {"True", 9, true, 9},
                           {"x", 9, true, 9},       {"off", 9, false, 9},
                           {"", 9, true, 9}};
    Tqrv_IniFile Ini(FileName);
    for (const auto &[Value, Integer, Bool, Float] : Cases) {
        Ini.WriteString("A", "a", Value);
        EXPECT_EQ(Ini.ReadInteger("A", "a", 9), Integer) << Value;
        EXPECT_EQ(Ini.ReadBool("A", "a", true), Bool) << Value;
        EXPECT_EQ(Ini.ReadFloat("A", "a", 9), Float) << Value;
    }
    Ini.WriteFloat("A", "a", 0.1234567);
    EXPECT_EQ(Ini.ReadString("A", "a"), "0.123457");
}

TEST_F(IniFile, SavesEveryChange)
{
    WriteFile("; Záhlaví\n\n  [A]\na=1\n\n; Konec A\n[B](A)\nb=2");
    Tqrv_IniFile Ini(FileName);
    // The cases build on each other: each text is the file after all changes so far. Writing a
    // through B changes the line in A, where B inherits it from. A new key goes after the
    // section's last line that is not blank. Line breaks in a value become blanks, or "[C]" would
    // start a section. Nová disappears with its last key.
    const std::pair<std::function<void()>, const char *> Cases[] = {
        {[&] { Ini.WriteInteger("A", "A", 1); }, "; Záhlaví||  [A]|A=1|; Konec A||[B](A)|b=2|"},
        {[&] { Ini.WriteBool("b", "a", true); }, "; Záhlaví||  [A]|a=1|; Konec A||[B](A)|b=2|"},
        {[&] { Ini.WriteString("a", "c", "č\r\n[C]\nd=1"); },
         "; Záhlaví||  [A]|a=1|; Konec A|c=č [C] d=1||[B](A)|b=2|"},
        {[&] { Ini.WriteString(" Nová ", "x", ""); },
         "; Záhlaví||  [A]|a=1|; Konec A|c=č [C] d=1||[B](A)|b=2||[Nová]|x=|"},
        {[&] { Ini.DeleteKey("B", "B"); }, // which still inherits
         "; Záhlaví||  [A]|a=1|; Konec A|c=č [C] d=1||[B](A)||[Nová]|x=|"},
        {[&] { Ini.DeleteKey("NOVÁ", "X"); }, "; Záhlaví||  [A]|a=1|; Konec A|c=č [C] d=1||[B](A)|"},
        {[&] {
             // The section is replaced as a whole and moves to the end; the empty line is left
             // out.
             Ini.WriteSection("a", {"a=2", "", "b=3"});
         },
         "; Záhlaví||[B](A)||[a]|a=2|b=3|"},
        {[&] {
             Ini.WriteString("", "x", "1");
             Ini.WriteString("a", "x=y", "1"); // these would never be found again
             Ini.WriteString("a]", "x", "1");
             Ini.WriteSection("a=", {"x=1"});
         },
         "; Záhlaví||[B](A)||[a]|a=2|b=3|"},
        {[&] {
             Ini.SetContent({"[D]", "d=1", "[E]", "[d]", "d=2"});
         },
         "[D]|d=1||[E]||[d]|d=2|"},
        {[&] { Ini.EraseSection("D"); }, "[E]|"},
        {[&] {
             Ini.SetContent({"", "[D]", "d"});
         },
         "||[D]|d|"},
    };
    for (const auto &[Change, Text] : Cases) {
        Change();
        EXPECT_EQ(FileText(), Text);
    }
    QFile File(FileName);
    ASSERT_TRUE(File.open(QIODevice::ReadOnly));
    // The UTF-16 mark ff fe, then 0d 00, the carriage return of the empty first line.
    EXPECT_EQ(File.read(4).toHex(), "fffe0d00");
}

TEST_F(IniFile, SavesOnlyWhatIsNew)
{
    Tqrv_IniFile Ini(FileName);
    const auto ID = [this] { // every save makes a new file
        // Stays zero when there is no file, so ID 0 means that nothing was saved.
        struct stat File = {};
        stat(QFile::encodeName(FileName), &File);
        return File.st_ino;
    };
    // Deleting a key that does not exist changes nothing, so no file may appear.
    Ini.DeleteKey("A", "a");
    EXPECT_EQ(ID(), 0);
    Ini.WriteString("A", "a", "1");
    const auto Saved = ID();
    EXPECT_NE(Saved, 0);
    Ini.WriteString("A", "a", "1");
    Ini.ReadOnly = true;
    // Changes the value in memory but not on the disk; it reaches the file with the Save below.
    Ini.WriteString("A", "a", "2");
    Ini.ReadOnly = false;
    Ini.WriteThrough = false;
    // Without WriteThrough, changes wait for Save.
    Ini.WriteString("A", "b", "3");
    EXPECT_EQ(ID(), Saved);
    EXPECT_EQ(Ini.ReadString("A", "a"), "2");
    EXPECT_TRUE(Ini.Save());
    EXPECT_EQ(FileText(), "[A]|a=1|b=3|");
}

TEST_F(IniFile, KeepsNumberedBackups)
{
    Tqrv_IniFile Ini(FileName);
    Ini.KeepPreviousFileCount = 2;
    // The first save has no earlier file to keep; the next two leave one backup each.
    for (int I = 0; I < 3; ++I)
        Ini.WriteInteger("A", "a", I);
    const QStringList Names = {"Uživatel.back001", "Uživatel.back002", "Uživatel.ini"};
    EXPECT_EQ(QDir(Folder.path()).entryList(QDir::Files), Names);
}

TEST_F(IniFile, TakesOverChangesOfOthers)
{
    WriteFile("[A]\na=1\nb=1\n");
    Tqrv_IniFile Ini(FileName);
    Tqrv_IniFile Through(Folder.path() + "\\uživatel.INI"); // the same file
    Through.ReadThrough = true;
    WriteFile("[A]\na=22\nb=1\n");
    // Without ReadThrough, reading does not look at the disk.
    EXPECT_EQ(Ini.ReadInteger("A", "a"), 1);
    EXPECT_EQ(Through.ReadInteger("A", "a"), 22);
    // Both objects share the content of the file, so Ini sees what Through has just read.
    EXPECT_EQ(Ini.ReadInteger("A", "a"), 22);
    WriteFile("[A]\na=333\nb=1\n");
    // The file is read again before the write; otherwise the old a=22 would replace 333.
    Ini.WriteInteger("A", "b", 2);
    EXPECT_EQ(FileText(), "[A]|a=333|b=2|");

    QFile::remove(FileName);
    // A deleted file does not empty the content in memory, and the next write puts all of it back.
    EXPECT_EQ(Through.ReadInteger("A", "a"), 333);
    Ini.WriteInteger("A", "b", 3);
    EXPECT_EQ(FileText(), "[A]|a=333|b=3|");
}

// Runs it in a process of its own.
static pid_t Start(const std::function<void()> &AProgram)
{
    const pid_t Process = fork();
    if (Process == 0) {
        AProgram();
        // Ends the child without running destructors. A normal return would go on with the test
        // and remove the folder that the parent still uses.
        _exit(0);
    }
    return Process;
}

TEST_F(IniFile, RunningProgramsLoseNothing)
{
    constexpr int Count = 40;
    WriteFile("[Staré]\na=1\n");
    std::vector<pid_t> Programs;
    for (const QString Name : {"A", "B", "C"})
        Programs.push_back(Start([&] {
            Tqrv_IniFile Ini(FileName);
            for (int I = 0; I < Count; ++I) {
                // All three programs write into this section, so a save based on old content would
                // lose keys of the others.
                Ini.WriteInteger("Společné", Name + QString::number(I), I);
                Ini.WriteInteger(Name, "Poslední", I);
                usleep(1000);
            }
        }));
    for (const pid_t Program : Programs) {
        int Status;
        waitpid(Program, &Status, 0);
        // A crash or another exit code makes the status differ from 0.
        EXPECT_EQ(Status, 0);
    }

    const Tqrv_IniFile Ini(FileName);
    EXPECT_EQ(Ini.ReadInteger("Staré", "a"), 1);
    EXPECT_EQ(Ini.ReadSection("Společné").size(), 3 * Count);
    for (const QString Name : {"A", "B", "C"})
        EXPECT_EQ(Ini.ReadInteger(Name, "Poslední"), Count - 1);
    // No lock or temporary file may stay behind.
    EXPECT_EQ(QDir(Folder.path()).entryList(QDir::Files).size(), 1);
}

TEST_F(IniFile, FullDiskCostsNothing)
{
    WriteFile("[A]\na=1\n");
    Tqrv_IniFile Ini(FileName);
    {
        // The save fails while this lives, and the old file must remain whole.
        const TFullDisk FullDisk(0);
        Ini.WriteString("A", "b", "2");
    }
    EXPECT_EQ(FileText(), "[A]|a=1|");
    EXPECT_EQ(Ini.ReadInteger("A", "b"), 2);
    // This save takes along b, which had stayed in memory.
    Ini.WriteString("A", "c", "3");
    EXPECT_EQ(FileText(), "[A]|a=1|b=2|c=3|");
}

TEST_F(IniFile, TellsTheUserOnceThatItCannotBeSaved)
{
    const TMessageRecorder User;
    Tqrv_IniFile Ini(FileName);
    {
        const TFullDisk FullDisk(0);
        Ini.WriteString("A", "a", "1");
        Ini.WriteString("A", "b", "2");
    }
    // Lets a message still waiting in the event loop arrive before counting.
    QCoreApplication::processEvents();
    EXPECT_EQ(User.Messages.filter(FileName).size(), 1);
}

TEST_F(IniFile, WaitsOnceForALockLeftBehind)
{
    QFile Lock(FileName + ".lock");
    ASSERT_TRUE(Lock.open(QIODevice::WriteOnly));
    // The lock names another computer, whose processes cannot be looked up from here.
    Lock.write("1\nNavrhar_S\njiny-pocitac\n");
    Lock.close();
    Tqrv_IniFile Ini(FileName);
    QElapsedTimer Clock;
    Clock.start();
    for (int I = 0; I < 8; ++I)
        Ini.WriteInteger("A", "a", I);
    // At least one second shows that it did wait. A wait at each of the eight writes would take
    // about eight.
    EXPECT_GE(Clock.elapsed(), 1000);
    EXPECT_LT(Clock.elapsed(), 7000); // a second for each
    EXPECT_EQ(FileText(), "[A]|a=7|");
}

TEST_F(IniFile, UnreadableFileIsNotWrittenOver)
{
    WriteFile("[A]\na=1\n");
    // Held in an optional so that reset can give the rights back in the middle of the test.
    auto NoReading = std::make_optional<TNoReading>(FileName);
    Tqrv_IniFile Ini(FileName);
    // The file is there but its content is unknown; saving now would lose a=1.
    Ini.WriteString("A", "b", "2");
    NoReading.reset();
    EXPECT_EQ(FileText(), "[A]|a=1|");
    Ini.WriteString("A", "c", "3");
    EXPECT_EQ(FileText(), "[A]|a=1|b=2|c=3|");
}

TEST_F(IniFile, IsStoredOnTheStream)
{
    Tqrv_IniFile Ini(FileName);
    Ini.ReadThrough = true;
    Ini.SetContent({"[A]", "a=1"});
    TWriter Writer;
    ASSERT_TRUE(Ini.Save(Writer));
    Ini.WriteInteger("A", "a", 2);
    // With the file gone, Copy can get its content from the stream alone.
    QFile::remove(FileName);

    Tqrv_IniFile Copy(Folder.filePath("Jiný.ini"));
    TReader Reader(Writer.Bytes());
    ASSERT_TRUE(Copy.Load(Reader));
    // The name comes from the stream and replaces the one given to the constructor.
    EXPECT_EQ(Copy.FileName(), FileName);
    EXPECT_TRUE(Copy.ReadThrough);
    // Both now have the same file name, yet the loaded content stays apart from Ini's later change
    // to 2.
    EXPECT_EQ(Copy.ReadString("A", "a"), "1");
    EXPECT_EQ(Ini.ReadString("A", "a"), "2");
}

TEST_F(IniFile, KeepsListsAndPrintSettings)
{
    WriteFile("[Seznam]\n0=a\nx=b\n-1=c\n1= d=e\n");
    Tqrv_IniFile Ini(FileName);
    Tqrv_StringList Lines;
    EXPECT_FALSE(Lines.LoadFromIni(nullptr, "Seznam"));
    EXPECT_TRUE(Lines.LoadFromIni(&Ini, "Seznam"));
    // Keys that are not numbers from 0 up are skipped, and the blank before "d=e" is kept.
    EXPECT_EQ(Lines.Lines(), QStringList({"a", " d=e"}));
    // Saving replaces the whole section, so "x" and "-1" disappear.
    EXPECT_TRUE(Lines.SaveToIni(&Ini, "Seznam"));
    EXPECT_EQ(FileText(), "[Seznam]|0=a|1= d=e|");

    Tqrv_PrintSettings Settings;
    Settings.SetDefaultPath("/Výstup");
    Settings.DefaultPrinter = "Kancelář";
    Settings.UlozCesty(FileName, "Pathes");
    Tqrv_PrintSettings Read;
    // Ini sees what was saved under the file name, without being told to read again.
    Read.NactiCesty(Ini, "Pathes");
    EXPECT_EQ(Read.DefaultPrinter, "Kancelář");
    EXPECT_EQ(Read.DefaultWordPath, "/Výstup");
    // The third argument picks the key for DefaultPDFPath. The printer was stored under "Printer",
    // so its name turns up there.
    Read.NactiCesty(FileName, "Pathes", "Printer");
    EXPECT_EQ(Read.DefaultPDFPath, "Kancelář");
}
