/*
 * Works out where an axis ends, how it is divided and how its values read. Bounds are rounded to a
 * series of round numbers, and TGrafMeze converts between a value and its share of the range,
 * which drawing and mouse positions build on. NastavAutomatickeDeleni only sets the numbers of
 * parts and may raise the upper bound; NastavMrizku makes positions and texts of them, so it has
 * to run afterwards.
 */
#include "GrafOsa.h"

#include "qrv_MathUtils.h"
#include "qrv_StringBaseUtils.h"

#include <algorithm>
#include <cmath>

const Tqrv_ArrayOfReal &DejCiselnouRadu(int ICiselnaRada)
{
    static const Tqrv_ArrayOfReal Rady[] = {
        {},
        {0, 1, 1.2, 1.5, 2, 2.5, 4, 5, 6, 8, 10},
        {0, 1, 1.2, 1.5, 1.8, 2, 2.5, 3, 4, 5, 6, 7, 8, 9, 10},
        {0, 1, 1.2, 1.4, 1.5, 1.8, 2, 2.5, 3, 3.5, 4, 4.5, 5, 6, 7, 8, 9, 10},
    };
    // Entry 0 is the empty series, which makes ZaradMezDoRady return its value unrounded.
    return Rady[IsInRangeInteger(ICiselnaRada, 1, 3) ? ICiselnaRada : 0];
}

double ZaradMezDoRady(double AX, TZaokrouhleni AZaokrouhleni, int ICiselnaRada)
{
    const Tqrv_ArrayOfReal &Rada = DejCiselnouRadu(ICiselnaRada);
    if (Rada.empty())
        return AX;
    const double Dekada = DecadeOf(AX);
    if (AZaokrouhleni == TZaokrouhleni::Nahoru) {
        const double Podil = std::nearbyint(AX * 10) / 10 / Dekada;
        // The search stops before the last entry, so there is a result to read even for a share
        // above 10. In series 1 with a decade of 100, 130 has the share 1.3 and becomes 150.
        return Dekada * *std::lower_bound(Rada.begin(), Rada.end() - 1, Podil);
    }
    // Finds the first entry above the share and takes the one before it: 130 becomes 120. Starting
    // at the third entry keeps the result at one decade or more.
    const auto Vetsi = std::upper_bound(Rada.begin() + 2, Rada.end(), AX / Dekada);
    return Dekada * *(Vetsi - 1);
}

// --- Range

double TGrafMeze::DejPodil(double AHodnota) const
{
    if (DolniMez >= HorniMez)
        return 0;
    if (Logarithmic && (DolniMez <= 0 || AHodnota <= 0))
        return std::numeric_limits<double>::quiet_NaN();
    // Equal ratios take equal space: between 10 and 1000, the value 100 lies at 0.5.
    if (Logarithmic)
        return std::log(AHodnota / DolniMez) / std::log(HorniMez / DolniMez);
    return (AHodnota - DolniMez) / (HorniMez - DolniMez);
}

double TGrafMeze::DejHodnotu(double APodil) const
{
    if (!Logarithmic)
        return DolniMez + APodil * (HorniMez - DolniMez);
    return 0 < DolniMez && DolniMez < HorniMez ? DolniMez * std::pow(HorniMez / DolniMez, APodil) : 0;
}

void TGrafOsa::SetDolniMez(double AMez)
{
    if (!std::isfinite(AMez))
        return;
    DolniMez = AMez;
    if (HorniMez <= AMez)
        HorniMez = AMez + 100;
}

void TGrafOsa::SetHorniMez(double AMez)
{
    if (!std::isfinite(AMez))
        return;
    HorniMez = AMez;
    // This can push the lower bound below 0: an upper bound of 5 under a lower one of 10 gives -95
    // to 5. A logarithmic axis needs OpravLogarithmic after that.
    if (AMez <= DolniMez)
        DolniMez = AMez - 100;
}

void TGrafOsa::SetLogarithmic(bool ALogarithmic)
{
    Logarithmic = ALogarithmic;
    OpravLogarithmic();
}

void TGrafOsa::OpravLogarithmic()
{
    if (!Logarithmic)
        return;
    // 0 to 100 becomes 10 to 100; with both bounds at or below 0 the axis becomes 1 to 10.
    if (DolniMez <= 0)
        DolniMez = HorniMez > 0 ? HorniMez / 10 : 1;
    if (HorniMez <= DolniMez)
        HorniMez = 10 * DolniMez;
}

// --- Grid and values

// Into how many parts a range is divided, by its first two digits.
static int DejPocetDeleni(double ARozsah, int APuvodni)
{
    static const std::pair<int, Tqrv_ArrayOfInteger> Deleni[] = {
        {5, {10, 25, 50, 100}},     {4, {20, 40, 80}},  {6, {12, 15, 30, 60}},
        {7, {14, 35, 70}},          {9, {18, 45, 90}},  {11, {22, 33, 44, 55}},
        {13, {13, 26, 39, 52, 65}}, {17, {17, 34, 51}}, {19, {19, 38}},
    };
    // The exact comparison works because the caller has rounded the range to a whole number. A
    // range not in the table keeps its previous number of parts.
    for (const auto &[Pocet, Rozsahy] : Deleni)
        if (std::find(Rozsahy.begin(), Rozsahy.end(), ARozsah) != Rozsahy.end())
            return Pocet;
    return APuvodni;
}

void TGrafOsa::NastavAutomatickeDeleni(int AModulMrizky)
{
    const double Dekada = DecadeOf(HorniMez - DolniMez);
    const double Cislice = std::nearbyint(HorniMez / Dekada);
    // 7 and 9 divide badly, so with a decade of 10 a range of 0 to 70 grows to 80, which the table
    // splits into 4 parts of 20.
    if (Cislice == 9 || Cislice == 7)
        HorniMez = (Cislice + 1) * Dekada;
    const double Rozsah = std::nearbyint((HorniMez - DolniMez) * 10 / Dekada);
    PocetDeleniSouradnic = DejPocetDeleni(Rozsah, PocetDeleniSouradnic);
    PocetDeleniMrizky = AModulMrizky * PocetDeleniSouradnic;
}

Tqrv_ArrayOfReal RozdelRozsah(double ADolni, double AHorni, int APocet)
{
    Tqrv_ArrayOfReal Hodnoty;
    // One value more than parts, as both ends count. Each is computed from the start, so rounding
    // errors do not add up.
    for (int I = 0; APocet > 0 && I <= APocet; ++I)
        Hodnoty.push_back(ADolni + double(I) / APocet * (AHorni - ADolni));
    return Hodnoty;
}

void TGrafOsa::NastavMrizku()
{
    GridPositions.clear();
    CoordinatePositions.clear();
    if (!Logarithmic) {
        GridPositions = RozdelRozsah(DolniMez, HorniMez, PocetDeleniMrizky);
        CoordinatePositions = RozdelRozsah(DolniMez, HorniMez, PocetDeleniSouradnic);
    }
    SouradniceHodnota = DejTextyHodnot(CoordinatePositions, 0.001);
}

void TGrafOsa::SetCoordinates(const Tqrv_ArrayOfReal &APositions)
{
    CoordinatePositions = APositions;
    SouradniceHodnota.clear();
    for (double Hodnota : APositions)
        SouradniceHodnota.push_back(RealToText(Hodnota, -3));
}

static int DejPocetDesetin(double AHodnota, double ANejmensiZlomek)
{
    for (int Desetin = 0; Desetin <= 3; ++Desetin) {
        const double Posunuta = AHodnota * std::pow(10, Desetin);
        // The tolerance absorbs binary rounding; 1.25 needs 2 decimals.
        if (std::abs(Posunuta - std::nearbyint(Posunuta)) < 1e-6)
            return Desetin;
    }
    int Rad = 0;
    // Only values with more than three decimals get here. The distance from the nearest whole
    // number decides: 2.0004 with a limit of 0.001 is written without decimals.
    const double Dekada = DecadeOf(AHodnota - std::nearbyint(AHodnota), &Rad);
    return std::abs(Dekada) < ANejmensiZlomek ? 0 : ClampInteger(-Rad, 0, 3);
}

Tqrv_ArrayOfString DejTextyHodnot(const Tqrv_ArrayOfReal &AHodnoty, double ANejmensiZlomek)
{
    Tqrv_ArrayOfString Texty;
    for (double Hodnota : AHodnoty)
        Texty.push_back(RealToText(Hodnota, DejPocetDesetin(Hodnota, ANejmensiZlomek)));
    return Texty;
}
