/*
 * Starts the program, runs it and releases its global state. ProgramMain first fills the shared
 * context with paths, settings and libraries, since later steps read them from there, and then
 * creates the forms. ProgramInit loads the catalogue and contacts, reports what could not be read
 * and opens the project given at the start. Only if it succeeds does the event loop run, but
 * ProgramDone follows in both cases.
 */
#include "Program.h"

#include "_Cenik.h"
#include "_Panely.h"
#include "_qrv_DebugMessage.h"
#include "_qrv_LangVersion_TextEdit1.h"
#include "Akce.h"
#include "DeskoveRekuperacniVymenikyDorvatek.h"
#include "DruhyKomor.h"
#include "Files.h"
#include "FrameAkce.h"
#include "Heatex.h"
#include "Hlavni.h"
#include "Kontakty.h"
#include "Kontext.h"
#include "LeelCoilsWrapper.h"
#include "Nastaveni.h"
#include "Navrhar_S_LokalniNastaveni.h"
#include "NoveVerze.h"
#include "PriponaAkce.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_IniFile.h"
#include "qrv_LangStore.h"
#include "qrv_RegisterClasses.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_UserInterface.h"
#include "Ravex.h"
#include "RegisterClasses.h"
#include "SeznamAkci.h"
#include "SouborAkce.h"
#include "VentilatoryZA.h"
#include "VymenikyLeelCoils_Utils.h"
#include "VymenikyTCHKL.h"

#include <QApplication>
#include <QIcon>

// What the framework asks of the program.
static void FrameworkInit()
{
    InstallUserInterface();
    ReadFrameworkUser();
    ReadDebugIni(Kontext().ProgramPath + "debug.ini");
    LanguageTextEditing.Window = {.WindowIniFileName = Kontext().KonfigWin,
                                  .WindowSection = "OKNO_EDITACE_TEXTU"};
}

static void KnihovnaElementuInit()
{
    const TLogProc Log("KnihovnaElementuInit");
    auto Knihovna = std::make_unique<TKnihovnaElementu>();
    Knihovna->SouborLexikalnichSymbolu = "$(DataPath)/nakresy.ppl";
    Knihovna->Active = true;
    Knihovna->Loaded();
    // From here the context owns the library. ProgramInit and OhlasNeprecteneSoubory use it
    // without a null check, so this has to run before them.
    Kontext().KnihovnaElementu = std::move(Knihovna);
}

static bool KatalogInit()
{
    QStringList Neprectene;
    const bool Vysledek = DataInit(skVse, Neprectene);
    // Unread tables are reported whatever the result; only the result decides whether the start
    // goes on.
    OhlasNeprecteneTabulky(Neprectene);
    return Vysledek;
}

// The program works without these files too, but what they hold would be missing in offers.
static void OhlasNeprecteneSoubory()
{
    const TKontext &K = Kontext();
    QStringList Soubory;
    const auto Zkontroluj = [&](bool APrecteno, const QString &ASoubor) {
        if (!APrecteno)
            Soubory += ASoubor;
    };
    Zkontroluj(GlobalLangVersions().GetVersionCount() > 0, K.JazykyPath + "Texty.xls");
    Zkontroluj(K.LokalniHodnoty->Active, K.LokalniHodnoty->FileName);
    Zkontroluj(K.KnihovnaElementu->Active, K.KnihovnaElementu->SouborLexikalnichSymbolu);
    // A contact file that does not exist is passed over; one that exists but is not active is
    // reported.
    for (const TRoleFirmy Role : {rfZakaznik, rfNavrhar, rfVypracoval})
        if (const Tqrv_Data &Data = DejKontakty(Role).Data; QFile::exists(FindFile(Data.FileName)))
            Zkontroluj(Data.Active, Data.FileName);
    OhlasNeprecteneTabulky(Soubory);
}

static void OhlasChybejiciInterniSlozku()
{
    const TKontext &K = Kontext();
    // With no folder set there is nothing to miss, so the message is left out.
    if (K.VerzeVyrobce || K.DataInterniPath.isEmpty())
        return;
    const QString Text =
        GetLangText("TextInterniSlozkaNeniDostupna",
                    "Společná složka %s není dostupná. Program nyní pracuje bez seznamu akcí.");
    TUserInterface::Get().MessageMovieDlg(ReplaceFirst(Text, "%s", K.DataInterniPath), mtWarning, mbOK);
}

// False: the program cannot work, and the user knows why.
static bool ProgramInit(TFHlavni &AHlavni, const QString &ASoubor)
{
    TLogProc Log("ProgramInit");
    TKontext &K = Kontext();
    if (K.HlavniVerze)
        ZaregistrujPriponuAkce();
    for (const QString &Slozka : {K.AkcePath, K.TextyVzoryPath})
        if (!Slozka.isEmpty())
            MakeFolder(Slozka);
    K.KnihovnaElementu->SynchronizedRead = FrameworkUser; // who works on it sees each change at once
    // Without a folder of projects, files with such names would end wherever the program was started.
    K.NazevSouboruAutomaticky =
        !K.AkcePath.isEmpty() && K.IniSeznamAkci->ReadBool("SOUBORY", "NAZEV AUTOMATICKY");
    // If the parameters fail, the catalogue is not tried. Either failure skips everything below,
    // and ProgramMain goes straight to the release and returns 1.
    if (!ParametryInit() || !KatalogInit())
        return Log.Result(false);
    NumberTextDecimalSeparator = ',';
    KontaktyInit();
    OhlasNeprecteneSoubory();
    OhlasChybejiciInterniSlozku();
    ZkontrolujCislovani();
    // The project comes after the catalogue and contacts, so that they are ready when it is read.
    // The question about filing it is asked only if it was loaded.
    if (!ASoubor.isEmpty() && NacistAkci(AHlavni, {.FileName = ASoubor}))
        DotazZaraditAkci(AHlavni);
    AHlavni.NastavHistoriiSouboru();
    AHlavni.ZobrazStranku(AHlavni.PageAkce);
    return Log.Result(true);
}

static void ProgramDone()
{
    FCenik.reset();
    FPanely.reset();
    UvolniKontakty();
    OdpojRavex();
    // Assigning an empty context releases what the old one owned, the element library included.
    // Paths and settings are gone from here on.
    Kontext() = TKontext();
    UkonciLeelCoilsWrapper();
    UvolniVysledkyLeelCoils();
    UvolniVymenikyTCHKL();
    NastavFANselect(nullptr);
    GlobalLangVersions().ClearData();
    // Messages need the installed interface, so any step that might show one belongs above this
    // line.
    TUserInterface::Install(nullptr);
    GlobalDebugMessageWindow.reset();
}

int ProgramMain(const QString &ASouborProgramu, const QStringList &AParametry)
{
    GlobalDebugLog().LogDetailed = false;
    Kontext().SouborProgramu = ASouborProgramu;
    Kontext().PrikazovaRadka = AParametry;
    RegisterFrameworkClasses();
    RegisterModelClasses();
    RegistrujDruhyKomor();
    VerzeInit();
    // When this returns true, the process ends with 0 before paths, libraries or forms exist, and
    // ProgramDone is not called.
    if (CopyToLocalDriveInit())
        return 0;
    // Has to precede the lines below, which build the paths of the icon and the libraries from the
    // context.
    PathInit();
    QApplication::setWindowIcon(QIcon(Kontext().DataPath + "Navrhar_S.png"));
    LocalSettingsInit();
    const QString Soubor = ParamInit();
    UserInit();
    KoeficientyInit();
    SeznamAkciInit();
    LangVersionInit();
    NactiKnihovnuFANselect(Kontext().VypoctyDataPath + "Fans_za/FANselect.dll");
    NactiKnihovnuVexolan("vexolan.dll");
    KnihovnaElementuInit();
    NactiKnihovnuHeatex(Kontext().VypoctyDataPath + "DR_RR/DR_RR.dll");
    SpustLeelCoilsWrapper();
    NactiVysledkyLeelCoils();
    FrameworkInit();

    const auto Hlavni = Tqrv_Form::Create<TFHlavni>();
    Tqrv_Form::MainForm = Hlavni.get();
    FPanely = Tqrv_Form::Create<TFPanely>();
    // Stays 1 when ProgramInit fails; otherwise the event loop supplies the exit code.
    int Vysledek = 1;
    if (ProgramInit(*Hlavni, Soubor)) {
        GlobalDebugLog().LogDetailed = false;
        Hlavni->show();
        TNoveVerze NoveVerze(*Hlavni);
        NoveVerze.Spust();
        Vysledek = QApplication::exec();
        Hlavni->VymenAkci(nullptr); // while the catalogue is there
    }
    // Hlavni is destroyed only on leaving this function, after the release, so its destructor must
    // not rely on the context or the user interface.
    ProgramDone();
    return Vysledek;
}
