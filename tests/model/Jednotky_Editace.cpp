/*
 * Edits a unit made of test chambers by inserting, moving, changing, mirroring and removing them,
 * and checks that its structure still holds together. Two kinds of chambers serve this: a free
 * space that can carry an upper storey, and a heat exchanger that joins supply and exhaust.
 * Zkontroluj() goes through the chambers, their joints and the order of the air in each branch,
 * while Obsah() takes a snapshot that shows whether a refused edit left traces. Both are used in a
 * repeatable random sequence of edits, beside tests of single cases and of the checks made before
 * an edit.
 */
#include "Messages.h"
#include "Rady.h"
#include "TovarnaKomor.h"
#include "ZkusebniJednotka.h"

#include <random>

// --- Two more kinds of chambers

struct TZkusebniProstorHodnoty {
    TPodleMist<bool> Ven = {true, true, false, false, true, false}; // the air on its six sides
};

// A free space: open on all sides, with an air direction of its own on each.
class TZkusebniProstor : public Tqrv_WithValues<TZkusebniKomora, TZkusebniProstorHodnoty> {
public:
    TZkusebniProstor() : Tqrv_WithValues(_deVolnyProstor) {}
    // UpravujNahodne() moves and removes only chambers that need a type, so false keeps this one
    // in place.
    bool JeTypNutny() const override { return false; }
    int DejPocetPokracovani() const override { return DejPocetSousedu(); }
    // The side that touches the neighbour takes the opposite direction of the neighbour's joint,
    // and the far side passes the air on: next to an outlet, the space draws in there and blows
    // out opposite. Without a neighbour, or a joint on it, the values stay as they were.
    void Zaloz(TKomora *ASoused, TMistoPripojeni AMisto) override
    {
        if (const auto *P = ASoused ? ASoused->DejPropojku(AMisto) : nullptr) {
            const TMistoPripojeni Dotyk = DejProtilehlouPropojku(AMisto);
            Ven[Dotyk] = !P->VzduchVen;
            Ven[DejProtilehlouPropojku(Dotyk)] = P->VzduchVen;
        }
        Tqrv_WithValues::Zaloz(ASoused, AMisto);
    }
    void NastavRozmeryDokonci() override
    {
        Delka = Vyska;
        Tqrv_WithValues::NastavRozmeryDokonci();
    }
    void NastavPokracovani() override
    {
        for (const TMistoPripojeni Misto : HlavniMista) {
            // The offsets put the joint in the middle of its side, measured along the axes that
            // span it: Y and Z on a side across X, X and Z across Y, X and Y across Z.
            const int Osa = DejOsuMista(Misto);
            NastavPropojku(Misto, {.VzduchVen = Ven[Misto],
                                   .Umisteni_A = (Osa == _osaX ? YY : XX) / 2,
                                   .Umisteni_B = (Osa == _osaZ ? YY : ZZ) / 2});
        }
        TKomora::NastavPokracovani();
    }
    void NastavSmerVzduchuNaPropojce(TMistoPripojeni AMisto, bool AVzduchVen) override
    {
        // The joints are built from Ven, so a direction set on the joint alone would be lost at
        // the next NastavPokracovani().
        Ven[AMisto] = AVzduchVen;
        Tqrv_WithValues::NastavSmerVzduchuNaPropojce(AMisto, AVzduchVen);
    }
    void ZmenSmerVzduchu(bool APrivod, bool AOdvod) override
    {
        // The space turns round only if its own branch is the one being reversed.
        if (Privod ? APrivod : AOdvod)
            for (bool &V : Ven)
                V = !V;
        Tqrv_WithValues::ZmenSmerVzduchu(APrivod, AOdvod);
    }
    void ZrcadloveOtoc(int AOsa) override
    {
        Tqrv_WithValues::ZrcadloveOtoc(AOsa);
        std::swap(Ven[_stL], Ven[_stP]);
    }
};

struct TZkusebniVymenikHodnoty {
    bool Vpravo = true; // supply runs to the right
};

// A heat exchanger: supply air below, exhaust air above, against each other.
class TZkusebniVymenik : public Tqrv_WithValues<TZkusebniKomora, TZkusebniVymenikHodnoty> {
public:
    TZkusebniVymenik() : Tqrv_WithValues(_deRekuperatorDeskovy) {}
    bool JeTypNutny() const override { return false; }
    bool JeVObouVetvich() const override { return true; }
    TMistoPripojeni DejVystupPrivodu() const override { return Vpravo ? _stP : _stL; }
    void NastavRozmeryDokonci() override
    {
        Delka = 800;
        // It spans both storeys. On entry Vyska must be the height of one storey, since each call
        // doubles it.
        Vyska *= 2;
        Tqrv_WithValues::NastavRozmeryDokonci();
    }
    void NastavPokracovani() override
    {
        // _stL and _stP are the lower openings, centred at a quarter of the height; the other two
        // lie at three quarters. With Vpravo set, the condition lets air out at the lower right
        // and upper left and in at the other two. Clearing it reverses all four.
        for (const TMistoPripojeni Misto : {_stL, _stP, _stLD, _stPH}) {
            const bool Dole = Misto == _stL || Misto == _stP;
            const bool JeVpravo = DejStranuMista(Misto) == _stP;
            NastavPropojku(Misto, {.VzduchVen = (JeVpravo == Dole) == Vpravo,
                                   .Umisteni_A = YY / 2,
                                   .Umisteni_B = Dole ? ZZ / 4 : ZZ * 3 / 4});
        }
        // The joints have to exist by now, because the branch is written into them and missing
        // ones are passed over.
        NastavParametryPropojek();
        TKomora::NastavPokracovani();
    }
    void NastavParametryPropojek() override
    {
        for (const TMistoPripojeni Misto : {_stL, _stP, _stLD, _stPH})
            if (TJednoPropojeni *P = DejPropojku(Misto))
                P->Privod = Misto == _stL || Misto == _stP;
    }
    // A mirror image stays in its storey: lower left and lower right trade places, and so do the
    // upper ones. A side without an entry maps to itself.
    TMistoPripojeni DejZrcadlovouPropojku(int, TMistoPripojeni AMisto) const override
    {
        static const std::map<TMistoPripojeni, TMistoPripojeni> Obrazy = {
            {_stL, _stP}, {_stP, _stL}, {_stLD, _stPH}, {_stPH, _stLD}};
        return Obrazy.count(AMisto) ? Obrazy.at(AMisto) : AMisto;
    }
    void ZmenSmerVzduchu(bool APrivod, bool AOdvod) override
    {
        // One flag describes both streams, so they turn together, whichever argument is set.
        Vpravo = !Vpravo;
        Tqrv_WithValues::ZmenSmerVzduchu(APrivod, AOdvod);
    }
    void ZrcadloveOtoc(int AOsa) override
    {
        Tqrv_WithValues::ZrcadloveOtoc(AOsa);
        Vpravo = !Vpravo;
    }
};

// --- A unit whose invariants are checked after each edit

class UpravyJednotky : public ZkusebniJednotka {
protected:
    void SetUp() override
    {
        ZkusebniJednotka::SetUp();
        RegistrujDruhKomory<TZkusebniProstor>(_deVolnyProstor);
        RegistrujDruhKomory<TZkusebniVymenik>(_deRekuperatorDeskovy);
        Jednotka->DruhZarizeni = _druhZarizeniPrivodOdvod;
    }

    // The active chamber is a value of the unit and not of the list, so its ID is appended. This
    // way a refused edit that moved the cursor would show too.
    QByteArray Obsah() const
    {
        TWriter W;
        Jednotka->SeznamKomor.Save(W);
        return W.Bytes() + QByteArray::number(Jednotka->AktivniKomoraID);
    }

    // The chambers' IDs in the order of the air
    QString Vetev(bool APrivod) const
    {
        QStringList IDs;
        for (const TKomora *K : Jednotka->SeznamKomor.DejVetev(APrivod))
            IDs += QString::number(K->ID);
        return IDs.join(' ');
    }

    // Chambers may touch but not overlap: two boxes are apart if on some axis one begins where the
    // other ends or later, so 0–400 and 400–800 pass. Structural links must not name a removed
    // chamber, and a unit that is not empty must have an active one.
    void Zkontroluj() const
    {
        const TSeznamKomor &Seznam = Jednotka->SeznamKomor;
        for (const TKomora *A : Seznam.Items<TKomora>()) {
            for (const TMistoPripojeni Misto : MistaPripojeni)
                ZkontrolujPropojku(*A, Misto);
            for (const int ID : A->KonstrukcneSpojeneKomoryIDs)
                EXPECT_NE(Jednotka->DejKomoru(ID), nullptr);
            for (const TKomora *B : Seznam.Items<TKomora>())
                EXPECT_TRUE(A == B || A->X1 >= B->X2 || B->X1 >= A->X2 || A->Y1 >= B->Y2 || B->Y1 >= A->Y2 ||
                            A->Z1 >= B->Z2 || B->Z1 >= A->Z2)
                    << A->ID << " and " << B->ID << " overlap";
        }
        for (const bool Privod : {true, false})
            ZkontrolujVetev(Privod);
        EXPECT_TRUE(Seznam.Count() == 0 || Jednotka->DejAktivniKomoru());
    }

    TKomora *K(int AID) const { return Jednotka->DejKomoru(AID); }

private:
    // A connected joint is checked from both its ends, since the caller goes through all chambers;
    // -1 means that nothing is attached. The ends must name each other, lie at the same point and
    // belong to one branch, and what one blows out the other draws in.
    void ZkontrolujPropojku(const TKomora &A, TMistoPripojeni AMisto) const
    {
        const TJednoPropojeni *P = A.DejPropojku(AMisto);
        if (!P || P->SousedniKomoraID == -1)
            return;
        const std::string Popis = std::to_string(A.ID) + " at " + std::to_string(AMisto);
        const TKomora *B = A.DejSousedniKomoru(AMisto);
        ASSERT_TRUE(B) << Popis;
        const TJednoPropojeni *Protejsi = B->DejPropojku(P->MistoSouseda);
        ASSERT_TRUE(Protejsi) << Popis;
        EXPECT_EQ(Protejsi->SousedniKomoraID, A.ID) << Popis;
        EXPECT_EQ(Protejsi->MistoSouseda, AMisto) << Popis;
        EXPECT_NE(Protejsi->VzduchVen, P->VzduchVen) << Popis;
        EXPECT_EQ(Protejsi->Privod, P->Privod) << Popis;
        const Tqrv_Point3D BodA = A.DejSouradnicePropojky(AMisto);
        const Tqrv_Point3D BodB = B->DejSouradnicePropojky(P->MistoSouseda);
        EXPECT_NEAR(std::hypot(BodA.X - BodB.X, BodA.Y - BodB.Y, BodA.Z - BodB.Z), 0, 0.01) << Popis;
    }

    // A chamber must stand in the branch once if it belongs there and not at all otherwise; the
    // bool compares as 1 or 0. Where air leaves through a joint, the receiver has to come later in
    // the list. The branch of the joint is tested too, because an exchanger stands in both
    // branches and has joints of each.
    void ZkontrolujVetev(bool APrivod) const
    {
        const std::vector<TKomora *> &Vetev = Jednotka->SeznamKomor.DejVetev(APrivod);
        const auto Poradi = [&](const TKomora *A) { return std::find(Vetev.begin(), Vetev.end(), A); };
        for (const TKomora *A : Jednotka->SeznamKomor.Items<TKomora>()) {
            EXPECT_EQ(std::count(Vetev.begin(), Vetev.end(), A), A->PatriDoVetve(APrivod)) << A->ID;
            for (const TMistoPripojeni Misto : MistaPripojeni)
                if (const TKomora *B = A->DejSousedniKomoru(Misto);
                    B && A->DejPropojku(Misto)->VzduchVen && A->DejPropojku(Misto)->Privod == APrivod &&
                    B->PatriDoVetve(APrivod)) {
                    EXPECT_LT(Poradi(A) - Vetev.begin(), Poradi(B) - Vetev.begin())
                        << A->ID << " blows into " << B->ID;
                }
        }
    }
};

TEST_F(UpravyJednotky, TwoStoreysAndBothBranchesArePutTogether)
{
    // IDs follow the order of insertion. The exhaust enters at the upper right through 4 and
    // leaves at the upper left through 5, against the supply.
    const TKomora *Vymenik = Vloz(_deRekuperatorDeskovy);
    TKomora *Filtr = Vloz(_deFiltr, K(1), _stL);
    Vloz(_deOhrivacVodni, K(1), _stP);
    Vloz(_deFiltr, K(1), _stPH);
    Vloz(_deFiltr, K(1), _stLD);
    Vloz(_deFiltr, K(3), _stP);
    Zkontroluj();
    EXPECT_EQ(Vetev(true), "2 1 3 6");
    EXPECT_EQ(Vetev(false), "4 1 5");
    EXPECT_EQ(Vymenik->Z2 - Vymenik->Z1, Jednotka->Vyska);
    EXPECT_EQ(Jednotka->AktivniKomoraID, 6);
    EXPECT_EQ(Filtr->PripojovanaKomoraID, -1);

    Jednotka->ZmenSmerVzduchu(/*APrivod=*/true, /*AOdvod=*/true);
    Zkontroluj();
    EXPECT_EQ(Vetev(true), "6 3 1 2");
    // Mirroring moves the chambers and their air together, so the order stays the same while 6 is
    // now on the left.
    Jednotka->ZrcadloveOtoc();
    Zkontroluj();
    EXPECT_EQ(Vetev(true), "6 3 1 2");
    EXPECT_LT(K(6)->X1, K(2)->X1);
}

// Edits in any order. Free spaces and heat exchangers stay where they are.
static void UpravujNahodne(TJednotka &AJednotka, const std::function<QByteArray()> &AObsah,
                           const std::function<void()> &AZkontroluj)
{
    // A fixed seed and plain remainders give the same numbers on each platform, so a failing step
    // can be repeated; the standard distributions may differ between libraries.
    std::mt19937 Nahoda(1);
    const auto Vyber = [&](int APocet) { return int(Nahoda() % APocet); };
    const TMistoPripojeni Mista[] = {_stL, _stP, _stLD, _stPH, _stH};
    for (int Krok = 0; Krok < 500 && !testing::Test::HasFailure(); ++Krok) {
        TSeznamKomor &Seznam = AJednotka.SeznamKomor;
        // The list must not be empty here, or the remainder would divide by zero. The callers
        // first put in a chamber that these edits do not remove.
        auto *A = Seznam.GetObjectAt<TKomora>(Vyber(Seznam.Count()));
        auto *B = Seznam.GetObjectAt<TKomora>(Vyber(Seznam.Count()));
        const TMistoPripojeni Misto = Mista[Vyber(5)];
        const int Uprava = Vyber(8);
        SCOPED_TRACE(qPrintable(QString("Step %1: edit %2 of %3 and %4 at %5")
                                    .arg(Krok)
                                    .arg(Uprava)
                                    .arg(A->ID)
                                    .arg(B->ID)
                                    .arg(Misto)));
        const QByteArray Puvodni = AObsah();
        TVysledekUpravy Vysledek = TVysledekUpravy::Hotovo;
        // Three of eight edits insert and one removes, so the unit tends to fill up. At ten
        // chambers such a step changes nothing and is just checked.
        if (Uprava < 3 && Seznam.Count() < 10) {
            Vysledek =
                AJednotka.VlozKomoru(Vyber(2) ? _deFiltr : _deOhrivacVodni, 0, A, Misto, /*ADialog=*/false);
        } else if (Uprava == 3 && A->JeTypNutny()) {
            Vysledek = AJednotka.PresunKomoru(A, B, Misto);
        } else if (Uprava == 4) {
            // Plays the user: it changes the copy and confirms in two of three cases. It holds
            // references to local variables, so it must be taken off again before they end.
            TZkusebniKomora::Dialog = [&](TZkusebniKomora &AKopie) {
                if (AKopie.DruhElementu == _deFiltr)
                    AKopie.NastavTyp(Vyber(2) ? "F10_G4" : "F10_F7");
                for (const TMistoPripojeni M : {_stL, _stP})
                    AKopie.Zkompaktneni[M] = Vyber(2) && AKopie.LzeZkompaktnit(M);
                return Vyber(3) > 0;
            };
            Vysledek = AJednotka.EditujAktivniKomoru();
            TZkusebniKomora::Dialog = nullptr;
        } else if (Uprava == 5) {
            AJednotka.ZmenSmerVzduchu(/*APrivod=*/true, /*AOdvod=*/true);
        } else if (Uprava == 6) {
            AJednotka.ZrcadloveOtoc();
        } else if (Uprava == 7 && A->JeTypNutny()) {
            AJednotka.NastavAktivniKomoru(A->ID);
            AJednotka.OdstranAktivniKomoru();
        }
        AZkontroluj();
        // A refused or cancelled edit must leave the unit byte for byte as it was. Edits without a
        // result keep Hotovo and are not compared.
        EXPECT_TRUE(Vysledek == TVysledekUpravy::Hotovo || AObsah() == Puvodni);
    }
}

TEST_F(UpravyJednotky, KeepBothBranchesWhole)
{
    Vloz(_deRekuperatorDeskovy);
    UpravujNahodne(
        *Jednotka, [&] { return Obsah(); }, [&] { Zkontroluj(); });
}

TEST_F(UpravyJednotky, KeepTwoStoreysWhole)
{
    Vloz(_deVolnyProstor, Vloz(_deVolnyProstor), _stH);
    UpravujNahodne(
        *Jednotka, [&] { return Obsah(); }, [&] { Zkontroluj(); });
}

TEST_F(UpravyJednotky, ChangeTheBranch)
{
    Vloz(_deOhrivacVodni, Vloz(_deFiltr), _stP);
    // Each change starts from the result of the one before: to exhaust, swapped to supply, swapped
    // back to exhaust, then set to supply. The filter stays ahead of the heater in the direction
    // of the air.
    const std::pair<TJednotka::TZmenaVetve, bool> Cases[] = {{TJednotka::TZmenaVetve::Odvod, false},
                                                             {TJednotka::TZmenaVetve::Prohodit, true},
                                                             {TJednotka::TZmenaVetve::Prohodit, false},
                                                             {TJednotka::TZmenaVetve::Privod, true}};
    for (const auto &[Zmena, Privod] : Cases) {
        Jednotka->ZmenPrivodOdvod(Zmena);
        Jednotka->ProvedVypocty();
        EXPECT_EQ(Vetev(Privod), "1 2");
        EXPECT_EQ(Vetev(!Privod), "");
        EXPECT_EQ(K(1)->DejPropojku(_stL)->Privod, Privod);
    }
}

TEST_F(UpravyJednotky, TakeOutWhatNothingElseHolds)
{
    Vloz(_deVolnyProstor);
    K(1)->NastavSmerVzduchuNaPropojce(_stP, /*AVzduchVen=*/false); // the rows blow against each other
    Vloz(_deFiltr, K(1), _stL);
    Vloz(_deFiltr, K(1), _stP);
    Vloz(_deFiltr, K(1), _stH);
    EXPECT_TRUE(Jednotka->LzePosunoutKomoruDoMista(K(1), K(3), _stP));
    EXPECT_FALSE(Jednotka->LzePosunoutKomoruDoMista(K(1), K(4), _stH));
    // Removing 1 must not move 3: the gap is closed from the left.
    const double X1 = K(3)->X1;
    Jednotka->NastavAktivniKomoru(1);
    Jednotka->OdstranAktivniKomoru();
    EXPECT_EQ(Jednotka->SeznamKomor.Count(), 2); // that on top is gone too
    EXPECT_EQ(K(3)->X1, X1);
    EXPECT_EQ(K(2)->X2, X1); // the left one has moved up
    EXPECT_EQ(K(2)->DejSousedniKomoru(_stP), K(3));
    Zkontroluj();

    // Which of the two is active now is left open, so the cursor goes towards the other one.
    EXPECT_TRUE(Jednotka->PosunKurzor(Jednotka->AktivniKomoraID == 2 ? _stP : _stL));
    EXPECT_FALSE(Jednotka->PosunKurzor(_stH));
    Jednotka->OdstranAktivniKomoru();
    Jednotka->OdstranAktivniKomoru();
    EXPECT_EQ(Jednotka->AktivniKomoraID, -1);
    EXPECT_EQ(Jednotka->CelaDelka, 0);
    Jednotka->OdstranAktivniKomoru();
}

TEST_F(UpravyJednotky, PartWhatNoLongerStandsOnTop)
{
    Vloz(_deVolnyProstor, Vloz(_deVolnyProstor), _stH);
    Vloz(_deFiltr, K(1), _stP);
    Vloz(_deFiltr, K(2), _stP);
    Jednotka->SpojKonstrukcneKomory(*K(3), *K(4), _osaZ);
    Jednotka->ProvedVypocty();
    EXPECT_TRUE(K(3)->JeKompaktKonstrukcne && K(4)->JeKompaktKonstrukcne);
    // Each heater goes in between 1 and what stood next to it, and pushes the lower filter to the
    // right while the upper one stays. The link lasts as long as 4 still stands partly on 3.
    Vloz(_deOhrivacVodni, K(1), _stP);
    EXPECT_TRUE(K(3)->JeKompaktKonstrukcne); // still on 133.3 mm
    Vloz(_deOhrivacVodni, K(1), _stP);
    EXPECT_FALSE(K(3)->JeKompaktKonstrukcne || K(4)->JeKompaktKonstrukcne);

    // The lower row is now 1 6 5 3, and 4 stands partly on 5.
    Jednotka->SpojKonstrukcneKomory(*K(4), *K(5), _osaZ);
    Jednotka->VyjmiKomoru(K(5), /*ASpojitKomory=*/true);
    EXPECT_FALSE(K(4)->JeKompaktKonstrukcne);             // its number may be that of the next chamber
    EXPECT_TRUE(Vloz(_deRekuperatorDeskovy, K(1), _stL)); // its exhaust air is not for the upper storey
    Zkontroluj();
}

// --- Checks

TEST_F(UpravyJednotky, AreCheckedBefore)
{
    Vloz(_deRekuperatorDeskovy);
    TKomora *Pred = Vloz(_deFiltr, K(1), _stL);
    Vloz(_deFiltr, K(1), _stP);
    const QByteArray Puvodni = Obsah();
    const auto Lze = [&](TDruhElementu ADruh, TKomora *AKomora, TMistoPripojeni AMisto) {
        return Jednotka->LzePripojitKomoru({.Druh = ADruh}, AKomora, AMisto);
    };
    EXPECT_TRUE(Lze(_deFiltr, nullptr, _stP));
    EXPECT_TRUE(Lze(_deFiltr, Pred, _stL));
    EXPECT_FALSE(Lze(_deFiltr, Pred, _stH));      // no opening
    EXPECT_FALSE(Lze(_deVentilator, Pred, _stL)); // there is no such class here
    EXPECT_TRUE(Lze(_deOhrivacVodni, K(3), _stP));
    EXPECT_FALSE(Lze(_deOhrivacVodni, K(1), _stPH)); // exhaust
    Jednotka->Rada = _radaBRIMO;
    EXPECT_FALSE(Lze(_deChladicVodni, Pred, _stL)); // before the exchanger
    EXPECT_TRUE(Lze(_deChladicVodni, K(3), _stP));
    Jednotka->Rada = _radaGURAN;
    EXPECT_EQ(Obsah(), Puvodni);

    EXPECT_FALSE(Jednotka->LzePosunoutKomoru(K(1)));
    EXPECT_TRUE(Jednotka->LzePosunoutKomoru(Pred));
    EXPECT_FALSE(Jednotka->LzePosunoutKomoruDoMista(Pred, K(1), _stL)); // it stands there
    EXPECT_TRUE(Jednotka->LzePosunoutKomoruDoMista(Pred, K(1), _stP));
    EXPECT_TRUE(Jednotka->LzeVyjmoutKomoru(Pred));

    QStringList Hlaseni;
    EXPECT_TRUE(Jednotka->ZkontrolujTypyKomorPoZmene(&Hlaseni));
    // A filter needs a type, and its lack gives one message.
    Pred->TypID.clear();
    EXPECT_FALSE(Jednotka->ZkontrolujTypyKomorPoZmene(&Hlaseni));
    EXPECT_EQ(Hlaseni.size(), 1);
}

TEST_F(UpravyJednotky, BringHeatersBehindTheExchanger)
{
    TMessageRecorder Zpravy;
    Vloz(_deRekuperatorDeskovy);
    EXPECT_TRUE(Jednotka->KontrolaOhrivacuChladicuPredRekuperaci(true, true));
    Vloz(_deOhrivacVodni, K(1), _stL);
    Vloz(_deOhrivacVodni, K(2), _stL);
    EXPECT_EQ(Vetev(true), "3 2 1");
    EXPECT_FALSE(Jednotka->KontrolaOhrivacuChladicuPredRekuperaci(/*AHlaseni=*/true, /*AUpravit=*/false));
    // One answer for each of the two calls that may make changes: the first declines and leaves
    // the order, the second lets the heaters be moved.
    Zpravy.Answers = {mrNo, mrYes};
    EXPECT_FALSE(Jednotka->KontrolaOhrivacuChladicuPredRekuperaci(/*AHlaseni=*/true, /*AUpravit=*/true));
    EXPECT_EQ(Vetev(true), "3 2 1");
    EXPECT_TRUE(Jednotka->KontrolaOhrivacuChladicuPredRekuperaci(/*AHlaseni=*/true, /*AUpravit=*/true));
    EXPECT_EQ(Vetev(true), "1 3 2"); // in the order in which they stood
    // One message for each of the three calls that found heaters in front; the first check, with
    // none there, stayed silent.
    EXPECT_EQ(Zpravy.Messages.size(), 3);
    Zkontroluj();
}
