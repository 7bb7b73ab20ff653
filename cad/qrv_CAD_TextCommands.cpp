#include "qrv_CAD_TextCommands.h"

#include "qrv_MathUtils.h"
#include "qrv_TextSize.h"
#include "qrv_VCL_GraphicsUtils.h"

// The command's own font or else that of the context, in the size and resolution of the target.
static TFont DejFontPrikazu(const Tqrv_CAD_PaintInfo &PI, const Tqrv_CAD_GraphicsParams &AParametry,
                            const TFont &AFontKontextu)
{
    TFont Font = AParametry.Font.value_or(AFontKontextu);
    Font.Size = std::nearbyint(Font.Size * PI.Redukce);
    Font.PixelsPerInch = PI.Y_DPI;
    return Font;
}

static void NastavText(TCanvas &ACanvas, const TFont &AFont, bool ATransparent)
{
    ACanvas.Font = AFont;
    ACanvas.Font.Color = ACanvas.Pen.Color;
    if (ATransparent)
        ACanvas.Brush.Style = bsClear;
}

// From the point to where the text begins: 0 there, 1 half before it, 2 all of it.
static int Odsad(int AZarovnani, int AVelikost)
{
    return AZarovnani == 1 ? -(AVelikost / 2) : AZarovnani == 2 ? -AVelikost : 0;
}

// --- TDimensionD

TDimensionD::TDimensionD(const Tqrv_Point2D &ABod1, const Tqrv_Point2D &ABod2, const QString &ATextKoty,
                         const Tqrv_CAD_GraphicsParams &AParametry,
                         const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_vcl_CAD_GraphicsCommand(AParametry, AUzivatelskeParametry),
      Bod1(ABod1),
      Bod2(ABod2),
      KotovaciCara(ABod2),
      TextKoty(ATextKoty)
{
}

void TDimensionD::Umisti(const Tqrv_CAD_PaintInfo &)
{
    GBod1 = FUmisteni.ToDots(Bod1);
    GBod2 = FUmisteni.ToDots(Bod2);
    GKotovaciCara = FUmisteni.ToDots(KotovaciCara);
}

void TDimensionD::Kresli(const Tqrv_CAD_PaintInfo &PI)
{
    GText = {};
    if (Bod1 == Bod2)
        return;
    const TCara Cara = DejKotovaciCaru(PI);
    KresliCary(PI, Cara);
    KresliSipky(PI, Cara);

    const std::optional<TText> Text = DejText(PI, Cara);
    if (!Text)
        return;
    TCanvas &Canvas = *PI.Canvas;
    Canvas.Line(Text->Odkaz1, Text->Odkaz2);
    if (Text->Bod.x() < 0 || Text->Bod.y() < 0)
        return;
    NastavText(Canvas, Text->Font, /*ATransparent=*/true);
    Canvas.TextOutRotated(Text->Bod.x(), Text->Bod.y(), TextKoty, Cara.JeVodorovna() ? 0 : 90);
    GText.Widen(ToPoint2D(Text->Bod));
    GText.Widen(ToPoint2D(Text->ProtejsiRoh));
}

// Across the way from the second measured point to the point that the line runs past.
TDimensionD::TCara TDimensionD::DejKotovaciCaru(const Tqrv_CAD_PaintInfo &PI) const
{
    // A text above or left of the line needs room between the line and what is measured.
    Tqrv_Point2D Odstup = KotovaciCaraOdstup;
    const double VyskaTextu = GetTextHeightMMByFont(Parametry.Font.value_or(PI.FontKot));
    if (GBod1.Y == GBod2.Y && Odstup.Y < 0)
        Odstup.Y += VyskaTextu;
    else if (GBod1.X == GBod2.X && Odstup.X < 0)
        Odstup.X += VyskaTextu;

    const Tqrv_Point2D A = {GKotovaciCara.X + PI.MmToDots_X(Odstup.X),
                            GKotovaciCara.Y + PI.MmToDots_Y(Odstup.Y)};
    return {ProjectPointOnLine(GBod1, {A, PerpendicularPoint({A, GBod2})}).value_or(A), A};
}

void TDimensionD::KresliCary(const Tqrv_CAD_PaintInfo &PI, const TCara &ACara) const
{
    const auto Vynaseci = [&](const Tqrv_Point2D &AOd, const Tqrv_Point2D &AKe, double AStart) {
        PI.Canvas->Line(RoundToPoint(PointAtDistanceOnLine({AOd, AKe}, AStart)),
                        RoundToPoint(PointAtDistanceOnLine({AKe, AOd}, -PI.MmToDots_X(1))));
    };
    Vynaseci(GBod1, ACara.Bod1,
             PI.MmToDots_X(Styl.VynaseciCara1StartOdstup) + FUmisteni.Meritko * Styl.VynaseciCara1Start);
    Vynaseci(GBod2, ACara.Bod2,
             PI.MmToDots_X(Styl.VynaseciCara2StartOdstup) + FUmisteni.Meritko * Styl.VynaseciCara2Start);
    PI.Canvas->Line(RoundToPoint(ACara.Bod1), RoundToPoint(ACara.Bod2));
}

void TDimensionD::KresliSipky(const Tqrv_CAD_PaintInfo &PI, const TCara &ACara) const
{
    const auto &[A, B] = ACara;
    // On a line of a few dots they stand outside and point inwards.
    const double Kratka = 2.5 * Styl.DelkaSipky;
    const double Smer = std::abs(B.X - A.X) < Kratka && std::abs(B.Y - A.Y) < Kratka ? -1 : 1;
    const TArrowHead Sipka = {.Angle = 12, .HeadLength = double(PI.MmToDots_X(Styl.DelkaSipky))};
    DrawArrowHead(*PI.Canvas, RoundToPoint(A), {Smer * (B.X - A.X), Smer * (B.Y - A.Y)}, Sipka);
    DrawArrowHead(*PI.Canvas, RoundToPoint(B), {Smer * (A.X - B.X), Smer * (A.Y - B.Y)}, Sipka);
}

std::optional<TDimensionD::TText> TDimensionD::DejText(const Tqrv_CAD_PaintInfo &PI, const TCara &ACara) const
{
    std::optional<TText> Text = DejText(PI, ACara, Styl.PoziceTextu);
    if (Text && !Text->VejdeSe && Styl.AlternativniPoziceTextu != -1)
        Text = DejText(PI, ACara, Styl.AlternativniPoziceTextu);
    return Text;
}

// None for a position that this line doesn't have.
std::optional<TDimensionD::TText> TDimensionD::DejText(const Tqrv_CAD_PaintInfo &PI, const TCara &ACara,
                                                       int APozice) const
{
    TText Text;
    Text.Font = DejFontTextu(PI, ACara, APozice);
    const QSize Velikost = GetTextSizeByFont(TextKoty, Text.Font);
    const double Sirka = Velikost.width();
    const double Konec = ACara.DejDelku() / 2;

    // Along the line as the text reads, and across it, from its middle.
    const Tqrv_Point2D Stred = {(ACara.Bod1.X + ACara.Bod2.X) / 2, (ACara.Bod1.Y + ACara.Bod2.Y) / 2};
    const auto Bod = [&](double APodel, double ANapric) {
        return RoundToPoint(ACara.JeVodorovna() ? Tqrv_Point2D{Stred.X + APodel, Stred.Y + ANapric}
                                                : Tqrv_Point2D{Stred.X + ANapric, Stred.Y - APodel});
    };
    double Podel = -Sirka / 2;
    double Napric = -Velikost.height();
    if (APozice == 0) {
        Text.VejdeSe = Sirka <= 2 * Konec;
    } else if (APozice == 10 && ACara.JeVodorovna()) {
        Napric = PI.MmToDots_Y(2);
    } else if (APozice == 20) {
        Podel = -Konec - Sirka - PI.MmToDots_X(0.5);
        Text.Odkaz1 = Bod(-Konec, 0);
        Text.Odkaz2 = Bod(-Konec - Sirka - PI.MmToDots_X(2), 0);
    } else if (APozice == 22) {
        Podel = Konec + PI.MmToDots_X(0.5);
        Text.Odkaz1 = Bod(Konec, 0);
        Text.Odkaz2 = Bod(Konec + Sirka + PI.MmToDots_X(2), 0);
    } else {
        return {};
    }
    Text.Bod = Bod(Podel, Napric);
    Text.ProtejsiRoh = Bod(Podel + Sirka, Napric + Velikost.height());
    return Text;
}

TFont TDimensionD::DejFontTextu(const Tqrv_CAD_PaintInfo &PI, const TCara &ACara, int APozice) const
{
    TFont Font = DejFontPrikazu(PI, Parametry, PI.FontKot);
    if (Styl.FontSize >= 0)
        Font.Size = std::nearbyint(Styl.FontSize * PI.Redukce);
    Font.Size = std::max(Font.Size, 2.0);
    Font.Style = Styl.FontStyle;
    if (APozice != 0 || !Styl.FontSizeFit)
        return Font;

    // A level text keeps its smallest size on reduced paper, an upright one shrinks with it.
    const bool Vodorovna = ACara.JeVodorovna();
    const double Rezerva = Vodorovna ? 15 : 0;
    const double Min = Vodorovna ? std::max(4.0, std::nearbyint(Styl.FontSizeMin / PI.Redukce)) * PI.Redukce
                                 : std::max(4.0, std::nearbyint(Styl.FontSizeMin * PI.Redukce));
    while (Font.Size > Min && GetTextWidthByFont(TextKoty, Font) + Rezerva > ACara.DejDelku())
        Font.Size -= 1;
    return Font;
}

void TDimensionD::ZjistiOkraje(const Tqrv_CAD_PaintInfo &PI, Tqrv_Bounds2D &AOkraje) const
{
    AOkraje.Widen(Bod1);
    AOkraje.Widen(Bod2);
    AOkraje.Widen(KotovaciCara);
    if (FUmisteni.Meritko <= 0 || Bod1 == Bod2)
        return;
    const TCara Cara = DejKotovaciCaru(PI);
    AOkraje.Widen(FUmisteni.ToView(Cara.Bod1));
    AOkraje.Widen(FUmisteni.ToView(Cara.Bod2));
    if (const std::optional<TText> Text = DejText(PI, Cara)) {
        AOkraje.Widen(FUmisteni.ToView(ToPoint2D(Text->Bod)));
        AOkraje.Widen(FUmisteni.ToView(ToPoint2D(Text->ProtejsiRoh)));
    }
}

bool TDimensionD::PatriXY(int AX, int AY) const
{
    return GText.Contains({double(AX), double(AY)});
}

// --- TTextOutD

TTextOutD::TTextOutD(const Tqrv_Point2D &ABod, const Tqrv_Point2D &AOdstup, int AZarovnatX, int AZarovnatY,
                     const QString &AText, const Tqrv_CAD_GraphicsParams &AParametry,
                     const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_vcl_CAD_GraphicsCommand(AParametry, AUzivatelskeParametry),
      Bod(ABod),
      Odstup(AOdstup),
      ZarovnatX(AZarovnatX),
      ZarovnatY(AZarovnatY),
      SText(AText)
{
}

void TTextOutD::Umisti(const Tqrv_CAD_PaintInfo &)
{
    GBod = RoundToPoint(FUmisteni.ToDots(Bod));
    GVelikost = Velikost > 0 ? int(std::nearbyint(FUmisteni.Meritko * Velikost)) : -1;
}

TFont TTextOutD::DejFont(const Tqrv_CAD_PaintInfo &PI) const
{
    TFont Font = DejFontPrikazu(PI, Parametry, PI.FontTextu);
    if (GVelikost > 0)
        Font.Size = (GVelikost + 4) * 72.0 / PI.Y_DPI; // the dots are for what letters leave free
    return Font;
}

std::vector<TTextOutD::TRadek> TTextOutD::DejRadky(const Tqrv_CAD_PaintInfo &PI) const
{
    const TFont Font = DejFont(PI);
    const QStringList Texty = SText.split('\r');
    const int Vyska = GetTextHeightByFont(Font);
    const int Mezera = PI.MmToDots_Y(Parametry.MezeraMeziRadkyTextu);
    const int VyskaVsech = int(Texty.size()) * (Vyska + Mezera) - Mezera;
    const QPoint Pocatek = GBod + QPoint(PI.MmToDots_X(Odstup.X), PI.MmToDots_Y(Odstup.Y));

    // Along the lines as they read, and across them.
    int Napric = Odsad(JeSvisly() ? ZarovnatX : ZarovnatY, VyskaVsech);
    std::vector<TRadek> Radky;
    for (const QString &Text : Texty) {
        const int Sirka = GetTextWidthByFont(Text, Font);
        const int Podel = Odsad(JeSvisly() ? ZarovnatY : ZarovnatX, Sirka);
        if (JeSvisly()) {
            const QPoint Dole = Pocatek + QPoint(Napric, -Podel);
            Radky.push_back({Text, Dole, QRect(Dole.x(), Dole.y() - Sirka, Vyska, Sirka)});
        } else {
            const QPoint Vlevo = Pocatek + QPoint(Podel, Napric);
            Radky.push_back({Text, Vlevo, QRect(Vlevo, QSize(Sirka, Vyska))});
        }
        Napric += Vyska + Mezera;
    }
    return Radky;
}

// An arrow that points down and fills the box.
static Tqrv_ArrayOfPoints2D DejBlokovouSipku(const Tqrv_RectFloat &ABox, double ASirkaNohy, double ADelkaNohy)
{
    const double Okraj = (ABox.X2 - ABox.X1 - ASirkaNohy) / 2;
    const double Ramena = ABox.Y1 + ADelkaNohy;
    return {{ABox.X1 + Okraj, ABox.Y1},         {ABox.X1 + Okraj, Ramena}, {ABox.X1, Ramena},
            {(ABox.X1 + ABox.X2) / 2, ABox.Y2}, {ABox.X2, Ramena},         {ABox.X2 - Okraj, Ramena},
            {ABox.X2 - Okraj, ABox.Y1}};
}

static void KresliBlokovouSipku(const Tqrv_CAD_PaintInfo &PI, const Tqrv_CAD_TextBackground &APodklad,
                                const QRectF &ABox)
{
    const auto &Tvar = APodklad.BorderParam;
    const Tqrv_Point2D Stred = {ABox.center().x(), ABox.center().y()};
    Tqrv_ArrayOfPoints_2D Obrys;
    for (const Tqrv_Point2D &P : DejBlokovouSipku(
             {ABox.left(), ABox.top(), ABox.right(), ABox.bottom() + PI.MmToDots_X(Tvar.TopVertexL)},
             ABox.width() * Tvar.FootRatioX, ABox.height() * Tvar.FootRatioY)) {
        const Tqrv_Point2D Otoceny = RotatePoint2D({P.X - Stred.X, P.Y - Stred.Y}, APodklad.Rotation);
        Obrys.push_back(RoundToPoint({Stred.X + Otoceny.X, Stred.Y + Otoceny.Y}));
    }

    TCanvas &Canvas = *PI.Canvas;
    const TPenStyle Styl = Canvas.Pen.Style;
    if (Styl != psSolid)
        Canvas.Pen.Style = psClear;
    Canvas.Polygon(Obrys);
    if (Styl != psDash && Styl != psDot)
        return;
    const TDashes Carky = Styl == psDash ? TDashes{PI.MmToDots_X(5), PI.MmToDots_X(2)}
                                         : TDashes{PI.MmToDots_X(0.5), PI.MmToDots_X(0.5)};
    for (std::size_t I = 0; I < Obrys.size(); ++I)
        DrawDashedLine(Canvas, Obrys[I], Obrys[(I + 1) % Obrys.size()], Carky);
}

// A box with a pointer in the middle of one side.
static Tqrv_ArrayOfPoints_2D DejBublinu(const QRect &ABox, int ADelka, int AStrana)
{
    const int Vpravo = ABox.x() + ABox.width();
    const int Dole = ABox.y() + ABox.height();
    const QPoint Stred(ABox.x() + ABox.width() / 2, ABox.y() + ABox.height() / 2);
    Tqrv_ArrayOfPoints_2D Obrys = {{Vpravo, ABox.y()}, {Vpravo, Dole}, {ABox.x(), Dole}, ABox.topLeft()};
    const Tqrv_ArrayOfPoints_2D Spicky = {{Vpravo + ADelka, Stred.y()},
                                          {Stred.x(), Dole + ADelka},
                                          {ABox.x() - ADelka, Stred.y()},
                                          {Stred.x(), ABox.y() - ADelka}};
    if (IsInRangeInteger(AStrana, 0, 3))
        Obrys.insert(Obrys.begin() + AStrana + 1, Spicky[AStrana]);
    return Obrys;
}

static void KresliPodklad(const Tqrv_CAD_PaintInfo &PI, const Tqrv_CAD_TextBackground &APodklad,
                          const QRect &AText)
{
    const int OkrajX = PI.MmToDots_X(APodklad.BorderX);
    const int OkrajY = PI.MmToDots_Y(APodklad.BorderY);
    const QRect Box = AText.adjusted(-OkrajX, -OkrajY, OkrajX, OkrajY);
    const int Vpravo = Box.x() + Box.width();
    const int Dole = Box.y() + Box.height();
    TCanvas &Canvas = *PI.Canvas;
    Canvas.Pen = APodklad.Pen;
    Canvas.Brush = APodklad.Brush;
    switch (APodklad.Shape) {
    case Tqrv_CAD_TextBackground::Rectangle:
        Canvas.Rectangle(Box.x(), Box.y(), Vpravo, Dole);
        break;
    case Tqrv_CAD_TextBackground::Circle: {
        const int Prumer = std::max(Box.width(), Box.height());
        const QPoint Roh = AText.topLeft() - QPoint(Prumer - AText.width(), Prumer - AText.height()) / 2;
        Canvas.Ellipse(Roh.x(), Roh.y(), Roh.x() + Prumer, Roh.y() + Prumer);
        break;
    }
    case Tqrv_CAD_TextBackground::Ellipse:
        Canvas.Ellipse(Box.x(), Box.y(), Vpravo, Dole);
        break;
    case Tqrv_CAD_TextBackground::BlockArrow:
        KresliBlokovouSipku(PI, APodklad, Box);
        break;
    case Tqrv_CAD_TextBackground::CallOut:
        Canvas.Polygon(DejBublinu(Box, PI.MmToDots_X(APodklad.BorderParam.TopVertexL),
                                  int(APodklad.BorderParam.FootRatioX)));
        break;
    }
}

void TTextOutD::Kresli(const Tqrv_CAD_PaintInfo &PI)
{
    TCanvas &Canvas = *PI.Canvas;
    const TFont Font = DejFont(PI);
    GText = {};
    for (const TRadek &Radek : DejRadky(PI)) {
        if (BackGround && BackGround->Shape != Tqrv_CAD_TextBackground::None)
            KresliPodklad(PI, *BackGround, Radek.Obdelnik);
        NastavPeroAStetec(PI);
        NastavText(Canvas, Font, Parametry.TextTransparent);
        Canvas.TextOutRotated(Radek.Bod.x(), Radek.Bod.y(), Radek.Text, JeSvisly() ? 90 : 0);
        GText.Widen(ToPoint2D(Radek.Obdelnik.topLeft()));
        GText.Widen(ToPoint2D(Radek.Obdelnik.bottomRight()));
    }
}

void TTextOutD::ZjistiOkraje(const Tqrv_CAD_PaintInfo &PI, Tqrv_Bounds2D &AOkraje) const
{
    AOkraje.Widen(Bod);
    if (FUmisteni.Meritko <= 0)
        return;
    for (const TRadek &Radek : DejRadky(PI)) {
        AOkraje.Widen(FUmisteni.ToView(ToPoint2D(Radek.Obdelnik.topLeft())));
        AOkraje.Widen(FUmisteni.ToView(ToPoint2D(Radek.Obdelnik.bottomRight())));
    }
}

bool TTextOutD::PatriXY(int AX, int AY) const
{
    return GText.Contains({double(AX), double(AY)});
}

// --- TTextToD

TTextToD::TTextToD(const Tqrv_Point2D &ARoh1, const Tqrv_Point2D &ARoh2, int AZarovnaniX, int AZarovnaniY,
                   const TFontSizes &AFontSizes, const QString &AText,
                   const Tqrv_CAD_GraphicsParams &AParametry, const Tqrv_StringList &AUzivatelskeParametry)
    : Tqrv_vcl_CAD_GraphicsCommand(AParametry, AUzivatelskeParametry),
      Roh1{std::min(ARoh1.X, ARoh2.X), std::min(ARoh1.Y, ARoh2.Y)},
      Roh2{std::max(ARoh1.X, ARoh2.X), std::max(ARoh1.Y, ARoh2.Y)},
      ZarovnaniX(AZarovnaniX),
      ZarovnaniY(AZarovnaniY),
      FontSizes(AFontSizes),
      SText(AText)
{
}

void TTextToD::Umisti(const Tqrv_CAD_PaintInfo &)
{
    GRoh1 = RoundToPoint(FUmisteni.ToDots(Roh1));
    GRoh2 = RoundToPoint(FUmisteni.ToDots(Roh2));
}

static QSize DejVelikost(const QString &AText, const TFont &AFont, bool ASvisly)
{
    const QSize Velikost = GetTextSizeByFont(AText, AFont);
    return ASvisly ? Velikost.transposed() : Velikost;
}

void TTextToD::Kresli(const Tqrv_CAD_PaintInfo &PI)
{
    const int Sirka = GRoh2.x() - GRoh1.x();
    const int Vyska = GRoh2.y() - GRoh1.y();
    if (Sirka < 5 || Vyska < 5 || SText.isEmpty())
        return;
    const double Min = FontSizes.Min == -1 ? 2 : FontSizes.Min;
    const double Max = FontSizes.Max == -1 ? 64 : FontSizes.Max;
    const bool Svisly = std::nearbyint(UhelNatoceni) == 90;

    // A text grows evenly with its font.
    TFont Font = DejFontPrikazu(PI, Parametry, PI.FontKot);
    Font.Size = Max;
    const QSize Nejvetsi = DejVelikost(SText, Font, Svisly);
    const double Cast = std::min(double(Sirka) / Nejvetsi.width(), double(Vyska) / Nejvetsi.height());
    Font.Size = std::max(Min, std::min(Max, std::floor(Max * Cast)));

    const QSize Velikost = DejVelikost(SText, Font, Svisly);
    const int X = GRoh1.x() - Odsad(ZarovnaniX, Sirka) + Odsad(ZarovnaniX, Velikost.width());
    const int Y = GRoh1.y() - Odsad(ZarovnaniY, Vyska) + Odsad(ZarovnaniY, Velikost.height());
    NastavText(*PI.Canvas, Font, Parametry.TextTransparent);
    PI.Canvas->TextOutRotated(X, Svisly ? Y + Velikost.height() : Y, SText, Svisly ? UhelNatoceni : 0);
}

void TTextToD::ZjistiOkraje(const Tqrv_CAD_PaintInfo &, Tqrv_Bounds2D &AOkraje) const
{
    AOkraje.Widen(Roh1);
    AOkraje.Widen(Roh2);
}
