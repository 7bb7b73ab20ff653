#include "Files.h"

#include <dirent.h>
#include <QFile>
#include <QSaveFile>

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

bool ReplaceFile(const QString &AFileName, const QByteArray &ABytes)
{
    QSaveFile File(FindFile(AFileName));
    // Qt would commit a file whose buffered end no longer fitted on the disk.
    const auto Mode = QIODevice::WriteOnly | QIODevice::Unbuffered;
    return File.open(Mode) && File.write(ABytes) == ABytes.size() && File.commit();
}
