#pragma once

#include "GrafNew.h"

// What the pressure chart of a fan shows.
struct TTlakVentilatoru {
    double Otacky = 0;              // the present speed
    std::vector<double> JineOtacky; // whose curves are shown beside it; the present one may be among them
    double NejvyssiOtacky = 0;      // its curve stands out
    std::function<std::unique_ptr<TKrivka>(double AOtacky)> VytvorFunkci; // Pa over m³/h
    double Prutok = 0;                                                    // the working point, m³/h
    double Tlak = 0;                                                      // Pa
};

// The pressure chart of a fan, as all of its dialogs show it: the curve at the present speed in red, that at
// the highest in black, the others in grey, and the working point.
//
//     GrafTlak->Zobraz({.Otacky = Komora->Otacky, .JineOtacky = Frekvence, ... });
class TGrafTlaku : public TGrafNew {
public:
    TGrafTlaku();
    void Zobraz(const TTlakVentilatoru &ATlak);

    QSize sizeHint() const override { return {420, 200}; }
    QSize minimumSizeHint() const override { return {260, 180}; }
};
