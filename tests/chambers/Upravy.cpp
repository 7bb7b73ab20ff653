/*
 * Edits units built from chambers, in random series and in fixed steps, and checks that they stay
 * whole. The fixture writes the chamber list to bytes, so the states before and after an edit can
 * be compared. The random test inserts, moves or removes only when the unit says it can, and
 * checks the connections after each step. The other two tests hold on to one chamber and compare
 * its corner or its type across changes.
 */
#include "JednotkaVzorku.h"
#include "TovarnaKomor.h"

#include <random>

namespace {

class Upravy : public JednotkaVzorku {
protected:
    QByteArray Obsah() const
    {
        TWriter W;
        Jednotka->SeznamKomor.Save(W);
        return W.Bytes();
    }
};

} // namespace

// What the main window offers, in any order: it asks first whether an edit is possible.
TEST_F(Upravy, KeepUnitsOfAllLinesWhole)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO}) {
        // The seed is the same for each series and the standard fixes what mt19937 returns, so a
        // failing step can be run again. One draw more or fewer changes the edits after it.
        std::mt19937 Nahoda(1);
        const auto Vyber = [&](size_t APocet) { return int(Nahoda() % APocet); };
        const TMistoPripojeni Mista[] = {_stL, _stP, _stLD, _stPH};
        NovaJednotka(Rada, 25, _druhZarizeniPrivodOdvod);
        auto Druhy = DejSeznamDruhuKomor(*Jednotka);
        std::erase(Druhy, _deRekuperatorDeskovy); // one is enough
        std::erase(Druhy, _deRekuperatorRotacni);
        std::erase(Druhy, _deOhrivacPlynovy); // may be higher than its storey
        Vloz(_deRekuperatorDeskovy);
        // HasFailure covers the whole test: after a failure the later series are still built, but
        // make no step.
        for (int Krok = 0; Krok < 100 && !HasFailure(); ++Krok) {
            TSeznamKomor &Seznam = Jednotka->SeznamKomor;
            const TMistoPripojeni Misto = Mista[Vyber(4)];
            // With no chambers nothing is drawn, as a remainder by 0 is undefined. A and B may be
            // the same chamber.
            TKomora *A = Seznam.GetObjectAt<TKomora>(Seznam.Count() ? Vyber(Seznam.Count()) : 0);
            TKomora *B = Seznam.GetObjectAt<TKomora>(Seznam.Count() ? Vyber(Seznam.Count()) : 0);
            const TDruhElementu Druh = Druhy[Vyber(Druhy.size())];
            // 0 to 5 insert, 6 moves, 7 removes, 8 mirrors and 9 changes the air direction, so
            // insertions prevail.
            const int Uprava = Vyber(10);
            SCOPED_TRACE(qPrintable(QString("%1, step %2: edit %3 of %4 and %5 at %6, kind %7")
                                        .arg(DejNazevRady(Rada))
                                        .arg(Krok)
                                        .arg(Uprava)
                                        .arg(A ? A->ID : 0)
                                        .arg(B ? B->ID : 0)
                                        .arg(Misto)
                                        .arg(Druh)));
            const QByteArray Puvodni = Obsah();
            TVysledekUpravy Vysledek = TVysledekUpravy::Hotovo;
            if (Uprava < 6) {
                const bool Lze = Jednotka->LzePripojitKomoru({.Druh = Druh}, A, Misto);
                EXPECT_EQ(Obsah(), Puvodni) << "by the question alone";
                // At 12 chambers the question is still asked, but the list grows no further.
                if (Lze && Seznam.Count() < 12)
                    Vysledek = Jednotka->VlozKomoru(Druh, 0, A, Misto, /*ADialog=*/false);
            } else if (Uprava == 6) {
                if (A && Jednotka->LzePosunoutKomoru(A) && Jednotka->LzePosunoutKomoruDoMista(A, B, Misto) &&
                    Jednotka->LzePripojitKomoru(
                        {.Druh = A->DruhElementu, .Provedeni = 0, .PosouvanaKomora = A}, B, Misto))
                    Vysledek = Jednotka->PresunKomoru(A, B, Misto);
            } else if (Uprava == 7) {
                if (A && !A->JeVObouVetvich() && Jednotka->LzeVyjmoutKomoru(A)) {
                    // The removal takes no argument but works on the active chamber, so A has to
                    // become active first.
                    Jednotka->NastavAktivniKomoru(A->ID);
                    Jednotka->OdstranAktivniKomoru();
                }
            } else if (Uprava == 8) {
                Jednotka->ZrcadloveOtoc();
            } else {
                Jednotka->ZmenSmerVzduchu(/*APrivod=*/true, /*AOdvod=*/true);
            }
            ZkontrolujPripojeni();
            // A result other than Hotovo must leave the same bytes as before. An edit that was not
            // tried keeps Hotovo and passes.
            EXPECT_TRUE(Vysledek == TVysledekUpravy::Hotovo || Obsah() == Puvodni);
        }
    }
}

// All chambers are placed from the first one of the list, whose length changes with its power.
TEST_F(Upravy, AUnitStaysInItsPlaceWithAnotherSizeOrFlow)
{
    for (const TRada Rada : {_radaGURAN, _radaFENKO, _radaDAVLA, _radaBRIMO}) {
        SCOPED_TRACE(qPrintable(DejNazevRady(Rada)));
        NovaJednotka(Rada, 25, _druhZarizeniPrivod, 2500);
        const TKomora *Ohrivac = Vloz(_deOhrivacElektricky, Vloz(_deFiltr));
        const auto DejRoh = [&] { return std::tuple(Ohrivac->X1, Ohrivac->Y1, Ohrivac->Z1); };
        const auto Puvodni = DejRoh();
        const double Delka = Ohrivac->XX;
        Jednotka->PracovniBodZimniPrivod->PozadovanyPrutokVzduchu = 800;
        Jednotka->ZmenPrutokVzduchu();
        // Shows that 800 instead of 2500 did change the length; without it an unmoved corner would
        // say nothing.
        EXPECT_NE(Ohrivac->XX, Delka);
        EXPECT_EQ(DejRoh(), Puvodni);
        for (const int Velikost : DejSeznamVelikosti(Rada)) {
            Jednotka->PrepniNaVelikost(Velikost);
            EXPECT_EQ(DejRoh(), Puvodni) << Velikost;
        }
    }
}

TEST_F(Upravy, AMovedChamberKeepsItsCasing)
{
    for (const TDruhElementu Druh : {_deFiltr, _deTlumic, _deVentilator}) {
        NovaJednotka(_radaGURAN, 40);
        TKomora *Komora = Vloz(Druh, Vloz(_deFiltr));
        TKomora *Posledni = Vloz(_deFiltr, Komora);
        Komora->ProvedeniPlaste = 2;
        Komora->UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
        // The suffix checked next shows that casing 2 reached the type before the move, so equal
        // types afterwards mean a kept casing.
        const QString Typ = Komora->TypID;
        EXPECT_TRUE(Typ.endsWith("_EMAIL")) << qPrintable(Typ);
        EXPECT_EQ(Jednotka->PresunKomoru(Komora, Posledni, _stP), TVysledekUpravy::Hotovo);
        EXPECT_EQ(Komora->TypID, Typ);
    }
}
