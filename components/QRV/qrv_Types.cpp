/*
 * Converts points between whole and fractional coordinates, gives four export formats one default
 * path, and sets FrameworkUser by the mere presence of a file beside the program.
 */
#include "qrv_Types.h"

#include <cmath>
#include <QCoreApplication>
#include <QFileInfo>

QPoint RoundToPoint(const Tqrv_Point2D &APoint)
{
    // In the default rounding mode halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4.
    return QPoint(int(std::nearbyint(APoint.X)), int(std::nearbyint(APoint.Y)));
}

Tqrv_Point2D ToPoint2D(const QPoint &APoint)
{
    return {double(APoint.x()), double(APoint.y())};
}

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
