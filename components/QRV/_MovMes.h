#pragma once

#include "UserInterface.h"

#include <climits>
#include <QList>

class QWidget;

// A control of the caller's among the buttons of a message box, which then owns it. With a result it is a
// button that closes the box.
struct TExtraControl {
    QWidget *Control;
    int Result = mrNone;
};

struct TMessageOptions {
    bool ShowIcon = true;
    int MaxTextWidth = INT_MAX;       // pixels
    int DefaultButton = mbOK;         // has the focus, when it is there; otherwise the first button
    QWidget *ActiveControl = nullptr; // has the focus instead
    QList<TExtraControl> ExtraControls = {};
    bool StayOnTop = false;
};

// Shows the message box and returns the result of the pressed button. The text may hold format codes, links
// and references to texts of the language; its lines end in CR.
//
// Most callers need no options and ask TUserInterface::Get().MessageMovieDlg, which tests can answer.
int ShowMessageMovie(const QString &AMsg, TMsgDlgType ADlgType, int AButtons,
                     const TMessageOptions &AOptions = {});

void CloseMessageMovie(); // the box that waits for an answer, as Cancel would
