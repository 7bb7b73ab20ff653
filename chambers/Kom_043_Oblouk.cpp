/*
 * Keeps the dimensions and angle of a bend, which are stored with the project and also read from
 * the row of its type.
 */
#include "Kom_043_Oblouk.h"

#include "Datafile.h"
#include "Kontext.h"

void TKomoraOblouk::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().Oblouky.get();
}

// --- Stored form

static void Bloky(auto &S, auto &O)
{
    S.Block(535, [&] {
        S.Fields(O.TypOblouku, O.Rozmer_A, O.Rozmer_B, O.Rozmer_R, O.Rozmer_Priruba_A, O.Rozmer_Priruba_B,
                 O.Uhel);
    });
}

bool TKomoraOblouk::Load(TReader &R)
{
    return TPruchoziKomora::Load(R) && R.Record([&] { Bloky(R, *this); });
}

bool TKomoraOblouk::Save(TWriter &W) const
{
    return TPruchoziKomora::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Type

void TKomoraOblouk::NactiParametryZDat()
{
    TPruchoziKomora::NactiParametryZDat();
    // Without a table the dimensions stay as they are, for example as loaded.
    if (!DataElementu)
        return;
    const auto Rozmer = [this](const QString &ASloupec) {
        return DataElementu->GetValueFloat(TypID, ASloupec);
    };
    Rozmer_A = Rozmer("RA");
    Rozmer_B = Rozmer("RB");
    Rozmer_R = Rozmer("RR");
    // The table has a single flange dimension, which serves both directions.
    Rozmer_Priruba_A = Rozmer_Priruba_B = Rozmer("RW");
    Uhel = Rozmer("UHEL");
}
