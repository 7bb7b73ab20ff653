/*
 * Joins the two curves of an area into one closed outline, against which points are tested.
 */
#include "GrafOblast.h"

#include "qrv_VCL_GraphicsUtils.h"

void TGrafOblast::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_WithValues::Assign(ASource);
    if (const auto *Source = CorrectSource<TGrafOblast>(ASource)) {
        // The curve objects are fixed members, so their content is copied.
        KrivkaDolni->Assign(Source->KrivkaDolni.get());
        KrivkaHorni->Assign(Source->KrivkaHorni.get());
    }
}

Tqrv_ArrayOfPoints2D TGrafOblast::DejObrys() const
{
    Tqrv_ArrayOfPoints2D Obrys;
    for (int I = 1; I <= KrivkaDolni->GetPocetBodu(); ++I)
        Obrys.push_back({KrivkaDolni->FReadX(I), KrivkaDolni->FReadY(I)});
    // Backwards, or the sides would cross: points L1, L2 and U1, U2 give L1, L2, U2, U1.
    for (int I = KrivkaHorni->GetPocetBodu(); I >= 1; --I)
        Obrys.push_back({KrivkaHorni->FReadX(I), KrivkaHorni->FReadY(I)});
    return Obrys;
}

bool TGrafOblast::PointIsIn(double AX, double AY) const
{
    return PointInPolygon2D({AX, AY}, DejObrys(), /*AOnBoundary=*/true);
}
