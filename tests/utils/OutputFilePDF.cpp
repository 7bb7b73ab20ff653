/*
 * Prints reports to PDF files and reads them back with pdfinfo, pdftotext and pdfimages, so that
 * the result is judged by other programs than the one that wrote it. The sample report is printed
 * twice, first into a TOutputBMP that gives the page counts, then into the file whose texts name
 * them. The other test follows failed writes through EndPrint, Error and the messages to the user.
 */
#include "OutputFilePDF.h"

#include "AskProgram.h"
#include "FullDisk.h"
#include "Messages.h"
#include "Zprava.h"

#include <gtest/gtest.h>
#include <QTemporaryDir>

TEST(OutputFilePDF, ReadersFindEverythingInItsPlace)
{
    const QTemporaryDir Temporary;
    const QString Pictures = qEnvironmentVariable("PICTURES");
    const QString Folder = Pictures.isEmpty() ? Temporary.path() : Pictures;
    const QString Logo = Folder + "/logo.png", FileName = Folder + "/zprava.pdf";
    VytvorLogo(Logo);
    TOutputBMP Pocitani;
    TiskniZpravu(Pocitani, Logo);
    TOutputFilePDF Output;
    Output.FileNames = {FileName};
    Output.SetPageCounts(Pocitani.PageCounts());
    TiskniZpravu(Output, Logo);
    EXPECT_FALSE(Output.Error);
    EXPECT_EQ(Output.PageCounts(), Tqrv_ArrayOfInteger{4});

    // In points of 1/72 inch a width of 210 mm is 595 and one of 297 mm is 842, so page 4 is
    // landscape.
    const QString Info = Ask("pdfinfo", {"-l", "4", FileName}).simplified();
    for (const char *Line : {"Title: Nabídka Kuchyně", "Page 3 size: 595", "Page 4 size: 84"})
        EXPECT_TRUE(Info.contains(Line)) << qPrintable(Info);

    // At 254 dots per inch a pixel is 0.1 mm, so 15 mm become 150.
    const auto TextIn = [&](int APage, QRect AMillimetres) {
        const auto Pixels = [](int AMM) { return QString::number(AMM * 10); };
        const QString Page = QString::number(APage);
        return Ask("pdftotext", {"-f", Page, "-l", Page, "-r", "254", "-x", Pixels(AMillimetres.x()), "-y",
                                 Pixels(AMillimetres.y()), "-W", Pixels(AMillimetres.width()), "-H",
                                 Pixels(AMillimetres.height()), FileName, "-"})
            .simplified();
    };
    EXPECT_EQ(TextIn(1, {15, 34, 80, 5}), "Příliš žluťoučký kůň úpěl ďábelské ódy.");
    EXPECT_EQ(TextIn(1, {170, 17, 30, 4}), "Strana 1 / 4");
    EXPECT_EQ(TextIn(4, {257, 17, 30, 4}), "Strana 4 / 4");
    EXPECT_EQ(TextIn(4, {15, 192, 100, 8}), "Vzorová s.r.o., Praha strana 4");
    for (int Page : {1, 2, 3})
        EXPECT_EQ(Ask("pdftotext", {"-f", QString::number(Page), "-l", QString::number(Page), FileName, "-"})
                      .count("Celkem / Kč"),
                  1);

    // The logo of all pages is one object of the file.
    QSet<QString> Objects;
    // Two lines of headings come first, and field 10 of a row, counted from 0, is the object
    // number.
    const QStringList Images = Ask("pdfimages", {"-list", FileName}).split('\n', Qt::SkipEmptyParts).mid(2);
    for (const QString &Image : Images)
        Objects += Image.simplified().section(' ', 10, 10);
    EXPECT_EQ(Images.size(), 4);
    EXPECT_EQ(Objects.size(), 1);
}

TEST(OutputFilePDF, SaysOnceWhenAFileCannotBeWritten)
{
    const TMessageRecorder User;
    const QTemporaryDir Folder;
    const auto Print = [](const QString &AFileName) {
        TOutputFilePDF Output;
        Output.FileNames = {AFileName};
        Output.BeginPrint("");
        Output.PrintTextLF("text");
        const bool Done = Output.EndPrint();
        EXPECT_EQ(Done, !Output.Error);
        return Done;
    };
    const QString FileName = Folder.filePath("a.pdf");
    EXPECT_TRUE(Print(""));
    EXPECT_TRUE(Print(FileName));
    const qint64 Size = QFile(FileName).size();
    {
        // The block ends the lack of space before the next print, so that one fails because of its
        // folder alone.
        const TFullDisk Disk(100);
        EXPECT_FALSE(Print(FileName));
    }
    EXPECT_EQ(QFile(FileName).size(), Size); // the old one
    EXPECT_FALSE(Print(Folder.filePath("missing/a.pdf")));
    EXPECT_EQ(User.Messages.size(), 2);
    EXPECT_TRUE(User.Messages.last().contains("missing/a.pdf"));

    TOutputFilePDF Empty;
    Empty.FileNames = {"", Folder.filePath("empty.pdf")};
    Empty.BeginPrint("a report that ended by an exception");
    Empty.PrintTextLF("text");
    // Starting again without EndPrint drops what was printed so far. Nothing follows, so EndPrint
    // fails with an ErrorText and leaves no file.
    Empty.BeginPrint("");
    EXPECT_FALSE(Empty.EndPrint());
    EXPECT_FALSE(Empty.ErrorText.isEmpty());
    EXPECT_FALSE(QFile::exists(Empty.FileNames.last()));
}
