#include "qrv_LabelInc.h"

#include "qrv_TextSize.h"
#include "qrv_VCL_GraphicsUtils.h"

#include <QStyleOption>

namespace {

// The style's names for the parts of T.
template<class T>
struct TParts {
    static constexpr auto Contents = QStyle::SE_CheckBoxContents;
    static constexpr auto Indicator = QStyle::SE_CheckBoxIndicator;
    static constexpr auto Size = QStyle::CT_CheckBox;
};

template<>
struct TParts<QRadioButton> {
    static constexpr auto Contents = QStyle::SE_RadioButtonContents;
    static constexpr auto Indicator = QStyle::SE_RadioButtonIndicator;
    static constexpr auto Size = QStyle::CT_RadioButton;
};

} // namespace

template<class T>
Tqrv_CaptionButton<T>::Tqrv_CaptionButton()
{
    this->connect(this, &T::clicked, this, [this] { UserClick(); });
}

template<class T>
void Tqrv_CaptionButton<T>::SetLines(QStyleOptionButton &AOption) const
{
    if (LabelInc.WordWrap) {
        const int Width = this->style()->subElementRect(TParts<T>::Contents, &AOption, this).width();
        AOption.text = WrapTextToWidth(AOption.text, ToTFont(this->font()), Width);
    }
    AOption.text.replace('\r', '\n');
}

template<class T>
void Tqrv_CaptionButton<T>::initStyleOption(QStyleOptionButton *AOption) const
{
    T::initStyleOption(AOption);
    SetLines(*AOption);
}

template<class T>
QSize Tqrv_CaptionButton<T>::SizeFor(int AWidth) const
{
    QStyleOptionButton Option;
    T::initStyleOption(&Option);
    Option.rect.setWidth(AWidth);
    SetLines(Option);
    const QRect Text = this->style()->itemTextRect(this->fontMetrics(), QRect(), Qt::TextShowMnemonic,
                                                   /*enabled=*/true, Option.text);
    return this->style()->sizeFromContents(TParts<T>::Size, &Option, Text.size(), this);
}

template<class T>
QSize Tqrv_CaptionButton<T>::sizeHint() const
{
    const int ShortLine = 40 * this->fontMetrics().averageCharWidth();
    return SizeFor(LabelInc.WordWrap ? std::min(ShortLine, this->maximumWidth()) : QWIDGETSIZE_MAX);
}

template<class T>
QSize Tqrv_CaptionButton<T>::minimumSizeHint() const
{
    if (!LabelInc.WordWrap)
        return sizeHint();
    return QSize(SizeFor(0).width(), SizeFor(QWIDGETSIZE_MAX).height()); // the widest word
}

template<class T>
bool Tqrv_CaptionButton<T>::hitButton(const QPoint &APoint) const
{
    if (LabelInc.EnabledClick)
        return T::hitButton(APoint);
    QStyleOptionButton Option;
    initStyleOption(&Option);
    return this->style()->subElementRect(TParts<T>::Indicator, &Option, this).contains(APoint);
}

template<class T>
bool Tqrv_CaptionButton<T>::Save(TWriter &AWriter) const
{
    return AWriter.Record([&] {
        WriteFont(AWriter, ToTFont(this->font()));
        AWriter.WriteBoolean(LabelInc.WordWrap);
        AWriter.WriteBoolean(LabelInc.EnabledClick);
    });
}

template<class T>
bool Tqrv_CaptionButton<T>::Load(TReader &AReader)
{
    TFont Font;
    const bool Result = AReader.Record([&] {
        ReadFont(AReader, Font);
        LabelInc.WordWrap = AReader.ReadBoolean();
        LabelInc.EnabledClick = AReader.ReadBoolean();
    });
    if (Result)
        this->setFont(ToQFont(Font));
    this->updateGeometry();
    return Result;
}

template class Tqrv_CaptionButton<QCheckBox>;
template class Tqrv_CaptionButton<QRadioButton>;
