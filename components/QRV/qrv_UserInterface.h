#pragma once

#include "UserInterface.h"

// The windows behind the services that code of earlier folders asks for.
class Tqrv_UserInterface : public TUserInterface {
public:
    int MessageMovieDlg(const QString &AMsg, TMsgDlgType ADlgType, int AButtons) override;
    std::unique_ptr<TProgressWindow> ShowProgress(const QString &AText, double AMax,
                                                  bool ACanCancel) override;
    // In the label "StatusPanel" of the main window, where there is one.
    void SetStatusText(const QString &AText) override;
};

void InstallUserInterface(); // for the start-up
