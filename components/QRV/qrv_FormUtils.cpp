#include "qrv_FormUtils.h"

#include <QAction>
#include <QWidget>

QList<QWidget *> GetChildControls(const QWidget *AControl, bool ARecursive)
{
    QList<QWidget *> Result;
    if (!AControl)
        return Result;
    for (QObject *Child : AControl->children())
        if (auto *Control = qobject_cast<QWidget *>(Child); Control && !Control->isWindow())
            Result.append(Control);
    if (ARecursive)
        for (const QWidget *Control : QList(Result))
            Result += GetChildControls(Control, true);
    return Result;
}

void SetMenuItemAvailable(QAction *AItem, bool AValue)
{
    if (!AItem)
        return;
    AItem->setEnabled(AValue);
    AItem->setVisible(AValue);
}
