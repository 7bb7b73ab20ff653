/*
 * Paints on a picture in memory and turns it into text, so that a test can compare drawings as
 * strings.
 */
#include "Pixels.h"

std::string Pixels(QSize ASize, const std::function<void(TCanvas &)> &ADraw)
{
    QImage Image(ASize, QImage::Format_RGB32);
    Image.fill(Qt::white);
    {
        // The block ends the canvas before the pixels are read.
        TCanvas Canvas(&Image);
        ADraw(Canvas);
    }
    std::string Text = "\n";
    for (int Y = 0; Y < ASize.height(); ++Y, Text += '\n')
        for (int X = 0; X < ASize.width(); ++X)
            Text += Image.pixel(X, Y) == 0xFFFFFFFF ? '.' : Image.pixel(X, Y) == 0xFF000000 ? '#' : '+';
    return Text;
}
