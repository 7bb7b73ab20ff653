/*
 * Checks the preview of printed output in three ways. The sample report is sent to a preview and
 * to a PDF, and the pages are compared as pictures. A preview built on the pages of another has to
 * reuse those whose IDs are still valid and let the rest be printed again. Last, the widget that
 * shows the pages is resized step by step to see that its scroll bars settle.
 */
#include "qrv_OutputPreview.h"

#include "OutputFilePDF.h"
#include "qrv_PreviewPages.h"
#include "Zprava.h"

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QProcess>
#include <QScrollBar>
#include <QTemporaryDir>

static QImage PictureOf(const Tqrv_OutputPage &APage, const QSize &ASize)
{
    QImage Image(ASize, QImage::Format_RGB32);
    Image.fill(Qt::white);
    // The recorded picture is stretched to the size wanted, so the preview's own resolution
    // doesn't matter in the comparison.
    TCanvas(&Image).StretchDraw(Image.rect(), APage.Picture, APage.Size);
    return Image;
}

// The greatest difference between two pages, seen from so far that letters are grey.
static int DifferenceOf(const QImage &AImage1, const QImage &AImage2)
{
    // A sixteenth of the size makes each pixel the mean of about 16 x 16, so slight shifts of
    // letters hardly count. An A4 page of 827 x 1169 shrinks to about 52 x 73.
    const auto FromAfar = [](const QImage &AImage) {
        return AImage.convertToFormat(QImage::Format_Grayscale8)
            .scaled(AImage.size() / 16, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    };
    const QImage A = FromAfar(AImage1), B = FromAfar(AImage2);
    // The greatest difference, and not the mean, so that one missing shape isn't lost in a page
    // that agrees elsewhere. Both pictures must have the same size, which PictureOf sees to.
    int Difference = 0;
    for (int Y = 0; Y < A.height(); ++Y)
        for (int X = 0; X < A.width(); ++X)
            Difference = std::max(Difference, std::abs(qGray(A.pixel(X, Y)) - qGray(B.pixel(X, Y))));
    return Difference;
}

// PICTURES=/tmp leaves both pictures of each page.
TEST(OutputPreview, ShowsThePagesOfThePDF)
{
    const QTemporaryDir Temporary;
    const QString Pictures = qEnvironmentVariable("PICTURES");
    const QString Folder = (Pictures.isEmpty() ? Temporary.path() : Pictures) + '/';
    Tqrv_OutputPreview Preview;
    TiskniZpravu(Preview, {});
    TOutputFilePDF PDF;
    PDF.FileNames = {Folder + "nahled.pdf"};
    TiskniZpravu(PDF, {});
    // At fewer than ten pages pdftoppm numbers the files with a single digit, pdf-1.png to
    // pdf-4.png, as the loop below expects.
    EXPECT_EQ(QProcess::execute("pdftoppm", {"-r", "100", "-png", Folder + "nahled.pdf", Folder + "pdf"}), 0);
    // Stops the test here if pages are missing, because the loop goes on to dereference them.
    ASSERT_EQ(Preview.GetFinishedCount(), 4);
    for (int i = 1; i <= 4; ++i) {
        const QImage Expected(Folder + QString("pdf-%1.png").arg(i));
        const QImage Shown = PictureOf(*Preview.GetPage(i), Expected.size());
        Shown.save(Folder + QString("nahled-%1.png").arg(i));
        // Grey runs from 0 to 255, so up to 24 is accepted for the different drawing of letters
        // and edges.
        EXPECT_LT(DifferenceOf(Shown, Expected), 25) << i;
    }
}

// A report of three parts with IDs; it prints only those that the preview does not have yet.
static QString PrintParts(Tqrv_OutputPreview &AOutput, std::initializer_list<const char *> AIDs)
{
    QString Printed;
    AOutput.BeginPrint("");
    // A known ID brings its pages along and the part is skipped. A new one prints a text and opens
    // another page, so every part takes two pages: a, b and c make six, and b begins on page 3.
    for (const char *ID : AIDs)
        if (!AOutput.SetPageID(ID)) {
            AOutput.PrintTextLF("text");
            AOutput.AddNewPage();
            Printed += ID;
        }
    AOutput.EndPrint();
    return Printed;
}

TEST(OutputPreview, TakesOverPagesByTheirIDs)
{
    Tqrv_OutputPreview First;
    EXPECT_EQ(PrintParts(First, {"a", "b", "c"}), "abc");
    EXPECT_EQ(First.GetFinishedCount(), 6);
    const auto PageOfB = First.GetPage(3);
    // IDs are compared without regard to case and outer spaces, so this makes the pages of "a"
    // unusable for the next preview.
    First.ClearPageID("A ");

    Tqrv_OutputPages Pages = First.GetPages();
    // The list counts from 0, so this is page 6, the second one of "c". One unfinished page is
    // enough for the whole part to be printed again.
    Pages[5]->Finished = false; // interrupted: all of "c" goes
    Tqrv_OutputPreview Second(Pages);
    EXPECT_EQ(PrintParts(Second, {"b", "a", "c"}), "ac");
    // The same object is taken over, not a copy, and it moves from page 3 to page 1, as the parts
    // now come in another order.
    EXPECT_EQ(Second.GetPage(1), PageOfB);
    EXPECT_EQ(Second.GetFinishedCount(), 6);
    EXPECT_EQ(Second.PageCounts(), Tqrv_ArrayOfInteger{6});

    Tqrv_OutputPreview Third(Second.GetPages());
    Third.ClearAllPageIDs();
    EXPECT_EQ(PrintParts(Third, {"a"}), "a");
    EXPECT_FALSE(Third.SetPageID(""));
}

// A scroll bar that made the enlarged page fit, and so went again, came back without end.
TEST(OutputPreview, EnlargesPagesInWindowsOfEverySize)
{
    const auto Preview = std::make_shared<Tqrv_OutputPreview>();
    Preview->BeginPrint("");
    Preview->PrintTextLF("text");
    Preview->EndPrint();
    Tqrv_PreviewPages Pages;
    Pages.SetPreview(Preview);
    Pages.show();
    // Every width in steps of one pixel, because the trouble depends on the page just fitting with
    // or without the bar.
    for (int Width = 540; Width < 600; ++Width)
        for (const int Zoom : {1, 2, 0}) {
            Pages.SetZoom(Zoom);
            Pages.resize(Width, 400);
            // Resizing and layout happen here; scroll bars that kept coming and going would not
            // let this return.
            QCoreApplication::processEvents();
            const bool Wide = Pages.horizontalScrollBar()->maximum() > 0;
            EXPECT_EQ(Pages.horizontalScrollBar()->isVisible(), Wide) << Width;
            // An enlarged page is higher than the window of 400, so the vertical bar is expected
            // at zoom 1 and 2 and not at 0, where the page fits.
            EXPECT_EQ(Pages.verticalScrollBar()->isVisible(), Zoom > 0) << Width;
        }
}
