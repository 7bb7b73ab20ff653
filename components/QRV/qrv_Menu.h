#pragma once

#include "Event.h"

#include <QAction>
#include <QMenu>

class TMenuItem : public QAction {
public:
    explicit TMenuItem(const QString &ACaption, QObject *AParent = nullptr);

    TEvent<> OnClick;
    int Tag = 0;
};

// A menu that can be filled anew, also from the click of one of its own items.
class TMenu : public QMenu {
public:
    using QMenu::QMenu;

    // Makes an item at the end:
    //     MenuAkce->Pridej(MenuItemAkceNova, "MenuItemAkceNova", "&Nová", QKeySequence("Ctrl+N"));
    TMenuItem *Pridej(const QString &ACaption);
    TMenuItem *Pridej(TMenuItem *&AItem, const QString &AName, const QString &ACaption,
                      const QKeySequence &AShortCut = {});
    void Clear();
    void Remove(int ATag); // the items with that tag

private:
    using QMenu::clear; // deletes the item that is being clicked
};
