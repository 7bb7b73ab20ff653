/*
 * Gathers timed, indented lines in memory and, when switched on, in a file and in message boxes.
 * TLogProc reports the beginning and end of an operation through AddLine, which adds the times and
 * hands the text to Record; whole lists reach Record through AddLines. One lock guards the lines,
 * the file and the time of the last line, and listeners are told of new lines later, outside it.
 * Errors pass through the user interface and come back to AddError. Separate functions watch for
 * the typed debug sequence and read the settings for correcting texts.
 */
#include "qrv_Debug.h"

#include "CodePage.h"
#include "Files.h"
#include "qrv_FileUtils.h"
#include "qrv_IniFile.h"
#include "qrv_WindowsUtils.h"
#include "UserInterface.h"

#include <QCoreApplication>
#include <QDir>
#include <QKeyEvent>
#include <QScopedValueRollback>
#include <utility>

// Each thread counts its own depth, so operations running side by side do not indent each other's
// lines.
static thread_local int OpenOperations = 0;

static QElapsedTimer StartedClock()
{
    QElapsedTimer Clock;
    Clock.start();
    return Clock;
}

Tqrv_DebugLog::Tqrv_DebugLog() : FClock(StartedClock())
{
    // The log is fetched only when an error comes; fetching it here would enter its own unfinished
    // construction again.
    TUserInterface::ErrorLog = [](const QString &AText) { GlobalDebugLog().AddError(AText); };
}

Tqrv_DebugLog &GlobalDebugLog()
{
    static Tqrv_DebugLog Log;
    return Log;
}

// --- Lines

static void ShowMessage(const QString &AMessage)
{
    static bool Showing = false;
    if (Showing) // the message box logs its own steps
        return;
    const QScopedValueRollback Scope(Showing, true);
    TUserInterface::Get().MessageMovieDlg(AMessage, mtInformation, mbOK);
}

void Tqrv_DebugLog::AddLine(const TLine &ALine)
{
    if (!LogDetailed)
        return;
    {
        const std::lock_guard Lock(FLock);
        const QString Indentation(4 * OpenOperations, ' ');
        Record({TimesText(ALine) + Indentation + ALine.Message}, ALine.IsError);
    }
    // Done after the lock is released: on the main thread the message box runs at once, and the
    // steps it logs need the same lock.
    if (LogToScreen && qApp)
        QMetaObject::invokeMethod(qApp, [Message = ALine.Message] { ShowMessage(Message); });
}

QString Tqrv_DebugLog::TimesText(const TLine &ALine)
{
    if (!ALine.HasTimes)
        return QString(35, ' ');
    // A line at 2500 ms, after one at 2100 ms, that ends an operation begun at 1000 ms shows 2.5,
    // 0.4 and 1.5 seconds. Lines without times leave FLastLine alone.
    const qint64 Now = FClock.elapsed();
    const auto Seconds = [Now](qint64 ASince) {
        return RealToText(double(Now - ASince) / 1000, 3, {.Width = 10});
    };
    return Seconds(0) + Seconds(std::exchange(FLastLine, Now)) +
           (ALine.OperationStart < 0 ? QString(10, ' ') : Seconds(ALine.OperationStart)) + "   ";
}

void Tqrv_DebugLog::Record(const QStringList &ALines, bool AIsError)
{
    FMessages += ALines;
    // Errors go to an open file even with LogToFile off, and are flushed at once so that they
    // outlast a crash of the program.
    if (FFile.isOpen() && (LogToFile || AIsError)) {
        for (const QString &Line : ALines)
            FFile.write(TextToAnsi(Line + "\r\n"));
        if (FlushImmediatelly || AIsError)
            FFile.flush();
    }
    // One waiting call serves all lines recorded until it runs. The flag stays unset without an
    // application object, as no call would come to clear it.
    if (!qApp || std::exchange(FTellingNewLines, true))
        return;
    const auto Tell = [this] {
        {
            // Cleared before the listeners run, so that a line recorded meanwhile is announced
            // too. They run without the lock, which DebugMessages takes.
            const std::lock_guard Lock(FLock);
            FTellingNewLines = false;
        }
        OnNewLines();
    };
    // Queued, because the caller still holds the lock that Tell takes.
    QMetaObject::invokeMethod(qApp, Tell, Qt::QueuedConnection);
}

QStringList Tqrv_DebugLog::DebugMessages(int AFrom) const
{
    const std::lock_guard Lock(FLock);
    return FMessages.mid(AFrom);
}

// --- Operations

void TLogProc::Enter(const QString &AName)
{
    Tqrv_DebugLog &Log = GlobalDebugLog();
    // Written before the depth grows, just as Exit writes after it shrinks, so both lines have the
    // same indentation.
    Log.Write("--> " + AName);
    ++OpenOperations;
    FOpen = {AName, {}, Log.FClock.elapsed()};
}

void TLogProc::Exit()
{
    --OpenOperations;
    const QString Message = "<-- " + FOpen->Name;
    if (FOpen->Result.isEmpty())
        GlobalDebugLog().AddLine({.Message = Message, .OperationStart = FOpen->Start});
    else
        GlobalDebugLog().Write(Message + " - Result: " + FOpen->Result);
}

// --- Values and errors

void Tqrv_DebugLog::WriteValue(const QString &AOperation, const QString &AName, const QString &AValue)
{
    Write(AOperation + ": " + AName + "=" + AValue);
}

void Tqrv_DebugLog::WriteValue(const QString &AOperation, const QString &AName, double AValue)
{
    WriteValue(AOperation, AName, RealToText(AValue, -3));
}

void Tqrv_DebugLog::WriteError(const QString &AMessage)
{
    TUserInterface::Get().WriteError(AMessage); // comes back to AddError
}

void Tqrv_DebugLog::AddError(const QString &AMessage)
{
    // AddLine still drops the error while LogDetailed is off.
    if (LogErrors)
        AddLine({.Message = "ERROR: " + AMessage, .IsError = true});
}

// --- Whole lists

constexpr char SplitLine[] = "----------";

void Tqrv_DebugLog::AddLines(const QStringList &ALines)
{
    // One lock for the whole list keeps lines of other threads out of it.
    const std::lock_guard Lock(FLock);
    Record(ALines);
}

void Tqrv_DebugLog::WriteStringList(const QStringList &ALines, const QString &ABefore, const QString &AAfter)
{
    // AddLines does not look at LogDetailed, so it is tested here.
    if (!LogDetailed)
        return;
    QStringList Lines = ALines;
    if (!ABefore.isEmpty())
        Lines.prepend(ABefore);
    if (!AAfter.isEmpty())
        Lines.append(AAfter);
    AddLines(Lines);
}

void Tqrv_DebugLog::WriteAplicationParams()
{
    const auto Parameter = [this](const QString &AName, const QString &AValue) {
        AddLine({.Message = AName + "=" + AValue, .HasTimes = false});
    };
    const auto Flag = [](bool AValue) { return QString::number(AValue); };
    const QDateTime Now = QDateTime::currentDateTime();
    // Days since 30 December 1899; 1 January 2000 gives 36526.
    Parameter("DATE", QString::number(QDate(1899, 12, 30).daysTo(Now.date())));
    Parameter("DATE_TEXT", DateToTextAs("d.m.yyyy", Now.date()) + " " + TimeToTextAs("hh:mm", Now.time()));
    Parameter("APPLICATION_FILE", QCoreApplication::applicationFilePath());
    const QStringList Arguments = QCoreApplication::arguments();
    for (int I = 0; I < Arguments.size(); ++I)
        Parameter("PARAM_" + QString::number(I), Arguments[I]);
    Parameter("WINDOWS_VERSION", QSysInfo::productVersion());
    Parameter("USER_NAME", GetUserNameText());
    Parameter("COMPUTER_NAME", GetComputerNameText());
    Parameter("DOMAIN_NAME", GetUserDomainName());
    Parameter("IS_ADMINISTRATOR", Flag(IsUserAdministrator()));
    Parameter("IS_ELEVATION_RIGHTS", Flag(IsProcessElevated()));
    Parameter("IS_CONNECTED_TO_INTERNET", Flag(IsConnectedToInternet()));
    Parameter("TEMP_DIRECTORY", GetTempDirectory());
}

void Tqrv_DebugLog::WriteDirectoryContent(const QString &AFolder)
{
    const bool Exists = !AFolder.isEmpty() && QFileInfo(FindFile(AFolder)).isDir();
    QStringList Lines = {SplitLine, "DIRECTORY=" + AFolder, "EXISTS=" + QString::number(Exists)};
    if (Exists)
        for (const Tqrv_FileInfo &File : SearchFiles(AFolder, "*.*"))
            Lines += File.Name + "   " + QString::number(File.Size) + "   " +
                     DateToTextAs("d.m.yyyy", File.DateTime.date());
    AddLines(Lines << SplitLine);
}

void Tqrv_DebugLog::WriteIni(const Tqrv_IniFile &AIni)
{
    AddLines(QStringList{SplitLine, AIni.FileName()} + AIni.GetContent() + QStringList{SplitLine});
}

void Tqrv_DebugLog::WriteIniSection(const Tqrv_IniFile &AIni, const QString &ASection)
{
    AddLines(QStringList{SplitLine, "Inifile: " + AIni.FileName() + ":", "[" + ASection + "]"} +
             AIni.ReadSectionValues(ASection) + QStringList{SplitLine});
}

// --- The file

bool Tqrv_DebugLog::CreateFile(const QString &AFileName)
{
    const std::lock_guard Lock(FLock);
    FFile.close();
    FFile.setFileName(FindFile(AFileName));
    // Set even if the file then cannot be opened; Record also asks whether it is open, so nothing
    // is written in that case.
    LogToFile = true;
    // Opening does not make folders, so they come first. An existing file is emptied.
    return QDir().mkpath(QFileInfo(FFile).absolutePath()) && FFile.open(QIODevice::WriteOnly);
}

QString Tqrv_DebugLog::FileName() const
{
    const std::lock_guard Lock(FLock);
    return FFile.fileName();
}

void Tqrv_DebugLog::Flush()
{
    const std::lock_guard Lock(FLock);
    FFile.flush();
}

// --- The debug window and the correction of texts

bool WatchDebugKeys(const QKeyEvent &AEvent)
{
    constexpr int CodeNumpad0 = 96;
    static QString Typed; // the last key first

    // Keys with Ctrl or Alt, like those other than digits and letters, leave what was typed so far
    // unchanged.
    if (AEvent.modifiers() & ~(Qt::ShiftModifier | Qt::KeypadModifier))
        return false;
    int Code = GetKeyCode(AEvent);
    // Numpad 1 has code 97 and becomes 49, the code of "1".
    if (Code >= CodeNumpad0 && Code < CodeNumpad0 + 10)
        Code += '0' - CodeNumpad0;
    if (!TCharSet("0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ").Contains(QChar(Code)))
        return false;
    // The newest key goes in front: for the sequence CBA, typing A, B, C gives A, BA, CBA. An
    // empty sequence keeps Typed empty, which never matches.
    Typed = (QChar(Code) + Typed).left(DebugKeySequence.size());
    return !Typed.isEmpty() && Typed == DebugKeySequence;
}

void ReadDebugIni(const QString &AFileName)
{
    const Tqrv_IniFile Ini(AFileName);
    // Hot keys stand in the file as text. DebugKeySequence is not read here.
    const auto HotKey = [&](const QString &AKey) { return TextToShortCut(Ini.ReadString("TEXTS", AKey)); };
    TextEditEnabled = Ini.ReadBool("TEXTS", "EDIT");
    TextEditControlHotKey = HotKey("EDIT CONTROL HOT KEY");
    TextEditHistoryHotKey = HotKey("EDIT HISTORY HOT KEY");
    TextEditAllHotKey = HotKey("EDIT ALL HOT KEY");
    TextEditMenuHotKey = HotKey("EDIT MENU HOT KEY");
    TextEditFormHotKey = HotKey("EDIT FORM HOT KEY");
    TextEditShowIDs = Ini.ReadBool("TEXTS", "EDIT SHOW IDS");
}
