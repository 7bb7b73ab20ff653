#pragma once

#include "qrv_Types.h"

// The round values of one decade at which a chart's axes may end: series 1, 2 or 3. Empty for others.
const Tqrv_ArrayOfReal &DejCiselnouRadu(int ICiselnaRada);

// A bound rounded to such a series. Negative ones are rounded by their size, so Nahoru leads away from 0.
enum class TZaokrouhleni { Nahoru, Dolu };
double ZaradMezDoRady(double AX, TZaokrouhleni AZaokrouhleni, int ICiselnaRada);

// The range of an axis, and where a value lies in it.
struct TGrafMeze {
    // 0 at the lower bound, 1 at the upper one. No number for what has no place on a logarithmic axis.
    double DejPodil(double AHodnota) const;
    double DejHodnotu(double APodil) const; // 0 when there is none

    double DolniMez = 0;
    double HorniMez = 100;
    bool Logarithmic = false;
};

// One of the two axes of a chart: its range, grid lines and values.
struct TGrafOsa : TGrafMeze {
    // The other bound gives way. What is no finite number, as a failed calculation gives it, is no bound.
    void SetDolniMez(double AMez);
    void SetHorniMez(double AMez);
    void SetLogarithmic(bool ALogarithmic);
    void OpravLogarithmic(); // such an axis has to begin above 0

    // Divides the range so that the values are round; it may grow a little for that.
    void NastavAutomatickeDeleni(int AModulMrizky);
    void NastavMrizku(); // spreads lines and values evenly; a logarithmic axis has none of its own
    void SetCoordinates(const Tqrv_ArrayOfReal &APositions);

    int PocetDeleniMrizky = 10;
    int PocetDeleniSouradnic = 5;
    Tqrv_ArrayOfReal GridPositions;       // values with a grid line
    Tqrv_ArrayOfReal CoordinatePositions; // values with a coordinate line and a text
    Tqrv_ArrayOfString SouradniceHodnota; // these texts
};

// The values from ADolni to AHorni that divide the range into so many parts; none for less than one part.
Tqrv_ArrayOfReal RozdelRozsah(double ADolni, double AHorni, int APocet);

// Values as texts, each with the decimals that it needs, up to three. Of a value with more decimals, a
// fraction below ANejmensiZlomek is left out.
Tqrv_ArrayOfString DejTextyHodnot(const Tqrv_ArrayOfReal &AHodnoty, double ANejmensiZlomek);
