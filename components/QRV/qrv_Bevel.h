#pragma once

#include "qrv_Component.h"

#include <QWidget>

enum TBevelShape { bsBox, bsFrame, bsTopLine, bsBottomLine, bsLeftLine, bsRightLine, bsSpacer };

// A frame or line that divides a window.
class Tqrv_Bevel : public QWidget, public Tqrv_Component {
public:
    TBevelShape Shape = bsBox;
    bool DrawAsGroupBox = true; // a thin line; otherwise sunken

    bool IsGraphic() const override { return true; }

protected:
    void paintEvent(QPaintEvent *AEvent) override;
};
