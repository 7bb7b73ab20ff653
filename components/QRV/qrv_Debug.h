#pragma once

#include "qrv_Persistent.h"

#include <QStringList>

// The one log of the program: operations write a line when they begin and one when they end, with times and
// indented by their depth. It records nothing until the debug window switches it on.
class Tqrv_DebugLog : public Tqrv_Persistent {
public:
    std::atomic<bool> LogDetailed = true; // without it no line at all is recorded

    void WriteError(const QString &AMessage);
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
    explicit TLogProc(const char *AName, const TParts &...AParts);
    ~TLogProc();

    template<class T>
    T Result(T AResult); // stands in the last line
};
