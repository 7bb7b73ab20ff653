#include "qrv_Menu.h"

TMenuItem::TMenuItem(const QString &ACaption, QObject *AParent) : QAction(ACaption, AParent)
{
    connect(this, &QAction::triggered, this, [this] { OnClick(); });
}

TMenuItem *TMenu::Pridej(const QString &ACaption)
{
    auto *Item = new TMenuItem(ACaption, this);
    addAction(Item);
    return Item;
}

TMenuItem *TMenu::Pridej(TMenuItem *&AItem, const QString &AName, const QString &ACaption,
                         const QKeySequence &AShortCut)
{
    AItem = Pridej(ACaption);
    AItem->setObjectName(AName);
    AItem->setShortcut(AShortCut);
    return AItem;
}

static void RemoveItem(TMenu &AMenu, QAction *AItem)
{
    AMenu.removeAction(AItem);
    if (AItem->parent() == &AMenu)
        AItem->deleteLater(); // it may be the one whose click runs now
}

void TMenu::Clear()
{
    for (QAction *Item : actions())
        RemoveItem(*this, Item);
}

void TMenu::Remove(int ATag)
{
    for (QAction *Action : actions())
        if (const auto *Item = dynamic_cast<TMenuItem *>(Action); Item && Item->Tag == ATag)
            RemoveItem(*this, Action);
}
