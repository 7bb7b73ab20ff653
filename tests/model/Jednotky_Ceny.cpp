/*
 * Checks how the price lines of a unit are rebuilt and what survives from the lines before.
 * SpoctiCenu gathers the order numbers of the chambers and other parts, looks them up in the price
 * list and carries over what the user has set. The tests change the catalogue, the list or the
 * unit, price it again and compare the lines as text through Rozpis. The catalogue and the price
 * list belong to the shared Kontext(), so they have to be changed before pricing, and lines are
 * fetched by index again afterwards, since their positions can shift.
 */
#include "Akce.h"
#include "Datafile.h"
#include "Kontext.h"
#include "qrv_Data.h"
#include "Tabulky.h"
#include "ZkusebniJednotka.h"

namespace {

// A filter with two equal accessories behind a heater.
class CenyJednotky : public ZkusebniJednotka {
protected:
    void SetUp() override
    {
        // The base class has to come first, as it provides Jednotka. The catalogue must be filled
        // before Vloz, so that the filter finds its default type.
        ZkusebniJednotka::SetUp();
        NastavKody("C-F7; C-P; C-P");
        Kontext().Cenik->ReadFromLines(Radky("CV|CENA|RABAT|PARAMETRY_VYBER\n"
                                             "C-F7|1500|A|\nC-P|100|A|\nC-N|50|A|\nC-OHV|4000|B|\n"
                                             "C-ST|900|B|STRISKA_GURAN"));
        // Group B is left out on purpose: the heater gets no discount, and its 4000 stay 4000.
        Jednotka->RabatoveSkupiny.Skupiny = {{"A", 10}};
        Ohrivac = Vloz(_deOhrivacVodni);
        Filtr = Vloz(_deFiltr, Ohrivac);
        Jednotka->SpoctiCenu();
    }

    // The numbers are separated by semicolons: the first stands for the filter, the others for its
    // accessories. A number given twice makes two lines.
    void NastavKody(const QString &AKodyFiltru)
    {
        Kontext().Filtry->NactiObsah(
            Radky("ID|TYP|VELIKOST|DELKA|HM|CV|DEFAULT\nF10_F7|F7|10|433.3|12|" + AKodyFiltru + "|1"));
    }

    TCenaPolozka *Polozka(int AIndex) { return Jednotka->CenovyRozpis.GetObjectAt<TCenaPolozka>(AIndex); }

    // "code price discount parameters"
    QStringList Rozpis() const
    {
        // Besides building the text, this checks in passing that the lines belong to the unit and
        // that the discounted price is rounded, such as 1500 * 90 / 100 = 1350. Without parameters
        // a line ends in a space, which the expected texts must have too.
        QStringList Radky;
        for (const TCenaPolozka *P : Jednotka->CenovyRozpis.Items<TCenaPolozka>()) {
            EXPECT_EQ(P->Owner, Jednotka.get());
            EXPECT_EQ(P->CenaPoRabatu, std::nearbyint(P->Cena * (100 - P->Rabat) / 100));
            Radky += QString("%1 %2 %3 %4").arg(P->CenikID).arg(P->Cena).arg(P->Rabat).arg(P->Parametry);
        }
        return Radky;
    }

    TKomora *Ohrivac = nullptr;
    TKomora *Filtr = nullptr;
};

} // namespace

TEST_F(CenyJednotky, StandInTheOrderOfTheirKinds)
{
    EXPECT_EQ(Rozpis(), (QStringList{"C-F7 1500 10 ", "C-P 100 10 ", "C-P 100 10 ", "C-OHV 4000 0 "}));
    EXPECT_EQ(Jednotka->CenaCelkem, 5700);
    EXPECT_EQ(Jednotka->CenaCelkemPoRabatu, 1350 + 90 + 90 + 4000);

    // The second filter's three lines follow the first one's as a group. The heater stays behind
    // them although it was inserted first, and the roof comes last.
    Vloz(_deFiltr, Filtr); // the lines of two filters do not mix
    Jednotka->Striska->Provedeni = 1;
    Jednotka->Striska->PlochaUctovana = 1e6;
    Jednotka->SpoctiCenu();
    EXPECT_EQ(Rozpis(),
              (QStringList{"C-F7 1500 10 ", "C-P 100 10 ", "C-P 100 10 ", "C-F7 1500 10 ", "C-P 100 10 ",
                           "C-P 100 10 ", "C-OHV 4000 0 ", "C-ST 900 0 " + Polozka(7)->Parametry}));
}

TEST_F(CenyJednotky, WhatTheUserHasSetSurvivesEdits)
{
    // The user's own line has the number and the element of a real accessory, so matching by these
    // alone would confuse the two. It is put in front and must come out last, untouched.
    auto Vlastni = Create<TCenaPolozka>(Jednotka.get());
    Vlastni->CenikID = "C-P";
    Vlastni->Cena = 7;
    Vlastni->ElementID = Filtr->ID;
    Vlastni->PolozkuPridalUzivatel = true;
    Vlastni->SpoctiCenuPoRabatu();
    Jednotka->CenovyRozpis.InsertAt(0, std::move(Vlastni));
    // The inserted line has shifted the others by one: 1 is the filter and 3 the second of two
    // equal accessories. Only that second one may keep 77 and its parameters.
    Polozka(1)->Rabat = 25;
    Polozka(3)->Cena = 77;
    Polozka(3)->CenuZadalUzivatelPrimo = true;
    Polozka(3)->Parametry = "230 V";

    const QStringList Ocekavany = {"C-F7 1500 25 ", "C-P 100 10 ", "C-P 77 10 230 V", "C-OHV 4000 0 ",
                                   "C-P 7 0 "};
    Jednotka->SpoctiCenu();
    EXPECT_EQ(Rozpis(), Ocekavany);
    Jednotka->ZrcadloveOtoc();
    EXPECT_EQ(Rozpis(), Ocekavany);
    EXPECT_EQ(Jednotka->PresunKomoru(Filtr, Ohrivac, _stL), TVysledekUpravy::Hotovo);
    EXPECT_EQ(Rozpis(), Ocekavany);

    // A new number in front moves the former lines, so they have to be found by what they stand
    // for and not by their index.
    NastavKody("C-N; C-F7; C-P; C-P"); // another accessory before them
    Jednotka->SpoctiCenu();
    EXPECT_EQ(Rozpis(), QStringList("C-N 50 10 ") + Ocekavany);

    // Parameters equal to those of the database no longer count as set by the user, so they return
    // to empty. The price of 77 has a flag of its own and stays.
    Polozka(3)->Parametry = Polozka(3)->DatabazeParametry; // taken back
    Jednotka->SpoctiCenu();
    EXPECT_EQ(Rozpis().at(3), "C-P 77 10 ");
}

// Another program may have had the file open when this one began.
TEST_F(CenyJednotky, StayWhileThePriceListIsMissing)
{
    Kontext().Cenik->ReadFromLines(Radky("CV|CENA|RABAT|NAZEV_|PARAMETRY_VYBER\nC-F7|1500|A|Filtr\n"
                                         "C-P|100|A|Rámeček\nC-OHV|4000|B|Ohřívač\n"
                                         "C-ST|900|A|Stříška|STRISKA_GURAN\nC-RAM|70|A|Rám|RAM_0_GURAN_010"));
    Jednotka->Striska->Provedeni = Jednotka->Ram->Provedeni = 1;
    Jednotka->Striska->PlochaUctovana = 1e6;
    Jednotka->Ram->DelkaObvoduUctovana = 2000;
    Jednotka->SpoctiCenu();
    const QStringList Ocekavany = Rozpis();
    ASSERT_EQ(Ocekavany.size(), 6);
    // Without a type the lines of the roof and the frame can only be recognised by other means.
    Polozka(4)->TypID = Polozka(5)->TypID = ""; // as older versions left it

    Kontext().Cenik->DeleteAllRecords();
    // The second round starts from lines that were themselves made without a list, so a loss that
    // builds up gradually would show.
    for (int I = 0; I < 2; ++I) {
        Jednotka->SpoctiCenu();
        EXPECT_EQ(Rozpis(), Ocekavany);
        EXPECT_EQ(Polozka(0)->Nazev + Polozka(4)->Nazev + Polozka(5)->Nazev, "FiltrStříškaRám");
        EXPECT_FALSE(Polozka(5)->PolozkaNenalezenaVCeniku);
    }
    // The missing list must not keep alive what the unit no longer has: the roof's line, index 4,
    // goes and the rest stays.
    Jednotka->Striska->Provedeni = 0;
    Jednotka->SpoctiCenu();
    EXPECT_EQ(Rozpis(), Ocekavany.mid(0, 4) + Ocekavany.mid(5));

    // A new order number of the same type; its price comes with the list.
    NastavKody("N-F7; C-P; C-P");
    Polozka(0)->Rabat = 25;
    // The type is still F10_F7, so name, price and the discount of 25 pass to the new number. The
    // flag says that the price was not confirmed by the list.
    for (int I = 0; I < 2; ++I) {
        Jednotka->SpoctiCenu();
        EXPECT_EQ(Rozpis().at(0), "N-F7 1500 25 ");
        EXPECT_EQ(Polozka(0)->Nazev, "Filtr");
        EXPECT_TRUE(Polozka(0)->PolozkaNenalezenaVCeniku);
    }
}

// With the same order number, or else of the same type, or else with the same name in the price list. What
// the user has typed goes with the line, and so does what the list doesn't tell.
TEST_F(CenyJednotky, ANewLineContinuesTheOneThatStandsForTheSameThing)
{
    // A row describes a former line and the texts "type group price" expected after it, with "?"
    // for a number not found in the list. In the fourth row neither number nor type fits, but "F7
    // plech" is the name in the full list, so the line continues only while that list is there.
    const struct {
        const char *Cislo, *TypID, *Typ;   // of the line before
        const char *Ma, *Nema, *Neni;      // line after: the list has its number, lacks it, can't be read
        bool Pokracuje, PokracujeBezNazvu; // the latter without the name of the list
    } Cases[] = {
        {"C-F7", "F10_G4", "starý", "F7 plech A 1500", "F7 B 0?", "starý B 700", true, true},
        {"C-F7", "", "starý", "F7 plech A 1500", "starý B 0?", "starý B 700", true, true},
        {"C-X", "F10_F7", "starý", "F7 plech A 1500", "starý B 0?", "starý B 700?", true, true},
        {"C-X", "F10_G4", "F7 plech", "F7 plech A 1500", "F7  0?", "F7  0?", true, false},
        {"C-X", "F10_G4", "starý", "F7 plech A 1500", "F7  0?", "F7  0?", false, false},
        {"C-X", "", "starý", "F7 plech A 1500", "F7  0?", "F7  0?", false, false},
    };
    // The header alone stands for a list that cannot be read. The second list can be read but
    // lacks C-F7, and the third has it.
    const QString Prazdny = "CV|CENA|RABAT|TYP_", Bez = Prazdny + "\nC-P|100|A|",
                  S = Bez + "\nC-F7|1500|A|F7 plech";
    NastavKody("C-F7");
    for (const auto &Case : Cases)
        for (const auto &[Cenik, Ocekavany] : {std::pair(S, Case.Ma), {Bez, Case.Nema}, {Prazdny, Case.Neni}})
            for (const bool Zadane : {false, true}) {
                SCOPED_TRACE(
                    QString("%1 %2 %3: %4").arg(Case.Cislo, Case.TypID, Case.Typ, Ocekavany).toStdString());
                // The full list first yields a regular line, which is then rewritten into the
                // former one. Its discount of 20 is that of group B, so it does not look typed,
                // whereas 1111, 25 and "230 V" do.
                Kontext().Cenik->ReadFromLines(Radky(S));
                Jednotka->RabatoveSkupiny.Skupiny = {{"A", 10}, {"B", 20}};
                Jednotka->CenovyRozpis.Clear();
                Jednotka->SpoctiCenu();
                TCenaPolozka &P = *Polozka(0);
                P.CenikID = P.DatabazeCenikID = Case.Cislo;
                P.TypID = Case.TypID;
                P.Typ = P.DatabazeTyp = Case.Typ;
                P.RabatovaSkupina = "B";
                P.Cena = Zadane ? 1111 : 700;
                P.CenuZadalUzivatelPrimo = Zadane;
                P.Rabat = Zadane ? 25 : 20;
                P.Parametry = Zadane ? "230 V" : "";

                Kontext().Cenik->ReadFromLines(Radky(Cenik));
                Jednotka->SpoctiCenu();
                const TCenaPolozka &N = *Polozka(0);
                const bool Nalezena = !N.PolozkaNenalezenaVCeniku;
                // Only the full list knows the name, so with the other two the stricter column
                // applies.
                if (Zadane && (Cenik == S ? Case.Pokracuje : Case.PokracujeBezNazvu))
                    EXPECT_EQ(Rozpis().at(0), "C-F7 1111 25 230 V");
                else
                    EXPECT_EQ(QString("%1 %2 %3%4")
                                  .arg(N.Typ, N.RabatovaSkupina)
                                  .arg(N.Cena)
                                  .arg(Nalezena ? "" : "?"),
                              Ocekavany);
            }
}

// A maker gives types that are priced on request one number, and the price list lacks it.
TEST_F(CenyJednotky, ANumberOfSeveralTypesSaysNothingOfTheOneThatIsBuiltIn)
{
    // Both types share one number, so the name of the line has to follow the built-in type and not
    // the former line.
    Kontext().Filtry->NactiObsah(Radky("ID|TYP|VELIKOST|DELKA|HM|CV|DEFAULT\n"
                                       "F10_F7|F7|10|433.3|12|NA DOTAZ; C-P|1\n"
                                       "F10_G4|G4|10|433.3|12|NA DOTAZ; C-P|0"));
    const QStringList Cenik = Radky("CV|CENA|RABAT|TYP_\nC-P|100|A|rámeček");
    const auto Vymen = [this](const char *ATyp) {
        Filtr->NastavTyp(ATyp);
        Jednotka->ProvedVypocty();
        return Polozka(0)->Typ + ", " + Polozka(1)->Typ;
    };
    Kontext().Cenik->ReadFromLines(Cenik);
    Jednotka->SpoctiCenu();
    Polozka(0)->Cena = 1111;
    Polozka(0)->CenuZadalUzivatelPrimo = true;
    EXPECT_EQ(Vymen("F10_G4"), "G4, rámeček");
    Kontext().Cenik->DeleteAllRecords();
    // Going back while the list is empty is the hard case: the old line says G4 under the same
    // number, yet F7 is expected. The typed 1111 lasts through both changes.
    EXPECT_EQ(Vymen("F10_F7"), "F7, rámeček");
    Kontext().Cenik->ReadFromLines(Cenik);
    Jednotka->SpoctiCenu();
    EXPECT_EQ(Polozka(0)->Typ + ", " + Polozka(1)->Typ, "F7, rámeček");
    EXPECT_EQ(Polozka(0)->Cena, 1111);
}

// Whether the price list can be read meanwhile makes no difference in the end.
TEST_F(CenyJednotky, ABlockIsSoldAsNeitherOfItsChambers)
{
    const QStringList Cenik = Radky("CV|CENA|RABAT\nC-F7|1500|A\nC-P|100|A\nC-OHV|4000|B\nC-FO|5000|A");
    const auto Zadej = [this](double ACena) {
        Polozka(0)->Cena = ACena;
        Polozka(0)->CenuZadalUzivatelPrimo = true;
    };
    // Joining on the left side turns the filter and the heater into one block with the single
    // number C-FO; separating them brings back their two lines.
    const auto Spoj = [this](bool ASpojit) {
        Filtr->Zkompaktneni[_stL] = ASpojit;
        Filtr->NastavZkompaktneni();
        Jednotka->ProvedVypocty();
    };
    NastavKody("C-F7");
    for (const bool BezCeniku : {false, true}) {
        SCOPED_TRACE(BezCeniku);
        // The change itself runs with or without a price list, then the list is restored and the
        // unit priced again. Both ways must end in the same lines.
        const auto Uprav = [&](const std::function<void()> &AUprava) {
            if (BezCeniku)
                Kontext().Cenik->DeleteAllRecords();
            AUprava();
            Kontext().Cenik->ReadFromLines(Cenik);
            Jednotka->SpoctiCenu();
            return Rozpis();
        };
        Kontext().Cenik->ReadFromLines(Cenik);
        Jednotka->SpoctiCenu();
        // A price typed for the filter does not apply to the block, which costs 5000 from the
        // list. Likewise the 7000 typed for the block is gone once it is split.
        Zadej(9000);
        EXPECT_EQ(Uprav([&] { Spoj(true); }), QStringList("C-FO 5000 10 "));
        Zadej(7000);
        // Mirroring swaps the order of the chambers but it is still the same block, so its price
        // stays. The second turn restores the order that Spoj expects.
        EXPECT_EQ(Uprav([&] { Jednotka->ZrcadloveOtoc(); }), QStringList("C-FO 7000 10 "));
        EXPECT_EQ(Uprav([&] { Jednotka->ZrcadloveOtoc(); }), QStringList("C-FO 7000 10 "));
        EXPECT_EQ(Uprav([&] { Spoj(false); }), (QStringList{"C-F7 1500 10 ", "C-OHV 4000 0 "}));
    }

    // Earlier programs wrote the first chamber's type into its line, and the oldest stored no text for it.
    Spoj(true);
    Zadej(7000);
    // Which chamber the line belongs to is read from its ElementID, and that chamber's type is
    // entered in place of the block's own.
    Polozka(0)->TypID = Polozka(0)->ElementID == Filtr->ID ? Filtr->TypID : Ohrivac->TypID;
    TWriter W;
    {
        // Saving and loading both need the old version; the braces end it before the pricing that
        // follows.
        const TVerzeSouboruScope Verze(977);
        ASSERT_TRUE(Jednotka->Save(W));
        TReader R(W.Bytes());
        ASSERT_TRUE(Jednotka->Load(R));
    }
    Kontext().Cenik->DeleteAllRecords();
    Jednotka->SpoctiCenu();
    EXPECT_EQ(Rozpis(), QStringList("C-FO 7000 10 "));
    // With neither former lines nor a list, the name can only be put together from the two
    // chambers.
    Jednotka->CenovyRozpis.Clear();
    Jednotka->SpoctiCenu();
    EXPECT_EQ(Polozka(0)->Typ, "OHV + F7");
}

TEST_F(CenyJednotky, ADiscountBelongsToItsGroup)
{
    Jednotka->RabatoveSkupiny.Skupiny = {{"A", 10}, {"B", 20}};
    const auto NastavSkupinu = [](const QString &ASkupina) {
        // Only the heater is in this list, but the filter's three lines remain, so the heater is
        // still at index 3.
        Kontext().Cenik->ReadFromLines(Radky("CV|CENA|RABAT\nC-OHV|4000|" + ASkupina));
    };
    const struct {
        const char *Puvodni, *Nova; // groups
        int Zadany;                 // discount; -1: that of the group
        int Rabat;
    } Cases[] = {{"", "A", -1, 10}, {"A", "B", -1, 20}, {"A", "", -1, 10}, {"A", "B", 0, 0}, {"", "A", 5, 5}};
    // A discount that was not typed follows the group: from A to B it goes from 10 to 20. It stays
    // at 10 when the new list names no group. A typed 0 is a real choice and must not be taken for
    // a missing value.
    for (const auto &Case : Cases) {
        Jednotka->CenovyRozpis.Clear();
        NastavSkupinu(Case.Puvodni);
        Jednotka->SpoctiCenu();
        if (Case.Zadany >= 0)
            Polozka(3)->Rabat = Case.Zadany;
        NastavSkupinu(Case.Nova);
        Jednotka->SpoctiCenu();
        EXPECT_EQ(Polozka(3)->Rabat, Case.Rabat) << Case.Puvodni << " > " << Case.Nova;
    }
}

TEST_F(CenyJednotky, AGroupWithAnotherNameKeepsItsDiscount)
{
    using TSkupiny = std::array<const char *, 3>; // of filter, its accessories and heater
    const auto Ocen = [this](const TSkupiny &ASkupiny) {
        Kontext().Cenik->ReadFromLines(Radky(QString("CV|CENA|RABAT\nC-F7|1500|%1\nC-P|100|%2\nC-OHV|4000|%3")
                                                 .arg(ASkupiny[0], ASkupiny[1], ASkupiny[2])));
        Jednotka->SpoctiCenu();
    };
    // When the lines of group A come back as N, N takes over the 10 percent. In the second row the
    // name B passes to the former A lines, so B now means 10 and the heater's new group N means 0.
    const struct {
        TSkupiny Puvodni, Nove;
        std::array<double, 3> Rabaty;
    } Cases[] = {{{"A", "A", "B"}, {"N", "N", "B"}, {10, 10, 0}},
                 {{"A", "A", "B"}, {"B", "B", "N"}, {10, 10, 0}}, // B has another meaning now
                 {{"", "A", "B"}, {"N", "N", "B"}, {10, 10, 0}}};
    for (const auto &Case : Cases) {
        Jednotka->CenovyRozpis.Clear();
        Jednotka->RabatoveSkupiny.Skupiny = {{"A", 10}};
        Ocen(Case.Puvodni);
        // Pricing may have added groups to the list, so it is set back to the single entry before
        // the names change.
        Jednotka->RabatoveSkupiny.Skupiny = {{"A", 10}}; // as older versions stored it
        Ocen(Case.Nove);
        for (int I = 0; I < 3; ++I) {
            // The second C-P, index 2, is passed over, since it shares its group with the first.
            // The discount must be found both in the line and under the new group name.
            EXPECT_EQ(Polozka(I < 2 ? I : 3)->Rabat, Case.Rabaty[I]) << Case.Nove[I];
            EXPECT_EQ(Jednotka->DejRabat(Case.Nove[I]), Case.Rabaty[I]) << Case.Nove[I];
        }
    }
}

// Types and order numbers go from one year to the next; what the user has set stays.
TEST_F(CenyJednotky, AnotherCatalogueKeepsTheLines)
{
    const auto Nastav = [this](int AIndex, double ACena, double ARabat, const QString &AParametry) {
        // A price of 0 means that none was typed, so the second accessory differs from the first
        // only in its discount of 30 and takes its price from the list.
        Polozka(AIndex)->Cena = ACena;
        Polozka(AIndex)->CenuZadalUzivatelPrimo = ACena > 0;
        Polozka(AIndex)->Rabat = ARabat;
        Polozka(AIndex)->Parametry = AParametry;
    };
    Nastav(0, 1111, 25, "230 V");
    Nastav(2, 0, 30, "");
    // The rows go from a mere change of price over new numbers and dropped accessories to a type
    // that neither catalogue nor list knows. In the last one the typed 1111 stays, while untyped
    // prices fall to 0.
    const struct {
        const char *Kody;  // of the filter; without them its type is no longer in the catalogue
        const char *Cenik; // rows of the filter
        QStringList Rozpis;
    } Cases[] = {
        {"C-F7; C-P; C-P", "C-F7|2000|A\nC-P|120|A", {"C-F7 1111 25 230 V", "C-P 120 10 ", "C-P 120 30 "}},
        {"N-F7; C-P; C-P", "N-F7|2000|A\nC-P|120|A", {"N-F7 1111 25 230 V", "C-P 120 10 ", "C-P 120 30 "}},
        {"N-F7; N-P; N-P", "N-F7|2000|A\nN-P|120|A", {"N-F7 1111 25 230 V", "N-P 120 10 ", "N-P 120 30 "}},
        {"C-N; C-F7", "C-F7|2000|A\nC-P|120|A\nC-N|5|A", {"C-N 5 10 ", "C-F7 1111 25 230 V"}},
        {"", "C-F7|2000|A\nC-P|120|A", {"C-F7 1111 25 230 V", "C-P 120 10 ", "C-P 120 30 "}},
        {"", "C-X|1|A", {"C-F7 1111 25 230 V", "C-P 0 10 ", "C-P 0 30 "}}, // on request
    };
    const auto Puvodni = CreateCopy(Jednotka.get(), nullptr);
    for (const auto &Case : Cases) {
        // Starting from the same copy keeps the changes of one case out of the next.
        Jednotka->Assign(Puvodni.get());
        if (QString(Case.Kody).isEmpty())
            Kontext().Filtry->OdstranIdentifikator("F10_F7");
        else
            NastavKody(Case.Kody);
        Kontext().Cenik->ReadFromLines(Radky(QString("CV|CENA|RABAT|NAZEV_\nC-OHV|4000|B|\n") + Case.Cenik));
        for (int I = 0; I < 2; ++I) { // the same every time
            Jednotka->SpoctiCenu();
            EXPECT_EQ(Rozpis(), Case.Rozpis + QStringList("C-OHV 4000 0 ")) << Case.Kody << Case.Cenik;
        }
    }

    Jednotka->Assign(Puvodni.get());
    NastavKody("N-F7; C-P; C-P");
    Kontext().Cenik->ReadFromLines(Radky("CV|CENA|RABAT\nN-F7|2000|A\nC-P|120|A\nC-OHV|4000|B"));
    // Without these two stored values the price and the discount still carry over, but the
    // parameters do not.
    Polozka(0)->DatabazeCenikID = Polozka(0)->DatabazeTyp = ""; // an old file
    Jednotka->SpoctiCenu();
    EXPECT_EQ(Rozpis().at(0), "N-F7 1111 25 ");
}

TEST_F(CenyJednotky, ATypeThatTakesTheirPlaceGetsWhatTheUserHasSet)
{
    // Removes the filter's type from the catalogue and offers another one as the default, which
    // the calculation then has to choose. The check at the end makes sure that the replacement
    // really took place.
    const auto Nahrad = [this](const char *ANovy, const char *AKod = "C-N") {
        Kontext().Filtry->OdstranIdentifikator(Filtr->TypID);
        Kontext().Filtry->NactiObsah(
            Radky(QString("ID|TYP|VELIKOST|DELKA|HM|CV|DEFAULT\n%1|%1|10|433.3|12|%2; C-P; C-P|1")
                      .arg(ANovy, AKod)));
        Jednotka->ProvedVypocty();
        EXPECT_EQ(Filtr->TypID, ANovy);
    };
    Polozka(0)->Cena = 1111;
    Polozka(0)->CenuZadalUzivatelPrimo = true;
    Polozka(0)->Parametry = "230 V";
    Polozka(2)->Rabat = 30;
    Nahrad("E1");
    // The filter's number has changed from C-F7 to C-N, yet price and parameters go with it, and
    // the 30 stays with the second of the equal accessories.
    const QStringList Ocekavany = {"C-N 1111 10 230 V", "C-P 100 10 ", "C-P 100 30 ", "C-OHV 4000 0 "};
    EXPECT_EQ(Rozpis(), Ocekavany);

    // What has the same number is the same thing, also without a price list.
    Polozka(1)->Typ = Polozka(1)->DatabazeTyp = "rámeček";
    Kontext().Cenik->DeleteAllRecords();
    Nahrad("E2");
    EXPECT_EQ(Rozpis(), Ocekavany);
    EXPECT_EQ(Polozka(0)->Typ + ", " + Polozka(1)->Typ, "E2, rámeček");

    // Another number is another price, also when it only begins alike.
    Polozka(0)->CenuZadalUzivatelPrimo = false;
    // C-NL begins like C-N but is another number, so the untyped price is not reused and becomes 0
    // without a list. The parameters and the discount are kept.
    Nahrad("E3", "C-NL");
    EXPECT_EQ(Rozpis(), QStringList("C-NL 0 10 230 V") + Ocekavany.mid(1));
}

// Opening a project prices nothing anew, also when something in it has to be repaired.
TEST_F(CenyJednotky, ARepairedProjectKeepsItsPrices)
{
    // An ID of -1 forces a repair on loading. Pricing afterwards makes the lines refer to it.
    Filtr->ID = -1;
    Jednotka->SpoctiCenu();
    const auto Akce = Create<TAkce>();
    // The project owns the unit from here on, and the fixture's Jednotka is empty.
    Akce->PridejZarizeni(std::move(Jednotka));
    const TVerzeSouboruScope Verze(653);
    TWriter W;
    ASSERT_TRUE(Akce->Save(W));
    // The list now says 9999 for the heater, so a total of 4000 proves that loading did not price
    // it again. Of the four lines only the heater's is left.
    Kontext().Cenik->ReadFromLines(Radky("CV|CENA|RABAT\nC-OHV|9999|B"));
    TReader R(W.Bytes());
    const auto Nova = Create<TAkce>();
    ASSERT_TRUE(Nova->Load(R));
    EXPECT_EQ(Nova->DejZarizeni(1)->CenovyRozpis.Count(), 1);
    EXPECT_EQ(Nova->ParametryAkce->CenaCelkem, 4000);
}

TEST_F(CenyJednotky, WeightOfTheUnit)
{
    // Roof and frame have a weight from the start, but it counts only once Provedeni is set. The
    // 12 is the filter's weight from the HM column.
    Jednotka->Striska->Hmotnost = 30;
    Jednotka->Ram->Hmotnost = 20;
    Jednotka->SpoctiHmotnost();
    EXPECT_EQ(Jednotka->Hmotnost, 25 + 12);
    Jednotka->Striska->Provedeni = Jednotka->Ram->Provedeni = 1;
    Jednotka->SpoctiHmotnost();
    EXPECT_EQ(Jednotka->Hmotnost, 25 + 12 + 30 + 20);
}
