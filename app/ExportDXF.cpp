/*
 * Writes the active device to a DXF file chosen by the user. An active unit is drawn from above
 * into a fresh drawing and written out; without one, a ready drawing that belongs to the device is
 * copied. Both ways report success as a bool, and ExportDoDXF then shows the error or remembers
 * the folder and offers to open the file.
 */
#include "ExportDXF.h"

#include "_DXF_ExportObsah.h"
#include "Akce.h"
#include "Cursor.h"
#include "Files.h"
#include "Hlavni.h"
#include "Jednotky.h"
#include "Kontext.h"
#include "ParametryKresleni.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_FileUtils.h"
#include "qrv_IniFile.h"
#include "qrv_LangVersions.h"
#include "qrv_WindowsUtils.h"
#include "SouborAkce.h"
#include "Ventilatory_KV.h"

#include <QFileInfo>

static QString DejSlozku()
{
    // The folder of the last export, or the documents folder when that one no longer exists or was
    // not stored.
    const QString Slozka = FindFile(Kontext().IniUziv->ReadString("CESTY", "DXF EXPORT"));
    return QFileInfo(Slozka).isDir() ? Slozka : GetDocumentsFolder();
}

static bool ZapisJednotku(TJednotka &AJednotka, TObsahExportuDXF &AObsah, const QString &ASoubor)
{
    TCAD_Nakres Nakres(Kontext().KnihovnaElementu.get());
    Nakres.SetPohled(Tqrv_CAD_ViewDirection::_qrv_ViewTop);
    Nakres.SetVelikost({2048, 2048});
    AObsah.TypExportu = 1;
    AJednotka.NastavNakresProDXF(Nakres, AObsah);
    return Nakres.VystupDoDXF({.VystupniSoubor = ASoubor,
                               .OpenFile = false, // asked once the hourglass has gone
                               .Pohled = Tqrv_CAD_ViewDirection::_qrv_ViewTop,
                               .Vystup3D = AObsah.Vystup3D});
}

// Those of radial fans are ready.
static bool ZkopirujVykres(const TZarizeni &AZarizeni, const QString &ASoubor)
{
    const QString Vykres = DejSouborDXF(AZarizeni.DXF_FileName);
    return !Vykres.isEmpty() && CopyFileWithProgress(Vykres, ASoubor);
}

void ExportDoDXF(TFHlavni &AHlavni)
{
    // Needs an active device and a current project, as both are used without a test.
    TZarizeni &Zarizeni = *AHlavni.AktivniZarizeni;
    const QString Akce = GetFileNameWithoutExtension(Kontext().AktualniAkce->FileName, /*AWithPath=*/false);
    const auto Obsah = Create<TObsahExportuDXF>();
    Obsah->NazevBloku = MakeDxfName(Zarizeni.PoziceVProjektu);
    if (!NastavDXFExport(Zarizeni, *Obsah))
        return;
    QString Soubor = JoinWithSeparator(Akce, MakeValidFileName(Zarizeni.PoziceVProjektu), " - ");
    if (!VyberJmenoSouboru(AHlavni,
                           {.Titulek = GetLangText("TextExportDoDXF", "Export do DXF"),
                            .Filtr = GetLangText("TextSouboryDXF", "výkresy DXF"),
                            .Pripona = "dxf",
                            .Slozka = DejSlozku()},
                           Soubor))
        return;
    // Declared outside the block so that the hourglass ends before the error or the question
    // appears.
    bool Zapsano;
    {
        const THourglass Hourglass;
        Zapsano = AHlavni.AktivniJednotka ? ZapisJednotku(*AHlavni.AktivniJednotka, *Obsah, Soubor)
                                          : ZkopirujVykres(Zarizeni, Soubor);
    }
    if (!Zapsano)
        return ShowFileSaveError(Soubor);
    // Reached only after a successful write, so a failed export does not change the folder that
    // DejSlozku offers next time.
    Kontext().IniUziv->WriteString("CESTY", "DXF EXPORT", QFileInfo(Soubor).path() + '/');
    AskOpenFileInAssociatedProgram(Soubor, /*AAsk=*/true);
}
