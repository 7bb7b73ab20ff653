/*
 * Builds the printed documents of a project and runs the print dialog on them. A command hands
 * ZobrazDialog a panel of FPanely and a callback; when the dialog calls it, the callback reads the
 * check boxes into an options structure and makes a TTiskProc. That procedure owns a copy of the
 * project and of the options, so later changes to either do not reach it. Devices are looked up in
 * the copy by ID, because a pointer from the caller belongs to the original project.
 * PrintDialogWindowParams is shared by the documents, and the one of the whole project replaces
 * its sections for the time of its dialog.
 */
#include "TiskoveVystupy.h"

#include "_Panely.h"
#include "_qrv_PrintDialog.h"
#include "Akce.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "qrv_FileUtils.h"
#include "qrv_IniFile.h"
#include "qrv_LangStore.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Panel.h"
#include "Ventilatory_KV.h"

#include <QFileInfo>
#include <QScopedValueRollback>
#include <QScopeGuard>

// --- Reports

static std::shared_ptr<const TAkce> ZkopirujAkci(const TAkce &AAkce)
{
    std::shared_ptr<const TAkce> Kopie = AAkce.DejKopii();
    for (int I = 1; I <= AAkce.DejPocetZarizeni(); ++I) {
        const auto *Zdroj = dynamic_cast<const TJednotka *>(AAkce.DejZarizeni(I));
        auto *Jednotka = dynamic_cast<TJednotka *>(Kopie->DejZarizeni(I));
        // A device that is no TJednotka gives null and stays as DejKopii made it.
        if (!Zdroj || !Jednotka)
            continue;
        Jednotka->PlochaPlaste = Zdroj->PlochaPlaste; // which copies of a unit work out themselves
        Jednotka->EnergetickaKlasifikacePrivod = Zdroj->EnergetickaKlasifikacePrivod;
        Jednotka->EnergetickaKlasifikaceOdvod = Zdroj->EnergetickaKlasifikaceOdvod;
    }
    return Kopie;
}

// The frame of all documents. An error reaches whoever runs the report, and he cancels the output.
static TTiskProc VytvorTisk(const TAkce &AAkce, const QString &AKlicTitulku, TPrinterOrientation AOrientace,
                            const std::function<void(TDokument &ADokument, const TAkce &AAkce)> &ATisk,
                            bool ASPatou = true)
{
    // Akce is made while this line runs, on the caller's thread, and not when the report starts.
    // Repeated runs of the procedure share that one copy through the shared pointer. The title
    // key, the orientation and ATisk are captured by value too, since the caller's objects may be
    // gone by then.
    return [=, Akce = ZkopirujAkci(AAkce)](TOutput &T) {
        Tqrv_LangVersions &Texty = GlobalLangVersions();
        // The secondary version must be open before Texty.Secondary() is asked for the character
        // set below. Uklid closes it again.
        Texty.OtevriSekundarniVerzi(Texty.Current().VersionID);
        TDokument Dokument(T, *Akce);
        // Declared after Dokument, so it is destroyed before it: the footer procedure refers to
        // Dokument and has to leave T first. A scope guard also runs when ATisk throws, which a
        // plain call after EndPrint would not.
        const auto Uklid = qScopeGuard([&] {
            T.PageFooterProc = nullptr;
            Texty.ZavriSekundarniVerzi();
        });
        T.SetPaperOrientation(AOrientace);
        T.BeginPrint(TextDokumentu(AKlicTitulku));
        // Changes its own Font and hands it back through SetFont, so whatever else OutputFont had
        // set is kept.
        TFont Font = T.OutputFont();
        Font.Name = "Arial";
        Font.Charset = Texty.Secondary().PrintFontCharset;
        T.SetFont(Font);
        T.SetBorders(15, 5, 5, 10);
        // Both halves of the footer follow ASPatou: the height kept free for it, 7 or 0, and the
        // procedure that fills it.
        T.FooterHeight = ASPatou ? 7 : 0;
        if (ASPatou)
            T.PageFooterProc = [&](TOutput &) { Dokument.TiskniPatu(); };
        ATisk(Dokument, *Akce);
        // Skipped when ATisk throws, so a document that broke off is not ended like a finished
        // one.
        T.EndPrint();
    };
}

TTiskProc TiskAkce(const TAkce &AAkce, const TObsahAkce &AObsah)
{
    // The callback ignores its project, as ADokument has already been built on the same copy.
    return VytvorTisk(AAkce, "TextTiskAkce_V", poPortrait,
                      [=](TDokument &ADokument, const TAkce &) { ADokument.TiskniAkci(AObsah); });
}

// Adds the search for the device to VytvorTisk. ATisk gets the device of the copy, which lives as
// long as the report. When the copy has no such ID, the document is begun and ended without
// content and no error is raised.
static TTiskProc VytvorTiskZarizeni(const TAkce &AAkce, int AZarizeniID, const QString &AKlicTitulku,
                                    TPrinterOrientation AOrientace,
                                    const std::function<void(TDokument &, TZarizeni &)> &ATisk)
{
    return VytvorTisk(AAkce, AKlicTitulku, AOrientace, [=](TDokument &ADokument, const TAkce &AKopie) {
        if (TZarizeni *Zarizeni = AKopie.DejZarizeniPodleID(AZarizeniID))
            ATisk(ADokument, *Zarizeni);
    });
}

TTiskProc TiskZarizeni(const TAkce &AAkce, int AZarizeniID, const TObsahZarizeni &AObsah)
{
    return VytvorTiskZarizeni(
        AAkce, AZarizeniID, "TextTiskJednotky_V", poPortrait,
        [=](TDokument &ADokument, TZarizeni &AZarizeni) { ADokument.TiskniZarizeni(AZarizeni, AObsah); });
}

TTiskProc TiskRozmerovyNakres(const TAkce &AAkce, int AZarizeniID, const TVolbyNakresu &AObsah)
{
    // Asked of the project at once, because the title key has to be known before the report is
    // made. A missing device leaves the cast with null and so gets the title of a unit.
    const bool JeVentilator = dynamic_cast<const TVentilatorKV *>(AAkce.DejZarizeniPodleID(AZarizeniID));
    return VytvorTiskZarizeni(AAkce, AZarizeniID,
                              JeVentilator ? "TextTiskVentilatoru_V" : "TextTiskJednotky_V", poLandscape,
                              [=](TDokument &ADokument, TZarizeni &AZarizeni) {
                                  ADokument.TiskniRozmerovyNakres(AZarizeni, AObsah);
                              });
}

TTiskProc TiskZarizeniSpecifikace(const TAkce &AAkce, int AZarizeniID, const TObsahSpecifikace &AObsah)
{
    return VytvorTiskZarizeni(
        AAkce, AZarizeniID, "TextTiskJednotky_V", poPortrait,
        [=](TDokument &ADokument, TZarizeni &AZarizeni) { ADokument.TiskniSpecifikaci(AZarizeni, AObsah); });
}

TTiskProc TiskStitkuJednotky(const TAkce &AAkce, int AZarizeniID)
{
    // Goes to VytvorTisk directly and repeats the search by ID, since VytvorTiskZarizeni has no
    // way to switch the footer off.
    return VytvorTisk(
        AAkce, "TextTiskStitku_V", poPortrait,
        [=](TDokument &ADokument, const TAkce &AKopie) {
            if (TZarizeni *Zarizeni = AKopie.DejZarizeniPodleID(AZarizeniID))
                ADokument.TiskniStitekJednotky(*Zarizeni);
        },
        /*ASPatou=*/false);
}

// --- Options, as the panels have them now

static TObsahAkce DejObsahAkce(const TFPanely &F)
{
    TObsahAkce Obsah;
    // The details are read even when the main box is unticked; reset then empties the whole field.
    // This matters because NastavParametryTiskAkce merely greys the dependent boxes and leaves
    // their ticks. Designated initializers have to keep the order in which the structure declares
    // its members.
    Obsah.Specifikace = {.VcetneCen = F.CheckTiskAkceVcetneCen->isChecked(),
                         .VcetneRabatu = F.CheckTiskAkceVcetneRabatu->isChecked(),
                         .VcetneParametru = F.CheckTiskAkceVcetneParametru->isChecked(),
                         .PouzeKonecneCeny = F.CheckTiskAkceSpecifikacePouzeKonecneCeny->isChecked(),
                         .VcetneDetailu = F.CheckTiskAkceVcetneDetailu->isChecked()};
    if (!F.CheckTiskAkceSpecifikaceAkce->isChecked())
        Obsah.Specifikace.reset();
    TObsahZarizeni &Z = Obsah.Zarizeni;
    Z.TechnickeParametry = F.CheckTiskAkceTechnickeParametryJednotek->isChecked();
    Z.Nakres = {.Narys = F.CheckTiskAkceJednotkaNarys->isChecked(),
                .Pudorys = F.CheckTiskAkceJednotkaPudorys->isChecked(),
                .Bokorys = F.CheckTiskAkceJednotkaBokorys->isChecked(),
                .KotyJednotky = F.CheckTiskAkceJednotkaKotovatJednotku->isChecked(),
                .KotyKomor = F.CheckTiskAkceJednotkaKotovatKomory->isChecked()};
    // With the drawing unticked and the front view still ticked, Nakres ends up empty and not as a
    // drawing with one view.
    if (!F.CheckTiskAkceRozmerovyNakresJednotek->isChecked())
        Z.Nakres.reset();
    Z.Specifikace = {.VcetneCen = F.CheckTiskAkceSpecifikaceJednotekVcetneCen->isChecked(),
                     .VcetneRabatu = F.CheckTiskAkceSpecifikaceJednotekVcetneRabatu->isChecked(),
                     .VcetneParametru = F.CheckTiskAkceSpecifikaceJednotekVcetneParametru->isChecked()};
    if (!F.CheckTiskAkceSpecifikaceJednotek->isChecked())
        Z.Specifikace.reset();
    return Obsah;
}

static TObsahZarizeni DejObsahZarizeni(const TFPanely &F)
{
    TObsahZarizeni Obsah;
    // Reads isChecked, the state after NastavParametryTiskZarizeni has applied its rules, and not
    // the user's own wish, which the box keeps apart.
    Obsah.TechnickeParametry = F.CheckTiskJednotkaTechnickeParametry->isChecked();
    Obsah.Nakres = {.Narys = F.CheckTiskJednotkaNarys->isChecked(),
                    .Pudorys = F.CheckTiskJednotkaPudorys->isChecked(),
                    .Bokorys = F.CheckTiskJednotkaBokorys->isChecked(),
                    .KotyJednotky = F.CheckTiskJednotkaKotovatJednotku->isChecked(),
                    .KotyKomor = F.CheckTiskJednotkaKotovatKomory->isChecked()};
    if (!F.CheckTiskJednotkaRozmerovyNakres->isChecked())
        Obsah.Nakres.reset();
    Obsah.Specifikace = {.VcetneCen = F.CheckTiskJednotkaVcetneCen->isChecked(),
                         .VcetneRabatu = F.CheckTiskJednotkaVcetneRabatu->isChecked(),
                         .VcetneParametru = F.CheckTiskJednotkaVcetneParametru->isChecked()};
    if (!F.CheckTiskJednotkaSpecifikace->isChecked())
        Obsah.Specifikace.reset();
    return Obsah;
}

static TVolbyNakresu DejObsahNakresu(const TFPanely &F)
{
    // No optional here: the drawing is the whole document, so there is no main box that could
    // switch it off.
    return {.Narys = F.CheckTiskRozmeryNarys->isChecked(),
            .Pudorys = F.CheckTiskRozmeryPudorys->isChecked(),
            .Bokorys = F.CheckTiskRozmeryBokorys->isChecked(),
            .KotyJednotky = F.CheckTiskRozmeryKotyJednotky->isChecked(),
            .KotyKomor = F.CheckTiskRozmeryKotyKomor->isChecked()};
}

static TObsahSpecifikace DejObsahSpecifikace(const TFPanely &F)
{
    return {.VcetneCen = F.CheckTiskSpecifikaceVcetneCen->isChecked(),
            .VcetneRabatu = F.CheckTiskSpecifikaceVcetneRabatu->isChecked(),
            .VcetneParametru = F.CheckTiskSpecifikaceVcetneParametru->isChecked()};
}

// --- Commands

TTiskoveVystupy::TTiskoveVystupy()
{
    // Window and parameters go to two files under the same section name. The structure is no
    // member but shared with the print dialog, so Kontext must know both file names by the time
    // this object is made.
    PrintDialogWindowParams = {.WindowIniFileName = Kontext().KonfigWin,
                               .WindowSection = "OKNO_Print",
                               .ParamIniFileName = Kontext().KonfigUziv,
                               .ParamSection = "OKNO_Print"};
}

static QString NavrhniSoubor(const TAkce &AAkce, const TZarizeni *AZarizeni)
{
    // Drops the folder and the last extension alone: "Hala.v2.abc" gives "Hala.v2".
    // MakeValidFileName then goes over the joined text, so the position of the device passes
    // through it as well.
    const QString Nazev = QFileInfo(AAkce.FileName).completeBaseName();
    return MakeValidFileName(
        AppendWithDelimiter(Nazev, AZarizeni ? AZarizeni->PoziceVProjektu : QString(), " - "));
}

// The dialog gets Nastaveni, Parametry and the callbacks by pointer or reference into this call
// and its caller. This holds as long as ExecutePrintDialog uses them no longer than it runs.
void TTiskoveVystupy::ZobrazDialog(const TZarizeni *AZarizeni, Tqrv_vcl_Panel *APanel, bool AProstyText,
                                   const std::function<TTiskProc(const TAkce &AAkce)> &ADejTiskProc)
{
    const TAkce *Akce = Kontext().AktualniAkce;
    if (!Akce)
        return;
    Tqrv_PrintSettings Nastaveni;
    // Takes away RTF and Word, and plain text as well unless AProstyText is set. okNone fills the
    // third place when plain text may stay.
    for (const int Format : {int(okRTF), int(okWord97), AProstyText ? int(okNone) : int(okPlainText)})
        Nastaveni.PovoleneFormaty.erase(Format);
    Nastaveni.NactiCesty(*Kontext().IniUziv, "Pathes");
    Nastaveni.DefaultFileName = NavrhniSoubor(*Akce, AZarizeni);
    Nastaveni.OpenFile = true;
    TPrintDialogParams Parametry;
    // Makes a new report at each call, with the boxes as they are then and a fresh copy of the
    // project. The report itself no longer refers to this frame.
    Parametry.DejTiskProc = [&] { return ADejTiskProc(*Akce); };
    Parametry.PanelyVoleb = {APanel};
    Parametry.Prednastaveni = &Nastaveni;
    ExecutePrintDialog(Parametry);
    // Runs without asking how the dialog ended, so the paths left in Nastaveni are stored even
    // when nothing was printed. The section name must match the one read above.
    Nastaveni.UlozCesty(*Kontext().IniUziv, "Pathes");
}

void TTiskoveVystupy::DotazTiskAkce()
{
    const QScopedValueRollback Okno(PrintDialogWindowParams); // that of the other documents
    // Okno must exist before this assignment, as it restores the value it found when it was made.
    // It does so on leaving the method, also through an exception, and puts back the whole
    // structure.
    PrintDialogWindowParams.WindowSection = PrintDialogWindowParams.ParamSection = "OKNO TISK";
    FPanely->NastavParametryTiskAkce();
    ZobrazDialog(nullptr, FPanely->PanelTiskAkce, /*AProstyText=*/true,
                 [](const TAkce &AAkce) { return TiskAkce(AAkce, DejObsahAkce(*FPanely)); });
}

void TTiskoveVystupy::DotazTiskZarizeni(const TZarizeni &AZarizeni)
{
    // Units and fans share this panel. Without the device it would keep the limits of the one
    // printed before.
    FPanely->NastavParametryTiskZarizeni(&AZarizeni);
    ZobrazDialog(&AZarizeni, FPanely->PanelTiskJednotky, /*AProstyText=*/true, [&](const TAkce &AAkce) {
        return TiskZarizeni(AAkce, AZarizeni.ID, DejObsahZarizeni(*FPanely));
    });
}

void TTiskoveVystupy::DotazTiskJednotky(const TJednotka *AJednotka)
{
    if (AJednotka)
        DotazTiskZarizeni(*AJednotka);
}

void TTiskoveVystupy::DotazTiskVentilatoruKV(const TVentilatorKV *AVentilator)
{
    // A fan takes the same path as a unit, down to the title key TextTiskJednotky_V;
    // TiskRozmerovyNakres is where the titles differ.
    if (AVentilator)
        DotazTiskZarizeni(*AVentilator);
}

void TTiskoveVystupy::DotazTiskRozmerovyNakres(const TZarizeni *AZarizeni)
{
    // The panel needs no preparation, since none of its boxes depends on another one being ticked.
    if (AZarizeni)
        ZobrazDialog(AZarizeni, FPanely->PanelTiskRozmeru, /*AProstyText=*/false, [&](const TAkce &AAkce) {
            return TiskRozmerovyNakres(AAkce, AZarizeni->ID, DejObsahNakresu(*FPanely));
        });
}

void TTiskoveVystupy::DotazTiskZarizeniSpecifikace(const TZarizeni *AZarizeni)
{
    if (AZarizeni)
        ZobrazDialog(AZarizeni, FPanely->PanelSpecifikaceZarizeni, /*AProstyText=*/false,
                     [&](const TAkce &AAkce) {
                         return TiskZarizeniSpecifikace(AAkce, AZarizeni->ID, DejObsahSpecifikace(*FPanely));
                     });
}

void TTiskoveVystupy::DotazTiskStitkuJednotky(const TJednotka *AJednotka)
{
    if (!AJednotka)
        return;
    // The label tells what the unit is by today's catalogue, unless that would make another one of it. The
    // project keeps its prices.
    const auto Akce = Kontext().AktualniAkce->DejKopii();
    // AJednotka has to belong to the open project, as its ID is looked up in the copy. The cast to
    // a reference throws when the device found is no unit.
    auto &Jednotka = dynamic_cast<TJednotka &>(*Akce->DejZarizeniPodleID(AJednotka->ID));
    Jednotka.ProvedVypocty();
    // Compared after the calculation. If the composition has changed, the copy takes its data back
    // from AJednotka, and the two derived values are then worked out from these data, so Assign
    // has to come first.
    if (Jednotka.DejSlozeni() != AJednotka->DejSlozeni()) {
        Jednotka.Assign(AJednotka);
        Jednotka.SpoctiPlochuPlaste(); // which is not copied, as little as the class of its filters
        Jednotka.UrciKlasifikaciFiltru();
    }
    // The callback passes over the project it is offered and prints from the local Akce, which
    // lives until the dialog returns. AJednotka gives just its ID and its position for the file
    // name. TiskStitkuJednotky copies Akce once more, and ZkopirujAkci carries the surface and the
    // filter classes over.
    ZobrazDialog(AJednotka, FPanely->PanelTiskStitku, /*AProstyText=*/true,
                 [&](const TAkce &) { return TiskStitkuJednotky(*Akce, AJednotka->ID); });
}
