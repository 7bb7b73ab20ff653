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

void TMenu::Clear()
{
    for (QAction *Item : actions()) {
        removeAction(Item);
        if (Item->parent() == this)
            Item->deleteLater(); // it may be the one whose click runs now
    }
}
