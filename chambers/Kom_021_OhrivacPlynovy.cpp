/*
 * Models a gas heater with a transition at either end that leads to the duct size of the
 * neighbours. NastavParametry reads the burner's range, makes the transitions fit the type and
 * only then adds up the length; NastavPokracovani and NastavVelikostiPropojek give the openings
 * the size behind the transitions. Prechod1 and Prechod2 belong to ends of the axis, not to inlet
 * and outlet, so turning the unit may have to swap them. The calculation and the choice of type
 * also respect the least power of the burner.
 */
#include "_Kom_021_OhrivacPlynovy.h"

#include "Datafile.h"
#include "Kontext.h"
#include "Krivky.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_CAD_Elements.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"

static const char BezPrechodu[] = "-";

void TKomoraOhrivacPlynovy::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().OhrivacePlynove.get();
    Prechod1 = Create<TKomoraPrechod>(this);
    Prechod2 = Create<TKomoraPrechod>(this);
}

void TKomoraOhrivacPlynovy::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_WithValues::Assign(ASource);
    const auto *Zdroj = CorrectSource<TKomoraOhrivacPlynovy>(ASource);
    if (!Zdroj)
        return;
    // The transitions are members of the class itself, outside the value set, so they are copied
    // here one by one. When CorrectSource gives nothing, they stay as they were.
    AssignPersistentField(Prechod1, Zdroj->Prechod1.get(), this);
    AssignPersistentField(Prechod2, Zdroj->Prechod2.get(), this);
}

// --- Stored form

static void Bloky(auto &S, auto &O)
{
    S.Block(523, [&] {
        const auto Krivka = Create<TKrivka>(); // of the capacity; nothing fills it
        S.Fields(O.PozadovanaVystupniTeplota, O.KrajniVystupniTeplota, O.SkutecnaVystupniTeplota,
                 O.PozadovanyVykon, O.SkutecnyVykon, O.MaximalniVykon);
        S.Fields(O.VymenikVyhovuje, O.ZadanPozadovanyVykon, Krivka);
    });
    S.Block(528, [&] { S.Fields(O.MinimalniVykon); });
    S.Block(533, [&] { S.Fields(O.Prechod1, O.Prechod2); });
    S.Block(542, [&] { S.Fields(O.NastavovatOptimalniVymenik); });
    S.Block(543, [&] { S.Fields(O.ZpusobRegulace); });
    S.Block(604,
            [&] { S.Fields(O.Prechod1_PosunY, O.Prechod1_PosunZ, O.Prechod2_PosunY, O.Prechod2_PosunZ); });
}

bool TKomoraOhrivacPlynovy::Load(TReader &R)
{
    if (!Tqrv_WithValues::Load(R) || !R.Record([&] { Bloky(R, *this); }))
        return false;
    // A file of version 600 passes here and again through NastavPokracovani below, which resets
    // the offsets and openings and then the sizes; version 640 gets just the sizes, and version
    // 656 keeps what it stored.
    if (GlobalVerzeSouboru <= 655)
        NastavVelikostiPropojek();
    if (GlobalVerzeSouboru <= 570)
        Typ = DataElementu->GetValue(TypID, "TYP");
    if (GlobalVerzeSouboru <= 619)
        NastavPokracovani();
    return true;
}

bool TKomoraOhrivacPlynovy::Save(TWriter &W) const
{
    return Tqrv_WithValues::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Transitions

QStringList TKomoraOhrivacPlynovy::DejSeznamPrechodu() const
{
    // The catalogue lists them in one text: "A; B;-" gives A, B and "-". Splitting an empty text
    // still yields one empty entry, so front() in NastavPrechody has something to take.
    QStringList Seznam = DataElementu->GetValue(TypID, "PRECHOD_ID").split(';');
    for (QString &ID : Seznam)
        ID = TrimText(ID);
    return Seznam;
}

TKomoraPrechod &TKomoraOhrivacPlynovy::DejPrechodProPropojku(TMistoPripojeni AMisto) const
{
    // The side decides, not the air: with the inlet at the far end of the axis, the inlet's
    // transition is Prechod2.
    return JeNaKonciOsy(AMisto) ? *Prechod2 : *Prechod1;
}

static int DejVelikostZaPrechodem(const TKomoraPrechod &APrechod, const QString &ATypID)
{
    return APrechod.DataElementu->GetValueInteger(ATypID, "VELIKOST2");
}

void TKomoraOhrivacPlynovy::NastavPrechodNaVelikost(int AVelikost, TMistoPripojeni AMisto)
{
    TKomoraPrechod &Prechod = DejPrechodProPropojku(AMisto);
    if (AVelikost == 0 || !Prechod.ElementOsazen)
        return;
    // The first listed type with that size wins; if none leads to it, the present type stays.
    for (const QString &ID : DejSeznamPrechodu())
        if (DejVelikostZaPrechodem(Prechod, ID) == AVelikost)
            return Prechod.NastavTyp(ID);
}

// A transition that leads to the size of the neighbour spares another heater.
void TKomoraOhrivacPlynovy::DoplnPozadavkyDleSouseda(TPozadovaneParametryElementu &AParametry,
                                                     const TJednoPropojeni &APropojkaSouseda)
{
    // A heater already joined to this neighbour is met at the opening the neighbour names;
    // otherwise the opening meant for the joint is used.
    const bool JePripojen = ID >= 0 && APropojkaSouseda.SousedniKomoraID == ID;
    const TMistoPripojeni Misto = JePripojen ? APropojkaSouseda.MistoSouseda : MistoPripojeniKSousedovi;
    NastavPrechodNaVelikost(APropojkaSouseda.Velikost, Misto);
    const TKomoraPrechod &Prechod = DejPrechodProPropojku(Misto);
    // Say the heater has size 10, the neighbour 8, and the transition now leads to 8: the heater
    // then asks for its own size 10.
    if (Velikost > 0 && APropojkaSouseda.Velikost > 0 &&
        DejVelikostZaPrechodem(Prechod, Prechod.TypID) == APropojkaSouseda.Velikost)
        AParametry.PozadovanaVelikost = Velikost;
}

void TKomoraOhrivacPlynovy::ZvolPrechod(TKomoraPrechod &APrechod, const QString &ATypID)
{
    APrechod.ElementOsazen = ATypID != BezPrechodu;
    APrechod.NastavTyp(APrechod.ElementOsazen ? ATypID : QString());
}

// Each must be one that fits the type of the heater.
void TKomoraOhrivacPlynovy::NastavPrechody()
{
    if (TypID.isEmpty())
        return;
    const QStringList Mozne = DejSeznamPrechodu();
    for (const TMistoPripojeni Misto : {PolohaVstupuVzduchu, PolohaVystupuVzduchu}) {
        TKomoraPrechod &Prechod = DejPrechodProPropojku(Misto);
        if (!Prechod.ElementOsazen) {
            Prechod.NastavTyp({});
        } else if (!Mozne.contains(Prechod.TypID, Qt::CaseInsensitive)) {
            Prechod.NastavTyp(Mozne.front());
            if (const TJednoPropojeni *Propojka = DejPropojku(Misto)) // the neighbour keeps its size
                NastavPrechodNaVelikost(Propojka->Velikost, Misto);
        }
    }
}

// --- Shape and openings

void TKomoraOhrivacPlynovy::NastavParametry()
{
    Tqrv_WithValues::NastavParametry();
    MinimalniVykon = DataElementu->GetValueFloat(TypID, "VYKON_MIN");
    MaximalniVykon = DataElementu->GetValueFloat(TypID, "VYKON_MAX");
    NastavPrechody();
    NastavRozmery(); // with their lengths
}

void TKomoraOhrivacPlynovy::NastavRozmery()
{
    Tqrv_WithValues::NastavRozmery();
    for (TKomoraPrechod *Prechod : {Prechod1.get(), Prechod2.get()}) {
        if (!Prechod->ChybiTypVKatalogu())
            Prechod->NastavRozmery(); // the unit may have been turned
        // A box of 1000 with fitted transitions of 200 and 150 becomes 1350 long; without the
        // second one, 1200. NastavRozmeryDokonci comes after the loop, when the length is
        // complete.
        if (Prechod->ElementOsazen)
            Delka += Prechod->Delka;
    }
    NastavRozmeryDokonci();
}

// Each transition goes with its opening.
void TKomoraOhrivacPlynovy::PresunPrechody(const TKomoraPrechod &AVstupni)
{
    // Compares objects, not places. If the inlet moved from the left to the right end, the lookup
    // now gives Prechod2 while AVstupni is still Prechod1, so the pointers are swapped and the
    // inlet has its old transition again.
    if (&DejPrechodProPropojku(PolohaVstupuVzduchu) != &AVstupni)
        std::swap(Prechod1, Prechod2);
}

void TKomoraOhrivacPlynovy::ZrcadloveOtoc(int AOsa)
{
    // Has to be taken before the base call moves the inlet; the reference is to the object, so it
    // outlives the swap.
    const TKomoraPrechod &Vstupni = DejPrechodProPropojku(PolohaVstupuVzduchu);
    Tqrv_WithValues::ZrcadloveOtoc(AOsa);
    PresunPrechody(Vstupni);
}

void TKomoraOhrivacPlynovy::NatocOkoloZ(int APocetOtoceni90)
{
    const TKomoraPrechod &Vstupni = DejPrechodProPropojku(PolohaVstupuVzduchu);
    Tqrv_WithValues::NatocOkoloZ(APocetOtoceni90);
    PresunPrechody(Vstupni);
}

void TKomoraOhrivacPlynovy::NastavPokracovani()
{
    Tqrv_WithValues::NastavPokracovani();
    Prechod1_PosunY = Prechod2_PosunY = PripojeniPosunSirka;
    Prechod1_PosunZ = Prechod2_PosunZ = PripojeniPosunVyska;
    for (const TMistoPripojeni Misto : {PolohaVstupuVzduchu, PolohaVystupuVzduchu})
        if (!DejPrechodProPropojku(Misto).ElementOsazen)
            ZrusPropojku(Misto);
    NastavVelikostiPropojek();
}

void TKomoraOhrivacPlynovy::NastavVelikostiPropojek()
{
    for (const TMistoPripojeni Misto : {PolohaVstupuVzduchu, PolohaVystupuVzduchu}) {
        const TKomoraPrechod &Prechod = DejPrechodProPropojku(Misto);
        // The opening gets the size beyond the transition, not that of the heater; with a type the
        // catalogue lacks it keeps its size.
        if (TJednoPropojeni *Propojka = DejPropojku(Misto); Propojka && Prechod.MaTypVKatalogu())
            Propojka->Velikost = DejVelikostZaPrechodem(Prechod, Prechod.TypID);
    }
}

TVysledekUpravy TKomoraOhrivacPlynovy::NastavPoEditaci()
{
    const TVysledekUpravy Vysledek = Tqrv_WithValues::NastavPoEditaci();
    ZnovuPripojit = true; // another transition may have other sizes
    return Vysledek;
}

// --- Calculation

void TKomoraOhrivacPlynovy::SpoctiPracovniBod()
{
    Tqrv_WithValues::SpoctiPracovniBod();
    SpoctiOhrev();
    // A burner that runs continuously only cannot go below its minimum: with 20 kW as the least
    // and 15 kW wanted it does not suit. In steps it may go out, so the verdict of SpoctiOhrev
    // stands.
    if (ZpusobRegulace != 0 && !JeDost(PozadovanyVykon, MinimalniVykon))
        VymenikVyhovuje = false;
}

bool TKomoraOhrivacPlynovy::JeSlabsi(const QString &ATypID) const
{
    return DataElementu->GetValueFloat(ATypID, "VYKON_MAX") < MaximalniVykon;
}

void TKomoraOhrivacPlynovy::NastavOptimalniVymenik()
{
    const QStringList Typy = DejNabidkuVymeniku();
    if (ZimniProvoz->PrutokVzduchu <= 0 || Typy.isEmpty())
        return;
    const double Potrebny = DejPotrebnyVykon();
    const auto DejMinimum = [this](const QString &AID) {
        return DataElementu->GetValueFloat(AID, "VYKON_MIN");
    };
    // The first type whose range holds the need wins: of 10 to 30 kW and 25 to 60 kW, a need of 28
    // takes the former.
    for (const QString &ID : Typy)
        if (Potrebny <= DataElementu->GetValueFloat(ID, "VYKON_MAX") &&
            (Potrebny >= DejMinimum(ID) || ZpusobRegulace == 0))
            return VymenTyp(ID);
    // Nothing fits. With continuous control only, a need of 5 takes the first type and 80 the
    // last, as does 25 between the ranges 10 to 20 and 30 to 50. This counts on the types being
    // offered from weak to strong.
    VymenTyp(Potrebny > DejMinimum(Typy.front()) ? Typy.back() : Typy.front());
}

// --- Price and drawing

std::vector<TElement *> TKomoraOhrivacPlynovy::DejPrislusenstvi() const
{
    std::vector<TElement *> Prislusenstvi = Tqrv_WithValues::DejPrislusenstvi();
    Prislusenstvi.insert(Prislusenstvi.end(), {Prechod1.get(), Prechod2.get()});
    return Prislusenstvi;
}

// Two equal transitions stand in one line.
void TKomoraOhrivacPlynovy::ZapisDoCenovehoRozpisu(TListObjects &OCenovyRozpis) const
{
    TListObjects Polozky, Prechody;
    Tqrv_WithValues::ZapisDoCenovehoRozpisu(Polozky);
    // Take closes the gap, so the index moves on only when the item stays.
    for (int I = 0; I < Polozky.Count();)
        if (const QString &ID = Polozky.GetObjectAt<TCenaPolozka>(I)->TypID;
            ID == Prechod1->TypID || ID == Prechod2->TypID)
            Prechody.Add(Polozky.Take(I));
        else
            ++I;
    SlucStejnePolozky(Prechody);
    PresunPolozky(Polozky, OCenovyRozpis);
    PresunPolozky(Prechody, OCenovyRozpis);
}

std::unique_ptr<TElementSceny> TKomoraOhrivacPlynovy::DejNakres() const
{
    auto Prvek = std::make_unique<TElementSceny>("KOMORA_OHRIVAC_PLYNOVY");
    // The element has its first transition at the left and its second one at the right.
    const int Osa = DejOsuMista(PolohaVstupuVzduchu);
    Prvek->Poloha({(X1 + X2) / 2, (Y1 + Y2) / 2, (Z1 + Z2) / 2},
                  {.Y = Osa == _osaZ ? 270.0 : 0, .Z = Osa == _osaY ? 90.0 : 0});
    // The drawing's X runs along the air, so the sizes are exchanged to match the turn: with the
    // air along Z, a box of 600 x 800 x 1500 is drawn with X 1500, Y 800 and Z 600.
    Prvek->NastavParametrR("X", Osa == _osaZ ? ZZ : Osa == _osaY ? YY : XX);
    Prvek->NastavParametrR("Y", Osa == _osaY ? XX : YY);
    Prvek->NastavParametrR("Z", Osa == _osaZ ? XX : ZZ);
    Prvek->NastavParametrR("TYP_KOMORY", DruhElementu);
    const auto NastavPrechod = [&](int ACislo, const TKomoraPrechod &APrechod, double APosunY,
                                   double APosunZ) {
        const auto Nastav = [&](const char *AParametr, double AHodnota) {
            Prvek->NastavParametrR(QString("PRECHOD_%1_%2").arg(ACislo).arg(AParametr), AHodnota);
        };
        Nastav("A", APrechod.Rozmer_A);
        Nastav("B", APrechod.Rozmer_B);
        Nastav("C", APrechod.Rozmer_C);
        Nastav("D", APrechod.Rozmer_D);
        Nastav("X", APrechod.Delka);
        Nastav("POSUN_Y", Osa == _osaY ? -APosunY : APosunY); // turned, these axes run the other way
        Nastav("POSUN_Z", Osa == _osaZ ? -APosunZ : APosunZ);
        Nastav("PRIRUBA", APrechod.Rozmer_Priruba_A);
    };
    NastavPrechod(1, *Prechod1, Prechod1_PosunY, Prechod1_PosunZ);
    NastavPrechod(2, *Prechod2, Prechod2_PosunY, Prechod2_PosunZ);
    return Prvek;
}

// --- The dialog

bool TKomoraOhrivacPlynovy::VolejPopisKomory()
{
    return PopisKomory<TFKomoraOhrivacPlynovy>(*this);
}
