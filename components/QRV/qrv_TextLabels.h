#pragma once

#include "Font.h"
#include "qrv_StringBaseUtils.h"

#include <climits>
#include <QPoint>
#include <QSize>

class QWidget;
class Tqrv_vcl_Label;

// In pixels.
struct TTextLayout {
    TTextAlign Align = TTextAlign::Left;
    int Gap = 0; // between the lines
    int MinWidth = 0;
    int MinHeight = 0; // a lower text stands in the middle
    int MaxWidth = INT_MAX;
    QPoint Place = {};
    TFont Font = {};
};

// Shows a text with format codes as labels in a control, one for each run of a line, and returns the room
// that they need. Links have a hand and the TagString "WWW|address" or "EMAIL|address".
QSize LayoutFormattedText(QWidget *AParent, const QString &AText, const TTextLayout &ALayout,
                          const std::function<void(Tqrv_vcl_Label &ALabel)> &AOnClick = {});
