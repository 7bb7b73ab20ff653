/*
 * Tests a project as a whole: storing and loading it, bringing older files up to date, the order
 * of its devices, its prices and its export. Most tests start from ZkusebniAkce, change a few
 * fields and send the project through Ulozena and Nactena, which save to memory and load from
 * there. A TVerzeSouboruScope makes the writer produce the file of an older version while it
 * lives. Kontext, the decimal separator and the installed user interface are shared by the whole
 * process, so a test that changes one of them sets it back at its end.
 */
#include "Datafile.h"
#include "Files.h"
#include "FullDisk.h"
#include "Kontext.h"
#include "Kusovnik.h"
#include "qrv_Data.h"
#include "qrv_StringBaseUtils.h"
#include "Tabulky.h"
#include "Ulozeni.h"
#include "UserInterface.h"
#include "ZkusebniAkce.h"

#include <QRegularExpression>
#include <QTemporaryDir>

// Expects the save to succeed, so a test that goes on to expect a refusal from Nactena knows that
// the loader refused and not the writer.
static QByteArray Ulozena(const TAkce &AAkce, const TUlozeniAkce &AUlozeni = {})
{
    TWriter W;
    EXPECT_TRUE(AAkce.Save(W, AUlozeni));
    return W.Bytes();
}

// Gives null when the loader refuses the content, which lets the tests check a refusal with
// EXPECT_FALSE.
static std::unique_ptr<TAkce> Nactena(const QByteArray &AObsah)
{
    auto Akce = Create<TAkce>();
    TReader R(AObsah);
    return Akce->Load(R) ? std::move(Akce) : nullptr;
}

static QString Pozice(const TAkce &AAkce)
{
    QStringList Pozice;
    for (const TZarizeni *Zarizeni : AAkce.DejSeznamZarizeni())
        Pozice += Zarizeni->PoziceVProjektu;
    return Pozice.join(' ');
}

// --- The file

TEST(Akce, HeadIsStored)
{
    // Each part names the file version that brought a block and then the kinds of its fields, with
    // a count before a repeated kind: 501 begins with 6 strings and 3 objects.
    ZkontrolujUlozeni<TParametryAkce>("501 6s 3o s 2f s; 509 s; 515 s; 517 s; 607 s; 608 s; 611 f; 653 3s");
}

TEST(Akce, ComesBackFromItsFile)
{
    const QTemporaryDir Temp;
    const QString Soubor = Temp.filePath("Škola.nvr");
    const auto Akce = ZkusebniAkce();
    Akce->SetUlozeno(false);
    ASSERT_TRUE(Akce->Save(Soubor));
    EXPECT_TRUE(Akce->GetUlozeno());
    EXPECT_EQ(Akce->FileName, Soubor);

    const auto Nova = TAkce::Load(Soubor);
    ASSERT_TRUE(Nova);
    EXPECT_TRUE(Nova->GetUlozeno());
    EXPECT_EQ(Nova->FileName, Soubor);
    EXPECT_EQ(Nova->ParametryAkce->NazevAkce, "Škola Žďár");
    EXPECT_EQ(Nova->ParametryAkce->CenaCelkem, 7500); // 2 devices, each twice 1500 + 375
    EXPECT_EQ(Nova->RabatoveSkupiny.DejRabat("VENT"), 10);
    TZarizeni *Odvod = Nova->DejZarizeni(2);
    ASSERT_TRUE(Odvod);
    EXPECT_EQ(Odvod->DejVetevZarizeni(true), Nova->DejZarizeni(1));
    // Operations are counted back from the latest, which is 1. The second device has two, so
    // asking for a third gives an empty text.
    EXPECT_EQ(Nova->DejPredchoziOperaci(Odvod, 1), "Změna směru vzduchu");
    EXPECT_EQ(Nova->DejPredchoziOperaci(Odvod, 2), "Vložení komory");
    EXPECT_EQ(Nova->DejPredchoziOperaci(Odvod, 3), "");
    Nova->ObnovZarizeniZHistorie(Odvod);
    EXPECT_EQ(Odvod->Hmotnost, 120);

    QByteArray Puvodni;
    ASSERT_TRUE(ReadWholeFile(Soubor, Puvodni));
    // Loading and saving again must give the same bytes, which also covers the fields that have no
    // check of their own here.
    EXPECT_EQ(Ulozena(*TAkce::Load(Soubor)), Puvodni);
    EXPECT_EQ(TAkce::Load(Temp.filePath("chybí.nvr")), nullptr);
}

TEST(Akce, AFailedSaveLeavesTheOldFile)
{
    const QTemporaryDir Temp;
    const QString Soubor = Temp.filePath("Akce.nvr");
    const auto Akce = ZkusebniAkce();
    ASSERT_TRUE(Akce->Save(Soubor));
    {
        // Lives only inside these braces, so that the old file can be read normally afterwards.
        const TFullDisk Plny(100);
        EXPECT_FALSE(Akce->Save(Soubor));
    }
    // The first save had marked the project as saved. A failed one takes that back, although the
    // older file is still there and loads.
    EXPECT_FALSE(Akce->GetUlozeno());
    EXPECT_TRUE(TAkce::Load(Soubor));
    EXPECT_FALSE(Akce->Save(""));
}

TEST(Akce, ACopyDoesNotCountAsSaved)
{
    const QTemporaryDir Temp;
    const auto Akce = ZkusebniAkce();
    Akce->SetUlozeno(false);
    // A save with this option set to false leaves the file name and the saved mark alone, whether
    // it succeeds, as here, or fails for want of a folder, as below.
    EXPECT_TRUE(Akce->Save(Temp.filePath("Kopie.nvr"), {.NastavitNazevSouboru = false}));
    EXPECT_FALSE(Akce->GetUlozeno());
    EXPECT_EQ(Akce->FileName, "");
    Akce->SetUlozeno(true);
    EXPECT_FALSE(Akce->Save(Temp.filePath("chybí/Kopie.nvr"), {.NastavitNazevSouboru = false}));
    EXPECT_TRUE(Akce->GetUlozeno());

    // Over the project's own file: nobody else has changed that.
    const QString Soubor = Temp.filePath("Akce.nvr");
    ASSERT_TRUE(Akce->Save(Soubor));
    Akce->ParametryAkce->NazevAkce += " 2";
    EXPECT_TRUE(Akce->Save(Soubor, {.NastavitNazevSouboru = false}));
    EXPECT_EQ(Akce->DejCiziZmenu(Soubor), "");
}

TEST(Akce, TheSaverChoosesHistoryAndReport)
{
    const auto Akce = ZkusebniAkce();
    // Assigns the base class alone, which sets the whole error report in one step and leaves the
    // rest of the project as it was.
    static_cast<TChybaAkce &>(*Akce) = {true, "P1", 1, "Hluk", "Je příliš tichá"};
    const auto Kopie = Nactena(Ulozena(*Akce, {.PocetOperaciHistorie = 1}));
    EXPECT_EQ(Kopie->DejPocetPredchozichOperaci(Kopie->DejZarizeni(1)), 1);
    // The project does hold an error report, but it goes into the file only when
    // ZapsatChyboveInformace asks for it.
    EXPECT_FALSE(Kopie->ChybaVAkci);
    EXPECT_EQ(Kopie->ChybaPopis, "");
    const auto Hlaseni = Nactena(Ulozena(*Akce, {.ZapsatChyboveInformace = true}));
    EXPECT_TRUE(Hlaseni->ChybaVAkci);
    EXPECT_EQ(Hlaseni->ChybaPopis, "Je příliš tichá");
}

TEST(Akce, OlderFilesAreBroughtUpToDate)
{
    const auto Akce = ZkusebniAkce();
    Akce->ParametryAkce->Zakaznik->Tel = "jan@firma.cz";
    Akce->ParametryAkce->CenaCelkem = 1;
    Akce->ChybaVAkci = true;
    Akce->PridejZarizeni(Create<TZarizeni>())->ID = 2; // as the second
    // What each version must yield. Version 500 lacks block 501 with the head and the devices, so
    // the project comes back empty. Up to 653 the third device, which repeats ID 2, gets 3, and
    // the total is computed anew as 7500. Only 598 moves the address from the phone to the e-mail.
    // From 654 on the stored values count: ID 2 and total 1.
    const struct {
        int Verze;
        int PocetZarizeni, ID;
        const char *Email;
        double Cena;
    } Cases[] = {
        {500, 0, 0, "", 0}, {598, 3, 3, "jan@firma.cz", 7500}, {653, 3, 3, "", 7500}, {654, 3, 2, "", 1}};
    for (const auto &Case : Cases) {
        SCOPED_TRACE(Case.Verze);
        // No sum of these devices comes to 1, so finding 1 after loading proves that the stored
        // total was taken over and not computed.
        Akce->ParametryAkce->CenaCelkem = 1;
        const QByteArray Obsah = [&] {
            // Ends with the lambda, so only the saving is done as the older version. The load
            // below runs as the current one and has to find the version in the content.
            const TVerzeSouboruScope Verze(Case.Verze);
            return Ulozena(*Akce, {.ZapsatChyboveInformace = true});
        }();
        const auto Nova = Nactena(Obsah);
        ASSERT_TRUE(Nova);
        EXPECT_EQ(Nova->DejPocetZarizeni(), Case.PocetZarizeni);
        EXPECT_EQ(Nova->DejZarizeni(3) ? Nova->DejZarizeni(3)->ID : 0, Case.ID);
        EXPECT_EQ(Nova->ParametryAkce->Zakaznik->Email, Case.Email);
        EXPECT_EQ(Nova->ParametryAkce->CenaCelkem, Case.Cena);
        EXPECT_EQ(Nova->ChybaVAkci, Case.Verze >= 633);
    }
}

TEST(Akce, UndoBringsNoOldIDBack)
{
    const auto Akce = ZkusebniAkce();
    Akce->DejZarizeni(2)->ID = 1;
    // Stored after the change, so the history holds the repeated ID 1 too. Loading a file of
    // version 653 must correct it there as well, or the undo below would give two devices the same
    // ID.
    Akce->UlozZArizeniDoHistorie(Akce->DejZarizeni(2), "Změna rámu");
    const TVerzeSouboruScope Verze(653);
    const auto Nova = Nactena(Ulozena(*Akce));
    ASSERT_TRUE(Nova);
    Nova->ObnovZarizeniZHistorie(Nova->DejZarizeni(2));
    EXPECT_EQ(Nova->DejZarizeni(1)->ID, 1);
    EXPECT_EQ(Nova->DejZarizeni(2)->ID, 2);
}

// In earlier versions a new device was paired before it had its ID, and undo changed one of the two alone.
TEST(Akce, BothDevicesOfAPairNameEachOther)
{
    const auto Akce = Create<TAkce>();
    // Only device 1 is an extract one. Devices 2 and 3 both name it; it ends up paired with 3, and
    // 2 loses its partner. Device 5 names 2, but both are supply devices, so that link goes too.
    // Having no partner is -1 after loading, also where 0 was stored.
    const std::vector<int> Ulozene = {0, 1, 1, 0, 2}, Spravne = {3, -1, 1, -1, -1};
    for (const int Druha : Ulozene) {
        auto Zarizeni = Create<TZarizeni>();
        Zarizeni->DruhZarizeni = Akce->DejPocetZarizeni() == 0 ? _druhZarizeniOdvod : _druhZarizeniPrivod;
        Zarizeni->DruhaVetevZarizeniID = Druha;
        Akce->PridejZarizeni(std::move(Zarizeni));
    }
    const auto Nova = Nactena(Ulozena(*Akce));
    ASSERT_TRUE(Nova);
    for (size_t I = 0; I < Spravne.size(); ++I)
        EXPECT_EQ(Nova->DejZarizeni(I + 1)->DruhaVetevZarizeniID, Spravne[I]) << I;
    EXPECT_FALSE(Nova->DejZarizeni(2)->OdvodniVetevOsazena);
}

// The oldest files hold the same lists without marks, and a shorter head.
TEST(Akce, TheOldestFilesLoad)
{
    // The versions lie on both sides of each change below: 4 has no pair of numbers yet, 15 has it
    // but no computer name, 16 has both, and 499 is close below the first version with blocks.
    for (const int Verze : {4, 15, 16, 499}) {
        SCOPED_TRACE(Verze);
        TWriter W;
        W.Fields(QString("KVL_NAVRHAR_S"), Verze);
        W.Fields(QString("Škola"), QString("1"), QString("1.2.1999"), QString(), QString(), QString());
        for (int Firma = 0; Firma < 3; ++Firma)
            W.WriteObject(*Create<TFirma>());
        if (Verze >= 16)
            W.WriteString("PC / user");
        if (Verze > 4)
            W.Fields(5.0, 4.0);
        W.WriteString("EUR");
        // Without marks the reader goes by order and number alone, so even empty lists must be
        // written. One too few would shift what follows, and the discount of 12.5 at the very end
        // would not come out.
        for (int Seznam = 0; Seznam < 3; ++Seznam)
            W.List([] {});
        W.Fields(1, QString("VENT"), 1, 12.5);

        const auto Akce = Nactena(W.Bytes());
        ASSERT_TRUE(Akce);
        EXPECT_EQ(Akce->ParametryAkce->Vypracoval_NazevPocitace, Verze >= 16 ? "PC / user" : "");
        EXPECT_EQ(Akce->ParametryAkce->MenaID, "EUR");
        EXPECT_EQ(Akce->RabatoveSkupiny.DejRabat("VENT"), 12.5);
    }
}

TEST(Akce, DamagedFilesAreRefused)
{
    const auto Akce = ZkusebniAkce();
    const QByteArray Obsah = Ulozena(*Akce);
    // Cuts the content at about 500 places at most, beginning with nothing at all. With 10000
    // bytes the step is 21, which makes 477 cuts; below 500 bytes every length is tried.
    for (qsizetype Delka = 0; Delka < Obsah.size(); Delka += 1 + Obsah.size() / 500)
        EXPECT_FALSE(Nactena(Obsah.first(Delka))) << Delka;
    EXPECT_FALSE(Nactena(QByteArray(Obsah).replace("KVL_", "XXX_")));

    // What is no device, or leaves no number for the next one
    Akce->DejZarizeni(1)->ID = INT_MAX;
    EXPECT_FALSE(Nactena(Ulozena(*Akce)));
    TWriter W;
    W.Fields(QString("KVL_NAVRHAR_S"), 995);
    W.List([&] {
        W.Block(501, [&] {
            W.Fields(Akce->ParametryAkce);
            THistoryList Zarizeni;
            // The content is otherwise laid out like a saved project, with its head, lists and
            // error block. Only this price item stands where a device belongs, and the loader must
            // check the type.
            Zarizeni.Add(Create<THistoryListItem>(nullptr, Create<TCenaPolozka>()));
            W.Fields(Zarizeni, TListObjects(), TListObjects(), TRabatoveSkupiny());
        });
        W.Block(633, [&] { W.Fields(false, QString(), 0, QString(), QString()); });
    });
    EXPECT_FALSE(Nactena(W.Bytes()));
}

TEST(Akce, PhonesOfOldFilesComeFromTheContacts)
{
    Tqrv_Data Firmy, Osoby;
    Firmy.ReadFromLines(Radky("COMPANY_INT_ID|COMPANY_ID|COMPANY|PHONE|FAX|EMAIL\n"
                              "7||Jiná|1|1|a@a.cz\n"
                              "8|123|Stavby|2|2|b@b.cz\n"
                              "9||Škola|3|3|c@c.cz"));
    Osoby.ReadFromLines(Radky("COMPANY_INT_ID|NAME|PHONE|FAX|EMAIL\n"
                              "7|Jan Novák|4|4|d@d.cz\n"
                              "8|Jan Novák|5|5|e@e.cz"));
    // Only the customer gets tables. The designer has the same data in each case but must keep the
    // phone "0" from the file.
    Kontext().DejTabulkyKontaktu = [&](TRoleFirmy ARole) {
        return ARole == rfZakaznik ? TTabulkyKontaktu{&Firmy, &Osoby} : TTabulkyKontaktu();
    };
    // The company number goes before the name: 123 finds company 8 although the name is that of 9.
    // Within the company the person goes before the company, so Jan Novák gives 5, and not the 4
    // of his namesake in company 7. Without a person the company's 2 is taken. The unknown number
    // 999 falls back to the name and gives 3, and a company not found at all keeps "0".
    const struct {
        const char *ICO, *Nazev, *Oddeleni;
        const char *Tel;
    } Cases[] = {{"123", "Škola", "Jan Novák", "5"},
                 {"123", "Škola", "", "2"},
                 {"999", "Škola", "Jan Novák", "3"},
                 {"", "Nová", "Jan Novák", "0"}};
    for (const auto &Case : Cases) {
        const TVerzeSouboruScope Verze(598);
        const auto Akce = TAkce::Nova();
        for (TFirma *Firma : {Akce->ParametryAkce->Zakaznik.get(), Akce->ParametryAkce->Navrhar.get()}) {
            Firma->ICO = Case.ICO;
            Firma->Nazev = Case.Nazev;
            Firma->Oddeleni = Case.Oddeleni;
            Firma->Tel = "0";
        }
        const auto Nova = Nactena(Ulozena(*Akce));
        EXPECT_EQ(Nova->ParametryAkce->Zakaznik->Tel, Case.Tel);
        EXPECT_EQ(Nova->ParametryAkce->Navrhar->Tel, "0");
    }
    // The function set above refers to the tables of this test, so it must be gone from the
    // context before they are.
    Kontext() = TKontext();
}

// --- Devices

TEST(Akce, ANewOneHasTheDiscountGroupsOfToday)
{
    // The groups come from the column headings that begin with RABAT_, in their order and without
    // that beginning. No row is needed for them.
    Kontext().Rabaty->NactiObsah(Radky("ID|RABAT_VENT|POZNAMKA|RABAT_MOT"));
    const auto Akce = TAkce::Nova();
    QStringList Skupiny;
    for (const auto &Skupina : Akce->RabatoveSkupiny.Skupiny)
        Skupiny += Skupina.Nazev;
    EXPECT_EQ(Skupiny.join(' '), "VENT MOT");
    Kontext() = TKontext();
}

TEST(Akce, DevicesKeepTheirOrder)
{
    const auto Akce = Create<TAkce>();
    for (const QString Pozice : {"P10", "O2", "p9", "P1", "O2", "P01"})
        Akce->PridejZarizeni(Create<TZarizeni>())->PoziceVProjektu = Pozice;
    const TZarizeni *PrvniO2 = Akce->DejZarizeni(2);
    Akce->SeradZarizeniPodlePozice();
    // Numbers are compared by value and letters without regard to case, so p9 stands before P10.
    // The next check shows that equal positions keep their earlier order.
    EXPECT_EQ(Pozice(*Akce), "O2 O2 P01 P1 p9 P10");
    EXPECT_EQ(Akce->DejIndexZarizeni(PrvniO2), 1);
    Akce->ProhodZarizeni(1, 6);
    // There is no seventh device, so nothing is swapped. The place 0 given below is ignored in the
    // same way.
    Akce->ProhodZarizeni(1, 7);
    EXPECT_EQ(Pozice(*Akce), "P10 O2 P01 P1 p9 O2");
    Akce->NastavPoradiJednotky(PrvniO2, 2);
    Akce->NastavPoradiJednotky(PrvniO2, 0);
    EXPECT_EQ(Pozice(*Akce), "P10 O2 O2 P01 P1 p9");
    EXPECT_EQ(Akce->DejZarizeniVNabidce(2), PrvniO2);
    EXPECT_EQ(Akce->DejIndexZarizeniVNabidce(PrvniO2->ID), 2);

    EXPECT_FALSE(Akce->JeVolnaPozice("P9"));
    Akce->VymazZarizeni(6);
    EXPECT_TRUE(Akce->JeVolnaPozice("P9"));
    EXPECT_FALSE(Akce->GetUlozeno());
    Akce->VymazZarizeni(6);
    EXPECT_EQ(Akce->DejPocetZarizeni(), 5);
    // A new ID lies above the highest one in use, so the number of the deleted device is not given
    // out again.
    EXPECT_EQ(Akce->NajdiVolneIDJednotky(), 7);
    EXPECT_EQ(Akce->DejZarizeni(0), nullptr);
    EXPECT_EQ(Akce->DejZarizeni(6), nullptr);
}

TEST(Akce, TheMainWindowShowsItsState)
{
    // Static because a local class cannot use the automatic variables of the function around it.
    static QStringList Texty;
    struct TStav : TUserInterface {
        void SetStatusText(const QString &AText) override { Texty += AText; }
    };
    TUserInterface::Install(std::make_unique<TStav>());
    const auto Akce = Create<TAkce>();
    // Comes before ZobrazovatStav is set and so must show nothing. The same call after it gives
    // the first text, although the state is already "changed".
    Akce->SetUlozeno(false);
    Akce->ZobrazovatStav = true;
    Akce->SetUlozeno(false);
    Akce->SetUlozeno(true);
    EXPECT_EQ(Texty, (QStringList{"Změněna", "Uložena"}));
    TUserInterface::Install(nullptr);
}

// --- Prices

TEST(Akce, TotalsAndLists)
{
    const auto Akce = ZkusebniAkce();
    Akce->DejZarizeni(1)->PoznamkaZarizeni = "Na střeše";
    Akce->DejZarizeni(2)->ElementZvolenProTisk = false;
    // Device 2 is not chosen for printing and drops out, which leaves 3750 of the 7500.
    Akce->SpoctiCelkovouCenu();
    EXPECT_EQ(Akce->ParametryAkce->CenaCelkem, 3750);
    // Each item is rounded before the count is applied: 1350 and 337.5, which becomes 338, make
    // 1688, and twice that is 3376. Rounding only the sum would give 3375 and the detailed list
    // would not add up to it.
    EXPECT_EQ(Akce->ParametryAkce->CenaCelkemPoRabatu,
              3376); // 900 and 225, times 1.5, to whole crowns, twice
    ASSERT_EQ(Akce->CenovyRozpisSouhrnny.Count(), 1);
    const auto *Souhrn = Akce->CenovyRozpisSouhrnny.GetObjectAt<TCenaPolozka>(0);
    EXPECT_EQ(Souhrn->Poznamka, "Na střeše");
    // The discount is worked out from the rounded totals, 3376 of 3750, which is 9.97 and not
    // quite 10.
    EXPECT_NEAR(Souhrn->Rabat, 10, 0.05);

    QStringList Radky;
    for (TCenaPolozka *P : Akce->CenovyRozpisDetailni.Items<TCenaPolozka>()) {
        Radky += QString("%1 %2 %3x %4 %5")
                     .arg(P->ZarizeniID)
                     .arg(P->ZarizeniIndex)
                     .arg(P->Mnozstvi)
                     .arg(P->CenaCelkem)
                     .arg(P->CenaCelkemPoRabatu);
        EXPECT_EQ(P->DejHodnotu("JE_VNABIDCE"), "X");
        // Device 2 is left out of the offer, so the mark has to follow the device that the item
        // names now.
        P->ZarizeniID = 2;
        EXPECT_EQ(P->DejHodnotu("JE_VNABIDCE"), "");
    }
    EXPECT_EQ(Radky.join(", "), "1 -1 2x 3750 3376, 1 0 3x 3000 2700, 1 1 3x 750 676"); // they add up
}

TEST(Akce, ANewPriceListComputesPricesAnew)
{
    struct TPocitane : TZarizeni {
        // Velikost serves as a counter here: it tells how many times the price of this device was
        // computed.
        void SpoctiCenu() override { ++Velikost; }
    };
    const auto Akce = Create<TAkce>();
    const TZarizeni *Zarizeni = Akce->PridejZarizeni(Create<TPocitane>(Akce.get()));
    Akce->UlozZArizeniDoHistorie(Zarizeni, "Změna rámu");
    // Prices are computed only when the version changes. Spaces around it do not count, and a list
    // without a version row leaves "A" in force, so the count stays at 1 until "B" comes.
    const struct {
        const char *Cenik;
        const char *Verze;
        int Pocet;
    } Cases[] = {{"CV|TYP\nCENIK_VERZE|A", "A", 1},
                 {"CV|TYP\nCENIK_VERZE| A ", "A", 1},
                 {"CV|TYP\n100|X", "A", 1}, // not read
                 {"CV|TYP\nCENIK_VERZE|B", "B", 2}};
    for (const auto &Case : Cases) {
        const int Dosud = Zarizeni->Velikost;
        Kontext().Cenik->ReadFromLines(Radky(Case.Cenik));
        Akce->SpoctiCelkovouCenu(); // looking at the project changes no price
        EXPECT_EQ(Zarizeni->Velikost, Dosud) << Case.Cenik;
        Akce->PrevezmiCenik();
        EXPECT_EQ(Akce->ParametryAkce->CenikVerze, Case.Verze);
        EXPECT_EQ(Zarizeni->Velikost, Case.Pocet) << Case.Cenik;
    }
    Akce->ObnovZarizeniZHistorie(Zarizeni);
    EXPECT_EQ(Zarizeni->Velikost, 2); // undo brings no old prices back

    // So does the same one for what was added while it was missing.
    TCenaPolozka *Polozka = Akce->DejZarizeni(1)->CenovyRozpis.Add(Create<TCenaPolozka>());
    // The item is marked as not found. The same version "B" computes nothing while the list still
    // lacks 100, and computes once more as soon as 100 is there.
    Polozka->DatabazeCenikID = "100";
    Polozka->PolozkaNenalezenaVCeniku = true;
    for (const auto &[Cenik, Pocet] :
         {std::pair("CV|TYP\nCENIK_VERZE|B", 2), {"CV|TYP\nCENIK_VERZE|B\n100", 3}}) {
        Kontext().Cenik->ReadFromLines(Radky(Cenik));
        Akce->PrevezmiCenik();
        EXPECT_EQ(Akce->DejZarizeni(1)->Velikost, Pocet);
    }
    Kontext() = TKontext();
}

// --- The business database

TEST(Akce, IsExported)
{
    const QTemporaryDir Temp;
    const auto Akce = ZkusebniAkce();
    Akce->ParametryAkce->CisloNabidky = "N7";
    Akce->ParametryAkce->CisloNabidkyDodatek = "2";
    Akce->ParametryAkce->CisloAkce = "A1";
    Akce->ParametryAkce->MenaID = "EUR";
    Akce->ParametryAkce->MenaKurs = 25;
    Akce->ParametryAkce->Zakaznik->Ulice = "Hala 500 m²"; // the database reads the ANSI code page alone
    NumberTextDecimalSeparator = ',';
    for (const int Vyrobce : {1, 2}) {
        Kontext().VerzeVyrobce = Vyrobce;
        const QString Soubor = Temp.filePath("Export.csv");
        ASSERT_TRUE(Akce->ExportujDataDoInformacnihoSystemu(Soubor));
        Tqrv_StringList Radky;
        ASSERT_TRUE(Radky.LoadFromFile(Soubor));
        // One line for each price item: two devices with two items each.
        ASSERT_EQ(Radky.Count(), 4);
        const QStringList Pole = Radky.GetStringAt(0).split(';');
        ASSERT_EQ(Pole.size(), 33); // the last one ends in ";" too
        // For manufacturer 1 the offer number and its supplement stand first, joined by a hyphen;
        // for 2 it is the project number.
        EXPECT_EQ(Pole[0], Vyrobce == 1 ? "\"N7-2\"" : "\"A1\"");
        EXPECT_EQ(Pole[2], "\"Škola Žďár\"");
        EXPECT_EQ(Pole[4], "\"Stavby \"U Lípy\"\"");
        EXPECT_EQ(Pole[7], "\"Hala 500 m?\"");
        EXPECT_EQ(Pole[10], "\"CZ\"");
        EXPECT_EQ(Pole[22], "\"EUR\"");
        // A price of 120 less 10 percent is 108. The space at the end comes from the empty field
        // after the last semicolon.
        EXPECT_EQ(Pole.mid(25).join(' '),
                  "\"G06-1000\" \"Kapsový filtr\" \"3\" \"120,00\" \"10,00\" \"108,00\" \"P1\" ");
    }
    NumberTextDecimalSeparator = '.';
    EXPECT_FALSE(Akce->ExportujDataDoInformacnihoSystemu(Temp.filePath("chybí/Export.csv")));

    Kontext().ImportRavexPath = "/import";
    EXPECT_TRUE(Akce->DejNazevSouboruProExportDoInformacnihoSystemu().contains(
        QRegularExpression("^/import/.+_\\d{4}-\\d\\d-\\d\\d_\\d\\d-\\d\\d-\\d\\d\\.csv$")));
    // Once the project has a file, the export takes that file's name instead of the time.
    Akce->FileName = "/akce/Škola.nvr";
    EXPECT_TRUE(Akce->DejNazevSouboruProExportDoInformacnihoSystemu().endsWith("_Škola.csv"));
    Kontext() = TKontext();
}
