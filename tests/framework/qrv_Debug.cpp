/*
 * Checks the global debug log by comparing the lines it adds, then the key sequence of
 * WatchDebugKeys and the settings that ReadDebugIni takes from a file. TLogProc writes an entry
 * line when it is made and a leaving line when Result is called or it is destroyed; what is logged
 * between is indented. The log, the installed TUserInterface, DebugKeySequence and the settings
 * are global and outlive a test, so what one test leaves in them reaches the next.
 */
#include "qrv_Debug.h"

#include "qrv_IniFile.h"
#include "qrv_Lists.h"
#include "UserInterface.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QKeyEvent>
#include <QRegularExpression>
#include <QTemporaryDir>
#include <QThread>
#include <thread>

class DebugLog : public testing::Test {
protected:
    void SetUp() override { Log.LogDetailed = true; }
    // TWindows refers to a list that is local to its test, so it must be gone before another test
    // logs.
    void TearDown() override { TUserInterface::Install(nullptr); }

    // The lines of this test. Times that were asked for are "0.000".
    QStringList Lines() const
    {
        // A time is replaced together with its leading blanks, so its width does not matter.
        // Logged numbers with three decimals would be caught as well; the values used here have
        // fewer, such as 1.25.
        return Log.DebugMessages(First).replaceInStrings(QRegularExpression(" *\\d+\\.\\d{3}"), "     0.000");
    }

    Tqrv_DebugLog &Log = GlobalDebugLog();
    const int First = int(Log.DebugMessages().size());
    const QString Times = "     0.000     0.000             ";
    const QString Duration = "     0.000     0.000     0.000   ";
};

TEST_F(DebugLog, OperationsAreTimedAndIndented)
{
    const auto Inner = [] {
        TLogProc Log("UrciTyp ", QString("GURAN"), "/", 12);
        return Log.Result(QString("K-12"));
    };
    {
        TLogProc Outer("PridejKomoru");
        EXPECT_EQ(Inner(), "K-12");
        Log.WriteValue("Výkon", "Q", 1.25);
        // A temporary enters, reports and is destroyed in one statement. Result returns its
        // argument and writes the leaving line, so the destructor adds none; Outer has no Result
        // and leaves with a duration.
        EXPECT_EQ(TLogProc("Hlučnost").Result(0.5), 0.5);
        EXPECT_TRUE(TLogProc("JePlatny").Result(true));
    }
    EXPECT_EQ(
        Lines().join('\n'),
        QStringList({Times + "--> PridejKomoru", //
                     Times + "    --> UrciTyp GURAN/12", Times + "    <-- UrciTyp GURAN/12 - Result: K-12",
                     Times + "    Výkon: Q=1.25", Times + "    --> Hlučnost",
                     Times + "    <-- Hlučnost - Result: 0.5", Times + "    --> JePlatny",
                     Times + "    <-- JePlatny - Result: True", Duration + "<-- PridejKomoru"})
            .join('\n'));
}

TEST_F(DebugLog, NothingIsPutTogetherWhileItIsOff)
{
    struct TName {
        operator QString() const
        {
            ++Count;
            return "K-12";
        }
        int &Count;
    };
    int Count = 0;
    Log.LogDetailed = false;
    {
        TLogProc Off("UrciTyp ", TName(Count));
        Off.Result(TName(Count));
        Log.WriteError("Chyba");
        // Switched on before Off is destroyed: an operation whose entry was not logged must not
        // log its leaving either.
        Log.LogDetailed = true;
    }
    EXPECT_EQ(Count, 0);
    {
        TLogProc On("UrciTyp ", TName(Count));
        Log.LogDetailed = false;
    }
    Log.LogDetailed = true;
    Log.Write("Konec");
    // On was entered while logging was on and left while it was off. Its leaving line is missing,
    // but the depth was still taken back, as Konec is not indented.
    EXPECT_EQ(Lines(), QStringList({Times + "--> UrciTyp K-12", Times + "Konec"}));
}

// The window layer of this test: keeps the messages, and logs them as a window would.
class TWindows : public TUserInterface {
public:
    explicit TWindows(QStringList &AMessages) : FMessages(AMessages) {}
    int MessageMovieDlg(const QString &AMsg, TMsgDlgType, int) override
    {
        TLogProc Log("Tqrv_Form.Create");
        FMessages += AMsg;
        return mrOk;
    }

private:
    QStringList &FMessages;
};

TEST_F(DebugLog, ErrorsOfEveryLayerAreLines)
{
    testing::internal::CaptureStderr();
    TUserInterface::Get().WriteError("Chyba 1");
    Log.WriteError("Chyba 2");
    QStringList Messages;
    TUserInterface::Install(std::make_unique<TWindows>(Messages));
    Log.WriteError("Chyba 3");
    Log.LogErrors = false;
    Log.WriteError("Chyba 4");
    Log.LogErrors = true;
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "ERROR: Chyba 1\nERROR: Chyba 2\n");
    EXPECT_EQ(Lines(),
              QStringList({Times + "ERROR: Chyba 1", Times + "ERROR: Chyba 2", Times + "ERROR: Chyba 3"}));
}

TEST_F(DebugLog, ShowsEachMessageInABoxOfItsOwn)
{
    QStringList Messages;
    TUserInterface::Install(std::make_unique<TWindows>(Messages));
    Log.LogToScreen = true;
    Log.Write("Okna");
    std::thread([&] { Log.Write("Náhled"); }).join();
    // The text from the other thread is not shown yet; it waits until the main thread handles its
    // events.
    EXPECT_EQ(Messages, QStringList("Okna"));
    QCoreApplication::processEvents();
    Log.LogToScreen = false;
    EXPECT_EQ(Messages, QStringList({"Okna", "Náhled"}));
    // Each message makes three lines: itself, and the entry and leaving that TWindows logs while
    // showing it. Those two must not open boxes in their turn, or there would be no end.
    EXPECT_EQ(Lines().size(), 6);
}

TEST_F(DebugLog, EveryThreadHasItsOwnDepth)
{
    constexpr int Count = 200;
    int Told = 0;
    Log.OnNewLines = [&] {
        EXPECT_EQ(QThread::currentThread(), qApp->thread());
        ++Told;
    };
    {
        std::vector<std::jthread> Threads;
        for (int Thread = 0; Thread < 4; ++Thread)
            Threads.emplace_back([] {
                for (int I = 0; I < Count; ++I) {
                    TLogProc Outer("Vnější");
                    TLogProc Inner("Vnitřní");
                }
            });
    }
    QCoreApplication::processEvents();
    Log.OnNewLines = nullptr;
    // The threads wrote 4 * 200 * 4 = 3200 lines, yet the main thread is told once, when it
    // handles events.
    EXPECT_EQ(Told, 1);
    const QStringList Lines = this->Lines();
    for (const QString &Line : {Times + "--> Vnější", Times + "    --> Vnitřní", Duration + "    <-- Vnitřní",
                                Duration + "<-- Vnější"})
        EXPECT_EQ(Lines.count(Line), 4 * Count) << qPrintable(Line);
}

TEST_F(DebugLog, WritesItsFile)
{
    const QTemporaryDir Folder;
    const QString FileName = Folder.filePath("Záznamy/Log.txt");
    ASSERT_TRUE(Log.CreateFile(FileName));
    EXPECT_EQ(Log.FileName(), FileName);
    Tqrv_IniFile Ini(Folder.filePath("A.ini"));
    Ini.WriteSection("A", {"š=1"});
    Log.WriteDirectoryContent(Folder.path());
    Log.WriteIni(Ini);
    Log.WriteIniSection(Ini, "a");
    Log.WriteStringList({"1", "2"}, "Před", "Za");
    Log.LogToFile = false;
    Log.Write("Jen v paměti");
    Log.WriteError("Vždy");
    Tqrv_StringList File;
    ASSERT_TRUE(File.LoadFromFile(FileName));
    const QString Date = DateToTextAs("d.m.yyyy", QFileInfo(Ini.FileName()).lastModified().date());
    const QStringList Lists = {"----------|DIRECTORY=|EXISTS=1|A.ini   22   " + Date + "|----------",
                               "----------|/A.ini|[A]|š=1|----------",
                               "----------|Inifile: /A.ini:|[a]|š=1|----------", //
                               "Před|1|2|Za", File.GetLast()};
    // The last line carries a time, so here it is compared with itself, and below by its ending.
    // It shows that errors reach the file even with LogToFile off, while the plain line before it
    // does not.
    EXPECT_EQ(File.Lines().join('|').replace(Folder.path(), ""), Lists.join('|'));
    EXPECT_TRUE(File.GetLast().endsWith("   ERROR: Vždy"));
    EXPECT_FALSE(Log.CreateFile(FileName + "/Log.txt"));
    Log.LogToFile = false;
}

TEST_F(DebugLog, DescribesTheComputer)
{
    Log.WriteAplicationParams();
    const QStringList Lines = this->Lines();
    const QString Start(35, ' ');
    EXPECT_TRUE(Lines.value(0).startsWith(Start + "DATE=4"));
    EXPECT_TRUE(Lines.contains(Start + "PARAM_0=" + QCoreApplication::arguments()[0]));
    EXPECT_TRUE(Lines.last().startsWith(Start + "TEMP_DIRECTORY=/"));
}

TEST(DebugKeys, OpenWhenTypedFromLastToFirst)
{
    const auto Type = [](const char *AKeys, Qt::KeyboardModifiers AModifiers = Qt::NoModifier) {
        bool Opens = false;
        for (; *AKeys; ++AKeys)
            Opens = WatchDebugKeys(QKeyEvent(QEvent::KeyRelease, *AKeys, AModifiers));
        return Opens;
    };
    EXPECT_FALSE(Type("A"));
    DebugKeySequence = "57KVZ";
    EXPECT_FALSE(Type("57KVZ"));
    EXPECT_TRUE(Type("AZVK75"));
    EXPECT_FALSE(Type("5"));
    EXPECT_FALSE(Type("ZV"));
    // Z and V are already typed. Ctrl+V and F5 neither count nor start the sequence over, and
    // Shift does not matter, so K is taken as the third key and 75 from the keypad completes it.
    EXPECT_FALSE(Type("V", Qt::ControlModifier));
    EXPECT_FALSE(WatchDebugKeys(QKeyEvent(QEvent::KeyRelease, Qt::Key_F5, Qt::NoModifier)));
    EXPECT_FALSE(Type("K", Qt::ShiftModifier));
    EXPECT_TRUE(Type("75", Qt::KeypadModifier));
    DebugKeySequence.clear();
}

TEST(DebugIni, AllowsTheCorrectionOfTexts)
{
    const QTemporaryDir Folder;
    const QString FileName = Folder.filePath("debug.ini");
    Tqrv_IniFile(FileName).WriteSection("TEXTS",
                                        {"EDIT=ano", "EDIT CONTROL HOT KEY=Ctrl+F12", "EDIT ALL HOT KEY=?"});
    ReadDebugIni(FileName);
    EXPECT_TRUE(TextEditEnabled);
    // 123 is the key code of F12, as F1 has 112. A text that names no key gives 0.
    EXPECT_EQ(TextEditControlHotKey, scCtrl + 123);
    EXPECT_EQ(TextEditAllHotKey, 0);
    // A missing file resets the settings instead of leaving the old ones.
    ReadDebugIni(Folder.filePath("missing.ini"));
    EXPECT_FALSE(TextEditEnabled);
    EXPECT_EQ(TextEditControlHotKey, 0);
}
