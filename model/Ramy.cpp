#include "Ramy.h"

#include "Navrhar_S_Ceny.h"

static void Rozmery(auto &S, auto &O)
{
    S.Fields(O.Provedeni, O.VyskaNozickyIndex, O.Delka, O.Sirka, O.Vyska, O.VyskaRam, O.VyskaNozicky);
}

static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] {
        Rozmery(S, O);
        S.Fields(O.DelkaObvodu, O.PocetNozicek);
    });
    S.Block(513, [&] { S.Fields(O.PocetCasti); });
    S.Block(609, [&] { S.Fields(O.DelkaObvoduUctovana); });
}

static void StareHodnoty(TReader &R, TRam &O)
{
    Rozmery(R, O);
    if (GlobalVerzeSouboru >= 17)
        R.Fields(O.DelkaObvodu, O.PocetNozicek);
}

bool TRam::Load(TReader &R)
{
    return TElement::Load(R) && LoadZaElementem(R);
}

bool TRam::LoadZaElementem(TReader &R)
{
    const bool Nacteno = GlobalVerzeSouboru < 500 ? R.Guarded([&] { StareHodnoty(R, *this); })
                                                  : R.Record([&] { Bloky(R, *this); });
    if (Nacteno && GlobalVerzeSouboru <= 608)
        DelkaObvoduUctovana = DejUctovaneMnozstvi(DelkaObvodu / 1000) * 1000;
    return Nacteno;
}

bool TRam::Save(TWriter &W) const
{
    return TElement::Save(W) && W.Record([&] { Bloky(W, *this); });
}
