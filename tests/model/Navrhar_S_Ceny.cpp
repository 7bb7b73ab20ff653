/*
 * Checks the lines of a price list: how they and the discount groups are stored and read back, how
 * prices are rounded and added up, what text a grid shows for a column, and how equal lines are
 * merged. Wherever totals are needed, SpoctiCenuPoRabatu runs before SpoctiCenuCelkem, because the
 * discounted total is built on the discounted price.
 */
#include "Navrhar_S_Ceny.h"

#include "Ulozeni.h"

#include <gtest/gtest.h>

TEST(Ceny, AreStored)
{
    // Each group gives a block number and its fields: s is a text, f a real number, b a yes or no,
    // i an integer. Block 501 thus holds the same 7, 7, 3 and 4 fields that are written one by one
    // below.
    ZkontrolujUlozeni<TCenaPolozka>("501 7s 7f 3b 4i; 508 b; 530 4s; 534 b; 556 o; 558 f; 962 s; 978 b");

    TWriter W; // before version 500 the fields stand one after another
    W.Fields(QString("P1"), QString("100"), QString(), QString(), QString(), QString(), QString("VENT"));
    W.Fields(1.0, 2.0, 3.0, 4.0, 5.0, 6.0, -7.0, true, false, false, 8, 9, 10, 11);
    // The reader takes the version from this scope, so it has to be in place before Load.
    const TVerzeSouboruScope Scope(499);
    const auto Polozka = Create<TCenaPolozka>();
    TReader R(W.Bytes());
    EXPECT_TRUE(Polozka->Load(R));
    // The last field of each run is checked, the seventh text, the seventh real and the fourth
    // integer; a field too few or too many would shift them.
    EXPECT_EQ(Polozka->RabatovaSkupina, "VENT");
    EXPECT_EQ(Polozka->RabatovaSlevaCelkem, -7);
    EXPECT_EQ(Polozka->ZarizeniID, 11);
}

TEST(Ceny, DiscountGroupsAreStored)
{
    const auto Nacteny = [](const TWriter &AUlozene, TRabatoveSkupiny &ORabaty) {
        TReader R(AUlozene.Bytes());
        return R.Guarded([&] { R.Fields(ORabaty); });
    };
    TWriter W;
    W.Fields(TRabatoveSkupiny{{{"VENT", 10}, {"DESKY", 20}}});
    TRabatoveSkupiny Rabaty;
    EXPECT_TRUE(Nacteny(W, Rabaty));
    EXPECT_EQ(Rabaty.Skupiny.size(), 2U);
    EXPECT_EQ(Rabaty.DejRabat("DESKY"), 20);
    // Names are compared with their case, and an unknown group has no discount.
    EXPECT_EQ(Rabaty.DejRabat("desky"), 0);

    TWriter Ruzne; // files may hold fewer percentages than names, or more
    // Two names but one percentage: A gets the 5 and B is left with 0.
    Ruzne.Fields(2, QString("A"), QString("B"), 1, 5.0);
    EXPECT_TRUE(Nacteny(Ruzne, Rabaty));
    EXPECT_EQ(Rabaty.DejRabat("A"), 5);
    EXPECT_EQ(Rabaty.DejRabat("B"), 0);

    TWriter Poskozene;
    // The count promises far more names than follow. Reading must fail, and the discounts loaded
    // before must survive it.
    Poskozene.Fields(INT_MAX, QString("A"));
    EXPECT_FALSE(Nacteny(Poskozene, Rabaty));
    EXPECT_EQ(Rabaty.DejRabat("A"), 5);
}

TEST(Ceny, AreReducedAndAddedUp)
{
    // A whole price gives a whole discounted price, with halves going to the even neighbour.
    // Totals are rounded in any case: 500.5 becomes 500, and 450.45 becomes 450.
    const struct {
        double Cena, Rabat, Mnozstvi;
        double PoRabatu, Celkem, CelkemPoRabatu;
    } Cases[] = {
        {1999, 15, 3, 1699, 5997, 5097}, // 1699.15
        {25, 50, 1, 12, 25, 12},         // 12.5 to the even neighbour
        {27, 50, 1, 14, 27, 14},         // 13.5
        {10, 15, 1, 8, 10, 8},           // 8.5
        {1.4, 0, 1000, 1.4, 1400, 1400}, // a price with pennies keeps them
        {1.6, 5, 1000, 1.52, 1600, 1520},
        {500.5, 10, 1, 450.45, 500, 450},
    };
    for (const auto &Case : Cases) {
        const auto Polozka = Create<TCenaPolozka>();
        Polozka->Cena = Case.Cena;
        Polozka->Rabat = Case.Rabat;
        Polozka->Mnozstvi = Case.Mnozstvi;
        Polozka->SpoctiCenuPoRabatu();
        Polozka->SpoctiCenuCelkem();
        EXPECT_EQ(Polozka->CenaPoRabatu, Case.PoRabatu) << Case.Cena;
        EXPECT_EQ(Polozka->CenaCelkem, Case.Celkem) << Case.Cena;
        EXPECT_EQ(Polozka->CenaCelkemPoRabatu, Case.CelkemPoRabatu) << Case.Cena;
        // The discount is stored as a negative amount, 5097 - 5997 = -900 in the first case.
        EXPECT_EQ(Polozka->RabatovaSlevaCelkem, Case.CelkemPoRabatu - Case.Celkem) << Case.Cena;
    }
}

TEST(Ceny, HaveTextsForGrids)
{
    const auto Polozka = Create<TCenaPolozka>();
    // The key is not in the language store, so the text after the colon is shown.
    Polozka->Typ = "$(TextNeznamyKlic:Klapka)";
    Polozka->Poznamka = "Poznámka";
    Polozka->Cena = 12345;
    Polozka->Mnozstvi = 2.5;
    Polozka->Rabat = 12.251;
    // One column may be filled for an item and blank for a device, or the other way round. The
    // same object serves for both, with only PolozkaJeZarizeni switched.
    const struct {
        const char *Sloupec;
        const char *Polozka, *Zarizeni;
    } Cases[] = {
        {"TYP", "Klapka", "Klapka"},     {"CENA", "12 345", ""},
        {"CENA_ZARIZENI", "", "12 345"}, {"POZNAMKA", "", "Poznámka"},
        {"RABAT", "12.251", "12.25"}, // of a device it is an average
        {"MNOZSTVI", "2.5", "2.5"},      {"typ", "", ""},
    };
    for (const auto &Case : Cases) {
        Polozka->PolozkaJeZarizeni = false;
        EXPECT_EQ(Polozka->DejHodnotu(Case.Sloupec), Case.Polozka) << Case.Sloupec;
        Polozka->PolozkaJeZarizeni = true;
        EXPECT_EQ(Polozka->DejHodnotu(Case.Sloupec), Case.Zarizeni) << Case.Sloupec;
    }

    // Codes belong to the catalogue, not to what the user has typed.
    const auto Vlastni = Create<TCenaPolozka>();
    Vlastni->Typ = Vlastni->DatabazeTyp = Vlastni->Parametry = "trouba <100> mm";
    Vlastni->PolozkuPridalUzivatel = true;
    EXPECT_EQ(Vlastni->DejHodnotu("TYP"), "trouba d mm");
    EXPECT_EQ(Vlastni->DejHodnotu("PARAMETRY"), "trouba <100> mm");
}

TEST(Ceny, EqualLinesBecomeOne)
{
    TListObjects Rozpis;
    // The list keeps the object; the pointer returned is only for changing it further, as the
    // third line does.
    const auto Pridej = [&](const QString &ACenikID, int AElementID) {
        TCenaPolozka *Polozka = Rozpis.Add(Create<TCenaPolozka>());
        Polozka->CenikID = ACenikID;
        Polozka->ElementID = AElementID;
        Polozka->Cena = 100;
        Polozka->Rabat = 10;
        Polozka->Mnozstvi = 1;
        Polozka->SpoctiCenuPoRabatu();
        Polozka->SpoctiCenuCelkem();
        return Polozka;
    };
    Pridej("A", 1);
    Pridej("B", 1);
    Pridej("A", 1)->CenuZadalUzivatelPrimo = true;
    Pridej("A", 2);
    Pridej("", 1);
    Pridej("", 1);
    Pridej("A", 1);
    Pridej("A", 1);
    // The first, seventh and eighth lines merge at the place of the first: 3 * 90 = 270. A price
    // entered by the user, another element or a missing CenikID keeps a line apart.
    SlucStejnePolozky(Rozpis);

    QStringList Radky;
    for (const TCenaPolozka *P : Rozpis.Items<TCenaPolozka>())
        Radky += QString("%1%2 %3").arg(P->CenikID).arg(P->ElementID).arg(P->CenaCelkemPoRabatu);
    EXPECT_EQ(Radky.join(", "), "A1 270, B1 90, A1 90, A2 90, 1 90, 1 90");
}
