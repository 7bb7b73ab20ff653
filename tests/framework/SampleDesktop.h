#pragma once

#include <QStringList>
#include <QTemporaryDir>

// A desktop of its own while it lives: settings, registered programs, and programs that record how they were
// started.
class TSampleDesktop {
public:
    TSampleDesktop();
    ~TSampleDesktop();

    // AArguments are those of its desktop entry.
    void AddProgram(const QString &AName, const QString &AMimeType, const QString &AArguments);
    QStringList ArgumentsOf(const QString &AName); // waits until the program has run

private:
    void SetVariable(const char *AName, const QString &AValue);

    const QTemporaryDir FFolder;
    std::vector<std::pair<const char *, QByteArray>> FOldVariables;
    QByteArray FDefaults = "[Default Applications]\n";
};
