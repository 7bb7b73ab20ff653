#include "OutputFilePDF.h"

#include "Zprava.h"

#include <gtest/gtest.h>
#include <QTemporaryDir>

static void VytvorLogo(const QString &AFileName)
{
    QImage Logo(945, 330, QImage::Format_RGB32); // 40 x 14 mm at 600 dots per inch
    Logo.fill(Qt::white);
    TCanvas Canvas(&Logo, 600);
    Canvas.Brush.Color = RGB(0, 90, 160);
    Canvas.RoundRect(0, 0, 945, 330, 80, 80);
    Canvas.Font = {.Name = "Arial", .Size = 26, .Color = clWhite, .Style = fsBold};
    Canvas.TextOut(110, 20, "VZOR");
    Logo.save(AFileName);
}

TEST(OutputFilePDF, Report)
{
    const QTemporaryDir Temporary;
    const QString Pictures = qEnvironmentVariable("PICTURES");
    const QString Folder = Pictures.isEmpty() ? Temporary.path() : Pictures;
    VytvorLogo(Folder + "/logo.png");
    TOutputBMP Pocitani;
    TiskniZpravu(Pocitani, Folder + "/logo.png");
    TOutputFilePDF Output;
    Output.FileNames = {Folder + "/zprava.pdf"};
    Output.SetPageCounts(Pocitani.PageCounts());
    TiskniZpravu(Output, Folder + "/logo.png");
    EXPECT_FALSE(Output.Error);
}
