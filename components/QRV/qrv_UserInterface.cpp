#include "qrv_UserInterface.h"

#include "_MovMes.h"
#include "qrv_Forms.h"

#include <QLabel>

int Tqrv_UserInterface::MessageMovieDlg(const QString &AMsg, TMsgDlgType ADlgType, int AButtons)
{
    return ShowMessageMovie(AMsg, ADlgType, AButtons);
}

void Tqrv_UserInterface::SetStatusText(const QString &AText)
{
    QWidget *Form = Tqrv_Form::MainForm;
    if (auto *Panel = Form ? qobject_cast<QLabel *>(FindComponent(Form, "StatusPanel")) : nullptr)
        Panel->setText(AText);
}

void InstallUserInterface()
{
    TUserInterface::Install(std::make_unique<Tqrv_UserInterface>());
}
