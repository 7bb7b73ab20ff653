#pragma once

#include "Colors.h"
#include "Event.h"
#include "Progress.h"
#include "qrv_Component.h"

#include <QWidget>

enum TBorderStyle { bsSimple, bsComplex }; // flat or sunken
enum TTextStyle { tsPercent, tsNumbers, tsNone };

// Shows how far a long operation has come. Every new value lets events through, see TWait.
class TDragGauge : public QWidget, public Tqrv_Component, public Iqrv_Progress {
public:
    TDragGauge();

    void SetMaxValue(double AValue) override;
    void SetCurValue(double AValue) override; // at least 0, at most the maximum
    void AddProgress(double AValue) override { SetCurValue(FCurValue + AValue); }
    double GetMaxValue() const override { return FMaxValue; }
    double GetCurValue() const override { return FCurValue; }
    TEvent<double> OnChange;

    // To be set before the gauge is shown.
    TColor BarColor = clRed; // also that of the text beside the bar; on it the text has the font's color
    TColor Color = clBtnFace;
    TBorderStyle BorderStyle = bsComplex;
    TTextStyle TextStyle = tsPercent;
    QString TextPreffix;
    QString TextSuffix = "%";

    bool AllowUserDrag = true; // with the mouse, to a value from 0 to 100

    QSize sizeHint() const override { return {200, 20}; }

protected:
    void mousePressEvent(QMouseEvent *AEvent) override;
    void mouseMoveEvent(QMouseEvent *AEvent) override { mousePressEvent(AEvent); }
    void paintEvent(QPaintEvent *AEvent) override;

private:
    int Percent() const;
    QString Text() const;

    double FMaxValue = 100;
    double FCurValue = 0;
};
