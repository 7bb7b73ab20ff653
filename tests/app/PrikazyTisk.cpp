/*
 * Runs six print commands on a sample project and checks that each opens the print dialog with its
 * expected number of pages. The dialog is closed without printing, and afterwards the device's
 * price and the project's saved state must be as before.
 */
#include "_qrv_PrintDialog.h"
#include "FrameAkce.h"
#include "Hlavni.h"
#include "Instalace.h"
#include "qrv_vcl_Combo.h"
#include "TestMain.h"
#include "UserInput.h"
#include "VzorAkce.h"
#include "Wait.h"

namespace {

class PrikazyTisk : public Instalace {};

} // namespace

TEST_F(PrikazyTisk, ShowEachDocument)
{
    const std::pair<const char *, int> Dokumenty[] = {{"MenuItemAkceTisk", 10},
                                                      {"MenuItemZarizeniTisk", 3},
                                                      {"MenuItemTiskStitku", 1},
                                                      {"MenuItemZarizeniTiskRozmery", 1},
                                                      {"MenuItemZarizeniTiskSpecifikace", 1},
                                                      {"MenuItemSpecifikaceTisk", 1}};
    Spust([&](TFHlavni &F) {
        // Without a project the command has to report that it was not carried out.
        EXPECT_FALSE(F.Prikazy.Proved("MenuItemAkceTisk"));
        F.VymenAkci(VzorAkce());
        F.ZobrazStranku(F.PageAkce);
        const double Cena = F.AktivniZarizeni->CenaCelkem;
        for (const auto &[Nazev, Stranek] : Dokumenty) {
            WhenOpen<TFqrv_PrintDialog>([&, Nazev = Nazev, Stranek = Stranek](TFqrv_PrintDialog &ADialog) {
                // The page list may fill some time after the dialog opens, so the count is polled
                // for up to ten seconds, for example until MenuItemAkceTisk has 10.
                EXPECT_TRUE(TWait().Until([&] { return ADialog.ComboStranka->count() == Stranek; }, 10000))
                    << Nazev << ": " << ADialog.ComboStranka->count();
                SavePicture(ADialog, Nazev);
                ADialog.close();
            });
            EXPECT_TRUE(F.Prikazy.Proved(Nazev)) << Nazev;
        }
        // The label calculates the unit, which has no chambers here, and leaves the project its prices.
        EXPECT_EQ(F.AktivniZarizeni->CenaCelkem, Cena);
        EXPECT_TRUE(Kontext().AktualniAkce->GetUlozeno());
    });
}
