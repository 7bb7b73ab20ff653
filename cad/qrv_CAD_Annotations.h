#pragma once

#include "qrv_CAD_GraphicsObject.h"
#include "qrv_CAD_TextCommands.h"

// Dimensions, arrows, texts and points with a number. What lies beside the drawing is as large on paper at
// every scale: its vectors are in millimetres of paper.
//
// Views have letters: N front view, P plan, L side view, B section, A perspective. Most of these objects show
// only in the views whose letters they name, in either case.

class TDimension : public Tqrv_CAD_GraphicsObject {
public:
    // The dimension line runs past the second point, AOdstup millimetres of paper from it.
    TDimension(const Tqrv_Point3D &ABod1, const Tqrv_Point3D &ABod2, const Tqrv_Vector_3D &ASmer,
               double AOdstup, const QString &APohledyKoty, const QString &AKotaText,
               const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TDimension>(*this); }

    void Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const override;
    QString GetName() const override { return "Kóta"; }
    QString GetTextDescription() const override { return KotaText; }

    Tqrv_Point3D Bod1; // the measured points
    Tqrv_Point3D Bod2;
    Tqrv_Point3D KotovaciCara;         // the dimension line runs past this point,
    Tqrv_Vector_3D KotovaciCaraOdstup; // moved by this
    Tqrv_CAD_DimensionStyle Styl;
    QString PohledyKoty;
    QString KotaText;

protected:
    TGeometrie DejGeometrii() override { return {{&Bod1, &Bod2, &KotovaciCara}, {&KotovaciCaraOdstup}}; }
};

// What follows shows in the side view for the letter B too, and never in the section.

class TArrow : public Tqrv_CAD_GraphicsObject {
public:
    struct TTvar {
        Tqrv_Vector_3D Smer;       // from the anchor's end to the other one
        Tqrv_Vector_3D Posun = {}; // of the anchor's end
        int Orientace = 0;         // 0 for the tip at the anchor's end
        int Provedeni = 0;         // TArrowD::TProvedeni
    };
    TArrow(const Tqrv_Point3D &ABod, const TTvar &ATvar, const QString &APohledySipky,
           const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TArrow>(*this); }

    void Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const override;
    void WriteToDXF(Iqrv_DXF_Output &OTarget) const override;

    Tqrv_Point3D Bod;
    TTvar Tvar;
    QString PohledySipky;

protected:
    TGeometrie DejGeometrii() override { return {{&Bod}, {&Tvar.Smer, &Tvar.Posun}}; }
};

class Tqrv_GO_Text : public Tqrv_CAD_GraphicsObject {
public:
    Tqrv_GO_Text(const QString &AText, const QString &APohledyTextu,
                 const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry);

    QString SText; // lines end in CR
    double UhelNatoceni = 0;
    QString PohledyTextu;
};

// Lines of text at a point.
class TTextOut : public Tqrv_GO_Text {
public:
    // Along each axis of the model: 0 begins at the point, 1 is centred, 2 ends there. Across the lines 0
    // hangs below it and 2 stands above.
    struct TZarovnani {
        int X = 0;
        int Y = 0;
        int Z = 0;
    };
    TTextOut(const Tqrv_Point3D &ABod, const Tqrv_Vector_3D &AOdstup, const TZarovnani &AZarovnat,
             const QString &APohledyTextu, const QString &AText, const Tqrv_CAD_GraphicsParams &AParametry,
             const Tqrv_StringList &AUzivatelskeParametry);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TTextOut>(*this); }

    void Umisteni(const Tqrv_Point3D &APosun, const Tqrv_Rotation3D &ANatoceni) override;
    void MirrorX() override;
    void Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const override;
    void WriteToDXF(Iqrv_DXF_Output &OTarget) const override;
    QString GetName() const override { return "Text"; }
    QString GetTextDescription() const override { return SText; }

    Tqrv_Point3D Bod;
    Tqrv_Vector_3D Odstup; // of the text from the point
    TZarovnani Zarovnat;
    double Velikost = -1; // height of the letters, mm; -1 for that of the font
    std::optional<Tqrv_CAD_TextBackground> Background;

protected:
    TGeometrie DejGeometrii() override { return {{&Bod}, {&Odstup}}; }
};

// A line of text in the largest font that fits into a box.
class TTextTo : public Tqrv_GO_Text {
public:
    TTextTo(const Tqrv_Point3D &ARoh1, const Tqrv_Point3D &ARoh2, int AZarovnaniX, int AZarovnaniY,
            const TTextToD::TFontSizes &AFontSizes, const QString &APohledyTextu, const QString &AText,
            const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TTextTo>(*this); }

    void Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const override;
    void WriteToDXF(Iqrv_DXF_Output &OTarget) const override;

    Tqrv_Point3D Roh1; // as made, the one with the lower coordinates
    Tqrv_Point3D Roh2;
    int ZarovnaniX; // in the view: 0 left or at the top, 1 centred, 2 right or at the bottom
    int ZarovnaniY;
    TTextToD::TFontSizes FontSizes;

protected:
    TGeometrie DejGeometrii() override { return {{&Roh1, &Roh2}}; }
};

// An invisible point that is found by its number, in every view.
class TPointID : public Tqrv_CAD_GraphicsObject {
public:
    TPointID(const Tqrv_Point3D &ABod, const Tqrv_Vector_3D &APosun, int AID_Point,
             const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry);
    Tqrv_CAD_ObjectPtr CreateCopy() const override { return std::make_unique<TPointID>(*this); }

    void Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const override;
    void SetBorders(Tqrv_Bounds3D &) const override {}

    Tqrv_Point3D Bod;
    Tqrv_Vector_3D Posun;
    int ID_Point;

protected:
    TGeometrie DejGeometrii() override { return {{&Bod}, {&Posun}}; }
};
