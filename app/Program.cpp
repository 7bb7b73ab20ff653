#include "Program.h"

#include "Hlavni.h"
#include "qrv_Debug.h"
#include "qrv_RegisterClasses.h"
#include "qrv_Types.h"

#include <QApplication>

int RunProgram(QApplication &Application)
{
    GlobalDebugLog().LogDetailed = false;
    RegisterFrameworkClasses();
    ReadFrameworkUser();
    ReadDebugIni(QCoreApplication::applicationDirPath() + "/debug.ini");

    const auto Hlavni = Tqrv_Form::Create<TFHlavni>();
    QObject::connect(Hlavni.get(), &QDialog::finished, &Application, [] { QCoreApplication::exit(0); });
    Hlavni->show();
    return Application.exec();
}
