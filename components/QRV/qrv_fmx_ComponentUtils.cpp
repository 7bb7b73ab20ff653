/*
 * Looks a point up among the screens and logs whether one holds it.
 */
#include "qrv_fmx_ComponentUtils.h"

#include "qrv_Debug.h"

#include <QGuiApplication>
#include <QScreen>

QScreen *qrv_GetActiveMonitor(int AX, int AY)
{
    TLogProc Log("Tqrv_fmx_Form.qrv_GetActiveMonitor(AX=", AX, ", AY=", AY, ")");
    // Widened by one, a screen from 0 with a width of 1920 also holds x = 1920, so at a shared
    // edge the earlier one in the list wins.
    for (QScreen *Screen : QGuiApplication::screens())
        if (Screen->geometry().adjusted(0, 0, 1, 1).contains(AX, AY)) {
            Log.Result(true);
            return Screen;
        }
    Log.Result(false);
    return nullptr;
}
