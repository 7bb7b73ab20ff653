#pragma once

#include "qrv_CAD_Annotations.h"
#include "qrv_CAD_Parameters.h"

class TPopisAnalyza;

// What the model places into a drawing: a chamber body, a spigot, a label. The component of that name in the
// element library draws it.
//
//   auto Skrin = std::make_unique<TElementSceny>("SKRIN");
//   Skrin->NastavParametrR("DELKA", 800);
//   Skrin->Poloha({1000, 0, 0}, {.Z = 90});
//   Nakres.PridejElementSceny(std::move(Skrin));
class TElementSceny : public TSoucastka {
public:
    explicit TElementSceny(const QString &ANazev);
    virtual ~TElementSceny() = default;

    void Poloha(const Tqrv_Point3D &ABod, const Tqrv_Rotation3D &ANatoceni = {});

    void NastavParametr(const QString &ANazev, const THodnota &AHodnota)
    {
        SeznamParametru.NastavParametr(ANazev, AHodnota);
    }
    void NastavParametrR(const QString &ANazev, double AHodnota) { NastavParametr(ANazev, AHodnota); }
    void NastavParametrS(const QString &ANazev, const QString &AHodnota) { NastavParametr(ANazev, AHodnota); }
    void NastavParametrB(const QString &ANazev, bool AHodnota) { NastavParametr(ANazev, AHodnota); }

    // For the blocks of a DXF file.
    void PridejAtribut(const QString &ABlok, const QString &ANazev, const QString &AHodnota, bool AViditelny,
                       const Tqrv_Point3D &ABod);

    // Adds the graphics objects; none and False after an error, which the interpreter knows.
    virtual bool TranslateElementsToGraphicsObjects(TPopisAnalyza *AAnalyza,
                                                    Tqrv_CAD_Objects &OObjekty) const;

    QStringList WriteParameters() const; // for developers, and for the element editor

    Tqrv_StringList SeznamAtributu; // block, name, value, 1 when visible, X, Y and Z between tabs

protected:
    // The looks of what a built-in element draws: those of the drawing, with its own numbers and colours.
    Tqrv_CAD_GraphicsParams DejParametry(const TPopisAnalyza *AAnalyza) const;
    Tqrv_CAD_GraphicsParams DejParametry(const TPopisAnalyza *AAnalyza, TColor AColorLine,
                                         TColor AColorFill) const;
};

// --- Elements that need no component. Views have letters, see qrv_CAD_Annotations.h; a negative colour is
// one of the palette's.

class TKota : public TElementSceny {
public:
    // The dimension line runs past the second point, AOdstup millimetres of paper from it.
    TKota(const Tqrv_Point3D &ABod1, const Tqrv_Point3D &ABod2, const Tqrv_Vector_3D &ASmer, double AOdstup,
          const QString &APohledyKoty, const QString &ATextKoty, TColor AColorLine, TColor AColorFill);
    bool TranslateElementsToGraphicsObjects(TPopisAnalyza *, Tqrv_CAD_Objects &) const override;

    Tqrv_Point3D Bod1; // the measured points
    Tqrv_Point3D Bod2;
    Tqrv_Point3D KotovaciCara;         // the dimension line runs past this point,
    Tqrv_Vector_3D KotovaciCaraOdstup; // moved by this; mm of paper
    Tqrv_CAD_DimensionStyle Styl = {.FontSizeMin = 4};
    QString PohledyKoty;
    QString TextKoty;
    TColor ColorLine;
    TColor ColorFill;
};

class TSipka : public TElementSceny {
public:
    TSipka(const Tqrv_Point3D &ABod, const TArrow::TTvar &ATvar, const QString &APohledySipky,
           TColor AColorLine, TColor AColorFill);
    bool TranslateElementsToGraphicsObjects(TPopisAnalyza *, Tqrv_CAD_Objects &) const override;

    Tqrv_Point3D Bod;
    TArrow::TTvar Tvar;
    QString PohledySipky;
    TColor ColorLine;
    TColor ColorFill;
    int FillStyle = bsSolid;
};

class TText : public TElementSceny {
public:
    TText(const Tqrv_Point3D &ABod, const Tqrv_Vector_3D &AOdstup, const TTextOut::TZarovnani &AZarovnat,
          const QString &APohledyTextu, const QString &AText, TColor AColorLine, TColor AColorFill);
    bool TranslateElementsToGraphicsObjects(TPopisAnalyza *, Tqrv_CAD_Objects &) const override;

    Tqrv_Point3D Bod;
    Tqrv_Vector_3D Odstup; // of the text from the point, mm of paper
    TTextOut::TZarovnani Zarovnat;
    QString PohledyTextu;
    QString SText; // lines end in CR
    TColor ColorLine;
    TColor ColorFill;
    bool Transparent = true;
    double UhelNatoceni = 0;
    double Velikost = -1; // height of the letters, mm; -1 for that of the drawing's font
    std::optional<Tqrv_CAD_TextBackground> Background;
};

// An invisible point that is found by its number.
class TPointElement : public TElementSceny {
public:
    TPointElement(const Tqrv_Point3D &ABod, const Tqrv_Vector_3D &APosun, int APointID);
    bool TranslateElementsToGraphicsObjects(TPopisAnalyza *, Tqrv_CAD_Objects &) const override;

    Tqrv_Vector_3D Posun; // mm of paper
    int PointID;
};
