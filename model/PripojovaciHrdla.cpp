/*
 * Stores a rectangular spigot and draws it on a face of the chamber that owns it. NastavNakres
 * builds the element from the two sizes and the length, Umisti moves and turns it to the face
 * given by Strana, and the drawing parameters add the colours and place it in the drawing.
 */
#include "PripojovaciHrdla.h"

#include "Komory.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_Nakres.h"

static void Zaklad(auto &S, auto &O)
{
    S.Fields(O.Strana, O.Rozmer_A, O.Rozmer_B, O.Delka, O.PrirubaDelka, O.PrirubaSirka, O.ManzetaDelka,
             O.Umisteni_A, O.Umisteni_B, O.PrirubaOsazena, O.ManzetaOsazena);
}

static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] { Zaklad(S, O); });
}

bool TPripojovaciHrdlo::Load(TReader &R)
{
    return Tqrv_Persistent::Load(R) && R.Record([&] { Bloky(R, *this); }, [&] { Zaklad(R, *this); });
}

bool TPripojovaciHrdlo::Save(TWriter &W) const
{
    return Tqrv_Persistent::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// The component points to the right.
static void Umisti(TElementSceny &AElement, const TPripojovaciHrdlo &AHrdlo, const TKvadr &AKomora)
{
    const double A = AHrdlo.Umisteni_A;
    const double B = AHrdlo.Umisteni_B;
    // The chamber's box gives the coordinate across the face, Umisteni_A and Umisteni_B the two
    // along it: Y and Z on _stP and _stL, X and Y on _stH and _stD, X and Z on _stOS and _stKS.
    switch (AHrdlo.Strana) {
    case _stP:
        return AElement.Poloha({AKomora.X2, A, B});
    case _stH:
        return AElement.Poloha({A, B, AKomora.Z2}, {.Y = 270, .Z = 90});
    case _stL:
        return AElement.Poloha({AKomora.X1, A, B}, {.Z = 180});
    case _stD:
        return AElement.Poloha({A, B, AKomora.Z1}, {.Y = 90, .Z = 90});
    case _stOS:
        return AElement.Poloha({A, AKomora.Y2, B}, {.Z = 90});
    case _stKS:
        return AElement.Poloha({A, AKomora.Y1, B}, {.Z = 270});
    default:
        return;
    }
}

void TPripojovaciHrdlo::NastavNakres(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const
{
    // The box comes from the owner, so a spigot owned by anything but a chamber draws nothing.
    const auto *Komora = dynamic_cast<const TKomora *>(Owner);
    if (!Komora)
        return;
    auto Element = std::make_unique<TElementSceny>("HRDLO_HRANATE");
    Element->NastavParametrR("A", Rozmer_A);
    Element->NastavParametrR("B", Rozmer_B);
    Element->NastavParametrR("H", Delka);
    Umisti(*Element, *this, Komora->DejKvadr());
    AParametry.PridejElementDoNakresu(ANakres, std::move(Element));
}
