#include "Vzornik.h"

#include <gtest/gtest.h>
#include <QPageSize>
#include <QPdfWriter>

static QImage NakresliVzornik(int ADPI)
{
    const TVzornik Vzornik;
    QImage Image(Vzornik.DejVelikost(ADPI), QImage::Format_RGB32);
    Image.fill(Qt::white);
    Vzornik.Nakresli(Image, ADPI);
    return Image;
}

TEST(GraphicsObject, Sheet)
{
    const QString Folder = qEnvironmentVariable("PICTURES");
    NakresliVzornik(96).save(Folder + "/GraphicsObjects.png");
    NakresliVzornik(192).save(Folder + "/GraphicsObjects_2.png");
    QPdfWriter Pdf(Folder + "/GraphicsObjects.pdf");
    const TVzornik Vzornik;
    Pdf.setResolution(600);
    Pdf.setPageMargins({});
    Pdf.setPageSize(QPageSize(QSizeF(Vzornik.DejVelikost(72)), QPageSize::Point));
    Vzornik.Nakresli(Pdf, 600);
}
