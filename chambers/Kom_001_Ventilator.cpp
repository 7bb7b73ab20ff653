/*
 * Keeps the state of a fan chamber through its life: default values, copying, storing, the choice
 * of a type, and the motor data of that type. Many methods let TVentilatorJednotky do its part
 * first and then add what a fan has besides. TypID links them: NastavParametry reads the motor
 * from its row in DataElementu, and the same motor fields go back as demands through
 * NastavPozadovaneParametry when a type is sought. The regulator follows the type of the fan, the
 * cuff at the outlet its size.
 */
#include "_Kom_001_Ventilator_DAVLA.h"
#include "_Kom_001_Ventilator_FENKO.h"
#include "_Kom_001_Ventilator_GURAN_BRIMO.h"
#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"
#include "VentilatoryVypocty.h"

#include <set>

constexpr int VyrobceNVR = 1; // places in KodyVyrobcu
constexpr int VyrobceZA = 2;

void TKomoraVentilator::InitData()
{
    Tqrv_WithValues::InitData();
    // The loops go over the addresses of the members, so that the new objects land in the members
    // themselves. They must exist before the lines below, which reach into the regulator, the cuff
    // and the choice of the nominal speed.
    for (auto *Provoz : {&ZimniProvozHluk, &LetniProvozHluk})
        *Provoz = Create<TPracovniBodVentilator>(this);
    for (auto *Funkce : {&FunkceTlakuVentilatoru, &FunkceTlakuVentilatoruMaxOtacky})
        *Funkce = Create<TKrivka>(this);
    NastavovatOptimalniJmenoviteOtacky = Create<Tqrv_UserChoice>(this);
    RegulatorOtacek = Create<TElement>(this);
    ManzetaNaVytlaku = Create<TKomoraPruznaVlozka>(this);
    RegulatorOtacek->ElementOsazen = ManzetaNaVytlaku->ElementOsazen = false;

    const int Rada = DejRaduJednotky();
    DataElementu = DejTabulkuRady(Rada);
    PolohaVstupuVzduchu = _stP;
    PolohaVystupuVzduchu = _stL;
    Otacky = Rada == _radaDAVLA ? 50 : 0;
    // The optimal speed is sought from the start only if there is a table and the line is not one
    // of those that JeRadaVentilatoru names.
    NastavovatOptimalniOtacky = DataElementu && !JeRadaVentilatoru(Rada);
    // Both flags get the same value: true for FENKO, false for the other lines.
    PouzivatOtackyStupen = MotorVne = Rada == _radaFENKO;
    NastavVolbuJmenovitychOtacek();
}

// The objects that the fan holds by pointer are assigned one by one, with this fan as their owner.
// If the source is not a fan, CorrectSource gives null and only the part of the base class is
// taken over. A new member held by pointer needs a line here too.
void TKomoraVentilator::Assign(const Tqrv_Persistent *ASource)
{
    Tqrv_WithValues::Assign(ASource);
    const auto *Zdroj = CorrectSource<TKomoraVentilator>(ASource);
    if (!Zdroj)
        return;
    AssignPersistentField(ZimniProvozHluk, Zdroj->ZimniProvozHluk.get(), this);
    AssignPersistentField(LetniProvozHluk, Zdroj->LetniProvozHluk.get(), this);
    AssignPersistentField(NastavovatOptimalniJmenoviteOtacky, Zdroj->NastavovatOptimalniJmenoviteOtacky.get(),
                          this);
    AssignPersistentField(RegulatorOtacek, Zdroj->RegulatorOtacek.get(), this);
    AssignPersistentField(ManzetaNaVytlaku, Zdroj->ManzetaNaVytlaku.get(), this);
    AssignPersistentField(FunkceTlakuVentilatoru, Zdroj->FunkceTlakuVentilatoru.get(), this);
    AssignPersistentField(FunkceTlakuVentilatoruMaxOtacky, Zdroj->FunkceTlakuVentilatoruMaxOtacky.get(),
                          this);
}

// --- Stored form

// Before the cuff was stored whole: only whether it is fitted counts, its sizes follow from its type.
static void Manzeta_V560(TWriter &W, const TKomoraPruznaVlozka &AManzeta)
{
    W.Fields(AManzeta.ElementOsazen, AManzeta.Rozmer_B, AManzeta.Rozmer_A);
}

static void Manzeta_V560(TReader &R, TKomoraPruznaVlozka &OManzeta)
{
    // The two sizes are read only to get past them, in the order in which the writer above puts
    // them.
    double Nepouzity = 0;
    R.Fields(OManzeta.ElementOsazen, Nepouzity, Nepouzity);
}

static void Manzeta_V561(TWriter &W, const TKomoraPruznaVlozka &AManzeta)
{
    // The state of the cuff is packed into a temporary user choice: forbidden, mandatory and
    // wanted. The reader below takes just the outcome of the three into ElementOsazen, and drops
    // the length.
    const auto Volba = Create<Tqrv_UserChoice>();
    Volba->VolbaNepovolena = AManzeta.ElementNepovoleny;
    Volba->VolbaPovinna = AManzeta.ElementPovinny;
    Volba->UzivatelPozaduje = AManzeta.ElementOsazen;
    W.Fields(Volba, AManzeta.Delka);
}

static void Manzeta_V561(TReader &R, TKomoraPruznaVlozka &OManzeta)
{
    const auto Volba = Create<Tqrv_UserChoice>();
    double Nepouzity = 0;
    R.Fields(Volba, Nepouzity);
    OManzeta.ElementOsazen = Volba->JeZvoleno();
}

// One list of motor fields for writing and reading, and for both the blocks and the older form
// without them. Its order is the order in the file, so a change here would make stored files
// unreadable.
static void Motor(auto &S, auto &O)
{
    S.Fields(O.MaximalniMoznyPrutok, O.MotorTyp, O.MotorNapetiText, O.MotorNapeti, O.MotorProudText,
             O.MotorProud, O.MotorJmenoviteOtackyText, O.MotorJmenoviteOtacky, O.MotorVykon);
}

// The same body writes and reads: S is a TWriter or a TReader, and O is const when writing. The
// unused values hold the places of fields that the class does not keep: they are written as 0 or
// false, and read and dropped. A stored block must therefore keep its number, its fields and their
// order.
static void Bloky(auto &S, auto &O)
{
    double NepouzityReal = 0;
    bool NepouzityBool = false;
    int NepouzityInt = 0;
    const auto NepouzitaVolba = [&] {
        const auto Volba = Create<Tqrv_UserChoice>();
        S.Fields(Volba);
    };
    S.Block(501, [&] {
        S.Fields(O.ZimniProvozHluk, O.LetniProvozHluk, O.Otacky, O.OptimalniOtacky,
                 O.NastavovatOptimalniOtacky, O.OptimalniVykon, O.NastavovatOptimalniVykon);
        Motor(S, O);
        S.Fields(NepouzityReal, NepouzityBool, O.DoporuceneJisteni, O.RegulatorOtacek, NepouzityInt);
        NepouzitaVolba();
        NepouzitaVolba();
        S.Fields(O.FunkceTlakuVentilatoru, O.FunkceTlakuVentilatoruMaxOtacky);
    });
    S.Block(505, [&] { S.Fields(NepouzityInt, NepouzityInt); });
    S.Block(520, NepouzitaVolba);
    S.Block(521, [&] { S.Fields(O.MotorVne); });
    S.Block(522, [&] { S.Fields(O.PouzivatOtackyStupen, O.OtackyStupen, O.OptimalniOtackyStupen); });
    S.Block(541, [&] { S.Fields(O.MotorKryti); });
    S.Block(546, [&] { S.Fields(O.NastavovatOptimalniJmenoviteOtacky); });
    S.Block(547, [&] { S.Fields(O.MotorVneStrana, O.MotorVnejsiVyska, O.MotorVnePrumer); });
    S.Block(559, [&] { S.Fields(O.MotorDvouOtackovy); });
    // The cuff is stored in three forms, in the blocks 560, 561 and 588. They are handled in this
    // order, so when reading, the whole cuff of block 588 has the last word over the two partial
    // forms.
    S.Block(560, [&] { Manzeta_V560(S, *O.ManzetaNaVytlaku); });
    S.Block(561, [&] { Manzeta_V561(S, *O.ManzetaNaVytlaku); });
    S.Block(570, [&] { S.Fields(O.Fenko_DelkaManzeta); });
    S.Block(588, [&] { S.Fields(O.ManzetaNaVytlaku); });
    S.Block(591, [&] { S.Fields(O.MotorVnitrniVyska); });
    S.Block(962, [&] { S.Fields(O.MaximalniOtacky); });
}

// Reads the form without blocks, where the version of the file decides which fields are there. A
// file of version 10 has the regulator (from 6) but no OptimalniVykon (from 15). What is skipped
// keeps the value it had before, so the conditions must match the file exactly, or all that
// follows is shifted.
static void Zaklad_V499(TReader &R, TKomoraVentilator &O)
{
    const int Verze = GlobalVerzeSouboru;
    double NepouzityReal = 0;
    bool NepouzityBool = false;
    int NepouzityInt = 0;
    const auto NepouzitaVolba = Create<Tqrv_UserChoice>();
    R.Fields(O.ZimniProvozHluk, O.LetniProvozHluk, O.Otacky, O.OptimalniOtacky, O.NastavovatOptimalniOtacky);
    if (Verze >= 15)
        R.Fields(O.OptimalniVykon, O.NastavovatOptimalniVykon);
    Motor(R, O);
    if (Verze >= 3)
        R.Fields(NepouzityReal, NepouzityBool);
    if (Verze >= 6)
        R.Fields(O.DoporuceneJisteni, O.RegulatorOtacek);
    R.Fields(NepouzityInt, NepouzitaVolba, NepouzitaVolba, O.FunkceTlakuVentilatoru,
             O.FunkceTlakuVentilatoruMaxOtacky);
}

bool TKomoraVentilator::Load(TReader &R)
{
    if (!TVentilatorJednotky::Load(R))
        return false;
    const bool Nacteno = R.Record([&] { Bloky(R, *this); }, [&] { Zaklad_V499(R, *this); });
    if (Nacteno) {
        // Old files are completed first, so that the state remembered by ZapamatujUlozeny already
        // includes the added values. After a failed reading neither is done.
        DoplnStareSoubory();
        ZapamatujUlozeny();
    }
    return Nacteno;
}

bool TKomoraVentilator::Save(TWriter &W) const
{
    // The part of the base class comes first, as Load expects it. If it fails, nothing more is
    // written.
    return TVentilatorJednotky::Save(W) && W.Record([&] { Bloky(W, *this); });
}

// Adds or converts what older files lack. Each condition names the last version that still needs
// the step, so one file can pass through several: version 560 skips the type and the protection
// class, but gets the efficiency, the cuff, the motor sizes and the choice of the nominal speed.
// The last two steps do not ask for the version at all, and so must do no harm to a file that is
// already right.
void TKomoraVentilator::DoplnStareSoubory()
{
    const int Verze = GlobalVerzeSouboru;
    // Without a table this gives an empty text. The test for a speed above 0 at the end relies on
    // that.
    const auto Text = [this](const char *ASloupec) {
        return DataElementu ? DataElementu->GetValue(TypID, ASloupec) : QString();
    };
    if (Verze <= 552 && DataElementu)
        Typ = Text("TYP");
    if (Verze <= 540 && DataElementu)
        MotorKryti = Text("KRYTI");
    if (Verze <= 581)
        SpoctiUcinnost_V581();
    if (Verze <= 587) {
        // The cuff needs the size of the fan before its type is sought.
        ManzetaNaVytlaku->Velikost = Velikost;
        UrciTypManzety();
    }
    if (Verze <= 590 && ManzetaNaVytlaku->ElementNepovoleny)
        ManzetaNaVytlaku->ElementOsazen = false;
    if (Verze <= 591)
        NastavMotorRozmery();
    // The fan counts as vertical if either its inlet or its outlet lies on the Z axis.
    const bool JeSvisly =
        DejOsuMista(PolohaVstupuVzduchu) == _osaZ || DejOsuMista(PolohaVystupuVzduchu) == _osaZ;
    if ((Verze <= 654 && JeSvisly) || (Verze <= 663 && Fenko_DelkaManzeta > 0))
        NastavPokracovani();
    // A stored 0,62 becomes 62, as percent are used now. Summer and winter are both converted.
    if (Verze <= 672 && VyrobceElementuID == VyrobceNVR) // it was a fraction
        for (TPracovniBodVentilator *Provoz : {ZimniProvozHluk.get(), LetniProvozHluk.get()})
            Provoz->Ucinnost *= 100;
    if (Verze <= 993)
        NastavVolbuJmenovitychOtacek();
    // In BRIMO the best motor was not taken: a stronger one is the user's choice.
    if (DejRaduJednotky() == _radaBRIMO && OptimalniVykon > 0 && MotorVykon > OptimalniVykon)
        NastavovatOptimalniVykon = false;
    // Stronger motors of DAVLA ran more than 10 % faster once, and only the user took one of them.
    const double JmenoviteOtacky = TextToReal(Text("OT_50_HZ"));
    // With 1400 in the catalogue the limit is 1540: a motor of 1450 is left alone, while one of
    // 2800 gets 1400, and its power then counts as chosen by the user.
    if (DejRaduJednotky() == _radaDAVLA && JmenoviteOtacky > 0 &&
        MotorJmenoviteOtacky > 1.1 * JmenoviteOtacky) {
        MotorJmenoviteOtacky = JmenoviteOtacky;
        NastavovatOptimalniVykon = false;
    }
}

// --- A new fan

void TKomoraVentilator::Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    TVentilatorJednotky::Zaloz(ASousedniKomora, AMistoSouseda);
    // The side of the motor is asked for only if the fan is in a unit and its inlet is a whole
    // side; otherwise MotorVneStrana stays as it was.
    if (DejJednotku() && DejStranuMista(PolohaVstupuVzduchu) == PolohaVstupuVzduchu)
        MotorVneStrana = DejStranuMotoru();
}

TVysledekUpravy TKomoraVentilator::NastavPredPridanim(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda,
                                                      bool ASpocitatPracovniBod)
{
    const TVysledekUpravy Vysledek =
        TVentilatorJednotky::NastavPredPridanim(ASousedniKomora, AMistoSouseda, ASpocitatPracovniBod);
    const std::vector<TProvozVentilatoru> Provozy = DejProvozy();
    // Without any operating state there is no flow to choose a fan for. This answer then replaces
    // that of the base class.
    if (Provozy.empty())
        return TVysledekUpravy::NeniPracovniBod;
    // The fan takes over the flow that the unit demands, before the optimal values are sought for
    // it. The loop variable is const, but its parts refer to the working points, so the assignment
    // changes those.
    for (const auto &[Jednotka, Komora, Ventilator] : Provozy)
        Komora.PrutokVzduchu = Komora.PozadovanyPrutokVzduchu = Jednotka.PozadovanyPrutokVzduchu;
    if (ASpocitatPracovniBod) // which the unit gets too, and so not when it only asks for a type
        UrciOptimalniHodnoty({.Vykon = NastavovatOptimalniVykon,
                              .Otacky = NastavovatOptimalniOtacky,
                              .JmenoviteOtacky = JeOptimalizaceJmenovitychOtacek()});
    UrciTypManzety();
    return Vysledek;
}

TVysledekUpravy TKomoraVentilator::NastavPredEditaci()
{
    const TVysledekUpravy Vysledek = TVentilatorJednotky::NastavPredEditaci();
    if (TJednotka *Jednotka = DejJednotku()) // the dialog compares it with stronger ones
        Jednotka->RozesliPozadovanePrutoky();
    return Vysledek;
}

// GURAN and BRIMO share a dialog. False means that the line has none here.
bool TKomoraVentilator::VolejPopisKomory()
{
    switch (DejRaduJednotky()) {
    case _radaGURAN:
    case _radaBRIMO:
        return PopisKomory<TFKomoraVentilator>(*this);
    case _radaFENKO:
        return PopisKomory<TFKomoraVentilator_FENKO>(*this);
    case _radaDAVLA:
        return PopisKomory<TFKomoraVentilator_DAVLA>(*this);
    default:
        return false;
    }
}

// --- Type

bool TKomoraVentilator::JeVentilatorZA() const
{
    return VyrobceElementuID == VyrobceZA;
}

// Setting the same type again does nothing, so its curves are kept. Otherwise the curves are
// emptied, as they belong to the former type. JePrvni and Nevybusne must be read before the call
// of the base class, which replaces TypID and may change the explosion-proof flag. That flag is
// put back if no type was set, because it is then still a demand on the type to be found.
void TKomoraVentilator::NastavTyp(const QString &AID, bool ASpocitatPracovniBod)
{
    if (AID == TypID)
        return;
    const bool JePrvni = TypID.isEmpty();
    FunkceTlakuVentilatoru->SmazVsechnyBody();
    FunkceTlakuVentilatoruMaxOtacky->SmazVsechnyBody();
    const bool Nevybusne = NevybusneProvedeni;
    TVentilatorJednotky::NastavTyp(AID, ASpocitatPracovniBod);
    if (TypID.isEmpty()) // it still asks for one
        NevybusneProvedeni = Nevybusne;
    // Only the first type of a ZA fan switches the optimising off. With later types, what the user
    // has set since then is kept.
    if (JePrvni && JeVentilatorZA())
        NastavovatOptimalniOtacky = NastavovatOptimalniVykon = false;
}

// Where the user has chosen the motor, the next stronger one follows.
void TKomoraVentilator::NahradTyp()
{
    // The set sorts the powers and drops duplicates, and lower_bound takes the first that is not
    // below the present one. With 0,75, 1,1 and 1,5 kW on offer, 0,9 becomes 1,1, and 1,1 stays.
    // Above 1,5 there is none, and MotorVykon is left alone. It must be set before the base class
    // looks for the type, since it is one of the demands.
    if (!NastavovatOptimalniVykon) {
        std::set<double> Vykony;
        for (const TMoznyTyp &Typ : DejTypyJmenovitychOtacek(DejMozneTypy()))
            Vykony.insert(Typ.Vykon);
        if (const auto Dalsi = Vykony.lower_bound(MotorVykon); Dalsi != Vykony.end())
            MotorVykon = *Dalsi;
    }
    TVentilatorJednotky::NahradTyp();
}

void TKomoraVentilator::NastavVyrobce(int AID)
{
    TVentilatorJednotky::NastavVyrobce(AID);
    // The motor of the former maker must not remain as a demand on the new one, so all of this is
    // cleared before UrciTyp. The empty TypID also makes the next type count as the first one in
    // NastavTyp.
    TypID.clear();
    Otacky = OptimalniOtacky = MaximalniOtacky = OptimalniVykon = MaximalniMoznyPrutok = 0;
    OtackyStupen = OptimalniOtackyStupen = 0;
    for (QString *Text :
         {&MotorTyp, &MotorNapetiText, &MotorProudText, &MotorKryti, &MotorJmenoviteOtackyText})
        Text->clear();
    MotorNapeti = 0;
    MotorProud = MotorVykon = MotorJmenoviteOtacky = 0;
    UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
}

void TKomoraVentilator::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    // The base class has to go first, because the text of the connection is appended to what it
    // gives. An inlet at the top or bottom decides that text; the outlet is looked at only if the
    // inlet is at neither.
    TVentilatorJednotky::NastavPozadovaneParametry(AParametry);
    AParametry.PozadovanyVyrobce = VyrobceElementuID;
    if (JeVentilatorZA() && DataElementu)
        AParametry.PozadovanaSkupina = DataElementu->GetValue(TypID, "SKUPINA_ID").toUpper();

    // Behind the "H" or "D" that each chamber adds for its inlet: the catalogue has "T4HHS".
    if (PolohaVstupuVzduchu == _stH)
        AParametry.PozadovanePripojeni += "HS";
    else if (PolohaVstupuVzduchu == _stD)
        AParametry.PozadovanePripojeni += "DS";
    else if (PolohaVystupuVzduchu == _stH)
        AParametry.PozadovanePripojeni += "HV";
    else if (PolohaVystupuVzduchu == _stD)
        AParametry.PozadovanePripojeni += "DV";

    const int Rada = DejRaduJednotky();
    // The power is passed on even when it is 0, unlike the speed and the voltage, which become
    // demands only when they are known.
    AParametry.PozadovanyVykon = MotorVykon;
    if ((Rada == _radaFENKO || Rada == _radaDAVLA) && MotorJmenoviteOtacky > 0)
        AParametry.PozadovaneOtacky = MotorJmenoviteOtacky;
    if (Rada == _radaFENKO) {
        AParametry.PozadovanyVentilatorFENKO_MotorVne = MotorVne;
        if (MotorNapeti > 0)
            AParametry.PozadovaneNapeti = MotorNapeti;
        // A corner fan blows out elsewhere than opposite its inlet. It comes in a right and a left
        // version, so the side of service is demanded for it alone.
        const bool Rohovy = PolohaVystupuVzduchu != DejProtilehlouPropojku(PolohaVstupuVzduchu);
        AParametry.PozadovanRohovyVentilator = Rohovy;
        if (Rohovy)
            AParametry.PozadovanaStranaObsluhy = JeProvedeniPrave() ? "P" : "L";
    }
    if (Rada == _radaDAVLA)
        AParametry.PozadovanyMotorDvouOtackovy = MotorDvouOtackovy;
    // This drops the whole text of the connection, also what was added above, and so it must stay
    // behind those lines.
    if (Rada == _radaBRIMO)
        AParametry.PozadovanePripojeni.clear();
}

// "3,5 A"
static double DejProud(const QString &AText)
{
    // Only digits and the decimal mark are kept, so "3,5 A" becomes "3,5" before it is turned into
    // a number.
    QString Cislo;
    for (const QChar Znak : AText)
        if (Znak.isDigit() || Znak == ',' || Znak == '.')
            Cislo += Znak;
    return TextToReal(Cislo);
}

void TKomoraVentilator::NastavParametry()
{
    // Without a table, the motor data stay as they are after the call of the base class.
    TVentilatorJednotky::NastavParametry();
    if (!DataElementu)
        return;
    const auto Text = [this](const char *ASloupec) { return DataElementu->GetValue(TypID, ASloupec); };
    if (!JeVentilatorZA()) // there the library tells
        MaximalniMoznyPrutok = TTypVentilatoru(DataElementu, TypID).DejNejvetsiPrutok(Otacky);
    MotorTyp = Text("MOT");
    MotorNapetiText = Text("NAP");
    MotorNapeti = DataElementu->GetValueInteger(TypID, "NAP_N");
    MotorProudText = Text("PROUD");
    // Worked out from the text, which must therefore be read first.
    MotorProud = DejProud(MotorProudText);
    MotorJmenoviteOtackyText = Text("OT_50_HZ");
    MotorJmenoviteOtacky = TextToReal(MotorJmenoviteOtackyText);
    MotorVykon = DataElementu->GetValueFloat(TypID, "VYK");
    MotorKryti = Text("KRYTI");
    DoporuceneJisteni = Text("DOP_JISTENI");
    if (!TypID.isEmpty()) { // otherwise the fan still asks for such a motor
        MotorDvouOtackovy = DataElementu->GetValueBool(TypID, "MOTOR_DVOUOTACKOVY");
        MotorVne = DataElementu->GetValueBool(TypID, "MOTOR_VNE");
    }
    NastavMotorRozmery();
    // A fitted regulator gets the type that the catalogue names for this fan, so it changes with
    // the fan. For one that is not fitted, the code, type and name are emptied, lest those of an
    // earlier regulator remain. Whoever changes ElementOsazen has to call this method afterwards.
    if (RegulatorOtacek->ElementOsazen)
        RegulatorOtacek->NastavTypZCeniku(Text("REGULATOR_CV"));
    else
        for (QString *Udaj : {&RegulatorOtacek->TypID, &RegulatorOtacek->Typ, &RegulatorOtacek->Nazev})
            Udaj->clear();
}

// Separate from NastavParametry, so that old files can get the motor sizes without having their
// other motor data overwritten.
void TKomoraVentilator::NastavMotorRozmery()
{
    if (!DataElementu)
        return;
    MotorVnejsiVyska = DataElementu->GetValueFloat(TypID, "MOTOR_VYSKA");
    MotorVnitrniVyska = DataElementu->GetValueFloat(TypID, "MOTOR_VNITRNI_VYSKA");
    MotorVnePrumer = DataElementu->GetValueFloat(TypID, "MOTOR_PRUMER");
}

void TKomoraVentilator::NastavPoZmeneVelikosti()
{
    using P = TPozadovaneParametryElementu;
    // The demands are taken before the call of the base class, which can leave the fan without a
    // type. If it does, the type is sought from these saved demands, with power and speed, and
    // then voltage, named as those that can give way. The cuff comes last, when the size is
    // settled.
    const P Parametry = DejPozadovaneParametry();
    TVentilatorJednotky::NastavPoZmeneVelikosti();
    if (TypID.isEmpty())
        UrciTypSUstupky(Parametry, {{&P::PozadovanyVykon, &P::PozadovaneOtacky}, {&P::PozadovaneNapeti}},
                        /*AZachovatVelikost=*/true);
    ManzetaNaVytlaku->Velikost = Velikost;
    UrciTypManzety();
}

// In these lines the nominal speed is up to the user.
void TKomoraVentilator::NastavVolbuJmenovitychOtacek()
{
    const int Rada = DejRaduJednotky();
    // The comparison relies on the constants of these lines standing together from _radaGURAN to
    // _radaDAVLA; a constant placed between them would be included. For them the choice is set to
    // -1, not permitted, and for others to 0.
    const bool Nepovolena = Rada >= _radaGURAN && Rada <= _radaDAVLA;
    NastavovatOptimalniJmenoviteOtacky->NastavPovinnaNepovolena(Nepovolena ? -1 : 0);
}

// --- The cuff at the outlet

void TKomoraVentilator::NastavManzetuNaVytlaku(bool AOsazeno)
{
    // The flag has to be set first, since UrciTypManzety returns at once for a cuff that is not
    // fitted. Taking the cuff off clears its type with an empty ID.
    ManzetaNaVytlaku->ElementOsazen = ManzetaNaVytlaku->PuvodneOsazen = AOsazeno;
    if (AOsazeno)
        UrciTypManzety();
    else
        ManzetaNaVytlaku->NastavTyp({});
}

bool TKomoraVentilator::JeVytlakVolny() const
{
    // The outlet is free if no chamber adjoins its opening.
    return !DejSousedniKomoru(DejOtvor(/*AVytlak=*/true), /*APouzitZEditace=*/true);
}

void TKomoraVentilator::UrciTypManzety()
{
    if (!ManzetaNaVytlaku->ElementOsazen)
        return;
    // The type may bring another size with it, so the dimensions are read only afterwards, from
    // the row of the type found.
    ManzetaNaVytlaku->UrciTyp(/*AZachovatVelikost=*/false, /*ASpocitatPracovniBod=*/true);
    NastavRozmeryManzety();
}

// It does not stand in the unit, so its opening is that of its type.
void TKomoraVentilator::NastavRozmeryManzety()
{
    TKomoraPruznaVlozka &M = *ManzetaNaVytlaku;
    if (!M.ElementOsazen || !M.DataElementu)
        return;
    // Both dimensions must be in place before NastavRozmery is called.
    M.Rozmer_A = M.DataElementu->GetValueFloat(M.TypID, "ROZMER_A");
    M.Rozmer_B = M.DataElementu->GetValueFloat(M.TypID, "ROZMER_B");
    M.NastavRozmery();
}

// --- Price and texts

std::vector<TElement *> TKomoraVentilator::DejPrislusenstvi() const
{
    std::vector<TElement *> Prislusenstvi = TVentilatorJednotky::DejPrislusenstvi();
    // The list holds plain pointers: the cuff still belongs to the fan, and the list must not be
    // used after the fan is gone.
    if (MaManzetu())
        Prislusenstvi.push_back(ManzetaNaVytlaku.get());
    return Prislusenstvi;
}

void TKomoraVentilator::ZapisDoCenovehoRozpisu(TListObjects &OCenovyRozpis) const
{
    // The items are gathered in a list of their own, so that those of the regulator are added to
    // the items of this fan alone and not to what OCenovyRozpis already holds. They are moved
    // there at the end.
    TListObjects Polozky;
    TVentilatorJednotky::ZapisDoCenovehoRozpisu(Polozky);
    PridejPolozkyRegulatoru(Polozky, *this, *RegulatorOtacek);
    PresunPolozky(Polozky, OCenovyRozpis);
}

QString TKomoraVentilator::DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry,
                                      const QString &ALangVersionID) const
{
    const TJednotka *Jednotka = DejJednotku();
    const auto *Provoz = Jednotka ? Jednotka->DejPracovniBod(Privod, /*ALetni=*/false) : nullptr;
    // Only "PARAMETRY" is answered here, and only if the unit has a working point for supply air
    // in winter; the rest goes to the base class. The text joins the flow of the unit and the
    // pressure loss of the fan, as in "3500 m³/h, 420 Pa".
    if (AFieldName != "PARAMETRY" || !Provoz)
        return TVentilatorJednotky::DejHodnotu(AFieldName, AParametry, ALangVersionID);
    return RealToText(Provoz->PrutokVzduchu, 0) + ' ' + GetLangText("TextM3H_m", "m³/h", ALangVersionID) +
           ", " + RealToText(ZimniProvoz->TlakovaZtrata, 0) + ' ' +
           GetLangText("TextPa", "Pa", ALangVersionID);
}
