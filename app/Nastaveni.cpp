#include "Nastaveni.h"

#include "Files.h"
#include "Kontext.h"
#include "Navrhar_S_LokalniNastaveni.h"
#include "Pathes.h"
#include "qrv_Debug.h"
#include "qrv_FileUtils.h"
#include "qrv_IniFile.h"
#include "qrv_LangStore.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_WindowsUtils.h"

#include <QApplication>
#include <QDir>
#include <QLibraryInfo>
#include <QStandardPaths>
#include <QTranslator>

// --- Version and folders

static Tqrv_IniFile OtevriIni(const QString &AFileName, bool ASmiChybet = false)
{
    Tqrv_IniFile Ini(AFileName);
    if (!Ini.Load() && !(ASmiChybet && !QFileInfo::exists(FindFile(AFileName))))
        GlobalDebugLog().WriteError(AFileName + " - nelze přečíst");
    return Ini;
}

static QString DejProgramIni()
{
    return ChangeFileExtension(Kontext().SouborProgramu, "ini");
}

QString DejSlozku(const QString &ANastaveni)
{
    const QString Slozka = TrimText(ANastaveni).replace('\\', '/');
    if (Slozka.isEmpty())
        return {};
    return IncludeBackslash(FindFile(QDir(Kontext().SitovaProgramPath).absoluteFilePath(Slozka)));
}

static void UrciProgramPath()
{
    TKontext &K = Kontext();
    K.ProgramPath = K.SitovaProgramPath = QFileInfo(K.SouborProgramu).path() + '/';
    for (const QString &Parametr : K.PrikazovaRadka)
        if (Parametr.startsWith(CopiedFrom))
            K.SitovaProgramPath = IncludeBackslash(Parametr.mid(qstrlen(CopiedFrom)));
}

void VerzeInit()
{
    const TLogProc Log("VerzeInit");
    UrciProgramPath();
    TKontext &K = Kontext();

    const Tqrv_IniFile Verze = OtevriIni(K.ProgramPath + "Verze.ini");
    K.VerzeProgramu = Verze.ReadString("APPLICATION", "VERSION");
    K.DatumVytvoreni = Verze.ReadString("APPLICATION", "CREATION DATE");
    K.DatumInstalace = Verze.ReadString("APPLICATION", "INSTALATION DATE");

    const Tqrv_IniFile Program = OtevriIni(DejProgramIni());
    const auto Slozka = [&](const QString &AKlic) {
        return DejSlozku(Program.ReadString("APPLICATION", AKlic));
    };
    K.HlavniVerze = Program.ReadBool("APPLICATION", "MAIN VERSION", true);
    K.AkcePath = Slozka("PROJECTS PATH");
    K.DataPath = Slozka("DATA PATH");
    if (K.DataPath.isEmpty())
        K.DataPath = K.SitovaProgramPath + "Data/";
    K.TextyVzoryPath = Slozka("TEXT TEMPLATES PATH");
    K.DataInterniPath = Slozka("INTERNAL PATH");
    DebugKeySequence = TrimText(Program.ReadString("APPLICATION", "DEBUG KEY SEQUENCE"));

    GlobalUsedPathes().SetValue("DataInterniPath", K.DataInterniPath);
    GlobalUsedPathes().SetValue("AkcePath", K.AkcePath);
    GlobalUsedPathes().SetValue("DataPath", K.DataPath);
}

QString DejVlastniSlozku(const QString &ANazev)
{
    const QString Slozka =
        QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) + "/Navrhar_S/" + ANazev + '/';
    MakeFolder(Slozka);
    return Slozka;
}

static QString DejZapisovatelnouSlozku(const QString &ASlozka)
{
    if (MakeFolder(ASlozka) && QFileInfo(ASlozka).isWritable())
        return ASlozka;
    return DejVlastniSlozku(QDir(ASlozka).dirName());
}

// Several users can share the folder, and yet not the files that each of them wrote.
static QString DejKonfig(const QString &AZacatek, const QString &AJmeno)
{
    const QString Nazev = AZacatek + RemoveCharsInSet(AJmeno, " $*./<>\\") + ".ini";
    const QFileInfo Soubor(Kontext().UsersPath + Nazev);
    return !Soubor.exists() || Soubor.isWritable() ? Soubor.filePath() : DejVlastniSlozku("Users") + Nazev;
}

void PathInit()
{
    const TLogProc Log("PathInit");
    TKontext &K = Kontext();
    K.VypoctyDataPath = K.SitovaProgramPath == K.ProgramPath ? K.DataPath : K.ProgramPath;
    K.PicturePath = K.DataPath + "Pictures/";
    K.JazykyPath = K.DataPath;
    K.REcalcPath = K.VypoctyDataPath + "ReCalc/";
    K.LLCPath = K.VypoctyDataPath + "LLC/";
    K.UsersPath = DejZapisovatelnouSlozku(K.DataPath + "Users/");
    K.UserDataPath = DejZapisovatelnouSlozku(K.SitovaProgramPath + "UserData/");
    K.DXFPath = K.DataPath + "DXF/";
    if (K.TextyVzoryPath.isEmpty())
        K.TextyVzoryPath = K.UserDataPath + "Texty/";
    K.KonfigUziv = DejKonfig("ku_", GetUserNameText());
    K.KonfigWin = DejKonfig("ko_", GetComputerNameText());

    const std::pair<const char *, QString> Makra[] = {
        {"ProgramPath", K.ProgramPath},   {"SitovaProgramPath", K.SitovaProgramPath},
        {"PicturePath", K.PicturePath},   {"REcalcPath", K.REcalcPath},
        {"JazykyPath", K.JazykyPath},     {"TextyVzoryPath", K.TextyVzoryPath},
        {"UserDataPath", K.UserDataPath}, {"DXFPath", K.DXFPath},
        {"KonfigUziv", K.KonfigUziv},     {"KonfigWin", K.KonfigWin},
    };
    for (const auto &[Nazev, Hodnota] : Makra)
        GlobalUsedPathes().SetValue(Nazev, Hodnota);
}

// --- Local settings

// The first column of values is that of the variant in use.
static QString DejVychoziVariantu(const Tqrv_Data &AData)
{
    const QString Zacatek = "VALUE_";
    for (int I = 1; I <= AData.GetFieldCount(); ++I)
        if (const QString Pole = AData.GetFieldName(I); Pole.startsWith(Zacatek, Qt::CaseInsensitive))
            return Pole.mid(Zacatek.size());
    return {};
}

static void LocalSettingsRead()
{
    const TLogProc Log("LocalSettingsRead");
    TKontext &K = Kontext();
    const TLokalniHodnotyData &Hodnoty = *K.LokalniHodnoty;
    K.FirmaNazev = Hodnoty.GetValue("Company_Name");
    K.FirmaAdresa1 = Hodnoty.GetValue("Company_Address_Line_1");
    K.FirmaAdresa2 = Hodnoty.GetValue("Company_Address_Line_2");
    K.FirmaTelefon = Hodnoty.GetValue("Company_Phone");
    K.FirmaEmail = Hodnoty.GetValue("Company_Email");
    K.VypocetERP = Hodnoty.GetValueInteger("calculate_ERP");
    if (const QString Pripona = Hodnoty.GetValue("Project_File_Extension"); !Pripona.isEmpty())
        K.PriponaAkce = Pripona;
    if (const double Prutok = Hodnoty.GetValueFloat("Air_Flow_Min"); Prutok > 0)
        K.PrutokVzduchuMin = Prutok;
    if (const double Prutok = Hodnoty.GetValueFloat("Air_Flow_Max"); Prutok > 0)
        K.PrutokVzduchuMax = Prutok;
}

void LocalSettingsInit()
{
    const TLogProc Log("LocalSettingsInit");
    TKontext &K = Kontext();
    const Tqrv_IniFile Heslo = OtevriIni(K.SitovaProgramPath + SouborHesla, /*ASmiChybet=*/true);
    K.HesloTabulek = Heslo.ReadString("APPLICATION", "TABLES PASSWORD");
    K.FANselectUzivatel = Heslo.ReadString("FANSELECT", "USER NAME");
    K.FANselectHeslo = Heslo.ReadString("FANSELECT", "PASSWORD");

    K.LokalniHodnoty = std::make_unique<TLokalniHodnotyData>(K.DataPath + "LocalSettings.xls", ftXls);
    TLokalniHodnotyData &Hodnoty = *K.LokalniHodnoty;
    if (!Hodnoty.Open(K.HesloTabulek))
        GlobalDebugLog().WriteError(Hodnoty.FileName + " - nelze přečíst");
    Hodnoty.VychoziLokalniNastaveniID = Hodnoty.ZvoleneLokalniNastaveniID = DejVychoziVariantu(Hodnoty);
    Hodnoty.JeVychozi = true;
    LocalSettingsRead();
}

// --- Command line

static void VyprazdniSlozku(const QString &ASlozka)
{
    if (!QDir(QFileInfo(FindFile(ASlozka)).canonicalFilePath()).isRoot())
        DeleteFilesInDirectory(ASlozka);
}

QString ParamInit()
{
    const TLogProc Log("ParamInit");
    QString Soubor;
    TKontext &K = Kontext();
    for (const QString &Parametr : K.PrikazovaRadka) {
        if (Parametr.compare("/IMPORT_RAVEX", Qt::CaseInsensitive) == 0) {
            K.ImportRavexMode = true;
        } else if (Parametr.startsWith(CopiedFrom, Qt::CaseInsensitive)) {
            K.SitovaProgramPath = IncludeBackslash(Parametr.mid(qstrlen(CopiedFrom)));
        } else if (K.ImportRavexMode && K.ImportRavexPath.isEmpty()) {
            K.ImportRavexPath = IncludeBackslash(Parametr);
            VyprazdniSlozku(K.ImportRavexPath);
        } else {
            Soubor = QFileInfo(Parametr).absoluteFilePath();
        }
    }
    return Soubor;
}

// --- Settings

// Several users share the internal folder. Without it, the settings are empty and stay in memory.
static std::unique_ptr<Tqrv_IniFile> OtevriInterniIni(const QString &ANazev)
{
    const QString &Slozka = Kontext().DataInterniPath;
    auto Ini = std::make_unique<Tqrv_IniFile>(
        OtevriIni(Slozka.isEmpty() ? QString() : Slozka + ANazev, /*ASmiChybet=*/true));
    Ini->ReadThrough = true;
    Ini->ReadOnly = Slozka.isEmpty();
    return Ini;
}

void UserInit()
{
    const TLogProc Log("UserInit");
    TKontext &K = Kontext();
    if (QFileInfo(K.DataInterniPath).isDir())
        K.VerzeVyrobce = QFileInfo::exists(FindFile(K.DataInterniPath + "___VerzeVyrobce.ini")) ? 2 : 1;
    else if (!K.DataInterniPath.isEmpty())
        GlobalDebugLog().WriteError(K.DataInterniPath + " - složka neexistuje");
    K.IniUziv = std::make_unique<Tqrv_IniFile>(OtevriIni(K.KonfigUziv, /*ASmiChybet=*/true));
    K.IniWin = std::make_unique<Tqrv_IniFile>(OtevriIni(K.KonfigWin, /*ASmiChybet=*/true));
    K.IniInterni = OtevriInterniIni("NavrharInterni.ini");
    K.IniSeznamAkci = OtevriInterniIni("SeznamAkciNabidek.ini");
}

void KoeficientyInit()
{
    const TLogProc Log("KoeficientyInit");
    TKontext &K = Kontext();
    const auto Ini = OtevriInterniIni("Koeficienty.ini");
    K.KoeficientKOCHV = Ini->ReadFloat("VYPOCTY", "KOCHV", K.KoeficientKOCHV);
    K.KoeficientKOCH = Ini->ReadFloat("VYPOCTY", "KOCH", K.KoeficientKOCH);
}

// --- Language

// The table names its languages after countries, and English by itself. Without one all texts are Czech.
static QLocale DejLocale(const QString &AVersionID)
{
    if (AVersionID.isEmpty())
        return QLocale(QLocale::Czech);
    const auto Zeme = QLocale::codeToTerritory(AVersionID);
    return Zeme == QLocale::AnyTerritory ? QLocale(QLocale::codeToLanguage(AVersionID.toLower()))
                                         : QLocale(QLocale::AnyLanguage, Zeme);
}

void NastavJazyk(int AVersionIndex)
{
    GlobalLangVersions().SetVersion(AVersionIndex);
    delete qApp->findChild<QTranslator *>();
    auto *TextyQt = new QTranslator(qApp);
    if (TextyQt->load(DejLocale(GlobalLangVersions().Current().VersionID), "qtbase", "_",
                      QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
        QCoreApplication::installTranslator(TextyQt);
}

void LangVersionInit()
{
    const TLogProc Log("LangVersionInit");
    const TKontext &K = Kontext();
    Tqrv_LangVersions &Texty = GlobalLangVersions();
    Texty.Load(K.JazykyPath + "Texty.xls", ftXls);
    Texty.HelpPath = K.ProgramPath;
    const QString Vychozi = Tqrv_IniFile(DejProgramIni()).ReadString("APPLICATION", "DEFAULT LANG VERSION");
    const int Zvoleny = Texty.GetVersionIndex(K.IniUziv->ReadString("LANGUAGE", "VERSION"));
    NastavJazyk(Zvoleny > 0 ? Zvoleny : Texty.GetVersionIndex(Vychozi));
}
