/*
 * Holds the commands of the project menu: creating, opening and importing a project, taking a
 * device from another one, saving, exporting and making an offer. They work on
 * Kontext().AktualniAkce, and the window is then refreshed through AktualizujObsah, ZmenaAkce or a
 * change of page. Most commands use the current project without a test of their own and rely on
 * the conditions in PrikazyAkce to be disabled without one. The offer is the most involved, as a
 * failed save has to put the project back as it was.
 */
#include "_Nabidka.h"
#include "_NazevAkce.h"
#include "_Poznamka.h"
#include "_SpravceAkci.h"
#include "Akce.h"
#include "Cursor.h"
#include "EmailAkce.h"
#include "FrameAkce.h"
#include "Hlavni.h"
#include "Kontext.h"
#include "Navrhar_S_Ceny.h"
#include "PrikazyTisk.h"
#include "qrv_Data.h"
#include "qrv_FileUtils.h"
#include "qrv_LangVersions.h"
#include "SeznamAkci.h"
#include "SouborAkce.h"
#include "UpravyZarizeni.h"
#include "Zarizeni.h"

#include <QFileInfo>

// The new project is built and named aside. Until the name is confirmed, the open project stays in
// place, so going back at either question changes nothing.
static void Nova(TFHlavni &F)
{
    if (!DotazUlozitAkci(F))
        return;
    std::unique_ptr<TAkce> Akce = TAkce::Nova();
    if (!EditujNazevAkce(*Akce))
        return;
    // Akce is empty after the move, so from here on the project is reached through Kontext().
    F.VymenAkci(std::move(Akce));
    Kontext().AktualniAkce->SetUlozeno(false);
    F.ZobrazStranku(F.PageAkce);
    PridejNoveZarizeni(F);
}

static void Otevrit(TFHlavni &F)
{
    OtevritAkci(F, {.SlozkaID = "Akce"});
}

// After a successful import the project is offered for filing first, and the recent files are
// refreshed last, so that they can reflect the outcome.
static void Import(TFHlavni &F)
{
    if (!NacistAkci(F, {.SlozkaID = "Akce import"}))
        return;
    DotazZaraditAkci(F);
    F.ZobrazStranku(F.PageAkce);
    F.NastavHistoriiSouboru();
}

// --- The project manager

static void PrevezmiZarizeni(TFHlavni &F, const QString &ASoubor, int AIndex)
{
    // Brings the device together with the project it came from. That project is needed below,
    // where the versions of the two price lists are compared.
    const TNacteneZarizeni Nactene = NactiZarizeniZeSouboru(ASoubor, AIndex);
    TAkce *Akce = Kontext().AktualniAkce;
    if (!Nactene.Zarizeni || !Akce)
        return;
    const THourglass Hourglass;
    // A copy is added, not the device that was read, and the open project is given as its owner.
    auto Kopie = CreateCopy(Nactene.Zarizeni, Akce);
    Kopie->NastavDruhouVetev(-1); // here it would be an unrelated device
    TZarizeni *Zarizeni = Akce->PridejZarizeni(std::move(Kopie));
    // Only a device from a project with another version of the price list has to take over the
    // list. With equal versions this step is skipped.
    if (Nactene.Akce->ParametryAkce->CenikVerze != Akce->ParametryAkce->CenikVerze) {
        Zarizeni->PrevezmiCenik();
        if (!JeCenik()) // then the first change after it has been read brings the prices
            Akce->ParametryAkce->CenikVerze.clear();
    }
    F.NastavAktivniZarizeni(Zarizeni);
    F.ZmenaAkce();
    F.ZobrazStranku(F.PageAkce);
}

static void Prehled(TFHlavni &F)
{
    QString Soubor;
    int ZarizeniIndex = 0;
    // The manager fills in both variables. OK opens the whole project, Yes takes just the chosen
    // device into the open one, and any other result does nothing.
    const int Vysledek = ZobrazSpravceAkci(Soubor, ZarizeniIndex);
    if (Vysledek == mrOk)
        OtevritAkci(F, {.FileName = DejSouborAkce(Soubor)});
    else if (Vysledek == mrYes)
        PrevezmiZarizeni(F, DejSouborAkce(Soubor), ZarizeniIndex);
}

static void ObnovSeznam(TFHlavni &F)
{
    const QString Dotaz =
        GetLangText("TextChceteObnovitSouborsObsahujiciSouhrnneInformaceOUlozenychAkcich",
                    "Chcete obnovit soubor %s obsahující souhrnné informace o uložených akcích ?") +
        "\r\r" +
        GetLangText("TextTatoOperaceMuzeTrvatINekolikMinut", "Tato operace může trvat i několik minut.") +
        '\r' + GetLangText("TextChcetePokracovat", "Chcete pokračovat ?");
    // Any answer but Yes, closing the question included, leaves the register alone.
    if (TUserInterface::Get().MessageMovieDlg(ReplaceFirst(Dotaz, "%s", Kontext().DataAkce->FileName),
                                              mtConfirmation, mbYes | mbNo) != mrYes)
        return;
    ObnovSeznamAkci();
    F.NastavHistoriiSouboru();
}

// --- Saving

static void Uloz(TFHlavni &F, bool AJako)
{
    // Saving under another name shows the dialog and leaves the register out; plain saving does
    // the opposite. The result is not used, so the window and the recent files are refreshed after
    // a cancelled save too.
    UlozitAkci(F, {.ZobrazitSaveDialog = AJako, .ZapsatDoSeznamu = !AJako});
    F.AktualizujObsah();
    F.NastavHistoriiSouboru();
}

static void Ulozit(TFHlavni &F)
{
    Uloz(F, /*AJako=*/false);
}

static void UlozitJako(TFHlavni &F)
{
    Uloz(F, /*AJako=*/true);
}

// A copy for somebody else. When the project itself cannot be saved, this is the way to another folder.
static void Export(TFHlavni &F)
{
    // Changes are first saved to the project's own file. The result is not tested, and the export
    // goes on either way.
    if (!Kontext().AktualniAkce->GetUlozeno())
        UlozitAkci(F, {.SlozkaID = {}});
    // The copy is not entered in the register, and the project does not take over its file name,
    // so later saves still go to the project's own file.
    UlozitAkci(F, {.ZobrazitSaveDialog = true,
                   .SlozkaID = "Akce export",
                   .ZapsatDoSeznamu = false,
                   .NastavitNazevSouboruDoAkce = false});
    F.AktualizujObsah();
    F.NastavHistoriiSouboru();
}

static void ImportRavex(TFHlavni &)
{
    const TAkce &Akce = *Kontext().AktualniAkce;
    const QString Soubor = Akce.DejNazevSouboruProExportDoInformacnihoSystemu();
    if (!Akce.ExportujDataDoInformacnihoSystemu(Soubor))
        ShowFileSaveError(Soubor);
}

// --- Others

static void Nastaveni(TFHlavni &F)
{
    // The dialog works on the project itself, so once it is confirmed the project has to be marked
    // as changed.
    if (!EditujNazevAkce(*Kontext().AktualniAkce))
        return;
    Kontext().AktualniAkce->SetUlozeno(false);
    // Uloz refreshes the window itself; the other branch has to do it here.
    if (Kontext().VerzeVyrobce == 2)
        Uloz(F, /*AJako=*/false);
    else
        F.AktualizujObsah();
}

// Its data and the choice of devices bring no new prices, as little as the name of the project does.
static void ZapisNabidku(TFHlavni &F, const TNabidka &ANabidka)
{
    // Serves for writing a new offer and for putting the old one back. It leaves the project
    // marked as not saved, so a caller that restores has to set the mark again afterwards.
    TAkce &Akce = *Kontext().AktualniAkce;
    ANabidka.Zapis(Akce);
    Akce.SpoctiCelkovouCenu();
    Akce.SetUlozeno(false);
    F.AktualizujObsah();
}

// A new offer lies beside the project from which it is made, unless that only stands there to be read.
static QString DejSlozkuNabidky(const QString &ASouborAkce)
{
    // Both the file and its folder must be writable. A project without a file gives an empty
    // result too, as an empty path is not writable.
    const QFileInfo Soubor(ASouborAkce), Slozka(Soubor.path());
    return Soubor.isWritable() && Slozka.isWritable() ? Slozka.filePath() : QString();
}

// False: the project is as it was, with its file.
static bool UlozNovouNabidku(TFHlavni &F, const TNabidka &ANabidka)
{
    // Changes made so far belong to the old file, so they are dealt with before the offer changes
    // anything.
    if (!DotazUlozitAkci(F))
        return false;
    TAkce &Akce = *Kontext().AktualniAkce;
    // The offer, the saved mark and the file name are kept before ZapisNabidku overwrites them.
    // The file name is emptied so that the save below cannot go to the file of the original
    // project.
    const TNabidka Puvodni(Akce);
    const bool Ulozeno = Akce.GetUlozeno();
    const QString Soubor = std::exchange(Akce.FileName, {}); // the project from which it is made keeps it
    ZapisNabidku(F, ANabidka);
    const bool Automaticky = Kontext().NazevSouboruAutomaticky;
    if (UlozitAkci(F, {.ZobrazitSaveDialog = !Automaticky,
                       .SlozkaID = Automaticky ? QString() : "Akce",
                       .Slozka = DejSlozkuNabidky(Soubor),
                       .NovaNabidka = true}))
        return true;
    // Undone with the saved mark last, because ZapisNabidku clears it. If it came earlier, an
    // unchanged project would count as changed.
    Akce.FileName = Soubor;
    ZapisNabidku(F, Puvodni);
    Akce.SetUlozeno(Ulozeno);
    return false;
}

static void Nabidka(TFHlavni &F)
{
    TAkce &Akce = *Kontext().AktualniAkce;
    // A project without a number is saved first, and when that fails no offer is edited.
    if (Akce.ParametryAkce->CisloAkce.isEmpty() &&
        !UlozitAkci(F, {.SlozkaID = Kontext().NazevSouboruAutomaticky ? QString() : "Akce"}))
        return;
    TNabidka Zadana(Akce);
    TUpravaNabidky Uprava;
    // Zadana lives outside the loop, so what was entered is still there when the dialog comes
    // back. If the user asks for a new offer and then cancels its save, UlozNovouNabidku returns
    // false and the dialog opens again. A saved new offer, a change of the present one or going
    // back ends the loop.
    do // a new offer that was not saved is asked for again
        Uprava = EditujNabidku(Akce, Zadana);
    while (Uprava == unNova && !UlozNovouNabidku(F, Zadana));
    // A new offer has already been written and saved in the loop. Only a change of the present one
    // is still to be written here, and saving it is left to the user.
    if (Uprava == unStavajici) {
        ZapisNabidku(F, Zadana);
        DotazUlozitAkci(F);
    }
    // It may have left the list, or the list was empty.
    F.NastavAktivniZarizeni(F.AktivniZarizeni ? F.AktivniZarizeni : Akce.DejZarizeni(1));
    F.AktualizujObsah();
    F.NastavHistoriiSouboru();
}

static void PoznamkaTisk(TFHlavni &F)
{
    TAkce &Akce = *Kontext().AktualniAkce;
    // The note is edited in place, so the project is marked as changed only after the dialog is
    // confirmed.
    if (!EditujPoznamku(
            GetLangText("TextPoznamkaDoTiskuSpecifikaceAkce", "Poznámka do tisku specifikace akce"),
            Akce.ParametryAkce->PoznamkaTiskSpecifikace))
        return;
    Akce.SetUlozeno(false);
    F.AktualizujObsah();
}

static void Konec(TFHlavni &F)
{
    // Goes through the close event of the window, which can still refuse.
    F.close();
}

// The opposite of NazvyAutomaticky. Together they split the commands with a common shortcut: with
// names given by hand Ctrl+O opens and Shift+Ctrl+S saves under another name, otherwise the same
// keys import and export.
static bool NazvyRucne(const TStavOkna &S)
{
    return !S.NazvyAutomaticky;
}

static bool LzeUlozitJako(const TStavOkna &S)
{
    return S.Akce && !S.NazvyAutomaticky;
}

static bool LzeExportovat(const TStavOkna &S)
{
    return S.Akce && S.NazvyAutomaticky;
}

static bool MaSeznam(const TStavOkna &S)
{
    // A number taken as a condition: any version but 0 has the register.
    return S.VerzeVyrobce;
}

// The values in a row follow the order of the fields in TPrikaz: name, caption, shortcut, when
// enabled, action, when visible. A condition given twice therefore both disables and hides.
// LzeUlozitJako needs a project but NazvyRucne does not, so without a project that item is visible
// but disabled. Empty braces make a separator.
TPrikaz PrikazyAkce()
{
    return {
        .Nazev = "MenuAkce",
        .Popisek = "&Akce",
        .Polozky = {
            {"MenuItemAkceNova", "&Nová", "Ctrl+N", {}, Nova},
            {"MenuItemAkceSpravce", "Přehled akcí ...", {}, MaSeznam, Prehled, MaSeznam},
            {"MenuItemAkceOtevrit", "&Otevřít ...", "Ctrl+O", NazvyRucne, Otevrit, NazvyRucne},
            {"MenuItemAkceImport", "Import ...", "Ctrl+O", &TStavOkna::NazvyAutomaticky, Import,
             &TStavOkna::NazvyAutomaticky},
            {"MenuItemObnovSeznamAkci", "Obnovit seznam akcí ...", {}, MaSeznam, ObnovSeznam, MaSeznam},
            {},
            {"MenuItemAkceUlozit", "&Uložit", "Ctrl+S", &TStavOkna::Akce, Ulozit},
            {"MenuItemAkceUlozitJako", "Uložit j&ako ...", "Shift+Ctrl+S", LzeUlozitJako, UlozitJako,
             NazvyRucne},
            {"MenuItemAkceExport", "Export ...", "Shift+Ctrl+S", LzeExportovat, Export,
             &TStavOkna::NazvyAutomaticky},
            {"MenuItemAkceOdeslatEmailem", "Odeslat emailem ...", {}, &TStavOkna::Akce, OdesliAkciEmailem},
            {},
            {"MenuItemAkceNastaveni", "Nastavení ...", {}, &TStavOkna::Akce, Nastaveni},
            {"MenuItemAkceNabidka",
             "Nabídka ...",
             {},
             [](const TStavOkna &S) { return S.Akce && S.VerzeVyrobce; },
             Nabidka,
             MaSeznam},
            {"MenuItemAkcePoznamkaTisk", "Poznámka do tisku ...", {}, &TStavOkna::Akce, PoznamkaTisk},
            {"MenuItemAkceTisk", "Tisk ...", "Ctrl+P", &TStavOkna::Akce, TiskAkce},
            {},
            {"MenuItemOdeslatEmailemHlenChyby",
             "Odeslat emailem hlášení chyby ...",
             {},
             &TStavOkna::Akce,
             OdesliHlaseniChyby},
            {"MenuItemAkceImportRavex",
             "Importovat do systému Ravex",
             {},
             [](const TStavOkna &S) { return S.Akce && S.ExportDatabaze; },
             ImportRavex,
             &TStavOkna::ExportDatabaze},
            {},
            {"MenuItemAkceKonec", "Konec ...", "Alt+K", {}, Konec},
        }};
}
