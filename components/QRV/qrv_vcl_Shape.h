#pragma once

#include "Canvas.h"
#include "Event.h"
#include "qrv_Component.h"

// A frame round those of its siblings that carry a tag: it shows the chosen section of a picture. It follows
// them when they move.
class Tqrv_vcl_Shape : public QWidget, public Tqrv_Component {
public:
    void SetTagRadioItemIndex(int ATag);                        // without a match the frame stays
    void SetTagStringRadioItemIndex(const QString &ATagString); // without a match it hides

    // How far it lies outside them.
    int ShapeCursorEdgeLeft = 1;
    int ShapeCursorEdgeRight = 1;
    int ShapeCursorEdgeTop = 1;
    int ShapeCursorEdgeBottom = 1;
    TPen Pen{.Color = clActiveCaption};
    TBrush Brush{.Style = bsClear};

    TEvent<> OnClick;
    TEvent<> OnDblClick;

    bool IsGraphic() const override { return true; }
    bool eventFilter(QObject *AControl, QEvent *AEvent) override;

protected:
    void mousePressEvent(QMouseEvent *AEvent) override;
    void mouseReleaseEvent(QMouseEvent *AEvent) override;
    void mouseDoubleClickEvent(QMouseEvent *AEvent) override;
    void paintEvent(QPaintEvent *AEvent) override;

private:
    void SetFramed(const QList<QPointer<QWidget>> &AControls);
    void PlaceRoundFramed();

    QList<QPointer<QWidget>> FFramed;
    TKlik FKlik;
};
