#include "qrv_Component.h"

#include "Font.h"
#include "qrv_Forms.h"
#include "qrv_FormUtils.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QFocusEvent>
#include <QMenu>
#include <QVariant>

QList<QPointer<QWidget>> GetControlTree(QWidget *AControl)
{
    QList<QPointer<QWidget>> Result{AControl};
    for (QWidget *Child : GetChildControls(AControl, /*ARecursive=*/false))
        Result += GetControlTree(Child);
    return Result;
}

static bool IsOwner(QWidget *AControl)
{
    return dynamic_cast<Tqrv_Frame *>(AControl) || (AControl->isWindow() && !qobject_cast<QMenu *>(AControl));
}

QWidget *GetOwner(const QObject *AComponent)
{
    for (QObject *Parent = AComponent->parent(); Parent; Parent = Parent->parent())
        if (auto *Control = qobject_cast<QWidget *>(Parent); Control && IsOwner(Control))
            return Control;
    return nullptr;
}

QObject *FindComponent(QWidget *AOwner, const QString &AName)
{
    for (QObject *Component : AOwner->findChildren<QObject *>())
        if (Component->objectName().compare(AName, Qt::CaseInsensitive) == 0 && GetOwner(Component) == AOwner)
            return Component;
    return nullptr;
}

// The items of a combo box, or the captions of the buttons in a group.
static std::optional<TTextProperty> FindItems(QObject *AComponent)
{
    if (auto *Combo = qobject_cast<QComboBox *>(AComponent))
        return TTextProperty{true,
                             [Combo] {
                                 QStringList Items;
                                 for (int i = 0; i < Combo->count(); ++i)
                                     Items.append(Combo->itemText(i));
                                 return Items;
                             },
                             // In place, which keeps the selection and fires no event.
                             [Combo](const QStringList &AItems) {
                                 for (int i = 0; i < std::min<int>(Combo->count(), AItems.size()); ++i)
                                     Combo->setItemText(i, AItems[i]);
                             }};
    return {};
}

std::optional<TTextProperty> FindTextProperty(QObject *AComponent, const QString &AName)
{
    const QString Name = AName.toUpper();
    if (Name == "ITEMS")
        return FindItems(AComponent);
    if (auto *Text = dynamic_cast<Iqrv_ComponentText *>(AComponent); Text && Name == "CAPTION")
        return TTextProperty{false, [Text] { return QStringList(Text->GetCaption()); },
                             [Text](const QStringList &ATexts) { Text->SetCaption(ATexts.value(0)); }};

    // The first of Qt's properties that the control has.
    static constexpr std::pair<const char *, const char *> Names[] = {
        {"CAPTION", "text"}, {"CAPTION", "title"}, {"CAPTION", "windowTitle"},
        {"HINT", "toolTip"}, {"TEXT", "text"},     {"TEXT", "plainText"},
    };
    for (const auto &[Ours, Qts] : Names)
        if (Name == Ours && AComponent->metaObject()->indexOfProperty(Qts) >= 0)
            return TTextProperty{false,
                                 [AComponent, Property = Qts] {
                                     return QStringList(AComponent->property(Property).toString());
                                 },
                                 [AComponent, Property = Qts](const QStringList &ATexts) {
                                     AComponent->setProperty(Property, ATexts.value(0));
                                 }};
    return {};
}

void SetFont(QWidget *AControl, const TFont &AFont)
{
    AControl->setFont(ToQFont(AFont));
    QPalette Colors = AControl->palette();
    for (QPalette::ColorRole Role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText})
        Colors.setColor(QPalette::Active, Role, ToQColor(AFont.Color));
    AControl->setPalette(Colors);
}

bool IsLeaving(const QFocusEvent &AEvent)
{
    return AEvent.reason() != Qt::ActiveWindowFocusReason && AEvent.reason() != Qt::PopupFocusReason &&
           AEvent.reason() != Qt::MenuBarFocusReason;
}
