#include "Files.h"

#include <dirent.h>
#include <fcntl.h>
#include <mutex>
#include <QDeadlineTimer>
#include <QDir>
#include <QElapsedTimer>
#include <QFileInfo>
#include <QSaveFile>
#include <QThread>
#include <sys/stat.h>
#include <unistd.h>

// The entry of a folder, whatever its letter case; empty when there is none. QDir would ask the disk about
// each.
static QString FindEntry(const QString &AFolder, const QString &AName)
{
    const std::unique_ptr<DIR, int (*)(DIR *)> Folder(opendir(QFile::encodeName(AFolder)), closedir);
    while (const dirent *Entry = Folder ? readdir(Folder.get()) : nullptr) {
        const QString Name = QFile::decodeName(Entry->d_name);
        if (Name.compare(AName, Qt::CaseInsensitive) == 0)
            return Name;
    }
    return {};
}

QString FindFile(const QString &AFileName)
{
    const QString Name = QString(AFileName).replace('\\', '/');
    if (Name.isEmpty() || QFile::exists(Name))
        return Name;

    const qsizetype Slash = Name.lastIndexOf('/');
    const QString Folder = Slash > 0 ? FindFile(Name.left(Slash)) + '/' : Name.left(Slash + 1);
    const QString Last = Name.mid(Slash + 1);
    const QString Found = Last.isEmpty() ? Last : FindEntry(Folder.isEmpty() ? "." : Folder, Last);
    return Folder + (Found.isEmpty() ? Last : Found);
}

bool ReadWholeFile(const QString &AFileName, QByteArray &OBytes)
{
    QFile File(FindFile(AFileName));
    if (!File.open(QIODevice::ReadOnly))
        return false;
    const QByteArray Bytes = File.readAll();
    if (File.error() != QFile::NoError)
        return false;
    OBytes = Bytes;
    return true;
}

// --- What several people write

namespace {

// While it lives, what is made in a folder that its group may write to gets all rights for the group. Qt sets
// rights only afterwards, and takes other ones from a folder.
class TGroupRights {
public:
    explicit TGroupRights(const QString &AFolder) : FAlone(Mutex)
    {
        struct stat Folder = {};
        const bool IsFound = stat(QFile::encodeName(AFolder.isEmpty() ? "." : AFolder), &Folder) == 0;
        const bool SameGroup = Folder.st_mode & S_ISGID || Folder.st_gid == getegid();
        FMask = umask(S_IRWXG | S_IRWXO); // the only way to read it
        umask(IsFound && SameGroup && Folder.st_mode & S_IWGRP ? FMask & ~S_IRWXG : FMask);
    }
    ~TGroupRights() { umask(FMask); }

private:
    static inline std::mutex Mutex; // the program has one mask
    const std::lock_guard<std::mutex> FAlone;
    mode_t FMask;
};

} // namespace

bool OpenReplacement(QSaveFile &AFile)
{
    const TGroupRights Rights(QFileInfo(AFile.fileName()).path());
    // Qt would commit a file whose buffered end no longer fitted on the disk.
    return AFile.open(QIODevice::WriteOnly | QIODevice::Unbuffered);
}

bool ReplaceFile(const QString &AFileName, const QByteArray &ABytes)
{
    QSaveFile File(FindFile(AFileName));
    return OpenReplacement(File) && File.write(ABytes) == ABytes.size() && File.commit();
}

bool MakeFolder(const QString &AFolder)
{
    const QFileInfo Folder(QDir::cleanPath(AFolder));
    if (Folder.isDir())
        return true;
    if (AFolder.isEmpty() || Folder.exists() || !MakeFolder(Folder.path()))
        return false;
    const TGroupRights Rights(Folder.path());
    return QDir().mkdir(Folder.filePath()) || QFileInfo(Folder.filePath()).isDir(); // by somebody else
}

bool MakeFile(const QString &AFileName)
{
    const TGroupRights Rights(QFileInfo(AFileName).path());
    return QFile(AFileName).open(QIODevice::NewOnly);
}

TFileLock::TFileLock(const QString &AFileName) : FFileName(FindFile(AFileName) + ".lock"), FLock(FFileName)
{
    FLock.setStaleLockTime(0); // it would compare the time of the file with this computer's clock
}

bool TFileLock::TryTake()
{
    const TGroupRights Rights(QFileInfo(FFileName).path()); // so that others can clear it
    return FLock.tryLock(0);
}

bool TFileLock::Take(int AWaitMs)
{
    // Qt's own way of waiting doubles the pause each time and lets the others overtake.
    const QDeadlineTimer Deadline(AWaitMs);
    while (!TryTake()) {
        if (FLock.error() != QLockFile::LockFailedError || (!ClearLeftBehind() && Deadline.hasExpired()))
            return false;
        QThread::msleep(2);
    }
    return true;
}

namespace {

// Tells one lock from the next.
struct TLockState {
    ino_t Number = 0;
    timespec Time = {};
    off_t Size = 0;
    bool operator==(const TLockState &A) const
    {
        return Number == A.Number && Size == A.Size && Time.tv_sec == A.Time.tv_sec &&
               Time.tv_nsec == A.Time.tv_nsec;
    }
};

struct TSeenLock {
    TLockState State;
    QElapsedTimer Since;
};

} // namespace

// Opened, because the state that a network drive remembers can be a minute old.
static std::optional<TLockState> ReadLockState(const QString &AFileName)
{
    struct stat File = {};
    const int Handle = open(QFile::encodeName(AFileName), O_RDONLY | O_CLOEXEC);
    const bool IsRead = Handle >= 0 && fstat(Handle, &File) == 0;
    if (Handle >= 0)
        close(Handle);
    return IsRead ? std::optional(TLockState{File.st_ino, File.st_mtim, File.st_size}) : std::nullopt;
}

bool TFileLock::ClearLeftBehind()
{
    static std::map<QString, TSeenLock> SeenLocks;
    const std::optional<TLockState> State = ReadLockState(FFileName);
    if (!State)
        return false;
    TSeenLock &Seen = SeenLocks[FFileName];
    if (!Seen.Since.isValid() || !(Seen.State == *State)) {
        Seen.State = *State;
        Seen.Since.start();
    }
    if (!Seen.Since.hasExpired(State->Size ? 30'000 : 1000))
        return false;
    // One at a time, as Qt does it too: the second would take away the lock that somebody has got meanwhile.
    const TGroupRights Rights(QFileInfo(FFileName).path());
    QLockFile Alone(FFileName + ".rmlock");
    return Alone.tryLock(0) && ReadLockState(FFileName) == State && FLock.removeStaleLockFile();
}
