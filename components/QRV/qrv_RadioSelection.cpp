/*
 * Reads and sets which radio button among the direct children of a widget is checked, by position
 * or by the Tag or TagString of Tqrv_Component. The getters take the first checked button. The
 * setters go through the buttons one after another and give each its new state, checked or not.
 */
#include "qrv_RadioSelection.h"

#include <QRadioButton>

static QList<QRadioButton *> RadioButtons(const QWidget *AParent)
{
    return AParent ? AParent->findChildren<QRadioButton *>(QString(), Qt::FindDirectChildrenOnly)
                   : QList<QRadioButton *>();
}

// As the program does it: also none may be checked, which Qt refuses to an exclusive button.
static void SetChecked(QRadioButton *AButton, bool AChecked)
{
    // While this is off, checking the button does not uncheck its neighbours either; the callers
    // deal with those themselves.
    const bool Exclusive = AButton->autoExclusive();
    AButton->setAutoExclusive(false);
    AButton->setChecked(AChecked);
    AButton->setAutoExclusive(Exclusive);
}

int GetRadioButtonIndex(const QWidget *AParent)
{
    const QList<QRadioButton *> Buttons = RadioButtons(AParent);
    for (int i = 0; i < Buttons.size(); ++i)
        if (Buttons[i]->isChecked())
            return i;
    return -1;
}

void SetRadioButtonIndex(QWidget *AParent, int AIndex)
{
    const QList<QRadioButton *> Buttons = RadioButtons(AParent);
    // -1 or a position past the end equals no i, so it unchecks them all.
    for (int i = 0; i < Buttons.size(); ++i)
        SetChecked(Buttons[i], i == AIndex);
}

static const Tqrv_Component *CheckedButton(const Tqrv_RadioSelection *AContainer)
{
    // The container has to be a widget as well; otherwise the cast gives null and the list is
    // empty. Buttons that are no Tqrv_Component are passed over.
    for (const QRadioButton *Button : RadioButtons(dynamic_cast<const QWidget *>(AContainer)))
        if (auto *Component = dynamic_cast<const Tqrv_Component *>(Button); Component && Button->isChecked())
            return Component;
    return nullptr;
}

template<class T>
static void Check(const Tqrv_RadioSelection *AContainer, T Tqrv_Component::*AField, const T &AValue)
{
    // Each button whose field equals the value is checked, not just the first.
    for (QRadioButton *Button : RadioButtons(dynamic_cast<const QWidget *>(AContainer)))
        if (auto *Component = dynamic_cast<const Tqrv_Component *>(Button))
            SetChecked(Button, Component->*AField == AValue);
}

int Tqrv_RadioSelection::GetTagRadioItemIndex() const
{
    const Tqrv_Component *Button = CheckedButton(this);
    return Button ? Button->Tag : -1;
}

void Tqrv_RadioSelection::SetTagRadioItemIndex(int ATag)
{
    Check(this, &Tqrv_Component::Tag, ATag);
}

QString Tqrv_RadioSelection::GetTagStringRadioItemIndex() const
{
    const Tqrv_Component *Button = CheckedButton(this);
    return Button ? Button->TagString : QString();
}

void Tqrv_RadioSelection::SetTagStringRadioItemIndex(const QString &ATagString)
{
    Check(this, &Tqrv_Component::TagString, ATagString);
}
