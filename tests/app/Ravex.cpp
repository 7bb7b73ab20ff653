/*
 * Tests the search for business partners and its windows against a real SQL database. The fixture
 * writes an ODBC configuration that points to a temporary SQLite file. Proved changes that file
 * directly through the SQLite library, while the tested functions read it through ODBC, so
 * NaplnDatabazi has to run before a search can find anybody.
 */
#include "Ravex.h"

#include "_SeznamFirem.h"
#include "_SeznamPartneruRavex.h"
#include "FrameAkce.h"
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

#include <QLibrary>

// The business database is an SQLite file behind the same ODBC data source.
class Ravex : public Instalace {
protected:
    Ravex()
    {
        // The driver manager keeps what it has read for good. Unloaded, it would count as a leak.
        for (const char *Knihovna : {"odbc", "odbcinst"}) {
            QLibrary Spravce(Knihovna, 2);
            // The hint has to be set before load(), as it has no effect on a library that is
            // already loaded.
            Spravce.setLoadHints(QLibrary::PreventUnloadHint);
            Spravce.load();
        }
        Zapis(Databaze() + ".ini", "[RAVEXP]\nDriver=SQLite3\nDatabase=" + Databaze().toUtf8() + '\n');
        // ODBCINI makes the driver manager read this file as the user's list of data sources.
        qputenv("ODBCINI", Databaze().toUtf8() + ".ini");
    }
    ~Ravex() override
    {
        // The connection is closed before its file goes. In the last test the path is a folder,
        // which QFile::remove refuses, so rmdir takes it.
        OdpojRavex();
        QFile::remove(Databaze()) || QDir().rmdir(Databaze());
    }

    // The same for all tests, because the driver manager reads where it lies only once.
    static QString Databaze()
    {
        static const QTemporaryDir Slozka;
        return Slozka.filePath("ravex.db");
    }
    // Reaches SQLite by function pointers, so the tests need neither its header nor linking; the
    // connection is an opaque pointer. A failed ASSERT leaves just this function, and the calling
    // test goes on.
    void Proved(const QByteArray &ASQL) const
    {
        QLibrary SQLite("sqlite3", 0);
        const auto Open = reinterpret_cast<int (*)(const char *, void **)>(SQLite.resolve("sqlite3_open"));
        const auto Exec = reinterpret_cast<int (*)(void *, const char *, void *, void *, void *)>(
            SQLite.resolve("sqlite3_exec"));
        const auto Close = reinterpret_cast<int (*)(void *)>(SQLite.resolve("sqlite3_close"));
        ASSERT_TRUE(Open && Exec && Close);
        void *Spojeni = nullptr;
        ASSERT_EQ(Open(Databaze().toUtf8(), &Spojeni), 0);
        EXPECT_EQ(Exec(Spojeni, ASQL, nullptr, nullptr, nullptr), 0);
        Close(Spojeni);
    }
    // P1 is a customer (O), P2 a supplier (D) and P3 both (X). The awkward values are deliberate:
    // a name with apostrophes, doubled here as SQL wants, and a space at its end, a NULL in ico,
    // and a person without a name.
    void NaplnDatabazi() const
    {
        Proved(
            "create table od (intcd text, dood text, adrnaz text, adr1 text, adrul text, adrme text,"
            " adrpsc text, czeme text, ico text, dico text, tel text, fax text, email text);"
            "create table od2 (intcd text, prijmeni text, jmeno text, telep text, mobilp text, emailp text);"
            "insert into od values"
            " ('P1','O','Lipa ''U vody'' ','Sklad','Dlouha "
            "1','Brno','60200','CZ','123','CZ123','1','2','a@b'),"
            " ('P2','D','Dodavatel','','','Praha','','','456','','','',''),"
            " ('P3','X','Oba','','','Brno','','',NULL,'','','','');"
            "insert into od2 values ('P1','Mala','Eva','777','888','eva@b'), ('P1','','','9','',''),"
            " ('P3','Novak','Jan','','','');");
    }
    static QStringList Sloupec(const Tqrv_Data &AData, const QString &ASloupec)
    {
        QStringList Hodnoty;
        for (int I = 1; I <= AData.GetRecordCount(); ++I)
            Hodnoty += AData.GetValue(I, ASloupec);
        return Hodnoty;
    }
};

TEST_F(Ravex, FindsPartnersByAnyPartOfTheirTexts)
{
    NaplnDatabazi();
    // Results are ordered by name: Dodavatel, Lipa, Oba. P3 is both kinds and stays when both
    // flags are off. The text is trimmed, ignores case and matches inside a value: 23 finds 123,
    // and nova finds P3 through its person Novak. Quotes and SQL words count as plain text, so the
    // last case finds nobody.
    const std::tuple<TFiltrPartneru, QStringList> Pripady[] = {
        {{}, {"P2", "P1", "P3"}},
        {{.ZobrazitDodavatele = false}, {"P1", "P3"}},
        {{.ZobrazitOdberatele = false, .ZobrazitDodavatele = false}, {"P3"}},
        {{.Text = " BRNO "}, {"P1", "P3"}},
        {{.Text = "'u VODY'"}, {"P1"}},
        {{.Text = "23"}, {"P1"}},
        {{.Text = "nova"}, {"P3"}},
        {{.Text = "\"' or 1=1 --"}, {}},
    };
    Tqrv_Data Firmy, Osoby;
    for (const auto &[Filtr, Nalezene] : Pripady) {
        EXPECT_TRUE(NajdiPartnery(Filtr, Firmy));
        EXPECT_EQ(Sloupec(Firmy, "intcd"), Nalezene) << qPrintable(Filtr.Text);
    }
    // The partner is found by its ico, here 123. The person without a name is shown as Sklad, the
    // partner's adr1, and the two telephone numbers of the other are joined. An empty ico must
    // give no persons at all.
    EXPECT_TRUE(NajdiOsobyPartnera("123 ", Osoby));
    EXPECT_EQ(Sloupec(Osoby, "OSOBA"), QStringList({"Sklad", "Eva Mala"}));
    EXPECT_EQ(Sloupec(Osoby, "TELEFON"), QStringList({"9", "777, 888"}));
    EXPECT_TRUE(NajdiOsobyPartnera("", Osoby));
    EXPECT_EQ(Osoby.GetRecordCount(), 0);

    // Without this table the query fails, and the result has to be empty.
    Proved("drop table od2");
    EXPECT_FALSE(NajdiPartnery({}, Firmy));
    EXPECT_EQ(Firmy.GetRecordCount(), 0);
    // NaplnDatabazi creates both tables, which would fail while od still exists.
    Proved("drop table od");
    NaplnDatabazi();
    EXPECT_TRUE(NajdiPartnery({}, Firmy)); // connects anew
}

TEST_F(Ravex, PartnerComesIntoTheProjectAndItsExport)
{
    NaplnDatabazi();
    Spust([&](TFHlavni &F) {
        F.VymenAkci(VzorAkce(1));
        Kontext().AktualniAkce->ParametryAkce->CisloNabidky = "N1"; // an offer has a customer
        F.ZobrazStranku(F.PageAkce);
        // The second round takes the same partner again. The list must still show one company with
        // two persons, so nothing is entered twice.
        for (const char *Jazyk : {"EN", "CZ"}) {
            GlobalLangVersions().SetVersion(QString(Jazyk));
            WhenOpen<TFSeznamFirem>([&](TFSeznamFirem &AOkno) {
                WhenOpen<TFSeznamPartneruRavex>([&](TFSeznamPartneruRavex &APartneri) {
                    SavePicture(APartneri, QString("Partneri_") + Jazyk);
                    EXPECT_LE(APartneri.width(), 1280);
                    EXPECT_LE(APartneri.height(), 680);
                    Type(APartneri, "mala");
                    // These are P1 and P3, as the list for a customer leaves out the supplier P2.
                    // Typed text takes effect with Return: mala then finds P1 by its person.
                    EXPECT_EQ(APartneri.DataFirmy.GetRecordCount(), 2); // the user still types
                    Press(APartneri, Qt::Key_Return);                   // finds
                    EXPECT_EQ(APartneri.DataFirmy.GetRecordCount(), 1);
                    Press(APartneri, Qt::Key_Return); // and chooses
                });
                Click(*AOkno.ButPridatZRavexu);
                EXPECT_EQ(AOkno.DataFiltrFirmy.GetRecordCount(), 1);
                EXPECT_EQ(AOkno.DataFiltrOsoby.GetRecordCount(), 2);
                Click(*AOkno.ButVybrat);
            });
            Click(*F.PageAkce->SpeedAkceZakaznik);
        }
        TAkce &Akce = *Kontext().AktualniAkce;
        Akce.SetUlozeno(true);
        EXPECT_EQ(Akce.ParametryAkce->Zakaznik->ExtID, "P1");
        ASSERT_TRUE(Akce.ExportujDataDoInformacnihoSystemu(Soubor("export.csv")));
        QFile Export(Soubor("export.csv"));
        ASSERT_TRUE(Export.open(QIODevice::ReadOnly));
        EXPECT_TRUE(Export.readAll().contains("\"P1\""));
    });
}

TEST_F(Ravex, WithoutTheDatabaseTheDriverSaysWhy)
{
    // A folder in place of the database file lets the path exist and the connection fail.
    ASSERT_TRUE(QDir().mkdir(Databaze())); // no file
    Spust([&](TFHlavni &) {
        QString Text;
        {
            TMessageRecorder User;
            const auto Partner = Create<TFirma>();
            std::vector<TFirmaOsobaUdaje> Osoby;
            EXPECT_FALSE(VyberPartneraRavex(*Partner, Osoby, {}));
            Text = User.Messages.join("");
        }
        // The recorder stood in for the program's user interface, which has to be installed again
        // once the recorder is gone.
        InstallUserInterface();
        EXPECT_TRUE(Text.startsWith("Nastala chyba\r") && Text.contains("connect")) << qPrintable(Text);
    });
}
