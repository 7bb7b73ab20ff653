/*
 * Opens and saves the current project, with the dialogs and questions that go with it. Opening
 * loads the file in full and only then swaps the project in the main window. Saving goes through
 * UlozitAkci, which settles the name, lets the register number and enter the project where it is
 * used, and writes the file from within that step; if the write fails, VratRadky sorts out the
 * rows and numbers. Opening and quitting first call DotazUlozitAkci, whose false means that the
 * action has to stop.
 */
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
#include "qrv_WindowsUtils.h"
#include "SeznamAkci.h"
#include "Zarizeni.h"

#include <QFileDialog>

static void OhlasChybuNacteni(const QString &AFileName)
{
    ShowFileError(
        GetLangText("TextPriNacitaniSouborusNastalaChyba", "Při načítání souboru %s nastala chyba !"),
        '\r' + AFileName + '\r');
}

// --- Choosing a file

// Opening and saving remember their folders apart; the first one that is still there counts.
static QString DejSlozkuAkci(std::initializer_list<const char *> ASekce, const QString &AID)
{
    for (const char *Sekce : ASekce) {
        const QString Slozka = Kontext().IniUziv->ReadString(Sekce, AID);
        if (!Slozka.isEmpty() && QFileInfo(FindFile(Slozka)).isDir())
            return FindFile(Slozka);
    }
    return QFileInfo(Kontext().AkcePath).isDir() ? Kontext().AkcePath : GetDocumentsFolder();
}

static void ZapamatujSlozku(const char *ASekce, const QString &AID, const QString &AFileName)
{
    // Without an ID nothing is remembered; callers use this when the user has not chosen the
    // folder.
    if (!AID.isEmpty())
        Kontext().IniUziv->WriteString(ASekce, AID, QFileInfo(AFileName).path() + '/');
}

static QString DejFiltrAkci()
{
    return GetLangText("TextSouboryAkci", "soubory Korvel navrhar S");
}

static void NastavFiltr(QFileDialog &ADialog, const QString &ANazev, const QString &APripona)
{
    ADialog.setNameFilters(
        {ANazev + " (*." + APripona + ")", GetLangText("TextVsechnySoubory", "Všechny soubory") + " (*)"});
}

static bool Zobraz(QFileDialog &ADialog)
{
    const bool Vybrano = ShowDialog(ADialog) == QDialog::Accepted;
    ADialog.parentWidget()->activateWindow(); // not every desktop does so itself
    return Vybrano;
}

static QString VyberSoubor(TFHlavni &AHlavni, const QString &ASlozkaID)
{
    // UlozitAkci writes CESTY and NacistAkci writes Pathes, so for projects this dialog starts
    // where one was last saved, and for another ID where one was last opened.
    const QString Slozka = ASlozkaID.isEmpty() || ASlozkaID == "Akce" ? DejSlozkuAkci({"CESTY"}, "Akce")
                                                                      : DejSlozkuAkci({"Pathes"}, ASlozkaID);
    QFileDialog Dialog(&AHlavni, GetLangText("TextOtevrit", "Otevřít"), Slozka);
    NastavFiltr(Dialog, DejFiltrAkci(), Kontext().PriponaAkce);
    Dialog.setFileMode(QFileDialog::ExistingFile);
    return Zobraz(Dialog) ? Dialog.selectedFiles().value(0) : QString();
}

bool VyberJmenoSouboru(TFHlavni &AHlavni, const TVyberSouboru &AVyber, QString &AFileName)
{
    QFileDialog Dialog(&AHlavni, AVyber.Titulek, AVyber.Slozka);
    NastavFiltr(Dialog, AVyber.Filtr, AVyber.Pripona);
    Dialog.setAcceptMode(QFileDialog::AcceptSave);
    Dialog.setOption(QFileDialog::DontConfirmOverwrite); // the name has no extension yet
    Dialog.selectFile(QFileInfo(AFileName).fileName());
    while (Zobraz(Dialog)) {
        // The file as it lies on the disk: one that differs only in letter case would be replaced.
        const QString Pripona = '.' + AVyber.Pripona;
        QString FileName = Dialog.selectedFiles().value(0);
        FileName = FindFile(FileName.endsWith(Pripona, Qt::CaseInsensitive) ? FileName : FileName + Pripona);
        // A name that is not on the disk yet counts as a yes. Only a no shows the dialog again; a
        // cancel leaves the loop with AFileName unchanged.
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

// A new project is proposed under its name, with the number of its offer. Whoever just confirms the proposal
// writes over no other project, nor over the changes of a colleague.
static QString DejNavrhJmena(const TAkce &AAkce, bool AUlozitJako, const QString &ASlozka)
{
    const TParametryAkce &P = *AAkce.ParametryAkce;
    // Only "save as" proposes the project's own file. Otherwise a project that has a file is being
    // saved as a copy, and the proposal is its name made free by DejVolnySoubor.
    if (AUlozitJako && !AAkce.FileName.isEmpty())
        return AAkce.FileName;
    const QString Nazev =
        AAkce.FileName.isEmpty()
            ? MakeValidFileName(JoinWithSeparator(P.NazevAkce, P.DejCeleCisloNabidky(), " - "))
            : GetFileNameWithoutExtension(AAkce.FileName, /*AWithPath=*/false);
    // Without this check the proposal would be a bare extension.
    if (Nazev.isEmpty())
        return {};
    return DejVolnySoubor([&](const QString &ADodatek) {
        return IncludeBackslash(ASlozka) + Nazev + ADodatek + '.' + Kontext().PriponaAkce;
    });
}

static bool VyberJmenoAkce(TFHlavni &AHlavni, const TUlozeniSouboru &AUlozeni, bool AUlozitJako,
                           QString &AFileName)
{
    const QString SlozkaID = AUlozeni.SlozkaID.isEmpty() ? "Akce" : AUlozeni.SlozkaID;
    const QString Slozka =
        AUlozeni.Slozka.isEmpty() ? DejSlozkuAkci({"Pathes", "CESTY"}, SlozkaID) : AUlozeni.Slozka;
    QString FileName = DejNavrhJmena(*Kontext().AktualniAkce, AUlozitJako, Slozka);
    if (!VyberJmenoSouboru(AHlavni,
                           {.Titulek = GetLangText("TextUlozitAkciJako", "Uložit akci jako"),
                            .Filtr = DejFiltrAkci(),
                            .Pripona = Kontext().PriponaAkce,
                            .Slozka = Slozka},
                           FileName))
        return false;
    AFileName = FileName;
    return true;
}

// --- Opening

void PridejDoPoslednichSouboru()
{
    const TAkce *Akce = Kontext().AktualniAkce;
    if (!Akce)
        return;
    const TParametryAkce &P = *Akce->ParametryAkce;
    AddToRecentFiles(*Kontext().IniUziv, Akce->FileName,
                     JoinWithSeparator(P.DejCeleCisloNabidky(), P.NazevAkce, " - "));
}

static std::unique_ptr<TAkce> NactiAkci(const QString &AFileName)
{
    std::unique_ptr<TAkce> Akce;
    {
        // The block ends the hourglass before the error message is shown.
        const THourglass Hourglass;
        Akce = TAkce::Load(AFileName);
    }
    if (!Akce)
        OhlasChybuNacteni(AFileName);
    return Akce;
}

bool NacistAkci(TFHlavni &AHlavni, const TNacteniAkce &ANacteni)
{
    if (!DotazUlozitAkci(AHlavni))
        return false;
    QString FileName =
        ANacteni.FileName.isEmpty() ? VyberSoubor(AHlavni, ANacteni.SlozkaID) : ANacteni.FileName;
    if (FileName.isEmpty())
        return false;
    FileName = FindFile(FileName);
    if (!QFileInfo::exists(FileName)) {
        ShowFileError(GetLangText("TextNemohuNajitSoubors", "Nemohu najít soubor %s"), FileName);
        return false;
    }
    // Loaded before anything is replaced, so a file that can't be read leaves the open project as
    // it was.
    std::unique_ptr<TAkce> Akce = NactiAkci(FileName);
    if (!Akce)
        return false;
    AHlavni.VymenAkci(std::move(Akce));
    // Reads the current project from Kontext(), so it has to follow the swap.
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

void DotazZaraditAkci(TFHlavni &AHlavni)
{
    TAkce *Akce = Kontext().AktualniAkce;
    if (!Akce || !Kontext().NazevSouboruAutomaticky || JeVeSlozceAkci(Akce->FileName) ||
        TUserInterface::Get().MessageMovieDlg(
            GetLangText("TextPrejeteSiTutoAkciZaraditDoSeznamuEvidovanychAkci",
                        "Přejete si tuto akci zařadit do seznamu evidovaných akcí ?"),
            mtConfirmation, mbYes | mbNo) != mrYes)
        return;
    // With the name gone, UlozitAkci has to find a new one instead of writing to the old file. If
    // the user gives up or the save fails, the project gets its old name back.
    const QString Puvodni = std::exchange(Akce->FileName, {});
    Akce->ParametryAkce->DatumImportu = DateToTextAs("d.m.yyyy", QDate::currentDate());
    if (!UlozitAkci(AHlavni, {.SlozkaID = {}}))
        Akce->FileName = Puvodni;
}

TNacteneZarizeni NactiZarizeniZeSouboru(const QString &ASoubor, int AIndex)
{
    TNacteneZarizeni Nactene = {.Akce = NactiAkci(ASoubor)};
    // The caller learns of a failure from an empty Akce or Zarizeni; the user has been told in
    // both cases.
    if (!Nactene.Akce)
        return Nactene;
    Nactene.Zarizeni = Nactene.Akce->DejZarizeni(AIndex);
    if (!Nactene.Zarizeni) // the register is older than the file
        OhlasChybuNacteni(ASoubor);
    return Nactene;
}

// --- Saving

// As one part of a path: neither another folder nor the one above.
static QString DejBezpecnyNazev(const QString &AText)
{
    QString Nazev = MakeValidFileName(AText);
    // Only the first character is replaced: ".." becomes "_.", which no longer leads to the folder
    // above.
    return Nazev.startsWith('.') ? Nazev.replace(0, 1, '_') : Nazev;
}

// For the business database of the maker: each saved project goes there as a file.
static void ExportujDoInformacnihoSystemu(const TAkce &AAkce)
{
    const Tqrv_IniFile Ini(Kontext().ProgramPath + "Navrhar_S_net_version.ini");
    QString Nazev = Ini.ReadString("EXPORT_IS", "FILENAME");
    if (Kontext().VerzeVyrobce != 2 || Nazev.isEmpty())
        return;
    // One pass, so that nothing in a name is taken for another one.
    const std::map<QString, QString> Hodnoty = {
        {"%(FileName)", GetFileNameWithoutExtension(AAkce.FileName, /*AWithPath=*/false)},
        {"%(Date)", DateToTextAs("yyyy_mm_dd", QDate::currentDate())},
        {"%(Customer)", DejBezpecnyNazev(AAkce.ParametryAkce->Zakaznik->Nazev)},
        {"%(Computer)", DejBezpecnyNazev(GetComputerNameText())},
        {"%(User)", DejBezpecnyNazev(GetUserNameText())},
    };
    // Goes through the pattern from the left: a known mark is replaced as a whole, anything else
    // moves over by one character. For the user "jan", "%(User)-%(X)" gives "jan-%(X)", so an
    // unknown mark stays as it stands. No mark begins with another, so their order in the map does
    // not matter.
    QString Vysledek;
    while (!Nazev.isEmpty()) {
        const auto Hodnota = std::find_if(Hodnoty.begin(), Hodnoty.end(), [&](const auto &AHodnota) {
            return Nazev.startsWith(AHodnota.first);
        });
        const bool Nalezena = Hodnota != Hodnoty.end();
        Vysledek += Nalezena ? Hodnota->second : Nazev.left(1);
        Nazev.remove(0, Nalezena ? Hodnota->first.size() : 1);
    }
    const QString Soubor = IncludeBackslash(Ini.ReadString("EXPORT_IS", "PATH")) + Vysledek;
    // A failed export is only reported; the project itself is already saved and UlozitAkci still
    // returns true.
    if (!AAkce.ExportujDataDoInformacnihoSystemu(Soubor))
        ShowFileSaveError(Soubor);
}

// Two people may have opened the same project. False: the user gives up; without a name, he wants another
// one.
static bool DotazPrepsatZmenenou(QString &AFileName)
{
    const QString Dotaz = GetLangText("TextSouborsMezitimNekdoZmenil",
                                      "Soubor %s mezitím změnil někdo jiný.\rChcete jeho změny přepsat ?\r"
                                      "\"Ne\" uloží akci pod jiným jménem.");
    const int Odpoved = TUserInterface::Get().MessageMovieDlg(QString(Dotaz).replace("%s", AFileName),
                                                              mtConfirmation, mbYes | mbNo | mbCancel);
    if (Odpoved == mrNo)
        AFileName.clear();
    return Odpoved == mrYes || Odpoved == mrNo;
}

static bool ZapisSoubor(TAkce &AAkce, const QString &AFileName, const TUlozeniSouboru &AUlozeni)
{
    const THourglass Hourglass;
    const QString Puvodni = AAkce.FileName;
    const bool Ulozeno = AAkce.Save(AFileName, {.NastavitNazevSouboru = AUlozeni.NastavitNazevSouboruDoAkce,
                                                .ZapsatChyboveInformace = AUlozeni.ZapsatChyboveInformace,
                                                .PocetOperaciHistorie = AUlozeni.PocetOperaciHistorie});
    if (!Ulozeno)
        AAkce.FileName = Puvodni; // the next attempt goes where the project was
    return Ulozeno;
}

// A file that was not written keeps its rows, and the project the numbers that it had. Those that were given
// to it for a new file stay with it.
static void VratRadky(TParametryAkceHodnoty &AParametry, const TParametryAkceHodnoty &APuvodni,
                      const QString &AFileName, bool ANovaNabidka)
{
    // The disk decides. If a project can be read there, its rows and the former numbers return. If
    // not, an ordinary save keeps the new numbers and rows for the next attempt, while a new offer
    // gets its former values back and, with a null project, the file loses its rows.
    const auto Soubor = TAkce::Load(AFileName);
    if (!Soubor && !ANovaNabidka)
        return;
    AParametry = APuvodni;
    VratSouborDoSeznamu(AFileName, Soubor.get());
}

bool UlozitAkci(TFHlavni &AHlavni, const TUlozeniSouboru &AUlozeni)
{
    TAkce *Akce = Kontext().AktualniAkce;
    if (!Akce)
        return false;
    // The given name goes first, then the project's own, but only if the project is to keep the
    // name it is saved under. An empty one is later filled by the register or by the dialog.
    QString FileName = AUlozeni.ZadanyNazevSouboru;
    if (FileName.isEmpty() && AUlozeni.NastavitNazevSouboruDoAkce)
        FileName = Akce->FileName;
    if (AUlozeni.ZobrazitSaveDialog && !VyberJmenoAkce(AHlavni, AUlozeni, /*AUlozitJako=*/true, FileName))
        return false;
    // Kept for Uloz, which compares it with the state just before writing. What the user agrees to
    // overwrite here is this one change, not a later one.
    const QByteArray Prepsana = Akce->DejCiziZmenu(FileName);
    if (!Prepsana.isEmpty() && !DotazPrepsatZmenenou(FileName))
        return false;
    bool DoSeznamu = AUlozeni.ZapsatDoSeznamu && Kontext().DataAkce;
    // The register will choose the name, so the dialog is left out even when the name is empty.
    const bool Pridelit = DoSeznamu && Kontext().NazevSouboruAutomaticky;
    if (FileName.isEmpty() && !Pridelit &&
        !VyberJmenoAkce(AHlavni, AUlozeni, /*AUlozitJako=*/false, FileName))
        return false;
    // A file that already has rows goes through the register even if the caller did not ask for
    // it, as its rows must match what is written. PridelitCisloAkce is then false, so the project
    // gets no number this way.
    DoSeznamu = DoSeznamu || JeSouborVSeznamu(FileName);

    // Copied before the register can assign numbers, so that VratRadky has something to return to.
    const TParametryAkceHodnoty Puvodni = *Akce->ParametryAkce;
    bool Ulozeno = false, Zmenen = false;
    const auto Uloz = [&](const QString &ASoubor) {
        // By somebody for whom the register made this program wait
        const QByteArray Zmena = Akce->DejCiziZmenu(ASoubor);
        // If the user agreed to overwrite change X and the file still holds X, it is written. If
        // it now holds Y, or a change has turned up where there was none, nothing is written and
        // Zmenen leads to a new question.
        Zmenen = !Zmena.isEmpty() && Zmena != Prepsana;
        Ulozeno = !Zmenen && ZapisSoubor(*Akce, ASoubor, AUlozeni);
    };
    if (DoSeznamu)
        DoSeznamu = UlozAkciDoSeznamu(*Akce, FileName,
                                      {.PridelitCisloAkce = AUlozeni.ZapsatDoSeznamu,
                                       .PridelitCisloNabidky = AUlozeni.PridelitCisloNabidky,
                                       .PridelitNazevSouboru = Pridelit,
                                       .NovaNabidka = AUlozeni.NovaNabidka,
                                       .Uloz = Uloz});
    if (!DoSeznamu && AUlozeni.NovaNabidka) // nobody knows whether its number is free
        return false;
    // Reached when the register was not wanted and also when it refused. In the second case the
    // name that it should have given may still be empty, so the user is asked for one.
    if (!DoSeznamu) { // the next save enters it
        if (FileName.isEmpty() && !VyberJmenoAkce(AHlavni, AUlozeni, /*AUlozitJako=*/false, FileName))
            return false;
        Uloz(FileName);
    }
    // Has to come before the repeated save below, which takes its own copy of the parameters as
    // the former ones.
    if (!Ulozeno && DoSeznamu)
        VratRadky(*Akce->ParametryAkce, Puvodni, FileName, AUlozeni.NovaNabidka);
    // Nothing has been written, so the whole save starts again with the same request, and
    // DejCiziZmenu at its start now finds the newer change.
    if (Zmenen)
        return UlozitAkci(AHlavni, AUlozeni); // asks
    if (!Ulozeno) {
        ShowFileSaveError(FileName);
        return false;
    }
    PridejDoPoslednichSouboru();
    // Only a successful save gets here, so a folder where writing failed is not remembered.
    ZapamatujSlozku("CESTY", AUlozeni.SlozkaID, FileName);
    ExportujDoInformacnihoSystemu(*Akce);
    return true;
}

// --- Questions

bool DotazUlozitAkci(TFHlavni &AHlavni)
{
    const TAkce *Akce = Kontext().AktualniAkce;
    // True means that the caller may go on: there is no project, or nothing in it would be lost.
    if (!Akce || Akce->GetUlozeno())
        return true;
    const QString Dotaz = GetLangText("TextAkcesNeniUlozena", "Akce %s není uložena.") + '\r' +
                          GetLangText("TextUlozitNaDisk", "Uložit na disk ?");
    const int Odpoved = TUserInterface::Get().MessageMovieDlg(
        ReplaceFirst(Dotaz, "%s", Akce->ParametryAkce->NazevAkce), mtConfirmation, mbYes | mbNo | mbCancel);
    // A no lets the caller go on without saving, a cancel stops it.
    if (Odpoved != mrYes)
        return Odpoved == mrNo;
    // With automatic names the ID is empty, so the folder chosen by the program does not replace
    // the one that the user last saved to.
    const bool Ulozeno =
        UlozitAkci(AHlavni, {.SlozkaID = Kontext().NazevSouboruAutomaticky ? QString() : "Akce"});
    AHlavni.AktualizujObsah(); // it may have got a number
    return Ulozeno;
}

bool DotazUkoncitProgram(TFHlavni &AHlavni)
{
    // The order matters: saving is offered only once the user has confirmed that he wants to quit.
    // A cancel there, or a save that fails, keeps the program running.
    return TUserInterface::Get().MessageMovieDlg(
               GetLangText("TextOpravduChceteSkoncit", "Opravdu chcete skončit ?"), mtConfirmation,
               mbYes | mbNo) == mrYes &&
           DotazUlozitAkci(AHlavni);
}
