#pragma once

#include "Krivky.h"

struct TGrafOblastPole {
    TColor BarvaPodklad = clWhite;
    TBrushStyle StylPodklad = bsSolid;
    TColor BarvaCaryOkraje = clBlack;
    int SirkaCaryOkraje = 0;      // pixels, at least 1
    double SirkaCaryOkrajeMM = 0; // instead of SirkaCaryOkraje when above 0
    bool CorrectionY = true;      // keeps the area a pixel away from its curves
    int Tag = 0;                  // free
    QString TagString;
};

// A filled area of a chart between two curves, such as the permitted range of a fan.
class TGrafOblast : public Tqrv_WithValues<Tqrv_Persistent, TGrafOblastPole> {
public:
    void Assign(const Tqrv_Persistent *ASource) override;

    // Corners in chart values: along the lower curve and back along the upper one.
    Tqrv_ArrayOfPoints2D DejObrys() const;
    bool PointIsIn(double AX, double AY) const; // or on the outline

    const std::unique_ptr<TKrivka> KrivkaDolni = Create<TKrivka>();
    const std::unique_ptr<TKrivka> KrivkaHorni = Create<TKrivka>();
};
