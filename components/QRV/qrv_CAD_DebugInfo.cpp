/*
 * Finds the drawing command at a clicked place and its element, collects the parameters as lines
 * of text, and shows them or starts the element editor with them. The editor gets the lines
 * through a temporary file, and its own path comes from the settings or from the developer's
 * choice. Nothing happens unless FrameworkUser is set.
 */
#include "qrv_CAD_DebugInfo.h"

#include "_MemoMsg.h"
#include "Files.h"
#include "Programs.h"
#include "qrv_CAD_ElementLibrary.h"
#include "qrv_CAD_Nakres.h"
#include "qrv_FileUtils.h"
#include "qrv_IniFile.h"
#include "UserInterface.h"

#include <QClipboard>
#include <QFileDialog>
#include <QFileInfo>
#include <QGuiApplication>

// AElement is found by way of APrikaz, so with an element there is a command to name too. Without
// one, all elements are listed, counted from 1, with a line of 40 equals signs between two of
// them.
static QStringList DejParametry(const TCAD_Nakres &ANakres, const Tqrv_vcl_CAD_GraphicsCommand *APrikaz,
                                const TElementSceny *AElement)
{
    if (AElement)
        return QStringList(ClassNameOf(typeid(*APrikaz))) + AElement->WriteParameters();
    QStringList Radky;
    for (int I = 1; I <= ANakres.DejPocetElementuSceny(); ++I) {
        if (I > 1)
            Radky += QString(40, '=');
        Radky += ANakres.DejElementSceny(I)->WriteParameters();
    }
    return Radky;
}

// The developer is asked for the program once. Only a marker file that is there already keeps the answer for
// good: a new one would switch his mode on at every start.
static QString DejEditor()
{
    // Keeps the choice for the rest of the run and serves as the default when the settings name no
    // editor. After a cancelled dialog it is empty, and the next call asks again.
    static QString Zvoleny;
    Tqrv_IniFile Ini(FrameworkUserFileName());
    const QString Editor = Ini.ReadString("CAD", "EDITOR FILENAME", Zvoleny);
    if (QFileInfo::exists(Editor))
        return Editor;
    TUserInterface::Get().MessageMovieDlg(
        "V souboru " + Ini.FileName() + " není definován parametr [CAD] EDITOR FILENAME !", mtError, mbOK);
    Zvoleny = QFileDialog::getOpenFileName(nullptr, {}, {}, "aplikace (*.exe);;všechny soubory (*)");
    if (!Zvoleny.isEmpty() && QFileInfo::exists(Ini.FileName()))
        Ini.WriteString("CAD", "EDITOR FILENAME", Zvoleny);
    return Zvoleny;
}

static void OtevriVEditoru(const QString &AKnihovna, const QString &ANazev, const QStringList &ARadky)
{
    const QString Editor = DejEditor();
    if (Editor.isEmpty())
        return;
    // The editor takes the parameters as a file, so the lines are saved before it is started.
    const QString Parametry = GetUniqueTempFileName("ElementEditor_Params", "ini");
    Tqrv_StringList(ARadky).SaveToFile(Parametry);
    ExecuteProgram(Editor, {AKnihovna, ANazev, Parametry}, {.WorkDir = "$PROGRAM_PATH"});
}

void ShowDebugInfo(TCAD_Nakres &ANakres, const QPoint &AMisto, bool AShowInfo, bool AShowEditor)
{
    if (!FrameworkUser)
        return;
    // The command may be null where nothing is drawn, and then there is no element either.
    const Tqrv_vcl_CAD_GraphicsCommand *Prikaz = ANakres.UrciElementSceny(AMisto.x(), AMisto.y(), 25);
    const TElementSceny *Element =
        Prikaz ? ANakres.DejElementScenyDleIntID(Prikaz->Parametry.IntID) : nullptr;
    const QStringList Radky = DejParametry(ANakres, Prikaz, Element);

    // The editor needs an element and the library it comes from; the display below works without
    // both.
    if (AShowEditor && Element && ANakres.KnihovnaElementu)
        OtevriVEditoru(FindFile(ANakres.KnihovnaElementu->SouborLexikalnichSymbolu), Element->Nazev, Radky);
    if (AShowInfo) {
        QGuiApplication::clipboard()->setText(Radky.join('\n'));
        ShowMemoMessage(Element ? Element->Nazev : QString(), Radky.join('\r'), /*AOKButton=*/true,
                        TextToShortCut("Ctrl+A"));
    }
}
