/*
 * Supplies the quick buttons of the main window as a list of entries that join a component name
 * and a hint with a condition on the state of the window and an action. Some actions run a menu
 * command by its name; the others move between the devices of the current project or offer them in
 * a popup menu. Conditions are given a TStavOkna and actions the window, so nothing is remembered
 * here between two calls.
 */
#include "Akce.h"
#include "Hlavni.h"
#include "Kontext.h"
#include "qrv_FormUtils.h"
#include "qrv_LangVersions.h"
#include "qrv_Menu.h"
#include "Zarizeni.h"

// The command of a menu; its conditions hold here too.
static auto Polozka(const QString &ANazev)
{
    // The name is captured by value, since the returned function is called long after the
    // parameter is gone.
    return [ANazev](TFHlavni &F) { F.Prikazy.Proved(ANazev); };
}

// Pressed while the item of the menu is checked.
static auto Zaskrtnuta(const QString &ANazev)
{
    return [ANazev](TFHlavni &F) {
        // The item is sought again at each call, and one that is not found counts as not checked.
        const auto *Item = qobject_cast<QAction *>(FindComponent(&F, ANazev));
        return Item && Item->isChecked();
    };
}

static void Otevrit(TFHlavni &F)
{
    // The second command is tried only when Proved returns false for the first.
    if (!F.Prikazy.Proved("MenuItemAkceSpravce"))
        F.Prikazy.Proved("MenuItemAkceOtevrit");
}

// --- Devices in the order of the offer

static void PrejdiNaZarizeni(TFHlavni &F, TZarizeni *AZarizeni)
{
    // Callers pass on what a lookup returned, so null means that there is nowhere to go. The
    // device already active is left alone, which saves a needless refresh.
    if (!AZarizeni || AZarizeni == F.AktivniZarizeni)
        return;
    F.NastavAktivniZarizeni(AZarizeni);
    F.AktualizujObsah();
}

static void Posun(TFHlavni &F, int AKrok)
{
    const TAkce *Akce = Kontext().AktualniAkce;
    // Positions count from 1, and 0 stands for no project, no active device or one that is not in
    // the offer. From position 1 a step of -1 asks for position 0; should null come back,
    // PrejdiNaZarizeni stays where it is.
    const int Poradi = Akce && F.AktivniZarizeni ? Akce->DejIndexZarizeniVNabidce(F.AktivniZarizeni->ID) : 0;
    if (Poradi)
        PrejdiNaZarizeni(F, Akce->DejZarizeniVNabidce(Poradi + AKrok));
}

static void Predchozi(TFHlavni &F)
{
    Posun(F, -1);
}

static void Nasledujici(TFHlavni &F)
{
    Posun(F, 1);
}

static void Seznam(TFHlavni &F)
{
    const TAkce *Akce = Kontext().AktualniAkce;
    // The same name as in the entry of RychlaTlacitka; if only one of them is changed, the list no
    // longer opens.
    auto *Tlacitko = qobject_cast<QWidget *>(FindComponent(&F, "SpeedSeznamZarizeni"));
    if (!Akce || !Tlacitko)
        return;
    auto *Menu = new TMenu(Tlacitko);
    // popup() returns at once, so the menu has to outlive this function and deletes itself when it
    // closes.
    Menu->setAttribute(Qt::WA_DeleteOnClose);
    for (int I = 0; I < Akce->CenovyRozpisSouhrnny.Count(); ++I) {
        const auto *Polozka = Akce->CenovyRozpisSouhrnny.GetObjectAt<TCenaPolozka>(I);
        if (!Polozka)
            continue;
        const QString Pozice = Polozka->PoziceVProjektu.trimmed();
        // Qt takes a single ampersand for a shortcut mark, so "A&B" is passed as "A&&B". A device
        // without a position is named by its index in the price list, where skipped entries count
        // too: after a skipped entry 0 the next one is number 1.
        TMenuItem *Item = Menu->Pridej(
            !Pozice.isEmpty() ? QString(Polozka->PoziceVProjektu).replace("&", "&&")
                              : GetLangText("TextZarizeni", "Zařízení") + ' ' + QString::number(I));
        Item->setCheckable(true);
        Item->setChecked(F.AktivniZarizeni && F.AktivniZarizeni->ID == Polozka->ZarizeniID);
        // Keeps the ID and not a pointer, and asks for the current project again, because either
        // may have changed while the menu was open.
        Item->OnClick = [&F, ID = Polozka->ZarizeniID] {
            if (const TAkce *Akce = Kontext().AktualniAkce)
                PrejdiNaZarizeni(F, Akce->DejZarizeniPodleID(ID));
        };
    }
    Menu->popup(Tlacitko->mapToGlobal(QPoint(0, Tlacitko->height())));
}

static bool MaPredchozi(const TStavOkna &S)
{
    return S.Zarizeni && !S.PrvniVNabidce;
}

static bool MaNasledujici(const TStavOkna &S)
{
    return S.Zarizeni && !S.PosledniVNabidce;
}

static bool MaZarizeni(const TStavOkna &S)
{
    return S.Zarizeni;
}

// The fields of an entry go by their place, so {} has to hold the place of an unused one: the
// checked state is the eighth, which is why two empty ones precede Zaskrtnuta.
std::vector<TPrikaz> RychlaTlacitka()
{
    return {
        {"SpeedAkceNova", "Nová akce", {}, {}, Polozka("MenuItemAkceNova")},
        {"SpeedAkceOtevrit", "Otevřít akci", {}, {}, Otevrit},
        {"SpeedImportAkce",
         "Import akce",
         {},
         &TStavOkna::NazvyAutomaticky,
         Polozka("MenuItemAkceImport"),
         &TStavOkna::NazvyAutomaticky},
        {"SpeedUlozitAkci", "Uložit akci", {}, &TStavOkna::Akce, Polozka("MenuItemAkceUlozit")},
        {"SpeedExportAkce",
         "Exportovat akci",
         {},
         [](const TStavOkna &S) { return S.Akce && S.NazvyAutomaticky; },
         Polozka("MenuItemAkceExport"),
         &TStavOkna::NazvyAutomaticky},
        {"SpeedAkceTisk", "Tisk akce", {}, &TStavOkna::Akce, Polozka("MenuItemAkceTisk")},
        {},
        {"SpeedPredchoziZarizeni", "Předchozí zařízení", {}, MaPredchozi, Predchozi},
        {"SpeedNasledujiciZarizeni", "Následující zařízení", {}, MaNasledujici, Nasledujici},
        {"SpeedSeznamZarizeni", "Seznam zařízení", {}, MaZarizeni, Seznam},
        {},
        {"SpeedKonstrukcePohledZpredu",
         "Pohled zpředu",
         {},
         &TStavOkna::Jednotka,
         Polozka("MenuItemPohledZpredu"),
         {},
         {},
         Zaskrtnuta("MenuItemPohledZpredu")},
        {"SpeedKonstrukcePohledShora",
         "Pohled shora",
         {},
         &TStavOkna::Jednotka,
         Polozka("MenuItemPohledShora"),
         {},
         {},
         Zaskrtnuta("MenuItemPohledShora")},
        {"SpeedKonstrukcePohledZPerspektivy",
         "Pohled z perspektivy",
         {},
         &TStavOkna::Jednotka,
         Polozka("MenuItemPohledZPerspektivy"),
         {},
         {},
         Zaskrtnuta("MenuItemPohledZPerspektivy")},
        {},
        {"SpeedPohledZmensit",
         "Zmenšit velikost nákresu",
         {},
         &TStavOkna::Zarizeni,
         Polozka("ButPohledZmensit")},
        {"SpeedPohledZvetsit",
         "Zvětšit velikost nákresu",
         {},
         &TStavOkna::Zarizeni,
         Polozka("ButPohledZvetsit")},
        {"SpeedPohledPrizpusobit",
         "Přizpůsobit velikost nákresu",
         {},
         &TStavOkna::Zarizeni,
         Polozka("ButPohledPrizpusobit")},
    };
}
