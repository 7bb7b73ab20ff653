/*
 * Tests the ecodesign evaluation of a ventilation unit against small catalogues whose results can
 * be worked out by hand. The fixture loads the catalogues, its helpers put in filters, fans and
 * exchangers with ready losses and efficiencies, and Vyhodnot() sorts the branches and runs the
 * evaluation. Most tests change a chamber or the unit and evaluate again, because the record they
 * read belongs to the unit and holds the last result. The usual flow of 3600 m³/h is 1 m³/s, which
 * keeps the expected figures simple.
 */
#include "qrv_Data.h"
#include "Rady.h"
#include "TovarnaKomor.h"
#include "ZkusebniJednotka.h"
#include "ZkusebniVentilator.h"

namespace {

// Its class is the higher of the two stages that the catalogue gives for TypID, so G4_F7 counts as
// 7. The lookup runs on each call, which lets a test turn the chamber into another filter by
// changing TypID alone.
class TTridenyFiltr : public TZkusebniFiltr {
public:
    int DejTriduFiltrace() const override
    {
        return std::max(DejCisloZTextu(DataElementu->GetValue(TypID, "FILTRACE_1")),
                        DejCisloZTextu(DataElementu->GetValue(TypID, "FILTRACE_2")));
    }
};

// A heat exchanger without any calculation: the tests write its losses and efficiency directly.
// The supply side uses the inherited ZimniProvoz, the exhaust side has its own Odvod. It counts in
// both branches, although Pridej() marks it as supply.
class TZkusebniRekuperator : public TZkusebniKomora {
public:
    TZkusebniRekuperator() : TZkusebniKomora(_deRekuperatorDeskovy) {}
    void InitData() override
    {
        TZkusebniKomora::InitData();
        Odvod = Create<TPracovniBod>(this);
        Vysledek = Create<TPracovniBodRekuperator>(this);
    }
    bool JeVObouVetvich() const override { return true; }
    TPracovniBod *DejPracovniBod(bool APrivod, bool) const override
    {
        return (APrivod ? ZimniProvoz : Odvod).get();
    }
    const TPracovniBodRekuperator *DejPracovniBodRekuperace(bool) const override { return Vysledek.get(); }

    std::unique_ptr<TPracovniBod> Odvod;
    std::unique_ptr<TPracovniBodRekuperator> Vysledek;
};

// Its chambers stand apart: the evaluation reads only their results.
class EcodesignJednotky : public ZkusebniJednotka {
protected:
    void SetUp() override
    {
        ZkusebniJednotka::SetUp();
        TZkusebniVentilator::NactiKatalog();
        RegistrujDruhKomory<TTridenyFiltr>(_deFiltr);
        // NactiObsah() adds to what is there, so rows left from elsewhere could change which
        // filter is the best of its class.
        Kontext().Filtry->ClearContent();
        // The rows are chosen to be told apart: F7S is the best F7 of size 10 with 80 Pa, F7V
        // would win with 10 Pa but is of size 16, and G4_F7 reaches class 7 by its second stage.
        Kontext().Filtry->NactiObsah(Radky("ID|DRUH|VELIKOST|SKUPINA_ID|FILTRACE_1|FILTRACE_2|PZ\n"
                                           "G4||10|A|G4|-|40\n"
                                           "M5||10|B|M5|-|50\n"
                                           "F7||10|C|F7|-|90\n"
                                           "F7S||10|D|F7|-|80\n"
                                           "F7V||16|E|F7|-|10\n"
                                           "F9||10|F|F9|-|120\n"
                                           "G4_F7||10|G|G4|F7|130"));
        // The expected results use the table like this: a fan needs K2 · ln(power) + K3 percent, a
        // unit with one branch has SFP_Limit_K3 as its limit, and one with two branches starts
        // from K1 or, above 2 m³/s, from K2. A filter that is too coarse lowers the limit.
        Kontext().Ecodesign->ReadFromLines(Radky("ID|ERP_2016|ERP_2018\n"
                                                 "Ucinnost_Ventilatoru_K1|30|30\n"
                                                 "Ucinnost_Ventilatoru_K2|6.2|6.2\n"
                                                 "Ucinnost_Ventilatoru_K3|35|42\n"
                                                 "Ucinnost_Ventilatoru_K4|56.1|63.1\n"
                                                 "Ucinnost_Rekuperatoru_1|67|73\n"
                                                 "SFP_Limit_K1|1200|1100\n"
                                                 "SFP_Limit_K2|900|800\n"
                                                 "SFP_Limit_K3|250|230\n"
                                                 "Filtry_Korekce_xx_M5|160|150\n"
                                                 "Filtry_Korekce_F7_xx|200|190\n"
                                                 "Filtry_Korekce_xx_xx|360|340"));
        // A class reaches up to its limit in kWh a year, and what exceeds the last limit stays F.
        Kontext().KlasifikaceFiltru->ReadFromLines(Radky("ID|M5|F7\n"
                                                         "A|650|1200\nB|780|1450\nC|910|1700\n"
                                                         "D|1040|1950\nE|1170|2200\nF|1300|2450"));
        Jednotka->ProvedeniCertifikovaneEcodesign->NastavUzivatelPozaduje(true);
        for (const bool Privod : {true, false})
            Jednotka->DejPracovniBod(Privod, /*ALetni=*/false)->PrutokVzduchu = 3600;
        NastavDruh(_druhZarizeniPrivod);
    }

    void NastavDruh(TDruhZarizeni ADruh) { Jednotka->DruhZarizeni = ADruh; }

    // IDs run from 1 in the order of adding, since the count is read after Add(); the tests rely
    // on this in DejKomoru(1). The list owns the chamber, the returned pointer is just for setting
    // values.
    template<class T>
    T *Pridej(bool APrivod = true)
    {
        T *Komora = Jednotka->SeznamKomor.Add(Create<T>(Jednotka.get()));
        Komora->ID = Jednotka->SeznamKomor.Count();
        Komora->Privod = APrivod;
        Komora->ZimniProvoz->PrutokVzduchu = 3600;
        return Komora;
    }
    TKomora *PridejFiltr(const QString &ATyp, double AZtrata, bool APrivod = true)
    {
        TKomora *Filtr = Pridej<TTridenyFiltr>(APrivod);
        Filtr->TypID = ATyp;
        Filtr->ZimniProvoz->TlakovaZtrata = AZtrata;
        return Filtr;
    }
    void PridejVentilator(double APrikon, double AUcinnost, bool APrivod = true)
    {
        auto *Ventilator = Pridej<TZkusebniVentilator>(APrivod);
        Ventilator->ZimniHluk->SkutecnyPrikon = APrikon;
        Ventilator->ZimniHluk->Ucinnost = AUcinnost;
    }
    TZkusebniRekuperator *PridejRekuperator(double AUcinnost, double AZtrata, double APrutok = 3600)
    {
        auto *Rekuperator = Pridej<TZkusebniRekuperator>();
        Rekuperator->Vysledek->UcinnostRekuperaceEN308 = AUcinnost;
        for (TPracovniBod *Bod : {Rekuperator->ZimniProvoz.get(), Rekuperator->Odvod.get()}) {
            Bod->TlakovaZtrata = AZtrata;
            Bod->PrutokVzduchu = APrutok;
        }
        return Rekuperator;
    }

    // Sorting comes first, as the chambers were put straight into the list and the evaluation goes
    // by branches. A later run may change what an earlier returned reference shows.
    const TCertifikaceEcodesign &Vyhodnot()
    {
        Jednotka->SeradKomoryVeVetvich();
        Jednotka->SpoctiCertifikaciEcodesign();
        return *Jednotka->CertifikaceEcodesignParametry;
    }
};

} // namespace

TEST_F(EcodesignJednotky, SupplyUnit)
{
    // Nobody is told that a unit without a fan passes.
    EXPECT_EQ(Vyhodnot().HodnoceniText, "---");
    EXPECT_EQ(Vyhodnot().EcoDesignHlaseni.Lines().join('|'), "Není vybrán žádný typ ventilátoru Přívod");

    // The reserve is a percentage on top of the clean loss: 88 / 1.1 = 80.
    PridejFiltr("F7", 88)->TlakovaRezerva = 10; // 80 Pa while it is clean
    // ln(e) = 1, which reduces the required efficiency to K2 + K3.
    PridejVentilator(std::exp(1), 50);
    const TCertifikaceEcodesign &Zaznam = Vyhodnot();
    EXPECT_NEAR(Zaznam.ParametryPrivod->SFP, 80 / 0.5, 1e-9);
    EXPECT_NEAR(Zaznam.Hodnoceni_2016->VentilatorPrivodPozadovanaMinimalniUcinnost, 41.2, 1e-9); // 6.2 + 35
    EXPECT_EQ(Zaznam.HodnoceniText, "2018"); // 48.2 %, and 160 of 230 W/(m³/s)
    EXPECT_EQ(Zaznam.EcoDesignHlaseni.Count(), 0);

    // A finer filter counts as the best F7 of the size: 80 Pa at 1 m³/s.
    Jednotka->DejKomoru(1)->TypID = "F9";
    // Neither the 120 Pa of F9 itself nor the 90 Pa of F7 count, since F7S has the least loss. The
    // stage reported below is still that of the real filter.
    EXPECT_NEAR(Vyhodnot().ParametryPrivod->FiltrTlakovaZtrata, 80, 1e-9);
    EXPECT_EQ(Vyhodnot().ParametryPrivod->FiltrStupenFiltrace, 9);

    // 45 lies between the 41.2 % of 2016 and the 48.2 % of 2018.
    Jednotka->DejVentilator(true)->DejPracovniBodVentilator(false)->Ucinnost = 45; // enough for 2016 alone
    EXPECT_EQ(Vyhodnot().HodnoceniText, "ErP 2016");
    Jednotka->DejVentilator(true)->DejPracovniBodVentilator(false)->Ucinnost = 0; // not known
    EXPECT_EQ(Vyhodnot().Hodnoceni, 0);
    EXPECT_EQ(Vyhodnot().EcoDesignHlaseni.Lines().join('|'), "Chybné parametry ventilátoru");

    Jednotka->ProvedeniCertifikovaneEcodesign->NastavUzivatelPozaduje(false);
    EXPECT_EQ(Vyhodnot().HodnoceniText, "-");
    EXPECT_EQ(Vyhodnot().ParametryPrivod->SFP, 0);
}

// What the other device has is not missing here.
TEST_F(EcodesignJednotky, ThePartnerHasTheOtherBranch)
{
    for (const TDruhZarizeni Druh : {_druhZarizeniPrivod, _druhZarizeniOdvod}) {
        const bool Privod = Druh == _druhZarizeniPrivod;
        Jednotka->SeznamKomor.Clear();
        NastavDruh(Druh);
        EXPECT_FALSE(Vyhodnot().PodlehaEcodesignu());
        PridejFiltr("F7", 60, Privod);
        // ln(1) = 0 leaves K3 alone, 35 % for 2016 and 42 % for 2018, and 30 % meets neither.
        PridejVentilator(1, 30, Privod); // 35 % are asked for, but only of a unit with one branch
        EXPECT_EQ(Vyhodnot().Hodnoceni, 0);
        EXPECT_TRUE(Vyhodnot().PodlehaEcodesignu());
        // The record is read without Vyhodnot(): naming the second branch, or taking it away with
        // -1, must bring the evaluation up to date by itself.
        Jednotka->NastavDruhouVetev(7);
        EXPECT_EQ(Jednotka->CertifikaceEcodesignParametry->Hodnoceni, 2) << Druh;
        EXPECT_EQ(Jednotka->CertifikaceEcodesignParametry->EcoDesignHlaseni.Count(), 0);
        Jednotka->NastavDruhouVetev(-1);
        EXPECT_EQ(Jednotka->CertifikaceEcodesignParametry->Hodnoceni, 0);
    }
}

TEST_F(EcodesignJednotky, HeatRecovery)
{
    NastavDruh(_druhZarizeniPrivodOdvod);
    PridejFiltr("F7", 100);
    TKomora *OdvodniFiltr = PridejFiltr("M5", 60, /*APrivod=*/false);
    PridejVentilator(1, 50);
    PridejVentilator(1, 50, /*APrivod=*/false);
    TZkusebniRekuperator *Rekuperator = PridejRekuperator(72.5, 200);

    // SFP: (100 + 200 + 60 + 200) / 0.5 = 1120 W/(m³/s). Limits: 1200 - 150 + 5.5 % · 3000 = 1215 and
    // 1100 - 150 = 950. 72.5 % are rounded to 72.
    const TCertifikaceEcodesign &Zaznam = Vyhodnot();
    EXPECT_NEAR(Zaznam.Jednotka_SFP, 1120, 1e-9);
    EXPECT_NEAR(Zaznam.Hodnoceni_2016->SFP_Limit, 1215, 1e-9);
    EXPECT_NEAR(Zaznam.Hodnoceni_2018->SFP_Limit, 950, 1e-9);
    EXPECT_FALSE(Zaznam.Hodnoceni_2018->VyhovujeUcinnostRekuperace);
    EXPECT_EQ(Zaznam.HodnoceniText, "ErP 2016");

    // The deduction for flow grows to 300 at 2 m³/s, so it is 150 at 3600 m³/h and 300 at 7200.
    // Above that the limit starts from a fixed 900, and both cases at the boundary give 1065. The
    // 165 are the bonus for efficiency.
    const struct {
        double Prutok;
        const char *Odvod;
        double Limit;
    } Pripady[] = {
        {7200, "M5", 1200 - 300 + 165},
        {7201, "M5", 900 + 165},
        {3600, "G4", 1215 - 160}, // too coarse for the exhaust
    };
    for (const auto &P : Pripady) {
        Rekuperator->ZimniProvoz->PrutokVzduchu = P.Prutok;
        OdvodniFiltr->TypID = P.Odvod;
        EXPECT_NEAR(Vyhodnot().Hodnoceni_2016->SFP_Limit, P.Limit, 1e-9) << P.Prutok << P.Odvod;
    }

    // The exhaust counts with the M5 of the catalogue at its own flow: 50 Pa at 1 m³/s.
    OdvodniFiltr->TypID = "G4_F7";
    // The loss grows with the square of the flow, so twice the flow gives four times the 50 Pa.
    // G4_F7 is finer than the M5 needed here, and its own 60 Pa are not used.
    Jednotka->PracovniBodZimniOdvod->PrutokVzduchu = 7200;
    EXPECT_NEAR(Vyhodnot().ParametryOdvod->FiltrTlakovaZtrata, 50 * 4, 1e-9);
}

// M5/F7 is not of the class M5.
TEST_F(EcodesignJednotky, TheOwnFilterCountsWhereTheCatalogueHasNoneOfTheClass)
{
    // Where the names in Odstraneny are gone from the catalogue, the chamber's own 60 Pa are
    // expected. Without F7 and F7S there remain F7V, of another size, and filters with two stages,
    // which do not stand in for the class.
    const struct {
        TDruhZarizeni Druh;
        const char *Typ, *Odstraneny;
        double Ztrata;
    } Pripady[] = {
        {_druhZarizeniPrivodOdvod, "F7", "", 50},      {_druhZarizeniPrivodOdvod, "F7", "M5", 60},
        {_druhZarizeniPrivodOdvod, "G4_F7", "M5", 60}, {_druhZarizeniPrivod, "F9", "F7 F7S", 60},
        {_druhZarizeniPrivod, "G4", "F7 F7S", 60},
    };
    for (const auto &P : Pripady) {
        // Each case needs the full catalogue and an empty unit again, because the one before
        // removed rows and added a filter.
        SetUp();
        SCOPED_TRACE(&P - Pripady);
        Kontext().Filtry->NactiObsah(Radky("ID|DRUH|VELIKOST|SKUPINA_ID|FILTRACE_1|FILTRACE_2|PZ\n"
                                           "M5_F7||10|H|M5|F7|130"));
        for (const QString &Typ : QString(P.Odstraneny).split(' '))
            Kontext().Filtry->OdstranIdentifikator(Typ);
        NastavDruh(P.Druh);
        const bool Privod = P.Druh == _druhZarizeniPrivod;
        PridejFiltr(P.Typ, 60, Privod);
        EXPECT_NEAR(Vyhodnot().DejVypocet_SFP(Privod)->FiltrTlakovaZtrata, P.Ztrata, 1e-9);
    }
}

TEST_F(EcodesignJednotky, EnergyClassesOfFilters)
{
    // The evaluation goes before the classification, which needs the fan efficiency found there.
    const auto DejTridu = [&](const QString &AFiltr, double AZtrata) {
        Jednotka->DejKomoru(1)->TypID = AFiltr;
        Jednotka->DejKomoru(1)->ZimniProvoz->TlakovaZtrata = AZtrata;
        Vyhodnot();
        Jednotka->UrciKlasifikaciFiltru();
        return Jednotka->EnergetickaKlasifikacePrivod;
    };
    PridejFiltr("F7", 0);
    PridejVentilator(1, 50);
    // At 1 m³/s and 50 %: 17.52 kWh a year for each Pa
    EXPECT_EQ(DejTridu("F7", 50), "A / 876");
    // 1 m³/s · 1 Pa / 0.5 is 2 W, and 2 W over the 8760 hours of a year are 17.52 kWh. Here 1752
    // is above the 1700 of C and within the 1950 of D.
    EXPECT_EQ(DejTridu("F7", 100), "D / 1752");
    EXPECT_EQ(DejTridu("G4_F7", 1000), "F / 17520");
    // M5 has tighter limits: the 876 kWh that are A for F7 lie between 780 and 910 here.
    EXPECT_EQ(DejTridu("M5", 50), "C / 876");
    EXPECT_EQ(DejTridu("F9", 50), ""); // there are no limits for it
    EXPECT_EQ(DejTridu("F7", 50), "A / 876");
    Jednotka->ProvedeniCertifikovaneEcodesign->NastavUzivatelPozaduje(false);
    EXPECT_EQ(DejTridu("F7", 100), ""); // nor is the efficiency known
    EXPECT_EQ(Jednotka->EnergetickaKlasifikaceOdvod, "");
}
