#include "Library.h"

#include <cstdio>
#include <cstring>
#include <dlfcn.h>
#include <link.h>
#include <QCoreApplication>
#include <QDir>
#include <QFileInfo>

// What was found, or null and a line that says why
static void *Reported(void *Found)
{
    if (!Found)
        std::fprintf(stderr, "Navrhar-S: %s\n", dlerror());
    return Found;
}

// The loader reads all that the header names, and behind the end of a file that was copied only in part it
// would end the program. What is no library at all it refuses itself.
static bool IsCutOff(const QString &AFilePath)
{
    QFile File(AFilePath);
    if (!File.open(QFile::ReadOnly))
        return false;
    const auto Read = [&](ElfW(Off) AOffset, auto &O) {
        return File.seek(qint64(AOffset)) && File.read(reinterpret_cast<char *>(&O), sizeof O) == sizeof O;
    };
    ElfW(Ehdr) Header;
    if (!Read(0, Header) || std::memcmp(Header.e_ident, ELFMAG, SELFMAG) != 0)
        return false;
    const auto Size = ElfW(Off)(File.size());
    for (int I = 0; I < Header.e_phnum; ++I) {
        ElfW(Phdr) Segment;
        if (!Read(Header.e_phoff + ElfW(Off)(I) * sizeof Segment, Segment) || Segment.p_filesz > Size ||
            Segment.p_offset > Size - Segment.p_filesz)
            return true;
    }
    return false;
}

static void *Load(const QString &AFilePath)
{
    if (!IsCutOff(AFilePath))
        return Reported(dlopen(QFile::encodeName(AFilePath), RTLD_NOW));
    std::fprintf(stderr, "Navrhar-S: %s: the file is not complete\n", qPrintable(AFilePath));
    return nullptr;
}

// A folder in the name counts from that of the program.
QString TLibrary::FilePath(const QString &AFileName)
{
    const QFileInfo File(QDir(QCoreApplication::applicationDirPath()), AFileName);
    return File.path() + "/lib" + File.completeBaseName() + ".so";
}

TLibrary::TLibrary(const QString &AFileName) : FHandle(Load(FilePath(AFileName))) {}

void *TLibrary::Symbol(const QByteArray &AName) const
{
    // "@" and the size of the arguments, which some systems put behind the name, are no part of it.
    const QByteArray Name = AName.split('@').first();
    return IsLoaded() ? Reported(dlsym(FHandle, Name)) : nullptr;
}
