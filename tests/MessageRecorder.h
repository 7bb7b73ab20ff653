/*
 * Stands in for the user interface: appends the text of each message to the caller's list, answers
 * mrCancel and drops the errors.
 */
#pragma once

#include "UserInterface.h"

#include <QStringList>

// Collects the messages that the user would see.
class TMessageRecorder : public TUserInterface {
public:
    explicit TMessageRecorder(QStringList &AMessages) : FMessages(AMessages) {}

    int MessageMovieDlg(const QString &AMsg, TMsgDlgType, int) override
    {
        FMessages += AMsg;
        return mrCancel;
    }
    void WriteError(const QString &) override {}

private:
    QStringList &FMessages;
};
