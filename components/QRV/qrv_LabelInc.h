#pragma once

#include "Event.h"
#include "qrv_Component.h"

#include <QCheckBox>
#include <QRadioButton>

// How a check box or radio button shows its caption. To be set before the window is shown.
struct Tqrv_LabelInc {
    bool WordWrap = false;    // into the width that the button has; lines may end in CR anyway
    bool EnabledClick = true; // a click on the caption counts as one on the box
};

// What check boxes and radio buttons share. T is QCheckBox or QRadioButton.
template<class T>
class Tqrv_CaptionButton : public T, public Tqrv_Component {
public:
    Tqrv_CaptionButton();

    Tqrv_LabelInc LabelInc;
    TEvent<> OnUserClick;

    bool Load(TReader &AReader) override; // the font of the caption and LabelInc
    bool Save(TWriter &AWriter) const override;

    bool hasHeightForWidth() const override { return LabelInc.WordWrap; }
    int heightForWidth(int AWidth) const override { return SizeFor(AWidth).height(); }
    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;

protected:
    virtual void UserClick() { OnUserClick(); }

    void initStyleOption(QStyleOptionButton *AOption) const override;
    bool hitButton(const QPoint &APoint) const override;

private:
    void SetLines(QStyleOptionButton &AOption) const;
    QSize SizeFor(int AWidth) const;
};

extern template class Tqrv_CaptionButton<QCheckBox>;
extern template class Tqrv_CaptionButton<QRadioButton>;
