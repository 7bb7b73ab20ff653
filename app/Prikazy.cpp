/*
 * Builds the menus and quick buttons of the main window from descriptions of commands and keeps
 * them in step with its state. Each widget is stored in FPolozky with a copy of its command, and
 * Nastav later walks that list to show, enable, check and caption them. A click on either kind
 * ends in Spust. The menus and buttons have to be built before Nastav can have an effect on them.
 */
#include "Prikazy.h"

#include "Hlavni.h"
#include "qrv_FormUtils.h"
#include "qrv_Menu.h"
#include "qrv_vcl_Image.h"
#include "SpeedButtonNew.h"

#include <QBoxLayout>
#include <QMenuBar>

// --- Menus

void TPrikazyOkna::SestavMenu(QMenuBar &ALista)
{
    // A command at the top level becomes an entry of the bar itself. One with neither an action
    // nor items is left out.
    for (const TPrikaz &Prikaz : {PrikazyAkce(), PrikazyZarizeni(), PrikazyKomora(), PrikazySpecifikace(),
                                  PrikazyPohled(), PrikazyZobrazit(), PrikazyData(), PrikazyQRV()})
        if (Prikaz.Proved)
            ALista.addAction(NovaPolozka(Prikaz));
        else if (!Prikaz.Polozky.empty())
            ALista.addMenu(NoveMenu(Prikaz));
}

QMenu *TPrikazyOkna::NoveMenu(const TPrikaz &APrikaz)
{
    auto *Menu = new TMenu(APrikaz.Popisek, &FHlavni);
    Menu->setObjectName(APrikaz.Nazev);
    QObject::connect(Menu, &QMenu::hovered, &FHlavni, [this] { FHlavni.DisplayHint(); });
    for (const TPrikaz &Polozka : APrikaz.Polozky)
        PridejDoMenu(*Menu, Polozka);
    // The entry of the menu itself is stored too, so that the conditions of a menu hide or disable
    // it as a whole. Submenus get here through PridejDoMenu, which calls this method again.
    FPolozky.push_back({APrikaz, Menu->menuAction()});
    return Menu;
}

void TPrikazyOkna::PridejDoMenu(QMenu &AMenu, const TPrikaz &APrikaz)
{
    if (APrikaz.Nazev.isEmpty())
        AMenu.addSeparator();
    else if (APrikaz.Polozky.empty())
        AMenu.addAction(NovaPolozka(APrikaz));
    else
        AMenu.addMenu(NoveMenu(APrikaz));
}

TMenuItem *TPrikazyOkna::NovaPolozka(const TPrikaz &APrikaz)
{
    auto *Item = new TMenuItem(APrikaz.Popisek, &FHlavni);
    Item->setObjectName(APrikaz.Nazev);
    Item->setShortcut(APrikaz.Zkratka);
    Item->setCheckable(bool(APrikaz.Zaskrtnuty));
    // Captured by value: the descriptions are temporary and are gone once the menus are built.
    Item->OnClick = [this, APrikaz] { Spust(APrikaz); };
    // NastavPolozku needs the full count, so it may run only after all menus are built. The empty
    // shortcut is counted as well, which changes nothing, as it is set to empty again.
    ++FPocetZkratek[APrikaz.Zkratka];
    FPolozky.push_back({APrikaz, Item});
    return Item;
}

bool TPrikazyOkna::Proved(const QString &ANazev)
{
    // A disabled item does not end the search, and quick buttons, which have no Item, are passed
    // over. Whether an item is enabled is as the last Nastav left it.
    for (const TPolozka &Polozka : FPolozky)
        if (Polozka.Item && Polozka.Prikaz.Nazev == ANazev && Polozka.Item->isEnabled()) {
            Polozka.Item->trigger();
            return true;
        }
    return false;
}

// The command counts with what was typed before it, though no edit is left.
void TPrikazyOkna::Spust(const TPrikaz &APrikaz)
{
    SendMessageToControlTree(&FHlavni, &Tqrv_Component::BeforeCloseQuery);
    APrikaz.Proved(FHlavni);
}

// --- Quick buttons

void TPrikazyOkna::SestavTlacitka(QBoxLayout &APanel)
{
    constexpr int Mezera = 12;
    for (const TPrikaz &Prikaz : RychlaTlacitka()) {
        if (Prikaz.Nazev.isEmpty()) {
            APanel.addSpacing(Mezera);
            continue;
        }
        auto *Tlacitko = new TSpeedButtonNew;
        Tlacitko->setObjectName(Prikaz.Nazev);
        Tlacitko->setToolTip(Prikaz.Popisek);
        Tlacitko->setAutoRaise(true);
        // The picture is named after the button without "Speed", so SpeedTisk would look for Tisk.
        LoadGlyph(*Tlacitko, QString(Prikaz.Nazev).remove("Speed"));
        Tlacitko->OnClick = [this, Prikaz] { Spust(Prikaz); };
        if (Prikaz.Zaskrtnuty)
            Tlacitko->SetGroupIndex(1);
        APanel.addWidget(Tlacitko);
        FPolozky.push_back({Prikaz, nullptr, Tlacitko});
    }
    // Takes up the rest of the panel, so the buttons stay together at its start.
    APanel.addStretch();
}

// --- States

static bool Plati(const TPrikaz::TPodminka &APodminka, const TStavOkna &AStav)
{
    return !APodminka || APodminka(AStav);
}

void TPrikazyOkna::Nastav(const TStavOkna &AStav)
{
    for (const TPolozka &Polozka : FPolozky)
        NastavPolozku(Polozka, AStav);
}

// A hidden command is disabled too. Of commands that share a shortcut, only an enabled one gets
// it: Ctrl+O belongs either to opening or to import. If both held it, Qt would find the key
// ambiguous and trigger neither.
void TPrikazyOkna::NastavPolozku(const TPolozka &APolozka, const TStavOkna &AStav)
{
    const TPrikaz &Prikaz = APolozka.Prikaz;
    const bool Viditelny = Plati(Prikaz.Viditelny, AStav);
    const bool Povolen = Viditelny && Plati(Prikaz.Povolen, AStav);
    if (APolozka.Tlacitko) {
        APolozka.Tlacitko->setVisible(Viditelny);
        APolozka.Tlacitko->setEnabled(Povolen);
        if (Prikaz.Zaskrtnuty)
            APolozka.Tlacitko->SetDown(Prikaz.Zaskrtnuty(FHlavni));
        return;
    }
    QAction &Item = *APolozka.Item;
    Item.setVisible(Viditelny);
    // Two commands may share a shortcut. It then shows where it works.
    if (FPocetZkratek.value(Prikaz.Zkratka) > 1 || Prikaz.MaZkratku)
        Item.setShortcut(Povolen && Plati(Prikaz.MaZkratku, AStav) ? Prikaz.Zkratka : QString());
    Item.setEnabled(Povolen);
    // This and the check function below are called for disabled and hidden commands too, so they
    // must cope with a window in any state.
    if (Prikaz.DejPopisek)
        Item.setText(Prikaz.DejPopisek(FHlavni));
    if (Prikaz.Zaskrtnuty)
        Item.setChecked(Prikaz.Zaskrtnuty(FHlavni));
}
