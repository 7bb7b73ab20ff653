#include "Strisky.h"

#include "Navrhar_S_Ceny.h"

// --- TStriskaCast

static void BlokyCasti(auto &S, auto &O)
{
    S.Block(501, [&] { S.Fields(O.X1, O.Y1, O.Z1, O.X2, O.Y2, O.Z2); });
}

bool TStriskaCast::Load(TReader &R)
{
    return Tqrv_Persistent::Load(R) && R.Record([&] { BlokyCasti(R, *this); });
}

bool TStriskaCast::Save(TWriter &W) const
{
    return Tqrv_Persistent::Save(W) && W.Record([&] { BlokyCasti(W, *this); });
}

// --- TStriska

void TStriska::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_WithValues::Assign(ASource);
    if (const auto *Source = CorrectSource<TStriska>(ASource))
        SamostatneCasti.AssignWithNewObjects(&Source->SamostatneCasti, this);
}

static void Zaklad(auto &S, auto &O)
{
    S.Fields(O.Provedeni, O.Vyska, O.Presah, O.DelkaObvodu, O.Plocha);
}

static void Bloky(auto &S, auto &O, const TListLoadOptions &ACasti = {})
{
    S.Block(501, [&] { Zaklad(S, O); });
    S.Block(502, [&] { S.Object(O.SamostatneCasti, ACasti); });
    S.Block(609, [&] { S.Fields(O.PlochaUctovana); });
}

bool TStriska::Load(TReader &R)
{
    return TElement::Load(R) && LoadZaElementem(R);
}

bool TStriska::LoadZaElementem(TReader &R)
{
    const bool Nacteno = GlobalVerzeSouboru < 500 ? R.Guarded([&] { Zaklad(R, *this); })
                                                  : R.Record([&] { Bloky(R, *this, {.Owner = this}); });
    if (Nacteno && GlobalVerzeSouboru <= 608)
        PlochaUctovana = DejUctovaneMnozstvi(Plocha / 1e6) * 1e6;
    return Nacteno;
}

bool TStriska::Save(TWriter &W) const
{
    return TElement::Save(W) && W.Record([&] { Bloky(W, *this); });
}
