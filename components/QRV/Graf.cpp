/*
 * Holds the curves, areas, cursors, legends and additional axes of a chart and derives the bounds
 * and grid of its axes from them. A change of curves or areas runs through NastavMezeDleObsahu:
 * with automatic bounds it collects the extent of the content, rounds it, divides the axes and
 * lays out the grid. Additional axes come last, because their bounds depend on the number of grid
 * parts. Settings made by hand go through the Zmen methods, and those for grid and coordinates
 * switch the automatic division off. Changes end in Zmeneno.
 */
#include "Graf.h"

#include "qrv_Arrays.h"
#include "qrv_MathUtils.h"

TGraf::TGraf()
{
    NastavMrizku();
}

void TGraf::Assign(const TGraf &ASource)
{
    SetSize(ASource.GetSize());
    FVzhled = ASource.FVzhled;

    FKrivky.AssignWithNewObjects(&ASource.FKrivky, nullptr);
    // Found by its index, since the pointer of the source leads to the source's own curve.
    AktivniKrivka = DejKrivku(ASource.DejIndexKrivky(ASource.AktivniKrivka));
    FKurzory.AssignWithNewObjects(&ASource.FKurzory, nullptr);
    FLegendy.AssignWithNewObjects(&ASource.FLegendy, nullptr);
    FOblasti.AssignWithNewObjects(&ASource.FOblasti, nullptr);
    FPridavneSouradnice.AssignWithNewObjects(&ASource.FPridavneSouradnice, nullptr);
    for (int I = 1; I <= DejPocetPridavnychSouradnic(); ++I)
        DejPridavneSouradnice(I)->OdstupSouradnic = ASource.DejPridavneSouradnice(I)->OdstupSouradnic;
    // Needs the additional axes to be copied already. The copied curve still points to an axis of
    // the source, whose place there finds its counterpart here; IndexOf counts from 0,
    // DejPridavneSouradnice from 1.
    for (TKrivka *Krivka : FKrivky.Items<TKrivka>()) // not to the axes of the source
        Krivka->Souradnice =
            DejPridavneSouradnice(ASource.FPridavneSouradnice.IndexOf(Krivka->Souradnice) + 1);

    // The axes are taken over with their bounds rather than calculated from the content, so bounds
    // set by hand are kept.
    FOsaX = ASource.FOsaX;
    FOsaY = ASource.FOsaY;
    FAutomatickeMeze = ASource.FAutomatickeMeze;
    FAutomatickeDeleniMrizky = ASource.FAutomatickeDeleniMrizky;
    FModulDeleniMrizky = ASource.FModulDeleniMrizky;
    CiselnaRadaX = ASource.CiselnaRadaX;
    CiselnaRadaY = ASource.CiselnaRadaY;
    X_DPI = ASource.X_DPI;
    Y_DPI = ASource.Y_DPI;
    Redukce = ASource.Redukce;
    Zmeneno();
}

void TGraf::SetVzhled(const TGrafVzhled &AVzhled)
{
    FVzhled = AVzhled;
    Zmeneno();
}

void TGraf::NastavRozmery(const QSizeF &ARozmer, const QMarginsF &AOkraje)
{
    const QMargins Okraje = AOkraje.toMargins();
    FVzhled.OkrajLevy = Okraje.left();
    FVzhled.OkrajPravy = Okraje.right();
    FVzhled.OkrajDolni = Okraje.bottom();
    FVzhled.OkrajHorni = Okraje.top();
    SetSize(ARozmer.toSize());
    Zmeneno();
}

QRect TGraf::Plocha() const
{
    const QMargins Okraje(FVzhled.OkrajLevy, FVzhled.OkrajHorni, FVzhled.OkrajPravy, FVzhled.OkrajDolni);
    return QRect(QPoint(0, 0), GetSize()).marginsRemoved(Okraje);
}

// --- Content

TKrivka *TGraf::PridejKrivku(std::unique_ptr<TKrivka> &&AKrivka)
{
    // A refused curve is not moved from, so it stays with the caller. An accepted one belongs to
    // the list, and the returned pointer only refers to it.
    if (!AKrivka || AKrivka->GetPocetBodu() < 2)
        return nullptr;
    TKrivka *const Krivka = FKrivky.Add(std::move(AKrivka));
    NastavMezeDleObsahu();
    return Krivka;
}

std::unique_ptr<TKrivka> TGraf::SmazKrivku(int I)
{
    // Must come before the removal: the curve passes to the caller, who may delete it, and
    // AktivniKrivka would be left pointing to it.
    if (AktivniKrivka == DejKrivku(I))
        AktivniKrivka = nullptr;
    auto Krivka = Vyjmi<TKrivka>(FKrivky, I);
    NastavMezeDleObsahu();
    return Krivka;
}

void TGraf::SmazVsechnyKrivky()
{
    AktivniKrivka = nullptr;
    FKrivky.Clear();
    NastavMezeDleObsahu();
}

// Returns the first match in list order, or null, so of several objects with the same ID the later
// ones are not found.
template<class T>
static T *DejDleID(const TListObjects &ASeznam, const QString &AID)
{
    for (T *Objekt : ASeznam.Items<T>())
        if (Objekt->ID == AID)
            return Objekt;
    return nullptr;
}

TKrivka *TGraf::DejKrivku(const QString &IID) const
{
    return DejDleID<TKrivka>(FKrivky, IID);
}

TGrafLegenda *TGraf::DejLegendu(const QString &IID) const
{
    return DejDleID<TGrafLegenda>(FLegendy, IID);
}

TGrafOblast *TGraf::PridejOblast(std::unique_ptr<TGrafOblast> IOblast)
{
    TGrafOblast *const Oblast = Pridej(FOblasti, IOblast);
    if (Oblast)
        NastavMezeDleObsahu();
    return Oblast;
}

TGrafOblast *TGraf::GetArea(double AX, double AY) const
{
    // Where areas overlap, the first in the list wins. The ranges of x are tested first, so DejY
    // is asked only where both curves have values. Each area must have both curves, as they are
    // used without a test.
    for (TGrafOblast *Oblast : FOblasti.Items<TGrafOblast>()) {
        const TKrivka &Dolni = *Oblast->KrivkaDolni;
        const TKrivka &Horni = *Oblast->KrivkaHorni;
        if (IsInRangeReal(AX, Dolni.GetMinimumX(), Dolni.GetMaximumX()) &&
            IsInRangeReal(AX, Horni.GetMinimumX(), Horni.GetMaximumX()) &&
            IsInRangeReal(AY, Dolni.DejY(AX), Horni.DejY(AX)))
            return Oblast;
    }
    return nullptr;
}

TGrafSouradnice *TGraf::PridejPridavneSouradnice(std::unique_ptr<TGrafSouradnice> ISouradnice)
{
    TGrafSouradnice *const Souradnice = Pridej(FPridavneSouradnice, ISouradnice);
    NastavAutomatickeMezePridavnychSouradnic();
    return Souradnice;
}

void TGraf::SmazVsechnyPridavneSouradnice()
{
    // The curves only refer to the axes, so they must let go of them before the list deletes them.
    for (TKrivka *Krivka : FKrivky.Items<TKrivka>())
        Krivka->Souradnice = nullptr;
    SmazVse(FPridavneSouradnice);
}

void TGraf::SmazVse(TListObjects &ASeznam)
{
    ASeznam.Clear();
    Zmeneno();
}

void TGraf::Clear()
{
    SmazVsechnyKrivky();
    SmazVsechnyKurzory();
    SmazVsechnyLegendy();
    SmazVsechnyPridavneSouradnice();
    SmazVsechnyOblasti();
}

// --- Bounds

std::optional<Tqrv_RectFloat> TGraf::DejCelkoveMezeKrivek() const
{
    std::optional<Tqrv_RectFloat> Meze;
    const auto PridejKrivku = [&](const TKrivka &AKrivka) {
        // Decided once per curve: one with additional axes widens x only if nothing has given
        // bounds yet. It always counts for y.
        const bool IOsaX = !Meze || !AKrivka.Souradnice;
        bool MaBod = false;
        for (int I = 1; I <= AKrivka.GetPocetBodu(); ++I) {
            const double X = AKrivka.FReadX(I);
            const double Y = AKrivka.FReadY(I);
            // An infinity would become a bound, and a NaN as the first point would stay one, since
            // every comparison with it fails.
            if (!std::isfinite(X) || !std::isfinite(Y)) // read from a file
                continue;
            MaBod = true;
            if (!Meze)
                Meze = {X, Y, X, Y};
            if (IOsaX) {
                Meze->X1 = std::min(Meze->X1, X);
                Meze->X2 = std::max(Meze->X2, X);
            }
            Meze->Y1 = std::min(Meze->Y1, Y);
            Meze->Y2 = std::max(Meze->Y2, Y);
        }
        // Without a finite point the curve adds nothing, and Meze may still be empty, so it must
        // not be read below.
        if (!MaBod)
            return;
        // These parameters can only widen the bounds: with x up to 8, a maximum of 10 gives 10,
        // while 5 leaves 8. A text that is not a number changes nothing.
        const auto Parametr = [&](const char *ANazev, double AMez) {
            const QString Hodnota = AKrivka.DejParametrS(ANazev);
            return IsValidNumber(Hodnota) ? TextToReal(Hodnota) : AMez;
        };
        Meze->X1 = std::min(Meze->X1, Parametr("AXE_X_MIN_RANGE", Meze->X1));
        Meze->X2 = std::max(Meze->X2, Parametr("AXE_X_MAX_RANGE", Meze->X2));
        Meze->Y1 = std::min(Meze->Y1, Parametr("AXE_Y_MIN_RANGE", Meze->Y1));
        Meze->Y2 = std::max(Meze->Y2, Parametr("AXE_Y_MAX_RANGE", Meze->Y2));
    };

    for (const TKrivka *Krivka : FKrivky.Items<TKrivka>())
        PridejKrivku(*Krivka);
    for (const TGrafOblast *Oblast : FOblasti.Items<TGrafOblast>()) {
        PridejKrivku(*Oblast->KrivkaDolni);
        PridejKrivku(*Oblast->KrivkaHorni);
    }
    return Meze;
}

void TGraf::NastavMezeDleObsahu()
{
    // With bounds set by hand, new content leaves both bounds and grid alone and is merely
    // reported.
    if (FAutomatickeMeze) {
        NastavAutomatickeMeze();
        NastavMrizku();
    }
    Zmeneno();
}

void TGraf::NastavAutomatickeMeze()
{
    const std::optional<Tqrv_RectFloat> Meze = DejCelkoveMezeKrivek();
    const auto Nastav = [](TGrafOsa &AOsa, double ADolni, double AHorni) {
        AOsa.DolniMez = ADolni;
        // Content that is 0 throughout would give an axis of no length, so it gets the range 0 to
        // 1.
        AOsa.HorniMez = ADolni == 0 && AHorni == 0 ? 1 : AHorni;
        AOsa.OpravLogarithmic();
    };
    if (!Meze) {
        Nastav(FOsaX, 0, 100);
        Nastav(FOsaY, 0, 100);
    } else {
        using enum TZaokrouhleni;
        // Calculated first because the lower bound depends on it: a negative minimum moves that
        // below 0 only when the upper bound is 0.
        const double HorniY = ZaradMezDoRady(Meze->Y2, Nahoru, CiselnaRadaY);
        // The x axis starts at 0 unless the minimum is below -1: both 3 and -0.5 give 0, while -7
        // is rounded down in the series.
        Nastav(FOsaX, Meze->X1 < -1 ? ZaradMezDoRady(Meze->X1, Dolu, CiselnaRadaX) : 0,
               ZaradMezDoRady(Meze->X2, Nahoru, CiselnaRadaX));
        Nastav(FOsaY, Meze->Y1 < 0 && HorniY == 0 ? ZaradMezDoRady(Meze->Y1, Dolu, CiselnaRadaY) : 0, HorniY);
    }
    if (FAutomatickeDeleniMrizky)
        NastavAutomatickeDeleniMrizky();
}

void TGraf::NastavAutomatickeDeleniMrizky()
{
    FOsaX.NastavAutomatickeDeleni(FModulDeleniMrizky);
    FOsaY.NastavAutomatickeDeleni(FModulDeleniMrizky);
}

// Their values stand at the chart's own lines, so the upper bound must divide well into as many parts.
void TGraf::NastavAutomatickeMezePridavnychSouradnic()
{
    for (TGrafSouradnice *Osa : FPridavneSouradnice.Items<TGrafSouradnice>()) {
        const int Pocet = Osa->JeSvisla() ? FOsaY.PocetDeleniMrizky : FOsaX.PocetDeleniMrizky;
        // The order matters for counts such as 12, which also divides by 4 but takes the series
        // for 6. There 1.2, 3 and 6 give steps of 0.2, 0.5 and 1; for 5 parts, 1, 2.5 and 5 give
        // the same. A count such as 7 fits none and leaves the bound unchanged.
        if (Pocet % 6 == 0)
            Osa->HorniMez = RoundUpToSeries({1.2, 3, 6}, Osa->Maximum);
        else if (Pocet % 5 == 0)
            Osa->HorniMez = RoundUpToSeries({1, 2.5, 5}, Osa->Maximum);
        else if (Pocet % 4 == 0)
            Osa->HorniMez = RoundUpToSeries({1, 2, 4, 5, 8}, Osa->Maximum);
        // The texts follow the number of coordinates of the y axis, not of grid lines, so that
        // there is one set for both scales.
        if (Osa->JeSvisla())
            Osa->SouradniceHodnota =
                DejTextyHodnot(RozdelRozsah(Osa->DolniMez, Osa->HorniMez, FOsaY.PocetDeleniSouradnic), 0);
    }
}

void TGraf::NastavMrizku()
{
    FOsaX.NastavMrizku();
    FOsaY.NastavMrizku();
    NastavAutomatickeMezePridavnychSouradnic();
}

void TGraf::SetAutomatickeMeze(bool AValue)
{
    // Switching it off keeps the present bounds; switching it on replaces them at once by those of
    // the content.
    FAutomatickeMeze = AValue;
    NastavMezeDleObsahu();
}

void TGraf::SetAutomatickeDeleniMrizky(bool AValue)
{
    FAutomatickeDeleniMrizky = AValue;
    if (AValue) {
        NastavAutomatickeDeleniMrizky();
        NastavMrizku();
    }
    Zmeneno();
}

void TGraf::SetModulDeleniMrizky(int AValue)
{
    FModulDeleniMrizky = AValue;
    // A multiple of the coordinates, so each of them falls on a grid line: a modulus of 5 and 4
    // parts between coordinates give 20 grid parts.
    FOsaX.PocetDeleniMrizky = AValue * FOsaX.PocetDeleniSouradnic;
    FOsaY.PocetDeleniMrizky = AValue * FOsaY.PocetDeleniSouradnic;
    NastavMrizku();
    Zmeneno();
}

// The setter is passed in, so one method serves either bound of either axis. FAutomatickeMeze is
// not changed here; while it is on, the next change of content sets the bounds anew.
void TGraf::ZmenMez(TGrafOsa &AOsa, void (TGrafOsa::*ASet)(double), double AValue)
{
    (AOsa.*ASet)(AValue);
    if (FAutomatickeDeleniMrizky) {
        NastavAutomatickeDeleniMrizky();
        NastavMrizku();
    }
    Zmeneno();
}

void TGraf::ZmenLogarithmic(TGrafOsa &AOsa, bool AValue)
{
    if (AOsa.Logarithmic == AValue)
        return;
    AOsa.SetLogarithmic(AValue);
    NastavMrizku();
    Zmeneno();
}

void TGraf::ZmenMrizku(TGrafOsa &AOsa, const Tqrv_ArrayOfReal &APositions)
{
    // If this stayed on, the next ZmenMez would divide the axis again and lay the grid out anew
    // over the given positions.
    FAutomatickeDeleniMrizky = false;
    AOsa.GridPositions = APositions;
    Zmeneno();
}

void TGraf::ZmenSouradnice(TGrafOsa &AOsa, const Tqrv_ArrayOfReal &APositions)
{
    FAutomatickeDeleniMrizky = false;
    AOsa.SetCoordinates(APositions);
    Zmeneno();
}

void TGraf::ZmenDeleni(TGrafOsa &AOsa, int AMrizky, int ASouradnic)
{
    FAutomatickeDeleniMrizky = false;
    AOsa.PocetDeleniMrizky = AMrizky;
    AOsa.PocetDeleniSouradnic = ASouradnic;
    // Only the counts were set, so the positions still have to be derived from them.
    NastavMrizku();
    Zmeneno();
}

void TGraf::SetCoordinatesX(const QString &ICoordinatePositions)
{
    Tqrv_ArrayOfReal Positions;
    // Parts that are not numbers are left out: "0;10;x;30" gives three positions. If none remains,
    // the coordinates and the automatic division stay as they were.
    for (const QString &Text : SplitTextToArray<QString>(ICoordinatePositions, ";"))
        if (IsValidNumber(Text))
            Positions.push_back(TextToReal(Text));
    if (!Positions.empty())
        SetCoordinatesX(Positions);
}

void TGraf::SetCoordinatesX_Values(const QString &ICoordinateValues)
{
    // Empty parts are kept so that later texts stay at their own coordinates: in "a;;c" the c
    // belongs to the third.
    const Tqrv_ArrayOfString Texty = SplitTextToArray<QString>(ICoordinateValues, ";", {.KeepEmpty = true});
    Tqrv_ArrayOfString &Hodnoty = FOsaX.SouradniceHodnota;
    // The number of texts stays that of the axis: surplus ones are dropped, and coordinates
    // without a new text keep the old one. Positions must therefore be set before their texts.
    std::copy_n(Texty.begin(), std::min(Texty.size(), Hodnoty.size()), Hodnoty.begin());
    Zmeneno();
}

// --- Pixels

double TGraf::PixelNaHodnotuX(double APixel) const
{
    const int Sirka = Plocha().width();
    // Pixels count from the left edge of Plocha, 0 to width - 1, so in a width of 101 pixel 50 is
    // exactly half. A width of 1 would divide by zero.
    return Sirka <= 1 ? 0 : FOsaX.DejHodnotu(APixel / (Sirka - 1));
}

double TGraf::PixelNaHodnotuY(double APixel) const
{
    const int Vyska = Plocha().height();
    // Pixels grow downwards and values upwards, hence the reversal: in a height of 101, pixel 0
    // gives the share 1 and pixel 100 the share 0.
    return Vyska <= 1 ? 0 : FOsaY.DejHodnotu(1 - APixel / (Vyska - 1));
}
