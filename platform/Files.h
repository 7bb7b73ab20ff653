#pragma once

#include <QByteArray>
#include <QString>

// Names of files come from tables, settings and stored forms too. They may hold "\" and any letter case.

// The name of an existing file as it stands on the disk, with "/". When only the letter case differs, the
// file that is there; when there is none, the name itself.
QString FindFile(const QString &AFileName);

// The whole content; false when it cannot be read.
bool ReadWholeFile(const QString &AFileName, QByteArray &OBytes);

// Writes beside the old file and puts the new one in its place when it is complete. When false, the old file
// is still there.
bool ReplaceFile(const QString &AFileName, const QByteArray &ABytes);
