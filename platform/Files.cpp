#include "Files.h"

#include <atomic>
#include <cerrno>
#include <csignal>
#include <dirent.h>
#include <fcntl.h>
#include <filesystem>
#include <linux/magic.h>
#include <mutex>
#include <QDeadlineTimer>
#include <QDir>
#include <QElapsedTimer>
#include <QFileInfo>
#include <QRandomGenerator>
#include <QRegularExpression>
#include <QSaveFile>
#include <QSysInfo>
#include <QThread>
#include <QVariant>
#include <sys/stat.h>
#include <sys/vfs.h>
#include <unistd.h>

// The entries of a folder that begin so, whatever their letter case; none when a network drive falls silent.
// QDir would ask the disk about each.
static QStringList FindEntries(const QString &AFolder, const QString &AStart)
{
    QStringList Entries;
    const std::unique_ptr<DIR, int (*)(DIR *)> Folder(opendir(QFile::encodeName(AFolder)), closedir);
    const auto Next = [&] {
        errno = 0;
        return Folder ? readdir(Folder.get()) : nullptr;
    };
    while (const dirent *Entry = Next()) {
        const QString Name = QFile::decodeName(Entry->d_name);
        if (Name.startsWith(AStart, Qt::CaseInsensitive))
            Entries += Name;
    }
    return errno == 0 ? Entries : QStringList();
}

// --- The drive of a Windows server replaces no file that somebody has open: Linux removes the old one then,
// and the new one does not get its name either. But an open file can be moved. So PutInPlace moves there the
// old one from X to X.ID.old, and then the new one, which is complete, from X.ID.new to X. Who finds both,
// but no X, waits for the second step, and takes it himself when the program was killed between them.

static const QString NewEnd = ".new", OldEnd = ".old";
constexpr int IDLength = 8, EndLength = 1 + IDLength + 4; // ".1a2b3c4d.new"

static QString NewBeside(const QString &AFileName)
{
    const quint32 ID = QRandomGenerator::system()->generate();
    return AFileName + '.' + QString::number(ID, 16).rightJustified(IDLength, '0') + NewEnd;
}

static QString OldBeside(const QString &ANew)
{
    return ANew.chopped(NewEnd.size()) + OldEnd;
}

static QString ReplacedBy(const QString &ANew)
{
    return ANew.chopped(EndLength);
}

// Some programs let nobody move or remove a file that they have open for a moment. KDE can't tell why.
static bool WaitWhileOpen(const QDeadlineTimer &AWait, const std::function<bool()> &AStep)
{
    while (!AStep()) {
        if ((errno != EBUSY && errno != EIO) || AWait.hasExpired())
            return false;
        QThread::msleep(10);
    }
    return true;
}

// Not in place of another file that this computer knows of. While one of its programs has a file open, Linux
// takes the name for taken, though another computer has moved it.
static bool Move(const QString &AFrom, const QString &ATo, const QDeadlineTimer &AWait = {})
{
    const QByteArray From = QFile::encodeName(AFrom), To = QFile::encodeName(ATo);
    if (WaitWhileOpen(AWait, [&] { return renameat2(AT_FDCWD, From, AT_FDCWD, To, RENAME_NOREPLACE) == 0; }))
        return true;
    if (errno != EEXIST)
        return false;
    const QFileInfo File(ATo);
    const QStringList Entries = FindEntries(File.path(), File.fileName());
    errno = EEXIST;
    return !Entries.contains(File.fileName(), Qt::CaseInsensitive) && rename(From, To) == 0;
}

// --- Finding and reading

// Empty when there is none.
static QString FindEntry(const QString &AFolder, const QString &AName)
{
    const QDeadlineTimer IsWriterDead(1000);
    for (int Missed = 0; Missed < 3; QThread::msleep(5)) {
        QStringList Entries = FindEntries(AFolder, AName);
        for (const QString &Entry : Entries)
            if (Entry.size() == AName.size())
                return Entry;

        Entries.removeIf([&](const QString &Entry) {
            return Entry.size() != AName.size() + EndLength ||
                   !(Entry.endsWith(NewEnd) || Entry.endsWith(OldEnd));
        });
        if (Entries.isEmpty())
            return {};
        QFileInfoList Complete;
        for (const QString &Entry : Entries)
            if (Entry.endsWith(NewEnd) && Entries.contains(OldBeside(Entry)))
                Complete += QFileInfo(AFolder + '/' + Entry);
        if (!Complete.isEmpty() && !IsWriterDead.hasExpired())
            continue;
        // A program that was killed earlier may have left older ones beside the file.
        const auto New =
            std::ranges::max_element(Complete, {}, [](const QFileInfo &A) { return A.lastModified(); });
        if (New != Complete.end() && Move(New->filePath(), ReplacedBy(New->filePath())))
            return ReplacedBy(New->fileName());
        ++Missed; // what is moved while a folder is listed may be missing in the list
    }
    return {};
}

// Linux may remember otherwise. Waits while somebody replaces it.
static bool IsInFolder(const QString &AFileName)
{
    const QFileInfo File(AFileName);
    return !FindEntry(File.path(), File.fileName()).isEmpty();
}

// The file that a link leads to, though it is missing for a moment while somebody replaces it. Its ".." stay:
// Qt would shorten them, but behind a folder's link they lead elsewhere.
static QString BehindLinks(const QString &AFileName)
{
    std::filesystem::path File = QFile::encodeName(AFileName).toStdString();
    std::error_code Error;
    for (int Links = 0; Links < 40; ++Links) { // as many as Linux follows
        const std::filesystem::path Target = std::filesystem::read_symlink(File, Error);
        if (Error)
            break;
        File.replace_filename(Target);
    }
    return QFile::decodeName(File.c_str());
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
    const QString File = Folder + (Found.isEmpty() ? Last : Found);
    if (const QString Target = BehindLinks(File); Target != File)
        IsInFolder(Target); // or somebody is just replacing it
    return File;
}

QStringList FindMissing(const QString &AFolder, QStringList ANames)
{
    QSet<QString> Replaced; // perhaps just now
    // What is moved while a folder is listed may be missing in the list.
    for (int Attempt = 0; Attempt < 3 && !ANames.isEmpty(); ++Attempt) {
        QSet<QString> Entries;
        for (const QString &Entry : FindEntries(AFolder, {})) {
            Entries += Entry.toUpper();
            if (Entry.size() > EndLength && Entry.endsWith(OldEnd))
                Replaced += ReplacedBy(Entry).toUpper();
        }
        if (Entries.size() <= 2) // itself and the one above
            return {};
        ANames.removeIf([&](const QString &AName) { return Entries.contains(AName.toUpper()); });
    }
    // KDE's list may be 30 s old.
    ANames.removeIf([&](const QString &AName) {
        const QString File = AFolder + '/' + AName;
        const bool IsListed =
            !AName.contains('/') && !AName.contains('\\') && !Replaced.contains(AName.toUpper());
        return QFile::exists(IsListed ? File : FindFile(File));
    });
    return ANames;
}

namespace {

enum class TDrive { Usual, Windows, WindowsByFileManager };

} // namespace

// Where GNOME and KDE show the drives that the user has opened in the file manager. They can't replace a file
// there either. On other drives of this type, the two steps fail.
static bool IsOpenedInFileManager(const QString &AFileName)
{
    static const QRegularExpression Places("gvfs/smb-share:|/kio-fuse-[^/]+/smb/");
    const QString Folder = QFileInfo(BehindLinks(AFileName)).path();
    const QString Real = QFileInfo(Folder).canonicalFilePath() + '/';
    return Real.contains(Places);
}

// Where it lies, or will lie.
static TDrive DriveOf(const QString &AFileName)
{
    struct statfs Drive = {};
    if (statfs(QFile::encodeName(AFileName), &Drive) != 0 &&
        statfs(QFile::encodeName(QFileInfo(BehindLinks(AFileName)).path()), &Drive) != 0)
        return TDrive::Usual;
    const auto Type = quint32(Drive.f_type);
    if (Type == SMB_SUPER_MAGIC || Type == CIFS_SUPER_MAGIC || Type == SMB2_SUPER_MAGIC)
        return TDrive::Windows;
    return Type == FUSE_SUPER_MAGIC && IsOpenedInFileManager(AFileName) ? TDrive::WindowsByFileManager
                                                                        : TDrive::Usual;
}

static thread_local std::vector<const TFileLock *> TakenLocks;

// GNOME remembers for a second how long a file was, and KDE for 30 s, until somebody reads it: what others
// have added would be cut off. Only this read tells KDE that a file is gone.
static bool AskForLength(int AHandle)
{
    char Byte;
    struct statx File;
    return pread(AHandle, &Byte, 1, 0) >= 0 &&
           statx(AHandle, "", AT_EMPTY_PATH | AT_STATX_FORCE_SYNC, STATX_SIZE, &File) == 0;
}

// Linux gives a program the content that another one of this computer has open, though another computer has
// replaced the file since: unless they open it with other flags. O_SYNC is for whoever has a lock, and means
// nothing for reading. Linux notices the other file then and refuses, until it has listed the folder.
static int OpenOnWindowsServer(const QString &AFileName, TDrive ADrive)
{
    const QByteArray Name = QFile::encodeName(AFileName);
    const bool IsByFileManager = ADrive == TDrive::WindowsByFileManager;
    // KDE opens the file anew for each part that Linux asks for, and somebody may replace it in between. With
    // O_DIRECT a part has 1 MB.
    const int Flags =
        O_RDONLY | O_CLOEXEC | (TakenLocks.empty() ? O_DSYNC : O_SYNC) | (IsByFileManager ? O_DIRECT : 0);
    const auto Open = [&] {
        const int Handle = open(Name, Flags);
        if (Handle < 0 || !IsByFileManager || AskForLength(Handle))
            return Handle;
        close(Handle);
        return -1;
    };
    int Handle = Open();
    for (int Attempt = 1; Handle < 0 && Attempt < 20; ++Attempt) {
        const bool IsOpenElsewhere = errno == EBUSY; // by a program that lets nobody read it meanwhile
        if (!IsInFolder(BehindLinks(AFileName)))
            break;
        if (IsByFileManager || IsOpenElsewhere)
            QThread::msleep(5 * Attempt);
        Handle = Open();
    }
    return Handle;
}

static bool OpenForReading(QFile &AFile, TDrive ADrive)
{
    if (ADrive == TDrive::Usual)
        return AFile.open(QIODevice::ReadOnly);
    const int Handle = OpenOnWindowsServer(AFile.fileName(), ADrive);
    if (Handle < 0)
        return false;
    // Only the question matters: Linux reads the file anew after it, and otherwise gives what it has read in
    // the last second. The byte lies far behind the end, where it is in nobody's way. On other network drives
    // the question may hang.
    struct flock Byte = {};
    Byte.l_type = F_RDLCK;
    Byte.l_start = off_t(1) << 40;
    Byte.l_len = 1;
    fcntl(Handle, F_GETLK, &Byte);
    return AFile.open(Handle, QIODevice::ReadOnly, QFile::AutoCloseHandle);
}

bool OpenForReading(QFile &AFile)
{
    return OpenForReading(AFile, DriveOf(AFile.fileName()));
}

bool ReadWholeFile(const QString &AFileName, QByteArray &OBytes)
{
    const QString Name = FindFile(AFileName);
    const TDrive Drive = DriveOf(Name);
    for (int Attempt = 0; Attempt < 20; ++Attempt) {
        QFile File(Name);
        if (!OpenForReading(File, Drive))
            return false;
        const QByteArray Bytes = File.readAll();
        const bool IsRead = File.error() == QFile::NoError;
        // In KDE it may be another one than that whose length was asked for, and cut off there.
        if (Drive == TDrive::WindowsByFileManager &&
            (!IsRead || !AskForLength(File.handle()) || File.size() != Bytes.size()))
            continue;
        if (IsRead)
            OBytes = Bytes;
        return IsRead;
    }
    return false;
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

// The answer is kept with the file, for the drive may be silent when it is asked again.
static const char *const IsReplacedInSteps = "IsReplacedInSteps";

bool OpenReplacement(QSaveFile &AFile)
{
    const QString File = BehindLinks(AFile.fileName());
    const TGroupRights Rights(QFileInfo(File).path());
    const bool IsOnWindows = DriveOf(File) != TDrive::Usual;
    AFile.setProperty(IsReplacedInSteps, IsOnWindows);
    AFile.setFileName(IsOnWindows ? NewBeside(File) : File);
    // It may be missing in the next moment, when somebody else replaces it too.
    const QByteArray Name = QFile::encodeName(File);
    struct stat Old = {};
    if (IsOnWindows && stat(Name, &Old) == 0 &&
        (!S_ISREG(Old.st_mode) || (access(Name, W_OK) != 0 && errno != ENOENT)))
        return false;
    // Qt would commit a file whose buffered end no longer fitted on the disk.
    if (!AFile.open(QIODevice::WriteOnly | QIODevice::Unbuffered))
        return false;
    if (Old.st_mode)
        fchmod(AFile.handle(), Old.st_mode & 0777);
    return true;
}

static bool PutInPlaceOnWindowsServer(const QString &ANew, const QDeadlineTimer &AWait = QDeadlineTimer(1000))
{
    const QString File = ReplacedBy(ANew), Old = OldBeside(ANew);
    for (int Attempt = 0; Attempt < 20; ++Attempt) {
        const bool IsOldAside = Move(File, Old, AWait);
        if (!IsOldAside && IsInFolder(File)) // somebody else replaces it too
            continue;
        // The first step may take long, when another computer has the file open. Who looked for the file may
        // have taken the second one.
        if (TFileLock::AreAllHeld() &&
            (Move(ANew, File, AWait) || (IsOldAside && errno == ENOENT && IsInFolder(File)))) {
            if (IsOldAside)
                WaitWhileOpen(AWait, [&] { return unlink(QFile::encodeName(Old)) == 0; });
            return true;
        }
        if (!IsOldAside && errno == EEXIST) // somebody else has just made it
            continue;
        if (!IsOldAside || Move(Old, File, QDeadlineTimer(1000)))
            break;
        // Somebody has put another one there meanwhile, which is replaced now. If the drive is away, both
        // stay for whoever looks for the file.
        const QString New = NewBeside(File);
        if (errno != EEXIST || !Move(ANew, New))
            return false;
        QFile::remove(Old);
        return PutInPlaceOnWindowsServer(New, AWait);
    }
    QFile::remove(ANew);
    return false;
}

bool PutInPlace(QSaveFile &AFile)
{
    // This takes long: the computer may fall asleep, or a network drive notice that it is full.
    const bool IsOnDisk = fdatasync(AFile.handle()) == 0 || errno == EINVAL; // some drives cannot tell
    if (!IsOnDisk || !TFileLock::AreAllHeld() || !AFile.commit())
        return false;
    return !AFile.property(IsReplacedInSteps).toBool() || PutInPlaceOnWindowsServer(AFile.fileName());
}

bool ReplaceFile(const QString &AFileName, const QByteArray &ABytes)
{
    QSaveFile File(FindFile(AFileName));
    return OpenReplacement(File) && File.write(ABytes) == ABytes.size() && PutInPlace(File);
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

// --- Locks. Earlier versions of the program use QLockFile for them. So the file begins with its five lines:
// process, program, name and ID of the computer, and the ID of the computer's start. Computers with copied
// disks have one name and ID, and each would clear the locks of the other as left behind. Only the start
// differs, so it stands for the name too. In place of the ID stands what tells containers apart, and a sixth
// line tells the locks of one program apart.
//
// The system locks nothing: on the drive of a Windows server nobody can read a file that it has locked, not
// even the program that has done so.

// Where the numbers of processes hold.
static QByteArray ContainerID()
{
    std::error_code Error;
    return QByteArray::fromStdString(std::filesystem::read_symlink("/proc/self/ns/pid", Error));
}

static QByteArray NewLockText()
{
    static std::atomic<int> Count;
    const QByteArray Start = QSysInfo::bootUniqueId();
    const QByteArrayList Lines = {
        QByteArray::number(getpid()), program_invocation_short_name, Start, ContainerID(), Start,
        QByteArray::number(++Count)};
    return Lines.join('\n') + '\n';
}

TFileLock::TFileLock(const QString &AFileName, const char *AExtension)
    : FFileName(FindFile(AFileName) + AExtension)
{
}

int TFileLock::TryTake()
{
    const QByteArray Name = QFile::encodeName(FFileName), Text = NewLockText();
    int Handle;
    {
        const TGroupRights Rights(QFileInfo(FFileName).path()); // so that others can clear it
        Handle = open(Name, O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0666);
    }
    if (Handle < 0)
        return errno;
    const bool IsWritten = write(Handle, Text.data(), Text.size()) == Text.size();
    fdatasync(Handle); // other computers see it only then
    close(Handle);
    if (!IsWritten) {
        unlink(Name);
        return ENOSPC;
    }
    FText = Text;
    TakenLocks.push_back(this);
    return 0;
}

bool TFileLock::Take(int AWaitMs)
{
    const QDeadlineTimer Deadline(AWaitMs);
    QDeadlineTimer NextLook(200);
    while (const int Error = TryTake()) {
        // A Windows server keeps the name of a removed lock, as one that is missing, until nobody reads it.
        // For GNOME it is an invalid one then, and for KDE an error.
        const bool IsTaken = Error == EEXIST || ((Error == ENOENT || Error == EINVAL || Error == EIO) &&
                                                 QFileInfo(FFileName).dir().exists());
        if (!IsTaken)
            return false;
        // Linux remembers the names on such a drive: for a second after each look, the lock seems to be
        // there.
        if (const bool IsLast = Deadline.hasExpired(); IsLast || NextLook.hasExpired()) {
            if (!ClearLeftBehind() && IsLast)
                return false;
            NextLook.setRemainingTime(3000);
        }
        QThread::msleep(2);
    }
    return true;
}

void TFileLock::Release()
{
    if (FText.isEmpty())
        return;
    WaitWhileOpen(QDeadlineTimer(1000),
                  [this] { return !IsHeld() || unlink(QFile::encodeName(FFileName)) == 0; });
    FText.clear();
    std::erase(TakenLocks, this);
}

// Opened, because what a network drive remembers of a name can be a minute old.
bool TFileLock::IsHeld() const
{
    QFile File(FFileName);
    return OpenForReading(File) && File.readAll() == FText;
}

bool TFileLock::AreAllHeld()
{
    return std::ranges::all_of(TakenLocks, &TFileLock::IsHeld);
}

bool TFileLock::IsFileMissing() const
{
    const QFileInfo Lock(FFileName);
    const QString Name = Lock.completeBaseName();
    const QStringList Entries = FindEntries(Lock.path(), Name);
    return !FText.isEmpty() && Entries.contains(Lock.fileName(), Qt::CaseInsensitive) &&
           std::ranges::none_of(Entries, [&](const QString &Entry) {
               return Entry.size() == Name.size() ||
                      (Entry.endsWith(NewEnd) && Entries.contains(OldBeside(Entry)));
           });
}

namespace {

// Tells one lock from the next.
struct TLockState {
    ino_t Number = 0;
    time_t Seconds = 0;
    long Nanoseconds = 0;
    QByteArray Text;
    bool operator==(const TLockState &) const = default;
};

struct TSeenLock {
    TLockState State;
    QElapsedTimer Since;
};

} // namespace

// None also while an earlier version has the lock on the drive of a Windows server.
static std::optional<TLockState> ReadLockState(const QString &AFileName)
{
    QFile File(AFileName);
    struct stat Stat = {};
    if (!OpenForReading(File) || fstat(File.handle(), &Stat) != 0)
        return {};
    const QByteArray Text = File.readAll();
    if (File.error() != QFile::NoError)
        return {};
    return TLockState{Stat.st_ino, Stat.st_mtim.tv_sec, Stat.st_mtim.tv_nsec, Text};
}

static bool IsOfDeadProgram(const QByteArray &ALockText)
{
    const QList<QByteArray> Lines = ALockText.split('\n');
    return Lines.value(4) == QSysInfo::bootUniqueId() &&
           (Lines[3] == ContainerID() || Lines[3] == Lines[4]) && // earlier versions do not tell
           kill(Lines[0].toInt(), 0) != 0 && errno == ESRCH;
}

bool TFileLock::ClearLeftBehind()
{
    static thread_local std::map<QString, TSeenLock> SeenLocks;
    const std::optional<TLockState> State = ReadLockState(FFileName);
    if (!State)
        return false;
    TSeenLock &Seen = SeenLocks[FFileName];
    if (!Seen.Since.isValid() || !(Seen.State == *State)) {
        Seen.State = *State;
        Seen.Since.start();
    }
    if (!IsOfDeadProgram(State->Text) && !Seen.Since.hasExpired(State->Text.isEmpty() ? 1000 : 30'000))
        return false;
    // One at a time, as earlier versions do it too: the second would take away the lock that somebody has got
    // meanwhile.
    TFileLock Alone(FFileName, ".rmlock");
    return Alone.Take(0) && ReadLockState(FFileName) == State && unlink(QFile::encodeName(FFileName)) == 0;
}
