/*
 * Closes one air path of a unit with a damper, sleeve, hood, louvre or grille. TypUkonceni selects
 * a row of a fixed table, and the kind, sizes, damper and drawing follow from it. PolohaPripojeni
 * and VzduchVen are taken from the neighbour when the element is added, and then steer sizes,
 * connection, rotation and labels. The opening is that of the wall when the neighbour is a free
 * space, and otherwise one from the catalogue. Sizes have to be set before connections, drawings
 * and dimensions are made, since these read XX, YY and ZZ.
 */
#include "Kom_009_KoncovyElement.h"

#include "_Kom_009_KoncovyElement.h"
#include "Datafile.h"
#include "Jednotky.h"
#include "Kom_010_VolnyProstor.h"
#include "Kontext.h"
#include "NakresPopisy.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_CAD_Elements.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"

namespace {

struct TZpusobUkonceni {
    // 0 marks a number that the table does not have; NastavRozmery and DejNakres test for it.
    int Typ = 0;
    const char *Druh = "";
    const char *Prvek = ""; // of the element library
    bool MaKlapku = false;
    const char *RadekDelky = ""; // of the sizes: what stands outside the damper
};

} // namespace

// TypUkonceni is a plain int that a file or NastavVariantu can set, so an unknown number has to be
// harmless: it gives an empty row, with which DejDruhID returns an empty kind, the cross-section
// stays 0 and nothing is drawn.
static TZpusobUkonceni DejZpusob(int ATypUkonceni)
{
    // The stored numbers run from 1 to 5 and go on with 21 and 22, so they cannot serve as an
    // index and the rows are searched.
    static constexpr TZpusobUkonceni Zpusoby[] = {
        {_tuKlapka, "KLAPKA", "KONCOVY_ELEMENT", true, ""},
        {_tuKlapkaManzeta, "KLAPKA_PV", "KONCOVY_ELEMENT", true, "DELKA_MANZETA"},
        {_tuManzeta, "PV", "KONCOVY_ELEMENT", false, "DELKA_MANZETA"},
        {_tuKryt, "PPK", "PROTIPOVETRNOSTNI_KRYT", false, "DELKA_PROTIPOVETRNOSTNI_KRYT"},
        {_tuKrytKlapka, "PPK_KLAPKA", "PROTIPOVETRNOSTNI_KRYT", true, "DELKA_PROTIPOVETRNOSTNI_KRYT"},
        {_tuZaluzie, "ZALUZIE", "ZALUZIE", false, "DELKA_ZALUZIE"},
        {_tuMrizka, "MRIZKA", "MRIZKA", false, "DELKA_MRIZKA"}};
    for (const TZpusobUkonceni &Zpusob : Zpusoby)
        if (Zpusob.Typ == ATypUkonceni)
            return Zpusob;
    return {};
}

// The product line decides which catalogue is read and how a new element closes: FENKO begins with
// a louvre, the other lines with a damper. The damper object is made in either case, because Load,
// Assign and NastavParametry use it without a test; ElementOsazen tells whether it counts.
void TKomoraKoncovyElement::InitData()
{
    Tqrv_WithValues::InitData();
    const int Rada = DejRaduJednotky();
    DataElementu = Kontext().KoncoveElementy[Rada].get();
    TypUkonceni = Rada == _radaFENKO ? _tuZaluzie : _tuKlapka;
    Klapka = Create<TKlapka>(this);
    Klapka->Osa = _osaY;
    Klapka->ElementOsazen = false;
    Klapka->Servo->DataElementuSloupecVelikost = "KONCOVY_ELEMENT";
}

// The damper hangs on a pointer outside the struct of values, so its contents are copied
// separately into the damper that this element already owns. The two elements do not share one.
void TKomoraKoncovyElement::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_WithValues::Assign(ASource);
    if (const auto *Zdroj = CorrectSource<TKomoraKoncovyElement>(ASource))
        Klapka->Assign(Zdroj->Klapka.get());
}

// --- Stored form

static void Zaklad(auto &S, auto &O)
{
    // The order of the fields is the stored format, for reading and writing alike; a new value
    // needs a block of its own in Bloky.
    S.Fields(O.TypUkonceni, O.PolohaPripojeni, O.DelkaKlapka, O.DelkaManzeta, O.Klapka);
}

// The number of a block is the file version that brought it. Load and Save share this list, so
// both sides stay in step, and Load derives what an older file lacks.
static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] { Zaklad(S, O); });
    S.Block(504, [&] { S.Fields(O.VzduchVen); });
    S.Block(554, [&] { S.Fields(O.PozadovanyRozmer_A, O.PozadovanyRozmer_B); });
    S.Block(595, [&] { S.Fields(O.PolohaVertikalni); });
}

// Reads the stored values and then fills in those that the file is too old to have. The
// corrections go from old to new and the sizes come last, because NastavRozmery overwrites Sirka
// and Vyska, from which the opening is taken just before.
bool TKomoraKoncovyElement::Load(TReader &R)
{
    if (!TKomora::Load(R) || !R.Record([&] { Bloky(R, *this); }, [&] { Zaklad(R, *this); }))
        return false;
    // Files up to 503 have no block 504, so the direction is read from the connection that the
    // base has loaded. Without a connection the default stays.
    if (const auto *Propojka = DejPropojku(PolohaPripojeni); Propojka && GlobalVerzeSouboru <= 503)
        VzduchVen = Propojka->VzduchVen;
    if (GlobalVerzeSouboru <= 553 && DejRaduJednotky() == _radaGURAN) {
        PozadovanyRozmer_A = Vyska;
        PozadovanyRozmer_B = Sirka;
    }
    // Depends on TypUkonceni and PolohaPripojeni, which have been read by now.
    if (GlobalVerzeSouboru <= 563)
        NastavRozmery();
    return true;
}

bool TKomoraKoncovyElement::Save(TWriter &W) const
{
    return TKomora::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// --- Life

void TKomoraKoncovyElement::Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    TKomora::Zaloz(ASousedniKomora, AMistoSouseda);
    PripojKSousedovi(ASousedniKomora, AMistoSouseda);
    NastavPokracovani();
}

// The element touches the neighbour with the opposite face: at the neighbour's _stP it has its own
// _stL. The direction is reversed too, since air that leaves the neighbour enters here. Without a
// neighbour both values stay, and without a connection at that place the direction stays.
void TKomoraKoncovyElement::PripojKSousedovi(const TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    if (!ASousedniKomora)
        return;
    PolohaPripojeni = DejProtilehlouPropojku(AMistoSouseda);
    if (const TJednoPropojeni *Protejsi = ASousedniKomora->DejPropojku(AMistoSouseda))
        VzduchVen = !Protejsi->VzduchVen;
}

TVysledekUpravy TKomoraKoncovyElement::NastavPredPridanim(TKomora *ASousedniKomora,
                                                          TMistoPripojeni AMistoSouseda,
                                                          bool ASpocitatPracovniBod)
{
    PripojKSousedovi(ASousedniKomora, AMistoSouseda); // one that is moved gets another
    // … and keeps its size where that fits.
    const TOtvor Puvodni = {PozadovanyRozmer_A, PozadovanyRozmer_B};
    // Zero means that no opening is wanted yet. Were the old one left here,
    // NastavPovolenePokracovani would keep it and not look for the default of the new face.
    PozadovanyRozmer_A = PozadovanyRozmer_B = 0;
    const TVysledekUpravy Vysledek =
        TKomora::NastavPredPridanim(ASousedniKomora, AMistoSouseda, ASpocitatPracovniBod);
    // Fills the list of openings against which the former one is checked below, and chooses a
    // default. At a free space both come from its wall.
    NastavPovolenePokracovani();
    // The wall decides here, so the former opening is not restored. If the wall has no opening to
    // offer, the size is still 0 and the element cannot stand there.
    if (dynamic_cast<const TKomoraVolnyProstor *>(ASousedniKomora)) // a short one has no room along it
        return PozadovanyRozmer_A == 0 ? TVysledekUpravy::NeniPropojka : Vysledek;
    if (std::ranges::find(OtvorMozneRozmery, Puvodni) != OtvorMozneRozmery.end()) {
        PozadovanyRozmer_A = Puvodni.A;
        PozadovanyRozmer_B = Puvodni.B;
    }
    return Vysledek;
}

TVysledekUpravy TKomoraKoncovyElement::NastavPredEditaci()
{
    const TVysledekUpravy Vysledek = TKomora::NastavPredEditaci();
    NastavPovolenePokracovani();
    return Vysledek;
}

// --- The opening

void TKomoraKoncovyElement::NastavOtvorMozneRozmery()
{
    // Collects the distinct openings of the types that suit the unit, in the order of the type
    // list. That order matters, because the first one serves as the default in NastavVychoziOtvor
    // and NastavPoZmeneVelikosti.
    OtvorMozneRozmery.clear();
    if (!DataElementu)
        return;
    TPozadovaneParametryElementu Parametry = DejPozadovaneParametry();
    // NastavPozadovaneParametry asks for the present opening in some product lines. With that
    // demand left in, the list would offer just the opening that is already chosen.
    Parametry.PozadovanaVelikostPripojkyA = Parametry.PozadovanaVelikostPripojkyB = 0;
    for (const QString &Typ : DejSeznamTypu(Parametry)) {
        const TOtvor Otvor = {DataElementu->GetValueFloat(Typ, "PRIPOJKA_A"),
                              DataElementu->GetValueFloat(Typ, "PRIPOJKA_B")};
        // Several types can have the same opening, for instance with and without a damper; the
        // user should see it once.
        if (std::find(OtvorMozneRozmery.begin(), OtvorMozneRozmery.end(), Otvor) == OtvorMozneRozmery.end())
            OtvorMozneRozmery.push_back(Otvor);
    }
}

void TKomoraKoncovyElement::NastavPovolenePokracovani()
{
    if (!DataElementu)
        return;
    TKomora *Soused = DejSousedniKomoru(PolohaPripojeni);
    TMistoPripojeni MistoSouseda = DejMistoPripojeniSouseda(PolohaPripojeni);
    // While the element is being edited it may not be joined to its neighbour, so the one
    // remembered for the edit is taken. Chamber and place have to be looked up in the same way, or
    // they would not belong together.
    if (!Soused) {
        Soused = DejSousedniKomoru(PolohaPripojeni, /*APouzitZEditace=*/true);
        MistoSouseda = DejMistoPripojeniSouseda(PolohaPripojeni, /*APouzitZEditace=*/true);
    }
    // Supply and exhaust may be exchanged here if nothing stands beside the element, or if the
    // neighbour is a fan, a free space or a mixing chamber.
    ZmenaPrivodOdvodPovolena = !Soused || Soused->DruhElementu == _deVentilator ||
                               Soused->DruhElementu == _deVolnyProstor ||
                               Soused->DruhElementu == _deSmesovaciKomora;
    // A free space has already given both the list and the opening, so the catalogue must not
    // replace them.
    if (PrevezmiOtvorSteny(Soused, MistoSouseda))
        return;
    NastavOtvorMozneRozmery();
    // An opening that is already set stays, even when the list has been read anew; the default is
    // for an element without one.
    if (PozadovanyRozmer_A == 0 || PozadovanyRozmer_B == 0)
        NastavVychoziOtvor();
}

// False when it stands on another chamber than a free space.
bool TKomoraKoncovyElement::PrevezmiOtvorSteny(TKomora *ASoused, TMistoPripojeni AMistoSouseda)
{
    // Takes both the choice and the present opening from the wall, whatever the element had
    // before. The opposite way, from element to wall, is NastavStenyDleKoncovychElementu of the
    // free space. The place is compared with the number of faces because it can lie beyond them.
    auto *Prostor = dynamic_cast<TKomoraVolnyProstor *>(ASoused);
    if (!Prostor || AMistoSouseda >= Prostor->PokracovaniVzduchu.size())
        return false;
    // The wall's lists have to be fresh, because DejOtvorNaPotrubi keeps the present size of the
    // wall only if it is among them and otherwise gives the usual one.
    Prostor->NactiMoznosti();
    OtvorMozneRozmery = Prostor->DejMozneOtvory(AMistoSouseda);
    const TOtvor Otvor = Prostor->DejOtvorNaPotrubi(AMistoSouseda);
    PozadovanyRozmer_A = Otvor.A;
    PozadovanyRozmer_B = Otvor.B;
    return true;
}

// The cuff of the face on which it stands, or else the first opening.
void TKomoraKoncovyElement::NastavVychoziOtvor()
{
    // Faces across the Z axis have cuff sizes of their own, in rows that end in _V.
    const QString Pripona = DejOsuMista(PolohaPripojeni) == _osaZ ? "_V" : "";
    const TOtvor Manzeta = {Kontext().Rozmery->GetValueFloat("ROZMER_A_MANZETA" + Pripona, VelikostID()),
                            Kontext().Rozmery->GetValueFloat("ROZMER_B_MANZETA" + Pripona, VelikostID())};
    const auto &Mozne = OtvorMozneRozmery;
    TOtvor Otvor;
    // The cuff is used only if the catalogue has a type for it. With an empty list the opening
    // stays 0 x 0, which counts as none.
    if (!Mozne.empty())
        Otvor = std::find(Mozne.begin(), Mozne.end(), Manzeta) == Mozne.end() ? Mozne.front() : Manzeta;
    PozadovanyRozmer_A = Otvor.A;
    PozadovanyRozmer_B = Otvor.B;
}

void TKomoraKoncovyElement::NastavPoZmeneSousedniKomory()
{
    // Goes before the base call, so that the base already works with the opening of the changed
    // wall. At other chambers the call returns false and changes nothing, hence the result is not
    // used.
    PrevezmiOtvorSteny(DejSousedniKomoru(PolohaPripojeni), DejMistoPripojeniSouseda(PolohaPripojeni));
    TKomora::NastavPoZmeneSousedniKomory();
}

// A new unit size brings other openings, so the shape is kept and not the measure. With 800x400
// and 400x400 on offer, a former 500x500 becomes 400x400, while a former 700x500 takes the first,
// 800x400.
void TKomoraKoncovyElement::NastavPoZmeneVelikosti()
{
    NastavOtvorMozneRozmery();
    const bool Ctverec = PozadovanyRozmer_A == PozadovanyRozmer_B;
    const auto &Mozne = OtvorMozneRozmery;
    // For an opening that was not square the condition is false throughout, the search ends at
    // end() and the first entry is taken.
    auto Otvor =
        std::find_if(Mozne.begin(), Mozne.end(), [=](const TOtvor &A) { return Ctverec && A.JeCtverec(); });
    if (Otvor == Mozne.end())
        Otvor = Mozne.begin();
    // In an empty list begin() equals end(), so the iterator must not be read.
    PozadovanyRozmer_A = Mozne.empty() ? 0 : Otvor->A;
    PozadovanyRozmer_B = Mozne.empty() ? 0 : Otvor->B;
    TKomora::NastavPoZmeneVelikosti();
    Klapka->UrciTyp();
}

// --- Type and sizes

QString TKomoraKoncovyElement::DejDruhID() const
{
    // A louvre has one stored number but two kinds in the catalogue. In GURAN the position of the
    // unit decides between them, in FENKO and DAVLA the user's choice; in other lines it is
    // horizontal.
    if (TypUkonceni != _tuZaluzie)
        return DejZpusob(TypUkonceni).Druh;
    const int Rada = DejRaduJednotky();
    const bool Svisla = Rada == _radaGURAN ? JednotkaOtocena_X90()
                                           : (Rada == _radaFENKO || Rada == _radaDAVLA) && PolohaVertikalni;
    return Svisla ? "ZALUZIE_V" : "ZALUZIE_H";
}

void TKomoraKoncovyElement::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    TKomora::NastavPozadovaneParametry(AParametry);
    // Only in these two lines does the opening take part in the search for a type. In the others
    // PozadovanyRozmer_A and B have no influence on it.
    if (const int Rada = DejRaduJednotky(); Rada == _radaGURAN || Rada == _radaBRIMO) {
        AParametry.PozadovanaVelikostPripojkyA = PozadovanyRozmer_A;
        AParametry.PozadovanaVelikostPripojkyB = PozadovanyRozmer_B;
    }
}

void TKomoraKoncovyElement::NastavRozmery()
{
    // Computes the depth L along the axis of the connection and the cross-section A x B, then
    // turns them into the axes of the unit. The lengths are cleared first, so that a change from a
    // sleeve to a louvre leaves no old DelkaManzeta behind.
    DelkaKlapka = DelkaManzeta = 0;
    if (!DataElementu)
        return;
    const auto RozmerJednotky = [this](const QString &ARadek) {
        return Kontext().Rozmery->GetValueFloat(ARadek, VelikostID());
    };
    const TZpusobUkonceni Zpusob = DejZpusob(TypUkonceni);
    DelkaKlapka = Zpusob.MaKlapku ? RozmerJednotky("DELKA_KLAPKA") : 0;
    const double Vnejsi = RozmerJednotky(Zpusob.RadekDelky);
    // The outer part counts in L in any case, but is kept as DelkaManzeta for a sleeve alone. A
    // damper of 125 with a hood of 300 gives L = 425, DelkaKlapka = 125 and DelkaManzeta = 0.
    if (TypUkonceni == _tuKlapkaManzeta || TypUkonceni == _tuManzeta)
        DelkaManzeta = Vnejsi;

    const double L = DelkaKlapka + Vnejsi;
    double A = 0, B = 0;
    // Louvre and grille cover the cuff of the unit and take its size; the others have their
    // cross-section in the row of the type.
    if (TypUkonceni == _tuZaluzie || TypUkonceni == _tuMrizka) {
        A = RozmerJednotky("ROZMER_A_MANZETA");
        B = RozmerJednotky("ROZMER_B_MANZETA");
    } else if (Zpusob.Typ) {
        A = DataElementu->GetValueFloat(TypID, "R_A");
        B = DataElementu->GetValueFloat(TypID, "R_B");
    }
    // With L = 125, A = 600 and B = 400 the box X x Y x Z is 125x600x400 on the X axis,
    // 600x125x400 on Y and 400x600x125 on Z. Delka, Sirka and Vyska stay 125, 600 and 400 in all
    // three.
    switch (DejOsuMista(PolohaPripojeni)) {
    case _osaX:
        XX = L, YY = A, ZZ = B;
        break;
    case _osaY:
        XX = A, YY = L, ZZ = B;
        break;
    default:
        XX = B, YY = A, ZZ = L;
    }
    Delka = L, Sirka = A, Vyska = B;
    NastavRozmeryDokonci();
}

void TKomoraKoncovyElement::NastavParametry()
{
    TKomora::NastavParametry();
    // The way of closing can have changed since the last call, so the flag is set anew before the
    // damper is asked for a type. DejPrislusenstvi relies on it.
    Klapka->ElementOsazen = DejZpusob(TypUkonceni).MaKlapku;
    if (!Klapka->ElementOsazen)
        return;
    Klapka->UrciTyp();
    // The drive is listed as an accessory, yet its weight belongs to this element. It is added to
    // what the base call has left in Hmotnost.
    Hmotnost += Klapka->Servo->Hmotnost;
}

std::vector<TElement *> TKomoraKoncovyElement::DejPrislusenstvi() const
{
    if (!Klapka->ElementOsazen)
        return {};
    // The pointer stays owned by the damper; the caller must not delete it.
    return {Klapka->Servo.get()};
}

// --- What the user chooses

void TKomoraKoncovyElement::ZmenUkonceni(int ATypUkonceni)
{
    // Has to be set before the calls below, which read the kind, the lengths and the presence of a
    // damper from it.
    TypUkonceni = ATypUkonceni;
    UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
    NastavRozmery(); // a type may serve several ways
    NastavParametry();
}

void TKomoraKoncovyElement::ZmenOtvor(const TOtvor &AOtvor)
{
    // In GURAN and BRIMO the search for a type below uses the new opening through
    // NastavPozadovaneParametry.
    PozadovanyRozmer_A = AOtvor.A;
    PozadovanyRozmer_B = AOtvor.B;
    UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
}

void TKomoraKoncovyElement::ZmenPolohu(bool AVertikalni)
{
    PolohaVertikalni = AVertikalni;
    // The way of closing stays the same, but DejDruhID can now give another kind, so type and
    // sizes are determined again by the same path.
    ZmenUkonceni(TypUkonceni);
}

bool TKomoraKoncovyElement::VolejPopisKomory()
{
    switch (DejRaduJednotky()) {
    case _radaGURAN:
    case _radaBRIMO:
        return PopisKomory<TFKomoraKoncovyElement>(*this);
    case _radaFENKO:
        return PopisKomory<TFKomoraKoncovyElement_FENKO>(*this);
    default:
        return false;
    }
}

// --- Air

void TKomoraKoncovyElement::NastavPokracovani()
{
    // Leaves one connection at most, the one at the unit. A face from before a move or a turn
    // would otherwise stay connected.
    for (const TMistoPripojeni Misto : MistaPripojeni)
        if (Misto != PolohaPripojeni)
            ZrusPropojku(Misto);
    if (PolohaPripojeni < std::size(HlavniMista)) {
        const int Osa = DejOsuMista(PolohaPripojeni);
        // Asked before NastavPropojku, after which the connection exists in any case. Size and
        // branch are given to a new one alone; an existing one keeps its own.
        const bool Nova = !DejPropojku(PolohaPripojeni);
        // The position is the middle of the face plus a shift, measured along the two axes that
        // lie in it. On a Z face X carries the height and Y the width, as in NastavRozmery, so the
        // shifts change places: with XX = 400 and YY = 600 they are added to 200 and 300.
        NastavPropojku(PolohaPripojeni,
                       {.VzduchVen = VzduchVen,
                        .Umisteni_A = (Osa == _osaX ? YY : XX) / 2 +
                                      (Osa == _osaZ ? PripojeniPosunVyska : PripojeniPosunSirka),
                        .Umisteni_B = (Osa == _osaZ ? YY : ZZ) / 2 +
                                      (Osa == _osaZ ? PripojeniPosunSirka : PripojeniPosunVyska),
                        .Rozmer_A = PripojeniSirka,
                        .Rozmer_B = PripojeniVyska});
        if (Nova) {
            DejPropojku(PolohaPripojeni)->Velikost = Velikost;
            DejPropojku(PolohaPripojeni)->Privod = Privod;
        }
    }
    TKomora::NastavPokracovani();
}

void TKomoraKoncovyElement::ZmenSmerVzduchu(bool APrivod, bool AOdvod)
{
    TKomora::ZmenSmerVzduchu(APrivod, AOdvod);
    // The base has already turned the connection, so its direction is just copied. Without one the
    // element turns itself, but only if its own branch is meant: an exhaust element ignores
    // APrivod.
    if (const TJednoPropojeni *Propojka = DejPropojku(PolohaPripojeni))
        VzduchVen = Propojka->VzduchVen;
    else if (Privod ? APrivod : AOdvod)
        VzduchVen = !VzduchVen;
}

void TKomoraKoncovyElement::NastavSmerVzduchuNaPropojce(TMistoPripojeni AMisto, bool AVzduchVen)
{
    TKomora::NastavSmerVzduchuNaPropojce(AMisto, AVzduchVen);
    // VzduchVen repeats the direction of the connection at the unit; other places do not concern
    // it.
    if (AMisto == PolohaPripojeni)
        VzduchVen = AVzduchVen;
}

void TKomoraKoncovyElement::ZrcadloveOtoc(int AOsa)
{
    TKomora::ZrcadloveOtoc(AOsa);
    // The base does not know this field, so the face has to follow the mirroring here.
    PolohaPripojeni = DejZrcadlovouPropojku(AOsa, PolohaPripojeni);
}

void TKomoraKoncovyElement::NatocOkoloZ(int APocetOtoceni90)
{
    TKomora::NatocOkoloZ(APocetOtoceni90);
    PolohaPripojeni = DejOtocenouPropojku(PolohaPripojeni, APocetOtoceni90, _osaZ);
    // A quarter turn moves the depth to another axis: what was 125 in XX has to be in YY
    // afterwards.
    NastavRozmery();
}

bool TKomoraKoncovyElement::JePripojeniJednotkyNaVzduch(const TPripojeniNaVzduch &APripojeni) const
{
    // VzduchVen describes the face at the unit, while the question concerns the outer end, where
    // the direction is the opposite. A supply element with VzduchVen true blows into the unit, so
    // outside it answers to a supply connection with VzduchVen false.
    return TKomora::JePripojeniJednotkyNaVzduch(APripojeni) ||
           (APripojeni.Privod == Privod && APripojeni.VzduchVen != VzduchVen);
}

TMistoPripojeni TKomoraKoncovyElement::DejSmerVzduchu() const
{
    // The face towards which the air flows: with the unit at _stP it is _stP when air enters the
    // unit and _stL when it leaves.
    return VzduchVen ? PolohaPripojeni : DejProtilehlouPropojku(PolohaPripojeni);
}

// --- Drawing

std::unique_ptr<TElementSceny> TKomoraKoncovyElement::DejNakres() const
{
    const TZpusobUkonceni Zpusob = DejZpusob(TypUkonceni);
    // Nothing is drawn without a depth, without a cross-section or for an unknown way of closing.
    if (XX <= 0 || (YY <= 0 && ZZ <= 0) || !Zpusob.Typ)
        return nullptr;
    auto Prvek = std::make_unique<TElementSceny>(Zpusob.Prvek);
    // The element has the unit at its right.
    Tqrv_Rotation3D Natoceni;
    // Turns the element so that its right side meets the unit. _stP is that side already and needs
    // no turn.
    switch (PolohaPripojeni) {
    case _stH:
        Natoceni.Y = 270;
        break;
    case _stL:
        Natoceni.Z = 180;
        break;
    case _stD:
        Natoceni.Y = 90;
        break;
    case _stOS:
        Natoceni.Z = 90;
        break;
    case _stKS:
        Natoceni.Z = 270;
        break;
    default:
        break;
    }
    Prvek->Poloha({(X1 + X2) / 2, (Y1 + Y2) / 2, (Z1 + Z2) / 2}, Natoceni);
    // The parameters apply before the turn, so X is the depth on whatever axis the unit stands. At
    // _stH a box of 400x600x125 gives X = 125, Y = 600 and Z = 400.
    const int Osa = DejOsuMista(PolohaPripojeni);
    Prvek->NastavParametrR("X", Osa == _osaX ? XX : Osa == _osaY ? YY : ZZ);
    Prvek->NastavParametrR("Y", Osa == _osaY ? XX : YY);
    Prvek->NastavParametrR("Z", Osa == _osaZ ? XX : ZZ);
    Prvek->NastavParametrB("POLOHA_VERTIKALNI", PolohaVertikalni);
    Prvek->NastavParametrR("DELKA_KLAPKA", DelkaKlapka);
    Prvek->NastavParametrR("DELKA_MANZETA", DelkaManzeta);
    return Prvek;
}

void TKomoraKoncovyElement::VytvorKoty(TListObjects &OSeznamKot)
{
    // Dimensions are drawn only when the element belongs directly to a TZarizeni.
    if (!dynamic_cast<const TZarizeni *>(Owner))
        return;
    const auto Kota = [&](const TKvadr &AKvadr, int APohled, TOsa AOsa, TMistoPripojeni AStrana,
                          const QString &AText, int APriorita = 1) {
        VytvorKotu(OSeznamKot, AKvadr,
                   {.Pohled = APohled,
                    .Priorita = APriorita,
                    .StranaKoty = AStrana,
                    .OsaRozmeru = AOsa,
                    .KotovatKElementu = true,
                    .Text = AText});
    };
    const auto Cislo = [](double A) { return RealToText(A, 0); };
    const auto Dvojice = [&](double A, double B) { return Cislo(A) + "x" + Cislo(B); };

    // The damper and the sleeve stand at the unit, a hood in front of them.
    const double D = DelkaKlapka + DelkaManzeta;
    // The box is shortened from its outer end and keeps the side at the unit. At _stP with X2 =
    // 1000 and D = 125 it begins at 875, which leaves a hood outside the dimension.
    TKvadr Hloubka = DejKvadr();
    switch (PolohaPripojeni) {
    case _stP:
        Hloubka.X1 = X2 - D;
        break;
    case _stL:
        Hloubka.X2 = X1 + D;
        break;
    case _stH:
        Hloubka.Z1 = Z2 - D;
        break;
    case _stD:
        Hloubka.Z2 = Z1 + D;
        break;
    case _stOS:
        Hloubka.Y1 = Y2 - D;
        break;
    case _stKS:
        Hloubka.Y2 = Y1 + D;
        break;
    default:
        break;
    }
    const TOsa Osa = DejOsuMista(PolohaPripojeni);
    const TMistoPripojeni Konec = DejProtilehleMisto(PolohaPripojeni);
    // The front view shows X and Z and the view from above X and Y, so a depth along Y is missing
    // in the first and one along Z in the second. A depth along X appears in both.
    if (D > 0 && Osa != _osaY)
        Kota(Hloubka, _pohledZpredu, Osa, Osa == _osaX ? _stD : _stL, Cislo(D), /*APriorita=*/2);
    if (D > 0 && Osa != _osaZ)
        Kota(Hloubka, _pohledShora, Osa, Osa == _osaX ? _stKS : _stL, Cislo(D), /*APriorita=*/2);

    const TKvadr Otvor = DejKvadr();
    // Where a view shows the opening from its edge, one line carries both sizes, the visible one
    // first: 400x600 from the front and 600x400 from above. Where it shows the whole face, two
    // lines have one number each.
    switch (Osa) {
    case _osaX:
        Kota(Otvor, _pohledZpredu, _osaZ, Konec, Dvojice(ZZ, YY));
        Kota(Otvor, _pohledShora, _osaY, Konec, Dvojice(YY, ZZ));
        break;
    case _osaZ:
        Kota(Otvor, _pohledZpredu, _osaX, _stD, Dvojice(XX, YY));
        Kota(Otvor, _pohledShora, _osaX, _stKS, Cislo(XX));
        Kota(Otvor, _pohledShora, _osaY, _stL, Cislo(YY));
        break;
    default:
        if (PolohaPripojeni == _stOS) {
            Kota(Otvor, _pohledZpredu, _osaX, _stD, Cislo(XX));
            Kota(Otvor, _pohledZpredu, _osaZ, _stL, Cislo(ZZ));
        }
        Kota(Otvor, _pohledShora, _osaX, Konec, Dvojice(XX, ZZ));
    }
}

void TKomoraKoncovyElement::NastavPripojeniNaVzduchPopisy(TListObjects &OSeznam) const
{
    if (!JeMistoPripojeni(PolohaPripojeni))
        return;
    auto *Popis = OSeznam.Add(Create<TNakresPopisPripojeni>(DejJednotku()));
    Popis->KomoraID = ID;
    Popis->Privod = Privod;
    Popis->VzduchVen = !VzduchVen; // at its outer end
    const TKomora *Soused = DejSousedniKomoru(PolohaPripojeni);
    // Recirculation: an exhaust element that leads air into the unit, at a neighbour outside the
    // exhaust branch.
    Popis->Cirkulace = !Privod && VzduchVen && Soused && !Soused->PatriDoVetve(/*APrivod=*/false);

    const auto Umisti = [&](Tqrv_Point3D ABod, Tqrv_Point3D ASmer, std::tuple<int, int, int> AZarovnani) {
        std::tie(Popis->X, Popis->Y, Popis->Z) = std::tie(ABod.X, ABod.Y, ABod.Z);
        std::tie(Popis->DX, Popis->DY, Popis->DZ) = std::tie(ASmer.X, ASmer.Y, ASmer.Z);
        std::tie(Popis->ZarovnaniX, Popis->ZarovnaniY, Popis->ZarovnaniZ) = AZarovnani;
    };
    const double X = X1 + XX / 4, Y = Y1 + YY / 4, Z = Z1 + ZZ / 4;
    // The label stands on the outer face, opposite the unit, and points away from it. It is set
    // off from the middle, at a quarter of the face or at three quarters for the two Y faces: with
    // X1 = 0 and XX = 600 that is 150 or 450.
    switch (DejStranuMista(PolohaPripojeni)) {
    case _stH:
        Umisti({X, Y, Z1}, {0, 0, -1}, {1, 1, 0});
        break;
    case _stL:
        Umisti({X2, Y, Z}, {1, 0, 0}, {0, 1, 1});
        break;
    case _stD:
        Umisti({X, Y, Z2}, {0, 0, 1}, {1, 1, 2});
        break;
    case _stOS:
        Umisti({X1 + 0.75 * XX, Y1, Z1 + 0.75 * ZZ}, {0, -1, 0}, {1, 0, 1});
        break;
    case _stKS:
        Umisti({X1 + 0.75 * XX, Y2, Z1 + 0.75 * ZZ}, {0, 1, 0}, {1, 2, 1});
        break;
    default:
        Umisti({X1, Y, Z}, {-1, 0, 0}, {2, 1, 1});
    }
}
