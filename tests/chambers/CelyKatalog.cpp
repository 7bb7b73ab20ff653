/*
 * Puts each kind of chamber that a unit offers into a fresh unit, for each product line, size and
 * both device kinds, and checks that it can be placed, has a type where one is needed, and brings
 * prices above 0.
 */
#include "JednotkaVzorku.h"
#include "Navrhar_S_Ceny.h"
#include "TovarnaKomor.h"

// Whatever a product line offers can be put into each of its sizes, with a type and a price.
TEST_F(JednotkaVzorku, EveryKindStandsInEverySizeWithItsPrice)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO})
        for (const int Velikost : DejSeznamVelikosti(Rada))
            for (const TDruhZarizeni DruhZarizeni : {_druhZarizeniPrivod, _druhZarizeniPrivodOdvod}) {
                NovaJednotka(Rada, Velikost, DruhZarizeni);
                // Air at 1.5 m/s through the cross-section in mm: 1000 x 1000 gives 5400 m³/h. The
                // unit is built again below with this flow.
                const double Prutok = Jednotka->DejSirku() * Jednotka->DejVysku() / 1e6 * 3600 * 1.5;
                for (const TDruhElementu Druh : DejSeznamDruhuKomor(*Jednotka)) {
                    NovaJednotka(Rada, Velikost, DruhZarizeni, Prutok, /*AExterniTlak=*/100);
                    // An end element goes in behind a filter, whose own price item must not pass
                    // for that of the element.
                    TKomora *Filtr = Druh == _deKoncovyElement ? Vloz(_deFiltr) : nullptr;
                    const TKomora *Komora = Vloz(Druh, Filtr);
                    const auto Popis = testing::Message()
                                       << qPrintable(Jednotka->VelikostID()) << " kind " << Druh;
                    ASSERT_TRUE(Komora) << Popis;
                    EXPECT_TRUE(!Komora->TypID.isEmpty() || !Komora->JeTypNutny()) << Popis;
                    EXPECT_GT(Jednotka->CenovyRozpis.Count(), Filtr ? 1 : 0) << Popis;
                    for (const TCenaPolozka *Polozka : Jednotka->CenovyRozpis.Items<TCenaPolozka>())
                        EXPECT_GT(Polozka->Cena, 0) << Popis << ' ' << qPrintable(Polozka->CenikID);
                }
            }
}
