#include "qrv_fmx_ComponentUtils.h"

#include "qrv_Debug.h"

#include <QGuiApplication>
#include <QScreen>
#include <QWidget>

QScreen *qrv_GetActiveMonitor(int AX, int AY)
{
    TLogProc Log("Tqrv_fmx_Form.qrv_GetActiveMonitor(AX=", AX, ", AY=", AY, ")");
    for (QScreen *Screen : QGuiApplication::screens())
        if (Screen->geometry().adjusted(0, 0, 1, 1).contains(AX, AY)) {
            Log.Result(true);
            return Screen;
        }
    Log.Result(false);
    return nullptr;
}

void CenterFormOnMonitor(QWidget &AForm)
{
    const QScreen *Monitor = qrv_GetActiveMonitor(AForm.x(), AForm.y());
    if (!Monitor)
        return;
    const QRect Area = Monitor->availableGeometry();
    const QSize Free = (Area.size() - AForm.size()).expandedTo(QSize(0, 0));
    AForm.resize(AForm.size().boundedTo(Area.size()));
    AForm.move(Area.left() + Free.width() / 2, Area.top() + Free.height() / 2);
}
