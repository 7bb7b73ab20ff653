/*
 * Checks a table of values that is filled from text lines, workbooks or groups of files, then read
 * by type, changed, saved and interpolated. Many tests flatten the table with Radky into one
 * string per row and compare that with the expected rows. The fixture gives each test its own
 * temporary folder and the recorder whose Messages and Errors show what was reported. Both lists
 * grow through a test, so a count includes earlier steps unless the test clears the list.
 */
#include "Datafile.h"
#include "Files.h"
#include "Messages.h"
#include "qrv_Debug.h"
#include "Workbook.h"

#include <gtest/gtest.h>
#include <QFile>
#include <QTemporaryDir>

// Each row with its ID before it.
static QStringList Radky(const TTabulkaHodnot &ATabulka)
{
    // The ID is itself a column, so a row starts with it twice: first the key from GetRowIDs, then
    // the cell. They can differ in case, as in ŘADA 1|řada 1.
    QStringList Vysledek;
    for (int I = 0; I < ATabulka.GetRowIDs().size(); ++I) {
        QStringList Bunky = {ATabulka.GetRowIDs()[I]};
        for (const QString &Sloupec : ATabulka.GetColIDs())
            Bunky += ATabulka.GetValue(I, Sloupec);
        Vysledek += Bunky.join('|');
    }
    return Vysledek;
}

static std::unique_ptr<TTabulkaHodnot> Tabulka(const QStringList &ARadky)
{
    auto Nova = Create<TTabulkaHodnot>();
    Nova->NactiObsah(ARadky);
    return Nova;
}

class Datafile : public testing::Test, protected TMessageRecorder {
protected:
    QString Soubor(const QString &ANazev) const { return FSlozka.filePath(ANazev); }
    void Zapis(const QString &ANazev, const QString &AText) const
    {
        ASSERT_TRUE(ReplaceFile(Soubor(ANazev), AText.toLatin1()));
    }

private:
    QTemporaryDir FSlozka;
};

TEST_F(Datafile, ReadsTextsWithRemarksQuotesAndShortLines)
{
    // Remarks are skipped even behind a quote, so the header is the fourth line. Its names are
    // trimmed and put in upper case, and the repeated Šířka makes no second column.
    const auto T = Tabulka({"#", "", "\"# remark", "id\t Šířka \tA\tŠÍŘKA", "# x\t1", " \t ",
                            " t1š \t1\t2\t3\t4", "\"b,c\"\t\"5 \"\"in\"\"\"", "T1Š\t6"});
    EXPECT_EQ(T->GetColIDs(), QStringList({"ID", "ŠÍŘKA", "A"}));
    EXPECT_EQ(Radky(*T), QStringList({"T1š|T1š||", "B,C|B,C||"}));
    // A second read adds to the table. Column B goes behind the old ones, and cells are placed by
    // column name, so 7 lands under B and 8 under A although these lines have B first.
    T->NactiObsah({"ID\tB\tA", "C\t7\t8", "t1Š\t9"});
    EXPECT_EQ(Radky(*T), QStringList({"T1š|T1š|||9", "B,C|B,C|||", "C|C||8|7"}));
    T->NactiObsah({"#"});
    EXPECT_EQ(T->GetRowIDs().size(), 3);
}

TEST_F(Datafile, ReadsWorkbooks)
{
    TWorkbook Sesit;
    // Four cells make a sheet row, so the header is in row 3, and its empty third cell drops the
    // column with "unused". Row 4 is a remark behind a quote and row 6 has no ID; neither gets
    // into the table.
    const QStringList Bunky = {"", "",   "",     "",  "# remark", "x",       "",    "",    " id ",   "Délka",
                               "", "m²", "\"#x", "1", "",         "",        "t1š", "",    "unused", "",
                               "", "1",  "",     "",  "t2",       "\"2,5\"", "",    "3 m²"};
    for (int I = 0; I < Bunky.size(); ++I)
        Sesit.Sheet(1).SetText(I / 4 + 1, I % 4 + 1, Bunky[I]);
    Sesit.Sheet(1).SetNumber(5, 2, 1.5);
    for (const auto &[Nazev, Druh] :
         {std::pair("a.XLS", TWorkbookKind::Xls), std::pair("a.xlsx", TWorkbookKind::Xlsx)}) {
        ASSERT_TRUE(Sesit.Save(Soubor(Nazev), Druh, "heslo"));
        const auto T = TTabulkaHodnot::LoadFile(Soubor(Nazev), "heslo");
        EXPECT_TRUE(T->GetActive());
        EXPECT_EQ(T->GetColIDs(), QStringList({"ID", "DÉLKA", "M²"}));
        EXPECT_EQ(Radky(*T), QStringList({"T1Š|T1Š|1,5|", "T2|T2|2,5|3 m²"}));
        // ReLoad gets no password, so the table has to keep the one from LoadFile.
        EXPECT_TRUE(T->ReLoad());

        EXPECT_FALSE(TTabulkaHodnot::LoadFile(Soubor(Nazev), "other")->GetActive());
        EXPECT_FALSE(T->Save()); // it would become a text
    }
    EXPECT_EQ(Messages.size(), 2);
    EXPECT_FALSE(Tabulka({})->LoadFromXLS(TWorkbook().Sheet(1)));
}

TEST_F(Datafile, AFileThatCannotBeReadLeavesTheTableAsItIs)
{
    Zapis("a.tab", "ID\tA\nT1\t1\n");
    Zapis("b.tab", "ID\tB\nT1\t2\nT2\t3\n");
    // Names in the group file are trimmed and looked for in its own folder. The tables join by ID:
    // T1 takes A from one and B from the other.
    Zapis("Skupina.txt", "# remark\n\n a.tab \nb.tab\n");
    const auto T = TTabulkaHodnot::LoadFileGroup(Soubor("Skupina.txt"));
    EXPECT_TRUE(T->GetActive());
    const QStringList Stare = {"T1|T1|1|2", "T2|T2||3"};
    EXPECT_EQ(Radky(*T), Stare);

    // a.tab can be read and now holds 5, but b.tab is gone. The 5 must not show up: a reload takes
    // over the whole group or nothing.
    Zapis("a.tab", "ID\tA\nT1\t5\n");
    QFile::remove(Soubor("b.tab"));
    EXPECT_FALSE(T->ReLoad());
    EXPECT_TRUE(T->GetActive());
    EXPECT_EQ(Radky(*T), Stare);
    EXPECT_EQ(Messages, QStringList("Při načítání souboru " + Soubor("b.tab") + " došlo k chybě !"));
    EXPECT_EQ(Errors, QStringList("Error Loading file " + Soubor("b.tab")));

    Zapis("b.tab", "ID\tB\nT3\t6\n");
    // The second round shows that a reload starts afresh: file names are not listed twice, and T2
    // stays gone.
    for (int I = 0; I < 2; ++I) {
        EXPECT_TRUE(T->ReLoad());
        EXPECT_EQ(T->FileNames, QStringList({Soubor("a.tab"), Soubor("b.tab")}));
        EXPECT_EQ(Radky(*T), QStringList({"T1|T1|5|", "T3|T3||6"}));
    }
    // While somebody saves it, a file can be empty.
    for (const char *Rozepsany : {"", "#\nID\tB\n"}) {
        // A header without rows is refused just like an empty file, as this table already holds a
        // row from b.tab.
        Zapis("b.tab", Rozepsany);
        EXPECT_FALSE(T->ReLoad());
        EXPECT_EQ(Radky(*T), QStringList({"T1|T1|5|", "T3|T3||6"}));
    }
    EXPECT_EQ(Messages.size(), 3);
    EXPECT_FALSE(TTabulkaHodnot::LoadFileGroup(Soubor("missing"))->GetActive());

    // One that never held anything hinders nobody.
    EXPECT_TRUE(TTabulkaHodnot::LoadFileGroup(Soubor("Skupina.txt"))->ReLoad());
}

TEST_F(Datafile, SavedTextsComeBack)
{
    Zapis("a.tab", "ID\tA\nT1\t1\n");
    const auto T = TTabulkaHodnot::LoadFile(Soubor("a.tab"));
    for (const char *Text : {"Šířka", "m² \"plochy\"", "\"Komfort\""}) {
        T->SetValue("T1", "A", Text);
        EXPECT_TRUE(T->Save());
        EXPECT_TRUE(T->ReLoad());
        EXPECT_EQ(T->GetValue("T1", "A"), Text);
    }
    // A line break would split the row in the file, so \r\n is saved as a single space.
    T->SetValue("T1", "A", "two\r\nlines");
    EXPECT_TRUE(T->Save(Soubor("b.tab")));
    EXPECT_EQ(Radky(*TTabulkaHodnot::LoadFile(Soubor("b.tab"))), QStringList("T1|T1|two lines"));
    EXPECT_FALSE(T->Save(Soubor("missing/b.tab")));
}

TEST_F(Datafile, ValuesByType)
{
    const auto T =
        Tabulka({"ID\tA", "T1\t", "T2\t12,5", "T3\t12.5", "T4\tAno", "T5\t-3", "T6\t0", "T7\txyz"});
    T->DataName = "a.tab";
    // Chyby counts the errors of the three reads together. 12,5 fails as an integer, hence 1; Ano
    // fails as real and as integer, hence 2, yet counts as true, while -3 is false. An empty cell
    // and an unknown ID give zeros without an error.
    const struct {
        const char *ID;
        double Realne;
        int Cele;
        bool Logicke;
        int Chyby;
    } Cases[] = {{"t1", 0, 0, false, 0}, {"T2", 12.5, 0, true, 1}, {"T3", 12.5, 0, true, 1},
                 {"T4", 0, 0, true, 2},  {"T5", -3, -3, false, 0}, {"T6", 0, 0, false, 0},
                 {"T7", 0, 0, true, 2},  {"T8", 0, 0, false, 0},   {"", 0, 0, false, 0}};
    for (const auto &Case : Cases) {
        Errors.clear();
        EXPECT_EQ(T->GetValueFloat(Case.ID, "a"), Case.Realne) << Case.ID;
        EXPECT_EQ(T->GetValueInteger(Case.ID, "A"), Case.Cele) << Case.ID;
        EXPECT_EQ(T->GetValueBool(Case.ID, "A"), Case.Logicke) << Case.ID;
        EXPECT_EQ(Errors.size(), Case.Chyby) << Case.ID;
        // For T8 and the empty ID this is -1, which the reads by index must accept. They add no
        // errors to those already counted.
        const int Index = int(T->GetRowIDs().indexOf(QString(Case.ID).toUpper()));
        EXPECT_EQ(T->GetValueFloat(Index, "A"), Case.Realne);
        EXPECT_EQ(T->GetValueInteger(Index, "A"), Case.Cele);
        EXPECT_EQ(T->GetValueBool(Index, "A"), Case.Logicke);
        EXPECT_EQ(Errors.size(), Case.Chyby);
    }
    Errors.clear();
    T->GetValueFloat("T7", "A");
    EXPECT_EQ(Errors, QStringList("a.tab\t: Neplatná hodnota real \"xyz\" na identifikátoru \"T7:::A"));
    EXPECT_EQ(T->GetValue("T2", ""), "");
    EXPECT_EQ(T->GetValue("T2", "B"), "");
}

TEST_F(Datafile, RowsAndColumnsAreFoundAfterEveryChange)
{
    const auto T = Create<TTabulkaHodnot>();
    T->AddCol("id");
    T->AddCol("ID");
    for (const char *ID : {"řada 1", "b", "c", "b", ""})
        T->PridejIdentifikator(ID);
    T->AddCol("Cena");
    T->SetValueFloat("ŘADA 1", "cena", 1.25);
    T->SetValueInteger("B", "CENA", 2);
    T->SetValueBool("d", "CENA", true, /*ICreateRowID=*/true);
    EXPECT_EQ(Radky(*T), QStringList({"ŘADA 1|řada 1|1.25", "B|b|2", "C|c|", "B|b|", "D|d|1"}));

    // Rows behind the removed one move up, so a lookup that kept old positions would miss d.
    T->OdstranIdentifikator("Řada 1");
    T->OdstranIdentifikator("missing");
    EXPECT_EQ(T->GetValue("d", "CENA"), "1");
    // Writing the ID cell renames the row: E now finds it, and B finds the other b, whose CENA is
    // empty.
    T->SetValue("b", "ID", "e");
    EXPECT_EQ(T->GetValue("E", "CENA"), "2");
    EXPECT_EQ(T->GetValue("B", "CENA"), ""); // the second one
    EXPECT_EQ(Radky(*CreateCopy(T.get(), nullptr)), QStringList({"E|e|2", "C|c|", "B|b|", "D|d|1"}));

    // Now C at 1 and D at 3 both hold 1, and the search has to return 3, the later one. An empty
    // text is not found even though B has an empty cell.
    T->SetValue("C", "CENA", "1");
    EXPECT_EQ(T->FindValue(" 1 ", "cena"), 3);
    EXPECT_EQ(T->FindValue("E", "ID"), 0);
    EXPECT_EQ(T->FindValue("E", "ID", Qt::CaseSensitive), -1);
    EXPECT_EQ(T->FindValue("", "CENA"), -1);
    EXPECT_EQ(T->NajdiZacatekIdentifikatoru("D"), 3);
    EXPECT_EQ(T->NajdiZacatekIdentifikatoru("d"), -1);
    EXPECT_EQ(T->DejIdentifikator(1) + T->DejSloupec(2), "ECENA");
    EXPECT_TRUE(Errors.isEmpty());
    EXPECT_EQ(T->DejIdentifikator(0), "");
    EXPECT_EQ(T->DejSloupec(3), "");
    T->SetValue("missing", "CENA", "1");
    EXPECT_EQ(Errors, QStringList({"\t: Požadován identifikator mimo rozsah ! 0",
                                   "\t: Požadován sloupec mimo rozsah ! 3",
                                   "\t: V tabulce hodnot nenalezeno požadované ID ! \"missing:::CENA\""}));
}

TEST_F(Datafile, Interpolates)
{
    using TOsa = TOsaInterpolace;
    // X sits between the T rows, so neighbours have to be picked by prefix and number, not by
    // position.
    const auto T =
        Tabulka({"ID\tP100\tP200\tQ", "T20\t1\t3\t7", "X\t0\t0\t9", "T40\t2\t6\t8", "T60\t4\t10\t9"});
    const TOsa Sloupec = {.Prefix = "P100"};
    // Beyond the ends the nearest value holds by default: 70 gives 4. Extrapolace goes on with the
    // last slope, 4 + (4 - 2) / 2 = 5, and Nic gives 0. BlizsiHodnota takes the upper neighbour at
    // the midpoint 30. An exact hit such as 60 keeps its own value even with NizsiHodnota.
    const struct {
        TOsa Radky;
        TOsa Sloupce;
        double Vysledek;
    } Cases[] = {
        {{"T", 30}, Sloupec, 1.5},
        {{"T", 50}, {"P", 150}, 5.5}, // between 4 and 7
        {{"T", 70}, Sloupec, 4},
        {{.Prefix = "T", .Hodnota = 70, .NadRozsahem = TOsa::Extrapolace}, Sloupec, 5},
        {{.Prefix = "T", .Hodnota = 70, .NadRozsahem = TOsa::Nic}, Sloupec, 0},
        {{"T", 10}, Sloupec, 1},
        {{.Prefix = "T", .Hodnota = 10, .PodRozsahem = TOsa::Extrapolace}, Sloupec, 0.5},
        {{.Prefix = "T", .Hodnota = 10, .PodRozsahem = TOsa::Nic}, Sloupec, 0},
        {{.Prefix = "T", .Hodnota = 30, .VRozsahu = TOsa::BlizsiHodnota}, Sloupec, 2},
        {{.Prefix = "T", .Hodnota = 29, .VRozsahu = TOsa::BlizsiHodnota}, Sloupec, 1},
        {{.Prefix = "T", .Hodnota = 41, .VRozsahu = TOsa::VyssiHodnota}, Sloupec, 4},
        {{.Prefix = "T", .Hodnota = 59, .VRozsahu = TOsa::NizsiHodnota}, Sloupec, 2},
        {{.Prefix = "T", .Hodnota = 60, .VRozsahu = TOsa::NizsiHodnota}, Sloupec, 4},
        {{.Prefix = "X", .Hodnota = 5}, {"Q"}, 9}, // the only one
        {{"x"}, {"Q"}, 9},
        {{"T20"}, {"P", 150}, 2},
        {{"missing"}, {"Q"}, 0},
        {{"missing", 5}, {"Q"}, 0},
    };
    for (const auto &Case : Cases)
        EXPECT_DOUBLE_EQ(T->CalcInterpolatedValue(Case.Radky, Case.Sloupce), Case.Vysledek)
            << (&Case - Cases);
}

TEST_F(Datafile, ACatalogueOf200TypesLoadsReloadsAndInterpolates)
{
    Tqrv_Data Data;
    QStringList Obsah = {"ID"};
    for (int J = 1; J < 80; ++J)
        Obsah[0] += QString("\tP%1").arg(10 * J);
    for (int I = 1; I <= 200; ++I) {
        Obsah += QString("T%1").arg(I);
        for (int J = 1; J < 80; ++J)
            Obsah.back() += QString("\t%1,5").arg(100 * I + J);
    }
    Data.ReadFromLines(Obsah);
    ASSERT_TRUE(Data.SaveToXLS(Soubor("a.xls"), ftXls));
    const auto T = TTabulkaHodnot::LoadFile(Soubor("a.xls"));
    // The first round checks the load, the second the same values after ReLoad. ID and P10 to P790
    // make 80 columns, and T200 at P790 is 20000 + 79 + 0.5.
    for (bool Znovu : {false, true}) {
        EXPECT_TRUE(!Znovu || T->ReLoad());
        EXPECT_EQ(T->GetRowIDs().size(), 200);
        EXPECT_EQ(T->GetColIDs().size(), 80);
        EXPECT_EQ(T->GetValueFloat("T200", "P790"), 20079.5);
        EXPECT_DOUBLE_EQ(T->CalcInterpolatedValue({"T", 99.5}, {"P", 405}), 9991); // 9950 + 40.5 + 0.5
    }
    EXPECT_TRUE(Errors.isEmpty());
}
