#pragma once

class QScreen;
class QWidget;

// The first monitor that holds the point, edges included; null when there is none.
QScreen *qrv_GetActiveMonitor(int AX, int AY);

// In the middle of its monitor's work area, and not larger than that. A window outside all monitors stays.
void CenterFormOnMonitor(QWidget &AForm);
