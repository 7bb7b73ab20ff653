#include "Program.h"

#include "_qrv_DebugMessage.h"
#include "_qrv_LangVersion_TextEdit1.h"
#include "DeskoveRekuperacniVymenikyDorvatek.h"
#include "Hlavni.h"
#include "Kontext.h"
#include "Nastaveni.h"
#include "PriponaAkce.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_IniFile.h"
#include "qrv_LangStore.h"
#include "qrv_RegisterClasses.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_UserInterface.h"

#include <QApplication>
#include <QDir>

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
    Kontext().KnihovnaElementu = std::move(Knihovna);
}

static void ProgramInit()
{
    const TLogProc Log("ProgramInit");
    TKontext &K = Kontext();
    if (K.HlavniVerze)
        ZaregistrujPriponuAkce();
    for (const QString &Slozka : {K.AkcePath, K.TextyVzoryPath})
        if (!Slozka.isEmpty())
            QDir().mkpath(Slozka);
    K.KnihovnaElementu->SynchronizedRead = FrameworkUser; // who works on it sees each change at once
    K.NazevSouboruAutomaticky = K.IniSeznamAkci->ReadBool("SOUBORY", "NAZEV AUTOMATICKY");
    NumberTextDecimalSeparator = ',';
}

static void ProgramDone()
{
    Kontext() = TKontext();
    GlobalLangVersions().ClearData();
    TUserInterface::Install(nullptr);
    GlobalDebugMessageWindow.reset();
}

int ProgramMain(const QString &ASouborProgramu, const QStringList &AParametry)
{
    GlobalDebugLog().LogDetailed = false;
    Kontext().SouborProgramu = ASouborProgramu;
    Kontext().Parametry = AParametry;
    RegisterFrameworkClasses();
    VerzeInit();
    if (CopyToLocalDriveInit())
        return 0;
    PathInit();
    LocalSettingsInit();
    ParamInit();
    UserInit();
    KoeficientyInit();
    LangVersionInit();
    NactiKnihovnuVexolan("vexolan.dll");
    KnihovnaElementuInit();
    FrameworkInit();

    const auto Hlavni = Tqrv_Form::Create<TFHlavni>();
    Tqrv_Form::MainForm = Hlavni.get();
    ProgramInit();
    GlobalDebugLog().LogDetailed = false;
    Hlavni->show();
    const int Vysledek = QApplication::exec();
    ProgramDone();
    return Vysledek;
}

bool DotazUkoncitProgram()
{
    return TUserInterface::Get().MessageMovieDlg(
               GetLangText("TextOpravduChceteSkoncit", "Opravdu chcete skončit ?"), mtConfirmation,
               mbYes | mbNo) == mrYes;
}
