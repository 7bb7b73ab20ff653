/*
 * Checks the start from a network folder that copies the program to a local drive and goes on from
 * there. FSit plays the network and the installation's folder the local drive; a small script in
 * place of the program records how it was started. Zkopiruj repeats the steps of a start on a
 * fresh context and returns whether the copy has taken over.
 */
#include "Instalace.h"
#include "Kontext.h"
#include "Nastaveni.h"

#include <fcntl.h>
#include <QStorageInfo>
#include <QTest>
#include <sys/file.h>

class LokalniKopie : public Instalace {
protected:
    void SetUp() override
    {
        if (!FSit.isValid() || QStorageInfo(FSit.path()) == QStorageInfo(Soubor("")))
            GTEST_SKIP() << "needs two file systems";
        // Sit() gives an absolute path, which Soubor leaves as it is, so Zapis writes into FSit.
        // The script gets no right to execute here; a test that wants it started must add that.
        Zapis(Sit("Navrhar_S"), "#!/bin/sh\nprintf '%s|' \"$@\" >parametry\n");
        Zapis(Sit(SouborHesla), "");
        Zapis(Sit("Data/LLC/Tabulky/a.dat"), "x");
        Zapis(Sit("Data/ReCalc/b.dat"), "x");
        Zapis(Sit("Data/DR_RR/c.dat"), "x");
        Zapis(Sit("Navrhar_S_net_version.ini"),
              "[PROGRAM]\nCOPY TO LOCAL DRIVE=1\nLOCAL DRIVE PATH=" + Soubor("lokalni").toUtf8());
    }

    QString Sit(const QString &AName) const { return FSit.filePath(AName); }
    QString Kopie(const QString &AName) const
    {
        // The copy lies in a subfolder named after the source folder.
        return Soubor("lokalni/" + QFileInfo(FSit.path()).fileName() + '/' + AName);
    }

    bool Zkopiruj(const QStringList &AParametry) const
    {
        Kontext() = TKontext();
        Kontext().SouborProgramu = Sit("Navrhar_S");
        Kontext().PrikazovaRadka = AParametry;
        VerzeInit();
        return CopyToLocalDriveInit();
    }

private:
    QTemporaryDir FSit{"/dev/shm/Navrhar_S"};
};

TEST_F(LokalniKopie, GoesOnFromTheLocalDrive)
{
    QFile::setPermissions(Sit("Navrhar_S"), QFile::ReadOwner | QFile::ExeOwner);
    ASSERT_TRUE(Zkopiruj({"Nová \"akce\".nvr", "."}));
    // The calculation folders move up a level: Data/LLC in the network becomes LLC beside the
    // copied program.
    EXPECT_TRUE(QFile::exists(Kopie("LLC/Tabulky/a.dat")));
    EXPECT_TRUE(QFile::exists(Kopie("ReCalc/b.dat")));
    EXPECT_TRUE(QFile::exists(Kopie("DR_RR/c.dat")));
    EXPECT_TRUE(QFile::exists(Kopie("Data/Obrazky/ERROR.png")));
    EXPECT_FALSE(QFile::exists(Kopie(SouborHesla)));

    QFile Parametry(Kopie("parametry"));
    // The script runs on its own, and the shell creates the file before printf fills it, so its
    // mere existence would not be enough.
    ASSERT_TRUE(QTest::qWaitFor([&] { return Parametry.size() > 0; }));
    ASSERT_TRUE(Parametry.open(QIODevice::ReadOnly));
    // The "." must arrive as a full path, since the copy runs in another folder.
    EXPECT_EQ(
        Parametry.readAll(),
        QString("Nová \"akce\".nvr|" + QDir::currentPath() + "|/copiedfrom:" + Sit("") + "/|").toUtf8());
}

TEST_F(LokalniKopie, StaysInTheNetworkWhenTheCopyDoesNotStart)
{
    EXPECT_FALSE(Zkopiruj({})); // the program may not be executed
    EXPECT_TRUE(QFile::exists(Kopie("Navrhar_S")));
}

TEST_F(LokalniKopie, IsNotCopiedAgain)
{
    EXPECT_FALSE(Zkopiruj({"/copiedfrom:/sit/"}));
    EXPECT_FALSE(QFile::exists(Kopie("")));

    // Nor cleared away while it runs: so does systemd-tmpfiles ask.
    const int Slozka = open(QFile::encodeName(Sit("")), O_RDONLY);
    // A lock conflicts even within one process when the folder was opened separately, so -1 shows
    // that the program holds one. LOCK_NB makes the call fail instead of waiting.
    EXPECT_EQ(flock(Slozka, LOCK_EX | LOCK_NB), -1);
    close(Slozka);
}
