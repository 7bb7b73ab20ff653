#pragma once

#include "Event.h"
#include "qrv_StringBaseUtils.h"
#include "ShortCut.h"

#include <atomic>
#include <mutex>
#include <optional>
#include <QElapsedTimer>
#include <QFile>
#include <QStringList>

class Tqrv_IniFile;

// The one log of the program: operations write a line when they begin and one when they end, with times and
// indented by their depth. In normal use it records nothing, until the debug window switches it on. Every
// thread may write.
class Tqrv_DebugLog {
public:
    ~Tqrv_DebugLog() { LogDetailed = false; } // for what ends after it

    // Without LogDetailed no line at all is recorded.
    static inline std::atomic<bool> LogDetailed = true;
    std::atomic<bool> LogErrors = true;
    std::atomic<bool> LogToFile = false;
    std::atomic<bool> LogToScreen = false;  // every message in a message box
    std::atomic<bool> LogToMessage = false; // a mark of the debug window; nothing is written for it
    std::atomic<bool> FlushImmediatelly = false;

    void Write(const QString &AMessage) { AddLine({AMessage}); }
    void WriteValue(const QString &AOperation, const QString &AName, const QString &AValue);
    void WriteValue(const QString &AOperation, const QString &AName, double AValue);
    // While there are no windows, on standard error too, even when the log records nothing.
    void WriteError(const QString &AMessage);

    void WriteStringList(const QStringList &ALines, const QString &ABefore = {}, const QString &AAfter = {});
    void WriteAplicationParams(); // and what it runs on

    // These are recorded without LogDetailed too.
    void WriteDirectoryContent(const QString &AFolder);
    void WriteIni(const Tqrv_IniFile &AIni);
    void WriteIniSection(const Tqrv_IniFile &AIni, const QString &ASection);

    // From now on lines go to this file too. False when it cannot be made.
    bool CreateFile(const QString &AFileName);
    QString FileName() const;
    void Flush();

    // Every recorded line from that index on. OnNewLines tells the user-interface thread that there are more.
    QStringList DebugMessages(int AFrom = 0) const;
    TEvent<> OnNewLines;

private:
    friend class TLogProc;
    friend Tqrv_DebugLog &GlobalDebugLog();

    // It begins with seconds: since the start, since the line before and those that an operation took.
    struct TLine {
        QString Message;
        bool HasTimes = true;
        qint64 OperationStart = -1; // ms
        bool IsError = false;       // goes to the file whatever the switches say
    };

    Tqrv_DebugLog();

    void AddLine(const TLine &ALine);
    void AddError(const QString &AMessage);
    void AddLines(const QStringList &ALines);

    // These need the lock.
    QString TimesText(const TLine &ALine);
    void Record(const QStringList &ALines, bool AIsError = false);

    const QElapsedTimer FClock;
    mutable std::mutex FLock; // for what follows
    QStringList FMessages;
    QFile FFile;
    qint64 FLastLine = 0; // ms
    bool FTellingNewLines = false;
};

Tqrv_DebugLog &GlobalDebugLog();

// The lines of one operation. Their texts are put together only while the log records.
//
//     TLogProc Log("Tqrv_Data.Open: ", FileName);
//     ...
//     return Log.Result(Opened);
class TLogProc {
public:
    template<class... TParts>
    explicit TLogProc(const char *AName, const TParts &...AParts)
    {
        if (Tqrv_DebugLog::LogDetailed.load(std::memory_order_relaxed))
            Enter((QString(AName) + ... + TextOf(AParts)));
    }
    ~TLogProc()
    {
        if (FOpen)
            Exit();
    }
    TLogProc(const TLogProc &) = delete;
    TLogProc &operator=(const TLogProc &) = delete;

    // Stands in the last line: a text, a number, True or False.
    template<class T>
    T Result(T AResult)
    {
        if (FOpen)
            FOpen->Result = TextOf(AResult);
        return AResult;
    }

private:
    template<class T>
    static QString TextOf(const T &AValue)
    {
        if constexpr (std::is_same_v<T, bool>)
            return AValue ? "True" : "False";
        else if constexpr (std::is_floating_point_v<T>)
            return RealToText(AValue, -6);
        else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
            return QString::number(qint64(AValue));
        else
            return AValue;
    }

    void Enter(const QString &AName);
    void Exit();

    struct TOpen {
        QString Name;
        QString Result;
        qint64 Start; // ms
    };
    std::optional<TOpen> FOpen; // none while the log records nothing
};

// The debug window opens when this text of digits and capital letters is typed, from its last character to
// its first. Start-up sets it; empty, nothing opens the window.
inline QString DebugKeySequence;

// Takes every key released in a window. True when it completes the sequence.
bool WatchDebugKeys(const QKeyEvent &AEvent);

// Whether texts can be corrected in the running program, and with which keys.
inline bool TextEditEnabled = false;
inline TShortCut TextEditControlHotKey = 0; // those of the control under the mouse
inline TShortCut TextEditHistoryHotKey = 0; // those used last
inline TShortCut TextEditAllHotKey = 0;
inline TShortCut TextEditMenuHotKey = 0; // no window acts on these two
inline TShortCut TextEditFormHotKey = 0;
inline bool TextEditShowIDs = false;

void ReadDebugIni(const QString &AFileName); // for the start-up; the file may be missing
