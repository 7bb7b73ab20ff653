/*
 * Writes down as text what graphics objects put out, for tests to compare. Prikazy asks an object
 * for its commands in one view and describes the first of them through Popis. The two writers take
 * the calls of an export instead and add one line to FText for each. Both ways share the operators
 * for points, which round the coordinates, while radii and angles go out as the stream prints
 * them.
 */
#include "Zapis.h"

#include "qrv_CAD_TextCommands.h"

// Whole numbers, and 0 for -0.
static int Cele(double AHodnota)
{
    // Halves go to the even neighbour in the default rounding mode: 2.5 gives 2 and 3.5 gives 4.
    // The int has no negative zero, so -0.3 is written as 0. The value must fit into an int.
    return int(std::nearbyint(AHodnota));
}

static std::ostream &operator<<(std::ostream &AText, const Tqrv_Point2D &P)
{
    return AText << ' ' << Cele(P.X) << ',' << Cele(P.Y);
}

static std::ostream &operator<<(std::ostream &AText, const Tqrv_Point3D &P)
{
    return AText << ' ' << Cele(P.X) << ',' << Cele(P.Y) << ',' << Cele(P.Z);
}

// Serves arrays and vectors, of flat and of spatial points alike. It returns the stream, so a
// caller can go on with the end of the line.
template<class TPoints>
static std::ostream &Vsechny(std::ostream &AText, const TPoints &APoints)
{
    for (const auto &P : APoints)
        AText << P;
    return AText;
}

// Finds the kind of the command by trying the types in turn. One of no listed kind gets no word,
// just its depth, as in " @25".
static void Popis(std::ostream &AText, const Tqrv_vcl_CAD_GraphicsCommand &APrikaz)
{
    if (const auto *Cara = dynamic_cast<const TLineD *>(&APrikaz))
        AText << "line" << Cara->Bod1 << Cara->Bod2;
    else if (const auto *Plocha = dynamic_cast<const TQuadrAngleD *>(&APrikaz))
        Vsechny(AText << "face", Plocha->Body);
    else if (const auto *Polygon = dynamic_cast<const TPolygonD *>(&APrikaz))
        Vsechny(AText << "polygon", Polygon->Body);
    else if (const auto *Elipsa = dynamic_cast<const TEllipseD *>(&APrikaz))
        AText << "circle" << Elipsa->Stred << " r" << Cele(Elipsa->R);
    else if (const auto *Sipka = dynamic_cast<const TArrowD *>(&APrikaz))
        AText << "arrow" << Sipka->Bod << " to" << Sipka->Tvar.Smer << " moved" << Sipka->Tvar.Posun;
    else if (const auto *Bod = dynamic_cast<const TPointD *>(&APrikaz))
        AText << "point" << Bod->Bod << " moved" << Bod->Posun << " #" << Bod->ID_Point;
    else if (const auto *Kota = dynamic_cast<const TDimensionD *>(&APrikaz))
        AText << "dimension" << Kota->Bod1 << Kota->Bod2 << " line" << Kota->KotovaciCara << " moved"
              << Kota->KotovaciCaraOdstup;
    else if (const auto *Text = dynamic_cast<const TTextOutD *>(&APrikaz))
        AText << "text" << Text->Bod << " moved" << Text->Odstup << " aligned " << Text->ZarovnatX
              << Text->ZarovnatY;
    else if (const auto *Vypln = dynamic_cast<const TTextToD *>(&APrikaz))
        AText << "text in" << Vypln->Roh1 << Vypln->Roh2;
    // The depth is rounded too, so 2.5 reads "@2".
    AText << " @" << Cele(APrikaz.Hloubka);
}

std::string Prikazy(const Tqrv_CAD_GraphicsObject &AObjekt, Tqrv_CAD_ViewDirection APohled)
{
    // Hides the function of the same name from here on.
    Tqrv_CAD_Commands Prikazy;
    AObjekt.Transformace(APohled, Prikazy);
    std::ostringstream Text;
    // An object that puts out nothing in this view gives an empty text; front() must not be called
    // on an empty list.
    if (!Prikazy.empty())
        Popis(Text, *Prikazy.front());
    // A single command has no suffix; eight give "+7".
    if (Prikazy.size() > 1)
        Text << " +" << Prikazy.size() - 1;
    return Text.str();
}

// --- TZapisDXF

void TZapisDXF::DXFLine(const QString &, const Tqrv_Point3D &A, const Tqrv_Point3D &B, double)
{
    // The unnamed arguments stay out of the text, here and in the other calls, so a test does not
    // notice a change in them.
    FText << "line" << A << B << '\n';
}

void TZapisDXF::DXFRectangle(const QString &, const TRohy &ARohy, double)
{
    Vsechny(FText << "face", ARohy) << '\n';
}

void TZapisDXF::DXFSolid(const QString &, const TRohy &ARohy)
{
    Vsechny(FText << "solid", ARohy) << '\n';
}

void TZapisDXF::DXFPolygon(const QString &, const Tqrv_ArrayOfPoints3D &ABody)
{
    Vsechny(FText << "polygon", ABody) << '\n';
}

void TZapisDXF::DXFCube(const QString &, const TBoxCorners &ARohy, double)
{
    // Two of the corners stand for the whole box; the others do not show in the text.
    FText << "cube" << ARohy[0] << ARohy[6] << '\n';
}

void TZapisDXF::DXFCylinder(const QString &, const Tqrv_Point3D &A, const Tqrv_Point3D &B, const TRadii &R,
                            int AN)
{
    // Both radii are written even when they are equal, so a cone can be told from a cylinder:
    // "r25,25" or "r25,10". They are not rounded: 12.5 stays 12.5.
    FText << "cylinder" << A << B << " r" << R.Start << ',' << R.End << " n" << AN << '\n';
}

void TZapisDXF::DXFTube(const QString &, const Tqrv_Point3D &A, const Tqrv_Point3D &B, const TRadii &AOuter,
                        const TRadii &AInner, int AN)
{
    // The outer pair of radii comes before the inner one, and within a pair the start before the
    // end.
    FText << "tube" << A << B << " r" << AOuter.Start << ',' << AOuter.End << ',' << AInner.Start << ','
          << AInner.End << " n" << AN << '\n';
}

void TZapisDXF::DXFCircle(const QString &, const Tqrv_Point3D &AStred, const Tqrv_Point3D &ANormala,
                          double AR)
{
    FText << "circle" << AStred << " across" << ANormala << " r" << AR << '\n';
}

void TZapisDXF::DXFArc(const QString &, const Tqrv_Point3D &AStred, const Tqrv_Point3D &ANormala, double AR,
                       double AStartFi, double AEndFi)
{
    FText << "arc" << AStred << " across" << ANormala << " r" << AR << " from " << AStartFi << " to "
          << AEndFi << '\n';
}

void TZapisDXF::DXF_Text_2(const QString &, const Tqrv_Point3D &ARoh1, const Tqrv_Point3D &ARoh2, double,
                           const QString &AText)
{
    // The text goes out as UTF-8, so expected texts with accents must be UTF-8 as well.
    FText << "text" << ARoh1 << ARoh2 << ' ' << AText.toStdString() << '\n';
}

// --- TZapisIFC

void TZapisIFC::IFC_Line(const Tqrv_Point3D &A, const Tqrv_Point3D &B, const Tqrv_StringList &)
{
    // The same words as in the DXF writer, so a line reads alike in both.
    FText << "line" << A << B << '\n';
}

void TZapisIFC::IFC_Rectangle(const TRohy &ARohy, const Tqrv_StringList &)
{
    Vsechny(FText << "face", ARohy) << '\n';
}

void TZapisIFC::IFC_Circle(const Tqrv_Point3D &AStred, double AR, const Tqrv_Point3D &ANormala,
                           const Tqrv_StringList &)
{
    FText << "circle" << AStred << " across" << ANormala << " r" << AR << '\n';
}

void TZapisIFC::IFC_Polygon(const Tqrv_ArrayOfPoints3D &ABody)
{
    Vsechny(FText << "polygon", ABody) << '\n';
}

void TZapisIFC::IFC_Polygon3D(const Tqrv_Point3D &A, const Tqrv_Point3D &B,
                              const Tqrv_ArrayOfPoints2D &AProfil, const Tqrv_StringList &)
{
    // The two ends are spatial points, the profile after "of" is flat: its points have two
    // numbers.
    Vsechny(FText << "body" << A << B << " of", AProfil) << '\n';
}

void TZapisIFC::IFC_Pyramide(const Tqrv_Point3D &A, const Tqrv_Point3D &B, const THalfSizes &R1,
                             const THalfSizes &R2, const Tqrv_StringList &)
{
    // A space parts the half sizes of the two ends: "r50,30 20,40".
    FText << "pyramid" << A << B << " r" << R1.R1 << ',' << R1.R2 << ' ' << R2.R1 << ',' << R2.R2 << '\n';
}

void TZapisIFC::IFC_Cube(const Tqrv_Point3D &A, const Tqrv_Point3D &B, const Tqrv_StringList &)
{
    FText << "cube" << A << B << '\n';
}

void TZapisIFC::IFC_Cylinder(const Tqrv_Point3D &A, const Tqrv_Point3D &B, double AR, const Tqrv_StringList &)
{
    // One radius serves both ends, unlike in the DXF writer.
    FText << "cylinder" << A << B << " r" << AR << '\n';
}
