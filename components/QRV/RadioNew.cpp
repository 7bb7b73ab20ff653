#include "RadioNew.h"

#include <QStyleOption>
#include <QStylePainter>
#include <QVBoxLayout>

Tqrv_vcl_RadioGroup::Tqrv_vcl_RadioGroup() : FItems(new QVBoxLayout(this))
{
    FItems->setAlignment(Qt::AlignTop);
    FItems->setSpacing(4);
}

void Tqrv_vcl_RadioGroup::AddIndexed(const QString &AText, int AKey)
{
    Add(AText, {AKey, {}});
}

void Tqrv_vcl_RadioGroup::AddIndexed(const QString &AText, const QString &AKey)
{
    Add(AText, {-1, AKey});
}

void Tqrv_vcl_RadioGroup::Add(const QString &AText, const TKey &AKey)
{
    auto *Button = new Tqrv_vcl_RadioButton;
    Button->setText(AText);
    Button->OnUserClick = [this] { OnUserClick(); };
    FItems->addWidget(Button);
    FKeys.push_back(AKey);
}

int Tqrv_vcl_RadioGroup::GetIndexedItemIndex() const
{
    const int Index = GetItemIndex();
    return Index < 0 ? -1 : FKeys[Index].Number;
}

void Tqrv_vcl_RadioGroup::SetIndexedItemIndex(int AKey)
{
    const auto Found = std::ranges::find(FKeys, AKey, &TKey::Number);
    SetItemIndex(Found == FKeys.end() ? -1 : int(Found - FKeys.begin()));
}

QString Tqrv_vcl_RadioGroup::GetStringIndexedItemIndex() const
{
    const int Index = GetItemIndex();
    return Index < 0 ? QString() : FKeys[Index].Text;
}

void Tqrv_vcl_RadioGroup::SetStringIndexedItemIndex(const QString &AKey)
{
    const auto Found = std::ranges::find(FKeys, AKey, &TKey::Text);
    SetItemIndex(Found == FKeys.end() ? -1 : int(Found - FKeys.begin()));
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
    Option.fontMetrics = Painter.fontMetrics();
    if (isEnabled())
        Option.palette.setColor(QPalette::WindowText, ToQColor(FontCaption->Color));
    Painter.drawComplexControl(QStyle::CC_GroupBox, Option);
}
