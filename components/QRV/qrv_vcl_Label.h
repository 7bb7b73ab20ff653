#pragma once

#include "Event.h"
#include "qrv_Component.h"

#include <QLabel>

// Where a label stands beside the control that it follows. The first half of a name is the label's edge, the
// second that of the control.
enum Tqrv_LabelPositionX {
    _labelPosXNone,
    _labelPosXLeftToLeft,
    _labelPosXLeftToRight,
    _labelPosXMiddle,
    _labelPosXRigthToLeft,
    _labelPosXRightToRight
};
enum Tqrv_LabelPositionY {
    _labelPosYNone,
    _labelPosYTopToTop,
    _labelPosYTopToBottom,
    _labelPosYMiddle,
    _labelPosYBottomToTop,
    _labelPosYBottomToBottom
};

// The caption or unit of a control, a heading, a link.
class Tqrv_vcl_Label : public QLabel, public Tqrv_Component, public Iqrv_ComponentText {
public:
    explicit Tqrv_vcl_Label(const QString &ACaption = {});

    QString GetCaption() const override { return FCaption; }
    void SetCaption(const QString &ACaption) override; // lines end in CR
    // Texts of the language: "$(TextPrutok:Průtok) [m³/h]". They become the caption after each switch.
    QString CaptionKeys;

    TEvent<> OnClick;
    bool EnabledClick = true;

    // The control that takes the focus for the caption's shortcut letter. Followed too, if no other is.
    void SetFocusControl(QWidget *AControl);

    // In windows without a layout: the label stands beside a control and moves along.
    //
    //     LabelVystup->PositionFollowedByRun = true;
    //     LabelVystup->PositionAlignmentX = _labelPosXRigthToLeft;
    //     LabelVystup->PositionOffsetX = -4;
    //     LabelVystup->SetFollowedControl(EditVystup);
    void SetFollowedControl(QWidget *AControl);
    QWidget *GetFollowedControl() const { return FFollowedControl; }
    void SetPosition(); // anew, after a change of these:
    bool PositionFollowedByRun = false;
    Tqrv_LabelPositionX PositionAlignmentX = _labelPosXNone;
    Tqrv_LabelPositionY PositionAlignmentY = _labelPosYMiddle;
    int PositionOffsetX = 0;
    int PositionOffsetY = 0;
    void SetNeededHeight(); // that of the text, wrapped into the present width

    bool OwnPaint = false; // with lines of a fixed height
    int OwnPaintHeight = 0;

    QObject *TagPointer = nullptr; // whatever the label stands for

    void TranslateCompTexts() override;
    bool eventFilter(QObject *AControl, QEvent *AEvent) override;

protected:
    void mousePressEvent(QMouseEvent *AEvent) override;
    void mouseReleaseEvent(QMouseEvent *AEvent) override;
    void paintEvent(QPaintEvent *AEvent) override;

private:
    using QLabel::setBuddy; // SetFocusControl
    using QLabel::setText;  // SetCaption
    void ShowCaption();

    QString FCaption;
    QPointer<QWidget> FFollowedControl;
    TKlik FKlik;
};
