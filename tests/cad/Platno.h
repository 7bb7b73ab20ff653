#pragma once

#include "qrv_CAD_Commands.h"

#include <gtest/gtest.h>

// A white sheet of 400 x 400 dots at 96 dots per inch, on which a millimetre of the view is a dot.
class TPlatno {
public:
    TPlatno()
    {
        FImage.fill(Qt::white);
        PI.Canvas = &Canvas;
        PI.X_DPI = PI.Y_DPI = 96;
        PI.FontTextu.Name = PI.FontKot.Name = "Arial";
    }

    template<class T>
    T &Nakresli(T &APrikaz)
    {
        APrikaz.Prepocti(PI, Umisteni);
        APrikaz.Nakresli(PI);
        return APrikaz;
    }

    TColor DejBarvu(int AX, int AY) const
    {
        const QRgb Pixel = FImage.pixel(AX, AY);
        return RGB(qRed(Pixel), qGreen(Pixel), qBlue(Pixel));
    }
    QRect DejInkoust() const; // the box of all that is not white
    const QImage &DejObraz() const { return FImage; }

private:
    QImage FImage = QImage(400, 400, QImage::Format_RGB32);

public:
    TCanvas Canvas = TCanvas(&FImage, 96);
    Tqrv_CAD_PaintInfo PI;
    Tqrv_CAD_Placement Umisteni = {.Meritko = 1};
};

inline QRect TPlatno::DejInkoust() const
{
    QRect Box;
    for (int Y = 0; Y < FImage.height(); ++Y)
        for (int X = 0; X < FImage.width(); ++X)
            if (FImage.pixel(X, Y) != 0xFFFFFFFF)
                Box |= QRect(X, Y, 1, 1);
    return Box;
}
