/*
 * A combo box whose items carry a number and a text key, kept in FKeys at the same positions as
 * the items. Selecting by key goes through Find; a choice by the user arrives in UserChange, which
 * stores its key in FPrevious before it calls the handlers. Refresh derives hint and button colour
 * from the current text and the enabled state, so it runs whenever either changes.
 */
#include "qrv_vcl_Combo.h"

#include "Font.h"
#include "qrv_Arrays.h"
#include "qrv_TextSize.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QKeyEvent>

Tqrv_vcl_ComboBox::Tqrv_vcl_ComboBox()
{
    setFocusPolicy(Qt::StrongFocus); // not by the wheel
    setPlaceholderText(" ");         // or Qt selects the first item that is added
    // Qt sends activated only for choices by the user, but currentTextChanged also when code
    // changes the selection.
    connect(this, &QComboBox::activated, this, [this] { UserChange(); });
    connect(this, &QComboBox::currentTextChanged, this, [this] { Refresh(); });
}

// --- Items and keys

void Tqrv_vcl_ComboBox::AddIndexed(const QString &AText, const QString &AID, int AIndex)
{
    addItem(AText);
    // Fills up for items added without a key: after two plain ones, the third gets position 2 and
    // the first two hold default keys.
    FKeys.resize(count());
    FKeys.back() = {AIndex, AID};
}

void Tqrv_vcl_ComboBox::clear()
{
    // The keys go first, so that handlers of Qt's signals find no old ones. QComboBox::clear is
    // not virtual: called through the base class it would leave FKeys behind.
    FKeys.clear();
    QComboBox::clear();
}

Tqrv_vcl_ComboBox::TKey Tqrv_vcl_ComboBox::KeyAt(int APosition) const
{
    return ArrayItemOrDefault(FKeys, APosition, {-1, {}});
}

template<class TTest>
int Tqrv_vcl_ComboBox::Find(TTest ATest) const
{
    const auto Found = std::find_if(FKeys.begin(), FKeys.end(), ATest);
    // The first of equal keys wins. The -1 for a missing one is also Qt's "no selection", so
    // setting an unknown key deselects.
    return Found == FKeys.end() ? -1 : int(Found - FKeys.begin());
}

int Tqrv_vcl_ComboBox::GetIntegerIndexOf(int AIndex) const
{
    return Find([&](const TKey &Key) { return Key.Index == AIndex; });
}

int Tqrv_vcl_ComboBox::GetStringIndexOf(const QString &AID) const
{
    return Find([&](const TKey &Key) { return Key.ID == AID; });
}

void Tqrv_vcl_ComboBox::SetIndexedItemIndex(int AIndex)
{
    setCurrentIndex(GetIntegerIndexOf(AIndex));
    FPrevious.Index = AIndex;
}

void Tqrv_vcl_ComboBox::SetStringIndexedItemIndex(const QString &AID)
{
    // Case does not matter here, unlike in GetStringIndexOf: "ab" selects "AB", but is not found
    // there.
    setCurrentIndex(Find([&](const TKey &Key) { return !Key.ID.compare(AID, Qt::CaseInsensitive); }));
    FPrevious.ID = AID;
}

void Tqrv_vcl_ComboBox::UserChange()
{
    // A click handler may delete the box; then OnUserChange must not be called any more.
    const QPointer<Tqrv_vcl_ComboBox> Self(this);
    FPrevious = KeyAt(currentIndex());
    OnUserClick();
    if (Self)
        OnUserChange();
}

// --- The list

int Tqrv_vcl_ComboBox::GetNessesseryWidth() const
{
    constexpr int Margin = 8;
    // Starts below zero so that an empty list needs 0; texts of 50 and 70 need 78.
    int Width = -Margin;
    for (int i = 0; i < count(); ++i)
        Width = std::max(Width, GetTextWidthByFont(itemText(i), ToTFont(font())));
    return Width + Margin;
}

void Tqrv_vcl_ComboBox::showPopup()
{
    FResultOK = true;
    if (AutoDroppedWidth)
        view()->setMinimumWidth(GetNessesseryWidth());
    // Installing it again at each opening is harmless, for Qt keeps a filter object once per
    // receiver.
    view()->installEventFilter(this);
    QComboBox::showPopup();
}

bool Tqrv_vcl_ComboBox::eventFilter(QObject *AReceiver, QEvent *AEvent)
{
    if (AEvent->type() == QEvent::KeyPress && static_cast<QKeyEvent *>(AEvent)->key() == Qt::Key_Escape)
        FResultOK = false;
    return QComboBox::eventFilter(AReceiver, AEvent);
}

void Tqrv_vcl_ComboBox::mousePressEvent(QMouseEvent *AEvent)
{
    QComboBox::mousePressEvent(AEvent);
    OnMouseDown(*AEvent);
}

void Tqrv_vcl_ComboBox::mouseReleaseEvent(QMouseEvent *AEvent)
{
    QComboBox::mouseReleaseEvent(AEvent);
    OnMouseUp(*AEvent);
}

// Whoever scrolls a window must not change the boxes that come under the mouse.
void Tqrv_vcl_ComboBox::wheelEvent(QWheelEvent *AEvent)
{
    if (hasFocus())
        QComboBox::wheelEvent(AEvent);
    else
        AEvent->ignore();
}

// --- Colours and hint

void Tqrv_vcl_ComboBox::Refresh()
{
    if (FHintByText)
        setToolTip(currentText());
    if (!FAutoColors)
        return;
    const TColor Color = !isEnabled()              ? FColorOnNotEnabled
                         : currentText().isEmpty() ? FColorOnEmptyState
                                                   : FColorOnEnabled;
    QPalette Colors = palette();
    const QPalette System = QApplication::palette(this);
    // All three groups get the colour, so it does not change with the focus. clWindow stands for
    // the system's own button colour.
    for (QPalette::ColorGroup Group : {QPalette::Active, QPalette::Inactive, QPalette::Disabled})
        Colors.setColor(Group, QPalette::Button,
                        Color == clWindow ? System.color(Group, QPalette::Button) : ToQColor(Color));
    // Setting a palette causes a change event and a repaint, so an equal one is left out.
    if (Colors != palette())
        setPalette(Colors);
}

void Tqrv_vcl_ComboBox::changeEvent(QEvent *AEvent)
{
    QComboBox::changeEvent(AEvent);
    if (AEvent->type() == QEvent::EnabledChange)
        Refresh();
}
