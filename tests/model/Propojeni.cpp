/*
 * Checks the stored form of a chamber connection, the places a connection can take on a chamber,
 * and the chamber list with its two branches. The branches hold pointers into the list, so copying
 * the list or taking a chamber out has to keep them in step with it.
 */
#include "Propojeni.h"

#include "Komory.h"
#include "Ulozeni.h"

TEST(Propojeni, AreStored)
{
    ZkontrolujUlozeni<TJednoPropojeni>("501 i e 3f b 4f 2b; 544 f; 551 2f; 567 i");
}

TEST(Propojeni, OldFilesHoldTheirFieldsWithoutARecord)
{
    // 499 lies below 501, the first version in the stored form above, so the writer puts down bare
    // values and the reader has to take them in exactly this order.
    const TVerzeSouboruScope Scope(499);
    TWriter W;
    W.Fields(7, _stPH, 1.0, 2.0, 3.0, false, -12.0, std::nan(""), 90.0, 40.0, false, true);
    const auto Propojka = Create<TJednoPropojeni>();
    TReader R(W.Bytes());
    ASSERT_TRUE(Propojka->Load(R));
    EXPECT_EQ(Propojka->MistoSouseda, _stPH);
    EXPECT_EQ(Propojka->VlhkostLetni, 40);
    EXPECT_EQ(Propojka->TeplotaLetni, TeplotaNenastavena); // not a number
    EXPECT_TRUE(Propojka->PripojeniNaPotrubi);
}

TEST(Propojeni, PlacesLieToEachOther)
{
    for (const TMistoPripojeni Misto : MistaPripojeni)
        for (const int Osa : {_osaX, _osaY, _osaZ}) {
            // A mirror undoes itself, and a step forward is undone by a step back about the same
            // axis, also for the edge places and for places on the axis.
            EXPECT_EQ(DejZrcadloveMisto(DejZrcadloveMisto(Misto, Osa), Osa), Misto);
            EXPECT_EQ(DejDalsiMisto(DejDalsiMisto(Misto, Osa, true), Osa, false), Misto);
        }
    EXPECT_EQ(DejStranuMista(_stLD), _stL);
    EXPECT_EQ(DejProtilehleMisto(_stLD), _stP);
    EXPECT_EQ(DejProtilehleMisto(_stOSL), _stKS);
    EXPECT_EQ(DejProtilehleMisto(_stNezvoleno), _stP);
    EXPECT_EQ(DejZrcadloveMisto(_stPH, _osaX), _stLD);
    EXPECT_EQ(DejZrcadloveMisto(_stHL, _osaX), _stHL);
    EXPECT_EQ(DejZrcadloveMisto(_stHL, _osaZ), _stDP);
    EXPECT_EQ(DejDalsiMisto(_stKS, _osaX, true), _stH);
    EXPECT_EQ(DejDalsiMisto(_stKS, _osaX, false), _stD);
    EXPECT_EQ(DejDalsiMisto(_stP, _osaY, true), _stD);
    EXPECT_EQ(DejDalsiMisto(_stP, _osaZ, true), _stKS);

    const auto Komora = Create<TKomora>();
    // One step is a quarter turn, so two steps lead to the opposite side.
    EXPECT_EQ(Komora->DejOtocenouPropojku(_stOS, 2, _osaZ), _stKS);
    EXPECT_EQ(Komora->DejOtocenouPropojku(_stOS, 0, _osaZ), _stOS);
    EXPECT_EQ(Komora->DejOtocenouPropojku(_stH, 1, _osaZ), _stH); // the axis goes through it
    EXPECT_EQ(Komora->DejDalsiPropojkuNaStejneStrane(_stHL), _stH);
}

TEST(SeznamKomor, KeepsItsBranchesWhenItIsCopiedAndWhenAChamberLeaves)
{
    TSeznamKomor Seznam;
    for (const int ID : {3, 7})
        Seznam.PridejKomoru(Create<TKomora>())->ID = ID;
    TKomora *Komora = Seznam.PridejKomoru(Create<TKomora>());
    // With 3 and 7 taken, the new ID is 8 and does not fill the gap at 4.
    EXPECT_EQ(Komora->ID, 8);
    Seznam.PrivodniVetev = {Komora, Seznam.DejKomoru(3)};
    Seznam.OdvodniVetev = {Komora};

    TSeznamKomor Kopie;
    Kopie.Assign(nullptr, Seznam);
    // The copy's branches must point to the copy's own chambers, in the same order.
    EXPECT_EQ(Kopie.PrivodniVetev, std::vector({Kopie.DejKomoru(8), Kopie.DejKomoru(3)}));
    EXPECT_NE(Kopie.DejKomoru(8), Komora);

    // The caller now owns the chamber, so the pointer stays valid for the checks below, while both
    // branches have dropped it.
    const auto Vyjmuta = Seznam.VyjmiKomoru(Komora);
    EXPECT_EQ(Vyjmuta.get(), Komora);
    EXPECT_EQ(Seznam.PrivodniVetev, std::vector({Seznam.DejKomoru(3)}));
    EXPECT_TRUE(Seznam.OdvodniVetev.empty());
    EXPECT_EQ(Seznam.VyjmiKomoru(Komora), nullptr);
}
