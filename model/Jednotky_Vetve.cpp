/*
 * Follows the air through a unit: which chambers can be reached from one another, in what order
 * they stand in the supply and extract branches, and what temperature and humidity arrive in them.
 * Chambers are joined by links at their openings, and VzduchVen marks an opening through which air
 * leaves. SeradKomoryVeVetvich rebuilds both branch lists, starting from the inlets. For
 * temperatures, NastavVychoziTeploty puts the unit's own inlet air at the openings, and
 * ProjdiTeploty carries air onward from a given chamber.
 */
#include "Jednotky.h"

#include <deque>

// --- Ways

std::vector<const TKomora *>
DejDosazitelneKomory(const TKomora *AKomora,
                     const std::function<bool(const TJednoPropojeni &APropojka)> &ALzePres)
{
    // The vector is result and queue in one: the loop reads on while neighbours are appended, so
    // the nearest come first. Skipping those already found ends the search in a ring. An index is
    // used because push_back can invalidate iterators. The start is part of the result, and a null
    // start gives an empty one.
    std::vector<const TKomora *> Komory;
    if (AKomora)
        Komory.push_back(AKomora);
    for (size_t I = 0; I < Komory.size(); ++I)
        for (const TMistoPripojeni Misto : MistaPripojeni) {
            const TKomora *Soused = Komory[I]->DejSousedniKomoru(Misto);
            if (Soused && ALzePres(*Komory[I]->DejPropojku(Misto)) &&
                std::find(Komory.begin(), Komory.end(), Soused) == Komory.end())
                Komory.push_back(Soused);
        }
    return Komory;
}

bool TJednotka::ExistujeCesta(const TKomora *AKomora1, const TKomora *AKomora2) const
{
    // Links are followed against the air as well. A chamber reaches itself, and null on either
    // side gives false.
    const std::vector<const TKomora *> Komory =
        DejDosazitelneKomory(AKomora1, [](const TJednoPropojeni &) { return true; });
    return AKomora2 && std::find(Komory.begin(), Komory.end(), AKomora2) != Komory.end();
}

int TJednotka::DejPocetKomorNaTrase(const TKomora *AKomora, const TKomora::THledanySoused &AHledane) const
{
    // An unset direction is replaced by the link's own value, so the comparison holds and the walk
    // goes both ways.
    const std::vector<const TKomora *> Komory =
        DejDosazitelneKomory(AKomora, [&](const TJednoPropojeni &APropojka) {
            return APropojka.VzduchVen == AHledane.VzduchVen.value_or(APropojka.VzduchVen);
        });
    // Kind and branch restrict the count but not the walk, so chambers that do not match are still
    // passed through. The start counts too: three chambers in a row without any criteria give 3.
    return int(std::count_if(Komory.begin(), Komory.end(), [&](const TKomora *Komora) {
        return Komora->DruhElementu == AHledane.Druh.value_or(Komora->DruhElementu) &&
               (!AHledane.Privod || Komora->PatriDoVetve(*AHledane.Privod));
    }));
}

// --- Branches

std::vector<TKomora *> TJednotka::NajdiVstupyVetve(bool APrivod) const
{
    std::vector<TKomora *> Vstupy;
    const auto PridejKdyz = [&](const std::function<bool(const TKomora &)> &AJeVstup) {
        // A chamber keeps the place that the first matching pass gave it, for later passes skip
        // what is already listed.
        for (TKomora *Komora : SeznamKomor.Items<TKomora>())
            if (std::find(Vstupy.begin(), Vstupy.end(), Komora) == Vstupy.end() && AJeVstup(*Komora))
                Vstupy.push_back(Komora);
    };
    // The usual inlets come first, and those that get air from other chambers too come last.
    for (const bool BezVzduchuZJineKomory : {true, false})
        for (const bool PouzeStandardni : {true, false})
            PridejKdyz([&](const TKomora &K) {
                return K.JePripojeniJednotkyNaVzduch({.Privod = APrivod,
                                                      .VzduchVen = false,
                                                      .PouzeStandardni = PouzeStandardni,
                                                      .BezVzduchuZJineKomory = BezVzduchuZJineKomory});
            });
    // Last come chambers that stand at the start of a way without being connected to outside air:
    // no neighbour at an inlet, but at least one at an outlet.
    PridejKdyz([&](const TKomora &K) {
        return K.PatriDoVetve(APrivod) &&
               K.DejPocetSousednichKomorTypu({.Privod = APrivod, .VzduchVen = false}) == 0 &&
               K.DejPocetSousednichKomorTypu({.Privod = APrivod, .VzduchVen = true}) > 0;
    });
    return Vstupy;
}

namespace {

// Puts the chambers of one branch in the order of the air.
class TRazeniVetve {
public:
    // The result goes straight into the given vector, which also serves as the record of visited
    // chambers, so it must be empty at the start and outlive this object.
    TRazeniVetve(std::vector<TKomora *> &AVetev, bool APrivod) : Vetev(AVetev), Privod(APrivod) {}

    void ProjdiOdVstupu(TKomora &AKomora)
    {
        // The inlet is taken to be opposite the first outlet found in this order of places;
        // without an outlet it is _stP.
        for (const TMistoPripojeni Misto :
             {_stP, _stPH, _stL, _stLD, _stKS, _stKSP, _stOS, _stOSL, _stH, _stHL, _stD, _stDP})
            if (const TJednoPropojeni *P = AKomora.DejPropojku(Misto); P && P->VzduchVen)
                return Projdi(AKomora, AKomora.DejProtilehlouPropojku(Misto));
        Projdi(AKomora, _stP);
    }

    // What is still waiting gets its air in a ring.
    void Dokonci()
    {
        // Zarad can lead to further entries in Cekajici, hence the index and the copied pair: a
        // reference would dangle once the vector grows. A chamber can be listed twice or have been
        // placed meanwhile, so that is tested when its turn comes.
        for (size_t I = 0; I < Cekajici.size(); ++I)
            if (const auto [Komora, Vstup] = Cekajici[I]; !JeVeVetvi(*Komora))
                Zarad(*Komora, Vstup);
    }

private:
    bool JeVeVetvi(const TKomora &AKomora) const
    {
        return std::find(Vetev.begin(), Vetev.end(), &AKomora) != Vetev.end();
    }

    // Heat recovery belongs to both branches, but each of its openings to one.
    bool JeOtvorVetve(const TKomora &AKomora, TMistoPripojeni AMisto) const
    {
        // An opening without a link does not exclude the chamber from the branch.
        const TJednoPropojeni *P = AKomora.DejPropojku(AMisto);
        return AKomora.PatriDoVetve(Privod) && (!AKomora.JeVObouVetvich() || !P || P->Privod == Privod);
    }

    // A chamber that blows into this one is not in the list yet.
    bool CekaNaVzduch(const TKomora &AKomora) const
    {
        return std::any_of(std::begin(MistaPripojeni), std::end(MistaPripojeni), [&](TMistoPripojeni Misto) {
            // Both ends of the link must belong to this branch, so extract air entering a heat
            // exchanger does not hold up the supply branch.
            const TKomora *Soused = AKomora.DejSousedniKomoru(Misto);
            return Soused && !AKomora.DejPropojku(Misto)->VzduchVen && JeOtvorVetve(AKomora, Misto) &&
                   JeOtvorVetve(*Soused, AKomora.DejMistoPripojeniSouseda(Misto)) && !JeVeVetvi(*Soused);
        });
    }

    void Projdi(TKomora &AKomora, TMistoPripojeni AVstup)
    {
        if (JeVeVetvi(AKomora))
            return;
        // A waiting chamber is tried again whenever another one that blows into it is placed. If
        // the inlets A and B both blow into C, then after A the chamber C waits for B; B's turn
        // places B and at once C, which gives A, B, C.
        if (CekaNaVzduch(AKomora))
            Cekajici.emplace_back(&AKomora, AVstup);
        else
            Zarad(AKomora, AVstup);
    }

    void Zarad(TKomora &AKomora, TMistoPripojeni AVstup)
    {
        // Has to be entered before going on, because CekaNaVzduch looks for it here when the
        // chambers behind are tried.
        Vetev.push_back(&AKomora);
        const auto JdiDal = [&](TMistoPripojeni AMisto) {
            TKomora *Soused = AKomora.DejSousedniKomoru(AMisto);
            if (Soused && AKomora.DejPropojku(AMisto)->VzduchVen && Soused->PatriDoVetve(Privod))
                Projdi(*Soused, AKomora.DejMistoPripojeniSouseda(AMisto));
        };
        JdiDal(AKomora.DejProtilehlouPropojku(AVstup)); // straight on first
        for (const TMistoPripojeni Misto : MistaPripojeni)
            JdiDal(Misto);
    }

    std::vector<TKomora *> &Vetev;
    const bool Privod;
    std::vector<std::pair<TKomora *, TMistoPripojeni>> Cekajici; // with their inlets
};

} // namespace

void TJednotka::SeradKomoryVeVetvich()
{
    for (const bool Privod : {true, false}) {
        // A reference, so the ordering fills the unit's own lists.
        std::vector<TKomora *> &Vetev = SeznamKomor.DejVetev(Privod);
        Vetev.clear();
        TRazeniVetve Razeni(Vetev, Privod);
        for (TKomora *Vstup : NajdiVstupyVetve(Privod))
            Razeni.ProjdiOdVstupu(*Vstup);
        Razeni.Dokonci();
    }

    // What no air reaches from outside
    for (TKomora *Komora : SeznamKomor.Items<TKomora>()) {
        const auto JeVeVetvi = [&](bool APrivod) {
            const std::vector<TKomora *> &Vetev = SeznamKomor.DejVetev(APrivod);
            return std::find(Vetev.begin(), Vetev.end(), Komora) != Vetev.end();
        };
        // Being in one list is enough. A chamber found in neither is appended behind the ordered
        // ones, to each branch it belongs to.
        if (JeVeVetvi(true) || JeVeVetvi(false))
            continue;
        for (const bool Privod : {true, false})
            if (Komora->PatriDoVetve(Privod))
                SeznamKomor.DejVetev(Privod).push_back(Komora);
    }
}

bool TJednotka::MaObeVetve() const
{
    bool Privod = false, Odvod = false;
    // End elements do not count, while a single chamber that belongs to both branches is enough
    // for a true result.
    for (const TKomora *Komora : SeznamKomor.Items<TKomora>())
        if (!Komora->JeKoncovyElement()) {
            Privod = Privod || Komora->PatriDoVetve(true);
            Odvod = Odvod || Komora->PatriDoVetve(false);
        }
    return Privod && Odvod;
}

// --- Air

// The unit's air enters the chamber at this opening. A branch that the chamber does not have is null.
static void NastavVychoziVzduch(const TJednotka &AJednotka, TJednoPropojeni &OPropojka, TPracovniBod *OZimni,
                                TPracovniBod *OLetni)
{
    // The branch of the opening decides which of the unit's working points supplies the air.
    const TPracovniBod &Zimni = *AJednotka.DejPracovniBod(OPropojka.Privod, /*ALetni=*/false);
    const TPracovniBod &Letni = *AJednotka.DejPracovniBod(OPropojka.Privod, /*ALetni=*/true);
    OPropojka.TeplotaZimni = Zimni.VstupniTeplota;
    OPropojka.VlhkostZimni = Zimni.VstupniVlhkost;
    OPropojka.TeplotaLetni = Letni.VstupniTeplota;
    OPropojka.VlhkostLetni = Letni.VstupniVlhkost;
    if (OZimni)
        OZimni->ZkopirujVstup(&Zimni);
    if (OLetni)
        OLetni->ZkopirujVstup(&Letni);
}

// The chamber has got other air. True when another coil has changed its size.
static bool PrepocitejKomoru(TKomora &AKomora)
{
    // std::tuple copies the values. With std::tie both sides of the final comparison would refer
    // to the same fields, and no change would ever show.
    const auto DejRozmery = [&] { return std::tuple(AKomora.XX, AKomora.YY, AKomora.ZZ); };
    const auto Puvodni = DejRozmery();
    AKomora.PrizpusobVstupu();
    AKomora.SpoctiPracovniBod();
    AKomora.NastavPokracovani();
    return DejRozmery() != Puvodni;
}

void TJednotka::NastavVychoziTeploty()
{
    // Between heat exchangers the air would otherwise go on from where the last calculation has left it.
    for (TKomora *Komora : SeznamKomor.Items<TKomora>())
        for (const auto &Propojka : Komora->Propojeni)
            if (Propojka) {
                // Here just the links are reset, inner ones included; the working points get their
                // inlet air below, at the openings to the outside.
                NastavVychoziVzduch(*this, *Propojka, nullptr, nullptr);
                if (Komora->JeVObouVetvich())
                    Komora->PrevezmiVzduch(*Propojka);
            }

    for (TKomora *Komora : SeznamKomor.Items<TKomora>()) {
        if (Komora->JeKoncovyElement()) {
            TJednoPropojeni *Propojka = Komora->DejPropojku(Komora->DejPolohuPripojeni());
            if (!Propojka || !Propojka->VzduchVen)
                continue;
            NastavVychoziVzduch(*this, *Propojka, Komora->ZimniProvoz.get(), Komora->LetniProvoz.get());
            // An end element passes the air on unchanged, so its inlet values become its outlet
            // values without a calculation.
            Komora->ZimniProvoz->ZapisVstupNaVystup();
            Komora->LetniProvoz->ZapisVstupNaVystup();
            continue;
        }
        // A chamber can have several free inlets; it is recomputed once, after all of them have
        // got their air.
        bool MaVstup = false;
        for (const TMistoPripojeni Misto : MistaPripojeni) {
            if (!Komora->VolnaPropojka(Misto) || Komora->DejPropojku(Misto)->VzduchVen)
                continue;
            TJednoPropojeni &Propojka = *Komora->DejPropojku(Misto);
            NastavVychoziVzduch(*this, Propojka, Komora->DejPracovniBod(Propojka.Privod, /*ALetni=*/false),
                                Komora->DejPracovniBod(Propojka.Privod, /*ALetni=*/true));
            MaVstup = true;
        }
        if (MaVstup && PrepocitejKomoru(*Komora))
            Komora->ZnovuPripojit = true;
    }
}

static std::vector<double> DejVystupniVzduch(const TKomora &AKomora)
{
    std::vector<double> Vzduch;
    // Four values for each outlet, in a fixed order, so that two snapshots can be compared by
    // position.
    for (const auto &P : AKomora.Propojeni)
        if (P && P->VzduchVen)
            Vzduch.insert(Vzduch.end(), {P->TeplotaZimni, P->VlhkostZimni, P->TeplotaLetni, P->VlhkostLetni});
    return Vzduch;
}

// By more than is worth another round
static bool ZmenilSeVzduch(const std::vector<double> &APuvodni, const std::vector<double> &ANovy)
{
    // Lists of different length count as changed. 20.0 and 20.0005 are taken as equal, 20.0 and
    // 20.002 are not, and humidity has the same limit.
    return !std::ranges::equal(APuvodni, ANovy, [](double A, double B) { return std::abs(A - B) <= 0.001; });
}

void TJednotka::ProjdiTeploty(TKomora *AKomora)
{
    // Where the air of several ways meets, the chambers behind need it again when the last one has come.
    // Between heat exchangers it settles within some rounds, in a ring perhaps never.
    constexpr int NejvicePruchodu = 50;
    if (!AKomora)
        return;
    // Counts how often a chamber has been taken from the queue in this run, so it must start from
    // zero.
    for (TKomora *Komora : SeznamKomor.Items<TKomora>())
        Komora->PriznakTeploty = 0;
    // One after another, so that each round passes all exchangers of a row.
    std::deque<TKomora *> Cekajici = {AKomora};
    while (!Cekajici.empty()) {
        TKomora &Komora = *Cekajici.front();
        Cekajici.pop_front();
        ++Komora.PriznakTeploty;
        for (const TMistoPripojeni Misto : MistaPripojeni) {
            TKomora *Soused = Komora.DejSousedniKomoru(Misto);
            if (!Soused || !Komora.DejPropojku(Misto)->VzduchVen)
                continue;
            // Has to be taken before the new air comes in, as the recalculation overwrites the
            // outlets.
            const std::vector<double> Puvodni = DejVystupniVzduch(*Soused);
            Soused->PrevezmiVzduch(*Komora.DejPropojku(Misto));
            if (PrepocitejKomoru(*Soused))
                AKomora->ZnovuPripojit = true;
            // The first time the air is handed on whatever it is, later only while it still
            // changes and the limit is not reached, which guarantees an end. If A blows into B and
            // C, and both blow into D, then D is recomputed twice but, being queued already, hands
            // its air on once.
            const bool Predat =
                Soused->PriznakTeploty == 0 || (Soused->PriznakTeploty < NejvicePruchodu &&
                                                ZmenilSeVzduch(Puvodni, DejVystupniVzduch(*Soused)));
            if (Predat && std::ranges::find(Cekajici, Soused) == Cekajici.end())
                Cekajici.push_back(Soused);
        }
    }
}
