#include "_MetrBMP.h"
#include "Kontext.h"
#include "Nastaveni.h"
#include "Picture.h"
#include "Programs.h"
#include "qrv_Debug.h"
#include "qrv_FileUtils.h"
#include "qrv_IniFile.h"
#include "qrv_UserInterface.h"

#include <QDir>
#include <QStorageInfo>

// A network installation can copy itself to a local drive and go on from there.

static QString DejDisk(const QString &ASlozka)
{
    QDir Slozka(ASlozka);
    while (!Slozka.exists() && !Slozka.isRoot())
        Slozka.setPath(QFileInfo(Slozka.path()).path());
    return QStorageInfo(Slozka).rootPath();
}

// By the names that they get in the copy.
static std::map<QString, Tqrv_FileInfo> DejSoubory()
{
    const TKontext &K = Kontext();
    std::map<QString, Tqrv_FileInfo> Soubory;
    const auto Pridej = [&](const QString &ASlozka, const QString &ACil, int AUrovne) {
        for (const Tqrv_FileInfo &Soubor : SearchFiles(ASlozka, "*.*", AUrovne))
            Soubory.emplace(ACil + Soubor.RelativeName, Soubor);
    };
    Pridej(K.ProgramPath, "", 0);
    std::erase_if(Soubory, [](const auto &Soubor) {
        return Soubor.first.compare(SouborHesla, Qt::CaseInsensitive) == 0;
    });
    Pridej(BitmapResourcePath(), "Data/Obrazky/", 0);
    for (const QString Vypocty : {"Fans_za/", "LLC/", "ReCalc/", "DR_RR/"})
        Pridej(K.DataPath + Vypocty, Vypocty, -1);
    return Soubory;
}

enum class TKopie { Hotova, Neuplna, Prerusena };

// Only the program itself has to be there in the end.
static TKopie Zkopiruj(const QString &ACil, const QString &AProgram)
{
    const auto Soubory = DejSoubory();
    double Velikost = 0;
    for (const auto &[Nazev, Soubor] : Soubory)
        Velikost += Soubor.Size;

    const auto Okno = Tqrv_Form::Create<TFMetrBMP>();
    Okno->Show("Files are copied to locale disc.\r ", Velikost, /*ICanCancel=*/true);
    const TCopyOptions Pokrok = {.TotalGauge = Okno.get(), .Stopped = [&] { return Okno->Stopped(); }};
    bool JeProgram = false;
    for (const auto &[Nazev, Soubor] : Soubory) {
        Okno->ChangeText("File is copied :\r" + Nazev);
        QDir().mkpath(QFileInfo(ACil + Nazev).path());
        const bool Zkopirovan = CopyFileWithProgress(Soubor.FullName, ACil + Nazev, Pokrok);
        JeProgram = JeProgram || (Zkopirovan && Nazev == AProgram);
        if (Okno->Stopped())
            return TKopie::Prerusena;
    }
    return JeProgram ? TKopie::Hotova : TKopie::Neuplna;
}

bool CopyToLocalDriveInit()
{
    const TLogProc Log("CopyToLocalDriveInit");
    const TKontext &K = Kontext();
    const Tqrv_IniFile Ini(K.ProgramPath + "Navrhar_S_net_version.ini");
    const bool JeKopie = !K.PrikazovaRadka.filter(CopiedFrom, Qt::CaseInsensitive).isEmpty();
    if (JeKopie)
        KeepTempFolder(K.ProgramPath); // the calculators lie there too
    if (!Ini.ReadBool("PROGRAM", "COPY TO LOCAL DRIVE") || JeKopie)
        return false;

    QString Cil = DejSlozku(Ini.ReadString("PROGRAM", "LOCAL DRIVE PATH"));
    if (Cil.isEmpty())
        Cil = GetTempDirectory(); // nobody else can put a program there
    Cil += QDir(K.ProgramPath).dirName() + '/';
    if (DejDisk(Cil) == DejDisk(K.ProgramPath))
        return false;

    InstallUserInterface(); // for the question whether to stop
    const QString Program = QFileInfo(K.SouborProgramu).fileName();
    const TKopie Kopie = Zkopiruj(Cil, Program);
    TUserInterface::Install(nullptr);
    if (Kopie == TKopie::Prerusena)
        return true;
    QStringList Parametry;
    for (const QString &Parametr : K.PrikazovaRadka) // the copy starts in its own folder
        Parametry += QFileInfo::exists(Parametr) ? QFileInfo(Parametr).absoluteFilePath() : Parametr;
    Parametry += CopiedFrom + K.ProgramPath;
    if (Kopie == TKopie::Hotova && ExecuteProgram(Cil + Program, Parametry, {.WorkDir = "$PROGRAM_PATH"}))
        return true;
    GlobalDebugLog().WriteError(Cil + Program + " - nelze spustit");
    return false;
}
