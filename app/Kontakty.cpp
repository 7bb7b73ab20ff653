/*
 * Keeps tables of contacts in files that several users share, with companies and persons as rows
 * of one table, tied together by COMPANY_INT_ID. TKontakty shows them through two filtered views
 * of Data. A change goes through Zmen, which runs a function on the rows that ChangeSharedData
 * supplies; as others may have altered these, rows are found there by ID and not by an earlier row
 * number. When the file does not exist yet, it is filled from one in the older format.
 * KontaktyInit has to run before DejKontakty is used.
 */
#include "Kontakty.h"

#include "Cursor.h"
#include "Files.h"
#include "Kontext.h"
#include "Pathes.h"
#include "qrv_DataShared.h"
#include "qrv_FileUtils.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "UserInterface.h"
#include "ZaznamyKontaktu.h"

#include <array>
#include <QFile>

static const QStringList Sloupce = {
    "ID",    "ID_RAVEX",   "COMPANY_INT_ID", "TYPE", "COMPANY", "STREET", "CITY", "ZIP_CODE",
    "STATE", "COMPANY_ID", "TAX_ID",         "WWW",  "NAME",    "PHONE",  "FAX",  "EMAIL"};

// Rows count from 1, so 0 means not found. An empty ID is turned away before the search, or it
// could match a row whose ID is blank.
static int NajdiID(const Tqrv_Data &AData, const QString &AID)
{
    return AID.isEmpty() ? 0 : AData.FindValue(AID, "ID", {.OnlyEqual = true});
}

// --- Duplicate companies

static QString Zjednodus(const QString &AText)
{
    // Makes variants of spelling equal: "Abc, s.r.o." and "ABC sro" both become "ABCSRO".
    return RemoveCharsInSet(AText, " ,.").toUpper();
}

static const QStringList &SloupceAdresy()
{
    static const QStringList Adresa = {"NAME",   "STREET", "ZIP_CODE", "CITY",  "STATE", "COMPANY_ID",
                                       "TAX_ID", "PHONE",  "FAX",      "EMAIL", "WWW"};
    return Adresa;
}

// Blanks match anything, so two rows differ only where both have a value: "110 00" and "11000"
// agree, as do "" and "11000". The company's name is not among the columns; NajdiDuplicity has
// compared it already.
static bool JeStejnaFirma(const Tqrv_Data &AData, int ARadek1, int ARadek2)
{
    return std::all_of(SloupceAdresy().begin(), SloupceAdresy().end(), [&](const QString &ASloupec) {
        const QString Hodnota1 = Zjednodus(AData.GetValue(ARadek1, ASloupec));
        const QString Hodnota2 = Zjednodus(AData.GetValue(ARadek2, ASloupec));
        return Hodnota1.isEmpty() || Hodnota2.isEmpty() || Hodnota1 == Hodnota2;
    });
}

// Existing values stay. Filling a blank also makes the kept row stricter: once it has a city, a
// later row with another city is no longer its duplicate.
static void DoplnMezery(Tqrv_Data &AData, int ARadek, int AZdroj)
{
    for (const QString &Sloupec : SloupceAdresy() + QStringList("ID_RAVEX"))
        if (AData.GetValue(ARadek, Sloupec).isEmpty())
            AData.SetValue(ARadek, Sloupec, AData.GetValue(AZdroj, Sloupec));
}

// The first row of a company is kept and later duplicates are merged into it. Rows are deleted at
// the very end, so that the row numbers stored in Ponechane and Zbytecne hold until then.
void NajdiDuplicity(Tqrv_Data &AData)
{
    const auto Okno = TUserInterface::Get().ShowProgress(
        GetLangText("TextKontrolujiDuplicity", "Kontroluji duplicity ..."), AData.GetRecordCount(),
        /*ACanCancel=*/false);
    std::map<QString, std::vector<int>> Ponechane; // by their names
    std::map<QString, QString> Nahrady;            // of COMPANY_INT_ID
    std::vector<int> Zbytecne;
    for (int I = 1; I <= AData.GetRecordCount(); ++I) {
        Okno->AddProgress(1);
        const QString Nazev = Zjednodus(AData.GetValue(I, "COMPANY"));
        if (Nazev.isEmpty() || AData.GetValue(I, "TYPE") != "COMPANY")
            continue;
        std::vector<int> &Stejnojmenne = Ponechane[Nazev];
        const auto Firma = std::find_if(Stejnojmenne.begin(), Stejnojmenne.end(),
                                        [&](int ARadek) { return JeStejnaFirma(AData, ARadek, I); });
        if (Firma == Stejnojmenne.end()) {
            Stejnojmenne.push_back(I);
            continue;
        }
        DoplnMezery(AData, *Firma, I);
        Nahrady[AData.GetValue(I, "COMPANY_INT_ID")] = AData.GetValue(*Firma, "COMPANY_INT_ID");
        Zbytecne.push_back(I);
    }
    // A second pass, as a person may stand before the duplicate of the company. If company 9 was
    // merged into 4, persons with 9 get 4.
    for (int I = 1; I <= AData.GetRecordCount(); ++I)
        if (const auto Nahrada = Nahrady.find(AData.GetValue(I, "COMPANY_INT_ID"));
            Nahrada != Nahrady.end() && AData.GetValue(I, "TYPE") == "PERSON")
            AData.SetValue(I, "COMPANY_INT_ID", Nahrada->second);
    // From the last row to the first: after deleting row 3, the old row 7 would be row 6.
    for (auto Radek = Zbytecne.rbegin(); Radek != Zbytecne.rend(); ++Radek)
        AData.DeleteRecord(*Radek);
}

// --- The file

// Older versions had one row for a company with its person.
static void PrevedStaryRadek(const Tqrv_Data &AStara, int ARadek, Tqrv_Data &OData)
{
    // The number of the old row becomes COMPANY_INT_ID and so ties the two new rows together. Old
    // row 1 with a person gives IDs 1 and 2, both with COMPANY_INT_ID 1; old row 2 without one
    // gives ID 3 with COMPANY_INT_ID 2.
    const auto Pridej = [&](const QString &ATyp, const QStringList &APrevzate) {
        QStringList Hodnoty = {"ID=" + QString::number(OData.GetRecordCount() + 1), "TYPE=" + ATyp,
                               "COMPANY_INT_ID=" + QString::number(ARadek)};
        for (const QString &Sloupec : APrevzate)
            Hodnoty += Sloupec + '=' + AStara.GetValue(ARadek, Sloupec);
        OData.InsertRecord(Hodnoty);
    };
    const QStringList Adresa = {"COMPANY", "STREET", "CITY", "ZIP_CODE", "STATE", "COMPANY_ID", "TAX_ID"};
    const QStringList Spojeni = {"PHONE", "FAX", "EMAIL"};
    const bool MaOsobu = !AStara.GetValue(ARadek, "NAME").isEmpty();
    Pridej("COMPANY", MaOsobu ? Adresa : Adresa + Spojeni);
    if (MaOsobu)
        Pridej("PERSON", Spojeni + QStringList("NAME"));
}

// False: it is there, but cannot be read now.
static bool PrevedStarySoubor(const QString &ASoubor, Tqrv_Data &OData)
{
    if (!QFile::exists(FindFile(ASoubor)))
        return true;
    Tqrv_Data Stara(ASoubor, ftText);
    if (!Stara.Open())
        return false;
    {
        const auto Okno = TUserInterface::Get().ShowProgress(
            GetLangText("TextKonvertujiDatabazi", "Konvertuji databázi ..."), Stara.GetRecordCount(),
            /*ACanCancel=*/false);
        for (int I = 1; I <= Stara.GetRecordCount(); ++I) {
            PrevedStaryRadek(Stara, I, OData);
            Okno->AddProgress(1);
        }
    }
    if (OData.GetRecordCount())
        NajdiDuplicity(OData);
    return true;
}

// Saved once, when it is complete. Another program may have done it meanwhile.
static bool ZalozSoubor(Tqrv_Data &AData, const QString &AStarySoubor)
{
    Tqrv_Data Nova;
    Nova.CopyStructure(&AData);
    if (!PrevedStarySoubor(AStarySoubor, Nova))
        return false;
    return ChangeSharedData(AData, [&](Tqrv_Data &OData) {
               // Tested inside the change, since the file may have appeared during the conversion;
               // its rows must not be mixed with the old ones.
               if (QFile::exists(FindFile(OData.FileName)))
                   return false;
               OData.InsertAllRecordsFrom(&Nova);
               return true;
           }) == TSharedData::Done;
}

TKontakty::TKontakty(const QString &ASoubor, const QString &AStarySoubor)
    : FStarySoubor(GlobalUsedPathes().TranslatePath(AStarySoubor))
{
    Data.FileName = GlobalUsedPathes().TranslatePath(ASoubor);
    Data.DataName = ASoubor;
    for (const QString &Sloupec : Sloupce)
        Data.InsertField(Sloupec, 40);
    for (const char *Sloupec : {"COMPANY", "STREET", "CITY", "STATE", "NAME", "EMAIL", "PHONE", "FAX"})
        Data.CreateIndex(Sloupec);
    Data.SetIndex("COMPANY");
    // Reading is needed when the file was there before or ZalozSoubor did not store one; otherwise
    // Data holds the new rows already.
    if (QFile::exists(FindFile(Data.FileName)) || !ZalozSoubor(Data, FStarySoubor))
        ReadSharedData(Data);
    FFirmy.SetSourceData(&Data);
    FOsoby.SetSourceData(&Data);
}

void TKontakty::Aktualizuj()
{
    if (!Data.IsActual())
        ReadSharedData(Data);
}

// The views belong to this object and end with it. A row of a third type, such as the one from
// ZachovejCisla, passes neither filter.
TTabulkyKontaktu TKontakty::DejTabulky()
{
    Aktualizuj();
    FFirmy.SetFilter(QString("COMPANY"), "TYPE");
    FOsoby.SetFilter(QString("PERSON"), "TYPE");
    return {&FFirmy, &FOsoby};
}

// --- Changes

bool TKontakty::Zmen(const std::function<void(Tqrv_Data &AData)> &AZmena)
{
    // AZmena has to use the rows it is given, not those of Data. The inner block ends the
    // hourglass before an error message asks for the user's attention.
    TSharedData Vysledek;
    {
        const THourglass Hourglass;
        if (!QFile::exists(FindFile(Data.FileName)))
            ZalozSoubor(Data, FStarySoubor); // the last chance for the old contacts
        Vysledek = ChangeSharedData(Data, [&](Tqrv_Data &AData) {
            AZmena(AData);
            return true;
        });
    }
    if (Vysledek != TSharedData::Done)
        ShowFileSaveError(Data.FileName);
    return Vysledek == TSharedData::Done;
}

// Data still holds the rows as this user has seen them.
int TKontakty::NajdiNeboVrat(Tqrv_Data &AData, const QString &AID) const
{
    // If someone else has deleted the row meanwhile, it is put back from Data, so that this user's
    // edit is not lost.
    const int Radek = NajdiID(AData, AID);
    return Radek ? Radek : AData.InsertRecordFrom(&Data, NajdiID(Data, AID));
}

static void DejDalsiIDKontaktu(const Tqrv_Data &AData, int &OID, int &OFirmaIntID)
{
    // One above the highest in use, not the number of rows, since deletions leave gaps: IDs 3 and
    // 8 give 9. An empty table gives 1 for both.
    OID = OFirmaIntID = 0;
    for (int I = 1; I <= AData.GetRecordCount(); ++I) {
        OID = std::max(OID, AData.GetValueInteger(I, "ID"));
        OFirmaIntID = std::max(OFirmaIntID, AData.GetValueInteger(I, "COMPANY_INT_ID"));
    }
    ++OID;
    ++OFirmaIntID;
}

// Returns its ID. Without AFirmaIntID it is that of a new company.
static QString PridejRadek(Tqrv_Data &AData, const QString &ATyp, const QString &AFirmaIntID, int &ORadek)
{
    int ID, DalsiFirma;
    DejDalsiIDKontaktu(AData, ID, DalsiFirma);
    ORadek = AData.InsertRecord(
        {"ID=" + QString::number(ID), "TYPE=" + ATyp,
         "COMPANY_INT_ID=" + (AFirmaIntID.isEmpty() ? QString::number(DalsiFirma) : AFirmaIntID)});
    return QString::number(ID);
}

static QString PridejRadekOsoby(Tqrv_Data &AData, int AFirma, const TFirmaOsobaUdaje &AOsoba)
{
    int Radek = 0;
    const QString ID = PridejRadek(AData, "PERSON", AData.GetValue(AFirma, "COMPANY_INT_ID"), Radek);
    ZapisOsobuDoDat(AData, Radek, AOsoba);
    return ID;
}

QString TKontakty::PridejFirmu(const TFirma &AFirma, const TFirmaOsobaUdaje &AOsoba)
{
    QString ID;
    const bool Ulozeno = Zmen([&](Tqrv_Data &AData) {
        int Radek = 0;
        ID = PridejRadek(AData, "COMPANY", {}, Radek);
        ZapisFirmuDoDat(AData, Radek, AFirma);
        if (!TrimText(AOsoba.Jmeno).isEmpty())
            PridejRadekOsoby(AData, Radek, AOsoba);
    });
    return Ulozeno ? ID : QString();
}

QString TKontakty::PridejOsobu(const QString &AFirmaID, const TFirmaOsobaUdaje &AOsoba)
{
    QString ID;
    const bool Ulozeno =
        Zmen([&](Tqrv_Data &AData) { ID = PridejRadekOsoby(AData, NajdiNeboVrat(AData, AFirmaID), AOsoba); });
    return Ulozeno ? ID : QString();
}

bool TKontakty::UpravFirmu(const TFirma &APuvodni, const TFirma &ANova)
{
    return Zmen([&](Tqrv_Data &AData) {
        int Radek = NajdiNeboVrat(AData, APuvodni.IntID);
        ZapisFirmuDoDat(AData, Radek, ANova, APuvodni);
    });
}

bool TKontakty::UpravOsobu(const QString &AFirmaID, const TFirmaOsobaUdaje &APuvodni,
                           const TFirmaOsobaUdaje &ANova)
{
    return Zmen([&](Tqrv_Data &AData) {
        NajdiNeboVrat(AData, AFirmaID); // without it nobody would see the person
        // Looked up after the company, whose insertion may shift row numbers.
        int Radek = NajdiNeboVrat(AData, APuvodni.IntID);
        ZapisOsobuDoDat(AData, Radek, ANova, APuvodni);
    });
}

// Others may still have the deleted rows before them, and would change those that got their numbers. So a row
// that is neither a company nor a person keeps the highest ones.
static void ZachovejCisla(Tqrv_Data &AData)
{
    // With 8 as the highest ID and 5 as the highest company number, the row gets 9 and 5, so new
    // entries start at 10 and 6. ID is one higher because it identifies a single row, and this row
    // needs its own.
    int ID, DalsiFirma;
    DejDalsiIDKontaktu(AData, ID, DalsiFirma);
    int Radek = AData.FindValue("NUMBERS", "TYPE", {.OnlyEqual = true});
    if (!Radek)
        Radek = AData.InsertRecord({"TYPE=NUMBERS"});
    Radek = AData.SetValue(Radek, "ID", QString::number(ID));
    AData.SetValue(Radek, "COMPANY_INT_ID", QString::number(DalsiFirma - 1));
}

bool TKontakty::Odstran(const QStringList &AIDs)
{
    return Zmen([&](Tqrv_Data &AData) {
        // Before the deletions, or the highest numbers could already be gone.
        ZachovejCisla(AData);
        // Looked up one at a time, because a deletion shifts the rows behind it. An ID that
        // someone else has deleted is skipped.
        for (const QString &ID : AIDs)
            if (const int Radek = NajdiID(AData, ID))
                AData.DeleteRecord(Radek);
    });
}

static int NajdiOsobu(const Tqrv_Data &AData, const QString &AFirmaIntID, const QString &AJmeno)
{
    for (int I = 1; I <= AData.GetRecordCount(); ++I)
        if (AData.GetValue(I, "TYPE") == "PERSON" && AData.GetValue(I, "COMPANY_INT_ID") == AFirmaIntID &&
            AData.GetValue(I, "NAME") == AJmeno)
            return I;
    return 0;
}

QString TKontakty::PrevezmiPartnera(const TFirma &APartner, const std::vector<TFirmaOsobaUdaje> &AOsoby)
{
    QString ID;
    const bool Ulozeno = Zmen([&](Tqrv_Data &AData) {
        // A company is recognised by its ICO. Without one, or if no row has it, a new row is added
        // and Firma becomes its number.
        int Firma =
            APartner.ICO.isEmpty() ? 0 : AData.FindValue(APartner.ICO, "COMPANY_ID", {.OnlyEqual = true});
        if (!Firma)
            PridejRadek(AData, "COMPANY", {}, Firma);
        ID = AData.GetValue(Firma, "ID");
        ZapisFirmuDoDat(AData, Firma, APartner); // what the database does not know stays
        AData.SetValue(Firma, "ID_RAVEX", APartner.ExtID);
        for (const TFirmaOsobaUdaje &Osoba : AOsoby) {
            if (Osoba.Jmeno.isEmpty())
                continue;
            int Radek = NajdiOsobu(AData, AData.GetValue(Firma, "COMPANY_INT_ID"), Osoba.Jmeno);
            if (Radek)
                ZapisOsobuDoDat(AData, Radek, Osoba);
            else
                PridejRadekOsoby(AData, Firma, Osoba);
        }
    });
    return Ulozeno ? ID : QString();
}

// --- The tables of the program

static std::array<std::unique_ptr<TKontakty>, 3> Kontakty;

void KontaktyInit()
{
    // The role serves as the index into Kontakty. For rfZakaznik the files are Customers.xls and,
    // as the older one, Customers.tab.
    const auto Otevri = [](TRoleFirmy ARole, const QString &ANazev) {
        const QString Zacatek = "$(UserDataPath)/" + ANazev;
        Kontakty[ARole] = std::make_unique<TKontakty>(Zacatek + ".xls", Zacatek + ".tab");
    };
    Otevri(rfZakaznik, "Customers");
    Otevri(rfNavrhar, "Designers");
    Otevri(rfVypracoval, "ProducerPersons");
    Kontext().DejTabulkyKontaktu = [](TRoleFirmy ARole) { return DejKontakty(ARole).DejTabulky(); };
}

// Ends the references from DejKontakty and the views from DejTabulky. DejKontakty must not be
// called afterwards unless KontaktyInit has run again.
void UvolniKontakty()
{
    for (std::unique_ptr<TKontakty> &Tabulka : Kontakty)
        Tabulka.reset();
}

TKontakty &DejKontakty(TRoleFirmy ARole)
{
    return *Kontakty[ARole];
}
