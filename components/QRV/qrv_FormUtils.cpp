#include "qrv_FormUtils.h"

#include "qrv_Forms.h"
#include "qrv_vcl_Edit.h"

#include <QAction>
#include <QApplication>
#include <QLineEdit>
#include <QMenu>
#include <QPlainTextEdit>
#include <QScrollBar>
#include <QStatusBar>
#include <QTextEdit>

// --- Finding controls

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

QWidget *FindControlByTag(const QWidget *AParent, int ATag)
{
    for (QWidget *Control : GetChildControls(AParent, /*ARecursive=*/false))
        if (const auto *Component = dynamic_cast<Tqrv_Component *>(Control);
            Component && Component->Tag == ATag)
            return Control;
    return nullptr;
}

bool IsPointInControl(const QWidget *AControl, const QPoint &AScreenPoint)
{
    return AControl && AControl->isVisible() &&
           AControl->rect().contains(AControl->mapFromGlobal(AScreenPoint));
}

QWidget *FindControlAtPos(QWidget *AControl, const QPoint &AScreenPoint)
{
    if (!IsPointInControl(AControl, AScreenPoint))
        return nullptr;
    const QList<QWidget *> Children = GetChildControls(AControl, /*ARecursive=*/false);
    for (auto i = Children.rbegin(); i != Children.rend(); ++i) // the last one lies on top
        if (QWidget *Found = FindControlAtPos(*i, AScreenPoint); Found && !Found->objectName().isEmpty())
            return Found;
    return AControl;
}

// --- Showing and placing

void SetControlVisible(QWidget *AControl, bool AVisible, int *ATop, const TStacking &AStacking)
{
    if (!AControl)
        return;
    QWidget *Parent = AControl->parentWidget();
    const bool Changes = AControl->isHidden() == AVisible;
    AControl->setVisible(AVisible);
    AControl->setEnabled(AVisible);
    if (!Parent || Parent->layout())
        return;
    if (AVisible && ATop) {
        AControl->move(AControl->x(), *ATop);
        if (AStacking.Stack)
            *ATop = GetControlBottom(AControl) + AStacking.Gap;
    }
    const int Sign = !Changes ? 0 : AVisible ? 1 : -1;
    Parent->resize(Parent->width() + AStacking.AdjustParentWidth * Sign * AControl->width(),
                   Parent->height() + AStacking.AdjustParentHeight * Sign * AControl->height());
}

int GetControlRight(const QWidget *AControl)
{
    return AControl ? AControl->x() + AControl->width() : 0;
}

int GetControlBottom(const QWidget *AControl)
{
    return AControl ? AControl->y() + AControl->height() : 0;
}

void SetControlRightAt(QWidget *AControl, int ARight)
{
    if (AControl)
        AControl->move(ARight - AControl->width(), AControl->y());
}

void SetControlBottomAt(QWidget *AControl, int ABottom)
{
    if (AControl)
        AControl->move(AControl->x(), ABottom - AControl->height());
}

void PlaceControlOverControl(const QWidget *ASource, QWidget *ATarget, const QPoint &AOffset)
{
    if (!ASource || !ATarget || !ASource->parentWidget() || !ATarget->parentWidget())
        return;
    const QPoint Place = ASource->parentWidget()->mapToGlobal(ASource->pos());
    ATarget->move(ATarget->parentWidget()->mapFromGlobal(Place) + AOffset);
}

QSize FitWithScrollBars(const QAbstractScrollArea &AArea, const QSize &AContent, const QSize &ARoom)
{
    const int ScrollBar = AArea.verticalScrollBar()->sizeHint().width();
    const QSize Bars(AContent.height() > ARoom.height() ? ScrollBar : 0,
                     AContent.width() > ARoom.width() ? ScrollBar : 0);
    return (AContent + Bars).boundedTo(ARoom);
}

void SetEditValueOrClear(Tqrv_vcl_Edit *AEdit, double AValue)
{
    if (AEdit && AEdit->isReadOnly())
        AEdit->SetText({});
    else if (AEdit)
        AEdit->SetValueFloat(AValue);
}

void NastavBarvuEditu(Tqrv_vcl_Edit &AEdit, bool AVarovani)
{
    TFont Font = ToTFont(AEdit.font());
    Font.Style |= fsBold;
    AEdit.ColorOnLowValueState = RGB(255, 51, 0);
    AEdit.SetStateFont(Tqrv_EditState::_stateLowValue, Font);
    AEdit.SetState(AVarovani ? Tqrv_EditState::_stateLowValue : Tqrv_EditState::_stateNormal);
}

// --- What the user is doing

Tqrv_Form *GetActiveForm()
{
    return dynamic_cast<Tqrv_Form *>(QApplication::activeWindow());
}

static bool IsEditing(const QWidget *AControl)
{
    const auto *Component = dynamic_cast<const Tqrv_Component *>(AControl);
    return Component && Component->IsEditing();
}

bool IsTextEditControl(const QWidget *AControl)
{
    return qobject_cast<const QLineEdit *>(AControl) || qobject_cast<const QTextEdit *>(AControl) ||
           qobject_cast<const QPlainTextEdit *>(AControl) || IsEditing(AControl);
}

bool HasActiveInPlaceEditor(QWidget *AControl)
{
    return AControl && std::ranges::any_of(GetControlTree(AControl), &IsEditing);
}

bool IsFormEditing(QWidget *AControl)
{
    return AControl && HasActiveInPlaceEditor(AControl->window());
}

static QString HintUnderMouse()
{
    QWidget *Control = QApplication::widgetAt(QCursor::pos());
    if (auto *Menu = qobject_cast<QMenu *>(Control)) {
        const QAction *Item = Menu->activeAction();
        // Without a hint, Qt answers with the caption.
        return !Item || Item->toolTip() == QAction(Item->text()).toolTip() ? QString() : Item->toolTip();
    }
    while (Control && Control->toolTip().isEmpty())
        Control = Control->parentWidget();
    return Control ? Control->toolTip() : QString();
}

void ShowHintInStatusBar()
{
    Tqrv_Form *Form = GetActiveForm();
    if (!Form)
        return;
    for (const char *Name : {"StatusBar", "StatusBar1"})
        if (auto *StatusBar = qobject_cast<QStatusBar *>(FindComponent(Form, Name))) {
            StatusBar->showMessage(HintUnderMouse());
            return;
        }
}

// --- Menus and the main window

void SetMenuItemAvailable(QAction *AItem, bool AValue)
{
    if (!AItem)
        return;
    AItem->setEnabled(AValue);
    AItem->setVisible(AValue);
}

void SetMenuItemEnabledShortCut(QAction *AItem, bool AEnabled, const QKeySequence &AShortCut)
{
    if (!AItem)
        return;
    AItem->setEnabled(AEnabled);
    AItem->setShortcut(AEnabled ? AShortCut : QKeySequence());
}

int UpdateMainFormContent(qint64 ATag1, qint64 ATag2, const QString &ATagString, Tqrv_Persistent *AData)
{
    Tqrv_Form *Form = Tqrv_Form::MainForm;
    return Form ? Form->UpDateContent(ATag1, ATag2, ATagString, AData) : 0;
}
