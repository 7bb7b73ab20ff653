#pragma once

#include "Font.h"
#include "qrv_Persistent.h"

#include <optional>

// A place in a chart: pixels and millimetres from the chart's corner or from a point in chart values.
struct TGrafMisto {
    double X = 0; // pixels
    double Y = 0;
    double X_MM = 0; // further
    double Y_MM = 0;
    bool VztazenoKPracovnimuBodu = false;
    double PracovniBodX = 0; // chart values
    double PracovniBodY = 0;
};

struct TGrafLegendaPole : TGrafMisto {
    enum TZarovnani { NaZacatek = 0, NaStred = 1, NaKonec = 2 };

    QString ID;
    TZarovnani ZarovnaniX = NaZacatek; // the place is the text's left edge, its middle or its right edge
    TZarovnani ZarovnaniY = NaZacatek; // its top, its middle or its bottom
    QString Text;                      // lines end in CR
    std::optional<TFont> Font;         // otherwise the chart's FontLegenda
    bool KreslitOdkazovouCaru = false; // from the text to OdkazovaCara
    TGrafMisto OdkazovaCara;
    bool KreslitPodklad = false;
    TColor BarvaPodklad = clWhite;
    TColor BarvaCaryOkraje = clBlack;
    int SirkaCaryOkraje = 1;    // pixels; 0 leaves the frame out
    int SirkaOkrajePodklad = 0; // pixels between text and frame
};

// A note in a chart.
class TGrafLegenda : public Tqrv_WithValues<Tqrv_Persistent, TGrafLegendaPole> {};
