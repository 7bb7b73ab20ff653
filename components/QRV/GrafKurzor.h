#pragma once

#include "Canvas.h"
#include "qrv_Persistent.h"

struct TGrafKurzorPole {
    enum TStyl { Kriz = 0, Cary = 1, Kolecko = 2, Svisla = 3, Vodorovna = 4 };

    QString ID;
    double PolohaX = 0; // chart values
    double PolohaY = 0;
    bool Zobrazovat = true;
    TStyl Styl = Kriz;
    TColor Barva = clWhite;
    TPenStyle StylCary = psSolid;
    int SirkaCary = 1;      // pixels
    double SirkaCaryMM = 0; // instead of SirkaCary when above 0
    int Presah = 5; // pixels: half the cross, the radius of the circle, how far lines go beyond the point
    double PresahMM = 0; // instead of Presah when above 0
    int PosunX = 0;      // pixels
    int PosunY = 0;
    int Tag = 0; // free
    QString TagString;
};

// Marks a point of a chart, such as the working point of a fan.
class TGrafKurzor : public Tqrv_WithValues<Tqrv_Persistent, TGrafKurzorPole> {};
