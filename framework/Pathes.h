#pragma once

#include "qrv_Lists.h"

// Folders by name. File names in tables, settings and stored forms may begin with one:
// "$(DataPath)/Cenik.xls".
class Tqrv_UsedPathes : public Tqrv_StringList {
public:
    // Every macro replaced by its folder, without a separator at its end; an unknown one disappears.
    QString TranslatePath(const QString &APath) const;
};

// The one table of the program. It knows "ProgramPath"; the start-up adds the others.
Tqrv_UsedPathes &GlobalUsedPathes();
