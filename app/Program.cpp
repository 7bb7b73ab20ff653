#include "Program.h"

#include "Hlavni.h"

#include <QApplication>

int RunProgram(QApplication &Application)
{
    Application.setQuitOnLastWindowClosed(false);
    TFHlavni Hlavni;
    Hlavni.show();
    return Application.exec();
}
