/*
 * Tests the chambers of an air handling unit whose faces can be opened, closed, fitted with
 * dampers or joined to neighbours: free spaces, end elements and mixing boxes. A test builds a
 * unit, inserts chambers, remembers their IDs and edits them through one helper that also
 * recalculates. It then compares production codes, price lines, temperatures and drawn bounds with
 * fixed values. Many tests put their checks in a local lambda and run it again after mirroring,
 * reversing the air, resizing and reloading. Reloading replaces the whole unit, so chambers are
 * looked up by ID again after it. Some tests also change the shared catalogue tables in the
 * context.
 */
#include "Datafile.h"
#include "JednotkaVzorku.h"
#include "Kom_001_Ventilator.h"
#include "Kom_009_KoncovyElement.h"
#include "Kom_010_VolnyProstor.h"
#include "Kom_025_SmesovaciKomora.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "qrv_CAD_Elements.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_Data.h"
#include "qrv_LangStore.h"
#include "Ulozeni.h"

// The helpers take a chamber's ID and not a pointer, because OtevriZnovu puts a new unit object in
// Jednotka and all references into the old one end there.
class KomorySeStenami : public JednotkaVzorku {
protected:
    // Casting to a reference makes a wrong chamber type throw std::bad_cast, so the test fails at
    // once. AID must belong to a chamber of the current unit, as the result of the lookup is
    // dereferenced directly.
    template<class T = TKomoraVolnyProstor>
    T &Dej(int AID)
    {
        return dynamic_cast<T &>(*Jednotka->DejKomoru(AID));
    }

    // As the dialog does it.
    template<class T = TKomoraVolnyProstor>
    void Uprav(int AID, auto AZmena)
    {
        // The reference is held through all the steps, so AZmena may change the chamber but must
        // not remove or replace it.
        T &Komora = Dej<T>(AID);
        // The change has to stand between the two editing calls. Only then is the type determined,
        // the connections followed from this chamber and the unit calculated, so each step works
        // on the result of the one before. Several changes in one AZmena are calculated once,
        // together.
        Komora.NastavPredEditaci();
        AZmena(Komora);
        Komora.NastavPoEditaci();
        Komora.UrciTyp(/*AZachovatVelikost=*/true, /*ASpocitatPracovniBod=*/true);
        Jednotka->ProjdiPripojeniOdKomory(&Komora);
        Jednotka->ProvedVypocty();
    }

    // Joins the price list numbers of the chamber's own lines with spaces and marks a line without
    // a price by a question mark. A line that has neither number nor price therefore reads "?",
    // and a chamber that writes no line gives an empty string.
    QString Ceny(int AID)
    {
        TListObjects Polozky;
        Jednotka->DejKomoru(AID)->ZapisDoCenovehoRozpisu(Polozky);
        QStringList Texty;
        for (const TCenaPolozka *P : Polozky.Items<TCenaPolozka>())
            Texty += P->CenikID + (P->Cena > 0 ? "" : "?");
        return Texty.join(' ');
    }

    // A failed save is reported but does not stop the test; the bytes written so far are still
    // returned.
    static QByteArray Uloz(const TJednotka &AJednotka)
    {
        TWriter W;
        EXPECT_TRUE(AJednotka.Save(W));
        return W.Bytes();
    }

    // As a program of that version saved it.
    void OtevriZnovu(int AVerze = VerzeSouboru)
    {
        // The scope lasts to the end of the method, so the unit is both written and read under
        // AVerze.
        const TVerzeSouboruScope Scope(AVerze);
        // The old unit must be turned into bytes before the next line replaces it. A failed ASSERT
        // below leaves only this method, and the calling test goes on.
        TReader R(Uloz(*Jednotka));
        Jednotka = Create<TJednotka>();
        ASSERT_TRUE(Jednotka->Load(R));
    }

    // A copy and the project file hold the same unit, also after it was calculated anew.
    void ZkontrolujKopiiASoubor()
    {
        // The copy is compared while the unit is still the edited one. After that the unit is
        // swapped for the loaded one, and callers continue with that.
        ZkontrolujUlozeniJednotky();
        OtevriZnovu();
        Jednotka->ProvedVypocty();
        ZkontrolujPripojeni();
    }

    // The drawing without what stands out from the box.
    TKvadr DejMezeNakresu(const TKomora &AKomora)
    {
        // The parameter must be set while Prvek still owns the element, since the move hands it to
        // the drawing. The bounds are read from the graphic objects, so the scene has to be
        // translated first.
        TCAD_Nakres Nakres(&DejKnihovnu());
        auto Prvek = AKomora.DejNakres();
        Prvek->NastavParametrB("KRESLIT_DETAILY", false);
        Nakres.PridejElementSceny(std::move(Prvek));
        Nakres.PrekladScenyDoGrafickychObjektu();
        const Tqrv_Bounds3D M = Nakres.DejMezeGrafickychObjektu();
        return {M.MinX, M.MinY, M.MinZ, M.MaxX, M.MaxY, M.MaxZ};
    }

    // Compares position as well as size: a box of the right dimensions that is drawn elsewhere
    // fails too.
    static void ZkontrolujKvadr(const TKvadr &A, const TKvadr &B)
    {
        EXPECT_NEAR(A.X1, B.X1, 0.01);
        EXPECT_NEAR(A.Y1, B.Y1, 0.01);
        EXPECT_NEAR(A.Z1, B.Z1, 0.01);
        EXPECT_NEAR(A.X2, B.X2, 0.01);
        EXPECT_NEAR(A.Y2, B.Y2, 0.01);
        EXPECT_NEAR(A.Z2, B.Z2, 0.01);
    }
};

// --- Free space

TEST_F(KomorySeStenami, NewFreeSpace)
{
    // Both series must give the same code apart from their name, which is why the first word is
    // cut off: "GURAN 25 VP - 600" is compared from "25" on.
    for (const TRada Rada : {_radaGURAN, _radaBRIMO}) {
        NovaJednotka(Rada, 25);
        const int ID = Vloz(_deVolnyProstor)->ID;
        const TKomoraVolnyProstor &K = Dej(ID);
        EXPECT_EQ(K.VyrobniKod.section(' ', 1).toStdString(), "25 VP - 600 - VP1 - VP2 - PO3");
        // A new space lets the air in at _stL and out at _stP; later tests rely on this when they
        // hang the next chamber at _stP.
        EXPECT_TRUE(K.DejPropojku(_stP)->VzduchVen);
        EXPECT_FALSE(K.DejPropojku(_stL)->VzduchVen);
        EXPECT_EQ(K.DejChybu(), "");
        // The same chamber goes through each length it offers. Every one needs prices for all its
        // lines, and the box must come out exactly as long as the chosen base length.
        for (const QString &Typ : K.DejTypyDelek()) {
            Uprav(ID, [&](TKomoraVolnyProstor &A) { A.ZmenDelku(Typ); });
            EXPECT_FALSE(Ceny(ID).contains('?')) << qPrintable(Dej(ID).VyrobniKod);
            EXPECT_NEAR(Dej(ID).X2 - Dej(ID).X1, Dej(ID).ZakladniDelka, 0.01);
        }
    }
}

// What people build every day has a price, the rest is made on request.
TEST_F(KomorySeStenami, ProductionCodeFindsThePrice)
{
    using TZmena = std::function<void(TKomoraVolnyProstor &)>;
    // Each row starts from a new space with the code "VP1 - VP2 - PO3" and applies one change. The
    // digit in a code part tells the face: 1 for _stL, 2 for _stP, 3 for _stKS, 5 for _stH and 6
    // for _stD. An inner damper also brings a second price line, Z93-005-A. The last row is made
    // on request, so all that is left is one line without number or price.
    const struct {
        const char *Kod;
        const char *Cena;
        TZmena Zmena;
    } Cases[] = {
        {"VP1 - VP2 - DV3 - PO3", "G10-025-6B3", [](auto &K) { K.ZmenDruhSteny(_stKS, _tpDvere); }},
        {"CE1 : 650 - VP2 - PO3", "G10-025-6C3", [](auto &K) { K.ZmenPripojeniNaPotrubi(_stL, true); }},
        {"VP1 - KI2A : 650 - PO3", "G10-025-6K23 Z93-005-A",
         [](auto &K) { K.ZmenDruhSteny(_stP, _tpKlapkaVnitrni); }},
        {"VP1 - VP2 - PO3 - KI5A : 500", "G10-025-6RA5K Z93-005-A",
         [](auto &K) { K.ZmenDruhSteny(_stH, _tpKlapkaVnitrni); }},
        {"VP1 - VP2 - PO3 - VP6", "G10-025-6RA6", [](auto &K) { K.ZmenDruhSteny(_stD, _tpVolnyProstor); }},
        {"CE1 : 650 - KE2A : 650 - PO3 - PE3", "?",
         [](auto &K) {
             // Three changes that together have no price, although the duct alone has one in the
             // second row.
             K.ZmenPripojeniNaPotrubi(_stL, true);
             K.ZmenDruhSteny(_stP, _tpKlapkaVnejsi);
             K.ZmenMistoPrivoduEnergie(_stKS);
         }},
    };
    for (const auto &Case : Cases) {
        NovaJednotka(_radaGURAN, 25);
        const int ID = Vloz(_deVolnyProstor)->ID;
        Uprav(ID, Case.Zmena);
        EXPECT_EQ(Dej(ID).VyrobniKod.toStdString(), std::string("GURAN 25 VP - 600 - ") + Case.Kod);
        EXPECT_EQ(Ceny(ID).toStdString(), Case.Cena);
        // The type text equals the production code until somebody writes another one.
        EXPECT_EQ(Dej(ID).SpecifikaceTyp, Dej(ID).VyrobniKod);
        // Written straight into the field and not through Uprav, so that the mirroring alone is
        // tested: it must leave a text that differs from the code as it is.
        Dej(ID).SpecifikaceTyp = "vlastní";
        Jednotka->ZrcadloveOtoc();
        EXPECT_EQ(Dej(ID).SpecifikaceTyp, "vlastní");
    }
}

// A second chamber is put in at _stP after loading, where a filter already stands. Connecting it
// must not touch the duct opening at _stL, so code and price stay those of a space with one duct.
TEST_F(KomorySeStenami, TheDuctOpeningOfAnOpenedProjectStays)
{
    NovaJednotka(_radaGURAN, 25);
    const int ID = Vloz(_deVolnyProstor)->ID;
    Uprav(ID, [](auto &K) { K.ZmenPripojeniNaPotrubi(_stL, true); });
    Vloz(_deFiltr, &Dej(ID), _stP);
    OtevriZnovu();
    // Dej looks the chamber up again, because the one used before OtevriZnovu belonged to the old
    // unit.
    Vloz(_deTlumic, &Dej(ID), _stP);
    EXPECT_EQ(Dej(ID).VyrobniKod, "GURAN 25 VP - 600 - CE1 : 650 - VP2 - PO3");
    EXPECT_EQ(Ceny(ID), "G10-025-6C3");
}

// Not the casing of 750 x 600, and no damper that stands inside.
TEST_F(KomorySeStenami, DuctsAreMeasuredAtTheirOpening)
{
    NovaJednotka(_radaGURAN, 25);
    const int ID = Vloz(_deVolnyProstor)->ID;
    // One edit sets all three ducts, so the dimensions are calculated only once, from the finished
    // chamber. The outer damper is at _stP and the two inner ones at _stL and _stKS.
    Uprav(ID, [](auto &K) {
        K.ZmenDelku(K.DejTypyDelek().back());
        K.ZmenDruhSteny(_stP, _tpKlapkaVnejsi);
        K.ZmenDruhSteny(_stL, _tpKlapkaVnitrni);
        K.ZmenDruhSteny(_stKS, _tpKlapkaVnitrni);
        for (const TMistoPripojeni Misto : {_stP, _stL, _stKS})
            K.ZmenPripojeniNaPotrubi(Misto, true);
    });
    // Only dimensions that belong to a side, are visible and do not repeat another are compared.
    // Their order is part of the expected text.
    QStringList Texty;
    for (const TJednotkaKota *Kota : Jednotka->SeznamKot.Items<TJednotkaKota>())
        if (Kota->StranaRozmeru != _stNezvoleno && Kota->Viditelna && !Kota->Duplicitni)
            Texty += Kota->Text;
    EXPECT_EQ(Texty.join(' ').toStdString(), "130 130 500x650 650x500 500x650 650x500 650x500");
}

// A price typed in by the user has to survive a change of the number it is listed under, but not a
// change of what is built.
TEST_F(KomorySeStenami, APriceSurvivesAnotherOrderNumber)
{
    NovaJednotka(_radaGURAN, 25);
    const int ID = Vloz(_deVolnyProstor)->ID;
    // The first pass has a space with a list price, the second one that is made on request and so
    // has no number to start with.
    for (const bool NaDotaz : {false, true}) {
        Uprav(ID, [&](TKomoraVolnyProstor &A) {
            // Removes the "X1" that the first pass left, so that the second one starts from the
            // chamber's own number again.
            A.SpecifikaceObjednaciCislo.clear();
            A.SpecifikaceObjednaciCisloVlastni = false;
            if (NaDotaz) {
                A.ZmenPripojeniNaPotrubi(_stL, true);
                A.ZmenDruhSteny(_stP, _tpKlapkaVnejsi);
                A.ZmenMistoPrivoduEnergie(_stKS);
            }
        });
        auto *Polozka = Jednotka->CenovyRozpis.GetObjectAt<TCenaPolozka>(0);
        Polozka->Cena = 5000;
        // Marks the price as entered by the user. Without the mark, 5000 would be an ordinary
        // price that a calculation may replace.
        Polozka->CenuZadalUzivatelPrimo = true;
        Uprav(ID, [](TKomoraVolnyProstor &A) {
            A.SpecifikaceObjednaciCislo = "X1";
            A.SpecifikaceObjednaciCisloVlastni = true;
        });
        // The line is fetched anew because the edit has recalculated the price list, and the
        // earlier pointer need not be valid any more.
        Polozka = Jednotka->CenovyRozpis.GetObjectAt<TCenaPolozka>(0);
        EXPECT_EQ(Polozka->CenikID, "X1");
        EXPECT_EQ(Polozka->Cena, 5000);
    }

    // Prices that are refreshed come by that number too, and must not go with the next edit.
    Dej(ID).SpecifikaceObjednaciCislo = "Z93-005-A";
    // The number was set without an edit, and no question mark in the result means that a price
    // was found by that number alone.
    EXPECT_EQ(Ceny(ID), "Z93-005-A");

    // A duct at the other end has a number of its own.
    GlobalLangVersions().SetVersion("CZ");
    NovaJednotka(_radaGURAN, 25);
    const int Novy = Vloz(_deVolnyProstor)->ID;
    Uprav(Novy, [](TKomoraVolnyProstor &A) { A.ZmenPripojeniNaPotrubi(_stL, true); });
    // Looks up the first line at each call, since mirroring and editing in between both
    // recalculate the list.
    const auto DejPolozku = [this] { return Jednotka->CenovyRozpis.GetObjectAt<TCenaPolozka>(0); };
    const QString Cislo = DejPolozku()->CenikID;
    DejPolozku()->Cena = 5000;
    DejPolozku()->CenuZadalUzivatelPrimo = true;
    // Moves the duct from one end to the other. The number changes with it, yet it is still the
    // same product for the user, so the entered price is kept.
    Jednotka->ZrcadloveOtoc();
    EXPECT_NE(DejPolozku()->CenikID, Cislo);
    EXPECT_EQ(DejPolozku()->Cena, 5000);

    // One that is built otherwise is another thing.
    Uprav(Novy, [](TKomoraVolnyProstor &A) { A.ZmenDruhSteny(_stKS, _tpDvere); });
    // The door makes a different product, so the price entered for the old one must be gone.
    EXPECT_NE(DejPolozku()->Cena, 5000);
}

// The lines stand in the order of the faces, so a mirror image exchanges those of the actuators.
TEST_F(KomorySeStenami, AMirrorImageKeepsThePriceOfEachActuator)
{
    // The table holds the two mirrored codes with their numbers: first the casing, then the
    // actuator of face 1, then that of face 2. The two rows name different casings, so a line
    // cannot be matched by its number alone.
    Kontext().VolnyProstorVyrobniKody->NactiObsah(
        {"ID\tCV", "GURAN_25_VP_600_KI1A_650_KI2B_650_PO3\tG10-AB;Z93-005-A;Z93-005-B",
         "GURAN_25_VP_600_KI1B_650_KI2A_650_PO3\tG10-BA;Z93-005-B;Z93-005-A"});
    // Gives Z93-005-B another number in the price lines, Z93-B. The entered price must be found
    // under the renamed number as well.
    Kontext().CenikSlouceneKody->ReadFromLines({"ID\tCV_SLOUCENE", "Z93-005-B\tZ93-B"});
    // The second pass empties the price list after the prices were entered. The result has to be
    // the same, as nothing but the entered prices is left to go by.
    for (const bool BezCeniku : {false, true}) {
        SCOPED_TRACE(BezCeniku);
        NovaJednotka(_radaGURAN, 25);
        const int ID = Vloz(_deVolnyProstor)->ID;
        Uprav(ID, [](TKomoraVolnyProstor &K) {
            K.ZmenDruhSteny(_stL, _tpKlapkaVnitrni);
            K.ZmenDruhSteny(_stP, _tpKlapkaVnitrni);
            // Makes the two actuators different. With two equal ones, exchanged prices could not
            // be told from correct ones.
            K.DejPokracovani(_stP).Klapka->Servo->NastavTyp("SERVO_5_B");
        });
        const auto DejCeny = [this] {
            QStringList Radky;
            for (const TCenaPolozka *P : Jednotka->CenovyRozpis.Items<TCenaPolozka>())
                Radky += QString("%1 %2").arg(P->CenikID).arg(P->Cena);
            return Radky.join(", ").toStdString();
        };
        // Raised before each use, so the lines get 1001, 1002 and 1003 in their present order:
        // casing, actuator of face 1, actuator of face 2.
        double Cena = 1000;
        for (TCenaPolozka *P : Jednotka->CenovyRozpis.Items<TCenaPolozka>()) {
            P->Cena = ++Cena;
            P->CenuZadalUzivatelPrimo = true;
        }
        if (BezCeniku)
            Kontext().Cenik->DeleteAllRecords();
        Jednotka->ZrcadloveOtoc();
        // The second and third line have changed places and the prices went with them: 1003 still
        // belongs to the B actuator and 1002 to the A one. Matching by position would give 1001,
        // 1002, 1003.
        EXPECT_EQ(DejCeny(), "G10-BA 1001, Z93-B 1003, Z93-005-A 1002");
        Jednotka->ZrcadloveOtoc();
        // Mirroring twice must lead back to the start, numbers, order and prices alike.
        EXPECT_EQ(DejCeny(), "G10-AB 1001, Z93-005-A 1002, Z93-B 1003");
    }
}

// An outdoor air section below, the room's air above it, and a damper between them.
TEST_F(KomorySeStenami, TwoFreeSpacesMixTheAir)
{
    for (const TRada Rada : {_radaGURAN, _radaBRIMO})
        for (const TMistoPripojeni Misto : {_stH, _stOS}) {
            SCOPED_TRACE(Rada * 10 + Misto);
            NovaJednotka(Rada, 25, _druhZarizeniPrivodOdvod);
            // Outdoor air is the inlet of the supply and room air that of the exhaust, each for
            // winter and summer. The four temperatures differ, so a mixed value shows which two
            // were used.
            for (const bool Letni : {false, true}) {
                Jednotka->DejPracovniBod(true, Letni)->VstupniTeplota = Letni ? 32 : -14;
                Jednotka->DejPracovniBod(true, Letni)->VstupniVlhkost = 40;
                Jednotka->DejPracovniBod(false, Letni)->VstupniTeplota = Letni ? 26 : 22;
                Jednotka->DejPracovniBod(false, Letni)->VstupniVlhkost = 40;
            }
            const int S = Vloz(_deVolnyProstor)->ID;
            // The face towards the second space takes air in through a damper. It is set up before
            // that space exists, and the later connection has to accept it.
            Uprav(S, [&](auto &K) {
                K.DejPokracovani(Misto).VzduchVen = false;
                K.ZmenDruhSteny(Misto, _tpKlapkaVnitrni);
            });
            const int F = Vloz(_deFiltr, &Dej(S), _stP)->ID;
            const int O = Vloz(_deVolnyProstor, &Dej(S), Misto)->ID;
            // The second space belongs to the exhaust. Its outer face is closed, and its air
            // enters at _stP and leaves at _stL, against the direction in the first space.
            Uprav(O, [&](TKomoraVolnyProstor &K) {
                K.ZmenVetev(false);
                K.ZmenDruhSteny(Misto, _tpPanel);
                K.ZmenDruhSteny(_stL, _tpVolnyProstor);
                K.ZmenDruhSteny(_stP, _tpVolnyProstor);
                K.DejPokracovani(_stL).VzduchVen = true;
                K.DejPokracovani(_stP).VzduchVen = false;
                K.ZkontrolujStranuObsluhy();
                EXPECT_EQ(K.DejChybu(), "");
            });
            Vloz(_deKoncovyElement, &Dej(S), _stL, _tuKryt);
            Vloz(_deKoncovyElement, &Dej(O), _stL, _tuKrytKlapka);
            Vloz(_deFiltr, &Dej(O), _stP);
            EXPECT_TRUE(Dej(S).JeSmesovaciKomora());
            EXPECT_TRUE(Dej(O).JeSmesovaciKomora());

            // The filter stands behind the first space, so its inlet temperature is that of the
            // mixed air.
            const auto Teplota = [&](bool ALetni) {
                return Jednotka->DejKomoru(F)->DejPracovniBod(true, ALetni)->VstupniTeplota;
            };
            // Sets the shares itself at the start and leaves the winter one at 0, so it can be
            // called again after any change without preparation.
            const auto Zkontroluj = [&](const char *APo) {
                SCOPED_TRACE(APo);
                ZkontrolujPripojeni();
                for (const int ID : {S, O})
                    EXPECT_FALSE(Ceny(ID).contains('?')) << qPrintable(Dej(ID).VyrobniKod);
                // A quarter of the supply air comes from the room: -14 + 0.25 * 36, 32 - 0.25 * 6
                Jednotka->SmesovaniMinimalniRozsahZimni = Jednotka->SmesovaniMinimalniRozsahLetni = 25;
                Jednotka->ZmenPrutokVzduchu();
                EXPECT_NEAR(Teplota(false), -5, 0.5);
                EXPECT_NEAR(Teplota(true), 30.5, 0.5);
                // With no recirculated air in winter, the filter must get the outdoor temperature
                // unchanged.
                Jednotka->SmesovaniMinimalniRozsahZimni = 0;
                Jednotka->ZmenPrutokVzduchu();
                EXPECT_NEAR(Teplota(false), -14, 0.01);
            };
            Zkontroluj("new");
            Nakresli(QString("Smesovani%1_%2").arg(Rada).arg(Misto));
            Jednotka->ZrcadloveOtoc();
            Zkontroluj("mirrored");
            for (const int Velikost : DejSeznamVelikosti(Rada)) {
                Jednotka->PrepniNaVelikost(Velikost);
                Zkontroluj("resized");
            }
            ZkontrolujKopiiASoubor();
            Zkontroluj("loaded");
            // After one reversal the filter no longer follows the mixing, so only the connections
            // are checked. The temperatures are compared again once the second reversal has
            // restored the direction.
            Jednotka->ZmenSmerVzduchu(true, true);
            ZkontrolujPripojeni();
            Jednotka->ZmenSmerVzduchu(true, true);
            Zkontroluj("reversed twice");
            // In the first round the first space must have become exhaust and the second supply;
            // the next round must put both back.
            for (const bool Privod : {false, true}) {
                Jednotka->ZmenPrivodOdvod(TJednotka::TZmenaVetve::Prohodit);
                Jednotka->ProvedVypocty();
                for (const int ID : {S, O})
                    for (const TMistoPripojeni Konec : {_stL, _stP})
                        EXPECT_EQ(Dej(ID).DejPokracovani(Konec).Privod, (ID == S) == Privod);
            }
            Zkontroluj("branches exchanged twice");
        }
}

// The room's air comes through a duct: to the damper, or to an end element that was put there before or
// after.
TEST_F(KomorySeStenami, RecirculatedAirOfADuctIsMixed)
{
    // Tells when the end element is put at the duct: not at all, after the face was switched to
    // room air, or before it.
    enum TKonec { Zadny, Pozdeji, Predem };
    for (const auto &[Druh, Konec] : {std::pair(_druhZarizeniPrivod, Zadny),
                                      {_druhZarizeniPrivod, Pozdeji},
                                      {_druhZarizeniPrivod, Predem},
                                      {_druhZarizeniPrivodOdvod, Zadny},
                                      {_druhZarizeniPrivodOdvod, Pozdeji}}) {
        SCOPED_TRACE(Druh * 10 + Konec);
        NovaJednotka(_radaGURAN, 40, Druh, 4000);
        Jednotka->PracovniBodZimniPrivod->VstupniTeplota = -15;
        Jednotka->PracovniBodZimniOdvod->VstupniTeplota = 20;
        // A supply unit has no exhaust flow of its own here. The recirculated share must still be
        // taken, at the room's temperature.
        if (Druh == _druhZarizeniPrivod)
            Jednotka->PracovniBodZimniOdvod->PozadovanyPrutokVzduchu = 0;
        Jednotka->SmesovaniMinimalniRozsahZimni = 60;
        const int ID = Vloz(_deVolnyProstor)->ID;
        const int Ohrivac = Vloz(_deOhrivacElektricky, &Dej(ID), _stP)->ID;
        Uprav(ID, [](auto &K) {
            K.ZmenDruhSteny(_stH, _tpKlapkaVnitrni);
            K.DejPokracovani(_stH).VzduchVen = false;
        });
        if (Konec == Predem)
            Vloz(_deKoncovyElement, &Dej(ID), _stH);
        // This is what makes the face draw room air: until now it let in air of the supply branch.
        // An end element that already stands there has to follow.
        Uprav(ID, [](auto &K) { K.DejPokracovani(_stH).Privod = false; });
        if (Konec == Pozdeji)
            Vloz(_deKoncovyElement, &Dej(ID), _stH);
        const TKomora &O = *Jednotka->DejKomoru(Ohrivac);
        // The heater follows the space, so it gets the mixture. It warms the air by the remaining
        // 14 K from 6 to 20 °C, which makes about 18.7 kW.
        EXPECT_NEAR(O.ZimniProvoz->VstupniTeplota, 6, 0.1); // -15 + 0.6 * 35
        // 4000 m³/h to 20 °C, at 1.2 kJ/m³K
        EXPECT_NEAR(O.DejSkutecnyVykon(), 1.2 * 4000 / 3600 * 14, 0.5);
    }
}

// --- End elements

TEST_F(KomorySeStenami, EndElementsCloseEveryFace)
{
    const std::pair<TRada, std::vector<int>> Rady[] = {{_radaGURAN, {1, 2, 3, 4, 5}},
                                                       {_radaBRIMO, {1, 2, 3, 4, 5}}};
    for (const auto &[Rada, Druhy] : Rady)
        for (const int Druh : Druhy) {
            SCOPED_TRACE(Rada * 10 + Druh);
            NovaJednotka(Rada, 25);
            const int ID = Vloz(_deVolnyProstor)->ID;
            // Holds the IDs of the end elements. The faces are those at the time of insertion and
            // are not relied on later, since mirroring moves the elements.
            std::map<TMistoPripojeni, int> Konce;
            for (const TMistoPripojeni Misto : HlavniMista) {
                // A face without a connection has to be opened before anything can be put there.
                // At _stOS this is done with an inner damper, elsewhere with a free opening.
                if (!Dej(ID).DejPropojku(Misto))
                    Uprav(ID, [&](auto &K) {
                        K.ZmenDruhSteny(Misto, Misto == _stOS ? _tpKlapkaVnitrni : _tpVolnyProstor);
                    });
                const TKomora *Konec = Vloz(_deKoncovyElement, &Dej(ID), Misto, Druh);
                ASSERT_TRUE(Konec) << Misto;
                Konce[Misto] = Konec->ID;
            }
            const auto Zkontroluj = [&](const char *APo) {
                SCOPED_TRACE(APo);
                ZkontrolujPripojeni();
                for (const auto &[_, KonecID] : Konce) {
                    const auto &K = Dej<TKomoraKoncovyElement>(KonecID);
                    // The element knows the side on which it is connected, and the face of the
                    // free space is the opposite one. Reading it anew each time keeps the check
                    // right after mirroring.
                    const TMistoPripojeni Misto = DejProtilehleMisto(K.PolohaPripojeni);
                    SCOPED_TRACE(Misto);
                    const auto &Stena = Dej(ID).DejPokracovani(Misto);
                    EXPECT_GT(Stena.Rozmer_A, 0);
                    EXPECT_EQ(K.PozadovanyRozmer_A, Stena.Rozmer_A);
                    EXPECT_EQ(K.PozadovanyRozmer_B, Stena.Rozmer_B);
                    // It is not enough that the element asks for the size of the opening: the
                    // catalogue type it has chosen must really have that size.
                    EXPECT_EQ(K.DataElementu->GetValueFloat(K.TypID, "R_A"), Stena.Rozmer_A);
                    EXPECT_FALSE(Ceny(KonecID).contains('?'));
                    EXPECT_NE(Ceny(KonecID), "");
                    ZkontrolujKvadr(DejMezeNakresu(K), K.DejKvadr());
                }
            };
            Zkontroluj("new");
            Nakresli(QString("Konce%1_%2").arg(Rada).arg(Druh));
            Jednotka->ZrcadloveOtoc();
            Zkontroluj("mirrored");
            Jednotka->ZmenSmerVzduchu(true, true);
            Zkontroluj("reversed");
            // Only the free space is edited. The end element at _stP must take over the new
            // opening and find a type for it by itself.
            Uprav(ID, [&](auto &K) {
                K.ZmenOtvor(_stP, K.DejMozneOtvory(_stP).back()); // the square one
            });
            Zkontroluj("another opening");
            for (const int Velikost : DejSeznamVelikosti(Rada)) {
                Jednotka->PrepniNaVelikost(Velikost);
                Zkontroluj("resized");
            }
            ZkontrolujKopiiASoubor();
            Zkontroluj("loaded");
        }
}

// A short free space has no room for an opening on top.
TEST_F(KomorySeStenami, EndElementNeedsAnOpening)
{
    // Sizes at which a new free space is too short for an opening on top, while its end face is
    // still large enough.
    for (const auto &[Rada, Velikost] : {std::pair(_radaGURAN, 100), std::pair(_radaBRIMO, 63)}) {
        NovaJednotka(Rada, Velikost);
        const int ID = Vloz(_deVolnyProstor)->ID;
        Uprav(ID, [](auto &K) { K.ZmenDruhSteny(_stH, _tpVolnyProstor); });
        const TJednotka::TNovaKomora Konec = {.Druh = _deKoncovyElement, .Provedeni = _tuKryt};
        EXPECT_TRUE(Jednotka->LzePripojitKomoru(Konec, &Dej(ID), _stP));
        // The question and the attempt must agree. The refused insertion returns nothing and
        // leaves the unit with its single chamber.
        EXPECT_FALSE(Jednotka->LzePripojitKomoru(Konec, &Dej(ID), _stH));
        EXPECT_FALSE(Vloz(_deKoncovyElement, &Dej(ID), _stH, _tuKryt));
        EXPECT_EQ(Jednotka->SeznamKomor.Count(), 1);
    }
}

// The air that a face turns round goes on round the corner of a fan.
TEST_F(KomorySeStenami, AFaceTurnsTheAirOfABentFan)
{
    for (const TMistoPripojeni Vytlak : {_stH, _stD}) {
        NovaJednotka(_radaGURAN, 25);
        const int ID = Vloz(_deVolnyProstor)->ID;
        const int V = Vloz(_deVentilator, &Dej(ID), _stP)->ID;
        // Moves the outlet round the corner, so that the fan draws from the free space and blows
        // up or down.
        Uprav<TKomoraVentilator>(V, [&](auto &K) { K.PresunOtvor(/*AVytlak=*/true, Vytlak); });
        ZkontrolujPripojeni();
        // The face now takes air in, so the fan has to blow into the space. Its former outlet
        // becomes the inlet, and the air leaves it towards _stL.
        Uprav(ID, [](auto &K) { K.DejPokracovani(_stP).VzduchVen = false; });
        ZkontrolujPripojeni();
        EXPECT_EQ(Jednotka->DejKomoru(V)->DejVstupVzduchu(), Vytlak);
        EXPECT_EQ(Jednotka->DejKomoru(V)->DejSmerVzduchu(), _stL);

        // Between two chambers there is no corner.
        TKomora *Filtr = Vloz(_deFiltr, &Dej(ID), _stL);
        // Puts the fan between the filter and the free space, where it has a neighbour at both
        // ends.
        EXPECT_EQ(Jednotka->PresunKomoru(Jednotka->DejKomoru(V), Filtr, _stP), TVysledekUpravy::Hotovo);
        ZkontrolujPripojeni();
    }
}

// The filter is switched to exhaust although it hangs at a free space of the supply. Then the
// supply alone is reversed, and after it the exhaust alone; the connections must fit after each
// step.
TEST_F(KomorySeStenami, OneBranchTurnsWhatHangsAtIt)
{
    NovaJednotka(_radaGURAN, 25, _druhZarizeniPrivodOdvod);
    const int ID = Vloz(_deVolnyProstor)->ID;
    const int Filtr = Vloz(_deFiltr, &Dej(ID), _stP)->ID;
    Uprav<TKomora>(Filtr, [](auto &K) {
        K.Privod = false;
        K.NastavPrivodOdvod();
    });
    for (const bool Privod : {true, false}) {
        Jednotka->ZmenSmerVzduchu(Privod, !Privod);
        ZkontrolujPripojeni();
    }
}

TEST_F(KomorySeStenami, LouvresAndGrillesEndADuct)
{
    NovaJednotka(_radaFENKO, 25);
    const int Filtr = Vloz(_deFiltr)->ID;
    // Without a given kind a louvre is inserted, with the horizontal number; turning it below
    // changes the last letter from H to V.
    const int Zaluzie = Vloz(_deKoncovyElement, Jednotka->DejKomoru(Filtr), _stL)->ID;
    const int Mrizka = Vloz(_deKoncovyElement, Jednotka->DejKomoru(Filtr), _stP, _tuMrizka)->ID;
    EXPECT_EQ(Ceny(Zaluzie), "F09-025-H");
    EXPECT_EQ(Ceny(Mrizka), "F09-025-M");
    Uprav<TKomoraKoncovyElement>(Zaluzie, [](auto &K) { K.ZmenPolohu(/*AVertikalni=*/true); });
    EXPECT_EQ(Ceny(Zaluzie), "F09-025-V");
    ZkontrolujPripojeni();
    QStringList Texty = Nakresli("KonceFENKO");
    // Sorted because the order in which the texts are drawn does not matter, only which ones there
    // are and how often.
    Texty.sort();
    EXPECT_EQ(Texty.join(' '), "ODA ODA Pohled shora Pohled zpředu SUP SUP");
    ZkontrolujKopiiASoubor();
}

// --- Mixing box

TEST_F(KomorySeStenami, MixingBoxStandsInTwelveWays)
{
    using TOtoceni = std::array<int, 3>; // quarter turns about each axis
    // The axis constants serve as indexes into the array, so they must be 0, 1 and 2. Each quarter
    // turn has to succeed, which it can as the box stands alone when this is called.
    const auto Otoc = [](TKomoraSmesovaci &K, const TOtoceni &AOtoceni) {
        for (const int Osa : {_osaX, _osaY, _osaZ})
            for (int I = 0; I < AOtoceni[Osa]; ++I)
                EXPECT_TRUE(K.Otoc(Osa, /*ADopredu=*/true));
    };
    NovaJednotka(_radaFENKO, 25);
    const TKomora *Nova = Vloz(_deSmesovaciKomora);
    std::map<int, TOtoceni> Cesty;
    for (int I = 0; I < 64; ++I) {
        const TOtoceni Otoceni = {I / 16, I / 4 % 4, I % 4};
        // Each combination turns a copy, so all start from the position in which the box was
        // inserted.
        const auto Kopie = CreateCopy(static_cast<const TKomoraSmesovaci *>(Nova), Jednotka.get());
        Otoc(*Kopie, Otoceni);
        // Different turns can end in the same position. The map keeps the first way found, so 25,
        // the starting position, is reached by no turns at all.
        Cesty.emplace(Kopie->PolohaIndex, Otoceni);
    }
    // The loops below run over this map. If a position were missing here, it would silently not be
    // tested.
    ASSERT_EQ(Cesty.size(), 12u);
    ASSERT_EQ(Cesty[25], TOtoceni());

    for (const TRada Rada : {_radaFENKO, _radaDAVLA})
        for (const bool Otocena : {false, true})
            for (const auto &[Index, Cesta] : Cesty) {
                SCOPED_TRACE(Rada * 1000 + Otocena * 100 + Index);
                NovaJednotka(Rada, 25);
                // Set before the box is inserted, so that it is placed and turned in a unit that
                // already lies on its side.
                Jednotka->JednotkaOtocena_X90 = Otocena;
                const int ID = Vloz(_deSmesovaciKomora)->ID;
                Uprav<TKomoraSmesovaci>(ID, [&](auto &K) { Otoc(K, Cesta); });
                const auto Zkontroluj = [&](const char *APo) {
                    SCOPED_TRACE(APo);
                    ZkontrolujPripojeni();
                    const auto &K = Dej<TKomoraSmesovaci>(ID);
                    EXPECT_NE(Ceny(ID), "");
                    EXPECT_FALSE(Ceny(ID).contains('?'));
                    ZkontrolujKvadr(DejMezeNakresu(K), K.DejKvadr());
                    // The duct runs past the damper at the side; what stands at its ends continues it.
                    for (const TMistoPripojeni Misto : {K.DejPolohuKlapky1(), K.DejPolohuKlapky2()})
                        if (const TKomora *Soused = K.DejSousedniKomoru(Misto)) {
                            // Volume divided by the extent along an axis gives the area across it.
                            // The box area also contains the part for the side damper, Rozmer_D
                            // times Sirka; what is left must equal the area of the neighbour,
                            // within 1 for rounding. A box that stands alone has no neighbour and
                            // skips this.
                            const int Osa = DejOsuMista(Misto);
                            const double Prurez = (K.XX * K.YY * K.ZZ) / K.Delka;
                            const double Souseda = Soused->XX * Soused->YY * Soused->ZZ /
                                                   (Osa == _osaX   ? Soused->XX
                                                    : Osa == _osaY ? Soused->YY
                                                                   : Soused->ZZ);
                            EXPECT_NEAR(Prurez - K.Rozmer_D * K.Sirka, Souseda, 1);
                        }
                };
                Zkontroluj("alone");
                // The ends depend on how the box was turned, so they are asked for and not fixed.
                // The second damper goes to the opposite one.
                const TMistoPripojeni Konec1 = Dej<TKomoraSmesovaci>(ID).DejPolohuKlapky1();
                ASSERT_TRUE(Vloz(_deKlapka, Jednotka->DejKomoru(ID), Konec1));
                ASSERT_TRUE(Vloz(_deKlapka, Jednotka->DejKomoru(ID), DejProtilehleMisto(Konec1)));
                Zkontroluj("between two");
                Nakresli(QString("Rada%1_%2_%3").arg(Rada).arg(Otocena).arg(Index, 2, 10, QChar('0')));
                // The neighbours must adapt to the box and not turn it back into another position.
                EXPECT_EQ(Dej<TKomoraSmesovaci>(ID).PolohaIndex, Index);
                Jednotka->ZrcadloveOtoc();
                Zkontroluj("mirrored");
                Jednotka->ZmenSmerVzduchu(true, true);
                Zkontroluj("reversed");
                // Comes after mirroring and reversing, so the new size has to keep both the
                // position and the neighbours.
                Jednotka->PrepniNaVelikost(16);
                Zkontroluj("resized");
                ZkontrolujKopiiASoubor();
                Zkontroluj("loaded");
            }
}

TEST_F(KomorySeStenami, MixingBoxMeetsItsNeighbour)
{
    // Each row holds the face of the first box at which a second one is put, and the position the
    // second must then take by itself.
    const struct {
        TMistoPripojeni Misto;
        int PolohaIndex;
    } Cases[] = {{_stP, 24}, {_stL, 25}, {_stH, 12}, {_stD, 10}, {_stOS, 22}, {_stKS, 20}};
    for (const auto &Case : Cases) {
        NovaJednotka(_radaFENKO, 25);
        const int Prvni = Vloz(_deSmesovaciKomora)->ID;
        Uprav<TKomoraSmesovaci>(Prvni, [&](auto &K) {
            // Turns the box until one of its duct ends lies at the wanted face. The axis must not
            // be that of the face, since turning about it would leave the ends where they are.
            while (K.DejPolohuKlapky1() != Case.Misto && K.DejPolohuKlapky2() != Case.Misto)
                K.Otoc(DejOsuMista(Case.Misto) == _osaY ? _osaZ : _osaY, true);
        });
        const TKomora *Druha = Vloz(_deSmesovaciKomora, Jednotka->DejKomoru(Prvni), Case.Misto);
        ASSERT_TRUE(Druha) << Case.Misto;
        EXPECT_EQ(static_cast<const TKomoraSmesovaci *>(Druha)->PolohaIndex, Case.PolohaIndex) << Case.Misto;
        EXPECT_EQ(Druha->DejPocetPropojek(), 3) << Case.Misto;
        ZkontrolujPripojeni();
        // No panel may come before a neighbour.
        Uprav<TKomoraSmesovaci>(Druha->ID, [&](auto &K) {
            // Turning about another axis would swing the connected end away from the neighbour, so
            // it is refused. Turning about the axis of the connection keeps that end in place and
            // is allowed.
            EXPECT_FALSE(K.Otoc(DejOsuMista(Case.Misto) == _osaX ? _osaZ : _osaX, /*ADopredu=*/false));
            EXPECT_TRUE(K.Otoc(DejOsuMista(Case.Misto), true));
        });
        ZkontrolujPripojeni();
    }
}

// A free space and a filter in one casing have one type and one price.
TEST_F(KomorySeStenami, FreeSpaceInABlock)
{
    const int F = Vloz(_deFiltr)->ID;
    const int ID = Vloz(_deVolnyProstor, Jednotka->DejKomoru(F), _stP)->ID;
    // Length of both chambers while each still has its own casing, as the base for the comparison
    // below.
    const double Zvlast = Dej(ID).X2 - Jednotka->DejKomoru(F)->X1;
    Uprav(ID, [](auto &K) { K.ZmenZkompaktneni(_stL, /*AZkompaktnit=*/true); });
    // Joined chambers are 100 shorter, because they share one casing.
    EXPECT_NEAR(Dej(ID).X2 - Jednotka->DejKomoru(F)->X1, Zvlast - 100, 0.01);
    // One line stands for both chambers. Joining the two texts without a space accepts it at
    // either of them, as long as nothing comes before it.
    EXPECT_TRUE((Ceny(F) + Ceny(ID)).startsWith("G99-010-")) << qPrintable(Ceny(F) + " " + Ceny(ID));
    ZkontrolujPripojeni();
    // Taking the block apart must bring back the free space's own number.
    Uprav(ID, [](auto &K) { K.ZmenZkompaktneni(_stL, /*AZkompaktnit=*/false); });
    EXPECT_EQ(Ceny(ID), "G10-010-6A3");
    ZkontrolujPripojeni();
}

// The price of a block holds a bare space.
TEST_F(KomorySeStenami, WhatAFreeSpaceHasInABlockIsPaidFor)
{
    NovaJednotka(_radaGURAN, 40);
    const int ID = Vloz(_deVolnyProstor)->ID;
    const int F = Vloz(_deFiltr, &Dej(ID), _stP)->ID;
    Vloz(_deVentilator, Jednotka->DejKomoru(F), _stP);
    // Joins the space with the filter only; the fan stays a chamber of its own with its own price.
    Uprav(ID, [](auto &K) { K.ZmenZkompaktneni(_stP, /*AZkompaktnit=*/true); });
    // Measured after joining. Each case below must keep it, which shows that the casing stays
    // common even when the block price does not apply.
    const double Delka = Jednotka->CelaDelka;
    // Only the bare space in the last row is sold by the block number; there the filter has no
    // line, hence the space at the end of the text. In the other rows both chambers are priced
    // apart. A line on request adds nothing to the total: 47570 in the second row against 38640 in
    // the third leaves 8930 for G10-040-6B3.
    const struct {
        TTypPropojeni Vstup, Predni; // the faces
        const char *Ceny;
        double Celkem;
    } Cases[] = {
        {_tpKlapkaVnitrni, _tpPanel, "G10-040-6K13 Z93-005-A G06-040-04", 53070},
        {_tpVolnyProstor, _tpDvere, "G10-040-6B3 G06-040-04", 47570},
        {_tpKlapkaVnitrni, _tpDvere, "? G06-040-04", 38640}, // on request
        {_tpVolnyProstor, _tpPanel, "G99-040-F7V6 ", 45070},
    };
    // Every row sets both faces, so it does not depend on the one before. The last leaves a bare
    // space, from which the edit after the loop starts.
    for (const auto &[Vstup, Predni, Texty, Celkem] : Cases) {
        Uprav(ID, [&](auto &K) {
            K.ZmenDruhSteny(_stL, Vstup);
            K.ZmenDruhSteny(_stKS, Predni);
        });
        EXPECT_EQ((Ceny(ID) + ' ' + Ceny(F)).toStdString(), Texty);
        EXPECT_EQ(Jednotka->CenaCelkem, Celkem);
        EXPECT_EQ(Jednotka->CelaDelka, Delka);
    }
    Uprav(ID, [](auto &K) { K.ZmenPripojeniNaPotrubi(_stL, /*APotrubi=*/true); });
    EXPECT_EQ(Ceny(ID), "G10-040-6C3");
    EXPECT_EQ(Jednotka->CenaCelkem, 46370);

    // The filter is sold on its own. So it keeps its own price, also when the block is no longer made.
    TCenaPolozka &Filtr = *Jednotka->CenovyRozpis.GetObjectAt<TCenaPolozka>(1);
    // Stops the test if the second line is not the filter, before a price is written to the wrong
    // one.
    ASSERT_EQ(Filtr.CenikID, "G06-040-04");
    Filtr.Cena = 5000;
    Filtr.CenuZadalUzivatelPrimo = true;
    // The first round calculates with the table of blocks, then empties it. The second has no
    // block to find and must still leave the entered price alone.
    for (int I = 0; I < 2; ++I) {
        Jednotka->ProvedVypocty();
        EXPECT_EQ(Jednotka->CenovyRozpis.GetObjectAt<TCenaPolozka>(1)->Cena, 5000);
        Kontext().Kompakty->DeleteAllRecords();
    }
}

// A supply box takes air from the exhaust box above it.
TEST_F(KomorySeStenami, MixingBoxesMixTheAir)
{
    NovaJednotka(_radaFENKO, 25, _druhZarizeniPrivodOdvod);
    Jednotka->DejPracovniBod(true, false)->VstupniTeplota = -14;
    Jednotka->DejPracovniBod(false, false)->VstupniTeplota = 22;
    for (const bool Privod : {true, false})
        Jednotka->DejPracovniBod(Privod, false)->VstupniVlhkost = 40;
    const int S = Vloz(_deSmesovaciKomora)->ID;
    // Turns the supply box until it has a connection on top and the wanted axis. The position
    // number confirms that only the expected one of the twelve fits.
    Uprav<TKomoraSmesovaci>(S, [](auto &K) {
        while (!K.DejPropojku(_stH) || K.DejOsuPolohu().Osa != _osaY)
            K.Otoc(_osaX, /*ADopredu=*/true);
        EXPECT_EQ(K.PolohaIndex, 13);
    });
    const int O = Vloz(_deSmesovaciKomora, Jednotka->DejKomoru(S), _stH)->ID;
    // The upper box may turn while it is connected, because the joint stays in place. Then the air
    // at its lower face is reversed so that it goes down into the supply box, and the box is moved
    // to the exhaust branch.
    Uprav<TKomoraSmesovaci>(O, [](auto &K) {
        EXPECT_TRUE(K.Otoc(_osaY, /*ADopredu=*/true));
        EXPECT_EQ(K.PolohaIndex, 11);
        K.ZmenSmerVzduchuSteny(_stD);
        K.ZmenVetev(false);
    });
    const int F = Vloz(_deFiltr, Jednotka->DejKomoru(S), _stP)->ID;
    ZkontrolujPripojeni();
    Jednotka->SmesovaniMinimalniRozsahZimni = 25;
    Jednotka->ZmenPrutokVzduchu();
    // Reads the filter behind the supply box anew on each call, so it can be used after the upper
    // box is gone and after resizing.
    const auto DejTeplotu = [&] { return Jednotka->DejKomoru(F)->ZimniProvoz->VstupniTeplota; };
    EXPECT_NEAR(DejTeplotu(), -5, 0.5); // -14 + 0.25 * 36
    Nakresli("SmesovaniFENKO");

    // Its opening still takes exhaust air when that box is gone.
    Jednotka->NastavAktivniKomoru(O);
    Jednotka->OdstranAktivniKomoru();
    // An edit that changes nothing: it serves to run the type selection, connections and
    // calculation again without the upper box.
    Uprav<TKomoraSmesovaci>(S, [](auto &) {});
    EXPECT_NEAR(DejTeplotu(), -5, 0.5);
    Jednotka->PrepniNaVelikost(40);
    EXPECT_NEAR(DejTeplotu(), -5, 0.5);
}

// All chambers of a supply unit are those of the supply, also before the side of the box.
TEST_F(KomorySeStenami, AMixingBoxBringsTheAirOfTheRoomsIntoASupplyUnit)
{
    for (const TRada Rada : {_radaFENKO, _radaDAVLA})
        for (const bool Filtr : {false, true}) {
            SCOPED_TRACE(Rada * 10 + Filtr);
            NovaJednotka(Rada, 25, _druhZarizeniPrivod, 2500);
            for (const bool Letni : {false, true}) {
                Jednotka->DejPracovniBod(/*APrivod=*/true, Letni)->VstupniTeplota = Letni ? 32 : -15;
                Jednotka->DejPracovniBod(/*APrivod=*/false, Letni)->VstupniTeplota = Letni ? 26 : 20;
            }
            const int ID = Vloz(_deSmesovaciKomora)->ID;
            const int Ohrivac = Vloz(_deOhrivacElektricky, Jednotka->DejKomoru(ID), _stP)->ID;
            Vloz(_deFiltr, Jednotka->DejKomoru(ID), _stL);
            // Without the filter at the side, the box itself stands in for it, so the flow check
            // below works in both cases.
            const int Bocni = Filtr ? Vloz(_deFiltr, Jednotka->DejKomoru(ID), _stOS)->ID : ID;
            // Takes the winter share in percent and the temperature expected at the heater. It
            // finds the chambers by ID, so it also works on the loaded unit.
            const auto Zkontroluj = [&](double APodil, double ATeplota) {
                Jednotka->SmesovaniMinimalniRozsahZimni = APodil;
                Jednotka->ZmenPrutokVzduchu();
                const TKomora &O = *Jednotka->DejKomoru(Ohrivac);
                EXPECT_NEAR(O.ZimniProvoz->VstupniTeplota, ATeplota, 0.1);
                EXPECT_EQ(O.LetniProvoz->VstupniTeplota, 32); // nothing is recirculated in summer
                // The heater covers what is missing to 20 °C: about 29.2 kW from -15 °C, but only
                // about 11.7 kW from the mixed 6 °C.
                EXPECT_NEAR(O.DejSkutecnyVykon(), 1.2 * 2500 / 3600 * (20 - ATeplota), 0.5);
                // A chamber before the side opening has the full flow of the supply too, not just
                // the recirculated share.
                EXPECT_EQ(Jednotka->DejKomoru(Bocni)->ZimniProvoz->PrutokVzduchu, 2500);
            };
            Zkontroluj(0, -15);
            Zkontroluj(60, 6); // -15 + 0.6 * 35
            Jednotka->ZrcadloveOtoc();
            ZkontrolujKopiiASoubor();
            Zkontroluj(60, 6);
        }
}

// Moving an element takes it off its neighbour and connects it again. It must not fall back to
// another opening on the way.
TEST_F(KomorySeStenami, AMovedEndElementKeepsItsOpening)
{
    NovaJednotka(_radaGURAN, 25);
    const int Filtr = Vloz(_deFiltr)->ID;
    const int ID = Vloz(_deKoncovyElement, Jednotka->DejKomoru(Filtr), _stP)->ID;
    // Hides the fixture's Dej and looks the element up at each call, so nothing is held across a
    // move.
    const auto Dej = [&]() -> TKomoraKoncovyElement & {
        return dynamic_cast<TKomoraKoncovyElement &>(*Jednotka->DejKomoru(ID));
    };
    // Runs over a copy of the list, so the loop does not depend on the chamber's own list while
    // its opening is changed and it is moved.
    for (const TOtvor &Otvor : std::vector(Dej().OtvorMozneRozmery)) {
        Dej().ZmenOtvor(Otvor);
        const QString Typ = Dej().TypID;
        // The element is at _stP to begin with, so the first move takes it to the other end and
        // the second brings it back.
        for (const TMistoPripojeni Misto : {_stL, _stP}) {
            EXPECT_EQ(Jednotka->PresunKomoru(&Dej(), Jednotka->DejKomoru(Filtr), Misto),
                      TVysledekUpravy::Hotovo);
            EXPECT_EQ(Dej().TypID, Typ) << Misto;
        }
    }
}

TEST_F(KomorySeStenami, CanBeMovedAndTakenOut)
{
    for (const auto &[Rada, Druh] :
         {std::pair(_radaGURAN, _deVolnyProstor), {_radaFENKO, _deSmesovaciKomora}}) {
        NovaJednotka(Rada, 25);
        const int A = Vloz(_deFiltr)->ID;
        const int B = Vloz(_deTlumic, Jednotka->DejKomoru(A), _stP)->ID;
        // Inserted at a face where the silencer already stands, so the connection there has to be
        // opened and closed again round the new chamber.
        const int ID = Vloz(Druh, Jednotka->DejKomoru(A), _stP)->ID;
        const int Konec = Vloz(_deKoncovyElement, Jednotka->DejKomoru(B), _stP)->ID;
        ZkontrolujPripojeni();
        // After a move there must still be four chambers and a way from the first filter to the
        // end element. A gap left at the old place would break that way.
        const auto Presun = [&](int AKomora, int ACil, TMistoPripojeni AMisto) {
            EXPECT_EQ(Jednotka->PresunKomoru(Jednotka->DejKomoru(AKomora), Jednotka->DejKomoru(ACil), AMisto),
                      TVysledekUpravy::Hotovo);
            EXPECT_EQ(Jednotka->SeznamKomor.Count(), 4);
            EXPECT_TRUE(Jednotka->ExistujeCesta(Jednotka->DejKomoru(A), Jednotka->DejKomoru(Konec)));
            ZkontrolujPripojeni();
        };
        Presun(ID, A, _stL);
        Presun(ID, B, _stL);
        Presun(Konec, ID == A ? B : A, _stL);
        // Removing acts on the active chamber, so the right one has to be chosen first. The others
        // must close up.
        Jednotka->NastavAktivniKomoru(ID);
        Jednotka->OdstranAktivniKomoru();
        EXPECT_EQ(Jednotka->SeznamKomor.Count(), 3);
        ZkontrolujPripojeni();
    }
}

// --- Stored form

TEST(KomorySeStenamiUlozeni, AreStored)
{
    // A plain TEST: the check goes by type and needs no unit from the fixture.
    ZkontrolujUlozeni<TVolnyProstorJednoPokracovani>("501 e o b 3f 2o b; 666 b");
    ZkontrolujUlozeni<TKomoraVolnyProstor>("504 6o s v; 549 v; 563 f");
    ZkontrolujUlozeni<TSmesovaciKomoraJednoPokracovani>("501 e o b 3f 2o 4b");
    ZkontrolujUlozeni<TKomoraSmesovaci>("500 6o; 548 4f v; 550 i; 618 2f");
    ZkontrolujUlozeni<TKomoraKoncovyElement>("501 i e 2f 2o; 504 b; 554 2f; 595 b");
}

TEST_F(KomorySeStenami, ReadOldFiles)
{
    // Before there were blocks
    for (const int Verze : {8, 10, 499}) {
        // Covers writing and reading, so the chambers are loaded by the rules of the version whose
        // layout is written here by hand.
        const TVerzeSouboruScope Scope(Verze);
        const auto Klapka = Create<TKlapka>();
        // Writes a damper followed by its actuator. Both begin with the same element fields, so
        // one loop serves them; the damper alone has two more, and the actuator's own come last.
        // The final 5.0 is the torque checked after loading.
        const auto ZapisKlapku = [&](TWriter &W) {
            for (const TElement *Element : {static_cast<const TElement *>(Klapka.get()),
                                            static_cast<const TElement *>(Klapka->Servo.get())}) {
                W.Fields(Element->ID, Element->DruhElementu, QString("T"));
                for (int I = 0; I < 4; ++I)
                    W.WriteString({});
                W.Fields(1.0, QString(), 2.0, 3.0, 4.0, 5.0, 6.0, true, QString(), true, false, false, true);
                if (Element == Klapka.get())
                    W.Fields(true, _osaZ);
            }
            W.Fields(24, QString("3B"), false, 5.0);
        };
        TWriter W;
        ZapisNejstarsiKomoru(W, _deVolnyProstor, "VP_GURAN_010_1200");
        // Six faces in stored order. The first value, 1, has to come back as an inner damper at
        // _stL.
        for (const int Typ : {1, 2, 3, 2, 2, 5}) {
            W.WriteInteger(Typ);
            W.Fields(false, true, true); // the option
            W.Fields(Typ == 1);
            // Versions up to 8 kept five more flags for each face. Leaving them out would shift
            // everything read after them.
            if (Verze <= 8)
                W.Fields(true, true, true, true, true);
            W.Fields(400.0, 300.0, 130.0);
            ZapisKlapku(W);
            W.Fields(true);
        }
        // Up to version 10, one more number followed the faces.
        if (Verze <= 10)
            W.WriteFloat(1);
        const auto Prostor = Create<TKomoraVolnyProstor>(Jednotka.get());
        TReader R(W.Bytes());
        ASSERT_TRUE(Prostor->Load(R)) << Verze;
        // A successful load is not enough: every byte must have been used, or whatever follows the
        // chamber in a file would be read from the wrong place.
        EXPECT_EQ(R.Position(), W.Bytes().size()) << Verze;
        EXPECT_EQ(Prostor->ZakladniDelka, 1200);
        EXPECT_EQ(Prostor->DejPokracovani(_stL).TypPropojeni, _tpKlapkaVnitrni);
        EXPECT_EQ(Prostor->DejPokracovani(_stL).Klapka->Servo->Moment, 5);
        EXPECT_EQ(Prostor->DejPokracovani(_stKS).Rozmer_L, 130);

        TWriter WKonec;
        ZapisNejstarsiKomoru(WKonec, _deKoncovyElement, "KE_GURAN_010_KO");
        // The fields are the kind of ending, the side it is connected at and two dimensions. The
        // dimensions in the file, 130 and 100, do not match those expected below, so the catalogue
        // has to win.
        WKonec.Fields(2, _stH, 130.0, 100.0);
        ZapisKlapku(WKonec);
        const auto Konec = Create<TKomoraKoncovyElement>(Jednotka.get());
        TReader RKonec(WKonec.Bytes());
        ASSERT_TRUE(Konec->Load(RKonec)) << Verze;
        EXPECT_EQ(RKonec.Position(), WKonec.Bytes().size()) << Verze;
        EXPECT_EQ(std::tuple(Konec->TypUkonceni, Konec->PolohaPripojeni), std::tuple(2, _stH));
        EXPECT_EQ(std::tuple(Konec->ZZ, Konec->DelkaManzeta),
                  std::tuple(260, 130)); // as the catalogue has it
    }

    // Without the code by which they are priced
    NovaJednotka(_radaGURAN, 25);
    const int ID = Vloz(_deVolnyProstor)->ID;
    Uprav(ID, [](auto &K) { K.ZmenPripojeniNaPotrubi(_stL, true); });
    for (const int Verze : {501, 503}) {
        const TVerzeSouboruScope Scope(Verze);
        TWriter W;
        // Calls the save of the base class and then writes the faces one by one. This leaves out
        // what the free space itself adds, as in files without the code.
        EXPECT_TRUE(Dej(ID).TKomoraSeStenami::Save(W));
        for (const auto &Stena : Dej(ID).PokracovaniVzduchu)
            EXPECT_TRUE(Stena->Save(W));
        const auto Prostor = Create<TKomoraVolnyProstor>(Jednotka.get());
        TReader R(W.Bytes());
        ASSERT_TRUE(Prostor->Load(R)) << Verze;
        EXPECT_EQ(R.Position(), W.Bytes().size()) << Verze;
        // The price link must come out the same as for the space still in memory, so the code has
        // to be worked out again from the loaded faces.
        EXPECT_EQ(Prostor->DejOdkazDoCenikuCV().toStdString(), "G10-025-6C3") << Verze;
    }

    // An exhaust unit whose faces did not know their branch yet
    for (const int Verze : {560, 654, 665}) {
        SCOPED_TRACE(Verze);
        NovaJednotka(_radaGURAN, 25, _druhZarizeniOdvod);
        const int ID = Vloz(_deVolnyProstor)->ID;
        const int Konec = Vloz(_deKoncovyElement, &Dej(ID), _stP)->ID;
        OtevriZnovu(Verze);
        // Every main face must come back as exhaust, closed ones included, since the unit has no
        // supply.
        for (const TMistoPripojeni Misto : HlavniMista)
            EXPECT_FALSE(Dej(ID).DejPokracovani(Misto).Privod);
        // The opening towards the end element must keep its width, and the connection must still
        // fit.
        EXPECT_EQ(Dej(ID).DejPokracovani(_stP).Rozmer_A, 650);
        EXPECT_EQ(Dej<TKomoraKoncovyElement>(Konec).PozadovanyRozmer_A, Verze < 554 ? 500 : 650);
        ZkontrolujPripojeni();
    }
}
