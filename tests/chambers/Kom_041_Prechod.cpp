/*
 * Joins chambers of different sizes by transitions and follows the sizes when chambers are
 * inserted, moved, resized or loaded. Velikosti writes the row of chambers as text and DejPrirubu
 * measures a drawn end, so the tests can compare layouts and shapes. A transition has two
 * connections, each with its own Velikost, and PolohaVetsiStrana tells where the larger one is.
 * That knowledge has to be regained for old data, on loading or through
 * OpravVelikostiPropojek_V656.
 */
#include "Kom_041_Prechod.h"

#include "JednotkaVzorku.h"
#include "qrv_CAD_Elements.h"
#include "qrv_CAD_Nakres.h"

class Prechod : public JednotkaVzorku {
protected:
    TKomoraPrechod &Dej(int AID) { return static_cast<TKomoraPrechod &>(*Jednotka->DejKomoru(AID)); }

    QString Velikosti() // of the chambers from the left, transitions as "25/16"
    {
        std::vector<const TKomora *> Komory;
        for (const TKomora *K : Jednotka->SeznamKomor.Items<TKomora>())
            Komory.push_back(K);
        // The text must show the layout, so the chambers are ordered by X1 and not by their place
        // in SeznamKomor.
        std::sort(Komory.begin(), Komory.end(), [](auto *A, auto *B) { return A->X1 < B->X1; });
        QStringList Texty;
        for (const TKomora *K : Komory)
            Texty +=
                K->DruhElementu == _dePrechod
                    ? QString("%1/%2").arg(K->DejPropojku(_stL)->Velikost).arg(K->DejPropojku(_stP)->Velikost)
                    : QString::number(K->Velikost);
        return Texty.join(' ');
    }

    // How wide the drawing is at that end, mm.
    double DejPrirubu(const TKomoraPrechod &AKomora, TMistoPripojeni AMisto)
    {
        TCAD_Nakres Nakres(&DejKnihovnu());
        Nakres.PridejElementSceny(AKomora.DejNakres());
        Nakres.PrekladScenyDoGrafickychObjektu();
        const Tqrv_Point3D Konec = AKomora.DejSouradnicePropojky(AMisto);
        double Sirka = 0;
        for (const auto &Objekt : Nakres.DejVsechnyGrafickeObjekty()) {
            Tqrv_Bounds3D M;
            Objekt->SetBorders(M);
            const std::array<double, 3> Rozmery = {M.MaxX - M.MinX, M.MaxY - M.MinY, M.MaxZ - M.MinZ};
            const std::array<double, 3> Vzdalenost = {std::abs(M.MinX - Konec.X), std::abs(M.MinY - Konec.Y),
                                                      std::abs(M.MinZ - Konec.Z)};
            // The width is read across this axis: along Y for an end that faces X, otherwise along
            // X.
            const int Osa = DejOsuMista(AMisto);
            // A flange is short along the axis and its lower bound lies close to the end. Long
            // parts of the body fail the first condition, parts at the far end the second.
            if (Rozmery[Osa] < 31 && Vzdalenost[Osa] < 31) // a flange
                Sirka = std::max(Sirka, Rozmery[Osa == _osaX ? _osaY : _osaX]);
        }
        return Sirka;
    }
};

TEST_F(Prechod, JoinsItsNeighbours)
{
    // In the first case the filter has 16 and the transition leads up to 25. Moved to the left of
    // the filter, it turns its 25 end towards it, and the filter grows from 16 to 25.
    const struct {
        int Velikost;
        TMistoPripojeni Misto;
        const char *Velikosti;
        const char *PoPresunu; // to the other side of the first; the larger of both has come nearer
    } Cases[] = {{16, _stP, "16 16/25 25", "16/25 25 25"}, {25, _stP, "25 25/16 16", "16/25 25 25"},
                 {40, _stP, "40 40/25 25", "25/40 40 40"}, {16, _stL, "25 25/16 16", "25 25 25/16"},
                 {25, _stL, "16 16/25 25", "25 25 25/16"}, {40, _stL, "25 25/40 40", "40 40 40/25"}};
    for (const auto &Case : Cases) {
        SCOPED_TRACE(Case.Velikosti);
        NovaJednotka(_radaFENKO, Case.Velikost);
        const int Filtr = Vloz(_deFiltr)->ID;
        const int ID = Vloz(_dePrechod, Jednotka->DejKomoru(Filtr), Case.Misto)->ID;
        Vloz(_deMezikus, Jednotka->DejKomoru(ID), Case.Misto);
        EXPECT_EQ(Velikosti(), Case.Velikosti);
        ZkontrolujPripojeni();

        EXPECT_EQ(
            Jednotka->PresunKomoru(&Dej(ID), Jednotka->DejKomoru(Filtr), DejProtilehleMisto(Case.Misto)),
            TVysledekUpravy::Hotovo);
        EXPECT_EQ(Velikosti(), Case.PoPresunu);
        ZkontrolujPripojeni();
    }
}

TEST_F(Prechod, GoesWhenTheUnitGetsOneSize)
{
    NovaJednotka(_radaFENKO, 25);
    const int Filtr = Vloz(_deFiltr)->ID;
    const int ID = Vloz(_dePrechod, Jednotka->DejKomoru(Filtr))->ID;
    const int Mezikus = Vloz(_deMezikus, Jednotka->DejKomoru(ID))->ID;
    // Removing the active chamber must leave another one active, here the filter.
    Jednotka->NastavAktivniKomoru(ID);
    Jednotka->PrepniNaVelikost(40);
    EXPECT_EQ(Velikosti(), "40 40");
    EXPECT_EQ(Jednotka->DejKomoru(Filtr)->DejSousedniKomoru(_stP), Jednotka->DejKomoru(Mezikus));
    EXPECT_EQ(Jednotka->AktivniKomoraID, Filtr);
    ZkontrolujPripojeni();
}

// Its drawing fills its box, with the larger end where it is.
TEST_F(Prechod, IsDrawnAsItStands)
{
    for (const bool Otocena : {false, true}) {
        NovaJednotka(_radaFENKO, 25);
        Jednotka->JednotkaOtocena_X90 = Otocena;
        const int ID = Vloz(_dePrechod)->ID;
        Dej(ID).NastavPredEditaci();
        std::set<TMistoPripojeni> Strany;
        // Four turns around Z and four around Y, each round starting along X, give 4 + 4
        // directions, of which two are shared: six in all.
        for (const TOsa Osa : {_osaZ, _osaZ, _osaZ, _osaZ, _osaY, _osaY, _osaY, _osaY}) {
            TKomoraPrechod &K = Dej(ID);
            K.Otoc(Osa, /*ADopredu=*/true);
            Strany.insert(K.PolohaVetsiStrana);
            SCOPED_TRACE(K.PolohaVetsiStrana * 10 + Otocena);
            TCAD_Nakres Nakres(&DejKnihovnu());
            auto Prvek = K.DejNakres();
            // Set before the element is moved into the drawing, after which Prvek is not to be
            // used.
            Prvek->NastavParametrB("KRESLIT_DETAILY", false);
            Nakres.PridejElementSceny(std::move(Prvek));
            Nakres.PrekladScenyDoGrafickychObjektu();
            const Tqrv_Bounds3D M = Nakres.DejMezeGrafickychObjektu();
            const double Skutecne[] = {M.MinX, M.MinY, M.MinZ, M.MaxX, M.MaxY, M.MaxZ};
            const double Ocekavane[] = {K.X1, K.Y1, K.Z1, K.X2, K.Y2, K.Z2};
            for (int I = 0; I < 6; ++I)
                EXPECT_NEAR(Skutecne[I], Ocekavane[I], 0.01) << I;

            EXPECT_GT(DejPrirubu(K, K.PolohaVetsiStrana),
                      DejPrirubu(K, DejProtilehleMisto(K.PolohaVetsiStrana)));
        }
        EXPECT_EQ(Strany.size(), 6u);
    }
}

// Files up to version 566 do not know which end has which size.
TEST_F(Prechod, OfAnOldFileJoinsTheSameSizes)
{
    for (const int Verze : {533, 566, 567}) {
        SCOPED_TRACE(Verze);
        NovaJednotka(_radaFENKO, 40);
        // Each transition steps down one size: 40 to 25, then 25 to 16.
        const int ID = Vloz(_dePrechod, Vloz(_dePrechod, Vloz(_deFiltr)))->ID;
        {
            // The scope ends with the block, so the last chamber is inserted under the usual
            // version again.
            const TVerzeSouboruScope Scope(Verze);
            TWriter W;
            ASSERT_TRUE(Jednotka->Save(W));
            // The unit is replaced here, so the second transition can be reached afterwards only
            // by its ID.
            Jednotka = Create<TJednotka>();
            TReader R(W.Bytes());
            ASSERT_TRUE(Jednotka->Load(R));
        }
        Vloz(_deMezikus, Jednotka->DejKomoru(ID));
        EXPECT_EQ(Velikosti(), "40 40/25 25/16 16");
    }
}

// Files up to version 656 may name an end across the air.
TEST_F(Prechod, OfAnOldFileFindsItsEnds)
{
    NovaJednotka(_radaFENKO, 25);
    const int Filtr = Vloz(_deFiltr)->ID;
    TKomoraPrechod &K = Dej(Vloz(_dePrechod, Jednotka->DejKomoru(Filtr))->ID);
    for (const int Velikost : {25, 16}) {
        // The transition joins 25 and 16. A neighbour with 25 on the left puts the larger end
        // there, one with 16 puts it on the right; the _stH set below is replaced in both cases.
        Jednotka->DejKomoru(Filtr)->DejPropojku(_stP)->Velikost = Velikost;
        K.PolohaVetsiStrana = _stH;
        K.OpravVelikostiPropojek_V656();
        EXPECT_EQ(K.PolohaVetsiStrana, Velikost == 25 ? _stL : _stP);
        EXPECT_EQ(K.DejPropojku(_stL)->Velikost, Velikost);
    }
    // With no neighbour to go by, the larger end goes to the air inlet.
    K.OdpojSouseda(_stL);
    K.PolohaVetsiStrana = _stH;
    K.OpravVelikostiPropojek_V656();
    EXPECT_EQ(K.PolohaVetsiStrana, K.PolohaVstupuVzduchu);
}
