/*
 * Tests the register of projects, a table file that running programs share, and the project files
 * it lists. A successful save normally gives the project a number and enters one row for it and
 * one for each device to be printed. The tests race, interrupt or damage these steps and then
 * compare the register with the files. Nova supplies a project, Hlaseni answers and records
 * messages, and Radky opens the register anew and lists its projects. Later tests use the same
 * rows through the project manager window.
 */
#include "SeznamAkci.h"

#include "_NahledZarizeni.h"
#include "_SpravceAkci.h"
#include "CodePage.h"
#include "Files.h"
#include "FullDisk.h"
#include "Hlavni.h"
#include "Instalace.h"
#include "Messages.h"
#include "PageNew.h"
#include "qrv_DataShared.h"
#include "qrv_FileUtils.h"
#include "qrv_GridData.h"
#include "qrv_IniFile.h"
#include "qrv_Menu.h"
#include "qrv_UserInterface.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Edit.h"
#include "SouborAkce.h"
#include "TestMain.h"
#include "UserInput.h"
#include "VzorAkce.h"

#include <QFileDialog>
#include <QLineEdit>
#include <QLockFile>
#include <QRegularExpression>
#include <QThread>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

// The program names and registers the projects.
class SeznamAkci : public Instalace {
protected:
    SeznamAkci()
    {
        Zapis("Navrhar_S.ini", "[APPLICATION]\nDEFAULT LANG VERSION=CZ\nINTERNAL PATH=Data/Interni\n"
                               "PROJECTS PATH=Akce\n");
        // With these settings the numbers are P001, P002 and so on: the prefix P and three digits
        // filled up with zeros.
        Zapis("Data/Interni/SeznamAkciNabidek.ini", "[SOUBORY]\nNAZEV AUTOMATICKY=1\n"
                                                    "[Akce cislovani]\npredpona=P\nPocet cisel=-3\n");
    }

    // Makes a sample project the current one. Its number is cleared so that the first save assigns
    // the next free one. The returned reference belongs to the current project, so it must not be
    // used after another project has taken its place.
    static TAkce &Nova(TFHlavni &F, const QString &ANazev = "Škola", int APocetZarizeni = 1)
    {
        auto Akce = VzorAkce(APocetZarizeni);
        Akce->ParametryAkce->CisloAkce.clear();
        Akce->ParametryAkce->NazevAkce = ANazev;
        F.VymenAkci(std::move(Akce));
        return *Kontext().AktualniAkce;
    }

    // The rows of projects: "number name file"
    static QStringList Radky()
    {
        EXPECT_TRUE(OtevriSeznamAkci());
        const Tqrv_Data &Data = *Kontext().DataAkce;
        QStringList Radky;
        for (int I = 1; I <= Data.GetRecordCount(); ++I)
            if (Data.GetValueAbs(I, "ZARIZENI_INDEX").isEmpty())
                Radky += Data.GetValueAbs(I, "CISLO_AKCE") + ' ' + Data.GetValueAbs(I, "NAZEV_AKCE") + ' ' +
                         Data.GetValueAbs(I, "SOUBOR");
        Radky.sort();
        return Radky;
    }

    // What the program says meanwhile; it is answered with AAnswers.
    static QString Hlaseni(const std::function<void()> &ADelej, const QList<int> &AAnswers = {})
    {
        QString Text;
        {
            TMessageRecorder User;
            User.Answers = AAnswers;
            ADelej();
            Text = User.Messages.join('|');
        }
        InstallUserInterface();
        return Text;
    }
};

TEST_F(SeznamAkci, RunningProgramsGiveEachProjectItsOwnNumberFileAndRows)
{
    constexpr int Programu = 3, Akci = 10;
    Spust([&](TFHlavni &F) {
        // The threads that help Qt to paint may still free memory, and a fork would leave that locked for
        // good.
        QThread::msleep(200);
        // Each child has its own copy of the program's memory, so the children meet only in the
        // files, as separate programs would.
        for (int P = 0; P < Programu; ++P)
            if (!fork()) {
                int Ulozeno = 0;
                for (int I = 0; I < Akci; ++I) {
                    Nova(F, QString("%1-%2").arg(P).arg(I), 2);
                    Ulozeno += UlozitAkci(F);
                }
                // The exit code tells the parent whether all ten saves succeeded, since a failed
                // EXPECT inside a child would not reach it.
                _exit(Ulozeno == Akci ? 0 : 1);
            }
        for (int P = 0; P < Programu; ++P) {
            // Starts as a failure, so a wait that returns no status is not taken for success.
            int Stav = 1;
            wait(&Stav);
            EXPECT_EQ(Stav, 0);
        }
        const QStringList Seznam = Radky();
        ASSERT_EQ(Seznam.size(), Programu * Akci);
        // Each of the 30 projects has one row for itself and two for its devices, 90 in all.
        EXPECT_EQ(Kontext().DataAkce->GetRecordCount(), 3 * Programu * Akci);
        for (int I = 0; I < Seznam.size(); ++I) {
            // The sorted list has to run from P001 to P030 without a gap or a repeat. The number
            // and name inside each file must agree with its row, which shows that no program wrote
            // over another's project.
            const QString Cislo = QString("P%1").arg(I + 1, 3, 10, QChar('0'));
            const auto Akce = TAkce::Load(Kontext().AkcePath + "Project_" + Cislo + ".nvr");
            ASSERT_TRUE(Akce) << qPrintable(Cislo);
            EXPECT_EQ(Akce->ParametryAkce->CisloAkce, Cislo);
            EXPECT_EQ(Seznam[I], Cislo + ' ' + Akce->ParametryAkce->NazevAkce + " Project_" + Cislo + ".nvr");
        }
    });
}

// Whatever happens to the register, the project is saved, and the user knows what was not.
TEST_F(SeznamAkci, FailuresCostNoProject)
{
    Spust([&](TFHlavni &F) {
        Nova(F, "První");
        ASSERT_TRUE(UlozitAkci(F));
        TAkce &Akce = Nova(F, "Druhá");

        const QString Interni = Soubor("Data/Interni"), Pryc = Soubor("Data/Pryc");
        // With its folder away the register can't be written. The save still has to succeed in the
        // file that the user picks, with .nvr added, but the project stays without a number.
        ASSERT_TRUE(QDir().rename(Interni, Pryc));
        VyberSoubor(Soubor("jinde"));
        EXPECT_TRUE(Hlaseni([&] { EXPECT_TRUE(UlozitAkci(F)); }).contains("SeznamAkci.tab"));
        EXPECT_EQ(Akce.FileName, Soubor("jinde.nvr"));
        EXPECT_EQ(Akce.ParametryAkce->CisloAkce, "");
        ASSERT_TRUE(QDir().rename(Pryc, Interni));
        // The second save finds the register again and assigns P002. Its row holds a full path
        // because the file lies outside the project folder, while P001 needs just a file name.
        EXPECT_TRUE(UlozitAkci(F)); // and is entered
        const QStringList Obe = {"P001 První Project_P001.nvr", "P002 Druhá " + Soubor("jinde.nvr")};
        EXPECT_EQ(Radky(), Obe);

        Nova(F, "Třetí");
        VyberSoubor(Soubor("plny"));
        const QString Text = Hlaseni([&] {
            // Now neither the register nor the project can be written, so both are named. The
            // project must not keep a number that was not registered, and the register must look
            // as before.
            const TFullDisk FullDisk(100);
            EXPECT_FALSE(UlozitAkci(F));
        });
        EXPECT_TRUE(Text.contains("SeznamAkci.tab") && Text.contains("plny.nvr")) << qPrintable(Text);
        EXPECT_EQ(Kontext().AktualniAkce->ParametryAkce->CisloAkce, "");
        EXPECT_EQ(Radky(), Obe);
        EXPECT_TRUE(UlozitAkci(F));
        EXPECT_EQ(Radky().size(), 3);

        // The register still finds room, the project does not.
        const QStringList Vsechny = Radky();
        Kontext().AktualniAkce->ParametryAkce->NazevAkce = "Čtvrtá";
        // The long note makes the project file much larger than its rows in the register.
        Kontext().AktualniAkce->ParametryAkce->Poznamka = QString(20000, 'x');
        const QString Chyba = Hlaseni([&] {
            const TFullDisk FullDisk(10000);
            EXPECT_FALSE(UlozitAkci(F));
        });
        EXPECT_TRUE(Chyba.contains("Project_P003.nvr") && !Chyba.contains("SeznamAkci.tab"));
        // The failed save must not leave the new name, Čtvrtá, in the register.
        EXPECT_EQ(Radky(), Vsechny);

        QFile Seznam(Interni + "/SeznamAkci.tab");
        // Cuts the last rows, which makes the register damaged. The project is saved all the same,
        // and the message names the command that repairs the register.
        ASSERT_TRUE(Seznam.resize(Seznam.size() - 150));
        EXPECT_TRUE(Hlaseni([&] { EXPECT_TRUE(UlozitAkci(F)); }).contains("Obnovit seznam akcí"));
        ObnovSeznamAkci();
        // P002 lies outside the project folder, so its row has to come from the part of the
        // register that can still be read. The damaged register is kept as a backup.
        EXPECT_EQ(Radky().filter(QRegularExpression("^P00[123] ")).size(), 3);
        EXPECT_EQ(QDir(Interni).entryList({"*back*"}).size(), 1);

        ASSERT_TRUE(Seznam.remove()); // the next number would be P001 again
        EXPECT_TRUE(Hlaseni([&] { EXPECT_TRUE(UlozitAkci(F)); }).contains("Obnovit seznam akcí"));
        ObnovSeznamAkci();
        EXPECT_EQ(Radky().size(), 2); // the one that lies elsewhere comes back with its next save

        // On the drive of a Windows server, a colleague is just replacing it.
        const QString Akce1 = Soubor("Akce/Project_P001.nvr"), Vedle = Akce1 + ".1a2b3c4d";
        // This is the moment between two renames: the project's own name is missing, and its old
        // and new content lie beside it. Rebuilding now must not drop the project.
        ASSERT_TRUE(QFile::copy(Akce1, Vedle + ".new") && QFile::rename(Akce1, Vedle + ".old"));
        ObnovSeznamAkci();
        EXPECT_EQ(Radky().size(), 2);

        // A folder that is away can look like an empty one.
        ASSERT_TRUE(QDir().rename(Soubor("Akce"), Soubor("Pryc")) && QDir().mkdir(Soubor("Akce")));
        // Finding no projects at all is reported and changes nothing, so the two rows outlive the
        // missing folder.
        EXPECT_TRUE(Hlaseni([] { ObnovSeznamAkci(); }).contains("nejsou žádné akce"));
        EXPECT_EQ(Radky().size(), 2);

        // Such rows come from older programs; the register is whole.
        ChangeSharedData(*Kontext().DataAkce, [](Tqrv_Data &AData) {
            return AData.InsertRecord(QStringList{"CISLO_AKCE=P000", "VYPRACOVAL_PC=PC7"}) > 0;
        });
        EXPECT_EQ(Radky().size(), 3);
        F.VymenAkci(nullptr);
    });
}

// Wherever it was cut off: the numbers that it has lost are not given out again.
TEST_F(SeznamAkci, ACutRegisterGivesOutNoNumberTwice)
{
    Spust([&](TFHlavni &F) {
        for (const char *Nazev : {"A", "B"}) {
            Nova(F, Nazev);
            ASSERT_TRUE(UlozitAkci(F));
        }
        QByteArray Cely;
        ASSERT_TRUE(ReadWholeFile(Soubor("Data/Interni/SeznamAkci.tab"), Cely));
        // Writes the first ADelka bytes of the intact register, so every cut starts from the same
        // content.
        const auto Zkrat = [&](qsizetype ADelka) { Zapis("Data/Interni/SeznamAkci.tab", Cely.left(ADelka)); };
        // Steps of 7 bytes make the length odd and even in turn, so cuts fall inside characters as
        // well as between them.
        for (qsizetype Delka = Cely.size() - 1; Delka > Cely.size() - 400; Delka -= 7) {
            Zkrat(Delka);
            // Characters take two bytes. With 101 bytes left, the last whole one starts at (101 -
            // 2) / 2 * 2 = 98, the same as with 100. The register counts as whole just when that
            // character ends a line.
            const char Posledni = Cely[(Delka - 2) / 2 * 2]; // of whole characters
            EXPECT_EQ(OtevriSeznamAkci(/*AHlasitChybu=*/false), Posledni == '\r' || Posledni == '\n')
                << Delka;
        }
        // Cuts right before the first P002. What is left ends with a complete line, so the loss
        // can't be seen from the register itself. P002 must still not be given out again, and C
        // becomes P003; the file of P002 is still in the folder.
        Zkrat(Cely.indexOf(TextToUtf16("P002").mid(2))); // its rows are gone
        ASSERT_EQ(Radky().size(), 1);
        Nova(F, "C");
        ASSERT_TRUE(UlozitAkci(F));
        EXPECT_EQ(Radky(), QStringList({"P001 A Project_P001.nvr", "P003 C Project_P003.nvr"}));
    });
}

TEST_F(SeznamAkci, ColumnsOfOtherVersionsStay)
{
    Spust([&](TFHlavni &F) {
        Nova(F, "A");
        ASSERT_TRUE(UlozitAkci(F));
        // Plays a program of another version, whose register lacks the column ZAKAZNIK and has
        // NOVY instead. Saving from here must neither fail nor lose the foreign column and its
        // value.
        Tqrv_Data Jina(Soubor("Data/Interni/SeznamAkci.tab"));
        ASSERT_TRUE(Jina.Open());
        Jina.DeleteField("ZAKAZNIK");
        Jina.InsertField("NOVY");
        Jina.SetValue(1, "NOVY", "x");
        ASSERT_TRUE(Jina.Save());
        Nova(F, "B");
        ASSERT_TRUE(UlozitAkci(F));
        const Tqrv_Data &Data = *Kontext().DataAkce;
        // Looks for the row with x in the column NOVY and returns its value in the column given
        // last, here the same one.
        EXPECT_EQ(Data.GetValue("x", "NOVY", "NOVY"), "x");
        ObnovSeznamAkci();
        // Two projects with one device each give four rows. The rebuild also brings back ZAKAZNIK
        // and fills it from the project files.
        EXPECT_EQ(Data.GetRecordCount(), 4);
        EXPECT_EQ(Data.GetValue("P002", "CISLO_AKCE", "ZAKAZNIK"), "Stavby U Lípy, Žďár");
        EXPECT_GT(Data.GetFieldIndex("NOVY"), 0);
    });
}

// As delivered: the user names the files, and no folder holds them all.
TEST_F(SeznamAkci, ProjectsMayLieAnywhere)
{
    // Without PROJECTS PATH there is no common folder, so a project without a file name goes
    // through the save dialog.
    Zapis("Navrhar_S.ini", "[APPLICATION]\nDEFAULT LANG VERSION=CZ\nINTERNAL PATH=Data/Interni\n");
    Spust([&](TFHlavni &F) {
        // What the save dialog proposes, and the user confirms.
        const auto DejNavrh = [&](const TUlozeniSouboru &AUlozeni = {}, const QList<int> &AOdpovedi = {}) {
            QString Navrh;
            WhenOpen<QFileDialog>([&](QFileDialog &ADialog) {
                Navrh = ADialog.findChild<QLineEdit *>()->text();
                // QFileDialog declares done() protected, while it is public in QDialog, hence the
                // cast.
                static_cast<QDialog &>(ADialog).done(QDialog::Accepted);
            });
            Hlaseni([&] { EXPECT_TRUE(UlozitAkci(F, AUlozeni)); }, AOdpovedi);
            return Navrh;
        };
        ASSERT_TRUE(QDir().mkdir(Soubor("Projekty")));
        TAkce &Akce = Nova(F);
        // Marked as changed, so that DotazUlozitAkci has something to ask; mrYes then leads to the
        // save.
        Akce.SetUlozeno(false);
        VyberSoubor(Soubor("Projekty/Škola"));
        Hlaseni([&] { EXPECT_TRUE(DotazUlozitAkci(F)); }, {mrYes});
        const QString Skola = "P001 Škola " + Soubor("Projekty/Škola.nvr");
        EXPECT_EQ(Radky(), QStringList(Skola));

        // The file now differs from what this program saved. With mrNo it is left alone and the
        // next free name is proposed, Škola_0001. For a project without a file, Škola_0002
        // follows, because the first two names are taken by then.
        const auto Jina = TAkce::Load(Akce.FileName); // by a colleague
        Jina->ParametryAkce->Poznamka = "Spěchá";
        ASSERT_TRUE(Jina->Save(Akce.FileName));
        EXPECT_EQ(DejNavrh({}, {mrNo}), "Škola_0001.nvr");
        Akce.FileName.clear();
        EXPECT_EQ(DejNavrh(), "Škola_0002.nvr");
        // Asked for explicitly, the dialog proposes the project's present name, and mrYes allows
        // writing over it.
        EXPECT_EQ(DejNavrh({.ZobrazitSaveDialog = true}, {mrYes}), "Škola_0002.nvr");
        Akce.FileName.clear();
        // An offer number becomes part of the proposed name. The slash can't stand in a file name
        // and turns into an underscore.
        Akce.ParametryAkce->CisloNabidky = "N/1";
        EXPECT_EQ(DejNavrh(), "Škola - N_1.nvr");

        // The files that are there are read again, the rows of others stay.
        ASSERT_TRUE(QFile::rename(Soubor("Projekty/Škola_0001.nvr"), Soubor("pryc")));
        QFile Seznam(Soubor("Data/Interni/SeznamAkci.tab"));
        const QStringList Vsechny = Radky();
        ASSERT_EQ(Vsechny.size(), 4);
        ASSERT_TRUE(Seznam.resize(Seznam.size() - 5));
        EXPECT_FALSE(OtevriSeznamAkci(/*AHlasitChybu=*/false));
        EXPECT_EQ(Hlaseni([] { ObnovSeznamAkci(); }), "");
        EXPECT_EQ(Radky(), Vsechny);

        // Nothing can be read from this register, and there is no project folder to search. The
        // rebuild says so and begins with no rows. Each of the two rebuilds has left its own
        // backup.
        Zapis("Data/Interni/SeznamAkci.tab", "nic");
        EXPECT_TRUE(Hlaseni([] { ObnovSeznamAkci(); }).contains("Začíná znovu"));
        EXPECT_EQ(Radky().size(), 0);
        EXPECT_EQ(QDir(Soubor("Data/Interni")).entryList({"*.back*"}).size(), 2);
        F.VymenAkci(nullptr);
    });
}

TEST_F(SeznamAkci, TwoPeopleDoNotWriteOverEachOther)
{
    Spust([&](TFHlavni &F) {
        TAkce &Akce = Nova(F, "Moje změna");
        ASSERT_TRUE(UlozitAkci(F));
        const QString Puvodni = Akce.FileName;
        // Plays the colleague, who loads the same file and saves it. Unchanged content must not
        // count as a conflict.
        const auto Jina = TAkce::Load(Puvodni);
        ASSERT_TRUE(Jina->Save(Puvodni));
        EXPECT_EQ(Hlaseni([&] { EXPECT_TRUE(UlozitAkci(F)); }), ""); // it is the same

        // The drive may tell its earlier date and length.
        const QFileInfo Stary(Puvodni);
        const QDateTime Datum = Stary.lastModified();
        // Both names have ten characters and the old date is set back below, so neither size nor
        // date gives the change away. The program has to compare the content.
        Jina->ParametryAkce->NazevAkce = "Jeho změna";
        ASSERT_TRUE(Jina->Save(Puvodni));
        SetFileDateTime(Puvodni, Datum);
        EXPECT_EQ(QFileInfo(Puvodni).size(), Stary.size());
        EXPECT_TRUE(Hlaseni([&] { EXPECT_FALSE(UlozitAkci(F)); }).contains("někdo jiný"));
        VyberSoubor(Puvodni);
        const auto UlozJako = [&] { EXPECT_FALSE(UlozitAkci(F, {.ZobrazitSaveDialog = true})); };
        // Agreeing to replace the file in the dialog is not enough to write over a colleague's
        // change: this save is refused too. The next one, answered with mrNo, goes to a new name
        // and leaves the colleague's file as it is.
        EXPECT_TRUE(Hlaseni(UlozJako, {mrYes}).contains("někdo jiný"));
        Hlaseni([&] { EXPECT_TRUE(UlozitAkci(F)); }, {mrNo});
        EXPECT_EQ(Akce.FileName, Soubor("Akce/Project_P001_0001.nvr"));
        EXPECT_EQ(TAkce::Load(Puvodni)->ParametryAkce->NazevAkce, "Jeho změna");
        EXPECT_EQ(Hlaseni([&] { EXPECT_TRUE(UlozitAkci(F)); }), "");
        EXPECT_EQ(Radky().size(), 2);

        // The other one saves while this program waits for the register.
        ASSERT_TRUE(Jina->Save(Soubor("jina.nvr")));
        // While the test holds this lock, the save below has to wait for the register. Half a
        // second later the thread puts the colleague's file in place of the project's and releases
        // the lock. The comparison with the file must therefore come after the wait, or the
        // colleague's change would be lost.
        QLockFile Zamek(Soubor("Data/Interni/SeznamAkci.tab.lock"));
        ASSERT_TRUE(Zamek.lock());
        std::thread Jiny([&, Stara = Soubor("jina.nvr").toStdString(), Nova = Akce.FileName.toStdString()] {
            QThread::msleep(500);
            EXPECT_EQ(std::rename(Stara.c_str(), Nova.c_str()), 0);
            Zamek.unlock();
        });
        EXPECT_TRUE(Hlaseni([&] { EXPECT_FALSE(UlozitAkci(F)); }).contains("někdo jiný"));
        Jiny.join();
        EXPECT_EQ(TAkce::Load(Akce.FileName)->ParametryAkce->NazevAkce, "Jeho změna");
        EXPECT_EQ(Radky().filter("Jeho změna").size(), 1);
    });
}

TEST_F(SeznamAkci, ProjectsComeFromElsewhereAndGoThere)
{
    Spust([&](TFHlavni &F) {
        ASSERT_TRUE(VzorAkce()->Save(Soubor("cizi.nvr")));
        VyberSoubor(Soubor("cizi.nvr"));
        Hlaseni([&] { EXPECT_TRUE(F.Prikazy.Proved("MenuItemAkceImport")); }, {mrYes});
        const TAkce &Akce = *Kontext().AktualniAkce;
        // An imported project keeps its number, 27014, and gets its own file in the project
        // folder. Its row also carries the date of the import.
        EXPECT_EQ(Akce.FileName, Soubor("Akce/Project_27014.nvr"));
        EXPECT_NE(Kontext().DataAkce->GetValue("27014", "ID", "DATUM_IMPORTU"), "");
        VyberSoubor(Soubor("kopie"));
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemAkceExport"));
        EXPECT_TRUE(TAkce::Load(Soubor("kopie.nvr")));
        // An export writes a copy elsewhere. The open project keeps its file, and the copy gets no
        // row of its own.
        EXPECT_EQ(Akce.FileName, Soubor("Akce/Project_27014.nvr"));
        EXPECT_EQ(Radky().size(), 1);
    });
}

// The rows of its earlier content would insert another device than the one chosen: it is found by its number.
TEST_F(SeznamAkci, AFileHasTheRowsOfItsContentWhicheverCommandWritesIt)
{
    // Lists the rows of one file, the project's row and those of its devices. DejSouborAkce turns
    // the register's entry into the full path for the comparison. A project's row has no device
    // name, so its text ends with a space, as in "Export ".
    const auto RadkySouboru = [](const QString &ASoubor) {
        EXPECT_TRUE(OtevriSeznamAkci());
        const Tqrv_Data &Data = *Kontext().DataAkce;
        QStringList Radky;
        for (int I = 1; I <= Data.GetRecordCount(); ++I)
            if (DejSouborAkce(Data.GetValue(I, "SOUBOR")) == ASoubor)
                Radky += Data.GetValue(I, "NAZEV_AKCE") + ' ' + Data.GetValue(I, "ZARIZENI_NAZEV");
        return Radky;
    };
    // This variable hides the fixture's function of the same name, which is why later calls need
    // this->.
    const QString Soubor = this->Soubor("Akce/Project_P001.nvr");
    // Lets the given command write to the file of P001 and answers mrYes to its question, then
    // returns what was said.
    const auto Prepis = [&](TFHlavni &F, const char *APrikaz) {
        VyberSoubor(Soubor);
        return Hlaseni([&] { EXPECT_TRUE(F.Prikazy.Proved(APrikaz)); }, {mrYes});
    };
    Spust([&](TFHlavni &F) {
        Nova(F, "Stará", 3);
        ASSERT_TRUE(UlozitAkci(F));
        TAkce &Akce = Nova(F, "Export");
        Prepis(F, "MenuItemAkceExport");
        // The file had four rows for three devices. Its new content has one device, so two rows
        // must remain and none of them may name Stará.
        EXPECT_EQ(RadkySouboru(Soubor), QStringList({"Export ", "Export VZT 1 - GURAN 10"}));
        EXPECT_EQ(Akce.FileName + Akce.ParametryAkce->CisloAkce, ""); // only a copy
        VyberSoubor(this->Soubor("kopie"));
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemAkceExport"));
        EXPECT_EQ(Radky().size(), 1); // whose file had no rows gets none
    });
    // Drops the setting for automatic names, so that in this session plain saving can be directed
    // to the chosen file as well.
    Zapis("Data/Interni/SeznamAkciNabidek.ini", "[Akce cislovani]\npredpona=P\nPocet cisel=-3\n");
    Spust([&](TFHlavni &F) {
        TAkce &Akce = Nova(F, "Nová", 2);
        Akce.ParametryAkce->Poznamka = QString(20000, 'x');
        for (const char *Prikaz : {"MenuItemAkceUlozitJako", "MenuItemAkceUlozit"}) { // the disk is full
            const TFullDisk FullDisk(10000);
            EXPECT_TRUE(Prepis(F, Prikaz).contains("Project_P001.nvr"));
            // The file still has its earlier content after a failed save, so its two rows have to
            // stay and the new project must get no number.
            EXPECT_EQ(RadkySouboru(Soubor).size(), 2);
            EXPECT_EQ(Akce.ParametryAkce->CisloAkce, "");
        }
        Prepis(F, "MenuItemAkceUlozitJako");
        EXPECT_EQ(RadkySouboru(Soubor),
                  QStringList({"Nová ", "Nová VZT 1 - GURAN 10", "Nová VZT 2 - GURAN 10"}));
        // The project is saved in spite of the damaged register, and the user is told to rebuild
        // it.
        Zapis("Data/Interni/SeznamAkci.tab", "nic");
        EXPECT_TRUE(Prepis(F, "MenuItemAkceUlozitJako").contains("Obnovit seznam akcí"));
    });
}

// Files that have gone or are damaged leave the register.
TEST_F(SeznamAkci, RebuildingFollowsTheFiles)
{
    Spust([&](TFHlavni &F) {
        for (const char *Nazev : {"A", "B", "C"}) {
            Nova(F, Nazev);
            ASSERT_TRUE(UlozitAkci(F));
        }
        // Makes a project file vanish in the middle of a rebuild. ShowProgress serves as the
        // signal that reading begins; the base class then does its usual work.
        struct TUser : TUserInterface {
            explicit TUser(QString ASoubor) : Soubor(std::move(ASoubor)) {}
            std::unique_ptr<TProgressWindow> ShowProgress(const QString &AText, double AMax,
                                                          bool ACan) override
            {
                QFile::remove(Soubor); // while the files are being read
                return TUserInterface::ShowProgress(AText, AMax, ACan);
            }
            QString Soubor;
        };
        TUserInterface::Install(std::make_unique<TUser>(Soubor("Akce/Project_P002.nvr")));
        Zapis("Akce/Vadna.nvr", "nic");
        // Enters a row for a file that can't be reached, with the data of project C. It stays
        // after the rebuild, while P002, whose folder is there, loses its row. The damaged file
        // gets none.
        VratSouborDoSeznamu("/media/disk/D.nvr", Kontext().AktualniAkce); // which is not plugged in
        ObnovSeznamAkci();
        InstallUserInterface();
        EXPECT_EQ(Radky(), QStringList({"P001 A Project_P001.nvr", "P003 C /media/disk/D.nvr",
                                        "P003 C Project_P003.nvr"}));
    });
}

TEST_F(SeznamAkci, RowsNameTheDevicesThatArePrinted)
{
    Spust([&](TFHlavni &F) {
        TAkce &Akce = Nova(F, "Škola", 3);
        // A device that is not printed gets no row, but the others keep their positions: the
        // indexes are 1 and 3. Saving twice below must replace the rows rather than add to them.
        Akce.DejZarizeni(2)->ElementZvolenProTisk = false;
        Akce.ParametryAkce->Zakaznik->ICO = "123";
        ASSERT_TRUE(UlozitAkci(F) && UlozitAkci(F));
        const Tqrv_Data &Data = *Kontext().DataAkce;
        QStringList Indexy;
        for (int I = 1; I <= Data.GetRecordCount(); ++I)
            Indexy += Data.GetValue(I, "ZARIZENI_INDEX");
        EXPECT_EQ(Indexy, QStringList({"", "1", "3"}));
        // A device's ID is the project's number, two dots and its index, as in P001..3; the ID of
        // the project's own row is the number alone.
        EXPECT_EQ(Data.GetValue("P001..3", "ID", "ZARIZENI_NAZEV"), "VZT 3 - GURAN 10");
        EXPECT_EQ(Data.GetValue("P001", "ID", "ZAKAZNIK"), "Stavby U Lípy, Žďár, IČO:123");
        Kontext().DataAkce->SetRecordMark(1, 2);
        EXPECT_EQ(Data.GetValue(1, "OZNACENO"), "X");

        TParametryAkce &P = *Akce.ParametryAkce;
        P.CisloNabidky = "N/1";
        Zapis("Akce/Offer_N_1.nvr", "");
        // With an offer number the name begins with Offer_ instead of Project_. As Offer_N_1.nvr
        // exists already, the unique name gets _0001.
        EXPECT_EQ(DejNazevSouboruAkce(P, /*AUnikatni=*/true), Soubor("Akce/Offer_N_1_0001.nvr"));
        F.VymenAkci(nullptr);
    });
}

TEST(CislovaniAkci, ContinuesTheLargestNumber)
{
    // In the settings | separates the lines. The first case goes from P012 to P013, because X99
    // has another prefix and Pa no digits. Without settings the existing 7 is not continued. A
    // positive Pocet cisel fills up with spaces, a negative one with zeros.
    struct {
        QByteArray Nastaveni;
        QStringList Cisla;
        QString Dalsi;
    } const Pripady[] = {
        {"predpona=P|Pocet cisel=-3", {"P007", "P012", "X99", "Pa"}, "P013"},
        {"", {"7"}, "1"},
        {"Pocet cisel=4|pripona=/27", {}, "   1/27"},
        {"pripona=/27|Zacatek=100", {"3/27", "2000/26"}, "100/27"},
        {"predpona=P|pripona=K", {"P5K", "P", "PK", "P2147483647K"}, "P6K"},
    };
    for (const auto &[Nastaveni, Cisla, Dalsi] : Pripady) {
        // The settings have no file behind them: the lines are put in directly, and the object is
        // read-only.
        Kontext().IniSeznamAkci = std::make_unique<Tqrv_IniFile>(QString());
        Kontext().IniSeznamAkci->ReadOnly = true;
        Kontext().IniSeznamAkci->SetContent(
            QString("[Akce cislovani]|" + Nastaveni).split('|', Qt::SkipEmptyParts));
        Tqrv_Data Data;
        Data.InsertFields({"CISLO_AKCE"});
        for (const QString &Cislo : Cisla)
            Data.InsertRecord(QStringList("CISLO_AKCE=" + Cislo));
        // Zacatek is a lower limit, so 3/27 is followed by 100/27, and 2000/26 has another suffix.
        // P2147483647K holds the largest 32-bit integer, which has no successor, so it is passed
        // over and P5K leads to P6K.
        EXPECT_EQ(DejDalsiCisloAkce(Data, dcAkce), Dalsi);
    }
    // These tests run without the fixture, so the global context has to be reset here for whatever
    // test comes next.
    Kontext() = TKontext();
}

TEST(CislovaniAkci, DamagedSettingsAreReported)
{
    const QTemporaryDir Slozka;
    const QString Soubor = Slozka.filePath("SeznamAkciNabidek.ini");
    // An empty file and an unreadable one must each be reported once with their path. The section
    // header alone is enough for no report. Vadny is compared with the number of messages, so true
    // stands for 1.
    for (const auto &[Obsah, Vadny] :
         {std::pair("", true), {"\1 nic", true}, {"[Akce cislovani]\n", false}}) {
        ASSERT_TRUE(ReplaceFile(Soubor, Obsah));
        Kontext().IniSeznamAkci = std::make_unique<Tqrv_IniFile>(Soubor);
        const TMessageRecorder User;
        ZkontrolujCislovani();
        EXPECT_EQ(User.Messages.filter(Soubor).size(), Vadny) << Obsah;
    }
    Kontext() = TKontext();
}

// --- The project manager

TEST_F(SeznamAkci, AUserFindsAProjectByTwoWordsAndTakesItsDevice)
{
    Spust([&](TFHlavni &F) {
        F.setGeometry(800, 0, 1280, 700);
        for (const char *Nazev : {"Škola Žďár", "Nemocnice Žďár", "Škola Brno"}) {
            Nova(F, Nazev, 2);
            ASSERT_TRUE(UlozitAkci(F));
        }
        // The offer number makes the third project an offer, which the filters below tell apart
        // from the others.
        Kontext().AktualniAkce->ParametryAkce->CisloNabidky = "N1";
        ASSERT_TRUE(UlozitAkci(F));

        // Opens the manager by its menu command and lets AUzivatel act in it. The function returns
        // after the window has closed, so the project can be checked next.
        const auto Otevri = [&](const std::function<void(TFSpravceAkci &)> &AUzivatel) {
            WhenOpen<TFSpravceAkci>(AUzivatel);
            EXPECT_TRUE(F.Prikazy.Proved("MenuItemAkceSpravce"));
        };
        Otevri([](TFSpravceAkci &S) {
            SavePicture(S, "SpravceAkci");
            EXPECT_EQ(S.DataFiltrAkce.GetRecordCount(), 9);
            // A click on a heading sorts by that column. By name Nemocnice comes first, which is
            // P002; the number column then puts the highest number on top.
            for (const auto &[Sloupec, Prvni] : {std::pair(3, "P002"), {1, "P003"}}) {
                Click(*S.GridAkce->viewport(), PlaceOf(*S.GridAkce, Sloupec, 0));
                EXPECT_EQ(S.GridAkce->GetCell(1, 1), Prvni);
            }
            S.EditHledat->setFocus();
            // The words may stand in either order and in lower case. Both occur in the first
            // project alone, which gives its row and two device rows.
            Type(S, "žďár škola");
            EXPECT_EQ(S.DataFiltrAkce.GetRecordCount(), 3);
            // The selected row is still that of the project, and only a device can be inserted.
            // The Down key moves to its first device.
            EXPECT_FALSE(S.ButVlozitZarizeniDoAkce->isEnabled());
            Press(S, Qt::Key_Down);
            EXPECT_EQ(S.DejZarizeniIndex(), 1);
            WhenOpen<TFNahledZarizeni>([](TFNahledZarizeni &N) {
                N.Pages->SelectNextPage(true);
                SavePicture(N, "NahledZarizeni_specifikace");
                Press(N, Qt::Key_Escape);
            });
            Click(*S.ButNahledZarizeni);
            Click(*S.ButVlozitZarizeniDoAkce);
        });
        // The current project, Škola Brno, had two devices. The inserted one goes to the end and
        // becomes the active device.
        EXPECT_EQ(Kontext().AktualniAkce->DejPocetZarizeni(), 3);
        EXPECT_EQ(F.AktivniZarizeni, Kontext().AktualniAkce->DejZarizeni(3));
        ASSERT_TRUE(UlozitAkci(F));

        Otevri([](TFSpravceAkci &S) {
            // Hides the device rows and leaves three projects. Without offers there are two.
            Click(*S.CheckVcetneZarizeni);
            EXPECT_EQ(S.DataFiltrAkce.GetRecordCount(), 3);
            Click(*S.CheckZobrazitNabidky);
            EXPECT_EQ(S.DataFiltrAkce.GetRecordCount(), 2);
            Click(*S.CheckZobrazitAkce);
            // Switching off projects while offers are off switches offers on again, so the list is
            // not left without both kinds. One offer is then shown.
            EXPECT_TRUE(S.CheckZobrazitNabidky->isChecked());
            EXPECT_EQ(S.DataFiltrAkce.GetRecordCount(), 1);
            S.EditHledat->setFocus();
            Type(S, "nic");
            EXPECT_FALSE(S.ButOK->isEnabled());
            // Projects have to be shown again, since Nemocnice is no offer and could not be found.
            Click(*S.CheckZobrazitAkce);
            S.EditHledat->setFocus();
            Type(S, "nemocnice");
            Press(S, Qt::Key_Return);
        });
        EXPECT_EQ(Kontext().AktualniAkce->ParametryAkce->NazevAkce, "Nemocnice Žďár");
        auto *Menu = F.findChild<QMenu *>("MenuAkce");
        ASSERT_TRUE(Menu);
        // The menu ends with the projects used before, the latest first, so P001 is the third of
        // the three.
        EXPECT_EQ(Menu->actions().last()->text(), "&3. Akce P001 - Škola Žďár");
    });
}

TEST_F(SeznamAkci, ADeviceOfLastYearsProjectGetsTodaysPrices)
{
    Spust([&](TFHlavni &F) {
        Nova(F, "Loni", 1);
        // Keeps today's price before the project is changed to last year's. Both values are needed
        // below: the inserted device gets one or the other, depending on the price list.
        const double Cena = F.AktivniZarizeni->Cena;
        ProdejZaLonskeCeny(*Kontext().AktualniAkce);
        const double Lonska = F.AktivniZarizeni->Cena;
        ASSERT_TRUE(UlozitAkci(F));
        Nova(F, "Letos", 1);
        // Inserts the device of the project Loni into the current one. Down leaves the project's
        // row for its device, without which the button would be disabled.
        const auto Vloz = [&] {
            WhenOpen<TFSpravceAkci>([](TFSpravceAkci &S) {
                S.EditHledat->setFocus();
                Type(S, "Loni");
                Press(S, Qt::Key_Down);
                Click(*S.ButVlozitZarizeniDoAkce);
            });
            EXPECT_TRUE(F.Prikazy.Proved("MenuItemAkceSpravce"));
        };
        Vloz();
        EXPECT_EQ(Kontext().AktualniAkce->DejPocetZarizeni(), 2);
        EXPECT_EQ(F.AktivniZarizeni->Cena, Cena);

        QStringList Cenik;
        // The price list is saved as lines, header included, so that it can be emptied and filled
        // again within the same run.
        Kontext().Cenik->SaveToLines(Cenik, /*AIncludeHeader=*/true, /*AIncludeCommentLine=*/false);
        Kontext().Cenik->DeleteAllRecords(); // it can't be read for a while
        Vloz();
        // With no price list to calculate from, the device keeps the price stored in its project.
        // As soon as the list is back, ZmenaAkce brings today's price.
        EXPECT_EQ(F.AktivniZarizeni->Cena, Lonska);
        Kontext().Cenik->ReadFromLines(Cenik);
        F.ZmenaAkce();
        EXPECT_EQ(F.AktivniZarizeni->Cena, Cena);
        F.VymenAkci(nullptr);
    });
}

TEST_F(SeznamAkci, MarkedProjectsGoToTheBusinessDatabase)
{
    Spust([&](TFHlavni &F) {
        for (const char *Nazev : {"A", "B"}) {
            Nova(F, Nazev);
            ASSERT_TRUE(UlozitAkci(F));
        }
        Kontext().ImportRavexMode = true;
        Kontext().ImportRavexPath = Soubor("Export/");
        ASSERT_TRUE(QDir().mkdir(Soubor("Export")));
        WhenOpen<TFSpravceAkci>([](TFSpravceAkci &S) {
            const auto Exportuj = [&] { return Hlaseni([&] { Click(*S.ButImportovatDoRavexu); }); };
            // With no row marked there is nothing to export, and the user is asked to mark
            // something.
            EXPECT_TRUE(Exportuj().contains("Označte"));
            Click(*S.ButOznacitZaznam); // and goes to its device
            // The two clicks mark the row of P002 and that of its device, and the cursor ends on
            // P001. Both marks belong to one project, so a single file is written, and P001 is not
            // exported.
            Click(*S.ButOznacitZaznam);
            EXPECT_EQ(S.DejSoubor(), "Project_P001.nvr");
            EXPECT_TRUE(Exportuj().contains("Project_P002.csv"));
            Press(S, Qt::Key_Escape);
        });
        EXPECT_TRUE(F.Prikazy.Proved("MenuItemAkceSpravce"));
        EXPECT_EQ(QDir(Soubor("Export")).entryList(QDir::Files).size(), 1);
    });
}
