/*
 * Paints a bevel by drawing a frame around the whole control and clipping it to the part that the
 * shape shows, so that a line is one edge of that frame.
 */
#include "qrv_Bevel.h"

#include <qdrawutil.h>
#include <QPainter>

// The part of the frame that shows.
static QRect ShownPart(QRect AFrame, TBevelShape AShape, int ALineWidth)
{
    if (AShape == bsTopLine)
        AFrame.setHeight(ALineWidth);
    // The last lines of the frame: at height 50 and line width 2, bottom() is 49 and the top
    // becomes 48.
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
    const QRect Part = ShownPart(rect(), Shape, DrawAsGroupBox ? 1 : 2);
    Painter.setClipRect(Part);
    if (DrawAsGroupBox) {
        if (Shape == bsFrame)
            Painter.fillRect(rect(), palette().dark());
        // Cutting out the inside leaves an edge one pixel wide, so the dark filling of bsFrame,
        // painted before, stays visible within it.
        Painter.setClipRegion(QRegion(Part) - rect().adjusted(1, 1, -1, -1));
        Painter.fillRect(rect(), palette().mid());
    } else if (Shape == bsBox) {
        qDrawShadePanel(&Painter, rect(), palette(), /*sunken=*/true);
    } else {
        qDrawShadeRect(&Painter, rect(), palette(), /*sunken=*/true);
    }
}
