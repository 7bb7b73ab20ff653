/*
 * Builds a private desktop in a temporary folder by pointing PATH and the XDG variables at it, and
 * puts the old values back at the end. AddProgram registers a shell script as the default for a
 * MIME type; when started, the script records its arguments, which ArgumentsOf waits for and
 * returns.
 */
#include "SampleDesktop.h"

#include "Files.h"
#include "Wait.h"

#include <gtest/gtest.h>
#include <QDir>

TSampleDesktop::TSampleDesktop()
{
    QDir().mkpath(FFolder.filePath("applications"));
    SetVariable("PATH", FFolder.path() + ":" + qEnvironmentVariable("PATH"));
    SetVariable("XDG_CONFIG_HOME", FFolder.path());
    SetVariable("XDG_DATA_HOME", FFolder.path());
    SetVariable("XDG_CURRENT_DESKTOP", "X-Generic");
}

TSampleDesktop::~TSampleDesktop()
{
    // A null value means the variable was not set before, which differs from being empty, so it is
    // removed again.
    for (const auto &[Name, Value] : FOldVariables)
        Value.isNull() ? qunsetenv(Name) : qputenv(Name, Value);
}

void TSampleDesktop::SetVariable(const char *AName, const QString &AValue)
{
    FOldVariables.emplace_back(AName, qgetenv(AName));
    qputenv(AName, AValue.toLocal8Bit());
}

void TSampleDesktop::AddProgram(const QString &AName, const QString &AMimeType, const QString &AArguments)
{
    const QString Program = FFolder.filePath(AName);
    // The record is written under another name and then renamed, so ArgumentsOf cannot find it
    // half written.
    ASSERT_TRUE(ReplaceFile(Program, "#!/bin/sh\n"
                                     "printf '%s\\n' \"$@\" >\"$0.new\"\n"
                                     "mv \"$0.new\" \"$0.txt\"\n"));
    QFile::setPermissions(Program, QFile::ReadOwner | QFile::ExeOwner);
    QString Entry =
        QString("[Desktop Entry]\nType=Application\nName=The %1\nExec=%1 %2\n").arg(AName, AArguments);
    if (AArguments.contains(' ')) // simple programs have one group
        Entry += "[Desktop Action New]\nExec=wrong\n";
    ASSERT_TRUE(ReplaceFile(FFolder.filePath("applications/" + AName + ".desktop"), Entry.toUtf8()));
    FDefaults += (AMimeType + "=" + AName + ".desktop\n").toUtf8();
    ASSERT_TRUE(ReplaceFile(FFolder.filePath("mimeapps.list"), FDefaults));
}

QStringList TSampleDesktop::ArgumentsOf(const QString &AName)
{
    const QString Record = FFolder.filePath(AName + ".txt");
    EXPECT_TRUE(TWait().Until([&] { return QFile::exists(Record); }, 10000)) << qPrintable(AName);
    QByteArray Lines;
    ReadWholeFile(Record, Lines);
    // Without this the next call would return the old start at once.
    QFile::remove(Record);
    return QString(Lines).split('\n', Qt::SkipEmptyParts);
}
