#pragma once

#include "JednotkaVzorku.h"
#include "OknoKomory.h"
#include "qrv_FormUtils.h"
#include "qrv_LangStore.h"
#include "TestMain.h"
#include "UserInput.h"

// Chambers that are inserted and edited through their dialogs, by keys and mouse.
class OknaKomor : public JednotkaVzorku {
protected:
    // The dialog of the chamber opens and the user acts in it; he has to close it.
    template<class TOkno>
    TVysledekUpravy Edituj(int AID, const std::function<void(TOkno &AOkno)> &AAct)
    {
        Jednotka->NastavAktivniKomoru(AID);
        WhenOpen<TOkno>(AAct);
        return Jednotka->EditujAktivniKomoru();
    }
    template<class TOkno>
    TVysledekUpravy VlozSOknem(TDruhElementu ADruh, TKomora *ASoused, TMistoPripojeni AMisto,
                               const std::function<void(TOkno &AOkno)> &AAct)
    {
        WhenOpen<TOkno>(AAct);
        return Jednotka->VlozKomoru(ADruh, /*AProvedeni=*/0, ASoused, AMisto, /*ADialog=*/true);
    }

    // For looking at the window in both languages. It has to fit a small screen.
    static void VKazdemJazyce(const std::function<void()> &AAct)
    {
        for (const char *Jazyk : {"EN", "CZ"}) {
            GlobalLangVersions().SetVersion(QString(Jazyk));
            AAct();
        }
    }
    static void Vyfot(Tqrv_Form &AOkno, const QString &ANazev)
    {
        const QString Jazyk = GlobalLangVersions().GetVersionID(GlobalLangVersions().GetVersionIndex(""));
        SavePicture(AOkno, ANazev + '_' + Jazyk);
        EXPECT_LE(AOkno.width(), 1280) << qPrintable(ANazev + Jazyk);
        EXPECT_LE(AOkno.height(), 680) << qPrintable(ANazev + Jazyk);
    }

    // Radio buttons and check boxes are as wide as their column, but answer only on themselves.
    static void Zvol(const QWidget &ATlacitko) { Click(ATlacitko, {8, ATlacitko.height() / 2}); }
};
