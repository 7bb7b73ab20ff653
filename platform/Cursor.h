#pragma once

#include <QCursor>
#include <QList>

// Shows the hourglass while it lives, so also when an exception ends the operation.
class THourglass {
public:
    THourglass();
    ~THourglass();
    THourglass(const THourglass &) = delete;
    THourglass &operator=(const THourglass &) = delete;
};

// Takes the hourglass away while a modal window is up.
class TLiftHourglass {
public:
    TLiftHourglass();
    ~TLiftHourglass();
    TLiftHourglass(const TLiftHourglass &) = delete;
    TLiftHourglass &operator=(const TLiftHourglass &) = delete;

private:
    QList<QCursor> FLifted;
};

// Cursors have numbers in stored grids and charts.
constexpr int crHandPoint = -21;
constexpr int crChartCross = 1001;
constexpr int crZoom = 1002;
QCursor GetCursor(int ANumber);
