/*
 * Calculates coils that heat or cool air with a medium, and adds what a coil fed with water or
 * glycol needs. SpoctiPracovniBod leads: DejUlohu gathers the inputs, the calculator answers for
 * the full capacity, and ZpracujVykon derives from it the requirement, the medium, the humidity
 * and the verdict. Results are remembered under the inputs they came from, so they can stand in
 * when the calculator gives no usable answer. The water coil hooks into these steps by overriding
 * DejUlohu, SpoctiMedium and the pair that writes and reads results. Its dialog setters change an
 * input first and then call Prepocitej.
 */
#include "KomoryVymeniky.h"

#include "Cursor.h"
#include "Datafile.h"
#include "Kalkulator.h"
#include "Kontext.h"
#include "qrv_CAD_Elements.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"
#include "VymenikyLeelCoils_Utils.h"

// --- Type and medium

void TKomoraVymeniku::Zaloz(TKomora *ASousedniKomora, TMistoPripojeni AMistoSouseda)
{
    // The medium comes after the base set-up and starts as the first row of the table that the
    // derived class supplies.
    Tqrv_WithValues::Zaloz(ASousedniKomora, AMistoSouseda);
    NastavMedium(DejMedia().GetRowIDs().value(0));
}

void TKomoraVymeniku::NastavPozadovaneParametry(TPozadovaneParametryElementu &AParametry) const
{
    Tqrv_WithValues::NastavPozadovaneParametry(AParametry);
    AParametry.PozadovanyPocetRad = PocetRad;
    AParametry.PozadovanyVyrobce = VyrobceElementuID;
}

void TKomoraVymeniku::NastavParametry()
{
    // The maker's index is looked up last, because its column depends on the maker as well as on
    // the medium.
    Tqrv_WithValues::NastavParametry();
    PocetRad = DataElementu->GetValueInteger(TypID, "POCET_RAD");
    KodVymeniku = DataElementu->GetValue(TypID, "KOD_VYMENIKU");
    MediumPolohaPripojky = StranaObsluhy;
    NastavMediumIndexDLL();
}

void TKomoraVymeniku::NastavMedium(const QString &AMediumID)
{
    // The ID must be stored first, as both the name and the maker's index are looked up by it.
    MediumID = AMediumID;
    MediumNazev = DejMedia().GetValue(MediumID, "NAZEV");
    NastavMediumIndexDLL();
}

// Older files have no code, and that of today's row may be another maker's.
void TKomoraVymeniku::NactiVyrobce()
{
    // Without its type in the catalogue the coil keeps the maker it has. Otherwise the index is
    // looked up again after the maker, whose code forms the column name.
    if (!MaTypVKatalogu())
        return;
    VyrobceElementuID = DejVyrobceTypu();
    NastavMediumIndexDLL();
}

// What is no longer sold keeps its number: 0 is water.
void TKomoraVymeniku::NastavMediumIndexDLL()
{
    if (DejMedia().NajdiIdentifikator(MediumID) >= 0)
        MediumIndexDLL =
            DejMedia().GetValueInteger(MediumID, KodyVyrobcu().value(VyrobceElementuID) + "_DLL_INDEX");
}

bool TKomoraVymeniku::JeSlabsi(const QString &ATypID) const
{
    // Strictly fewer rows count as weaker: for a coil with 4 rows, one with 3 is weaker and
    // another with 4 is not.
    return DataElementu->GetValueInteger(ATypID, "POCET_RAD") < PocetRad;
}

void TKomoraVymeniku::NastavPoPresunuNaJinouStranu()
{
    Tqrv_WithValues::NastavPoPresunuNaJinouStranu();
    MediumPolohaPripojky = StranaObsluhy;
}

// --- Calculation

TUlohaVymeniku TKomoraVymeniku::DejUlohu() const
{
    // Only what every coil has is filled in here. A coil with more inputs extends this result in
    // its override, and DejZadani then sees them too.
    return {.Vyrobce = VyrobceElementuID,
            .KodVymeniku = KodVymeniku,
            .PrutokVzduchu = DejProvoz().PrutokVzduchu,
            .Vstup = DejProvoz().DejVstup(),
            .Medium = {.ID = MediumID, .IndexDLL = MediumIndexDLL}};
}

void TKomoraVymeniku::SpoctiPracovniBod()
{
    // The outlet state is taken before the base runs and put back afterwards, so nothing that the
    // base writes there can replace the user's values.
    if (VlastniVypocet) { // the user enters what becomes of the air while it runs
        const TStavVzduchu Vystup = DejProvoz().DejVystup();
        Tqrv_WithValues::SpoctiPracovniBod();
        return DejProvoz().NastavVystup(Vystup);
    }
    // Cleared before the base runs, so that it does not meet the capacity of an earlier
    // calculation.
    MaximalniVykon = 0;
    Tqrv_WithValues::SpoctiPracovniBod();
    THourglass Kurzor;
    const TUlohaVymeniku Uloha = DejUlohu();
    // Must be set before ZpracujVykon, since SpoctiMedium can only turn it to false.
    JeUplny = true;
    JeSpocteno = ZpracujVykon(DejPlnyVykon(Uloha));
    if (!JeSpocteno)
        DejSpolehlivost(Uloha).ZapisNespocteny(DejTypNazev());

    const bool JeVse = JeSpocteno && JeUplny;
    // A failed or incomplete calculation falls back on results remembered for exactly the same
    // inputs. JeSpocteno is not raised by this, so a failure stays visible although the values are
    // filled in. An incomplete calculation with nothing remembered keeps its own values and is
    // remembered in the last branch.
    if (const QByteArray *Vysledky = JeVse ? nullptr : PosledniVypocet.Najdi(DejZadani())) {
        TReader R(*Vysledky);
        NactiVysledky(R);
    } else if (!JeSpocteno) {
        // With nothing to fall back on, the coil is worked through as one without capacity. The
        // code is set afterwards because ZpracujVykon overwrites it.
        ZpracujVykon(DejBezVykonu(Uloha));
        VypocetVysledek = BezOdpovedi;
    } else {
        ZapamatujVypocet();
    }
    (Ohriva() ? LetniProvoz : ZimniProvoz)->TlakovaZtrata = DejProvoz().TlakovaZtrata;
}

TVykonVymeniku TKomoraVymeniku::DejPlnyVykon(const TUlohaVymeniku &AUloha) const
{
    // A refusal counts only if PlatiOdmitnuti confirms it for these inputs. Otherwise it is turned
    // into a missing answer, which lets the caller fall back on remembered results.
    TVykonVymeniku Vykon = SpoctiVymenik(AUloha);
    if (Vykon.JeOdmitnuti() &&
        !PosledniVypocet.PlatiOdmitnuti(DejZadani(), [&] { return ZnaVymenik(AUloha); }))
        Vykon.Vysledek = BezOdpovedi;
    return Vykon;
}

bool TKomoraVymeniku::ZpracujVykon(const TVykonVymeniku &APlny)
{
    // The order matters: the requirement gives the actual capacity, this gives the state of the
    // medium, and the humidity and pressure loss need the coil as it then runs. Capacity, outlet
    // temperature and code are stored before the first check, so they describe a failed attempt
    // too.
    TPracovniBod &Provoz = DejProvoz();
    MaximalniVykon = APlny.Vykon;
    KrajniVystupniTeplota = APlny.Vystup.Teplota;
    VypocetVysledek = APlny.Vysledek;
    if (!APlny.JeOdpoved())
        return false;
    // DopoctiPozadavek divides by the full capacity and by its temperature change, so a coil
    // without capacity is handled apart: the air leaves as warm as it came, or the required
    // capacity is zero.
    if (MaximalniVykon > 0) {
        if (!DopoctiPozadavek(APlny))
            return false;
    } else if (ZadanPozadovanyVykon) {
        PozadovanaVystupniTeplota = Provoz.VstupniTeplota;
    } else {
        PozadovanyVykon = 0;
    }
    NastavSkutecnyVykon();
    const TVykonVymeniku Castecny = SpoctiMedium(APlny);
    if (!Castecny.JeOdpoved())
        return false;

    // For this maker the humidity follows from the coil at full capacity, for the others from the
    // coil at its actual one.
    const bool JeLeel = VyrobceElementuID == vvLeelCoils;
    SpoctiVystupniVlhkost(JeLeel ? APlny : Castecny);
    // The reserve is a percentage on top: a loss of 50 with a reserve of 10 gives 55. A heater
    // takes the loss at its actual capacity, a cooler that at full capacity.
    if (JeLeel && MaximalniVykon > 0) // otherwise that of the catalogue
        Provoz.TlakovaZtrata =
            (1 + TlakovaRezerva / 100) * (Ohriva() ? Castecny.TlakovaZtrata : APlny.TlakovaZtrata);
    VymenikVyhovuje = VyhovujePracovniBod(APlny);
    return true;
}

bool TKomoraVymeniku::DopoctiPozadavek(const TVykonVymeniku &APlny)
{
    // Capacity and temperature change are taken as proportional. A heater that brings air from -10
    // to 30 °C with 40 kW reaches -10 + 20 / 40 * 40 = 10 °C with 20 kW. For a cooler both
    // differences are negative, so the capacity comes out positive: from 32 °C, with 12 °C at 20
    // kW, a wish for 22 °C needs 10 kW.
    const double Vstup = DejProvoz().VstupniTeplota;
    const double Rozdil = APlny.Vystup.Teplota - Vstup;
    if (ZadanPozadovanyVykon)
        PozadovanaVystupniTeplota = Vstup + PozadovanyVykon / APlny.Vykon * Rozdil;
    else
        PozadovanyVykon = (DejPozadovanouVystupniTeplotu() - Vstup) / Rozdil * APlny.Vykon;
    return true;
}

// A cooler changes the air straight towards the state behind the coil.
void TKomoraVymeniku::SpoctiVystupniVlhkost(const TVykonVymeniku &AVymenik)
{
    // The outlet temperature must already be final. At zero capacity the outlet humidity is left
    // as it stands.
    TPracovniBod &Provoz = DejProvoz();
    const double Vystup = Provoz.VystupniTeplota;
    if (SkutecnyVykon > 0)
        Provoz.VystupniVlhkost =
            (Ohriva() ? RelativniVlhkostPoOhrevu(Provoz.DejVstup(), Vystup)
                      : RelativniVlhkostPoChlazeni({Provoz.DejVstup(), AVymenik.Vystup, Vystup}))
                .Hodnota;
    // Read only after the new humidity is stored, as the water removed is the difference between
    // the two states. The factor turns kg into g per kg of dry air: 0.002 becomes 2.
    const TZmenaStavu Zmena = {Provoz.DejVstup(), Provoz.DejVystup()};
    Odvlhceni = SnizeniAbsolutniVlhkosti(Zmena).Hodnota * 1000;
    KondenzaceVody = MnozstviKondenzatu(Provoz.PrutokVzduchu, Zmena);
}

bool TKomoraVymeniku::VyhovujePracovniBod(const TVykonVymeniku &AVykon) const
{
    if (!AVykon.MuzeStacit())
        return false;
    // Only the requirement that the user gave is tested, since the other one is derived from it.
    // For a cooler the arguments change places because lower is better: 12 °C satisfies a wish for
    // 14 °C.
    if (ZadanPozadovanyVykon)
        return JeDost(AVykon.Vykon, PozadovanyVykon);
    return Ohriva() ? JeDost(AVykon.Vystup.Teplota, DejPozadovanouVystupniTeplotu())
                    : JeDost(DejPozadovanouVystupniTeplotu(), AVykon.Vystup.Teplota);
}

// --- What was calculated last

TPosledniVypocet::TZadani TKomoraVymeniku::DejZadani() const
{
    // Of each pair, flow or outlet temperature and capacity or air temperature, only the given
    // value enters the key, together with the flag that says which it is. The derived one changes
    // during the calculation and would make the same inputs look different. The reserve counts as
    // 0 for other makers, so changing it keeps their results valid.
    const TUlohaVymeniku U = DejUlohu();
    const TMediumVymeniku &M = U.Medium;
    return {{U.KodVymeniku, M.ID},
            {double(U.Vyrobce), double(U.PocetOkruhu), U.PrutokVzduchu, U.Vstup.Teplota,
             U.Vstup.RelativniVlhkost.Hodnota, M.Koncentrace, M.VstupniTeplota, double(M.ZadanPrutok),
             M.ZadanPrutok ? M.Prutok : M.VystupniTeplota, double(ZadanPozadovanyVykon),
             ZadanPozadovanyVykon ? PozadovanyVykon : DejPozadovanouVystupniTeplotu(),
             VyrobceElementuID == vvLeelCoils ? TlakovaRezerva : 0}}; // which their loss holds
}

static void Vysledky(auto &S, auto &O)
{
    // One list serves writing and reading, so the order cannot drift apart. Which fields it holds
    // depends on the maker and on the given requirement; both must be the same at reading as at
    // writing, which the key ensures for remembered results.
    S.Fields(O.MaximalniVykon, O.KrajniVystupniTeplota, O.SkutecnyVykon, O.VymenikVyhovuje,
             O.ZadanPozadovanyVykon ? O.PozadovanaVystupniTeplota : O.PozadovanyVykon);
    S.Fields(O.Odvlhceni, O.KondenzaceVody, O.VypocetVysledek);
    TPracovniBod &Provoz = O.DejProvoz();
    S.Fields(Provoz.VystupniTeplota, Provoz.VystupniVlhkost);
    if (O.VyrobceElementuID == vvLeelCoils) // that of the others stands in the catalogue
        S.Fields(Provoz.TlakovaZtrata);
}

void TKomoraVymeniku::ZapisVysledky(TWriter &W) const
{
    Vysledky(W, *this);
}

void TKomoraVymeniku::NactiVysledky(TReader &R)
{
    Vysledky(R, *this);
}

void TKomoraVymeniku::ZapamatujVypocet()
{
    // Values entered by the user must not pass for an answer of the calculator.
    if (VlastniVypocet)
        return;
    // A coil that hardly changes the air may rightly be refused for what counts as the same air.
    const double Zmena = std::abs(KrajniVystupniTeplota - DejProvoz().VstupniTeplota);
    TWriter W;
    ZapisVysledky(W);
    // Air that enters at 20 °C and would leave at 20.05 °C changes by less than 0.1, so such a
    // result is remembered but not marked as solved.
    PosledniVypocet.Zapamatuj(DejZadani(), W.Bytes(), /*AVyreseno=*/MaximalniVykon > 0 && Zmena > 0.1);
}

// --- Choice of the coil

// Only LEEL's calculator is fast enough to try them all. A coil that it no longer knows stays.
void TKomoraVymeniku::NastavOptimalniVymenik()
{
    // Results are remembered but the last calculation failed: this is how a coil that the
    // calculator no longer knows is told apart.
    const bool JeNeznamy = !JeSpocteno && !PosledniVypocet.JePrazdny();
    if (VlastniVypocet || JeNeznamy || VyrobceElementuID != vvLeelCoils)
        return;
    THourglass Kurzor;
    // The inputs are the same for all candidates and only the code changes. A candidate without an
    // answer makes no offer; the others are judged at full capacity, by the same test as the coil
    // in use.
    TUlohaVymeniku Uloha = DejUlohu();
    VyberVymenik([&](const QString &AID) -> std::optional<TNabidka> {
        Uloha.KodVymeniku = DataElementu->GetValue(AID, "KOD_VYMENIKU");
        const TVykonVymeniku Vykon = SpoctiVymenik(Uloha);
        if (!Vykon.JeOdpoved())
            return {};
        return TNabidka{Vykon.Vykon, VyhovujePracovniBod(Vykon)};
    });
}

// --- Texts and drawing

QString TKomoraVymeniku::DejHodnotu(const QString &AFieldName, const TParametryDejHodnotu &AParametry,
                                    const QString &ALangVersionID) const
{
    if (AFieldName != "PARAMETRY")
        return Tqrv_WithValues::DejHodnotu(AFieldName, AParametry, ALangVersionID);
    return QString("%1 %2, %3 %4, %5")
        .arg(RealToText(ZimniProvoz->PrutokVzduchu, 0), GetLangText("TextM3H_m", "m³/h", ALangVersionID),
             RealToText(SkutecnyVykon, 1), GetLangText("TextKW_m", "kW", ALangVersionID),
             DejTextMedia(ALangVersionID));
}

QString TKomoraVymeniku::DejTextVysledekVypoctu() const
{
    // An invalid code gets fixed words; any other result shows its number and the text belonging
    // to it.
    const QString Chyba =
        VypocetVysledek == LeelNeplatnyKod
            ? "code not valid"
            : QString("%1 - %2").arg(VypocetVysledek).arg(DejHodnotuLeelCoils(VypocetVysledek));
    return "Code:" + KodVymeniku + "\rErr: " + Chyba;
}

std::unique_ptr<TElementSceny> TKomoraVymeniku::DejNakres() const
{
    auto Prvek = Tqrv_WithValues::DejNakres();
    if (!Prvek)
        return nullptr;
    // The base may have nothing to draw, hence the check above. The eliminator is set for coolers
    // only, and its value depends on the series of the unit.
    Prvek->NastavParametrR("STRANA_PRIPOJKY_MEDIA", DejStranuMista(MediumPolohaPripojky) + 1);
    if (!Ohriva())
        Prvek->NastavParametrB("CHLADIC_ELIMINATOR", DejRaduJednotky() == _radaGURAN);
    return Prvek;
}

// --- Water

const TTabulkaHodnot &TKomoraVodnihoVymeniku::DejMedia() const
{
    return *Kontext().MediaVody;
}

void TKomoraVodnihoVymeniku::NastavParametry()
{
    Tqrv_WithValues::NastavParametry();
    MediumPripojkaPrumer = DataElementu->GetValueFloat(TypID, "MEDIUM_PRIPOJKA_PRUMER");
}

void TKomoraVodnihoVymeniku::NastavMedium(const QString &AMediumID)
{
    // The base stores the ID by which the limits are read. The concentration is then pulled into
    // the new limits: with 25 to 50 %, a former 0 becomes 25.
    Tqrv_WithValues::NastavMedium(AMediumID);
    MediumKoncentraceMin = DejMedia().GetValueFloat(MediumID, "KONCENTRACE_MIN");
    MediumKoncentraceMax = DejMedia().GetValueFloat(MediumID, "KONCENTRACE_MAX");
    MediumKoncentrace = std::clamp(MediumKoncentrace, MediumKoncentraceMin, MediumKoncentraceMax);
}

TUlohaVymeniku TKomoraVodnihoVymeniku::DejUlohu() const
{
    TUlohaVymeniku Uloha = Tqrv_WithValues::DejUlohu();
    Uloha.Druh = Ohriva() ? TDruhVymeniku::Ohrivac : TDruhVymeniku::Chladic;
    Uloha.Medium.Koncentrace = MediumKoncentrace;
    Uloha.Medium.VstupniTeplota = MediumVstupniTeplota;
    Uloha.Medium.VystupniTeplota = MediumVystupniTeplota;
    // The calculator gets both values, and this flag tells it which one is given. It is the
    // reverse of the one kept here.
    Uloha.Medium.ZadanPrutok = !MediumZadanaVystupniTeplota;
    Uloha.Medium.Prutok = MediumPrutok;
    return Uloha;
}

// Flow and temperature change in proportion to the capacity, so the heat balance holds for glycol too.
TVykonVymeniku TKomoraVodnihoVymeniku::SpoctiMedium(const TVykonVymeniku &APlny)
{
    // The share of the full capacity in use, for example 30 of 40 kW = 0.75. A coil without
    // capacity gets 0, which avoids a division by zero.
    const double Podil = APlny.Vykon > 0 ? SkutecnyVykon / APlny.Vykon : 0;
    TVykonVymeniku Castecny = APlny;
    MediumTlakovaZtrata = APlny.MediumTlakovaZtrata;
    if (!MediumZadanaVystupniTeplota) {
        // With the flow given, the outlet moves towards the inlet: 80/60 °C at a share of 0.75
        // becomes 80/65 °C.
        MediumVystupniTeplota = std::lerp(MediumVstupniTeplota, APlny.MediumVystupniTeplota, Podil);
    } else {
        // With the outlet temperature given, the flow shrinks instead: 2000 l/h becomes 1500. It
        // must be stored before DejUlohu, which reads it for the second question to the
        // calculator, now asked by flow.
        MediumPrutok = Podil * APlny.MediumPrutok;
        if (Podil < 1) {
            TUlohaVymeniku Uloha = DejUlohu();
            Uloha.Medium.ZadanPrutok = true;
            const TVykonVymeniku Vykon = SpoctiVymenik(Uloha);
            MediumTlakovaZtrata = Vykon.MediumTlakovaZtrata;
            // A refusal here leaves the full answer in use but marks the result as incomplete. A
            // missing answer is passed on, so that ZpracujVykon fails.
            JeUplny = JeUplny && !Vykon.JeOdmitnuti();
            if (Vykon.Vykon > 0 || !Vykon.JeOdpoved())
                Castecny = Vykon;
        }
    }
    // From l/h to kg/s with the density at the mean temperature, so both temperatures must be
    // final. 1800 l/h are 0.0005 m³/s, or about 0.5 kg/s.
    MediumPrutokKg_S =
        MediumPrutok / 1000 / 3600 * HustotaVody((MediumVstupniTeplota + MediumVystupniTeplota) / 2);
    return Castecny;
}

static void VysledkyMedia(auto &S, auto &O)
{
    // Only the derived value of the pair is a result; the given one is an input and stays
    // untouched at reading.
    S.Fields(O.MediumZadanaVystupniTeplota ? O.MediumPrutok : O.MediumVystupniTeplota, O.MediumPrutokKg_S,
             O.MediumTlakovaZtrata);
}

void TKomoraVodnihoVymeniku::ZapisVysledky(TWriter &W) const
{
    Tqrv_WithValues::ZapisVysledky(W);
    VysledkyMedia(W, *this);
}

void TKomoraVodnihoVymeniku::NactiVysledky(TReader &R)
{
    // The base part comes first, as in ZapisVysledky; another order would read the wrong values.
    Tqrv_WithValues::NactiVysledky(R);
    VysledkyMedia(R, *this);
}

QString TKomoraVodnihoVymeniku::DejTextMedia(const QString &ALangVersionID) const
{
    const QString Medium = MediumID == "WATER" ? GetLangText("TextVoda_m", "voda", ALangVersionID)
                                               : ExpandTextTemplatesIn(MediumNazev, ALangVersionID) + ' ' +
                                                     RealToText(MediumKoncentrace, 0) + '%';
    // All parts go in with one call, so the percent sign after a concentration cannot be taken for
    // a placeholder.
    return QString("%1 %2/%3 %4")
        .arg(Medium, RealToText(MediumVstupniTeplota, 0), RealToText(MediumVystupniTeplota, 0),
             GetLangText("TextstC", "°C", ALangVersionID));
}

std::unique_ptr<TElementSceny> TKomoraVodnihoVymeniku::DejNakres() const
{
    auto Prvek = Tqrv_WithValues::DejNakres();
    if (!Prvek)
        return nullptr;
    // Inlet and outlet connections share one diameter.
    Prvek->NastavParametrR("PRIPOJKA_MEDIA_PRUMER", MediumPripojkaPrumer);
    Prvek->NastavParametrR("PRIPOJKA_MEDIA_2_PRUMER", MediumPripojkaPrumer);
    Prvek->NastavParametrS("PRIPOJKA_MEDIA_TEXT",
                           RealToText(MediumPripojkaPrumer, 0) + GetSecondaryLangText("TextMM_m", "mm"));
    return Prvek;
}

// --- The dialog

void TKomoraVodnihoVymeniku::NastavKoncentraci(double AKoncentrace)
{
    MediumKoncentrace = std::clamp(AKoncentrace, MediumKoncentraceMin, MediumKoncentraceMax);
    Prepocitej();
}

void TKomoraVodnihoVymeniku::NastavVstupniTeplotuMedia(double ATeplota)
{
    // The entered temperature wins and the outlet gives way just enough to keep the least
    // difference. With 5 K, a heater fed at 50 °C has its outlet lowered from 60 to 45 °C, while
    // an outlet of 40 °C stays.
    const TMezeVodnihoVymeniku &Meze = DejMeze();
    const double Vstup = std::clamp(ATeplota, Meze.Teplota_Vstup_Voda_Min, Meze.Teplota_Vstup_Voda_Max);
    MediumVstupniTeplota = Vstup;
    MediumVystupniTeplota = Ohriva() ? std::min(MediumVystupniTeplota, Vstup - Meze.TepelnySpad_Voda_Min)
                                     : std::max(MediumVystupniTeplota, Vstup + Meze.TepelnySpad_Voda_Min);
    Prepocitej();
}

void TKomoraVodnihoVymeniku::NastavVystupniTeplotuMedia(double ATeplota)
{
    // The mirror case: the inlet gives way. A heater with an outlet of 70 °C and a least
    // difference of 5 K has its inlet raised from 72 to 75 °C.
    const TMezeVodnihoVymeniku &Meze = DejMeze();
    const double Vystup = std::clamp(ATeplota, Meze.Teplota_Vystup_Voda_Min, Meze.Teplota_Vystup_Voda_Max);
    MediumVystupniTeplota = Vystup;
    MediumVstupniTeplota = Ohriva() ? std::max(MediumVstupniTeplota, Vystup + Meze.TepelnySpad_Voda_Min)
                                    : std::min(MediumVstupniTeplota, Vystup - Meze.TepelnySpad_Voda_Min);
    MediumZadanaVystupniTeplota = true;
    Prepocitej();
}

void TKomoraVodnihoVymeniku::NastavPrutokMedia(double APrutok)
{
    // A negative flow becomes zero. From now on SpoctiMedium derives the outlet temperature.
    MediumPrutok = std::max(APrutok, 0.0);
    MediumZadanaVystupniTeplota = false;
    Prepocitej();
}

void TKomoraVodnihoVymeniku::NastavVlastniVypocet(bool AVlastni)
{
    // Switched on, the last outlet state stays as the user's starting point; switched off, the
    // next calculation replaces what was entered.
    VlastniVypocet = AVlastni;
    Prepocitej();
}
