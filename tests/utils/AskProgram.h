#pragma once

#include <gtest/gtest.h>
#include <QProcess>

// What another program says of a file, or of the input that it gets.
inline QString Ask(const QString &AProgram, const QStringList &AArguments, const QByteArray &AInput = {})
{
    QProcess Program;
    Program.start(AProgram, AArguments);
    Program.write(AInput);
    Program.closeWriteChannel();
    EXPECT_TRUE(Program.waitForFinished());
    return QString::fromUtf8(Program.readAllStandardOutput());
}
