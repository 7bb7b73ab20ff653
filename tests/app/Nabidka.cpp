/*
 * Checks how a project becomes an offer, through the offer dialog or through a new project suffix.
 * The tests run the program inside Spust, put in a sample project with VymenAkci and then look at
 * Kontext().AktualniAkce, at the files on disk and at the register of numbers. What the user does
 * in a window is handed to WhenOpen before the step that opens it, since a modal window holds up
 * the code that opened it. Handlers therefore nest in the order in which the windows appear.
 */
#include "_Nabidka.h"
#include "_NazevAkce.h"
#include "_SeznamFirem.h"
#include "FrameAkce.h"
#include "Hlavni.h"
#include "Instalace.h"
#include "Messages.h"
#include "qrv_IniFile.h"
#include "qrv_LangStore.h"
#include "qrv_UserInterface.h"
#include "qrv_vcl_Edit.h"
#include "SeznamAkci.h"
#include "SouborAkce.h"
#include "TestMain.h"
#include "UserInput.h"
#include "VzorAkce.h"

#include <QFileDialog>
#include <QListWidget>

class Nabidka : public Instalace {
protected:
    Nabidka()
    {
        // With a folder for projects and automatic names, saving needs no file dialog. The tests
        // that want the dialog write this file again without PROJECTS PATH.
        Zapis("Navrhar_S.ini", "[APPLICATION]\nDEFAULT LANG VERSION=CZ\nINTERNAL PATH=Data/Interni\n"
                               "PROJECTS PATH=Akce\n");
        // Together these give the first project the number P001: the prefix and a number filled up
        // to three places.
        Zapis("Data/Interni/SeznamAkciNabidek.ini", "[SOUBORY]\nNAZEV AUTOMATICKY=1\n"
                                                    "[Akce cislovani]\npredpona=P\nPocet cisel=-3\n");
    }
};

TEST_F(Nabidka, ANewOfferIsAFileAndARowOfItsOwn)
{
    Spust([&](TFHlavni &F) {
        F.VymenAkci(VzorAkce(2));
        F.ZobrazStranku(F.PageAkce);
        TAkce &Akce = *Kontext().AktualniAkce;
        // Without a number of its own the project gets the next one from the register, which the
        // file name below shows.
        Akce.ParametryAkce->CisloAkce.clear();
        // With nothing typed, both buttons must be off in either language. CZ comes last, so the
        // rest of the test runs in Czech.
        for (const char *Jazyk : {"EN", "CZ"}) {
            GlobalLangVersions().SetVersion(QString(Jazyk));
            WhenOpen<TFNabidka>([&](TFNabidka &AOkno) {
                SavePicture(AOkno, QString("Nabidka_") + Jazyk);
                EXPECT_FALSE(AOkno.ButVytvoritNovou->isEnabled());
                EXPECT_FALSE(AOkno.ButUpravitStavajici->isEnabled());
                Press(AOkno, Qt::Key_Escape);
            });
            F.Prikazy.Proved("MenuItemAkceNabidka");
        }
        // Both dialogs were cancelled, yet the project has a file by now: the command saves it
        // before it asks about the offer.
        const QString Puvodni = Akce.FileName;
        EXPECT_EQ(Puvodni, Soubor("Akce/Project_P001.nvr"));

        WhenOpen<TFNabidka>([&](TFNabidka &AOkno) {
            Type(AOkno, "N1");
            AOkno.CheckListZarizeni->setFocus();
            Press(AOkno, Qt::Key_Space);
            // The project has no offer number yet, so there is nothing to edit, whatever is typed.
            EXPECT_FALSE(AOkno.ButUpravitStavajici->isEnabled());
            Click(*AOkno.ButVytvoritNovou);
        });
        F.Prikazy.Proved("MenuItemAkceNabidka");
        EXPECT_EQ(Akce.FileName, Soubor("Akce/Offer_N1.nvr"));
        EXPECT_FALSE(Akce.DejZarizeni(1)->ElementZvolenProTisk);
        // False means that the number is taken. Comparing with an optional also fails on an empty
        // result, which a plain test for false would not tell apart.
        EXPECT_EQ(JeCisloAkceJedinecne("N1", dcNabidka), std::optional(false));
        // The open project has turned into the offer, so the old state can be read from its file
        // alone. It must have neither the number nor the unticked device.
        const auto Stara = TAkce::Load(Puvodni), Nova = TAkce::Load(Akce.FileName);
        ASSERT_TRUE(Stara && Nova);
        EXPECT_EQ(Stara->ParametryAkce->CisloNabidky, "");
        EXPECT_TRUE(Stara->DejZarizeni(1)->ElementZvolenProTisk);
        EXPECT_EQ(Nova->ParametryAkce->CisloNabidky, "N1");

        // A number is used once, also by somebody who was faster while a question stood.
        Akce.ParametryAkce->NazevAkce = "Změněná";
        // An unsaved change makes the program ask before it begins another offer, and lets JeVse
        // see that a refused attempt does not pass for a save.
        Akce.SetUlozeno(false);
        const auto NapisCislo = [](TFNabidka &AOkno, const QString &ACislo) {
            AOkno.EditCislo->setFocus();
            AOkno.EditCislo->selectAll();
            Type(AOkno, ACislo);
        };
        const auto Zavri = [](QWidget &AChyba) { Press(AChyba, Qt::Key_Escape); };
        // After a failed attempt the reopened dialog must keep what the user entered, while the
        // project behind it is still the unsaved N1 with its first device left out.
        const auto JeVse = [&](TFNabidka &AOkno, const QString &ACislo) {
            EXPECT_EQ(AOkno.EditCislo->text(), ACislo);
            EXPECT_EQ(AOkno.CheckListZarizeni->item(0)->checkState(), Qt::Checked);
            EXPECT_EQ(Akce.FileName, Soubor("Akce/Offer_N1.nvr"));
            EXPECT_EQ(Akce.ParametryAkce->CisloNabidky, "N1");
            EXPECT_FALSE(Akce.DejZarizeni(1)->ElementZvolenProTisk);
            EXPECT_FALSE(Akce.GetUlozeno());
        };
        WhenOpen<TFNabidka>([&](TFNabidka &AOkno) {
            // The space bar ticks the first device again. From here on the dialog differs from the
            // project, which JeVse relies on.
            AOkno.CheckListZarizeni->setFocus();
            Press(AOkno, Qt::Key_Space);
            EXPECT_TRUE(AOkno.ButUpravitStavajici->isEnabled());
            // N1 belongs to this very offer, so a new one under it is refused and the dialog stays
            // open.
            WhenOpen<QWidget>(Zavri);
            Click(*AOkno.ButVytvoritNovou); // N1
            EXPECT_TRUE(AOkno.isVisible());
            NapisCislo(AOkno, "N2");
            // N2 is free when the button is clicked and taken when the question is answered, so
            // the number has to be checked again after the answer. The small n also shows that the
            // case of letters makes no difference.
            WhenOpen<QWidget>([&](QWidget &ADotaz) {
                const auto Jina = VzorAkce(1);
                Jina->ParametryAkce->CisloNabidky = "n2";
                QString Nazev = Soubor("jina.nvr");
                // Uloz writes nothing, so the number gets into the register without a file. That
                // is why Offer_N2.nvr must not exist at the end.
                EXPECT_TRUE(UlozAkciDoSeznamu(*Jina, Nazev, {.Uloz = [](const QString &) {}}));
                WhenOpen<QWidget>([&](QWidget &AChyba) {
                    WhenOpen<TFNabidka>([&](TFNabidka &AZnovu) {
                        JeVse(AZnovu, "N2");
                        NapisCislo(AZnovu, "N3");
                        // N3 is free to the end. Here the user cancels the question itself, which
                        // must lead back to the dialog just as the error did.
                        WhenOpen<QWidget>([&](QWidget &AOtazka) {
                            WhenOpen<TFNabidka>([&](TFNabidka &APotreti) {
                                JeVse(APotreti, "N3");
                                Press(APotreti, Qt::Key_Escape);
                            });
                            Zavri(AOtazka);
                        });
                        Click(*AZnovu.ButVytvoritNovou);
                    });
                    Zavri(AChyba);
                });
                Click(*ADotaz.findChild<QWidget *>("ButNo"));
            });
            Click(*AOkno.ButVytvoritNovou);
        });
        F.Prikazy.Proved("MenuItemAkceNabidka");
        EXPECT_FALSE(QFile::exists(Soubor("Akce/Offer_N2.nvr")));
        // The refused attempts must not have cost the project its own number, under which it can
        // still be saved.
        EXPECT_TRUE(UlozitAkci(F));
    });
}

// As delivered, the user names the files. The number of an offer that was not saved is free, and the mail to
// the old customer comes back.
TEST_F(Nabidka, ANewOfferIsAskedForUntilItIsSaved)
{
    Zapis("Navrhar_S.ini", "[APPLICATION]\nDEFAULT LANG VERSION=CZ\nINTERNAL PATH=Data/Interni\n");
    Spust([&](TFHlavni &F) {
        F.VymenAkci(VzorAkce(1));
        // The answer for the next file dialog. The suffix is missing on purpose: the project ends
        // up in akce.nvr.
        VyberSoubor(Soubor("akce"));
        TAkce &Akce = *Kontext().AktualniAkce;
        ProdejZaLonskeCeny(Akce);
        const double Cena = Akce.ParametryAkce->CenaCelkem;
        // P is used to the end of the test, so the parameters must remain the same object while
        // failed attempts are taken back.
        TParametryAkce &P = *Akce.ParametryAkce;
        P.EmailAdresati = "novak@lipa.cz";
        P.EmailObsah = "Dobrý den, pane Nováku";
        ASSERT_TRUE(UlozitAkci(F));
        const auto Zakaznik = Create<TFirma>();
        Zakaznik->Nazev = "Vzduch Brno";
        DejKontakty(rfZakaznik).PridejFirmu(*Zakaznik, {});
        // Every attempt has to start from the same state: the number is still in the dialog, and
        // the project has its old file and the mail to the old customer. An empty ASoubor stands
        // for a cancelled file dialog.
        const auto Vytvor = [&](TFNabidka &AOkno, const QString &ASoubor) {
            EXPECT_EQ(AOkno.EditCislo->text(), "N1");
            EXPECT_EQ(Akce.FileName, Soubor("akce.nvr"));
            EXPECT_EQ(P.EmailAdresati + '|' + P.EmailObsah, "novak@lipa.cz|Dobrý den, pane Nováku");
            VyberSoubor(ASoubor);
            Click(*AOkno.ButVytvoritNovou);
        };
        // One message is expected from three attempts: the folder nikde does not exist, while
        // giving up is no error and the last attempt succeeds.
        auto Hlaseni = std::make_unique<TMessageRecorder>();
        WhenOpen<TFNabidka>([&](TFNabidka &AOkno) {
            Type(AOkno, "N1");
            WhenOpen<TFSeznamFirem>([](TFSeznamFirem &AFirmy) { Press(AFirmy, Qt::Key_Return); });
            Click(*AOkno.ButZakaznik);
            Vytvor(AOkno, {}); // gives up
            WhenOpen<TFNabidka>([&](TFNabidka &APodruhe) {
                Vytvor(APodruhe, Soubor("nikde/nabidka"));
                WhenOpen<TFNabidka>([&](TFNabidka &APotreti) { Vytvor(APotreti, Soubor("nabidka")); });
            });
        });
        F.Prikazy.Proved("MenuItemAkceNabidka");
        EXPECT_EQ(Hlaseni->Messages.size(), 1) << qPrintable(Hlaseni->Messages.join('|'));
        Hlaseni = nullptr;
        InstallUserInterface();
        EXPECT_EQ(Akce.FileName, Soubor("nabidka.nvr"));
        EXPECT_EQ(Akce.ParametryAkce->CenaCelkem, Cena);
        EXPECT_EQ(P.Zakaznik->Nazev + '|' + P.EmailAdresati + '|' + P.EmailObsah, "Vzduch Brno||");
    });
}

// "Otevřít" was last in another folder than the project, which came from the list of last files.
TEST_F(Nabidka, ANewOfferBeginsBesideItsProject)
{
    Zapis("Navrhar_S.ini", "[APPLICATION]\nDEFAULT LANG VERSION=CZ\nINTERNAL PATH=Data/Interni\n");
    Zapis("A/a.nvr", "");
    Zapis("B/b.nvr", "");
    Spust([&](TFHlavni &F) {
        F.VymenAkci(VzorAkce(1));
        Kontext().AktualniAkce->FileName = Soubor("B/b.nvr");
        Kontext().AktualniAkce->SetUlozeno(true);
        Kontext().IniUziv->WriteString("Pathes", "Akce", Soubor("A/"));
        // In the first pass the file B/b.nvr exists, so the dialog begins in B although A is the
        // remembered folder. The file is then removed, and the second pass falls back on A.
        for (const char *Slozka : {"B", "A"}) {
            WhenOpen<TFNabidka>([&](TFNabidka &AOkno) {
                Type(AOkno, "N1");
                WhenOpen<QFileDialog>([&](QFileDialog &ADialog) {
                    EXPECT_EQ(ADialog.directory().path(), Soubor(Slozka));
                    // Has to be set up before the rejection, because a cancelled file dialog leads
                    // back to the offer dialog.
                    WhenOpen<TFNabidka>([](TFNabidka &AZnovu) { Press(AZnovu, Qt::Key_Escape); });
                    ADialog.reject();
                });
                Click(*AOkno.ButVytvoritNovou);
            });
            F.Prikazy.Proved("MenuItemAkceNabidka");
            QFile::remove(Soubor("B/b.nvr")); // so it can no longer be written
        }
    });
}

// At the maker's, another suffix begins another offer and another file.
TEST_F(Nabidka, SuffixOfTheProjectBeginsAnotherOffer)
{
    Spust([&](TFHlavni &F) {
        F.VymenAkci(VzorAkce(1));
        TAkce &Akce = *Kontext().AktualniAkce;
        TParametryAkce &P = *Akce.ParametryAkce;
        Kontext().VerzeVyrobce = 2;
        P.CisloAkceDodatek = "01";
        P.CisloNabidky = "N1";
        Akce.FileName = Soubor("stara.nvr");
        const auto Edituj = [&](const QString &ADodatek) {
            WhenOpen<TFNazevAkce>([&](TFNazevAkce &AOkno) {
                SavePicture(AOkno, "NazevAkceVyrobce");
                AOkno.EditCisloDodatek->setFocus();
                AOkno.EditCisloDodatek->selectAll();
                Type(AOkno, ADodatek);
                Click(*AOkno.ButOK);
            });
            EXPECT_TRUE(EditujNazevAkce(Akce));
        };
        // The input 1 is filled up to 01, the suffix the project already has, so the offer and its
        // file stay as they are.
        Edituj("1");
        EXPECT_EQ(P.CisloNabidky, "N1");
        EXPECT_EQ(Akce.FileName, Soubor("stara.nvr"));
        // 02 is another suffix: the offer number goes, the date becomes today's, and the empty
        // file name keeps the next save from overwriting stara.nvr.
        Edituj("2");
        EXPECT_EQ(P.CisloAkceDodatek, "02");
        EXPECT_EQ(P.CisloNabidky, "");
        EXPECT_EQ(P.DatumAkce, QDate::currentDate().toString("d.M.yyyy"));
        EXPECT_EQ(Akce.FileName, "");
        Akce.SetUlozeno(true);
    });
}

// Or the next command, such as the deletion, would be for a device that nobody sees.
TEST_F(Nabidka, ADeviceThatLeavesTheOfferIsNoLongerTheActiveOne)
{
    Spust([&](TFHlavni &F) {
        F.VymenAkci(VzorAkce(3));
        TAkce &Akce = *Kontext().AktualniAkce;
        // Zvolena counts from 0 and DejZarizeni from 1, so index 0 is device 1.
        TNabidka BezPrvniho(Akce);
        BezPrvniho.Zvolena[0] = false;
        BezPrvniho.Zapis(Akce);
        F.ZmenaAkce();
        WhenOpen<TFNabidka>([](TFNabidka &AOkno) { Press(AOkno, Qt::Key_Escape); });
        F.Prikazy.Proved("MenuItemAkceNabidka");
        EXPECT_EQ(F.AktivniZarizeni, Akce.DejZarizeni(2));

        // The inner call takes the project out and returns it, the outer one puts the same object
        // back. The reference Akce therefore stays valid.
        F.VymenAkci(F.VymenAkci(nullptr)); // opened so
        EXPECT_EQ(F.AktivniZarizeni, Akce.DejZarizeni(2));

        // Devices 2 and 3 are deleted in turn. Device 1 is left in the project but not in the
        // offer, so nothing is active although the count is 1.
        for (int I = 0; I < 2; ++I) { // the list is empty then
            ASSERT_TRUE(F.AktivniZarizeni);
            WhenOpen<QWidget>([](QWidget &ADotaz) { Press(ADotaz, Qt::Key_Return); });
            F.Prikazy.Proved("MenuItemZarizeniOdstranit");
        }
        EXPECT_FALSE(F.AktivniZarizeni);
        EXPECT_EQ(Akce.DejPocetZarizeni(), 1);
        Akce.SetUlozeno(true);
    });
}
