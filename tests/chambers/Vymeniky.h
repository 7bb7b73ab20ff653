/*
 * Gives chamber tests a coil calculation that works, and ways to take it away. Set-up points both
 * calculator paths at the sample data and then starts the wrapper; tear-down stops it before the
 * unit goes. A test may instead leave no calculators at all, or put shell scripts in their place
 * that refuse what they are asked.
 */
#pragma once

#include "Kontext.h"
#include "LeelCoilsWrapper.h"
#include "OknaKomor.h"
#include "VymenikyTCHKL.h"

#include <QTemporaryDir>

// A unit with the sample calculators of coils.
class Vymeniky : public OknaKomor {
protected:
    void SetUp() override
    {
        OknaKomor::SetUp();
        Kontext().REcalcPath = Kontext().DataPath + "ReCalc/";
        Kontext().LLCPath = Kontext().DataPath + "LLC/";
        SpustLeelCoilsWrapper();
    }
    void TearDown() override
    {
        UkonciLeelCoilsWrapper();
        UvolniVymenikyTCHKL();
        OknaKomor::TearDown();
    }

    static void OdstranKalkulatory() // with all that they have answered
    {
        UkonciLeelCoilsWrapper();
        UvolniVymenikyTCHKL();
        Kontext().REcalcPath = Kontext().LLCPath = "/nikde/";
    }
    // Others take their places, which know no coil.
    void OdmitejVymeniky()
    {
        OdstranKalkulatory();
        Kontext().REcalcPath = Kontext().LLCPath = FSlozka.path() + '/';
        for (const char *Nazev : {"RecallWrapperConsole.exe", "LeelCoilsWrapperConsole.exe"}) {
            QFile File(FSlozka.filePath(Nazev));
            ASSERT_TRUE(File.open(QIODevice::WriteOnly));
            // With -j the script answers once on its output. Otherwise it stays, takes each
            // request from the file $1 and answers in $2. CLOSE ends it, and so does the loss of
            // its folder.
            File.write("#!/bin/sh\n"
                       "[ \"$1\" = -j ] && echo '{\"result\":21}' && exit\n"
                       "while [ -d \"$(dirname \"$1\")\" ]; do\n"
                       "  case \"$(cat \"$1\" 2>/dev/null)\" in\n"
                       "    CLOSE*) exit;;\n"
                       "    ?*) rm \"$1\"; echo 'Error 21' >\"$2\";;\n"
                       "  esac\n"
                       "  sleep 0.01\n"
                       "done\n");
            File.setPermissions(QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
        }
    }

    template<class T>
    T *VlozVymenik(TDruhElementu ADruh, TKomora *ASoused = nullptr)
    {
        // A chamber of another type gives null here, and the test goes on after the failure.
        auto *Komora = dynamic_cast<T *>(Vloz(ADruh, ASoused));
        EXPECT_TRUE(Komora) << ADruh;
        return Komora;
    }

private:
    const QTemporaryDir FSlozka;
};
