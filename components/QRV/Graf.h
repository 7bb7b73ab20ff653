#pragma once

#include "GrafKurzor.h"
#include "GrafLegenda.h"
#include "GrafOblast.h"
#include "GrafOsa.h"
#include "GrafSouradnice.h"

#include <optional>

// How a chart looks. Sizes are pixels.
struct TGrafVzhled {
    QString PopisOsyX = {}; // "###13" breaks a line
    QString PopisOsyY = {};
    int OkrajLevy = 30; // between the edge of the chart and its plot area
    int OkrajPravy = 10;
    int OkrajDolni = 20;
    int OkrajHorni = 10;
    TFont FontPopisOs = {};
    TFont FontPopisOsY = {};
    TFont FontSouradnice = {}; // of the values
    TFont FontSouradniceY = {};
    TFont FontLegenda = {};
    TColor BarvaPodklad = clWhite;
    TColor BarvaPodkladMrizky = clWhite; // of the plot area
    TColor BarvaRamecek = clBlack;       // of the whole chart
    TColor BarvaMrizkaRamecek = clBlack;
    TColor BarvaMrizka = clBlack;
    TColor BarvaOsy = clBlack; // of the lines at the values
    int SirkaOkrajeMrizky = 1; // of the plot area's frame
    bool PaintGridX = true;
    bool PaintGridY = true;
    bool PaintCoordsX = true; // lines and texts at the values
    bool PaintCoordsY = true;
    bool CheckCoordinateTextPositionX = false; // leaves out X values for which there is no room
    bool PaintAreasUp = false;                 // over the curves
};

// A chart of characteristic curves, which draws itself on a canvas of any resolution. TGrafNew shows it in a
// window; reports, which are drawn on a thread of their own, print a plain one:
//
//     TGraf Tisk;
//     Tisk.Assign(*GrafTlak);
//
// The chart owns what is added to it. Positions count from 1, and outside there is null.
class TGraf {
public:
    TGraf();
    virtual ~TGraf() = default;
    TGraf(const TGraf &) = delete;
    TGraf &operator=(const TGraf &) = delete;
    void Assign(const TGraf &ASource);

    // Graf->SetVzhled({.PopisOsyX = "Průtok vzduchu [m3/h]", .OkrajDolni = 40});
    const TGrafVzhled &Vzhled() const { return FVzhled; }
    void SetVzhled(const TGrafVzhled &AVzhled);
    virtual QSize GetSize() const { return FSize; }
    virtual void SetSize(const QSize &ASize) { FSize = ASize; }
    void NastavRozmery(const QSizeF &ARozmer, const QMarginsF &AOkraje); // both rounded
    QRect Plocha() const;                                                // the plot area

    // --- Content

    // Null, and the curve stays the caller's, when it has fewer than 2 points.
    TKrivka *PridejKrivku(std::unique_ptr<TKrivka> &&AKrivka);
    std::unique_ptr<TKrivka> SmazKrivku(int I);
    void SmazVsechnyKrivky();
    int DejPocetKrivek() const { return FKrivky.Count(); }
    TKrivka *DejKrivku(int I) const { return FKrivky.GetObjectAt<TKrivka>(I - 1); }
    TKrivka *DejKrivku(const QString &IID) const;
    int DejIndexKrivky(const TKrivka *AKrivka) const { return FKrivky.IndexOf(AKrivka) + 1; }

    TGrafKurzor *PridejKurzor(std::unique_ptr<TGrafKurzor> IKurzor) { return Pridej(FKurzory, IKurzor); }
    std::unique_ptr<TGrafKurzor> SmazKurzor(int I) { return Vyjmi<TGrafKurzor>(FKurzory, I); }
    void SmazVsechnyKurzory() { SmazVse(FKurzory); }
    int DejPocetKurzoru() const { return FKurzory.Count(); }
    TGrafKurzor *DejKurzor(int I) const { return FKurzory.GetObjectAt<TGrafKurzor>(I - 1); }

    TGrafLegenda *PridejLegendu(std::unique_ptr<TGrafLegenda> ILegenda) { return Pridej(FLegendy, ILegenda); }
    std::unique_ptr<TGrafLegenda> SmazLegendu(int I) { return Vyjmi<TGrafLegenda>(FLegendy, I); }
    void SmazVsechnyLegendy() { SmazVse(FLegendy); }
    int DejPocetLegend() const { return FLegendy.Count(); }
    TGrafLegenda *DejLegendu(int I) const { return FLegendy.GetObjectAt<TGrafLegenda>(I - 1); }
    TGrafLegenda *DejLegendu(const QString &IID) const;

    TGrafOblast *PridejOblast(std::unique_ptr<TGrafOblast> IOblast);
    void SmazVsechnyOblasti() { SmazVse(FOblasti); }
    int GetAreasCount() const { return FOblasti.Count(); }
    TGrafOblast *GetArea(int I) const { return FOblasti.GetObjectAt<TGrafOblast>(I - 1); }
    TGrafOblast *GetArea(double AX, double AY) const; // the first one that covers the point

    TGrafSouradnice *PridejPridavneSouradnice(std::unique_ptr<TGrafSouradnice> ISouradnice);
    void SmazVsechnyPridavneSouradnice();
    int DejPocetPridavnychSouradnic() const { return FPridavneSouradnice.Count(); }
    TGrafSouradnice *DejPridavneSouradnice(int I) const
    {
        return FPridavneSouradnice.GetObjectAt<TGrafSouradnice>(I - 1);
    }

    void Clear();

    // --- Axes. Unless switched off, the bounds follow the curves and areas, and the grid follows the bounds.

    const TGrafOsa &OsaX() const { return FOsaX; }
    const TGrafOsa &OsaY() const { return FOsaY; }
    bool GetAutomatickeMeze() const { return FAutomatickeMeze; }
    void SetAutomatickeMeze(bool AValue);
    bool GetAutomatickeDeleniMrizky() const { return FAutomatickeDeleniMrizky; }
    void SetAutomatickeDeleniMrizky(bool AValue);
    int GetModulDeleniMrizky() const { return FModulDeleniMrizky; }
    void SetModulDeleniMrizky(int AValue); // grid lines for each value

    void SetDolniMezX(double AValue) { ZmenMez(FOsaX, &TGrafOsa::SetDolniMez, AValue); }
    void SetHorniMezX(double AValue) { ZmenMez(FOsaX, &TGrafOsa::SetHorniMez, AValue); }
    void SetDolniMezY(double AValue) { ZmenMez(FOsaY, &TGrafOsa::SetDolniMez, AValue); }
    void SetHorniMezY(double AValue) { ZmenMez(FOsaY, &TGrafOsa::SetHorniMez, AValue); }
    void SetAxisX_Logarithmic(bool AValue) { ZmenLogarithmic(FOsaX, AValue); }
    void SetAxisY_Logarithmic(bool AValue) { ZmenLogarithmic(FOsaY, AValue); }

    // Lines and values at places of their own; these switch the automatic division off.
    void SetGridX(const Tqrv_ArrayOfReal &APositions) { ZmenMrizku(FOsaX, APositions); }
    void SetGridY(const Tqrv_ArrayOfReal &APositions) { ZmenMrizku(FOsaY, APositions); }
    void SetCoordinatesX(const Tqrv_ArrayOfReal &APositions) { ZmenSouradnice(FOsaX, APositions); }
    void SetCoordinatesY(const Tqrv_ArrayOfReal &APositions) { ZmenSouradnice(FOsaY, APositions); }
    void SetCoordinatesX(const QString &ICoordinatePositions);     // "100;200;500"
    void SetCoordinatesX_Values(const QString &ICoordinateValues); // other texts: "malý;střední;velký"
    void SetPocetDeleniX(int AMrizky, int ASouradnic) { ZmenDeleni(FOsaX, AMrizky, ASouradnic); }
    void SetPocetDeleniY(int AMrizky, int ASouradnic) { ZmenDeleni(FOsaY, AMrizky, ASouradnic); }

    // The joint range of curves and areas; none without a point.
    std::optional<Tqrv_RectFloat> DejCelkoveMezeKrivek() const;

    // Chart values at a pixel of the plot area.
    double PixelNaHodnotuX(double APixel) const;
    double PixelNaHodnotuY(double APixel) const;

    // --- Drawing

    // Its top left corner goes to that place. On a screen the plot area cuts its own layers off.
    enum class TOrez { Ne, Plocha };
    void PaintToCanvas(TCanvas &ACanvas, int AX, int AY, TOrez AOrez = TOrez::Ne) const;

    TKrivka *AktivniKrivka = nullptr; // one of the chart's
    int CiselnaRadaX = 1;             // series of the automatic bounds: 1 to 3, the last one the finest
    int CiselnaRadaY = 1;
    int X_DPI = 96; // for what is given in millimetres
    int Y_DPI = 96;
    double Redukce = 1; // scales it

protected:
    virtual void Zmeneno() {} // something that shows

private:
    template<class T>
    T *Pridej(TListObjects &ASeznam, std::unique_ptr<T> &AObjekt)
    {
        T *const Objekt = AObjekt ? ASeznam.Add(std::move(AObjekt)) : nullptr;
        Zmeneno();
        return Objekt;
    }
    template<class T>
    std::unique_ptr<T> Vyjmi(TListObjects &ASeznam, int I)
    {
        std::unique_ptr<T> Objekt(static_cast<T *>(ASeznam.Take(I - 1).release()));
        Zmeneno();
        return Objekt;
    }
    void SmazVse(TListObjects &ASeznam);

    void ZmenMez(TGrafOsa &AOsa, void (TGrafOsa::*ASet)(double), double AValue);
    void ZmenLogarithmic(TGrafOsa &AOsa, bool AValue);
    void ZmenMrizku(TGrafOsa &AOsa, const Tqrv_ArrayOfReal &APositions);
    void ZmenSouradnice(TGrafOsa &AOsa, const Tqrv_ArrayOfReal &APositions);
    void ZmenDeleni(TGrafOsa &AOsa, int AMrizky, int ASouradnic);

    void NastavMezeDleObsahu();
    void NastavAutomatickeMeze();
    void NastavAutomatickeDeleniMrizky();
    void NastavAutomatickeMezePridavnychSouradnic();
    void NastavMrizku();

    TListObjects FKrivky, FKurzory, FLegendy, FOblasti, FPridavneSouradnice;
    TGrafVzhled FVzhled;
    QSize FSize{200, 150};
    TGrafOsa FOsaX, FOsaY;
    bool FAutomatickeMeze = true;
    bool FAutomatickeDeleniMrizky = true;
    int FModulDeleniMrizky = 2;
};
