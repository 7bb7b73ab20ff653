/*
 * Inserts, moves, edits, takes out and turns the chambers of a unit, and words the result for the
 * user. Edits that can fail copy the unit first, and the copy is put back at the end of the scope
 * unless the edit was marked as kept. A successful insert, move or edit ends in one common step:
 * walk the links from the changed chamber, calculate, make it active, sum the price. Chambers are
 * linked by ID, so links to a chamber are cleared before it leaves the list.
 */
#include "Akce.h"
#include "Jednotky.h"
#include "qrv_Debug.h"
#include "qrv_LangVersions.h"
#include "TovarnaKomor.h"

// The two ends of a possible row. The order matters when a chamber is taken out: of pairs with
// equally many neighbours, the earlier one counts as the row.
static constexpr std::pair<TMistoPripojeni, TMistoPripojeni> DvojiceMist[] = {
    {_stL, _stP}, {_stD, _stH}, {_stOS, _stKS}};

namespace {

// The chambers before an edit. They come back unless the edit is done, also after an exception, and those
// that are still there stay the same objects.
class TPuvodniKomory {
public:
    explicit TPuvodniKomory(TJednotka &AJednotka) : Jednotka(AJednotka), Hodnoty(AJednotka)
    {
        // The copies keep the IDs, by which Vrat pairs them with the chambers then in the unit.
        Komory.Assign(&AJednotka, AJednotka.SeznamKomor);
        for (const TPracovniBodJednotka *Bod : DejBody())
            Body.push_back(CreateCopy(Bod, nullptr));
    }
    // Runs on every early return of an edit as well, so a failed step needs no clean-up of its
    // own.
    ~TPuvodniKomory()
    {
        if (!Hotovo)
            Vrat();
    }
    // Call it as the last step: whatever throws before it still brings the old state back.
    void Ponech() { Hotovo = true; }

private:
    void Vrat()
    {
        // Chambers are paired by ID. With 1, 2, 3 before the edit and 1, 3, 4 after it, 1 and 3
        // get their old values, 2 is created anew from its copy, and 4 stays in the map and is
        // destroyed with it.
        TSeznamKomor &Seznam = Jednotka.SeznamKomor;
        std::map<int, std::unique_ptr<TKomora>> Soucasne;
        // The first item is taken until none is left, as each removal shifts the rest.
        while (const auto *Komora = Seznam.GetObjectAt<TKomora>(0))
            Soucasne[Komora->ID] = Seznam.VyjmiKomoru(Komora);
        for (TKomora *Puvodni : Komory.Items<TKomora>()) {
            // For an ID that the edit removed, the map gives an empty pointer, which leads to the
            // new copy below.
            std::unique_ptr<TKomora> Komora = std::move(Soucasne[Puvodni->ID]);
            if (Komora)
                Komora->Assign(Puvodni);
            else
                Komora = CreateCopy(Puvodni, &Jednotka);
            Komora->ZnovuPripojit = false;
            Seznam.Add(std::move(Komora));
            // The copy notes the one-based position of its restored chamber, the first one 1. This
            // has to be done before AssignVetve reads the copies.
            Puvodni->PriznakIndexu = Seznam.Count();
        }
        Seznam.AssignVetve(Komory);
        // The cast limits the assignment to the TJednotkaHodnoty part of the unit.
        static_cast<TJednotkaHodnoty &>(Jednotka) = Hodnoty;
        for (size_t I = 0; I < Body.size(); ++I)
            DejBody()[I]->Assign(Body[I].get());
    }

    // Dialogs of heaters and coolers write the air that enters the unit.
    std::array<TPracovniBodJednotka *, 4> DejBody() const
    {
        // Body is matched with this array by index, so the order must be the same at saving and at
        // restoring.
        return {Jednotka.DejPracovniBod(true, false), Jednotka.DejPracovniBod(true, true),
                Jednotka.DejPracovniBod(false, false), Jednotka.DejPracovniBod(false, true)};
    }

    TJednotka &Jednotka;
    const TJednotkaHodnoty Hodnoty;
    TSeznamKomor Komory;
    std::vector<std::unique_ptr<TPracovniBodJednotka>> Body;
    bool Hotovo = false;
};

} // namespace

static void SpoctiCenuAkce(const TJednotka &AJednotka)
{
    // A unit whose owner is not a TAkce has no total to update, and nothing happens.
    if (auto *Akce = ObjectAsClassOrNil<TAkce>(AJednotka.Owner))
        Akce->SpoctiCelkovouCenu();
}

// The other chambers follow the one that was added or changed, and it becomes the active one.
void TJednotka::DokonciUpravu(TKomora &AKomora)
{
    // Read first, so that the steps after the calculation need only the number and not the
    // chamber.
    const int ID = AKomora.ID;
    if (AKomora.ZmenitSmerVzduchu) {
        // This overload clears the marks and calculates by itself, so the other path's two calls
        // are not repeated here.
        ZmenSmerVzduchu(/*APrivod=*/true, /*AOdvod=*/true);
    } else {
        ProjdiPripojeniOdKomory(&AKomora);
        ProvedVypocty();
    }
    NastavAktivniKomoru(ID);
    SpoctiCenuAkce(*this);
}

// --- Adding, moving, editing

TVysledekUpravy TJednotka::VlozKomoru(TDruhElementu ADruh, int AProvedeni, TKomora *ASousedniKomora,
                                      TMistoPripojeni AMistoSouseda, bool ADialog)
{
    TLogProc Log("VlozKomoru");
    // Must stand before the new chamber enters the list, or the chamber would be part of the state
    // to return to.
    TPuvodniKomory Puvodni(*this);
    std::unique_ptr<TKomora> Nova = VytvorKomoru(ADruh, AProvedeni, this, ASousedniKomora, AMistoSouseda);
    if (!Nova)
        return Log.Result(TVysledekUpravy::NeniCoVlozit);
    // The list owns the chamber from here on. The plain pointer is good until a rollback, which
    // destroys the chamber.
    TKomora *Komora = SeznamKomor.PridejKomoru(std::move(Nova));
    Komora->UrciVychoziTyp();
    const TVysledekUpravy Vysledek = Komora->PridejNovouKomoru(ASousedniKomora, AMistoSouseda, ADialog);
    if (Vysledek != TVysledekUpravy::Hotovo)
        return Log.Result(Vysledek);
    DokonciUpravu(*Komora);
    Puvodni.Ponech();
    return Log.Result(Vysledek);
}

// In a row whose air runs the other way, the chamber turns its own.
static void NastavSmerDleSouseda(TKomora &AKomora, const TKomora &ASoused, TMistoPripojeni AMistoSouseda)
{
    // The chamber touches its neighbour with the place opposite to the one where it is put.
    const TMistoPripojeni Dotyk = AKomora.DejProtilehlouPropojku(AMistoSouseda);
    const TJednoPropojeni *Propojka = AKomora.DejPropojku(Dotyk);
    const TJednoPropojeni *PropojkaSouseda = ASoused.DejPropojku(AMistoSouseda);
    // Air must leave one side of the contact and enter the other. Equal flags mean that both blow
    // out or both take in, so the chamber is turned.
    if (Propojka && PropojkaSouseda && Propojka->VzduchVen == PropojkaSouseda->VzduchVen)
        AKomora.ZmenSmerVzduchu(/*APrivod=*/true, /*AOdvod=*/true);

    // At a duct stands the chamber whose neighbour is an end element.
    const auto NastavPotrubi = [&](TMistoPripojeni AMisto, const TKomora *ADruha) {
        if (TJednoPropojeni *P = AKomora.DejPropojku(AMisto))
            P->PripojeniNaPotrubi = ADruha && ADruha->JeKoncovyElement();
    };
    NastavPotrubi(Dotyk, &ASoused);
    // The far side will meet the chamber that is still the neighbour's neighbour here. It must be
    // asked before PridejNovouKomoru puts the moved chamber between them. Without such a chamber
    // the flag becomes false.
    NastavPotrubi(AKomora.DejProtilehlouPropojku(Dotyk), ASoused.DejSousedniKomoru(AMistoSouseda));
}

// Takes the chamber out, closes the gap behind it and joins the same object at the new place. A
// null pointer or a move next to itself counts as done and changes nothing.
TVysledekUpravy TJednotka::PresunKomoru(TKomora *APresouvanaKomora, TKomora *ASousedniKomora,
                                        TMistoPripojeni AMistoSouseda)
{
    if (!APresouvanaKomora || !ASousedniKomora || APresouvanaKomora == ASousedniKomora)
        return TVysledekUpravy::Hotovo;
    TPuvodniKomory Puvodni(*this);
    // Taking the chamber out can also remove the neighbour, and then the pointer would be dead.
    // The ID can still be looked up.
    const int SousedID = ASousedniKomora->ID;
    std::unique_ptr<TKomora> Vyjmuta = VyjmiKomoru(APresouvanaKomora, /*ASpojitKomory=*/true);
    TKomora &Komora = *Vyjmuta;
    // VyjmiKomoru clears the links of the others to this chamber but leaves its own, which would
    // still name the old neighbours.
    for (const auto &Propojka : Komora.Propojeni)
        if (Propojka)
            Propojka->SousedniKomoraID = -1;
    SeznamKomor.Add(std::move(Vyjmuta)); // with its ID: the user's prices and dimension lines go by it

    TKomora *Soused = DejKomoru(SousedID);
    if (!Soused) // it had its place in the unit only by the moved chamber
        return TVysledekUpravy::NeniCoVlozit;
    NastavSmerDleSouseda(Komora, *Soused, AMistoSouseda);
    const TVysledekUpravy Vysledek = Komora.PridejNovouKomoru(Soused, AMistoSouseda, /*ADialog=*/false);
    if (Vysledek != TVysledekUpravy::Hotovo)
        return Vysledek;
    DokonciUpravu(Komora);
    Puvodni.Ponech();
    return Vysledek;
}

// Opens the editing of the active chamber. After any result but Hotovo the old state returns, and
// the chamber is made active again.
TVysledekUpravy TJednotka::EditujAktivniKomoru()
{
    TKomora *Komora = DejAktivniKomoru();
    if (!Komora)
        return TVysledekUpravy::NicAktivni;
    const int ID = Komora->ID;
    TVysledekUpravy Vysledek;
    {
        // The inner block ends the life of the copy before the last lines of the method, so they
        // work with the restored chambers and the price is summed from them.
        TPuvodniKomory Puvodni(*this);
        Priznak = 0;
        for (TKomora *K : SeznamKomor.Items<TKomora>()) {
            K->Priznak = K->PriznakHluk = 0;
            K->PriznakPresunu = false;
        }
        Vysledek = Komora->EditujKomoru();
        if (Vysledek == TVysledekUpravy::Hotovo) {
            DokonciUpravu(*Komora);
            Puvodni.Ponech();
            return Vysledek;
        }
    }
    NastavAktivniKomoru(ID);
    SpoctiCenuAkce(*this);
    return Vysledek;
}

// --- Taking out

// No other chamber names it any more; it still knows its neighbours.
void TJednotka::OdpojKomoru(TKomora &AKomora)
{
    for (TKomora *K : SeznamKomor.Items<TKomora>()) {
        // The chamber's own links stay, as callers may still need to know where it stood.
        if (K == &AKomora)
            continue;
        for (const auto &Propojka : K->Propojeni)
            if (Propojka && Propojka->SousedniKomoraID == AKomora.ID)
                Propojka->SousedniKomoraID = -1;
        const std::vector<int> &Spojene = K->KonstrukcneSpojeneKomoryIDs;
        // The search is over before the call, which may change the very list it went through.
        if (std::find(Spojene.begin(), Spojene.end(), AKomora.ID) != Spojene.end())
            OdpojKonstrukcneKomory(AKomora, *K);
    }
}

// Closes the gap between two rows. When both blew into it or both took air from it, the second one turns.
void TJednotka::SpojRadu(TKomora &AKomora1, TMistoPripojeni AMisto1, TKomora &AKomora2,
                         TMistoPripojeni AMisto2)
{
    if (PripojKomory(&AKomora1, AMisto1, &AKomora2, AMisto2, /*APropojit=*/true) != TVysledekUpravy::Hotovo)
        return;
    const bool VzduchVen = AKomora1.DejPropojku(AMisto1)->VzduchVen;
    // If both sides have VzduchVen true, the second chamber gets false here and true at its far
    // end, and so on along its row.
    if (AKomora2.DejPropojku(AMisto2)->VzduchVen == VzduchVen)
        ZmenSmerVzduchu(&AKomora2, AMisto2, VzduchVen);
}

// Hands the chamber over to the caller; one who ignores the result destroys it. With ASpojitKomory
// the gap is closed and chambers that lose their hold are removed too, so pointers to other
// chambers may be dead afterwards.
std::unique_ptr<TKomora> TJednotka::VyjmiKomoru(TKomora *AKomora, bool ASpojitKomory)
{
    if (!AKomora)
        return nullptr;
    // Kept by ID because some neighbours may be removed before the list is used for the last time.
    struct TSoused {
        int ID = -1;
        TMistoPripojeni Misto = _stP; // of the chamber taken out
        TMistoPripojeni Protejsi = _stP;
    };
    std::vector<TSoused> Sousede;
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (TKomora *Soused = AKomora->DejSousedniKomoru(Misto)) {
            // Both places are read while the neighbours are still linked to the chamber.
            Sousede.push_back({Soused->ID, Misto, AKomora->DejMistoPripojeniSouseda(Misto)});
            if (AKomora->Zkompaktneni[Misto])
                Soused->ZrusZkompaktneni();
        }
    OdpojKomoru(*AKomora);
    std::unique_ptr<TKomora> Vyjmuta = SeznamKomor.VyjmiKomoru(AKomora);
    if (Vyjmuta->JeKompaktVzduchove)
        Vyjmuta->ZrusZkompaktneni();

    // Neighbours that are gone by now are skipped. After a successful joining the list is emptied,
    // so the call near the end does not repeat the reaction.
    const auto ReakceSousedu = [&] {
        for (const TSoused &S : Sousede)
            if (TKomora *Soused = DejKomoru(S.ID))
                Soused->NastavPoZmeneSousedniKomory();
    };
    if (ASpojitKomory && !Vyjmuta->JeVObouVetvich()) {
        // A copy, since Sousede is cleared after the joining while the search for loose chambers
        // still needs all of them.
        const std::vector<TSoused> Vsichni = Sousede;
        const auto DejSouseda = [&](TMistoPripojeni AMisto) {
            const auto S = std::find_if(Vsichni.begin(), Vsichni.end(),
                                        [AMisto](const TSoused &ASoused) { return ASoused.Misto == AMisto; });
            return S == Vsichni.end() ? nullptr : &*S;
        };
        const auto PocetSousedu = [&](const auto &ADvojice) {
            return !!DejSouseda(ADvojice.first) + !!DejSouseda(ADvojice.second);
        };
        // On a tie max_element gives the first pair. Neighbours at _stL and _stH make the counts
        // 1, 1, 0, so _stL with _stP is the row and the chamber at _stH is checked as a side one.
        const auto Dvojice =
            std::max_element(std::begin(DvojiceMist), std::end(DvojiceMist),
                             [&](const auto &A, const auto &B) { return PocetSousedu(A) < PocetSousedu(B); });
        if (PocetSousedu(*Dvojice) == 2) {
            const TSoused S1 = *DejSouseda(Dvojice->second), S2 = *DejSouseda(Dvojice->first);
            TKomora &K1 = *DejKomoru(S1.ID), &K2 = *DejKomoru(S2.ID);
            // If either side is not free, the row stays open and the neighbours react at the end
            // instead.
            if (K1.VolnaPropojka(S1.Protejsi) && K2.VolnaPropojka(S2.Protejsi)) {
                SpojRadu(K1, S1.Protejsi, K2, S2.Protejsi);
                ReakceSousedu();
                Sousede.clear();
                // The walk starts from the larger chamber; with equal sizes from K1.
                ProjdiPripojeniOdKomory(K2.Velikost > K1.Velikost ? &K2 : &K1);
            }
        }
        // What was held by this chamber alone goes with it.
        for (const TSoused &S : Vsichni) {
            // Looked up again in each pass, because an earlier one may have removed it. Neighbours
            // in the row itself are left alone.
            TKomora *Soused = DejKomoru(S.ID);
            if (!Soused || PocetSousedu(*Dvojice) == 0 || S.Misto == Dvojice->first ||
                S.Misto == Dvojice->second)
                continue;
            const bool MaCestu = std::any_of(Vsichni.begin(), Vsichni.end(), [&](const TSoused &AJiny) {
                return AJiny.ID != S.ID && ExistujeCesta(Soused, DejKomoru(AJiny.ID));
            });
            if (!MaCestu)
                VyjmiKomoru(Soused, /*ASpojitKomory=*/false);
        }
    }
    ReakceSousedu();
    if (ASpojitKomory)
        ProjdiPripojeni();
    return Vyjmuta;
}

void TJednotka::OdstranAktivniKomoru()
{
    TKomora *Komora = DejAktivniKomoru();
    if (!Komora)
        return;
    int NovaAktivniID = -1;
    for (const TMistoPripojeni Misto : MistaPripojeni) // the last one
        if (const TKomora *Soused = Komora->DejSousedniKomoru(Misto))
            NovaAktivniID = Soused->ID;
    VyjmiKomoru(Komora, /*ASpojitKomory=*/true);
    // The chosen neighbour may have gone together with the chamber. Then the first one in the list
    // takes over, or -1 in an empty unit.
    if (!DejKomoru(NovaAktivniID)) {
        const auto *Prvni = SeznamKomor.GetObjectAt<TKomora>(0);
        NovaAktivniID = Prvni ? Prvni->ID : -1;
    }
    ProvedVypocty();
    AktivniKomoraID = NovaAktivniID;
}

void TJednotka::OdstranPrechody()
{
    // Backwards, so that a removal does not shift the items still to be visited.
    for (int I = SeznamKomor.Count() - 1; I >= 0; --I) {
        auto *Prechod = SeznamKomor.GetObjectAt<TKomora>(I);
        if (!Prechod || Prechod->DruhElementu != _dePrechod)
            continue;
        // All that is needed of the transition is read before it is detached and destroyed below.
        const TMistoPripojeni Vstup = Prechod->DejVstupVzduchu();
        const TMistoPripojeni Vystup = Prechod->DejProtilehlouPropojku(Vstup);
        TKomora *Pred = Prechod->DejSousedniKomoru(Vstup);
        TKomora *Za = Prechod->DejSousedniKomoru(Vystup);
        const TMistoPripojeni MistoPred = Prechod->DejMistoPripojeniSouseda(Vstup);
        const TMistoPripojeni MistoZa = Prechod->DejMistoPripojeniSouseda(Vystup);
        OdpojKomoru(*Prechod);
        SeznamKomor.VyjmiKomoru(Prechod);
        if (Pred && Za)
            SpojRadu(*Pred, MistoPred, *Za, MistoZa);
        // The transition itself was the active one, so the chamber before it takes over, or else
        // the one behind it.
        if (!DejAktivniKomoru() && (Pred || Za))
            AktivniKomoraID = (Pred ? Pred : Za)->ID;
    }
}

void TJednotka::OdstranVsechnyKomory()
{
    SeznamKomor.Clear();
    AktivniKomoraID = 0;
    ProvedVypocty(); // without chambers the sizes are zero
}

// --- Air, sides and branches

void TJednotka::ZmenSmerVzduchu(bool APrivod, bool AOdvod)
{
    // While a chamber has the mark, it takes its right side for the left one.
    for (TKomora *K : SeznamKomor.Items<TKomora>())
        K->ZmenitSmerVzduchu = false;
    for (TKomora *K : SeznamKomor.Items<TKomora>()) {
        K->ZmenSmerVzduchu(APrivod, AOdvod);
        K->UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
        K->ZkontrolujZkompaktneni();
    }
    // Just one branch turned, and APrivod says which: true with false means the supply one, false
    // with true the exhaust one.
    if (APrivod != AOdvod) // where the branches meet in one row, the other one follows
        for (TKomora *K : SeznamKomor.Items<TKomora>())
            if (K->PatriDoVetve(APrivod))
                K->NastavSmerVzduchuSousedu();
    ProvedVypocty(); // places them all
}

// Goes along a row from AMisto. AVzduchVen is the flag of the neighbour before it: with true, each
// chamber gets false on the near side and true on the far one.
void TJednotka::ZmenSmerVzduchu(TKomora *AKomora, TMistoPripojeni AMisto, bool AVzduchVen)
{
    std::vector<const TKomora *> Projite; // the row may be a ring
    while (AKomora && std::find(Projite.begin(), Projite.end(), AKomora) == Projite.end()) {
        Projite.push_back(AKomora);
        const TMistoPripojeni Protejsi = AKomora->DejKonecCesty(AMisto);
        const bool KonciZde = AKomora->DejPocetPokracovani() > 2; // there the air mixes
        AKomora->NastavSmerVzduchuNaPropojce(AMisto, !AVzduchVen);
        if (!KonciZde)
            AKomora->NastavSmerVzduchuNaPropojce(Protejsi, AVzduchVen);
        AKomora->NastavPoZmeneSmeruVzduchu();
        // Has to be asked before AKomora moves on, since it is the place on the next chamber.
        AMisto = AKomora->DejMistoPripojeniSouseda(Protejsi);
        AKomora = KonciZde ? nullptr : AKomora->DejSousedniKomoru(Protejsi);
    }
}

void TJednotka::ZrcadloveOtoc()
{
    for (TKomora *K : SeznamKomor.Items<TKomora>()) {
        K->ZrcadloveOtoc(_osaX);
        K->UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
    }
    // A second loop, so that each chamber finds the others already mirrored.
    for (TKomora *K : SeznamKomor.Items<TKomora>())
        K->NastavZkompaktneni();
    // A free space with a duct at its other end has another number, and is still the same. Merged numbers
    // have no type by which their line could be found.
    for (TCenaPolozka *Polozka : DejSpoctene(CenovyRozpis)) {
        const TKomora *K = DejKomoru(Polozka->ElementID);
        if (K && !K->MaCenuPodleTypu() && !Polozka->TypID.isEmpty() &&
            !K->MaKodCeniku(Polozka->DejKodCeniku()))
            Polozka->ZapomenKodCeniku();
    }
    ProvedVypocty();
}

void TJednotka::ZmenPrivodOdvod(TZmenaVetve AZmena)
{
    for (TKomora *K : SeznamKomor.Items<TKomora>()) {
        // Privod puts every chamber into supply, even those in both branches. Otherwise those keep
        // their flag, while the rest are swapped by Prohodit and get false from any other value.
        if (AZmena == TZmenaVetve::Privod)
            K->Privod = true;
        else if (!K->JeVObouVetvich())
            K->Privod = AZmena == TZmenaVetve::Prohodit && !K->Privod;
        K->NastavParametryPropojek(); // the openings belong to the same branch
    }
}

// Returns whether the cursor moved; it stays with no active chamber or no neighbour on that side.
bool TJednotka::PosunKurzor(TMistoPripojeni ASmer)
{
    const TKomora *Komora = DejAktivniKomoru();
    const TKomora *Soused = Komora ? Komora->DejSousedniKomoru(ASmer) : nullptr;
    if (Soused)
        NastavAktivniKomoru(Soused->ID);
    return Soused;
}

// --- What the user is told

QString TJednotka::TextChyby(TVysledekUpravy AVysledek)
{
    const auto NelzePripojit = [](const QString &ADuvod) {
        return GetLangText("TextKomoryNelzePripojit", "Komory nelze připojit !") + "\r" + ADuvod;
    };
    switch (AVysledek) {
    case TVysledekUpravy::ChybiKomora:
        return GetLangText("TextPriPripojovaniNastalUkazatelNil", "Při připojování nastal ukazatel nil !");
    case TVysledekUpravy::MistaNejsouProtilehla:
        return NelzePripojit(GetLangText("TextPropojkyNejsouProtilehle", "Propojky nejsou protilehlé !"));
    case TVysledekUpravy::NeniPropojka:
        return NelzePripojit(GetLangText("TextNeniNastavenaPropojka", "Není nastavena propojka !"));
    case TVysledekUpravy::NesouhlasiSmerVzduchu:
        return NelzePripojit(
            GetLangText("TextNastalNesouladSmeruVzduchu", "Nastal nesoulad směrů vzduchu !"));
    case TVysledekUpravy::NeniCoVlozit:
        return GetLangText("TextNeniNastavenaKomoraKVlozeni", "Není nastavena žádná komora k vložení");
    case TVysledekUpravy::JednotkaJePrazdna:
        return GetLangText("TextJednotkaNeobsahujeZadnouKomoru", "Jednotka neobsahuje žádnou komoru");
    case TVysledekUpravy::JednotkaNeniUzavrena:
        return GetLangText("TextJednotkaNeniUzavrena", "Jednotka není uzavřena");
    // Results without a message, such as Hotovo and NicAktivni, give an empty string.
    default:
        return {};
    }
}
