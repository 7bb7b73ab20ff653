#pragma once

#include "Progress.h"

#include <functional>
#include <QDateTime>
#include <QStringList>
#include <vector>

// --- Names of files. Both "/" and "\" separate folders; what is added is "/".

QString IncludeBackslash(const QString &APath); // ends in a separator, unless it is empty
QString ExcludeBackslash(const QString &APath);

QString ChangeFileExtension(const QString &AFileName, const QString &AExt); // an empty one removes it
QString EnsureFileExtension(const QString &AFileName, const QString &AExt);
QString GetFileNameWithoutExtension(const QString &AFileName, bool AWithPath);
QString GetFileNameExtension(const QString &AFileName); // with its dot
int GetTableFileType(const QString &AExtension);        // the kind of a table file, 0 for an unknown one

// These write "_" for what a file name cannot hold, or what is no ASCII.
QString MakeValidFileName(const QString &AText, bool AToAscii = false);
QString ReduceFileNameToAscii(const QString &AFileName); // the folder stays
QString ReplaceCharsNotInSet(const QString &AText, const QString &AReplacement);

QString GetShortFileName(const QString &AFileName); // the one name that the file has, through links too
bool IsSameFileName(const QString &AName1, const QString &AName2);

// --- Temporary files

// Debian clears away what has lain in its temporary folders for days, also under a program that needs it. Not
// what is in this folder, until this program ends.
void KeepTempFolder(const QString &AFolder);
QString GetTempDirectory(); // of the user alone; it outlives the program
// The first free name. An empty file keeps it free for the caller.
QString GetUniqueTempFileName(const QString &APrefix = {}, const QString &AExt = {},
                              bool AInTempFolder = true);

// --- Looking at files

QDateTime GetFileDateTime(const QString &AFileName); // invalid without the file
void SetFileDateTime(const QString &AFileName, const QDateTime &ADateTime);
int CompareFileDates(const QString &AFileName1, const QString &AFileName2); // 1: the first one is newer
qint64 GetFileSizeByName(const QString &AFileName);                         // -1 without the file
bool IsFileLocked(const QString &AFileName);

// Where a path lies.
enum TDriveType { dtFixed = 3, dtNetwork = 4, dtRamDisk = 6 };
TDriveType GetDriveTypeOfPath(const QString &APath);

struct Tqrv_FileInfo {
    QString Name;
    QString FullName;
    QString RelativeName; // from the folder that was searched
    QString Extension;    // with its dot
    qint64 Size = 0;
    QDateTime DateTime;
};

// The files that match one of the masks, such as "*.doc;*.txt"; "*.*" takes every file. ALevels of subfolders
// are searched too, with -1 all.
std::vector<Tqrv_FileInfo> SearchFiles(const QString &AFolder, const QString &AMasks, int ALevels = 0);
void SortFileListByDate(std::vector<Tqrv_FileInfo> &AFiles); // oldest first

// The file with the first of the extensions that exists; empty when there is none.
QString FindFileByExtensions(const QString &AFolder, const QString &AName, const QStringList &AExts,
                             bool AWithFolder = true);

// --- Copying and deleting

struct TCopyOptions {
    bool ShowError = false;
    Iqrv_Progress *FileGauge = nullptr;
    Iqrv_Progress *TotalGauge = nullptr;
    std::function<bool()> Stopped = {}; // asked before each block
};
struct TCopyResult {
    qint64 Copied = 0; // bytes
    int Checksum = 0;
};
// The target is whole or as it was before.
bool CopyFileWithProgress(const QString &ASource, const QString &ATarget, const TCopyOptions &AOptions = {},
                          TCopyResult *OResult = nullptr);

struct TCopiedFile {
    QString Source;
    QString Target;
    bool Skip = false;
    bool Overwrite = true;
};
struct TCopyDirectoryOptions {
    TCopyOptions File = {};
    bool OnlyNewer = false;
    std::function<void(TCopiedFile &AFile)> OnBeforeFile = {}; // may change all of it
    std::function<void(const TCopiedFile &AFile)> OnAfterFile = {};
    std::function<void(const QString &AFolder)> OnDirCreated = {};
};
// Copies the whole tree; the first file that fails ends it.
bool CopyDirectoryFiles(const QString &ASource, const QString &ATarget,
                        const TCopyDirectoryOptions &AOptions = {}, TCopyResult *OResult = nullptr);

// Copies the file to NAME.back001 and so on. The oldest of AMaxCount copies is written over.
bool MakeNumberedBackup(const QString &AFileName, int AMaxCount);

bool DeleteFilesInDirectory(const QString &AFolder); // its subfolders stay

struct TDeleteOptions {
    int Buttons = 0;       // of the message after a failure, which mbRetry repeats; 0 shows none
    int Timeout = 0;       // ms to wait until the file has gone
    int *Answer = nullptr; // to the message
};
bool DeleteFileWithRetry(const QString &AFileName, const TDeleteOptions &AOptions = {});

void ShowFileError(const QString &AText, const QString &AFileName); // in place of "%s"
void ShowFileLoadError(const QString &AFileName);
void ShowFileSaveError(const QString &AFileName);

// --- Files in their programs. Others are started by ExecuteProgram.

QString GetOpenCommandOfExtension(const QString &AExt); // empty when no program is registered
QString GetAssociatedProgram(const QString &AExt);      // its file, which is there
// With AAsk the user may refuse.
bool AskOpenFileInAssociatedProgram(const QString &AFileName, bool AAsk);
