/*
 * Starts other programs and finds the command that the desktop has registered for a kind of file
 * or link. GetFileCommand and GetLinkCommand return a command line in which the codes for the
 * file, such as %f, still stand. GetProgramOfCommand then takes the program from it, and
 * GetArgumentsOfCommand the arguments with the file filled in. Both split the line by the quoting
 * rules that QuoteArgument follows, so these must change together.
 */
#include "Programs.h"

#include "Files.h"
#include "Wait.h"

#include <QFileInfo>
#include <QMimeDatabase>
#include <QProcess>
#include <QStandardPaths>
#include <QUrl>
#include <unistd.h>

// The wait of zero lets QProcess notice an end without blocking. The state is asked too, because
// waitForFinished also returns false for a process that had already ended.
static bool HasEnded(QProcess &AProcess)
{
    return AProcess.waitForFinished(0) || AProcess.state() == QProcess::NotRunning;
}

bool ExecuteProgram(const QString &AProgram, const QStringList &AArguments, const TExecuteOptions &AOptions)
{
    const QFileInfo Program(FindFile(AProgram));
    const bool HasFolder = Program.filePath().contains('/');
    const QString WorkDir = AOptions.WorkDir == "$PROGRAM_PATH" ? Program.path() : FindFile(AOptions.WorkDir);
    QProcess Process;
    // A relative path is made absolute, or it could be looked up from the new working directory. A
    // bare name stays as it is, for the search on PATH.
    Process.setProgram(HasFolder ? Program.absoluteFilePath() : AProgram);
    Process.setArguments(AArguments);
    // Otherwise the program inherits the current folder.
    if (QFileInfo(WorkDir).isDir())
        Process.setWorkingDirectory(WorkDir);
    if (!AOptions.Wait)
        return Process.startDetached();

    Process.setProcessChannelMode(QProcess::ForwardedChannels);
    Process.start();
    if (!Process.waitForStarted(-1))
        return false;
    TWait().Until([&] { return HasEnded(Process); });
    // True only says that the program has started and ended; its exit code is not looked at.
    return true;
}

// --- Programs of the desktop

bool ExecuteDesktopTool(const QString &ATool, const QStringList &AArguments)
{
    // On the heap, because it must outlive this function when the tool is still running after the
    // wait.
    auto Process = std::make_unique<QProcess>();
    Process->setStandardInputFile(QProcess::nullDevice());
    Process->setProcessChannelMode(QProcess::ForwardedChannels);
    Process->setChildProcessModifier([] { setsid(); }); // it outlives this program and its terminal
    Process->start(ATool, AArguments);
    if (!Process->waitForStarted(-1))
        return false;
    // A tool that ends in time is judged by its exit code; one that is still running counts as a
    // success.
    if (TWait().Until([&] { return HasEnded(*Process); }, 2000))
        return Process->exitStatus() == QProcess::NormalExit && Process->exitCode() == 0;
    // Some run as long as the program that they have started; QProcess would end them with itself.
    QObject::connect(Process.get(), &QProcess::finished, Process.get(), &QObject::deleteLater);
    // From here on the connection above deletes the object, so the pointer must let go of it.
    Process.release();
    return true;
}

// A value in the first group of a desktop entry
static QString ReadEntryValue(const QByteArray &AEntry, const QByteArray &AKey)
{
    static const QHash<char, char> Escapes = {{'s', ' '}, {'n', '\n'}, {'t', '\t'}, {'r', '\r'}};
    // The added "\n[" gives the group an end even when no other group follows.
    const QByteArray Group = AEntry.mid(AEntry.indexOf("[Desktop Entry]") + 1) + "\n[";
    for (const QByteArray &Line : Group.left(Group.indexOf("\n[")).split('\n')) {
        const qsizetype Equals = Line.indexOf('=');
        if (Equals < 0 || Line.left(Equals).trimmed() != AKey)
            continue;
        QByteArray Value = Line.mid(Equals + 1).trimmed();
        // The search goes on behind the replaced character, so a backslash that came from an
        // escape does not begin another one: two backslashes and an n become one backslash and an
        // n, not a line break. A single one at the very end stays.
        for (qsizetype I = Value.indexOf('\\'); I >= 0 && I + 1 < Value.size();
             I = Value.indexOf('\\', I + 1))
            Value.replace(I, 2, QByteArray(1, Escapes.value(Value[I + 1], Value[I + 1])));
        return Value;
    }
    return {};
}

QString QuoteArgument(QString AText)
{
    // The backslash must come first, or it would double those that the other replacements put in.
    // The text a"b becomes "a\"b".
    for (const char *Char : {"\\", "\"", "`", "$"})
        AText.replace(Char, QString("\\") + Char);
    return '"' + AText + '"';
}

// Asks xdg-mime for the name of the desktop entry, then takes the Exec line from that entry. Icon,
// name and path of the entry are filled in here, while the codes for the file wait for
// GetArgumentsOfCommand. Empty when no entry is named or it cannot be read.
static QString GetCommandOfType(const QString &AMimeType)
{
    QProcess Query;
    Query.start("xdg-mime", {"query", "default", AMimeType});
    Query.waitForFinished();
    const QString Name = QFile::decodeName(Query.readAllStandardOutput().trimmed());
    const QString FileName = QStandardPaths::locate(QStandardPaths::ApplicationsLocation, Name);
    QByteArray Entry;
    if (Name.isEmpty() || !ReadWholeFile(FileName, Entry))
        return {};

    const QString Icon = ReadEntryValue(Entry, "Icon");
    return ReadEntryValue(Entry, "Exec")
        .replace("%i", Icon.isEmpty() ? "" : "--icon " + QuoteArgument(Icon))
        .replace("%c", QuoteArgument(ReadEntryValue(Entry, "Name")))
        .replace("%k", QuoteArgument(FileName));
}

QString GetFileCommand(const QString &AExt)
{
    // The extension may come with or without its dot: "csv" and ".csv" both become "x.csv". Only
    // the name is matched, so no such file has to exist.
    const QMimeType Type = QMimeDatabase().mimeTypeForFile("x." + AExt.mid(AExt.lastIndexOf('.') + 1),
                                                           QMimeDatabase::MatchExtension);
    if (Type.isDefault())
        return {};
    // An editor of plain texts opens tables in text form too.
    for (const QString &Name : QStringList(Type.name()) + Type.allAncestors())
        if (const QString Command = GetCommandOfType(Name); !Command.isEmpty())
            return Command;
    return {};
}

QString GetLinkCommand(const QString &AScheme)
{
    return GetCommandOfType("x-scheme-handler/" + AScheme);
}

// Splits at spaces outside quotes; a backslash escapes only within them. Inside tells that an
// argument has begun, so "" gives an empty argument while a row of spaces gives none. The command
// a "b c" gives a and b c.
static QStringList SplitArguments(const QString &ACommand)
{
    QStringList Arguments;
    bool Quoted = false, Inside = false;
    for (qsizetype I = 0; I < ACommand.size(); ++I) {
        QChar Char = ACommand[I];
        if (!Quoted && Char == ' ') {
            Inside = false;
            continue;
        }
        if (!std::exchange(Inside, true))
            Arguments.append(QString());
        if (Char == '"') {
            Quoted = !Quoted;
            continue;
        }
        if (Quoted && Char == '\\' && I + 1 < ACommand.size())
            Char = ACommand[++I];
        Arguments.last() += Char;
    }
    return Arguments;
}

QString GetProgramOfCommand(const QString &ACommand)
{
    return QStandardPaths::findExecutable(SplitArguments(ACommand).value(0));
}

// The codes are replaced after splitting, so a file name with spaces stays one argument: --open=%f
// becomes --open=/tmp/my file.txt.
QStringList GetArgumentsOfCommand(const QString &ACommand, const QString &AFileName)
{
    const QString File = QFileInfo(FindFile(AFileName)).absoluteFilePath();
    const QString Link = QUrl::fromLocalFile(File).toString(QUrl::FullyEncoded);
    const QHash<QChar, QString> Codes = {{'f', File}, {'F', File}, {'u', Link}, {'U', Link}, {'%', "%"}};
    bool HasFile = false;
    QStringList Result;
    for (const QString &Argument : SplitArguments(ACommand).mid(1)) {
        QString Expanded;
        for (qsizetype I = 0; I < Argument.size(); ++I) {
            if (Argument[I] != '%' || I + 1 == Argument.size()) {
                Expanded += Argument[I];
                continue;
            }
            const QChar Code = Argument[++I];
            // A code that is not in the table adds nothing.
            Expanded += Codes.value(Code);
            HasFile |= Code != '%' && Codes.contains(Code);
        }
        if (!Expanded.isEmpty()) // nothing but a code that is no longer used
            Result.append(Expanded);
    }
    // A command without a code for the file gets it as the last argument.
    return HasFile ? Result : Result << File;
}

// One argument, whatever stands in it: the browser's command line gets no other.
void OpenWebPage(const QString &AAddress)
{
    const QUrl Url(AAddress.contains("://") ? AAddress : "http://" + AAddress);
    // Any other scheme, or an address without a host, is dropped silently.
    if (Url.isValid() && (Url.scheme() == "http" || Url.scheme() == "https") && !Url.host().isEmpty())
        ExecuteProgram("xdg-open", {Url.toString(QUrl::FullyEncoded)});
}
