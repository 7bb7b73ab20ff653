/*
 * Checks that F6 on the main window opens a list form titled with "Filtry" for an active filter
 * chamber, but only once VerzeVyrobce is 2.
 */
#include "Hlavni.h"
#include "Instalace.h"
#include "UserInput.h"
#include "VzorAkce.h"

using SeznamTypu = Instalace;

TEST_F(SeznamTypu, OpensForThoseWhoMaintainTheCatalogue)
{
    Spust([](TFHlavni &F) {
        F.VymenAkci(VzorAkce(1));
        F.AktivniJednotka->VlozKomoru(_deFiltr, /*AProvedeni=*/0, nullptr, _stP, /*ADialog=*/false);
        F.AktualizujObsah();
        Press(F, Qt::Key_F6); // nothing opens for others
        Kontext().VerzeVyrobce = 2;
        QString Titulek;
        // Has to be registered before the F6 that opens the form.
        WhenOpen<Tqrv_Form>([&](Tqrv_Form &Seznam) {
            Titulek = Seznam.windowTitle();
            Press(Seznam, Qt::Key_Escape);
        });
        Press(F, Qt::Key_F6);
        EXPECT_TRUE(Titulek.contains("Filtry")) << qPrintable(Titulek);
    });
}
