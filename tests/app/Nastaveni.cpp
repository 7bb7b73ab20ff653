/*
 * Checks how the program finds its folders, settings and passwords at the start, and where it
 * writes when it may not write everywhere. A test prepares files with Zapis and then calls
 * Priprav, which fills the global Kontext() from them; a later call shows the effect of further
 * files. Tests about access rights do their work in a child process, because a process that has
 * given up root cannot get it back.
 */
#include "Nastaveni.h"

#include "Instalace.h"
#include "Kontext.h"
#include "Pathes.h"
#include "qrv_Data.h"
#include "qrv_IniFile.h"
#include "SeznamAkci.h"

#include <QDir>
#include <unistd.h>

class Nastaveni : public Instalace {
protected:
    // The steps up to the settings, without a window.
    TKontext &Priprav(const QStringList &AParametry = {})
    {
        // Clears what an earlier call in the same test has set. The global object is assigned to,
        // not replaced, so a reference K from the first call also shows the results of the next
        // one.
        Kontext() = TKontext();
        Kontext().SouborProgramu = Soubor("Navrhar_S");
        Kontext().PrikazovaRadka = AParametry;
        VerzeInit();
        PathInit();
        LocalSettingsInit();
        ParamInit();
        UserInit();
        KoeficientyInit();
        return Kontext();
    }

    // Root could write everywhere. Whoever cannot become somebody else has no such right.
    static void OdlozPravaRoota() { [[maybe_unused]] const int Chyba = setuid(65534); }
};

TEST_F(Nastaveni, FoldersComeFromTheSettings)
{
    const TKontext &K = Priprav();
    EXPECT_EQ(K.DataPath, Soubor("Data/"));
    EXPECT_EQ(K.AkcePath, "");
    EXPECT_EQ(K.DataInterniPath, Soubor("Data/Interni/"));
    EXPECT_EQ(K.VerzeVyrobce, 1);
    EXPECT_TRUE(QDir(K.UsersPath).exists());
    EXPECT_TRUE(QDir(K.UserDataPath).exists());

    // Written as users may write it: the missing slash at the end is added, blanks are cut off, a
    // backslash becomes a slash, and interni finds the folder Interni.
    Zapis("Navrhar_S.ini",
          "[APPLICATION]\nDATA PATH=/usr/data\nPROJECTS PATH= Akce\\Nove \nINTERNAL PATH=interni\n");
    // The file is empty; its presence alone turns VerzeVyrobce from 1 to 2.
    Zapis("Interni/___VerzeVyrobce.ini", "");
    // The decimal comma must be understood. KOCHV is not given and keeps its default of 5.
    Zapis("Interni/Koeficienty.ini", "[VYPOCTY]\nKOCH=7,5\n");
    Priprav();
    EXPECT_EQ(K.DataPath, "/usr/data/");
    EXPECT_EQ(K.AkcePath, Soubor("Akce/Nove/"));
    EXPECT_EQ(K.DataInterniPath, Soubor("Interni/"));
    EXPECT_EQ(K.VerzeVyrobce, 2);
    EXPECT_EQ(K.KoeficientKOCH, 7.5);
    EXPECT_EQ(K.KoeficientKOCHV, 5);
    EXPECT_EQ(GlobalUsedPathes().TranslatePath("$(AkcePath)\\a.nvr"), Soubor("Akce/Nove\\a.nvr"));

    // IniInterni was opened before this file existed, so the value is found only if reading looks
    // at the disk again.
    Zapis("Interni/NavrharInterni.ini", "[A]\na=1\n"); // by another user of the installation
    EXPECT_EQ(K.IniInterni->ReadInteger("A", "a"), 1);
}

TEST_F(Nastaveni, PasswordsStandInAFileOfTheirOwn)
{
    const TKontext &K = Priprav();
    // The joined text is empty only if all three are. Further down, abc also proves that no two
    // values were swapped.
    EXPECT_EQ(K.HesloTabulek + K.FANselectUzivatel + K.FANselectHeslo, "");
    Zapis("Navrhar_S_password.ini",
          "[APPLICATION]\nTABLES PASSWORD=a\n[FANSELECT]\nUSER NAME=b\nPASSWORD=c\n");
    Priprav();
    EXPECT_EQ(K.HesloTabulek + K.FANselectUzivatel + K.FANselectHeslo, "abc");
}

// All may write to the folder of an installation, but the computer's settings are another user's file.
TEST_F(Nastaveni, ASharedFolderHoldsFilesOfOthers)
{
    const auto MaVlastni = [&] {
        // The rights must go before Priprav, which chooses the places by what it can write.
        OdlozPravaRoota();
        const TKontext &K = Priprav();
        return K.KonfigUziv.startsWith(Soubor("Data/Users/")) && K.KonfigWin.startsWith(Soubor("home/data/"));
    };
    const QString Cizi = Priprav().KonfigWin;
    Zapis(Cizi, "");
    QFile::setPermissions(Cizi, QFile::ReadOwner | QFile::ReadOther);
    for (const char *Slozka : {"", "Data/Users"})
        QFile::setPermissions(Soubor(Slozka), QFile::Permissions(0x7777));
    // The child process loses its rights and changes its own Kontext(), neither of which reaches
    // the test. Its exit code carries the result back.
    EXPECT_EXIT(std::_Exit(MaVlastni() ? 0 : 1), testing::ExitedWithCode(0), "");
}

// Two registers beside each other would give out numbers twice.
TEST_F(Nastaveni, AnInstallationOfSomebodyElseLeavesEachUserARegister)
{
    const auto DejSlozku = [&] {
        OdlozPravaRoota();
        Priprav();
        SeznamAkciInit();
        return QFileInfo(Kontext().DataAkce->FileName).path();
    };
    ASSERT_TRUE(QDir().mkpath(Soubor("home/data")));
    for (const char *Slozka : {"", "home/data"})
        QFile::setPermissions(Soubor(Slozka), QFile::Permissions(0x7777));
    const auto Zkontroluj = [&](const QString &ASlozka) {
        QFile::setPermissions(Soubor("Data/Interni"), QFile::Permissions(0x5555));
        EXPECT_EXIT(std::_Exit(DejSlozku() == Soubor(ASlozka) ? 0 : 1), testing::ExitedWithCode(0), "");
        // Given back at once, since the register is written into this folder between the two
        // checks.
        QFile::setPermissions(Soubor("Data/Interni"), QFile::Permissions(0x7777));
    };
    Zkontroluj("home/data/Navrhar_S/Interni");
    // A register that exists is used even where the folder cannot be written. Before that, the
    // user gets one at home.
    Zapis("Data/Interni/SeznamAkci.tab", "");
    Zkontroluj("Data/Interni");
}

TEST_F(Nastaveni, LocalSettingsBeginWithTheFirstVariant)
{
    const TKontext &K = Priprav();
    EXPECT_EQ(K.FirmaNazev, "Korvel s.r.o.");
    EXPECT_EQ(K.PriponaAkce, "nvr");
    EXPECT_EQ(K.PrutokVzduchuMax, 30000);
}

TEST_F(Nastaveni, ALocalCopyReadsTheDataOfItsInstallation)
{
    Zapis("sit/Navrhar_S.ini", "");
    const TKontext &K = Priprav({"/copiedfrom:" + Soubor("sit")});
    EXPECT_EQ(K.SitovaProgramPath, Soubor("sit/"));
    EXPECT_EQ(K.DataPath, Soubor("sit/Data/"));
    EXPECT_EQ(K.UserDataPath, Soubor("sit/UserData/"));
    EXPECT_EQ(K.REcalcPath, Soubor("ReCalc/"));
}

TEST_F(Nastaveni, ExportEmptiesItsFolderAndNothingElse)
{
    for (const char *Name : {"export/stary.csv", "export/podslozka/a.csv", "jinde/b.csv"})
        Zapis(Name, "x");
    // Emptying must remove the link to a file but not the file behind it, and must not follow the
    // link to a folder. Of the four entries, odkaz and podslozka remain.
    ASSERT_TRUE(QFile::link(Soubor("jinde/b.csv"), Soubor("export/odkaz.csv")));
    ASSERT_TRUE(QFile::link(Soubor("jinde"), Soubor("export/odkaz")));
    const TKontext &K = Priprav({"/import_ravex", Soubor("export"), "a.nvr"});
    EXPECT_TRUE(K.ImportRavexMode);
    EXPECT_EQ(K.ImportRavexPath, Soubor("export/"));
    EXPECT_EQ(QDir(Soubor("export")).entryList(QDir::AllEntries | QDir::NoDotAndDotDot),
              QStringList({"odkaz", "podslozka"}));
    EXPECT_TRUE(QFile::exists(Soubor("export/podslozka/a.csv")));
    EXPECT_TRUE(QFile::exists(Soubor("jinde/b.csv")));
}
