/*
 * Turns the place where a dimension line was dropped into its side, its reference (element or
 * whole unit) and its distance. DejOsuPosunu first reduces the task to one axis, so that PosunKotu
 * needs a single set of comparisons for all sides. The side is settled before the distance,
 * because DejOdstup depends on it.
 */
#include "PosunKoty.h"

#include "Jednotky.h"
#include "qrv_VCL_GraphicsUtils.h"

namespace {

// What counts along the axis on which the line is moved.
struct TOsaPosunu {
    // Dolni is the side at the low end of the axis, Horni that at the high end. Jednotka1 has to
    // be the lower edge of the unit, while Kota1 and Kota2 may come in either order.
    double Misto;
    double Jednotka1, Jednotka2;
    double Kota1, Kota2; // what is measured
    TMistoPripojeni Dolni, Horni;
    double TJednotkaKotaHodnoty::*Souradnice; // of the line as drawn
};

} // namespace

// The present side decides the axis, so a drag can move the line to the opposite side but not to
// another axis. For other sides the result is empty.
static std::optional<TOsaPosunu> DejOsuPosunu(const TJednotkaKota &K, const TJednotka &J,
                                              const Tqrv_Point3D &AMisto)
{
    switch (K.StranaKoty) {
    case _stP:
    case _stL:
        return TOsaPosunu{AMisto.X, J.X1, J.X2, K.X1, K.X2, _stL, _stP, &TJednotkaKotaHodnoty::KotaX1};
    case _stH:
    case _stD:
        return TOsaPosunu{AMisto.Z, J.Z1, J.Z2, K.Z1, K.Z2, _stD, _stH, &TJednotkaKotaHodnoty::KotaZ1};
    case _stOS:
    case _stKS:
        return TOsaPosunu{AMisto.Y, J.Y1, J.Y2, K.Y1, K.Y2, _stKS, _stOS, &TJednotkaKotaHodnoty::KotaY1};
    default:
        return {};
    }
}

static double DejOdstup(double AVzdalenost, TMistoPripojeni AStrana, const TMeritkoNakresu &AMeritko)
{
    constexpr double Krok = 5; // mm
    // The distance goes from the unit's millimetres to whole pixels and then to millimetres on the
    // drawing, where the limits apply.
    const int Bodu = int(std::nearbyint(AVzdalenost * AMeritko.BoduNaMM));
    double Odstup = PixelsToMM(Bodu, {AMeritko.DPI});
    if (AStrana == _stL || AStrana == _stH || AStrana == _stOS)
        Odstup -= Krok; // there the text stands between line and element
    // Rounded to steps of 5 mm, then limited: 13.2 gives 15, 1 gives 0 and so 5, and 33 gives 35
    // and so 30.
    return std::clamp(std::nearbyint(Odstup / Krok) * Krok, NejmensiOdstupKoty, NejvetsiOdstupKoty);
}

void PosunKotu(TJednotkaKota &AKota, const TJednotka &AJednotka, const Tqrv_Point3D &AMisto,
               const TMeritkoNakresu &AMeritko)
{
    // Set before the axis is known, so it holds even when nothing else is changed.
    AKota.ZadanoUzivatelem = true;
    const auto Osa = DejOsuPosunu(AKota, AJednotka, AMisto);
    if (!Osa)
        return;
    const auto Nastav = [&](TMistoPripojeni AStrana, bool AKElementu) {
        AKota.StranaKoty = AStrana;
        AKota.KotovatKElementu = AKElementu;
        AKota.NastavSouradniceKoty();
    };
    // Outside the unit is tested before beside the element. With a unit from 0 to 600 and an
    // element from 100 to 300, 650 is the upper side outside the unit, 400 the upper side at the
    // element and 50 the lower side at the element. At 200 no branch applies and the side stays.
    if (Osa->Misto >= Osa->Jednotka2)
        Nastav(Osa->Horni, /*AKElementu=*/false);
    else if (Osa->Misto <= Osa->Jednotka1)
        Nastav(Osa->Dolni, /*AKElementu=*/false);
    else if (Osa->Misto >= std::max(Osa->Kota1, Osa->Kota2))
        Nastav(Osa->Horni, /*AKElementu=*/true);
    else if (Osa->Misto <= std::min(Osa->Kota1, Osa->Kota2))
        Nastav(Osa->Dolni, /*AKElementu=*/true);
    // The coordinate is read only now, through the member pointer, because Nastav has the
    // dimension set its coordinates for the new side. A value copied earlier would belong to the
    // old one.
    AKota.Odstup = DejOdstup(std::abs(Osa->Misto - AKota.*Osa->Souradnice), AKota.StranaKoty, AMeritko);
}
