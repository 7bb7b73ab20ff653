#include "Library.h"

#include <cstdio>
#include <dlfcn.h>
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

// A folder in the name counts from that of the program.
QString TLibrary::FilePath(const QString &AFileName)
{
    const QFileInfo File(QDir(QCoreApplication::applicationDirPath()), AFileName);
    return File.path() + "/lib" + File.completeBaseName() + ".so";
}

TLibrary::TLibrary(const QString &AFileName)
    : FHandle(Reported(dlopen(QFile::encodeName(FilePath(AFileName)), RTLD_NOW)))
{
}

void *TLibrary::Symbol(const QByteArray &AName) const
{
    // "@" and the size of the arguments, which some systems put behind the name, are no part of it.
    const QByteArray Name = AName.split('@').first();
    return IsLoaded() ? Reported(dlsym(FHandle, Name)) : nullptr;
}
