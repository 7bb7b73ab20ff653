/*
 * Keeps a record for each face of a chamber and derives from it the openings, the arrows and the
 * outlet air. NastavPokracovani drives the work: passable faces get an opening through
 * NastavOtvor, the others lose theirs, and then UrciVystupniVzduch works out the outlet for winter
 * and summer. That order matters, because DejVstupy collects the inlets from the openings just
 * set, and their branches decide what is mixed. Turning and mirroring move whole face records
 * between places, so a face keeps its settings and its damper.
 */
#include "KomorySeStenami.h"

#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"

// --- A face

void TJednoPokracovani::InitData()
{
    Tqrv_WithValues::InitData();
    PripojeniNaPotrubi = Create<Tqrv_UserChoice>();
    Klapka = Create<TKlapka>(this);
    // A new face has no damper fitted. NastavParametry sets this flag later from the kind of the
    // face, and DejPrislusenstvi relies on it.
    Klapka->ElementOsazen = false;
}

void TJednoPokracovani::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_WithValues::Assign(ASource);
    // A source of another class gives null here, and then only what the base class copies is taken
    // over.
    const auto *Zdroj = CorrectSource<TJednoPokracovani>(ASource);
    if (!Zdroj)
        return;
    // The contents are copied into the objects this face already has, so the two faces share
    // neither the choice nor the damper.
    PripojeniNaPotrubi->Assign(Zdroj->PripojeniNaPotrubi.get());
    Klapka->Assign(Zdroj->Klapka.get());
}

// --- The chamber

void TKomoraSeStenami::InitData()
{
    TKomora::InitData();
    // The other methods use the faces without a null check, so VytvorPokracovani has to return an
    // object for every place.
    for (auto &Stena : PokracovaniVzduchu)
        Stena = VytvorPokracovani();
}

void TKomoraSeStenami::Assign(const Tqrv_Persistent *ASource)
{
    TKomora::Assign(ASource);
    if (const auto *Zdroj = CorrectSource<TKomoraSeStenami>(ASource))
        for (const TMistoPripojeni Misto : HlavniMista)
            PokracovaniVzduchu[Misto]->Assign(Zdroj->PokracovaniVzduchu[Misto].get());
}

double TKomoraSeStenami::DejRozmerJednotky(const QString &ARadek) const
{
    // The row is named by the caller, the column is the size of this chamber.
    return Kontext().Rozmery->GetValueFloat(ARadek, VelikostID());
}

void TKomoraSeStenami::NastavParametry()
{
    TKomora::NastavParametry();
    for (const auto &Stena : PokracovaniVzduchu) {
        // The flag follows the kind of the face on every pass, so a damper the user has replaced
        // by something else drops out of DejPrislusenstvi after this call.
        Stena->Klapka->ElementOsazen = Stena->JeKlapka();
        if (Stena->JeKlapka())
            Stena->Klapka->UrciTyp();
    }
}

std::vector<TElement *> TKomoraSeStenami::DejPrislusenstvi() const
{
    // The pointers still belong to the dampers. The caller must not delete them or keep them
    // longer than the faces live.
    std::vector<TElement *> Serva;
    for (const auto &Stena : PokracovaniVzduchu)
        if (Stena->Klapka->ElementOsazen)
            Serva.push_back(Stena->Klapka->Servo.get());
    return Serva;
}

TVysledekUpravy TKomoraSeStenami::NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                                     bool ASpocitatPracovniBod)
{
    const TVysledekUpravy Vysledek =
        TKomora::NastavPredPridanim(ASousedniKomora, AMistoSouseda, ASpocitatPracovniBod);
    // Set after the base call, so that the decision made here is the one that stands.
    UrciZmenuVetve();
    return Vysledek;
}

TVysledekUpravy TKomoraSeStenami::NastavPredEditaci()
{
    const TVysledekUpravy Vysledek = TKomora::NastavPredEditaci();
    UrciZmenuVetve();
    return Vysledek;
}

// It may take air of the other branch from any neighbour but heat recovery, whose openings have theirs.
void TKomoraSeStenami::UrciZmenuVetve()
{
    // A chamber outside a unit, or in a unit of another kind, may not change the branch. A face
    // without a neighbour does not stand in the way.
    const TJednotka *Jednotka = DejJednotku();
    ZmenaPrivodOdvodPovolena =
        Jednotka && Jednotka->DruhZarizeni == _druhZarizeniPrivodOdvod &&
        std::none_of(std::begin(HlavniMista), std::end(HlavniMista), [this](TMistoPripojeni Misto) {
            const TKomora *Soused = DejSousedniKomoru(Misto, /*APouzitZEditace=*/true);
            return Soused && Soused->JeVObouVetvich();
        });
}

TVysledekUpravy TKomoraSeStenami::NastavPoEditaci()
{
    // The flows have to be new before the outlet air is calculated again, since UrciVystupniVzduch
    // weighs the mixed air by them.
    if (TJednotka *Jednotka = DejJednotku()) // the dialog may have changed the share that is mixed
        Jednotka->RozesliPrutoky(/*AAktivniPrvky=*/true, /*APasivniPrvky=*/true);
    const TVysledekUpravy Vysledek = TKomora::NastavPoEditaci();
    NastavSmerVzduchuSousedu();
    return Vysledek;
}

void TKomoraSeStenami::ZmenSmerVzduchu(bool APrivod, bool AOdvod)
{
    // The base class goes first, so that the loop below copies the direction the openings have
    // after it.
    TKomora::ZmenSmerVzduchu(APrivod, AOdvod);
    // With an opening the face copies its direction, which keeps the two equal. Without one it
    // turns only if its own branch is reversed: with APrivod true and AOdvod false, a supply face
    // turns and an exhaust face stays.
    for (const TMistoPripojeni Misto : HlavniMista) {
        bool &VzduchVen = PokracovaniVzduchu[Misto]->VzduchVen;
        // An opening between the branches belongs to that from which its air comes.
        if (const TJednoPropojeni *Propojka = DejPropojku(Misto))
            VzduchVen = Propojka->VzduchVen;
        else if (DejVetevSteny(Misto) ? APrivod : AOdvod)
            VzduchVen = !VzduchVen;
    }
}

void TKomoraSeStenami::ZrcadloveOtoc(int AOsa)
{
    TKomora::ZrcadloveOtoc(AOsa);
    // Only one face of each opposite pair is listed. With both in the list, the second swap would
    // undo the first.
    for (const TMistoPripojeni Misto : {_stP, _stOS, _stH})
        if (DejOsuMista(Misto) == AOsa)
            std::swap(PokracovaniVzduchu[Misto], PokracovaniVzduchu[DejProtilehleMisto(Misto)]);
}

void TKomoraSeStenami::NatocOkoloZ(int APocetOtoceni90)
{
    TKomora::NatocOkoloZ(APocetOtoceni90);
    // One quarter turn per pass, so 3 moves each face three places on, and 0 leaves the faces as
    // they are. Dimensions and parameters follow only when the faces have reached their final
    // places.
    for (int Otoceni = 0; Otoceni < APocetOtoceni90; ++Otoceni)
        OtocSteny(_osaZ, /*ADopredu=*/true);
    NastavRozmery();
    NastavParametry();
}

void TKomoraSeStenami::OtocSteny(int AOsa, bool ADopredu)
{
    // A second array is needed, because moving within one would overwrite faces that have not been
    // moved yet. DejSousedniPropojku must lead each place to a different one, or to itself on the
    // axis of rotation; otherwise a face would be lost and a place left empty.
    TPokracovaniVzduchu Otocene;
    for (const TMistoPripojeni Misto : HlavniMista)
        Otocene[DejSousedniPropojku(Misto, AOsa, ADopredu)] = std::move(PokracovaniVzduchu[Misto]);
    PokracovaniVzduchu = std::move(Otocene);
}

bool TKomoraSeStenami::JePripojeniJednotkyNaVzduch(const TPripojeniNaVzduch &APripojeni) const
{
    if (TKomora::JePripojeniJednotkyNaVzduch(APripojeni))
        return true;
    // When air from another chamber is ruled out, one connected opening of the same branch and
    // direction is enough to refuse.
    if (APripojeni.BezVzduchuZJineKomory && DejPocetPropojekTypu(APripojeni.Privod, APripojeni.VzduchVen,
                                                                 /*AVcetneVolnychPropojek=*/false) > 0)
        return false;
    // Faces are searched here, not openings, so that a panel with a duct counts too.
    return std::any_of(std::begin(HlavniMista), std::end(HlavniMista), [&](TMistoPripojeni Misto) {
        const TJednoPokracovani &Stena = *PokracovaniVzduchu[Misto];
        return Stena.JeNaPotrubi() && !DejSousedniKomoru(Misto) &&
               DejVetevSteny(Misto) == APripojeni.Privod && Stena.VzduchVen == APripojeni.VzduchVen;
    });
}

// --- Openings

std::pair<double, double> TKomoraSeStenami::DejStredSteny(TMistoPripojeni AMisto) const
{
    const Tqrv_Point3D Posun = DejPosunStredu();
    const double X = XX / 2 + Posun.X, Y = YY / 2 + Posun.Y, Z = ZZ / 2 + Posun.Z;
    // The pair holds the two coordinates that lie in the face: Y and Z for a face across the X
    // axis, X and Z across Y, X and Y across Z.
    const int Osa = DejOsuMista(AMisto);
    return {Osa == _osaX ? Y : X, Osa == _osaZ ? Y : Z};
}

std::optional<TKomora::TVnitrniSipka> TKomoraSeStenami::DejVnitrniSipku(TMistoPripojeni AMisto) const
{
    // Places beyond the array are accepted and have no arrow, like faces that let no air through.
    if (AMisto >= PokracovaniVzduchu.size() || !PokracovaniVzduchu[AMisto]->JePruchozi())
        return {};
    const bool VzduchVen = PokracovaniVzduchu[AMisto]->VzduchVen;
    if (const TJednoPropojeni *Propojka = DejPropojku(AMisto))
        return TVnitrniSipka{VzduchVen, Propojka->Umisteni_A, Propojka->Umisteni_B, Propojka->Umisteni_C};
    // Without an opening yet, the arrow stands in the middle of the face.
    const auto [A, B] = DejStredSteny(AMisto);
    return TVnitrniSipka{VzduchVen, A, B};
}

void TKomoraSeStenami::NastavPokracovani()
{
    // NastavOtvor and UrciVystupniVzduch use the unit without a check, so nothing can be done
    // before the chamber is in one.
    if (!DejJednotku())
        return;
    for (const TMistoPripojeni Misto : HlavniMista)
        if (PokracovaniVzduchu[Misto]->JePruchozi())
            NastavOtvor(Misto);
        else
            ZrusPropojku(Misto);
    for (const bool Letni : {false, true})
        UrciVystupniVzduch(Letni);
    TKomora::NastavPokracovani();
}

static TStavVzduchu DejStav(const TJednoPropojeni &APropojka, bool ALetni)
{
    return ALetni ? TStavVzduchu{APropojka.TeplotaLetni, TRelativniVlhkost(APropojka.VlhkostLetni)}
                  : TStavVzduchu{APropojka.TeplotaZimni, TRelativniVlhkost(APropojka.VlhkostZimni)};
}

void TKomoraSeStenami::NastavOtvor(TMistoPripojeni AMisto)
{
    const TJednoPokracovani &Stena = *PokracovaniVzduchu[AMisto];
    // Has to be asked before NastavPropojku, after which the opening exists in either case.
    const bool Nova = !DejPropojku(AMisto);
    const int Osa = DejOsuMista(AMisto);
    auto [A, B] = DejStredSteny(AMisto);
    A += Osa == _osaZ ? PripojeniPosunVyska : PripojeniPosunSirka;
    B += Osa == _osaZ ? PripojeniPosunSirka : PripojeniPosunVyska;
    NastavPropojku(AMisto, {.VzduchVen = Stena.VzduchVen,
                            .Umisteni_A = A,
                            .Umisteni_B = B,
                            .Rozmer_A = PripojeniSirka,
                            .Rozmer_B = PripojeniVyska,
                            .Umisteni_C = Stena.TypPropojeni == _tpKlapkaVnejsi ? Stena.Rozmer_L : 0});
    TJednoPropojeni &Propojka = *DejPropojku(AMisto);
    // An existing opening keeps its size. The branch given here is only a start, since one of the
    // three cases below sets it again.
    if (Nova) {
        Propojka.Velikost = Velikost;
        Propojka.Privod = Privod;
    }
    Propojka.PripojeniNaPotrubi = Stena.JeNaPotrubi();

    // An opening belongs to the branch from which its air comes.
    const TKomora *Soused = DejSousedniKomoru(AMisto);
    // Null also when the neighbour has no opening on its side. Incoming air then takes the branch
    // of the neighbour, but its state remains unset.
    const TJednoPropojeni *Protejsi =
        Soused ? Soused->DejPropojku(DejMistoPripojeniSouseda(AMisto)) : nullptr;
    if (!Soused)
        Propojka.Privod = DejVetevOtvoru(AMisto);
    else if (Propojka.VzduchVen)
        Propojka.Privod = Privod;
    else
        Propojka.Privod = Soused->JeVObouVetvich() && Protejsi ? Protejsi->Privod : Soused->Privod;

    // Only incoming air is filled in below; an outgoing opening keeps the values it has.
    if (Propojka.VzduchVen)
        return;
    for (const bool Letni : {false, true}) {
        // This mark stays when there is a neighbour but no opening opposite. DejVzduch recognises
        // it by the temperature, which is not above TeplotaNenastavena.
        TStavVzduchu Stav = {TeplotaNenastavena, TRelativniVlhkost(0)};
        if (!Soused)
            Stav = DejJednotku()->DejPracovniBod(Propojka.Privod, Letni)->DejVstup();
        else if (Protejsi)
            Stav = DejStav(*Protejsi, Letni);
        (Letni ? Propojka.TeplotaLetni : Propojka.TeplotaZimni) = Stav.Teplota;
        (Letni ? Propojka.VlhkostLetni : Propojka.VlhkostZimni) = Stav.RelativniVlhkost.Hodnota;
    }
}

// --- Air

// Where air enters the chamber. A panel with a duct has no opening that could meet a neighbour.
std::vector<TKomoraSeStenami::TVstup> TKomoraSeStenami::DejVstupy(bool ALetni) const
{
    std::vector<TVstup> Vstupy;
    for (const TMistoPripojeni Misto : HlavniMista) {
        const TJednoPokracovani &Stena = *PokracovaniVzduchu[Misto];
        const TJednoPropojeni *Propojka = DejPropojku(Misto);
        if (Stena.VzduchVen)
            continue;
        if (Propojka)
            Vstupy.push_back({Misto, Propojka->Privod, DejSousedniKomoru(Misto) != nullptr, Propojka});
        else if (Stena.TypPropojeni == _tpPanel && Stena.JeNaPotrubi())
            Vstupy.push_back({Misto, DejVetevSteny(Misto)});
    }

    // All chambers of a supply unit belong to the supply, also those that bring back the air of the rooms.
    const TJednotka &Jednotka = *DejJednotku();
    // Recirculation counts only in a supply unit, and only while some flow is mixed in that
    // season.
    const bool Cirkuluje = Jednotka.DruhZarizeni == _druhZarizeniPrivod &&
                           Jednotka.DejPracovniBod(/*APrivod=*/true, ALetni)->SmesovanyPrutokVzduchu > 0;
    const auto JeVenkovni = [this](const TVstup &AVstup) {
        return AVstup.Privod && !JeStenaCirkulace(AVstup.Misto);
    };
    // Recirculated air is relabelled as exhaust so that it can be mixed: an outdoor and a
    // recirculation inlet, both of the supply, become one of each branch. The new entry carries no
    // opening, so DejVzduch takes the exhaust inlet state of the unit. Without an outdoor inlet
    // there is nothing to mix with, and the labels stay.
    if (Cirkuluje && std::ranges::any_of(Vstupy, JeVenkovni))
        for (TVstup &Vstup : Vstupy)
            if (Vstup.Privod && !JeVenkovni(Vstup))
                Vstup = {Vstup.Misto, /*Privod=*/false};
    return Vstupy;
}

bool TKomoraSeStenami::PridavaOdvadenyVzduch() const
{
    const std::vector<TVstup> Vstupy = DejVstupy(/*ALetni=*/false);
    const auto MaVstup = [&](bool APrivod) {
        return std::ranges::find(Vstupy, APrivod, &TVstup::Privod) != Vstupy.end();
    };
    // An exhaust chamber gives false even with inlets of both branches, just as UrciVystupniVzduch
    // mixes only in a supply chamber.
    return Privod && MaVstup(true) && MaVstup(false);
}

void TKomoraSeStenami::UrciVystupniVzduch(bool ALetni)
{
    const TJednotka &Jednotka = *DejJednotku();
    TPracovniBod &Provoz = ALetni ? *LetniProvoz : *ZimniProvoz;
    const std::vector<TVstup> Vstupy = DejVstupy(ALetni);
    const auto Najdi = [&](bool APrivod) { // the last one, rather with a neighbour
        const TVstup *Nalezeny = nullptr;
        // A later inlet replaces an earlier one unless only the earlier has a neighbour. Of three
        // inlets where just the second has one, the second is chosen; where none has, the third.
        for (const TVstup &Vstup : Vstupy)
            if (Vstup.Privod == APrivod && (!Nalezeny || Vstup.MaSouseda || !Nalezeny->MaSouseda))
                Nalezeny = &Vstup;
        return Nalezeny;
    };
    const TVstup *Vlastni = Najdi(Privod);
    const TVstup *Odvodni = Vlastni && Privod ? Najdi(false) : nullptr;
    if (!Vlastni) // it only takes air of the other branch
        Vlastni = Najdi(!Privod);
    // With no inlet the outlet is marked as unset, while the inlet values of the working point
    // remain as they were.
    if (!Vlastni) {
        Provoz.NastavVystup({TeplotaNenastavena, TRelativniVlhkost(0)});
        return;
    }

    const auto DejVzduch = [&](const TVstup &AVstup) {
        const TStavVzduchu Stav =
            AVstup.Propojka ? DejStav(*AVstup.Propojka, ALetni) : TStavVzduchu{TeplotaNenastavena, {}};
        // An unset state is passed on as it is when nothing is mixed, so that the next chamber
        // sees it too. For mixing, or for a duct on a panel, real values are needed, and the inlet
        // air of the unit for that branch stands in.
        const bool Znamy = Stav.Teplota > TeplotaNenastavena || (AVstup.Propojka && !Odvodni);
        return Znamy ? Stav : Jednotka.DejPracovniBod(AVstup.Privod, ALetni)->DejVstup();
    };
    const TStavVzduchu Vstup = DejVzduch(*Vlastni);
    Provoz.VstupniTeplota = Vstup.Teplota; // the air that came last may be that of the other branch
    Provoz.VstupniVlhkost = Vstup.RelativniVlhkost.Hodnota;
    // A supply unit has no exhaust flow, but may recirculate as much as the user wants.
    const bool MaOdvod = Jednotka.DruhZarizeni != _druhZarizeniPrivod;
    std::optional<TStavVzduchu> Smes;
    // The mixed flow is read from the exhaust working point, but in a supply unit MaOdvod is false
    // and the supply point is used for both flows.
    if (Odvodni)
        Smes = SmesejProudyVzduchu(
            {Jednotka.DejPracovniBod(/*APrivod=*/true, ALetni)->CastecnyPrutokVzduchu, Vstup},
            {Jednotka.DejPracovniBod(/*APrivod=*/!MaOdvod, ALetni)->SmesovanyPrutokVzduchu,
             DejVzduch(*Odvodni)});
    Provoz.NastavVystup(Smes.value_or(Vstup)); // without a flow nothing mixes
}
