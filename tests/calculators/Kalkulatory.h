/*
 * Gives tests of the external calculators a common base. SetUp directs the program to the sample
 * calculators; a test may then call Zapis or ZapisRezidentni to put a shell script in place of
 * both. The scripts leave their traces in a temporary folder, where Precti reads them. TearDown
 * ends the processes first and only then restores limits and paths, while the folder still exists.
 */
#pragma once

#include "Kalkulator.h"
#include "Kontext.h"
#include "LeelCoilsWrapper.h"
#include "VymenikyTCHKL.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QFile>
#include <QTemporaryDir>
#include <QTest>

// The sample calculators, or others that a test writes as a shell script.
class Kalkulatory : public testing::Test {
protected:
    void SetUp() override
    {
        const QString Data = QCoreApplication::applicationDirPath() + "/Data/";
        Kontext().REcalcPath = Data + "ReCalc/";
        Kontext().LLCPath = Data + "LLC/";
    }
    void TearDown() override
    {
        UkonciLeelCoilsWrapper();
        UvolniVymenikyTCHKL();
        TSpolehlivost::Limit = 30000;
        TSpolehlivost::Odpocinek = 300000;
        Kontext() = TKontext();
    }

    QString Soubor(const QString &ANazev) const { return FSlozka.filePath(ANazev); }
    QByteArray Precti(const QString &ANazev) const
    {
        QFile File(Soubor(ANazev));
        return File.open(QIODevice::ReadOnly) ? File.readAll() : QByteArray();
    }
    static bool Skoncil(const QByteArray &AProces)
    {
        // On Linux this link can no longer be followed once the process has ended, even if nobody
        // has collected its exit status yet.
        return QTest::qWaitFor([&] { return !QFile::exists("/proc/" + AProces.trimmed() + "/exe"); });
    }

    // From now on it stands for both.
    void Zapis(const QByteArray &ASkript)
    {
        Kontext().REcalcPath = Kontext().LLCPath = Soubor("") + '/';
        for (const char *Nazev : {"RecallWrapperConsole.exe", "LeelCoilsWrapperConsole.exe"}) {
            QFile File(Soubor(Nazev));
            ASSERT_TRUE(File.open(QIODevice::WriteOnly));
            // The script changes to its own folder, so the files it writes are found by Precti.
            // The quotes are needed for the space in the path.
            File.write("#!/bin/sh\ncd '" + Soubor("").toUtf8() + "'\n" + ASkript);
            File.setPermissions(QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
        }
    }

    // One that runs as long as the program and answers each request by what AOdpoved writes.
    void ZapisRezidentni(const QByteArray &AOdpoved)
    {
        // $1 is the file with the request and $2 the one for the answer. The request is removed
        // before it is answered, so it isn't served twice. An empty or missing one matches no
        // branch and is looked for again after 10 ms. The loop also ends when the folder of the
        // exchange disappears.
        Zapis("echo start >>volani\n"
              "while [ -d \"$(dirname \"$1\")\" ]; do\n"
              "  P=$(cat \"$1\" 2>/dev/null)\n"
              "  case \"$P\" in\n"
              "    CLOSE*) echo konec >>volani; exit;;\n"
              "    ?*) rm \"$1\"; echo \"$P\" >>volani; " +
              AOdpoved +
              ";;\n"
              "  esac\n"
              "  sleep 0.01\n"
              "done\n");
    }

private:
    // The space in the name tests that paths are passed on whole. The folder is deleted with the
    // fixture.
    const QTemporaryDir FSlozka{QDir::tempPath() + "/s mezerou"};
};
