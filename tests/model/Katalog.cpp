/*
 * Checks how the catalogue tables and the parameters are read from workbooks, above all that a
 * reading that fails leaves the values in use as they were. The fixture writes small workbooks
 * into a temporary folder and points the global context at it; the tests then change, damage or
 * remove single files and load again through Nacti. Its result names the unreadable files and
 * tells whether the new data were taken over.
 */
#include "Datafile.h"
#include "Kontext.h"
#include "Messages.h"
#include "Workbook.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QDir>
#include <QTemporaryDir>

// A catalogue in a folder of its own. Each table begins with its header alone.
class KatalogModelu : public testing::Test, protected TMessageRecorder {
protected:
    void SetUp() override
    {
        TKontext &K = Kontext();
        K.DataPath = FSlozka.path() + '/';
        K.DataInterniPath = K.DataPath + "Interni/";
        K.HesloTabulek = "heslo";
        ASSERT_TRUE(QDir().mkpath(K.DataInterniPath));
        // Internal tables are left out, so a test starts without a table of discounts. Protected
        // tables are saved with the password of the context.
        for (const TTabulkaKatalogu &Tabulka : K.DejTabulky())
            if (!Tabulka.Interni)
                Zapis(Tabulka.Soubor, {{"ID"}}, Tabulka.Chranena ? K.HesloTabulek : QString());
    }
    // The context is shared by the whole program; without a new one the next test would find the
    // tables and paths of this one.
    void TearDown() override { Kontext() = TKontext(); }

    static void Zapis(const QString &ASoubor, const std::vector<QStringList> &ARadky,
                      const QString &AHeslo = {})
    {
        TWorkbook Sesit;
        // Rows and columns of a sheet are counted from 1, those of the vectors from 0.
        for (int Radek = 0; Radek < int(ARadky.size()); ++Radek)
            for (int Sloupec = 0; Sloupec < ARadky[Radek].size(); ++Sloupec)
                Sesit.Sheet(1).SetText(Radek + 1, Sloupec + 1, ARadky[Radek][Sloupec]);
        ASSERT_TRUE(Sesit.Save(Kontext().DataPath + ASoubor, TWorkbookKind::Xls, AHeslo));
    }
    static void Poskod(const QString &ASoubor)
    {
        QFile Soubor(Kontext().DataPath + ASoubor);
        // Opening for writing empties the file, so nothing of the workbook is left but three
        // letters.
        ASSERT_TRUE(Soubor.open(QIODevice::WriteOnly));
        Soubor.write("nic");
    }

    // Loads the catalogue and returns the files that could not be read, after "-" when it was not taken over.
    static QString Nacti(int ASkupiny = skVse)
    {
        QStringList Neprectene;
        const bool Vysledek = DataInit(ASkupiny, Neprectene);
        return (Vysledek ? "" : "-") + Neprectene.join(',');
    }

private:
    QTemporaryDir FSlozka;
};

TEST_F(KatalogModelu, StaysWhileAFileCannotBeRead)
{
    const auto ZapisCenu = [](const char *ACena) { Zapis("Cenik.xls", {{"CV", "CENA"}, {"1", ACena}}); };
    const auto ZapisSirku = [](const char *ASirka) {
        Zapis("Rozmery.xls", {{"ID", "GURAN_010"}, {"SIRKA", ASirka}}, "heslo");
    };
    // Both references are taken before the first load. New values have to appear in these same
    // objects; a load that put other objects in their place would leave the references behind.
    const Tqrv_Data &Cenik = *Kontext().Cenik; // as elements hold them
    const TTabulkaHodnot &Rozmery = *Kontext().Rozmery;
    const auto Hodnoty = [&] {
        return std::pair(Cenik.GetValueInteger("1", "CV", "CENA"),
                         Rozmery.GetValueInteger("SIRKA", "GURAN_010"));
    };
    ZapisCenu("100");
    ZapisSirku("700");
    EXPECT_EQ(Nacti(), "");
    EXPECT_EQ(Hodnoty(), std::pair(100, 700));

    ZapisCenu("200");
    ZapisSirku("800");
    // Neither file holds the changed values, but one that cannot be read is enough to keep the new
    // price and the new width out.
    for (const char *Soubor : {"Serva.xls", "Skupiny.xls"}) {
        Poskod(Soubor);
        EXPECT_EQ(Nacti(), QString("-") + Soubor);
        Zapis(Soubor, {{"ID"}});
    }
    // A wrong password counts as an unreadable file. The same table without a password is
    // accepted, as the following loads show.
    Zapis("Serva.xls", {{"ID"}}, "jine heslo");
    EXPECT_EQ(Nacti(), "-Serva.xls");
    Zapis("Serva.xls", {{"ID"}});
    // With prices already loaded, a list that has only its header is refused. Where none were
    // loaded before, as in the test of discounts, such a list passes.
    Zapis("Cenik.xls", {{"CV", "CENA"}}); // while somebody saves it
    EXPECT_EQ(Nacti(), "-Cenik.xls");
    ZapisCenu("200");
    EXPECT_EQ(Hodnoty(), std::pair(100, 700));

    // Only the group of the price list is loaded: the price becomes 200 while the width stays 700
    // until the full load.
    EXPECT_EQ(Nacti(skCenik), "");
    EXPECT_EQ(Hodnoty(), std::pair(200, 700));
    EXPECT_EQ(Nacti(), "");
    EXPECT_EQ(Hodnoty(), std::pair(200, 800));
    // Loading replaces the records and does not add to them.
    EXPECT_EQ(Cenik.GetRecordCount(), 1);
}

TEST_F(KatalogModelu, OnlyTheStartDoesWithoutThePriceList)
{
    Poskod("Cenik.xls");
    // There is no "-": at the first load the other tables are taken over without the price list.
    // At the second load the same damage refuses everything.
    EXPECT_EQ(Nacti(), "Cenik.xls");
    EXPECT_TRUE(Kontext().Serva->GetActive());
    EXPECT_EQ(Nacti(), "-Cenik.xls");
}

// They are those of the installation, which may have none.
TEST_F(KatalogModelu, DiscountsMayBeMissingButNotDamaged)
{
    const TTabulkaHodnot &Rabaty = *Kontext().Rabaty;
    EXPECT_EQ(Nacti(), "");
    Zapis("Interni/Rabaty.xls", {{"ID", "RABAT_1"}});
    EXPECT_EQ(Nacti(), "");
    Poskod("Interni/Rabaty.xls");
    EXPECT_EQ(Nacti(), "-Rabaty.xls");
    EXPECT_EQ(Rabaty.GetColIDs(), QStringList({"ID", "RABAT_1"}));
    // A file that is gone is no error and empties the table, whereas the damaged one above left
    // the old columns in place.
    QFile::remove(Kontext().DataInterniPath + "Rabaty.xls");
    EXPECT_EQ(Nacti(), "");
    EXPECT_EQ(Rabaty.GetColIDs(), QStringList());
}

TEST_F(KatalogModelu, EveryParameterMustBeANumber)
{
    TWorkbook Sesit;
    ASSERT_EQ(Sesit.Open(QCoreApplication::applicationDirPath() + "/Data/Parametry.xls"),
              TWorkbookResult::Ok);
    TWorkbookSheet &List = Sesit.Sheet(1);
    const QString Soubor = Kontext().DataPath + "Parametry.xls";
    // Each row gets a number of its own, so a parameter read from the wrong row would show: row 2
    // holds 2.5 and the last row its number plus 0.5.
    for (int Radek = 2; Radek <= List.RowCount(); ++Radek)
        List.SetNumber(Radek, 2, Radek + 0.5);
    ASSERT_TRUE(Sesit.Save(Soubor, TWorkbookKind::Xls));
    EXPECT_TRUE(ParametryInit());
    const TParametry P = Kontext().Parametry;
    EXPECT_EQ(P.DR.Teplota_Zimni_Privod_Vstup_Min, 2.5);
    EXPECT_EQ(P.Teplota_Letni_Privod_Vystup_Default, List.RowCount() + 0.5);

    for (int Radek = 2; Radek <= List.RowCount(); ++Radek) {
        List.SetText(Radek, 2, "slovo");
        ASSERT_TRUE(Sesit.Save(Soubor, TWorkbookKind::Xls));
        EXPECT_FALSE(ParametryInit()) << qPrintable(List.GetText(Radek, 1));
        // The row becomes a number again, so that in each pass exactly one row is wrong.
        List.SetNumber(Radek, 2, 1);
    }
    // None of the failed readings has touched the values of the good one.
    EXPECT_EQ(Kontext().Parametry.DR.Teplota_Zimni_Privod_Vstup_Min, 2.5);
    // One message for each row below the header.
    EXPECT_EQ(Messages.size(), List.RowCount() - 1);
    EXPECT_EQ(Messages.value(0), "Při načítání souboru Parametry.xls nastala chyba !");
}
