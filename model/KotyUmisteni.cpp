#include "KotyUmisteni.h"

// The fields stand in the record itself, without a block.
static void Zaklad(auto &S, auto &O)
{
    S.Fields(O.Umisteni, O.ZadanaUzivatelem, O.Odstup);
}

bool TKotaUmisteni::Load(TReader &R)
{
    return R.Record([&] { Zaklad(R, *this); });
}

bool TKotaUmisteni::Save(TWriter &W) const
{
    return W.Record([&] { Zaklad(W, *this); });
}
