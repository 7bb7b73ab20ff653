/*
 * Passes on a click only when it chooses a button anew, and lets a group be read and set by key
 * instead of position. Add appends the button and both its keys in step, so one item index fits
 * the layout, FNumbers and FKeyTexts; the getters go from index to key, the setters from key to
 * index.
 */
#include "RadioNew.h"

#include "qrv_Arrays.h"

#include <QStyleOption>
#include <QStylePainter>
#include <QVBoxLayout>

void Tqrv_vcl_RadioButton::nextCheckState()
{
    // Read before the base call, which checks the button; UserClick uses up the answer.
    FChosenAnew = !isChecked();
    Tqrv_CaptionButton::nextCheckState();
}

void Tqrv_vcl_RadioButton::UserClick()
{
    if (std::exchange(FChosenAnew, false))
        Tqrv_CaptionButton::UserClick();
}

Tqrv_vcl_RadioGroup::Tqrv_vcl_RadioGroup() : FItems(new QVBoxLayout(this))
{
    FItems->setAlignment(Qt::AlignTop);
    FItems->setSpacing(4);
}

void Tqrv_vcl_RadioGroup::AddIndexed(const QString &AText, int AKey)
{
    Add(AText, AKey, {});
}

void Tqrv_vcl_RadioGroup::AddIndexed(const QString &AText, const QString &AKey)
{
    Add(AText, -1, AKey);
}

void Tqrv_vcl_RadioGroup::Add(const QString &AText, int ANumber, const QString &AKeyText)
{
    auto *Button = new Tqrv_vcl_RadioButton;
    Button->setText(AText);
    // Looks up the group's event at the click, so OnUserClick may be set after the items are
    // added.
    Button->OnUserClick = [this] { OnUserClick(); };
    FItems->addWidget(Button);
    FNumbers.push_back(ANumber);
    FKeyTexts.push_back(AKeyText);
}

int Tqrv_vcl_RadioGroup::GetIndexedItemIndex() const
{
    // With keys 10 and 20 and the second item chosen, index 1 gives 20.
    return ArrayItemOrDefault(FNumbers, GetItemIndex(), -1);
}

void Tqrv_vcl_RadioGroup::SetIndexedItemIndex(int AKey)
{
    SetItemIndex(ArrayIndexOf(FNumbers, AKey));
}

QString Tqrv_vcl_RadioGroup::GetStringIndexedItemIndex() const
{
    return ArrayItemOrDefault(FKeyTexts, GetItemIndex(), {});
}

void Tqrv_vcl_RadioGroup::SetStringIndexedItemIndex(const QString &AKey)
{
    SetItemIndex(ArrayIndexOf(FKeyTexts, AKey));
}

void Tqrv_vcl_RadioGroup::paintEvent(QPaintEvent *AEvent)
{
    if (!FontCaption) {
        QGroupBox::paintEvent(AEvent);
        return;
    }
    QStyleOptionGroupBox Option;
    initStyleOption(&Option);
    QFont Font = ToQFont(*FontCaption);
    Font.setFamily(font().family()); // that of the language
    QStylePainter Painter(this);
    Painter.setFont(Font);
    // The style measures the caption with these metrics, so they must match the painter's font.
    Option.fontMetrics = Painter.fontMetrics();
    if (isEnabled())
        Option.palette.setColor(QPalette::WindowText, ToQColor(FontCaption->Color));
    Painter.drawComplexControl(QStyle::CC_GroupBox, Option);
}
