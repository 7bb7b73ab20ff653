/*
 * Answers questions about the user, the computer and its network from POSIX calls, Qt and the proc
 * file system, offers waits built on TWait, and keeps texts in an INI file that plays the part of
 * the Windows registry. There, SectionOf and KeyOf turn root, key and name into a section and an
 * entry, and reading and writing both go through them, so they find the same place.
 */
#include "qrv_WindowsUtils.h"

#include "Files.h"
#include "Programs.h"
#include "qrv_IniFile.h"
#include "Wait.h"

#include <grp.h>
#include <pwd.h>
#include <QDir>
#include <QGuiApplication>
#include <QRegularExpression>
#include <QScreen>
#include <QStandardPaths>
#include <QSysInfo>
#include <QThread>
#include <unistd.h>

// --- User and computer

QString GetUserNameText()
{
    const passwd *User = getpwuid(getuid());
    return User ? QString::fromLocal8Bit(User->pw_name) : qEnvironmentVariable("USER");
}

QString GetComputerNameText()
{
    return QSysInfo::machineHostName().section('.', 0, 0).left(15);
}

QString GetUserDomainName()
{
    // The name in percent signs comes back when the variable is not set; one that is set but empty
    // gives an empty text.
    return qEnvironmentVariable("USERDOMAIN", "%USERDOMAIN%");
}

QString GetDocumentsFolder()
{
    const QString Folder = QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation);
    return QFileInfo(Folder).isDir() ? Folder : QDir::homePath();
}

bool IsUserAdministrator()
{
    if (IsProcessElevated())
        return true;
    const group *Administrators = getgrnam("sudo");
    // The first call only asks for the number of groups, the second fills them in; a failure, -1,
    // counts as none.
    std::vector<gid_t> Groups(std::max(getgroups(0, nullptr), 0));
    getgroups(int(Groups.size()), Groups.data());
    return Administrators && std::ranges::count(Groups, Administrators->gr_gid) > 0;
}

bool IsProcessElevated()
{
    return geteuid() == 0;
}

bool IsConnectedToInternet()
{
    // The default route, to no address in particular, is the way out; "lo" leads back.
    static const QRegularExpression DefaultRoute("^\\S+\t0{8}\t|^0{32} 00 .* (?!lo$)\\S+$",
                                                 QRegularExpression::MultilineOption);
    // The IPv4 table has the interface first and the destination after it; the IPv6 table begins
    // with destination and prefix length and ends with the interface. One match in either file is
    // enough, and an unreadable file counts as no route.
    return std::ranges::any_of(
        QStringList{"/proc/net/route", "/proc/net/ipv6_route"}, [](const QString &Name) {
            QByteArray Routes;
            return ReadWholeFile(Name, Routes) && QString(Routes).contains(DefaultRoute);
        });
}

int GetMaxMonitorWorkAreaHeight()
{
    int Height = 0;
    for (const QScreen *Screen : QGuiApplication::screens())
        Height = std::max(Height, Screen->availableGeometry().height());
    return Height;
}

// --- Waits

void WaitPumpingMessages(int AMilliseconds, const bool *AStop)
{
    TWait().Until([AStop] { return AStop && *AStop; }, AMilliseconds);
}

void FreeThreadWaiting(std::unique_ptr<QThread> &AThread)
{
    // Taken over first, so that code run by events during the wait already finds AThread null. The
    // object is destroyed on return, after the thread has ended, since a QThread must not be
    // destroyed while it runs.
    const std::unique_ptr<QThread> Thread = std::move(AThread);
    if (!Thread)
        return;
    Thread->requestInterruption();
    TWait().Until([&] { return !Thread->isRunning(); });
}

// --- Texts that programs leave for each other

static QString RegistryFolder()
{
    return QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation) + "/Navrhar_S/";
}

static Tqrv_IniFile OpenRegistry()
{
    return Tqrv_IniFile(RegistryFolder() + "Registry.ini");
}

static QString SectionOf(TRootKey ARootKey, const QString &AKey)
{
    return (ARootKey == HKEY_CLASSES_ROOT ? "HKEY_CLASSES_ROOT\\" : "HKEY_CURRENT_USER\\") + AKey;
}

static QString KeyOf(const QString &AName)
{
    return AName.isEmpty() ? "@" : AName;
}

QString ReadRegistryString(TRootKey ARootKey, const QString &AKey, const QString &AName)
{
    const QString OpenCommand = "\\shell\\open\\command";
    // Other classes, and named values of these two kinds, are read from the file below.
    if (ARootKey == HKEY_CLASSES_ROOT && AName.isEmpty() && AKey.endsWith(OpenCommand, Qt::CaseInsensitive)) {
        const QString Opened = AKey.chopped(OpenCommand.size());
        if (Opened.startsWith('.'))
            return GetFileCommand(Opened);
        if (Opened.compare("mailto", Qt::CaseInsensitive) == 0)
            return GetLinkCommand("mailto");
    }
    return OpenRegistry().ReadString(SectionOf(ARootKey, AKey), KeyOf(AName));
}

bool WriteRegistryString(TRootKey ARootKey, const QString &AKey, const QString &AName, const QString &AValue,
                         bool ACanCreate, bool *OChanged)
{
    Tqrv_IniFile Registry = OpenRegistry();
    const QString Section = SectionOf(ARootKey, AKey);
    const bool Differs = Registry.ReadString(Section, KeyOf(AName)) != AValue;
    // Set before the early returns, so that the caller gets a defined answer from them too.
    if (OChanged)
        *OChanged = false;
    if (!ACanCreate && !Registry.SectionExists(Section))
        return false;
    if (!Differs)
        return true;
    // The folder may not exist before the first write.
    QDir().mkpath(RegistryFolder());
    Registry.WriteString(Section, KeyOf(AName), AValue);
    const bool Saved = Registry.Save();
    if (OChanged)
        *OChanged = Saved;
    return Saved;
}
