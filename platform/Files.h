#pragma once

#include <QByteArray>
#include <QString>

class QFile;
class QSaveFile;

// Names of files come from tables, settings and stored forms too. They may hold "\" and any letter case.

// The name as it stands on the disk, with "/". Folders and files that differ only in letter case are found;
// from the first that is missing, the rest stays as given.
QString FindFile(const QString &AFileName);

// Those that the folder doesn't hold, quicker than FindFile tells it of each. None when it seems empty: its
// drive may be away.
QStringList FindMissing(const QString &AFolder, QStringList ANames);

// The whole content; false when it cannot be read.
bool ReadWholeFile(const QString &AFileName, QByteArray &OBytes);

// For more than ReadWholeFile takes at once. While a program has a file of a Windows server open, and for a
// second after that, Linux gives its old content to others who read it, though another computer has replaced
// it. Not so with this, which neither takes over an open file nor leaves one behind.
bool OpenForReading(QFile &AFile);

// Writes beside the old file and puts the new one in its place when it is complete. When false, the old file
// is still there. On the drive of a Windows server it is missing for a moment, so look for files by FindFile
// there.
bool ReplaceFile(const QString &AFileName, const QByteArray &ABytes);

// Whatever these make in a folder that its group may write to, the group may use as its maker does. With the
// umask of some users nobody else could.
bool MakeFolder(const QString &AFolder); // with those above it; true also when it is there
bool MakeFile(const QString &AFileName); // an empty one; false also when it is there

// For more than ReplaceFile takes at once. The file may have another name until it is in place.
bool OpenReplacement(QSaveFile &AFile);
bool PutInPlace(QSaveFile &AFile);

// FILE.lock, which whoever changes a shared file takes, on several computers. Nobody's clock matters, and no
// network drive has to share the locks of its files.
//
// Others clear the lock of a program that has stood still for long, as on a laptop that sleeps, and change
// the file. So while this program has a lock, files are only replaced as long as it is still its own.
class TFileLock {
public:
    explicit TFileLock(const QString &AFileName) : TFileLock(AFileName, ".lock") {}
    ~TFileLock() { Release(); }
    TFileLock(const TFileLock &) = delete;
    TFileLock &operator=(const TFileLock &) = delete;

    // Waits for the others, and looks at their lock now and then. False: one of them has it, or the folder
    // cannot be written. A lock that a crash has left is cleared by such a look: by the first when its
    // program ran on this computer, since that was started; otherwise when it stands unchanged for 30 s after
    // the first, and an empty one after a second.
    bool Take(int AWaitMs);
    void Release();

    static bool AreAllHeld(); // those that this thread has taken

    // Only who has the lock, and sees it where the file should be, can tell. The drive may be away for a
    // while.
    bool IsFileMissing() const;

private:
    TFileLock(const QString &AFileName, const char *AExtension);
    int TryTake(); // 0, or errno
    bool IsHeld() const;
    bool ClearLeftBehind();

    const QString FFileName; // of the lock
    QByteArray FText;        // of the lock; empty without it
};
