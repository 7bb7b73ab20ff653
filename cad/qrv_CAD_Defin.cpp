/*
 * Holds the arithmetic that the drawing engine shares: flat views of model points, their depth,
 * extents, and millimetres turned into dots. ProjectToView gives millimetres of a view, which
 * Tqrv_CAD_Placement shifts and scales to dots and back. The two depth functions must agree with
 * the projection, so a change to one view concerns all three. Tqrv_CAD_PaintInfo joins the
 * settings of a pass with the commands made for them.
 */
#include "qrv_CAD_Defin.h"

#include "qrv_CAD_Commands.h"

// --- Views

Tqrv_Point2D ProjectToView(Tqrv_CAD_ViewDirection APohled, const Tqrv_Point3D &ABod)
{
    switch (APohled) {
    case Tqrv_CAD_ViewDirection::_qrv_ViewFront:
        return {ABod.X, -ABod.Z};
    case Tqrv_CAD_ViewDirection::_qrv_ViewTop:
        return {ABod.X, -ABod.Y};
    case Tqrv_CAD_ViewDirection::_qrv_ViewLeft:
        return {ABod.Y, -ABod.Z};
    case Tqrv_CAD_ViewDirection::_qrv_ViewThrough:
        break;
    case Tqrv_CAD_ViewDirection::_qrv_ViewAxonometry:
        // Depth goes up and to the right at half length: the point 10, 4, 2 falls on x = 10 + 2 =
        // 12, y = -2 - 2 = -4.
        return {ABod.X + 0.5 * ABod.Y, -ABod.Z - 0.5 * ABod.Y};
    }
    return {};
}

double DistanceFromViewer(Tqrv_CAD_ViewDirection APohled, const Tqrv_Point3D &ABod)
{
    switch (APohled) {
    case Tqrv_CAD_ViewDirection::_qrv_ViewFront:
        return ABod.Y;
    case Tqrv_CAD_ViewDirection::_qrv_ViewTop:
        return -ABod.Z;
    case Tqrv_CAD_ViewDirection::_qrv_ViewLeft:
        return -ABod.X;
    case Tqrv_CAD_ViewDirection::_qrv_ViewThrough:
        break;
    case Tqrv_CAD_ViewDirection::_qrv_ViewAxonometry:
        return 0.577 * (ABod.Y - ABod.X - ABod.Z);
    }
    return 0;
}

double NearnessToViewer(Tqrv_CAD_ViewDirection APohled, const Tqrv_Point3D &ABod)
{
    // Other weights than in the distance, but the same order reversed: 10, 4, 2 gives 5 - 2 + 1 =
    // 4 here and 0.577 * -8 = -4.616 there.
    if (APohled == Tqrv_CAD_ViewDirection::_qrv_ViewAxonometry)
        return 0.5 * ABod.X - 0.5 * ABod.Y + 0.5 * ABod.Z;
    return -DistanceFromViewer(APohled, ABod);
}

// --- Extents

void Tqrv_Bounds2D::Widen(const Tqrv_Point2D &ABod)
{
    // No else between the tests: the first point is minimum and maximum at once.
    MinX = std::min(MinX, ABod.X);
    MinY = std::min(MinY, ABod.Y);
    MaxX = std::max(MaxX, ABod.X);
    MaxY = std::max(MaxY, ABod.Y);
}

bool Tqrv_Bounds2D::Contains(const Tqrv_Point2D &ABod) const
{
    return ABod.X >= MinX && ABod.X <= MaxX && ABod.Y >= MinY && ABod.Y <= MaxY;
}

void Tqrv_Bounds3D::Widen(const Tqrv_Point3D &ABod)
{
    MinX = std::min(MinX, ABod.X);
    MinY = std::min(MinY, ABod.Y);
    MinZ = std::min(MinZ, ABod.Z);
    MaxX = std::max(MaxX, ABod.X);
    MaxY = std::max(MaxY, ABod.Y);
    MaxZ = std::max(MaxZ, ABod.Z);
}

// --- Outlines

TRohy DejBok(const Tqrv_ArrayOfPoints3D &AObrys1, const Tqrv_ArrayOfPoints3D &AObrys2, std::size_t ARoh)
{
    // After the last corner comes the first: of 4 corners, ARoh 3 gives 4 % 4 = 0. The outline
    // must have corners, or this divides by zero.
    const std::size_t Dalsi = (ARoh + 1) % AObrys1.size();
    return {AObrys1[ARoh], AObrys1[Dalsi], AObrys2[Dalsi], AObrys2[ARoh]};
}

void TPrumet::Pridej(const Tqrv_Point3D &ABod)
{
    // Both must grow together: Zakryva judges by Meze before it looks at Body.
    Body.push_back(ABod);
    Meze.Widen(ABod);
}

// --- Looks

void SetFontStyleFromText(TFont &AFont, const QString &AText)
{
    AFont.Style = {};
    AFont.Style.setFlag(fsBold, AText.contains('B', Qt::CaseInsensitive));
    AFont.Style.setFlag(fsItalic, AText.contains('I', Qt::CaseInsensitive));
    AFont.Style.setFlag(fsUnderline, AText.contains('U', Qt::CaseInsensitive));
    AFont.Style.setFlag(fsStrikeOut, AText.contains('S', Qt::CaseInsensitive));
}

// --- Painting

Tqrv_Point2D Tqrv_CAD_Placement::ToDots(const Tqrv_Point2D &ABod) const
{
    return {(ABod.X - PocatekX) * Meritko, (ABod.Y - PocatekY) * Meritko};
}

Tqrv_Point2D Tqrv_CAD_Placement::ToView(const Tqrv_Point2D &ADots) const
{
    return {PocatekX + ADots.X / Meritko, PocatekY + ADots.Y / Meritko};
}

int Tqrv_CAD_PaintSettings::MmToDots_X(double AMM) const
{
    return MMToPixels(Redukce * AMM, {X_DPI});
}

int Tqrv_CAD_PaintSettings::MmToDots_Y(double AMM) const
{
    return MMToPixels(Redukce * AMM, {Y_DPI});
}

int Tqrv_CAD_PaintSettings::LineWidth_MMToPixels(double AWidthMM, int AMinWidthPixels) const
{
    double Pixels = MMToPixels(AWidthMM, {X_DPI});
    // Rounded here, because the conversion to int below would cut: 3 dots reduced by 0.9 are 2.7
    // and become 3, not 2.
    if (Redukce > 0)
        Pixels = std::nearbyint(Pixels * Redukce);
    return std::max(int(Pixels), AMinWidthPixels);
}

double Tqrv_CAD_PaintSettings::GetLengthInModelScene(double ATargetAreaMM) const
{
    // Paper to dots, then dots to the model: 5 mm at 254 DPI are 50 dots, which at 2 dots per
    // millimetre and a Redukce of 1 span 25 mm of the model.
    return Umisteni.Meritko > 0 ? X_DPI * ATargetAreaMM / 25.4 / Umisteni.Meritko * Redukce : 0;
}

// Here, because the commands are only declared in the header.
Tqrv_CAD_PaintInfo::Tqrv_CAD_PaintInfo() = default;
Tqrv_CAD_PaintInfo::~Tqrv_CAD_PaintInfo() = default;

void Tqrv_CAD_PaintInfo::Assign(const Tqrv_CAD_PaintSettings &ASettings)
{
    // Only the settings are copied; TargetPrintArea stays as it was.
    static_cast<Tqrv_CAD_PaintSettings &>(*this) = ASettings;
    VystupniPrikazy.clear();
    PrelozenyVystupniPrikazy = false;
}

Tqrv_vcl_CAD_GraphicsCommand *Tqrv_CAD_PaintInfo::FindCommand(const QString &AName,
                                                              const QString &AValue) const
{
    const auto Found = std::find_if(VystupniPrikazy.begin(), VystupniPrikazy.end(), [&](const auto &APrikaz) {
        // The name is tested as well, so that an empty AValue finds a command whose parameter is
        // empty and not one that lacks it.
        return APrikaz->UzivatelskeParametry.GetNameIndex(AName) >= 0 &&
               APrikaz->UzivatelskeParametry.GetValue(AName) == AValue;
    });
    return Found == VystupniPrikazy.end() ? nullptr : Found->get();
}
