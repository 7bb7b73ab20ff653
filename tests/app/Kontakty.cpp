/*
 * Tests the contacts file at two levels. The Kontakty tests open TKontakty objects, or whole
 * processes, on the same files and check how conversion, merging, deleting and simultaneous edits
 * end up in the rows. The SeznamFirem tests run the program through Spust and reach the same data
 * through its dialogs. Radky turns rows into short texts, so an expectation shows both the values
 * and their order. In the dialog tests a handler is armed with WhenOpen before the click that
 * opens its window, and the checks after the click see the finished result.
 */
#include "Kontakty.h"

#include "_Firma.h"
#include "_SeznamFirem.h"
#include "_SeznamPartneruRavex.h"
#include "FrameAkce.h"
#include "FullDisk.h"
#include "Hlavni.h"
#include "Instalace.h"
#include "Messages.h"
#include "qrv_GridData.h"
#include "qrv_LangStore.h"
#include "qrv_UserInterface.h"
#include "qrv_vcl_Edit.h"
#include "TestMain.h"
#include "UserInput.h"
#include "VzorAkce.h"
#include "ZaznamyKontaktu.h"

#include <sys/wait.h>
#include <unistd.h>

// Texts of some columns of all companies or persons, in the order of the file.
static QStringList Radky(const Tqrv_Data &AData, const QString &ATyp, const QStringList &ASloupce)
{
    // Empty values are joined as well, so their spaces remain: a company with nothing but the city
    // Brno reads "  Brno " when name, street, city and number are asked for.
    QStringList Vysledek;
    // Records are numbered from 1, hence the inclusive end.
    for (int I = 1; I <= AData.GetRecordCount(); ++I) {
        if (AData.GetValueAbs(I, "TYPE") != ATyp)
            continue;
        QStringList Radek;
        for (const QString &Sloupec : ASloupce)
            Radek += AData.GetValueAbs(I, Sloupec);
        Vysledek += Radek.join(' ');
    }
    return Vysledek;
}

static std::unique_ptr<TFirma> Firma(const QString &ANazev, const QString &AICO = {},
                                     const QString &ATel = {})
{
    auto Firma = Create<TFirma>();
    Firma->Nazev = ANazev;
    Firma->ICO = AICO;
    Firma->Tel = ATel;
    return Firma;
}

static TFirmaOsobaUdaje Osoba(const QString &AJmeno, const QString &ATel = {})
{
    TFirmaOsobaUdaje Osoba;
    Osoba.Jmeno = AJmeno;
    Osoba.Tel = ATel;
    return Osoba;
}

class Kontakty : public testing::Test {
protected:
    QString Soubor(const QString &AName) const { return FSlozka.filePath(AName); }
    // Each call gives an independent object on the same two files, so two of them behave like two
    // users who have not yet seen each other's changes.
    std::unique_ptr<TKontakty> Otevri() const
    {
        return std::make_unique<TKontakty>(Soubor("Customers.xls"), Soubor("Customers.tab"));
    }

private:
    const QTemporaryDir FSlozka;
};

TEST_F(Kontakty, OldFileBecomesOneCompanyWithThePersonsOfItsCopies)
{
    // Six lines become five companies. "LÍPA, sro" joins the first line's company and fills its
    // empty city and number with Brno and 123, so its Eva gets company number 1. "LIPA" stays
    // apart, and so does the "Lípa s. r. o." with a different street, which brings no person. The
    // two lines without a company name are not merged, although both are in Brno.
    QFile Stary(Soubor("Customers.tab"));
    ASSERT_TRUE(Stary.open(QIODevice::WriteOnly));
    Stary.write("COMPANY\tSTREET\tCITY\tCOMPANY_ID\tNAME\tPHONE\n"
                "Lípa s.r.o.\tDlouhá 1\t\t\tJan\t1\n"
                "\t\tBrno\t\tSoukromý\t2\n"
                "LIPA\t\t\t\tEva\t3\n"
                "LÍPA, sro\t\tBrno\t123\tEva\t4\n"
                "Lípa s. r. o.\tKrátká 2\t\t\t\t5\n"
                "\t\tBrno\t\tDruhý\t6\n");
    Stary.close();
    const QStringList Firmy = {"Lípa s.r.o. Dlouhá 1 Brno 123", "  Brno ", "LIPA   ",
                               "Lípa s. r. o. Krátká 2  ", "  Brno "};
    // K is closed at the end of each round, so the second one reads what the first left on disk. A
    // conversion that ran again would show up as changed or doubled rows.
    for (int I = 0; I < 2; ++I) { // converted, then opened
        const auto K = Otevri();
        EXPECT_EQ(Radky(K->Data, "COMPANY", {"COMPANY", "STREET", "CITY", "COMPANY_ID"}), Firmy);
        EXPECT_EQ(Radky(K->Data, "PERSON", {"COMPANY_INT_ID", "NAME", "PHONE"}),
                  QStringList({"1 Jan 1", "2 Soukromý 2", "3 Eva 3", "1 Eva 4", "6 Druhý 6"}));
        EXPECT_EQ(K->Data.GetFieldCount(), 16);
    }
}

TEST_F(Kontakty, RunningProgramsLoseNobodysWork)
{
    constexpr int Programu = 3, Pocet = 8;
    const auto K = Otevri();
    const QString Spolecna = K->PridejFirmu(*Firma("Společná"), {});
    for (int P = 0; P < Programu; ++P)
        if (!fork()) {
            // The child opens the files itself instead of using the K it inherited, as a
            // separately started program would.
            const auto Muj = Otevri();
            bool Ulozeno = true;
            for (int I = 0; I < Pocet; ++I) {
                const QString Nazev = QString("%1-%2").arg(P).arg(I);
                const QString ID = Muj->PridejFirmu(*Firma(Nazev), Osoba("J" + Nazev));
                // Expectations failing in a child would not reach the parent's results, so success
                // is gathered here and passed on as the exit code.
                Ulozeno = Ulozeno && !ID.isEmpty() && !Muj->PridejOsobu(Spolecna, Osoba(Nazev)).isEmpty();
                // Odd rounds delete the company they have just added, which mixes deletions with
                // the additions of the other processes.
                if (I % 2)
                    Ulozeno = Ulozeno && Muj->Odstran({ID});
            }
            // Ends the child at once; otherwise it would carry on with the rest of the test, and
            // exit() would run handlers copied from the parent.
            _exit(Ulozeno ? 0 : 1);
        }
    for (int P = 0; P < Programu; ++P) {
        // Starts as a failure, so a wait() that fails and leaves it untouched is noticed too.
        int Stav = 1;
        wait(&Stav);
        EXPECT_EQ(Stav, 0);
    }
    K->Aktualizuj();
    // The shared company and half of the others remain: 1 + 3 * 8 / 2 = 13. Deleting a company by
    // its ID leaves its persons, so 2 * 3 * 8 = 48 of them are expected.
    EXPECT_EQ(Radky(K->Data, "COMPANY", {"COMPANY"}).size(), 1 + Programu * Pocet / 2);
    EXPECT_EQ(Radky(K->Data, "PERSON", {"NAME"}).size(), 2 * Programu * Pocet);
    // Companies and persons share one set of IDs, so all 61 must differ from one another.
    QStringList IDs = Radky(K->Data, "COMPANY", {"ID"}) + Radky(K->Data, "PERSON", {"ID"});
    const int Radku = IDs.size();
    IDs.removeDuplicates();
    EXPECT_EQ(IDs.size(), Radku);
}

// Two users edit one company; a third deletes it meanwhile.
TEST_F(Kontakty, EditsMeetInOneRowWhichComesBack)
{
    const auto K = Otevri(), Jiny = Otevri();
    const QString ID = K->PridejFirmu(*Firma("Lípa", "1", "old"), Osoba("Jan"));
    Jiny->Aktualizuj();
    // The state both users had before them when they began to edit. UpravFirmu gets it along with
    // the changed copy, and the difference between the two is what counts as the edit.
    const auto Puvodni = Firma("Lípa", "1", "old");
    Puvodni->IntID = ID;
    const auto Zmenena = CreateCopy(Puvodni.get(), nullptr);
    Zmenena->Tel = "new";
    EXPECT_TRUE(K->UpravFirmu(*Puvodni, *Zmenena));
    // Equal to Puvodni again, so this user's edit is the city alone. The phone "new" that the
    // first user has just saved must survive it.
    Zmenena->Tel = "old";
    Zmenena->Mesto = "Brno";
    EXPECT_TRUE(Jiny->UpravFirmu(*Puvodni, *Zmenena));
    K->Aktualizuj();
    const QStringList Sloupce = {"ID", "COMPANY_INT_ID", "COMPANY", "CITY", "PHONE"};
    const QStringList Obe = {ID + " 1 Lípa Brno new"};
    EXPECT_EQ(Radky(K->Data, "COMPANY", Sloupce), Obe);

    EXPECT_TRUE(K->Odstran({ID}));
    // Jiny has not refreshed and still shows the company. Adding a person to it must bring the
    // deleted row back with its old ID, number and values, while Jan, who was not deleted, is
    // still there.
    EXPECT_FALSE(Jiny->PridejOsobu(ID, Osoba("Eva")).isEmpty());
    EXPECT_EQ(Radky(Jiny->Data, "COMPANY", Sloupce), Obe);
    EXPECT_EQ(Radky(Jiny->Data, "PERSON", {"COMPANY_INT_ID", "NAME"}), QStringList({"1 Jan", "1 Eva"}));
}

// The next company must not get the numbers of a deleted one, which somebody still has before him.
TEST_F(Kontakty, WhoStillSeesADeletedCompanyChangesNoOther)
{
    const auto K = Otevri(), Jiny = Otevri();
    const QString ID = K->PridejFirmu(*Firma("Lípa"), Osoba("Jan"));
    TFirmaOsobaUdaje Jan = Osoba("Jan");
    // The edit below must refer to the stored row, so Jan needs the ID that PridejFirmu gave him.
    Jan.IntID = Radky(K->Data, "PERSON", {"ID"}).value(0);
    Jiny->Aktualizuj();
    EXPECT_TRUE(K->Odstran({ID, Jan.IntID}));
    EXPECT_FALSE(K->PridejFirmu(*Firma("Dub"), Osoba("Eva")).isEmpty());

    TFirmaOsobaUdaje Zmeneny = Jan;
    Zmeneny.Tel = "1";
    EXPECT_TRUE(Jiny->UpravOsobu(ID, Jan, Zmeneny));
    // Dub got number 2 although 1 was free by then, so the returning Lípa can keep 1 without
    // touching it. Restored rows come after the newer ones.
    EXPECT_EQ(Radky(Jiny->Data, "COMPANY", {"COMPANY_INT_ID", "COMPANY"}), QStringList({"2 Dub", "1 Lípa"}));
    EXPECT_EQ(Radky(Jiny->Data, "PERSON", {"COMPANY_INT_ID", "NAME", "PHONE"}),
              QStringList({"2 Eva ", "1 Jan 1"}));
}

TEST_F(Kontakty, PartnerGoesIntoTheCompanyOfHisRegistrationNumber)
{
    const auto K = Otevri();
    const auto Puvodni = Firma("Lípa", "123", "1");
    Puvodni->WWW = "lipa.cz";
    K->PridejFirmu(*Puvodni, Osoba("Jan", "1"));
    // The equal registration number 123 decides, not the name. The partner's name and ExtID
    // replace those of the company, while the phone and web address, empty in the partner, keep
    // their old values.
    const auto Partner = Firma("Lípa a.s.", "123");
    Partner->ExtID = "P7";
    // Jan is known and gets the new phone, Eva is added, and the person without a name is left
    // out.
    const std::vector<TFirmaOsobaUdaje> Osoby = {Osoba("Jan", "2"), Osoba("Eva"), Osoba({}, "3")};
    // Taking over the same partner twice must not double the company or its persons.
    for (int I = 0; I < 2; ++I)
        EXPECT_FALSE(K->PrevezmiPartnera(*Partner, Osoby).isEmpty());
    EXPECT_EQ(Radky(K->Data, "COMPANY", {"COMPANY", "ID_RAVEX", "PHONE", "WWW"}),
              QStringList("Lípa a.s. P7 1 lipa.cz"));
    EXPECT_EQ(Radky(K->Data, "PERSON", {"COMPANY_INT_ID", "NAME", "PHONE"}),
              QStringList({"1 Jan 2", "1 Eva "}));
}

// --- In the program

class SeznamFirem : public Instalace {
protected:
    static void VKazdemJazyce(const std::function<void(const QString &)> &AAct)
    {
        // The language is global and is not set back here, so it stays at CZ after the loop.
        for (const char *Jazyk : {"EN", "CZ"}) {
            GlobalLangVersions().SetVersion(QString(Jazyk));
            AAct(Jazyk);
        }
    }
    static void Vyfot(Tqrv_Form &AOkno, const QString &ANazev)
    {
        SavePicture(AOkno, ANazev);
        EXPECT_LE(AOkno.width(), 1280) << qPrintable(ANazev);
        EXPECT_LE(AOkno.height(), 680) << qPrintable(ANazev);
    }
    static TAkce &Otevri(TFHlavni &F)
    {
        F.VymenAkci(VzorAkce(1));
        Kontext().AktualniAkce->ParametryAkce->CisloNabidky = "N1"; // an offer has a customer
        F.ZobrazStranku(F.PageAkce);
        // A starting point for the tests: a later false from GetUlozeno() then comes from what the
        // user did, not from the setup.
        Kontext().AktualniAkce->SetUlozeno(true);
        return *Kontext().AktualniAkce;
    }
};

TEST_F(SeznamFirem, CustomerIsFoundByAFewLettersWithHisNewPerson)
{
    Spust([&](TFHlavni &F) {
        TAkce &Akce = Otevri(F);
        TKontakty &K = DejKontakty(rfZakaznik);
        K.PridejFirmu(*Firma("Stavby U Lípy", "1", "11"), {});
        const auto Druha = Firma("Vzduch Brno", "2", "22");
        Druha->ExtID = "never";
        K.PridejFirmu(*Druha, {});
        Akce.ParametryAkce->Zakaznik->IntID = "2"; // of another installation
        Akce.ParametryAkce->Zakaznik->Oddeleni = "Starý";
        Akce.ParametryAkce->EmailAdresati = "stary@a.cz";

        WhenOpen<TFSeznamFirem>([&](TFSeznamFirem &AOkno) {
            // Vzduch Brno has number 2 here as well, but the customer's 2 comes from elsewhere and
            // his other data do not match, so the list must not open on it.
            EXPECT_EQ(AOkno.DataFiltrFirmy.GetValue(AOkno.DataFiltrFirmy.GetActiveRecord(), "COMPANY"),
                      "Stavby U Lípy");
            Type(AOkno, "vzd");
            EXPECT_EQ(AOkno.DataFiltrFirmy.GetRecordCount(), 1);
            WhenOpen<TFFirmaOsoba>([&](TFFirmaOsoba &AOsoba) {
                Type(AOsoba, "Eva Malá");
                Press(AOsoba, Qt::Key_Return);
            });
            Click(*AOkno.ButPridatOsobu);
            EXPECT_EQ(AOkno.DataFiltrOsoby.GetRecordCount(), 1);
            Press(AOkno, Qt::Key_Return);
        });
        // Returns after the window has closed, so the results can be checked right away.
        Click(*F.PageAkce->SpeedAkceZakaznik);
        // The second choice below is read through this same reference, so choosing a customer has
        // to fill the existing object rather than replace it.
        const TFirma &Zakaznik = *Akce.ParametryAkce->Zakaznik;
        EXPECT_EQ(Zakaznik.Nazev + '|' + Zakaznik.Oddeleni + '|' + Zakaznik.Tel + '|' + Zakaznik.IntID,
                  "Vzduch Brno|Eva Malá|22|2");
        // The address belonged to the previous customer and must not stay with the new one.
        EXPECT_EQ(Akce.ParametryAkce->EmailAdresati, "");
        EXPECT_FALSE(Akce.GetUlozeno());
        EXPECT_TRUE(F.PageAkce->EditAkceZakaznik->text().contains("Eva Malá"));

        WhenOpen<TFSeznamFirem>([&](TFSeznamFirem &AOkno) {
            Press(AOkno, Qt::Key_Up); // has no person
            Press(AOkno, Qt::Key_Return);
        });
        Click(*F.PageAkce->SpeedAkceZakaznik);
        // The department must be emptied when the chosen company has no person, or Eva Malá would
        // remain with the wrong company.
        EXPECT_EQ(Zakaznik.Nazev + '|' + Zakaznik.Oddeleni, "Stavby U Lípy|");
        Akce.SetUlozeno(true);
    });
}

TEST_F(SeznamFirem, WhatCannotBeSavedComesBackAsItWasTyped)
{
    Spust([&](TFHlavni &F) {
        Otevri(F);
        WhenOpen<TFSeznamFirem>([&](TFSeznamFirem &AOkno) {
            // The disk is full as long as this object lives; the pointer lets the handler below
            // end that between two attempts to save.
            auto Plny = std::make_unique<TFullDisk>(100);
            TMessageRecorder User;
            WhenOpen<TFFirmaOsoba>([&](TFFirmaOsoba &AFirma) {
                Type(AFirma, "Lípa");
                Press(AFirma, Qt::Key_Return);
            });
            QTimer Znovu; // the dialog, after the message
            Znovu.callOnTimeout([&] {
                auto *Firma = dynamic_cast<TFFirmaOsoba *>(QApplication::activeModalWidget());
                // Until a message has been recorded, the dialog found may still be the one of the
                // first attempt. It must also be active, or the key would not reach it.
                if (!Firma || User.Messages.isEmpty() || !BecomesActive(*Firma))
                    return;
                Znovu.stop();
                EXPECT_EQ(Firma->EditNazev->text(), "Lípa");
                EXPECT_TRUE(User.Messages.join("").contains("Customers.xls"));
                // Room is made before Return is pressed again, so the second attempt succeeds with
                // the text that was kept.
                Plny.reset();
                Press(*Firma, Qt::Key_Return);
            });
            Znovu.start(1);
            // Covers both attempts, so the local objects used by the handlers are still alive when
            // those run.
            Click(*AOkno.ButPridatFirmu);
            EXPECT_EQ(AOkno.DataFiltrFirmy.GetRecordCount(), 1);

            // Used up in order: Cancel for the first question, which must leave the company in
            // place, and Yes for the second.
            User.Answers = {mrCancel, mrYes};
            Click(*AOkno.ButOdstranitFirmu); // the question is closed
            EXPECT_EQ(AOkno.DataFiltrFirmy.GetRecordCount(), 1);
            Click(*AOkno.ButOdstranitFirmu);
            EXPECT_EQ(AOkno.DataFiltrFirmy.GetRecordCount(), 0);
            EXPECT_FALSE(AOkno.ButVybrat->isEnabled());
            Press(AOkno, Qt::Key_Escape);
        });
        Click(*F.PageAkce->SpeedAkceZakaznik);
        InstallUserInterface(); // in place of the recorder
    });
}

TEST_F(SeznamFirem, WindowsFitTheirTexts)
{
    Spust([&](TFHlavni &F) {
        Otevri(F);
        TKontakty &K = DejKontakty(rfZakaznik);
        K.PridejFirmu(*Firma("Stavby U Lípy", "25012345", "+420 566 123 456"), Osoba("Jan Novák"));
        K.PridejFirmu(*Firma("Vzduch Brno", "2", "22"), {});
        // Gives HelpPath an existing file, as the help button is expected to be visible below.
        Zapis("Napoveda.pdf", "%PDF");
        GlobalLangVersions().HelpPath = Soubor("Napoveda.pdf");
        VKazdemJazyce([&](const QString &AJazyk) {
            WhenOpen<TFSeznamFirem>([&](TFSeznamFirem &AOkno) {
                Vyfot(AOkno, "SeznamFirem_" + AJazyk);
                WhenOpen<TFFirmaOsoba>([&](TFFirmaOsoba &AFirma) {
                    Vyfot(AFirma, "FirmaOsoba_" + AJazyk);
                    // Escape adds nothing, so the second language shows the same two companies.
                    Press(AFirma, Qt::Key_Escape);
                });
                Click(*AOkno.ButPridatFirmu);
                WhenOpen<TFFirma>([&](TFFirma &AFirma) {
                    Vyfot(AFirma, "Firma_" + AJazyk);
                    EXPECT_TRUE(AFirma.ButNapoveda->isVisible());
                    Press(AFirma, Qt::Key_Escape);
                });
                Click(*AOkno.ButUpravitFirmu);
                Press(AOkno, Qt::Key_Escape);
            });
            Click(*F.PageAkce->SpeedAkceZakaznik);
        });
    });
}
