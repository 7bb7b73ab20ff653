#include "qrv_Bevel.h"

#include <qdrawutil.h>
#include <QPainter>
#include <QStyleOptionFrame>

// The part of the frame that shows.
static QRect ShownPart(QRect AFrame, TBevelShape AShape, int ALineWidth)
{
    if (AShape == bsTopLine)
        AFrame.setHeight(ALineWidth);
    if (AShape == bsBottomLine)
        AFrame.setTop(AFrame.bottom() + 1 - ALineWidth);
    if (AShape == bsLeftLine)
        AFrame.setWidth(ALineWidth);
    if (AShape == bsRightLine)
        AFrame.setLeft(AFrame.right() + 1 - ALineWidth);
    return AFrame;
}

void Tqrv_Bevel::paintEvent(QPaintEvent *)
{
    if (Shape == bsSpacer)
        return;
    QPainter Painter(this);
    Painter.setClipRect(ShownPart(rect(), Shape, DrawAsGroupBox ? 1 : 2));
    if (DrawAsGroupBox) {
        QStyleOptionFrame Option;
        Option.initFrom(this);
        style()->drawPrimitive(QStyle::PE_FrameGroupBox, &Option, &Painter, this);
        if (Shape == bsFrame) {
            Painter.setBrush(palette().dark());
            Painter.drawRect(rect().adjusted(1, 1, -2, -2));
        }
    } else if (Shape == bsBox) {
        qDrawShadePanel(&Painter, rect(), palette(), /*sunken=*/true);
    } else {
        qDrawShadeRect(&Painter, rect(), palette(), /*sunken=*/true);
    }
}
