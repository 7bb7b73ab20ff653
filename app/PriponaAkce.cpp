/*
 * Registers the type of project files and the program's desktop entry in the user's data folder.
 * Each of the two files is written only when its text differs, and only then is the matching
 * desktop database updated.
 */
#include "PriponaAkce.h"

#include "Files.h"
#include "Kontext.h"
#include "Programs.h"

#include <QDir>
#include <QStandardPaths>

constexpr char TypAkce[] = "application/x-navrhar-s";

// True when the file has changed.
static bool Zapis(const QString &AFileName, const QString &AObsah)
{
    QByteArray Stary;
    const QByteArray Novy = AObsah.toUtf8();
    // A file that cannot be read counts as changed, so the first run creates it.
    if (ReadWholeFile(AFileName, Stary) && Stary == Novy)
        return false;
    QDir().mkpath(QFileInfo(AFileName).path());
    return ReplaceFile(AFileName, Novy);
}

void ZaregistrujPriponuAkce()
{
    const TKontext &K = Kontext();
    const QString Data = QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation);
    // A local copy knows its data only when the installation has started it.
    const QString Soubor = K.SitovaProgramPath + QFileInfo(K.SouborProgramu).fileName();
    // The desktop entry has its own meaning for both.
    const QString Prikaz = QuoteArgument(Soubor).replace("\\", "\\\\").replace("%", "%%");
    const QString Ikona = QString(K.DataPath + "Navrhar_S.png").replace("\\", "\\\\");

    const QString Typ = QString(R"(<?xml version="1.0" encoding="UTF-8"?>
<mime-info xmlns="http://www.freedesktop.org/standards/shared-mime-info">
  <mime-type type="%1">
    <comment>Navrhar-S</comment>
    <glob pattern="*.%2"/>
  </mime-type>
</mime-info>
)")
                            .arg(TypAkce, K.PriponaAkce.toHtmlEscaped());
    if (Zapis(Data + "/mime/packages/navrhar-s.xml", Typ))
        ExecuteProgram("update-mime-database", {Data + "/mime"});

    // All values go in through one call of arg, so percent signs in the command are not taken for
    // placeholders, and %f stays for the desktop to replace with the opened file. The version in
    // the text makes a new version rewrite the entry.
    const QString Program = QString(R"([Desktop Entry]
Type=Application
Name=Navrhar-S
Exec=%2 %f
Icon=%4
Categories=Office;Engineering;
MimeType=%1;
X-Navrhar-S-Version=%3
)")
                                .arg(TypAkce, Prikaz, K.VerzeProgramu, Ikona);
    if (Zapis(Data + "/applications/Navrhar_S.desktop", Program))
        ExecuteProgram("update-desktop-database", {Data + "/applications"});
}
