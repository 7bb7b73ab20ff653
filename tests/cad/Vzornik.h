#pragma once

#include "qrv_CAD_GraphicsObject.h"

#include <QSize>

// A sheet with every graphics object: a column for each, a row for each view. What it says fits into cells
// of 40 by 40 millimetres.
class TVzornik {
public:
    TVzornik();

    QSize DejVelikost(int ADPI) const;
    void Nakresli(QPaintDevice &ACil, int ADPI) const;

private:
    void NakresliPole(Tqrv_CAD_PaintInfo &PI, int ASloupec, int ARadek) const;

    std::vector<Tqrv_CAD_Objects> Sloupce; // in a cube of 100 mm each
};
