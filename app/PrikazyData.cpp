/*
 * Reads the data tables and the price list again while the program runs, then refreshes the
 * window.
 */
#include "_Cenik.h"
#include "Cursor.h"
#include "Hlavni.h"
#include "Kontext.h"
#include "qrv_LangVersions.h"

static void ZnovuNacti(TFHlavni &F)
{
    QStringList Neprectene;
    {
        // The block ends the wait cursor before a message appears. Unread tables are reported
        // instead of success, and the window is then not refreshed.
        const THourglass Hourglass;
        FCenik.reset();
        DataInit(skVse, Neprectene);
    }
    if (!Neprectene.isEmpty())
        return OhlasNeprecteneTabulky(Neprectene);
    F.AktualizujObsah();
    TUserInterface::Get().MessageMovieDlg(
        GetLangText("TextDataACenikBylyZnovuNacteny", "Data a ceník byly znovu načteny."), mtInformation,
        mbOK);
}

static bool JeVyrobce(const TStavOkna &S)
{
    return S.VerzeVyrobce == 2;
}

TPrikaz PrikazyData()
{
    return {"MenuItemZnovuNacteniDat", "Znovunačtení dat", {}, JeVyrobce, ZnovuNacti, JeVyrobce};
}
