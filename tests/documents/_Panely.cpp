/*
 * Checks the option panels of TFPanely, first on the form alone, then inside the print dialog. The
 * first two tests click check boxes and read ticks and locks back as one string. The last one
 * loads texts into the global language store, lends each panel to the dialog through
 * Params.PanelyVoleb and expects it back under its form afterwards.
 */
#include "_Panely.h"

#include "_qrv_PrintDialog.h"
#include "OutputBMP.h"
#include "qrv_LangStore.h"
#include "qrv_vcl_Check.h"
#include "qrv_vcl_Combo.h"
#include "qrv_vcl_Panel.h"
#include "TestMain.h"
#include "UserInput.h"
#include "Wait.h"
#include "Zarizeni.h"

#include <gtest/gtest.h>

// What a panel shows: "+" ticked, "-" not; in brackets when it cannot be changed.
static QString StavVoleb(std::initializer_list<const Tqrv_vcl_CheckBox *> AVolby)
{
    QString Stav;
    for (const Tqrv_vcl_CheckBox *Volba : AVolby) {
        const QString Znak = Volba->isChecked() ? "+" : "-";
        Stav += Volba->isEnabled() ? Znak : '(' + Znak + ')';
    }
    return Stav;
}

TEST(Panely, OfferWhatFitsTheDevice)
{
    const auto F = Tqrv_Form::Create<TFPanely>();
    const auto Stav = [&] {
        return StavVoleb({F->CheckTiskJednotkaTechnickeParametry, F->CheckTiskJednotkaRozmerovyNakres,
                          F->CheckTiskJednotkaNarys, F->CheckTiskJednotkaKotovatJednotku,
                          F->CheckTiskJednotkaSpecifikace, F->CheckTiskJednotkaVcetneCen});
    };
    EXPECT_EQ(Stav(), "(+)+++++");
    // With 1 the first four boxes are unticked and locked, the fifth is ticked and locked, and
    // only the last can be changed. Going back to 0 on the same form must undo this.
    const auto Zarizeni = Create<TZarizeni>();
    Zarizeni->RozsahVypoctu = 1;
    F->NastavParametryTiskZarizeni(Zarizeni.get());
    EXPECT_EQ(Stav(), "(-)(-)(-)(-)(+)+");
    Zarizeni->RozsahVypoctu = 0;
    F->NastavParametryTiskZarizeni(Zarizeni.get());
    EXPECT_EQ(Stav(), "(+)+++++");
    // Both clicks untick. Without the second box the third and fourth go off and lock; without the
    // fifth the sixth does.
    F->CheckTiskJednotkaRozmerovyNakres->click();
    F->CheckTiskJednotkaSpecifikace->click();
    EXPECT_EQ(Stav(), "(+)-(-)(-)-(-)");

    F->CheckTiskSpecifikaceVcetneCen->click();
    EXPECT_FALSE(F->CheckTiskSpecifikaceVcetneRabatu->isEnabled());
    F->CheckTiskAkceSpecifikaceAkce->click();
    EXPECT_EQ(StavVoleb({F->CheckTiskAkceVcetneCen, F->CheckTiskAkceVcetneRabatu}), "(+)-");
}

TEST(Panely, KeepOneViewOfADrawing)
{
    const auto F = Tqrv_Form::Create<TFPanely>();
    const std::array<Tqrv_vcl_CheckBox *, 3> Pohledy[] = {
        {F->CheckTiskAkceJednotkaNarys, F->CheckTiskAkceJednotkaPudorys, F->CheckTiskAkceJednotkaBokorys},
        {F->CheckTiskJednotkaNarys, F->CheckTiskJednotkaPudorys, F->CheckTiskJednotkaBokorys},
        {F->CheckTiskRozmeryNarys, F->CheckTiskRozmeryPudorys, F->CheckTiskRozmeryBokorys}};
    for (const auto &[Narys, Pudorys, Bokorys] : Pohledy) {
        // Narys starts ticked. Clicking the ticked view moves the tick to Pudorys, and clicking
        // that one moves it back, so one view always remains.
        Narys->click();
        EXPECT_EQ(StavVoleb({Narys, Pudorys, Bokorys}), "-+-");
        Pudorys->click();
        EXPECT_EQ(StavVoleb({Narys, Pudorys, Bokorys}), "+--");
    }
}

// PICTURES=/tmp ./test -R Panely saves the dialog with each panel.
TEST(Panely, AreLentToThePrintDialog)
{
    Tqrv_LangVersions &Store = GlobalLangVersions();
    ASSERT_TRUE(Store.Load(QCoreApplication::applicationDirPath() + "/Data/Texty.xls"));
    for (const char *Jazyk : {"CZ", "EN"}) {
        Store.SetVersion(Jazyk);
        const auto Panely = Tqrv_Form::Create<TFPanely>();
        const std::pair<Tqrv_vcl_Panel *, Tqrv_vcl_CheckBox *> Vsechny[] = {
            {Panely->PanelTiskAkce, Panely->CheckTiskAkceVcetneCen},
            {Panely->PanelTiskJednotky, Panely->CheckTiskJednotkaVcetneCen},
            {Panely->PanelTiskRozmeru, Panely->CheckTiskRozmeryBokorys},
            {Panely->PanelSpecifikaceZarizeni, Panely->CheckTiskSpecifikaceVcetneCen}};
        for (const auto &[Panel, Volba] : Vsechny) {
            // Counts how often the dialog asks for the print. The lambdas hold it by reference, so
            // it must outlive ExecutePrintDialog.
            int Zprav = 0;
            TPrintDialogParams Params;
            Params.PanelyVoleb = {Panel};
            Params.DejTiskProc = [&] {
                ++Zprav;
                return [](TOutput &AOutput) {
                    AOutput.BeginPrint("");
                    AOutput.SetBorders(15, 15, 15, 15);
                    for (int i = 1; i < 80; ++i)
                        AOutput.PrintTextLF(QString("Tlaková ztráta %1 Pa").arg(i));
                    AOutput.PrintRectangle(0, 0, 80, 100);
                    AOutput.EndPrint();
                };
            };
            // Must be set up before ExecutePrintDialog, as these steps run while that call has the
            // dialog open.
            WhenOpen<TFqrv_PrintDialog>([&, Panel = Panel, Volba = Volba](TFqrv_PrintDialog &F) {
                F.resize(1366, 700);
                EXPECT_TRUE(TWait().Until([&] { return F.ComboStranka->count() == 2; }, 10000));
                SavePicture(F, Panel->objectName() + '_' + Jazyk);
                EXPECT_TRUE(Panel->isVisible());
                Volba->click();
                // The print was asked for once on opening; a changed option here must make the
                // dialog ask again.
                if (Panel == Panely->PanelTiskRozmeru) {
                    EXPECT_TRUE(TWait().Until([&] { return Zprav == 2; }, 10000));
                }
                F.close();
            });
            ExecutePrintDialog(Params);
            // A Qt parent deletes its children, so a panel left in the dialog could die with it
            // while Panely still points to it.
            EXPECT_EQ(Panel->parentWidget(), Panely.get());
        }
    }
    // The store is global, so texts left in it would reach later tests.
    Store.ClearData();
}
