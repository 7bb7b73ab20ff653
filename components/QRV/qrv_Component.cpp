/*
 * Helpers that treat Qt's controls and the framework's own alike: walking the control tree,
 * finding components by owner and name, reaching their texts, and judging the user's input. Texts
 * are handed out as pairs of functions that read and write the live control, so that callers need
 * not know its class. FindTextProperty asks the control itself first and turns to Qt's properties
 * last.
 */
#include "qrv_Component.h"

#include "Font.h"
#include "qrv_Forms.h"
#include "qrv_FormUtils.h"

#include <QComboBox>
#include <QFocusEvent>
#include <QMenu>
#include <QMouseEvent>
#include <QRadioButton>
#include <QVariant>

// Adds the control before it descends, so parents precede their children. Only direct children are
// asked for, as the recursion brings in the deeper ones.
QList<QPointer<QWidget>> GetControlTree(QWidget *AControl)
{
    QList<QPointer<QWidget>> Result{AControl};
    for (QWidget *Child : GetChildControls(AControl, /*ARecursive=*/false))
        Result += GetControlTree(Child);
    return Result;
}

static bool IsOwner(QWidget *AControl)
{
    // A menu is a window to Qt, but its items belong to the frame or window around it.
    return dynamic_cast<Tqrv_Frame *>(AControl) || (AControl->isWindow() && !qobject_cast<QMenu *>(AControl));
}

QWidget *GetOwner(const QObject *AComponent)
{
    // The search starts at the parent, so a frame within a window is owned by that window and not
    // by itself.
    for (QObject *Parent = AComponent->parent(); Parent; Parent = Parent->parent())
        if (auto *Control = qobject_cast<QWidget *>(Parent); Control && IsOwner(Control))
            return Control;
    return nullptr;
}

QObject *FindComponent(QWidget *AOwner, const QString &AName)
{
    // findChildren also descends into nested frames. The check of the owner passes over a
    // component of the same name that belongs to one of them.
    for (QObject *Component : AOwner->findChildren<QObject *>())
        if (Component->objectName().compare(AName, Qt::CaseInsensitive) == 0 && GetOwner(Component) == AOwner)
            return Component;
    return nullptr;
}

// The items of a combo box, or the captions of the radio buttons in a group.
static std::optional<TTextProperty> FindItems(QObject *AComponent)
{
    // The functions hold the plain pointer, so they may be used only while the combo box exists.
    // The count is taken now and does not follow later changes.
    if (auto *Combo = qobject_cast<QComboBox *>(AComponent))
        return TTextProperty{[Combo](int i) { return Combo->itemText(i); },
                             [Combo](int i, const QString &AText) { Combo->setItemText(i, AText); },
                             Combo->count(), true};
    // Only direct children count, so the buttons of a group nested inside are not mixed in.
    const auto Buttons = AComponent->findChildren<QRadioButton *>(QString(), Qt::FindDirectChildrenOnly);
    if (Buttons.isEmpty())
        return {};
    return TTextProperty{[Buttons](int i) { return Buttons[i]->text(); },
                         [Buttons](int i, const QString &AText) { Buttons[i]->setText(AText); },
                         int(Buttons.size()), true};
}

std::optional<TTextProperty> Tqrv_Component::FindOwnText(const QString &)
{
    return {};
}

std::optional<TTextProperty> FindTextProperty(QObject *AComponent, const QString &AName)
{
    const QString Name = AName.toUpper();
    // The control's own texts come first and can thus replace the general ones below. FindOwnText
    // gets the name in capitals.
    if (auto *Component = dynamic_cast<Tqrv_Component *>(AComponent))
        if (const auto Own = Component->FindOwnText(Name))
            return Own;
    if (Name == "ITEMS")
        return FindItems(AComponent);
    if (auto *Component = dynamic_cast<Iqrv_ComponentText *>(AComponent); Component && Name == "CAPTION")
        return TTextProperty{[Component](int) { return Component->GetCaption(); },
                             [Component](int, const QString &AText) { Component->SetCaption(AText); }};

    // Our name and Qt's. The first that the control has counts: every control has a window title.
    static constexpr std::pair<const char *, const char *> Names[] = {
        {"CAPTION", "text"}, {"CAPTION", "title"}, {"CAPTION", "windowTitle"},
        {"HINT", "toolTip"}, {"TEXT", "text"},     {"TEXT", "plainText"},
    };
    // A label has the property text, so its caption is that; a group box has none and yields its
    // title. A control with neither falls through to windowTitle.
    for (const auto &[Ours, Qts] : Names)
        if (Name == Ours && AComponent->metaObject()->indexOfProperty(Qts) >= 0)
            return TTextProperty{[AComponent, P = Qts](int) { return AComponent->property(P).toString(); },
                                 [AComponent, P = Qts](int, QString AText) {
                                     AComponent->setProperty(
                                         P, AText.replace('\r', '\n')); // as lines end in the store
                                 }};
    return {};
}

void SetFont(QWidget *AControl, const TFont &AFont)
{
    AControl->setFont(ToQFont(AFont));
    // Which role colours the text depends on the kind of control, so all three are set.
    for (QPalette::ColorRole Role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText})
        SetColor(AControl, Role, AFont.Color);
}

void SetColor(QWidget *AControl, QPalette::ColorRole ARole, TColor AColor)
{
    // palette() gives the colours by constant reference, so a copy is changed and set back. The
    // disabled group is left out of the loop.
    QPalette Colors = AControl->palette();
    for (QPalette::ColorGroup Group : {QPalette::Active, QPalette::Inactive})
        Colors.setColor(Group, ARole, ToQColor(AColor));
    AControl->setPalette(Colors);
}

bool IsLeaving(const QFocusEvent &AEvent)
{
    return AEvent.reason() != Qt::ActiveWindowFocusReason && AEvent.reason() != Qt::PopupFocusReason;
}

bool IsUserInput(const QEvent &AEvent)
{
    // Qt does not count composed text and drops as input events, so both are named here.
    return AEvent.isInputEvent() || AEvent.type() == QEvent::InputMethod || AEvent.type() == QEvent::Drop;
}

bool TypesText(const QKeyEvent &AEvent)
{
    // Enter and Backspace carry a text too, but a control character, which isPrint rejects. With
    // Ctrl, Alt or Meta held, a key counts as a shortcut and not as typing.
    return !AEvent.text().isEmpty() && AEvent.text()[0].isPrint() &&
           !(AEvent.modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier));
}

void TKlik::Stiskni(const QMouseEvent &AEvent)
{
    // Pressing another button meanwhile clears the flag, so the left release that follows is no
    // click.
    FStisknuto = AEvent.button() == Qt::LeftButton;
}

bool TKlik::Pust(const QMouseEvent &AEvent, const QWidget &AControl)
{
    // The order matters: releasing another button leaves the press remembered, while a left
    // release clears it even outside the control.
    return AEvent.button() == Qt::LeftButton && std::exchange(FStisknuto, false) &&
           AControl.rect().contains(AEvent.pos());
}
