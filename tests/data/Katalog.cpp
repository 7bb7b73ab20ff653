/*
 * Loads the .xls tables below the program's Data folder once and checks their rows against each
 * other: the form of cells, references between tables, prices, and the variants that dialogs and
 * new chambers ask for. Cells stay text under their column's name and are converted when a test
 * asks. Rozmery is also turned round into Sizes, so that a type finds the dimensions of its size
 * through SizeOf. Tables and Sizes are filled before the first test and shared by the tests, which
 * look names up with [], so an unknown name gives an empty table or row and no error.
 */
#include "../../vexolan/Vexolan.h" // only the catalogue's tests ask both
#include "Files.h"
#include "Library.h"
#include "qrv_LangStore.h"
#include "Workbook.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QDirIterator>
#include <QRegularExpression>
#include <set>

// The sample catalogue as it is delivered. A row that is missing, or that names something that is not there,
// ends in a wrong offer without a word.

namespace {

struct TRow {
    // An absent column and an empty cell both give an empty string. The name is upper-cased here,
    // so keys must be stored in upper case; in Sizes they are the IDs of Rozmery's rows just as
    // they stand there.
    QString operator[](const QString &AColumn) const { return Cells.value(AColumn.toUpper()); }
    // Reads "2,5" as well as "2.5". An empty or unreadable cell gives 0, so a check for more than
    // 0 also catches a missing value.
    double Number(const QString &AColumn) const { return (*this)[AColumn].replace(',', '.').toDouble(); }
    // Empty parts are dropped: "A;B;" gives A and B, and an empty cell gives an empty list, over
    // which a loop checks nothing.
    QStringList List(const QString &AColumn) const { return (*this)[AColumn].split(';', Qt::SkipEmptyParts); }

    // Has to stay the first member, because Load fills a row by position.
    QString ID;
    QHash<QString, QString> Cells;
};

// Lets a failed check name its row by streaming it into the message.
std::ostream &operator<<(std::ostream &AStream, const TRow &ARow)
{
    return AStream << qPrintable(ARow.ID);
}

using TTable = std::vector<TRow>;

// The name of a line and a size, as the columns of Rozmery are called.
QString SizeID(const QString &ALine, const QString &ASize)
{
    // Pads the size to three digits: "GURAN" and "10" give "GURAN_010". Sorted as text, the IDs of
    // a line then follow their numbers, which SizesOf relies on.
    return ALine + '_' + ASize.rightJustified(3, '0');
}

class Katalog : public testing::Test {
protected:
    // Runs once before the first test, hence the static tables. In Rozmery each size is a column
    // and each quantity a row, so row "SIRKA" under "GURAN_010" becomes the cell "SIRKA" of
    // Sizes["GURAN_010"]. The rows of Sizes get no ID of their own; messages print the map's key
    // instead.
    static void SetUpTestSuite()
    {
        const QString Folder = QCoreApplication::applicationDirPath() + "/Data/";
        for (QDirIterator i(Folder, {"*.xls"}, QDir::Files, QDirIterator::Subdirectories); i.hasNext();) {
            const QString FileName = i.next();
            // The key is the file's name without folder and suffix, so files in different
            // subfolders must not share a name.
            Tables[i.fileInfo().completeBaseName()] = Load(FileName);
        }
        // Its rows are quantities.
        for (const TRow &Quantity : Tables["Rozmery"])
            for (auto i = Quantity.Cells.begin(); i != Quantity.Cells.end(); ++i)
                if (i.key() != "ID")
                    Sizes[i.key()].Cells[Quantity.ID] = i.value();
        // Loops over no sizes would pass without having checked anything, so an empty catalogue is
        // stopped here.
        ASSERT_FALSE(Sizes.empty());
    }

    // Sheets, rows and columns count from 1. Row 1 holds the headers, and the first column gives
    // the ID, which also stays among the cells under its own header. Header counts from 0, hence
    // the Column + 1. A workbook that does not open is reported, but loading goes on.
    static TTable Load(const QString &AFileName)
    {
        TWorkbook Workbook;
        EXPECT_EQ(Workbook.Open(AFileName), TWorkbookResult::Ok) << qPrintable(AFileName);
        const TWorkbookSheet &Sheet = Workbook.Sheet(1);
        QStringList Header;
        for (int Column = 1; Column <= Sheet.ColumnCount(); ++Column)
            Header.append(Sheet.GetText(1, Column).toUpper());
        TTable Rows;
        for (int Row = 2; Row <= Sheet.RowCount(); ++Row) {
            Rows.push_back({Sheet.GetText(Row, 1), {}});
            for (int Column = 0; Column < Header.size(); ++Column)
                Rows.back().Cells[Header[Column]] = Sheet.GetText(Row, Column + 1);
        }
        return Rows;
    }

    // Those whose rows are types.
    static std::map<QString, const TTable *> TypeTables()
    {
        // The pointers lead into Tables. They stay valid when a later lookup adds a name, as a
        // std::map does not move its elements.
        std::map<QString, const TTable *> Result;
        for (const auto &[Name, Table] : Tables)
            if ((Name.startsWith("Komory-") || Name.startsWith("KV")) && !Name.endsWith("_Media") &&
                !Name.endsWith("_Kody"))
                Result[Name] = &Table;
        return Result;
    }

    // Gives null when no row has the ID. The pointer leads into the shared table, so it holds only
    // while that table is not changed.
    static const TRow *Find(const QString &ATable, const QString &AID)
    {
        const TTable &Table = Tables[ATable];
        const auto Row =
            std::find_if(Table.begin(), Table.end(), [&](const TRow &Each) { return Each.ID == AID; });
        return Row == Table.end() ? nullptr : &*Row;
    }

    static std::set<QString> IDs(const QString &ATable)
    {
        std::set<QString> Result;
        for (const TRow &Row : Tables[ATable])
            Result.insert(Row.ID);
        return Result;
    }

    // The map is sorted and the numbers are padded, so the sizes come in ascending order and
    // front() is the smallest. An unknown line gives an empty list.
    static QStringList SizesOf(const QString &ALine)
    {
        QStringList Result;
        for (const auto &[ID, Size] : Sizes)
            if (ID.section('_', 0, 0) == ALine)
                Result.append(ID);
        return Result;
    }

    // Expects a single line in RADA. Where a row may name several, as in "GURAN;BRIMO", go through
    // List("RADA") and SizeID instead.
    static QString SizeOf(const TRow &AType) { return SizeID(AType["RADA"], AType["VELIKOST"]); }

    // The casings of a size: "POZINK=DEF;EMAIL"
    static QStringList Casings(const QString &ASize)
    {
        QStringList Result = Sizes[ASize].List("POVRCHOVE_UPRAVY");
        for (QString &Casing : Result)
            Casing = Casing.section('=', 0, 0);
        return Result;
    }

    static inline std::map<QString, TTable> Tables;
    // Use count() where a size may be missing: [] adds an empty row, which later tests would take
    // for a size.
    static inline std::map<QString, TRow> Sizes; // by "GURAN_010"
};

} // namespace

// The lines whose sizes stand in Rozmery; for others TypesBelongToSizesThatExist does not look
// into Sizes.
static const QStringList UnitLines = {"GURAN", "FENKO", "DAVLA", "BRIMO"};

TEST_F(Katalog, CellsHaveTheFormOfTheirColumn)
{
    // Empty cells and absent columns pass, so the form "1" means "1 or nothing". In the forms for
    // lists, "(;|$)" makes each entry end at a semicolon or at the end of the cell: "POZINK;EMAIL"
    // fits, "POZINK,EMAIL" does not. The form for texts refuses a point between digits, so "2,5
    // kW" passes and "2.5 kW" fails.
    const struct {
        const char *Columns;
        const char *Form;
    } Cases[] = {
        {"VELIKOST VELIKOST1 VELIKOST2 OT_50_HZ NAP_N POCET_RAD POCET_OKRUHU FAZE VYMENIKY_POCET", "[0-9]+"},
        {"HM DELKA SIRKA VYSKA PZ PZ_ODVOD AB D2 NYMO QM_MAX VYK MOMENT R_A R_B RC RD RE PRIPOJKA_A "
         "A1FP A4NY DA63 DB8K IA1K IVB4K CENA VALUE",
         "-?[0-9]+(\\.[0-9]+)?"},
        {"IZO DEFAULT ATYP MOTOR_VNE ROHOVY MOTOR_DVOUOTACKOVY VYKON_PRVKY PRAZDNA_KOMORA PRUZINA", "1"},
        {"EX", "1|-1"},
        {"VERTIKALNI", "0|1|-1"},
        {"FM", "0|1"},
        {"VYROBCE", "NVR|ZA|TCHKL|HEAT|VUD|LLC"},
        {"RADA", "((GURAN|FENKO|DAVLA|BRIMO|KVS|KVT|KVS_PR)(;|$))+"},
        {"PLAST", "((POZINK|EMAIL|AKV1|AKV2)(;|$))+"},
        {"PRIPOJENI", "(T[1-4][HDK]?[SV]?(;|$))+"},
        {"FILTRACE_1", "[GMF][2-9]"},
        {"FILTRACE_2", "-|[GMF][2-9]"},
        {"DRUH_1 DRUH_2", "DESK|DESK_V|KAPS|RAM"},
        {"TVAR", "KRIZOVY|PROTIPROUDY"},
        {"BYPASS_LZE SMESOVANI_LZE POUZIT_OBLOUKY", "0|DEF|NODEF|ALL"},
        {"TYP SKUPINA_NAZEV MOT PROUD RHM TYP_CZ TYP_EN PARAMETRY_CZ", "(?!.*\\d\\.\\d).*"}, // for the reader
        {"KOD_VYMENIKU", "X[A-Z]\\d\\d[A-Z]\\d{14}[1-9][AVCH][LTPRS].[A-Z]|"
                         "[568](\\.\\w+){4}(\\.\\d+){4}(\\.x){3}\\.\\d+(\\.x){2}\\.[LT]"},
    };
    for (const auto &[Name, Table] : Tables)
        for (const auto &[Columns, Form] : Cases) {
            // The whole cell has to fit. anchoredPattern also puts the form in a group, so that
            // both ends hold for every alternative of "1|-1".
            const QRegularExpression Expected(QRegularExpression::anchoredPattern(Form));
            for (const QString &Column : QString(Columns).split(' '))
                for (const TRow &Row : Table)
                    if (!Row[Column].isEmpty() && Row.ID != "CENIK_VERZE") {
                        EXPECT_TRUE(Expected.match(Row[Column]).hasMatch())
                            << qPrintable(Name) << ' ' << Row << ' ' << qPrintable(Column);
                    }
        }
}

TEST_F(Katalog, RowsHaveIDsOfTheirOwn)
{
    const QRegularExpression Form("^[A-Z0-9_]+$");
    std::set<QString> Types;
    for (const auto &[Name, Table] : TypeTables()) {
        EXPECT_FALSE(Table->empty()) << qPrintable(Name);
        for (const TRow &Row : *Table) {
            EXPECT_TRUE(Form.match(Row.ID).hasMatch()) << Row;
            // Types spans all the type tables, so an ID may not return in another one either.
            // JoinedChambersBelongTogether finds types by ID alone and depends on this.
            EXPECT_TRUE(Types.insert(Row.ID).second) << Row;
            // Radial fans are chosen from a grid, the others by buttons.
            for (const char *Column : {"TYP", "NAZEV", "SKUPINA_ID", "SKUPINA_NAZEV"})
                EXPECT_TRUE(!Row[Column].isEmpty() || Row.ID.startsWith("KV")) << Row << ' ' << Column;
        }
    }
    // A set drops repeats, so equal counts mean that no ID stands twice in its table. Find would
    // see only the first of two.
    for (const auto &[Name, Table] : Tables)
        EXPECT_EQ(IDs(Name).size(), Table.size()) << qPrintable(Name);
}

TEST_F(Katalog, TypesBelongToSizesThatExist)
{
    for (const auto &[Name, Table] : TypeTables())
        for (const TRow &Row : *Table)
            for (const QString &Line : Row.List("RADA"))
                if (UnitLines.contains(Line)) {
                    EXPECT_TRUE(Sizes.count(SizeID(Line, Row["VELIKOST"]))) << Row;
                } else
                    EXPECT_TRUE(Name == "KVS-KVT-prislusenstvi" || Row.Number("VELIKOST") > 0) << Row;
    // An accessory needs a fan of its size in each line it names. Lines and tables are spelt
    // differently: KVS_PR has its fans in "KVS-PR-ventilatory", KVT in "KVT-ventilatory". Sizes
    // are compared as text, so both must be written alike.
    for (const TRow &Row : Tables["KVS-KVT-prislusenstvi"])
        for (const QString &Line : Row.List("RADA")) {
            const TTable &Fans = Tables[Line == "KVS_PR" ? "KVS-PR-ventilatory" : Line + "-ventilatory"];
            EXPECT_TRUE(std::any_of(Fans.begin(), Fans.end(), [&](const TRow &Fan) {
                return Fan["VELIKOST"] == Row["VELIKOST"];
            })) << Row;
        }
}

TEST_F(Katalog, EverythingHasItsPrice)
{
    const std::set<QString> Prices = IDs("Cenik");
    for (const auto &[Name, Table] : Tables)
        for (const TRow &Row : Table)
            for (const char *Column : {"CV", "REGULATOR_CV", "CV_SLOUCENE"})
                for (const QString &Number : Row.List(Column))
                    EXPECT_TRUE(Prices.count(Number)) << Row << ' ' << qPrintable(Number);
    // Here the ID is itself a list of order numbers joined by semicolons, and each of them needs a
    // price.
    for (const TRow &Row : Tables["Cenik-SlouceneKody"])
        for (const QString &Number : Row.List("ID"))
            EXPECT_TRUE(Prices.count(Number)) << Row;

    // Free spaces are priced by their production code; humidifiers with water are made on request.
    for (const auto &[Name, Table] : TypeTables())
        for (const TRow &Row : *Table)
            if (Name != "Komory-VP-volny_prostor" && Row["DRUH"] != "VLHCENI_V") {
                EXPECT_FALSE(Row["CV"].isEmpty()) << Row;
            }
}

TEST_F(Katalog, PricesBelongToTheirGroups)
{
    const std::set<QString> Groups = IDs("Skupiny");
    ASSERT_FALSE(Tables["Rabaty"].empty());
    // Only the names of its columns matter, so one row is enough: a price with the RABAT "A" needs
    // a column RABAT_A. The assertion before it is needed because front() must not be called on an
    // empty table.
    const TRow &Discounts = Tables["Rabaty"].front();
    const QRegularExpression Form("^[A-WYZ0-9-]+$"); // "X" would count as "times"
    Tqrv_LangVersions Texts;
    ASSERT_TRUE(Texts.Load(QCoreApplication::applicationDirPath() + "/Data/Texty.xls"));
    for (const TRow &Row : Tables["Cenik"]) {
        // This row is no article with a price: only its TYP has to be filled, and the checks below
        // would fail on it.
        if (Row.ID == "CENIK_VERZE") {
            EXPECT_FALSE(Row["TYP"].isEmpty());
            continue;
        }
        EXPECT_TRUE(Form.match(Row.ID).hasMatch()) << Row;
        EXPECT_GT(Row["CENA"].toInt(), 0) << Row;
        for (const QString &Language : Texts.GetVersionIDs(Tqrv_LangVersions::Published))
            EXPECT_FALSE(Row["TYP_" + Language].isEmpty() || Row["NAZEV_" + Language].isEmpty()) << Row;
        EXPECT_TRUE(Discounts.Cells.contains("RABAT_" + Row["RABAT"])) << Row;
        EXPECT_FALSE(Row["SKUPINA"].isEmpty()) << Row;
        for (const QString &Group : Row.List("SKUPINA"))
            EXPECT_TRUE(Groups.count(Group)) << Row;
    }
    // Groups are nested by "|". For "A|B|C" the group "A|B" must exist, which in turn asks for
    // "A".
    for (const QString &Group : Groups)
        EXPECT_TRUE(!Group.contains('|') || Groups.count(Group.section('|', 0, -2))) << qPrintable(Group);
}

// These texts stand in the offer beside the price.
TEST_F(Katalog, WhatCostsMoreIsNamed)
{
    for (const QString Language : {"CZ", "EN"}) {
        std::map<QString, QString> Prices;
        for (const TRow &Row : Tables["Cenik"]) {
            const QString Text = Row["NAZEV_" + Language] + ' ' + Row["TYP_" + Language];
            // try_emplace stores the first price of a text and leaves it there, so each later row
            // with the same text is compared with that one. Two articles may read alike only if
            // they cost the same, with the price written the same way.
            EXPECT_EQ(Prices.try_emplace(Text, Row["CENA"]).first->second, Row["CENA"])
                << Row << ' ' << qPrintable(Text);
        }
    }
}

TEST_F(Katalog, RoofFrameAndFeetArePriced)
{
    std::set<QString> Keys;
    // The keys are put together from a size's own values below: with a RAM_VYSKA of 100, GURAN_010
    // looks for "RAM_100_GURAN_010". A height changed in Rozmery therefore needs a matching row in
    // Cenik.
    for (const TRow &Row : Tables["Cenik"])
        Keys.insert(Row["PARAMETRY_VYBER"]);
    for (const QString &Line : UnitLines)
        EXPECT_TRUE(Keys.count("STRISKA_" + Line)) << qPrintable(Line);
    for (const auto &[ID, Size] : Sizes) {
        EXPECT_TRUE(Keys.count("RAM_" + Size["RAM_VYSKA"] + '_' + ID)) << qPrintable(ID);
        // Heights are numbered from 1 without gaps, as the loop ends at the first that is missing
        // or 0. Feet ends one above their count: with two heights it is 3, and with none it stays
        // 1 and fails the check after the loop.
        int Feet = 1;
        for (; Size.Number("RAM_NOZICKY_VYSKA_" + QString::number(Feet)) > 0; ++Feet) {
            const QString Height = Size["RAM_NOZICKY_VYSKA_" + QString::number(Feet)];
            EXPECT_TRUE(Keys.count("NOZICKY_" + Height + '_' + ID)) << qPrintable(ID);
            EXPECT_GT(Size.Number("RAM_NOZICKY_HMOTNOST_" + Height + "_KS"), 0) << qPrintable(ID);
        }
        EXPECT_GT(Feet, 1) << qPrintable(ID);
    }
}

// What a new chamber asks for: a type in every size and casing.
TEST_F(Katalog, NewChambersFindAType)
{
    const struct {
        const char *Lines;
        const char *Table;
        const char *Cells; // an empty one after "=" is asked to be empty
    } Cases[] = {
        {"GURAN", "Komory-K-ventilatory-GURAN", "DRUH=VENT EX="},
        {"BRIMO", "Komory-K-ventilatory-BRIMO", "DRUH=VENT EX="},
        {"FENKO", "Komory-K-ventilatory-FENKO", "DRUH=VENT EX= MOTOR_VNE=1 ROHOVY="},
        {"FENKO", "Komory-K-ventilatory-FENKO", "DRUH=VENT EX=1 MOTOR_VNE=1 NAP_N=400"},
        {"FENKO", "Komory-K-ventilatory-FENKO", "DRUH=VENT NAP_N=230"},
        {"DAVLA", "Komory-K-ventilatory-DAVLA", "DRUH=VENT EX= MOTOR_DVOUOTACKOVY="},
        {"GURAN FENKO DAVLA BRIMO", "Komory-V-ohrivace_vodni", "DRUH=OHREV_OHV"},
        {"GURAN FENKO DAVLA BRIMO", "Komory-CHV-chladice_vodni", "DRUH=CHLADIC_CHV"},
        {"GURAN FENKO DAVLA BRIMO", "Komory-CH-chladice_vypar", "DRUH=CHLADIC_CHF PRAZDNA_KOMORA="},
        {"GURAN FENKO DAVLA BRIMO", "Komory-E-ohrivace_elektricke", "VYKON_PRVKY=1 ATYP="},
        {"GURAN FENKO BRIMO", "Komory-P-ohrivace_plynove", "DRUH=OHREV_OHP"},
        {"GURAN FENKO DAVLA BRIMO", "Komory-Filtry", "DRUH=FILTR FILTRACE_1=F7 FILTRACE_2=-"},
        {"GURAN FENKO DAVLA BRIMO", "Komory-Filtry", "DRUH=FILTR FILTRACE_1=M5 FILTRACE_2=-"},
        {"GURAN FENKO DAVLA BRIMO", "Komory-tlumice", "DRUH=TLUMIC DIF=S PRIPOJENI="},
        {"GURAN BRIMO", "Komory-RV-deskove_vymeniky", "VYMENIKY_POCET=1 VERTIKALNI=1"},
        {"FENKO DAVLA", "Komory-RV-deskove_vymeniky", "VYMENIKY_POCET=1 VERTIKALNI=-1"},
        {"GURAN FENKO DAVLA BRIMO", "Komory-ROV-rotacni_vymeniky", "VYROBCE=HEAT"},
        {"GURAN BRIMO", "Komory-Z-zvlhcovace", "DRUH=VLHCENI_P"},
        {"GURAN BRIMO", "Komory-VP-volny_prostor", "EX="},
        {"FENKO DAVLA", "Komory-klapky", "DRUH=KLAPKA"},
        {"FENKO DAVLA", "Komory-smesovaci_klapky", "EX="},
        {"FENKO DAVLA", "Komory-mezikusy-pruzne_vlozky", "DRUH=PRUZNA_VLOZKA EX="},
        {"FENKO DAVLA", "Komory-mezikusy-pruzne_vlozky", "DRUH=PRUZNA_VLOZKA EX=1"},
        {"FENKO", "Komory-mezikusy-pruzne_vlozky", "DRUH=MEZIKUS"},
        {"DAVLA", "Komory-mezikusy-pruzne_vlozky", "DRUH=CELO"},
        {"FENKO", "Komory-koncove_elementy-FENKO", "DRUH=ZALUZIE_H"},
        {"FENKO", "Komory-koncove_elementy-FENKO", "DRUH=ZALUZIE_V"},
        {"FENKO", "Komory-koncove_elementy-FENKO", "DRUH=MRIZKA"},
    };
    for (const auto &[Lines, Table, Cells] : Cases)
        for (const QString &Line : QString(Lines).split(' '))
            for (const QString &Size : SizesOf(Line))
                for (const QString &Casing : Casings(Size)) {
                    // The answer is compared in both directions. Electric heaters must exist in
                    // POZINK for each line, and outside BRIMO they must not exist in another
                    // casing; everything else has to be found.
                    const bool IsOffered = QString(Table) != "Komory-E-ohrivace_elektricke" ||
                                           Line == "BRIMO" || Casing == "POZINK";
                    // One row must meet all the cells at once. A row with an empty PLAST fits
                    // every casing, while "EX=" fits only a row whose EX is empty or absent.
                    const auto Fits = [&](const TRow &Row) {
                        const QStringList Asked = QString(Cells).split(' ');
                        return SizeOf(Row) == Size &&
                               (Row["PLAST"].isEmpty() || Row.List("PLAST").contains(Casing)) &&
                               std::all_of(Asked.begin(), Asked.end(), [&](const QString &Cell) {
                                   return Row[Cell.section('=', 0, 0)] == Cell.section('=', 1);
                               });
                    };
                    const TTable &Rows = Tables[Table];
                    EXPECT_EQ(std::any_of(Rows.begin(), Rows.end(), Fits), IsOffered)
                        << Table << ' ' << qPrintable(Size) << ' ' << qPrintable(Casing) << ' ' << Cells;
                }
}

// A unit that changes its size looks for the same lengths, classes and rows there.
TEST_F(Katalog, SizesOfferTheSameVariants)
{
    const std::pair<const char *, const char *> Cases[] = {
        {"Komory-Filtry", "FILTRACE_1 FILTRACE_2 DRUH_1"},
        {"Komory-tlumice", "DELKA DIF"},
        {"Komory-Z-zvlhcovace", "DELKA DRUH"},
        {"Komory-VP-volny_prostor", "DELKA"},
        {"Komory-V-ohrivace_vodni", "POCET_RAD VYROBCE"},
        {"Komory-CHV-chladice_vodni", "POCET_RAD VYROBCE"},
        {"Komory-CH-chladice_vypar", "POCET_RAD POCET_OKRUHU PRAZDNA_KOMORA"},
    };
    for (const auto &[Table, Columns] : Cases) {
        // Collects single values by size, marked with their column, such as "DELKA=600".
        // Combinations are not compared: a size with the same lengths and classes passes even if
        // it pairs them differently.
        std::map<QString, std::set<QString>> Variants;
        for (const TRow &Row : Tables[Table])
            for (const QString &Column : QString(Columns).split(' '))
                Variants[SizeOf(Row)].insert(Column + '=' + Row[Column]);
        // Each size is held against the smallest of its line, which makes all sizes of a line
        // alike. The line must be known to Sizes, because front() needs a list that is not empty.
        for (const auto &[Size, Offered] : Variants)
            EXPECT_EQ(Offered, Variants[SizesOf(Size.section('_', 0, 0)).front()])
                << Table << ' ' << qPrintable(Size);
    }
}

// As the buttons of a dialog show them: one for each variant, those of a heading together, weak before
// strong, own before bought ones.
TEST_F(Katalog, VariantsStandInOrder)
{
    for (const auto &[Name, Table] : TypeTables()) {
        std::set<QString> Groups;
        std::map<QString, double> Last;
        std::set<QString> Bought;
        std::map<QString, QStringList> Headings;
        for (const TRow &Row : *Table) {
            const QString Place = Row["RADA"] + ' ' + Row["VELIKOST"] + ' ' + Row["PLAST"] + ' ';
            // The insertion fails if the same group returns for the same line, size and casing
            // with the same FM, which would give one variant two buttons.
            EXPECT_TRUE(Groups.insert(Place + Row["SKUPINA_ID"] + ' ' + Row["FM"]).second) << Row;
            for (const char *Column : {"VYK", "POCET_RAD"}) {
                // A new key starts at 0. After that the value may stay or rise within its heading:
                // 5, 7, 7 passes and 5, 7, 6 fails at the last row. An empty cell counts as 0, so
                // it may not follow a filled one.
                double &Before =
                    Last[Place + Row["OBLAST_ID"] + Row["ROHOVY"] + Row["NAP_N"] + Row["PROSTREDI"] + Column];
                EXPECT_GE(Row.Number(Column), Before) << Row << ' ' << Column;
                Before = Row.Number(Column);
            }
            QStringList &Seen = Headings[Place + Row["ROHOVY"]];
            if (!Seen.contains(Row["OBLAST_ID"]))
                Seen.append(Row["OBLAST_ID"]);
            // A heading that was seen before but is no longer the last one has been interrupted:
            // A, A, B passes, while A, B, A fails at the third row.
            EXPECT_EQ(Seen.back(), Row["OBLAST_ID"]) << Row;
            if (Row["VYROBCE"] == "ZA")
                Bought.insert(Place);
            // One ZA row closes the place for NVR rows after it; other makers may stand anywhere.
            EXPECT_FALSE(Row["VYROBCE"] == "NVR" && Bought.count(Place)) << Row;
        }
    }
}

TEST_F(Katalog, JoinedChambersBelongTogether)
{
    std::map<QString, const TRow *> Types;
    for (const auto &[Name, Table] : TypeTables())
        for (const TRow &Row : *Table)
            Types[Row.ID] = &Row;
    // A type's own DELKA comes first. Without one, the length is that of its size for a fan or a
    // water heater, and for any other kind that of a water cooler.
    const auto Length = [](const TRow &Type) {
        const TRow &Size = Sizes[SizeOf(Type)];
        if (Type.Number("DELKA") > 0)
            return Type.Number("DELKA");
        return Size.Number(Type["DRUH"] == "VENT"        ? "DELKA_VENTILATOR"
                           : Type["DRUH"] == "OHREV_OHV" ? "DELKA_OHRIVAC_VODNI"
                                                         : "DELKA_CHLADIC_VODNI");
    };
    // Line, first kind and second kind, in this order, so a swapped pair is not found. "GURAN
    // FILTR " ends with a space because its second type has an empty DRUH.
    const std::set<QString> Kinds = {
        "GURAN FILTR OHREV_OHV",       "GURAN FILTR ",      "DAVLA VENT OHREV_OHV",
        "BRIMO OHREV_OHV CHLADIC_CHV", "BRIMO FILTR FILTR", "BRIMO VENT VENT",
        "BRIMO OHREV_OHV CHLADIC_CHF",
    };
    for (const TRow &Row : Tables["Kompakty"]) {
        // An unknown ID gives a null pointer, and the assertion ends the test before it is used.
        const TRow *First = Types[Row["ID_KOM_1"]];
        const TRow *Second = Types[Row["ID_KOM_2"]];
        ASSERT_TRUE(First && Second) << Row;
        EXPECT_EQ(SizeOf(*First), SizeOf(*Second)) << Row;
        EXPECT_TRUE(Kinds.count((*First)["RADA"] + ' ' + (*First)["DRUH"] + ' ' + (*Second)["DRUH"])) << Row;
        const bool IsStacked = (*First)["RADA"] == "BRIMO";
        // Joined chambers are never longer than both in a row. Stacked ones are also at least as
        // long as the longer of them: parts of 600 and 900 allow 900 to 1500. For the other lines
        // the lower limit is only 1, which catches a missing length.
        EXPECT_LE(Row.Number("DELKA"), Length(*First) + Length(*Second)) << Row;
        EXPECT_GE(Row.Number("DELKA"), IsStacked ? std::max(Length(*First), Length(*Second)) : 1) << Row;
    }
}

TEST_F(Katalog, TransitionsAndBendsFit)
{
    for (const TRow &Heater : Tables["Komory-P-ohrivace_plynove"]) {
        ASSERT_FALSE(Heater.List("PRECHOD_ID").isEmpty()) << Heater;
        for (const QString &ID : Heater.List("PRECHOD_ID"))
            if (ID != "-") {
                EXPECT_TRUE(Find("Komory-prechody", ID)) << Heater;
            }
        // "-" is passed over in the list, but the first entry must name a real transition, and its
        // VELIKOST2 must be the heater's size.
        const TRow *First = Find("Komory-prechody", Heater.List("PRECHOD_ID").front());
        ASSERT_TRUE(First) << Heater;
        EXPECT_EQ((*First)["VELIKOST2"], Heater["VELIKOST"]) << Heater;
        for (const char *Side : {"SIRKA", "VYSKA"}) // the other air flows above or beside it
            EXPECT_LE(Heater.Number(Side), Sizes[SizeOf(Heater)].Number(Side)) << Heater;
    }
    const auto Transition = [](const QString &ALarger, const QString &ASmaller) {
        const TTable &Rows = Tables["Komory-prechody"];
        return std::any_of(Rows.begin(), Rows.end(), [&](const TRow &Row) {
            return Row["RADA"] == "FENKO" && SizeID("FENKO", Row["VELIKOST1"]) == ALarger &&
                   SizeID("FENKO", Row["VELIKOST2"]) == ASmaller && Row["VELIKOST"] == Row["VELIKOST1"];
        });
    };
    const QStringList Fenko = SizesOf("FENKO");
    // The sizes ascend, so each is paired with the next smaller one. The smallest has nothing
    // below it, hence the start at 1.
    for (int i = 1; i < Fenko.size(); ++i)
        EXPECT_TRUE(Transition(Fenko[i], Fenko[i - 1])) << qPrintable(Fenko[i]);

    std::set<QString> Bends;
    for (const TRow &Row : Tables["Komory-oblouky"])
        Bends.insert(SizeOf(Row));
    // Only a "0" frees an exchanger from needing bends of its size; an empty cell does not.
    for (const TRow &Row : Tables["Komory-RV-deskove_vymeniky"])
        EXPECT_TRUE(Row["POUZIT_OBLOUKY"] == "0" || Bends.count(SizeOf(Row))) << Row;
}

TEST_F(Katalog, OpeningsFitTheirFaces)
{
    using TOpening = std::pair<double, double>;
    // Pairs of doubles can be compared exactly here, since both sides are read from text by the
    // same Number.
    std::map<QString, std::set<TOpening>> Openings; // by size and kind
    for (const char *Table :
         {"Komory-koncove_elementy-GURAN", "Komory-koncove_elementy-BRIMO", "Komory-mezikusy-pruzne_vlozky"})
        for (const TRow &Row : Tables[Table])
            Openings[SizeOf(Row) + ' ' + Row["DRUH"]].insert(
                {Row.Number("PRIPOJKA_A"), Row.Number("PRIPOJKA_B")});
    for (const auto &[ID, Size] : Sizes) {
        const double A = Size.Number("ROZMER_A_MANZETA");
        const double B = Size.Number("ROZMER_B_MANZETA");
        EXPECT_LE(A, Size.Number("SIRKA")) << qPrintable(ID);
        EXPECT_LE(B, Size.Number("VYSKA")) << qPrintable(ID);
        const bool HasEndElements = ID.startsWith("GURAN") || ID.startsWith("BRIMO");
        for (const char *Kind : {"KLAPKA", "KLAPKA_PV", "PV", "PPK", "PPK_KLAPKA"}) {
            // With A = 600 and B = 400, each kind must come as 600x400 and 400x400 and in no other
            // opening. Lines without end elements must have none at all.
            const std::set<TOpening> Expected = {{A, B}, {B, B}};
            EXPECT_EQ(Openings[ID + ' ' + Kind], HasEndElements ? Expected : std::set<TOpening>())
                << qPrintable(ID) << ' ' << Kind;
        }
        const int Ducts = ID.startsWith("DAVLA") ? 3 : 0;
        for (int Duct = 1; Duct <= Ducts; ++Duct) {
            // The first duct's columns have no number: "_MANZETA", then "_MANZETA_2" and
            // "_MANZETA_3".
            const QString End = "_MANZETA" + (Duct > 1 ? '_' + QString::number(Duct) : QString());
            EXPECT_TRUE(Openings[ID + " PRUZNA_VLOZKA"].count(
                {Size.Number("ROZMER_A" + End), Size.Number("ROZMER_B" + End)}))
                << qPrintable(ID + End);
        }
    }
    for (const TRow &Row : Tables["Komory-VP-volny_prostor"])
        for (int Face = 1; Face <= 6; ++Face) {
            const QStringList May = Row.List(QString("STENA%1").arg(Face));
            const QStringList Shapes = Row.List(QString("STENA%1_TVAR").arg(Face));
            // A face that may take CE or K has to say in which shapes, and any other face must not
            // list one.
            EXPECT_EQ(May.contains("CE") || May.contains("K"), !Shapes.isEmpty()) << Row << ' ' << Face;
            const TRow &Size = Sizes[SizeOf(Row)];
            // From the third face on, the opening is measured against the chamber's length: B must
            // fit for any shape, and A too for "O". The last two faces may not have "O" at all.
            if (Face > 2 && !Shapes.isEmpty()) {
                EXPECT_GE(Row.Number("DELKA"), Size.Number("ROZMER_B_MANZETA")) << Row << ' ' << Face;
            }
            if (Face > 2 && Shapes.contains("O")) {
                EXPECT_GE(Row.Number("DELKA"), Size.Number("ROZMER_A_MANZETA")) << Row << ' ' << Face;
            }
            EXPECT_FALSE(Face > 4 && Shapes.contains("O")) << Row << ' ' << Face;
        }
}

TEST_F(Katalog, DampersHaveActuators)
{
    const std::pair<const char *, QStringList> Cases[] = {
        {"VOLNY_PROSTOR", {"GURAN", "BRIMO"}},
        {"KONCOVY_ELEMENT", {"GURAN", "BRIMO"}},
        {"KLAPKA", {"FENKO", "DAVLA"}},
        {"SMESOVACI_KOMORA", {"FENKO", "DAVLA"}},
        {"DESKOVY_REKUPERATOR_BYPASS", UnitLines},
        {"DESKOVY_REKUPERATOR_SMESOVANI", UnitLines},
    };
    ASSERT_EQ(Tables["Serva"].back().ID, "-");
    for (const auto &[Column, Lines] : Cases) {
        for (const TRow &Row : Tables["Serva"])
            for (const QString &Size : Row.List(Column))
                EXPECT_TRUE(Sizes.count(Size)) << Row << ' ' << Column;
        for (const QString &Line : Lines)
            for (const QString &Size : SizesOf(Line)) {
                // In each column a size needs at least one row with an order number and exactly
                // one without. A second empty row would offer the same choice twice.
                int Priced = 0;
                int None = 0;
                for (const TRow &Row : Tables["Serva"])
                    if (Row.List(Column).contains(Size))
                        ++(Row["CV"].isEmpty() ? None : Priced);
                EXPECT_GT(Priced, 0) << Column << ' ' << qPrintable(Size);
                EXPECT_EQ(None, 1) << Column << ' ' << qPrintable(Size);
            }
    }
}

TEST_F(Katalog, ProductionCodesNameWhatExists)
{
    // Splits "GURAN_10_VP_600_VP1_VP2_PO3" into the line GURAN, the size 10, the length 600 and
    // the parts on the faces 1 to 3. The first three lead to the type "VP_GURAN_010_600", where
    // the size is padded again.
    const QRegularExpression Form(
        "^([A-Z]+)_(\\d+)_VP_(\\d+)((?:_(?:VP|CE|K[IE]|DV|PO)[1-6][A-D]?(?:_\\d+)?)+)$");
    const QRegularExpression Damper("K[IE][1-6]([A-Z]*)_");
    std::map<QString, QString> Actuators; // order numbers by size and code
    for (const TRow &Row : Tables["Serva"])
        for (const QString &Size : Row.List("VOLNY_PROSTOR"))
            Actuators[Size + ' ' + Row["TYP_KOD"]] = Row["CV"];
    for (const TRow &Row : Tables["Komory-VP-volny_prostor_Vyrobni_Kody"]) {
        const QRegularExpressionMatch Code = Form.match(Row.ID);
        ASSERT_TRUE(Code.hasMatch()) << Row;
        const QString Size = SizeID(Code.captured(1), Code.captured(2));
        EXPECT_TRUE(Find("Komory-VP-volny_prostor", "VP_" + Size + '_' + Code.captured(3))) << Row;
        // From "KE3A_" the pattern takes "A", which with the size leads to the actuator's order
        // number. An unknown code gives an empty number, and as List drops empty parts, that fails
        // too.
        for (auto i = Damper.globalMatch(Row.ID); i.hasNext();)
            EXPECT_TRUE(Row.List("CV").contains(Actuators[Size + ' ' + i.next().captured(1)])) << Row;
    }
    for (const QString Line : {"GURAN", "BRIMO"})
        for (const QString &Size : SizesOf(Line)) // a new free space
            EXPECT_TRUE(
                Find("Komory-VP-volny_prostor_Vyrobni_Kody",
                     Line + '_' + QString::number(Size.section('_', 1).toInt()) + "_VP_600_VP1_VP2_PO3"))
                << qPrintable(Size);
}

TEST_F(Katalog, FansObeyTheirLaws)
{
    for (const auto &[Name, Table] : TypeTables())
        for (const TRow &Fan : *Table) {
            if (Fan["DRUH"] != "VENT" || Fan["VYROBCE"] != "NVR")
                continue;
            double Largest = 0;
            int Speeds = 0;
            for (auto i = Fan.Cells.begin(); i != Fan.Cells.end(); ++i) {
                if (!i.key().startsWith("OT_") || i.value().isEmpty())
                    continue;
                // The flow's column has the same ending as the speed's: "OT_50_HZ" belongs to
                // "QM_50_HZ". A speed that is filled in needs its flow.
                const double Flow = Fan.Number("QM" + i.key().mid(2)); // m³/s
                const double Speed = Fan.Number(i.key());
                EXPECT_GT(Flow, 0) << Fan << ' ' << qPrintable(i.key());
                Largest = std::max(Largest, Flow);
                ++Speeds;
                double Before = HUGE_VAL;
                // Goes from 5 % to 100 % of the flow in twenty steps and leaves out zero. Before
                // starts at infinity so that the first step passes.
                for (int Step = 1; Step <= 20; ++Step) {
                    // The flow in relation to speed and the cube of D2, so one set of coefficients
                    // serves all speeds of a fan: half the flow at half the speed gives the same
                    // Fi.
                    const double Fi = Flow * Step / 20 / (0.0411 * Speed * std::pow(Fan.Number("D2"), 3));
                    // A polynomial of the third degree, A1 + A2 Fi + A3 Fi² + A4 Fi³. The ending
                    // picks the coefficients: FP for pressure, NY for efficiency, FL for sound.
                    const auto Polynomial = [&](const QString &AEnd) {
                        return Fan.Number("A1" + AEnd) +
                               Fi * (Fan.Number("A2" + AEnd) +
                                     Fi * (Fan.Number("A3" + AEnd) + Fi * Fan.Number("A4" + AEnd)));
                    };
                    EXPECT_GT(Polynomial("FP"), 0) << Fan;
                    EXPECT_LT(Polynomial("FP"), Before) << Fan;
                    Before = Polynomial("FP");
                    EXPECT_GT(Polynomial("NY"), 0) << Fan;
                    EXPECT_LT(Polynomial("NY"), 1) << Fan;
                    EXPECT_NEAR(Polynomial("FL"), 38, 5) << Fan; // dB, at 1 m³/s and 1 Pa
                    const double Pressure =
                        0.001645 * Polynomial("FP") * std::pow(Fan.Number("D2") * Speed, 2);
                    // Flow times pressure over efficiency gives watts, and a thousandth of that
                    // kilowatts: 2 m³/s at 500 Pa and 0.5 need 2 kW, so VYK must be larger. This
                    // rests on the efficiency being above 0, as checked before.
                    EXPECT_LT(Flow * Step / 20 * Pressure / Polynomial("NY") / 1000, Fan.Number("VYK"))
                        << Fan;
                }
            }
            EXPECT_TRUE(Speeds == 1 || !Fan["REGULATOR_CV"].isEmpty()) << Fan; // nothing could set them
            // Compared exactly, so QM_MAX must repeat the largest of the flows and not a rounded
            // value.
            EXPECT_EQ(Fan.Number("QM_MAX"), Largest) << Fan;
        }
}

TEST_F(Katalog, RadialFansHaveWhatTheirLineOffers)
{
    const struct {
        const char *Option;
        const char *Column;
        const char *Value;
    } Cases[] = {
        {"VOLBA_1F", "FAZE", "1"},
        {"VOLBA_3F", "FAZE", "3"},
        {"VOLBA_POZINK", "PLAST", "POZINK"},
        {"VOLBA_RAL_7035", "PLAST", "EMAIL"},
        {"VOLBA_AKV1", "PLAST", "AKV1"},
        {"VOLBA_AKV2", "PLAST", "AKV2"},
        {"VOLBA_BNV", "PROSTREDI", "BNV"},
        {"VOLBA_EX1", "PROSTREDI", "EX1"},
        {"VOLBA_EX1_FM", "PROSTREDI", "EX1-FM"},
        {"VOLBA_EX2_FM", "PROSTREDI", "EX2-FM"},
        {"VOLBA_SANI_HORIZONTALNI", "SANI_H", "1"},
        {"VOLBA_SANI_HORIZONTALNI", "SANI_H", "2"},
    };
    for (const TRow &Line : Tables["Rady"]) {
        const TTable &Fans = Tables[QString(Line.ID).replace('_', '-') + "-ventilatory"];
        // Holds both ways: a filled option needs at least one such fan, and an empty one allows
        // none. Horizontal SANI stand twice in the cases, so that option asks for fans with 1 and
        // fans with 2.
        for (const auto &[Option, Column, Value] : Cases)
            EXPECT_EQ(
                std::any_of(Fans.begin(), Fans.end(), [&](const TRow &Fan) { return Fan[Column] == Value; }),
                !Line[Option].isEmpty())
                << Line << ' ' << Option;
    }
}

// At the usual flow of their size, in the winter of the public rating
TEST_F(Katalog, CounterflowExchangersRecoverHeat)
{
    const TLibrary Library("vexolan.dll");
    // "@28" is the stdcall ending that counts the bytes of the arguments: seven of 4 bytes each.
    const auto Single = Library.Function<decltype(GET_CALCULATION)>("GET_CALCULATION@28");
    const auto Doubled = Library.Function<decltype(GET_CALCULATION)>("GET_CALCULATION_COMBI@28");
    ASSERT_TRUE(Single && Doubled);
    for (const TRow &Row : Tables["Komory-RV-deskove_vymeniky"]) {
        if (Row["VYROBCE"] != "VUD")
            continue;
        // Fresh for each row and filled with zeros, so that whatever is not set below is 0 and
        // nothing is left over from the row before.
        std::vector<double> Request(101);
        std::vector<double> Result(101);
        Request[RequestRekWidth] = Row.Number("VYMENIK_DELKA");
        Request[RequestAltitudeGiven] = 1;
        // Each stream is an offset to which the Input constants are added. Both get the same flow,
        // VELIKOST times 100, so 1000 for size 10, and differ only in temperature.
        for (const auto &[Stream, Temperature] :
             {std::pair(RequestStream1, 5), std::pair(RequestStream2, 25)}) {
            Request[Stream + InputActualFlowGiven] = 1;
            Request[Stream + InputActualFlow] = Row.Number("VELIKOST") * 100;
            Request[Stream + InputRelativeHumidityGiven] = 1;
            Request[Stream + InputRelativeHumidity] = 20;
            Request[Stream + InputTemperature] = Temperature;
        }
        // Turns the catalogue's spelling into the library's: "A_PLUS_B-1" becomes "A+B". The bytes
        // are kept in a variable because the call below takes only a pointer to them.
        const QByteArray Model = Row["VYMENIK_TYP"].section('-', 0, 0).replace("_PLUS_", "+").toLatin1();
        const auto Calculate = Row["VYMENIK_TYP"].contains("CXS") ? Doubled : Single;
        Calculate(nullptr, nullptr, Request.data(), Model.constData(), nullptr, nullptr, Result.data());
        EXPECT_EQ(Result[ResultCode], CodeCalculated) << Row;
        EXPECT_GT(Result[ResultOutlet1 + OutletEfficiency], 70) << Row;
        EXPECT_LT(Result[ResultOutlet1 + OutletPressureDrop], 250) << Row;
    }
}

TEST_F(Katalog, TextsStandInBothLanguages)
{
    Tqrv_LangVersions Texts;
    ASSERT_TRUE(Texts.Load(QCoreApplication::applicationDirPath() + "/Data/Texty.xls"));
    const std::set<QString> Settings = IDs("LocalSettings");
    const QRegularExpression Text("\\$\\(([^)]*)\\)");
    const QRegularExpression Setting("#\\(([^)]*)\\)");
    std::set<QString> Keys;
    for (const auto &[Name, Table] : Tables)
        for (const TRow &Row : Table) {
            if (Name != "Texty" && !Row["OBLAST_ID"].isEmpty())
                Keys.insert("Text_" + Row["OBLAST_ID"]);
            for (const QString &Cell : Row.Cells) {
                // "$(Name)" in a cell refers to a text and "#(Name)" to a setting. For Texty an
                // empty string is searched, so its own references to texts are not collected,
                // while its settings are still checked.
                for (auto i = Text.globalMatch(Name == "Texty" ? QString() : Cell); i.hasNext();)
                    Keys.insert(i.next().captured(1));
                for (auto i = Setting.globalMatch(Cell); i.hasNext();)
                    EXPECT_TRUE(Settings.count(i.next().captured(1))) << Row;
            }
        }
    // Keys are gathered first, so a missing text is reported once however many rows use it.
    for (const QString &Key : Keys)
        EXPECT_TRUE(Texts.GetTextStore(Key)) << qPrintable(Key); // another test finds empty ones
}
