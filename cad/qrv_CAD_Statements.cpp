/*
 * Carries out the statements of a drawing. ProvedPrikaz finds the handler of a statement by its
 * symbol; the handler reads the arguments one by one and then adds graphics objects or changes the
 * current settings. Reading moves a shared position in the text, so the order of the calls is the
 * order of the arguments, and each argument has to be read even when its value is of no use.
 * Adding an object may give null, which handlers check before they touch the object, but only
 * after they have read what they need.
 */
#include "qrv_CAD_Statements.h"

#include "qrv_CAD_Annotations.h"
#include "qrv_CAD_Lines.h"
#include "qrv_CAD_Solids.h"
#include "qrv_MathUtils.h"
#include "qrv_StringBaseUtils.h"

// --- Lines and faces

static void Line(TPrikazy &A)
{
    // Read into variables first: declarators run from left to right, whereas the order in which a
    // call evaluates its arguments is not given. Two calls of Bod inside Pridej could swap the
    // points.
    const Tqrv_Point3D Bod1 = A.Bod(), Bod2 = A.Bod();
    A.Pridej<TLine>(Bod1, Bod2);
}

static void Lomena(TPrikazy &A, const Tqrv_ArrayOfPoints3D &ABody)
{
    // Four points give three lines; an empty array or a single point gives none.
    for (std::size_t I = 1; I < ABody.size(); ++I)
        A.Pridej<TLine>(ABody[I - 1], ABody[I]);
}

template<bool Solid3D>
static void Rectangle(TPrikazy &A)
{
    // Braces guarantee evaluation from left to right, unlike the brackets of a call, so the
    // corners keep their order.
    const TRohy Rohy = {A.Bod(), A.Bod(), A.Bod(), A.Bod()};
    A.Pridej<TRectangle>(Rohy, Solid3D);
}

template<Tqrv_Axis Osa>
static void RectangleVRovine(TPrikazy &A)
{
    // The level along the axis comes first, then two opposite corners within the plane.
    const double Uroven = A.Real();
    const Tqrv_Point2D Roh1 = {A.Real(), A.Real()}, Roh3 = {A.Real(), A.Real()};
    A.Pridej<TRectangle>(TRectangle::RohyVRovine(Osa, Uroven, Roh1, Roh3), true);
}

// Points one after another, or an array of them.
static Tqrv_ArrayOfPoints3D PrectiBody(TPrikazy &A)
{
    // When the first argument is no array, PoleBodu leaves it unread and the points start from it.
    if (const auto Pole = A.PoleBodu())
        return *Pole;
    // The first point is read without asking, so at least one is required.
    Tqrv_ArrayOfPoints3D Body = {A.Bod()};
    while (A.JeDalsi())
        Body.push_back(A.Bod());
    return Body;
}

static Tqrv_ArrayOfPoints3D PrectiDvojice(TPrikazy &A, Tqrv_Axis AOsa, double AUroven)
{
    Tqrv_ArrayOfPoints3D Body;
    // Once a pair has begun, its second number is required. At level 5 across Z, the numbers 0, 0,
    // 4, 0, 4, 3 become (0, 0, 5), (4, 0, 5) and (4, 3, 5).
    while (A.JeDalsi()) {
        const Tqrv_Point2D Bod = {A.Real(), A.Real()};
        Body.push_back(Point2DTo3D(Bod, AOsa, AUroven));
    }
    return Body;
}

static void Polygon(TPrikazy &A)
{
    A.Pridej<TPolygon>(PrectiBody(A));
}

static void PolygonPole(TPrikazy &A)
{
    A.Pridej<TPolygon>(A.Promenna().HArrayOfPoints);
}

template<Tqrv_Axis Osa>
static void PolygonVRovine(TPrikazy &A)
{
    const double Uroven = A.Real();
    const Tqrv_ArrayOfPoints3D Body = PrectiDvojice(A, Osa, Uroven);
    // Only a list without a single pair is refused here, while Polygon3D asks for three.
    if (Body.empty())
        A.Selhani(_chMaloParametru);
    A.Pridej<TPolygon>(Body);
}

static void Polyline(TPrikazy &A)
{
    Lomena(A, PrectiBody(A));
}

template<Tqrv_Axis Osa>
static void PolylineVRovine(TPrikazy &A)
{
    // The array stands in for both the level and the pairs; its points are used as they are.
    if (const auto Pole = A.PoleBodu())
        return Lomena(A, *Pole);
    const double Uroven = A.Real();
    Lomena(A, PrectiDvojice(A, Osa, Uroven));
}

// A profile drawn out along an axis.
template<Tqrv_Axis Osa>
static void Polygon3D(TPrikazy &A)
{
    const double Uroven1 = A.Real(), Uroven2 = A.Real();
    // The points of an array keep their own position along the axis in the base. Uroven1 then
    // matters only to TPolygon3D, while pairs are laid at Uroven1 from the start.
    auto Pole = A.PoleBodu();
    if (!Pole) {
        Pole = PrectiDvojice(A, Osa, Uroven1);
        if (Pole->size() < 3)
            A.Selhani(_chMaloParametru);
    }
    const Tqrv_ArrayOfPoints3D &Spodek = *Pole;
    const Tqrv_ArrayOfPoints2D Profil = ProjectPoints3DTo2D(Spodek, Osa);
    // This user parameter asks for one solid object; otherwise the body falls apart into separate
    // faces.
    if (A.UzivatelskeParametry.GetValue("~IFC_COMMAND:POLYGON_3D") == "1") {
        A.Pridej<TPolygon3D>(Osa, Uroven1, Uroven2, Profil);
        return;
    }

    const Tqrv_ArrayOfPoints3D Vrch = Points2DTo3D(Profil, Osa, Uroven2);
    A.Pridej<TPolygon>(Spodek);
    A.Pridej<TPolygon>(Vrch);
    // One side for each edge, the closing one included. A triangle makes two polygons and three
    // rectangles.
    for (std::size_t I = 0; I < Spodek.size(); ++I)
        A.Pridej<TRectangle>(DejBok(Spodek, Vrch, I), true);
}

// --- Round things

static void Circle(TPrikazy &A)
{
    const Tqrv_Point3D Stred = A.Bod();
    const double R = A.Real();
    // A single read inside the call is harmless, because the radius before it has already been
    // read.
    A.Pridej<TCircle>(Stred, A.Bod(), R);
}

static void Ellipse(TPrikazy &A)
{
    const Tqrv_Point3D Bod1 = A.Bod(), Bod2 = A.Bod();
    // It still has to be read, or ProvedPrikaz would find a comma where it expects the closing
    // bracket.
    A.Bod(); // a direction, which doesn't count
    A.Pridej<TEllipse>(Bod1, Bod2);
}

static void Sphere(TPrikazy &A)
{
    const Tqrv_Point3D Stred = A.Bod();
    A.Pridej<TSphere>(Stred, A.Real());
}

static void Cylinder(TPrikazy &A)
{
    const Tqrv_Point3D Zacatek = A.Bod(), Konec = A.Bod();
    const double R1 = A.Real();
    const int Dna = A.VolitelnyCele(); // 1 at the beginning, 2 at the end, 3 at both
    // Without a second radius the body keeps the first one along its whole length.
    const double R2 = A.VolitelnyReal(R1);
    A.PridejKulate<TCylinder>(A.VolitelnyCele(), 1, Zacatek, Konec, R1, R2);

    const Tqrv_Vector_3D Smer = VectorBetween(Zacatek, Konec);
    // The body itself is open at the ends, so the bottoms are circles of their own, both across
    // the axis.
    if (Dna == 1 || Dna == 3)
        A.Pridej<TCircle>(Zacatek, Smer, R1);
    if (Dna == 2 || Dna == 3)
        A.Pridej<TCircle>(Konec, Smer, R2);
}

static void Tube(TPrikazy &A)
{
    const Tqrv_Point3D Zacatek = A.Bod(), Konec = A.Bod();
    const double R1 = A.Real(), R2 = A.Real(), R3 = A.Real(), R4 = A.Real();
    A.PridejKulate<TTube>(A.VolitelnyCele(), 4, Zacatek, Konec, R1, R2, R3, R4);
}

static void RotationBody(TPrikazy &A)
{
    const Tqrv_Point3D Zacatek = A.Bod(), Konec = A.Bod();
    // Leaving out Z turns the points into what TRotationBody expects: X away from the axis, Y
    // along it.
    const Tqrv_ArrayOfPoints2D Profil = ProjectPoints3DTo2D(A.Promenna().HArrayOfPoints, Tqrv_Axis::Z);
    A.PridejKulate<TRotationBody>(A.VolitelnyCele(), int(Profil.size()), Zacatek, Konec, Profil);
}

// --- Boxes

static void NastavStrany(TPrikazy &A, TCube *AKvadr)
{
    // Read before the test for null, so that the argument is used up even when no box was added.
    // Without it all six sides stay; 3 sets bits 0 and 1 and shows the right and the top side.
    const auto Strany = A.Volitelny(_tReal);
    if (AKvadr && Strany)
        AKvadr->SetSides(ZaokrouhliNaCele(Strany->HReal));
}

static void Cube(TPrikazy &A)
{
    const Tqrv_Point3D Roh1 = A.Bod(), Roh7 = A.Bod();
    NastavStrany(A, A.Pridej<TCube>(Roh1, Roh7));
}

static void Pyramide(TPrikazy &A)
{
    const Tqrv_Point3D Roh1 = A.Bod(), Roh7 = A.Bod();
    const double R1 = A.Real(), R2 = A.Real();
    const int Strana = A.Cele();
    // The corners must be shaped right after the box is made, while its edges still run along the
    // axes.
    TCube *Jehlan = A.Pridej<TCube>(Roh1, Roh7);
    if (Jehlan)
        Jehlan->SetPyramide(Strana, R1, R2);
    NastavStrany(A, Jehlan);
}

static void PyramideN(TPrikazy &A)
{
    const Tqrv_Point3D Zacatek = A.Bod(), Konec = A.Bod();
    const double R1 = A.Real(), R2 = A.Real(), R3 = A.Real(), R4 = A.Real();
    A.Pridej<TPyramide_N>(Zacatek, Konec, R1, R2, R3, R4);
}

// --- Dimensions, arrows, texts and points

static void Dimension(TPrikazy &A)
{
    const Tqrv_Point3D Bod1 = A.Bod(), Bod2 = A.Bod(), Smer = A.Bod();
    const QString Pohledy = A.Text();
    const int Odstup = A.Cele();
    const THodnota Kota = A.Hodnota();
    // A number is turned into text here; a string is taken as it stands.
    const QString Text = Kota.Typ == _tReal ? RealToText(Kota.HReal, -1) : Kota.HString;

    Tqrv_CAD_DimensionStyle Styl;
    // Each value left out keeps the default of the style. As they are told apart by position
    // alone, a later one can't be given without those before it.
    Styl.PoziceTextu = A.VolitelnyCele(Styl.PoziceTextu);
    Styl.VynaseciCara1StartOdstup = A.VolitelnyReal(Styl.VynaseciCara1StartOdstup);
    Styl.VynaseciCara2StartOdstup = A.VolitelnyReal(Styl.VynaseciCara2StartOdstup);
    Styl.VynaseciCara1Start = A.VolitelnyReal(Styl.VynaseciCara1Start);
    Styl.VynaseciCara2Start = A.VolitelnyReal(Styl.VynaseciCara2Start);
    if (auto *Objekt = A.Pridej<TDimension>(Bod1, Bod2, Smer, Odstup, Pohledy, Text))
        Objekt->Styl = Styl;
}

static void Arrow(TPrikazy &A)
{
    const Tqrv_Point3D Bod = A.Bod(), Smer = A.Bod(), Posun = A.Bod();
    const QString Pohledy = A.Text();
    // The two numbers are read in order thanks to the braces.
    const TArrow::TTvar Tvar = {Smer, Posun, A.Cele(), A.Cele()};
    A.Pridej<TArrow>(Bod, Tvar, Pohledy);
}

static void TextOut(TPrikazy &A)
{
    const Tqrv_Point3D Bod = A.Bod(), Odstup = A.Bod();
    const TTextOut::TZarovnani Zarovnani = {A.VolitelnyCele(), A.VolitelnyCele(), A.VolitelnyCele()};
    const QString Pohledy = A.Text(), Text = A.Retezec();
    // All three are read before the object is made, so a null object doesn't leave arguments
    // behind.
    const auto Transparent = A.Volitelny(_tBoolean), Velikost = A.Volitelny(_tReal),
               Styl = A.Volitelny(_tString);

    TTextOut *Objekt = A.Pridej<TTextOut>(Bod, Odstup, Zarovnani, Pohledy, Text);
    if (!Objekt)
        return;
    Tqrv_CAD_GraphicsParams &Parametry = Objekt->Parametry;
    if (Transparent)
        Parametry.TextTransparent = Transparent->HBoolean;
    if (Velikost) {
        const int Body = ZaokrouhliNaCele(Velikost->HReal);
        // Any size gives the text a font of its own; 0 or a negative number leaves the default
        // size in it.
        Parametry.Font.emplace();
        if (Body > 0)
            Parametry.Font->Size = Body;
    }
    if (Styl) {
        // Only when no size has made the font already: a second emplace would throw that size
        // away.
        if (!Parametry.Font)
            Parametry.Font.emplace();
        SetFontStyleFromText(*Parametry.Font, Styl->HString);
    }
}

static void TextTo(TPrikazy &A)
{
    const Tqrv_Point3D Roh1 = A.Bod(), Roh2 = A.Bod();
    const int ZarovnaniX = A.Cele(), ZarovnaniY = A.Cele();
    const QString Pohledy = A.Text(), Text = A.Retezec();
    const TTextToD::TFontSizes Velikosti = {A.VolitelnyCele(-1), A.VolitelnyCele(-1)};
    const auto Transparent = A.Volitelny(_tBoolean);
    auto *Objekt = A.Pridej<TTextTo>(Roh1, Roh2, ZarovnaniX, ZarovnaniY, Velikosti, Pohledy, Text);
    if (Objekt && Transparent)
        Objekt->Parametry.TextTransparent = Transparent->HBoolean;
}

// With four arguments the last one is the number, otherwise the shift stands before it.
static void Point(TPrikazy &A)
{
    const Tqrv_Point3D Bod = A.Bod();
    // Its meaning is open until the next test. After the point, a lone 7 is the number; 10, 20, 0,
    // 7 is the shift (10, 20, 0) and the number 7.
    double Cislo = A.Real();
    Tqrv_Vector_3D Posun;
    if (A.JeDalsi()) {
        Posun = {Cislo, A.Real(), A.Real()};
        Cislo = A.Real();
    }
    A.Pridej<TPointID>(Bod, Posun, ZaokrouhliNaCele(Cislo));
}

// --- Looks

static int Orizni(double ACislo)
{
    // Converting a double outside the range of int is undefined, so it is clamped first. Then the
    // fraction is cut off: 3.9 becomes 3. Negative numbers stay, as DejBarvu looks them up in the
    // palette.
    return int(ClampReal(ACislo, INT_MIN, INT_MAX));
}

static void SetPenColor(TPrikazy &A)
{
    A.Nastav(A.Parametry.ColorPen, DejBarvu(Orizni(A.Real())));
}

static void SetBrushColor(TPrikazy &A)
{
    A.Nastav(A.Parametry.ColorFill, DejBarvu(Orizni(A.Real())));
}

static void SetPenWidth(TPrikazy &A)
{
    // The width comes first, then a switch that is on for numbers above 0. Pen and brush styles
    // are read the same way.
    A.Nastav(A.Parametry.WidthPen, A.Real());
    A.Nastav(A.Parametry.WidthPenGlobal, A.Real() > 0);
}

static void SetPenStyle(TPrikazy &A)
{
    A.Nastav(A.Parametry.StylePen, A.Cele());
    A.Nastav(A.Parametry.StylePenGlobal, A.Real() > 0);
}

static void SetBrushStyle(TPrikazy &A)
{
    A.Nastav(A.Parametry.StyleBrush, A.Cele());
    A.Nastav(A.Parametry.StyleBrushGlobal, A.Real() > 0);
}

static void SetParameter(TPrikazy &A)
{
    // Letter case of the name doesn't count. Both arguments are read before the name is compared,
    // so an unknown name is passed over without an error.
    const QString Nazev = A.Text().toUpper(), Hodnota = A.Retezec();
    const int Cislo = ZaokrouhliNaCele(double(TextToInteger(Hodnota)));
    if (Nazev == "BLOCK")
        A.Nastav(A.Parametry.Blok, Hodnota);
    else if (Nazev == "LAYER")
        A.Nastav(A.Parametry.Hladina, Hodnota);
    else if (Nazev == "VISIBLE")
        A.Nastav(A.Parametry.Viditelny, Cislo > 0);
    else if (Nazev == "ID")
        A.Nastav(A.Parametry.ID, Cislo);
    else if (Nazev == "MARK_LAYER")
        A.Nastav(A.Parametry.Nalepka, Cislo);
    else if (Nazev == "TEXT_LINE_SPACE")
        A.Nastav(A.Parametry.MezeraMeziRadkyTextu, Cislo);
}

static void SetUserParameter(TPrikazy &A)
{
    const QString Nazev = A.Text(), Hodnota = A.Retezec();
    A.NastavUzivatelsky(Nazev, Hodnota);
}

static void ClearUserParameter(TPrikazy &A)
{
    // An empty value makes NastavUzivatelsky remove the parameter.
    A.NastavUzivatelsky(A.Text(), {});
}

// --- Reading

static constexpr struct {
    // Rows can stand in any order, because ProvedPrikaz sorts the handlers by symbol. Of two rows
    // with the same symbol the later one would win.
    int Symbol;
    void (*Proved)(TPrikazy &A);
} Prikazy[] = {
    {"setpencolor"_sym, SetPenColor},
    {"setbrushcolor"_sym, SetBrushColor},
    {"setpenwidth"_sym, SetPenWidth},
    {"setpenstyle"_sym, SetPenStyle},
    {"setbrushstyle"_sym, SetBrushStyle},
    {"setparameter"_sym, SetParameter},
    {"setuserparameter"_sym, SetUserParameter},
    {"clearuserparameter"_sym, ClearUserParameter},
    {"line"_sym, Line},
    {"rectangle"_sym, Rectangle<true>},
    {"solid"_sym, Rectangle<false>},
    {"rectangle_xy"_sym, RectangleVRovine<Tqrv_Axis::Z>},
    {"rectangle_xz"_sym, RectangleVRovine<Tqrv_Axis::Y>},
    {"rectangle_yz"_sym, RectangleVRovine<Tqrv_Axis::X>},
    {"polygon"_sym, Polygon},
    {"polygon_p"_sym, PolygonPole},
    {"polygon_xy"_sym, PolygonVRovine<Tqrv_Axis::Z>},
    {"polygon_xz"_sym, PolygonVRovine<Tqrv_Axis::Y>},
    {"polygon_yz"_sym, PolygonVRovine<Tqrv_Axis::X>},
    {"polyline"_sym, Polyline},
    {"polyline_xy"_sym, PolylineVRovine<Tqrv_Axis::Z>},
    {"polyline_xz"_sym, PolylineVRovine<Tqrv_Axis::Y>},
    {"polyline_yz"_sym, PolylineVRovine<Tqrv_Axis::X>},
    {"polygon_3D_xy"_sym, Polygon3D<Tqrv_Axis::Z>},
    {"polygon_3D_xz"_sym, Polygon3D<Tqrv_Axis::Y>},
    {"polygon_3D_yz"_sym, Polygon3D<Tqrv_Axis::X>},
    {"circle"_sym, Circle},
    {"ellipse"_sym, Ellipse},
    {"sphere"_sym, Sphere},
    {"cylinder"_sym, Cylinder},
    {"tube"_sym, Tube},
    {"rotation_body"_sym, RotationBody},
    {"cube"_sym, Cube},
    {"pyramide"_sym, Pyramide},
    {"pyramide_n"_sym, PyramideN},
    {"dimension"_sym, Dimension},
    {"arrow"_sym, Arrow},
    {"textout"_sym, TextOut},
    {"textto"_sym, TextTo},
    {"point"_sym, Point},
};

bool TPrikazy::ProvedPrikaz()
{
    // Built at compile time, with a place for each symbol; symbols that start no statement stay
    // null. A row with a symbol outside the array would not compile.
    static constexpr auto PodleSymbolu = [] {
        std::array<void (*)(TPrikazy &), std::size(SymbolTexts)> Result = {};
        for (const auto &Prikaz : Prikazy)
            Result[std::size_t(Prikaz.Symbol - FirstSymbol)] = Prikaz.Proved;
        return Result;
    }();
    const int Slovo = Symbol();
    // A symbol below FirstSymbol wraps round to a huge number, so the one comparison with the size
    // catches both ends.
    const auto Index = std::size_t(Slovo - FirstSymbol);
    // Nothing has been consumed yet, so the caller can try to read the text as something else.
    if (Index >= PodleSymbolu.size() || !PodleSymbolu[Index])
        return false;
    Ocekavej(Slovo);
    // The bracket counts as the separator before the first argument. A handler that reads too few
    // or too many arguments fails on a separator or on the closing bracket.
    FOddelovac = "("_sym;
    PodleSymbolu[Index](*this);
    Ocekavej(")"_sym);
    return true;
}

void TPrikazy::PrectiOddelovac()
{
    Ocekavej(FOddelovac);
    // From the second argument on, a comma is expected.
    FOddelovac = ","_sym;
}

double TPrikazy::Real()
{
    PrectiOddelovac();
    return PrectiReal();
}

Tqrv_Point3D TPrikazy::Bod()
{
    // A point is three separate arguments, and the braces keep them in the order X, Y, Z.
    return {Real(), Real(), Real()};
}

QString TPrikazy::Text()
{
    PrectiOddelovac();
    return PrectiText();
}

QString TPrikazy::Retezec()
{
    PrectiOddelovac();
    return PrectiRetezec();
}

THodnota TPrikazy::Hodnota()
{
    PrectiOddelovac();
    return PrectiHodnotu();
}

const THodnota &TPrikazy::Promenna()
{
    PrectiOddelovac();
    const THodnota &Hodnota = PrectiHodnotuPromenne();
    // The charge grows with the number of points, as callers copy or project the whole array.
    // Values without points cost nothing extra here.
    Spotrebuj(TSpotreba::PraceBodu * qint64(Hodnota.HArrayOfPoints.size()));
    return Hodnota;
}

std::optional<Tqrv_ArrayOfPoints3D> TPrikazy::PoleBodu()
{
    // Looking ahead changes both the position and the separator, so both are put back. An array is
    // then read once more by Promenna, which also charges for it; anything else waits for the
    // caller as if untouched.
    const int Zacatek = FPozice;
    const int Oddelovac = FOddelovac;
    PrectiOddelovac();
    const bool JePole = JeNazev() && PrectiHodnotuPromenne().Typ == _t3D_points_array;
    FPozice = Zacatek;
    FOddelovac = Oddelovac;
    return JePole ? std::optional(Promenna().HArrayOfPoints) : std::nullopt;
}

std::optional<THodnota> TPrikazy::Volitelny(TTyp ATyp)
{
    if (!JeDalsi())
        return {};
    // The argument is used up even when its type doesn't fit. The caller falls back on its default
    // and the arguments behind it keep their places.
    const THodnota Argument = Hodnota();
    // A number may stand for a Boolean: 1 gives true, 0 and -1 give false. The comparison yields a
    // bool, which picks the Boolean constructor of THodnota and not the one for numbers.
    if (ATyp == _tBoolean && Argument.Typ == _tReal)
        return Argument.HReal > 0;
    return Argument.Typ == ATyp ? std::optional(Argument) : std::nullopt;
}

double TPrikazy::VolitelnyReal(double ADefault)
{
    const auto Argument = Volitelny(_tReal);
    return Argument ? Argument->HReal : ADefault;
}

void TPrikazy::NastavUzivatelsky(const QString &ANazev, const QString &AHodnota)
{
    // The handler has read its arguments by now, so the text is still followed properly where
    // statements are to have no effect.
    if (!FMaUcinek)
        return;
    // The old value goes first in either case; an empty new one simply isn't stored.
    UzivatelskeParametry.DeleteValue(ANazev);
    if (!AHodnota.isEmpty())
        UzivatelskeParametry.SetValue(ANazev, AHodnota);
}
