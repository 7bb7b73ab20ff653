/*
 * Checks the operating points of chambers, units, fans and heat recovery: that files of old and
 * new versions load into the right fields, and that pressures and air states are worked out. For
 * loading, ZapisZaznam or ZapisCisla writes a record as a given version holds it, Nacteny reads it
 * back, and Ulozeny saves a copy for comparison with the same bytes. As the stored values are
 * simply counted up, a field that lands in the wrong place shows at once by its number.
 */
#include "PracovniBod.h"

#include "Ulozeni.h"

#include <gtest/gtest.h>

// Stored forms are built here with 1, 2, 3 … as the values of the fields, in the order of the file.
static void ZapisCisla(TWriter &W, int AOd, int ADo)
{
    // Both ends are included: from 1 to 19 writes 19 numbers.
    for (int I = AOd; I <= ADo; ++I)
        W.WriteFloat(I);
}

// The number of a block is also the first file version that has it; the other two are the first
// and last value it holds.
struct TBlok {
    int Cislo;
    int Od, Do;
};

// The record of a class as a file of that version holds it.
static void ZapisZaznam(TWriter &W, int AVerze, std::initializer_list<TBlok> ABloky)
{
    // Blocks newer than the version are left out. With {501, 1, 19} and {514, 20, 21}, version 513
    // gets the first alone and version 500 an empty list.
    W.List([&] {
        for (const TBlok &Blok : ABloky)
            if (Blok.Cislo <= AVerze)
                W.Block(Blok.Cislo, [&] { ZapisCisla(W, Blok.Od, Blok.Do); });
    });
}

// Loads the record twice. Cut short by one byte it must be refused; complete, it must be accepted
// and read to its very end.
template<class T>
static std::unique_ptr<T> Nacteny(const TWriter &AUlozeny, int AVerze)
{
    // Has to live through both loads, as the reader goes by the version set here.
    const TVerzeSouboruScope Scope(AVerze);
    auto Objekt = Create<T>();
    TReader Zkraceny(AUlozeny.Bytes().chopped(1));
    EXPECT_FALSE(Objekt->Load(Zkraceny)) << AVerze;
    // A new object, because the failed load may have filled some of the fields.
    Objekt = Create<T>();
    TReader R(AUlozeny.Bytes());
    EXPECT_TRUE(Objekt->Load(R)) << AVerze;
    // Bytes left over would mean that a field was skipped.
    EXPECT_EQ(R.Position(), AUlozeny.Bytes().size()) << AVerze;
    return Objekt;
}

static QByteArray Ulozeny(const Tqrv_Persistent &AObjekt)
{
    TWriter W;
    EXPECT_TRUE(AObjekt.Save(W));
    // As hex digits, so that a failed comparison prints something readable.
    return W.Bytes().toHex();
}

using TCiselneHodnoty = std::vector<double>;

TEST(PracovniBod, LoadsEveryFileVersion)
{
    // The sound has nine bands, 10 to 18, followed by its total of 19. Only the first and last
    // band are checked, so 18 comes right after 10. The required flow and its loss, 20 and 21,
    // arrive with block 514 and stay 0 before it.
    const struct {
        int Verze;
        TCiselneHodnoty Hodnoty;
    } Cases[] = {
        {499, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 18, 19, 0, 0}},
        {500, {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}}, // no block was known yet
        {513, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 18, 19, 0, 0}},
        {990, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 18, 19, 20, 21}},
    };
    for (const auto &Case : Cases) {
        TWriter W;
        // Files before version 500 have neither a list nor blocks, just the bare numbers.
        if (Case.Verze < 500)
            ZapisCisla(W, 1, 19);
        else
            ZapisZaznam(W, Case.Verze, {{501, 1, 19}, {514, 20, 21}});
        const auto Bod = Nacteny<TPracovniBod>(W, Case.Verze);
        EXPECT_EQ((TCiselneHodnoty{Bod->PrutokVzduchu, Bod->TlakovaZtrata, Bod->PrurezovaRychlost,
                                   Bod->VstupniTeplota, Bod->VystupniTeplota, Bod->VstupniVlhkost,
                                   Bod->VystupniVlhkost, Bod->KoeficientTlakuA, Bod->KoeficientTlakuB,
                                   Bod->AkustickyVykon[_fr31_5], Bod->AkustickyVykon[_fr8000],
                                   Bod->AkustickyVykonLwA, Bod->PozadovanyPrutokVzduchu,
                                   Bod->TlakovaZtrataPriPozadovanemPrutoku}),
                  Case.Hodnoty)
            << Case.Verze;
        // Only the newest form has every block that saving writes, so only here can the bytes be
        // equal. Saving a copy also shows a field that CreateCopy forgets.
        if (Case.Verze == 990) {
            EXPECT_EQ(Ulozeny(*CreateCopy(Bod.get(), nullptr)), W.Bytes().toHex());
        }
    }
}

TEST(PracovniBod, OfAUnitLoadsEveryFileVersion)
{
    // Three layouts: everything bare, the common part in blocks with the unit's own part still
    // bare, and both in blocks.
    for (int Verze : {499, 505, 990}) {
        TWriter W;
        if (Verze < 500)
            ZapisCisla(W, 1, 19);
        else
            ZapisZaznam(W, Verze, {{501, 1, 19}, {514, 1, 2}}); // the required flow is stored twice
        // The same fields serve for the bare and the block form. The first one is the required
        // flow, so it has to be the same 1 as in block 514, otherwise the saved bytes would
        // differ.
        const auto ZapisHodnoty = [&] {
            // Files before version 512 lack the third and fourth value, the mixed and the partial
            // flow. The 3 then belongs to the fan pressure, and the two flows stay 0.
            ZapisCisla(W, 1, Verze < 512 ? 7 : 9);
            // They still take up space in the file, and without them all later fields would be
            // read from the wrong place.
            for (int I = 0; I < 20; ++I)
                W.WriteFloat(0); // no longer used
            ZapisCisla(W, 1, 10);
            W.WriteFloat(3.5);
            ZapisCisla(W, 1, 10);
            W.WriteInteger(2);
        };
        if (Verze < 512)
            ZapisHodnoty();
        else
            W.List([&] { W.Block(512, ZapisHodnoty); });

        const auto Bod = Nacteny<TPracovniBodJednotka>(W, Verze);
        // The last number of the common part, which shows that it was read in full before the
        // unit's own fields.
        EXPECT_EQ(Bod->AkustickyVykonLwA, 19);
        const TCiselneHodnoty Tlaky = Verze < 512 ? TCiselneHodnoty{1, 2, 0, 0, 3, 4, 5, 6, 7}
                                                  : TCiselneHodnoty{1, 2, 3, 4, 5, 6, 7, 8, 9};
        EXPECT_EQ((TCiselneHodnoty{Bod->PozadovanyPrutokVzduchu, Bod->PozadovanyExterniTlak,
                                   Bod->SmesovanyPrutokVzduchu, Bod->CastecnyPrutokVzduchu,
                                   Bod->TlakVentilatoru, Bod->TlakovaRezerva, Bod->VystupniTlak,
                                   Bod->TlakovaZtrataZarizeni, Bod->CelkovaTlakovaZtrata}),
                  Tlaky)
            << Verze;
        EXPECT_EQ((TCiselneHodnoty{Bod->AkustickyTlakOkoli[_fr31_5], Bod->AkustickyTlakOkoli[_fr8000],
                                   Bod->AkustickyTlakOkoliLpA, Bod->AkustickyTlakOkoliVzdalenost,
                                   double(Bod->PasmoHluku)}),
                  (TCiselneHodnoty{1, 9, 10, 3.5, 2}))
            << Verze;
        if (Verze == 990) {
            EXPECT_EQ(Ulozeny(*CreateCopy(Bod.get(), nullptr)), W.Bytes().toHex());
        }
    }
    // A new object starts with 1 in these two fields, not with 0.
    EXPECT_EQ(Create<TPracovniBodJednotka>()->PasmoHluku, 1);
    EXPECT_EQ(Create<TPracovniBodJednotka>()->AkustickyTlakOkoliVzdalenost, 1);
}

TEST(PracovniBod, OfAFanLoadsEveryFileVersion)
{
    // The version just before and the first one with block 512, the first with 579, and one that
    // has them all.
    for (int Verze : {511, 512, 579, 990}) {
        TWriter W;
        if (Verze < 512)
            ZapisCisla(W, 1, 30);
        else
            ZapisZaznam(W, Verze, {{512, 1, 30}, {579, 31, 33}, {983, 34, 100}});
        const auto Bod = Nacteny<TPracovniBodVentilator>(W, Verze);
        // Three sounds of nine bands and a total each: 1 to 10, 11 to 20 and 21 to 30.
        EXPECT_EQ((TCiselneHodnoty{Bod->AkustickyVykonVytlak[0], Bod->AkustickyVykonVytlakLwA,
                                   Bod->AkustickyVykonSani[0], Bod->AkustickyVykonSaniLwA,
                                   Bod->AkustickyTlakOkoli[0], Bod->AkustickyTlakOkoliLpA}),
                  (TCiselneHodnoty{1, 10, 11, 20, 21, 30}));
        EXPECT_EQ((TCiselneHodnoty{Bod->SkutecnyPrikon, Bod->SkutecnyVykon, Bod->Ucinnost}),
                  Verze < 579 ? TCiselneHodnoty({0, 0, 0}) : TCiselneHodnoty({31, 32, 33}));
        // Block 983 holds three sounds with totals, 34 to 63, then three corrections of nine bands
        // without a total, 64 to 90, and a last sound with its total, 91 to 100. The round
        // brackets in TCiselneHodnoty(11) make eleven zeros; braces would make a single 11.
        EXPECT_EQ(
            (TCiselneHodnoty{
                Bod->AkustickyVykonVytlak_VentilatorZdroj[0], Bod->AkustickyVykonVytlak_VentilatorZdrojLwA,
                Bod->AkustickyVykonSani_VentilatorZdroj[0], Bod->AkustickyVykonSani_VentilatorZdrojLwA,
                Bod->AkustickyVykonOkoli_VentilatorZdroj[0], Bod->AkustickyVykonOkoli_VentilatorZdrojLwA,
                Bod->AkustickyVykonVytlak_Korekce[0], Bod->AkustickyVykonSani_Korekce[0],
                Bod->AkustickyVykonOkoli_Korekce[0], Bod->AkustickyVykonOkoliVne[0],
                Bod->AkustickyVykonOkoliVneLwA}),
            Verze < 983 ? TCiselneHodnoty(11)
                        : TCiselneHodnoty({34, 43, 44, 53, 54, 63, 64, 73, 82, 91, 100}));
        if (Verze == 990) {
            EXPECT_EQ(Ulozeny(*CreateCopy(Bod.get(), nullptr)), W.Bytes().toHex());
        }
    }
}

TEST(PracovniBod, OfAHeatRecoveryLoadsEveryFileVersion)
{
    // Version 671 is the last one without block 672, so the fifth value must stay 0 there.
    for (int Verze : {511, 671, 990}) {
        TWriter W;
        if (Verze < 512)
            ZapisCisla(W, 1, 4);
        else
            ZapisZaznam(W, Verze, {{512, 1, 4}, {672, 5, 5}});
        const auto Bod = Nacteny<TPracovniBodRekuperator>(W, Verze);
        EXPECT_EQ((TCiselneHodnoty{Bod->TepelnyZisk, Bod->UcinnostRekuperace, Bod->Odvlhceni,
                                   Bod->KondenzaceVody, Bod->UcinnostRekuperaceEN308}),
                  (TCiselneHodnoty{1, 2, 3, 4, Verze < 672 ? 0.0 : 5.0}));
        if (Verze == 990) {
            EXPECT_EQ(Ulozeny(*CreateCopy(Bod.get(), nullptr)), W.Bytes().toHex());
        }
    }
}

TEST(PracovniBod, PressureLoss)
{
    const auto Bod = Create<TPracovniBod>();
    Bod->KoeficientTlakuA = 2.2;
    Bod->KoeficientTlakuB = 33;
    // Flows are per hour and the formula works per second: 7200 counts as 2 and the required 3600
    // as 1. One call works out both losses.
    Bod->PrutokVzduchu = 7200;
    Bod->PozadovanyPrutokVzduchu = 3600;
    Bod->SpoctiTlakovouZtratu();
    EXPECT_DOUBLE_EQ(Bod->TlakovaZtrata, 74.8); // 2.2 * 2² + 33 * 2
    EXPECT_DOUBLE_EQ(Bod->TlakovaZtrataPriPozadovanemPrutoku, 35.2);

    Bod->SpoctiKoeficientyTlakuZpetne();
    EXPECT_DOUBLE_EQ(Bod->KoeficientTlakuA, 18.7); // 74.8 / 2²
    EXPECT_EQ(Bod->KoeficientTlakuB, 33);
    // With no flow the way back would divide by zero; the coefficient becomes 0 instead.
    Bod->PrutokVzduchu = 0;
    Bod->SpoctiTlakovouZtratu();
    Bod->SpoctiKoeficientyTlakuZpetne();
    EXPECT_EQ(Bod->TlakovaZtrata, 0);
    EXPECT_EQ(Bod->KoeficientTlakuA, 0);
}

TEST(PracovniBod, PressureBalanceOfABranch)
{
    // The unit takes 300 and the duct needs 200, so the fan has to give 500. What remains after
    // the unit is the outlet pressure and what exceeds 500 is the reserve, neither below 0: 250
    // leaves 0 and 0, 550 leaves 250 and 50.
    const struct {
        double Ventilator, Vystupni, Rezerva;
        bool Vyhovuje;
    } Cases[] = {{250, 0, 0, false}, {400, 100, 0, false}, {500, 200, 0, true}, {550, 250, 50, true}};
    for (const auto &Case : Cases) {
        const auto Bod = Create<TPracovniBodJednotka>();
        Bod->TlakovaZtrataZarizeni = 300;
        Bod->PozadovanyExterniTlak = 200;
        Bod->TlakVentilatoru = Case.Ventilator;
        Bod->DopoctiTlak();
        EXPECT_EQ(Bod->CelkovaTlakovaZtrata, 500);
        EXPECT_EQ(Bod->VystupniTlak, Case.Vystupni);
        EXPECT_EQ(Bod->TlakovaRezerva, Case.Rezerva);
        EXPECT_EQ(Bod->TlakVyhovuje(), Case.Vyhovuje);
        EXPECT_TRUE(Bod->PrutokVyhovuje()); // 0 of 0
    }
}

TEST(PracovniBod, AirState)
{
    const auto Bod = Create<TPracovniBod>();
    const auto Dalsi = Create<TPracovniBod>();
    Bod->VstupniTeplota = -12;
    Bod->VstupniVlhkost = 90;
    Bod->ZapisVstupNaVystup();
    EXPECT_EQ(Bod->DejVystup().Teplota, -12);
    EXPECT_EQ(Bod->DejVystup().RelativniVlhkost.Hodnota, 90);
    Dalsi->ZkopirujVstup(Bod.get());
    // Without a source the call changes nothing, so the values of the line before are still there.
    Dalsi->ZkopirujVstup(nullptr);
    EXPECT_EQ(Dalsi->DejVstup().Teplota, -12);
    EXPECT_EQ(Dalsi->DejVstup().RelativniVlhkost.Hodnota, 90);
    // Only the inlet is filled; the outlet keeps its initial 0.
    EXPECT_EQ(Dalsi->VystupniVlhkost, 0);
}

TEST(PracovniBod, EveryFieldIsCopiedAndStored)
{
    // The counts agree with the blocks written above, 19 and 2 numbers here. A letter without a
    // count, as in "672 f", stands for one field.
    ZkontrolujUlozeni<TPracovniBod>("501 19f; 514 2f");
    ZkontrolujUlozeni<TPracovniBodVentilator>("512 30f; 579 3f; 983 67f");
    ZkontrolujUlozeni<TPracovniBodRekuperator>("512 4f; 672 f");
}
