/*
 * Shows and lifts the wait cursor through Qt's stack of override cursors, and turns stored numbers
 * into cursors.
 */
#include "Cursor.h"

#include "Picture.h"

#include <QGuiApplication>
#include <QThread>

// Documents are also drawn on a second thread, and tools run without a display.
static bool HasCursor()
{
    // The cast gives null without an application, and for one that has no windows.
    auto *Application = qobject_cast<QGuiApplication *>(QCoreApplication::instance());
    return Application && QThread::currentThread() == Application->thread();
}

THourglass::THourglass()
{
    if (HasCursor())
        QGuiApplication::setOverrideCursor(Qt::WaitCursor);
}

THourglass::~THourglass()
{
    // Asked anew, so the object must end on the thread that made it, or the stack loses its
    // balance.
    if (HasCursor())
        QGuiApplication::restoreOverrideCursor();
}

TLiftHourglass::TLiftHourglass()
{
    while (const QCursor *Cursor = QGuiApplication::overrideCursor()) {
        // Copied before the restore frees it. The outermost comes first, so the destructor
        // rebuilds the stack in its old order.
        FLifted.prepend(*Cursor);
        QGuiApplication::restoreOverrideCursor();
    }
}

TLiftHourglass::~TLiftHourglass()
{
    for (const QCursor &Cursor : FLifted)
        QGuiApplication::setOverrideCursor(Cursor);
}

static QCursor DrawnCursor(const QString &AName)
{
    const QImage Picture = LoadBitmapResource(AName);
    constexpr int Middle = 15;
    // The hot spot is 15 pixels from the left and the top.
    return Picture.isNull() ? Qt::CrossCursor : QCursor(QPixmap::fromImage(Picture), Middle, Middle);
}

QCursor GetCursor(int ANumber)
{
    switch (ANumber) {
    case crHandPoint:
        return Qt::PointingHandCursor;
    case crChartCross:
        return DrawnCursor("CURSOR_CHART_CROSS");
    case crZoom:
        return DrawnCursor("CURSOR_ZOOM");
    default:
        return Qt::ArrowCursor;
    }
}
