#pragma once

#include "Font.h"
#include "qrv_Persistent.h"
#include "qrv_Types.h"

#include <optional>

struct TGrafSouradnicePole {
    enum TUmisteni { Vpravo = 0, Dole = 1, Vlevo = 2, Nahore = 3 };

    TUmisteni Umisteni = Vpravo; // of the texts
    QString PopisOsy;            // "###13" breaks a line
    double DolniMez = 0;
    double HorniMez = 0; // the chart rounds it up from Maximum
    double Minimum = 0;  // of the data
    double Maximum = 0;
    Tqrv_ArrayOfString SouradniceHodnota; // the chart's; one text for each of its Y values
    std::optional<TFont> FontSouradnice;  // otherwise those of the chart's Y axis
    std::optional<TFont> FontPopis;
};

// An extra axis of a chart. The curves bound to it are drawn in its range, not in that of the chart.
class TGrafSouradnice : public Tqrv_WithValues<Tqrv_Persistent, TGrafSouradnicePole> {
public:
    bool JeSvisla() const { return Umisteni == Vpravo || Umisteni == Vlevo; } // only these show texts

    int OdstupSouradnic = 0; // pixels further away from the plot area; each axis keeps its own
};
