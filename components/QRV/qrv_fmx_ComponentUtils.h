#pragma once

class QScreen;

// The first monitor that holds the point, edges included; null when there is none.
QScreen *qrv_GetActiveMonitor(int AX, int AY);
