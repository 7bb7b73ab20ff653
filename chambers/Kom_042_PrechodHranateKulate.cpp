/*
 * Loads and saves the dimensions of a transition to a round duct and leaves the rest to the base
 * class.
 */
#include "Kom_042_PrechodHranateKulate.h"

#include "Kontext.h"

void TKomoraPrechodHranateKulate::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().Prechody.get();
}

static void Bloky(auto &S, auto &O)
{
    S.Block(535, [&] {
        // Loading and saving share this list, so its order is the stored layout and must not
        // change.
        S.Fields(O.Rozmer_A, O.Rozmer_B, O.Rozmer_R, O.Rozmer_AS, O.Rozmer_BS, O.Rozmer_RS,
                 O.Rozmer_Priruba_A, O.Rozmer_Priruba_B);
    });
}

bool TKomoraPrechodHranateKulate::Load(TReader &R)
{
    return TPruchoziKomora::Load(R) && R.Record([&] { Bloky(R, *this); });
}

bool TKomoraPrechodHranateKulate::Save(TWriter &W) const
{
    return TPruchoziKomora::Save(W) && W.Record([&] { Bloky(W, *this); });
}
