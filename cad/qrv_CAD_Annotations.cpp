/*
 * Turns dimensions, arrows, texts and point numbers into drawing commands for a view, and arrows
 * and texts also into DXF. Except for point numbers, each object carries the letters of its views,
 * and Transformace adds no command when the view is not among them. Positions in the model go
 * through ProjectToView, offsets in millimetres of paper through NaPapiru. In DXF, arrows and free
 * texts instead lie in a plane of the model from DejRovinuVykresu, and the parameter SCALE turns
 * their paper offsets into model lengths.
 */
#include "qrv_CAD_Annotations.h"

#include "qrv_CAD_Export.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_TextSize.h"

// --- Views

static QChar DejPismeno(Tqrv_CAD_ViewDirection APohled)
{
    // The enum value is the index, so the letters must stay in the order of
    // Tqrv_CAD_ViewDirection, and a new direction needs a letter here.
    return u"NPLBA"[int(APohled)];
}

static bool JeVPohledu(Tqrv_CAD_ViewDirection APohled, const QString &APohledy)
{
    if (APohled == Tqrv_CAD_ViewDirection::_qrv_ViewThrough)
        return false;
    return APohledy.contains(DejPismeno(APohled), Qt::CaseInsensitive) ||
           (APohled == Tqrv_CAD_ViewDirection::_qrv_ViewLeft && APohledy.contains('B', Qt::CaseInsensitive));
}

// Millimetres of paper as the view has them. The perspective does not slant them.
static Tqrv_Point2D NaPapiru(Tqrv_CAD_ViewDirection APohled, const Tqrv_Vector_3D &AVektor)
{
    return ProjectToView(APohled == Tqrv_CAD_ViewDirection::_qrv_ViewAxonometry
                             ? Tqrv_CAD_ViewDirection::_qrv_ViewFront
                             : APohled,
                         AVektor);
}

// --- Exchange files: what is flat lies in a plane of the model there, and paper has the scale of the
// drawing.

struct TRovinaVykresu {
    // Pointers to the coordinates that run to the right and upwards in the plane, so that the same
    // code serves all three planes through Bod.*Vpravo and Bod.*Nahoru.
    double Tqrv_Point3D::*Vpravo;
    double Tqrv_Point3D::*Nahoru;
};

// In the perspective the letter A sets things upright and C lays them down.
static std::optional<TRovinaVykresu> DejRovinuVykresu(Tqrv_CAD_ViewDirection APohled, const QString &APohledy)
{
    static constexpr TRovinaVykresu Narys = {&Tqrv_Point3D::X, &Tqrv_Point3D::Z};
    static constexpr TRovinaVykresu Pudorys = {&Tqrv_Point3D::X, &Tqrv_Point3D::Y};
    static constexpr TRovinaVykresu Bokorys = {&Tqrv_Point3D::Y, &Tqrv_Point3D::Z};
    switch (APohled) {
    case Tqrv_CAD_ViewDirection::_qrv_ViewFront:
        return Narys;
    case Tqrv_CAD_ViewDirection::_qrv_ViewTop:
        return Pudorys;
    case Tqrv_CAD_ViewDirection::_qrv_ViewLeft:
        return Bokorys;
    case Tqrv_CAD_ViewDirection::_qrv_ViewThrough:
        break;
    case Tqrv_CAD_ViewDirection::_qrv_ViewAxonometry:
        // With both letters present, A wins. Only capitals count here; with neither there is no
        // plane, and the callers write nothing.
        if (APohledy.contains('A'))
            return Narys;
        if (APohledy.contains('C'))
            return Pudorys;
    }
    return {};
}

static Tqrv_Point3D PosunBod(const Tqrv_Point3D &ABod, double AMeritko, const Tqrv_Vector_3D &AVektor)
{
    return {ABod.X + AMeritko * AVektor.X, ABod.Y + AMeritko * AVektor.Y, ABod.Z + AMeritko * AVektor.Z};
}

static double DejCislo(const Tqrv_StringList &AUzivatelskeParametry, const QString &ANazev)
{
    // Callers take 0 as not set: an arrow without SCALE is left out, and a text without TEXT_SIZE
    // gets a height of 20.
    return TextToReal(AUzivatelskeParametry.GetValue(ANazev));
}

// --- TDimension

TDimension::TDimension(const Tqrv_Point3D &ABod1, const Tqrv_Point3D &ABod2, const Tqrv_Vector_3D &ASmer,
                       double AOdstup, const QString &APohledyKoty, const QString &AKotaText,
                       const Tqrv_CAD_GraphicsParams &AParametry,
                       const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_CAD_GraphicsObject(AParametry, AUzivatelskeParametry),
      Bod1(ABod1),
      Bod2(ABod2),
      KotovaciCara(ABod2),
      KotovaciCaraOdstup(PosunBod({}, AOdstup, ASmer)),
      PohledyKoty(APohledyKoty),
      KotaText(AKotaText)
{
}

void TDimension::Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const
{
    // Not the rule of JeVPohledu: here B does not stand for the left view, and the through view is
    // not ruled out.
    if (!PohledyKoty.contains(DejPismeno(APohled), Qt::CaseInsensitive))
        return;
    auto &Kota = PridejPrikaz<TDimensionD>(OTarget, ProjectToView(APohled, Bod1),
                                           ProjectToView(APohled, Bod2), KotaText);
    Kota.KotovaciCara = ProjectToView(APohled, KotovaciCara);
    // The offset is cut down after projection. Between (0, 0) and (600, 0) an offset of (20, -50)
    // becomes (0, -50); as soon as the ends differ in Y, only its X is kept. The tolerance absorbs
    // rounding.
    Kota.KotovaciCaraOdstup = ProjectToView(APohled, KotovaciCaraOdstup);
    // Only across the measured direction.
    if (std::abs(Kota.Bod1.Y - Kota.Bod2.Y) < 1e-10)
        Kota.KotovaciCaraOdstup.X = 0;
    else
        Kota.KotovaciCaraOdstup.Y = 0;
    Kota.Styl = Styl;
}

// --- TArrow

TArrow::TArrow(const Tqrv_Point3D &ABod, const TTvar &ATvar, const QString &APohledySipky,
               const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_CAD_GraphicsObject(AParametry, AUzivatelskeParametry),
      Bod(ABod),
      Tvar(ATvar),
      PohledySipky(APohledySipky)
{
}

void TArrow::Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const
{
    if (JeVPohledu(APohled, PohledySipky))
        PridejPrikaz<TArrowD>(OTarget, ProjectToView(APohled, Bod),
                              TArrowD::TTvar{NaPapiru(APohled, Tvar.Smer), NaPapiru(APohled, Tvar.Posun),
                                             Tvar.Orientace, Tvar.Provedeni});
}

// A shaft with two barbs, whatever the style.
void TArrow::WriteToDXF(Iqrv_DXF_Output &OTarget) const
{
    const std::optional<TRovinaVykresu> Rovina = DejRovinuVykresu(OTarget.GetPohled(), PohledySipky);
    const double Meritko = DejCislo(UzivatelskeParametry, "SCALE");
    if (!Rovina || Meritko == 0)
        return;
    // A plan takes every arrow: front views are turned into plans before they are written.
    if (Rovina->Nahoru == &Tqrv_Point3D::Z && !JeVPohledu(OTarget.GetPohled(), PohledySipky))
        return;
    const auto Cara = [&](const Tqrv_Point3D &A, const Tqrv_Point3D &B) {
        OTarget.DXFLine(Parametry.Hladina, A, B, Parametry.WidthPen);
    };
    const Tqrv_Point3D Konec1 = PosunBod(Bod, Meritko, Tvar.Posun);
    const Tqrv_Point3D Konec2 = PosunBod(Konec1, Meritko, Tvar.Smer);
    Cara(Konec1, Konec2);
    // Each barb runs from one end to a point beside the middle of the shaft, a quarter of its
    // length to the side. With SCALE 10, Konec1 at 0 and Smer 20 upwards, the shaft is 200 long
    // and the barbs end 100 up and 50 to either side, rounded to whole units.
    for (const double Strana : {0.25, -0.25}) {
        const auto [Vpravo, Nahoru] = *Rovina;
        Tqrv_Point3D Kridlo = PosunBod(Konec1, Meritko / 2, Tvar.Smer);
        Kridlo.*Vpravo = std::nearbyint(Kridlo.*Vpravo + Strana * Meritko * Tvar.Smer.*Nahoru);
        Kridlo.*Nahoru = std::nearbyint(Kridlo.*Nahoru - Strana * Meritko * Tvar.Smer.*Vpravo);
        // Orientace 0 puts the head at the start of the shaft, any other value at its end.
        Cara(Tvar.Orientace == 0 ? Konec1 : Konec2, Kridlo);
    }
}

// --- Texts

Tqrv_GO_Text::Tqrv_GO_Text(const QString &AText, const QString &APohledyTextu,
                           const Tqrv_CAD_GraphicsParams &AParametry,
                           const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_CAD_GraphicsObject(AParametry, AUzivatelskeParametry), SText(AText), PohledyTextu(APohledyTextu)
{
}

TTextOut::TTextOut(const Tqrv_Point3D &ABod, const Tqrv_Vector_3D &AOdstup, const TZarovnani &AZarovnat,
                   const QString &APohledyTextu, const QString &AText,
                   const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_GO_Text(AText, APohledyTextu, AParametry, AUzivatelskeParametry),
      Bod(ABod),
      Odstup(AOdstup),
      Zarovnat(AZarovnat)
{
}

void TTextOut::Umisteni(const Tqrv_Point3D &APosun, const Tqrv_Rotation3D &ANatoceni)
{
    Tqrv_GO_Text::Umisteni(APosun, ANatoceni);
    // The alignment codes 0, 1 and 2 become directions -1, 0 and 1, so that they can be turned
    // like a vector. If the rotation takes X to Y, {2, 1, 1} becomes (1, 0, 0), then (0, 1, 0),
    // and is stored as {1, 2, 1}.
    const Tqrv_Vector_3D Smer =
        RotatePoint3D({Zarovnat.X - 1.0, Zarovnat.Y - 1.0, Zarovnat.Z - 1.0}, ANatoceni);
    // A corner direction turned onto an axis has length 1.73, which would round to code 3 without
    // the clamp.
    const auto DejKod = [](double ASmer) { return ClampInteger(int(std::nearbyint(ASmer + 1)), 0, 2); };
    Zarovnat = {DejKod(Smer.X), DejKod(Smer.Y), DejKod(Smer.Z)};
}

void TTextOut::MirrorX()
{
    Tqrv_GO_Text::MirrorX();
    // Swaps 0 and 2 and leaves the centre, 1, as it is.
    Zarovnat.X = 2 - Zarovnat.X;
}

void TTextOut::Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const
{
    if (!JeVPohledu(APohled, PohledyTextu))
        return;
    // The codes belong to model axes, so take those that the view shows across and up: Y and Z
    // from the left, X and Y from the top, otherwise X and Z.
    const int ZarovnatX = APohled == Tqrv_CAD_ViewDirection::_qrv_ViewLeft ? Zarovnat.Y : Zarovnat.X;
    const int ZarovnatY = APohled == Tqrv_CAD_ViewDirection::_qrv_ViewTop ? Zarovnat.Y : Zarovnat.Z;
    auto &Text = PridejPrikaz<TTextOutD>(OTarget, ProjectToView(APohled, Bod), NaPapiru(APohled, Odstup),
                                         ZarovnatX, ZarovnatY, SText);
    Text.NastavBody(APohled, {Bod});
    Text.Velikost = Velikost;
    Text.UhelNatoceni = UhelNatoceni;
    Text.BackGround = Background;
}

void TTextOut::WriteToDXF(Iqrv_DXF_Output &OTarget) const
{
    const Tqrv_CAD_ViewDirection Pohled = OTarget.GetPohled();
    const std::optional<TRovinaVykresu> Rovina = DejRovinuVykresu(Pohled, PohledyTextu);
    // 3D output takes the text whatever its letters, as long as it has a plane; flat output needs
    // the view's own capital letter.
    if (!Rovina || (!OTarget.GetVystup3D() && !PohledyTextu.contains(DejPismeno(Pohled))))
        return;
    double Vyska = DejCislo(UzivatelskeParametry, "TEXT_SIZE");
    if (Vyska == 0)
        Vyska = 20;
    const double Roztec = 1.5 * Vyska;
    const TFont Font = Parametry.Font.value_or(TFont());
    const Tqrv_Point3D Pocatek = PosunBod(Bod, DejCislo(UzivatelskeParametry, "SCALE"), Odstup);
    const auto [Vpravo, Nahoru] = *Rovina;

    const QStringList Radky = SText.split('\r');
    // The last line needs no gap below it: 3 lines of height 20 with a spacing of 30 make 90 - 10
    // = 80.
    const double VyskaBloku = Radky.size() * Roztec - (Roztec - Vyska);
    for (int I = 0; I < Radky.size(); ++I) {
        const QSizeF Velikost = GetTextSizeMMByFont(Radky[I], Font);
        // Without a height the width cannot be scaled. The line is left out but keeps its place,
        // as the others are placed by I.
        if (Velikost.height() == 0)
            continue;
        const double Sirka = Velikost.width() / Velikost.height() * Vyska;
        Tqrv_Point3D Roh1 = Pocatek;
        Roh1.*Vpravo -= Sirka * Zarovnat.X / 2;
        // Lower edge of line I. In a block of 80 with Zarovnat.Y 2, the first of 3 lines lies from
        // 60 to 80 over the starting point and the third from 0 to 20.
        Roh1.*Nahoru += VyskaBloku * Zarovnat.Y / 2 - I * Roztec - Vyska;
        Tqrv_Point3D Roh2 = Roh1;
        Roh2.*Vpravo += Sirka;
        Roh2.*Nahoru += Vyska;
        OTarget.DXF_Text_2(Parametry.Hladina, Roh1, Roh2, UhelNatoceni, Radky[I]);
    }
}

// Whatever corners are given, Roh1 gets the smallest and Roh2 the largest coordinate on each axis.
TTextTo::TTextTo(const Tqrv_Point3D &ARoh1, const Tqrv_Point3D &ARoh2, int AZarovnaniX, int AZarovnaniY,
                 const TTextToD::TFontSizes &AFontSizes, const QString &APohledyTextu, const QString &AText,
                 const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_GO_Text(AText, APohledyTextu, AParametry, AUzivatelskeParametry),
      Roh1{std::min(ARoh1.X, ARoh2.X), std::min(ARoh1.Y, ARoh2.Y), std::min(ARoh1.Z, ARoh2.Z)},
      Roh2{std::max(ARoh1.X, ARoh2.X), std::max(ARoh1.Y, ARoh2.Y), std::max(ARoh1.Z, ARoh2.Z)},
      ZarovnaniX(AZarovnaniX),
      ZarovnaniY(AZarovnaniY),
      FontSizes(AFontSizes)
{
}

void TTextTo::Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const
{
    if (!JeVPohledu(APohled, PohledyTextu))
        return;
    auto &Text = PridejPrikaz<TTextToD>(OTarget, ProjectToView(APohled, Roh1), ProjectToView(APohled, Roh2),
                                        ZarovnaniX, ZarovnaniY, FontSizes, SText);
    Text.NastavBody(APohled, {Roh1, Roh2});
    Text.UhelNatoceni = UhelNatoceni;
}

void TTextTo::WriteToDXF(Iqrv_DXF_Output &OTarget) const
{
    // Written as one text in the box of its corners, without a look at the view letters.
    OTarget.DXF_Text_2(Parametry.Hladina, Roh1, Roh2, UhelNatoceni, SText);
}

// --- TPointID

TPointID::TPointID(const Tqrv_Point3D &ABod, const Tqrv_Vector_3D &APosun, int AID_Point,
                   const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_CAD_GraphicsObject(AParametry, AUzivatelskeParametry),
      Bod(ABod),
      Posun(APosun),
      ID_Point(AID_Point)
{
}

// Without an outline, so that nothing hides it.
void TPointID::Transformace(Tqrv_CAD_ViewDirection APohled, Tqrv_CAD_Commands &OTarget) const
{
    // There are no view letters to check, so the point is added in every view.
    PridejPrikaz<TPointD>(OTarget, ProjectToView(APohled, Bod), ProjectToView(APohled, Posun), ID_Point);
}
