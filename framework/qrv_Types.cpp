/*
 * Converts between point types, keeps the print settings' printer and folders in an ini section,
 * and sets the framework user flag from a marker file. Reading and saving the settings run over
 * the same table of keys and members.
 */
#include "qrv_Types.h"

#include "qrv_IniFile.h"

#include <cmath>
#include <QCoreApplication>
#include <QFileInfo>

QPoint RoundToPoint(const Tqrv_Point2D &APoint)
{
    // With the default rounding mode, halves go to the even number: 2.5 gives 2 and 3.5 gives 4.
    return QPoint(int(std::nearbyint(APoint.X)), int(std::nearbyint(APoint.Y)));
}

Tqrv_Point2D ToPoint2D(const QPoint &APoint)
{
    return {double(APoint.x()), double(APoint.y())};
}

// A new row is both read and saved. Changing a key loses the values already stored under it.
static constexpr std::pair<const char *, QString Tqrv_PrintSettings::*> CestyVIni[] = {
    {"Printer", &Tqrv_PrintSettings::DefaultPrinter},
    {"Ascii", &Tqrv_PrintSettings::DefaultAsciiPath},
    {"RTF", &Tqrv_PrintSettings::DefaultRTFPath},
    {"Word", &Tqrv_PrintSettings::DefaultWordPath},
    {"PDF", &Tqrv_PrintSettings::DefaultPDFPath}};

void Tqrv_PrintSettings::SetDefaultPath(const QString &APath)
{
    DefaultAsciiPath = APath;
    DefaultRTFPath = APath;
    DefaultWordPath = APath;
    DefaultPDFPath = APath;
}

void Tqrv_PrintSettings::NactiCesty(const Tqrv_IniFile &AIni, const QString &ASection,
                                    const QString &ASpolecnyKlic)
{
    // A common key also fills DefaultPrinter, not just the folders.
    for (const auto &[Klic, Hodnota] : CestyVIni)
        this->*Hodnota = AIni.ReadString(ASection, ASpolecnyKlic.isEmpty() ? Klic : ASpolecnyKlic);
}

void Tqrv_PrintSettings::UlozCesty(Tqrv_IniFile AIni, const QString &ASection) const
{
    AIni.WriteThrough = false; // all of it at once
    for (const auto &[Klic, Hodnota] : CestyVIni)
        AIni.WriteString(ASection, Klic, this->*Hodnota);
    AIni.Save();
}

QString FrameworkUserFileName()
{
    return QCoreApplication::applicationDirPath() + "/qrv_uziv.us";
}

void ReadFrameworkUser()
{
    FrameworkUser = QFileInfo::exists(FrameworkUserFileName());
}
