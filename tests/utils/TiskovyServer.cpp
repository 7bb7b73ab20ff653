/*
 * Runs a private cupsd in a temporary folder and reads back what it has spooled. The constructor
 * writes the configuration and two PPD files, starts the daemon and points CUPS_SERVER at its
 * socket; the destructor takes the variable back and stops the daemon. Both printers are stopped
 * but accept jobs, so the files stay in the spool folder, where DejPDF and DejVolby find them.
 */
#include "TiskovyServer.h"

#include "Files.h"
#include "Wait.h"

#include <gtest/gtest.h>
#include <QDir>

TTiskovyServer::TTiskovyServer()
{
    for (const char *Folder : {"ppd", "spool", "cache", "run"})
        QDir(FFolder.path()).mkdir(Folder);
    // Zapis puts the folder's path in place of each %, so these texts can't hold a percent sign of
    // their own.
    Zapis("cupsd.conf", "Listen %/run/cups.sock\n"
                        "Browsing No\n"
                        "WebInterface No\nDirtyCleanInterval 0\n"
                        "DefaultAuthType None\n"
                        "<Location />\nOrder allow,deny\nAllow all\n</Location>\n"
                        "<Policy default>\n<Limit All>\nOrder deny,allow\n</Limit>\n</Policy>\n");
    Zapis("cups-files.conf", "ServerRoot %\n"
                             "RequestRoot %/spool\n"
                             "CacheDir %/cache\n"
                             "StateDir %/run\n"
                             "AccessLog %/access\nErrorLog %/error\nPageLog %/page\n"
                             "FileDevice Yes\n");
    Zapis("printers.conf", "<DefaultPrinter Kancelar>\n"
                           "DeviceURI file:///dev/null\n"
                           "State Stopped\n"
                           "Accepting Yes\n"
                           "</Printer>\n"
                           "<Printer Dopisy>\n"
                           "DeviceURI file:///dev/null\n"
                           "State Stopped\n"
                           "Accepting Yes\n"
                           "</Printer>\n");
    QByteArray PPD;
    EXPECT_TRUE(ReadWholeFile(SAMPLES "Kancelar.ppd", PPD));
    EXPECT_TRUE(ReplaceFile(Soubor("ppd/Kancelar.ppd"), PPD));
    // Changes the bytes in place, so the Kancelar file has to be written first. Dopisy gets 612 x
    // 792 points where Kancelar has 595 x 842.
    PPD.replace("A4", "Letter").replace("595 842", "612 792").replace("583 830", "600 780");
    EXPECT_TRUE(ReplaceFile(Soubor("ppd/Dopisy.ppd"), PPD));
    FServer.setProcessChannelMode(QProcess::ForwardedChannels);
    FServer.start("/usr/sbin/cupsd", {"-f", "-c", Soubor("cupsd.conf"), "-s", Soubor("cups-files.conf")});
    const QString Socket = Soubor("run/cups.sock");
    // The daemon needs a moment before it listens; a client that called before the socket exists
    // would find no server.
    EXPECT_TRUE(TWait().Until([&] { return QFile::exists(Socket); }, 10000)) << "is cups-daemon installed?";
    qputenv("CUPS_SERVER", Socket.toUtf8());
}

TTiskovyServer::~TTiskovyServer()
{
    qunsetenv("CUPS_SERVER");
    FServer.terminate();
    FServer.waitForFinished();
}

void TTiskovyServer::Zapis(const QString &AName, const QByteArray &AContent) const
{
    EXPECT_TRUE(ReplaceFile(Soubor(AName), QByteArray(AContent).replace("%", FFolder.path().toUtf8())));
}

QStringList TTiskovyServer::DejPDF() const
{
    QStringList Files;
    // CUPS calls document files d00001-001 and control files c00001. The padded numbers make the
    // order by name the order of the jobs.
    for (const QFileInfo &File : QDir(Soubor("spool")).entryInfoList({"d*"}, QDir::Files, QDir::Name))
        Files += File.filePath();
    return Files;
}

QByteArray TTiskovyServer::DejVolby(int i) const
{
    QByteArray Bytes;
    // Job 2 is read from spool/c00002.
    const QString FileName = Soubor(QString("spool/c%1").arg(i, 5, 10, QChar('0')));
    EXPECT_TRUE(TWait().Until([&] { return ReadWholeFile(FileName, Bytes); }, 10000)); // comes a moment later
    return Bytes;
}
