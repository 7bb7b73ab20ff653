/*
 * Adds the projects opened last to the end of a menu, in one of two ways. When the program names
 * the files itself and the register is loaded, each recent file is looked up there and captioned
 * from the row that was found. Otherwise the general menu of recent files is used, with its own
 * hints and numbers. Both ways open a file through the same handler from Otevri.
 */
#include "PosledniAkce.h"

#include "Files.h"
#include "Kontext.h"
#include "qrv_Data.h"
#include "qrv_FileUtils.h"
#include "qrv_IniFile.h"
#include "qrv_LangVersions.h"
#include "qrv_Menu.h"
#include "qrv_RecentFiles.h"
#include "qrv_StringBaseUtils.h"
#include "SeznamAkci.h"
#include "SouborAkce.h"

#include <QFileInfo>

static auto Otevri(TFHlavni &AHlavni)
{
    return [&AHlavni](const QString &AFileName) { OtevritAkci(AHlavni, {.FileName = AFileName}); };
}

// The number of an offer takes precedence over that of the project. The name is cut to 20
// characters before it is trimmed, so no space is left at the cut. A single & would mark a
// shortcut key in the menu, so "A & B" goes in as "A && B".
static QString DejPopisek(const Tqrv_Data &ASeznam, int AZaznam)
{
    const QString Nabidka = ASeznam.GetValue(AZaznam, "CISLO_NABIDKY");
    const QString Cislo =
        Nabidka.isEmpty() ? GetLangText("TextAkce", "Akce") + ' ' + ASeznam.GetValue(AZaznam, "CISLO_AKCE")
                          : GetLangText("TextNabidka", "Nabídka") + ' ' + Nabidka;
    const QString Nazev = TrimText(ASeznam.GetValue(AZaznam, "NAZEV_AKCE").left(20));
    return JoinWithSeparator(Cislo, Nazev, " - ").replace("&", "&&");
}

static void NastavPodleSeznamu(TFHlavni &AHlavni, TMenu &AMenu)
{
    // Counts the places read from the history, not the items shown: a skipped file leaves the menu
    // shorter.
    constexpr int Nejvice = 10;
    // Removed before the register is opened, so old items go even when that fails, and repeated
    // calls do not pile them up.
    AMenu.Remove(RecentFilesTag);
    if (!OtevriSeznamAkci(/*AHlasitChybu=*/false))
        return;
    const Tqrv_Data &Seznam = *Kontext().DataAkce;
    QStringList Zobrazene;
    for (int I = 1; I <= Nejvice; ++I) {
        const QString Soubor = FindFile(GetRecentFile(*Kontext().IniUziv, I));
        if (Soubor.isEmpty())
            break;
        if (Zobrazene.contains(Soubor) || !QFileInfo::exists(Soubor) || !JeVeSlozceAkci(Soubor))
            continue;
        const QString Nazev = QFileInfo(Soubor).fileName();
        int Zaznam = 1; // the row of the project stands before those of its devices
        // Rows count from 1. When no name matches, Zaznam ends one past the last row, and the file
        // is left out.
        while (Zaznam <= Seznam.GetRecordCount() &&
               Seznam.GetValue(Zaznam, "SOUBOR").compare(Nazev, Qt::CaseInsensitive))
            ++Zaznam;
        if (Zaznam > Seznam.GetRecordCount())
            continue;
        // The line comes with the first item only, so an empty list leaves no line behind.
        if (Zobrazene.isEmpty()) {
            TMenuItem *Cara = AMenu.Pridej({});
            Cara->setSeparator(true);
            Cara->Tag = RecentFilesTag;
        }
        Zobrazene += Soubor;
        // The file has just been added to Zobrazene, so its size is the number of the item: the
        // first gets "&1. ".
        TMenuItem *Item =
            AMenu.Pridej('&' + QString::number(Zobrazene.size()) + ". " + DejPopisek(Seznam, Zaznam));
        Item->Tag = RecentFilesTag;
        Item->setToolTip(Seznam.GetValue(Zaznam, "NAZEV_AKCE") + " - " + Soubor);
        Item->OnClick = [Otevri = Otevri(AHlavni), Soubor] { Otevri(Soubor); };
    }
}

void NastavPosledniAkce(TFHlavni &AHlavni, TMenu &AMenu)
{
    constexpr int Nejvice = 9;
    if (Kontext().NazevSouboruAutomaticky && Kontext().DataAkce)
        NastavPodleSeznamu(AHlavni, AMenu);
    else
        FillRecentFilesMenu(AMenu, *Kontext().IniUziv, Nejvice,
                            rfHintFileName | rfHintDescription | rfNumbers | rfSeparator | rfOnlyExisting,
                            Otevri(AHlavni));
}
