#include "SeznamAkci.h"

#include "Akce.h"
#include "Cursor.h"
#include "Files.h"
#include "Kontext.h"
#include "Nastaveni.h"
#include "qrv_Data.h"
#include "qrv_DataShared.h"
#include "qrv_Debug.h"
#include "qrv_FileUtils.h"
#include "qrv_IniFile.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "UserInterface.h"
#include "Zarizeni.h"

#include <QDir>
#include <QFileInfo>

static const QStringList Sloupce = {"ID",
                                    "CISLO_AKCE",
                                    "CISLO_AKCE_CELE",
                                    "NAZEV_AKCE",
                                    "CISLO_NABIDKY",
                                    "DATUM_NABIDKY",
                                    "DATUM_IMPORTU",
                                    "ZAKAZNIK",
                                    "NAVRHAR",
                                    "VYPRACOVAL",
                                    "ZARIZENI_INDEX",
                                    "ZARIZENI_NAZEV",
                                    "SOUBOR",
                                    "VYPRACOVAL_PC"};

// --- Orders. A stored one is believed when it was saved with the register that was read: whoever changes a
// comparison gives the index file another name.

// Smaller dates first. A text that is no date counts as 0.
static int DejDen(const QString &ADatum)
{
    int Casti[3] = {}, Cast = 0;
    for (const QChar Znak : ADatum) {
        if (Znak == '.') {
            if (++Cast > 2)
                return 0;
        } else if (!Znak.isDigit() || Casti[Cast] > 9999) {
            return 0;
        } else {
            Casti[Cast] = 10 * Casti[Cast] + Znak.digitValue();
        }
    }
    const auto [Den, Mesic, Rok] = Casti;
    return QDate::isValid(Rok, Mesic, Den) ? (Rok * 12 + Mesic) * 31 + Den : 0;
}

// What decides between rows that are equal so far. Last come the devices in their order.
namespace {

struct TDalsiKlic {
    QString Polozka;
    bool Sestupne = false;
};

} // namespace

static int PorovnejDalsi(const Tqrv_Data &AData, int AZaznam1, int AZaznam2,
                         const std::vector<TDalsiKlic> &AKlice)
{
    for (const auto &[Polozka, Sestupne] : AKlice)
        if (const int Vysledek = AData.GetValue(AZaznam1, Polozka).compare(AData.GetValue(AZaznam2, Polozka)))
            return Sestupne ? -Vysledek : Vysledek;
    static const QString Index = "ZARIZENI_INDEX";
    return AData.GetValueInteger(AZaznam1, Index) - AData.GetValueInteger(AZaznam2, Index);
}

static int PorovnejCisla(const Tqrv_Data &AData, const QString &AHodnota1, const QString &AHodnota2,
                         const QString &, int AZaznam1, int AZaznam2)
{
    static const std::vector<TDalsiKlic> Dalsi = {{"CISLO_NABIDKY", true}, {"SOUBOR", true}};
    const int Vysledek = AHodnota2.compare(AHodnota1);
    return Vysledek ? Vysledek : PorovnejDalsi(AData, AZaznam1, AZaznam2, Dalsi);
}

static const std::vector<TDalsiKlic> PodleAkce = {{"CISLO_AKCE", true}, {"SOUBOR"}};

static int PorovnejTexty(const Tqrv_Data &AData, const QString &AHodnota1, const QString &AHodnota2,
                         const QString &, int AZaznam1, int AZaznam2)
{
    const int Vysledek = AHodnota1.compare(AHodnota2);
    return Vysledek ? Vysledek : PorovnejDalsi(AData, AZaznam1, AZaznam2, PodleAkce);
}

static int PorovnejDny(const Tqrv_Data &AData, const QString &AHodnota1, const QString &AHodnota2,
                       const QString &, int AZaznam1, int AZaznam2)
{
    const int Vysledek = AHodnota1 == AHodnota2 ? 0 : DejDen(AHodnota2) - DejDen(AHodnota1);
    return Vysledek ? Vysledek : PorovnejDalsi(AData, AZaznam1, AZaznam2, PodleAkce);
}

static void SpravceAkciVytvorRazeni(Tqrv_Data &AData)
{
    for (const char *Polozka : {"CISLO_AKCE", "CISLO_NABIDKY"})
        AData.CreateIndex(Polozka, PorovnejCisla);
    for (const char *Polozka : {"NAZEV_AKCE", "ZAKAZNIK", "NAVRHAR", "VYPRACOVAL"})
        AData.CreateIndex(Polozka, PorovnejTexty);
    for (const char *Polozka : {"DATUM_NABIDKY", "DATUM_IMPORTU"})
        AData.CreateIndex(Polozka, PorovnejDny);
    AData.SetIndex("CISLO_AKCE");
}

// --- The table

static void DataAkceGetValue(const Tqrv_Data &AData, const Tqrv_DataPlace &AMisto, QString &AHodnota)
{
    if (AMisto.FieldName == "OZNACENO")
        AHodnota = AData.GetRecordMarkAbs(AMisto.AbsRecordNumber) >= 1 ? "X" : "";
    else if (AHodnota.contains("$("))
        AHodnota = ExpandTextTemplates(AHodnota);
}

constexpr char SouborSeznamu[] = "SeznamAkci.tab";

// In an installation that belongs to somebody else and has no register, each user has one of his own. A
// shared one has to be written by all: two of them would give out numbers twice.
static QString DejSlozkuSeznamu()
{
    const TKontext &K = Kontext();
    const QFileInfo Slozka(K.DataInterniPath), Instalace(K.SitovaProgramPath);
    const bool Cizi = !Slozka.isWritable() &&
                      Slozka.canonicalFilePath().startsWith(Instalace.canonicalFilePath() + '/') &&
                      !QFileInfo::exists(FindFile(K.DataInterniPath + SouborSeznamu));
    return Cizi ? DejVlastniSlozku("Interni") : K.DataInterniPath;
}

void SeznamAkciInit()
{
    TKontext &K = Kontext();
    if (!K.VerzeVyrobce)
        return;
    const QString Slozka = DejSlozkuSeznamu();
    K.DataAkce = std::make_unique<Tqrv_Data>(Slozka + SouborSeznamu, ftText);
    Tqrv_Data &Data = *K.DataAkce;
    Data.DataName = "DataAkce";
    Data.FileNameIndexes = Slozka + "SeznamAkci.sndx";
    Data.IndexesSaving = true;
    Data.InsertFields(Sloupce);
    Data.InsertDirectFields({"OZNACENO"});
    SpravceAkciVytvorRazeni(Data);
    Data.OnGetValue = [&Data](const Tqrv_DataPlace &AMisto, QString &AHodnota) {
        DataAkceGetValue(Data, AMisto, AHodnota);
    };
}

static bool MaSloupce(const Tqrv_Data &ASeznam)
{
    return std::all_of(Sloupce.begin(), Sloupce.end(),
                       [&](const QString &Sloupec) { return ASeznam.GetFieldIndex(Sloupec) > 0; });
}

static QFileInfoList DejSouboryAkci()
{
    return QDir(Kontext().AkcePath).entryInfoList({"*." + Kontext().PriponaAkce}, QDir::Files, QDir::Name);
}

// A file that was cut off lacks fields, or the end of its last row. Older programs left rows without a file,
// which name the computer all the same.
static bool JeUplny(const Tqrv_Data &ASeznam)
{
    // Beside projects that are there already, a new one would give out their numbers again.
    if (!QFileInfo::exists(FindFile(ASeznam.FileName)))
        return Kontext().AkcePath.isEmpty() || DejSouboryAkci().isEmpty();
    const int Pocet = ASeznam.GetRecordCount();
    return MaSloupce(ASeznam) && (!Pocet || !ASeznam.GetValueAbs(Pocet, "SOUBOR").isEmpty() ||
                                  !ASeznam.GetValueAbs(Pocet, "VYPRACOVAL_PC").isEmpty());
}

static void Ohlas(const QString &AText, const QString &AFileName)
{
    TUserInterface::Get().MessageMovieDlg(QString(AText).replace("%s", AFileName), mtError, mbCancel);
}

static void OhlasSeznam(TSharedData AVysledek)
{
    const bool Poskozeny = AVysledek == TSharedData::Refused || AVysledek == TSharedData::Unread;
    Ohlas(Poskozeny
              ? GetLangText("TextSeznamAkciNelzePrecist",
                            "Seznam akcí %s nelze přečíst.\rJe-li složka dostupná, obnovte jej příkazem "
                            "\"Obnovit seznam akcí ...\".")
              : GetLangText("TextPriUkladaniSouborusNastalaChyba", "Při ukládání souboru %s nastala chyba !"),
          Kontext().DataAkce->FileName);
}

bool OtevriSeznamAkci(bool AHlasitChybu)
{
    if (!Kontext().DataAkce)
        return false;
    TSharedData Vysledek;
    {
        const THourglass Hourglass;
        Vysledek = ReadSharedData(*Kontext().DataAkce, JeUplny);
    }
    if (Vysledek != TSharedData::Done && AHlasitChybu)
        OhlasSeznam(Vysledek);
    return Vysledek == TSharedData::Done;
}

// --- Names of files. Those in the folder of projects stand in the register without it.

bool JeVeSlozceAkci(const QString &AFileName)
{
    return !Kontext().AkcePath.isEmpty() && IsSameFileName(QFileInfo(FindFile(AFileName)).absolutePath(),
                                                           ExcludeBackslash(Kontext().AkcePath));
}

QString DejSouborAkce(const QString &ASoubor)
{
    return QFileInfo(ASoubor).isAbsolute() ? ASoubor : Kontext().AkcePath + ASoubor;
}

static QString DejSouborDoSeznamu(const QString &AFileName)
{
    const QFileInfo Soubor(FindFile(AFileName));
    return JeVeSlozceAkci(AFileName) ? Soubor.fileName() : Soubor.absoluteFilePath();
}

QString DejNazevSouboruAkce(const TParametryAkce &P, bool AUnikatni)
{
    const TKontext &K = Kontext();
    const bool Nabidka = !P.CisloNabidky.isEmpty() && K.VerzeVyrobce != 2;
    const QString Cislo =
        MakeValidFileName(Nabidka ? JoinWithSeparator(P.CisloNabidky, P.CisloNabidkyDodatek, "_")
                                  : JoinWithSeparator(P.CisloAkce, P.CisloAkceDodatek, "_"));
    if (Cislo.isEmpty())
        return {};
    QString Vzor = Nabidka ? K.IniSeznamAkci->ReadString("SOUBORY", "Nazev nabidky", "Offer_")
                           : K.IniSeznamAkci->ReadString("SOUBORY", "Nazev akce", "Project_");
    if (!Vzor.contains("%s"))
        Vzor += "%s";
    const QString Pripona = '.' + K.PriponaAkce;
    const auto DejNazev = [&](const QString &ADodatek) {
        const QString Nazev = K.AkcePath + ReplaceFirst(Vzor, "%s", Cislo + ADodatek);
        return Nazev.endsWith(Pripona, Qt::CaseInsensitive) ? Nazev : Nazev + Pripona;
    };
    QString Nazev = DejNazev({});
    for (int I = 1; AUnikatni && QFileInfo::exists(FindFile(Nazev)); ++I)
        Nazev = DejNazev("_" + IntegerToText(I, {.Width = -4}));
    return Nazev;
}

// --- Numbers

QString DejDalsiCisloAkce(const Tqrv_Data &ASeznam, TDruhCisla ADruh)
{
    const QString Sekce = ADruh == dcAkce ? "Akce cislovani" : "Nabidky cislovani";
    const Tqrv_IniFile &Ini = *Kontext().IniSeznamAkci;
    const QString Predpona = Ini.ReadString(Sekce, "predpona");
    const QString Pripona = Ini.ReadString(Sekce, "pripona");
    const QString Sloupec = ADruh == dcAkce ? "CISLO_AKCE" : "CISLO_NABIDKY";
    int Cislo = Ini.ReadInteger(Sekce, "Zacatek", 1);
    for (int I = 1; I <= ASeznam.GetRecordCount(); ++I) {
        const QString Hodnota = ASeznam.GetValueAbs(I, Sloupec);
        if ((Predpona.isEmpty() || !Hodnota.startsWith(Predpona)) &&
            (Pripona.isEmpty() || !Hodnota.endsWith(Pripona)))
            continue;
        bool JeCislo = false;
        const int Delka = std::max<int>(Hodnota.size() - Predpona.size() - Pripona.size(), 0);
        const int Obsazene = Hodnota.mid(Predpona.size(), Delka).toInt(&JeCislo);
        if (JeCislo && Obsazene < std::numeric_limits<int>::max())
            Cislo = std::max(Cislo, Obsazene + 1);
    }
    return Predpona + IntegerToText(Cislo, {.Width = Ini.ReadInteger(Sekce, "Pocet cisel")}) + Pripona;
}

std::optional<bool> JeCisloAkceJedinecne(const QString &ACislo, TDruhCisla ADruh)
{
    if (!OtevriSeznamAkci())
        return {};
    const Tqrv_Data &Data = *Kontext().DataAkce;
    for (int I = 1; I <= Data.GetRecordCount(); ++I)
        if (!Data.GetValueAbs(I, ADruh == dcAkce ? "CISLO_AKCE" : "CISLO_NABIDKY")
                 .compare(TrimText(ACislo), Qt::CaseInsensitive))
            return false;
    return true;
}

// --- Rows

static QString DejTextFirmy(const TFirma &F)
{
    if (F.Nazev.isEmpty())
        return {};
    QStringList Udaje = {F.Nazev, F.Oddeleni, F.Ulice, F.PSC, F.Mesto, F.Stat};
    Udaje.removeAll(QString());
    return Udaje.join(", ") + (F.ICO.isEmpty() ? "" : ", $(TextICO_k):" + F.ICO);
}

static QString DejVolneID(const Tqrv_Data &ASeznam, const QString &AID)
{
    QString ID = AID;
    for (int I = 1; ASeznam.FindValue(ID, "ID", {.OnlyEqual = true}); ++I)
        ID = AID + '#' + IntegerToText(I, {.Width = -4});
    return ID;
}

static void VymazSoubor(Tqrv_Data &ASeznam, const QString &ASoubor)
{
    if (!ASeznam.FindValue(ASoubor, "SOUBOR", {.OnlyEqual = true}))
        return;
    for (int I = ASeznam.GetRecordCount(); I >= 1; --I)
        if (!ASeznam.GetValueAbs(I, "SOUBOR").compare(ASoubor, Qt::CaseInsensitive))
            ASeznam.DeleteRecordAbs(I);
}

static void PridejRadek(Tqrv_Data &ASeznam, const std::map<QString, QString> &AHodnoty)
{
    QStringList Hodnoty;
    for (const QString &Sloupec : ASeznam.GetFields().Lines()) {
        const auto Hodnota = AHodnoty.find(Sloupec);
        Hodnoty += Hodnota == AHodnoty.end() ? QString() : Hodnota->second;
    }
    ASeznam.InsertRecords({Hodnoty});
}

void ZapisAkciDoSeznamu(const TAkce &AAkce, Tqrv_Data &ASeznam, const QString &ASoubor)
{
    const TParametryAkce &P = *AAkce.ParametryAkce;
    const QString Soubor = DejSouborDoSeznamu(ASoubor);
    VymazSoubor(ASeznam, Soubor);
    const QString ID =
        DejVolneID(ASeznam, JoinWithSeparator(P.DejCeleCisloAkce(), P.DejCeleCisloNabidky(), "::"));
    std::map<QString, QString> Radek = {
        {"ID", ID},
        {"CISLO_AKCE", P.CisloAkce},
        {"CISLO_AKCE_CELE", P.DejCeleCisloAkce()},
        {"NAZEV_AKCE", P.NazevAkce},
        {"CISLO_NABIDKY", P.DejCeleCisloNabidky()},
        {"DATUM_NABIDKY", P.DatumNabidky},
        {"DATUM_IMPORTU", P.DatumImportu},
        {"ZAKAZNIK", DejTextFirmy(*P.Zakaznik)},
        {"NAVRHAR", DejTextFirmy(*P.Navrhar)},
        {"VYPRACOVAL", JoinWithSeparator(P.Vypracoval->Nazev, P.Vypracoval->Oddeleni, ", ")},
        {"SOUBOR", Soubor},
        {"VYPRACOVAL_PC", P.Vypracoval_NazevPocitace},
    };
    PridejRadek(ASeznam, Radek);
    Radek["ZAKAZNIK"] = P.Zakaznik->Nazev;
    Radek["NAVRHAR"] = P.Navrhar->Nazev;
    for (int I = 1; I <= AAkce.DejPocetZarizeni(); ++I) {
        const TZarizeni &Zarizeni = *AAkce.DejZarizeni(I);
        if (!Zarizeni.ElementZvolenProTisk)
            continue;
        const QString Index = QString::number(I);
        Radek["ID"] = DejVolneID(ASeznam, ID + ".." + Index);
        Radek["ZARIZENI_INDEX"] = Index;
        Radek["ZARIZENI_NAZEV"] = JoinWithSeparator(Zarizeni.PoziceVProjektu, Zarizeni.Typ, " - ");
        PridejRadek(ASeznam, Radek);
    }
}

bool UlozAkciDoSeznamu(TAkce &AAkce, QString &ASoubor, const TZapisAkce &AZapis)
{
    TParametryAkce &P = *AAkce.ParametryAkce;
    const TParametryAkceHodnoty Puvodni = P;
    QString Soubor = ASoubor;
    const auto Zapis = [&](Tqrv_Data &ASeznam) {
        if (!JeUplny(ASeznam))
            return false;
        if (P.CisloAkce.isEmpty()) {
            P.CisloAkce = DejDalsiCisloAkce(ASeznam, dcAkce);
            if (Kontext().VerzeVyrobce == 2 && P.CisloAkceDodatek.isEmpty())
                P.CisloAkceDodatek = "00";
        }
        if (AZapis.PridelitCisloNabidky)
            P.CisloNabidky = DejDalsiCisloAkce(ASeznam, dcNabidka);
        if (Soubor.isEmpty() && AZapis.PridelitNazevSouboru)
            Soubor = DejNazevSouboruAkce(P, /*AUnikatni=*/true);
        ZapisAkciDoSeznamu(AAkce, ASeznam, Soubor);
        return true;
    };
    const auto Uloz = [&] { AZapis.Uloz(Soubor); };
    TSharedData Vysledek;
    {
        const THourglass Hourglass;
        Vysledek = ChangeSharedData(*Kontext().DataAkce, Zapis, {.AfterSaving = Uloz});
    }
    if (Vysledek == TSharedData::Done) {
        ASoubor = Soubor;
        return true;
    }
    static_cast<TParametryAkceHodnoty &>(P) = Puvodni;
    OhlasSeznam(Vysledek);
    return false;
}

// --- Rebuilding the register

namespace {

// A project file as it was when its rows were made.
struct TPrectenySoubor {
    QDateTime Cas;
    qint64 Velikost = -1;
    bool Precten = true; // also a damaged one, which has no rows

    bool JeStejny(const QFileInfo &ASoubor) const
    {
        return Precten && Cas == ASoubor.lastModified() && Velikost == ASoubor.size();
    }
};
using TPrecteneSoubory = std::map<QString, TPrectenySoubor>; // by the name in upper case

} // namespace

// False when the user has stopped it.
static bool ProjdiSoubory(Tqrv_Data &OSeznam, TPrecteneSoubory &OSoubory)
{
    const QFileInfoList Soubory = DejSouboryAkci();
    const auto Okno =
        TUserInterface::Get().ShowProgress(GetLangText("TextProchazimSoubory", "Procházím soubory ..."),
                                           double(Soubory.size()), /*ACanCancel=*/true);
    for (const QFileInfo &Soubor : Soubory) {
        Okno->AddProgress(1);
        if (Okno->Stopped())
            return false;
        TPrectenySoubor &Precteny = OSoubory[Soubor.fileName().toUpper()];
        Precteny = {Soubor.lastModified(), Soubor.size()};
        QByteArray Obsah;
        if (const auto Akce = TAkce::Load(Soubor.filePath()))
            ZapisAkciDoSeznamu(*Akce, OSeznam, Soubor.filePath());
        else
            Precteny.Precten = ReadWholeFile(Soubor.filePath(), Obsah);
    }
    return true;
}

static std::vector<QStringList> DejRadky(const Tqrv_Data &ASeznam,
                                         const std::function<bool(const QString &ASoubor)> &APatri)
{
    std::vector<QStringList> Radky;
    for (int I = 1; I <= ASeznam.GetRecordCount(); ++I) {
        if (!APatri(ASeznam.GetValueAbs(I, "SOUBOR")))
            continue;
        QStringList &Radek = Radky.emplace_back();
        for (const QString &Sloupec : Sloupce)
            Radek += ASeznam.GetValueAbs(I, Sloupec);
    }
    return Radky;
}

// The new rows, but those of before for files that were saved meanwhile, could not be opened or lie
// elsewhere.
static void SpojSeznamy(Tqrv_Data &ASeznam, const Tqrv_Data &ANovy, const TPrecteneSoubory &ASoubory,
                        const QFileInfoList &ANyni)
{
    std::map<QString, bool> Platne; // whether the new rows are those of the file
    for (const QFileInfo &Soubor : ANyni) {
        const QString Nazev = Soubor.fileName().toUpper();
        const auto Precteny = ASoubory.find(Nazev);
        Platne[Nazev] = Precteny != ASoubory.end() && Precteny->second.JeStejny(Soubor);
    }
    QSet<QString> Zustavaji;
    std::vector<QStringList> Radky;
    if (MaSloupce(ASeznam))
        Radky = DejRadky(ASeznam, [&](const QString &ASoubor) {
            const auto Soubor = Platne.find(ASoubor.toUpper());
            const bool Zustava =
                QFileInfo(ASoubor).isAbsolute() || (Soubor != Platne.end() && !Soubor->second);
            if (Zustava)
                Zustavaji += ASoubor.toUpper();
            return Zustava;
        });
    const std::vector<QStringList> Nove = DejRadky(ANovy, [&](const QString &ASoubor) {
        return Platne.contains(ASoubor.toUpper()) && !Zustavaji.contains(ASoubor.toUpper());
    });
    Radky.insert(Radky.end(), Nove.begin(), Nove.end());

    ASeznam.DeleteAllRecords();
    ASeznam.DeleteAllFields();
    ASeznam.InsertFields(Sloupce);
    ASeznam.InsertRecords(std::move(Radky));
}

void ObnovSeznamAkci()
{
    const TLogProc Log("ObnovSeznamAkci");
    Tqrv_Data &Data = *Kontext().DataAkce;
    Tqrv_Data Novy;
    Novy.InsertFields(Sloupce);
    TPrecteneSoubory Soubory;
    if (!ProjdiSoubory(Novy, Soubory))
        return;

    constexpr int PocetZaloh = 5;
    bool MaSoubory = true;
    const THourglass Hourglass;
    const TSharedData Vysledek = ChangeSharedData(Data, [&](Tqrv_Data &ASeznam) {
        // A folder that is away can look like an empty one.
        const QFileInfoList Nyni = DejSouboryAkci();
        MaSoubory = !Nyni.isEmpty();
        if (!MaSoubory ||
            (QFileInfo::exists(Data.FileName) && !MakeNumberedBackup(Data.FileName, PocetZaloh)))
            return false;
        SpojSeznamy(ASeznam, Novy, Soubory, Nyni);
        return true;
    });
    if (!MaSoubory)
        Ohlas(GetLangText("TextVeSlozcesNejsouZadneAkce",
                          "Ve složce %s nejsou žádné akce. Seznam akcí zůstal beze změny."),
              Kontext().AkcePath);
    else if (Vysledek != TSharedData::Done)
        Ohlas(GetLangText("TextPriUkladaniSouborusNastalaChyba", "Při ukládání souboru %s nastala chyba !"),
              Data.FileName);
}
