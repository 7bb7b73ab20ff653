#pragma once

#include <QList>

class QAction;
class QWidget;

// The direct child controls in their order; then, when recursive, those of each child in the same way.
QList<QWidget *> GetChildControls(const QWidget *AControl, bool ARecursive);

void SetMenuItemAvailable(QAction *AItem, bool AValue); // enabled and visible, or neither
