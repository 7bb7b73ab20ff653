/*
 * Checks what a ventilation unit, and in one test a radial fan on its own, does when the tables
 * behind it change: which stored types stay, which give way, and what becomes of prices, discounts
 * and designations. The fixture builds a unit with a filter, a fan and a silencer. The tests edit
 * the tables reached through Kontext(), then run ProvedVypocty, PrevezmiKatalog, PrevezmiCenik or
 * SpoctiCenu and look at the types, the price lines and NahrazeneTypy. What is compared later has
 * to be copied before the tables change, because the tables are shared and the unit is changed in
 * place.
 */
#include "Akce.h"
#include "Datafile.h"
#include "JednotkaVzorku.h"
#include "Kom_001_Ventilator.h"
#include "Kom_009_KoncovyElement.h"
#include "Kom_010_VolnyProstor.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_Data.h"
#include "qrv_LangStore.h"
#include "Ventilatory_KV.h"

namespace {

// Devices whose makers have delivered new tables since.
class NovyKatalog : public JednotkaVzorku {
protected:
    // Tests also call this by hand to start again within one test. They count on full tables
    // afterwards: the assertion at the end needs FILTR_GURAN_040_F7 even when the step before has
    // removed it.
    void SetUp() override
    {
        JednotkaVzorku::SetUp();
        NovaJednotka(_radaGURAN, 40);
        // IDs are kept instead of pointers, since price lines refer to their chamber by ID too.
        FiltrID = Vloz(_deFiltr)->ID;
        VentilatorID = Vloz(_deVentilator, Jednotka->DejAktivniKomoru())->ID;
        TlumicID = Vloz(_deTlumic, Jednotka->DejAktivniKomoru())->ID;
        ASSERT_EQ(Komora(FiltrID).TypID, "FILTR_GURAN_040_F7");
    }

    // Looks into the present Jednotka and does not check the result, so the ID has to exist in
    // that unit. It can't be used after the unit has been moved elsewhere.
    TKomora &Komora(int AID) const { return *Jednotka->DejKomoru(AID); }
    TCenaPolozka &Polozka(int AKomoraID) const
    {
        // The first line with this ID is returned, although an element can have more of them, as a
        // free space with a damper and its actuator has. A missing line throws, which ends the
        // test as failed.
        for (TCenaPolozka *Polozka : Jednotka->CenovyRozpis.Items<TCenaPolozka>())
            if (Polozka->ElementID == AKomoraID)
                return *Polozka;
        throw std::logic_error("no line");
    }
    static void Odstran(TTabulkaHodnot &ATabulka, const QString &AZacatek)
    {
        // Iterates over a copy of the IDs because the loop removes rows from the same table. The
        // prefix takes variants along: FILTR_GURAN_040 also covers FILTR_GURAN_040_F7_AKV1.
        for (const QString &ID : QStringList(ATabulka.GetRowIDs()))
            if (ID.startsWith(AZacatek))
                ATabulka.OdstranIdentifikator(ID);
    }
    static void OdstranVelikost(const QString &AVelikostID)
    {
        // Sizes are the columns of this table. It is written out as tab-separated text without one
        // column and loaded again: from the columns A, B and C without B, the header becomes ID,
        // A, C and each row has its values in that order.
        TTabulkaHodnot &Rozmery = *Kontext().Rozmery;
        QStringList Velikosti = Rozmery.GetColIDs();
        Velikosti.removeOne(AVelikostID);
        QStringList Radky = {"ID\t" + Velikosti.join('\t')};
        for (const QString &ID : Rozmery.GetRowIDs()) {
            Radky += ID;
            for (const QString &Velikost : Velikosti)
                Radky.last() += '\t' + Rozmery.GetValue(ID, Velikost);
        }
        // Only now may the table be emptied, as the loop above still reads its values.
        Rozmery.ClearContent();
        Rozmery.NactiObsah(Radky);
    }
    // The same fan has a stronger motor now.
    void VymenMotor() const
    {
        // The row keeps its ID and only its values change, so the fan still finds its type but has
        // another designation and motor there. This has to run while the chamber still has the
        // type that is meant.
        const QString ID = Komora(VentilatorID).TypID;
        TTabulkaHodnot &Ventilatory = *Kontext().Ventilatory[_radaGURAN];
        Ventilatory.SetValue(ID, "TYP", "GVE nový");
        Ventilatory.SetValue(ID, "VYK", "7.5");
    }
    static QByteArray Obsah(const TJednotka &AJednotka)
    {
        // The chambers are compared as saved bytes, so a change in anything they store shows
        // without naming the fields.
        TWriter W;
        AJednotka.SeznamKomor.Save(W);
        return W.Bytes();
    }

    int FiltrID = 0, VentilatorID = 0, TlumicID = 0;
};

} // namespace

TEST_F(NovyKatalog, AUnitComesIntoItAsAWhole)
{
    // The same result is expected from a recalculation and from taking the catalogue over
    // explicitly.
    for (const bool PredUpravou : {false, true}) {
        SCOPED_TRACE(PredUpravou);
        // The second pass needs the old tables and a unit that has not yet taken the new ones.
        SetUp();
        auto &Ventilator = dynamic_cast<TKomoraVentilator &>(Komora(VentilatorID));
        Ventilator.NastavovatOptimalniVykon = false; // otherwise the program takes the weakest that suffices
        const QString Tlumic = Komora(TlumicID).TypID;
        // Read before the change: the silencer grows from 600 to 700, so the unit has to be longer
        // by exactly 100.
        const double Delka = Jednotka->Delka;
        VymenMotor();
        Kontext().Tlumice->SetValue(Tlumic, "DELKA", "700"); // was 600
        if (PredUpravou)
            Jednotka->PrevezmiKatalog();
        else
            Jednotka->ProvedVypocty();
        EXPECT_EQ(Ventilator.Typ, "GVE nový");
        EXPECT_EQ(Ventilator.MotorVykon, 7.5);
        EXPECT_EQ(Komora(TlumicID).TypID, Tlumic);
        EXPECT_EQ(Jednotka->Delka, Delka + 100);
        ZkontrolujPripojeni();
        // The fan has another designation now but the same type ID, and that does not count as a
        // replacement.
        EXPECT_TRUE(Jednotka->NahrazeneTypy.isEmpty());
    }
}

TEST_F(NovyKatalog, WhatIsNoLongerMadeGivesWay)
{
    // A price entered by the user has to survive the change of type, while the designation on the
    // same line follows the new filter.
    Polozka(FiltrID).Cena = 11111;
    Polozka(FiltrID).CenuZadalUzivatelPrimo = true;
    Kontext().Filtry->OdstranIdentifikator("FILTR_GURAN_040_F7");
    Kontext().Filtry->SetValue("FILTR_GURAN_040_M5", "DEFAULT", "1"); // which a new filter gets now
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Komora(FiltrID).TypID, "FILTR_GURAN_040_M5");
    EXPECT_EQ(Jednotka->NahrazeneTypy, QStringList("GFI 40 F7 → GFI 40 M5"));
    EXPECT_EQ(Polozka(FiltrID).Cena, 11111);
    EXPECT_EQ(Polozka(FiltrID).Typ, "GFI 40 M5");

    // One with the same class is better, and one that is only no longer offered stays.
    SetUp();
    // The mark alone does not remove the row, so the filter can still be found and stays. Only the
    // removal below makes it give way.
    Kontext().Filtry->AddCol("ATYP");
    Kontext().Filtry->SetValue("FILTR_GURAN_040_F7", "ATYP", "1");
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Komora(FiltrID).TypID, "FILTR_GURAN_040_F7");
    Kontext().Filtry->OdstranIdentifikator("FILTR_GURAN_040_F7");
    // The F9 row now states class F7, so it is chosen by the value in the table and not by its
    // name.
    Kontext().Filtry->SetValue("FILTR_GURAN_040_F9", "FILTRACE_1", "F7");
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Komora(FiltrID).TypID, "FILTR_GURAN_040_F9");

    // A fan that is too strong now gives way too, and its line keeps what the user has set. He reads what his
    // offer has said until then.
    SetUp();
    // Taken before VymenMotor, because the replacement has to name the old designation. GVE nový
    // was never in his offer and must not appear as the type that was replaced.
    const QString Ventilator = Komora(VentilatorID).Typ;
    Polozka(VentilatorID).Rabat = 22;
    Polozka(VentilatorID).Cena = 22222;
    Polozka(VentilatorID).CenuZadalUzivatelPrimo = true;
    VymenMotor();
    Kontext().Filtry->OdstranIdentifikator("FILTR_GURAN_040_F7");
    Jednotka->ProvedVypocty();
    EXPECT_NE(Komora(VentilatorID).Typ, "GVE nový");
    // The filter is replaced in the same calculation, so only the last entry is that of the fan.
    EXPECT_EQ(Jednotka->NahrazeneTypy.last(), Ventilator + " → " + Komora(VentilatorID).Typ);
    EXPECT_EQ(Polozka(VentilatorID).Rabat, 22);
    EXPECT_EQ(Polozka(VentilatorID).Cena, 22222);

    // Also when all types are still made.
    const auto Vynasob = [this](TTabulkaHodnot &ATabulka, int AKomoraID, const char *ASloupec,
                                double AKolikrat) {
        // The ID is looked up when the change runs, so it is that of the unit built by the latest
        // SetUp. A value of 50 multiplied by 20 is written back as 1000.
        const QString ID = Komora(AKomoraID).TypID;
        ATabulka.SetValue(ID, ASloupec, QString::number(AKolikrat * ATabulka.GetValueFloat(ID, ASloupec)));
    };
    // None of these changes removes a row, yet after each the present fan is no longer the one to
    // choose. The lambdas only run in the loop below, after SetUp has restored the tables.
    const std::function<void()> Zmeny[] = {
        [&] { VymenMotor(); }, [&] { Vynasob(*Kontext().Filtry, FiltrID, "PZ", 20); },
        [&] { Vynasob(*Kontext().Ventilatory[_radaGURAN], VentilatorID, "D2", 0.6); }, // of its wheel
    };
    for (const auto &Zmen : Zmeny) {
        SetUp();
        Polozka(VentilatorID).Cena = 22222;
        Polozka(VentilatorID).CenuZadalUzivatelPrimo = true;
        SCOPED_TRACE(&Zmen - Zmeny);
        Zmen();
        Jednotka->PrevezmiKatalog();
        // The whole list is compared, so nothing but the fan may have been replaced. Ventilator
        // still holds the right old name because SetUp builds the same unit again.
        EXPECT_EQ(Jednotka->NahrazeneTypy, QStringList(Ventilator + " → " + Komora(VentilatorID).Typ));
        EXPECT_EQ(Polozka(VentilatorID).Cena, 22222);
    }
}

// The program would take a weaker one.
TEST_F(NovyKatalog, TheUsersMotorGivesWayToTheNextStronger)
{
    auto &Ventilator = dynamic_cast<TKomoraVentilator &>(Komora(VentilatorID));
    ASSERT_EQ(Ventilator.TypID, "VENT_GURAN_040_1");
    // With this on, the calculation would go back to VENT_GURAN_040_1 and the choice of the user
    // would be lost before the row is removed.
    Ventilator.NastavovatOptimalniVykon = false;
    Ventilator.NastavTyp("VENT_GURAN_040_2");
    Jednotka->ProvedVypocty();
    Kontext().Ventilatory[_radaGURAN]->OdstranIdentifikator("VENT_GURAN_040_2");
    Jednotka->ProvedVypocty();
    // Number 1 is still in the table and was enough for the program, but the user had asked for
    // more than that, so the choice goes up to 3. The flag has to stay off, or the next
    // calculation would undo it.
    EXPECT_EQ(Ventilator.TypID, "VENT_GURAN_040_3");
    EXPECT_FALSE(Ventilator.NastavovatOptimalniVykon);
}

// Its order number tells at which end the damper is, and that of the actuator is written with it.
TEST_F(NovyKatalog, AFreeSpaceKeepsItsOwnPrices)
{
    // The expected numbers are the same with an emptied price list, so neither the order numbers
    // nor the prices of the user may depend on finding a record there.
    for (const bool BezCeniku : {false, true}) {
        SCOPED_TRACE(BezCeniku);
        SetUp();
        auto &Prostor = dynamic_cast<TKomoraVolnyProstor &>(*Vloz(_deVolnyProstor, &Komora(TlumicID)));
        Prostor.ZmenDruhSteny(_stP, _tpKlapkaVnitrni);
        Jednotka->ProvedVypocty();
        // Gives the order number and price of the lines of this free space only, in the order of
        // the price breakdown, so that a swap of two prices shows as well.
        const auto Ceny = [&] {
            QStringList Radky;
            for (const TCenaPolozka *P : Jednotka->CenovyRozpis.Items<TCenaPolozka>())
                if (P->ElementID == Prostor.ID)
                    Radky += QString("%1 %2").arg(P->CenikID).arg(P->Cena);
            return Radky.join(", ").toStdString();
        };
        double Cena = 1000;
        for (TCenaPolozka *P : Jednotka->CenovyRozpis.Items<TCenaPolozka>())
            if (P->ElementID == Prostor.ID) {
                // Each line gets a price of its own, 1001 for the damper and 1002 for the
                // actuator. Equal prices would hide that one has taken the other's.
                P->Cena = ++Cena;
                P->CenuZadalUzivatelPrimo = true;
            }
        EXPECT_EQ(Ceny(), "G10-040-6K23 1001, Z93-005-A 1002");
        if (BezCeniku)
            Kontext().Cenik->DeleteAllRecords();
        // Turning the unit round moves the damper to the other end and its number goes from 6K23
        // to 6K13. It is the same thing to the customer, so 1001 stays with it.
        Jednotka->ZrcadloveOtoc();
        EXPECT_EQ(Ceny(), "G10-040-6K13 1001, Z93-005-A 1002");
        Kontext().Serva->OdstranIdentifikator("SERVO_5_A");
        Jednotka->ProvedVypocty();
        EXPECT_EQ(Ceny(), "G10-040-6K13 1001, Z93-005-B 1002");
        // The actuator already has its successor here. Now the free space itself loses its type,
        // and its number changes once more while both prices stay.
        Kontext().VolnyProstor->OdstranIdentifikator(Prostor.TypID);
        Jednotka->ProvedVypocty();
        EXPECT_EQ(Ceny(), "G10-040-3K13 1001, Z93-005-B 1002");
    }
}

// What is priced on request has the same number, whatever it is.
TEST_F(NovyKatalog, AnExchangerAndItsActuatorKeepTheirOwnPrices)
{
    // Both actuators get this number below, and in most cases the exchanger has it before or after
    // the change. A price looked up by number alone could then go to the wrong element.
    constexpr char NaDotaz[] = "NA DOTAZ";
    struct {
        const char *Cislo, *NoveCislo; // of the exchanger, which becomes another one
        const char *NoveServo;         // null: it goes
        // The exchanger starts with 1111 and the actuator with 2222. From C-P1 to the number on
        // request, the exchanger falls to 0 and must not pick up 2222. If its number is the same
        // before and after, it keeps 1111 although its type changes. The last case has two numbers
        // separated by a semicolon, so the exchanger gets two lines, both with 0.
        const char *Ceny;
    } const Pripady[] = {
        {"C-P1", NaDotaz, "SERVO_5_A", "0, 2222"},
        {"C-P1", NaDotaz, "SERVO_5_B", "0, 2222"},
        {"C-P1", NaDotaz, nullptr, "0"},
        {NaDotaz, "C-P2", "SERVO_5_A", "0, 2222"},
        {NaDotaz, "C-P2", "SERVO_5_B", "0, 2222"},
        {NaDotaz, NaDotaz, "SERVO_5_B", "1111, 2222"},
        {"C-P1", "C-P2; NA DOTAZ", "SERVO_5_A", "0, 0, 2222"},
    };
    for (const auto &P : Pripady) {
        SCOPED_TRACE(&P - Pripady);
        SetUp();
        NovaJednotka(_radaGURAN, 25, _druhZarizeniPrivodOdvod, 2500);
        // The numbers have to be in the tables before the exchanger is inserted, as its first
        // price lines are made from them.
        Kontext().DeskoveVymeniky->SetValue("DV_GURAN_025_P1", "CV", P.Cislo);
        Kontext().DeskoveVymeniky->SetValue("DV_GURAN_025_P1L", "CV", P.NoveCislo);
        for (const char *Servo : {"SERVO_5_A", "SERVO_5_B"})
            Kontext().Serva->SetValue(Servo, "CV", NaDotaz);
        TKomora *Vymenik = Vloz(_deRekuperatorDeskovy);
        ASSERT_EQ(Vymenik->TypID, "DV_GURAN_025_P1");
        double Cena = 0;
        for (TCenaPolozka *Polozka : Jednotka->CenovyRozpis.Items<TCenaPolozka>()) {
            // Adds first and then assigns, so the lines get 1111, 2222 and so on.
            Polozka->Cena = Cena += 1111;
            Polozka->CenuZadalUzivatelPrimo = true;
        }
        Vymenik->NastavTyp("DV_GURAN_025_P1L");
        // std::exchange returns the old state, so only accessories that were fitted get the new
        // type. With a null NoveServo, a fitted one is taken off in the same step and null is
        // passed on as its type.
        for (TElement *Servo : Vymenik->DejPrislusenstvi())
            if (std::exchange(Servo->ElementOsazen, Servo->ElementOsazen && P.NoveServo))
                Servo->NastavTyp(P.NoveServo);
        // Only the prices are calculated. The types were set by hand, and a full calculation could
        // choose others.
        Jednotka->SpoctiCenu();
        QStringList Ceny;
        for (const TCenaPolozka *Polozka : Jednotka->CenovyRozpis.Items<TCenaPolozka>())
            Ceny += QString::number(Polozka->Cena);
        EXPECT_EQ(Ceny.join(", ").toStdString(), P.Ceny);
    }
}

TEST_F(NovyKatalog, AUnitStaysWhenNothingTakesThePlaceOfAChamber)
{
    // Removes the filters of this size in all classes and casings, so no successor is left for the
    // one in the unit.
    Odstran(*Kontext().Filtry, "FILTR_GURAN_040");
    // The fan could take its new motor, but the unit is taken over as a whole or not at all. This
    // change shows that no part of it gets through.
    VymenMotor();
    const QByteArray Puvodni = Obsah(*Jednotka);
    Jednotka->PrevezmiCenik();
    EXPECT_EQ(Obsah(*Jednotka), Puvodni);
    Jednotka->ProvedVypocty(); // as an edit does, which is refused then
    EXPECT_FALSE(Jednotka->ZkontrolujTypyKomorPoZmene());
}

TEST_F(NovyKatalog, AUnitWhoseSizeIsNoLongerMadeNeedsAnother)
{
    auto &Prostor = dynamic_cast<TKomoraVolnyProstor &>(*Vloz(_deVolnyProstor, &Komora(TlumicID)));
    Prostor.ZmenPripojeniNaPotrubi(_stP, /*APotrubi=*/true);
    // The column of the size goes while the types of the chambers keep their rows, so it is the
    // unit itself that can't be calculated any more.
    OdstranVelikost("GURAN_040");
    const QByteArray Puvodni = Obsah(*Jednotka);
    Jednotka->PrevezmiKatalog();
    EXPECT_EQ(Obsah(*Jednotka), Puvodni);
    QStringList Hlaseni;
    // The list receives the reasons. A missing size is told once for the whole unit, without one
    // message for each chamber.
    EXPECT_FALSE(Jednotka->ZkontrolujTypyKomorPoZmene(&Hlaseni));
    EXPECT_EQ(Hlaseni.join("; ").toStdString(), "Velikost GURAN 40; Zvolte jinou velikost jednotky.");
    Jednotka->ZmenPrutokVzduchu(); // the window of the flow asks for a size after that
    Jednotka->PrepniNaVelikost(63);
    EXPECT_TRUE(Jednotka->ZkontrolujTypyKomorPoZmene());
    // The dimensions come from the column of the new size, so a height above zero shows that the
    // unit has really moved on to it.
    EXPECT_GT(Jednotka->Vyska, 0);
    EXPECT_EQ(Polozka(Prostor.ID).CenikID, "G10-063-6D3"); // with the usual duct
    ZkontrolujPripojeni();

    // The text is checked from its beginning, so the message about the size must not be left in
    // the list.
    Hlaseni.clear();
    // An empty type is how a chamber without a match in the tables looks, and the check has to
    // name that chamber.
    Komora(FiltrID).TypID.clear();
    EXPECT_FALSE(Jednotka->ZkontrolujTypyKomorPoZmene(&Hlaseni));
    EXPECT_TRUE(Hlaseni.join("; ").startsWith("filtr - provedení ")) << qPrintable(Hlaseni.join("; "));
}

// Neither the casing nor the protection gives way to a weaker one: the edit is refused, and says why.
TEST_F(NovyKatalog, WhatTheCustomerHasAskedForIsNotReplaced)
{
    // Runs the whole way for one chamber: the catalogue is taken over, the chamber is confirmed
    // unchanged and the unit is calculated. The type has to end up empty, because a similar one
    // without the required feature would otherwise go unnoticed into the offer.
    const auto Zkontroluj = [&](TKomora &AKomora, const char *ADuvod) {
        Jednotka->PrevezmiKatalog();
        AKomora.NastavPoEditaci(); // confirmed as it is
        Jednotka->ProvedVypocty();
        EXPECT_EQ(AKomora.TypID, "");
        QStringList Hlaseni;
        EXPECT_FALSE(Jednotka->ZkontrolujTypyKomorPoZmene(&Hlaseni));
        EXPECT_EQ(Hlaseni.join("; ").toStdString(), ADuvod);
    };
    TKomora &Filtr = Komora(FiltrID);
    Filtr.ProvedeniPlaste = DejIndexProvedeni("AKV1");
    Filtr.UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
    ASSERT_EQ(Filtr.TypID, "FILTR_GURAN_040_F7_AKV1");
    // Only the rows with this casing go. The plain filters stay in the table, so there is
    // something weaker that could be taken by mistake.
    for (const QString &ID : QStringList(Kontext().Filtry->GetRowIDs()))
        if (ID.endsWith("_AKV1"))
            Kontext().Filtry->OdstranIdentifikator(ID);
    Kontext().Rozmery->SetValue("POVRCHOVE_UPRAVY", "GURAN_040", "POZINK=DEF");
    Zkontroluj(Filtr, "filtr - provedení T4");

    // This builds another unit, so Filtr must not be used from here on.
    NovaJednotka(_radaFENKO, 16, _druhZarizeniPrivod, 1600);
    TKomora &Ventilator = *Vloz(_deVentilator);
    Ventilator.NevybusneProvedeni = true;
    Ventilator.UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
    TTabulkaHodnot &Ventilatory = *Kontext().Ventilatory[_radaFENKO];
    // Makes sure that the fan chosen is a protected one. Otherwise the removal below would not
    // touch it and the check would prove nothing.
    ASSERT_EQ(Ventilatory.GetValue(Ventilator.TypID, "EX"), "1");
    // Fans without the protection stay in the table as the tempting replacement.
    for (const QString &ID : QStringList(Ventilatory.GetRowIDs()))
        if (Ventilatory.GetValue(ID, "EX") == "1")
            Ventilatory.OdstranIdentifikator(ID);
    Zkontroluj(Ventilator, "ventilátor - provedení T4");
}

// Two chambers in one casing have one price while the block is made.
TEST_F(NovyKatalog, ChambersOfALostBlockStandAlone)
{
    TKomora &Filtr = Komora(FiltrID);
    TKomora &Ohrivac = *Vloz(_deOhrivacVodni, &Filtr);
    // The flag asks for a common casing on this side, and NastavZkompaktneni then looks for a
    // block. The ID checked below is empty if there is none.
    Filtr.Zkompaktneni[_stP] = true;
    Filtr.NastavZkompaktneni();
    Jednotka->ProvedVypocty();
    const QString Blok = Filtr.KompaktVzduchoveTypID;
    ASSERT_NE(Blok, "");
    // Count and length are those of the unit with the block, for comparison with the unit after it
    // falls apart.
    const int PocetRadku = Jednotka->CenovyRozpis.Count();
    const double Delka = Jednotka->Delka;
    Polozka(FiltrID).Cena = 33333; // for both chambers
    Polozka(FiltrID).CenuZadalUzivatelPrimo = true;
    // The record is found through the number on the line, so it has to be deleted while the line
    // is still that of the block.
    Kontext().Cenik->DeleteRecord(NajdiVCeniku(Polozka(FiltrID).CenikID));
    Polozka(VentilatorID).Rabat = 22;
    VymenMotor(); // a weaker fan will do
    Tqrv_Data &Kompakty = *Kontext().Kompakty;
    Kompakty.DeleteRecord(Kompakty.FindValue(Blok, "ID"));
    Jednotka->ProvedVypocty();
    // The types of both chambers are still made, so the same names stand on both sides: joined by
    // a plus before, separated by a comma after. The fan is replaced as well and comes earlier in
    // the list.
    EXPECT_EQ(Jednotka->NahrazeneTypy.last(),
              Filtr.Typ + " + " + Ohrivac.Typ + " → " + Filtr.Typ + ", " + Ohrivac.Typ);
    EXPECT_NE(Komora(VentilatorID).Typ, "GVE nový");
    EXPECT_EQ(Polozka(VentilatorID).Rabat, 22);
    // 33333 was the price for two chambers, so the filter alone must not keep it, even though the
    // user entered it.
    EXPECT_LT(Polozka(FiltrID).Cena, 33333);
    EXPECT_FALSE(Filtr.JeKompaktVzduchove || Ohrivac.JeKompaktVzduchove);
    // One line for the block becomes two, one for each chamber, and two casings are longer than
    // the common one.
    EXPECT_EQ(Jednotka->CenovyRozpis.Count(), PocetRadku + 1);
    EXPECT_GT(Jednotka->Delka, Delka);
    ZkontrolujPripojeni();
}

TEST_F(NovyKatalog, ALostBlockOfEqualChambersIsTold)
{
    NovaJednotka(_radaBRIMO, 25);
    TKomora *Dolni = Vloz(_deFiltr), *Horni = Vloz(_deFiltr);
    // Puts the second filter on top of the first. If both reach from 0 to 300, the upper one then
    // reaches from 300 to 600, so they touch and can be joined along the vertical axis.
    Horni->Z1 = Dolni->Z2;
    Horni->Z2 += Dolni->Z2;
    Jednotka->SpojKonstrukcneKomory(*Dolni, *Horni, _osaZ);
    Dolni->NastavZkompaktneni();
    Kontext().Kompakty->DeleteRecord(Kontext().Kompakty->FindValue(Dolni->KompaktKonstrukcneTypID, "ID"));
    Jednotka->ProvedVypocty();
    // Two equal designations are not merged into one, on either side of the arrow.
    EXPECT_EQ(Jednotka->NahrazeneTypy, QStringList("BFI 25 F7 + BFI 25 F7 → BFI 25 F7, BFI 25 F7"));
}

TEST_F(NovyKatalog, WithoutAPriceListALostBlockIsNotSoldAsOneOfItsChambers)
{
    TKomora &Filtr = Komora(FiltrID);
    Vloz(_deOhrivacVodni, &Filtr);
    Filtr.Zkompaktneni[_stP] = true;
    Filtr.NastavZkompaktneni();
    Jednotka->ProvedVypocty();
    Polozka(FiltrID).Rabat = 22;
    Kontext().Kompakty->DeleteRecord(Kontext().Kompakty->FindValue(Filtr.KompaktVzduchoveTypID, "ID"));
    // With neither the block nor a price list there is nothing to price the filter from. Its line
    // then shows 0, as the old amount was for both chambers, but the discount stays.
    Kontext().Cenik->DeleteAllRecords();
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Polozka(FiltrID).Typ, Filtr.Typ);
    EXPECT_EQ(Polozka(FiltrID).Cena, 0);
    EXPECT_EQ(Polozka(FiltrID).Rabat, 22);
}

TEST_F(NovyKatalog, WithoutAPriceListLinesSayTheSameAsTheDataSheet)
{
    // The amount was for this same filter, so it may stay when no new one can be read. That
    // differs from a lost block, whose price covered more than the filter.
    const double Cena = Polozka(FiltrID).Cena;
    Kontext().Filtry->SetValue(Komora(FiltrID).TypID, "TYP", "GFI nový");
    Kontext().Filtry->SetValue(Komora(FiltrID).TypID, "CV", "G06-nové");
    Kontext().Cenik->DeleteAllRecords();
    Jednotka->PrevezmiKatalog();
    EXPECT_EQ(Polozka(FiltrID).Typ, "GFI nový");
    EXPECT_EQ(Polozka(FiltrID).Cena, Cena);
}

// A filter is no longer made, and with it the blocks that had it.
TEST_F(NovyKatalog, ABlockWithAnotherFilterIsStillOne)
{
    TKomora &Filtr = Komora(FiltrID);
    Vloz(_deOhrivacVodni, &Filtr);
    Filtr.Zkompaktneni[_stP] = true;
    Filtr.NastavZkompaktneni();
    Jednotka->ProvedVypocty();
    // Copied, because the calculation below overwrites both in the chamber.
    const QString Blok = Filtr.KompaktVzduchoveTypID, Typ = Filtr.Typ;
    ASSERT_NE(Blok, "");
    Polozka(FiltrID).Cena = 33333;
    Polozka(FiltrID).CenuZadalUzivatelPrimo = true;
    Kontext().Filtry->OdstranIdentifikator(Filtr.TypID);
    Kontext().Kompakty->DeleteRecord(Kontext().Kompakty->FindValue(Blok, "ID"));
    Jednotka->ProvedVypocty();
    EXPECT_NE(Filtr.KompaktVzduchoveTypID, "");
    // The new filter has a block with the heater too, so only the filter is reported and the price
    // for the common casing stays valid.
    EXPECT_EQ(Jednotka->NahrazeneTypy, QStringList(Typ + " → " + Filtr.Typ));
    EXPECT_EQ(Polozka(FiltrID).Cena, 33333);
}

TEST_F(NovyKatalog, AnActuatorWithoutASuccessorKeepsItsLine)
{
    auto &Konec = dynamic_cast<TKomoraKoncovyElement &>(*Vloz(_deKoncovyElement, &Komora(TlumicID)));
    TServo &Servo = *Konec.Klapka->Servo;
    // Has to be a copy: the type of the actuator changes in the calculation, and Dalsi below holds
    // the next one.
    const QString Typ = Servo.TypID;
    Kontext().Serva->OdstranIdentifikator(Typ);
    Jednotka->ProvedVypocty();
    EXPECT_TRUE(Servo.MaTypVKatalogu());
    EXPECT_EQ(Jednotka->NahrazeneTypy.size(), 1);
    const QString Dalsi = Servo.TypID;
    // No actuator is left to choose, so the present type stays although it has no row any more.
    // Unlike a chamber, it does not lose its type.
    Odstran(*Kontext().Serva, "SERVO_");
    Jednotka->ProvedVypocty();
    EXPECT_EQ(Servo.TypID, Dalsi);

    // Another fan for another flow has nothing to do with it.
    Jednotka->NahrazeneTypy.clear();
    const QString Ventilator = Komora(VentilatorID).TypID;
    // The larger flow calls for another fan. That comes from the user's own request and not from
    // new tables, so nothing is recorded as replaced.
    Jednotka->PracovniBodZimniPrivod->PozadovanyPrutokVzduchu = 6000;
    Jednotka->ZmenPrutokVzduchu();
    EXPECT_NE(Komora(VentilatorID).TypID, Ventilator);
    EXPECT_EQ(Jednotka->NahrazeneTypy, QStringList());
}

TEST_F(NovyKatalog, AnEndPlateStaysWhenItsChamberGivesWay)
{
    NovaJednotka(_radaDAVLA, 25);
    auto &Filtr = dynamic_cast<TPruchoziKomora &>(*Vloz(_deFiltr));
    TElement &Celo = *Filtr.DejCelo(/*AVytlak=*/false);
    // Fitting the plate is what gives it a type, which is checked next.
    Celo.NastavOsazeno(true);
    const QString Typ = Celo.TypID;
    ASSERT_EQ(Typ, "CELO_DAVLA_025");
    // Both rows go at once. The filter finds a successor, and that must not make the plate look
    // for its own type again.
    Kontext().MezikusyPruzneVlozky->OdstranIdentifikator(Typ);
    Kontext().Filtry->OdstranIdentifikator(Filtr.TypID);
    Jednotka->ProvedVypocty();
    EXPECT_TRUE(Filtr.MaTypVKatalogu());
    EXPECT_EQ(Celo.TypID, Typ);
}

// A new price list brings prices to all devices. Nobody has edited them, so none is made of something else.
TEST_F(NovyKatalog, ANewPriceListChoosesNothing)
{
    // The designations are written to TYP_CZ below, so Czech has to be the current language for
    // them to be read.
    GlobalLangVersions().SetVersion("CZ");
    const auto Prejmenuj = [](TTabulkaHodnot &ATabulka, const QString &ATypID) {
        ATabulka.SetValue(ATypID, "TYP", "nový");
        Tqrv_Data &Cenik = *Kontext().Cenik;
        // The row is found through the number in the type table, so the type needs a record in the
        // price list.
        const int Radek = NajdiVCeniku(ATabulka.GetValue(ATypID, "CV"));
        Cenik.SetValue(Radek, "TYP_CZ", "nový");
        Cenik.SetValue(Radek, "CENA", "99999");
    };
    const struct {
        const char *Co;
        std::function<void(TJednotka &)> Zmen;
        // True only where the types can be read again unchanged. The silencer then takes its new
        // designation, and in the other cases it keeps the stored one, but its new price comes
        // through in all of them.
        bool Nacte; // the rows of its types
    } Cases[] = {
        {"another designation", [](TJednotka &) {}, true},
        {"a weaker fan would do now",
         [](TJednotka &J) {
             // Both operating points have to be lowered, as the loop below has asked for 900 in
             // the winter one and the fan is chosen for that.
             for (const bool Letni : {false, true})
                 J.DejPracovniBod(/*APrivod=*/true, Letni)->PozadovanyExterniTlak = 100;
         },
         false},
        {"a block is no longer made",
         [](TJednotka &J) {
             // The filter was inserted first, so it comes first by ID and carries the block.
             const TKomora &Filtr = *J.SeznamKomor.DejPodleID().front();
             Kontext().Cenik->DeleteRecord(NajdiVCeniku(Filtr.DejOdkazDoCenikuCV()));
             Kontext().Kompakty->DeleteRecord(
                 Kontext().Kompakty->FindValue(Filtr.KompaktVzduchoveTypID, "ID"));
         },
         false},
        {"nor is a type", [](TJednotka &) { Kontext().Filtry->OdstranIdentifikator("FILTR_GURAN_040_F7"); },
         false},
        {"nor is its size", [](TJednotka &) { OdstranVelikost("GURAN_040"); }, false},
    };
    for (const auto &Case : Cases) {
        SCOPED_TRACE(Case.Co);
        SetUp();
        Vloz(_deOhrivacVodni, &Komora(FiltrID));
        Komora(FiltrID).Zkompaktneni[_stP] = true;
        Komora(FiltrID).NastavZkompaktneni();
        // A high pressure makes the unit take a strong fan, so that the case with 100 leaves one
        // that is stronger than necessary.
        Jednotka->PracovniBodZimniPrivod->PozadovanyExterniTlak = 900;
        Jednotka->ZmenPrutokVzduchu();
        Jednotka->ProvedVypocty();
        ASSERT_NE(Komora(FiltrID).KompaktVzduchoveTypID, "");
        for (const int ID : {FiltrID, VentilatorID}) { // the first one is that of the block
            Polozka(ID).Cena = 11111;
            Polozka(ID).CenuZadalUzivatelPrimo = true;
        }
        const auto Akce = TAkce::Nova();
        // The unit belongs to the project from here on and Jednotka is empty, so Komora and
        // Polozka can't be used until the next SetUp. J takes their place.
        auto &J = dynamic_cast<TJednotka &>(*Akce->PridejZarizeni(std::move(Jednotka)));
        Akce->UlozZArizeniDoHistorie(&J, "Změna");
        const QStringList Slozeni = J.DejSlozeni();
        const QString Tlumic = J.DejKomoru(TlumicID)->Typ;
        const QString Blok = J.CenovyRozpis.GetObjectAt<TCenaPolozka>(1)->Typ;
        // The change goes straight into the unit or the tables, with no calculation after it. A
        // new choice could therefore only come from taking the price list over.
        Case.Zmen(J);
        Prejmenuj(*Kontext().Tlumice, J.DejKomoru(TlumicID)->TypID);
        Akce->ParametryAkce->CenikVerze = "loni";
        Akce->PrevezmiCenik();
        EXPECT_EQ(Akce->DejPocetPredchozichOperaci(&J), 1);
        EXPECT_EQ(J.NahrazeneTypy, QStringList());
        EXPECT_EQ(J.DejKomoru(TlumicID)->Typ, Case.Nacte ? "nový" : Tlumic);
        // The first round checks the unit after the takeover, the second the one restored from
        // history. Prices and designations have to be the same there, or a step back would bring
        // the old ones.
        for (int Krok = 0; Krok < 2; ++Krok) {
            EXPECT_EQ(J.DejSlozeni(), Slozeni);
            QStringList Rozpis;
            for (const TCenaPolozka *P : J.CenovyRozpis.Items<TCenaPolozka>())
                Rozpis += QString::number(P->Cena);
            // The first two lines keep what the user entered, and only the silencer has the new
            // price.
            EXPECT_EQ(Rozpis, QStringList({"11111", "11111", "99999"}));
            const TCenaPolozka &Posledni = *J.CenovyRozpis.GetObjectAt<TCenaPolozka>(2);
            EXPECT_EQ(Posledni.Typ, J.DejKomoru(TlumicID)->Typ);
            EXPECT_EQ(J.CenovyRozpis.GetObjectAt<TCenaPolozka>(1)->Typ, Blok);
            Akce->ObnovZarizeniZHistorie(&J); // there it is the same
        }
    }
}

// In another language, only what has another designation now stays as in the data sheet.
TEST_F(NovyKatalog, DesignationsOfAStoredUnitFollowTheLanguage)
{
    GlobalLangVersions().SetVersion("CZ");
    // The lines are first made in Czech, so that a change of language is really needed later.
    Jednotka->SpoctiCenu();
    // Without this filter the unit can't take its types again and keeps the stored ones.
    Kontext().Filtry->OdstranIdentifikator(Komora(FiltrID).TypID);
    Kontext().Tlumice->SetValue(Komora(TlumicID).TypID, "TYP", "GTL nový");
    for (const int ID : {VentilatorID, TlumicID})
        Kontext().Cenik->SetValue(NajdiVCeniku(Polozka(ID).CenikID), "TYP_EN", "painted");
    GlobalLangVersions().SetVersion("EN");
    Jednotka->PrevezmiCenik();
    EXPECT_EQ(Polozka(VentilatorID).Typ, "painted");
    // The price list has an English name for the silencer too, but the type table calls it GTL
    // nový now. The name in the list may therefore belong to something else, and the line stays
    // with the data sheet of the stored unit.
    EXPECT_EQ(Polozka(TlumicID).Typ, Komora(TlumicID).Typ);
    EXPECT_NE(Polozka(TlumicID).Typ, "GTL nový");
    // The language is global and outlives the test, so it is set back for those that follow.
    GlobalLangVersions().SetVersion("CZ");
}

TEST_F(NovyKatalog, ARadialFanTakesItsMotorOver)
{
    auto V = Create<TVentilatorKV>();
    V->Zaloz();
    V->NastavRadu(_radaKVS);
    V->DejZimniBod().PozadovanyPrutokVzduchu = 1500;
    V->PrevezmiTyp(V->VytvorSeznamTypuProPozadavky().front());
    TTabulkaHodnot &Ventilatory = *Kontext().Ventilatory[_radaKVS];
    Ventilatory.SetValue(V->TypID, "VYK", "9");
    Ventilatory.SetValue(V->TypID, "DOP_JISTENI", "40 A");
    // A speed with no step in the table has to be replaced by a valid one, otherwise the fan would
    // have no working point.
    V->Otacky = 43; // which the type no longer has
    V->PrevezmiCenik();
    EXPECT_EQ(V->MotorVykon, 9);
    EXPECT_EQ(V->DoporuceneJisteni, "40 A");
    EXPECT_GT(V->DejStupenOtacek(V->Otacky), 0);
    EXPECT_GT(V->DejZimniBod().PrutokVzduchu, 0);

    // Accessories that are no longer offered or made keep their lines, and do not hold up the motor.
    TTabulkaHodnot &Prislusenstvi = *Kontext().PrislusenstviKV;
    // Fitting gives each of the two its type. One is then only marked as no longer offered and the
    // other loses its row, and both have to stay.
    V->SaniPruznaVlozka->NastavOsazeno(true);
    V->VytlakPruznaVlozka->NastavOsazeno(true);
    const QString Sani = V->SaniPruznaVlozka->TypID, Vytlak = V->VytlakPruznaVlozka->TypID;
    ASSERT_FALSE(Sani.isEmpty() || Vytlak.isEmpty());
    Prislusenstvi.AddCol("ATYP");
    Prislusenstvi.SetValue(Sani, "ATYP", "1");
    Prislusenstvi.OdstranIdentifikator(Vytlak);
    // A second change of the motor, from 9 to 10, shows that the takeover went through in spite of
    // the accessories.
    Ventilatory.SetValue(V->TypID, "VYK", "10");
    V->PrevezmiCenik();
    EXPECT_EQ(V->MotorVykon, 10);
    EXPECT_EQ(V->SaniPruznaVlozka->TypID, Sani);
    EXPECT_EQ(V->VytlakPruznaVlozka->TypID, Vytlak);

    GlobalLangVersions().SetVersion("CZ");
    V->RegulatorOtacek->NastavOsazeno(true);
    V->UrciTypyPrislusenstvi();
    const QString Regulator = V->RegulatorOtacek->Typ;
    EXPECT_NE(Regulator, "");
    // The loaded list is kept aside and an empty one takes its place. It has to be put back before
    // prices are calculated again.
    auto Cenik = std::exchange(Kontext().Cenik, std::make_unique<Tqrv_Data>()); // which can't be read
    V->PrevezmiKatalog();
    EXPECT_EQ(V->RegulatorOtacek->Typ, Regulator);

    Kontext().Cenik = std::move(Cenik);
    V->SpoctiCenu();
    V->CenovyRozpis.GetObjectAt<TCenaPolozka>(0)->Rabat = 22;
    // An accessory gets its first type then, and lines of the user name none either.
    Prislusenstvi.OdstranIdentifikator("KVP_200_SN");
    // The row for size 200 is gone, so the accessory is fitted but has no type yet. Once the fan
    // becomes size 250 it gets KVP_250_SN.
    V->SaniNastavec->NastavOsazeno(true);
    ASSERT_EQ(V->SaniNastavec->TypID, "");
    // A line added by the user belongs to no type in the tables, so its database number has to be
    // empty before and after the takeover.
    V->CenovyRozpis.Add(Create<TCenaPolozka>(V.get()))->PolozkuPridalUzivatel = true;
    const QString Puvodni = V->TypID;
    Ventilatory.OdstranIdentifikator(Puvodni);
    // Taking only the prices never picks another fan here, so the type stays although its row is
    // gone. PrevezmiKatalog below is what replaces it.
    V->PrevezmiCenik();
    EXPECT_EQ(V->TypID, Puvodni) << "priced alone";
    V->PrevezmiKatalog();
    EXPECT_TRUE(V->MaTypVKatalogu());
    EXPECT_EQ(V->NahrazeneTypy.first().toStdString(), "KVS 200 0,25 3F → KVS 250 0,75 3F");
    const TCenaPolozka &Nova = *V->CenovyRozpis.GetObjectAt<TCenaPolozka>(0);
    EXPECT_EQ(Nova.DatabazeCenikID, Ventilatory.GetValue(V->TypID, "CV"));
    // Nobody entered a price on this line, so it takes that of the new fan from the list. The
    // discount was set by the user and stays at 22.
    EXPECT_EQ(Nova.Cena, Kontext().Cenik->GetValueFloat(NajdiVCeniku(Nova.CenikID), "CENA"));
    EXPECT_EQ(Nova.Rabat, 22);
    EXPECT_EQ(V->SaniNastavec->TypID, "KVP_250_SN");
    EXPECT_EQ(V->CenovyRozpis.GetObjectAt<TCenaPolozka>(V->CenovyRozpis.Count() - 1)->DatabazeCenikID, "");
}
