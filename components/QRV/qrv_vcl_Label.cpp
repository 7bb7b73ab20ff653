/*
 * Keeps a caption, shows it through QLabel and holds the label beside another control. FCaption
 * stays as it was given; ShowCaption derives the shown text from it, so a change of caption or of
 * focus control has to pass through there. It ends in SetPosition, which also runs when the event
 * filter sees the followed control move or change size. Painting starts from the shown text, not
 * from FCaption.
 */
#include "qrv_vcl_Label.h"

#include "Font.h"
#include "qrv_LangVersions.h"
#include "qrv_StringBaseUtils.h"
#include "qrv_TextSize.h"

#include <QMouseEvent>
#include <QPainter>
#include <QStyle>

Tqrv_vcl_Label::Tqrv_vcl_Label(const QString &ACaption)
{
    setTextFormat(Qt::PlainText);
    SetCaption(ACaption);
}

// --- The caption

void Tqrv_vcl_Label::SetCaption(const QString &ACaption)
{
    FCaption = ACaption;
    ShowCaption();
}

// Without a control to go to, Qt would show the mark of the shortcut letter as it is.
void Tqrv_vcl_Label::ShowCaption()
{
    QString Text = FCaption;
    if (!buddy())
        Text = StripHotkeyMarks(Text).replace("&&", "&");
    setText(Text.replace('\r', '\n'));
    // Before SetPosition, because the middle and right alignments count with the label's width. A
    // wrapped label keeps the width it was given.
    if (PositionFollowedByRun && FFollowedControl && !wordWrap())
        adjustSize();
    SetPosition();
}

// Blank keys leave the caption alone; others replace even one that was set by SetCaption.
void Tqrv_vcl_Label::TranslateCompTexts()
{
    if (!TrimText(CaptionKeys).isEmpty())
        SetCaption(ExpandTextTemplates(CaptionKeys));
}

// --- The place

void Tqrv_vcl_Label::SetFocusControl(QWidget *AControl)
{
    // Before ShowCaption, which asks for the buddy to decide about the shortcut mark.
    setBuddy(AControl);
    if (!FFollowedControl)
        SetFollowedControl(AControl);
    ShowCaption();
}

void Tqrv_vcl_Label::SetFollowedControl(QWidget *AControl)
{
    // Otherwise the former control would go on moving the label.
    if (FFollowedControl)
        FFollowedControl->removeEventFilter(this);
    FFollowedControl = AControl;
    if (AControl)
        AControl->installEventFilter(this);
    SetPosition();
}

bool Tqrv_vcl_Label::eventFilter(QObject *, QEvent *AEvent)
{
    if (AEvent->type() == QEvent::Move || AEvent->type() == QEvent::Resize)
        SetPosition();
    return false;
}

// Along one axis: the label, of a size, at its present place, beside a control that reaches from AStart to
// AEnd. The names of both enumerations have the same order.
static int PlaceBeside(int AAlignment, int APresent, int ASize, int AStart, int AEnd)
{
    // For a control from 100 to 180 and a label of 30, the middle is 100 + 40 - 15 = 125.
    switch (AAlignment) {
    case _labelPosXLeftToLeft:
        return AStart;
    case _labelPosXLeftToRight:
        return AEnd;
    case _labelPosXMiddle:
        return AStart + (AEnd - AStart) / 2 - ASize / 2;
    case _labelPosXRigthToLeft:
        return AStart - ASize;
    case _labelPosXRightToRight:
        return AEnd - ASize;
    default:
        return APresent;
    }
}

void Tqrv_vcl_Label::SetPosition()
{
    if (!FFollowedControl || !PositionFollowedByRun)
        return;
    // Both places are in the parent's coordinates, so the two need the same parent. The end is x +
    // width, since QRect::right() is one less.
    const QRect C = FFollowedControl->geometry().translated(PositionOffsetX, PositionOffsetY);
    move(PlaceBeside(PositionAlignmentX, x(), width(), C.x(), C.x() + C.width()),
         PlaceBeside(PositionAlignmentY, y(), height(), C.y(), C.y() + C.height()));
}

void Tqrv_vcl_Label::SetNeededHeight()
{
    setWordWrap(true);
    resize(width(), heightForWidth(width()));
}

// --- Clicks and painting

void Tqrv_vcl_Label::mousePressEvent(QMouseEvent *AEvent)
{
    FKlik.Stiskni(*AEvent);
    if (!OnClick || !EnabledClick || AEvent->button() != Qt::LeftButton)
        QLabel::mousePressEvent(AEvent);
}

void Tqrv_vcl_Label::mouseReleaseEvent(QMouseEvent *AEvent)
{
    // Pust comes first, so that FKlik learns of the release even when clicks are disabled.
    if (FKlik.Pust(*AEvent, *this) && EnabledClick)
        OnClick();
}

void Tqrv_vcl_Label::paintEvent(QPaintEvent *AEvent)
{
    if (!OwnPaint) {
        QLabel::paintEvent(AEvent);
        return;
    }
    const QStringList Lines =
        WrapTextToWidth(text().replace('\n', '\r'), ToTFont(font()), width()).split('\r');
    // Three lines of 20 in a height of 100 leave 40: centred text starts at 20. With too many
    // lines this is negative, and centred text loses its first lines as well as its last.
    const int Free = height() - OwnPaintHeight * int(Lines.size());
    int Y = alignment() & Qt::AlignTop ? 0 : alignment() & Qt::AlignBottom ? Free : Free / 2;
    QPainter Painter(this);
    for (const QString &Line : Lines) {
        style()->drawItemText(&Painter, QRect(0, Y, width(), fontMetrics().height()),
                              int(alignment() & Qt::AlignHorizontal_Mask), palette(), isEnabled(), Line,
                              foregroundRole());
        Y += OwnPaintHeight;
    }
}
