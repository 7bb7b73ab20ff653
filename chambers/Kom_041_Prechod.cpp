/*
 * Joins two unit sizes, with PolohaVetsiStrana telling which end has the larger one. The type
 * supplies both sizes; neighbours, turning and mirroring only decide where the larger end lies.
 * NastavVelikostiPropojek then writes the sizes to the two openings, where neighbours are compared
 * with them. The dimensions of the ends are read from the table of transitions separately, and the
 * drawing combines them with the position of the larger end and the direction of the air.
 */
#include "_Kom_041_Prechod.h"

#include "Datafile.h"
#include "Kontext.h"
#include "qrv_CAD_Elements.h"
#include "Rady.h"

void TKomoraPrechod::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().Prechody.get();
}

// --- Stored form

static void Bloky(auto &S, auto &O)
{
    // Holds the place of a stored value that the chamber does not use: saved as 0, and dropped on
    // loading. Without it the two flange dimensions after it would be read from the wrong
    // positions.
    double Nepouzity = 0;
    S.Block(533, [&] {
        S.Fields(O.Rozmer_A, O.Rozmer_B, O.Rozmer_C, O.Rozmer_D);
        S.Fields(O.Rozmer_AS, O.Rozmer_BS, O.Rozmer_CS, O.Rozmer_DS);
        S.Fields(Nepouzity, O.Rozmer_Priruba_A, O.Rozmer_Priruba_B);
    });
    S.Block(566, [&] { S.Fields(O.PolohaVetsiStrana); });
}

bool TKomoraPrechod::Load(TReader &R)
{
    return TPruchoziKomora::Load(R) && R.Record([&] { Bloky(R, *this); });
}

bool TKomoraPrechod::Save(TWriter &W) const
{
    return TPruchoziKomora::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Life

void TKomoraPrechod::Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    TPruchoziKomora::Zaloz(ASousedniKomora, AMistoSouseda);
    // Set before the early return, so that a transition without a neighbour also has a defined
    // larger end.
    PolohaVetsiStrana = MistoPripojeniKSousedovi;
    const TJednoPropojeni *Propojka = ASousedniKomora ? ASousedniKomora->DejPropojku(AMistoSouseda) : nullptr;
    if (!Propojka)
        return;
    Velikost = Propojka->Velikost;
    // Must come before the larger end is chosen, since DejVelikosti reads both sizes from the row
    // of TypID.
    UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/false);
    NastavVetsiStranu(MistoPripojeniKSousedovi, Propojka->Velikost);
}

TVysledekUpravy TKomoraPrechod::NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                                   bool ASpocitatPracovniBod)
{
    const TVysledekUpravy Vysledek =
        TPruchoziKomora::NastavPredPridanim(ASousedniKomora, AMistoSouseda, ASpocitatPracovniBod);
    // One that is moved may have faced its old neighbour with the other end.
    if (const auto *Propojka = ASousedniKomora ? ASousedniKomora->DejPropojku(AMistoSouseda) : nullptr)
        NastavVetsiStranu(MistoPripojeniKSousedovi, Propojka->Velikost);
    NastavLzeMenitOsu();
    return Vysledek;
}

TVysledekUpravy TKomoraPrechod::NastavPoPridani(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    const TVysledekUpravy Vysledek = TPruchoziKomora::NastavPoPridani(ASousedniKomora, AMistoSouseda);
    ZnovuPripojit = true;
    return Vysledek;
}

TVysledekUpravy TKomoraPrechod::NastavPredEditaci()
{
    const TVysledekUpravy Vysledek = TPruchoziKomora::NastavPredEditaci();
    NastavLzeMenitOsu();
    return Vysledek;
}

TVysledekUpravy TKomoraPrechod::NastavPoEditaci()
{
    const TVysledekUpravy Vysledek = TPruchoziKomora::NastavPoEditaci();
    ZnovuPripojit = true;
    return Vysledek;
}

void TKomoraPrechod::NastavLzeMenitOsu()
{
    // A neighbour at just one of the main places is enough to clear this, and Otoc then only swaps
    // the ends.
    LzeMenitOsu =
        std::none_of(std::begin(HlavniMista), std::end(HlavniMista), [this](TMistoPripojeni AMisto) {
            return DejSousedniKomoru(AMisto, /*APouzitZEditace=*/true);
        });
}

// A gas heater chooses its own ones.
void TKomoraPrechod::NahradTyp()
{
    if (!dynamic_cast<const TKomora *>(Owner))
        TPruchoziKomora::NahradTyp();
}

// --- The two sizes

std::pair<int, int> TKomoraPrechod::DejVelikosti() const
{
    if (!DataElementu)
        return {};
    const int V1 = DataElementu->GetValueInteger(TypID, "VELIKOST1");
    const int V2 = DataElementu->GetValueInteger(TypID, "VELIKOST2");
    // Sorted here, so the order of the two columns does not matter: 9 and 12 give {12, 9}, and so
    // do 12 and 9.
    return {std::max(V1, V2), std::min(V1, V2)};
}

// The neighbour at that place has the size of one end.
void TKomoraPrechod::NastavVetsiStranu(TMistoPripojeni AMisto, int AVelikostSouseda)
{
    // With sizes 12 and 9, a neighbour of 12 puts the larger end at AMisto, and any other size
    // puts it opposite, not only 9. Without a type the larger size is 0 and the side stays as it
    // was.
    if (const int Vetsi = DejVelikosti().first; Vetsi > 0)
        PolohaVetsiStrana = AVelikostSouseda == Vetsi ? AMisto : DejProtilehlouPropojku(AMisto);
}

void TKomoraPrechod::NastavVelikostiPropojek()
{
    const auto [Vetsi, Mensi] = DejVelikosti();
    if (TJednoPropojeni *Propojka = DejPropojku(PolohaVetsiStrana))
        Propojka->Velikost = Vetsi;
    if (TJednoPropojeni *Propojka = DejPropojku(DejProtilehlouPropojku(PolohaVetsiStrana)))
        Propojka->Velikost = Mensi;
}

void TKomoraPrechod::NastavParametryPropojek()
{
    TPruchoziKomora::NastavParametryPropojek();
    NastavVelikostiPropojek();
}

void TKomoraPrechod::NastavPolohuDleSouseda(const TKomora &ASoused, TMistoPripojeni AMistoSouseda,
                                            TMistoPripojeni AMisto)
{
    const TJednoPropojeni *Protejsi = ASoused.DejPropojku(AMistoSouseda);
    const TJednoPropojeni *Propojka = DejPropojku(AMisto);
    // Compares the sizes the openings hold now. If the opening here has 12 and the neighbour 9,
    // the larger end moves to the other side, and the call below gives this opening the 9.
    if (Protejsi && Propojka && Protejsi->Velikost != Propojka->Velikost)
        PolohaVetsiStrana = DejProtilehlouPropojku(PolohaVetsiStrana);
    NastavVelikostiPropojek();
}

void TKomoraPrechod::OpravVelikostiPropojek_V656()
{
    // Files up to version 566 do not know the sizes of the openings.
    if (GlobalVerzeSouboru > 566 && DejOsuMista(PolohaVstupuVzduchu) == DejOsuMista(PolohaVetsiStrana))
        return;
    // Another transition may not know its ends yet either, so any other neighbour is better.
    const auto DejJistotu = [this](TMistoPripojeni AMisto) {
        const TKomora *Soused = DejSousedniKomoru(AMisto);
        return !Soused ? 0 : Soused->DruhElementu == _dePrechod ? 1 : 2;
    };
    TMistoPripojeni Misto = PolohaVstupuVzduchu;
    // On a tie the inlet stays. With a transition at the inlet (1) and another kind of chamber at
    // the outlet (2), the outlet decides.
    if (const TMistoPripojeni Druhe = DejProtilehlouPropojku(Misto); DejJistotu(Druhe) > DejJistotu(Misto))
        Misto = Druhe;
    if (const TKomora *Soused = DejSousedniKomoru(Misto)) {
        const TJednoPropojeni *Protejsi = Soused->DejPropojku(DejMistoPripojeniSouseda(Misto));
        if (!Protejsi)
            return;
        NastavVetsiStranu(Misto, Protejsi->Velikost);
    } else {
        // Reached only when both ends are free, since any neighbour ranks above none.
        PolohaVetsiStrana = PolohaVstupuVzduchu;
    }
    NastavVelikostiPropojek();
}

// --- Shape

void TKomoraPrechod::NastavRozmery()
{
    if (DataElementu) {
        const auto Rozmer = [this](const QString &ASloupec) {
            return DataElementu->GetValueFloat(TypID, ASloupec);
        };
        Rozmer_A = Rozmer("RA");
        Rozmer_B = Rozmer("RB");
        Rozmer_C = Rozmer("RC");
        Rozmer_D = Rozmer("RD");
        Rozmer_AS = Rozmer("RAS");
        Rozmer_BS = Rozmer("RBS");
        Rozmer_CS = Rozmer("RCS");
        Rozmer_DS = Rozmer("RDS");
        Rozmer_Priruba_A = Rozmer_Priruba_B = Rozmer("RW");
        Delka = Rozmer("RE");
        // The box has to enclose both ends, and each may be the greater in one direction: ends 500
        // high by 700 wide and 400 by 800 give a box 800 wide and 500 high.
        Sirka = std::max(Rozmer_B, Rozmer_D);
        Vyska = std::max(Rozmer_A, Rozmer_C);
        // The ends lie down with the unit, as the box does below.
        if (JednotkaOtocena_X90()) {
            // The values have just been read from the table, so repeated calls do not swap them
            // back.
            std::swap(Rozmer_A, Rozmer_B);
            std::swap(Rozmer_C, Rozmer_D);
            std::swap(Rozmer_AS, Rozmer_BS);
            std::swap(Rozmer_CS, Rozmer_DS);
        }
    }
    NastavRozmeryDokonci();
}

void TKomoraPrechod::ZrcadloveOtoc(int AOsa)
{
    TPruchoziKomora::ZrcadloveOtoc(AOsa);
    PolohaVetsiStrana = DejZrcadlovouPropojku(AOsa, PolohaVetsiStrana);
}

void TKomoraPrechod::NatocOkoloZ(int APocetOtoceni90)
{
    TPruchoziKomora::NatocOkoloZ(APocetOtoceni90);
    PolohaVetsiStrana = DejOtocenouPropojku(PolohaVetsiStrana, APocetOtoceni90, _osaZ);
}

void TKomoraPrechod::Otoc(int AOsa, bool ADopredu)
{
    if (LzeMenitOsu) {
        // The larger end and the inlet make the same quarter turn, which keeps them on a common
        // axis; the outlet is derived from the inlet.
        PolohaVetsiStrana = DejSousedniPropojku(PolohaVetsiStrana, AOsa, ADopredu);
        PolohaVstupuVzduchu = DejSousedniPropojku(PolohaVstupuVzduchu, AOsa, ADopredu);
        PolohaVystupuVzduchu = DejProtilehlouPropojku(PolohaVstupuVzduchu);
    } else {
        // The direction of the air stays, and a second call restores the first state.
        PolohaVetsiStrana = DejProtilehlouPropojku(PolohaVetsiStrana);
    }
    NastavRozmery();
    NastavOkraje(true, true, true);
    NastavParametry();
    NastavPokracovani();
}

std::unique_ptr<TElementSceny> TKomoraPrechod::DejNakres() const
{
    auto Prvek = std::make_unique<TElementSceny>("PRECHOD_HRANATY");
    const Tqrv_Point3D Stred = {(X1 + X2) / 2, (Y1 + Y2) / 2, (Z1 + Z2) / 2};
    // The element has its larger end at the left.
    const double Uhel = JeNaKonciOsy(PolohaVetsiStrana) ? 180 : 0;
    switch (PolohaVstupuVzduchu) {
    case _stH:
    case _stD:
        // The half turn for the larger end is added to the basic angle: 180 + 270 = 450, which is
        // the same as 90°.
        Prvek->Poloha(Stred, {.Y = Uhel + 270});
        Prvek->NastavParametrR("X", ZZ);
        break;
    case _stOS:
    case _stKS:
        Prvek->Poloha(Stred, {.Z = Uhel + 90});
        Prvek->NastavParametrR("X", YY);
        break;
    case _stP:
    case _stL:
        Prvek->Poloha(Stred, {.Z = Uhel});
        Prvek->NastavParametrR("X", XX);
        break;
    default:
        break;
    }
    // The element takes width before height, so the letters cross within each pair: its A is
    // Rozmer_B and its B is Rozmer_A.
    Prvek->NastavParametrR("A", Rozmer_B);
    Prvek->NastavParametrR("B", Rozmer_A);
    Prvek->NastavParametrR("C", Rozmer_D);
    Prvek->NastavParametrR("D", Rozmer_C);
    Prvek->NastavParametrR("AS", Rozmer_BS);
    Prvek->NastavParametrR("BS", Rozmer_AS);
    Prvek->NastavParametrR("CS", Rozmer_DS);
    Prvek->NastavParametrR("DS", Rozmer_CS);
    Prvek->NastavParametrR("TYP_KOMORY", DruhElementu);
    Prvek->NastavParametrR("BARVA_CARY", 16777215);
    Prvek->NastavParametrR("BARVA_PODKLADU", 128);
    return Prvek;
}

bool TKomoraPrechod::VolejPopisKomory()
{
    return PopisKomory<TFKomoraPrechod>(*this);
}
