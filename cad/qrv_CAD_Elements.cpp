/*
 * Turns the elements of a scene into graphics objects. A plain TElementSceny is a component named
 * by Nazev and translated by the analysis, while dimensions, arrows, texts and points build one
 * object each by themselves and report success. These four start from DejParametry, which passes
 * on the look of the translation in progress and marks the object with the numbers of the element.
 * The objects are appended to OObjekty, which owns them from then on.
 */
#include "qrv_CAD_Elements.h"

#include "qrv_CAD_Interpreter.h"
#include "qrv_StringBaseUtils.h"

// --- TElementSceny

TElementSceny::TElementSceny(const QString &ANazev)
{
    // The library files its elements under names in upper case.
    Nazev = ANazev.toUpper();
}

void TElementSceny::Poloha(const Tqrv_Point3D &ABod, const Tqrv_Rotation3D &ANatoceni)
{
    X = ABod.X;
    Y = ABod.Y;
    Z = ABod.Z;
    FiX = ANatoceni.X;
    FiY = ANatoceni.Y;
    FiZ = ANatoceni.Z;
}

void TElementSceny::PridejAtribut(const QString &ABlok, const QString &ANazev, const QString &AHodnota,
                                  bool AViditelny, const Tqrv_Point3D &ABod)
{
    // One line of seven fields parted by tabs: block, name, value, 1 or 0 for visible, then X, Y
    // and Z. The texts mustn't contain tabs themselves, or the fields shift.
    SeznamAtributu.Add(QStringList{ABlok, ANazev, AHodnota, AViditelny ? "1" : "0", RealToText(ABod.X, 1),
                                   RealToText(ABod.Y, 1), RealToText(ABod.Z, 1)}
                           .join('\t'));
}

bool TElementSceny::TranslateElementsToGraphicsObjects(TPopisAnalyza *AAnalyza,
                                                       Tqrv_CAD_Objects &OObjekty) const
{
    // Without an analysis nothing is translated and OObjekty stays as it is.
    return AAnalyza && AAnalyza->Analyzuj(*this, OObjekty);
}

static QString TextBodu(const Tqrv_Point3D &ABod, TTyp ATyp)
{
    const auto Cislo = [](double AHodnota) { return RealToText(AHodnota, 0, {.Width = -3}); };
    // Only as many coordinates as the type of the array has: X alone, (X ; Y), or all three for
    // any other type.
    switch (ATyp) {
    case _t1D_points_array:
        return Cislo(ABod.X);
    case _t2D_points_array:
        return "(" + Cislo(ABod.X) + " ; " + Cislo(ABod.Y) + ")";
    default:
        return "(" + Cislo(ABod.X) + " ; " + Cislo(ABod.Y) + " ; " + Cislo(ABod.Z) + ")";
    }
}

static QString TextHodnoty(const THodnota &AHodnota)
{
    if (!AHodnota.JePole())
        return AHodnota.ConvertHodnota(_tString).HString;
    // The type belongs to the array as a whole, so all its points are written alike; an empty
    // array gives an empty text.
    QStringList Body;
    for (const Tqrv_Point3D &Bod : AHodnota.HArrayOfPoints)
        Body += TextBodu(Bod, AHodnota.Typ);
    return Body.join(" ; ");
}

QStringList TElementSceny::WriteParameters() const
{
    const auto Souradnice = [](const char *ANazev, double A, double B, double C) {
        return QStringList{ANazev, RealToText(A, -6), RealToText(B, -6), RealToText(C, -6)}.join('\t');
    };
    // Four fixed lines come first: name, position, rotation and a rule of 20 dashes. The
    // parameters start at the fifth, in the order of SeznamParametru.
    QStringList Radky = {Nazev, Souradnice("X,Y,Z", X, Y, Z), Souradnice("FiX, FiY, FiZ", FiX, FiY, FiZ),
                         QString(20, '-')};
    for (const TParametr &Parametr : SeznamParametru)
        Radky += Parametr.Nazev + "=\t" + TextHodnoty(Parametr.Hodnota);
    return Radky;
}

Tqrv_CAD_GraphicsParams TElementSceny::DejParametry(const TPopisAnalyza *AAnalyza) const
{
    Tqrv_CAD_GraphicsParams Parametry;
    // Null is allowed and leaves the defaults. The numbers are set after this copy, which would
    // otherwise overwrite them with those of the translation.
    if (AAnalyza)
        Parametry = AAnalyza->ParametryPrekladu;
    Parametry.ID = ID;
    Parametry.IntID = IntID;
    return Parametry;
}

Tqrv_CAD_GraphicsParams TElementSceny::DejParametry(const TPopisAnalyza *AAnalyza, TColor AColorLine,
                                                    TColor AColorFill) const
{
    Tqrv_CAD_GraphicsParams Parametry = DejParametry(AAnalyza);
    // Only the two colours give way to those of the element; line width, layer, block and the like
    // still come from the translation.
    Parametry.ColorPen = DejBarvu(AColorLine);
    Parametry.ColorFill = DejBarvu(AColorFill);
    return Parametry;
}

// --- TKota

TKota::TKota(const Tqrv_Point3D &ABod1, const Tqrv_Point3D &ABod2, const Tqrv_Vector_3D &ASmer,
             double AOdstup, const QString &APohledyKoty, const QString &ATextKoty, TColor AColorLine,
             TColor AColorFill)
    : TElementSceny("KOTA"),
      Bod1(ABod1),
      Bod2(ABod2),
      KotovaciCara(ABod2),
      KotovaciCaraOdstup{AOdstup * ASmer.X, AOdstup * ASmer.Y, AOdstup * ASmer.Z},
      PohledyKoty(APohledyKoty),
      TextKoty(ATextKoty),
      ColorLine(AColorLine),
      ColorFill(AColorFill)
{
}

bool TKota::TranslateElementsToGraphicsObjects(TPopisAnalyza *AAnalyza, Tqrv_CAD_Objects &OObjekty) const
{
    // KotovaciCaraOdstup was multiplied out in the constructor: the direction 0, 0, 1 and an
    // offset of 10 give 0, 0, 10. A direction that isn't of unit length stretches the offset.
    auto Kota =
        std::make_unique<TDimension>(Bod1, Bod2, KotovaciCaraOdstup, 1, PohledyKoty, TextKoty,
                                     DejParametry(AAnalyza, ColorLine, ColorFill), UzivatelskeParametry);
    // Set before the move, after which Kota is null.
    Kota->KotovaciCara = KotovaciCara;
    Kota->Styl = Styl;
    OObjekty.push_back(std::move(Kota));
    return true;
}

// --- TSipka

TSipka::TSipka(const Tqrv_Point3D &ABod, const TArrow::TTvar &ATvar, const QString &APohledySipky,
               TColor AColorLine, TColor AColorFill)
    : TElementSceny("SIPKA"),
      Bod(ABod),
      Tvar(ATvar),
      PohledySipky(APohledySipky),
      ColorLine(AColorLine),
      ColorFill(AColorFill)
{
}

bool TSipka::TranslateElementsToGraphicsObjects(TPopisAnalyza *AAnalyza, Tqrv_CAD_Objects &OObjekty) const
{
    Tqrv_CAD_GraphicsParams Parametry = DejParametry(AAnalyza, ColorLine, ColorFill);
    // Has to follow DejParametry, whose result carries the fill style of the translation.
    Parametry.StyleBrush = FillStyle;
    OObjekty.push_back(std::make_unique<TArrow>(Bod, Tvar, PohledySipky, Parametry, UzivatelskeParametry));
    return true;
}

// --- TText

TText::TText(const Tqrv_Point3D &ABod, const Tqrv_Vector_3D &AOdstup, const TTextOut::TZarovnani &AZarovnat,
             const QString &APohledyTextu, const QString &AText, TColor AColorLine, TColor AColorFill)
    : TElementSceny("TEXT"),
      Bod(ABod),
      Odstup(AOdstup),
      Zarovnat(AZarovnat),
      PohledyTextu(APohledyTextu),
      SText(AText),
      ColorLine(AColorLine),
      ColorFill(AColorFill)
{
}

bool TText::TranslateElementsToGraphicsObjects(TPopisAnalyza *AAnalyza, Tqrv_CAD_Objects &OObjekty) const
{
    Tqrv_CAD_GraphicsParams Parametry = DejParametry(AAnalyza, ColorLine, ColorFill);
    Parametry.TextTransparent = Transparent;
    auto Text = std::make_unique<TTextOut>(Bod, Odstup, Zarovnat, PohledyTextu, SText, Parametry,
                                           UzivatelskeParametry);
    // The constructor isn't given these, so they have to be handed over before the object is moved
    // away.
    Text->UhelNatoceni = UhelNatoceni;
    Text->Velikost = Velikost;
    Text->Background = Background;
    OObjekty.push_back(std::move(Text));
    return true;
}

// --- TPointElement

TPointElement::TPointElement(const Tqrv_Point3D &ABod, const Tqrv_Vector_3D &APosun, int APointID)
    : TElementSceny("POINT"), Posun(APosun), PointID(APointID)
{
    // The point is kept as the position of the element, not in a field of its own as in TText, so
    // a later Poloha moves the object that is made from it.
    Poloha(ABod);
}

bool TPointElement::TranslateElementsToGraphicsObjects(TPopisAnalyza *AAnalyza,
                                                       Tqrv_CAD_Objects &OObjekty) const
{
    OObjekty.push_back(std::make_unique<TPointID>(Tqrv_Point3D{X, Y, Z}, Posun, PointID,
                                                  DejParametry(AAnalyza), UzivatelskeParametry));
    return true;
}
