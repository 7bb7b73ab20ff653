/*
 * Checks that damaged or excessive XLSX input is refused quickly and without passing off wrong
 * content as read. One test cuts real files and flips bits in them, comparing all cells with those
 * of the intact file. The others build small packages through PackageOf and SheetOf, each with a
 * single fault or an exaggerated size, and hand them to OpenBytes. The last one is a valid file
 * whose only cell lies in the farthest corner.
 */
#include "Workbook.h"
#include "WorkbookFormats.h"
#include "WorkbookXlsxPackage.h"

#include <gtest/gtest.h>
#include <QFile>

static QByteArray Sample(const QString &AName)
{
    QFile File(SAMPLES "Workbook/" + AName);
    EXPECT_TRUE(File.open(QIODevice::ReadOnly));
    return File.readAll();
}

static QString AllTexts(TWorkbook &AWorkbook)
{
    // Sheet, row and column go in front of each text, so that a value in the wrong place also
    // counts as a difference.
    QString Texts;
    for (int Sheet = 1; Sheet <= AWorkbook.SheetCount(); ++Sheet) {
        for (const auto &Row : AWorkbook.Sheet(Sheet).Rows()) {
            for (const auto &Cell : Row.Cells)
                Texts +=
                    QString("%1/%2/%3: %4\n").arg(Sheet).arg(Row.Row).arg(Cell.Column).arg(Cell.AsText());
        }
    }
    return Texts;
}

TEST(Xlsx, ADamagedFileNeverGivesOtherCells)
{
    const struct {
        QString Name;
        QString Password;
        int Step; // each look at a password takes its time
    } Files[] = {{"XlsxLibreOffice.xlsx", "", 7}, {"XlsxLibreOfficePassword.xlsx", "tajné", 997}};
    for (const auto &[Name, Password, Step] : Files) {
        const auto Whole = Sample(Name);
        TWorkbook Workbook;
        ASSERT_EQ(Workbook.OpenBytes(Whole, Password), TWorkbookResult::Ok);
        const auto Texts = AllTexts(Workbook);
        for (qsizetype Place = 0; Place < Whole.size(); Place += Step) {
            // A cut file must never open, not even with the right content, because a zip keeps its
            // directory at the end.
            EXPECT_NE(TWorkbook().OpenBytes(Whole.first(Place), Password), TWorkbookResult::Ok) << Place;

            auto Changed = Whole;
            // One bit is flipped, which can leave a believable value: a stored '1' (31 hex)
            // becomes '5' (35 hex), and just a checksum would tell.
            Changed[Place] = char(Changed[Place] ^ 4);
            const auto Result = Workbook.OpenBytes(Changed, Password);
            // Some bytes, such as the time stamps of a zip, carry no content, so Ok is allowed as
            // long as all the cells are the same.
            EXPECT_TRUE(Result != TWorkbookResult::Ok || AllTexts(Workbook) == Texts) << Place;
        }
    }
}

static QByteArray PackageOf(const QByteArray &ASheet)
{
    TXmlPackage Package;
    // The least that makes a workbook: no styles and no shared texts. The targets have no slash,
    // so book and sheet both lie at the root.
    Package.WritePart(
        "_rels/.rels",
        "<Relationships><Relationship Id='1' Type='/officeDocument' Target='book'/></Relationships>");
    Package.WritePart("book", "<workbook><sheets><sheet name='A' id='1'/></sheets></workbook>");
    Package.WritePart(
        "_rels/book.rels",
        "<Relationships><Relationship Id='1' Type='/worksheet' Target='sheet'/></Relationships>");
    Package.WritePart("sheet", ASheet);
    return Package.Save();
}

static QByteArray OtherZip()
{
    TXmlPackage Package;
    Package.WritePart("letter.txt", "Vážení");
    return Package.Save();
}

static QByteArray SheetOf(const QByteArray &ARows)
{
    return PackageOf("<worksheet><sheetData>" + ARows + "</sheetData></worksheet>");
}

static QByteArray ManyAttributes(const QByteArray &APrefix)
{
    QByteArray Attributes;
    // All names differ, so a parser that compares each with the earlier ones would need about 125
    // billion comparisons before it found no duplicate.
    for (int I = 0; I < 500'000; ++I)
        Attributes += ' ' + APrefix + 'a' + QByteArray::number(I) + "='1'";
    return Attributes;
}

// An encrypted file whose password would be hashed for days.
static QByteArray WithManyKeyRounds()
{
    TCompoundFile File;
    const QByteArray Cipher = "keyBits='256' cipherAlgorithm='AES' cipherChaining='ChainingModeCBC' "
                              "hashAlgorithm='SHA512' saltValue='AAAAAAAAAAAAAAAAAAAAAA=='";
    // The round count has to be held against a limit before hashing starts, as two billion rounds
    // would otherwise run first.
    File["EncryptionInfo"] = QByteArray::fromHex("0400040040000000") + "<encryption><keyData " + Cipher +
                             "/><encryptedKey spinCount='2000000000' " + Cipher + "/></encryption>";
    File["EncryptedPackage"] = QByteArray(4096, 'x');
    return WriteCompoundFile(File);
}

TEST(Xlsx, RefusesBrokenAndHostileFilesAtOnce)
{
    // The sizes lie just past the borders where there are any: XFE is column 16385 and XFD the
    // last, and 1048577 is one row too many. The 40 MB of blanks shrink to very little when
    // packed, so the size of the file gives no warning. A decimal comma is for display and not
    // valid inside the file, and the shared text 0 has no table to come from.
    const std::pair<const char *, QByteArray> Files[] = {
        {"empty", {}},
        {"no zip", "ID\tCENA\n"},
        {"a zip without a workbook", OtherZip()},
        {"an external entity",
         PackageOf("<!DOCTYPE a [<!ENTITY e SYSTEM 'file:///etc/hostname'>]><worksheet>"
                   "<sheetData><row><c t='str'><v>&e;</v></c></row></sheetData></worksheet>")},
        {"a zip bomb", SheetOf(QByteArray(40 << 20, ' '))},
        {"a column too many", SheetOf("<row><c r='XFE1'><v>1</v></c></row>")},
        {"a row too many", SheetOf("<row r='1048577'><c><v>1</v></c></row>")},
        {"no row", SheetOf("<c><v>1</v></c>")},
        {"no reference", SheetOf("<row><c r='1'><v>1</v></c></row>")},
        {"a number that is none", SheetOf("<row><c><v>1,5</v></c></row>")},
        {"a text that is missing", SheetOf("<row><c t='s'><v>0</v></c></row>")},
        {"elements without an end", PackageOf("<worksheet><sheetData>")},
        {"elements inside each other", PackageOf(QByteArray("<a>").repeated(100'000))},
        {"attributes to compare for minutes", SheetOf("<row" + ManyAttributes("") + "/>")},
        {"prefixes to compare for minutes", SheetOf("<row" + ManyAttributes("xmlns:") + "/>")},
        {"days of hashing", WithManyKeyRounds()},
    };
    // The answer has to be Broken even though a password is given; WrongPassword would invite the
    // user to try another.
    for (const auto &[What, Bytes] : Files)
        EXPECT_EQ(TWorkbook().OpenBytes(Bytes, "x"), TWorkbookResult::Broken) << What;
}

TEST(Xlsx, TheLastCellOfASheetTakesNoRoomForTheOthers)
{
    TWorkbook Workbook;
    // The used range spans 1048576 × 16384, about 17 billion places, so room may be taken for
    // existing cells alone, and Rows holds a single entry.
    ASSERT_EQ(Workbook.OpenBytes(SheetOf("<row r='1048576'><c r='XFD1048576'><v>1</v></c></row>")),
              TWorkbookResult::Ok);
    EXPECT_EQ(Workbook.Sheet(1).RowCount(), 1048576);
    EXPECT_EQ(Workbook.Sheet(1).ColumnCount(), 16384);
    EXPECT_EQ(Workbook.Sheet(1).Rows().size(), 1u);
}
