/*
 * Models a plate heat exchanger section of an air handling unit, in which supply and exhaust air
 * pass through one or two exchangers, with a bypass damper, a mixing damper and optional 45-degree
 * bends. What depends on the series of the unit (shape, permitted positions, dimensions, places of
 * the openings) is asked of TUsporadaniVymeniku. A change of construction runs in a fixed order:
 * the field or path is set, the positions are checked, a type is looked for by them, the
 * dimensions follow and the working point comes last. The type found writes its shape and number
 * of exchangers back into the chamber, so the paths may have to be laid again. Heat recovery goes
 * through Spocti, which picks the calculator by the maker and leaves the chamber itself unchanged.
 */
#include "_Kom_011_RekuperatorDeskovy.h"

#include "Datafile.h"
#include "DeskoveRekuperacniVymenikyDorvatek.h"
#include "Heatex.h"
#include "Jednotky.h"
#include "Kalkulator.h"
#include "Kom_011_Usporadani.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_Debug.h"
#include "qrv_LangVersions.h"
#include "Rady.h"
#include "UserInterface.h"

// Places in KodyVyrobcu. Each has a calculator of his own.
constexpr int VyrobceHEAT = 4;
constexpr int VyrobceVUD = 5;

// The dampers, the option and the bends are objects of their own, created here before anything can
// load or assign into them. The mixing damper and the bends start as not fitted. The four
// positions give a complete starting layout: supply from _stL to _stP, exhaust from _stPH to
// _stLD.
void TKomoraRekuperatorDeskovy::InitData()
{
    Tqrv_WithValues::InitData();
    DataElementu = Kontext().DeskoveVymeniky.get();
    BypassovaKlapka = Create<TKlapka>(this);
    BypassovaKlapka->Servo->DataElementuSloupecVelikost = "DESKOVY_REKUPERATOR_BYPASS";
    SmesovaciKlapka = Create<TKlapka>(this);
    SmesovaciKlapka->Servo->DataElementuSloupecVelikost = "DESKOVY_REKUPERATOR_SMESOVANI";
    SmesovaciKlapka->ElementOsazen = false;
    PouzitOblouky45 = Create<Tqrv_UserChoice>(this);
    Oblouk = Create<TKomoraOblouk>(this);
    Oblouk->ElementOsazen = false;
    PolohaVstupuVzduchuPrivod = _stL;
    PolohaVystupuVzduchuPrivod = _stP;
    PolohaVstupuVzduchuOdvod = _stPH;
    PolohaVystupuVzduchuOdvod = _stLD;
}

// The owned parts are copied by content, one into the other, so that each chamber keeps its own
// objects. When the source does not pass CorrectSource, only what the base has taken over is
// changed.
void TKomoraRekuperatorDeskovy::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_WithValues::Assign(ASource);
    const auto *Zdroj = CorrectSource<TKomoraRekuperatorDeskovy>(ASource);
    if (!Zdroj)
        return;
    BypassovaKlapka->Assign(Zdroj->BypassovaKlapka.get());
    SmesovaciKlapka->Assign(Zdroj->SmesovaciKlapka.get());
    PouzitOblouky45->Assign(Zdroj->PouzitOblouky45.get());
    Oblouk->Assign(Zdroj->Oblouk.get());
}

// --- Stored form

static void SouradniceOblouku(auto &S, auto &O)
{
    // One template serves both reading and writing, so the order of the fields here is the stored
    // format. Reordering them would make existing files load values into the wrong fields.
    S.Block(544,
            [&] { S.Fields(O.ObloukStred_X, O.ObloukStred_Y, O.ObloukUhel, O.Propojka_X, O.Propojka_Y); });
}

bool TRekuperatorDeskovySouradniceOblouk::Load(TReader &R)
{
    return R.Record([&] { SouradniceOblouku(R, *this); });
}

bool TRekuperatorDeskovySouradniceOblouk::Save(TWriter &W) const
{
    return W.Record([&] { SouradniceOblouku(W, *this); });
}

// Only whether they are chosen; the rest of the option follows from the type.
static void Volba(TWriter &W, const Tqrv_UserChoice &AVolba)
{
    W.WriteBoolean(AVolba.JeZvoleno());
}

// The writer stores the outcome of JeZvoleno, and here it comes back as the wish of the user. Both
// overloads carry one name so that Bloky can call Volba with a reader or a writer alike.
static void Volba(TReader &R, Tqrv_UserChoice &OVolba)
{
    OVolba.UzivatelPozaduje = R.ReadBoolean();
}

// The block numbers ascend and go with the file versions tested in DoplnStareSoubory. Tvar, for
// example, stands in block 966 and is filled in there for files up to 965; Rozmer_E2 stands in
// block 972 and is filled in up to 971. A new field therefore needs a new block at the end and,
// where its initial value will not do, a step in that method.
static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] { S.Fields(O.BypassovaKlapka); });
    S.Block(510, [&] { S.Fields(O.VymenikTyp, O.VymenikDelka); });
    S.Block(537, [&] { S.Fields(O.Rozmer_E, O.Rozmer_F, O.Rozmer_W); });
    S.Block(539, [&] { Volba(S, *O.PouzitOblouky45); });
    S.Block(540, [&] { S.Fields(O.Oblouk); });
    S.Block(544, [&] { S.Fields(O.Propojka_stL, O.Propojka_stLD, O.Propojka_stP, O.Propojka_stPH); });
    S.Block(569, [&] { S.Fields(O.VymenikyPocet); });
    S.Block(600, [&] { S.Fields(O.SmesovaciKlapka); });
    S.Block(669, [&] { S.Fields(O.VymenikKoeficient); });
    S.Block(966, [&] { S.Fields(O.Tvar); });
    S.Block(971, [&] { S.Fields(O.OdvodKondenzatuPoloha); });
    S.Block(972, [&] { S.Fields(O.Rozmer_E2, O.OdvodKondenzatuDelka, O.OdvodKondenzatuPrumer); });
    S.Block(973, [&] { S.Fields(O.Rozmer_A, O.Rozmer_B, O.Rozmer_C, O.Rozmer_D, O.Rozmer_R); });
    S.Block(975, [&] { S.Fields(O.Rozmer_RXX, O.Rozmer_RYY); });
}

bool TKomoraRekuperatorDeskovy::Load(TReader &R)
{
    if (!TKomoraRekuperacni::Load(R))
        return false;
    // Files up to version 11 hold no record of this class, so nothing is read for them here and
    // the chamber goes straight on to the filling in.
    if (GlobalVerzeSouboru > 11 && !R.Record([&] { Bloky(R, *this); }, [&] { R.Fields(BypassovaKlapka); }))
        return false;
    // Needs both records read, since it looks up rows by TypID and overwrites fields that old
    // files lack. ZapamatujVypocet comes after it, so that it sees the completed values.
    DoplnStareSoubory();
    ZapamatujVypocet();
    return true;
}

bool TKomoraRekuperatorDeskovy::Save(TWriter &W) const
{
    // The same order as in Load: the record of the base, then that of this class. If the first
    // fails, the second is not written.
    return TKomoraRekuperacni::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// The steps add up: a file of version 500 passes through all of them, one of version 968 only
// through the last three. They go from the oldest version to the newest, and the dimensions come
// last because they depend on the shape and type settled before.
void TKomoraRekuperatorDeskovy::DoplnStareSoubory()
{
    const int Verze = GlobalVerzeSouboru;
    const int Rada = DejRaduJednotky();
    if (Verze <= 575 && DataElementu) {
        VymenikTyp = DataElementu->GetValue(TypID, "VYMENIK_TYP");
        VymenikDelka = DataElementu->GetValueFloat(TypID, "VYMENIK_DELKA");
    }
    if (Verze <= 600)
        NastavKlapky(/*ANastavitVychozi=*/true);
    if (Verze <= 637) {
        // Outside _radaGURAN the vertical position is barred; within it, it is taken as wished
        // for. More than one exchanger makes it compulsory.
        PolohaVertikalni->VolbaNepovolena = Rada != _radaGURAN;
        PolohaVertikalni->VolbaPovinna = VymenikyPocet != 1;
        PolohaVertikalni->UzivatelPozaduje = Rada == _radaGURAN;
    }
    if (Verze <= 965) {
        VyrobceElementuID = VyrobceHEAT;
        Tvar = _tvarKrizovy; // there were no others
    }
    if (Verze <= 970 && Rada == _radaFENKO)
        StranaObsluhy = _stD;
    if (Verze <= 971)
        Rozmer_E2 = Rozmer_E;
    if (Verze <= 975)
        NastavRozmery();
}

// Returns whether the dimensions were worked out again. Without bends they stay as they are.
bool TKomoraRekuperatorDeskovy::NastavRekuperator_V991()
{
    if (!PouzitOblouky45->JeZvoleno())
        return false;
    NastavRozmery();
    return true;
}

// --- A new chamber

void TKomoraRekuperatorDeskovy::Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    TKomoraRekuperacni::Zaloz(ASousedniKomora, AMistoSouseda);
    // Starting paths for a chamber with no neighbour to go by. They depend on the shape, for in
    // shape 0 the supply enters at _stOS and the exhaust at _stL.
    NastavCestuOd(/*APrivod=*/true, DejTvarKomory() == 0 ? _stOS : _stL);
    NastavCestuOd(/*APrivod=*/false, DejTvarKomory() == 0 ? _stL : _stPH);
    // What flows out of the neighbour flows in here, hence the negation: VzduchVen true gives
    // AVystup false, and the path is laid from its inlet at the opposite connection. A neighbour
    // without a connection at that place leaves the starting paths as they are.
    if (const auto *Propojka = ASousedniKomora ? ASousedniKomora->DejPropojku(AMistoSouseda) : nullptr)
        NastavCestyDleSouseda(Propojka->Privod, !Propojka->VzduchVen, DejProtilehlouPropojku(AMistoSouseda));
    TUsporadaniVymeniku::Dej(DejRaduJednotky()).ZkontrolujPolohy(*this);
}

// The other path crosses it.
void TKomoraRekuperatorDeskovy::NastavCestyDleSouseda(bool APrivod, bool AVystup, TMistoPripojeni AMisto)
{
    // Only one end of the path is known, the one that touches the neighbour; the other end follows
    // from it.
    if (AVystup)
        NastavCestuDo(APrivod, AMisto);
    else
        NastavCestuOd(APrivod, AMisto);
    // Worked out from the path just laid, so it must come second. In shape 0 the other air enters
    // beside the inlet of the first, otherwise on the side where the first leaves.
    NastavCestuOd(!APrivod,
                  DejTvarKomory() == 0
                      ? DejSousedniPropojku(Dej(APrivod, /*AVystup=*/false), _osaZ, /*ADopredu=*/false)
                      : DejDalsiPropojkuNaStejneStrane(Dej(APrivod, /*AVystup=*/true)));
}

TVysledekUpravy TKomoraRekuperatorDeskovy::NastavPredPridanim(TKomora *ASousedniKomora,
                                                              TMistoPripojeni AMistoSouseda,
                                                              bool ASpocitatPracovniBod)
{
    // What comes fitted is up to the type. Afterwards the user decides.
    if (TypID.isEmpty())
        UrciTypPodleSouseda(ASousedniKomora, AMistoSouseda);
    // Must come before the sides and the bends are set below, for both go by this choice. The
    // default of the type is taken here; NastavRozmery later reads the same column without
    // resetting the choice.
    if (DataElementu)
        PouzitOblouky45->NastavDleKodu(DataElementu->GetValue(TypID, "POUZIT_OBLOUKY"), /*ISetDefault=*/true);
    NastavKlapky(/*ANastavitVychozi=*/true);
    NastavStranyPropojekPoZmeneOblouku();
    TUsporadaniVymeniku::Dej(DejRaduJednotky()).ZkontrolujPolohy(*this);
    NastavOblouky();
    // The base comes last, so that it works with dampers, paths and bends already settled.
    return TKomoraRekuperacni::NastavPredPridanim(ASousedniKomora, AMistoSouseda, ASpocitatPracovniBod);
}

// --- What the user changes

QStringList TKomoraRekuperatorDeskovy::DejTypyTvaru(int ATvar) const
{
    // Starts from the present requirements and loosens just two of them: the shape is the one
    // asked about, and -1 lets any number of exchangers through. The chamber itself is not
    // changed, so this can serve as a question before the change.
    TPozadovaneParametryElementu Parametry;
    NastavPozadovaneParametry(Parametry);
    Parametry.PozadovanyTvar = ATvar;
    Parametry.PozadovanyPocet_RV_Vymeniku = -1;
    return DejSeznamTypu(Parametry);
}

bool TKomoraRekuperatorDeskovy::LzeNastavitTvar(int ATvar, bool AZobrazitHlaseni) const
{
    TLogProc Log("LzeNastavitTvar");
    const bool Lze = !DejTypyTvaru(ATvar).isEmpty();
    if (!Lze && AZobrazitHlaseni) {
        // A chamber may stand outside a unit; the placeholder then gives way to an empty text.
        const TJednotka *Jednotka = DejJednotku();
        TUserInterface::Get().MessageMovieDlg(
            GetLangText("TextProTutoVelikostJednotkys1SeNevyrabiPozadovanyDruhVymeniku",
                        "Pro tuto velikost jednotky %s1 se nevyrábí požadovaný druh výměníku.")
                .replace("%s1", Jednotka ? Jednotka->DejOznaceni({.VelikostVzdy = true}) : QString()),
            mtError, mbOK);
    }
    return Log.Result(Lze);
}

void TKomoraRekuperatorDeskovy::NastavTvarVymeniku(int ATvar)
{
    Tvar = ATvar;
    // Before the search, because the requirements for a type are also drawn from the positions.
    TUsporadaniVymeniku::Dej(DejRaduJednotky()).ZkontrolujPolohy(*this);
    UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
    // The first search keeps the present number. Say there are two exchangers and the new shape is
    // made only with one: no type is found, the first type of that shape gives 1, and
    // NastavPocetVymeniku lays the paths and searches again.
    if (TypID.isEmpty()) // not every kind is built with two exchangers
        if (const QStringList Typy = DejTypyTvaru(ATvar); !Typy.isEmpty())
            NastavPocetVymeniku(DataElementu->GetValueInteger(Typy.front(), "VYMENIKY_POCET"));
    NastavPoZmeneKonstrukce();
}

std::vector<int> TKomoraRekuperatorDeskovy::DejPoctyVymeniku() const
{
    // One number for each type found, in the order of the list; repeated numbers are not removed.
    std::vector<int> Pocty;
    for (const QString &ID : DejTypyTvaru(Tvar))
        Pocty.push_back(DataElementu->GetValueInteger(ID, "VYMENIKY_POCET"));
    return Pocty;
}

void TKomoraRekuperatorDeskovy::NastavPocetVymeniku(int APocet)
{
    if (APocet == VymenikyPocet)
        return;
    VymenikyPocet = APocet;
    NastavPoZmenePoctu();
    NastavPoZmeneKonstrukce();
}

// Lays both paths again after VymenikyPocet has changed; the callers set the number first. It
// neither looks for a type nor sets dimensions, which is left to them.
void TKomoraRekuperatorDeskovy::NastavPoZmenePoctu()
{
    PolohaVertikalni->VolbaPovinna = VymenikyPocet != 1 && !PolohaVertikalni->VolbaNepovolena;
    // The inlet stays, but the call is needed: the outlet that belongs to it differs between one
    // exchanger and two, see OdpovidajiciPropojka. The exhaust below relies on the new outlet.
    NastavCestuOd(/*APrivod=*/true, PolohaVstupuVzduchuPrivod);
    TMistoPripojeni VstupOdvodu = PolohaVstupuVzduchuOdvod;
    if (VymenikyPocet != 1) // through two, the streams flow against each other
        VstupOdvodu = DejDalsiPropojkuNaStejneStrane(PolohaVystupuVzduchuPrivod);
    else if (VstupOdvodu == PolohaVstupuVzduchuPrivod || VstupOdvodu == PolohaVystupuVzduchuPrivod)
        VstupOdvodu = DejDalsiPropojkuNaStejneStrane(VstupOdvodu);
    NastavCestuOd(/*APrivod=*/false, VstupOdvodu);
}

void TKomoraRekuperatorDeskovy::ZamenPrivodOdvod()
{
    // A copy, since the first NastavCestuOd already overwrites positions that the second one
    // needs.
    const TPolohyCest Puvodni = *this;
    // With both inlets on one side, the two paths simply trade inlets. Otherwise each takes the
    // outlet of the other as its inlet, which keeps the direction of each stream: from supply _stL
    // to _stP and exhaust _stPH to _stLD, the supply comes to enter at _stLD and the exhaust at
    // _stP.
    if (DejStranuMista(Puvodni.PolohaVstupuVzduchuPrivod) ==
        DejStranuMista(Puvodni.PolohaVstupuVzduchuOdvod)) {
        NastavCestuOd(/*APrivod=*/true, Puvodni.PolohaVstupuVzduchuOdvod);
        NastavCestuOd(/*APrivod=*/false, Puvodni.PolohaVstupuVzduchuPrivod);
    } else {
        NastavCestuOd(/*APrivod=*/true, Puvodni.PolohaVystupuVzduchuOdvod);
        NastavCestuOd(/*APrivod=*/false, Puvodni.PolohaVystupuVzduchuPrivod);
    }
    NastavPoZmeneCest();
}

void TKomoraRekuperatorDeskovy::PouzijOblouky(bool APouzit)
{
    // The wish comes first, because NastavOblouky fits the bends by JeZvoleno.
    PouzitOblouky45->NastavUzivatelPozaduje(APouzit);
    NastavStranyPropojekPoZmeneOblouku();
    NastavOblouky();
    NastavPoZmeneKonstrukce();
}

// With bends all openings lie at the ends of the unit, without them each on a side of its own.
void TKomoraRekuperatorDeskovy::NastavStranyPropojekPoZmeneOblouku()
{
    // Translates a place between the two layouts: _stLD pairs with _stKS and _stPH with _stOS, and
    // the shape decides which of the pair holds. An inlet at _stPH becomes _stOS in shape 0; _stL
    // belongs to no pair and stays.
    const auto DejStranu = [this](TMistoPripojeni AMisto) {
        using TDvojice = std::pair<TMistoPripojeni, TMistoPripojeni>;
        for (const auto &[SObloukem, BezOblouku] : {TDvojice(_stLD, _stKS), TDvojice(_stPH, _stOS)})
            if (AMisto == SObloukem || AMisto == BezOblouku)
                return DejTvarKomory() == 0 ? BezOblouku : SObloukem;
        return AMisto;
    };
    // Only inlets are translated. The path is laid again even where its inlet stays, so that its
    // outlet fits the new shape.
    for (const bool Privod : {true, false})
        NastavCestuOd(Privod, DejStranu(Dej(Privod, /*AVystup=*/false)));
}

void TKomoraRekuperatorDeskovy::NastavPoZmeneCest()
{
    // The positions are corrected before the search, which depends on them, and the dimensions
    // wait for the type that the search brings.
    TUsporadaniVymeniku::Dej(DejRaduJednotky()).ZkontrolujPolohy(*this);
    UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
    NastavRozmery();
}

void TKomoraRekuperatorDeskovy::NastavPoZmeneKonstrukce()
{
    NastavPoZmeneCest();
    SpoctiPracovniBod();
}

// --- Type

void TKomoraRekuperatorDeskovy::NastavTyp(const QString &AID, bool ASpocitatPracovniBod)
{
    // Kept from before the call, as NastavParametry replaces the number with that of the type.
    const int Pocet = VymenikyPocet;
    TKomoraRekuperacni::NastavTyp(AID, ASpocitatPracovniBod);
    if (VymenikyPocet != Pocet) // the user has clicked on a doubled one, or on a single one
        NastavPoZmenePoctu();
    NastavRozmery(); // of the exchangers and bends that have come with the type
}

// That of another maker may have another shape, and another number of exchangers other paths.
void TKomoraRekuperatorDeskovy::NactiTypZnovu()
{
    // The paths as they were, taken before the type can change them. PresunSousedy must come last,
    // once the new paths and dimensions are settled.
    PuvodniPolohy = *this;
    const int Pocet = VymenikyPocet;
    TKomoraRekuperacni::NactiTypZnovu();
    if (VymenikyPocet != Pocet)
        NastavPoZmenePoctu();
    NastavRozmery();
    PresunSousedy();
}

void TKomoraRekuperatorDeskovy::NahradTyp()
{
    PuvodniPolohy = *this;
    // Taken before the base replaces the type, while the number, shape and dampers are still those
    // the user had.
    TPozadovaneParametryElementu Parametry = DejPozadovaneParametry();
    TKomoraRekuperacni::NahradTyp();
    if (TypID.isEmpty()) { // a new one would be single
        // Second attempt with the remembered requirements, now free in number and shape; the
        // others still hold.
        Parametry.PozadovanyPocet_RV_Vymeniku = -1;
        Parametry.PozadovanyTvar = _tvarNeurcen;
        UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true, &Parametry);
    }
    NastavParametry(); // with the dampers that it has now, for they count in its weight
    PresunSousedy();
}

void TKomoraRekuperatorDeskovy::UrciTyp(bool AZachovatVelikost, bool ASpocitatPracovniBod,
                                        const TPozadovaneParametryElementu *APozadovaneParametry)
{
    // Each search ends with the dampers, since another type may forbid one or demand it. The
    // default is not set again here, so what the user has decided stays where the type leaves a
    // choice.
    TKomoraRekuperacni::UrciTyp(AZachovatVelikost, ASpocitatPracovniBod, APozadovaneParametry);
    NastavKlapky(/*ANastavitVychozi=*/false);
}

void TKomoraRekuperatorDeskovy::NastavKlapky(bool ANastavitVychozi)
{
    // The column says how far the type allows the damper. Without a table the fitting is left
    // alone, yet a fitted damper still looks for its own type.
    const auto NastavKlapku = [&](TKlapka &AKlapka, const QString &ASloupec) {
        if (DataElementu)
            AKlapka.NastavDleVolby(ChoiceFromCode(DataElementu->GetValue(TypID, ASloupec)),
                                   /*INastavitTyp=*/true, ANastavitVychozi);
        if (AKlapka.ElementOsazen)
            AKlapka.UrciTyp();
    };
    NastavKlapku(*BypassovaKlapka, "BYPASS_LZE");
    NastavKlapku(*SmesovaciKlapka, "SMESOVANI_LZE");
}

void TKomoraRekuperatorDeskovy::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    TKomoraRekuperacni::NastavPozadovaneParametry(AParametry);
    AParametry.PozadovanyPocet_RV_Vymeniku = VymenikyPocet;
    AParametry.PozadovanaSmesovaciKlapka = SmesovaciKlapka->ElementOsazen;
    AParametry.PozadovanaVertikalniPoloha = PolohaVertikalni->JeZvoleno();
    AParametry.PozadovanyTvar = Tvar;
    // Last, so that the arrangement of the series can adjust what has been set above.
    TUsporadaniVymeniku::Dej(DejRaduJednotky()).NastavPozadovaneParametry(*this, AParametry);
}

void TKomoraRekuperatorDeskovy::NastavParametry()
{
    TKomoraRekuperacni::NastavParametry();
    // Added to what the base method leaves in Hmotnost, so this loop has to follow it. Only fitted
    // dampers count, which is why the parameters must be set again after the fitting changes.
    for (const TKlapka *Klapka : {BypassovaKlapka.get(), SmesovaciKlapka.get()})
        if (Klapka->ElementOsazen)
            Hmotnost += Klapka->Servo->Hmotnost;
    if (DataElementu) {
        const auto Cislo = [this](const QString &ASloupec) {
            return DataElementu->GetValueFloat(TypID, ASloupec);
        };
        // Without a type the user's choice stays, by which the next one is looked for.
        if (!TypID.isEmpty()) {
            // The shape is the place of the code in TvaryVymeniku, so the order of that list must
            // agree with the _tvar constants. A code that is not in the list gives -1.
            Tvar = int(TvaryVymeniku().indexOf(DataElementu->GetValue(TypID, "TVAR")));
            VymenikyPocet = DataElementu->GetValueInteger(TypID, "VYMENIKY_POCET");
        }
        VymenikTyp = DataElementu->GetValue(TypID, "VYMENIK_TYP");
        VymenikDelka = Cislo("VYMENIK_DELKA");
        VymenikKoeficient = Cislo("KOEFICIENT");
        OdvodKondenzatuDelka = Cislo("K_L");
        OdvodKondenzatuPrumer = Cislo("K_D");
    }
    NastavOblouky();
}

void TKomoraRekuperatorDeskovy::NastavPoZmeneVelikosti()
{
    TKomoraRekuperacni::NastavPoZmeneVelikosti();
    if (TypID.isEmpty()) {
        // Counterflow plates end earlier. The other kind comes in the same position and number, so that the
        // neighbours keep their places.
        TPozadovaneParametryElementu Parametry = DejPozadovaneParametry();
        // Only the shape is set free; the number and position remain required. The positions are
        // checked afterwards because the other shape may not permit the present ones.
        Parametry.PozadovanyTvar = _tvarNeurcen;
        UrciTyp(/*AZachovatVelikost=*/false, /*ASpocitatPracovniBod=*/true, &Parametry);
        TUsporadaniVymeniku::Dej(DejRaduJednotky()).ZkontrolujPolohy(*this);
    }
    // The dampers are sized with the chamber. Unlike in NastavKlapky, one that is not fitted is
    // asked to find its type too.
    BypassovaKlapka->UrciTyp();
    SmesovaciKlapka->UrciTyp();
    NastavOblouky();
    NastavRozmery();
}

void TKomoraRekuperatorDeskovy::NastavOblouky()
{
    Oblouk->ElementOsazen = PouzitOblouky45->JeZvoleno();
    TPozadovaneParametryElementu Parametry;
    Parametry.PozadovanaRada = DejNazevRady(DejRaduJednotky());
    Parametry.PozadovanaVelikost = Velikost;
    Parametry.PozadovanyPouzeStandardniTypy = false;
    // The first type for this series and size is taken; value(0) gives an empty text when the list
    // has none, and the bends then have no type. The qualified call goes to TElement directly,
    // past any override in TKomoraOblouk.
    Oblouk->TElement::NastavTyp(Oblouk->ElementOsazen ? Oblouk->DejSeznamTypu(Parametry).value(0)
                                                      : QString());
}

// --- Shape

int TKomoraRekuperatorDeskovy::DejTvarKomory() const
{
    return TUsporadaniVymeniku::Dej(DejRaduJednotky()).DejTvarKomory(*this);
}

bool TKomoraRekuperatorDeskovy::JeProvedeniPrave() const
{
    return TUsporadaniVymeniku::Dej(DejRaduJednotky()).JeProvedeniPrave(*this);
}

bool TKomoraRekuperatorDeskovy::JeOdvodKondenzatuVpravo() const
{
    // The drain counts as being on the right when it lies at the connection next to the exhaust
    // outlet, going backwards about the Z axis. It therefore changes with the exhaust path.
    return DejSousedniPropojku(PolohaVystupuVzduchuOdvod, _osaZ, /*ADopredu=*/false) == OdvodKondenzatuPoloha;
}

TMistoPripojeni TKomoraRekuperatorDeskovy::OdpovidajiciPropojka(TMistoPripojeni AMisto) const
{
    // Besides the chamber without a unit, this stops places that are no connection, which must not
    // reach the tables below as an index.
    if (!DejJednotku() || !JeMistoPripojeni(AMisto))
        return _stP;
    if (DejTvarKomory() == 0)
        return DejProtilehlouPropojku(AMisto);
    // Through one exchanger the air goes crosswise, through two it comes back to its half of the chamber.
    static constexpr TPodleMist<TMistoPripojeni> Jeden = {_stL,   _stD,   _stP,  _stH,  _stKS, _stOS,
                                                          _stKSP, _stOSL, _stLD, _stDP, _stPH, _stHL};
    // Both tables are indexed by TMistoPripojeni, so their entries must keep the order of that
    // type. Any number of exchangers other than 1 or 2 falls back to _stP.
    static constexpr TPodleMist<TMistoPripojeni> Dva = {_stLD, _stDP, _stPH, _stHL, _stKSP, _stOSL,
                                                        _stKS, _stOS, _stL,  _stD,  _stP,   _stH};
    return VymenikyPocet == 1 ? Jeden[AMisto] : VymenikyPocet == 2 ? Dva[AMisto] : _stP;
}

void TKomoraRekuperatorDeskovy::NastavRozmery()
{
    if (DataElementu)
        PouzitOblouky45->NastavDleKodu(DataElementu->GetValue(TypID, "POUZIT_OBLOUKY"),
                                       /*ISetDefault=*/false);
    // Cleared first, so that an arrangement that does not use a dimension leaves zero there and
    // not the value of the previous type.
    Rozmer_A = Rozmer_B = Rozmer_C = Rozmer_D = 0;
    Rozmer_E = Rozmer_E2 = Rozmer_F = Rozmer_W = Rozmer_R = 0;
    // The order counts: the arrangement gives the dimensions, the base completes them, and only
    // then can the openings be placed.
    TUsporadaniVymeniku::Dej(DejRaduJednotky()).NastavRozmery(*this);
    NastavRozmeryDokonci();
    NastavPolohyPropojek();
}

void TKomoraRekuperatorDeskovy::NastavPolohyPropojek()
{
    TUsporadaniVymeniku::Dej(DejRaduJednotky()).NastavPolohyPropojek(*this);
}

// --- Air

void TKomoraRekuperatorDeskovy::SpoctiTlakovouZtratu()
{
    // For this maker the losses are set in SpoctiRekuperaci, through NastavTlakoveZtraty.
    if (VyrobceElementuID != VyrobceVUD) // his calculator knows it
        TKomoraRekuperacni::SpoctiTlakovouZtratu();
}

bool TKomoraRekuperatorDeskovy::JeKnihovna() const
{
    // Each half asks for a library only when its maker is the chosen one. For VyrobceHEAT the
    // second half holds at once and the first decides; for a maker who is neither, the answer is
    // true.
    return (VyrobceElementuID != VyrobceHEAT || JeKnihovnaHeatex()) &&
           (VyrobceElementuID != VyrobceVUD || JeKnihovnaVexolan());
}

void TKomoraRekuperatorDeskovy::ZapisNespocteny() const
{
    (VyrobceElementuID == VyrobceHEAT ? DejSpolehlivostHeatex() : DejSpolehlivostVexolan())
        .ZapisNespocteny(DejTypNazev());
}

TVysledekRekuperace TKomoraRekuperatorDeskovy::Spocti(const TProudyRekuperace &AProudy,
                                                      const TZpusobRekuperace &AZpusob) const
{
    const TDeskovyVymenik Vymenik = {
        .Typ = VymenikTyp, .Pocet = VymenikyPocet, .Delka = VymenikDelka, .Koeficient = VymenikKoeficient};
    switch (VyrobceElementuID) {
    case VyrobceHEAT:
        return SpoctiDeskovyRekuperacniVymenikHeatex(Vymenik, AProudy, AZpusob);
    case VyrobceVUD:
        return SpoctiDeskovyRekuperacniVymenikDorvatek(Vymenik, AProudy, AZpusob);
    default:
        // A maker without a calculator gets a result made from the entering streams alone.
        return TVysledekRekuperace(AProudy);
    }
}

void TKomoraRekuperatorDeskovy::SpoctiRekuperaci(bool ALetni)
{
    const bool JeVUD = VyrobceElementuID == VyrobceVUD;
    // The summer mode is passed on only to the calculator of VyrobceVUD. The other one gets the
    // summer streams, but without the flag.
    const TZpusobRekuperace Zpusob = {.Leto = ALetni && JeVUD};
    const TProudyRekuperace Proudy = DejProudy(ALetni);
    const TVysledekRekuperace Vysledek = Spocti(Proudy, Zpusob);
    NastavVysledek(ALetni, Vysledek);
    // The function lets the losses be calculated for other streams in the same mode. It holds
    // Zpusob by reference, so it must not be kept beyond this call.
    if (JeVUD)
        NastavTlakoveZtraty(ALetni, Vysledek,
                            [&](const TProudyRekuperace &AProudy) { return Spocti(AProudy, Zpusob); });
    // The efficiency below belongs to the winter operation alone; a summer calculation must not
    // overwrite it.
    if (ALetni)
        return;
    // The standard's efficiency: without condensation, and with equal masses of air
    TProudyRekuperace Sucho = Proudy;
    if (JeVUD) {
        // Air of 25 degrees at 20 % humidity has its dew point near 0.5 degrees, below the 5
        // degrees of the other stream, so nothing can condense. For the other maker the winter
        // streams stay and the standard flow is requested instead.
        Sucho.A.Stav = {5, TRelativniVlhkost(20)};
        Sucho.B.Stav = {25, TRelativniVlhkost(20)};
    }
    ZimniProvozRekuperace->UcinnostRekuperaceEN308 =
        Spocti(Sucho, {.Vyrovnane = true, .StandardniPrutok = !JeVUD, .EN308 = true}).Ucinnost;
}

std::optional<double> TKomoraRekuperatorDeskovy::DejUcinnost(const TProudyRekuperace &AProudy) const
{
    const TVysledekRekuperace Vysledek = Spocti(AProudy, {});
    // A failed calculation gives no value, so that it cannot be mistaken for an efficiency of
    // zero.
    return Vysledek.Spocteno ? std::optional(Vysledek.Ucinnost) : std::nullopt;
}

std::optional<double> TKomoraRekuperatorDeskovy::DejTepelnyZisk(bool /*ALetni*/,
                                                                const TProudyRekuperace &AProudy) const
{
    const bool JeVUD = VyrobceElementuID == VyrobceVUD;
    // The season plays no part here. Balanced flows and the mode of the standard are used only for
    // VyrobceVUD, and a gain of zero or less is returned as no value.
    const double Zisk = Spocti(AProudy, {.Vyrovnane = JeVUD, .EN308 = JeVUD}).TepelnyZisk;
    return Zisk > 0 ? std::optional(Zisk) : std::nullopt;
}

// --- Price

std::vector<TElement *> TKomoraRekuperatorDeskovy::DejPrislusenstvi() const
{
    // Plain pointers to servos that the dampers go on owning; they are valid only as long as the
    // chamber keeps those dampers.
    std::vector<TElement *> Serva;
    for (const TKlapka *Klapka : {BypassovaKlapka.get(), SmesovaciKlapka.get()})
        if (Klapka->ElementOsazen)
            Serva.push_back(Klapka->Servo.get());
    return Serva;
}

void TKomoraRekuperatorDeskovy::ZapisDoCenovehoRozpisu(TListObjects &OCenovyRozpis) const
{
    TKomoraRekuperacni::ZapisDoCenovehoRozpisu(OCenovyRozpis);
    if (!DejJednotku() || !PouzitOblouky45->JeZvoleno())
        return;
    const QString Kod = Oblouk->TElement::DejOdkazDoCenikuCV();
    // Four bends, one for each of the connections stored as Propojka_. Without a code the item is
    // still entered, with a quantity of zero, so the breakdown shows that the bends belong to the
    // chamber.
    const int PocetOblouku = Kod.isEmpty() ? 0 : 4; // without a row, see DoplnKodyChybejicichTypu
    TCenaPolozka *Polozka = OCenovyRozpis.Add(VytvorPolozkuCeniku(Kod, PocetOblouku));
    // Numbered after the adding, so the count includes the item itself: after 12 earlier ones it
    // gets 13.
    Polozka->ElementIndex = OCenovyRozpis.Count();
    Polozka->NastavDatabazoveHodnoty();
}

// --- Drawing

std::unique_ptr<TElementSceny> TKomoraRekuperatorDeskovy::DejNakres() const
{
    auto Prvek = TUsporadaniVymeniku::Dej(DejRaduJednotky()).DejNakres(*this);
    if (Prvek) {
        Prvek->NastavParametrR("VYMENIKY_POCET", VymenikyPocet);
        // Arrows are off in the ordinary drawing; NastavNakresSmerVzduchu turns them on for its
        // own copy.
        Prvek->NastavParametrB("KRESLIT_SMER_VZDUCHU", false);
    }
    return Prvek;
}

std::vector<std::unique_ptr<TElementSceny>> TKomoraRekuperatorDeskovy::DejNakresOblouku() const
{
    std::vector<std::unique_ptr<TElementSceny>> Prvky;
    if (PouzitOblouky45->JeZvoleno())
        for (const TRekuperatorDeskovySouradniceOblouk *S :
             {&Propojka_stL, &Propojka_stLD, &Propojka_stP, &Propojka_stPH}) {
            auto Prvek = std::make_unique<TElementSceny>("OBLOUK_45");
            // The stored centres are offsets from the middle of the chamber in X and Y, so the
            // bends move along with it. In height they sit at the middle, and the angle turns them
            // about Z.
            Prvek->Poloha({(X1 + X2) / 2 + S->ObloukStred_X, (Y1 + Y2) / 2 + S->ObloukStred_Y, (Z1 + Z2) / 2},
                          {.Z = S->ObloukUhel});
            Prvek->NastavParametrR("Y", Oblouk->Rozmer_B);
            Prvek->NastavParametrR("Z", Oblouk->Rozmer_A);
            // Half of Rozmer_B is added to Rozmer_R: with 400 and 100 the radius drawn is 300.
            Prvek->NastavParametrR("R", Oblouk->Rozmer_B / 2 + Oblouk->Rozmer_R);
            Prvek->NastavParametrR("W", Oblouk->Rozmer_Priruba_A);
            Prvky.push_back(std::move(Prvek));
        }
    return Prvky;
}

void TKomoraRekuperatorDeskovy::NastavNakresZarizeni(TCAD_Nakres &ANakres,
                                                     const TParametryKresleni &AParametry) const
{
    TKomoraRekuperacni::NastavNakresZarizeni(ANakres, AParametry);
    const TJednotka *Jednotka = DejJednotku();
    // The bends are separate elements but carry the ID of the chamber, and they are marked as
    // active together with it.
    for (auto &Prvek : DejNakresOblouku())
        AParametry.PridejElementDoNakresu(ANakres, std::move(Prvek),
                                          Jednotka && Jednotka->AktivniKomoraID == ID, ID);
}

void TKomoraRekuperatorDeskovy::NastavNakresSmerVzduchu(TCAD_Nakres &ANakres,
                                                        const TParametryKresleni &AParametry) const
{
    auto Komora = DejNakres();
    if (!Komora)
        return;
    Komora->NastavParametrB("KRESLIT_SMER_VZDUCHU", true);
    auto Prvky = DejNakresOblouku();
    // The chamber goes first, so that it gets the same colours and line width as the bends in the
    // loop below.
    Prvky.insert(Prvky.begin(), std::move(Komora));
    for (auto &Prvek : Prvky) {
        Prvek->NastavParametrR("BARVA_CARY", 0);
        Prvek->NastavParametrR("BARVA_PODKLADU", -15); // of the palette
        Prvek->NastavParametrR("SIRKA_CARY_OBRYSY", 1);
        // The element is handed over to the drawing and Prvek is empty afterwards, so the ID has
        // to be set through the returned index.
        const int I = ANakres.PridejElementSceny(std::move(Prvek));
        ANakres.DejElementSceny(I)->ID = AParametry.NakresID + ID;
    }
}

bool TKomoraRekuperatorDeskovy::VolejPopisKomory()
{
    return PopisKomory<TFKomoraRekuperatorDeskovy>(*this);
}
