/*
 * Runs filters through size switches and type changes in a sample unit. When the size changes, the
 * filtration classes must survive while the kind of filter may differ, and a size without those
 * classes leaves the type empty. The first test edits catalogue rows before each switch, so the
 * search meets the altered data.
 */
#include "Kom_006_Filtr.h"

#include "Datafile.h"
#include "JednotkaVzorku.h"
#include "Kontext.h"

using Filtr = JednotkaVzorku;

TEST_F(Filtr, RatherChangesItsKindThanItsClass)
{
    TTabulkaHodnot &Filtry = *Kontext().Filtry;
    NovaJednotka(_radaGURAN, 10);
    const int Prvni = Vloz(_deFiltr)->ID;
    const int Druhy = Vloz(_deFiltr, Jednotka->DejKomoru(Prvni))->ID;
    for (const int ID : {Prvni, Druhy})
        Jednotka->DejKomoru(ID)->NastavTyp("FILTR_GURAN_010_M5_F7");

    for (const char *Typ :
         {"FILTR_GURAN_016_M5_F7", "FILTR_GURAN_016_M5_F7_EMAIL", "FILTR_GURAN_016_M5_F7_AKV1"})
        Filtry.SetValue(Typ, "DRUH_1", "DESK");
    Jednotka->PrepniNaVelikost(16);
    for (const int ID : {Prvni, Druhy}) {
        // Chambers are looked up by ID after the switch, so no pointer has to outlive it.
        const auto &F = static_cast<TKomoraFiltr &>(*Jednotka->DejKomoru(ID));
        EXPECT_EQ(F.TypID, "FILTR_GURAN_016_M5_F7");
        EXPECT_EQ(F.DruhFiltru1, 1);
    }
    // Without a type the user is told; no other class takes its place.
    Filtry.SetValue("FILTR_GURAN_025_M5_F7", "FILTRACE_2", "F8");
    Jednotka->PrepniNaVelikost(25);
    EXPECT_EQ(Jednotka->DejKomoru(Prvni)->TypID.toStdString(), "");
}

TEST_F(Filtr, TellsItsClass)
{
    auto &F = static_cast<TKomoraFiltr &>(*Vloz(_deFiltr));
    const struct {
        const char *Typ, *Text;
        int Trida;
    } Cases[] = {{"FILTR_GURAN_010_G4", "G4", 4},
                 {"FILTR_GURAN_010_M5_F7", "M5 / F7", 7},
                 {"FILTR_GURAN_010_F9", "F9", 9}};
    // With two stages the second one decides: M5 / F7 counts as class 7.
    for (const auto &Case : Cases) {
        F.NastavTyp(Case.Typ);
        EXPECT_EQ(F.DejHodnotu("PARAMETRY"), Case.Text);
        EXPECT_EQ(F.DejTriduFiltrace(), Case.Trida);
    }
    EXPECT_EQ(F.DejTextDruhFiltru(3, "EN"), "bag");
    EXPECT_EQ(F.DejTextDruhFiltru(4), ""); // documents do not name frame filters
}
