/*
 * Keeps the length of a spacer in DX, which is stored, asked for when a type is sought, and
 * replaced by the length of the type found.
 */
#include "_Kom_044_Mezikus.h"

#include "Datafile.h"
#include "Kontext.h"

void TKomoraMezikus::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().MezikusyPruzneVlozky.get();
}

// --- Stored form

static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] { S.Fields(O.DX); });
}

bool TKomoraMezikus::Load(TReader &R)
{
    return TPruchoziKomora::Load(R) && R.Record([&] { Bloky(R, *this); });
}

bool TKomoraMezikus::Save(TWriter &W) const
{
    return TPruchoziKomora::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Type

void TKomoraMezikus::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    TPruchoziKomora::NastavPozadovaneParametry(AParametry);
    AParametry.PozadovanaDelka = DX;
}

void TKomoraMezikus::NastavRozmery()
{
    TPruchoziKomora::NastavRozmery();
    if (DataElementu && !TypID.isEmpty()) // without a type it keeps its length
        DX = DataElementu->GetValueFloat(TypID, "DELKA");
    // Follows the base call so that DX decides the length in the end; the box is then finished
    // again with it.
    Delka = DX;
    NastavRozmeryDokonci();
}

bool TKomoraMezikus::VolejPopisKomory()
{
    return PopisKomory<TFKomoraMezikus>(*this);
}
