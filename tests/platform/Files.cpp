/*
 * Tests how files are found, read, replaced and locked, on ordinary disks and on drives that
 * behave like a Windows server's. To act as such a drive, it defines C library functions such as
 * statfs, open, read and rename itself; these replace the library's for the whole test program and
 * hand the calls on to the kernel. Static variables switch the odd behaviour on, so a test sets
 * them just before the call it examines and resets them before ordinary work goes on. Thread-local
 * ones let two threads act as two computers.
 */
#include "Files.h"

#include "FullDisk.h"

#include <atomic>
#include <cstdarg>
#include <dirent.h>
#include <dlfcn.h>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <linux/magic.h>
#include <QDeadlineTimer>
#include <QDir>
#include <QLockFile>
#include <QSaveFile>
#include <QTemporaryDir>
#include <sys/file.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/vfs.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

TEST(Files, AreFoundByStoredNames)
{
    const QTemporaryDir Temp;
    const QString Folder = Temp.path() + "/";
    QDir().mkpath(Folder + "Data/Ceník");
    // Both names differ in case and separators from the folder that exists, and the second also
    // from the file made by the first. It must still replace that file and not add another.
    ASSERT_TRUE(ReplaceFile(Folder + "data\\CENÍK\\Ceny [2].tab", "old"));
    ASSERT_TRUE(ReplaceFile(Folder + "DATA/ceník/ceny [2].TAB", "new"));

    // In the last case nothing matches "New", so the rest of the name is kept as it was given,
    // with only the separators turned.
    const std::pair<QString, QString> Cases[] = {{"Data/Ceník/Ceny [2].tab", "Data/Ceník/Ceny [2].tab"},
                                                 {"data\\ceník\\CENY [2].TAB", "Data/Ceník/Ceny [2].tab"},
                                                 {"DATA\\CENÍK\\", "Data/Ceník/"},
                                                 {"data\\New\\File.tab", "Data/New/File.tab"}};
    for (const auto &[Stored, Name] : Cases)
        EXPECT_EQ(FindFile(Folder + Stored), Folder + Name);
    EXPECT_EQ(FindFile(""), "");
    EXPECT_EQ(FindFile("missing\\File.tab"), "missing/File.tab");

    QByteArray Bytes;
    EXPECT_TRUE(ReadWholeFile(Folder + "data\\ceník\\ceny [2].tab", Bytes));
    // A folder can't be read as a file, and the failed attempt must leave Bytes with the content
    // from the line before.
    EXPECT_FALSE(ReadWholeFile(Folder + "data", Bytes));
    EXPECT_EQ(Bytes, "new");
}

static bool IsFullInTheEnd; // a network drive may notice it only then

extern "C" int fdatasync(int AHandle)
{
    // Goes to the kernel directly, because a call of fdatasync here would end up in this same
    // function.
    if (!IsFullInTheEnd)
        return int(syscall(SYS_fdatasync, AHandle));
    errno = ENOSPC;
    return -1;
}

TEST(Files, OldOnesSurviveAFullDisk)
{
    const QTemporaryDir Temp;
    const QString Name = Temp.filePath("Akce.nvr");
    ASSERT_TRUE(ReplaceFile(Name, "old"));
    // One size is a single byte above the 100 given to TFullDisk, the other far above it, so the
    // failure must be noticed with short and with long content.
    for (const int Size : {101, 1000000}) {
        const TFullDisk Full(100);
        EXPECT_FALSE(ReplaceFile(Name, QByteArray(Size, 'x'))) << Size;
    }
    // Now every write succeeds and only fdatasync fails. The old file survives only if that result
    // is looked at before the new one takes its place.
    IsFullInTheEnd = true;
    EXPECT_FALSE(ReplaceFile(Name, "new"));
    IsFullInTheEnd = false;
    QByteArray Bytes;
    EXPECT_TRUE(ReadWholeFile(Name, Bytes));
    EXPECT_EQ(Bytes, "old");
    // The failed attempts must not leave their unfinished files behind either.
    EXPECT_EQ(QDir(Temp.path()).entryList(QDir::Files).size(), 1);
}

// Otherwise only the first user of a shared folder could go on working there.
TEST(Files, TheGroupHasAllRightsWhereItMayWriteToTheFolder)
{
    const QTemporaryDir Temp;
    // If the file is missing, the zeroed structure gives 0, which matches no expected value. The
    // mask 07777 keeps the set-group-ID bit (02000) in the comparison.
    const auto Rights = [&](const QString &AName) {
        struct stat File = {};
        stat(QFile::encodeName(Temp.filePath(AName)), &File);
        return File.st_mode & 07777;
    };
    const mode_t OldMask = umask(0);
    // In the first row the mask alone would give 0666 & ~022 = 0644 for a file; as the group may
    // write to the folder (02770), it gets 0664. In the last row the folder has 0755, so the file
    // keeps the plain 0666 & ~077 = 0600. New folders also take over the 02000 bit of the one they
    // are in.
    for (const auto &[Mask, Folder, NewFile, NewFolder] : {std::tuple(022, 02770, 0664, 02775),
                                                           {022, 0775, 0664, 0775},
                                                           {022, 0755, 0644, 0755},
                                                           {077, 02770, 0660, 02770},
                                                           {077, 0755, 0600, 0700}}) {
        umask(Mask);
        ASSERT_EQ(chmod(QFile::encodeName(Temp.path()), Folder), 0);
        EXPECT_TRUE(MakeFolder(Temp.filePath("Akce/2027/")));
        EXPECT_TRUE(ReplaceFile(Temp.filePath("Akce/2027/a.nvr"), "a"));
        EXPECT_TRUE(MakeFile(Temp.filePath("Akce/2027/b.txt")));
        TFileLock Lock(Temp.filePath("a.tab"));
        EXPECT_TRUE(Lock.Take(0));
        EXPECT_EQ(Rights("Akce"), NewFolder);
        EXPECT_EQ(Rights("Akce/2027"), NewFolder);
        EXPECT_EQ(Rights("Akce/2027/a.nvr"), NewFile);
        EXPECT_EQ(Rights("Akce/2027/b.txt"), NewFile);
        EXPECT_EQ(Rights("a.tab.lock"), NewFile);
        QDir(Temp.filePath("Akce")).removeRecursively();
        // umask returns the mask it replaces, so this line restores the first one and also shows
        // that the calls above have left the mask of the program as it was.
        EXPECT_EQ(umask(OldMask), mode_t(Mask));
    }
    EXPECT_FALSE(MakeFolder(""));
}

TEST(Files, LocksOfOtherComputersHoldWhateverTheClockSays)
{
    const QTemporaryDir Temp;
    const QString Name = Temp.filePath("a.tab");
    // Writes a lock file as a program would leave it: process number, program and computer, one on
    // each line. It is dated back by a minute, and the flush comes before that because a later
    // write would set the time to now.
    const auto LeaveLock = [&](const QByteArray &AText) {
        QFile File(Name + ".lock");
        EXPECT_TRUE(File.open(QIODevice::WriteOnly) && File.write(AText) == AText.size() && File.flush());
        EXPECT_TRUE(
            File.setFileTime(QDateTime::currentDateTime().addSecs(-60), QFileDevice::FileModificationTime));
    };
    LeaveLock("1\nNavrhar_S\njiny-pocitac\n");
    EXPECT_FALSE(TFileLock(Name).Take(100));
    EXPECT_TRUE(QFile::exists(Name + ".lock"));

    // Its number means nothing in another container, where the program may still run.
    const QByteArray Start = QSysInfo::bootUniqueId() + '\n', Dead = "99999999\nNavrhar_S\n" + Start;
    // The number 99999999 is above the highest that Linux gives to a process, so nothing here can
    // have it. The fourth line names another process namespace, though, and therefore the lock
    // must hold.
    LeaveLock(Dead + "pid:[1]\n" + Start);
    EXPECT_FALSE(TFileLock(Name).Take(100));
    // Without a foreign namespace in the fourth line and with the id of the present boot, the dead
    // number does count, and the lock may be taken over.
    LeaveLock(Dead + Start + Start);
    EXPECT_TRUE(TFileLock(Name).Take(100));

    LeaveLock("");                             // by a kill
    QLockFile Clearing(Name + ".lock.rmlock"); // somebody else does, and may have the next one already
    EXPECT_TRUE(Clearing.lock());
    // As long as the .rmlock file is held, the empty lock must stay, old as it is, so this waits
    // the whole 1.5 seconds in vain. After the unlock even a wait of 0 is enough.
    EXPECT_FALSE(TFileLock(Name).Take(1500));
    Clearing.unlock();
    EXPECT_TRUE(TFileLock(Name).Take(0));
}

// As after the sleep of a laptop: others have taken its lock for one left behind.
TEST(Files, WhoHasLostALockReplacesNothing)
{
    const QTemporaryDir Temp;
    const QString Name = Temp.filePath("a.tab"), LockName = Name + ".lock";
    ASSERT_TRUE(ReplaceFile(Name, "old"));
    // In the first round the lock file is just gone, in the second somebody else has made a new
    // one. The late save must fail in both.
    for (const bool IsTakenAgain : {false, true}) {
        TFileLock Lock(Name);
        ASSERT_TRUE(Lock.Take(0));
        EXPECT_TRUE(ReplaceFile(Name, "mine"));
        ASSERT_TRUE(QFile::remove(LockName));
        TFileLock Other(Name);
        EXPECT_TRUE(!IsTakenAgain || Other.Take(0));
        // ReplaceFile is not handed a lock, so it has to find out by itself that Lock was taken
        // for this name and that its file is no longer there or no longer its own.
        EXPECT_FALSE(ReplaceFile(Name, "late"));
        // Release may delete only its own lock file: in the second round the one of Other must
        // still exist afterwards.
        Lock.Release();
        EXPECT_EQ(QFile::exists(LockName), IsTakenAgain);
        EXPECT_TRUE(ReplaceFile(Temp.filePath("b.tab"), "free"));
    }
    QByteArray Bytes;
    EXPECT_TRUE(ReadWholeFile(Name, Bytes));
    EXPECT_EQ(Bytes, "mine");
}

// Atomic because the two threads of TwoProgramsSaveAtOnce go through the functions below at the
// same time.
static std::atomic<bool> IsWindowsDrive, IsByFileManager;
static std::atomic<int> RefusedReads;

// In place of the system's, and each thread is a computer. Once it has read the table, it gives the old
// content again, but for a file that it has been asked about locks; in the file manager, about its length.
static thread_local ino_t AskedFile;
static thread_local int KeptTable = -1;

// A replaced file has another inode number than the one before it. So the mark in AskedFile no
// longer fits after a replacement, and the reader has to ask again.
static ino_t GetNumber(int AHandle)
{
    struct stat File = {};
    fstat(AHandle, &File);
    return File.st_ino;
}

static bool IsTable(int AHandle)
{
    return QFile::symLinkTarget(QString("/proc/self/fd/%1").arg(AHandle)).endsWith("/a.tab");
}

extern "C" int statfs(const char *AFileName, struct statfs *ODrive) noexcept
{
    const int Result = int(syscall(SYS_statfs, AFileName, ODrive));
    // The real call comes first because it fills in the whole structure; only the type of the
    // drive is changed after it.
    if (IsWindowsDrive)
        ODrive->f_type = IsByFileManager ? FUSE_SUPER_MAGIC : SMB2_SUPER_MAGIC;
    return Result;
}

extern "C" int fcntl(int AHandle, int ACommand, ...)
{
    va_list Arguments;
    va_start(Arguments, ACommand);
    void *Argument = va_arg(Arguments, void *);
    va_end(Arguments);
    // Asking about locks marks this file as fresh for this thread, and read() then gives its true
    // content. In the file manager this has no effect; there only the forced statx below sets the
    // mark.
    if (IsWindowsDrive && !IsByFileManager && ACommand == F_GETLK)
        AskedFile = GetNumber(AHandle);
    return int(syscall(SYS_fcntl, AHandle, ACommand, Argument));
}

// KDE's next answer is still that of a shorter file, and what is read then is cut off there.
static thread_local bool IsNextLengthOld, IsLengthOld;

extern "C" int statx(int AFolder, const char *AFileName, int AFlags, unsigned AMask,
                     struct statx *OFile) noexcept
{
    // Only calls that force a synchronisation count, and for them AFolder is taken as the handle
    // of the file itself.
    if (IsByFileManager && AFlags & AT_STATX_FORCE_SYNC) {
        AskedFile = GetNumber(AFolder);
        // The wrong length lasts from this forced call to the next one: the first takes the
        // request and reports 1 byte, the second finds it used up and reports the true size.
        IsLengthOld = std::exchange(IsNextLengthOld, false);
    }
    const int Result = int(syscall(SYS_statx, AFolder, AFileName, AFlags, AMask, OFile));
    if (IsLengthOld)
        OFile->stx_size = 1;
    return Result;
}

// A timer made without a time has already expired, so files open normally until a test sets the
// remaining time.
static QDeadlineTimer NobodyMayRead; // while a Windows program has the file open

// Not every disk can read without the system's memory.
extern "C" int open(const char *AFileName, int AFlags, ...)
{
    va_list Arguments;
    va_start(Arguments, AFlags);
    const mode_t Mode = AFlags & (O_CREAT | O_TMPFILE) ? va_arg(Arguments, mode_t) : 0;
    va_end(Arguments);
    // Only names that end in /a.nvr are refused, so the .old and .new files beside it can still be
    // opened.
    if (!NobodyMayRead.hasExpired() && QByteArray(AFileName).endsWith("/a.nvr")) {
        errno = EBUSY;
        return -1;
    }
    return int(syscall(SYS_openat, AT_FDCWD, AFileName, AFlags & ~O_DIRECT, Mode));
}

static int StepsUntilKill = -1;

static void Step()
{
    // With 0 the program ends at its first move or deletion, with 2 it still does two and ends at
    // the third; from -1 the counter only moves away from 0. _exit runs no destructors, so locks
    // and unfinished files stay behind as after a kill.
    if (StepsUntilKill-- == 0)
        _exit(0);
}

static std::function<int(const QString &AFileName)> OnMove; // what is in its way, or 0

extern "C" int renameat2(int AFromFolder, const char *AFrom, int AToFolder, const char *ATo,
                         unsigned AFlags) noexcept
{
    Step();
    // The assignment is intended: OnMove returns the error to report, and 0 lets the move go on.
    // It is given the old name of the file, by which the handlers in the tests tell the steps
    // apart.
    if (OnMove && (errno = OnMove(QFile::decodeName(AFrom))))
        return -1;
    return int(syscall(SYS_renameat2, AFromFolder, AFrom, AToFolder, ATo, AFlags));
}

// A Windows server replaces no file that somebody has open. Linux removes that one then, and fails again.
extern "C" int rename(const char *AFrom, const char *ATo) noexcept
{
    Step();
    // Whoever replaces a file on such a drive by a plain rename loses the old one here and gets an
    // error as well.
    if (IsWindowsDrive && access(ATo, F_OK) == 0) {
        // The direct call bypasses unlink() below, so this deletion does not count as a step of
        // its own.
        syscall(SYS_unlink, ATo);
        errno = EACCES;
        return -1;
    }
    return int(syscall(SYS_rename, AFrom, ATo));
}

extern "C" int unlink(const char *AFileName) noexcept
{
    Step();
    return int(syscall(SYS_unlink, AFileName));
}

// A Windows server lets nobody read a file that is locked through another handle.
extern "C" ssize_t read(int AHandle, void *OBytes, size_t ACount)
{
    // Until the thread has asked about the present a.tab, it gets the content of the first one it
    // read in this way. The duplicated handle keeps that content readable even after the file has
    // been replaced.
    if (IsWindowsDrive && IsTable(AHandle) && GetNumber(AHandle) != AskedFile) {
        if (KeptTable < 0)
            KeptTable = dup(AHandle);
        // Reads at the position of the real handle and then moves that on, so that a caller who
        // reads in a loop advances and comes to an end as usual.
        const ssize_t Count = pread(KeptTable, OBytes, ACount, lseek(AHandle, 0, SEEK_CUR));
        lseek(AHandle, Count, SEEK_CUR);
        return Count;
    }
    // Trying for a shared lock without waiting shows whether another open handle has an exclusive
    // one. Errors other than EWOULDBLOCK don't count, and the read goes on.
    if (IsWindowsDrive && flock(AHandle, LOCK_SH | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        ++RefusedReads;
        errno = EACCES;
        return -1;
    }
    return syscall(SYS_read, AHandle, OBytes, ACount);
}

// Mounted, and opened in the file managers of GNOME and KDE
class WindowsDrive : public testing::TestWithParam<const char *> {
protected:
    WindowsDrive()
    {
        EXPECT_TRUE(MakeFolder(Folder));
        IsWindowsDrive = true;
        // Looks at the first character of the parameter: it is '\0' for the mounted drive, thus
        // false, and '/' for both file managers.
        IsByFileManager = *GetParam();
    }
    // The flags outlive the fixture, and later tests need an ordinary disk. They are reset before
    // Temp deletes its folder, since members are destroyed after this body.
    ~WindowsDrive() override { IsWindowsDrive = IsByFileManager = false; }

    // Temp has to stay above Folder, which is built from its path; members are initialised in the
    // order of their declaration.
    const QTemporaryDir Temp;
    const QString Folder = Temp.path() + GetParam() + '/';
};
INSTANTIATE_TEST_SUITE_P(, WindowsDrive,
                         testing::Values("", "/gvfs/smb-share:server=s,share=a", "/kio-fuse-AbCdEf/smb/s/a"));

TEST_P(WindowsDrive, TwoProgramsSaveAtOnce)
{
    const QString Name = Folder + "a.tab", LockName = Name + ".lock";
    ASSERT_TRUE(ReplaceFile(Name, ""));
    // Each round adds one byte to what it has read. If both got in at once, or one read old
    // content, a byte would be lost, and the 2 × 50 rounds would give fewer than 100.
    const auto Save = [&] {
        for (int I = 0; I < 50; ++I) {
            TFileLock Lock(Name);
            QByteArray Bytes;
            ASSERT_TRUE(Lock.Take(10000) && ReadWholeFile(Name, Bytes) && ReplaceFile(Name, Bytes + 'x'));
        }
    };
    std::thread Other(Save);
    Save();
    Other.join();
    QByteArray Bytes;
    EXPECT_TRUE(ReadWholeFile(Name, Bytes));
    EXPECT_EQ(Bytes.size(), 100);

    QLockFile Earlier(LockName); // as earlier versions do it
    EXPECT_TRUE(Earlier.lock());
    RefusedReads = 0;
    // Fewer than 20 refused reads in 1500 ms mean that the waiting lock looks at the file less
    // often than every 75 ms on average.
    EXPECT_FALSE(TFileLock(Name).Take(1500));
    EXPECT_LT(RefusedReads, 20); // whoever looks does not see for a second that the lock is gone
    Earlier.unlock();
    EXPECT_TRUE(TFileLock(Name).Take(0));
}

TEST_P(WindowsDrive, AKilledProgramLosesNothing)
{
    const QString Name = Folder + "a.nvr", Link = Temp.filePath("link");
    ASSERT_TRUE(QFile::link(Name, Link));
    QByteArray Bytes;
    int Result = 0;
    // Each round lets the child get one step further before it is killed. A kill gives the result
    // 0; the loop ends when the child gets through, which gives 1 for a save that succeeded and 2
    // for one that failed.
    for (int Steps = 0; Result == 0; ++Steps) {
        SCOPED_TRACE(Steps);
        // This save starts among the remains of the child killed in the round before, and must
        // succeed nevertheless.
        ASSERT_TRUE(ReplaceFile(Name, "old"));
        const pid_t Program = fork();
        if (Program == 0) {
            StepsUntilKill = Steps;
            _exit(ReplaceFile(Name, "new") ? 1 : 2);
        }
        ASSERT_EQ(waitpid(Program, &Result, 0), Program);
        ASSERT_TRUE(ReadWholeFile(Link, Bytes));
        // The old content is acceptable only after a kill. Once the child has finished, the new
        // one must be there, and at no step may the file be empty or gone for a reader.
        EXPECT_TRUE(Bytes == "new" || (Bytes == "old" && Result == 0));
    }
    EXPECT_EQ(WEXITSTATUS(Result), 1);

    // What others would complete must not be the work of one that has lost its lock.
    for (int Steps = 0; Steps < 4; ++Steps) {
        const pid_t Program = fork();
        if (Program == 0) {
            TFileLock Lock(Name);
            const bool IsLost = Lock.Take(0) && QFile::remove(Name + ".lock");
            // Set only now, so that taking the lock and deleting its file use up no steps.
            StepsUntilKill = Steps;
            // The child ends with 0 if it is killed and also if its save is refused; 1 means that
            // the late save went through.
            _exit(IsLost && !ReplaceFile(Name, "late") ? 0 : 1);
        }
        ASSERT_EQ(waitpid(Program, &Result, 0), Program);
        EXPECT_EQ(Result, 0);
        ASSERT_TRUE(ReadWholeFile(Name, Bytes));
        EXPECT_EQ(Bytes, "new");
    }
    EXPECT_TRUE(QFile::remove(Name));
    EXPECT_FALSE(ReadWholeFile(Name, Bytes)); // what the killed ones have left is no file

    EXPECT_TRUE(ReplaceFile(Link, "anew")); // the file is missing, as while somebody else replaces it
    EXPECT_TRUE(QFileInfo(Link).isSymLink() && ReadWholeFile(Name, Bytes));
    EXPECT_EQ(Bytes, "anew");

    // Of several that were killed between the steps, the last one counts.
    ASSERT_TRUE(QFile::remove(Name));
    // The order 2, 3, 1 makes the newest by file time neither the first nor the last to be
    // written.
    for (const int Second : {2, 3, 1}) {
        const QString Start = Name + ".0000000" + QString::number(Second);
        ASSERT_TRUE(MakeFile(Start + ".old"));
        QFile New(Start + ".new");
        ASSERT_TRUE(New.open(QFile::WriteOnly) && New.write(QByteArray::number(Second)) == 1 && New.flush());
        New.setFileTime(QDateTime::fromSecsSinceEpoch(Second), QFile::FileModificationTime);
    }
    EXPECT_TRUE(ReadWholeFile(Name, Bytes));
    EXPECT_EQ(Bytes, "3");
}

TEST_P(WindowsDrive, ASaveWaitsForOtherProgramsAndARefusedOneLeavesTheOldFile)
{
    const QString Name = Folder + "a.nvr";
    int Busy = 0;
    // With Busy at 30, the first 30 moves are refused and the next one goes through, so a save
    // must try patiently instead of giving up.
    const auto IsOpenElsewhere = [&](const QString &) {
        return Busy-- > 0 ? (IsByFileManager ? EIO : EBUSY) : 0;
    };
    // Only the first move of a .new file finds Busy at 30 and creates the file in its way. The
    // exchange sets it to 0, so a second attempt meets no further file.
    const auto IsSavedByOther = [&](const QString &AFileName) { // between the two steps
        EXPECT_TRUE(!AFileName.endsWith(".new") || !std::exchange(Busy, 0) || MakeFile(Name));
        return 0;
    };
    // No .new file can ever be moved by renameat2 here, and still the save has to succeed.
    const auto IsRemembered = [&](const QString &AFileName) { // though the old one has been moved
        return AFileName.endsWith(".new") ? EEXIST : 0;
    };
    // Here the old file may already have been moved away when the new one is refused, so it has to
    // come back under its name.
    const auto IsRefused = [&](const QString &AFileName) { return AFileName.endsWith(".new") ? EACCES : 0; };
    // The lock disappears just as the old file is about to be moved, too late for a check made
    // before that. The save must notice it before its second step and undo the first.
    const auto LosesLock = [&](const QString &AFileName) {
        EXPECT_TRUE(AFileName != Name || QFile::remove(Name + ".lock"));
        return 0;
    };
    for (const auto &[IsInTheWay, IsSaved] :
         {std::pair<std::function<int(const QString &)>, bool>(IsOpenElsewhere, true),
          {IsSavedByOther, true},
          {IsRemembered, true},
          {IsRefused, false},
          {LosesLock, false}}) {
        Busy = 30;
        ASSERT_TRUE(ReplaceFile(Name, "old"));
        {
            TFileLock Lock(Name);
            ASSERT_TRUE(Lock.Take(0));
            // Set after the lock is taken and cleared before it is released, so that only the
            // moves of the save itself are disturbed.
            OnMove = IsInTheWay;
            EXPECT_EQ(ReplaceFile(Name, "new"), IsSaved);
            OnMove = {};
        }
        // Whether the save succeeded or not, no .old, .new or .lock file may remain.
        EXPECT_EQ(QDir(Folder).entryList(QDir::Files), QStringList("a.nvr"));
        QByteArray Bytes;
        // For the next 100 ms a.nvr can't be opened, and in the file manager its first length is 1
        // instead of 3. The reader has to try again and must not return a single byte.
        NobodyMayRead.setRemainingTime(100);
        IsNextLengthOld = IsByFileManager;
        EXPECT_TRUE(ReadWholeFile(Name, Bytes));
        EXPECT_EQ(Bytes, IsSaved ? "new" : "old");
    }

    // The drive goes away between the two steps. Who looks for the file later takes the second one.
    OnMove = [&](const QString &AFileName) { return AFileName == Name ? 0 : EHOSTDOWN; };
    // The new file can't be moved into place and the old one can't be moved back, so the name is
    // empty for now. A failed save therefore does not always mean that the old content stays.
    EXPECT_FALSE(ReplaceFile(Name, "late"));
    OnMove = {};
    QByteArray Bytes;
    EXPECT_TRUE(ReadWholeFile(Name, Bytes));
    EXPECT_EQ(Bytes, "late");

    ASSERT_TRUE(QFile::link(Name, Temp.filePath("link")) && QFile::link(Folder, Temp.filePath("share")));
    for (const char *Way : {"link", "share/a.nvr"})
        EXPECT_TRUE(ReplaceFile(Temp.filePath(Way), "new")) << Way;
    // A folder that has the name of the file must not be replaced by it.
    EXPECT_TRUE(MakeFolder(Folder + "2027") && !ReplaceFile(Folder + "2027", "new"));
    if (IsByFileManager) { // other drives of this type can't move a file so
        OnMove = [](const QString &) { return EINVAL; };
        EXPECT_TRUE(ReplaceFile(Temp.filePath("b.nvr"), "new"));
        OnMove = {};
    }
}

static QByteArray NotYetListed; // in KDE, for half a minute

extern "C" dirent *readdir(DIR *AFolder)
{
    // The kernel has no call that could stand in here, because the library keeps its own buffer in
    // DIR. So the library's function is looked up behind this one.
    static const auto Next = reinterpret_cast<dirent *(*)(DIR *)>(dlsym(RTLD_NEXT, "readdir"));
    dirent *Entry = Next(AFolder);
    return Entry && NotYetListed == Entry->d_name ? Next(AFolder) : Entry;
}

// "home/akce" leads to "2027/akce": what is above it there is "2027", not "home".
TEST(Files, ASaveThroughALinkReachesItsFile)
{
    const QTemporaryDir Temp;
    const QString File = Temp.filePath("2027/hotove/a.nvr");
    for (const char *Folder : {"2027/akce", "2027/hotove", "home/hotove"})
        ASSERT_TRUE(MakeFolder(Temp.filePath(Folder)));
    ASSERT_TRUE(QFile::link("../2027/akce", Temp.filePath("home/akce")));
    // The first link really lies in 2027/akce, so "../hotove" is 2027/hotove. Whoever shortens the
    // path as text gets to home/hotove, which exists as well and would take the file unnoticed.
    // The third link leads to the first.
    for (const auto &[Link, Target] : {std::pair("home/akce/a", "../hotove/a.nvr"),
                                       {"home/b", "akce/../hotove/a.nvr"},
                                       {"home/c", "akce/a"}}) {
        ASSERT_TRUE(QFile::link(Target, Temp.filePath(Link)));
        for (const bool IsWindows : {false, true}) {
            SCOPED_TRACE(std::string(Link) + (IsWindows ? " on a Windows drive" : ""));
            QFile::remove(File);
            IsWindowsDrive = IsWindows;
            // The first save finds no file at the end of the link, the second replaces the one
            // just made.
            EXPECT_TRUE(ReplaceFile(Temp.filePath(Link), "new") && ReplaceFile(Temp.filePath(Link), Link));
            IsWindowsDrive = false;
            QByteArray Bytes;
            EXPECT_TRUE(ReadWholeFile(File, Bytes));
            EXPECT_EQ(Bytes, Link);
            EXPECT_TRUE(QFileInfo(Temp.filePath(Link)).isSymLink());
        }
    }
}

TEST(Files, AreMissingOnlyWhereTheFolderCanBeSeen)
{
    const QTemporaryDir Temp;
    const QString Folder = Temp.filePath("Akce"), Away = Temp.filePath("Jinde"), Name = Folder + "/a.nvr";
    ASSERT_TRUE(MakeFolder(Folder + "/2027") && MakeFolder(Away));
    for (const char *File : {"Tady.nvr", "f.nvr", "2027/e.nvr", "b.nvr.1a2b3c4d.old", "b.nvr.1a2b3c4d.new",
                             "c.nvr.1a2b3c4d.old"})
        ASSERT_TRUE(MakeFile(Folder + '/' + File));
    // b.nvr has both its .old and its .new file, a replacement that can still be completed, so it
    // isn't missing; c.nvr has only the .old one and is. f.nvr exists but is left out of the
    // listing, so the listing alone is no proof.
    const QStringList Names = {"a.nvr", "TADY.nvr", "b.nvr", "c.nvr", "2027/d.nvr", "2027\\e.nvr", "f.nvr"};
    NotYetListed = "f.nvr";
    EXPECT_EQ(FindMissing(Folder, Names), QStringList({"a.nvr", "c.nvr", "2027/d.nvr"}));
    // In a folder where none of the names is found, nothing is reported as missing.
    EXPECT_EQ(FindMissing(Away, Names), QStringList());

    TFileLock Lock(Name);
    // Without the lock the answer is false, even though the file does not exist.
    EXPECT_FALSE(Lock.IsFileMissing());
    ASSERT_TRUE(Lock.Take(0));
    EXPECT_TRUE(Lock.IsFileMissing());
    EXPECT_FALSE(TFileLock(Name).IsFileMissing()); // whoever has the lock may be replacing it
    // Now the whole folder is gone, which says nothing about the file, so it does not count as
    // missing.
    ASSERT_TRUE(QDir().rename(Folder, Folder + '-'));
    EXPECT_FALSE(Lock.IsFileMissing());
    // A program was killed while it wrote a new file, or that one waits until it can be moved into place.
    ASSERT_TRUE(QDir().rename(Folder + '-', Folder) && MakeFile(Name + ".1a2b3c4d.new"));
    EXPECT_TRUE(Lock.IsFileMissing());
    // Together with the .new file this makes a replacement that was begun and can be completed.
    ASSERT_TRUE(MakeFile(Name + ".1a2b3c4d.old"));
    EXPECT_FALSE(Lock.IsFileMissing());
    ASSERT_TRUE(MakeFile(Name));
    EXPECT_FALSE(Lock.IsFileMissing());
}

TEST(Files, ADriveThatFallsSilentInASaveGetsTheFileUnderItsName)
{
    const QTemporaryDir Temp;
    const QString Name = Temp.filePath("Nabídka pavilonu B.nvr");
    for (const bool IsWindows : {false, true}) {
        SCOPED_TRACE(IsWindows);
        QSaveFile File(Name);
        IsWindowsDrive = IsWindows;
        EXPECT_TRUE(OpenReplacement(File) && File.write("new") == 3);
        // From here on statfs reports the other kind of drive, so the second step can't rely on
        // getting the same answer as the first. Either way only the file under its own name may
        // remain.
        IsWindowsDrive = !IsWindows;
        EXPECT_TRUE(PutInPlace(File));
        IsWindowsDrive = false;
        EXPECT_EQ(QDir(Temp.path()).entryList(QDir::Files), QStringList("Nabídka pavilonu B.nvr"));
    }
}
