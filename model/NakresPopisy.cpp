/*
 * Stores the captions of a unit's drawing and draws the designation of the air at an opening. A
 * caption of an opening is two records in a row, that of the base class and its own, and loading
 * stops if the first one fails. LeziNaKomore is in neither, so it has to be set again after
 * loading, before NastavNakres picks the colours by it.
 */
#include "NakresPopisy.h"

#include "ParametryKresleni.h"
#include "qrv_CAD_Nakres.h"
#include "Rady.h"

// --- TNakresPopis

static void BlokyPopisu(auto &S, auto &O)
{
    // One template serves both reading and writing, so the order of the fields is the order in the
    // file.
    S.Block(500, [&] {
        S.Fields(O.Popis, O.X, O.Y, O.Z, O.DX, O.DY, O.DZ, O.ZarovnaniX, O.ZarovnaniY, O.ZarovnaniZ);
        S.Fields(O.KomoraID, O.ZobrazitVNarysu, O.ZobrazitVPudorysu, O.ZobrazitVBokorysu);
    });
}

bool TNakresPopis::Load(TReader &R)
{
    return R.Record([&] { BlokyPopisu(R, *this); });
}

bool TNakresPopis::Save(TWriter &W) const
{
    return W.Record([&] { BlokyPopisu(W, *this); });
}

// --- TNakresPopisPripojeni

static void BlokyPripojeni(auto &S, auto &O)
{
    S.Block(500, [&] {
        S.Fields(O.Privod, O.VzduchVen, O.Provedeni, O.IndexPripojeni, O.ZobrazitIndex, O.ZobrazitRozmer,
                 O.Rozmer_S, O.Rozmer_V);
    });
    S.Block(666, [&] { S.Fields(O.Cirkulace); });
}

bool TNakresPopisPripojeni::Load(TReader &R)
{
    return TNakresPopis::Load(R) && R.Record([&] { BlokyPripojeni(R, *this); });
}

bool TNakresPopisPripojeni::Save(TWriter &W) const
{
    return TNakresPopis::Save(W) && W.Record([&] { BlokyPripojeni(W, *this); });
}

void TNakresPopisPripojeni::NastavNakres(TCAD_Nakres &ANakres, const TParametryKresleni &AParametry) const
{
    QString Text = DejTextOznaceniVzduchu(Privod, VzduchVen, Cirkulace, AParametry.LangVersionID);
    if (ZobrazitIndex)
        Text += QString::number(IndexPripojeni);
    auto Prvek = std::make_unique<TText>(Tqrv_Point3D{X, Y, Z}, Tqrv_Vector_3D{DX, DY, DZ},
                                         TTextOut::TZarovnani{ZarovnaniX, ZarovnaniY, ZarovnaniZ}, "NPBR",
                                         Text, clWhite, LeziNaKomore ? AParametry.BarvaPodkladu : clBtnFace);
    Prvek->Transparent = !LeziNaKomore;
    // The scene takes the text over and Prvek is empty after the move, so the ID is set through
    // the returned index.
    const int I = ANakres.PridejElementSceny(std::move(Prvek));
    ANakres.DejElementSceny(I)->ID = AParametry.NakresID;
}
