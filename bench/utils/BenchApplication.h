#pragma once

#include <QApplication>

// The one application object of these measurements, without a display.
inline QApplication &Application()
{
    static int Count = 1;
    static char Name[] = "bench", *Arguments[] = {Name, nullptr};
    qputenv("QT_QPA_PLATFORM", "offscreen");
    static QApplication Application(Count, Arguments);
    return Application;
}
