/*
 * Models a mixing box whose faces are panels, dampers or free space. That layout is the source of
 * the rest: DejOsuPolohu condenses it into PolohaIndex, DejOrientaci looks the index up in a
 * table, and outer sizes, damper places and the turn of the drawing are taken from the row found.
 * Whoever changes the layout has to have the index and what hangs on it computed again, which
 * NastavNovouPolohu does in the right order. The duct sizes in Propojka_A and Propojka_B go back
 * into the search for a type.
 */
#include "Kom_025_SmesovaciKomora.h"

#include "_Kom_025_SmesovaciKomora.h"
#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_Nakres.h"
#include "Rady.h"

// --- A face

void TSmesovaciKomoraJednoPokracovani::InitData()
{
    Tqrv_WithValues::InitData();
    Klapka->Servo->DataElementuSloupecVelikost = "SMESOVACI_KOMORA";
}

void TSmesovaciKomoraJednoPokracovani::Bloky(auto &S, auto &O)
{
    S.Block(501, [&] {
        S.Fields(O.TypPropojeni);
        Volba(S, O.PripojeniNaPotrubi);
        S.Fields(O.VzduchVen, O.Rozmer_A, O.Rozmer_B, O.Rozmer_L, O.Klapka, O.PovolenVolnyProstor,
                 O.PovolenPanel, O.PovolenaKlapka, O.PovolenaZmenaSmeruVzduchu);
    });
}

bool TSmesovaciKomoraJednoPokracovani::Load(TReader &R)
{
    return R.Record([&] { Bloky(R, *this); });
}

bool TSmesovaciKomoraJednoPokracovani::Save(TWriter &W) const
{
    return W.Record([&] { Bloky(W, *this); });
}

// --- The box

void TKomoraSmesovaci::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().SmesovaciKlapky.get();
}

std::unique_ptr<TJednoPokracovani> TKomoraSmesovaci::VytvorPokracovani()
{
    return Create<TSmesovaciKomoraJednoPokracovani>(this);
}

static void Bloky(auto &S, auto &O)
{
    // Loading reads the stored flange into this local and drops it; saving writes the current one.
    // Leaving the field out would change the stored block.
    double Priruba = O.Priruba_Sirka; // the chamber stores it itself
    S.Block(500, [&] { S.Fields(O.PokracovaniVzduchu); });
    S.Block(548, [&] { S.Fields(O.Rozmer_A, O.Rozmer_B, O.Rozmer_C, O.Rozmer_D, Priruba); });
    S.Block(550, [&] { S.Fields(O.PolohaIndex); });
    S.Block(618, [&] { S.Fields(O.Propojka_A, O.Propojka_B); });
}

bool TKomoraSmesovaci::Load(TReader &R)
{
    if (!TKomoraSeStenami::Load(R) || !R.Record([&] { Bloky(R, *this); }))
        return false;
    if (GlobalVerzeSouboru < 630)
        DruhElementu = _deSmesovaciKomora;
    return true;
}

bool TKomoraSmesovaci::Save(TWriter &W) const
{
    return TKomoraSeStenami::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- How it stands

namespace {

// Also indexes the array Skrin in NastavRozmery, so the two orders have to agree.
enum TRozmerSkrine { _rsDelka, _rsSirka, _rsVyska };

struct TOrientace {
    int Index = 0;
    TRozmerSkrine XX = _rsDelka, YY = _rsSirka, ZZ = _rsVyska;
    TMistoPripojeni Klapka1 = _stNezvoleno;
    Tqrv_Rotation3D Natoceni = {}; // of the drawing, which has the third opening on top
    Tqrv_Point3D Posun = {};       // of the duct from the middle, in halves of Rozmer_D
};

} // namespace

// Returns null for an index outside the table; callers then fall back to an unchosen place, no
// shift or the sizes of the unit.
static const TOrientace *DejOrientaci(int AIndex)
{
    static const TOrientace Orientace[] = {
        {1, _rsSirka, _rsDelka, _rsVyska, _stOS, {0, 180, 90}, {0, 0, 1}},
        {3, _rsSirka, _rsDelka, _rsVyska, _stKS, {0, 0, 90}, {0, 0, -1}},
        {4, _rsSirka, _rsVyska, _rsDelka, _stD, {0, 270, 90}, {0, 1, 0}},
        {5, _rsSirka, _rsVyska, _rsDelka, _stH, {0, 90, 90}, {0, -1, 0}},
        {10, _rsVyska, _rsSirka, _rsDelka, _stD, {0, 270, 0}, {1, 0, 0}},
        {11, _rsDelka, _rsSirka, _rsVyska, _stP, {0, 180, 0}, {0, 0, 1}},
        {12, _rsVyska, _rsSirka, _rsDelka, _stH, {0, 90, 0}, {-1, 0, 0}},
        {13, _rsDelka, _rsSirka, _rsVyska, _stL, {0, 0, 0}, {0, 0, -1}},
        {20, _rsVyska, _rsDelka, _rsSirka, _stOS, {90, 0, 270}, {1, 0, 0}},
        {22, _rsVyska, _rsDelka, _rsSirka, _stKS, {90, 0, 90}, {-1, 0, 0}},
        {24, _rsDelka, _rsVyska, _rsSirka, _stL, {90, 0, 0}, {0, 1, 0}},
        {25, _rsDelka, _rsVyska, _rsSirka, _stP, {90, 0, 180}, {0, -1, 0}},
    };
    for (const TOrientace &O : Orientace)
        if (O.Index == AIndex)
            return &O;
    return nullptr;
}

TKomoraSmesovaci::TPoloha TKomoraSmesovaci::DejOsuPolohu() const
{
    const auto JePanel = [this](TMistoPripojeni AMisto) {
        return PokracovaniVzduchu[AMisto]->TypPropojeni == _tpPanel;
    };
    // One row per axis with the four faces around it; the order settles which panel counts when
    // there are several.
    static constexpr TMistoPripojeni Kandidati[][4] = {
        {_stH, _stKS, _stD, _stOS}, {_stP, _stH, _stL, _stD}, {_stP, _stOS, _stL, _stKS}};
    TPoloha Poloha;
    for (const TMistoPripojeni Misto : {_stL, _stKS, _stD}) // the highest axis holds
        if (JePanel(Misto) && JePanel(DejProtilehleMisto(Misto)))
            Poloha.Osa = DejOsuMista(Misto);
    if (Poloha.Osa < 0)
        return Poloha;
    for (const TMistoPripojeni Misto : Kandidati[Poloha.Osa])
        if (JePanel(Misto)) {
            Poloha.MistoPanelu = Misto;
            break;
        }
    // Tens are the axis, units the place of the panel: axis 1 with the panel at place 3 gives 13.
    // The third opening lies opposite this panel.
    Poloha.Index = 10 * Poloha.Osa + Poloha.MistoPanelu;
    return Poloha;
}

TMistoPripojeni TKomoraSmesovaci::DejPolohuKlapky1() const
{
    const TOrientace *Orientace = DejOrientaci(PolohaIndex);
    return Orientace ? Orientace->Klapka1 : _stNezvoleno;
}

TMistoPripojeni TKomoraSmesovaci::DejPolohuKlapky2() const
{
    const TMistoPripojeni Klapka1 = DejPolohuKlapky1();
    return JeMistoPripojeni(Klapka1) ? DejProtilehlouPropojku(Klapka1) : _stNezvoleno;
}

TKlapka *TKomoraSmesovaci::DejKlapku() const
{
    for (const auto &Stena : PokracovaniVzduchu)
        if (Stena->TypPropojeni == _tpKlapkaVnitrni)
            return Stena->Klapka.get();
    return nullptr;
}

void TKomoraSmesovaci::NastavKlapkyDle(const TKlapka &AKlapka)
{
    for (const auto &Stena : PokracovaniVzduchu)
        if (Stena->TypPropojeni == _tpKlapkaVnitrni && Stena->Klapka.get() != &AKlapka)
            Stena->Klapka->Assign(&AKlapka);
}

Tqrv_Point3D TKomoraSmesovaci::DejPosunStredu() const
{
    const TOrientace *Orientace = DejOrientaci(PolohaIndex);
    const Tqrv_Point3D P = Orientace ? Orientace->Posun : Tqrv_Point3D();
    // The box is Rozmer_A + Rozmer_D high, but the duct takes just the Rozmer_A part. With 600 and
    // 200 the box middle is at 400 and the duct middle at 300, so the shift is 100, half of
    // Rozmer_D.
    return {P.X * Rozmer_D / 2, P.Y * Rozmer_D / 2, P.Z * Rozmer_D / 2};
}

// --- Life

TVysledekUpravy TKomoraSmesovaci::NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                                     bool ASpocitatPracovniBod)
{
    const TVysledekUpravy Vysledek =
        TKomoraSeStenami::NastavPredPridanim(ASousedniKomora, AMistoSouseda, ASpocitatPracovniBod);
    const auto Nastav = [&](TMistoPripojeni AMisto, TTypPropojeni ATyp, bool AVzduchVen) {
        TJednoPokracovani &Stena = *PokracovaniVzduchu[AMisto];
        Stena.TypPropojeni = ATyp;
        Stena.VzduchVen = AVzduchVen;
        Stena.PovolenPanel = !DejSousedniKomoru(AMisto, /*APouzitZEditace=*/true);
    };
    if (!ASousedniKomora) {
        Nastav(_stP, _tpKlapkaVnitrni, /*AVzduchVen=*/true);
        Nastav(_stL, _tpVolnyProstor, /*AVzduchVen=*/false);
        Nastav(_stOS, _tpKlapkaVnitrni, /*AVzduchVen=*/false);
    } else {
        const TJednoPropojeni *Protejsi = ASousedniKomora->DejPropojku(AMistoSouseda);
        // Without an opening to join, the faces stay as they were and nothing is recomputed here.
        if (!Protejsi)
            return Vysledek;
        // Added at the neighbour's right end, the box has Strana at its right and Dotyk at its
        // left, against the neighbour.
        const TMistoPripojeni Strana = DejStranuMista(AMistoSouseda); // opposite the neighbour
        const TMistoPripojeni Dotyk = DejProtilehlouPropojku(Strana);
        // Both ends are open already, so just the air directions follow the neighbour: where it
        // blows out, Dotyk takes in and Strana blows out.
        if (PokracovaniVzduchu[Strana]->JePruchozi() && PokracovaniVzduchu[Dotyk]->JePruchozi()) {
            // One that is moved along its duct stays as it is.
            PokracovaniVzduchu[Dotyk]->VzduchVen = !Protejsi->VzduchVen;
            PokracovaniVzduchu[Strana]->VzduchVen = Protejsi->VzduchVen;
        } else {
            // Openings left from an earlier layout would spoil the index, so the faces start as
            // panels and three of them are opened.
            for (const TMistoPripojeni Misto : HlavniMista)
                Nastav(Misto, _tpPanel, /*AVzduchVen=*/false);
            Nastav(Dotyk, _tpKlapkaVnitrni, !Protejsi->VzduchVen);
            Nastav(Strana, _tpVolnyProstor, Protejsi->VzduchVen);
            // Turning Strana about its own axis would leave it in place, so a duct along Z turns
            // about Y and the others about Z; the third opening then lies beside the duct.
            const int Osa = DejOsuMista(Strana) == _osaZ ? _osaY : _osaZ;
            Nastav(DejSousedniPropojku(Strana, Osa, /*ADopredu=*/true), _tpKlapkaVnitrni,
                   /*AVzduchVen=*/false);
        }
    }
    NastavNovouPolohu();
    return Vysledek;
}

void TKomoraSmesovaci::NastavNovouPolohu()
{
    // Comes first: it renews PolohaIndex, from which NastavParametry takes the axes of the
    // dampers.
    NastavRozmery();
    NastavOkraje(true, true, true);
    NastavParametry();
    NastavPokracovani();
}

void TKomoraSmesovaci::NastavSmerVzduchuNaPropojce(TMistoPripojeni AMisto, bool AVzduchVen)
{
    TKomoraSeStenami::NastavSmerVzduchuNaPropojce(AMisto, AVzduchVen);
    if (AMisto < PokracovaniVzduchu.size())
        PokracovaniVzduchu[AMisto]->VzduchVen = AVzduchVen;
}

void TKomoraSmesovaci::ZrcadloveOtoc(int AOsa)
{
    TKomoraSeStenami::ZrcadloveOtoc(AOsa);
    PolohaIndex = DejOsuPolohu().Index;
    NastavParametry(); // the axes of the dampers
}

// --- Type and sizes

// The type fits the duct of that neighbour.
void TKomoraSmesovaci::DoplnPozadavkyDleSouseda(TPozadovaneParametryElementu &OParametry,
                                                const TJednoPropojeni &APropojka)
{
    const TJednotka *Jednotka = DejJednotku();
    if (!Jednotka)
        return;
    const QString Velikost = Jednotka->VelikostID(APropojka.Velikost);
    OParametry.PozadovanaVelikostPripojkyA = Kontext().Rozmery->GetValueFloat("SIRKA", Velikost);
    OParametry.PozadovanaVelikostPripojkyB = Kontext().Rozmery->GetValueFloat("VYSKA", Velikost);
}

void TKomoraSmesovaci::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    TKomoraSeStenami::NastavPozadovaneParametry(AParametry);
    AParametry.PozadovanaVelikostPripojkyA = Propojka_A;
    AParametry.PozadovanaVelikostPripojkyB = Propojka_B;
}

void TKomoraSmesovaci::NastavPoZmeneVelikosti()
{
    // Cleared before the base call, so that no search it starts asks for the old opening by way of
    // NastavPozadovaneParametry.
    Propojka_A = Propojka_B = 0; // of the old size
    TKomoraSeStenami::NastavPoZmeneVelikosti();
}

void TKomoraSmesovaci::NastavRozmery()
{
    PolohaIndex = DejOsuPolohu().Index;
    if (DataElementu) {
        const auto Rozmer = [this](const QString &ASloupec) {
            return DataElementu->GetValueFloat(TypID, ASloupec);
        };
        Rozmer_A = Rozmer("R_A");
        Rozmer_B = Rozmer("R_B");
        Rozmer_C = Rozmer("R_C");
        Rozmer_D = Rozmer("R_D");
        Priruba_Delka = Rozmer("R_DW");
        Priruba_Sirka = Rozmer("R_W");
        // With the third opening at the side of the duct, the box lies across it. A unit that is turned lies
        // so itself.
        const bool Napric = PolohaIndex == 4 || PolohaIndex == 5 || PolohaIndex >= 20;
        // Index 11 keeps A and B in a unit that is not turned and swaps them in a turned one;
        // index 24 is the reverse, since box and unit then lie alike.
        if (Napric != JednotkaOtocena_X90())
            std::swap(Rozmer_A, Rozmer_B);
    }
    Delka = Rozmer_C;
    Sirka = Rozmer_B;
    Vyska = Rozmer_A + Rozmer_D;
    YY = DejRozmerJednotky("SIRKA");
    ZZ = DejRozmerJednotky("VYSKA");
    // With Delka 600, Sirka 700 and Vyska 650, index 4 gives XX 700, YY 650 and ZZ 600. Without a
    // row, YY and ZZ keep the sizes of the unit set above.
    if (const TOrientace *Orientace = DejOrientaci(PolohaIndex)) {
        const double Skrin[] = {Delka, Sirka, Vyska};
        XX = Skrin[Orientace->XX];
        YY = Skrin[Orientace->YY];
        ZZ = Skrin[Orientace->ZZ];
    }

    const double A = DejRozmerJednotky("ROZMER_A_MANZETA"), B = DejRozmerJednotky("ROZMER_B_MANZETA");
    for (const TMistoPripojeni Misto : HlavniMista) {
        TJednoPokracovani &Stena = *PokracovaniVzduchu[Misto];
        // Cleared first, so a face that has become free space keeps no old size.
        Stena.Rozmer_A = Stena.Rozmer_B = Stena.Rozmer_L = 0;
        if (Stena.TypPropojeni == _tpPanel || Stena.JeKlapka()) {
            Stena.Rozmer_A = DejOsuMista(Misto) == _osaY ? A : B;
            Stena.Rozmer_B = A;
        }
        if (Stena.JeKlapka())
            Stena.Rozmer_L = DejRozmerJednotky("DELKA_KLAPKA");
    }

    // As the duct of the unit
    const bool Prohozene = PolohaIndex <= 5 || (PolohaIndex >= 10 && PolohaIndex <= 13);
    Propojka_A = Rozmer_A;
    Propojka_B = Rozmer_B;
    // Rozmer_A and Rozmer_B may already be swapped above, and the turned unit counts in both
    // tests, so it cancels out. From catalogue sizes 500 and 700, index 4 gives Propojka_A 500 and
    // Propojka_B 700, index 11 gives 700 and 500, whether the unit is turned or not.
    if (Prohozene != JednotkaOtocena_X90())
        std::swap(Propojka_A, Propojka_B);
    NastavRozmeryDokonci();
}

void TKomoraSmesovaci::NastavParametry()
{
    TKomoraSeStenami::NastavParametry();
    // The axis follows the tens of the index, so PolohaIndex has to be current when this runs.
    for (const auto &Stena : PokracovaniVzduchu)
        Stena->Klapka->Osa = PolohaIndex >= 20 ? _osaZ : PolohaIndex >= 10 ? _osaY : _osaX;
}

void TKomoraSmesovaci::MezeRozmeru(TMeze &OMeze, bool AVnitrek) const
{
    TKomoraSeStenami::MezeRozmeru(OMeze, AVnitrek);
    if (AVnitrek || DejRaduJednotky() != _radaFENKO || Priruba_Sirka <= 0)
        return;
    // The flanges of the openings stand out from the other faces.
    const auto Okraj = [this](TMistoPripojeni AMisto) { return DejPropojku(AMisto) ? 0 : Priruba_Sirka; };
    // With X1 at 0 and a flange of 30, the limit moves to -30 if the left face has no opening and
    // stays at 0 if it has one.
    OMeze.Pridej({X1 - Okraj(_stL), Y1 - Okraj(_stKS), Z1 - Okraj(_stD), X2 + Okraj(_stP), Y2 + Okraj(_stOS),
                  Z2 + Okraj(_stH)});
}

void TKomoraSmesovaci::ZapisDoCenovehoRozpisu(TListObjects &OCenovyRozpis) const
{
    TListObjects Polozky;
    TKomoraSeStenami::ZapisDoCenovehoRozpisu(Polozky);
    if (const TKlapka *Klapka = DejKlapku(); Klapka && Klapka->ElementOsazen)
        PridejPolozkyServa(Polozky, ID, Klapka->Servo.get());
    PresunPolozky(Polozky, OCenovyRozpis);
}

bool TKomoraSmesovaci::VolejPopisKomory()
{
    return DejJednotku() && PopisKomory<TFSmesovaciKomora>(*this);
}

// --- Air

// An opening that has lost its neighbour stays in the branch of its air.
bool TKomoraSmesovaci::DejVetevOtvoru(TMistoPripojeni AMisto) const
{
    // An opening with incoming air knows its own branch; for one that is missing or blows out,
    // that of the box holds.
    const TJednoPropojeni *Propojka = DejPropojku(AMisto);
    return Propojka && !Propojka->VzduchVen ? Propojka->Privod : Privod;
}

void TKomoraSmesovaci::NastavParametryPropojek()
{
    // Collected before the base call, which may change the branches; index 0 is exhaust, 1 supply.
    std::vector<TJednoPropojeni *> Vstupy[2]; // of the exhaust and the supply
    for (const auto &Propojka : Propojeni)
        if (Propojka && !Propojka->VzduchVen)
            Vstupy[Propojka->Privod].push_back(Propojka.get());
    TKomoraSeStenami::NastavParametryPropojek();
    // With both kinds entering a supply box, the exhaust openings get their branch back. With no
    // supply entering, the outcome of the base call stands.
    if (Privod && !Vstupy[true].empty()) // it mixes: what is recirculated stays exhaust air
        for (TJednoPropojeni *Propojka : Vstupy[false])
            Propojka->Privod = false;
}

// --- What the user chooses

void TKomoraSmesovaci::PresunKlapku(TMistoPripojeni AMisto)
{
    // The dampers are made alike first; then the one at the other end is copied over and the two
    // ends exchange roles.
    if (const TKlapka *Klapka = DejKlapku())
        NastavKlapkyDle(*Klapka);
    const TMistoPripojeni Druhe = DejProtilehlouPropojku(AMisto);
    PokracovaniVzduchu[AMisto]->Klapka->Assign(PokracovaniVzduchu[Druhe]->Klapka.get());
    PokracovaniVzduchu[AMisto]->TypPropojeni = _tpKlapkaVnitrni;
    PokracovaniVzduchu[Druhe]->TypPropojeni = _tpVolnyProstor;
    NastavNovouPolohu();
}

bool TKomoraSmesovaci::LzeOtocit(int AOsa, bool ADopredu) const
{
    // A closed face must not end up against a neighbour: a panel on top that would turn to the
    // right is refused if a chamber stands there. Open faces do not hinder the turn.
    return std::none_of(std::begin(HlavniMista), std::end(HlavniMista), [&](TMistoPripojeni Misto) {
        return !PokracovaniVzduchu[Misto]->JePruchozi() &&
               DejSousedniKomoru(DejSousedniPropojku(Misto, AOsa, ADopredu), /*APouzitZEditace=*/true);
    });
}

bool TKomoraSmesovaci::Otoc(int AOsa, bool ADopredu)
{
    if (!LzeOtocit(AOsa, ADopredu))
        return false;
    OtocSteny(AOsa, ADopredu);
    PolohaIndex = DejOsuPolohu().Index;
    // Still computed with the old type, to get Propojka_A and Propojka_B for the new position.
    // NastavNovouPolohu below computes the sizes again with the type that UrciTyp has found.
    NastavRozmery(); // the opening that the type is asked for
    UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
    NastavNovouPolohu();
    return true;
}

void TKomoraSmesovaci::ZmenSmerVzduchuSteny(TMistoPripojeni AMisto)
{
    PokracovaniVzduchu[AMisto]->VzduchVen = !PokracovaniVzduchu[AMisto]->VzduchVen;
    NastavPokracovani();
}

void TKomoraSmesovaci::ZmenVetev(bool APrivod)
{
    Privod = APrivod;
    NastavParametry();
}

// --- Drawing

std::unique_ptr<TElementSceny> TKomoraSmesovaci::DejNakres() const
{
    auto Prvek = std::make_unique<TElementSceny>("KOMORA_SMESOVACI");
    const auto DejDelkuKlapky = [this](TMistoPripojeni AMisto) {
        // DejPolohuKlapky1 can return a place that is no face, so the bound is tested before
        // indexing; free space gives 0 too.
        return AMisto < PokracovaniVzduchu.size() &&
                       PokracovaniVzduchu[AMisto]->TypPropojeni == _tpKlapkaVnitrni
                   ? Rozmer_D
                   : 0;
    };
    if (const TOrientace *Orientace = DejOrientaci(PolohaIndex))
        Prvek->Poloha({(X1 + X2) / 2, (Y1 + Y2) / 2, (Z1 + Z2) / 2}, Orientace->Natoceni);
    // The box's own sizes, not XX, YY and ZZ: Natoceni turns the drawing into place.
    Prvek->NastavParametrR("X", Delka);
    Prvek->NastavParametrR("Y", Sirka);
    Prvek->NastavParametrR("Z", Vyska);
    Prvek->NastavParametrR("PRIRUBA_H", Rozmer_D);
    Prvek->NastavParametrR("PRIRUBA_F", Priruba_Sirka);
    Prvek->NastavParametrR("DELKA_KLAPKA_1", DejDelkuKlapky(DejPolohuKlapky1()));
    Prvek->NastavParametrR("DELKA_KLAPKA_2", DejDelkuKlapky(DejPolohuKlapky2()));
    return Prvek;
}

void TKomoraSmesovaci::NastavNakresMoznePokracovani(TCAD_Nakres &ANakres,
                                                    const TParametryKresleni &AParametry) const
{
    ANakres.SmazVsechnyElementySceny();
    auto Prvek = DejNakres();
    Prvek->NastavParametrR("BARVA_CARY", 16777215);
    Prvek->NastavParametrR("BARVA_PODKLADU", 255);
    Prvek->NastavParametrR("SIRKA_CARY_OBRYSY", 1);
    ANakres.PridejElementSceny(std::move(Prvek));
    NastavVnitrniSipky(ANakres, AParametry);
    // The front view looks along Y and the top view along Z; other views get no points, nor do
    // openings that lie along the line of sight.
    const int OsaPohledu = AParametry.PohledDilci == _pohledZpredu  ? _osaY
                           : AParametry.PohledDilci == _pohledShora ? _osaZ
                                                                    : -1;
    for (const TMistoPripojeni Misto : HlavniMista)
        if (OsaPohledu >= 0 && DejOsuMista(Misto) != OsaPohledu && DejPropojku(Misto)) {
            // The identifier carries the place: 103 is the opening at place 3.
            const int I = ANakres.PridejElementSceny(std::make_unique<TPointElement>(
                DejSouradnicePropojky(Misto), Tqrv_Vector_3D(), /*APointID=*/100 + Misto));
            ANakres.DejElementSceny(I)->ID = 100 + Misto;
        }
}
