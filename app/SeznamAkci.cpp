/*
 * Keeps the register of projects, a text table with a row for each project file and further rows
 * for those of its devices that are chosen for print. SeznamAkciInit creates the table and has to
 * run before the rest. Reading and saving go through ReadSharedData and ChangeSharedData, where
 * Prevezmi decides whether the content just read may be used. Saving a project gives out its
 * numbers, names its file and writes its rows within one such change. ObnovSeznamAkci builds the
 * register again from the project files and merges the result with the old rows that are still
 * needed.
 */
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

// A new register gets its columns in this order. Rows are filled by column name, so a register
// with another order works as well.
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
    // Day, month and year as they are read. A part above 9999 takes no further digit, so it ends
    // at 99999 at most and the result below fits an int.
    int Casti[3] = {}, Cast = 0;
    for (const QChar Znak : ADatum) {
        if (Znak == '.') {
            // A third dot would lead past the end of the array.
            if (++Cast > 2)
                return 0;
        } else if (!Znak.isDigit() || Casti[Cast] > 9999) {
            return 0;
        } else {
            Casti[Cast] = 10 * Casti[Cast] + Znak.digitValue();
        }
    }
    const auto [Den, Mesic, Rok] = Casti;
    // Every month gets 31 places, which keeps the order without being a true count of days:
    // 31.1.2024 gives (24288 + 1) * 31 + 31 = 752990 and 1.2.2024 gives 752991. An empty text
    // leaves three zeros, which are no valid date.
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
    // The first key that differs decides; for a descending one the sign is turned.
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
    // The operands are swapped, so higher numbers come first. They are compared as text: "0012"
    // stands before "0009".
    const int Vysledek = AHodnota2.compare(AHodnota1);
    return Vysledek ? Vysledek : PorovnejDalsi(AData, AZaznam1, AZaznam2, Dalsi);
}

// Rows with the same value are grouped by project, the higher number first, and then by file, so
// that the device index only decides within one file.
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
    // Later dates come first. Equal texts need no parsing, and two different texts that are no
    // dates both count as 0, so the further keys decide.
    const int Vysledek = AHodnota1 == AHodnota2 ? 0 : DejDen(AHodnota2) - DejDen(AHodnota1);
    return Vysledek ? Vysledek : PorovnejDalsi(AData, AZaznam1, AZaznam2, PodleAkce);
}

// Each index bears the name of its column. The table starts in the order of CISLO_AKCE.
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
    // The mark is worked out from the record and not taken from a stored value. Templates such as
    // the $(TextICO_k) that DejTextFirmy writes are expanded only on reading, so the register
    // itself does not depend on the language.
    if (AMisto.FieldName == "OZNACENO")
        AHodnota = AData.GetRecordMarkAbs(AMisto.AbsRecordNumber) >= 1 ? "X" : "";
    else if (AHodnota.contains("$("))
        AHodnota = ExpandTextTemplates(AHodnota);
}

constexpr char SouborSeznamu[] = "SeznamAkci.tab";

// In an installation that belongs to somebody else and has no register, each user has one of his own. A
// shared one has to be written by all: two of them would give out numbers twice. So whoever is not yet in the
// group that may write to the folder hears of it when he saves.
static QString DejSlozkuSeznamu()
{
    const TKontext &K = Kontext();
    const QFileInfo Slozka(K.DataInterniPath), Instalace(K.SitovaProgramPath);
    // All four conditions are needed. The permission of the group counts even if this user is not
    // a member. The added slash keeps a neighbour such as /opt/app2 from passing for a folder
    // inside /opt/app.
    const bool Cizi = !Slozka.isWritable() && !Slozka.permission(QFile::WriteGroup) &&
                      Slozka.canonicalFilePath().startsWith(Instalace.canonicalFilePath() + '/') &&
                      !QFileInfo::exists(FindFile(K.DataInterniPath + SouborSeznamu));
    return Cizi ? DejVlastniSlozku("Interni") : K.DataInterniPath;
}

void SeznamAkciInit()
{
    TKontext &K = Kontext();
    // No table is created then, and OtevriSeznamAkci returns false for as long as DataAkce is
    // null.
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
    // The callback refers to the table it belongs to, so the table must not be moved; the context
    // holds it by pointer.
    Data.OnGetValue = [&Data](const Tqrv_DataPlace &AMisto, QString &AHodnota) {
        DataAkceGetValue(Data, AMisto, AHodnota);
    };
}

// Other columns came with some version of the program.
static bool MaSloupce(const Tqrv_Data &ASeznam)
{
    // Without these three a row can be tied neither to a project nor to its file. Columns count
    // from 1, and 0 means that there is none.
    return ASeznam.GetFieldIndex("ID") > 0 && ASeznam.GetFieldIndex("CISLO_AKCE") > 0 &&
           ASeznam.GetFieldIndex("SOUBOR") > 0;
}

static bool JeCely(const Tqrv_Data &ASeznam) // and not cut off
{
    // A last line without its end is taken as the sign of a file that was written only in part.
    return MaSloupce(ASeznam) && ASeznam.EndsInLineEnd;
}

static void DoplnSloupce(Tqrv_Data &ASeznam)
{
    // Only adds. Columns that are not in Sloupce stay, so a register with more of them loses
    // nothing.
    for (const QString &Sloupec : Sloupce)
        if (!ASeznam.GetFieldIndex(Sloupec))
            ASeznam.InsertField(Sloupec);
}

static QFileInfoList DejSouboryAkci()
{
    const TKontext &K = Kontext();
    // QDir with an empty path would list the current directory.
    return K.AkcePath.isEmpty()
               ? QFileInfoList()
               : QDir(K.AkcePath).entryInfoList({"*." + K.PriponaAkce}, QDir::Files, QDir::Name);
}

// False for a register that is missing beside projects, or was cut off: a new project would get the number of
// one that it has lost.
static bool Prevezmi(Tqrv_Data &ASeznam)
{
    // No register and no projects is a first start, which is in order.
    if (!QFileInfo::exists(FindFile(ASeznam.FileName)))
        return DejSouboryAkci().isEmpty();
    if (!JeCely(ASeznam))
        return false;
    DoplnSloupce(ASeznam);
    return true;
}

static void OhlasSeznam(TSharedData AVysledek)
{
    const QString &Soubor = Kontext().DataAkce->FileName;
    // These two outcomes mean that the register could not be used as it was read, and the message
    // advises rebuilding it. Any other is reported as an error of saving.
    if (AVysledek != TSharedData::Refused && AVysledek != TSharedData::Unread)
        return ShowFileSaveError(Soubor);
    ShowFileError(GetLangText("TextSeznamAkciNelzePrecist",
                              "Seznam akcí %s nelze přečíst.\rJe-li složka dostupná, obnovte jej příkazem "
                              "\"Obnovit seznam akcí ...\"."),
                  Soubor);
}

bool OtevriSeznamAkci(bool AHlasitChybu)
{
    if (!Kontext().DataAkce)
        return false;
    TSharedData Vysledek;
    {
        // The inner block removes the hourglass before a message can appear.
        const THourglass Hourglass;
        Vysledek = ReadSharedData(*Kontext().DataAkce, Prevezmi);
    }
    if (Vysledek != TSharedData::Done && AHlasitChybu)
        OhlasSeznam(Vysledek);
    return Vysledek == TSharedData::Done;
}

// --- Names of files. Those in the folder of projects stand in the register without it.

bool JeVeSlozceAkci(const QString &AFileName)
{
    // Compares the folder that holds the file directly, so a file in a subfolder does not belong
    // here and is registered with its full path.
    return !Kontext().AkcePath.isEmpty() && IsSameFileName(QFileInfo(FindFile(AFileName)).absolutePath(),
                                                           ExcludeBackslash(Kontext().AkcePath));
}

QString DejSouborAkce(const QString &ASoubor)
{
    // The reverse of DejSouborDoSeznamu: a bare name gets the folder of projects, a full path
    // stays as it is.
    return QFileInfo(ASoubor).isAbsolute() ? ASoubor : Kontext().AkcePath + ASoubor;
}

static QString DejSouborDoSeznamu(const QString &AFileName)
{
    const QFileInfo Soubor(FindFile(AFileName));
    // With projects in /data/akce, the file /data/akce/P1.x is stored as "P1.x" and /home/P1.x
    // with its whole path. The folder can thus move without a change to the register.
    return JeVeSlozceAkci(AFileName) ? Soubor.fileName() : Soubor.absoluteFilePath();
}

// The file of that number, in the folder of projects.
static QString DejSouborCisla(bool ANabidka, const QString &ACislo)
{
    const TKontext &K = Kontext();
    QString Vzor = ANabidka ? K.IniSeznamAkci->ReadString("SOUBORY", "Nazev nabidky", "Offer_")
                            : K.IniSeznamAkci->ReadString("SOUBORY", "Nazev akce", "Project_");
    // A pattern without a place for the number gets it at the end: "Project_" and 0012 make
    // "Project_0012".
    if (!Vzor.contains("%s"))
        Vzor += "%s";
    const QString Nazev = K.AkcePath + ReplaceFirst(Vzor, "%s", ACislo), Pripona = '.' + K.PriponaAkce;
    // The pattern may contain the extension already, in whatever case, and then it is not added
    // again.
    return Nazev.endsWith(Pripona, Qt::CaseInsensitive) ? Nazev : Nazev + Pripona;
}

static QString DejCisloDoNazvu(const QString &ACislo, const QString &ADodatek)
{
    return MakeValidFileName(JoinWithSeparator(ACislo, ADodatek, "_"));
}

QString DejVolnySoubor(const std::function<QString(const QString &ADodatek)> &ADejNazev)
{
    QString Nazev = ADejNazev({});
    // Tries the plain name first and then appendages numbered from 1 until there is no such file.
    // ADejNazev has to give a different name for each appendage, otherwise the loop would not end.
    for (int I = 1; QFileInfo::exists(FindFile(Nazev)); ++I)
        Nazev = ADejNazev("_" + IntegerToText(I, {.Width = -4}));
    return Nazev;
}

QString DejNazevSouboruAkce(const TParametryAkce &P, bool AUnikatni)
{
    // The offer number takes precedence over the project number, except where VerzeVyrobce is 2,
    // which names files by the project number.
    const bool Nabidka = !P.CisloNabidky.isEmpty() && Kontext().VerzeVyrobce != 2;
    const QString Cislo = Nabidka ? DejCisloDoNazvu(P.CisloNabidky, P.CisloNabidkyDodatek)
                                  : DejCisloDoNazvu(P.CisloAkce, P.CisloAkceDodatek);
    const auto DejNazev = [&](const QString &ADodatek) { return DejSouborCisla(Nabidka, Cislo + ADodatek); };
    // Without a number there is no name, and the caller gets an empty text instead of a file
    // called by the bare pattern.
    if (Cislo.isEmpty())
        return {};
    return AUnikatni ? DejVolnySoubor(DejNazev) : DejNazev({});
}

// --- Numbers

QString DejDalsiCisloAkce(const Tqrv_Data &ASeznam, TDruhCisla ADruh,
                          const std::function<bool(const QString &ACislo)> &AJeObsazene)
{
    const QString Sekce = ADruh == dcAkce ? "Akce cislovani" : "Nabidky cislovani";
    const Tqrv_IniFile &Ini = *Kontext().IniSeznamAkci;
    const QString Predpona = Ini.ReadString(Sekce, "predpona");
    const QString Pripona = Ini.ReadString(Sekce, "pripona");
    const QString Sloupec = ADruh == dcAkce ? "CISLO_AKCE" : "CISLO_NABIDKY";
    // The lowest number to give out. The loop raises it to one more than the highest number found,
    // so gaps left by deleted projects below that are not filled.
    int Cislo = Ini.ReadInteger(Sekce, "Zacatek", 1);
    for (int I = 1; I <= ASeznam.GetRecordCount(); ++I) {
        const QString Hodnota = ASeznam.GetValueAbs(I, Sloupec);
        // A match of either the prefix or the suffix is enough. With "A" and "/24" the value
        // "A012/23" counts too: the three characters between give 12, and the next number is 13.
        // With both empty each row is skipped and the number stays at its start.
        if ((Predpona.isEmpty() || !Hodnota.startsWith(Predpona)) &&
            (Pripona.isEmpty() || !Hodnota.endsWith(Pripona)))
            continue;
        bool JeCislo = false;
        // A value shorter than prefix and suffix together would give a negative length, for which
        // mid() returns the whole rest.
        const int Delka = std::max<int>(Hodnota.size() - Predpona.size() - Pripona.size(), 0);
        const int Obsazene = Hodnota.mid(Predpona.size(), Delka).toInt(&JeCislo);
        // The largest int is left out, since adding 1 to it would overflow.
        if (JeCislo && Obsazene < std::numeric_limits<int>::max())
            Cislo = std::max(Cislo, Obsazene + 1);
    }
    const auto DejText = [&] {
        return Predpona + IntegerToText(Cislo, {.Width = Ini.ReadInteger(Sekce, "Pocet cisel")}) + Pripona;
    };
    const bool Pocita = !Predpona.isEmpty() || !Pripona.isEmpty(); // otherwise every project gets the same
    // Steps over numbers that the register does not know but the caller finds taken, for instance
    // by a file. Without such a function the first number is used.
    while (Pocita && AJeObsazene && AJeObsazene(DejText()))
        ++Cislo;
    return DejText();
}

// In the rows of other files than that one.
static bool JeCisloVSeznamu(const Tqrv_Data &ASeznam, const QString &ACislo, TDruhCisla ADruh,
                            const QString &ASoubor = {})
{
    const QString Sloupec = ADruh == dcAkce ? "CISLO_AKCE" : "CISLO_NABIDKY", Cislo = TrimText(ACislo);
    // Upper and lower case are the same here. Passing ASoubor lets a project keep its own number
    // when it is saved again.
    for (int I = 1; I <= ASeznam.GetRecordCount(); ++I)
        if (!ASeznam.GetValueAbs(I, Sloupec).compare(Cislo, Qt::CaseInsensitive) &&
            (ASoubor.isEmpty() || ASeznam.GetValueAbs(I, "SOUBOR").compare(ASoubor, Qt::CaseInsensitive)))
            return true;
    return false;
}

// Empty when the register could not be read, which a caller has to tell from false, a number that
// is taken.
std::optional<bool> JeCisloAkceJedinecne(const QString &ACislo, TDruhCisla ADruh)
{
    if (!OtevriSeznamAkci())
        return {};
    return !JeCisloVSeznamu(*Kontext().DataAkce, ACislo, ADruh);
}

void OhlasObsazeneCisloNabidky()
{
    TUserInterface::Get().MessageMovieDlg(
        GetLangText("TextTotoCisloNabidkyJizByloPouzitoProJinouNabidku",
                    "Toto číslo nabídky již bylo použito pro jinou nabídku !"),
        mtError, mbCancel);
}

void ZkontrolujCislovani()
{
    Tqrv_IniFile &Ini = *Kontext().IniSeznamAkci;
    // A missing file is in order, for the defaults apply then. One that exists but cannot be
    // loaded or has no sections is reported, because without prefix and suffix the numbers would
    // not go up.
    if (QFileInfo::exists(FindFile(Ini.FileName())) && (!Ini.Load() || Ini.ReadSections().isEmpty()))
        ShowFileError(
            GetLangText("TextCislovaniAkciNelzePrecist",
                        "Nastavení číslování akcí %s nelze přečíst. Nové akce by dostávaly stejná čísla."),
            Ini.FileName());
}

// --- Rows

static QString DejTextFirmy(const TFirma &F)
{
    // The name decides: without it the other details are left out too.
    if (F.Nazev.isEmpty())
        return {};
    QStringList Udaje = {F.Nazev, F.Oddeleni, F.Ulice, F.PSC, F.Mesto, F.Stat};
    Udaje.removeAll(QString());
    // Empty details are removed beforehand so that no commas stand side by side. The label of the
    // registration number is stored as a template, which DataAkceGetValue expands.
    return Udaje.join(", ") + (F.ICO.isEmpty() ? "" : ", $(TextICO_k):" + F.ICO);
}

static QString DejVolneID(const Tqrv_Data &ASeznam, const QString &AID)
{
    QString ID = AID;
    // The first candidate is the plain ID; while it is found in the table, "#" and a number from 1
    // are put behind it.
    for (int I = 1; ASeznam.FindValue(ID, "ID", {.OnlyEqual = true}); ++I)
        ID = AID + '#' + IntegerToText(I, {.Width = -4});
    return ID;
}

static void VymazSoubor(Tqrv_Data &ASeznam, const QString &ASoubor)
{
    if (!ASeznam.FindValue(ASoubor, "SOUBOR", {.OnlyEqual = true}))
        return;
    // Goes from the end, so that a deletion does not shift the records still to be checked. A
    // project has one row and more for its devices, all with the same file, so the search goes on
    // after a match.
    for (int I = ASeznam.GetRecordCount(); I >= 1; --I)
        if (!ASeznam.GetValueAbs(I, "SOUBOR").compare(ASoubor, Qt::CaseInsensitive))
            ASeznam.DeleteRecordAbs(I);
}

static void PridejRadek(Tqrv_Data &ASeznam, const std::map<QString, QString> &AHodnoty)
{
    QStringList Hodnoty;
    // Follows the columns of the table and not those of the map: a column without a value gets an
    // empty text, and a value without a column is dropped.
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
    // Comes before the ID is chosen. The project's own old rows would otherwise occupy its ID, and
    // each saving would give it another one with "#".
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
    // The row of the project has the full address, those of the devices only the name of the
    // company.
    Radek["ZAKAZNIK"] = P.Zakaznik->Nazev;
    Radek["NAVRHAR"] = P.Navrhar->Nazev;
    for (int I = 1; I <= AAkce.DejPocetZarizeni(); ++I) {
        const TZarizeni &Zarizeni = *AAkce.DejZarizeni(I);
        // Devices left out still count: when the first and the third are chosen, their rows end in
        // "..1" and "..3".
        if (!Zarizeni.ElementZvolenProTisk)
            continue;
        const QString Index = QString::number(I);
        Radek["ID"] = DejVolneID(ASeznam, ID + ".." + Index);
        Radek["ZARIZENI_INDEX"] = Index;
        Radek["ZARIZENI_NAZEV"] = JoinWithSeparator(Zarizeni.PoziceVProjektu, Zarizeni.Typ, " - ");
        PridejRadek(ASeznam, Radek);
    }
}

bool JeSouborVSeznamu(const QString &ASoubor)
{
    // When the register cannot be read, an existing file is enough for a yes. Without a table the
    // answer is no.
    if (!OtevriSeznamAkci(/*AHlasitChybu=*/false)) // may hold it; the user hears of that when it is to change
        return Kontext().DataAkce && QFileInfo::exists(FindFile(ASoubor));
    return Kontext().DataAkce->FindValue(DejSouborDoSeznamu(ASoubor), "SOUBOR", {.OnlyEqual = true}) > 0;
}

// The numbers, the file name and the rows are made inside one change of the shared register, so
// they rest on the content just read and not on an older copy in memory. The project itself is
// written by AZapis.Uloz, which is passed along to run after the saving. ASoubor and the
// parameters of the project keep their new values only on success.
bool UlozAkciDoSeznamu(TAkce &AAkce, QString &ASoubor, const TZapisAkce &AZapis)
{
    TParametryAkce &P = *AAkce.ParametryAkce;
    // A copy of the plain values, from which a failed saving takes back the numbers that were
    // given out.
    const TParametryAkceHodnoty Puvodni = P;
    QString Soubor = ASoubor;
    bool ObsazenaNabidka = false;
    // The register may have lost a project whose file is still there.
    const auto MaSoubor = [&](const QString &ACislo) {
        // Without a folder the name would be looked for in the current directory. The number is
        // tested together with its appendage, as the file would really be called.
        return !Kontext().AkcePath.isEmpty() &&
               QFileInfo::exists(
                   FindFile(DejSouborCisla(/*ANabidka=*/false, DejCisloDoNazvu(ACislo, P.CisloAkceDodatek))));
    };
    const auto Zapis = [&](Tqrv_Data &ASeznam) {
        if (!Prevezmi(ASeznam))
            return false;
        if (P.CisloAkce.isEmpty() && AZapis.PridelitCisloAkce) {
            // Set before the number is sought, because MaSoubor builds the file name from it.
            if (Kontext().VerzeVyrobce == 2 && P.CisloAkceDodatek.isEmpty())
                P.CisloAkceDodatek = "00";
            P.CisloAkce = DejDalsiCisloAkce(ASeznam, dcAkce, MaSoubor);
        }
        if (AZapis.PridelitCisloNabidky)
            P.CisloNabidky = DejDalsiCisloAkce(ASeznam, dcNabidka);
        // Follows the numbers, since the name is made from them. An offer number given just above
        // therefore already takes effect.
        if (Soubor.isEmpty() && AZapis.PridelitNazevSouboru)
            Soubor = DejNazevSouboruAkce(P, /*AUnikatni=*/true);
        // The column holds the complete offer number, so the complete one is compared. Rows of the
        // same file do not count.
        ObsazenaNabidka = AZapis.NovaNabidka && JeCisloVSeznamu(ASeznam, P.DejCeleCisloNabidky(), dcNabidka,
                                                                DejSouborDoSeznamu(Soubor));
        if (ObsazenaNabidka)
            return false;
        ZapisAkciDoSeznamu(AAkce, ASeznam, Soubor);
        return true;
    };
    // Refers to Soubor and reads it only when called, by which time Zapis may have filled it in.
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
    // The cast restricts the assignment to the part that was copied; the rest of the parameters
    // stays untouched.
    static_cast<TParametryAkceHodnoty &>(P) = Puvodni;
    // Asked first, because a taken number also refuses the change, and the other message would
    // speak of a register that cannot be read.
    if (ObsazenaNabidka)
        OhlasObsazeneCisloNabidky();
    else
        OhlasSeznam(Vysledek);
    return false;
}

// Replaces the rows of one file by those of AAkce. With null the old rows are only removed.
void VratSouborDoSeznamu(const QString &ASoubor, const TAkce *AAkce)
{
    ChangeSharedData(*Kontext().DataAkce, [&](Tqrv_Data &ASeznam) {
        if (!Prevezmi(ASeznam))
            return false;
        VymazSoubor(ASeznam, DejSouborDoSeznamu(ASoubor));
        if (AAkce)
            ZapisAkciDoSeznamu(*AAkce, ASeznam, ASoubor);
        return true;
    });
}

// --- Rebuilding the register

namespace {

// A project file as it was when its rows were made.
struct TPrectenySoubor {
    QDateTime Cas;
    // No file has this size, so an entry that was never filled matches none.
    qint64 Velikost = -1;
    bool Precten = true; // also a damaged one, which has no rows

    // A file that could not be opened never counts as the same, so SpojSeznamy keeps its earlier
    // rows.
    bool JeStejny(const QFileInfo &ASoubor) const
    {
        return Precten && Cas == ASoubor.lastModified() && Velikost == ASoubor.size();
    }
};
using TPrecteneSoubory = std::map<QString, TPrectenySoubor>; // by DejKlic

} // namespace

static QString DejKlic(const QString &ASoubor)
{
    // Full path in capitals, so that a bare name in a row and the path from the folder listing
    // give one key: in /data/ both "p1.x" and "/data/P1.x" become "/DATA/P1.X".
    return DejSouborAkce(ASoubor).toUpper();
}

// Those in the folder of projects, and those elsewhere that the rows name.
static QFileInfoList DejSoubory(const Tqrv_Data &ASeznam)
{
    QFileInfoList Soubory = DejSouboryAkci();
    QSet<QString> Zname;
    for (const QFileInfo &Soubor : Soubory)
        Zname += DejKlic(Soubor.filePath());
    for (int I = 1; I <= ASeznam.GetRecordCount(); ++I) {
        const QFileInfo Soubor(ASeznam.GetValueAbs(I, "SOUBOR"));
        const QString Klic = DejKlic(Soubor.filePath());
        // Bare names are skipped, since the listing of the folder covers them. The rows of devices
        // repeat the file of their project, which must be read only once.
        if (!Soubor.isAbsolute() || Zname.contains(Klic))
            continue;
        // Noted before the file is looked for, so a missing one is not sought again for each of
        // its rows.
        Zname += Klic;
        if (Soubor.isFile())
            Soubory += Soubor;
    }
    return Soubory;
}

// False when the user has stopped it.
static bool ProjdiSoubory(const QFileInfoList &ASoubory, Tqrv_Data &OSeznam, TPrecteneSoubory &OPrectene)
{
    const auto Okno =
        TUserInterface::Get().ShowProgress(GetLangText("TextProchazimSoubory", "Procházím soubory ..."),
                                           double(ASoubory.size()), /*ACanCancel=*/true);
    for (const QFileInfo &Soubor : ASoubory) {
        Okno->AddProgress(1);
        if (Okno->Stopped())
            return false;
        TPrectenySoubor &Precteny = OPrectene[DejKlic(Soubor.filePath())];
        // Time and size are recorded ahead of the reading. A file that is saved during it then
        // differs in SpojSeznamy, and its new rows are not relied on.
        Precteny = {Soubor.lastModified(), Soubor.size()};
        QByteArray Obsah;
        // When no project can be loaded, plain reading tells two cases apart: a file that can be
        // read is damaged and ends up without rows, while one that cannot be opened keeps those it
        // had.
        if (const auto Akce = TAkce::Load(Soubor.filePath()))
            ZapisAkciDoSeznamu(*Akce, OSeznam, Soubor.filePath());
        else
            Precteny.Precten = ReadWholeFile(Soubor.filePath(), Obsah);
    }
    return true;
}

static std::vector<QStringList> DejRadky(const Tqrv_Data &ASeznam, const QStringList &ASloupce,
                                         const std::function<bool(const QString &ASoubor)> &APatri)
{
    std::vector<QStringList> Radky;
    for (int I = 1; I <= ASeznam.GetRecordCount(); ++I) {
        if (!APatri(ASeznam.GetValueAbs(I, "SOUBOR")))
            continue;
        QStringList &Radek = Radky.emplace_back();
        // The values come in the order of ASloupce and not of the source table, so rows of one
        // table fit into another.
        for (const QString &Sloupec : ASloupce)
            Radek += ASeznam.GetValueAbs(I, Sloupec);
    }
    return Radky;
}

// Those that are no longer in the folder of projects. One that somebody is just replacing isn't listed there.
static QSet<QString> DejZmizele(const Tqrv_Data &ASeznam, const std::map<QString, bool> &AVeSlozce)
{
    QStringList Nenalezene;
    for (int I = 1; I <= ASeznam.GetRecordCount(); ++I)
        if (const QString Soubor = ASeznam.GetValueAbs(I, "SOUBOR");
            !Soubor.isEmpty() && !QFileInfo(Soubor).isAbsolute() && !AVeSlozce.contains(DejKlic(Soubor)))
            Nenalezene += Soubor;
    Nenalezene.removeDuplicates();
    const QString &Slozka = Kontext().AkcePath;
    // Without a folder nothing can be said to have vanished, so the rows stay.
    const QStringList Zmizele = Slozka.isEmpty() ? QStringList() : FindMissing(Slozka, Nenalezene);
    return {Zmizele.begin(), Zmizele.end()};
}

// The new rows, but those of before for files that were saved meanwhile, could not be opened or are out of
// reach.
static void SpojSeznamy(Tqrv_Data &ASeznam, const Tqrv_Data &ANovy, const TPrecteneSoubory &APrectene)
{
    std::map<QString, bool> Platne; // whether the new rows are those of the file
    // The files are listed again here, after the long reading. True means unchanged since then,
    // false means saved meanwhile, new or not opened, and a file that was not found has no entry.
    for (const QFileInfo &Soubor : DejSoubory(ASeznam)) {
        const QString Klic = DejKlic(Soubor.filePath());
        const auto Precteny = APrectene.find(Klic);
        Platne[Klic] = Precteny != APrectene.end() && Precteny->second.JeStejny(Soubor);
    }
    const int Posledni = ASeznam.GetRecordCount(); // perhaps cut off within the name of its file
    // In the order of Sloupce only VYPRACOVAL_PC follows the file, so a last row whose file name
    // still has its extension is complete enough to keep.
    if (!ASeznam.EndsInLineEnd &&
        !ASeznam.GetValueAbs(Posledni, "SOUBOR").endsWith('.' + Kontext().PriponaAkce))
        ASeznam.DeleteRecordAbs(Posledni);
    // Without the basic columns the old rows cannot be matched to files, so the table starts empty
    // and gets its columns below.
    if (!MaSloupce(ASeznam))
        ASeznam.ClearAll();
    DoplnSloupce(ASeznam);

    const QStringList SloupceSeznamu = ASeznam.GetFields().Lines();
    const QSet<QString> Zmizele = DejZmizele(ASeznam, Platne);
    QSet<QString> Zustavaji;
    std::vector<QStringList> Radky = DejRadky(ASeznam, SloupceSeznamu, [&](const QString &ASoubor) {
        // A file with an entry keeps its old rows only when the new ones are not valid. A file
        // without one keeps them unless it has vanished: a project on a disconnected drive
        // therefore stays in the register.
        const auto Soubor = Platne.find(DejKlic(ASoubor));
        const bool Zustava =
            !ASoubor.isEmpty() && (Soubor == Platne.end() ? !Zmizele.contains(ASoubor) : !Soubor->second);
        if (Zustava)
            Zustavaji += DejKlic(ASoubor);
        return Zustava;
    });
    // Has to come after the old rows, whose selection fills Zustavaji. Files that kept old rows
    // get no new ones, so nothing is doubled, and files deleted since the reading are left out. A
    // file saved meanwhile that had no old rows still gets its new ones.
    const std::vector<QStringList> Nove = DejRadky(ANovy, SloupceSeznamu, [&](const QString &ASoubor) {
        return Platne.contains(DejKlic(ASoubor)) && !Zustavaji.contains(DejKlic(ASoubor));
    });
    Radky.insert(Radky.end(), Nove.begin(), Nove.end());
    ASeznam.DeleteAllRecords();
    ASeznam.InsertRecords(std::move(Radky));
}

static bool MaRadkySlozky(const Tqrv_Data &ASeznam)
{
    // A bare file name marks a row from the folder of projects; rows with full paths say nothing
    // about that folder.
    for (int I = 1; I <= ASeznam.GetRecordCount(); ++I)
        if (const QString Soubor = ASeznam.GetValueAbs(I, "SOUBOR");
            !Soubor.isEmpty() && !QFileInfo(Soubor).isAbsolute())
            return true;
    return false;
}

void ObnovSeznamAkci()
{
    const TLogProc Log("ObnovSeznamAkci");
    Tqrv_Data &Data = *Kontext().DataAkce;
    Tqrv_Data Stary(Data.FileName, ftText), Novy;
    Stary.Open(); // as far as it can be read
    DoplnSloupce(Novy);
    TPrecteneSoubory Prectene;
    // The long reading takes place outside the change of the shared register, and SpojSeznamy
    // settles what others have saved in the meantime. Nothing has been written yet, so stopping
    // here leaves the register as it was.
    if (!ProjdiSoubory(DejSoubory(Stary), Novy, Prectene))
        return;

    constexpr int PocetZaloh = 5;
    bool JePryc = false, Zacina = false;
    const THourglass Hourglass;
    const TSharedData Vysledek = ChangeSharedData(Data, [&](Tqrv_Data &ASeznam) {
        const bool MaZalohu = QFileInfo::exists(FindFile(Data.FileName));
        // A folder that is away can look like an empty one.
        JePryc = !Kontext().AkcePath.isEmpty() && DejSouboryAkci().isEmpty() && MaRadkySlozky(ASeznam);
        // Returning false refuses the change. An existing register is not replaced unless its
        // backup has succeeded.
        if (JePryc || (MaZalohu && !MakeNumberedBackup(Data.FileName, PocetZaloh)))
            return false;
        // Found out before the merge, which adds missing columns and replaces the rows, so the
        // damage could no longer be seen afterwards.
        const bool Poskozeny = MaZalohu && !JeCely(ASeznam);
        SpojSeznamy(ASeznam, Novy, Prectene);
        // Only a damaged register that ends up with no rows is reported as starting anew; an
        // intact one may well be empty.
        Zacina = Poskozeny && !ASeznam.GetRecordCount();
        return true;
    });
    // Comes first, because this case also leaves the result other than Done and would be reported
    // as an error of saving.
    if (JePryc)
        ShowFileError(GetLangText("TextVeSlozcesNejsouZadneAkce",
                                  "Ve složce %s nejsou žádné akce. Seznam akcí zůstal beze změny."),
                      Kontext().AkcePath);
    else if (Vysledek != TSharedData::Done)
        ShowFileSaveError(Data.FileName);
    else if (Zacina)
        ShowFileError(
            GetLangText("TextSeznamAkciZacinaZnovu",
                        "V seznamu akcí %s nebyla žádná čitelná akce. Začíná znovu, původní zůstal vedle něj "
                        "jako záloha."),
            Data.FileName);
}
