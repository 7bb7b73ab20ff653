/*
 * Checks devices: how they are stored and read from files of older versions, how two of them serve
 * as the branches of one system, and how their prices and shown values come about. Old files are
 * imitated by saving under an older file version, or by writing the bare fields one by one. Two
 * devices in the same project can be linked as partners; each then holds the ID of the other, and
 * linking, unlinking and undo have to keep both sides in agreement. The tests of prices and
 * defaults use the global context and reset it at their end.
 */
#include "Zarizeni.h"
#include "Akce.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "NakresPopisy.h"
#include "qrv_Data.h"
#include "Rady.h"
#include "Tabulky.h"
#include "Ulozeni.h"

// --- Stored form

TEST(Zarizeni, IsStored)
{
    // Three lists with an entry each, a discount group; devices, roof and frame are elements too
    ZkontrolujUlozeni<TZarizeni>("501 e b f i 8v o 4o 2o 2o; 516 i; 519 2f; 568 i e; 594 f; 613 4o; 620 o;"
                                 "661 o; 670 2o i; 961 s; 984 2b",
                                 [] {
                                     // Each list gets an entry whose class is registered
                                     // beforehand, so that the entries are covered as well as the
                                     // empty lists.
                                     RegisterClass<TCenaPolozka>();
                                     RegisterClass<TJednotkaKota>();
                                     RegisterClass<TNakresPopisPripojeni>();
                                     auto Z = Create<TZarizeni>();
                                     Z->CenovyRozpis.Add(Create<TCenaPolozka>(Z.get()));
                                     Z->SeznamKot.Add(Create<TJednotkaKota>(Z.get()));
                                     Z->PripojeniNaVzduchPopisy.Add(Create<TNakresPopisPripojeni>(Z.get()));
                                     Z->RabatoveSkupiny.Skupiny = {{"A", 10}};
                                     return Z;
                                 });
    ZkontrolujUlozeni<TStriska>("501 i 4f; 502 o; 609 f", [] {
        RegisterClass<TStriskaCast>();
        auto Striska = Create<TStriska>();
        Striska->SamostatneCasti.Add(Create<TStriskaCast>(Striska.get()));
        return Striska;
    });
    ZkontrolujUlozeni<TStriskaCast>("501 6f");
    ZkontrolujUlozeni<TRam>("501 2i 6f i; 513 i; 609 f");
}

// Its tables are found by it.
TEST(Zarizeni, OfAnUnknownProductLineIsNotRead)
{
    // Saving accepts any product line, even one that does not exist; only loading refuses it.
    const auto Uloz = [](auto &AZarizeni, int ARada) {
        AZarizeni.Rada = ARada;
        TWriter W;
        EXPECT_TRUE(AZarizeni.Save(W));
        return W.Bytes();
    };
    const auto Zarizeni = Create<TZarizeni>();
    const auto Jednotka = Create<TJednotka>();
    // -1 and PocetRad lie just outside the valid range, and 0 is its first valid value.
    for (const int Rada : {-1, 0, int(_radaBRIMO), PocetRad}) {
        const bool JeRada = Rada >= 0 && Rada < PocetRad;
        TReader R(Uloz(*Zarizeni, Rada));
        EXPECT_EQ(Create<TZarizeni>()->Load(R), JeRada) << Rada;
        // The scope starts after the first half and ends with each turn of the loop, so the plain
        // device is always checked in the current version.
        const TVerzeSouboruScope Verze(567); // the unit alone had it
        TReader RJednotka(Uloz(*Jednotka, Rada));
        EXPECT_EQ(Create<TJednotka>()->Load(RJednotka), JeRada) << Rada;
    }
}

// Saves a device as a program of that version did, and loads it.
static std::unique_ptr<TZarizeni> Prevedene(TZarizeni &AZarizeni, int AVerze)
{
    // The version holds for both saving and loading. Fields that are newer than it are not
    // written, and the loader has to derive them.
    const TVerzeSouboruScope Verze(AVerze);
    TWriter W;
    EXPECT_TRUE(AZarizeni.Save(W));
    TReader R(W.Bytes());
    auto Nove = Create<TZarizeni>();
    EXPECT_TRUE(Nove->Load(R)) << AVerze;
    return Nove;
}

TEST(Zarizeni, KeepsTheFourAirStatesApart)
{
    const auto Teploty = [](const TZarizeni &Z) {
        return std::vector{Z.DejPracovniBod(/*APrivod=*/true, /*ALetni=*/false)->VstupniTeplota,
                           Z.DejPracovniBod(/*APrivod=*/false, /*ALetni=*/false)->VstupniTeplota,
                           Z.DejPracovniBod(/*APrivod=*/true, /*ALetni=*/true)->VstupniTeplota,
                           Z.DejPracovniBod(/*APrivod=*/false, /*ALetni=*/true)->VstupniTeplota};
    };
    const auto Z = Create<TZarizeni>();
    // Four different temperatures, so that two states exchanged or merged on the way would show.
    Z->PracovniBodZimniPrivod->VstupniTeplota = -12;
    Z->PracovniBodZimniOdvod->VstupniTeplota = 20;
    Z->PracovniBodLetniPrivod->VstupniTeplota = 32;
    Z->PracovniBodLetniOdvod->VstupniTeplota = 26;
    // The values pass through a copy first and then through a file, which checks both ways at
    // once.
    EXPECT_EQ(Teploty(*Prevedene(*CreateCopy(Z.get(), nullptr), 990)),
              (std::vector<double>{-12, 20, 32, 26}));
}

TEST(Zarizeni, OldFilesGetWhatTheyLack)
{
    const auto Z = Create<TZarizeni>();
    Z->SmesovaniMinimalniRozsahZimni = 0.3;
    Z->Striska->Plocha = 2.6e6;
    Z->Ram->DelkaObvodu = 9200;
    // Version 593 has no summer minimum and takes over the winter one. From 594 on it is stored,
    // so the 0 that was never set must stay 0.
    EXPECT_EQ(Prevedene(*Z, 593)->SmesovaniMinimalniRozsahLetni, 0.3);
    EXPECT_EQ(Prevedene(*Z, 594)->SmesovaniMinimalniRozsahLetni, 0);
    // The charged amounts came with 609. Before that they are worked out by rounding up: 2.6 to 3
    // square metres and 9.2 to 10 metres, in millimetres here.
    EXPECT_EQ(Prevedene(*Z, 608)->Striska->PlochaUctovana, 3e6);
    EXPECT_EQ(Prevedene(*Z, 608)->Ram->DelkaObvoduUctovana, 10000);

    const struct {
        TDruhZarizeni Druh;
        // -1 means no partner, while 0 is already a valid ID.
        int DruhaVetev;
        bool Privod, Odvod;
    } Cases[] = {{_druhZarizeniPrivod, -1, true, false},
                 {_druhZarizeniPrivod, 0, true, true}, // with a device for the other branch
                 {_druhZarizeniOdvod, -1, false, true},
                 {_druhZarizeniOdvod, 0, true, true},
                 {_druhZarizeniPrivodOdvod, -1, true, true}};
    for (const auto &Case : Cases) {
        Z->DruhZarizeni = Case.Druh;
        Z->DruhaVetevZarizeniID = Case.DruhaVetev;
        // 983 is the last version without the two flags for the fitted branches. They follow from
        // the kind of device, and a partner adds the other branch.
        const auto Nove = Prevedene(*Z, 983);
        EXPECT_EQ(Nove->PrivodniVetevOsazena, Case.Privod) << Case.Druh;
        EXPECT_EQ(Nove->OdvodniVetevOsazena, Case.Odvod) << Case.Druh;
    }
}

// The fields of the oldest files follow one another without marks.
TEST(Zarizeni, TheOldestFilesMayHaveARoof)
{
    // The versions stand on both sides of each change: two air states below 4 and four from there
    // on, two more frame fields from 17, and a roof in 499.
    const struct {
        int Verze;
        bool Striska;
    } Cases[] = {{3, false}, {16, false}, {17, false}, {499, true}};
    for (const auto &Case : Cases) {
        SCOPED_TRACE(Case.Verze);
        const TVerzeSouboruScope Verze(Case.Verze);
        TWriter W;
        const auto ZapisElement = [&](int ADruh, const QString &ATyp) {
            W.Fields(1, ADruh, ATyp, QString(), QString(), QString(), QString(), 1.5, QString());
            W.Fields(1.0, 1.0, 1.0, 1.0, 1.0, false, QString(), true, false, false, true);
        };
        const auto ZapisRam = [&] {
            W.Fields(1, 2, 1.0, 2.0, 3.0, 4.0, 5.0);
            if (Case.Verze >= 17)
                W.Fields(8200.0, 4);
        };
        const auto ZapisBod = [&](double ATeplota) {
            // An air state is a plain run of numbers, and its length depends on PocetPasem. One
            // number too many or too few would shift everything that is read after it.
            for (int I = 0; I < 10 + PocetPasem; ++I) // the inlet temperature is the fourth
                W.WriteFloat(I == 3 ? ATeplota : 0);
            for (int I = 0; I < 7 + 20 + 2 * (PocetPasem + 1) + 1; ++I)
                W.WriteFloat(0);
            W.WriteInteger(2);
        };
        ZapisElement(_deJednotka, "unit");
        W.Fields(_druhZarizeniOdvod, true, 0.3, 2);
        // The states get 20, 21 and so on in file order. That makes the last one 21 with two
        // states and 23 with four, which is what the summer exhaust must show below.
        for (int Bod = 0; Bod < (Case.Verze < 4 ? 2 : 4); ++Bod)
            ZapisBod(20 + Bod);
        W.List([] {});
        W.Fields(1, QString("A"), 1, 12.5);
        if (Case.Striska) {
            ZapisElement(101, "roof");
            // Only the true area is written here, 2.6 square metres; the charged 3 must come from
            // loading.
            W.Fields(1, 60.0, 50.0, 7000.0, 2.6e6);
        }
        ZapisElement(_deRam, "frame");
        ZapisRam();

        const auto Z = Create<TZarizeni>();
        TReader R(W.Bytes());
        ASSERT_TRUE(Z->Load(R));
        // Without marks in the file, only an exact end position proves that no field was left out
        // or read twice.
        EXPECT_EQ(R.Position(), W.Bytes().size());
        EXPECT_EQ(Z->DejPracovniBod(/*APrivod=*/false, /*ALetni=*/true)->VstupniTeplota,
                  Case.Verze < 4 ? 21 : 23);
        EXPECT_EQ(Z->DejRabat("A"), 12.5);
        EXPECT_EQ(Z->Striska->TypID, Case.Striska ? "roof" : "");
        EXPECT_EQ(Z->Striska->PlochaUctovana, Case.Striska ? 3e6 : 0);
        // The kind must be right after loading in each case, also when the file held no roof.
        EXPECT_EQ(Z->Striska->DruhElementu, _deStriska);
        EXPECT_EQ(Z->Ram->TypID, "frame");
        EXPECT_EQ(Z->Ram->VyskaNozicky, 5);
        EXPECT_EQ(Z->Ram->PocetNozicek, Case.Verze < 17 ? 0 : 4);

        // The bytes written so far are kept, because a unit is stored as a device followed by its
        // own fields. It is read below from the start by a new reader.
        W.Fields(10, 1); // a unit goes on with its size, its boxes, weight, view and chambers
        for (int I = 0; I < 24; ++I)
            W.WriteFloat(100 + I);
        W.Fields(85.0, 2, 3);
        W.List([] {});
        const auto Jednotka = Create<TJednotka>();
        TReader RJ(W.Bytes());
        ASSERT_TRUE(Jednotka->Load(RJ));
        EXPECT_EQ(RJ.Position(), W.Bytes().size());
        EXPECT_EQ(Jednotka->Velikost, 10);
        EXPECT_EQ(Jednotka->AktivniKomoraID, 3);
    }
}

// --- Branches

namespace {

class ZarizeniVAkci : public testing::Test {
protected:
    // The project owns the device and gives it its ID. The kind has to be set before
    // UrciOsazeneVetve, which derives the fitted branches from it.
    TZarizeni *Pridej(TDruhZarizeni ADruh, const QString &APozice)
    {
        TZarizeni *Z = Akce->PridejZarizeni(Create<TZarizeni>(Akce.get()));
        Z->DruhZarizeni = ADruh;
        Z->UrciOsazeneVetve();
        Z->PoziceVProjektu = APozice;
        return Z;
    }

    // The project must stay declared before the two devices, since members are initialised in this
    // order and Pridej already uses it.
    std::unique_ptr<TAkce> Akce = Create<TAkce>();
    TZarizeni *Privod = Pridej(_druhZarizeniPrivod, "P1");
    TZarizeni *Odvod = Pridej(_druhZarizeniOdvod, "O1");
};

} // namespace

TEST_F(ZarizeniVAkci, TwoDevicesServeTheTwoBranches)
{
    EXPECT_EQ(Privod->DejVetevZarizeni(false), nullptr);
    // Linking from one side is enough: both devices must then give the same answers.
    Odvod->PripojDruhouVetev(Privod->ID);
    for (TZarizeni *Z : {Privod, Odvod}) {
        EXPECT_EQ(Z->DejVetevZarizeni(true), Privod);
        EXPECT_EQ(Z->DejVetevZarizeni(false), Odvod);
        EXPECT_EQ(Z->DejPoziciVProjektu(), "P1, O1");
        EXPECT_TRUE(Z->PrivodniVetevOsazena && Z->OdvodniVetevOsazena);
    }
    // A new partner leaves the old one alone.
    TZarizeni *Privod2 = Pridej(_druhZarizeniPrivod, "P2");
    Privod2->PripojDruhouVetev(Odvod->ID);
    EXPECT_EQ(Privod->DejVetevZarizeni(false), nullptr);
    EXPECT_EQ(Odvod->DejPoziciVProjektu(), "P2, O1");
    // So does a state from before that comes back by undo.
    Privod->DruhaVetevZarizeniID = Odvod->ID;
    EXPECT_EQ(Privod->DejVetevZarizeni(false), nullptr);
    // Giving up such a one-sided link must not cut Odvod off from its real partner.
    Privod->OdpojDruhouVetev();
    EXPECT_EQ(Odvod->DejVetevZarizeni(true), Privod2);

    Privod2->OdpojDruhouVetev();
    EXPECT_EQ(Odvod->DruhaVetevZarizeniID, -1);
    for (const TZarizeni *Z : {Privod, Odvod, Privod2}) {
        // Each device is back to the branch of its own kind.
        EXPECT_EQ(Z->PrivodniVetevOsazena, Z != Odvod);
        EXPECT_EQ(Z->OdvodniVetevOsazena, Z == Odvod);
    }
}

TEST_F(ZarizeniVAkci, UndoBringsThePartnerBack)
{
    // Stores the state, makes the change and takes it back, so the checks that follow see the
    // result of one undo.
    const auto VratPo = [&](const std::function<void()> &AZmena) {
        Akce->UlozZArizeniDoHistorie(Privod, "Editace parametrů");
        AZmena();
        Akce->ObnovZarizeniZHistorie(Privod);
    };
    VratPo([&] { Privod->PripojDruhouVetev(Odvod->ID); });
    // Undoing a link has to clear the partner's side too, although only Privod was stored.
    EXPECT_EQ(Odvod->DruhaVetevZarizeniID, -1);
    Privod->PripojDruhouVetev(Odvod->ID);
    VratPo([&] { Privod->OdpojDruhouVetev(); });
    EXPECT_EQ(Odvod->DejPoziciVProjektu(), "P1, O1");

    // Not when it has another one, nor a new device with its ID
    VratPo([&] { Pridej(_druhZarizeniPrivod, "P2")->PripojDruhouVetev(Odvod->ID); });
    EXPECT_EQ(Odvod->DejPoziciVProjektu(), "P2, O1");
    EXPECT_EQ(Privod->DruhaVetevZarizeniID, -1);
    // Privod's stored state will name O2 with ID 4. Once O2 is deleted, O3 gets the same ID, so
    // undo cannot go by the number alone and has to leave Privod without a partner.
    Privod->PripojDruhouVetev(Pridej(_druhZarizeniOdvod, "O2")->ID);
    VratPo([&] {
        Akce->VymazZarizeni(Akce->DejPocetZarizeni());
        EXPECT_EQ(Pridej(_druhZarizeniOdvod, "O3")->ID, 4);
    });
    EXPECT_EQ(Privod->DejPoziciVProjektu(), "P1");
}

// Undo takes back the partner that was chosen in the same device, not what the other one has done since.
TEST_F(ZarizeniVAkci, UndoLeavesThePartnerThatAnotherDeviceChose)
{
    TZarizeni *Odvod2 = Pridej(_druhZarizeniOdvod, "O2");
    const auto Krok = [&](TZarizeni *AZarizeni, int ADruhaVetev) {
        Akce->UlozZArizeniDoHistorie(AZarizeni, "Změna průtoku vzduchu");
        // -1 takes an existing link away, or changes nothing where there is none.
        AZarizeni->PripojDruhouVetev(ADruhaVetev);
    };
    const auto Zpet = [&](TZarizeni *AZarizeni) {
        Akce->ObnovZarizeniZHistorie(AZarizeni);
        QStringList Pary;
        for (TZarizeni *Z : {Odvod, Odvod2}) {
            Pary += Z->DejPoziciVProjektu();
            // The flags must agree with the partner found after each undo, not only at the end.
            EXPECT_EQ(Z->PrivodniVetevOsazena, Z->DejVetevZarizeni(true) != nullptr);
        }
        EXPECT_EQ(Privod->OdvodniVetevOsazena, Privod->DejVetevZarizeni(false) != nullptr);
        return Pary.join(" | ");
    };
    // This step stores Odvod without a partner, and then Privod chooses it. Undoing Odvod must
    // leave the link, because it was not made in Odvod.
    Krok(Odvod, -1);
    Krok(Privod, Odvod->ID);
    EXPECT_EQ(Zpet(Odvod), "P1, O1 | O2");
    // The opposite case: Odvod is stored with its partner, then Privod gives the link up. Undoing
    // Odvod does not bring it back, but undoing Privod does, since the choice was made there.
    Krok(Odvod, Odvod->DruhaVetevZarizeniID);
    Krok(Privod, -1);
    EXPECT_EQ(Zpet(Odvod), "O1 | O2");
    EXPECT_EQ(Zpet(Privod), "P1, O1 | O2");
    // Odvod2 takes Privod over from Odvod. Privod's remaining stored state has no partner, yet
    // undoing it leaves the choice of Odvod2 alone.
    Krok(Odvod2, Privod->ID);
    EXPECT_EQ(Zpet(Privod), "O1 | P1, O2");
    EXPECT_EQ(Zpet(Odvod2), "O1 | O2");
}

TEST_F(ZarizeniVAkci, UndoLeavesTheOfferAlone)
{
    Akce->UlozZArizeniDoHistorie(Privod, "Změna rámu");
    // The choice for printing is changed after the state was stored, and undo must not touch it.
    Privod->ElementZvolenProTisk = false;
    Akce->ObnovZarizeniZHistorie(Privod);
    EXPECT_FALSE(Privod->ElementZvolenProTisk);
}

TEST_F(ZarizeniVAkci, OnlyTheOtherBranchIsAPartner)
{
    TZarizeni *Obe = Pridej(_druhZarizeniPrivodOdvod, "J1");
    // Refused in turn are a device that has both branches, another one of the same kind, the
    // device itself and an ID that does not exist.
    for (const int ID : {Obe->ID, Pridej(_druhZarizeniPrivod, "P2")->ID, Privod->ID, 99}) {
        Privod->PripojDruhouVetev(ID);
        EXPECT_EQ(Privod->DruhaVetevZarizeniID, -1) << ID;
    }
    // From the other side the link is made. Obe still serves both branches itself, and only Privod
    // depends on it.
    Obe->PripojDruhouVetev(Privod->ID);
    EXPECT_EQ(Privod->DruhaVetevZarizeniID, Obe->ID);
    EXPECT_EQ(Obe->DejVetevZarizeni(true), Obe);
    EXPECT_EQ(Obe->DejVetevZarizeni(false), Obe);
}

TEST_F(ZarizeniVAkci, ANewDeviceTakesOverDiscountsAndAir)
{
    Akce->RabatoveSkupiny.Skupiny = {{"A", 10}};
    // The default has to be set before Zaloz, which takes the temperatures from the context and
    // the discounts from the project.
    Kontext().Parametry.Teplota_Letni_Odvod_Vstup_Default = 26;
    const auto Z = Create<TZarizeni>(Akce.get());
    Z->Zaloz();
    EXPECT_EQ(Z->DejRabat("A"), 10);
    EXPECT_EQ(Z->PracovniBodLetniOdvod->VstupniTeplota, 26);
    Kontext() = TKontext();
}

// --- Prices

TEST(Zarizeni, PricesFollowThePriceList)
{
    Kontext().Cenik->ReadFromLines(Radky("CV|CENA\nA|1000"));
    const auto Z = Create<TZarizeni>();
    Z->Mnozstvi = 2;
    Z->RabatoveSkupiny.Skupiny = {{"S", 10}};
    const auto Pridej = [&](const QString &ACenikID, double ACena) {
        TCenaPolozka *P = Z->CenovyRozpis.Add(Create<TCenaPolozka>(Z.get()));
        P->CenikID = ACenikID;
        P->Cena = ACena;
        P->KoeficientJednotkoveCeny = 1.2345;
        P->Mnozstvi = 1;
        P->RabatovaSkupina = "S";
        P->CenuZadalUzivatelPrimo = true;
        // The total builds on the price after discount, so this comes first.
        P->SpoctiCenuPoRabatu();
        P->SpoctiCenuCelkem();
        return P;
    };
    const TCenaPolozka *ZCeniku = Pridej("A", 5);
    const TCenaPolozka *Vlastni = Pridej("own", 100);
    Z->AktualizujCeny();
    // An item found in the price list gets its price anew, 1000 * 1.2345, and loses the mark of a
    // typed price. The item "own" is not in the list and keeps both price and mark.
    EXPECT_EQ(ZCeniku->Cena, 1234.5);
    EXPECT_FALSE(ZCeniku->CenuZadalUzivatelPrimo);
    EXPECT_EQ(Vlastni->Cena, 100);
    EXPECT_TRUE(Vlastni->CenuZadalUzivatelPrimo);
    // One device comes to 1234.5 + 100 and is counted as 1334. The half is dropped before
    // multiplying by the quantity, otherwise the total would be 2669.
    EXPECT_EQ(Z->CenaCelkem, 2 * 1334);

    Z->PreNastavRabaty();
    // Ten percent off 1234.5 leaves 1111.05, counted as 1111, and 90 remain of the other item.
    EXPECT_EQ(Z->CenaCelkemPoRabatu, 2 * (1111 + 90));
    Z->OdstranCenovouPolozku(ZCeniku);
    // Removing an item brings the total up to date at once: 2 * 100.
    EXPECT_EQ(Z->CenaCelkem, 200);
    Kontext() = TKontext();
}

TEST(Zarizeni, ShowsItsOwnNote)
{
    const auto Z = Create<TZarizeni>();
    Z->PoznamkaZarizeni = "Na střeše";
    EXPECT_EQ(Z->DejHodnotu("POZNAMKA"), "Na střeše");
}

TEST(Zarizeni, FaceVelocityAsText)
{
    const auto Z = Create<TZarizeni>();
    Z->PracovniBodZimniPrivod->PrurezovaRychlost = 2.345;
    Z->PracovniBodZimniOdvod->PrurezovaRychlost = 1;
    // The unit appears only on request; two decimals are shown either way, even for a whole
    // number.
    EXPECT_EQ(Z->DejHodnotu("PRUREZOVA_RYCHLOST_PRIVOD", {.ZobrazovatJednotky = true}), "2.35 m/s");
    EXPECT_EQ(Z->DejHodnotu("PRUREZOVA_RYCHLOST_ODVOD"), "1.00");
}
