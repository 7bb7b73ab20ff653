/*
 * Expands $(Name) macros in file names from a table of folders and builds the program-wide table
 * on first use.
 */
#include "Pathes.h"

#include "qrv_FileUtils.h"
#include "qrv_StringBaseUtils.h"

#include <QCoreApplication>

QString Tqrv_UsedPathes::TranslatePath(const QString &APath) const
{
    constexpr int MaxRounds = 100; // a value may lead back to itself
    QString Path = APath;
    for (int Round = 0; Round < MaxRounds; ++Round) {
        const qsizetype Start = Path.indexOf("$(");
        const qsizetype End = Path.indexOf(')');
        if (Start < 0 || End < Start)
            break;
        const QString Folder = ExcludeBackslash(GetValue(Path.mid(Start + 2, End - Start - 2)));
        // The next round searches from the start again, so a folder may itself contain a macro.
        Path.replace(Start, End + 1 - Start, Folder);
    }
    return Path;
}

Tqrv_UsedPathes &GlobalUsedPathes()
{
    static Tqrv_UsedPathes Pathes = [] {
        Tqrv_UsedPathes Result;
        // QCoreApplication must exist before the first call, as applicationDirPath needs it.
        Result.SetValue("ProgramPath", QCoreApplication::applicationDirPath() + '/');
        return Result;
    }();
    return Pathes;
}
