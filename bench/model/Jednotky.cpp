/*
 * Times the full calculation of a unit and its Ecodesign certification against catalogues of 5,000
 * types. VytvorJednotku() fills the tables in the shared Kontext(), registers the chamber classes
 * that read them and then inserts the chambers. Tables and classes have to be in place before the
 * first VlozKomoru, since the chambers take their table from the context.
 */
#include "../../tests/model/ZkusebniVentilator.h"

#include <benchmark/benchmark.h>

namespace {

template<TDruhElementu Druh>
class TKomoraZTabulky : public TPruchoziKomora {
public:
    TKomoraZTabulky() : TPruchoziKomora(Druh) {}
    void InitData() override
    {
        TPruchoziKomora::InitData();
        // Set after the base class, so that this table replaces whatever that one chose.
        DataElementu = (Druh == _deFiltr ? Kontext().Filtry : Kontext().OhrivaceVodni).get();
    }
    // Finer than the reference filter, so the evaluation searches the table for that one.
    int DejTriduFiltrace() const override { return Druh == _deFiltr ? 9 : 0; }
};

} // namespace

// 5,000 types, of which those that the unit takes come last.
static QStringList DejTypy(const QString &APredpona)
{
    QStringList Typy = {
        "ID\tTYP\tVELIKOST\tRADA\tSTRANA\tPRIPOJENI\tSKUPINA_ID\tFILTRACE_1\tFILTRACE_2\tVYK\tDELKA\t"
        "PZ\tPZL\tHM\tQM_MAX\tAB\tDA63\tDB63"};
    // Counts down, so that numbers 0 to 9, of size 10, end the table. Type 4999 gets size 10 + 499
    // % 50 = 59, series FENKO, group S1249 and VYK 2; type 0 gets size 10, GURAN;BRIMO, S0 and VYK
    // 1.
    for (int I = 4999; I >= 0; --I)
        Typy +=
            QString("%1_%2\tTyp %2\t%3\t%4\t\tT1;T2;T3;T4\tS%5\tF7\t-\t%6\t600\t%2\t5\t30\t2\t0.00001\t2\t2")
                .arg(APredpona)
                .arg(I)
                .arg(10 + I / 10 % 50)
                .arg(I % 2 ? "FENKO" : "GURAN;BRIMO")
                .arg(I / 4)
                .arg(1 + I / 2 % 2);
    return Typy;
}

// A unit with filters, heaters and a fan in each branch. AState.range(0) is the number of its chambers.
static std::unique_ptr<TJednotka> VytvorJednotku(int APocet)
{
    TKontext &K = Kontext();
    TZkusebniVentilator::NactiKatalog();
    K.Ventilatory[_radaGURAN]->ClearContent();
    K.Ventilatory[_radaGURAN]->NactiObsah(DejTypy("V"));
    K.Filtry->NactiObsah(DejTypy("F"));
    K.OhrivaceVodni->NactiObsah(DejTypy("O"));
    // The dimensions loaded here are those of GURAN_010, which go with Velikost 10 below; change
    // both together.
    K.Rozmery->NactiObsah(Radky("ID|GURAN_010\nSIRKA|600\nVYSKA|600"));
    RegistrujDruhKomory<TKomoraZTabulky<_deFiltr>>(_deFiltr);
    RegistrujDruhKomory<TKomoraZTabulky<_deOhrivacVodni>>(_deOhrivacVodni);

    auto Jednotka = Create<TJednotka>();
    Jednotka->Velikost = 10;
    Jednotka->ProvedeniCertifikovaneEcodesign->NastavUzivatelPozaduje(true);
    for (const bool Letni : {false, true}) {
        Jednotka->DejPracovniBod(/*APrivod=*/true, Letni)->PozadovanyPrutokVzduchu = 3600;
        Jednotka->DejPracovniBod(/*APrivod=*/true, Letni)->PozadovanyExterniTlak = 200;
    }
    // The chamber with index 2 is the only fan; of the others, even ones are filters and odd ones
    // heaters. 12 chambers make 5 filters, 6 heaters and the fan.
    for (int I = 0; I < APocet; ++I)
        Jednotka->VlozKomoru(I == 2       ? _deVentilator
                             : I % 2 == 0 ? _deFiltr
                                          : _deOhrivacVodni,
                             0, Jednotka->DejAktivniKomoru(), _stP, /*ADialog=*/false);
    return Jednotka;
}

static void ProvedVypocty(benchmark::State &AState)
{
    const auto Jednotka = VytvorJednotku(int(AState.range(0)));
    for (auto _ : AState)
        Jednotka->ProvedVypocty();
    // With a chamber missing or a fan without pressure, the time would stand for less work.
    if (Jednotka->SeznamKomor.Count() != AState.range(0) ||
        Jednotka->PracovniBodZimniPrivod->TlakVentilatoru <= 0)
        AState.SkipWithError("the unit is not complete");
}
BENCHMARK(ProvedVypocty)->Arg(12)->Unit(benchmark::kMillisecond); // asked for: under 50 ms

static void SpoctiCertifikaciEcodesign(benchmark::State &AState)
{
    const auto Jednotka = VytvorJednotku(12);
    for (auto _ : AState)
        Jednotka->SpoctiCertifikaciEcodesign();
}
BENCHMARK(SpoctiCertifikaciEcodesign)->Unit(benchmark::kMillisecond);
