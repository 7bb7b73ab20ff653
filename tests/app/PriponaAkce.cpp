/*
 * Registers the extension of project files, then checks that Qt knows the new type and that the
 * desktop entry starts the program correctly.
 */
#include "PriponaAkce.h"

#include "Instalace.h"
#include "Kontext.h"

#include <QMimeDatabase>
#include <QTest>

TEST_F(Instalace, OpensProjectFilesFromTheDesktop)
{
    Kontext().SouborProgramu = "/tmp/kopie/Navrhar_S";
    Kontext().SitovaProgramPath = "/opt/Nový $program 100%/";
    Kontext().PriponaAkce = "nvx";
    ZaregistrujPriponuAkce();
    const auto JeZnama = [] {
        return QMimeDatabase().mimeTypeForFile("a.nvx", QMimeDatabase::MatchExtension).name() ==
               "application/x-navrhar-s";
    };
    EXPECT_TRUE(QTest::qWaitFor(JeZnama, /*timeout=*/10'000)); // Qt looks for new types every 5 s

    QFile Program(Soubor("home/data/applications/Navrhar_S.desktop"));
    ASSERT_TRUE(Program.open(QIODevice::ReadOnly));
    const QString Radky = QString::fromUtf8(Program.readAll());
    // Inside quotes $ needs a backslash, which is doubled again in a desktop entry's string, and a
    // literal % is written as %%.
    EXPECT_TRUE(Radky.contains("\nExec=\"/opt/Nový \\\\$program 100%%/Navrhar_S\" %f\n"))
        << qPrintable(Radky);
}
