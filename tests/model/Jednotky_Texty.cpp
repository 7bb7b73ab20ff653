/*
 * Checks the texts that a unit makes about itself: its designation, the parameter line, the
 * electrical section and the sheet of the sound calculation. Each test puts a few known numbers
 * into working points or chambers and compares the lines that come out. Heaters and fans are test
 * classes with fixed results, so the texts depend on little else.
 */
#include "qrv_TextFormat.h"
#include "ZkusebniJednotka.h"
#include "ZkusebniVentilator.h"

namespace {

class TOhrivac : public TZkusebniOhrivac {
public:
    double DejSkutecnyVykon() const override { return 12.34; }
    void PrintElektrickeParametry(QStringList &ALines) const override { ALines += "230 V"; }
};

} // namespace

TEST_F(ZkusebniJednotka, Designation)
{
    // The rows for DAVLA show a series that leaves its size out unless VelikostVzdy asks for it.
    // The last row shows that Velikost = false wins over VelikostVzdy.
    const struct {
        TRada Rada;
        TZarizeni::TOznaceni Oznaceni;
        const char *Text;
    } Cases[] = {
        {_radaGURAN, {}, "GURAN 10"},
        {_radaDAVLA, {}, "DAVLA"},
        {_radaDAVLA, {.VelikostVzdy = true}, "DAVLA 10"},
        {_radaBRIMO, {.Rada = false}, "10"},
        {_radaBRIMO, {.Velikost = false, .VelikostVzdy = true}, "BRIMO"},
    };
    for (const auto &[Rada, Oznaceni, Text] : Cases) {
        Jednotka->Rada = Rada;
        EXPECT_EQ(Jednotka->DejOznaceni(Oznaceni), Text);
    }
    // The unit still has the series of the last case. The placeholder goes into Typ as it is, not
    // yet replaced by a text.
    Jednotka->UrciTypoveOznaceni();
    EXPECT_EQ(Jednotka->Typ, "BRIMO 10 - $(TextPrivodni_m)");
}

TEST_F(ZkusebniJednotka, ParametersForTheSpecification)
{
    Jednotka->PracovniBodZimniPrivod->PrutokVzduchu = 3600;
    // The pressure is printed in whole pascals, so 249.7 becomes 250.
    Jednotka->PracovniBodZimniPrivod->VystupniTlak = 249.7;
    EXPECT_EQ(Jednotka->DejHodnotu("PARAMETRY"), "přívod 3600 m³/h, 250 Pa");

    Jednotka->DruhZarizeni = _druhZarizeniPrivodOdvod;
    for (int I = 0; I < 2; ++I)
        Jednotka->SeznamKomor.PridejKomoru(Create<TOhrivac>(Jednotka.get()));
    // Each of the two heaters gives 12.34, printed with one decimal; their outputs are listed one
    // by one, not added up.
    const QString Vykon = RealToText(12.3, 1) + " kW";
    EXPECT_EQ(Jednotka->DejHodnotu("PARAMETRY"),
              "přívod 3600 m³/h, 250 Pa\rodvod 0 m³/h, 0 Pa\rohřev: " + Vykon + " + " + Vykon);
}

TEST_F(ZkusebniJednotka, SectionsHaveAHeadingWhenThereIsAnythingToSay)
{
    QStringList Radky = {"before"};
    // A filter has no electrical lines, so not even the heading may be added to what the list
    // already holds.
    Vloz(_deFiltr);
    Jednotka->PrintElektrickeParametry(Radky);
    EXPECT_EQ(Radky, QStringList("before"));
    Jednotka->PoziceVProjektu = "P7";
    Jednotka->SeznamKomor.PridejKomoru(Create<TOhrivac>(Jednotka.get()));
    Jednotka->PrintElektrickeParametry(Radky);
    EXPECT_EQ(Radky,
              (QStringList{"before", QString(QChar(fcBoldOn)) + QChar(fcUnderlineOn) + "P7", "", "230 V"}));
}

TEST_F(ZkusebniJednotka, SheetOfTheSoundCalculation)
{
    TKomora *Filtr = Vloz(_deFiltr);
    Filtr->Tlumeni[_fr63] = 3;
    auto *Ventilator = static_cast<TZkusebniVentilator *>(
        Jednotka->SeznamKomor.PridejKomoru(Create<TZkusebniVentilator>(Jednotka.get())));
    // The intake has to exist before the filter can be joined to it.
    Ventilator->NastavPropojku(_stL, {.VzduchVen = false});
    Jednotka->PripojKomory(Filtr, _stP, Ventilator, _stL, /*APropojit=*/true);
    TPracovniBodVentilator &Bod = *Ventilator->ZimniHluk;
    Bod.AkustickyVykonSani_VentilatorZdroj[_fr63] = 70;
    Bod.AkustickyVykonSani_VentilatorZdrojLwA = 65.5;
    // The correction and the damping of the filter are entered as positive numbers but printed as
    // what they take away: 2 becomes -2 and 3 becomes -3.
    Bod.AkustickyVykonSani_Korekce[_fr63] = 2;
    Bod.AkustickyTlakOkoliLpA = 41;
    Jednotka->PracovniBodZimniPrivod->AkustickyTlakOkoliVzdalenost = 1.5;

    QStringList Radky;
    Jednotka->DejVypocetHluku(Radky, /*ALetni=*/false);
    EXPECT_EQ(Radky.first(), "\tLwA/LpA\t31.5\t63\t125\t250\t500\t1000\t2000\t4000\t8000");
    // Looks for a row by its beginning: label, total, the 31.5 band, which is zero here, and the
    // 63 band. The closing tab makes the last number match as a whole cell.
    const auto Ma = [&](const QString &APopis, const QString &AHladina, double APasmo63) {
        const QString Zacatek =
            APopis + '\t' + AHladina + '\t' + RealToText(0.0, 1) + '\t' + RealToText(APasmo63, 1) + '\t';
        return std::any_of(Radky.begin(), Radky.end(),
                           [&](const QString &ARadek) { return ARadek.startsWith(Zacatek); });
    };
    EXPECT_TRUE(Radky.contains("Přívodní ventilátor - do okolí")) << qPrintable(Radky.join('\n'));
    EXPECT_TRUE(Ma("akustický výkon - ventilátor", RealToText(65.5, 1), 70));
    EXPECT_TRUE(Ma("korekce", "", -2));
    EXPECT_TRUE(Ma(" - útlum", "", -3)) << qPrintable(Radky.join('\n'));
    EXPECT_TRUE(
        Ma("akustický tlak - výsledný pro ventilátor " + RealToText(1.5, 1) + "m", RealToText(41, 1), 0));
    for (const QString &Radek : Radky) // each has a total and nine bands, or none
        EXPECT_TRUE(Radek.count('\t') == 10 || !Radek.contains('\t')) << qPrintable(Radek);
}
