/*
 * Writes small reports as DOCX, RTF and plain text and compares the files with what was printed.
 * Write runs a report into a given output and returns the bytes of the file, which TXmlPackage
 * opens as a package and TextOfXml reduces to its text. The last test prints the sample report in
 * the three formats, with page counts from a TOutputBMP that has to run first.
 */
#include "OutputFileWord.h"

#include "Files.h"
#include "Messages.h"
#include "OutputFileText.h"
#include "XmlPackage.h"
#include "Zprava.h"

#include <gtest/gtest.h>
#include <QTemporaryDir>
#include <QXmlStreamReader>

namespace {

// The forwarding reference takes a temporary output, which lives until Write has read the file.
// The title carries braces, & and <, which have a meaning of their own in RTF or XML.
template<class TTarget>
QByteArray Write(const std::function<void(TOutput &)> &AReport, TTarget &&AOutput, const QString &AFileName)
{
    AOutput.FileNames = {AFileName};
    AOutput.BeginPrint("Nabídka {1} & <2>");
    AReport(AOutput);
    EXPECT_TRUE(AOutput.EndPrint());
    QByteArray Bytes;
    EXPECT_TRUE(ReadWholeFile(AFileName, Bytes));
    return Bytes;
}

// Collects the characters and the instructions of simple fields in document order, so a field
// shows both its code and its result. A document that is not well-formed fails the test.
QString TextOfXml(const QByteArray &AXml)
{
    QXmlStreamReader Reader(AXml);
    QString Text;
    while (!Reader.atEnd()) {
        Reader.readNext();
        if (Reader.isCharacters())
            Text += Reader.text();
        else if (Reader.isStartElement() && Reader.name() == u"fldSimple")
            Text += Reader.attributes().value("w:instr");
    }
    EXPECT_FALSE(Reader.hasError()) << qPrintable(Reader.errorString());
    return Text;
}

} // namespace

TEST(OutputFileWord, TextsOfTheUserAppearWhole)
{
    const QTemporaryDir Folder;
    const QString Text = "a\\b {c} <d> & \"e\" 100 % ž m³ \U0001F600";
    const auto Report = [&](TOutput &AOutput) {
        // U+FFFF is not allowed in XML and has to vanish. The page field reads as " PAGE " with
        // its result 1, which gives the two blanks before PAGE in the expected text.
        AOutput.PrintTextLF(Text + QChar(0xFFFF) + " %spage");
        AOutput.PrintTable(0, 10, {Text}, {.ColumnWidths = {90}, .TotalWidth = 90});
    };
    TXmlPackage Package(Write(Report, TOutputFileWord(), Folder.filePath("a.docx")));
    EXPECT_EQ(TextOfXml(Package.ReadPart("word/document.xml")), Text + "  PAGE 1" + Text);
    EXPECT_EQ(TextOfXml(Package.ReadPart("docProps/core.xml")), "Nabídka {1} & <2>");

    const QByteArray RTF = Write(Report, TOutputFileRTF(), Folder.filePath("a.rtf"));
    // In RTF ž is character 382 and ³ is 179. The first blank after a number ends the control
    // word, the second is the text's own. The text is found twice, in the line and in the cell.
    EXPECT_EQ(RTF.count("a\\\\b \\{c\\} <d> & \"e\" 100 % \\u382  m\\u179  "), 2) << RTF.constData();
    EXPECT_EQ(RTF.count("{\\field{\\*\\fldinst{ PAGE }}{\\fldrslt{1}}}"), 1);
    // Escaped braces are text and go first, so that the rest are groups and must balance.
    QByteArray Groups = RTF;
    Groups.replace("\\{", "").replace("\\}", "");
    EXPECT_EQ(Groups.count('{'), Groups.count('}'));
    EXPECT_TRUE(Write(Report, TOutputFileWord(okWord97), Folder.filePath("a.doc")).startsWith("{\\rtf1"));
}

// A line below a text does not reach to the one before it.
TEST(OutputFileWord, GapsAreNotUnderlined)
{
    const QTemporaryDir Folder;
    const auto Report = [](TOutput &AOutput) {
        AOutput.SetFont(10, fsUnderline);
        AOutput.PrintTextAt(0, 0, "a");
        AOutput.PrintTextAt(50, 0, "b");
    };
    TXmlPackage Package(Write(Report, TOutputFileWord(), Folder.filePath("a.docx")));
    EXPECT_EQ(Package.ReadPart("word/document.xml").count("<w:u "), 2);
}

TEST(OutputFileWord, PlainTextKeepsThePlaces)
{
    const QTemporaryDir Folder;
    const auto Report = [](TOutput &AOutput) {
        AOutput.SetFont("Arial", 10);
        AOutput.PrintTextAt(0, 0, "Výkon:");
        AOutput.PrintTextAt(80, 0,
                            "\x05"
                            "104,5",
                            TTextAlign::Right);
        AOutput.PrintTextAt(80.3, 0, "kW");
        AOutput.PrintTable(0, 10,
                           {"Název\tTyp\tCena", "Komora\tK1\t1 250",
                            "\x14\x12\x0F"
                            "Cena po slevě\t\t1 250"},
                           {.ColumnWidths = {16, 16, 16}, .Alignments = {0, 0, 2}, .TotalWidth = 48});
    };
    // A column of 16 mm takes ten characters here: "Typ" begins after ten, and the prices end at
    // 30. "Cena po slevě" has 13 and runs on into the empty cell beside it.
    EXPECT_EQ(Write(Report, TOutputFileText(), Folder.filePath("a.txt")).split('\n'),
              (QByteArrayList{"Výkon:                                       104,5 kW\r", "\r",
                              "Název     Typ             Cena\r", "Komora    K1             1 250\r",
                              "Cena po slevě            1 250\r", ""}));
}

TEST(OutputFileWord, SaysWhichFileCouldNotBeSaved)
{
    const TMessageRecorder User;
    const QTemporaryDir Folder;
    TOutputFileWord Output;
    Output.FileNames = {Folder.filePath("missing/a.docx")};
    Output.BeginPrint("");
    Output.PrintTextLF("text");
    EXPECT_FALSE(Output.EndPrint());
    EXPECT_TRUE(Output.Error);
    ASSERT_EQ(User.Messages.size(), 1);
    EXPECT_TRUE(User.Messages.last().contains("missing/a.docx"));
}

// Leaves the sample report in all formats beside its PDF, to be compared by eye.
TEST(OutputFileWord, WritesTheWholeReport)
{
    const QTemporaryDir Temporary;
    const QString Pictures = qEnvironmentVariable("PICTURES");
    const QString Name = (Pictures.isEmpty() ? Temporary.path() : Pictures) + "/zprava.";
    VytvorLogo(Name + "png");
    TOutputBMP Pocitani;
    TiskniZpravu(Pocitani, Name + "png");
    const auto Check = [&](TOutput &&AOutput) {
        AOutput.FileNames = {Name + AOutput.DefaultKoncovka()};
        AOutput.SetPageCounts(Pocitani.PageCounts());
        EXPECT_TRUE(AOutput.NeedsDrawing()); // without a canvas of its pages
        TiskniZpravu(AOutput, Name + "png");
        EXPECT_FALSE(AOutput.Error);
        EXPECT_EQ(AOutput.PageCounts(), Pocitani.PageCounts());
    };
    Check(TOutputFileWord());
    Check(TOutputFileRTF());
    Check(TOutputFileText());
}
