#pragma once

#include <QStringList>

// Other programs. They get a list of arguments and no shell, so no name or text is ever taken for a command.

struct TExecuteOptions {
    QString WorkDir = {}; // of that program alone; "$PROGRAM_PATH" is the folder in which it lies
    bool Wait = false;    // until it has ended, letting events go on
};
// A name without a folder is looked for on PATH. False when the program cannot be started.
bool ExecuteProgram(const QString &AProgram, const QStringList &AArguments = {},
                    const TExecuteOptions &AOptions = {});

// For the desktop's tools that hand a request on to another program. They always start; their refusal comes
// afterwards and is waited for, letting events go on, but no longer than two seconds.
bool ExecuteDesktopTool(const QString &ATool, const QStringList &AArguments);

void OpenWebPage(const QString &AAddress); // in the browser

// The command line with which the desktop opens files of an extension, or links such as "mailto". Empty when
// no program is registered.
QString GetFileCommand(const QString &AExt);
QString GetLinkCommand(const QString &AScheme);

QString GetProgramOfCommand(const QString &ACommand); // its file; empty when it is not there
QString QuoteArgument(QString AText);                 // for such a command line
QStringList GetArgumentsOfCommand(const QString &ACommand, const QString &AFileName);
