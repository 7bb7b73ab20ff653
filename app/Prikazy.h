#pragma once

#include "StavOkna.h"

#include <functional>
#include <QHash>
#include <QString>
#include <vector>

class QAction;
class QBoxLayout;
class QMenuBar;
class QMenu;
class TFHlavni;
class TMenuItem;
class TSpeedButtonNew;

// A command of the main window: an item of a menu, or a quick button.
//
//     {"MenuItemAkceUlozit", "&Uložit", "Ctrl+S", &TStavOkna::Akce, Uloz},
//
// A menu is one with commands of its own, and a line between them one without a name.
struct TPrikaz {
    using TPodminka = std::function<bool(const TStavOkna &S)>;

    QString Nazev = {};
    QString Popisek = {}; // of a quick button the hint
    QString Zkratka = {};
    TPodminka Povolen = {}; // without a condition it always is
    std::function<void(TFHlavni &F)> Proved = {};

    // What few commands need.
    TPodminka Viditelny = {};
    TPodminka MaZkratku = {};                         // on some pages the shortcut belongs to another command
    std::function<bool(TFHlavni &F)> Zaskrtnuty = {}; // makes it a check item, or a button that stays pressed
    std::function<QString(TFHlavni &F)> DejPopisek = {}; // a caption that changes
    std::vector<TPrikaz> Polozky = {};
};

// Each menu has a file of its own, named after its function: PrikazyAkce.cpp …
TPrikaz PrikazyAkce();
TPrikaz PrikazyZarizeni();
TPrikaz PrikazyKomora();
TPrikaz PrikazySpecifikace();
TPrikaz PrikazyPohled();
TPrikaz PrikazyZobrazit();
TPrikaz PrikazyData();
TPrikaz PrikazyQRV();
std::vector<TPrikaz> RychlaTlacitka();

// All commands, where the window shows them.
class TPrikazyOkna {
public:
    explicit TPrikazyOkna(TFHlavni &AHlavni) : FHlavni(AHlavni) {}

    void SestavMenu(QMenuBar &ALista); // menus without a command are left out
    void SestavTlacitka(QBoxLayout &APanel);
    void Nastav(const TStavOkna &AStav); // which are enabled and how they look
    bool Proved(const QString &ANazev);  // that of a menu; False when it is disabled or not there

private:
    struct TPolozka {
        TPrikaz Prikaz;
        QAction *Item = nullptr;             // of a menu,
        TSpeedButtonNew *Tlacitko = nullptr; // or a quick button
    };

    void Spust(const TPrikaz &APrikaz);
    void PridejDoMenu(QMenu &AMenu, const TPrikaz &APrikaz);
    QMenu *NoveMenu(const TPrikaz &APrikaz);
    TMenuItem *NovaPolozka(const TPrikaz &APrikaz);
    void NastavPolozku(const TPolozka &APolozka, const TStavOkna &AStav);

    TFHlavni &FHlavni;
    std::vector<TPolozka> FPolozky;
    QHash<QString, int> FPocetZkratek; // how many commands share each
};
