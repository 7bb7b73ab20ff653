/*
 * Describes the openings of chambers, how the places on a chamber relate to each other, and the
 * list of chambers in a unit with its two branches. The place functions look up tables indexed by
 * place and axis. The list owns the chambers, while the branches hold plain pointers to them, so
 * clearing, removing and copying have to keep both in step.
 */
#include "Propojeni.h"

#include "Komory.h"
#include "qrv_Debug.h"
#include "Rady.h"

// --- One opening

static void Zaklad(auto &S, auto &O)
{
    S.Fields(O.SousedniKomoraID, O.MistoSouseda, O.Umisteni_A, O.Umisteni_B, O.PrutokVzduchu, O.VzduchVen,
             O.TeplotaZimni, O.TeplotaLetni, O.VlhkostZimni, O.VlhkostLetni, O.Privod, O.PripojeniNaPotrubi);
}

static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] { Zaklad(S, O); });
    S.Block(544, [&] { S.Fields(O.Umisteni_C); });
    S.Block(551, [&] { S.Fields(O.Rozmer_A, O.Rozmer_B); });
    S.Block(567, [&] { S.Fields(O.Velikost); });
}

bool TJednoPropojeni::Load(TReader &R)
{
    const bool Nacteno = R.Record([&] { Bloky(R, *this); }, [&] { Zaklad(R, *this); });
    // NaN would slip through comparisons with TeplotaNenastavena, as it equals nothing.
    if (Nacteno && std::isnan(TeplotaLetni))
        TeplotaLetni = TeplotaNenastavena;
    return Nacteno;
}

bool TJednoPropojeni::Save(TWriter &W) const
{
    return W.Record([&] { Bloky(W, *this); });
}

// --- Places

TMistoPripojeni DejStranuMista(TMistoPripojeni AMisto)
{
    // Indexed by TMistoPripojeni, like the rows of Obrazy below; a change in the order of that
    // enum has to be followed in both.
    static constexpr TPodleMist<TMistoPripojeni> Strany = {_stP,  _stH,  _stL, _stD, _stOS, _stKS,
                                                           _stOS, _stKS, _stP, _stH, _stL,  _stD};
    return JeMistoPripojeni(AMisto) ? Strany[AMisto] : _stP;
}

TMistoPripojeni DejProtilehleMisto(TMistoPripojeni AMisto)
{
    // Goes to the main place of the face first, then mirrors it along the face's own axis: _stH
    // lies on Z and gives _stD. An invalid place gives _stP.
    return JeMistoPripojeni(AMisto) ? DejZrcadloveMisto(DejStranuMista(AMisto), DejOsuMista(AMisto)) : _stP;
}

TMistoPripojeni DejDalsiMisto(TMistoPripojeni AMisto, int AOsa, bool ADopredu)
{
    using TKruh = std::array<TMistoPripojeni, 4>;
    // One ring for each axis, without the two faces that the axis passes through. Those faces and
    // the second places are returned unchanged.
    static constexpr std::array<TKruh, 3> Kruhy = {
        {{_stH, _stOS, _stD, _stKS}, {_stP, _stD, _stL, _stH}, {_stP, _stKS, _stL, _stOS}}};
    if (AOsa < _osaX || AOsa > _osaZ)
        return AMisto;
    const TKruh &Kruh = Kruhy[AOsa];
    const auto Poloha = std::find(Kruh.begin(), Kruh.end(), AMisto);
    // Three steps forward are one step back without a negative index: around X, _stH at 0 goes
    // back to 3, which is _stKS.
    return Poloha == Kruh.end() ? AMisto : Kruh[(Poloha - Kruh.begin() + (ADopredu ? 1 : 3)) % 4];
}

TMistoPripojeni DejZrcadloveMisto(TMistoPripojeni AMisto, int AOsa)
{
    static constexpr std::array<TPodleMist<TMistoPripojeni>, 3> Obrazy = {
        {{_stL, _stH, _stP, _stD, _stOS, _stKS, _stOSL, _stKSP, _stLD, _stHL, _stPH, _stDP},
         {_stP, _stH, _stL, _stD, _stKS, _stOS, _stKSP, _stOSL, _stPH, _stHL, _stLD, _stDP},
         {_stP, _stD, _stL, _stH, _stOS, _stKS, _stOSL, _stKSP, _stPH, _stDP, _stLD, _stHL}}};
    return JeMistoPripojeni(AMisto) && AOsa >= _osaX && AOsa <= _osaZ ? Obrazy[AOsa][AMisto] : _stP;
}

// --- Chambers of a unit

void TSeznamKomor::Clear()
{
    // The branches go first, so that they do not point to chambers that are no longer in the list.
    PrivodniVetev.clear();
    OdvodniVetev.clear();
    TListObjects::Clear();
}

TKomora *TSeznamKomor::DejKomoru(int AID) const
{
    for (TKomora *Komora : Items<TKomora>())
        if (Komora->ID == AID)
            return Komora;
    return nullptr;
}

std::vector<TKomora *> TSeznamKomor::DejPodleID() const
{
    std::vector<TKomora *> Komory;
    for (TKomora *Komora : Items<TKomora>())
        Komory.push_back(Komora);
    std::sort(Komory.begin(), Komory.end(), [](const TKomora *A, const TKomora *B) { return A->ID < B->ID; });
    return Komory;
}

TKomora *TSeznamKomor::PridejKomoru(std::unique_ptr<TKomora> AKomora)
{
    TLogProc Log("PridejKomoru");
    int Nejvetsi = 0;
    for (const TKomora *Komora : Items<TKomora>())
        Nejvetsi = std::max(Nejvetsi, Komora->ID);
    // Gaps are not filled: after 1, 2 and 5 comes 6, and an empty list starts at 1. The chamber
    // joins no branch here.
    AKomora->ID = Nejvetsi + 1;
    return Add(std::move(AKomora));
}

std::unique_ptr<TKomora> TSeznamKomor::VyjmiKomoru(const TKomora *AKomora)
{
    // Both branches have to forget the chamber before it goes to the caller, who owns it from then
    // on.
    std::erase(PrivodniVetev, AKomora);
    std::erase(OdvodniVetev, AKomora);
    return std::unique_ptr<TKomora>(static_cast<TKomora *>(Take(IndexOf(AKomora)).release()));
}

void TSeznamKomor::Assign(Tqrv_Persistent *AJednotka, const TSeznamKomor &ASeznam)
{
    // ASeznam has to be a different list, because this one is emptied before copying starts.
    Clear();
    for (TKomora *Komora : ASeznam.Items<TKomora>()) {
        Add(::CreateCopy(Komora, AJednotka));
        // Writes the position of the copy, counted from 1, into the source chamber. AssignVetve
        // needs it to find the copy, so it can run only after this loop.
        Komora->PriznakIndexu = Count();
    }
    AssignVetve(ASeznam);
}

void TSeznamKomor::AssignVetve(const TSeznamKomor &ASeznam)
{
    const auto Prevod = [this](const std::vector<TKomora *> &AZdroj, std::vector<TKomora *> &OCil) {
        OCil.clear();
        // The mark is one higher than the index: 1 leads to the chamber at 0. A chamber without a
        // counterpart is logged and left out, and the rest keep their order.
        for (const TKomora *Komora : AZdroj)
            if (auto *Kopie = GetObjectAt<TKomora>(Komora->PriznakIndexu - 1))
                OCil.push_back(Kopie);
            else
                GlobalDebugLog().WriteError("Komora není v základním seznamu !");
    };
    Prevod(ASeznam.PrivodniVetev, PrivodniVetev);
    Prevod(ASeznam.OdvodniVetev, OdvodniVetev);
}
