#include "PriponaAkce.h"

#include "Instalace.h"
#include "Kontext.h"

#include <QMimeDatabase>

TEST_F(Instalace, OpensProjectFilesFromTheDesktop)
{
    Kontext().SouborProgramu = "/tmp/kopie/Navrhar_S";
    Kontext().SitovaProgramPath = "/opt/Nový $program 100%/";
    Kontext().PriponaAkce = "nvx";
    ZaregistrujPriponuAkce();
    EXPECT_EQ(QMimeDatabase().mimeTypeForFile("a.nvx", QMimeDatabase::MatchExtension).name(),
              "application/x-navrhar-s");

    QFile Program(Soubor("home/data/applications/Navrhar_S.desktop"));
    ASSERT_TRUE(Program.open(QIODevice::ReadOnly));
    const QString Radky = QString::fromUtf8(Program.readAll());
    EXPECT_TRUE(Radky.contains("\nExec=\"/opt/Nový \\\\$program 100%%/Navrhar_S\" %f\n"))
        << qPrintable(Radky);
}
