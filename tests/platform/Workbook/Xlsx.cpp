/*
 * Checks reading and writing of XLSX, a zip package of XML parts that may be encrypted inside a
 * compound file. Samples from other programs show what has to be understood, and PackageOf builds
 * small packages for spellings those samples may not contain. TextsOf turns a sheet into lines for
 * comparison. What text cannot show, such as widths, styles and parts kept from an opened file, is
 * looked up in the XML of the written package through TXmlPackage.
 */
#include "Workbook.h"
#include "WorkbookFormats.h"
#include "WorkbookXlsxPackage.h"
#include "WorkbookXlsxPassword.h"

#include <gtest/gtest.h>
#include <QFile>
#include <QTemporaryDir>

// The rows of the sheet, each like "1|2|3".
static std::vector<std::string> TextsOf(const TWorkbookSheet &ASheet)
{
    std::vector<std::string> Rows;
    for (int Row = 1; Row <= ASheet.RowCount(); ++Row) {
        QStringList Texts;
        for (int Column = 1; Column <= ASheet.ColumnCount(); ++Column)
            Texts += ASheet.GetText(Row, Column);
        // Kept as std::string because the test library prints that legibly when a comparison
        // fails.
        Rows.push_back(Texts.join('|').toStdString());
    }
    return Rows;
}
using TTexts = std::vector<std::string>;

TEST(Xlsx, ReadsWhatSpreadsheetProgramsWrite)
{
    const TTexts Expected = {"#|||",
                             "ID|Žluťoučký kůň|prázdný|",
                             "0,05|1234567,891|0,333333333333333|",
                             "29.2.2024|29.2.2024 12:00:00|18:00:00|1.1.1900 12:00:00",
                             "TRUE|FALSE|#DIV/0!|#N/A",
                             "a\nb|1234568,27433333||",
                             "tučné a obyčejné|  mezery  |a\nb|_x000D_",
                             "007|||",
                             "|||",
                             "merged|||"};
    struct TFile {
        QString Name;
        QString Password;
    };
    for (const auto &[Name, Password] :
         {TFile{"XlsxLibreOffice.xlsx", "is not asked for"}, TFile{"XlsxLibreOfficePassword.xlsx", "tajné"},
          TFile{"XlsxAgileSha1.xlsx", "tajné"}, TFile{"XlsxGnumeric1904.xlsx", ""}}) {
        TWorkbook Workbook;
        ASSERT_EQ(Workbook.Open(SAMPLES "Workbook/" + Name, Password), TWorkbookResult::Ok)
            << qPrintable(Name);
        auto Rows = TextsOf(Workbook.Sheet(1));
        // Day 0 is 1.1.1904 in that file, so 1.5 is noon on 2.1.1904, while in the others day 1 is
        // 1.1.1900.
        if (Name.contains("1904")) {
            // One and a half days are another date there, and that program writes no escapes.
            EXPECT_EQ(std::exchange(Rows[3], Expected[3]),
                      "29.2.2024|29.2.2024 12:00:00|18:00:00|2.1.1904 12:00:00");
            EXPECT_EQ(std::exchange(Rows[6], Expected[6]), "tučné a obyčejné|  mezery  |a\nb|\r");
        }
        EXPECT_EQ(Rows, Expected) << qPrintable(Name);
        ASSERT_TRUE(Workbook.FindSheet("druhý"));
        EXPECT_EQ(TextsOf(*Workbook.FindSheet("druhý")), TTexts({"|", "|", "|42"}));
    }
}

// A package whose first sheet has these rows.
static QByteArray
PackageOf(const QByteArray &ARows, const QByteArray &ATexts = "<sst/>",
          const QByteArray &ABook = "<workbook><sheets><sheet name='A' id='1'/></sheets></workbook>")
{
    TXmlPackage Package;
    // The target begins with a slash and so counts from the root of the package. It says Book.xml
    // while the part is book.xml: names of parts are compared without regard to case.
    Package.WritePart(
        "_rels/.rels",
        "<Relationships><Relationship Id='1' Type='/officeDocument' Target='/xl/Book.xml'/></Relationships>");
    Package.WritePart("xl/book.xml", ABook);
    // These targets count from the folder of book.xml: ../sheet.xml is the part sheet.xml at the
    // root, and texts.xml is xl/texts.xml. The types are recognised by their last piece.
    Package.WritePart("xl/_rels/book.xml.rels",
                      "<Relationships>"
                      "<Relationship Id='1' Type='/worksheet' Target='../sheet.xml'/>"
                      "<Relationship Id='2' Type='/sharedStrings' Target='texts.xml'/>"
                      "<Relationship Id='3' Type='/styles' Target='styles.xml'/>"
                      "</Relationships>");
    Package.WritePart("xl/texts.xml", ATexts);
    // A cell's s counts within cellXfs alone, so s='1' leads to format 164, a date. If the entry
    // in cellStyleXfs were counted too, 1 would land on the plain format; if the one in dxfs
    // replaced 164, the date would turn into a number.
    Package.WritePart("xl/styles.xml",
                      "<styleSheet><numFmts><numFmt numFmtId='164' formatCode='[Red]d/m/yy'/></numFmts>"
                      "<cellStyleXfs><xf numFmtId='14'/></cellStyleXfs>"
                      "<cellXfs><xf/><xf numFmtId='164'/></cellXfs>"
                      "<dxfs><dxf><numFmt numFmtId='164' formatCode='0'/></dxf></dxfs></styleSheet>");
    // The prefix x makes sure that elements are found by their local name and not by the spelling
    // of the tag.
    Package.WritePart("sheet.xml",
                      "<x:worksheet xmlns:x='x'><x:sheetData>" + ARows + "</x:sheetData></x:worksheet>");
    return Package.Save();
}

TEST(Xlsx, ReadsEveryWayToWriteACell)
{
    // Entry 0 is joined from two runs into "bold". Entry 1 has a reading aid in rPh that is not
    // part of the text. Entry 2 is empty.
    const QByteArray Texts =
        "<sst><si><r><t>bo</t></r><r><rPr><b/></rPr><t>ld</t></r></si>"
        "<si><t>東京</t><rPh sb='0' eb='2'><t>とうきょう</t></rPh></si><si><t/></si></sst>";
    // A cell without a reference stands one column after the one before it, so the empty c still
    // takes up column 2. In the escaped text _x000d_ becomes a carriage return, _x005F_ becomes an
    // underscore whose follower x000A_ then stays as it is, and _x1 is no complete escape. Serial
    // 45351.25 is a quarter of a day into 29.2.2024. Text values come from v, never from the
    // formula in f.
    const std::pair<const char *, const char *> Rows[] = {
        {"<row><c><v>1</v></c><c/><c><v>3</v></c></row>", "1||3"}, // without references
        {"<row><c r='C1'><v>3</v></c><c r='A1'><v>1</v></c></row>", "1||3"},
        {"<row><c t='s'><v>0</v></c><c t='s'><v>1</v></c></row>", "bold|東京"},
        {"<row><c t='inlineStr'><is><r><t>in</t></r><r><t>line</t></r></is></c></row>", "inline"},
        {"<row><c t='str'><f>1&lt;2</f><v>a_x000d__x005F_x000A_&amp;_x1</v></c></row>", "a\r_x000A_&_x1"},
        {"<row><c t='b'><v>1</v></c><c t='b'><v>0</v></c><c t='e'><v>#REF!</v></c></row>",
         "TRUE|FALSE|#REF!"},
        {"<row><c s='1'><v>45351.25</v></c><c s='0'><v> 1.5E-7\n</v></c></row>", "29.2.2024 6:00:00|1,5E-07"},
        {"<row><c t='d'><v>2024-02-29T06:00:00</v></c><c t='d'><v>1900-01-01</v></c><c "
         "t='d'><v>18:30:00Z</v></c></row>",
         "29.2.2024 6:00:00|1.1.1900|18:30:00"},
        // Formats and empty texts are no values.
        {"<row><c><v>1</v></c></row><row r='9'><c r='Y9' s='1'/><c t='s'><v>2</v></c></row>", "1"},
    };
    for (const auto &[Row, Expected] : Rows) {
        TWorkbook Workbook;
        ASSERT_EQ(Workbook.OpenBytes(PackageOf(Row, Texts)), TWorkbookResult::Ok) << Row;
        // Exactly one row is expected, so the formatted Y9 and the empty shared text in row 9 of
        // the last case would show up if they widened the range.
        EXPECT_EQ(TextsOf(Workbook.Sheet(1)), TTexts({Expected})) << Row;
    }
}

static QByteArray ReadFile(const QString &AName)
{
    QFile File(AName);
    EXPECT_TRUE(File.open(QIODevice::ReadOnly));
    return File.readAll();
}

TEST(Xlsx, GivesBackWhatWasWritten)
{
    // Each text breaks a careless writer in its own way. XML turns a bare carriage return into a
    // line feed and has no form for U+0005, U+FFFF or half a surrogate pair, so these need _xHHHH_
    // escapes. A text that already looks like such an escape has to be escaped itself, or _x000D_
    // would come back as a carriage return. Blanks need to be marked as kept, and 007 must not
    // become the number 7.
    const QString Texts[] = {"Žluťoučký <kůň> & \"spol\"",
                             "a\rb\r\nc\td\n",
                             QString("\x05") + "bold\x06\x1F",
                             "_x000D_ _x_ __x000d__ x005F_",
                             "  ",
                             "😀",
                             QString(QChar(0xD83D)) + "half",
                             QString(QChar(0xFFFF)),
                             QString(32767, 'x'),
                             "007"};
    TWorkbook Written;
    auto &Sheet = Written.Sheet(1);
    Sheet.Name = "Ceník & <spol>";
    int Row = 0;
    // Column 27 is AA, the first with two letters in its reference.
    for (const auto &Text : Texts)
        Sheet.SetText(++Row, 27, Text);
    Sheet.SetNumber(++Row, 1, 0.1 + 0.2);
    Sheet.SetNumber(++Row, 1, -1e300);

    const QTemporaryDir Folder;
    const auto Name = Folder.filePath("a.xls"); // the name does not tell the kind
    for (const QString Password : {"", "tajné heslo, delší než patnáct znaků"}) {
        ASSERT_TRUE(Written.Save(Name, TWorkbookKind::Xlsx, Password));
        TWorkbook Read;
        ASSERT_EQ(Read.Open(Name, Password), TWorkbookResult::Ok);
        EXPECT_EQ(Read.Sheet(1).Name, Sheet.Name);
        EXPECT_EQ(TextsOf(Read.Sheet(1)), TextsOf(Sheet));
        // As text both would be 0,3 even if digits were lost, so the number itself is compared.
        // Ten texts and two numbers leave Row at 12; with no gaps between rows, index 10 is row
        // 11.
        EXPECT_EQ(Read.Sheet(1).Rows()[Row - 2].Cells[0].Value, 0.1 + 0.2);

        if (!Password.isEmpty()) {
            EXPECT_EQ(Read.Open(Name, "Tajné heslo"), TWorkbookResult::WrongPassword);
            EXPECT_EQ(Read.Open(Name), TWorkbookResult::WrongPassword);
            EXPECT_EQ(TextsOf(Read.Sheet(1)), TextsOf(Sheet)); // the old content stays
        }
    }

    // The format has no way to write an infinite number, so the whole save fails.
    Sheet.SetNumber(1, 1, INFINITY);
    EXPECT_FALSE(Written.Save(Name, TWorkbookKind::Xlsx));
}

TEST(Xlsx, WritesWidthsAndFormats)
{
    std::vector<TWorkbookSheet> Sheets(1);
    Sheets[0].Name = "A";
    // Widths count in 1/256 of a character: 5248 / 256 gives the 20.5 expected below.
    Sheets[0].SetColumnWidth(2, 20 * 256 + 128);
    Sheets[0].SetText(1, 1, "x");
    Sheets[0].SetText(1, 2, "x");
    Sheets[0].SetStyle(1, 2,
                       {.Bold = true,
                        .Italic = true,
                        .WrapText = true,
                        .Horizontal = TCellStyle::AlignRight,
                        .Vertical = TCellStyle::AlignMiddle});
    // With no password and no original the result is a plain new package that can be opened
    // directly.
    TXmlPackage Package(WriteXlsx(Sheets, "", nullptr));
    const auto Sheet = Package.ReadPart("xl/worksheets/sheet1.xml");
    EXPECT_TRUE(Sheet.contains(R"(<cols><col min="2" max="2" width="20.5" customWidth="1"/></cols>)"));
    // A1 has no s at all, so the plain style stays at index 0 and the first real one becomes 1.
    EXPECT_TRUE(Sheet.contains(R"(<c r="A1" t=)") && Sheet.contains(R"(<c r="B1" s="1" t=)"));
    const auto Styles = Package.ReadPart("xl/styles.xml");
    // The closing tag in the expected text shows that this font is the last one; the next check
    // expects it under fontId 1.
    EXPECT_TRUE(Styles.contains(
        R"(<font><b/><i/><sz val="10"/><name val="Arial"/><family val="2"/></font></fonts>)"));
    EXPECT_TRUE(Styles.contains(R"(fontId="1" fillId="0" borderId="0" xfId="0")"));
    // The middle is called center in the file. The format has to be the last in cellXfs, matching
    // the s="1" of B1.
    EXPECT_TRUE(
        Styles.contains(R"(<alignment horizontal="right" vertical="center" wrapText="1"/></xf></cellXfs>)"));
}

TEST(Xlsx, KeepsTheRestOfTheOpenedFile)
{
    const QTemporaryDir Folder;
    const auto Name = Folder.filePath("a.xlsx");
    TWorkbook Workbook;
    Workbook.KeepOriginalFile = true;
    ASSERT_EQ(Workbook.Open(SAMPLES "Workbook/XlsxLibreOfficePassword.xlsx", "tajné"), TWorkbookResult::Ok);
    Workbook.Sheet(1).Clear();
    Workbook.Sheet(1).SetText(1, 2, "new");
    Workbook.Sheet(1).SetStyle(1, 2, {.WrapText = true});
    // No password is given; the one from Open has to be used again, as the next two lines show.
    ASSERT_TRUE(Workbook.Save(Name, TWorkbookKind::Xlsx));

    ASSERT_EQ(Workbook.Open(Name), TWorkbookResult::WrongPassword);
    ASSERT_EQ(Workbook.Open(Name, "tajné"), TWorkbookResult::Ok);
    EXPECT_EQ(TextsOf(Workbook.Sheet(1)), TTexts({"|new"}));
    EXPECT_EQ(TextsOf(Workbook.Sheet(2)), TTexts({"|", "|", "|42"}));
    TXmlPackage Package(DecryptPackage(ReadFile(Name), "tajné").value());
    EXPECT_TRUE(Package.HasPart("docProps/app.xml"));
    const auto Sheet = Package.ReadPart("xl/worksheets/sheet1.xml");
    // Page settings belong to the sheet and stay, while merged areas belong to the old cells and
    // go with them.
    EXPECT_TRUE(Sheet.contains("<pageSetup ") && !Sheet.contains("mergeCell"));
    // Formats of cells that were cleared remain in the styles, since cells of other sheets point
    // to them by index.
    EXPECT_TRUE(Package.ReadPart("xl/styles.xml").contains("[$-409]d\\.m\\.yyyy"));
}

TEST(Xlsx, TakesTheOrderOfCalculationAndTablesAwayWithTheOldCells)
{
    TXmlPackage Package(PackageOf("<row r='2' ht='30'><c><f>1+1</f><v>2</v></c></row>", "<sst/>",
                                  "<workbook><sheets><sheet name='A' id='1'/></sheets><calcPr/></workbook>"));
    // WritePart on the finished package adds the list of types and, below, puts new relationships
    // in place of the old ones, so that all three places know the calculation chain.
    Package.WritePart("[Content_Types].xml", "<Types><Override PartName='/xl/calcChain.xml'/>"
                                             "<Override PartName='/xl/book.xml'/></Types>");
    Package.WritePart("xl/_rels/book.xml.rels",
                      "<Relationships>"
                      "<Relationship Id='1' Type='/worksheet' Target='/sheet.xml'/>"
                      "<Relationship Id='2' Type='/calcChain' Target='calcChain.xml'/>"
                      "<Relationship Id='3' Type='/styles' Target='styles.xml'/>"
                      "</Relationships>");
    Package.WritePart("xl/calcChain.xml", "<calcChain><c r='A2' i='1'/></calcChain>");
    const TWorkbookOriginal Original{TWorkbookKind::Xlsx, Package.Save(), {}};

    std::vector<TWorkbookSheet> Sheets(1);
    Sheets[0].Name = "A";
    // The new content has no formula, while the chain still names A2 as a cell with one.
    Sheets[0].SetNumber(1, 1, 5);
    TXmlPackage New(WriteXlsx(Sheets, "", &Original));
    // Part, relationship and content type have to go together, or the package would point to
    // something it does not hold.
    EXPECT_FALSE(New.HasPart("xl/calcChain.xml"));
    EXPECT_FALSE(New.ReadPart("xl/_rels/book.xml.rels").contains("calcChain"));
    const auto Types = New.ReadPart("[Content_Types].xml");
    EXPECT_TRUE(Types.contains("book.xml") && !Types.contains("calcChain"));
    // Formulas elsewhere may depend on the cells that were replaced, so the spreadsheet program is
    // told to calculate everything anew when it opens the file.
    EXPECT_TRUE(New.ReadPart("xl/book.xml").contains(R"(<calcPr fullCalcOnLoad="1")"));
    // Row 2 loses its cell but keeps its height of 30. The new row goes in front of it, since rows
    // have to ascend, and takes over the prefix x of the original.
    EXPECT_TRUE(New.ReadPart("sheet.xml")
                    .contains(R"(<x:row r="1"><x:c r="A1"><x:v>5</x:v></x:c></x:row>)"
                              R"(<x:row r="2" ht="30"/>)"));
}
