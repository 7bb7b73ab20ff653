#include "Hlavni.h"

#include <QCloseEvent>
#include <QCoreApplication>

TFHlavni::TFHlavni()
{
    setObjectName("FHlavni");
    setWindowTitle("Návrhový program Navrhar-S");
    resize(1024, 700);
}

void TFHlavni::closeEvent(QCloseEvent *Event)
{
    Event->accept();
    // Dialogs may close while this window is hidden, so the program does not end with its last window.
    QCoreApplication::exit(0);
}
