#include "SouborAkce.h"

#include "Akce.h"
#include "Cursor.h"
#include "Files.h"
#include "FrameAkce.h"
#include "Hlavni.h"
#include "Kontext.h"
#include "qrv_FileUtils.h"
#include "qrv_IniFile.h"
#include "qrv_LangVersions.h"
#include "qrv_RecentFiles.h"
#include "qrv_StringBaseUtils.h"

#include <QFileDialog>
#include <QStandardPaths>

static void Ohlas(const QString &AText, const QString &AFileName)
{
    TUserInterface::Get().MessageMovieDlg(QString(AText).replace("%s", AFileName), mtError, mbCancel);
}

// --- Choosing a file

// Opening and saving remember their folders apart; the first one that is still there counts.
static QString DejSlozkuAkci(std::initializer_list<const char *> ASekce)
{
    for (const char *Sekce : ASekce) {
        const QString Slozka = Kontext().IniUziv->ReadString(Sekce, "Akce");
        if (!Slozka.isEmpty() && QFileInfo(FindFile(Slozka)).isDir())
            return FindFile(Slozka);
    }
    return Kontext().AkcePath.isEmpty() ? QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation)
                                        : Kontext().AkcePath;
}

static void ZapamatujSlozku(const char *ASekce, const QString &AID, const QString &AFileName)
{
    if (!AID.isEmpty())
        Kontext().IniUziv->WriteString(ASekce, AID, QFileInfo(AFileName).path() + '/');
}

static void NastavFiltr(QFileDialog &ADialog)
{
    ADialog.setNameFilters(
        {GetLangText("TextSouboryAkci", "soubory Korvel navrhar S") + " (*." + Kontext().PriponaAkce + ")",
         GetLangText("TextVsechnySoubory", "Všechny soubory") + " (*)"});
}

static bool Zobraz(QFileDialog &ADialog)
{
    const bool Vybrano = ADialog.exec() == QDialog::Accepted;
    ADialog.parentWidget()->activateWindow(); // not every desktop does so itself
    return Vybrano;
}

static QString VyberSoubor(TFHlavni &AHlavni)
{
    QFileDialog Dialog(&AHlavni, GetLangText("TextOtevrit", "Otevřít"), DejSlozkuAkci({"CESTY"}));
    NastavFiltr(Dialog);
    Dialog.setFileMode(QFileDialog::ExistingFile);
    return Zobraz(Dialog) ? Dialog.selectedFiles().value(0) : QString();
}

// The file as it lies on the disk: one that differs only in letter case would be replaced.
static QString DoplnPriponu(const QString &AFileName)
{
    const QString Pripona = '.' + Kontext().PriponaAkce;
    return FindFile(AFileName.endsWith(Pripona, Qt::CaseInsensitive) ? AFileName : AFileName + Pripona);
}

// A new project is proposed under its name.
static QString DejNavrhNazvu(const QString &AFileName)
{
    const QString Nazev = QFileInfo(AFileName).fileName();
    return Nazev.isEmpty() ? MakeValidFileName(Kontext().AktualniAkce->ParametryAkce->NazevAkce) : Nazev;
}

// Keeps the name when the user gives up.
static bool VyberJmenoSouboru(TFHlavni &AHlavni, QString &AFileName)
{
    QFileDialog Dialog(&AHlavni, GetLangText("TextUlozitAkciJako", "Uložit akci jako"),
                       DejSlozkuAkci({"Pathes", "CESTY"}));
    NastavFiltr(Dialog);
    Dialog.setAcceptMode(QFileDialog::AcceptSave);
    Dialog.setOption(QFileDialog::DontConfirmOverwrite); // the name has no extension yet
    Dialog.selectFile(DejNavrhNazvu(AFileName));
    while (Zobraz(Dialog)) {
        const QString FileName = DoplnPriponu(Dialog.selectedFiles().value(0));
        int Odpoved = mrYes;
        if (QFileInfo::exists(FileName)) {
            const QString Dotaz = GetLangText("TextSouborsJizExistuje", "Soubor %s již existuje.") + '\r' +
                                  GetLangText("TextChceteJejPrepsat", "Chcete jej přepsat ?");
            Odpoved = TUserInterface::Get().MessageMovieDlg(QString(Dotaz).replace("%s", FileName),
                                                            mtConfirmation, mbYes | mbNo | mbCancel);
        }
        if (Odpoved == mrYes)
            AFileName = FileName;
        if (Odpoved != mrNo)
            return Odpoved == mrYes;
    }
    return false;
}

// --- Opening and saving

void PridejDoPoslednichSouboru()
{
    const TAkce *Akce = Kontext().AktualniAkce;
    if (!Akce)
        return;
    const TParametryAkce &P = *Akce->ParametryAkce;
    AddToRecentFiles(*Kontext().IniUziv, Akce->FileName,
                     JoinWithSeparator(P.DejCeleCisloNabidky(), P.NazevAkce, " - "));
}

bool NacistAkci(TFHlavni &AHlavni, const TNacteniAkce &ANacteni)
{
    if (!DotazUlozitAkci(AHlavni))
        return false;
    QString FileName = ANacteni.FileName.isEmpty() ? VyberSoubor(AHlavni) : ANacteni.FileName;
    if (FileName.isEmpty())
        return false;
    FileName = FindFile(FileName);
    if (!QFileInfo::exists(FileName)) {
        Ohlas(GetLangText("TextNemohuNajitSoubors", "Nemohu najít soubor %s"), FileName);
        return false;
    }
    std::unique_ptr<TAkce> Akce;
    {
        const THourglass Hourglass;
        Akce = TAkce::Load(FileName);
    }
    if (!Akce) {
        Ohlas(GetLangText("TextPriNacitaniSouborusNastalaChyba", "Při načítání souboru %s nastala chyba !"),
              '\r' + FileName + '\r');
        return false;
    }
    AHlavni.VymenAkci(std::move(Akce));
    PridejDoPoslednichSouboru();
    ZapamatujSlozku("Pathes", ANacteni.SlozkaID, FileName);
    return true;
}

void OtevritAkci(TFHlavni &AHlavni, const TNacteniAkce &ANacteni)
{
    if (!NacistAkci(AHlavni, ANacteni))
        return;
    AHlavni.ZobrazStranku(AHlavni.PageAkce);
    AHlavni.NastavHistoriiSouboru();
}

bool UlozitAkci(TFHlavni &AHlavni, const TUlozeniSouboru &AUlozeni)
{
    TAkce *Akce = Kontext().AktualniAkce;
    if (!Akce)
        return false;
    const QString Puvodni = Akce->FileName;
    QString FileName = Puvodni;
    if ((AUlozeni.ZobrazitSaveDialog || FileName.isEmpty()) && !VyberJmenoSouboru(AHlavni, FileName))
        return false;
    bool Ulozeno;
    {
        const THourglass Hourglass;
        Ulozeno = Akce->Save(FileName, {.PocetOperaciHistorie = 0});
    }
    if (!Ulozeno) {
        Akce->FileName = Puvodni; // the next attempt goes where the project was
        Ohlas(GetLangText("TextPriUkladaniSouborusNastalaChyba", "Při ukládání souboru %s nastala chyba !"),
              FileName);
        return false;
    }
    PridejDoPoslednichSouboru();
    ZapamatujSlozku("CESTY", AUlozeni.SlozkaID, FileName);
    return true;
}

// --- Questions

bool DotazUlozitAkci(TFHlavni &AHlavni)
{
    const TAkce *Akce = Kontext().AktualniAkce;
    if (!Akce || Akce->GetUlozeno())
        return true;
    const QString Dotaz = GetLangText("TextAkcesNeniUlozena", "Akce %s není uložena.") + '\r' +
                          GetLangText("TextUlozitNaDisk", "Uložit na disk ?");
    const int Odpoved = TUserInterface::Get().MessageMovieDlg(
        ReplaceFirst(Dotaz, "%s", Akce->ParametryAkce->NazevAkce), mtConfirmation, mbYes | mbNo | mbCancel);
    return Odpoved == mrYes ? UlozitAkci(AHlavni) : Odpoved == mrNo;
}

bool DotazUkoncitProgram(TFHlavni &AHlavni)
{
    return TUserInterface::Get().MessageMovieDlg(
               GetLangText("TextOpravduChceteSkoncit", "Opravdu chcete skončit ?"), mtConfirmation,
               mbYes | mbNo) == mrYes &&
           DotazUlozitAkci(AHlavni);
}
