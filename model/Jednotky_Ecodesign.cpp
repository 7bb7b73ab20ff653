/*
 * Rates a unit against two stages of ecodesign limits and gives its filters an energy class.
 * SpoctiCertifikaciEcodesign clears the record, gathers the facts of both branches, derives filter
 * losses and specific fan power from the winter working points, and then judges the same results
 * by the coefficients of each stage. The record CertifikaceEcodesignParametry carries the results
 * from step to step, so the order of the steps matters. UrciKlasifikaciFiltru reads the fan
 * efficiency from that record and therefore has to run afterwards.
 */
#include "Datafile.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "qrv_Data.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "Rady.h"
#include "TovarnaKomor.h"

// --- Filters

// What a filter loses while it is clean: the reserve is what it may clog.
static double DejZtratuCistehoFiltru(const TKomora &AFiltr)
{
    // The stored loss includes the reserve as a percentage on top: 150 with a reserve of 50 gives
    // 150 / 1.5 = 100.
    return AFiltr.ZimniProvoz->TlakovaZtrata / (AFiltr.TlakovaRezerva / 100 + 1);
}

// The one with the least loss among those that reach the class; null when none does.
static const TKomora *NajdiFiltrVetve(const std::vector<TKomora *> &AVetev, int ANejmensiTrida)
{
    const TKomora *Nejlepsi = nullptr;
    // The comparison is strict, so of equal losses the earlier filter in the branch stays.
    for (const TKomora *Komora : AVetev)
        if (Komora->DruhElementu == _deFiltr && Komora->DejTriduFiltrace() >= ANejmensiTrida &&
            (!Nejlepsi || DejZtratuCistehoFiltru(*Komora) < DejZtratuCistehoFiltru(*Nejlepsi)))
            Nejlepsi = Komora;
    return Nejlepsi;
}

static bool MaDvaStupneFiltrace(const TKomora &AFiltr)
{
    // A stage exists when its column holds a positive number for the chosen type. Without
    // catalogue data a filter counts as having a single stage.
    const auto MaStupen = [&](const QString &ASloupec) {
        return AFiltr.DataElementu &&
               DejCisloZTextu(AFiltr.DataElementu->GetValue(AFiltr.TypID, ASloupec)) > 0;
    };
    return MaStupen("FILTRACE_1") && MaStupen("FILTRACE_2");
}

// The class whose reference filter counts in place of the branch's own; 0 when its own counts.
static int DejReferencniTridu(const TJednotka &AJednotka, bool APrivod, const TKomora *AFiltr)
{
    // A missing filter has class 0, which differs from the reference and so still brings in the
    // reference filter for a supply device.
    const int Trida = AFiltr ? AFiltr->DejTriduFiltrace() : 0;
    const int Referencni = APrivod ? 7 : 5;
    // A supply device is always measured with class 7, whether its filter is finer, coarser or
    // absent.
    if (AJednotka.DruhZarizeni == _druhZarizeniPrivod && APrivod && Trida != Referencni)
        return Referencni;
    // With both branches only a finer filter is replaced: class 9 in the supply counts as 7, while
    // class 5 there is not raised.
    if (AJednotka.DruhZarizeni == _druhZarizeniPrivodOdvod && Trida > Referencni)
        return Referencni;
    // A filter with two stages is replaced by one of its own class, because the search in the
    // catalogue passes over types with two stages.
    return AFiltr && MaDvaStupneFiltrace(*AFiltr) ? Trida : 0;
}

// The least loss of a filter of that class that the catalogue has for the unit; nothing without one.
static std::optional<double> DejMinimalniTlakovouZtratuFiltru(TJednotka &AJednotka, int ATrida, bool APrivod)
{
    // A trial filter that serves only for the calculation. It is owned here and goes away on
    // return; this function does not put it among the unit's chambers.
    const std::unique_ptr<TKomora> Filtr =
        VytvorKomoru(_deFiltr, /*AProvedeni=*/0, &AJednotka, /*ASousedniKomora=*/nullptr, _stP);
    if (!Filtr || !Filtr->DataElementu)
        return {};

    // The text of the class, such as "F7"
    const auto Stupne = Filtr->DataElementu->NajdiSloupec("FILTRACE_1");
    // The class is known as a number but requested by its text, so the first row whose number
    // matches supplies the text. Reaching the end means that the catalogue has no such class.
    const int PocetTypu = int(Filtr->DataElementu->GetRowIDs().size());
    int Radek = 0;
    while (Radek < PocetTypu && DejCisloZTextu(Stupne.GetValue(Radek)) != ATrida)
        ++Radek;
    if (Radek == PocetTypu)
        return {};

    TPozadovaneParametryElementu Parametry;
    // The general requirements are filled in first, so that the class and the restriction to
    // representatives set below are not overwritten.
    Filtr->NastavPozadovaneParametry(Parametry);
    Parametry.PouzeReprezentantyTypu = true;
    Parametry.PozadovanyStupenFiltrace1 = Stupne.GetValue(Radek);
    Parametry.PozadovanyStupenFiltrace2.clear();

    // The loss depends on the air flow, so the flow of the branch has to be set before any type is
    // calculated.
    Filtr->ZimniProvoz->PrutokVzduchu = AJednotka.DejPracovniBod(APrivod, /*ALetni=*/false)->PrutokVzduchu;
    std::optional<double> Nejmensi;
    for (const QString &Typ : Filtr->DejSeznamTypu(Parametry)) {
        Filtr->TypID = Typ; // its sizes and price do not matter

        // With another stage it is of a finer class.
        if (MaDvaStupneFiltrace(*Filtr))
            continue;
        // TypID has just changed, so the loss has to be calculated again for each type.
        Filtr->SpoctiTlakovouZtratu();
        const double Ztrata = std::abs(Filtr->ZimniProvoz->TlakovaZtrata);
        // The first type compares with itself and becomes the start value: losses of 80, 65 and 90
        // leave 65. If no type qualifies, the result stays empty and the caller falls back on the
        // branch's own filter.
        Nejmensi = std::min(Nejmensi.value_or(Ztrata), Ztrata);
    }
    return Nejmensi;
}

// --- A branch

namespace {

// The facts of one branch, gathered once and shared by the calculation and both ratings. The
// pointers only refer to parts of the unit's chambers, so it must not be kept beyond an edit of
// the unit.
struct TVetev {
    bool Privod = true;
    bool Osazena = true; // here or in the other device
    // False when the device is made for the opposite branch alone. A missing fan is then no reason
    // for a message.
    bool Vlastni = true;
    int NejmensiTridaFiltru = 7;
    const TPracovniBodVentilator *Ventilator = nullptr; // null without a fan
    const TKomora *Rekuperator = nullptr;
};

} // namespace

static void SpoctiFiltrVetve(TJednotka &AJednotka, const TVetev &AVetev,
                             TEcodesign_ParametryVetve &OParametry)
{
    const std::vector<TKomora *> &Komory = AJednotka.SeznamKomor.DejVetev(AVetev.Privod);
    const TKomora *Filtr = NajdiFiltrVetve(Komory, AVetev.NejmensiTridaFiltru);
    if (Filtr)
        OParametry.FiltrTlakovaZtrata = DejZtratuCistehoFiltru(*Filtr);
    else
        Filtr = NajdiFiltrVetve(Komory, 1); // too coarse: its loss does not count
    // The class of the filter that is really there is recorded, even when the loss of a reference
    // filter replaces its own just below.
    OParametry.FiltrStupenFiltrace = Filtr ? Filtr->DejTriduFiltrace() : 0;
    // In a unit with both branches, a supply filter of class 9 gives reference 7, and the least
    // loss of class 7 is used. If the catalogue offers none, the loss of the filter in place
    // counts, or 0 without a filter.
    if (const int Trida = DejReferencniTridu(AJednotka, AVetev.Privod, Filtr))
        OParametry.FiltrTlakovaZtrata = DejMinimalniTlakovouZtratuFiltru(AJednotka, Trida, AVetev.Privod)
                                            .value_or(Filtr ? DejZtratuCistehoFiltru(*Filtr) : 0);
}

// Has to follow SpoctiFiltrVetve, whose filter loss enters the sum. Missing or doubtful fan data
// only add a message; the calculation goes on.
static void SpoctiParametryVetve(const TVetev &AVetev, TEcodesign_ParametryVetve &OParametry,
                                 Tqrv_StringList &OHlaseni)
{
    if (const TPracovniBodVentilator *Ventilator = AVetev.Ventilator) {
        OParametry.VentilatorPrikon = Ventilator->SkutecnyPrikon;
        OParametry.VentilatorUcinnost = Ventilator->Ucinnost;
        // The values are kept as they are. An efficiency of 0 or less later prevents the division
        // and leaves the specific fan power unset.
        if (Ventilator->SkutecnyPrikon <= 0 || Ventilator->Ucinnost <= 0)
            OHlaseni.Add(GetLangText("TextChybneParametryVentilatoru", "Chybné parametry ventilátoru"));
    } else if (AVetev.Vlastni) {
        OHlaseni.Add(
            GetLangText("TextNeniVybranZadnyTypVentilatoru", "Není vybrán žádný typ ventilátoru") + " " +
            (AVetev.Privod ? GetLangText("TextPrivod", "Přívod") : GetLangText("TextOdvod", "Odvod")));
    }
    // The exchanger is shared by both branches, but each has its own loss on it, so the working
    // point is chosen by branch.
    if (AVetev.Rekuperator)
        OParametry.RekuperatorTlakovaZtrata =
            std::abs(AVetev.Rekuperator->DejPracovniBod(AVetev.Privod, /*ALetni=*/false)->TlakovaZtrata);
    OParametry.CelkovaTlakovaZtrata = std::abs(OParametry.FiltrTlakovaZtrata) +
                                      OParametry.VentilatorTlakovaZtrata +
                                      OParametry.RekuperatorTlakovaZtrata;
    // Efficiency is a percentage, hence the 100: a total loss of 300 Pa at 60 % gives 500 W per
    // m³/s.
    if (OParametry.VentilatorUcinnost > 0)
        OParametry.SFP = OParametry.CelkovaTlakovaZtrata / OParametry.VentilatorUcinnost * 100;
}

// --- A stage of the regulation

static void NactiKoeficientyEcodesign(TEcodesign_Hodnoceni &OHodnoceni, const QString &ASloupec)
{
    // Both stages use the same row IDs and differ only in the column, so a new coefficient needs a
    // value in each column.
    const auto Koeficient = [&](const QString &AID) {
        return Kontext().Ecodesign->GetValueFloat(AID, "ID", ASloupec);
    };
    OHodnoceni.VentilatorPozadovanaMinimalniUcinnostKoef1 = Koeficient("Ucinnost_Ventilatoru_K1");
    OHodnoceni.VentilatorPozadovanaMinimalniUcinnostKoef2 = Koeficient("Ucinnost_Ventilatoru_K2");
    OHodnoceni.VentilatorPozadovanaMinimalniUcinnostKoef3 = Koeficient("Ucinnost_Ventilatoru_K3");
    OHodnoceni.VentilatorPozadovanaMinimalniUcinnostKoef4 = Koeficient("Ucinnost_Ventilatoru_K4");
    OHodnoceni.RekuperatorPozadovanaMinimalniUcinnost = Koeficient("Ucinnost_Rekuperatoru_1");
    OHodnoceni.PozadovanaMaximalniSFP_Koef1 = Koeficient("SFP_Limit_K1");
    OHodnoceni.PozadovanaMaximalniSFP_Koef2 = Koeficient("SFP_Limit_K2");
    OHodnoceni.PozadovanaMaximalniSFP_Koef3 = Koeficient("SFP_Limit_K3");
    OHodnoceni.PozadovanaMaximalniSFP_Koef4 = Koeficient("SFP_Limit_K4");
    OHodnoceni.PozadovanaMaximalniSFP_Koef5 = Koeficient("SFP_Limit_K5");
    OHodnoceni.SFP_ToleranceKoef = Koeficient("SFP_Tolerance");
    OHodnoceni.KorekceFiltryKoef = {0, Koeficient("Filtry_Korekce_xx_M5"), Koeficient("Filtry_Korekce_F7_xx"),
                                    Koeficient("Filtry_Korekce_xx_xx")};
}

static double DejMinimalniUcinnostVentilatoru(const TEcodesign_Hodnoceni &AHodnoceni, double APrikon)
{
    // Above the power limit the minimum is a constant, and an unknown power is treated alike. This
    // also keeps zero and negative numbers away from the logarithm.
    if (APrikon <= 0 || APrikon > AHodnoceni.VentilatorPozadovanaMinimalniUcinnostKoef1)
        return AHodnoceni.VentilatorPozadovanaMinimalniUcinnostKoef4;
    // Grows with the power: at a power of 1 the logarithm is 0 and the minimum is the third
    // coefficient alone.
    return std::log(APrikon) * AHodnoceni.VentilatorPozadovanaMinimalniUcinnostKoef2 +
           AHodnoceni.VentilatorPozadovanaMinimalniUcinnostKoef3;
}

// The limit of the specific fan power, with what it is made of.
static void SpoctiLimitSFP(TEcodesign_Hodnoceni &H, const TCertifikaceEcodesign &AZaznam)
{
    if (AZaznam.JednotkaJeSRekuperaci) {
        constexpr double VelkyPrutok = 7200; // m³/h
        // PrevezmiRekuperaci has put the flow and efficiency of the exchanger into the record
        // before this is called.
        const double Prutok = AZaznam.ZimniProvozPrivod->PrutokVzduchu;
        const double Ucinnost = AZaznam.UcinnostRekuperace - H.RekuperatorPozadovanaMinimalniUcinnost;
        // Grows with the flow: 3600 m³/h gives 3600 * 300 / 3600 / 2 = 150, and the boundary of
        // 7200 gives 300. Above it the correction is 0, and the limit starts from the second
        // coefficient.
        H.KorekcePrutok = Prutok <= VelkyPrutok ? Prutok * 300 / 3600 / 2 : 0;
        // Each percentage point above the required efficiency raises the limit by 30, so 6 points
        // give 180. A shortfall gives 0 and does not lower the limit.
        H.BonusUcinnost = std::max(0.0, Ucinnost / 100 * 3000);
        H.KorekceFiltry =
            H.KorekceFiltryKoef[2 * !H.VyhovujeStupenFiltracePrivod + !H.VyhovujeStupenFiltraceOdvod];
        H.SFP_Limit = Prutok > VelkyPrutok ? H.PozadovanaMaximalniSFP_Koef2
                                           : H.PozadovanaMaximalniSFP_Koef1 - H.KorekcePrutok;
    } else {
        H.KorekceFiltry = H.KorekceFiltryKoef[0];
        H.SFP_Limit = H.PozadovanaMaximalniSFP_Koef3;
    }
    // With a first coefficient of 1000, a flow correction of 150, a bonus of 180 and no other
    // corrections, the limit is 1000 - 150 + 180 = 1030.
    H.SFP_Limit += H.BonusUcinnost - H.KorekceFiltry + H.BonusyOstatni;
}

// Judges one stage. The coefficients must already be loaded into H and the results of both
// branches must be complete; apart from H nothing is changed, so the stages do not influence each
// other.
static void VyhodnotEcodesign(TEcodesign_Hodnoceni &H, const TCertifikaceEcodesign &AZaznam,
                              const TVetev &APrivod, const TVetev &AOdvod)
{
    const TEcodesign_ParametryVetve &S = *AZaznam.ParametryPrivod;
    const TEcodesign_ParametryVetve &E = *AZaznam.ParametryOdvod;
    const bool SRekuperaci = AZaznam.JednotkaJeSRekuperaci;

    // The minimum is recorded even when efficiency is not to be considered. A branch without a fan
    // gets 0 and passes; the final verdict makes sure that this alone is not enough.
    const auto OverVentilator = [&](const TPracovniBodVentilator *AVentilator, double &OMinimum) {
        OMinimum = AVentilator ? DejMinimalniUcinnostVentilatoru(H, AVentilator->SkutecnyPrikon) : 0;
        return !AVentilator || !AZaznam.UvazovatVentilatoryUcinnost || AVentilator->Ucinnost >= OMinimum;
    };
    H.VyhovujeUcinnostVentilatoruPrivod =
        OverVentilator(APrivod.Ventilator, H.VentilatorPrivodPozadovanaMinimalniUcinnost);
    H.VyhovujeUcinnostVentilatoruOdvod =
        OverVentilator(AOdvod.Ventilator, H.VentilatorOdvodPozadovanaMinimalniUcinnost);

    // A unit with heat recovery has both branches.
    const auto VyhovujeFiltr = [&](const TVetev &AVetev, int ATrida) {
        // Without heat recovery, a branch that is not fitted needs no filter. With it the
        // exception is dropped, and a missing filter, being class 0, fails.
        return ATrida >= AVetev.NejmensiTridaFiltru || (!SRekuperaci && !AVetev.Osazena);
    };
    H.VyhovujeStupenFiltracePrivod = VyhovujeFiltr(APrivod, S.FiltrStupenFiltrace);
    H.VyhovujeStupenFiltraceOdvod = VyhovujeFiltr(AOdvod, E.FiltrStupenFiltrace);
    // The limit depends on both filter verdicts, so they have to be set before this call.
    SpoctiLimitSFP(H, AZaznam);

    // Rounded to whole percent before the comparison: 72.6 meets a requirement of 73. The bonus in
    // the limit uses the unrounded value and is 0 in that case.
    H.VyhovujeUcinnostRekuperace = !SRekuperaci || std::nearbyint(AZaznam.UcinnostRekuperace) >=
                                                       H.RekuperatorPozadovanaMinimalniUcinnost;
    // Without a known efficiency of the fan the power is 0, which would lie below every limit.
    const bool ZnamyPrivod = S.VentilatorUcinnost > 0;
    const bool ZnamyOdvod = E.VentilatorUcinnost > 0;
    H.VyhovujeSFP = SRekuperaci ? AZaznam.Jednotka_SFP <= H.SFP_Limit
                                : (APrivod.Osazena && ZnamyPrivod && S.SFP <= H.SFP_Limit) ||
                                      (AOdvod.Osazena && E.SFP <= H.SFP_Limit && E.SFP != 0);
    // At least one known efficiency is required, because a unit without fans would pass the fan
    // checks and have a power of 0. The filter verdicts are not conditions here; with heat
    // recovery they act through the correction in the limit.
    H.Vyhovuje = (ZnamyPrivod || ZnamyOdvod) && H.VyhovujeUcinnostRekuperace &&
                 H.VyhovujeUcinnostVentilatoruPrivod && H.VyhovujeUcinnostVentilatoruOdvod && H.VyhovujeSFP;
}

// --- The unit

static void PrevezmiRekuperaci(TCertifikaceEcodesign &OZaznam, const TKomora &ARekuperator)
{
    const auto DejPrutok = [&](bool APrivod) {
        return ARekuperator.DejPracovniBod(APrivod, /*ALetni=*/false)->PrutokVzduchu;
    };
    // The winter flows through the exchanger itself become those of the record, and the supply one
    // later decides which form of the limit applies.
    OZaznam.ZimniProvozPrivod->PrutokVzduchu = DejPrutok(/*APrivod=*/true);
    OZaznam.ZimniProvozOdvod->PrutokVzduchu = DejPrutok(/*APrivod=*/false);
    // 1 stands for a plate exchanger, 2 for any other kind.
    OZaznam.JednotkaRekuperaceDruh = ARekuperator.DruhElementu == _deRekuperatorDeskovy ? 1 : 2;
    OZaznam.UcinnostRekuperace =
        ARekuperator.DejPracovniBodRekuperace(/*ALetni=*/false)->UcinnostRekuperaceEN308;
}

void TJednotka::SpoctiCertifikaciEcodesign()
{
    TCertifikaceEcodesign &Zaznam = *CertifikaceEcodesignParametry;
    // The nested parts are cleared one by one before the record, so that nothing from an earlier
    // calculation survives an early return.
    Zaznam.ParametryPrivod->ClearContent();
    Zaznam.ParametryOdvod->ClearContent();
    Zaznam.Hodnoceni_2016->ClearContent();
    Zaznam.Hodnoceni_2018->ClearContent();
    Zaznam.ClearContent();
    // Set right after clearing, so each early return leaves a dash in place of a rating.
    Zaznam.HodnoceniText = "-";
    if (!ProvedeniCertifikovaneEcodesign->JeZvoleno())
        return;

    UrciOsazeneVetve(); // which older files do not hold right for two devices that belong together
    // Efficiency is judged on its own only when not both branches are fitted. It reads the flags
    // that UrciOsazeneVetve has just set.
    Zaznam.UvazovatVentilatoryUcinnost = !(PrivodniVetevOsazena && OdvodniVetevOsazena);
    // Only after the clearing above, since the coefficients are kept inside the ratings that it
    // empties.
    NactiKoeficientyEcodesign(*Zaznam.Hodnoceni_2016, "ERP_2016");
    NactiKoeficientyEcodesign(*Zaznam.Hodnoceni_2018, "ERP_2018");

    RekuperaceOsazena = MaKomoru(JeRekuperator);
    Zaznam.JednotkaJeSRekuperaci = RekuperaceOsazena;
    const TKomora *Rekuperator = DejRekuperator();
    // The two lookups may disagree. Then neither flows nor efficiency can be taken over, so a
    // message is left and no rating is made.
    if (RekuperaceOsazena && !Rekuperator) {
        Zaznam.EcoDesignHlaseni.Add(GetLangText("TextNenalezenRekuperator", "Nenalezen rekuperátor"));
        return;
    }
    if (Rekuperator)
        PrevezmiRekuperaci(Zaznam, *Rekuperator);

    const auto DejVetev = [&](bool APrivod) {
        const TVentilatorJednotky *Ventilator = DejVentilator(APrivod);
        // A branch can be fitted and yet not its own, when the device is made for the other one.
        // The least filter class is 7, except for the exhaust of a unit with heat recovery, where
        // it is 5.
        return TVetev{.Privod = APrivod,
                      .Osazena = APrivod ? PrivodniVetevOsazena : OdvodniVetevOsazena,
                      .Vlastni = DruhZarizeni != (APrivod ? _druhZarizeniOdvod : _druhZarizeniPrivod),
                      .NejmensiTridaFiltru = APrivod || !RekuperaceOsazena ? 7 : 5,
                      .Ventilator =
                          Ventilator ? Ventilator->DejPracovniBodVentilator(/*ALetni=*/false) : nullptr,
                      .Rekuperator = Rekuperator};
    };
    const TVetev Privod = DejVetev(/*APrivod=*/true);
    const TVetev Odvod = DejVetev(/*APrivod=*/false);
    for (const TVetev &Vetev : {Privod, Odvod}) {
        TEcodesign_ParametryVetve &Parametry = *Zaznam.DejVypocet_SFP(Vetev.Privod);
        SpoctiFiltrVetve(*this, Vetev, Parametry);
        SpoctiParametryVetve(Vetev, Parametry, Zaznam.EcoDesignHlaseni);
    }
    // The sum is needed before the ratings, which compare it with the limit when there is heat
    // recovery. A branch without a calculated power adds 0.
    Zaznam.Jednotka_SFP = Zaznam.ParametryPrivod->SFP + Zaznam.ParametryOdvod->SFP;

    VyhodnotEcodesign(*Zaznam.Hodnoceni_2016, Zaznam, Privod, Odvod);
    VyhodnotEcodesign(*Zaznam.Hodnoceni_2018, Zaznam, Privod, Odvod);
    // The later stage is asked first and decides alone: meeting it gives 2 whatever the earlier
    // one says, and only otherwise can the earlier one give 1.
    Zaznam.Hodnoceni = Zaznam.Hodnoceni_2018->Vyhovuje ? 2 : Zaznam.Hodnoceni_2016->Vyhovuje ? 1 : 0;
    Zaznam.HodnoceniText = DejTextHodnoceniErP(Zaznam.Hodnoceni);
}

// --- Energy classes of the filters

// "B / 1250": the first class whose limit is not exceeded, and kWh a year. Empty without limits for the
// class.
static QString DejEnergetickouTridu(const TKomora &AFiltr, double APrutok, double AUcinnost)
{
    static const QStringList Sloupce = {"G2", "G3", "G4", "M5", "M6", "F7", "F8", "F9"}; // from class 2
    const Tqrv_Data &Limity = *Kontext().KlasifikaceFiltru;
    // Class 7 reads index 5, which is F7. Classes below 2 or above 9, including 0 for none, fall
    // outside the list and give an empty name, so the result is empty too.
    const QString Sloupec = Sloupce.value(AFiltr.DejTriduFiltrace() - 2);
    if (Sloupec.isEmpty() || !Limity.GetFieldIndex(Sloupec) || Limity.GetRecordCount() == 0)
        return {};
    // The flow is converted to m³/s, and efficiency * 10 combines the percentage with the step
    // from W to kW. With 3600 m³/h, a loss of 100 Pa and 50 % this is 100 / 500 = 0.2 kW, or 1752
    // kWh.
    const double Energie = // per year of 8760 hours
        std::abs(APrutok / 3600 * DejZtratuCistehoFiltru(AFiltr) / (AUcinnost * 10)) * 8760;
    const QString Tridy = "ABCDEF";
    // There is a letter for six rows at most, so further rows of the table are ignored and a
    // shorter table offers fewer classes.
    const int Pocet = std::min(Limity.GetRecordCount(), int(Tridy.size()));
    int I = 1;
    while (I < Pocet && Energie > Limity.GetValueFloat(I, Sloupec))
        ++I;
    return QString(Tridy[I - 1]) + " / " + RealToText(Energie, 0);
}

void TJednotka::UrciKlasifikaciFiltru()
{
    for (const bool Privod : {true, false}) {
        QString &Klasifikace = Privod ? EnergetickaKlasifikacePrivod : EnergetickaKlasifikaceOdvod;
        // Cleared first, so a branch without a fan, a filter or a known efficiency shows nothing
        // instead of an old class.
        Klasifikace.clear();
        const TVentilatorJednotky *Ventilator = DejVentilator(Privod);
        const TKomora *Filtr = nullptr; // the last one that the air passes
        // No break, as each later match replaces the former one. Chambers whose own Privod differs
        // from the branch are passed over.
        for (const TKomora *Komora : SeznamKomor.DejVetev(Privod))
            if (Komora->DruhElementu == _deFiltr && Komora->Privod == Privod)
                Filtr = Komora;
        // Comes from the ecodesign record. When that calculation was not chosen the record holds
        // no efficiency, and the filters get no class.
        const double Ucinnost = CertifikaceEcodesignParametry->DejVypocet_SFP(Privod)->VentilatorUcinnost;
        if (Ventilator && Filtr && Ucinnost > 0)
            Klasifikace = DejEnergetickouTridu(*Filtr, Ventilator->ZimniProvoz->PrutokVzduchu, Ucinnost);
    }
}
