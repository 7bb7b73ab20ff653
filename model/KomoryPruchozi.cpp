/*
 * Keeps the inlet and outlet of a chamber with one air stream and derives from them its sizes,
 * connections, duct flags and end plates. The two positions are the shared state: joining,
 * turning, mirroring and the user's moves change them, and NastavPokracovani then rebuilds the
 * connections to match. Duct flags sit on those connections, so they are written after it. The end
 * plates depend on positions, neighbours and type, and are therefore brought up to date at the end
 * of such a change. While a turn of the air waits, DejOtvor, DejCelo and NastavOtvory translate
 * between the stored ends and those the user sees.
 */
#include "KomoryPruchozi.h"

#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_Debug.h"
#include "Rady.h"

// The base part is assigned even when CorrectSource gives nothing; in that case both plates stay
// as they were. Plates are handed over with this chamber as the owner, so it doesn't share them
// with the source.
void TPruchoziKomora::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_WithValues::Assign(ASource);
    const auto *Zdroj = CorrectSource<TPruchoziKomora>(ASource);
    if (!Zdroj)
        return;
    AssignPersistentField(CeloProPripojeniNaPotrubiSani, Zdroj->CeloProPripojeniNaPotrubiSani.get(), this);
    AssignPersistentField(CeloProPripojeniNaPotrubiVytlak, Zdroj->CeloProPripojeniNaPotrubiVytlak.get(),
                          this);
}

// --- Stored form

static void Celo(TWriter &W, const TPruchoziKomora &, const std::unique_ptr<TCeloNaPotrubi> &ACelo)
{
    // The flag goes first, because the reader has to know whether an object follows before it
    // touches the stream.
    W.WriteBoolean(ACelo != nullptr);
    if (ACelo)
        W.WriteObject(*ACelo);
}

static void Celo(TReader &R, TPruchoziKomora &AKomora, std::unique_ptr<TCeloNaPotrubi> &OCelo)
{
    if (!R.ReadBoolean())
        return; // one that the chamber has already stays
    // ReadObject fills an existing object, so a missing plate is created first, with the chamber
    // as its owner.
    if (!OCelo)
        OCelo = Create<TCeloNaPotrubi>(&AKomora);
    R.ReadObject(*OCelo);
}

// One template serves reader and writer, so the order of the fields can't differ between them.
// Load_V499 reads the same three, so a field added here would also shift the reading of the older
// form.
static void Zaklad(auto &S, auto &O)
{
    S.Fields(O.PolohaVstupuVzduchu, O.PolohaVystupuVzduchu, O.ZmenaPolohyPovolena);
}

// The type of S picks the matching Celo overload, and O is const when writing. The numbers
// identify the blocks in stored files, and the order inside a block is part of the format.
static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] { Zaklad(S, O); });
    S.Block(592, [&] {
        Celo(S, O, O.CeloProPripojeniNaPotrubiSani);
        Celo(S, O, O.CeloProPripojeniNaPotrubiVytlak);
    });
    S.Block(968, [&] {
        S.Fields(O.SaniSmerH_Mozny, O.SaniSmerD_Mozny, O.VytlakSmerH_Mozny, O.VytlakSmerD_Mozny);
    });
}

bool TPruchoziKomora::Load(TReader &R)
{
    // The base is read first and a failure there ends the reading. Record gets two readers: one
    // for the blocks, one for the form without them.
    return TKomora::Load(R) && R.Record([&] { Bloky(R, *this); }, [&] { Load_V499(R); });
}

void TPruchoziKomora::Load_V499(TReader &R)
{
    Zaklad(R, *this);
}

bool TPruchoziKomora::Save(TWriter &W) const
{
    return TKomora::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Life

static void NastavPripojeniNaPotrubi(const TKomora &AKomora, TMistoPripojeni AMisto, const TKomora *ASoused)
{
    // Without a connection at that place or without a neighbour the flag keeps its value.
    if (TJednoPropojeni *Propojka = AKomora.DejPropojku(AMisto); Propojka && ASoused)
        Propojka->PripojeniNaPotrubi = ASoused->JeKoncovyElement();
}

// A chamber without a neighbour keeps the inlet and outlet it has, by default left and right. The
// plates come last, since they look at the neighbours on the final sides.
void TPruchoziKomora::Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    TKomora::Zaloz(ASousedniKomora, AMistoSouseda);
    if (ASousedniKomora)
        ZarovnejSeSousedem(*ASousedniKomora, AMistoSouseda);
    else
        NastavPokracovani();
    NastavCelaProPripojeniNaPotrubi();
}

// The air passes straight on through the chamber.
void TPruchoziKomora::ZarovnejSeSousedem(const TKomora &ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    // The place is given as the neighbour sees it, so this chamber touches it with the opposite
    // one. Put at the right of its neighbour, it touches with _stL and its far side is _stP.
    const TMistoPripojeni Dotyk = DejProtilehlouPropojku(AMistoSouseda);
    const TMistoPripojeni Druhe = DejProtilehlouPropojku(Dotyk);
    if (const TJednoPropojeni *Propojka = ASousedniKomora.DejPropojku(AMistoSouseda)) {
        // Where the neighbour blows out, this chamber sucks: with the touch at _stL the air goes
        // from _stL to _stP. Where the neighbour sucks, it goes from _stP to _stL. If the
        // neighbour has no connection there, the positions stay.
        PolohaVstupuVzduchu = Propojka->VzduchVen ? Dotyk : Druhe;
        PolohaVystupuVzduchu = Propojka->VzduchVen ? Druhe : Dotyk;
    }
    // Creates the connections on the new sides; the duct flags below need them to exist.
    NastavPokracovani();
    NastavPripojeniNaPotrubi(*this, Dotyk, &ASousedniKomora);
    // On its other side comes the chamber that has stood there.
    NastavPripojeniNaPotrubi(*this, Druhe, ASousedniKomora.DejSousedniKomoru(AMistoSouseda));
}

TVysledekUpravy TPruchoziKomora::NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                                    bool ASpocitatPracovniBod)
{
    TLogProc Log("TPruchoziKomora.NastavPredPridanim");
    // Two cases call for a new alignment: the touching side is no opening, or a chamber already
    // stands at that place and the far side is no opening. An inlet at _stL with an outlet at _stH
    // may thus be added at the right end of a row, but is straightened when it is put between two
    // chambers.
    const auto JeOtvor = [this](TMistoPripojeni AMisto) {
        return AMisto == PolohaVstupuVzduchu || AMisto == PolohaVystupuVzduchu;
    };
    // One that has lain along another axis, or round a corner and now comes between two chambers
    if (ASousedniKomora &&
        (!JeOtvor(DejProtilehlouPropojku(AMistoSouseda)) ||
         (ASousedniKomora->DejSousedniKomoru(AMistoSouseda) && !JeOtvor(DejStranuMista(AMistoSouseda)))))
        ZarovnejSeSousedem(*ASousedniKomora, AMistoSouseda);
    // Taken after the alignment, so that the edit starts from the inlet as it now lies.
    PuvodniPolohaVstupuVzduchu = PolohaVstupuVzduchu;
    const TVysledekUpravy Vysledek =
        TKomora::NastavPredPridanim(ASousedniKomora, AMistoSouseda, ASpocitatPracovniBod);
    NastavPokracovani();
    ZmenaPolohyPovolena = !ASousedniKomora;
    // Follows NastavPokracovani, which has just set the connection that carries this flag.
    NastavPripojeniNaPotrubi(*this, MistoPripojeniKSousedovi, ASousedniKomora);
    NastavCelaProPripojeniNaPotrubi();
    return Log.Result(Vysledek);
}

TVysledekUpravy TPruchoziKomora::NastavPredEditaci()
{
    PuvodniPolohaVstupuVzduchu = PolohaVstupuVzduchu;
    const TVysledekUpravy Vysledek = TKomora::NastavPredEditaci();
    // With even one neighbour the positions are bound to it and can't be changed freely.
    ZmenaPolohyPovolena = DejPocetSousedu() == 0;
    NastavCelaProPripojeniNaPotrubi();
    return Vysledek;
}

// --- Sizes

void TPruchoziKomora::NastavRozmeryDokonci()
{
    // Delka runs along the air, while S and V lie across it. With Delka 500, S 900 and V 600, an
    // inlet at _stL gives 500 x 900 x 600, one at _stKS gives 900 x 500 x 600, and one at _stH
    // gives 600 x 900 x 500. In an upright chamber the connection height is Delka, which fits an
    // opening in the side; NastavOtvor takes XX for those at the top and bottom.
    const bool Otocena = JednotkaOtocena_X90();
    const double S = Otocena ? Vyska : Sirka; // as the unit lies
    const double V = Otocena ? Sirka : Vyska;
    const auto Nastav = [this](double AXX, double AYY, double AZZ, double ASirka, double AVyska) {
        XX = AXX, YY = AYY, ZZ = AZZ;
        PripojeniSirka = ASirka;
        PripojeniVyska = AVyska;
    };
    switch (PolohaVstupuVzduchu) {
    case _stP:
    case _stL:
        Nastav(Delka, S, V, S, V);
        break;
    case _stOS:
    case _stKS:
        Nastav(S, Delka, V, S, V);
        break;
    case _stH:
    case _stD:
        // Built as one with the chamber above or below, it lies like that one.
        if (!KonstrukcneSpojeneKomoryIDs.empty() && DejOsuMista(PolohaVystupuVzduchu) == _osaZ)
            Nastav(Delka, Sirka, Vyska, Sirka, Delka);
        else
            Nastav(V, S, Delka, S, Delka);
        break;
    default:
        break;
    }
    // The base finishes from the sizes set above, so it runs last. For a place outside the six
    // sides they are left as they were.
    TKomora::NastavRozmeryDokonci();
}

// The base adds the plain box; the wider one is added to it only for outer bounds, in one product
// line and with a flange width above zero.
void TPruchoziKomora::MezeRozmeru(TMeze &OMeze, bool AVnitrek) const
{
    TKomora::MezeRozmeru(OMeze, AVnitrek);
    if (AVnitrek || DejRaduJednotky() != _radaFENKO || Priruba_Sirka <= 0)
        return;
    // The flanges of inlet and outlet stand out from the other faces.
    const auto Okraj = [this](TMistoPripojeni AMisto) {
        // The two open faces get no margin. With the air along X and a flange of 30, a box of Y 0
        // to 900 and Z 0 to 600 reaches from -30 to 930 and from -30 to 630, while X stays.
        return AMisto == PolohaVstupuVzduchu || AMisto == PolohaVystupuVzduchu ? 0 : Priruba_Sirka;
    };
    OMeze.Pridej({X1 - Okraj(_stL), Y1 - Okraj(_stKS), Z1 - Okraj(_stD), X2 + Okraj(_stP), Y2 + Okraj(_stOS),
                  Z2 + Okraj(_stH)});
}

// A mirror image keeps the axis of the inlet, so the sizes needn't be set again, unlike after a
// turn.
void TPruchoziKomora::ZrcadloveOtoc(int AOsa)
{
    TKomora::ZrcadloveOtoc(AOsa);
    PolohaVstupuVzduchu = DejZrcadlovouPropojku(AOsa, PolohaVstupuVzduchu);
    PolohaVystupuVzduchu = DejZrcadlovouPropojku(AOsa, PolohaVystupuVzduchu);
}

void TPruchoziKomora::NatocOkoloZ(int APocetOtoceni90)
{
    TKomora::NatocOkoloZ(APocetOtoceni90);
    PolohaVstupuVzduchu = DejOtocenouPropojku(PolohaVstupuVzduchu, APocetOtoceni90, _osaZ);
    PolohaVystupuVzduchu = DejOtocenouPropojku(PolohaVystupuVzduchu, APocetOtoceni90, _osaZ);
    // A quarter turn takes an inlet from the X axis to the Y axis, and XX and YY have to change
    // places with it.
    NastavRozmery();
}

// --- Type

// Seen with the air, the chamber is served from the right.
static bool JeObsluhaVpravo(const TPruchoziKomora &AKomora)
{
    using TProvedeni = std::array<TMistoPripojeni, 3>; // inlet, outlet, service side
    // All three places must match; whatever isn't listed counts as left. With the air from _stL to
    // _stP, service at _stKS is right and at _stOS left. Air straight up or down, or with an inlet
    // at _stOS or _stKS, has no entry.
    static constexpr std::array<TProvedeni, 8> Prava = {{{_stL, _stP, _stKS},
                                                         {_stL, _stH, _stKS},
                                                         {_stP, _stL, _stOS},
                                                         {_stP, _stH, _stOS},
                                                         {_stH, _stP, _stKS},
                                                         {_stH, _stL, _stOS},
                                                         {_stD, _stP, _stKS},
                                                         {_stD, _stL, _stOS}}};
    const TProvedeni Provedeni = {AKomora.PolohaVstupuVzduchu, AKomora.PolohaVystupuVzduchu,
                                  AKomora.StranaObsluhy};
    return std::find(Prava.begin(), Prava.end(), Provedeni) != Prava.end();
}

// "T4" between two chambers, "T1" between two ducts; with the side of an inlet from above or below.
static QString DejPripojeni(const TPruchoziKomora &AKomora)
{
    const auto JeNaPotrubi = [&](TMistoPripojeni AMisto) {
        const TJednoPropojeni *Propojka = AKomora.DejPropojku(AMisto);
        return Propojka && Propojka->PripojeniNaPotrubi;
    };
    const bool Vstup = JeNaPotrubi(AKomora.PolohaVstupuVzduchu);
    const bool Vystup = JeNaPotrubi(AKomora.PolohaVystupuVzduchu);
    // A place without a connection counts as not on a duct. An inlet from above on a duct with an
    // outlet to a chamber gives "T3H"; the same with a level inlet gives "T3".
    const QString Pripojeni = Vstup ? (Vystup ? "T1" : "T3") : (Vystup ? "T2" : "T4");
    const TMistoPripojeni Misto = AKomora.PolohaVstupuVzduchu;
    return Pripojeni + (Misto == _stH ? "H" : Misto == _stD ? "D" : "");
}

void TPruchoziKomora::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    TKomora::NastavPozadovaneParametry(AParametry);
    // A chamber with the air upwards or downwards is served like the one on which it stands.
    const bool JeSvisla =
        DejOsuMista(PolohaVstupuVzduchu) == _osaZ && DejOsuMista(PolohaVystupuVzduchu) == _osaZ;
    // The cast gives null for no neighbour as well as for one of another class; then the chamber
    // is judged by itself and, as upright air isn't in the table, comes out as "L".
    const auto *Spodni = JeSvisla ? dynamic_cast<const TPruchoziKomora *>(DejSousedniKomoru(_stD)) : nullptr;
    AParametry.PozadovanaStranaObsluhy = JeObsluhaVpravo(Spodni ? *Spodni : *this) ? "P" : "L";
    // The test relies on the order of the constants: a product line placed between these two would
    // be included.
    if (const int Rada = DejRaduJednotky(); Rada >= _radaGURAN && Rada <= _radaDAVLA)
        AParametry.PozadovanePripojeni = DejPripojeni(*this);
    AParametry.PozadovanaStranaSani = PolohaVstupuVzduchu;
    AParametry.PozadovanaStranaVytlaku = PolohaVystupuVzduchu;
}

void TPruchoziKomora::NastavParametry()
{
    TKomora::NastavParametry();
    // The plates depend on type and insulation, so they follow the base.
    NastavCelaProPripojeniNaPotrubi();
}

void TPruchoziKomora::NastavMozneSaniVytlak()
{
    TKomora::NastavMozneSaniVytlak();
    if (!DataElementu)
        return;
    // Asks for the types that would fit the chamber as it is now, but with the outlet at the top.
    // If the list has one, that direction is possible. The other three flags are not touched here.
    TPozadovaneParametryElementu Parametry = DejPozadovaneParametry();
    Parametry.PozadovanaStranaVytlaku = _stH;
    VytlakSmerH_Mozny = !DejSeznamTypu(Parametry).isEmpty();
}

void TPruchoziKomora::ZkontrolujMozneSaniVytlak()
{
    TKomora::ZkontrolujMozneSaniVytlak();
    if ((PolohaVstupuVzduchu == _stH && !SaniSmerH_Mozny) ||
        (PolohaVstupuVzduchu == _stD && !SaniSmerD_Mozny))
        PolohaVstupuVzduchu = DejProtilehlouPropojku(PolohaVystupuVzduchu);
}

// --- End plates

void TPruchoziKomora::NastavPoZmeneSousedniKomory()
{
    TKomora::NastavPoZmeneSousedniKomory();
    NastavCelaProPripojeniNaPotrubi();
}

void TPruchoziKomora::NastavCelaProPripojeniNaPotrubi()
{
    NastavCelo(CeloProPripojeniNaPotrubiSani, PolohaVstupuVzduchu, /*APovolene=*/true);
    // The outlet of a fan gets no plate, whatever its neighbour is.
    NastavCelo(CeloProPripojeniNaPotrubiVytlak, PolohaVystupuVzduchu,
               /*APovolene=*/DruhElementu != _deVentilator);
}

void TPruchoziKomora::NastavCelo(std::unique_ptr<TCeloNaPotrubi> &ACelo, TMistoPripojeni AMisto,
                                 bool APovolene)
{
    if (!ACelo && DejRaduJednotky() == _radaDAVLA) { // new, or from a file that did not know them yet
        ACelo = Create<TCeloNaPotrubi>(this);
        // A new plate starts as not fitted; the rules below then decide what applies to it.
        ACelo->ElementOsazen = false;
    }
    if (!ACelo || TypID.isEmpty()) // only a type tells whether the chamber is insulated
        return;
    const TKomora *Soused = DejSousedniKomoru(AMisto, /*APouzitZEditace=*/true);
    const bool MeziIzolovanymi = Soused && Soused->TepelneIzolovana;
    // An insulated chamber beside an uninsulated one must have the plate; without a neighbour it
    // may have it. Between two insulated chambers, or when this one isn't insulated, it isn't
    // allowed, and that can hold together with the second flag.
    ACelo->NastavNepovolenyVolitelnyPovinny(
        /*INepovoleny=*/!APovolene || !TepelneIzolovana || MeziIzolovanymi, /*IPovinny=*/Soused != nullptr);
}

// With a turn waiting, the plate seen at the outlet is still stored as that of the inlet, because
// NastavPoZmeneSmeruVzduchu swaps the two only later. A fan's plates aren't swapped, so they are
// taken straight. The chamber keeps ownership.
TCeloNaPotrubi *TPruchoziKomora::DejCelo(bool AVytlak) const
{
    const bool Vymenena = ZmenitSmerVzduchu && DrziCelaNaKoncich();
    return (AVytlak != Vymenena ? CeloProPripojeniNaPotrubiVytlak : CeloProPripojeniNaPotrubiSani).get();
}

// --- Openings and air

void TPruchoziKomora::NastavPokracovani()
{
    // First the free connections on other sides go, then both openings are set, and the base
    // continues from there. A connection that isn't free stays even when it is no opening.
    PripojovaciHrdla.Clear();
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (Misto != PolohaVstupuVzduchu && Misto != PolohaVystupuVzduchu && VolnaPropojka(Misto))
            ZrusPropojku(Misto);
    NastavOtvor(PolohaVstupuVzduchu, /*AVzduchVen=*/false);
    NastavOtvor(PolohaVystupuVzduchu, /*AVzduchVen=*/true);
    TKomora::NastavPokracovani();
}

void TPruchoziKomora::NastavOtvor(TMistoPripojeni AMisto, bool AVzduchVen)
{
    if (DejStranuMista(AMisto) != AMisto)
        return; // kinds with second places set those themselves
    const bool Svisly = DejOsuMista(AMisto) == _osaZ;
    const double A = PripojeniSirka;
    const double B = Svisly ? XX : PripojeniVyska;
    // The centre comes from the chamber's own size and shift, before a cuff may change the size:
    // 900 x 600 without a shift is centred at 450 and 300.
    TPropojka Otvor = {.VzduchVen = AVzduchVen,
                       .Umisteni_A = A / 2 + PripojeniPosunSirka,
                       .Umisteni_B = B / 2 + PripojeniPosunVyska,
                       .Rozmer_A = A,
                       .Rozmer_B = B};
    // Towards a duct it is as large as the cuff. A flexible connector is one itself, of the size that was
    // chosen.
    if (VolnaPropojka(AMisto) && DejPropojku(AMisto)->PripojeniNaPotrubi && DruhElementu != _dePruznaVlozka) {
        // The duct flag is read from the connection that is about to be replaced, so an opening on
        // a side without one gets the full size first.
        const QString Pripona = Svisly ? "_V" : "";
        Otvor.Rozmer_A = Kontext().Rozmery->GetValueFloat("ROZMER_A_MANZETA" + Pripona, VelikostID());
        Otvor.Rozmer_B = Kontext().Rozmery->GetValueFloat("ROZMER_B_MANZETA" + Pripona, VelikostID());
    }
    // Follows the cuff sizes, because they are swapped too. With YY 900 and XX 600 the centre
    // becomes 300 along X and 450 along Y.
    if (Svisly) { // there the size along the unit comes first
        std::swap(Otvor.Umisteni_A, Otvor.Umisteni_B);
        std::swap(Otvor.Rozmer_A, Otvor.Rozmer_B);
    }
    NastavPropojku(AMisto, Otvor);
}

// Works with the ends as the user sees them. A level place is sought opposite the other end; if
// that one is upright, the outlet goes to _stP and the inlet to _stL. An upright end without a
// neighbour makes room: with the inlet at _stL and the outlet at _stH, moving the inlet to _stD
// sends the outlet to _stP, and moving it to _stP sends the outlet to _stL.
void TPruchoziKomora::PresunOtvor(bool AVytlak, TMistoPripojeni AMisto)
{
    const TMistoPripojeni Opusteny = DejOtvor(AVytlak);
    TMistoPripojeni Druhy = DejOtvor(!AVytlak);
    const bool DruhySvisle = DejOsuMista(Druhy) == _osaZ;
    if (AMisto == _stNezvoleno)
        AMisto = !DruhySvisle ? DejProtilehleMisto(Druhy) : AVytlak ? _stP : _stL;
    else if (DruhySvisle && !DejSousedniKomoru(Druhy, /*APouzitZEditace=*/true))
        // The other one gives way: opposite the place that is left, or to that place itself when its own is
        // taken.
        Druhy = DejProtilehleMisto(Opusteny) == AMisto ? Opusteny : DejProtilehleMisto(Opusteny);
    PuvodniPolohaVstupuVzduchu = Opusteny;
    NastavOtvory(AVytlak ? Druhy : AMisto, AVytlak ? AMisto : Druhy);
}

void TPruchoziKomora::NastavOtvory(TMistoPripojeni AVstup, TMistoPripojeni AVystup)
{
    // The arguments are as seen, the fields as stored, so a waiting turn is undone here.
    if (ZmenitSmerVzduchu)
        std::swap(AVstup, AVystup);
    const auto JeNaPotrubi = [this](TMistoPripojeni AMisto) {
        const TJednoPropojeni *Propojka = DejPropojku(AMisto);
        return Propojka && Propojka->PripojeniNaPotrubi;
    };
    // Read before the positions change and before NastavPokracovani removes the connections that
    // are left. The flag follows the role: an inlet on a duct stays on a duct on its new side.
    const std::pair<TMistoPripojeni, bool> Otvory[] = {std::pair(AVstup, JeNaPotrubi(PolohaVstupuVzduchu)),
                                                       std::pair(AVystup, JeNaPotrubi(PolohaVystupuVzduchu))};
    PolohaVstupuVzduchu = AVstup;
    PolohaVystupuVzduchu = AVystup;
    NastavPokracovani();
    for (const auto &[Misto, NaPotrubi] : Otvory)
        if (TJednoPropojeni *Propojka = DejPropojku(Misto))
            Propojka->PripojeniNaPotrubi = NaPotrubi;
}

void TPruchoziKomora::NastavPoZmeneSmeruVzduchu()
{
    TKomora::NastavPoZmeneSmeruVzduchu();
    const TMistoPripojeni PuvodniVstup = PolohaVstupuVzduchu;
    // The connections already have the new direction, and the positions are read back from them. A
    // position for which none is found stays.
    for (const TMistoPripojeni Misto : HlavniMista)
        if (const TJednoPropojeni *Propojka = DejPropojku(Misto))
            (Propojka->VzduchVen ? PolohaVystupuVzduchu : PolohaVstupuVzduchu) = Misto;
    // An unchanged inlet means that no turn took place; the return keeps the plates from being
    // swapped then.
    if (PolohaVstupuVzduchu == PuvodniVstup)
        return;
    if (DejOsuMista(PolohaVstupuVzduchu) != DejOsuMista(PuvodniVstup)) // the box lies along the inlet
        NastavRozmery();
    // The plates stay at their physical ends, so they change names with the inlet and outlet.
    // Their rules are then worked out again for the new sides.
    if (DrziCelaNaKoncich())
        std::swap(CeloProPripojeniNaPotrubiSani, CeloProPripojeniNaPotrubiVytlak);
    NastavCelaProPripojeniNaPotrubi();
}

// Leads from one opening to the other in either direction; the base answers for the remaining
// places.
TMistoPripojeni TPruchoziKomora::DejKonecCesty(TMistoPripojeni AMisto) const
{
    return AMisto == PolohaVstupuVzduchu    ? PolohaVystupuVzduchu
           : AMisto == PolohaVystupuVzduchu ? PolohaVstupuVzduchu
                                            : TKomora::DejKonecCesty(AMisto);
}

bool TPruchoziKomora::JeProvedeniPrave(bool APolohaPripojky) const
{
    // Opposite inlets give opposite answers for the same connection side, so a waiting turn
    // changes the result at once.
    switch (DejOtvor(/*AVytlak=*/false)) {
    case _stL:
    case _stD:
    case _stOS:
        return !APolohaPripojky;
    case _stP:
    case _stH:
    case _stKS:
        return APolohaPripojky;
    default:
        return false;
    }
}

bool TPruchoziKomora::JeProvedeniPrave(TMistoPripojeni APolohaPripojky) const
{
    // Here the side is named directly and only level inlets have a right side; from above or below
    // the answer is false.
    switch (DejOtvor(/*AVytlak=*/false)) {
    case _stL:
        return APolohaPripojky == _stKS;
    case _stP:
        return APolohaPripojky == _stOS;
    case _stOS:
        return APolohaPripojky == _stL;
    case _stKS:
        return APolohaPripojky == _stP;
    default:
        return false;
    }
}

// --- Price and drawing

std::vector<TElement *> TPruchoziKomora::DejPrislusenstvi() const
{
    // The pointers are only lent; the chamber owns the plates. The inlet's comes first, and
    // missing ones are left out.
    std::vector<TElement *> Cela;
    for (const auto *Celo : {&CeloProPripojeniNaPotrubiSani, &CeloProPripojeniNaPotrubiVytlak})
        if (*Celo)
            Cela.push_back(Celo->get());
    return Cela;
}

std::unique_ptr<TElementSceny> TPruchoziKomora::DejNakres() const
{
    auto Prvek = TKomora::DejNakres();
    if (!Prvek)
        return nullptr;
    // One end is enough: an inlet at _stL with an outlet at _stH points right, an inlet at _stH
    // with an outlet at _stL doesn't.
    const bool Doprava = PolohaVystupuVzduchu == _stP || PolohaVstupuVzduchu == _stL;
    Prvek->NastavParametrR("ZNAK_SMER", Doprava);
    Prvek->NastavParametrR("SMER_VZDUCHU", Doprava);
    Prvek->NastavParametrR("POLOHA_VYTLAK", PolohaVystupuVzduchu);
    // The element draws its sign along the axis of the open faces.
    if (DejStranuMista(PolohaVstupuVzduchu) == PolohaVstupuVzduchu)
        for (const TMistoPripojeni Misto : {PolohaVstupuVzduchu, DejProtilehleMisto(PolohaVstupuVzduchu)})
            Prvek->NastavParametrR(QString("STRANA_%1_PANEL").arg(DejCisloStrany(Misto)), 2);
    return Prvek;
}

std::optional<TKomora::TVnitrniSipka> TPruchoziKomora::DejVnitrniSipku(TMistoPripojeni AMisto) const
{
    if (AMisto != PolohaVstupuVzduchu && AMisto != PolohaVystupuVzduchu)
        return {};
    const bool VzduchVen = AMisto == PolohaVystupuVzduchu;
    // An existing connection gives the exact spot. Without one, a second place yields only the
    // direction, and a plain side the middle of its face.
    if (const TJednoPropojeni *Propojka = DejPropojku(AMisto))
        return TVnitrniSipka{VzduchVen, Propojka->Umisteni_A, Propojka->Umisteni_B, Propojka->Umisteni_C};
    if (DejStranuMista(AMisto) != AMisto)
        return TVnitrniSipka{VzduchVen};
    const int Osa = DejOsuMista(AMisto);
    // The two sizes are those of the face across the axis: along X with YY 900 and ZZ 600 the
    // arrow sits at 450 and 300.
    return TVnitrniSipka{VzduchVen, (Osa == _osaX ? YY : XX) / 2, (Osa == _osaZ ? YY : ZZ) / 2};
}
