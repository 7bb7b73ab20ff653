/*
 * Puts real windows behind the calls for messages, progress and status text, and registers them.
 * InstallUserInterface has to run before other code can reach these windows through
 * TUserInterface; it also hands Tqrv_Form its two debugging and translation functions.
 */
#include "qrv_UserInterface.h"

#include "_MetrBMP.h"
#include "_MovMes.h"
#include "_qrv_DebugMessage.h"
#include "_qrv_LangVersion_TextEdit1.h"

#include <QLabel>

int Tqrv_UserInterface::MessageMovieDlg(const QString &AMsg, TMsgDlgType ADlgType, int AButtons)
{
    return ShowMessageMovie(AMsg, ADlgType, AButtons);
}

std::unique_ptr<TProgressWindow> Tqrv_UserInterface::ShowProgress(const QString &AText, double AMax,
                                                                  bool ACanCancel)
{
    // The caller owns the window, which is destroyed with the returned pointer.
    auto Window = Tqrv_Form::Create<TFMetrBMP>();
    Window->Show(AText, AMax, ACanCancel);
    return Window;
}

void Tqrv_UserInterface::SetStatusText(const QString &AText)
{
    QWidget *Form = Tqrv_Form::MainForm;
    // Without a main form, or without a QLabel of that name, the text is dropped.
    if (auto *Panel = Form ? qobject_cast<QLabel *>(FindComponent(Form, "StatusPanel")) : nullptr)
        Panel->setText(AText);
}

void InstallUserInterface()
{
    TUserInterface::Install(std::make_unique<Tqrv_UserInterface>());
    Tqrv_Form::EditLanguageTexts = EditLanguageTexts;
    Tqrv_Form::ShowDebugMessages = ShowDebugMessages;
}
