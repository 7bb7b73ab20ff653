#pragma once

#include "Progress.h"
#include "qrv_Lists.h"

#include <QDateTime>

// Names of files. Both "/" and "\" separate folders; what is added is "/".

QString IncludeBackslash(const QString &APath); // ends in a separator, unless it is empty
QString ExcludeBackslash(const QString &APath);
QString ChangeFileExtension(const QString &AFileName, const QString &AExt);
QString EnsureFileExtension(const QString &AFileName, const QString &AExt);
QString GetFileNameWithoutExtension(const QString &AFileName, bool AWithPath);
QString GetFileNameExtension(const QString &AFileName); // with its dot
QString GetUniqueTempFileName(const QString &APrefix = {}, const QString &AExt = {},
                              bool AInTempFolder = true);
QString GetTempDirectory(); // of the user alone; it outlives the program
bool IsSameFileName(const QString &AName1, const QString &AName2);
int GetTableFileType(const QString &AExtension);

// Where a path lies.
enum TDriveType { dtFixed = 3, dtNetwork = 4, dtRamDisk = 6 };
TDriveType GetDriveTypeOfPath(const QString &APath);

QDateTime GetFileDateTime(const QString &AFileName); // invalid without the file
void SetFileDateTime(const QString &AFileName, const QDateTime &ADateTime);
int CompareFileDates(const QString &AFileName1, const QString &AFileName2); // 1: the first one is newer
qint64 GetFileSizeByName(const QString &AFileName);                         // -1 without the file
bool IsFileLocked(const QString &AFileName);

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

bool MakeNumberedBackup(const QString &AFileName, int AMaxCount);
void ShowFileLoadError(const QString &AFileName);
