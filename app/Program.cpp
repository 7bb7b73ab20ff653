#include "Program.h"

#include "Hlavni.h"

#include <QApplication>

int RunProgram(QApplication &Application)
{
    const auto Hlavni = Tqrv_Form::Create<TFHlavni>();
    QObject::connect(Hlavni.get(), &QDialog::finished, &Application, [] { QCoreApplication::exit(0); });
    Hlavni->show();
    return Application.exec();
}
