#include "qrv_Types.h"

#include <QCoreApplication>
#include <QFileInfo>

void Tqrv_PrintSettings::SetDefaultPath(const QString &APath)
{
    DefaultAsciiPath = APath;
    DefaultRTFPath = APath;
    DefaultWordPath = APath;
    DefaultPDFPath = APath;
}

QString FrameworkUserFileName()
{
    return QCoreApplication::applicationDirPath() + "/qrv_uziv.us";
}

void ReadFrameworkUser()
{
    FrameworkUser = QFileInfo::exists(FrameworkUserFileName());
}
