/*
 * Holds a fan with its motor, speed regulator and accessories: loads and stores it, takes its data
 * from the table of its line, and works out its working point, sound, weight and price.
 * DataElementu follows from Rada, and TypID picks the row in it. A new type brings new parameters,
 * from which the pressure curves, then the flow and pressure of both seasons, and at last the
 * sound are calculated. The types of accessories follow from the size and design of the fan, so
 * they are determined after it.
 */
#include "Ventilatory_KV.h"

#include "_Ventilator_KV.h"
#include "Akce.h"
#include "Datafile.h"
#include "Kontext.h"
#include "qrv_Arrays.h"
#include "qrv_Debug.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"
#include "VentilatoryVypocty.h"

// Creates the objects that the fan owns. Other methods dereference them without a check, so they
// must exist before anything is loaded, assigned or calculated.
void TVentilatorKV::InitData()
{
    Tqrv_WithValues::InitData();
    for (auto *Provoz : {&ZimniProvozVentilator, &LetniProvozVentilator})
        *Provoz = Create<TPracovniBodVentilator>(this);
    for (auto *Funkce : {&FunkceTlakuVentilatoru, &FunkceTlakuVentilatoruMaxOtacky})
        *Funkce = Create<TKrivka>(this);
    NastavovatOptimalniJmenoviteOtacky = Create<Tqrv_UserChoice>(this);
    // The regulator gets no accessory table: UrciTypyPrislusenstvi takes its type from the price
    // list, by the name that stands in the row of the fan.
    RegulatorOtacek = Create<TElement>(this);
    RegulatorOtacek->ElementOsazen = false;

    const auto Prislusenstvi = [this](std::unique_ptr<TElement> &AElement, TDruhElementu ADruh) {
        AElement = Create<TElement>(this, ADruh);
        AElement->DataElementu = Kontext().PrislusenstviKV.get();
        AElement->ElementOsazen = false;
    };
    Prislusenstvi(MotorPodstavnaDeska, _dePodstavnaDeska);
    Prislusenstvi(MotorKryt, _deKrytMotoru);
    Prislusenstvi(SaniPruznaVlozka, _deSaniPruznaVlozka);
    Prislusenstvi(SaniNastavec, _deSaniNastavec);
    Prislusenstvi(SaniKryciMrizka, _deSaniKryciMrizka);
    Prislusenstvi(VytlakPruznaVlozka, _deVytlakPruznaVlozka);
    Prislusenstvi(VytlakNastavec, _deVytlakNastavec);
}

// The fan keeps the ownership; the pointers are for going through the list at once. The regulator
// is not in it, so what concerns that one too has to treat it separately, as UrciTypyPrislusenstvi
// and ZapisDoCenovehoRozpisu do.
std::vector<TElement *> TVentilatorKV::DejPrislusenstvi() const
{
    return {MotorPodstavnaDeska.get(), MotorKryt.get(),          SaniPruznaVlozka.get(), SaniNastavec.get(),
            SaniKryciMrizka.get(),     VytlakPruznaVlozka.get(), VytlakNastavec.get()};
}

void TVentilatorKV::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_WithValues::Assign(ASource);
    const auto *Zdroj = CorrectSource<TVentilatorKV>(ASource);
    // A source of another class gives only what the inherited method can take from it, and the
    // objects of this fan stay as they are.
    if (!Zdroj)
        return;
    // Takes pointers to members of various types and assigns them one after another, with this fan
    // passed as the owner. An owned object that is added to the class belongs in one of the lists
    // below.
    const auto Prevezmi = [&](auto... AClen) {
        (AssignPersistentField(this->*AClen, (Zdroj->*AClen).get(), this), ...);
    };
    Prevezmi(&TVentilatorKV::ZimniProvozVentilator, &TVentilatorKV::LetniProvozVentilator,
             &TVentilatorKV::NastavovatOptimalniJmenoviteOtacky, &TVentilatorKV::FunkceTlakuVentilatoru,
             &TVentilatorKV::FunkceTlakuVentilatoruMaxOtacky);
    Prevezmi(&TVentilatorKV::RegulatorOtacek, &TVentilatorKV::MotorPodstavnaDeska, &TVentilatorKV::MotorKryt,
             &TVentilatorKV::SaniPruznaVlozka, &TVentilatorKV::SaniNastavec, &TVentilatorKV::SaniKryciMrizka,
             &TVentilatorKV::VytlakPruznaVlozka, &TVentilatorKV::VytlakNastavec);
}

// --- Stored form

static void Zaklad(auto &S, auto &O)
{
    // The fields carry no names here, so their order is the format. It must stay as it is, or
    // files already stored would be read into the wrong members.
    S.Fields(O.Privod, O.ZimniProvozVentilator, O.LetniProvozVentilator, O.MaximalniMoznyPrutok,
             O.ProvedeniPrave);
    S.Fields(O.Otacky, O.OptimalniOtacky, O.NastavovatOptimalniOtacky, O.OtackyStupen,
             O.OptimalniOtackyStupen);
    S.Fields(O.MotorTyp, O.ProvedeniPlaste, O.ProvedeniProProstredi, O.MotorNapetiText, O.MotorNapeti,
             O.MotorProudText, O.MotorProud, O.MotorVykon, O.MotorKryti, O.MotorJmenoviteOtackyText,
             O.MotorJmenoviteOtacky, O.MotorDvouOtackovy);
    S.Fields(O.NastavovatOptimalniJmenoviteOtacky, O.DoporuceneJisteni, O.RegulatorOtacek, O.SaniProvedeni,
             O.FunkceTlakuVentilatoru, O.FunkceTlakuVentilatoruMaxOtacky);
}

// One description serves both Load and Save, so reading and writing cannot get out of step. The
// numbers of later blocks go with the file versions in DoplnStareSoubory: block 593 brings
// MotorOsovaVyska, which files up to 592 get from the table, and block 963 brings PolohaSani,
// which files up to 962 get from ProvedeniPrave.
static void Bloky(auto &S, auto &O)
{
    S.Block(501, [&] { Zaklad(S, O); });
    S.Block(584, [&] { S.Fields(O.MotorPocetFazi); });
    S.Block(586, [&] {
        S.Fields(O.MotorPodstavnaDeska, O.MotorKryt, O.SaniPruznaVlozka, O.SaniNastavec, O.SaniKryciMrizka,
                 O.VytlakPruznaVlozka, O.VytlakNastavec);
    });
    S.Block(593, [&] { S.Fields(O.MotorOsovaVyska); });
    S.Block(963, [&] { S.Fields(O.PolohaSani); });
}

bool TVentilatorKV::Load(TReader &R)
{
    TLogProc Log("TVentilatorKV.Load");
    if (!TZarizeni::Load(R))
        return Log.Result(false);
    // The table itself is not stored and has to be found by Rada. DoplnStareSoubory below reads
    // from it.
    DataElementu = DejTabulkuRady(Rada);
    if (!R.Record([&] { Bloky(R, *this); }))
        return Log.Result(false);
    DoplnStareSoubory();
    return Log.Result(true);
}

bool TVentilatorKV::Save(TWriter &W) const
{
    return TZarizeni::Save(W) && W.Record([&] { Bloky(W, *this); });
}

void TVentilatorKV::DoplnStareSoubory()
{
    // This needs no table, so it stands before the return for a missing one. A fan that is not
    // ProvedeniPrave keeps the PolohaSani that it has.
    if (GlobalVerzeSouboru <= 962 && ProvedeniPrave)
        PolohaSani = "6";
    if (!DataElementu)
        return;
    if (GlobalVerzeSouboru <= 587) {
        DXF_FileName = DataElementu->GetValue(TypID, "DXF_SOUBOR");
        DXF_NakresFileName = DataElementu->GetValue(TypID, "DXF_SOUBOR_NAKRES");
    }
    if (GlobalVerzeSouboru <= 592)
        MotorOsovaVyska = DataElementu->GetValueFloat(TypID, "OVM");
    // Without a weight in the table a new sum would lose that of the fan, so the stored one is
    // kept.
    if (DataElementu->GetValueFloat(TypID, "HM") > 0) // it was that of the fan alone
        SpoctiHmotnost();
}

bool TVentilatorKV::Edituj()
{
    if (!EditujVentilatorKV(*this))
        return false;
    // The price of the fan comes first, because the total that is calculated next should contain
    // the new one. When the user goes back, neither is touched.
    SpoctiCenu();
    if (TAkce *Akce = DejAkci())
        Akce->SpoctiCelkovouCenu();
    return true;
}

// --- What the user asks for

void TVentilatorKV::NastavRadu(int ARada)
{
    if (ARada == Rada)
        return;
    // Rada has to change before the choices are corrected, for DejVolby asks for those of the
    // present line. TypID is not changed here and still names the former type.
    Rada = ARada;
    DataElementu = DejTabulkuRady(Rada);
    // Keeps a value that the new line offers too and otherwise takes its first choice: with 1 and
    // 3 on offer, 3 stays and 2 becomes 1. A line that offers nothing leaves the value alone.
    const auto Oprav = [this](const TVolbyRadKV &AVolby, int &AHodnota) {
        const std::vector<int> Volby = DejVolby(AVolby);
        if (!Volby.empty() && !ArrayContains(Volby, AHodnota))
            AHodnota = Volby.front();
    };
    Oprav(VolbyPocetFaziKV, MotorPocetFazi);
    Oprav(VolbyPlasteKV, ProvedeniPlaste);
    Oprav(VolbyProstrediKV, ProvedeniProProstredi);
    if (DejVolby(VolbySvislehoSaniKV).empty())
        SaniProvedeni = 0;
}

// AVolby pairs a column of the table of lines with a value, and the value is offered where the
// column is true. The order of AVolby is kept, and NastavRadu relies on it when it falls back to
// the first one.
std::vector<int> TVentilatorKV::DejVolby(const TVolbyRadKV &AVolby) const
{
    std::vector<int> Volby;
    for (const auto &[Sloupec, Hodnota] : AVolby)
        if (Kontext().Rady->GetValueBool(DejRadaID(), Sloupec))
            Volby.push_back(Hodnota);
    return Volby;
}

void TVentilatorKV::PrepniNaDruhZarizeni(TDruhZarizeni ADruh)
{
    TZarizeni::PrepniNaDruhZarizeni(ADruh);
    Privod = ADruh != _druhZarizeniOdvod;
}

void TVentilatorKV::NastavProvedeniPrave(bool APrave)
{
    // Setting the same side again must not reset PolohaSani, which may hold another position than
    // the two that are set below.
    if (APrave == ProvedeniPrave)
        return;
    ProvedeniPrave = APrave;
    PolohaSani = APrave ? "6" : "5";
}

// --- Type

void TVentilatorKV::NastavTyp(const QString &AID, bool ASpocitatPracovniBod)
{
    Tqrv_WithValues::NastavTyp(AID, ASpocitatPracovniBod);
    if (DataElementu)
        Velikost = DataElementu->GetValueInteger(TypID, "VELIKOST");
    // The calculation comes last, since it reads the motor and the curves of the type that has
    // just been set.
    if (ASpocitatPracovniBod)
        SpoctiPracovniBod();
}

void TVentilatorKV::NactiParametryZDat()
{
    Tqrv_WithValues::NactiParametryZDat();
    if (!DataElementu)
        return;
    const auto Text = [this](const char *ASloupec) { return DataElementu->GetValue(TypID, ASloupec); };
    MaximalniMoznyPrutok = TTypVentilatoru(DataElementu, TypID).DejNejvetsiPrutok(Otacky);
    MotorTyp = Text("MOT");
    MotorNapetiText = Text("NAP");
    MotorProudText = Text("PROUD");
    // The text may contain a unit, which is removed before the conversion: "2,4 A" leaves "2,4".
    // MotorProudText keeps the full wording.
    MotorProud = TextToReal(KeepCharsInSet(MotorProudText, "0123456789,."));
    MotorJmenoviteOtackyText = Text("OT_50_HZ");
    MotorJmenoviteOtacky = TextToReal(MotorJmenoviteOtackyText);
    MotorDvouOtackovy = DataElementu->GetValueBool(TypID, "MOTOR_DVOUOTACKOVY");
    MotorVykon = DataElementu->GetValueFloat(TypID, "VYK");
    MotorKryti = Text("KRYTI");
    MotorOsovaVyska = DataElementu->GetValueFloat(TypID, "OVM");
    DoporuceneJisteni = Text("DOP_JISTENI");
    if (TypID.isEmpty()) // the rest is what the next type has to be
        return;
    MotorNapeti = DataElementu->GetValueInteger(TypID, "NAP_N");
    MotorPocetFazi = DataElementu->GetValueInteger(TypID, "FAZE");
    ProvedeniPlaste = DejIndexProvedeni(Text("PLAST"));
    const int Prostredi = DejProstredi(Text("PROSTREDI"));
    ProvedeniProProstredi = Prostredi == 255 ? -1 : Prostredi;
    SaniProvedeni = DataElementu->GetValueInteger(TypID, "SANI_H");
}

// By one of the same size, motor and speed, or else by any that does the job. Without one the fan stays as it
// is.
void TVentilatorKV::NahradTyp()
{
    TMozneVentilatory Mozne = DejMozneVentilatory(DejPozadovaneParametry());
    if (Mozne.empty())
        Mozne = VytvorSeznamTypuProPozadavky();
    if (!Mozne.empty())
        PrevezmiNejlepsi(Mozne);
}

TZarizeni::TPredchoziTypy TVentilatorKV::DejTypy() const
{
    // The fan and its accessories with the IDs that they have now. PrevezmiKatalog compares them
    // later, so it has to ask for them before it changes anything.
    TPredchoziTypy Typy = {{this, ID}};
    for (const TElement *Element : DejPrislusenstvi())
        Typy.emplace_back(Element, Element->ID);
    return Typy;
}

void TVentilatorKV::PrevezmiKatalog()
{
    const TPredchoziTypy Predchozi = DejTypy();
    PrevezmiTypZKatalogu();
    if (!MaTypVKatalogu())
        return;
    for (TElement *Element : DejPrislusenstvi())
        Element->PrevezmiTypZKatalogu();
    // A step of 0 means that the present speed is not among those of the type. The optimal one is
    // then taken; otherwise the speed stays and only the working point is calculated from the new
    // data.
    if (!DejStupenOtacek(Otacky)) { // the type has others now
        const TOptimalniOtacky Optimalni = DejOptimalniFrekvenci();
        NastavOtacky(Optimalni.Otacky, Optimalni.Stupen);
    } else {
        SpoctiPracovniBod();
    }
    // The accessories are chosen by the size, casing and motor height of the fan, so its own data
    // must be current by now.
    UrciTypyPrislusenstvi();
    if (std::ranges::any_of(Predchozi, &TPredchoziTyp::JeZmenen)) { // its lines name the former type
        PrenesPolozky(Predchozi);
        SpoctiCenu();
    }
    OznamNahrazene(Predchozi);
}

// Turns the present state of the fan into demands for a type. The values that NactiParametryZDat
// has read from the catalogue return here, which is why a replacement resembles the former type.
void TVentilatorKV::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    Tqrv_WithValues::NastavPozadovaneParametry(AParametry);
    AParametry.PozadovanaRada = DejRadaID();
    AParametry.PozadovanaVelikost = Velikost;
    AParametry.PozadovanaStranaObsluhy = ProvedeniPrave ? "P" : "L";
    AParametry.PozadovanyVykon = MotorVykon;
    AParametry.PozadovaneProvedeniPlaste = ProvedeniPlaste;
    AParametry.PozadovaneProstredi = ProvedeniProProstredi;
    AParametry.PozadovaneNapeti = MotorNapeti;
    AParametry.PozadovaneOtacky = MotorJmenoviteOtacky;
    AParametry.PozadovaneHorizontalniSani = SaniProvedeni;
}

// --- Working point and sound

void TVentilatorKV::VytvorFunkciTlakuVentilatoru(TKrivka &OFunkce, double AOtacky,
                                                 const QString &ATypID) const
{
    // An empty ATypID stands for the fan's own type. Without a table the reference frequency is
    // passed as 0.
    TTypVentilatoru(DataElementu, ATypID.isEmpty() ? TypID : ATypID)
        .VytvorFunkciTlaku(OFunkce, AOtacky, DataElementu ? DataElementu->GetValueFloat(TypID, "F_REF") : 0);
}

std::array<TVentilatorKV::TProvoz, 2> TVentilatorKV::DejProvozy() const
{
    // Winter comes first, then summer, both for the air that the fan moves. The pairs refer to the
    // working points themselves, so what the callers write through the temporary array stays in
    // the fan.
    return {{{*DejPracovniBod(Privod, /*ALetni=*/false), *ZimniProvozVentilator},
             {*DejPracovniBod(Privod, /*ALetni=*/true), *LetniProvozVentilator}}};
}

void TVentilatorKV::SpoctiPracovniBod()
{
    const TTypVentilatoru Typ(DataElementu, TypID);
    const std::vector<double> Frekvence = DejMozneFrekvenceVentilatoru();
    MaximalniMoznyPrutok = Typ.DejNejvetsiPrutok(Otacky);
    VytvorFunkciTlakuVentilatoru(*FunkceTlakuVentilatoru, Otacky);
    // The last frequency is taken for the highest, so the list has to be in ascending order. A
    // type without frequencies gets the curve for 0.
    VytvorFunkciTlakuVentilatoru(*FunkceTlakuVentilatoruMaxOtacky, Frekvence.empty() ? 0 : Frekvence.back());
    for (const auto &[Bod, Ventilator] : DejProvozy()) {
        // The fan cannot deliver more than its curve allows: of 5000 demanded with a maximum of
        // 4200, 4200 remain. The pressure is then read from the curve at this reduced flow, so the
        // curve has to be built before the loop.
        Bod.PrutokVzduchu = std::min(MaximalniMoznyPrutok, Bod.PozadovanyPrutokVzduchu);
        Bod.VystupniTlak = Bod.TlakVentilatoru = FunkceTlakuVentilatoru->DejY(Bod.PrutokVzduchu);
        const TVykonVentilatoru V = Typ.SpoctiVykon(
            {.Frekvence = Otacky, .Prutok = Bod.PrutokVzduchu, .Tlak = Bod.TlakVentilatoru}, MotorVykon);
        Ventilator.Ucinnost = V.Ucinnost;
        Ventilator.SkutecnyVykon = V.Vykon;
        Ventilator.SkutecnyPrikon = V.Prikon;
    }
    // The sound depends on the flow and pressure just found for both seasons, so it can only
    // follow them.
    SpoctiHluk();
}

void TVentilatorKV::SpoctiHluk()
{
    const TTypVentilatoru Typ(DataElementu, TypID);
    for (const auto &[Bod, Ventilator] : DejProvozy()) {
        const TChodVentilatoru Chod = {
            .Frekvence = Otacky, .Prutok = Bod.PrutokVzduchu, .Tlak = Bod.TlakVentilatoru};
        const auto Zapis = [](const THlukVentilatoru &AZdroj, THluk &OHluk, double &OHladinaA) {
            OHluk = AZdroj.Hluk;
            OHladinaA = AZdroj.HladinaA;
        };
        // Calculated once and written twice below, to the fan and to the working point, so that
        // both show the same values.
        const THlukVentilatoru Okoli =
            Typ.SpoctiTlakOkoli(Chod, Bod.PasmoHluku, Bod.AkustickyTlakOkoliVzdalenost);
        Zapis(Typ.SpoctiVykonVytlak(Chod, Bod.PasmoHluku), Ventilator.AkustickyVykonVytlak,
              Ventilator.AkustickyVykonVytlakLwA);
        Zapis(Typ.SpoctiVykonSani(Chod, Bod.PasmoHluku), Ventilator.AkustickyVykonSani,
              Ventilator.AkustickyVykonSaniLwA);
        Zapis(Okoli, Ventilator.AkustickyTlakOkoli, Ventilator.AkustickyTlakOkoliLpA);
        Zapis(Okoli, Bod.AkustickyTlakOkoli, Bod.AkustickyTlakOkoliLpA);
    }
}

std::vector<THlukVystupZJednotky> TVentilatorKV::DejHluky(bool APrivod, bool AVytlak) const
{
    // The fan moves air in one direction only and has no sound to report for the other. For its
    // own it gives the values of winter operation.
    if (APrivod != Privod)
        return {};
    const TPracovniBodVentilator &V = *ZimniProvozVentilator;
    return {{.Komora = nullptr,
             .Privod = APrivod,
             .Vytlak = AVytlak,
             .Hluk = AVytlak ? V.AkustickyVykonVytlak : V.AkustickyVykonSani,
             .HladinaHluku = AVytlak ? V.AkustickyVykonVytlakLwA : V.AkustickyVykonSaniLwA}};
}

// --- Accessories

void TVentilatorKV::NastavPozadovaneParametryPrislusenstvi(TPozadovaneParametryElementu &AParametry) const
{
    AParametry.PozadovanaVelikost = Velikost;
    AParametry.PozadovanaRada = DejRadaID();
    // The values 1 to 3 of ProvedeniProProstredi ask for explosion-proof accessories; 0, 4 or -1
    // do not.
    AParametry.PozadovaneNevybusneProvedeni = ProvedeniProProstredi >= 1 && ProvedeniProProstredi <= 3;
    AParametry.PozadovaneProvedeniPlaste = ProvedeniPlaste;
    AParametry.PozadovaneProstredi = ProvedeniProProstredi;
    // The motor height matters only where SaniProvedeni is not 0. Otherwise 0 is passed.
    AParametry.PozadovanaVyskaProMotor = SaniProvedeni != 0 ? MotorOsovaVyska : 0;
}

// Has to run after a change of type, size or design, as the accessories depend on them. The
// regulator goes first and by its own rules, then the others in one loop.
void TVentilatorKV::UrciTypyPrislusenstvi()
{
    const QString Regulator = DataElementu ? DataElementu->GetValue(TypID, "REGULATOR_CV") : QString();
    RegulatorOtacek->NastavNepovolenyVolitelny(!Regulator.isEmpty());
    if (RegulatorOtacek->ElementOsazen)
        RegulatorOtacek->NastavTypZCeniku(Regulator);
    else
        for (QString *Udaj : {&RegulatorOtacek->TypID, &RegulatorOtacek->Typ, &RegulatorOtacek->Nazev})
            Udaj->clear();

    MotorPodstavnaDeska->NastavNepovolenyVolitelny(SaniProvedeni == 0);
    for (TElement *Element : DejPrislusenstvi()) {
        // Made anew for each accessory, because each adds its own demands. With a shared object
        // those of one would also restrict the next.
        TPozadovaneParametryElementu Parametry;
        NastavPozadovaneParametryPrislusenstvi(Parametry);
        Element->NastavPozadovaneParametry(Parametry);
        // An accessory that is not fitted loses its type, so that no data of a former one remain.
        // A fitted one is checked against the demands of the fan.
        if (!Element->ElementOsazen)
            Element->NastavTyp({});
        else
            Element->ZkontrolujTyp(Parametry);
    }
    // The types of accessories decide their weights, so the sum is made after the loop.
    SpoctiHmotnost();
}

void TVentilatorKV::SpoctiHmotnost()
{
    // Always summed from the start, never added to the former value, so repeated calls give the
    // same result: 20 for the fan with accessories of 3 and 1.5 gives 24.5.
    Hmotnost = DataElementu ? DataElementu->GetValueFloat(TypID, "HM") : 0;
    for (const TElement *Element : DejPrislusenstvi())
        Hmotnost += Element->Hmotnost;
}

// --- Price and texts

// The lines of accessories keep 0, which a new fan has too.
void TVentilatorKV::NastavID(int AID)
{
    for (TCenaPolozka *Polozka : DejSpoctene(CenovyRozpis))
        if (Polozka->ElementID == ID && (Polozka->TypID == TypID || Polozka->TypID.isEmpty()))
            Polozka->ElementID = AID;
    // Comes last, since the loop recognises the lines of this fan by its former ID.
    TZarizeni::NastavID(AID);
}

void TVentilatorKV::ZapisDoCenovehoRozpisu(TListObjects &OCenovyRozpis) const
{
    // Collected in a list of its own first, so that the lines of the regulator are added to those
    // of this fan alone. The given list may already hold others.
    TListObjects Polozky;
    Tqrv_WithValues::ZapisDoCenovehoRozpisu(Polozky);
    PridejPolozkyRegulatoru(Polozky, *this, *RegulatorOtacek);
    PresunPolozky(Polozky, OCenovyRozpis);
}

void TVentilatorKV::SpoctiCenu()
{
    // The fan stands first and the fixed order of DejPrislusenstvi follows. The regulator is
    // missing on purpose, as ZapisDoCenovehoRozpisu writes its lines together with those of the
    // fan.
    std::vector<const TElement *> Elementy = {this};
    for (const TElement *Element : DejPrislusenstvi())
        Elementy.push_back(Element);
    SestavCenovyRozpis(Elementy);
}

QString TVentilatorKV::DejOznaceni(TOznaceni /*AOznaceni*/, const QString & /*ALangVersionID*/) const
{
    return Typ;
}

QString TVentilatorKV::DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry,
                                  const QString &ALangVersionID) const
{
    // As its price line says it: "KVT 315 0,25, lakovaný plech". An offer without details shows nothing else.
    if (AFieldName == "TYP")
        for (const TCenaPolozka *Polozka : CenovyRozpis.Items<TCenaPolozka>())
            if (Polozka->TypID == TypID)
                return Polozka->Typ;
    // Also reached for "TYP" when no price line has the present type, for instance before the
    // price has been calculated.
    return Tqrv_WithValues::DejHodnotu(AFieldName, AParametry, ALangVersionID);
}
